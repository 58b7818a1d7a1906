#pragma once

#include "platform/display/Clip.h"

namespace kelmora {

/// How the bingo caller speaks.
struct BingoVoiceSettings {
    bool on = true;
    bool female = false;
    bool jokes = true;

    static BingoVoiceSettings load();
    /// Reaches the disk with the store's next save.
    void store() const;

    /// The parts of a voice file's name.
    std::string voiceType() const { return female ? "fem" : "masc"; }
    std::string jokeSuffix() const { return jokes ? "" : "_alt"; }
};

/// The dialog of the caller's voice. It covers a table and takes itself off.
class ConfigBingoGameScreen : public Clip {
public:
    ConfigBingoGameScreen() : Clip("ConfigBingoGameScreen") {}
    void setUp() override;

    Signal<BingoVoiceSettings> saved;

private:
    void save();
};

} // namespace kelmora
