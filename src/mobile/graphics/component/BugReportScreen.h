#pragma once

#include "mobile/graphics/screen/Layout.h"
#include "mobile/graphics/screen/StageLayer.h"
#include "platform/display/Clip.h"

namespace kelmora {

class ComboBox;

/// The support ticket form. Making one puts the list of ticket kinds on the stage, and the form stays hidden until a
/// kind is chosen. The builder only places it: it wires its own buttons and takes itself off when it is done.
class BugReportScreen : public Clip, public WideLayout, public StageLayer {
public:
    BugReportScreen() : Clip("BugReportScreen") {}
    void setUp() override;

    /// The form built last, until it closes.
    static std::shared_ptr<BugReportScreen> currentInstance() { return current_.lock(); }
    /// For the back key: takes the current form and its list off, and tells whether there was one.
    static bool closeCurrent();

    void dismiss() override { takeOff(); }
    void closeCombos();
    /// Tells the player so when the last ticket is too recent.
    bool canSendTicket();
    void sendTicketClicked();

    /// A ticket is on its way.
    Signal<> completed;

private:
    void offerKinds();
    void askAboutStatement();
    void showForm();
    void closeOverlay();
    void takeOff();

    static inline std::weak_ptr<BugReportScreen> current_;

    std::shared_ptr<ComboBox> kinds_;
    bool kindChosen_ = false;
    bool creditsReport_ = false;
};

} // namespace kelmora
