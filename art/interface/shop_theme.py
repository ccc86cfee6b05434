"""The shop's theme "on_tour": a ticket of its own for each of the later offers, and roses on the counter. The game
downloads these, so they are written as PNG files to content/server/themes/, which needs the package librsvg2-bin."""
import subprocess

from art.kit.cutouts import Cutout
from art.kit.paper import *
from art.interface.goods import rose
from art.interface.ui_map import ticket

THEME = os.path.join(SPRITES, "../server/themes/on_tour")


def publish(a, name):
    os.makedirs(THEME, exist_ok=True)
    subprocess.run(["rsvg-convert", "-o", os.path.join(THEME, name + ".png")], input=a.svg().encode(), check=True)


def offer_ticket(colour):
    "Only the stub may have ornaments: the rest of a ticket is stretched."
    return ticket(328, colour, dark(colour, 0.22))


def sandpit():
    a = offer_ticket("#D9701A")
    a.fill(C(214, 52, 17), YELLOW)
    for i in range(8):
        a.fill(rot(Rc(211, 20, 6, 11, 3), i * 45, (214, 52)), YELLOW)
    return a


def night_shift():
    a = offer_ticket(NIGHT)
    a.fill(C(204, 50, 22).difference(C(215, 43, 19)), YELLOW)
    for x, y, r in ((246, 32, 9), (268, 60, 6), (178, 240, 6), (374, 282, 8), (190, 286, 8)):
        a.fill(star(x, y, r, r * 0.4, 4), YELLOW, 0.8)
    return a


def finale():
    a = offer_ticket("#C23B80")
    for i, (x, y) in enumerate(((184, 40), (214, 62), (240, 28), (270, 54), (178, 250), (372, 284), (196, 288))):
        a.fill(rot(Rc(x - 8, y - 4, 16, 8, 2), i * 50, (x, y)), (YELLOW, TEAL, PAPER)[i % 3])
    return a


def roses():
    a = Cutout(192, 192)
    flowers = ((56, 72, PINK), (136, 74, YELLOW), (96, 44, RED))
    for x, y, _ in flowers:
        a.fill(S("M96 140 L%d %d" % (x, y), 7), dark(GREEN, 0.2))
    for x, y, colour in flowers:
        rose(a, x, y, colour)
    vase = rnd(U(E(96, 150, 36, 30), Rc(76, 108, 40, 30), Rc(70, 106, 52, 12), Rc(74, 170, 44, 12)), 4)
    a.sheet(vase, BLUE, (star(96, 150, 15, 6.5), PAPER), side=4)
    return a


if __name__ == "__main__":
    publish(roses(), "roses")
    for draw in (sandpit, night_shift, finale):
        publish(draw(), "offer_%s_bg" % draw.__name__)
