"""What can be won or bought: coins, bundles, the chest and the gift, and what celebrates or mourns them.

Goods are 384 units square and drawn round (0, 0). The parts of one thing share their canvas."""
import math

from shapely.geometry import box

from art.kit import cutouts as props
from art.kit.cutouts import (AMBER, GLASS, PLUM, SHINE, WHITE, Cutout, describe, dots, fleece, heart, leaf, pair,
                     polar, rim, ring, scaled, side_of, soft_star, swept, twinkle, wedges)
from art.kit.paper import (BLUE, CREAM, CRIMSON, DUSK, GOLD, GREEN, INK, KRAFT, NIGHT, ORANGE, PAPER, PINK, RED,
                   STEEL, TEAL, WOOD, YELLOW, C, E, P, Rc, S, U, dark, lite, mix, mv, poly, rnd, star)

BRIGHT = mix(GOLD, YELLOW, 0.55)
CHEST_WOOD = "#B06A3C"


def coin(a, x, y, radius=50, turn=0):
    """Seen from the front, as in icons/coins."""
    with a.at(x, y, radius / 50, turn):
        well, emblem = C(0, 0, 38), soft_star(0, 0, 28)
        a.sheet(C(0, 0, 50), BRIGHT, (well, mix(GOLD, ORANGE, 0.6)), (well.intersection(C(0, 4, 38)), AMBER),
                (mv(emblem, 0, 3.5), side_of(GOLD)), (emblem, SHINE), side=9)


def stack(a, x, foot, count, size=1):
    """Coins lying on each other, none too tidily."""
    with a.at(x, foot, size):
        for i in range(count):
            shift, y = 4 * math.sin(i * 2.1 + x), -36 - 19 * i
            top = E(shift, y, 50, 20)
            edge = swept(top, 16)
            if i == 0:
                a.paint(mv(edge, 0, 7), INK, 0.28)
            a.paint(mv(edge, 0, 3), side_of(GOLD))
            a.paint(edge, mix(GOLD, ORANGE, 0.55))
            milling = U(*[box(shift + u - 1.5, y, shift + u + 1.5, y + 40)
                          for u in (-42, -29, -11, 9, 27, 41)])
            a.paint(edge.intersection(U(milling, box(shift + 27, y, 60, y + 40))), side_of(GOLD), 0.5)
            a.paint(top, BRIGHT if i == count - 1 else lite(BRIGHT, 0.3))
        a.paint(top.difference(mv(top, 0, 3)), SHINE)
        a.paint(E(shift, y, 37, 13.5), AMBER)
        a.paint(scaled(soft_star(shift, y, 27), 1, 0.42, (shift, y)), SHINE)


def heap(a, x, foot, width, height):
    """Loose coins, too many to count."""
    def level(u):
        return foot - height * math.cos(u * math.pi / 2) ** 1.1

    crest = [(x + width / 2 * i / 6.4, level(i / 6.4) + 12) for i in range(-6, 7)]
    body = U(poly([(x - width / 2, foot), *crest, (x + width / 2, foot)]),
             *[E(u, v, 21, 14) for u, v in crest[1:-1]])
    body = body.intersection(box(-400, -400, 400, foot))
    loose = [E(x + 44 * (i + row % 2 / 2) + 5 * math.sin(i * 5 + row), foot - 10 - 25 * row, 19, 10,
               22 * math.sin(i * 2.4 + row * 1.7)) for row in range(int(height / 25) + 1)
             for i in range(-4, 5)]
    loose = [disc for disc in loose if body.buffer(3).contains(disc)]
    a.sheet(body, GOLD, (mv(U(*loose), 0, 5), mix(ORANGE, WOOD, 0.25)), (U(*loose), YELLOW),
            (U(*[scaled(disc, 0.55, about="center") for disc in loose[::2]]), SHINE))


def glints(a, *places):
    for x, y, radius in places:
        a.paint(twinkle(x, y, radius).buffer(2.5), BRIGHT)
        a.paint(twinkle(x, y, radius * 0.62), "#FFFBE0")


def reward_coins_1(a):
    stack(a, 52, 84, 3, 1.5)
    coin(a, -48, 10, 78, -8)


def reward_coins_2(a):
    stack(a, 16, 64, 5, 1.36)
    stack(a, 76, 114, 2, 1.36)
    coin(a, -68, 36, 72, -8)
    glints(a, (116, -62, 17))


def reward_coins_3(a):
    stack(a, -6, 66, 7, 1.15)
    stack(a, -88, 96, 4, 1.15)
    stack(a, 90, 104, 5, 1.15)
    stack(a, 58, 140, 1, 1.15)
    coin(a, -30, 74, 60, -8)
    glints(a, (88, -88, 19), (-100, -58, 13))


def reward_coins_4(a):
    for x, foot, count in ((-48, 98, 11), (54, 100, 9), (-116, 108, 5), (116, 110, 5), (2, 112, 5)):
        stack(a, x, foot, count, 1.05)
    stack(a, -78, 152, 2, 1.05)
    coin(a, 104, 106, 40, 14)
    coin(a, 26, 96, 52, -8)
    glints(a, (136, -90, 21), (-132, -72, 15), (44, -138, 12))


def reward_coins_5(a):
    for x, foot, count in ((0, 30, 8), (-86, 50, 8), (88, 54, 7), (-132, 116, 6), (132, 116, 5)):
        stack(a, x, foot, count, 0.96)
    a.sheet(Rc(-3, -186, 6, 56, 3), WOOD, side=0)
    a.sheet(P("M2 -184 Q24 -188 60 -170 Q26 -166 2 -152Z", 2), RED, side=4)
    heap(a, 0, 130, 290, 158)
    stack(a, -112, 164, 2, 0.96)
    stack(a, 116, 166, 3, 0.96)
    coin(a, 50, 122, 38, 14)
    coin(a, -22, 106, 52, -8)
    glints(a, (154, -110, 20), (-160, -126, 16), (-62, -162, 11), (20, 6, 15))


def coins_few(a):
    """And a button, from somebody who hoped that nobody would look."""
    a.sheet(E(0, 112, 84, 26), lite(TEAL, 0.2), side=9)
    a.sheet(E(0, 82, 150, 48), PAPER, (rim(E(0, 82, 150, 48), 7, 5), TEAL), (E(0, 84, 104, 27), STEEL, 0.4),
            side=10)
    coin(a, 10, -34, 54, 12)
    stack(a, 56, 94, 3, 1.1)
    coin(a, -50, 30, 60, -10)
    a.sheet(E(28, 100, 27, 17), RED, (dots(3, (20, 96), (36, 96), (20, 104), (36, 104)), INK, 0.6))
    glints(a, (96, -62, 18))


def coins_bag(a):
    velvet = "#8748DA"
    a.sheet(E(0, -88, 88, 24), dark(velvet, 0.4), side=0)
    coin(a, -40, -102, 35, -16)
    coin(a, 42, -104, 35, 20)
    coin(a, 0, -122, 39)
    a.sheet(P("M-52 -40 C-150 20 -150 142 -64 144 H64 C150 142 150 20 52 -40Z", 4), velvet,
            (S("M-34 -30 Q-62 -6 -72 20 M34 -30 Q62 -6 72 20", 6), INK, 0.2),
            (S("M-98 44 Q-110 72 -102 100", 9), WHITE, 0.3), side=12, fold=0)
    a.sheet(P("M-50 -40 L-96 -90 Q-76 -100 -58 -82 Q-34 -96 -18 -78 Q0 -92 18 -78 Q34 -96 58 -82 "
              "Q76 -100 96 -90 L50 -40Z", 4), lite(velvet, 0.16),
            (pair(S("M56 -80 L32 -44 M18 -76 L10 -44", 4)), INK, 0.18),
            side=0)
    a.layer(soft_star(0, 62, 54), BRIGHT, side=5, fold=0)
    a.sheet(U(S("M-56 -42 Q0 -28 56 -42", 15), S("M44 -38 Q86 -40 98 -8", 8)), RED, side=5)
    a.sheet(U(C(99, -6, 10), P("M93 -2 H106 L118 32 L92 36Z", 3)), RED, side=4)
    stack(a, 124, 166, 3, 0.9)
    coin(a, -118, 118, 41, -14)
    glints(a, (120, -122, 20), (-134, -48, 14))


def bands(top, foot):
    return pair(box(72, top, 104, foot))


def chest_inside(a, colour):
    opening = P("M-134 10 L-118 -18 H118 L134 10Z", 3)
    a.sheet(opening, GOLD, (opening.buffer(-7), dark(colour, 0.75)), side=0)


def chest_front(a, colour):
    planks = U(box(-140, 60, 140, 64), box(-140, 98, 140, 102))
    a.sheet(pair(Rc(68, 124, 42, 32, 9)), AMBER, side=6)
    a.sheet(P("M-136 6 H136 L128 136 H-128Z", 10), colour, (planks, INK, 0.22),
            (box(-140, 116, 140, 140), INK, 0.12), side=10)
    a.layer(bands(10, 136), BRIGHT, (pair(dots(5, (88, 52), (88, 84), (88, 116))), side_of(GOLD), 0.7),
            side=0)
    a.sheet(Rc(-142, 4, 284, 22, 8), BRIGHT, side=5)
    a.layer(P("M-34 8 H34 V56 Q34 78 0 90 Q-34 78 -34 56Z", 4), BRIGHT,
            (U(C(0, 48, 10), P("M-4 50 H4 L8 72 H-8Z", 1.5)), INK, 0.85), side=6)


def lid_open(a, colour, lining):
    """Thrown back, showing its lining."""
    lid = P("M-120 -14 L-142 -112 C-130 -166 130 -166 142 -112 L120 -14Z", 8)
    quilt = U(*[S(f"M{x} -170 l160 160 M{x + 160} -170 l-160 160", 2.5) for x in range(-300, 150, 44)])
    a.sheet(lid, colour, (pair(P("M78 -170 H112 L100 -100 H70Z")), BRIGHT), side=0)
    inside = P("M-120 -14 L-142 -116 Q0 -136 142 -116 L120 -14Z", 7)
    a.sheet(inside, BRIGHT, (inside.buffer(-14), lining), (quilt.intersection(inside.buffer(-14)), INK, 0.2),
            (inside.buffer(-14).difference(mv(inside.buffer(-14), 0, 9)), INK, 0.3), side=0)


def chest_body(a):
    chest_inside(a, CRIMSON)
    chest_front(a, "#D6334A")


def chest_lid(a):
    lid = P("M-138 0 V-40 C-138 -98 -104 -116 -66 -116 H66 C104 -116 138 -98 138 -40 V0Z", 3)
    a.sheet(S("M-34 -112 V-124 Q-34 -136 -22 -136 H22 Q34 -136 34 -124 V-112", 11), BRIGHT, side=4)
    a.sheet(lid, RED, (U(box(-140, -90, 140, -86), box(-140, -54, 140, -50)), INK, 0.18),
            (bands(-120, 0), BRIGHT), (pair(dots(5, (88, -90), (88, -64), (88, -38))), side_of(GOLD), 0.7),
            (box(-140, -106, 140, -96), WHITE, 0.2), side=0)
    a.sheet(Rc(-144, -22, 288, 22, 8), BRIGHT, side=5)
    a.sheet(soft_star(0, -12, 46), YELLOW, side=6, fold=0)
    a.pin(0, -12, 9)


def chest_open(a):
    """Full of light, so that any reward can rise from it."""
    lid_open(a, RED, "#7A45CC")
    lining = P("M-109 -14 L-126 -104 Q0 -122 126 -104 L109 -14Z")
    a.paint(lining, (PINK + "00", ORANGE + "90", YELLOW + "FF"))
    a.paint(wedges(0, 70, 300, 22, 0.5, 90).intersection(lining), (SHINE + "10", SHINE + "D0"))
    chest_inside(a, CRIMSON)
    a.paint(P("M-122 6 L-112 -12 H112 L122 6Z"), ("#FFFBE0", YELLOW))
    chest_front(a, "#D6334A")
    glints(a, (-70, -76, 20), (56, -104, 15), (92, -52, 11), (-158, -150, 13), (160, -146, 17))


def coins_chest(a):
    with a.at(0, 4, 0.98):
        lid_open(a, CHEST_WOOD, CRIMSON)
        chest_inside(a, CHEST_WOOD)
        heap(a, 0, 12, 270, 100)
        coin(a, -58, -26, 34, -14)
        coin(a, 34, -52, 38, 12)
        a.paste("tokens/jewel", 88, -18, 74, 16)
        chest_front(a, CHEST_WOOD)
    stack(a, 134, 172, 4, 0.86)
    stack(a, -136, 168, 2, 0.86)
    coin(a, -80, 132, 34, -14)
    glints(a, (-158, -146, 17), (162, -52, 16), (-24, -74, 15))


def wheel(a, x, y, radius):
    spokes = U(*[S("M%g %g L%g %g" % (x, y, *polar(radius - 6, 72 * i - 80, x, y)), 9) for i in range(5)])
    a.sheet(U(ring(x, y, radius, 13), spokes), BRIGHT, (ring(x, y, radius, 5), AMBER))
    a.sheet(C(x, y, 13), RED, side=3)
    a.pin(x, y, 5)


def coins_wagon(a):
    """The theatre's own wagon; under the takings is the goose."""
    stack(a, -104, -8, 5, 0.82)
    stack(a, 112, -8, 4, 0.82)
    with a.at(16, -120):
        head = U(C(0, 0, 25), Rc(-17, 0, 34, 60))
        a.sheet(head, "#DCD0E6", (mv(head, 3, -1).buffer(-3), WHITE), side=0)
        a.sheet(P("M16 -6 L58 4 Q62 8 56 10 L16 14Z", 2), ORANGE, side=3)
        a.eye(5, -3, 5)
        a.paint(ring(5, -3, 11, 2.5), GOLD)
        with a.at(-4, -22, 0.66, -10):
            props.top_hat(a)
    heap(a, 0, -4, 310, 92)
    coin(a, -56, -58, 31, -14)
    coin(a, 66, -42, 29, 14)
    body = Rc(-152, 0, 304, 116, 16)
    a.sheet(body, CRIMSON, (rim(body, 10, 4), GOLD), side=10)
    for i in range(8):
        a.layer(U(box(-160 + 40 * i, 0, -120 + 40 * i, 22), C(-140 + 40 * i, 22, 20)), (RED, PAPER)[i % 2],
                side=4)
    a.sheet(Rc(-170, -14, 340, 20, 9), BRIGHT)
    coin(a, 0, 78, 27)
    for x in (-90, 90):
        wheel(a, x, 120, 50)
    coin(a, -168, 146, 19, -20)
    coin(a, 168, 50, 17, 20)
    glints(a, (146, -140, 21), (-150, -146, 15), (-52, -140, 11))


def bundle_starter(a):
    """A parcel, just opened."""
    a.sheet(P("M-112 10 L-96 -22 H96 L112 10Z"), dark(KRAFT, 0.5), side=0)
    a.paste("blasters/smart", 56, -84, 200, 4)
    a.paste("icons/stamina", -68, -62, 170, -12)
    coin(a, -4, -8, 42, 8)
    coin(a, 70, 4, 34, 20)
    a.sheet(Rc(-114, 8, 228, 138, 8), KRAFT, (box(-120, 128, 120, 150), INK, 0.08), side=11, fold=62)
    a.sheet(pair(P("M110 8 L124 -2 L176 32 L150 56Z", 3)), lite(KRAFT, 0.2), side=5)
    a.sheet(P("M-114 6 H114 L126 44 H-126Z", 4), lite(KRAFT, 0.3), (box(-18, 0, 18, 50), RED), side=5)
    a.layer(fleece(0, 96, 31, 31, 12, 8), RED, (ring(0, 96, 30, 2.5), PAPER), (soft_star(0, 97, 22), PAPER))
    a.paint(U(*[U(P(f"M{x} 96 l11 14 h-22Z"), box(x - 3.5, 108, x + 3.5, 126)) for x in (-90, -64)]),
            dark(KRAFT, 0.5))
    stack(a, 116, 172, 2, 0.86)
    glints(a, (-140, -118, 18), (158, -30, 12))


def bundle_travel(a):
    """A suitcase that has been everywhere, with a sock that did not quite get in."""
    a.paste("icons/map", -86, -78, 156, -14)
    a.paste("tokens/turns", 98, -76, 160, 12)
    a.sheet(S("M-38 -24 V-46 Q-38 -62 -22 -62 H22 Q38 -62 38 -46 V-24", 17), WOOD)
    sock = U(S("M140 34 H158 Q164 36 164 48 V84 L176 96", 24))
    a.sheet(sock, PAPER, (U(*[box(140, y, 200, y + 10) for y in (40, 60, 80, 100)]), RED), side=4)
    case = Rc(-148, -32, 296, 178, 24)
    corners = dots(40, (-148, -32), (148, -32), (-148, 146), (148, 146))
    a.sheet(case, TEAL, (corners, KRAFT), (box(-150, 18, 150, 23), INK, 0.3), side=12)
    a.layer(pair(box(74, -32, 100, 146)), WOOD, (pair(dots(3, (87, 60), (87, 78), (87, 96))), INK, 0.5),
            side=0)
    a.layer(pair(Rc(68, 4, 38, 34, 7).difference(Rc(77, 13, 20, 16, 2))), BRIGHT)
    a.layer(C(-30, 66, 32), PAPER, (C(-30, 66, 26), BLUE), (P("M-62 92 L-38 52 L-26 72 L-16 62 L4 92Z")
            .intersection(C(-30, 66, 26)), PAPER), side=1.5)
    with a.at(32, 100, 1, 12):
        a.layer(Rc(-32, -23, 64, 46, 6), YELLOW, (heart(0, 1, 17), RED), side=1.5)
    a.layer(soft_star(36, 50, 20, -76), PINK, side=1.5)
    stack(a, -134, 174, 3, 0.86)
    coin(a, -70, 138, 31, 12)
    glints(a, (6, -130, 20))


def bundle_tools(a):
    a.sheet(P("M-140 20 L-124 -10 H124 L140 20Z"), dark(RED, 0.65), side=0)
    a.sheet(S("M-122 10 V-56 Q-122 -84 -94 -84 H94 Q122 -84 122 -56 V10", 14), STEEL)
    with a.at(-4, -56, 1.08, 4):
        props.spanner(a)
    a.paste("icons/hammer", 84, -52, 196, -12)
    a.paste("icons/glove", -88, -50, 176, -14)
    a.sheet(Rc(-146, 20, 292, 126, 14), RED, (box(-150, 122, 150, 150), INK, 0.12), side=12)
    a.sheet(Rc(-154, 14, 308, 30, 10), lite(RED, 0.14))
    a.layer(pair(Rc(98, 28, 26, 44, 7)), STEEL, (pair(Rc(105, 52, 12, 6, 3)), INK, 0.4), side=4)
    a.layer(Rc(-58, 60, 116, 74, 16), CREAM)
    a.paste("icons/shuffle", 0, 97, 76)
    stack(a, 128, 176, 2, 0.86)
    glints(a, (-132, -152, 16), (122, -160, 12))


def rose(a, x, y, colour):
    a.sheet(U(leaf(x, y, 50, 200), leaf(x, y, 50, -20)), GREEN, side=3)
    petals = S(f"M{x} {y} a6 6 0 1 1 8 5 a14 14 0 1 1 5 -18", 3.5)
    a.sheet(fleece(x, y, 14, 14, 6, 14), colour, (petals, INK, 0.3), side=5)


def bundle_premiere(a):
    """All that a first night needs, out of a hat."""
    felt, brim, opening = "#9666E4", E(0, 6, 150, 40), E(0, 0, 106, 22)
    a.sheet(P("M-102 20 H102 L112 136 Q0 168 -112 136Z", 8), "#8250D4", (S("M-110 60 Q0 88 110 60", 34), RED),
            (S("M-110 78 Q0 106 110 78", 4), GOLD), side=11, fold=40)
    a.sheet(brim, felt, (brim, felt), (opening, INK), side=8)
    a.paste("blasters/line_v", -104, -88, 176, -22)
    with a.at(100, -84, 0.84, -58):
        props.ticket(a, PINK)
    a.paste("blasters/colour", 0, -62, 150)
    a.paste("icons/crown", 2, -140, 108, 6)
    heap(a, 0, 24, 216, 46)
    coin(a, -52, -6, 31, -14)
    coin(a, 56, -6, 33, 14)
    lip = brim.difference(opening).intersection(box(-116, 2, 116, 60))
    a.paint(lip, felt)
    a.paint(lip.intersection(mv(opening, 0, 4)), lite(felt, 0.55))
    a.layer(soft_star(0, 84, 34), BRIGHT, side=4, fold=0)
    stack(a, 132, 174, 4, 0.86)
    rose(a, -134, 108, PINK)
    rose(a, -100, 142, RED)
    glints(a, (166, -20, 15), (-168, 44, 13), (76, -168, 12))


def daily_gift(a):
    """Whatever is in it cannot wait either."""
    a.sheet(P("M-104 -14 L104 -66 V30 H-104Z"), dark(PLUM, 0.8), side=0)
    for x in (52, 84):
        a.wide_eye(x, -13, 14, (-0.5, 0))
    spots = dots(9, *[(x + (22 if row % 2 else 0), 26 + 32 * row) for row in range(4)
                      for x in range(-98, 120, 44)])
    a.sheet(Rc(-116, 6, 232, 142, 12), PINK, (spots, PAPER, 0.55), side=12, fold=60)
    a.layer(box(-24, 6, 24, 148), YELLOW, (pair(box(15, 0, 18, 150)), ORANGE, 0.5), side=0)
    with a.at(-4, -50, 1, -13):
        a.sheet(Rc(-134, -28, 268, 54, 12), lite(PINK, 0.16), (box(-25, -40, 25, 40), YELLOW), side=8)
        with a.at(0, -50, 1.7):
            props.bow(a, YELLOW)
    a.line("M-112 10 Q-134 30 -128 66", 3, GOLD)
    with a.at(-124, 104, 1, 10):
        a.sheet(P("M0 -46 L34 -24 V44 H-34 V-24Z", 6).difference(C(0, -31, 4.5)), PAPER,
                (rnd(star(0, 10, 28, 18, 10), 1), ORANGE), (C(0, 10, 15), YELLOW), side=5)
    glints(a, (146, -120, 20), (162, 26, 13), (-150, -112, 13))


def magic_lantern(a):
    """It throws the sign for a moving picture."""
    beam = U(C(16, 4, 20), C(108, -62, 76)).convex_hull
    a.paint(beam, "#FFE27A", 0.85)
    a.paint(U(C(16, 4, 9), C(108, -62, 44)).convex_hull, SHINE, 0.7)
    a.sheet(C(108, -62, 70), "#FFFBE0", (ring(108, -62, 70, 5), BRIGHT), side=0)
    a.sheet(poly([(84, -106), (84, -18), (158, -62)], 8), RED)
    with a.at(-8, 22, 0.88):
        lantern_case(a)
    glints(a, (142, 62, 18), (100, 104, 11))


def lantern_case(a):
    for x, y, radius in ((-88, -170, 13), (-62, -192, 10), (-36, -202, 7)):
        a.sheet(C(x, y, radius), lite(STEEL, 0.4), side=3)
    a.sheet(Rc(-106, -122, 44, 64, 4), DUSK, (U(*[Rc(x, -106, 5, 20, 2) for x in (-98, -86.5, -75)]), YELLOW),
            side=0, fold=-84)
    a.sheet(P("M-120 -116 L-126 -142 L-104 -132 L-84 -148 L-64 -132 L-42 -142 L-48 -116Z", 3), BRIGHT, side=5)
    a.sheet(P("M-152 -42 C-146 -92 -22 -92 -16 -42Z", 3), BRIGHT, side=0, fold=-84)
    a.sheet(S("M-150 -8 C-188 -8 -188 64 -150 64", 10), BRIGHT, side=4)
    a.sheet(pair(P("M-146 96 H-112 L-128 136 H-156Z", 4), -84), AMBER, side=0)
    a.sheet(Rc(-176, 128, 184, 22, 9), WOOD, side=9)
    with a.at(-24, 24, 1, -33):
        a.sheet(E(84, 0, 14, 31), GLASS, side=0)
        a.sheet(Rc(0, -29, 70, 58, 4), DUSK, (box(0, -20, 70, -13), WHITE, 0.3), (box(40, -30, 47, 30), GOLD))
        a.sheet(Rc(62, -38, 22, 76, 8), BRIGHT)
    body = Rc(-156, -44, 146, 146, 14)
    a.sheet(body, RED, (rim(body, 9, 3.5), GOLD), side=9)
    a.sheet(Rc(-164, -52, 162, 17, 8), BRIGHT, side=4)
    a.layer(C(-83, 33, 42), BRIGHT, (C(-83, 33, 32), NIGHT), (C(-83, 30, 24), YELLOW, 0.25),
            (props.droplet(-83, 36, 13), YELLOW), (props.droplet(-83, 40, 6), WHITE),
            (box(-91, 51, -75, 64), PAPER), side=4)


def bolt_half(a, left):
    """The bolt of icons/stamina; both halves at the same place make it whole."""
    with a.at(-186, -178, 2.9):
        bolt = poly([(74, 6), (24, 68), (56, 68), (46, 116), (104, 48), (70, 48), (88, 6)], 4)
        shade = poly([(24, 68), (56, 68), (46, 116), (104, 48), (82, 48), (62, 60)])
        tear = "M30 20 L49 38 L51 47 L59 47 L59 56 L67 56 L67 65 L75 65 L76 74 L110 104"
        below = P(tear + " V130 H0 V20Z")
        half = bolt.intersection(below) if left else bolt.difference(below)
        a.sheet(rnd(half, 0.3), YELLOW, (shade, ORANGE, 0.5), (S(tear, 5, join=2), PAPER), side=8)


def rays():
    """Fades to nothing well inside its canvas, so it can turn."""
    a = Cutout(768, 768)
    disc = C(384, 384, 380)
    a.radial(disc, 384, 384, 380, [(0, SHINE, 0.9), (0.3, YELLOW, 0.4), (0.75, GOLD, 0)])
    a.radial(wedges(384, 384, 400, 12, 0.46).intersection(disc), 384, 384, 380,
             [(0, "#FFFBE0", 0.95), (0.5, "#FFE27A", 0.62), (1, GOLD, 0)])
    a.radial(wedges(384, 384, 400, 12, 0.12, 15).intersection(disc), 384, 384, 320,
             [(0, WHITE, 0.9), (0.6, SHINE, 0.5), (1, SHINE, 0)])
    a.save("goods/rays")


def dusk():
    """Dims all that stands behind a landmark while it is painted. It is shown very large."""
    a = Cutout(64, 64)
    a.paint(box(0, 0, 64, 64), INK)
    a.save("goods/dusk")


def confetti():
    """Without side or shadow, since it tumbles."""
    scraps = ((P("M10 16 L36 9 L39 31 L13 39Z", 2), PINK), (soft_star(24, 25, 21), YELLOW),
              (S("M9 39 C4 20 28 34 24 22 C20 8 38 18 39 8", 8), TEAL),
              (poly([(24, 7), (42, 38), (6, 38)], 3), BLUE))
    for number, (shape, colour) in enumerate(scraps, 1):
        a = Cutout(48, 48)
        a.paint(shape, lite(colour, 0.12))
        a.paint(shape.intersection(box(24, 0, 48, 48)), INK, 0.12)
        a.save(f"goods/confetti_{number}")


def bolt_broken_left(a):
    bolt_half(a, left=True)


def bolt_broken_right(a):
    bolt_half(a, left=False)


GOODS = (reward_coins_1, reward_coins_2, reward_coins_3, reward_coins_4, reward_coins_5, coins_few, coins_bag,
         coins_chest, coins_wagon, bundle_starter, bundle_travel, bundle_tools, bundle_premiere, chest_body,
         chest_lid, chest_open, daily_gift, magic_lantern, bolt_broken_left, bolt_broken_right)


def main():
    for draw in GOODS:
        a = Cutout(384, 384)
        with a.at(192, 192):
            draw(a)
        a.save(f"goods/{draw.__name__}")
    rays()
    dusk()
    confetti()
    describe("goods", {"atlas": "goods_atlas"})


if __name__ == "__main__":
    main()
