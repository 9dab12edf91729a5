"""Village 17: all of it can be eaten, and after every raid some of it has been."""
import distance
import yards
from crew import *
from folk import *
from land import *
from parts import *
from people import People
from solids import *

PINK, CREAM = '#F77FB4', '#FFF8EA'
SWEETS = ('pink', 'mint', 'gold', 'purple', 'blue', 'red')


class SugarTown(People):
    folder, title = 'village-17', 'SUGAR TOWN'
    weeds = '#FF9CC8', '#A84A7E'
    colours = {'icing': ('#FFE3F2', '#FFA9D0', '#E8689F'), 'vanilla': ('#FFFDF4', '#FFF0CF', '#EBC79C'), 'mint': ('#DFFFF0', '#92E8CB', '#46B89C'), 'ginger': ('#F2B878', '#CF8348', '#965036'), 'choc': ('#B87A5C', '#7F4838', '#522C2E'),
               'waffle': ('#FFDB94', '#EDAE55', '#BC7433'), 'sponge': ('#FFF0B8', '#FBD682', '#DFA458'), 'berry': ('#FF9AC4', '#F0508C', '#B82A6E'), 'lilac': ('#F2DFFF', '#D0A6F2', '#9A69CC'), 'glass': ('#FFFFFF', '#DDF6FF', '#A9D9F2'), 'jelly': ('#EFFB8A', '#A9DE3C', '#4FA03A'),
               'candy-sky': ('#8FA9F5', '#F5B8E0', '#FFE9D2'), 'mint-lawn': ('#C9F5D3', '#9FE6BF', '#74CBAE'), 'chocolate-river': ('#B87A5C', '#8A503E', '#5E3434')}
    textures = {'planks': '#5E3434', 'boards': '#5E3434', 'bricks': '#E0AE6E', 'blocks': '#522C2E', 'dots': '#FFFFFF', 'tiles': '#E8689F', 'shingles': '#BC7433', 'flutes': '#E0B48A'}
    wall, roof, rubble, raw, side, masonry = 'vanilla', 'icing', 'sponge', '#FFE9A8', '#7A2C78', ''

    def lolly(self, p, x, y, h, r, colour='pink'):
        """A lollipop, planted."""
        if p.damaged:
            return
        p.add(line(f'M{x} {y}V{y - h}', INK, 12) + line(f'M{x} {y}V{y - h}', '#FFFDF4', 5))
        p.body('lolly', oval(x, y - h, r), colour, line(f'M{at((x + r * .1, y - h))}a{num(r * .25)} {num(r * .25)} 0 1 1 {num(-r * .4)} {num(r * .1)}a{num(r * .45)} {num(r * .45)} 0 1 0 {num(r * .9)} {num(-r * .3)}a{num(r * .7)} {num(r * .7)} 0 1 0 {num(-r * .4)} {num(r * .95)}', '#FFFDF4', max(4, r * .16)), size=7)

    def cane(self, p, x, y, h, way=1, s=1):
        """A candy cane."""
        d = f'M{at((x, y))}V{num(y - h + 20 * s)}a{num(20 * s)} {num(20 * s)} 0 0 {1 if way > 0 else 0} {num(way * 40 * s)} 0v{num(9 * s)}'
        p.add(line(d, INK, 20 * s) + line(d, '#FFFDF4', 20 * s - 9) + f'<path d="{d}" fill="none" stroke="#F2466A" stroke-width="{num(20 * s - 9)}" stroke-dasharray="{num(9 * s)} {num(11 * s)}" stroke-linecap="butt"/>')

    def cherry(self, p, x, y, r=13):
        if p.damaged:
            return
        p.add(line(f'M{at((x, y - r * 1.6))}q2 -16 14 -22', INK, 5))
        p.body('cherry', oval(x, y - r, r), 'red', fill(oval(x - r * .35, y - r * 1.4, r * .25), '#FFF', .9), size=6, light=0, ink=5)

    def sprinkles(self, spots):
        tones = ('#F2466A', '#4FC7F0', '#FFC63A', '#8A5FD6', '#4FB86A')
        return ''.join(line(f'M{x} {y}l{(9, 4, -6)[i % 3]} {(3, 9, 7)[i % 3]}', tones[i % 5], 5.5) for i, (x, y) in enumerate(spots))

    def icing(self, s, cake, colour='icing', deep=22, over=4):
        """Poured over something round with a generous hand; the next layer stands on it."""
        p, r = s.p, cake.profile[-1][0] + over
        lobes = max(round(r / 11), 4)
        edge = []
        for i in range(lobes):
            drop = deep * (1, .45, .8, .3)[i % 4]
            for part, low in ((.06, 2), (.3, drop), (.7, drop), (.94, 2)):
                a = math.pi * (i + part) / lobes
                edge.append((-r * math.cos(a), r * FLAT * math.sin(a) + low))
        back = [(r * math.cos(a), -r * FLAT * math.sin(a) - 3) for a in (math.pi * i / 8 for i in range(9))]
        top = Solid(cake.x, cake.y, cake.top - 4, 2 * r, 2 * r, 6)
        top.profile, top.lies = [(r, 0)], [s.at(cake.x + (r - 2) * math.cos(a), cake.y + (r - 2) * math.sin(a), cake.top + 2) for a in (math.tau * i / 16 for i in range(16))]
        with s.frame_of(top, f'translate({at(s.at(cake.x, cake.y, cake.top + 2))}) scale({s.unit})'):
            p.body('icing', curve(edge + back), colour, fill(oval(-r * .06, -2, r * .86, r * .8 * FLAT), '#FFF', .3) + fill(f'M{num(r * .42)} {num(r * .3)}L{num(r + 9)} -5V60H{num(r * .42)}Z', self.side, .16), shade=.2, light=.7, size=8)
        s.solids.append(top)
        return top

    def entry(self, s, wall, turn=-4, w=48, h=66, colour='choc', frame='vanilla'):
        s.doorway(wall, turn, w, h, colour, frame)

    def cake(self, s, x, y, r, h, colour='vanilla', icing='berry', on=None, panes=(), frame='choc', deep=22):
        """A round layer, its windows at the given turns, and icing on top."""
        wall = s.round(x, y, [(r, 0), (r, h)], colour=colour, on=on, name='cake')
        for turn in panes:
            with s.curved(wall, turn):
                window(s.p, 0, -h * .42, 26, 26, 'round', frame)
        top = self.icing(s, wall, icing, deep)
        top.wall = wall
        return top

    def cone(self, s, on, h, over=0):
        """An ice-cream cone, put down the wrong way round, on purpose."""
        hat = s.cone(on, h, over, 'waffle', '')
        r = on.profile[-1][0] + over
        with s.around(hat):
            s.p.add(line(''.join(f'M{num(x)} 20l{num(k * h * .5)} {num(-h)}' for k in (-1, 1) for x in range(-int(r) - 80, int(r) + 81, 17)), '#BC7433', 3.2, .75))
        return hat

    def tower(self, s, x, y, r, h, colour, scoop, hat=90, panes=(.5,), on=None, frame='choc'):
        """A round tower with ice cream for a roof."""
        wall = s.round(x, y, [(r, 0), (r - 2, h)], colour=colour, on=on)
        with s.curved(wall, -12):
            for up in panes:
                window(s.p, 0, -h * up, 24, 24, 'round', frame)
        return self.cone(s, self.icing(s, wall, scoop, 18, 5), hat)

    def swirl(self, s, on, r, h, colour='gold', turns=4, line_colour='#C4701A'):
        """Soft ice, straight from the machine."""
        profile = []
        for i in range(turns):
            k, z = r * (1 - i / turns * .82), h * (1 - (1 - i / turns) ** 1.25)
            up = h * (1 - (1 - (i + 1) / turns) ** 1.25) - z
            profile += [(k * .88, z), (k, z + up * .42), (k * .84, z + up * .9)]
        ice = s.round(0, 0, profile + [(0, h)], 0, colour, on=on, name='swirl', soft=True)
        with s.around(ice):
            for k, z in profile[2::3]:
                s.p.add(line(f'M{num(-k * 1.2)} {num(-z * TALL - k * .2)}Q{num(k * .1)} {num(-z * TALL + k * .95)} {num(k * 1.25)} {num(-z * TALL - k * .02)}', line_colour, 4, .7))
        ice.peak = ice.x, ice.y, ice.top - 3
        return ice

    def scoop(self, p, x, y, r, colour, bits=False):
        """One ball of ice cream; (x, y) is its middle."""
        step = r * 2.04 / 5
        p.body('scoop', f'M{at((x - r * 1.02, y + r * .42))}A{num(r * 1.1)} {num(r * 1.1)} 0 1 1 {at((x + r * 1.02, y + r * .42))}' + f'q{num(-step / 2)} {num(r * .42)} {num(-step)} 0' * 5 + 'Z', colour,
               fill(oval(x - r * .42, y - r * .42, r * .26, r * .18), '#FFF', .8) + fill(f'M{at((x + r * .3, y - r * 1.2))}Q{at((x + r * .9, y), (x + r * .2, y + r * 1.2))}H{num(x + r * 2)}V{num(y - r * 1.2)}Z', self.side, .15)
               + (self.sprinkles([(x + r * a, y + r * b) for a, b in ((-.1, -.66), (.34, -.4), (-.5, .1), (.1, .05), (.6, .2), (-.2, .5))]) if bits else ''), light=.7)

    def bar(self, s, x, y, w, d, h, colour='choc', on=None, wrapped=None):
        """Chocolate, laid like masonry: four squares to the bite. `wrapped` leaves the foil on below."""
        block = s.block(x, y, w, d, h, colour=colour, on=on, name='bar')
        dark, rows = s.deep(colour), max(round(h / 28), 1)
        for side, long in (('front', w), ('right', d)):
            count = max(round(long / 28), 1)
            a, b = long / count, h / rows
            cells = [(-long / 2 + i * a + 4, -(j + 1) * b + 4) for i in range(count) for j in range(rows)]
            with s.face(block, side):
                s.p.add(line(''.join(rect(u, v, a - 8, b - 8, 3) for u, v in cells), dark, 3.4, .8) + line(''.join(f'M{at((u + 2, v + b - 10))}V{num(v + 2)}H{num(u + a - 10)}' for u, v in cells), '#FFF', 2.6, .4))
                if wrapped:
                    teeth = [(-long / 2 + long * i / (2 * count), -h * (.5 if i % 2 else .4)) for i in range(2 * count + 1)]
                    s.p.piece(path([(-long / 2, 0), *teeth, (long / 2, 0)], True), wrapped, 4)
                    if side == 'right':
                        s.p.add(fill(path([(-long / 2, 0), *teeth, (long / 2, 0)], True), self.side, .34))
        return block

    def stock(self, s, x, y):
        self.bar(s, 2, 2, 48, 32, 17, 'icing', self.bar(s, x - 8, y, 58, 38, 26))

    def land(self, g):
        g.earth, g.paving = ('#5FE0B8', .2), ('#A84A6E', .2)
        g.haze = '#FFDDF0', .4
        g.sky('candy-sky')
        g.sun(330, 384, 56, '#FFFBE0')
        g.bank(480)
        g.clouds('#FFD6EE', .95, (190, 260, 1.2), (560, 360, .9), (1010, 430, .8)), g.clouds('#FFFFFF', .9, (90, 430, .8), (760, 220, .7))
        def scoops(x, w, top, c, d):
            g.fill(f'M{x - w} 620Q{x - w} {top} {x} {top}Q{x + w} {top} {x + w} 620Z', distance.airy(g, c, g.haze[0], 0, .05, .4))
            g.fill(f'M{x + w * .2:.0f} {top + 4}Q{x + w} {top + 20} {x + w} 620H{x + w * .5:.0f}Q{x + w * .7:.0f} {top + 90} {x + w * .2:.0f} {top + 4}Z', distance.airy(g, d, g.haze[0], .1, .5))
            g.fill(curve([(x - w * .74, top + w * .62), (x - w * .62, top + w * .3), (x - w * .3, top + w * .12), (x - w * .46, top + w * .34)]), '#FFFFFF', .6)
            g.line(''.join(f'M{at((x + w * a, top + w * b))}l{m} {n}' for a, b, m, n in ((-.5, .78, 8, 5), (-.2, .62, -6, 8), (.1, .9, 9, 2), (.3, .5, 4, 9), (-.3, 1.02, 7, -5), (.56, .8, -5, 8))), mix(d, '#FFFFFF', .5), 6)
        with g.part('ice-mountains'):
            for x, w, top, c, d in ((180, 150, 420, '#FFB8DA', '#F08FC0'), (930, 160, 410, '#FFF3D6', '#EBD0A8'), (430, 130, 470, '#C9B0F5', '#A98AE0'), (700, 130, 460, '#A9EBD3', '#7FCFB5')):
                scoops(x, w, top, c, d)
            g.fill('M126 440Q180 404 234 440Q250 470 232 492Q214 470 198 488Q182 510 164 486Q146 470 130 490Q112 470 126 440Z', '#8A503E'), g.fill(oval(180, 414, 15), '#F2466A')
            g.fill('M880 430Q930 398 980 430Q994 456 980 476Q962 456 946 472Q930 494 912 470Q896 456 882 474Q868 456 880 430Z', '#F77FB4')
        g.hills((606, 586, 604, 636, 606, 588, 600), '#F9B8D6')
        g.hills((636, 614, 628, 652, 634, 614, 630), 'mint-lawn', bottom=1920)
        g.folds('#FFFFFF', '#58B89C', (707, 680, 675, 725, 701, 713), (935, 956, 938, 941, 926, 956), (1199, 1198, 1213, 1177, 1194, 1199), (1460, 1469, 1475, 1456, 1453, 1452))
        g.scatter('dot', '#FFFFFF', 60)
        g.river('chocolate-river', (-60, 1050), (200, 1064), (350, 1140), (430, 1262), (560, 1340), (690, 1400), (810, 1480), (960, 1502), (1140, 1490), foam='#F2CDB0', shore='#FFF3D9', stones=('#FF9CC8', '#C9588F'), flow='thick')
        g.way('#D98AB0', '#FFF3D9', 48, '#FFFFFF', stones='#F99CC4')
        g.yards(yards.biscuit)
        swirl = lambda c: cut('M-7 2V-110H7V2Q0 5 -7 2Z', '#FFFDF4') + cut(oval(0, -140, 54), c) + line('M4 -140a12 12 0 1 1 -20 6a24 24 0 1 0 46 -14a36 36 0 1 0 -22 50', '#FFFFFF', 9)
        for i, (c, spots) in enumerate((('#F77FB4', ((14, 704, 1.05), (1086, 1250, 1.05), (16, 1602, 1))), ('#8A9FF2', ((74, 692, .7), (1066, 704, 1.1), (404, 652, .5))), ('#FFB84A', ((1004, 690, .72), (-6, 1250, 1.05), (1062, 1594, 1.05))))):
            g.put(f'lollipop-{i}', swirl(c), *spots, shadow=20)
        gum = lambda c: cut('M-25 2Q-30 -40 0 -44Q30 -40 25 2Q0 9 -25 2Z', c) + fill(''.join(oval(x, y, 2.6) for x, y in ((-12, -10), (2, -20), (13, -10), (-2, -4), (10, -28))), '#FFFFFF', .9) + line('M-15 -26Q-12 -35 -4 -37', '#FFFFFF', 4)
        for i, (c, spots) in enumerate((('#FF9A8A', ((112, 996, 1), (452, 1250, .85), (956, 1612, 1.1))), ('#A98AF0', ((150, 1006, .75), (968, 998, 1), (640, 1256, .85))), ('#6FD8B0', ((1006, 1010, .75), (676, 664, .5), (120, 1624, 1))))):
            g.put(f'gum-drop-{i}', gum(c), *spots, shadow=24)
        g.put('cane', lambda g: (self.cane(g, 0, 0, 92), self.cane(g, 58, 0, 92, -1)), (880, 1622, 1), shadow=20)
        cake = cut('M-50 2V-34H50V2Q0 14 -50 2Z', '#F6D9A0') + cut('M-54 -34Q0 -56 54 -34V-22Q44 -10 36 -20Q26 -6 14 -18Q2 -4 -10 -18Q-22 -6 -32 -20Q-44 -10 -54 -22Z', '#FF9CC8') + cut(oval(0, -54, 12), '#F2466A', 3.5) + line('M2 -66q4 -12 14 -12', '#5CA83A', 4)
        g.put('cake', cake, (340, 1632, 1.05), shadow=44)
        g.groves('lollipop-0', 'lollipop-1', 'gum-drop-0', about=('gum-drop-1', 'gum-drop-2', 'cane'))
        g.water((1706, 1687, 1681, 1682, 1682, 1687, 1705), 'chocolate-river', '#F2CDB0', flow='thick')
        for x, y, s in ((124, 1074, .9), (968, 1070, -.9)):
            with g.part('duckling', (x, y), shadow=30):
                g.put('duckling-form', cut('M-40 0Q-50 -26 -26 -30Q-6 -26 -4 -42Q-10 -66 14 -68Q38 -64 32 -40Q36 4 0 8Q-30 8 -40 0Z', '#FFE27A') + cut('M32 -52L50 -47L33 -41Z', '#FF8A4A', 3.5) + fill(oval(20, -52, 4), '#2B1438') + line('M-20 -12Q-6 -20 8 -10', '#F2B83A', 4) if s > 0 else '', (x, y, s))
        g.being('guard', 226, 1658, self.guest, 42, .82)
        with g.part('marshmallows', (440, 1740)):
            for x, y, c in ((370, 1730, '#FFFFFF'), (446, 1742, '#FFC0DC')):
                g.add(cut(rect(x - 30, y - 26, 60, 44, 16), c) + line(f'M{x - 16} {y - 14}q12 -6 24 0', '#FFFFFF', 4))
        with g.part('cookie-boat', (690, 1730), (-140, 0)):
            g.add(cut('M826 1704V1560H835V1704Z', '#FFFDF4', 3) + cut('M838 1572Q920 1620 914 1686H838Z', '#F77FB4') + fill('M840 1612Q890 1626 906 1650H840Z', '#FFFFFF', .99) + cut('M730 1700A100 84 0 0 0 930 1700Z', '#E9B36C') + fill(oval(780, 1720, 9) + oval(830, 1750, 10) + oval(880, 1722, 8) + oval(826, 1720, 7), '#7A4434'))

    def town_hall(self, p, stage):
        s = Site(p)
        if stage == 1:
            hut = s.block(0, 0, 150, 130, 82, colour='ginger')
            with s.face(hut):
                door(p, 0, 0, 46, 66, 'mint', frame='vanilla')
            with s.face(hut, 'right'):
                window(p, 0, -44, 32, 32, 'square', 'vanilla')
            self.frosted(s, hut, 86, 'berry', lambda: window(p, 0, -26, 26, 26, 'round', 'vanilla'))
            s.stand(-104, -88, 0, lambda: self.lolly(p, 0, 0, 70, 23, 'mint')), s.stand(98, -62, 0, lambda: self.gum(p, 0, 0, 1.1, 'purple'))
            s.hurt(60, -50, 120, 42, (-50, -66, 40))
        if stage == 2:   # a hall of jelly, which nods to everything the mayor says
            s.round(0, 0, [(104, 0), (122, 12)], colour='glass', name='plate')
            jelly = s.round(0, 0, [(98, 0), (102, 16), (94, 62), (82, 106), (66, 126), (56, 130)], 8, 'jelly', name='jelly', soft=True, ribs=7, rib='#3F8A3A')
            with s.around(jelly):   # fruit, right up to the top floor
                p.add(''.join(fill(oval(x, y, r), c, .5) for x, y, r, c in ((-62, -48, 14, '#F2463C'), (46, -78, 13, '#F2463C'), (-20, -82, 15, '#FF9A2E'), (66, -22, 15, '#FF9A2E'))) + fill('M-74 -20Q-74 -70 -52 -96L-40 -92Q-60 -62 -60 -18Z', '#FFF', .75))
            self.entry(s, jelly, -3, 50, 68, 'berry')
            for turn in (-44, 38):
                with s.curved(jelly, turn):
                    window(p, 0, -52, 28, 28, 'round', 'vanilla')
            jelly.profile = [(62, 0)]
            cream = self.swirl(s, self.icing(s, jelly, 'vanilla', 20, 4), 56, 62, 'vanilla', 3, '#D9B08A')
            s.stand(*cream.peak, lambda: self.cherry(p, 0, 6, 24))
            s.hurt(70, -10, 140, 42, (-50, -80, 50))
        if stage == 3:   # a cake with three ice-cream cones for towers
            low = self.cake(s, 0, 0, 88, 92, 'vanilla', 'berry', panes=(-40, 36))
            self.entry(s, low.wall, h=70)
            s.flag(0, 0, 0, 46, 'red', on=self.tower(s, 0, 0, 52, 70, 'lilac', 'vanilla', 116, on=low))
            for side in (-112, 112):
                self.tower(s, *facing(side, 10), 42, 132, 'mint', 'choc', 112)
            s.hurt(99, 53, 200, 50, (-40, -80, 60)), s.hurt(-88, -69, 234, 32, None, False)
        if stage == 4:   # a wedding cake; the wedding was called off, the cake was not
            low = self.cake(s, 0, 0, 116, 66, 'sponge', 'berry', panes=(-50, 46))
            self.entry(s, low.wall, w=44, h=54)
            for r, h, colour, icing, panes in ((86, 58, 'vanilla', 'mint', (-34, 0, 34)), (60, 52, 'lilac', 'vanilla', (-22, 22)), (36, 44, 'icing', 'choc', (0,))):
                low = self.cake(s, 0, 0, r, h, colour, icing, low, panes, deep=17)
            s.stand(0, 0, 0, lambda: self.lolly(p, 0, 4, 62, 40, 'gold'), on=low)
            s.hurt(72, 46, 130, 46, (-50, -90, 44)), s.hurt(-64, -40, 150, 28, None, False)
        if stage == 5:
            for side in (-116, 116):
                s.flag(0, 0, 0, 42, 'energy', on=self.tower(s, *facing(side, -34), 37, 150, 'lilac', 'berry', 100, (.74, .36), frame='gold'))
            low = self.cake(s, 0, 0, 104, 84, 'vanilla', 'berry', panes=(-34, 30), frame='gold', deep=26)
            self.entry(s, low.wall, -2, 54, 70, 'choc', 'gold')
            top = self.cake(s, 0, 0, 78, 60, 'mint', 'vanilla', low, (-36, 0, 36), 'gold', 20)
            ice = self.swirl(s, top, 76, 150)
            s.stand(*ice.peak, lambda: self.cherry(p, 0, 6, 22))
            for side in (-96, 96):
                wall = s.round(*facing(side, 62), [(27, 0), (25, 40)], colour='mint')
                self.swirl(s, self.icing(s, wall, 'vanilla', 14, 6), 27, 50, 'berry', 3, '#B03070')
            s.hurt(60, 20, 230, 46, (-30, -100, 50)), s.hurt(-116, -35, 240, 32, None, False)

    def steam(self, p):
        if not p.damaged:
            p.open('smoke', (0, 0))
            p.add(line('M-14 0Q-30 -16 -14 -32T-14 -60M14 -6Q0 -22 14 -38T14 -66', '#FFF', 8, .85))
            p.close()

    def frosted(self, s, house, h, colour, inside=None):
        """A gable roof under icing, with sprinkles."""
        roof = s.gable(house, h, 18, colour, '', 16, trim='vanilla', wall='ginger', inside=inside)
        if not s.p.damaged:
            slope = s.frame((house.x + house.w / 4 + 8, house.y, house.top + h / 2 + 14), (0, 1, 0), (house.w / 2 / math.hypot(house.w / 2, h), 0, -h / math.hypot(house.w / 2, h)))
            with s.frame_of(roof, slope):
                s.p.add(self.sprinkles([(x, y) for y in (-34, 0, 32) for x in range(-54 + abs(y) // 3, 60, 27)]))
        return roof

    def home(self, p, stage):
        s = Site(p)
        if stage == 1:   # a marshmallow, soft and quiet inside
            soft = s.round(0, 0, [(68, 0), (82, 12), (82, 80), (66, 96), (0, 98)], colour='vanilla', name='marshmallow', soft=True)
            s.belt(soft, 58, 18, 'icing')
            self.entry(s, soft, -6, 46, 58, frame='mint')
            s.stand(0, 0, 4, lambda: self.steam(p), on=self.bar(s, 22, 16, 28, 28, 34, on=soft))
            s.hurt(40, -20, 84, 36, (-40, -50, 40))
        if stage == 2:
            cup = s.round(0, 0, [(54, 0), (72, 74)], colour='mint', name='cup', ribs=11, rib='#1F7F78')
            self.entry(s, cup, w=42, h=56)
            s.shade(cup)
            top = s.round(0, 0, [(78, -6), (90, 10), (80, 36), (0, 50)], colour='ginger', on=cup, name='muffin', soft=True)
            top.profile = [(64, 0)]
            ice = self.swirl(s, top, 76, 92, 'berry', 3, '#B03070')
            with s.around(ice):
                p.add('' if p.damaged else self.sprinkles(((-40, -6), (-12, 8), (24, 2), (48, -14), (-26, -38), (8, -30), (30, -44), (-6, -60))))
            s.stand(*ice.peak, lambda: self.cherry(p, 0, 6, 20))
            s.hurt(50, -20, 130, 42, (-40, -60, 50))
        if stage == 3:   # a mug of cocoa with a bath on the top floor
            mug = s.round(0, 0, [(74, 0), (80, 12), (80, 126)], colour='red', name='mug', cap='choc')
            grip = Solid(*facing(-96, 0), 20, 30, 30, 80)
            with s.around(grip):
                d = 'M40 -74C-24 -92 -24 -4 40 -18'
                p.add(line(d, INK, 31) + line(d, '#F2463C', 24) + line('M30 -76C-18 -84 -16 -36 -4 -26', '#FFB09A', 6))
            s.solids.append(grip)
            s.belt(mug, 98, 10, 'vanilla')
            self.entry(s, mug, -16)
            with s.curved(mug, 40):
                window(p, 0, -66, 28, 28, 'round', 'vanilla')
            for x, y, c in ((-30, 14, 'vanilla'), (30, 24, 'icing'), (4, -26, 'vanilla')):
                s.round(x, y, [(20, 0), (24, 5), (24, 22), (19, 28), (0, 29)], -8, c, on=mug, name='marshmallow', soft=True)
            s.stand(0, 10, 150, lambda: self.steam(p))
            s.hurt(50, -40, 126, 42, (-40, -70, 84))
        if stage == 4:   # two cones of ice cream, dropped from a great height
            s.pool(0, 0, 250, 180, '#FFFFFF', '#FFE3F2')
            for (x, y), r, colour, hat in ((facing(-44, -20), 66, 'mint', 190), (facing(64, 24), 48, 'berry', 120)):
                ball = s.round(x, y, [(r * .86, 0), (r, r * .4), (r * .92, r * .95), (r * .62, r * 1.36), (r * .5, r * 1.42)], colour=colour, name='scoop', soft=True)
                self.entry(s, ball, -10, r * .7, r * .96)
                with s.curved(ball, 40):
                    window(p, 0, -r * .8, r * .4, r * .4, 'round', 'vanilla')
                ball.profile = [(r * .74, 0)]
                self.cone(s, ball, hat, 4)
            s.hurt(67, 15, 170, 42, (-60, -30, 50)), s.hurt(-48, -7, 270, 32, None, False)
        if stage == 5:   # a gumball machine to live in
            foot = s.round(0, 0, [(94, 0), (92, 12), (70, 88)], colour='red', name='machine')
            self.entry(s, foot, -8, 50, 66, 'vanilla', 'gold')
            with s.curved(foot, 40):
                window(p, 0, -44, 26, 26, 'round', 'gold')
            ring = s.round(0, 0, [(78, 0), (82, 14)], colour='gold', on=foot, name='belt')
            globe = s.round(0, 0, [(70, 0), (100, 46), (104, 86), (88, 136), (50, 166), (40, 168)], colour='glass', on=ring, name='globe', soft=True)
            with s.around(globe):
                for i, (x, y) in enumerate([(x + 17 * (row % 2), 10 - 27 * row) for row in range(5) for x in range(-102, 104, 34)]):
                    p.add(f'<path d="{oval(x, y, 17.5)}" fill="{p.colour(SWEETS[(i * i + i // 3) % 6])}" stroke="{p.ink}" stroke-width="3"/>')
                p.add(fill('M-86 -60Q-90 -130 -30 -156L-22 -142Q-70 -120 -68 -58Z', '#FFF', .85) + fill('M40 -200Q96 -90 40 30H140V-200Z', self.side, .18))
            cap = s.round(0, 0, [(58, 0), (54, 16), (36, 26)], -4, 'gold', on=globe, name='cap')
            s.flag(0, 0, 0, 54, 'energy', on=cap)
            s.hurt(76, 50, 190, 46, (-40, -80, 60)), s.hurt(-80, -50, 210, 32, None, False)

    def pops(self, p, x, y):
        for dx, c in ((-15, '#F77FB4'), (0, '#8A9FF2'), (15, '#FFB84A')):
            p.add(line(f'M{x + dx} {y}v-22', INK, 6) + line(f'M{x + dx} {y}v-22', '#FFFDF4', 2.5) + f'<path d="{oval(x + dx, y - 31, 10)}" fill="{c}" stroke="{INK}" stroke-width="4"/>' + line(f'M{x + dx + 1} {y - 31}a4 4 0 1 1 -5 2', '#FFF', 3))

    def rings(self, p, x, y):
        for dx, dy, c in ((-13, 0, 'icing'), (13, 0, 'mint'), (0, 19, 'choc')):
            p.piece(oval(x + dx, y - 11 - dy, 13, 10), c, 4), p.piece(oval(x + dx, y - 11 - dy, 4, 3), 'sponge', 3)

    def jars(self, p, x, y):
        for dx, c in ((-13, 'pink'), (13, 'gold')):
            p.piece(rect(x + dx - 11, y - 34, 22, 34, 5), 'glass', 4)
            p.piece(oval(x + dx - 4, y - 8, 5) + oval(x + dx + 5, y - 8, 5) + oval(x + dx, y - 17, 5), c, 3)
            p.piece(rect(x + dx - 9, y - 41, 18, 8, 3), 'red', 3.5)

    def donut(self, s, on, r):
        """It lies where others have a roof."""
        ring = s.round(0, 0, [(r * .8, 0), (r, r * .2), (r * .98, r * .34), (r * .74, r * .52), (r * .3, r * .54)], 0, 'sponge', on=on, name='donut', soft=True, cap='choc')
        ring.profile = [(r * .84, 0)]
        ring.top -= r * .2
        ice = self.icing(s, ring, 'berry', r * .16, r * .08)
        with s.around(ice):
            p = s.p
            p.add(f'<path d="{oval(0, -r * .16, r * .3, r * .13)}" fill="{p.colour("choc")}" stroke="{p.ink}" stroke-width="4"/>' + fill(f'M{num(-r * .24)} {num(-r * .1)}A{num(r * .26)} {num(r * .11)} 0 0 0 {num(r * .24)} {num(-r * .1)}Q0 {num(-r * .12)} {num(-r * .24)} {num(-r * .1)}Z', p.colour('sponge')))
            p.add('' if p.damaged else self.sprinkles([(r * a, r * b) for a, b in ((-.66, -.1), (-.4, .16), (0, .24), (.44, .14), (.66, -.08), (.3, -.38), (-.34, -.36), (0, -.42))]))
        return ice

    def slice(self, s, w, d, h, y=0):
        """A slice of cake, its tip to the left; returns the solid and what draws on its cut side."""
        a, b, c = (-w / 2, y - d * .1), (w / 2, y - d / 2), (w / 2, y + d / 2)
        cake = Solid(0, y, 0, w, d, h)
        low, high = [(*corner, 0) for corner in (a, b, c)], [(*corner, h) for corner in (a, b, c)]
        cake.lies = [s.at(*corner) for corner in high]
        s.put(cake, 'slice', hull([s.at(*corner) for corner in low + high]), [([low[0], low[1], high[1], high[0]], None), ([low[1], low[2], high[2], high[1]], 'berry'), (high, 'berry')], 'sponge')
        long = math.dist(a, b)
        cut_side = OnFace(s, cake, s.frame(((a[0] + b[0]) / 2, (a[1] + b[1]) / 2, 0), ((b[0] - a[0]) / long, (b[1] - a[1]) / long, 0), (0, 0, -1)), (4.5, -4))
        with cut_side:
            s.p.add(''.join(fill(rect(-long / 2, -h * up, long, h * .11, 0), c) for up, c in ((.42, '#FFFDF4'), (.74, '#FFFDF4'), (.36, '#F0508C'), (.68, '#F0508C'))))
            edge = [(long / 2 - long * i / 24, -h + (20, 20, 6, 6)[i % 4]) for i in range(25)]
            s.p.piece(curve([(-long / 2 - 9, -h - 20), (long / 2 + 9, -h - 20), *edge], tension=.12), 'berry', 4)
        return cake, cut_side

    def market(self, p, stage):
        s = Site(p)
        pink, mint = (PINK, CREAM), ('#3FBFA0', CREAM)
        if stage == 1:
            table = s.round(0, 0, [(62, 0), (54, 40)], colour='waffle', name='table')
            with s.curved(table, -4):
                seal(p, 0, -20, 15)
            self.donut(s, table, 92)
            s.hurt(60, -20, 70, 34, (-40, -50, 20))
        if stage == 2:
            s.stall(0, 0, 176, 104, 104, pink, (self.pops, self.rings, self.jars), 'waffle', '')
            s.stand(0, 0, 128, lambda: self.lolly(p, 0, 0, 66, 44, 'purple'))
            s.hurt(60, -60, 120, 40)
        if stage == 3:
            tub = s.block(-34, 18, 116, 112, 126, colour='vanilla', taper=-14, name='tub')
            for side in ('front', 'right'):
                with s.face(tub, side):
                    ends = [(x / 7 - .5, (x + 1) / 7 - .5) for x in range(0, 7, 2)]
                    p.add(fill(''.join(path([(114 * a, 0), (114 * b, 0), (142 * b, -126), (142 * a, -126)], True) for a, b in ends), '#F2466A' if side == 'front' else '#B4305F'))
            with s.face(tub):
                door(p, 0, 0, 48, 70, 'choc', frame='vanilla')
            for y in range(-2, 3):
                for x in range(-2, 3):
                    s.stand(x * 27, -y * 26, 20 - 7 * math.hypot(x, y) + (3 * x + 5 * y) % 4 * 4, lambda: self.popcorn(p), 20, 20, 20, on=tub)
            s.stall(*facing(104, 44), 96, 60, 78, mint, (self.jars, self.pops, self.rings), 'waffle', '')
            s.hurt(16, 18, 140, 40, (-74, -42, 84))
        if stage == 4:   # a slice of cake for a house
            cake, cut_side = self.slice(s, 236, 150, 118, 30)
            with cut_side:
                door(p, -56, 0, 50, 76, 'choc', frame='vanilla')
            with s.face(cake, 'right'):
                window(p, 0, -60, 34, 34, 'round', 'vanilla')
            for x, y in ((96, 4), (96, 76), (44, 40)):
                s.stand(x, y, 118, lambda: self.cream(p, 0, 0, 1.1))
            s.stand(66, 30, 132, lambda: self.cherry(p, 0, 0, 28))
            s.stall(*facing(92, 84), 84, 54, 70, mint, (self.pops, self.rings), 'waffle', '')
            s.hurt(100, 0, 118, 44, (-50, -10, 60))
        if stage == 5:   # a sundae; quick, before the sun comes round
            foot = s.round(*facing(0, -24), [(88, 0), (76, 12), (58, 52), (54, 62)], colour='gold', name='foot', soft=True)
            self.entry(s, foot, -2, 44, 54, 'red', 'vanilla')
            cup = s.round(0, 0, [(52, 0), (88, 14), (106, 40), (110, 60)], colour='gold', on=foot, name='cup', soft=True)

            def sundae():
                p.piece(poly([(56, -20), (82, -122), (104, -116), (82, -16)], 3), 'waffle'), p.add(line('M68 -52L88 -46M75 -78L95 -72', '#BC7433', 3.5))
                self.scoop(p, -50, -10, 47, 'mint'), self.scoop(p, 50, -8, 47, 'berry', True), self.scoop(p, 0, -56, 46, 'vanilla', True)
                self.cherry(p, 0, -96, 20)
            s.stand(0, 0, 0, sundae, 120, 60, 100, on=cup, turn=0)
            s.stall(*facing(-96, 42), 100, 60, 70, pink, (self.pops, self.rings, self.jars), 'waffle', ''), s.stall(*facing(92, 54), 100, 60, 70, mint, (self.jars, self.pops, self.rings), 'waffle', '')
            s.hurt(86, 30, 140, 42, (-20, -60, 50)), s.hurt(-80, -20, 150, 30, None, False)

    def popcorn(self, p):
        p.stamp('popcorn', 0, 0, lambda: p.add(f'<path d="{puffy(0, -6, 15, 13, 5, .5)}" fill="{p.colour("sponge")}" stroke="{p.ink}" stroke-width="3.4"/>' + fill(oval(-4, -12, 6, 5), '#FFF', .9) + fill(oval(4, -2, 5, 4), '#EDA93A', .8)))

    def gum(self, p, x, y, s=1, colour='mint'):
        """A gum drop in sugar."""
        if p.damaged:
            return
        p.body('gum', curve([(x - 24 * s, y), (x - 21 * s, y - 28 * s), (x, y - 42 * s), (x + 21 * s, y - 28 * s), (x + 24 * s, y), (x, y + 5 * s)]), colour, fill(''.join(oval(x + a * s, y + b * s, 2.6) for a, b in ((-10, -12), (4, -24), (12, -8), (-3, -3))), '#FFF', .9), size=7, ink=5)

    def cream(self, p, x, y, s=1):
        """A dab of whipped cream."""
        p.piece(curve([(x - 22 * s, y), (x - 22 * s, y - 13 * s), (x - 12 * s, y - 20 * s), (x - 8 * s, y - 32 * s), (x + 3 * s, y - 46 * s), (x + 9 * s, y - 30 * s), (x + 14 * s, y - 20 * s), (x + 22 * s, y - 12 * s), (x + 22 * s, y), (x, y + 4 * s)]), 'vanilla', 4.5)

    def guest(self, g):
        """Only one bite, to see whether it is good."""
        g.body('tail', oval(-38, -20, 14), 'vanilla', size=6)
        torso(g, 'icing', 'vanilla', w=35, feet='icing')
        for k, lean in ((-1, -8), (1, 14)):
            g.body('ear', curve([(k * 14, -134), (k * 10 + lean * .6, -172), (k * 20 + lean, -200), (k * 38 + lean, -190), (k * 40 + lean * .5, -158), (k * 36, -128)]), 'icing', fill(curve([(k * 22, -144), (k * 21 + lean * .6, -172), (k * 26 + lean, -186), (k * 32 + lean, -176), (k * 31 + lean * .5, -150)]), '#FF8FB8'), size=7)
        head(g, -102, 'icing', fill(oval(8, 22, 24, 15), '#FFE9EE'), w=49)
        face(g, 6, -104, iris='#B04A8A', gap=20, nose='#E0507F')
        g.add(cut(rect(1, -85, 6, 8, 1.5) + rect(7, -85, 6, 8, 1.5), '#FFFFFF', 2.6) + cut('M2 -58L-24 -70V-44ZM6 -58L32 -70V-44Z', '#E0484F', 4) + cut(oval(4, -58, 7), '#FFC92E', 3.6)
              + line('M66 -34V-96M55 -118V-104Q66 -92 77 -104V-118M66 -116V-98', INK, 11) + line('M66 -34V-96M55 -118V-104Q66 -92 77 -104V-118M66 -116V-98', '#E3E8F8', 4.6)
              + cut('M50 -118L82 -122L84 -140Q66 -150 50 -138Z', '#FFE3B8', 4) + cut('M48 -132L86 -136Q82 -154 66 -152Q49 -150 48 -132Z', '#FF6FAE', 4) + arm([(28, -52), (52, -34), (66, -62)], '#F79ABF', '#FFC3DA', 9.5) + arm([(-28, -54), (-54, -40), (-30, -28)], '#F79ABF', '#FFC3DA', 9.5))

    def bunny(self, p, x, y, s, colour='icing', ribbon='red', nibbled=False, belly='vanilla'):
        """Sweet from head to tail; (x, y) is under its feet."""
        P = lambda *pts: [(x + a * s, y + b * s) for a, b in pts]
        for k in (-1, 1):
            ear = curve(P((k * 14, -190), (k * 10, -250), (k * 26, -290), (k * 48, -270), (k * 50, -220), (k * 38, -184)))
            if nibbled and k > 0:
                ear = poly(P((14, -188), (12, -226), (20, -236), (27, -226), (36, -234), (46, -222), (40, -184)), 4)
            p.body('ear', ear, colour, '' if nibbled and k > 0 else fill(curve(P((k * 24, -200), (k * 22, -244), (k * 30, -264), (k * 38, -244), (k * 36, -204))), '#FF8FB8', .8), size=8)
        p.body('tail', oval(x + 62 * s, y - 34 * s, 21 * s), belly, size=7)
        p.body('trunk', curve(P((-56, -12), (-58, -70), (-34, -112), (34, -112), (58, -70), (56, -12), (0, 2))), colour, fill(oval(x, y - 42 * s, 33 * s, 42 * s), p.colour(belly)))
        for k in (-1, 1):
            p.body('foot', oval(x + k * 32 * s, y - 10 * s, 30 * s, 16 * s), colour, size=7)
        p.body('face', curve(P((-66, -146), (-54, -190), (0, -204), (54, -190), (66, -146), (42, -106), (0, -98), (-42, -106))), colour)
        eyes(p, x, y - 156 * s, 27 * s, 8 * s, asleep=p.damaged)
        p.piece(path(P((-7, -140), (7, -140), (0, -131)), True), 'pink', 3)
        p.piece(rect(x - 9 * s, y - 125 * s, 9 * s, 13 * s, 2) + rect(x, y - 125 * s, 9 * s, 13 * s, 2), 'ivory', 3.5)
        p.add(line(f'M{at(*P((-16, -128)))}Q{at(*P((-6, -120), (0, -130)))}Q{at(*P((6, -120), (16, -128)))}', INK, 4) + fill(oval(x - 42 * s, y - 134 * s, 10 * s, 7 * s) + oval(x + 42 * s, y - 134 * s, 10 * s, 7 * s), '#FF5F8A', .5))
        if ribbon:
            p.body('ribbon', poly(P((-42, -110), (42, -110), (42, -92), (-42, -92)), 5 * s), ribbon, size=7)
            p.piece(poly(P((-4, -100), (-36, -118), (-36, -80)), 5 * s) + poly(P((4, -100), (36, -118), (36, -80)), 5 * s), ribbon, 4.5)
            p.piece(oval(x, y - 98 * s, 11 * s), 'gold', 4)

    def plinth(self, s, r, h, colour='vanilla', icing='berry', on=None, sign=True):
        """Cake, with the keyhole on its front."""
        top = self.cake(s, 0, 0, r, h, colour, icing, on, deep=h * .3)
        if sign:
            with s.curved(top.wall, -4):
                seal(s.p, 0, -h * .36, min(16, h * .34))
        return top

    def macaron(self, s, on, r, colour):
        low = s.round(0, 0, [(r * .93, 0), (r, 7), (r * .94, 14)], colour=colour, on=on, name='macaron', soft=True)
        cream = s.round(0, 0, [(r * .9, 0), (r * .9, 9)], colour='vanilla', on=low, name='cream', ink=4)
        return s.round(0, 0, [(r * .94, 0), (r, 7), (r * .9, 18)], colour=colour, on=cream, name='macaron', soft=True)

    def statue(self, p, stage):
        s = Site(p)
        if stage == 1:   # a wrapped sweet with a bunny's ears
            def sweet():
                for k in (-1, 1):
                    p.body('ear', curve([(k * 12, -100), (k * 8, -160), (k * 24, -194), (k * 44, -178), (k * 46, -130), (k * 34, -94)]), 'choc', size=8)
                    p.body('twist', poly([(k * 72, -60), (k * 118, -98), (k * 112, -76), (k * 126, -60), (k * 112, -42), (k * 118, -14)], 5), 'gold', size=8)
                p.body('sweet', oval(0, -58, 84, 58), 'gold', ''.join(line(f'M{x} -136q26 76 0 160', '#F2466A', 13) for x in (-56, -12, 32)), light=.8)
                if not p.damaged:
                    p.keyed = True
                    p.piece(oval(0, -54, 22), 'vanilla', 4), p.piece(keyhole(0, -54, 26), 'choc', 2)
            top = s.round(0, 0, [(66, 0), (62, 16)], colour='waffle', name='biscuit')
            s.stand(0, -10, 0, sweet, 120, 60, 120, on=top, shadow=120)
            s.hurt(34, -10, 130, 30, (-40, -10, 60))
        if stage == 2:   # the chocolate bunny, already nibbled
            top = self.plinth(s, 74, 44, 'waffle', 'vanilla')
            s.stand(0, -16, 0, lambda: self.bunny(p, 0, 0, .74, 'choc', 'gold', nibbled=True, belly='choc'), 80, 60, 180, on=top, shadow=70)
            s.hurt(40, -16, 160, 28, (10, -60, 80))
        if stage == 3:
            top = self.plinth(s, 90, 58, 'mint', 'choc')
            s.stand(0, -18, 0, lambda: self.bunny(p, 0, 0, .86), 90, 60, 230, on=top, shadow=90)
            s.hurt(26, -18, 306, 36, (-10, -60, 120))
        if stage == 4:   # the bunny on three macarons, one of each
            top = self.plinth(s, 100, 36, 'waffle', 'vanilla')
            for colour in ('mint', 'lilac', 'berry'):
                top = self.macaron(s, top, 74, colour)
            s.stand(0, -16, 0, lambda: self.bunny(p, 0, 0, .64, 'vanilla', 'red', belly='icing'), 80, 60, 180, on=top, shadow=70)
            s.hurt(22, -16, 316, 28, (-30, -70, 90)), s.hurt(-70, 0, 120, 28, None, False)
        if stage == 5:
            low = self.plinth(s, 116, 34, 'vanilla', 'berry')
            top = self.plinth(s, 84, 28, 'mint', 'gold', low, False)
            if not p.damaged:
                s.stand(*facing(-6, -30), 0, lambda: p.body('halo', oval(0, -140, 112), 'berry', ''.join(line(f'M0 -140Q{num(76 * math.cos(a - .5))} {num(76 * math.sin(a - .5) - 140)} {num(120 * math.cos(a))} {num(120 * math.sin(a) - 140)}', '#FFF8EA', 19) for a in [i * math.pi / 4 for i in range(8)]), light=.6), 120, 10, 240, on=top)
            s.stand(0, -16, 0, lambda: self.bunny(p, 0, 0, .84, 'gold', 'energy'), 90, 40, 240, on=top, shadow=90)
            s.hurt(26, -16, 306, 36, (-20, -60, 120)), s.hurt(-90, -30, 40, 28, None, False)

    def bear(self, s, x, y, k, colour):
        """A gummy bear, still in one piece."""
        part = lambda across, near, z, r, h, name: s.round(*(a + b for a, b in zip((x, y), facing(across * k, near * k))), [(r * q * k, h * up * k) for q, up in ((.5, 0), (.96, .24), (1, .56), (.7, .88), (0, 1))], z * k, colour, name=name, soft=True, ink=4)
        s.round(x, y, [(30 * k, 0), (37 * k, 26 * k), (34 * k, 62 * k), (22 * k, 92 * k)], colour=colour, name='gummy-bear', soft=True)
        for side in (-1, 1):
            part(side * 20, 26, 0, 16, 27, 'foot'), part(side * 31, 20, 48, 12, 26, 'arm'), part(side * 22, -4, 122, 11, 22, 'ear')
        head = part(0, 4, 78, 31, 58, 'head')
        with s.around(head):
            s.p.add(fill(oval(0, -19 * k, 14 * k, 10 * k), '#FFF', .45)), eyes(s.p, 0, -33 * k, 13 * k, 4.6 * k, asleep=s.p.damaged)
            s.p.add(fill(oval(0, -24 * k, 4.6 * k, 3.4 * k), INK)), smile(s.p, 0, -18 * k, 11 * k)

    def city_wall(self, p, stage):
        s = Site(p)
        if stage == 1:
            for x in (-146, -108, -70):
                s.stand(x, 0, 0, lambda: self.cane(p, 0, 0, 88, 1, .95), 10, 10, 84), s.stand(-x, 0, 0, lambda: self.cane(p, 0, 0, 88, -1, .95), 10, 10, 84)
            gate = s.block(0, 0, 66, 24, 92, colour='waffle', name='wafer')
            with s.face(gate):
                p.add(line('M-40 -90l80 80M-40 -50l50 50M-14 -100l60 60M40 -90l-80 80M40 -50l-50 50M14 -100l-60 60', '#BC7433', 4, .7))
                seal(p, 0, -48, 18)
            s.hurt(120, 0, 70, 34)
        if stage == 2:   # bars of chocolate, half unwrapped
            for x, h, c, foil in ((-132, 84, 'choc', 'gold'), (-78, 98, 'vanilla', 'red'), (78, 98, 'choc', 'gold'), (132, 84, 'icing', 'blue')):
                self.bar(s, x, 0, 52, 36, h, c, wrapped=foil)
            gate = s.block(0, 0, 96, 64, 112, colour='waffle', name='gate')
            with s.face(gate):
                door(p, 0, 0, 52, 74, 'choc', frame='vanilla')
            s.roof(gate, 50, 12, 'berry', '', trim='vanilla')
            s.hurt(130, 0, 80, 36, (-78, -20, 66))
        if stage == 3:   # gummy bears on guard; they can't be bribed, only bitten
            wall = self.bar(s, 0, 0, 190, 48, 100)
            with s.face(wall):
                door(p, 0, 0, 62, 78, 'waffle', frame='vanilla')
            s.battlements(wall, 2, 18, 'vanilla')
            self.bear(s, -124, 0, 1.24, 'red'), self.bear(s, 124, 0, 1.24, 'jelly')
            s.hurt(130, 0, 176, 44, (-50, -26, 60)), s.hurt(-140, 0, 176, 28, None, False)
        if stage == 4:   # biscuits, double baked
            for x in (-112, 112):
                s.battlements(self.bar(s, x, 0, 96, 46, 96), 2, 18, 'vanilla')
            rim = [(104 * math.cos(a), 100 + 104 * math.sin(a)) for a in (math.tau * i / 40 - .4 for i in range(40))]
            rim = [(x, max(y, 0)) for x, y in rim if math.dist((x, y), (84, 196)) > 46]
            bite = [(84 + 46 * math.cos(a), 196 + 46 * math.sin(a)) for a in (math.radians(t) for t in (-76, -100, -125, -150, 180))]
            k = next(i for i, (x, y) in enumerate(rim) if x < 60 and y > 150)
            cookie = s.extrude(rim[:k] + bite + rim[k:], 0, -6, 44, colour='waffle', name='cookie')
            with s.face(cookie):
                p.add(fill(''.join(oval(x, y, r, r * .8) for x, y, r in ((-70, -110, 12), (-44, -160, 11), (8, -184, 10), (0, -140, 12), (66, -104, 12), (40, -132, 9), (-80, -60, 9), (78, -58, 10))), '#7A4434'))
                door(p, 0, 0, 66, 88, 'choc', frame='vanilla')
            s.hurt(-60, -20, 190, 40, (60, -28, 80)), s.hurt(140, 0, 100, 30, None, False)
        if stage == 5:   # a candy cane bent over the gate
            self.bar(s, 0, 6, 190, 40, 96)
            for x in (-122, 122):
                wall = s.round(x, 0, [(44, 0), (41, 150)], colour='lilac')
                with s.curved(wall, -12):
                    window(p, 0, -104, 28, 28, 'round', 'gold'), window(p, 0, -50, 28, 28, 'round', 'gold')
                s.flag(0, 0, 0, 44, 'energy', on=self.swirl(s, self.icing(s, wall, 'berry', 20, 6), 44, 92))
            gate = s.block(0, -20, 104, 10, 122, colour='waffle', name='gate')
            with s.face(gate):
                door(p, 0, 0, 74, 118, 'choc', frame='gold')
            arc = [(math.cos(a), math.sin(a)) for a in (math.pi * i / 14 for i in range(15))]
            far, near, up = 76, 46, 88
            cane = s.extrude([(far, 0)] + [(far * x, up + far * y) for x, y in arc] + [(-far, 0), (-near, 0)] + [(-near * x, up + near * y) for x, y in arc] + [(near, 0)], 0, -38, 28, colour='vanilla', name='cane')
            with s.face(cane):
                for (a, b), (c, d) in zip(arc[::2], arc[1::2]):
                    p.add(fill(path([(far * a, -up - far * b), (far * c, -up - far * d), (near * c, -up - near * d), (near * a, -up - near * b)], True), '#F2466A'))
                p.add(fill(''.join(rect(x, y, far - near, 16, 0) for x in (-far, near) for y in (-72, -42, -12)), '#F2466A'))
            s.hurt(122, -20, 200, 40, (-80, -52, 60)), s.hurt(-122, 0, 230, 28, None, False)
