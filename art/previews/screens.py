"""Pictures made of the finished sprites: the overview of all sprites, and a board laid out with joined tiles.
They are written to the folder build/. Needs rsvg-convert (package librsvg2-bin) and the two fonts."""
import glob, os, random, re, subprocess, tempfile
from art.board.joined import NAMES
from art.kit.paper import SPRITES

PICTURES = os.path.join(os.path.dirname(os.path.abspath(__file__)), "../../build")


class Picture:
    def __init__(s, w, h=0):
        s.w, s.h, s.o, s.n = w, h, [], 0

    def size(s, name):
        return [
            float(v)
            for v in re.search(
                r'viewBox="0 0 (\S+) (\S+)"', open(os.path.join(SPRITES, name + ".svg")).read()
            ).groups()
        ]

    def put(s, name, x, y, k=1):
        "a sprite with its centre at x, y"
        t = open(os.path.join(SPRITES, name + ".svg")).read()
        w, h = s.size(name)
        s.n += 1
        t = (
            re.sub(r"^.*?<svg[^>]*>|</svg>\s*$", "", t, flags=re.S)
            .replace('id="', 'id="s%d_' % s.n)
            .replace("url(#", "url(#s%d_" % s.n)
        )
        s.o.append(
            '<g transform="translate(%g %g) scale(%g) translate(%g %g)">%s</g>' % (x, y, k, -w / 2, -h / 2, t)
        )

    def text(s, t, x, y, size, font, colour, anchor="start"):
        s.o.append(
            '<text x="%g" y="%g" font-size="%g" %s fill="%s" text-anchor="%s">%s</text>'
            % (x, y, size, font, colour, anchor, t)
        )

    def save(s, name, ground):
        os.makedirs(PICTURES, exist_ok=True)
        with tempfile.NamedTemporaryFile("w", suffix=".svg") as f:
            f.write(
                '<svg xmlns="http://www.w3.org/2000/svg" width="%d" height="%d"><rect width="100%%" height="100%%" fill="%s"/>%s</svg>'
                % (s.w, s.h, ground, "".join(s.o))
            )
            f.flush()
            subprocess.check_call(
                ["rsvg-convert", "--unlimited", f.name, "-o", os.path.join(PICTURES, name + ".png")]
            )


def all_sprites():
    p = Picture(1600)
    y = 0
    for folder, size in (
        ("tokens", 120),
        ("blasters", 120),
        ("obstacles", 120),
        ("particles", 64),
        ("board", 120),
        ("board/rim", 64),
        ("board/boards", 64),
        ("board/oil", 64),
        ("ui", 150),
        ("icons", 104),
        ("hints", 120),
        ("stage", 170),
        ("map", 170),
    ):
        names = sorted(os.path.basename(f)[:-4] for f in glob.glob(os.path.join(SPRITES, folder, "*.svg")))
        cols = 1600 // (max(size, 104) + 24)
        p.text(folder + "/", 14, y + 49, 40, 'font-family="Cherry Bomb"', "#FFE9A8")
        y += 68
        for i, n in enumerate(names):
            x = (i % cols + 0.5) * 1600 / cols
            t = y + i // cols * (size + 34)
            k = size / max(p.size(folder + "/" + n))
            p.put(folder + "/" + n, x, t + size / 2, k)
            p.text(
                n.replace("_", " "),
                x,
                t + size + 18,
                15,
                'font-family="Quicksand" font-weight="700"',
                "#FFF9EC",
                "middle",
            )
        y += -(-len(names) // cols) * (size + 34) + 8
    p.h = y
    p.save("all_sprites", "#5B4A86")


# ---------- a board, squares of 128: where there are squares, boards, oil, and what stands on them
SQUARES = "01111110 11111111 11011011 11111111 11100111 11111111 11111100 01110011".split()
BOARDS = "00000000 00111000 00001000 00001111 00000011 00000000 00000000 00000011".split()
OIL = "00000000 00000000 11000000 11100000 01000000 00000000 01100000 00100000".split()


def cells(g):
    return {(x, 7 - y) for y, r in enumerate(g) for x, c in enumerate(r) if c == "1"}


def joined(p, folder, covered, left, foot):
    for j in range(17):
        for k in range(17):
            # lattice point (j, k) lies half a square further for each step; its quarters belong to these columns and rows
            xs = ((j - 1) // 2, j // 2)
            ys = ((k - 1) // 2, k // 2)
            m = sum(1 << i for i in range(4) if (xs[i % 2], ys[i // 2]) in covered)
            if m:
                p.put("board/%s/%s" % (folder, NAMES[m]), left + 64 * j, foot - 64 * k, 0.5)


def board():
    p = Picture(1080, 1110)
    left, foot = 28, 1068
    S, Q, O = cells(SQUARES), cells(BOARDS), cells(OIL)
    R = random.Random(11)
    w, h = p.size("stage/backcloth")
    for i in range(int(1080 / w) + 1):
        for j in range(int(1110 / h) + 1):
            p.put("stage/backcloth", (i + 0.5) * w, (j + 0.5) * h)
    joined(p, "rim", S, left, foot)
    at = lambda x, y: (left + 128 * x + 64, foot - 128 * y - 64)
    for x, y in S:
        p.put("board/square_" + "ab"[(x + y) % 2], *at(x, y), 0.5)
    joined(p, "boards", Q, left, foot)
    joined(p, "oil", O, left, foot)
    own = {
        (2, 6): "blasters/bomb",
        (5, 5): "blasters/line_h",
        (6, 3): "blasters/smart",
        (3, 0): "blasters/colour",
        (7, 2): "obstacles/box_4",
        (6, 2): "obstacles/box_2",
        (0, 1): "tokens/life_ring",
        (7, 6): "tokens/turns",
    }
    there = {}
    for x, y in sorted(S):
        left2 = {there.get((x - 1, y)), there.get((x, y - 1))}
        t = R.choice(
            [
                f
                for f in ("mechanical", "mental", "cunning", "clumsy", "physical", "verbal")
                if "tokens/" + f not in left2
            ]
        )
        there[x, y] = own.get(
            (x, y), "obstacles/oil_%d" % (1 + (x * 2 + y) % 4) if (x, y) in O else "tokens/" + t
        )
        p.put(there[x, y], *at(x, y), 0.5 if there[x, y].startswith("obstacles") else 0.44)
    for x in range(8):
        y = max(q for c, q in S if c == x)
        X, Y = at(x, y)
        p.put("board/spawner", X, Y - 7, 0.5)
    p.save("mock_board", "#4B3168")


if __name__ == "__main__":
    board()
    all_sprites()
