"""Village 15: inside the mountain, where the gold is still warm. They are small, so they build everything big."""
import yards
from folk import *
from land import *
from parts import *
from people import People

FIRE, GOLD, STEEL = '#FF7A2E', '#FFC63A', '#B9C7E8'


class EmberForge(People):
    folder, title = 'village-15', 'EMBER FORGE'
    weeds = '#FF9A4A', '#6A1E4E'
    rim = '#FFDDA8'
    colours = {'basalt': ('#BCB0D4', '#897CAE', '#574B80'), 'slate': ('#C9C3DC', '#9288B4', '#5F5688'), 'iron': ('#C6D0EC', '#8793BE', '#515C8E'), 'bronze': ('#FFD49A', '#DC8E4A', '#9A5236'),
               'lava': ('#FFF3A0', '#FFAE3A', '#F2542E'), 'ruby': ('#FF9FB0', '#E5405E', '#9C1F52'), 'beard': ('#FF9F5E', '#E0662E', '#A8402A'), 'mole': ('#9C86A8', '#6E5A80', '#46385C'), 'nose': ('#FFC9C2', '#F58F94', '#D0607A'),
               'cavern': ('#2A1B4E', '#4E2F6E', '#8A4468', '#D9704A'), 'rock-floor': ('#8E7196', '#6E5584', '#4A3A6E'), 'melt': ('#FFE58A', '#FF9A36', '#E8472E')}
    textures = {'bricks': '#5E5284', 'blocks': '#4E4476', 'tiles': '#5E6A9C', 'planks': '#6B3530', 'boards': '#6B3530', 'shingles': '#4A5688', 'flutes': '#7A86B4', 'dots': '#FFE27A'}
    wall, roof, slab, rubble, raw, side, masonry, top = 'basalt', 'iron', 'basalt', 'basalt', '#EBDCF2', '#200E48', 'blocks', '#E0D8F2'

    def gear(self, p, x, y, r, colour='bronze', teeth=10, name='gear'):
        """Everything here turns something else."""
        p.open(name, (x, y))
        points = []
        for i in range(teeth):
            a = 2 * math.pi * i / teeth
            for da, k in ((-.16, 1), (.16, 1), (.24, .8), (2 * math.pi / teeth - .24, .8)):
                points.append((x + r * k * math.cos(a + da), y + r * k * math.sin(a + da)))
        p.body('wheel', poly(points, 3), colour, size=7)
        p.piece(oval(x, y, r * .4), 'basalt', 5), p.piece(oval(x, y, r * .16), 'gold', 4)
        p.close()

    def anvil(self, p, x, y, s, colour='iron'):
        """(x, y) is the middle of its foot."""
        P = lambda *pts: [(x + a * s, y + b * s) for a, b in pts]
        p.body('anvil', poly(P((-64, 0), (-56, -26), (-26, -40), (-24, -62), (-58, -72), (-118, -84), (-122, -108), (78, -108), (80, -74), (28, -62), (30, -40), (58, -26), (66, 0)), 8 * s), colour, fill(rect(x - 140 * s, y - 108 * s, 240 * s, 11 * s, 0), '#FFF', .45), light=.7)

    def hammer(self, p, x, y, s, turn=0, colour='steel'):
        """(x, y) is the middle of its head."""
        p.add(f'<g id="{p.call("hammer")}" transform="rotate({turn} {at((x, y))})">')
        p.body('handle', rect(x - 8 * s, y, 16 * s, 118 * s, 6 * s), 'wood', line(f'M{at((x - 12 * s, y + 84 * s))}l{num(24 * s)} {num(-8 * s)}M{at((x - 12 * s, y + 100 * s))}l{num(24 * s)} {num(-8 * s)}', '#6B3530', 5), size=7)
        p.body('head', poly([(x - 52 * s, y - 26 * s), (x + 52 * s, y - 26 * s), (x + 52 * s, y + 26 * s), (x - 52 * s, y + 26 * s)], 8 * s), colour, fill(rect(x - 34 * s, y - 40 * s, 8 * s, 90 * s, 0) + rect(x + 26 * s, y - 40 * s, 8 * s, 90 * s, 0), GOLD), light=.8)
        p.close()

    def fire(self, p, x, y, s=1, colour='lava'):
        if p.damaged:
            return
        p.open('fire', (x, y))
        p.piece(f'M{at((x - 20 * s, y))}Q{at((x - 28 * s, y - 26 * s), (x - 9 * s, y - 48 * s))}Q{at((x - 8 * s, y - 30 * s), (x + 2 * s, y - 34 * s))}Q{at((x - 2 * s, y - 56 * s), (x + 12 * s, y - 70 * s))}Q{at((x + 10 * s, y - 46 * s), (x + 23 * s, y - 28 * s))}Q{at((x + 28 * s, y - 10 * s), (x + 18 * s, y))}Z', colour)
        p.close()

    def crystal(self, p, x, y, s=1, colour='ruby'):
        if p.damaged:
            return
        def draw():
            for dx, h, w in ((-16, 34, 11), (15, 28, 10), (0, 56, 13)):
                top = [(dx * s - w * s, -h * s * .62), (dx * s * 1.4, -h * s), (dx * s + w * s, -h * s * .6), (dx * s * .8 + w * s * .8, 0), (dx * s * .8 - w * s * .8, 0)]
                p.piece(path(top, True), colour, 4)
                p.add(fill(path([top[0], top[1], (dx * s * .8, 0), top[4]], True), '#FFF', .35))
        p.stamp(f'crystal-{s * 100:.0f}-{colour}', x, y, draw)

    def cart(self, p, x, y, s=1, load='gold'):
        """A mine cart, never empty."""
        if not p.damaged:
            heap(p, x, y - 42 * s, load, 10 * s, (4, 3, 1), 'cube' if load != 'gold' else 'ball')
        p.body('cart', poly([(x - 46 * s, y - 50 * s), (x + 46 * s, y - 50 * s), (x + 34 * s, y - 10 * s), (x - 34 * s, y - 10 * s)], 5 * s), 'iron', fill(''.join(oval(x + d * s, y - 42 * s, 3.5 * s) for d in (-34, -12, 12, 34)), '#FFF3C4'), size=8)
        for d in (-20, 20):
            p.piece(oval(x + d * s, y - 7 * s, 10 * s), 'bronze')

    def hall(self, p, x, base, w, h, d=30, colour='basalt', glow=(), name='hall'):
        """A wall with slanted shoulders, hewn rather than built; the windows glow like coals."""
        b = box(p, x, base, w, h, d, colour, name, taper=w * .05)
        for wx, wy in glow:
            self.window(p, x + wx, base - wy)
        return b

    def window(self, p, x, y, s=1):
        def draw():
            p.piece(poly([(-15 * s, 21 * s), (-15 * s, -10 * s), (0, -25 * s), (15 * s, -10 * s), (15 * s, 21 * s)], 3), 'slate', 4)
            p.piece(poly([(-9 * s, 15 * s), (-9 * s, -7 * s), (0, -16 * s), (9 * s, -7 * s), (9 * s, 15 * s)], 2), '#3A1D4D' if p.damaged else 'lava', 3.5)
        p.stamp(f'glow-{s * 10:.0f}', x, y, draw)

    def gate(self, p, x, base, w, h, frame='gold', colour='bronze'):
        """Doors here have shoulders too."""
        form = lambda g: poly([(x - w / 2 - g, base), (x - w / 2 - g, base - h * .62), (x - w * .24 - g * .5, base - h - g), (x + w * .24 + g * .5, base - h - g), (x + w / 2 + g, base - h * .62), (x + w / 2 + g, base)], 3)
        p.body('frame', form(9), frame, size=7, ink=5)
        if p.damaged:
            p.piece(form(0), '#3A1D4D')
            d = path([(x - w * .6, base - h * .75), (x + w * .6, base - h * .45)]) + path([(x - w * .6, base - h * .3), (x + w * .6, base - h * .55)])
            p.add(line(d, INK, 15) + line(d, '#C98546', 7))
            return
        p.body('door', form(0), colour, line(f'M{x} {base}V{base - h}', '#7A3B30', 4) + fill(''.join(oval(x + k * w * .38, base - h * t, 3.4) for k in (-1, 1) for t in (.14, .34, .54)), '#FFE7B0'), size=8, ink=5)
        if not p.keyed:
            p.keyed = True
            p.piece(keyhole(x, base - h * .44, min(w * .6, 28)), 'gold', 4)

    def material(self, p, x, y):
        self.cart(p, x - 8, y + 4, .9, 'basalt')
        d = f'M{x + 40} {y + 2}L{x + 62} {y - 68}'
        p.add(line(d, INK, 13) + line(d, '#BE6C38', 6))
        p.piece(curve([(x + 28, y - 66), (x + 58, y - 82), (x + 92, y - 62), (x + 62, y - 68)]), 'steel', 4)

    def smith(self, g):
        """A coin as large as himself, and it is only small change."""
        torso(g, 'mole', w=39, feet='nose')
        g.add(cut('M-30 -62H34L38 -8Q4 4 -32 -8Z', '#A8603E', 4) + line('M-16 -24H22', '#D9935E', 4))
        head(g, -102, 'mole', fill(oval(8, 24, 28, 19), '#C9B0D0'), w=50)
        face(g, 7, -104, 'laugh', iris='#E0873A', gap=19, ring='#FFF6E0', nose=None, low=4)
        g.add(line('M-24 -104a12 13 0 1 0 24 0a12 13 0 1 0 -24 0ZM14 -104a12 13 0 1 0 24 0a12 13 0 1 0 -24 0ZM0 -106Q7 -110 14 -106', '#FFC92E', 3.6) + cut(oval(10, -86, 12, 9), '#FF9FA8', 3.8) + fill(oval(7, -89, 4, 2.4), '#FFF', .8)
              + cut('M-44 -118Q-44 -152 2 -154Q48 -152 50 -118Q2 -134 -44 -118Z', '#FFC92E', 4) + fill('M-34 -126Q-32 -142 -16 -147Q-24 -136 -24 -129Z', '#FFF3B0') + cut(oval(6, -138, 11), '#FFFDE0', 4)
              + line('M62 -72L84 -138', INK, 13) + line('M62 -72L84 -138', '#C98A50', 6) + cut('M58 -152L106 -136L98 -110L50 -126Z', '#B9C7E8', 4.4) + fill('M62 -146L102 -133L100 -126L60 -139Z', '#F4F8FF')
              + arm([(30, -58), (66, -44), (66, -82)], '#6E5A80', '#FF9FA8', 11) + arm([(-30, -58), (-62, -44), (-48, -26)], '#6E5A80', '#FF9FA8', 11))

    def land(self, g):
        g.earth, g.paving, g.light = ('#8A2E4E', .36), ('#F08A4A', .46), ('#FFA85A', .22)
        g.haze = '#8A4A6E', .4
        g.sky('cavern', 660)
        g.sunny = 540
        g.used['glow-gold'] = None
        g.fill(oval(540, 560, 420, 240), 'url(#glow-gold)', .5)
        teeth = lambda y, seed: 'M-20 0H1100V' + f'{y}' + ''.join(f'L{1100 - i * 70 - 35} {y + (seed * (i + 3)) % 90}L{1100 - i * 70 - 70} {y - 20 + (seed * i) % 34}' for i in range(16)) + 'Z'
        g.fill(teeth(250, 53), '#3E2660'), g.fill(teeth(180, 71), '#2E1C50')
        with g.part('crystals'):
            for x, y, s, c in ((110, 330, 1, '#E86A9C'), (960, 320, 1.1, '#7FC9F2'), (300, 280, .7, '#7FC9F2'), (800, 270, .7, '#E86A9C')):
                g.fill(path([(x - 16 * s, y - 60 * s), (x + 16 * s, y - 60 * s), (x + 12 * s, y + 10 * s), (x, y + 34 * s), (x - 12 * s, y + 10 * s)], True), c), g.fill(path([(x - 16 * s, y - 60 * s), (x - 2 * s, y - 60 * s), (x, y + 34 * s), (x - 12 * s, y + 10 * s)], True), '#FFFFFF', .4)
        with g.part('great-anvil'):
            g.fill('M430 620L440 586L486 570V536L420 520L340 508V470H706V520L594 536V570L640 586L650 620Z', '#6E4478'), g.fill('M340 470H706V484H340Z', '#A8607C')
        with g.part('lava-fall', (904, 380)):
            g.fill('M880 360Q904 350 930 360L940 620H872Z', 'melt'), g.line('M898 372L894 610M916 372L920 610', '#FFF3A0', 7, .8)
        g.hills((600, 560, 590, 620, 596, 570, 590), '#5A3A6E')
        g.hills((634, 612, 626, 650, 632, 614, 628), 'rock-floor', bottom=1920)
        g.folds('#B595B8', '#35245C', (710, 688, 721, 697, 695, 705), (925, 921, 935, 907, 909, 945), (1208, 1174, 1173, 1202, 1190, 1201), (1474, 1463, 1445, 1466, 1452, 1454))
        with g.part('cracks'):
            g.line('M-10 1060Q80 1040 150 1076T330 1060M1090 1060Q1000 1036 930 1078T760 1060M20 1480Q100 1460 160 1490T280 1476M1070 1470Q980 1450 920 1488T800 1476', '#FF8A36', 13), g.line('M-10 1060Q80 1040 150 1076T330 1060M1090 1060Q1000 1036 930 1078T760 1060M20 1480Q100 1460 160 1490T280 1476M1070 1470Q980 1450 920 1488T800 1476', '#FFE58A', 5)
        g.scatter('dot', '#3F2A66', 60)
        g.way('#33215A', None, 40, planks='#7A5A86')
        g.add('<use href="#way" x="-17" y="-2" stroke="#33215A" stroke-width="13"/><use href="#way" x="17" y="-2" stroke="#33215A" stroke-width="13"/><use href="#way" x="-17" y="-4" stroke="#DCD6F0" stroke-width="6"/><use href="#way" x="17" y="-4" stroke="#DCD6F0" stroke-width="6"/>')
        g.yards(yards.plate)
        g.shadow = '#1E1040'
        spike = cut('M-50 2L-24 -96L-4 -156L12 -90L34 -58L50 2Q0 10 -50 2Z', '#7C60A0') + fill('M-4 -156L12 -90L34 -58L50 2H14Q16 -70 -4 -156Z', '#4E3A78') + line('M-26 -30l10 -40M-12 -96l6 -26', '#A88CC6', 5)
        g.put('spike', spike, (6, 708, 1.2), (66, 694, .7), (404, 650, .55), (1074, 706, -1.2), (1016, 694, -.7), (-6, 1252, 1.15), (1088, 1252, -1.15), (10, 1606, 1.1), (1070, 1598, -1.15), shadow=44)
        shroom = cut('M-8 2Q-10 -30 -6 -46H7Q10 -30 8 2Q0 6 -8 2Z', '#F2E0FA') + cut('M-36 -38Q-32 -78 0 -80Q32 -78 36 -38Q0 -26 -36 -38Z', '#F0647C') + fill(oval(-14, -56, 6.5) + oval(8, -64, 6.5) + oval(20, -48, 4.5), '#FFE9C9')
        g.put('glow-cap', shroom, (112, 1000, .85), (146, 1012, .6), (968, 1002, -.85), (676, 664, .45), (130, 1624, .9), shadow=22)
        g.put('gems', lambda g: (self.crystal(g, 0, 0, 1.3), self.crystal(g, 34, 8, .9, 'energy')), (54, 1024, .8), (1030, 1028, .8), (1010, 1612, 1), shadow=30)
        coin = cut(oval(0, -26, 30), '#FFC92E') + fill(oval(0, -26, 21), '#FFA63A') + fill(keyhole(0, -26, 24), '#9C3F06') + line('M-24 -32Q-20 -48 -6 -51', '#FFF6C9', 5)
        g.put('anvil', lambda g: self.anvil(g, 0, 0, .7), (352, 1632, .95), shadow=48)
        g.put('coin', lambda g: (g.used.update({'glow-gold': None}), g.add(fill(oval(0, -26, 74), 'url(#glow-gold)', .8) + g.toy(coin) + line('M-44 -62l-12 -14M0 -74v-18M44 -62l12 -14', '#FFE58A', 5))), (352, 1577, .8), shadow=0)
        g.groves('spike', 'glow-cap')
        g.water((1706, 1687, 1681, 1682, 1682, 1687, 1705), 'melt', '#FFF3A0', 10)
        g.being('mine-cart', 890, 1612, lambda g: self.cart(g, 0, 0, 1.25), 48)
        with g.part('embers', (540, 1660), flat=True):
            g.fill(''.join(oval(x, y, r) for x, y, r in ((120, 1680, 6), (300, 1660, 5), (460, 1640, 4), (860, 1660, 6), (760, 1630, 4), (960, 1680, 5), (560, 1660, 4), (700, 1650, 5))), '#FFE58A')
        g.being('guard', 206, 1642, self.smith, 50)
        with g.part('salamander', (600, 1740), (310, -6)):
            g.add(line('M350 1752l12 18M270 1750l-10 18', '#6A4A90', 9) + cut('M180 1760Q156 1720 200 1710Q230 1704 250 1724Q300 1698 350 1714Q394 1712 392 1738Q386 1758 350 1756Q300 1768 250 1752Q220 1742 208 1758Z', '#6A4A90') + fill(oval(374, 1728, 4.5) + oval(280, 1724, 8) + oval(312, 1722, 7) + oval(250, 1734, 6) + oval(340, 1730, 5), '#FFE58A'))

    def town_hall(self, p, stage):
        ground(p, (270, 300, 400, 360, 446)[stage - 1])
        if stage == 1:  # first the anvil, then the walls
            for x in (150, 320):
                p.body('post', rect(x - 11, 322, 22, 112, 4), 'basalt', size=8)
            self.anvil(p, 244, 434, .66)
            hip(p, Box(228, 0, 200, -324, 34), 62, 16, .2, 'iron')
            chimney(p, 300, 282, 44, 'basalt', w=28)
            self.fire(p, 110, 446, .8), self.hammer(p, 346, 366, .5, 14)
            if not p.damaged:
                p.keyed = True
                p.piece(keyhole(232, 416, 20), 'gold', 3.5)
            p.hurt(336, 306, 40, (238, 384))
        if stage == 2:
            b = self.hall(p, 224, 436, 220, 130, 34, glow=((-76, 62), (76, 62)))
            slab(p, b, 18, 8, 'bronze', (STEEL,))
            c = self.hall(p, 166, 292, 70, 76, 22, 'slate', name='chimney')
            slab(p, c, 13, 7, 'iron')
            self.fire(p, 176, 202, .8)
            self.gear(p, 288, 276, 38)
            self.gate(p, 224, 436, 56, 80)
            self.crystal(p, 92, 448, 1), self.cart(p, 386, 448, .7)
            p.hurt(340, 306, 40, (150, 378))
        if stage == 3:  # carved from one piece
            for x in (90, 370):
                b = self.hall(p, x, 440, 116, 220, 26, 'basalt', ((0, 150), (0, 86)), 'shoulder')
                slab(p, b, 20, 8, 'bronze', (STEEL,))
                self.fire(p, x + 12, 196, 1)
            b = self.hall(p, 230, 442, 190, 176, 34, 'slate')
            slab(p, b, 22, 8, 'gold', (FIRE,))
            self.anvil(p, 250, 246, .62)
            self.gate(p, 230, 442, 78, 112)
            for x in (158, 302):
                self.gear(p, x, 330, 24)
            self.crystal(p, 38, 450, 1), self.crystal(p, 430, 450, 1, 'blue')
            p.hurt(414, 234, 44, (160, 390)), p.hurt(58, 240, 32, None)
        if stage == 4:  # the great hammer strikes at noon; cover your ears
            b = self.hall(p, 228, 440, 310, 110, 34, 'basalt', ((-116, 56), (116, 56)))
            slab(p, b, 18, 8, 'bronze', (STEEL,))
            for x in (128, 330):
                p.body('arm', rect(x - 14, 120, 28, 208, 5), 'iron', line(''.join(f'M{x - 14} {y}l28 24M{x + 14} {y}l-28 24' for y in range(130, 310, 34)), '#515C8E', 4), size=8)
            p.body('yoke', rect(104, 96, 250, 34, 8), 'bronze', fill(''.join(oval(x, 113, 5) for x in (122, 160, 300, 338)), '#FFE7B0'))
            p.body('rod', rect(214, 126, 30, 76, 4), 'iron', size=8)
            p.body('ram', rect(166, 190, 126, 60, 10), 'steel', fill(rect(160, 212, 140, 12, 0), GOLD), light=.8)
            self.anvil(p, 246, 310, .54)
            disc(p, 229, 68, 30, sign=star(229, 68, 18))
            self.gate(p, 228, 440, 68, 82)
            self.gear(p, 74, 330, 30), self.gear(p, 388, 330, 30)
            self.crystal(p, 48, 450, 1), self.cart(p, 410, 450, .8)
            p.hurt(352, 130, 40, (300, 396)), p.hurt(76, 352, 32, None)
        if stage == 5:  # the mountain has a face, and it is pleased
            p.body('mountain', poly([(20, 440), (66, 300), (118, 236), (166, 118), (238, 44), (312, 118), (356, 226), (412, 300), (456, 440)], 16), 'basalt', fill(path([(238, 40), (330, 120), (470, 440), (330, 440), (300, 200)], True), '#200E48', .25), 'blocks', size=18)
            p.body('helmet', curve([(150, 168), (160, 108), (238, 58), (316, 108), (326, 168), (238, 146)]), 'gold', fill(rect(226, 40, 24, 130, 0), '#B9641A', .4), light=.8)
            for k in (-1, 1):
                p.body('horn', curve([(238 + k * 76, 132), (238 + k * 118, 128), (238 + k * 140, 74), (238 + k * 152, 112), (238 + k * 128, 162), (238 + k * 84, 166)]), 'ivory', size=8)
            for x in (196, 280):
                p.piece(oval(x, 196, 25, 21), 'basalt'), p.piece(oval(x, 196, 17, 14), 'lava' if not p.damaged else '#3A1D4D', 4)
            p.body('nose', oval(238, 226, 25, 19), 'slate', size=8)
            p.body('beard', poly([(132, 224), (186, 238), (238, 250), (290, 238), (344, 224), (352, 300), (330, 372), (304, 346), (300, 440), (176, 440), (172, 346), (146, 372), (124, 300)], 12), 'beard', line('M160 256Q168 300 154 340M316 256Q308 300 322 340M198 264Q202 320 190 400M278 264Q274 320 286 400', '#A8402A', 6), light=.6)
            self.gate(p, 238, 444, 80, 122)
            for x in (74, 398):
                self.window(p, x, 372, 1.2)
                flag(p, x + (14 if x < 200 else -14), 296, 66, 'energy', -1 if x < 200 else 1)
            self.crystal(p, 40, 452, 1.1), self.crystal(p, 436, 452, 1.1, 'blue')
            self.fire(p, 110, 450, .8), self.fire(p, 366, 450, .8)
            p.hurt(344, 182, 46, (190, 300)), p.hurt(66, 324, 34, None)

    def home(self, p, stage):
        ground(p, (240, 270, 290, 360, 400)[stage - 1])
        if stage == 1:  # a hole, with a door
            p.body('rock', curve([(124, 434), (136, 370), (182, 322), (244, 306), (306, 326), (346, 376), (356, 434), (240, 440)]), 'basalt', '', 'blocks')
            self.gate(p, 240, 436, 56, 78), self.window(p, 172, 392), self.window(p, 308, 392)
            chimney(p, 292, 330, 32, 'iron')
            self.crystal(p, 112, 446, .8)
            p.hurt(314, 338, 36, (186, 346))
        if stage == 2:  # grandfather's helmet
            for k in (-1, 1):
                p.body('horn', curve([(240 + k * 92, 330), (240 + k * 140, 320), (240 + k * 156, 254), (240 + k * 172, 304), (240 + k * 146, 366), (240 + k * 96, 370)]), 'ivory', size=9)
            p.body('helmet', 'M128 384Q130 262 240 248Q350 262 352 384Z', 'iron', fill(rect(226, 236, 28, 160, 0), GOLD), light=.8)
            p.body('rim', rect(112, 370, 256, 64, 9), 'bronze', fill(''.join(oval(x, 402, 6) for x in (136, 172, 308, 344)), '#FFE7B0'))
            finial(p, 240, 250, 1, 'ruby') if not p.damaged else None
            self.gate(p, 240, 438, 52, 78), self.window(p, 176, 340), self.window(p, 304, 340)
            self.crystal(p, 84, 448, .9, 'blue')
            p.hurt(322, 292, 40, (178, 394))
        if stage == 3:
            b = self.hall(p, 222, 438, 200, 150, 36, 'basalt', ((-62, 108), (62, 108), (-70, 46), (70, 46)))
            slab(p, b, 16, 8, 'bronze', (STEEL,))
            p.body('helmet', 'M144 278Q148 178 236 164Q324 178 328 278Z', 'iron', fill(rect(224, 150, 24, 140, 0), GOLD), light=.8)
            for k in (-1, 1):
                p.body('horn', curve([(236 + k * 82, 246), (236 + k * 116, 236), (236 + k * 126, 182), (236 + k * 142, 224), (236 + k * 120, 276), (236 + k * 84, 276)]), 'ivory', size=8)
            self.gate(p, 222, 438, 54, 80)
            chimney(p, 324, 274, 54, 'basalt', w=24)
            self.crystal(p, 90, 450, 1), self.cart(p, 376, 450, .7)
            p.hurt(306, 204, 40, (222, 320))
        if stage == 4:  # neighbours in the wall
            p.body('cliff', poly([(46, 440), (58, 320), (104, 210), (180, 146), (296, 150), (364, 216), (414, 316), (430, 440)], 14), 'basalt', '', 'blocks', size=16)
            for x, y in ((132, 300), (238, 222), (344, 300)):
                p.body('ledge', rect(x - 44, y + 26, 88, 14, 4), 'slate', size=6)
                self.gate(p, x, y + 26, 40, 60, 'bronze', 'ruby') if x != 238 else self.window(p, x - 18, y, 1.1)
                self.window(p, x + 18, y, 1.1) if x == 238 else None
            d = 'M176 440L188 340M204 440L216 340'
            p.add(line(d, INK, 11) + line(d, '#E9A25C', 4.5) + line('M180 416h28M183 392h28M186 366h28', INK, 9) + line('M180 416h28M183 392h28M186 366h28', '#E9A25C', 4))
            p.keyed = False
            self.gate(p, 270, 442, 60, 88)
            self.window(p, 112, 390, 1.1), self.window(p, 368, 390, 1.1)
            self.gear(p, 238, 156, 38)
            self.crystal(p, 40, 452, 1), self.crystal(p, 420, 452, 1, 'blue')
            p.hurt(354, 196, 42, (200, 290)), p.hurt(82, 258, 32, None, False)
        if stage == 5:  # liquid by day, comfortable by night
            self.fire(p, 150, 452, 1), self.fire(p, 334, 452, 1), self.fire(p, 60, 452, .9), self.fire(p, 424, 452, .9)
            for x in (70, 412):
                p.body('prop', poly([(x - 15, 440), (x - 11, 220), (x + 11, 220), (x + 15, 440)], 4), 'iron', size=8)
            p.body('crucible', curve([(84, 224), (100, 330), (140, 404), (200, 438), (280, 438), (342, 404), (382, 330), (398, 224), (240, 244)]), 'iron', fill('M60 262Q240 296 420 262V278Q240 312 60 278Z', GOLD), light=.7, size=18)
            p.body('rim', 'M72 214A168 38 0 0 1 410 214V232A168 38 0 0 1 72 232Z', 'bronze', size=10)
            p.piece(oval(241, 214, 150, 27), 'lava')
            p.add(fill(oval(190, 210, 34, 7) + oval(290, 220, 24, 5), '#FFF9C4'))
            b = box(p, 236, 214, 116, 68, 24, 'gold', 'castle', texture='blocks')
            battlements(p, b, 15, 4, 'square', 'gold')
            self.window(p, 210, 182), self.window(p, 262, 182)
            flag(p, 190, 128, 52, 'energy', -1, size=.9), flag(p, 296, 126, 52, 'energy', size=.9)
            for x in (150, 328):
                self.window(p, x, 346, 1.3)
            self.gate(p, 240, 440, 60, 96, 'gold', 'ruby')
            p.hurt(376, 240, 42, (196, 332)), p.hurt(92, 300, 32, None)

    def ingots(self, p, x, y):
        for i, dx in enumerate((-15, 15, 0)):
            p.piece(poly([(x + dx - 15, y - (14 if i == 2 else 0)), (x + dx - 10, y - 14 - (14 if i == 2 else 0)), (x + dx + 10, y - 14 - (14 if i == 2 else 0)), (x + dx + 15, y - (14 if i == 2 else 0))], 2), 'gold', 4)

    def tools(self, p, x, y):
        for dx, c in ((-14, 'steel'), (14, 'bronze')):
            p.add(line(f'M{x + dx} {y}V{y - 34}', INK, 8) + line(f'M{x + dx} {y}V{y - 34}', '#BE6C38', 3))
            p.piece(rect(x + dx - 12, y - 44, 24, 14, 3), c, 4)

    def gems(self, p, x, y):
        for dx, c in ((-15, 'ruby'), (15, 'blue'), (0, 'green')):
            p.piece(poly([(x + dx - 10, y - 18), (x + dx - 5, y - 28), (x + dx + 5, y - 28), (x + dx + 10, y - 18), (x + dx, y - 2)], 1), c, 4)

    def market(self, p, stage):
        ground(p, (270, 280, 370, 410, 440)[stage - 1])
        if stage == 1:
            self.cart(p, 240, 436, 1.9)
            if not p.damaged:
                p.keyed = True
                p.piece(keyhole(240, 382, 34), 'gold', 4)
            self.crystal(p, 120, 446, .9), self.crystal(p, 364, 446, .8, 'blue')
            p.hurt(322, 350, 32, (190, 386))
        if stage == 2:
            stall(p, 236, 436, 196, 132, (FIRE, '#FFE7B0'), (self.ingots, self.tools, self.gems), 'iron', texture='')
            self.crystal(p, 112, 448, 1), self.cart(p, 380, 448, .7)
            p.hurt(312, 312, 40, (180, 416))
        if stage == 3:
            self.hammer(p, 238, 268, 1.24, 0)
            stall(p, 122, 440, 150, 120, (FIRE, '#FFE7B0'), (self.ingots, self.tools), 'iron', texture=''), stall(p, 354, 440, 150, 120, ('#515C8E', '#FFE7B0'), (self.gems, self.ingots), 'iron', texture='')
            self.crystal(p, 238, 452, .9)
            p.hurt(296, 250, 32, (120, 412)), p.hurt(418, 330, 32, None)
        if stage == 4:
            b = self.hall(p, 228, 440, 350, 140, 32, 'basalt')
            slab(p, b, 18, 8, 'bronze', (STEEL,))
            for x, r in ((122, 34), (340, 34), (232, 56)):
                self.gear(p, x, 266 if r < 50 else 240, r, 'bronze' if r < 50 else 'gold', 10 if r < 50 else 12)
            stall(p, 116, 446, 138, 94, (FIRE, '#FFE7B0'), (self.ingots, self.tools), 'iron', texture=''), stall(p, 342, 446, 138, 94, ('#515C8E', '#FFE7B0'), (self.gems, self.ingots), 'iron', texture='')
            self.gate(p, 228, 442, 56, 84)
            self.crystal(p, 36, 452, 1), self.crystal(p, 432, 452, 1, 'blue')
            p.hurt(398, 300, 40, (232, 332)), p.hurt(98, 244, 26, None, False)
        if stage == 5:  # weighed every morning, for the joy of it
            for x in (66, 408):
                b = self.hall(p, x, 440, 80, 150, 18, 'slate', ((0, 96),), 'tower')
                slab(p, b, 15, 7, 'gold', (FIRE,))
                flag(p, x + 8, b.top - 20, 44, 'energy', 1 if x > 200 else -1, size=.9)
            b = self.hall(p, 232, 440, 244, 136, 28, 'basalt')
            slab(p, b, 18, 8, 'gold', (FIRE,))
            p.body('jewel', poly([(112, 160), (168, 88), (312, 88), (368, 160), (240, 300)], 7), 'ruby', fill(path([(112, 160), (368, 160), (240, 300)], True), '#9C1F52', .35) + fill(path([(168, 84), (204, 160), (112, 160)], True) + path([(240, 84), (204, 160), (276, 160)], True), '#FFF', .4) + line('M112 160H368M204 160L240 296L276 160M204 160L168 88M204 160L240 88L276 160L312 88', '#7A1440', 4, .6), light=.8)
            p.body('claw', poly([(160, 286), (176, 236), (212, 272), (268, 272), (304, 236), (320, 286)], 5), 'gold', size=8)
            stall(p, 138, 446, 132, 94, (FIRE, '#FFE7B0'), (self.ingots, self.tools), 'iron', texture=''), stall(p, 332, 446, 132, 94, ('#515C8E', '#FFE7B0'), (self.gems, self.ingots), 'iron', texture='')
            self.gate(p, 234, 444, 52, 84, 'gold', 'bronze')
            p.hurt(334, 126, 40, (204, 226)), p.hurt(46, 312, 32, None)

    def mole(self, p, x, y, s, colour='mole', hat='gold', tool=True, beard=None):
        """The foreman. Blind, but never wrong about gold; (x, y) is under it."""
        P = lambda *pts: [(x + a * s, y + b * s) for a, b in pts]
        p.body('trunk', curve(P((-64, -14), (-66, -90), (-52, -160), (0, -190), (52, -160), (66, -90), (64, -14), (0, 2))), colour, fill(oval(x, y - 46 * s, 42 * s, 46 * s), '#FFF', .18))
        for k in (-1, 1):
            p.body('foot', oval(x + k * 34 * s, y - 8 * s, 27 * s, 13 * s), 'nose', size=7)
        if beard:
            p.body('beard', poly(P((-46, -116), (46, -116), (42, -62), (22, -72), (0, -44), (-22, -72), (-42, -62)), 8 * s), beard, size=9)
        p.body('snout', oval(x, y - 122 * s, 32 * s, 23 * s), 'linen' if colour == 'gold' else colour, size=7)
        p.body('nose', oval(x, y - 134 * s, 18 * s, 14 * s), 'nose', fill(oval(x - 6 * s, y - 139 * s, 5 * s, 4 * s), '#FFF', .8), light=0, size=5, ink=5)
        smile(p, x, y - 112 * s, 24 * s)
        if p.damaged:
            eyes(p, x, y - 152 * s, 25 * s, 6 * s, asleep=True)
        else:  # spectacles
            for k in (-1, 1):
                p.piece(oval(x + k * 25 * s, y - 150 * s, 18 * s), 'ivory', 5)
            p.add(line(f'M{at((x - 8 * s, y - 152 * s))}h{num(16 * s)}', INK, 5))
            eyes(p, x, y - 149 * s, 25 * s, 5 * s)
        if hat:
            p.body('hat', f'M{at(*P((-62, -166)))}Q{at(*P((-54, -222), (0, -226)))}Q{at(*P((54, -222), (62, -166)))}Q{at(*P((0, -184), (-62, -166)))}Z', hat, line(f'M{at(*P((-66, -172)))}Q{at(*P((0, -192), (66, -172)))}', '#FFF3C4', 5), light=.8)
            if not p.damaged:
                p.piece(oval(x, y - 204 * s, 14 * s), 'lit' if hat != 'energy' else 'gold')
        for k in (-1, 1):
            p.body('hand', curve(P((k * 52, -104), (k * 92, -98), (k * 100, -66), (k * 78, -52), (k * 50, -66))), 'nose', line(path(P((k * 74, -60), (k * 80, -74))) + path(P((k * 90, -66), (k * 90, -80))), INK, 4), size=7)
        if tool and not p.damaged:
            d = path(P((90, -4), (84, -148)))
            p.add(line(d, INK, 15 * s) + line(d, '#BE6C38', 15 * s - 7))
            p.piece(curve(P((38, -138), (84, -164), (134, -134), (84, -146))), 'steel' if colour != 'gold' else 'energy', 5)

    def statue(self, p, stage):
        ground(p, (240, 250, 290, 320, 390)[stage - 1])
        if stage == 1:  # it is on its way up
            p.body('heap', curve([(116, 434), (150, 384), (196, 356), (286, 356), (330, 384), (364, 434), (240, 442)]), 'soil', fill(oval(170, 404, 9, 6) + oval(316, 400, 10, 7) + oval(220, 424, 8, 5), '#6E3B33'))
            p.body('hat', 'M182 356Q186 292 240 288Q294 292 298 356Q240 372 182 356Z', 'gold', light=.8)
            p.piece(oval(240, 318, 14), 'lit' if not p.damaged else 'basalt')
            for k in (-1, 1):
                p.body('hand', curve([(240 + k * 54, 366), (240 + k * 84, 352), (240 + k * 98, 374), (240 + k * 84, 392), (240 + k * 56, 386)]), 'nose', size=7)
            if not p.damaged:
                p.keyed = True
                p.piece(oval(240, 404, 17), 'gold', 4), p.piece(keyhole(240, 404, 19), 'soil', 2)
            self.crystal(p, 112, 446, .8)
            p.hurt(288, 316, 30, (190, 398))
        if stage == 2:
            plinth(p, 230, 434, 180, 48, 'basalt', 'bronze', texture='blocks')
            self.mole(p, 238, 372, .76, 'basalt', None, False)
            self.crystal(p, 116, 448, .9), self.crystal(p, 364, 448, .8, 'blue')
            p.hurt(290, 248, 32, (194, 402))
        if stage == 3:
            plinth(p, 230, 436, 226, 62, 'slate', 'bronze', (FIRE,), texture='blocks')
            self.mole(p, 238, 358, 1)
            self.cart(p, 86, 450, .7), self.crystal(p, 392, 450, 1)
            p.hurt(304, 176, 40, (164, 404))
        if stage == 4:
            plinth(p, 230, 438, 280, 44, 'basalt', 'bronze', texture='blocks')
            self.anvil(p, 252, 380, .98)
            self.mole(p, 238, 276, .96, 'mole', 'ruby', beard='beard')
            self.gear(p, 72, 410, 34), self.gear(p, 404, 410, 34)
            p.hurt(304, 98, 38, (250, 350)), p.hurt(112, 402, 26, None)
        if stage == 5:
            plinth(p, 230, 442, 330, 46, 'slate', 'gold', (FIRE,), texture='blocks')
            plinth(p, 234, 380, 220, 30, 'ruby', 'gold', texture='', sign=False)
            self.gear(p, 240, 186, 158, 'bronze', 14, 'great-gear')
            self.mole(p, 238, 336, 1.16, 'gold', 'energy', beard='linen')
            for x in (46, 424):
                column(p, x, 448, 28, 74, 'slate', 'gold')
                self.fire(p, x, 368, .9)
            p.hurt(356, 116, 44, (238, 292)), p.hurt(94, 408, 28, None)

    def city_wall(self, p, stage):
        ground(p, (350, 380, 410, 440, 446)[stage - 1])
        if stage == 1:
            for x, w, h in ((98, 58, 58), (154, 52, 78), (322, 56, 72), (378, 52, 50)):
                p.body('boulder', curve([(x - w * .5, 434), (x - w * .54, 434 - h * .6), (x - w * .1, 434 - h), (x + w * .46, 434 - h * .7), (x + w * .52, 434)]), 'basalt', size=10)
            for x in (196, 284):
                p.body('prop', rect(x - 11, 330, 22, 104, 4), 'wood', size=8)
            p.body('lintel', rect(176, 314, 128, 24, 5), 'wood', '', 'planks', size=8)
            p.body('gate', rect(208, 346, 64, 88, 3), 'iron', '', size=8)
            if not p.damaged:
                p.keyed = True
                p.piece(keyhole(240, 388, 28), 'gold', 4)
            self.crystal(p, 72, 446, .7)
            p.hurt(372, 378, 34, (140, 398))
        if stage == 2:
            b = box(p, 232, 434, 330, 74, 26, 'basalt')
            slab(p, b, 13, 5, 'iron')
            g = self.hall(p, 230, 438, 120, 120, 30, 'slate')
            slab(p, g, 17, 7, 'bronze', (STEEL,))
            self.gate(p, 230, 438, 60, 82)
            self.gear(p, 106, 376, 27), self.gear(p, 352, 376, 27)
            p.hurt(390, 362, 36, (150, 410))
        if stage == 3:
            b = box(p, 236, 434, 320, 100, 26, 'basalt')
            battlements(p, b, 18, 7, colour='slate')
            for x in (88, 382):
                b = self.hall(p, x, 440, 98, 170, 26, 'basalt', ((0, 104),))
                slab(p, b, 18, 8, 'bronze', (STEEL,))
                self.fire(p, x + 11, 248, .9)
            self.gate(p, 234, 436, 74, 92)
            self.crystal(p, 160, 450, .9), self.crystal(p, 308, 450, .9, 'blue')
            p.nudge = -5
            p.hurt(420, 282, 40, (168, 396)), p.hurt(48, 286, 30, None)
        if stage == 4:  # the key is a lever, the lever is secret
            b = box(p, 236, 434, 390, 100, 24, 'basalt')
            battlements(p, b, 18, 9, colour='slate')
            for x in (66, 400):
                b = self.hall(p, x, 440, 84, 190, 20, 'slate', ((0, 134), (0, 72)))
                hip(p, b, 62, 10, .42, 'bronze')
            p.body('ring', oval(234, 320, 112), 'iron', light=.6)
            self.gear(p, 234, 320, 100, 'gold', 14, 'door-gear')
            p.body('foot', rect(120, 416, 228, 26, 6), 'iron', size=8)
            self.gate(p, 234, 444, 66, 104, 'bronze', 'ruby')
            self.gear(p, 146, 236, 28), self.gear(p, 324, 236, 28)
            p.hurt(428, 254, 38, (176, 318)), p.hurt(46, 260, 30, None)
        if stage == 5:  # two guards who have never blinked
            b = box(p, 236, 436, 404, 110, 22, 'slate')
            battlements(p, b, 18, 10, colour='gold')
            for x in (94, 374):
                p.body('guard', poly([(x - 60, 440), (x - 56, 268), (x - 40, 236), (x + 40, 236), (x + 56, 268), (x + 60, 440)], 10), 'basalt', '', 'blocks')
                p.body('beard', poly([(x - 42, 236), (x + 42, 236), (x + 38, 330), (x, 390), (x - 38, 330)], 9), 'beard', line(f'M{x - 18} 256Q{x - 14} 310 {x - 8} 350M{x + 18} 256Q{x + 14} 310 {x + 8} 350', '#A8402A', 5))
                p.body('face', poly([(x - 40, 180), (x + 40, 180), (x + 40, 240), (x - 40, 240)], 12), 'slate', size=9)
                eyes(p, x, 208, 17, 6, asleep=p.damaged)
                p.piece(oval(x, 224, 12, 10), 'nose', 4)
                p.body('helmet', f'M{x - 52} 190Q{x - 44} 122 {x} 114Q{x + 44} 122 {x + 52} 190Z', 'gold', fill(rect(x - 7, 100, 14, 100, 0), '#B9641A', .4), light=.8)
                flag(p, x, 118, 58, 'energy', 1 if x > 200 else -1)
            g = self.hall(p, 234, 444, 130, 168, 18, 'slate')
            slab(p, g, 20, 8, 'gold', (FIRE,))
            self.anvil(p, 246, 250, .42, 'gold')
            self.gate(p, 234, 446, 78, 116, 'gold', 'ruby')
            self.fire(p, 166, 452, .8), self.fire(p, 304, 452, .8)
            p.hurt(418, 152, 40, (234, 308)), p.hurt(50, 250, 32, None)
