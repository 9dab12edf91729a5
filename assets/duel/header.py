"""Over the duel's windows: both castles in the last light, and the dice that decide."""
from arena import DUSK, mountains, sky, tents
from sheet import *
from solids import FLAT, TALL, hull


def die(p, x, y, half, top, front, side, turn):
    """A die with three of its faces; turn is how far it looks aside."""
    c, s = math.cos(turn), math.sin(turn)
    u, v, up = (c, s * FLAT), (s, -c * FLAT), (0, -TALL)   # to the right, away from us, upwards
    spot = lambda a, b, h: (x + half * (a * u[0] + b * v[0]), y + half * (a * u[1] + b * v[1] + h * up[1]))
    corners = [spot(a, b, h) for a in (-1, 1) for b in (-1, 1) for h in (-1, 1)]
    form = poly(hull(corners), half * .3)
    p.add(f'<path d="{form}" fill="#F3DDB8" stroke="{INK}" stroke-width="9"/>')
    size = half * 2 * .86 / 256
    for name, at_corner, along, down, shade in ((top, (-.86, .86, 1), u, (-v[0], -v[1]), 0), (front, (-.86, -1, .86), u, (0, TALL), .1), (side, (1, -.86, .86), v, (0, TALL), .28)):
        ox, oy = spot(*at_corner)
        matrix = f'matrix({along[0] * size:.4f} {along[1] * size:.4f} {down[0] * size:.4f} {down[1] * size:.4f} {num(ox)} {num(oy)})'
        p.embed(f'duel/face-{name}', matrix)
        if shade:
            p.add(f'<path transform="{matrix}" d="{rect(0, 0, 256, 256, 30)}" fill="#3B0E63" opacity="{shade}"/>')


def draw():
    p = Sheet('header', 960, 500)
    for part in ('sky', 'light', 'field'):
        p.people.colours = {**p.people.colours, part: DUSK[part]}
    with p.framed(22, 18, 916, 430):
        p.add('<g transform="translate(-6 -196) scale(.9)">')
        sky(p, DUSK, True), mountains(p, DUSK), tents(p, DUSK)
        p.fill('M-20 700Q540 660 1100 700V1200H-20Z', 'field')
        p.add('</g>')
        p.embed('duel/castle-blue', 'translate(374 18) scale(-.72 .72)')
        p.embed('duel/castle-red', 'translate(586 18) scale(.72)')
    die(p, 408, 400, 52, 'rider', 'gate', 'lamp', .5), die(p, 552, 404, 52, 'catapult', 'lamp', 'warrior', .34)
    return p
