"""A postcard from each location, for the list of the tour. Each shows one thing, large enough for a thumb."""
from art.landmarks.kit import (
    Flat, arch, bar, both, diamond, dots, fill, frill, lay, leaf, level, mound, ogee, onion, puff, row, slab,
    taper,
)
from art.landmarks.meadows import LEMON, MINT, OCHRE, OLIVE, ROSE, RUST, apple
from art.landmarks.nights import AMETHYST, GLOW_GREEN, GLOW_PINK, MOON, ROCK, STALK, bat, crystal, mushroom
from art.landmarks.north import FOAM, OILSKIN, SEA, SNOW, fir, sun
from art.landmarks.props import (
    AQUA, BLUSH, LAMP, SOOT, SPRAY, THROAT, WATER, WHITE, bird, eyes, fairy_lights, gabled_house, pin,
    top_hat, umbrella,
)
from art.landmarks.sands import DEEP_SAND, LAPIS, MAGENTA, PALE_SAND, PORCELAIN, SAND, TURQUOISE, starfish
from art.kit.paper import (
    BLUE, CREAM, GOLD, GREEN, INK, KRAFT, NIGHT, ORANGE, PAPER, PINK, RED, TEAL, VIOLET, WOOD, YELLOW, Art, C,
    E, Rc, S, U, dark, mv, poly, rnd, star,
)

SIZE = 256
CARD = Rc(8, 6, 240, 230, 30)
VIEW = Rc(21, 19, 214, 204, 19)


def postcard(draw):
    """A cream card with a drawing in its window."""
    flat = Flat(VIEW)
    draw(flat)
    art = Art(SIZE, SIZE)
    art.base(CARD, PAPER, 9, 4, 7, flat=True, side=dark(KRAFT, 0.12))
    lay(art, flat.sheets)
    fill(art, VIEW.difference(mv(VIEW, 0, 4)), INK, 0.25)
    fill(art, VIEW.buffer(8).difference(VIEW), PAPER)
    fill(art, VIEW.buffer(2).difference(VIEW.buffer(-1)), GOLD, slack=0.1)
    return art


def stars(a, places):
    a.paint(U(*[star(x, y, radius, radius * 0.45) for x, y, radius in places]), LAMP)


def windmill_hill(a):
    a.sheet(VIEW, ("#7F78C6", "#F5AE94", "#FFE9C4"), 0)
    a.halo(70, 160, 78, "#FFF3C4", 0.25)
    a.sheet(C(70, 160, 34), "#FFF1C2", 0)
    a.sheet(E(50, 220, 110, 52), "#43A77E", 3)
    a.sheet(slab(146, 108, 204, 46, 78, 2), CREAM, 3, fold=146)
    a.paint(U(level(128, 143), level(158, 173)), RED)
    a.paint(arch(146, 177, 20, 30), TEAL)
    a.sheet(onion(146, 114, 60, 54), VIOLET, 3, fold=146)
    a.sheet(E(160, 240, 140, 46), "#8ACB6B", 3)
    for i, colour in enumerate((RED, YELLOW, TEAL, PINK)):
        with a.at(146, 96, turn=45 + 90 * i):
            a.sheet(poly([(1, -72), (27, -68), (22, -18), (1, -14)], 3), colour, 3)
            a.sheet(bar(0, -75, 5, 75, 2), WOOD, 0)
    pin(a, 146, 96, 10)
    a.sheet(U(bar(62, 196, 4, 16, 0), bar(78, 196, 4, 16, 0)), SOOT, 0)
    a.sheet(puff(69, 191, 21, 14, 8), PAPER, 2)
    a.sheet(E(89, 187, 7, 9, -20), SOOT, 0)


def zandrel(a):
    a.sheet(VIEW, ("#5DB8F0", "#D4F0FC"), 0)
    a.sheet(U(puff(52, 52, 26, 14, 7), puff(206, 44, 22, 12, 7)), WHITE, 2)
    with a.at(size=0.42):
        gabled_house(a, 152, 200, 470, 150, MINT, True)
        gabled_house(a, 458, 200, 470, 150, LEMON, True)
        gabled_house(a, 305, 110, 470, 150, ROSE, False)
    a.sheet(level(182, 192), PAPER, 3)
    a.sheet(level(194, SIZE), WATER[0], 0)
    a.rule("M40 208 h24 M84 214 h18 M196 210 h22", WATER[2], 3)
    with a.at(150, 216, 0.46):
        bird(a, YELLOW)


def velmora(a):
    a.sheet(VIEW, ("#F7C56B", "#FDEBC4"), 0)
    for x, y, colour in ((30, 150, ORANGE), (222, 160, RUST)):
        a.sheet(bar(x, y, 9, 90), WOOD, 0)
        a.sheet(puff(x, y, 38, 46, 8), colour, 3)
    a.sheet(E(128, 236, 170, 50), OLIVE, 3)
    a.paint(U(leaf(40, 212, 16, -20), leaf(198, 210, 16, 10)), OCHRE)
    a.sheet(taper("M108 100 Q106 72 96 58", 11, 8), WOOD, 2)
    a.sheet(leaf(104, 80, 54, -150), GREEN, 3)
    a.sheet(apple(108, 146, 64), RED, 5, fold=108)
    a.paint(E(64, 124, 6, 14, 26), WHITE, 0.45)
    eyes(a, 100, 142, 18, 8, "asleep")
    a.paint(both(E(70, 158, 9, 6), 100), BLUSH, 0.7)
    a.rule("M90 170 q10 -9 20 0", INK, 4)
    a.paint(E(152, 132, 12, 15), THROAT)
    a.sheet(U(S("M154 132 Q200 130 186 84", 19), C(178, 74, 22)), "#B9DB63", 3)
    eyes(a, 174, 72, 9, 4.2, "cross")
    a.paint(E(172, 85, 7, 6), THROAT)
    with a.at(184, 54, 0.5, turn=14):
        top_hat(a, WOOD, YELLOW)


def sandpit(a):
    a.sheet(VIEW, ("#4CC3E0", "#D9F6EE"), 0)
    a.halo(60, 60, 40, WHITE, 0.25)
    a.sheet(C(60, 60, 20), "#FFF1A8", 0)
    a.sheet(E(210, 200, 120, 66), DEEP_SAND, 3)
    a.sheet(E(40, 210, 130, 62), SAND, 3)
    with a.at(182, 204, turn=8):
        grip = Rc(-19, -166, 38, 34, 12).difference(Rc(-10, -157, 20, 16, 5))
        a.sheet(U(grip, bar(0, -136, 13, 90), bar(0, -66, 50, 70, 10)), BLUE, 3, fold=0)
    with a.at(104, 204, turn=-6):
        a.sheet(S("M-46 -86 C-50 -146 50 -146 46 -86", 6), YELLOW, 2)
        a.sheet(mound(0, -108, 84, -80), PALE_SAND, 2)
        a.sheet(slab(0, -84, 0, 96, 72, 6), RED, fold=0)
        a.paint(rnd(star(0, -40, 22, 10), 1), YELLOW)
        a.sheet(bar(0, -90, 108, 14, 6), RED, 3)
    a.sheet(E(140, 236, 160, 42), PALE_SAND, 3)
    starfish(a, 168, 203, 17, PINK)


def qasreen(a):
    a.sheet(VIEW, ("#4B3A94", "#C9588E", "#FBAE6E"), 0)
    stars(a, [(196, 76, 6), (84, 72, 5)])
    a.sheet(U(onion(44, 206, 52, 66), onion(216, 206, 46, 74)), "#8A3D7E", 0)
    fairy_lights(a, (16, 24), (240, 24), 12, 6, (LAMP, AQUA))
    a.sheet(taper("M170 134 C226 104 226 190 172 184", 12, 10), GOLD, 3)
    a.sheet(taper("M88 180 C46 176 66 126 40 112", 28, 12), PORCELAIN, 3)
    a.sheet(U(onion(128, 116, 72, 60), C(128, 56, 5)), TURQUOISE, 3, fold=128)
    a.sheet(E(128, 160, 60, 52), PORCELAIN, fold=128)
    a.paint(U(level(100, 122), frill(80, 176, 122, 6), level(190, 220)), LAPIS)
    a.paint(U(ogee(128, 146, 28, 44), both(diamond(94, 164, 7, 10), 128)), MAGENTA)
    a.paint(ogee(128, 155, 17, 35), LAMP)
    a.sheet(bar(128, 108, 76, 9), GOLD, 2)
    a.sheet(level(204, SIZE), MAGENTA, 3)
    a.paint(U(*[diamond(x, 214, 6, 5) for x in row(38, 218, 10)]), GOLD)


def catacombs(a):
    a.sheet(VIEW, ("#2F2254", "#54468C"), 0)
    drips = [slab(x, 20, 46 + i % 3 * 12, 32, 3, 1) for i, x in enumerate(row(30, 226, 8))]
    a.sheet(U(level(0, 28), *drips), ROCK, 3)
    crystal(a, 206, 216, 30, 76, 12, AMETHYST)
    mushroom(a, 110, 214, 1.5, GLOW_GREEN, -5)
    a.sheet(slab(109, 150, 212, 26, 38), STALK, 0)
    eyes(a, 109, 168, 8, 4.4)
    a.rule("M103 178 q6 6 12 0", INK, 2.5)
    mushroom(a, 172, 216, 0.62, GLOW_PINK, 10)
    mushroom(a, 52, 216, 0.46, LAMP, -10)
    a.sheet(E(128, 232, 150, 28), ROCK, 3)
    with a.at(192, 84, 0.42, turn=12):
        bat(a)


def zandrel_by_night(a):
    a.sheet(VIEW, ("#232B62", "#4F55AE"), 0)
    stars(a, [(42, 46, 7), (214, 42, 6), (218, 100, 5), (36, 100, 4)])
    a.halo(128, 92, 86, MOON, 0.12)
    a.sheet(C(128, 92, 60), MOON, 3)
    a.paint(U(C(160, 62, 9), C(174, 88, 5)), "#EFD58C")
    eyes(a, 124, 76, 19, 7, "asleep")
    a.paint(both(E(94, 92, 8, 5), 124), PINK, 0.45)
    a.rule("M114 96 q10 10 20 0", INK, 3.5)
    with a.at(size=0.32):
        houses = ((400, "#5B8FC0"), (370, "#9A6FC4"), (420, "#C9709A"), (380, "#6C7FD6"), (360, "#9A6FC4"))
        for i, (top, colour) in enumerate(houses):
            gabled_house(a, 112 + i * 144, top, 760, 142, colour, i % 2 == 1, LAMP, "#D9D2F7")


def ostrel(a):
    a.sheet(VIEW, ("#7FA0E8", "#E4EEFC"), 0)
    a.paint(dots([(44, 44), (76, 70), (214, 50), (40, 96), (222, 132)], 3.5), WHITE)
    a.sheet(poly([(90, 230), (186, 150), (270, 230)], 4), "#A9B6E4", 3, fold=186)
    a.sheet(bar(150, 10, 4, 34, 0), NIGHT, 0)
    with a.at(150, 112, turn=6):
        sun(a, 40, "awake")
    a.sheet(U(C(150, 36, 8), S("M150 40 V48 a8 8 0 1 1 -8 9", 5)), RED, 2)
    a.sheet(E(128, 236, 170, 40), SNOW, 3)
    fir(a, 60, 214, 118)
    fir(a, 206, 216, 56)


def morvessa(a):
    a.sheet(VIEW, ("#5C7CA0", "#A9C6D2"), 0)
    rain = ((48, 34), (76, 28), (206, 34), (224, 72), (38, 76), (34, 140), (222, 140))
    a.rule(" ".join(f"M{x} {y} l-5 14" for x, y in rain), SPRAY, 4)
    a.sheet(level(186, SIZE).difference(frill(10, 250, 186, 6, 9)), SEA, 3)
    with a.at(128, 170, 1.24, turn=5):
        umbrella(a, RED, OILSKIN)
    a.sheet(poly([(128, 118), (164, 180), (92, 180)], 2), PAPER, 3, fold=128)
    a.sheet(poly([(58, 158), (128, 176), (198, 158), (170, 208), (86, 208)], 2), PAPER, 3, fold=128)
    a.rule("M128 178 L90 204 M128 178 L166 204", "#C9BCD6", 2.5)
    a.sheet(level(200, SIZE).difference(frill(-10, 270, 200, 7, 9)), FOAM, 3)


POSTCARDS = {
    "000_vnq_tutorial": windmill_hill,
    "001_vnq_zandrel": zandrel,
    "002_vnq_velmora": velmora,
    "003_vnq_desert": sandpit,
    "004_vnq_qasreen": qasreen,
    "005_vnq_catacombs": catacombs,
    "006_zdm_zandrel": zandrel_by_night,
    "007_zdm_ostrel": ostrel,
    "008_zdm_morvessa": morvessa,
}
