/*
 * Keeps the record of who sits where and moves avatars and chairs to match it. An arrival or
 * departure changes the record at once, while the chair waits for its turn in the table's shared
 * timeline and then goes by whoever is seated at that moment. Avatar slides run outside that
 * timeline, one handle per seat, so that a new move can stop the old one. Chairs stay put until
 * bringInChairs has run.
 */
#include "mobile/graphics/table/TableSeats.h"

#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/component/Avatar.h"
#include "mobile/utils/CollectionUtils.h"
#include "mobile/utils/QXStringUtils.h"

namespace kelmora {

namespace {

constexpr Seconds SLIDE = 0.5s;
/// The chair is out of the way by then.
constexpr Seconds ENTER_DELAY = 1s;
constexpr Seconds CHAIR_DELAY = 0.2s;
constexpr Seconds FIRST_CHAIR_DELAY = 1s;
constexpr Seconds PLAYERS_SHOWN = 2s;

// The mark counts anywhere in the nick, not just at its start.
bool isBot(const std::string& nick) {
    return QXStringUtils::contains(nick, "bot_") || QXStringUtils::contains(nick, "bot-");
}

} // namespace

// Leaving erases the playerByPosition_ entry alone. players_ and latestNick_ go on naming a guest
// who has left, which setFacebookId and onlyBotsOpposite rely on.
void TableSeats::record(const Position& position, const std::string& nick) {
    players_[nick] = position;
    playerByPosition_[position] = latestNick_[position] = nick;
}

void TableSeats::enter(const Position& position, const std::string& nick, const std::string& avatarId) {
    if (!table_.hasSeat(position))
        return;
    record(position, nick);
    moveChair(position);

    if (Avatar* avatar = avatarAt(position)) {
        // Only our own slide is stopped: a game's queued move of the avatar may carry a step of its flow.
        slides_[position].stop();
        avatar->show();
        // A game under way may have its own marker for newcomers; without one the avatar goes to
        // the same marker as before the start.
        const Clip* place = table_.gameBegan ? table_.getObj(table_.getBeganAvatarEnter(position)) : nullptr;
        if (!place)
            place = table_.getObj("avatar_show_" + position);
        if (place)
            slides_[position] = GameScreen::createTween(*avatar, *place, enterDuration, ENTER_DELAY).ease(Ease::Linear);
        avatar->position = position;
        if (avatar->playerName != nick)
            avatar->showPlayer(nick, table_.traits.picturesByNick ? std::nullopt : std::optional(avatarId));
    }
    if (table_.traits.crownsUser && nick == QXMEUser::currentAlias())
        table_.setUserVip(position, true);
}

void TableSeats::leave(const Position& position) {
    playerByPosition_.erase(position);
    Avatar* avatar = avatarAt(position);
    if (!avatar)
        return;
    // Only the mark goes here; the flag in vips_ stays until setVip changes it.
    showVipMark(position, false);
    slides_[position].stop();
    const std::string exit = table_.gameBegan ? table_.getBeganAvatarExit(position) : "avatar_hide_" + position + "2";
    // The avatar must stay visible while it slides out, so hiding waits for the end of the slide.
    // With no marker there is no slide to wait for.
    if (const Clip* place = table_.getObj(exit))
        slides_[position] =
            tween(*avatar, SLIDE).to(place->position()).ease(Ease::Linear).onEnd(own([avatar] { avatar->hide(); }));
    else
        avatar->hide();
    moveChair(position);
}

void TableSeats::setVip(const Position& position, bool isVip) {
    if (!table_.hasSeat(position))
        return;
    vips_[position] = isVip;
    showVipMark(position, isVip);
}

void TableSeats::showVipMark(const Position& position, bool shown) {
    if (Avatar* avatar = avatarAt(position))
        avatar->child(table_.getVipMark(position)).setVisible(shown);
}

void TableSeats::setFacebookId(const std::string& nick, const std::string& id,
                               const std::optional<std::string>& botRealNick) {
    // A bot's id is kept out of the shared map, and its picture is loaded by its real nick
    // instead.
    if (!botRealNick)
        QXMEUser::facebookUsersMap.putValue(nick, id);
    // The id can come after the seat has changed hands. If Ana left S and Rui sat down there,
    // latestNickAt gives Rui, so Ana's id does not reload the picture on the avatar Rui now uses.
    if (Avatar* avatar = table_.getAvatar(nick); avatar && latestNickAt(positionOf(nick)) == nick)
        avatar->loadAvatar(botRealNick.value_or(nick));
}

void TableSeats::bringInChairs() {
    hasChairs_ = true;
    std::vector<Tween> slides;
    for (const Position& position : table_.directions)
        slides.push_back(chairToTable(position, FIRST_CHAIR_DELAY));
    table_.animTimeline.append(slides);
}

// The clip "chair_hide_S" is the chair itself. It slides out to the marker "chair_hide_S2" and in
// to the marker "chair_show_S".
Tween TableSeats::chairFromTable(const Position& position) {
    Clip& chair = table_.obj("chair_hide_" + position);
    return GameScreen::createTween(chair, table_.obj("chair_hide_" + position + "2"), SLIDE)
        .onStart(table_.sound("ChairOutSound"))
        .onEnd(own([&chair] { chair.hide(); }));
}

Tween TableSeats::chairToTable(const Position& position, Seconds delay) {
    Clip& chair = table_.obj("chair_hide_" + position);
    return tween(chair, SLIDE)
        .to(table_.obj("chair_show_" + position).position())
        .ease(Ease::Linear)
        .delay(delay)
        .onStart(own([&chair] { chair.show(); }))
        .onStart(table_.sound("ChairInSound"));
}

void TableSeats::moveChair(const Position& position) {
    // A move that still waits serves too, as it goes by who sits there then. With one for each of them, guests who come
    // and go would hold up the deal.
    if (!hasChairs_ || waitingChairs_[position].active())
        return;
    // This blank tween just holds a place in the timeline. The choice between in and out is made
    // when it starts, so a guest who sits down and leaves before then gets the chair move for an
    // empty seat.
    waitingChairs_[position] = table_.animTimeline.append(tween(SLIDE).delay(CHAIR_DELAY).onStart(own([this, position] {
        // Cleared before the chair moves, so that a change of guest during the slide can queue
        // another move.
        waitingChairs_[position] = {};
        const bool taken = playerByPosition_.contains(position);
        table_.animTimeline.insert(taken ? chairFromTable(position) : chairToTable(position));
    })));
}

void TableSeats::showPlayers() {
    // A second showing would take the first one's waiting places for the places to go back to.
    if (!table_.gameBegan || showingPlayers_.pending())
        return;
    // The empty call serves as a lock for 2 + 0.5 = 2.5 seconds, which is when the slide back,
    // delayed by 2 and lasting 0.5, ends.
    showingPlayers_ = after(PLAYERS_SHOWN + SLIDE, own([] {}));
    for (const auto& [position, nick] : playerByPosition_) {
        Avatar* avatar = avatarAt(position);
        const Clip* place = table_.getObj("avatar_show_" + position);
        if (!avatar || !place)
            continue;
        table_.moveToTop(*avatar);
        tween(*avatar, SLIDE).like(*place);
        // The way back is set up before the avatar has moved, so its target is the place the
        // avatar has now.
        tween(*avatar, SLIDE).like(*avatar).delay(PLAYERS_SHOWN);
    }
}

// Builds a move for each seated player who has an avatar and hands the moves to the caller to
// schedule. The marker name is prefix, seat and suffix joined.
std::vector<Tween> TableSeats::moveAvatars(const std::string& markerPrefix, Seconds duration,
                                           const std::string& markerSuffix) {
    std::vector<Tween> moves;
    for (const auto& [position, nick] : playerByPosition_)
        if (Avatar* avatar = avatarAt(position)) {
            // A late entrance must not pull the avatar back to where it was heading.
            Tween move = GameScreen::createTween(*avatar, table_.obj(markerPrefix + position + markerSuffix), duration);
            // The handle is copied now, so the move stops the entrance known at this point, and
            // does so when it starts rather than when it is built.
            moves.push_back(move.onStart(own([entrance = slides_[position]]() mutable { entrance.stop(); })));
        }
    return moves;
}

Avatar* TableSeats::avatarAt(const Position& position) const {
    return table_.hasSeat(position) ? table_.getObj<Avatar>(table_.getAvatarName(position)) : nullptr;
}

bool TableSeats::isVip(const Position& position) const {
    return CollectionUtils::valueOr(vips_, position);
}

// Goes by who sits there now, while latestNickAt still names the last guest of a seat that has
// been emptied.
std::string TableSeats::nickAt(const Position& position) const {
    return CollectionUtils::valueOr(playerByPosition_, position);
}

std::string TableSeats::latestNickAt(const Position& position) const {
    return CollectionUtils::valueOr(latestNick_, position);
}

TableSeats::Position TableSeats::positionOf(const std::string& nick) const {
    return CollectionUtils::valueOr(players_, nick);
}

// Looks at everybody who has sat here, so a person who has left still makes this false. Whoever
// was last recorded in the user's own seat is passed over, and an empty table gives true.
bool TableSeats::onlyBotsOpposite() const {
    return std::ranges::all_of(
        players_, [this](const auto& player) { return player.second == table_.myPlayerPos || isBot(player.first); });
}

} // namespace kelmora
