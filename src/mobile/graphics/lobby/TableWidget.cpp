/*
 * Draws one table with its seats and turns taps into requests to the room to enter or to show a
 * profile. A subclass's setUp gathers the clips of its seats and hands them to initTable, which
 * wires the taps. Nicks then arrive through addPerson, removePerson and setUsers, which change
 * seats by occupy and finish with updateChairs. The three kinds of table differ in which seats
 * they have, how empty chairs look and what a tap on a person does.
 */
#include "mobile/graphics/lobby/TableWidget.h"

#include "mobile/game/GameType.h"
#include "mobile/graphics/lobby/RankeadaProScreen.h"
#include "mobile/graphics/lobby/RoomScreen.h"
#include "mobile/graphics/lobby/TableGeometry.h"
#include "mobile/utils/QXStringUtils.h"
#include "platform/anim/Tween.h"

namespace kelmora {
namespace {

constexpr Seconds BUBBLE_FADE_IN = 0.4s;
constexpr Seconds BUBBLE_TIME = 2s;
constexpr Seconds BUBBLE_FADE_OUT = 1s;

std::vector<int> multiSizeSeats(int number, bool personal) {
    // 6 % 6 is 0, which seatsOfTable answers with all eight seats, whatever the personal table's
    // own number.
    constexpr int AN_EIGHT_SEAT_TABLE = 6;
    return tableGeometry::seatsOfTable(personal ? AN_EIGHT_SEAT_TABLE : number);
}

} // namespace

std::shared_ptr<TableWidget> TableWidget::create(int number, RoomScreen& room, bool personal) {
    const std::string game = QXStringUtils::toUpperCase(room.getGameType());
    // This test comes first, so a sketch game gets its own widget whatever hasMultiSizeTable says
    // of it.
    if (game == GameType::SKETCH)
        return make<SketchTable>(number, room, personal);
    if (GameType::hasMultiSizeTable(game))
        return make<MauMauTable>(number, room, personal);
    return make<Table>(number, room, GameType::getDefaultNumOfChairs(game), personal);
}

TableWidget::TableWidget(std::string_view symbol, int number, RoomScreen& room, bool personal)
    : Clip(symbol), number_(number), room_(room), facebookTable_(personal) {
    setName("table" + std::to_string(number));
}

bool TableWidget::isBot(const std::string& nick) {
    return QXStringUtils::contains(nick, "bot_");
}

void TableWidget::initTable(Clip& tableMc, TextField& numberLabel, std::vector<Seat> seats) {
    // The handlers below and bubbleSeat_ keep pointers into seats_, so after this the vector must
    // not grow, shrink or be replaced.
    seats_ = std::move(seats);
    numberLabel_ = &numberLabel;
    numberLabel.setText(number_);
    tableMc.onTap(own([this] { onTableTap(); }));
    for (const Seat& seat : seats_) {
        seat.spot->show();
        seat.spot->onPress(own([this, &seat] { onSeatPress(seat); }));
        seat.spot->onTap(own([this, &seat] { onSeatTap(seat); }));
    }
    updateChairs();
}

void TableWidget::occupy(Seat& seat, const std::string& nick) {
    // A refresh often brings the same nick again; returning here spares loading the picture anew
    // and leaves an open bubble alone.
    if (seat.nick == nick)
        return;
    // The bubble was offered for the person who is now leaving the seat.
    if (bubbleSeat_ == &seat)
        removeBubble();
    seat.nick = nick;
    if (seat.nameLabel)
        seat.nameLabel->setText(nick);
    QXMEUser::cleanAvatars(*seat.picture);
    if (!nick.empty())
        QXMEUser::getUserAvatar(nick, *seat.picture);
}

void TableWidget::addPerson(const std::string& nick, int seat) {
    const auto found = std::ranges::find(seats_, seat, &Seat::number);
    // A seat that this table lacks is ignored, such as seat 2 at a four-seat table, whose seats
    // are 1, 3, 5 and 7.
    if (found == seats_.end())
        return;
    occupy(*found, nick);
    updateChairs();
}

void TableWidget::removePerson(const std::string& nick) {
    for (Seat& seat : seats_) {
        if (seat.nick == nick)
            occupy(seat, {});
    }
    updateChairs();
}

void TableWidget::setUsers(const std::vector<std::string>& nicks) {
    // The list is read by the server's seat number. Seats past its end are emptied, so an empty
    // list clears the table.
    for (Seat& seat : seats_)
        occupy(seat, seat.number < std::ssize(nicks) ? nicks[seat.number] : "");
    updateChairs();
}

std::string TableWidget::nickAt(int seat) const {
    const auto found = std::ranges::find(seats_, seat, &Seat::number);
    return found == seats_.end() ? "" : found->nick;
}

bool TableWidget::isTableFull() const {
    return std::ranges::none_of(seats_, [](const Seat& seat) { return seat.nick.empty(); });
}

void TableWidget::updateChairs() {
    for (const Seat& seat : seats_) {
        const bool taken = !seat.nick.empty();
        seat.spot->child("emptyAvatar").setVisible(!taken);
        seat.spot->child("border").setVisible(taken);
        seat.picture->setVisible(taken);
    }
}

void TableWidget::onTableTap() {
    room_.enterTable(number_, RoomScreen::ANY_SEAT, true, facebookTable_);
}

void TableWidget::onSeatTap(const Seat& seat) {
    // A tap on a taken seat asks for nothing here; the subclasses add what it does.
    if (seat.nick.empty())
        room_.enterTable(number_, seat.number, true, facebookTable_);
}

void TableWidget::toggleNames() {
    // Needs a label at every seat. Table gives its seats none and so does not call this.
    for (const Seat& seat : seats_)
        seat.nameLabel->setVisible(!seat.nameLabel->visible());
}

// The first call for a person shows the bubble, and a second one while it is up opens the profile.
// A call for another person only takes the bubble away. Empty seats and bots return early and
// leave an open bubble as it is.
void TableWidget::offerProfile(const Seat& seat) {
    if (seat.nick.empty() || isBot(seat.nick))
        return;
    if (bubble_) {
        // Must be read before removeBubble, which resets bubbleSeat_.
        const bool again = bubbleSeat_ == &seat;
        removeBubble();
        if (again)
            room_.onShowUserProfile(seat.nick);
        return;
    }

    bubbleSeat_ = &seat;
    const auto addBubble = [&] {
        const auto bubble = makeClip("ShowProfileBtn");
        bubble->setPosition(seat.spot->position());
        // Undoes the table's own scale, so the bubble has one size on every floor: at 0.62 it is
        // drawn about 1.61 times as large.
        bubble->setScale(1 / scaleX());
        bubble->setAlpha(0);
        addChild(bubble);
        return bubble;
    };
    // Two copies are stacked. This one stays invisible beneath the seat and takes taps where it
    // sticks out; the one added last is seen above seats and names but lets touches through.
    bubbleTouch_ = addBubble();
    bubbleTouch_->onTap(own([this, &seat] { offerProfile(seat); }));
    // On the seat itself a quick second tap is no double click on something new.
    seat.spot->raise();
    for (const Seat& other : seats_)
        if (other.nameLabel)
            other.nameLabel->raise();
    bubble_ = addBubble();
    bubble_->setName("bubble");
    bubble_->setTouchable(false);
    // Lifts the whole table above its neighbours, which could otherwise cover the bubble.
    raise();
    tween(*bubble_, BUBBLE_FADE_IN).alpha(1);
    bubbleTimer_.startOnce(
        BUBBLE_TIME, own([this] { tween(*bubble_, BUBBLE_FADE_OUT).alpha(0).onEnd(own(&TableWidget::removeBubble)); }));
}

void TableWidget::removeBubble() {
    // Needs an open bubble. The timer and the tweens are stopped first, since their callbacks use
    // bubble_ and would otherwise run after it is null.
    bubbleTimer_.stop();
    bubbleSeat_ = nullptr;
    std::exchange(bubbleTouch_, nullptr)->removeFromParent();
    stopTweens(*bubble_);
    std::exchange(bubble_, nullptr)->removeFromParent();
}

void Table::setUp() {
    std::vector<Seat> seats;
    for (int place = 0; place < 4; ++place) {
        Clip& avatar = child("avatar" + std::to_string(place + 1));
        avatar.hide();
        // Two players face each other.
        if (numChairs_ != 2 || place % 2 == 0)
            seats.push_back({static_cast<int>(seats.size()), &avatar, &avatar.child("avatarImage")});
    }
    initTable(child("tableMc"), text("tableNumberLabel"), std::move(seats));
}

void Table::setFlat(bool flat) {
    gotoAndStop(flat ? 2 : 1);
    child("tableMc").gotoAndStop(currentFrame());
}

void Table::onTableTap() {
    // A full table ignores taps on its middle.
    if (!isTableFull())
        TableWidget::onTableTap();
}

void Table::onSeatPress(const Seat& seat) {
    // The press shows the bubble and the tap that ends it follows at once, so the state at the
    // press is remembered. Without it, that same tap would find the bubble open and go straight to
    // the profile.
    pressedAgain_ = offersProfile(seat);
    if (!pressedAgain_)
        offerProfile(seat);
}

void Table::onSeatTap(const Seat& seat) {
    pressedAgain_ ? offerProfile(seat) : TableWidget::onSeatTap(seat);
}

SketchTable::SketchTable(int number, RoomScreen& room, bool personal)
    : TableWidget("SketchTable" + std::to_string(multiSizeSeats(number, personal).size()), number, room, personal),
      tableSlots_(multiSizeSeats(number, personal)) {}

void SketchTable::setUp() {
    std::vector<Seat> seats;
    for (const int seat : tableSlots_) {
        // Chairs are named by their order and seats by the server's number: at table 1, chair0 to
        // chair3 are seats 1, 3, 5 and 7.
        const std::string slot = std::to_string(seats.size());
        Clip& chair = child("chair" + slot);
        seats.push_back({seat, &chair, &chair.child("avatar.avatarImage"), &text("name" + slot)});
    }
    initTable(child("bg"), text("board.tableNumberLabel"), std::move(seats));
}

void SketchTable::updateChairs() {
    // One bot at the table hides all empty chairs, and the bot's own chair is hidden too, so only
    // people remain in sight.
    const bool hasBot = std::ranges::any_of(seats(), isBot, &Seat::nick);
    for (const Seat& seat : seats()) {
        const bool taken = !seat.nick.empty();
        seat.spot->child("avatar").setVisible(taken);
        seat.spot->setVisible(taken ? !isBot(seat.nick) : !hasBot);
        // occupy has written the bot's nick into the label, so this must run after it.
        if (isBot(seat.nick))
            seat.nameLabel->setText("");
    }
}

void SketchTable::onSeatTap(const Seat& seat) {
    if (!seat.nick.empty())
        toggleNames();
    TableWidget::onSeatTap(seat);
}

MauMauTable::MauMauTable(int number, RoomScreen& room, bool personal)
    : TableWidget("PokerTable", number, room, personal), tableSlots_(multiSizeSeats(number, personal)) {}

void MauMauTable::setUp() {
    std::vector<Seat> seats;
    for (int seat = 0; seat < tableGeometry::MOST_SEATS; ++seat) {
        Clip& avatar = child("avatar" + std::to_string(seat));
        avatar.hide();
        // Here the clips carry the server's seat numbers themselves, so a smaller table simply
        // leaves some of the eight hidden.
        if (std::ranges::count(tableSlots_, seat) > 0)
            seats.push_back({seat, &avatar, &avatar.child("avatarImage"), &text("name" + std::to_string(seat))});
    }
    initTable(child("tableMc"), text("tableNumberLabel"), std::move(seats));
    showStakes();
}

void MauMauTable::showStakes() {
    Clip& band = child("tableTarja");
    band.hide();
    if (room().getRoomType() != "ABONADOS" || !room().getGameType().starts_with("poker"))
        return;
    // The colour goes by page: with six tables a page, table 8 gives 7 / 6 + 1 = page 2.
    const std::string color = RankeadaProScreen::getTableColor((number() - 1) / room().getTablesPerPage() + 1);
    child("tableMc").gotoAndStop(color);
    // On black and red pages every table has the band, on others only the even numbers.
    band.setVisible(number() % 2 == 0 || color == "black" || color == "red");
}

void MauMauTable::onSeatTap(const Seat& seat) {
    // Asked before offerProfile changes the answer: the tap that opens the profile leaves the
    // names as they are.
    if (!offersProfile(seat))
        toggleNames();
    offerProfile(seat);
    TableWidget::onSeatTap(seat);
}

} // namespace kelmora
