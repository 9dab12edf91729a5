"""Village 7: whitewashed steps above the clouds. It is cold up here, so whatever can be knitted a hat gets one."""
import distance
import yards
from folk import *
from land import *
from parts import *
from people import People
from solids import *

MAROON, OCHRE, BLUE, WOOL = '#A5343C', '#F0A93A', '#2F6FC8', '#FFFBEA'
PRAYER = ('#2F8FF2', '#FFFDF2', '#F2463C', '#5CC93A', '#FFD036')


class CloudSteps(People):
    folder, title = 'village-7', 'CLOUD STEPS'
    weeds = '#FFFFFF', '#8A8FC0'
    colours = {'lime': ('#FFFFFF', '#F8F1E8', '#D6CBD6'), 'maroon': ('#E0705E', '#AE3A40', '#782639'), 'ochre': ('#FFD98A', '#EBA640', '#BB7430'), 'rock': ('#D8D3E6', '#A9A2C6', '#7B7299'),
               'fur-brown': ('#E3AC7E', '#B67A55', '#7C4C3C'), 'wool': ('#FF9FB0', '#E84D6B', '#AE2A5A'), 'wool-blue': ('#8FD0FF', '#3F8FE0', '#2A5CB4'), 'felt': ('#F3E9DA', '#D2C0AE', '#9E8A88'),
               'height': ('#2F7FE0', '#7FC4F5', '#E3F4FA'), 'alp': ('#CBE2A0', '#A9CF8C', '#92BFA0'), 'cloud-sea': ('#FFFFFF', '#E3EEFB', '#B9CDEE')}
    textures = {'gold-tiles': '#F0A028', 'bricks': '#DCD2DC', 'blocks': '#8F88AE', 'planks': '#6B2A34', 'boards': '#6B2A34', 'flutes': '#C9791A', 'tiles': '#8A3540', 'thatch': '#6B3A3A', 'dots': '#FFFFFF'}
    wall, roof, rubble, raw, side, trim = 'lime', 'maroon', 'lime', '#FFE9C6', '#4B3A86', '#FFD036'

    def window(self, p, x, y, s=1):
        def draw():
            p.piece(poly([(-14 * s, -18 * s), (14 * s, -18 * s), (18 * s, 19 * s), (-18 * s, 19 * s)], 3), 'wood-dark', 4)
            p.piece(rect(-9 * s, -12 * s, 18 * s, 26 * s, 2), '#3A1D4D' if p.damaged else 'lit', 3)
            p.piece(rect(-19 * s, -23 * s, 38 * s, 8 * s, 2), 'maroon', 3.5)
        p.stamp(f'light-{s * 10:.0f}', x, y, draw)

    def hat(self, p, x, y, w, h, colour='wool', bobble='linen'):
        """Hand-knitted; (x, y) is the middle of its rim."""
        p.body('hat', f'M{at((x - w / 2, y))}Q{at((x - w * .48, y - h * .9), (x, y - h))}Q{at((x + w * .48, y - h * .9), (x + w / 2, y))}Z', colour,
               line(f'M{at((x - w, y - h * .42))}' + f'l{num(w * .08)} {num(-h * .12)}l{num(w * .08)} {num(h * .12)}' * 14, '#FFFBEA', max(4, h * .06)))
        p.body('rim', rect(x - w * .56, y - h * .14, w * 1.12, h * .26, h * .12), 'linen', line(''.join(f'M{at((x - w * .5 + i * w / 9, y - h * .1))}v{num(h * .17)}' for i in range(1, 9)), '#D9B88C', 3.5), size=7)
        p.piece(oval(x, y - h - h * .1, max(h * .19, 9)), bobble)

    def stupa(self, p, x, base, s=1, tip='gold', eyes_=False):
        """A white bell with a golden spire."""
        box(p, x, base, 92 * s, 30 * s, 16 * s, 'lime', 'foot', texture='')
        p.body('bell', f'M{at((x - 34 * s, base - 28 * s))}C{at((x - 52 * s, base - 78 * s), (x - 30 * s, base - 96 * s), (x + 6 * s, base - 96 * s))}C{at((x + 44 * s, base - 96 * s), (x + 62 * s, base - 78 * s), (x + 46 * s, base - 28 * s))}Z', 'lime', fill(rect(x - 70 * s, base - 46 * s, 150 * s, 8 * s, 0), OCHRE))
        p.piece(rect(x - 16 * s, base - 122 * s, 44 * s, 32 * s, 4), 'ochre')
        if eyes_:
            eyes(p, x + 6 * s, base - 106 * s, 10 * s, 4 * s, asleep=p.damaged)
        p.body('spire', poly([(x - 13 * s, base - 120 * s), (x + 6 * s, base - 186 * s), (x + 25 * s, base - 120 * s)], 3), tip, line(''.join(f'M{at((x - 20 * s, base - (136 + i * 14) * s))}h{num(52 * s)}' for i in range(3)), '#B9641A', 4, .6), size=7)

    def stock(self, s, x, y):
        pile = s.round(x, y, [(34, 0), (38, 10), (30, 20)], 7, 'rock', soft=True, name='stone')
        for r, colour in ((27, 'lime'), (20, 'rock'), (13, 'lime')):
            pile = s.round(0, 0, [(r * .9, 0), (r, 8), (r * .8, 16)], 0, colour, on=pile, soft=True, name='stone')

    def knitter(self, g, small=False):
        """The knitter, at work on the next hat. The calf holds the wool."""
        torso(g, 'fur-brown', w=42, feet='fur-brown')
        g.add(''.join(cut(f'M{k * 40} -124Q{k * 66} -124 {k * 66} -156Q{k * 52} -144 {k * 36} -142Z', '#FFF1D9', 4) for k in (-1, 1)) + cut(oval(-52, -104, 15, 9) + oval(52, -104, 15, 9), '#8A5242', 4))
        head(g, -100, 'fur-brown', fill(oval(5, 26, 33, 23), '#F7DDC0') + fill('M-24 -50L-14 -22L-4 -34L6 -18L16 -34L28 -22L34 -50Z', '#5E3432'), w=48, h=46)
        face(g, 5, -100, 'laugh', iris='#C9703A', low=3, nose='#B5607A')
        wool, pale = ('#3F8FE0', '#A8DAFF') if small else ('#E84D6B', '#FFD0D8')
        g.add(cut('M-42 -128Q-42 -164 2 -166Q46 -164 46 -128Q2 -144 -42 -128Z', wool, 4) + line('M-30 -146l8 8l8 -8l8 8l8 -8l8 8l8 -8l8 8l8 -8', '#FFFDF6', 4) + cut(puffy(2, -170, 12, 12, 7), '#FFFDF6', 3.6) + cut('M-46 -122Q2 -142 50 -122V-134Q2 -154 -46 -134Z', pale, 3.8))
        if small:
            g.add(cut(oval(0, -36, 23), wool, 4) + line('M-18 -42Q0 -56 16 -46M-20 -32Q0 -46 21 -36M-14 -22Q4 -36 20 -26', pale, 4) + arm([(-34, -58), (-46, -34), (-24, -30)], '#764638', '#5A3430') + arm([(34, -58), (46, -34), (24, -30)], '#764638', '#5A3430'))
            return
        rows = ''.join(f'M-20 {y}h40' for y in (-34, -18, -2))
        g.add(cut('M-20 -52H20L22 8Q0 14 -22 8Z', '#E84D6B', 4) + line(rows, '#FFF1D9', 6) + line('M-48 -66L26 -46M48 -66L-26 -46', INK, 8) + line('M-48 -66L26 -46M48 -66L-26 -46', '#FFD36A', 3.6)
              + arm([(-34, -64), (-58, -40), (-34, -48)], '#8A5242', '#5A3430') + arm([(34, -64), (58, -40), (34, -48)], '#8A5242', '#5A3430'))

    def land(self, g):
        g.earth, g.paving = ('#7CCB8A', .22), ('#5A52A0', .34)
        g.haze = '#DCE6FA', .35
        g.sky('height')
        g.sun(230, 280, 56)
        g.bank(500)
        g.peaks(((880, 260, 260), (300, 330, 250), (600, 380, 200)), '#C9D8F3', '#9DB1DE', '#FFFFFF')
        g.peaks(((80, 400, 190), (1030, 390, 200), (470, 470, 150), (740, 480, 140)), '#AFC3EA', '#8A9FD2', '#FFFFFF')
        g.clouds('#FFFFFF', .95, (620, 330, .8), (1000, 250, .6), (60, 350, .7))
        with g.part('far-steps'):
            for base, w, h, roof in ((612, 144, 54, None), (560, 104, 30, None), (532, 62, 44, '#FFD36A')):
                distance.tower(g, 632, base, w, h, '#FFFFFF', g.haze[0], roof, 'gable'), g.fill(rect(632 - w / 2, base - h, w, 11, 0), '#D9706A')
        g.hills((600, 566, 590, 618, 592, 570, 596), '#B5CFA2')
        g.hills((630, 610, 624, 646, 630, 612, 626), 'alp', bottom=1920)
        g.folds('#FFFFFF', '#5F8F8A', (1050, 1070, 1060, 1090, 1070, 1060), steps=220)   # an upper town and a lower one
        g.scatter('grass', '#7FAF94', 50)
        g.way('#8A86B0', '#EDE8F4', 52, '#FFFFFF', planks='#F4EFF8')
        g.yards(yards.steps)
        g.put('fir', pine('#5FA58E', '#3F7F7E', snow='#FFFFFF'), (14, 712, 1.15), (72, 696, .8), (404, 648, .62), (1064, 706, 1.2), (-2, 1254, 1.1), (1084, 1254, 1.1), (28, 1606, 1.15), (1054, 1596, 1.2), (986, 1618, .85))
        cairn = cut(oval(0, -9, 38, 14), '#E3DDF0') + cut(oval(-2, -31, 29, 12), '#BDB3D6') + cut(oval(3, -49, 21, 10), '#EDE8F6')
        g.put('cairn', cairn, (106, 996, .85))
        g.put('cairn-hat', lambda g: self.hat(g, 3, -48, 40, 34), (106, 997, .85), shadow=0)
        with g.part('prayer-flags', (540, 600)):
            g.line('M404 590Q540 640 676 590', '#8A7FB0', 4)
            for i in range(1, 8):
                x, y = 404 + i * 34, 590 + 25 * (1 - ((i - 4) / 4) ** 2)
                g.fill(f'M{x - 11} {num(y)}h22v22h-22Z', PRAYER[i % 5])
        g.put('stupa', lambda g: self.stupa(g, 0, 0, .86), (904, 1642, .82), shadow=44)
        with g.part('kite', (860, 380), edge='#8A3F58'):
            g.fill('M830 330L872 372L836 430L806 376Z', '#F2583F'), g.fill('M830 330L872 372L822 380Z', '#FFD036'), g.line('M836 430q-10 30 10 50t0 46', '#FFFFFF', 4)
        g.groves('fir', about=('cairn', 'cairn-hat'))
        with g.part('cloud-sea', (540, 1700), flat=True):
            for y, colour, shift in ((1690, '#FFFFFF', 0), (1750, 'cloud-sea', 70), (1820, '#CFDDF6', 20)):
                d = f'M{-120 + shift} 1960V{y}' + ''.join(f'a{r} {r * .8:.0f} 0 0 1 {2 * r - 18} {dy}' for r, dy in ((86, -8), (70, 12), (96, -14), (80, 16), (90, -6), (74, 8), (98, -12), (84, 10), (90, 4))) + 'V1960Z'
                g.add(f'<path d="{d}" fill="{g.colour(colour)}" stroke="#A9BCE6" stroke-width="4"/>')
        g.being('yak', 206, 1654, self.knitter, 46, .9)
        g.being('yak', 324, 1646, lambda g: self.knitter(g, True), 44, .72)

    def yak(self, s, k, colour='fur-brown', hat=None, cloth=None, horn='linen', on=None):
        """Everybody's friend, sitting."""
        p, grown = s.p, lambda *profile: [(r * k, h * k) for r, h in profile]
        for x in (-34, 34):
            s.round(x * k, -46 * k, grown((22, 0), (26, 10), (16, 24), (0, 28)), 0, colour, name='foot', on=on, soft=True)
        coat = s.round(0, 0, grown((60, 4), (66, 26), (58, 78), (36, 112)), 0, cloth or colour, None if cloth else 'thatch', 'coat', on, soft=True)
        if cloth:
            s.belt(coat, 26 * k, 14 * k, '#FFD036')

        def horns():
            for side in (-1, 1):
                tube(p, f'M{num(side * 36 * k)} {num(-150 * k)}C{num(side * 92 * k)} {num(-150 * k)} {num(side * 88 * k)} {num(-184 * k)} {num(side * 76 * k)} {num(-208 * k)}', 16 * k, horn)
                p.body('ear', curve([(side * a * k, b * k) for a, b in ((44, -134), (74, -142), (86, -128), (68, -112), (46, -116))]), colour, size=6)
        s.stand(0, 0, 0, horns, 8, 4, 60, on=on)
        head = s.round(0, 0, grown((30, 0), (56, 24), (58, 56), (46, 88), (0, 104)), 92 * k, colour, name='head', on=on, soft=True)

        def look():
            p.add(f'<g transform="scale({num2(k)})">')
            p.piece(oval(2, 28, 34, 24), 'linen', 4)
            face(p, 0, 0, *(('calm', 'happy') if p.damaged else ('laugh', 'open')), low=4, gap=22, nose='#B5607A'), p.add('</g>')
        s.stand(18 * k, -46 * k, 160 * k, look, 8, 4, 40, on=on)
        if hat:
            self.cap(s, Solid(head.x, head.y, head.z, 0, 0, 84 * k), 46 * k, hat, h=44 * k)
        else:
            with s.around(head):
                p.add(fill(path([(a * k, b * k) for a, b in ((-50, -110), (-34, -66), (-18, -82), (-4, -60), (10, -82), (26, -64), (50, -110))], True), s.deep(colour)))

    # -- what they build, and what they knit for it
    def house(self, s, x, y, w, d, h, on=None, colour='lime', lights=2, side=2, rows=1, band='maroon', entry=None, scarf=None):
        """A leaning wall with dark-framed windows and a band of brushwood below its roof."""
        p = s.p
        wall = s.block(x, y, w, d, h, colour=colour, texture='bricks' if colour == 'lime' else '', taper=w * .05, on=on, name='house')
        for name, count, long in (('front', lights, w), ('right', side, d)):
            with s.face(wall, name):
                for row in range(rows):
                    for i in range(count):
                        u, v = long * .9 * ((i + .5) / count - .5), 40 - h + row * 50
                        if name == 'right' or not entry or abs(u) > entry[0] * .5 + 20 or v < -entry[1] - 26:
                            self.window(p, u, v)
                if entry and name == 'front':
                    door(p, 0, 0, *entry, 'maroon', 'square', 'ochre')
        if scarf:
            self.scarf(s, wall, *scarf)
        return s.cornice(wall, 17, 6, band, (MAROON, '#FFE27A') if band == 'gold' else ())

    def zigzag(self, s, solid, z, h, colour=WOOL):
        """A knitted line round something."""
        x, y = s.at(solid.x, solid.y, solid.z)
        r = next(a[0] + (b[0] - a[0]) * (z - a[1]) / (b[1] - a[1] or 1) for a, b in zip(solid.profile, solid.profile[1:]) if b[1] >= z) * s.unit
        points = [(x + r * math.sin(a), y + r * math.cos(a) * FLAT - (z + h * (i % 2)) * TALL * s.unit) for i, a in ((i, math.pi * (i / 12 - .5)) for i in range(13))]
        solid.art.append(line(path(points), colour, 8))

    def cuff(self, s, on, r, h, colour):
        """The ribbed edge of everything knitted."""
        return s.round(0, 0, [(r * .96, 0), (r * 1.08, h * .3), (r * 1.08, h * .75), (r * .96, h)], colour=colour, on=on, name='cuff', ribs=13, rib='#6F78B8', soft=True)

    def cap(self, s, on, r, colour='wool', bobble='snow', h=None):
        """Hand-knitted, with a bobble."""
        h = h or r * 1.1
        self.cuff(s, on, r, r * .36, bobble)
        hat = s.round(0, 0, [(r * .98, 0), (r, h * .2), (r * .86, h * .58), (r * .46, h * .9), (0, h)], r * .26, colour, on=on, name='hat', soft=True, ribs=9, rib=s.deep(colour))
        self.zigzag(s, hat, h * .34, h * .15)
        ball = s.round(0, 0, [(r * .28 * math.cos(a), r * .28 * (1 + math.sin(a))) for a in (math.pi * (i / 8 - .5) for i in range(9))], h + r * .08, bobble, on=on, name='bobble')
        hat.peak = ball.x, ball.y, ball.top
        return hat

    def scarf(self, s, wall, z, h, tail):
        """It goes round a tower, and its end hangs down in front."""
        p, lean = s.p, wall.taper * z / wall.h
        w, d = wall.w / 2 - lean, wall.d / 2 - lean

        def knitted(x, y, long, deep, high, z, side, stripes):
            part = s.block(wall.x + x, wall.y + y, long, deep, high, wall.z + z, 'red', '', name='scarf', r=9)
            with s.face(part, side):
                p.add(fill(stripes, '#FFE27A' if side == 'front' else '#D9A05C'))
        rows = lambda long: ''.join(rect(i * 32 - long / 2 + 9, -h, 10, h, 0) for i in range(int(long / 32) + 1))
        knitted(w + 3, 4, 12, 2 * d + 10, h, z, 'right', rows(2 * d + 4))
        knitted(4, -d - 3, 2 * w + 18, 12, h, z, 'front', rows(2 * w + 12))
        knitted(-w * .7, -d - 12, h * 1.1, 9, tail, z + h * .7 - tail, 'front', ''.join(rect(-h, i * 24 - tail + 20, 2 * h, 8, 0) for i in range(int(tail / 24))) + ''.join(rect(i * h * .22 - 2, -10, 4, 12, 0) for i in range(-2, 3)))

    def flags(self, s, a, b, count=7, sag=12):
        """Prayers on a string, from one point of the room to another."""
        (ax, ay), (bx, by) = s.at(*a), s.at(*b)
        x, y = (ax + bx) / 2, (ay + by) / 2
        mid = [(u + v) / 2 for u, v in zip(a, b)]
        spot = lambda u, v: ((u - x) / s.unit, (v - y) / s.unit)
        s.stand(*mid, lambda: pennants(s.p, spot(ax, ay), spot(bx, by), sag, PRAYER, count, 15), 8, 8, 8)

    def town_hall(self, p, stage):
        s = Site(p)
        if stage == 1:   # a tent of felt
            tent = s.round(0, 0, [(92, 0), (92, 62)], colour='felt')
            s.belt(tent, 16, 24, '#F2463C'), s.belt(tent, 24, 8, '#FFE27A')
            roof = s.round(0, 0, [(104, -4), (104, 4), (64, 50), (18, 92), (16, 100)], 0, 'lime', on=tent, name='roof')
            self.zigzag(s, roof, 14, 16, '#AE3A40')
            with s.curved(tent, -14):
                door(p, 0, -3, 48, 56, 'maroon', 'square', 'ochre')
            s.hurt(70, 40, 100, 38, (0, -94, 46))
        if stage == 2:
            low = self.house(s, 0, 0, 200, 160, 84, lights=4, entry=(46, 60))
            high = self.house(s, 0, 10, 104, 96, 96, low, lights=0, side=0, scarf=(34, 28, 70))
            s.tip(s.swept(high, 44, 20, 12), 1.2, kind='drop')
            s.hurt(104, 84, 84, 42, (60, -82, 50)), s.hurt(-60, -30, 170, 30, None, False)
        if stage == 3:
            for x in (-100, 100):
                self.house(s, x, 0, 110, 130, 110, rows=2)
            mid = self.house(s, 0, -12, 128, 130, 206, lights=3, rows=4, entry=(58, 72), scarf=(112, 34, 84))
            s.tip(s.swept(mid, 48, 22, 14), 1.3, kind='drop')
            s.hurt(156, 66, 116, 44, (-110, -66, 60)), s.hurt(-76, -60, 226, 32, None, False)
        if stage == 4:   # two houses, one above the other on a rock
            rock = s.block(0, 0, 250, 200, 36, colour='rock', texture='blocks', taper=14, name='rock')
            low = self.house(s, 0, 0, 196, 150, 76, rock, lights=4, side=3, entry=(46, 56))
            mid = self.house(s, 0, 6, 116, 100, 130, low, lights=2, side=2, scarf=(34, 32, 76))
            s.tip(s.swept(mid, 50, 24, 14), 1.2, kind='drop')
            s.hurt(66, 60, 200, 42, (56, -76, 70)), s.hurt(-104, -70, 106, 30, None, False)
        if stage == 5:   # a palace on a rock, higher than the clouds
            rock = s.block(0, 0, 316, 206, 22, colour='rock', texture='blocks', taper=8, name='rock')
            for x in (-108, 108):
                wing = self.house(s, x, -4, 90, 120, 74, rock, lights=2, band='gold')
                s.flag(0, 0, 0, 40, 'energy', on=s.swept(wing, 38, 14, 10, 'gold', trim='maroon'))
            mid = self.house(s, 0, -10, 142, 130, 136, rock, lights=0, rows=2, band='gold', entry=(56, 68), scarf=(82, 34, 92))
            low = s.swept(mid, 46, 26, 16, 'gold', trim='maroon')
            high = self.house(s, 0, -10, 74, 66, 50, Solid(0, 0, 0, 0, 0, low.z + 26), 'maroon', band='gold')
            s.swept(high, 50, 20, 12, 'gold', trim='maroon')
            bow = [(r * math.cos(a), h * math.sin(a)) for r, h, way in ((86, 112, 1), (73, 98, -1)) for a in (math.pi * i / 14 for i in range(15)[::way])]
            s.extrude(bow, 0, -10, 18, high.top - 28, 'wool-blue', '', name='band')   # its ears were cold
            for x in (-78, 78):
                s.round(x, -14, [(36 * math.cos(a), 36 * math.sin(a)) for a in (math.pi * (i / 10 - .5) for i in range(11))], high.top - 26, 'wool', 'dots', 'ear-muff')
            s.hurt(156, 60, 116, 44, (44, -76, 60)), s.hurt(-90, -70, 176, 36, None, False)

    def home(self, p, stage):
        s = Site(p)
        if stage == 1:   # a door in a knitted hat; the hat was there first
            hat = self.cap(s, s.round(0, 0, [(86, 0), (86, 5)], colour='rock', name='step'), 88, 'wool-blue')
            with s.curved(hat, -14):
                door(p, 0, 14, 42, 58, 'maroon', frame='linen')
            s.hurt(70, 40, 70, 34, (30, -84, 60))
        if stage == 2:
            top = self.house(s, 0, 0, 156, 136, 92, lights=3, entry=(46, 64))
            self.cap(s, top, 76, 'wool-blue')
            s.hurt(82, 70, 92, 38, (52, -68, 30))
        if stage == 3:
            top = self.house(s, 0, 0, 150, 136, 160, lights=3, rows=2, entry=(46, 64))
            self.cap(s, top, 84, 'wool-blue')
            s.hurt(70, 60, 190, 40, (48, -68, 60))
        if stage == 4:   # three neighbours and one bridge
            rock = s.block(0, 0, 250, 170, 30, colour='rock', texture='blocks', taper=10, name='rock')
            a = self.house(s, -62, 20, 100, 100, 170, rock, lights=2, rows=3)
            b = self.house(s, 62, 20, 96, 96, 110, rock, rows=2, entry=(40, 54))
            self.cap(s, a, 56, 'wool-blue'), self.cap(s, b, 54, 'wool')
            s.hurt(110, 60, 150, 38, (-60, -30, 60)), s.hurt(-112, -30, 190, 30, None, False)
        if stage == 5:
            low = s.round(0, 0, [(126, 0), (118, 96)], texture='bricks')
            with s.curved(low, -14):
                door(p, 0, -3, 56, 70, 'maroon', 'square', 'gold')
                for x in (-76, 76):
                    self.window(p, x, -54)
            self.cap(s, low, 122, 'wool-blue', 'gold', 150)
            s.hurt(100, 60, 180, 48, (40, -118, 40)), s.hurt(-118, -40, 100, 28, None, False)

    def carpets(self, p, x, y):
        for dx, c in ((-17, 'red'), (0, 'blue'), (17, 'gold')):
            p.piece(rect(x + dx - 8, y - 42, 16, 42, 5), c, 4)
            p.add(fill(oval(x + dx, y - 36, 4), '#FFF3C4') + line(f'M{x + dx - 6} {y - 12}h12', '#FFF3C4', 4))

    def hats(self, p, x, y):
        for dx, c in ((-16, 'wool'), (16, 'wool-blue')):
            p.piece(f'M{x + dx - 15} {y}Q{x + dx - 13} {y - 30} {x + dx} {y - 32}Q{x + dx + 13} {y - 30} {x + dx + 15} {y}Z', c, 4)
            p.piece(oval(x + dx, y - 36, 6) + rect(x + dx - 16, y - 8, 32, 8, 3), 'linen', 3)

    def tea(self, p, x, y):
        p.piece(curve([(x - 20, y), (x - 22, y - 18), (x - 8, y - 30), (x + 8, y - 30), (x + 22, y - 18), (x + 20, y)]) + oval(x, y - 35, 5), 'gold', 4)
        p.add(line(f'M{x - 18} {y - 12}h36', MAROON, 5))

    def kettle(self, s, x, y, r, on=None, colour='ochre', cosy='wool'):
        """Tea for everybody; it wears a jumper."""
        p = s.p
        handle = f'M{num(-r * .62)} {num(-r * 1.1)}C{num(-r * .7)} {num(-r * 2)} {num(r * .7)} {num(-r * 2)} {num(r * .62)} {num(-r * 1.1)}'
        s.stand(x, y, 0, lambda: tube(p, handle, r * .2, colour), 10, 10, 20, on=on)
        spout = f'M{num(-r * .7)} {num(-r * .4)}Q{num(-r * 1.3)} {num(-r * .5)} {num(-r * 1.42)} {num(-r * 1.1)}'
        s.stand(x, y, 0, lambda: tube(p, spout, r * .32, colour), 10, 10, 20, on=on)
        body = s.round(x, y, [(r * .72, 0), (r * .98, r * .3), (r, r * .62), (r * .78, r * 1.02), (r * .46, r * 1.18)], 0, colour, on=on, name='kettle', soft=True)
        s.belt(body, r * .22, r * .52, cosy)
        self.zigzag(s, body, r * .36, r * .16)
        with s.curved(body, -14):
            seal(p, 0, -r * .5, r * .24)
        s.round(x, y, [(r * .5, 0), (r * .4, r * .12), (0, r * .2)], r * 1.14, colour, on=on, name='lid', soft=True)
        s.round(x, y, [(r * .12, 0), (r * .15, r * .12), (0, r * .24)], r * 1.32, colour, on=on, name='knob', soft=True)
        if not p.damaged:
            s.stand(x, y, 0, lambda: (p.open('steam', (-r * 1.42, -r * 1.2)), p.add(line(f'M{num(-r * 1.46)} {num(-r * 1.26)}q{num(-r * .16)} {num(-r * .16)} 0 {num(-r * .32)}t0 {num(-r * .32)}', '#FFF', r * .1, .9)), p.close()), 10, 10, 20, on=on)

    def market(self, p, stage):
        s, red, blue = Site(p), ('#C7434A', '#FFE3A0'), ('#2F6FC8', '#FFFBEA')
        if stage == 1:
            rug = s.block(0, 0, 190, 130, 6, colour='maroon', texture='', name='rug')
            with s.face(rug, 'top'):
                p.add(line(rect(-82, -52, 164, 104, 4), '#FFD036', 7))
            self.kettle(s, 6, 10, 44, rug)
            s.hurt(50, 30, 46, 28, (10, -30, 50))
        if stage == 2:
            s.stall(-24, 0, 176, 112, 104, red, (self.carpets, self.hats, self.tea))
            self.kettle(s, 110, -30, 34)
            s.hurt(-112, -56, 104, 34, (-20, -60, 18))
        if stage == 3:   # a kettle over a fire, with enough tea for one yak
            for x, y, ware in ((-94, -46, self.hats), (92, -50, self.carpets)):
                table = s.block(x, y, 66, 40, 30, colour='maroon', texture='planks', name='counter')
                s.stand(0, 0, 0, lambda: p.damaged or ware(p, 0, 0), 10, 10, 30, on=table)
            hearth = s.round(0, 0, [(60, 0), (62, 8), (52, 18), (44, 18)], colour='rock', name='hearth', cap='wood-dark')

            def pole(x, y):
                d = f'M0 0L{at(seen(-x, -y, 262))}'
                s.stand(x, y, 0, lambda: p.add(line(d, p.ink, 18) + line(d, '#B67A55', 11) + line(d, '#E3AC7E', 4)), 8, 8, 200)
            pole(-10, 92), pole(112, 44)

            def fire():
                p.open('flame', (0, 0))
                p.piece('M-34 4Q-44 -22 -22 -42Q-18 -28 -8 -34Q-8 -52 8 -62Q10 -42 24 -36Q42 -18 30 4Z', 'red'), p.piece('M-16 4Q-22 -12 -6 -28Q2 -16 12 -22Q22 -8 14 4Z', 'gold', 3)
                p.close()
            if not p.damaged:
                s.stand(0, -10, 2, fire, 8, 4, 30, on=hearth)
            self.kettle(s, 0, 0, 62, Solid(0, 0, 0, 0, 0, 78))
            pole(-116, -8)
            s.hurt(124, -50, 24, 26, (20, -60, 120))
        if stage == 4:   # a house in a ball of wool; somebody must knit all these hats
            s.round(0, 0, [(112, 0), (104, 18)], colour='rock', name='rock')
            for k in (-1, 1):
                s.stand(k * 20, 30, 172, lambda: [tube(p, f'M0 0L{k * 92} -112', 11, 'ochre'), p.piece(oval(k * 92, -112, 15), 'gold')], 8, 4, 100)
            ball = s.round(0, 6, [(98 * math.cos(a), 96 + 98 * math.sin(a)) for a in (math.pi * (i / 16 - .5) for i in range(3, 17))], 10, 'wool', name='wool')
            with s.around(ball):
                wound = lambda turn, bends: f'<g transform="translate(0 {num(-96 * TALL)}) rotate({turn})">' + line(''.join(f'M-110 {y}Q0 {y + b} 110 {y}' for y, b in bends), s.deep('wool'), 5, .7) + '</g>'
                p.add(wound(24, ((-84, 34), (-66, 38), (-48, 42), (-30, 44), (-12, 46))) + wound(-38, ((14, 40), (32, 36), (50, 30), (68, 24))))
            porch = self.house(s, 26, -92, 82, 44, 84, lights=0, side=0, entry=(48, 62))
            s.swept(porch, 30, 14, 10, 'gold', trim='maroon')

            def skein():
                p.add(line('M30 -26Q10 8 -14 -6', p.ink, 10) + line('M30 -26Q10 8 -14 -6', '#3F8FE0', 5))
                p.body('skein', oval(-18, -22, 28), 'wool-blue', line('M-44 -34Q-18 -14 8 -34M-46 -20Q-18 2 10 -20M-34 -46Q-18 -34 0 -46', '#2A5CB4', 4))
            s.stand(-92, -62, 0, skein, 30, 10, 40)
            s.hurt(80, 6, 150, 42, (-60, -70, 70))
        if stage == 5:   # a kettle as large as a house: tea for everybody who made it up here
            base = s.round(0, 10, [(118, 0), (112, 80)], texture='bricks')
            s.belt(base, 66, 14, MAROON)
            with s.curved(base, -12):
                door(p, 0, -2, 56, 64, 'maroon', 'square', 'gold')
            for turn in (-58, 34, 66):
                with s.curved(base, turn):
                    self.window(p, 0, -40, 1.1)
            self.kettle(s, 0, 0, 104, base, 'gold')
            s.hurt(90, 60, 150, 46, (0, -70, 140))

    def foot(self, s, w, h, on=None, colour='lime', band='maroon'):
        """What the yak stands on, with the keyhole on its front."""
        stone = s.block(0, 0, w, w * .8, h, colour=colour, texture='blocks' if colour == 'rock' else 'bricks', taper=4, on=on, name='plinth')
        with s.face(stone):
            seal(s.p, 0, -h * .45, min(h * .34, 20))
        return s.cornice(stone, 14, 8, band, (MAROON, '#FFE27A') if band == 'gold' else ())

    def statue(self, p, stage):
        s = Site(p)
        if stage == 1:   # the yak under the snow, up to his horns
            s.round(0, 0, [(96, 0), (92, 24), (70, 60), (34, 82), (0, 88)], colour='snow', name='snow', soft=True)
            horns = 'M-46 -4Q-92 -8 -82 -62' + ('' if p.damaged else 'M46 -4Q92 -8 82 -62')
            s.stand(0, 20, 56, lambda: tube(p, horns, 18, 'linen'), 10, 10, 40)
            s.stand(40, -62, 46, lambda: (seal(p, 0, -32, 12), eyes(p, 0, 0, 24, 9, asleep=p.damaged), p.body('muzzle', oval(0, 28, 26, 18), 'linen', fill(oval(-9, 24, 4) + oval(9, 24, 4), '#8A5A52'))), 10, 10, 40)
            s.hurt(66, 40, 66, 34, (-20, -90, 34))
        if stage == 2:
            self.yak(s, .84, 'rock', horn='rock', on=self.foot(s, 160, 44, colour='rock'))
            s.hurt(80, 64, 46, 36, (-50, -64, 22))
        if stage == 3:
            self.yak(s, 1.1, 'fur-brown', 'wool', on=self.foot(s, 190, 60))
            s.hurt(94, 76, 62, 40, (-60, -76, 30))
        if stage == 4:
            low = self.foot(s, 220, 44, colour='rock')
            top = self.foot(s, 160, 50, low)
            self.yak(s, .98, 'fur-brown', 'wool-blue', 'maroon', on=top)
            s.hurt(112, 90, 46, 38, (-20, -64, 70))
        if stage == 5:
            low = self.foot(s, 240, 34, band='gold')
            top = self.foot(s, 170, 26, low, 'maroon', 'gold')

            def wheel():
                rays = ''.join(f'M0 -130L{num(120 * math.cos(i * math.pi / 6))} {num(120 * math.sin(i * math.pi / 6) - 130)}' for i in range(12))
                p.body('rim', oval(9, -134, 120), 'maroon', shade=0, light=0), p.body('wheel', oval(0, -130, 120), 'maroon', fill(oval(0, -130, 96), '#FFD98A') + line(rays, '#EBA640', 9))
            s.stand(-16, 24, 0, wheel, 120, 20, 200, on=top)
            self.yak(s, 1.08, 'gold', 'wool-blue', 'maroon', 'energy', on=top)
            s.hurt(90, 90, 200, 46, (-80, -98, 18))

    def mitten(self, s, on, r, colour='wool', thumb=1, cuff='snow'):
        """A mitten for a sign. Stop, it says, and: cold today."""
        p = s.p
        hand = curve([(thumb * a * r, b * r) for a, b in ((-.6, -.3), (-.8, -1.3), (-.66, -2.1), (-.1, -2.5), (.5, -2.2), (.72, -1.5), (1.02, -1.74), (1.4, -1.66), (1.38, -1.2), (.96, -.72), (.6, -.3))], tension=.15)
        band = rect(-r * .8, -r * .5, r * 1.6, r * .56, r * .2)

        def draw():
            p.add(f'<g transform="translate({num(r * .2)} {num(-r * .1)})">'), p.body('back', hand, mix(s.deep(colour), p.people.side, .2), shade=0, light=0), p.body('back', band, '#8A8FC0', shade=0, light=0), p.add('</g>')
            knit = f'M{num(-r * 1.6)} {num(-r * .96)}' + f'l{num(r * .22)} {num(-r * .22)}l{num(r * .22)} {num(r * .22)}' * 8
            p.body('mitten', hand, colour, line(knit, WOOL, r * .12) + fill(star(-thumb * r * .05, -r * 1.72, r * .3, 6, .5), WOOL))
            p.body('cuff', band, cuff, line(''.join(f'M{num(r * i / 5)} {num(-r * .4)}v{num(r * .36)}' for i in range(-3, 4)), '#6F78B8', 4))
        s.stand(0, 0, 0, draw, r * 1.2, 20, r * 2.4, on=on, shadow=r)

    def rampart(self, s, x, w, h, d=52):
        """A wall with prayer wheels; they turn when somebody passes."""
        p, wall = s.p, s.block(x, 0, w, d, h)
        with s.face(wall):
            for i in range(-1, 2):
                if abs(i * 27) < w / 2 - 14:
                    p.piece(rect(i * 27 - 9, -h * .72, 18, h * .46, 5), 'gold', 4), p.add(fill(rect(i * 27 - 8, -h * .62, 16, 5, 0) + rect(i * 27 - 8, -h * .42, 16, 5, 0), MAROON))
        return s.cornice(wall, 14, 5, 'maroon')

    def city_wall(self, p, stage):
        s = Site(p)
        if stage == 1:   # piles of stones, one for every wish
            for x in (-100, 100):
                pile = s.round(x, 0, [(44, 0), (48, 12), (38, 24)], colour='rock', soft=True, name='stone')
                for r, colour in ((36, 'lime'), (28, 'rock'), (20, 'lime')):
                    pile = s.round(0, 0, [(r * .9, 0), (r, 10), (r * .8, 20)], 0, colour, on=pile, soft=True, name='stone')
            gate = s.block(0, 0, 84, 24, 92, colour='maroon', texture='boards', name='gate')
            with s.face(gate):
                if not p.damaged:
                    p.keyed = True
                    p.piece(keyhole(0, -46, 30), 'gold', 4)
            s.block(0, 0, 104, 32, 14, 90, 'ochre', '', name='beam')
            self.mitten(s, pile, 24)
            s.hurt(-104, 0, 60, 32, (30, -12, 50))
        if stage == 2:
            for x in (-104, 104):
                self.rampart(s, x, 100, 74)
            gate = self.house(s, 0, 0, 110, 84, 104, lights=0, side=1, entry=(54, 72))
            self.mitten(s, gate, 38)
            s.hurt(152, 16, 76, 38, (-104, -25, 36))
        if stage == 3:
            wall = s.block(0, 0, 200, 52, 92)
            with s.face(wall):
                door(p, 0, 0, 60, 74, 'maroon', 'square', 'ochre')
            s.cornice(wall, 14, 5, 'maroon')
            for x in (-122, 122):
                self.mitten(s, self.house(s, x, 0, 92, 92, 116, lights=1, side=1), 46, thumb=-1 if x > 0 else 1)
            self.flags(s, (-122, -50, 170), (122, -50, 170), 9, 16)
            s.hurt(166, 40, 118, 40, (-124, -46, 60))
        if stage == 4:
            for x in (-110, 110):
                self.rampart(s, x * 1.04, 96, 92)
            gate = self.house(s, 0, 0, 140, 120, 128, lights=2, side=2, entry=(62, 76))
            self.mitten(s, gate, 64)
            s.hurt(152, 20, 92, 40, (-52, -60, 96)), s.hurt(-30, 0, 270, 32, None, False)
        if stage == 5:
            for x in (-96, 96):
                self.mitten(s, self.house(s, x, 0, 124, 110, 92, band='gold'), 60, 'gold', -1 if x > 0 else 1, 'energy')
            gate = self.house(s, 0, -10, 80, 70, 120, colour='maroon', lights=0, side=0, band='gold', entry=(56, 84))
            s.hurt(156, 50, 100, 44, (-110, -55, 60)), s.hurt(-140, 0, 205, 34, None, False)
