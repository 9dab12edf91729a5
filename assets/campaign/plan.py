"""The campaign map: described here, checked, and written to map.json. When a rule is broken, nothing is written.

One unit is the width of a road; the middle of the map is 0 0, x grows to the right, y grows upwards.
A city is the place that becomes the next village, so it carries that village's name."""
import json
import math
import pathlib
import sys

HERE = pathlib.Path(__file__).parent
TUNING = HERE.parent / 'tuning'

TILE, SIDE = 10.24, 6
EDGE = TILE * SIDE / 2
FOREGROUND = 3.2                      # land below the lower edge, as far as the game lets the map be pulled up (FoWCameraController.Beyond)
HOME = (-25.2, -17.8)                 # the first village, where the first road begins

# name, place, road: where it leaves the city before, then the points that pull it along
CITIES = [
    ('clover-hill',    (-14.2, -15.6),  [(-23.0, -18.6), (-21.0, -20.7), (-18.6, -17.8), (-17.2, -15.8)]),
    ('marble-bay',     (-4.2, -19.7),   [(-12.1, -16.5), (-10.4, -17.8), (-9.4, -21.5), (-7.6, -21)]),
    ('jade-jungle',    (8.0, -15.4),    [(-2.2, -20.2), (0.4, -21), (3.2, -18.3), (5.0, -16.1)]),
    ('lantern-peaks',  (19.6, -19),     [(10.1, -15.9), (12.6, -17.1), (14.6, -21.5), (17.0, -20.7)]),
    ('coral-deep',     (25.2, -6.9),    [(21.7, -18.6), (25.6, -17.4), (26.8, -13.7), (28.7, -10.4)]),
    ('cloud-steps',    (13.4, -3.6),    [(23.1, -7.3), (20.2, -8.2), (17.6, -6.3), (16.2, -4.3)]),
    ('parrot-cove',    (1.7, -6.3),     [(11.3, -4.1), (9.2, -5.2), (7.6, -8), (4.8, -7.3)]),
    ('twin-rivers',    (-11.2, -3.6),   [(-0.4, -6.9), (-3.0, -7.8), (-5.4, -6.2), (-7.4, -4.3)]),
    ('spice-island',   (-24.0, -6.2),   [(-13.3, -4.1), (-15.8, -5.2), (-18.0, -7.8), (-20.6, -7.3)]),
    ('bell-valley',    (-24.2, 6.4),    [(-26.1, -6), (-28.4, -4.1), (-27.6, 0.1), (-27.5, 3.1)]),
    ('birch-water',    (-13.0, 9.5),    [(-22.1, 6), (-19.8, 5.5), (-17.6, 8.4), (-15.4, 9)]),
    ('painted-hills',  (-2.4, 5.8),     [(-10.9, 9.2), (-8.6, 8.6), (-6.8, 5.5), (-5.0, 5.5)]),
    ('raven-spires',   (9.0, 9.4),      [(-0.3, 5.7), (2.2, 5.3), (4.4, 8.4), (6.4, 8.9)]),
    ('ember-forge',    (21.6, 6.2),     [(11.1, 9), (13.4, 8.4), (15.4, 4.9), (18.4, 5.7)]),
    ('north-wind',     (24.6, 18.8),    [(23.7, 6.6), (26.8, 7.5), (27.4, 12.3), (27.9, 15.6)]),
    ('sugar-town',     (13.2, 22.4),    [(22.5, 19.1), (19.8, 19.5), (18.2, 22.2), (16.0, 22)]),
    ('moss-hollow',    (2.6, 19),       [(11.1, 22), (8.8, 21.4), (7.4, 18.6), (5.2, 18.7)]),
    ('firebird-wood',  (-9.2, 22),      [(0.5, 19.3), (-1.8, 19.9), (-3.6, 21.8), (-6.0, 21.6)]),
    ('windhome',       (-22.6, 21.4),   [(-11.3, 21.6), (-14.0, 21), (-16.6, 19.2), (-19.4, 20.6)]),
]

# Shores run through these points; islands lie in the water of the same name.
SEAS = {
    'western sea': [(-36, 3.1), (-30, 2), (-26.4, 0.5), (-22.4, 0.9), (-18.8, -1), (-18.9, -3.6), (-17.4, -6.2), (-18.6, -9.1), (-21.6, -10.3), (-23.6, -12.6), (-28, -12.1), (-31, -13.6), (-36, -13)],
    'gulf': [(-11, -36), (-10.4, -29), (-8.2, -25.5), (-5.4, -26.3), (-2.2, -24.7), (0.1, -21.8), (-0.2, -17.6), (1.2, -15.2), (-1.2, -12.8), (-3.6, -11.2), (-4.4, -8.5), (-3.9, -5.4), (-5.0, -2.8),
             (-2.4, -1.5), (0.2, -0.2), (3.2, -1.2), (6.6, -0.4), (8.4, -3), (8.6, -5.6), (9.3, -8.2), (7.0, -10.8), (4.2, -11.2), (2.9, -14.3), (2.9, -17.3), (3.4, -21), (6.6, -23.9), (8.4, -27.6), (11.8, -29.8), (11, -36)],
    'eastern sea': [(36, 0.9), (30.4, 0.5), (27.4, -1.2), (23.4, -0.4), (20.2, -2.1), (19.9, -4.9), (18.2, -7.1), (19.6, -9.9), (19.0, -12.1), (22.6, -12.8), (25.6, -12.2), (28.6, -14.1), (36, -13.7)],
    'fjord': [(36, 15.3), (30, 14.4), (25, 14.3), (20, 13.9), (17, 13), (16.4, 11.8), (18.4, 11.2), (23, 11.7), (28, 11.4), (36, 10.5)],
    'birch lake': [(-17.6, 14.8), (-15, 16), (-11.4, 15.8), (-9.4, 14.6), (-11.6, 13.5), (-15.4, 13.4)],
    'frog pond': [(-1.9, 15.2), (0.2, 15.9), (1.9, 15.1), (0.5, 14.1), (-1.2, 14.2)],
    'mud pond': [(6.0, 15.4), (7.6, 15.9), (8.9, 15.2), (7.7, 14.4)],
    'sea of clouds': [(-36, 14.2), (-29, 14.3), (-22, 15.3), (-16.3, 17.5), (-15.3, 21.5), (-17, 27), (-17, 36), (-36, 36)],
}
ISLANDS = {
    'western sea': [[(-28.0, -4.5), (-26.0, -2.6), (-23.6, -3), (-21.4, -2), (-20.0, -4.3), (-19.0, -7.2), (-20.9, -9.4), (-24.4, -9.4), (-27.2, -10), (-28.4, -7.5)], [(-29.9, -0.6), (-28.6, -0.2), (-28.2, -1.2), (-29.5, -1.4)]],
    'gulf': [[(-2.0, -5.2), (-0.6, -2.9), (1.6, -3.2), (4.2, -2.4), (5.7, -4.9), (6.9, -7.3), (5.6, -9.3), (2.4, -9.6), (-0.4, -10), (-1.5, -7.8)], [(3.2, -27.1), (5.0, -26.7), (5.4, -28.3), (3.6, -28.8)]],
    'eastern sea': [[(21.6, -5.4), (23.4, -3.2), (25.8, -3.7), (28.2, -3), (29.3, -6), (28.9, -8.2), (29.9, -10.9), (25.9, -10.6), (22.9, -10.6), (21.9, -8)]],
    'sea of clouds': [[(-27.0, 21), (-25.8, 24.4), (-22.8, 24.8), (-20.2, 25.2), (-18.6, 22.6), (-17.5, 20.2), (-20.0, 17.7), (-23.2, 18), (-26.0, 18.1)]],
}
RIVERS = {   # width, course; the twin rivers meet and become the golden river
    'left twin': (1.1, [(-17.2, 2.9), (-15.9, -0.2), (-16.4, -3.9), (-15.6, -7.6), (-14.6, -10)]),
    'right twin': (1.1, [(-5.2, 1), (-6.4, -2.1), (-6.2, -5.6), (-10, -8.6), (-14.6, -10)]),
    'golden river': (1.7, [(-14.4, -9.9), (-17, -12.1), (-19.7, -15), (-19.6, -19.8), (-18.4, -25.8), (-19.4, -34)]),
}
# Mountains and other things that no road may cross: middle and radius.
PEAKS = {
    'pyramid': [(-27.2, -25.8, 2.2), (-23.4, -25.2, 1.5)], 'columns': [(-5.6, -13.7, 1.3)], 'old temple': [(13.4, -11.5, 1.5)],
    'karst': [(15.9, -25.8, 1.5), (23.6, -25.8, 1.7), (26.8, -22.9, 1.5), (16.0, -15.2, 1.4)], 'snow peak': [(12.0, 1.6, 2.0), (16.6, 0.5, 1.6), (9.2, 0.3, 1.4)],
    'alp': [(-28.2, 10.7, 2.1), (-24.2, 11.8, 2.1), (-19.8, 11.4, 1.6)], 'volcano': [(25.8, 2.4, 2.2)], 'rock': [(17.2, 9, 1.4)],
    'ice peak': [(20.2, 24.8, 1.8), (27.4, 24.6, 2.0)], 'ice cream': [(15.6, 27.2, 1.7), (10.2, 26.6, 1.3)], 'giant oak': [(-13.2, 26.6, 1.6), (-5.2, 26.4, 1.5)],
}

CITY = {'catapultRadius': 4.6, 'minRadius': 2}     # where a siege catapult stops; what a chest keeps clear
CLOSER = {'jade-jungle': 4.2, 'coral-deep': 4.4, 'parrot-cove': 4.1, 'twin-rivers': 4, 'spice-island': 4.1, 'windhome': 4.1}        # less room between castle and shore
MASK = 4.2                                         # radius that one hole in the fog lays open
FOG_RIM = 4.6, 9                                   # distance from a hole: no fog up to the first, full fog from the second on
GEOMETRY = {'offset': [0, 0.85, 0], 'citySize': 7, 'cityRadius': 3.3, 'radiusOverCity': 5, 'countRadius': 30, 'quadCalcSize': TILE, 'quadGenSize': 10}
ROAD = {'textureLength': 1.6, 'width': 0.9, 'speed': -1}
CURVE = 14                                         # steps in each curve of a road
BORDER = {'length': 0.8, 'gap': 0.5}               # one piece, and the space to the next
CAMERA = {'position': [-17.4, -14.8], 'minCameraSize': 15, 'maxCameraSize': 26, 'leftBorder': 0, 'topBorder': 0, 'rightBorder': 0, 'bottomBorder': 0,
          'fitInScreen': False, 'followTime': 0.5, 'lockAutoScrollingToNearestSector': True,
          'curve': [[0, 0], [0.1, 0.06], [0.7, 0.81], [0.8, 0.92], [0.9, 0.98], [1, 1]]}
CLOUDS = [   # they swing over the screen on a long arm; picture, pivot on the screen, reach, way, start angle, seconds
    {'picture': 'campaign/cloud-1', 'pivot': [540, -1450], 'reach': 2600, 'isRevers': False, 'absAngle': 22.5, 'timeAnimation': 46},
    {'picture': 'campaign/cloud-2', 'pivot': [540, -1700], 'reach': 2350, 'isRevers': True, 'absAngle': -22.5, 'timeAnimation': 58},
    {'picture': 'campaign/cloud-3', 'pivot': [540, -1300], 'reach': 3000, 'isRevers': False, 'absAngle': 22.5, 'timeAnimation': 70},
]


# -- geometry

def distance(a, b):
    return math.hypot(a[0] - b[0], a[1] - b[1])


def mix(a, b, t=.5):
    return a[0] + (b[0] - a[0]) * t, a[1] + (b[1] - a[1]) * t


def smooth(points, close=True, step=5):
    """More points on a soft line through the given ones."""
    count, out = len(points), []
    pick = (lambda i: points[i % count]) if close else (lambda i: points[min(max(i, 0), count - 1)])
    for i in range(count if close else count - 1):
        a, b, c, d = (pick(i + k) for k in (-1, 0, 1, 2))
        for j in range(step):
            t = j / step
            out.append(tuple(.5 * (2 * b[k] + (c[k] - a[k]) * t + (2 * a[k] - 5 * b[k] + 4 * c[k] - d[k]) * t * t + (3 * b[k] - a[k] - 3 * c[k] + d[k]) * t ** 3) for k in (0, 1)))
    return out if close else out + [points[-1]]


def ribbon(course, width):
    """The two banks of a river, thin at its spring."""
    line, left, right = smooth(course, False), [], []
    for i, p in enumerate(line):
        a, b = line[max(i - 1, 0)], line[min(i + 1, len(line) - 1)]
        length, half = distance(a, b), width / 2 * min(1, .35 + i / 8)
        nx, ny = -(b[1] - a[1]) / length * half, (b[0] - a[0]) / length * half
        left.append((p[0] + nx, p[1] + ny)), right.append((p[0] - nx, p[1] - ny))
    return left + right[::-1]


def inside(point, outline):
    x, y, odd = *point, False
    for (ax, ay), (bx, by) in zip(outline, outline[1:] + outline[:1]):
        if (ay > y) != (by > y) and x < (bx - ax) * (y - ay) / (by - ay) + ax:
            odd = not odd
    return odd


def waters():
    seas = [{'name': name, 'outline': smooth(shore), 'islands': [smooth(i) for i in ISLANDS.get(name, [])]} for name, shore in SEAS.items()]
    return seas + [{'name': name, 'outline': ribbon(course, width), 'islands': []} for name, (width, course) in RIVERS.items()]


def wet(point, waters):
    return any(inside(point, w['outline']) and not any(inside(point, i) for i in w['islands']) for w in waters)


def sway(p):
    """Makes straight borders wander; the same for both neighbours."""
    x, y = p
    return (x + .75 * math.sin(y * .62 + 1.3) + .4 * math.sin(y * 1.37 + x * .5), y + .75 * math.sin(x * .58 + .4) + .4 * math.sin(x * 1.21 - y * .6))


def countries():
    """The land round the home village (key -1) and round each city: its outline and its borders {neighbour: line}."""
    seats = {-1: HOME, **{i: place for i, (_, place, _) in enumerate(CITIES)}}
    out, far = {}, EDGE + 4
    for me, seat in seats.items():
        cell = [((-far, -far), None), ((far, -far), None), ((far, far), None), ((-far, far), None)]   # corner, neighbour behind the side that starts there
        for other, place in seats.items():
            if other == me:
                continue
            near = lambda p: distance(p, place) ** 2 - distance(p, seat) ** 2                          # > 0: closer to me
            cut = []
            for (a, side), (b, _) in zip(cell, cell[1:] + cell[:1]):
                da, db = near(a), near(b)
                if da >= 0:
                    cut.append((a, side))
                if (da >= 0) != (db >= 0):
                    cut.append((mix(a, b, da / (da - db)), side if da < 0 else other))
            cell = cut
        outline, borders = [], {}
        for (a, side), (b, _) in zip(cell, cell[1:] + cell[:1]):
            steps = max(1, round(distance(a, b) / 1.4))
            line = [sway(mix(a, b, i / steps)) for i in range(steps + 1)]
            outline += line[:-1]
            if side is not None:
                borders[side] = line
        out[me] = {'outline': outline, 'borders': borders}
    return out


def path(start, keypoints):
    """The line of a road, exactly as the game draws it."""
    points = [tuple(start)]
    for key in keypoints:
        p1, p2, p3, t = points[-1], key['additionalPoint'], key['position'], .5 / key['quality']
        while t < 1:
            points.append(mix(mix(p1, p2, t), mix(p2, p3, t), t))
            t += t / key['quality']
        points.append(tuple(p3))
    return points


def catapult_path(line, place, radius):
    """The part of a road outside the circle, and the point where it meets the circle."""
    out = []
    for p in line:
        if distance(p, place) <= radius:
            return out + [min(crossings(place, radius, out[-1], p), key=lambda c: distance(c, p))]
        out.append(p)
    return out


def crossings(center, radius, first, second):
    """Where the endless line through two points meets a circle."""
    ax, ay, bx, by = first[0] - center[0], first[1] - center[1], second[0] - center[0], second[1] - center[1]
    a, b, c = ay - by, bx - ax, ax * by - bx * ay
    d = a * a + b * b
    if not d or c * c > radius * radius * d:
        return []
    k, x, y = math.sqrt((radius * radius - c * c / d) / d), -a * c / d, -b * c / d
    return [(center[0] + x + k * b, center[1] + y - k * a), (center[0] + x - k * b, center[1] + y + k * a)]


def length(line):
    return sum(distance(a, b) for a, b in zip(line, line[1:]))


# -- the map

def tidy(value):
    if isinstance(value, float):
        return int(value) if value == int(value) else round(value, 2)
    return [tidy(v) for v in value] if isinstance(value, (list, tuple)) else {k: tidy(v) for k, v in value.items()} if isinstance(value, dict) else value


def quad_of(point):
    return int((EDGE - point[1]) // TILE) * SIDE + int((point[0] + EDGE) // TILE)


def road(city):
    """Pulled by a few points, a road is a chain of curves that meet halfway between them."""
    _, place, (start, *pulls) = CITIES[city]
    joints = [mix(a, b) for a, b in zip(pulls, pulls[1:])] + [place]
    keys = [{'position': joint, 'additionalPoint': pull, 'quality': CURVE} for joint, pull in zip(joints, pulls)]
    return tidy({'cityID': city, 'position': start, 'keypoints': keys})


def reach(city):
    return CLOSER.get(CITIES[city][0], CITY['catapultRadius'])


def masks(lands, place, water):
    """Holes in the fog that together lay countries open: first the city, then wherever most is still hidden."""
    todo = [(x, y) for x in range(-30, 31) for y in range(-30, 31) if (any(inside((x, y), land) for land in lands) or distance((x, y), place) < 6)]
    spots, out = list(todo), []
    best = place
    while todo:
        out.append(best)
        todo = [p for p in todo if distance(p, best) > MASK - .4]
        best = max(spots, key=lambda s: sum(distance(s, p) <= MASK - .4 for p in todo)) if todo else None
    dry = lambda p: all(not wet((p[0] + 2 * dx, p[1] + 2 * dy), water) for dx, dy in ((0, 0), (1, 0), (-1, 0), (0, 1), (0, -1)))
    return [{'position': p, 'blindSpot': dry(p)} for p in out]


def build():
    water, lands = waters(), countries()
    places = [place for _, place, _ in CITIES]
    roads = [road(i) for i in range(len(CITIES))]
    lines = [path(r['position'], r['keypoints']) for r in roads]
    for i, (r, line, place) in enumerate(zip(roads, lines, places)):
        r['pathLength'], r['catapultPathLength'] = length(line), length(catapult_path(line, place, reach(i)))
    cities = [{'cityID': i, 'name': name, 'nameKey': f'village.name.{i + 1}', 'position': place, 'catapultRadius': reach(i),
               'nearbyCities': [j for j, p in enumerate(places) if j != i and distance(p, place) < GEOMETRY['countRadius']],
               'masks': masks([lands[k]['outline'] for k in ((i, -1) if i == 0 else (i,))], place, water)} for i, (name, place, _) in enumerate(CITIES)]
    quads = []
    for q in range(SIDE * SIDE):
        center = (-EDGE + TILE * (q % SIDE + .5), EDGE - TILE * (q // SIDE + .5))
        quads.append({'quadID': q, 'center': center, 'cityID': [i for i, p in enumerate(places) if quad_of(p) == q]})
        quads[q]['freeSpots'] = free_spots(quads[q], cities, lines, water)
    pieces, lists = [], {i: [] for i in range(len(CITIES))}
    for me, land in lands.items():
        for other, line in land['borders'].items():
            if me < other:
                for piece in border(line, lines, water):
                    for city in (me, other):
                        if city >= 0:
                            lists[city].append(len(pieces))
                    pieces.append(piece)
    return {'size': [TILE * SIDE] * 2, 'tile': TILE, 'home': HOME, 'geometry': GEOMETRY, 'camera': CAMERA, 'clouds': CLOUDS, 'maskRadius': FOG_RIM, 'road': ROAD,
            'cities': cities, 'waypoints': roads, 'quads': quads, 'quadCities': [{'quadID': q['quadID'], 'cityID': q['cityID']} for q in quads if q['cityID']],
            'rafts': rafts(lines, places, water), 'water': water, 'bordersToAdd': pieces, 'borders': [{'id': i, 'borders': ids} for i, ids in lists.items()]}


def markers(quad, cities):
    """What a chest may stand beside: the quad's city and the holes in the fog on dry land that open with it; in a quad without a city, any hole."""
    owners = quad['cityID']
    spots = [m['position'] for i, c in enumerate(cities) for m in c['masks'] if quad_of(m['position']) == quad['quadID'] and (i in owners and m['blindSpot'] or not owners)]
    return spots + [cities[i]['position'] for i in owners]


def free_spots(quad, cities, lines, water, wanted=3):
    """Places for a chest: near a marker of this quad, on dry land, clear of roads, mountains and castles."""
    marks, camps = markers(quad, cities), [catapult_path(line, c['position'], c['catapultRadius'])[-1] for line, c in zip(lines, cities)]
    half, (cx, cy), good = GEOMETRY['quadGenSize'] / 2, quad['center'], []
    heart = cities[quad['cityID'][0]]['position'] if quad['cityID'] else (cx, cy)
    for i in range(21):
        for j in range(21):
            p = (cx - half + i * half / 10, cy - half + j * half / 10)
            if max(map(abs, p)) > EDGE - 2.5 or not any(distance(p, m) <= 3.6 for m in marks) or wet(p, water) or wet((p[0], p[1] - .9), water):
                continue
            clear = min([distance(p, q) - .6 for line in lines for q in line[::6]] + [distance(p, (x, y)) - r for group in PEAKS.values() for x, y, r in group])
            covered = min(max(abs(p[0] - x) - (3.5 if p[1] > y - .9 else 4.4), p[1] - y - 4.8, y - p[1] - 4.9) for x, y in (c['position'] for c in cities))     # the castle, and the name below it
            covered = min([covered] + [max(abs(p[0] - x + 3.2) - 2.2, abs(p[1] - y - 3.35) - 2.7) for x, y in (c['position'] for c in cities)])        # the pin of its owner
            covered = min([covered] + [max(abs(p[0] - x) - 2.3, abs(p[1] - y - 4.6) - 2.55) for x, y in (c['position'] for c in cities)])                    # the pin that calls for a siege
            covered = min([covered] + [distance(p, end) - 2.4 for end in camps])
            if clear > .5 and all(distance(p, c['position']) > CITY['minRadius'] + .1 for c in cities):
                good.append((min(clear, 1.2) + 6 * min(covered, 0) - distance(p, heart) / 10, p))
    spots = []
    for _, p in sorted(good, reverse=True):
        if len(spots) < wanted and all(distance(p, s) > 2.4 for s in spots):
            spots.append(p)
    return spots


def border(line, roads, water):
    """Pieces in even steps along a border, with a gap where a road passes."""
    out, walked, step = [], 0, BORDER['length'] + BORDER['gap']
    total = length(line)
    count = int(total // step)
    marks = [(i + .5) * total / count for i in range(count)]
    buoys = 0
    for a, b in zip(line, line[1:]):
        d = distance(a, b)
        while marks and marks[0] <= walked + d:
            p = mix(a, b, (marks.pop(0) - walked) / d)
            if max(map(abs, p)) < EDGE - .3 and all(distance(p, q) > 1.1 for r in roads for q in r[::4]):
                afloat = wet(p, water)
                buoys += afloat
                if not afloat or buoys % 3 == 1:
                    out.append({'position': p, 'turn': 0 if afloat else math.degrees(math.atan2(b[1] - a[1], b[0] - a[0])), 'sprite': int(afloat)})
        walked += d
    return out


def rafts(lines, places, water):
    """Where a siege catapult takes to the water and where it lands; `span` tells the same as lengths along the road."""
    out = []
    for city, (line, place) in enumerate(zip(lines, places)):
        way, walked, afloat = catapult_path(line, place, reach(city)), 0, None
        for last, p in zip([line[0]] + way, way):
            walked += distance(last, p)
            if wet(p, water) and afloat is None:
                afloat = p, walked
            elif not wet(p, water) and afloat:
                out.append({'cityID': city, 'from': afloat[0], 'to': p, 'span': [afloat[1], walked]})
                afloat = None
        if afloat:
            out.append({'cityID': city, 'from': afloat[0], 'to': None, 'span': [afloat[1], walked]})
    return out


# -- the rules

def walk(start, end, places, radius):
    """The way of a roaming unit, which goes round the cities between; None when it would never arrive."""
    done, todo = [], [start, end]
    while len(todo) > 1:
        done = done[:-1] + todo
        if len(done) > 12:
            return None
        a, b = done[-2], done[-1]
        best, todo = (float('inf'),), [b]
        for c in places:
            hits = crossings(c, radius, a, b)
            between = hits and all(angle(a, p, b) > 179.97 for p in hits)
            if between and radius < distance(a, c) < best[0]:
                best = (distance(a, c), hits, c)
        if len(best) > 1:
            _, (p, q), c = best
            m, n = mix(p, q), distance(mix(p, q), c)
            side = ((m[0] - c[0]) / n, (m[1] - c[1]) / n) if n > 1e-9 else ((p[1] - q[1]) / distance(p, q), (q[0] - p[0]) / distance(p, q))
            todo = [(c[0] + side[0] * radius, c[1] + side[1] * radius), b]
    return done


def angle(a, p, b):
    ux, uy, wx, wy = a[0] - p[0], a[1] - p[1], b[0] - p[0], b[1] - p[1]
    size = math.hypot(ux, uy) * math.hypot(wx, wy)
    return math.degrees(math.acos(max(-1, min(1, (ux * wx + uy * wy) / size)))) if size else 0


def check(m):
    broken = []
    rule = lambda holds, text: None if holds else broken.append(text)
    campaign, server = (json.loads((TUNING / f'{name}.json').read_text()) for name in ('campaign', 'server'))
    cities, places, water = m['cities'], [c['position'] for c in m['cities']], m['water']
    on_map = lambda p, rim=0: max(abs(p[0]), abs(p[1])) <= EDGE - rim
    rule(len(cities) == len(campaign['cities']) and [c['cityID'] for c in cities] == list(range(len(cities))), 'a city for each one in campaign.json, in the same order')
    rule([quad_of(p) for p in places] == server['campaign']['cityQuads'], f'cityQuads in server.json must be {[quad_of(p) for p in places]}')
    rule(len(m['quads']) == 36 and sorted(i for q in m['quadCities'] for i in q['cityID']) == list(range(len(cities))), '36 quads, each city in one of them')

    for quad in m['quads']:
        half, (cx, cy) = GEOMETRY['quadGenSize'] / 2, quad['center']
        rule(quad['freeSpots'], f'quad {quad["quadID"]} has a free spot')
        for mark in markers(quad, cities):       # the game looks for a place by chance, so most tries must succeed
            tries = [(mark[0] + 3 * math.sqrt((k + .5) / 40) * math.cos(k * 2.4), mark[1] + 3 * math.sqrt((k + .5) / 40) * math.sin(k * 2.4)) for k in range(40)]
            tries = [(min(max(x, cx - half), cx + half), min(max(y, cy - half), cy + half)) for x, y in tries]
            rule(sum(all(distance(p, c) > CITY['minRadius'] for c in places) for p in tries) > 10, f'quad {quad["quadID"]}: chests hardly find a place near {mark}')

    for c, r in zip(cities, m['waypoints']):
        name, place, i = c['name'], c['position'], c['cityID']
        square = m['quads'][quad_of(place)]
        rule(on_map(place, 5) and max(abs(place[k] - square['center'][k]) for k in (0, 1)) < TILE / 2 - .2, f'{name} stands inside the map and clearly inside one quad')
        rule(i in square['cityID'] and len(square['freeSpots']) >= 2, f'{name}: its quad has room for a chest')
        for spot in square['freeSpots']:
            rule(all(distance(spot, p) > CITY['minRadius'] for p in places) and max(abs(spot[k] - square['center'][k]) for k in (0, 1)) <= GEOMETRY['quadGenSize'] / 2, f'{name}: a chest stands in a city or outside its quad')
        rule(c['nearbyCities'] and all(i in cities[j]['nearbyCities'] for j in c['nearbyCities']), f'{name} has neighbours, and they know it')
        rule(any(not wet((place[0] + 3.8 * math.cos(a), place[1] + 3.8 * math.sin(a)), water) for a in range(6)), f'{name}: dry land around')

        line, origin = path(r['position'], r['keypoints']), HOME if i == 0 else places[i - 1]
        way = catapult_path(line, place, c['catapultRadius'])
        rule(r['cityID'] == i and distance(line[-1], place) < .1 and distance(line[0], origin) < 2.6, f'the road to {name} leads from the last city to this one')
        rule(distance(line[0], place) > c['catapultRadius'] + 2 and 5 < length(way) < 16, f'the siege road to {name} is long enough to watch and short enough to wait for: {length(way):.1f}')
        rule(way[-1][1] < place[1] + 1, f'the catapult would stand behind {name}')
        rule(not wet(way[0], water) and not wet(way[-1], water), f'the catapult to {name} starts and shoots on dry land')
        for p in way:
            rule(on_map(p, 1.5), f'the road to {name} leaves the map')
            rule(all(distance(p, o) > c['catapultRadius'] - .4 for o in places if o not in (place, origin)), f'the road to {name} runs into another city')
            rule(all(distance(p, (x, y)) > radius + .5 for group in PEAKS.values() for x, y, radius in group), f'the road to {name} runs into a mountain at {tidy(p)}')
        rule(all(crossing['to'] for crossing in m['rafts'] if crossing['cityID'] == i), f'a raft on the way to {name} never lands')

    for i, a in enumerate(places):
        for j in cities[i]['nearbyCities']:
            for turn in range(0, 360, 45):
                x, y = math.cos(math.radians(turn)) * 4, math.sin(math.radians(turn)) * 4
                way = walk((a[0] + x, a[1] + y), (places[j][0] - y, places[j][1] + x), places, GEOMETRY['cityRadius'])
                rule(way and all(on_map(p) for p in way), f'roaming units lose their way from {cities[i]["name"]} to {cities[j]["name"]}')
    holes = [mask['position'] for c in cities for mask in c['masks']]
    rule(all(any(distance((x, y), h) <= MASK for h in holes) for x in range(-30, 31) for y in range(-30, 31)), 'in the end no fog is left')
    counts = [sum(n in b['borders'] for b in m['borders']) for n in range(len(m['bordersToAdd']))]
    rule(all(1 <= n <= 2 for n in counts) and all(b['borders'] for b in m['borders']), 'a border piece belongs to one or two cities, and every city has some')
    rule(all(on_map(b['position']) for b in m['bordersToAdd']), 'a border piece lies outside the map')
    low, high = CAMERA['minCameraSize'], CAMERA['maxCameraSize']
    rule(low < high <= EDGE and on_map(CAMERA['position']), 'the camera stays on the map')
    return sorted(set(broken))


def text(m):
    """One record a line, so that a change is easy to see."""
    out = []
    for key, value in m.items():
        rows = isinstance(value, list) and value and isinstance(value[0], dict)
        out.append(f'  "{key}": ' + ('[\n' + ',\n'.join('    ' + json.dumps(v) for v in value) + '\n  ]' if rows else json.dumps(value)))
    return '{\n' + ',\n'.join(out) + '\n}\n'


def write():
    game_map = tidy(build())
    if problems := check(game_map):
        sys.exit('\n'.join(problems))
    (HERE / 'map.json').write_text(text(game_map))
    print(f'{len(game_map["cities"])} cities, {len(game_map["bordersToAdd"])} border pieces, {sum(len(c["masks"]) for c in game_map["cities"])} holes in the fog, {len(game_map["rafts"])} rafts')
