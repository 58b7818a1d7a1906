/*
 * Lets the player place a frame over a picture and turns what lies under it into a JPEG avatar.
 * `open` puts a single editor on the stage and keeps it in `PhotoChange::ps`; `setUp` hangs
 * picture and frame into one evenly scaled canvas. The pointer handlers share `touchPoints_`,
 * `corner_` and `dragging_` to tell moving, corner pulling and pinching apart, and each resizing
 * ends in `adjustRectSize`. On save, `crop` must run before the editor closes; the result is then
 * stored, sent and perhaps rewarded.
 */
#include "mobile/graphics/component/PhotoEditor.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/component/PhotoChange.h"
#include "mobile/graphics/component/WatchVideo.h"
#include "mobile/graphics/screen/Screen.h"
#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/graphics/screen/StageBands.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/display/Bitmap.h"
#include "platform/display/Stage.h"

namespace kelmora {
namespace {

constexpr int JPEG_QUALITY = 80;
/// Of the frame's width: any less could not be grabbed again.
constexpr double SMALLEST_FRAME = 48;
constexpr Size LARGEST_LANDSCAPE_FRAME{430, 600};
/// The wheel doubles the frame over this distance: a notch changes it by a tenth.
constexpr double DOUBLING_DISTANCE = 580;
/// The arms of the frame's drawn corners, and how far outside them the pointer may be.
constexpr double CORNER = 28;
constexpr double CORNER_MARGIN = 16;

// The raised flag is tested last, so it is used up only when the avatar is still "av01" and no
// photo was marked as sent. Both marks are set before the claim, and the callback handed to
// `claimCoins` takes them back so that a later photo can ask again.
void askForAvatarBonus(const QXMEUser& user) {
    Register& store = Register::getInstance();
    if (user.avatar != "av01" || store.getValue("avatarSent").toBool() ||
        !std::exchange(PhotoChange::giveAvatarBonus, false))
        return;
    store.saveValue("avatarSent", true);
    claimCoins("onPhotoSent", {}, {}, appOwner().own([] {
        Register::getInstance().saveValue("avatarSent", {});
        PhotoChange::giveAvatarBonus = true;
    }));
}

} // namespace

void PhotoEditor::open(const Image& picture) {
    if (picture.empty()) {
        Dialogs::showOverlay(tr("erroLoadImageProfile"));
        return;
    }
    // An editor that is still open goes first, since `ps` has room for one.
    cancelPhoto();
    if (Screen::watchVideo)
        Screen::watchVideo->hide();
    const auto editor = make<PhotoEditor>(picture);
    PhotoChange::ps = editor;
    // Covers a removal that does not go through `cancelPhoto`, so that `ps` never holds an editor
    // that has left the stage.
    editor->removedFromStage.connect(editor->own([] { PhotoChange::ps = {}; }));
    StageBands::show(*editor);
}

bool PhotoEditor::cancelPhoto() {
    // The local pointer keeps the editor alive until its callbacks are cancelled and it is off the
    // stage, while `ps` is already empty for whoever looks.
    const auto editor = std::exchange(PhotoChange::ps, nullptr);
    if (!editor)
        return false;
    editor->cancelCallbacks();
    editor->removeFromParent();
    return true;
}

PhotoEditor::PhotoEditor(const Image& picture)
    : Clip("PhotoScreen"), landscape_(Layout::stage().orientation() == Orientation::Landscape),
      picture_(make<Bitmap>(picture)), imgMC_(make<Clip>()), canvas_(make<Clip>()) {}

void PhotoEditor::setUp() {
    setName("photoScreen");
    gotoAndStop(landscape_ ? 2 : 1);
    Clip& area = child("image");
    // The layout is stretched to the stage, but the picture must keep its shape.
    Layout::scaleObj(*this);
    // Undoes the uneven part of the stretch. With scales of 2 and 1.5, `even` is 1.5 and the
    // canvas gets 0.75 and 1, which makes 1.5 both ways on the stage.
    const double even = std::min(scaleX(), scaleY());
    canvas_->setScale(even / scaleX(), even / scaleY());
    const Rect room = canvas_->matrix().inverted().map(area.localBounds());
    const Size size = picture_->localBounds().size();
    // The larger ratio makes the picture cover the whole room. For a room of 400 by 600 and a
    // picture of 800 by 600 the ratios are 0.5 and 1; 1 wins and the sides hang over.
    picture_->setScale(std::max(room.width / size.width, room.height / size.height));
    // The picture's middle lies on the origin of `imgMC_`, so the rotate button turns it about its
    // centre.
    picture_->setPosition(-picture_->width() / 2, -picture_->height() / 2);
    imgMC_->addChild(picture_);
    imgMC_->setPosition(room.center());
    area.addChild(canvas_).addChild(imgMC_);
    // The frame becomes a sibling of the picture, so both are placed in canvas coordinates; `crop`
    // and the finger positions rely on this.
    canvas_->addChild(frame()).setPosition(room.center());

    text("okButton.text").setText(QXStringUtils::toUpperCase(tr("save")));
    text("rotateButton.text").setText(QXStringUtils::toUpperCase(tr("rotate")));
    child("okButton").onTap(own(&PhotoEditor::onSaveImg));
    child("rotateButton").onTap(own([this] { imgMC_->setRotation(imgMC_->rotation() - 90); }));
    child("close").onTap(own([] { cancelPhoto(); }));

    area.onPress(own(&PhotoEditor::onPressed));
    // The clamp lets one event at most double or halve the frame. A delta of 290 is half a
    // doubling: a width of 166 becomes about 235.
    area.on(Pointer::Wheel, own([this](PointerEvent& event) {
                const double doublings = std::clamp(event.delta.y / DOUBLING_DISTANCE, -1.0, 1.0);
                if (doublings != 0)
                    adjustRectSize(frame().scaleX() * PHOTO_WIDTH * std::exp2(doublings));
            }));
    // Move and release are heard on the stage, so a finger that slides off the area is still
    // followed and still leaves `touchPoints_` when it lifts.
    Layout::stage().on(Pointer::Move, own(&PhotoEditor::onMoved), Phase::Capture);
    Layout::stage().on(Pointer::Release, own(&PhotoEditor::onReleased), Phase::Capture);
}

// A second finger clears both the corner and the drag. When one of the two lifts, the other
// therefore moves nothing until a new press, and the frame does not jump.
void PhotoEditor::onPressed(PointerEvent& event) {
    const Point finger = touchPoints_[event.touchId] = canvas_->globalToLocal(event.position);
    const bool alone = touchPoints_.size() == 1;
    corner_ = alone ? cornerAt(finger) : std::nullopt;
    dragging_ = alone && !corner_ && event.target->isInside(frame());
    // Keeps the gap between finger and corner, so that the corner does not leap under the finger
    // at the first move.
    if (corner_)
        grip_ = frame().position() + toCorner() - finger;
}

std::optional<Point> PhotoEditor::cornerAt(Point finger) const {
    const Point from = finger - frame().position();
    // Measures how far the finger is outside the frame's side, negative when inside. At scale 1
    // the half width is 83, so horizontal distances from 55 to 99 count. The inner reach grows
    // with the frame, the outer margin does not. Both axes must match, or a mere edge would count
    // as a corner.
    const auto reaches = [](double distance, double side, double scale) {
        const double beyond = std::abs(distance) - side / 2 * scale;
        return beyond >= -CORNER * scale && beyond <= CORNER_MARGIN;
    };
    if (!reaches(from.x, PHOTO_WIDTH, frame().scaleX()) || !reaches(from.y, PHOTO_HEIGHT, frame().scaleY()))
        return std::nullopt;
    return Point{std::copysign(1, from.x), std::copysign(1, from.y)};
}

Point PhotoEditor::toCorner() const {
    return {corner_->x * PHOTO_WIDTH / 2 * frame().scaleX(), corner_->y * PHOTO_HEIGHT / 2 * frame().scaleY()};
}

// Projects the finger's place onto the frame's diagonal, so the frame grows along it and keeps its
// shape: on the diagonal's end the growth is 1, at twice its length 2. A finger pulled past the
// opposite corner gives a negative growth, which the lower limit in `adjustRectSize` catches.
void PhotoEditor::pullCorner(Point wanted) {
    const Point opposite = frame().position() - toCorner();
    const Point diagonal = toCorner() * 2;
    const Point pulled = wanted - opposite;
    const double growth = (pulled.x * diagonal.x + pulled.y * diagonal.y) / std::pow(diagonal.length(), 2);
    adjustRectSize(frame().scaleX() * PHOTO_WIDTH * growth);
    // `toCorner` is asked again here because the scale has changed; limits included, the opposite
    // corner stays put.
    frame().setPosition(opposite + toCorner());
}

void PhotoEditor::onMoved(PointerEvent& event) {
    const auto finger = touchPoints_.find(event.touchId);
    if (finger == touchPoints_.end())
        return;
    const Point now = canvas_->globalToLocal(event.position);
    // Stores the new place of any tracked finger, also while pinching, so that `step` and `span`
    // start from current positions.
    const Point step = now - std::exchange(finger->second, now);
    if (touchPoints_.size() > 1) {
        // The first two fingers by touch id set the width: 120 apart across and 80 down give 100.
        const Point span = touchPoints_.begin()->second - std::next(touchPoints_.begin())->second;
        adjustRectSize((std::abs(span.x) + std::abs(span.y)) / 2);
    } else if (corner_) {
        pullCorner(now + grip_);
    } else if (dragging_) {
        frame().moveBy(step.x, step.y);
    }
}

void PhotoEditor::onReleased(PointerEvent& event) {
    touchPoints_.erase(event.touchId);
}

// Sets the frame's width in canvas units, with the height following from the scale. Only landscape
// has an upper limit, where a wider wish gives the largest frame exactly; the smallest width holds
// in both.
void PhotoEditor::adjustRectSize(double shorterSide) {
    if (landscape_ && shorterSide > LARGEST_LANDSCAPE_FRAME.width)
        frame().setScale(LARGEST_LANDSCAPE_FRAME.width / PHOTO_WIDTH, LARGEST_LANDSCAPE_FRAME.height / PHOTO_HEIGHT);
    else
        frame().setScale(std::max(shorterSide, SMALLEST_FRAME) / PHOTO_WIDTH);
}

Image PhotoEditor::crop() const {
    // Read from right to left: picture pixels go to `imgMC_`, to the canvas, into the frame's own
    // coordinates with their origin at its centre, and then to the photo's top left corner. The
    // frame's centre thus lands on 83, 109.
    const Matrix toPhoto = Matrix::translation({PHOTO_WIDTH / 2.0, PHOTO_HEIGHT / 2.0}) * frame().matrix().inverted() *
                           imgMC_->matrix() * picture_->matrix();
    // Drawing alone would skip most pixels of a large picture, so it is scaled down smoothly first.
    const Image& source = picture_->image();
    // Photo pixels per source pixel, at most 1 so that this step never enlarges. A picture at
    // scale 0.5 under a frame at scale 2 gives 0.25, and 1600 pixels become 400.
    const double factor = std::min(picture_->scaleX() / frame().scaleX(), 1.0);
    const auto reduce = [factor](int side) { return static_cast<int>(std::ceil(side * factor)); };
    const Image reduced = source.scaled(reduce(source.width()), reduce(source.height()));
    Image photo(PHOTO_WIDTH, PHOTO_HEIGHT, 0xFFFFFF, 1);
    // Stretches the reduced copy back to the source's size, so `toPhoto` stays valid. The ratio is
    // taken per axis because `ceil` rounds each side on its own.
    photo.draw(reduced, toPhoto * Matrix::scaling(1.0 * source.width() / reduced.width(),
                                                  1.0 * source.height() / reduced.height()));
    return photo;
}

void PhotoEditor::onSaveImg() {
    const Image photo = crop();
    const Bytes jpeg = photo.encodeJpeg(JPEG_QUALITY);
    // This drops the pointer in `ps`, and the editor may go with it; what follows uses locals and
    // shared objects, no members.
    cancelPhoto();
    const auto user = QXMEUser::isNotLogged() ? nullptr : QXMEUser::getInstance();
    auto& server = QXMESharedController::getInstance();
    // A logged-in user's photo is saved with or without a connection; only sending and the bonus
    // need one.
    if (user)
        QXMEUser::saveEncodedAvatar(photo, jpeg);
    if (user && server.isConnected()) {
        server.propagateMethod("MobileLoginHandler.savePhoto", jpeg);
        Dialogs::showOverlay(tr("avatarSuccessful"));
        askForAvatarBonus(*user);
    } else {
        Dialogs::showOverlay(tr("youNeedInternetToChangeAvatar"));
    }
    server.log("update photo " + Value(Layout::isLandscape()).toString());
    if (ScreenHeader* header = Screen::getActiveScreen().currentHeader())
        header->showNewPicture();
}

} // namespace kelmora
