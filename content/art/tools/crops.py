"""Draws the fields' crops onto field_empty.svg, four pictures each, or only those that are named:

    python3 crops.py [carrot_4 ...]

From far away a field is one patch of colour, and that must tell how far it is: pale earth is empty, dark earth with
bright dots is sown, green grows, and what is ripe has the colour of its fruit.
"""

import re
import sys

from town_drawing import INK, LEAF, LEAF_LIGHT, Picture, lit, project, shaded

SPROUT, STRAW, GRAIN, CARROT, COB, SILK = "#b6e858", "#d9a52e", "#ffcf4a", "#ff8f2e", "#ffd93b", "#e9c35a"
# Sown earth is watered.
WATERED = {"#cb9765": "#9c6846", "#c48a56": "#8f5c3c", "#b17a53": "#7d4f37", "#cf9d6c": "#a5704b"}
ROWS, ROW_START, ROW_STEP = 6, 0.31, 0.277


def leaf(picture, x, y, side, rise, colour, width=0.3):
    """From its foot to a tip that lies `side` beside and `rise` above it."""
    middle, across = (x + side * 0.45, y - rise * 0.55), (rise * width, side * width)
    picture.path([("M", (x, y)), ("Q", (middle[0] - across[0], middle[1] - across[1]), (x + side, y - rise)),
                  ("Q", (middle[0] + across[0], middle[1] + across[1]), (x, y)), ("Z",)],
                 colour, shaded(colour, 0.4), 0.8)


def sprout(picture, x, y):
    leaf(picture, x, y + 2, -9, 8, SPROUT, 0.5)
    leaf(picture, x, y + 2, 9, 8, lit(SPROUT), 0.5)


def tuft(picture, x, y, size, *colours):
    for number, side in enumerate((-0.9, 0.9, -0.5, 0.5, 0)):
        leaf(picture, x, y, side * size, size * (1.3 - 0.7 * abs(side)), colours[number % len(colours)], 0.25)


def ears(picture, x, y, stalk, ear):
    for side in (-9, -3, 3, 9):
        top = y - 26 + abs(side) * 0.6 - picture.random.uniform(0, 4)
        picture.path([("M", (x + side / 3, y)), ("Q", (x + side / 3, top + 12), (x + side, top))], None, stalk, 2)
        leaf(picture, x + side, top + 6, 0, 15, ear, 0.45)


def carrot(picture, x, y):
    tuft(picture, x, y - 14, 12, LEAF, LEAF_LIGHT)
    picture.path([("M", (x - 11, y - 10)), ("Q", (x - 10, y - 17), (x, y - 17)),
                  ("Q", (x + 10, y - 17), (x + 11, y - 10)), ("Q", (x + 9, y), (x + 5, y + 6)),
                  ("Q", (x, y + 9), (x - 5, y + 6)), ("Q", (x - 9, y), (x - 11, y - 10)), ("Z",)], CARROT, INK, 1)
    picture.path([("M", (x - 7, y - 8)), ("L", (x - 2, y - 8)), ("M", (x + 1, y - 1)), ("L", (x + 5, y - 1))],
                 None, shaded(CARROT, 0.3), 1.2)


def maize(picture, x, y, height, is_ripe=False):
    picture.path([("M", (x, y)), ("L", (x, y - height))], None, shaded(LEAF), 3)
    # Green ones would make the whole field look as if it still grew.
    left, right = (STRAW, GRAIN) if is_ripe else (LEAF, LEAF_LIGHT)
    for step, side in enumerate((-13, 13, -12, 12, -7, 7)):
        leaf(picture, x, y - height * step * 0.16, side, 7 + step, right if side > 0 else left)
    if not is_ripe:
        return
    for side, low in ((-5, 0.3), (5, 0.5)):
        leaf(picture, x + side, y - height * low + 4, 0, 20, COB, 0.45)
    for side in (-4, 0, 4):
        picture.path([("M", (x, y - height)), ("L", (x + side, y - height - 7))], None, SILK, 1.8)


CROPS = {
    "wheat_1": (7, sprout),
    "wheat_2": (7, lambda *at: tuft(*at, 15, LEAF_LIGHT, SPROUT)),
    "wheat_3": (7, lambda *at: ears(*at, LEAF_LIGHT, "#b4de68")),
    "wheat_4": (7, lambda *at: ears(*at, STRAW, GRAIN)),
    "carrot_1": (6, sprout),
    "carrot_2": (6, lambda *at: tuft(*at, 14, LEAF, LEAF_LIGHT)),
    "carrot_3": (6, lambda *at: tuft(*at, 21, LEAF, LEAF_LIGHT)),
    "carrot_4": (6, carrot),
    "corn_1": (5, sprout),
    "corn_2": (5, lambda *at: maize(*at, 16)),
    "corn_3": (5, lambda *at: maize(*at, 32)),
    "corn_4": (5, lambda *at: maize(*at, 34, True)),
}


def draw(name, ground):
    count, plant = CROPS[name]
    picture = Picture()
    # The first gradient is the one that the ground names.
    picture.gradient(*(WATERED[colour] for colour in re.findall('stop-color="(.*?)"', ground)))
    lines = ground[ground.index("<path"):ground.index("</g>")].strip()
    picture.shapes.append(re.sub("#[0-9a-f]{6}", lambda colour: WATERED.get(colour[0], colour[0]), lines))
    picture.low, picture.high = [-127, 3], [122, 179]
    places = [(0.2 + 1.6 * (i + 0.5) / count, ROW_START + ROW_STEP * row) for row in range(ROWS) for i in range(count)]
    for x, z in sorted(places, key=sum):
        plant(picture, *project(x, z))
    return picture.save("../%s.svg" % name, 2, 2)


if __name__ == "__main__":
    with open("../field_empty.svg", encoding="utf-8") as file:
        empty = file.read()
    for crop in sys.argv[1:] or CROPS:
        print(draw(crop, empty))
