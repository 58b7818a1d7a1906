/*
 * Makes random arguments for remote calls, mostly of the expected kinds, with wrong kinds, wrong
 * counts and extreme values mixed in. Each expected kind leads to one value, and lists and maps
 * come back for their contents with a greater depth, which ends the nesting. All choices draw from
 * one random source, so adding or reordering a draw changes everything that a seed yields
 * afterwards.
 */
#include "monkey/Arguments.h"

#include "mobile/game/GameType.h"
#include "platform/display/Image.h"

#include <climits>

namespace kelmora::monkey {
namespace {

using Kind = Value::Kind;

// Odd has no case of its own in text and falls to the default there. FAMILIES must stay last, as
// it is the bound for a random family.
enum Family { Seat, Card, Nick, Digits, Square, Word, Game, Odd, FAMILIES };

constexpr int MAX_DEPTH = 3;

} // namespace

Value::List Arguments::forCall(ParameterKinds parameters) {
    Value::List args;
    for (const Kind kind : parameters) {
        // Table calls mostly start with a seat.
        if (kind == Kind::Text && args.empty() && random_.below(2) == 0)
            args.emplace_back(text(Seat));
        else
            args.push_back(kind == Kind::Null || random_.below(12) == 0 ? any() : of(kind, 0));
    }
    // One list in twelve loses its last argument, and one in twelve of the others gains one. An
    // empty list cannot shrink but may still grow.
    if (random_.below(12) == 0 && !args.empty())
        args.pop_back();
    else if (random_.below(12) == 0)
        args.push_back(any());
    return args;
}

// Repeated kinds are weights: Int, Text and List each have two of the ten places, or 20 %.
Value Arguments::any(int depth) {
    return of(pick(random_, {Kind::Null, Kind::Bool, Kind::Int, Kind::Int, Kind::Text, Kind::Text, Kind::List,
                             Kind::List, Kind::Map, Kind::ByteArray}),
              depth);
}

Value Arguments::of(Kind kind, int depth) {
    switch (kind) {
    case Kind::Bool: return random_.below(2) == 0;
    case Kind::Int: return number();
    case Kind::Text: return text(pick(random_, {Seat, Seat, Card, Card, Nick, Nick, Digits, Square, Word, Game, Odd}));
    // At MAX_DEPTH a nested list or map becomes null, which ends the recursion.
    case Kind::List: return depth < MAX_DEPTH ? list(depth + 1) : Value();
    case Kind::Map: return depth < MAX_DEPTH ? map(depth + 1) : Value();
    // Either a real PNG of 8 by 8 pixels or nine bytes that are no picture.
    case Kind::ByteArray: return random_.below(2) == 0 ? Image(8, 8, 0x808080, 1).encodePng() : Bytes(9, 0xFF);
    default: return {};
    }
}

// Five in six numbers are small and not negative, at most 109. The rest are negative, fractional,
// very large or not a number.
Value Arguments::number() {
    if (random_.below(6) > 0)
        return random_.below(pick(random_, {3, 8, 26, 110}));
    return pick(random_, {-1.0, -7.0, 0.5, 20'000.0, 1e6, 1.0 * INT_MAX, 1.0 * INT_MIN, 1e18, std::nan("")});
}

std::string Arguments::text(int family) {
    const auto digit = [this](int count) { return std::to_string(random_.below(count)); };
    switch (family) {
    case Seat: return pick(random_, {"SOUTH", "SOUTH", "NORTH", "NORTH", "EAST", "WEST", "A", "B", "C", "D", "H"});
    case Card: {
        // Two digits from 00 to 13 between a letter and a suffix, so that 7 may give "p07b01".
        const int value = random_.below(14);
        return pick(random_, {"o", "p", "c", "e"}) + std::string(value < 10 ? "0" : "") + std::to_string(value) +
               pick(random_, {"a01", "b01", "a", ""});
    }
    case Nick: return pick(random_, {"ana", "ana", "bia", "caio", "duda", "bot_3", "P1", "P2"});
    case Digits: return digit(7) + digit(7);
    case Square: return pick(random_, {"a", "d", "e", "h"}) + digit(9) + pick(random_, {"", "", "e4", "a8"});
    case Word:
        return pick(random_, {"WHITE", "BLACK", "white", "black", "WINNER", "winner", "LOOSER", "GALERA", "TREINO",
                              "RANKEADA", "RANKEADAPRO_2", "TORNEIO", "ONLINE", "notyourturn", "a", "b", "P", "k"});
    case Game: return std::string(pick(random_, GameType::ALL));
    default:
        if (random_.below(8) == 0)
            return std::string(600, 'W');
        // Among these are a lone lead byte, which is not valid UTF-8, and a number too large for
        // 32 bits.
        return pick(random_, {"", " ", "1/2/3/4/5/6", "a;b;c", "1,2", "../x", "file:///x", "%s{0}",
                              "çã\xF0\x9F\x82\xA1", "\xC3", "99999999999", "-1"});
    }
}

Value Arguments::list(int depth) {
    // Shapes 0 to 2 give texts of one family, 3 numbers and 4 mixed values. Shape 5, a list of
    // lists, can come up just at depth 1.
    const int shape = random_.below(depth == 1 ? 6 : 5);
    const int family = random_.below(2) == 0 ? Card : random_.below(FAMILIES);
    // Up to 29 items at depth 1 and up to 4 below it; an empty list is possible at either.
    Value::List items(random_.below(depth == 1 ? pick(random_, {3, 6, 15, 30}) : 5));
    for (Value& item : items)
        item = shape < 3 ? text(family) : shape == 3 ? number() : shape == 4 ? any(depth) : list(depth + 1);
    return items;
}

Value Arguments::map(int depth) {
    Map entries;
    const int family = pick(random_, {Seat, Nick, Digits, Word, Game});
    for (int i = random_.below(6); i > 0; --i)
        entries.putValue(text(family), any(depth));
    return entries;
}

} // namespace kelmora::monkey
