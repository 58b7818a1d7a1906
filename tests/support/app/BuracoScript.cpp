/*
 * Turns short card texts into card ids and sends the calls that a server makes while a Buraco hand
 * is dealt and played. A deal clears the kept hands and pile. Each later move changes them first
 * and sends afterwards, so its call carries the hand as it stands after the move. A card has to be
 * dealt or bought before it is played, as nothing here checks that the seat holds it.
 */
#include "support/app/BuracoScript.h"

#include "mobile/utils/CollectionUtils.h"
#include "mobile/utils/QXStringUtils.h"

namespace kelmora::test {

CardIds buracoCards(std::string_view text) {
    CardIds ids;
    for (const std::string& word : QXStringUtils::split(text, " ")) {
        // An empty word would make substr throw, as position 1 lies past its end.
        if (word.empty())
            continue;
        const int first = std::stoi(word.substr(1, 2));
        const int last = word[3] == '-' ? std::stoi(word.substr(4, 2)) : first;
        const int step = last < first ? -1 : 1;
        // Stopping one step past the last rank keeps both ends, up or down: "c09-07a" gives
        // c09a09, c08a08 and c07a07.
        for (int rank = first; rank != last + step; rank += step) {
            const std::string digits = (rank < 10 ? "0" : "") + std::to_string(rank);
            ids.push_back(word.front() + digits + word.back() + digits);
        }
    }
    return ids;
}

void BuracoScript::deal(const Hands& hands, bool refresh) {
    hands_.clear();
    pile_.clear();
    send_("createDeck", {104});
    send_("beginDistribution2", {refresh});
    if (!refresh)
        send_("updateFoot", {"", 0});
    // Seats come in the map's sorted order, EAST before SOUTH, and each call carries the hand up
    // to and including its card.
    for (const auto& [seat, cards] : hands)
        for (const std::string& id : buracoCards(cards)) {
            hands_[seat].push_back(id);
            send_("distributeBuraco", {seat, id, 38, hands_[seat], "a", refresh});
        }
}

void BuracoScript::buy(const std::string& seat, std::string_view card) {
    const std::string id = buracoCards(card).front();
    hands_[seat].push_back(id);
    send_("boughtFromDrawDeck", {seat, id, hands_[seat], "b"});
}

void BuracoScript::meld(const std::string& seat, int index, std::string_view cards, bool refresh) {
    const CardIds ids = buracoCards(cards);
    CollectionUtils::removeAll(hands_[seat], ids);
    send_("meldPlayed", {seat, index, ids, hands_[seat], refresh});
}

void BuracoScript::discard(const std::string& seat, std::string_view card) {
    const std::string id = buracoCards(card).front();
    CollectionUtils::remove(hands_[seat], id);
    pile_.push_back(id);
    send_("discardCard", {seat, id, hands_[seat], pile_.size()});
}

void BuracoScript::takePile(const std::string& seat) {
    CollectionUtils::addAll(hands_[seat], pile_);
    // The pile joins the hand before exchange empties it, so the call gets both the full hand and
    // the cards taken.
    send_("boughtDiscardPile", {seat, hands_[seat], std::exchange(pile_, {})});
}

void BuracoScript::playCrowdedHand() {
    const std::vector<std::string> ours{"c03-10a", "e04-06a c02a e08-11a", "o09-13a", "p01-07a", "o03-06a", "p10-13a",
                                        "c11-13a"};
    const std::vector<std::string> theirs{"o01-09b", "p04-07b e02b p09-11b", "c05-09b", "e03-07b", "e10-13b", "c11-13b",
                                          "o10-12b"};
    // The hands include the cards melded below: NORTH is left with o02a02, e02a02 and e03a03 after
    // its seven melds.
    deal({{"SOUTH", "o01a o07-08a p08-09a p12-13b c01a c03-04b c10b e01a e07a e12-13a"},
          {"NORTH", QXStringUtils::join(ours, " ") + " o02a e02-03a"},
          {"EAST", QXStringUtils::join(theirs, " ") + " p01-03b o13b"},
          {"WEST", "p08b c01-02b e01b e08-09b"}});
    for (int index = 0; index < std::ssize(ours); ++index) {
        meld("NORTH", index, ours[index]);
        meld("EAST", index, theirs[index]);
    }
    discard("WEST", "e08b");
    discard("EAST", "o13b");
    send_("updateFoot", {"NORTH", 1});
    send_("updateFoot", {"EAST", 2});
    send_("adjustCardsOnHand", {"SOUTH", hands_["SOUTH"]});
    send_("updateScore", {845, 650});
    send_("setCurrentPlayer", {"SOUTH"});
}

} // namespace kelmora::test
