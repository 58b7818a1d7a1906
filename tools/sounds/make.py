#!/usr/bin/env python3
"""Writes res/sounds/<name>.wav for every sound below, or for those named as arguments."""

import random
import sys
from pathlib import Path

from synth import bell, glide, keys, knock, marimba, mix, swish, tune, write

FOLDER = Path(__file__).resolve().parents[2] / "res" / "sounds"


def dice(seed):
    chance = random.Random(seed)
    return mix(*((0.42 * (i / 8) ** 0.8 + chance.uniform(0, 0.025), knock(chance.uniform(900, 1700), 0.05), 1 - i / 11) for i in range(9)))


def card_thrown(seed):
    return mix((0, swish(0.08 + seed * 0.01, 1300 + seed * 160, 3200, 0.6, seed), 1), (0.08, knock(260 + seed * 30, 0.05), 0.35))


def table_slam(notes):
    return mix((0, knock(130, 0.22), 1), (0.03, tune(keys, notes, 0.07, 0.5), 0.7))


def suspense(notes):
    return mix((0, tune(marimba, notes, 0.25, 0.4), 1), (0, knock(220, 0.2), 0.6), (1, knock(220, 0.2), 0.5), loop=2)


def bossa(chords, melody, beat):
    """A loop of one bar for each (root, fifth, chord), under a melody in half beats."""
    parts = [(0, tune(marimba, melody, beat / 2, 0.7), 0.5)]
    for bar, (root, fifth, chord) in enumerate(chords):
        start = bar * 4 * beat
        parts.append((start, tune(keys, f"{root} - - {fifth} {fifth} - - {root}", beat / 2, 0.7), 0.55))
        parts.append((start, tune(keys, f"{chord} - - {chord} - - {chord} -", beat / 2, 0.9), 0.4))
        parts += [(start + i * beat / 2, swish(0.07, 3400, 3000, 0.3, i), 0.09 if i % 2 else 0.05) for i in range(8)]
    return mix(*parts, loop=len(chords) * 4 * beat)


D_MINOR, G_SEVENTH = ("D3", "A2", "F3+A3+C4+E4"), ("G2", "D3", "F3+A3+B3+E4")
C_MAJOR, A_MINOR, F_MAJOR = ("C3", "G2", "E3+G3+B3+D4"), ("A2", "E3", "G3+C4+E4"), ("F2", "C3", "A3+C4+E4")

# The music of Bingo's lobby lasts as long as a countdown may: it is heard once, and fades at the end.
BINGO_VERSE = [C_MAJOR, A_MINOR, F_MAJOR, G_SEVENTH, C_MAJOR, A_MINOR, D_MINOR, G_SEVENTH]
BINGO_TUNE = ("E5 G5 - E5 C5 - D5 - E5 - C5 A4 - - - - A4 C5 - F5 E5 - C5 - D5 - B4 G4 - - - - "
              "E5 G5 - C6 G5 - E5 - C5 - E5 A5 - - G5 - F5 - D5 F5 A5 - F5 - D5 - - B4 D5 - - -")
BINGO_BRIDGE = [F_MAJOR, G_SEVENTH, C_MAJOR, A_MINOR, D_MINOR, G_SEVENTH, C_MAJOR, G_SEVENTH]
BINGO_BRIDGE_TUNE = ("A5 - - F5 C5 - F5 - G5 - F5 D5 - - - - G5 - - E5 C5 - E5 - E5 - D5 C5 - - - - "
                     "F5 - - D5 A4 - D5 - F5 - E5 D5 - B4 - - C5 - E5 G5 - - - - - - B4 D5 - F5 - -")

# Name: (peak level, recipe).
SOUNDS = {
    # Menus
    "ClickSound": (0.35, lambda: mix((0, glide(900, 620, 0.05), 1), (0, knock(1500, 0.025), 0.25))),
    "ErrorSound": (0.45, lambda: tune(marimba, "E4 C4", 0.12, 0.3)),
    "ChatSound": (0.4, lambda: mix((0, glide(520, 900, 0.09), 1), (0.08, glide(780, 1300, 0.12), 0.8))),
    "CoinSound": (0.4, lambda: tune(bell, "B5 E6 G#6 B6", 0.06, 0.45)),
    "AchievementSound": (0.5, lambda: tune(bell, "G5 C6 E6 G6 - E6+G6+C7", 0.08, 0.9)),
    # Every table
    "StartGameMusic": (0.5, lambda: bossa([D_MINOR, G_SEVENTH, C_MAJOR, A_MINOR] * 2,
                                          "A4 - C5 E5 - - D5 - - - B4 - A4 G4 - - G4 - B4 D5 - - E5 - - - - - - - - - "
                                          "F5 - E5 D5 - - A4 - - - B4 - D5 E5 - - D5 - B4 G4 - - A4 - - - - - - - - -", 0.5)),
    "EndGameMusic": (0.45, lambda: bossa([F_MAJOR, C_MAJOR, D_MINOR, G_SEVENTH],
                                         "E5 - - C5 - - A4 - G4 - - - - - - - A4 - - C5 - - E5 - D5 - - - - - - -", 0.6)),
    "GameWonSound": (0.6, lambda: mix((0, tune(marimba, "C5 E5 G5 C6 - G5 C6+E6", 0.11, 0.6), 1), (0.66, tune(keys, "C4+G4+E5", 0, 1.5), 1))),
    "GameLostSound": (0.45, lambda: tune(keys, "E5 D5 C5 A3+E4+A4", 0.22, 1.2)),
    "MyTurnSound": (0.45, lambda: tune(bell, "G5 D6", 0.11, 0.7)),
    "TicTacSound": (0.3, lambda: mix((0, knock(1500, 0.04), 1), (0.5, knock(1100, 0.04), 0.9), loop=1)),
    "TurnLostSound": (0.45, lambda: tune(marimba, "G4 Eb4 C4", 0.13, 0.45)),
    "ChairInSound": (0.3, lambda: mix((0, swish(0.28, 260, 520), 1), (0.24, knock(200), 0.25))),
    "ChairOutSound": (0.3, lambda: mix((0, knock(220), 0.2), (0.03, swish(0.3, 520, 240), 1))),
    "CompleteWithBotsSound": (0.4, lambda: mix(*((i * 0.07, glide(f, f * 1.25, 0.11), 1) for i, f in enumerate((392, 523, 440, 659, 784))))),
    "ZoomInSound": (0.25, lambda: swish(0.6, 300, 1500, 0.6)),
    "ZoomOutSound": (0.25, lambda: swish(0.6, 1500, 300, 0.3)),
    "PokerToqueSound": (0.45, lambda: mix((0, knock(420, 0.06), 1), (0.09, knock(460, 0.06), 0.7))),
    # Poker
    **{f"PokerCardSound{n}": (0.25, lambda n=n: mix((0, swish(0.08, 1400 + 200 * n, 3400, 0.6, seed=n), 1), (0.06, knock(280 + 25 * n, 0.04), 0.3)))
       for n in range(1, 6)},
    "PokerCoinSound1": (0.3, lambda: mix((0, knock(2300, 0.04), 1), (0.05, knock(2700, 0.04), 0.7), (0.085, knock(2450, 0.05), 0.5))),
    "PokerRaiseSound": (0.4, lambda: mix(*((0.045 * i, knock(1900 + 170 * i, 0.05), 0.6 + 0.06 * i) for i in range(7)))),
    "PokerRunSound": (0.3, lambda: swish(0.28, 3000, 900, 0.3)),
    "PokerTableSound": (0.5, lambda: mix((0, knock(170, 0.11), 1), (0.15, knock(160, 0.12), 0.9))),
    "PokerWinSound": (0.5, lambda: tune(bell, "G5 C6 E6 G6 - E6+G6+C7", 0.085, 0.8)),
    # Cards
    "CardPlaySound": (0.35, lambda: mix((0, swish(0.1, 1700, 3300, 0.6), 1), (0.08, knock(330, 0.04), 0.25))),
    "ManilhaSound": (0.35, lambda: tune(bell, "E6 A6", 0.06, 0.35)),
    "OppPointsSound": (0.3, lambda: tune(marimba, "E5 A4", 0.07, 0.25)),
    "PromoveSound": (0.5, lambda: tune(bell, "C5 E5 G5 C6 E6+G6", 0.075, 0.9)),
    "DirtyCanasta": (0.45, lambda: tune(marimba, "C5 E5 G5+C5", 0.09, 0.55)),
    "CanastaOpp": (0.4, lambda: tune(keys, "A4 C5 A4+E4", 0.11, 0.7)),
    "TrancaLockSound": (0.5, lambda: mix((0, knock(1900, 0.04), 0.6), (0.07, knock(1250, 0.12), 0.8), (0.07, knock(240, 0.14), 1))),
    "OnGoodSound": (0.45, lambda: tune(bell, "A5 A5 E6", 0.1, 0.6)),
    "SuecaBandeiradaSound": (0.55, lambda: mix((0, tune(bell, "G5 G5 G5 C6 - E6 - G6+C7", 0.11, 0.8), 1), (0.33, tune(keys, "C4+E4+G4", 0, 1.6), 0.8))),
    # Truco
    **{f"CardPlaySound{n}": (0.35, lambda n=n: card_thrown(n)) for n in range(1, 6)},
    "DistributeSound": (0.3, lambda: mix(*((i * 0.15, swish(0.09, 1800, 3300, 0.5, i), 1) for i in range(12)))),
    "SelectCardSound": (0.25, lambda: swish(0.06, 2200, 3200, 0.4)),
    "HideCardSound": (0.3, lambda: mix((0, swish(0.09, 3000, 1400), 1), (0.1, swish(0.07, 1400, 2600), 0.7))),
    "TurnWonSound": (0.4, lambda: tune(marimba, "G4 C5 E5", 0.09, 0.4)),
    "GlassBreakSound": (0.6, lambda: mix((0, knock(150, 0.2), 1), (0, swish(0.4, 3400, 2600, 0.05), 1),
                                         (0.03, tune(bell, "B7 F7 A#7 D7 G#7 C#7 A7", 0.045, 0.25), 0.4))),
    "Truco3Sound": (0.55, lambda: table_slam("A3 E4")),
    "Truco6Sound": (0.55, lambda: table_slam("B3 F#4 B4")),
    "Truco9Sound": (0.6, lambda: table_slam("C#4 G#4 C#5 E5")),
    "Truco12Sound": (0.6, lambda: table_slam("D4 A4 D5 F5 A5+D6")),
    "WaitingForTrucoLoopSound": (0.28, lambda: suspense("A3 - A3 - A3 - Bb3 -")),
    "OpponentTrucoLoopSound": (0.28, lambda: suspense("A3 E4 A3 F4 A3 E4 A3 Eb4")),
    "ElevenHandLoopSound": (0.26, lambda: suspense("D4 - A4 - F4 - G#4 -")),
    "AcceptTrucoSound": (0.45, lambda: tune(keys, "G4 C5+E5+G5", 0.11, 0.6)),
    "GiveupTrucoSound": (0.4, lambda: mix((0, glide(420, 1100, 0.25), 1), (0.2, swish(0.25, 2600, 900), 0.8))),
    "OpponentGiveupTrucoSound": (0.4, lambda: mix((0, glide(620, 240, 0.35), 1), (0.2, swish(0.25, 1800, 600), 0.8))),
    # Sketch
    "SoundRingSketch": (0.45, lambda: tune(bell, "E6 G6 E6 G6 E6 G6 E6", 0.06, 0.6)),
    "SoundAlmostThere": (0.4, lambda: mix((0, marimba("E5", 0.2), 1), (0.12, glide(620, 760, 0.3), 0.8))),
    "CorrectWord": (0.5, lambda: tune(bell, "E5 G5 C6+E6", 0.09, 0.7)),
    "EnemyWord": (0.35, lambda: tune(marimba, "G4 C5", 0.1, 0.35)),
    # Mau-Mau
    "Sound7": (0.5, lambda: tune(marimba, "A4 A4+E5", 0.1, 0.5)),
    "Sound7b": (0.55, lambda: tune(marimba, "C5 C5 C5+G5", 0.09, 0.55)),
    "Sound7c": (0.6, lambda: tune(marimba, "E5 E5 E5 Bb4+E5+Bb5", 0.08, 0.7)),
    "SoundJ": (0.45, lambda: tune(bell, "D5 F#5 A5 C#6", 0.08, 0.7)),
    "SoundJ1": (0.45, lambda: mix((0, swish(0.3, 500, 2200, 0.6), 0.4), (0.15, tune(bell, "A5 C#6 E6", 0.08, 0.7), 1))),
    "SoundJ2": (0.4, lambda: tune(bell, "E6 A5", 0.08, 0.5)),
    "SoundAcusate": (0.6, lambda: mix((0, knock(300, 0.12), 1), (0.18, knock(300, 0.12), 1), (0.36, tune(keys, "C4+F#4+C5", 0, 0.9), 0.8))),
    "SoundMaumau": (0.55, lambda: mix((0, glide(620, 440, 0.22), 1), (0.27, glide(780, 520, 0.32), 1))),
    "SoundPass": (0.4, lambda: mix((0, knock(260, 0.1), 1), (0.05, swish(0.2, 1400, 500), 0.4))),
    # Bingo
    "bingo_lobby_music": (0.5, lambda: bossa([*BINGO_VERSE, *BINGO_VERSE, *BINGO_BRIDGE, *BINGO_VERSE],
                                             " ".join((BINGO_TUNE, BINGO_TUNE, BINGO_BRIDGE_TUNE, BINGO_TUNE)), 0.42)),
    "bingo_5_secounds": (0.4, lambda: tune(bell, "A5 A5 A5", 0.16, 0.25)),
    "bola_nova": (0.4, lambda: mix(*((t, knock(820, 0.05), 1 - t * 3) for t in (0, 0.11, 0.18, 0.22)))),
    "bola_sfx": (0.35, lambda: glide(420, 260, 0.08)),
    "bola_certa": (0.4, lambda: mix((0, glide(420, 260, 0.08), 0.7), (0.03, tune(bell, "E6 B6", 0.05, 0.25), 1))),
    "cartela_abaixo": (0.3, lambda: swish(0.18, 1900, 700)),
    "chat_hist_sfx": (0.25, lambda: swish(0.12, 1100, 2400)),
    "ops_sem_bola": (0.45, lambda: mix((0, glide(330, 290, 0.18), 1), (0.17, glide(260, 170, 0.32), 1))),
    "power_gift": (0.45, lambda: tune(bell, "C6 E6 G6 C7", 0.06, 0.4)),
    "pu_sfx_change": (0.35, lambda: mix((0, swish(0.2, 700, 2600), 1), (0.18, swish(0.2, 2600, 700), 1))),
    "pu_sfx_joker": (0.45, lambda: tune(marimba, "G5 Eb5 Bb5 G6", 0.06, 0.28)),
    "pu_sfx_time": (0.45, lambda: mix((0, knock(1500, 0.04), 1), (0.12, knock(1100, 0.04), 1), (0.22, bell("A6", 0.3), 0.8))),
    "pu_sfx_use": (0.35, lambda: glide(600, 1400, 0.12)),
    # Boards and tiles
    "DominoPieceSound": (0.7, lambda: mix((0, knock(1150, 0.06), 1), (0, knock(340), 0.6), (0.035, knock(1500, 0.03), 0.25))),
    "PassSound": (0.55, lambda: mix((0, knock(230, 0.12), 1), (0.16, knock(215, 0.12), 0.9))),
    "TrilhaPecaSound1": (0.5, lambda: knock(560)),
    "TrilhaPecaSound2": (0.5, lambda: knock(640)),
    "TrilhaPecaSound3": (0.5, lambda: knock(730)),
    "TrilhaCapturaSound1": (0.5, lambda: mix((0, knock(800), 1), (0.05, tune(marimba, "G5 C6", 0.08, 0.3), 0.6))),
    "TrilhaCapturaSound2": (0.5, lambda: mix((0, knock(600), 1), (0.05, tune(marimba, "E4 B3", 0.1, 0.35), 0.7))),
    "TrilhaGavetaSound": (0.35, lambda: mix((0, swish(0.5, 300, 650, 0.7), 1), (0.46, knock(280), 0.4))),
    "TrilhaMoinhoSound": (0.45, lambda: tune(bell, "D5 F#5 A5", 0.09, 0.7)),
    "ParchisDadoSound9": (0.45, lambda: dice(9)),
    "ParchisDadoSound10": (0.45, lambda: dice(10)),
    "ParchisDadoSound11": (0.45, lambda: dice(11)),
    "ParchisDadoSound12": (0.45, lambda: dice(12)),
    **{f"ParchisPieceSound{n}": (0.35, lambda n=n: knock(760 + 70 * n, 0.05)) for n in range(1, 6)},
    "Parchis5DadoSound": (0.4, lambda: tune(bell, "C5 G5 C6", 0.08, 0.5)),
    "ParchisAndarMaisUmSound": (0.4, lambda: tune(marimba, "G5 C6", 0.07, 0.3)),
    "ParchisDiceAgainSound": (0.4, lambda: tune(marimba, "D5 D5 A5", 0.08, 0.3)),
    "ParchisToqueSound": (0.35, lambda: mix((0, knock(1100, 0.04), 1), (0, glide(700, 840, 0.05), 0.5))),
    "ParchisQuackSound": (0.4, lambda: mix(*((start, glide(330 * n, 230 * n, 0.14), 1 / n) for start in (0, 0.17) for n in range(1, 6)))),
    "ParchisCapturarPeaoSound": (0.5, lambda: mix((0, knock(900), 1), (0.04, glide(500, 1100, 0.22), 0.7))),
    "ParchisPeaoCapturadoSound": (0.5, lambda: mix((0, knock(700), 1), (0.04, glide(620, 220, 0.32), 0.7))),
    "ParchisPeaoFinalSound": (0.4, lambda: mix((0, knock(620), 1), (0.04, bell("C6", 0.45), 0.6))),
    "ParchisAndarMaisSound": (0.4, lambda: tune(marimba, "E5 G5 E5 C6", 0.07, 0.35)),
}

if __name__ == "__main__":
    for name in sys.argv[1:] or SOUNDS:
        peak, recipe = SOUNDS[name]
        write(FOLDER / f"{name}.wav", recipe(), peak)
