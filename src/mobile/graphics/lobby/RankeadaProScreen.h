#pragma once

#include "mobile/connection/QXMESharedController.h"
#include "mobile/connection/RequestCache.h"
#include "mobile/graphics/component/DragableObject.h"
#include "mobile/graphics/lobby/BetLevels.h"
#include "mobile/graphics/screen/Screen.h"

namespace kelmora {

class Chat;
class PayGameDialog;

/// The lobby of the two coin rooms. With "RANKEADAPRO" selected it lists the bet levels and leads through the entry
/// dialog to a table; with "ABONADOS" it lists the table types and opens the table list at the chosen one.
class RankeadaProScreen : public Screen {
public:
    /// The list received last.
    static inline std::vector<BetLevel> tableTypes;
    /// "green", "blue", "red" or "black".
    static std::string getTableColor(int tablePage) { return tableColorOfPage(tableTypes, tablePage); }

    /// While set, each arrival of the counts offers the level that suits the player.
    bool playClicked = false;

    void setUp() override;
    void init() override;
    void reinit() override;
    void languageChanged() override;
    void deInit() override;
    void goBack() override;
    bool canAbandonWait() const override { return false; }
    void openChat() override;
    double chatLift() const override { return Screen::chatLift() / 2; }
    std::string getRemoteClassName() const override { return "MobileLoginHandler"; }

    bool hasLevels() const { return alreadyInitializated_; }
    /// `data` is a level's id or, in the lounge, the page to open.
    void enterRoom(const std::string& data);
    void removePayGameDialogOverlay();

protected:
    void registerCalls(CallTable& calls) override;

private:
    bool isLounge() const { return roomType_ == "ABONADOS"; }
    void build();
    void joinRoom();
    void requestLists(bool withLevels);
    void onLevels(const Value& rows);
    void onCounts(const Value& counts);
    void drawLevels();
    /// After a change of the balance or of the language.
    void redrawLevels();
    void showCounts();
    void offerSuitableLevel();
    void showPayGameDialog(const std::string& levelId, int cost, Instant earliest = {});
    /// Without the player's asking for it.
    void offerLevel(int index);
    bool entryDialogOpen() const;
    void renewEntryDialog();

    std::string roomType_;
    /// Its own, since both lists are those of the room joined last, whose screen this may no longer be.
    RequestCache lists_{QXMESharedController::getInstance()};
    std::unique_ptr<DragableObject> scroll_;
    std::shared_ptr<Chat> chat_;
    std::shared_ptr<PayGameDialog> payGameDialog_;
    std::vector<std::shared_ptr<Clip>> rankeadaProEntries_;
    std::optional<std::vector<int>> usersOnline_;
    bool alreadyInitializated_ = false;
};

} // namespace kelmora
