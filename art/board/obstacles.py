"""What covers or blocks a square, in its stages from nearly gone to whole."""
from art.kit.paper import *
from art.board.joined import planks
import random as rd


def flipx(g):
    return af.scale(g, -1, 1, origin=(128, 128))


TILE = Rc(10, 8, 236, 234, 34)
ICE = "#9FDDF7"


def ice(n):
    a = Art()
    R = rd.Random(7)
    pts = []
    m = 9 + 6.5 * n
    for i in range(18):
        t = 2 * math.pi * i / 18 + R.uniform(-0.09, 0.09)
        c, s = math.cos(t), math.sin(t)
        k = min(1 / max(abs(c), 1e-6), 1 / max(abs(s), 1e-6))
        k = min(k, 1.24)
        r = (118 - m) * k * (1 + R.uniform(-0.07, 0.07))
        pts.append((128 + c * r, 126 + s * r))
    hole = Polygon(pts).buffer(0)
    a.fill(mv(TILE, 0, 7).difference(TILE), INK, 0.32)
    a.fill(TILE, (mix(ICE, "#FFFFFF", 0.7), ICE), 0.14 + 0.05 * n)
    fr = TILE.difference(hole)
    a.fill(mv(fr, 0, 5).intersection(TILE), INK, 0.16)
    a.fill(fr, ("#F4FCFF", mix(ICE, BLUE, 0.12)), 0.93)
    # inner facets: a second, deeper sheet per two points
    if n >= 2:
        h2 = sc(hole, 1 + 0.05 * n, 1 + 0.05 * n, (128, 126))
        a.fill(TILE.difference(h2), "#FFFFFF", 0.55)
    if n >= 4:
        h3 = sc(hole, 1.34, 1.34, (128, 126))
        a.fill(TILE.difference(h3), mix(ICE, BLUE, 0.35), 0.75)
    a.fill(hole.boundary.buffer(2).intersection(TILE), "#FFFFFF", 0.85)
    a.fill(TILE.difference(mv(TILE, 0, 5)), "#FFFFFF")
    # glints
    gl = P("M62 120 L122 52 L140 52 L62 142Z M62 158 L150 60 L158 60 L62 170Z").intersection(hole)
    a.fill(gl, "#FFFFFF", 0.38)
    if n <= 2:  # cracks show it is nearly gone
        cr = S("M30 40 L64 66 L70 98 L96 112 M64 66 L92 62", 5.5)
        if n == 1:
            cr = U(
                cr, S("M228 206 L192 186 L184 154 L160 146 M192 186 L166 196 M226 70 L200 80 L186 72", 5.5)
            )
        a.fill(mv(cr, 0, 2.5), dark(BLUE, 0.25), 0.6)
        a.fill(cr, "#FFFFFF")
    if n >= 3:  # icicles and snow
        w = [(34, 44), (62, 28), (92, 40), (164, 34), (194, 46), (222, 30)][: 3 if n == 3 else 6]
        ic = U(
            *[
                poly(
                    [
                        (x - 13, 20),
                        (x + 13, 20),
                        (x + 2, 24 + h * (1 + 0.16 * (n - 3))),
                        (x - 2, 24 + h * (1 + 0.16 * (n - 3))),
                    ],
                    2,
                )
                for x, h in w
            ]
        )
        a.fill(mv(ic, 0, 4), INK, 0.16)
        a.fill(ic, ("#FFFFFF", mix(ICE, "#FFFFFF", 0.35)))
    if n == 5:
        sn = P(
            "M10 52 C8 18 24 8 44 8 L212 8 C234 8 248 20 246 52 C236 66 222 56 214 44 C204 58 184 58 176 42 C164 54 146 54 136 40 C124 56 102 56 92 42 C82 58 62 58 52 44 C42 60 20 64 10 52Z",
            3,
        )
        a.card(sn, "#FFFFFF", 4, 0, 5, side="#B9DDF0")
    a.save("obstacles/ice_%d" % n)


def string(a, g, c=RED):
    a.card(g, c, 3, 2, 6, side=dark(c, 0.45))


def box_(n):
    a = Art()
    K = KRAFT
    b = Rc(14, 14, 228, 212, 12)
    if n == 1:
        b = b.difference(P("M196 6 L250 6 L250 70 L234 58 L224 62 L214 44 L200 40 L204 24Z"))
    if n == 1:
        a.base(Rc(20, 20, 216, 204, 10), dark(K, 0.55), 6, 0, 0)
    a.base(b, K, 12, 4)
    a.fill(P("M14 14 H242 V70 H14Z").intersection(b), mix(K, "#FFFFFF", 0.2))
    a.fill(Rc(14, 68, 228, 4), dark(K, 0.25), 1, b)
    a.fill(Rc(106, 14, 44, 212), mix(K, "#FFFFFF", 0.42), 1, b)
    a.fill(U(Rc(106, 14, 2.5, 212), Rc(147.5, 14, 2.5, 212)), dark(K, 0.2), 1, b)
    if n == 1:
        a.fill(S("M34 196 L58 180 L66 190 L88 172 M40 96 L56 108 L52 122", 5), dark(K, 0.4))
        a.card(rot(Rc(48, 118, 52, 20, 3), -24, (74, 128)), PAPER, 0, 2, 4)
    if n in (1, 2):
        a.card(Rc(166, 86, 54, 62, 3), PAPER, 0, 2, 4)
        a.card(Rc(173, 93, 40, 42, 2), TEAL, 0, 0, 0, flat=True)
        a.fill(rnd(star(193, 115, 16, 7), 1), PAPER)
    if n >= 2:
        string(a, Rc(14, 148, 228, 18, 3).intersection(b))
    if n >= 3:
        string(a, U(Rc(55, 14, 18, 212, 3), Rc(183, 14, 18, 212, 3)).intersection(b))
    if n == 3 or n == 2:
        kn = U(E(112, 150, 22, 13, 24), E(150, 150, 22, 13, -24)).difference(
            U(E(112, 150, 11, 5, 24), E(150, 150, 11, 5, -24))
        )
        string(a, U(kn, C(131, 156, 11)))
    if n >= 4:
        c = "#AEB9DC"
        for f in (lambda g: g, flipx):
            for g in (
                P("M14 14 H78 L70 30 L34 34 L30 70 L14 78Z", 4),
                P("M14 226 H78 L70 210 L34 206 L30 170 L14 162Z", 4),
            ):
                a.card(f(g).intersection(b), c, 3, 3, 5)
            for x, y in ((28, 28), (28, 212)):
                a.fill(f(C(x, y, 5)), dark(c, 0.5))
    if n == 5:
        c = "#AEB9DC"
        a.card(Rc(14, 104, 228, 42).intersection(b), c, 4, 4, 6)
        for x in (32, 66, 190, 224):
            a.fill(C(x, 125, 5.5), dark(c, 0.5))
        a.card(S("M108 118 V96 A20 20 0 0 1 148 96 V118", 12), dark(c, 0.3), 0, 2, 4)
        a.card(Rc(92, 108, 72, 60, 12), GOLD, 7, 4, 6)
        a.fill(U(C(128, 132, 9), Rc(124, 134, 8, 20, 3)), INK, 0.85)
    if n == 4:
        kn = U(E(112, 150, 22, 13, 24), E(150, 150, 22, 13, -24)).difference(
            U(E(112, 150, 11, 5, 24), E(150, 150, 11, 5, -24))
        )
        string(a, U(kn, C(131, 156, 11)))
    a.save("obstacles/box_%d" % n)


def chainline(a, p, q, c, n=7):
    dx, dy = q[0] - p[0], q[1] - p[1]
    ang = math.degrees(math.atan2(dy, dx))
    k = []
    for i in range(n):
        x, y = p[0] + dx * (i + 0.5) / n, p[1] + dy * (i + 0.5) / n
        if i % 2 == 0:
            k.append(
                (0, rot(Rc(x - 27, y - 17, 54, 34, 17).difference(Rc(x - 15, y - 6, 30, 12, 6)), ang, (x, y)))
            )
        else:
            k.append((1, rot(Rc(x - 25, y - 6.5, 50, 13, 6.5), ang, (x, y))))
    # A dark sheet under the links sets them off from every piece.
    a.base(U(*[g.convex_hull for _, g in k]).buffer(7), dark(NIGHT, 0.35), 4, 0, 5, flat=True)
    for z in (0, 1):
        for t, g in k:
            if t == z:
                a.base(g, c if z == 0 else mix(c, INK, 0.12), 3, 3, 0)


def chain(n):
    a = Art()
    c = "#D9E0F5"
    chainline(a, (20, 30), (236, 220), c)
    if n >= 2:
        chainline(a, (236, 30), (20, 220), c)
    if n >= 3:
        s = 1.12
        o = (128, 128)
        T = lambda g: sc(g, s, s, o)
        a.base(T(S("M114 120 V106 A14 14 0 0 1 142 106 V120", 9)), dark(c, 0.35), 3, 2, 3)
        a.base(T(Rc(102, 112, 52, 44, 10)), GOLD, 7, 4, 5)
        a.fill(T(U(C(128, 130, 6.5), Rc(125, 132, 6, 14, 2))), INK, 0.85)
    a.save("obstacles/chain_%d" % n)


def oil(n):
    a = Art()
    R = rd.Random(3)
    cols = ["#38235A", "#5E2F78", "#8E3D88", "#C0528F", "#E87A96"]

    def blob(s, seed):
        q = rd.Random(seed)
        pts = []
        for i in range(11):
            t = 2 * math.pi * i / 11
            c_, s_ = math.cos(t), math.sin(t)
            k = min(1 / max(abs(c_), 1e-6), 1 / max(abs(s_), 1e-6), 1.13)
            r = 104 * s * k * (1 + q.uniform(-0.07, 0.07))
            pts.append((128 + r * 1.03 * c_, 122 + r * s_))
        return smooth(pts)

    b = blob(1.0, 5)
    a.base(
        U(b, E(236, 38, 12, 11), E(22, 222, 13, 12), E(238, 220, 8, 8))
        if n > 1
        else U(b, E(236, 38, 12, 11)),
        cols[0],
        6 + n,
        5,
        6,
        edge="#A987D6",
        side="#1E1233",
    )
    for k in range(1, n):
        g = blob(1 - 0.155 * k, 5 + k)
        a.card(g, cols[k], 3, 4, 6, edge=lite(cols[k], 0.5), side=dark(cols[k], 0.55))
    # The colours of a film of oil tell the darkest puddle from a hole in the board.
    for inset, colour in ((5, TEAL), (13, PINK)):
        film = b.buffer(-inset)
        a.fill(film.difference(mv(film, -6, -10)), colour, 0.85)
    # gloss: every level keeps the same wet light
    a.fill(P("M54 96 A86 82 0 0 1 108 42 L113 55 A70 66 0 0 0 68 102Z", 5), "#FFFFFF", 0.72)
    a.fill(E(128, 45, 8, 6, -10), "#FFFFFF", 0.72)
    a.fill(S("M176 190 A80 76 0 0 0 204 148", 9), "#FFFFFF", 0.22)
    for x, y, r in ((166, 92, 13), (100, 170, 10), (150, 150, 8), (84, 128, 7), (190, 128, 7))[:n]:
        a.fill(C(x, y, r), "#FFFFFF", 0.2)
        a.fill(C(x, y, r).difference(C(x, y, r - 2.5)), "#FFFFFF", 0.7)
        a.fill(E(x - r * 0.35, y - r * 0.35, r * 0.25, r * 0.18, -40), "#FFFFFF", 0.95)
    a.save("obstacles/oil_%d" % n)


PL = "#C58A52"


def plank_one(a, y, ang, h=42, seed=1, c=PL, w=244):
    R = rd.Random(seed)
    x0 = (256 - w) / 2
    L = [
        (x0 + R.uniform(0, 5), y - h / 2),
        (x0 + w - R.uniform(0, 5), y - h / 2),
        (x0 + w - 4, y - h / 6),
        (x0 + w, y + h / 6),
        (x0 + w - R.uniform(2, 8), y + h / 2),
        (x0 + R.uniform(0, 8), y + h / 2),
        (x0 + 5, y + 2),
    ]
    T = lambda g: rot(g, ang, (128, y))
    g = T(poly(L, 3))
    a.base(g, c, 8, 4, 6)
    for dy in (-h * 0.18, h * 0.16):
        a.fill(
            T(
                S(
                    "M%g %g Q%g %g %g %g T%g %g"
                    % (
                        x0 + 34,
                        y + dy,
                        84 + R.uniform(-8, 8),
                        y + dy - 5,
                        128,
                        y + dy,
                        x0 + w - 34,
                        y + dy + 2,
                    ),
                    3,
                )
            ),
            dark(c, 0.25),
            0.8,
        )
    a.fill(T(E(128 + R.uniform(-50, 50), y, 11, 6)), dark(c, 0.28), 0.8)
    for x in (x0 + 18, x0 + w - 18):
        a.fill(T(C(x, y + 1.5, 6.5)), dark(c, 0.6))
        a.fill(T(C(x, y, 6)), "#D7DDF0")


def plank(n):
    a = Art()
    A = [-3, 2.5, -2, 3, -2.5]
    alt = [PL, mix(PL, "#FFFFFF", 0.14), dark(PL, 0.1), PL, mix(PL, "#FFFFFF", 0.1)]
    if n == 1:
        plank_one(a, 126, -24, 46, 2, w=250)
    elif n == 2:
        plank_one(a, 126, 26, 44, 3, alt[1], w=250)
        plank_one(a, 126, -24, 46, 2, w=250)
    else:
        ys = {3: (52, 126, 200), 4: (38, 96, 154, 212), 5: (38, 96, 154, 212)}[n]
        h = {3: 50, 4: 52, 5: 52}[n]
        for i, y in enumerate(ys):
            plank_one(a, y, A[i] * (1 if n == 3 else 0.5), h, i + 4, alt[i])
        if n == 5:
            plank_one(a, 126, -40, 44, 11, mix(PL, "#FFFFFF", 0.22), w=250)
    a.save("obstacles/plank_%d" % n)


def boards():
    a = Art()
    for y in (0, 128):
        planks(a, y, [(0, 256)] * 2)
    a.save("obstacles/boards")


def wall():
    a = Art()
    c = "#8C86B4"
    a.fill(box(0, 0, 256, 256), dark(c, 0.62))
    for i in range(4):
        y = i * 64
        xs = (-64, 64, 192) if i % 2 else (0, 128)
        for j, x in enumerate(xs):
            cc = [c, mix(c, "#FFFFFF", 0.1), dark(c, 0.1), mix(c, VIOLET, 0.12)][(i * 2 + j) % 4]
            g = Rc(x + 4, y + 3, 120, 52, 8).intersection(box(0, 0, 256, 256))
            a.fill(mv(g, 0, 5).intersection(box(0, 0, 256, 256)), dark(cc, 0.45))
            a.fill(g, (mix(cc, "#FFFFFF", 0.08), cc))
            a.fill(g.difference(mv(g, 0, 4)), lite(cc, 0.45))
    a.save("obstacles/wall")


def exit_():
    a = Art()
    w = "#8A4B3A"
    a.base(Rc(10, 30, 236, 200, 26), WOOD, 8, 4, 6)
    a.fill(Rc(26, 46, 204, 12, 6), dark(WOOD, 0.2))
    arch = lambda r, b: P("M%g %g V%g A%g %g 0 0 1 %g %g V%gZ" % (128 - r, b, 136, r, r, 128 + r, 136, b))
    a.card(arch(88, 230), GOLD, 0, 4, 6)
    a.card(arch(72, 230), mix(GOLD, ORANGE, 0.45), 0, 0, 0, flat=True)
    h = arch(70, 230)
    a.fill(h, ("#1C1030", "#3A2459"))
    a.fill(h.difference(mv(h, 0, 12)), "#000000", 0.35)
    for x in (106, 150):
        a.fill(E(x, 136, 13, 16), PAPER)
        a.fill(E(x + 3, 141, 6.5, 9), INK)
        a.fill(C(x + 1, 137, 2.6), "#FFFFFF")
    a.card(P("M46 200 H210 L224 232 H32Z", 7), RED, 8, 4, 0)
    a.fill(P("M62 208 H194 L203 224 H53Z", 3), mix(RED, "#FFFFFF", 0.3))
    a.card(E(128, 216, 26, 11).difference(E(128, 216, 11, 4)), PAPER, 0, 0, 0, flat=True)
    for x, y in ((38, 76), (218, 76)):
        a.fill(C(x, y, 6), dark(WOOD, 0.5))
    a.save("obstacles/donut_exit")


if __name__ == "__main__":
    for i in range(1, 6):
        ice(i)
        box_(i)
        oil(i)
        plank(i)
    for i in range(1, 4):
        chain(i)
    boards()
    wall()
    exit_()
