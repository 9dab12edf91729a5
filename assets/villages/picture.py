"""A picture: gradients, bodies drawn by the guide's recipe, and what happens to them when the building is damaged."""
import pathlib
import random
import re
from shapes import *

INK = '#2B1438'
SLOPE = .29   # how far the fronts of houses slope down to the right
TURN = .18    # and the shoulders of a figure, which looks where its house does

# Gradients from light to deep. A people adds its own or replaces these.
COLOURS = {
    'gold': ('#FFF09A', '#FFD036', '#F59A14'), 'red': ('#FF8A66', '#F2463C', '#C21F3A'),
    'blue': ('#7FD4FF', '#2F8FF2', '#1C56C9'), 'green': ('#C4F566', '#5CC93A', '#22913A'),
    'purple': ('#E6A0FF', '#A853F0', '#6A2BC9'), 'pink': ('#FFB8EC', '#F5569F', '#C2278C'),
    'energy': ('#D9FFF0', '#4FEBCB', '#10B5B0'), 'wood': ('#E9A25C', '#BE6C38', '#8A4429'),
    'wood-dark': ('#A86A44', '#7E4630', '#5A2E2A'), 'stone': ('#E9E4F2', '#C3BAD6', '#9389AE'),
    'ivory': ('#FFFFFF', '#FFF3DC', '#E3C49B'), 'steel': ('#F4F8FF', '#B9C7E8', '#7F93C4'),
    'leaf': ('#A4E85A', '#5CBF45', '#2FA04A'), 'soil': ('#B98358', '#8F5540', '#6E3B33'),
    'lit': ('#FFF9C4', '#FFD95A', '#FFA83A'), 'straw': ('#FFE9A0', '#F2C35A', '#CF8F35'),
    'linen': ('#FFFDF2', '#F7E6C4', '#D9B88C'), 'green-deep': ('#4FAE4A', '#2A8746'), 'snow': ('#FFFFFF', '#EAF3FF', '#B9CDF0'),
}


# What would hang in the air after a blow: picture, x, y, width, height; written by check.py.
CRUMBS = {}
for entry in (pathlib.Path(__file__).parent / 'crumbs.txt').read_text().split('\n'):
    if entry:
        CRUMBS.setdefault(entry.split()[0], []).append([int(v) for v in entry.split()[1:]])


def mix(a, b, part):
    """A colour on the way from a to b."""
    return '#' + ''.join(f'{round(int(a[i:i + 2], 16) * (1 - part) + int(b[i:i + 2], 16) * part):02X}' for i in (1, 3, 5))


def fill(d, colour, opacity=1):
    return f'<path d="{d}" fill="{colour}"' + (f' opacity="{num2(opacity)}"' if opacity < 1 else '') + '/>'


def line(d, colour=INK, width=4, opacity=1):
    return f'<path d="{d}" fill="none" stroke="{colour}" stroke-width="{num(width)}"' + (f' opacity="{num2(opacity)}"' if opacity < 1 else '') + '/>'


def weed(x, y, s, tone, deep):
    """A tuft of what grows here."""
    return f'<path d="M{at((x - 15 * s, y))}q{num(-5 * s)} {num(-9 * s)} {num(-7 * s)} {num(-15 * s)}q{num(9 * s)} {num(2 * s)} {num(12 * s)} {num(9 * s)}q0 {num(-13 * s)} {num(7 * s)} {num(-21 * s)}q{num(8 * s)} {num(9 * s)} {num(7 * s)} {num(20 * s)}q{num(4 * s)} {num(-8 * s)} {num(13 * s)} {num(-10 * s)}q{num(-2 * s)} {num(9 * s)} {num(-7 * s)} {num(17 * s)}Z" fill="{tone}" stroke="{deep}" stroke-width="{num(3.4 * min(s, 1))}"/>'


def num2(value):
    text = f'{value:.2f}'.rstrip('0').rstrip('.')
    return text[1:] if text.startswith('0.') else text


class Picture:
    """Parts are added from back to front. `damaged` turns lights off and lets `hurt` bite into the building."""
    plot = (250, 392), 1.14   # where the middle of a building's plot is, and the canvas pixels of a unit
    thin, inner = .74, .42   # lines within a picture are thinner than its silhouette, and go with its colours

    def __init__(self, name, people, damaged=False, width=480, height=480):
        self.name, self.people, self.damaged, self.size = name, people, damaged, (width, height)
        self.chance = random.Random(name)
        self.ink = mix(INK, people.side, self.inner)
        self.used, self.defs, self.stamps, self.names, self.wares = {}, [], {}, {}, {}
        self.layers = {'ground': [], 'building': [], 'front': []}
        self.layer, self.solid, self.groups, self.cuts, self.keyed = 'building', [], [], [], False
        self.nudge, self.lift = 0, 0  # moves the whole building sideways or up, away from the edge of the canvas
        self.site, self.recess = None, None   # where a building with volume is put up, and how far its doors and windows lie back on the wall that is drawn on

    # -- colours and names
    def colour(self, name):
        if name.startswith(('#', 'url')):
            return name
        self.used[name] = self.people.colours.get(name) or COLOURS[name]
        return f'url(#{name})'

    def call(self, name):
        """An id of its own for every part; gradients and textures keep theirs."""
        if name in COLOURS or name in self.people.colours or name in TEXTURES or name in self.layers:
            name += '-part'
        self.names[name] = self.names.get(name, 0) + 1
        return name if self.names[name] == 1 else f'{name}-{self.names[name]}'

    def texture(self, kind):
        """A repeated pattern of strokes in the people's own colour; see TEXTURES."""
        width, height, strokes, size = TEXTURES[kind]
        fallback = '#C9791A' if kind == 'gold-tiles' else '#C98A55'
        if 'texture-' + kind not in self.stamps:
            self.stamps['texture-' + kind] = 1
            colour = self.people.textures.get(kind, fallback)
            self.defs.append(f'<pattern id="{kind}" width="{width}" height="{height}" patternUnits="userSpaceOnUse"><path d="{strokes}" fill="none" stroke="{colour}" stroke-width="{size}" stroke-linecap="round" opacity=".75"/></pattern>')
        return f'url(#{kind})'

    # -- drawing
    def add(self, text):
        if text == '</g>':
            self.groups.pop()
        elif text.count('<g') > text.count('</g'):
            self.groups += re.findall(r'^<g[^>]*? transform="([^"]*)"', text) or ['']
        self.layers[self.layer].append(text)

    def body(self, name, d, colour, inside='', texture=None, shade=.26, light=.55, ink=6, size=13):
        """The recipe of the guide: fill, details, shade at the lower right, light at the upper left, outline."""
        name = self.call(name)
        form, tone = f'#{name}-form', '#9C3F06' if colour.startswith('gold') else '#3B0E63'
        self.defs.append(f'<path id="{form[1:]}" d="{d}"/><clipPath id="{name}-clip"><use href="{form}"/></clipPath>')
        if texture:
            inside = f'<use href="{form}" fill="{self.texture(texture)}"/>' + inside
        if colour in SHINY:
            self.used['sheen'] = None
            inside += f'<use href="{form}" fill="url(#sheen)"/>'
        shading = f'<use href="{form}" x="-2" y="-6" stroke="{tone}" stroke-width="{num(size)}" opacity="{num2(shade)}"/>' if shade else ''
        shading += f'<use href="{form}" x="2" y="6" stroke="#FFF" stroke-width="5" opacity="{num2(light)}"/>' if light else ''
        self.add(f'<g id="{name}"><use href="{form}" fill="{self.colour(colour)}"/>\n'
                 f'  <g clip-path="url(#{name}-clip)">{inside}<g fill="none">{shading}</g></g>\n'
                 f'  <use href="{form}" fill="none" stroke="{self.ink}" stroke-width="{num(ink * self.thin)}"/></g>')
        if self.layer == 'building':
            self.solid.append((form, 0, 0, ' '.join(filter(None, self.groups))))
        return name

    def piece(self, d, colour, ink=5):
        """A small part: only fill and outline."""
        self.add(f'<path d="{d}" fill="{self.colour(colour)}" stroke="{self.ink}" stroke-width="{num(ink * self.thin)}"/>')

    def open(self, name, pivot=None):
        """Starts a named group that the game can move round its pivot."""
        self.add(f'<g id="{self.call(name)}"' + (f' data-pivot="{at(pivot)}"' if pivot else '') + '>')

    def close(self):
        self.add('</g>')

    def stamp(self, key, x, y, draw):
        """Draws something once at (0, 0) and repeats it wherever it is asked for again."""
        if key not in self.stamps:
            kept, self.layers[self.layer] = self.layers[self.layer], []
            solid, self.solid = self.solid, []
            groups, self.groups = self.groups, []   # the groups round each use count instead
            draw()
            self.groups = groups
            self.defs.append(f'<g id="{key}">' + ''.join(self.layers[self.layer]) + '</g>')
            self.layers[self.layer], self.stamps[key], self.solid = kept, self.solid, solid
        self.add(f'<use href="#{key}" x="{num(x)}" y="{num(y)}"/>')
        self.solid += [(form, x + dx, y + dy, ' '.join(filter(None, [*self.groups, turn]))) for form, dx, dy, turn in self.stamps[key]]

    def forms(self):
        """The shapes of all solid parts, each where it stands."""
        return ''.join(f'<use href="{form}"' + (f' x="{num(x)}" y="{num(y)}"' if x or y else '') + (f' transform="{turn}"' if turn else '') + '/>' for form, x, y, turn in self.solid)

    # -- damage
    def hurt(self, x, y, r=44, plaster=None, boulders=None):
        """Where a damaged building is broken: bite at (x, y), a sticking plaster on the crack beside it, and where its boulders lie."""
        if self.damaged:
            self.cuts.append((x, y, r, plaster, boulders))

    def broken(self):
        """The building with its bites: raw edge, ink line, soot, cracks, rubble and a first plaster."""
        everything = self.forms()
        bites = [(x, y, jagged(x, y, r, self.chance, (x > 250) - (x < 230))) for x, y, r, _, _ in self.cuts]
        ring = lambda by: ''.join(poly(grown(bite, x, y, by), 2) for x, y, bite in bites)
        holes = [poly(bite, 2) for _, _, bite in bites] + [rect(x, y, w, h, 0) for x, y, w, h in CRUMBS.get(self.name, ())]
        self.defs.append(''.join(f'<clipPath id="rest-{i}"><path d="M-20 -20H500V{self.size[1] + 20}H-20Z{hole}" clip-rule="evenodd"/></clipPath>' for i, hole in enumerate(holes))
                         + f'<clipPath id="raw-edge"><path d="{ring(10)}"/></clipPath><clipPath id="edge"><path d="{ring(5)}"/></clipPath>'
                         f'<g id="mass">{everything}</g><mask id="everything"><use href="#mass" fill="#FFF" stroke="#FFF"/></mask>')
        self.used['soot'] = None
        soot, cracks, over = '', '', ''
        for x, y, r, plaster, boulders in self.cuts:
            soot += fill(oval(x, y + r * .5, r * 1.9, r * 1.7), 'url(#soot)')
            lean = 1 if x < 240 else -1
            cx, cy = x + lean * r * .62, y + r * .8
            cracks += line(path([(cx, cy), (cx + lean * 9, cy + 14), (cx + lean * 1, cy + 26), (cx + lean * 12, cy + 42)]), INK, 4)
            if plaster:
                px, py = plaster
                over += (f'<g id="{self.call("plaster")}" transform="rotate(-24 {at((px, py))})">' + ''.join(
                    f'<path d="{d}" fill="#FFD9B0" stroke="{INK}" stroke-width="4"/>' for d in (rect(px - 8, py - 23, 16, 46, 7), rect(px - 23, py - 8, 46, 16, 7)))
                    + line(f'M{at((px - 3, py - 3))}h.1m6 0h.1m0 6h.1m-6 0h.1', '#E09A6A', 3.5) + '</g>')
            if boulders:
                raw = self.colour(self.people.rubble)
                foot, low = boulders[0], min(boulders[1], self.size[1] + self.lift - 10)
                for dx, size in ((-30, 13), (-6, 18), (20, 11)):
                    bx = min(max(foot + dx, 50), 430)
                    self.layers['front'].append(f'<path d="{poly([(bx - size, low), (bx - size * .7, low - size), (bx + size * .2, low - size * 1.3), (bx + size, low - size * .5), (bx + size * .9, low)], 4)}" fill="{raw}" stroke="{INK}" stroke-width="5"/>')
        parts = self.layers['building']
        return ([f'<g clip-path="url(#rest-{i})">' for i in range(len(holes))] + parts
                + [f'<g mask="url(#everything)">{soot}{cracks}</g>',
                   f'<g clip-path="url(#raw-edge)"><use href="#mass" fill="{self.people.raw}" stroke="{INK}" stroke-width="6"/></g>',
                   f'<g clip-path="url(#edge)"><use href="#mass" fill="{INK}" stroke="{INK}" stroke-width="6"/></g>', '</g>' * len(holes), over])

    # -- behind the building: its silhouette, and at night a bright edge towards the light, nowhere else
    def contour(self):
        if not self.solid:
            return []
        self.defs.append(f'<g id="outline">{self.forms()}</g>')
        rim = self.people.rim and not self.damaged and [f'<use id="rim" href="#outline" x="-7" y="-4.5" fill="{self.people.rim}" stroke="{self.people.rim}"/>']
        return [*(rim or []), f'<use id="silhouette" href="#outline" fill="{INK}" stroke="{INK}" stroke-width="7"/>']

    # -- output
    def svg(self):
        if self.site:
            self.layers['ground'] += self.site.finish()
            self.layers['building'] = self.contour() + self.layers['building']
        building = self.broken() if self.cuts else self.layers['building']
        layers = [('ground', self.layers['ground']), ('building', building), ('front', self.layers['front'])]
        width, height = self.size
        out = [f'<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}" viewBox="0 0 {width} {height}">', '<defs>']
        for name, stops in sorted(self.used.items()):
            if name in SOFT:
                out.append(SOFT[name])
            else:
                steps = ''.join(f'<stop offset="{num2(i / (len(stops) - 1)) or 0}" stop-color="{stop}"/>' for i, stop in enumerate(stops))
                out.append(f'<linearGradient id="{name}" x1="0" y1="0" x2="0" y2="1">{steps}</linearGradient>')
        out += self.defs + ['</defs>']
        for name, parts in layers:
            if parts:
                move = f' transform="translate({num(self.nudge)} {num(-self.lift)})"' if self.nudge or self.lift else ''
                out += [f'<g id="{name}"{move} stroke-width="6" stroke-linejoin="round" stroke-linecap="round">', *parts, '</g>']
        return re.sub(r'\n+', '\n', '\n'.join(out + ['</svg>', '']))


def soft(name, colour, opacity):
    return (f'<radialGradient id="{name}"><stop offset="0" stop-color="{colour}" stop-opacity="{opacity}"/>'
            f'<stop offset=".6" stop-color="{colour}" stop-opacity="{num2(opacity * .55)}"/><stop offset="1" stop-color="{colour}" stop-opacity="0"/></radialGradient>')


SHINY = 'gold', 'energy', 'steel', 'iron', 'lapis'
SOFT = {'sheen': '<linearGradient id="sheen" x1="0" y1="0" x2="1" y2=".45"><stop offset=".22" stop-color="#FFF" stop-opacity="0"/><stop offset=".25" stop-color="#FFF" stop-opacity=".6"/><stop offset=".38" stop-color="#FFF" stop-opacity=".6"/>'
                 '<stop offset=".41" stop-color="#FFF" stop-opacity="0"/><stop offset=".47" stop-color="#FFF" stop-opacity="0"/><stop offset=".49" stop-color="#FFF" stop-opacity=".4"/><stop offset=".53" stop-color="#FFF" stop-opacity=".4"/><stop offset=".55" stop-color="#FFF" stop-opacity="0"/></linearGradient>',
        'soft-shadow': soft('soft-shadow', '#1C0B33', .5), 'soot': soft('soot', '#2B1438', .8),
        'glow-white': soft('glow-white', '#FFFFFF', .9), 'glow-gold': soft('glow-gold', '#FFE27A', .9), 'glow-energy': soft('glow-energy', '#7FFFE6', .9)}

# width, height, strokes, line width
TEXTURES = {
    'bricks': (112, 96, 'M10 12h20M64 12h10M38 36h16M92 60h14M14 60h12M60 84h22', 5),
    'blocks': (64, 48, 'M0 1H64M0 25H64M16 1V25M48 25V48', 3.5),
    'planks': (60, 17, 'M0 2H60', 4),
    'boards': (18, 60, 'M2 0V60', 4),
    'tiles': (24, 22, 'M0 2a6 9 0 0 0 12 0a6 9 0 0 0 12 0M-6 13a6 9 0 0 0 12 0a6 9 0 0 0 12 0a6 9 0 0 0 12 0', 3.5),
    'thatch': (46, 34, 'M6 4v12M20 12v14M33 2v10M42 18v12M12 24v8', 4),
    'gold-tiles': (24, 22, 'M0 2a6 9 0 0 0 12 0a6 9 0 0 0 12 0M-6 13a6 9 0 0 0 12 0a6 9 0 0 0 12 0a6 9 0 0 0 12 0', 3.5),
    'shingles': (26, 24, 'M0 2H26M0 14H26M7 2V14M20 14V26M20 0V2', 3.5),
    'flutes': (7, 60, 'M1 0V60', 2.2),
    'dots': (30, 30, 'M7 8h.1M22 23h.1', 8),
}
