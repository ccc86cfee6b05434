"""What flies about on the stage, and the puppets' speech bubble, whose tail points up to the speaker."""
from shapely.geometry import box

from art.kit.cutouts import Cutout, droplet, heart, ring, wedges
from art.kit.paper import GOLD, INK, PAPER, PINK, YELLOW, Art, E, Rc, S, U, poly, rnd


def scrap(name, shape, colour):
    a = Cutout(48, 48)
    a.sheet(shape, colour, side=3)
    a.save("stage/" + name)


def bubble():
    a = Art(96, 96)
    a.base(Rc(4, 4, 88, 78, 28), GOLD, 5, 0, 5, flat=True)
    a.fill(Rc(9, 9, 78, 68, 23), PAPER)
    a.save("stage/bubble")
    a = Art(48, 44)  # lies over the upper edge of the bubble
    tail = rnd(poly([(24, -2), (58, 60), (-10, 60)]), 4)
    a.fill(tail.intersection(box(0, 0, 48, 41)), GOLD)
    a.fill(tail.buffer(-5).intersection(box(0, 0, 48, 44)), PAPER)
    a.save("stage/bubble_tail")


def cutting_line():
    """Where the sun of Ostrel should hang."""
    a = Cutout(160, 160)
    a.paint(E(80, 80, 74, 74), INK, 0.16)
    a.paint(ring(80, 80, 76, 3).intersection(wedges(80, 80, 100, 20, 0.6)), PAPER, 0.6)
    a.save("sets/ostrel/cutting_line")


def sheet():
    """Plain white, to be stretched and tinted."""
    a = Art(16, 16)
    a.fill(box(0, 0, 16, 16), "#FFFFFF")
    a.save("stage/sheet")


if __name__ == "__main__":
    scrap("drop", droplet(24, 27, 11), "#8FD4F8")
    scrap("heart", heart(24, 23, 19), PINK)
    scrap("note", U(E(17, 33, 9, 7, -20), S("M24 32 V7 Q27 15 35 16", 4.5)), YELLOW)
    scrap("snore", S("M12 10 H35 L13 34 H36", 7), PAPER)
    bubble()
    cutting_line()
    sheet()
