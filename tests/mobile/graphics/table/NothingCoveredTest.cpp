/*
 * Seats players at the tables, plays the server's side of the first turns and measures on the
 * stage that balloons, messages and icons cover nothing that matters. A test opens a table, calls
 * the method that lays out that game, such as truco or poker, lets the stage come to rest and
 * hands the widgets found by named to expectClear. The size of an object comes from extentOf and
 * its importance from mustStayInSight, so a change to either makes the checks of every table
 * stricter or looser.
 */
#include "mobile/graphics/component/Avatar.h"
#include "mobile/graphics/table/BuracoScoreboard.h"
#include "mobile/graphics/table/GameFinalScreen.h"
#include "mobile/serialization/BingoCard.h"
#include "mobile/utils/CollectionUtils.h"
#include "mobile/utils/QXStringUtils.h"
#include "support/app/BuracoScript.h"
#include "support/app/TableTest.h"

#include <regex>

namespace kelmora::test {
namespace {

using Ids = std::vector<std::string>;
using Objects = std::vector<DisplayObject*>;

/// Shadows, glows and the margins of touch areas may meet by this much.
constexpr double SLACK = 8;
/// From the tip of a balloon's tail to its speaker.
constexpr double TAIL_REACH = 48;

/// What must stay in sight, besides texts, players and whatever takes touches: by symbol or by name.
const std::regex KEPT_IN_SIGHT(
    "Card|DominoPiece|BuracoPile.|TrucoSmile|ParchisPawn|BackgammonPiece|trilha_peca_lado|BingoCell|BingoBall|"
    "SeatChair|PokerEmptyChair|PokerHandName|PokerCoin|PokerDealerMark|gameLogo|Checkerboard|ParchisQuarter_.*|"
    "drawArea|clique\\d+");

/// Sketch's log and Poker's word for the last bet give way for a moment: there is no other room.
const std::regex MAY_BE_COVERED("chatText|texto");

Ids ids(const std::string& spaced) {
    return QXStringUtils::split(spaced, " ");
}

/// The part of the stage that an object takes: its touch area, or else what is drawn of it.
Rect extentOf(const DisplayObject& object) {
    const auto* clip = dynamic_cast<const Clip*>(&object);
    // An empty field still has a box, but there is nothing in it to cover.
    if (const auto* field = dynamic_cast<const TextField*>(&object); field && field->text().empty())
        return {};
    if (!clip || clip->children().empty())
        return object.stageBounds();
    // A hitbox anywhere in the clip wins over what is drawn, so decoration that reaches beyond it
    // does not count.
    if (const auto* hitbox = clip->find<DisplayObject>("hitbox"))
        return hitbox->stageBounds();
    // Joins the extents of the children, each worked out by the same rules. Hidden and fully
    // transparent ones are left out, so a clip that shows nothing has an empty extent and cannot
    // be covered.
    Rect extent;
    for (const auto& child : clip->children())
        if (child->visible() && child->alpha() > 0)
            extent = extent.united(extentOf(*child));
    return extent;
}

// Decides whether covering an object is an error. Something that is not a clip counts if it is a
// text outside MAY_BE_COVERED, so bare pictures do not. A clip counts if it is an avatar, if its
// symbol or name is on the list, or if it takes touches and is not too large.
bool mustStayInSight(const DisplayObject& object) {
    const auto* clip = dynamic_cast<const Clip*>(&object);
    if (!clip)
        return dynamic_cast<const TextField*>(&object) && !std::regex_match(object.name(), MAY_BE_COVERED);
    // The patterns must fit the whole name: Card stands for that symbol alone, not for
    // FlipCardButton. clique25 would fit by its name and is taken out again.
    if (dynamic_cast<const Avatar*>(clip) || std::regex_match(clip->symbolName(), KEPT_IN_SIGHT) ||
        (std::regex_match(clip->name(), KEPT_IN_SIGHT) && clip->name() != "clique25"))
        return true;
    // The felt takes touches too, but it is the ground.
    const Rect extent = extentOf(object);
    // Both sides have to be below the limits, so a touch area of 500 by 100 counts as ground just
    // like the felt.
    return (clip->hasListener(Pointer::Tap) || clip->hasListener(Pointer::Press)) && extent.width < 400 &&
           extent.height < 300;
}

/// The nick of a picture, or the words of a text, which may be one.
std::string playerShownBy(const DisplayObject& object) {
    if (const auto* avatar = dynamic_cast<const Avatar*>(&object))
        return avatar->playerName;
    const auto* field = dynamic_cast<const TextField*>(&object);
    return field ? field->text() : "";
}

/// Every table, fully seated, and the server's side of a game in its first turns.
class NothingCovered : public TableTest {
public:
    // Serves tables of two and of four. Each hand holds the run that is laid from it later, and a
    // second side has a meld in either case: East's c03-05b with four seats, North's p03-05a with
    // two.
    void buraco() {
        BuracoScript::Hands hands{{"SOUTH", "c01-11a o03-05a"}, {"NORTH", "e01-11a p03-05a"}};
        if (table().hasSeat("WEST"))
            hands.insert({{"WEST", "o01-11b"}, {"EAST", "p01-11b c03-05b"}});
        script.deal(hands);
        script.meld("SOUTH", 0, "o03-05a");
        script.meld(table().hasSeat("EAST") ? "EAST" : "NORTH", 0, table().hasSeat("EAST") ? "c03-05b" : "p03-05a");
        script.discard("NORTH", "e01a");
        call("setCurrentPlayer", "SOUTH");
    }

    void truco() {
        call("createDeck");
        call("beginDistribution");
        for (const auto& [seat, cards] : {std::pair{"SOUTH", "p05 c13 o02"},
                                          {"EAST", "e05 e06 e07"},
                                          {"NORTH", "c01 o12 p03"},
                                          {"WEST", "o05 o06 c11"}})
            for (const std::string& id : ids(cards))
                call("distribute", seat, id);
        call("showVira", "e03");
        call("signsMappingAcquired", listOf(2, 4, 3, 1));
        // The cards have to arrive in the hands before three of them can be played.
        drain();
        // East, North and West have played and South has not, so the played cards and South's
        // whole hand are in sight together.
        for (const auto& [seat, id] : {std::pair{"EAST", "e05"}, {"NORTH", "c01"}, {"WEST", "o05"}})
            call("playPiece", id, listOf(seat, false));
        call("setCurrentPlayer", "SOUTH");
    }

    // Gives each seat one suit from the ace up to the given rank: 09 makes c01-09a and so nine
    // cards for South, 13 makes a whole suit.
    static Map rummyHands(const std::string& last) {
        return {{"SOUTH", buracoCards("c01-" + last + "a")},
                {"NORTH", buracoCards("e01-" + last + "a")},
                {"WEST", buracoCards("o01-" + last + "a")},
                {"EAST", buracoCards("p01-" + last + "a")}};
    }

    void cacheta() {
        call("beginDistributionCacheta", table().directions, Map(), false);
        call("distributeCardsCacheta", 60, Ids{"c05b05"}, rummyHands("09"), "SOUTH", "c13b13", "e04b04", false, "SOUTH",
             Map{{"SOUTH", 10}, {"NORTH", 2}, {"WEST", 4}, {"EAST", 1}}, false);
        // The deal has to end before a card can be bought.
        drain();
        // South takes e04b04, which the deal named above, and so holds ten cards instead of nine.
        call("boughtFromDrawDeck", "SOUTH", "e04b04", "e05b05");
    }

    void scala40() {
        call("beginDistributionScala40", table().directions, Map(), false, 101);
        call("distributeCardsScala40", 108, Ids(), rummyHands("13"), "SOUTH", "o03b02", false, "SOUTH", true);
        call("moveFirstCardToTrash", "o03b02", "e10b09");
        call("updateScore", Map{{"SOUTH", 0}, {"NORTH", 61}, {"WEST", 81}, {"EAST", 12}});
    }

    // Deals for Sueca, Hearts and Spades, which differ in their calls and in the order of the
    // hands: Hearts takes south, west, north, east, but Spades takes south, north, west, east.
    // Each seat gets one whole suit.
    void dealTricks() {
        const auto suit = [](char letter, const char* ranks) {
            Ids cards;
            for (const std::string& rank : ids(ranks))
                cards.push_back(letter + rank);
            return cards;
        };
        const bool sueca = table().gameType == "SUECA";
        // Sueca is played without 8, 9 and 10. That leaves ten ranks and a deck of 40 cards,
        // against 52 for the other two.
        const char* ranks = sueca ? "01 02 03 04 05 06 07 11 12 13" : "01 02 03 04 05 06 07 08 09 10 11 12 13";
        const Ids south = suit('c', ranks), west = suit('o', ranks), north = suit('e', ranks), east = suit('p', ranks);
        call("beginDistribution");
        call("createDeck", south.size() * 4);
        if (sueca) {
            call("setMatchPointsValue", 2);
            for (const auto& [seat, cards] : {std::pair{"EAST", east}, {"NORTH", north}, {"WEST", west}})
                call("distributeSueca", seat, cards);
            // South's first card is held back here, because distributeTrunfo brings it on the next
            // line. With the full list c01 would be dealt twice.
            call("distributeSueca", "SOUTH", Ids(south.begin() + 1, south.end()));
            call("distributeTrunfo", "SOUTH", south.front());
            call("setCurrentPlayer", "EAST");
            drain();
        } else if (table().gameType == "HEARTS") {
            call("distributeHearts", south, west, north, east);
        } else {
            call("distributeSpades", south, north, west, east);
            // Only Spades gets here, and it needs a bid from each seat.
            for (const char* seat : {"WEST", "NORTH", "EAST", "SOUTH"})
                call("setBid", seat, 3);
        }
        call("handSorted", "SOUTH", south);
        drain();
        wait(5s);
    }

    void tricks() {
        dealTricks();
        // As each seat has a whole suit, the second card of it is sure to be in that hand in all
        // three games.
        for (const auto& [seat, id] : {std::pair{"EAST", "p02"}, {"NORTH", "e02"}, {"WEST", "o02"}})
            call("playPiece", seat, id);
        call("setCurrentPlayer", "SOUTH");
    }

    void poker() {
        const bool texas = table().gameType == "POKERTEXAS";
        for (const std::string& seat : table().directions)
            call("updatePlayerCash", seat, 1000);
        call("beginDistribution2", false);
        call("setDealer", "E", "F", "G", 0);
        // The cards handed over are the user's own: two in Texas, five in the classic game.
        call(texas ? "distributePokerTexas" : "distributePokerClassic", table().directions,
             ids(texas ? "e01a c13a" : "e01a c13a o05a o06a p09a"));
        // The classic game has no community cards, so the loop gets an empty list.
        for (const std::string& id : texas ? ids("o01a p13a c07a e10a p04a") : Ids())
            call("distributeCommunityCard", id);
        for (const std::string& seat : table().directions)
            call("playerBet", seat, 20, "CALL");
        // Eight seats with a bet of 20 each make the 160 in the pot.
        call("updatePotCash", 160);
        call("updateRisco", 3);
        call("setBetRange", 20, 20, -1);
        call("setCurrentPlayer", "A");
    }

    void mauMau() {
        call("createDeck", 104);
        call("beginDistribution");
        for (const std::string& seat : table().directions) {
            Ids hand = ids("c07a p12a o11a e05a c10a");
            // The seat and a zero are added to each id, for instance c07aA0 for seat A, so that
            // the same five cards can be dealt to everybody under different ids.
            for (std::string& id : hand)
                id += seat + "0";
            // A second loop is needed because the whole hand goes along with each card, and so all
            // its ids must be finished first.
            for (const std::string& id : hand)
                call("distributeMauMau", seat, id, 0, hand, "a", false);
        }
        call("moveCardFromDeckToDiscard", "c03a99", "b");
        call("setPassButtonVisible", true);
        call("setCurrentPlayer", "A");
    }

    void domino() {
        const bool four = table().hasSeat("WEST");
        // With four seats the 28 pieces of a double-six set are all used: three on the table and
        // 6, 6, 6 and 7 in the hands. With two seats the last two hands stay empty.
        call("refreshFull", ids("46 66 16"), ids("00 01 02 03 04 05"), ids("11 12 13 14 15 22"),
             four ? ids("23 24 25 26 33 34") : Ids(), four ? ids("35 36 44 45 55 56 06") : Ids(), "66");
        call("setCurrentPlayer", "SOUTH");
    }

    void checkerboard() {
        call("setColor", true);
        call("setCurrentPlayer", "SOUTH");
    }

    void trilha() {
        call("showPiecesOnDrawer", false, true);
        call("refreshPiecesOnBoard", listOf(1, 5, 9), listOf(2, 8, 20), Value::List(2), Value::List(2));
        call("refreshCurrentPlayer", "SOUTH");
    }

    void backgammon() {
        call("refreshStuff", false);
        // Four stacks of five, ten pieces of each colour. Tiles 1 and 12, 13 and 24 are the ends
        // of the two rows of twelve, so the corners of the board are filled.
        for (const auto& [color, tile] : {std::pair{"WHITE", 1}, {"WHITE", 12}, {"BLACK", 13}, {"BLACK", 24}})
            for (int piece = 0; piece < 5; ++piece)
                call("createPiece", color, tile, "WHITE");
        call("refreshDices", true, 5, 2, false, false, false, false, "WHITE");
        call("setCurrentPlayer", "SOUTH");
    }

    void parchis() {
        call("setMyPlayerColor", "P1");
        call("onCreateDice", 0);
        call("setCurrentPlayer", "A");
        call("mustRoll", "A");
    }

    void sketch() {
        call("setCurrentPlayer", "C");
        call("beginMatch");
        call("showTip", "C _ _ A");
    }

protected:
    // The script names bare methods, and the prefix makes them calls to the Buraco screen.
    BuracoScript script{[this](const std::string& method, const Args& args) {
        server.callWith("BuracoScreenUserInterface." + method, args);
    }};

    void open(const std::string& game, const Value& extraArg = {}, const std::string& room = "GALERA") {
        openOnline<GameScreen>(game, room, extraArg);
        // Seven nicks and ana fill eight seats, the largest table used here. A table with more
        // seats needs more names, since the index is not checked.
        const char* nicks[] = {"bia", "caio", "duda", "Eduardo_1987", "fabi", "gil", "helena"};
        int others = 0;
        for (const std::string& seat : table().directions)
            call("enterPlayer", seat, seat == table().myPlayerPos ? "ana" : nicks[others++], "av01");
        rest();
    }

    // Measuring needs a still stage: the queue is drained, and then eight seconds pass for
    // whatever moves or shows for a while.
    void rest() {
        drain();
        wait(8s);
    }

    /// The showing objects of the table whose name fits the pattern.
    static Objects named(const std::string& pattern) {
        Objects found = showingObjects(table());
        // The pattern must fit the whole name, so msg_ alone would find nothing and msg_.* is
        // needed. It is compiled once, in the capture, and not for each object.
        std::erase_if(found,
                      [names = std::regex(pattern)](auto* object) { return !std::regex_match(object->name(), names); });
        return found;
    }

    /// Each widget is whole on the screen, and covers neither another nor anything of `beneath` that matters.
    void expectClear(const Objects& widgets, const Clip& beneath = table()) {
        // An empty list would pass without testing anything, so a renamed or missing widget fails
        // here.
        EXPECT_FALSE(widgets.empty());
        const Rect screen = Rect{0, 0, stage.stageWidth(), stage.stageHeight()}.grown(SLACK);
        for (const DisplayObject* widget : widgets) {
            const Rect area = extentOf(*widget);
            EXPECT_TRUE(screen.contains(area.topLeft()) && screen.contains({area.right(), area.bottom()}))
                << widget->path() << " is cut off";
            Objects covered;
            for (DisplayObject* object : showingObjects(beneath)) {
                const auto holds = [object](const auto* other) { return object->isInside(*other); };
                // The widget's own parts and the clips that it lies in overlap it by nature. Parts
                // of something already listed are skipped too, so a covered card is reported once
                // and not again for each of its pictures.
                if (holds(widget) || widget->isInside(*object) || std::ranges::any_of(covered, holds))
                    continue;
                const Rect shared = extentOf(*object).intersected(area);
                // Both sides of the shared area must exceed SLACK: a strip of 200 by 8 is let
                // through, a corner of 9 by 9 is not. Other widgets count even if they would not
                // have to stay in sight on their own.
                if (std::min(shared.width, shared.height) > SLACK &&
                    (mustStayInSight(*object) || CollectionUtils::contains(widgets, object)))
                    covered.push_back(object);
            }
            // The names are gathered into one string, so a failure shows everything that this
            // widget covers.
            std::string list;
            for (const DisplayObject* object : covered)
                list += " " + object->parent()->name() + "/" + object->name();
            EXPECT_EQ(list, "") << "covered by " << widget->name();
        }
    }

    void everybodySpeaks() {
        // The words contain a nick but are not one. This keeps a balloon's own text from being
        // taken for a player in expectBalloonsAtTheirSpeakers.
        for (const auto& [seat, nick] : table().getPlayersByPosition())
            call("userMessage", nick, "Boa sorte a todos, aqui fala " + nick, seat);
    }

    /// Each balloon's tail is nearer to its speaker's picture or nick than to any other.
    void expectBalloonsAtTheirSpeakers(const Clip& scene) {
        for (DisplayObject* object : named("msg_.*")) {
            // The seat is what follows the last underscore: msg_south belongs to SOUTH.
            const std::string seat = QXStringUtils::toUpperCase(object->name().substr(object->name().rfind('_') + 1));
            const Point tip = dynamic_cast<Clip&>(*object).child("tip").stageBounds().center();
            // Starting from TAIL_REACH means that a player further away than 48 cannot win, and
            // the check then fails with nobody.
            std::pair<double, std::string> nearest{TAIL_REACH, "nobody"};
            for (const DisplayObject* shown : showingObjects(scene))
                if (const std::string nick = playerShownBy(*shown); !table().getPosition(nick).empty())
                    nearest = std::min(nearest, {(extentOf(*shown).clamp(tip) - tip).length(), nick});
            EXPECT_EQ(nearest.second, table().getNick(seat)) << "at the tail of " << object->name();
        }
    }

    void expectWidgetsClear(const std::string& picture) {
        SCOPED_TRACE(picture);
        // Not each table shows all of these. A name that is absent is simply not found, and the
        // check fails only if nothing at all matches.
        const std::string lasting = "achievementIcon|timeBank|Invite.*|CallFriendsButton|tableCredits";
        call("onAchievementComplete", "Veterano", "Jogue cem partidas", Bytes(), "");
        wait(1.2s);
        everybodySpeaks();
        shot("widgets-" + picture);
        expectClear(named(lasting + "|msg_.*"));
        expectBalloonsAtTheirSpeakers(table());
        // Leaves time for the balloons to go. Their words would otherwise count as covered by the
        // message that is checked next.
        wait(3.1s);
    }

    void expectMessageClear(const std::string& picture) {
        SCOPED_TRACE(picture);
        call("errorMessage", "Você não pode jogar esta carta agora. Espere a sua vez de jogar.");
        wait(0.5s);
        shot("widgets-" + picture);
        expectClear(named("errorMessage|achievementIcon|timeBank"));
        call("hideErrorMessage");
    }
};

struct Scene {
    std::string name;
    std::string game;
    // A member of the fixture, so that one test body can lay out any game on itself. Scenes may
    // share one: the three Buraco tables all use buraco.
    void (NothingCovered::*play)();
    Value extraArg{};
};

class EveryTable : public NothingCovered, public testing::WithParamInterface<Scene> {};

TEST_P(EveryTable, KeepsItsWidgetsOffTheGameWaitingAndInPlay) {
    const Scene& scene = GetParam();
    open(scene.game, scene.extraArg);
    if (!scene.game.starts_with("POKER"))
        call("drawBotsButton");
    expectWidgetsClear(scene.name + "-waiting");
    // The message is hidden again at the end of this check, so the game starts without it.
    expectMessageClear(scene.name + "-waiting-message");
    (this->*scene.play)();
    rest();
    call("onTimeBonus", 0, 60, 20);
    expectWidgetsClear(scene.name + "-playing");
    expectMessageClear(scene.name + "-message");
}

using N = NothingCovered;
// The last argument turns a scene's name into the name of its test. The names must therefore be
// unique and made of letters and digits, which is why the two SKETCH scenes are called
// differently.
INSTANTIATE_TEST_SUITE_P(
    NothingCovered, EveryTable,
    testing::Values(Scene{"buraco", "BURACO", &N::buraco}, Scene{"buracomano", "BURACOMANO", &N::buraco},
                    Scene{"kelburaco", "KELBURACO", &N::buraco}, Scene{"truco", "TRUCO", &N::truco},
                    Scene{"cacheta", "CACHETA", &N::cacheta}, Scene{"scala40", "SCALA40", &N::scala40},
                    Scene{"hearts", "HEARTS", &N::tricks}, Scene{"spades", "SPADES", &N::tricks},
                    Scene{"sueca", "SUECA", &N::tricks}, Scene{"texas", "POKERTEXAS", &N::poker, listOf(0, 8, "")},
                    Scene{"poker", "POKER", &N::poker, listOf(0, 8, "")},
                    Scene{"maumau", "MAUMAU", &N::mauMau, listOf(8)}, Scene{"domino", "DOMINO", &N::domino},
                    Scene{"dominomano", "DOMINOMANO", &N::domino}, Scene{"chess", "CHESS", &N::checkerboard},
                    Scene{"damas", "DAMAS", &N::checkerboard}, Scene{"trilha", "TRILHA", &N::trilha},
                    Scene{"backgammon", "BACKGAMMON", &N::backgammon}, Scene{"parchis", "PARCHIS", &N::parchis},
                    Scene{"sketch", "SKETCH", &N::sketch, listOf(8)},
                    Scene{"sketchsocial", "SKETCH", &N::sketch, listOf(8, "FACEBOOK")}),
    [](const auto& info) { return info.param.name; });

TEST_F(NothingCovered, TwoRowsOfColumnsLeaveThePilesAndTheIconsFree) {
    open("KELBURACO");
    script.deal(
        {{"SOUTH", "c01-13a"}, {"NORTH", "e01-13a o01-13a p01-13a"}, {"EAST", "c01-13b e01-13b"}, {"WEST", "p01-08b"}});
    // Nine melds that use up all 39 of North's cards: three whole suits cut into runs of three to
    // six.
    const Ids ours = ids("e01-05a e06-10a e11-13a o01-03a p01-03a p04-07a o04-08a o09-13a p08-13a");
    for (int index = 0; index < std::ssize(ours); ++index)
        script.meld("NORTH", index, ours[index]);
    const Ids theirs = ids("c01-13b e01-03b e04-06b e07-09b e10-13b p04-08b");
    // The sixth meld, p04-08b, is in West's hand. The five before it are made of East's two suits.
    for (int index = 0; index < std::ssize(theirs); ++index)
        script.meld(index == 5 ? "WEST" : "EAST", index, theirs[index]);
    script.discard("WEST", "p01b");
    call("onAchievementComplete", "Veterano", "Jogue cem partidas", Bytes(), "");
    rest();
    shot("widgets-kelburaco-crowded");
    // The boxes beside the melds are compared with the piles directly, because the check at the
    // end starts from the two icons alone.
    for (const char* name : {"deck_area", "discard_area", "sort_button"})
        for (const Clip* box : allShowing<Clip>())
            EXPECT_FALSE(box->symbolName() == "MeldEventBox" && box->overlaps(showing(name))) << name;
    expectClear(named("MenuIcon|ChatIcon"));
}

TEST_F(NothingCovered, AMessageLeavesTheFannedPileInSight) {
    for (const std::string game : {"BURACO", "KELBURACO"}) {
        open(game);
        buraco();
        // East was dealt all seven in buraco. On top of North's e01a they make a pile of eight.
        for (const char* card : {"p01b", "p02b", "p03b", "p04b", "p05b", "p06b", "p07b"})
            script.discard("EAST", card);
        rest();
        // The tap spreads the pile out, and the message must then leave it readable.
        tap("discard_area");
        wait(0.5s);
        expectMessageClear(QXStringUtils::toLowerCase(game) + "-fanned");
        // The next round opens another table, so this one has to be left first.
        leave();
    }
}

TEST_F(NothingCovered, AHandLaidOpenIsInFullSight) {
    open("SUECA");
    for (const std::string seat : {"WEST", "NORTH", "EAST", "SOUTH"}) {
        // Dealt afresh for each seat, since the hand that was opened in the round before is not a
        // normal deal any more.
        dealTricks();
        call("onLessThanTenPoints", seat);
        wait(2s);
        shot("widgets-sueca-open-" + QXStringUtils::toLowerCase(seat));
        expectClear(named("errorMessage|avatar_hide_.*|points|trunfo_back|MenuIcon|ChatIcon"));
        // Checked on its own because it is reached by its path on the scoreboard and not by a
        // pattern.
        expectClear({&table().obj("scoreboard.closeButton")});
        rest();
    }
}

TEST_F(NothingCovered, TheChipIsExplainedBesideTheGame) {
    // Buraco's melds fill the felt, and the other tables have turns of their own, which explain nothing.
    for (const auto& [game, play] : {std::pair{"CHESS", &N::checkerboard},
                                     {"DAMAS", &N::checkerboard},
                                     {"TRUCO", &N::truco},
                                     {"CACHETA", &N::cacheta},
                                     {"SCALA40", &N::scala40},
                                     {"DOMINO", &N::domino},
                                     {"DOMINOMANO", &N::domino}}) {
        SCOPED_TRACE(game);
        open(game, {}, "RANKEADAPRO");
        (this->*play)();
        rest();
        // Asked for directly, so the picture does not depend on whether the turn has already
        // explained the chip.
        table().scoreboard->showProTutorial();
        wait(1.1s);
        shot("widgets-chip-" + QXStringUtils::toLowerCase(game));
        expectClear(named("tutorial"));
        // Only some of these games show a panel of actions on the player's turn, and the rest of
        // the round concerns them alone.
        if (const Objects actions = named("gameActions.*"); !actions.empty()) {
            tap(dynamic_cast<Clip&>(*actions.front()).child("close"));
            EXPECT_FALSE(findShowing("tutorial")) << "it would cover them";
            // The turn goes away and comes back, which would be an occasion to explain the chip
            // once more. With the actions open again it must not happen.
            call("setCurrentPlayer", "NORTH");
            call("setCurrentPlayer", "SOUTH");
            rest();
            EXPECT_FALSE(findShowing("tutorial")) << "while they are open";
        }
        leave();
    }
}

TEST_F(NothingCovered, TheChipIsExplainedAlsoWhenTheFirstTurnComesBeforeTheBoard) {
    open("DAMAS", {}, "RANKEADAPRO");
    // The turn comes before setColor, the reverse of checkerboard, with a short gap so that the
    // two are not handled together. The explanation has to wait for the board and not get lost.
    call("setCurrentPlayer", "SOUTH");
    wait(20ms);
    call("setColor", true);
    rest();
    EXPECT_TRUE(findShowing("tutorial"));
}

TEST_F(NothingCovered, ADominoLineTurnsClearOfTheIcons) {
    open("DOMINO");
    // Eight pieces that all lie on one side of the opening 66, each joined to the one before by a
    // number: 66, 06, 03, 33 and so on to 45. A line this long to one side has to turn.
    call("refreshFull", ids("66 06 03 33 23 24 44 45"), ids("00 01 02 04 05"), ids("11 12 13 14 15"),
         ids("16 22 25 26 34"), ids("35 36 46 55 56"), "66");
    rest();
    shot("widgets-domino-corner");
    expectClear(named("MenuIcon|ChatIcon"));
}

TEST_F(NothingCovered, DeclarationsHideNoCard) {
    for (const auto& [game, deal] : {std::pair{"CACHETA", &N::cacheta}, {"SCALA40", &N::scala40}}) {
        open(game);
        (this->*deal)();
        rest();
        // All seats declare at once, so the balloons are checked against each other as well as
        // against the cards.
        for (const std::string& seat : table().directions)
            call("showOnGoodBaloon", seat, "");
        wait(1.5s);
        shot("widgets-declarations-" + QXStringUtils::toLowerCase(game));
        expectClear(named("na_boa_ballon_.*"));
        leave();
    }
}

TEST_F(NothingCovered, TheFlipButtonStandsFreeOverEachCard) {
    open("TRUCO");
    truco();
    rest();
    for (const char* place : {"card_0", "card_1", "card_2"}) {
        // The point is kept from before the press. The card may move while it is held, and
        // releasing somewhere else would be a drag.
        const Point card = table().obj("player_hand").child(place).stageBounds().center();
        stage.pointers().press(card);
        // The button comes up after a long press, so the finger stays down for a second.
        wait(1s);
        stage.pointers().release(card);
        wait(0.5s);
        shot(std::string("widgets-flip-") + place);
        expectClear({&showing("FlipCardButton")});
        // The table has to settle before the next card is pressed.
        rest();
    }
}

TEST_F(NothingCovered, APowerUpIsExplainedBesideTheCards) {
    // Both replies are set before the table opens, so they are ready whenever it asks.
    server.reply("getCardPrice", 100);
    server.reply("getTimeLeftToStart", 14000);
    openOnline<GameScreen>("BINGO", "bingo_level_1", listOf(true, false));
    std::vector<BingoCard> cards(4);
    for (int id = 0; BingoCard & card : cards) {
        card.bingoCardId = ++id;
        // Five lines of five numbers, from 1 16 31 46 61 to 5 20 35 50 65. The four cards differ
        // in their id alone.
        for (int n = 1; n <= 5; ++n)
            card.numbers.push_back({n, n + 15, n + 30, n + 45, n + 60});
    }
    call("onAchievementComplete", "Veterano", "Jogue cem partidas", Bytes(), "");
    wait(1s);
    shot("widgets-bingo-waiting");
    expectClear(named("achievementIcon"));
    call("setBingoCards", cards);
    call("bingoStarted", 77);
    wait(1.3s);
    // Calls 12, 24, 36, 48, 60 and 72. Of these just 48 is on the cards, so they stay nearly
    // unmarked.
    for (int ball = 1; ball <= 6; ++ball)
        call("numberCalled", ball * 12);
    call("showGiftLoaded", listOf("BINGO_PU_CHOOSE"), listOf(1));
    wait(5s);
    tap("BINGO_PU_CHOOSE");
    wait(1s);
    shot("widgets-bingo-playing");
    expectClear(named("achievementIcon"));
    // Looks from the side of what is kept: each card, ball and power-up, made smaller by SLACK all
    // round, must stay clear of the explanation, so the margins may still meet.
    for (const DisplayObject* kept : named("card[A-D]|lastBall\\d?|BINGO_PU_.*"))
        EXPECT_FALSE(extentOf(*kept).grown(-SLACK).intersects(extentOf(showing("powerUpInfo")))) << kept->path();
}

TEST_F(NothingCovered, OnTheFinalScreenWordsComeFromTheirSpeakers) {
    // The nicks must be ones that open seats, because a balloon is matched to its speaker through
    // the table's own getPosition and getNick.
    const struct {
        const char* game;
        MatchResult result;
    } cases[] = {
        {"CHESS", {{"ana"}, {"bia"}, 1, 0}},
        {"TRUCO", {{"ana", "bia"}, {"duda", "caio"}, 3, 12}},
        {"HEARTS",
         MatchResult::singleGameFinal({{"SOUTH", "ana"}, {"NORTH", "bia"}, {"WEST", "caio"}, {"EAST", "duda"}},
                                      {{"SOUTH", 30}, {"NORTH", 45}, {"WEST", 60}, {"EAST", 52}}, "HEARTS")},
        {"PARCHIS",
         MatchResult::singleGameFinal({{"SOUTH", "ana"}, {"NORTH", "caio"}, {"WEST", "bia"}, {"EAST", "duda"}},
                                      {{"SOUTH", 4}, {"NORTH", 1}, {"WEST", 2}, {"EAST", 0}}, "PARCHIS")},
    };
    for (const auto& [game, result] : cases) {
        SCOPED_TRACE(game);
        open(game);
        const Clip& screen = table().showFinalScreen(result);
        wait(1s);
        everybodySpeaks();
        shot("widgets-final-" + QXStringUtils::toLowerCase(game));
        // One balloon for each seat. expectClear is content with a single one and would not notice
        // that others are missing.
        EXPECT_EQ(named("msg_.*").size(), table().directions.size());
        // The final screen is passed in place of the table, since it is what the balloons lie over
        // now.
        expectClear(named("msg_.*"), screen);
        expectBalloonsAtTheirSpeakers(screen);
        passFinalScreen();
        leave();
    }
}

TEST_F(NothingCovered, TheFinalScreenKeepsItsBalanceWhenTheOpponentHasLeft) {
    open("DAMAS");
    checkerboard();
    call("hideHand", "NORTH");
    call("endGame", Map{{"winner", "ana"}});
    // The final screen does not appear at once after endGame, so the test waits for it before it
    // measures.
    waitUntil([this] { return findShowing("finalScreen") != nullptr; });
    wait(1s);
    shot("widgets-final-left");
    const auto middleOf = [this](const char* query) { return showing(query).stageBounds().center().x; };
    // Two centres that mirror each other about the middle add up to the stage's width: on a stage
    // 1000 wide, 300 and 700 do. The empty seat must balance the winner's picture in this way.
    EXPECT_NEAR(middleOf("player_0/avatar") + middleOf("theirs/empty_seat"), stage.stageWidth(), SLACK);
}

} // namespace
} // namespace kelmora::test
