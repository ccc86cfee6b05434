"""What is seen on the way into a level: the theatre's wagon, as twelve pictures that follow each other, and what comes
of lining up pieces."""
import os, re
from art.kit.paper import *

W, H = 256, 208


def wheel(a, x, y, turn):
    "has five spokes, so it never seems to turn backwards"
    rim = C(x, y, 32).difference(C(x, y, 23))
    spokes = U(*[rot(Rc(x - 3, y - 26, 6, 26, 2), 72 * i + turn, (x, y)) for i in range(5)])
    a.base(U(rim, spokes), GOLD, 4, 2.5, 3)
    a.card(C(x, y, 9), RED, 2, 2, 2)


def goose(up):
    "looks out to see what that was"
    y = 142 - 30 * up
    hat = U(Rc(110, y - 14, 28, 5, 2), Rc(115, y - 27, 18, 15, 2))
    return [
        (poly([(132, y - 4), (152, y + 2), (132, y + 7)], 2), ORANGE),
        (U(C(124, y, 12), Rc(118, y, 13, 60, 6)), PAPER),
        (C(127, y - 3, 2.6), INK),
        (hat, STEEL),
    ]


REAR, FRONT, AXLE = 76, 180, 150
STEP = math.radians(24) * 32  # what the wheels roll from picture to picture


def near(i, moment):
    "1 at that moment, 0 one and a half pictures away from it"
    return max(0, 1 - abs(i - moment) / 1.5)


def wagon(i):
    a = Art(W, H)
    over = 2, 2 + (FRONT - REAR) / STEP  # when the front wheel meets the stone, and when the other
    sway = 1.2 * math.sin(math.pi * i / 3)
    tilt = lambda g: rot(rot(g, sway - 4 * near(i, over[0]), (REAR, AXLE)), 3 * near(i, over[1]), (FRONT, AXLE))
    f = lambda g: mv(tilt(g), 0, -1.5 * near(i, over[0]) - 1.5 * near(i, over[1]))

    for k in range(-1, 6):  # the road
        x = k * 4 * STEP - i * STEP
        a.fill(Rc(x, 190, 26, 5, 2.5).intersection(box(8, 0, W - 8, H)), PAPER, 0.3)
    for k in range(2):
        x = FRONT + (over[0] - i + 12 * k) * STEP
        if 12 < x < W - 12:
            a.base(E(x, 186, 9, 6), STEEL, 3, 2, 2)

    pole = f(Rc(206, 10, 5, 50, 2))
    a.base(pole, WOOD, 2, 0, 2)
    wave = [(207 - k * 6, 16 + 4 * math.sin(2 * math.pi * (k / 8 - i / 6)) * k / 9) for k in range(10)]
    foot = [(x, y + 22 - 2 * k) for k, (x, y) in reversed(list(enumerate(wave)))]
    a.base(f(Polygon(wave + foot).buffer(0)), TEAL, 3, 2, 2)

    body = Rc(30, 74, 196, 72, 12)
    a.base(f(body), CRIMSON, 7, 3)
    a.fill(f(body.buffer(-6).difference(body.buffer(-8.5))), GOLD)
    window = Rc(88, 92, 80, 46, 6)
    a.card(f(window.buffer(5)), GOLD, 2, 2, 3)
    a.fill(f(window), dark(NIGHT, 0.5))
    up = [0, 0, 0, 0.5, 0.95, 1, 1, 1, 0.9, 0.5, 0, 0][i]
    for g, c in goose(up) if up else []:
        a.fill(f(g.intersection(window)), c)
    curtain = P("M88 92 H104 Q98 116 96 138 H88Z")
    for g in (curtain, af.scale(curtain, -1, 1, origin=(128, 0))):
        a.card(f(g), RED, 0, 2, 3)
    for x in (44, 184):
        a.card(f(Rc(x, 96, 28, 32, 14)), PAPER, 2, 2, 3)

    for k in range(8):
        x = 20 + 27 * k
        g = P("M%g 50 H%g V74 A13.5 11 0 0 1 %g 74Z" % (x, x + 27, x))
        a.base(f(g), [RED, PAPER][k % 2], 4, 0, 3)
    a.base(f(Rc(14, 44, 228, 13, 6)), GOLD, 4, 3, 3)

    for x, moment in ((REAR, over[1]), (FRONT, over[0])):
        wheel(a, x, AXLE + 4 - 7 * near(i, moment), 24 * i)
    a.save("hints/wagon_%d" % (i + 1))


class Collage:
    "finished sprites, put together to one"

    def __init__(s, w, h):
        s.w, s.h, s.o, s.n = w, h, [], 0

    def put(s, name, x, y, k=1.0):
        "with its centre at x, y"
        text = open(os.path.join(SPRITES, name + ".svg")).read()
        w, h = map(float, re.search(r'viewBox="0 0 (\S+) (\S+)"', text).groups())
        inside = re.sub(r"^.*?<svg[^>]*>|</svg>\s*$", "", text, flags=re.S)
        s.n += 1
        inside = inside.replace('id="', 'id="s%d_' % s.n).replace("url(#", "url(#s%d_" % s.n)
        s.o.append(
            '<g transform="translate(%g %g) scale(%g) translate(%g %g)">%s</g>' % (x, y, k, -w / 2, -h / 2, inside)
        )

    def lay(s, art):
        "a drawing that wasn't saved"
        s.o.append("<defs>%s</defs>%s" % ("".join(art.d), "".join(art.o)))

    def save(s, name):
        size = 'width="%d" height="%d" viewBox="0 0 %d %d"' % (s.w, s.h, s.w, s.h)
        with open(os.path.join(SPRITES, name + ".svg"), "w") as f:
            f.write('<svg xmlns="http://www.w3.org/2000/svg" %s>\n%s\n</svg>\n' % (size, "\n".join(s.o)))


PIECE, RIM = 120, 14


def pieces(name, face, rows):
    "the pieces to line up, on a part of the board; rows from the upper one"
    w, h = PIECE * len(rows[0]) + 2 * RIM, PIECE * len(rows) + 2 * RIM + 10
    c = Collage(w, h)
    squares = U(
        *[
            Rc(RIM + PIECE * x, RIM + PIECE * y, PIECE, PIECE)
            for y, row in enumerate(rows)
            for x, cell in enumerate(row)
            if cell == "x"
        ]
    )
    rim = Art(w, h)
    rim.base(squares.buffer(11, join_style=1), CRIMSON, 7, 3, 4)
    rim.fill(squares.buffer(5, join_style=1), GOLD)
    c.lay(rim)
    k = PIECE / 256
    for layer in range(2):
        for y, row in enumerate(rows):
            for x, cell in enumerate(row):
                if cell == "x":
                    sprite = "board/square_" + "ab"[(x + y) % 2] if layer == 0 else "tokens/" + face
                    c.put(sprite, RIM + PIECE * (x + 0.5), RIM + PIECE * (y + 0.5), k * (1 if layer == 0 else 0.92))
    c.save("hints/pieces_" + name)


def blaster(name, sprite):
    c = Collage(240, 240)
    c.put("blasters/" + sprite, 120, 120, 240 / 256)
    c.save("hints/blaster_" + name)


def arrow():
    a = Art(128, 120)
    a.base(P("M44 8 H84 V48 H114 L64 100 L14 48 H44Z", 7), GOLD, 9, 4, 4)
    a.save("hints/arrow")


if __name__ == "__main__":
    for i in range(12):
        wagon(i)
    arrow()
    pieces("rocket", "mechanical", ["xxxx"])
    pieces("kite", "clumsy", ["xx", "xx"])
    pieces("bomb", "verbal", ["x--", "x--", "xxx"])
    pieces("wheel", "cunning", ["xxxxx"])
    for name, sprite in (("rocket", "line_v"), ("kite", "smart"), ("bomb", "bomb"), ("wheel", "colour")):
        blaster(name, sprite)
