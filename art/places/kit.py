"""What every place is built with: flats, card discs, and the `Place` that lays them out and saves them.

A flat is drawn in drawing units about its pivot (0, 0), y down. Grounds and layout use units of the world:
x to the right, y up, z away from the audience."""
import copy
import functools
import json
import math
import random
import re
import shutil
from pathlib import Path

from shapely import affinity
from shapely.geometry import LineString, Point, box

from art.kit.paper import (
    CRIMSON,
    GOLD,
    INK,
    PAPER,
    SPRITES,
    Art,
    C,
    E,
    Rc,
    U,
    dark,
    hx,
    lite,
    mix,
    mv,
    poly,
    rnd,
)
from art.kit.paper import sc, smooth, star

DIORAMAS = Path(SPRITES).parent / "dioramas"
LANDMARKS = Path(__file__).parents[1] / "landmarks/landmarks.json"
UNIT = 128
STOREY = 0.6  # the thickness of one card disc
STAGE_RADIUS = 10
RIM_HEIGHT = 176 / UNIT
LANDMARK_FOOT = (384, 864)
FLIES = 24  # the height that strings hang from
CAMERA = {"rigPosition": [0, 1.75, 0], "rigPitch": 15, "cameraDistance": -30, "startAngle": 0, "angle": 40}
LAMP, LAMP_CORE = "#FFD95E", "#FFF6C8"  # the colours that no dusk dims


def oval(x, y, rx, ry, count=10, start=0):
    """Points spread evenly by angle round an ellipse."""
    turns = (math.radians(start + 360 * i / count) for i in range(count))
    return [(x + rx * math.cos(a), y + ry * math.sin(a)) for a in turns]


def along(line, step):
    """Points at even steps of about `step` along a line, with both its ends."""
    count = max(1, round(line.length / step))
    return [line.interpolate(i / count, normalized=True).coords[0] for i in range(count + 1)]


def curve(*points):
    """A soft line through the points."""
    return LineString(smooth(list(points), False))


def puff(x, y, rx, ry, lobe):
    """An ellipse with a scalloped edge."""
    core = E(x, y, rx - lobe * 0.8, ry - lobe * 0.8)
    return U(core, *[C(*point, lobe) for point in along(core.exterior, lobe * 1.45)])


def both(shape):
    """A shape together with its mirror image."""
    return U(shape, affinity.scale(shape, -1, 1, origin=(0, 0)))


def turned(shape, degrees, about=(0, 0)):
    return affinity.rotate(shape, degrees, origin=about)


def recoloured(svg, change):
    """The drawing with all its colours changed, but for shadows and lamps."""
    return re.sub(r"#[0-9A-F]{6}", lambda m: m[0] if m[0] in (INK, LAMP, LAMP_CORE) else change(m[0]), svg)


def evening(tint, gloom, amount):
    """A light for a whole place: colours multiplied by `tint`, then mixed with `gloom`."""

    def light(colour):
        tinted = "#%02X%02X%02X" % tuple(a * b // 255 for a, b in zip(hx(colour), hx(tint)))
        return mix(tinted, gloom, amount)

    return light


class Flat(Art):
    """A drawing whose canvas is whatever it covers, or its `frame`. `detail` is pixels for a drawing unit."""

    def __init__(self, name, detail=1.0, frame=None, squash=1.0):
        super().__init__()
        self.name, self.detail, self.frame, self.squash = name, detail, frame, squash
        self.shines = False  # keeps its colours at any time of day
        self.haze = None

    def fill(self, g, c, op=1, clip=None):
        return super().fill(g.simplify(0.25 / self.detail), c, op, clip)

    def sheet(self, shape, colour, fold=None, side=6):
        """An outer sheet, with a soft rim on what is behind; right of `fold` it lies in shade."""
        for reach in (9, 4.5):
            self.fill(shape.buffer(reach, 4), INK, 0.055)
        self.card(shape, colour, side, 4, 0)
        return self.shade(shape, fold)

    def inlay(self, shape, colour, fold=None, side=3):
        """A sheet glued on those before it."""
        self.card(shape, colour, side, 3, 5, 0.24)
        return self.shade(shape, fold)

    def shade(self, shape, fold):
        return self if fold is None else self.fill(box(fold, -4000, 4000, 4000), INK, 0.1, shape)

    def halo(self, x, y, radius, colour=LAMP, strength=0.13):
        """Light, as three discs of tracing paper."""
        for share in (1, 0.74, 0.5):
            self.fill(C(x, y, radius * share), colour, strength)
        return self

    def canvas(self):
        """Left, top, width and height."""
        left, top, right, bottom = self.frame or self.bb
        margin = 0 if self.frame else 2 / self.detail
        left, top = math.floor(left - margin), math.floor(top * self.squash - margin)
        return left, top, math.ceil(right + margin - left), math.ceil(bottom * self.squash + margin - top)

    def svg(self, light):
        """The file's text; `light` gives each colour its time of day."""
        left, top, w, h = self.canvas()
        body = f"<defs>{''.join(self.d)}</defs>\n" if self.d else ""
        body += f'<g transform="translate({-left} {-top}) scale(1 {self.squash:g})">\n' + "\n".join(self.o)
        if light and not self.shines:
            body = recoloured(body, light)
        if self.haze:
            body = recoloured(body, lambda colour: mix(colour, *self.haze))
        head = f'<svg xmlns="http://www.w3.org/2000/svg" width="{w}" height="{h}" viewBox="0 0 {w} {h}">'
        return f"{head}\n{body}\n</g>\n</svg>\n"


def prop(detail=1.0, frame=None, shines=False):
    """Makes `draw(flat, ...)` a function that gives the flat, the same one for the same arguments."""

    def decorate(draw):
        @functools.cache
        @functools.wraps(draw)
        def make(*arguments, **options):
            flat = Flat(draw.__name__, detail, frame)
            flat.shines = shines
            draw(flat, *arguments, **options)
            return flat

        return make

    return decorate


@functools.cache
def hazy(flat, colour, amount):
    """The flat as it looks from afar, so that key sights stand out before it."""
    distant = copy.copy(flat)
    distant.name, distant.haze = flat.name + "_far", (colour, amount)
    distant.detail = round(flat.detail * 0.7, 2)
    return distant


@functools.cache
def floodlit(flat):
    """The flat in its colours of day, whatever the hour."""
    bright = copy.copy(flat)
    bright.shines = True
    return bright


class Ground:
    """The top of a card disc. What is painted on it is given in (x, z) of the world."""

    def __init__(self, name, outline, storeys, colour, wall=None, scallop=0):
        self.outline, self.storeys, self.colour, self.wall = outline, storeys, colour, wall
        self.height = storeys * STOREY
        self.shape = outline.buffer(0.1)
        if scallop:
            self.shape = U(outline, *[C(*p, scallop) for p in along(outline.exterior, scallop * 1.7)])
        width = self.shape.bounds[2] - self.shape.bounds[0]
        detail = min(0.78 if outline.bounds[1] < 2 else 0.62, round(1980 / UNIT / width, 2))
        self.flat = Flat(name, detail, squash=0.3125 if wall else 0.4)  # it is only ever seen at a slant
        self.shadows, self.taken = [], []
        if wall:
            self.flat.fill(self.drawn(mv(self.shape, 0, -0.26)), dark(colour, 0.36))
            self.flat.fill(self.drawn(self.shape), lite(colour, 0.5))
            self.shape = self.shape.intersection(mv(self.shape, 0, 0.1))
        self.paint(self.shape, (lite(colour, 0.14), dark(colour, 0.03)))

    @staticmethod
    def drawn(shape):
        return affinity.scale(shape, UNIT, -UNIT, origin=(0, 0))

    def paint(self, shape, colour, opacity=1):
        self.flat.fill(self.drawn(shape.intersection(self.shape)), colour, opacity)

    def patch(self, shape, colour, clear=False):
        """A sheet glued on the ground. Nothing is scattered on a clear one."""
        self.paint(mv(shape, 0, -0.14), INK, 0.16)
        self.paint(shape, colour)
        self.paint(shape.difference(mv(shape, 0, -0.07)), lite(colour, 0.45))
        if clear:
            self.taken.append(shape)

    def water(self, shape, colour, bank):
        """A hole cut out of the ground, with water below."""
        self.patch(shape.buffer(0.24), bank, clear=True)
        self.paint(shape, dark(bank, 0.45))
        surface = shape.intersection(mv(shape, 0, -0.42))
        self.paint(surface, dark(colour, 0.16))
        self.paint(surface.intersection(mv(shape, 0, -0.75)), colour)
        self.paint(surface.buffer(-0.7).buffer(0.2), lite(colour, 0.16))
        self.sprinkle(Rc(-0.3, 0, 0.6, 0.09, 0.04), [lite(colour, 0.7)], 0.9, surface.buffer(-0.4), turn=0)

    def sprinkle(self, shape, colours, density, within=None, turn=180):
        """Copies of a small shape all over, `density` for a square unit."""
        area = self.shape if within is None else within.intersection(self.shape)
        if area.is_empty:
            return
        dice = random.Random(len(self.flat.o))
        left, near, right, far = area.bounds
        for colour in colours:
            copies = []
            for _ in range(round((right - left) * (far - near) * density / len(colours))):
                x, z, size = dice.uniform(left, right), dice.uniform(near, far), dice.uniform(0.65, 1.2)
                if area.contains(Point(x, z)):
                    copies.append(mv(sc(turned(shape, dice.uniform(-turn, turn)), size, o=(0, 0)), x, z))
            self.paint(U(*copies), colour)

    def finish(self):
        self.paint(U(*self.shadows), INK, 0.17)


@prop(frame=(-2, -256, 2, 0), shines=True)
def sky(a, colours):
    a.fill(box(-4, -256, 4, 0), colours)


@prop(frame=(-8, -16, 8, 0))
def underlay(a, colour):
    a.fill(box(-10, -18, 10, 2), colour)


@prop(frame=(-4, 0, 4, 16))
def string(a):
    a.fill(box(-2, -2, 2, 18), PAPER, 0.6)


@prop(frame=(-80, -176, 80, 0), shines=True)
def rim(a):
    """One piece of the stage's rim."""
    a.fill(box(-82, -178, 82, 2), (CRIMSON, dark(CRIMSON, 0.3)))
    for y in (-176, -26):
        a.fill(box(-82, y + 18, 82, y + 26), INK, 0.25)
        a.fill(box(-82, y - 1, 82, y + 18), GOLD)
        a.fill(box(-82, y - 1, 82, y + 4), lite(GOLD))
    diamond = poly([(-58, -90), (0, -128), (58, -90), (0, -52)], 3)
    a.fill(diamond, dark(CRIMSON, 0.3))
    a.fill(diamond.difference(diamond.buffer(-6)), GOLD)
    a.fill(U(both(C(80, -90, 7)), star(0, -90, 17, 7)), GOLD)


@prop(shines=True)
def footlight(a):
    """The back of a brass shell, with its light beyond."""
    above = box(-200, -200, 200, 0)
    for radius in (70, 52):
        a.fill(C(0, 0, radius), LAMP_CORE, 0.2, above)
    shell = puff(0, 0, 38, 36, 10).intersection(above)
    a.card(shell, GOLD, 3, 3, 0)
    a.fill(U(*[turned(Rc(-1.5, -30, 3, 22), turn) for turn in (-58, -20, 20, 58)]), dark(GOLD, 0.3))


@prop(shines=True)
def medal_flag(a):
    """Flies beside a landmark while there are medals to win."""
    a.sheet(Rc(-6, -300, 12, 300, 4), PAPER, 0, 0)
    cloth = poly([(6, -292), (150, -292), (122, -240), (150, -188), (6, -188)], 4)
    a.sheet(cloth, CRIMSON, side=5)
    a.inlay(C(62, -240, 36), GOLD).fill(star(62, -240, 25, 11), PAPER)
    a.card(C(0, -304, 13), GOLD, 2, 3, 0)


@functools.cache
def tablecloth():
    """The part of the table that shows before the stage."""
    cloth = Ground("table", box(-12, -18.5, 12, -2), 0, "#4B3168")
    cloth.flat.detail, cloth.flat.shines = 0.44, True
    for radius, count in ((11.6, 36), (13.4, 36), (15.4, 36), (17.4, 36)):
        spots = oval(0, 0, radius, radius, count, radius * 25)
        cloth.paint(U(*[rnd(star(x, z, 0.3, 0.14, 5, 90), 0.02) for x, z in spots]), "#7A5590")
        cloth.paint(C(0, 0, radius + 0.96).difference(C(0, 0, radius + 0.88)), "#5A3C78")
    for radius in (10.8, 10.4):
        cloth.paint(C(0, 0, radius), INK, 0.25)
    return cloth.flat


def tween(what, start, end, seconds, again="YoYo"):
    """Moves a property for ever: to and fro, or with "Restart" evenly and from the start again."""
    ease = "InOutSine" if again == "YoYo" else "Linear"
    return {
        "property": what,
        "from": start,
        "to": end,
        "duration": seconds,
        "ease": ease,
        "loops": -1,
        "loop": again,
    }


def moves(*tweens):
    return {"is": "TweenSet", "playsByItself": True, "tweens": tweens}


def hops(*heights):
    """The course of a jump, or of one that goes on bouncing, as keys (time, height)."""
    keys, time, whole = [(0, 0)], 0, sum(math.sqrt(height) for height in heights)
    for height in heights:
        length = math.sqrt(height) / whole
        keys += [
            (time + length * part, 4 * height * part * (1 - part)) for part in (0.1, 0.3, 0.5, 0.7, 0.9, 1)
        ]
        time += length
    return keys


# What a figure does when it is tapped: the seconds that it takes, and for each property how far it gets from its
# rest, as keys (time, distance). All end at rest, so that a figure can be tapped again at any moment.
ANSWERS = {
    "leap": (
        0.75,
        {"position.y": hops(0.8, 0.15), "scale.y": [(0, 0), (0.15, 0.16), (0.65, 0), (0.72, -0.2), (1, 0)]},
    ),
    "bounce": (
        1.6,
        {
            "position.y": hops(2, 1, 0.4, 0.1),
            "scale.y": [(0, 0), (0.06, 0.1), (0.35, 0), (0.4, -0.16), (0.46, 0)],
        },
    ),
    "twirl": (
        0.9,
        {"position.y": hops(0.35), "scale.x": [(0, 0), (0.25, -2), (0.5, 0), (0.75, -2), (1, 0)]},
    ),
    "topple": (
        1.5,
        {"angles.x": [(0, 0), (0.16, 84), (0.22, 76), (0.28, 84), (0.62, 84), (0.78, -14), (0.9, 5), (1, 0)]},
    ),
    "shiver": (
        0.8,
        {"angles.z": [(i / 10, 8 * (-1) ** i * (1 - i / 10) * (i > 0)) for i in range(11)]},
    ),
    "hide": (
        1.6,
        {
            "scale.x": [(0, 0), (0.1, -0.4), (0.7, -0.4), (0.85, 0.08), (1, 0)],
            "scale.y": [
                (0, 0),
                (0.1, -0.6),
                (0.45, -0.6),
                (0.5, -0.5),
                (0.55, -0.6),
                (0.7, -0.6),
                (0.85, 0.12),
                (1, 0),
            ],
        },
    ),
}
FINGER = 1  # how much of the world a finger covers near the front


def touched(flat, size):
    """The outline that takes taps on a flat: all of it, and at least what a finger covers."""
    left, top, right, bottom = (side / UNIT for side in flat.bb)
    x, y = (left + right) / 2, -(top + bottom) / 2
    half = [max(length, FINGER / abs(size)) / 2 for length in (right - left, bottom - top)]
    return [(x + half[0] * i, y + half[1] * j) for i, j in ((-1, -1), (1, -1), (1, 1), (-1, 1))]


def landmark_sprite(name):
    return {"is": "SpriteRenderer", "sprite": "landmarks/" + name}


def landmark_facts(name):
    return json.loads(LANDMARKS.read_text())[name]


def from_foot(x, y):
    """A point of a landmark's drawing, in units of the world from its foot."""
    return (x - LANDMARK_FOOT[0]) / UNIT, (LANDMARK_FOOT[1] - y) / UNIT


def moving_part(name):
    """The object for what moves on a landmark, as landmarks/draw.py lists it: a list of one, or of none."""
    motion = landmark_facts(name)
    if "movement" not in motion:
        return []
    x, y = from_foot(*motion["pin"])
    if motion["movement"] == "turn":
        speed = motion["degreesPerSecond"]
        tweens = [tween("angles.z", 0, math.copysign(360, -speed), 360 / abs(speed), "Restart")]
    elif motion["movement"] == "swing":
        tweens = [tween("angles.z", -motion["degrees"], motion["degrees"], motion["seconds"] / 2)]
    else:
        ways = (("position.x", x, motion["by"][0] / UNIT), ("position.y", y, -motion["by"][1] / UNIT))
        tweens = [tween(what, rest, rest + by, motion["seconds"] / 2) for what, rest, by in ways if by]
    components = [landmark_sprite(name + "_part"), {"is": "TweenSet", "tweens": tweens}]
    return [{"id": name + "_part", "name": "Part", "position": (x, y, 0), "components": components}]


def rounded(value):
    """A document with short numbers."""
    if isinstance(value, dict):
        return {key: rounded(part) for key, part in value.items()}
    if isinstance(value, (list, tuple)):
        return [rounded(part) for part in value]
    if isinstance(value, float):
        return int(round(value, 3)) if round(value, 3) % 1 == 0 else round(value, 3)
    return value


def reach(z):
    """How far to either side the widest screen can see at this depth."""
    return 10.4 + 0.8 * max(z, -2)


class Folder:
    """The flats of one folder and atlas, and the objects that show them."""

    def __init__(self, folder, light=None):
        self.folder, self.light = folder, light
        self.names = {}  # flat: its name in the folder

    def object(self, flat, position, scale=(1, 1, 1), angles=None, colour=None):
        if flat not in self.names:
            count = sum(other.name == flat.name for other in self.names)
            self.names[flat] = flat.name + (f"_{count + 1}" if count else "")
        renderer = {"is": "SpriteRenderer", "sprite": f"places/{self.folder}/{self.names[flat]}"}
        item = {"position": position}
        if angles:
            item["angles"] = angles
        if tuple(scale) != (1, 1, 1):
            item["scale"] = scale
        if colour:
            renderer["colour"] = colour
        return {**item, "components": [renderer]}

    def lying(self, flat, height):
        return self.object(flat, (0, height, 0), (1, 1 / flat.squash, 1), (90, 0, 0))

    def wall(self, flat, outline, y, hidden=lambda x, z: False):
        """Upright pieces round the front of an outline, darker as they turn away."""
        pieces, width = [], flat.canvas()[2] / UNIT
        corners = along(outline.exterior, width)
        for (x0, z0), (x1, z1) in zip(corners[1:], corners):  # outlines run clockwise
            x, z, yaw = (x0 + x1) / 2, (z0 + z1) / 2, -math.degrees(math.atan2(z1 - z0, x1 - x0))
            if abs(yaw) < 125 and abs(x) < reach(z) + 1 and not hidden(x, z):
                scale = (math.hypot(x1 - x0, z1 - z0) / width * 1.015, 1.015, 1)
                shade = mix("#FFFFFF", "#A898C0", min(1, abs(yaw - 12) / 100))
                pieces.append(self.object(flat, (x, y, z), scale, (0, yaw, 0), shade))
        return pieces

    def save_sprites(self):
        folder = Path(SPRITES) / "places" / self.folder
        shutil.rmtree(folder, ignore_errors=True)
        folder.mkdir(parents=True)
        lines = []
        for flat, name in sorted(self.names.items(), key=lambda entry: entry[1]):
            (folder / (name + ".svg")).write_text(flat.svg(self.light))
            left, top, _, _ = flat.canvas()
            lines.append(
                f'    "{name}": ' + json.dumps(rounded({"pivot": [-left, -top], "scale": flat.detail}))
            )
        (folder / "sprites.json").write_text(
            f'{{\n  "atlas": "{self.folder}_atlas",\n  "sprites": {{\n' + ",\n".join(lines) + "\n  }\n}\n"
        )


def save_podium():
    """Writes the table and the stage's rim, which all places share."""
    folder = Folder("podium")
    table = folder.lying(tablecloth(), -RIM_HEIGHT)
    pieces = folder.wall(rim(), C(0, 0, STAGE_RADIUS), -RIM_HEIGHT, lambda x, z: z > 0)
    items = in_order([table, *pieces], -1)
    folder.save_sprites()
    (DIORAMAS.parent / "scenes/MapPodium.json").write_text(
        '{\n  "id": "root", "name": "MapPodium", "components": [{"is": "MapPodiumSceneRoot"}],\n  "children": [\n'
        + ",\n".join("    " + json.dumps(rounded(item)) for item in items)
        + "\n  ]\n}\n"
    )


class Place(Folder):
    """One location. A negative `size` mirrors a flat; `sway` is degrees, `drift` and `bob` are units."""

    def __init__(self, location, folder, sky_colours, light=None):
        super().__init__(folder, light)
        self.location = location
        self.dice = random.Random(location)
        self.camera, self.string_colour = dict(CAMERA), None
        self.card_colour = None  # darkens the plain landmarks where the scenery has the colour of card
        self.sights = []
        self.answering = 0  # how many figures answer a tap
        self.grounds, self.backdrop, self.flats, self.on_show = [], [], [], []
        self.sky = self.object(sky(sky_colours), (0, -4, 27), (3600, 15, 1))

    def stage(self, colour, depth=5):
        """The round stage; behind `depth` the discs on it must hide that it ends."""
        radius = STAGE_RADIUS - 0.1
        outline = U(
            C(0, 0, radius).intersection(box(-radius, -radius, radius, 0)), box(-radius, 0, radius, depth)
        )
        self.grounds.append(Ground("stage", outline, 0, colour))
        return self.grounds[-1]

    def disc(self, name, x, z, rx, rz, storeys, colour, wall, scallop=0):
        """An oval card whose top is `storeys` above the stage."""
        ground = Ground(name, E(x, z, rx, rz), storeys, colour, wall, scallop)
        self.grounds.append(ground)
        return ground

    def ground_at(self, x, z):
        under = [ground for ground in self.grounds if ground.outline.contains(Point(x, z))]
        return max(under, key=lambda ground: ground.storeys, default=None)

    def stand(self, x, z, half_width):
        """Lays a shadow on the ground at this spot and gives its height."""
        ground = self.ground_at(x, z)
        if not ground:
            return 0
        if half_width:
            ground.shadows.append(E(x, z - 0.05, half_width, min(0.55, 0.16 + half_width * 0.3)))
        return ground.height

    def put(self, flat, x, z, size=1, lift=0, sway=0, drift=0, bob=0, lean=0, shadow=0.8, answer=None):
        """Stands a flat on whatever ground is there. `answer` is what it does when it is tapped, and the sound."""
        half_width = (flat.bb[2] - flat.bb[0]) / UNIT / 2 * abs(size)
        y = self.stand(x, z, 0 if lift or drift or bob else half_width * shadow) + lift
        item = self.object(flat, (x, y, z), (size, abs(size), 1), lean and (0, 0, lean))
        ways = (("angles.z", lean, sway), ("position.x", x, drift), ("position.y", y, bob))
        for what, rest, amount in ways:
            if amount:
                item["components"].append(moves(tween(what, rest - amount, rest + amount, self.beat())))
        if answer:
            item["name"] = flat.name
            self.let_answer(item, touched(flat, size), *answer)
        self.flats.append(item)

    def let_answer(self, item, outline, answer, sound):
        """The picture moves to a child, so that the answer doesn't meet the swaying."""
        self.answering += 1
        figure, noise = f"figure_{self.answering}", f"figure_{self.answering}_sound"
        seconds, courses = ANSWERS[answer]
        tweens = [
            {"target": noise, "property": "active", "to": 1, "duration": 0.2, "loops": 2, "loop": "YoYo"}
        ]
        for what, keys in courses.items():
            course = [{"Time": time, "Value": value} for time, value in keys]
            rest = what.startswith("scale")
            tweens.append({"property": what, "to": rest + 1, "duration": seconds, "curve": course})
        picture, *swaying = item["components"]
        item["components"] = [
            *swaying,
            {"is": "PickArea", "outline": outline},
            {"is": "EventMapInteraction", "targets": [figure]},
        ]
        item["children"] = [
            {"id": figure, "name": "Figure", "components": [picture, {"is": "TweenSet", "tweens": tweens}]},
            {
                "id": noise,
                "name": "Sound",
                "active": False,
                "components": [{"is": "PlayOnActivate", "soundEvent": "scenery/" + sound}],
            },
        ]

    def star_turn(self, flat, x, z, size=1, **options):
        """Puts a flat that nothing may be scattered in front of."""
        self.on_show.append((x, z))
        self.put(flat, x, z, size, **options)

    def beat(self):
        return round(self.dice.uniform(1.7, 3.1), 2)

    def far(self, flat, x, y, z, size=1, spin=0):
        """A flat behind all grounds; `spin` is the seconds for one turn."""
        item = self.object(flat, (x, y, z), (size, abs(size), 1))
        if spin:
            item["components"].append(moves(tween("angles.z", 0, -360, spin, "Restart")))
        self.backdrop.append(item)
        return item

    def skyline(self, flats, y, z, step, size=1, shift=0):
        """Overlapping flats from one side of the world to the other."""
        count = math.ceil(reach(z) / step)
        for i in range(-count, count + 1):
            turn = self.dice.choice((-1, 1)) * self.dice.uniform(0.92, 1.08)
            self.far(flats[i % len(flats)], i * step + shift, y, z + i % 2 * 0.3, size * turn)

    def hang(self, flat, x, y, z, size=1):
        """Hangs a flat by its pivot on a string from the flies."""
        cord = self.cord((0, 0, 0), y, z)
        thing = self.object(flat, (0, y - FLIES, 0), (size, abs(size), 1))
        swing = moves(tween("angles.z", -0.5, 0.5, self.beat() + 1.5))
        item = {
            "name": "Hanging",
            "position": (x, FLIES, z),
            "components": [swing],
            "children": [cord, thing],
        }
        (self.backdrop if z > 12 else self.flats).append(item)

    def festoons(self, flat, y, left):
        """Garlands 8 units long right across the sky, tied to strings."""
        for x in range(left, 24, 8):
            self.far(flat, x, y, 13)
            self.backdrop.append(self.cord((x, FLIES, 13), y, 13))

    def cord(self, position, y, z):
        """A string from the flies down to `y`, as thick as its depth `z` needs."""
        scale = (1 + z / 30, (FLIES - y) * UNIT / 16, 1)
        return self.object(string(), position, scale, colour=self.string_colour)

    def row(self, flats, points, step, size=1, vary=0.08, **options):
        """Flats in turn along a line through points (x, z)."""
        for i, (x, z) in enumerate(along(curve(*points), step)):
            turn = self.dice.choice((-1, 1)) * self.dice.uniform(1 - vary, 1 + vary) if vary else 1
            self.put(flats[i % len(flats)], x, z + i % 2 * 0.06, size * turn, **options)

    def scatter(self, flats, count, zone, size=1, room=0.8, **options):
        """Flats wherever there is room within (left, near, right, far)."""
        for _ in range(count * 30):
            x, z = self.dice.uniform(zone[0], zone[2]), self.dice.uniform(zone[1], zone[3])
            if count and self.is_free(x, z, room):
                count -= 1
                turn = self.dice.choice((-1, 1)) * self.dice.uniform(0.8, 1.15)
                self.put(flats[count % len(flats)], x, z, size * turn, **options)

    def is_free(self, x, z, room):
        ground, spot = self.ground_at(x, z), C(x, z, 0.3)
        if not ground or not ground.outline.contains(spot) or any(spot.intersects(s) for s in ground.taken):
            return False
        if any(abs(x - a) < 1.3 and -0.5 < b - z < 2.2 for a, b in self.on_show):
            return False
        if any(self.ground_at(x, z + step) is not ground for step in (-0.8, 0.3)):
            return False
        spots = (item["position"] for item in self.flats)
        return all(math.hypot(x - a, (z - b) * 0.7) > room for a, _, b in spots)

    def sight(self, name, x, z, size, yaw=0, tilt=12, shadow=3):
        """A key sight. Its zoom shows it whole between the counters and the panel."""
        y = self.stand(x, z + 0.3, shadow * size)
        self.ground_at(x, z).taken.append(E(x, z - 0.5, 3.2 * size, 1.6))
        part = moving_part(name)
        plain = landmark_sprite(name + "_plain")
        if self.card_colour:
            plain["colour"] = self.card_colour
        children = [
            {"id": name + "_animation", "use": "map/unlocking"},
            {"id": name + "_plain", "name": "Plain", "components": [plain]},
            {
                "id": name + "_glow",
                "name": "Glow",
                "active": False,
                "components": [{**landmark_sprite(name + "_glow"), "colour": "#FFF0A0"}],
            },
            {
                "id": name + "_painted",
                "name": "Painted",
                "components": [landmark_sprite(name)],
                "children": part,
            },
            {
                "id": name + "_sheen",
                "name": "Sheen",
                "active": False,
                "components": [{**landmark_sprite(name), "material": "light"}],
            },
            {"id": name + "_button", "name": "ButtonAnchor", "position": (0, 1.1, 0)},
        ]
        outline = [from_foot(*point) for point in landmark_facts(name)["outline"]]
        # The flag stands at the foot, on the side where the middle of the stage is. The zoom shows it whole.
        side, tall = -1 if x > 0 else 1, 0.88
        foot = min(max((side * a for a, b in outline if b < 1.5), default=2) - 0.1, 2.68)
        flag = self.object(medal_flag(), (side * foot, 0, 0), (side * tall, tall, 1))
        flag["components"].append(
            moves(tween("angles.z", -2, 2, 1.9), tween("scale.x", side * tall, side * tall * 0.86, 0.8))
        )
        children.append({"id": name + "_flag", "name": "MedalFlag", "active": False, **flag})
        view = {"is": "KeySightGameView", "id": f"{self.location}_{name}", "buttonAnchor": name + "_button"}
        view.update({role: f"{name}_{role}" for role in ("animation", "glow", "plain", "painted", "sheen")})
        view["highlightOffset"] = len(self.sights) / 3
        view["unlockedObjects"] = [name + "_flag"]
        view["otherTweensToStart"] = [item["id"] for item in part]
        focus = {
            "is": "KeySightCameraFocus",
            "cameraAngle": yaw,
            "cameraTilt": tilt,
            "distance": -19 * size,
            "cameraTarget": (0, 2.1 * size, 0),
        }
        area = {"is": "PickArea", "outline": outline}
        self.sights.append(name)
        self.flats.append(
            {
                "id": name,
                "name": view["id"],
                "position": (x, y, z),
                "scale": (size, size, 1),
                "components": [view, focus, area],
                "children": children,
            }
        )

    def floors(self):
        """Storey by storey: first the walls, then the tops that rest on them."""
        items = []
        for storey in range(max(ground.storeys for ground in self.grounds) + 1):
            standing = [ground for ground in self.grounds if ground.storeys >= storey > 0]
            inside = U(*[ground.outline.buffer(-0.6) for ground in standing])
            walls = [
                piece
                for ground in standing
                for piece in self.wall(
                    ground.wall,
                    ground.outline,
                    (storey - 1) * STOREY,
                    lambda x, z: inside.contains(Point(x, z)),
                )
            ]
            items += back_to_front(walls)
            for ground in self.grounds:
                if ground.storeys == storey:
                    ground.shadows += [g.outline.buffer(0.42) for g in self.grounds if g.storeys > storey]
                    ground.finish()
                    items.append(self.lying(ground.flat, ground.height))
        return items

    def save(self):
        """Writes the sprites and the document."""
        for x, z in oval(0, 0, 9.9, 9.9, 40, 4.5):
            if z < -4:
                self.flats.append(self.object(footlight(), (x, 0, z), (0.8, 0.8, 1)))
        plain = self.object(underlay(self.grounds[0].colour), (0, 0, -1.5), (720, 228, 1), (90, 0, 0))
        groups = {
            "Backdrop": in_order([self.sky, plain, *back_to_front(self.backdrop)], -2),
            "Floors": self.floors(),
            "Flats": back_to_front(self.flats),
        }
        self.save_sprites()
        root = json.dumps({"is": "MapSceneRoot", "cameraSettings": "root", "keySights": self.sights})
        settings = json.dumps({"is": "CameraSettings", **self.camera})
        children = ",\n".join(
            f'    {{"name": "{name}", "children": [\n'
            + ",\n".join("      " + json.dumps(rounded(item)) for item in items)
            + "\n    ]}"
            for name, items in groups.items()
        )
        DIORAMAS.mkdir(exist_ok=True)
        (DIORAMAS / (self.location + ".json")).write_text(
            f'{{\n  "id": "root", "name": "{self.location}",\n'
            f'  "components": [\n    {root},\n    {settings}\n  ],\n'
            f'  "children": [\n{children}\n  ]\n}}\n'
        )


def in_order(items, order):
    """The items, drawn before or after all others: the backdrop has -2, the podium -1 and everything else 0."""
    for item in items:
        for component in item.get("components", ()):
            if component["is"] == "SpriteRenderer":
                component["order"] = order
        in_order(item.get("children", ()), order)
    return items


def back_to_front(items):
    return sorted(items, key=lambda item: -item["position"][2])
