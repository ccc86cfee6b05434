"""The map: its layers from the sky to the nearest hill, landmarks and level medals."""
from art.stage.stage import *
from art.interface.ui import chip


def sky():
    a = Art(1400, 1920)
    a.fill(W(a), ("#3D56A6", "#7F78C6", "#EFA390", "#FFDDA6", "#FFE9C4"))
    for r, o in ((620, 0.10), (480, 0.12), (350, 0.14), (240, 0.22)):
        a.fill(C(760, 760, r).intersection(W(a)), "#FFF3C4", o)
    g = C(760, 760, 140)
    a.fill(g, "#FFF1C2")
    a.fill(g.difference(mv(g, 0, 6)), "#FFFFFF")
    R = rd.Random(12)
    for i in range(14):
        x = 60 + i * 98
        y = R.choice((60, 110, 170, 230))
        a.fill(Rc(x - 1, 0, 2, y - 10), PAPER, 0.35)
        a.fill(rnd(star(x, y, R.choice((11, 14, 18)), 6), 1), "#FFF3C4")
    for x, y, s in ((260, 400, 1.2), (1130, 330, 1.4), (700, 250, 1), (1300, 560, 0.9), (120, 640, 0.8)):
        hung(a, x, y, s)
    a.save("map/sky")


def far():
    a = Art(1400, 760)
    R = rd.Random(5)
    pk = [
        (-80, 420),
        (120, 190),
        (260, 300),
        (400, 110),
        (560, 290),
        (690, 200),
        (820, 330),
        (1000, 90),
        (1160, 260),
        (1290, 170),
        (1480, 400),
    ]
    g = poly([(-80, 760)] + pk + [(1480, 760)], 10).intersection(box(0, 0, 1400, 760))
    shadow_up(a, g, 14)
    flat(a, g, ("#8C82CE", "#B79BD6"), 6)
    for x, y in ((120, 190), (400, 110), (690, 200), (1000, 90), (1290, 170)):
        sn = poly(
            [
                (x, y - 10),
                (x + 92, y + 92),
                (x + 50, y + 76),
                (x + 22, y + 104),
                (x - 8, y + 78),
                (x - 40, y + 100),
                (x - 90, y + 88),
            ],
            2,
        ).intersection(g)
        a.fill(mv(sn, 0, 4).intersection(g), INK, 0.2)
        a.fill(sn, "#FFF6EA")
        a.fill(box(x, 0, x + 300, 760).intersection(sn), INK, 0.1)
        a.fill(
            poly([(x, y), (x + 40, y + 760), (x + 420, y + 760), (x + 150, y + 170)])
            .intersection(g)
            .difference(sn),
            INK,
            0.07,
        )
    g = hill(1400, [430, 380, 440, 360, 410, 380, 450, 400], 760)
    shadow_up(a, g, 12)
    flat(a, g, ("#6C86CB", "#88A6D6"), 6)
    for i in range(26):
        x = 20 + i * 54 + R.uniform(-12, 12)
        if R.random() < 0.72:
            tree(a, x, 440 + R.uniform(-14, 16), 0.5 + R.uniform(0, 0.16), "#5C79BE", 1)
    a.save("map/layer_far")


def mid():
    a = Art(1400, 900)
    g0 = hill(1400, [250, 190, 250, 290, 230, 180, 230, 270], 900)
    shadow_up(a, g0, 14)
    flat(a, g0, ("#3F9C97", "#5DB7A2"), 6)
    cs = ["#F7D9B0", "#F2B6A0", "#CFE0EE", "#FBE7C0", "#E9C4D8"]
    rs = [RED, "#4E62A8", ORANGE, VIOLET, TEAL]
    R = rd.Random(21)
    x = 36
    for grp in ((40, 430), (960, 1380)):
        x = grp[0]
        i = 0
        while x < grp[1] - 60:
            w = R.choice((62, 74, 86))
            h = R.choice((80, 104, 128))
            house(
                a,
                x,
                262 + R.uniform(-8, 8) + (0 if grp[0] < 500 else -20),
                w,
                h,
                cs[(i + int(grp[0])) % 5],
                rs[(i * 2 + int(grp[0] / 9)) % 5],
                seed=i + int(grp[0]),
            )
            x += w + R.uniform(2, 12)
            i += 1
    g = hill(1400, [300, 262, 330, 400, 330, 250, 280, 330], 900)
    shadow_up(a, g, 14)
    flat(a, g, ("#43A77E", "#7CC98C"), 6)
    for x, y, s, k in (
        (70, 330, 1.0, 0),
        (140, 338, 0.8, 2),
        (470, 430, 0.9, 1),
        (536, 440, 1.1, 1),
        (1290, 350, 1.1, 2),
        (1360, 372, 0.9, 0),
    ):
        tree(a, x, y, s, ["#2F8F76", "#2A7F70", "#3E9F6C"][k], k)
    a.save("map/layer_mid")


def near():
    a = Art(1400, 820)
    g = hill(1400, [190, 130, 150, 230, 260, 170, 110, 160], 820)
    shadow_up(a, g, 16)
    flat(a, g, ("#8ACB6B", "#B5DB78"), 7)
    g2 = hill(1400, [520, 430, 480, 560, 600, 540, 440, 500], 820)
    shadow_up(a, g2, 14)
    flat(a, g2, ("#5FB063", "#86C46A"), 7)
    R = rd.Random(9)
    for i in range(34):
        x, y = R.uniform(170, 1240), R.uniform(270, 780)
        c = R.choice([PAPER, YELLOW, PINK, RED])
        if g.contains(Point(x, y)):
            a.fill(
                U(*[C(x + 7 * math.cos(q * 1.2566), y + 7 * math.sin(q * 1.2566), 4.6) for q in range(5)]), c
            )
            a.fill(C(x, y, 3.6), GOLD)
    for x, y, s, k in (
        (70, 300, 1.7, 0),
        (190, 250, 1.2, 1),
        (1260, 230, 1.5, 2),
        (1350, 300, 1.8, 0),
        (50, 640, 2.1, 1),
        (1345, 660, 2.2, 1),
    ):
        tree(a, x, y, s, ["#2E8C5C", "#257A5C", "#3B9A55"][k], k)
    for x, y, k, f in ((1150, 262, 0.85, -1), (1215, 318, 0.7, -1), (1150, 590, 1.1, -1)):  # sheep
        F = lambda q: af.scale(mv(sc(q, k, k, (0, 0)), x, y), f, 1, origin=(x, y))
        lg = F(U(Rc(-22, 14, 7, 26, 2), Rc(-8, 16, 7, 26, 2), Rc(10, 16, 7, 26, 2), Rc(22, 14, 7, 26, 2)))
        a.fill(F(E(0, 42, 42, 7)), INK, 0.22)
        a.fill(lg, "#4A3B5C")
        bd = F(U(C(-24, 0, 19), C(-6, -13, 21), C(16, -10, 19), C(27, 5, 16), C(5, 8, 23), C(-16, 9, 18)))
        a.fill(drop(bd, 5 * k), "#CFC3D2")
        a.fill(bd, PAPER)
        a.fill(bd.difference(mv(bd, 0, 3)), "#FFFFFF")
        hd = F(U(E(40, -10, 13, 17, -24), E(27, -21, 10, 5, 20)))
        a.fill(hd, "#4A3B5C")
        a.fill(F(C(43, -14, 3)), "#FFFFFF")
    O = lambda g: mv(g, -195, -8)
    pd = O(smooth([(770, 420), (860, 392), (960, 404), (1010, 440), (950, 474), (850, 478), (780, 458)]))
    a.fill(pd.buffer(7), mix("#5FB063", "#FFFFFF", 0.55))
    a.fill(pd, dark(BLUE, 0.2))
    a.fill(mv(pd, 0, 8).intersection(pd), mix(BLUE, "#FFFFFF", 0.3))  # pond with a paper boat
    for x, y, w in ((806, 440, 40), (950, 428, 34), (850, 462, 50)):
        a.fill(O(Rc(x, y, w, 4, 2)), "#FFFFFF", 0.7)
    a.fill(O(poly([(872, 404), (896, 364), (920, 404)], 1)), PAPER)
    a.fill(O(poly([(896, 364), (920, 404), (896, 404)], 0)), INK, 0.12)
    a.fill(O(poly([(852, 402), (940, 402), (922, 428), (870, 428)], 2)), RED)
    a.fill(O(poly([(852, 402), (940, 402), (937, 406), (855, 406)], 0)), lite(RED, 0.5))
    for i in range(7):  # a little fence
        x = 250 + i * 40
        p = P("M%g %g V%g L%g %g L%g %g V%gZ" % (x, 560, 508, x + 9, 498, x + 18, 508, 560), 1)
        a.fill(mv(p, 0, 5), INK, 0.25)
        a.fill(p, PAPER)
    a.fill(Rc(242, 520, 276, 8, 3), PAPER)
    a.fill(Rc(242, 528, 276, 3), INK, 0.25)
    a.fill(Rc(242, 540, 276, 8, 3), PAPER)
    a.save("map/layer_near")


def luma(c):
    r, g, b = hx(c)
    return (0.3 * r + 0.59 * g + 0.11 * b) / 255


def landmark(locked):
    K = (lambda c: mix("#8E6747", "#EBD2AB", luma(c) ** 1.0)) if locked else (lambda c: c)
    a = Art(460, 560)
    st = Rc(70, 508, 320, 26, 8)
    a.base(st, K(WOOD), 9, 4, 8)
    body = poly([(158, 240), (302, 240), (344, 510), (116, 510)], 5)
    a.base(body, K("#FFF1D6"), 0, 5, 0)
    a.fill(poly([(230, 240), (302, 240), (344, 510), (230, 510)]).intersection(body), INK, 0.1)
    for y0, y1 in ((300, 340), (390, 430)):
        a.fill(box(0, y0, 460, y1).intersection(body), K(RED))
        a.fill(box(230, y0, 460, y1).intersection(body), INK, 0.1)
    dr = P("M200 510 V460 A30 30 0 0 1 260 460 V510Z")
    a.card(dr, K(WOOD), 0, 4, 4)
    a.fill(C(250, 476, 4), K(GOLD))
    for x, y in ((230, 364),):
        a.card(C(x, y, 17), K(NIGHT), 0, 0, 3)
        a.fill(C(x, y, 12), K(YELLOW))
        a.fill(U(Rc(x - 1.5, y - 12, 3, 24), Rc(x - 12, y - 1.5, 24, 3)), K(NIGHT))
    bal = Rc(134, 232, 192, 22, 6)
    a.card(bal, K(GOLD), 6, 4, 6)
    rf = P("M148 236 C150 170 180 128 230 108 C280 128 310 170 312 236Z", 5)
    a.base(rf, K(VIOLET), 6, 4, 7)
    a.fill(box(230, 0, 460, 600).intersection(rf), INK, 0.12)
    cols = [RED, YELLOW, TEAL, PINK]
    o = (230, 186)
    for i in range(4):
        arm = rot(Rc(226, 30, 8, 160, 3), 45 + 90 * i, o)
        sail = rot(poly([(236, 40), (286, 52), (278, 150), (236, 160)], 5), 45 + 90 * i, o)
        a.base(arm, K(WOOD), 3, 2, 4)
        a.base(sail, K(cols[i]), 5, 4, 5)
        f = rot(poly([(236, 40), (258, 45), (254, 155), (236, 160)]), 45 + 90 * i, o).intersection(sail)
        a.fill(f, "#FFFFFF", 0.22)
    a.card(C(230, 186, 22), K(PAPER), 5, 3, 5)
    a.card(C(230, 185, 12), K(GOLD), 2, 2, 3)
    if locked:
        for g in (body, rf):
            a.fill(
                U(
                    *[
                        b
                        for i, b in enumerate(
                            [
                                LineString(
                                    [g.exterior.interpolate(d), g.exterior.interpolate(d + 11)]
                                ).buffer(1.6)
                                for d in range(0, int(g.exterior.length) - 11, 20)
                            ]
                        )
                    ]
                ).buffer(0),
                K(INK),
                0.55,
            )
        a.base(C(230, 410, 54), DUSK, 8, 4, 8)
        a.fill(C(230, 410, 46).difference(C(230, 410, 42.5)), GOLD)
        a.card(S("M212 404 V390 A18 18 0 0 1 248 390 V404", 10), STEEL, 0, 2, 3)
        a.card(Rc(202, 400, 56, 40, 9), GOLD, 5, 3, 4)
        a.fill(U(C(230, 416, 6), Rc(227.5, 416, 5, 13, 2)), INK, 0.85)
    a.save("map/landmark_" + ("locked" if locked else "unlocked"))


def chips():
    def num(a, g, c=PAPER):
        a.fill(mv(g, 0, -3), INK, 0.28)
        a.fill(g, c)

    o = (88, 84)

    def mk(n, g, c, inner=52, face=PAPER, extra=None, t=15):
        a = Art(176, 192)
        chip(a, g, c, t, 0)
        i = C(88, 82, inner)
        a.fill(mv(i, 0, -4), INK, 0.3)
        a.fill(i, face)
        a.fill(i.difference(mv(i, 0, -3)), "#FFFFFF", 0.7)
        if extra:
            extra(a)
        a.save("map/level_" + n)

    mk("open", C(88, 82, 74), GOLD)
    mk("done", C(88, 82, 74), TEAL)

    def lk(a):
        a.card(S("M70 78 V64 A18 18 0 0 1 106 64 V78", 10), "#9C8FA8", 0, 2, 3)
        a.card(Rc(60, 74, 56, 42, 9), "#B4A8BC", 5, 3, 4)
        a.fill(U(C(88, 91, 6), Rc(85.5, 91, 5, 13, 2)), INK, 0.7)

    mk("locked", C(88, 82, 74), "#B9AEC0", face="#DDD4DC", extra=lk)
    g = rnd(star(88, 82, 84, 68, 12, -90), 3)
    mk("hard", g, "#DB3743", 50)
    g = rnd(
        U(
            *[
                C(88 + 58 * math.cos(i * math.pi / 5), 82 + 58 * math.sin(i * math.pi / 5), 22)
                for i in range(10)
            ],
            C(88, 82, 60)
        ),
        0,
        4,
    )
    a = Art(176, 192)
    mk("challenge", g, VIOLET, 50, extra=lambda a: (a.fill(C(88, 82, 56).difference(C(88, 82, 52)), GOLD)))
    a = Art(72, 48)
    g = E(36, 20, 30, 16)
    a.fill(mv(g, 0, 9), INK, 0.22)
    a.fill(drop(g, 5), dark(CREAM, 0.45))
    a.fill(g, CREAM)
    a.fill(g.difference(mv(g, 0, 3)), "#FFFFFF")
    a.save("map/path_stone")
    a = Art(240, 150)
    gcl = cloud(118, 84, 1.35)
    a.fill(mv(gcl, 0, 12), INK, 0.16)
    a.fill(drop(gcl, 6), dark(PAPER, 0.28))
    a.fill(gcl, PAPER)
    a.fill(gcl.difference(mv(gcl, 0, 4)), "#FFFFFF")
    a.save("map/cloud")


if __name__ == "__main__":
    sky()
    far()
    mid()
    near()
    landmark(0)
    landmark(1)
    chips()
