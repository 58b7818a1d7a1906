"""What the scripts of the table art share: placed symbols, labels and the dialog frame."""

import functools

from svg import *

STAGE_W, STAGE_H = 1137, 640
MUTED, SLATE = "#B4C3CD", "#4A5A66"
US, THEM = "#8FE3B0", "#FFB09C"  # The two sides, on dark ground.
_own = {}


@functools.cache
def _drawn():
    return {name: file.relative_to(RES / "art").as_posix() for file in (RES / "art").rglob("*.svg")
            for name in re.findall(r'<g id="(\w+)"', file.read_text(encoding="utf-8"))}


class TableSheet(Sheet):
    def __init__(self, name):
        super().__init__(name, 2400)
        _own.clear()

    def add(self, name, *content, sized=False, **more):
        _own[name] = ""
        super().add(name, *content, sized=sized, **more)


def use(symbol, x=0, y=0, width=None, height=None, name=None, text=None, icon=None, **more):
    file = _own[symbol] if symbol in _own else _drawn().get(symbol, "missing.svg")
    return tag("use", data_name=name, href=f"{file}#{symbol}", x=x or None, y=y or None, width=width, height=height,
               data_text=text, data_icon=icon, **more)


def label(words, x, y, width, height, size, fill=CHALK, weight=700, anchor="middle", name=None, wrap=False, **more):
    return tag("text", words, data_name=name, data_box=f"{x} {y} {width} {height}", font_size=size, font_weight=weight,
               text_anchor=anchor, fill=fill, data_wrap="" if wrap else None, **more)


def blank(name, *box, **more):
    """A text that the code fills."""
    return label("", *box, name=name, **more)


def icon(name, x, y, size, fill=CHALK):
    return tag("text", name, data_box=f"{x} {y} {size} {size}", font_family="Material Icons", font_size=round(size * 0.8),
               text_anchor="middle", fill=fill)


def named(name, *content, x=0, y=0, scale=1, **more):
    return group(*content, data_name=name, transform=placed(x, y, scale) if x or y or scale != 1 else None, **more)


def labels(*names):
    return " ".join(f"{name}:{i + 1}" for i, name in enumerate(names))


def scrim(name=None):
    return use("Scrim", 0, 0, STAGE_W, STAGE_H, name)


def centred(width, height, *content):
    """Content of that size in the middle of the stage."""
    return at((STAGE_W - width) / 2, (STAGE_H - height) / 2, *content)


def dialog(width, height, title, *content):
    return centred(width, height, use("DialogFrame", 0, 0, width, height, text=title), *content)


def speech(top, width, height, tail):
    """The parts of a chat balloon. The table sets the text's y, so a low balloon starts at `top` to meet it."""
    return (shadow(0, top, width, height, 14, 6, 2), rect(0, top, width, height, 14, PAPER), path(polygon(tail), PAPER),
            blank("msg", 8, 13.45, width - 16, height - 6, 18, INK, 600, wrap=True, data_valign="top"), marker("tip", *tail[1]), hitbox(0, top, width, height))


# Where a table wants the shared widgets. What it leaves out comes from the template.

def balloon(seat, tail, x, y, width=260, height=56):
    """The seat's chat balloon; the tails are those of `TAILS` in table.py."""
    return use(f"SeatBalloon{tail}", x, y, width, height, f"msg_{seat}", visibility="hidden")


def strip(x, y, width, height=64):
    return use("MessageStrip", x, y, width, height, "errorMessage", visibility="hidden", pointer_events="none")


def widget_place(widget, x, y, scale=1):
    return named(f"{widget}_place", rect(0, 0, 1, 1), x=x, y=y, scale=scale, data_marker="")


def achievement_place(x, y, scale=0.37):
    """At the usual scale the icon takes 77 x 70, from 11 below this point."""
    return widget_place("achievement", x, y, scale)


def invitation_places(friends, player):
    return marker("invite_friends_place", *friends) + marker("invite_player_place", *player)
