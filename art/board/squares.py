"""Squares, markings, spawners and the bursts of a match."""
from art.kit.paper import *
import random as rd


def sq(name, c):
    a = Art()
    a.fill(box(0, 0, 256, 256), c)
    g = Rc(5, 5, 246, 246, 22)
    a.fill(g, dark(c, 0.34))
    a.fill(mv(g, 0, 7).intersection(g), (mix(c, INK, 0.1), mix(c, "#FFFFFF", 0.05)))
    a.fill(g.difference(mv(g, 0, -3)), mix(c, "#FFFFFF", 0.22))
    a.save("board/" + name)


def spawner():
    a = Art()
    n = 5
    w = 48
    H = []
    for i in range(n):
        H.append(P("M%g 10 H%g V26 A%g 22 0 0 1 %g 26Z" % (8 + i * w, 8 + (i + 1) * w, w / 2, 8 + i * w)))
    a.fill(mv(U(*H), 0, 10), INK, 0.4)
    for i, g in enumerate(H):
        a.fill(mv(g, 0, 5), dark([RED, PAPER][i % 2], 0.5))
        a.fill(g, [RED, PAPER][i % 2])
    a.card(Rc(2, 2, 252, 18, 7), GOLD, 4, 4, 5)
    for x in (14, 242):
        a.fill(C(x, 11, 4), dark(GOLD, 0.5))
    a.save("board/spawner")


def selection():
    a = Art()
    o = Rc(6, 3, 244, 238, 40)
    i = Rc(23, 20, 210, 204, 26)
    g = o.difference(i)
    a.base(g, GOLD, 7, 4, 4)
    a.fill(Rc(13, 10, 230, 224, 34).difference(Rc(17, 14, 222, 216, 30)), PAPER, 0.9)
    for f in (
        lambda g: g,
        lambda g: af.scale(g, -1, 1, origin=(128, 125)),
        lambda g: af.scale(g, 1, -1, origin=(128, 125)),
        lambda g: af.scale(g, -1, -1, origin=(128, 125)),
    ):
        a.fill(f(C(32, 30, 0.1)), PAPER) if 0 else None
    a.save("board/selection")


def swap():
    a = Art()
    g = Rc(8, 8, 240, 240, 34)
    a.radial(g, 128, 128, 150, [(0, "#FFFFFF", 0.55), (0.6, "#FFF0C0", 0.8), (1, "#FFD76A", 0.98)])
    for k in range(4):
        for t in (-66, -22, 22, 66):
            a.fill(rot(Rc(128 + t - 13, 13, 26, 8, 4), 90 * k), PAPER, 0.95)
    a.save("board/swap")


def hint():
    a = Art()
    a.radial(
        C(128, 128, 127),
        128,
        128,
        127,
        [(0, "#FFFFFF", 1), (0.5, "#FFEFB8", 0.92), (0.8, "#FFE3A0", 0.5), (1, "#FFE9C4", 0)],
    )
    ray = U(*[rot(poly([(128, 128), (117, 6), (139, 6)]), i * 30 + 15) for i in range(12)]).intersection(
        C(128, 128, 122)
    )
    a.radial(ray, 128, 128, 122, [(0, "#FFFFFF", 1), (0.7, "#FFFFFF", 0.9), (1, "#FFF6DC", 0.15)])
    a.save("board/hint")


def burst():
    R = rd.Random(5)
    bits = [
        (i * 360 / 14 + R.uniform(-8, 8), R.uniform(0.82, 1.12), R.choice((0, 0, 1, 2)), R.uniform(0, 90))
        for i in range(14)
    ]

    def bit(k, r, s, th, sp):
        x, y = 128 + r * math.cos(math.radians(th)), 128 + r * math.sin(math.radians(th))
        g = [
            poly([(x - 13 * s, y - 9 * s), (x + 13 * s, y - 9 * s), (x, y + 13 * s)], 1),
            Rc(x - 11 * s, y - 7 * s, 22 * s, 14 * s, 2),
            C(x, y, 8 * s),
        ][k]
        return rot(g, sp, (x, y))

    for f in range(1, 5):
        a = Art()
        if f == 1:
            a.fill(rnd(star(128, 128, 78, 40, 10), 2), GOLD)
            a.fill(rnd(star(128, 128, 60, 32, 10, -72), 2), "#FFF3C4")
            a.fill(C(128, 128, 26), "#FFFFFF")
        if f == 2:
            a.fill(rnd(star(128, 128, 108, 62, 12), 2).difference(C(128, 128, 34)), GOLD)
            a.fill(rnd(star(128, 128, 88, 54, 12, -75), 2).difference(C(128, 128, 40)), "#FFFFFF")
        if f == 3:
            a.fill(C(128, 128, 96).difference(C(128, 128, 84)), "#FFF3C4", 0.8)
        for th, k, ty, sp in bits:
            r = {1: 0, 2: 92, 3: 104, 4: 114}[f] * k
            s = {1: 0, 2: 1.35, 3: 1.5, 4: 1.05}[f]
            if f > 1:
                g = bit(ty, min(r, 106), s, th, sp + f * 40)
                g = mv(g, 0, (f - 2) * 4)
                a.fill(mv(g, 0, 4), INK, 0.3 if f < 4 else 0.15)
                a.fill(g, ["#FFFFFF", GOLD, "#FFF3C4"][int(sp) % 3], 1 if f < 4 else 0.75)
        a.save("board/burst_%d" % f)


def mark():
    a = Art()
    g = Rc(6, 6, 244, 244, 24)
    a.fill(g, "#FFFFFF", 0.8)
    a.fill(g.difference(Rc(18, 18, 220, 220, 16)), "#FFFFFF")
    a.save("board/mark")


def spawner_sign():
    "what a special spawner will send: one or two pieces stand in this ticket window"
    a = Art()
    a.base(
        P(
            "M56 62 H200 Q216 62 216 78 V190 Q216 206 200 206 H150 L128 230 L106 206 H56 Q40 206 40 190 V78 Q40 62 56 62Z",
            4,
        ),
        PAPER,
        8,
        0,
        6,
        side=dark(CREAM, 0.42),
        flat=True,
    )
    w = Rc(56, 70, 144, 122, 14)
    a.fill(w, dark(NIGHT, 0.1))
    a.fill(w.intersection(mv(w, 0, 8)), DUSK)
    a.fill(w.difference(w.buffer(-4)), GOLD)
    n = 6
    H = [
        P("M%g 40 H%g V70 A%g 17 0 0 1 %g 70Z" % (26 + i * 34, 60 + i * 34, 17, 26 + i * 34))
        for i in range(n)
    ]
    a.fill(mv(U(*H), 0, 9).intersection(U(w, Rc(40, 60, 176, 60))), INK, 0.3)
    for i, g in enumerate(H):
        c = [RED, PAPER][i % 2]
        a.fill(mv(g, 0, 5), dark(c, 0.45))
        a.fill(g, c)
    a.card(Rc(20, 26, 216, 20, 8), GOLD, 4, 4, 5)
    a.save("board/spawner_sign")


if __name__ == "__main__":
    sq("square_a", NIGHT)
    sq("square_b", DUSK)
    spawner()
    spawner_sign()
    selection()
    swap()
    hint()
    mark()
    burst()
