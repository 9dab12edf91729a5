"""The builders, who come to every people: the crane that stands on an empty plot while it is built on."""
from parts import *
from people import People


class Builders(People):
    colours = {'sand': ('#FFEBB5', '#F2C777', '#D9985A')}
    wall = 'sand'


def beam(p, a, b, width=24):
    """A round piece of wood between two points."""
    d = path([a, b])
    p.add(line(d, INK, width) + line(d, '#BE6C38', width - 11) + line(path([(a[0] - 3, a[1]), (b[0] - 3, b[1])]), '#E9A25C', 4.5))


def crane():
    """Three legs, a wheel, and the first stones of a wall."""
    p = Picture('crane', Builders())
    p.layer = 'front'
    top = (240, 96)
    beam(p, top, (318, 352))
    for x, base, w in ((214, 392, 92), (308, 392, 84), (130, 428, 70), (212, 428, 86), (296, 428, 70)):
        box(p, x, base, w, 38, 34, name='block')
    box(p, 146, 388, 76, 36, 34, name='block')
    p.add(line(path([top, (253, 190)]), INK, 10) + line(path([top, (253, 190)]), '#FFF6E0', 4))
    box(p, 230, 272, 88, 44, 28, name='load')
    ropes = path([(198, 219), (252, 182), (288, 219)])
    p.add(line(ropes, INK, 10) + line(ropes, '#FFF6E0', 4))
    beam(p, top, (76, 432)), beam(p, top, (362, 432))
    p.body('wheel', oval(240, 96, 30), 'gold', fill(oval(240, 96, 9), '#9C3F06'), size=8)
    return p.svg()
