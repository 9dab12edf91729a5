"""The city that is besieged: violet roofs round a gate with the vault's keyhole."""
import pathlib
import sys

ASSETS = pathlib.Path(__file__).resolve().parent.parent
sys.path.append(str(ASSETS / 'villages'))

from people import People
from solids import *


class Violet(People):
    name, colours = 'violet', {'pale': ('#FBF8FF', '#D9CEF4', '#AC9CD6'), 'slate': ('#C48BFF', '#8B3FE0', '#5A22A8')}
    wall, roof, side, hollow, rubble, raw, weeds, trim = 'pale', 'slate', '#3B1A78', '#5B4590', 'pale', '#FFFFFF', None, '#FFD036'
    textures = {'bricks': '#9A8CC8', 'tiles': '#4A1C96'}
    shade = '#2E1B4A', .5


class Sign(Picture):
    """A picture that is read at a glance: few thick lines, and a contour in place of a shadow on the ground."""
    thin, inner, edge, fallen = 1.1, 0, 14, True

    def contour(self):
        self.layers['ground'].clear()
        self.defs.append(f'<g id="outline">{self.forms()}</g>')
        below = f'<use href="#outline" y="5" fill="#3A0F3C" stroke="#3A0F3C" stroke-width="{self.edge}" opacity=".32"/>' if self.fallen else ''
        return [f'{below}<use href="#outline" fill="{INK}" stroke="{INK}" stroke-width="{self.edge}"/>']


def castle(p):
    s, plain = Site(p), isinstance(p, Sign)
    stone, tiles = ('', '') if plain else ('bricks', 'tiles')
    keep = s.block(0, 6, 140, 124, 190, taper=3, texture=stone, name='keep')
    s.shade(keep, 22)
    top = s.block(0, 0, 146, 130, 22, -3, on=keep, taper=-5, texture='', name='rim')
    s.battlements(top, 2 if plain else 3, 30 if plain else 24, thick=26 if plain else 18)
    with s.face(keep):
        door(p, 6, 0, 88, 124, frame='gold', key=False, texture=None if plain else 'boards')
        p.piece(keyhole(10, -54, 66), 'gold', 5)
    if not plain:
        with s.face(keep, 'right'):
            window(p, 10, -140, 28, 42)
    for x, y, h in ((-128, 2, 104), (100, 62, 112)):
        wall = s.round(x, y, [(45, 0), (40, h)], texture=stone)
        with s.curved(wall, -16):
            window(p, 0, 56 - h, 30, 46, cross=not plain)
        s.cone(wall, 100, 15, texture=tiles)
    s.flag(0, 0, -12, 92 if plain else 80, 'red', on=top, size=1.5 if plain else 1.2)
    return p


def tower(p, way):
    """One of the two beside the broken gate; its flag blows outwards."""
    s = Site(p)
    wall = s.round(0, 0, [(100, 0), (88, 440)], texture='bricks')
    with s.curved(wall, 0):
        window(p, 0, -300, 46, 74, cross=False)
    rim = s.round(0, 0, [(96, -8), (106, 12), (106, 30)], on=wall, name='rim')
    roof = s.cone(rim, 204, 10, hollow=.1)
    s.flag(0, 0, -6, 52, 'red', on=roof, way=way, size=1.5)
    return p
