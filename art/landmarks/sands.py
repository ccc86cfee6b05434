"""The landmarks of the Great Sandpit in the afternoon and of Qasreen at dusk."""
import math

from art.landmarks.kit import (
    FAR, MID, arch, around, bar, both, bowl, cord, diamond, dots, droplet, frill, leaf, level, mound, ogee,
    onion, polar, puff, ring, row, slab, taper,
)
from art.landmarks.props import (
    AQUA, BEAR, GINGER, LAMP, MOUSE, WATER, WHITE, awning, bird, bricks, bunting, crown, door, eyes,
    fairy_lights, fez, lantern, pennant, pin, railing, townie, windows,
)
from art.kit.paper import (
    BLUE, CREAM, CRIMSON, DUSK, GOLD, GREEN, INK, KRAFT, NIGHT, ORANGE, PAPER, PINK, RED, TEAL, VIOLET, WOOD,
    YELLOW, C, E, P, Rc, S, U, dark, poly, rnd, rot, sc, star, subpaths,
)

SAND, PALE_SAND, DEEP_SAND = "#FBC95E", "#FFE49A", "#EFA23F"
CAMEL, LAPIS, TURQUOISE, CLAY, AUBERGINE = "#D9955A", "#3560C4", "#2CC0BE", "#F0A583", "#4B2C68"
MAGENTA, PORCELAIN = "#C93C82", "#FDEFE4"
TABBY, FROND = "#BE7C3E", "#2A9468"


def dune(a, top=812):
    a.sheet(mound(MID, top, 716), PALE_SAND, 6)
    a.rule(
        "M110 850 q20 -10 40 0 M250 842 q24 -12 48 0 M470 848 q24 -12 48 0 M610 850 q18 -9 36 0", DEEP_SAND, 4
    )


def starfish(a, x, y, radius, colour):
    a.sheet(rnd(star(x, y, radius, radius * 0.48, 5, -80), radius * 0.13), colour, 3)
    a.paint(dots([polar(x, y, radius * 0.42, -80 + 72 * i) for i in range(5)], radius * 0.08), PAPER)


def shell(a, x, y, radius, colour):
    ribs = [polar(x, y, radius, turn) for turn in row(-142, -38, 5)]
    a.sheet(
        U(poly([(x, y + 4), *ribs]), dots(ribs, radius * 0.3), bar(x, y - 6, radius * 0.7, 11)), colour, 3
    )
    a.rule(" ".join(f"M{x} {y} L{u} {v}" for u, v in ribs), dark(colour, 0.2), 2.5)


def palm(a, trunk, size):
    """A palm whose crown stands at the end of its trunk's path."""
    stem = a.sheet(taper(trunk, 52 * size, 28 * size), "#B97846")
    a.rule(
        " ".join(f"M0 {y + 30} L768 {y - 30}" for y in range(int(stem.bounds[1]), 860, 34)),
        dark(WOOD, 0.1),
        4,
    )
    blade = P("M0 0 C40 -74 140 -70 178 22 L146 -2 L140 16 L112 -12 L102 8 L76 -14 L62 6 Q30 -6 0 0Z", 2)
    fronds = ((-58, 0.78, FROND), (44, 0.8, FROND), (-28, 0.96, "#7BD062"), (8, 1, "#45B45E"))
    with a.at(*subpaths(trunk)[0][-1], size):
        for turn, length, colour in fronds:
            a.sheet(both(rot(sc(blade, length, o=(0, 0)), turn, (0, 0)), 0), colour, 5)
        for x, y in ((-19, 14), (19, 14), (0, 32)):
            a.sheet(C(x, y, 19), "#8A5236", 3)


def oasis(a):
    """It is a paddling pool, its spring is a watering can, and the camel got there first."""
    palm(a, "M150 800 Q110 480 226 196", 1.06)
    palm(a, "M640 800 Q680 560 590 330", 0.84)
    a.sheet(U(puff(84, 770, 56, 52, 7), puff(690, 776, 48, 48, 7)), FROND)
    a.sheet(rnd(mound(MID, 740, 716), 8), SAND, 6)
    a.sheet(E(MID, 700, 286, 52), BLUE)
    a.hollow(E(MID, 704, 256, 36), WATER[2])
    with a.at(within=U(level(0, 704), E(MID, 704, 256, 36))):
        neck = taper("M400 720 C470 690 410 560 426 470", 96, 58)
        a.sheet(
            rnd(U(E(326, 650, 46, 86), E(246, 664, 42, 74), Rc(220, 660, 220, 80), neck), 1, 10), CAMEL, 5
        )
        a.paint(U(puff(326, 570, 40, 24, 7), puff(246, 596, 36, 22, 7)), "#A8653A")
    a.sheet(E(430, 634, 78, 32, -4).difference(E(430, 606, 34, 20)), PAPER, 5)
    a.paint(U(*[slab(x, 590, 680, 22, 30) for x in (372, 430, 488)]), RED)
    with a.at(432, 452, 1.1, turn=-6):
        a.sheet(both(leaf(30, -30, 46, -20, 0.6), 0), CAMEL, 3)
        a.sheet(E(0, -8, 46, 46), CAMEL)
        a.sheet(puff(0, -52, 28, 16, 7), "#A8653A", 3)
        a.sheet(E(4, 32, 52, 34), "#F3CB9B")
        a.paint(bar(2, 41, 22, 16, 3), WHITE)
        a.rule("M-18 18 l8 5 M26 18 l-8 5 M-30 36 q34 12 66 -4", "#7A4632", 4)
        lenses = both(U(bowl(24, -22, 44, 26), bar(24, -28, 44, 8)), 0)
        a.sheet(U(lenses.buffer(4), bar(0, -26, 20, 6)), PINK, 2)
        a.paint(lenses, NIGHT)
        a.rule("M-32 -10 l10 -12 M16 -10 l10 -12", WHITE, 3, 0.7)
    for y, colour in ((772, PINK), (738, YELLOW), (704, BLUE)):
        a.sheet(S(f"M114 {y} A270 42 0 0 0 654 {y}", 42), colour, 5)
        a.rule(f"M150 {y + 12} q40 16 110 20", WHITE, 6, 0.55)
    a.paint(dots([(x, 741 - ((x - MID) / 42) ** 2 * 0.7) for x in row(324, 624, 6)], 8), WHITE, 0.8)
    a.sheet(
        S("M536 628 Q520 650 520 700 M548 640 Q540 660 542 696 M526 618 Q502 640 498 704", 6), WATER[1], 0
    )
    with a.at(634, 590, turn=-36):
        a.sheet(U(ring(40, -4, 34, 9), taper("M-30 22 L-96 -18", 22, 12), E(-100, -20, 10, 24, 30)), FROND, 3)
        a.sheet(slab(0, -44, 42, 70, 86, 7), GREEN, fold=0)
        a.paint(around(C(0, -12, 9), 5), PAPER)
        a.paint(C(0, 0, 7), YELLOW)
    dune(a, 826)
    starfish(a, 612, 826, 32, ORANGE)
    a.sheet(bar(92, 600, 9, 250), PAPER, 2)
    with a.moving((92, 596), "turn", degreesPerSecond=90):
        for i, colour in enumerate((RED, YELLOW, TEAL, VIOLET)):
            with a.at(92, 596, turn=90 * i + 20):
                a.sheet(poly([(0, 0), (0, -66), (34, -32), (20, 0)], 2), colour, 3, fold=12)
        pin(a, 92, 596, 10)


def sphinx(a):
    """It has run out of riddles, and is about to push a pyramid off the shelf."""
    a.sheet(U(E(232, 620, 122, 112), Rc(220, 500, 290, 220, 70)), DEEP_SAND, 5)
    a.rule("M170 540 q22 16 20 46 M132 584 q22 10 24 36 M214 516 q18 16 14 46", TABBY, 11)
    a.sheet(slab(400, 430, 720, 210, 270, 30), SAND, fold=400)
    cloth = both(
        P("M400 112 C300 112 250 150 226 230 L172 410 Q200 452 268 462 L280 610 H340 L400 400Z", 8), 400
    )
    a.sheet(cloth, GOLD, 7, fold=400)
    a.paint(U(*[level(y, y + 24) for y in range(132, 600, 48)]), LAPIS)
    for radius, colour in ((136, TURQUOISE), (108, RED), (84, GOLD)):
        a.sheet(bowl(400, 420, radius * 1.5, radius), colour)
    ears = both(poly([(268, 270), (252, 84), (376, 190)], 12), 400)
    a.sheet(ears, SAND, 5)
    a.paint(ears.buffer(-20), "#F09C8A")
    a.sheet(
        both(
            P("M400 186 C300 186 252 250 252 316 L232 340 L256 346 L242 372 C290 440 350 446 400 446Z"), 400
        ),
        SAND,
        6,
        fold=400,
    )
    a.paint(both(E(366, 378, 44, 34), 400), "#FDEBC4")
    a.paint(both(bowl(334, 302, 84, 34), 400), "#FFFDF0")
    a.paint(dots([(352, 304), (484, 304)], 18).intersection(level(302, FAR)), "#1C8E7C")
    a.paint(U(E(352, 304, 6, 15), E(484, 304, 6, 15)).intersection(level(302, FAR)), INK)
    a.paint(both(mound(334, 278, 84, 302), 400), TURQUOISE)
    a.rule("M378 302 H290 L274 294 M422 302 H510 L526 294", INK, 7)
    a.paint(slab(400, 342, 368, 44, 2, 5), "#E0687A")
    a.rule("M400 366 V386 M372 396 Q400 380 428 396", "#7A4632", 5)
    a.sheet(both(S("M330 372 L212 356 M330 386 L218 398", 4), 400), PAPER, 0)
    a.sheet(S("M292 232 Q400 176 508 232", 26), GOLD)
    a.sheet(droplet(400, 200, 24), GOLD, 3)
    a.paint(C(400, 200, 13), RED)
    a.sheet(bar(MID, 716, 640, 130, 6), "#DB6A4A", 5, fold=MID)
    a.paint(bar(MID, 748, 608, 68, 10), CREAM)
    for x in (140, 460):
        a.paint(U(E(x, 782, 26, 14), poly([(x + 16, 782), (x + 44, 766), (x + 44, 798)], 2)), TEAL)
        a.paint(C(x - 12, 779, 3.5), PAPER)
        a.paint(
            U(
                E(x + 92, 790, 17, 13),
                dots([(x + 92 + u, y) for u, y in ((-18, 774), (0, 767), (18, 774))], 7),
            ),
            RED,
        )
        a.paint(C(x + 158, 782, 20), LAPIS)
        a.rule(
            f"M{x + 144} 774 q16 2 26 18 M{x + 152} 766 q16 2 23 16 M{x + 170} 798 q12 6 24 0", "#9CC4F5", 3
        )
    a.rule("M362 766 h22 l-22 30 h24 M396 780 h14 l-14 18 h16", "#B9771F", 5)
    a.sheet(bar(MID, 706, 664, 26, 8), TURQUOISE, 6)
    with a.at(682, 704, turn=13):
        a.sheet(poly([(-56, 0), (0, -98), (56, 0)], 3), PINK, fold=0)
        a.paint(level(-100, -64), LAPIS)
        a.rule("M-50 -22 H50 M-40 -44 H40", dark(PINK, 0.2))
    a.sheet(U(Rc(276, 644, 120, 64, 31), E(190, 684, 66, 26)), SAND, 5)
    a.paint(U(E(336, 712, 70, 46), E(136, 690, 46, 40)), CREAM)
    a.rule("M318 680 v26 M354 680 v26 M144 686 v20 M164 686 v20", TABBY, 5)
    a.sheet(U(taper("M470 660 Q540 696 600 644", 88, 58), E(612, 638, 40, 33, -30)), SAND, 5)
    a.paint(C(634, 624, 56), CREAM)
    a.paint(rot(bar(552, 610, 22, 120, 0), -16, (552, 670)), TURQUOISE)
    a.rule("M622 624 l20 -10 M630 644 l18 -8", TABBY, 5)
    dune(a, 830)
    with a.moving((128, 650), "swing", degrees=7, seconds=2.6):
        a.sheet(taper("M128 650 C40 610 130 500 90 430 Q74 400 96 378", 42, 34), DEEP_SAND, 5)
        a.paint(U(level(350, 412), level(446, 466), level(500, 520), level(554, 574)), TABBY)
        pin(a, 128, 650, 14)


def sand_tower(a, x, top, bottom, width, colour=SAND, merlons=3):
    """A bucketful of sand, with the bucket's ridges."""
    teeth = [
        bar(u, top - 26, width / merlons * 0.56, 40, 5)
        for u in row(x - width * 0.33, x + width * 0.33, merlons)
    ]
    tower = a.sheet(U(slab(x, top, bottom, width * 0.86, width * 1.08, 6), *teeth), colour, 5, fold=x)
    bricks(a, tower.intersection(level(top + 56, bottom)), dark(colour, 0.1), 7, 26)
    a.rule(
        f"M{x - width} {top + 26} h{2 * width} M{x - width} {top + 40} h{2 * width}", dark(colour, 0.18), 4
    )


def sandcastle(a):
    """One tower still wears its bucket, another somebody's ice cream. His Majesty the crab is at home."""
    a.sheet(bar(MID, 44, 8, 170), PAPER, 2)
    a.paint(U(*[level(y, y + 12) for y in range(56, 210, 24)]), RED)
    sand_tower(a, MID, 210, 400, 140, PALE_SAND)
    sand_tower(a, 226, 400, 640, 124, DEEP_SAND)
    sand_tower(a, 536, 420, 640, 124, DEEP_SAND)
    sand_tower(a, MID, 380, 640, 226, SAND, 4)
    with a.at(222, 412, turn=-9):
        a.sheet(slab(0, -128, 0, 104, 140, 8), RED, 5, fold=0)
        a.paint(rnd(star(0, -68, 30, 14), 2), YELLOW)
        a.sheet(bar(0, -10, 158, 20, 9), RED)
        a.sheet(U(S("M-70 -14 C-84 76 84 76 70 -14", 8), both(C(70, -14, 9), 0)), BLUE, 3)
    with a.at(544, 404, turn=8):
        a.sheet(U(puff(0, 0, 70, 38, 10), bar(-30, 10, 18, 60, 9), bar(26, 10, 18, 44, 9)), "#FF9EC0", 5)
        a.paint(dots([(-44, 4), (-14, 16), (20, 12), (48, 2)], 4.5), CRIMSON)
        a.sheet(slab(0, -170, -12, 4, 104, 5), "#D9863F", fold=0)
        a.rule(" ".join(f"M-60 {y} l120 90 M60 {y} l-120 90" for y in range(-190, -10, 30)), "#A8602F", 3)
    windows(a, [arch(MID, 272, 38, 60), arch(346, 480, 36, 64), arch(422, 480, 36, 64)], TEAL, NIGHT, False)
    shell(a, MID, 464, 24, PINK)
    wall = U(bar(MID, 620, 420, 230), *[bar(x, 592, 40, 50, 5) for x in row(258, 510, 5)])
    a.sheet(wall, PALE_SAND, 5, fold=MID)
    bricks(a, wall.intersection(level(640, 850)), SAND, 22)
    for x, colour in ((154, VIOLET), (600, PINK)):
        pennant(a, x, 580, 84, colour, 54)
        sand_tower(a, x, 590, 850, 156)
        windows(a, [arch(x, 664, 36, 58)], colour, NIGHT, False)
    bunting(a, (222, 614), (532, 614), 16, (RED, BLUE, GREEN), 7, 13)
    starfish(a, 154, 776, 38, PINK)
    shell(a, 592, 796, 34, TURQUOISE)
    a.hollow(arch(MID, 684, 170, 170), NIGHT)
    a.sheet(dots([polar(MID, 769, 95, turn) for turn in row(170, 370, 13)], 12), PAPER, 3)
    with a.at(676, 850, turn=4):
        grip = Rc(-34, -352, 68, 62, 22).difference(Rc(-19, -337, 38, 32, 10))
        a.sheet(
            U(grip, bar(0, -294, 20, 180), P("M-46 -130 H46 V-50 Q40 0 0 10 Q-40 0 -46 -50Z", 8)),
            BLUE,
            fold=0,
        )
        a.rule("M0 -150 V-70", dark(BLUE, 0.2), 7)
    dune(a, 822)
    with a.at(MID, 806):
        a.sheet(both(S("M36 10 q28 0 34 28 M28 18 q20 4 22 26 M44 -6 q34 -4 40 -34", 9), 0), "#D23A3F", 2)
        a.sheet(both(C(88, -56, 25).difference(poly([(86, -54), (80, -90), (112, -84)])), 0), "#F2584A")
        a.sheet(U(E(0, 2, 56, 36), both(U(bar(18, -50, 9, 30), C(18, -50, 15)), 0)), "#F2584A")
        a.paint(both(C(18, -50, 12), 0), WHITE)
        eyes(a, 0, -49, 16, 6.5)
        a.rule("M-16 2 q16 16 32 0", INK, 4)
        with a.at(0, -66, 0.72, turn=-8):
            crown(a, TEAL)
    with a.moving((MID, 84), "swing", degrees=7, seconds=1.4):
        a.sheet(P("M388 52 C430 32 450 76 520 56 L494 88 L522 116 C450 136 430 96 388 116Z", 3), TEAL)
        a.paint(rnd(star(440, 85, 20, 9), 1), PAPER)
        pin(a, MID, 84, 10)


def tile_band(a, left, right, y, colour=PAPER, other=GOLD, size=13):
    """A row of diamond tiles on the last sheet."""
    places = row(left, right, max(2, round((right - left) / size / 2.3) + 1))
    a.paint(U(*[diamond(x, y, size * 0.85, size) for x in places[::2]]), colour)
    a.paint(U(*[diamond(x, y, size * 0.6, size * 0.7) for x in places[1::2]]), other)


def dome(a, x, bottom, width, height, colour, rib):
    a.sheet(U(bar(x, bottom - height - 22, 5, 40, 0), droplet(x, bottom - height - 10, 8)), GOLD, 2)
    a.sheet(onion(x, bottom, width, height), colour, 5, fold=x)
    a.paint(onion(x, bottom, width * 0.64, height).difference(onion(x, bottom, width * 0.26, height)), rib)


def tiled_floor(a):
    a.sheet(bar(MID, 832, 700, 50, 10), LAPIS, 6)
    tile_band(a, 64, 704, 847, TURQUOISE, GOLD, 9)


def carpet(a, x, y, width, colour, border=GOLD):
    """A flying carpet, seen a little from above."""

    def cloth(u, v):
        return u - v * 0.5, v + 13 * math.sin(u / 38) - u * 0.04

    def patch(length, depth):
        along = row(-length, length, 40)
        return poly([cloth(u, -depth) for u in along] + [cloth(u, depth) for u in reversed(along)])

    with a.at(x, y, width / 300):
        threads = [(u, v) for u in (-158, 130) for v in row(-24, 24, 6)]
        a.sheet(U(*[cord([cloth(u, v), cloth(u + 28, v)], 4.5) for u, v in threads]), CREAM, 2)
        a.sheet(patch(138, 29), colour, 6)
        a.paint(patch(127, 22).difference(patch(120, 17)), border)
        a.paint(U(*[diamond(*cloth(u, 0), 15, 9) for u in row(-96, 96, 5)]), PAPER)


def bazaar(a):
    """Spices by the mountain and rugs by the yard. The snake minds the shop."""
    for x in (126, 642):
        dome(a, x, 400, 140, 140, MAGENTA, PINK)
    wings = a.sheet(bar(MID, 400, 680, 440), CLAY, fold=MID)
    bricks(a, wings, "#DE8B72", 60)
    a.sheet(bar(MID, 392, 700, 34), LAPIS, 5)
    tile_band(a, 56, 712, 409, size=10)
    dome(a, MID, 250, 260, 190, TURQUOISE, AQUA)
    a.sheet(U(bar(MID, 262, 340, 580), *[ogee(x, 226, 40, 50) for x in row(236, 532, 7)]), LAPIS, 6, fold=MID)
    tile_band(a, 240, 528, 292)
    a.paint(both(U(*[diamond(236, y, 10, 13) for y in range(332, 830, 36)])), TURQUOISE)
    a.sheet(bar(MID, 322, 256, 520), PORCELAIN, 3, fold=MID)
    a.paint(both(U(star(292, 360, 26, 17, 8))), MAGENTA)
    a.paint(both(C(292, 360, 8)), GOLD)
    a.sheet(ogee(MID, 336, 240, 504), GOLD, 3)
    a.hollow(ogee(MID, 356, 210, 484), (AUBERGINE, "#8A3D7E", "#F09460"))
    a.sheet(U(bar(330, 430, 3, 70, 0), bar(438, 430, 3, 50, 0), bar(MID, 362, 3, 50, 0)), GOLD, 0)
    lantern(a, MID, 396, 1.1)
    lantern(a, 330, 486, 0.85, "#FF9EC0")
    lantern(a, 438, 470, 0.85, AQUA)
    a.hollow(both(bar(126, 560, 144, 280)), AUBERGINE)
    for x, colour, rug in ((600, GOLD, TEAL), (680, PAPER, CRIMSON)):
        a.sheet(U(bar(x, 590, 70, 190, 2), frill(x - 35, x + 35, 780, 5, 12)), rug, 3)
        a.rule(f"M{x - 26} 600 V768 H{x + 26} V600", colour, 4)
        a.paint(U(diamond(x, 660, 16, 28), diamond(x, 724, 16, 28)), colour)
    lantern(a, 126, 596, 0.8)
    for x, top, colour in ((126, 684, RED), (76, 712, YELLOW), (178, 716, "#7FC95B")):
        a.sheet(slab(x, top, 790, 4, 74), colour, 3, fold=x)
    a.sheet(U(*[U(bowl(x, 786, 88, 50), bar(x, 780, 96, 12, 6)) for x in (82, 176)]), "#C9783F", 3)
    a.paint(level(802, 810), GOLD)
    awning(a, 126, 500, 200, 74, RED, 7, 150)
    awning(a, 642, 500, 200, 74, TEAL, 7, 150)
    for start, end in (((40, 432), (214, 432)), ((554, 432), (728, 432))):
        fairy_lights(a, start, end, 30, 5)
    tiled_floor(a)
    with a.at(478, 796, turn=68):
        a.sheet(U(mound(0, -18, 96, 6), C(0, -22, 9)), KRAFT, 3)
    a.sheet(bar(MID, 752, 150, 86, 32), KRAFT, fold=MID)
    a.rule("M312 790" + " l12 14 l12 -14" * 6, MAGENTA, 6)
    a.sheet(bar(MID, 746, 132, 20, 9), "#C9783F")
    with a.moving((MID, 750), "swing", degrees=7, seconds=2.2):
        a.sheet(U(taper("M384 742 C440 710 326 690 384 630", 34, 30), E(388, 620, 36, 27)), "#62C46A")
        a.paint(dots([(398, 724), (380, 698), (366, 672)], 7), YELLOW)
        a.paint(both(C(375, 614, 10), 389), WHITE)
        eyes(a, 389, 615, 13, 5.5)
        a.rule("M374 632 q15 10 30 0", INK, 3)
        with a.at(384, 598, 0.85, turn=-10):
            fez(a)
        pin(a, MID, 750, 11)


def carpet_stop(a):
    """The double-decker is in. The tortoise, who has waited since spring, has just dropped off."""
    a.hollow(bar(274, 530, 380, 310), ("#6A3C86", "#C9648A"))
    a.rule(
        " ".join(f"M{x} 530 l310 310 M{x + 310} 530 l-310 310" for x in range(-230, 470, 50)),
        "#F3B0A0",
        3,
        0.35,
    )
    arches = U(*[ogee(x, 548, 156, 300) for x in (182, 366)])
    a.sheet(bar(274, 510, 410, 330).difference(arches), PORCELAIN, 5, fold=274)
    a.paint(U(*[star(x, 556, 19, 12, 8) for x in (92, 274, 456)]), MAGENTA)
    a.paint(level(760, 840), TURQUOISE)
    a.paint(level(752, 762), GOLD)
    dome(a, 166, 474, 220, 210, MAGENTA, PINK)
    a.sheet(U(slab(274, 462, 516, 410, 480), frill(34, 514, 514, 12, 16)), LAPIS, 6, fold=274)
    tile_band(a, 90, 458, 490)
    lantern(a, 182, 556, 0.85)
    a.sheet(bar(380, 604, 84, 88), PAPER, 3)
    a.paint(level(604, 624), RED)
    a.rule("M352 640 h14 m12 0 h30 M352 657 h14 m12 0 h20 M352 674 h14 m12 0 h30", DUSK, 4)
    a.sheet(U(bar(274, 780, 340, 18, 6), both(bar(136, 790, 16, 50), 274)), WOOD)
    with a.at(200, 780, 1.08):
        a.sheet(U(both(E(40, -8, 20, 12), 0), S("M40 -24 Q76 -22 84 -48", 26), E(96, -50, 31, 25)), "#9CCB62")
        eyes(a, 102, -54, 0, 6, "asleep")
        a.paint(E(92, -40, 7, 5), PINK, 0.5)
        a.sheet(U(mound(0, -92, 132, -16), bar(0, -24, 144, 14, 7)), "#D9863F", fold=0)
        a.rule("M-20 -66 h40 l12 22 l-12 20 h-40 l-12 -20 l12 -22", "#9A5430", 4)
        a.rule("M-20 -66 l-10 -18 M20 -66 l10 -18 M-64 -44 h32 M32 -44 h32", "#9A5430", 4)
        with a.at(94, -72, 0.7, turn=14):
            fez(a)
    a.sheet(U(bar(630, 520, 14, 320), slab(630, 796, 840, 22, 48)), PAPER, fold=630)
    a.paint(U(*[level(y, y + 24) for y in range(610, 790, 48)]), RED)
    a.sheet(U(C(630, 520, 80), droplet(630, 436, 10)), GOLD, 5)
    a.hollow(C(630, 520, 66), PAPER)
    a.rule("M590 552 h34 m12 0 h16 M606 488 h30", LAPIS, 4)
    a.paint(P("M596 508 C620 494 640 518 676 500 L664 532 C630 550 610 524 584 540Z"), MAGENTA)
    a.paint(U(diamond(610, 519, 8, 6), diamond(630, 523, 8, 6), diamond(651, 522, 8, 6)), GOLD)
    a.rule(
        "M594 513 l-11 5 M591 522 l-11 5 M588 531 l-11 5 M673 506 l11 -5 M670 515 l11 -5 M667 524 l11 -5",
        MAGENTA,
    )
    tiled_floor(a)
    for width, top, colour in ((96, 794, TEAL), (72, 760, ORANGE)):
        a.sheet(U(bar(548, top, width, 38, 6), ring(548, top, 13, 5)), colour, 3)
        a.paint(both(bar(548 - width * 0.28, top, 7, 40, 0), 548), PAPER)
    with a.moving((510, 340), "slide", by=[0, 10], seconds=2.8):
        carpet(a, 506, 346, 396, CRIMSON)
        a.sheet(U(bar(376, 190, 8, 170), bar(636, 190, 8, 140)), GOLD, 2)
        for x, y, kind, fur, coat in ((446, 340, "bear", BEAR, GREEN), (560, 360, "cat", GINGER, BLUE)):
            with a.at(x, y, 0.68):
                townie(a, kind, fur, coat)
        carpet(a, 506, 176, 380, TEAL)
        with a.at(444, 170, 0.62):
            townie(a, "rabbit", PAPER, ORANGE)
        with a.at(556, 188, 0.9):
            bird(a, YELLOW)
            with a.at(22, -86, 0.7):
                fez(a)


def teacup(a, x, bottom, size, colour, flip=False, slant=0):
    """A cup on its saucer, with a lit window."""
    with a.at(x, bottom, size, flip, slant):
        a.sheet(ring(56, -52, 25, 9), GOLD, 3)
        a.sheet(U(bowl(0, -86, 116, 80), bar(0, -18, 50, 12)), colour, fold=0)
        a.paint(level(-86, -76), GOLD)
        a.paint(both(diamond(34, -54, 7, 10), 0), PAPER)
        a.hollow(ogee(0, -68, 28, 42), LAMP)
        a.sheet(bowl(0, -12, 140, 14), PORCELAIN, 3)


def teapot_palace(a):
    """The palace pours for its own towers, and flies the label of its tea bag."""
    a.sheet(taper("M540 400 C740 300 760 600 560 650", 44, 34), GOLD, 6)
    a.rule("M580 388 C724 336 740 570 590 636", "#C9821F", 5)
    a.sheet(taper("M86 352 Q62 420 88 610", 12, 20), "#E58A3A", 0)
    a.sheet(U(taper("M250 630 C120 620 210 400 104 350", 104, 38), E(98, 346, 30, 17, -40)), TURQUOISE, 6)
    a.paint(E(90, 338, 46, 26, -44), GOLD)
    a.paint(dots([(134, 384), (152, 428), (158, 476)], 8), PAPER)
    for x, y, size in ((100, 300, 22), (124, 250, 36), (168, 182, 54)):
        a.sheet(puff(x, y, size * 1.2, size * 0.8, 7), "#FBE3EC")
    dome(a, MID, 300, 250, 220, TURQUOISE, AQUA)
    a.sheet(slab(MID, 296, 380, 220, 250), MAGENTA, fold=MID)
    a.hollow(U(*[ogee(x, 314, 26, 42) for x in row(304, 464, 5)]), LAMP)
    a.sheet(bar(MID, 286, 256, 18, 8), GOLD, 5)
    a.sheet(
        U(E(MID, 570, 224, 216).intersection(level(372, FAR)), slab(MID, 740, 800, 250, 310)),
        PORCELAIN,
        6,
        fold=MID,
    )
    a.paint(U(level(372, 404), frill(204, 564, 404, 9, 24), level(668, 800)), LAPIS)
    a.paint(dots([(x, 408) for x in row(264, 504, 7)], 6), GOLD)
    a.paint(level(660, 670), GOLD)
    tile_band(a, 200, 568, 698, size=15)
    a.sheet(bar(MID, 364, 290, 18, 8), GOLD, 5)
    windows(
        a,
        [ogee(x, top, 50, 96) for x, top in ((222, 520), (298, 484), (470, 484), (546, 520))],
        TURQUOISE,
        LAMP,
    )
    a.sheet(ogee(MID, 446, 96, 150), MAGENTA, 3)
    a.hollow(ogee(MID, 460, 78, 130), LAMP)
    with a.at(MID, 620, 0.62, within=level(0, 590)):
        townie(a, "mouse", MOUSE, TEAL, "asleep")
        with a.at(0, -150):
            fez(a)
    railing(a, 326, 442, 576, 28, GOLD, 6)
    a.sheet(bowl(MID, 600, 124, 24), MAGENTA)
    a.sheet(U(bowl(MID, 796, 560, 46), bar(MID, 788, 580, 16, 8)), PORCELAIN, 5, fold=MID)
    a.paint(level(786, 800), GOLD)
    door(a, MID, 668, 96, 120, GINGER, GOLD, ogee)
    for top, width in ((818, 190), (802, 156), (786, 122)):
        a.sheet(bar(MID, top, width, 18), CRIMSON, 3)
    tiled_floor(a)
    teacup(a, 110, 832, 1, MAGENTA)
    teacup(a, 108, 746, 0.92, TURQUOISE, True, -3)
    teacup(a, 100, 666, 0.84, ORANGE, slant=3)
    teacup(a, 646, 832, 1.05, VIOLET)
    dome(a, 646, 742, 84, 76, GOLD, LAMP)
    a.sheet(taper("M504 290 Q540 140 632 150", 10, 7), GOLD, 3)
    with a.moving((632, 150), "swing", degrees=10, seconds=2.4):
        a.sheet(bar(632, 150, 4, 50, 0), PAPER, 0)
        a.sheet(
            poly([(614, 192), (650, 192), (672, 216), (672, 288), (592, 288), (592, 216)], 4), RED, fold=632
        )
        a.paint(U(leaf(618, 272, 56, -62, 0.6)), LAMP)
        a.rule("M614 278 L638 234", RED, 3)
        pin(a, 632, 150, 9)
