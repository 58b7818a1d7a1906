"""What the scripts of the table art share: placed symbols, labels and the dialog frame."""

import functools

from svg import *

STAGE_W, STAGE_H = 1137, 640
MUTED, SLATE = "#B4C3CD", "#4A5A66"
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
