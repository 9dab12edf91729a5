"""Things that move in parts: the tax tower and the sign of a conquest. Each comes with its clips."""
import json
from contextlib import contextmanager
from sheet import *


class Figure(Sheet):
    """Every part is a group of its own with the joint it turns round, and brings its own thick contour."""

    def __init__(self, name, width, height=None):
        super().__init__(name, width, height)
        self.people.colours = {'inside': ('#5A1F3A', '#7A2A44'), 'siege': ('#B58AF5', '#7A48D0', '#4A2694'), 'sandstone': ('#FFEBB5', '#F2C777', '#D9985A')}

    @contextmanager
    def part(self, name, pivot, parent=None, contour=8):
        kept, self.layers['building'], self.solid = self.layers['building'], [], []
        yield
        forms = ''.join(f'<use href="{form}"/>' for form, *_ in self.solid)
        back = [f'<g fill="{INK}" stroke="{INK}" stroke-width="{contour * 2 + 5}">{forms}</g>'] if forms and contour else []
        more = f' data-parent="{parent}"' if parent else ''
        self.layers['building'] = kept + [f'<g id="{name}" data-pivot="{at(pivot)}"{more} stroke-width="6" stroke-linejoin="round" stroke-linecap="round">'] + back + self.layers['building'] + ['</g>']

    def svg(self):
        text = super().svg()
        return text.replace('<g id="building" stroke-width="6" stroke-linejoin="round" stroke-linecap="round">\n', '').replace('</g>\n</svg>', '</svg>')

    def clips(self, **clips):
        rows = ',\n'.join(f'    "{name}": {json.dumps(clip)}' for name, clip in clips.items())
        (ART / f'{self.name}.clips.json').write_text('{\n  "points": {},\n  "clips": {\n' + rows + '\n  }\n}\n')
        self.save()


def coin(p, x, y, r):
    p.body('coin', oval(x, y, r), 'gold', fill(oval(x, y, r * .74), '#9C3F06', .16), size=8, ink=5)
    p.add(fill(keyhole(x, y, r * 1.05), '#9C3F06'))


def tax():
    """Taxes wait in a little tower; it hops when it is full."""
    p = Figure('tax', 256)
    for name, x, y, r in (('coin-left', 92, 70, 30), ('coin-right', 166, 72, 30), ('coin-top', 128, 50, 34)):
        with p.part(name, (x, y), 'tower'):
            coin(p, x, y, r)
    with p.part('tower', (128, 232)):
        p.body('wall', poly([(70, 108), (186, 108), (196, 230), (60, 230)], 10), 'sandstone', line('M84 168h22M150 196h24M92 212h18M158 150h16', '#C98A55', 5, .8))
        p.body('teeth', poly([(52, 124), (52, 80), (82, 80), (82, 98), (113, 98), (113, 80), (143, 80), (143, 98), (174, 98), (174, 80), (204, 80), (204, 124)], 5), 'sandstone')
        p.body('slot', rect(92, 134, 72, 14, 7), 'inside', shade=0, light=0, ink=5)
        p.body('seal', oval(128, 188, 26), 'energy', size=8, ink=5)
        p.add(fill(keyhole(128, 189, 30), INK))
    hop = [[0, 1, 1], [.12, 1.1, .88], [.32, .94, 1.08], [.5, 1, 1, 'back']]
    fly = lambda t, dx: {'move': [[0, 0, 0], [t, 0, 0], [t + .5, dx, -70, 'out'], [t + .7, dx * 1.2, -56, 'in']], 'alpha': [[0, 1], [t + .45, 1], [t + .7, 0]]}
    p.clips(idle={'length': 2.4, 'loop': True, 'parts': {'tower': {'scale': [[0, 1, 1], [.2, 1.05, .95], [.45, .98, 1.03], [.7, 1, 1], [2.4, 1, 1]]}, 'coin-top': {'move': [[0, 0, 0], [.45, 0, -14, 'out'], [.8, 0, 0, 'in'], [2.4, 0, 0]]},
                                                         'coin-left': {'turn': [[0, 0], [.5, -8], [1, 0], [2.4, 0]]}, 'coin-right': {'turn': [[0, 0], [.5, 8], [1, 0], [2.4, 0]]}}},
            active={'length': 2, 'parts': {'tower': {'scale': hop + [[.6, 1, 1]] + [[key[0] + .6, *key[1:]] for key in hop[1:]]}, 'coin-top': fly(.1, 0), 'coin-left': fly(.3, -40), 'coin-right': fly(.5, 40)}})


def conquest():
    """The sign of a taken city: message on the violet cloth, tip on the ribbon below, which unrolls when the tip comes."""
    p = Figure('conquest', 960, 480)
    for name, x, way in (('flag-left', 172, -1), ('flag-right', 788, 1)):
        with p.part(name, (x - way * 30, 400), 'board'):
            top = x + way * 20
            pole = f'M{x - way * 30} 420L{top} 60'
            p.add(line(pole, INK, 26) + line(pole, '#FFC72E', 10))
            cloth = curve([(top, 70), (top + way * 44, 56), (top + way * 92, 76), (top + way * 122, 62), (top + way * 116, 104), (top + way * 124, 150), (top + way * 84, 160), (top + way * 40, 146), (top - way * 10, 158)], tension=.13)
            p.body('cloth', cloth, 'energy', '', size=13)
            p.add(fill(star(top + way * 56, 108, 26), '#FFF3B0'))
    with p.part('board', (480, 300)):
        p.body('frame', rect(130, 148, 700, 220, 44), 'gold', size=14)
        p.body('field', rect(156, 174, 648, 168, 26), 'siege', fill(''.join(star(x, y, 9, 4, .3) for x, y in ((196, 206), (764, 206), (196, 314), (764, 314))), '#FFF3B0', .9), size=14, light=.25)
    with p.part('ribbon', (480, 398), 'board'):
        p.body('tail-left', poly([(246, 372), (150, 372), (186, 408), (150, 444), (262, 444)], 5), 'red', fill('M140 360H270V460H140Z', '#7D1238', .35))
        p.body('tail-right', poly([(714, 372), (810, 372), (774, 408), (810, 444), (698, 444)], 5), 'red', fill('M690 360H820V460H690Z', '#7D1238', .35))
        p.body('band', 'M226 350Q480 372 734 350V424Q480 446 226 424Z', 'red', size=12)
    with p.part('crown', (480, 170), 'board'):
        p.body('wall-crown', poly([(388, 168), (376, 66), (404, 66), (404, 84), (430, 84), (430, 50), (462, 50), (462, 70), (498, 70), (498, 50), (530, 50), (530, 84), (556, 84), (556, 66), (584, 66), (572, 168)], 6), 'gold', line('M390 142Q480 158 570 142', '#C9650C', 7), size=14)
        p.body('gate', arch(480, 156, 48, 66), 'siege', size=8)
        p.add(fill(keyhole(480, 126, 36), '#FFE27A'))
    wave = lambda k: {'turn': [[0, 0], [.75, 3 * k], [1.5, 0], [2.25, -3 * k], [3, 0]]}
    p.clips(active_signboard={'length': 2.4, 'parts': {'ribbon': {'scale': [[0, .1, 1], [1.9, .1, 1], [2.3, 1, 1, 'back']], 'alpha': [[0, 0], [1.85, 0], [1.95, 1]]}, 'board': {'scale': [[0, .1, .1], [.45, 1, 1, 'back']], 'alpha': [[0, 0], [.12, 1]]}, 'crown': {'move': [[0, 0, -160], [.4, 0, -160], [.62, 0, 0, 'in'], [.7, 0, -12, 'out'], [.8, 0, 0, 'in']], 'alpha': [[0, 0], [.4, 0], [.45, 1]]},
                                                     'flag-left': {'turn': [[0, 70], [.4, 70], [.8, 0, 'back'], [1.6, 3], [2.4, 0]]}, 'flag-right': {'turn': [[0, -70], [.4, -70], [.8, 0, 'back'], [1.6, -3], [2.4, 0]]}}},
            idle={'length': 3, 'loop': True, 'parts': {'flag-left': wave(-1), 'flag-right': wave(1), 'crown': {'scale': [[0, 1, 1], [1.5, 1.03, 1.03], [3, 1, 1]]}}},
            active_signboard2={'length': 1, 'parts': {'ribbon': {'scale': [[0, .1, 1]], 'alpha': [[0, 0]]}, 'flag-left': {'turn': [[0, 0], [.4, 70, 'in']]}, 'flag-right': {'turn': [[0, 0], [.4, -70, 'in']]}, 'board': {'scale': [[0, 1, 1], [.4, 1, 1], [.55, 1.06, 1.06], [1, .1, .1, 'in']], 'alpha': [[0, 1], [.85, 1], [1, 0]]}}})


def draw_all():
    tax(), conquest()
