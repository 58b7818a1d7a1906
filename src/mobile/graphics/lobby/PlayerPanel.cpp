/*
 * Shows a player's figures, achievements, the last winners and the ranking as blocks in one
 * column. setUp() creates the blocks hidden; load() then asks the server once, and each answer
 * fills its own block, in whatever order the answers come. After a block is shown, hidden or
 * replaced, stackBlocks() must run to place the column anew. A player who is not logged in gets
 * the winners alone.
 */
#include "mobile/graphics/lobby/PlayerPanel.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/game/GameType.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/account/ProfileHeader.h"
#include "mobile/graphics/component/AsyncImage.h"
#include "mobile/graphics/lobby/LobbyLook.h"
#include "mobile/graphics/lobby/RoomList.h"
#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/net/Url.h"

namespace kelmora {
namespace {

// Three names for one period: the tab's clip, the key of its translation and the word sent to the
// server. They differ, as in "day", "daily" and "day", so one cannot stand in for another.
struct Period {
    const char* tab;
    const char* label;
    const char* key;
};

constexpr Period PERIODS[] = {{"day", "daily", "day"},
                              {"week", "weekly", "week"},
                              {"month", "monthly", "month"},
                              {"year", "yearly", "year"},
                              {"level", "level", "allways"}};

constexpr Seconds FIGURES_CACHE_TIME = 3min;
constexpr Seconds WINNERS_CACHE_TIME = 60min;
constexpr int RANKING_LENGTH = 20;
constexpr std::size_t WINNER_SLOTS = 4;
constexpr unsigned MOST_ACHIEVEMENTS = 5;
/// A shorter block has too few achievements to be worth its room.
constexpr double SHORTEST_ACHIEVEMENTS = 670;

constexpr double BLOCK_WIDTH = 608;
constexpr double GAP = 12;
constexpr double OWN_ROW_Y = 49;
constexpr double FIRST_ROW_Y = 100;
constexpr double ROW_PITCH = 30;

QXMESharedController& server() {
    return QXMESharedController::getInstance();
}

// The height goes to the fields, not to the row, which stays at 0. A nick of 240 starts at -113
// and may reach 127, into the points field that begins at 80; the points are aligned to the far
// end, at 280.
void addRankingRow(Clip& rows, const RankingLine& line, double y, bool own) {
    const auto row = make<lobbyLook::NameClip>();
    const auto addField = [&](const std::string& text, double x, double width, const TextStyle& style) {
        auto& field = row->add<TextField>(Size{width, 40}, style, text);
        field.setPosition(x, y);
        field.setTouchEnabled(false);
    };
    addField(line.position, -266, 150, {.size = 22});
    addField(line.nick, -113, own ? 200 : 240, {.size = 22, .weight = own ? TextStyle::BOLD : TextStyle::REGULAR});
    addField(line.points, 80, 200, {.size = 22, .align = Align::End});
    rows.addChild(row);
}

} // namespace

void PlayerPanel::setUp() {
    Clip& stats = addBlock(makeClip("StatsBottom"), "stats");
    stats.gotoAndStop(2);
    stats.child("performancePlus").onTap(own([this] { morePerformance.emit(); }));
    addBlock(makeClip("AchievementsBlock"), "achievs");
    addBlock(makeClip("AchievementsBar"), "achievBar").onTap(own([this] { moreAchievements.emit(); }));
    addBlock(make<lobbyLook::NameClip>("LastWinners"), "winners").text("last").setText(tr("lastWinners"));

    Clip& ranking = addBlock(makeClip("RankingPanel"), "rankingPanel");
    ranking.child("friendsCheckbox").onTap(own(&PlayerPanel::onToggleFriends));
    for (std::size_t index = 0; index < std::size(PERIODS); ++index) {
        Clip& tab = ranking.child("ranking").child(PERIODS[index].tab);
        tab.text("text").setText(tr(PERIODS[index].label));
        tab.onTap(own([this, index] { onRankingSelected(index); }));
    }
    // Starts on the last period, whose key is "allways"; highlightPeriod() must follow to mark its
    // tab.
    period_ = std::size(PERIODS) - 1;
    highlightPeriod();
    stackBlocks();
}

Clip& PlayerPanel::addBlock(const std::shared_ptr<Clip>& drawing, const std::string& name) {
    Clip& block = addChild(drawing);
    block.setName(name);
    block.hide();
    return block;
}

void PlayerPanel::stackBlocks() {
    double y = 0;
    // Blocks are placed by name in this order, whatever their order as children. All five must
    // exist, even when hidden.
    for (const char* name : {"stats", "achievs", "achievBar", "winners", "rankingPanel"}) {
        Clip& block = child(name);
        // A hidden block still counts for the height of the list, unless it is flat.
        block.setScaleY(block.visible() ? 1 : 0);
        if (!block.visible())
            continue;
        // Where a block has a ground, that alone sets its height, so contents that stick out do
        // not push the next block down.
        const Clip* ground = block.find("bg");
        const Rect extent = ground ? ground->bounds() : block.localBounds();
        // Subtracting the top edge lines up the ground itself. With y at 0, an extent from -10 and
        // 200 high puts the block at 10, and the next ground begins at 212.
        block.setY(y - extent.y);
        y += extent.height + GAP;
    }
}

void PlayerPanel::load() {
    // The flag is set before any answer arrives, so repeated calls send nothing more, even after a
    // failure.
    if (std::exchange(playerDataLoaded_, true))
        return;
    if (!QXMEUser::isNotLogged())
        loadOwnFigures(GameType::hasAchievements(gameType_));
    server().get("MobileLoginHandler.getLastWinners", own(&PlayerPanel::getLastWinners), WINNERS_CACHE_TIME,
                 {gameType_});
}

void PlayerPanel::loadOwnFigures(bool withAchievements) {
    // The ranking block appears at once and its rows follow; the other blocks wait for their data.
    child("rankingPanel").show();
    stackBlocks();
    const char* period = PERIODS[period_].key;
    // Performance is asked for with a fixed "level", independent of the period chosen for the
    // ranking.
    server().get("MobileLoginHandler.getPlayerPerformance", own(&PlayerPanel::onGetPerformance), FIGURES_CACHE_TIME,
                 {gameType_, "level"});
    if (withAchievements) {
        server().get("MobileLoginHandler.getMyAchievements", own(&PlayerPanel::getMyAchievements), FIGURES_CACHE_TIME,
                     {"notHave", gameType_});
    }
    server().get("MobileLoginHandler.requestMyRanking", own(&PlayerPanel::setMyRanking), FIGURES_CACHE_TIME,
                 {gameType_, period});
    server().get("MobileLoginHandler.requestRankingData", own(&PlayerPanel::setRanking), FIGURES_CACHE_TIME,
                 {gameType_, RANKING_LENGTH, period, false});
}

void PlayerPanel::onGetPerformance(const Value& data) {
    // stackBlocks() flattened the block while it was hidden; it gets its full height back before
    // it is filled.
    child("stats").setScaleY(1);
    ProfileHeader::populatePerformancePanel(data, child("stats"), QXStringUtils::toUpperCase(tr("performance")));
    stackBlocks();
}

void PlayerPanel::getMyAchievements(const Value& rows) {
    // A fresh block replaces the old one, so that achievements from an earlier answer do not
    // remain. It also has its full scale, which the height check below relies on.
    removeChild(child("achievs"));
    Clip& block = addBlock(makeClip("AchievementsBlock"), "achievs");
    block.setTouchable(false);
    ProfileHeader::populateAchievementPanel(rows, block, true, MOST_ACHIEVEMENTS);
    block.setVisible(block.height() >= SHORTEST_ACHIEVEMENTS);
    // The bar that leads to more achievements appears and disappears with the block.
    child("achievBar").setVisible(block.visible());
    stackBlocks();
}

void PlayerPanel::getLastWinners(const Value& winners) {
    if (!winners.isList())
        return;
    Clip& block = child("winners");
    block.show();
    stackBlocks();
    // The list may be longer or shorter than the four slots. An incomplete entry is skipped
    // without moving the next one up, so slot and entry keep the same index.
    for (std::size_t index = 0; index < std::min(winners.size(), WINNER_SLOTS); ++index) {
        const auto pair = winners.at(index).to<std::vector<std::string>>();
        if (pair.size() < 2)
            continue;
        Clip& slot = block.child("player_" + std::to_string(index));
        slot.show();
        slot.text("nick").setText(pair[0]);
        QXMEUser::getUserAvatar(pair[0], slot.child("avatar"));
        // The second value becomes a picture only if it is a web address.
        if (url::isWeb(pair[1])) {
            auto& picture = slot.child("trophy").add<AsyncImage>(pair[1]);
            picture.setH(48);
            picture.setPosition(5, 10);
        }
    }
}

// Takes away the rows of the previous answer and adds an empty clip under the same name, by which
// the next call finds it.
Clip& PlayerPanel::replaceRows(const std::string& name) {
    Clip& ranking = child("rankingPanel.ranking");
    if (Clip* old = ranking.find(name))
        old->removeFromParent();
    Clip& rows = ranking.add<Clip>();
    rows.setName(name);
    return rows;
}

void PlayerPanel::setRanking(const Value& lines) {
    // Without data the rows on show stay.
    if (lines.isNull())
        return;
    Clip& rows = replaceRows("rankingDataPanel");
    double y = FIRST_ROW_Y;
    for (const RankingLine& line : RankingLine::parseAll(lines.to<std::vector<std::string>>())) {
        addRankingRow(rows, line, y, false);
        y += ROW_PITCH;
    }
    // The ground grows with the list: 20 rows bring y to 100 + 20 * 30 = 700, and 24 is left
    // below. No restacking is needed, since this is the last block in the column.
    child("rankingPanel.bg").resize(BLOCK_WIDTH, rows.parent()->y() + y + 24);
}

void PlayerPanel::setMyRanking(const Value& line) {
    // The line is parsed before the old row is removed, so an unreadable answer leaves that row in
    // place.
    if (const auto mine = RankingLine::parse(line.to<std::string>()))
        addRankingRow(replaceRows("myRankingPanel"), *mine, OWN_ROW_Y, true);
}

void PlayerPanel::highlightPeriod() {
    for (std::size_t index = 0; index < std::size(PERIODS); ++index)
        child("rankingPanel.ranking").child(PERIODS[index].tab).child("bg").setVisible(index == period_);
}

// The friends filter stays as it was for the list; the player's own line is asked for by period
// alone.
void PlayerPanel::onRankingSelected(std::size_t period) {
    requestRankingList(period, friendsSelected_);
    server().propagateMethodCallback("MobileLoginHandler.requestMyRanking", own(&PlayerPanel::setMyRanking), gameType_,
                                     PERIODS[period].key);
}

void PlayerPanel::onToggleFriends() {
    requestRankingList(period_, !friendsSelected_);
}

void PlayerPanel::requestRankingList(std::size_t period, bool friends) {
    // Sets the period and the filter together with their marks, so that state and drawing cannot
    // part.
    const auto choose = [this](std::size_t chosenPeriod, bool onlyFriends) {
        period_ = chosenPeriod;
        friendsSelected_ = onlyFriends;
        highlightPeriod();
        child("rankingPanel.friendsCheckbox").gotoAndStop(onlyFriends ? "on" : "off");
    };
    // Must be made before choose() runs, while the members still hold the old values. If the
    // player goes from week to year and the request fails, week is marked again, which fits the
    // list still on show.
    const Callback<> undo = own([choose, before = period_, ticked = friendsSelected_] { choose(before, ticked); });
    // The tab changes at once, without waiting for the answer.
    choose(period, friends);
    askServer("requestRankingData", {gameType_, RANKING_LENGTH, PERIODS[period].key, friends},
              own(&PlayerPanel::setRanking), undo);
}

} // namespace kelmora
