"""Writes res/art/splash.svg: a hand of aces fans out over the brand, and the suits take turns to hop while the app waits."""

import math

from motifs import pip, suit_colour
from svg import CHALK, GOLD, PAPER, Sheet, circle, field, frame, lettering, placed, radial, rect, shadow, tag

IDLE_START, LAST = 72, 104
SUITS = "pceo"
FAN_STEP = 17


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


def ace(suit):
    """Its origin, the pivot of the fan, lies below its foot."""
    return [shadow(-62, -250, 124, 176, 12, 8, 2, 0.35), rect(-62, -250, 124, 176, 12, PAPER),
            lettering("A", -42, -218, 28, suit_colour(suit)), pip(suit, -42, -200, 20), pip(suit, 4, -152, 68)]


def fan():
    def pose(index):
        def at_frame(number):
            rise, spread = progress(number, 1, 14), progress(number, 10, 34)
            return dict(transform=placed(0, 50 + 70 * (1 - rise), 0.7 + 0.3 * rise, (index - 1.5) * FAN_STEP * spread))
        return at_frame

    return [track(f"ace{index}", f"#SplashAce{index}", pose(index)) for index in range(4)]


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
    for index, suit in enumerate(SUITS):
        sheet.add(f"SplashAce{index}", 140, 520, *ace(suit), centred=True, sized=False)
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
