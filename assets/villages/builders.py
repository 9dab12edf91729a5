"""The builders, who come to every people: the crane that stands on an empty plot while it is built on."""
from people import People
from solids import *


class Builders(People):
    colours = {'sand': ('#FFEBB5', '#F2C777', '#D9985A')}
    wall, weeds = 'sand', None


def beam(s, a, b, width=22):
    """A round piece of wood between two points of the room."""
    d = path([s.at(*a), s.at(*b)])
    solid = Solid(*((i + j) / 2 for i, j in zip(a[:2], b[:2])), 0, abs(a[0] - b[0]) or 10, abs(a[1] - b[1]) or 10, max(a[2], b[2]))
    solid.art.append(line(d, INK, width) + line(d, '#BE6C38', width - 10) + f'<g transform="translate(-3 0)">{line(d, "#E9A25C", 4.5)}</g>')
    s.solids.append(solid)


def crane():
    """Three legs, a wheel, and the first stones of a wall."""
    p = Picture('crane', Builders())
    s, top = Site(p), (0, 0, 296)
    for x, y in ((-62, 36), (0, 36), (62, 36), (62, -20)):
        s.block(x, y, 58, 52, 36, texture='', name='stone')
    s.block(-30, 36, 58, 50, 34, 36, texture='', name='stone')
    beam(s, top, (30, 96, 0))
    load = s.block(0, -8, 68, 56, 40, 138, texture='', name='load')
    knot = s.at(0, -8, 226)
    ropes = path([s.at(*top), knot]) + ''.join(path([knot, s.at(x, y, 178)]) for x, y in ((-34, -36), (34, -36), (34, 20)))
    load.over.insert(0, line(ropes, INK, 10) + line(ropes, '#FFF6E0', 4))
    beam(s, top, (-118, -60, 0)), beam(s, top, (134, -62, 0))
    p.layer = 'front'
    x, y = s.at(*top)
    p.body('wheel', oval(x, y, 30), 'gold', fill(oval(x, y, 9), '#9C3F06'), size=8)
    return p.svg()
