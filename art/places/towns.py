"""The towns: Zandrel at noon and by night, and Qasreen."""
from shapely.geometry import box

from art.kit.paper import (
    CREAM,
    CRIMSON,
    GOLD,
    INK,
    NIGHT,
    ORANGE,
    PAPER,
    PINK,
    RED,
    TEAL,
    VIOLET,
    WOOD,
    YELLOW,
    C,
)
from art.kit.paper import E, P, Rc, S, U, dark, lite, mv, poly, rnd, star
from art.places.kit import (
    LAMP,
    LAMP_CORE,
    Place,
    along,
    both,
    curve,
    evening,
    floodlit,
    hazy,
    prop,
    puff,
    turned,
)
from art.places.props import ABOVE, BLOSSOM, GABLES, RIPPLE, WALL, bird, boat, bush, cloud, cloud_bank, duck
from art.places.props import (
    far_town,
    festoon,
    flowers,
    folk,
    frond,
    garland,
    glow,
    lamp_post,
    lantern_at,
    palm,
)
from art.places.props import poplar, rays, speck, stairs, stone_wall, stripes, sun, town_house, tree, twinkle
from art.places.props import wagon

# ---------- Zandrel

SWEETS = (
    ("#FFB3C1", TEAL),
    ("#FFE08A", RED),
    ("#9FE0D0", "#E8607E"),
    ("#C9B4F2", ORANGE),
    ("#FFC08F", "#4C62B8"),
    ("#A9D4FA", RED),
)


@prop()
def topiary(a):
    a.fill(Rc(-4, -150, 8, 110), WOOD).sheet(
        poly([(-24, 0), (-32, -48), (32, -48), (24, 0)], 3), "#D9775A", 0, 0
    )
    a.inlay(Rc(-36, -56, 72, 14, 4), "#E8906E")
    a.sheet(puff(0, -108, 44, 38, 13), "#43A85E", 0).sheet(puff(0, -172, 30, 27, 10), "#5DBB6A", 0)


@prop()
def railing(a):
    a.fill(
        U(
            Rc(-96, -64, 192, 7, 3),
            Rc(-96, -18, 192, 5),
            *[Rc(x - 2, -62, 4, 62) for x in range(-72, 73, 24)],
            both(U(Rc(90, -74, 10, 74), C(95, -78, 9))),
        ),
        NIGHT,
    )
    a.fill(puff(0, -70, 46, 17, 10), "#3A9A5C").fill(
        U(*[C(x, -77 + x % 5, 7) for x in (-30, -11, 9, 29)]), PINK
    )
    a.card(Rc(-44, -66, 88, 22, 4), PAPER, 3, 2, 0)


@prop()
def beacon(a):
    """The striped post of a crossing."""
    pole = Rc(-7, -170, 14, 170)
    a.sheet(pole, PAPER, side=0)
    stripes(a, pole, NIGHT, 24, 1, 90)
    a.halo(0, -186, 44).card(C(0, -186, 22), LAMP, 2, 3, 0, flat=True)


@prop()
def cafe_table(a, colour):
    a.fill(
        U(Rc(-4, -230, 8, 230), Rc(-26, -7, 52, 7, 3), both(S("M62 0 V-40 H92 V0 M92 -40 V-86", 6))), NIGHT
    )
    a.sheet(U(Rc(-48, -76, 96, 18, 4), *[C(x, -58, 12) for x in range(-36, 37, 24)]), PAPER, side=2)
    a.inlay(Rc(12, -94, 26, 18, 4), PINK, side=0).fill(C(25, -98, 5), RED)
    shade = U(
        P("M-112 -190 Q-60 -236 0 -256 Q60 -236 112 -190Z"), *[C(x, -190, 16) for x in range(-96, 97, 32)]
    )
    a.sheet(shade, PAPER, side=3)
    a.fill(
        U(
            *[
                poly([(0, -258), (x + 16, -192), (x + 16, -170), (x - 16, -170), (x - 16, -192)])
                for x in (-96, -32, 32, 96)
            ]
        ),
        colour,
        1,
        shade,
    )


@prop(0.8)
def balloon(a):
    a.fill(S("M-44 190 L-22 250 M44 190 L22 250", 3), WOOD)
    shape = P("M0 0 C130 0 128 130 40 200 H-40 C-128 130 -130 0 0 0Z")
    a.card(shape, PAPER, 4, 4, 0).fill(E(0, 100, 130, 130).difference(E(0, 100, 68, 104)), RED, 1, shape)
    a.fill(E(0, 100, 25, 104), RED, 1, shape).shade(shape, 30).card(Rc(-28, 246, 56, 38, 6), WOOD, 3, 3, 0)


def cobble(ground, within=None):
    stone = Rc(-0.22, -0.17, 0.44, 0.34, 0.12).simplify(0.008)
    ground.sprinkle(stone, [dark(ground.colour, 0.08), lite(ground.colour, 0.35)], 1.7, within, turn=0)
    kerb = ground.outline.exterior
    ground.paint(kerb.buffer(0.34), lite(ground.colour, 0.55))


def plaza(ground, x, z, radius, colour):
    """A round of paving, laid like a compass rose."""
    ground.patch(C(x, z, radius), lite(ground.colour, 0.5))
    ground.paint(C(x, z, radius - 0.2), colour)
    ground.paint(star(x, z, radius - 0.2, radius * 0.62, 12), lite(ground.colour, 0.5))


def zandrel_streets(p, mist, lit=False):
    """What day and night share: the canal, its quays and the houses."""
    canal, wall = p.stage("#3FB4E4", 7), stone_wall("#D98A74")
    canal.taken.append(canal.shape)
    canal.paint(C(0, 0, 11).difference(C(0, 0, 9.55)), "#9FE2F5")
    west = p.disc("west_quay", -5.6, 0, 6, 6.2, 1, "#F5DCB4", wall)
    east = p.disc("east_quay", 10, 2.2, 5.6, 6, 1, "#F5DCB4", wall)
    street = p.disc("high_street", 0, 9.2, 17.5, 5, 2, "#EBCBA8", wall)
    square = p.disc("square", -2.2, 7.6, 4.2, 3.4, 4, "#F8E6C4", stone_wall("#CDBBD0"))
    for ground in (west, east, street):
        canal.paint(ground.outline.buffer(0.85), "#8EDCF5", 0.55)
    canal.sprinkle(E(0, 0, 1.1, 0.3), ["#62C8EE", "#35A5DB"], 0.3, turn=0)
    canal.sprinkle(RIPPLE, ["#E2F8FF"], 0.5, turn=0)
    for ground in (west, east, street, square):
        cobble(ground)
    gables = list(GABLES)
    houses = [town_house(*SWEETS[i], gables[i % 4], 1 + (i % 3 > 0), lit) for i in range(6)]
    distant = [hazy(house, mist, 0.42) for house in houses]
    p.row(distant, ((2.4, 11.6), (6, 10.6), (11, 9.4), (16, 9)), 1.5, 1, 0.03)
    p.row(distant[::-1], ((-16, 9), (-11, 9.4), (-6.4, 10.6)), 1.5, 1, 0.03)
    p.row(houses[2:5], ((-10.8, 1.6), (-8.8, 2.2), (-7, 3)), 1.45, 0.95, 0.03)
    p.row(houses[4:1:-1], ((7.8, 3.6), (9.8, 3), (12.2, 2.2)), 1.45, 0.95, 0.03)
    leafy, slim = tree("#2F9468"), poplar("#2A8A6C")
    p.row([leafy, slim], ((-5.4, 9), (-2.2, 10.4), (1, 9)), 1.5, 0.95)
    p.row([leafy], ((2.8, 7), (4.2, 6.4), (5.6, 7)), 1.4, 0.95)
    p.row([leafy, slim], ((-4.9, 1.4), (-3.2, 1.9), (-1.6, 1.4)), 1.1, 0.82, sway=0.8, shadow=0.6)
    for x, z in ((-6.2, -5.2), (6.2, -1.4), (-7.4, 6), (8.4, 5.6)):
        p.put(lamp_post(lit), x, z, 0.85, shadow=0.3)
    return canal, west, east, square


def duck_crossing(p, canal, hat):
    canal.paint(Rc(-1.9, -7.3, 3.6, 2, 0.9), "#3FB4E4")
    canal.patch(U(*[Rc(-1.5 + i * 0.62, -7.1, 0.34, 1.6, 0.06) for i in range(5)]), "#D2F2FF")
    p.put(floodlit(beacon()), -1.9, -6.6, 0.55, shadow=0.4)
    p.put(floodlit(duck(PAPER, hat)), 1, -5.9, 0.72, sway=3, answer=("twirl", "Duck"))
    for i in range(3):
        p.put(floodlit(duck(YELLOW)), 0.1 - i * 0.6, -6.2, 0.45, sway=5)


def zandrel():
    """A polite canal town at noon, where even the ducks use the crossing."""
    p = Place(
        "001_vnq_zandrel", "zandrel", ("#2F8FE0", "#3DA0EA", "#62BAF2", "#A5DDF8", "#E4F7F6", "#F4FBF0")
    )
    p.far(glow("#FFFBE0"), 3.8, 9.4, 24, 1)
    p.far(rays("#FFC93C"), 3.8, 9.4, 23.5, 0.85, spin=90)
    p.far(sun("#FFE784", "glad"), 3.8, 9.4, 23.4, 0.85)
    p.skyline([cloud_bank("#F4FBFF")], 2.4, 22, 9, shift=1)
    p.skyline([far_town("#BCDAF4", ("#9FC0EA", "#BFBCE6"))], -0.1, 17, 12, 1.22, 3)
    for x, y, z, size in (
        (-7, 10.2, 16, 1.2),
        (11, 10.6, 18, 1),
        (-12.5, 9, 15, 1),
        (14, 10.4, 17, 1.3),
        (0.6, 12.8, 19, 1.3),
        (-4.6, 15, 18, 1.1),
        (6, 14.4, 17, 1),
    ):
        p.hang(cloud("#FFFFFF", "#BFDDF5", size > 1.15), x, y, z, size)
    p.hang(balloon(), 7.2, 9.2, 14, 0.85)
    p.hang(bird(), -4.4, 11, 13, 0.7)

    canal, west, east, square = zandrel_streets(p, "#C4DDF6")
    plaza(west, -3.2, -3.2, 2.3, "#F2A08E")
    plaza(square, -2.2, 6.2, 2.2, "#A9C8EE")
    duck_crossing(p, canal, "top")
    for x, z in ((-2.6, -8.4), (-3.2, -8), (4.6, -7.4), (5.2, -6.6), (-1.8, -9)):
        canal.patch(
            C(x, z, 0.33).difference(poly([(x, z), (x + 0.5, z - 0.1), (x + 0.3, z - 0.5)])), "#5DBB6A"
        )
        canal.paint(mv(BLOSSOM, x - 0.06, z + 0.05), "#FFC2DA")
    p.sight("fountain", -2.9, -3.7, 0.68, yaw=-20, tilt=15)
    p.sight("bridge", 2.5, 0.2, 0.9, yaw=8, tilt=12, shadow=0)
    p.sight("clock_tower", -2.2, 6.8, 1.04, yaw=-2, tilt=16)

    p.star_turn(wagon("raft"), 3.3, -6.4, -0.72, bob=0.04, answer=("leap", "Goose"))
    p.put(boat(RED, YELLOW), 6.6, -5.2, 0.8, bob=0.04, answer=("topple", "Boat"))
    p.put(boat(TEAL), -4.9, -7.6, 0.7, bob=0.04)
    p.put(folk("rabbit", VIOLET, "top"), -5.7, -3.4, 0.8, lean=-9, sway=7)
    p.put(folk("bear", TEAL, "top"), -0.6, -2.4, -0.75, lean=9, sway=7)
    p.put(folk("mouse", RED, holds="balloon"), 5.9, -0.8, -0.75, sway=2)
    p.put(folk("cat", "#4C62B8", "brim"), 7, 5.6, 0.8, sway=2)
    p.put(cafe_table(RED), -7.2, -2.2, 0.9)
    p.put(cafe_table(TEAL), 7.6, -1.8, 0.9)
    p.put(garland(), 8.8, 7.4, 0.95, shadow=0)
    p.put(garland(), -9, 6.8, 0.95, shadow=0)
    for x, z, size in ((-6, 0.2, 1), (-8.6, -3.4, 1.1), (6.6, 2.2, 1), (9.6, -1.6, 1.1)):
        p.put(tree("#F9A8C0") if size == 1 else tree("#43A85E"), x, z, size, sway=0.8, shadow=0.6)
    p.row(
        [flowers(RED, True), flowers(YELLOW, True), flowers(PINK, True)],
        ((-5.2, -5.9), (-3.2, -5.4), (-1.4, -4)),
        0.45,
        0.55,
        sway=3,
    )
    p.row([railing()], ((-9.6, 5.4), (-6.8, 5)), 1.35, 0.9, 0)
    p.row([topiary()], ((-5.4, 5.9), (1, 5.9)), 7, 0.8)
    p.scatter([bush("#4FAE62", PINK), topiary()], 7, (-11, -5, 11, 3), 0.7, 1.5)
    return p


# ---------- Zandrel by Night


@prop(0.7, shines=True)
def moon(a):
    """It has put in its monocle for the opera."""
    disc = C(0, 0, 330)
    a.card(disc, "#FFF1C2", 0, 7, 0).fill(disc.difference(mv(disc, -40, -30)), "#EBCF94", 0.6)
    for x, y, r in ((-170, -170, 44), (60, -240, 30), (210, -130, 40), (-250, 10, 26), (-70, -262, 16)):
        a.fill(C(x, y, r), "#E6C98C").fill(C(x + 4, y + 6, r - 5), "#F5DFA6")
    line = "#8A6A58"
    a.fill(both(E(160, 50, 44, 28)), PINK, 0.3).fill(
        S("M-130 -30 Q-96 -70 -62 -30 M-60 84 Q0 140 60 84", 13), line
    )
    a.fill(C(96, -40, 58), PAPER, 0.7).fill(E(90, -34, 15, 22), line)
    a.inlay(U(C(96, -40, 64).difference(C(96, -40, 54)), S("M156 -20 Q220 90 190 200", 5)), GOLD)


@prop(0.9)
def tent(a, colour):
    a.fill(Rc(-3, -350, 6, 70), NIGHT).card(poly([(3, -350), (56, -334), (3, -318)], 1), GOLD, 2, 2, 0)
    wall = poly([(-140, 0), (-126, -150), (126, -150), (140, 0)], 3)
    a.sheet(wall, PAPER, side=0)
    stripes(a, wall, colour, 36)
    a.fill(P("M-58 0 Q-14 -60 0 -136 Q14 -60 58 0Z"), LAMP).fill(
        P("M-26 0 Q-6 -30 0 -70 Q6 -30 26 0Z"), LAMP_CORE
    )
    roof = U(
        P("M-154 -150 Q-50 -200 0 -296 Q50 -200 154 -150Z"), *[C(x, -150, 22) for x in range(-132, 133, 44)]
    )
    a.sheet(roof, PAPER, side=3)
    a.fill(
        U(
            *[
                poly([(0, -290), (x + 22, -152), (x + 22, -120), (x - 22, -120), (x - 22, -152)])
                for x in range(-132, 133, 88)
            ]
        ),
        colour,
        1,
        roof,
    ).shade(roof, 40)
    a.fill(U(*[C(x, -150, 6) for x in range(-132, 133, 44)]), LAMP)


@prop(0.7, shines=True)
def firework(a, colour):
    for turn in range(0, 360, 30):
        a.fill(turned(poly([(0, -40), (-9, -120), (9, -120)], 3), turn), colour)
        a.fill(turned(C(0, -146, 8), turn + 15), LAMP_CORE).fill(turned(C(0, -84, 5), turn + 15), LAMP)


@prop(shines=True)
def floating_candle(a, colour):
    a.halo(0, -40, 62).fill(U(E(0, 12, 34, 4), E(0, 26, 20, 3)), LAMP, 0.6)
    a.fill(P("M0 -72 Q22 -40 0 -26 Q-22 -40 0 -72Z"), LAMP).fill(E(0, -40, 5, 8), LAMP_CORE)
    a.card(
        poly([(-44, -34), (-20, -22), (0, -34), (20, -22), (44, -34), (26, 0), (-26, 0)], 2), colour, 0, 3, 0
    )


def starry(p, count, low):
    """Stars on strings, and smaller ones pinned to the sky."""
    for i in range(count):
        x = (i - count / 2 + 0.5) * 34 / count
        p.hang(twinkle(), x, low + 1.6 + i * 7 % 5 * 1.25, 19, 0.55 + i % 3 * 0.16)
    for _ in range(70):
        spot = p.dice.uniform(-26, 26), p.dice.uniform(low - 1, 19)
        p.far(speck(True), *spot, 26, p.dice.uniform(0.2, 0.42))


def zandrel_by_night():
    """The same town after dark, with a fair."""
    p = Place(
        "006_zdm_zandrel",
        "zandrel_night",
        ("#141740", "#1A1F52", "#26307A", "#4548A0", "#8A62B4", "#B070B0"),
        evening("#B9B4F4", "#2A2C7C", 0.17),
    )
    p.far(glow("#C9C4FF"), 4.8, 8.7, 24, 1.5)
    p.far(moon(), 4.8, 8.7, 23.4, 1.2)
    p.string_colour = "#FFFFFF80"
    starry(p, 12, 8)
    p.festoons(festoon(), 12.2, -25)
    p.skyline([cloud_bank("#8F84D0")], 1.7, 22, 9, shift=1)
    p.skyline([far_town("#6E72B8", ("#5459A4", "#6A5AA8"), True)], -0.1, 17, 12, 1.22, 3)
    for x, y, size, colour in (
        (-7.2, 8.6, 1.2, PINK),
        (-9.6, 10.4, 0.8, TEAL),
        (11.4, 8.6, 1.1, "#6FD6FF"),
        (-14, 8, 1, GOLD),
    ):
        p.far(firework(colour), x, y, 18.5, size, spin=40)

    canal, west, east, square = zandrel_streets(p, "#34387E", True)
    pier = p.disc("pier", 3.5, 1.4, 3.4, 2.4, 1, "#E0A870", stone_wall("#D98A74"))
    pier.paint(U(*[Rc(x / 2, -2, 0.05, 7) for x in range(15)]), WOOD, 0.6)
    plaza(west, -3.2, -3.2, 2.3, "#F2A08E")
    plaza(square, -2.2, 6.2, 2.2, "#A9C8EE")
    for ground, x, z, radius in (
        (west, -3, -3.9, 2.8),
        (pier, 3.3, 0.4, 2.8),
        (square, -2.2, 6, 3.2),
        (west, -6.2, -5.2, 1.2),
        (east, 6.6, -1.2, 1.6),
        (west, -7.4, -1.8, 1.6),
    ):
        ground.paint(C(x, z, radius * 1.15), "#FF8A8A", 0.4)
        ground.paint(C(x, z, radius * 0.85), LAMP, 0.3)
    canal.sprinkle(Rc(-0.35, 0, 0.7, 0.1, 0.05), [LAMP, LAMP_CORE], 3, E(2.4, -3, 1.7, 2.2), turn=0)
    duck_crossing(p, canal, "cap")
    p.sight("observatory", -2.9, -3.7, 0.72, yaw=-20, tilt=15)
    p.sight("big_wheel", 3.3, 0.9, 0.88, yaw=8, tilt=12)
    p.sight("opera", -2.2, 6.8, 1.04, yaw=-2, tilt=16)

    p.star_turn(wagon("raft", True), 3.3, -6.4, -0.72, bob=0.04, answer=("leap", "Goose"))
    p.put(floodlit(boat(RED, YELLOW)), 6.6, -5.2, 0.8, bob=0.04, answer=("topple", "Boat"))
    for i, (x, z) in enumerate(
        ((-3.4, -7.4), (-2.2, -8.3), (0.8, -3.6), (1.4, -8), (5.2, -3.4), (4.9, -7.4), (-5.2, -7.3))
    ):
        p.put(floating_candle((PINK, PAPER, TEAL)[i % 3]), x, z, 0.65, drift=0.15)
    for colour, x, z in ((RED, -7, -1), (TEAL, 8.2, -0.6), (VIOLET, -9, -3)):
        p.put(floodlit(tent(colour)), x, z, 0.95)
    for x, z in ((8.8, 7.2), (-9, 6.8), (-8.4, 0.6), (9, 1.4)):
        p.put(garland("bulbs"), x, z, 0.95, shadow=0)
    p.put(floodlit(folk("mouse", RED, holds="balloon")), -5.7, -3.8, 0.75, sway=2, answer=("leap", "Mouse"))
    p.put(floodlit(folk("rabbit", VIOLET, "top")), -0.5, -2.2, -0.75, sway=3)
    p.put(floodlit(folk("bear", TEAL, "top")), 6.9, -2.3, -0.8, sway=3)
    p.row([lamp_post(True)], ((-5.6, 6), (1.2, 6)), 7, 0.8, shadow=0.3)
    tulips = [floodlit(flowers(colour, True)) for colour in (PINK, VIOLET)]
    p.row(tulips, ((-5.2, -5.9), (-3.2, -5.4), (-1.4, -4)), 0.45, 0.55, sway=3)
    return p


# ---------- Qasreen


def onion(x, foot, half, height):
    """A dome that swells and ends in a point."""
    side = P(f"M0 0 H{half * 0.8} C{half * 1.5} {-height * 0.55} {half * 0.2} {-height * 0.7} 0 {-height}Z")
    return mv(both(side), x, foot)


def keyhole(x, foot, half, height):
    """A doorway under a small onion arch."""
    spring = foot - height + half * 2
    return U(onion(x, spring, half * 1.15, half * 2), box(x - half * 0.9, spring - 1, x + half * 0.9, foot))


def tile_band(a, half, y, colour):
    a.inlay(Rc(-half, y, 2 * half, 26), colour, side=2)
    count = int(half // 28)
    a.fill(
        U(*[star(i * 28, y + 13, 10, 7, 4) for i in range(-count, count + 1) if abs(i * 28) < half - 8]),
        PAPER,
    )


@prop(0.85)
def domed_house(a, colour, dome, height):
    cap = onion(0, -height, 84, 170)
    a.fill(U(Rc(-3, -height - 196, 6, 40), C(0, -height - 196, 9)), GOLD).sheet(cap, dome, side=0)
    a.fill(onion(0, -height, 54, 170).difference(onion(0, -height, 20, 170)), PAPER, 0.3).shade(cap, 24)
    body = U(
        box(-124, -height, 124, 0),
        *[poly([(x - 16, -height), (x, -height - 26), (x + 16, -height)], 2) for x in range(-108, 109, 36)],
    )
    a.sheet(body, colour, 84, 0)
    tile_band(a, 124, 14 - height, dome)
    doors = [keyhole(0, 0, 32, 130), keyhole(-80, -50, 15, 62), keyhole(80, -50, 15, 62)]
    doors += [keyhole(x, -160, 17, 70) for x in (-66, 0, 66) if height > 260]
    for i, door in enumerate(doors):
        a.inlay(door.buffer(7).intersection(ABOVE), PAPER, side=0).fill(door, LAMP if i else dark(dome, 0.25))


@prop(0.85)
def minaret(a, colour, dome):
    a.fill(U(Rc(-3, -660, 6, 40), C(0, -660, 8)), GOLD).sheet(onion(0, -520, 46, 112), dome, 10, 0)
    a.sheet(poly([(-48, 0), (-32, -520), (32, -520), (48, 0)]), colour, 12, 0)
    a.inlay(poly([(-62, -420), (62, -420), (38, -380), (-38, -380)], 3), dome, 12)
    for y in (-290, -150):
        tile_band(a, 44, y, dome)
    a.fill(U(keyhole(0, -436, 13, 60), keyhole(0, -190, 10, 48)), LAMP)


@prop(0.45)
def far_domes(a, colour):
    parts = [box(-760, -300, 760, 0)]
    for x, half, foot in ((-600, 110, -330), (-230, 150, -380), (200, 100, -340), (560, 130, -360)):
        parts += [onion(x, foot, half, half * 1.9), box(x - half, foot, x + half, 0)]
    for x, foot in ((-430, -600), (20, -660), (370, -540)):
        parts += [onion(x, foot, 34, 96), box(x - 25, foot, x + 25, 0), Rc(x - 42, foot + 60, 84, 22)]
    shape = U(*parts)
    a.fill(shape.buffer(10), INK, 0.05).fill(shape, (colour, lite(colour, 0.2)))
    a.fill(shape.difference(mv(shape, 6, 6)), "#FFD0A0", 0.6)
    a.fill(U(*[keyhole(x, -250 - x % 3 * 22, 10, 44) for x in range(-680, 700, 104)]), LAMP)


@prop(frame=WALL)
def tiled_wall(a, colour):
    a.fill(box(-74, -79, 74, 2), colour).fill(U(box(-74, -66, 74, -61), box(-74, -7, 74, 2)), GOLD)
    for x in (-48, 0, 48):
        a.fill(star(x, -34, 23, 16, 8), lite(colour, 0.3)).fill(star(x, -34, 12, 8, 4), dark(colour, 0.1))
    a.fill(box(-74, -79, 74, -64), INK, 0.2)


@prop(0.8, shines=True)
def lemon_moon(a):
    """The moon is a slice of lemon here."""
    half = turned(box(-300, 0, 300, 300), -32, (0, 0))
    a.card(C(0, 0, 200).intersection(half), YELLOW, 6, 0, 0).fill(C(0, 0, 180), PAPER, 1, half)
    for turn in range(-32, 148, 36):
        wedge = turned(poly([(0, 0), (300, 0), (243, 176)]), turn).intersection(C(0, 0, 172))
        a.fill(rnd(wedge.buffer(-5), 8), "#FFE574")


@prop(shines=True)
def lantern(a, colour):
    lantern_at(a, 0, 0, 1, colour)


@prop()
def flying_carpet(a, colour):
    """With a passenger who has dropped off."""
    a.sheet(
        U(
            E(0, 36, 56, 30),
            C(50, 36, 25),
            poly([(32, 22), (38, -4), (54, 14)], 2),
            poly([(52, 14), (72, 0), (72, 28)], 2),
            S("M-50 50 Q-86 44 -78 14", 13),
        ),
        "#F2A04E",
        side=0,
    )
    a.fill(S("M38 36 q5 6 10 0 M58 36 q5 6 10 0", 3), INK).fill(S("M-24 12 v18 M-4 8 v18", 6), WOOD, 0.6)
    middle = curve((-150, 62), (-90, 84), (0, 76), (90, 84), (156, 56))
    a.sheet(middle.buffer(17, cap_style=2), colour, side=5)
    a.fill(U(*[star(x, y, 10, 6, 4) for x, y in along(middle, 34)[1:-1]]), GOLD)
    a.fill(
        S(
            "M-152 50 l-20 -8 M-156 62 l-22 -4 M-160 74 l-20 0 M156 44 l18 -12 M162 54 l20 -8 M166 66 l20 -4",
            4,
        ),
        GOLD,
    )


@prop()
def teacup(a, colour):
    a.fill(S("M-14 -104 q-16 -20 0 -38 t0 -38 M20 -104 q-14 -16 0 -30", 8), PAPER, 0.6)
    a.sheet(C(64, -56, 26).difference(C(64, -56, 15)), colour, side=2)
    cup = P("M-62 -90 H62 Q62 -10 0 -10 Q-62 -10 -62 -90Z", 3)
    a.sheet(cup, colour, 22, 0).inlay(Rc(-66, -94, 132, 12, 6), GOLD)
    a.fill(U(*[star(x, -56, 13, 8, 4) for x in (-32, 0, 32)]), PAPER).sheet(
        P("M-86 -16 H86 Q60 0 40 0 H-40 Q-60 0 -86 -16Z"), PAPER, side=0
    )


def tile(ground, first, second, step=1.3):
    left, near, right, far = ground.outline.bounds
    spots = [
        (left + i * step, near + j * step)
        for i in range(int((right - left) / step) + 2)
        for j in range(int((far - near) / step) + 2)
    ]
    ground.paint(U(*[star(x, z, step * 0.46, step * 0.34, 8) for x, z in spots]), first)
    ground.paint(
        U(*[star(x + step / 2, z + step / 2, step * 0.16, step * 0.11, 4) for x, z in spots]), second
    )
    if ground.wall:
        ground.paint(ground.outline.exterior.buffer(0.3), lite(ground.colour, 0.4))


def rug(ground, x, z, colour):
    shape = Rc(x - 1.2, z - 0.8, 2.4, 1.6)
    ground.paint(U(*[Rc(x - 1.4, z - 0.75 + i * 0.2, 2.8, 0.08) for i in range(8)]), PAPER)
    ground.patch(shape, colour, clear=True)
    ground.paint(U(shape.buffer(-0.14).difference(shape.buffer(-0.24)), star(x, z, 0.5, 0.3, 8)), GOLD)


def qasreen():
    """A city of tiles and tea at dusk."""
    p = Place(
        "004_vnq_qasreen",
        "qasreen",
        ("#35246E", "#4A2C86", "#8A3E9A", "#E2608E", "#FF9F6E", "#FFC478"),
        evening("#FFF0F0", "#6A3486", 0.06),
    )
    p.far(glow("#FFD9B0"), -4.4, 8.4, 24, 0.9)
    p.far(lemon_moon(), -4.6, 8.8, 23.4, 1.15)
    starry(p, 6, 10)
    p.skyline([cloud_bank("#FF9E96")], 1, 22, 9, shift=2)
    p.skyline([far_domes("#B4569E")], -0.1, 17, 13, 1.28, -3)
    p.festoons(festoon(True), 12.1, -26)
    for i, (x, y) in enumerate(((-10.4, 9.2), (-7.6, 9), (10, 9.4), (-12.8, 8.6), (12.6, 8.8))):
        p.hang(lantern((RED, TEAL, ORANGE)[i % 3]), x, y, 12.5, 0.95)
    p.hang(flying_carpet(CRIMSON), 6.6, 8.5, 12.2, -1)

    court = p.stage("#1AA6B4")
    city = p.disc("city", 0, 9, 17.5, 5.4, 2, "#EBA884", tiled_wall("#5A46A8"))
    west = p.disc("west_terrace", -5.4, 3, 6, 4, 1, "#F7C99A", tiled_wall("#B8408A"))
    east = p.disc("east_terrace", 9.6, 3, 5, 4, 1, "#F7C99A", tiled_wall("#B8408A"))
    palace = p.disc("palace_terrace", 1.9, 7.8, 4.4, 3.4, 4, "#FBE0B8", tiled_wall("#6A44A4"))
    tile(court, "#45C8C4", "#FFDF9A")
    for ground in (west, east, palace):
        tile(ground, lite(ground.colour, 0.4), "#D9706E", 1.1)
    city.paint(city.outline.exterior.buffer(0.3), lite(city.colour, 0.4))
    for x, z, colour in ((0.1, -6.4, CRIMSON), (-1.6, -2.8, VIOLET), (5.6, -6.2, ORANGE)):
        rug(court, x, z, colour)
    p.sight("bazaar", 2.8, -3.5, 0.68, yaw=20, tilt=15)
    p.sight("carpet_stop", -3.1, 0.8, 0.9, yaw=-8, tilt=12)
    p.sight("teapot_palace", 1.9, 7, 1.04, yaw=2, tilt=16)

    p.put(stairs(CREAM, 2, CRIMSON), 1.9, 4.35)
    p.star_turn(wagon(lit=True), -3.2, -6.5, 0.7, sway=1, answer=("leap", "Goose"))
    p.put(folk("rabbit", VIOLET, "fez", "cup"), -0.6, -6.2, 0.72, sway=3, answer=("leap", "Cup"))
    p.put(folk("cat", PAPER, "fez", "cup"), 0.8, -6.3, -0.72, sway=3, answer=("topple", "Cup"))
    p.put(folk("mouse", TEAL, "fez"), -6.4, 0.2, 0.75, sway=3)
    homes = [
        domed_house("#FBD2A4", TEAL, 280),
        domed_house("#F59E94", "#4C62B8", 200),
        domed_house("#FFE8C8", PINK, 280),
        minaret("#FBD2A4", "#4C62B8"),
    ]
    distant = [hazy(home, "#A8509A", 0.42) for home in homes]
    p.row(distant, ((-16, 9), (-10, 9.6), (-3.4, 10)), 1.75, 0.95)
    p.row(distant[::-1], ((6.8, 10.4), (11, 9.6), (16, 9)), 1.75, 0.95)
    p.row(homes, ((-7.6, 3.6), (-9.4, 2.8), (-11, 2)), 1.7, 0.92)
    p.row(homes[1:], ((7.6, 4), (9.6, 3.2), (11.4, 2.6)), 1.7, 0.92)
    for x, z, size in (
        (-7.6, -4.8, 1),
        (7.8, -4.6, -1),
        (6, 1.4, -0.95),
        (-6.4, 5.8, 0.9),
        (-8.8, -1.6, 0.9),
        (6.6, 6.4, 0.9),
    ):
        p.put(palm("#2A9A7C"), x, z, size, sway=1, shadow=0.4)
    for x, z in ((8.4, 0.4), (-8.8, 0.9)):
        p.put(garland("lanterns"), x, z, 0.95, shadow=0)
    for x, z, size, colour in (
        (3.2, -7, 0.75, PINK),
        (5.7, -6, -0.95, PAPER),
        (-6, -3.6, 0.9, "#4C62B8"),
        (7, -1.6, -0.9, PINK),
    ):
        p.put(teacup(colour), x, z, size)
    for x, z in ((-4.8, -8.1), (4.8, -8.2), (-6.2, -7.2)):
        p.put(frond("#1F7F78"), x, z, 0.58, sway=2)
    p.scatter([bush("#2A8F78", PINK)], 8, (-11, -3, 11, 6), 0.65, 1.5)
    return p
