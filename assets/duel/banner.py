"""The banner that calls to a duel: two castles glare at each other, and dice fly between them. The token lies in their midst."""
from castles import WHOLE, Blue, Red, castle
from header import die
from sheet import *
from sheets import part

MIDST = 540, 232                                     # where their looks meet
RIM = 'M90.2 687.8Q80 673 90.2 658.2L147.8 574.8Q158 560 176 560L904 560Q922 560 932.2 574.8L989.8 658.2Q1000 673 989.8 687.8L932.2 771.2Q922 786 904 786L176 786Q158 786 147.8 771.2Z'
FIELD = 'M117 682.7Q110 673 117 663.3L167 593.7Q174 584 186 584L894 584Q906 584 913 593.7L963 663.3Q970 673 963 682.7L913 752.3Q906 762 894 762L186 762Q174 762 167 752.3Z'


class Actor(Picture):
    """A castle without ground: a contour sets it off from the light."""

    def contour(self):
        self.layers['ground'].clear()
        self.defs.append(f'<g id="outline">{self.forms()}</g>')
        return [f'<use href="#outline" fill="{INK}" stroke="{INK}" stroke-width="18"/>']


def outlined(d, size=20):
    return f'<path d="{d}" fill="{INK}" stroke="{INK}" stroke-width="{size}" stroke-linejoin="round"/>'


def burst(far, near, points=14):
    """A jagged star round the place where the token lies; every other point is shorter."""
    ends = []
    for i in range(points * 2):
        angle, reach = math.tau * i / points / 2, near if i % 2 else far * (.84 if i % 4 else 1)
        ends.append(at((MIDST[0] + reach * math.sin(angle), MIDST[1] - reach * math.cos(angle) * .78)))
    return 'M' + 'L'.join(ends) + 'Z'


def title():
    """Each castle has its half of the sign."""
    gleam = f'<path d="M80 560H1000V616Q540 634 80 616Z" fill="#FFF" opacity=".16"/>'
    edge = lambda d, tone, deep, light, size: (f'<path d="{d}" fill="none" stroke="{tone}" stroke-width="{size}" opacity="{deep}" transform="translate(-3 -7.5)"/>'
                                               f'<path d="{d}" fill="none" stroke="#FFF" stroke-width="{num(size * .4)}" opacity="{light}" transform="translate(3 7)"/>')
    return (outlined(RIM) + f'<g clip-path="url(#rim)"><path d="{RIM}" fill="url(#rim-gold)"/>{edge(RIM, "#7A3410", .35, .8, 15.6)}</g>' + line(RIM, INK, 7.8)
            + f'<g clip-path="url(#field)"><path d="{FIELD}" fill="url(#blue-deep)"/><path d="M566 570H990V780H514Z" fill="url(#red-deep)"/>{gleam}{edge(FIELD, "#3B0E63", .4, .25, 14.4)}</g>' + line(FIELD, INK, 7.2))


def draw():
    dice = Sheet('duel', 1080, 800)
    groups = []
    for name, pivot, throw in (
            ('die-left', (344, 72), lambda: die(dice, 344, 93, 47, 'rider', 'gate', 'lamp', .5)),
            ('die-right', (736, 76), lambda: die(dice, 736, 97, 49, 'catapult', 'lamp', 'warrior', .34))):
        start = len(dice.layers['building'])
        throw()
        groups.append((name, pivot, ''.join(dice.layers['building'][start:])))
    tone = lambda name, *stops: f'<linearGradient id="{name}" x1="0" y1="0" x2="0" y2="1">' + ''.join(f'<stop offset="{num2(i / (len(stops) - 1)) or 0}" stop-color="{stop}"/>' for i, stop in enumerate(stops)) + '</linearGradient>'
    defs = (tone('rim-gold', '#FFF7C2', '#FFC72E', '#C8690F', '#FFB52A') + tone('blue-deep', '#2F7BE8', '#163E9E') + tone('red-deep', '#E8364A', '#8E1236') + tone('burst', '#FFF6B8', '#FFD036', '#FF8A2B')
            + f'<clipPath id="rim"><path d="{RIM}"/></clipPath><clipPath id="field"><path d="{FIELD}"/></clipPath>')
    parts = [('clash', MIDST, outlined(burst(280, 188)) + fill(burst(280, 188), 'url(#burst)') + fill(burst(232, 160), '#FFFBE0'))]
    for people, x, way in ((Blue(), 506, -1), (Red(), 574, 1)):
        inside = part(castle(people, WHOLE, Actor).svg(), people.name)
        parts.append((f'castle-{people.name}', (540 + way * 300, 660), f'<g transform="translate({x} 62) scale({way * 1.04} 1.04)">{inside}</g>'))
    parts += [*groups, ('title', (540, 673), title())]
    text = f'<svg xmlns="http://www.w3.org/2000/svg" width="1080" height="800" viewBox="0 0 1080 800">\n<defs>{defs}</defs>\n'
    text += ''.join(f'<g id="{name}" data-pivot="{at(pivot)}" stroke-linejoin="round" stroke-linecap="round">{inside}</g>\n' for name, pivot, inside in parts)
    (ART.parent / 'banner' / 'duel.svg').write_text(text + '</svg>\n')
