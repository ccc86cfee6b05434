"""The stage of a level: backdrop, curtains, floor, and the two puppets in their parts."""
from art.kit.paper import *
import random as rd


def W(a):
    "the whole canvas"
    return box(0, 0, a.w, a.h)


def hill(w, pts, h):
    return P(
        "M0 %d L" % h
        + " ".join(
            "%g %g" % p
            for p in smooth(
                [(-60, pts[0])]
                + [(w * i / (len(pts) - 1), y) for i, y in enumerate(pts)]
                + [(w + 60, pts[-1])],
                False,
            )
        )
        + " L%d %dZ" % (w + 60, h)
    ).intersection(box(0, 0, w, h))


def flat(a, g, c, e=5):
    "a sheet cut off by the canvas, with its cut edge above"
    cl = W(a)
    a.fill(g.intersection(cl), c)
    a.fill(g.difference(mv(g, 0, e)).intersection(cl), lite(c[0] if isinstance(c, tuple) else c, 0.5))


def shadow_up(a, g, t=10, op=0.16):
    "a standing flat throws a soft dark rim on the flat behind it"
    for k in (t * 1.25, t * 0.8, t * 0.4):
        a.fill(g.buffer(k).difference(g).intersection(W(a)), INK, op * 0.36)


def cloud(x, y, s=1):
    return rnd(
        U(
            C(x - 46 * s, y, 26 * s),
            C(x - 10 * s, y - 18 * s, 36 * s),
            C(x + 36 * s, y - 4 * s, 28 * s),
            Rc(x - 72 * s, y - 4 * s, 136 * s, 30 * s, 15 * s),
        ),
        0,
        6 * s,
    )


def hung(a, x, y, s=1, c=PAPER):
    a.fill(U(Rc(x - 30 * s, 0, 2.5, y), Rc(x + 26 * s, 0, 2.5, y)), PAPER, 0.55)
    g = cloud(x, y, s)
    a.fill(mv(g, 0, 12), INK, 0.2)
    a.fill(drop(g, 5), dark(c, 0.3))
    a.fill(g, c)
    a.fill(g.difference(mv(g, 0, 4)), "#FFFFFF")


def house(a, x, y, w, h, c, r, win=YELLOW, seed=0):
    b = box(x, y - h, x + w, y + 96)
    rf = poly([(x - 8, y - h + 4), (x + w / 2, y - h - w * 0.55), (x + w + 8, y - h + 4)], 3)
    shadow_up(a, U(b, rf), 6, 0.2)
    a.fill(b, c)
    a.fill(box(x + w * 0.5, y - h, x + w, y + 96), INK, 0.09)
    a.fill(drop(rf, 5), dark(r, 0.45))
    a.fill(rf, r)
    a.fill(rf.difference(mv(rf, 0, 4)), lite(r, 0.5))
    R = rd.Random(seed)
    n = max(1, int(w // 34))
    m = max(1, int(h // 46))
    for j in range(m):
        for i in range(n):
            wx = x + w * (i + 0.5) / n - 8
            wy = y - h + 18 + j * 44
            a.fill(
                Rc(wx, wy, 16, 22, 8 if R.random() < 0.4 else 3), win if R.random() < 0.75 else dark(c, 0.5)
            )


def tree(a, x, y, s, c, k=0):
    t = Rc(x - 5 * s, y - 40 * s, 10 * s, 60 * s, 2)
    g = [
        U(C(x, y - 84 * s, 42 * s), C(x - 26 * s, y - 58 * s, 30 * s), C(x + 26 * s, y - 58 * s, 30 * s)),
        U(
            *[
                poly(
                    [
                        (x, y - 150 * s + i * 34 * s),
                        (x + (26 + i * 9) * s, y - 92 * s + i * 34 * s),
                        (x - (26 + i * 9) * s, y - 92 * s + i * 34 * s),
                    ],
                    3,
                )
                for i in range(3)
            ]
        ),
        E(x, y - 86 * s, 30 * s, 62 * s),
    ][k]
    shadow_up(a, U(t, g), 6 * s, 0.2)
    a.fill(t, dark(WOOD, 0.2))
    a.fill(drop(g, 6 * s), dark(c, 0.4))
    a.fill(g, c)
    a.fill(box(x, 0, x + 200, y).intersection(g), INK, 0.1)
    a.fill(g.difference(mv(g, 0, 4 * s)), lite(c, 0.5))


def backdrop():
    a = Art(1080, 680)
    a.fill(W(a), ("#3D56A6", "#8577C4", "#F2A58E", "#FFDDA6"))
    for r, o in ((420, 0.12), (320, 0.14), (230, 0.18), (150, 0.3)):
        a.fill(C(540, 470, r).intersection(W(a)), "#FFF3C4", o)
    a.fill(C(540, 470, 96), "#FFF1C2")
    a.fill(C(540, 470, 96).difference(mv(C(540, 470, 96), 0, 5)), "#FFFFFF")
    for pts, c in (
        ([420, 380, 440, 360, 430, 390, 410], "#8E6BB0"),
        ([500, 470, 520, 460, 500, 520, 470], "#5E6FB8"),
        ([560, 590, 545, 585, 560, 540, 575], "#3F8F98"),
    ):
        g = hill(1080, pts, 680)
        shadow_up(a, g, 12)
        flat(a, g, c)
    R = rd.Random(8)
    for x, k, s in ((300, 1, 0.7), (352, 1, 0.55), (728, 0, 0.6), (784, 2, 0.66)):
        tree(a, x, 575, s, ["#2F7F74", "#37907C", "#2B746E"][k], k)
    for x, y, s in ((905, 285, 0.7), (215, 300, 0.6)):
        hung(a, x, y, s)
    x, y = 505, 286
    a.fill(Rc(x - 1, 0, 2.5, y - 70), PAPER, 0.55)  # a hot-air balloon on a string
    en = P(
        "M%g %g C%g %g %g %g %g %g H%g C%g %g %g %g %g %gZ"
        % (
            x,
            y - 74,
            x + 66,
            y - 74,
            x + 74,
            y + 4,
            x + 16,
            y + 50,
            x - 16,
            x - 74,
            y + 4,
            x - 66,
            y - 74,
            x,
            y - 74,
        ),
        2,
    )
    a.fill(mv(en, 0, 13), INK, 0.2)
    a.fill(
        S(
            "M%g %g L%g %g M%g %g L%g %g" % (x - 14, y + 50, x - 10, y + 72, x + 14, y + 50, x + 10, y + 72),
            2.5,
        ),
        dark(WOOD, 0.3),
    )
    a.fill(drop(en, 5), dark(RED, 0.5))
    a.fill(en, RED)
    for q, w_ in ((0, 0.30), (0, 0.0)):
        if w_:
            a.fill(af.scale(en, w_, 1, origin=(x, y)), PAPER)
    so = en.difference(af.scale(en, 0.72, 1, origin=(x, y)))
    a.fill(so, PAPER)
    a.fill(box(x, 0, x + 200, y + 60).intersection(en), INK, 0.1)
    a.fill(en.difference(mv(en, 0, 4)), "#FFFFFF", 0.7)
    bk = Rc(x - 14, y + 70, 28, 20, 4)
    a.fill(mv(bk, 0, 8), INK, 0.2)
    a.fill(drop(bk, 4), dark(WOOD, 0.45))
    a.fill(bk, KRAFT)
    a.fill(Rc(x - 16, y + 68, 32, 7, 3), WOOD)
    for x, y in ((420, 190), (610, 200), (330, 215), (800, 210)):
        a.fill(Rc(x - 1, 0, 2, y - 12), PAPER, 0.5)
        a.fill(rnd(star(x, y, 15, 7), 1), "#FFF3C4")
    a.save("stage/backdrop")


def folds(a, g, x0, x1, n, top, bot, c):
    w = (x1 - x0) / n
    for i in range(n):
        x = x0 + i * w
        a.fill(box(x, top, x + w * 0.34, bot).intersection(g), INK, 0.16)
        a.fill(box(x + w * 0.34, top, x + w * 0.5, bot).intersection(g), INK, 0.07)
        a.fill(box(x + w * 0.72, top, x + w * 0.86, bot).intersection(g), "#FFFFFF", 0.10)


def curtain_side():
    a = Art(260, 700)
    c = CRIMSON
    L = []
    g = P("M0 0 H236 C232 190 170 330 92 408 C86 440 90 466 100 490 C130 560 140 630 138 684 H0Z", 4)
    a.fill(mv(g, 10, 10).intersection(W(a)), INK, 0.28)
    a.fill(g, c)
    n = 6
    for i in range(n):  # gathered folds run from the rail to the tie and out again
        u, v = i / n, (i + 0.42) / n
        q = lambda t: (236 * t, 92 * t, 138 * t)
        A, B = q(u), q(v)
        f = P(
            "M%g 0 C%g 190 %g 330 %g 408 C%g 470 %g 600 %g 690 L%g 690 C%g 600 %g 470 %g 408 C%g 330 %g 190 %g 0Z"
            % (A[0], A[0], A[1] * 1.5, A[1], A[1], A[2], A[2], B[2], B[2], B[1], B[1], B[1] * 1.5, B[0], B[0])
        ).intersection(g)
        a.fill(f, INK, 0.2)
        u, v = (i + 0.72) / n, (i + 0.86) / n
        A, B = q(u), q(v)
        f = P(
            "M%g 0 C%g 190 %g 330 %g 408 C%g 470 %g 600 %g 690 L%g 690 C%g 600 %g 470 %g 408 C%g 330 %g 190 %g 0Z"
            % (A[0], A[0], A[1] * 1.5, A[1], A[1], A[2], A[2], B[2], B[2], B[1], B[1], B[1] * 1.5, B[0], B[0])
        ).intersection(g)
        a.fill(f, "#FFFFFF", 0.12)
    h = g.difference(mv(g, -7, 0)).intersection(box(60, 0, 260, 700))
    a.fill(h, GOLD)
    a.fill(Rc(-10, 670, 150, 14, 2).intersection(g.buffer(2)), GOLD)
    t = P("M-10 392 Q50 420 106 396 L108 424 Q50 450 -10 422Z", 3).intersection(W(a))
    a.fill(mv(t, 0, 7), INK, 0.3)
    a.fill(drop(t, 4), dark(GOLD, 0.5))
    a.fill(t, GOLD)
    a.fill(t.difference(mv(t, 0, 3)), "#FFF3C4")
    ts = U(C(92, 430, 11), P("M84 436 H100 L108 486 H76Z", 2))
    a.fill(mv(ts, 0, 6), INK, 0.3)
    a.fill(ts, mix(GOLD, ORANGE, 0.3))
    a.fill(C(92, 430, 11), GOLD)
    a.save("stage/curtain_side")


def curtain_top():
    a = Art(1080, 190)
    c = CRIMSON
    n = 6
    w = 1080 / n

    def sw(x, dy, cc):
        g = P("M%g 0 H%g V56 C%g 160 %g 160 %g 56Z" % (x - 14, x + w + 14, x + w - 8, x + 8, x - 14))
        g = mv(g, 0, dy).union(box(x, 0, x + w, 20))
        a.fill(mv(g, 0, 14), INK, 0.28)
        fr = mv(g, 0, 12)
        a.fill(fr, GOLD)
        for i in range(15):
            a.fill(Rc(x - 10 + i * 14, 0, 3, 200).intersection(fr.difference(g)), dark(GOLD, 0.3), 0.8)
        a.fill(g, cc)
        for k, o in ((0.8, 0.1), (0.56, 0.1), (0.32, 0.1)):
            a.fill(
                af.scale(g, 1 - 0.1 * (1 - k), k, origin=(x + w / 2, 0)).difference(
                    mv(af.scale(g, 1 - 0.1 * (1 - k), k, origin=(x + w / 2, 0)), 0, -9)
                ),
                INK,
                0.2,
            )

    for i in range(0, n, 2):
        sw(i * w, 0, dark(c, 0.12))
    for i in range(1, n, 2):
        sw(i * w, 6, c)
    g = box(0, 0, 1080, 30)
    a.fill(mv(g, 0, 8), INK, 0.3)
    a.fill(mv(g, 0, 4), dark(GOLD, 0.5))
    a.fill(g, GOLD)
    a.fill(box(0, 0, 1080, 4), "#FFF3C4")
    for i in range(19):
        s = rnd(star(30 + i * 56.7, 15, 8, 3.6), 0.5)
        a.fill(s, dark(CRIMSON, 0.1))
    a.save("stage/curtain_top")


def curtain_half():
    a = Art(560, 1920)
    c = CRIMSON
    g = box(0, 0, 560, 1920)
    a.fill(g, (mix(c, INK, 0.25), c, c, mix(c, INK, 0.2)))
    folds(a, g, 0, 560, 8, 0, 1920, c)
    a.fill(box(551, 0, 560, 1920), GOLD)
    a.fill(box(548, 0, 551, 1920), INK, 0.3)
    b = box(0, 1790, 560, 1920)
    a.fill(box(0, 1782, 560, 1796), INK, 0.25)
    a.fill(b, dark(c, 0.25))
    folds(a, b, 0, 560, 8, 1790, 1920, c)
    a.fill(box(0, 1790, 560, 1802), GOLD)
    for i in range(40):
        a.fill(P("M%g 1802 h14 l-7 26Z" % (i * 14)), GOLD)
    a.save("stage/curtain_half")


def floor():
    a = Art(1080, 170)
    c = WOOD
    t = P("M60 0 H1020 L1080 96 H0Z")
    a.fill(t, (dark(c, 0.28), c))
    for i in range(13):
        x0 = 60 + 960 * i / 12
        x1 = 1080 * i / 12
        a.fill(
            poly([(x0 - 1, 0), (x0 + 1, 0), (x1 + 1.6, 96), (x1 - 1.6, 96)]).intersection(t),
            dark(c, 0.5),
            0.75,
        )
    a.fill(box(0, 96, 1080, 100), lite(c, 0.55))
    f = box(0, 100, 1080, 170)
    a.fill(f, (CRIMSON, dark(CRIMSON, 0.3)))
    for i in range(9):
        x = 60 + i * 120
        a.fill(rnd(poly([(x - 42, 135), (x, 112), (x + 42, 135), (x, 158)]), 3), GOLD)
        a.fill(rnd(poly([(x - 30, 135), (x, 119), (x + 30, 135), (x, 151)]), 2), dark(CRIMSON, 0.2))
    a.fill(box(0, 100, 1080, 106), GOLD)
    a.fill(box(0, 164, 1080, 170), GOLD)
    for i in range(8):  # footlights: paper shells with a warm light on the boards
        x = 120 + i * 120
        a.radial(C(x, 74, 62).intersection(t), x, 74, 62, [(0, "#FFF1B8", 0.75), (1, "#FFE08A", 0)])
        s = P("M%d 100 A28 28 0 0 1 %d 100Z" % (x - 28, x + 28))
        a.fill(mv(s, 0, 5), INK, 0.3)
        a.fill(s, GOLD)
        a.fill(s.difference(mv(s, 0, 3)), "#FFF3C4")
        for q in (-40, -14, 14, 40):
            a.fill(rot(Rc(x - 1, 76, 2.4, 24), q, (x, 100)).intersection(s), dark(GOLD, 0.35))
    a.save("stage/floor")


def brd(a, x, y):
    a.card(C(x, y, 9), GOLD, 2.5, 2, 3)
    a.fill(C(x - 2.5, y - 3, 2.6), "#FFF3C4")


def puppet_canvas():
    a = Art(440, 460)
    a.off = (44, 12)
    return a


def hedgehog():
    V = puppet_canvas
    br = "#8A5440"
    sk = "#FFE3BE"
    a = V()
    b = P(
        "M180 214 C246 214 262 290 258 344 C256 388 224 400 180 400 C136 400 104 388 102 344 C98 290 114 214 180 214Z"
    )
    a.base(U(E(142, 402, 34, 16), E(222, 402, 34, 16)), dark(WOOD, 0.3), 5, 3)
    a.base(b, br, 8, 4)
    sp = U(*[rot(poly([(102, 300), (70, 318), (104, 334)], 2), q, (180, 310)) for q in (-34, -14, 6, 26, 46)])
    a.base(sp, br, 5, 0, 0)
    a.fill(b, br)
    a.card(E(192, 300, 56, 74), sk, 0, 0, 0, flat=True)
    ov = P("M104 316 H256 C260 350 256 400 180 400 C104 400 100 350 104 316Z", 3)
    a.card(ov, BLUE, 0, 4, 5)
    a.card(Rc(146, 268, 76, 64, 8), BLUE, 0, 4, 4)
    a.fill(Rc(162, 286, 44, 26, 5), mix(BLUE, INK, 0.25))
    a.fill(S("M150 270 L128 228 M218 270 L236 230", 11), mix(BLUE, INK, 0.15))
    for x in (152, 216):
        a.fill(C(x, 278, 6), GOLD)
    a.fill(S("M180 336 V396", 4), mix(BLUE, INK, 0.3))
    a.base(Rc(120, 414, 130, 16, 5), WOOD, 4, 3, 3)
    a.save("stage/hedgehog_body")
    a = V()
    s = rnd(star(166, 136, 118, 88, 17, -84), 2)
    a.base(s, br, 8, 4)
    a.fill(rnd(star(166, 136, 92, 70, 17, -74), 1), mix(br, INK, 0.22), 0.8)
    f = P(
        "M150 70 C202 62 250 92 258 132 L300 154 C308 162 304 176 292 178 C268 204 226 222 184 216 C132 210 104 176 106 138 C108 100 126 74 150 70Z",
        4,
    )
    a.card(f, sk, 5, 4, 7)
    a.card(C(136, 92, 25), br, 3, 3, 4)
    a.fill(C(137, 95, 14), "#E8A98E")
    a.card(C(297, 160, 15), INK, 0, 0, 3)
    a.fill(E(292, 154, 5, 3.5, -20), "#FFFFFF", 0.8)
    a.fill(C(226, 140, 12.5), INK)
    a.fill(C(230, 135, 4.6), "#FFFFFF")
    a.fill(S("M208 112 Q222 102 238 110", 6), dark(br, 0.3))
    a.fill(E(206, 178, 17, 11), "#F7A08C", 0.75)
    a.fill(S("M252 188 Q236 198 222 190", 5), dark(br, 0.3))
    st = S("M104 104 Q160 44 232 84", 12)
    a.card(st, dark(CRIMSON, 0.2), 0, 2, 4)
    for x, y in ((158, 68), (208, 66)):
        a.card(C(x, y, 24), GOLD, 4, 3, 4)
        a.fill(C(x, y, 16), "#9AD8EE")
        a.fill(
            P("M%g %g L%g %g L%g %g L%g %gZ" % (x - 11, y + 6, x + 3, y - 13, x + 9, y - 12, x - 6, y + 11)),
            "#FFFFFF",
            0.7,
        )
    a.save("stage/hedgehog_head")
    a = V()
    ar = S("M206 262 C214 298 244 312 276 300", 32)
    a.base(ar, br, 6, 4)
    q = (280, 298)
    w = rot(Rc(271.5, 210, 17, 96, 5), 48, q)
    hd = rot(C(280, 196, 27).difference(Rc(270, 160, 20, 36, 3)), 48, q)
    a.base(U(w, hd), STEEL, 5, 3)
    a.base(C(280, 298, 21), sk, 5, 3)
    brd(a, 208, 262)
    a.save("stage/hedgehog_arm")


def goose():
    V = puppet_canvas
    wh = "#FFFAF0"
    sd = "#C9BBD0"
    a = V()
    b = P(
        "M150 210 C214 206 262 262 284 316 L330 300 C326 350 280 398 200 400 C132 402 96 356 100 300 C102 256 118 214 150 210Z",
        4,
    )
    a.base(
        U(S("M162 390 V418", 9), S("M210 390 V418", 9), Rc(138, 410, 40, 12, 6), Rc(186, 410, 40, 12, 6)),
        ORANGE,
        3,
        2,
        3,
    )
    a.base(b, wh, 9, 4, side=sd)
    cp = P(
        "M128 206 C170 196 214 214 240 262 C262 302 262 340 250 366 C232 352 220 356 208 372 C196 356 180 356 168 374 C156 358 140 356 122 368 C98 330 100 240 128 206Z",
        3,
    )
    a.card(cp, VIOLET, 5, 4, 7)
    a.fill(box(178, 150, 360, 440).intersection(cp), INK, 0.1)
    for x, y in ((134, 318), (166, 300), (200, 318), (232, 304), (150, 258), (190, 262)):
        a.fill(rnd(star(x, y, 11, 5), 0.5), YELLOW)
    a.card(S("M116 226 Q160 244 212 228", 17), GOLD, 3, 3, 4)
    a.base(Rc(120, 420, 124, 16, 5), WOOD, 3, 3, 3)
    a.save("stage/goose_body")
    a = V()
    n = U(S("M160 232 C136 190 170 160 156 104", 56), C(150, 96, 46))
    n = rnd(n, 2, 12)
    a.base(n, wh, 7, 4, side=sd)
    bk = P("M114 84 L40 104 Q32 110 42 116 L112 124 Q122 104 114 84Z", 4)
    a.base(bk, ORANGE, 5, 3)
    a.fill(P("M44 110 L112 106 L112 124 L42 116Z").intersection(bk), INK, 0.14)
    a.fill(C(86, 96, 3.5), dark(ORANGE, 0.55))
    a.fill(C(138, 84, 10.5), INK)
    a.fill(C(134, 80, 3.8), "#FFFFFF")
    a.fill(S("M124 62 Q136 54 150 62", 5), INK)
    a.fill(E(146, 114, 15, 10), "#F7A08C", 0.65)
    a.fill(C(138, 84, 21).difference(C(138, 84, 17)), GOLD)
    a.fill(S("M156 96 C176 116 176 140 168 160", 3), GOLD)
    h = rot(U(Rc(112, 0, 72, 54, 6)), 10, (150, 50))
    br = rot(Rc(88, 44, 122, 16, 8), 10, (150, 50))
    a.base(mv(h, 4, 10), dark(NIGHT, 0.3), 0, 3, 3)
    a.fill(mv(rot(Rc(112, 34, 72, 16), 10, (150, 50)), 3, 6).intersection(mv(h, 4, 10)), RED)
    a.base(mv(br, 2, 6), dark(NIGHT, 0.2), 5, 3, 4)
    a.base(
        P("M190 52 C222 34 232 10 224 -2 C206 6 190 24 186 48Z", 2).intersection(box(0, 2, 360, 440)),
        TEAL,
        3,
        3,
        3,
    )
    a.save("stage/goose_head")
    a = V()
    w = P(
        "M190 250 C150 244 104 262 66 300 C58 310 68 320 80 314 C72 326 84 336 96 328 C92 340 106 348 118 338 C150 336 200 310 214 276 C218 260 206 250 190 250Z",
        4,
    )
    fan = []
    for i in range(6):
        fan.append(rot(poly([(76, 306), (64, 206), (92, 206)], 3), -62 + i * 19, (76, 306)))
    for i, f in enumerate(fan):
        a.base(f, [RED, PAPER][i % 2], 3, 3, 3)
    a.base(w, wh, 7, 4, side=sd)
    brd(a, 194, 270)
    a.save("stage/goose_arm")


if __name__ == "__main__":
    for f in (backdrop, curtain_side, curtain_top, curtain_half, floor, hedgehog, goose):
        f()
