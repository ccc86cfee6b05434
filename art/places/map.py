"""The open country that the wagon crosses between two places: sky, mountains, hills and a stone of the road."""
from art.stage.stage import *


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


def path_stone():
    a = Art(72, 48)
    g = E(36, 20, 30, 16)
    a.fill(mv(g, 0, 9), INK, 0.22)
    a.fill(drop(g, 5), dark(CREAM, 0.45))
    a.fill(g, CREAM)
    a.fill(g.difference(mv(g, 0, 3)), "#FFFFFF")
    a.save("map/path_stone")


if __name__ == "__main__":
    sky()
    far()
    mid()
    path_stone()
