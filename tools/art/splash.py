"""Writes res/art/splash.svg: a hand of cards fans out over the brand, and the suits take turns to hop while the app waits."""

import math

from cards import FIGURE, HEIGHT, INDEX_X, WIDTH, body, court, large_pip
from motifs import pip, suit_colour
from svg import CHALK, GOLD, Sheet, at, circle, field, frame, lettering, placed, radial, shadow, tag

IDLE_START, LAST = 72, 104
SUITS = "pceo"
HAND = ("e01", "o11", "p13", "c12")
FAN_STEP = 19


def use(symbol, **more):
    return tag("use", href=symbol, **more)


def progress(number, start, end):
    """Eased from 0 at `start` to 1 at `end`."""
    return 1 - (1 - min(1, max(0, (number - start) / (end - start)))) ** 3


def track(name, symbol, pose):
    """One moving child; frames that share a pose share an element."""
    runs = []
    for number in range(1, LAST + 1):
        if runs and runs[-1][2] == pose(number):
            runs[-1][1] = number
        else:
            runs.append([number, number, pose(number)])
    return "\n    ".join(use(symbol, data_name=name, data_frames=f"{first}-{last}", **attributes)
                         for first, last, attributes in runs if attributes)


def card(name):
    """A card of the tables' deck. Its origin, the pivot of the fan, lies below its foot."""
    suit, value = name[0], int(name[1:])
    picture = at(26, -35, court(suit, value, pip(suit, 0, 0, 100))) if value > 1 else at(*FIGURE, large_pip(suit), scale=0.76)
    rank = lettering({1: "A", 11: "J", 12: "Q", 13: "K"}[value], 0, 0, 74, suit_colour(suit), 700, transform=f"translate({INDEX_X} -53) scale(0.78 1)")
    return at(0, -162, shadow(-WIDTH / 2, -HEIGHT / 2, WIDTH, HEIGHT, 13, 11, 3, 0.35), body(), picture, rank, pip(suit, INDEX_X, -8, 49), scale=0.73)


def fan():
    def pose(index):
        def at_frame(number):
            rise, spread = progress(number, 1, 14), progress(number, 10, 34)
            return dict(transform=placed(0, 50 + 70 * (1 - rise), 0.7 + 0.3 * rise, (index - 1.5) * FAN_STEP * spread))
        return at_frame

    return [track(f"card{index}", f"#SplashCard{index}", pose(index)) for index in range(4)]


def brand():
    def pose(number):
        grown = progress(number, 26, 46)
        scale = 0.4 + 0.6 * grown
        return dict(transform=placed(-240 * scale, 84 - 64 * scale, scale)) if grown else {}

    return track("brand", "games.svg#KelmoraLogo", pose)


def hopping_suits(first_shown):
    def pose(index):
        def at_frame(number):
            phase = (number - IDLE_START - 5 * index) / 14
            hop = math.sin(math.pi * phase) if 0 < phase < 1 else 0
            grown = progress(number, first_shown + 3 * index, first_shown + 3 * index + 10)
            return dict(transform=placed((index - 1.5) * 48, 196 - 16 * hop, grown)) if grown else {}
        return at_frame

    return [track(f"suit{index}", f"#SplashSuit{index}", pose(index)) for index in range(4)]


def main():
    sheet = Sheet("splash", 2400)
    for index, (name, suit) in enumerate(zip(HAND, SUITS)):
        sheet.add(f"SplashCard{index}", 140, 520, card(name), centred=True, sized=False)
        sheet.add(f"SplashSuit{index}", 40, 40, pip(suit, 0, 0, 28, GOLD), centred=True, sized=False)

    halo = circle(0, -100, 260, radial((0, GOLD, 0.22), (1, GOLD, 0)))
    sheet.add("SplashWaiting", 240, 440, *hopping_suits(48), centred=True, sized=False, data_play="once")
    sheet.add("SplashPortrait", 520, 720, halo, *fan(), brand(), *hopping_suits(48),
              centred=True, sized=False, data_play="once")
    sheet.add("SplashLandscape", 520, 720, halo, *fan(), brand(), use("#SplashWaiting", data_name="splashAnim"),
              centred=True, sized=False, data_play="once")
    sheet.add("NewSplashScreen", 1137, 1137,
              frame(1, use("kit.svg#BackdropPortrait"), use("#SplashPortrait", data_name="splash", x=320, y=540),
                    field("version", 220, 1072, 200, 32, 18, CHALK, 400)),
              frame(2, use("kit.svg#Backdrop"), use("#SplashLandscape", data_name="splash", x=568, y=310),
                    field("version", 468, 584, 200, 32, 18, CHALK, 400)),
              sized=False, data_labels="portrait:1 landscape:2")
    sheet.write()


if __name__ == "__main__":
    main()
