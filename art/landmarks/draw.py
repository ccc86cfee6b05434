"""Draws the landmarks and postcards, and writes the lists that go with them. Give names to redraw only those.

landmarks.json, beside this script, tells places/ of each landmark's `outline`, within which a finger touches
it, and of its moving part, if it has one, which lies in front of it.
The `pin` is the part's pivot, in the units of the drawing. A "turn" goes clockwise at `degreesPerSecond`;
a "swing" goes `degrees` and a "slide" goes `by` (x, y downwards) to either side of rest, once in `seconds`.
"""
import json
import os
import sys

from art.kit.paper import SPRITES
from art.landmarks import meadows, nights, north, sands
from art.landmarks.kit import FOOT, MID, Flat, glow, painted, part, plain, silhouette
from art.landmarks.postcards import POSTCARDS, postcard

TOUR = {
    "windmill_hill": (meadows.windmill,),
    "zandrel": (meadows.fountain, meadows.bridge, meadows.clock_tower),
    "velmora": (meadows.cider_press, meadows.balconies, meadows.market_hall),
    "sandpit": (sands.oasis, sands.sphinx, sands.sandcastle),
    "qasreen": (sands.bazaar, sands.carpet_stop, sands.teapot_palace),
    "catacombs": (nights.ferry, nights.royal_box, nights.organ),
    "zandrel_night": (nights.observatory, nights.big_wheel, nights.opera),
    "ostrel": (north.ice_rink, north.cable_car, north.sun_crane),
    "morvessa": (north.umbrella_house, north.paper_ship, north.lighthouse),
}
GLOW_SCALE = 0.25


def write_json(path, text):
    os.makedirs(os.path.dirname(path), exist_ok=True)
    with open(path, "w") as file:
        file.write(text + "\n")


def one_per_line(entries, indent=""):
    """A JSON object with each of its entries on one line."""
    lines = [f'{indent}  "{name}": {{ {json.dumps(entry)[1:-1]} }}' for name, entry in entries.items()]
    return "{\n" + ",\n".join(lines) + f"\n{indent}}}"


def outline(flat):
    """A few points round the landmark, with its gaps closed and a little room to spare."""
    shape = silhouette(flat.sheets).buffer(120).buffer(-96)
    shape = shape if shape.geom_type == "Polygon" else shape.convex_hull
    return [[round(x), round(y)] for x, y in shape.simplify(20).exterior.coords[:-1]]


def main(chosen):
    sprites, facts = {}, {}
    for location, drawings in TOUR.items():
        standing = {"atlas": f"{location}_landmarks_atlas", "pivot": [MID, FOOT]}
        for draw in drawings:
            name, flat = draw.__name__, Flat()
            draw(flat)
            versions = [
                (name, painted, standing),
                (f"{name}_plain", plain, standing),
                (f"{name}_glow", glow, {**standing, "scale": GLOW_SCALE}),
            ]
            facts[name] = {"outline": outline(flat)}
            if flat.motion:
                versions.append((f"{name}_part", part, {**standing, "pivot": flat.motion["pin"]}))
                facts[name].update(flat.motion)
            for sprite, render, settings in versions:
                sprites[sprite] = settings
                if name in chosen or not chosen:
                    render(flat).save(f"landmarks/{sprite}")
    for location, draw in POSTCARDS.items():
        if location in chosen or not chosen:
            postcard(draw).save(f"postcards/{location}")
    listed = '{\n  "sprites": ' + one_per_line(sprites, "  ") + "\n}"
    write_json(os.path.join(SPRITES, "landmarks/sprites.json"), listed)
    write_json(os.path.join(os.path.dirname(os.path.abspath(__file__)), "landmarks.json"), one_per_line(facts))


if __name__ == "__main__":
    main(sys.argv[1:])
