"""Scenery that more than one place uses: sky, hills, plants, walls, houses, townsfolk and the wagon.

What stands has its pivot at its foot, what hangs has it where the string is tied."""
import math
import random

from shapely.geometry import box

from art.kit.paper import BLUE, CREAM, CRIMSON, GOLD, INK, NIGHT, ORANGE, PAPER, PINK, RED, TEAL, VIOLET, WOOD
from art.kit.paper import YELLOW, C, E, P, Rc, S, U, brad, dark, lite, mv, poly, rnd, sc, star
from art.places.kit import LAMP, LAMP_CORE, along, both, curve, oval, prop, puff, turned

ABOVE = box(-4000, -4000, 4000, 0)
SOOT = "#4A3B5C"
BRIGHTS = (RED, YELLOW, TEAL, PINK, PAPER, VIOLET)
WALL = (-72, -77, 72, 0)  # the frame of one piece of a disc's wall

BLOSSOM = U(*[C(x, z, 0.065) for x, z in oval(0, 0, 0.08, 0.08, 5)])
PEBBLE = E(0, 0, 0.17, 0.15).simplify(0.004)
LEAF = C(0, 0.1, 0.22).intersection(C(0, -0.1, 0.22)).simplify(0.004)
RIPPLE = S("M-.3 0 q.15 -.2 .3 0 q.15 -.2 .3 0", 0.055).simplify(0.01)
BLADES = S("M-.1 .26 L-.04 0 M.02 .36 L.02 0 M.15 .24 L.08 0", 0.04).simplify(0.008)


def arch(x, foot, width, height):
    """A door or window, round above."""
    return U(
        C(x, foot - height + width / 2, width / 2),
        box(x - width / 2, foot - height + width / 2, x + width / 2, foot),
    )


def eye(a, x, y, r=7):
    a.fill(C(x, y, r), INK).fill(C(x + r * 0.3, y - r * 0.35, r * 0.34), "#FFFFFF")


def stripes(a, shape, colour, width, opacity=1, turn=0):
    bars = U(*[box((2 * i - 0.5) * width, -900, (2 * i + 0.5) * width, 900) for i in range(-24, 25)])
    a.fill(turned(bars, turn), colour, opacity, shape)


# ---------- sky and distance


def cloud_shape(long=False):
    lobes = [C(-92, 98, 44), C(-28, 62, 62), C(52, 80, 52), C(108, 108, 34), Rc(-136, 92, 278, 50, 25)]
    if long:
        lobes += [C(-156, 116, 26), C(160, 120, 22), Rc(-200, 116, 410, 26, 13)]
    return rnd(U(*lobes), 0, 6)


@prop(0.7)
def cloud(a, colour=PAPER, shade="#E9C9D8", long=False):
    shape = cloud_shape(long)
    a.card(shape, colour, 7, 5, 0, side=dark(shade, 0.2))
    a.fill(shape.difference(mv(shape, -8, -24)), shade, 0.7)
    a.fill(C(-6, 22, 6), dark(shade, 0.2))


@prop(0.35, shines=True)
def glow(a, colour):
    """Rings round a sun or moon."""
    for radius in (640, 520, 410, 310):
        a.fill(C(0, 0, radius), colour, 0.13)


@prop(0.6, shines=True)
def rays(a, colour):
    a.card(rnd(star(0, 0, 270, 200, 16), 8), colour, 0, 0, 0, flat=True)


@prop(0.8, shines=True)
def sun(a, colour, mood):
    """`mood` is "sleepy", "glad" or "cool"."""
    a.card(C(0, 0, 180), colour, 0, 6, 0)
    line = dark(ORANGE, 0.4)
    a.fill(both(E(104, 26, 30, 20)), PINK, 0.4)
    if mood == "cool":
        a.inlay(U(both(P("M14 -52 H128 Q132 22 72 22 Q14 22 14 -52Z", 6)), Rc(-176, -54, 352, 14)), NIGHT)
        a.fill(S("M-92 -8 L-66 -36 M50 -8 L76 -36", 10), PAPER, 0.5)
    elif mood == "sleepy":
        a.fill(both(S("M36 -26 Q62 2 88 -26", 10)), line)
    else:
        a.fill(both(E(58, -22, 12, 19)), line)
    a.fill(E(0, 44, 20, 27) if mood == "sleepy" else S("M-44 50 Q0 92 44 50", 11), line)


@prop(0.8, shines=True)
def twinkle(a):
    a.card(rnd(star(0, 40, 46, 22), 4), LAMP, 4, 3, 0)


@prop(0.25, shines=True)
def speck(a, pointed):
    """A star or a snowflake, very far away."""
    a.fill(star(0, 0, 44, 16, 4) if pointed else C(0, 0, 30), LAMP_CORE if pointed else "#FFFFFF", 0.8)


@prop(0.8)
def bird(a, colour=PAPER):
    a.card(P("M4 30 L-14 -24 L44 30Z", 3), dark(colour, 0.15), 2, 2, 0)
    a.card(P("M-70 18 L-30 34 L40 26 Q62 14 70 34 L60 46 Q20 72 -30 52Z", 3), colour, 4, 3, 0)
    a.inlay(P("M-16 40 L-48 -22 Q16 -4 26 40Z", 3), colour)
    a.fill(poly([(68, 28), (90, 36), (66, 42)], 1), ORANGE).fill(C(56, 32, 3.5), INK)


@prop(0.4)
def cloud_bank(a, colour):
    lobes = (
        (-620, -200, 150),
        (-420, -330, 190),
        (-150, -440, 210),
        (130, -380, 170),
        (370, -300, 180),
        (600, -190, 150),
    )
    core = U(box(-700, -220, 700, 0), E(0, -200, 520, 200))
    shape = rnd(U(core, *[C(*lobe) for lobe in lobes]), 0, 14).intersection(ABOVE)
    a.fill(shape.buffer(14), INK, 0.04).fill(shape, (colour, dark(colour, 0.06)))
    a.fill(shape.difference(mv(shape, 0, 9)), lite(colour, 0.6))


@prop(0.45)
def mountain(a, colour, haze, cap=PAPER):
    for x, height, half in ((-330, 520, 480), (350, 600, 500), (0, 760, 560)):
        shape = poly([(x - half, 0), (x - half * 0.42, -height * 0.62), (x, -height), (x + half, 0)], 14)
        a.fill(shape.buffer(14), INK, 0.05).fill(shape, (colour, haze))
        hem = [(x + 52 * i, -height + (215 if i % 2 else 160)) for i in range(-5, 6)]
        a.fill(poly([(x - 300, -900), *hem, (x + 300, -900)], 6), cap, 1, shape)
        fold = [(x, -height), (x - 34, -height * 0.7), (x + 50, -height * 0.45), (x + 10, 0), (x + half, 0)]
        a.fill(poly([*fold, (x + half, -height)]), INK, 0.12, shape)


@prop(0.5)
def hill(a, colour, trees=None, fields=(), pointed=False):
    """A long hill, with far trees on it and fields pasted over it."""
    crest = curve((-860, 0), (-600, -270), (-220, -450), (160, -400), (540, -290), (860, 0))
    shape = poly(crest.coords)
    dice = random.Random(colour)
    for x, y in along(crest, 64)[4:-4] if trees else ():
        if dice.random() < 0.55:
            h = dice.uniform(70, 115)
            crown = (
                poly([(x - 30, y + 4), (x, y - h * 1.2), (x + 30, y + 4)], 4)
                if pointed
                else E(x, y - h * 0.55, 30, h * 0.42)
            )
            a.fill(U(crown, Rc(x - 4, y - 20, 8, 40)), trees).shade(crown, x)
    for reach in (16, 8):
        a.fill(shape.buffer(reach), INK, 0.05, ABOVE)
    a.fill(shape, (colour, lite(colour, 0.3)))
    for i, field in enumerate(fields):
        x = -620 + i * 1240 / len(fields)
        strip = P(f"M{x} -500 Q{x - 20} -250 {x * 1.3 - 90} 0 h250 Q{x + 200} -250 {x + 170} -500Z")
        a.fill(strip, field, 1, shape)
        stripes(a, strip.intersection(shape), INK, 13, 0.07, 70 + 40 * (i % 2))
    a.fill(shape.difference(mv(shape, 0, 9)), lite(colour, 0.5))


# ---------- the walls of discs


@prop(frame=WALL)
def card_wall(a, colour):
    """The edge of corrugated card."""
    a.fill(box(-74, -79, 74, 2), dark(colour, 0.3))
    wave = curve(*[(x, -34 - 20 * math.cos(x * math.pi / 24)) for x in range(-96, 97, 6)])
    a.fill(wave.buffer(4.5), lite(colour, 0.15))
    a.fill(U(box(-74, -79, 74, -58), box(-74, -10, 74, 2)), colour)
    a.fill(box(-74, -79, 74, -62), INK, 0.2)


@prop(frame=WALL)
def stone_wall(a, colour):
    a.fill(box(-74, -79, 74, 2), dark(colour, 0.24))
    for row in range(3):
        for i in range(-2, 3):
            stone = Rc(i * 48 - 22 + row % 2 * 24, -75 + row * 25.5, 44, 22, 6)
            a.fill(stone, lite(colour, (i + row * 2) % 3 * 0.11))
    a.fill(box(-74, -79, 74, -62), INK, 0.2)


@prop(frame=WALL)
def banded_wall(a, colour, band):
    """Layers of sand, snow or rock."""
    a.fill(box(-74, -79, 74, 2), colour)
    for y, width, shade in ((-44, 6, band), (-18, 4, dark(colour, 0.12))):
        a.fill(
            curve(*[(x, y + 4 * math.sin(x * math.pi / 36)) for x in range(-84, 85, 6)]).buffer(width), shade
        )
    a.fill(box(-74, -79, 74, -62), INK, 0.16)


# ---------- plants


@prop(0.9)
def tree(a, colour, fruit=None):
    a.sheet(
        U(P("M-24 0 Q-10 -60 -13 -190 H13 Q10 -60 24 0Z"), S("M0 -90 L-48 -160 M0 -110 L50 -170", 14)),
        dark(WOOD, 0.15),
        0,
        0,
    )
    a.sheet(puff(0, -262, 142, 126, 38), dark(colour, 0.16))
    a.inlay(puff(48, -238, 84, 68, 27), dark(colour, 0.04))
    a.inlay(puff(-58, -246, 78, 66, 26), colour)
    a.inlay(puff(-4, -318, 88, 62, 26), lite(colour, 0.16))
    for x, y in ((-84, -236), (-34, -216), (-44, -322), (22, -336), (34, -262), (88, -226), (96, -292)):
        if fruit:
            a.inlay(C(x, y, 13), fruit, side=2)
        else:
            a.fill(S(f"M{x - 11} {y} q11 14 22 0", 5), lite(colour, 0.45))


@prop(0.9)
def poplar(a, colour):
    a.sheet(Rc(-9, -90, 18, 90), dark(WOOD, 0.15), 0, 0)
    a.sheet(P("M0 -440 C70 -330 104 -60 0 -56 C-104 -60 -70 -330 0 -440Z", 8), colour, 0)
    twigs = " ".join(f"M-{w} {y - w} L0 {y} L{w} {y - w}" for y, w in ((-110, 36), (-180, 34), (-250, 26)))
    a.fill(S("M0 -70 V-330 " + twigs, 5), lite(colour, 0.35))


@prop(0.9)
def fir(a, colour, snow=None):
    a.sheet(Rc(-13, -70, 26, 70), dark(WOOD, 0.2), 0, 0)
    for i, (foot, half) in enumerate(((-56, 122), (-148, 98), (-236, 74), (-312, 48))):
        top = foot - 105 - half * 0.55
        hem = [C(x, foot - 12, half / 4) for x in (half * k / 4 for k in (-3, -1, 1, 3))]
        tier = U(poly([(-half, foot - 12), (0, top), (half, foot - 12)], 4), *hem)
        a.sheet(tier, lite(colour, i * 0.06))
        if snow:
            a.fill(mv(tier, 0, -24).buffer(5), snow, 1, tier)
        a.shade(tier, 0)


@prop()
def bush(a, colour, berry=None):
    a.sheet(puff(-14, -34, 96, 78, 26).intersection(ABOVE), dark(colour, 0.14), side=0)
    a.inlay(puff(52, -14, 66, 56, 20).intersection(ABOVE), colour, side=0)
    a.inlay(puff(-56, -6, 62, 48, 18).intersection(ABOVE), lite(colour, 0.14), side=0)
    for x, y in ((-70, -26), (-34, -78), (8, -84), (40, -36), (80, -26), (-20, -40)) if berry else ():
        a.fill(U(*[C(*p, 5.5) for p in oval(x, y, 6, 6, 5)]), berry).fill(C(x, y, 3.5), GOLD)


@prop()
def tuft(a, colour):
    for turn, length in ((-38, 44), (36, 48), (-14, 66), (12, 58)):
        blade = P(f"M-7 0 Q-9 {-length * 0.6} 0 {-length} Q9 {-length * 0.6} 7 0Z")
        a.fill(turned(blade, turn), dark(colour, 0.15) if abs(turn) > 20 else colour, 1, ABOVE)


@prop()
def flowers(a, colour, cup=False):
    """Three daisies, or three tulips."""
    for x, y in ((-34, -62), (36, -72), (0, -100)):
        a.fill(
            U(S(f"M{x / 3} 0 Q{x} -30 {x} {y}", 5), E(x * 0.7 + 9, -20, 7, 20, x + 14)), "#2F9158", 1, ABOVE
        )
        if cup:
            a.card(
                mv(P("M-16 -20 L-7 -10 L0 -23 L7 -10 L16 -20 Q20 14 0 14 Q-20 14 -16 -20Z", 1), x, y),
                colour,
                2,
                2,
                0,
            )
        else:
            a.card(U(*[C(*p, 9) for p in oval(x, y, 13, 13, 6)]), colour, 2, 2, 0)
            a.fill(C(x, y, 8), ORANGE if colour == YELLOW else GOLD)


@prop(0.8)
def frond(a, colour):
    """A fan of big leaves for the very front."""
    for turn, length, shade in (
        (-58, 190, 0.22),
        (56, 200, 0.22),
        (-28, 260, 0.1),
        (27, 250, 0.1),
        (0, 300, 0),
    ):
        leaf = P(
            f"M0 0 C-62 {-length * 0.4} -44 {-length * 0.8} 0 {-length} "
            f"C44 {-length * 0.8} 62 {-length * 0.4} 0 0Z",
            3,
        )
        a.sheet(turned(leaf, turn), dark(colour, shade), side=3)
        a.fill(turned(leaf.intersection(box(0, -400, 99, 0)), turn), INK, 0.1)
        a.fill(turned(Rc(-2, -length * 0.85, 4, length * 0.7), turn), lite(colour, 0.35))


@prop(0.9)
def palm(a, colour):
    for i in range(8):
        x, y = i * i * 0.9, -i * 44
        a.sheet(
            poly([(x - 15, y), (x - 20, y - 52), (x + 25, y - 52), (x + 15, y)], 3),
            lite(WOOD, i % 2 * 0.18),
            x + 3,
            0,
        )
    for i, (x, y) in enumerate(((-150, 70), (160, 76), (-176, -16), (184, -10), (-98, -106), (108, -104))):
        leaf = P(f"M0 0 Q{x * 0.45} {y * 0.5 - 92} {x} {y} Q{x * 0.5} {y * 0.5 - 4} 0 8Z", 2)
        a.sheet(mv(leaf, 48, -360), lite(dark(colour, 0.16), i // 2 * 0.12), side=4)
    a.inlay(U(C(34, -344, 15), C(62, -340, 15)), dark(WOOD, 0.2))


@prop()
def rock(a, colour, cap=None):
    for points in (
        [(-80, 0), (-66, -66), (-10, -98), (44, -70), (62, 0)],
        [(24, 0), (44, -44), (88, -38), (106, 0)],
    ):
        shape = poly(points, 9)
        a.sheet(shape, colour, points[2][0] - 8, 0)
        if cap:
            a.fill(shape.difference(mv(shape, 0, 24)), cap)


# ---------- what people have built


@prop()
def fence(a, colour=PAPER):
    a.sheet(U(Rc(-112, -66, 224, 12, 3), Rc(-112, -32, 224, 12, 3)), dark(colour, 0.12), side=3)
    for x in range(-90, 91, 45):
        a.card(poly([(x - 12, 0), (x - 12, -78), (x, -96), (x + 12, -78), (x + 12, 0)], 2), colour, 0, 3, 0)
        a.fill(Rc(x + 4, -80, 8, 80), INK, 0.08).fill(C(x, -60, 2.5), INK, 0.4)


@prop()
def stairs(a, colour, storeys, carpet=None):
    """A flight of steps to lean against the wall of a disc."""
    for step in reversed(range(storeys * 4)):
        half, y = 92 + (storeys * 4 - step) * 6, -(step + 1) * 19.4
        a.card(
            Rc(-half, y, 2 * half, 19.4, 2), dark(colour, 0.12), 0, 7, 0, edge=lite(colour, 0.4), flat=True
        )
        if carpet:
            a.card(
                Rc(-half / 2, y, half, 19.4), dark(carpet, 0.12), 0, 7, 0, edge=lite(carpet, 0.15), flat=True
            )


@prop()
def signpost(a, first, second):
    a.sheet(Rc(-8, -220, 16, 220, 3), WOOD, 0, 0)
    for y, way, colour in ((-184, 1, first), (-124, -1, second)):
        board = poly(
            [(-52 * way, y - 22), (54 * way, y - 22), (82 * way, y), (54 * way, y + 22), (-52 * way, y + 22)],
            3,
        )
        a.sheet(turned(board, 5, (0, y)), colour, side=4)
        a.fill(turned(S(f"M-34 {y} q8 -14 16 0 t16 0 t16 0 t16 0", 5), 5, (0, y)), PAPER)


@prop()
def lamp_post(a, lit=False):
    if lit:
        a.halo(0, -262, 92)
    a.sheet(
        U(Rc(-6, -230, 12, 230), poly([(-20, 0), (-9, -56), (9, -56), (20, 0)], 2), Rc(-28, -212, 56, 8, 4)),
        NIGHT,
        side=0,
    )
    glass = poly([(-17, -232), (-28, -288), (28, -288), (17, -232)], 2)
    a.fill(glass.buffer(5), NIGHT).fill(glass, LAMP if lit else "#FFF0B8").fill(E(0, -256, 8, 13), LAMP_CORE)
    a.card(U(poly([(-40, -286), (0, -318), (40, -286)], 3), C(0, -322, 7)), NIGHT, 3, 3, 0)


@prop(0.9)
def garland(a, kind="flags", half=300, height=360):
    """Flags, bulbs or lanterns on a line between two poles."""
    line = curve(
        (-half, 14 - height),
        (-half / 2, 70 - height),
        (0, 88 - height),
        (half / 2, 70 - height),
        (half, 14 - height),
    )
    a.fill(line.buffer(2.5), PAPER, 0.9)
    for i, (x, y) in enumerate(along(line, 86 if kind == "lanterns" else 54)[1:-1]):
        colour = BRIGHTS[i % 6]
        if kind == "flags":
            a.card(
                turned(poly([(x - 22, y), (x + 22, y), (x, y + 54)], 2), -x / half * 22, (x, y)),
                colour,
                3,
                2,
                0,
            )
        elif kind == "bulbs":
            a.halo(x, y + 14, 30).fill(C(x, y + 14, 11), LAMP).fill(C(x, y + 13, 6), LAMP_CORE)
        else:
            lantern_at(a, x, y, 0.62, (RED, TEAL, PINK, ORANGE)[i % 4])
    for x in (-half, half):
        pole = Rc(x - 6, -height, 12, height)
        a.card(pole, PAPER, 0, 0, 0)
        stripes(a, pole, RED, 20, 1, 60)
        a.card(C(x, -height, 12), GOLD, 2, 2, 0)


@prop(0.7, shines=True)
def festoon(a, lanterns=False):
    """A line of bulbs or lanterns that sags between the ends of two strings, 8 units apart."""
    line = curve((0, 0), (256, 112), (512, 150), (768, 112), (1024, 0))
    a.fill(line.buffer(3), PAPER, 0.6)
    for i, (x, y) in enumerate(along(line, 150 if lanterns else 76)[:-1]):
        if lanterns:
            lantern_at(a, x, y, 0.85, (RED, TEAL, ORANGE, "#4C62B8")[i % 4])
        else:
            colour = (LAMP, "#FF9DC4", LAMP, "#8FEDE0")[i % 4]
            a.halo(x, y + 18, 38, colour).fill(E(x, y + 18, 13, 16), colour).fill(C(x, y + 17, 7), LAMP_CORE)


def lantern_at(a, x, y, size, colour):
    def placed(shape):
        return mv(sc(shape, size, o=(0, 0)), x, y)

    a.halo(x, y + 66 * size, 92 * size)
    a.card(
        placed(P("M0 8 C20 30 46 40 44 70 C42 96 16 104 0 126 C-16 104 -42 96 -44 70 C-46 40 -20 30 0 8Z")),
        colour,
        3,
        2,
        0,
    )
    a.fill(placed(U(E(0, 68, 14, 28), both(E(29, 68, 6, 19)))), LAMP).fill(placed(E(0, 70, 7, 15)), LAMP_CORE)
    a.fill(placed(U(Rc(-13, 6, 26, 14, 5), Rc(-2, 0, 4, 10), C(0, 128, 7))), GOLD)


def window(a, shape, glass, frame=PAPER):
    left, top, right, bottom = shape.bounds
    a.inlay(shape.buffer(5), frame, side=2)
    a.fill(shape, glass).fill(shape.difference(mv(shape, 0, 7)), INK, 0.2)
    x, y = (left + right) / 2, (top + bottom) / 2
    a.fill(U(Rc(x - 2, top, 4, bottom - top), Rc(left, y - 2, right - left, 4)), frame)


def awning(a, x, y, half, colour):
    step = half / 3.5
    shape = U(
        poly([(x - half + 8, y), (x + half - 8, y), (x + half, y + 28), (x - half, y + 28)]),
        *[C(x + i * step, y + 28, step / 2) for i in range(-3, 4)],
    )
    a.inlay(shape, PAPER)
    a.fill(
        U(*[box(x + (i - 0.5) * step, y, x + (i + 0.5) * step, y + 60) for i in (-3, -1, 1, 3)]),
        colour,
        1,
        shape,
    )


GABLES = {
    "steps": "M0 0 H100 V-36 H74 V-72 H48 V-108 H22 V-140 H0Z",
    "bell": "M0 0 H100 V-18 C56 -20 56 -60 52 -92 C48 -130 20 -142 0 -142Z",
    "neck": "M0 0 H100 Q100 -46 50 -52 V-112 H60 L0 -152Z",
    "point": "M0 0 H108 L0 -150Z",
}


@prop(0.9)
def town_house(a, colour, trim, gable, floors, lit=False):
    """A narrow house with a gable, a shop below and geraniums above."""
    eaves = -118 - floors * 88
    top = mv(both(P(GABLES[gable])), 0, eaves)
    body = rnd(U(box(-100, eaves, 100, 0), top), 3)
    a.sheet(body, colour, side=0)
    a.fill(
        body.difference(mv(body, 0, 13)).union(Rc(-100, eaves - 3, 200, 9)),
        trim if gable == "point" else PAPER,
    )
    a.fill(box(-100, -112, 100, 0), dark(colour, 0.13))
    dice = random.Random(colour)
    for _ in range(9):
        a.fill(Rc(dice.uniform(-96, 72), dice.uniform(eaves + 10, -124), 22, 8, 2), INK, 0.07)

    def glass():
        return LAMP if lit and dice.random() < 0.7 else "#5D7FC4"

    window(a, C(0, eaves - 56, 19), glass())
    for floor in range(floors):
        foot = -138 - floor * 88
        for x in (-58, 0, 58):
            window(
                a, arch(x, foot, 30, 54) if floor == floors - 1 else Rc(x - 15, foot - 52, 30, 52), glass()
            )
            if floor == 0 and x:
                a.fill(puff(x, foot, 24, 12, 7), "#3A9A5C").fill(
                    U(*[C(x + k, foot - 5, 5) for k in (-14, 0, 14)]), RED
                )
                a.inlay(Rc(x - 23, foot + 2, 46, 12, 3), trim)
    a.inlay(arch(-54, 0, 56, 92), PAPER, side=0).fill(arch(-54, 0, 44, 86), trim).fill(C(-42, -40, 4), GOLD)
    window(a, Rc(2, -74, 76, 52), LAMP if lit else "#9FD6F0")
    awning(a, 40, -106, 56, trim)
    a.fill(box(76, -900, 120, 0), INK, 0.1, body)


@prop(0.5)
def far_town(a, colour, roofs, lit=False):
    """Roofs and spires in the haze."""
    dice, x = random.Random(colour), -760
    while x < 700:
        w, h = dice.choice((110, 140, 170)), dice.uniform(380, 520) - abs(x) * 0.12
        tall = w == 110 and dice.random() < 0.7
        h += 90 * tall
        body = box(x, -h, x + w, 0)
        roof = poly([(x - 10, 6 - h), (x + w / 2, -h - (210 if tall else 90)), (x + w + 10, 6 - h)], 5)
        a.fill(U(body, roof).buffer(9), INK, 0.06).fill(body, lite(colour, dice.uniform(0, 0.25)))
        a.fill(roof, dice.choice(roofs)).shade(U(body, roof), x + w / 2)
        for i in range(6):
            pane = arch(x + w * (0.3 + i % 2 * 0.4), 70 - h + i // 2 * 74, 20, 36)
            a.fill(pane, LAMP if lit and dice.random() < 0.55 else dark(colour, 0.18))
        x += w - 6


@prop()
def boat(a, colour, sail=None):
    if sail:
        a.fill(Rc(-4, -250, 8, 220), WOOD).card(P("M4 -250 h44 l-14 12 l14 12 h-44Z"), RED, 2, 2, 0)
        a.sheet(P("M10 -216 Q96 -150 112 -66 H10Z", 3), PAPER, side=3)
        a.sheet(P("M-10 -200 L-92 -66 H-10Z", 3), sail, side=3)
    hull = P("M-128 -66 Q0 -40 134 -72 Q116 0 70 0 H-76 Q-116 -6 -128 -66Z", 4)
    a.sheet(hull, colour, side=0).fill(hull.difference(mv(hull, 0, 14)), PAPER)
    a.fill(box(-140, -16, 140, 0), INK, 0.15, hull).fill(Rc(-112, -4, 224, 8, 4), "#FFFFFF", 0.7)


@prop()
def crates(a):
    barrel = P("M26 0 Q10 -50 26 -100 H92 Q108 -50 92 0Z", 4)
    a.sheet(barrel, WOOD, 60, 0).fill(U(box(0, -80, 120, -70), box(0, -30, 120, -20)), NIGHT, 0.8, barrel)
    for x, y, side in ((-80, -84, 84), (-66, -146, 62)):
        crate = Rc(x, y, side, side, 4)
        a.sheet(crate, "#D9A86C", side=0).fill(crate.buffer(-10), WOOD, 0.55)
        a.fill(S(f"M{x + 10} {y + 10} l{side - 20} {side - 20}", 11), "#E5BC84")


# ---------- who lives there


def hat_at(a, x, y, kind, colour):
    """A hat whose brim lies at (x, y)."""
    if kind == "top":
        a.inlay(mv(U(Rc(-27, -7, 54, 8, 4), Rc(-17, -44, 34, 42, 4)), x, y), NIGHT, side=2)
        a.fill(Rc(x - 17, y - 17, 34, 9), colour)
    elif kind == "cap":
        a.inlay(
            mv(P("M-24 0 Q-20 -44 6 -46 Q34 -46 44 -16 L34 -12 Q28 -26 20 -26 L24 0Z", 2), x, y),
            colour,
            side=2,
        )
        a.inlay(U(Rc(x - 27, y - 8, 54, 13, 6), C(x + 40, y - 10, 9)), PAPER, side=2)
    elif kind == "brim":
        a.inlay(mv(U(E(0, 0, 42, 9), arch(0, 0, 46, 28)), x, y), colour, side=2)
    elif kind == "fez":
        a.inlay(mv(poly([(-20, 0), (-14, -32), (14, -32), (20, 0)], 3), x, y), CRIMSON, side=2)
        a.fill(mv(S("M0 -32 Q22 -34 24 -12", 4), x, y), GOLD)


@prop()
def folk(a, animal, coat, hat=None, holds=None, cross=False):
    """A "rabbit", "cat", "bear" or "mouse", who may hold a "balloon", "umbrella", "fork" or "cup"."""
    fur = {"rabbit": CREAM, "cat": "#F2A04E", "bear": "#B9794A", "mouse": "#BDB4D2"}[animal]
    if holds == "balloon":
        a.fill(S("M50 -66 Q66 -130 62 -200", 2.5), PAPER).card(E(62, -232, 31, 37), RED, 3, 4, 0)
    elif holds == "umbrella":
        a.fill(S("M50 -60 L30 -230", 5), NIGHT)
        canopy = (
            C(30, -190, 82)
            .intersection(box(-99, -400, 199, -200))
            .difference(U(*[C(30 + k, -186, 24) for k in (-60, -20, 20, 60)]))
        )
        a.sheet(canopy, lite(coat, 0.1), side=3).fill(E(30, -190, 30, 84), PAPER, 1, canopy)
    elif holds == "fork":
        a.fill(S("M54 0 V-160", 6), WOOD).fill(
            S("M38 -198 V-172 Q54 -150 70 -172 V-198 M54 -160 V-202", 5), SOOT
        )
    a.fill(both(U(Rc(7, -30, 11, 28), E(16, -5, 14, 6))), SOOT)
    a.sheet(P("M-20 -102 H20 Q40 -60 42 -22 H-42 Q-40 -60 -20 -102Z", 6), coat, 0, 4)
    a.fill(U(C(0, -72, 4), C(0, -54, 4), C(0, -36, 4)), GOLD)
    a.inlay(S("M-22 -90 L-38 -56 M22 -90 L48 -68", 14), dark(coat, 0.12), side=2)
    a.fill(U(C(-40, -50, 8), C(52, -66, 8)), fur)
    if holds == "cup":
        a.inlay(P("M42 -94 H76 Q74 -72 59 -72 Q44 -72 42 -94Z"), PAPER, side=2)
    ear = {
        "rabbit": E(17, -182, 11, 34, 10),
        "cat": poly([(8, -154), (34, -180), (36, -136)], 3),
        "bear": C(28, -156, 13),
        "mouse": C(34, -158, 21),
    }[animal]
    a.sheet(U(both(ear), E(0, -128, 38, 33)), fur, side=3).fill(both(ear.buffer(-6)), PINK, 0.5)
    a.fill(E(4, -117, 15, 11), PAPER, 0.8).fill(E(5, -123, 5, 4), INK).fill(both(C(25, -118, 6)), PINK, 0.45)
    a.fill(U(C(-11, -133, 4), C(20, -133, 4)), INK)
    a.fill(
        S("M-19 -146 L-4 -139 M28 -146 L13 -139 M-1 -111 q6 -5 12 0" if cross else "M-1 -115 q6 6 12 0", 3),
        INK,
    )
    a.inlay(Rc(-22, -102, 44, 10, 5), PAPER if coat == RED else RED, side=2)
    hat_at(a, 0, -154, hat, lite(coat, 0.15))


@prop()
def duck(a, colour=PAPER, hat=None):
    a.sheet(
        U(P("M-56 -52 Q-30 -34 10 -40 H40 Q54 0 16 0 H-20 Q-52 -4 -56 -52Z", 3), C(28, -62, 22)),
        colour,
        side=0,
    )
    a.inlay(P("M-32 -30 Q-6 -36 12 -24 Q-12 -2 -32 -30Z"), dark(colour, 0.08), side=2)
    a.inlay(E(56, -58, 15, 6, 6), ORANGE, side=2)
    eye(a, 34, -66, 4)
    hat_at(a, 25, -80, hat, VIOLET)
    a.fill(Rc(-54, -3, 104, 6, 3), "#FFFFFF", 0.7)


@prop()
def wagon(a, runs_on="wheels", lit=False, umbrella=False):
    """The theatre's wagon with the goose in it, on "wheels", "skis" or a "raft"."""
    if lit:
        a.shines = True
        a.halo(186, -204, 62).fill(Rc(184, -250, 4, 30), NIGHT).fill(Rc(172, -224, 28, 38, 8), LAMP)
    a.sheet(U(Rc(-112, -352, 20, 70), poly([(-122, -348), (-102, -372), (-82, -348)], 2)), NIGHT, side=0)
    if umbrella:
        canopy = (
            E(30, -400, 200, 120)
            .intersection(box(-300, -600, 300, -420))
            .difference(U(*[E(30 + k, -410, 42, 28) for k in (-160, -80, 0, 80, 160)]))
        )
        a.fill(Rc(26, -540, 8, 240, 4), NIGHT).sheet(canopy, YELLOW)
        a.fill(E(30, -400, 124, 122).difference(E(30, -400, 42, 122)), PAPER, 1, canopy)
    else:
        a.fill(Rc(58, -404, 5, 90), NIGHT).card(P("M63 -404 q30 -6 62 16 q-30 6 -62 22Z"), GOLD, 2, 2, 0)
    body = poly([(-146, -62), (-160, -270), (160, -270), (146, -62)], 6)
    a.sheet(body, CRIMSON)
    stripes(a, body, INK, 16, 0.09)
    opening = Rc(-92, -246, 184, 128, 10)
    a.inlay(opening.buffer(9), GOLD).fill(opening, NIGHT)
    a.fill(C(4, -176, 66), "#6F6AC8", 1 if lit else 0.3, opening)
    a.fill(U(S("M-4 -112 Q-14 -150 -2 -184", 25), E(4, -190, 23, 20)), PAPER, 1, opening)
    a.fill(P("M22 -198 L58 -186 L22 -178Z", 2), ORANGE)
    eye(a, 10, -194, 4.5)
    a.fill(U(Rc(-20, -212, 44, 6, 3), Rc(-12, -232, 28, 22, 3)), "#4C62B8").fill(Rc(-12, -218, 28, 6), RED)
    a.inlay(both(P("M92 -246 H34 Q44 -190 80 -170 Q66 -146 68 -118 H92Z")), RED, side=0)
    a.fill(both(Rc(72, -175, 20, 8, 3)), GOLD).inlay(Rc(-108, -120, 216, 14, 5), GOLD)
    a.fill(both(U(star(124, -200, 16, 7), star(121, -150, 11, 5))), GOLD)
    roof = U(
        P("M-184 -262 Q-160 -330 0 -334 Q160 -330 184 -262Z"),
        *[C(x, -262, 20.5) for x in range(-164, 165, 41)],
    )
    a.sheet(roof, PAPER, side=4)
    a.fill(
        U(
            *[
                poly(
                    [
                        (x * 0.5 - 10, -345),
                        (x * 0.5 + 10, -345),
                        (x + 20, -272),
                        (x + 20, -230),
                        (x - 20, -230),
                        (x - 20, -272),
                    ]
                )
                for x in range(-164, 165, 82)
            ]
        ),
        TEAL,
        1,
        roof,
    )
    a.inlay(Rc(-160, -76, 320, 18, 6), GOLD)
    if runs_on == "wheels":
        for x, r in ((-92, 56), (98, 46)):
            spokes = U(
                *[turned(Rc(x - 3.5, -2 * r + 6, 7, 2 * r - 12), k, (x, -r)) for k in range(0, 180, 45)]
            )
            a.fill(spokes, CREAM).sheet(C(x, -r, r).difference(C(x, -r, r - 13)), YELLOW, side=2)
            brad(a, x, -r, 11)
    elif runs_on == "skis":
        a.sheet(S("M-100 -56 L-112 -10 M100 -56 L112 -10 M-186 -8 H170 Q214 -10 208 -52", 14), BLUE, side=2)
    else:
        for x in range(-168, 169, 56):
            a.sheet(C(x, -30, 30), WOOD, side=0).fill(C(x, -30, 22), "#E5BC84")
            a.fill(C(x, -30, 12).difference(C(x, -30, 8)), WOOD)
