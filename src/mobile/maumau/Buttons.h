#pragma once

#include "mobile/maumau/Part.h"

namespace kelmora::maumau {

/// The user's four buttons: pass, Mau-Mau, accuse and sort. Each shows whether it works by its frame.
class Buttons : public Part {
public:
    static constexpr const char* PASS = "pass_button";
    static constexpr const char* MAU_MAU = "maumau_button";
    static constexpr const char* ACCUSE = "acusate_button";
    static constexpr const char* SORT = "sort_button";

    using Part::Part;

    void setUp();
    void hide();
    /// The user's deal has ended: the buttons appear, and the hand is sorted by number.
    void bringIntoPlay();
    /// The same for a refresh.
    void showButtons();
    /// In turn with what is on the timeline.
    void queueEnabled(const char* name, bool enabled);

    void handSorted(const Position& seat, const CardIds& hand);

private:
    void wire(const char* name, Callback<> action);
    void setEnabled(const char* name, bool enabled);
    bool isEnabled(const char* name) const;
    void toggleSortMode();

    bool sortBySuit_ = false;
    bool waitingForHandSort_ = false;
};

} // namespace kelmora::maumau
