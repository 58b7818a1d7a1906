#pragma once

#include "mobile/graphics/table/TablePart.h"

namespace kelmora {

/// Tells the user that the server has taken over the moves, and gives them back.
class AwayNotice : public TablePart {
public:
    explicit AwayNotice(GameScreen& table) : TablePart(table) {}

    void show();
    void close() { dismiss(box_); }
    bool isShown() const { return box_ != nullptr; }

private:
    void comeBack();

    std::shared_ptr<Clip> box_;
};

} // namespace kelmora
