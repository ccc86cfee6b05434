"""Small scraps that fly: 64 pixels square, drawn at half a cell or less, free to turn."""
from art.kit.paper import *


def scrap(name, *sheets, t=3):
    "sheets: (shape, colour), the first with thickness"
    a = Art(64, 64)
    for i, (g, c) in enumerate(sheets):
        a.card(g, c, t if i == 0 else 0, 2 if i == 0 else 0, 0, flat=i > 0)
    a.save("particles/" + name)


def puffs():
    # near white: tint them for dust, smoke, vapour
    for n, b in (
        ("1", ((22, 36, 14), (38, 28, 17), (45, 41, 12), (31, 44, 12))),
        ("2", ((24, 30, 15), (41, 35, 14), (30, 42, 11))),
        ("3", ((32, 31, 12), (24, 36, 8))),
    ):
        a = Art(64, 64)
        g = rnd(U(*[C(*q) for q in b]), 0, 3)
        a.fill(g, "#DDD6E6")
        a.fill(g.intersection(mv(g, 0, -4)), "#FFFDF8")
        a.save("particles/puff_" + n)


def sparks():
    a = Art(64, 64)
    a.fill(rnd(star(32, 32, 29, 10, 4), 1), ORANGE)
    a.fill(rnd(star(32, 32, 22, 8, 4), 1), YELLOW)
    a.fill(C(32, 32, 6), "#FFFFFF")
    a.save("particles/spark_1")
    a = Art(64, 64)
    a.fill(rnd(star(32, 32, 18, 9, 6), 1), YELLOW)
    a.fill(C(32, 32, 6), "#FFFFFF")
    a.save("particles/spark_2")


def chips():
    K = KRAFT
    c = "#C4CDEB"
    I = "#BFE8FA"
    scrap(
        "box_1",
        (poly([(8, 20), (44, 8), (56, 34), (38, 40), (30, 54), (12, 44)], 2), K),
        (poly([(20, 16), (32, 12), (44, 38), (38, 40), (34, 46)], 1), mix(K, "#FFFFFF", 0.42)),
    )
    scrap("box_2", (poly([(14, 44), (28, 12), (50, 38)], 2), dark(K, 0.08)))
    scrap("box_3", (S("M10 22 C26 8 34 26 28 36 C24 46 40 54 54 40", 6), CREAM))
    L = "#C58A52"
    scrap(
        "plank_1",
        (
            poly(
                [(4, 36), (18, 24), (50, 14), (60, 20), (52, 26), (60, 30), (40, 38), (14, 46), (18, 40)], 1.5
            ),
            L,
        ),
        (S("M20 34 Q34 26 48 22", 2.6), dark(L, 0.3)),
    )
    scrap("plank_2", (poly([(12, 46), (24, 26), (52, 12), (46, 26), (32, 40)], 1.5), mix(L, "#FFFFFF", 0.14)))
    scrap(
        "plank_3",
        (U(rot(Rc(14, 28, 36, 6, 1), -35, (32, 32)), rot(Rc(12, 21, 7, 20, 3), -35, (32, 32))), "#D7DDF0"),
        t=2,
    )
    for n, p, f in (
        ("1", [(10, 40), (22, 10), (50, 16), (54, 40), (32, 54)], [(22, 10), (50, 16), (30, 34)]),
        ("2", [(14, 46), (34, 8), (48, 40)], [(34, 8), (48, 40), (32, 36)]),
        ("3", [(18, 36), (30, 18), (46, 28), (38, 46)], [(30, 18), (46, 28), (32, 34)]),
    ):
        scrap("ice_" + n, (poly(p, 1), I), (poly(f), "#FFFFFF"))
    ring = rot(Rc(8, 18, 48, 28, 14).difference(Rc(18, 27, 28, 10, 5)), -30, (32, 32))
    scrap("chain_1", (ring.difference(poly([(34, 0), (64, 0), (64, 26), (44, 22)])), c))
    scrap("chain_2", (ring.intersection(poly([(0, 64), (0, 0), (26, 0), (34, 34), (30, 64)])), c))
    scrap("chain_3", (rot(Rc(14, 26, 36, 12, 6), 35, (32, 32)), mix(c, INK, 0.12)))
    for n, k in (("1", 1), ("2", 0.66)):
        a = Art(64, 64)
        g = sc(P("M32 6 C38 20 50 28 50 40 A18 18 0 0 1 14 40 C14 28 26 20 32 6Z", 2), k, k, (32, 34))
        a.card(g, "#A2519B", 3, 0, 0, side="#4A2566")
        a.fill(g.difference(mv(g, 0, 2.5)), "#E3B5E6")
        a.fill(E(32 - 7 * k, 40 * k + 34 * (1 - k), 3.5 * k, 6 * k, 25), "#FFFFFF", 0.8)
        a.save("particles/oil_" + n)


if __name__ == "__main__":
    puffs()
    sparks()
    chips()
