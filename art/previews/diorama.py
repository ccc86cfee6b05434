"""Shows a diorama of content/dioramas/ as the game must: the same camera, the same order of drawing.

    python3 -m art.previews.diorama                                    the pictures in build/
    python3 -m art.previews.diorama <location> <view> <file> [width]   one screen; view: 0 to 1 along the strip, or a key sight

Needs rsvg-convert (package librsvg2-bin), python3-pil and python3-numpy."""
import functools
import io
import json
import math
import subprocess
import sys
from pathlib import Path

import numpy as np
from PIL import Image, ImageChops, ImageDraw

ROOT = Path(__file__).resolve().parents[2]
SPRITES = ROOT / "content/sprites"
DIORAMAS = ROOT / "content/dioramas"
PICTURES = ROOT / "build"
HEIGHT = 1920
NEAR = 1.0
INK = (43, 27, 69)


def matrix(position=(0, 0, 0), angles=(0, 0, 0), scale=(1, 1, 1)):
    """From an object to its parent: scale, turn about z, x and y, move."""
    (cx, sx), (cy, sy), (cz, sz) = ((math.cos(a), math.sin(a)) for a in np.radians(angles))
    about_x = np.array([[1, 0, 0], [0, cx, -sx], [0, sx, cx]])
    about_y = np.array([[cy, 0, sy], [0, 1, 0], [-sy, 0, cy]])
    about_z = np.array([[cz, -sz, 0], [sz, cz, 0], [0, 0, 1]])
    result = np.eye(4)
    result[:3, :3] = about_y @ about_x @ about_z @ np.diag(scale)
    result[:3, 3] = position
    return result


def walk(objects, hidden=(), parent=np.eye(4)):
    """Every active object with its world matrix, in the order of the document: the order of drawing."""
    for item in objects:
        if item.get("active", True) and item.get("id") not in hidden:
            world = parent @ matrix(**{k: item[k] for k in ("position", "angles", "scale") if k in item})
            yield item, world
            yield from walk(item.get("children", []), hidden, world)


@functools.lru_cache(maxsize=128)
def load_sprite(address):
    """A sprite's pixels as its atlas has them, and the matrix from a pixel to the sprite's object."""
    measures = {"scale": 1, "pixelsPerUnit": 128}
    path = SPRITES / (address + ".svg")
    for folder in reversed(Path(address).parents):
        settings = SPRITES / folder / "sprites.json"
        found = json.loads(settings.read_text()) if settings.exists() else {}
        measures.update(found)
    measures.update(found.get("sprites", {}).get(path.stem, {}))
    scale = measures["scale"]
    picture = Image.open(io.BytesIO(subprocess.check_output(["rsvg-convert", "-z", str(scale), path])))
    x, y = measures.get("pivot", (picture.width / scale / 2, picture.height / scale / 2))
    unit = measures["pixelsPerUnit"]
    to_object = np.array([[1 / scale, 0, -x], [0, -1 / scale, y], [0, 0, 0], [0, 0, unit]]) / unit
    return picture.convert("RGBA").convert("RGBa"), to_object


class Camera:
    """Hangs on a rig, `distance` along the rig's z, and looks along its own +z."""

    def __init__(self, rig, pitch, yaw, distance, width):
        self.size = (width, HEIGHT)
        field_of_view = max(40, 40 * 0.5625 / (width / HEIGHT))
        focal = HEIGHT / 2 / math.tan(math.radians(field_of_view / 2))
        lens = np.array([[focal, 0, width / 2, 0], [0, -focal, HEIGHT / 2, 0], [0, 0, 1, 0]])
        self.projection = lens @ np.linalg.inv(matrix(rig, (pitch, yaw, 0)) @ matrix((0, 0, distance)))

    def to_screen(self, point):
        """Pixels from the upper left corner."""
        x, y, depth = self.projection @ (*point, 1)
        return x / depth, y / depth


def cut_at_near_plane(corners):
    """The part of a polygon, given as (x * depth, y * depth, depth), that lies before the camera."""
    kept = []
    for a, b in zip(corners, corners[1:] + corners[:1]):
        if a[2] >= NEAR:
            kept.append(a)
        if (a[2] >= NEAR) != (b[2] >= NEAR):
            kept.append(a + (b - a) * (NEAR - a[2]) / (b[2] - a[2]))
    return kept


def paint(screen, camera, world, renderer):
    """Lays one sprite over the screen, in true perspective."""
    picture, to_object = load_sprite(renderer["sprite"])
    to_screen = camera.projection @ world @ to_object
    w, h = picture.size
    corners = cut_at_near_plane([to_screen @ (x, y, 1) for x, y in ((0, 0), (w, 0), (w, h), (0, h))])
    if not corners:
        return
    points = np.array([corner[:2] / corner[2] for corner in corners])
    left, top = np.maximum(np.floor(points.min(0)), 0).astype(int)
    right, bottom = np.minimum(np.ceil(points.max(0)), screen.size).astype(int)
    if left >= right or top >= bottom:
        return
    back = np.linalg.inv(to_screen) @ [[1, 0, left], [0, 1, top], [0, 0, 1]]
    size = (right - left, bottom - top)
    patch = picture.transform(size, Image.PERSPECTIVE, (back / back[2, 2]).flat[:8], Image.BILINEAR)
    patch = patch.convert("RGBA")
    if "colour" in renderer:
        patch = ImageChops.multiply(patch, Image.new("RGBA", size, renderer["colour"]))
    screen.paste(patch, (left, top), patch)


class Diorama:
    """A location's document, and the screens that can be taken of it."""

    def __init__(self, location):
        self.document = json.loads((DIORAMAS / (location + ".json")).read_text())
        self.objects = list(walk([self.document]))
        self.settings = next(self.components("CameraSettings"))[0]
        views, focuses = self.components("KeySightGameView"), self.components("KeySightCameraFocus")
        self.sights = {view["id"]: (view, *focus) for (view, _), focus in zip(views, focuses)}

    def components(self, kind):
        for item, world in self.objects:
            yield from ((part, world) for part in item.get("components", []) if part["is"] == kind)

    def camera(self, view, width):
        """`view` is the position of the level strip, 0 to 1, or the id of a key sight."""
        s = self.settings
        if view in self.sights:
            _, focus, world = self.sights[view]
            yaw = s["startAngle"] + focus["cameraAngle"]
            rig = world[:3, 3] + focus["cameraTarget"]
            return Camera(rig, focus["cameraTilt"], yaw, focus["distance"], width)
        yaw = s["startAngle"] + s["angle"] * (0.5 - float(view))
        return Camera(s["rigPosition"], s["rigPitch"], yaw, s["cameraDistance"], width)

    def screen(self, view, width=1080, locked=(), guides=False):
        """Magenta shows where nothing was drawn. Guides mark the buttons and what the interface covers."""
        camera = self.camera(view, width)
        hidden = {v["painted" if name in locked else "plain"] for name, (v, _, _) in self.sights.items()}
        screen = Image.new("RGB", camera.size, "magenta")
        for item, world in walk([self.document], hidden):
            for part in item.get("components", []):
                if part["is"] == "SpriteRenderer":
                    paint(screen, camera, world, part)
        if guides:
            self.draw_guides(screen, camera, view in self.sights)
        return screen

    def draw_guides(self, screen, camera, zoomed):
        pen = ImageDraw.Draw(screen, "RGBA")
        for top, bottom in ((0, 170), (1280 if zoomed else 1400, HEIGHT)):
            pen.rectangle((0, top, screen.width, bottom), INK + (70,))
        anchors = {view["buttonAnchor"] for view, _, _ in self.sights.values()}
        for item, world in self.objects:
            if item.get("id") in anchors and not zoomed:
                x, y = camera.to_screen(world[:3, 3])
                pen.ellipse((x - 55, y - 55, x + 55, y + 55), (255, 249, 236, 150), INK, 4)


def contact_sheet(screens, columns, height, gap=10):
    """Screens in rows, each made `height` high."""
    small = [s.resize((s.width * height // s.height, height), Image.LANCZOS) for s in screens]
    rows = [small[i : i + columns] for i in range(0, len(small), columns)]
    width = max(sum(s.width + gap for s in row) for row in rows) + gap
    sheet = Image.new("RGB", (width, len(rows) * (height + gap) + gap), INK)
    for number, row in enumerate(rows):
        x = gap
        for screen in row:
            sheet.paste(screen, (x, gap + number * (height + gap)))
            x += screen.width + gap
    return sheet


def pictures():
    """All locations side by side, and Zandrel in every view."""
    PICTURES.mkdir(exist_ok=True)
    overviews = [Diorama(path.stem).screen(0.5) for path in sorted(DIORAMAS.glob("[0-9]*.json"))]
    contact_sheet(overviews, 9, 480, 6).save(PICTURES / "places.png", optimize=True)
    zandrel = Diorama("001_vnq_zandrel")
    views = [zandrel.screen(view) for view in (0, 0.5, 1, *reversed(zandrel.sights))]
    contact_sheet(views, 3, 640).save(PICTURES / "place_zandrel.png", optimize=True)


if __name__ == "__main__":
    if len(sys.argv) > 1:
        location, view, file, *width = sys.argv[1:]
        Diorama(location).screen(view, *map(int, width)).save(file)
    else:
        pictures()
