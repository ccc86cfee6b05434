"""Icons of 128 units, shown at 1 : 1."""
from art.kit.paper import *

T0 = 6


def A():
    return Art(128, 128)


def b(a, g, c, t=T0, e=3, **k):
    a.base(g, c, t, e, 4, **k)
    return a


def c_(a, g, c, t=2.5, e=2, **k):
    a.card(g, c, t, e, 3, **k)
    return a


def fold(a, g, x=64, dark_=0.11):
    a.fill(box(x, 0, 128, 128).intersection(g), INK, dark_)


def m(g, x=64):
    return af.scale(g, -1, 1, origin=(x, 64))


R = lambda g, a, o=(64, 60): rot(g, a, o)
GLY = "#6C7FCB"


def coin(a, x, y, r, t=7):
    g = C(x, y, r)
    b(a, g, GOLD, t)
    i = C(x, y, r * 0.76)
    a.fill(i, mix(GOLD, ORANGE, 0.32))
    a.fill(mv(i, 0, 2.5).intersection(i), mix(GOLD, ORANGE, 0.14))
    s = rnd(star(x, y, r * 0.52, r * 0.24), 1.2)
    a.fill(mv(s, 0, 2), dark(GOLD, 0.35))
    a.fill(s, "#FFF3C4")


def coins():
    a = A()
    coin(a, 80, 42, 34)
    coin(a, 50, 70, 42, 8)
    a.save("icons/coins")


def key():
    a = A()
    f = lambda g: R(g, 45, (64, 62))
    g = U(C(64, 30, 25), Rc(57, 48, 14, 68, 5), Rc(66, 86, 20, 12, 4), Rc(66, 104, 14, 11, 4)).difference(
        C(64, 28, 10)
    )
    b(a, f(g), GOLD)
    a.fill(f(C(64, 30, 18).difference(C(64, 30, 14.5))), mix(GOLD, ORANGE, 0.5))
    a.save("icons/key")


def stamina():
    a = A()
    g = poly([(74, 6), (24, 68), (56, 68), (46, 116), (104, 48), (70, 48), (88, 6)], 4)
    b(a, g, YELLOW, 8, 3.5, side=dark(ORANGE, 0.35))
    a.fill(poly([(24, 68), (56, 68), (46, 116), (104, 48), (82, 48), (62, 60)]).intersection(g), ORANGE, 0.5)
    a.save("icons/stamina")


def star_():
    a = A()
    g = rnd(star(64, 64, 58, 30), 5)
    b(a, g, YELLOW, 8, 3.5, side=dark(ORANGE, 0.35))
    for i in range(5):
        q = -90 + 72 * i
        p = lambda r, t: (64 + r * math.cos(math.radians(t)), 64 + r * math.sin(math.radians(t)))
        a.fill(poly([(64, 64), p(64, q), p(34, q + 36)]).intersection(g.buffer(-1)), ORANGE, 0.34)
    a.save("icons/star")
    a = A()
    g = rnd(star(64, 64, 58, 30), 5)
    a.fill(g, "#6A5B88")
    a.fill(mv(g, 0, 6).intersection(g), "#8B7DA6")
    a.fill(g.difference(mv(g, 0, -3)), "#B9AECB")
    a.save("icons/star_empty")


def crown():
    a = A()
    g = P("M14 34 L38 58 L64 18 L90 58 L114 34 L104 96 Q64 106 24 96Z", 4)
    b(a, U(g, C(14, 32, 8), C(64, 16, 9), C(114, 32, 8)), GOLD, 8)
    fold(a, g)
    c_(a, P("M23 84 Q64 94 105 84 L103 99 Q64 109 25 99Z", 2), RED, 0, 2)
    c_(a, C(64, 70, 9), TEAL)
    c_(a, C(40, 74, 6), PAPER)
    c_(a, C(88, 74, 6), PAPER)
    a.save("icons/crown")


def medal():
    a = A()
    l = poly([(30, 6), (56, 6), (78, 58), (52, 62)], 2)
    b(a, l, BLUE, 3)
    b(a, m(l), RED, 3)
    g = C(64, 80, 36)
    b(a, g, GOLD, 7)
    a.fill(C(64, 80, 28), mix(GOLD, ORANGE, 0.35))
    a.fill(mv(C(64, 80, 28), 0, 2.5).intersection(C(64, 80, 28)), mix(GOLD, ORANGE, 0.16))
    s = rnd(star(64, 79, 20, 9), 1.2)
    c_(a, s, PAPER, 2.5, 0)
    a.save("icons/medal")


def tile(a, x, y, w, r=10, c=DUSK):
    b(a, Rc(x, y, w, w, r), c, 6)


def placement():
    a = A()
    b(a, P("M10 74 L64 52 L118 74 L64 98Z", 4), DUSK, 9)
    a.fill(P("M24 74 L64 58 L104 74 L64 91Z", 2), mix(DUSK, "#FFFFFF", 0.25))
    a.fill(E(64, 74, 20, 7), INK, 0.4)
    g = P("M52 4 H76 V34 H96 L64 70 L32 34 H52Z", 4)
    b(a, g, ORANGE, 5)
    fold(a, g)
    a.save("icons/booster_placement")


def booster_smart():
    a = A()
    k = R(poly([(64, 2), (104, 42), (64, 104), (24, 42)], 4), 24, (64, 60))
    t = S("M42 96 C34 116 22 112 14 98", 5)
    a.base(t, STEEL, 3, 0, 3)
    b(a, k, TEAL)
    for p, c in (
        ([(64, 2), (24, 42), (64, 42)], mix(TEAL, "#FFFFFF", 0.42)),
        ([(64, 104), (104, 42), (64, 42)], mix(PINK, INK, 0.12)),
        ([(64, 104), (24, 42), (64, 42)], mix(PINK, "#FFFFFF", 0.3)),
    ):
        a.fill(R(poly(p), 24, (64, 60)).intersection(k.buffer(-0.5)), c)
    a.fill(R(U(Rc(62, 4, 4, 98), Rc(26, 40, 76, 4)), 24, (64, 60)).intersection(k), PAPER)
    a.fill(k.difference(mv(k, 0, 2.5)), "#FFFFFF", 0.6)
    plusb(a)
    a.save("icons/booster_smart")


def plusb(a, x=98, y=92, r=24):
    b(a, C(x, y, r), GREEN, 5)
    a.fill(U(Rc(x - 13, y - 4, 26, 8, 3), Rc(x - 4, y - 13, 8, 26, 3)), PAPER)


def booster_turns():
    a = A()
    gl = rnd(
        P("M26 20 H86 C88 44 70 50 62 60 C70 70 88 76 86 100 H26 C24 76 42 70 50 60 C42 50 24 44 26 20Z"),
        2,
        3,
    )
    a.base(gl, "#BFE3F5", 3, 0, 4, side=dark("#BFE3F5", 0.35))
    a.fill(
        P(
            "M33 40 H79 C76 50 62 54 58 62 V84 C70 86 80 92 82 100 H30 C32 92 42 86 54 84 V62 C50 54 36 50 33 40Z"
        ).intersection(gl),
        PINK,
    )
    a.fill(P("M30 64 L76 16 L90 16 L30 80Z").intersection(gl), "#FFFFFF", 0.55)
    for y in (8, 94):
        b(a, Rc(14, y, 84, 17, 7), PEARL, 5, 2.5, side=dark(PEARL, 0.45))
    plusb(a)
    a.save("icons/booster_turns")


def glove():
    a = A()
    h = rnd(
        U(
            Rc(30, 34, 60, 58, 16),
            Rc(28, 12, 16, 50, 8),
            Rc(46, 4, 16, 60, 8),
            Rc(64, 6, 16, 60, 8),
            Rc(81, 18, 15, 50, 7.5),
            R(Rc(92, 44, 16, 44, 8), 34, (100, 80)),
            P("M80 60 L108 62 L96 92 L70 92Z", 4),
        ),
        1,
        2.5,
    )
    b(a, h, BLUE, 7, 3)
    a.fill(U(S("M45 40 V54 M63 42 V56 M80 42 V54", 3.5)), dark(BLUE, 0.4))
    b(a, Rc(28, 88, 62, 22, 7), RED, 6)
    a.fill(Rc(35, 96, 48, 4.5, 2), GOLD)
    a.save("icons/glove")


def hammer():
    a = A()
    f = lambda g: mv(sc(R(g, 38, (64, 62)), 0.93, 0.93, (64, 62)), -5, 3)
    b(a, f(Rc(56, 40, 16, 82, 6)), KRAFT)
    h = f(Rc(20, 8, 88, 42, 9))
    b(a, h, RED, 8)
    a.fill(f(U(Rc(32, 8, 7, 42), Rc(89, 8, 7, 42))).intersection(h), GOLD)
    a.fill(h.difference(mv(h, 0, 3)), lite(RED, 0.55))
    a.save("icons/hammer")


def shuffle():
    a = A()
    up = U(S("M12 88 H34 C58 88 66 38 90 38 H94", 13, 2), poly([(88, 16), (118, 38), (88, 60)], 3))
    dn = U(S("M12 38 H34 C58 38 66 88 90 88 H94", 13, 2), poly([(88, 66), (118, 88), (88, 110)], 3))
    b(a, up, TEAL)
    b(a, dn, ORANGE)
    a.save("icons/shuffle")


def settings():
    a = A()
    g = C(64, 60, 38)
    for i in range(8):
        g = g.union(R(poly([(51, 30), (55, 6), (73, 6), (77, 30)]), 45 * i))
    g = rnd(g, 3, 3).difference(C(64, 60, 16))
    b(a, g, GLY, 7)
    a.fill(C(64, 60, 27).difference(C(64, 60, 22)), mix(GLY, "#FFFFFF", 0.45))
    a.save("icons/settings")


def shop():
    a = A()
    b(a, Rc(20, 48, 88, 60, 6), CREAM, 6, 0, side=dark(CREAM, 0.45))
    a.fill(Rc(62, 66, 34, 42, 4), mix(DUSK, VIOLET, 0.2))
    c_(a, Rc(28, 66, 26, 24, 3), TEAL, 0, 0)
    a.fill(C(68, 88, 3), GOLD)
    for i in range(5):
        x = 10 + i * 21.6
        g = P("M%g 16 H%g L%g 46 A10.8 12 0 0 1 %g 46Z" % (18 + i * 18.4, 18 + (i + 1) * 18.4, x + 21.6, x))
        a.fill(mv(g, 0, 5), INK, 0.35)
        a.fill(mv(g, 0, 3), dark([RED, PAPER][i % 2], 0.45))
        a.fill(g, [RED, PAPER][i % 2])
    c_(a, Rc(14, 10, 100, 11, 4), GOLD, 2)
    a.save("icons/shop")


def map_():
    a = A()
    c = [mix(GREEN, "#FFF3DA", 0.62), mix(GREEN, "#FFF3DA", 0.42), mix(GREEN, "#FFF3DA", 0.62)]
    for i in range(3):
        x = 7 + i * 36.5
        d = (0, 12, 0)[i]
        g = poly(
            [
                (x, 18 + (12 if i % 2 else 0)),
                (x + 36.5, 18 + (0 if i % 2 else 12)),
                (x + 36.5, 100 + (0 if i % 2 else 12)),
                (x, 100 + (12 if i % 2 else 0)),
            ],
            1,
        )
        a.base(g, c[i], 6, 3, 3)
    a.fill(P("M46 30 L58 26 L54 62 L46 70Z"), BLUE, 0.0)
    a.fill(S("M20 90 L32 80 M40 74 L52 72 M60 70 L70 60", 5), PAPER)
    x = U(S("M24 40 L38 54", 7), S("M38 40 L24 54", 7))
    a.fill(x, RED, 0) if 0 else None
    p = P("M90 76 C80 58 72 50 72 38 A18 18 0 0 1 108 38 C108 50 100 58 90 76Z", 2)
    b(a, p, RED, 4)
    a.fill(C(90, 37, 7.5), PAPER)
    a.save("icons/map")


def pursuits():
    a = A()
    b(a, Rc(16, 12, 90, 102, 10), KRAFT, 6)
    c_(a, Rc(25, 24, 72, 82, 4), PAPER, 0, 0)
    c_(a, Rc(42, 5, 38, 19, 6), STEEL, 3)
    for y in (42, 65, 88):
        if y < 88:
            a.fill(S("M32 %d L38 %d L49 %d" % (y, y + 6, y - 7), 6), GREEN)
        else:
            a.fill(Rc(33, y - 6, 13, 13, 3).difference(Rc(36.5, y - 2.5, 6, 6, 1)), "#9C8FA8")
        a.fill(Rc(56, y - 3, 33, 6.5, 3), "#A99CB4")
    a.save("icons/pursuits")


def crafting():
    a = A()
    b(a, R(Rc(14, 20, 68, 88, 6), -8, (48, 64)), PAPER, 6, 3, side=dark(CREAM, 0.4))
    for i, (y, w) in enumerate(((38, 44), (52, 36), (66, 44))):
        a.fill(R(Rc(25, y, w, 6, 3), -8, (48, 64)), "#B7ABC0")
    f = lambda g: R(g, 34, (84, 62))
    h1 = C(72, 94, 15).difference(C(72, 94, 7))
    h2 = C(98, 94, 15).difference(C(98, 94, 7))
    bl1 = poly([(78, 82), (90, 12), (96, 14), (90, 84)], 1.5)
    bl2 = af.scale(bl1, -1, 1, origin=(85, 64))
    b(a, f(bl1), STEEL, 4)
    b(a, f(bl2), mix(STEEL, "#FFFFFF", 0.3), 4)
    b(a, f(U(h1, poly([(78, 78), (90, 78), (82, 92)], 1))), RED, 5)
    b(a, f(U(h2, poly([(80, 78), (92, 78), (90, 92)], 1))), RED, 5)
    a.fill(f(C(85, 66, 4)), GOLD)
    a.save("icons/crafting")


def collectible():
    a = A()
    b(a, R(Rc(34, 16, 62, 88, 8), 14), VIOLET, 5)
    g = R(Rc(26, 14, 64, 92, 8), -7)
    b(a, g, PAPER, 6, 3, side=dark(CREAM, 0.45))
    i = R(Rc(33, 21, 50, 60, 4), -7)
    a.fill(i, mix(TEAL, "#FFFFFF", 0.12))
    a.fill(P("M20 90 L48 52 L62 70 L72 58 L96 96Z").intersection(i), dark(TEAL, 0.4))
    a.fill(R(C(68, 40, 9), -7), YELLOW)
    a.fill(R(Rc(40, 88, 36, 7, 3), -7), GOLD)
    a.save("icons/collectible_card")


def gift():
    a = A()
    b(a, Rc(18, 52, 92, 58, 7), PINK, 7)
    a.fill(Rc(54, 52, 20, 58), YELLOW)
    b(a, Rc(10, 36, 108, 24, 7), mix(PINK, "#FFFFFF", 0.14), 5)
    a.fill(Rc(54, 36, 20, 24), YELLOW)
    a.fill(Rc(54, 36, 20, 3), "#FFF8DC")
    l = P("M62 36 C34 38 22 20 36 9 C50 2 62 20 62 36Z", 3).difference(
        P("M54 30 C42 30 34 22 41 16 C48 14 54 22 54 30Z", 1)
    )
    a.base(l, YELLOW, 4, 3, 3)
    a.base(m(l), YELLOW, 4, 3, 3)
    c_(a, Rc(55, 26, 18, 13, 5), mix(YELLOW, ORANGE, 0.3))
    a.save("icons/gift")


def chest():
    a = A()
    w = "#B06A3C"
    b(a, Rc(12, 50, 104, 58, 8), w, 8)
    l = P("M12 56 V42 C12 20 26 10 42 10 H86 C102 10 116 20 116 42 V56Z", 3)
    b(a, l, mix(w, "#FFFFFF", 0.12), 5)
    for x in (24, 90):
        a.fill(Rc(x, 10, 14, 98).intersection(U(Rc(12, 50, 104, 58, 8), l)), GOLD)
        a.fill(Rc(x, 10, 14, 3).intersection(l), "#FFF3C4")
    a.fill(Rc(12, 53, 104, 5), INK, 0.5)
    b(a, Rc(50, 42, 28, 32, 7), GOLD, 5)
    a.fill(U(C(64, 54, 5), Rc(61.5, 54, 5, 11, 2)), INK, 0.85)
    a.save("icons/chest")


def ad():
    a = A()
    b(a, Rc(8, 20, 112, 86, 14), RED, 8)
    a.fill(Rc(19, 31, 90, 64, 7), dark(NIGHT, 0.45))
    a.fill(mv(Rc(19, 31, 90, 64, 7), 0, 5).intersection(Rc(19, 31, 90, 64, 7)), DUSK)
    l = U(S("M42 4 L60 20 M86 4 L68 20", 6))
    a.base(l, RED, 3, 0, 0)
    p = poly([(50, 42), (50, 84), (86, 63)], 5)
    c_(a, p, PAPER, 4, 0)
    a.save("icons/ad")


def slash(a):
    g = S("M18 16 L110 104", 10)
    a.fill(S("M18 16 L110 104", 19), PAPER)
    b(a, g, RED, 3, 0)


def note(c):
    a = A()
    g = U(
        E(36, 92, 20, 16, -18),
        E(94, 80, 20, 16, -18),
        Rc(45, 24, 11, 68),
        Rc(103, 12, 11, 68),
        P("M45 22 L114 6 V32 L45 48Z", 3),
    )
    b(a, rnd(g, 1, 2), c)
    a.fill(P("M56 40 L103 29 V33 L56 44Z"), mix(c, "#FFFFFF", 0.4))
    return a


def spk(c, on):
    a = A()
    g = P("M10 42 H34 L64 14 V106 L34 78 H10Z", 5)
    b(a, g, c)
    a.fill(poly([(34, 42), (64, 14), (64, 106), (34, 78)]).intersection(g), INK, 0.1)
    if on:
        b(a, S("M78 42 Q90 60 78 78", 9), c, 4, 2)
        b(a, S("M92 26 Q116 60 92 94", 9), c, 4, 2)
    return a


def sounds():
    note(VIOLET).save("icons/music_on")
    a = note("#A398AE")
    slash(a)
    a.save("icons/music_off")
    spk(TEAL, 1).save("icons/sound_on")
    a = spk("#A398AE", 1)
    slash(a)
    a.save("icons/sound_off")


def help_():
    a = A()
    b(a, C(64, 58, 52), BLUE, 8)
    q = U(S("M46 46 C46 20 84 20 83 45 C82 61 64 58 64 74", 13), C(64, 92, 8))
    c_(a, q, PAPER, 3.5, 0)
    a.save("icons/help")


def mail():
    a = A()
    g = Rc(8, 22, 112, 82, 9)
    b(a, g, "#D3E8F8", 7, 3)
    a.fill(P("M8 104 L52 62 H76 L120 104Z").intersection(g), "#AFCFEA")
    f = P("M10 24 H118 L68 70 Q64 73 60 70Z", 3)
    c_(a, f, "#EAF5FC", 4, 3)
    c_(a, C(64, 64, 13), RED, 3)
    a.fill(rnd(star(64, 64, 7.5, 3.4), 0.5), PAPER)
    a.save("icons/mail")


def lock():
    a = A()
    s = S("M38 58 V40 A26 26 0 0 1 90 40 V58", 14)
    b(a, s, STEEL, 4)
    b(a, Rc(18, 52, 92, 58, 14), GOLD, 8)
    a.fill(U(C(64, 76, 10), Rc(59.5, 78, 9, 18, 3)), INK, 0.85)
    a.save("icons/lock")


def check():
    a = A()
    b(a, S("M20 62 L50 92 L108 26", 23), GREEN, 8, 3.5)
    a.save("icons/check")


def clock():
    a = A()
    b(a, S("M34 96 L24 112 M94 96 L104 112", 10), dark(RED, 0.2), 3, 0)
    b(a, E(30, 22, 17, 12, -38), RED, 4)
    b(a, E(98, 22, 17, 12, 38), RED, 4)
    b(a, C(64, 60, 49), RED, 8)
    a.fill(C(64, 60, 38), PAPER)
    a.fill(C(64, 60, 38).difference(mv(C(64, 60, 38), 0, 4)), dark(CREAM, 0.25))
    a.fill(S("M64 34 V62 L82 72", 8), INK)
    a.fill(C(64, 62, 5), GOLD)
    a.save("icons/clock")


def infinite():
    a = A()
    g = S("M64 62 C48 36 14 32 14 62 C14 92 48 88 64 62 C80 36 114 32 114 62 C114 92 80 88 64 62", 15)
    b(a, g, PAPER, 7, 3.5)  # labels tint it with the colour of their letters
    a.save("icons/infinite")


def plus():
    a = A()
    b(a, rnd(U(Rc(12, 46, 104, 30, 9), Rc(49, 9, 30, 104, 9)), 0, 3), GREEN, 8, 3.5)
    a.save("icons/plus")


def back():
    a = A()
    b(a, P("M58 12 L10 60 L58 108 V78 H116 V42 H58Z", 7), GLY, 8, 3.5)
    a.fill(box(0, 60, 128, 128).intersection(P("M58 12 L10 60 L58 108 V78 H116 V42 H58Z", 7)), INK, 0.12)
    a.save("icons/back")


def share():
    a = A()
    b(a, S("M30 60 L94 26 M30 60 L94 94", 10), GLY, 4, 0)
    b(a, C(30, 60, 21), TEAL)
    b(a, C(96, 26, 19), ORANGE)
    b(a, C(96, 92, 19), PINK)
    a.save("icons/share")


def language():
    a = A()
    b2 = rnd(U(Rc(46, 42, 74, 58, 16), P("M96 92 L112 116 L82 98Z")), 1, 2)
    b(a, b2, ORANGE, 5)
    b1 = rnd(U(Rc(8, 8, 78, 66, 16), P("M22 64 L16 96 L48 70Z")), 1, 2)
    b(a, b1, BLUE, 6)
    L = poly([(28, 62), (42, 20), (52, 20), (66, 62), (56, 62), (53, 52), (41, 52), (38, 62)]).difference(
        poly([(43.5, 44), (50.5, 44), (47, 32)])
    )
    a.fill(mv(L, 0, 2.5), dark(BLUE, 0.45))
    a.fill(L, PAPER)
    a.fill(S("M92 62 H110 M92 76 H106", 6), PAPER)
    a.save("icons/language")


def globe():
    a = A()
    g = C(64, 58, 51)
    b(a, g, BLUE, 8)
    land = U(
        smooth([(26, 34), (48, 16), (64, 24), (58, 42), (44, 50), (48, 66), (36, 74), (22, 56)]),
        smooth([(72, 52), (92, 44), (110, 54), (106, 76), (88, 94), (76, 84), (78, 68)]),
        smooth([(78, 14), (96, 22), (88, 32), (76, 26)]),
    ).intersection(g.buffer(-1))
    a.fill(mv(land, 0, 3).intersection(g), dark(BLUE, 0.35))
    a.fill(land, mix(GREEN, "#FFFFFF", 0.12))
    a.fill(
        U(E(64, 58, 24, 51).difference(E(64, 58, 21, 49)), Rc(13, 56.5, 102, 3)).intersection(g),
        "#FFFFFF",
        0.45,
    )
    a.save("icons/globe")


def pause():
    a = A()
    b(a, U(Rc(22, 14, 32, 94, 9), Rc(74, 14, 32, 94, 9)), GLY, 8, 3.5)
    a.save("icons/pause")


def retry():
    a = A()
    g = U(S("M94 36 A42 42 0 1 0 105 72", 15), poly([(108, 8), (110, 56), (66, 44)], 4))
    b(a, g, GLY, 8, 3.5)
    a.save("icons/retry")


def calendar():
    a = A()
    b(a, Rc(12, 20, 104, 90, 12), PAPER, 7, 3, side=dark(CREAM, 0.45))
    t = P("M12 48 V32 A12 12 0 0 1 24 20 H104 A12 12 0 0 1 116 32 V48Z")
    a.fill(t, RED)
    a.fill(t.difference(mv(t, 0, 3)), lite(RED, 0.5))
    for x in (38, 90):
        b(a, Rc(x - 6, 8, 12, 24, 5), STEEL, 3, 2)
    for j in range(2):
        for i in range(4):
            if (i, j) != (2, 1):
                a.fill(Rc(23 + i * 22, 57 + j * 23, 15, 15, 3), "#CFC3D6")
    s_ = rnd(star(74.5, 87, 17, 8), 1)
    c_(a, s_, GOLD, 2.5, 0)
    a.save("icons/calendar")


def cloud_(on):
    a = A()
    g = rnd(U(C(38, 72, 26), C(62, 48, 32), C(92, 66, 25), Rc(14, 66, 102, 32, 16)), 0, 5)
    b(a, g, "#8FC4F2" if on else "#B4A8BC", 8, 3.5)
    if on:
        c_(a, P("M64 44 L88 70 H73 V90 H55 V70 H40Z", 3), PAPER, 3, 0)
    else:
        slash(a)
    a.save("icons/cloud_save" if on else "icons/offline")


def warning():
    a = A()
    g = poly([(64, 4), (122, 108), (6, 108)], 10)
    b(a, g, YELLOW, 8, 3.5, side=dark(ORANGE, 0.35))
    a.fill(U(P("M55 40 H73 L70 78 H58Z", 3), C(64, 92, 7.5)), INK)
    a.save("icons/warning")


def profile():
    a = A()
    b(a, C(64, 58, 52), TEAL, 8)
    i = C(64, 58, 43)
    a.fill(P("M20 110 C22 74 46 72 64 72 C82 72 106 74 108 110Z").intersection(i), PAPER)
    a.fill(C(64, 46, 20), PAPER)
    a.fill(C(64, 46, 20).difference(mv(C(64, 46, 20), 0, -3)), INK, 0.14)
    a.save("icons/profile")


if __name__ == "__main__":
    for f in (
        coins,
        key,
        stamina,
        star_,
        crown,
        medal,
        placement,
        booster_smart,
        booster_turns,
        glove,
        hammer,
        shuffle,
        settings,
        shop,
        map_,
        pursuits,
        crafting,
        collectible,
        gift,
        chest,
        ad,
        sounds,
        help_,
        mail,
        lock,
        check,
        clock,
        infinite,
        plus,
        back,
        share,
        language,
        globe,
        pause,
        retry,
        calendar,
        warning,
        profile,
    ):
        f()
    cloud_(1)
    cloud_(0)
