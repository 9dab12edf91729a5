"""Village 16: long houses on a cold fjord. They once sailed out for treasure; now they sail out for a good recipe for waffles."""
import distance
import yards
from folk import *
from land import *
from parts import *
from people import People
from solids import *

RED, GOLD = '#D6433E', '#FFC63A'


class NorthWind(People):
    folder, title = 'village-16', 'NORTH WIND'
    weeds = '#FFFFFF', '#7F9CCB'
    rim = '#F4FBFF'
    colours = {'oak': ('#F6C08C', '#D48D58', '#9A5A42'), 'tar': ('#A9715A', '#764844', '#4C2E38'), 'turf': ('#C4E87A', '#86C255', '#4F8F4C'), 'granite': ('#DCE3F5', '#A9B3D6', '#707BA8'), 'sail': ('#FFFDF4', '#F9E8CE', '#D9B99A'),
               'rune': ('#8FD0FF', '#3F86D9', '#2850A0'), 'walrus': ('#D9A08C', '#A86E66', '#70464E'), 'waffle': ('#FFE08A', '#F2B04A', '#C47A2E'), 'ice': ('#E6FBFF', '#8FD6F5', '#4A9EDB'), 'salmon': ('#FFB8A0', '#F5806E', '#C24A5E'), 'berry': ('#FF8FA8', '#DB3E6A', '#9A2250'),
               'aurora-sky': ('#141C5A', '#23508F', '#4FA5A8', '#C9EFC4'), 'shore': ('#E3EEF5', '#B9CFE3', '#8AA5CB'), 'fjord': ('#5FB0CF', '#2F6CA8', '#1F3F7C')}
    textures = {'boards': '#6B3A34', 'planks': '#6B3A34', 'blocks': '#7E88B4', 'shingles': '#4C2E38', 'tiles': '#B8405A', 'thatch': '#4F8F4C'}
    wall, roof, rubble, raw, side, masonry = 'oak', 'tar', 'oak', '#FFE6BE', '#2A1A5A', 'boards'

    def shields(self, p, spots, r=19, first=0):
        """Round shields in the colours of the families."""
        for i, (x, y) in enumerate(spots):
            c = ('red', 'gold', 'rune', 'leaf')[(i + first) % 4]
            def draw():
                p.piece(oval(0, 0, r), 'oak', 5)
                p.piece(oval(0, 0, r * .78), c, 2.5)
                p.add(fill(f'M0 0L{num(r * .76)} 0A{num(r * .76)} {num(r * .76)} 0 0 1 0 {num(r * .76)}ZM0 0L{num(-r * .76)} 0A{num(r * .76)} {num(r * .76)} 0 0 1 0 {num(-r * .76)}Z', '#FFFBEA', .9))
                p.piece(oval(0, 0, r * .26), 'steel', 3.5)
            p.stamp(f'shield-{c}-{r}', x, y, draw)

    def stone(self, p, x, y, s=1):
        """A rune stone. It says: please wipe your boots."""
        if p.damaged:
            return
        def draw():
            p.body('rune-stone', poly([(-20 * s, 0), (-19 * s, -50 * s), (-4 * s, -66 * s), (17 * s, -54 * s), (21 * s, 0)], 7 * s), 'granite', size=7, ink=5)
            p.add(line(f'M{at((-9 * s, -12 * s))}v{num(-34 * s)}l{num(9 * s)} {num(10 * s)}M{at((8 * s, -12 * s))}v{num(-32 * s)}M{at((3 * s, -34 * s))}l{num(10 * s)} {num(12 * s)}', '#3F86D9', 4))
        p.stamp(f'stone-{s * 10:.0f}', x, y, draw)

    def goat(self, p, x, y, s=1):
        """It mows the roof."""
        if p.damaged:
            return
        P = lambda *pts: [(x + a * s, y + b * s) for a, b in pts]
        p.open('goat', (x, y))
        legs = ''.join(path(P((a, -20), (a, -2))) for a in (-22, -12, 10, 20))
        p.add(line(legs, INK, 8 * s) + line(legs, '#8A94BE', 8 * s - 6))
        p.body('fleece', puffy(x - 2 * s, y - 34 * s, 34 * s, 20 * s, 10), 'snow', size=9)
        horns = ''.join(f'M{at(*P((a, -64)))}Q{at(*P((a - 4, -92), (a - 30, -84)))}' for a in (30, 40))
        p.add(line(horns, INK, 10 * s) + line(horns, '#F2B04A', 10 * s - 7))
        p.piece(path(P((40, -36), (50, -36), (44, -20)), True), 'snow', 4)
        p.body('goat-head', curve(P((20, -52), (26, -68), (42, -68), (58, -52), (62, -42), (52, -34), (34, -36))), 'snow', fill(oval(x + 58 * s, y - 44 * s, 8 * s, 7 * s), '#F29AB8'), size=6)
        p.add(fill(oval(x + 42 * s, y - 55 * s, 4 * s), INK) + fill(oval(x + 41 * s, y - 57 * s, 1.5 * s), '#FFF') + line(f'M{at(*P((14, -56)))}L{at(*P((26, -58)))}', INK, 5 * s))
        p.close()

    def beast(self, s, x, y, z, size, way, colour, d=12):
        """The carved dragon on gables and bows; its neck begins at (x, y, z)."""
        neck = [(14, -8), (20, 10), (25, 30), (23, 44), (46, 37), (66, 44), (64, 51), (44, 52), (42, 58), (72, 60), (80, 74), (66, 86), (44, 84), (30, 92), (10, 112), (12, 92), (-3, 90), (-20, 98), (-10, 74), (-25, 72), (-11, 52), (-24, 42), (-10, 26), (-18, 8), (-10, -6)]
        made = s.extrude([(way * a * size, b * size) for a, b in neck[::way]], x, y, d, z, colour, '', name='dragon', ink=4)
        with s.face(made):
            s.p.add(fill(oval(way * 36 * size, -73 * size, 6 * size), '#FFF') + fill(oval(way * 38 * size, -73 * size, 3.4 * size), INK))

    def hall(self, s, x, y, w, d, h, roof, colour, heads, on=None, inside=None):
        """A long house; a dragon looks out at each end of its ridge."""
        wall = s.block(x, y, w, d, h, on=on, name='long-house')
        cover = s.gable(wall, roof, 16, colour, 'shingles', 13, trim='snow', inside=inside)
        for way, y in ((1, cover.y + cover.d / 2 - 8), (-1, cover.near + 8)):
            self.beast(s, cover.peak[0], y, cover.peak[2] - 14, heads, way, 'gold', 18)
        return wall

    def panes(self, s, wall, spots, side='front', z=44, size=(26, 32)):
        with s.face(wall, side):
            for x in spots:
                window(s.p, x, -z, *size, 'square', 'tar')

    def ship(self, s, x, y, long, d, h, z=0, colour='oak', shields=2, head=.9):
        """A long ship; it takes the whole family and a waffle iron."""
        p, steps = s.p, [i / 10 - 1 for i in range(21)]
        wide = lambda t: d / 2 * (1 - abs(t) ** 2.4)
        rail = lambda t, side, low=0: (x + t * long / 2, y + side * wide(t), z + h * (.62 + .38 * t * t) - low)
        keel = lambda t: (x + t * long * .44, y - .5 * wide(t), z + h * .7 * max(0, abs(t) - .5) ** 1.6)
        plank = lambda part, start=-1: [s.at(*(a + (b - a) * part for a, b in zip(keel(t), rail(t, -1)))) for t in steps if t >= start]
        deck = lambda low: [s.at(*rail(t, -1, low)) for t in steps] + [s.at(*rail(t, 1, low)) for t in reversed(steps)]
        side = lambda start=-1: path(plank(1, start) + plank(0, start)[::-1], True)
        self.beast(s, x - long / 2 + 8, y, z + h * .92, head * .8, -1, colour, 14)
        made = Solid(x, y, z, long - 24, d, h * .6)
        form = p.call('ship') + '-form'
        p.defs.append(f'<path id="{form}" d="{side()}{path(deck(0), True)}"/>')
        made.art.append(fill(path(deck(0), True), mix(s.deep(colour), self.side, .3)) + fill(path(deck(10), True), s.tone('oak', (0, 0, 1))) + fill(side(), s.tone(colour, (0, -1, 0))) + fill(side(.3), self.side, .14) + fill(side(.62), self.side, .18)
                        + ''.join(line(path(plank(k)), self.side, 3, .3) for k in (.25, .5)) + line(path(plank(.93)), '#FFC63A', 8) + f'<use href="#{form}" fill="none" stroke="{p.ink}" stroke-width="4"/>')
        made.forms.append(('#' + form, 0, 0, ''))
        s.solids.append(made)
        s.fall([rail(t, k) for t in (-1, 0, 1) for k in (-1, 1)])
        for i in range(shields):
            t = 1.5 * i / (shields - 1) - .75
            (u, v), (ox, oy) = s.at(*rail(t, -1, h * .2)), s.at(x, y, z)
            with s.around(made):
                self.shields(p, [((u - ox) / s.unit, (v - oy) / s.unit)], 17, i)
        self.beast(s, x + long / 2 - 10, y, z + h * .92, head, 1, colour, 14)
        return made

    def sail(self, s, x, y, z, w, h, colours):
        """Striped, and full of wind even indoors."""
        s.round(x, y + 8, [(7, 0), (5, h + 44)], z - 30, 'tar', name='mast', ink=4)
        cloth = s.extrude([(-w * .46, 6), (-w * .2, 0), (w * .2, 0), (w * .46, 6), (w * .54, h * .4), (w / 2, h), (-w / 2, h), (-w * .54, h * .4)], x, y, 9, z, colours[1], '', name='sail')
        with s.face(cloth):
            s.p.add(fill(''.join(f'M{num(a)} {-h}Q{num(a * 1.14)} {num(-h * .4)} {num(a * .94)} 4H{num((a + w / 8) * .94)}Q{num((a + w / 8) * 1.14)} {num(-h * .4)} {num(a + w / 8)} {-h}Z' for a in (w * (i / 4 - .5) for i in range(4))), colours[0]))
        s.block(x, y, w + 16, 10, 9, z + h - 4, 'tar', '', name='yard', ink=4)

    def great_shield(self, s, x, y, z, r, colours=(RED, '#FFFBEA'), d=20, edge='gold', sign=False):
        """A shield that needs a crew to carry it."""
        made = s.extrude([(r * math.cos(a), r + r * math.sin(a)) for a in (math.tau * i / 36 for i in range(36))], x, y, d, z, edge, '', name='shield')
        q = r * .84
        with s.face(made):
            s.p.piece(oval(0, -r, q), colours[0], 4)
            s.p.add(fill(f'M0 {num(-r)}H{num(q)}A{num(q)} {num(q)} 0 0 1 0 {num(q - r)}ZM0 {num(-r)}H{num(-q)}A{num(q)} {num(q)} 0 0 1 0 {num(-q - r)}Z', colours[1]))
            seal(s.p, 0, -r, r * .3) if sign else s.p.piece(oval(0, -r, r * .24), 'gold', 5)

    def fish(self, s, x, y, z, size):
        """The one that did not get away."""
        side = [(-88, 30), (-58, 8), (-10, -2), (40, 6), (66, 20), (100, -8), (92, 24), (104, 58), (66, 36), (40, 50), (-10, 58), (-58, 50)]
        made = s.extrude([(a * size, (b + 8) * size) for a, b in side], x, y, 20, z, 'salmon', '', name='fish')
        with s.face(made):
            P = lambda a, b: (a * size, -(b + 8) * size)
            s.p.add(fill(path([P(-88, 30), P(-58, 8), P(-10, -2), P(40, 6), P(66, 20), P(0, 18), P(-50, 20)], True), '#FFF3DC') + line(f'M{at(P(-44, 48))}Q{at(P(-30, 30), P(-44, 10))}', '#9A2250', 5 * size)
                    + line(''.join(f'M{at(P(a, b))}q{num(10 * size)} {num(8 * size)} 0 {num(16 * size)}' for a, b in ((-16, 46), (6, 46), (28, 42), (-4, 32), (18, 32))), '#9A2250', 4 * size) + fill(oval(*P(-62, 36), 8 * size), '#FFF') + fill(oval(*P(-64, 36), 4.6 * size), INK))

    def stock(self, s, x, y):
        for w, back, z in ((84, 0, 7), (84, 22, 7), (62, 10, 25)):
            log = s.block(x - 4, y + back, w, 20, 18, z, 'oak', 'planks', name='log')
            with s.face(log, 'right'):
                s.p.piece(oval(0, -9, 7), 'waffle', 3)

    def baker(self, g):
        """They sailed far for this recipe."""
        g.body('tail', curve([(24, -18), (58, -14), (84, -34), (92, -20), (84, -2), (60, 4), (20, 2)]), 'walrus', size=8)
        torso(g, 'walrus', 'sail', w=44)
        head(g, -100, 'walrus', w=50, h=42)
        face(g, 6, -106, None, iris='#5F8FD0', gap=20, brow='#70464E', nose=None)
        g.add(cut('M-4 -74L2 -42L10 -72ZM14 -72L20 -42L26 -74Z', '#FFFDF4', 3.8) + cut(oval(-6, -80, 18, 14) + oval(20, -80, 17, 14), '#F2CDB4', 4) + fill(oval(-12, -82, 2) + oval(-4, -77, 2) + oval(18, -77, 2) + oval(27, -82, 2), '#8A564E') + cut(oval(7, -91, 8, 5.5), '#4A2C3E', 3)
              + cut('M-36 -130Q-70 -132 -64 -168Q-50 -150 -28 -150ZM40 -130Q74 -132 68 -168Q54 -150 32 -150Z', '#FFF6E0', 4) + cut('M-44 -120Q-42 -158 2 -160Q48 -158 48 -120Q2 -134 -44 -120Z', '#FFC92E', 4) + fill('M-34 -128Q-30 -146 -16 -151Q-24 -138 -24 -131Z', '#FFF3B0') + cut('M-4 -128V-160H9V-128Z', '#E0484F', 3.6)
              + line('M56 -62L84 -74', INK, 12) + line('M56 -62L84 -74', '#8A5A48', 5) + cut('M78 -88Q106 -80 136 -90L130 -70Q106 -60 84 -70Z', '#59618F', 4) + arm([(34, -62), (54, -36), (60, -62)], '#A86E66', '#D9A08C') + arm([(-36, -62), (-66, -50), (-46, -28)], '#A86E66', '#D9A08C')
              + f'<g transform="translate(108 -134) rotate(-16)">' + cut(oval(0, 0, 28, 17), '#F2A940', 4) + line('M-18 -8L14 14M-6 -14L24 6M18 -9L-14 13M6 -14L-24 5', '#C47A2E', 3.4) + '</g>' + line('M76 -108q-6 -10 -2 -20M142 -108q8 -10 4 -22', '#FFFFFF', 4))

    def land(self, g):
        g.earth, g.paving, g.light = ('#7FA0D6', .2), ('#EDE6F2', .42), ('#E9FFF8', .5)
        g.haze = '#7FA3CF', .35
        g.sky('aurora-sky', 680)
        g.fill(''.join(star(x, y, r, 4, .3) for x, y, r in ((70, 200, 10), (200, 420, 8), (330, 230, 9), (880, 210, 10), (1010, 420, 9), (760, 240, 7), (610, 380, 7))), '#FFFDE0')
        with g.part('northern-lights', (540, 330)):
            distance.curtain(g, (310, 260, 300, 240, 210, 240), 110, '#B58AF0', .12), distance.curtain(g, (420, 360, 390, 350, 370, 310), 160, '#6FF0C4', .13)
        g.peaks(((140, 330, 230), (940, 320, 240)), '#5F7FB8', '#41609C', '#E9F4FF')
        g.peaks(((330, 450, 170), (760, 440, 180)), '#7C9BCB', '#5A7AB0', '#FFFFFF')
        g.fill('M380 620Q460 560 540 556Q620 560 710 620Z', '#6FC0CF'), g.line('M470 590h60M540 574h40M560 604h70', '#E9FFFB', 5, .7)
        g.hills((606, 586, 604, 636, 606, 588, 600), '#9CB8D6')
        g.hills((636, 614, 628, 652, 634, 614, 630), 'shore', bottom=1920)
        g.folds('#FFFFFF', '#7090C4', (1000, 990, 1010, 1040, 1050, 1030), steps=210)   # an upper town and a lower one
        g.scatter('ripple', '#A9C3E6', 50)
        g.way('#8AA4D0', '#E7EFFB', 50, '#FFFFFF', prints='#9FB7DE')
        g.yards(yards.snowyard)
        g.put('fir', pine('#5E9E8E', '#3C7482', snow='#FFFFFF'), (12, 710, 1.2), (74, 696, .8), (404, 648, .62), (1066, 706, 1.2), (1006, 692, .78), (-4, 1252, 1.15), (1086, 1252, 1.15), (14, 1600, 1.1), (1066, 1590, 1.15))
        g.put('rune-stone', lambda g: self.stone(g, 0, 0, 1.35), (676, 664, .5), (980, 1610, 1.15), shadow=26)
        waffle = cut('M-46 2V-30H-36V2ZM36 2V-30H46V2Z', '#8A5A48') + cut('M-58 -30L-46 -44H46L58 -30V-22H-58Z', '#C98A5E') + cut(oval(-6, -50, 26, 10) + oval(-6, -58, 26, 10) + oval(-6, -66, 26, 10), '#F2B65A', 3.5) + cut(oval(-6, -72, 9, 6), '#E0484F', 3) + cut('M28 -44V-62H44V-44Z', '#7FC0F2', 3.5)
        g.put('waffles', waffle, (372, 1632, .74))
        g.put('stockfish', lambda g: self.stockfish(g, 0, 0), (874, 1622, 1.7), shadow=30)
        g.groves('fir', about=('rune-stone', 'stockfish'))
        g.water((1706, 1687, 1681, 1682, 1682, 1687, 1705), 'fjord', '#E3F4FF')
        g.being('guard', 190, 1642, self.baker, 60)
        with g.part('long-ship', (680, 1730), (-96, 0)):
            g.add(fill('M794 1700V1530H806V1700Z', '#8A5240') + cut('M722 1546H880Q896 1604 880 1660H722Q738 1604 722 1546Z', '#FFFBEA') + fill(''.join(f'M{x} 1549H{x + 20}Q{x + 30} 1604 {x + 20} 1657H{x}Q{x + 10} 1604 {x} 1549Z' for x in (742, 784, 826)), '#E0484F'))
            g.add(cut('M668 1690Q660 1650 680 1636Q676 1664 704 1690Q800 1716 896 1690Q924 1662 910 1626Q936 1626 946 1644L928 1650Q940 1704 900 1740Q800 1762 700 1740Q672 1720 668 1690Z', '#C97F50') + line('M690 1708Q800 1734 914 1706', '#8A5240', 4) + cut(oval(730, 1712, 16) + oval(770, 1718, 16) + oval(810, 1718, 16) + oval(850, 1712, 16), '#FFC63A', 3.5) + fill(oval(730, 1712, 6) + oval(770, 1718, 6) + oval(810, 1718, 6) + oval(850, 1712, 6), '#2850A0'))
        with g.part('orca', (440, 1740), (150, 6)):
            g.add(cut('M274 1690Q270 1640 254 1626Q292 1636 304 1688Z', '#33457E') + cut('M216 1756Q230 1690 290 1680Q346 1682 366 1730L352 1756Z', '#33457E') + fill(oval(338, 1710, 13, 7), '#FFFFFF') + fill('M300 1754Q330 1730 360 1740L351 1754Z', '#FFFFFF') + fill(oval(342, 1722, 3), '#FFFFFF'))
            g.line('M196 1760q24 -12 48 0t48 0t48 0t40 0', '#E9FFFB', 6)

    def town_hall(self, p, stage):
        s = Site(p)
        if stage == 1:   # a house in a helmet with horns
            back = Solid(0, 90, 0, 160, 4, 60)
            s.solids.append(back)
            rim = s.round(0, 0, [(92, 0), (95, 12), (92, 24)], colour='gold', soft=True, name='rim')
            helmet = s.round(0, 0, [(86, 0), (84, 40), (66, 84), (32, 108), (0, 114)], -4, 'steel', on=rim, soft=True, name='helmet')
            with s.around(back, rim):
                self.horns(p, 86, -46, 1.25)
            with s.around(helmet):
                ridge = f'M-16 {num(86 * FLAT)}Q-30 -70 0 {num(-114 * TALL)}'
                p.add(line(ridge, p.ink, 24) + line(ridge, '#FFC63A', 17))
            front = Solid(0, -98, 0, 160, 4, 90)
            s.solids.append(front)
            with s.frame_of(front, s.curved(rim, -12).matrix):
                door(p, 0, -2, 50, 70, 'red', frame='gold')
            with s.curved(helmet, 46):
                window(p, 0, -26, 28, 28, 'round', 'gold')
            s.hurt(56, 0, 110, 36, (-46, -84, 40))
        if stage == 2:   # grandmother's great shield, and a hall behind it
            wall = self.hall(s, 0, 0, 178, 150, 80, 112, 'red', .9)
            with s.face(wall):
                door(p, 0, 0, 50, 64, 'rune', frame='gold')
            self.panes(s, wall, (-60, 60)), self.panes(s, wall, (-40, 40), 'right')
            self.great_shield(s, 0, -92, 74, 46, d=14)
            s.hurt(60, 70, 150, 42, (-50, -84, 40))
        if stage == 3:   # a hall as long as the evenings
            low = s.block(0, 0, 262, 168, 66, colour='oak')
            self.panes(s, low, (-100, 100), z=38), self.panes(s, low, (-50, 0, 50), 'right', 38)
            s.roof(low, 44, 16, 'red', 'shingles', ridge=.7, trim='snow')
            wall = self.hall(s, 0, -20, 128, 146, 112, 100, 'red', .92, inside=lambda: window(p, 0, -34, 34, 34, 'round', 'gold'))
            with s.face(wall):
                door(p, 0, 0, 58, 76, 'rune', frame='gold')
                self.shields(p, [(-44, -92), (0, -96), (44, -92)], 16)
            s.hurt(70, -40, 190, 44, (-90, -84, 40)), s.hurt(-130, 0, 90, 30, None, False)
        if stage == 4:   # roofs on roofs on roofs
            low = s.block(0, 0, 210, 170, 62, colour='oak')
            with s.face(low):
                door(p, 0, 0, 54, 58, 'rune', frame='gold')
            self.panes(s, low, (-72, 72), z=34), self.panes(s, low, (-48, 0, 48), 'right', 34)
            s.roof(low, 56, 18, 'red', 'shingles', trim='snow')
            on = s.block(0, 0, 128, 104, 52, 78, 'oak', name='loft')
            self.panes(s, on, (-36, 0, 36), z=28, size=(24, 28)), self.panes(s, on, (-24, 24), 'right', 28, (24, 28))
            s.roof(on, 52, 18, 'red', 'shingles', trim='snow')
            top = self.hall(s, 0, 0, 66, 74, 40, 54, 'red', .68, Solid(0, 0, 152, 1, 1, 0), inside=lambda: disc(p, 0, -18, 12))
            self.panes(s, top, (0,), z=24, size=(24, 26)), self.panes(s, top, (0,), 'right', 24, (24, 26))
            s.hurt(50, 0, 250, 42, (-50, -88, 30)), s.hurt(-120, -20, 76, 28, None, False)
        if stage == 5:   # the great ship on the roof of a hall; it came home and stayed
            hall = s.block(0, 6, 246, 160, 78, colour='oak')
            with s.face(hall):
                door(p, 0, 0, 60, 68, 'rune', frame='gold')
                self.shields(p, [(-48, -50), (48, -50)], 17)
            self.panes(s, hall, (-92, 92), z=42), self.panes(s, hall, (-48, 0, 48), 'right', 42)
            s.roof(hall, 40, 20, 'gold', ridge=.74, trim='red')
            self.ship(s, 0, 6, 268, 76, 74, 106, 'red', 7, head=1.1)
            self.sail(s, 0, 2, 172, 164, 112, ('#FFC63A', '#FFFBEA'))
            s.flag(0, 10, 300, 36, 'energy')
            s.hurt(60, 0, 270, 46, (-60, -78, 40))

    def horns(self, p, x, y, s):
        """One for each side of the head, to keep the balance."""
        for k in (-1, 1):
            P = lambda *spots: [(k * (x + a * s), y + b * s) for a, b in spots]
            p.body('horn', curve(P((-14, 16), (-12, -14), (22, -18), (40, -40), (38, -76), (58, -44), (54, -6), (30, 16))), 'ivory', line(f'M{at(*P((8, -22)))}L{at(*P((14, 24)))}', GOLD, 9 * s), size=9)

    def home(self, p, stage):
        s = Site(p)
        if stage == 1:   # a house under turf, which is warm
            mound = s.round(0, 0, [(100, 0), (94, 40), (64, 78), (0, 94)], colour='turf', texture='thatch', soft=True, name='mound')
            with s.curved(mound, -14):
                p.body('stones', arch(4, -10, 78, 82), 'granite', size=7), door(p, 4, -12, 46, 60, 'red')
            with s.curved(mound, 40):
                window(p, 0, -34, 28, 28, 'round', 'granite')
            s.stand(34, 30, 66, lambda: chimney(p, 0, 0, 40, 'granite'))
            s.hurt(60, 0, 90, 38, (-60, -70, 34))
        if stage == 2:   # a roof of turf, and a goat that mows it
            house = s.block(0, 0, 172, 128, 78)
            with s.face(house):
                door(p, -26, 0, 44, 60, 'red', frame='tar')
            self.panes(s, house, (44,)), self.panes(s, house, (-30, 30), 'right')
            roof = s.roof(house, 52, 20, 'turf', 'thatch', ridge=.5, trim='oak')
            s.stand(roof.peak[0], roof.peak[1], roof.peak[2] - 4, lambda: self.goat(p, 0, 0, 1.6), 90, 10, 130)
            s.hurt(70, -30, 110, 42, (4, -66, 50))
        if stage == 3:   # a house in a jar of jam, as the recipe says
            jar = s.round(0, 0, [(66, 0), (80, 14), (82, 60), (80, 108), (66, 128), (66, 136)], colour='berry', soft=True, name='jar')
            with s.curved(jar, -14):
                p.piece(rect(-42, -92, 84, 82, 8), 'sail', 5), door(p, 0, -12, 48, 66, 'rune', frame='gold')
            with s.curved(jar, 48):
                window(p, 0, -62, 30, 32, 'square', 'gold')
            frill = s.round(0, 0, [(98, 0), (92, 6), (70, 30)], -34, RED, on=jar, name='frill')
            s.round(0, 0, [(70, 0), (72, 7), (70, 14)], -8, 'gold', on=jar, soft=True, name='ribbon')
            lid = s.round(0, 0, [(70, 0), (68, 14), (44, 26), (0, 30)], 4, RED, on=jar, soft=True, name='lid')
            ring = lambda a, r, z: (r * math.sin(math.radians(a)), r * FLAT * math.cos(math.radians(a)) - z * TALL)
            with s.around(frill):
                p.add(line(''.join(path([ring(a, 97, 0), ring(a, 71, 30)]) for a in range(-84, 85, 14)) + path([ring(a, 84, 16) for a in range(-90, 91, 10)]), '#FFFBEA', 7))
            with s.around(lid):
                p.add(line(''.join(f'M{x} -60V60' for x in range(-56, 57, 28)) + ''.join(f'M-90 {y}H90' for y in (-34, -18, -2, 14, 30)), '#FFFBEA', 7))
            s.hurt(56, 0, 150, 40, (-56, -70, 60))
        if stage == 4:   # a house in a butter churn; the recipe does not say how much
            churn = s.round(0, 0, [(86, 0), (62, 190)], texture='boards', name='churn')
            for z in (10, 88, 164):
                s.belt(churn, z, 11, 'steel')
            with s.curved(churn, -14):
                door(p, 0, -24, 50, 62, 'red', frame='gold')
            for turn, z in ((44, 52), (-34, 126), (10, 126), (50, 126)):
                with s.curved(churn, turn):
                    window(p, 0, -z, 26, 30, 'square', 'tar')
            s.drip(churn, 'waffle')
            butter = s.round(0, 0, [(61, 0), (54, 14), (20, 25), (0, 27)], -1, 'waffle', on=churn, soft=True, name='butter')
            s.round(0, 0, [(8, 0), (8, 64)], 24, 'wood', on=Solid(0, 0, butter.z, 1, 1, 0), name='staff')
            s.round(0, 0, [(0, 0), (17, 6), (19, 18), (10, 30), (0, 32)], 82, 'red', on=Solid(0, 0, butter.z, 1, 1, 0), soft=True, name='knob')
            s.hurt(60, 0, 200, 40, (-50, -76, 70))
        if stage == 5:   # a house of waffles, served hot with berries
            layers = []
            for i, r in enumerate((118, 112, 106)):
                layer = s.round(0, 0, [(r - 8, 0), (r, 10), (r, 44), (r - 8, 54)], 52 * i, 'waffle', name='waffle')
                with s.around(layer):
                    ring = lambda a, z: (r * math.sin(math.radians(a)), r * FLAT * math.cos(math.radians(a)) - z * TALL)
                    p.add(line(''.join(path([ring(a, 12), ring(a, 42)]) for a in range(-84, 85, 14)) + path([ring(a, 27) for a in range(-90, 91, 10)]), '#C9791A', 5, .9))
                layers.append(layer)
            s.drip(layers[-1], 'snow')
            s.round(0, 0, [(96, 0), (92, 18), (60, 34), (0, 42)], 156, 'snow', soft=True, name='cream')
            for x, y in ((-34, 10), (30, 20), (4, -34)):
                s.round(x, y, [(0, 0), (20, 8), (25, 24), (18, 42), (0, 48)], 178, 'berry', soft=True, name='berry')
            front = Solid(0, -122, 0, 240, 4, 90)   # the door reaches over two waffles
            s.solids.append(front)
            with s.frame_of(front, s.curved(layers[0], -12).matrix):
                door(p, 0, -2, 54, 76, 'red', frame='gold')
            s.hurt(100, 0, 150, 46, (-70, -90, 80))

    def stockfish(self, p, x, y):
        p.add(line(f'M{x - 24} {y - 44}H{x + 24}', INK, 7) + line(f'M{x - 24} {y - 44}H{x + 24}', '#B56C44', 3))
        for dx in (-14, 0, 14):
            p.piece(f'M{x + dx} {y - 44}Q{x + dx + 11} {y - 26} {x + dx + 2} {y - 10}L{x + dx + 8} {y - 1}H{x + dx - 8}L{x + dx - 2} {y - 10}Q{x + dx - 11} {y - 26} {x + dx} {y - 44}Z', 'granite', 3.5)
    def waffles(self, p, x, y):
        for i in range(3):
            p.piece(rect(x - 20, y - 11 - i * 11, 40, 11, 3), 'waffle', 4)
        p.piece(oval(x, y - 38, 7), 'berry', 3.5)
    def furs(self, p, x, y):
        for dx, c in ((-15, 'sail'), (15, 'walrus'), (0, 'rune')):
            p.piece(rect(x + dx - 9, y - 30, 18, 30, 6), c, 4)
    def market(self, p, stage):
        s = Site(p)
        goods, red, blue = (self.stockfish, self.waffles, self.furs), (RED, '#FFFBEA'), ('#3F86D9', '#FFFBEA')
        if stage == 1:
            boat = self.ship(s, 0, 0, 236, 100, 76, colour='rune', head=.8)
            with s.around(boat):
                seal(p, 0, 4, 14)
            for x, ware in zip((-46, 0, 46), goods):
                s.stand(x, -4, 42, lambda: None if p.damaged else ware(p, 0, 0), 20, 10, 40)
            s.hurt(118, 0, 104, 52, (-50, -40, 30))
        if stage == 2:
            s.stall(0, 0, 196, 110, 104, blue, goods, 'oak')
            with s.face(next(solid for solid in s.solids if solid.h == 34)):   # the counter
                seal(p, 0, -17, 14)
            self.fish(s, 0, 0, 130, .8)
            s.hurt(80, -50, 120, 38, (-50, -60, 26))
        if stage == 3:   # a stall and a keg of fresh fish
            s.stall(-76, 10, 136, 96, 96, blue, goods[1:], 'oak')
            keg = s.round(64, -14, [(62, 0), (72, 48), (62, 98)], colour='oak', texture='boards', soft=True, name='keg', cap='fjord')
            s.belt(keg, 14, 10, 'steel'), s.belt(keg, 74, 10, 'steel')
            for x, y, k in ((-28, 10, 1), (26, 14, 1.1), (-2, -24, 1.2)):
                s.stand(64 + x, y - 14, 92, lambda: p.piece(f'M{num(-10 * k)} 4Q{num(-8 * k)} {num(-20 * k)} {num(-5 * k)} {num(-32 * k)}Q{num(-26 * k)} {num(-46 * k)} {num(-28 * k)} {num(-66 * k)}Q{num(-6 * k)} {num(-62 * k)} 0 {num(-46 * k)}Q{num(6 * k)} {num(-62 * k)} {num(28 * k)} {num(-66 * k)}Q{num(26 * k)} {num(-46 * k)} {num(5 * k)} {num(-32 * k)}Q{num(8 * k)} {num(-20 * k)} {num(10 * k)} 4Z', 'salmon'), 30, 4, 60)
            s.hurt(-90, 10, 130, 40, (60, -90, 50))
        if stage == 4:   # the smoke is for the salmon
            house = s.block(40, 20, 120, 112, 154)
            with s.face(house):
                door(p, 4, 0, 50, 70, 'red', frame='gold')
            self.panes(s, house, (-26, 26), 'right', 110)
            roof = s.roof(house, 78, 18, 'rune', 'shingles', trim='snow')
            self.fish(s, 40, 20, roof.peak[2] - 8, 1)
            s.stall(-72, -30, 120, 84, 92, blue, goods[:2], 'oak')
            s.hurt(90, -10, 180, 44, (10, -40, 116))
        if stage == 5:   # a salmon's tail out of the roof; the one that got away is a partner now
            hall = s.block(0, 34, 244, 128, 86)
            with s.face(hall):
                door(p, 80, 0, 50, 68, 'red', frame='gold')
            self.panes(s, hall, (0,), 'right')
            s.roof(hall, 30, 18, 'rune', 'shingles', ridge=.6, trim='gold')
            self.tail(s, 0, 34, 100)
            s.stall(-60, -66, 164, 72, 82, red, goods, 'oak')
            s.hurt(90, 0, 190, 46, (40, -32, 60))

    def tail(self, s, x, y, z):
        """A salmon's tail. It jumped, and the hall was in the way."""
        s.round(x, y, [(62, 0), (58, 40), (38, 86), (17, 124)], z, 'salmon', 'tiles', soft=True, name='salmon')
        fin = [(16, 0), (22, 22), (60, 44), (92, 92), (50, 86), (0, 58), (-50, 86), (-92, 92), (-60, 44), (-22, 22), (-16, 0)]
        made = s.extrude(fin, x, y, 20, z + 116, 'salmon', '', name='fin')
        with s.face(made):
            s.p.add(line('M-14 -26L-66 -80M-6 -30L-36 -74M14 -26L66 -80M6 -30L36 -74', '#9A2250', 4, .6))

    def walrus(self, p, x, y, s, colour='walrus', helmet=None, belly='sail'):
        """The oldest captain; (x, y) is under him."""
        P = lambda *pts: [(x + a * s, y + b * s) for a, b in pts]
        p.body('tail', curve(P((52, -20), (98, -16), (126, -38), (122, -10), (108, 4), (56, 2))), colour, size=8)
        p.body('trunk', curve(P((-74, -10), (-72, -86), (-50, -140), (0, -160), (50, -140), (72, -86), (74, -10), (0, 2))), colour, fill(oval(x, y - 30 * s, 44 * s, 42 * s), p.colour(belly)))
        for k in (-1, 1):
            p.body('fin', curve(P((k * 58, -84), (k * 92, -44), (k * 98, -6), (k * 62, -2), (k * 48, -40))), colour, size=8)
        p.body('head', curve(P((-62, -140), (-52, -192), (0, -206), (52, -192), (62, -140), (36, -104), (-36, -104))), colour)
        for k in (-1, 1):
            p.piece(poly(P((k * 12, -118), (k * 34, -118), (k * 25, -56)), 5 * s), 'ivory', 5)
        for k in (-1, 1):
            p.body('cheek', oval(x + k * 26 * s, y - 130 * s, 31 * s, 24 * s), belly, fill(''.join(oval(x + (k * 26 + a) * s, y + (b - 130) * s, 2.8 * s) for a, b in ((-10, 0), (2, -7), (4, 7), (14, 0))), '#70464E'), size=7)
        p.piece(oval(x, y - 148 * s, 14 * s, 10 * s), 'tar', 4)
        eyes(p, x, y - 172 * s, 25 * s, 7 * s, asleep=p.damaged)
        if helmet:
            for k in (-1, 1):
                p.body('horn', curve(P((k * 48, -200), (k * 78, -206), (k * 88, -248), (k * 98, -212), (k * 80, -180), (k * 50, -180))), 'ivory' if colour != 'gold' else 'energy', size=7)
            p.body('helmet', f'M{at(*P((-58, -182)))}Q{at(*P((-50, -244), (0, -248)))}Q{at(*P((50, -244), (58, -182)))}Q{at(*P((0, -200), (-58, -182)))}Z', helmet, fill(rect(x - 7 * s, y - 255 * s, 14 * s, 80 * s, 0), GOLD if helmet != 'gold' else RED), light=.8)
    def plinth(self, s, w, h, colour='granite', edge='oak', on=None, sign=True):
        """What the captain stands on, with the keyhole on its front."""
        base = s.block(0, 0, w, w * .8, h, colour=colour, texture='blocks', taper=4, on=on, name='plinth')
        if sign:
            with s.face(base):
                seal(s.p, 0, -h * .45, min(h * .34, 20))
        return s.cornice(base, 13, 8, edge, (RED, '#FFFBEA') if edge == 'gold' else ())

    def statue(self, p, stage):
        s = Site(p)
        if stage == 1:   # the walrus looks out of the ice
            floe = s.block(0, 0, 190, 140, 20, colour='snow', texture='', taper=6, name='floe')
            with s.face(floe, 'top'):
                p.add(f'<path d="{oval(0, 0, 66, 50)}" fill="{p.colour("fjord")}" stroke="{p.ink}" stroke-width="4"/>')
            with s.face(floe):
                seal(p, 60, -9, 9)
            head = s.round(0, 0, [(48, 0), (54, 34), (40, 68), (0, 80)], 16, 'walrus', soft=True, name='head')
            with s.around(head):
                for k in (-1, 1):
                    p.piece(oval(k * 20 - 6, -14, 23, 17), 'sail', 4)
                p.add(fill(''.join(oval(k * 20 - 6 + a, b - 14, 2.6) for k in (-1, 1) for a, b in ((-8, 0), (2, -6), (6, 4))), '#70464E'))
                eyes(p, -6, -42, 20, 6, asleep=p.damaged), p.piece(oval(-6, -27, 11, 8), 'tar', 4)
            s.hurt(-88, -60, 12, 24, (0, -70, 10))
        if stage == 2:   # the captain in ice; finished in winter, due in spring
            top = self.plinth(s, 156, 40, 'oak', 'snow')
            s.stand(0, -12, 0, lambda: self.walrus(p, 0, 0, .88, 'ice', None, 'snow'), 110, 60, 180, on=top, shadow=90)
            s.hurt(70, -20, 200, 32, (-50, -66, 20))
        if stage == 3:
            top = self.plinth(s, 184, 56, 'rune', 'gold')
            s.stand(0, -12, 0, lambda: self.walrus(p, 0, 0, 1, helmet='steel'), 120, 70, 220, on=top, shadow=110)
            s.hurt(104, -20, 220, 38, (-50, -72, 28))
        if stage == 4:   # the captain in the bow of his ship
            top = self.plinth(s, 190, 40)
            s.stand(-8, 10, 16, lambda: self.walrus(p, 0, 0, .94, helmet='steel'), 120, 10, 220, on=top)
            self.ship(s, 0, -10, 250, 92, 74, 56, 'red', 5)
            s.hurt(84, 0, 260, 36, (-60, -80, 20))
        if stage == 5:
            low = self.plinth(s, 226, 28, edge='gold')
            top = self.plinth(s, 156, 24, 'oak', 'gold', low, False)
            self.great_shield(s, -26, 34, 62, 136)
            s.stand(0, -12, 0, lambda: self.walrus(p, 0, 0, 1.06, 'gold', 'red', 'sail'), 120, 60, 230, on=top, shadow=110)
            s.hurt(136, -20, 230, 42, (-60, -92, 16))

    def stakes(self, s, x, w, h):
        """A fence of logs; the sharp end is for the birds to sit on."""
        n = max(2, round(w / 26))
        teeth = [(w / 2 - w * i / (2 * n), h - (0 if i % 2 else 20)) for i in range(2 * n + 1)]
        made = s.extrude([(-w / 2, 0), (w / 2, 0), *teeth], x, 0, 22, colour='oak', texture='boards', name='palisade')
        with s.face(made):
            s.p.add(line(f'M{num(-w / 2)} -22H{num(w / 2)}', '#FFE7B0', 7))
        return made

    def city_wall(self, p, stage):
        s = Site(p)
        if stage == 1:   # stakes with yesterday's shields
            for x in (-92, 92):
                with s.face(self.stakes(s, x, 116, 70)):
                    self.shields(p, [(-28, -34), (28, -34)], 21, x > 0)
            gate = s.block(0, 0, 66, 30, 92, colour='red', name='gate')
            with s.face(gate):
                seal(p, 0, -46, 18)
            s.hurt(130, 0, 70, 32, (-60, -14, 40))
        if stage == 2:   # great shields for walls
            for x, colours in ((-112, ('#3F86D9', '#FFFBEA')), (112, ('#FFC63A', '#FFFBEA'))):
                self.great_shield(s, x, 0, 0, 52, colours, edge='oak')
            gate = self.hall(s, 0, 0, 104, 84, 78, 62, 'red', .74)
            with s.face(gate):
                door(p, 0, 0, 54, 68, 'red', frame='gold')
            s.hurt(130, 0, 90, 34, (-112, -14, 50))
        if stage == 3:
            for x in (-84, 84):
                self.stakes(s, x, 90, 92)
            for x in (-136, 136):
                self.great_shield(s, x, -8, 0, 46, ('#3F86D9', '#FFFBEA') if x < 0 else ('#FFC63A', '#FFFBEA'), edge='oak')
            self.great_shield(s, 0, -4, 0, 92, d=30, sign=True)
            s.hurt(130, 0, 90, 34, (-112, -14, 50))
        if stage == 4:   # two great axes beside the gate, crossed by nobody
            for x in (-112, 112):
                self.stakes(s, x, 96, 90)
            gate = s.block(0, 0, 128, 84, 112, name='gate')
            with s.face(gate):
                door(p, 0, 0, 66, 88, 'red', frame='gold')
            s.roof(gate, 58, 12, 'tar', 'shingles', trim='snow')
            for way in (-1, 1):
                self.axe(s, way * 92, -30, way)
            s.hurt(140, 0, 90, 34, (-130, -14, 40))
        if stage == 5:   # two old dragons for walls, who know every guest by name
            for way in (-1, 1):
                self.serpent(s, way * 120, 0, -way)
            gate = s.block(0, -4, 104, 84, 92, name='gate')
            with s.face(gate):
                door(p, 0, 0, 60, 74, 'rune', frame='gold')
            s.roof(gate, 36, 10, 'gold', trim='red')
            s.hurt(140, 0, 190, 38, (-120, -24, 60))

    def axe(self, s, x, y, way):
        """It once cut wood, then a cake."""
        s.block(x, y, 15, 15, 204, colour='wood', texture='', name='handle')
        blade = [(0, 128), (30, 118), (62, 96), (74, 142), (62, 190), (30, 170), (0, 168), (-16, 168), (-16, 128)]
        made = s.extrude([(way * a, b) for a, b in blade[::way]], x, y, 24, colour='steel', texture='', name='blade')
        with s.face(made):
            s.p.add(line(f'M{way * 52} -106Q{way * 64} -142 {way * 52} -180', '#FFF', 6, .8) + fill(oval(0, -148, 7), GOLD))

    def serpent(self, s, x, y, way):
        """An old dragon who has seen everybody come home late."""
        soft = lambda points: [(a - 200, b) for a, b in bent([(a + 200, b) for a, b in points], 3)]
        body = soft([(38, 0), (40, 60), (24, 112), (22, 146), (48, 154), (90, 160), (98, 180), (72, 204), (26, 226), (-14, 214), (-36, 172), (-26, 120), (-42, 60), (-38, 0)])
        for a, b in ((-34, 50), (-28, 96), (-30, 142), (-24, 190)):
            s.extrude([(way * u, v) for u, v in [(a + 8, b - 14), (a + 8, b + 20), (a - 26, b + 14)][::way]], x, y, 12, colour='gold', texture='', name='spike', ink=4)
        made = s.extrude([(way * a, b) for a, b in body[::way]], x, y, 44, colour='turf', texture='', name='serpent')
        with s.face(made):
            s.p.add(line(path([(way * a, -b) for a, b in soft([(24, 0), (26, 60), (10, 112), (6, 150)])]), GOLD, 15) + line(f'M{way * 94} -176L{way * 48} -172', INK, 4))
            s.p.piece(oval(way * 40, -196, 12), 'ivory', 4)
            s.p.add(line(f'M{way * 32} -196h{way * 16}', INK, 4) if s.p.damaged else fill(oval(way * 44, -196, 6), INK))
