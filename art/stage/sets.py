"""The stage sets, one for each place of the tour: a backdrop, a prop on a string, and two on the floor.

Of a backdrop the audience sees y = 140 to 440. The puppets stand before x = 240 to 830, so there it stays
hazy and of middle tone. The props of all sets share their canvases and pivots: one scene can show any set."""
import math
import random

from shapely.geometry import box

from art.kit import cutouts as props
from art.kit.cutouts import (AMBER, PLUM, SHINE, WHITE, Cutout, arch, cloud_shape, describe, dots, droplet, fleece,
                     heart, leaf, pair, polar, ring, scaled, turned, twinkle, waves, wedges)
from art.kit.paper import (BLUE, CREAM, CRIMSON, DUSK, GOLD, GREEN, INK, KRAFT, NIGHT, ORANGE, PAPER, PINK, RED,
                   STEEL, TEAL, VIOLET, WOOD, YELLOW, C, E, P, Rc, S, U, dark, lite, mix, mv, poly, rnd,
                   smooth, star)

WIDTH, HEIGHT = 1080, 680
CLOTH = box(0, 0, WIDTH, HEIGHT)
HANGING, STANDING = (200, 464), (240, 260)
HANGING_PIVOT, STANDING_PIVOT = [100, 0], [120, 248]
SWEETS = ("#F7A8B8", "#FFD98A", "#9ADBC4", "#C3A8EC", "#FFB98A", "#8FC4F0", "#F79AA0")


def sky(a, *colours):
    """The colours run from the curtain to the floor."""
    a.paint(CLOTH, colours[-1])
    a.paint(box(0, 0, WIDTH, 440), colours)


def hills(a, heights, colour, *marks):
    step = (WIDTH + 80) / (len(heights) - 1)
    crest = smooth([(-40 + step * i, y) for i, y in enumerate(heights)], closed=False)
    a.flat(poly([(-40, HEIGHT + 40), *crest, (WIDTH + 40, HEIGHT + 40)]), colour, *marks)


def clouds(a, colour, *places):
    for x, y, size in places:
        a.paint(pair(box(x - 40 * size - 1, 0, x - 40 * size + 1, y), x), PAPER, 0.3)
        a.flat(mv(scaled(cloud_shape(), size), x, y), colour, shade=5)


def scattered(seed, count, top=90, foot=330):
    """Points all over the sky, no two in one column."""
    dice = random.Random(seed)
    return [(WIDTH * (i + dice.random()) / count, dice.uniform(top, foot)) for i in range(count)]


def stars(a, seed, foot=300):
    a.paint(U(*[twinkle(x, y, 4 + i * 7 % 6) for i, (x, y) in enumerate(scattered(seed, 26, foot=foot))]),
            SHINE, 0.7)


def garland(a, left, right, y, sag, colours):
    """A string of small lights."""
    a.line(f"M{left} {y} Q{(left + right) / 2} {y + 2 * sag} {right} {y}", 2, PAPER, 0.4)
    count = round((right - left) / 48)
    for i in range(1, count):
        t = i / count
        x, low = left + (right - left) * t, y + 4 * sag * t * (1 - t) + 8
        a.paint(C(x, low, 14), SHINE, 0.12)
        a.paint(E(x, low, 6, 8), colours[i % len(colours)], 0.9)


def round_tree(a, x, foot, size, colour, fruit=None):
    with a.at(x, foot, size):
        a.paint(U(Rc(-6, -50, 12, 70), S("M0 -24 L18 -48", 7)), mix(colour, PLUM, 0.6))
        apples = [(dots(6, (-26, -70), (4, -104), (28, -76), (-2, -62), (-22, -98)), fruit)] if fruit else []
        a.flat(fleece(0, -82, 30, 22, 7, 23), colour, (box(0, -200, 90, 0), INK, 0.08), *apples, shade=5)


def fir_shape():
    return rnd(U(*[poly([(0, -150 + 34 * i), (30 + 13 * i, -88 + 40 * i), (-30 - 13 * i, -88 + 40 * i)])
                   for i in range(3)]), 3)


def far_fir(a, x, foot, size, colour):
    with a.at(x, foot, size):
        a.flat(U(fir_shape(), box(-6, -20, 6, 20)), colour, (box(0, -200, 90, 30), INK, 0.1), shade=5)


def windmill_hill(a):
    sky(a, "#4478C8", "#6C9CE0", "#EC9CA4", "#FFC88C")
    a.paint(wedges(540, 392, 800, 18, start=10), SHINE, 0.09)
    a.glow(540, 392, 200, SHINE, 0.14)
    a.flat(C(540, 392, 78), "#FFE9A0", shade=3)
    clouds(a, "#F6DDE0", (196, 204, 0.52), (748, 168, 0.36))
    hills(a, (330, 318, 372, 396, 378, 322, 312), "#8DB8A4")
    with a.at(884, 336, 0.92):
        a.flat(P("M-24 -112 H24 L38 10 H-38Z"), "#F6E6D4",
               (U(box(-50, -88, 50, -68), box(-50, -46, 50, -26)), "#E8808A"),
               (box(0, -120, 50, 20), INK, 0.08), shade=6)
        a.flat(P("M-32 -108 Q0 -164 32 -108Z", 3), "#9A7CC8", shade=4)
        for i, colour in enumerate(("#F29AB8", "#F08A8A", "#FFDD80", "#6CC8BC")):
            sail = turned(U(Rc(-2.5, -82, 5, 82), Rc(0, -82, 25, 60, 3)), 28 + 90 * i)
            a.flat(mv(sail, 0, -116), colour, shade=4)
        a.pin(0, -116, 7)
    hills(a, (360, 352, 392, 420, 398, 340, 350), "#6FB07E")
    for x, foot, size in ((70, 360, 0.8), (222, 364, 0.62), (1010, 350, 0.7)):
        round_tree(a, x, foot, size, "#559C74")
    hills(a, (420, 404, 424, 432, 414, 410, 424), "#7FC070")
    for x, y in ((508, 416), (566, 410)):
        a.paint(U(Rc(x - 8, y, 3, 16), Rc(x + 5, y, 3, 16)), PLUM, 0.7)
        a.paint(fleece(x, y, 10, 5, 8, 6), CREAM)
        a.paint(E(x + 16, y - 2, 6, 5), PLUM, 0.8)
    hills(a, (520, 500, 530, 540, 510, 520, 500), "#5FAE62")


def town(a, haze, amount, window):
    """Zandrel's gabled houses along the canal, with the bridge and the clock tower."""
    def hazy(colour):
        return mix(colour, haze, amount)

    gables = (P("M-44 0 V-16 H-30 V-32 H-15 V-48 H15 V-32 H30 V-16 H44 V0Z"), P("M-44 0 L0 -54 L44 0Z"),
              P("M-44 0 Q-22 -6 -22 -30 A22 22 0 0 1 22 -30 Q22 -6 44 0Z"))
    with a.at(884, 412):
        a.flat(Rc(-32, -190, 64, 200), hazy("#F0D8B0"), (box(0, -300, 40, 20), INK, 0.07), shade=6)
        a.flat(P("M-40 -186 L0 -254 L40 -186Z", 3), hazy(TEAL), (box(0, -300, 40, 0), INK, 0.1), shade=5)
        a.paint(C(0, -152, 23), mix(PAPER, window, 0.3))
        a.line("M0 -168 V-152 L11 -146", 4, hazy(PLUM))
    houses = ((30, 150), (120, 132), (210, 158), (300, 104), (390, 82), (690, 80), (780, 100), (976, 138),
              (1066, 120))
    for i, (x, height) in enumerate(houses):
        with a.at(x, 412 - height):
            panes = [arch(u, v, 15, 25) for v in range(34, height - 8, 42) for u in (-24, 0, 24)]
            a.flat(rnd(U(gables[i % 3], box(-44, -1, 44, height + 10)), 2), hazy(SWEETS[i % len(SWEETS)]),
                   (U(*panes), hazy(DUSK), 0.4),
                   (U(C(0, -18, 7), *panes[i % 2::2]), window, 0.4 if 280 < x < 800 else 0.85),
                   (box(-44, 0, 44, 4), PAPER, 0.25), shade=6)
    a.flat(box(-20, 414, WIDTH + 20, HEIGHT + 20), hazy("#4FA8DC"))
    a.paint(U(*[Rc(x, y, 46, 4, 2) for x, y in scattered(3, 22, 426, 660)]), PAPER, 0.3)
    bridge = P("M410 440 V392 Q540 336 670 392 V440Z").difference(E(540, 440, 70, 50))
    a.flat(bridge, hazy("#E2B8A0"), (E(540, 440, 82, 61), PAPER, 0.25),
           (S("M410 400 Q540 344 670 400", 3), INK, 0.12), shade=6)


def zandrel(a):
    sky(a, "#3E8EDC", "#62B0EA", "#A8DCF2")
    a.glow(540, 230, 260, SHINE, 0.09)
    clouds(a, "#D8EEFA", (228, 168, 0.44), (776, 176, 0.4))
    hills(a, (360, 340, 352, 338, 346, 350, 360), "#86C4D0")
    town(a, "#8CC0E6", 0.3, PAPER)


def zandrel_night(a):
    sky(a, "#1F2458", "#363C88", "#7A56A8")
    stars(a, 4)
    a.glow(540, 226, 230, SHINE, 0.07)
    with a.at(226, 276):
        spokes = U(*[S("M0 0 L%g %g" % polar(104, angle), 3) for angle in range(0, 360, 30)])
        a.flat(U(ring(0, 0, 106, 5), ring(0, 0, 66, 3), spokes, S("M-56 170 L0 0 L56 170", 8)), "#7F74C4",
               shade=3)
        for i in range(12):
            x, y = polar(104, 30 * i)
            a.paint(arch(x, y + 16, 20, 22), mix(SWEETS[i % 4], "#4A4696", 0.3))
    with a.at(0, 16):
        town(a, "#383678", 0.72, "#FFD66B")
    garland(a, 580, 1080, 132, 46, (YELLOW, PINK, TEAL))


def velmora(a):
    sky(a, "#3880C4", "#4A9CCC", "#74B8CC", "#C8C49C", "#FFC880")
    a.glow(540, 380, 240, SHINE, 0.08)
    hills(a, (300, 290, 340, 356, 326, 296, 310), "#EDB070")
    for x, foot in ((350, 352), (450, 362), (540, 364), (630, 356), (730, 338)):
        round_tree(a, x, foot, 0.42, "#E8965C")
    furrows = U(*[S(f"M{540 + u * 40} 370 L{540 + u * 150} 520", 7) for u in range(-8, 9)])
    hills(a, (350, 364, 384, 392, 380, 360, 346), "#D8B450", (furrows, INK, 0.06))
    for x, mirror, wall, roof in ((168, False, "#F2D8B0", "#C4645C"), (912, True, "#E8C4B4", "#7C6CA8")):
        with a.at(x, 420, 1, -4 if mirror else 4, mirror):
            beams = S("M-58 -84 H58 M-58 -160 L-24 -84 M0 -84 V0 M-58 0 L0 -84 L58 0", 6)
            a.flat(Rc(-46, -236, 20, 60), mix(roof, KRAFT, 0.4), shade=4)
            a.flat(P("M-62 20 V-166 L0 -222 L62 -166 V20Z"), wall, (beams, WOOD, 0.45),
                   (arch(18, -100, 36, 50), PLUM, 0.6), shade=7)
            a.flat(S("M-74 -160 L0 -226 L74 -160", 17), roof, shade=4)
            a.flat(U(Rc(-8, -100, 88, 8, 3), Rc(-8, -124, 88, 5, 2),
                     *[box(u, -122, u + 4, -96) for u in range(-4, 80, 13)]),
                   mix(WOOD, wall, 0.25), shade=3)
    for x, foot, size, colour in ((30, 410, 1.25, "#E8703C"), (300, 420, 0.8, "#F4A838"),
                                  (786, 418, 0.8, "#EE8A3C"), (1052, 410, 1.25, "#F4A838")):
        round_tree(a, x, foot, size, colour, "#C84A4C")
    hills(a, (424, 416, 426, 420, 424, 414, 424), "#9CB44C")
    a.paint(U(*[leaf(x, y, 17, i * 67) for i, (x, y) in enumerate(scattered(5, 14, 130, 300))]), "#E88A48",
            0.7)
    hills(a, (520, 500, 530, 540, 510, 520, 500), "#7FA048")


def sandpit(a):
    sky(a, "#1F9CB8", "#5CC4CC", "#C4E4C4")
    a.glow(540, 226, 240, SHINE, 0.11)
    with a.at(198, 246, 1, -6):
        spade = U(Rc(-4, -52, 8, 50), Rc(-14, -72, 28, 24, 8).difference(Rc(-8, -66, 16, 11, 4)),
                  P("M-17 -22 H17 V24 H-17Z", 5))
        a.flat(spade, "#EC7C80", (box(0, -200, 50, 90), INK, 0.08), shade=4)
    for x, top, half in ((196, 232, 150), (352, 300, 96)):
        a.flat(poly([(x, top), (x + half, top + half * 1.1), (x - half, top + half * 1.1)], 4), "#E6C08C",
               (poly([(x, top), (x + half, top + half * 1.1), (x + half * 0.25, top + half * 1.1)]), INK,
                0.1), shade=6)
    with a.at(884, 350):
        towers = [U(poly([(x - 26, -height), (x + 26, -height), (x + 33, 30), (x - 33, 30)]),
                    *[box(x + u - 7, -height - 13, x + u + 7, -height + 1) for u in (-19, 0, 19)])
                  for x, height in ((0, 126), (-62, 70), (62, 78))]
        a.line("M0 -130 V-180", 3, WOOD)
        a.flat(P("M0 -182 L34 -171 L0 -160Z", 1.5), "#E8868A", shade=3)
        for tower in towers:
            x, top = tower.centroid.x, tower.bounds[1]
            a.flat(rnd(tower, 2), "#E8C288", (arch(x, top + 56, 15, 24), WOOD, 0.55),
                   (box(x + 8, -200, 200, 40), INK, 0.06), shade=5)
    hills(a, (350, 338, 384, 366, 388, 348, 362), "#E4B070")
    ripples = U(*[S(f"M{x} {y} q14 -7 28 0 t28 0", 3) for x, y in scattered(2, 12, 420, 436)])
    hills(a, (398, 412, 394, 416, 398, 408, 386), "#EEC27C", (ripples, WOOD, 0.2))
    hills(a, (520, 490, 530, 545, 500, 520, 490), "#F6D490")


def qasreen(a):
    sky(a, "#43307F", "#8452A8", "#E27C9C", "#F8B48C")
    stars(a, 9, 220)
    a.glow(540, 420, 260, SHINE, 0.09)
    onion = P("M0 -96 C10 -70 62 -66 44 -8 V0 H-44 V-8 C-62 -66 -10 -70 0 -96Z", 1)
    skyline = [U(mv(scaled(onion, size), x, y), box(x - 44 * size, y - 1, x + 44 * size, 460))
               for x, y,
               size in ((40, 330, 0.8), (292, 290, 0.3), (370, 372, 0.7), (540, 396, 0.9), (640, 340, 0.26),
                                  (716, 376, 0.62), (790, 296, 0.3), (1040, 320, 0.7))]
    a.flat(U(*skyline, box(-20, 396, WIDTH + 20, 470)), "#B06C9E", shade=6)
    for x, y, size, colour in ((176, 290, 1.15, "#3F9CA8"), (900, 286, 1.1, "#D8749C")):
        with a.at(x, y, size):
            if x > 540:
                a.flat(U(S("M44 28 C104 0 104 90 44 84", 11),
                         P("M-48 96 C-96 88 -74 36 -100 12 L-84 6 C-62 24 -70 52 -48 50Z")),
                       "#8A5C9E", shade=4)
            a.flat(box(-54, 0, 54, 170), "#8A5C9E",
                   (U(*[arch(u, 62, 18, 34) for u in (-30, 0, 30)]), "#FFC878", 0.85), shade=6)
            a.flat(onion, colour, (scaled(onion, 0.62, 1).difference(scaled(onion, 0.22, 1)), PAPER, 0.25),
                   shade=5)
            a.flat(U(Rc(-60, -4, 120, 11, 4), C(0, -100, 5)), "#E0A868", shade=3)
    tiles = U(*[star(x, y, 12, 8.5, 4) for x in range(0, WIDTH + 1, 30) for y in (428, 456)])
    a.flat(box(-20, 412, WIDTH + 20, HEIGHT + 20), "#5E5AA8", (tiles, "#6CC0C4", 0.55))
    for left, right in ((-20, 500), (580, 1100)):
        garland(a, left, right, 126, 42, (GOLD, "#6CD8CC", "#FF9CB4"))


def catacombs(a):
    sky(a, "#24507A", "#2A7C90", "#48B0A4")
    a.glow(540, 380, 240, "#C8FFE8", 0.09)
    for rx, ry, colour in ((270, 230, "#2F6C8C"), (380, 290, "#35558A"), (490, 345, "#383F7C")):
        edge = [(540 + rx * u * (1 + 0.05 * math.sin(i * 2.3)), 440 + ry * v * (1 + 0.05 * math.cos(i * 1.7)))
                for i, (u, v) in enumerate(polar(1, angle) for angle in range(0, 360, 15))]
        spikes = [poly([(x - 20, y - 34), (x + 20, y - 34), (x, y + 30 + i * 13 % 30)])
                  for i, (x, y) in enumerate(edge) if y < 300 and abs(x - 540) > 60]
        a.flat(rnd(U(CLOTH.buffer(30).difference(smooth(edge)), *spikes), 3, 8), colour, shade=14)
    for x, y in ((196, 226), (226, 236), (868, 212), (900, 226)):
        a.paint(pair(E(x - 5, y, 3, 4.5), x), SHINE, 0.8)
    for x, foot, size, colour in ((60, 420, 1.3, "#9A7CDC"), (1020, 420, 1.4, "#58C4D0"),
                                  (262, 420, 0.7, "#58C4D0")):
        for angle, length in ((-26, 66), (24, 78), (-2, 108)):
            with a.at(x, foot, size, angle):
                a.flat(P(f"M-9 10 L-16 {22 - length} L0 {-length} L16 {22 - length} L9 10Z", 1.5), colour,
                       (box(0, -200, 30, 20), INK, 0.16), shade=4)
    for i, x in enumerate(range(330, 800, 53)):
        with a.at(x, 394 + i % 2 * 6, 1, 9 * math.sin(i * 2)):
            a.flat(U(C(0, 0, 17), Rc(-10, 8, 20, 15, 4), Rc(-19, 25, 38, 40, 14)), "#74B8B8",
                   (U(pair(C(7, 1, 4.6)), S("M-5 15 Q0 19 5 15", 2)), "#2F5C80"), shade=3)
    hills(a, (410, 420, 428, 426, 428, 420, 408), "#3A4484")
    a.paint(dots(3, *scattered(6, 18, 170, 380)), "#C8FFE8", 0.45)
    hills(a, (520, 500, 530, 540, 510, 520, 500), "#30346C")


def ostrel(a):
    sky(a, "#3A4A9C", "#6A7CCC", "#C4A8D8")
    for x, top, half in ((20, 240, 200), (390, 290, 190), (690, 300, 180), (1060, 230, 200), (196, 196, 230),
                         (884, 204, 230)):
        with a.at(x, top):
            cap = P("M-90 -10 H90 V66 L44 58 L26 80 L4 56 L-20 78 L-40 56 L-90 70Z", 2)
            behind_puppets = 300 < x < 800
            a.flat(poly([(0, 0), (half, half * 1.15), (-half, half * 1.15)], 8),
                   "#7C84C8" if behind_puppets else "#6672BC",
                   (cap, "#B4BCEC" if behind_puppets else "#DCE2FA"),
                   (P("M0 -10 L40 300 H300 V-10Z"), INK, 0.1), shade=7)
    a.line("M-10 150 Q120 214 196 204 M884 212 Q990 200 1090 140", 2, INK, 0.35)
    with a.at(952, 202):
        a.flat(U(Rc(-17, 14, 34, 28, 7), box(-1.5, -2, 1.5, 16)), "#DC6C7C",
               (pair(Rc(2, 19, 10, 10, 2)), SHINE), shade=3)
    hills(a, (380, 372, 400, 404, 396, 374, 384), "#9CACE4")
    for x, foot, size in ((40, 410, 0.95), (250, 404, 0.62), (300, 412, 0.44), (500, 416, 0.36),
                          (574, 418, 0.44), (818, 404, 0.6), (1040, 410, 0.95)):
        far_fir(a, x, foot, size, "#4C84A4")
    hills(a, (416, 424, 418, 428, 420, 424, 412), "#C0CEF4")
    a.paint(U(*[C(x, y, 2.5 + i % 3) for i, (x, y) in enumerate(scattered(7, 40, 100, 400))]), PAPER, 0.6)
    hills(a, (520, 500, 530, 540, 510, 520, 500), "#DCE4FA")


def morvessa(a):
    sky(a, "#3C5484", "#5C84A8", "#9CC4C4")
    a.paint(P("M884 208 L0 90 V310Z"), SHINE, 0.11)
    clouds(a, "#7F98BC", (150, 150, 0.8), (330, 140, 0.6), (740, 136, 0.62), (990, 150, 0.7))
    a.flat(waves(-40, WIDTH + 40, 372, HEIGHT + 20, 44, 9), "#5C9CB4", shade=6)
    with a.at(884, 340):
        a.paint(S("M-30 0 L-42 110 M30 0 L42 110 M-32 14 L38 70 M32 14 L-38 70", 6), "#5C5C88")
        a.flat(Rc(-15, -148, 30, 34), "#FFE08A", shade=3)
        a.flat(P("M-21 -116 H21 L32 0 H-32Z"), "#DCE0E8",
               (U(box(-50, -96, 50, -72), box(-50, -48, 50, -24)), "#D0707C"),
               (box(0, -120, 50, 0), INK, 0.09), shade=6)
        a.flat(U(P("M-24 -146 Q0 -180 24 -146Z", 2), Rc(-29, -121, 58, 8, 3), Rc(-44, -4, 88, 9, 3)),
               "#4C5488", shade=3)
    for x, y, size, wall, roof in ((190, 300, 1, "#D8C088", "#C8707C"), (60, 330, 0.85, "#A894C8", "#58A8A8"),
                                   (330, 352, 0.56, "#8CACBC", "#7888B4"),
                                   (548, 366, 0.46, "#8CACBC", "#A888A8"),
                                   (770, 354, 0.52, "#8CACBC", "#7888B4"),
                                   (1024, 326, 0.85, "#88BCB0", "#D8B070")):
        with a.at(x, y, size):
            a.paint(S("M-34 0 L-38 150 M34 0 L38 150 M-34 16 L36 70 M34 16 L-36 70", 6), "#5C6490")
            a.flat(U(box(-42, -66, 42, 0), Rc(-54, -4, 108, 9, 3)), wall,
                   (pair(arch(19, -18, 18, 28)), "#FFE8A0", 0.85), shade=5)
            brolly = P("M-66 -58 C-62 -122 62 -122 66 -58 Q49 -72 33 -56 Q16 -70 0 -56 "
                       "Q-16 -70 -33 -56 Q-49 -72 -66 -58Z", 1)
            a.flat(U(brolly, Rc(-2.5, -118, 5, 16, 2)), roof, (P("M0 -108 Q32 -94 33 -50 H0Z"), PAPER, 0.25),
                   (P("M0 -108 Q-32 -94 -33 -50 H-70 V-110Z"), PAPER, 0.25), shade=5)
    for y, shift, colour in ((402, 20, "#4888AC"), (426, 0, "#38749F"), (500, 26, "#2F6494")):
        a.flat(waves(-60 + shift, WIDTH + 40, y, HEIGHT + 20, 60, 13), colour, shade=6)
    a.paint(U(*[S(f"M{x:.0f} {y:.0f} l-7 24", 2.5) for x, y in scattered(8, 64, 110, 400)]), PAPER, 0.3)


def signpost(a):
    """It is sure of every direction."""
    a.sheet(Rc(-7, -96, 14, 190, 5), WOOD, side=0, fold=0)
    for y, turn, mirror, colour in ((-66, -8, False, RED), (-18, 6, True, CREAM), (30, 5, False, TEAL)):
        with a.at(0, y, 1, turn, mirror):
            a.sheet(P("M-52 -18 H48 L72 0 L48 18 H-52Z", 4), colour,
                    (S("M-38 0 H-16 M16 0 H42", 6), WOOD if colour == CREAM else PAPER), side=5)
            a.pin(0, 0, 5)


def bell(a):
    a.sheet(C(0, 76, 17), AMBER)
    a.sheet(P("M0 -70 C66 -70 46 22 82 52 V66 H-82 V52 C-46 22 -66 -70 0 -70Z", 6), YELLOW,
            (box(-90, 40, 90, 48), AMBER),
            (pair(E(32, 14, 10, 6)), RED, 0.35),
            (U(pair(S("M10 -6 Q19 4 28 -6", 5)), S("M-9 18 Q0 26 9 18", 5)), dark(ORANGE, 0.65)),
            side=8, fold=0)
    with a.at(0, -78, 0.9):
        props.bow(a, PINK)


def tulips(a):
    """One of them bows."""
    for stem, x, y, turn, colour in (("M-8 40 Q-14 0 -40 -36", -44, -46, -24, YELLOW),
                                     ("M0 40 V-60", 0, -72, 0, RED),
                                     ("M8 40 C14 -50 46 -56 58 -30", 62, -18, 150, PINK)):
        a.sheet(S(stem, 7), GREEN, side=2)
        with a.at(x, y, 1, turn):
            a.sheet(P("M-22 -26 L-10 -12 L0 -30 L10 -12 L22 -26 C32 30 -32 30 -22 -26Z", 2), colour, side=4,
                    fold=0)
    a.sheet(U(leaf(-6, 40, 66, -142), leaf(8, 42, 54, -40)), dark(GREEN, 0.1), side=3)
    a.sheet(P("M-42 40 H42 L32 94 H-32Z", 5), PAPER, (heart(0, 70, 15), "#4C62B8"), side=0, fold=0)
    a.sheet(Rc(-49, 30, 98, 18, 6), "#4C62B8", side=4)


def boat_on_wave(a):
    with a.at(0, 14, 0.84, 4, mirror=True):
        props.boat(a)
    a.sheet(waves(-105, 105, 52, 96, 42, 14).intersection(Rc(-88, 0, 176, 96, 18)), BLUE, side=0)


def barrel(a):
    for x, y, colour in ((-28, -50, RED), (30, -50, "#A8C84C"), (0, -72, RED)):
        a.sheet(leaf(x, y - 20, 22, -40), GREEN, side=2)
        a.sheet(pair(E(x - 7, y, 18, 22), x), colour, (E(x - 11, y - 8, 4, 6, 20), WHITE, 0.5), side=3)
    staves = U(box(-1.5, -60, 1.5, 100), pair(S("M26 -44 Q40 26 26 96", 3)))
    a.sheet(P("M-54 -42 H54 Q78 26 54 94 H-54 Q-78 26 -54 -42Z", 5), "#C07C48", (staves, INK, 0.25),
            (U(box(-80, -24, 80, -11), box(-80, 64, 80, 77)), STEEL), side=0, fold=0)
    a.layer(U(C(0, 22, 12), S("M0 22 H24 V34", 10), Rc(4, 4, 20, 7, 3), box(11, 6, 17, 20)), GOLD)
    a.layer(droplet(24, 56, 6), YELLOW, side=1)


def cockerel(a):
    """Always has the last word."""
    for angle, colour in ((-22, VIOLET), (-48, TEAL), (-74, NIGHT)):
        a.sheet(leaf(24, 22, 80, angle), colour, side=3)
    a.sheet(S("M-10 56 V92 H-24 M14 56 V92 H2", 6), GOLD, side=0)
    a.sheet(U(dots(11, (-42, -84), (-26, -88), (-12, -78)), E(-50, -28, 8, 14)), RED, side=3)
    a.sheet(U(P("M-48 -68 L-82 -68 L-50 -52Z", 1.5), P("M-50 -54 L-76 -40 L-46 -42Z", 1.5)), YELLOW, side=2)
    body = rnd(U(E(2, 22, 52, 42), S("M-30 -56 L-22 10", 48)), 2, 14)
    a.sheet(body, "#D8683A", (P("M-70 -90 H20 V-14 L0 -20 L-8 -2 L-22 -16 L-36 0 L-44 -18 L-70 -4Z"), CREAM))
    a.layer(P("M-14 14 H40 C40 54 -14 56 -14 14Z", 5), CRIMSON)
    a.eye(-34, -57, 5.5)
    a.line("M-43 -63 L-24 -71", 4, INK)


def sphinx(a):
    """Has heard every answer."""
    fur = "#F2A64C"
    a.sheet(S("M56 80 C92 76 66 36 84 20", 14), fur, side=3)
    a.sheet(U(Rc(-46, 20, 116, 74, 34), Rc(-84, 70, 90, 24, 12)), fur,
            (S("M24 20 V40 M42 22 V42 M-74 84 V94 M-64 84 V94", 5), dark(fur, 0.25)), side=0)
    with a.at(-20, -14):
        stripes = U(*[box(-80, y, 80, y + 9) for y in range(-50, 60, 18)])
        a.sheet(P("M-34 -54 H34 Q62 -20 64 36 L36 58 H-36 L-64 36 Q-62 -20 -34 -54Z", 5), "#4C62B8",
                (stripes, YELLOW))
        a.sheet(U(E(0, 2, 43, 37), pair(P("M12 -30 L40 -66 L42 -10Z", 3))), fur,
                (pair(P("M24 -32 L36 -50 L37 -26Z")), PINK), side=4)
        for x in (-18, 18):
            a.wide_eye(x, -3, 10, (-0.6, 0.6))
            a.paint(box(x - 11, -16, x + 11, -3), fur)
        a.paint(U(pair(S("M7 -3 H30", 3.5)), S("M-8 23 H8 M0 14 V23", 3), P("M-6 9 H6 L0 16Z", 1)),
                dark(fur, 0.75))


def lantern(a):
    a.glow(0, 6, 118, SHINE, 0.1)
    a.sheet(U(ring(0, -88, 13, 5), P("M0 -80 C10 -62 40 -62 42 -38 H-42 C-40 -62 -10 -62 0 -80Z", 2),
              P("M-36 56 H36 L0 86Z", 3), C(0, 92, 8)), GOLD, fold=0)
    a.sheet(P("M-40 -38 H40 L62 4 L36 58 H-36 L-62 4Z", 4), YELLOW,
            (P("M-16 -40 L-26 4 L-14 60 H-70 V-40Z"), PINK),
            (P("M16 -40 L26 4 L14 60 H70 V-40Z"), TEAL), (pair(S("M16 -40 L26 4 L14 60", 5)), AMBER),
            (droplet(0, 16, 12), WHITE), side=0)
    a.sheet(U(Rc(-48, -44, 96, 11, 5), Rc(-42, 52, 84, 11, 5)), GOLD, side=3)


def carpet_on_stick(a):
    a.sheet(Rc(-5, -10, 10, 104), KRAFT, side=0, fold=0)
    with a.at(0, -18, 0.84, 6, mirror=True):
        props.carpet(a)


def mushrooms(a):
    a.glow(0, -20, 104, "#C8FFE8", 0.07)
    for x, size, turn, colour in ((-8, 1.15, -5, PINK), (50, 0.66, 14, "#4CD8D0"), (-56, 0.48, -16, YELLOW)):
        with a.at(x, 94, size, turn):
            a.sheet(P("M-13 -100 H13 Q14 -40 22 0 H-22 Q-14 -40 -13 -100Z", 3), CREAM,
                    (U(pair(C(7, -58, 3)), S("M-5 -48 Q0 -43 5 -48", 2.5)), PLUM), side=0)
            a.sheet(P("M-62 -86 C-60 -172 60 -172 62 -86 Q0 -74 -62 -86Z", 6), colour,
                    (U(C(-30, -108, 11), C(6, -132, 9), C(32, -104, 12), C(0, -98, 5)), PAPER, 0.9))


def subscriber(a):
    a.sheet(P("M-58 94 C-58 36 -36 32 0 32 C36 32 58 36 58 94Z", 3), "#6B3FB8",
            (P("M-22 28 H22 L0 88Z"), PAPER), side=0)
    with a.at(0, -16, 0.82, -8):
        props.skull(a)
    a.sheet(U(pair(P("M0 48 L24 36 V60Z", 3)), C(0, 48, 6)), RED, side=3)


def street_lamp(a):
    """With its only admirer."""
    a.glow(0, -62, 66, SHINE, 0.13)
    iron = "#6C7FCB"
    a.sheet(U(Rc(-6, -36, 12, 120), P("M-12 50 H12 L22 94 H-22Z", 3), Rc(-24, -8, 48, 7, 3)), iron, side=0,
            fold=0)
    a.sheet(P("M-30 -88 H30 L19 -38 H-19Z", 3), YELLOW, (droplet(0, -56, 9), WHITE), side=0)
    a.sheet(U(P("M-39 -84 L0 -112 L39 -84Z", 3), C(0, -114, 6), Rc(-24, -42, 48, 9, 4)), iron, side=3, fold=0)
    with a.at(52, -52, 1, -30):
        a.sheet(pair(U(E(11, -5, 11, 8, -30), E(8, 7, 7, 5, 30))), "#FFC4DD", side=2)
        a.paint(E(0, 0, 3, 10), PLUM)


def fair_balloons(a):
    for x, y, colour in ((-40, -44, TEAL), (42, -40, YELLOW), (0, -74, RED)):
        a.line(f"M{x} {y + 40} Q{x * 0.6} 30 0 62", 2, PAPER, 0.8)
        a.sheet(U(E(x, y, 32, 38), mv(P("M0 34 L7 46 H-7Z"), x, y)), colour,
                (E(x - 13, y - 14, 6, 11, 24), WHITE, 0.55), side=4)
    a.sheet(U(ring(0, 64, 11, 5), P("M-18 68 H18 L27 94 H-27Z", 3)), STEEL, side=0, fold=0)


def hooked_sun(a):
    with a.at(0, 10, 1.04):
        props.sun(a, worried=True)
    a.sheet(U(S("M0 -120 V-100 C24 -96 22 -68 0 -68 C-10 -68 -16 -74 -16 -82", 9), Rc(-13, -138, 26, 26, 7)),
            STEEL, side=3)


def wrapped_fir(a):
    a.sheet(Rc(-9, 60, 18, 34), WOOD, side=0)
    with a.at(0, 84, 1.28):
        a.sheet(fir_shape(), "#2F9C84",
                (P("M-40 -160 H40 V-116 Q20 -106 12 -118 Q0 -104 -10 -118 Q-22 -106 -40 -116Z"), PAPER),
                fold=0)
    for x in (-11, 11):
        a.wide_eye(x, -40, 8, (-0.5, -0.6))
    scarf = U(S("M-34 -14 Q0 0 34 -14", 19), S("M20 -8 Q34 14 28 42", 18, cap=2))
    a.sheet(scarf, RED, (U(box(-22, -30, -12, 10), box(0, -30, 10, 10), box(0, 14, 50, 22),
                           box(0, 30, 50, 36)), PAPER), side=4)


def gull(a):
    """In oilskins."""
    a.sheet(Rc(-30, 34, 60, 60, 6), WOOD, (S("M-32 58 L32 52 M-32 70 L32 64", 9), KRAFT), side=0, fold=8)
    a.sheet(S("M-8 6 V32 H-20 M12 6 V32 H2", 5.5), ORANGE, side=0)
    a.sheet(P("M-42 -66 L-80 -60 Q-86 -52 -78 -48 L-42 -50Z", 2), GOLD, (C(-72, -51, 3.5), RED), side=3)
    a.sheet(rnd(U(C(-24, -60, 25), P("M-48 -56 C-60 26 40 34 76 -30 Q20 -24 -2 -56Z")), 2, 8), PAPER)
    a.layer(P("M-14 -26 Q24 -36 68 -24 C40 10 -12 12 -14 -26Z", 3), STEEL, (box(46, -50, 80, 10), NIGHT))
    a.eye(-30, -61, 5)
    a.sheet(P("M-56 -74 Q-46 -76 -44 -88 C-38 -108 -6 -106 -2 -84 Q2 -68 20 -58 Q-16 -78 -56 -70Z", 1.5),
            YELLOW, side=4)


def mirrored(draw):
    def draw_mirrored(a):
        with a.at(0, 0, mirror=True):
            draw(a)
    return draw_mirrored


# The backdrop; then the hanging, the left and the right prop, each with its size and the y of knot or foot.
SETS = {
    "windmill_hill": (windmill_hill, (props.cloud, 0.62, -50), (signpost, 0.8, 94),
                      (mirrored(props.sheep), 0.72, 80)),
    "zandrel": (zandrel, (bell, 0.56, -70), (tulips, 0.84, 94), (boat_on_wave, 0.84, 94)),
    "velmora": (velmora, (props.apple, 0.58, -44), (barrel, 0.8, 94), (cockerel, 0.84, 94)),
    "sandpit": (sandpit, (props.sun, 0.6, -60), (props.bucket, 0.76, 84), (sphinx, 0.86, 94)),
    "qasreen": (qasreen, (lantern, 0.64, -96), (mirrored(props.teapot), 0.74, 84),
                (carpet_on_stick, 0.86, 94)),
    "catacombs": (catacombs, (props.bat, 0.66, -40), (mushrooms, 0.9, 94), (subscriber, 0.86, 94)),
    "zandrel_night": (zandrel_night, (props.moon, 0.66, -90), (street_lamp, 0.9, 94),
                      (fair_balloons, 0.86, 94)),
    "ostrel": (ostrel, (hooked_sun, 0.56, -120), (props.snowman, 0.78, 100), (wrapped_fir, 0.86, 94)),
    "morvessa": (morvessa, (props.umbrella, 0.62, -80), (props.boot, 0.72, 118), (gull, 0.86, 94)),
}


def hanging(draw, size, knot):
    a = Cutout(*HANGING)
    a.string(100, 0, 376 + knot * size, 3)
    with a.at(100, 376, size):
        draw(a)
    return a


def standing(draw, size, foot):
    """On a wooden foot, like the puppets."""
    a = Cutout(*STANDING)
    with a.at(120, 236 - foot * size, size):
        draw(a)
    a.sheet(Rc(64, 233, 112, 12, 4), lite(WOOD, 0.15), side=4)
    return a


def main():
    for name, (scenery, above, left, right) in SETS.items():
        backdrop = Cutout(WIDTH, HEIGHT, CLOTH)
        scenery(backdrop)
        backdrop.save(f"sets/{name}/backdrop")
        hanging(*above).save(f"sets/{name}/hanging")
        standing(*left).save(f"sets/{name}/left")
        standing(*right).save(f"sets/{name}/right")
        pivots = {"hanging": HANGING_PIVOT, "left": STANDING_PIVOT, "right": STANDING_PIVOT}
        describe(f"sets/{name}", {"atlas": f"set_{name}_atlas",
                                  "sprites": {prop: {"pivot": pivot} for prop, pivot in pivots.items()}})


if __name__ == "__main__":
    main()
