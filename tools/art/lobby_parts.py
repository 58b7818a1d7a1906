"""What the lobby's sheets share: cards, icons and the patterns of the game categories."""

from motifs import pip, sparkle
from screen_parts import MUTED, label, use
from svg import *

PORTRAIT, LANDSCAPE = (640, 960), (960, 640)
SOFT_INK = "#55636D"
FLOOR = ("#2B4C5C", "#152630")  # under the tables of a room, from the middle out
TABLE_COLOURS = {"green": "#1F8A5B", "blue": "#2470A8", "red": "#A83442", "black": "#3A4048"}
CATEGORIES = "CARDS:1 BOARD:2 CASINO:3 BINGO:4"


def icon(name, x, y, size, fill=CHALK, **more):
    """A Material icon centred on the point."""
    return rigid(x, y, tag("text", name, data_drawn="", x=x - size / 2, y=y + size / 2, font_family="Material Icons",
                           font_size=size, fill=fill), **more)


def card(x, y, width, height, fill=PAPER):
    return shadow(x, y, width, height, 14, 5, 2, 0.16) + rect(x, y, width, height, 14, fill)


def edge(x, y, height, fill, width=14):
    """The left end of a card."""
    return path(f"M{x + width} {y}H{x + 14}a14 14 0 0 0-14 14V{y + height - 14}a14 14 0 0 0 14 14H{x + width}Z", fill)


def portrait_picture(x, y, size, name="avatarImage", face="AvatarDefault"):
    """A round holder for a player's picture."""
    return rigid(48, 48, use(f"faces.svg#{face}", 0, 0), data_name=name, transform=placed(x, y, size / 96), data_mask="0 0 96 96 48")


def category_marks(spots, opacity):
    """Faint marks at (x, y, size, turn), one frame for each category."""
    def square(_, x, y, size, turn):
        half = size / 2.4
        return at(x, y, rect(-half, -half, half, half, 2, WHITE), rect(0, 0, half, half, 2, WHITE), turn=turn)

    def chip(_, x, y, size, turn):
        return at(x, y, circle(0, 0, size * 0.4, stroke=WHITE, stroke_width=size * 0.16, stroke_dasharray=num(size * 0.21)),
                  circle(0, 0, size * 0.22, WHITE), turn=turn)

    def ball(_, x, y, size, __):
        return circle(x, y, size * 0.4, stroke=WHITE, stroke_width=size * 0.12) + sparkle(x, y, size * 0.25)

    def suit(i, x, y, size, turn):
        return pip("ecpo"[i % 4], x, y, size, WHITE, turn)

    return "".join(frame(number, group(*(mark(i, *spot) for i, spot in enumerate(spots)), opacity=opacity))
                   for number, mark in enumerate((suit, square, chip, ball), 1))


def scattered(width, height, step=96):
    """Spots on a staggered grid, wholly inside the area."""
    columns, rows = int(width // step), int(height // (step * 0.8))
    across, down = width / columns, height / rows
    return [(round(across * (c + (1 if r % 2 else 0.5))), round(down * (r + 0.5)), 30 + (c * 7 + r * 5) % 3 * 9,
             (c * 37 + r * 53) % 50 - 25) for r in range(rows) for c in range(columns - r % 2)]


def spotlight(width, height, cy=0.5):
    """Light and shade over a flat colour, so that any tint gets depth."""
    return rect(0, 0, width, height, 0, radial((0, WHITE, 0.2), (0.45, WHITE, 0), (0.46, BLACK, 0), (1, BLACK, 0.42), cy=cy, r=0.85))


def room_header(width, height, *content):
    """The strip under the profile header of a room: the game's colour behind its logo, then the room's name."""
    plate, tall = 168, height > 60
    return (rect(0, 0, width, height, 0, RAISED) + rect(0, 0, plate, height, 0, GREEN, data_name="bg", pointer_events="none")
            + rect(0, height - 2, width, 2, 0, BLACK, fill_opacity=0.3)
            + (label("title", "", plate + 16, 8, 270, 34, 24, CHALK, 800, "start")
               + label("desc", "", plate + 16, 42, 270, 26, 18, MUTED, 600, "start") if tall else
               label("title", "", plate + 16, 4, 270, 44, 24, CHALK, 800, "start")
               + label("desc", "", plate + 296, 4, 316, 44, 18, MUTED, 600, "start")) + "".join(content))
