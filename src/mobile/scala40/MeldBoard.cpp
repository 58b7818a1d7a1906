/*
 * Holds the cards laid on the table as a list of melds, and lays them out afresh at each change
 * instead of moving single cards. show() checks the ids, empties the listed melds into loose_,
 * fetches the cards that the new melds name and places everything. What no meld fetched stays in
 * loose_, as an exchanged joker does, until takeJoker() hands it over. Hit tests and highlights
 * work on the same list, so an index means the same meld throughout.
 */
#include "mobile/scala40/MeldBoard.h"

#include "mobile/scala40/Scala40Rules.h"
#include "mobile/sound/SoundMananger.h"
#include "mobile/utils/CardId.h"

#include <ranges>

namespace kelmora::scala40 {
namespace {

constexpr int JOKER_WITH_SUIT = 2;
constexpr int SUITLESS_FRAME = 13;
enum JokerColour { PLAIN = 1, BLACK, RED };
constexpr Seconds RESTORED_FADE = 0.4s;

/// Whether the next card of its meld or the line below lies across it.
bool isCovered(const BoardLayout& layout, std::size_t meld, std::size_t index, Size card) {
    // With cards of 60 by 90, one that starts 20 to the side and 70 lower lies across this one;
    // one that starts 90 lower does not. A card with another after it in its meld counts as
    // covered without being measured.
    const Point place = layout.places[meld][index];
    const auto across = [&](Point later) {
        return std::abs(later.x - place.x) < card.width && later.y - place.y < card.height;
    };
    return index + 1 < layout.places[meld].size() ||
           std::ranges::any_of(layout.places | std::views::drop(meld + 1),
                               [&](const auto& later) { return std::ranges::any_of(later, across); });
}

} // namespace

void showJokerSuit(Card& card, const std::string& suit) {
    // Rank 0 is the joker.
    if (cardRank(card.value()) != 0)
        return;
    // The length is tested because find() would report the empty text at 0, which is the first
    // suit. "p" is found at 1, giving BLACK and frame 2; "c" at 2, giving RED and frame 3.
    const std::size_t index = suit.size() == 1 ? std::string_view("opce").find(suit) : std::string_view::npos;
    const bool plain = index == std::string_view::npos;
    Clip& joker = card.child("joker");
    joker.gotoAndStop(JOKER_WITH_SUIT);
    joker.child("jokerColor").gotoAndStop(plain ? PLAIN : index % 2 == 0 ? RED : BLACK);
    joker.child("suit").gotoAndStop(plain ? SUITLESS_FRAME : static_cast<int>(index) + 1);
}

void MeldBoard::clear() {
    melds_.clear();
    loose_.clear();
    highlighted_ = NO_MELD;
}

// Takes the card out of its present place, so that it never lies in two. The loose cards come
// first, as show() has just put the old melds there, then the hands, the discards and the deck.
std::shared_ptr<Card> MeldBoard::fetch(const std::string& id) {
    if (const auto card = rummy::takeCard(loose_, id))
        return card;
    if (const auto card = cards_.takeFromHands(id))
        return card;
    for (rummy::CardList* pile : {&cards_.discardList, &cards_.deckList})
        if (const auto card = rummy::takeCard(*pile, id))
            return card;
    // A card that exists but was in none of those may lie in a meld that show() did not empty, or
    // in one just filled. It is taken out there, so an id told twice ends up where it was named
    // last.
    const auto card = cards_.getCard(id) ? cards_.getCard(id) : cards_.createCard(id);
    for (rummy::CardList& meld : melds_)
        std::erase(meld, card);
    return card;
}

void MeldBoard::show(const Melds& melds, bool refresh, Seconds duration) {
    // The ids are checked in a pass of their own, before anything moves. On a refresh a
    // well-formed id is enough, because fetch() can make the card.
    for (const Ids& meld : melds)
        for (const std::string& id : meld)
            if (!isCardId(id) || (!refresh && !cards_.getCard(id)))
                throw std::runtime_error("Card not found: " + id);

    highlight(NO_MELD);
    // The list grows here but does not shrink: with four melds on the board and three told, the
    // fourth keeps its cards.
    melds_.resize(std::max(melds_.size(), melds.size()));
    // These melds are emptied before the first card is fetched, as a card may have gone from one
    // meld to another.
    for (std::size_t j = 0; j < melds.size(); ++j)
        for (const auto& card : std::exchange(melds_[j], {}))
            loose_.push_back(card);
    for (std::size_t j = 0; j < melds.size(); ++j)
        for (const std::string& id : melds[j]) {
            const auto card = fetch(id);
            melds_[j].push_back(card);
        }
    layOut(refresh, duration);
    if (!refresh)
        SoundMananger::playSound("CardPlaySound");
}

void MeldBoard::layOut(bool refresh, Seconds duration) {
    std::vector<std::size_t> sizes;
    for (const rummy::CardList& meld : melds_)
        sizes.push_back(meld.size());
    const Rect area = table_.obj("meldsArea").bounds();
    const double cardScale = table_.obj("firstMeldCard").scaleX();
    const Size size{Card::SIZE.width * cardScale, Card::SIZE.height * cardScale};
    const BoardLayout layout = layOutBoard(sizes, size, area.size());
    for (std::size_t j = 0; j < melds_.size(); ++j)
        for (std::size_t i = 0; i < melds_[j].size(); ++i) {
            Card& card = *melds_[j][i];
            // A tap on it plays the selected cards on its meld.
            card.setTouchEnabled(true);
            card.setFliped(false, !refresh);
            // The places are meant for cards at the layout's scale, so the overlap is measured at
            // that size too.
            card.fitIndex(Card::SIZE, isCovered(layout, j, i, {size.width * layout.scale, size.height * layout.scale}));
            card.show();
            // Raised in the order of laying, each card lies over those before it, as isCovered()
            // and meldAt() assume.
            card.raise();
            tween(card, refresh ? 0s : duration)
                .to(area.topLeft() + layout.places[j][i])
                .scale(cardScale * layout.scale);
            if (refresh) {
                card.setAlpha(0);
                tween(card, RESTORED_FADE).alpha(1);
            }
        }
}

std::shared_ptr<Card> MeldBoard::takeJoker(int index, const std::string& id) {
    if (index < 0 || index >= std::ssize(melds_))
        return nullptr;
    highlight(NO_MELD);
    const auto joker = rummy::takeCard(melds_[static_cast<std::size_t>(index)], id);
    // If show() has already laid the meld without its joker, the joker is among the loose cards by
    // now.
    return joker ? joker : rummy::takeCard(loose_, id);
}

int MeldBoard::indexOf(const Card& card) const {
    const auto found = std::ranges::find_if(melds_, [&](const auto& meld) { return rummy::holds(meld, card); });
    return found == melds_.end() ? NO_MELD : static_cast<int>(found - melds_.begin());
}

int MeldBoard::meldAt(Point touch) const {
    // A line of melds lies over the lower edge of the one before.
    for (int index = static_cast<int>(melds_.size()) - 1; index >= 0; --index)
        for (const auto& laid : melds_[static_cast<std::size_t>(index)])
            if (laid->getHitBox().stageBounds().contains(touch))
                return index;
    return NO_MELD;
}

void MeldBoard::highlightUnder(const Card& card, Point touch) {
    if (const int index = meldAt(touch); index != NO_MELD)
        return highlight(index);
    for (const rummy::CardList& meld : melds_)
        for (const auto& laid : meld)
            if (rummy::dropBox(*laid).intersects(rummy::dropBox(card)))
                return highlight(indexOf(*laid));
}

void MeldBoard::highlight(int index) {
    // NO_MELD equals no index, so it puts out every light. The cards' selected flags are rewritten
    // along with the highlight.
    highlighted_ = index;
    int j = 0;
    for (const rummy::CardList& meld : melds_) {
        for (const auto& card : meld) {
            card->selected = j == index;
            card->setHighlight(j == index);
        }
        ++j;
    }
}

} // namespace kelmora::scala40
