/*
 * Checks how a card id, the game type and the chosen deck turn into the frames and labels of the
 * card clip. An id is a suit letter and a two-digit rank, with an optional suffix that belongs to
 * the back. Some tests take a picture of whole decks, others read single children such as figure,
 * suit and joker. The body frame tells which side or mark is showing.
 */
#include "mobile/graphics/component/Card.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/device/Device.h"
#include "support/platform/StageTest.h"

namespace kelmora::test {
namespace {

class CardView : public StageTest {
protected:
    // The game type is set before the id, so the face is built for the right game from the start.
    Card& card(const std::string& id, const std::string& gameType = "BURACO") {
        auto& made = stage.add<Card>();
        made.setGameType(gameType);
        made.setValue(id);
        return made;
    }

    static int body(const Card& card) { return card.child("card").currentFrame(); }

    // Lays out four rows of thirteen cards with one extra card at the end of each row. The extras
    // of the last two rows are turned face down to show the backs. Positions run from x 62 to 1076
    // and y 110 to 530.
    void shootDeck(const std::string& name, const std::string& gameType, const std::vector<std::string>& extras) {
        stage.removeChildren();
        stage.addChild(makeClip("FeltGreen"));
        for (int suit = 0; suit < 4; ++suit)
            for (int rank = 1; rank <= 14; ++rank) {
                // Suit 0 and rank 1 give "o01", suit 3 and rank 12 give "e12".
                const std::string face = std::string(1, "ocpe"[suit]) + (rank < 10 ? "0" : "") + std::to_string(rank);
                Card& one = card(rank <= 13 ? face : extras.at(suit), gameType);
                one.setFliped(rank == 14 && suit >= 2, false);
                one.setScale(0.44);
                one.setPosition(rank * 78 - 16, 110 + suit * 140);
                // The extras are skipped because their ids do not follow the face pattern. Faces
                // of the Truco deck carry the "es_" prefix, which needs the Spanish card type set
                // before the cards are made.
                EXPECT_TRUE(rank == 14 || one.child("figure").hasLabel((gameType == "TRUCO" ? "es_" : "") + face))
                    << face;
            }
        shot(name);
    }
};

TEST_F(CardView, DrawsEveryCardOfEachDeck) {
    shootDeck("deck-traditional", "BURACO", {"x00a20", "y00b20", "c01a13", "c01b13"});
    shootDeck("deck-maumau", "MAUMAU", {"o07", "c09", "c01a13", "c01b13"});
    Register::getInstance().setValue("cardType", Card::SPANISH);
    shootDeck("deck-spanish", "TRUCO", {"o01", "e01", "c01a13", "c01b13"});
}

TEST_F(CardView, ReadsRankSuitAndBackFromTheId) {
    const Card& ace = card("o01");
    EXPECT_EQ(ace.text("valueTxt").text(), "A");
    EXPECT_EQ(ace.text("valueTxt").style().color, 0xCC0E00u);
    EXPECT_EQ(card("e13").child("suit").currentFrame(), 4);

    const Card& joker = card("x00a20");
    EXPECT_TRUE(joker.child("joker").visible());
    EXPECT_FALSE(joker.child("suit").visible() || joker.text("valueTxt").visible() || joker.child("figure").visible());

    Card& back = card("c05a10");
    // The second id has no suffix, yet the card keeps the back of the first: it turns over to
    // frame 4, while a card that never had a suffix shows frame 3.
    back.setValue("c05");
    back.setFliped(true, false);
    EXPECT_EQ(body(back), 4);

    // An id that cannot be read is reported and dropped, and the card keeps its last good value.
    back.setValue("c");
    EXPECT_TRUE(takeError("Not a card id"));
    EXPECT_EQ(back.value(), "c05");

    ResourceBundle::userPreferredLocale = "_fr_FR";
    EXPECT_EQ(card("p11").text("valueTxt").text(), "V");
}

TEST_F(CardView, OnlyTrucoUsesTheSpanishDeck) {
    Register::getInstance().setValue("cardType", Card::SPANISH);
    // The setting asks for the Spanish deck, but a card of another game stays on the traditional
    // suit frame. For Truco the same id moves to frame 15 and back to 2 when the type changes.
    EXPECT_EQ(card("p03", "HEARTS").child("suit").currentFrame(), 2);
    Card& truco = card("p03", "TRUCO");
    truco.changeCardType(Card::SPANISH);
    EXPECT_EQ(truco.child("suit").currentFrame(), 15);
    truco.changeCardType(Card::TRADITIONAL);
    EXPECT_EQ(truco.child("suit").currentFrame(), 2);
    EXPECT_TRUE(truco.text("valueTxt").visible());
}

TEST_F(CardView, ACoveredCardShowsNoPictureThatWouldBeCut) {
    // The parts of a card left in view when another lies on it: a strip 100 wide at full height,
    // or 80 high at full width.
    constexpr Size BESIDE{100, Card::SIZE.height}, BELOW{Card::SIZE.width, 80};
    const struct {
        const char* id;
        const char* gameType;
        bool beside, below;
    } cases[] = {{"c07", "BURACO", false, false}, {"c12", "BURACO", true, false}, {"c12", "MAUMAU", false, false}};
    for (const auto& [id, gameType, beside, below] : cases) {
        SCOPED_TRACE(std::string(id) + " " + gameType);
        Card& covered = card(id, gameType);
        const auto shows = [&covered](Size strip, bool isCovered) {
            covered.fitIndex(strip, isCovered);
            const bool shown = covered.child("figure").visible();
            // showCard must not bring back a picture that fitIndex has hidden, so the visibility
            // is compared before and after.
            covered.showCard(false);
            EXPECT_EQ(covered.child("figure").visible(), shown);
            return shown;
        };
        EXPECT_EQ(shows(BESIDE, true), beside);
        EXPECT_EQ(shows(BELOW, true), below);
        EXPECT_TRUE(shows(BELOW, false));
        EXPECT_TRUE(shows(Card::SIZE, false));
    }
    // A card lying face down has no picture to show, and fitting it must not reveal one.
    Card& back = card("c07");
    back.setFliped(true, false);
    back.fitIndex();
    EXPECT_FALSE(back.child("figure").visible());
}

TEST_F(CardView, TheHighestMarkWinsAndTheGlowClearsThem) {
    // Four marks are on at once, but the body clip can show just one frame, so they compete for
    // it. Turning the glow off alone takes it from 7 to 2.
    Card& marked = card("c07");
    marked.onSelected();
    marked.setHighlight(true);
    marked.setHighlight4(true);
    marked.setHighlight2(true);
    EXPECT_EQ(body(marked), 7);
    marked.setHighlight(false);
    EXPECT_EQ(body(marked), 2);
}

TEST_F(CardView, TurnsOverHalfWayThroughAndEndsFlat) {
    Card& turning = card("c07");
    turning.setFliped(true);
    wait(0.15s);
    turning.setHighlight(true);
    // Stops the card's tweens in the middle of the turn. The turn still has to end properly: the
    // back is showing 0.3 s later and the rotation is 0, so the card is not left standing at an
    // angle.
    stopTweens(turning);
    EXPECT_EQ(body(turning), 1);
    wait(0.3s);
    EXPECT_EQ(body(turning), 3);
    EXPECT_EQ(turning.rotationY(), 0);

    // With this manufacturer the card changes sides at once, so the face is checked without any
    // wait.
    Device::get().facts.manufacturer = DeviceFacts::ANDROID;
    turning.setFliped(false);
    EXPECT_EQ(body(turning), 1);
}

} // namespace
} // namespace kelmora::test
