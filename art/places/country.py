"""The places on dry land and by day: Windmill Hill, Velmora and the Great Sandpit."""
from shapely.geometry import box

from art.kit.paper import (
    BLUE,
    CREAM,
    GOLD,
    INK,
    KRAFT,
    ORANGE,
    PAPER,
    PINK,
    RED,
    TEAL,
    VIOLET,
    WOOD,
    YELLOW,
    C,
    E,
)
from art.kit.paper import P, Rc, S, U, dark, lite, mv, poly, rnd, sc, star
from art.places.kit import Place, both, curve, hazy, prop, puff, turned
from art.places.props import (
    ABOVE,
    BLADES,
    BLOSSOM,
    LEAF,
    PEBBLE,
    SOOT,
    arch,
    banded_wall,
    bird,
    bush,
    card_wall,
)
from art.places.props import cloud, cloud_bank, cloud_shape, duck, eye, fence, fir, flowers, folk, frond, glow
from art.places.props import (
    hill,
    mountain,
    palm,
    poplar,
    rays,
    rock,
    signpost,
    stairs,
    stone_wall,
    stripes,
    sun,
)
from art.places.props import tree, tuft, wagon, window

# ---------- Windmill Hill


@prop()
def sheep(a, kind="plain"):
    """It is "plain", "grazing", "shorn" and in a jumper of its own wool, or hangs as a "cloud"."""
    a.off = (0, 128) if kind == "cloud" else None
    a.fill(U(*[Rc(x, -44, 11, 44, 4) for x in (-44, -22, 14, 34)]), SOOT)
    if kind == "shorn":
        a.sheet(U(E(0, -62, 56, 28), C(-60, -74, 10)), "#FFC4C0", side=3)
        jumper = Rc(-34, -94, 88, 62, 22)
        a.inlay(jumper, RED).fill(S("M-34 -58" + " l11 -12 l11 12" * 4, 6), PAPER, 1, jumper)
    else:
        a.sheet(puff(0, -76, 72, 50, 19), PAPER, side=5)
        a.fill(S("M-40 -84 q8 10 17 0 M-12 -60 q8 10 17 0 M2 -98 q8 10 17 0", 4), "#D9CBDA")
    x, y = (76, -34) if kind == "grazing" else (66, -92)
    a.card(
        U(E(x, y, 23, 29, -18), E(x - 30, y - 10, 16, 8, -20), E(x + 24, y - 20, 14, 7, -10)), SOOT, 2, 2, 0
    )
    a.card(puff(x - 6, y - 27, 21, 13, 8), PAPER, 2, 2, 0)
    for dx in (-8, 9):
        a.fill(C(x + dx, y - 4, 6.5), "#FFFFFF").fill(C(x + dx + 1.5, y - 3, 3.2), INK)


@prop()
def snail(a):
    """It pulls the wagon. The tour is in no hurry."""
    a.fill(S("M-190 -84 Q-130 -56 -70 -80", 6), WOOD)
    a.sheet(
        U(
            P("M-120 0 Q-60 -40 40 -40 Q52 -60 52 -110 A32 32 0 0 1 116 -110 Q122 0 60 0Z", 3),
            S("M72 -130 L62 -172 M98 -130 L112 -170", 8),
        ),
        "#FFD98A",
        side=0,
    )
    a.sheet(C(-18, -88, 66), VIOLET)
    a.fill(
        S("M-18 -88 a10 10 0 0 1 20 0 a22 22 0 0 1 -44 0 a34 34 0 0 1 68 0 a46 46 0 0 1 -92 0", 8),
        lite(VIOLET, 0.55),
    )
    for x in (62, 112):
        a.card(C(x, -176, 14), PAPER, 2, 0, 0)
        eye(a, x + 4, -176, 6.5)
    a.fill(S("M84 -100 q12 12 24 -2", 4), INK).fill(C(72, -104, 8), PINK, 0.5).inlay(
        Rc(46, -72, 72, 13, 6), RED
    )
    a.inlay(C(100, -54, 9), GOLD)


@prop(0.9)
def cottage(a, colour, roof, beams=None):
    """A low house under a big roof; with `beams` it is half-timbered and has a crooked upper floor."""
    eaves = -270 if beams else -140
    a.sheet(Rc(52, eaves - 150, 36, 110, 3), "#C9705A", 72, 0).inlay(Rc(46, eaves - 158, 48, 14, 3), CREAM)
    a.sheet(box(-108, -140, 108, 0), dark(colour, 0.06), 70, 0)
    upper = poly([(-120, -132), (-128, eaves), (0, eaves - 130), (128, eaves), (120, -132)])
    a.sheet(upper, colour, 84, 0)
    if beams:
        frame = S(
            f"M-122 -138 H122 M-126 {eaves} H126 M-116 -138 L-122 {eaves} M116 -138 L122 {eaves} "
            f"M-44 -138 V{eaves} L-116 -138 M44 -138 V{eaves} L116 -138 M-102 -4 V-138 M102 -4 V-138",
            11,
        )
        a.inlay(frame, beams, side=0)
        window(a, Rc(-22, -238, 44, 62), "#5D7FC4")
    window(a, C(0, eaves - 46, 17), "#FFDF80")
    a.sheet(
        S(f"M-142 {eaves + 10} Q-60 {eaves - 56} 0 {eaves - 140} Q60 {eaves - 56} 142 {eaves + 10}", 34), roof
    )
    a.inlay(arch(-46, 0, 56, 96), dark(roof, 0.1), side=0).fill(C(-30, -44, 4), GOLD)
    a.inlay(U(Rc(8, -98, 18, 54, 3), Rc(70, -98, 18, 54, 3)), TEAL)
    window(a, Rc(29, -94, 38, 46), "#FFDF80")


@prop()
def haystack(a):
    shape = P("M-84 0 C-92 -90 -50 -150 0 -156 C50 -150 92 -90 84 0Z", 4)
    a.fill(Rc(-4, -196, 8, 60, 3), WOOD).sheet(shape, "#F2C14E", 20, 0)
    a.inlay(
        U(*[E(x, -112 - abs(x) * 0.1, 13, 34) for x in range(-48, 49, 24)], C(0, -150, 36)).intersection(
            shape
        ),
        "#FFD970",
    )
    a.fill(S("M-56 -20 l4 -30 M-22 -14 v-36 M18 -28 v-30 M52 -14 l-4 -34", 4), dark(GOLD, 0.25))


def windmill_hill():
    """Green hills and sheep at sunrise."""
    p = Place(
        "000_vnq_tutorial",
        "windmill_hill",
        ("#4F74C9", "#5F86D6", "#8FA2E4", "#F6BBB4", "#FFE2A6", "#FFE9C4"),
    )
    p.camera["angle"] = 22  # a short strip, and the sun stays in view
    p.far(glow("#FFF3C4"), -4.6, 6.2, 24, 1.5)
    p.far(rays("#FFD470"), -4.6, 6.2, 23.5, 1.25, spin=90)
    p.far(sun("#FFEDA8", "sleepy"), -4.6, 6.2, 23.4, 1.2)
    p.skyline([cloud_bank("#FFD9C2")], -0.6, 22, 9, shift=3)
    for x, size in ((-21, 1), (-12.5, 1.1), (7, 1.1), (14, -1.2), (22, 1)):
        p.far(mountain("#9187D6", "#D3B0DC"), x, -0.1, 20, size)
    p.skyline([hill("#6FB3B0", "#559CA6", pointed=True)], 0, 17, 9, 1.05, 2)
    p.skyline(
        [hill("#58B58A", "#3A9678", ("#9CCF7A", "#EAD884", "#7CC48A", "#B9DC7E"))], -0.3, 14, 9.5, shift=-3.5
    )
    for x, y, z, size in (
        (-6.4, 10.2, 16, 1.1),
        (9, 8.6, 18, 1),
        (-12, 8.6, 15, 1.2),
        (13, 10, 17, 1.3),
        (1.2, 12.6, 19, 1.3),
        (-4, 15, 18, 1.1),
        (5.6, 14.6, 17, 1),
    ):
        p.hang(cloud(long=size > 1.15), x, y, z, size)
    p.hang(sheep("cloud"), 5.6, 10.2, 13, -1.35)
    for x, y in ((-2.2, 10.4), (-3.3, 9.9)):
        p.hang(bird(), x, y, 13, 0.8)

    meadow, edge = p.stage("#8CCB5E"), card_wall(KRAFT)
    downs = p.disc("downs", 0, 7.5, 17, 6.5, 1, "#6DBE62", edge, 0.3)
    west = p.disc("west_field", -9.5, 7.5, 6, 4.2, 2, "#F0D060", edge, 0.26)
    east = p.disc("east_field", 10, 8, 6, 4.2, 3, "#84C868", edge, 0.26)
    foot = p.disc("hill_foot", 0.5, 3.6, 6.3, 5.9, 1, "#A3D567", edge, 0.26)
    side = p.disc("hill_side", 0.7, 4.4, 5, 4.7, 2, "#86C960", edge, 0.26)
    top = p.disc("hill_top", 0.8, 4.9, 3.6, 3.3, 3, "#B2DC6E", edge, 0.24)
    west.paint(U(*[Rc(x, 2, 0.35, 11) for x in range(-16, -2)]), "#DDB144")
    road = curve(
        (-11, -2.6),
        (-6, -4.6),
        (-2.4, -5.9),
        (0.8, -5.4),
        (2.2, -3.8),
        (1.6, -2),
        (0.4, -0.4),
        (0.8, 1.6),
        (0.8, 4),
    )
    for ground in (meadow, downs, east, foot, side, top):
        ground.sprinkle(
            E(0, 0, 1.3, 0.9), [lite(ground.colour, 0.2), dark(ground.colour, 0.05)], 0.09, turn=0
        )
        ground.sprinkle(BLADES, [dark(ground.colour, 0.18)], 0.7, turn=0)
        ground.sprinkle(BLOSSOM, [PAPER, YELLOW, "#FF9DBE"], 0.8)
        ground.patch(road.buffer(0.85 if ground is meadow else 0.55), "#F7E0A8", clear=True)
        ground.sprinkle(PEBBLE, ["#E3C283"], 2, road.buffer(0.45))
    meadow.water(
        U(E(2.9, -7.7, 1.8, 1), E(4.3, -6.6, 1.5, 1.2)).buffer(0.4).buffer(-0.4), "#5CC3EE", "#D9EDA0"
    )
    p.sight("windmill", 0.8, 4.2, 1.12, yaw=6)

    p.star_turn(wagon(), -2.6, -5.6, 1, sway=1, answer=("leap", "Goose"))
    p.star_turn(snail(), 0, -5.65, 0.95, answer=("hide", "Snail"))
    p.put(duck(), 3.3, -7.4, -0.62, drift=0.3, answer=("twirl", "Duck"))
    p.put(duck(YELLOW), 4.1, -7.1, -0.36, drift=0.3, answer=("twirl", "Duck"))
    p.put(signpost(RED, TEAL), 3.6, -2.6, 0.9)
    p.star_turn(sheep("shorn"), 3.1, -4.9, -0.95, sway=2, answer=("leap", "Sheep"))
    for kind, x, z, size in (
        ("grazing", -0.9, -8, 0.75),
        ("grazing", 5.4, -3.8, -0.85),
        ("plain", -1.4, -1.3, 0.8),
        ("grazing", 3.4, 1.3, 0.8),
        ("plain", -4.9, -2.4, 0.85),
        ("grazing", -2.9, 2.8, -0.75),
        ("plain", 7.8, 5.4, -0.8),
        ("grazing", 10.4, 6, 0.8),
        ("plain", 7, -1.6, -0.85),
    ):
        p.put(sheep(kind), x, z, size, sway=1.5, answer=("leap", "Sheep"))
    p.put(cottage(CREAM, RED), -5.4, 7.6, 1.05)
    p.put(cottage("#FFE0C8", "#4E62A8"), 8.6, 9, -1)
    p.put(haystack(), -8.4, 5.2)
    p.put(haystack(), -10.2, 6.2, 0.8)
    p.row([fence()], ((-8, -1.4), (-6, -3), (-4.6, -3.5)), 1.5, 0.85, 0)
    p.row([fence()], ((4.6, -2.2), (6, -2.6), (8, -2.4)), 1.5, 0.85, 0)
    green, blossom, pine = tree("#43A85E"), tree("#F9A8C0"), fir("#2E8C6A")
    for flat, x, z, size in (
        (blossom, -6, 0.4, 0.95),
        (green, -8.2, -0.8, 1.15),
        (green, 5.9, 0.4, -1.1),
        (blossom, 8.2, 1.4, 1.1),
        (poplar("#3E9F6C"), 5.4, 5.4, 0.8),
        (pine, 6.4, 6.6, 0.9),
        (green, -7.3, -5.8, 1.05),
        (blossom, 7.5, -5.2, 1),
        (pine, -9.6, 2, 1.2),
        (pine, 10.4, 2.6, 1.2),
    ):
        p.put(flat, x, z, size, sway=0.8, shadow=0.6)
    p.row([green, pine, poplar("#3E9F6C")], ((-17, 8), (-12, 10.2), (-8.4, 10.8)), 1.6, 0.85)
    p.row([pine, green, blossom], ((10.6, 10.6), (13, 10), (16, 8.5)), 1.6, 0.85)
    p.row([bush("#4FAE62"), bush("#3F9F68", PAPER)], ((-5, 11.5), (0, 12.5), (5, 11.5)), 1.3, 1.2)
    for x, z in ((-4.3, -8.3), (5.5, -7.9), (-5.7, -7.4)):
        p.put(frond("#379A62"), x, z, 0.62, sway=2)
    p.scatter([bush("#4FAE62"), bush("#3F9F68", PAPER), rock("#C4BCD6")], 16, (-12, -3, 12, 7), 0.7, 1.2)
    p.scatter([flowers(PAPER), flowers(YELLOW), flowers(PINK)], 22, (-7, -9.4, 7, 1), 0.55, 0.7, sway=4)
    p.scatter([tuft("#4FA84E")], 40, (-10, -9.4, 10, 6), 0.7, 0.5, shadow=0)
    return p


# ---------- Velmora


@prop()
def pumpkins(a):
    for x, r, colour in ((-24, 46, ORANGE), (46, 30, GOLD)):
        a.fill(S(f"M{x} {-r * 1.5} q0 -18 12 -24", 9), "#5E7A3A")
        a.sheet(E(x, -r * 0.82, r * 1.15, r * 0.82), dark(colour, 0.1), side=0)
        a.inlay(E(x, -r * 0.82, r * 0.76, r * 0.82), colour, side=0)
        a.inlay(E(x, -r * 0.82, r * 0.3, r * 0.82), lite(colour, 0.15), side=0)


@prop()
def apple_basket(a):
    for x, y in ((-30, -54), (0, -56), (30, -54), (-15, -76), (16, -77), (72, -14)):
        a.sheet(C(x, y, 16), RED, side=0).fill(C(x - 5, y - 5, 4), PAPER, 0.6)
    basket = poly([(-40, 0), (-52, -50), (52, -50), (40, 0)], 4)
    a.sheet(basket, KRAFT, side=0)
    stripes(a, basket, WOOD, 9, 0.4)
    a.inlay(Rc(-56, -56, 112, 12, 6), WOOD)


@prop(0.9)
def falling_leaf(a, colour):
    lobes = U(*[E(x, y, r, 14, 32) for x, y, r in ((14, 48, 20), (20, 80, 28), (16, 112, 22))])
    shape = rnd(U(both(lobes), E(0, 92, 17, 62), Rc(-3, 0, 6, 40, 3)), 0, 3)
    a.card(shape, colour, 4, 3, 0).shade(shape, 0)
    a.fill(S("M0 24 V138 M-30 86 L0 66 L30 86 M-22 116 L0 100 L22 116", 3), lite(colour, 0.5))


@prop(0.8)
def cross_cloud(a):
    """Even the weather has words with itself."""
    a.card(P("M70 130 L40 200 H70 L52 262 L116 180 H84 L110 130Z", 2), YELLOW, 4, 3, 0)
    shape = cloud_shape()
    a.card(shape, "#D9CCE0", 7, 5, 0).fill(shape.difference(mv(shape, -8, -22)), "#B7A6CC", 0.7)
    a.fill(U(C(8, 80, 7), C(62, 82, 7), S("M-8 56 L24 68 M78 60 L48 70 M20 112 Q36 96 52 112", 6)), SOOT)


@prop()
def scarecrow(a, coat):
    """It has turned its back on its neighbour."""
    a.fill(Rc(-5, -120, 10, 120), WOOD).fill(rnd(star(0, -74, 46, 26, 9), 1), GOLD)
    a.sheet(
        U(poly([(-30, -168), (30, -168), (42, -76), (-42, -76)], 5), Rc(-74, -168, 148, 28, 8)), coat, 0, 4
    )
    a.fill(both(poly([(72, -164), (98, -172), (88, -156), (100, -142), (72, -144)])), GOLD)
    a.inlay(turned(Rc(-28, -116, 24, 22, 3), 10, (-16, -105)), CREAM, side=0)
    a.sheet(E(0, -196, 38, 32), ORANGE, side=3)
    a.fill(U(C(4, -196, 4), C(26, -196, 4), S("M-4 -208 l14 5 M33 -208 l-12 5 M6 -178 q9 -9 18 0", 3.5)), INK)
    a.sheet(
        turned(U(E(0, -222, 56, 9), poly([(-28, -222), (-4, -282), (28, -222)], 4)), -10, (0, -222)),
        SOOT,
        side=2,
    )


def velmora():
    """A village among orchards in autumn, where even the clouds and the scarecrows have fallen out."""
    p = Place(
        "002_vnq_velmora", "velmora", ("#2A86A0", "#3A9CAE", "#6CC0C0", "#C4E4C4", "#FFE6A6", "#FFD58A")
    )
    p.far(glow("#FFF0B8"), -3, 5, 24, 1.7)
    p.skyline([cloud_bank("#FFE9BC")], 1.3, 22, 9, shift=4)
    p.skyline([hill("#A796CC", "#8F80BE")], 0.8, 18, 10, 1.3, -1)
    p.skyline(
        [hill("#7FAE8E", "#E8873A", ("#F2D27A", "#A9C48A", "#F0B872", "#C9D48E"))], -0.1, 15, 10, 1.15, 4
    )
    p.hang(cross_cloud(), -5.9, 10.5, 14, 1.15)
    p.hang(cross_cloud(), -2.7, 10.1, 14.2, -1.05)
    for x, y, z, size in (
        (8.6, 10.2, 18, 1),
        (-13, 9.4, 16, 1.2),
        (14, 9, 17, 1.3),
        (2, 13.2, 19, 1.3),
        (-4.6, 15, 18, 1.1),
        (6.4, 15, 17, 1),
    ):
        p.hang(cloud(CREAM, "#F2C9A0", size > 1.15), x, y, z, size)
    for i, (x, y) in enumerate(
        ((-9.6, 8.6), (-7.6, 7.6), (-0.6, 11.2), (6.2, 8.8), (7.4, 11.4), (10.6, 8.2), (-8.4, 12))
    ):
        p.hang(falling_leaf((RED, ORANGE, GOLD)[i % 3]), x, y, 12.5, 0.85)

    green, earth = p.stage("#A4B94E"), banded_wall("#8A5A6A", "#A9747A")
    orchard = p.disc("orchard", 0, 8, 17.5, 6, 1, "#C4C45C", earth, 0.3)
    west = p.disc("west_bank", -5.6, 3.4, 6.4, 4.4, 1, "#8FB055", earth, 0.26)
    field = p.disc("field", 9.4, 3.6, 5.4, 4.6, 1, "#A8683F", earth)
    ridge = p.disc("ridge", -9, 9.4, 8, 3.8, 3, "#E6C45E", earth, 0.26)
    knoll = p.disc("knoll", 4.6, 8.4, 8.6, 4.8, 2, "#9CB858", earth, 0.26)
    market = p.disc("market", 2.2, 8, 4.4, 3.4, 4, "#F8E6C0", stone_wall("#B4A6C4"))
    field.paint(U(*[Rc(3, z / 1.2, 13, 0.3) for z in range(-2, 8)]), "#8A4F34")
    lane = curve((-10, -3.6), (-5.6, -6), (-2, -6.5), (-0.6, -3.6), (0.6, -0.6), (1.8, 2.4), (2.2, 6))
    for ground in (green, orchard, west, ridge, knoll):
        ground.sprinkle(E(0, 0, 1.3, 0.9), [lite(ground.colour, 0.2), "#E2C04E"], 0.12, turn=0)
        ground.sprinkle(BLADES, [dark(ground.colour, 0.2)], 0.5, turn=0)
        ground.patch(lane.buffer(0.75), "#EFD39C", clear=True)
        ground.sprinkle(LEAF, [RED, ORANGE, "#FFD45E", "#D9602F"], 1.4)
    market.sprinkle(PEBBLE, ["#D9B27A", "#F8E2B6"], 3)
    p.sight("cider_press", 2.7, -3.6, 0.68, yaw=20, tilt=15)
    p.sight("balconies", -3.1, 1.4, 0.84, yaw=-8, tilt=12)
    p.sight("market_hall", 2.2, 7.2, 1.02, yaw=2, tilt=16)

    p.put(stairs("#F3E2C4", 2), 2.2, 4.5)
    p.star_turn(wagon(), -3.2, -6.5, 0.72, sway=1)
    p.star_turn(snail(), -1.4, -6.6, 0.62, answer=("hide", "Snail"))
    p.put(folk("rabbit", TEAL, "brim", "fork", True), -1.5, -3.2, 0.85, sway=5, answer=("shiver", "Grumble"))
    p.put(folk("cat", VIOLET, None, "fork", True), 0, -3.3, -0.85, sway=5, answer=("leap", "Grumble"))
    p.row([fence("#F3DDB4")], ((-8.4, -2), (-5.4, -2.4), (-3, -2)), 1.35, 0.75, 0)
    p.star_turn(scarecrow(BLUE), 2.2, -7, -0.62, sway=2)
    p.star_turn(scarecrow(RED), 3.3, -7, 0.62, sway=2)
    p.put(signpost(RED, VIOLET), -5.8, -3.4, 0.9)
    p.put(haystack(), 9.8, 1.6)
    p.put(haystack(), 6.6, -3.6, 0.9)
    red, gold, amber = tree("#DD5238", "#FFD45E"), tree("#F5B72E", RED), tree("#F0862C", "#C92F3A")
    for flat, x, z, size in (
        (red, -7, -0.2, 1.1),
        (red, 0.3, 3.2, 0.72),
        (gold, -1.6, 10, 0.8),
        (red, 6.3, 7.6, 0.95),
        (gold, -9.4, 0.8, 1.1),
        (amber, -7.6, -5.2, 1.05),
        (red, 7.9, -5, 1.05),
        (gold, 8.2, 5.2, 0.95),
        (red, 10, 5.8, 1),
        (amber, 12, 3.4, 1.1),
        (amber, -11.6, 3, 1.1),
        (gold, -8.8, -2.8, 0.9),
    ):
        p.put(flat, x, z, size, sway=0.8, shadow=0.6)
    mist = ("#FFE6B4", 0.22)
    homes = [hazy(cottage(CREAM, roof, "#7A4630"), *mist) for roof in ("#B9412F", "#6A5490")]
    for i, (x, z, lean) in enumerate(
        ((-8, 7.6, 4), (-10.4, 7.6, -5), (8.6, 8.6, 4), (10.8, 8.8, -4), (-14, 8.4, 3))
    ):
        p.put(homes[i % 2], x, z, 0.95, lean=lean, lift=-0.08)
    distant = [hazy(flat, *mist) for flat in (amber, red, gold, poplar("#E9A23A"))]
    p.row(distant, ((-17, 10), (-11, 11.4), (-7, 11)), 1.6, 0.85)
    p.row(distant, ((6.4, 11.4), (11, 10.4), (16.4, 8.6)), 1.6, 0.95)
    p.row([pumpkins()], ((5, 0.9), (7, -0.1), (10, -0.3)), 1.1, 0.6)
    for x, z in ((-4.6, -8.2), (4.4, -8.2), (5.8, -7.3), (-6, -7.2)):
        p.put(frond("#C9502F" if abs(x) < 5 else "#E08A2C"), x, z, 0.6, sway=2)
    p.scatter([pumpkins(), apple_basket()], 8, (-0.5, -8, 6, -5), 0.7, 1.1)
    p.scatter([bush("#E0702F"), bush("#6F9A44", RED), apple_basket()], 18, (-12, -4, 12, 7), 0.75, 1.2)
    p.scatter([tuft("#74963A"), tuft("#D9862C")], 40, (-10, -9.4, 10, 5), 0.7, 0.5, shadow=0)
    return p


# ---------- Great Sandpit


@prop(0.45)
def dune(a, colour):
    shape = P("M-900 0 C-560 -120 -380 -440 -60 -470 C200 -400 480 -130 900 0Z")
    a.fill(shape.buffer(12), INK, 0.05, ABOVE).fill(shape, (colour, lite(colour, 0.25)))
    a.fill(P("M-60 -480 C-170 -330 190 -250 20 0 H920 V-480Z"), "#B4553A", 0.22, shape)
    a.fill(shape.difference(mv(shape, 0, 9)), lite(colour, 0.55))
    a.fill(
        S("M-420 -200 q60 -30 130 -10 M-330 -290 q50 -24 110 -8 M-260 -130 q70 -30 140 -8", 8),
        lite(colour, 0.5),
    )


@prop(0.5)
def pyramid(a, colour, upside_down=False):
    shape = poly([(-330, 0), (0, -430), (330, 0)], 8)
    shady = poly([(0, -440), (90, 0), (340, 0)])
    if upside_down:
        shape, shady = (mv(sc(part, 1, -1, (0, 0)), 0, -430) for part in (shape, shady))
    a.sheet(shape, colour, side=0)
    a.fill(U(*[Rc(-400, -y, 800, 6) for y in range(54, 430, 54)]), INK, 0.08, shape).fill(
        shady, INK, 0.14, shape
    )


@prop(0.8)
def bucket(a, colour):
    a.sheet(S("M-186 -370 C-210 -660 210 -660 186 -370", 18), YELLOW, side=4)
    a.sheet(P("M-170 -400 Q-60 -500 20 -476 Q100 -470 170 -400Z"), "#FBD88A", side=0)
    body = poly([(-140, 0), (-188, -390), (188, -390), (140, 0)], 14)
    a.sheet(body, colour, 80, 0).fill(S("M-140 -320 L-116 -90", 16), PAPER, 0.3)
    a.inlay(Rc(-206, -420, 412, 56, 20), lite(colour, 0.15), 90, 7).inlay(
        rnd(star(0, -190, 96, 48), 8), YELLOW
    )
    a.fill(box(-200, -52, 200, -36), INK, 0.12, body)
    a.sheet(puff(0, 20, 220, 60, 34).intersection(ABOVE), "#F8CF7E", side=0)


@prop(0.8)
def spade(a, colour):
    grip = rnd(poly([(-78, -760), (78, -760), (60, -650), (0, -600), (-60, -650)]), 24)
    a.sheet(U(grip.difference(grip.buffer(-27)), Rc(-21, -620, 42, 420)), colour, 0)
    a.sheet(Rc(-116, -260, 232, 320, 36).intersection(ABOVE), colour, 0, 0)
    a.inlay(P("M-26 -270 H26 V-150 Q0 -90 -26 -150Z"), lite(colour, 0.18), 0)
    a.sheet(puff(0, 30, 190, 76, 32).intersection(ABOVE), "#F8CF7E", side=0)


@prop()
def cactus(a, colour):
    shape = U(
        Rc(-32, -270, 64, 310, 32),
        S("M0 -100 H-56 Q-78 -100 -78 -126 V-186 M0 -140 H54 Q76 -140 76 -166 V-216", 42),
    )
    a.sheet(shape.intersection(ABOVE), colour, 6, 0)
    a.fill(S("M-12 -20 V-240 M12 -20 V-240 M-78 -126 V-186 M76 -166 V-216", 4), lite(colour, 0.4))
    a.inlay(puff(10, -274, 22, 18, 8), PINK).fill(C(10, -274, 6), YELLOW)


@prop()
def sand_pie(a, flag):
    a.fill(Rc(-2, -150, 4, 80), WOOD).card(poly([(2, -150), (48, -134), (2, -118)], 1), flag, 2, 2, 0)
    shape = poly([(-56, 0), (-42, -84), (42, -84), (56, 0)], 7)
    a.sheet(shape, "#EDB562", 18, 0).fill(S("M-28 -70 L-35 -10 M-6 -70 V-10 M26 -70 L33 -10", 5), INK, 0.1)


@prop(0.9)
def beach_ball(a):
    ball = C(0, -84, 84)
    a.sheet(ball, PAPER, side=0)
    for turn, colour in ((20, RED), (140, BLUE), (260, YELLOW)):
        a.fill(
            turned(P("M-24 -112 Q40 -170 150 -130 L100 0 Q50 -100 -24 -112Z"), turn, (-24, -112)),
            colour,
            1,
            ball,
        )
    a.fill(ball.difference(mv(ball, -14, -16)), INK, 0.13).inlay(C(-24, -112, 13), PAPER)


@prop()
def toy_lorry(a):
    a.sheet(puff(-46, -120, 70, 44, 20), "#F8CF7E", side=0)
    a.sheet(poly([(-112, -50), (-132, -126), (30, -126), (30, -50)], 6), BLUE)
    a.fill(S("M-92 -108 V-68 M-50 -108 V-68 M-8 -108 V-68", 8), INK, 0.15)
    a.sheet(U(Rc(-116, -52, 240, 22, 6), P("M40 -40 V-140 H90 L122 -90 V-40Z", 8)), YELLOW)
    a.fill(P("M54 -126 H84 L104 -92 H54Z", 3), "#BDEBFA")
    for x in (-70, 76):
        a.sheet(C(x, -30, 30), SOOT, side=0).inlay(C(x, -30, 13), RED)


def great_sandpit():
    """A desert that somebody very large has been playing in."""
    p = Place("003_vnq_desert", "sandpit", ("#0A92C8", "#12A4D0", "#2CBCD8", "#6FD8DC", "#BDF0DC", "#FFF2BE"))
    p.card_colour = "#BFC4F2"
    p.far(glow("#FFFBD8"), 3.6, 9.6, 24, 1.4)
    p.far(rays(ORANGE), 3.6, 9.6, 23.5, 1.05, spin=70)
    p.far(sun(YELLOW, "cool"), 3.6, 9.6, 23.4, 1.05)
    for x, y, size, upside_down in (
        (-14, 2, 1.2, False),
        (-8.4, 2.6, 1.05, False),
        (8.6, 2.4, 0.9, False),
        (2.6, 3.4, 0.8, True),
        (15, 1.8, 1.3, False),
    ):
        p.far(pyramid("#F7A98C", upside_down), x, y, 20, size)
    p.skyline([dune("#E98A78")], -0.3, 18, 7.5, 1.05, 3.4)
    p.skyline([dune("#EE9450")], -0.6, 15, 8, 1, -1)
    for x, y, z, size in ((-8.4, 10.4, 16, 1), (12, 10, 17, 1.1), (-3, 13.6, 19, 1), (6, 15, 17, 1)):
        p.hang(cloud("#FFFFFF", "#BFE9E4", True), x, y, z, size)
    for x, y in ((-5.4, 8.8), (7.6, 10.8)):
        p.hang(bird(), x, y, 13, 0.7)

    sand, layers = p.stage("#FBD98C"), banded_wall("#CC6444", "#E58A54")
    grounds = (
        sand,
        p.disc("sands", 0, 8.4, 17.5, 5.8, 1, "#F7C873", layers),
        p.disc("east_dune", 5.4, 3.4, 6.2, 4.6, 1, "#FDE09A", layers),
        p.disc("far_dune", 10.4, 8, 6.4, 3.8, 2, "#F4BC66", layers),
        p.disc("west_dune", -5.6, 7.6, 8.4, 4.6, 2, "#FBD488", layers),
        p.disc("heap", -2.6, 8, 5.2, 3.9, 3, "#F7C873", layers),
        p.disc("heap_top", -2.2, 8.2, 4.1, 3, 4, "#FDE3A2", layers),
    )
    ripple = S("M-1 0 q.25 .3 .5 0 t.5 0 t.5 0 t.5 0", 0.08).simplify(0.01)
    for ground in grounds:
        ground.sprinkle(E(0, 0, 1.6, 0.8), [lite(ground.colour, 0.3)], 0.08, turn=0)
        ground.sprinkle(ripple, ["#E6AA58"], 0.3, turn=4)
        ground.sprinkle(C(0, 0, 0.05).simplify(0.01), ["#D9984C", PAPER], 2)
    footprint = U(
        E(0.3, 0, 0.95, 0.8),
        E(-0.9, -0.1, 0.75, 0.6),
        *[C(1.5 - abs(z) * 0.3, z, r) for z, r in ((0.7, 0.3), (0.15, 0.2), (-0.27, 0.18), (-0.65, 0.16))],
    )
    footprint = mv(footprint, -0.9, -6.7)
    sand.patch(footprint.buffer(0.14), "#FFEBB4", clear=True)
    sand.paint(footprint, "#C4803E")
    sand.paint(footprint.intersection(mv(footprint, 0, -0.2)), "#E8AE5E")
    for x, z, colour in (
        (-3.6, -7.4, PINK),
        (0.8, -4.2, RED),
        (4.4, -7.6, TEAL),
        (-6.4, -4, ORANGE),
        (1.2, -8.6, VIOLET),
    ):
        sand.patch(rnd(star(x, z, 0.5, 0.22, 5, x * 40), 0.05), colour, clear=True)
    p.sight("oasis", -2.7, -3.7, 0.72, yaw=-20, tilt=15)
    p.sight("sphinx", 3.1, 1.2, 0.8, yaw=8, tilt=12)
    p.sight("sandcastle", -2.2, 7.2, 1.02, yaw=-2, tilt=16)

    p.put(bucket(RED), -7, 6, 0.85)
    p.put(spade(BLUE), 7, 7, 0.95, lean=6, lift=-0.2)
    p.star_turn(wagon(), 3.1, -6.2, -0.74, lean=-7, lift=-0.12, answer=("shiver", "Goose"))
    p.put(dune("#F8CF7E"), 3.6, -6.4, 0.17, shadow=0)
    p.star_turn(beach_ball(), 6.2, -5.6, 1, sway=4, answer=("bounce", "Ball"))
    p.put(beach_ball(), -12.4, 4.6, 0.9)
    p.star_turn(toy_lorry(), -5.8, -6, 0.95)
    p.put(folk("mouse", TEAL, "brim"), 1.4, -5.6, 0.75, sway=4, answer=("leap", "Mouse"))
    p.row([sand_pie(RED), sand_pie(BLUE)], ((0.7, -2.2), (2.9, -2.8)), 1, 0.65)
    p.row([sand_pie(RED), sand_pie(BLUE)], ((-6, 4.5), (-4.6, 3.7)), 1, 0.7)
    p.row([sand_pie(BLUE), sand_pie(RED)], ((7, 0.2), (9.6, 1.2)), 1.1, 0.8)
    for x, z, size in (
        (-8.2, -4.6, 1.1),
        (8.4, -4.6, -1),
        (-9, 0.8, 1.1),
        (11.4, 6, 1),
        (-6.2, -0.6, -0.85),
        (-12, 8, 0.9),
        (13.6, 8.4, -0.9),
    ):
        p.put(cactus("#3DAE78"), x, z, size, shadow=0.6)
    for x, z, size in ((9.6, 4.6, -1.1), (10.8, 2.8, 0.95), (-10.6, 2.4, 1.1), (-15, 8, 1)):
        p.put(palm("#36A868"), x, z, size, sway=1, shadow=0.4)
    for x, z in ((-4.2, -8.6), (5.6, -7.9)):
        p.put(frond("#48B08C"), x, z, 0.55, sway=2)
    p.scatter([rock("#E09A6A"), sand_pie(RED), cactus("#6BBE6E")], 14, (-12, 0, 12, 8), 0.5, 1.5)
    p.scatter([tuft("#B9A646")], 22, (-10, -9.4, 10, 6), 0.7, 0.8, shadow=0)
    return p
