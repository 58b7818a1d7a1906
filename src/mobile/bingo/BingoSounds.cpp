/*
 * Turns game cues, ball numbers and lobby music into clips. Effects go straight to an audio
 * channel, while the caller's lines are handed to a playlist. Caller clip names are built at each
 * call from the locale and the current voice settings, so a newly saved voice counts from the next
 * line on. After `suspend` there is no playlist, and caller lines are dropped until `resume` makes
 * one.
 */
#include "mobile/bingo/BingoSounds.h"

#include "mobile/sound/SoundMananger.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/core/Resources.h"
#include "platform/time/RandomSource.h"

namespace kelmora::bingo {
namespace {

constexpr double MUSIC_VOLUME = 0.5;
constexpr int JOKES_IN_TEN = 4;

const std::map<Cue, std::string> EFFECTS{
    {Cue::CompraCartela, "PokerToqueSound"},
    {Cue::TrocaChatHist, "chat_hist_sfx"},
    {Cue::MoverCartelaBaixo, "cartela_abaixo"},
    {Cue::BingoErrado, "ops_sem_bola"},
    {Cue::MarcaBola, "bola_sfx"},
    {Cue::MarcaBolaCerta, "bola_certa"},
    {Cue::NovoPresente, "power_gift"},
    {Cue::NovaBola, "bola_nova"},
    {Cue::FiveSeconds, "bingo_5_secounds"},
    {Cue::UseChangePU, "pu_sfx_change"},
    {Cue::UseJokerPU, "pu_sfx_joker"},
    {Cue::UseTimePU, "pu_sfx_time"},
    {Cue::UsePU, "pu_sfx_use"},
};

const std::map<Cue, std::string> ANNOUNCEMENTS{
    {Cue::ComecouRodada, "_comecou_rodada"},       {Cue::NumeroNaoMarcado, "_nao_marcado"},
    {Cue::TemosVencedor, "_temos_vencedor"},       {Cue::MaisUmBingo, "_mais_bingo"},
    {Cue::PremiosEntregues, "_premios_entregues"}, {Cue::FimRodada, "_fim_rodada"},
};

std::string clipName(const std::string& what) {
    return "bingo" + ResourceBundle::getUserPreferredLocale() + "_" + what;
}

} // namespace

BingoSounds::BingoSounds() {
    // When sound is switched, the remembered volume is applied again: 0 if sound is now off, the
    // last requested level if it is on.
    SoundMananger::switched.connect(own([this] { setLobbyVolume(musicVolume_); }));
}

void BingoSounds::playSound(Cue cue) {
    if (!SoundMananger::enabled)
        return;
    // `BingoCerto` is in neither map, so it needs its own case below; `EFFECTS.at` would throw for
    // it.
    if (ANNOUNCEMENTS.contains(cue))
        say(phrase(ANNOUNCEMENTS.at(cue)));
    else
        effect_ = audio::play(cue == Cue::BingoCerto ? phrase("") : EFFECTS.at(cue), cue == Cue::UseTimePU ? 0.5 : 1);
}

std::string BingoSounds::phrase(const std::string& event) const {
    return clipName(voice_.voiceType() + event);
}

void BingoSounds::sayNumber(int ball) {
    const std::string call = clipName(std::to_string(ball) + "_" + voice_.voiceType());
    const std::string main = call + voice_.jokeSuffix();
    // The joke is drawn four times in ten, and is used only if its clip exists. Otherwise the
    // plain `_alt` call is said.
    const bool drawn = RandomSource::getInstance().below(10) < JOKES_IN_TEN;
    say(drawn && resources::locate("sounds/" + main + ".wav") ? main : call + "_alt");
}

void BingoSounds::say(const std::string& sound) {
    if (SoundMananger::enabled && voice_.on && playList_)
        playList_->addAndPlay(sound);
}

void BingoSounds::playLobbyMusic(bool repeating) {
    stopLobbyMusic();
    const std::string music = "bingo_lobby_music";
    musicVolume_ = MUSIC_VOLUME;
    if (SoundMananger::enabled)
        music_ = repeating ? audio::loop(music, MUSIC_VOLUME) : audio::play(music, MUSIC_VOLUME);
}

void BingoSounds::setLobbyVolume(double volume) {
    // Kept even while sound is off, so that switching it on can restore this level.
    musicVolume_ = volume;
    if (music_)
        music_->setVolume(SoundMananger::enabled ? volume : 0);
}

void BingoSounds::stopLobbyMusic() {
    if (music_)
        music_->stop();
}

void BingoSounds::suspend() {
    stopLobbyMusic();
    if (effect_)
        effect_->stop();
    if (playList_)
        playList_->stop();
    playList_.reset();
}

void BingoSounds::saveVocSound(BingoVoiceSettings settings) {
    voice_ = settings;
    voice_.store();
}

} // namespace kelmora::bingo
