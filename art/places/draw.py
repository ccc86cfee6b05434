"""Writes the podium, and the scenery and the diorama of every location, or of those named: python3 -m art.places.draw zandrel ostrel

Run it after landmarks/draw.py, whose list of moving parts it reads."""
import sys

from art.places.country import great_sandpit, velmora, windmill_hill
from art.places.kit import save_podium
from art.places.towns import qasreen, zandrel, zandrel_by_night
from art.places.wilds import catacombs, morvessa, ostrel

TOUR = (
    windmill_hill,
    zandrel,
    velmora,
    great_sandpit,
    qasreen,
    catacombs,
    zandrel_by_night,
    ostrel,
    morvessa,
)

if __name__ == "__main__":
    for build in TOUR:
        if build.__name__ in sys.argv[1:] or len(sys.argv) == 1:
            build().save()
    save_podium()
