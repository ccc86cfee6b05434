"""Panels, buttons and other parts of the interface. sprites.json beside the drawings says how they stretch."""
from art.kit.paper import *

STEP = "#E3D3B4"


def panel():
    a = Art(256, 256)
    g = Rc(8, 6, 240, 232, 44)
    a.fill(mv(g, 0, 14), INK, 0.28)
    a.fill(drop(g, 10), dark(CREAM, 0.38))
    a.fill(mv(g, 0, 5).union(g), mix(CREAM, KRAFT, 0.35))
    a.fill(g, CREAM)
    a.fill(g.difference(mv(g, 0, 4)), "#FFFFFF")
    i = Rc(22, 20, 212, 204, 32)
    a.fill(i.difference(Rc(26, 24, 204, 196, 28)), GOLD)
    a.save("ui/panel")


def panel_dark():
    a = Art(256, 256)
    g = Rc(8, 6, 240, 232, 44)
    c = NIGHT
    a.fill(mv(g, 0, 14), INK, 0.28)
    a.fill(drop(g, 10), dark(c, 0.5))
    a.fill(g, c)
    a.fill(g.difference(mv(g, 0, 4)), mix(c, "#FFFFFF", 0.4))
    a.fill(Rc(22, 20, 212, 204, 32).difference(Rc(26, 24, 204, 196, 28)), GOLD)
    a.save("ui/panel_dark")


def card():
    a = Art(192, 192)
    g = Rc(6, 4, 180, 176, 28)
    a.fill(mv(g, 0, 10), INK, 0.2)
    a.fill(drop(g, 6), dark(PAPER, 0.3))
    a.fill(g, PAPER)
    a.fill(g.difference(mv(g, 0, 3)), "#FFFFFF")
    a.save("ui/card")


def well():
    a = Art(192, 192)
    g = Rc(4, 4, 184, 184, 28)
    a.fill(g, mix(CREAM, KRAFT, 0.42))
    a.fill(mv(g, 0, 6).intersection(g), mix(CREAM, KRAFT, 0.2))
    a.save("ui/well")


def ribbon():
    a = Art(512, 168)
    c = RED
    for f in (lambda g: g, lambda g: af.scale(g, -1, 1, origin=(256, 84))):
        t = f(P("M6 44 H110 V148 H6 L34 96Z", 4))
        a.fill(mv(t, 0, 8), INK, 0.25)
        a.fill(mv(t, 0, 5).union(t), dark(c, 0.6))
        a.fill(t, dark(c, 0.28))
        a.fill(t.difference(mv(t, 0, 4)), lite(dark(c, 0.2), 0.35))
        a.fill(f(P("M62 128 H110 V148Z")), dark(c, 0.66))
    m = Rc(60, 10, 392, 118, 10)
    a.fill(mv(m, 0, 12).intersection(box(60, 0, 452, 168)), INK, 0.25)
    a.fill(drop(m, 7), dark(c, 0.45))
    a.fill(m, (mix(c, "#FFFFFF", 0.06), c))
    a.fill(m.difference(mv(m, 0, 4)), lite(c, 0.5))
    for y in (22, 111):
        a.fill(box(60, y, 452, y + 3.5), GOLD)
    a.save("ui/header_ribbon")


def chip(a, g, c, t, press):
    "thick card chip: two dark sheets with a lighter core between"
    if press:
        g = mv(g, 0, t - 5)
        t = 5
    a.fill(mv(g, 0, t + 5), INK, 0.3)
    a.fill(drop(g, t), dark(c, 0.5))
    if t > 6:
        a.fill(drop(mv(g, 0, t * 0.42), t * 0.24).difference(mv(g, 0, t * 0.42)), mix(c, INK, 0.2))
    a.fill(g, (mix(c, "#FFF6D8", 0.16), c))
    a.fill(g.difference(mv(g, 0, 4)), lite(c, 0.7))
    return g


BT = {"primary": "#2FA357", "secondary": "#4C62B8", "danger": "#DB3743", "disabled": "#CBBFB6"}


def buttons():
    for n, c in BT.items():
        for pr in (0, 1):
            if n == "disabled" and pr:
                continue
            a = Art(256, 168)
            g = chip(a, Rc(8, 6, 240, 132, 44), c, 16, pr)
            i = g.buffer(-10)
            a.fill(i.difference(i.buffer(-3)), lite(c, 0.45), 0.8)
            a.save("ui/button_" + n + ("_pressed" if pr else ""))


def close():
    for pr in (0, 1):
        a = Art(128, 128)
        g = chip(a, C(64, 56, 50), "#DB3743", 12, pr)
        dy = 7 if pr else 0
        x = U(S("M46 38 L82 74", 13), S("M82 38 L46 74", 13))
        x = mv(x, 0, dy)
        a.fill(mv(x, 0, 4), INK, 0.35)
        a.fill(x, PAPER)
        a.save("ui/close" + ("_pressed" if pr else ""))


def toggle():
    for on in (0, 1):
        a = Art(208, 120)
        c = "#2FA357" if on else "#B4A8AE"
        g = Rc(6, 10, 196, 92, 46)
        a.fill(g, dark(c, 0.45))
        a.fill(mv(g, 0, 8).intersection(g), c)
        a.fill(g.difference(mv(g, 0, -3)), lite(c, 0.4))
        x = 154 if on else 54
        k = C(x, 52, 44)
        a.fill(mv(k, 0, 14), INK, 0.28)
        a.fill(drop(k, 8), dark(CREAM, 0.45))
        a.fill(k, PAPER)
        a.fill(k.difference(mv(k, 0, 4)), "#FFFFFF")
        m = S("M%d 53 L%d 65 L%d 39" % (x - 17, x - 4, x + 18), 11) if on else U(Rc(x - 15, 46, 30, 11, 5))
        a.fill(m, c if on else "#9A8D96")
        a.save("ui/toggle_" + ("on" if on else "off"))


def slider():
    a = Art(192, 56)
    g = Rc(4, 8, 184, 40, 20)
    a.fill(g, mix(KRAFT, INK, 0.45))
    a.fill(mv(g, 0, 6).intersection(g), mix(KRAFT, INK, 0.12))
    a.save("ui/slider_track")
    a = Art(192, 56)
    g = Rc(10, 13, 172, 28, 14)
    a.fill(g, TEAL)
    a.fill(g.difference(mv(g, 0, 4)), lite(TEAL, 0.6))
    a.save("ui/slider_fill")
    a = Art(112, 120)
    k = C(56, 50, 44)
    chip(a, k, GOLD, 11, 0)
    a.fill(C(56, 50, 17), dark(GOLD, 0.3))
    a.fill(mv(C(56, 50, 17), 0, 3).intersection(C(56, 50, 17)), mix(GOLD, INK, 0.12))
    a.save("ui/slider_knob")


def progress():
    a = Art(192, 72)
    g = Rc(4, 4, 184, 60, 30)
    a.fill(mv(g, 0, 6), INK, 0.22)
    a.fill(g, PAPER)
    i = Rc(11, 11, 170, 46, 23)
    a.fill(i, dark(NIGHT, 0.45))
    a.fill(mv(i, 0, 7).intersection(i), NIGHT)
    a.save("ui/progress_track")
    a = Art(192, 72)
    i = Rc(15, 15, 162, 38, 19)
    a.fill(i, (mix(GOLD, "#FFFFFF", 0.15), mix(GOLD, ORANGE, 0.35)))
    a.fill(i.difference(mv(i, 0, 4)), "#FFF3C4")
    a.fill(i.difference(mv(i, 0, -4)), dark(ORANGE, 0.2), 0.6)
    a.save("ui/progress_fill")


def misc():
    a = Art(96, 104)
    g = C(48, 44, 38)
    a.fill(mv(g, 0, 9), INK, 0.28)
    a.fill(drop(g, 6), dark(RED, 0.55))
    a.fill(g, PAPER)
    g = C(48, 44, 31.5)
    a.fill(g, RED)
    a.fill(g.difference(mv(g, 0, 3)), lite(RED, 0.5))
    a.save("ui/badge")
    a = Art(256, 240)
    b = rnd(U(Rc(8, 6, 240, 168, 44), P("M58 160 C60 190 52 212 36 226 C72 222 104 204 112 168Z")), 1, 6)
    a.fill(mv(b, 0, 12), INK, 0.26)
    a.fill(drop(b, 8), dark(CREAM, 0.4))
    a.fill(b, PAPER)
    a.fill(b.difference(mv(b, 0, 4)), "#FFFFFF")
    a.save("ui/speech_bubble")
    a = Art(128, 128)
    g = P("M16 42 H62 V14 L116 58 L62 102 V74 H16Z", 7)
    a.fill(mv(g, 0, 14), INK, 0.28)
    a.fill(drop(g, 9), dark(GOLD, 0.5))
    a.fill(g, GOLD)
    a.fill(g.difference(mv(g, 0, 4)), "#FFF3C4")
    a.fill(box(0, 58, 128, 128).intersection(g), INK, 0.1)
    a.save("ui/arrow")
    # pointing hand: a white paper glove, pointing up-left, finger tip near (40,30)
    a = Art(256, 256)
    T = lambda g: rot(g, -28, (128, 128))
    finger = Rc(92, 10, 46, 130, 23)
    hand = U(
        finger,
        P(
            "M92 118 H196 V168 C196 204 176 220 148 220 C112 220 84 196 78 172 L56 136 C50 122 66 110 80 120 L92 132Z",
            8,
        ),
        Rc(128, 92, 36, 60, 18),
        Rc(160, 98, 34, 60, 17),
    )
    hand = rnd(hand, 2, 5)
    cuff = Rc(96, 206, 92, 40, 10)
    a.base(T(mv(cuff, 0, -8)), RED, 9, 4, 7)
    a.base(T(hand), PAPER, 10, 4, 8, side=dark(CREAM, 0.42), flat=True)
    for x in (135, 163):
        a.fill(T(S("M%d 126 V160" % x, 5)), dark(CREAM, 0.3))
    a.fill(T(S("M96 132 C100 146 100 156 94 166", 5)), dark(CREAM, 0.3))
    a.fill(T(Rc(106, 220, 72, 7, 3)), GOLD)
    a.save("ui/pointing_hand")
    for n, c in (("icon_chip", PAPER), ("icon_chip_dark", DUSK)):
        for pr in (0, 1):
            a = Art(160, 168)
            g = chip(a, C(80, 72, 66), c, 14, pr)
            i = g.buffer(-8)
            a.fill(i.difference(i.buffer(-3.5)), GOLD)
            a.save("ui/" + n + ("_pressed" if pr else ""))
    for n, c in (("tab", mix(KRAFT, CREAM, 0.25)), ("tab_active", CREAM)):
        a = Art(224, 128)
        g = P("M8 128 V46 A40 40 0 0 1 48 6 H176 A40 40 0 0 1 216 46 V128Z")
        if n == "tab":
            g = mv(g, 0, 12).intersection(box(0, 0, 224, 128))
        a.fill(g, c)
        a.fill(g.difference(mv(g, 0, 4)).intersection(box(0, 0, 224, 110)), "#FFFFFF")
        if n == "tab":
            a.fill(box(8, 114, 216, 128), INK, 0.16)
        else:
            a.fill(Rc(60, 20, 104, 6, 3), GOLD)
        a.save("ui/" + n)
    a = Art(192, 96)
    g = Rc(6, 4, 180, 76, 38)
    a.fill(mv(g, 0, 9), INK, 0.28)
    a.fill(drop(g, 6), dark(NIGHT, 0.6))
    a.fill(g, DUSK)
    a.fill(g.difference(mv(g, 0, 3)), mix(DUSK, "#FFFFFF", 0.5))
    i = g.buffer(-7)
    a.fill(i, dark(NIGHT, 0.35))
    a.save("ui/counter")
    a = Art(192, 208)
    g = chip(a, Rc(8, 6, 176, 176, 36), CREAM, 14, 0)
    i = Rc(22, 20, 148, 148, 24)
    a.fill(i, mix(CREAM, KRAFT, 0.5))
    a.fill(mv(i, 0, 6).intersection(i), mix(CREAM, KRAFT, 0.28))
    a.save("ui/slot")


def string():
    "what signs hang on; the clear margin keeps it smooth when it swings"
    a = Art(12, 32)
    a.fill(box(3, 0, 9, 32), CREAM)
    a.fill(box(7, 0, 9, 32), KRAFT)
    a.save("ui/string")


if __name__ == "__main__":
    for f in (string, panel, panel_dark, card, well, ribbon, buttons, close, toggle, slider, progress, misc):
        f()
