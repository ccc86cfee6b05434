"""The landmarks that bring their own light: the Catacombs and Zandrel by Night."""
from art.landmarks.kit import (
    FAR, MID, WIDTH, arch, around, bar, both, cord, diamond, dots, droplet, frill, level, mound, ogee, polar,
    puff, ring, row, slab, taper,
)
from art.landmarks.props import (
    AQUA, BEAR, BLUSH, FROG, GINGER, GREY, LAMP, MOUSE, PIG, WHITE, arm, awning, bricks, crown, door, eyes,
    flowers, head, lantern, notes, pin, railing, shingles, street_lamp, stripes, top_hat, waves, windows,
)
from art.kit.paper import (
    BLUE, CREAM, CRIMSON, GOLD, GREEN, INK, KRAFT, ORANGE, PAPER, PINK, RED, STEEL, TEAL, VIOLET, YELLOW, C,
    E, P, S, U, dark, lite, poly, rnd, rot, star, subpaths,
)

ROCK, BONE, GLOW_GREEN, GLOW_PINK, AMETHYST = "#6B5AA0", "#FBF1E0", "#5FE8CE", "#FF86BE", "#A77BF0"
BAT, MOON, MOONLIT = "#55428C", "#FFF0B8", "#C9C4F2"
BERRY, GLOOM, STALK = "#E2507A", "#3B2A62", "#EFE6FA"


def mushroom(a, x, bottom, size, colour, slant=0):
    with a.at(x, bottom, size, turn=slant):
        a.halo(0, -62, 62, colour, 0.12)
        a.sheet(slab(0, -56, 0, 16, 26, 5), STALK, 3)
        a.sheet(rnd(mound(0, -94, 92, -48), 6), colour)
        a.paint(U(C(-20, -68, 8), C(8, -80, 6), C(24, -62, 7)), WHITE, 0.8)


def crystal(a, x, bottom, width, height, slant, colour):
    with a.at(x, bottom, turn=slant):
        half, shoulder = width / 2, width * 0.7 - height
        a.sheet(
            poly([(-half * 0.7, 0), (-half, shoulder), (0, -height), (half, shoulder), (half * 0.7, 0)], 2),
            colour,
            fold=half * 0.36,
        )
        a.paint(
            poly([(-half, 0), (-half, -height), (0, -height), (-half * 0.36, shoulder), (-half * 0.26, 0)]),
            WHITE,
            0.32,
        )
        a.paint(level(-height, shoulder), WHITE, 0.2)


def skull(a):
    """A cheerful skull, 90 wide."""
    a.sheet(rnd(U(E(0, -6, 46, 42), bar(0, 10, 56, 42, 14)), 1, 5), BONE)
    a.paint(both(E(18, -4, 13, 15), 0), GLOOM)
    a.paint(dots([(-15, -6), (21, -6)], 4.5), WHITE)
    a.paint(slab(0, 12, 24, 2, 14, 2), GLOOM)
    a.paint(both(E(34, 14, 7, 5), 0), PINK, 0.45)
    a.rule("M-22 31 q22 13 44 0 M-11 31 v11 M0 33 v11 M11 31 v11", "#8C7BB0", 2.6)


def bony_hand(a, path):
    """A skeleton's arm along a path."""
    joints = subpaths(path)[0]
    x, y = joints[-1]
    fingers = [cord([(x, y), polar(x, y, 27, turn)], 8) for turn in (-160, -116, -84, -52)]
    a.sheet(U(S(path, 13), dots(joints, 11), C(x, y, 14), *fingers), BONE, 3)


def bat(a, wings=AMETHYST):
    wing = P("M14 -10 Q44 -46 92 -26 Q74 -14 76 8 Q58 -2 50 18 Q34 6 14 22Z", 2)
    a.sheet(both(wing, 0), wings, 3)
    a.rule("M20 -6 L74 4 M20 -4 L49 14 M-20 -6 L-74 4 M-20 -4 L-49 14", INK, 2.5, 0.4)
    a.sheet(U(E(0, 2, 26, 29), both(poly([(6, -22), (24, -46), (26, -8)], 2), 0)), "#7C62C4", 3)
    a.paint(both(C(10, -5, 8.5), 0), WHITE)
    eyes(a, 0, -5, 9, 4.6)
    a.paint(both(slab(6, 11, 20, 7, 1, 0), 0), WHITE)
    a.rule("M-11 9 q11 6 22 0", INK, 2.5)


def ghost(a, colour="#F1ECFF", mood="glad"):
    a.sheet(U(arch(0, -130, 92, 118), frill(-46, 46, -13, 4, 14)), colour, fold=0)
    eyes(a, 0, -86, 16, 6.5, mood)
    a.paint(E(0, -64, 7, 9), GLOOM)
    a.paint(both(E(30, -72, 8, 5), 0), PINK, 0.45)


def cave_floor(a):
    a.sheet(U(bar(MID, 826, 700, 70, 26), both(U(E(120, 834, 70, 26), E(250, 836, 60, 20)))), ROCK, 6)
    a.paint(U(*[E(x, 846, 16, 5) for x in row(110, 660, 6)]), lite(ROCK, 0.2))


def ferry(a):
    """The ferryman cannot swim, and dresses for it. One passenger has gone a little green."""
    a.sheet(taper("M330 720 Q364 480 330 260", 54, 38), STALK, fold=340)
    a.sheet(U(slab(340, 340, 376, 44, 86), frill(297, 383, 374, 4)), "#D9CBF2", 3)
    with a.at(326, 270, turn=-6):
        a.sheet(E(0, 0, 216, 42), "#BDF9EC")
        a.rule(" ".join(f"M0 -14 L{x} {44 - abs(x) / 8}" for x in row(-210, 210, 13)), "#5CC4BC", 3)
        a.sheet(
            P("M-232 6 C-220 -130 -100 -196 0 -196 C100 -196 220 -130 232 6 Q0 -26 -232 6Z", 9),
            "#35CDBB",
            7,
            fold=0,
        )
        spots = (
            (-140, -62, 30),
            (-60, -138, 26),
            (-20, -62, 20),
            (70, -112, 36),
            (160, -50, 22),
            (84, -38, 11),
        )
        a.paint(U(*[E(x, y, radius, radius * 0.82) for x, y, radius in spots]), "#E4FFF4")
    for x, y, length, colour in ((170, 310, 60, GLOW_PINK), (246, 314, 110, LAMP), (420, 298, 56, GLOW_PINK)):
        a.halo(x, y + length, 34, colour)
        a.sheet(bar(x, y, 3, length, 0), "#BDF9EC", 0)
        a.sheet(droplet(x, y + length, 12), colour, 2)
    with a.at(236, 716, 1.12, turn=-10):
        ghost(a, "#C4F2B8", "asleep")
    with a.at(350, 722, 1.14):
        ghost(a)
        with a.at(-4, -124, 0.8, turn=-8):
            top_hat(a, BERRY, LAMP)
    a.sheet(
        P("M540 366 C470 380 466 460 484 510 L456 720 H624 L596 510 C616 460 612 400 590 384 L606 350Z", 6),
        "#8455CE",
        5,
        fold=540,
    )
    a.hollow(E(540, 460, 52, 56), "#2F2254")
    with a.at(538, 460, 0.92):
        skull(a)
    a.sheet(U(bar(540, 600, 190, 54, 27), S("M466 622 L460 576", 32), C(458, 564, 27)), YELLOW, 5)
    eyes(a, 451, 560, 0, 5)
    a.rule("M520 616 q30 -4 50 4", WHITE, 6, 0.6)
    a.sheet(E(428, 570, 16, 8), ORANGE, 2)
    hull = U(
        P("M116 640 Q200 700 384 700 Q570 700 660 650 Q640 820 520 826 H250 Q130 810 116 640Z"),
        taper("M170 760 C80 690 130 560 76 500 C40 466 96 420 128 452", 60, 18),
        taper("M610 760 C680 720 690 660 700 610", 56, 16),
    )
    a.sheet(rnd(hull, 2, 14), "#C8477E", 6, fold=MID)
    a.rule("M150 730 Q384 810 640 734 M190 786 Q384 836 590 786", dark("#C8477E", 0.25), 4)
    a.sheet(U(S("M130 652 Q200 702 384 702 Q570 702 668 654", 20), C(128, 452, 15), C(700, 606, 13)), GOLD)
    a.sheet(U(*[diamond(x, 744 - ((x - MID) / 50) ** 2, 12, 16) for x in row(224, 544, 6)]), GLOW_GREEN, 2)
    a.sheet(U(S("M664 400 L590 780", 11), rot(bar(586, 740, 40, 100, 18), 11, (586, 790))), KRAFT, 3)
    a.sheet(S("M584 530 Q610 562 628 548", 30), "#8455CE", 3)
    a.sheet(dots([(638, 532), (636, 543), (634, 554)], 10), BONE, 2)
    waves(a, 28, 740, 796, "#3A6FC0", 10)
    waves(a, 44, 724, 826, "#45B4D6", 9)
    with a.moving((134, 456), "swing", degrees=9, seconds=2.6):
        lantern(a, 140, 462, 1.15)
        pin(a, 134, 456, 9)


def royal_box(a):
    """His Late Majesty has not missed a performance in four hundred years."""
    for x, bottom, width, height, slant, colour in (
        (300, 330, 84, 240, -17, "#6FD0F2"),
        (250, 380, 90, 270, -36, AMETHYST),
        (210, 560, 88, 270, -34, GLOW_PINK),
        (200, 720, 96, 290, -28, "#6FD0F2"),
    ):
        crystal(a, x, bottom, width, height, slant, colour)
        crystal(a, WIDTH - x, bottom, width, height * 0.94, -slant, colour)
    crystal(a, MID, 300, 110, 272, 0, AMETHYST)
    a.sheet(arch(MID, 208, 440, 470), "#C9B2FA", 6, fold=MID)
    a.paint(
        U(
            *[
                poly([(MID, 430), polar(MID, 430, 330, t), polar(MID, 430, 330, t + 15)])
                for t in range(135, 400, 30)
            ]
        ),
        WHITE,
        0.35,
    )
    opening = a.hollow(arch(MID, 242, 372, 430), ("#3B1E52", "#74305F"))
    a.halo(MID, 480, 150, GLOW_PINK, 0.1)
    drapes = both(P("M384 230 Q350 400 236 490 Q262 570 250 680 H180 V230Z")).intersection(opening)
    a.sheet(drapes, "#D2344F", 5)
    for path in ("M330 250 Q310 390 222 480", "M270 270 Q262 390 212 470", "M224 510 Q236 580 226 660"):
        a.paint(both(taper(path, 14, 4)), dark(CRIMSON, 0.2))
    a.sheet(both(U(S("M200 498 L238 488", 12), droplet(240, 524, 10))), GOLD, 3)
    a.sheet(frill(234, 534, 296, 4, 34).union(level(200, 297)).intersection(opening), CRIMSON)
    a.rule("M234 290" + " a37.5 34 0 0 0 75 0" * 4, GOLD, 5)
    a.sheet(S("M432 550 L478 614 M336 550 L304 620", 30), "#3F52B4")
    a.sheet(slab(MID, 520, 660, 130, 170, 20), "#4C62D0", fold=MID)
    a.paint(bar(MID, 520, 76, 140), "#2F2254")
    a.sheet(U(bar(MID, 500, 13, 140), *[S(f"M352 {y} q32 14 64 0", 10) for y in (566, 586, 606)]), BONE, 2)
    a.sheet(both(puff(338, 532, 44, 22, 8)), PAPER, 3)
    a.paint(both(U(droplet(320, 536, 3.5), droplet(350, 536, 3.5))), INK)
    with a.at(MID, 448, 1.42, turn=-4):
        skull(a)
        a.sheet(U(ring(19, -4, 19, 3.5), S("M37 2 Q52 30 40 52", 2)), GOLD, 0)
        with a.at(-6, -40, 0.86, turn=-10):
            crown(a)
    with a.at(286, 640, turn=-14):
        a.sheet(S("M0 0 V-60 M0 -20 L-24 -50 M0 -20 L24 -48", 5), GREEN, 0)
        flowers(a, [(0, -66), (-26, -52), (26, -50)], GLOW_PINK, 9)
    crystal(a, MID, 850, 150, 200, 0, AMETHYST)
    a.sheet(
        P("M152 640 H616 C630 760 520 790 440 800 H328 C248 790 138 760 152 640Z"), "#8FDDF5", 6, fold=MID
    )
    a.paint(
        U(*[poly([(x - 46, 650), (x + 46, 650), (x + (MID - x) * 0.2, 800)]) for x in row(200, 568, 5)]),
        WHITE,
        0.35,
    )
    a.sheet(frill(164, 604, 650, 4, 52), "#D2344F")
    a.rule("M164 642" + " a55 52 0 0 0 110 0" * 4, GOLD, 6)
    a.sheet(bar(MID, 626, 496, 28, 13), GOLD, 6)
    a.sheet(rnd(star(MID, 726, 46, 33, 8), 3), GOLD)
    a.sheet(diamond(MID, 726, 19, 25), RED, 2, fold=MID)
    a.sheet(dots([(x, 632) for x in (288, 300, 312, 324)], 7).union(bar(306, 620, 44, 12)), BONE, 2)
    with a.at(MID, 212, 0.95):
        bat(a, wings=BAT)
    for x, width, height, slant, colour in ((250, 70, 130, -24, GLOW_PINK), (520, 70, 124, 22, GLOW_PINK)):
        crystal(a, x, 856, width, height, slant, colour)
    cave_floor(a)
    for x, size, colour, slant in (
        (104, 1.2, GLOW_GREEN, -8),
        (166, 0.7, LAMP, 10),
        (660, 1.1, GLOW_GREEN, 8),
    ):
        mushroom(a, x, 846, size, colour, slant)
    with a.moving((478, 614), "swing", degrees=14, seconds=1.5):
        bony_hand(a, "M478 614 L496 528")
        pin(a, 478, 614, 11)


def organ(a):
    """Its pipes sing for themselves, all but one. The organist is a mole, and plays by ear."""
    a.sheet(slab(MID, 570, 840, 600, 648), "#54468C", 6, fold=MID)
    colours = ("#FFD36B", GLOW_PINK, "#7FE3D2", "#B99AF7", "#7CC8F7")
    for step in range(4, -1, -1):
        top, width = 60 + step * 74, 84 - step * 7
        for side in (-1, 1) if step else (0,):
            x, mouth = MID + side * step * (79 - step * 3.4), 400 + step * 22
            a.sheet(
                U(bar(x, top, width, 600 - top, 8), bar(x, top, width + 10, 20, 7)), colours[step], 5, fold=x
            )
            a.paint(bar(x - width * 0.26, top + 34, 7, mouth - top - 84, 3), WHITE, 0.5)
            a.paint(U(level(top + 20, top + 25), level(mouth + 62, mouth + 70)), INK, 0.16)
            sulks = (side, step) == (1, 2)
            eyes(a, x, mouth - 20, width * 0.2, 6.5, "cross" if sulks else "asleep")
            if sulks:
                a.rule(f"M{x - 12} {mouth + 12} q12 -12 24 0", INK, 4)
            else:
                a.paint(E(x, mouth + 16, width * 0.19, 21 - step * 1.5), GLOOM)
                a.paint(E(x, mouth + 28 - step, width * 0.12, 7), BLUSH)
    with a.at(140, 236, 0.85, turn=-14):
        bat(a)
    drips = [slab(x, 580, 632 + i % 2 * 26, 40, 4, 2) for i, x in enumerate(row(96, 672, 15))]
    a.sheet(bar(MID, 580, 560, 260), "#7B4A9E", fold=MID)
    a.hollow(both(ogee(166, 676, 70, 140)), "#FFC86B")
    a.rule("M166 680 v140 M602 680 v140 M130 750 H640", "#7B4A9E", 5)
    a.sheet(U(bar(MID, 556, 640, 40, 14), *drips), "#9E8CD6", 6, fold=MID)
    a.sheet(bar(MID, 628, 346, 140, 12), CRIMSON, 5, fold=MID)
    a.paint(dots([(x, 646) for x in row(244, 524, 9)], 7), GOLD)
    for top, width in ((664, 290), (708, 330)):
        a.sheet(bar(MID, top, width, 38), BONE)
        keys = row(MID - width / 2, MID + width / 2, 15)[1:-1]
        a.rule(" ".join(f"M{x} {top} v40" for x in keys), "#B9A9D0", 2)
        a.paint(U(*[bar(x, top, 12, 22, 0) for i, x in enumerate(keys) if i % 7 not in (2, 6)]), GLOOM)
    for x in (70, 698):
        a.halo(x, 486, 40, LAMP)
        a.sheet(U(bar(x, 506, 22, 54), E(x, 556, 22, 7)), BONE, 3)
        a.sheet(droplet(x, 492, 10), GOLD, 0)
    cave_floor(a)
    mushroom(a, MID, 856, 0.9, GLOW_PINK)
    arm(a, "M356 740 Q312 744 296 712", GOLD, PIG, 24)
    arm(a, "M412 740 Q464 730 480 676", GOLD, PIG, 24)
    a.sheet(P("M352 700 H416 Q440 750 428 800 H340 Q328 750 352 700Z", 10), GOLD, fold=MID)
    a.paint(U(slab(MID, 700, 780, 44, 2, 0), dots([(MID, 788)], 4)), PAPER)
    a.sheet(both(E(354, 802, 20, 10)), PIG, 3)
    a.sheet(U(puff(MID, 640, 54, 36), both(dots([(338, 660), (334, 682), (338, 704)], 16))), PAPER)
    a.rule("M332 662 h10 M328 684 h10 M332 706 h10 M426 662 h10 M430 684 h10 M426 706 h10", "#C9BCE0", 4)
    a.sheet(E(MID, 680, 40, 40), "#8A7088")
    a.paint(E(MID, 700, 22, 17), "#C9B0BC")
    a.paint(both(C(367, 672, 15)), GOLD)
    a.paint(both(C(367, 672, 11.5)), "#E4F4FB")
    eyes(a, MID, 670, 17, 5.5, "asleep")
    a.paint(bar(MID, 702, 14, 12, 2), WHITE)
    a.sheet(E(MID, 693, 12, 9), PINK, 2)
    mushroom(a, 80, 848, 0.9, GLOW_GREEN, -8)
    mushroom(a, 686, 848, 0.8, GLOW_GREEN, 8)
    with a.moving((600, 190), "slide", by=[0, 12], seconds=1.8):
        notes(a, [(560, 150, 8), (668, 270, 14)], LAMP)
        notes(a, [(630, 186, -8), (210, 150, -14)], GLOW_GREEN)


def cobbles(a):
    a.sheet(bar(MID, 836, 700, 50, 12), "#6C6FB8", 6)
    a.rule(" ".join(f"M{x} 848 h18" for x in range(66, 700, 44)), "#9294D6", 7)


def observatory(a):
    """The astronomer has found a new star every night. It hangs from the end of his telescope."""
    a.sheet(bar(580, 650, 190, 190), "#9A8AD8", fold=580)
    a.sheet(U(bar(636, 560, 28, 70), bar(636, 554, 40, 14)), "#C9709A")
    roof = a.sheet(slab(570, 590, 664, 170, 250), "#D9608E", 6)
    shingles(a, roof, dark("#D9608E", 0.25), 30)
    windows(a, [arch(x, 700, 42, 80) for x in (560, 630)], PAPER, LAMP)
    tower = a.sheet(slab(320, 480, 840, 350, 390), MOONLIT, fold=320)
    bricks(a, tower, "#ABA5E2", 30)
    a.sheet(U(bar(320, 236, 6, 50, 0), C(320, 216, 26).difference(C(332, 208, 22))), GOLD, 2)
    cupola = a.sheet(mound(320, 270, 400, 480), "#4A78D8", 6, fold=320)
    a.rule("M320 270 Q170 300 176 480 M320 270 Q250 320 250 480", "#3659B4", 4)
    stars = ((166, 420), (208, 366), (222, 436), (282, 392), (276, 322))
    a.rule("M166 420 L208 366 L222 436 L282 392 L276 322", "#A9C6FA", 2.5)
    a.paint(U(*[star(x, y, 14, 6) for x, y in stars]), LAMP)
    slit = P("M330 260 Q366 350 352 480 H462 Q470 340 400 260Z")
    a.paint(slit.buffer(9), GOLD)
    a.hollow(slit.intersection(cupola), ("#8A5A9E", "#F0A870"))
    railing(a, 96, 544, 462, 40, GOLD, 14)
    a.sheet(U(bar(320, 496, 464, 22, 8), frill(120, 520, 516, 11, 16)), PAPER, 6)
    a.halo(320, 614, 110, LAMP, 0.12)
    a.sheet(C(320, 614, 72), GOLD)
    porthole = a.hollow(C(320, 614, 61), LAMP)
    with a.at(320, 622, within=porthole):
        a.sheet(U(E(0, 14, 48, 58), both(poly([(10, -36), (46, -58), (44, -10)], 3), 0)), "#A8653A")
        a.paint(U(E(0, 56, 30, 34), both(C(21, -10, 22), 0)), CREAM)
        a.paint(both(ring(21, -10, 22, 4), 0), TEAL)
        eyes(a, 2, -14, 20, 10)
        a.sheet(slab(0, 2, 24, 18, 2, 2), ORANGE, 2)
    windows(a, [arch(x, 590, 34, 70) for x in (194, 446)], PAPER, LAMP)
    door(a, 320, 724, 92, 116, "#D9608E")
    a.paint(star(320, 764, 17, 7), LAMP)
    cobbles(a)
    street_lamp(a, 76, 838, 220, "#4A55A0", True)
    a.sheet(U(puff(468, 812, 50, 30), puff(694, 814, 40, 28, 8)), "#2E9A90")
    with a.moving((408, 400), "swing", degrees=3, seconds=5):
        with a.at(408, 400, turn=42):
            a.sheet(bar(0, -30, 44, 76), "#C9821F", fold=0)
            a.sheet(bar(0, -130, 68, 124), GOLD, fold=0)
            a.sheet(slab(0, -270, -116, 104, 88), BERRY, fold=0)
            a.paint(U(star(0, -190, 24, 10), level(-140, -128)), LAMP)
            a.sheet(E(0, -292, 52, 15), "#BDEBFF", 2)
            a.sheet(bar(0, -292, 124, 32, 8), GOLD, fold=0)
        a.sheet(taper("M530 196 Q560 30 688 62", 8, 4), KRAFT, 2)
        a.sheet(bar(688, 62, 3, 44, 0), PAPER, 0)
        a.halo(688, 138, 62, LAMP)
        a.sheet(rnd(star(688, 140, 48, 25), 4), YELLOW, fold=688)
        eyes(a, 688, 136, 9, 4)
        a.rule("M682 148 q6 6 12 0", INK, 2.5)
        pin(a, 408, 400, 17)


def big_wheel(a):
    """Everyone is glued to their seat, so half the ride is upside down. The bat prefers that half."""
    hub = (MID, 372)
    a.sheet(U(both(taper("M384 372 L206 836", 26, 40)), bar(MID, 730, 290, 18)), "#8A9AE8", 5)
    a.paint(both(dots([(384 - 178 * t, 372 + 464 * t) for t in row(0.2, 0.94, 10)], 6)), LAMP)
    for x, colour in ((126, RED), (642, TEAL)):
        a.sheet(bar(x, 744, 140, 96), PAPER, fold=x)
        stripes(a, x, 744, 840, 140, 140, 7, colour)
        a.hollow(bar(x, 756, 92, 46, 8), LAMP)
        with a.at(x, 786, 0.5, within=bar(x, 756, 92, 46, 8)):
            head(a, "pig" if x < MID else "bear", PIG if x < MID else BEAR, "asleep")
        awning(a, x, 676, 176, 62, colour, 7, 10)
        a.sheet(C(x, 674, 10), GOLD, 2)
    for top, width in ((814, 340), (790, 270)):
        a.sheet(bar(MID, top, width, 26, 6), BERRY, 5)
        a.paint(dots([(x, top + 14) for x in row(MID - width / 2 + 20, MID + width / 2 - 20, 8)], 5), LAMP)
    cobbles(a)
    riders = (
        ("cat", GINGER, RED),
        ("frog", FROG, VIOLET),
        ("bear", BEAR, TEAL),
        ("mouse", MOUSE, ORANGE),
        (None, None, PINK),
        ("pig", PIG, BLUE),
        ("raccoon", GREY, GREEN),
        ("rabbit", "#E9D9D0", GOLD),
    )
    with a.moving(hub, "turn", degreesPerSecond=9), a.at(*hub):
        a.sheet(U(around(bar(0, -270, 8, 270, 0), 16), ring(0, 0, 150, 12)), CREAM, 3)
        a.sheet(ring(0, 0, 282, 30), BERRY, 5)
        a.paint(around(C(0, -267, 7), 40), LAMP)
        a.sheet(around(C(0, -144, 10), 16), LAMP, 2)
        a.sheet(around(C(0, -208, 8), 16), AQUA, 2)
        a.sheet(rnd(star(0, 0, 104, 62, 8), 4), GOLD)
        a.sheet(C(0, 0, 48), BERRY)
        pin(a, 0, 0, 24)
        for i, (kind, fur, colour) in enumerate(riders):
            with a.at(*polar(0, 0, 276, 45 * i - 90), turn=45 * i):
                a.sheet(C(0, 0, 63), colour, 5)
                a.sheet(C(0, 0, 51), "#FFEDB0", 0)
                if kind:
                    with a.at(0, 2, 0.72, within=C(0, 0, 51)):
                        head(a, kind, fur, mouth="open" if 2 < i < 6 else "smile")
                else:
                    with a.at(0, -14, 0.72, turn=180, within=C(0, 0, 51)):
                        bat(a)
                a.sheet(C(0, 0, 63).intersection(level(24, FAR)), colour, 3)
                a.paint(dots([(-24, 40), (0, 44), (24, 40)], 5), PAPER)


def opera(a):
    """The soprano can be heard on the moon, which has a season ticket and came in person."""
    a.sheet(bar(MID, 520, 680, 320), "#A58BDC", fold=MID)
    for x in (112, 656):
        a.sheet(U(mound(x, 440, 130, 512), bar(x, 416, 6, 30, 0), C(x, 414, 9)), TEAL, 5, fold=x)
    a.sheet(bar(MID, 504, 704, 24, 7), PAPER, 5)
    windows(a, [arch(x, top, 56, 100) for x in (104, 664) for top in (560, 700)], PAPER, LAMP)
    cupola = a.sheet(mound(MID, 256, 380, 440), TEAL, 6, fold=MID)
    shingles(a, cupola, dark(TEAL, 0.2), 34)
    a.sheet(bar(MID, 430, 420, 90), "#C9B2FA", fold=MID)
    with a.at(MID, 256, 1.08):
        a.sheet(both(S("M40 -124 Q62 -90 52 -56", 17), 0), YELLOW, 3)
        arm(a, "M-26 -80 Q-70 -84 -92 -116", PIG, PIG)
        arm(a, "M26 -80 Q70 -84 92 -116", PIG, PIG)
        a.sheet(
            U(P("M-30 -96 C-64 -70 -70 -30 -72 0 H72 C70 -30 64 -70 30 -96Z"), frill(-72, 72, 0, 6, 10)),
            RED,
            fold=0,
        )
        a.paint(U(level(-16, -8), dots([polar(0, -100, 36, t) for t in row(30, 150, 6)], 5)), GOLD)
        with a.at(0, -120):
            head(a, "pig", PIG, "asleep", "open")
        a.sheet(both(taper("M24 -158 Q58 -160 54 -204", 20, 4), 0), PAPER, 3)
        a.sheet(U(mound(0, -182, 66, -146), bar(0, -152, 74, 10)), STEEL, 3, fold=0)
    notes(a, [(210, 130, -14), (130, 300, -10)], LAMP)
    notes(a, [(196, 236, 10)], GLOW_PINK)
    a.hollow(bar(MID, 540, 420, 280), ("#7A2A5E", "#D2544F"))
    for x in (268, MID, 500):
        a.halo(x, 700, 70, LAMP, 0.1)
    a.hollow(U(*[arch(x, 664, 68, 150) for x in (268, MID, 500)]), LAMP)
    a.paint(
        U(*[both(P(f"M{x} 660 Q{x - 8} 730 {x - 28} 750 V820 H{x - 40} V660Z"), x) for x in (268, MID, 500)]),
        RED,
    )
    for x in (268, MID, 500):
        lantern(a, x, 560, 0.85)
    columns = row(210, 558, 4)
    a.sheet(U(*[slab(x, 560, 800, 34, 42) for x in columns]), PAPER)
    a.rule(" ".join(f"M{x + u} 590 V780" for x in columns for u in (-7, 7)), "#D3C6E6", 4)
    a.sheet(
        U(*[U(bar(x, 556, 54, 14), both(C(x - 22, 570, 10), x), bar(x, 784, 56, 16)) for x in columns]),
        GOLD,
        3,
    )
    a.sheet(U(poly([(MID, 384), (624, 520), (144, 520)], 4), bar(MID, 516, 470, 40)), PAPER, 6, fold=MID)
    a.paint(dots([(x, 538) for x in row(170, 598, 15)], 7), GOLD)
    a.hollow(poly([(MID, 410), (556, 506), (212, 506)], 3), "#5A4AB0")
    a.paint(both(U(star(290, 488, 13, 6), star(258, 496, 8, 4))), LAMP)
    for side, colour in ((-1, GOLD), (1, "#C9E4FF")):
        with a.at(MID + side * 29, 468, turn=side * 12):
            a.sheet(P("M-26 -28 Q0 -18 26 -28 C32 10 16 32 0 32 C-16 32 -32 10 -26 -28Z", 2), colour, 3)
            a.paint(both(E(11, -6, 6, 4.5, 20 * side), 0), INK)
            a.rule("M-11 10 q11 14 22 0" if side < 0 else "M-10 19 q10 -13 20 0", INK, 4)
    for top, width in ((838, 700), (818, 560), (798, 470)):
        a.sheet(bar(MID, top, width, 22, 6), MOONLIT, 5)
        a.paint(bar(MID, top, 90 + (top - 798) * 1.4, 30, 0), RED)
    with a.moving((656, 416), "swing", degrees=4, seconds=4.4):
        a.sheet(S("M656 416 L632 260", 9), KRAFT, 2)
        a.sheet(C(632, 244, 86), MOON, 5)
        a.paint(U(C(676, 200, 15), C(696, 250, 9), C(646, 178, 7)), "#EFD58C")
        eyes(a, 612, 234, 24, 8, "asleep")
        a.paint(both(E(574, 258, 12, 8), 612), PINK, 0.45)
        a.rule("M598 266 q14 14 28 0", INK, 4)
        with a.at(652, 326, turn=-14):
            a.sheet(bar(0, -22, 88, 46).difference(both(C(44, 1, 8), 0)), RED, 3)
            a.paint(star(-10, 1, 14, 6), PAPER)
            a.rule("M20 -15 v5 m0 8 v5 m0 8 v5", PAPER, 3)
            a.sheet(C(22, -24, 13), MOON, 3)
        pin(a, 656, 416, 12)
