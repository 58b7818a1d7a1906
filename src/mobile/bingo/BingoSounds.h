#pragma once

#include "mobile/graphics/component/ConfigBingoGameScreen.h"
#include "mobile/sound/Playlist.h"

namespace kelmora::bingo {

/// What the table can play, besides the lobby music and the numbers.
enum class Cue {
    // Effects
    CompraCartela,
    TrocaChatHist,
    MoverCartelaBaixo,
    BingoErrado,
    MarcaBola,
    MarcaBolaCerta,
    NovoPresente,
    NovaBola,
    FiveSeconds,
    UseChangePU,
    UseJokerPU,
    UseTimePU,
    UsePU,
    /// The shout of a valid claim: the caller's, but heard at once and also with the voice off.
    BingoCerto,
    // The caller's announcements
    ComecouRodada,
    NumeroNaoMarcado,
    TemosVencedor,
    MaisUmBingo,
    PremiosEntregues,
    FimRodada,
};

/// The table's effects, music and caller, outside the shared channel limit.
///
/// The caller's clips are named `bingo<locale>_<number>_<voice>_alt` for a plain call, the same without `_alt` for a
/// joke call, which not every number has, `bingo<locale>_<voice><event>` for an announcement, and
/// `bingo<locale>_<voice>` for the shout.
class BingoSounds : private Owner {
public:
    BingoSounds();

    void playSound(Cue cue);
    void sayNumber(int ball);

    void playLobbyMusic(bool repeating = false);
    void setLobbyVolume(double volume);
    void stopLobbyMusic();

    /// Stops what is playing; the caller stays silent until `resume`.
    void suspend();
    void resume() { playList_ = std::make_unique<Playlist>(); }

    void saveVocSound(BingoVoiceSettings settings);

private:
    std::string phrase(const std::string& event) const;
    void say(const std::string& sound);

    BingoVoiceSettings voice_ = BingoVoiceSettings::load();
    std::unique_ptr<Playlist> playList_ = std::make_unique<Playlist>();
    std::shared_ptr<SoundChannel> effect_;
    std::shared_ptr<SoundChannel> music_;
    double musicVolume_ = 0;
};

} // namespace kelmora::bingo
