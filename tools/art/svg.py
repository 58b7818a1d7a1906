"""Shapes, paints and the sheet writer shared by the scripts that draw res/art.

Every shape function returns SVG text. Keyword arguments become attributes, "_" standing for "-".
"""

import hashlib
import math
import re
from pathlib import Path

RES = Path(__file__).resolve().parents[2] / "res"

BAR, RAISED = "#14212B", "#1F3340"
SURFACE, PAPER = "#EFF1E8", "#FFFDF7"
WALNUT, MAPLE = "#5B3A22", "#E9CFA3"
GOLD, GREEN, RED, BLUE = "#F4B731", "#2FA866", "#D23B3B", "#2470A8"
INK, CHALK = "#1B2730", "#F5F7F2"
WHITE, BLACK = "#FFFFFF", "#000000"

_gradients = {}


def num(value):
    return f"{round(value, 3) + 0:g}" if isinstance(value, float) else str(value)


def tag(name, *content, **attributes):
    written = "".join(f' {key.replace("_", "-")}="{num(value)}"' for key, value in attributes.items() if value is not None)
    return f"<{name}{written}>{''.join(content)}</{name}>" if content else f"<{name}{written}/>"


def mix(colour, other, amount):
    pairs = [(int(colour[i:i + 2], 16), int(other[i:i + 2], 16)) for i in (1, 3, 5)]
    return "#" + "".join(f"{round(a + (b - a) * amount):02X}" for a, b in pairs)


def lighter(colour, amount=0.2):
    return mix(colour, WHITE, amount)


def darker(colour, amount=0.2):
    return mix(colour, BLACK, amount)


def _gradient(kind, stops, **geometry):
    """A stop is a colour, spaced evenly, or (offset, colour, opacity)."""
    stops = [(i / (len(stops) - 1), stop, None) if isinstance(stop, str) else stop for i, stop in enumerate(stops)]
    body = "".join(tag("stop", offset=offset, stop_color=colour, stop_opacity=alpha) for offset, colour, alpha in stops)
    name = "g" + hashlib.sha1(tag(kind, body, **geometry).encode()).hexdigest()[:7]
    _gradients[name] = tag(kind, body, id=name, **geometry)
    return f"url(#{name})"


def linear(*stops, to=(0, 1)):
    return _gradient("linearGradient", stops, x1=0, y1=0, x2=to[0], y2=to[1])


def radial(*stops, cx=0.5, cy=0.5, r=0.5):
    return _gradient("radialGradient", stops, cx=cx, cy=cy, r=r, fx=cx, fy=cy)


def lit(colour, amount=0.16):
    """The colour as lit from above."""
    return linear(lighter(colour, amount), darker(colour, amount * 0.6))


def gilt():
    return linear("#FFE48A", GOLD, "#D98E14")


def rect(x, y, width, height, radius=0, fill="none", **more):
    return tag("rect", x=x, y=y, width=width, height=height, rx=radius or None, fill=fill, **more)


def circle(x, y, radius, fill="none", **more):
    return tag("circle", cx=x, cy=y, r=radius, fill=fill, **more)


def ellipse(x, y, rx, ry, fill="none", **more):
    return tag("ellipse", cx=x, cy=y, rx=rx, ry=ry, fill=fill, **more)


def path(outline, fill="none", **more):
    return tag("path", d=outline, fill=fill, **more)


def pen(colour, width=2, opacity=None):
    """The attributes of a round-ended stroke."""
    return dict(stroke=colour, stroke_width=width, stroke_opacity=opacity, stroke_linecap="round", stroke_linejoin="round")


def line(outline, colour, width=2, opacity=None):
    return path(outline, **pen(colour, width, opacity))


def group(*content, **more):
    return tag("g", *content, **more)


def placed(x, y, scale=1, turn=0):
    steps = [f"translate({num(x)} {num(y)})"]
    steps += [f"rotate({num(turn)})"] if turn else []
    steps += [f"scale({num(scale)})"] if scale != 1 else []
    return " ".join(steps)


def at(x, y, *content, scale=1, turn=0, **more):
    return group(*content, transform=placed(x, y, scale, turn), **more)


def mirrored(*content):
    """The content and its reflection in x = 0."""
    return "".join(content) + group(*content, transform="scale(-1 1)")


def frame(frames, *content):
    return group(*content, data_frames=frames)


def rigid(x, y, *content, **more):
    """Content that keeps its proportions, about that point, where the layout is stretched."""
    return group(*content, data_rigid=f"{num(x)} {num(y)}", **more)


def polar(radius, degrees):
    """The point at that angle, clockwise from straight up."""
    return radius * math.sin(math.radians(degrees)), -radius * math.cos(math.radians(degrees))


def polygon(points):
    return "M" + "L".join(f"{x:.1f} {y:.1f}" for x, y in points) + "Z"


def star_outline(outer, inner, points=5):
    return polygon(polar(inner if i % 2 else outer, i * 180 / points) for i in range(points * 2))


def shadow(x, y, width, height, radius=12, spread=10, drop=4, strength=0.3):
    """The one soft shadow, made of stacked translucent shapes since Qt Svg has no blur."""
    layers = 5
    grown = [spread * (i + 1) / layers - spread / 4 for i in range(layers)]
    return "".join(rect(x - g, y - g + drop, width + 2 * g, height + 2 * g, radius + g, BLACK,
                        fill_opacity=strength / layers * (1.5 - i / layers)) for i, g in enumerate(grown))


def field(name, x, y, width, height, size, fill, weight=700, anchor="middle", **more):
    return tag("text", "", data_name=name, data_box=f"{x} {y} {width} {height}", font_size=size, font_weight=weight,
               text_anchor=anchor, fill=fill, **more)


def lettering(words, x, y, size, fill, weight=800, anchor="middle", **more):
    return tag("text", words, data_drawn="", x=x, y=y, font_family="Open Sans", font_size=size, font_weight=weight,
               text_anchor=anchor, fill=fill, **more)


def hitbox(x, y, width, height):
    return rect(x, y, width, height, data_name="hitbox")


def marker(name, x, y, width=1, height=1):
    return rect(x, y, width, height, data_name=name, data_marker="")


class Sheet:
    """One file of res/art. Symbols are laid out in rows, so that the file reads well in a browser."""

    GAP = 32

    def __init__(self, name, width=1600):
        self.name, self.width = name, width
        self.symbols = []
        self.x = self.y = self.bottom = self.GAP

    def add(self, name, width, height, *content, centred=False, sized=True, rigid=False, **more):
        """Adds a symbol whose origin is its top left corner or, when `centred`, its centre. A `rigid` one is never stretched."""
        if rigid:
            more["data_rigid"] = "0 0" if centred else f"{num(width / 2)} {num(height / 2)}"
        if self.x + width > self.width:
            self.x, self.y = self.GAP, self.bottom
        origin = (self.x + width / 2, self.y + height / 2) if centred else (self.x, self.y)
        body = "".join(f"\n    {part}" for part in content) + "\n  "
        size = f"{width} {height}" if sized else None
        self.symbols.append(group(body, id=name, transform=placed(*origin), data_size=size, **more))
        self.x += width + self.GAP
        self.bottom = max(self.bottom, self.y + height + self.GAP)

    def write(self):
        body = "\n  ".join(self.symbols)
        used = "".join(f"\n    {_gradients[name]}" for name in dict.fromkeys(re.findall(r"url\(#(\w+)\)", body)))
        (RES / "art" / f"{self.name}.svg").write_text(
            f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {self.width} {self.bottom}">\n'
            f"  <!-- Written by a script in tools/art: change that, not this file. -->\n"
            f"  <defs>{used}\n  </defs>\n  {body}\n</svg>\n", encoding="utf-8")
