/*
 * Shows a player's figures for a chosen game and period. `open` builds the list with one panel and
 * fills it with blanks, then `request` asks the server, as it does again after each pick made
 * through `offer`. The reply passes through `onGetPerformance` to the panel, whose visibility
 * afterwards tells whether there were figures to show. `populate` is static, so a panel outside
 * this page can be filled the same way.
 */
#include "mobile/graphics/account/PerformancePage.h"

#include "mobile/game/GameType.h"
#include "mobile/graphics/account/PanelParts.h"
#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/display/ScrollPane.h"

namespace kelmora {
namespace {

// The order is that of the values in the server's reply, and the length checks rest on it:
// `TrophyCount` is 8, so a usable reply has at least nine values, and `Level` is 9, so the level
// block takes a tenth. A new field in between would shift both.
enum Field : std::size_t {
    Wins,
    Losses,
    Draws,
    Matches,
    Abandoned,
    Points,
    Position,
    Rate,
    TrophyCount,
    Level,
    LevelProgress,
    RankName,
    AchievementCount,
    RankPicture
};

constexpr double PANEL_WIDTH = 608;
constexpr std::size_t LINES = 5;

/// The panel with and without the level block.
struct Form {
    double height;
    double figuresY;
};
constexpr Form SHORT_FORM{240, 70};
constexpr Form LONG_FORM{511, 300};

void showLines(Clip& column, const std::array<std::string, LINES>& lines) {
    for (std::size_t index = 0; index < LINES; ++index)
        column.text("line" + std::to_string(index)).setText(lines[index]);
}

void showLevel(Clip& panel, const Value::List& data) {
    const bool hasLevel = data.size() > Level;
    const Form form = hasLevel ? LONG_FORM : SHORT_FORM;
    panel.child("bg").resize(PANEL_WIDTH, form.height);
    for (const char* name : {"leftPanel", "rightPanel", "leftData", "rightData"})
        panel.child(name).setY(form.figuresY);
    for (const char* name : {"rankLevel", "progress", "rankName", "standIn", "rightPanel.achievLabel"})
        panel.child<DisplayObject>(name).setVisible(hasLevel);
    panel.text("rankLevel").setText(tr("levelOnGame") + " " + cellText(data, Level));
    panel.text("rankName").setText(cellText(data, RankName));
    showProgress(panel.child("progress"), data.size() > LevelProgress ? data[LevelProgress].toDouble() : 0);
    showRemotePicture(panel, cellText(data, RankPicture));
}

} // namespace

void PerformancePage::open() {
    const std::string current = QXStringUtils::toLowerCase(GameType::getCurrentGame());
    // Without a current game the first unlocked one is taken, which needs the list to have at
    // least one.
    game_ = current.empty() ? unlockedGames().front() : current;
    child("top.gameType").onTap(own([this] { offer(unlockedGames(), game_); }));
    child("top.rankingType").onTap(own([this] { offer({"daily", "weekly", "monthly", "level"}, period_); }));

    ScrollPane& list = newList();
    Clip& panel = list.content().add<Clip>("StatsBottom");
    panel.setName("bottom");
    panel.child("performancePlus").hide();
    // Nine empty values are just enough for `populate` to show the panel and one too few for the
    // level block, so the short form appears blank until the reply comes.
    ProfileHeader::populatePerformancePanel(Value::List(Level), panel, tr(game_));
    request();
}

// `choice` is `game_` or `period_` itself, kept by reference until the pick, so it must be a
// member of the page. The keys are copied, because the caller's list is a temporary; the picked
// index counts in them as in the labels.
void PerformancePage::offer(const std::vector<std::string>& keys, std::string& choice) {
    std::vector<std::string> labels;
    for (const std::string& key : keys)
        labels.push_back(tr(key));
    header.pickFrom(labels, own([this, keys, &choice](std::size_t index) {
                        choice = keys.at(index);
                        request();
                    }));
}

void PerformancePage::request() {
    text("top.gameType.text").setText(tr(game_));
    text("top.rankingType.text").setText(tr(period_));
    // The figures of an earlier choice must not appear under the new heading.
    request_.cancelCallbacks();
    askServer("getPlayerPerformance", {game_, period_}, request_.own(this, &PerformancePage::onGetPerformance),
              request_.own([this] { child<ScrollPane>("list").content().child("bottom").hide(); }));
}

void PerformancePage::onGetPerformance(const Value& data) {
    auto& list = child<ScrollPane>("list");
    Clip& panel = list.content().child("bottom");
    ProfileHeader::populatePerformancePanel(data, panel, tr(game_));
    list.scrollTo(0);
    child("empty").setVisible(!panel.visible());
}

void PerformancePage::populate(const Value& data, Clip& panel, const std::string& heading, bool bingo) {
    panel.text("gameName").setText(heading);
    panel.setVisible(data.isList() && data.size() > TrophyCount);
    if (!panel.visible())
        return;
    const auto cell = [&data](Field field) { return cellText(data.asList(), field); };
    showLevel(panel, data.asList());

    panel.text("leftPanel.victory").setText(tr(bingo ? "statBingos" : "statWins"));
    panel.text("leftPanel.defeat").setText(tr(bingo ? "barMatches" : "statLosses"));
    for (const char* name : {"leftPanel.draw", "leftPanel.rounds", "leftPanel.left"})
        panel.text(name).setVisible(!bingo);
    // The three lines that bingo does not name are empty strings, which clears what another game
    // left there.
    if (bingo)
        showLines(panel.child("leftData"), {cell(Wins), cell(Matches)});
    else
        showLines(panel.child("leftData"), {cell(Wins), cell(Losses), cell(Draws), cell(Matches), cell(Abandoned)});
    // "3" becomes "3º"; a missing position stays empty instead of showing a lone sign.
    const std::string position = cell(Position).empty() ? "" : cell(Position) + "º";
    showLines(panel.child("rightData"),
              {cell(Points), position, cell(Rate), cell(AchievementCount), cell(TrophyCount)});
}

} // namespace kelmora
