"""The places under ground, under snow and under rain: the Catacombs, Ostrel and Morvessa."""
import random

from shapely.geometry import box

from art.kit.paper import (
    CREAM,
    CRIMSON,
    GOLD,
    INK,
    KRAFT,
    NIGHT,
    ORANGE,
    PAPER,
    PINK,
    RED,
    TEAL,
    WOOD,
    YELLOW,
    C,
    E,
)
from art.kit.paper import P, Rc, S, U, dark, lite, mix, mv, poly, rnd, star
from art.places.kit import LAMP, LAMP_CORE, Place, along, both, curve, hazy, moves, prop, puff, turned, tween
from art.places.kit import underlay
from art.places.props import ABOVE, PEBBLE, SOOT, WALL, arch, banded_wall, bird, boat, bush, cloud, cloud_bank
from art.places.props import (
    crates,
    eye,
    fence,
    fir,
    folk,
    glow,
    hat_at,
    hill,
    lamp_post,
    mountain,
    rock,
    speck,
)
from art.places.props import stone_wall, stripes, wagon, window

# ---------- Catacombs

BONE = "#F6EEDC"
MINT = "#5CF0C8"


def spikes(colour, count, length):
    """A row of dripstones that hang from y = 0, 1600 wide."""
    dice, parts = random.Random(colour), []
    for i in range(count):
        x, half = -720 + 1440 * i / (count - 1), dice.uniform(70, 120)
        tip = length * dice.uniform(0.45, 1) * (1 if i % 2 else 0.6)
        parts.append(P(f"M{x - half} 0 Q{x - 30} {tip * 0.3} {x} {tip} Q{x + 30} {tip * 0.3} {x + half} 0Z"))
    return parts


@prop(0.45)
def cave_roof(a, colour):
    parts = spikes(colour, 11, 460)
    shape = rnd(U(box(-820, -120, 820, 20), *parts), 9, 30)
    a.fill(mv(shape, 0, 20), INK, 0.16).fill(mv(shape, 0, 7), lite(colour, 0.22)).fill(shape, colour)
    for part in parts:
        a.fill(box(part.centroid.x + 6, 70, 900, 900).intersection(part), INK, 0.14, shape)


@prop(0.45)
def cave_floor(a, colour):
    parts = [turned(part, 180, (0, -120)) for part in spikes(colour, 10, 560)]
    shape = rnd(U(box(-820, -260, 820, 0), *parts), 10, 30)
    a.fill(shape.buffer(14), INK, 0.06).fill(shape, (colour, lite(colour, 0.12)))
    a.fill(shape.difference(mv(shape, 7, 5)), MINT, 0.3)


@prop(0.5)
def pillar(a, colour):
    shape = rnd(
        P("M-190 0 Q-40 -260 -46 -620 Q-50 -1000 -230 -1300 H230 Q60 -1000 50 -620 Q50 -260 190 0Z"), 6
    )
    a.sheet(shape, colour, 14, 0).fill(shape.difference(mv(shape, 9, 0)), MINT, 0.3)
    a.fill(S("M-70 -200 q60 24 130 0 M-44 -430 q44 18 90 0 M-46 -800 q48 18 100 0", 9), lite(colour, 0.14))


@prop(0.9)
def mushrooms(a, colour):
    a.halo(0, -150, 170, colour, 0.08)
    for x, y, half in ((0, -176, 96), (-76, -70, 50), (70, -48, 36)):
        a.sheet(
            P(
                f"M{x * 0.7 - half * 0.24} 0 Q{x} {y * 0.5} {x - half * 0.15} {y} h{half * 0.3} "
                f"Q{x + half * 0.3} {y * 0.5} {x * 0.7 + half * 0.24} 0Z"
            ),
            "#E6E2F8",
            side=0,
        )
        a.fill(E(x, y, half * 0.92, half * 0.17), lite(colour, 0.7))
        cap = rnd(E(x, y, half, half * 0.8).intersection(box(-300, -400, 300, y)), 6)
        a.sheet(cap, colour, side=3)
        a.fill(
            U(
                *[
                    E(x + u * half, y - v * half, r * half, r * half * 0.75)
                    for u, v, r in ((-0.5, 0.26, 0.15), (0, 0.52, 0.18), (0.52, 0.28, 0.13))
                ]
            ),
            PAPER,
            0.85,
        )


@prop(0.9)
def crystals(a, colour):
    a.halo(0, -100, 150, colour, 0.07)
    for turn, length, half in ((-34, 150, 26), (32, 170, 28), (-6, 250, 38), (58, 96, 19)):
        shape = poly(
            [
                (-half * 0.6, 20),
                (-half, half * 1.3 - length),
                (0, -length),
                (half, half * 1.3 - length),
                (half * 0.6, 20),
            ],
            2,
        )
        a.sheet(turned(shape, turn).intersection(ABOVE), colour, side=0)
        a.fill(turned(shape.intersection(box(-99, -400, -half * 0.3, 0)), turn), PAPER, 0.4, ABOVE)
        a.fill(turned(shape.intersection(box(half * 0.35, -400, 99, 0)), turn), INK, 0.16, ABOVE)


@prop()
def bat(a, colour):
    wing = P("M14 40 Q60 -6 122 22 Q100 34 100 62 Q80 46 62 72 Q44 56 18 78Z", 2)
    a.card(both(wing), dark(colour, 0.2), 3, 3, 0).fill(both(S("M22 44 L96 56 M22 46 L62 66", 2.5)), INK, 0.2)
    a.card(U(E(0, 52, 31, 36), both(poly([(4, 24), (26, -4), (28, 38)], 2))), colour, 3, 3, 0)
    a.fill(both(C(12, 44, 9.5)), PAPER).fill(both(C(11, 46, 4.5)), INK)
    a.fill(both(poly([(3, 62), (11, 62), (7, 73)])), PAPER)


@prop()
def spectator(a, hat=None, popcorn=False):
    """A skeleton in a red seat, who has not missed a performance in three hundred years."""
    a.sheet(Rc(-56, -140, 112, 120, 34), CRIMSON, side=0).fill(Rc(-46, -130, 92, 110, 28), RED, 0.6)
    a.inlay(
        S("M0 -104 V-44 M-22 -88 H22 M-20 -72 H20 M-15 -57 H15 M-26 -90 L-42 -56 M26 -90 L42 -56", 8),
        BONE,
        side=2,
    )
    a.sheet(U(E(0, -140, 34, 31), Rc(-19, -126, 38, 26, 7)), BONE, side=3)
    a.fill(U(both(E(14, -139, 9, 10)), poly([(0, -129), (-4, -121), (4, -121)])), INK)
    a.fill(both(C(12, -141, 3)), MINT).fill(S("M-8 -112 v9 M0 -112 v9 M8 -112 v9", 2), INK, 0.6)
    a.inlay(Rc(-52, -46, 104, 30, 10), RED).inlay(both(Rc(48, -62, 16, 62, 7)), GOLD, side=0)
    a.fill(S("M-14 -40 V-6 h-10 M14 -40 V-6 h10", 8), BONE)
    hat_at(a, 0, -166, hat, PINK)
    if popcorn:
        tub = poly([(18, -44), (12, -86), (56, -86), (50, -44)], 2)
        a.inlay(puff(34, -90, 23, 15, 7), LAMP_CORE).inlay(tub, PAPER)
        stripes(a, tub, RED, 7)


@prop()
def candles(a):
    a.halo(0, -70, 84)
    for x, h in ((-28, 42), (28, 30), (0, 66)):
        a.sheet(U(Rc(x - 11, -h, 22, h, 3), C(x - 10, 10 - h, 5)), BONE, x + 3, 0)
        a.fill(mv(P("M0 -34 Q18 -10 0 -3 Q-18 -10 0 -34Z"), x, -h), LAMP)


@prop()
def waterfall(a):
    fall = P("M-84 -166 H84 Q104 -150 108 0 H-108 Q-104 -150 -84 -166Z", 6)
    a.sheet(fall, "#3CD8CC", side=0)
    a.fill(S("M-66 -140 v70 M-28 -110 v70 M8 -150 v60 M40 -110 v60 M72 -140 v50", 7), "#C4FFF0")
    a.sheet(puff(0, 4, 136, 38, 19).intersection(ABOVE), "#E4FFF8", side=0)


@prop(shines=True)
def glow_worm(a):
    a.halo(0, 14, 44, MINT, 0.14).fill(C(0, 14, 10), "#D8FFF0")


def catacombs():
    """A friendly cave with a quiet audience."""
    p = Place(
        "005_vnq_catacombs", "catacombs", ("#1B1440", "#1F1A50", "#22306A", "#1F5C82", "#23949A", "#3CC4AE")
    )
    p.string_colour = "#8FF0E066"
    p.far(glow(MINT), 0, 4, 24, 2)
    p.skyline([cave_floor("#2A6A8E")], 0.6, 21, 11.5, 1.1, 2)
    p.skyline([cave_floor("#34488A")], -0.4, 16, 11.5, 1, -3)
    roofs = (
        ("#2C3A7C", 10.6, 20, 0),
        ("#3A2F7A", 11.7, 16.5, 5),
        ("#2C2060", 13, 13.6, -2),
        ("#1F1646", 15.8, 13, 3),
    )
    for colour, y, z, shift in roofs:
        p.skyline([cave_roof(colour)], y, z, 11, 1, shift)
        p.backdrop.append(p.object(underlay(colour), (0, y + 0.6, z - 0.05), (520, 100, 1)))
    for x, z, size in ((-9.4, 15, 1.25), (9, 15.2, -1.25), (-16, 14, -1.3), (16, 14, 1.3)):
        p.far(pillar("#3D3684"), x, 0, z, size)
    for x, y, size in ((2.6, 9.6, 0.9), (5.2, 8.4, 0.7), (-6.6, 9.2, 0.75), (9.6, 9, 0.8), (-10.6, 8, 0.7)):
        p.hang(bat("#9C78E0"), x, y, 12.4, size)
    for i in range(16):
        p.hang(glow_worm(), i * 1.8 - 13.4, 7 + i * 3 % 7 * 0.62, 12.6, 0.7 + i % 3 * 0.2)

    floor, strata = p.stage("#55499A"), banded_wall("#3A2F78", "#5A4AA4")
    grounds = (
        floor,
        p.disc("gallery", 0, 9, 17.5, 5.2, 2, "#5A54A8", strata, 0.4),
        p.disc("stalls", -7.4, 4, 6.4, 3.8, 1, "#6A5CB4", strata, 0.3),
        p.disc("circle", 7, 3.2, 6.6, 4.4, 1, "#6A5CB4", strata, 0.3),
        p.disc("royal_rock", 3.6, 2, 3.2, 2.2, 2, "#8070C6", strata, 0.24),
        p.disc("organ_loft", -2.3, 7.8, 4.3, 3.2, 4, "#8070C6", stone_wall("#5A4AA4"), 0.24),
    )
    for ground in grounds:
        ground.sprinkle(E(0, 0, 1.1, 0.7), [lite(ground.colour, 0.1), dark(ground.colour, 0.14)], 0.2, turn=0)
        ground.sprinkle(PEBBLE, [lite(ground.colour, 0.22), dark(ground.colour, 0.3)], 1)
        ground.sprinkle(C(0, 0, 0.06).simplify(0.01), [MINT, "#FF9DD8"], 0.5)
    river = curve((-11, -2.6), (-6, -3.6), (-2.6, -3.8), (0, -2.6), (-0.8, 0.6), (-0.8, 5)).buffer(1.1)
    river = U(river, E(-2.6, -4.2, 3.1, 2.2)).buffer(0.5).buffer(-0.5)
    floor.paint(river.buffer(0.9), MINT, 0.12)
    floor.water(river, "#22C4BE", "#8F84D4")
    p.sight("ferry", -2.7, -4, 0.68, yaw=-20, tilt=15, shadow=0)
    p.sight("royal_box", 3.4, 1.4, 0.82, yaw=8, tilt=12)
    p.sight("organ", -2.3, 7, 1.02, yaw=-2, tilt=16)

    p.star_turn(wagon(lit=True), 3.5, -6, -0.7, sway=1)
    seats = [spectator("top"), spectator(popcorn=True), spectator("brim"), spectator()]
    p.row(seats, ((-0.1, -6.6), (1.6, -6.3)), 0.85, 0.74, 0, sway=1.5, answer=("topple", "Skeleton"))
    p.row(seats[::-1], ((-10.2, 1.3), (-8, 0.8), (-5.8, 0.9)), 0.95, 0.85, 0)
    p.row(seats, ((-11, 5.8), (-6.6, 5)), 0.95, 0.85, 0)
    p.row(seats, ((7.2, 0.2), (10.4, 0.6)), 0.95, 0.85, 0)
    mint, pink, amber = mushrooms("#35E0BC"), mushrooms("#FF7AC0"), mushrooms("#FFB84A")
    for flat, x, z, size in (
        (pink, -7.2, -6, 1.35),
        (mint, 7, -5.4, -1.4),
        (amber, -4.2, -7.8, 0.6),
        (pink, 4.9, -8, -0.6),
        (pink, -7.8, 8.4, 2),
        (mint, 7.8, 7.6, -2.1),
        (amber, 11.4, 7.8, 1.6),
        (amber, -11.6, 8.6, -1.5),
        (amber, 8.4, -2.4, 1),
        (mint, -9.2, -1, 1.1),
        (amber, 3.4, 9.4, 1.2),
        (mint, -14.6, 8.6, 1.7),
        (pink, 14.6, 8.4, 1.7),
        (pink, 11.4, 2.6, 1.2),
    ):
        p.put(flat, x, z, size, sway=1, shadow=0.4)
    blue, lilac = crystals("#5CC8F8"), crystals("#B98CFA")
    p.put(waterfall(), -0.8, 3.7, shadow=0)
    p.row(
        [hazy(blue, "#34488A", 0.4), hazy(lilac, "#34488A", 0.4)],
        ((-16, 10.4), (0, 12), (16, 10.4)),
        2.4,
        1.25,
        0.25,
    )
    for x, z in ((1.6, -3), (-5.9, 6), (1.2, 6), (-2.2, -7.2), (6, -1.8)):
        p.put(candles(), x, z, 0.75, shadow=0.4)
    p.scatter([blue, lilac, mint, rock("#7466BC")], 26, (-12, -9, 12, 7), 0.5, 1.2, shadow=0.5)
    return p


# ---------- Ostrel

SNOW = "#F6FAFF"


@prop(0.8, shines=True)
def missing_sun(a):
    """The hole that the sun was cut out of, and the note that was left."""
    hole = rnd(star(0, 0, 240, 180, 12), 8)
    a.fill(hole, dark(KRAFT, 0.35)).fill(mv(hole, 0, 16), KRAFT, 1, hole)
    stripes(a, hole, INK, 14, 0.07)
    outline = hole.buffer(26).exterior
    a.fill(
        U(
            *[
                curve(*[outline.interpolate(d + k).coords[0] for k in (0, 13, 26)]).buffer(4)
                for d in range(0, int(outline.length) - 30, 48)
            ]
        ),
        PAPER,
    )
    a.card(turned(Rc(-86, -76, 172, 170, 6), 8), PAPER, 4, 0, 0)
    a.fill(
        turned(
            U(
                S("M-46 -16 C-46 -56 14 -58 14 -20 C14 4 -16 2 -16 28", 13),
                C(-16, 56, 9),
                S("M50 -44 V26", 13),
                C(50, 56, 9),
            ),
            8,
        ),
        NIGHT,
    ).card(C(10, -74, 13), RED, 3, 3, 0)


@prop(0.8)
def snowflake(a):
    arm = S("M0 0 V-56 M-16 -48 L0 -32 L16 -48", 7)
    a.card(
        mv(U(*[turned(arm, turn) for turn in range(0, 360, 60)], C(0, 0, 12)), 0, 56),
        "#FFFFFF",
        3,
        0,
        0,
        side="#A9BCE8",
    )


@prop()
def snowman(a, scarf, shades=False):
    """With `shades` he is glad that the sun has gone."""
    a.fill(both(S("M40 -110 L92 -146 M74 -134 L96 -126", 6)), WOOD)
    for y, r in ((-48, 58), (-112, 44), (-172, 35)):
        ball = C(0, y, r).intersection(ABOVE)
        a.sheet(ball, SNOW, side=0).fill(ball.difference(mv(ball, -12, -10)), "#C4D4F4", 0.8)
    a.inlay(U(Rc(-36, -150, 72, 16, 8), Rc(12, -144, 18, 52, 4)), scarf).fill(
        U(C(-4, -112, 5), C(-4, -88, 5)), SOOT
    )
    a.fill(U(both(Rc(2, -188, 26, 17, 6)), Rc(-34, -188, 68, 5)) if shades else both(C(13, -180, 4.5)), INK)
    a.inlay(poly([(0, -173), (46, -163), (0, -159)], 1), ORANGE, side=1)
    hat_at(a, 0, -200, "cap" if shades else "top", scarf)


@prop(0.9)
def chalet(a, colour):
    a.fill(U(C(78, -340, 16), C(92, -374, 21), C(76, -412, 14)), PAPER, 0.7)
    a.sheet(Rc(56, -310, 38, 110), "#8F86B0", 78, 0).inlay(Rc(50, -320, 50, 18, 9), SNOW)
    body = poly([(-124, 0), (-124, -150), (0, -270), (124, -150), (124, 0)])
    a.sheet(body, colour, 84, 0).fill(U(*[Rc(-130, -y, 260, 4) for y in range(22, 270, 24)]), INK, 0.16, body)
    a.sheet(S("M-150 -134 L0 -272 L150 -134", 24), dark(WOOD, 0.3))
    a.fill(
        U(
            *[
                poly(
                    [(x - 7, -268 + abs(x) * 0.92), (x, -222 + abs(x) * 0.92), (x + 7, -268 + abs(x) * 0.92)]
                )
                for x in (-128, -96, -60, 70, 110, 134)
            ]
        ),
        "#CDEBFF",
    )
    a.sheet(S("M-152 -152 L0 -290 L152 -152", 36), SNOW, side=3)
    for shape in (Rc(-96, -100, 46, 48), Rc(50, -100, 46, 48), C(0, -186, 20)):
        window(a, shape, LAMP)
    a.inlay(arch(0, 0, 54, 100), "#2E8C6A", side=0).fill(C(0, -64, 15).difference(C(0, -64, 8)), RED)
    a.sheet(puff(0, 18, 150, 36, 20).intersection(ABOVE), SNOW, side=0)


@prop()
def thief(a):
    """On tiptoe, with a sack that shines."""
    a.halo(-62, -116, 104).fill(star(-70, -176, 46, 22, 7), LAMP)
    a.sheet(U(E(-62, -112, 58, 54), poly([(-30, -130), (22, -112), (-10, -90)])), KRAFT, -40)
    a.fill(star(-72, -112, 22, 10, 4), LAMP)
    tail = S("M-16 -40 Q-56 -24 -78 -40", 22)
    a.sheet(tail, "#A9A4C0", side=2)
    stripes(a, tail, SOOT, 11)
    a.fill(S("M-4 -36 L-18 -4 h14 M14 -36 L44 -34 V-12 h14", 10), SOOT)
    body = turned(Rc(-26, -108, 58, 80, 22), 10, (0, -60))
    a.sheet(body, PAPER, side=2)
    stripes(a, body, NIGHT, 11, 1, 100)
    a.sheet(
        U(
            E(22, -130, 36, 29),
            C(0, -158, 11),
            C(40, -158, 11),
            poly([(40, -140), (76, -122), (36, -106)], 3),
        ),
        "#A9A4C0",
        side=3,
    )
    a.fill(Rc(-12, -144, 68, 20, 10), INK).fill(U(C(16, -134, 6), C(40, -134, 6)), PAPER)
    a.fill(U(C(13, -134, 3), C(37, -134, 3), C(71, -122, 5)), INK)


@prop(frame=WALL)
def icy_wall(a):
    a.fill(box(-74, -79, 74, 2), ("#9CC0F0", "#BCDAF8"))
    for x, length in ((-58, 44), (-34, 62), (-8, 36), (16, 56), (40, 40), (60, 58)):
        a.fill(poly([(x - 12, -79), (x, length - 74), (x + 12, -79)], 1), "#DEEEFF")


def ostrel():
    """Snow and firs, and a hole where the sun should be."""
    p = Place("007_zdm_ostrel", "ostrel", ("#3A4AA4", "#4660BC", "#6684D8", "#A4AEEC", "#F2C4E0", "#FBD8D8"))
    p.far(missing_sun(), -3.9, 9.3, 23.4, 1.05)
    for x, y, size in (
        (-21, 0, 1.2),
        (-13.6, 0, 1.35),
        (-6.6, -0.2, -1.1),
        (1, 0, 1),
        (8, 0, 1.4),
        (15, 0, -1.2),
        (22, 0, 1.2),
    ):
        p.far(mountain("#7484D4", "#B4BEEE", "#FFFFFF"), x, y, 20 + size * 0.3, size)
    p.skyline([hill("#E9EFFD", "#7F9CD0", pointed=True)], -0.1, 16, 9.5, 1.18, 3)
    for i in range(15):
        x = i * 2 - 14.4
        p.hang(
            snowflake(), x, (12 if -9 < x < 2 else 9.4) + i * 3 % 7 * 0.4, 13 + i % 2 * 4, 0.55 + i % 3 * 0.22
        )
    for _ in range(60):
        spot = p.dice.uniform(-22, 22), p.dice.uniform(4, 18)
        p.far(speck(False), *spot, 19, p.dice.uniform(0.2, 0.4))

    snow, ice = p.stage("#E9F1FD"), icy_wall()
    grounds = (
        snow,
        p.disc("slope", 0, 8.4, 17.5, 5.8, 1, "#DCE8FB", ice, 0.34),
        p.disc("west_drift", -5.6, 3.4, 6.2, 4.4, 1, SNOW, ice, 0.28),
        p.disc("village", -9.6, 8.4, 6.8, 3.6, 2, "#E9F1FD", ice, 0.28),
        p.disc("shoulder", 5.8, 8, 9, 4.6, 2, "#E9F1FD", ice, 0.28),
        p.disc("ledge", 3.2, 8.2, 5.6, 3.9, 3, "#DFEAFC", ice, 0.26),
        p.disc("summit", 2.3, 8.2, 4.1, 3, 4, SNOW, ice, 0.24),
    )
    for ground in grounds:
        ground.sprinkle(E(0, 0, 1.4, 0.6), ["#FFFFFF", "#CFDEF8"], 0.2, turn=0)
        ground.sprinkle(star(0, 0, 0.14, 0.04, 4), ["#A4C0F0"], 0.6, turn=0)
    snow.water(U(E(3, -6.6, 1.7, 1), E(5.2, -5.9, 2, 1.2)).buffer(0.5).buffer(-0.5), "#A4DDF8", "#FFFFFF")
    for shift in (0, 0.5):
        snow.paint(curve((-10, -3 + shift), (-6.4, -5.6 + shift), (-3, -6.4 + shift)).buffer(0.07), "#A9BFEA")
    for i, (x, z) in enumerate(along(curve((0.3, -6.4), (-1, -5), (-0.6, -2), (0.8, 1), (1.4, 2.8)), 0.5)):
        snow.paint(E(x + i % 2 * 0.24, z, 0.11, 0.16), "#93ACE0")
    p.sight("ice_rink", 2.8, -3.7, 0.7, yaw=20, tilt=15)
    p.sight("cable_car", -3.1, 1.2, 0.88, yaw=-8, tilt=12)
    p.sight("sun_crane", 2.3, 7.2, 1.04, yaw=2, tilt=16)

    p.star_turn(wagon("skis", True), -3.2, -6.5, 0.7, sway=1, answer=("leap", "Goose"))
    p.star_turn(thief(), 0, -6.2, 0.95, sway=4, shadow=0.5)
    p.star_turn(snowman(RED, True), -0.5, -1.6, 0.75, answer=("topple", "Snow"))
    p.star_turn(snowman(TEAL), 7.2, -1.6, -0.95)
    p.put(folk("mouse", PINK, "cap"), 4.2, -6.4, -0.65, drift=0.5, lean=8)
    p.put(folk("bear", RED, "cap"), -6.4, -2.6, 0.8, sway=3)
    for colour, x, z, size in (
        ("#C9503F", -8.2, 7, 1),
        ("#D9954E", -11.4, 7.4, -0.95),
        ("#C9503F", 8, 2, -1),
        ("#D9954E", 9.4, 6.6, 0.95),
        ("#D9954E", -8.6, 1.6, 1),
    ):
        p.put(chalet(colour), x, z, size)
    green, blue = fir("#1F8470", SNOW), fir("#2C6E8E", SNOW)
    for i, (x, z, size) in enumerate(
        (
            (-7.4, -5.4, 1.05),
            (7.7, -5, 1.1),
            (-8.8, -2.6, 1.1),
            (5.9, 1.6, 0.85),
            (9.4, -1.6, 1.1),
            (-6.6, 3.4, 0.9),
            (10.6, 2.6, 1.1),
            (-11, 2.6, 1.1),
            (7.2, 6.4, 0.85),
            (12.2, 6.4, 1),
            (-4.6, -8.2, 0.5),
            (1.6, -8.8, 0.36),
            (-5.6, -7.6, 0.62),
            (0.9, 2.2, 0.5),
            (-1.6, 10, 0.6),
        )
    ):
        p.put((green, blue)[i % 2], x, z, size, sway=0.7, shadow=0.7)
    distant = [hazy(green, "#B4C4F0", 0.4), hazy(blue, "#B4C4F0", 0.4)]
    p.row(distant, ((-17, 9.4), (-11, 11), (-6.6, 10.8)), 1.15, 0.85, 0.18)
    p.row(distant, ((6.8, 11), (12, 10), (16.6, 8.6)), 1.15, 0.9, 0.18)
    p.row([fence("#B9794A")], ((-6.6, -1.9), (-3.6, -1.7)), 1.35, 0.7, 0)
    p.put(lamp_post(True), -5.9, -3.8, 0.8, shadow=0.3)
    p.scatter([rock("#8F9CCC", SNOW), green, bush("#F0F6FF")], 20, (-12, -9, 12, 6), 0.42, 1.3)
    return p


# ---------- Morvessa


def crests(half, step, height):
    """A row of curling waves on y = 0."""
    wave = P(
        f"M0 0 C{step * 0.3} 0 {step * 0.35} {-height} {step * 0.86} {-height} "
        f"C{step * 0.62} {-height * 0.6} {step * 0.74} 0 {step} 0 V14 H0Z"
    )
    return U(*[mv(wave, x, 0) for x in range(-half, half, step)])


@prop(0.8)
def waves(a, colour):
    body = U(mv(crests(330, 110, 52), 0, -30), P("M-400 0 Q-350 -4 -330 -30 H330 Q350 -4 400 0Z"))
    a.fill(body.buffer(7), INK, 0.07, ABOVE).fill(
        body, (mix(colour, "#14468C", 0.7), mix(colour, "#14468C", 0.15))
    )
    a.fill(body.difference(mv(body, 2, 10)), "#EAFBF6")


@prop(frame=WALL)
def sea_wall(a, colour):
    a.fill(box(-74, -79, 74, 2), dark(colour, 0.22))
    swell = U(mv(crests(144, 72, 34), 0, -18), box(-144, -10, 144, 6))
    a.fill(swell, colour).fill(swell.difference(mv(swell, 1, 6)), lite(colour, 0.45))


@prop(0.85)
def stilt_house(a, colour, roof, legs):
    a.sheet(S(f"M-92 0 V{-legs} M92 0 V{-legs} M0 0 V{-legs}", 15, 2), "#7A5648", side=0)
    a.fill(S(f"M-92 -30 L0 {10 - legs} L92 -30 M-92 {10 - legs} L0 -30 L92 {10 - legs}", 7), "#93705A")
    a.fill(U(*[E(x, -2, 24, 6) for x in (-92, 0, 92)]), "#EAFBF6", 0.8)
    a.off = (0, -legs)
    a.sheet(Rc(46, -262, 24, 90), SOOT, side=0)
    body = poly([(-96, 0), (-96, -156), (0, -240), (96, -156), (96, 0)])
    a.sheet(body, colour, 62, 0)
    stripes(a, body, INK, 16, 0.07)
    a.sheet(S("M-116 -144 L0 -246 L116 -144", 24), roof)
    window(a, C(0, -172, 18), LAMP)
    window(a, Rc(14, -108, 52, 52), LAMP)
    a.inlay(Rc(-70, -112, 50, 112, 5), PAPER, side=0).fill(Rc(-64, -106, 38, 106, 3), roof)
    a.sheet(Rc(-130, -8, 260, 18, 4), "#B98A5E", side=4)
    ring = C(108, -34, 22).difference(C(108, -34, 11))
    a.sheet(ring, PAPER, side=2).fill(
        turned(U(Rc(102, -60, 12, 52), Rc(82, -40, 52, 12)), 45, (108, -34)), RED, 1, ring
    )


@prop(0.9)
def jetty(a):
    for x in (-180, -60, 60, 180):
        a.sheet(Rc(x - 11, -140, 22, 140, 5), "#7A5648", x + 3, 0).fill(E(x, -2, 28, 6), "#EAFBF6", 0.8)
        a.fill(Rc(x - 13, -128, 26, 10, 4), CREAM)
    deck = Rc(-210, -102, 420, 24, 4)
    a.sheet(deck, "#C99A66", side=6)
    stripes(a, deck, INK, 26, 0.08)


@prop(0.5)
def rain(a):
    """Repeats every 768 units, both ways."""
    dice = random.Random(4)
    for x in range(-352, 384, 64):
        for y in range(0, 768, 256):
            a.fill(Rc(x, -y - dice.uniform(60, 250), 6, 54, 3), "#EAF8FF", 0.42)


@prop(0.8)
def rainbow(a):
    for i, colour in enumerate(("#F2908E", "#F8CE84", "#9CDCA4", "#84BCEC")):
        a.fill(C(0, 0, 520 - i * 30).difference(C(0, 0, 490 - i * 30)), colour, 0.75, ABOVE)


@prop(0.9)
def raindrop(a):
    a.card(P("M0 0 C10 26 28 42 28 62 A28 28 0 0 1 -28 62 C-28 42 -10 26 0 0Z"), "#8FDCF5", 3, 3, 0)
    a.fill(E(-11, 60, 5, 11, 12), "#FFFFFF", 0.8)


@prop(0.8)
def watering_can(a):
    """Where the rain comes from."""
    for i, (x, y) in enumerate(
        ((-226, 190), (-250, 240), (-200, 250), (-232, 300), (-276, 300), (-190, 320))
    ):
        a.fill(E(x, y, 7, 15, 10), "#BDEEFF")
    a.sheet(
        U(S("M-70 150 L-190 116", 26), poly([(-180, 100), (-230, 84), (-240, 160), (-186, 134)], 4)),
        "#E8574E",
        side=4,
    )
    a.sheet(S("M-40 60 C-30 -20 150 -20 128 130", 16), "#E8574E", side=3)
    can = turned(Rc(-76, 44, 180, 170, 22), -18, (14, 130))
    a.sheet(can, "#F26B5B", 50).inlay(puff(14, 134, 40, 40, 15), PAPER).fill(C(14, 134, 14), YELLOW)


@prop()
def dry_fish(a):
    """It does not like to get wet."""
    a.fill(S("M-26 -40 L-14 -170", 5), NIGHT)
    canopy = (
        C(-14, -130, 74)
        .intersection(box(-99, -300, 99, -140))
        .difference(U(*[C(-14 + k, -128, 22) for k in (-54, -18, 18, 54)]))
    )
    a.sheet(canopy, PINK, side=3).fill(E(-14, -130, 26, 76), PAPER, 1, canopy)
    a.sheet(E(14, -20, 42, 84, 8).intersection(ABOVE), ORANGE, 28, 0).inlay(E(-22, -40, 19, 10, 30), GOLD)
    a.fill(C(20, -66, 13), PAPER).fill(C(22, -69, 6), INK).fill(S("M34 -40 q10 -8 18 0", 4), INK)
    a.fill(S("M-10 -14 q8 10 16 0 q8 10 16 0 q8 10 16 0", 3), GOLD).fill(E(12, 0, 62, 7), "#EAFBF6", 0.9)


@prop(0.7)
def whale(a):
    a.fill(S("M90 -210 V-290 M90 -260 Q70 -320 30 -296 M90 -260 Q110 -320 150 -296", 13), "#CFF2FA")
    body = P(
        "M-190 0 Q-250 -60 -262 -150 Q-330 -170 -336 -236 Q-270 -236 -246 -196 "
        "Q-210 -236 -156 -222 Q-170 -166 -222 -148 "
        "Q-190 -70 -110 -110 C-20 -230 260 -260 270 0Z",
        6,
    )
    a.sheet(body, "#5568B4", side=0).fill(E(170, 10, 150, 62), "#C9DAF4", 1, body)
    eye(a, 130, -104, 11)
    a.fill(C(106, -76, 14), PINK, 0.45)


@prop()
def buoy(a):
    shape = poly([(-40, 0), (-14, -110), (14, -110), (40, 0)], 4)
    a.halo(0, -126, 44).sheet(shape, RED, side=0).fill(box(-50, -72, 50, -42), PAPER, 1, shape).shade(
        shape, 6
    )
    a.fill(C(0, -126, 14), LAMP).fill(E(0, 0, 56, 7), "#EAFBF6", 0.9)


def morvessa():
    """A harbour in the rain. Here the discs are the sea itself."""
    p = Place(
        "008_zdm_morvessa", "morvessa", ("#2C4468", "#37587C", "#4E7C9C", "#7FAEBC", "#C6E0D4", "#E4EACB")
    )
    p.string_colour = "#FFFFFFA6"
    p.far(rainbow(), 2.4, 1.4, 24, 1.8)
    p.skyline([cloud_bank("#C9DCD8")], -0.1, 23, 9, shift=2)
    for x, size in ((-17, 1.1), (-9.6, 0.9), (10.6, -1), (19, 1.1)):
        p.far(hill("#6F9A9E", "#5C868F", pointed=True), x, 0.1, 19, size * 1.1)
    for y in range(0, 25, 8):
        for x in range(-24, 25, 8):
            shower = p.far(rain(), x, y, 17, 8 / 6)
            shower["components"].append(moves(tween("position.y", y, y - 8, 1.8, "Restart")))
    for i in range(13):
        grey = cloud(*(("#8FA4BC", "#6E84A4"), ("#B9C8D8", "#8FA4BC"))[i % 2], i % 3 == 0)
        p.hang(grey, i * 2.7 - 16.4, 12.2 + i * 2 % 3 * 0.6, 15 - i % 2, 1.5)
        if i % 2:
            p.hang(grey, i * 2.3 - 14, 14.6 + i % 3 * 0.7, 16, 1.7)
    p.hang(watering_can(), 5.4, 10.4, 12.6, 1)
    for i, x in enumerate((-13, -10.6, -8.4, -5.2, 1.4, 8.4, 10.2, 12.4)):
        p.hang(raindrop(), x, 8 + i * 3 % 5 * 0.5, 15.5, 0.7)

    colours = ("#1F86A4", "#269CAA", "#44B4B0", "#74CABC")
    seas = (
        p.stage(colours[0]),
        p.disc("swell", 1, 7.4, 17.5, 8.4, 1, colours[1], sea_wall(colours[0]), 0.3),
        p.disc("high_sea", -1, 9.2, 17.5, 5.6, 2, colours[2], sea_wall(colours[1]), 0.3),
        p.disc("spring_tide", -2.3, 8.4, 5.6, 3.4, 3, colours[3], sea_wall(colours[2]), 0.26),
    )
    ring = C(0, 0, 0.36).difference(C(0, 0, 0.3)).union(C(0, 0, 0.16).difference(C(0, 0, 0.1))).simplify(0.01)
    for sea in seas:
        sea.sprinkle(E(0, 0, 1.4, 0.4), [lite(sea.colour, 0.12), dark(sea.colour, 0.1)], 0.25, turn=0)
        sea.sprinkle(ring, ["#A9E4DE"], 0.22 if sea is seas[0] else 0.08, turn=0)
        if sea.wall:
            sea.paint(sea.shape.difference(mv(sea.shape, 0, 0.35)), "#A9E4DE")
    p.sight("umbrella_house", -2.7, -3.8, 0.7, yaw=-20, tilt=15, shadow=0)
    p.sight("paper_ship", 3.2, 1.2, 0.84, yaw=8, tilt=12, shadow=0)
    p.sight("lighthouse", -2.3, 7.2, 1.1, yaw=-2, tilt=16, shadow=0)

    before_sights = ((-2.8, -4.3), (3.2, 0.7), (-2.4, 6.6))
    for x, z in (
        *before_sights,
        (-3.2, -8.2),
        (3, -8.3),
        (6.4, -3.4),
        (-6, -5.6),
        (-7.4, 1.6),
        (9, 1.2),
        (4.6, 6),
        (-9.6, 6.2),
        (10.6, 6.6),
    ):
        p.put(waves(p.ground_at(x, z).colour), x, z, 0.75, drift=0.25)
    p.row([waves(colours[2])], ((-16, 10), (0, 13.4), (16, 10)), 4, 1.2, 0, drift=0.4)
    p.star_turn(wagon("raft", True, True), 3.3, -6.6, -0.62, bob=0.05, answer=("leap", "Goose"))
    p.star_turn(dry_fish(), 0.5, -5.6, 0.85, bob=0.05, answer=("shiver", "Fish"))
    p.put(buoy(), -1.6, -7.4, 0.7, sway=7, shadow=0, answer=("topple", "Buoy"))
    p.put(buoy(), 1.4, 6.4, 0.7, sway=7, shadow=0)
    p.put(whale(), -0.1, 2.4, 0.5, bob=0.06)
    p.put(boat(RED, YELLOW), 6.8, -5.4, 0.85, sway=4, shadow=0)
    p.put(boat(YELLOW), -5.6, -7.2, 0.75, sway=4, shadow=0)
    homes = [
        stilt_house("#E8574E", NIGHT, 170),
        stilt_house("#F7C548", "#C9503F", 250),
        stilt_house("#EAF0F0", "#3D6AB8", 130),
    ]
    distant = [hazy(home, "#86AAB0", 0.38) for home in homes]
    p.row(distant, ((-16, 9), (-11, 9), (-7.4, 9.6)), 2, 0.95, shadow=0)
    p.row(distant[::-1], ((7.4, 9.6), (12, 8.6), (15.6, 9)), 2, 0.95, shadow=0)
    p.row(homes, ((-6.4, 2.8), (-8.6, 2.4), (-11, 3)), 2.1, 0.95, shadow=0)
    p.row(homes[1:] + homes, ((7.6, 3), (9.8, 2.4), (12, 3)), 2.1, 0.95, shadow=0)
    for x, z, who, size in (
        (-7, -2.2, folk("bear", YELLOW, "brim"), 0.8),
        (7.6, -1.8, folk("cat", RED, None, "umbrella"), -0.8),
    ):
        p.put(jetty(), x, z, shadow=0)
        p.put(who, x + size, z + 0.05, size, lift=0.78, sway=2)
        p.put(crates(), x - size * 0.8, z + 0.05, 0.7, lift=0.78)
    p.hang(bird(), -6.2, 7.4, 12.2, 0.75)
    return p
