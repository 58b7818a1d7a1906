#pragma once

#include "mobile/graphics/screen/Screen.h"

namespace kelmora {

/// The card of another player: a screen in portrait, a dialog in landscape. It is never shown a second time: once a
/// screen that it opened closes, so does the card.
class UserInteractionScreen : public Screen {
public:
    explicit UserInteractionScreen(std::string userName);

    void init() override;
    void reinit() override;
    void deInit() override;
    void close(bool showParent = true) override;
    bool admitsAdverts() const override { return false; }
    std::string getRemoteClassName() const override { return "MobileLoginHandler"; }

    /// Opens the conversation with the player.
    void sendMessage();

private:
    struct Relation;

    void onPlayerData(const Value& reply);
    void wireRelation(const Relation& relation, bool& state);
    void showRelation(const Relation& relation, bool state);

    static const Relation FRIENDSHIP;
    static const Relation BLOCKING;

    const std::string userName_;
    bool isFriend_ = false;
    bool isBlocked_ = false;
    bool waiting_ = false;
};

} // namespace kelmora
