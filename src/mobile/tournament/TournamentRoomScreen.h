#pragma once

#include "mobile/graphics/screen/Screen.h"

namespace kelmora {

class Chat;
class ConfirmOverlay2;

/// The base of the screens inside a level's room on the server: waiting, rounds and final standings. They replace one
/// another without leaving the room; going back from any of them leaves it.
class TournamentRoomScreen : public Screen {
public:
    explicit TournamentRoomScreen(int level) : selectedLevel(level) {}

    const int selectedLevel;

    void reinit() override;
    void languageChanged() override;
    void deInit() override;
    /// Leaves the server's room too, whatever is open on the screen.
    void leaveStack() override { onGoback(); }
    ScreenRole role() const override { return ScreenRole::TournamentRoom; }
    std::string getRemoteClassName() const override { return "MobileLoginHandler"; }

protected:
    void registerCalls(CallTable& calls) override;
    void onGoback() override;
    /// Whether the server has said what goes on in the room. Until then the player's interrupted game may still run.
    virtual bool hasNews() const { return true; }

    /// The common start of `init`: a new endpoint, and the layout with its header, bars and chat.
    Clip& openRoom(std::string_view symbol, bool prizeWithCoins = false);
    Chat& chat() const { return *chat_; }
    /// Makes the button open the player search in invite mode.
    void wireInviteButton(Clip& button);

    /// Shows the text in the screen's one message box, in place of the one before.
    ConfirmOverlay2& showNotice(const std::string& text, bool onStage = false);
    /// False while a table covers the screen or its message box is open.
    bool isFreeToAsk() const;

private:
    void showPrizes() const;

    bool prizeWithCoins_ = false;
    std::shared_ptr<Chat> chat_;
    std::shared_ptr<ConfirmOverlay2> overlay_;
};

} // namespace kelmora
