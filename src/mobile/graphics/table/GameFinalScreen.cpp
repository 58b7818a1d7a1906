/*
 * Shows how a match ended and leads from the result to the table's next step. setUp labels the
 * frames, fills the slots and starts the countdown; setRankingData may follow later and stores
 * myEntry_ and pointChange_, from which hasCredits decides whether nextScreen turns to the credits
 * page or leaves. Both pages live in the same clips, as different frames, so currentLabel tells
 * late callbacks which page they meet. A set parent() means the screen is still open, and leave
 * and nextScreen do nothing without it.
 */
#include "mobile/graphics/table/GameFinalScreen.h"

#include "mobile/extension/ExtensionManager.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/component/Avatar.h"
#include "mobile/graphics/screen/AppState.h"
#include "mobile/graphics/table/GameScreen.h"
#include "mobile/graphics/table/PracticeProgress.h"
#include "mobile/graphics/web/FacebookUtil.h"
#include "mobile/sound/SoundMananger.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/display/Image.h"
#include "platform/display/Stage.h"

namespace kelmora {

namespace {

constexpr const char* CREDITS_PAGE = "rake_bar";
constexpr int PAGE_SECONDS = 12;
constexpr Seconds POINTS_DELAY = 0.3s;
/// The fanfare is over by then.
constexpr Seconds MUSIC_DELAY = 2s;
constexpr Seconds BAR_TIME = 1.5s;
constexpr double SLOT_WIDTH = 179;
/// A player's picture and nick, without and with the lines of the ranking.
constexpr double SLOT_HEIGHT = 162;
constexpr double RANKED_SLOT_HEIGHT = 220;
constexpr double LONE_PLAYER_SCALE = 1.3;
constexpr Point CROWN_OFFSET{65.5, -30};
constexpr int SHARE_QUALITY = 90;

// A missing entry counts as no coins and hides the rank, so the same call also clears a place that
// has no ranking yet.
void showRanking(Clip& place, const std::optional<RankingEntry>& entry, bool winner) {
    const int coins = entry ? entry->coins : 0;
    place.text("player_pos").setText(entry ? entry->positionText() : "");
    place.child("player_rank").gotoAndStop(winner ? 1 : 2);
    place.child("player_rank").setVisible(entry && entry->points != 0);
    place.child("coin").setVisible(coins != 0);
    place.text("player_coins").setText(coins != 0 ? signedText(coins) : "");
}

/// Spreads the players that are present over their patch of felt.
void spread(Clip& page, const char* patchName, std::vector<int> slots, bool ranked) {
    const auto place = [&page](int slot) -> Clip& { return page.child("player_" + std::to_string(slot)); };
    // Reads the visibility that fillPlayer sets, so the slots have to be filled before they are
    // spread.
    std::erase_if(slots, [&](int slot) { return !place(slot).visible(); });
    const bool lone = slots.size() == 1;
    Clip& patch = page.child(patchName);
    // A patch of one frame has no labels to choose from. The choice comes before the room is
    // measured, because the room is looked up in the frame then showing.
    if (patch.totalFrames() > 1)
        patch.gotoAndStop(slots.empty() ? "left" : lone ? "lone" : "pair");

    const Rect room = patch.child("room").bounds();
    // Each player gets an equal share and stands in its middle: in a room 400 wide two get 200
    // each and start 10.5 and 210.5 from its left edge. A lone unranked player, 232.7 wide at
    // scale 1.3, starts at 83.65. Counting at least one slot keeps an empty patch from dividing by
    // zero.
    const double share = room.width / static_cast<double>(std::max<std::size_t>(slots.size(), 1));
    const double scale = lone && !ranked ? LONE_PLAYER_SCALE : 1;
    Point corner{room.x + (share - SLOT_WIDTH * scale) / 2,
                 room.center().y - (ranked ? RANKED_SLOT_HEIGHT : SLOT_HEIGHT) * scale / 2};
    for (const int slot : slots) {
        place(slot).setScale(scale);
        place(slot).setPosition(corner);
        if (Clip* crown = page.find("player_winner_" + std::to_string(slot)))
            crown->setPosition(corner + CROWN_OFFSET);
        corner.x += share;
    }
}

/// At once or, to a player whose login is remembered, after the reconnection.
bool isPrizePaid() {
    const auto remembered = [](const char* key) {
        return !Register::getInstance().getValue(key).to<std::string>().empty();
    };
    // The keychain may have outlived the settings.
    return !QXMEUser::isNotLogged() || (AppState::offlineMode && remembered("lastLogin") && remembered("lastPassword"));
}

void arrangePlayers(Clip& page, bool single, bool ranked) {
    if (single)
        return spread(page, "everybody", {0, 1, 2, 3}, ranked);
    spread(page, "ours", {0, 1}, ranked);
    spread(page, "theirs", {2, 3}, ranked);
}

} // namespace

GameFinalScreen::GameFinalScreen(GameScreen& table, MatchResult result)
    : Clip("GameFinalScreen"), table_(table), result_(std::move(result)) {}

void GameFinalScreen::setUp() {
    setName("finalScreen");
    // The frames come first, as the slots and the footer are looked up in the panel's current
    // frame.
    initFrame();
    fillSlots();
    startPage();
    const bool won = result_.outcome(table_.gameType) == Outcome::Won;
    panel().child("footer.fbBtn").setVisible(won);
    panel().child("footer.fbBtn").onTap(own(&GameFinalScreen::facebookShare));

    SoundMananger::playSound(won ? "GameWonSound" : "GameLostSound");
    // The screen may have been left within the two seconds, and its music must not start over the
    // table.
    after(MUSIC_DELAY, own([this] {
              if (parent())
                  SoundMananger::playLoop("EndGameMusic");
          }));
    table_.exiting.connect(own(&GameFinalScreen::leave));
}

Clip& GameFinalScreen::slot(std::size_t index) const {
    return panel().child("player_" + std::to_string(index));
}

void GameFinalScreen::initFrame() {
    const Outcome outcome = result_.outcome(table_.gameType);
    // A tie has no frames of its own: it takes the loss frames, so tied couples get loss_couples,
    // and differs by its title.
    const std::string label =
        std::string(outcome == Outcome::Won ? "win" : "loss") + (result_.single() ? "_singles" : "_couples");
    gotoAndStop(label);
    Clip& page = panel();
    page.gotoAndStop(label);
    if (outcome != Outcome::Won) {
        const bool decorated = outcome == Outcome::Lost && result_.winnerUsername.empty();
        page.child("trophy").setVisible(decorated);
        page.child("light").hide();
        TextField& title = page.text("you_lose");
        title.setText(tr(outcome == Outcome::Tied ? "finalTie" : "finalLost"));
        if (!decorated)
            title.moveBy(0, -16);
    }
    if (table_.isGameEndedByTime())
        page.text("endtime_txt").setText(tr("matchTimeout"));
    if (Clip* score = page.find("score")) {
        score->text("placar_txt").setText(tr("finalScore"));
        TextField& ours = score->text("t1_points");
        TextField& theirs = score->text("t2_points");
        ours.setText(result_.team1points);
        theirs.setText(result_.team2points);
        // A long score shrinks, and the shorter one beside it must not look like the higher.
        const double size = ours.style().size * std::min(ours.shrinkFactor(), theirs.shrinkFactor());
        ours.setFontSize(size);
        theirs.setFontSize(size);
    }
}

void GameFinalScreen::hideScore() {
    if (Clip* score = panel().find("score"))
        score->hide();
}

void GameFinalScreen::fillSlots() {
    for (std::size_t i = 0; i < FINAL_SLOT_SEATS.size(); ++i) {
        fillPlayer(slot(i), result_.nickInSlot(i), std::nullopt, true);
        if (result_.single())
            panel()
                .child("player_winner_" + std::to_string(i))
                .setVisible(slot(i).visible() && result_.leads(FINAL_SLOT_SEATS[i], table_.gameType));
    }
    arrangePlayers(panel(), result_.single(), false);
    placeBalloons();
    if (result_.single())
        after(POINTS_DELAY, own(&GameFinalScreen::showSeatPoints));
}

void GameFinalScreen::placeBalloons() {
    for (std::size_t i = 0; i < FINAL_SLOT_SEATS.size(); ++i) {
        // A slot is not a seat: a lone opponent sits north and stands in the last slot.
        const std::string nick = result_.nickInSlot(i);
        if (nick.empty())
            continue;
        Clip& balloon = child("balloon_" + std::to_string(i));
        // The lone opponent's balloon_3 becomes msg_north. From then on the clip no longer goes by
        // its old name, so this can run just once.
        balloon.setName("msg_" + QXStringUtils::toLowerCase(table_.getPosition(nick)));
        // Needs the slots already spread. With the avatar's centre at 300 and the tip at 40, the
        // balloon goes to 260, which lines its tip up with the picture.
        balloon.setX(slot(i).child("avatar").boundsIn(*this).center().x - balloon.child("tip").x());
    }
}

void GameFinalScreen::fillPlayer(Clip& place, const std::string& nick, const std::optional<RankingEntry>& entry,
                                 bool winner) {
    place.setVisible(!nick.empty());
    place.text("nick").setText(nick);
    showRanking(place, entry, winner);
    if (nick.empty())
        return;
    auto& avatar = place.child<Avatar>("avatar");
    // The seat's picture is reused if it still belongs to this nick; a seat taken over by somebody
    // else would give the wrong face.
    if (const Avatar* seated = table_.getAvatar(nick); seated && seated->playerName == nick)
        avatar.showSameAs(*seated);
    else
        avatar.loadAvatar(nick);
}

void GameFinalScreen::showSeatPoints() {
    if (currentLabel() == CREDITS_PAGE)
        return;
    for (std::size_t i = 0; i < FINAL_SLOT_SEATS.size(); ++i)
        if (const auto points = result_.playersPoints.find(FINAL_SLOT_SEATS[i]);
            points != result_.playersPoints.end()) {
            slot(i).text("points.points").setText(points->second);
            slot(i).child("points").show();
        }
}

void GameFinalScreen::setRankingData(const Value& ranking, const std::string& myData) {
    if (!ranking.isMap() || currentLabel() == CREDITS_PAGE)
        return;
    // Spread once more, since the ranked slots are taller and a lone player goes back to scale 1.
    arrangePlayers(panel(), result_.single(), true);
    const bool won = result_.isWinner(table_.gameType);
    for (std::size_t i = 0; i < FINAL_SLOT_SEATS.size(); ++i) {
        const auto entry = RankingEntry::parse(ranking.get(result_.nickInSlot(i)).to<std::string>());
        // In couples slots 0 and 1 share the user's result and 2 and 3 get the opposite: after a
        // loss, slot 3 compares false with false and wins.
        const bool winner = result_.single() ? result_.leads(FINAL_SLOT_SEATS[i], table_.gameType) : won == (i < 2);
        showRanking(slot(i), entry, winner);
        if (i == 0)
            myEntry_ = entry;
    }
    pointChange_ = myEntry_ ? ownPointChange(myData) : 0;
}

// Runs once for each page, on the footer of the frame then showing. Tap and countdown both end in
// nextScreen.
void GameFinalScreen::startPage() {
    Clip& footer = panel().child("footer");
    footer.addChild(table_.getGameLogo()).fitInto(footer.child("logo").bounds());
    footer.child("nextBtn").onTap(own([this] {
        SoundMananger::playSound("ClickSound");
        nextScreen();
    }));
    countdown_.start(footer.text("secondsLeft"), "thisWindowWillClose", PAGE_SECONDS,
                     own(&GameFinalScreen::nextScreen));
}

// TREINO takes its prize from PracticeProgress, so a paid win is enough there. Elsewhere the
// numbers come from setRankingData, and until it has been called they are zero or missing and the
// page is skipped.
bool GameFinalScreen::hasCredits() const {
    if (table_.roomType == "TREINO")
        return result_.outcome(table_.gameType) == Outcome::Won && isPrizePaid();
    return table_.roomType != "GALERA" && (pointChange_ != 0 || (myEntry_ && myEntry_->coins != 0));
}

void GameFinalScreen::nextScreen() {
    if (!parent())
        return;
    if (currentLabel() != CREDITS_PAGE && hasCredits())
        return showRake();
    // Taken before leave, after which this screen, and with it the member table_, may be gone.
    const auto table = ref(table_);
    leave();
    table->onGameEnded();
}

void GameFinalScreen::leave() {
    // A second call, such as from the table's exit, must not stop a loop that something else has
    // started since.
    if (!parent())
        return;
    countdown_.stop();
    SoundMananger::stopLoop();
    removeFromParent();
}

void GameFinalScreen::showRake() {
    const std::string& room = table_.roomType;
    const bool winner = result_.isWinner(table_.gameType);
    const int coins = room == "TREINO" ? PracticeProgress::prizeOf(PracticeProgress::currentDificulty())
                      : myEntry_       ? myEntry_->coins
                                       : 0;
    // A tie may cost the house's share.
    const bool won = winner && (coins >= 0 || result_.outcome(table_.gameType) == Outcome::Won);
    // Both frames change before fillPlayer and startPage, which look up the slot and the footer in
    // the new page.
    gotoAndStop(CREDITS_PAGE);
    panel().gotoAndStop(won ? "win" : "lose");
    fillPlayer(slot(0), result_.nickInSlot(0), myEntry_ && myEntry_->coins != 0 ? myEntry_ : std::nullopt, winner);
    startPage();

    Clip& credits = panel().child("credits_panel");
    // A win at -5 coins can keep the win page but gets no bar, since the bar counts upwards from
    // 0.
    const bool withBar = won && coins >= 0 && room != "RANKEADA" && room != "TORNEIO";
    credits.gotoAndStop(withBar ? "gain_coins" : "no_coins");
    credits.text("congrats_text").setText(creditsMessage(won, coins, pointChange_));
    if (withBar)
        makeBarAnimation(credits, coins);
}

// The _end clips mark where the coin and the amount come to rest, and the counter runs from 0 to
// coins in the same 1.5 seconds, cut to whole numbers. The stars start 0.1 seconds before that, at
// 1.4.
void GameFinalScreen::makeBarAnimation(Clip& credits, int coins) {
    Clip& bar = credits.child("green_bar");
    Clip& stars = credits.child("stars_end");
    TextField& counter = credits.text("coins_text_init.coins_text");
    bar.setScaleX(0);
    counter.setText(0);
    tween(bar, BAR_TIME).scaleX(1);
    tween(credits.child("coin_init"), BAR_TIME).x(credits.child("coin_end").x());
    tween(credits.child("coins_text_init"), BAR_TIME)
        .x(credits.child("coins_text_end").x())
        .value(0, coins, counter.own([&counter](double count) { counter.setText(static_cast<int>(count)); }));
    after(BAR_TIME - 0.1s, stars.own([&stars] { stars.gotoAndPlay(2); }));
}

void GameFinalScreen::facebookShare() {
    // Hidden before the screenshot, as the spinner is shown after it, to keep both out of the
    // picture. It also stops a second share.
    panel().child("footer.fbBtn").hide();
    ExtensionManager::getAnalytics().trackEvent("UI Events", "click", "Compartilhar Vitória - Final do Jogo");
    const Bytes picture = Layout::stage().screenshot().encodeJpeg(SHARE_QUALITY);
    // The answer may come after the table has closed, and the spinner must go all the same.
    const auto onAnswer = [](const SocialOutcome& outcome) {
        Dialogs::removeSimpleLoading();
        if (!outcome.success)
            return;
        ExtensionManager::getAnalytics().trackSocialEvent("facebook", "victory shared");
        Dialogs::showOverlay(tr("victory_shared"));
    };
    Dialogs::showSimpleLoading();
    // A false return is taken to mean that no answer will come, so the spinner is removed here.
    if (!FacebookUtil::postImg("", picture, appOwner().own(onAnswer)))
        Dialogs::removeSimpleLoading();
}

} // namespace kelmora
