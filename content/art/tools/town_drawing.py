"""Draws buildings in the town's projection, palette and light. See README.md."""

import math
import random
from pathlib import Path

INK, CREAM, WHITE = "#5b3a2a", "#fff3d6", "#fffaf0"
GRASS, GRASS_DARK, LEAF, LEAF_LIGHT = "#96cd50", "#77b340", "#68ab3c", "#93cb4f"
WOOD, WOOD_LIGHT, STONE, GLASS, GLASS_DARK = "#c58a4e", "#e0ae70", "#cfc5b4", "#a9e0ee", "#5fa9cc"
RED, ORANGE, YELLOW, TEAL, BLUE, PLUM, PINK = (
    "#e5654a", "#f39a3c", "#ffcf4a", "#45b0a4", "#5a9fd4", "#b06a94", "#f59aa8")
BLOSSOMS = [RED, PINK, YELLOW, "#fff1f0", "#b884d8"]


def mix(first, second, share):
    def channels(colour):
        return [int(colour[i:i + 2], 16) for i in (1, 3, 5)]
    return "#" + "".join("%02x" % round(a + (b - a) * share) for a, b in zip(channels(first), channels(second)))


def shaded(colour, amount=0.18):
    return mix(colour, "#5a2f45", amount)


def lit(colour, amount=0.25):
    return mix(colour, "#fff6cf", amount)


def project(x, z, height=0.0):
    """World cells (x down-left, z down-right on the screen) to picture units."""
    return (z - x) * 64, (x + z) * 45.25 - height * 64


def short(value):
    return ("%.1f" % value).removesuffix(".0")


class Picture:
    def __init__(self, seed=1):
        self.shapes, self.gradients = [], {}
        self.low, self.high = [math.inf, math.inf], [-math.inf, -math.inf]
        self.random = random.Random(seed)

    def gradient(self, *colours, across=False):
        """From the top down, or from the left across."""
        name = self.gradients.setdefault((colours, across), "g%d" % len(self.gradients))
        return "url(#%s)" % name

    def path(self, steps, fill, outline=None, width=1.5, opacity=1.0):
        """steps: (letter, point, ...) with the letters M, L, Q, C and Z."""
        data = ""
        for letter, *points in steps:
            data += letter + " ".join("%s %s" % (short(x), short(y)) for x, y in points)
            for point in points:
                self.low = [min(a, b - width) for a, b in zip(self.low, point)]
                self.high = [max(a, b + width) for a, b in zip(self.high, point)]
        style = 'fill="%s"' % (fill or "none")
        if outline:
            style += ' stroke="%s" stroke-width="%s"' % (outline, short(width))
        if opacity != 1:
            # Where both overlap, only one layer for the whole shape shows them as one; the others are drawn faster.
            kind = "" if fill and outline else "fill-" if fill else "stroke-"
            style += ' %sopacity="%.2f"' % (kind, opacity)
        self.shapes.append('<path d="%s" %s/>' % (data, style))

    def polygon(self, points, *style, **more):
        self.path([("M", points[0])] + [("L", point) for point in points[1:]] + [("Z",)], *style, **more)

    def circle(self, x, y, radius, *style, **more):
        bend = radius * 0.5523
        self.path([("M", (x + radius, y)),
                   ("C", (x + radius, y + bend), (x + bend, y + radius), (x, y + radius)),
                   ("C", (x - bend, y + radius), (x - radius, y + bend), (x - radius, y)),
                   ("C", (x - radius, y - bend), (x - bend, y - radius), (x, y - radius)),
                   ("C", (x + bend, y - radius), (x + radius, y - bend), (x + radius, y)), ("Z",)], *style, **more)

    def save(self, file, cells_x, cells_z):
        """Writes the file and returns its line for sizes.txt."""
        left, top = (math.floor(value) - 2 for value in self.low)
        width, height = math.ceil(self.high[0] - left) + 2, math.ceil(self.high[1] - top) + 2
        gradients = ""
        for (colours, across), gradient in self.gradients.items():
            stops = "".join('<stop offset="%.2f" stop-color="%s"/>' % (i / (len(colours) - 1), colour)
                            for i, colour in enumerate(colours))
            gradients += '<linearGradient id="%s" x1="0%%" y1="0%%" x2="%d%%" y2="%d%%">%s</linearGradient>\n' % (
                gradient, 100 * across, 100 * (not across), stops)
        with open(file, "w", encoding="utf-8") as out:
            out.write('<svg xmlns="http://www.w3.org/2000/svg" width="%d" height="%d" viewBox="0 0 %d %d">\n'
                      '<defs>%s</defs>\n'
                      '<g stroke-linejoin="round" stroke-linecap="round" transform="translate(%d %d)">\n%s\n</g>\n</svg>\n'
                      % (width, height, width, height, gradients, -left, -top, "\n".join(self.shapes)))
        x, y = project(cells_x / 2, cells_z / 2)
        return "%s %d %d %s %s %d %d" % (Path(file).stem, width, height, short(x - left), short(y - top), cells_x, cells_z)


class Face:
    """A flat surface in the world: u runs to the right on it, v up, out away from it."""

    def __init__(self, picture, origin, u_axis, v_axis, out_axis=(0, 0, 0), shade=0.0):
        self.picture, self.shade = picture, shade
        self.origin, self.axes = origin, (u_axis, v_axis, out_axis)

    def point(self, u, v, out=0.0):
        return project(*(self.origin[i] + sum(axis[i] * step for axis, step in zip(self.axes, (u, v, out)))
                         for i in range(3)))

    def path(self, steps, *style, **more):
        self.picture.path([(letter, *(self.point(*p) for p in points)) for letter, *points in steps], *style, **more)

    def polygon(self, points, *style, **more):
        self.picture.polygon([self.point(*p) for p in points], *style, **more)

    def rectangle(self, u0, v0, u1, v1, *style, out=0.0, **more):
        self.polygon([(u0, v0, out), (u1, v0, out), (u1, v1, out), (u0, v1, out)], *style, **more)

    def arch(self, u0, v0, u1, v1, *style, **more):
        radius, middle = (u1 - u0) / 2, (u0 + u1) / 2
        bend = radius * 0.5523
        self.path([("M", (u0, v0)), ("L", (u1, v0)), ("L", (u1, v1 - radius)),
                   ("C", (u1, v1 - radius + bend), (middle + bend, v1), (middle, v1)),
                   ("C", (middle - bend, v1), (u0, v1 - radius + bend), (u0, v1 - radius)), ("Z",)], *style, **more)


def walls(picture, x0, z0, x1, z1, height, colour, base=STONE):
    """Returns the lit wall (down-left) and the shaded one (down-right)."""
    lit_wall = Face(picture, (x1, z0, 0), (0, 1, 0), (0, 0, 1), (1, 0, 0))
    dark_wall = Face(picture, (x1, z1, 0), (-1, 0, 0), (0, 0, 1), (0, 1, 0), 0.2)
    for wall, width in ((lit_wall, z1 - z0), (dark_wall, x1 - x0)):
        top, bottom = (lit(colour, 0.3), colour) if wall is lit_wall else (shaded(colour, 0.15), shaded(colour, 0.25))
        wall.rectangle(0, 0, width, height, picture.gradient(top, bottom), INK, 1.6)
        wall.rectangle(0, 0, width, 0.13, shaded(base, wall.shade), INK, 1)
    return lit_wall, dark_wall


def roof(picture, x0, z0, x1, z1, height, rise, colour, wall_colour, overhang=0.13):
    """A pitched roof whose ridge runs along z. Returns its slope, for a chimney."""
    half = (x1 - x0) / 2
    slope = rise / half
    eaves, ridge = height - slope * overhang, height + rise
    length, width = math.hypot(half + overhang, ridge - eaves), z1 - z0 + 2 * overhang
    run, climb = (half + overhang) / length, (ridge - eaves) / length

    gable = Face(picture, (x1, z1, 0), (-1, 0, 0), (0, 0, 1))
    gable.polygon([(0, height), (2 * half, height), (half, ridge)], shaded(wall_colour), INK, 1.6)
    gable.polygon([(0, height), (half, ridge), (2 * half, height), (2 * half, height - 0.16), (half, ridge - 0.2),
                   (0, height - 0.16)], "#4a2340", opacity=0.2)
    Face(picture, (x1, z0, 0), (0, 1, 0), (0, 0, 1)).rectangle(0, eaves - 0.13, z1 - z0, eaves, "#4a2340", opacity=0.22)

    Face(picture, (x0 - overhang, z0 - overhang, eaves), (0, 1, 0), (run, 0, climb)).rectangle(
        0, 0, width, length, lit(colour, 0.15), INK, 1.6)
    front = Face(picture, (x1 + overhang, z0 - overhang, eaves), (0, 1, 0), (-run, 0, climb))
    front.rectangle(0, 0, width, length, picture.gradient(lit(colour, 0.22), colour), INK, 1.6)
    rows, columns = max(2, round(length / 0.17)), round(width / 0.19)
    row_height, tile = length / rows, width / columns
    for row in range(rows):
        bottom = row * row_height
        steps = [("M", (0, bottom + row_height * 0.3))]
        edges = [min(width, (column + row % 2 / 2) * tile) for column in range(columns + 1)]
        for left, right in zip([0] + edges, edges):
            if right > left:
                steps.append(("Q", ((left + right) / 2, bottom - row_height * 0.12), (right, bottom + row_height * 0.3)))
        front.path(steps, None, shaded(colour, 0.3), 1.1, 0.6)
    Face(picture, (x1 + overhang, z0 - overhang, 0), (0, 1, 0), (0, 0, 1)).rectangle(
        0, eaves - 0.07, width, eaves, shaded(colour, 0.32), INK, 1.2)
    Face(picture, (x1, z1 + overhang, 0), (-1, 0, 0), (0, 0, 1)).polygon(
        [(-overhang, eaves), (half, ridge), (2 * half + overhang, eaves), (2 * half + overhang, eaves - 0.1),
         (half, ridge - 0.14), (-overhang, eaves - 0.1)], shaded(CREAM, 0.16), INK, 1.3)
    front.rectangle(0, length - 0.07, width, length + 0.02, lit(colour, 0.3), INK, 1.1)
    return slope


def box(picture, x0, z0, x1, z1, bottom, top, colour):
    Face(picture, (x1, z0, 0), (0, 1, 0), (0, 0, 1)).rectangle(0, bottom, z1 - z0, top, colour, INK, 1.2)
    Face(picture, (x1, z1, 0), (-1, 0, 0), (0, 0, 1)).rectangle(0, bottom, x1 - x0, top, shaded(colour, 0.22), INK, 1.2)
    picture.polygon([project(x0, z0, top), project(x0, z1, top), project(x1, z1, top), project(x1, z0, top)],
                    lit(colour, 0.4), INK, 1.2)


def chimney(picture, x, z, bottom, top, slope, width=0.2):
    """bottom is the roof's height at the chimney's lower edge, x + width."""
    colour = mix(RED, STONE, 0.25)
    Face(picture, (x + width, z, 0), (0, 1, 0), (0, 0, 1)).rectangle(0, bottom, width, top, lit(colour, 0.15), INK, 1.3)
    Face(picture, (x + width, z + width, 0), (-1, 0, 0), (0, 0, 1)).polygon(
        [(0, bottom), (width, bottom + slope * width), (width, top), (0, top)], shaded(colour, 0.2), INK, 1.3)
    box(picture, x - 0.03, z - 0.03, x + width + 0.03, z + width + 0.03, top, top + 0.07, STONE)


def window(wall, u, v, width=0.3, height=0.36, flowers=True):
    picture, frame = wall.picture, shaded(CREAM, wall.shade * 0.8)
    wall.rectangle(u - 0.035, v - 0.03, u + width + 0.035, v + height + 0.035, frame, INK, 1.2)
    wall.rectangle(u, v, u + width, v + height, picture.gradient(GLASS, GLASS_DARK), shaded(CREAM, 0.45), 1)
    wall.polygon([(u + width * 0.12, v + height * 0.2), (u + width * 0.35, v + height * 0.2),
                  (u + width * 0.75, v + height * 0.8), (u + width * 0.52, v + height * 0.8)], WHITE, opacity=0.32)
    wall.path([("M", (u + width / 2, v)), ("L", (u + width / 2, v + height)),
               ("M", (u, v + height / 2)), ("L", (u + width, v + height / 2))], None, frame, 2.2)
    if flowers:
        spots = [u - 0.03 + i * 0.07 for i in range(int((width + 0.1) / 0.07) + 1)]
        for spot in spots:
            picture.circle(*wall.point(spot, v - 0.02, 0.05), 4, shaded(LEAF, wall.shade))
        wall.rectangle(u - 0.05, v - 0.16, u + width + 0.05, v - 0.05, shaded(WOOD, wall.shade), INK, 1.1, out=0.08)
        for spot in spots:
            centre = wall.point(spot, v - 0.01 + picture.random.uniform(-0.02, 0.04), 0.07)
            picture.circle(*centre, 3, shaded(picture.random.choice(BLOSSOMS), wall.shade * 0.6))
            picture.circle(*centre, 1.1, YELLOW)


def door(wall, u, colour, width=0.32, height=0.6):
    wall.polygon([(u - 0.08, 0.04, 0), (u + width + 0.08, 0.04, 0), (u + width + 0.08, 0.04, 0.16), (u - 0.08, 0.04, 0.16)],
                 lit(STONE), INK, 1.1)
    wall.rectangle(u - 0.08, 0, u + width + 0.08, 0.04, shaded(STONE), INK, 1.1, out=0.16)
    wall.arch(u - 0.045, 0.04, u + width + 0.045, height + 0.05, shaded(CREAM, wall.shade * 0.8), INK, 1.2)
    wall.arch(u, 0.04, u + width, height, shaded(colour, wall.shade), INK, 1.2)
    wall.picture.circle(*wall.point(u + width * 0.82, height * 0.42), 1.9, YELLOW, INK, 0.8)


def garden(picture, cells_x, cells_z, colour="#aedd60"):
    """The soft-cornered ground under a building; draw it first."""
    for margin, tone in ((0.06, shaded(colour, 0.12)), (0.105, colour)):
        near, far_x, far_z, corner = margin, cells_x - margin, cells_z - margin, 0.22
        ring = [("M", (near, near + corner)), ("L", (near, far_z - corner)), ("Q", (near, far_z), (near + corner, far_z)),
                ("L", (far_x - corner, far_z)), ("Q", (far_x, far_z), (far_x, far_z - corner)),
                ("L", (far_x, near + corner)), ("Q", (far_x, near), (far_x - corner, near)),
                ("L", (near + corner, near)), ("Q", (near, near), (near, near + corner)), ("Z",)]
        picture.path([(letter, *(project(*p) for p in points)) for letter, *points in ring], tone)


def shadow(picture, x0, z0, x1, z1, height):
    """Falls to the right, away from the light; draw it before the walls."""
    for spread, opacity in ((0.06, 0.1), (0, 0.16)):
        reach = height * 0.42 + spread
        outline = [(x0, z0), (x1, z0), (x1, z1), (x1 - reach, z1 + reach * 0.55), (x0 - reach, z1 + reach * 0.55),
                   (x0 - reach, z0 + reach * 0.55)]
        picture.polygon([project(*p) for p in outline], "#3d4a2a", opacity=opacity)


def bush(picture, x, z, size=1.0, blossom=None):
    px, py = project(x, z)
    leaves = [(-8, -6, 7.5), (8, -6, 7), (0, -10, 9), (1, -4, 8)]
    for dx, dy, radius in leaves:
        picture.circle(px + dx * size, py + dy * size, radius * size, LEAF, mix(LEAF, INK, 0.55), 3)
    for dx, dy, radius in leaves:
        picture.circle(px + dx * size, py + dy * size, radius * size, picture.gradient(lit(LEAF, 0.3), shaded(LEAF, 0.1)))
    if blossom:
        for dx, dy in ((-9, -8), (-2, -13), (6, -9), (1, -4), (11, -5)):
            picture.circle(px + dx * size, py + dy * size, 2.2 * size, blossom)


def fence(picture, start, end, height=0.26, colour=CREAM):
    """Posts and two rails between two ground points."""
    posts = max(1, round(math.dist(start, end) / 0.34))
    tone = shaded(colour, 0.2) if abs(start[0] - end[0]) > abs(start[1] - end[1]) else colour
    for rail in (height * 0.38, height * 0.74):
        picture.polygon([project(*start, rail), project(*end, rail), project(*end, rail + 0.055),
                         project(*start, rail + 0.055)], tone, INK, 1)
    for i in range(posts + 1):
        x, y = project(*(a + (b - a) * i / posts for a, b in zip(start, end)))
        top = y - height * 64
        picture.polygon([(x - 2.6, y), (x + 2.6, y), (x + 2.6, top), (x, top - 3.2), (x - 2.6, top)], tone, INK, 1)
