"""The puppets' acting: heads that take the place of stage/hedgehog_head and stage/goose_head.

They have the same canvas and pin, and what a mood leaves alone lies exactly where stage.py draws it."""
from shapely.geometry import box

from art.kit.cutouts import BLUSH, WHITE, droplet, ring
from art.kit.paper import (CRIMSON, GOLD, INK, NIGHT, ORANGE, PINK, RED, TEAL, VIOLET, C, E, P, Rc, S, U, dark, lite,
                   mix, mv, rnd, rot, star)
from art.stage.stage import puppet_canvas

MOODS = ("happy", "sad", "surprised", "blink")
SPINES, SKIN = "#8A5440", "#FFE3BE"
PENCIL = dark(SPINES, 0.3)
DOWN, DOWN_SIDE = "#FFFAF0", "#C9BBD0"
THROAT = dark(CRIMSON, 0.55)


def tear(a, x, y, radius):
    a.card(droplet(x, y, radius), "#6CC8F5", 2, 2, 2)
    a.fill(C(x - radius * 0.3, y - radius * 0.1, radius * 0.28), WHITE)


def hedgehog_spines(a, mood):
    """They droop when he is sad and stand on end when he is surprised."""
    if mood == "sad":
        tips = list(star(166, 136, 113, 88, 17, -84).exterior.coords)[:-1]
        drooping = [(x, y + (13 if i % 2 == 0 else 0)) for i, (x, y) in enumerate(tips)]
        outline = P("M" + " L".join(f"{x:.1f} {y:.1f}" for x, y in drooping) + "Z")
    else:
        outline = star(166, 136, *((134, 84) if mood == "surprised" else (118, 88)), 17, -84)
    a.base(rnd(outline, 2), SPINES, 8, 4)
    a.fill(rnd(star(166, 136, 92, 70, 17, -74), 1), mix(SPINES, INK, 0.22), 0.8)


def hedgehog_face(a, mood):
    if mood == "happy":
        a.fill(E(194, 166, 19, 12), BLUSH, 0.9)
        a.fill(S("M210 144 Q226 120 242 144", 7.5), INK)
        a.fill(S("M206 108 Q222 96 238 106", 6), PENCIL)
        mouth = P("M208 174 Q240 184 270 176 C258 210 216 216 208 174Z", 2.5)
        a.fill(mouth, THROAT)
        a.fill(E(232, 205, 19, 12).intersection(mouth), PINK)
        a.fill(Rc(242, 170, 15, 17, 3).intersection(mouth), WHITE)
    elif mood == "sad":
        a.fill(E(192, 178, 17, 11), BLUSH, 0.5)
        a.fill(C(226, 143, 15.5), INK)
        a.fill(U(C(231, 137, 5.8), C(220, 149, 3)), WHITE)
        a.fill(S("M200 124 Q222 122 233 106", 6), PENCIL)
        a.fill(S("M256 191 Q240 180 224 198", 5.5), PENCIL)
        tear(a, 208, 176, 8.5)
    elif mood == "surprised":
        a.fill(E(194, 178, 17, 11), BLUSH, 0.75)
        a.fill(E(222, 136, 22.5, 25.5), PENCIL)
        a.fill(E(222, 137, 20, 22.5), WHITE)
        a.fill(C(227, 137, 9), INK)
        a.fill(C(230, 133, 3.2), WHITE)
        a.fill(S("M198 105 Q214 90 234 101", 6), PENCIL)
        mouth = E(236, 188, 13, 16, 12)
        a.fill(mouth, THROAT)
        a.fill(E(234, 202, 11, 8).intersection(mouth), PINK)
    else:
        a.fill(S("M212 140 Q226 153 240 140", 6.5), INK)
        a.fill(S("M208 115 Q222 105 238 113", 6), PENCIL)
        a.fill(E(206, 178, 17, 11), BLUSH, 0.75)
        a.fill(S("M252 188 Q236 198 222 190", 5), PENCIL)


def hedgehog_head(mood):
    a = puppet_canvas()
    hedgehog_spines(a, mood)
    a.card(P("M150 70 C202 62 250 92 258 132 L300 154 C308 162 304 176 292 178 C268 204 226 222 184 216 "
             "C132 210 104 176 106 138 C108 100 126 74 150 70Z", 4), SKIN, 5, 4, 7)
    ear = 14 if mood == "sad" else 0
    a.card(C(136, 92 + ear, 25), SPINES, 3, 3, 4)
    a.fill(C(137, 95 + ear, 14), "#E8A98E")
    a.card(C(297, 160, 15), INK, 0, 0, 3)
    a.fill(E(292, 154, 5, 3.5, -20), WHITE, 0.8)
    hedgehog_face(a, mood)
    a.card(S("M104 104 Q160 44 232 84", 12), dark(CRIMSON, 0.2), 0, 2, 4)
    jump = 12 if mood == "surprised" else 0
    for x, y in ((158, 68 - jump), (208, 66 - jump)):
        a.card(C(x, y, 24), GOLD, 4, 3, 4)
        a.fill(C(x, y, 16), "#9AD8EE")
        a.fill(mv(P("M-11 6 L3 -13 L9 -12 L-6 11Z"), x, y), WHITE, 0.7)
    a.save(f"stage/hedgehog_head_{mood}")


def goose_beak(a, mood):
    hinge = (116, 106)
    if mood in ("happy", "surprised"):
        up, down = (9, -17) if mood == "happy" else (13, -33)
        a.fill(P("M118 94 L74 98 Q88 112 80 126 L114 124Z" if mood == "happy" else
                 "M118 94 L74 94 Q92 114 86 138 L114 124Z"), THROAT)
        a.fill(rot(E(92, 107, 20, 7), down, hinge), PINK)
        a.base(rot(P("M118 108 L50 109 Q44 114 52 118 L108 125 Q120 120 118 108Z", 3), down, hinge),
               mix(ORANGE, INK, 0.12), 4, 2)
        a.base(rot(P("M114 84 L40 100 Q32 107 42 109 L118 109 Q121 96 114 84Z", 3), up, hinge), ORANGE, 3, 3,
               3)
        a.fill(rot(C(86, 96, 3.5), up, hinge), dark(ORANGE, 0.55))
        if mood == "happy":
            a.fill(S("M116 112 Q126 112 129 104", 4), dark(ORANGE, 0.4))
        return
    droop = -15 if mood == "sad" else 0
    beak = rot(P("M114 84 L40 104 Q32 110 42 116 L112 124 Q122 104 114 84Z", 4), droop, hinge)
    a.base(beak, ORANGE, 5, 3)
    a.fill(rot(P("M44 110 L112 106 L112 124 L42 116Z"), droop, hinge).intersection(beak), INK, 0.14)
    a.fill(rot(C(86, 96, 3.5), droop, hinge), dark(ORANGE, 0.55))
    if mood == "sad":
        a.fill(S("M56 125 Q98 102 118 118", 3.5), dark(ORANGE, 0.55))


def goose_eye(a, mood):
    a.fill(E(150, 116, 18, 12) if mood == "happy" else E(146, 114, 15, 10), BLUSH,
           0.85 if mood == "happy" else 0.65)
    if mood == "surprised":
        a.fill(E(142, 86, 20, 22), INK)
        a.fill(E(142, 86.5, 17.5, 19.5), WHITE)
        a.fill(C(138, 87, 7), INK)
        a.fill(C(136, 84, 2.4), WHITE)
        a.fill(S("M168 160 C196 170 218 158 224 132", 3), GOLD)
        a.fill(C(228, 112, 18), "#BFE3F5", 0.6)
        a.base(ring(228, 112, 21, 4.5), GOLD, 2, 1.5, 2)
        return
    if mood == "happy":
        a.fill(S("M128 90 Q138 72 148 90", 6), INK)
    elif mood == "sad":
        a.fill(C(137, 87, 12), INK)
        a.fill(U(C(133, 85, 4.4), C(141, 93, 2.4)), WHITE)
        a.fill(P("M118 69 Q134 72 158 90 V64 H118Z").intersection(C(138, 84, 18)), lite(VIOLET, 0.6))
    else:
        a.fill(S("M128 84 Q138 95 148 84", 5.5), INK)
    if mood == "blink":
        a.fill(S("M124 62 Q136 54 150 62", 5), INK)
    a.fill(ring(138, 84, 21, 4), GOLD)
    a.fill(S("M156 96 C176 116 176 140 168 160", 3), GOLD)
    if mood == "sad":
        tear(a, 142, 122, 8.5)


def goose_hat(a, mood):
    """It jumps with fright, and its feather wilts."""
    tilt, lift = {"happy": (5, 0), "sad": (-3, 0), "surprised": (12, 6), "blink": (0, 0)}[mood]

    def worn(shape):
        return mv(rot(shape, tilt, (150, 60)), lift, -lift)

    crown = mv(rot(Rc(112, 0, 72, 54, 6), 10, (150, 50)), 4, 10)
    a.base(worn(crown), dark(NIGHT, 0.3), 0, 3, 3)
    a.fill(worn(mv(rot(Rc(112, 34, 72, 16), 10, (150, 50)), 3, 6).intersection(crown)), RED)
    a.base(worn(mv(rot(Rc(88, 44, 122, 16, 8), 10, (150, 50)), 2, 6)), dark(NIGHT, 0.2), 5, 3, 4)
    if mood == "sad":
        feather = P("M186 52 C206 22 246 44 236 96 C218 80 216 52 190 56Z", 1.5)
    else:
        feather = P("M190 52 C222 34 232 10 224 -2 C206 6 190 24 186 48Z",
                    2).intersection(box(0, 2, 360, 440))
    a.base(worn(feather), TEAL, 3, 3, 3)


def goose_head(mood):
    a = puppet_canvas()
    a.base(rnd(U(S("M160 232 C136 190 170 160 156 104", 56), C(150, 96, 46)), 2, 12), DOWN, 7, 4,
           side=DOWN_SIDE)
    goose_beak(a, mood)
    goose_eye(a, mood)
    goose_hat(a, mood)
    a.save(f"stage/goose_head_{mood}")


if __name__ == "__main__":
    for each in MOODS:
        hedgehog_head(each)
        goose_head(each)
