"""The ground of a village, 1080 x 1920. Far: no lines, and air between the depths. Middle: thin lines in its own colours. Near: ink, light, and a shadow on the ground."""
import distance
import re
from contextlib import contextmanager
from picture import *
from places import places, plots


SOFT['volume'] = ('<linearGradient id="volume" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="#FFF" stop-opacity=".34"/><stop offset=".45" stop-color="#FFF" stop-opacity="0"/>'
                  '<stop offset=".55" stop-color="#3B0E63" stop-opacity="0"/><stop offset="1" stop-color="#3B0E63" stop-opacity=".34"/></linearGradient>')


class Land(Picture):
    thin, inner = .62, 0

    def __init__(self, people):
        super().__init__(people.folder, people, False, 1080, 1920)
        self.folder = people.folder
        self.plots = plots(people.folder)
        feet, self.pits, self.pet, self.catapult = places(people.folder)
        # What lies under stars, prices, buttons, pet and pits: kept free of detail. x, y, half width, half height.
        self.busy = [(x, y + 76, 116, 60) for x, y in feet.values()] + [(x, y - 22, 108, 86) for x, y in self.pits]
        self.busy += [(120, 1790, 110, 130), (960, 1790, 110, 130), (540, 1794, 310, 60), (self.pet[0], self.pet[1] - 90, 100, 100), (self.catapult[0], self.catapult[1] - 110, 130, 100)]
        self.roams = True          # things find places of their own on the ground
        self.taken, self.moved, self.lines, self.cliffs = [], [], [], []
        self.known, self.forms, self.near, self.living, self.front, self.depth = {}, {}, [], [], [], 0
        self.stream = []           # the river, if one runs through the village
        self.shadows, self.floor = [], 0      # all shadows on the ground, which join, and below what they lie
        self.sunny = 300           # below the sun or moon the water glitters
        self.lamps = 0             # at night: how much light falls out of the doors
        self.dusk = None           # evening: a colour, and how much of it lies over near things
        self.haze = '#CFE6F2', .3  # the air between us and the middle distance
        self.mist = None           # another colour for the air over far ground, where the haze would discolour it
        self.shadow = '#3B0E63'    # on the ground
        self.tones = '#FFFFFF', self.shadow   # light and dark ground
        self.paving = '#B5603A', 0 # what darkens the plots under pale houses
        self.earth = '#B5603A', 0  # and the ground round them
        self.light = '#FFF3C4', .5 # on the ground, always from the left

    # -- colours
    def colour(self, name):
        """The fill for a colour; '~#F2463C' gives a gradient round that colour."""
        if name.startswith('~'):
            key = 'tone-' + name[2:].lower()
            self.used[key] = tuple(self.lit(c) for c in (mix(name[1:], '#FFF6D8', .38), name[1:], mix(name[1:], '#5A1E6E', .24)))
            return f'url(#{key})'
        found = super().colour(name)
        if found.startswith('url') and name in self.used and self.dusk:
            self.used[name] = tuple(self.lit(c) for c in (self.people.colours.get(name) or COLOURS[name]))
        return found

    def lit(self, text):
        """Colours in the light of this village; what glows keeps its own."""
        if not self.dusk:
            return text
        keep = (INK, '#FFE27A', '#FFF3B0', '#FFF9C4', '#FFD95A', '#FFA83A', '#FFF3C4')
        return re.sub('#[0-9A-Fa-f]{6}', lambda m: m[0] if m[0] in keep else mix(m[0], *self.dusk), text)

    def body(self, name, d, colour, inside='', texture=None, shade=.26, light=.55, ink=6, size=13):
        """Lit like the company on the title: a warm edge towards the light, the side away from it in shade."""
        name = self.call(name)
        form = f'#{name}-form'
        self.defs.append(f'<path id="{name}-form" d="{d}"/><clipPath id="{name}-clip"><use href="{form}"/></clipPath>')
        if texture:
            inside = f'<use href="{form}" fill="{self.texture(texture)}"/>' + inside
        if colour in SHINY:
            self.used['sheen'] = None
            inside += f'<use href="{form}" fill="url(#sheen)"/>'
        if shade:
            inside += f'<use href="{form}" x="-4" y="-5" fill="none" stroke="{self.shadow}" stroke-width="{num(size)}" opacity="{num2(shade)}"/>'
        if light:
            inside += f'<use href="{form}" x="3.6" y="4.4" fill="none" stroke="#FFF3C9" stroke-width="{num(min(size * .6, 6.4))}" opacity="{num2(min(light * 1.4, .9))}"/>'
        self.add(f'<g id="{name}"><use href="{form}" fill="{self.colour(colour)}"/><g clip-path="url(#{name}-clip)">{inside}</g><use href="{form}" fill="none" stroke="{self.ink}" stroke-width="{num(ink * self.thin)}"/></g>')

    # -- flat drawing, for all that is far away
    def fill(self, d, colour, opacity=1):
        self.add(fill(d, self.colour(colour), opacity))

    def line(self, d, colour, width, opacity=1):
        self.add(line(d, colour, width, opacity))

    # -- near things
    def capture(self, draw):
        """What a function or text draws, as one text."""
        if isinstance(draw, str):
            return self.toy(draw)
        kept, self.layers[self.layer] = self.layers[self.layer], []
        draw(self)
        text, self.layers[self.layer] = ''.join(self.layers[self.layer]), kept
        return self.lit(re.sub(' data-pivot="[^"]*"', '', text))

    def toy(self, text, ink=3.4, solid=True):
        """Flat shapes made solid: ink round them, light from above, shade below."""
        fills, lines, clip = '', '', ''
        for tag in re.findall(r'<path [^>]*/>', text):
            if ' opacity=' in tag or 'url(#glow' in tag:
                continue
            d = re.search(r' d="([^"]*)"', tag)[1]
            width = re.search(r'stroke-width="([\d.]+)"', tag)
            if 'fill="none"' in tag:
                if ink < 3 and float(width[1]) < 6:   # far strings and ropes stay thin
                    continue
                lines += f'<path d="{d}" fill="none" stroke-width="{num(float(width[1]) + 2 * ink)}"/>'
            else:
                fills += d
                clip += f'<path d="{d}"/>'
        if not fills and not lines:
            return text
        out = f'<g stroke="{INK}" fill="{INK}">' + (f'<path d="{fills}" stroke-width="{2 * ink}"/>' if fills else '') + lines + '</g>' + self.lit(text)
        if clip and solid:
            self.used['volume'] = None
            name = self.call('solid')
            x, y, r, b = bounds(clip)
            self.defs.append(f'<clipPath id="{name}">{clip}</clipPath>')
            out += f'<g clip-path="url(#{name})"><path d="{rect(x - 2, y - 2, r - x + 4, b - y + 4, 0)}" fill="url(#volume)"/></g>'
        return out

    def put(self, name, draw, *spots, shadow=None, flat=None):
        """Draws a thing once round its foot (0, 0) and sets it on every (x, y, size); a negative size mirrors it. Small far things stay flat."""
        if flat is None:
            flat = all(abs(s) < .62 and y < 640 for _, y, s in spots) if spots else False
        if draw:
            text = draw if flat and isinstance(draw, str) else self.capture(draw)
            if flat and not isinstance(draw, str):   # nothing far away has an outline, nor light and shade along its edge
                text = self.veil(re.sub(f'<use [^>]*fill="none"[^>]*/>| stroke="{INK}" stroke-width="[^"]*"', '', text))
            x, _, r, _ = bounds(text)
            self.known[name] = min(abs(x) * .8, abs(r) * .8, 48) if shadow is None else shadow
            self.forms[name] = text
            self.defs.append(f'<g id="{name}-thing">{text}</g>')
        for x, y, s in spots if flat or self.depth or not self.roams else self.unmirrored(spots):
            if self.roams and not flat and not self.depth and y > 640:
                left, top, right, _ = self.extent(name)
                before = (x, y)
                if shadow != 0 and y < 1530 and -top * abs(s) < 84:
                    if not (company := self.beside(x, y)):
                        continue
                    x, y = company
                if shadow == 0 and (found := [(b, a) for b, a in self.moved if math.hypot(b[0] - x, b[1] - y) < 60]):
                    x, y = x + found[-1][1][0] - found[-1][0][0], y + found[-1][1][1] - found[-1][0][1]
                elif y > 668 and (place := self.settle(x, y, min(right - left, 90) * abs(s) * .5, -top * abs(s))):
                    x, y = place
                    self.moved.append((before, place))
                elif y > 668 or self.behind(x, y, 34):
                    continue
                s *= min(1, .72 + .28 * (y - 660) / 800)   # what is further away is smaller
            use = f'<use href="#{name}-thing" transform="translate({at((x, y))}) scale({num2(s)} {num2(abs(s))})"/>'
            if flat or self.depth:
                self.add(use)
                continue
            if self.haze and y < 690:   # the middle distance: paler, with a thin line in its own colour
                if name + '-far' not in self.known:
                    self.known[name + '-far'] = self.known[name]
                    self.defs.append(f'<g id="{name}-far">{self.veil(self.forms[name])}</g>')
                use = use.replace('-thing', '-far')
            self.cast(x, y, self.known[name] * abs(s))
            self.near.append((y, use))

    def extent(self, name):
        """The bounds of a thing, with all that it repeats from elsewhere."""
        text, known = self.forms[name], set()
        while missing := set(re.findall('href="#([^"]+)"', text)) - known:
            known |= missing
            text += ''.join(part for part in self.defs if any(f'id="{key}"' in part for key in missing))
        return bounds(text)

    def veil(self, text, air=None, name='far'):
        """A drawing as it looks from further away: tinted by the air of this village, or by another one."""
        colour, part = air or self.haze
        for tone in set(re.findall(r'url\(#([\w-]+)\)', text)):
            if tone in self.used and tone not in SOFT:
                self.used[f'{name}-{tone}'] = tuple(mix(c, colour, part) for c in self.used[tone])
                text = text.replace(f'url(#{tone})', f'url(#{name}-{tone})')
        text = text.replace(INK, mix(INK, colour, min(part * 1.7, .6)))
        return re.sub('fill="(#[0-9A-Fa-f]{6})"', lambda m: f'fill="{mix(m[1], colour, part)}"', text)

    def cast(self, x, y, w):
        """A long shadow on the ground, falling to the right and towards us like those of the houses."""
        ring = ((-.9, -.1), (.2, -.36), (2, .02), (3.5, .62), (3.3, .98), (2.3, .9), (.3, .34))
        if w > 3:
            self.shadows.append([(x + w * a, y + w * b) for a, b in ring])

    @contextmanager
    def part(self, name, pivot=None, move=None, flat=None, y=None, shadow=0, edge=None):
        """A named group; with a pivot it is one of the living details. Below the horizon it is a near thing, drawn solid, unless `flat`; `y` says where it stands.
        `edge` gives a far thing that matters a thin line in that colour."""
        solid = not flat and (y is not None or pivot is not None and pivot[1] >= 645)
        kept, self.layers[self.layer] = self.layers[self.layer], []
        shift = None
        if solid and pivot and not flat and 690 < pivot[1] < 1530:
            place = self.settle(*pivot, 60, 80) or self.settle(*pivot, 36, 76)
            shift = place and (place[0] - pivot[0], place[1] - pivot[1])
            pivot = place
        self.depth += solid
        yield
        self.depth -= solid
        items, self.layers[self.layer] = self.layers[self.layer], kept
        text, loose = '', ''
        for item in items + ['']:
            if (solid or edge) and item.startswith('<path'):
                loose += item
                continue
            if loose:
                text += self.toy(loose, 2, False).replace(INK, edge) if edge else self.toy(loose)
                loose = ''
            text += item
        if move:
            text = f'<g transform="translate({at(move)})">{text}</g>'
        if solid and pivot and pivot[1] > 1680:
            text, pivot = self.afloat(text, move or (0, 0), pivot)
        if shift:
            text = f'<g transform="translate({at(shift)})">{text}</g>'
        if solid and not pivot and y is None:
            return   # no room for it here
        text = f'<g id="{self.call(name)}"' + (f' data-pivot="{at(pivot)}"' if pivot else '') + f'>{text}</g>'
        if not solid:
            self.add(text)
        elif pivot:
            if shadow:
                self.cast(*pivot, shadow)
            self.living.append((pivot[1], text))
        else:
            self.near.append((y, text))

    def afloat(self, text, move, pivot):
        """What lies on the water, smaller and further out: between the round buttons, above the bar."""
        left, top, right, low = bounds(text)
        for name, x, y, s, tall in re.findall(r'#([\w-]+)-thing" transform="translate\(([-\d.]+) ([-\d.]+)\) scale\(([-\d.]+) ([-\d.]+)\)', text):
            a, up, b, c = bounds(self.forms[name])
            ends = [float(x) + v * float(s) for v in (a, b)]
            left, right, top, low = min(left or 9999, *ends), max(right, *ends), min(top or 9999, float(y) + up * float(tall)), max(low, float(y) + c * float(tall))
        left, right, top, low = left + move[0], right + move[0], top + move[1], low + move[1]
        depth = min(pivot[1], 1734)
        k = round(min(.84, (depth - self.catapult[1] - 8) / (low - top)), 2)   # masts end below the catapult's wheels
        x = min(max((left + right) / 2, 222 + (right - left) * k / 2), 858 - (right - left) * k / 2)
        dx, dy = x - k * (left + right) / 2, depth - k * low
        return f'<g transform="translate({at((dx, dy))}) scale({k})">{text}</g>', (pivot[0] * k + dx, pivot[1] * k + dy)

    def being(self, name, x, y, draw, shadow=44, size=1):
        """Somebody who lives here, drawn by the people's own hand round the foot (0, 0); never quite still."""
        if y < 1530:
            place = self.settle(x, y, 46 * abs(size), 90 * abs(size)) or self.settle(x, y, 30, 110)
            if not place:
                return
            x, y = place
        text = f'<g transform="translate({at((x, y))}) scale({num2(size)} {num2(abs(size))})" stroke-width="6">{self.awake(self.capture(draw))}</g>'
        self.cast(x, y, shadow * abs(size))
        self.living.append((y, f'<g id="{self.call(name)}" data-pivot="{at((x, y))}">{text}</g>'))

    def awake(self, text):
        """Small dots are eyes enough for a statue; who lives here has light in them."""
        dots = r'<path d="M(\S+) (\S+)a(\S+) (\S+) 0 1 0 \S+ 0a[^Z]*ZM(\S+) (\S+)a[^Z]*Z" fill="#2B1438"/><path d="[^"]*" fill="#FFF"/>'

        def lively(match):
            x, y, rx, ry, x2, y2 = map(float, match.groups())
            return ''.join(eye(left + rx, v, rx * 1.32, ry * 1.3, '#A8623A') for left, v in ((x, y), (x2, y2)))
        return re.sub(dots, lively, text)

    # -- the far distance
    def sky(self, name, bottom=640):
        self.fill(f'M0 0H1080V{bottom}H0Z', name)

    def sun(self, x, y, r, colour='#FFFBE3', glow='glow-white'):
        self.used[glow], self.sunny = None, x
        reach = r * 9
        self.defs.append(f'<radialGradient id="sun-rays" gradientUnits="userSpaceOnUse" cx="{num(x)}" cy="{num(y)}" r="{num(reach)}"><stop offset=".12" stop-color="#FFF9DC" stop-opacity=".5"/><stop offset="1" stop-color="#FFF9DC" stop-opacity="0"/></radialGradient>')
        spokes = [(i * math.tau / 13 + .2, .07 + .035 * (i % 3)) for i in range(13)]
        self.fill(''.join(path([(x, y)] + [(x + reach * math.cos(a + side), y + reach * math.sin(a + side)) for side in (-w, w)], True) for a, w in spokes), 'url(#sun-rays)')
        self.fill(oval(x, y, r * 2.9), f'url(#{glow})')
        self.fill(oval(x, y, r), colour)

    def bank(self, y, colour='#FFFFFF'):
        """Clouds on the horizon, behind all that stands there."""
        distance.cloud_bank(self, y, colour, self.haze[0])

    def clouds(self, colour, opacity, *spots):
        belly = mix(mix(colour, self.haze[0], .4), '#8FA0E0', .42)
        for x, y, s in spots:
            with self.part('cloud', (x, y)):
                distance.cloud(self, x, y, s, colour, belly, opacity)

    def hills(self, heights, colour, opacity=1, bottom=None, woods=None):
        """A soft ridge through equally spaced heights, filled down to the bottom. Without one it lies far away, perhaps with woods in that colour."""
        if not bottom:
            return distance.slopes(self, heights, colour, self.haze[0], opacity, woods)
        step = 1140 / (len(heights) - 1)
        ridge = curve([(i * step - 30, y) for i, y in enumerate(heights)], close=False)
        self.fill(ridge + f'V{bottom}H-30Z', colour, opacity)
        if bottom == 1920 and not self.lines:
            self.horizon = len(self.layers[self.layer]) - 1

    def peaks(self, spots, colour, shade, snow=None, base=640):
        """Mountains: (x, top, half width), the highest at the back."""
        for x, top, w in sorted(spots, key=lambda spot: spot[1]):
            distance.mountain(self, x, top, w, base, colour, shade, self.haze[0], snow)

    # -- the ground
    def folds(self, light, dark, *ridges, start=(560, 1690), steps=46):
        """The lie of the land. Everything before this call is far away: it grows soft and pale. The ground gets its light from the left, and steps down towards us in ledges that make way for the ways."""
        items = self.layers[self.layer]
        near = items[self.horizon:]
        del items[self.horizon:]
        earth = near.pop(0)
        d = re.search(r' d="([^"]*)"', earth)[1]
        items[1:] = self.softened(items[1:])
        air, part = self.haze
        self.defs.append(f'<linearGradient id="air" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="{air}" stop-opacity="0"/><stop offset="1" stop-color="{air}" stop-opacity="{num2(min(part * 1.2, .85))}"/></linearGradient>')
        self.fill('M0 420H1080V660H0Z', 'url(#air)')
        self.defs.append(f'<path id="earth" d="{d}"/><clipPath id="on-earth"><use href="#earth"/></clipPath>')
        cover = lambda colour, part=1: self.add(f'<use href="#earth" fill="{colour}"' + (f' opacity="{num2(part)}"' if part < 1 else '') + '/>')
        cover(re.search(r' fill="([^"]*)"', earth)[1])
        if self.earth[1]:
            cover(*self.earth)
        warm, strong = self.light
        self.defs.append(f'<linearGradient id="day-light" gradientUnits="userSpaceOnUse" x1="120" y1="640" x2="980" y2="1500"><stop offset="0" stop-color="{warm}" stop-opacity="{num2(strong)}"/><stop offset=".42" stop-color="{warm}" stop-opacity="0"/>'
                         f'<stop offset=".5" stop-color="{self.shadow}" stop-opacity="0"/><stop offset="1" stop-color="{self.shadow}" stop-opacity=".18"/></linearGradient>')
        cover('url(#day-light)')
        self.defs.append(f'<linearGradient id="distance" gradientUnits="userSpaceOnUse" x1="0" y1="600" x2="0" y2="1080"><stop offset="0" stop-color="{self.mist or air}" stop-opacity=".42"/><stop offset="1" stop-color="{self.mist or air}" stop-opacity="0"/></linearGradient>')
        cover('url(#distance)')
        self.defs.append(f'<linearGradient id="beams" gradientUnits="userSpaceOnUse" x1="0" y1="600" x2="0" y2="1400"><stop offset="0" stop-color="{warm}" stop-opacity="{num2(strong * .5)}"/><stop offset="1" stop-color="{warm}" stop-opacity="0"/></linearGradient>')
        beams = ''.join(path([(self.sunny + 300 * a, 600), (self.sunny + 300 * b, 600), (self.sunny + 1300 * b, 1500), (self.sunny + 1300 * a, 1500)], True) for a, b in ((-.22, -.08), (.06, .26), (.4, .5), (.66, .92)))
        self.add(f'<path d="{beams}" fill="url(#beams)" clip-path="url(#on-earth)"/>')
        items += near
        self.lines = self.route(start)
        self.tones = light, dark
        spots = [(x, y) for x, y, _, _ in self.walk(self.lines, 24)]
        number = int(self.folder[8:])
        lean = (1 if number % 2 else -1) * (34 + number * 23 % 50)   # no two villages step down alike
        for i, heights in enumerate(ridges):
            if len(ridges) == 1 or (i + number) % 3:
                self.ledge(light, dark, [h + lean * (2 * k / (len(heights) - 1) - 1) for k, h in enumerate(heights)], spots, steps * (.7 + .2 * i), i)

    def ledge(self, lit, deep, heights, ways, tall, turn):
        """A step in the ground: lit edge, shaded face, shadow at its foot."""
        step = 1160 / (len(heights) - 1)
        level = lambda x: heights[min(int((x + 40) / step), len(heights) - 2)] * (1 - (x + 40) / step % 1) + heights[min(int((x + 40) / step) + 1, len(heights) - 1)] * ((x + 40) / step % 1)
        run, runs = [], []
        for x in range(-40, 1121, 20):
            y = level(x) + 22 * math.sin(x / 130 + turn * 2)
            near = min(math.hypot(x - wx, (y - wy) * .8) for wx, wy in ways)
            h = tall * min(1, max(0, near - 46) / 90) * max(0, min(1, .75 + .8 * math.sin(x / 170 + turn * 2.4)))
            if h > 2:
                run.append((x, y, h))
            elif run:
                runs.append(run)
                run = []
        for run in runs + [run]:
            if len(run) < 9 or max(h for _, _, h in run) < 15:
                continue
            self.cliffs += run
            far = max(0, .5 - (run[0][1] - 660) / 900)   # the air lies over what is further away
            air = self.mist or self.haze[0]
            light, dark = mix(lit, air, far * .5), mix(deep, air, far)
            top = run[::3] + run[-1:] * (len(run) % 3 != 1)
            edge = curve([(x, y) for x, y, _ in top], close=False)
            face = edge + 'L' + curve([(x, y + h * (1 + .12 * (k % 2))) for k, (x, y, h) in enumerate(top)][::-1], close=False)[1:] + 'Z'
            name = self.call('ledge')
            self.defs.append(f'<path id="{name}" d="{face}"/>')
            self.add(f'<g fill="{self.shadow}"><use href="#{name}" x="16" y="{num(tall * .5)}" opacity=".09"/><use href="#{name}" x="10" y="11" opacity=".16"/></g>')
            self.fill(edge + 'L' + curve([(x + 6, y - min(h, 26)) for x, y, h in top][::-1], close=False)[1:] + 'Z', light, .2)
            self.add(f'<use href="#{name}" fill="{dark}" opacity=".85"/>')
            self.fill(''.join(f'M{at((x, y))}h{13 + k % 4 * 3}l{-4 - k % 3 * 2} {num(h * (.72 + k % 2 * .2))}h{-8 - k % 2 * 3}Z' for k, (x, y, h) in enumerate(run) if k % 3 == 1 and h > 12), light, .16)
            x, y, h = run[2] if len(self.cliffs) % 2 else run[-3]
            near = .6 + (y - 600) / 1600
            if self.free(x, y, 34) and 20 < x < 1060 and not self.behind(x, y + h, 30):   # something grows where the ground is broken
                self.near.append((y + h, ''.join(weed(x + dx * near, y + dy * near, s * near, *self.people.weeds) for dx, dy, s in ((-26, 8, .9), (0, 18, 1.4), (30, 6, .7)))))
            self.defs.append(f'<path id="{name}-lip" d="{edge}{self.overhang(run[::-1], near, turn)}Z"/>')
            self.add(f'<use href="#{name}-lip" x="2" y="5" fill="{self.shadow}" opacity=".28"/><use href="#{name}-lip" fill="{mix(light, dark, .3)}"/>')
            self.line(edge, light, 3.4, .9)

    def overhang(self, back, near, turn):
        """Turf or sand that hangs over a ledge in scallops, drawn back along its edge."""
        out, i = '', 0
        while i < len(back) - 1:
            k = min(i + 1 + (i * 7 + turn) % 3 // 2, len(back) - 1)   # one step wide, or two
            (x, y, h), (x2, y2, _) = back[i], back[k]
            out += f'q{num((x2 - x) / 2)} {num(min(1, h / 18) * (13 + (k - i) * 5) * near)} {num(x2 - x)} {num(y2 - y)}'
            i = k
        return out

    def softened(self, items):
        """Far things out of focus; what moves there stays as it is."""
        out, still = [], ''
        self.defs.append('<filter id="far-away" filterUnits="userSpaceOnUse" x="-40" y="0" width="1160" height="676"><feGaussianBlur stdDeviation="1"/></filter>')
        for item in items + [None]:
            if item and 'data-pivot' not in item:
                still += item
                continue
            if still:   # under a filter, a path must bring its opacity with its colour
                still = re.sub(r'<path [^>]* opacity="[^>]*>', lambda m: m[0].replace(' opacity=', ' stroke-opacity=' if 'fill="none"' in m[0] else ' fill-opacity='), still)
                out.append(f'<g filter="url(#far-away)">{still}</g>')
                still = ''
            if item:
                out.append(item)
        return out

    def free(self, x, y, room=20):
        """Whether detail may lie here: beside plots, prices and buttons."""
        return (all(((x - px) / (212 * s + room)) ** 2 + ((y - py) / (92 * s + room)) ** 2 > 1 for px, py, s in self.plots)
                and all(abs(x - bx) > w + room or abs(y - by) > h + room for bx, by, w, h in self.busy))

    def behind(self, x, y, w):
        """Whether a house hides what stands there, or half of it."""
        return any(abs(x - px) < 180 * s + w and py - 320 * s < y <= py for px, py, s in self.plots)

    def settle(self, x, y, w, h):
        """The nearest place where a thing of this size hides nothing and is not hidden; None if there is none."""
        if y > 1530:
            self.taken.append((x, y, w, h))
            return x, y
        tries = sorted(((dx, dy) for dx in range(-240, 241, 20) for dy in range(-320, 321, 20)), key=lambda d: abs(d[0]) * 1.5 + abs(d[1]))
        for dx, dy in tries:
            nx, ny = x + dx, y + dy
            if not (680 < ny < 1530 and (-8 < nx < 1088 if h > 130 else 56 < nx < 1024)) or (x < 540) != (nx < 540):
                continue
            if any(((nx - px) / (212 * s + w)) ** 2 + ((ny - py) / (92 * s + 24)) ** 2 < 1 for px, py, s in self.plots):
                continue
            if self.behind(nx, ny, w * .8) or any(abs(nx - px) < 180 * s + w * .8 and ny - h < py < ny for px, py, s in self.plots):
                continue
            if any(abs(nx - bx) < bw + w * .6 and ny > by - bh and ny - h < by + bh for bx, by, bw, bh in self.busy):
                continue
            if any(abs(nx - tx) < (w + tw) * .8 and ny - h < ty and ty - th < ny for tx, ty, tw, th in self.taken):
                continue
            self.taken.append((nx, ny, w, h))
            return nx, ny
        return None

    def beside(self, x, y):
        """Small things keep company: they lie by the nearest tree on their side. Alone they tell nothing, and stay away."""
        trees = [(tx, ty) for tx, ty, _, tall in self.taken if tall > 120 and 690 < ty < 1530 and (tx < 540) == (x < 540)]
        if not trees:
            return None
        tx, ty = min(trees, key=lambda spot: math.hypot(spot[0] - x, spot[1] - y))
        there = sum(tall < 120 and math.hypot(a - tx, b - ty) < 180 for a, b, _, tall in self.taken)
        return tx + (60 + 44 * there) * (1 if tx < 540 else -1), ty + 16 + 14 * (there % 2)

    def unmirrored(self, spots):
        """Nature has no mirror: of two equal things left and right, one is larger and nearer."""
        out = list(spots)
        for i, (x, y, s) in enumerate(out):
            for k in range(i):
                x2, y2, s2 = out[k]
                if 640 < y < 1530 and abs(x + x2 - 1080) < 60 and abs(y - y2) < 40:
                    big = (i + k + len(self.folder) + int(self.folder[8:])) % 2
                    out[i] = x, y + (70 if big else -50), s * (1.25 if big else .74)
                    out[k] = x2, y2 + (-50 if big else 70), s2 * (.74 if big else 1.25)
        return out

    def gardens(self, names, about):
        """Every house has grown into its place: something tall looks out behind it, and small things lie in groups at the corners of its ground."""
        weeds = ''.join(weed(dx, dy, k, *self.people.weeds) for dx, dy, k in ((-30, 4, 1.1), (4, 12, 1.5), (36, 2, .9))) if self.people.weeds else ''
        for i, (x, y, s) in enumerate(sorted(self.plots, key=lambda plot: plot[1])):
            near = .62 + (y - 700) / 1700
            for k, (dx, dy, size) in enumerate(((-186, -40, 1), (196, -62, .84), (-232, 6, .6), (52, -112, .9))):
                name = names[(i + k) % len(names)]
                left, top, right, _ = self.extent(name)
                size *= near
                if self.fits(x + dx * s, y + dy * s, (right - left) * size * .5, -top * size):
                    self.cast(x + dx * s, y + dy * s, self.known[name] * size)
                    self.near.append((y + dy * s, f'<use href="#{name}-thing" transform="translate({at((x + dx * s, y + dy * s))}) scale({num2(size * (-1 if (i + k) % 2 else 1))} {num2(size)})"/>'))
            for k, (dx, dy) in enumerate(((-176, 62), (204, 40), (-236, 30), (150, 78))):
                if not self.fits(x + dx * s, y + dy * s, 46, 44):
                    continue
                name = about[(i + k) % len(about)] if about and k % 2 == i % 2 else None
                thing = f'<use href="#{name}-thing" transform="scale({num2(.8)})"/>' if name else ''
                self.near.append((y + dy * s, f'<g transform="translate({at((x + dx * s, y + dy * s))}) scale({num2(near)})">{thing}{weeds}</g>'))

    def fits(self, x, y, w, h):
        """Whether a thing may stand here: before no house, price or pit, half in sight, and with some air to the next one."""
        if (any(abs(x - px) < 165 * s + w * .6 and y - h < py < y for px, py, s in self.plots)
                or any(abs(x - px) < 100 * s and py - 260 * s < y - h * .6 < py for px, py, s in self.plots)
                or any(abs(x - bx) < bw + w * .6 and y > by - bh and y - h < by + bh for bx, by, bw, bh in self.busy)
                or any(abs(x - tx) < (w + tw) * .5 and abs(y - ty) < 40 for tx, ty, tw, _ in self.taken)) or not 0 < x < 1080:
            return False
        self.taken.append((x, y, w, h))
        return True

    def corner(self, name):
        """A front corner, so near that the screen cuts it off: we look past it into the village. Its colours are deep and full, and the light catches its edge."""
        side = 1 if int(self.folder[8:]) % 2 else -1
        light, dark = self.tones
        ground, edge = mix(dark, self.shadow, .2), mix(light, dark, .25)
        slope = [(540 + side * x, y) for x, y in ((580, 1640), (508, 1672), (448, 1738), (396, 1800), (352, 1868), (332, 1950))]
        bank = lambda out, up: curve([(x - side * out, y - up) for x, y in slope], close=False) + f'H{540 + side * 600}V1560Z'
        left, top, right, _ = self.extent(name)
        size = min(390 / -top, 310 / (right - left))
        thing = self.veil(self.forms[name], (self.shadow, .1), 'near')
        self.front.append(fill(bank(22, 5), light, .5) + fill(bank(11, 3), mix(ground, self.shadow, .5)) + fill(bank(0, 0), ground) + fill(bank(-40, -16), mix(ground, '#000000', .16)) + line(curve([(x + side * 5, y + 4) for x, y in slope], close=False), edge, 10)
                          + ''.join(weed(x + side * 34, y + 10, k, *self.people.weeds) for (x, y), k in zip(slope[2:5:2], (2.2, 1.7)) if self.people.weeds)
                          + f'<g transform="translate({540 + side * 534} 1790) scale({num2(-side * size)} {num2(size)})">{thing}</g>')

    def groves(self, *names, count=3, about=()):
        """What grows here: round the houses, and in clumps where there is room. `about` names what else lies there."""
        self.gardens(names, about)
        self.corner(names[0])
        spots = [(x, y) for x in range(60, 1021, 40) for y in range(760, 1500, 40)]
        self.chance.shuffle(spots)
        for x, y in spots:
            if not count:
                return
            tall = 230 * (.5 + (y - 600) / 1800)
            if (all(((x - px) / (212 * s + 90)) ** 2 + ((y - py) / (92 * s + 40)) ** 2 > 1 and not (abs(x - px) < 180 * s + 74 and py - 340 * s < y < py + tall) for px, py, s in self.plots)
                    and all(abs(x - bx) > w + 84 or y < by - h - 30 or y - tall > by + h for bx, by, w, h in self.busy)
                    and all(math.hypot(x - wx, y - wy) > 76 for wx, wy, _, _ in self.walk(self.lines, 30)) and all(math.hypot(x - tx, y - ty) > 100 for tx, ty, _, _ in self.taken)):
                size = .5 + (y - 600) / 1800
                for i, (dx, dy, k) in enumerate(((-34, -16, .8), (32, -8, .95), (-6, 14, .62))):
                    name = names[i % len(names)]
                    self.cast(x + dx * size * 1.5, y + dy, self.known[name] * size * k)
                    self.near.append((y + dy, f'<use href="#{name}-thing" transform="translate({at((x + dx * size * 1.5, y + dy))}) scale({num2(size * k)})"/>'))
                self.taken.append((x, y, 90, 120))
                count -= 1

    def scatter(self, mark, colour, count=60, top=660, bottom=1620, width=4, opacity=.6):
        """Small marks all over the ground: blades, ripples, pebbles; larger towards the viewer."""
        marks = {'grass': lambda s: f'm{num(-7 * s)} {num(-9 * s)}q{num(5 * s)} {num(2 * s)} {num(6 * s)} {num(9 * s)}q0 {num(-9 * s)} {num(3 * s)} {num(-14 * s)}m{num(8 * s)} {num(5 * s)}q{num(-6 * s)} {num(3 * s)} {num(-8 * s)} {num(9 * s)}',
                 'ripple': lambda s: f'q{num(14 * s)} {num(-8 * s)} {num(28 * s)} 0t{num(26 * s)} 0', 'dash': lambda s: f'h{num(18 * s)}', 'dot': lambda s: f'h.1m{num(12 * s)} {num(5 * s)}h.1',
                 'flake': lambda s: f'h{num(12 * s)}m{num(-6 * s)} {num(-5 * s)}v{num(10 * s)}'}
        d, left, middle = '', count, None
        while left:   # in drifts, never evenly
            if not middle or self.chance.random() < .12:
                middle = self.chance.uniform(10, 1050), self.chance.uniform(top, bottom)
            x, y = self.chance.gauss(middle[0], 70), self.chance.gauss(middle[1], 26)
            if 0 < x < 1060 and top < y < bottom and self.free(x, y, 6) and not any(abs(x - cx) < 16 and -14 < y - cy < h + 24 for cx, cy, h in self.cliffs):
                d += f'M{at((x, y))}' + marks[mark](.5 + (y - 600) / 1000)
                left -= 1
            else:
                middle = middle if self.chance.random() < .8 else None
        name = self.call(mark + 's')
        self.add(f'<g fill="none" stroke-width="{width}" stroke-linecap="round" stroke-linejoin="round"><path id="{name}" d="{d}" stroke="{colour}" opacity="{opacity}"/><use href="#{name}" x="-2.5" y="-2" stroke="{self.tones[0]}" opacity=".5"/></g>')

    def river(self, colour, *spots, wide=34, foam='#FFFFFF', bank=None, shore=None, stones=('#D8CFE0', '#9C90B4'), flow='water'):
        """Water that runs through the village, wider towards us. Ways cross it on bridges, nothing else stands in it.
        Its banks come and go: what grows there, a shore, shallow water, then deep one. `flow` may also be 'thick', with folds that shine, or 'melt', which glows."""
        self.stream = [(x, y, dx, dy, wide * (.6 + (y - 700) / 1100)) for x, y, dx, dy in self.walk([spots], 18)]
        light, dark = self.tones
        shallow, body, _ = self.people.colours[colour]
        shore = shore or mix(light, '#FFE3AE', .55)

        def spot(i, across, lift=0):
            """A place in the stream, `across` from -1 on one bank to 1 on the other."""
            x, y, dx, dy, w = self.stream[min(i, len(self.stream) - 1)]
            return x - dy * w * across, y + dx * w * .7 * across + lift

        def strip(k, lift=0, wild=.2, turn=0):
            """The stream `k` times as wide, with edges that swing by that part; `turn` gives them a swing of their own."""
            sides = [[spot(i, side * k * (1 + wild * math.sin(i * .43 + side * 1.7 + turn) + wild * .6 * math.sin(i * .97 + side + turn)), lift) for i in range(0, len(self.stream) + 1, 2)] for side in (-1, 1)]
            return curve(sides[0], close=False) + 'L' + curve(sides[1][::-1], close=False)[1:] + 'Z'

        def wave(i, across, long, thick):
            """A stroke that bends with the stream and runs out at both ends."""
            (x, y), (mx, my), (x2, y2) = (spot(i + k, across + part, 8) for k, part in ((0, 0), (long // 2, .16), (long, .04)))
            cx, cy = 2 * mx - (x + x2) / 2, 2 * my - (y + y2) / 2
            return f'M{at((x, y))}Q{at((cx, cy), (x2, y2))}Q{at((cx, cy + thick), (x, y))}Z'

        with self.part('river'):
            if flow == 'melt':
                self.fill(strip(2.3, 4), body, .16), self.fill(strip(1.8, 4), body, .24)
            self.fill(strip(1.66, 2, .2, 2), bank or mix(dark, light, .3)), self.fill(strip(1.36, 3, .16, 1), shore)
            self.fill(strip(1.1), mix(shore, self.shadow, .42)), self.fill(strip(1.08, 8), mix(shallow, foam, .3))
            self.fill(strip(.8, 9, .22, 3), colour)
            if flow == 'thick':
                self.fill(''.join(wave(i, -.42, 10, 15) for i in range(2, len(self.stream) - 9, 12)), shallow, .6)
                self.curls([(*spot(i, .2, 8), self.stream[i][4] / 46) for i in range(6, len(self.stream) - 3, 9)], shallow, foam)
            else:
                waves, glints = '', ''
                for i in range(2, len(self.stream) - 5, 3):
                    across = self.chance.uniform(-.5, .45)
                    waves += wave(i, across, self.chance.choice((3, 4, 6)), 7 if flow == 'water' else 13)
                    if i % 2:
                        glints += wave(i + 1, across - .22, 2, 5)
                self.fill(waves, shallow, .7), self.fill(glints, foam, .9)
            tops, sides, grown = '', '', ''
            for i in range(3, len(self.stream) - 2, 4):
                side = self.chance.choice((-1, 1))
                x, y = spot(i, side * 1.26, 4)
                size = self.stream[i][4] / 34
                if i % 8 < 4:
                    for dx, dy, r in ((0, 0, 10), (14, 5, 6.5))[:1 + i % 3]:
                        tops += oval(x + dx * size, y + dy * size - 3, r * size, r * .68 * size)
                        sides += oval(x + dx * size, y + dy * size, r * size + 1.5, r * .76 * size + 1.5)
                elif self.people.weeds:
                    grown += ''.join(weed(x + dx * size, y + dy * size, k * size, *self.people.weeds) for dx, dy, k in ((-10, 0, .8), (8, 5, 1.1)))
            self.fill(sides, stones[1]), self.fill(tops, stones[0]), self.add(grown)
        self.taken += [(x, y, w * 1.2, 8) for x, y, _, _, w in self.stream[::2]]

    def curls(self, spots, colour, gloss):
        """Where something thick folds over itself, and shines."""
        fold = lambda x, y, s: f'M{at((x - 52 * s, y + 8 * s))}c' + ' '.join(num(v * s) for v in (22, -2, 30, -26, 62, -24))
        curl = ''.join(fold(*spot) + 'c' + ' '.join(num(v * spot[2]) for v in (34, 2, 36, 26, 8, 28, -22, 0, -24, -15, -6, -15)) for spot in spots)
        self.add('<g stroke-linecap="round">' + line(curl, colour, 11) + line(''.join(fold(x + 5 * s, y - 3, s) for x, y, s in spots), gloss, 3.4, .9) + '</g>')

    def bridges(self, edge, wood, width):
        """Boards where a way crosses the river."""
        for points in self.lines:
            over = [(x, y) for x, y, _, _ in self.walk([points], 12) if any(math.hypot(x - a, (y - b) * 1.4) < w + 20 for a, b, _, _, w in self.stream)]
            if len(over) > 2:
                self.fill(''.join(oval(x, y + 16, width * .7, 12) for x, y in over[1:-1:2]), self.shadow, .2)
                self.boards([over], edge, wood, width * 1.16)

    def route(self, start):
        """The shortest net of bent ways that joins the plots, and leads from `start` at the lower edge to them."""
        feet = [(x, y + 10) for x, y, _ in self.plots]
        joined, left, lines = [start], feet, []
        while left:
            a, b = min(((a, b) for a in joined for b in left), key=lambda pair: math.hypot((pair[0][0] - pair[1][0]) * .8, pair[0][1] - pair[1][1]) + (200 if pair[0] == start and lines else 0))
            bow = (-1 if len(lines) % 2 else 1) * (.2 if a == start else .13)
            dx, dy = b[0] - a[0], b[1] - a[1]
            lines.append((a, (a[0] + dx * .33 - dy * bow, a[1] + dy * .33 + dx * bow * .7), (a[0] + dx * .68 - dy * bow * .5, a[1] + dy * .68 + dx * bow * .35), b))
            joined.append(b), left.remove(b)
        return lines

    def way(self, edge, body, width=54, light=None, stones=None, planks=None, prints=None):
        """The ways between the plots: a trodden band, and on it flat stones, planks or footprints, each a colour."""
        lines = self.lines
        d = ''.join(curve(points, close=False) for points in lines)
        with self.part('ways'):
            self.defs.append(f'<path id="way" d="{d}" fill="none" stroke-linecap="round" stroke-linejoin="round"/>')
            if body:
                self.add(f'<use href="#way" y="5" stroke="{edge}" stroke-width="{width + 10}"/><use href="#way" stroke="{body}" stroke-width="{width}"/>')
                if light:
                    self.add(f'<use href="#way" x="-5" y="-5" stroke="{light}" stroke-width="{num(width * .5)}" opacity=".55"/>')
            if planks:
                self.boards(lines, edge, planks, width)
            for colour, size in ((stones, .3), (prints, .12)):
                if not colour:
                    continue
                tops, sides = '', ''
                for i, (x, y, dx, dy) in enumerate(self.walk(lines, width * (.52 if colour == stones else .5))):
                    side = (1 if i % 2 else -1) * width * (.2 if colour == stones else .13)
                    x, y, r = x - dy * side, y + dx * side * .8, width * size * self.chance.uniform(.8, 1.1)
                    tops += oval(x, y, r, r * .62)
                    sides += oval(x, y + 4, r + 1.5, r * .66)
                if colour == stones:
                    self.fill(sides, edge)
                self.fill(tops, colour)
            if self.stream:
                self.bridges('#7A4E44', '#E0A870', width)

    def walk(self, lines, gap):
        """Evenly spaced places on the ways with their direction."""
        for points in lines:
            last, spots = None, []
            for i in range(len(points) - 1):
                a, b, c, d = (points[min(max(i + k, 0), len(points) - 1)] for k in (-1, 0, 1, 2))
                for j in range(40):
                    t = j / 40
                    spots.append(tuple(.5 * (2 * b[n] + (c[n] - a[n]) * t + (2 * a[n] - 5 * b[n] + 4 * c[n] - d[n]) * t * t + (3 * b[n] - a[n] - 3 * c[n] + d[n]) * t ** 3) for n in (0, 1)))
            for k, (x, y) in enumerate(spots[:-1]):
                if last is None or math.hypot(x - last[0], y - last[1]) >= gap:
                    nx, ny = spots[k + 1]
                    size = math.hypot(nx - x, ny - y) or 1
                    last = (x, y)
                    yield x, y, (nx - x) / size, (ny - y) / size

    def boards(self, lines, edge, colour, width):
        tops, low = '', ''
        for x, y, dx, dy in self.walk(lines, 21):
            w, t = width * self.chance.uniform(.5, .58), 8.5
            ring = [(x - dy * w - dx * t, y + dx * w * .8 - dy * t), (x - dy * w + dx * t, y + dx * w * .8 + dy * t), (x + dy * w + dx * t, y - dx * w * .8 + dy * t), (x + dy * w - dx * t, y - dx * w * .8 - dy * t)]
            tops += path(ring, True)
            low += path([(a, b + 7) for a, b in ring], True)
        self.add(f'<path d="{low}" fill="{edge}" stroke="{edge}" stroke-width="5"/><path d="{tops}" fill="{colour}" stroke="{edge}" stroke-width="3"/>')

    def yards(self, draw):
        """The five plots, from the village's own world. `draw(g)` draws one round (0, 0), about 200 x 86 to each side. Its shadow and those of all things join."""
        if self.lamps:
            self.used['glow-gold'] = None
        self.floor = len(self.layers[self.layer])
        with self.part('plots'):
            tone, part = self.paving
            self.defs.append(f'<g id="plot-form" stroke-linejoin="round" stroke-linecap="round">{self.toned(self.capture(draw), tone, part)}</g>')
            for x, y, s in sorted(self.plots, key=lambda plot: plot[1]):
                self.shadows.append(lot(x + 54 * s, y + 13 * s, 212 * s, 92 * s))
                self.add(f'<use href="#plot-form" transform="{self.spread(x, y, s)}"/>')
                if self.lamps:
                    self.fill(oval(x - 6 * s, y + 26 * s, 128 * s, 34 * s), 'url(#glow-gold)', self.lamps)

    def spread(self, x, y, s):
        """Where a plot lies, and how far it reaches along the front of its house and into the depth: no two are alike."""
        along, away = ((.98, 1.1), (.9, .98), (1, 1), (1.1, .98), (1.18, .9))[self.plots.index((x, y, s))]
        a, b, c, d = (f'{s * part:.3f}' for part in (.7 * along + .3 * away, .207 * (along - away), along - away, .3 * along + .7 * away))
        return f'matrix({a} {b} {c} {d} {num(x + 14 * s)} {num(y - 12 * s)})'

    def toned(self, text, colour, part):
        """The same drawing in another light."""
        return re.sub('#[0-9A-Fa-f]{6}', lambda m: mix(m[0], colour, part), text) if part else text

    def water(self, heights, colours, foam='#FFFFFF', shine=8, flow='water'):
        """Water along the lower edge of the screen; `flow` as for a river."""
        shallow, body, _ = self.people.colours[colours]
        with self.part('water'):
            light, dark = self.tones
            if flow == 'melt':
                self.hills([h - 84 for h in heights], body, .16, 1920), self.hills([h - 50 for h in heights], body, .24, 1920)
            self.hills([h - 20 for h in heights], dark, .35, 1920)   # the bank, wet and dark
            self.hills([h - 9 for h in heights], foam, .85, 1920)
            self.hills(heights, mix(shallow, foam, .35), 1, 1920)
            low = max(heights)
            self.fill(curve([(x, low + 8 + 9 * math.sin(x / 83) + 6 * math.sin(x / 37)) for x in range(-40, 1141, 40)], close=False) + 'V1920H-40Z', colours)
            for i, (y, tall) in enumerate(((low + 26, 13), (low + 66, 20), (low + 122, 28), (low + 186, 36))):   # swells, larger towards us
                wide = 90 + i * 34
                top = f'M-{num(60 + i * 47 % 90)} {num(y)}' + ''.join(f'q{num(wide * .5)} {num(tall * (.55 if k % 2 else -.55))} {wide} 0' for k in range(1240 // wide + 1))
                self.fill(top + f'V{num(y + tall * 1.5)}H-90Z', foam, .1)
                self.line(top, foam, *((7 + i * 2, .16) if flow == 'thick' else (3 + i * .8, .3)))
            if flow == 'thick':
                self.curls([(x, low + y, .7 + y / 150) for x, y in ((130, 52), (470, 96), (770, 60), (260, 176), (640, 190))], mix(shallow, body, .2), foam)
                return
            glints = ''
            for i in range(shine + 8):
                x, w = self.chance.gauss(self.sunny, 26 + i * 5), self.chance.uniform(16, 34) + i * 1.6
                glints += f'M{at((x - w, low + 14 + i * 13))}q{num(w)} {num(-w * .16 - 2)} {num(2 * w)} 0q{num(-w)} {num(w * .16 + 2)} {num(-2 * w)} 0Z'
            self.fill(glints, foam, .75)

    def svg(self):
        """What moves lies over all that stands still, but for the front corner: the game stores the still things between two moving ones as a picture of its own, as large as the village."""
        ground, group = self.layers['building'], '<g id="{}" stroke-linejoin="round" stroke-linecap="round">'
        in_order = lambda things: [text for _, text in sorted(things, key=lambda thing: thing[0])]
        above = ground[self.floor:]
        moving = [item for item in above if 'data-pivot' in item]
        ground[self.floor:] = [fill(''.join(curve(ring) for ring in self.shadows), self.shadow, .24)] + [item for item in above if item not in moving]
        ground += [group.format('near'), *in_order(self.near), '</g>', *moving]
        if self.front:
            ground += [group.format('corner'), *self.front, '</g>']
        ground += [group.format('living'), *in_order(self.living), '</g>']
        text = super().svg()
        return text.replace('<g id="building" stroke-width="6" stroke-linejoin="round" stroke-linecap="round">\n', '').replace('</g>\n</svg>', '</svg>', 1)


def lot(x, y, rx, ry, wild=0, seed=0, count=24):
    """The outline of a piece of ground: its sides run like the walls of the house on it."""
    chance, out = random.Random(seed), []
    for i in range(count):
        a, k = math.tau * i / count, 1.1 * (1 + chance.uniform(-wild, wild))
        along, away = (math.copysign(abs(part) ** .45, part) for part in (math.cos(a), math.sin(a)))
        out.append((x + rx * k * (.63 * along - .37 * away), y + ry * k * (.42 * along + .58 * away)))
    return out


# -- near things, drawn round their foot at (0, 0); sizes for scale 1. Colours are plain; light and shade follow by themselves.

def puffy(x, y, rx, ry, bumps=9, turn=0):
    """An outline of round bumps: crowns, bushes, clouds, wool."""
    points = [(x + rx * math.cos(turn + 2 * math.pi * i / bumps), y + ry * math.sin(turn + 2 * math.pi * i / bumps)) for i in range(bumps)]
    out = 'M' + at(points[0])
    for i in range(bumps):
        a, b = points[i], points[(i + 1) % bumps]
        r = num(math.hypot(a[0] - b[0], a[1] - b[1]) * .56)
        out += f'A{r} {r} 0 0 1 {at(b)}'
    return out + 'Z'


def frond(x, y, dx, dy, up, wide=30, teeth=4):
    """A feathered palm leaf that droops from (x, y)."""
    side = 1 if dx > 0 else -1
    cx, cy = dx * .46, min(dy * .3, dy) - up
    spot = lambda t: (x + 2 * t * (1 - t) * cx + t * t * dx, y + 2 * t * (1 - t) * cy + t * t * dy)
    d = f'M{at((x, y - 8))}Q{at((x + cx, y + cy - 12), (x + dx, y + dy))}'
    for i in range(teeth):
        t = 1 - (i + 1) / (teeth + .2)
        w = wide * (1 - abs(t - .45) * .9)
        (ax, ay), (bx, by) = spot(t + .13), spot(t)
        d += f'L{at((ax + side * 5, ay + w))}L{at((bx, by + w * .55))}'
    return d + f'L{at((x, y + 8))}Z'


def palm(trunk='#C98546', light='#7CCB4B', deep='#3FA045', nuts='#8A4F2E'):
    def draw(g):
        g.body('trunk', 'M-13 2Q-15 -92 6 -186L24 -184Q8 -92 15 2Q0 8 -13 2Z', '~' + trunk, line('M-14 -24q14 8 28 0M-13 -54q13 8 24 0M-11 -84q12 8 22 0M-7 -114q10 7 20 0M-3 -144q9 6 18 0', mix(trunk, '#5A1E4E', .45), 4), size=8, ink=5)
        for f in ((-80, 66, 26), (80, 68, 26)):
            g.piece(frond(15, -188, *f, 26, 3), deep, 4.5)
        g.piece(oval(5, -168, 10) + oval(26, -166, 10), nuts, 4)
        for f in ((-112, 22, 52), (110, 26, 52), (-76, -30, 44), (78, -28, 44)):
            g.piece(frond(15, -190, *f, 34), '~' + light, 4.5)
        g.add(line('M8 -194Q-36 -242 -88 -182M22 -194Q66 -240 116 -178M10 -200Q-16 -240 -50 -224M20 -200Q46 -238 80 -222', mix(light, '#FFFFC0', .6), 4, .9))
    return draw


def tree(trunk='#9A6242', light='#8FD65A', body='#62BA48', deep='#3F9A45', fruit=None, blossom=None):
    def draw(g):
        g.body('trunk', 'M-14 3Q-6 -30 -10 -74H12Q8 -30 16 3Q0 8 -14 3Z', '~' + trunk, size=7, ink=5)
        g.piece(puffy(2, -84, 52, 24, 8, .3), deep, 5)
        spots = ''.join(f'M{x} {y}q7 8 14 0' for x, y in ((-40, -104), (-8, -96), (26, -108), (-24, -126), (10, -128), (34, -136)))
        g.body('crown', puffy(0, -120, 58, 44, 9, .2), '~' + body, fill(puffy(-18, -138, 30, 20, 7), light, .85) + line(spots, deep, 4, .8), size=12, ink=5)
        if blossom:
            g.add(fill(''.join(puffy(x, y, 6, 6, 5, x) for x, y in ((-40, -116), (-16, -100), (12, -108), (40, -122), (-26, -142), (4, -148), (26, -134), (-4, -124))), blossom, .95))
        if fruit:
            g.piece(''.join(oval(x, y, 9) for x, y in ((-38, -112), (6, -148), (36, -118), (-6, -96))), fruit, 4)
            g.add(fill(''.join(oval(x - 3, y - 3, 2.6) for x, y in ((-38, -112), (6, -148), (36, -118), (-6, -96))), '#FFFFFF', .9))
    return draw


def pine(light='#4FA86A', deep='#2F7F5E', trunk='#7E4E3A', snow=None):
    def draw(g):
        g.piece('M-9 2V-26H9V2Q0 6 -9 2Z', trunk, 5)
        for y, w, top in ((-14, 58, -78), (-54, 47, -122), (-96, 35, -172)):
            d = f'M0 {top}Q{w * .4:.0f} {(top + y) / 2 + 6:.0f} {w} {y}Q{w * .72:.0f} {y + 11} {w * .5:.0f} {y + 2}Q{w * .25:.0f} {y + 14} 0 {y + 5}Q{-w * .25:.0f} {y + 14} {-w * .5:.0f} {y + 2}Q{-w * .72:.0f} {y + 11} {-w} {y}Q{-w * .4:.0f} {(top + y) / 2 + 6:.0f} 0 {top}Z'
            white = fill(f'M{-w - 4} {y - 8}Q{-w * .5:.0f} {y - 26} {-w * .2:.0f} {y - 18}Q0 {y - 34} {w * .3:.0f} {y - 24}L{w * .5:.0f} {top}H{-w}Z', snow) if snow else ''
            g.body('tier', d, '~' + light, white + fill(f'M0 {top}Q{w * .4:.0f} {(top + y) / 2 + 6:.0f} {w} {y}V{y + 20}H{w * .2:.0f}Q{w * .3:.0f} {(top + y) / 2:.0f} 0 {top}Z', deep, .45), size=8, ink=5, shade=.16, light=.4)
    return draw


def cypress(light='#5E9E55', deep='#3D7A4C'):
    def draw(g):
        g.piece('M-6 3V-20H6V3Z', '#8A5A42', 4)
        g.body('cypress', 'M0 -8Q-36 -20 -27 -92Q-19 -156 0 -200Q19 -156 27 -92Q36 -20 0 -8Z', '~' + light, fill('M0 -8Q36 -20 27 -92Q19 -156 0 -200Q12 -110 0 -8Z', deep, .55) + line('M-14 -50q2 -12 8 -18M-12 -90q2 -12 8 -18M-4 -130q2 -10 6 -16M8 -60q4 -8 4 -18M8 -104q3 -8 3 -16', deep, 4, .8), size=8, ink=5)
    return draw


def shrub(body='#62BA48', light='#8FD65A', dots=None):
    def draw(g):
        g.body('bush', puffy(0, -22, 42, 22, 8, .3), '~' + body, fill(puffy(-12, -32, 22, 11, 6), light, .8), size=9, ink=5)
        if dots:
            g.piece(''.join(oval(x, y, 6.5) for x, y in ((-26, -20), (-4, -34), (22, -28), (8, -12))), dots, 3.5)
    return draw


def tuft(colour='#62BA48'):
    return lambda g: (g.piece('M0 2Q-22 -4 -32 -32Q-14 -26 -8 -12Q-12 -40 2 -58Q16 -38 10 -12Q18 -28 34 -32Q26 -4 0 2Z', '~' + colour, 4.5), g.add(line('M0 -8Q-2 -28 2 -42', mix(colour, '#FFFFC0', .5), 4)))


def stone(light='#D9A36E', deep='#B27A55'):
    def draw(g):
        g.body('stone', curve([(-38, -2), (-34, -22), (-14, -36), (12, -34), (30, -20), (38, -2), (0, 5)], tension=.13), '~' + light, fill('M8 -40Q16 -16 4 8H50V-40Z', deep, .55), size=7, ink=5)
        g.body('pebble', curve([(24, 4), (28, -10), (42, -13), (54, -4), (52, 6), (38, 8)], tension=.14), '~' + light, size=5, ink=4.5)
    return draw


def flowers(colour='#F5569F', leaf='#62BA48', heart='#FFE27A'):
    def draw(g):
        spots = ((-22, -24), (2, -42), (25, -22))
        stems = 'M-2 0L-22 -22M0 0L2 -40M3 0L25 -20'
        g.add(line(stems, INK, 11) + line(stems, leaf, 4.5))
        g.piece('M0 4Q-26 2 -32 -10Q-12 -12 0 2Q14 -12 34 -8Q26 4 0 4Z', leaf, 4)
        g.piece(''.join(puffy(x, y, 10, 10, 5, i) for i, (x, y) in enumerate(spots)), colour, 4)
        g.add(fill(''.join(oval(x, y, 4.6) for x, y in spots), heart))
    return draw


def lamp(post='#4B3A7C', height=92):
    """A lantern on a post, lit."""
    def draw(g):
        g.used['glow-gold'] = None
        g.add(fill(oval(0, -height - 18, 62), 'url(#glow-gold)', .75))
        g.piece(f'M-5 2V{-height}H5V2ZM-13 2V-7H13V2Z', post, 4.5)
        g.piece(f'M-14 {-height}L-18 {-height - 28}H18L14 {-height}Z', 'lit', 4.5)
        g.piece(f'M-24 {-height - 27}Q0 {-height - 34} 0 {-height - 48}Q0 {-height - 34} 24 {-height - 27}Z', post, 4.5)
    return draw


def fence(count=3, wood='#E9C79A', gap=34, pointed=True):
    """A piece of fence, its left post at (0, 0)."""
    def draw(g):
        w = gap * (count - 1)
        g.piece(rect(-8, -34, w + 16, 9, 3) + rect(-8, -17, w + 16, 9, 3), mix(wood, '#7A3B4E', .18), 4)
        g.piece(''.join(poly([(x - 8, 3), (x - 8, -42), (x, -52 if pointed else -42), (x + 8, -42), (x + 8, 3)], 3) for x in range(0, w + 1, gap)), '~' + wood, 4.5)
    return draw


def pier(wood='#E0A468', deep='#8A5A48', boards=7):
    """A landing stage, seen from above like the plots: it leaves the bank at (0, 0) and lies flat on the water."""
    def draw(g):
        spot = lambda across, out: (across - out * .62, across * SLOPE + out * .5)
        edge = lambda out, side, up=0: (spot(side, out)[0], spot(side, out)[1] - up)
        low = boards * 24
        for out in (low * .45, low - 6):
            for side in (-46, 46):
                x, y = edge(out, side)
                g.piece(rect(x - 6, y - 4, 12, 34, 4), deep, 4)
        g.piece(path([edge(0, -54), edge(low, -54), edge(low, 54), edge(low, 54, -11), edge(low, -54, -11), edge(0, -54, -11)], True), deep, 5)
        for i in range(boards):
            g.piece(poly([edge(i * 24, -54), edge(i * 24, 54), edge(i * 24 + 24, 54), edge(i * 24 + 24, -54)], 2), mix(wood, ('#FFE9B8', deep)[i % 2], .16), 3.5)
        for side in (-50, 50):
            x, y = edge(low - 10, side)
            g.piece(rect(x - 7, y - 24, 14, 27, 5), '~' + mix(wood, deep, .35), 4)
    return draw


def eye(x, y, rx, ry, iris, ring=None):
    """Seen from near: an iris, and light in it from two sides."""
    text = fill(oval(x, y, rx * 1.34, ry * 1.26), ring) if ring else ''
    return (text + fill(oval(x, y, rx, ry), INK) + fill(f'M{at((x - rx * .76, y + ry * .26))}A{num(rx * .8)} {num(ry * .76)} 0 0 0 {at((x + rx * .76, y + ry * .26))}Q{at((x, y + ry * .6), (x - rx * .76, y + ry * .26))}Z', iris)
            + fill(oval(x - rx * .3, y - ry * .38, rx * .44, ry * .4) + oval(x + rx * .42, y + ry * .3, rx * .2), '#FFF'))


def cut(d, colour, ink=4):
    """A part of a near thing with a line of its own inside the outline."""
    return f'<path d="{d}" fill="{colour}" stroke="{INK}" stroke-width="{ink}"/>'


def bird(colour='#FFFFFF'):
    return f'<path d="M-30 -8Q-14 -20 0 0Q14 -20 30 -8" fill="none" stroke="{colour}" stroke-width="7" stroke-linecap="round"/>'
