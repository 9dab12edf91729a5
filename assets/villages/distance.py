"""What lies far away, in villages and behind duels: no outlines, light from the left, and air at the foot of everything, so that each depth stands out from the next."""
import random
from picture import *

# Billows of a cloud from back to front: x, y, half width, half height. Each has a lit top and a shaded belly before the next one.
CLOUDS = (
    ((-22, -50, 36, 33), (26, -42, 32, 29), (-60, -28, 30, 23), (64, -25, 28, 20), (2, -24, 40, 27), (-82, -9, 24, 12), (84, -8, 22, 11), (-36, -10, 38, 15), (36, -10, 42, 16), (0, -4, 36, 10)),
    ((24, -54, 34, 31), (-16, -40, 31, 28), (60, -30, 30, 23), (-56, -22, 28, 20), (20, -24, 38, 26), (-78, -8, 22, 11), (86, -9, 24, 12), (46, -10, 40, 16), (-28, -9, 42, 15), (10, -4, 38, 10)),
    ((-36, -42, 32, 28), (6, -34, 32, 26), (-70, -20, 26, 18), (-26, -20, 34, 22), (46, -20, 30, 19), (-88, -6, 20, 9), (80, -7, 24, 10), (14, -9, 42, 15), (-48, -8, 38, 13), (-12, -4, 36, 9)))


def airy(p, colour, air, *parts):
    """A colour that turns into the air; parts say how much of it there is from top to foot."""
    name = f'air-{colour[1:]}-{air[1:]}-{"-".join(str(round(part * 100)) for part in parts)}'.lower()
    p.used[name] = tuple(mix(colour, air, part) for part in parts)
    return f'url(#{name})'


def fading(p, colour, *opacities):
    """A colour that one sees through; how strong it is from top to foot."""
    name = f'fade-{colour[1:]}-{"-".join(str(round(part * 100)) for part in opacities)}'.lower()
    stops = ''.join(f'<stop offset="{num2(i / (len(opacities) - 1)) or 0}" stop-color="{colour}" stop-opacity="{num2(part) or 0}"/>' for i, part in enumerate(opacities))
    SOFT[name], p.used[name] = f'<linearGradient id="{name}" x1="0" y1="0" x2="0" y2="1">{stops}</linearGradient>', None
    return f'url(#{name})'


def along(points, steps=8):
    """A soft line through all points, in short straight steps, so that parts of it can be the edge of other things."""
    spot, out = lambda i: points[min(max(i, 0), len(points) - 1)], []
    for i in range(len(points) - 1):
        a, b, c, d = (spot(i + k) for k in (-1, 0, 1, 2))
        out += [tuple(.5 * (2 * b[n] + (c[n] - a[n]) * t + (2 * a[n] - 5 * b[n] + 4 * c[n] - d[n]) * t * t + (3 * b[n] - a[n] - 3 * c[n] + d[n]) * t ** 3) for n in (0, 1)) for t in (k / steps for k in range(steps))]
    return out + [points[-1]]


def billows(p, spots, colour, belly, opacity=1):
    """Round heaps of cloud or smoke from back to front: x, y, half width, half height."""
    tone, light = airy(p, colour, belly, 0, .08, .5, 1), airy(p, mix(colour, '#FFFFFF', .8), colour, 0, .4, 1)
    text = ''.join(fill(oval(x, y, w, h), tone) + fill(oval(x - w * .14, y - h * .24, w * .7, h * .58), light, .75) for x, y, w, h in spots)
    p.add(f'<g opacity="{num2(opacity)}">{text}</g>' if opacity < 1 else text)


def cloud(p, x, y, s, colour, belly, opacity=1):
    """Its foot is at (x, y). No two neighbours look the same."""
    side = -s if round(x) % 2 else s
    billows(p, [(x + side * dx, y + s * dy, w * s, h * s) for dx, dy, w, h in CLOUDS[round(x + y) % 3]], colour, belly, opacity)


def cloud_bank(p, y, colour, air):
    """Clouds so far away that they stand on the horizon, in a few heaps with sky between them."""
    chance, heaps, lights = random.Random(round(y)), '', ''
    for i in range(4):
        x, s = 60 + i * 310 + chance.uniform(-50, 50), chance.uniform(.95, 1.5)
        for dx, dy, w, h in CLOUDS[i % 3][:7]:
            x2, y2, w, h = x + dx * s * 1.3, y + dy * s, w * s * 1.12, h * s
            heaps += oval(x2, y2, w, h)
            lights += oval(x2 - w * .12, y2 - h * .16, w * .8, h * .74)
    low = curve([(-40, y - 26), (140, y - 38), (330, y - 24), (560, y - 40), (760, y - 26), (960, y - 38), (1120, y - 24)], close=False)
    p.fill(heaps + low + f'V{num(y + 130)}H-40Z', airy(p, mix(air, colour, .42), air, 0, .3, .9, 1), .8), p.fill(lights, airy(p, mix(air, colour, .8), air, 0, .5, 1), .5)


def mountain(p, x, top, w, base, light, dark, air, snow=None):
    """Steep above, wide below. A broken ridge parts the lit side from the one in the shade."""
    h, chance = base - top, random.Random(round(x * 31 + top))
    steps = .1, .2, .31, .42, .55, .7, .85, 1

    def flank(side):
        """From the top down, in drops and shoulders."""
        return [(x + side * w * (t ** 1.16 + (.045, -.02)[i % 2] * (t < 1) + chance.uniform(-.012, .012)), top + h * t) for i, t in enumerate(steps)]

    left, right = flank(-1), flank(1)
    ridge = [(x + w * ((-.05, .05)[i % 2] * (.5 + t) + .16 * t * t), top + h * (t + .02)) for i, t in enumerate(steps)]
    p.fill(path([(x, top), *right, *ridge[::-1]], True), airy(p, dark, air, 0, .2, .75))
    p.fill(path([(x, top), *left, *ridge[::-1]], True), airy(p, light, air, 0, .2, .75))
    for side, spots, tone in ((-1, (2, 4), mix(light, dark, .6)), (1, (1, 3), mix(dark, light, .45))):   # gullies in the light, ribs in the shade
        p.fill(''.join(path([ridge[i], (ridge[i][0] + side * w * (.1 + .3 * steps[i]), ridge[i][1] + h * .29), (ridge[i + 1][0] + side * w * .025, ridge[i + 1][1] + h * .04)], True) for i in spots), airy(p, tone, air, 0, .5))
    if snow:
        for edge, tone in ((right, mix(snow, dark, .34)), (left, snow)):
            (ax, ay), (bx, _) = edge[2], ridge[3]
            teeth = [(ax + (bx - ax) * part, ay + h * drop) for part, drop in ((.28, -.07), (.52, .09), (.75, -.02))]
            p.fill(path([(x, top), *edge[:3], *teeth, *ridge[3::-1]], True), tone)


def pyramid(p, x, top, w, base, light, dark, air, tip):
    """In courses of stone, and the tip still has its gold."""
    h, edge = base - top, x + w * .2
    p.fill(path([(x, top), (edge, base), (x - w, base)], True), airy(p, light, air, 0, .1, .6)), p.fill(path([(x, top), (x + w, base), (edge, base)], True), airy(p, dark, air, 0, .1, .6))
    courses = [i / 11 for i in range(3, 11)]
    p.line(''.join(path([(x - w * t, top + h * t), (x + w * .2 * t, top + h * t)]) for t in courses), mix(light, dark, .5), 2.5, .5)
    p.line(''.join(path([(x + w * .2 * t, top + h * t), (x + w * t, top + h * t)]) for t in courses), mix(dark, '#7A3A5A', .3), 2.5, .45)
    p.fill(path([(x, top), (x + w * .2 * .22, top + h * .22), (x - w * .22, top + h * .22)], True), tip), p.fill(path([(x, top), (x + w * .22, top + h * .22), (x + w * .2 * .22, top + h * .22)], True), mix(tip, dark, .5))


def crag(p, x, top, w, base, light, dark, air, green=None):
    """A rock with a round head, worn by water, perhaps with trees on it."""
    h, chance = base - top, random.Random(round(x * 17 + top))
    form = (-1, 1), (-.95, .66), (-.86, .36), (-.62, .12), (-.2, .01), (.24, .02), (.6, .15), (.82, .4), (.93, .68), (1, 1)
    edge = along([(x + w * (a + chance.uniform(-.05, .05)), top + h * b) for a, b in form])
    half = len(edge) // 2
    fold = along([(edge[half][0], edge[half][1]), (x + w * .2, top + h * .2), (x + w * .06, top + h * .42), (x + w * .3, top + h * .7), (x + w * .2, base)])
    p.fill(path(edge, True), airy(p, light, air, 0, .15, .7)), p.fill(path(edge[half:] + fold[::-1], True), airy(p, dark, air, 0, .15, .7))
    cleft = lambda a, b, c, k: path(along([(x + w * a, top + h * b), (x + w * (a - .07), top + h * (b + c) / 2), (x + w * (a - .02), top + h * c), (x + w * (a + k), top + h * (b + c) / 2), (x + w * a, top + h * b)], 4), True)
    p.fill(cleft(-.5, .24, .72, .06) + cleft(-.2, .12, .5, .05), airy(p, mix(light, dark, .6), air, 0, .5)), p.fill(cleft(.56, .26, .8, .08), airy(p, mix(dark, light, .5), air, 0, .5))
    if green:
        head = edge[len(edge) // 4:len(edge) * 3 // 4]
        under = [(x + chance.uniform(-4, 4), y + w * .07, w * chance.uniform(.13, .2)) for x, y in head[::2]]
        p.fill(''.join(oval(x, y, r * 1.2, r) for x, y, r in under), mix(mix(green, dark, .35), air, .15))
        grove(p, [(x + chance.uniform(-3, 3), y + chance.uniform(-.04, .04) * w, w * chance.uniform(.06, .16)) for x, y in head[::2]], mix(green, air, .2))


def grove(p, spots, colour):
    """Trees far away are round heads in the light: x, y, radius."""
    p.fill(''.join(oval(x, y, r, r * .95) for x, y, r in spots), colour)
    p.fill(''.join(oval(x - r * .2, y - r * .28, r * .68, r * .56) for x, y, r in spots), mix(colour, '#FFF6B0', .24))


def slopes(p, heights, colour, air, opacity=1, woods=None):
    """A range of hills: bright crests, shade on the sides that look away from the light, and woods in the folds."""
    step, base = 1140 / (len(heights) - 1), max(max(heights) + 80, 680)
    ridge = along([(i * step - 30, y) for i, y in enumerate(heights)], 10)
    p.fill(path(ridge) + f'V{base}H-30Z', airy(p, mix(colour, '#FFF6C8', .16), air, 0, .04, .36, .5), opacity)
    for i in range(1, len(ridge) - 1):
        (x, y), end = ridge[i], i
        if ridge[i - 1][1] > y <= ridge[i + 1][1]:
            while end < len(ridge) - 1 and ridge[end + 1][1] >= ridge[end][1]:
                end += 1
            right, low = ridge[end]
            fold = f'Q{at((x + (right - x) * .62, low + 8), (x + (right - x) * .5, low + 60))}Q{at((x + (right - x) * .16, (y + low) / 2 + 16), (x, y))}Z'
            p.fill(path(ridge[i:end + 1]) + fold, airy(p, mix(colour, '#3A4A9C', .34), air, 0, .4), opacity * .7)
    if woods:
        chance = random.Random(sum(heights))
        for i in range(6, len(ridge) - 5, 13):
            (x, y), wide = ridge[i], chance.uniform(16, 44)
            spots = [(x + chance.gauss(0, wide), y + chance.uniform(0, 22), chance.uniform(7, 12)) for _ in range(round(wide / 2.4))]
            level = lambda x: ridge[min(max(round((x + 30) / step * 10), 0), len(ridge) - 1)][1]
            grove(p, sorted(((x, max(y, level(x) - 2), r) for x, y, r in spots), key=lambda tree: tree[1]), mix(woods, air, .12))


def tower(p, x, base, w, h, wall, air, roof=None, kind='', lights=None):
    """A house or tower of a far town, its right side in the shade. Roofs are a `dome`, an `onion`, a `gable` or a `spire`."""
    edge, dark = x + w * .16, mix(wall, '#4A3A8C', .3)
    top, left, right = base - h, x - w / 2, x + w / 2
    p.fill(f'M{at((left, base))}V{num(top)}H{num(edge)}V{num(base)}Z', airy(p, wall, air, 0, .4)), p.fill(f'M{at((edge, base))}V{num(top)}H{num(right)}V{num(base)}Z', airy(p, dark, air, 0, .4))
    if lights:
        spots = [(x - w * .2, top + 12 + i * 24) for i in range(int((h - 8) / 24))]
        p.fill(''.join(arch(wx, wy + 11, 6, 11) for wx, wy in spots), lights)
    if roof:
        tall = {'dome': .55, 'onion': 1.3, 'gable': .6, 'spire': 1.9}[kind] * w
        side = {'dome': lambda k: f'Q{at((x + k * w * .52, top - tall), (x, top - tall))}',
                'onion': lambda k: f'C{at((x + k * w * .95, top - tall * .42), (x + k * w * .2, top - tall * .56), (x, top - tall))}',
                'gable': lambda k: f'L{at((x + k * w * .6, top), (x, top - tall))}',
                'spire': lambda k: f'L{at((x + k * w * .62, top + 3))}Q{at((x + k * w * .2, top - tall * .4), (x, top - tall))}'}[kind]
        p.fill(f'M{at((edge, top))}L{at((left, top))}{side(-1)}Z', roof), p.fill(f'M{at((edge, top))}L{at((right, top))}{side(1)}Z', mix(roof, '#4A2A7C', .32))


def trunk(p, x, w, top, base, colour, air):
    """An old tree of which only the stem is seen, with roots below and boughs above."""
    dark = mix(colour, '#1E2A5C', .3)
    half = lambda k: f'M{at((x + w * .1, base))}L{at((x + k * w * 1.3, base))}Q{at((x + k * w * .55, base - 60), (x + k * w * .46, (top + base) / 2))}Q{at((x + k * w * .42, top + 90), (x + k * w * 1.1, top))}H{num(x)}Q{at((x + w * .2, (top + base) / 2), (x + w * .1, base))}Z'
    p.fill(half(-1), airy(p, colour, air, 0, .1, .55)), p.fill(half(1), airy(p, dark, air, 0, .1, .55))
    chance = random.Random(round(x))
    p.line(''.join(f'M{at((x + w * chance.uniform(-.34, .3), top + (base - top) * t))}q{num(chance.uniform(-4, 4))} 16 0 {num(chance.uniform(24, 44))}' for t in (.2, .34, .48, .62)), mix(dark, air, .2), 3.5, .6)


def canopy(p, y, colour, air):
    """Leaves along the upper edge of the picture, down to about y, with light on the head of every clump."""
    chance, light = random.Random(round(y)), mix(colour, air, .5)
    p.fill(f'M-20 0H1100V{num(y - 30)}H-20Z', colour)
    for row in (70, 0):
        for i in range(17):
            x, r = -10 + (i * 11 % 17) * 69 + row / 2 + chance.uniform(-16, 16), chance.uniform(34, 58)
            low = y - row + chance.uniform(-22, 22)
            p.fill(oval(x, low - r * .6, r, r * .6), light), p.fill(oval(x + r * .08, low - r * .46, r * .97, r * .5), colour)


def terraces(p, x, base, w, h, steps, wall, air, green):
    """A temple in steps, long since overgrown."""
    chance, rise = random.Random(round(x)), h / steps
    for i in range(steps):
        wide, low = w * (1 - i * .82 / steps), base - i * rise
        tower(p, x, low, wide, rise + 1, wall, air)
        p.fill(rect(x - wide / 2 - 3, low - rise - 2, wide + 6, 5, 2), mix(wall, '#FFF6D0', .4), .8)
        if i < steps - 1:
            plants = [(x + k * wide * chance.uniform(.42, .5), low - rise, chance.uniform(6, 10)) for k in (-1, 1, 1)]
            grove(p, plants + [(px, py + 9, r * .6) for px, py, r in plants], mix(green, air, .2))
    p.fill(path([(x - w * .11, base), (x - w * .06, base - h), (x + w * .04, base - h), (x + w * .09, base)], True), mix(wall, '#FFFFFF', .34), .8)
    p.line(''.join(f'M{at((x - w * .1, base - k * h / 14))}h{num(w * .18)}' for k in range(1, 14)), mix(wall, '#4A3A8C', .3), 2, .5)


def stalactites(p, y, tall, light, dark, seed):
    """The roof of a cave, and what has dripped from it."""
    chance, x, spots = random.Random(seed), -30, []
    while x < 1110:
        w = chance.uniform(18, 56)
        spots.append((x, w, y + tall * chance.uniform(.1, .45) + w * tall / 110))
        x += w * chance.uniform(.8, 1.7)
    half = lambda x, w, tip, k: f'M{at((x, tip))}Q{at((x + k * w * .26, y + (tip - y) * .3), (x + k * w, y - 20))}H{num(x)}Z'
    p.fill(f'M-20 0H1100V{num(y)}H-20Z' + ''.join(half(*spot, 1) for spot in spots), dark)
    p.fill(''.join(half(*spot, -1) for spot in spots), airy(p, dark, light, 0, .7, 1))


def curtain(p, heights, tall, colour, strength):
    """Northern lights: thin veils one over the other, brightest at their foot, with rays that reach up."""
    chance = random.Random(tall)
    foot = [(i * 1160 / (len(heights) - 1) - 40, y) for i, y in enumerate(heights)]
    edge = along(foot, 6)
    rays = [chance.uniform(.3, 1) for _ in edge]
    for k in range(1, 7):
        top = [(x, y - tall * k / 6 * (.35 + .65 * ray if k > 2 else .6)) for (x, y), ray in zip(edge, rays)]
        p.fill(path(along([(x, y + 14 - 3 * k) for x, y in foot], 6)) + 'L' + curve(top[::-1], close=False)[1:] + 'Z', colour, strength)
