"""The landmarks of Windmill Hill at sunrise, Zandrel at noon and Velmora in autumn."""
from art.landmarks.kit import (
    MID, arch, around, bar, both, bowl, cord, diamond, dots, droplet, frill, leaf, level, mound, polar, puff,
    ring, row, sag, slab, spire, taper,
)
from art.landmarks.props import (
    BLUSH, LAMP, MOUSE, PIG, SOOT, SPRAY, WATER, WHITE, arm, awning, bird, bricks, bunting, door, eyes,
    flowers, gabled_house, head, pennant, pin, railing, shingles, street_lamp, top_hat, townie, tulips, waves,
    windows,
)
from art.kit.paper import (
    BLUE, CREAM, CRIMSON, DUSK, GOLD, GREEN, INK, ORANGE, PAPER, PINK, RED, TEAL, VIOLET, WOOD, YELLOW, C, E,
    P, Rc, S, U, dark, lite, mv, poly, rnd, sc, star,
)

ROSE, MINT, LEMON, LILAC, SKY = "#F7A8B8", "#8FDCC4", "#FFDF85", "#C3A9F0", "#9BD0F5"
STONE = "#FBE9CF"
RUST, OCHRE, OLIVE, TIMBER, PLASTER = "#D4552F", "#EFA92F", "#9DAA3E", "#7A4632", "#FCE6BC"
INDOORS = "#5A3550"


def sheep(a, mood="glad"):
    a.sheet(U(*[bar(x, -30, 9, 32) for x in (-30, -13, 12, 28)]), SOOT, 0)
    a.sheet(puff(0, -52, 60, 42), PAPER)
    a.rule("M-34 -52 q8 10 18 2 M-10 -38 q8 8 16 0", "#DDD0DC", 3)
    a.sheet(U(E(48, -62, 21, 26), leaf(36, -74, 32, 165), leaf(60, -74, 32, 15)), "#6A577E", 3)
    if mood == "asleep":
        a.rule("M35 -64 q5 6 10 0 M52 -64 q5 6 10 0", PAPER, 3)
    else:
        a.paint(both(C(39, -65, 7), 48), WHITE)
        eyes(a, 48, -66, 8, 3.8)
    a.paint(E(48, -46, 6, 4), BLUSH)
    a.sheet(puff(48, -87, 20, 12, 6), PAPER, 2)


def windmill(a):
    """The mill dries its stocking on a sail, and one sheep has slept through the sunrise."""
    a.sheet(U(puff(170, 742, 84, 78), puff(606, 752, 76, 68)), "#2F9A6C", 5)
    a.paint(dots([(140, 720), (186, 700), (128, 764), (630, 724), (590, 712), (654, 760)], 7), ROSE)
    tower = a.sheet(slab(MID, 340, 830, 210, 364), "#FFF1D6", fold=MID)
    a.paint(U(level(404, 462), level(528, 586)), RED)
    bricks(a, tower.intersection(level(660, 820)), "#EFD3AC", 20)
    cap = a.sheet(P("M258 366 C256 270 310 206 384 176 C458 206 512 270 510 366Z", 6), VIOLET, 6, fold=MID)
    shingles(a, cap, dark(VIOLET, 0.22))
    a.sheet(U(bar(MID, 352, 276, 20, 8), frill(256, 512, 370, 9)), GOLD, 5)
    pennant(a, MID, 182, 74, PINK)
    windows(a, [arch(MID, 478, 56, 84)], PAPER, LAMP)
    a.sheet(both(S("M206 640 L250 690", 12)), dark(WOOD, 0.15))
    railing(a, 190, 578, 584, 46, PAPER, 13)
    a.sheet(bar(MID, 624, 416, 22, 8), WOOD, 6)
    door(a, MID, 692, 92, 132, TEAL, "#E9C293")
    a.paint(U(C(377, 728, 8), C(391, 728, 8), slab(MID, 731, 748, 28, 1, 0)), LAMP)
    windows(a, [C(288, 716, 19), C(480, 716, 19)], WOOD, LAMP)
    a.sheet(mound(MID, 800, 716), "#7CC462", 6)
    a.paint(slab(MID, 798, 864, 84, 170), "#F6DDA8")
    flowers(a, [(262, 836), (492, 842), (96, 846)], PAPER)
    flowers(a, [(232, 846), (676, 846)], PINK)
    with a.at(158, 830, 1.02):
        sheep(a)
    for x, y, slant in ((548, 838, -4), (622, 842, 6)):
        with a.at(x, y, turn=slant):
            a.sheet(U(bar(0, -62, 72, 62, 18), slab(0, -80, -56, 44, 20)), "#EBD0A0", fold=0)
            a.paint(U(leaf(0, -16, 24, -125), leaf(0, -16, 24, -55), leaf(0, -22, 26, -90)), WOOD)
    with a.at(590, 790, 0.86, flip=True):
        sheep(a, "asleep")
        a.sheet(P("M28 -88 C26 -140 84 -146 100 -96 C88 -108 76 -108 70 -88Z", 2), BLUE, 3)
        a.sheet(U(bar(49, -94, 48, 12, 6), C(100, -92, 9)), PAPER, 2)
    with a.moving((MID, 312), "turn", degreesPerSecond=22):
        for i, colour in enumerate((RED, YELLOW, TEAL, None)):
            with a.at(MID, 312, turn=45 + 90 * i):
                if colour:
                    a.sheet(poly([(4, -272), (90, -262), (72, -70), (4, -58)], 6), colour)
                    a.paint(Rc(0, -280, 40, 240), WHITE, 0.2)
                    a.rule("M42 -262 V-70 " + " ".join(f"M8 {y} h80" for y in row(-228, -104, 4)), CREAM, 4)
                else:
                    sock = "M8 -78 H70 V-196 L104 -214 C132 -236 106 -274 78 -262 L22 -240 Q8 -232 8 -212Z"
                    a.sheet(P(sock, 6), PINK)
                    a.paint(U(level(-102, -70), level(-142, -122), level(-182, -162)), PAPER)
                    a.paint(U(C(112, -252, 32), C(6, -236, 30)), VIOLET)
                    a.sheet(U(Rc(-14, -100, 40, 10, 3), Rc(-14, -196, 40, 10, 3)), GOLD, 2)
                a.sheet(bar(0, -284, 15, 290, 6), WOOD, 3)
        a.sheet(C(MID, 312, 36), PAPER)
        pin(a, MID, 312, 20)


def basin(a, top, width, depth, colour):
    """One fluted bowl of the fountain, running over."""
    half = width / 2
    a.sheet(bowl(MID, top + 10, width - 24, depth), colour, 5, fold=MID)
    flutes = [
        f"M{MID + u * half} {top} q0 {depth * 0.7} {-u * half * 0.6} {depth + 8}" for u in row(-0.8, 0.8, 7)
    ]
    a.rule(" ".join(flutes), dark(colour, 0.16), 4)
    a.sheet(bar(MID, top - 4, width, 24, 11), PAPER, 5)


def fountain(a):
    """The stone fish raises its hat to everyone, on a jet of water. The ducks queue for their bath."""
    for top, width, height in ((596, 400, 180), (444, 240, 160)):
        a.sheet(slab(MID, top, top + height, width, width + 30, 0), (WATER[0], WATER[2]), 0)
        for i, x in enumerate(row(MID - width / 2 + 14, MID + width / 2 - 14, width // 26)):
            a.rule(f"M{x} {top + 40 + i % 3 * 22} v{height * 0.3} m0 16 v12", WHITE, 5, 0.5)
    for path, last in (
        ("M250 450 C170 420 168 520 166 600", 44),
        ("M170 600 C90 570 92 680 96 770", 48),
        ("M384 196 C350 100 250 130 262 430", 40),
    ):
        a.sheet(both(taper(path, 20, last)), "#45A9E8")
        a.paint(both(taper(path, 2, 11)), SPRAY)
    a.sheet(U(taper("M384 230 V130", 16, 32), puff(MID, 122, 52, 24, 8)), SPRAY)
    drops = [(226, 250, 9), (206, 320, 7), (126, 470, 9), (60, 610, 8), (286, 128, 7)]
    a.sheet(both(U(*[droplet(*place) for place in drops])), SPRAY, 3)
    stem = "M384 440 H356 C370 520 330 530 344 600 C360 680 300 700 304 780 H384Z"
    a.sheet(both(P(stem)), STONE, fold=MID)
    a.paint(U(level(548, 562), level(712, 728)), GOLD)
    a.sheet(both(leaf(384, 384, 92, 140, 0.55)), ORANGE)
    a.rule("M384 384 l-44 40 M384 384 l44 40", dark(ORANGE, 0.2))
    a.sheet(both(leaf(350, 306, 74, 150, 0.6)), ORANGE)
    body = a.sheet(both(P("M384 204 C330 206 300 300 368 400 H384Z")), GOLD, fold=MID)
    shingles(a, body.intersection(level(322, 392)), ORANGE, 20)
    a.paint(both(C(360, 258, 16)), WHITE)
    eyes(a, MID, 255, 22, 8)
    a.paint(both(E(346, 284, 9, 6)), PINK, 0.5)
    a.sheet(E(MID, 210, 24, 13), "#F77F6E", 3)
    a.paint(E(MID, 208, 12, 5), WATER[2])
    a.sheet(U(both(poly([(384, 304), (352, 288), (352, 322)], 3)), C(MID, 305, 8)), RED, 3)
    basin(a, 440, 290, 70, MINT)
    basin(a, 592, 460, 84, ROSE)
    a.sheet(both(U(puff(166, 586, 34, 16, 7), puff(262, 434, 30, 14, 7))), WHITE, 2)
    with a.at(236, 770, 0.92):
        bird(a, YELLOW, mood="asleep")
        a.sheet(puff(20, -88, 27, 15, 7), PINK, 2)
    with a.at(546, 770, 0.92, flip=True):
        bird(a)
        with a.at(22, -86, 0.55):
            top_hat(a)
    a.sheet(bar(MID, 752, 620, 40, 14).difference(frill(74, 694, 752, 12, 11)), WATER[1])
    a.sheet(both(puff(98, 756, 38, 18, 7)), WHITE, 2)
    a.sheet(slab(MID, 780, 850, 660, 630), LILAC, fold=MID)
    a.hollow(U(*[bar(x, 806, 98, 30, 12) for x in row(144, 624, 5)]), lite(LILAC, 0.45))
    a.paint(U(*[diamond(x, 823, 16, 9) for x in row(144, 624, 5)]), PINK)
    a.sheet(U(bar(MID, 772, 690, 24, 11), bar(MID, 844, 680, 30, 8)), PAPER, 5)
    with a.moving((MID, 104), "slide", by=[0, 12], seconds=1.6):
        with a.at(MID, 112, 1.35, turn=-9):
            top_hat(a)


def bridge(a):
    """Houses ride on its back. Beneath, two ducks have been saying "after you" since spring."""
    a.sheet(U(bar(262, 226, 26, 90), bar(262, 220, 38, 14)), "#D9776B")
    gabled_house(a, 226, 250, 600, 150, MINT, True)
    gabled_house(a, 542, 250, 600, 150, LEMON, True)
    pennant(a, MID, 136, 76, RED)
    a.sheet(bar(MID, 400, 184, 160, 0), ROSE, fold=MID)
    gabled_house(a, MID, 128, 420, 184, ROSE, False)
    a.hollow(bar(MID, 440, 136, 100), "#6B5AA6")
    with a.at(MID, 560, 0.62):
        townie(a, "bear", "#D99A5B", TEAL)
    awning(a, MID, 410, 196, 32, RED, 7)
    tulips(a, MID, 312, 150, RED, 6)
    for x in (82, 686):
        street_lamp(a, x, 640, 190)
    a.hollow(arch(MID, 630, 380, 230), ("#35689E", "#7CC2EA"))
    a.hollow(both(arch(116, 730, 80, 120)), "#35689E")
    deck = P("M36 640 C170 610 240 540 384 540 C528 540 598 610 732 640 V860 H36Z")
    span = U(E(MID, 830, 178, 190), both(arch(116, 738, 68, 130)))
    wall = a.sheet(deck.difference(span), "#F2B79B", 5, fold=MID)
    bricks(a, wall, "#E19A84", 34)
    a.sheet(span.buffer(24).difference(span), PAPER)
    a.rule(" ".join("M384 830 L%f %f" % polar(MID, 830, 222, turn) for turn in row(190, 350, 15)), "#DFC9B8")
    a.sheet(S("M40 638 C170 608 240 538 384 538 C528 538 598 608 728 638", 26), PAPER, 6)
    for start, end in (((56, 650), (220, 600)), ((548, 600), (712, 650))):
        bunting(a, start, end, 30, (TEAL, YELLOW, PINK), 5, 12)
    a.sheet(P("M350 590 H418 V630 Q418 660 384 674 Q350 660 350 630Z", 4), BLUE, fold=MID)
    a.paint(U(C(374, 620, 12), C(394, 620, 12), slab(MID, 626, 652, 41, 1, 0)), PAPER)
    waves(a, 28, 740, 806, WATER[0], 10)
    for side, colour, ribbon in ((-1, PAPER, PINK), (1, YELLOW, TEAL)):
        with a.at(MID + side * 98, 826, 1.0, flip=side > 0, turn=-side * 14):
            bird(a, colour, mood="asleep")
            with a.at(34, -100, 0.62, turn=16):
                top_hat(a, ribbon=ribbon)
    waves(a, 40, 728, 828, WATER[1], 9)


def clock_tower(a):
    """The cuckoo is too polite to shout the hour: it comes out and tips its hat."""
    gabled_house(a, 188, 520, 846, 170, MINT, False)
    gabled_house(a, 580, 490, 846, 170, ROSE, True)
    a.sheet(S("M470 250 l24 -22 l14 40 l22 -44 l14 44 l22 -44 l14 40 l14 -18", 8), GOLD, 3)
    with a.at(618, 254, 0.95, turn=10):
        bird(a, "#FF8A66", RED, YELLOW, "asleep")
        a.sheet(taper("M-18 -30 Q-50 -84 -6 -118", 30, 10), RED, 3)
        with a.at(26, -112, 0.66, turn=14):
            top_hat(a)
    shaft = a.sheet(slab(MID, 520, 850, 226, 250), LEMON, fold=MID)
    bricks(a, shaft, "#F3C56A", 20)
    a.paint(both(U(*[Rc(240, y, 48 + i % 2 * 14, 24, 3) for i, y in enumerate(range(590, 840, 32))])), PAPER)
    a.sheet(bar(MID, 196, 190, 130), ROSE, fold=MID)
    a.hollow(arch(MID, 216, 96, 100), "#57478E")
    bell = P("M384 232 C356 232 362 268 348 284 H420 C406 268 412 232 384 232Z", 2)
    a.sheet(U(bell, C(MID, 288, 9)), GOLD, 3, fold=MID)
    roof = a.sheet(spire(MID, 66, 208, 262), TEAL, 6, fold=MID)
    shingles(a, roof, dark(TEAL, 0.22), 28)
    pennant(a, MID, 84, 52, RED)
    a.sheet(both(U(spire(256, 244, 316, 50), C(256, 242, 8))), TEAL)
    a.sheet(bar(MID, 316, 290, 250, 8), "#F58FA8", 6, fold=MID)
    a.paint(both(dots([(264, 354), (264, 528)], 10)), PAPER)
    a.sheet(U(bar(MID, 306, 320, 22, 8), bar(MID, 554, 320, 20, 8), frill(240, 528, 572, 10)), PAPER, 5)
    a.sheet(C(MID, 440, 112), GOLD, 5)
    a.hollow(C(MID, 440, 97), PAPER)
    a.paint(around(C(MID, 359, 4.5), 12, MID, 440), DUSK)
    a.paint(around(diamond(MID, 361, 8, 13), 4, MID, 440), RED)
    eyes(a, MID, 412, 34, 9, "asleep")
    a.paint(both(E(332, 440, 14, 9)), PINK, 0.4)
    a.rule("M366 484 q18 14 36 0", INK, 4)
    a.sheet(both(taper("M376 452 C350 478 326 474 322 456", 22, 5)), DUSK, 3)
    windows(a, [arch(MID, 612, 50, 72)])
    tulips(a, MID, 686, 92, RED)
    door(a, MID, 738, 84, 112, BLUE)
    a.sheet(bar(MID, 842, 620, 30, 8), "#DCCFE6", 6)
    for x, colour in ((188, YELLOW), (580, RED)):
        tulips(a, x, 824, 130, colour, 6)
    with a.moving((MID, 440), "turn", degreesPerSecond=12):
        a.sheet(U(slab(MID, 376, 458, 6, 13), slab(MID, 352, 384, 1, 26, 1)), CRIMSON, 3)
        pin(a, MID, 440, 12)


def apple(x, y, radius):
    half = P("M0 -72 C-40 -108 -108 -84 -104 -8 C-100 56 -52 104 0 86Z")
    return mv(sc(both(half, 0), radius / 100, o=(0, 0)), x, y)


def apples(a, points, radius=17, colour=RED):
    a.sheet(U(*[leaf(x, y - radius * 0.7, radius * 1.1, -50) for x, y in points]), "#5E8F35", 0)
    a.sheet(U(*[apple(x, y, radius) for x, y in points]), colour, 3)


def pumpkin(a, x, y, radius, colour=ORANGE):
    with a.at(x, y, radius / 50):
        a.sheet(taper("M0 -34 q0 -18 12 -22", 14, 8), "#5E8F35", 2)
        a.sheet(U(both(E(22, 0, 32, 39), 0), E(0, 0, 26, 42)), colour)
        a.rule(
            "M-8 -38 q-24 38 0 76 M8 -38 q24 38 0 76 M-30 -34 q-20 34 0 68 M30 -34 q20 34 0 68", RUST, 3, 0.6
        )


def autumn_ground(a):
    a.sheet(bar(MID, 834, 700, 60, 24), OLIVE, 6)
    for colour, shift in ((RUST, 0), (YELLOW, 52)):
        a.paint(U(*[leaf(x + shift, 852, 24, -20 + x % 3 * 12) for x in range(70, 660, 113)]), colour)


def cider_press(a):
    """The apple will not be pressed, and its lodger has packed."""
    a.sheet(taper("M128 840 Q150 600 124 420", 46, 24), TIMBER)
    a.sheet(puff(150, 372, 122, 140, 10), OCHRE, 6)
    a.sheet(puff(112, 446, 80, 66, 8), ORANGE, 5)
    apples(a, [(86, 346), (140, 290), (76, 450), (134, 470)])
    a.hollow(bar(MID, 300, 340, 520), (INDOORS, "#8A4A50"))
    a.sheet(both(U(bar(214, 230, 46, 610), S("M214 390 L290 310", 22))), WOOD, 5)
    a.rule("M206 430 v90 M222 560 v120 M546 420 v110 M562 580 v90", TIMBER, 3, 0.6)
    a.sheet(bar(MID, 300, 54, 130, 0), GOLD, fold=MID)
    a.rule(" ".join(f"M350 {y} l68 -14" for y in range(336, 470, 20)), "#B9771F", 6)
    a.sheet(poly([(MID, 110), (590, 290), (178, 290)]), PLASTER, fold=MID)
    a.sheet(bar(MID, 280, 440, 46, 8), TIMBER, 6)
    a.paint(both(C(214, 303, 8)), GOLD)
    roof = P("M384 56 L650 270 L616 306 L384 128 L152 306 L118 270Z", 8)
    a.sheet(roof, RUST, 7, fold=MID)
    shingles(a, roof, dark(RUST, 0.25), 30)
    a.sheet(both(taper("M300 600 Q232 570 262 468", 24, 16)), "#7FB544")
    a.sheet(apple(MID, 566, 112), RED, 6, fold=MID)
    a.paint(E(302, 520, 9, 24, 24), WHITE, 0.4)
    a.rule("M334 524 l28 14 l-28 10 M434 524 l-28 14 l28 10", INK, 7)
    a.paint(both(E(312, 574, 20, 14)), BLUSH, 0.8)
    a.paint(bar(MID, 572, 84, 34, 16), WHITE)
    a.rule("M346 589 h76 M364 574 v30 M384 574 v30 M404 574 v30", "#C9B4C8", 3)
    a.sheet(taper("M384 492 Q380 462 410 458", 14, 10), WOOD, 3)
    a.sheet(U(droplet(464, 520, 9), droplet(478, 556, 6)), SKY, 2)
    a.sheet(bar(MID, 416, 280, 34, 8), TEAL, 6, fold=MID)
    a.sheet(
        both(U(E(266, 462, 22, 13), dots([(250, 448), (264, 444), (278, 446)], 8), C(290, 462, 8))), PAPER, 3
    )
    a.sheet(slab(MID, 640, 790, 318, 286, 8), "#C98A4B", 5, fold=MID)
    a.rule(" ".join(f"M{x} 640 L{MID + (x - MID) * 0.9} 800" for x in row(264, 504, 7)), TIMBER, 4, 0.7)
    a.sheet(U(bar(MID, 668, 322, 18), bar(MID, 750, 304, 18)), "#6D6F95", 3)
    a.paint(dots([(x, y) for x in row(254, 514, 5) for y in (677, 759)], 4), GOLD)
    a.sheet(bar(MID, 790, 420, 50, 8), TIMBER, 5)
    a.sheet(taper("M612 716 Q632 720 632 780", 10, 13), YELLOW, 0)
    a.sheet(U(S("M530 712 H606", 20), bar(596, 684, 9, 24), bar(596, 680, 32, 9)), GOLD, 3)
    autumn_ground(a)
    a.sheet(U(ring(680, 806, 26, 9), bar(638, 768, 72, 78, 10)), PAPER, fold=638)
    a.paint(level(794, 822), TEAL)
    a.sheet(puff(638, 768, 44, 17, 8), "#FFE9A0", 3)
    worm = U(S("M206 836 q-14 -40 -32 -8 q-16 26 -34 -4 q-20 -24 -24 -60", 26), C(112, 752, 23))
    a.sheet(worm, "#B9DB63")
    eyes(a, 106, 752, 9, 4.4, "cross")
    a.rule("M100 766 q6 -5 12 0", INK, 2.5)
    with a.at(114, 734, 0.56, turn=8):
        top_hat(a, TIMBER, YELLOW)
    a.sheet(U(S("M116 790 L80 800", 6), ring(76, 810, 12, 5), bar(76, 808, 56, 38, 6)), VIOLET, 3)
    a.paint(U(bar(62, 808, 5, 40, 0), bar(90, 808, 5, 40, 0)), GOLD)
    with a.moving((MID, 232), "turn", degreesPerSecond=-18):
        a.sheet(around(U(bar(MID, 152, 11, 80), C(MID, 154, 11)), 8, MID, 232), WOOD, 3)
        a.sheet(ring(MID, 232, 60, 16), TEAL)
        pin(a, MID, 232, 19)


def timbered_house(a, wall, roof_colour, shutter):
    """One of the two neighbours: a house that leans to the right, standing on the origin."""
    a.sheet(U(bar(-56, -690, 36, 130), bar(-56, -698, 50, 18)), "#B5705A")
    base = a.sheet(bar(-6, -220, 196, 240), "#C9A98E", fold=-6)
    bricks(a, base, "#B08D78", 12)
    a.sheet(poly([(-104, -210), (-104, -540), (0, -660), (104, -540), (104, -210)]), wall, fold=0)
    frame = "M-96 -216 V-536 H96 V-216 M-96 -390 H96 M-96 -300 L-56 -220 M-96 -470 L-56 -390 M-56 -536 V-216"
    a.rule(frame + " M96 -300 L60 -220", TIMBER, 12)
    a.sheet(bar(0, -226, 224, 22), TIMBER, 5)
    roof = P(
        "M0 -716 Q50 -610 136 -540 L112 -510 Q44 -560 0 -634 Q-44 -560 -112 -510 L-136 -540 Q-50 -610 0 -716Z"
    )
    a.sheet(rnd(roof, 5), roof_colour, 7, fold=0)
    shingles(a, roof, dark(roof_colour, 0.25), 26)
    a.sheet(bar(8, -340, 116, 66), shutter, 3)
    windows(a, [C(0, -574, 16), bar(8, -336, 50, 58)], PAPER, LAMP)
    tulips(a, 8, -260, 86, RED)
    door(a, -6, -140, 76, 140, shutter, PLASTER)
    a.hollow(arch(44, -522, 84, 126), INDOORS)


def balconies(a):
    """Two neighbours, who would be lost without each other and share one washing line."""
    a.sheet(cord(sag((250, 590), (518, 590), 26, 20), 4), CREAM, 0)
    johns = P("M322 608 L384 614 L386 716 H362 L354 652 L342 714 H318Z", 3)
    a.sheet(johns, PAPER, 3)
    a.paint(U(*[level(y, y + 9) for y in range(626, 716, 20)]), RED)
    a.sheet(P("M406 614 L470 604 L480 656 L448 662 L440 642 L434 664 L404 664Z", 3), SKY, 3)
    a.paint(dots([(418, 628), (440, 622), (460, 626), (418, 650), (464, 646)], 4.5), PAPER)
    neighbours = (
        (-1, PLASTER, RUST, TEAL, "pig", PIG, VIOLET),
        (1, "#F7C56B", "#7B4A8E", CRIMSON, "bear", "#B97A4C", "#4C8FD0"),
    )
    for side, wall, roof, shutter, kind, fur, coat in neighbours:
        with a.at(MID + side * 240, 846, flip=side > 0, turn=-side * 2.5):
            timbered_house(a, wall, roof, shutter)
            with a.at(92, -378, 1.08, turn=15):
                arm(a, "M-20 -80 Q-66 -92 -62 -136", coat, fur)
                townie(a, kind, fur, coat, "cross", "open")
                arm(a, "M22 -76 Q56 -66 76 -86", coat, fur)
            a.sheet(S("M100 -316 Q112 -360 166 -368", 10), TIMBER, 3)
            railing(a, 0, 186, -420, 46, shutter, 7)
            a.sheet(Rc(-6, -380, 198, 18, 6), TIMBER, 5)
    autumn_ground(a)
    with a.at(MID, 838):
        a.sheet(U(E(0, -30, 62, 34), S("M50 -14 Q92 -10 80 -52", 15)), "#8E88B4")
        a.rule("M14 -62 v20 M34 -58 v18", "#6D6797", 6)
        with a.at(-38, -40, 0.8, turn=-10):
            head(a, "cat", "#8E88B4", "asleep")
            a.sheet(U(S("M-44 -6 C-50 -62 50 -62 44 -6", 6), both(E(44, 0, 13, 19), 0)), RED, 3)
    with a.moving((MID, 290), "swing", degrees=6, seconds=0.9):
        burst = sc(star(MID, 170, 126, 94, 11), 1, 0.8, (MID, 170))
        a.sheet(rnd(U(burst, both(poly([(340, 220), (326, 304), (380, 230)]))), 2), PAPER, 5)
        a.paint(
            poly([(336, 128), (306, 176), (326, 176), (316, 214), (354, 162), (334, 162), (352, 128)]), ORANGE
        )
        a.paint(U(slab(382, 122, 186, 26, 12), C(382, 204, 11)), RED)
        a.rule("M434 172 a5 5 0 0 1 10 0 a12 12 0 0 1 -24 0 a19 19 0 0 1 38 0 a26 26 0 0 1 -44 18", VIOLET, 7)


def market_hall(a):
    """Its scales find the mouse heavier than the pumpkin, and its weathercocks cannot agree on the wind."""
    for side in (-1, 1):
        a.sheet(U(bar(MID + side * 208, 230, 7, 110), C(MID + side * 208, 290, 10)), TIMBER, 2)
        with a.at(MID + side * 208, 228, 0.78, flip=side < 0):
            a.sheet(U(*[leaf(-40, -36, 58, turn, 0.4) for turn in (-160, -128, -96)]), TEAL, 3)
            a.sheet(U(dots([(10, -90), (24, -95), (37, -89)], 9), E(42, -48, 6, 10)), RED, 2)
            bird(a, GOLD, ORANGE, mood="asleep")
    a.sheet(bar(MID, 540, 620, 310), PLASTER, fold=MID)
    roof = a.sheet(P("M168 316 H600 Q640 470 736 556 V574 H32 V556 Q128 470 168 316Z", 6), RUST, 8, fold=MID)
    shingles(a, roof, dark(RUST, 0.25), 42)
    a.sheet(bar(MID, 306, 456, 20, 9), TIMBER)
    a.sheet(bar(MID, 130, 96, 130), OCHRE, fold=MID)
    a.hollow(both(arch(362, 156, 22, 44)), INDOORS)
    a.sheet(spire(MID, 66, 146, 150), TEAL, 5, fold=MID)
    apples(a, [(MID, 58)], 19)
    a.sheet(poly([(MID, 214), (556, 380), (556, 574), (212, 574), (212, 380)]), PLASTER, 5, fold=MID)
    a.rule("M220 380 V566 H548 V380", TIMBER, 13)
    a.sheet(P("M384 180 L590 378 L566 404 L384 232 L202 404 L178 378Z", 6), TIMBER, 6, fold=MID)
    a.paint(both(dots([(384 - i * 30, 206 + i * 29.4) for i in range(7)], 5)), GOLD)
    windows(a, [C(MID, 288, 21)], TIMBER, LAMP)
    a.sheet(U(slab(MID, 350, 550, 12, 22), mound(MID, 536, 90, 562)), WOOD, fold=MID)
    stalls = ((180, TEAL), (MID, CRIMSON), (588, OCHRE))
    a.hollow(U(*[arch(x, 604, 166, 240) for x, _ in stalls]), INDOORS)
    with a.at(MID, 836, 0.86):
        townie(a, "rabbit", "#EBDDD0", GREEN, "cross", "open")
    for x, colour in stalls:
        awning(a, x, 592, 190, 42, colour, 7, 160)
    apples(a, [(180, 706)], 21)
    apples(a, [(157, 734), (203, 734)], 21, "#A9D04E")
    apples(a, [(x, 762) for x in row(134, 226, 3)], 21)
    pumpkin(a, 554, 752, 38)
    pumpkin(a, 622, 754, 34, YELLOW)
    pumpkin(a, 590, 710, 30)
    a.sheet(U(*[bar(x, 776, 164, 66) for x, _ in stalls]), "#C98A4B")
    a.rule("M90 798 H680 M90 820 H680", TIMBER, 3, 0.6)
    a.sheet(U(*[U(bar(x, 584, 22, 260), bar(x, 808, 34, 36)) for x in row(78, 690, 4)]), TIMBER)
    autumn_ground(a)
    with a.moving((MID, 366), "swing", degrees=4, seconds=3.2):
        for x, y in ((288, 346), (480, 386)):
            a.sheet(S(f"M{x - 50} {y + 126} L{x} {y} L{x + 50} {y + 126}", 4), TIMBER, 0)
        pumpkin(a, 288, 438, 50)
        with a.at(480, 516, 0.5):
            townie(a, "mouse", MOUSE, RED)
        a.sheet(U(bowl(288, 470, 116, 26), bowl(480, 510, 116, 26)), GOLD)
        a.sheet(U(S("M288 346 L480 386", 12), dots([(288, 346), (480, 386)], 11)), TEAL)
        pin(a, MID, 366, 15)
