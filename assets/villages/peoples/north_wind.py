"""Village 16: long houses on a cold fjord. They once sailed out for treasure; now they sail out for a good recipe for waffles."""
import yards
from folk import *
from land import *
from parts import *
from people import People

RED, GOLD = '#D6433E', '#FFC63A'


class NorthWind(People):
    folder, title = 'village-16', 'NORTH WIND'
    weeds = '#FFFFFF', '#7F9CCB'
    rim = '#F4FBFF'
    colours = {'oak': ('#E5A06A', '#B56C44', '#7A4238'), 'tar': ('#A9715A', '#764844', '#4C2E38'), 'turf': ('#C4E87A', '#86C255', '#4F8F4C'), 'granite': ('#DCE3F5', '#A9B3D6', '#707BA8'), 'sail': ('#FFFDF4', '#F9E8CE', '#D9B99A'),
               'rune': ('#8FD0FF', '#3F86D9', '#2850A0'), 'walrus': ('#D9A08C', '#A86E66', '#70464E'), 'waffle': ('#FFE08A', '#F2B04A', '#C47A2E'), 'berry': ('#FF8FA8', '#DB3E6A', '#9A2250'),
               'aurora-sky': ('#141C5A', '#23508F', '#4FA5A8', '#C9EFC4'), 'shore': ('#E3EEF5', '#B9CFE3', '#8AA5CB'), 'fjord': ('#5FB0CF', '#2F6CA8', '#1F3F7C')}
    textures = {'boards': '#6B3A34', 'planks': '#6B3A34', 'bricks': '#8A94BE', 'blocks': '#7E88B4', 'shingles': '#4C2E38', 'tiles': '#4C2E38', 'thatch': '#4F8F4C', 'dots': '#C47A2E', 'flutes': '#B98A62'}
    wall, roof, slab, rubble, raw, side, masonry, top = 'oak', 'tar', 'snow', 'oak', '#FFE6BE', '#2A1A5A', 'boards', '#FFEBCB'

    def shields(self, p, spots, r=19):
        """Round shields in the colours of the families."""
        for i, (x, y) in enumerate(spots):
            c = ('red', 'gold', 'rune', 'leaf')[i % 4]
            def draw():
                p.piece(oval(0, 0, r), 'oak', 5)
                p.piece(oval(0, 0, r * .78), c, 2.5)
                p.add(fill(f'M0 0L{num(r * .76)} 0A{num(r * .76)} {num(r * .76)} 0 0 1 0 {num(r * .76)}ZM0 0L{num(-r * .76)} 0A{num(r * .76)} {num(r * .76)} 0 0 1 0 {num(-r * .76)}Z', '#FFFBEA', .9))
                p.piece(oval(0, 0, r * .26), 'steel', 3.5)
            p.stamp(f'shield-{c}-{r}', x, y, draw)

    def beast(self, p, x, y, s, way=1, colour='oak'):
        """The carved dragon on gables and bows; (x, y) is where its neck begins."""
        P = lambda *pts: [(x + way * a * s, y + b * s) for a, b in pts]
        p.body('dragon', curve(P((-9, 6), (-6, -22), (4, -48), (0, -66), (14, -80), (40, -74), (60, -62), (54, -52), (28, -50), (26, -34), (16, -8), (12, 8)), tension=.14), colour, size=7, ink=5)
        p.piece(path(P((-2, -62), (-18, -72), (0, -78)), True) + path(P((12, -78), (8, -96), (24, -80)), True), 'red', 4)
        p.add(fill(oval(x + way * 27 * s, y - 66 * s, 4.5 * s), '#FFF') + fill(oval(x + way * 28 * s, y - 66 * s, 2.4 * s), INK) if not p.damaged else '')

    def long_house(self, p, x, base, w, h, roof, d=30, colour='tar', heads=True, lights=(), turf=False, name='long-house', texture='shingles'):
        """A roof like a ship turned over, with crossed gable boards."""
        b = box(p, x, base, w, h, d, 'oak', name)
        gable(p, b, roof, 20, 'turf' if turf else colour, 'oak', 'thatch' if turf else texture, 17)
        for wx, wy in lights:
            window(p, x + wx, base - wy, 24, 28, 'square', 'tar')
        if heads and not p.damaged:
            self.beast(p, x - 6, b.top - roof + 12, .62, -1), self.beast(p, x + 8, b.top - roof + 12, .62, 1)
        return b

    def stone(self, p, x, y, s=1):
        """A rune stone. It says: please wipe your boots."""
        if p.damaged:
            return
        def draw():
            p.body('rune-stone', poly([(-20 * s, 0), (-19 * s, -50 * s), (-4 * s, -66 * s), (17 * s, -54 * s), (21 * s, 0)], 7 * s), 'granite', size=7, ink=5)
            p.add(line(f'M{at((-9 * s, -12 * s))}v{num(-34 * s)}l{num(9 * s)} {num(10 * s)}M{at((8 * s, -12 * s))}v{num(-32 * s)}M{at((3 * s, -34 * s))}l{num(10 * s)} {num(12 * s)}', '#3F86D9', 4))
        p.stamp(f'stone-{s * 10:.0f}', x, y, draw)

    def ship(self, p, x, base, w, h, colour='oak', shields=5, sail=None, name='ship'):
        """A long ship, resting."""
        if sail:
            p.piece(rect(x - 6, base - h - sail[1] - 24, 12, sail[1] + 40, 3), 'tar')
            sw, sh = sail
            top = base - h - sh - 10
            p.body('sail', f'M{at((x - sw / 2, top))}H{num(x + sw / 2)}Q{at((x + sw / 2 + 14, top + sh / 2), (x + sw / 2, top + sh))}Q{at((x, top + sh * .84), (x - sw / 2, top + sh))}Q{at((x - sw / 2 - 14, top + sh / 2), (x - sw / 2, top))}Z', 'sail', fill(''.join(rect(x - sw / 2 + sw * i / 6 - 4, top - 9, sw / 12 + 4, sh + 30, 0) for i in range(0, 7)), RED), size=10)
            p.piece(rect(x - sw / 2 - 8, top - 7, sw + 16, 11, 4), 'tar')
        l, r = x - w / 2, x + w / 2
        self.beast(p, r - 8, base - h * .9, .8, 1, colour)
        p.piece(curve([(l + 2, base - h * .7), (l - 14, base - h * 1.3), (l - 2, base - h * 1.8), (l + 14, base - h * 1.6), (l + 8, base - h * 1.4), (l + 16, base - h * .9)]), colour)
        p.body(name, f'M{at((l, base - h))}Q{at((x, base - h * .62), (r, base - h))}Q{at((r - w * .04, base), (r - w * .2, base))}H{num(l + w * .2)}Q{at((l + w * .04, base), (l, base - h))}Z', colour, line(f'M{at((l, base - h * .5))}Q{at((x, base - h * .2), (r, base - h * .5))}', '#6B3A34', 5), '')
        self.shields(p, [(l + w * (.14 + .72 * i / max(shields - 1, 1)), base - h * (.7 - .06 * math.sin(math.pi * i / max(shields - 1, 1)))) for i in range(shields)], 16)

    def material(self, p, x, y):
        d = ''.join(f'M{x - 50 + r * 10} {y - 8 - r * 17}H{x + 52 - r * 10}' for r in range(3))
        p.add(line(d, INK, 21) + line(d, '#B56C44', 12))
        p.piece(''.join(oval(x - 50 + r * 10, y - 8 - r * 17, 8) for r in range(3)), 'waffle', 4)
        self.shields(p, [(x + 44, y - 18)])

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
            g.fill('M-20 330Q120 200 300 290T640 260T1100 220V330Q900 300 700 360T330 400T-20 440Z', '#6FF0C4', .3), g.fill('M-20 280Q160 180 320 250T700 220T1100 160V230Q900 230 720 290T330 330T-20 360Z', '#B58AF0', .28), g.fill('M-20 400Q140 300 330 360T700 330T1100 290V330Q900 340 700 390T330 420T-20 460Z', '#9FF7D6', .3)
        g.peaks(((140, 330, 230), (940, 320, 240)), '#5F7FB8', '#41609C', '#E9F4FF')
        g.peaks(((330, 450, 170), (760, 440, 180)), '#7C9BCB', '#5A7AB0', '#FFFFFF')
        g.fill('M380 620Q460 560 540 556Q620 560 710 620Z', '#6FC0CF'), g.line('M470 590h60M540 574h40M560 604h70', '#E9FFFB', 5, .7)
        g.hills((606, 586, 604, 636, 606, 588, 600), '#9CB8D6')
        g.hills((636, 614, 628, 652, 634, 614, 630), 'shore', bottom=1920)
        g.folds('#FFFFFF', '#7090C4', (715, 676, 721, 700, 701, 725), (934, 919, 939, 947, 917, 911), (1205, 1213, 1207, 1198, 1202, 1211), (1496, 1485, 1487, 1474, 1462, 1480))
        g.scatter('ripple', '#A9C3E6', 50)
        g.way('#8AA4D0', '#E7EFFB', 50, '#FFFFFF', prints='#9FB7DE')
        g.yards(yards.snowyard)
        g.put('fir', pine('#5E9E8E', '#3C7482', snow='#FFFFFF'), (12, 710, 1.2), (74, 696, .8), (404, 648, .62), (1066, 706, 1.2), (1006, 692, .78), (-4, 1252, 1.15), (1086, 1252, 1.15), (14, 1600, 1.1), (1066, 1590, 1.15))
        g.put('rune-stone', lambda g: self.stone(g, 0, 0, 1.35), (676, 664, .5), (980, 1610, 1.15), shadow=26)
        waffle = cut('M-46 2V-30H-36V2ZM36 2V-30H46V2Z', '#8A5A48') + cut('M-58 -30L-46 -44H46L58 -30V-22H-58Z', '#C98A5E') + cut(oval(-6, -50, 26, 10) + oval(-6, -58, 26, 10) + oval(-6, -66, 26, 10), '#F2B65A', 3.5) + cut(oval(-6, -72, 9, 6), '#E0484F', 3) + cut('M28 -44V-62H44V-44Z', '#7FC0F2', 3.5)
        g.put('waffles', waffle, (372, 1632, .74))
        g.put('stockfish', lambda g: self.stockfish(g, 0, 0), (846, 1610, 1.7), shadow=30)
        g.groves('fir')
        g.water((1706, 1687, 1681, 1682, 1682, 1687, 1705), 'fjord', '#E3F4FF')
        g.being('guard', 190, 1642, self.baker, 60)
        with g.part('long-ship', (680, 1730), (-96, 0)):
            g.add(fill('M794 1700V1530H806V1700Z', '#8A5240') + cut('M722 1546H880Q896 1604 880 1660H722Q738 1604 722 1546Z', '#FFFBEA') + fill(''.join(f'M{x} 1549H{x + 20}Q{x + 30} 1604 {x + 20} 1657H{x}Q{x + 10} 1604 {x} 1549Z' for x in (742, 784, 826)), '#E0484F'))
            g.add(cut('M668 1690Q660 1650 680 1636Q676 1664 704 1690Q800 1716 896 1690Q924 1662 910 1626Q936 1626 946 1644L928 1650Q940 1704 900 1740Q800 1762 700 1740Q672 1720 668 1690Z', '#C97F50') + line('M690 1708Q800 1734 914 1706', '#8A5240', 4) + cut(oval(730, 1712, 16) + oval(770, 1718, 16) + oval(810, 1718, 16) + oval(850, 1712, 16), '#FFC63A', 3.5) + fill(oval(730, 1712, 6) + oval(770, 1718, 6) + oval(810, 1718, 6) + oval(850, 1712, 6), '#2850A0'))
        with g.part('orca', (440, 1740), (150, 6)):
            g.add(cut('M274 1690Q270 1640 254 1626Q292 1636 304 1688Z', '#33457E') + cut('M216 1756Q230 1690 290 1680Q346 1682 366 1730L352 1756Z', '#33457E') + fill(oval(338, 1710, 13, 7), '#FFFFFF') + fill('M300 1754Q330 1730 360 1740L351 1754Z', '#FFFFFF') + fill(oval(342, 1722, 3), '#FFFFFF'))
            g.line('M196 1760q24 -12 48 0t48 0t48 0t40 0', '#E9FFFB', 6)

    def town_hall(self, p, stage):
        ground(p, (260, 310, 410, 360, 446)[stage - 1])
        if stage == 1:
            self.long_house(p, 222, 434, 160, 50, 112, 38, heads=False)
            door(p, 222, 434, 44, 68, 'red', frame='tar')
            self.shields(p, [(166, 412), (278, 412)], 15)
            self.stone(p, 112, 446, .9), barrel(p, 360, 446, .8)
            p.hurt(322, 316, 40, (222, 334))
        if stage == 2:
            self.long_house(p, 222, 436, 206, 74, 132, 44, lights=((-70, 40), (70, 40)))
            door(p, 222, 436, 50, 78, 'red', frame='gold')
            self.shields(p, [(222, 310), (186, 336), (258, 336)])
            self.stone(p, 82, 448, 1), barrel(p, 376, 448, .9)
            p.hurt(334, 296, 42, (150, 372))
        if stage == 3:  # the hall is as long as the evenings
            p.nudge = -8
            for x in (92, 368):
                self.long_house(p, x, 438, 124, 66, 92, 26, heads=False, lights=((0, 36),))
            self.long_house(p, 228, 442, 216, 108, 160, 40, lights=((-76, 60), (76, 60)))
            self.shields(p, [(160, 332), (194, 318), (228, 312), (262, 318), (296, 332)], 17)
            window(p, 228, 252, 32, 32, 'round', 'gold')
            door(p, 228, 442, 58, 92, 'red', frame='gold')
            flag(p, 96, 282, 52, 'red'), flag(p, 372, 282, 52, 'red')
            self.stone(p, 34, 450, 1), self.stone(p, 434, 450, 1)
            p.hurt(352, 278, 44, (170, 390)), p.hurt(70, 318, 32, None)
        if stage == 4:  # roofs on roofs on roofs
            self.long_house(p, 232, 442, 270, 84, 86, 30, heads=False, lights=((-98, 44), (98, 44)))
            c = box(p, 238, 316, 150, 66, 24, 'oak', 'upper')
            gable(p, c, 78, 18, 'tar', 'oak', 'shingles')
            for x in (196, 280):
                window(p, x, 284, 24, 28, 'square', 'gold')
            e = box(p, 244, 206, 80, 46, 18, 'oak', 'top')
            gable(p, e, 76, 16, 'tar', 'oak', 'shingles')
            disc(p, 244, 176, 19, sign=star(244, 176, 12))
            for x, y, k in ((112, 350, -1), (374, 344, 1), (156, 246, -1), (340, 240, 1), (200, 156, -1), (304, 150, 1)):
                self.beast(p, x, y, .52, k)
            finial(p, 253, 76, 1, kind='drop') if not p.damaged else None
            door(p, 232, 442, 56, 86, 'red', frame='gold')
            self.stone(p, 62, 450, 1), self.stone(p, 414, 450, 1)
            p.hurt(348, 250, 40, (182, 356)), p.hurt(110, 362, 30, None)
        if stage == 5:  # the great ship came home and stayed
            for x in (82, 384):
                self.long_house(p, x, 440, 84, 84, 92, 18, 'gold', False, ((0, 44),), texture='tiles')
            self.long_house(p, 232, 444, 220, 108, 100, 32, 'gold', False, texture='tiles')
            self.ship(p, 238, 262, 264, 62, 'red', 6, (150, 116))
            flag(p, 238, 90, 50, 'energy')
            self.shields(p, [(150, 360), (314, 360)], 20)
            window(p, 164, 406, 26, 30, 'square', 'gold'), window(p, 300, 406, 26, 30, 'square', 'gold')
            door(p, 232, 444, 60, 96, 'red', frame='gold')
            flag(p, 76, 270, 54, 'energy', -1), flag(p, 404, 268, 54, 'energy')
            self.stone(p, 134, 454, .9), self.stone(p, 332, 454, .9)
            p.hurt(314, 160, 42, (232, 320)), p.hurt(50, 318, 32, None)

    def goat(self, p, x, y, s=1):
        """It mows the roof."""
        if p.damaged:
            return
        P = lambda *pts: [(x + a * s, y + b * s) for a, b in pts]
        p.open('goat', (x, y))
        legs = ''.join(path(P((a, -18), (a, 0))) for a in (-16, -7, 11, 20))
        p.add(line(legs, INK, 10) + line(legs, '#FFFDF4', 4))
        p.piece(curve(P((-28, -36), (0, -40), (18, -42), (24, -60), (42, -60), (48, -48), (34, -38), (30, -18), (0, -13), (-26, -16))), 'snow', 4.5)
        p.piece(curve(P((26, -58), (18, -74), (8, -76), (18, -66))) + curve(P((36, -60), (32, -78), (22, -84), (30, -70))), 'granite', 4)
        p.add(fill(oval(x + 36 * s, y - 52 * s, 3.2 * s), INK))
        p.close()

    def home(self, p, stage):
        ground(p, (250, 270, 310, 370, 400)[stage - 1])
        if stage == 1:  # under the boat it does not rain
            p.body('boat', 'M104 404Q124 300 240 286Q358 300 376 404Q380 426 358 430H122Q100 426 104 404Z', 'oak', line('M100 378Q240 340 380 378M114 344Q240 306 366 344M240 280V440', '#6B3A34', 5), '')
            door(p, 240, 434, 48, 72, 'red', frame='tar')
            chimney(p, 310, 316, 36, 'granite')
            self.shields(p, [(166, 396), (314, 396)], 17)
            p.hurt(330, 330, 38, (176, 352))
        if stage == 2:
            self.long_house(p, 224, 436, 180, 56, 104, 38, heads=False, turf=True, lights=((-58, 32), (58, 32)))
            door(p, 224, 436, 42, 64, 'rune', frame='tar')
            self.goat(p, 284, 318, .9), chimney(p, 196, 300, 34, 'granite')
            self.stone(p, 104, 448, .9), barrel(p, 370, 448, .8)
            p.hurt(326, 338, 38, (222, 342))
        if stage == 3:
            self.long_house(p, 136, 436, 110, 60, 80, 26, heads=False, turf=True, lights=((0, 34),))
            self.long_house(p, 262, 440, 186, 112, 112, 36, turf=True, lights=((-56, 78), (0, 78), (56, 78)))
            door(p, 262, 440, 46, 68, 'rune', frame='tar')
            self.goat(p, 152, 292, .8), chimney(p, 330, 264, 44, 'granite')
            self.stone(p, 60, 450, .9), barrel(p, 404, 450, .8)
            p.hurt(356, 278, 40, (196, 408)), p.hurt(92, 350, 28, None)
        if stage == 4:  # a boat house, if ever there was one
            for x in (96, 160, 316, 380):
                p.piece(rect(x - 8, 348, 16, 92, 3), 'tar')
            p.piece('M60 432Q240 452 420 432V446Q240 462 60 446Z', 'fjord')
            box(p, 234, 356, 336, 18, 26, 'oak', 'jetty', texture='planks')
            self.long_house(p, 152, 340, 118, 76, 82, 26, 'red', False, ((-30, 44), (30, 44)), texture='')
            self.long_house(p, 318, 340, 118, 100, 88, 26, 'rune', False, ((-30, 66), (30, 66)), texture='')
            door(p, 152, 340, 38, 56, 'snow', 'square'), door(p, 318, 340, 38, 56, 'snow', 'square', key=False)
            self.ship(p, 238, 444, 124, 34, 'oak', 3)
            chimney(p, 366, 220, 40, 'granite')
            d = 'M62 356V302M62 316H104M74 316v22M88 316v22'
            p.add(line(d, INK, 8) + line(d, '#B56C44', 3))
            p.hurt(388, 230, 38, (234, 318)), p.hurt(92, 268, 30, None)
        if stage == 5:  # hot, with berries
            for i in range(4):
                w, y = 336 - i * 20, 440 - i * 58
                bow = 26
                p.body('waffle', f'M{240 - w / 2} {y - 50}A{w / 2} {bow} 0 0 1 {240 + w / 2} {y - 50}V{y - 18}A{w / 2} {bow} 0 0 1 {240 - w / 2} {y - 18}Z', 'waffle', line(''.join(f'M{240 - w / 2 + 22 * k} {y - 80}v100' for k in range(1, int(w / 22))), '#C47A2E', 4, .5), size=10)
            p.piece(oval(240, 216, 138, 25), 'waffle')
            p.body('cream', curve([(136, 212), (146, 186), (190, 176), (210, 146), (270, 146), (292, 176), (334, 186), (346, 212), (318, 232), (300, 270), (284, 234), (240, 240), (206, 234), (196, 286), (178, 232)]), 'snow', light=.9)
            for x, y in ((196, 178), (284, 178), (240, 150)):
                p.body('berry', oval(x, y, 22), 'berry', fill(oval(x - 7, y - 8, 5), '#FFF', .8), size=7)
            for x, y in ((148, 344), (332, 344), (146, 400), (334, 400), (240, 330)):
                window(p, x, y, 32, 32, 'round', 'tar')
            door(p, 240, 444, 56, 84, 'red', frame='gold')
            flag(p, 148, 200, 74, 'energy', -1), flag(p, 332, 200, 74, 'energy')
            self.stone(p, 46, 452, 1), self.stone(p, 434, 452, 1)
            p.hurt(376, 250, 44, (190, 366)), p.hurt(92, 312, 32, None)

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
        ground(p, (280, 280, 370, 410, 440)[stage - 1])
        if stage == 1:
            if not p.damaged:
                self.waffles(p, 180, 398), self.stockfish(p, 240, 404), self.furs(p, 298, 398)
            self.ship(p, 238, 440, 240, 58, 'oak', 0)
            if not p.damaged:
                p.keyed = True
                p.piece(keyhole(238, 418, 24), 'gold', 4)
            barrel(p, 396, 446, .7)
            p.hurt(340, 388, 30, (174, 418))
        if stage == 2:
            stall(p, 236, 436, 196, 132, (RED, '#FFFBEA'), (self.stockfish, self.waffles, self.furs), 'oak')
            self.stone(p, 112, 448, .9), barrel(p, 368, 448, .9)
            p.hurt(312, 312, 40, (180, 416))
        if stage == 3:
            self.long_house(p, 232, 432, 116, 100, 104, 30)
            window(p, 232, 290, 28, 28, 'round', 'gold')
            stall(p, 116, 440, 148, 120, (RED, '#FFFBEA'), (self.stockfish, self.furs), 'oak'), stall(p, 356, 440, 148, 120, ('#3F86D9', '#FFFBEA'), (self.waffles, self.stockfish), 'oak')
            door(p, 232, 438, 42, 62, 'red', frame='gold')
            p.hurt(292, 274, 34, (180, 366)), p.hurt(420, 330, 32, None)
        if stage == 4:  # the smoke is for the salmon
            self.long_house(p, 230, 440, 330, 120, 120, 36, 'tar', lights=((-118, 82), (118, 82)))
            for x, h in ((150, 66), (318, 56)):
                chimney(p, x, 284, h, 'granite', w=26)
            self.shields(p, [(178, 296), (230, 284), (282, 296)], 18)
            stall(p, 116, 446, 138, 94, (RED, '#FFFBEA'), (self.stockfish, self.furs), 'oak'), stall(p, 344, 446, 138, 94, ('#3F86D9', '#FFFBEA'), (self.waffles, self.stockfish), 'oak')
            door(p, 230, 442, 54, 88, 'red', frame='gold')
            p.hurt(394, 306, 42, (230, 336)), p.hurt(90, 306, 28, None)
        if stage == 5:  # the horn is empty, somebody was thirsty
            p.nudge = -6
            for x in (72, 396):
                self.long_house(p, x, 440, 78, 100, 78, 20, 'rune', False, ((0, 62),), texture='')
                flag(p, x + 4, 272, 46, 'energy', 1 if x > 200 else -1, size=.9)
            b = box(p, 232, 440, 240, 130, 28, 'oak', 'hall')
            slab(p, b, 17, 10, 'gold', (RED,))
            p.body('horn', curve([(352, 118), (374, 150), (356, 214), (296, 264), (216, 272), (146, 240), (110, 178), (104, 120), (124, 176), (168, 212), (222, 214), (262, 182), (276, 130), (300, 108)], tension=.16), 'ivory', fill('M270 90H400V130L270 152Z', GOLD) + line('M196 200L186 276M146 190L118 226', GOLD, 13), light=.8)
            p.piece(oval(325, 120, 46, 20), 'waffle'), p.piece(curve([(288, 116), (286, 92), (306, 98), (320, 82), (338, 96), (358, 90), (364, 116), (326, 126)]), 'snow')
            p.piece(poly([(180, 296), (198, 262), (228, 262), (246, 296)], 4), 'gold')
            stall(p, 138, 446, 132, 94, (RED, '#FFFBEA'), (self.stockfish, self.furs), 'oak'), stall(p, 330, 446, 132, 94, ('#3F86D9', '#FFFBEA'), (self.waffles, self.stockfish), 'oak')
            door(p, 234, 442, 50, 84, 'red', frame='gold')
            p.hurt(352, 176, 38, (200, 296)), p.hurt(44, 302, 30, None)

    def walrus(self, p, x, y, s, colour='walrus', helmet=None, belly='sail', axe=False):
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

    def statue(self, p, stage):
        ground(p, (240, 250, 290, 320, 390)[stage - 1])
        if stage == 1:  # the ice is thin here, and it has a moustache
            p.body('floe', poly([(116, 426), (144, 372), (216, 356), (296, 360), (346, 384), (364, 426), (300, 440), (172, 440)], 12), 'snow')
            p.piece(oval(240, 398, 82, 23), 'fjord')
            p.body('head', curve([(184, 398), (186, 346), (214, 316), (266, 316), (294, 346), (296, 398), (240, 410)]), 'walrus')
            eyes(p, 240, 344, 22, 7, asleep=p.damaged)
            for k in (-1, 1):
                p.piece(oval(240 + k * 22, 376, 26, 19), 'sail')
                p.add(fill(''.join(oval(240 + k * 22 + a, 376 + b, 2.6) for a, b in ((-8, 0), (4, -5), (5, 6))), '#70464E'))
            p.piece(oval(240, 360, 12, 9), 'tar', 4)
            if not p.damaged:
                p.keyed = True
                p.piece(keyhole(328, 410, 22), 'gold', 3.5)
            p.hurt(288, 326, 28, (158, 408))
        if stage == 2:
            plinth(p, 230, 434, 190, 48, 'granite', 'oak', texture='blocks')
            self.walrus(p, 232, 372, .76, 'granite', None, 'granite')
            self.stone(p, 104, 448, .8), self.stone(p, 366, 448, .8)
            p.hurt(284, 238, 32, (192, 412))
        if stage == 3:
            plinth(p, 230, 436, 230, 62, 'oak', 'gold', (RED,), texture='planks')
            self.walrus(p, 234, 358, 1, helmet='steel')
            self.stone(p, 88, 450, 1), self.stone(p, 394, 450, 1)
            p.hurt(302, 176, 40, (166, 404))
        if stage == 4:  # standing in the bow, as captains do
            plinth(p, 230, 440, 250, 42, 'granite', 'oak', texture='blocks')
            self.walrus(p, 232, 340, .96, helmet='steel')
            self.ship(p, 236, 382, 300, 70, 'oak', 6)
            for x in (50, 424):
                p.piece(rect(x - 6, 226, 12, 222, 3), 'oak')
                flag(p, x, 240, 42, 'red', -1 if x > 200 else 1, size=.9)
            p.hurt(296, 158, 38, (236, 366)), p.hurt(96, 340, 28, None)
        if stage == 5:
            plinth(p, 230, 442, 330, 44, 'granite', 'gold', (RED,), texture='blocks')
            if not p.damaged:
                p.body('shield', oval(236, 192, 164), 'oak', fill(oval(236, 192, 138), RED) + fill('M236 192L380 192A144 144 0 0 1 236 336ZM236 192L92 192A144 144 0 0 1 236 48Z', '#FFFBEA') + fill(''.join(oval(236 + 151 * math.cos(i * math.pi / 6), 192 + 151 * math.sin(i * math.pi / 6), 6) for i in range(12)), GOLD))
            self.walrus(p, 234, 384, 1.3, 'gold', 'red', 'sail')
            self.stone(p, 44, 450, 1.1), self.stone(p, 428, 450, 1.1)
            p.hurt(326, 150, 44, (236, 330)), p.hurt(94, 404, 28, None)

    def stakes(self, p, x1, x2, base, h, colour='oak'):
        points, n = [(x1, base)], max(2, round((x2 - x1) / 28))
        step = (x2 - x1) / n
        for i in range(n):
            a = x1 + i * step
            points += [(a, base - h + 22), (a + step / 2, base - h), (a + step, base - h + 22)]
        p.body('palisade', poly(points + [(x2, base)], 3), colour, line(f'M{x1 - 9} {base - h * .3}H{x2 + 9}', '#FFE7B0', 6), 'boards')

    def city_wall(self, p, stage):
        ground(p, (350, 380, 410, 440, 446)[stage - 1])
        if stage == 1:  # yesterday's shields
            self.stakes(p, 80, 204, 434, 60), self.stakes(p, 276, 400, 434, 60)
            self.shields(p, [(110, 400), (152, 400), (328, 400), (370, 400)], 21)
            p.body('gate', rect(204, 348, 72, 86, 4), 'tar', '', 'boards')
            if not p.damaged:
                p.keyed = True
                p.piece(keyhole(240, 392, 28), 'gold', 4)
            self.stone(p, 416, 446, .7)
            p.hurt(382, 384, 32, (240, 420))
        if stage == 2:
            self.stakes(p, 70, 400, 434, 84)
            self.long_house(p, 230, 438, 104, 74, 66, 28, heads=False)
            door(p, 230, 438, 52, 78, 'red', frame='tar')
            self.shields(p, [(102, 394), (146, 394), (316, 394), (360, 394)], 20)
            p.hurt(384, 362, 34, (230, 342))
        if stage == 3:
            self.stakes(p, 110, 360, 434, 104)
            for x in (88, 382):
                self.long_house(p, x, 440, 92, 150, 66, 24, lights=((0, 108),), name='tower')
                self.shields(p, [(x, 396)], 20)
            door(p, 234, 436, 64, 84, 'red', frame='tar')
            self.shields(p, [(162, 390), (306, 390)], 20)
            p.nudge = -7
            p.hurt(424, 282, 38, (168, 416)), p.hurt(48, 288, 28, None)
        if stage == 4:  # park your ship outside
            b = box(p, 236, 434, 390, 70, 24, 'granite', texture='blocks')
            self.stakes(p, 46, 424, 372, 52)
            for x in (72, 390):
                self.long_house(p, x, 440, 76, 176, 70, 18, lights=((0, 130),), name='tower')
                self.shields(p, [(x, 368)], 21)
            self.ship(p, 234, 330, 196, 58, 'red', 5, (118, 84))
            g = box(p, 234, 442, 140, 120, 26, 'tar', 'gate')
            slab(p, g, 15, 9, 'gold', (RED,))
            door(p, 234, 442, 70, 92, 'red', frame='gold')
            p.hurt(424, 252, 36, (162, 406)), p.hurt(48, 252, 28, None, False)
        if stage == 5:  # the two old dragons know every guest by name
            b = box(p, 236, 436, 404, 92, 22, 'granite', texture='blocks')
            battlements(p, b, 18, 10, colour='gold')
            for x in (64, 402):
                self.long_house(p, x, 440, 64, 168, 72, 18, 'gold', False, ((0, 124), (0, 66)), name='tower', texture='tiles')
            for k, x in ((-1, 156), (1, 312)):
                p.body('dragon', curve([(x - k * 40, 442), (x - k * 36, 300), (x - k * 20, 196), (x - k * 28, 130), (x + k * 8, 84), (x + k * 60, 92), (x + k * 96, 118), (x + k * 84, 142), (x + k * 38, 144), (x + k * 28, 200), (x + k * 30, 320), (x + k * 32, 442)], tension=.13), 'turf', line(f'M{x + k * 12} 430V220', GOLD, 9) + line(f'M{x + k * 46} 128H{x + k * 100}', INK, 5), size=14)
                p.piece(''.join(path([(x - k * (30 + i * 3), 168 + i * 44), (x - k * (56 + i * 3), 176 + i * 44), (x - k * (32 + i * 3), 198 + i * 44)], True) for i in range(3)) + path([(x + k * 66, 130), (x + k * 74, 130), (x + k * 70, 146)], True), 'gold', 4.5)
                p.piece(path([(x - k * 22, 120), (x - k * 52, 100), (x - k * 14, 92)], True) + path([(x + k * 6, 86), (x, 52), (x + k * 30, 84)], True), 'gold')
                p.add((fill(oval(x + k * 40, 110, 9), '#FFF') + fill(oval(x + k * 42, 110, 5), INK)) if not p.damaged else line(f'M{x + k * 32} 110h16', INK, 4))
                self.shields(p, [(x, 356), (x, 288)], 22)
            g = box(p, 236, 444, 96, 122, 16, 'tar', 'gate')
            slab(p, g, 16, 9, 'gold', (RED,))
            door(p, 236, 446, 66, 98, 'rune', frame='gold')
            flag(p, 236, 304, 62, 'energy')
            self.stone(p, 104, 454, .8), self.stone(p, 366, 454, .8)
            p.hurt(376, 128, 38, (236, 322)), p.hurt(44, 260, 30, None)
