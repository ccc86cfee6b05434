"""The landmarks of Ostrel in the snow and Morvessa in the rain."""
from art.landmarks.kit import (
    FAR, FOOT, MID, arch, around, bar, both, diamond, dots, droplet, frill, leaf, level, mound, puff, ring,
    row, slab, taper,
)
from art.landmarks.props import (
    FROG, GREY, LAMP, MOUSE, SOOT, SPRAY, WATER, WHITE, bird, bricks, bunting, door, eyes, fairy_lights, fish,
    flowers, head, pennant, pin, railing, shingles, stripes, top_hat, townie, umbrella, waves, windows,
)
from art.kit.paper import (
    BLUE, CRIMSON, DUSK, GOLD, GREEN, INK, KRAFT, NIGHT, ORANGE, PAPER, PINK, RED, TEAL, YELLOW, C, E, P, Rc,
    S, U, dark, lite, mv, poly, rnd, rot, star,
)

SNOW, ICE, FIR, CRAG, LOG = "#F8FBFF", "#A9E2F7", "#23806F", "#7F8FCB", "#B5703F"
SEA, FOAM, OILSKIN, PILE, NEWSPRINT = "#2F7F9E", "#5DB5C2", "#FFC92E", "#7A5644", "#F6F0E2"
IRON, ZINC, POLAR_FUR = "#3F4C8C", "#6D7FB8", "#FFF6E6"


def snow_cap(a, shape, depth=20):
    """Snow on the upper edge of a shape."""
    crest = shape.difference(mv(shape, 0, depth))
    left, _, right, _ = shape.bounds
    lumps = []
    for x in row(left + 14, right - 14, max(2, int((right - left) / 38))):
        column = shape.intersection(bar(x, -FAR, 1, 2 * FAR, 0))
        lumps.append(C(x, column.bounds[1] + depth * 0.8, depth * 0.55))
    a.sheet(rnd(U(crest.buffer(5), *lumps), 2, 6), SNOW)


def fir(a, x, bottom, height, colour=FIR):
    with a.at(x, bottom, height / 200):
        a.sheet(bar(0, -30, 18, 32), PILE, 2)
        for top, foot, width in ((-112, -24, 128), (-156, -74, 100), (-200, -122, 70)):
            a.sheet(slab(0, top, foot, 2, width), colour, fold=0)
            a.paint(
                frill(-width / 2, width / 2, foot - 12, 4, 9).symmetric_difference(level(foot - 13, 0)), SNOW
            )


def snowdrift(a):
    a.sheet(U(bar(MID, 832, 704, 60, 24), E(140, 842, 100, 26), E(610, 842, 110, 28)), SNOW, 6)
    a.rule("M90 842 q30 -10 60 -2 M330 848 h70 M590 840 q30 -8 60 2", "#C5D6F2", 4)


def scarf(a, colour):
    """A scarf round the origin, flying to the left."""
    a.sheet(U(bar(0, -10, 84, 22, 10), S("M-30 2 Q-66 -14 -98 6", 20, cap=2)), colour, 3)
    a.paint(U(*[bar(x, -30, 9, 60, 0) for x in range(-84, 40, 26)]), PAPER)


def penguin(a):
    a.sheet(both(E(16, -3, 15, 7), 0), ORANGE, 2)
    a.sheet(U(E(0, -54, 38, 52), both(leaf(30, -70, 48, 40, 0.4), 0)), IRON)
    a.paint(U(E(0, -38, 27, 33), both(C(11, -74, 15), 0)), SNOW)
    eyes(a, 0, -76, 11, 4.4)
    a.paint(slab(0, -68, -54, 18, 2, 2), ORANGE)


def ice_rink(a):
    """The bear has practised for years. The judge gives a full star; the penguin has fallen over."""
    fir(a, 112, 730, 260)
    fir(a, 656, 730, 270)
    a.hollow(bar(MID, 330, 440, 380), ("#39498F", "#7A8FD6"))
    a.paint(
        U(*[star(x, y, 9, 3, 4) for x, y in ((220, 470), (262, 560), (520, 440), (548, 560), (500, 610))]),
        SNOW,
    )
    a.sheet(both(bar(166, 330, 28, 380)), PAPER)
    a.paint(
        U(*[rot(bar(x, y, 90, 17, 0), -30, (x, y)) for x in (166, 602) for y in range(360, 720, 44)]), RED
    )
    fairy_lights(a, (180, 366), (MID, 366), 36, 5, (LAMP, PINK))
    fairy_lights(a, (MID, 366), (588, 366), 36, 5, (LAMP, PINK))
    a.sheet(U(around(S("M384 88 V46 M372 52 l12 12 l12 -12", 6), 6, MID, 88), bar(MID, 88, 7, 70)), ICE, 2)
    roof = both(P("M384 136 C350 220 200 230 100 322 H384Z"))
    a.sheet(roof, RED, 6, fold=MID)
    stripes(a, MID, 136, 322, 10, 570, 9, PAPER)
    a.sheet(U(bar(MID, 316, 580, 26, 8), frill(104, 664, 340, 14, 18)), TEAL, 5)
    a.paint(dots([(x, 338) for x in row(124, 644, 14)], 6), PAPER)
    snow_cap(a, roof, 24)
    a.sheet(E(MID, 764, 354, 104), SNOW, 5)
    a.sheet(E(MID, 764, 330, 88), "#4C8FD0", 0)
    a.rule(" ".join(f"M{x} 660 v120" for x in row(84, 684, 13)), "#3A6FB4", 3)
    a.sheet(E(MID, 786, 322, 78).intersection(E(MID, 764, 330, 88)), (ICE, SPRAY), 0)
    a.rule("M250 740 l40 -14 M262 752 l56 -20 M500 738 l36 -12", WHITE, 5, 0.7)
    a.rule("M384 780 C470 730 560 760 520 792 C480 816 430 800 384 780", WHITE, 4)
    a.rule("M384 780 C330 750 250 750 256 782 C266 812 340 806 384 780", WHITE, 4)
    snowdrift(a)
    with a.at(214, 756, 0.95, turn=-100):
        penguin(a)
    with a.at(644, 836):
        a.sheet(U(S("M-34 -76 L-66 -120 V-150", 6)), PILE, 2)
        a.sheet(bar(-66, -200, 62, 56, 6), PAPER, 3)
        a.paint(rnd(star(-66, -171, 23, 11), 1), GOLD)
        a.sheet(U(C(0, -44, 50), C(0, -114, 36)), SNOW, fold=0)
        eyes(a, -4, -122, 12, 4.6)
        a.paint(dots([(0, -56), (0, -34)], 5), SOOT)
        a.sheet(taper("M-4 -108 L-38 -102", 13, 3), ORANGE, 2)
        a.sheet(U(bar(0, -90, 66, 15, 7), bar(22, -86, 16, 44)), GREEN, 3)
        with a.at(4, -144, 0.8, turn=10):
            top_hat(a, ribbon=RED)
    with a.moving((MID, 776), "slide", by=[22, 0], seconds=3.6), a.at(398, 780, 1.12):
        a.sheet(U(taper("M0 -110 L0 -26", 52, 30), taper("M-10 -128 L-116 -162", 50, 30)), POLAR_FUR)
        for x, y, slant in ((0, 0, 0), (-146, -171, 108)):
            with a.at(x, y, turn=slant):
                a.sheet(
                    U(S("M-22 -2 H28 q10 0 10 -10", 5), bar(-10, -12, 5, 10), bar(16, -12, 5, 10)), GOLD, 2
                )
                a.sheet(U(bar(0, -42, 34, 32, 6), Rc(-17, -27, 48, 18, 8)), RED, 3)
        arms = U(taper("M-10 -200 Q-60 -214 -78 -262", 36, 26), taper("M30 -196 Q80 -190 116 -214", 36, 26))
        a.sheet(U(arms, E(8, -166, 54, 64, 10)), POLAR_FUR)
        a.sheet(puff(4, -128, 88, 26, 14), PINK)
        a.sheet(puff(4, -138, 66, 17, 14), "#FFA9CB", 3)
        with a.at(18, -216):
            scarf(a, TEAL)
        with a.at(22, -256, 1.08, turn=8):
            head(a, "bear", POLAR_FUR, "asleep")


def chalet(a, x, bottom, size, colour):
    with a.at(x, bottom, size):
        a.sheet(poly([(-66, 0), (-66, -92), (0, -142), (66, -92), (66, 0)]), LOG, fold=0)
        a.rule(" ".join(f"M-66 {y} H66" for y in range(-108, 0, 18)), dark(LOG, 0.25), 3)
        windows(a, [bar(-28, -72, 30, 40), bar(28, -72, 30, 40)], colour, LAMP)
        roof = a.sheet(P("M0 -166 L92 -94 L78 -78 L0 -136 L-78 -78 L-92 -94Z", 4), colour, 5, fold=0)
        snow_cap(a, roof, 12)


def cable_car(a):
    """Built for four persons or one moose, provided the antlers ride outside."""
    peaks = (
        ([(170, 850), (340, 690), (390, 730), (440, 696), (620, 850)], "#A9B6E4", 760),
        (
            [
                (440, 850),
                (500, 680),
                (530, 664),
                (548, 520),
                (574, 500),
                (586, 260),
                (706, 260),
                (712, 410),
                (728, 440),
                (738, 850),
            ],
            CRAG,
            350,
        ),
        (
            [(30, 850), (38, 620), (54, 596), (54, 480), (184, 480), (196, 640), (236, 670), (320, 850)],
            CRAG,
            550,
        ),
    )
    for corners, colour, snowline in peaks:
        rock = poly(corners, 8)
        a.sheet(rock, colour, 5, fold=rock.centroid.x + 16)
        bricks(a, rock, lite(colour, 0.22), 8, 40)
        teeth = [
            slab(x, snowline - 31, snowline + i % 2 * 22, 44, 4, 0) for i, x in enumerate(range(20, 760, 40))
        ]
        a.paint(U(level(0, snowline - 30), *teeth), SNOW)
    a.sheet(S("M150 372 L600 160", 7), IRON, 2)
    pennant(a, 646, 104, 62, YELLOW, 56)
    chalet(a, 646, 266, 1.0, RED)
    chalet(a, 118, 486, 1.0, TEAL)
    for x, y in ((646, 262), (118, 482)):
        a.sheet(U(bar(x, y, 164, 18, 9), frill(x - 70, x + 70, y + 16, 5, 12)), SNOW)
    for x, y in ((176, 374), (582, 182)):
        a.sheet(ring(x, y, 22, 7).union(around(bar(x, y - 20, 5, 40, 0), 3, x, y)), GOLD, 3)
    for x, bottom, height in (
        (596, 640, 130),
        (668, 850, 230),
        (540, 850, 170),
        (96, 850, 200),
        (196, 850, 140),
    ):
        fir(a, x, bottom, height)
    a.sheet(U(bar(596, 634, 84, 14, 7), frill(562, 630, 646, 3, 9)), SNOW, 3)
    snowdrift(a)
    with a.at(372, 842, 0.72, turn=-8):
        a.sheet(S("M-60 4 H56 q16 0 20 -16", 8), RED, 2)
        penguin(a)
    with a.moving((376, 266), "slide", by=[26, -12], seconds=7):
        a.sheet(U(S("M376 266 V380", 13), S("M346 280 L406 252", 14)), IRON, 3)
        a.sheet(dots([(350, 268), (402, 243)], 14), GOLD, 3)
        a.sheet(S("M330 570 l-8 46 M422 570 l8 46", 20), "#9A6240", 3)
        a.sheet(S("M276 636 L362 622 q12 -2 14 -14 M388 622 L474 634 q12 2 18 -10", 9), YELLOW, 3)
        a.sheet(P("M280 392 H472 Q496 490 466 578 H286 Q256 490 280 392Z", 14), RED, 6, fold=376)
        a.paint(level(528, 546), PAPER)
        a.paint(U(*[diamond(x, 537, 8, 6) for x in row(296, 456, 7)]), TEAL)
        a.hollow(bar(376, 408, 172, 104, 14), LAMP)
        roof = a.sheet(slab(376, 366, 398, 150, 224, 7), CRIMSON, 5)
        snow_cap(a, roof, 10)
        antler = U(
            S("M346 440 Q280 446 236 404", 17), S("M292 436 L280 388 M262 424 L244 372 M244 412 L212 394", 17)
        )
        a.sheet(rnd(both(antler, 376), 1, 8), "#F3D9A8")
        a.sheet(U(E(376, 460, 42, 42), both(leaf(342, 456, 36, 170, 0.6), 376)), "#9A6240")
        a.paint(both(C(361, 452, 11), 376), WHITE)
        eyes(a, 376, 453, 14, 5.5)
        a.sheet(E(376, 498, 48, 32), "#C48A5A")
        a.paint(both(E(358, 490, 5, 7), 376), INK, 0.7)
        a.rule("M358 510 q18 11 36 0", INK, 3.5)


def sun(a, radius, mood):
    with a.at(size=radius / 100):
        a.sheet(rnd(star(0, 0, 150, 106, 14), 5), ORANGE, 5)
        a.sheet(C(0, 0, 100), YELLOW, 5)
        a.paint(both(E(60, 22, 18, 12), 0), "#F5834F", 0.6)
        if mood == "asleep":
            eyes(a, 0, -14, 34, 13, mood)
            return
        a.paint(both(E(32, -14, 22, 25), 0), WHITE)
        eyes(a, -8, -10, 31, 11)
        a.rule("M-52 -48 q16 -16 34 -10 M52 -48 q-16 -16 -34 -10", "#B9601F", 6)
        a.paint(E(0, 44, 15, 19), "#8A3A2F")


def sun_crane(a):
    """So that is where it goes. The raccoon has a crate ready, and yesterday's sun is still in it."""
    a.sheet(S("M60 166 L204 50 L640 150 M204 50 L430 150", 4), IRON, 0)
    lattice = "M156 830 V180 L204 52 L252 180 V830 M156 820" + " l96 -53 l-96 -53" * 6
    a.sheet(S(lattice, 15), RED, 5)
    a.sheet(S("M56 160 H650 L706 212 H56 V160 M60 212" + " l32 -52 l32 52" * 9, 12), RED, 5)
    snow_cap(a, Rc(50, 150, 604, 30), 8)
    a.sheet(C(204, 52, 14), GOLD, 3)
    a.sheet(
        U(
            *[
                slab(x, 216, 216 + length, 16, 2, 1)
                for x, length in ((300, 40), (326, 24), (650, 34), (674, 22))
            ]
        ),
        ICE,
        2,
    )
    a.sheet(bar(88, 212, 96, 96, 8), ZINC, 5, fold=88)
    a.rule("M44 244 h90 M44 276 h90", "#4F5E9A", 4)
    a.sheet(P("M116 340 H282 L312 420 V500 H116Z", 12), TEAL, 6, fold=214)
    a.paint(level(466, 486), YELLOW)
    a.paint(
        U(*[poly([(x, 486), (x + 14, 466), (x + 28, 466), (x + 14, 486)]) for x in range(104, 312, 30)]),
        NIGHT,
    )
    glass = a.hollow(P("M136 360 H270 L294 424 V452 H136Z", 8), LAMP)
    with a.at(212, 414, within=glass):
        a.sheet(E(0, 52, 46, 30), PAPER)
        a.paint(level(36, 44), NIGHT)
        head(a, "raccoon", GREY)
    a.sheet(taper("M124 470 Q60 480 62 404", 26, 40), GREY)
    a.paint(U(level(370, 404), level(422, 440), rot(bar(84, 440, 17, 70, 0), 30, (84, 470))), SOOT)
    snow_cap(a, a.sheet(Rc(104, 326, 196, 20, 8), dark(TEAL, 0.2)), 10)
    a.sheet(slab(204, 760, 840, 150, 210, 8), ZINC, 5, fold=204)
    a.paint(dots([(x, 790) for x in row(150, 258, 4)], 7), GOLD)
    with a.at(486, 702, turn=-10):
        sun(a, 54, "asleep")
    with a.at(672, 840, turn=-17):
        a.sheet(bar(0, -190, 22, 190), LOG, 3)
    a.sheet(bar(502, 712, 250, 130), "#D9A060", 5, fold=502)
    a.rule("M380 756 H624 M380 798 H624", LOG, 3)
    a.sheet(bar(502, 712, 250, 130).difference(bar(502, 732, 206, 92)), LOG, 3)
    a.sheet(rot(bar(502, 746, 100, 62), -5, (502, 776)), PAPER, 2)
    a.paint(U(*[U(slab(x, 756, 776, 1, 30, 0), bar(x, 774, 11, 22, 0)) for x in (482, 522)]), RED)
    fir(a, 88, 850, 190)
    fir(a, 692, 850, 130)
    snowdrift(a)
    a.sheet(bar(524, 204, 84, 30, 8), NIGHT)
    with a.moving((524, 222), "swing", degrees=5, seconds=3.4):
        a.sheet(bar(524, 222, 6, 70, 0), IRON, 0)
        with a.at(524, 456, turn=6):
            sun(a, 104, "awake")
        a.sheet(ring(524, 334, 20, 7), KRAFT, 2)
        a.sheet(U(C(524, 274, 17), S("M524 280 V298 a15 15 0 1 1 -15 17", 9)), ZINC, 3)
        pin(a, 524, 222, 10)


def stilts(a, places, top):
    """Braced piles down into the harbour."""
    braces = " ".join(
        f"M{u} {top + 24} L{v} 800 M{v} {top + 24} L{u} 800" for u, v in zip(places, places[1:])
    )
    a.sheet(S(braces, 10), dark(PILE, 0.2), 3)
    a.sheet(U(*[bar(x, top, 24, FOOT - top) for x in places]), PILE)
    a.paint(level(774, FAR), "#4E8F6E")
    a.paint(U(level(top + 30, top + 36), level(top + 40, top + 46)), KRAFT)


def harbour(a):
    waves(a, 28, 740, 800, SEA, 10)
    waves(a, 44, 724, 828, FOAM, 9)


def life_ring(a, x, y, radius):
    a.sheet(ring(x, y, radius, radius * 0.46), PAPER, 3)
    a.paint(around(rot(slab(x, y - radius - 2, y, radius * 0.8, 1, 0), 45, (x, y)), 4, x, y), RED)


def umbrella_house(a):
    """The only dry spot in Morvessa, so the frog has to water his flowers."""
    stilts(a, (230, MID, 538), 680)
    a.sheet(S("M384 690 V748 a34 34 0 0 1 -68 0", 20), GOLD)
    a.sheet(bar(MID, 300, 330, 370), "#4FB3B0", fold=MID)
    a.rule(" ".join(f"M220 {y} H548" for y in range(330, 670, 28)), "#34908F", 3)
    a.paint(both(bar(226, 300, 18, 370, 0)), PAPER)
    a.paint(level(300, 378), INK, 0.16)
    with a.at(612, 150, 1.0, turn=10):
        umbrella(a, TEAL)
    a.sheet(U(bar(600, 140, 40, 100), bar(600, 132, 54, 16)), "#D9704A", fold=600)
    a.sheet(U(slab(MID, 44, 110, 8, 18), C(MID, 44, 11)), GOLD, 3)
    edges = row(44, 724, 6)
    canopy = mound(MID, 96, 680, 350).difference(U(*[E(x + 68, 352, 68, 36) for x in edges[:-1]]))
    a.sheet(canopy, RED, 8, fold=MID)
    a.paint(E(MID, 350, 204, 254), OILSKIN)
    a.paint(E(MID, 350, 68, 254), RED)
    a.rule("M110 240 Q150 176 220 146", WHITE, 9, 0.45)
    a.sheet(dots([(x, 348) for x in edges], 9), GOLD, 3)
    windows(a, [C(MID, 206, 32)], PAPER, LAMP)
    windows(a, [bar(468, 400, 70, 80), C(300, 590, 30)], PAPER, LAMP)
    a.sheet(arch(304, 380, 116, 130), PAPER, 3)
    a.hollow(arch(304, 388, 100, 120), LAMP)
    with a.at(300, 560, 0.86, within=level(0, 508)):
        townie(a, "frog", FROG, PINK)
    a.sheet(bar(304, 504, 132, 14), PAPER, 3)
    a.sheet(S("M152 506 l-10 40 M162 512 l-2 40 M172 512 l6 36", 4), "#A5E1F8", 0)
    with a.at(226, 478, turn=-24):
        a.sheet(
            U(
                slab(0, -24, 24, 40, 50),
                taper("M-18 12 L-58 -4", 13, 8),
                E(-62, -5, 6, 14, 20),
                ring(24, -2, 19, 6),
            ),
            ORANGE,
            3,
        )
    a.sheet(U(S("M278 496 L254 472", 13), C(252, 470, 10)), FROG, 2)
    a.sheet(S("M160 640 V590 M160 630 Q132 620 130 600 M160 630 Q186 624 190 604", 5), GREEN, 0)
    flowers(a, [(160, 580), (128, 598), (192, 602)], PINK, 10)
    a.sheet(U(slab(160, 632, 668, 56, 42), bar(160, 628, 64, 12)), "#D9704A", 3)
    door(a, 452, 530, 84, 136, OILSKIN)
    a.paint(C(452, 574, 16), NIGHT)
    railing(a, 520, 664, 616, 50, PAPER, 5)
    a.sheet(bar(MID, 664, 570, 26, 7), LOG, 6)
    life_ring(a, 604, 650, 36)
    a.sheet(
        S("M604 690 V830 M644 690 V830 " + " ".join(f"M604 {y} h40" for y in (716, 744, 772)), 8), KRAFT, 3
    )
    harbour(a)
    drips = ((46, 420), (46, 500), (46, 600), (722, 440), (722, 530), (722, 630))
    a.sheet(U(bar(46, 352, 2.5, 240, 0), bar(722, 352, 2.5, 270, 0)), SPRAY, 0)
    a.sheet(U(*[droplet(x, y, 12) for x, y in drips]), WATER[2], 3)
    with a.moving((126, 812), "swing", degrees=7, seconds=2), a.at(126, 818, 0.85):
        bird(a, YELLOW)


def paper_ship(a):
    """Folded from yesterday's news. It must not get wet, and so it wades, in boots."""
    for x, slant in ((300, 5), (468, -5)):
        with a.at(x, 620, turn=slant):
            a.sheet(bar(0, 0, 26, 130), LOG)
            a.sheet(P("M-34 96 H32 V156 Q84 160 86 196 V214 H-34Z", 8), OILSKIN, 5)
            a.paint(U(level(96, 114), level(198, 220)), ORANGE)
            a.rule("M-18 128 v40", WHITE, 7, 0.6)
    a.sheet(bar(MID, 60, 10, 160), LOG, 3)
    pennant(a, MID, 110, 72, RED, 80)
    bunting(a, (MID, 120), (52, 410), 40, (RED, OILSKIN, TEAL), 8)
    bunting(a, (MID, 120), (716, 410), 40, (TEAL, RED, OILSKIN), 8)
    a.sheet(poly([(44, 410), (MID, 470), (724, 410), (MID, 560)]), "#CFC8D8", 3)
    with a.at(534, 480, turn=10):
        a.sheet(bar(0, -150, 66, 170), RED, fold=0)
        a.paint(level(-150, -126), NIGHT)
        a.paint(level(-104, -82), PAPER)
    a.sheet(poly([(MID, 170), (560, 520), (208, 520)], 4), NEWSPRINT, 5, fold=MID)
    a.rule("M362 262 h44 M350 286 h68", DUSK, 12)
    a.rule(
        " ".join(f"M{MID - (y - 190) * 0.44} {y} H{MID + (y - 190) * 0.44}" for y in range(314, 510, 18)),
        GREY,
        4,
    )
    a.sheet(C(MID, 390, 64), GOLD)
    porthole = a.hollow(C(MID, 390, 53), LAMP)
    with a.at(MID, 478, 0.66, within=porthole):
        townie(a, "mouse", MOUSE, DUSK)
        a.sheet(U(E(0, -162, 42, 15), bar(0, -160, 62, 18)), WHITE, 3)
        a.paint(level(-152, -140), NIGHT)
        a.paint(C(0, -160, 6), GOLD)
    a.sheet(poly([(36, 404), (MID, 506), (732, 404), (590, 660), (178, 660)], 4), NEWSPRINT, 7)
    a.paint(level(628, 660), RED)
    a.sheet(poly([(36, 404), (MID, 506), (178, 660)], 3), "#FFFBF0")
    a.rule("M104 456 L250 499", DUSK, 15)
    a.rule("M180 506 l110 32 M180 524 l92 27 M180 542 l74 22 M180 560 l58 17 M180 578 l40 12", GREY, 4)
    a.paint(U(C(142, 522, 13), around(bar(142, 498, 5, 8, 2), 8, 142, 522)), GREY)
    a.rule("M122 500 l42 44 M164 500 l-40 42", RED, 5)
    a.sheet(poly([(732, 404), (MID, 506), (590, 660)], 3), "#E4DDE0")
    a.rule("M520 499 L664 456", DUSK, 15)
    a.paint(puff(560, 532, 44, 22, 7), "#7F8FCB")
    a.rule("M540 564 l-5 14 M562 564 l-5 14 M584 564 l-5 14", BLUE, 5)
    a.rule("M614 504 l46 -13 M614 522 l34 -10 M614 540 l24 -7", GREY, 4)
    with a.at(96, 406, 0.72, flip=True):
        bird(a, WHITE, "#A9B6D8", legs=True)
    a.sheet(
        U(
            S("M676 490 V650 M656 666 h40", 6),
            ring(676, 650, 10, 5),
            S("M676 660 V720 M646 698 q30 46 60 0", 10),
        ),
        GOLD,
        3,
    )
    with a.at(150, 800, 1.1, turn=-40):
        fish(a, ORANGE)
    waves(a, 28, 740, 822, SEA, 10)
    with a.moving((MID, 610), "turn", degreesPerSecond=30), a.at(MID, 610):
        a.sheet(around(U(bar(0, -76, 9, 76, 0), bar(0, -84, 30, 26)), 8), RED, 3)
        a.sheet(ring(0, 0, 58, 13), TEAL, 3)
        pin(a, 0, 0, 20)


def lighthouse(a):
    """It has dressed for the weather, in a sou'wester and a long scarf."""
    stilts(a, (200, 322, 446, 568), 724)
    a.sheet(bar(548, 620, 150, 100), "#4FB3B0", fold=548)
    a.rule("M476 650 h146 M476 674 h146 M476 698 h146", "#34908F", 3)
    roof = a.sheet(slab(540, 566, 630, 130, 200), DUSK, 5)
    shingles(a, roof, "#6272B0", 26)
    windows(a, [C(568, 672, 21)], PAPER, LAMP)
    a.sheet(slab(MID, 320, 720, 156, 250), PAPER, fold=MID)
    a.paint(U(*[rot(bar(MID, y, 400, 56, 0), -18, (MID, y)) for y in (330, 450, 570, 690)]), RED)
    windows(a, [arch(MID, 420, 34, 56), arch(MID, 520, 34, 56)], DUSK, LAMP)
    door(a, MID, 628, 72, 92, TEAL, DUSK)
    a.sheet(bar(MID, 176, 150, 140), "#FFEFA8")
    a.paint(C(MID, 236, 52), "#FFFBE6")
    eyes(a, MID, 226, 24, 8)
    a.paint(both(E(342, 248, 11, 7)), PINK, 0.45)
    a.rule("M370 250 q14 14 28 0", INK, 4)
    a.paint(both(bar(312, 170, 12, 150, 0)), DUSK)
    railing(a, 268, 500, 280, 36, DUSK, 9)
    a.sheet(slab(MID, 312, 336, 250, 210), DUSK, 5)
    a.sheet(U(bar(MID, 336, 184, 42, 18), S("M320 362 C270 420 230 370 176 440", 44, cap=2)), TEAL, 5)
    a.paint(U(*[rot(bar(x, 300, 16, 200, 0), -14, (x, 380)) for x in range(196, 480, 42)]), PAPER)
    a.sheet(S("M164 432 l-14 18 M174 440 l-14 18 M184 448 l-14 18", 7), TEAL, 2)
    a.sheet(mound(MID, 62, 170, 160), OILSKIN, fold=MID)
    a.rule("M384 64 Q340 90 338 150 M384 64 Q428 90 430 150", "#D99A1F", 3)
    a.sheet(
        P("M296 136 Q384 118 472 136 L512 176 Q384 150 300 190 L226 226 Q246 170 296 136Z", 6),
        OILSKIN,
        6,
        fold=MID,
    )
    a.rule("M256 196 Q320 140 484 160", "#D99A1F", 3)
    railing(a, 130, 262, 672, 46, PAPER, 5)
    a.sheet(bar(MID, 714, 540, 26, 7), LOG, 6)
    life_ring(a, 290, 756, 32)
    with a.at(164, 650, 0.86, flip=True):
        with a.at(-6, -30, 0.9, turn=8):
            umbrella(a, PINK)
        bird(a, WHITE, "#A9B6D8", legs=True)
    with a.at(664, 786, 1.0, flip=True, turn=36):
        fish(a, ORANGE)
    harbour(a)
    with a.moving((462, 236), "swing", degrees=11, seconds=5):
        beam = poly([(462, 220), (760, 140), (760, 332), (462, 252)]).intersection(C(462, 236, 270))
        a.sheet(rnd(beam, 6), "#FFE68A", 3)
        a.paint(poly([(462, 230), (760, 196), (760, 276), (462, 242)]), "#FFFBE6")
        a.paint(U(ring(462, 236, 300, 70), ring(462, 236, 300, 120)), GOLD, 0.16)
        pin(a, 462, 236, 17)
