"""What the sheets of the account screens and of the profile header share."""

from lobby_parts import SOFT_INK
from screen_parts import label, use
from svg import *


def button(kind, name, words, x, y, width, height=72, icon=None, colour=INK, **more):
    """A kit button whose label is the field `text`."""
    face = use(f"Button{kind}Icon" if icon else f"Button{kind}", 0, 0, width, height, data_icon=icon)
    inset = 56 if icon else 12
    return at(x, y, face, label("text", words, inset, 0, width - inset - 12, height - 4, 25, colour, 700), data_name=name, **more)


def link(name, words, x, y, width, anchor="middle"):
    return at(x, y, label("text", words, 0, 0, width, 56, 21, BLUE, 700, anchor), hitbox(0, 0, width, 56), data_name=name)


def entry(name, x, y, width, inset=20, anchor="start", kind="", box=None, **more):
    """An input over its box."""
    return use("FieldBox", x, y, width, 64, name=box) + field(name, x + inset, y, width - inset - 20, 64, 23, INK, 600, anchor,
                                                    data_input=kind, **more)


def note(name, words, x, y, width, height, size=22):
    return label(name, words, x, y, width, height, size, SOFT_INK, 400, data_wrap="")


def progress(name, x, y, width, height=14, colour=GREEN):
    """The full track `total` under the `bar`."""
    return at(x, y, rect(0, 0, width, height, height / 2, "#C9CFC6", data_name="total"),
              rect(0, 0, width, height, 0, lit(colour), data_name="bar"), data_name=name,
              data_mask=f"0 0 {width} {height} {height / 2}")
