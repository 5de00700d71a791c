"""Draws the castle: python3 castle.py 0|1|2 FILE.svg, from the ruin to the whole building."""

import sys

from town_drawing import *

STAGE = int(sys.argv[1])
ROOF = PLUM
WALL = "#e6dece"


def stones(wall, width, height, bottom=0.0):
    """A few joints, so that the wall is of stone but quiet."""
    dice, tone = wall.picture.random, shaded(WALL, 0.25 + wall.shade)
    for row in range(int((height - bottom) / 0.24)):
        v = bottom + 0.2 + row * 0.24
        for u in (dice.uniform(0.05, width - 0.25) for _ in range(max(1, round(width / 0.7)))):
            wall.path([("M", (u, v)), ("L", (u + 0.2, v)), ("L", (u + 0.2, v - 0.12))], None, tone, 1, 0.7)


def ragged(dice, width, low, high):
    """The upper edge of a wall that has fallen in, from its right end to its left one: course by course."""
    edge, u = [], width
    while u > 0.01:
        step = min(u, dice.uniform(0.22, 0.45))
        if u - step < 0.15:
            step = u
        v = low + round(dice.uniform(0, high - low) / 0.16) * 0.16
        edge += [(u, v), (u - step, v + dice.uniform(-0.05, 0.05))]
        u -= step
    return edge


def ruin(picture, x0, z0, x1, z1, low, high):
    """Four walls without a top."""
    for origin, axis, width, tone in (((x0, z0, 0), (0, 1, 0), z1 - z0, 0.32), ((x1, z0, 0), (-1, 0, 0), x1 - x0, 0.42),
                                      ((x1, z0, 0), (0, 1, 0), z1 - z0, 0.0), ((x1, z1, 0), (-1, 0, 0), x1 - x0, 0.22)):
        wall = Face(picture, origin, axis, (0, 0, 1), (0, 0, 0), min(tone, 0.2))
        wall.polygon([(0, 0), (width, 0)] + ragged(picture.random, width, low, high), shaded(WALL, tone), INK, 1.6)
        if tone < 0.3:
            stones(wall, width, low)


def crown(picture, x0, z0, x1, z1, top):
    """Battlements; the nearest ones come last."""
    x0, z0, x1, z1 = x0 - 0.07, z0 - 0.07, x1 + 0.07, z1 + 0.07
    box(picture, x0, z0, x1, z1, top, top + 0.12, WALL)
    size, top = 0.16, top + 0.12
    along_x = [x0 + i * (x1 - x0 - size) / round((x1 - x0) / 0.34) for i in range(round((x1 - x0) / 0.34) + 1)]
    along_z = [z0 + i * (z1 - z0 - size) / round((z1 - z0) / 0.34) for i in range(round((z1 - z0) / 0.34) + 1)]
    spots = {(x, z) for x in along_x for z in (along_z[0], along_z[-1])}
    spots |= {(x, z) for z in along_z for x in (along_x[0], along_x[-1])}
    for x, z in sorted(spots, key=sum):
        box(picture, x, z, x + size, z + size, top, top + 0.18, WALL)


def spire(picture, x0, z0, x1, z1, bottom, rise, colour):
    x0, z0, x1, z1 = x0 - 0.1, z0 - 0.1, x1 + 0.1, z1 + 0.1
    tip, near = project((x0 + x1) / 2, (z0 + z1) / 2, bottom + rise), project(x1, z1, bottom)
    for corner, light, dark in ((project(x1, z0, bottom), lit(colour, 0.3), colour),
                                (project(x0, z1, bottom), shaded(colour, 0.08), shaded(colour, 0.25))):
        picture.polygon([corner, near, tip], picture.gradient(light, dark), INK, 1.6)
        for share in (0.2, 0.4, 0.6, 0.8):
            left, right = ([a + (b - a) * share for a, b in zip(end, tip)] for end in (corner, near))
            middle = [(a + b) / 2 for a, b in zip(left, right)]
            picture.path([("M", left), ("Q", (middle[0], middle[1] + 5 * (1 - share)), right)], None, shaded(colour, 0.3), 1.1, 0.6)
    return tip


def flag(picture, x, y, colour):
    picture.path([("M", (x, y)), ("L", (x, y - 34))], None, INK, 2.4)
    picture.path([("M", (x + 1, y - 34)), ("Q", (x + 12, y - 39), (x + 26, y - 33)), ("L", (x + 20, y - 26)),
                  ("L", (x + 26, y - 18)), ("Q", (x + 12, y - 24), (x + 1, y - 19)), ("Z",)], colour, INK, 1.5)
    picture.circle(x, y - 35, 2.6, YELLOW, INK, 1)


def slit(wall, u, v):
    wall.arch(u - 0.03, v - 0.03, u + 0.19, v + 0.41, shaded(CREAM, wall.shade), INK, 1.1)
    wall.arch(u, v, u + 0.16, v + 0.38, wall.picture.gradient(GLASS, GLASS_DARK), INK, 1.1)


def tower(picture, x, z, height, is_whole, size=1.0, colour=ROOF):
    x1, z1 = x + size, z + size
    if not is_whole:
        ruin(picture, x, z, x1, z1, height * 0.35, height * 0.62)
        return
    for wall in walls(picture, x, z, x1, z1, height, WALL):
        stones(wall, size, height)
        slit(wall, size / 2 - 0.08, height * 0.6)
    crown(picture, x, z, x1, z1, height)
    inset = 0.14
    tip = spire(picture, x + inset, z + inset, x1 - inset, z1 - inset, height + 0.2, 1.15 * size, colour)
    if STAGE == 2:
        flag(picture, *tip, YELLOW)


def rampart(picture, x0, z0, x1, z1, is_whole):
    """Answers its lit and its shaded side."""
    if not is_whole:
        along_x = x1 - x0 > z1 - z0
        start, end = (x0, x1) if along_x else (z0, z1)
        while start < end - 0.1:
            stop = min(end, start + picture.random.uniform(0.3, 0.6))
            height = picture.random.choice((0.12, 0.28, 0.44, 0.6, 0.76))
            box(picture, *((start, z0, stop, z1) if along_x else (x0, start, x1, stop)), 0, height, WALL)
            start = stop
        return None
    sides = walls(picture, x0, z0, x1, z1, 0.95, WALL)
    for wall, width in zip(sides, (z1 - z0, x1 - x0)):
        stones(wall, width, 0.95)
    crown(picture, x0, z0, x1, z1, 0.95)
    return sides


def gate(wall, u):
    wall.arch(u - 0.08, 0, u + 0.88, 0.92, lit(STONE), INK, 1.4)
    wall.arch(u, 0, u + 0.8, 0.82, "#4d3226", INK, 1.3)
    wall.arch(u + 0.03, 0, u + 0.77, 0.79, WOOD, INK, 1)
    wall.path([("M", (u + 0.4, 0)), ("L", (u + 0.4, 0.78))], None, INK, 1.4)
    for side in (0.33, 0.47):
        wall.picture.circle(*wall.point(u + side, 0.36), 2, YELLOW, INK, 0.8)


def scaffold(picture, x, z0, z1, height):
    side = Face(picture, (x, z0, 0), (0, 1, 0), (0, 0, 1))
    width = z1 - z0
    for level in (0.75, 1.5):
        side.rectangle(-0.1, height * level / 2, width + 0.1, height * level / 2 + 0.07, WOOD_LIGHT, INK, 1.2)
    for u in (0, width / 2, width):
        side.rectangle(u - 0.035, 0, u + 0.035, height, WOOD, INK, 1.2)
    side.path([("M", (0, 0.1)), ("L", (width / 2, height * 0.75 / 2))], None, WOOD, 3)


picture = Picture(seed=11)
garden(picture, 5, 5, "#aedd60" if STAGE else "#b9cf76")
shadow(picture, 0.5, 0.5, 4.5, 4.5, 1.3 + STAGE * 0.5)

tower(picture, 0.4, 0.4, 2.3, STAGE == 2)
rampart(picture, 0.6, 1.4, 0.95, 3.6, STAGE > 0)
rampart(picture, 1.4, 0.6, 3.6, 0.95, STAGE > 0)

# The keep.
if STAGE == 0:
    ruin(picture, 1.5, 1.5, 3.5, 3.5, 0.9, 1.9)
else:
    front, side = walls(picture, 1.5, 1.5, 3.5, 3.5, 2.5, CREAM if STAGE == 2 else WALL)
    for wall in (front, side):
        stones(wall, 2, 2.4)
        for u in (0.3, 1.3):
            window(wall, u, 1.65, 0.34, 0.44, flowers=STAGE == 2)
    if STAGE == 2:
        roof(picture, 1.5, 1.5, 3.5, 3.5, 2.5, 1.15, ROOF, CREAM)
        tower_top = project(2.5, 3.63, 3.6)
        flag(picture, *tower_top, RED)
    else:
        picture.polygon([project(1.5, 1.5, 2.5), project(1.5, 3.5, 2.5), project(3.5, 3.5, 2.5), project(3.5, 1.5, 2.5)],
                        "#6e5747", INK, 1.6)
        for z in (1.75, 2.25, 2.75, 3.25):
            box(picture, 1.5, z - 0.05, 3.5, z + 0.05, 2.5, 2.6, WOOD)
        scaffold(picture, 3.75, 1.5, 3.5, 2.9)

tower(picture, 3.6, 0.4, 1.9, STAGE > 0)
tower(picture, 0.4, 3.6, 1.9, STAGE == 2)
front = rampart(picture, 4.05, 1.4, 4.4, 3.6, STAGE > 0)
rampart(picture, 1.4, 4.05, 3.6, 4.4, STAGE > 0)
if front:
    gate(front[0], 0.7)
tower(picture, 3.6, 3.6, 1.9, STAGE > 0)

if STAGE == 0:
    for x, z, size in ((4.75, 1.2, 7), (4.7, 2.6, 10), (4.8, 3.1, 6), (2.2, 4.75, 9), (3.1, 4.7, 6), (1.1, 4.8, 7)):
        px, py = project(x, z)
        picture.circle(px, py - size * 0.6, size, picture.gradient(lit(STONE), shaded(STONE)), INK, 1.4)
    for x, z, size in ((4.75, 1.9, 1.1), (4.7, 3.6, 0.9), (1.6, 4.7, 1.2), (2.7, 4.75, 0.9), (3.6, 4.72, 1.1), (4.75, 0.6, 1)):
        bush(picture, x, z, size)
else:
    for x, z in ((4.75, 0.8), (4.75, 1.75), (4.75, 3.3), (4.75, 4.1), (1.0, 4.75), (1.9, 4.75), (2.9, 4.75), (4.0, 4.75)):
        bush(picture, x, z, 0.9, PINK if STAGE == 2 else None)

print(picture.save(sys.argv[2], 5, 5))
