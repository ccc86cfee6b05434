"""What several landmarks share: bits of building, plants and the inhabitants.

The figures at the end are drawn round the origin and face right; place them with `Flat.at`."""
import random

from art.landmarks.kit import (
    FAR, FOOT, arch, around, bar, both, cord, diamond, dots, droplet, frill, leaf, level, mound, onion, row,
    sag, slab, spire, taper,
)
from art.kit.paper import (
    CREAM, CRIMSON, GOLD, GREEN, INK, NIGHT, ORANGE, PAPER, PINK, RED, VIOLET, WOOD, YELLOW, C, E, P, Rc, S,
    U, dark, lite, mix, mv, poly, rnd, rot, sc, star, subpaths,
)

LAMP = "#FFDF7E"
WHITE = "#FFFFFF"
SOOT = "#4A3B5C"
BLUSH = "#F59AA8"
WATER = ("#3C9BDD", "#66C3F0", "#A5E1F8")
PIG, MOUSE, BEAR, GINGER, FROG = "#F9B3B3", "#B7AECB", "#C98A55", "#F5A04A", "#7BC95E"
SPRAY, GLASS, THROAT, GREY, AQUA = "#DDF5FD", "#5B7FCB", "#6E1F3F", "#A9A6C4", "#8FE6DA"


def pin(a, x, y, radius=13):
    """A brass paper fastener."""
    a.sheet(C(x, y, radius), GOLD, 3)
    a.paint(C(x, y, radius * 0.45), "#FFF3C4")


def bricks(a, wall, colour, count=14, size=34):
    """A few bricks of the last sheet, in courses."""
    left, top, right, bottom = wall.bounds
    height = size * 0.46
    places = [
        Rc(left + (i + j % 2 / 2) * (size + 5), top + j * (height + 5), size, height, 0)
        for j in range(int((bottom - top) / (height + 5)))
        for i in range(int((right - left) / (size + 5)))
    ]
    inside = wall.buffer(-5)
    places = [place for place in places if inside.contains(place)]
    for place in random.Random(count).sample(places, min(count, len(places))):
        x, y = place.centroid.coords[0]
        a.rule(f"M{x - size * 0.27} {y} h{size * 0.54}", colour, height)


def shingles(a, roof, colour, size=36, opacity=1):
    """Rows of round tiles on the last sheet."""
    left, top, right, bottom = roof.bounds
    count = int((right - left) / size / 2) + 2
    start = (left + right) / 2 - count * size
    tile = f" q{size / 2} {size * 0.72} {size} 0"
    rows = range(int((bottom - top) / size / 0.8) + 1)
    path = " ".join(
        f"M{start + j % 2 * size / 2} {top + (j + 0.4) * size * 0.8}" + tile * 2 * count for j in rows
    )
    a.rule(path, colour, 3.5, opacity)


def stripes(a, x, top, bottom, top_width, bottom_width, count, colour):
    """Colours every other one of `count` stripes that fan out downwards on the last sheet."""
    upper = row(x - top_width / 2, x + top_width / 2, count + 1)
    lower = row(x - bottom_width / 2, x + bottom_width / 2, count + 1)
    for i in range(1, count, 2):
        corners = [(upper[i], top), (upper[i + 1], top), (lower[i + 1], bottom), (lower[i + 1], FAR)]
        a.paint(poly(corners + [(lower[i], FAR), (lower[i], bottom)]), colour)


def awning(a, x, top, width, height, colour, count=7, top_width=None, other=PAPER):
    """A striped awning with a scalloped hem."""
    top_width, hem = top_width or width * 0.8, top + height
    a.sheet(
        U(slab(x, top, hem, top_width, width, 0), frill(x - width / 2, x + width / 2, hem, count)), colour, 5
    )
    stripes(a, x, top, hem, top_width, width, count, other)
    a.paint(level(hem - 2, FAR), INK, 0.1)


def windows(a, openings, frame=PAPER, glass=GLASS, bars=True):
    """Framed windows, all cut from one sheet."""
    a.sheet(U(*[opening.buffer(6, 4) for opening in openings]), frame, 3)
    a.hollow(U(*openings), glass)
    if bars:
        for left, top, right, bottom in (opening.bounds for opening in openings):
            a.rule(f"M{(left + right) / 2} {top} V{bottom} M{left} {(top + bottom) / 2} H{right}", frame, 4)


def door(a, x, top, width, height, colour, frame=PAPER, shape=arch):
    opening = shape(x, top, width, height)
    a.sheet(opening.buffer(10).intersection(level(0, top + height)), frame, 3)
    a.hollow(opening, colour)
    a.rule(" ".join(f"M{x + i * width / 4} {top} v{height}" for i in (-1, 0, 1)), dark(colour, 0.25), 3)
    a.paint(C(x + width * 0.36, top + height * 0.62, 5), GOLD)


def railing(a, left, right, top, height, colour, count):
    posts = [bar(x, top, 8, height, 0) for x in row(left + 8, right - 8, count)]
    a.sheet(U(Rc(left, top - 4, right - left, 11, 4), *posts), colour, 3)


def pennant(a, x, bottom, height, colour, length=64):
    """A pole with a flying pennant."""
    top = bottom - height
    cloth = P("M0 0 C30 -10 50 22 100 12 C70 44 34 28 0 50Z")
    a.sheet(mv(sc(cloth, length / 100, o=(0, 0)), x, top + 10), colour, 3)
    a.sheet(U(bar(x, top, 7, height, 2), C(x, top, 8)), GOLD, 2)


def bunting(a, start, end, depth, colours, count=7, size=15):
    points = sag(start, end, depth, count + 2)[1:-1]
    a.sheet(cord(sag(start, end, depth, 20)), CREAM, 0)
    for i, colour in enumerate(colours):
        flags = [slab(x, y - 2, y + size * 2.1, size * 2, 1, 1) for x, y in points[i :: len(colours)]]
        a.sheet(U(*flags), colour, 2)


def fairy_lights(a, start, end, depth, count=7, colours=(LAMP,), wire=CREAM):
    points = [(x, y + 8) for x, y in sag(start, end, depth, count + 2)[1:-1]]
    a.sheet(cord(sag(start, end, depth, 20)), wire, 0)
    for i, colour in enumerate(colours):
        a.sheet(dots(points[i :: len(colours)], 8), colour, 2)


def lantern(a, x, y, size=1, colour=LAMP, metal=GOLD):
    """A lit lantern that hangs from (x, y)."""
    with a.at(x, y, size):
        a.halo(0, 48, 50, LAMP)
        a.sheet(U(bar(0, 0, 4, 20, 0), onion(0, 28, 36, 24), slab(0, 66, 84, 26, 2, 1)), metal, 2)
        a.sheet(poly([(-15, 26), (15, 26), (25, 46), (14, 69), (-14, 69), (-25, 46)], 3), colour, 2)
        a.paint(E(0, 47, 9, 18), "#FFF9DC")


def street_lamp(a, x, bottom, height, iron=NIGHT, lit=False):
    top = bottom - height
    if lit:
        a.halo(x, top + 40, 54, LAMP)
    post = U(bar(x, top + 50, 9, height - 50, 0), slab(x, bottom - 34, bottom, 12, 26))
    a.sheet(
        U(post, slab(x, top + 20, top + 66, 46, 28), spire(x, top - 4, top + 24, 58), C(x, top - 4, 6)),
        iron,
        3,
    )
    a.paint(slab(x, top + 26, top + 58, 32, 20, 2), LAMP if lit else "#E4F4FB")


def waves(a, left, right, top, colour, count=9):
    """A strip of water down to the foot."""
    troughs = frill(left, right, top, count, 17)
    a.sheet(rnd(Rc(left, top, right - left, FOOT - 6 - top, 14).difference(troughs), 2), colour, 6)


def flowers(a, points, colour, radius=7):
    a.sheet(U(*[around(C(x, y - radius, radius * 0.8), 5, x, y) for x, y in points]), colour, 2)
    a.paint(dots(points, radius * 0.6), ORANGE if colour == YELLOW else GOLD)


def tulips(a, x, y, width, colour, count=4):
    """A window box, its top at y."""
    places = row(x - width / 2 + 12, x + width / 2 - 12, count)
    a.sheet(U(*[U(bar(u, y - 22, 4, 24, 0), leaf(u, y + 2, 22, -50)) for u in places]), GREEN, 0)
    cup = P("M-9 -14 L-4 -8 L0 -15 L4 -8 L9 -14 C13 8 -13 8 -9 -14Z")
    a.sheet(U(*[mv(cup, u, y - 20) for u in places]), colour, 2)
    a.sheet(slab(x, y, y + 18, width, width - 12), WOOD, 3)


def sparkles(a, places, colour=LAMP):
    """Four-pointed stars, each given as x, y and radius."""
    a.sheet(U(*[rnd(star(x, y, radius, radius * 0.36, 4), 1) for x, y, radius in places]), colour, 2)


def notes(a, places, colour):
    """Quavers, each given as x, y and slant."""
    note = U(E(0, 0, 14, 11, -20), Rc(7, -48, 7, 48), taper("M11 -46 C16 -34 34 -36 28 -16", 10, 4))
    a.sheet(U(*[mv(rot(note, slant, (0, 0)), x, y) for x, y, slant in places]), colour, 3)


def gabled_house(a, x, top, bottom, width, colour, stepped, glass=GLASS, trim=PAPER):
    """A canal house with a stepped or a bell-shaped gable."""
    half = width / 2
    if stepped:
        gable = U(*[bar(x, top + i * 28, width * (i + 1) / 4, 40, 3) for i in range(4)])
    else:
        neck = f"M{x} {top} q{-half * 0.5} 0 {-half * 0.5} 42 q0 40 {-half * 0.5} 48 v30 H{x}Z"
        gable = both(P(neck), x)
    front = a.sheet(U(gable, bar(x, top + 96, width, bottom - top - 96, 0)), colour, fold=x)
    a.paint(front.difference(mv(front, 0, 11)), trim)
    a.paint(level(top + 104, top + 111), trim)
    floors = range(int(top + 130), int(bottom - 62), 84)
    openings = [bar(x + side * width * 0.22, y, width * 0.21, 48, 3) for y in floors for side in (-1, 1)]
    windows(a, openings + [C(x, top + 66, 13)], trim, glass)


def eyes(a, x, y, apart, size=6, mood="glad"):
    """A pair of eyes on the last sheet: glad, cross or asleep."""
    with a.at(x, y, size / 6):
        u = apart * 6 / size
        if mood == "asleep":
            a.rule(f"M{-u - 7} 0 q7 8 14 0 M{u - 7} 0 q7 8 14 0", INK, 3.2)
            return
        a.paint(both(E(u, 0, 5.2, 6.2), 0), INK)
        a.paint(dots([(-u + 1.6, -2.2), (u + 1.6, -2.2)], 1.9), WHITE)
        if mood == "cross":
            a.rule(f"M{-u - 9} -15 l17 9 M{u + 9} -15 l-17 9", INK, 4.5)


EARS = {
    "cat": poly([(-40, -4), (-41, -58), (-4, -30)], 4),
    "raccoon": poly([(-40, -4), (-42, -54), (-4, -30)], 6),
    "bear": C(-30, -30, 16),
    "mouse": C(-36, -34, 26),
    "rabbit": E(-18, -60, 13, 38, -8),
    "pig": poly([(-38, -8), (-58, -48), (-10, -34)], 5),
    "frog": C(-22, -30, 19),
}


def head(a, kind, fur, mood="glad", mouth="smile"):
    """An animal's head, 84 wide. Its mouth is a smile, or "open"."""
    ears = both(EARS[kind], 0)
    face = E(0, 0, 48 if kind == "frog" else 42, 37)
    a.sheet(rnd(U(face, ears), 0.1, 3), fur)
    if kind == "frog":
        a.paint(both(C(-22, -31, 12.5), 0), WHITE)
        eyes(a, 0, -31, 21, 6.5, mood)
    else:
        a.paint(ears.buffer(-6).difference(face), BLUSH if kind != "pig" else dark(fur, 0.18))
        if kind == "raccoon":
            a.paint(both(E(-20, -5, 26, 15, -12), 0), SOOT)
            a.paint(both(C(-17, -6, 9), 0), WHITE)
        eyes(a, 0, -7, 17, 5.6, mood)
    a.paint(both(E(-29, 10, 8, 6), 0), PINK, 0.45)
    if kind not in ("frog", "pig"):
        a.paint(E(0, 15, 19, 15), lite(fur, 0.7))
    if mouth == "open":
        a.paint(E(0, 22, 13, 12), THROAT)
        a.paint(E(0, 29, 8, 5), BLUSH)
    else:
        a.rule("M-24 4 q24 22 48 0" if kind == "frog" else "M-9 20 q9 8 18 0", INK, 3)
    if kind == "pig":
        a.paint(E(0, 6, 16, 11), mix(fur, CRIMSON, 0.3))
        a.paint(both(E(5.5, 6, 2.6, 4), 0), INK, 0.7)
    elif kind != "frog":
        a.paint(E(0, 7, 7, 5), INK)


def townie(a, kind, fur, coat, mood="glad", mouth="smile"):
    """An animal in a coat, standing on the origin, 160 high."""
    a.sheet(both(E(17, -5, 15, 8), 0), dark(fur, 0.15), 2)
    a.sheet(P("M-24 -96 C-40 -70 -46 -40 -44 -10 H44 C46 -40 40 -70 24 -96Z", 5), coat, fold=0)
    a.paint(dots([(0, -62), (0, -44), (0, -26)], 4), GOLD)
    with a.at(0, -118):
        head(a, kind, fur, mood, mouth)


def arm(a, path, sleeve, paw, width=18):
    """A sleeve along a path, with a paw at its end."""
    a.sheet(S(path, width), sleeve, 3)
    a.sheet(C(*subpaths(path)[0][-1], width * 0.62), paw, 3)


def top_hat(a, colour=NIGHT, ribbon=PINK):
    a.sheet(U(slab(0, -50, -4, 52, 42), bar(0, -9, 76, 10, 5)), colour, 3, fold=0)
    a.paint(level(-22, -10), ribbon)


def crown(a, jewel=RED):
    points = [(-34, -40), (0, -52), (34, -40)]
    shape = poly([(-28, 0), points[0], (-15, -22), points[1], (15, -22), points[2], (28, 0)], 1)
    a.sheet(U(shape, dots(points, 6)), GOLD, 3, fold=0)
    a.paint(diamond(0, -14, 7, 9), jewel)


def fez(a):
    a.sheet(slab(0, -36, 0, 34, 48), RED, 3, fold=0)
    a.sheet(U(S("M0 -36 Q26 -40 28 -18", 3.5), droplet(28, -10, 5)), GOLD, 0)


def bird(a, colour=PAPER, wing=None, beak=ORANGE, mood="glad", legs=False):
    """A duck, or with legs a gull or a hen; its belly rests on the origin and its head is at (24, -66)."""
    if legs:
        a.sheet(S("M-8 -6 V16 h10 M10 -6 V16 h10", 4.5), beak, 0)
    a.sheet(P("M40 -73 Q58 -70 68 -63 Q58 -54 40 -56Z", 2), beak, 2)
    body = P("M-56 -50 Q-30 -34 4 -44 L38 -50 C56 -22 36 0 0 0 C-34 0 -52 -18 -56 -50Z")
    a.sheet(rnd(U(body, C(24, -66, 23)), 2, 6), colour)
    eyes(a, 31, -70, 0, 4.6, mood)
    a.paint(E(24, -57, 6, 4), PINK, 0.45)
    a.sheet(P("M-32 -32 Q-6 -32 10 -34 C26 -14 -22 0 -32 -32Z", 2), wing or mix(colour, VIOLET, 0.14), 2)


def fish(a, colour):
    a.sheet(U(E(0, 0, 30, 17), poly([(-20, 0), (-48, -18), (-42, 0), (-48, 18)], 2)), colour, 3)
    a.rule("M6 -12 q-8 12 0 24", dark(colour, 0.25), 2.5)
    eyes(a, 17, -3, 0, 3.6)


def umbrella(a, colour, other=PAPER):
    """A small open umbrella, held at the origin."""
    a.sheet(S("M0 -112 V0 a8 8 0 0 1 -16 0", 5), WOOD, 0)
    canopy = mound(0, -104, 128, -56).difference(U(*[E(x, -54, 16, 9) for x in (-48, -16, 16, 48)]))
    a.sheet(canopy, colour, 3, fold=0)
    a.paint(E(0, -54, 32, 50), other)
