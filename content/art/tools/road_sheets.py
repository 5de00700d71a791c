"""Draws the pictures of the road and the footpaths, seen from above: +x to the right, +z up.

    python3 road_sheets.py ..

Both sheets have 5 columns. Picture n shows the cell whose type is n; each reaches a little into the gap around it, so
that no seam shows. The types are those of RoadPointType: 1 = +x, 2 = -x, 4 = -z, 8 = +z.
"""
import math
import random
import sys

COLUMNS = 5
GAP = 16
SIDES = {1: (1, 0), 2: (-1, 0), 4: (0, -1), 8: (0, 1)}


def number(value):
    return f"{round(value, 1) + 0:g}"


class Cell:
    """One picture. Lengths are in cells of the grid, from the middle, y up."""

    def __init__(self, index, size, pixels):
        column, row = index % COLUMNS, index // COLUMNS
        self.pitch = size * pixels + GAP
        self.middle = (column + 0.5) * self.pitch, (row + 0.5) * self.pitch
        self.half = size / 2 + GAP / 2 / pixels - 0.01
        self.pixels = pixels
        self.shapes = []

    def point(self, x, y):
        return f"{number(self.middle[0] + x * self.pixels)} {number(self.middle[1] - y * self.pixels)}"

    def line(self, points, width, color, cap="butt"):
        path = "M" + "L".join(self.point(x, y) for x, y in points)
        self.shapes.append(f'<path d="{path}" fill="none" stroke="{color}" stroke-width="{number(width * self.pixels)}" '
                           f'stroke-linecap="{cap}" stroke-linejoin="round"/>')

    def dot(self, x, y, radius, color):
        x, y = self.point(x, y).split()
        self.shapes.append(f'<circle cx="{x}" cy="{y}" r="{number(radius * self.pixels)}" fill="{color}"/>')

    def box(self, x, y, width, height, color, corner=0.0, outline=""):
        left, top = self.point(x - width / 2, y + height / 2).split()
        self.shapes.append(f'<rect x="{left}" y="{top}" width="{number(width * self.pixels)}" '
                           f'height="{number(height * self.pixels)}" rx="{number(corner * self.pixels)}" fill="{color}"'
                           f'{outline}/>')


def sides_of(kind):
    special = {16: 3, 21: 3, 22: 12}
    bits = special.get(kind, kind if kind < 16 else 0)
    return [SIDES[bit] for bit in SIDES if bits & bit]


def arc(a, b, half, first=0.0, last=1.0):
    """Part of the bend from side a to side b, round the corner between them; it goes on straight in the gap."""
    corner = (a[0] + b[0]) * half, (a[1] + b[1]) * half
    start = math.atan2(a[1] * half - corner[1], a[0] * half - corner[0])
    turn = math.atan2(b[1] * half - corner[1], b[0] * half - corner[0]) - start
    turn = (turn + math.pi) % (2 * math.pi) - math.pi
    steps = 12
    return [(corner[0] + half * math.cos(start + turn * (first + (last - first) * i / steps)),
             corner[1] + half * math.sin(start + turn * (first + (last - first) * i / steps))) for i in range(steps + 1)]


def is_bend(sides):
    return len(sides) == 2 and sides[0][0] * sides[1][0] + sides[0][1] * sides[1][1] == 0


def way(cell, sides, half, width, color):
    """The shape of the whole way, in one colour."""
    if is_bend(sides):
        a, b = sides
        bend = arc(a, b, half)
        cell.line([(a[0] * cell.half, a[1] * cell.half)] + bend + [(b[0] * cell.half, b[1] * cell.half)], width, color)
        return
    if len(sides) < 2:
        cell.dot(0, 0, width / 2, color)
    for x, y in sides:
        cell.line([(0, 0), (x * cell.half, y * cell.half)], width, color)
    # Round inner corners where ways meet.
    for a in sides:
        for b in sides:
            if a < b and is_bend([a, b]):
                cell.line(arc(a, b, half), width, color)


def road(kind):
    cell = Cell(kind, 3, 48)
    sides = sides_of(kind)
    for width, color in ((2.72, "#a2978a"), (2.6, "#e6dece"), (2.14, "#a2978a"), (2.04, "#b5aa9c")):
        way(cell, sides, 1.5, width, color)
    dash = "#fff3d6"
    if is_bend(sides):
        for first in (0.11, 0.42, 0.73):
            cell.line(arc(*sides, 1.5, first, first + 0.16), 0.09, dash)
    elif len(sides) == 2 and kind < 16:
        for middle in (-1, 0, 1):
            x, y = sides[0]
            cell.line([(x * (middle - 0.22), y * (middle - 0.22)), (x * (middle + 0.22), y * (middle + 0.22))], 0.09, dash)
    elif kind < 16:
        for x, y in sides:
            cell.line([(x * 0.78, y * 0.78), (x * 1.22, y * 1.22)], 0.09, dash)
    if kind in (21, 22):
        x, y = sides[0]
        for lane in range(-3, 4):
            across = lane * 0.28
            cell.line([(x * -0.42 + y * across, y * -0.42 + x * across), (x * 0.42 + y * across, y * 0.42 + x * across)],
                      0.15, dash)
        cell.line([(-1.22 * x, -1.22 * y), (-0.78 * x, -0.78 * y)], 0.09, dash)
        cell.line([(1.22 * x, 1.22 * y), (0.78 * x, 0.78 * y)], 0.09, dash)
    if kind == 16:
        cell.box(0, 0, 1.3, 2.04, "#c58a4e")
        for sleeper in range(-6, 7):
            y = sleeper * 0.25
            cell.box(0, y, 1.3 if abs(y) < 1.05 else 1.0, 0.16, "#8f5c36", 0.03)
        for rail in (-0.32, 0.32):
            cell.line([(rail, -cell.half), (rail, cell.half)], 0.13, "#5b3a2a")
            cell.line([(rail, -cell.half), (rail, cell.half)], 0.07, "#cfc5b4")
        for stop in (-0.95, 0.95):
            cell.line([(stop, -1.02 if stop < 0 else 0.04), (stop, -0.04 if stop < 0 else 1.02)], 0.13, dash)
    return cell


def footpath(kind):
    cell = Cell(kind, 1, 96)
    sides = sides_of(kind)
    way(cell, sides, 0.5, 0.86, "#c9b48c")
    way(cell, sides, 0.5, 0.79, "#eadbb8")
    dice = random.Random(kind)
    # Stones lie on the same lattice in every cell, so that they fit at the edges.
    for row in range(-3, 4):
        for column in range(-3, 4):
            x, y = column / 6, row / 6
            if not is_inside(x, y, sides, 0.33):
                continue
            color = dice.choice(["#f0e2c2", "#f4e8cb", "#efdfba", "#e8d6ae", "#e3d0a6"])
            if abs(column) == 3 or abs(row) == 3:
                color = "#efdfba"
            cell.box(x, y, 0.135, 0.135, color, 0.035, ' stroke="#d3bd92" stroke-width="1"')
    return cell


def is_inside(x, y, sides, reach):
    if is_bend(sides):
        (ax, ay), (bx, by) = sides
        distance = math.hypot(x - (ax + bx) / 2, y - (ay + by) / 2)
        return abs(distance - 0.5) < reach - 0.02
    if math.hypot(x, y) < reach:
        return True
    return any(x * sx + y * sy > 0 and abs(x * sy - y * sx) <= reach + 0.01 for sx, sy in sides)


def sheet(kinds, draw):
    cells = [draw(kind) for kind in kinds]
    width = cells[0].pitch * COLUMNS
    height = cells[0].pitch * (max(kinds) // COLUMNS + 1)
    body = "\n".join(shape for cell in cells for shape in cell.shapes)
    return f'<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}" ' \
           f'viewBox="0 0 {width} {height}">\n{body}\n</svg>\n', width, height


if __name__ == "__main__":
    for name, kinds, draw in (("road_sheet", list(range(17)) + [21, 22], road),
                              ("footpath_sheet", list(range(16)), footpath)):
        text, width, height = sheet(kinds, draw)
        with open(f"{sys.argv[1]}/{name}.svg", "w") as file:
            file.write(text)
        print(f"{name} {width} {height} {width / 2:g} {height / 2:g} 0 0")
