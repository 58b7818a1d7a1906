#pragma once

#include "platform/display/Clip.h"

namespace kelmora {

/// The numbered page bar: frame 1 under the portrait table list, 2 as the pager of the trophies, 3 in landscape. It
/// shows its pages in groups of as many as the frame has buttons.
class SessionsBar : public Clip {
public:
    SessionsBar() : Clip("SessionsBar") {}
    void setUp() override;

    /// A page was tapped: the page, and the one selected before.
    Signal<int, int> sessionChanged;
    /// While false, taps on the pages do nothing.
    bool canChangeSession = true;
    /// The taken share of each page's seats. It shows from the next drawing on.
    std::vector<double> fullness;
    /// In "ABONADOS" each button has the colour of its page's tables.
    std::string roomType;

    /// Draws the bar for that many pages. Call it after choosing the frame.
    void setMaxSessions(int pages);
    /// Draws the bar again. Its pages take taps from the first time on.
    void updateSession();

    int selectedPage() const { return selectedPage_; }
    void setSelectedPage(int page);
    /// Brings the page's group into view and selects the page, without signalling.
    void changeSessionSelection(int page);

private:
    std::vector<Clip*> buttons() const;
    int groupSize() const { return static_cast<int>(buttons().size()); }
    int firstPage() const { return group_ * groupSize() + 1; }
    void showGroup(int group);
    void draw();
    void paintSelection();
    void onPageTapped(PointerEvent& event);

    int maxSessions_ = 4;
    int group_ = 0;
    int selectedPage_ = 1;
};

} // namespace kelmora
