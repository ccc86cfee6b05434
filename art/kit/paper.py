"""The drawing kit of the paper theatre. Shapes are shapely geometries; `Art` lays them over each other as sheets of
paper and saves them as an SVG of plain paths, below content/sprites/.

Angles are in degrees, lengths in units of the drawing, y runs down. A sprite of the board is 256 units square."""
import math, re, os, warnings

warnings.filterwarnings("ignore")
from shapely.geometry import Polygon, MultiPolygon, Point, LineString, box, GeometryCollection
from shapely.ops import unary_union
from shapely import affinity as af

SPRITES = os.path.join(os.path.dirname(os.path.abspath(__file__)), "../../content/sprites")
INK = "#2B1B45"
CREAM = "#FFF3DA"
PAPER = "#FFF9EC"
BLUE = "#2E9FE6"
VIOLET = "#9C63E8"
ORANGE = "#F5831F"
YELLOW = "#FFCE2E"
RED = "#E63E47"
GREEN = "#3DB25A"
PEARL = "#F6EEFF"
TEAL = "#1FB5AD"
PINK = "#F2609E"
GOLD = "#F7B733"
CRIMSON = "#B92B45"
KRAFT = "#D9A86C"
WOOD = "#A8653A"
NIGHT = "#2F3A68"
DUSK = "#3C4A80"
STEEL = "#B9C3E0"


def hx(c):
    c = c.lstrip("#")
    return [int(c[i : i + 2], 16) for i in (0, 2, 4)]


def mix(a, b, t):
    "the colour between a (t = 0) and b (t = 1)"
    A, B = hx(a), hx(b)
    return "#%02X%02X%02X" % tuple(round(x + (y - x) * t) for x, y in zip(A, B))


def dark(c, t=0.42):
    return mix(c, INK, t)


def lite(c, t=0.5):
    return mix(c, "#FFFBEF", t)


def _arc(p, rx, ry, phi, fa, fs, q):
    if rx == 0 or ry == 0 or p == q:
        return [q]
    phi = math.radians(phi)
    c, s = math.cos(phi), math.sin(phi)
    dx, dy = (p[0] - q[0]) / 2, (p[1] - q[1]) / 2
    x1, y1 = c * dx + s * dy, -s * dx + c * dy
    l = x1 * x1 / rx / rx + y1 * y1 / ry / ry
    if l > 1:
        rx *= math.sqrt(l)
        ry *= math.sqrt(l)
    n = max(0, rx * rx * ry * ry - rx * rx * y1 * y1 - ry * ry * x1 * x1)
    k = math.sqrt(n / (rx * rx * y1 * y1 + ry * ry * x1 * x1)) * (-1 if fa == fs else 1)
    cx1, cy1 = k * rx * y1 / ry, -k * ry * x1 / rx
    cx, cy = c * cx1 - s * cy1 + (p[0] + q[0]) / 2, s * cx1 + c * cy1 + (p[1] + q[1]) / 2
    a = math.atan2((y1 - cy1) / ry, (x1 - cx1) / rx)
    b = math.atan2((-y1 - cy1) / ry, (-x1 - cx1) / rx)
    d = b - a
    if fs and d < 0:
        d += 2 * math.pi
    if not fs and d > 0:
        d -= 2 * math.pi
    N = max(4, int(abs(d) * 24 / math.pi) + 2)
    return [
        (
            cx + c * rx * math.cos(a + d * i / N) - s * ry * math.sin(a + d * i / N),
            cy + s * rx * math.cos(a + d * i / N) + c * ry * math.sin(a + d * i / N),
        )
        for i in range(1, N + 1)
    ]


def subpaths(d):
    "the lines of an SVG path, curves as many short straight pieces"
    tk = re.findall(r"[MmLlHhVvCcSsQqTtAaZz]|-?\d*\.?\d+(?:e-?\d+)?", d)
    i = 0
    subs = []
    cur = []
    x = y = 0
    cmd = ""
    lc = None

    def num():
        nonlocal i
        v = float(tk[i])
        i += 1
        return v

    while i < len(tk):
        if re.match("[A-Za-z]", tk[i]):
            cmd = tk[i]
            i += 1
        r = cmd.islower()
        C = cmd.upper()
        ox, oy = (x, y) if r else (0, 0)
        if C == "Z":
            if cur:
                subs.append(cur)
                x, y = cur[0]
            cur = []
            lc = None
            continue
        if C == "M":
            if len(cur) > 1:
                subs.append(cur)
            x, y = num() + ox, num() + oy
            cur = [(x, y)]
            cmd = "l" if r else "L"
            lc = None
            continue
        if not cur:
            cur = [(x, y)]
        if C == "L":
            x, y = num() + ox, num() + oy
            cur.append((x, y))
            lc = None
        elif C == "H":
            x = num() + ox
            cur.append((x, y))
            lc = None
        elif C == "V":
            y = num() + oy
            cur.append((x, y))
            lc = None
        elif C in "CS":
            if C == "C":
                a = (num() + ox, num() + oy)
            else:
                a = (2 * x - lc[0], 2 * y - lc[1]) if lc else (x, y)
            b = (num() + ox, num() + oy)
            e = (num() + ox, num() + oy)
            p = (x, y)
            N = 28
            for k in range(1, N + 1):
                t = k / N
                u = 1 - t
                cur.append(
                    tuple(
                        u**3 * p[j] + 3 * u * u * t * a[j] + 3 * u * t * t * b[j] + t**3 * e[j]
                        for j in (0, 1)
                    )
                )
            lc = b
            x, y = e
        elif C in "QT":
            if C == "Q":
                a = (num() + ox, num() + oy)
            else:
                a = (2 * x - lc[0], 2 * y - lc[1]) if lc else (x, y)
            e = (num() + ox, num() + oy)
            p = (x, y)
            N = 24
            for k in range(1, N + 1):
                t = k / N
                u = 1 - t
                cur.append(tuple(u * u * p[j] + 2 * u * t * a[j] + t * t * e[j] for j in (0, 1)))
            lc = a
            x, y = e
        elif C == "A":
            rx, ry, ph, fa, fs = num(), num(), num(), num(), num()
            e = (num() + ox, num() + oy)
            cur += _arc((x, y), rx, ry, ph, fa, fs, e)
            x, y = e
            lc = None
    if len(cur) > 1:
        subs.append(cur)
    return subs


def P(d, r=0):
    "an SVG path as a shape, its corners rounded by r; what is covered twice is a hole"
    g = None
    for s in subpaths(d):
        if len(s) < 3:
            continue
        p = Polygon(s).buffer(0)
        g = p if g is None else g.symmetric_difference(p)
    return rnd(g, r) if r else g


def S(d, w, cap=1, join=1):
    "the stroke of an SVG path, w wide, as a shape"
    return unary_union([LineString(s).buffer(w / 2, cap_style=cap, join_style=join) for s in subpaths(d)])


def rnd(g, r, r2=None):
    "rounds outer corners by r and inner ones by r2"
    r2 = r if r2 is None else r2
    return g.buffer(-r, 16).buffer(r + r2, 16).buffer(-r2, 16)


def C(x, y, r):
    "circle"
    return Point(x, y).buffer(r, 32)


def E(x, y, rx, ry, a=0):
    "ellipse, turned by a"
    return af.rotate(af.scale(Point(x, y).buffer(1, 40), rx, ry, origin=(x, y)), a, origin=(x, y))


def Rc(x, y, w, h, r=0):
    "rectangle with corners rounded by r"
    r = min(r, w / 2, h / 2)
    return (
        box(x + r, y + r, x + w - r, y + h - r).buffer(r, 16)
        if r and w > 2 * r and h > 2 * r
        else (
            LineString([(x + r, y + r), (x + w - r, y + h - r)]).buffer(r, 24)
            if r
            else box(x, y, x + w, y + h)
        )
    )


def poly(pts, r=0, r2=None):
    "polygon, rounded like rnd"
    g = Polygon(pts).buffer(0)
    return rnd(g, r, r2) if r else g


def U(*g):
    "all shapes as one"
    return unary_union([a for a in g if a is not None and not a.is_empty])


def mv(g, x, y):
    return af.translate(g, x, y)


def rot(g, a, o=(128, 128)):
    return af.rotate(g, a, origin=o)


def sc(g, x, y=None, o=(128, 128)):
    return af.scale(g, x, x if y is None else y, origin=o)


def star(x, y, R, r, n=5, a=-90):
    return Polygon(
        [
            (
                x + (R if i % 2 == 0 else r) * math.cos(math.radians(a + 180 * i / n)),
                y + (R if i % 2 == 0 else r) * math.sin(math.radians(a + 180 * i / n)),
            )
            for i in range(2 * n)
        ]
    )


def smooth(pts, closed=True, N=14):
    "a soft line through all points: a shape, or the points of an open line"
    n = len(pts)
    o = []
    for i in range(n if closed else n - 1):
        g = lambda k: pts[(i + k) % n] if closed else pts[max(0, min(n - 1, i + k))]
        a, b, c, d = g(-1), g(0), g(1), g(2)
        for k in range(N):
            t = k / N
            o.append(
                tuple(
                    0.5
                    * (
                        2 * b[j]
                        + (c[j] - a[j]) * t
                        + (2 * a[j] - 5 * b[j] + 4 * c[j] - d[j]) * t * t
                        + (3 * b[j] - a[j] - 3 * c[j] + d[j]) * t**3
                    )
                    for j in (0, 1)
                )
            )
    if not closed:
        o.append(pts[-1])
    return Polygon(o).buffer(0) if closed else o


def drop(g, t):
    "solid thickness: the shape swept t pixels down"
    if t <= 0:
        return g
    n = max(1, math.ceil(t / 1.5))
    return U(*[mv(g, 0, t * i / n) for i in range(n + 1)])


def nf(v):
    "a length as short text"
    s = "%.1f" % v
    s = s[:-2] if s.endswith(".0") else s
    return (
        "0"
        if s in ("-0", "0")
        else s.replace("0.", ".", 1)
        if s.startswith("0.") or s.startswith("-0.")
        else s
    )


def pathd(g, tol=0.1):
    "a shape as an SVG path"
    g = g.simplify(tol)
    out = []
    ps = [g] if g.geom_type == "Polygon" else [p for p in getattr(g, "geoms", []) if p.geom_type == "Polygon"]
    for p in ps:
        if p.area < 0.6:
            continue
        for ring in [p.exterior] + list(p.interiors):
            c = [(round(x, 1), round(y, 1)) for x, y in ring.coords][:-1]
            if len(c) < 3:
                continue
            s = "M%s %s" % (nf(c[0][0]), nf(c[0][1]))
            s += "l"
            q = c[0]
            first = True
            for a in c[1:]:
                s += ("" if first else " ") + "%s %s" % (nf(a[0] - q[0]), nf(a[1] - q[1]))
                q = a
                first = False
            out.append(s + "z")
    return "".join(out)


class Art:
    def __init__(s, w=256, h=256):
        s.w, s.h, s.o, s.d, s.sil, s.n, s.bb, s.off, s.k = w, h, [], [], None, 0, None, None, None

    def seen(s, g):
        "inner sheets cast their shadows on what was seen before them"
        s.sil = g if s.sil is None else s.sil.union(g)

    def fill(s, g, c, op=1, clip=None):
        "flat shape; c is a colour or (top,bottom) gradient"
        if clip is not None:
            g = g.intersection(clip if clip is not True else s.sil)
        if g.is_empty:
            return s
        if s.off:
            g = mv(g, *s.off)
        if s.k:
            g = af.scale(g, s.k, s.k, origin=(128, 128))
        d = pathd(g)
        if not d:
            return s
        B = g.bounds
        s.bb = (
            B
            if s.bb is None
            else (min(B[0], s.bb[0]), min(B[1], s.bb[1]), max(B[2], s.bb[2]), max(B[3], s.bb[3]))
        )
        if isinstance(c, tuple):
            y0, y1 = g.bounds[1], g.bounds[3]
            s.n += 1
            i = "g%d" % s.n
            st = "".join(
                '<stop offset="%g" stop-color="%s"%s/>'
                % (
                    k / (len(c) - 1),
                    q[:7],
                    "" if len(q) == 7 else ' stop-opacity="%.2f"' % (int(q[7:], 16) / 255),
                )
                for k, q in enumerate(c)
            )
            s.d.append(
                '<linearGradient id="%s" gradientUnits="userSpaceOnUse" x1="0" y1="%s" x2="0" y2="%s">%s</linearGradient>'
                % (i, nf(y0), nf(y1), st)
            )
            f = "url(#%s)" % i
        else:
            f = c
        s.o.append('<path fill="%s"%s d="%s"/>' % (f, "" if op >= 1 else ' opacity="%s"' % nf2(op), d))
        return s

    def radial(s, g, x, y, r, stops):
        "shape with a round gradient; stops: (share of r, colour, opacity)"
        s.n += 1
        i = "g%d" % s.n
        st = "".join('<stop offset="%g" stop-color="%s" stop-opacity="%g"/>' % (o, c, a) for o, c, a in stops)
        s.d.append(
            '<radialGradient id="%s" gradientUnits="userSpaceOnUse" cx="%g" cy="%g" r="%g">%s</radialGradient>'
            % (i, x, y, r, st)
        )
        s.o.append('<path fill="url(#%s)" d="%s"/>' % (i, pathd(g)))
        return s

    def card(s, g, c, t=4, e=3, cast=5, sh=0.3, ground=False, side=None, edge=None, flat=False):
        """one piece of paper: cast shadow, thickness t below, face, light cut edge e above.
        Shadows of inner layers stay on the paper below; ground=True lets them fall outside."""
        body = drop(g, t)
        if cast:
            for k, a in ((cast, sh * 0.62), (cast * 0.5, sh * 0.62)):
                q = mv(body, 0, k)
                if not ground and s.sil is not None:
                    q = q.intersection(s.sil)
                s.fill(q, INK, a)
        if t:
            s.fill(body, side or dark(c))
        s.fill(g, c if flat else (mix(c, "#FFF6D8", 0.13), mix(c, INK, 0.05)))
        if e:
            s.fill(g.difference(mv(g, 0, e)), edge or lite(c, 0.55))
        s.seen(body)
        return s

    def base(s, g, c, t=10, e=4, cast=7, **k):
        "the outer sheet of a sprite"
        return s.card(g, c, t, e, cast, ground=True, **k)

    def svg(s):
        b = '<svg xmlns="http://www.w3.org/2000/svg" width="%d" height="%d" viewBox="0 0 %d %d">\n' % (
            s.w,
            s.h,
            s.w,
            s.h,
        )
        if s.d:
            b += "<defs>" + "".join(s.d) + "</defs>\n"
        return b + "\n".join(s.o) + "\n</svg>\n"

    def save(s, name):
        p = os.path.join(SPRITES, name + ".svg")
        os.makedirs(os.path.dirname(p), exist_ok=True)
        if (
            s.bb
            and not name.startswith(
                ("stage", "map", "ui", "obstacles/wall", "obstacles/boards", "blasters/beam")
            )
            and (s.bb[0] < -0.5 or s.bb[1] < -0.5 or s.bb[2] > s.w + 0.5 or s.bb[3] > s.h + 0.5)
        ):
            print("beyond its canvas:", name, [round(v) for v in s.bb])
        open(p, "w").write(s.svg())


def nf2(v):
    "an opacity as short text"
    return ("%.3f" % v).rstrip("0").lstrip("0") or "0"


def brad(a, x, y, r=15):
    "brass paper fastener, the joint of every puppet"
    a.card(C(x, y, r), GOLD, 3, 2.5, 4)
    a.fill(E(x - r * 0.25, y - r * 0.3, r * 0.38, r * 0.24, -20), "#FFF3C4", 0.9)
