"""Props that cards, goods and stage sets share, and the canvas that places them.

A prop is drawn round (0, 0), about 200 units large; `Cutout.at` moves, scales and turns it before it gets its
layers, so the light always falls from above."""
import json
import math
import os
import re
from contextlib import contextmanager

from shapely import affinity
from shapely.geometry import LineString, Polygon, box

from art.kit.paper import (CREAM, CRIMSON, GOLD, GREEN, INK, KRAFT, NIGHT, ORANGE, PAPER, PINK, RED, SPRITES, STEEL,
                   TEAL, VIOLET, WOOD, YELLOW, Art, C, E, P, Rc, S, U, dark, hx, lite, mix, mv, poly, rnd,
                   star)

WHITE = "#FFFFFF"
SHINE = "#FFF3C4"
BLUSH = "#F7A08C"
PLUM = "#4B3168"
GLASS = "#BFE3F5"
AMBER = mix(GOLD, ORANGE, 0.4)


def turned(shape, angle, about=(0, 0)):
    return affinity.rotate(shape, angle, origin=about)


def scaled(shape, x, y=None, about=(0, 0)):
    return affinity.scale(shape, x, x if y is None else y, origin=about)


def pair(shape, x=0):
    """The shape and its mirror image."""
    return U(shape, scaled(shape, -1, 1, (x, 0)))


def polar(radius, angle, x=0, y=0):
    return x + radius * math.cos(math.radians(angle)), y + radius * math.sin(math.radians(angle))


def dots(radius, *points):
    return U(*[C(x, y, radius) for x, y in points])


def ring(x, y, radius, width):
    return C(x, y, radius).difference(C(x, y, radius - width))


def rim(shape, inset, width):
    """A band that follows the outline, inside it."""
    return shape.buffer(-inset).difference(shape.buffer(-inset - width))


def arch(x, foot, width, height):
    """A door or window with a round top."""
    radius = width / 2
    return Rc(x - radius, foot - height, width, height + width, radius).intersection(
        box(x - width, foot - height, x + width, foot))


def wedges(x, y, radius, count, share=0.5, start=0):
    """Rays round a point, each covering its share of a step."""
    half = 180 / count * share
    angles = [start + 360 * i / count for i in range(count)]
    return U(*[poly([(x, y), polar(radius, q - half, x, y), polar(radius, q + half, x, y)]) for q in angles])


def fleece(x, y, rx, ry, count, curl):
    """An oval with a woolly outline."""
    curls = [(x + rx * u, y + ry * v) for u, v in (polar(1, 360 * i / count + 10) for i in range(count))]
    return U(E(x, y, rx, ry), dots(curl, *curls))


def soft_star(x, y, radius, angle=-90):
    return rnd(star(x, y, radius, radius * 0.48, 5, angle), radius * 0.09)


def twinkle(x, y, r):
    return mv(scaled(P("M0 -10 Q1.5 -1.5 10 0 Q1.5 1.5 0 10 Q-1.5 1.5 -10 0 Q-1.5 -1.5 0 -10Z"), r / 10), x,
              y)


def droplet(x, y, r):
    return mv(scaled(P("M0 -19 C4 -11 10 -7 10 0 A10 10 0 0 1 -10 0 C-10 -7 -4 -11 0 -19Z"), r / 10), x, y)


def heart(x, y, r):
    return mv(scaled(P("M0 10 C-17 -1 -8 -15 0 -5 C8 -15 17 -1 0 10Z"), r / 10), x, y)


def leaf(x, y, length, angle):
    return mv(turned(scaled(P("M0 0 C2 -4 7 -4 10 0 C7 3 3 3 0 0Z"), length / 10), angle), x, y)


def question_mark(x, y, size):
    mark = U(S("M-5 -5 C-5 -12 6 -12 6 -5 C6 -1 0 -1 0 3.5", 3.8), C(0, 10, 2.3))
    return mv(scaled(mark, size / 10), x, y)


def waves(left, right, y, foot, step, height):
    """Water with pointed crests."""
    troughs = [E(left + step * (i + 0.5), y, step / 2, height) for i in range(int((right - left) / step) + 1)]
    return rnd(box(left, y, right, foot).difference(U(*troughs)), 1.2)


def swept(shape, depth):
    """The shape and all that it passes on its way down."""
    shape = shape.simplify(0.05)
    pieces = [shape, mv(shape, 0, depth)]
    for part in getattr(shape, "geoms", [shape]):
        for outline in [part.exterior, *part.interiors] if part.geom_type == "Polygon" else []:
            points = list(outline.coords)
            pieces += [Polygon([(x0, y0), (x1, y1), (x1, y1 + depth), (x0, y0 + depth)])
                       for (x0, y0), (x1, y1) in zip(points, points[1:]) if abs(x1 - x0) > 0.01]
    return U(*pieces).buffer(0.02, 1)


def side_of(colour):
    """White paper is lilac from the side and gold is amber, where plain Ink would make them muddy."""
    red, green, blue = hx(colour)
    if min(red, green, blue) > 205:
        return mix(colour, "#6F5590", 0.38)
    if red > 235 and green > 160 and blue < 110:
        return dark(mix(colour, ORANGE, 0.7), 0.3)
    return dark(colour)


class Cutout(Art):
    """A canvas on which props are placed; nothing is drawn outside its window, if it has one."""

    def __init__(self, width, height, window=None):
        super().__init__(width, height)
        self.window = window
        self.places = []

    @contextmanager
    def at(self, x, y, size=1, turn=0, mirror=False):
        self.places.append((x, y, size, turn, mirror))
        yield
        self.places.pop()

    def placed(self, shape):
        for x, y, size, turn, mirror in reversed(self.places):
            shape = mv(turned(scaled(shape, -size if mirror else size, size), turn), x, y)
        return shape

    def fill(self, shape, colour, opacity=1):
        super().fill(shape, colour, opacity, clip=self.window)

    def paint(self, shape, colour, opacity=1):
        self.fill(self.placed(shape), colour, opacity)

    def line(self, path, width, colour, opacity=1):
        self.paint(S(path, width), colour, opacity)

    def glow(self, x, y, radius, colour=SHINE, opacity=0.14):
        """Light as three discs of tissue paper."""
        for share in (1, 0.76, 0.54):
            self.paint(C(x, y, radius * share), colour, opacity)

    def sheet(self, shape, colour, *marks, side=6, fold=None, inner=False):
        """A piece of paper. Marks, each (shape, colour) or (shape, colour, opacity), are printed on its face;
        right of the x `fold` it is darker."""
        weight = math.prod(place[2] for place in self.places) ** 0.7
        face = self.placed(shape)
        body = swept(face, side * weight) if side else face
        for fall in (1, 0.5):
            shadow = mv(body.simplify(0.3), 0, (2.5 + side * 0.5) * weight * fall)
            self.fill(shadow.intersection(self.sil) if inner else shadow, INK, 0.17)
        if side:
            self.fill(body, side_of(colour))
        self.fill(face, (mix(colour, "#FFF6D8", 0.13), mix(colour, INK, 0.05)))
        if fold is not None:
            marks += ((box(fold, -2000, 2000, 2000), INK, 0.1),)
        for mark, *ink in marks:
            self.fill(self.placed(mark).intersection(face), *ink)
        self.fill(face.difference(mv(face, 0, min(3.5, 1.6 + side * 0.3) * weight)), "#FFFBEF", 0.55)
        self.seen(body)

    def layer(self, shape, colour, *marks, side=3, fold=None):
        """A piece of paper glued on another: its shadow stays on the paper under it."""
        self.sheet(shape, colour, *marks, side=side, fold=fold, inner=True)

    def flat(self, shape, colour, *marks, shade=10):
        """A piece of scenery, with the rim that the footlights throw behind it."""
        face = self.placed(shape)
        for share in (1, 0.64, 0.3):
            self.fill(face.buffer(shade * share, 4).simplify(0.4), INK, 0.045)
        self.fill(face, colour)
        for mark, *ink in marks:
            self.fill(self.placed(mark).intersection(face), *ink)
        self.fill(face.difference(mv(face, 0, 4)), "#FFFBEF", 0.38)
        self.seen(face)

    def paste(self, address, x, y, width, turn=0):
        """Another sprite, placed by its centre."""
        with open(os.path.join(SPRITES, address + ".svg")) as file:
            head, drawing = file.read().split(">", 1)
        self.n += 1
        drawing = re.sub(r'(id="|url\(#)', rf"\1p{self.n}", drawing.replace("</svg>", ""))
        self.d += re.findall(r"<defs>(.*?)</defs>", drawing, re.S)
        drawing = re.sub(r"<defs>.*?</defs>", "", drawing, flags=re.S).strip()
        own_width, own_height = map(float, re.search(r'viewBox="0 0 (\S+) (\S+)"', head).groups())
        (x0, y0), (x1, y1) = self.placed(LineString([(x, y), polar(width, turn, x, y)])).coords
        angle, size = math.degrees(math.atan2(y1 - y0, x1 - x0)), math.hypot(x1 - x0, y1 - y0) / own_width
        self.o.append(f'<g transform="translate({x0:.1f} {y0:.1f}) rotate({angle:.1f}) scale({size:.3f}) '
                      f'translate({-own_width / 2:g} {-own_height / 2:g})">\n{drawing}\n</g>')

    def pin(self, x, y, radius=7):
        self.layer(C(x, y, radius), GOLD, (C(x - radius * 0.25, y - radius * 0.3, radius * 0.32), SHINE),
                   side=2)

    def string(self, x, top, foot, width=2.5):
        self.paint(LineString([(x, top), (x, foot)]).buffer(width / 2, cap_style=2), PAPER, 0.65)

    def eye(self, x, y, radius):
        self.paint(C(x, y, radius), INK)
        self.paint(C(x + radius * 0.3, y - radius * 0.36, radius * 0.36), WHITE)

    def wide_eye(self, x, y, radius, look=(0, 0)):
        self.paint(E(x, y, radius, radius * 1.12), WHITE)
        self.eye(x + look[0] * radius * 0.4, y + look[1] * radius * 0.45, radius * 0.56)


def describe(folder, description):
    """Writes a folder's sprites.json, one sprite to a line."""
    lines = [f"  {json.dumps(key)}: {json.dumps(value)}"
             for key, value in description.items() if key != "sprites"]
    if "sprites" in description:
        rows = [f'    "{name}": {{ {json.dumps(keys)[1:-1]} }}'
                for name, keys in description["sprites"].items()]
        lines.append('  "sprites": {\n' + ",\n".join(rows) + "\n  }")
    with open(os.path.join(SPRITES, folder, "sprites.json"), "w") as file:
        file.write("{\n" + ",\n".join(lines) + "\n}\n")


def cloud_shape():
    return rnd(U(C(-58, 8, 34), C(-12, -18, 48), C(46, 0, 38), Rc(-96, 4, 192, 44, 22)), 0, 5)


def cloud(a, colour=PAPER):
    """Asleep."""
    a.sheet(cloud_shape(), colour, (pair(E(40, 22, 11, 7)), BLUSH, 0.7), side=7)
    a.paint(U(pair(S("M14 6 Q24 16 34 6", 4.5)), E(0, 26, 5, 6)), INK)


def top_hat(a, band=RED):
    """Its brim lies on (0, 0)."""
    a.sheet(P("M-30 0 L-35 -52 H35 L30 0Z", 5), NIGHT, (box(-40, -20, 40, 0), band), side=0, fold=12)
    a.sheet(Rc(-52, -6, 104, 13, 6.5), NIGHT, side=4)


def sheep_head(a, wool=PAPER):
    a.sheet(pair(E(36, -8, 20, 9, 22)), PLUM, (pair(E(39, -7, 11, 4, 22)), PINK, 0.7), side=3)
    a.sheet(P("M0 -36 C36 -36 34 4 24 24 C16 40 -16 40 -24 24 C-34 4 -36 -36 0 -36Z"), "#5C4280", side=4)
    a.layer(fleece(0, -33, 18, 5, 7, 10), wool)
    for x in (-12, 12):
        a.wide_eye(x, -3, 9, (0.3, 0.2))
    a.line("M-5 17 L0 21 L5 17 M0 21 V27", 3, lite(PINK, 0.3))


def sheep_body(a):
    for x in (-44, -20, 18, 42):
        a.sheet(Rc(x - 6, 30, 12, 50, 5), PLUM, side=3)
    curls = S("M-48 -6 a9 9 0 1 1 12 10 M-16 22 a8 8 0 1 0 12 -8 M-14 -22 a8 8 0 1 1 12 6", 3.5)
    a.sheet(U(fleece(0, 0, 58, 36, 11, 21), C(-80, -14, 12)), PAPER, (curls, "#D9CCDD"), side=7)


def sheep(a):
    sheep_body(a)
    with a.at(58, -22, 1, 8):
        sheep_head(a)


def sun(a, worried=False):
    a.sheet(rnd(star(0, 0, 104, 68, 12, -75), 4), ORANGE, side=5)
    a.sheet(rnd(star(0, 0, 96, 64, 12), 4), GOLD, side=3)
    a.layer(C(0, 0, 64), YELLOW, (pair(E(40, 14, 12, 8)), RED, 0.35), side=4)
    if worried:
        for x in (-21, 21):
            a.wide_eye(x, -8, 14, (0.7, -0.2))
        a.paint(U(pair(S("M12 -37 Q22 -30 34 -30", 4.5)), E(0, 24, 8, 10)), dark(ORANGE, 0.65))
    else:
        a.paint(U(pair(S("M13 -6 Q23 -19 33 -6", 5.5)), S("M-16 18 Q0 34 16 18", 5.5)), dark(ORANGE, 0.65))


def moon(a):
    """A crescent in a nightcap, looking right."""
    crescent = C(0, 0, 88).difference(C(52, -22, 70))
    a.sheet(rnd(U(crescent, P("M-22 -18 L6 6 L-14 14Z")), 3), "#FFE9A0",
            (U(C(-66, 20, 8), C(-20, 68, 7), C(12, 70, 4), C(-72, -8, 4)), AMBER, 0.35),
            (E(-44, 18, 12, 8), BLUSH, 0.8), side=7)
    a.line("M-52 -12 Q-42 -1 -31 -11 M-30 36 Q-18 44 -7 34", 4.5, dark(ORANGE, 0.65))
    stripes = U(*[turned(box(x, -160, x + 13, 0), 24, (x, -80)) for x in range(-60, 70, 27)])
    a.sheet(P("M-76 -50 C-64 -112 22 -128 62 -66 C40 -80 14 -84 -2 -70Z", 2), RED, (stripes, PAPER), side=4)
    a.sheet(S("M-76 -46 Q-46 -70 -4 -68", 17), PAPER, side=3)
    a.sheet(fleece(62, -60, 6, 6, 7, 6), PAPER, side=3)


def balloon(a, colour=RED):
    """With a passenger who would rather walk."""
    a.line("M-24 40 L-28 96 M24 40 L28 96", 3, dark(WOOD, 0.3))
    envelope = P("M0 -112 C96 -112 104 -8 24 46 H-24 C-104 -8 -96 -112 0 -112Z", 2)
    stripes = scaled(envelope, 0.68, 1).difference(scaled(envelope, 0.26, 1))
    a.sheet(envelope, colour, (stripes, PAPER), fold=0)
    a.sheet(Rc(-28, 38, 56, 11, 4), GOLD, side=3)
    with a.at(0, 82, 0.52):
        sheep_head(a)
    weave = U(*[box(x, 90, x + 3, 140) for x in (-16, -2, 12)], box(-40, 112, 40, 115))
    a.sheet(P("M-31 98 H31 L25 128 H-25Z", 5), KRAFT, (weave, WOOD, 0.5), side=4)
    a.sheet(Rc(-35, 95, 70, 10, 5), WOOD, side=2)


def boat(a):
    """Folded from a bad review; a snail is its captain."""
    a.line("M-8 -60 V-104", 4, WOOD)
    a.sheet(P("M-6 -104 Q14 -106 36 -94 Q14 -92 -6 -80Z", 1.5), RED, side=3)
    lines = S("M-16 -32 H-22 M-16 -20 H-31 M-16 -8 H-40", 4)
    a.sheet(P("M-8 -72 L48 16 H-64Z", 3), PAPER, (lines, STEEL), side=0, fold=-8)
    a.sheet(U(S("M46 -6 H70 Q78 -12 78 -34", 15), S("M75 -38 L70 -54 M82 -38 L88 -53", 3.5)), "#B5DD72",
            side=2)
    a.sheet(C(52, -22, 19), ORANGE, (S("M52 -22 a4 4 0 1 1 5 4 a10 10 0 1 1 6 -13", 3), dark(ORANGE)), side=2)
    for x, y in ((70, -55), (88, -54)):
        a.wide_eye(x, y, 5.5, (0.6, 0))
    a.sheet(P("M-104 -18 L-8 8 L104 -14 L62 54 H-62Z", 3), PAPER, (P("M-8 8 L62 54 H-62Z"), STEEL, 0.4),
            (P("M-8 8 L104 -14 L62 54Z"), INK, 0.14))


def apple(a, colour=RED):
    """In a temper."""
    a.sheet(S("M0 -48 Q-2 -74 -14 -86", 9), WOOD, side=2)
    a.sheet(leaf(0, -64, 62, -28), GREEN, (S("M4 -66 L44 -88", 2.5), dark(GREEN, 0.3)), side=3)
    body = P("M0 -52 C44 -82 92 -44 80 14 C72 58 40 88 0 72 C-40 88 -72 58 -80 14 C-92 -44 -44 -82 0 -52Z", 3)
    a.sheet(body, colour, (S("M-62 -14 Q-60 -38 -40 -44", 8), WHITE, 0.45), side=8, fold=0)
    for x in (-24, 24):
        a.wide_eye(x, 4, 14, (0.6, -0.1))
    a.paint(U(pair(S("M8 -5 L40 -19", 9)), S("M-17 46 Q0 30 17 46", 6)), dark(colour, 0.72))


def bucket(a):
    """Somebody lives in it."""
    with a.at(34, -40, 1, 18):
        a.sheet(U(Rc(-7, -48, 14, 90), Rc(-22, -76, 44, 34, 13).difference(Rc(-12, -66, 24, 14, 6))), YELLOW)
    a.sheet(U(S("M-34 -30 L-38 -62 M-12 -30 L-10 -66", 7), E(-22, -30, 30, 16), S("M-52 -30 L-68 -52", 8),
              C(-72, -62, 16).difference(poly([(-72, -60), (-90, -84), (-68, -86)]))), RED, side=3)
    for x, y in ((-38, -66), (-10, -70)):
        a.wide_eye(x, y, 10.5, (-0.3, 0.3))
    a.sheet(P("M-66 -24 H66 L50 82 H-50Z", 9), TEAL, (soft_star(0, 22, 25), PAPER), side=7, fold=0)
    a.sheet(Rc(-75, -34, 150, 20, 9), lite(TEAL, 0.2), side=4)
    a.sheet(S("M-66 -22 C-70 84 70 84 66 -22", 7), YELLOW, side=3)
    for x in (-66, 66):
        a.pin(x, -23)


def teapot(a):
    """Half a palace."""
    a.sheet(S("M52 -10 C112 -36 112 56 50 52", 14), GOLD, side=4)
    a.sheet(P("M-50 58 C-96 54 -80 4 -108 -22 L-88 -30 C-64 -12 -76 14 -52 12Z", 3), TEAL, side=5)
    a.sheet(Rc(-42, 68, 84, 16, 6), GOLD, side=4)
    a.sheet(U(S("M0 -88 V-104", 5), C(0, -106, 7)), GOLD, side=2)
    dome = P("M0 -96 C10 -76 52 -74 44 -38 H-44 C-52 -74 -10 -76 0 -96Z", 2)
    a.sheet(dome, PINK, (scaled(dome, 0.62, 1).difference(scaled(dome, 0.22, 1)), PAPER), side=0, fold=0)
    tiles = U(*[star(x, -10, 9, 6.4, 4) for x in range(-60, 61, 20)])
    a.sheet(P("M-44 -34 H44 C86 -4 80 54 42 72 H-42 C-80 54 -86 -4 -44 -34Z", 4), TEAL,
            (box(-90, -22, 90, 2), PAPER), (tiles, "#4C62B8"), (arch(0, 74, 42, 58), GOLD),
            (arch(0, 74, 30, 52), PLUM), (pair(arch(44, 46, 16, 28)), SHINE), fold=0)
    a.sheet(Rc(-52, -43, 104, 13, 6), GOLD, side=3)


def teacup(a):
    a.sheet(ring(26, -20, 13, 6), PAPER, side=2)
    a.sheet(P("M-26 -36 H26 C26 -10 16 -2 0 -2 C-16 -2 -26 -10 -26 -36Z", 2), PAPER,
            (box(-30, -28, 30, -20), TEAL), side=2, fold=0)
    a.sheet(Rc(-32, -4, 64, 7, 3.5), PAPER, side=2)


def carpet(a):
    """In flight, with the tea served."""
    def flying(shape):
        def bend(outline):
            points = [outline.interpolate(i) for i in range(int(outline.length))]
            return [(p.x - p.y * 0.32, p.y * 0.8 + 14 * math.sin(p.x / 27)) for p in points]

        return U(*[Polygon(bend(part.exterior), [bend(hole) for hole in part.interiors]).buffer(0)
                   for part in getattr(shape, "geoms", [shape])])

    cloth = Rc(-82, -46, 164, 92, 4)
    a.sheet(flying(U(*[Rc(-97, y, 194, 7, 3.5) for y in range(-44, 44, 16)])), GOLD, side=2)
    a.sheet(flying(cloth), CRIMSON, (flying(rim(cloth, 7, 6)), GOLD), (flying(star(0, 4, 30, 19, 8)), PAPER),
            (flying(U(star(0, 4, 16, 11, 4), pair(star(48, 0, 17, 11, 4)))), TEAL),
            (flying(U(box(-110, -60, -42, 60), box(42, -60, 110, 60))), INK, 0.1))
    with a.at(-16, -30, 0.9, -4):
        teacup(a)


def bat(a):
    """Short-sighted, wings spread."""
    wing = P("M20 -10 C44 -46 84 -52 110 -22 Q92 -16 92 8 Q70 -2 62 24 Q42 12 24 36Z", 2)
    ribs = pair(S("M64 -38 Q84 -20 92 8 M64 -38 Q66 -6 62 24", 3))
    a.sheet(pair(wing), "#7250B8", (ribs, INK, 0.25), side=5)
    a.sheet(pair(S("M12 56 L15 70", 7)), PLUM, side=2)
    body = U(E(0, 26, 32, 36), E(0, -18, 42, 35), pair(P("M10 -46 L40 -82 L40 -26Z", 4)))
    a.sheet(rnd(body, 1, 4), VIOLET, (pair(P("M22 -48 L35 -66 L35 -40Z", 2)), PINK),
            (E(0, 36, 20, 22), lite(VIOLET, 0.45)))
    for x in (-17, 17):
        a.wide_eye(x, -22, 12, (0, 0.6))
    a.paint(pair(ring(17, -22, 17, 3.6)), GOLD)
    a.paint(pair(P("M4 3 L12 1 L9 11Z")), WHITE)
    a.line("M-13 0 Q0 7 13 0", 3.2, INK)


def umbrella(a, colour=RED):
    a.sheet(S("M0 -84 V82 C0 108 -32 108 -32 84", 9), KRAFT, side=3)
    canopy = P("M-100 0 C-96 -100 96 -100 100 0 Q80 -18 60 2 Q40 -16 20 4 Q0 -14 -20 4 Q-40 -16 -60 2 "
               "Q-80 -18 -100 0Z", 1.5)
    stripes = pair(P("M0 -76 C34 -70 58 -40 60 6 H20 C20 -30 14 -60 0 -76Z"))
    a.sheet(canopy, colour, (stripes, PAPER), fold=0)


def snowman(a):
    """Dressed for the day when the sun comes back."""
    a.sheet(S("M-48 16 L-88 -12 M-74 -2 L-92 6 M48 16 L80 -4", 6), WOOD, side=2)
    a.sheet(C(0, 44, 60), PAPER, side=6, fold=0)
    a.sheet(C(0, -40, 44), PAPER, (pair(E(28, -24, 9, 6)), BLUSH, 0.7), side=4, fold=0)
    float_ring = S("M-58 42 Q0 68 58 42", 30)
    a.sheet(float_ring, RED, (pair(turned(box(16, 20, 40, 90), -10, (28, 50))), PAPER), side=5)
    a.layer(U(pair(P("M3 -58 H36 C38 -32 4 -32 3 -58Z", 2)), box(-6, -57, 6, -52)), NIGHT,
            (S("M-26 -45 L-18 -54 M13 -45 L21 -54", 3), GLASS, 0.8), side=1)
    a.paint(dots(2.8, (-16, -17), (-8, -12), (1, -10), (10, -12), (18, -17)), INK)
    a.sheet(P("M-3 -39 L44 -27 L-3 -24Z", 2), ORANGE, side=2)
    with a.at(-4, -74, 1, -8):
        a.sheet(arch(0, 0, 58, 32), YELLOW, (box(-40, -14, 40, 0), TEAL), side=0)
        a.sheet(Rc(-54, -5, 108, 11, 5.5), YELLOW, side=3)


def fish(a, colour=ORANGE):
    """Swims to the right."""
    a.sheet(U(P("M-40 0 L-84 -30 Q-72 0 -84 30Z", 3), P("M-22 -26 Q-4 -58 24 -30Z", 2)), dark(colour, 0.12),
            side=3)
    scales = S("M-26 -14 q-9 8 0 16 M-10 -22 q-9 8 0 16 M-10 0 q-9 8 0 16", 3)
    a.sheet(P("M-56 0 C-24 -48 44 -46 62 0 C44 46 -24 48 -56 0Z", 4), colour, (scales, INK, 0.2),
            (E(4, 40, 60, 20), CREAM, 0.6), side=5)
    a.wide_eye(30, -8, 11, (0.3, 0))
    a.line("M58 8 Q48 16 40 12", 3.5, dark(colour, 0.6))


def spanner(a):
    """Upright, jaws on top."""
    head = C(0, -66, 40).difference(P("M-17 -120 H17 V-68 L0 -57 L-17 -68Z"))
    body = rnd(U(head, Rc(-15, -36, 30, 116), C(0, 82, 26)), 3, 10).difference(star(0, 82, 13, 11.3, 3))
    a.sheet(body, lite(STEEL, 0.3), (Rc(-5, -18, 10, 68, 5), INK, 0.18), side=7, fold=0)


def ticket(a, colour=RED, bitten=False):
    card = Rc(-96, -52, 192, 104, 7).difference(dots(14, (-96, -52), (96, -52), (-96, 52), (96, 52)))
    shape = card.difference(U(dots(7, (-46, -52), (-46, 52)), C(-71, 0, 9)))
    if bitten:
        shape = shape.difference(dots(17, (56, -52), (72, -34), (94, -20), (90, -44), (76, -54)))
    holes = dots(2.6, *[(-46, y) for y in range(-36, 37, 12)])
    a.sheet(shape, colour, (Rc(-34, -38, 116, 76, 8), CREAM), (holes, INK, 0.45),
            (soft_star(-2, 0, 25), GOLD),
            (S("M32 -10 H54 M32 4 H68 M32 18 H58", 6), colour), (S("M-80 -26 H-62 M-80 26 H-62", 4), CREAM))


def bow(a, colour=RED):
    a.sheet(pair(P("M0 0 L30 40 L16 38 L10 50 L-6 4Z", 1.5)), dark(colour, 0.12), side=3)
    a.sheet(pair(P("M0 0 C20 -40 54 -32 50 -6 C48 18 20 14 0 0Z", 2)), colour,
            (pair(E(22, -5, 12, 5, -18)), INK, 0.28), side=4)
    a.sheet(Rc(-10, -12, 20, 22, 7), colour, side=3)


def skull(a):
    """Stage-struck."""
    bone = rnd(U(E(0, 0, 56, 50), Rc(-32, 20, 64, 44, 14)), 2, 6)
    teeth = S("M-24 42 Q0 54 24 42 M-14 40 V54 M0 42 V57 M14 40 V54", 3)
    a.sheet(bone, PAPER, (teeth, PLUM), (pair(E(40, 22, 9, 6)), BLUSH, 0.7), side=5)
    a.paint(U(pair(E(22, 2, 16, 18)), turned(heart(0, 27, 8), 180, (0, 27))), PLUM)
    a.paint(U(soft_star(-22, 2, 11), soft_star(22, 2, 11)), YELLOW)
    with a.at(6, -40, 1.05, 10):
        top_hat(a, PINK)


def boot(a):
    """Let to a fish."""
    with a.at(-18, -66, 0.92, -78):
        fish(a, "#F2695A")
    a.paint(U(ring(42, -112, 8, 2.5), ring(62, -128, 5, 2)), PAPER)
    a.sheet(P("M-66 -40 H26 L22 36 C40 54 92 48 92 104 H-62 C-68 60 -56 20 -66 -40Z", 6), YELLOW,
            (C(92, 104, 44), AMBER), (S("M-46 -10 V50", 7), WHITE, 0.5), side=0, fold=-18)
    a.sheet(Rc(-73, -48, 106, 20, 8), AMBER, side=4)
    a.sheet(Rc(-66, 98, 162, 18, 6).difference(Rc(-24, 108, 24, 20, 4)), NIGHT, side=4)
    a.layer(turned(Rc(-24, 14, 32, 30, 4), 10, (-8, 29)), RED,
            (S("M-16 24 L0 35 M-2 22 L-14 37", 2.5), PAPER), side=2)
