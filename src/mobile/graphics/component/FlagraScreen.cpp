/*
 * Runs an overlay in two stages on one clip. The choice frame lists the transcript's writers with
 * tick boxes and offers blocking alone or blocking with a report; sending turns to a result frame
 * that lists the chosen nicks without boxes. Both lists come from listUsers. The ticks live in the
 * box frames of the rows, so send reads them back from there before it builds the second list.
 */
#include "mobile/graphics/component/FlagraScreen.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/component/ConfirmOverlay2.h"
#include "mobile/graphics/component/DragableObject.h"
#include "mobile/graphics/screen/Screen.h"
#include "mobile/graphics/web/UserRegisterService.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/display/Stage.h"

namespace kelmora {
namespace {

constexpr int OFF = 1;
constexpr int ON = 2;
constexpr Point FIRST_ROW{30, 10};
constexpr Point ROW_STEP{140, 30};
constexpr int ROWS_PER_COLUMN = 4;

/// A nick may happen to be a word of the bundle.
class FlagraUser : public Clip, public Verbatim {
public:
    // The nick doubles as the clip's name, which send reads back as the user to block.
    explicit FlagraUser(const std::string& nick) : Clip("FlagraUser") {
        setName(nick);
        text("nick").setText(nick);
    }

    bool ticked() const { return child("box").currentFrame() == ON; }
    void toggle() { child("box").gotoAndStop(ticked() ? OFF : ON); }
};

void onReported() {
    ScreenStack::getActiveScreen().showMessage(tr("flagraSentToJanitor"));
}

/// The screen has already said "reported", and only a table has a strip on which to take that back.
void onReportFailed() {
    if (ScreenStack::isTableActive())
        ScreenStack::getActiveScreen().showMessage(tr("flagraError"));
    else
        Dialogs::showOverlay(tr("flagraError"), true);
}

} // namespace

// The orientation is taken once, so that the result frame matches the choice frame even if the
// device turns in between.
FlagraScreen::FlagraScreen(ChatTranscript transcript)
    : Clip("FlagraScreen"), transcript_(std::move(transcript)), landscape_(Layout::isLandscape()) {}

FlagraScreen::~FlagraScreen() = default;

void FlagraScreen::setUp() {
    gotoAndStop(landscape_ ? "choiceLandscape" : "choice");
    child("close").onTap(own(&FlagraScreen::removeFromParent));
    child("cancel").onTap(own(&FlagraScreen::removeFromParent));
    child("block").onTap(own([this] { choose(false); }));
    child("blockAndReport").onTap(own([this] { choose(true); }));
    child("send").onTap(own(&FlagraScreen::send));
    choose(false);
    listUsers(transcript_.writers(), false);
}

void FlagraScreen::choose(bool report) {
    report_ = report;
    child("block").gotoAndStop(report ? OFF : ON);
    child("blockAndReport").gotoAndStop(report ? ON : OFF);
}

void FlagraScreen::listUsers(const std::vector<std::string>& nicks, bool asResult) {
    Clip& area = child("users");
    const Rect window = area.localBounds();
    area.setMask(window);
    // The window leaves a margin of 10 above and below: an area 200 high scrolls as a list of 180.
    users_ = std::make_unique<DragableObject>(
        area, DragableObject::Options{.panelBounds = {0, 0, 0, window.height - 2 * FIRST_ROW.y}});
    for (int i = 0; i < std::ssize(nicks); ++i) {
        auto& row = users_->_container->add<FlagraUser>(nicks[i]);
        // Results fill columns of four: index 5 gives column 1 and the second place in it, so x
        // 170 and y 40. The choice stays in one scrolling column.
        const int column = asResult ? i / ROWS_PER_COLUMN : 0;
        row.setPosition(FIRST_ROW + Point{ROW_STEP.x * column, ROW_STEP.y * (i - column * ROWS_PER_COLUMN)});
        if (asResult) {
            row.child("box").hide();
        } else {
            row.text("nick").setWidth(window.width - 2 * FIRST_ROW.x);
            row.text("nick").setTouchEnabled(true);
            row.onTap(row.own(&FlagraUser::toggle));
        }
    }
}

void FlagraScreen::send() {
    std::vector<std::string> nicks;
    // The cast holds because listUsers puts nothing but FlagraUser rows in the container.
    for (const auto& row : users_->_container->children())
        if (static_cast<const FlagraUser&>(*row).ticked())
            nicks.push_back(row->name());
    if (nicks.empty()) {
        // At a table the box would otherwise lie under this screen.
        Dialogs::showOverlay(tr("youNeedToSelectSomeone"), true);
        return;
    }

    gotoAndStop(std::string(report_ ? "reported" : "blocked") + (landscape_ ? "Landscape" : ""));
    child("ok").onTap(own(&FlagraScreen::removeFromParent));
    // Replaces users_, so the ticked nicks had to be collected before.
    listUsers(nicks, true);
    for (const std::string& nick : nicks) {
        QXMESharedController::getInstance().propagateMethod("MobileLoginHandler.blockUser", nick);
        // The app owns the callbacks, not this screen, so the outcome can still be shown after the
        // screen is closed.
        if (report_)
            UserRegisterService::sendFlagra(QXMEUser::currentAlias(), nick, transcript_.reportText(),
                                            ScreenStack::getActiveScreen().getGameName(), appOwner().own(&onReported),
                                            appOwner().own(&onReportFailed));
    }
}

} // namespace kelmora
