#pragma once

#include "mobile/serialization/Value.h"
#include "mobile/system/SysCard.h"

#include <functional>

namespace kelmora::test {

/// Card ids from short ones: "c05a c06a" gives "c05a05" and "c06a06". "c03-09a" is a run.
CardIds buracoCards(std::string_view text);

/// Plays the server's side of a Buraco table. It keeps the hands that the calls must carry, and checks no rule.
class BuracoScript {
public:
    using Send = std::function<void(const std::string& method, const Args& args)>;
    /// Card texts by seat.
    using Hands = std::map<std::string, std::string>;

    explicit BuracoScript(Send send) : send_(std::move(send)) {}

    /// Hands may be of any size, so that a scene needs no buys.
    void deal(const Hands& hands, bool refresh = false);
    void buy(const std::string& seat, std::string_view card);
    void meld(const std::string& seat, int index, std::string_view cards, bool refresh = false);
    void discard(const std::string& seat, std::string_view card);
    void takePile(const std::string& seat);

    /// Deals nearly both decks and plays them out to a late hand, with two full lines of melds on each side.
    void playCrowdedHand();

    const CardIds& hand(const std::string& seat) { return hands_[seat]; }

private:
    Send send_;
    std::map<std::string, CardIds> hands_;
    CardIds pile_;
};

} // namespace kelmora::test
