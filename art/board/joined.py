"""Joined backgrounds: for each of the 15 ways in which the four quarters round a lattice point can be covered, one tile of half a cell."""
from art.kit.paper import *

H, B = 64, 4  # half a tile; how far its opaque paper runs on under the neighbouring tiles
BL, BR, UL, UR = 1, 2, 4, 8
NAMES = {
    1: "bottom_left",
    2: "bottom_right",
    4: "upper_left",
    8: "upper_right",
    3: "bottom",
    5: "left",
    10: "right",
    12: "upper",
    6: "diagonal_1",
    9: "diagonal_2",
    7: "bottom_left_full",
    11: "bottom_right_full",
    14: "upper_right_full",
    13: "upper_left_full",
    15: "full",
}
QUARTER = {BL: (-256, 0), BR: (0, 0), UL: (-256, -256), UR: (0, -256)}


def squares(m):
    return U(*[box(x, y, x + 256, y + 256) for q, (x, y) in QUARTER.items() if m & q])


class Tile(Art):
    """Draws round the lattice point (0, 0). See-through sheets stop at the tile's border, so that they never lie twice;
    opaque ones run on and are hollow under the sheets above them, so that nothing shines through at a seam.
    """

    def __init__(s):
        Art.__init__(s, 2 * (H + B), 2 * (H + B))
        s.sheets = []

    def fill(s, g, c, op=1):
        s.sheets.append((g, c, op))

    def save(s, name):
        above = Polygon()
        o = []
        for g, c, op in reversed(s.sheets):
            r = H + (B if op == 1 else 0)
            o.append((g.intersection(box(-r, -r, r, r)).difference(above.buffer(-1)), c, op))
            if op == 1:
                above = above.union(g)
        for g, c, op in reversed(o):
            Art.fill(s, mv(g, H + B, H + B), c, op)
        Art.save(s, name)


def shadow(a, g, *steps):
    for y in steps:
        a.fill(mv(g, 0, y).difference(g), INK, 0.19)


def each(folder, draw):
    for m, n in NAMES.items():
        a = Tile()
        draw(a, m)
        a.save("board/%s/%s" % (folder, n))


# ---------- the board itself: gold line and dark well on a crimson card
def rim(a, m):
    S = squares(m)
    R = lambda w: rnd(S.buffer(w, join_style=2), w - 4, 46 - w)  # the lines stay parallel round every corner
    g = R(38)
    side = drop(g, 14)
    shadow(a, side, 7, 3.5)
    a.fill(side, dark(CRIMSON, 0.55))
    a.fill(g, lite(CRIMSON, 0.5))
    a.fill(g.intersection(mv(g, 0, 5)), CRIMSON)
    a.fill(R(27), GOLD)
    a.fill(R(18), dark(NIGHT, 0.4))


# ---------- boards: two planks a tile, as long as the row of squares, nailed at both ends
def planks(a, y, ends):
    "two planks below y; ends: left and right end of each, None where it runs on, False where there is none"
    for i, c in enumerate(("#9A6250", "#A06B5A")):
        if not ends[i]:
            continue
        l, r = ends[i]
        e = 5 + 4 * i
        t = y + 64 * i
        x0, x1 = -300 if l is None else l + e, 300 if r is None else r - e
        g = Rc(x0, t + 3, x1 - x0, 55, 6)
        body = drop(g, 5)
        shadow(a, body, 4, 2)
        a.fill(body, dark(c, 0.5))
        a.fill(g, c)
        a.fill(g.difference(mv(g, 0, 3)), lite(c, 0.3))
        p, dy, h = (20, 38, -3) if i else (84, 21, 3)
        f = (
            lambda q: t + dy + h * math.sin(2 * math.pi * (q - p) / 128)
        )  # one stroke of grain in every half square
        grain = U(
            *[
                LineString([(q, f(q)) for q in range(u + p - 40, u + p + 41, 4)]).buffer(1.4)
                for u in range(-256, 384, 128)
            ]
        )
        a.fill(grain.intersection(Rc(x0 + 24, t, x1 - x0 - 48, 64)), mix(c, dark(c), 0.42))
        for x in ([l + e + 13] if l is not None else []) + ([r - e - 13] if r is not None else []):
            for dy in (17, 43):
                a.fill(C(x, t + dy + 1, 4.5), dark(c, 0.55))
                a.fill(C(x, t + dy, 4), mix("#D7DDF0", c, 0.25))


def boards(a, m):
    planks(
        a,
        -64,
        [(l or r) and (None if l else 0, None if r else 0) for l, r in ((m & UL, m & UR), (m & BL, m & BR))],
    )


# ---------- oil: one wet puddle with a wavy edge; the waves repeat with the tiles
def wave(g, d):
    f = lambda x, y: (
        x + 3.4 * math.sin(math.pi * y / 64 + 0.6 + d) + 0.9 * math.sin(math.pi * y / 32 + 2),
        y + 3.4 * math.sin(math.pi * x / 64 + 2.2 + d) + 0.9 * math.sin(math.pi * x / 32 + 0.4),
    )

    def ring(r):
        l = LineString(r.coords)
        n = int(l.length / 3) + 3
        return [f(*l.interpolate(i / n, True).coords[0]) for i in range(n)]

    return U(
        *[
            Polygon(ring(p.exterior), [ring(i) for i in p.interiors]).buffer(0)
            for p in getattr(g, "geoms", [g])
        ]
    )


def oil(a, m):
    parts = (
        [squares(q) for q in QUARTER if m & q] if m in (6, 9) else [squares(m)]
    )  # puddles that only touch at a corner stay two
    R = lambda w, r: U(*[wave(mv(rnd(S.buffer(-w, join_style=2), r, 92 - r), 0, -2), w / 12) for S in parts])
    g = R(7, 54)
    h = R(23, 40)
    body = drop(g, 6)
    shadow(a, body, 3.5)
    a.fill(body, "#180D2B")
    a.fill(g, "#2C1A4E")
    a.fill(g.difference(mv(g, 0, 4)), "#A987D6")
    a.fill(h, "#55378A")
    a.fill(h.intersection(mv(h, 0, -3)), "#38225F")
    if m in (2, 6):
        a.fill(S("M24 58 A40 40 0 0 1 52 25", 8), "#D9C6F2")


if __name__ == "__main__":
    each("rim", rim)
    each("boards", boards)
    each("oil", oil)
