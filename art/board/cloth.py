"""The cloth behind the board, which repeats, the spotlight, and what takes their place in winter."""
from art.kit.paper import *


def backcloth():
    a = Art(180, 180)
    c = "#4B3168"
    a.fill(box(0, 0, 180, 180), c)
    d = lambda x, y, r: poly([(x, y - r), (x + r * 0.72, y), (x, y + r), (x - r * 0.72, y)])
    for x, y in ((90, 90), (0, 0), (180, 0), (0, 180), (180, 180)):
        g = d(x, y, 62).intersection(box(0, 0, 180, 180))
        a.fill(g, mix(c, INK, 0.16))
        a.fill(d(x, y, 46).intersection(box(0, 0, 180, 180)), mix(c, "#FFFFFF", 0.035))
        a.fill(rnd(star(x, y, 15, 7), 0.5).intersection(box(0, 0, 180, 180)), mix(c, GOLD, 0.2))
    a.save("stage/backcloth")
    a = Art(600, 900)
    g = poly([(250, 0), (350, 0), (600, 830), (0, 830)])
    a.fill(U(g, E(300, 830, 300, 60)), ("#FFF3C4D0", "#FFF3C440", "#FFF3C420"))
    a.save("stage/spotlight")


def snowflake(x, y, r):
    arm = U(*(S(f"M{x} {y - r * at}l{dx * r} {-dy * r}", r * 0.15)
              for at, dx, dy in ((0, 0, 0.92), (0.5, 0.24, 0.22), (0.5, -0.24, 0.22))))
    return U(star(x, y, r * 0.36, r * 0.24, 6), *(rot(arm, 60 * i, (x, y)) for i in range(6)))


def winter():
    a = Art(180, 180)
    tile = box(0, 0, 180, 180)
    a.fill(tile, NIGHT)
    for x, y in ((90, 90), (0, 0), (180, 0), (0, 180), (180, 180)):
        a.fill(snowflake(x, y, 36).intersection(tile), mix(NIGHT, STEEL, 0.16))
    for x, y in ((90, 0), (0, 90), (180, 90), (90, 180)):
        a.fill(C(x, y, 5).intersection(tile), mix(NIGHT, STEEL, 0.26))
    a.save("stage/backcloth_winter")
    a = Art(128, 128)
    a.base(snowflake(64, 58, 54), PEARL, t=4, e=2, cast=4)
    a.save("stage/snowflake")


def snow():
    """It lies on the shop's counter, and repeats sideways."""
    a = Art(378, 92)
    tile = box(0, 0, 378, 92)
    heaps = [E(x, 32, rx, ry) for x, rx, ry in ((0, 70, 20), (120, 80, 14), (250, 76, 24), (378, 70, 20))]
    icicles = [poly([(x - 11, 36), (x + 11, 36), (x, y)], 2) for x, y in ((52, 78), (78, 66), (186, 84), (312, 72))]
    g = rnd(U(box(-80, 26, 458, 44), *heaps, *icicles), 2, 10)
    a.fill(mv(g, 0, 7).intersection(tile), INK, 0.2)
    a.fill(mv(g, 0, 4).intersection(tile), mix(PEARL, BLUE, 0.35))
    a.fill(g.intersection(tile), "#FFFFFF")
    a.save("stage/snow")


if __name__ == "__main__":
    backcloth()
    winter()
    snow()
