#pragma once

#include "mobile/graphics/table/TablePart.h"

namespace kelmora {

class TimeBank;

/// What lies over every game: the menu and chat with their icons, the time bank, questions and the busy icon.
class TableControls : public TablePart {
public:
    explicit TableControls(GameScreen& table);

    void draw(bool withChatIcon);
    TimeBank& timeBank() const { return *timeBank_; }

    void ask(const std::string& question, Dialogs::Button left, Dialogs::Button right);
    void closeQuestion() { dismiss(question_); }
    /// Answers it with its left button; tells whether there was one.
    bool declineQuestion();
    /// The back key closes a dialog in that slot.
    void showInSharedSlot(std::shared_ptr<Clip> dialog);

    void showBusyIcon(Point stagePoint);
    void hideBusyIcon() { dismiss(busyIcon_); }
    bool isBusy() const { return busyIcon_ != nullptr; }

private:
    /// Returns the icon's left edge.
    double addIcon(const char* symbol, double right, PointerListener onTap);
    void onSwipe(PointerEvent& swipe);

    const std::shared_ptr<TimeBank> timeBank_;
    std::shared_ptr<Clip> question_;
    PointerListener onDeclined_;
    std::shared_ptr<Clip> busyIcon_;
};

} // namespace kelmora
