"""What the scripts of the screens share: placed kit symbols, labels, the dark dialog and its ornaments."""

from svg import *

MUTED = "#B9C6CE"


def use(symbol, x, y, width=None, height=None, name=None, **more):
    return tag("use", data_name=name, href=symbol if "#" in symbol else f"kit.svg#{symbol}", x=x, y=y, width=width,
               height=height, **more)


def label(name, words, x, y, width, height, size, fill=CHALK, weight=600, anchor="middle", **more):
    return tag("text", words, data_name=name, data_box=f"{x} {y} {width} {height}", font_size=size, font_weight=weight,
               text_anchor=anchor, fill=fill, pointer_events="none", **more)


def dialog(stage, width, height, title, *content, title_name="heading", scrim="scrim"):
    """A dark dialog in the middle of the stage. The content is placed from the dialog's corner."""
    backdrop = use("Scrim", 0, 0, *stage, name=scrim) if scrim else ""
    return backdrop + at((stage[0] - width) // 2, (stage[1] - height) // 2,
                         use("DialogFrameDark", 0, 0, width, height),
                         label(title_name, title, 72, 8, width - 144, 56, 28, weight=700),
                         use("IconButton", width - 68, 4, name="close", data_icon="close"), *content)


def rays(x, y, radius, colour=GOLD):
    wedges = "".join(polygon([(0, 0), polar(radius, a - 7), polar(radius, a + 7)]) for a in range(0, 360, 30))
    glow = radial((0, colour, 0.36), (1, colour, 0))
    return at(x, y, circle(0, 0, radius, glow), path(wedges, glow))


def treasure(x, y, size):
    """A pile of coins in a burst of light, centred on the point."""
    return rays(x, y, size * 0.8) + use("CoinPile", x - size / 2, y - size / 2, size, size)
