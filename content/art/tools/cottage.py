"""Draws a small house: python3 cottage.py FILE.svg"""

import sys

from town_drawing import *

picture = Picture(seed=3)
garden(picture, 2, 2)
shadow(picture, 0.4, 0.3, 1.5, 1.7, 1.1)

front, side = walls(picture, 0.4, 0.3, 1.5, 1.7, 0.98, CREAM)
door(front, 0.5, TEAL)
window(front, 0.08, 0.32, 0.28, 0.34)
window(front, 0.98, 0.32, 0.28, 0.34)
window(side, 0.38, 0.34)
slope = roof(picture, 0.4, 0.3, 1.5, 1.7, 0.98, 0.62, RED, CREAM)
chimney(picture, 1.0, 0.5, 1.34, 1.9, slope)

# What stands nearest to the viewer comes last.
fence(picture, (1.92, 0.08), (1.92, 0.68))
bush(picture, 1.72, 1.6, 0.8, YELLOW)
fence(picture, (1.92, 1.25), (1.92, 1.92))
fence(picture, (1.92, 1.92), (1.2, 1.92))

print(picture.save(sys.argv[1], 2, 2))
