"""The cities on the map, 320 x 320. Each is the town hall that its people will have one day, dressed as closed, enemy, riot or own."""
import re
from sheet import *
from parts import *
from peoples import PEOPLES

STATES = {'enemy': ('#FFE0A0', '#FF8A4D', '#E0443C'), 'riot': ('#FFF0A0', '#FFB04A', '#F2703C'), 'own': ('#FFF9C4', '#FFD95A', '#FFA83A'), 'closed': ('#FFF9C4', '#FFD95A', '#FFA83A')}


def yard(p, state):
    """The ring a city stands on tells from afar whose it is."""
    if state == 'closed':
        return
    p.layer = 'ground'
    p.used['soft-shadow'] = None
    p.add(fill(oval(166, 252, 153, 47), 'url(#soft-shadow)') + fill('M176 214Q250 206 306 236Q320 262 276 280Q232 292 180 286Z', '#3B1E5E', .24))
    rim, floor = {'enemy': ('#A92A3C', '#C98F6E'), 'riot': ('#E07A2A', '#B9A06A'), 'own': ('#FFC72E', '#9ADB5C')}[state]
    p.add(fill(oval(160, 244, 146, 42), INK) + fill(oval(160, 243, 141, 38), rim) + fill(oval(160, 241, 129, 32), floor))
    p.layer = 'building'


def palisade(p):
    """Sharp stakes and red shields: here nobody is at home to us."""
    for x1, x2 in ((18, 100), (220, 302)):
        logs = ''
        for i in range(5):
            x, y = x1 + (x2 - x1) * (i + .5) / 5, 264 - abs(x1 + (x2 - x1) * (i + .5) / 5 - 160) * .07
            logs += poly([(x - 8, y + 14), (x - 8, y - 26), (x, y - 40), (x + 8, y - 26), (x + 8, y + 14)], 2)
        p.piece(logs, 'wood')
        mid = (x1 + x2) / 2
        p.piece(rect(x1, 250, x2 - x1, 9, 3), 'wood-dark', 4)
        p.body('shield', f'M{at((mid - 19, 232))}Q{at((mid, 238), (mid + 19, 232))}Q{at((mid + 20, 262), (mid, 276))}Q{at((mid - 20, 262), (mid - 19, 232))}Z', 'red', fill(f'M{num(mid)} 220h30v70h-30Z', '#3B0E63', .25), size=7, ink=5)


def barricade(p):
    """Everything that was in the cellar, and a pan lid."""
    p.add(line('M40 262L26 196M286 262L298 198', INK, 12) + line('M40 262L26 196M286 262L298 198', '#E9A25C', 5))
    p.add(line('M17 198L14 176M25 197L22 172M33 195L32 174M15 198L35 195', INK, 9) + line('M17 198L14 176M25 197L22 172M33 195L32 174M15 198L35 195', '#D5DEF5', 4))
    p.body('torch', 'M286 200Q278 182 292 164Q294 176 300 174Q302 164 310 158Q318 186 308 202Q296 208 286 200Z', 'blaze')
    crate(p, 62, 276, .9), barrel(p, 104, 278, .9), crate(p, 262, 274, 1), barrel(p, 222, 280, .8)
    p.body('table', poly([(28, 250), (92, 236), (98, 248), (34, 264)], 3), 'wood', size=7, ink=5)
    p.body('lid', oval(284, 262, 21), 'steel', size=7, ink=5)
    p.piece(oval(284, 262, 5), 'gold', 4)


def garden(p):
    """Lanterns of the company, and something that grows."""
    for x in (34, 286):
        p.used['glow-energy'] = None
        p.add(fill(oval(x, 240, 34), 'url(#glow-energy)'))
        p.piece(rect(x - 11, 230, 22, 26, 5), 'energy', 5), p.piece(poly([(x - 15, 232), (x, 218), (x + 15, 232)], 3) + rect(x - 14, 254, 28, 8, 3), 'gold', 4)
        p.add(fill(oval(x - 4, 243, 2) + oval(x + 4, 243, 2), INK))
    bush(p, 78, 274, .62), bush(p, 244, 274, .62, dots='#FF8FB0')


MIST = ('#FFF6E8', '#FBE6EE', '#CDBBEE', '#FBF0FA', '#DECEF5', '#B2A5E5')


def mist(p):
    """Nobody knows the way yet."""
    for name, (top, body, foot) in {'mist-back': MIST[:3], 'mist-front': MIST[3:]}.items():
        p.defs.append(f'<linearGradient id="{name}" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="{top}"/><stop offset=".45" stop-color="{body}"/><stop offset=".78" stop-color="{foot}" stop-opacity=".85"/><stop offset="1" stop-color="{foot}" stop-opacity="0"/></linearGradient>')
    for name, banks in (('mist-back', ((36, 254, 24), (72, 240, 30), (112, 256, 26), (206, 256, 26), (246, 238, 32), (284, 254, 24))), ('mist-front', ((26, 272, 20), (60, 266, 28), (104, 270, 30), (152, 264, 34), (200, 270, 30), (250, 264, 32), (292, 274, 20)))):
        p.add(fill(''.join(oval(x, y, r) for x, y, r in banks), f'url(#{name})'))


def flags(p, state):
    """Whose it is, on both sides of the gate."""
    colour, kind = {'own': ('energy', 'wave'), 'enemy': ('red', 'tail'), 'riot': ('linen', 'tail')}[state]
    for x, way in ((22, 1), (298, -1)):
        flag(p, x, 240, 92, colour, way, kind, .9)
        if state == 'riot':
            p.add(line(f'M{at((x + way * 22, 159))}v11M{at((x + way * 22, 176))}v.1', '#D1353F', 6))


def smoke(p, spots):
    for x, y, s in spots:
        p.open('smoke', (x, y))
        p.add(fill(oval(x, y, 11 * s) + oval(x + 9 * s, y - 19 * s, 16 * s) + oval(x - 3 * s, y - 44 * s, 20 * s), '#4F3470', .8) + fill(oval(x + 6 * s, y - 22 * s, 9 * s) + oval(x - 7 * s, y - 49 * s, 12 * s), '#7D5F9E', .8))
        p.close()


def dusk(svg):
    """A city that is not open yet lies in the colours of the evening."""
    def tone(match):
        r, g, b = (int(match[0][i:i + 2], 16) / 255 for i in (1, 3, 5))
        if match[0] in ('#FFFFFF', *STATES['closed'], *MIST):
            return match[0]
        grey = .3 * r + .55 * g + .15 * b
        low, high = (96, 76, 160), (236, 218, 250)
        return '#' + ''.join(f'{round((low[i] + (high[i] - low[i]) * grey + own * 255) / 2):02X}' for i, own in enumerate((r, g, b)))
    return re.sub('#[0-9A-F]{6}', tone, svg)


class City(Sheet):
    plot = (160, 224), .56
    thin = .62

    def __init__(self, name, people, state):
        people.rim = None   # the map lies in the sun
        people.colours = {**people.colours, 'lit': STATES[state], 'blaze': ('#FFF3A0', '#FFAE3A', '#F2542E')}
        super().__init__(name, 320, people=people)
        self.state = state
        if state == 'closed':
            people.shade = people.shade[0], 0
        yard(self, state)
        if state == 'riot':
            self.add(fill(oval(160, 150, 158, 140), 'url(#blaze-light)'))
            self.defs.append('<radialGradient id="blaze-light"><stop offset=".3" stop-color="#FF7A2E" stop-opacity=".75"/><stop offset="1" stop-color="#FF7A2E" stop-opacity="0"/></radialGradient>')
        people.town_hall(self, 5)
        self.layer = 'front'
        if state == 'riot':
            smoke(self, ((100, 96, 1), (222, 104, .85)))
        if state != 'closed':
            flags(self, state)
        {'enemy': palisade, 'riot': barricade, 'own': garden, 'closed': mist}[state](self)

    def svg(self):
        text = super().svg()
        if self.state != 'closed':
            return text
        head, mist = text.split('<g id="front"')
        return dusk(head) + '<g id="front"' + mist


def draw_all():
    City('home', PEOPLES[0](), 'own').save()
    for number, people in enumerate(PEOPLES[1:]):
        for state in STATES:
            City(f'city-{number}-{state}', people(), state).save()
