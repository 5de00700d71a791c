"""Draws the land of the town with its beach, a bay for the port, and the islets where the bridges end:

    python3 island.py

ground_beach repeats the beach between the castle and the snowy square: it lies on the tint of closed land, whose cells
would end in teeth along the bay. What is printed is its line for sizes.txt, and the waves for templates/surf.town, which
roll onto the same beach.
"""
import math
import random

from town_drawing import short

SIZE = 36
# The picture is shown larger, as it is seen from afar.
SCALE = 1 / 1.5
BEACH = 2.3
LEVELS = ((BEACH + 2, "#8fe0ea", 0.28), (BEACH + 1, "#8fe0ea", 0.5), (BEACH + 0.28, "#fffaf0", 0.9),
          (BEACH + 0.1, "#e0c697", 1), (BEACH, "#f2dba2", 1), (0.28, "#e0bf7f", 1), (0.1, "#8aa946", 1), (0, "#96cd50", 1))
ISLETS = ((-7.4, 22.5), (22.5, -7.4))
# Where the repeated beach begins, and how far it reaches from the grass.
FRONT, FRONT_BEACH = 30, 2.05


def rounded_box(x, z, middle_x, middle_z, half_x, half_z, radius):
    """How far a point is outside; negative inside."""
    dx, dz = abs(x - middle_x) - half_x + radius, abs(z - middle_z) - half_z + radius
    return math.hypot(max(dx, 0), max(dz, 0)) + min(max(dx, dz), 0) - radius


def smooth_maximum(a, b, width):
    share = max(0, min(1, 0.5 + (a - b) / (2 * width)))
    return b + (a - b) * share + width * share * (1 - share)


def height(x, z):
    """0 where the grass ends, BEACH where the water begins, more outside."""
    wobble = 0.35 * math.sin(x * 0.42 + 1) + 0.35 * math.sin(z * 0.37 + 4) + 0.2 * math.sin((x - z) * 0.7)
    land = rounded_box(x, z, SIZE / 2, SIZE / 2, SIZE / 2 + 0.5, SIZE / 2 + 0.5, 4) + wobble * 0.6
    bay = BEACH - 1.5 * rounded_box(x, z, 17.9, 42, 5.4, 7.6, 2.4)
    land = smooth_maximum(land, bay, 1.6)
    return min([land] + [(math.hypot(x - a, z - b) - 1.3) * 2.4 for a, b in ISLETS])


def front_beach(lowest, margin):
    """Negative on the part of the beach that is repeated. With a margin it ends below the sand, out of sight."""
    return lambda x, z: max(lowest - height(x, z), height(x, z) - FRONT_BEACH + margin, FRONT + margin - z)


def outlines(level, surface=height, step=0.5):
    """The closed lines of one height, by marching squares."""
    low, count = -14, int((SIZE + 28) / step)
    values = [[surface(low + i * step, low + j * step) - level for j in range(count + 1)] for i in range(count + 1)]
    following = {}
    for i in range(count):
        for j in range(count):
            corners = [(i, j), (i + 1, j), (i + 1, j + 1), (i, j + 1)]
            ends = {}
            for a, b in zip(corners, corners[1:] + corners[:1]):
                first, second = values[a[0]][a[1]], values[b[0]][b[1]]
                if (first < 0) == (second < 0):
                    continue
                share = first / (first - second)
                place = tuple(low + (p + (q - p) * share) * step for p, q in zip(a, b))
                ends[first < 0] = ((min(a, b), max(a, b)), place)
            if len(ends) == 2:
                following[ends[True][0]] = (ends[False][0], ends[True][1])
    lines = []
    while following:
        edge, line = next(iter(following)), []
        while edge in following:
            edge, place = following.pop(edge)
            line.append(place)
        lines.append(line)
    return lines


def project(x, z):
    x, z = x - SIZE / 2, z - SIZE / 2
    return (z - x) * 64 * SCALE, (x + z) * 45.25 * SCALE


def written(x, z):
    return tuple(map(short, project(x, z)))


def smooth_path(line):
    points = [project(*place) for place in line[::3]]
    middles = [((a[0] + b[0]) / 2, (a[1] + b[1]) / 2) for a, b in zip(points, points[1:] + points[:1])]
    text = "M%s %s" % tuple(map(short, middles[-1]))
    for point, middle in zip(points, middles):
        text += "Q%s %s %s %s" % tuple(map(short, point + middle))
    return text + "Z"


def waves():
    for line in outlines(BEACH + 0.8):
        if len(line) < 100:
            continue
        walked, last = 0, None
        for before, place, after in zip(line, line[1:], line[2:]):
            x, y = (value / 64 / math.sqrt(2) / SCALE for value in project(*place))
            if last:
                walked += math.hypot(x - last[0], y - last[1])
            last = x, y
            if walked < 4.5:
                continue
            walked = 0
            (ax, ay), (bx, by) = project(*before), project(*after)
            yield x, -y, math.degrees(math.atan2(ay - by, bx - ax))


def save(name, left, top, width, height, shapes, gradients=""):
    with open("../%s.svg" % name, "w", encoding="utf-8") as out:
        out.write('<svg xmlns="http://www.w3.org/2000/svg" width="%d" height="%d" viewBox="0 0 %d %d">\n'
                  '<defs>%s</defs>\n<g transform="translate(%d %d)">\n%s\n</g>\n</svg>\n'
                  % (width, height, width, height, gradients, left, top, "\n".join(shapes)))


def main():
    chance = random.Random(5)
    shapes = []
    for level, colour, opacity in LEVELS:
        path = "".join(smooth_path(line) for line in outlines(level))
        shapes.append('<path d="%s" fill="%s"%s/>' % (path, colour, "" if opacity == 1 else ' fill-opacity="%.2f"' % opacity))

    beach = ['<path d="%s" fill="%s"/>' % ("".join(smooth_path(line) for line in outlines(0, front_beach(*part))), colour)
             for *part, colour in ((0, 1.2, "#8aa946"), (0.1, 0.8, "#e0bf7f"), (0.28, 0, "#f2dba2"))]

    def place(lowest, highest):
        while True:
            x, z = chance.uniform(-2, SIZE + 2), chance.uniform(-2, SIZE + 2)
            if lowest < height(x, z) < highest:
                return x, z

    for gradient, count, opacity in (("g0", 42, 0.5), ("g1", 18, 0.3)):
        for _ in range(count):
            shapes.append('<circle r="%s" transform="matrix(1 0 0 0.60 %s %s)" fill="url(#%s)" fill-opacity="%.2f"/>'
                          % (short(chance.uniform(80, 220)), *written(*place(-30, -4)), gradient, opacity))
    for _ in range(260):
        x, y = written(*place(-30, -0.6))
        shapes.append('<path d="M%s %sl-2 -5l2.6 3.4l1.2 -5.4l1 5.2l3 -3l-2 4.8Z" fill="#77b340" fill-opacity="0.55"/>' % (x, y))
    for _ in range(70):
        x, y = written(*place(-30, -0.6))
        colour = chance.choice(["#fffaf0", "#ffcf4a", "#f59aa8", "#b06a94"])
        shapes.append('<circle cx="%s" cy="%s" r="2.2" fill="%s"/>' % (x, y, colour))
    for _ in range(90):
        x, z = place(0.6, BEACH - 0.4)
        pebble = '<ellipse cx="%s" cy="%s" rx="4" ry="2.4" fill="#c9b48a" fill-opacity="0.7"/>' % written(x, z)
        shapes.append(pebble)
        if z > FRONT:
            beach.append(pebble)

    stops = '<stop offset="0.00" stop-color="%s"/><stop offset="0.55" stop-color="%s" stop-opacity="0.60"/>' \
            '<stop offset="1.00" stop-color="%s" stop-opacity="0.00"/>'
    gradients = "\n".join('<radialGradient id="%s" cx="50%%" cy="50%%" r="50%%">%s</radialGradient>'
                          % (name, stops % (colour, colour, colour)) for name, colour in (("g0", "#b4de68"), ("g1", "#77b340")))
    save("ground_island", 1781, 1257, 3580, 2526, shapes, gradients)
    save("ground_beach", 344, 244, 1961, 1394, beach)
    print("ground_beach 1961 1394 344 244 0 0")
    for number, (x, y, angle) in enumerate(waves()):
        print("        copy wave\n            position %.2f %.2f 0\n            rotation 0 0 %.0f\n"
              "            component FoamController\n                offset %.1f" % (x, y, angle, number * 0.8 % 6.28))


main()
