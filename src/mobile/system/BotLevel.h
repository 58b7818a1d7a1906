#pragma once

namespace kelmora {

/// The strength of the practice bots. The numbers are those of the wire and of the settings store.
enum class BotLevel { Easy = 1, Medium = 2, Hard = 3 };

/// The level with this number; a number that names none plays as hard.
constexpr BotLevel toBotLevel(int number) {
    return number == 1 ? BotLevel::Easy : number == 2 ? BotLevel::Medium : BotLevel::Hard;
}

} // namespace kelmora
