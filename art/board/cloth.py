"""The cloth behind the board, which repeats, and the spotlight."""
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


if __name__ == "__main__":
    backcloth()
