#include "mobile/graphics/account/AchievementsPage.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/graphics/account/PanelParts.h"
#include "mobile/graphics/screen/Feedback.h"
#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/display/ScrollPane.h"

namespace kelmora {
namespace {

/// Stands for the achievements of the whole portal.
constexpr const char* NO_GAME = "APP";
constexpr double BOX_STEP = 150;
constexpr double RANKING_STEP = 30;
constexpr double CAPTIONS_HEIGHT = 36;

enum AchievementField { Title, PicturePath, Description, Points, Progress, Reached, Needed, AchievementLength };
enum RankingField { Position, Nick, Score, Total, RankingLength };

QXMESharedController& server() {
    return QXMESharedController::getInstance();
}
std::string nameOf(const std::string& game) {
    return game == NO_GAME ? configValue("brand") : tr(game);
}

} // namespace

void AchievementsPage::open() {
    child("top.listAchievs").onTap(own(&AchievementsPage::openAchievementList));
    child("top.ranking").onTap(own(&AchievementsPage::openAchievementRanking));
    HeaderMemory& memory = header.memory();
    if (!memory.gamesWithAchievements)
        server().get("MobileLoginHandler.getGamesWithAchievements", header.own([&memory](const Value& games) {
            if (games.isList())
                memory.gamesWithAchievements = games.to<std::vector<std::string>>();
        }));
    server().get("MobileLoginHandler.getMyAchievementRanking", own(&AchievementsPage::showOwnRanking));
    openAchievementList();
}

void AchievementsPage::showOwnRanking(const Value& line) {
    if (!line.isList())
        return;
    text("top.pos").setText(cellText(line.asList(), 0));
    text("top.total").setText(cellText(line.asList(), 1));
    text("top.score").setText(cellText(line.asList(), 2));
}

// The list

void AchievementsPage::openAchievementList() {
    child("top").gotoAndStop(1);
    obtained_ = true;
    selectedGame_ = NO_GAME;
    wireDropDown("top.combobox", {"obtained", "notObtained"}, own([this](std::size_t index) {
                     obtained_ = index == 0;
                     requestList();
                 }));
    child("top.gameList").onTap(own(&AchievementsPage::offerGames));
    Feedback::addFeedback(child("top.gameList"));
    requestList();
}

void AchievementsPage::offerGames() {
    const auto unlocked = unlockedGames();
    std::vector<std::string> games{NO_GAME};
    for (const std::string& game : header.memory().gamesWithAchievements.value_or(std::vector<std::string>()))
        if (std::ranges::count(unlocked, game) > 0)
            games.push_back(game);
    std::vector<std::string> names;
    std::ranges::transform(games, std::back_inserter(names), nameOf);
    header.pickFrom(names, own([this, games](std::size_t index) {
                        selectedGame_ = games.at(index);
                        requestList();
                    }));
}

void AchievementsPage::requestList() {
    text("top.gameList.a.text").setText(nameOf(selectedGame_));
    newList();
    child("captions").hide();
    child("empty").hide();
    content_.cancelCallbacks();
    askServer("getMyAchievements", {obtained_ ? "have" : "notHave", selectedGame_},
              content_.own(this, &AchievementsPage::showList));
}

void AchievementsPage::showList(const Value& rows) {
    ScrollPane& list = newList();
    populate(rows, list.content(), false, 0, 0);
    list.update();
    child("empty").setVisible(list.content().numChildren() == 0);
}

void AchievementsPage::populate(const Value& data, Clip& container, bool showBg, unsigned max, double top) {
    auto rows = completeRows(data, AchievementLength);
    if (max > 0 && rows.size() > max)
        rows.resize(max);
    for (const auto& row : rows) {
        Clip& box = container.add<Clip>("AchievementBox");
        box.gotoAndStop(showBg ? 1 : 2);
        box.setY(std::exchange(top, top + BOX_STEP));
        box.text("title").setText(cellText(row, Title));
        box.text("desc").setText(cellText(row, Description));
        const double progress = row[Progress].toDouble();
        box.child("progressBar").setVisible(progress != 1);
        showProgress(box.child("progressBar"), progress);
        box.text("progress")
            .setText(progress == 1 ? cellText(row, Points) + " " + tr("points")
                                   : cellText(row, Reached) + "/" + cellText(row, Needed));
        showRemotePicture(box, configValue("imgs_url") + cellText(row, PicturePath));
    }
}

// The ranking

void AchievementsPage::openAchievementRanking() {
    child("top").gotoAndStop(2);
    wireDropDown("top.combobox2", {"top100General", "friends"}, own(&AchievementsPage::requestRanking));
    requestRanking(0);
}

void AchievementsPage::requestRanking(std::size_t scope) {
    content_.cancelCallbacks();
    askServer("getAchievementRanking", {scope == 0 ? "top 100" : "friends"},
              content_.own(this, &AchievementsPage::showRanking), content_.own([this] { newList(); }));
}

void AchievementsPage::showRanking(const Value& rows) {
    ScrollPane& list = newList(CAPTIONS_HEIGHT);
    list.moveBy(0, CAPTIONS_HEIGHT);
    for (const auto& row : completeRows(rows, RankingLength)) {
        const int place = list.content().numChildren();
        Clip& line = list.content().add<Clip>("AchievementRankingRow");
        line.gotoAndStop(2 - place % 2);
        line.setY(place * RANKING_STEP);
        line.text("position").setText(cellText(row, Position) + "º");
        line.text("nick").setText(cellText(row, Nick));
        line.text("total").setText(cellText(row, Total));
        line.text("score").setText(cellText(row, Score));
    }
    list.update();
    child("captions").show();
    child("empty").setVisible(list.content().numChildren() == 0);
}

} // namespace kelmora
