/*
 * Runs each table script through its trials: two games in a row, the second game under the first
 * result, reconnections in several orders, and two raises of the bet. A trial opens a table, lets
 * the script play, and ends in finish, which compares what the table sent with what was awaited.
 * The flag for the second game decides who wins and who sits at the second seat. At the first user
 * turn of each game the visible contents are counted, so that anything left over from the first
 * game shows up as a difference.
 */
#include "TableScript.h"
#include "mobile/graphics/table/GameFinalScreen.h"
#include "mobile/utils/CollectionUtils.h"
#include "mobile/utils/QXStringUtils.h"

#include <gmock/gmock.h>

namespace kelmora::test {
namespace {

constexpr std::array NICKS{"ana", "Beatriz", "caio", "duda", "edu", "fabi", "gil", "helo"};
constexpr const char* LEAVER = NICKS[1];
constexpr const char* NEWCOMER = "Zacarias";
constexpr int ORDERS = 5;
/// A call that is going to be repeated has been by then.
constexpr Seconds AFTERMATH = 15s;
constexpr std::size_t DIALOGUE_SHOWN = 25;

} // namespace

// The trials

std::vector<TableScript::Trial> TableScript::trialsOf(const TableFacts& facts) {
    // Three trials always run and up to four more depend on the facts: Sueca gets all seven, while
    // Sketch, which cannot raise, gets six.
    std::vector<Trial> trials{{"PlaysTwoGamesDrained", &TableScript::playTwoGames, Pace::Drained},
                              {"PlaysTwoGamesBriskly", &TableScript::playTwoGames, Pace::Brisk},
                              {"PlaysTwoGamesInBursts", &TableScript::playTwoGames, Pace::Burst}};
    if (facts.dealsUnderResult)
        trials.push_back({"DealsUnderTheLastResult", &TableScript::playTwoGamesOverlapping, Pace::Burst});
    if (facts.reconnects) {
        trials.push_back({"ReconnectsDrained", &TableScript::reconnectInManyOrders, Pace::Drained});
        trials.push_back({"ReconnectsInBursts", &TableScript::reconnectInManyOrders, Pace::Burst});
    }
    if (facts.raises)
        trials.push_back({"RaisesInTwoTurnsRunning", &TableScript::raiseInTwoTurns, Pace::Burst});
    return trials;
}

void TableScript::playTwoGames() {
    open(facts_.room);
    confirmStart();
    playGame();
    // The result stays open here; the first look of the second game closes it, after that game's
    // opening calls have already reached the table.
    resultIsUp_ = overlapping_;
    if (!overlapping_)
        closeResult();

    changeOpponent();
    if (!overlapping_)
        confirmStart();
    playGame();
    expectNothingOfFirstGame();
    closeResult();
    finish();
}

void TableScript::playTwoGamesOverlapping() {
    overlapping_ = true;
    playTwoGames();
}

void TableScript::reconnectInManyOrders() {
    for (order_ = 0; order_ < ORDERS && !HasFailure(); ++order_) {
        // Each pace has orders of its own.
        random_.seed(static_cast<unsigned>(pace()) * ORDERS + order_);
        open(facts_.room);
        reconnect();
        finish();
    }
}

void TableScript::raiseInTwoTurns() {
    server.reply("canRaiseBet", true);
    open("RANKEADAPRO");
    call("updateBetConfig", 100, 1000);
    for (const std::string& seat : facts_.seats)
        call("setPlayerCash", seat, 800, 4000, 100);
    confirmStart();
    playHand();
    EXPECT_EQ(server.count("endFriendlyPropose"), 2);
    finish();
}

// Their steps

void TableScript::open(const std::string& room) {
    bootOnline();
    // The server's record and the awaited counts must be emptied together, as await uses the count
    // as an index into the record. Doing it before the table is created keeps what the table sends
    // while opening.
    server.forget();
    awaited_.clear();
    dialogue_.clear();
    userTurns_ = 0;
    // A server does not wait for the table to come out from behind its banner.
    createTable(facts_.gameType, room, "P1", facts_.extraArg);
    if (pace() == Pace::Drained)
        look();
    for (const std::string& seat : facts_.seats)
        sitDown(seat);
}

void TableScript::sitDown(const std::string& seat) {
    call("enterPlayer", seat, nickAt(seat), "av01");
}

std::string TableScript::nickAt(const std::string& seat) const {
    const auto index = static_cast<std::size_t>(std::ranges::find(facts_.seats, seat) - facts_.seats.begin());
    return secondGame_ && index == 1 ? NEWCOMER : NICKS.at(index);
}

void TableScript::confirmStart() {
    call("beginConfirmation");
    look();
    tap("botsButton");
    await("onBeginConfirmation");
}

void TableScript::playGame() {
    userTurns_ = 0;
    playHand();
    EXPECT_GE(userTurns_, 2) << "the script must call userTurn";
    // The 4321 and 777 sent here are what expectNothingOfFirstGame later searches for. In the
    // second game the winner leaves just before the end, except in drained runs, which cover the
    // winner who stays.
    if (!secondGame_)
        call("setFinalScreenRankingData", Map{{NICKS[0], "1/4321/777/0/25/700"}}, "0/25");
    // The winner of the second does not always wait for the result.
    else if (pace() != Pace::Drained && facts_.winnerMayLeave && facts_.seats.size() > 1)
        standUp(facts_.seats[1]);
    endGame();
    expectResult();
}

void TableScript::expectResult() {
    waitUntil([this] { return findShowing("finalScreen") != nullptr; }, 60s, "the final screen");
    wait(1s);
    EXPECT_EQ(table().finalScreen->result().outcome(facts_.gameType), userWins() ? Outcome::Won : Outcome::Lost);
}

void TableScript::closeResult() {
    passFinalScreen();
    await("onEndGame");
}

void TableScript::changeOpponent() {
    secondGame_ = true;
    if (facts_.seats.size() < 2)
        return;
    standUp(facts_.seats[1]);
    sitDown(facts_.seats[1]);
}

void TableScript::finish() {
    // The wait lets a repeated call arrive before the counting. A method sent twice but awaited
    // once fails, and so does one never awaited, because its count is then created as 0.
    wait(AFTERMATH);
    const std::string controller = table().getRemoteClassName() + ".";
    std::map<std::string, int> sent;
    for (const std::string& name : server.names())
        if (name.starts_with(controller) && !unawaited.contains(name.substr(controller.size())))
            ++sent[name.substr(controller.size())];
    for (const auto& [method, times] : sent)
        EXPECT_EQ(times, awaited_[method]) << method << " was sent, and awaited, so often";
    // The picture of a failure needs the table.
    if (HasFailure())
        return;
    // A weak pointer does not keep the screen alive, so it can show whether closing the table
    // really frees it.
    const std::weak_ptr<GameScreen> closed = ref(table());
    guarded([] { table().forceClose(); });
    expectFreed(closed);
}

void TableScript::TearDown() {
    if (!HasFailure())
        return;
    const std::string picture = "tables-" + facts_.name + "-" + trial_.name;
    shot(picture);
    // Of 40 entries the first 15 are dropped; with 25 or fewer nothing is.
    dialogue_.erase(dialogue_.begin(), dialogue_.end() - std::min(dialogue_.size(), DIALOGUE_SHOWN));
    std::cout << "See shots/" << picture << ".png. Last calls: " << QXStringUtils::join(dialogue_, " ") << "\n";
}

// The server

void TableScript::keepPace() {
    if (pace() == Pace::Drained)
        drain();
    else if (pace() == Pace::Brisk)
        wait(20ms);
}

Value::List TableScript::await(const std::string& method, Seconds limit) {
    // Each await claims the next call of that name: the second one gets 1 here, waits for a count
    // of 2 and returns the entry at 1. A call that came earlier is still found, so awaiting late
    // loses nothing.
    const int before = awaited_[method]++;
    waitUntil([&] { return server.count(method) > before; }, limit, method);
    dialogue_.push_back("<" + method + ">");
    return server.calls(method).at(before);
}

TableScript::Steps TableScript::inOrder(const std::vector<Steps>& parts) {
    Steps all;
    for (const Steps& part : parts)
        CollectionUtils::addAll(all, part);
    return all;
}

TableScript::Steps TableScript::anyOrder(std::vector<Steps> parts) {
    if (order_ == 1)
        std::ranges::reverse(parts);
    if (order_ <= 1)
        return inOrder(parts);
    Steps all;
    // Used-up parts are removed before the test, so the draw below never divides by zero or takes
    // from an empty part. Only the front step of a part can be drawn: a, b beside c may give a c
    // b, but never b before a.
    while (std::erase_if(parts, std::mem_fn(&Steps::empty)), !parts.empty()) {
        Steps& part = parts[random_() % parts.size()];
        all.push_back(part.front());
        part.erase(part.begin());
    }
    return all;
}

void TableScript::send(const Steps& steps) {
    for (const auto& step : steps)
        step();
}

// The user

void TableScript::look() {
    waitForTable();
    // The flag is cleared as it is read, so a result is closed once. Where a late closing goes
    // unreported, awaiting it would only time out, so the screen is just tapped through.
    if (std::exchange(resultIsUp_, false))
        facts_.reportsLateClosing ? closeResult() : passFinalScreen();
    drain();
}

void TableScript::userTurn() {
    look();
    ++userTurns_;
    if (trial_.run == &TableScript::raiseInTwoTurns && userTurns_ <= 2)
        raiseBet();
    if (userTurns_ > 1)
        return;
    // What moves beside the timeline comes to rest too.
    wait(2s);
    Census opening;
    count(table(), opening);
    // The rounded width is part of the key, so a felt of another size counts as one entry missing
    // and one too many.
    if (const Clip* felt = table().getObj("table"))
        ++opening["a felt of width " + std::to_string(std::lround(felt->width()))];
    if (!secondGame_) {
        firstOpening_ = opening;
        return;
    }
    expectNothingOfFirstGame();
    // Text seen 3 times and then 4 leaves 1; text that has vanished leaves a negative number. Both
    // remain after the zeros are erased and fail the check.
    for (const auto& [what, times] : firstOpening_)
        opening[what] -= times;
    std::erase_if(opening, [](const auto& surplus) { return surplus.second == 0; });
    EXPECT_THAT(opening, testing::IsEmpty()) << "the second game opens with so many more of these than the first";
}

void TableScript::raiseBet() {
    guarded([] { table().onShowRankeadaProOptions(); });
    wait(0.6s);
    tap("betButton");
    await("canRaiseBet", 1s);
    await("endFriendlyPropose", 1s);
    wait(0.6s);
}

void TableScript::expectTouchable(const DisplayObject& object) const {
    EXPECT_TRUE(object.showing() && touchPoint(object)) << object.path() << " cannot be touched";
}

void TableScript::expectNothingOfFirstGame() {
    EXPECT_FALSE(showsText(LEAVER)) << "the player who left";
    EXPECT_FALSE(showsText("4321") || showsText("+777")) << "the ranking of the first game";
}

void TableScript::count(const Clip& clip, Census& census) const {
    for (const auto& child : clip.children()) {
        const auto* inner = dynamic_cast<const Clip*>(child.get());
        // Skipping a child skips everything inside it, so one name in mayDiffer excuses a whole
        // subtree.
        if (!child->visible() || child->alpha() <= 0 || mayDiffer.contains(child->name()) ||
            (inner && mayDiffer.contains(inner->symbolName())))
            continue;
        if (const auto* field = dynamic_cast<const TextField*>(child.get()); field && !field->text().empty())
            ++census["text " + QXStringUtils::replaceAll(field->text(), NEWCOMER, LEAVER)];
        if (!inner)
            continue;
        // Widgets of a derived class count by class and plain clips by symbol. A plain clip
        // without a symbol is not counted, but its children are.
        if (typeid(*inner) != typeid(Clip))
            ++census[className(typeid(*inner))];
        else if (!inner->symbolName().empty())
            ++census[inner->symbolName()];
        count(*inner, census);
    }
}

} // namespace kelmora::test
