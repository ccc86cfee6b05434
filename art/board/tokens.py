"""The pieces on the board: six faces, the turns piece and what is to be brought home."""
from art.kit.cutouts import Cutout, question_mark
from art.kit.paper import *


def gear(cx, cy, R, r, n, w1, w2, a0=0):
    g = C(cx, cy, r)
    for i in range(n):
        t = poly([(cx - w1, cy - r + 8), (cx - w2, cy - R), (cx + w2, cy - R), (cx + w1, cy - r + 8)])
        g = g.union(rot(t, a0 + 360 * i / n, (cx, cy)))
    return rnd(g, 5, 5)


AZURE = "#36ACEE"


def mechanical():
    a = Art()
    g = gear(128, 120, 109, 82, 8, 27, 19, 22.5).difference(C(128, 120, 30))
    a.base(g, AZURE)
    ring = C(128, 120, 62).difference(C(128, 120, 30))
    a.card(ring, mix(AZURE, "#FFFFFF", 0.42), 4, 3, 5)
    for i in range(4):
        x, y = 128 + 46 * math.cos(math.radians(45 + 90 * i)), 120 + 46 * math.sin(math.radians(45 + 90 * i))
        a.fill(C(x, y, 6.5), dark(AZURE, 0.5))
    a.fill(C(128, 122, 30), dark(AZURE, 0.72))
    brad(a, 128, 120, 22)
    a.save("tokens/mechanical")
    return a


BULB = "#8748DA"


def mental():
    a = Art()
    a.k = 1.02
    base = Rc(93, 168, 70, 50, 12)
    glass = rnd(U(C(128, 98, 86), poly([(62, 130), (194, 130), (160, 184), (96, 184)])), 2, 14)
    tip = Rc(108, 206, 40, 24, 11)
    a.base(U(tip), dark(STEEL, 0.35), 8, 3)
    a.base(glass, BULB)
    a.card(
        rnd(U(C(128, 96, 66), poly([(78, 124), (178, 124), (150, 170), (106, 170)])), 2, 12),
        mix(BULB, "#FFFFFF", 0.36),
        0,
        0,
        0,
        flat=True,
    )
    a.fill(P("M80 96 A50 50 0 0 1 118 49 L121 61 A38 38 0 0 0 92 97 Z", 4), "#FFFFFF", 0.75)
    f = S(
        "M106 172 L106 128 C84 118 92 84 112 92 C126 98 118 124 128 124 C138 124 130 98 144 92 C164 84 172 118 150 128 L150 172",
        10.5,
    )
    a.card(f, YELLOW, 3, 0, 5)
    a.base(base, STEEL, 8, 4, 5)
    for y in (183, 199):
        a.fill(Rc(93, y, 70, 6, 0), dark(STEEL, 0.4))
    a.save("tokens/mental")
    return a


def cunning():
    a = Art()
    face = P(
        "M30 16 C42 10 78 38 98 54 Q128 46 158 54 C178 38 214 10 226 16 C236 40 232 84 224 106 C238 126 242 146 240 156 C206 166 172 226 128 228 C84 226 50 166 16 156 C14 146 18 126 32 106 C24 84 20 40 30 16 Z",
        4,
    )
    a.base(face, ORANGE, 9)
    for sx in (1, -1):
        m = lambda g: g if sx == 1 else af.scale(g, -1, 1, origin=(128, 128))
        a.fill(m(P("M42 36 Q66 46 84 66 Q62 76 50 96 Q38 66 42 36Z", 4)), dark(ORANGE, 0.62))
        a.card(
            m(P("M20 157 C44 132 92 128 126 190 L128 226 C84 224 52 168 20 157Z", 3)),
            PAPER,
            3,
            0,
            0,
            flat=True,
        )
    for sx in (1, -1):
        m = lambda g: g if sx == 1 else af.scale(g, -1, 1, origin=(128, 128))
        a.fill(m(P("M52 118 Q84 100 108 136 Q78 146 52 118Z", 3)), INK)
        a.fill(m(C(88, 126, 5.5)), PAPER)
    a.card(E(128, 208, 20, 15), INK, 3, 0, 4, sh=0.2)
    a.fill(E(122, 202, 7, 4), "#FFFFFF", 0.7)
    a.fill(P("M128 58 L138 84 L128 112 L118 84Z", 3), mix(ORANGE, "#FFFFFF", 0.5))
    a.fill(P("M128 0 H250 V240 H128Z").intersection(face), INK, 0.1)
    a.save("tokens/cunning")
    return a


def flipx(g):
    return af.scale(g, -1, 1, origin=(128, 128))


def clumsy():
    a = Art()
    a.k = 0.93
    Y = YELLOW
    inner = "#FFF6D0"
    o = mix(Y, ORANGE, 0.36)
    hollow = P("M100 70 C84 120 60 160 44 186 L212 186 C196 160 172 120 156 70Z", 4)
    a.base(hollow, dark(inner, 0.16), 4, 0, 0, flat=True, side=dark(inner, 0.4))
    for m in (lambda g: g, flipx):
        under = P("M112 96 C96 140 70 168 14 166 C6 184 20 200 42 202 C84 204 112 184 124 150Z", 6)
        top = P(
            "M106 50 C92 110 72 148 12 156 C2 158 4 172 12 178 C24 190 48 196 70 188 C100 176 116 156 126 128 L128 60Z",
            5,
        )
        a.base(m(under), inner, 8, 0, 5, side=dark(inner, 0.34))
        a.card(m(top), Y, 0, 4, 5, ground=True)
        a.fill(m(P("M104 96 C92 134 70 158 32 170 C66 178 96 158 112 124Z", 3)), o)
    cu = P("M100 84 C100 130 84 176 98 208 C108 226 148 226 158 208 C172 176 156 130 156 84Z", 6)
    ct = P(
        "M102 60 C104 110 82 160 88 196 C92 212 104 206 112 200 Q128 190 144 200 C152 206 164 212 168 196 C174 160 152 110 154 60 L146 22 Q128 12 110 22Z",
        5,
    )
    a.base(cu, inner, 8, 0, 5, side=dark(inner, 0.34))
    a.card(ct, Y, 0, 4, 7, ground=True)
    a.fill(P("M128 72 C118 116 112 150 114 184 Q128 176 142 184 C144 150 138 116 128 72Z", 3), o)
    a.card(P("M106 38 L111 20 Q128 9 145 20 L150 38 Q128 48 106 38Z", 3), WOOD, 0, 3, 4)
    for x, y, r in ((104, 128, 5), (154, 158, 6), (148, 96, 4), (54, 164, 5), (206, 166, 5), (180, 136, 4)):
        a.fill(C(x, y, r), WOOD, 0.85)
    a.save("tokens/clumsy")
    return a


def physical():
    a = Art()
    a.k = 1.04
    o = (128, 120)
    r = lambda g: rot(g, -40, o)
    bar = r(Rc(8, 106, 240, 28, 12))
    a.base(bar, STEEL, 8, 4)
    for x, w, h, c in (
        (206, 26, 92, dark(RED, 0.18)),
        (24, 26, 92, dark(RED, 0.18)),
        (168, 40, 146, RED),
        (48, 40, 146, RED),
    ):
        a.base(r(Rc(x, 120 - h / 2, w, h, 13)), c, 10, 4, 6)
    for x in (184, 64):
        a.fill(r(Rc(x, 72, 8, 96, 4)), mix(RED, "#FFFFFF", 0.42))
    for x in (104, 118, 132, 146):
        a.fill(r(Rc(x, 106, 5, 28, 2)), dark(STEEL, 0.35))
    a.save("tokens/physical")
    return a


def verbal():
    a = Art()
    b = rnd(U(E(128, 104, 112, 90), P("M54 150 C60 190 50 212 30 228 C72 228 104 212 118 178Z")), 4, 8)
    a.base(b, GREEN, 10)
    a.card(E(128, 102, 90, 68), mix(GREEN, "#FFFFFF", 0.26), 0, 0, 0, flat=True)
    for x, y, r in ((78, 108, 17), (128, 96, 20), (182, 108, 17)):
        a.card(C(x, y, r), PAPER, 4, 0, 5)
    a.save("tokens/verbal")
    return a


def turns():
    a = Art()
    W = PEARL
    gl = "#BFE3F5"
    glass = rnd(
        P(
            "M62 36 L194 36 C196 84 168 100 146 120 C168 140 196 156 194 204 L62 204 C60 156 88 140 110 120 C88 100 60 84 62 36Z"
        ),
        3,
        6,
    )
    a.base(glass, gl, 6, 0, 6, side=dark(gl, 0.35))
    a.fill(
        P(
            "M78 78 Q128 66 178 78 C170 96 146 106 134 122 L134 172 C156 176 176 188 180 202 L76 202 C80 188 100 176 122 172 L122 122 C110 106 86 96 78 78Z",
            2,
        ).intersection(glass),
        PINK,
    )
    a.fill(E(128, 78, 50, 7), mix(PINK, "#FFFFFF", 0.45))
    sheen = P("M60 120 L150 20 L178 20 L60 152Z M60 172 L196 22 L206 22 L60 186Z").intersection(glass)
    a.fill(sheen, "#FFFFFF", 0.6)
    for y in (14, 192):
        a.base(Rc(38, y, 180, 34, 14), W, 9, 4, 6, side=dark(W, 0.45))
        a.fill(Rc(54, y + 13, 148, 7, 3.5), mix(W, VIOLET, 0.32))
    a.fill(rnd(star(196, 62, 26, 7, 4), 1), "#FFFFFF")
    a.fill(rnd(star(60, 170, 16, 5, 4), 1), "#FFFFFF")
    a.save("tokens/turns")
    return a


def jewel():
    a = Art()
    T = TEAL
    g = poly([(70, 24), (186, 24), (238, 88), (128, 228), (18, 88)], 6)
    a.base(g, T, 10)
    sh = lambda p, c: a.fill(poly(p).intersection(g.buffer(-3)), c)
    sh([(70, 24), (128, 24), (90, 88), (18, 88)], mix(T, "#FFFFFF", 0.5))
    sh([(128, 24), (186, 24), (238, 88), (166, 88)], mix(T, "#FFFFFF", 0.18))
    sh([(128, 24), (166, 88), (90, 88)], mix(T, "#FFFFFF", 0.75))
    sh([(18, 88), (90, 88), (128, 228)], mix(T, "#FFFFFF", 0.2))
    sh([(90, 88), (166, 88), (128, 228)], T)
    sh([(166, 88), (238, 88), (128, 228)], dark(T, 0.28))
    a.fill(rnd(star(78, 60, 24, 6, 4), 1), "#FFFFFF")
    a.save("tokens/jewel")
    return a


def can():
    a = Art()
    a.k = 0.95
    s = "#C3CBE6"
    lid = E(128, 44, 72, 34, -14)
    a.base(mv(lid, 22, -6), s, 5, 4, 5)
    a.fill(mv(E(128, 44, 54, 22, -14), 22, -6), dark(s, 0.2))
    a.base(U(Rc(48, 62, 160, 160, 16), E(128, 214, 80, 16)), s, 8, 0)
    a.card(Rc(44, 92, 168, 100, 4), RED, 0, 3, 4)
    a.card(E(128, 66, 80, 22), mix(s, "#FFFFFF", 0.5), 0, 0, 0, flat=True)
    a.fill(E(128, 68, 66, 15), dark(s, 0.62))
    a.card(P("M66 142 Q96 108 146 128 L180 112 Q174 142 182 170 L146 156 Q96 176 66 142Z", 4), PAPER, 4, 0, 5)
    a.fill(C(92, 138, 6), INK)
    for x in (112, 124, 136):
        a.fill(S("M%d 130 Q%d 142 %d 154" % (x, x + 7, x), 4), mix(RED, "#FFFFFF", 0.35))
    a.save("tokens/can")
    return a


def life_ring():
    a = Art()
    g = C(128, 120, 108).difference(C(128, 120, 44))
    a.base(g, PAPER, 10, 4, side=dark(CREAM, 0.4))
    for i in range(4):
        w = poly(
            [(128, 120)]
            + [
                (128 + 150 * math.cos(math.radians(q)), 120 + 150 * math.sin(math.radians(q)))
                for q in range(-22, 23, 4)
            ]
        )
        w = rot(w, 45 + 90 * i, (128, 120)).intersection(g)
        a.fill(w, RED)
        a.fill(w.intersection(g.difference(mv(g, 0, 4))), lite(RED, 0.5))
    for i in range(4):
        q = rot(S("M204 58 Q246 120 204 182" if 0 else "M212 92 Q232 120 212 148", 9), 90 * i, (128, 120))
        a.card(q, KRAFT, 3, 0, 4)
    a.save("tokens/life_ring")
    return a


def anchor():
    a = Art()
    c = "#C9D2F0"
    ring = C(128, 40, 27).difference(C(128, 40, 12))
    fl = P(
        "M16 134 L44 116 L70 148 L56 150 C66 182 92 196 112 198 L112 66 L144 66 L144 198 C164 196 190 182 200 150 L186 148 L212 116 L240 134 L230 152 C216 204 166 230 128 232 C90 230 40 204 26 152Z",
        5,
    )
    a.base(U(ring, fl, Rc(74, 80, 108, 28, 13)), c, 8, 4)
    a.card(
        S("M146 46 C196 56 190 96 150 104 C106 112 98 142 148 152 C168 156 170 176 160 188", 12), RED, 4, 3, 5
    )
    a.save("tokens/anchor")
    return a


def random():
    # four faces round a question mark that is smaller than they are
    a = Cutout(256, 256)
    a.paste("tokens/mental", 70, 66, 142, -8)
    a.paste("tokens/mechanical", 186, 68, 138, 0)
    a.paste("tokens/cunning", 70, 184, 140, 0)
    a.paste("tokens/verbal", 188, 186, 138, 0)
    a.card(C(128, 124, 34), VIOLET, 5, 3, 6, ground=True)
    a.card(question_mark(128, 121, 25), PAPER, 2, 0, 0)
    a.save("tokens/random")
    return a


if __name__ == "__main__":
    for f in (
        mechanical,
        mental,
        cunning,
        clumsy,
        physical,
        verbal,
        turns,
        jewel,
        can,
        life_ring,
        anchor,
        random,
    ):
        f()
