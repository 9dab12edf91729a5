"""Building parts. All stand on a base line, x is the middle of the front. Depth goes to the right and up."""
from picture import *

RISE = .8  # how far up one step of depth goes


def tiling(colour, texture):
    """Golden roofs have tiles of their own."""
    return 'gold-tiles' if texture == 'tiles' and (colour or '').startswith('gold') else texture


class Box:
    """What a wall leaves behind for the roof, door and windows that follow."""

    def __init__(self, x, base, w, h, d, taper=0):
        self.x, self.base, self.w, self.h, self.d, self.taper = x, base, w, h, d, taper
        self.top, self.rise = base - h, d * RISE
        self.left, self.right = x - w / 2 + taper, x + w / 2 - taper


def box(p, x, base, w, h, d=24, colour=None, name='wall', taper=0, texture=None, inside='', top=True, r=5):
    """A block of masonry with its right side in the shade and its top in the light."""
    b = Box(x, base, w, h, d, taper)
    l, r0, up = x - w / 2, x + w / 2, b.rise
    front = [(b.left, b.top), (b.right, b.top), (r0, base)]
    if d:
        outline = [(l, base), (b.left, b.top), (b.left + d, b.top - up), (b.right + d, b.top - up), (r0 + d, base - up), (r0, base)]
        inside += fill(path([(b.right, b.top), (b.right + d, b.top - up), (r0 + d, base - up), (r0, base)], True), p.people.side, .34)
        if top:
            inside += fill(path([(b.left, b.top), (b.left + d, b.top - up), (b.right + d, b.top - up), (b.right, b.top)], True), '#FFF', .35)
        inside += line(path(front) + (path([front[1], (b.right + d, b.top - up)]) if top else ''), INK, 4)
    else:
        outline = [(l, base), (b.left, b.top), (b.right, b.top), (r0, base)]
    p.body(name, poly(outline, r), colour or p.people.wall, inside, p.people.masonry if texture is None else texture)
    return b


def tower(p, x, base, w, h, colour=None, name='tower', taper=0, texture=None, inside=''):
    """A round tower."""
    b = Box(x, base, w, h, 0, taper)
    bow = w * .11
    d = (f'M{at((x - w / 2, base - bow))}L{at((b.left, b.top))}A{num(w / 2 - taper)} {num(bow)} 0 0 1 {at((b.right, b.top))}L{at((x + w / 2, base - bow))}'
         f'A{num(w / 2)} {num(bow)} 0 0 1 {at((x - w / 2, base - bow))}Z')
    inside += fill(f'M{at((x + w * .2 - taper * .5, b.top - 20))}L{at((x + w * .22, base + 9))}H{num(x + w)}V{num(b.top - 20)}Z', p.people.side, .3)
    p.body(name, d, colour or p.people.wall, inside, p.people.masonry if texture is None else texture)
    return b


def finial(p, x, y, s=1, colour='gold', kind='ball'):
    """The thing on the tip of a roof."""
    c = p.colour(colour)
    shape = {'ball': oval(x, y - 16 * s, 8 * s), 'star': star(x, y - 22 * s, 15 * s), 'moon': f'M{at((x + 2 * s, y - 34 * s))}a{num(13 * s)} {num(13 * s)} 0 1 0 {num(12 * s)} {num(20 * s)}a{num(11 * s)} {num(11 * s)} 0 0 1 {num(-12 * s)} {num(-20 * s)}Z',
             'drop': f'M{at((x, y - 38 * s))}Q{at((x + 13 * s, y - 18 * s), (x + 8 * s, y - 10 * s))}H{num(x - 8 * s)}Q{at((x - 13 * s, y - 18 * s), (x, y - 38 * s))}Z'}[kind]
    p.add(f'<g fill="{c}" stroke="{INK}" stroke-width="5"><path d="{rect(x - 4 * s, y - 12 * s, 8 * s, 16 * s, 2)}"/><path d="{shape}"/></g>')


def door(p, x, base, w=38, h=58, colour='wood', shape='arch', frame=None, point=0, texture='boards', key=True):
    """A door with the keyhole (one per picture); boarded up when the building is damaged."""
    make = (lambda g: arch(x, base, w + 2 * g, h + g, point)) if shape == 'arch' else (lambda g: rect(x - w / 2 - g, base - h - g, w + 2 * g, h + g, 4))
    if frame:
        p.body('frame', make(8), frame, shade=.15, size=7, light=.4, ink=5)
    if p.damaged:
        p.piece(make(0), '#3A1D4D')
        for a, b in (((-.62, .75), (.62, .45)), ((-.6, .3), (.6, .55))):
            ends = path([(x + w * a[0], base - h * a[1]), (x + w * b[0], base - h * b[1])])
            p.add(line(ends, INK, 15) + line(ends, '#C98546', 7))
        return
    if p.recess:
        name, (u, v) = p.call('door'), p.recess
        p.defs.append(f'<clipPath id="{name}-clip"><path d="{make(0)}"/></clipPath>')
        cover = f'<path d="{make(0)}" fill="{p.texture(texture)}"/>' if texture else ''
        p.add(f'<g id="{name}"><path d="{make(0)}" fill="{p.people.hollow}"/><g clip-path="url(#{name}-clip)"><g transform="translate({at((u, v))})"><path d="{make(0)}" fill="{p.colour(colour)}"/>{cover}{line(make(0), "#FFF", 5, .35)}</g></g></g>')
        p.add(line(make(0), p.ink, 4))
    else:
        p.body('door', make(0), colour, '', texture, size=8, light=.4, ink=5)
    if key and not p.keyed:
        p.keyed = True
        p.piece(keyhole(x + (p.recess or (0, 0))[0], base - h * .42, min(w * .62, 27)), 'gold', 4)


def window(p, x, y, w=22, h=28, shape='arch', frame=None, cross=True, point=0):
    """A lit window, (x, y) is its middle; dark when damaged. Equal windows are drawn once."""
    def draw():
        make = (lambda g: oval(0, 0, w / 2 + g, h / 2 + g)) if shape == 'round' else (lambda g: arch(0, h / 2 + g, w + 2 * g, h + 2 * g, point)) if shape == 'arch' else (lambda g: rect(-w / 2 - g, -h / 2 - g, w + 2 * g, h + 2 * g, 3))
        if frame:
            p.piece(make(5), frame, 4)
        panes = f'M0 {num(-h / 2)}V{num(h / 2)}M{num(-w / 2)} 0H{num(w / 2)}' if cross and not p.damaged else ''
        crack = line(path([(-w * .3, -h * .1), (w * .1, h * .2)]), '#7A5C94', 3) if p.damaged else ''
        glass = '#3A1D4D' if p.damaged else 'lit'
        if p.recess:   # the wall has a thickness, and from above we see its sill
            u, v = (part * .8 for part in p.recess)
            p.defs.append(f'<clipPath id="{key}-clip"><path d="{make(0)}"/></clipPath>')
            p.add(f'<path d="{make(0)}" fill="{p.people.hollow}"/><g clip-path="url(#{key}-clip)"><g transform="translate({at((u, v))})"><path d="{make(0)}" fill="{p.colour(glass)}" stroke="{p.people.hollow}" stroke-width="3"/>{line(panes, "#8A4429", 3.5) if panes else ""}{crack}</g></g>' + line(make(0), p.ink, 3.4))
        else:
            p.piece(make(0), glass, 4)
            p.add((line(panes, '#8A4429', 3.5) if panes else '') + crack)
    key = f'window-{shape}-{num(w)}-{num(h)}'.replace('.', '_') + (f'-{p.recess[0]:.0f}'.replace('-', '_') if p.recess else '')
    p.stamp(key, x, y, draw)


def flag(p, x, y, h=52, colour='red', way=1, kind='wave', size=1):
    """A flag on a pole whose foot is at (x, y). Damaged buildings have lost theirs."""
    if p.damaged:
        return
    top, s = y - h, size * way
    p.open('flag', (x, top))
    p.add(line(f'M{at((x, y))}V{num(top)}', INK, 11) + line(f'M{at((x, y))}V{num(top)}', '#FFC72E', 4))
    shape = {'wave': curve([(x, top), (x + 20 * s, top - 3), (x + 40 * s, top + 5), (x + 56 * s, top), (x + 50 * s, top + 16 * size), (x + 55 * s, top + 31 * size), (x + 36 * s, top + 32 * size), (x + 18 * s, top + 27 * size), (x, top + 30 * size)], tension=.13),
             'tail': poly([(x, top), (x + 54 * s, top + 4), (x + 38 * s, top + 15 * size), (x + 54 * s, top + 28 * size), (x, top + 28 * size)], 4),
             'tip': poly([(x, top - 2), (x + 56 * s, top + 14 * size), (x, top + 28 * size)], 4)}[kind]
    p.body('cloth', shape, colour, fill(f'M{at((x + 26 * s, top - 9))}Q{at((x + 34 * s, top + 14), (x + 26 * s, top + 44))}H{num(x + 44 * s)}Q{at((x + 52 * s, top + 14), (x + 44 * s, top - 9))}Z', '#3B0E63', .16), size=8, ink=5)
    p.close()
    p.solid.pop() if p.layer == 'building' else None


def banner(p, x, y, w=24, h=64, colour='red', sign=None):
    """A long cloth on a wall, with a small sign in its middle."""
    if p.damaged:
        return
    p.piece(poly([(x - w / 2, y), (x + w / 2, y), (x + w / 2, y + h), (x, y + h - w * .4), (x - w / 2, y + h)], 3), colour)
    p.add(fill(sign or oval(x, y + h * .42, w * .24), '#FFE27A') + line(f'M{at((x - w / 2 - 5, y))}h{num(w + 10)}', INK, 9) + line(f'M{at((x - w / 2 - 5, y))}h{num(w + 10)}', '#FFC72E', 3))


def pennants(p, a, b, sag=18, colours=('#F2463C', '#FFD036', '#2F8FF2'), count=7, size=15):
    """Little flags on a string between two points."""
    if p.damaged:
        return
    mid = ((a[0] + b[0]) / 2, (a[1] + b[1]) / 2 + 2 * sag)
    spot = lambda t: tuple((1 - t) ** 2 * a[i] + 2 * t * (1 - t) * mid[i] + t * t * b[i] for i in (0, 1))
    p.open('pennants')
    p.add(line(f'M{at(a)}Q{at(mid, b)}', INK, 5))
    by = {}
    for i in range(count):
        x, y = spot((i + .5) / count)
        by[colours[i % len(colours)]] = by.get(colours[i % len(colours)], '') + path([(x - size * .45, y), (x + size * .45, y), (x, y + size)], True)
    p.add(f'<g stroke="{INK}" stroke-width="3.5">' + ''.join(f'<path d="{d}" fill="{c}"/>' for c, d in by.items()) + '</g>')
    p.close()


def disc(p, x, y, r, colour='gold', sign=None, rays=0):
    """A golden disc, the mark of stage 4; with rays it becomes a sun."""
    if rays:
        p.body('rays', star(x, y, r * 1.65, rays, .7), 'gold', light=.4, size=7, ink=5)
    p.body('disc', oval(x, y, r), colour, fill(oval(x, y, r * .68), '#9C3F06', .22) + (fill(sign, '#9C3F06') if sign else '') + f'<path d="M{at((x - r, y + r * .6))}L{at((x + r * .5, y - r))}h{num(r * .4)}L{at((x - r * .6, y + r))}Z" fill="#FFF" opacity=".28"/>', size=8)


def column(p, x, base, w, h, colour='ivory', cap='gold', bands=None, texture=None):
    """A column with base and capital."""
    def draw():
        inside = ''.join(fill(rect(-w, -h * k, 2 * w, 8, 0), c) for k, c in bands or ())
        p.body('column', rect(-w / 2, -h, w, h, 4), colour, inside, texture, size=8, light=.7, ink=5)
        p.piece(poly([(-w * .85, -h - 5), (w * .85, -h - 5), (w * .55, -h + 9), (-w * .55, -h + 9)], 3) + rect(-w * .75, -9, w * 1.5, 10, 3), cap)
    p.stamp(f'column-{w:.0f}-{h:.0f}-{cap}', x, base, draw)


def chimney(p, x, y, h=44, colour='clay', smoke=True, w=20):
    """A chimney whose lower end hides in the roof; its smoke is a group of its own."""
    p.piece(rect(x - w / 2, y - h, w, h, 3), colour)
    p.piece(rect(x - w / 2 - 4, y - h - 6, w + 8, 10, 3), colour, 4)
    if smoke and not p.damaged:
        p.open('smoke', (x, y - h - 8))
        p.add(fill(oval(x + 3, y - h - 20, 9) + oval(x + 13, y - h - 38, 13) + oval(x + 27, y - h - 60, 9), '#FFF', .8))
        p.close()


def sails(p, x, y, r, cloth='linen', frame='#BE6C38', turn=20, arms=4, hub='gold'):
    """The sails of a mill; they turn round their hub. Two are lost when the mill is damaged."""
    p.open('sails', (x, y))
    bars = panels = ''
    for i in range(arms):
        if p.damaged and i in (0, 3):
            continue
        a = math.radians(turn + 360 / arms * i)
        spot = lambda u, v: (x + u * math.cos(a) - v * math.sin(a), y + u * math.sin(a) + v * math.cos(a))
        panels += poly([spot(r * .28, 3), spot(r, 3), spot(r, r * .26), spot(r * .28, r * .26)], 3)
        bars += path([(x, y), spot(r * 1.04, 0)])
    p.piece(panels, cloth)
    p.add(line(bars, INK, 13) + line(bars, frame, 5))
    p.piece(oval(x, y, max(r * .1, 9)), hub)
    p.close()


# -- things in front; they disappear with the first blow

def bush(p, x, y, s=1, colour='leaf', dots=None):
    if p.damaged:
        return
    def draw():
        spots = [(dx * s, dy * s) for dx, dy in ((-33, -2), (-34, -17), (-19, -24), (-14, -39), (4, -43), (15, -29), (30, -25), (34, -4), (0, 2))]
        p.body('leaves', curve(spots), colour, ''.join(fill(oval(dx * s, dy * s, 5 * s), dots) for dx, dy in ((-20, -10), (-4, -26), (17, -14), (0, -8))) if dots else '', shade=.16, light=.45, size=9 * s, ink=5)
    p.stamp(f'bush-{s * 100:.0f}-{colour}{(dots or "")[1:]}', x, y, draw)


def pot(p, x, y, s=1, colour='red', band='#FFD036', plant=None):
    """A jar, or a pot with a plant: leaves, flowers or nothing."""
    if p.damaged:
        return
    def draw():
        if plant:
            bush(p, 0, -26 * s, .62 * s, 'leaf', plant if plant.startswith('#') else None)
        p.body('jar', curve([(dx * s, dy * s) for dx, dy in ((-9, -36), (9, -36), (8, -28), (16, -14), (9, 2), (-9, 2), (-16, -14), (-8, -28))]), colour, fill(rect(-30 * s, -19 * s, 60 * s, 6 * s, 0), band), size=8, ink=5)
    p.stamp(f'pot-{s * 100:.0f}-{colour}{(plant or "").strip("#")}', x, y, draw)


def palm_tree(p, x, y, h=90, s=1, lean=8):
    """A palm in a garden or on a roof."""
    if p.damaged:
        return
    tx, ty = x + lean, y - h
    trunk = f'M{at((x, y))}Q{at((x - lean * .4, y - h * .5), (tx, ty))}'
    p.add(line(trunk, INK, 17 * s) + line(trunk, '#C98546', 17 * s - 9))
    leaf = lambda dx, dy, up: f'M{at((tx, ty - 6 * s))}Q{at((tx + dx * .5 * s, ty + (dy - up) * s), (tx + dx * s, ty + dy * s))}Q{at((tx + dx * .62 * s, ty + (dy * .5 + 2) * s), (tx, ty + 7 * s))}Z'
    p.piece(leaf(-44, 34, 38) + leaf(44, 34, 38), 'green-deep', 5)
    p.piece(leaf(-56, 4, 42) + leaf(56, 4, 42) + leaf(-26, -36, 10) + leaf(28, -36, 10), 'leaf', 5)


def crate(p, x, y, s=1, colour='wood'):
    if p.damaged:
        return
    p.body('crate', rect(x - 24 * s, y - 40 * s, 48 * s, 40 * s, 3), colour, line(f'M{at((x - 24 * s, y - 27 * s))}h{num(48 * s)}M{at((x - 24 * s, y - 13 * s))}h{num(48 * s)}', '#6B3026', 3.5), size=8, ink=5)


def barrel(p, x, y, s=1, colour='wood', hoop='#7F93C4'):
    if p.damaged:
        return
    p.body('barrel', f'M{at((x - 14 * s, y))}Q{at((x - 22 * s, y - 21 * s), (x - 14 * s, y - 42 * s))}Q{at((x, y - 47 * s), (x + 14 * s, y - 42 * s))}Q{at((x + 22 * s, y - 21 * s), (x + 14 * s, y))}Q{at((x, y + 5 * s), (x - 14 * s, y))}Z', colour,
           line(f'M{at((x - 22 * s, y - 31 * s))}q{num(22 * s)} {num(7 * s)} {num(44 * s)} 0M{at((x - 22 * s, y - 12 * s))}q{num(22 * s)} {num(7 * s)} {num(44 * s)} 0', hoop, 4.5 * s), 'boards', size=8, ink=5)


def lantern(p, x, y, s=1, colour='red'):
    """A hanging lantern, (x, y) is where it hangs."""
    if p.damaged:
        return
    p.add(line(f'M{at((x, y))}v{num(12 * s)}', INK, 4))
    p.piece(curve([(x - 9 * s, y + 12 * s), (x + 9 * s, y + 12 * s), (x + 15 * s, y + 25 * s), (x + 9 * s, y + 38 * s), (x - 9 * s, y + 38 * s), (x - 15 * s, y + 25 * s)]), colour, 4)
    p.add(fill(oval(x - 2 * s, y + 25 * s, 6 * s, 9 * s), '#FFF3B0', .8) + line(f'M{at((x - 7 * s, y + 12 * s))}h{num(14 * s)}M{at((x - 7 * s, y + 38 * s))}h{num(14 * s)}', '#FFC72E', 4))


# -- market

def heap(p, x, y, colour, r=8, rows=(4, 3), shape='ball'):
    """Wares in a heap on the counter; (x, y) is the middle of the lowest row."""
    if p.damaged:
        return
    d = ''
    for row, count in enumerate(rows):
        for i in range(count):
            cx, cy = x + (i - (count - 1) / 2) * r * 2, y - r - row * r * 1.5
            d += {'ball': oval(cx, cy, r), 'loaf': oval(cx, cy, r * 1.1, r * .8), 'cube': rect(cx - r, cy - r, 2 * r, 2 * r, 3)}[shape]
    p.piece(d, colour, 4)


# -- figures

def eyes(p, x, y, gap=14, r=6, colour=INK, asleep=False):
    """Two friendly eyes with a glint, (x, y) between them."""
    if asleep:
        p.add(line(f'M{at((x - gap - r, y))}q{num(r)} {num(r)} {num(2 * r)} 0M{at((x + gap - r, y))}q{num(r)} {num(r)} {num(2 * r)} 0', colour, 4))
    else:
        p.add(fill(oval(x - gap, y, r, r * 1.3) + oval(x + gap, y, r, r * 1.3), colour) + fill(oval(x - gap - r * .3, y - r * .5, r * .36) + oval(x + gap - r * .3, y - r * .5, r * .36), '#FFF'))


def smile(p, x, y, w=16, colour=INK):
    p.add(line(f'M{at((x - w / 2, y))}Q{at((x, y + w * .55), (x + w / 2, y))}', colour, 4))


def tube(p, d, width, colour):
    """A bent tube along a line, lit from the upper left: arms, handles, spouts."""
    light, *_, deep = p.people.colours.get(colour) or COLOURS[colour]
    shift = num(-width * .12)
    p.add(line(d, INK, width + 9) + line(d, mix(deep, light, .25), width) + f'<g transform="translate({shift} {shift})">{line(d, p.colour(colour) if colour.startswith("#") else mix(deep, light, .62), width * .68)}{line(d, "#FFF", width * .14, .5)}</g>')


def seal(p, x, y, r=18):
    """The keyhole on a golden disc, for what has no door; once in every picture."""
    if not p.keyed and not p.damaged:
        p.keyed = True
        p.piece(oval(x, y, r), 'gold', 4)
        p.add(fill(keyhole(x, y, r * 1.25), '#9C3F06'))


# -- stage 0

SIGNS = {
    'town-hall': lambda x, y: star(x, y, 17),
    'home': lambda x, y: poly([(x, y - 17), (x + 18, y - 1), (x + 12, y - 1), (x + 12, y + 14), (x - 12, y + 14), (x - 12, y - 1), (x - 18, y - 1)], 2),
    'market': lambda x, y: oval(x, y, 15) + oval(x, y, 6),
    'statue': lambda x, y: oval(x, y + 5, 10, 8) + oval(x - 13, y - 3, 4, 5) + oval(x - 5, y - 11, 4, 5) + oval(x + 5, y - 11, 4, 5) + oval(x + 13, y - 3, 4, 5),
    'wall': lambda x, y: f'M{at((x - 16, y - 14))}h8v6h5v-6h6v6h5v-6h8v28h-32Z',
}

BOARDS = {'town-hall': '#E23B3B', 'home': '#2F8FF2', 'market': '#F2741E', 'statue': '#9446E0', 'wall': '#2FA84A'}


def battlements(p, b, h=20, count=5, kind='square', colour=None, over=5, name='battlements', d=True):
    """Teeth on top of a wall, in the people's own shape."""
    l, r, y = b.left - over, b.right + over, b.top + 5
    tooth = (r - l) / (count * 2 - 1)
    points = [(l, y + 3)]
    for i in range(count):
        a, z = l + 2 * i * tooth, l + (2 * i + 1) * tooth
        up, m = y - 8 - h, (a + z) / 2
        points += {'square': [(a, up), (z, up)], 'point': [(a, up + h * .4), (m, up - 3), (z, up + h * .4)],
                   'step': [(a, up + h * .5), (a + tooth * .25, up + h * .5), (a + tooth * .25, up), (z - tooth * .25, up), (z - tooth * .25, up + h * .5), (z, up + h * .5)],
                   'swallow': [(a, up), (m, up + h * .45), (z, up)]}[kind]
        if i < count - 1:
            points += [(z, y - 8), (z + tooth, y - 8)]
    points.append((r, y + 3))
    if b.d and d:
        p.piece(poly([(x + b.d, min(v, y - 4) - b.rise) for x, v in points[1:-1]] + [(r + b.d, y - b.rise), (l + b.d, y - b.rise)], 3), colour or p.people.wall, 5)
        p.add(fill(path([(r, y - 8), (r + b.d, y - 8 - b.rise), (r + b.d, y - b.rise), (r, y + 3)], True), INK))
    p.body(name, poly(points, 3), colour or p.people.wall, shade=.15, size=8, light=.6)
