"""The landmarks' cutting table. A `Flat` remembers its sheets of paper, so that one drawing gives the painted
sprite, its moving part, the plain card and the glow, all in register. Below it are the common shapes."""
import math
from contextlib import contextmanager
from dataclasses import dataclass, field

from shapely import affinity
from shapely.geometry import LineString, MultiLineString, Polygon, box

from art.kit.paper import INK, KRAFT, Art, C, E, P, Rc, U, dark, drop, hx, mix, mv, nf, nf2, poly, rot, sc, subpaths

WIDTH, HEIGHT = 768, 896
MID, FOOT = 384, 864
FAR = 2000
CUT_EDGE = "#FFFBEF"


@dataclass
class Sheet:
    """One piece of paper, in the canvas's units. `body` is its face together with its side."""

    shape: Polygon
    body: Polygon
    colour: object
    thick: float = 0
    moves: bool = False
    sunk: bool = False
    light: float = 0
    shade: Polygon = None
    crease: LineString = None
    marks: list = field(default_factory=list)


class Flat:
    """An upright piece of scenery, laid sheet by sheet from back to front."""

    def __init__(self, window=None):
        self.sheets = []
        self.motion = None
        self._moves = False
        self._places = []
        self._window = window or box(0, 0, WIDTH, FOOT - 6)

    @contextmanager
    def at(self, x=0, y=0, size=1, flip=False, turn=0, within=None):
        """Draws round an origin of its own; `within` cuts away what is not seen through that shape."""
        window = self._window
        if within is not None:
            self._window = window.intersection(self._placed(within))
        self._places.append((x, y, size, flip, turn))
        yield
        self._places.pop()
        self._window = window

    @contextmanager
    def moving(self, pin, movement, **measures):
        """What is drawn here is the moving part, which will "turn", "swing" or "slide"."""
        self.motion = {"pin": list(pin), "movement": movement, **measures}
        self._moves = True
        yield
        self._moves = False

    def sheet(self, shape, colour, thick=4, fold=None):
        """Lays a piece of paper, folded at x = `fold`. Without thickness it has neither edge nor shadow."""
        face = self._placed(shape).intersection(self._window).simplify(0.12).buffer(0)
        thick *= min(1, self._size() ** 0.5)
        spins = self._moves and self.motion["movement"] == "turn"
        body = face.buffer(thick * 0.45, 4) if spins else drop(face, thick)
        sheet = Sheet(face, body, colour, thick, self._moves)
        if fold is not None:
            sheet.shade = self._placed(box(fold, -FAR, FAR, FAR)).intersection(face)
            sheet.crease = self._placed(LineString([(fold, -FAR), (fold, FAR)])).intersection(face)
        self.sheets.append(sheet)
        return shape

    def hollow(self, shape, colour):
        """An opening, through which paper of this colour shows."""
        self.sheet(shape, colour, 0)
        self.sheets[-1].sunk = True
        return shape

    def paint(self, shape, colour, opacity=1):
        """Colours a part of the last sheet."""
        last = self.sheets[-1]
        last.marks.append((self._placed(shape).intersection(last.shape), colour, opacity, 0))

    def rule(self, path, colour, width=3, opacity=1):
        """Draws the lines of an SVG path on the last sheet."""
        last, width = self.sheets[-1], width * self._size()
        lines = self._placed(MultiLineString(subpaths(path)))
        inside = last.shape.buffer(-width / 2)
        drawn = [piece for line in lines.geoms for piece in pieces(line.intersection(inside))]
        last.marks.append((drawn, colour, opacity, width))

    def halo(self, x, y, radius, colour, opacity=0.16):
        """Two rounds of tissue paper behind a lamp. They are no part of the silhouette."""
        for share in (1, 0.7):
            self.sheet(C(x, y, radius * share), colour, 0)
            self.sheets[-1].light = opacity

    def _size(self):
        return math.prod(place[2] for place in self._places)

    def _placed(self, shape):
        for x, y, size, flip, turn in reversed(self._places):
            shape = mv(rot(sc(shape, -size if flip else size, size, (0, 0)), turn, (0, 0)), x, y)
        return shape


def pieces(shape):
    """The separate pieces of a shape."""
    return [piece for piece in getattr(shape, "geoms", [shape]) if not piece.is_empty]


def silhouette(sheets):
    return U(*[sheet.body for sheet in sheets if not sheet.light])


def fill(art, shape, colour, opacity=1, slack=0.22):
    """Fills a shape, with as few points as `slack` allows."""
    art.fill(U(*[p for p in pieces(shape) if p.area]).simplify(slack), colour, opacity)


def stroke(art, lines, colour, opacity, width, dashes=None):
    """Strokes a list of lines, dashed if asked."""
    path = ""
    for line in lines:
        points = [(round(x, 1), round(y, 1)) for x, y in line.simplify(0.3).coords]
        steps = [f"{nf(q[0] - p[0])} {nf(q[1] - p[1])}" for p, q in zip(points, points[1:])]
        if steps:
            path += f"M{nf(points[0][0])} {nf(points[0][1])}l{' '.join(steps)}"
    if path:
        more = f' opacity="{nf2(opacity)}"' if opacity < 1 else ""
        more += f' stroke-dasharray="{dashes}"' if dashes else ""
        art.o.append(
            f'<path fill="none" stroke="{colour}" stroke-width="{nf(width)}" stroke-linecap="round" '
            f'stroke-linejoin="round"{more} d="{path}"/>'
        )


def lay(art, sheets, spins=False):
    """Paints sheets: shadow, side, face, marks, fold and cut edge. What spins is lit from no side."""
    below = Polygon()
    for sheet in sheets:
        face, colour = sheet.shape, sheet.colour
        if face.is_empty:
            continue
        if sheet.light:
            fill(art, face, colour, sheet.light, 0.3)
            continue
        large = max(piece.area for piece in pieces(face)) > 2500
        if sheet.thick:
            reach = sheet.thick + 3
            for cast, spread in ((reach, 1), (reach / 2, 4)) if large else ((reach / 2, 1.2),):
                spread, fall = (cast / 2, 0) if spins else (spread, cast)
                shadow = mv(sheet.body.buffer(spread, 3), 0, fall)
                fill(art, shadow.intersection(below), INK, 0.14 if large else 0.2, 0.5)
            fill(art, sheet.body, dark(colour[-1] if isinstance(colour, tuple) else colour), slack=0.3)
            if large and not spins and not isinstance(colour, tuple):
                colour = (mix(colour, "#FFF6D8", 0.13), mix(colour, INK, 0.05))
        fill(art, face, colour)
        for mark, ink, opacity, width in sheet.marks:
            if width:
                stroke(art, mark, ink, opacity, width)
            else:
                fill(art, mark, ink, opacity)
        if sheet.shade is not None:
            fill(art, sheet.shade, INK, 0.11, 0.3)
        if sheet.sunk:
            fill(art, face.difference(mv(face, 0, 9 if large else 5)), INK, 0.22, 0.3)
        elif sheet.thick and not spins:
            fill(art, face.difference(mv(face, 0, min(3.5, sheet.thick * 0.75))), CUT_EDGE, 0.5, 0.3)
        below = below.union(sheet.body)


def footlight_rim(art, outline):
    """The soft rim that a flat throws on the scenery behind it."""
    for reach in (14, 9, 4.5):
        fill(art, outline.buffer(reach, 5).intersection(box(0, 0, WIDTH, FOOT)), INK, 0.05, 0.7)


def painted(flat):
    art = Art(WIDTH, HEIGHT)
    sheets = [sheet for sheet in flat.sheets if not sheet.moves]
    footlight_rim(art, silhouette(sheets))
    lay(art, sheets)
    return art


def part(flat):
    art = Art(WIDTH, HEIGHT)
    sheets = [sheet for sheet in flat.sheets if sheet.moves]
    spins = flat.motion["movement"] == "turn"
    outline = silhouette(sheets)
    for cast in (7, 3.5):
        shadow = outline.buffer(cast, 4) if spins else mv(outline, 0, cast)
        fill(art, shadow, INK, 0.09 if spins else 0.13, 0.5)
    lay(art, sheets, spins)
    return art


def kraft(sheet):
    """The tone of bare card that stands for a sheet's colour."""
    red, green, blue = hx(sheet.colour[0] if isinstance(sheet.colour, tuple) else sheet.colour)
    tone = mix("#C4925A", "#E6BF88", (0.3 * red + 0.59 * green + 0.11 * blue) / 255)
    return mix(tone, "#8E6747", 0.3) if sheet.sunk else tone


def plain(flat):
    """Bare card: the larger sheets with their cutting and folding lines. The jokes stay a surprise."""
    art = Art(WIDTH, HEIGHT)
    sheets = sorted((sheet for sheet in flat.sheets if not sheet.light), key=lambda sheet: sheet.moves)
    outline = silhouette(sheets)
    footlight_rim(art, silhouette([sheet for sheet in sheets if not sheet.moves]))
    fill(art, outline, dark(KRAFT))
    fill(art, U(*[sheet.shape for sheet in sheets]), mix(KRAFT, INK, 0.06))
    for sheet in sheets:
        face = U(*[piece for piece in pieces(sheet.shape) if piece.area > 800])
        if face.is_empty:
            continue
        if sheet.thick:
            fill(art, drop(face, sheet.thick).intersection(outline), dark(KRAFT, 0.3), slack=0.3)
        fill(art, face, kraft(sheet))
        if sheet.shade is not None:
            fill(art, sheet.shade.intersection(face), INK, 0.07, 0.3)
            stroke(art, pieces(sheet.crease.intersection(face.buffer(-8))), "#FFF3DA", 0.8, 3, "20 9 2 9")
        if sheet.thick:
            fill(art, face.difference(mv(face, 0, 3)), CUT_EDGE, 0.35, 0.3)
        roomy = [piece for piece in pieces(face.buffer(-13, 4).buffer(5, 4)) if piece.area > 900]
        stroke(art, [ring for piece in roomy for ring in pieces(piece.boundary)], "#6B4630", 0.7, 3, "11 10")
    return art


def glow(flat):
    """Bands of cream round the plain card's outline, open inside: they may lie before or behind it."""
    art = Art(WIDTH, HEIGHT)
    outline = silhouette(flat.sheets).simplify(0.5)
    inside = outline.buffer(-2, 4)
    for reach, opacity in ((24, 0.12), (20, 0.16), (16, 0.22), (12, 0.35), (8, 0.9)):
        band = outline.buffer(reach + 6, 6).buffer(-6, 6).difference(inside)
        fill(art, band.intersection(box(0, 0, WIDTH, HEIGHT)), "#FFF3DA", opacity, 0.7)
    return art


def row(first, last, count):
    """Numbers at even steps, both ends included."""
    return [first + (last - first) * i / (count - 1) for i in range(count)]


def polar(x, y, radius, angle):
    return x + radius * math.cos(math.radians(angle)), y + radius * math.sin(math.radians(angle))


def sag(start, end, depth, count):
    """Points along a hanging string."""
    return [
        (start[0] + (end[0] - start[0]) * t, start[1] + (end[1] - start[1]) * t + depth * 4 * t * (1 - t))
        for t in row(0, 1, count)
    ]


def both(shape, axis=MID):
    """A shape and its mirror image."""
    return U(shape, affinity.scale(shape, -1, 1, origin=(axis, 0)))


def around(shape, count, x=0, y=0):
    """Copies of a shape all round a point."""
    return U(*[rot(shape, 360 * i / count, (x, y)) for i in range(count)])


def dots(points, radius):
    return U(*[C(x, y, radius) for x, y in points])


def level(top, bottom):
    """Everything between two heights."""
    return box(-FAR, top, FAR, bottom)


def bar(x, top, width, height, corner=4):
    """A rectangle centred on x."""
    return Rc(x - width / 2, top, width, height, corner)


def slab(x, top, bottom, top_width, bottom_width, corner=4):
    """A trapezium centred on x."""
    upper, lower = top_width / 2, bottom_width / 2
    return poly([(x - upper, top), (x + upper, top), (x + lower, bottom), (x - lower, bottom)], corner)


def ring(x, y, radius, width):
    return C(x, y, radius).difference(C(x, y, radius - width))


def diamond(x, y, half_width, half_height):
    return poly([(x, y - half_height), (x + half_width, y), (x, y + half_height), (x - half_width, y)])


def arch(x, top, width, height):
    """A round arch."""
    radius = width / 2
    whole = U(C(x, top + radius, radius), box(x - radius, top + radius, x + radius, FAR))
    return whole.intersection(level(top, top + height))


def ogee(x, top, width, height):
    """An arch that rises to a point."""
    half = P(f"M0 0 C-8 20 -50 22 -50 62 V{100 * height / width} H0Z")
    return mv(sc(both(half, 0), width / 100, o=(0, 0)), x, top)


def onion(x, bottom, width, height):
    """An onion dome."""
    half = P("M0 -100 C-6 -72 -50 -68 -50 -30 C-50 -16 -44 -6 -36 0 H0Z")
    return mv(sc(both(half, 0), width / 100, height / 100, (0, 0)), x, bottom)


def spire(x, top, bottom, width):
    """A pointed roof with hollow sides."""
    half = P("M0 0 H-2 Q-16 66 -50 94 V100 H0Z")
    return mv(sc(both(half, 0), width / 100, (bottom - top) / 100, (0, 0)), x, top)


def bowl(x, top, width, depth):
    """The lower half of an ellipse."""
    return E(x, top, width / 2, depth).intersection(level(top, FAR))


def mound(x, top, width, bottom=FOOT):
    """A low hill with a flat foot."""
    return E(x, bottom, width / 2, bottom - top).intersection(level(top, bottom))


def frill(left, right, y, count, depth=None):
    """Scallops that hang from a line."""
    step = (right - left) / count
    return U(*[bowl(left + step * (i + 0.5), y - 1, step, depth or step / 2) for i in range(count)])


def puff(x, y, half_width, half_height, count=9):
    """A cloud, a fleece or the crown of a tree."""
    bump = min(2.1 * (half_width + half_height) / (count + 3), half_height * 0.7)
    rx, ry = half_width - bump, half_height - bump
    bumps = [polar(0, 0, 1, 360 * i / count - 90) for i in range(count)]
    return U(E(x, y, rx + bump / 3, ry + bump / 3), dots([(x + rx * u, y + ry * v) for u, v in bumps], bump))


def leaf(x, y, length, angle, width=0.5):
    """A leaf that grows from a point."""
    blade = P(f"M0 0 Q45 {-100 * width} 100 0 Q45 {100 * width} 0 0Z")
    return mv(rot(sc(blade, length / 100, o=(0, 0)), angle, (0, 0)), x, y)


def droplet(x, y, radius):
    """A drop or a flame, point upwards."""
    return U(C(x, y, radius), C(x, y - radius * 2.1, radius * 0.12)).convex_hull


def taper(path, first, last):
    """A stroke along an SVG path whose width runs from `first` to `last`."""
    line = LineString(subpaths(path)[0])
    discs = [
        line.interpolate(t, normalized=True).buffer((first + (last - first) * t) / 2, 12)
        for t in row(0, 1, 41)
    ]
    return U(*[U(one, other).convex_hull for one, other in zip(discs, discs[1:])])


def cord(points, width=3):
    return LineString(points).buffer(width / 2, 4)
