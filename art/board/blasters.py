"""The blasters, whole and in their parts. They stand on a cream rim, which nothing else has."""
from art.kit.paper import *

RIM = 9


def rim(a, g, t=9):
    r = rnd(g.buffer(RIM, 16), 0, 10)
    a.base(r, PAPER, t, 0, 7, side=dark(CREAM, 0.42), flat=True)
    return r


def kite(a, cx, cy, ang, s=1, withrim=True, tail=None, bows=()):
    T = lambda g: rot(mv(sc(g, s, s, (0, 0)), cx, cy), ang, (cx, cy))
    k = T(poly([(0, -84), (62, -18), (0, 86), (-62, -18)], 5))
    tl = S(tail, 7) if tail else None
    bw = []
    for x, y, q, c in bows:
        b = rnd(
            U(
                poly([(x, y), (x - 20, y - 13), (x - 20, y + 13)]),
                poly([(x, y), (x + 20, y - 13), (x + 20, y + 13)]),
            ),
            2,
            0,
        )
        bw.append((rot(b, q, (x, y)), c, (x, y)))
    allg = U(k, tl, *[b for b, _, _ in bw])
    if withrim:
        rim(a, allg)
    if tl:
        a.card(tl, dark(STEEL, 0.3), 0, 0, 0)
    for b, c, (x, y) in bw:
        a.card(b, c, 0, 3, 4)
        a.fill(C(x, y, 5), dark(c, 0.4))
    a.card(k, TEAL, 0 if withrim else 6, 0, 5)
    q = [
        ((0, -84), (62, -18), (0, -18), TEAL),
        ((0, -84), (-62, -18), (0, -18), mix(TEAL, "#FFFFFF", 0.42)),
        ((0, 86), (62, -18), (0, -18), mix(PINK, INK, 0.12)),
        ((0, 86), (-62, -18), (0, -18), mix(PINK, "#FFFFFF", 0.3)),
    ]
    for p1, p2, p3, c in q:
        a.fill(T(poly([p1, p2, p3])).intersection(k.buffer(-1)), c)
    a.fill(T(U(Rc(-3, -80, 6, 160, 3), Rc(-58, -21, 116, 6, 3))).intersection(k), PAPER)
    a.fill(k.difference(mv(k, 0, 3)), "#FFFFFF", 0.6)


def smart():
    a = Art()
    kite(
        a,
        150,
        104,
        30,
        1.17,
        True,
        "M100 190 C92 216 64 224 52 202 C44 186 34 186 28 178",
        [(72, 212, -14, YELLOW), (34, 180, 50, RED)],
    )
    a.save("blasters/smart")


def kite_flying():
    a = Art()
    kite(
        a,
        164,
        120,
        90,
        0.92,
        True,
        "M86 120 C70 100 56 100 46 118 C38 134 26 134 16 120",
        [(62, 104, -10, YELLOW), (30, 132, 10, RED)],
    )
    a.save("blasters/kite_flying")


def rocket(a, ang, cy=128, flame=0, s=1, o=(128, 122), B=BLUE, N=RED, wood=False):
    T = lambda g: rot(sc(g, s * 1.14, s, o), ang, o)
    body = P("M92 196 L92 92 C92 60 110 34 128 16 C146 34 164 60 164 92 L164 196Z", 6)
    nose = P("M94 84 C96 58 112 32 128 16 C144 32 160 58 162 84 Q128 74 94 84Z", 3)
    fl = P("M94 130 L56 178 L56 218 L94 198Z", 6)
    fr = flipx(fl)
    noz = Rc(104, 190, 48, 18, 6)
    f1 = P("M106 204 L150 204 C156 226 140 236 128 %d C116 236 100 226 106 204Z" % (252 + flame), 3)
    f2 = P("M114 204 L142 204 C146 218 136 224 128 %d C120 224 110 218 114 204Z" % (236 + flame * 0.6), 2)
    g = [T(x) for x in (body, nose, fl, fr, noz, f1, f2)]
    rim(a, U(*g))
    a.card(g[5], ORANGE, 0, 0, 0, flat=True)
    a.card(g[6], YELLOW, 0, 0, 0, flat=True)
    a.card(g[4], dark(STEEL, 0.45), 0, 2, 4)
    for x in (g[2], g[3]):
        a.card(x, N, 0, 3, 4)
    a.card(g[0], B, 0, 3, 5)
    a.fill(T(Rc(128, 10, 40, 200)).intersection(g[0]), INK, 0.12)
    a.card(g[1], N, 0, 3, 4)
    a.fill(T(Rc(128, 10, 40, 80)).intersection(g[1]), INK, 0.12)
    a.fill(T(Rc(92, 168, 72, 12)).intersection(g[0]), YELLOW)
    p = T(C(128, 118, 22))
    a.card(p, PAPER, 0, 0, 4)
    a.fill(T(C(128, 118, 14)), INK, 0.85)
    c = T(C(128, 118, 14)).centroid
    a.fill(E(c.x - 4, c.y - 5, 5, 3.5, -30), "#FFFFFF", 0.9)


def flipx(g):
    return af.scale(g, -1, 1, origin=(128, 128))


def line_v():
    a = Art()
    a.off = (0, -8)
    a.k = 0.95
    rocket(a, 0, s=0.88, o=(128, 108))
    a.save("blasters/line_v")


def line_h():
    a = Art()
    a.off = (11, -4)
    rocket(a, 90, s=0.88, o=(126, 122))
    a.save("blasters/line_h")


def line_boards():
    a = Art()
    rocket(a, 90, s=0.88, o=(126, 122), B="#C58A52", N="#7E4A35")
    o = (126, 122)
    for x in (112, 128, 144):
        a.fill(
            rot(sc(S("M%d 96 V196" % x, 2.6), 0.98, 0.88, o), 90, o).difference(C(130, 118, 24)),
            "#7E4A35",
            0.0,
        )
    a.save("blasters/line_boards")


def rocket_flying():
    a = Art()
    a.off = (12, 4)
    rocket(a, 90, flame=34, s=0.8, o=(134, 122))
    a.save("blasters/rocket_flying")


def bomb(a=None):
    a = a or Art()
    b = C(116, 138, 80)
    cap = rot(Rc(92, 40, 48, 34, 7), 32, (116, 138))
    f = S("M166 62 C176 38 200 34 210 56", 10)
    sp = rnd(star(212, 62, 34, 15, 8, -90), 1.5)
    rim(a, U(b, cap, f, sp))
    a.card(f, KRAFT, 0, 2, 0)
    a.card(cap, GOLD, 0, 3, 0)
    a.card(b, "#4E3B86", 0, 4, 6)
    a.fill(b.intersection(C(98, 118, 80).symmetric_difference(C(98, 118, 200))), INK, 0.25)
    band = rot(Rc(10, 118, 220, 34), -18, (116, 138)).intersection(b)
    a.card(band, RED, 0, 3, 4)
    st = rnd(star(116, 136, 25, 11.5, 5, -108), 1.5)
    a.card(st, YELLOW, 0, 0, 3)
    a.fill(P("M56 116 A64 64 0 0 1 92 80 L98 91 A50 50 0 0 0 69 121Z", 4), "#FFFFFF", 0.8)
    a.card(sp, ORANGE, 0, 0, 4)
    a.fill(rnd(star(212, 62, 21, 10, 8, -90), 1), YELLOW)
    a.fill(C(212, 62, 7), "#FFFFFF")
    return a


WHEEL = [RED, ORANGE, YELLOW, GREEN, BLUE, VIOLET, PINK]


def blades(o):
    for i in range(7):
        T = lambda g: rot(mv(g, o[0] - 128, o[1] - 120), 360 * i / 7 - 12, o)
        yield T(P("M128 120 L120 22 C150 14 182 26 190 52 Z", 5)), T(
            P("M128 120 L120 22 C134 40 150 70 128 120Z", 1)
        ), WHEEL[i]


def colour():
    a = Art()
    bl = list(blades((128, 120)))
    rim(a, U(*[b for b, _, _ in bl]))
    for b, f, c in bl:
        a.card(b, c, 0, 3, 4)
        a.fill(f.intersection(b), mix(c, "#FFFFFF", 0.45))
    a.card(C(128, 120, 27), PAPER, 5, 0, 6)
    brad(a, 128, 119, 16)
    a.save("blasters/colour")


def colour_parts():
    # the pinwheel in parts that share one centre: the back keeps thickness and shadow, the wheel spins
    o = (128, 128)

    def blades_on(a, size, white):
        for b, f, c in blades(o):
            b, f = (af.scale(g, size, size, origin=o) for g in (b, f))
            c = mix(c, "#FFFFFF", 0.82) if white else c
            a.fill(b, mix(c, INK, 0.2))
            a.fill(b.buffer(-2), c)
            a.fill(f.intersection(b.buffer(-2)), mix(c, "#FFFFFF", 0.45))

    # Under ice or chains the wheel is hidden, so a smaller one is printed on the back, where the wheel covers it.
    # A charged wheel is white, and so is the print that is left when it vanishes.
    for name, size, white in (("back", 0.9, False), ("back_charged", 1, True)):
        a = Art()
        a.base(C(*o, 109), PAPER, 10, 0, 7, side=dark(CREAM, 0.42), flat=True)
        blades_on(a, size, white)
        a.save("blasters/colour_" + name)
    for name, white in (("wheel", False), ("wheel_white", True)):
        a = Art()
        a.fill(rnd(U(*[b for b, _, _ in blades(o)]).buffer(RIM, 16), 0, 10), PAPER)
        blades_on(a, 1, white)
        a.save("blasters/colour_" + name)
    a = Art(320, 320)
    z = U(
        *[
            rot(
                poly([(150, 70), (172, 36), (158, 34), (178, 4), (176, 26), (192, 28)], 1),
                360 * i / 7,
                (160, 160),
            )
            for i in range(7)
        ]
    )
    a.fill(z.buffer(7, join_style=2, mitre_limit=2), GOLD)
    a.fill(z.buffer(1.5), "#FFFFFF")
    a.save("blasters/colour_zap")


def beam():
    a = Art()
    z = lambda h, k: P(
        "M0 %g " % (128 - h)
        + " ".join("L%g %g" % (i * 32, 128 - h - (k if i % 2 else 0)) for i in range(9))
        + " "
        + " ".join("L%g %g" % (256 - i * 32, 128 + h + (k if i % 2 else 0)) for i in range(9))
        + "Z"
    )
    a.fill(z(58, 22), ORANGE)
    a.fill(z(44, 18), YELLOW, 0.95)
    a.fill(mv(z(26, 10), 0, 0), "#FFF6CF")
    a.fill(Rc(0, 116, 256, 24), "#FFFFFF")
    a.save("blasters/beam")


def blast_ring():
    a = Art()
    h = C(128, 128, 66)
    n = 16
    a.fill(rnd(star(128, 128, 118, 88, n), 1).difference(h), ORANGE, 0.9)
    a.fill(
        rnd(star(128, 128, 102, 78, n, -90 + 360 / n / 2), 1)
        .difference(C(128, 128, 60))
        .difference(C(128, 128, 64)),
        YELLOW,
    )
    a.fill(C(128, 128, 74).difference(C(128, 128, 62)), "#FFFFFF")
    a.save("blasters/blast_ring")


def firework():
    # the line blaster's other half: flies the opposite way
    a = Art()
    tube = Rc(84, 90, 92, 64, 8)
    nose = P("M166 76 L236 116 Q242 122 236 128 L166 168Z", 6)
    st = Rc(12, 116, 100, 12, 5)
    sp = rnd(star(74, 122, 34, 17, 9, -80), 1.5)
    rim(a, U(tube, nose, st, sp))
    a.card(st, KRAFT, 0, 2, 0)
    a.card(sp, ORANGE, 0, 0, 3, flat=True)
    a.fill(rnd(star(74, 122, 22, 11, 9, -60), 1), YELLOW)
    a.card(tube, PAPER, 0, 3, 5)
    for x in (68, 104, 140):
        a.fill(poly([(x, 154), (x + 18, 154), (x + 38, 90), (x + 20, 90)]).intersection(tube.buffer(-1)), RED)
    a.fill(Rc(84, 124, 92, 30).intersection(tube), INK, 0.12)
    a.card(nose, TEAL, 0, 3, 5)
    a.fill(Rc(150, 122, 110, 60).intersection(nose), INK, 0.12)
    a.card(rnd(star(189, 122, 18, 8.5, 5, -90), 1), YELLOW, 0, 0, 3, flat=True)
    a.save("blasters/firework_flying")


def kite_parts():
    o = (64, 64)
    a = Art(128, 128)
    b = poly([(64, 64), (58, 48), (56, 20), (64, 13), (73, 17), (76, 34), (71, 51)], 4)
    bl = [rot(b, 120 * i, o) for i in range(3)]
    a.fill(U(*bl).buffer(4), PAPER)
    for g, c in zip(bl, (RED, YELLOW, RED)):
        a.fill(g, mix(c, INK, 0.2))
        a.fill(g.buffer(-1.5), c)
    a.fill(C(*o, 10.5), dark(GOLD, 0.3))
    a.fill(C(*o, 8.5), GOLD)
    a.fill(C(*o, 3.5), lite(GOLD, 0.6))
    a.save("blasters/kite_propeller")
    a = Art()
    kite(
        a,
        164,
        120,
        90,
        0.92,
        True,
        "M86 120 C70 100 56 100 46 118 C38 134 26 134 16 120",
        [(62, 104, -10, YELLOW), (30, 132, 10, RED)],
    )
    from art.board import glow

    glow.glow(a.sil, "blasters/kite_glow")
    s = Art()
    s.fill(a.sil, INK, 0.3)
    s.save("blasters/kite_shadow")
    # what a kite carries after a merge, drawn over kite_flying
    a = Art()
    a.k = 0.42
    a.off = (12 + (120 - 128) / 0.42, (120 - 128) / 0.42 - 8)
    bomb(a)
    a.save("blasters/kite_bomb")
    a = Art()
    a.k = 0.46
    a.off = ((122 - 128) / 0.46 + 2, (120 - 128) / 0.46 + 6)
    rocket(a, 90, s=0.88, o=(126, 122))
    a.save("blasters/kite_rocket")


def any_():
    # a small bunch: the kite and the rocket look out from behind the bomb
    a = Art()

    def place(draw, k, x, y):
        a.sil = None  # each of the three has its own rim and shadows
        a.k, a.off = k, ((x - 128) / k, (y - 128) / k)
        draw()

    place(lambda: kite(a, 128, 120, 24), 0.84, 180, 82)
    place(lambda: rocket(a, -22), 0.7, 76, 92)
    place(lambda: bomb(a), 0.74, 138, 168)
    a.save("blasters/any")


def gust():
    a = Art()
    for x, r, w, op in ((-6, 104, 22, 0.95), (-40, 82, 16, 0.7), (-66, 60, 11, 0.45)):
        c = C(128 + x, 128, r)
        g = c.difference(C(128 + x - w * 1.5, 128, r * 1.03)).intersection(
            box(128 + x + r * 0.1, 0, 256, 256)
        )
        a.fill(rnd(g, 1.5, 0), "#FFF9EC", op)
    a.save("blasters/gust")


if __name__ == "__main__":
    bomb().save("blasters/bomb")
    for f in (
        smart,
        line_boards,
        line_h,
        line_v,
        colour,
        colour_parts,
        kite_flying,
        kite_parts,
        rocket_flying,
        firework,
        any_,
        beam,
        blast_ring,
        gust,
    ):
        f()
