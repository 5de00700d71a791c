"""Draws the covered bridge that the cars come over: python3 bridge.py FILE.svg"""

import sys

from town_drawing import *

picture = Picture(seed=4)
LENGTH, LEFT, RIGHT, EAVES = 6, 0.3, 2.7, 1.0

# It stands on piles in the water; its last cell is on land.
for z in (0.5, 1.8, 3.1):
    for x in (LEFT + 0.15, RIGHT - 0.3):
        box(picture, x, z, x + 0.2, z + 0.2, -0.55, 0, shaded(WOOD))
shadow(picture, LEFT, 3.6, RIGHT, LENGTH, 0.9)
box(picture, LEFT - 0.1, 0, RIGHT + 0.1, LENGTH, -0.12, 0, WOOD)

side, gate = walls(picture, LEFT, 0, RIGHT, LENGTH, EAVES, mix(RED, WOOD, 0.25), base=WOOD)
for z in range(1, 2 * LENGTH):
    side.rectangle(z / 2 - 0.02, 0.13, z / 2 + 0.02, EAVES, shaded(RED, 0.25), opacity=0.5)
for z in range(LENGTH):
    window(side, z + 0.33, 0.42, 0.34, 0.32, flowers=False)
slope = roof(picture, LEFT, 0, RIGHT, LENGTH, EAVES, 0.6, shaded(BLUE, 0.25), mix(RED, WOOD, 0.25))

# The road goes on inside, where it is dark.
gate.arch(0.24, 0, RIGHT - LEFT - 0.24, 1.12, shaded(CREAM, 0.1), INK, 1.6)
gate.arch(0.36, 0, RIGHT - LEFT - 0.36, 1.01, picture.gradient("#3a2a30", "#5d4a48"), INK, 1.2)
gate.polygon([(0.36, 0), (RIGHT - LEFT - 0.36, 0), (RIGHT - LEFT - 0.6, 0.22), (0.6, 0.22)], "#8c8078", opacity=0.8)

line = picture.save(sys.argv[1], 3, LENGTH).split()
# Cars go behind it once they are inside: it stands on its gate.
x, y = project(1.5, LENGTH - 0.3)
middle = project(1.5, LENGTH / 2)
print(*line[:3], short(float(line[3]) + x - middle[0]), short(float(line[4]) + y - middle[1]), "0 0")
