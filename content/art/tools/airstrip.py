"""Draws the strip of mown grass where the trader's airplane lands: python3 airstrip.py FILE.svg"""

import sys

from town_drawing import *

picture = Picture(seed=2)
LENGTH, WIDTH = 10, 2


def patch(margin, colour, **more):
    low, far_x, far_z, corner = margin, LENGTH - margin, WIDTH - margin, 0.5
    ring = [("M", (low, low + corner)), ("L", (low, far_z - corner)), ("Q", (low, far_z), (low + corner, far_z)),
            ("L", (far_x - corner, far_z)), ("Q", (far_x, far_z), (far_x, far_z - corner)), ("L", (far_x, low + corner)),
            ("Q", (far_x, low), (far_x - corner, low)), ("L", (low + corner, low)), ("Q", (low, low), (low, low + corner)), ("Z",)]
    picture.path([(letter, *(project(*p) for p in points)) for letter, *points in ring], colour, **more)


patch(0.05, shaded(GRASS_DARK, 0.1))
patch(0.1, "#d9c08a")
patch(0.2, "#e6cf9c")
for x in range(1, LENGTH - 1):
    picture.polygon([project(x + 0.2, 0.94), project(x + 0.8, 0.94), project(x + 0.8, 1.06), project(x + 0.2, 1.06)], WHITE)
for x in (0.35, LENGTH - 0.6):
    for z in (0.4, 0.7, 1.15, 1.45):
        picture.polygon([project(x, z), project(x + 0.25, z), project(x + 0.25, z + 0.15), project(x, z + 0.15)], WHITE)
for x in range(1, LENGTH, 2):
    for z in (0.12, WIDTH - 0.12):
        picture.circle(*project(x, z), 5, ORANGE, INK, 1)

print(picture.save(sys.argv[1], LENGTH, WIDTH))
