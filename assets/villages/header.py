"""Over the window of the Grand Design: the finest halls of three peoples, on the evening on which the last one stands."""
import math
import random
from sheets import *

FIREWORKS = (150, 110, 62, '#FFD95A'), (318, 74, 38, '#FF8AD0'), (650, 78, 40, '#B8F26A'), (812, 116, 62, '#7FE0FF')


def firework(p, x, y, r, colour):
    ray = lambda a, near, far: path([(x + r * near * math.cos(a), y + r * near * math.sin(a)), (x + r * far * math.cos(a), y + r * far * math.sin(a))])
    p.fill(oval(x, y, r * 1.25), colour, .16)
    p.line(''.join(ray(math.tau * i / 14, .34 if i % 2 else .24, .98 if i % 2 else .7) for i in range(14)), colour, 6)
    p.fill(''.join(oval(x + r * 1.16 * math.cos(a), y + r * 1.16 * math.sin(a), 3.5) for a in (math.tau * i / 14 for i in range(1, 14, 2))), '#FFFFFF')


def header():
    p = Sheet('great-village-header', 960, 500)
    p.folder = 'event'
    p.people.colours = {'night': ('#2B1A6E', '#7A2F9C', '#E0678A'), 'meadow': ('#8FD65A', '#3F9A55')}
    with p.framed(22, 18, 916, 430):
        p.fill('M0 0H960V460H0Z', 'night')
        chance = random.Random(4)
        p.fill(''.join(oval(chance.uniform(30, 930), chance.uniform(24, 230), chance.choice((2, 3, 4))) for _ in range(36)), '#FFFFFF', .8)
        for spark in FIREWORKS:
            firework(p, *spark)
        p.fill('M0 300Q120 250 240 286T480 268T720 284T960 262V460H0Z', '#5A2A86', .7)
        p.fill('M0 372Q480 318 960 372V460H0Z', 'meadow')
        for name, x, size in (('village-5', 16, .72), ('village-4', 598, .72), ('village-1', 262, .92)):
            p.embed(f'{name}/town-hall-5', f'translate({x} {num(452 - size * 480)}) scale({size})')
    return p
