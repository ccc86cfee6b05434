"""What is made from the silhouettes: the faces' glows, their buttons for the middle of the colour blaster, the kite's glow."""
from art.kit.paper import *
from art.board import tokens

FACES = {
    "mechanical": tokens.AZURE,
    "mental": tokens.BULB,
    "cunning": ORANGE,
    "clumsy": YELLOW,
    "physical": RED,
    "verbal": GREEN,
    "turns": PEARL,
}


def glow(g, name):
    "light from behind, in steps, and a pale sheen on the piece; the canvas is 32 wider on each side than the sprite that it lies on"
    a = Art(320, 320)
    g = mv(g, 32, 32)
    g = rnd(U(*[Polygon(p.exterior) for p in getattr(g, "geoms", [g])]), 0, 9)
    last = g.buffer(-1)
    a.fill(last, "#FFF3C4", 0.3)
    for w, c, op in ((9, "#FFF6CF", 1), (18, "#FFD766", 0.7), (27, "#FFB938", 0.34)):
        b = rnd(g.buffer(w, 16), 0, 12)
        a.fill(b.difference(last), c, op)
        last = b
    a.save(name)


# what is cut out of a silhouette so that it can be told at the size of a button
CUT = {
    "mechanical": C(128, 120, 34),
    "mental": U(Rc(80, 166, 96, 8), Rc(80, 188, 96, 8)),
    "verbal": U(C(78, 108, 15), C(128, 100, 17), C(182, 108, 15)),
    "turns": U(Rc(30, 44, 196, 8), Rc(30, 188, 196, 8)),
    "cunning": U(
        *[f(P("M50 116 Q86 96 112 140 Q78 150 50 116Z", 3)) for f in (lambda g: g, tokens.flipx)],
        E(128, 204, 21, 16)
    ),
    "clumsy": S("M104 64 C104 110 92 146 52 172 M152 64 C152 110 164 146 204 172", 9),
}
BAR = rot(
    U(
        Rc(4, 104, 248, 32, 14),
        *[
            Rc(x, 120 - h / 2, w, h, 12)
            for x, w, h in ((200, 30, 92), (26, 30, 92), (166, 40, 150), (50, 40, 150))
        ]
    ),
    -40,
    (128, 120),
)


def button(sil, c, name):
    a = Art(128, 128)
    o = (64, 64)
    a.base(C(*o, 53), PAPER, 7, 0, 3, side=dark(CREAM, 0.42), flat=True)
    a.card(C(*o, 45), c, 0, 3, 0)
    f = name.split("_")[-1]
    g = U(*[Polygon(p.exterior) for p in getattr(sil, "geoms", [sil])]) if f != "physical" else BAR
    x0, y0, x1, y1 = g.bounds
    k = 65 / max(x1 - x0, y1 - y0)
    g = g.difference(CUT.get(f, Polygon()))
    g = af.scale(mv(g, o[0] - (x0 + x1) / 2, o[1] - (y0 + y1) / 2), k, k, origin=o)
    a.card(g, PINK if c == PEARL else PAPER, 0, 0, 3, flat=True)
    a.save(name)


def neutral():
    a = Art(128, 128)
    a.card(C(64, 64, 27), PAPER, 5, 0, 6, ground=True)
    brad(a, 64, 63, 16)
    a.save("blasters/centre")


if __name__ == "__main__":
    for f, c in FACES.items():
        a = getattr(tokens, f)()
        glow(af.scale(a.sil, a.k or 1, a.k or 1, origin=(128, 128)), "tokens/glow_" + f)
        button(a.sil, c, "blasters/centre_" + f)
    neutral()
