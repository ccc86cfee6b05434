"""What the level's screens and the popups round them need beyond ui.py: the looks of the four kinds of level, large
stars and medals, the puppets' moods, and what an audience throws. sprites.json beside them says how they stretch."""
from art.kit.paper import *
from art.interface.ui import chip


def save(a, name):
    a.bb = None  # several of these run off their canvas on purpose
    a.save("level_ui/" + name)


def mirror(g, x):
    return af.scale(g, -1, 1, origin=(x, 0))


# Colour and ribbon tail of each kind of level: the same as its button on the map.
KINDS = {
    "normal": ("#17A39C", P("M6 44 H110 V148 H6 L34 96Z", 4)),
    "hard": ("#DB3743", P("M4 44 H110 V148 H4 L32 130 L4 113 L32 96 L4 79 L32 62Z", 2)),
    "tough": ("#3B2A5E", P("M2 14 L44 46 H110 V148 H40 L4 160 L28 124 L0 112 L30 92 L0 70 L30 62Z", 2)),
    "gala": ("#8748DA", U(box(24, 44, 110, 148), *[C(24, 61.3 + 34.7 * i, 17.4) for i in range(3)])),
}


def kinds():
    for kind, (c, tail) in KINDS.items():
        a = Art(512, 168)
        for f in (lambda g: g, lambda g: mirror(g, 256)):
            t = f(tail)
            back = RED if kind == "tough" else dark(c, 0.28)
            a.fill(mv(t, 0, 8), INK, 0.25)
            a.fill(drop(t, 5), dark(back, 0.45))
            a.fill(t, back)
            a.fill(t.difference(mv(t, 0, 4)), lite(back, 0.35))
            a.fill(f(P("M62 128 H110 V148Z")), dark(back, 0.55))
        m = Rc(60, 10, 392, 118, 10)
        a.fill(mv(m, 0, 12), INK, 0.25)
        a.fill(drop(m, 7), dark(c, 0.45))
        a.fill(m, (mix(c, "#FFFFFF", 0.06), c))
        a.fill(m.difference(mv(m, 0, 4)), lite(c, 0.5))
        for y in (22, 111):
            a.fill(box(60, y, 452, y + 3.5), GOLD)
        save(a, "header_" + kind)
        if kind == "normal":
            continue

        a = Art(256, 256)
        g = Rc(8, 6, 240, 232, 44)
        rim = RED if kind == "tough" else c
        a.fill(mv(g, 0, 14), INK, 0.28)
        a.fill(drop(g, 10), dark(rim, 0.45))
        a.fill(g, rim)
        a.fill(g.difference(mv(g, 0, 4)), lite(rim, 0.5))
        if kind == "tough":
            a.fill(g.buffer(-5), c)
        a.fill(Rc(22, 20, 212, 204, 32), GOLD)
        a.fill(Rc(26, 24, 204, 196, 28), CREAM)
        save(a, "paper_" + kind)

        a = Art(192, 88)
        g = P("M8 0 H184 V38 L160 74 H32 L8 38Z", 6) if kind != "gala" else Rc(8, -40, 176, 114, 38)
        a.base(g, c if kind == "tough" else dark(c, 0.2), 6, 0, 6)
        i = U(g, box(8, -40, 184, 20)).buffer(-8)
        a.fill(i.difference(i.buffer(-3)), GOLD)
        save(a, "label_" + kind)


def hollow(a, g, k=1):
    "the place where something is still missing"
    a.fill(g, "#6A5B88")
    a.fill(mv(g, 0, 6 * k).intersection(g), "#8B7DA6")
    a.fill(g.difference(mv(g, 0, -3 * k)), "#B9AECB")


def stars():
    g = rnd(star(160, 164, 152, 80), 13)
    a = Art(320, 320)
    a.base(g, YELLOW, 16, 7, 10, side=dark(ORANGE, 0.35))
    for i in range(5):
        p = lambda r, t: (160 + r * math.cos(math.radians(t)), 164 + r * math.sin(math.radians(t)))
        q = -90 + 72 * i
        a.fill(poly([(160, 164), p(170, q), p(90, q + 36)]).intersection(g.buffer(-1)), ORANGE, 0.34)
    save(a, "star")
    a = Art(320, 320)
    a.fill(g, INK, 0.42)
    a.fill(g.difference(mv(g, 0, 12)), INK, 0.3)
    line = g.buffer(-15).exterior
    for i in range(30):  # still to be cut out
        pts = [line.interpolate((i + t / 8) / 30, normalized=True).coords[0] for t in range(5)]
        a.fill(LineString(pts).buffer(3), CREAM, 0.6)
    save(a, "star_missing")
    a = Art(320, 320)
    a.fill(g, mix(CREAM, KRAFT, 0.8))
    a.fill(mv(g, 0, 12).intersection(g), mix(CREAM, KRAFT, 0.5))
    for i in range(30):
        pts = [line.interpolate((i + t / 8) / 30, normalized=True).coords[0] for t in range(5)]
        a.fill(LineString(pts).buffer(3), WOOD, 0.6)
    save(a, "star_uncut")


def medals():
    left = poly([(34, 6), (70, 6), (96, 66), (62, 72)], 3)
    disc = C(80, 96, 50)
    rosette = U(C(80, 74, 58), *[rot(C(80, 20, 14), 30 * i, (80, 74)) for i in range(12)])
    key = rot(
        U(C(80, 48, 19), Rc(74, 62, 12, 52, 4), Rc(82, 88, 16, 10, 3), Rc(82, 103, 12, 10, 3)).difference(
            C(80, 46, 7.5)
        ),
        45,
        (80, 73),
    )
    bowl = P("M38 12 H122 V50 C122 82 100 96 88 98 V116 H72 V98 C60 96 38 82 38 50Z", 4)
    ear = S("M42 28 H18 C16 56 28 70 50 72", 11)
    foot = Rc(46, 114, 68, 28, 7)

    a = Art(160, 160)
    a.base(left, BLUE, 4, 3, 4).base(mirror(left, 80), RED, 4, 3, 4).base(disc, GOLD, 8, 4, 5)
    a.fill(C(80, 96, 39), mix(GOLD, ORANGE, 0.35))
    a.fill(mv(C(80, 96, 39), 0, 3).intersection(C(80, 96, 39)), mix(GOLD, ORANGE, 0.16))
    a.card(rnd(star(80, 95, 28, 13), 1.5), PAPER, 3, 0, 3)
    save(a, "medal")
    a = Art(160, 160)
    a.base(rosette, TEAL, 8, 4, 5).card(C(80, 74, 52), PAPER, 0, 0, 3).card(key, GOLD, 4, 2.5, 3)
    save(a, "medal_key")
    a = Art(160, 160)
    a.base(U(ear, mirror(ear, 80)), mix(GOLD, ORANGE, 0.3), 5, 3, 4).base(bowl, GOLD, 6, 4, 4)
    a.fill(box(80, 0, 160, 160).intersection(bowl), INK, 0.11)
    a.base(foot, CRIMSON, 7, 3, 5).card(rnd(star(80, 50, 24, 11), 1.5), PAPER, 3, 0, 3)
    save(a, "medal_last")
    bow = E(58, 28, 24, 15, 25)
    a = Art(160, 160)
    a.base(U(bow, mirror(bow, 80)), GOLD, 4, 3, 4).base(Rc(30, 66, 100, 74, 8), PINK, 8, 3, 5)
    a.base(Rc(20, 42, 120, 32, 8), lite(PINK, 0.15), 5, 3, 4).card(Rc(69, 40, 22, 100, 2), GOLD, 0, 2, 0)
    save(a, "medal_gift")

    # Not won yet: the same shapes in plain card.
    plain, line = mix(KRAFT, CREAM, 0.3), mix(KRAFT, WOOD, 0.55)
    for name, back, front, sign in (
        ("medal", U(left, mirror(left, 80)), disc, rnd(star(80, 96, 30, 14), 1.5)),
        ("medal_key", rosette, C(80, 74, 52), key),
        ("medal_last", U(ear, mirror(ear, 80), foot), bowl, rnd(star(80, 50, 24, 11), 1.5)),
        ("medal_gift", U(bow, mirror(bow, 80), Rc(30, 66, 100, 74, 8)), Rc(20, 42, 120, 32, 8), Rc(69, 42, 22, 98, 2)),
    ):
        a = Art(160, 160)
        a.base(back, KRAFT, 6, 3, 4).base(front, plain, 6, 3, 4).fill(sign, line)
        save(a, name + "_plain")


def slots():
    a = Art(192, 208)
    chip(a, Rc(8, 6, 176, 176, 36), "#5B72C8", 14, 0)
    i = Rc(22, 20, 148, 148, 24)
    a.fill(i, "#A9B8E6").fill(mv(i, 0, 6).intersection(i), "#D5DFF8")
    save(a, "slot_open")
    a = Art(192, 192)  # pieces are drawn for the board's dark squares, so goals get one too
    g = Rc(4, 4, 184, 184, 28)
    a.fill(g, dark(NIGHT, 0.5)).fill(mv(g, 0, 6).intersection(g), mix(NIGHT, DUSK, 0.6))
    save(a, "well_night")
    a = Art(192, 208)
    g = chip(a, Rc(8, 6, 176, 176, 36), "#2FA357", 14, 1)
    i = mv(Rc(22, 20, 148, 148, 24), 0, 9)
    a.fill(i, mix(YELLOW, KRAFT, 0.4))
    a.fill(mv(i, 0, 6).intersection(i), lite(YELLOW, 0.6))
    save(a, "slot_chosen")
    a = Art(192, 208)
    chip(a, Rc(8, 6, 176, 176, 36), "#B4A8AE", 14, 0)
    i = Rc(22, 20, 148, 148, 24)
    a.fill(i, dark("#B4A8AE", 0.35))
    a.fill(mv(i, 0, 6).intersection(i), dark("#B4A8AE", 0.18))
    save(a, "slot_locked")

    for name, c, sign in (
        ("plus", "#2FA357", S("M30 44 H66 M48 26 V62", 11)),
        ("check", "#2FA357", S("M31 45 L43 57 L65 32", 10)),
        ("cross", "#DB3743", S("M35 31 L61 57 M61 31 L35 57", 10)),
    ):
        a = Art(96, 104)
        a.fill(mv(C(48, 44, 38), 0, 9), INK, 0.28).fill(drop(C(48, 44, 38), 6), dark(c, 0.55))
        a.fill(C(48, 44, 38), PAPER)
        g = C(48, 44, 31.5)
        a.fill(g, c).fill(g.difference(mv(g, 0, 3)), lite(c, 0.5))
        a.fill(mv(sign, 0, 3), INK, 0.3).fill(sign, PAPER)
        save(a, "badge_" + name)

    for name, c in (("night", DUSK), ("green", "#2FA357"), ("red", "#DB3743"), ("pink", "#E2488C")):
        a = Art(128, 72)
        a.base(Rc(4, 3, 120, 56, 28), c, 5, 3, 4)
        save(a, "tag_" + name)

    a = Art(192, 72)  # pale, for bars that take their colour from how full they are
    i = Rc(15, 15, 162, 38, 19)
    a.fill(i, ("#F4F4F4", "#DCDCDC")).fill(i.difference(mv(i, 0, 4)), "#FFFFFF")
    a.fill(i.difference(mv(i, 0, -4)), "#B0A8B8")
    save(a, "fill_pale")

    for name, c, rim, pressed in (
        ("card_gold", lite(YELLOW, 0.66), GOLD, 0),
        ("card_pressed", mix(PAPER, KRAFT, 0.2), None, 1),
        ("card_kraft", mix(KRAFT, CREAM, 0.25), None, 0),
        ("card_kraft_pressed", KRAFT, None, 1),
    ):
        a = Art(192, 192)
        g = Rc(6, 4 + 4 * pressed, 180, 176, 28)
        a.fill(mv(g, 0, 10 - 4 * pressed), INK, 0.2).fill(drop(g, 6 - 4 * pressed), dark(rim or c, 0.35))
        a.fill(g, rim or c).fill(g.difference(mv(g, 0, 3)), lite(rim or c, 0.7))
        if rim:
            a.fill(g.buffer(-9), c)
        save(a, name)

    a = Art(128, 128)
    g = S("M22 20 L106 100", 13)
    a.fill(g.buffer(5), PAPER).base(g, RED, 3, 2.5, 0)
    save(a, "crossed_out")

    a = Art(128, 128)
    a.base(Rc(30, 4, 68, 110, 14), DUSK, 6, 3, 4).card(Rc(37, 15, 54, 82, 5), "#9AD8EE", 0, 0, 0)
    half = P("M37 15 H64 C62 44 52 58 44 64 L46 97 H37Z")
    a.fill(U(half, mirror(half, 64)), RED).fill(rnd(star(64, 70, 13, 6), 1), YELLOW).fill(Rc(54, 103, 20, 5, 2), STEEL)
    save(a, "phone")

    a = Art(128, 128)
    a.base(S("M30 44 L64 78 L98 44", 20), PAPER, 6, 3, 4)
    save(a, "fold_arrow")


def shelf():
    "the plank that the tools stand on; it repeats sideways, and its lower 160 are seen only behind a system bar"
    a = Art(240, 280)
    a.fill(box(0, 112, 240, 280), dark(WOOD, 0.35))
    a.fill(box(0, 0, 240, 12), INK, 0.19).fill(box(0, 6, 240, 12), INK, 0.19)
    a.fill(box(0, 12, 240, 120), (WOOD, dark(WOOD, 0.35))).fill(box(0, 12, 240, 16), lite(WOOD, 0.55))
    a.fill(box(0, 26, 240, 30), GOLD)
    for d in ("M20 58 Q70 52 130 58", "M120 88 Q170 94 222 86", "M10 104 Q40 100 76 104"):
        a.fill(S(d, 3), INK, 0.16)
    save(a, "shelf")


def moods():
    "laid over a puppet's head, on the puppets' canvas"

    def canvas():
        a = Art(440, 460)
        a.off = (44, 12)
        return a

    skin, lash = "#FCE0BB", dark("#8A5440", 0.45)
    a = canvas()
    a.fill(C(226, 140, 15), skin).fill(S("M210 138 Q226 154 242 138", 6), lash)
    cap = P("M112 104 C100 60 74 70 46 124 C24 84 58 10 140 8 C204 6 244 40 244 88Z", 5)
    a.base(cap, "#4C62B8", 5, 4, 4)
    for x, y in ((92, 44), (140, 34), (190, 42), (56, 78)):
        a.fill(rnd(star(x, y, 11, 5), 0.5), YELLOW)
    a.base(S("M114 104 Q168 58 238 84", 30), PAPER, 4, 3, 4).base(C(46, 130, 20), PAPER, 5, 3, 4)
    save(a, "hedgehog_asleep")
    a = canvas()
    a.fill(C(226, 140, 15), skin).fill(S("M210 146 Q226 126 242 146", 7), lash)
    mouth = P("M218 184 Q238 190 260 182 Q254 208 236 207 Q222 205 218 184Z", 2)
    a.fill(mouth, dark(CRIMSON, 0.35)).fill(E(238, 206, 13, 9).intersection(mouth), "#F7A08C")
    save(a, "hedgehog_glad")
    white = "#FDF8EE"
    a = canvas()
    a.fill(C(138, 84, 13), white).fill(S("M127 89 Q138 74 149 89", 5.5), INK)
    save(a, "goose_glad")
    a = canvas()
    a.fill(C(138, 84, 13), white).fill(S("M127 81 Q138 94 149 81", 5.5), INK)
    save(a, "goose_asleep")
    a.base(P("M138 102 C148 118 152 124 150 130 A12 12 0 0 1 126 128 C126 120 132 114 138 102Z"), "#7CCBF2", 2, 2, 2)
    save(a, "goose_sad")

    a = Art(320, 170)
    quilt = P("M8 60 C60 14 130 34 170 26 C230 14 290 30 312 70 V170 H8Z", 8)
    a.base(quilt, PINK, 0, 4, 0)
    for j in range(4):
        for i in range(7):
            if (i + j) % 2:
                a.fill(Rc(48 * i - 8, 20 + 48 * j, 48, 48).intersection(quilt), CREAM, 0.45)
    a.card(S("M18 60 C66 20 130 40 170 32 C228 20 282 34 302 66", 26), PAPER, 4, 3, 4, ground=True)
    save(a, "quilt")

    a = Art(256, 256)
    moon = rnd(C(128, 124, 112).difference(C(186, 92, 98)), 4)
    a.base(moon, lite(YELLOW, 0.45), 9, 4, 6, side=dark(GOLD, 0.35))
    a.fill(S("M46 128 Q60 144 76 130", 6), dark(GOLD, 0.6)).fill(E(62, 164, 14, 9, 20), "#F7A08C", 0.7)
    a.fill(S("M88 188 Q100 198 114 192", 5), dark(GOLD, 0.6))
    save(a, "moon")


def applause():
    a = Art(160, 96)
    a.base(S("M50 44 Q100 40 152 62", 8), dark(GREEN, 0.15), 3, 2, 3)
    a.base(E(102, 30, 21, 10, -32), GREEN, 3, 2, 3).base(E(112, 66, 18, 9, 40), GREEN, 3, 2, 3)
    a.base(U(*[rot(C(38, 26, 17), 72 * i, (38, 42)) for i in range(5)]), RED, 5, 3, 4)
    a.card(C(38, 42, 18), lite(RED, 0.15), 2, 2, 2).fill(S("M38 42 q7 -4 6 4 q-6 9 -14 0 q-3 -13 10 -15", 3.5), CRIMSON)
    save(a, "rose")

    def guest(x, y, kind):
        head = [C(x, y, 54), E(x, y + 128, 92, 92)]
        pair = lambda g: [g, mirror(g, x)]
        return U(
            *head,
            *{
                "rabbit": lambda: [E(x - 24, y - 88, 17, 56, -8), E(x + 34, y - 80, 17, 52, 24)],
                "cat": lambda: pair(poly([(x - 54, y - 14), (x - 52, y - 84), (x - 6, y - 50)], 5)),
                "bear": lambda: pair(C(x - 44, y - 44, 23)),
                "mouse": lambda: pair(E(x - 58, y - 36, 30, 34)),
                "hat": lambda: [Rc(x - 70, y - 44, 140, 16, 8), Rc(x - 42, y - 112, 84, 76, 8)],
                "sheep": lambda: [rot(C(x, y - 52, 21), 36 * k, (x, y)) for k in range(10)]
                + pair(E(x - 82, y + 4, 28, 12, -20)),
                "cheer": lambda: pair(U(S("M%d %d L%d %d" % (x - 56, y + 84, x - 94, y - 50), 24), C(x - 97, y - 62, 19)))
                + pair(C(x - 36, y - 46, 18)),
            }[kind](),
        )

    a = Art(1440, 340)
    row = zip((30, 210, 372, 530, 722, 906, 1074, 1262, 1420), "cat sheep hat rabbit cheer cat sheep mouse bear".split())
    g = U(box(0, 222, 1440, 340), *[guest(x, 146 + 14 * (i % 2), kind) for i, (x, kind) in enumerate(row)])
    g = rnd(g, 1, 6).intersection(box(0, 0, 1440, 340))
    a.fill(g, (INK, mix(INK, "#120A22", 0.4))).fill(g.difference(mv(g, 0, 5)), mix(INK, GOLD, 0.7))
    save(a, "audience")

    a = Art(260, 1700)  # the side curtain of a stage that fills the screen

    def fold(u, v):
        side = "%g 0 C%g 420 %g 800 %g 1000 C%g 1160 %g 1450 %g 1690"
        line = lambda t: subpaths("M" + side % (240 * t, 236 * t, 170 * t, 84 * t, 90 * t, 140 * t, 140 * t))[0]
        return poly(line(u) + line(v)[::-1])

    g = fold(0, 1)
    a.fill(mv(g, 10, 8), INK, 0.28).fill(g, CRIMSON)
    for i in range(6):
        a.fill(fold(i / 6, (i + 0.42) / 6), INK, 0.2).fill(fold((i + 0.72) / 6, (i + 0.86) / 6), "#FFFFFF", 0.12)
    a.fill(g.difference(mv(g, -7, 0)), GOLD).fill(box(0, 1674, 260, 1690).intersection(g), GOLD)
    a.base(P("M0 984 Q50 1006 98 986 L100 1016 Q50 1038 0 1014Z", 3), GOLD, 4, 3, 6)
    a.base(U(C(92, 1022, 11), P("M84 1028 H100 L108 1080 H76Z", 2)), mix(GOLD, ORANGE, 0.3), 2, 2, 5)
    save(a, "curtain_tall")

    a = Art(512, 512)
    for i in range(12):
        g = rot(poly([(256, 256), (222, 0), (290, 0)]), 30 * i, (256, 256))
        a.radial(g, 256, 256, 256, [(0, "#FFFFFF", 1), (0.55, "#FFFFFF", 0.6), (1, "#FFFFFF", 0)])
    save(a, "beams")
    a = Art(256, 256)
    a.radial(box(0, 0, 256, 256), 128, 112, 180, [(0.3, "#FFFFFF", 0), (1, "#FFFFFF", 1)])
    save(a, "vignette")
    a = Art(32, 272)  # darkens the house and leaves the stage lit; its foot stretches
    a.d.append(
        '<linearGradient id="dusk" gradientUnits="userSpaceOnUse" x1="0" y1="0" x2="0" y2="240">'
        '<stop offset="0" stop-color="#FFFFFF" stop-opacity="0"/><stop offset="1" stop-color="#FFFFFF"/></linearGradient>'
    )
    a.o.append('<rect width="32" height="272" fill="url(#dusk)"/>')
    save(a, "house_shade")


def large():
    "the icons that are shown to the audience, once more for a finer grain"
    icons = "hammer glove shuffle booster_placement booster_smart booster_turns crown key".split()
    blasters = "bomb line_h kite_flying".split()
    for name in icons + blasters:
        folder = "icons" if name in icons else "blasters"
        drawing = open(os.path.join(SPRITES, folder, name + ".svg")).read()
        os.makedirs(os.path.join(SPRITES, "level_ui/large"), exist_ok=True)
        open(os.path.join(SPRITES, "level_ui/large", name + ".svg"), "w").write(drawing)


if __name__ == "__main__":
    for f in (kinds, stars, medals, slots, shelf, moods, applause, large):
        f()
