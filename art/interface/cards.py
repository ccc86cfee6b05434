"""The collectible cards: 24 pictures, a frame for each rarity, the back, and the card not yet known.

A picture lies centred under its frame, whose window hides about ten units of it on each side."""
from shapely.geometry import box

from art.kit import cutouts as props
from art.kit.cutouts import (AMBER, BLUSH, GLASS, SHINE, WHITE, Cutout, arch, cloud_shape, describe, dots, droplet,
                     fleece, heart, leaf, pair, polar, question_mark, rim, ring, scaled, soft_star, turned,
                     twinkle, waves, wedges)
from art.kit.paper import (BLUE, CREAM, CRIMSON, GOLD, GREEN, INK, KRAFT, NIGHT, ORANGE, PAPER, PINK, RED, STEEL,
                   TEAL, VIOLET, WOOD, YELLOW, C, E, P, Rc, S, U, dark, lite, mv, poly, rnd, star)

PICTURE = Rc(0, 0, 256, 320, 14)
WINDOW = Rc(25, 33, 238, 298, 14)


def sky(a, top, foot, halo=0.13):
    """The ground of a picture. From here on, (0, 0) is the middle of the card."""
    a.paint(box(-128, -160, 128, 160), (top, foot))
    a.glow(0, -6, 150, SHINE, halo)


def limelight(a, top, foot):
    """The ground of a legendary picture."""
    sky(a, top, foot, 0.1)
    a.paint(wedges(0, -6, 260, 14), SHINE, 0.2)


def mound(a, left, middle, right, colour, *marks):
    a.flat(P(f"M-140 {left} Q0 {2 * middle - (left + right) / 2} 140 {right} V170 H-140Z"), colour, *marks)


def boards(a, y=104):
    joints = U(*[S(f"M{x} {y} L{x * 1.4} 170", 2.5) for x in range(-100, 101, 40)])
    a.flat(box(-140, y, 140, 170), (dark(WOOD, 0.12), lite(WOOD, 0.12)), (joints, INK, 0.25))


def sparkles(a, *places, colour=SHINE):
    a.paint(U(*[twinkle(*place) for place in places]), colour)


def far_clouds(a, *places, opacity=0.6):
    a.paint(U(*[mv(scaled(cloud_shape(), size), x, y) for x, y, size in places]), PAPER, opacity)


def sea(a, y, colour, shift=0):
    a.flat(waves(-170 + shift, 170, y, 170, 44, 13), colour, shade=7)


def cushion(a, y, colour):
    with a.at(0, y):
        a.sheet(pair(U(C(94, 22, 6), P("M94 22 L104 50 H84Z", 2))), GOLD, side=3)
        a.sheet(P("M-92 -22 Q0 -38 92 -22 Q84 0 96 20 Q0 44 -96 20 Q-84 0 -92 -22Z", 5), colour,
                (S("M-96 12 Q0 34 96 12", 4), GOLD), side=8)


def ticket(a):
    sky(a, "#189C9C", "#7FD8C2")
    with a.at(4, 56, 0.88, 8):
        props.ticket(a, "#4C62B8")
    with a.at(2, -30, 1.06, -22):
        props.ticket(a, RED, bitten=True)
    for x, y, radius, colour in ((70, -104, 5, RED), (92, -92, 4, CREAM), (90, -116, 3.5, RED),
                                 (-70, -98, 9, GOLD)):
        a.sheet(C(x, y, radius), colour, side=2)


def cloud(a):
    sky(a, "#3D86D8", "#A8DDF4")
    mound(a, 140, 120, 134, "#6DBE63")
    a.string(0, -160, -70, 3)
    for x, y in ((-58, 70), (-20, 98), (22, 76), (60, 92)):
        a.string(x, 10, y, 2)
        a.sheet(droplet(x, y, 11), "#2B7FD6", side=3)
    with a.at(0, -18, 1.1):
        props.cloud(a)
    with a.at(0, -92, 1, 4):
        a.sheet(Rc(-10, -26, 20, 52, 4), KRAFT, (box(-1, -30, 1, 30), INK, 0.4), (box(-12, -4, 12, 3), STEEL),
                side=3)


def sheep(a):
    sky(a, "#D9508C", "#FBB7A4")
    boards(a, 96)
    with a.at(-16, 36, 1.05):
        props.sheep_body(a)
    with a.at(28, -24, 1.3, 6):
        props.sheep_head(a)
        a.line("M-29 2 L0 16", 2, PAPER)
        a.sheet(P("M-4 9 L62 18 Q68 22 60 26 L-4 34 Q-12 22 -4 9Z", 3), ORANGE,
                (box(-20, 22, 80, 40), INK, 0.14), (C(16, 16, 2.2), INK, 0.6), side=3)
        with a.at(-2, -40, 0.72, -12):
            a.sheet(leaf(26, -6, 56, -58), TEAL, side=3)
            props.top_hat(a)


def feather(a):
    sky(a, "#F09A3E", "#FFE2A0")
    a.paint(S("M-70 -112 q-34 16 -4 34 M-96 -62 q-14 16 8 26 M92 10 q20 18 -4 34", 4), PAPER, 0.7)
    with a.at(2, -8, 1.04, 24):
        vane = P("M0 82 C-66 44 -58 -66 10 -134 C60 -70 58 40 0 82Z")
        cuts = P("M-60 -30 L-14 6 L-60 -12Z M60 -68 L16 -32 L60 -50Z "
                 "M56 6 L16 34 L56 22Z M-50 -84 L-12 -54 L-50 -70Z")
        barbs = S("M-2 50 L-30 24 M-2 -14 L-28 -40 M2 10 L30 -14 M4 -62 L24 -82", 2.5)
        a.sheet(rnd(vane.difference(cuts), 1.5), TEAL, (E(8, -128, 60, 40), lite(TEAL, 0.55)),
                (barbs, INK, 0.16), fold=0)
        a.sheet(P("M-5 126 Q-8 0 6 -104 Q2 0 5 126Z", 0.8), PAPER, side=2)
    a.line("M-46 88 Q-10 112 22 92", 2.5, CRIMSON)
    with a.at(50, 98, 1, 14):
        a.sheet(P("M-40 0 L-24 -24 H38 V24 H-24Z", 4).difference(C(-26, 0, 4)), PAPER,
                (question_mark(8, 0, 15), CRIMSON), side=4)


def spanner(a):
    sky(a, "#27408F", "#3F82D4")
    with a.at(-10, 16, 1.02, 26):
        a.line("M0 -58 Q-4 -84 0 -112", 5, dark(GREEN, 0.1))
        props.spanner(a)
        for angle in (45, 135, 225, 315):
            a.sheet(mv(turned(heart(0, -17, 18), angle), 0, -116), "#58C862", side=2)
        with a.at(0, 8, 0.85):
            props.bow(a)
    sparkles(a, (-72, -76, 17), (-92, -36, 9), (80, 58, 14), (58, 98, 8))


def fan(a):
    sky(a, "#5B35A8", "#B27CE0")
    a.sheet(fleece(0, -44, 56, 50, 12, 22), ORANGE,
            (pair(S("M66 -56 a8 8 0 1 1 6 12 M34 -104 a8 8 0 1 1 10 8", 3)), INK, 0.2))
    a.layer(C(0, -38, 58), PAPER, (pair(E(40, -32, 12, 8)), BLUSH, 0.7))
    for x in (-24, 24):
        a.eye(x + 3, -54, 10)
        a.paint(E(x, -58, 15, 13).intersection(box(-60, -80, 60, -56)), VIOLET)
    a.paint(U(pair(S("M9 -56 H38 L47 -63 M35 -58 L40 -69", 3.5)),
              S("M12 -78 Q22 -90 32 -79 M-12 -77 H-30", 3.5)), INK)
    a.line("M0 82 Q22 104 50 96", 3, GOLD)
    a.sheet(U(C(52, 96, 7), P("M52 101 L56 91 L82 102 L70 120Z", 2)), GOLD, side=3)
    with a.at(0, 82, 1.06):
        for i in range(7):
            angle = -60 + 20 * i
            blade = turned(U(P("M0 6 L-18 -100 H18Z"), C(0, -98, 18)), angle)
            a.sheet(blade, (RED, PAPER)[i % 2], (C(0, 0, 40), AMBER), (ring(0, 0, 78, 4), GOLD),
                    (soft_star(*polar(95, angle - 90), 9), (PAPER, RED)[i % 2]), side=3)
        a.pin(0, -2, 10)


def monocle(a):
    sky(a, "#14707E", "#4FC2B4")
    cushion(a, 92, CRIMSON)
    links = [(52, -2), (66, 4), (78, 14), (86, 27), (89, 42), (86, 57), (77, 69), (64, 77), (49, 81),
             (34, 81)]
    a.sheet(U(*[ring(x, y, 8.5, 4.5) for x, y in links]), GOLD, side=2)
    with a.at(-14, -2):
        a.sheet(C(0, 0, 72), GOLD, (ring(0, 0, 64, 3), AMBER), side=7)
        a.paint(C(0, 0, 57), (lite(GLASS, 0.5), GLASS))
        a.paint(P("M-50 4 Q0 -54 50 4 Q0 48 -50 4Z"), WHITE)
        a.paint(C(5, -1, 25), BLUE)
        a.eye(5, -1, 15)
        a.line("M-48 2 Q0 -52 48 2", 5, INK)
        a.paint(S("M-52 20 L6 -56 M-32 48 L44 -46", 9).intersection(C(0, 0, 57)), WHITE, 0.35)
        a.paint(C(0, 0, 57).difference(C(0, 6, 57)), INK, 0.25)
    a.sheet(P("M-76 -88 C-56 -132 14 -138 50 -96 C8 -112 -40 -110 -76 -88Z", 2), PAPER, side=4)
    sparkles(a, (84, -66, 15), (-94, 44, 8))


def crown(a):
    limelight(a, "#9A1F45", "#EE5A56")
    cushion(a, 88, "#6B3FB8")
    a.sheet(P("M-66 30 L-50 -64 L0 -10 L50 -64 L66 30Z", 4), KRAFT,
            (U(*[box(x, -80, x + 3, 40) for x in range(-66, 66, 9)]), WOOD, 0.5), side=0)
    body = U(P("M-94 -50 L-44 -2 L0 -88 L44 -2 L94 -50 L74 66 Q0 82 -74 66Z", 4),
             dots(12, (-91, -52), (0, -90), (91, -52)))
    tear = P("M96 -22 L66 0 L70 12 L56 22 L64 34 L58 48 H96Z")
    a.sheet(body, GOLD, (tear.buffer(3), PAPER), (tear, KRAFT),
            (tear.intersection(U(*[box(x, -80, x + 3, 60) for x in range(54, 96, 8)])), WOOD, 0.6), side=7,
            fold=0)
    a.layer(P("M-78 44 Q0 60 78 44 L75 68 Q0 84 -75 68Z", 4), PAPER,
            (U(*[droplet(x, 66 - abs(x) / 9, 3.5) for x in range(-56, 57, 28)]), INK))
    a.layer(C(0, 14, 21), RED, (ring(0, 14, 16, 2), INK, 0.2),
            (dots(2.8, (-5, 9), (5, 9), (-5, 19), (5, 19)), INK, 0.6))
    a.layer(C(-48, 24, 11), TEAL, (dots(2, (-52, 24), (-44, 24)), INK, 0.6))
    a.paint(U(*[turned(Rc(-19, -56, 38, 12, 1), angle, (0, -50)) for angle in (-28, 34)]), PAPER, 0.7)
    sparkles(a, (-58, -104, 15), (62, -100, 11), (92, -112, 6))


def boat(a):
    sky(a, "#54B2EA", "#D9F2F2")
    far_clouds(a, (-70, -96, 0.4), (82, -116, 0.3), opacity=0.9)
    sea(a, 44, "#6CC3EC", 18)
    with a.at(0, 22, 1.04, -6):
        props.boat(a)
    sea(a, 68, BLUE)
    sea(a, 108, "#2B7FD6", 22)


def apple(a):
    sky(a, "#E9A63A", "#FFE7AE")
    mound(a, 112, 92, 108, "#8FAE48")
    a.sheet(S("M40 -10 C70 -20 88 -34 76 -70", 19), "#F7A6C0",
            (S("M64 -34 L82 -22 M70 -46 L92 -46", 2.5), PINK), side=3)
    a.sheet(C(72, -78, 17), "#F7A6C0", (E(64, -70, 6, 5), INK), side=2)
    a.paint(U(dots(2.8, (65, -83), (77, -82)), S("M61 -90 L68 -87 M74 -86 L82 -89", 2)), INK)
    a.line("M42 -84 L32 -88 M44 -98 L38 -106 M56 -104 L54 -114", 3.5, CRIMSON)
    with a.at(-14, 32, 1.06, -6):
        props.apple(a)
    for x, y, angle, colour in ((-96, -92, 30, ORANGE), (70, 124, -20, CRIMSON), (-92, 132, -10, ORANGE)):
        a.sheet(leaf(x, y, 32, angle), colour, side=2)


def bucket(a):
    sky(a, "#F58F5C", "#FFE3A6")
    mound(a, 30, 54, 90, "#EDB66A")
    mound(a, 110, 84, 70, "#F8D48A")
    with a.at(4, 16, 1.08, -4):
        props.bucket(a)
    mound(a, 108, 108, 130, "#FFE4A8", (dots(2.5, (-80, 126), (-58, 138), (10, 128), (66, 138)), KRAFT))


def balloon(a):
    sky(a, "#6A78D0", "#FBC9A8")
    far_clouds(a, (-84, 62, 0.5), (90, 24, 0.4), (78, 118, 0.56), opacity=0.85)
    with a.at(0, -10, 1, 3):
        props.balloon(a)


def teapot(a):
    sky(a, "#7A48B4", "#F6A08C")
    tiles = U(*[star(x, y, 13, 9, 4) for x in range(-120, 121, 30) for y in (118, 144)])
    a.flat(box(-140, 100, 140, 170), "#4C62B8", (tiles, GLASS, 0.6))
    a.line("M-88 -20 C-104 -44 -70 -52 -84 -78", 7, PAPER, 0.7)
    a.paint(heart(-78, -100, 17), PAPER, 0.85)
    with a.at(4, 22, 1.02):
        props.teapot(a)
    sparkles(a, (74, -96, 13), (96, -60, 7))


def carpet(a):
    sky(a, "#2F4C9E", "#55C4C0")
    dome = P("M0 -56 C8 -38 36 -36 26 -4 V60 H-26 V-4 C-36 -36 -8 -38 0 -56Z")
    a.flat(U(mv(dome, -76, 138), mv(scaled(dome, 0.7), -14, 148), mv(scaled(dome, 1.15), 76, 140)), "#2A7396")
    a.paint(C(68, -102, 24).difference(C(79, -109, 21)), SHINE)
    sparkles(a, (-80, -104, 11), (-36, -124, 6), (98, -56, 6))
    with a.at(0, 10, 1.06, -10):
        props.carpet(a)
    a.line("M-24 -62 q-12 -10 -30 -6 M-18 -74 q-16 -16 -44 -12", 4, PAPER, 0.7)
    a.line("M42 44 V58 M64 38 V52", 2, PAPER)
    with a.at(56, 70, 1, -8):
        a.sheet(Rc(-19, -18, 38, 38, 5), PAPER, (S("M-6 -9 V10 H8", 6), RED), side=3)


def bat(a):
    sky(a, "#233A66", "#2A9C9C", 0.1)
    a.flat(P("M-140 -170 H140 V-130 L104 -96 L84 -134 L54 -118 L30 -140 L-30 -136 L-52 -108 "
             "L-72 -134 L-100 -84 L-140 -140Z", 3), "#3B3474")
    mound(a, 110, 132, 116, "#3B3474")
    with a.at(0, -12, 1.04):
        props.bat(a)
    a.sheet(pair(P("M0 38 L60 22 V84 L0 100Z")), RED, side=5, fold=0)
    a.layer(pair(P("M0 38 Q24 16 54 14 L56 24Z")), PAPER, side=0)
    a.paint(U(soft_star(30, 60, 15), S("M-46 46 L-14 55 M-46 60 L-22 67", 4)), GOLD)
    a.sheet(pair(C(59, 52, 9)), VIOLET, side=2)


def skeleton(a):
    limelight(a, "#3A2A80", "#2FB0B0")
    web = U(*[S("M-122 -154 L%g %g" % polar(90, angle, -122, -154), 1.6) for angle in (15, 45, 75)],
            ring(-122, -154, 48, 1.6), ring(-122, -154, 72, 1.6))
    a.paint(web, PAPER, 0.55)
    a.sheet(P("M-66 110 C-66 40 -40 36 0 36 C40 36 66 40 66 110Z"), NIGHT, (P("M-26 30 H26 L0 104Z"), PAPER),
            side=0)
    with a.at(0, -22, 1, -6):
        props.skull(a)
    a.sheet(U(pair(P("M0 56 L28 42 V70Z", 3)), C(0, 56, 7)), RED, side=3)
    swags = U(*[ring(x, 98, 34, 4) for x in (-96, -32, 32, 96)])
    a.sheet(box(-140, 98, 140, 170), CRIMSON, (swags, GOLD), side=0)
    a.sheet(box(-140, 88, 140, 102), GOLD, side=4)
    a.sheet(U(S("M78 90 L86 24", 4), leaf(82, 60, 24, -30)), GREEN, side=2)
    a.sheet(fleece(87, 14, 8, 8, 5, 10), RED, (S("M87 14 a4 4 0 1 1 5 3 a9 9 0 1 1 3 -11", 2.4), INK, 0.35),
            side=3)
    a.sheet(pair(U(*[Rc(x, 78, 9, 26, 4.5) for x in (54, 64.5, 75)])), PAPER, side=2)


def umbrella(a):
    sky(a, "#5C84B8", "#BFE0E4")
    mound(a, 122, 116, 122, "#4A6FA6")
    a.paint(E(-6, 134, 78, 11), GLASS, 0.8)
    rain = ((-70, 14), (-42, 42), (-74, 70), (-20, 6), (38, 26), (70, 48), (42, 72), (68, 100), (-54, 104))
    a.sheet(U(*[droplet(x, y + 10, 7.5) for x, y in rain]), "#2B7FD6", side=2)
    with a.at(-2, -20, 1.02, 6):
        props.umbrella(a)


def snowman(a):
    sky(a, "#5A70C4", "#B8D4F4")
    a.paint(dots(4, (-86, -110), (-58, -74), (80, -116), (96, -70), (-98, -40), (46, -132), (100, 44)), PAPER,
            0.85)
    mound(a, 84, 96, 72, "#D6E2F8")
    with a.at(0, 8, 1.08):
        props.snowman(a)
    mound(a, 126, 112, 128, "#F2F4FF")


def boot(a):
    sky(a, "#1F8496", "#9ADBD2")
    rain = ((-90, -120), (-96, -40), (92, -60), (70, -10), (-84, 30), (100, 14), (-50, -136))
    a.paint(U(*[S(f"M{x} {y} l-6 20", 3) for x, y in rain]), PAPER, 0.55)
    mound(a, 104, 100, 104, "#2A7FA8", (E(0, 122, 104, 14).difference(E(0, 120, 92, 9)), GLASS, 0.6))
    props.boot(a)


def candyfloss(a):
    sky(a, "#2B2C6E", "#7A56B8", 0.08)
    a.line("M-130 -132 Q0 -92 130 -132", 2, PAPER, 0.6)
    for i, x in enumerate(range(-100, 101, 40)):
        a.sheet(C(x, -106 - x * x / 845, 6.5), (YELLOW, TEAL, ORANGE)[i % 3], side=2)
    with a.at(0, 4, 1, 7):
        stripes = U(*[turned(box(-60, y, 60, y + 11), -28, (0, y)) for y in range(40, 140, 24)])
        a.sheet(P("M-27 30 H27 L0 142Z", 3), PAPER, (stripes, TEAL), side=3, fold=0)
        a.sheet(pair(turned(Rc(40, 20, 12, 48, 5), -12, (46, 20))), "#5C4280", side=3)
        curls = S("M-62 -24 a10 10 0 1 1 13 11 M42 -54 a9 9 0 1 1 12 9 "
                  "M44 14 a8 8 0 1 0 12 -8 M-36 -62 q10 -12 24 -6", 3.5)
        a.sheet(fleece(0, -22, 62, 50, 11, 25), "#FF9CC6", (curls, PINK), side=7)
        with a.at(0, -8, 0.9, -10):
            props.sheep_head(a, "#FFC4DD")


def telescope(a):
    sky(a, "#1F2860", "#4F68C0", 0.07)
    sparkles(a, (-84, -108, 11), (-40, -126, 6), (-98, -52, 6), (96, 40, 8))
    mound(a, 132, 108, 126, "#2C5C84")
    a.sheet(S("M-14 34 L-58 124 M-14 34 L32 124 M-14 34 V116", 10), WOOD, side=3)
    a.sheet(S("M8 -30 Q20 -128 84 -118", 4.5), KRAFT, side=2)
    a.string(84, -118, -80, 2)
    a.sheet(soft_star(84, -68, 24), YELLOW,
            (U(dots(2.4, (78, -70), (90, -70)), S("M80 -63 q4 4 8 0", 2)), INK), side=3)
    with a.at(-14, 14, 1, -34):
        a.sheet(Rc(-104, -10, 44, 20, 4), GOLD, side=4)
        a.sheet(Rc(-74, -18, 66, 36, 5), CREAM, side=5)
        a.sheet(Rc(-24, -26, 92, 52, 5), RED, (soft_star(26, 0, 14), GOLD), (box(-14, -30, -8, 30), GOLD))
        a.sheet(Rc(60, -32, 20, 64, 6), GOLD, side=5)
    a.pin(-14, 38, 12)


def moon(a):
    sky(a, "#232A66", "#6B56B0", 0.08)
    a.string(-30, -160, -80)
    for x, y, radius in ((92, -104, 12), (-92, -112, 10), (96, 96, 11)):
        a.string(x, -160, y, 1.6)
        a.sheet(soft_star(x, y, radius), SHINE, side=2)
    with a.at(-2, 18, 1.08):
        props.moon(a)
    with a.at(56, 32, 1, 14):
        a.sheet(Rc(-25, -32, 50, 64, 4), PAPER, (box(-18, -6, 18, 4), YELLOW),
                (S("M-15 -19 H15 M-15 -1 H10 M-15 11 H15 M-15 21 H2", 3), "#9C8FA8"), side=3)
    far_clouds(a, (-78, 134, 0.7), (50, 146, 0.6), opacity=0.35)


def lighthouse(a):
    sky(a, "#22305E", "#3F7FA6", 0.05)
    a.paint(P("M-56 -44 H56 L150 110 H-150Z"), (SHINE + "B0", SHINE + "10"))
    sea(a, 92, "#2F74B8", 12)
    a.sheet(P("M-76 140 Q-70 92 -30 96 H36 Q72 96 80 140Z", 5), "#6A5B88", side=0, fold=10)
    a.sheet(Rc(-20, -56, 40, 40, 4), YELLOW, (box(-2, -60, 2, 0), AMBER), side=0)
    stripes = U(*[turned(box(-70, y, 70, y + 22), -12, (0, y)) for y in (4, 48, 92)])
    a.sheet(P("M-27 -16 H27 L42 106 H-42Z", 3), PAPER, (stripes, RED), (arch(0, 108, 24, 34), NIGHT),
            (C(0, 36, 7), NIGHT), side=4, fold=0)
    a.sheet(Rc(-38, -24, 76, 12, 5), NIGHT, side=3)
    a.paint(dots(2.2, *[(50, y) for y in range(-46, 4, 6)]), GOLD)
    a.sheet(droplet(50, 14, 7), GOLD, side=2)
    a.sheet(dots(7, *[(x, -46) for x in range(-64, 65, 16)], (0, -122)), GOLD, side=2)
    pleats = U(*[P(f"M{x * 0.52} -120 h8 L{x + 15} -48 h-15Z") for x in (-54, -22, 10, 42)])
    a.sheet(P("M-38 -118 H38 L72 -52 H-72Z", 4), "#FF9CB4", (pleats, PAPER, 0.5), side=4)
    sea(a, 120, "#245C9E")


def sun(a):
    limelight(a, "#3A3F98", "#E77FA0")
    mound(a, 116, 108, 120, "#E4E8FA")
    a.paint(E(0, 14, 76, 18), dark(KRAFT, 0.55))
    with a.at(0, -22, 0.92, -6):
        props.sun(a, worried=True)
    sack = P("M-70 18 Q0 44 70 18 C108 70 100 128 52 130 H-52 C-100 128 -108 70 -70 18Z", 4)
    a.sheet(sack, "#C48F5A", (S("M-58 58 Q-72 84 -62 106", 4), INK, 0.18), fold=0)
    a.sheet(S("M-74 16 Q0 46 74 16", 21), KRAFT, side=4)
    a.layer(turned(Rc(-40, 72, 38, 34, 4), -8, (-20, 90)), TEAL,
            (S("M-34 76 v8 M-22 74 v8 M-10 73 v8 M-31 99 v8 M-19 97 v8 M-7 96 v8", 2), PAPER), side=2)
    a.paint(rnd(star(46, 80, 22, 13, 6, 10), 1), dark(KRAFT, 0.5))
    a.paint(rnd(star(46, 82, 18, 10, 6, 10), 1), YELLOW)
    sparkles(a, (-96, -118, 10), (98, -112, 13))


ALBUMS = {
    "global": (ticket, cloud, sheep, feather, spanner, fan, monocle, crown),
    "album_season_1": (boat, apple, bucket, balloon, teapot, carpet, bat, skeleton),
    "album_season_2": (umbrella, snowman, boot, candyfloss, telescope, moon, lighthouse, sun),
}


def unknown(a):
    sky(a, "#4B3168", "#7A5AA8", 0.07)
    for x, y, radius in ((-84, -92, 12), (86, -64, 10), (-80, 62, 9), (80, 96, 12)):
        a.string(x, -160, y, 1.6)
        a.sheet(soft_star(x, y, radius), "#B9A2DE", side=2)
    a.string(0, -160, -80, 3)
    a.string(0, 30, 70, 3)
    a.sheet(question_mark(0, -2, 82), GOLD, side=8, fold=2)
    a.pin(0, -87, 6)


def back(a):
    a.paint(box(-128, -160, 128, 160), (CRIMSON, dark(CRIMSON, 0.2)))
    diamonds = [P(f"M{x} {y - 32} l22 32 l-22 32 l-22 -32Z") for x in range(-132, 133, 44)
                for y in range(-160, 161, 64)]
    a.paint(U(*diamonds), INK, 0.16)
    card = mv(PICTURE, -128, -160)
    a.layer(rim(card, -1, 11), CREAM, side=0)
    a.paint(rim(card, 18, 3.5), GOLD)
    a.paint(U(*[soft_star(x, y, 11) for x in (-86, 86) for y in (-118, 118)]), GOLD)
    a.sheet(fleece(0, 0, 74, 74, 20, 12), GOLD)
    a.paint(C(0, 0, 68), NIGHT)
    a.paint(P("M-12 -68 H12 L44 52 H-44Z").intersection(C(0, 0, 68)), SHINE, 0.2)
    a.layer(C(0, 0, 68).intersection(box(-70, 44, 70, 70)), WOOD, side=0)
    folds = pair(S("M26 -66 Q34 -16 60 10 M46 -56 Q48 -20 64 4", 3))
    a.layer(pair(P("M0 -70 Q10 -8 54 14 L44 70 H80 V-70Z")).intersection(C(0, 0, 68)), RED, (folds, INK, 0.2),
            side=0)
    a.layer(soft_star(0, 14, 27), YELLOW, fold=0)


def pips(a, count, shape, colour):
    """One mark for each step of rarity, on a plate at the foot of the frame."""
    width = 26 * count + 20
    a.sheet(Rc(144 - width / 2, 320, width, 32, 16), colour, side=4)
    for i in range(count):
        a.layer(mv(shape, 144 + 26 * (i - (count - 1) / 2), 336), PAPER, side=1.5)


def frame_common(a):
    """Plain card with round corners."""
    a.sheet(Rc(9, 16, 270, 334, 26).difference(WINDOW), KRAFT, (rim(WINDOW, -4, 4), CREAM), side=7)
    pips(a, 1, C(0, 0, 7), WOOD)


def frame_uncommon(a):
    """A postage stamp."""
    holes = [(x, y) for x in range(4, 285, 28) for y in (12, 353)]
    holes += [(x, 12 + 341 * i / 12) for x in (4, 284) for i in range(13)]
    outer = rnd(box(4, 12, 284, 353).difference(dots(8.5, *holes)), 2)
    a.sheet(outer.difference(WINDOW), "#35B870", (rim(WINDOW, -4, 4), CREAM), side=6)
    pips(a, 2, leaf(-8, 7, 22, -42), dark("#35B870", 0.25))


def frame_rare(a):
    """Cut like a jewel, with a gable."""
    outer = poly([(4, 38), (28, 16), (106, 16), (144, 1), (182, 16), (260, 16), (284, 38), (284, 330),
                  (262, 352), (26, 352), (4, 330)], 2)
    window = poly([(25, 56), (48, 34), (240, 34), (263, 56), (263, 308), (240, 331), (48, 331), (25, 308)], 2)
    a.sheet(outer.difference(window), "#3F8CF0", (rim(window, -4, 4), PAPER), (rim(outer, 5, 2), GLASS, 0.8),
            side=7)
    for x, y, size in ((144, 27, 21), (27, 37, 13), (261, 37, 13), (27, 329, 13), (261, 329, 13)):
        a.sheet(rnd(star(x, y, size, size * 0.71, 4), 1.5), "#C8F2FF", (box(0, y, 288, 368), BLUE, 0.3),
                side=3, fold=x)
    pips(a, 3, star(0, 0, 11, 7, 4), "#2F56B8")


def frame_legendary(a):
    """A golden proscenium, crowned."""
    drape = P("M22 30 H84 Q70 70 34 84 L36 112 L22 116Z", 2)
    folds = pair(S("M62 32 Q54 62 28 78 M42 32 Q40 54 26 70", 3), 144)
    a.sheet(pair(drape, 144), RED, (folds, INK, 0.22), (pair(box(20, 80, 40, 87), 144), GOLD), side=3)
    corners = [(x, y) for x in (22, 266) for y in (30, 334)]
    outer = rnd(U(Rc(8, 18, 272, 332, 12), dots(20, *corners), pair(star(16, 184, 14, 10, 4), 144)), 1, 4)
    beads = [(x, y) for x in (15, 273) for y in range(64, 310, 20)] + [(x, 25) for x in range(54, 240, 20)]
    a.sheet(outer.difference(WINDOW.difference(dots(20, *corners))), GOLD, (rim(WINDOW, -3, 3), SHINE),
            (dots(4.6, *beads), AMBER), (dots(3.2, *beads), WHITE), side=7)
    for x, y in corners:
        a.layer(soft_star(x, y + 1, 14), CRIMSON, side=1.5)
    points = U(P("M100 12 L124 28 L144 6 L164 28 L188 12 L178 50 H110Z", 2),
               dots(6, (101, 13), (144, 7), (187, 13)))
    a.sheet(points, YELLOW, (box(100, 42, 190, 52), AMBER), (C(144, 31, 6), RED), side=4, fold=144)
    pips(a, 4, soft_star(0, 0.5, 11.5), CRIMSON)


def main():
    atlases = {f"card_{draw.__name__}": album for album, cards in ALBUMS.items() for draw in cards}
    pictures = {f"card_{draw.__name__}": draw for cards in ALBUMS.values() for draw in cards}
    for name, draw in {**pictures, "back": back, "unknown": unknown}.items():
        a = Cutout(256, 320, PICTURE)
        a.seen(PICTURE)
        with a.at(128, 160):
            draw(a)
        a.save(f"cards/{name}")
    for draw in (frame_common, frame_uncommon, frame_rare, frame_legendary):
        a = Cutout(288, 368)
        draw(a)
        a.save(f"cards/{draw.__name__}")
    describe("cards",
             {"atlas": "cards_atlas", "sprites": {name: {"atlas": album} for name, album in atlases.items()}})


if __name__ == "__main__":
    main()
