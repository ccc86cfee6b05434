"""What the map, the shop and the tutorial need beyond ui.py: level buttons, the box office with its tickets, masks
and arrows. Writes content/sprites/map_ui/, shop/ and tutorial/. Their sprites.json say how the drawings stretch."""
from art.kit.paper import *
from art.interface.ui import chip
from art.places.country import sheep, snail

PLUM = "#4B3168"
GO = "#2FA357"
CALM = "#4C62B8"
FIEND = "#3B2A5E"
WHITE = "#FFFFFF"
GLINT = "#FFF3C4"


def mirror(g, x):
    return af.scale(g, -1, 1, origin=(x, 0))


def rim(g, inset, width):
    "a line inside the edge of a shape"
    return g.buffer(-inset).difference(g.buffer(-inset - width))


def dashes(line, dash, width):
    "a cutting line; dashes and gaps come out even"
    n = max(2, round(line.length / dash / 1.8))
    at = lambda k: line.interpolate(k / n, normalized=True)
    return U(*[LineString([at(i + 0.25), at(i + 0.5), at(i + 0.75)]).buffer(width / 2) for i in range(n)])


def sunk(a, g, c=PAPER):
    "a sheet seen through a hole in the one above"
    a.fill(g, dark(c, 0.3))
    a.fill(mv(g, 0, 4).intersection(g), c)


def both(name, draw):
    "a button, and the same pressed"
    draw(False).save(name)
    draw(True).save(name + "_pressed")


# The strip of levels


def on_rim(a, g, c, pressed):
    "a chip with a shadow all round, which lifts it off the podium's red rim"
    body = drop(mv(g, 0, 8), 5) if pressed else drop(g, 13)
    for width in (7, 4):
        a.fill(body.buffer(width), INK, 0.3)
    return chip(a, g, c, 13, pressed)


def level_button(kind, solved, pressed):
    a = Art(200, 200)
    ring = TEAL if solved else GOLD
    down = lambda g: mv(g, 0, 8 if pressed else 0)
    if kind == "normal":
        on_rim(a, C(100, 94, 72), ring, pressed)
    else:
        if kind == "hard":
            on_rim(a, rnd(star(100, 94, 89, 71, 14), 3), mix(RED, ORANGE, 0.2), pressed)
        else:
            horn = P("M36 70 C16 52 16 24 30 5 C36 24 52 32 74 32Z", 2)
            on_rim(a, rnd(U(C(100, 94, 79), horn, mirror(horn, 100)), 1, 4), RED, pressed)
            a.fill(down(C(100, 94, 75)), FIEND)
        a.card(down(C(100, 93, 63 if kind == "hard" else 61)), ring, 3, 3, 0)
    sunk(a, down(C(100, 94, 55 if kind == "normal" else 52)))
    return a


def plain_card(g, name):
    "what covers a button that is still locked"
    a = Art(200, 200)
    a.fill(drop(g, 13), dark(KRAFT, 0.5))
    a.card(g, KRAFT, 0, 4, 0)
    a.fill(dashes(g.buffer(-11).exterior, 11, 3.5), dark(KRAFT, 0.4))
    a.save(name)


def strip():
    for kind in ("normal", "hard", "tough"):
        for solved in (False, True):
            both("map_ui/level_" + kind + "_solved" * solved, lambda p: level_button(kind, solved, p))
    plain_card(C(100, 94, 72.6), "map_ui/level_locked")

    sign = Rc(32, 26, 136, 136, 38)

    def stop(pressed):
        a = Art(200, 200)
        a.fill(rim(on_rim(a, sign, CALM, pressed), 9, 3.5), GOLD)
        return a

    both("map_ui/stop", stop)
    plain_card(sign.buffer(0.6), "map_ui/stop_locked")
    a = Art(100, 100)
    a.base(P("M10 34 H48 V12 L94 48 L48 84 V62 H10Z", 5), PAPER, 4, 2, 4)
    a.save("map_ui/stop_arrow")

    a = Art(80, 170)  # the left laurel; the right one is its mirror image
    on = lambda d, r: (110 + r * math.cos(math.radians(d)), 84 - r * math.sin(math.radians(d)))
    a.base(LineString([on(d, 81) for d in range(146, 236, 6)]).buffer(2.5), dark(GOLD, 0.2), 2, 0, 3)
    leaf = P("M0 0 C-11 -9 -9 -24 0 -34 C9 -24 11 -9 0 0Z")
    for d, turns in ((152, (0,)), (168, (-36, 26)), (187, (-36, 26)), (206, (-36, 26)), (224, (-38, 26))):
        for turn in turns:
            g = mv(rot(leaf, 180 - d + turn, (0, 0)), *on(d, 81))
            a.base(g, GOLD if turn <= 0 else YELLOW, 3, 2, 3)
    a.save("map_ui/laurel")

    a = Art(96, 96)  # a star not yet won: the hole that it will be stuck into
    g = rnd(star(48, 49, 44, 23), 4, 2)
    a.base(g, "#8D7BAE", 4, 2, 3, flat=True)
    sunk(a, g.buffer(-4.5), dark(PLUM, 0.45))
    a.save("map_ui/star_socket")


def parapet():
    "the rail of a theatre box, along the foot of a screen; it stretches to any width"
    a = Art(1080, 320)
    edge = [(x, 24 - 60 * math.cos((x / 1080 * 1.1 + 0.45) * math.pi)) for x in range(-20, 1101, 20)]
    below = lambda y: mv(poly(edge + [(1100, 900), (-20, 900)]), 0, y).intersection(box(0, 0, 1080, 320))
    a.fill(below(-9).difference(below(2)), INK, 0.16)
    a.fill(below(10), PLUM)
    for x in range(0, 1080, 60):
        a.fill(box(x + 15, 0, x + 45, 320).intersection(below(10)), INK, 0.16)
    a.fill(below(20).difference(below(62)), INK, 0.3)
    a.fill(below(20).difference(below(51)), dark(GOLD))
    a.fill(below(20).difference(below(46)), GOLD)
    a.fill(below(0).difference(below(38)), dark(CRIMSON, 0.3))
    a.fill(below(0).difference(below(29)), CRIMSON)
    a.fill(below(0).difference(below(5)), lite(RED, 0.35))
    a.save("map_ui/parapet")


def notched(x, y, w, h, r):
    "a ticket: a rectangle with its corners punched out"
    holes = U(*[C(i, j, r) for i in (x, x + w) for j in (y, y + h)])
    return rnd(box(x, y, x + w, y + h).difference(holes), 3, 0)


def bar():
    def ticket(pressed, c=CREAM):
        a = Art(176, 176)
        g = chip(a, notched(3, 4, 170, 154, 16), c, 11, pressed)
        top = g.bounds[1]
        a.fill(box(0, top + 110, 176, 176), KRAFT if c == CREAM else INK, 0.22 if c == CREAM else 0.08, clip=g)
        return a

    both("map_ui/bar_ticket", ticket)
    ticket(False, KRAFT).save("map_ui/bar_ticket_locked")
    a = Art(96, 56)
    a.base(Rc(2, 2, 92, 44, 22), NIGHT, 4, 2, 3, flat=True)
    a.save("map_ui/time_chip")


def floating():
    def pin(pressed):
        a = Art(168, 210)
        g = rnd(U(C(84, 80, 75), poly([(44, 136), (124, 136), (84, 194)])), 5, 14)
        chip(a, g, VIOLET, 11, pressed)
        y = 86 if pressed else 80
        a.fill(C(84, y, 65), GOLD)
        sunk(a, C(84, y, 61))
        return a

    both("map_ui/pin", pin)
    a = Art(232, 148)
    g = rnd(U(Rc(4, 4, 224, 96, 48), poly([(90, 96), (142, 96), (116, 134)])), 4, 8)
    a.base(g, PAPER, 8, 3, 6)
    sunk(a, Rc(13, 13, 206, 78, 39), NIGHT)
    a.save("map_ui/star_tag")
    a = Art(128, 128)
    a.base(Rc(4, 4, 120, 106, 36), PAPER, 7, 3, 6, flat=True)
    a.save("map_ui/bubble")
    a = Art(64, 56)  # lies over the lower edge of the bubble
    g = rnd(poly([(0, -8), (64, -8), (32, 42)]), 4).intersection(box(0, 0, 64, 56))
    a.fill(drop(g, 9).intersection(box(0, 8, 64, 56)), dark(PAPER))
    a.fill(g, PAPER)
    a.save("map_ui/bubble_tail")


def medal(a, x, y, r):
    a.base(C(x, y, r), GOLD, 4, 3, 4)
    a.fill(C(x, y, r * 0.74), mix(GOLD, ORANGE, 0.3))
    a.fill(rnd(star(x, y + 1, r * 0.6, r * 0.28), 1), GLINT)


def gala():
    def rosette(pressed):
        a = Art(340, 350)
        petals = [C(170 + 124 * math.cos(i * math.pi / 8), 164 + 124 * math.sin(i * math.pi / 8), 34) for i in range(16)]
        g = chip(a, rnd(U(C(170, 164, 128), *petals), 0, 3), VIOLET, 16, pressed)
        y = 175 if pressed else 164
        for i in range(16):
            a.fill(rot(poly([(170, y), (350, y), (350, y + 36)]), i * 22.5, (170, y)), INK, 0.12, clip=g)
        a.seen(g)
        a.card(C(170, y - 2, 122), GOLD, 5, 4, 6)
        a.card(C(170, y - 4, 108), GO, 6, 4, 0)
        a.fill(rim(C(170, y - 4, 108), 9, 3), lite(GO, 0.45), 0.8)
        a.card(poly([(142, y - 86), (218, y - 44), (142, y - 2)], 9), PAPER, 5, 0, 4)
        return a

    both("map_ui/gala", rosette)
    for n in range(1, 6):
        a = Art(440, 104)
        half = 36 + 33 * n
        band = poly([(220 - half - 14, 20), (220 + half + 14, 20), (220 + half - 6, 50),
                     (220 + half + 14, 80), (220 - half - 14, 80), (220 - half + 6, 50)], 2)
        a.base(band, RED, 6, 3, 6)
        for i in range(n):
            medal(a, 220 + 66 * (i - (n - 1) / 2), 47, 31)
        a.save("map_ui/gala_ribbon_%d" % n)

    def turn(pressed):
        a = Art(128, 168)
        g = chip(a, P("M18 8 L120 76 L18 144 L38 76Z", 9), PAPER, 11, pressed)
        a.fill(rim(g, 8, 3.5), GOLD)
        return a

    both("map_ui/turn", turn)


# Props of the map's popups


def brush(a, x, y, angle, c, k=1):
    "x, y: the tip of its bristles"
    put = lambda g: mv(rot(sc(g, k, o=(0, 0)), angle, (0, 0)), x, y)
    a.base(put(P("M-9 70 H9 C9 110 15 150 11 186 C9 200 -9 200 -11 186 C-15 150 -9 110 -9 70Z")), RED, 5, 3, 5)
    hair = put(P("M0 0 C26 18 26 46 14 64 H-14 C-28 44 -12 26 0 0Z"))
    a.base(hair, CREAM, 4, 2, 4)
    a.fill(put(P("M-40 -10 H40 V34 Q20 46 8 36 Q-8 48 -40 36Z")), c, clip=hair)
    a.base(put(Rc(-15, 58, 30, 28, 5)), STEEL, 4, 2, 4)


def pot(a, x, y, w, h, c):
    "x, y: the middle of its foot"
    g = Rc(x - w / 2, y - h, w, h, 14)
    a.base(g, STEEL, 8, 3, 6)
    a.card(box(x - w / 2, y - h * 0.62, x + w / 2, y - h * 0.16), PAPER, 2, 0, 3)
    a.fill(C(x, y - h * 0.37, h * 0.14), c)
    a.fill(box(x, y - h, x + w, y).intersection(g), INK, 0.1)
    runs = [Rc(x + w * dx - 9, y - h, 18, h * dy, 9) for dx, dy in ((-0.34, 0.5), (-0.1, 0.28), (0.3, 0.38))]
    a.base(rnd(U(Rc(x - w / 2 - 7, y - h - 12, w + 14, 28, 14), *runs), 0, 6), c, 4, 3, 3)


def rose(a, x, y, angle, c):
    put = lambda g: mv(rot(g, angle, (0, 0)), x, y)
    a.base(put(U(S("M0 20 Q8 80 0 150", 8), P("M3 92 Q10 56 44 56 Q42 92 3 92Z"), P("M3 118 Q-8 84 -38 88 Q-32 120 3 118Z"))), GREEN, 4, 2, 4)
    a.base(put(P("M-26 -34 Q0 -52 26 -34 L20 14 H-20Z", 6)), dark(c, 0.25), 3, 2, 4)
    a.base(put(P("M38 -30 C44 14 26 34 0 34 C-24 34 -16 -20 38 -30Z", 2)), dark(c, 0.08), 4, 3, 3)
    a.base(put(P("M-38 -30 C-44 14 -26 34 0 34 C30 34 18 -20 -38 -30Z", 2)), c, 4, 3, 3)


def props():
    a = Art(480, 300)
    a.base(smooth([(300, 266), (360, 250), (440, 256), (466, 272), (410, 284), (330, 282)]), PINK, 4, 3, 4)
    brush(a, 300, 10, 20, YELLOW)
    pot(a, 110, 262, 124, 118, TEAL)
    pot(a, 364, 258, 112, 100, PINK)
    pot(a, 240, 274, 148, 140, YELLOW)
    for x, y, t in ((32, 270, -20), (66, 282, -8)):  # somebody with webbed feet did not read the note
        a.fill(mv(rot(P("M14 0 L-16 -13 L-10 -4 L-19 0 L-10 4 L-16 13Z", 1), t, (0, 0)), x, y), TEAL)
    a.save("map_ui/paint_pots")

    a = Art(160, 160)
    brush(a, 140, 16, 45, PINK, 0.85)
    a.save("map_ui/brush")

    for number, c in enumerate((PINK, BLUE, YELLOW, GREEN), 1):  # they fly off the brush
        a = Art(64, 64)
        a.fill(P("M32 4 C40 20 54 28 54 40 C54 68 10 68 10 40 C10 28 24 20 32 4Z"), c)
        a.fill(C(24, 38, 5), PAPER, 0.7)
        a.save("map_ui/paint_drop_%d" % number)

    a = Art(360, 340)  # a seat, kept warm by a hot-water bottle
    for x in (70, 266):
        a.base(Rc(x, 230, 24, 92, 6), dark(WOOD, 0.2), 6, 2, 5)
    back = P("M70 230 V90 C70 0 290 0 290 90 V230Z", 8)
    a.base(back, GOLD, 8, 4, 6)
    a.card(back.buffer(-11), CRIMSON, 0, 3, 0)
    for x in (128, 180, 232):
        a.fill(S("M%d 58 V220" % x, 4), INK, 0.18)
    tilt = lambda g: rot(g, 9, (180, 220))
    a.card(tilt(Rc(166, 66, 28, 20, 5)), GOLD, 3, 2, 4)
    a.card(tilt(rnd(U(Rc(132, 110, 96, 120, 26), poly([(154, 82), (206, 82), (192, 116), (168, 116)])), 3, 6)), TEAL, 5, 3, 6)
    a.fill(tilt(P("M180 192 C140 166 156 136 180 156 C204 136 220 166 180 192Z")), PAPER)
    a.base(Rc(58, 220, 244, 60, 26), RED, 10, 4, 6)
    for x in (30, 278):
        a.base(Rc(x + 12, 180, 28, 96, 8), WOOD, 6, 2, 5)
        a.base(Rc(x, 164, 52, 30, 14), GOLD, 6, 3, 5)
    a.save("map_ui/seat")

    a = Art(400, 240)
    rose(a, 96, 92, -56, PINK)
    rose(a, 304, 92, 56, YELLOW)
    rose(a, 200, 58, 0, RED)
    bow = P("M200 168 C170 132 138 150 146 178 C152 200 180 186 200 168Z")
    a.base(U(bow, mirror(bow, 200)), VIOLET, 5, 3, 4)
    brad(a, 200, 168, 13)
    a.save("map_ui/roses")

    a = Art(400, 260)
    tilt = lambda g: rot(g, -5, (190, 150))
    a.base(tilt(P("M60 110 L190 24 L320 110 V230 H60Z", 8)), dark(KRAFT, 0.15), 7, 3, 6)
    a.base(tilt(Rc(88, 22, 204, 170, 8)), WHITE, 3, 0, 4, flat=True)
    for y, w in ((52, 150), (80, 120), (108, 140)):
        a.fill(tilt(S("M112 %d " % y + "q7.5 -10 15 0 " * (w // 15), 4.5)), CALM)
    a.card(tilt(P("M60 110 L190 180 L320 110 V230 H60Z", 6)), KRAFT, 0, 3, 0)
    a.card(tilt(C(190, 182, 22)), RED, 4, 2, 4)
    a.fill(tilt(rnd(star(190, 183, 14, 6.5), 1)), GLINT)
    put = lambda g: mv(rot(g, 22, (0, 0)), 312, 232)
    a.base(put(poly([(0, 0), (-15, -40), (15, -40)], 2)), CREAM, 4, 2, 4)
    a.fill(put(poly([(0, 0), (-6, -16), (6, -16)])), INK)
    a.base(put(Rc(-15, -186, 30, 40, 9)), PINK, 4, 2, 4)
    a.base(put(box(-15, -160, 15, -38)), YELLOW, 4, 2, 4)
    a.fill(put(box(3, -160, 15, -38)), INK, 0.11)
    a.save("map_ui/letter")

    a = Art(720, 170)  # joins to itself
    sag = lambda x: 10 + 56 * math.sin(math.pi * x / 720)
    a.fill(LineString([(x, sag(x)) for x in range(0, 721, 20)]).buffer(3, cap_style=2), CREAM)
    for i, c in enumerate((RED, YELLOW, TEAL, PINK, PAPER, BLUE, ORANGE, GREEN)):
        x = 45 + 90 * i
        lean = (sag(x + 36) - sag(x - 36)) * 0.6
        g = poly([(x - 36, sag(x - 36) - 3), (x + 36, sag(x + 36) - 3), (x - lean, sag(x) + 88)], 3)
        a.base(g, c, 4, 3, 5)
        a.fill(poly([(x, sag(x) - 9), (x + 60, sag(x) - 9), (x - lean, sag(x) + 88)]), INK, 0.1, clip=g)
    a.save("map_ui/bunting")

    a = Art(96, 96)
    g = Rc(8, 8, 80, 80, 20)
    a.fill(g, dark(KRAFT, 0.25))
    sunk(a, g.buffer(-5), WHITE)
    a.save("map_ui/check_box")

    a = Art(128, 128)
    a.base(Rc(30, 6, 68, 108, 14), CALM, 6, 3, 4)
    sunk(a, Rc(37, 16, 54, 84, 7), lite(BLUE, 0.7))
    a.fill(U(C(64, 48, 12), E(64, 86, 21, 22).intersection(box(0, 0, 128, 88))), CALM)
    a.save("map_ui/phone")


# The box office


def box_office():
    a = Art(216, 200)  # repeats sideways
    for i, c in enumerate((RED, PAPER)):
        g = U(box(108 * i, 0, 108 * i + 108, 128), C(108 * i + 54, 128, 54))
        a.fill(mv(g, 0, 16).difference(g), INK, 0.3)
        a.fill(drop(g, 7), dark(c))
        a.fill(g, c)
    a.fill(box(0, 0, 216, 104), (INK + "55", INK + "08"))
    a.fill(box(0, 108, 216, 120), INK, 0.18)
    a.fill(box(0, 102, 216, 113), GOLD)
    a.fill(box(0, 102, 216, 105), GLINT)
    a.save("shop/awning")

    a = Art(108, 108)  # repeats
    a.fill(box(0, 0, 108, 108), "#1C5F6E")
    a.fill(box(27, 0, 81, 108), "#195667")
    a.fill(U(box(23, 0, 25, 108), box(83, 0, 85, 108)), GOLD, 0.2)
    a.fill(star(54, 54, 11, 4, 4), GOLD, 0.28)
    a.save("shop/wallpaper")

    a = Art(216, 72)  # repeats sideways
    a.fill(box(0, 40, 216, 70), INK, 0.28)
    a.fill(box(0, 0, 216, 58), dark(WOOD, 0.35))
    a.fill(box(0, 0, 216, 26), lite(WOOD, 0.18))
    a.fill(box(0, 0, 216, 4), lite(WOOD, 0.6))
    for x in (27, 81, 135, 189):
        a.fill(C(x, 42, 5.5), GOLD)
    a.save("shop/counter")

    a = Art(440, 200)
    g = rnd(U(Rc(10, 34, 420, 146, 40), E(220, 62, 140, 56)), 0, 20)
    a.base(g, GOLD, 10, 4, 8)
    sunk(a, g.buffer(-27), CRIMSON)
    way = g.buffer(-14).exterior
    for i in range(26):
        p = way.interpolate(i / 26, normalized=True)
        a.fill(C(p.x, p.y + 2.5, 8.5), dark(GOLD))
        a.fill(C(p.x, p.y, 8), WHITE if i % 2 else GLINT)
    a.save("shop/sign")

    a = Art(230, 170)  # a roll of tickets and the bell
    a.base(U(Rc(62, 80, 16, 78), Rc(30, 150, 80, 12, 5)), dark(WOOD, 0.1), 4, 2, 0)
    tail = Rc(8, 66, 30, 84, 2)
    a.base(tail, PINK, 3, 0, 4)
    for y in (96, 122):
        a.fill(dashes(LineString([(8, y), (38, y)]), 5, 2.5), PAPER)
    a.base(C(68, 68, 60), PINK, 6, 3, 4)
    for r in (48, 37, 26):
        a.fill(rim(C(68, 68, r), 0, 2.5), INK, 0.16)
    brad(a, 68, 67, 13)
    a.base(U(Rc(172, 88, 8, 20), Rc(162, 82, 28, 9, 4)), STEEL, 3, 2, 0)
    dome = C(176, 146, 42).intersection(box(0, 0, 230, 148))
    a.base(dome, GOLD, 3, 3, 0)
    a.fill(E(160, 122, 11, 6, -40), GLINT)
    a.base(Rc(128, 148, 96, 14, 6), NIGHT, 4, 2, 0)
    a.save("shop/ticket_roll")

    a = Art(104, 120)  # repeats upwards
    a.fill(box(0, 0, 104, 120), INK, 0.25)
    a.fill(box(8, 0, 96, 120), dark(CRIMSON, 0.22))
    a.fill(box(52, 0, 96, 120), INK, 0.12)
    a.fill(U(box(16, 0, 19, 120), box(85, 0, 88, 120)), dark(GOLD, 0.2))
    a.fill(C(52, 63, 11), dark(GOLD))
    a.fill(C(52, 60, 11), GOLD)
    a.fill(C(52, 60, 6), GLINT)
    a.save("shop/pillar")

    a = Art(300, 340)  # where the queue would be
    a.base(S("M-20 150 C60 236 170 190 222 84", 22).intersection(box(0, 0, 300, 340)), RED, 7, 4, 6)
    a.base(U(Rc(220, 60, 24, 250), E(232, 318, 56, 24).intersection(box(0, 0, 300, 324))), GOLD, 7, 3, 6)
    a.fill(box(232, 60, 244, 296), INK, 0.12)
    a.base(Rc(208, 68, 48, 22, 9), GOLD, 5, 3, 4)
    a.base(C(232, 38, 30), GOLD, 6, 4, 4)
    a.fill(E(222, 27, 10, 6, -35), GLINT)
    a.save("shop/rope_post")


def ticket(h, c, stub):
    "a wide tile; the stub at its right end holds the button"
    a = Art(400, h)
    x, low = 152, h - 16
    g = rnd(Rc(4, 2, 392, low - 2, 24).difference(U(C(x, 0, 17), C(x, low + 2, 17))), 3, 0)
    a.base(g, c, 8, 3, 6, flat=True)
    right = g.intersection(box(x, 0, 400, h))
    a.fill(right, stub)
    a.fill(right.difference(mv(g, 0, 3)), lite(stub, 0.55))
    a.fill(rim(Rc(4, 2, x - 14, low - 2, 24), 11, 3), GOLD)
    for y in range(30, low - 20, 20):
        a.fill(C(x, y + (low - 60) % 20 / 2, 4), INK, 0.4)
    return a


def tiles():
    for name, c in (("cream", CREAM), ("blue", CALM), ("violet", "#7A3FC8"), ("red", CRIMSON)):
        ticket(328, c, mix(CREAM, KRAFT, 0.3) if c == CREAM else dark(c, 0.22)).save("shop/ticket_" + name)
    ticket(184, lite(PINK, 0.72), lite(PINK, 0.5)).save("shop/ticket_gift")
    ticket(184, lite(BLUE, 0.74), lite(BLUE, 0.54)).save("shop/ticket_advert")

    a = Art(260, 400)
    y = 246
    g = rnd(Rc(4, 2, 252, 382, 24).difference(U(C(2, y, 14), C(258, y, 14))), 3, 0)
    a.base(g, CREAM, 8, 3, 6, flat=True)
    a.fill(g.intersection(box(0, y, 260, 400)), mix(CREAM, KRAFT, 0.3))
    a.fill(C(130, 100, 82), GOLD, 0.22)
    for x in range(30, 240, 20):
        a.fill(C(x, y, 3.5), INK, 0.4)
    a.save("shop/ticket_small")

    a = Art(148, 152)  # white, since it is tinted by how good the bonus is
    g = rnd(star(74, 70, 70, 59, 16), 3)
    a.base(g, WHITE, 6, 0, 5, flat=True, side="#8F8399")
    a.fill(rim(C(74, 70, 55), 0, 3), INK, 0.2)
    a.save("shop/seal")

    a = Art(160, 68)
    g = poly([(2, 3), (158, 3), (142, 29), (158, 55), (2, 55), (18, 29)], 2)
    a.base(g, GOLD, 5, 3, 5)
    a.save("shop/banner")

    a = Art(128, 128)  # while the advert is on its way
    for i in range(8):
        a.fill(rot(Rc(56, 10, 16, 30, 8), i * 45, (64, 64)), PAPER, 0.3 + 0.1 * i)
    a.save("shop/advert_loading")


def road():
    a = Art(1440, 640)
    top = smooth([(-40, 130), (200, 70), (480, 110), (760, 150), (1080, 84), (1300, 104), (1480, 140)], False)
    for x, y, k in ((120, 96, 1.0), (214, 84, 0.7), (1010, 104, 0.8), (1250, 112, 0.95), (1350, 126, 0.7)):
        g = U(*[poly([(x, y - (96 - 24 * i) * k), (x + (24 + 9 * i) * k, y - (48 - 26 * i) * k),
                      (x - (24 + 9 * i) * k, y - (48 - 26 * i) * k)], 3) for i in range(3)])
        a.card(g, "#1E8A68", 3, 3, 0)
        a.fill(box(x, 0, x + 60, 200), INK, 0.12, clip=g)
    g = poly(top + [(1480, 640), (-40, 640)]).intersection(box(0, 0, 1440, 640))
    for up in (14, 9, 4):
        a.fill(mv(g, 0, -up).difference(g), INK, 0.06)
    a.fill(g, ("#8BD06A", "#3FA565"))
    a.fill(g.difference(mv(g, 0, 5)), lite("#8BD06A", 0.6))
    for i in range(22):
        x, y = 40 + (i * 397) % 1380, 190 + (i * 151) % 200
        petals = U(*[C(x + 7 * math.cos(k * 1.257), y + 7 * math.sin(k * 1.257), 5.5) for k in range(5)])
        a.fill(mv(petals, 0, 3), INK, 0.18)
        a.fill(petals, (PAPER, PINK, YELLOW)[i % 3])
        a.fill(C(x, y, 4), ORANGE)
    a.save("shop/meadow")
    for name, flat in (("sheep", sheep()), ("sheep_grazing", sheep("grazing")), ("snail", snail())):
        with open(os.path.join(SPRITES, f"shop/{name}.svg"), "w") as file:
            file.write(flat.svg(None))

    for name, c, line in (("road", KRAFT, dark(KRAFT, 0.3)), ("road_done", GOLD, PAPER)):
        a = Art(128, 1280)
        g = Rc(10, 4, 108, 1264, 54)
        a.base(g, PAPER, 6, 0, 5, flat=True)
        a.fill(g.buffer(-9), c)
        a.fill(dashes(LineString([(64, 30), (64, 1240)]), 36, 9), line)
        a.save("shop/" + name)
        a = Art(200, 64)
        a.base(box(0, 4, 200, 50), PAPER, 5, 0, 5, flat=True)
        a.fill(box(0, 11, 200, 43), c)
        a.save("shop/side_" + name)


# What stands in for the phone's own sheets: flat and white, to be tinted, and nothing like paper


def phone_sheets():
    Art(160, 160).fill(Rc(0, 0, 160, 160, 56), WHITE).save("shop/plain_round")
    Art(80, 80).fill(Rc(0, 0, 80, 80, 28), WHITE).save("shop/plain_box")
    Art(128, 128).fill(C(64, 64, 63), WHITE).save("shop/plain_disc")
    Art(64, 64).fill(S("M14 14 L50 50 M50 14 L14 50", 7), WHITE).save("shop/plain_cross")

    a = Art(520, 600)  # the advertised goods: a pouch to laminate a goose in
    g = Rc(20, 10, 480, 570, 48)
    a.fill(g, WHITE, 0.22)
    a.fill(rim(g, 0, 22), WHITE, 0.75)
    a.fill(dashes(g.buffer(-11).exterior, 12, 4), BLUE, 0.6)
    a.fill(U(S("M70 250 L250 60", 34, 2), S("M70 320 L316 60", 12, 2), S("M360 540 L460 434", 20, 2)), WHITE, 0.4)
    a.save("shop/advert_pouch")
    a = Art(48, 72)
    a.base(P("M24 3 C32 22 43 32 43 43 A19 19 0 0 1 5 43 C5 32 16 22 24 3Z"), BLUE, 3, 2, 3)
    a.save("shop/advert_drop")


# The tutorial


def masks():
    "What is white becomes the hole. On the board a square is 128, and 8 are left free all round."

    def squares(name, *rows):
        cells = [box(8 + 128 * x, 8 + 128 * y, 136 + 128 * x, 136 + 128 * y)
                 for y, row in enumerate(rows) for x, c in enumerate(row) if c == "#"]
        a = Art(16 + 128 * len(rows[0]), 16 + 128 * len(rows))
        a.fill(rnd(U(*cells).buffer(4, join_style=2), 24, 14), WHITE).save("tutorial/mask_" + name)

    squares("basic_match", ".#.", "###")
    squares("smart_blaster_match", "#.", "##", "##")
    squares("vertical_swap", "#####", "..#..")
    squares("single_square", "#")
    Art(640, 212).fill(Rc(4, 4, 632, 204, 60), WHITE).save("tutorial/mask_power_up_bar")
    Art(276, 276).fill(C(138, 138, 134), WHITE).save("tutorial/mask_any_direction_match")
    Art(256, 256).fill(Rc(4, 4, 248, 248, 48), WHITE).save("tutorial/mask_round_square")


def arrows():
    "Both point to their upper left corner. They are lit so that the light is right once they are turned to their side."
    g = P("M-10 58 L112 70 V34 L198 92 L112 150 V114 L-10 126 L14 92Z", 6)
    for name, shape, turn in (("left", g, 225), ("right", mirror(g, 96), 45)):
        a = Art(240, 240)
        shape = mv(shape, 24, 22)
        a.base(shape.buffer(7), PAPER, 8, 0, 6, flat=True)
        a.card(shape, GOLD, 0, 4, 0)
        a.fill(box(0, 114, 240, 240), ORANGE, 0.35, clip=shape)
        a.o = ['<g transform="rotate(%d 120 120)">' % turn] + a.o + ["</g>"]
        a.save("tutorial/arrow_from_" + name)

    a = Art(128, 128)  # under the hand's finger while it is down
    a.fill(C(64, 64, 60), PAPER, 0.3)
    a.fill(rim(C(64, 64, 60), 0, 7), PAPER)
    a.save("tutorial/touch_ring")


if __name__ == "__main__":
    for f in (strip, parapet, bar, floating, gala, props, box_office, tiles, road, phone_sheets, masks, arrows):
        f()
