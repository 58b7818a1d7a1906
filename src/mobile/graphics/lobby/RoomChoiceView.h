#pragma once

#include "mobile/graphics/component/DragableObject.h"

namespace kelmora {

class PlayerPanel;
class RoomButton;

/// Arranges the background of the room choice screen: the game's colour and logo, and one scrolling column of news,
/// rooms and player panel. In the skins layout there are only the rooms, and nothing scrolls.
class RoomChoiceView {
public:
    RoomChoiceView(Clip& background, std::string gameType, bool withNews, Callback<> onDrag);

    void addRoom(const std::shared_ptr<RoomButton>& button);
    Clip& addBingoPlayNow();
    /// Near the logo in every layout.
    Clip& rankingButton() const { return (band_ ? *band_ : background_).child("openRanking"); }
    /// Goes under the rooms, and lets the column scroll.
    void addPlayerPanel(const std::shared_ptr<PlayerPanel>& panel);
    /// Null offline and in the skins layout.
    PlayerPanel* playerPanel() const { return panel_.get(); }

    void setScrollEnabled(bool enabled);
    void updateGameColor();

private:
    void addBand();
    void addNews();

    Clip& background_;
    const std::string gameType_;
    const bool landscape_;
    Clip* column_;
    Clip* band_ = nullptr;
    std::unique_ptr<DragableObject> scroll_;
    std::shared_ptr<PlayerPanel> panel_;
    Point next_;
};

} // namespace kelmora
