"""Village 18: the bog keeps every boot it gets, so the people moved into the boots. Baths are free; mind the crocodile."""
import yards
from folk import *
from land import *
from parts import *
from people import People

RED, GLOW, MOSS = '#E0524A', '#FFD95A', '#7CB84E'


class MossHollow(People):
    folder, title = 'village-18', 'MOSS HOLLOW'
    weeds = '#A4D65E', '#2F5A3E'
    rim = '#FFF6CF'
    colours = {'lilac': ('#E6C3F5', '#B582D9', '#7C4FA6'), 'glass': ('#FFFBE0', '#F2F3B8', '#C9D08A'), 'bark': ('#C99A72', '#946549', '#5E3F3E'), 'cap': ('#FF9A7E', '#E0524A', '#A12C48'), 'cap-blue': ('#A5C4FF', '#6A8AE0', '#4354A8'), 'stalk': ('#FFF9E6', '#F0E0BC', '#C4A88A'), 'moss': ('#C6E87A', '#86BF50', '#4A8648'),
               'rubber': ('#FFE07A', '#F5B82E', '#C97F1E'), 'leather': ('#D99A68', '#A9684A', '#703F3A'), 'croc': ('#B5E884', '#6CBF62', '#35855A'), 'belly': ('#FFF6CE', '#F2DFA0', '#CDB072'), 'bog': ('#A8D98A', '#5FA878', '#33705F'),
               'dusk-bog': ('#2E4A78', '#5E8F98', '#B9D08A', '#F2E29A'), 'meadow': ('#8FBF7A', '#6A9F6E', '#4A7A68'), 'pool': ('#8FC98A', '#4E9478', '#2A5E62')}
    textures = {'boards': '#5E3F3E', 'planks': '#5E3F3E', 'bricks': '#B99A7C', 'dots': '#FFF6E0', 'thatch': '#4A8648', 'tiles': '#A12C48', 'flutes': '#D3BC9C', 'blocks': '#703F3A'}
    wall, roof, slab, rubble, raw, side, top, masonry = 'stalk', 'cap', 'moss', 'bark', '#FFF0C9', '#1E2A5A', '#FFF6DC', ''

    def cap(self, p, x, y, w, h, colour='cap', spots=True, name='cap'):
        """The hat of a mushroom; (x, y) is the middle of its lower edge."""
        dots = fill(''.join(oval(x + w * a, y - h * b, w * r, w * r * .8) for a, b, r in ((-.24, .42, .07), (.02, .7, .08), (.24, .36, .08), (-.04, .26, .05), (-.36, .2, .045), (.38, .2, .04))), '#FFF8E6') if spots else ''
        p.body(name, f'M{at((x - w / 2, y - h * .12))}C{at((x - w * .48, y - h * .8), (x - w * .2, y - h), (x, y - h))}S{at((x + w * .48, y - h * .8), (x + w / 2, y - h * .12))}Q{at((x + w * .46, y + h * .04), (x, y + h * .04))}T{at((x - w / 2, y - h * .12))}Z', colour, dots, light=.6)

    def mushroom(self, p, x, base, w, h, hat, colour='cap', lights=(), name='stalk'):
        """A house that came up overnight: (x, base), stalk, and a hat as wide as it likes."""
        p.body(name, curve([(x - w * .56, base), (x - w * .44, base - h * .5), (x - w * .4, base - h), (x + w * .4, base - h), (x + w * .44, base - h * .5), (x + w * .56, base), (x, base + 6)]), 'stalk', fill(f'M{at((x + w * .16, base - h - 9))}Q{at((x + w * .2, base - h * .5), (x + w * .3, base + 12))}H{num(x + w)}V{num(base - h - 9)}Z', self.side, .2))
        p.piece(oval(x, base - h, w * .62, w * .11), 'belly', 5)
        self.cap(p, x, base - h + 5, hat, hat * .52, colour)
        for wx, wy in lights:
            window(p, x + wx, base - wy, 24, 24, 'round', 'bark')

    def boot(self, p, x, base, s, colour='rubber', way=1, laces=False, trim='cap', name='boot'):
        """Size 900. (x, base) is below the shaft, the toe points to `way`."""
        P = lambda *pts: [(x + way * a * s, base + b * s) for a, b in pts]
        p.body('sole', poly(P((-52, -16), (118, -16), (122, 0), (-52, 0)), 7 * s), 'bark', size=6)
        inside = fill(path(P((-70, -186), (90, -186), (90, -160), (-70, -160)), True), p.colour(trim))
        if laces:
            inside += line(''.join(path(P((18, -150 + i * 26), (48, -140 + i * 26))) + path(P((48, -150 + i * 26), (18, -140 + i * 26))) for i in range(4)), '#FFF6DC', 5)
        p.body(name, poly(P((-48, -12), (-50, -182), (46, -182), (46, -86), (70, -66), (108, -56), (120, -34), (118, -12)), 13 * s), colour, inside, light=.7)
        return (x - way * 2 * s, base - 182 * s)

    def lamp(self, p, x, y, h=60):
        """Fireflies, employed by the hour."""
        if p.damaged:
            return
        p.add(line(f'M{x} {y}V{y - h}h16v8', INK, 10) + line(f'M{x} {y}V{y - h}h16v8', '#946549', 4))
        p.add(fill(oval(x + 16, y - h + 24, 25), '#FFE27A', .3))
        p.piece(rect(x + 6, y - h + 8, 20, 27, 7), 'glass', 4)
        p.add(fill(oval(x + 13, y - h + 18, 3) + oval(x + 20, y - h + 25, 3) + oval(x + 14, y - h + 29, 2.5), '#F5A81E'))

    def lily(self, p, x, y, s=1, flower=True):
        if p.damaged:
            return
        def draw():
            p.piece(f'M0 0L{at((28 * s, -6 * s))}A{num(30 * s)} {num(11 * s)} 0 1 1 {at((24 * s, -9 * s))}Z', 'leaf', 4)
            if flower:
                p.piece(f'M{at((-12 * s, -6 * s))}Q{at((-18 * s, -20 * s), (-6 * s, -26 * s))}Q{at((0, -34 * s), (6 * s, -26 * s))}Q{at((18 * s, -20 * s), (12 * s, -6 * s))}Z', 'pink', 4)
        p.stamp(f'lily-{s * 10:.0f}', x, y, draw)

    def material(self, p, x, y):
        self.boot(p, x - 16, y + 4, .46, 'rubber'), self.cap(p, x + 50, y + 2, 46, 26)

    def bather(self, g):
        """Mind him, he splashes."""
        g.add(arm([(30, -58), (66, -66), (68, -100)], '#4FA85A', '#8FD07A') + line('M58 -92L90 -126', INK, 13) + line('M58 -92L90 -126', '#E9B45A', 6) + cut('M74 -132L88 -118L100 -128L86 -144Z', '#FFFDF4', 4) + cut(oval(68, -102, 9.5), '#8FD07A', 3.8))
        head(g, -102, 'croc', w=46, h=40)
        g.add(cut(curve([(-32, -84), (-24, -98), (8, -102), (40, -98), (48, -84), (40, -66), (8, -60), (-24, -66)]), '#9AD87C', 4) + fill(oval(0, -95, 3, 2.2) + oval(17, -95, 3, 2.2), INK) + line('M-24 -82Q8 -66 40 -82', INK, 4) + cut('M-14 -77L-9 -67L-4 -74ZM20 -74L25 -67L30 -77Z', '#FFFDF4', 2.6))
        face(g, 6, -114, None, iris='#E0A02E', gap=19, nose=None, cheeks=False)
        g.add(cut('M-46 -122Q-50 -160 2 -162Q54 -160 52 -122Q4 -140 -46 -122Z', '#EB6A60', 4) + fill(oval(-24, -142, 6) + oval(4, -150, 6) + oval(32, -140, 6), '#FFF8E6') + cut('M-50 -118Q2 -142 56 -118L54 -130Q2 -154 -48 -130Z', '#FFF8E6', 3.8))

    def land(self, g):
        g.earth, g.light = ('#2F7A5A', .24), ('#FFF0A8', .36)
        g.haze = '#8FB59A', .4
        g.sky('dusk-bog')
        g.used['glow-gold'] = None
        g.fill(oval(300, 430, 190), 'url(#glow-gold)', .7), g.fill(oval(300, 430, 66), '#FFF6C9')
        g.clouds('#E3EDC0', .5, (700, 300, 1.1), (120, 260, .8), (980, 420, .9))
        trunk = lambda x, w, c: fill(f'M{x - w} 640Q{x - w * .4:.0f} 560 {x - w * .5:.0f} 300L{x - w * 1.8:.0f} 200H{x - w * 1.2:.0f}L{x} 290L{x + w * .9:.0f} 190H{x + w * 1.5:.0f}L{x + w * .5:.0f} 320Q{x + w * .4:.0f} 560 {x + w} 640Z', c)
        with g.part('old-trees'):
            for x, w in ((90, 44), (980, 48), (760, 30), (500, 26)):
                g.add(trunk(x, w, '#4E7480'))
            g.line(''.join(f'M{x} {y}q-6 30 2 60' for x, y in ((60, 300), (110, 330), (950, 290), (1010, 320), (770, 330), (740, 350), (510, 350))), '#7FA57A', 9, .8)
        with g.part('mist', (540, 580)):
            g.fill('M-60 560Q80 520 220 556Q380 520 540 556Q700 520 860 556Q1000 524 1140 560V640H-60Z', '#DDEBC4', .55)
        g.hills((606, 590, 604, 630, 606, 590, 600), '#5E8F78')
        g.hills((636, 614, 628, 652, 634, 614, 630), 'meadow', bottom=1920)
        g.folds('#C9E69A', '#2F5E54', (695, 723, 705, 693, 692, 726), (954, 907, 936, 905, 915, 926), (1179, 1165, 1214, 1176, 1204, 1165), (1493, 1465, 1460, 1496, 1471, 1445))
        with g.part('bog'):
            for i, (x, y, w, h) in enumerate(((60, 1060, 190, 46), (1010, 1080, 180, 44), (540, 1330, 112, 52), (300, 1560, 240, 40), (820, 1520, 230, 46), (540, 690, 150, 22))):
                d = yards.blob(w, h, .07, 30 + i)
                g.add(f'<g transform="translate({x} {y})"><path d="{d}" transform="translate(0 -5)" fill="#33665A"/><path d="{d}" fill="#8FD3B4" stroke="#4F9A84" stroke-width="4"/><path d="M{-w * .5:.0f} -6q22 -9 44 0M{w * .12:.0f} {h * .3:.0f}q20 -8 40 0" fill="none" stroke="#E3F5CF" stroke-width="5" stroke-linecap="round"/></g>')
        g.scatter('grass', '#3F7A5A', 80)
        g.way('#4E3A3C', None, 46, planks='#C99A72')
        g.add('<use href="#way" stroke="#5E3F3E" stroke-width="60" stroke-dasharray="5 27" style="stroke-linecap:butt" opacity=".5"/>'.replace(' style="stroke-linecap:butt"', ''))
        g.yards(yards.stilts)
        g.dusk = '#2F5E6E', .06
        shroom = lambda c: cut('M-13 2Q-17 -40 -10 -64H11Q17 -40 13 2Q0 8 -13 2Z', '#F7E9CC') + cut('M-58 -54Q-52 -118 0 -120Q52 -118 58 -54Q0 -36 -58 -54Z', c) + fill(oval(-24, -80, 10) + oval(8, -98, 11) + oval(32, -72, 8), '#FFF8E6') + line('M-40 -54Q0 -42 40 -54', mix(c, '#2B1438', .3), 4)
        g.put('toadstool', shroom('#EB6A60'), (10, 706, 1.2), (404, 652, .5), (1086, 1250, 1.15), (16, 1606, 1.05), (110, 984, .5), shadow=36)
        g.put('blue-cap', shroom('#86A4F0'), (1070, 704, 1.2), (-6, 1250, 1.15), (1060, 1600, 1.1), (966, 990, .55), (72, 700, .55), (676, 664, .35), shadow=36)
        reed = cut('M-4 0Q-8 -70 0 -120H6Q2 -70 5 0Z', '#4A7A58') + cut(rect(-7, -146, 18, 40, 9), '#9A6450') + cut('M0 0Q-30 -40 -36 -90Q-10 -50 6 0Z', '#8FC85A')
        g.put('reed', reed, (1030, 1026, .75), (48, 1030, .75), (452, 1270, .6), (646, 1340, .6), shadow=0)
        with g.part('fireflies', (540, 900), flat=True):
            spots = ((110, 920), (430, 610), (640, 600), (980, 930), (90, 1110), (990, 1110), (440, 1470), (720, 1490), (250, 1500), (820, 1480))
            g.fill(''.join(oval(x, y, 15) for x, y in spots), '#FFE27A', .3), g.fill(''.join(oval(x, y, 5) for x, y in spots), '#FFF3A0')
        g.put('old-boot', lambda g: self.boot(g, 0, 0, .6), (896, 1622, 1), shadow=44)
        g.water((1706, 1687, 1681, 1682, 1682, 1687, 1705), 'pool', '#E3F5CF')
        tub = cut('M-60 -46Q-62 4 -34 6H34Q62 4 60 -46Z', '#FFFBF0') + cut('M-40 6L-46 18H-32L-28 6ZM40 6L46 18H32L28 6Z', '#FFC63A', 3.5) + cut('M-68 -50Q0 -38 68 -50V-40Q0 -26 -68 -40Z', '#F0E3D0', 3.5) + line('M-46 -24Q-44 -10 -34 -4', '#CFC3DA', 5)
        foam = cut(puffy(0, -54, 54, 13, 9, .2), '#FFFFFF', 3.5) + fill(oval(-30, -62, 5) + oval(16, -64, 6), '#BFE9F2')
        g.being('guard', 216, 1640, lambda g: (self.bather(g), g.add(g.toy(foam) + g.toy(tub))), 62)
        g.being('guard', 376, 1640, lambda g: self.snail(g, 0, 0, .42), 40)
        with g.part('bath-duck', (640, 1740), (-80, 0)):
            g.add(cut('M666 1736Q658 1706 684 1702Q708 1706 710 1688Q702 1660 732 1658Q758 1662 754 1690Q760 1744 718 1750Q678 1750 666 1736Z', '#FFD04A') + cut('M754 1676L776 1684L754 1693Z', '#F2683F', 3.5) + fill(oval(738, 1676, 4), '#2B1438') + line('M684 1722Q702 1712 720 1724', '#E89A2A', 4))
        g.put('lily', lambda g: self.lily(g, 0, 0, 1), (430, 1730, 1), (780, 1716, .8), shadow=0)

    def town_hall(self, p, stage):
        ground(p, (260, 300, 410, 370, 446)[stage - 1])
        if stage == 1:  # a stump with ambitions
            p.body('stump', poly([(130, 436), (160, 402), (158, 306), (318, 306), (316, 402), (350, 436)], 9), 'bark', '', 'boards')
            p.piece(oval(238, 306, 80, 17), 'belly'), p.add(line('M198 306a40 8 0 0 0 80 0M216 304a22 5 0 0 0 44 0', '#946549', 4))
            self.cap(p, 300, 300, 62, 34), self.cap(p, 186, 298, 40, 22, 'cap-blue')
            door(p, 238, 436, 46, 72, 'cap', frame='stalk'), window(p, 182, 366, 22, 22, 'round', 'stalk'), window(p, 294, 366, 22, 22, 'round', 'stalk')
            self.lamp(p, 112, 446), self.lily(p, 366, 446)
            p.hurt(308, 324, 36, (186, 404))
        if stage == 2:
            self.mushroom(p, 236, 436, 150, 110, 264, 'cap', ((-40, 84), (40, 84)))
            door(p, 236, 438, 48, 72, 'bark', frame='belly')
            chimney(p, 296, 222, 38, 'bark')
            self.lamp(p, 100, 448), self.lily(p, 378, 448), self.cap(p, 344, 446, 44, 24, 'cap-blue') if not p.damaged else None
            p.hurt(336, 276, 42, (186, 250))
        if stage == 3:  # a ring of friends
            self.mushroom(p, 96, 436, 96, 156, 174, 'cap-blue', ((0, 120), (0, 76)))
            self.mushroom(p, 378, 436, 96, 156, 174, 'cap-blue', ((0, 120), (0, 76)))
            self.mushroom(p, 236, 442, 160, 186, 270, 'cap', ((-42, 150), (0, 160), (42, 150)))
            d = 'M134 350Q160 364 184 352M290 352Q314 364 340 350'
            p.add(line(d, INK, 15) + line(d, '#C99A72', 7))
            door(p, 236, 444, 54, 84, 'bark', frame='belly')
            self.lamp(p, 32, 450), self.lily(p, 158, 454), self.lily(p, 316, 454)
            p.hurt(344, 188, 44, (236, 316)), p.hurt(62, 216, 32, None, False)
        if stage == 4:  # three hats, one on top of the other
            for i, (y, w, h, hat, c) in enumerate(((440, 168, 120, 300, 'cap'), (300, 112, 66, 212, 'cap-blue'), (210, 74, 50, 140, 'cap'))):
                self.mushroom(p, 236, y, w, h, hat, c, ((-w * .26, h * .62), (w * .26, h * .62)) if i < 2 else ((0, 30),))
            self.lantern_top(p, 236, 94)
            door(p, 236, 442, 52, 82, 'bark', frame='belly')
            self.lamp(p, 70, 450, 74), self.lily(p, 396, 452), self.lily(p, 346, 456, .8, False)
            p.hurt(336, 280, 42, (190, 352)), p.hurt(146, 172, 30, None, False)
        if stage == 5:
            for x, c in ((68, 'cap-blue'), (408, 'cap-blue')):
                self.mushroom(p, x, 440, 70, 136, 116, c, ((0, 100), (0, 58)))
                flag(p, x, 238, 50, 'energy', 1 if x > 200 else -1, size=.85)
            self.mushroom(p, 144, 442, 76, 190, 138, 'cap', ((0, 150), (0, 108))), self.mushroom(p, 330, 442, 76, 190, 138, 'cap', ((0, 150), (0, 108)))
            self.mushroom(p, 237, 444, 150, 224, 276, 'gold', ((-36, 186), (0, 196), (36, 186), (-40, 130), (40, 130)))
            p.body('crown', poly([(196, 88), (188, 44), (216, 62), (237, 28), (258, 62), (286, 44), (278, 88), (237, 98)], 4), 'energy', fill(oval(214, 76, 5) + oval(237, 74, 6) + oval(260, 76, 5), RED), size=8)
            door(p, 237, 446, 58, 92, 'cap', frame='gold')
            self.lily(p, 106, 456), self.lily(p, 372, 456)
            p.hurt(332, 160, 42, (190, 352)), p.hurt(46, 284, 32, None, False)

    def lantern_top(self, p, x, y):
        """The town's largest jar of fireflies."""
        if p.damaged:
            return
        p.add(fill(oval(x, y - 38, 52), '#FFE27A', .35))
        p.body('jar', rect(x - 25, y - 68, 50, 64, 14), 'glass', fill(''.join(oval(x + a, y + b, 5) for a, b in ((-10, -24), (8, -34), (-4, -48), (12, -18))), '#F5A81E'), size=7)
        p.piece(rect(x - 20, y - 80, 40, 13, 4), 'gold')

    def home(self, p, stage):
        ground(p, (250, 270, 310, 400, 410)[stage - 1])
        if stage == 1:  # somebody's first shoe
            p.body('shoe', curve([(138, 430), (130, 380), (136, 326), (184, 318), (222, 342), (246, 368), (314, 370), (350, 400), (348, 430), (240, 438)]), 'cap-blue', fill(rect(110, 416, 260, 30, 0), '#FFF6DC') + line('M150 344Q190 336 224 362', '#FFF6DC', 6), light=.7)
            p.piece(oval(178, 326, 42, 12), 'belly')
            p.body('bow', poly([(246, 362), (214, 342), (214, 384)], 6), 'cap', size=6), p.body('bow', poly([(246, 362), (278, 342), (278, 384)], 6), 'cap', size=6), p.piece(oval(246, 362, 9), 'gold', 4)
            door(p, 182, 432, 40, 60, 'bark', frame='belly'), window(p, 308, 402, 24, 24, 'round', 'belly')
            self.lily(p, 114, 448), self.lamp(p, 366, 446, 54)
            p.hurt(322, 376, 32, (238, 404))
        if stage == 2:  # left foot, spring
            x, y = self.boot(p, 190, 438, 1.08, 'rubber')
            door(p, 196, 436, 46, 72, 'cap', frame='belly'), window(p, 270, 398, 26, 26, 'round', 'belly'), window(p, 190, 308, 26, 26, 'round', 'belly')
            mop(p, 190, y + 18, 152, 56, 'moss', .2, teeth=5)
            self.lily(p, 104, 448), self.lamp(p, 366, 448)
            p.hurt(230, 268, 38, (292, 404))
        if stage == 3:  # winter boot, heated
            x, y = self.boot(p, 186, 440, 1.36, 'leather', laces=True, trim='stalk')
            self.cap(p, 186, y + 12, 214, 96)
            chimney(p, 244, y - 40, 42, 'bark')
            door(p, 176, 438, 50, 78, 'cap', frame='belly'), window(p, 164, 300, 28, 28, 'round', 'belly'), window(p, 288, 398, 28, 28, 'round', 'belly')
            self.lily(p, 90, 450), self.lamp(p, 388, 450)
            p.hurt(256, 140, 40, (284, 352))
        if stage == 4:  # a pair at last
            x, y = self.boot(p, 120, 438, 1.12, 'cap', trim='stalk')
            self.cap(p, 120, y + 10, 174, 80, 'cap-blue')
            x2, y2 = self.boot(p, 346, 442, 1.32, 'rubber', -1, trim='cap')
            self.cap(p, 346, y2 + 10, 200, 92)
            d = f'M170 286Q226 320 292 268'
            p.add(line(d, INK, 13) + line(d, '#FFF6DC', 6))
            if not p.damaged:
                p.open('washing', (226, 296))
                for i, (wx, wy, c) in enumerate(((198, 302, 'pink'), (230, 304, 'ivory'), (260, 296, 'blue'))):
                    p.piece(rect(wx - 10, wy, 20, 26, 3), c, 4)
                p.close()
            door(p, 352, 440, 50, 78, 'bark', frame='belly'), window(p, 346, 300, 28, 28, 'round', 'belly'), window(p, 260, 402, 26, 26, 'round', 'belly')
            door(p, 116, 436, 38, 58, 'bark', frame='belly', key=False), window(p, 120, 320, 26, 26, 'round', 'belly')
            self.lily(p, 218, 456), self.lamp(p, 42, 450, 54)
            p.hurt(408, 178, 42, (270, 354)), p.hurt(74, 216, 30, None, False)
        if stage == 5:  # seven leagues, nine rooms
            x, y = self.boot(p, 176, 442, 1.78, 'gold', laces=True, trim='cap')
            b = tower(p, 130, y + 10, 56, 54, 'stalk', texture='')
            self.cap(p, 130, b.top + 6, 92, 46, 'cap')
            b = tower(p, 220, y + 10, 56, 74, 'stalk', texture='')
            self.cap(p, 220, b.top + 6, 92, 46, 'cap-blue')
            window(p, 130, y - 16, 22, 26), window(p, 220, y - 24, 22, 26)
            for wx, wy in ((130, 190), (130, 270), (184, 190)):
                window(p, wx, wy, 32, 32, 'round', 'cap')
            window(p, 320, 366, 36, 36, 'round', 'cap'), window(p, 366, 380, 28, 28, 'round', 'cap')
            p.body('buckle', poly([(262, 300), (300, 322), (282, 352), (244, 330)], 4), 'energy', size=7)
            door(p, 164, 440, 62, 98, 'cap', frame='belly')
            flag(p, 376, 340, 92, 'energy')
            self.lily(p, 66, 454), self.lamp(p, 412, 452, 50)
            p.hurt(268, 160, 42, (232, 390)), p.hurt(394, 342, 32, None)

    def soup(self, p, x, y):
        p.piece(f'M{x - 24} {y - 26}H{x + 24}Q{x + 22} {y} {x + 12} {y}H{x - 12}Q{x - 22} {y} {x - 24} {y - 26}Z', 'cap-blue', 4), p.piece(oval(x, y - 26, 24, 6), 'bog', 4)
        p.add(line(f'M{x + 8} {y - 28}l12 -18', INK, 7) + line(f'M{x + 8} {y - 28}l12 -18', '#E9B45A', 3))

    def shrooms(self, p, x, y):
        for dx, c in ((-15, 'cap'), (15, 'cap'), (0, 'cap-blue')):
            p.piece(rect(x + dx - 5, y - 18, 10, 18, 3), 'stalk', 3.5), p.piece(f'M{x + dx - 14} {y - 15}Q{x + dx} {y - 42} {x + dx + 14} {y - 15}Z', c, 4)

    def soaps(self, p, x, y):
        for dx, dy, c in ((-13, 0, 'pink'), (13, 0, 'energy'), (0, 14, 'gold')):
            p.piece(rect(x + dx - 12, y - 14 - dy, 24, 14, 5), c, 4)

    def snail(self, p, x, y, s, shell='cap', body='belly'):
        """Delivery by Thursday. (x, y) is the middle of its foot."""
        P = lambda *pts: [(x + a * s, y + b * s) for a, b in pts]
        horns = path(P((118, -86), (112, -126))) + path(P((136, -84), (146, -122)))
        p.add(line(horns, INK, 13) + line(horns, '#F2DFA0', 5))
        for a, b in ((112, -128), (147, -124)):
            p.piece(oval(x + a * s, y + b * s, 10 * s), 'ivory', 4)
            p.add(fill(oval(x + (a + 2) * s, y + b * s, 4.5 * s), INK) if not p.damaged else '')
        p.body('snail', curve(P((-142, 0), (-126, -18), (-60, -34), (60, -36), (92, -60), (104, -92), (140, -94), (154, -64), (140, -22), (112, 0), (0, 5))), body, line(f'M{at(*P((118, -58)))}Q{at(*P((134, -46), (146, -60)))}', INK, 4.5))
        p.body('shell', oval(x - 22 * s, y - 96 * s, 88 * s, 82 * s), shell, line(f'M{at(*P((52, -66)))}Q{at(*P((-16, -8), (-72, -64)))}Q{at(*P((-92, -130), (-30, -148)))}Q{at(*P((30, -146), (22, -92)))}Q{at(*P((4, -58), (-34, -80)))}Q{at(*P((-44, -104), (-20, -108)))}', '#FFF6DC', 9 * s), light=.7)

    def market(self, p, stage):
        ground(p, (280, 280, 370, 410, 446)[stage - 1])
        if stage == 1:
            p.piece('M96 424Q240 452 384 424Q388 444 340 450H140Q92 444 96 424Z', 'bog')
            if not p.damaged:
                self.shrooms(p, 170, 398), self.soup(p, 240, 398), self.soaps(p, 308, 398)
            p.body('raft', rect(116, 396, 248, 32, 8), 'bark', '', 'boards', size=8)
            if not p.damaged:
                p.keyed = True
                p.piece(oval(240, 412, 14), 'gold', 4), p.piece(keyhole(240, 412, 17), 'bark', 2)
            self.lamp(p, 344, 398, 78), self.lily(p, 104, 450)
            p.hurt(350, 404, 28, (176, 412))
        if stage == 2:
            stall(p, 236, 436, 196, 122, wares=(self.shrooms, self.soup, self.soaps), colour='bark', roof=False)
            p.piece(rect(142, 308, 9, 110, 2) + rect(322, 308, 9, 110, 2), 'bark', 4)
            mop(p, 236, 334, 244, 58, 'moss', .5, teeth=8)
            self.cap(p, 300, 284, 50, 28), self.cap(p, 180, 284, 36, 20, 'cap-blue')
            self.lamp(p, 96, 448), self.lily(p, 376, 450)
            p.hurt(322, 312, 40, (176, 416))
        if stage == 3:
            p.body('kettle', curve([(178, 400), (172, 340), (196, 312), (280, 312), (304, 340), (298, 400), (238, 424)]), 'cap-blue', light=.7)
            p.piece(oval(238, 316, 52, 12), 'bog')
            d = 'M262 312L300 222'
            p.add(line(d, INK, 13) + line(d, '#E9B45A', 6))
            if not p.damaged:
                p.open('bubbles', (238, 300))
                p.piece(oval(216, 300, 11) + oval(242, 286, 8) + oval(226, 264, 6), 'bog', 4)
                p.close()
                p.keyed = True
                p.piece(keyhole(238, 366, 28), 'gold', 4)
            p.piece(rect(196, 416, 15, 24, 3) + rect(264, 416, 15, 24, 3), 'bark')
            for x, wares, c in ((116, (self.shrooms, self.soaps), 'cap'), (360, (self.soup, self.shrooms), 'cap-blue')):
                stall(p, x, 440, 132, 112, wares=wares, colour='bark', roof=False)
                self.cap(p, x, 350, 172, 74, c)
            p.hurt(416, 310, 38, (240, 392))
        if stage == 4:  # on stilts, for the wet half of the year
            d = ''.join(f'M{x} 442V384' for x in (70, 150, 230, 310, 390))
            p.add(line(d, INK, 21) + line(d, '#946549', 11))
            box(p, 230, 396, 366, 18, 26, 'bark', 'floor')
            box(p, 232, 380, 300, 100, 26, 'stalk', 'hall')
            self.cap(p, 244, 292, 390, 128, 'cap')
            box(p, 244, 188, 60, 34, 14, 'stalk', 'loft'), self.cap(p, 250, 160, 112, 52, 'cap-blue')
            stall(p, 136, 392, 118, 84, ('#7CB84E', '#FFF6DC'), (self.shrooms, self.soaps), 'bark'), stall(p, 326, 392, 118, 84, ('#6A8AE0', '#FFF6DC'), (self.soup, self.shrooms), 'bark')
            door(p, 232, 382, 46, 70, 'bark', frame='belly')
            steps(p, 232, 444, 70, 5, 'bark', 11)
            self.lamp(p, 32, 450, 80), self.lily(p, 120, 456), self.lily(p, 338, 456)
            p.hurt(398, 246, 42, (150, 246)), p.hurt(196, 146, 28, None, False)
        if stage == 5:  # the market comes to you, slowly
            self.snail(p, 226, 442, 1.44, 'gold')
            for x, y, w in ((146, 172, 44), (232, 166, 44)):
                t = tower(p, x, y + 14, w, 48, 'stalk', texture='')
                self.cap(p, x, t.top + 6, 80, 42, 'cap')
                window(p, x, y - 8, 20, 22)
                flag(p, x, t.top - 30, 42, 'energy', 1 if x > 200 else -1, size=.85)
            stall(p, 104, 448, 128, 92, ('#E0524A', '#FFF6DC'), (self.shrooms, self.soaps), 'bark'), stall(p, 290, 448, 128, 92, ('#6A8AE0', '#FFF6DC'), (self.soup, self.shrooms), 'bark')
            door(p, 196, 446, 50, 84, 'bark', frame='gold')
            self.lily(p, 400, 456), self.lily(p, 436, 452, .7, False)
            p.hurt(310, 250, 42, (196, 300)), p.hurt(80, 298, 32, None)

    def croc(self, p, x, y, s, colour='croc', cap=None, brush=True, belly='belly'):
        """The lifeguard; (x, y) is under it."""
        P = lambda *pts: [(x + a * s, y + b * s) for a, b in pts]
        p.body('tail', curve(P((40, -30), (90, -24), (124, -52), (132, -78), (140, -44), (120, -8), (70, 0), (36, -4))), colour, size=9)
        p.body('trunk', curve(P((-50, -10), (-54, -76), (-36, -122), (36, -122), (54, -76), (50, -10), (0, 2))), colour, fill(curve(P((-28, 2), (-32, -70), (0, -112), (32, -70), (28, 2))), p.colour(belly)) + line(''.join(f'M{at((x - 24 * s, y - k * s))}h{num(48 * s)}' for k in (18, 38, 58, 78)), '#B99A5A', 4, .6))
        for k in (-1, 1):
            p.body('foot', oval(x + k * 36 * s, y - 10 * s, 27 * s, 14 * s), colour, size=7)
        for k in (-1, 1):
            p.body('eye', oval(x + k * 32 * s, y - 196 * s, 22 * s), colour, fill(oval(x + k * 32 * s, y - 195 * s, 13 * s), '#FFFDF2') if not p.damaged else '', size=6)
        eyes(p, x, y - 194 * s, 32 * s, 6.5 * s, asleep=p.damaged)
        p.body('face', curve(P((-54, -178), (0, -190), (54, -178), (76, -142), (70, -112), (0, -100), (-70, -112), (-76, -142))), colour, fill(oval(x - 16 * s, y - 164 * s, 5 * s, 4 * s) + oval(x + 16 * s, y - 164 * s, 5 * s, 4 * s), INK, .7))
        p.add(line(f'M{at(*P((-68, -136)))}Q{at(*P((0, -112), (68, -136)))}', INK, 5))
        p.piece(''.join(path(P((a - 7, -129 + abs(a) * -.09 + 5), (a + 7, -129 + abs(a) * -.09 + 5), (a, -113 + abs(a) * -.09 + 5)), True) for a in (-44, -20, 20, 44)), 'ivory', 3.5)
        if cap and not p.damaged:  # a shower cap
            p.body('shower-cap', f'M{at(*P((-64, -202)))}C{at(*P((-66, -262), (66, -262), (64, -202)))}Q{at(*P((0, -224), (-64, -202)))}Z', cap, fill(''.join(oval(x + a * s, y + b * s, 6 * s) for a, b in ((-34, -222), (0, -236), (34, -222))), '#FFF'), light=.7)
        for k in (-1, 1):
            p.body('arm', curve(P((k * 46, -100), (k * 68, -84), (k * 74, -58), (k * 58, -50), (k * 40, -72))), colour, size=8)
        if brush and not p.damaged:
            d = path(P((-66, -44), (-84, -132)))
            p.add(line(d, INK, 14 * s) + line(d, '#F77FB4', 14 * s - 6))
            p.piece(poly(P((-100, -136), (-92, -106), (-76, -110), (-84, -140)), 2), 'ivory', 4)

    def statue(self, p, stage):
        ground(p, (240, 250, 290, 320, 390)[stage - 1])
        if stage == 1:  # occupied
            for k in (-1, 1):
                p.body('eye', oval(232 + k * 34, 336, 25), 'croc', fill(oval(232 + k * 34, 337, 15), '#FFFDF2') if not p.damaged else '', size=6)
            eyes(p, 232, 338, 34, 7, asleep=p.damaged)
            p.body('tub', curve([(116, 364), (364, 364), (346, 418), (316, 430), (164, 430), (134, 418)], tension=.12), 'ivory', light=.9)
            p.piece(curve([(120, 366), (140, 346), (168, 356), (196, 344), (226, 358), (258, 344), (290, 356), (320, 344), (360, 366), (240, 380)]), 'energy', 4.5)
            p.piece(rect(150, 428, 20, 13, 4) + rect(310, 428, 20, 13, 4), 'gold')
            if not p.damaged:
                p.keyed = True
                p.piece(keyhole(240, 404, 24), 'gold', 4)
                p.piece(curve([(300, 350), (296, 334), (310, 330), (314, 316), (330, 316), (334, 330), (330, 350)]), 'rubber', 4), p.piece('M334 324l11 4l-11 5Z', 'cap', 3)
            p.hurt(340, 380, 30, (176, 404))
        if stage == 2:
            plinth(p, 230, 434, 180, 48, 'bark', 'moss', texture='boards')
            self.croc(p, 232, 372, .78, 'bark', brush=False, belly='stalk')
            self.lily(p, 114, 450), self.lamp(p, 354, 448)
            p.hurt(282, 236, 32, (186, 410))
        if stage == 3:
            plinth(p, 230, 436, 226, 62, 'stalk', 'cap', ('#FFF6DC',))
            self.croc(p, 234, 358, 1)
            self.lily(p, 84, 452, 1.1), self.lamp(p, 384, 450, 70)
            p.hurt(292, 174, 40, (164, 406))
        if stage == 4:  # under the shower
            plinth(p, 230, 438, 260, 44, 'bark', 'moss', texture='boards')
            p.body('basin', 'M118 356A118 22 0 0 1 354 356L330 390A94 16 0 0 1 142 390Z', 'ivory', light=.9)
            p.piece(oval(236, 354, 106, 16), 'energy')
            self.croc(p, 232, 356, .96, cap='pink')
            d = 'M376 440V82Q376 54 346 54H300'
            p.add(line(d, INK, 19) + line(d, '#FFC63A', 9))
            p.piece(poly([(280, 52), (318, 52), (334, 76), (264, 76)], 4), 'gold')
            if not p.damaged:
                p.open('drops', (298, 80))
                p.add(line('M276 90v14M298 88v14M320 90v14', '#8FF0E6', 6))
                p.close()
            self.lily(p, 66, 454, 1.1)
            p.hurt(290, 184, 36, (236, 376)), p.hurt(100, 400, 28, None)
        if stage == 5:
            p.lift = 5
            plinth(p, 230, 442, 330, 44, 'stalk', 'gold', ('#E0524A',))
            if not p.damaged:
                p.open('bubbles', (240, 200))
                p.add(f'<g fill="#E9FFFB" fill-opacity=".5" stroke="#FFF" stroke-width="4">' + ''.join(f'<path d="{oval(x, y, r)}"/>' for x, y, r in ((96, 190, 25), (130, 110, 16), (376, 130, 24), (410, 208, 15), (340, 66, 13), (66, 252, 12))) + '</g>')
                p.close()
            self.croc(p, 234, 390, 1.22, 'gold', 'energy', belly='stalk')
            p.body('tub', curve([(74, 300), (402, 300), (378, 366), (340, 384), (136, 384), (98, 366)], tension=.12), 'cap', fill(rect(60, 330, 360, 11, 0), GLOW), light=.8)
            p.piece(curve([(76, 304), (96, 276), (136, 290), (170, 270), (206, 288), (240, 272), (276, 288), (310, 270), (346, 288), (382, 276), (402, 304), (240, 322)]), 'ivory', 5)
            p.piece(rect(118, 380, 24, 14, 4) + rect(336, 380, 24, 14, 4), 'gold')
            self.lily(p, 46, 454, 1.1), self.lily(p, 424, 454, 1.1)
            p.hurt(310, 148, 40, (186, 354)), p.hurt(96, 330, 30, None)

    def pitcher(self, p, x, base, h, s, colour='lilac'):
        """A plant that collects rain, secrets, and now and then a hat."""
        d = f'M{x} {base}Q{at((x - 18 * s, base - h * .3), (x, base - h * .45))}'
        p.add(line(d, INK, 25 * s) + line(d, '#6CBF62', 25 * s - 11))
        top = base - h
        p.piece(curve([(x - 2 * s, base - h * .3), (x - 44 * s, base - h * .38), (x - 66 * s, base - h * .3), (x - 40 * s, base - h * .26)]) + curve([(x, base - h * .24), (x + 40 * s, base - h * .34), (x + 64 * s, base - h * .24), (x + 38 * s, base - h * .2)]), 'leaf')
        p.body('lid', curve([(x - 30 * s, top - 6 * s), (x - 36 * s, top - 38 * s), (x, top - 56 * s), (x + 42 * s, top - 34 * s), (x + 32 * s, top - 6 * s)]), 'leaf', line(f'M{at((x, top - 4 * s))}V{num(top - 46 * s)}', '#2A8746', 4), size=8)
        p.body('pitcher', curve([(x - 34 * s, top), (x - 30 * s, top + 50 * s), (x - 42 * s, top + 92 * s), (x - 20 * s, top + 122 * s), (x + 20 * s, top + 122 * s), (x + 42 * s, top + 92 * s), (x + 30 * s, top + 50 * s), (x + 34 * s, top)]), colour, line(f'M{at((x - 24 * s, top + 100 * s))}Q{at((x - 18 * s, top + 60 * s), (x - 22 * s, top + 20 * s))}M{at((x + 24 * s, top + 100 * s))}Q{at((x + 18 * s, top + 60 * s), (x + 22 * s, top + 20 * s))}', '#FFF', 4, .45), light=.7)
        p.piece(oval(x, top, 38 * s, 11 * s), 'cap')
        eyes(p, x, top + 62 * s, 14 * s, 6.5 * s, asleep=p.damaged)
        smile(p, x, top + 82 * s, 16 * s)

    def city_wall(self, p, stage):
        ground(p, (350, 380, 410, 440, 446)[stage - 1])
        if stage == 1:
            d = ''.join(f'M{x} 434Q{x - 5} 380 {x + 2} {330 + i % 3 * 12}' for i, x in enumerate((86, 104, 122, 140, 158, 176, 194, 286, 304, 322, 340, 358, 376, 394)))
            p.add(line(d, INK, 13) + line(d, '#86BF50', 6))
            p.piece(''.join(rect(x - 6, 322 + i % 3 * 12, 14, 34, 7) for i, x in enumerate((86, 122, 158, 194, 304, 340, 376))), 'bark', 4)
            p.add(line('M76 398H206M274 398H404', INK, 13) + line('M76 398H206M274 398H404', '#C99A72', 6))
            p.body('gate', rect(206, 350, 68, 84, 4), 'bark', '', 'boards', size=8)
            if not p.damaged:
                p.keyed = True
                p.piece(keyhole(240, 392, 26), 'gold', 4)
            self.lily(p, 100, 450, .9)
            p.hurt(380, 368, 34, (140, 398))
        if stage == 2:  # size 43, all left
            for x, c in ((96, 'rubber'), (148, 'leather'), (306, 'cap'), (358, 'rubber')):
                self.boot(p, x - 12, 436, .52, c)
            self.mushroom(p, 228, 438, 90, 70, 150, 'cap')
            door(p, 228, 440, 46, 66, 'bark', frame='belly')
            self.lily(p, 74, 452, .9), self.lily(p, 404, 452, .9)
            p.hurt(376, 364, 34, (230, 340))
        if stage == 3:
            box(p, 236, 434, 320, 84, 26, 'bark', texture='boards')
            mop(p, 246, 356, 350, 26, 'moss', .9, teeth=14)
            for x, c in ((90, 'cap'), (384, 'cap')):
                self.mushroom(p, x, 440, 92, 148, 160, c, ((0, 106), (0, 62)))
            door(p, 236, 436, 62, 80, 'cap-blue', frame='belly')
            self.lamp(p, 156, 450, 50), self.lily(p, 312, 454)
            p.hurt(420, 246, 40, (164, 400)), p.hurt(48, 250, 30, None, False)
        if stage == 4:  # they only drink rain, mostly
            box(p, 236, 434, 390, 88, 24, 'bark', texture='boards')
            mop(p, 246, 352, 420, 28, 'moss', .92, teeth=16)
            self.pitcher(p, 82, 438, 222, 1.05), self.pitcher(p, 394, 438, 222, 1.05)
            self.mushroom(p, 236, 442, 128, 128, 226, 'cap-blue', ((-40, 98), (40, 98)))
            door(p, 236, 444, 60, 88, 'cap', frame='belly')
            self.lily(p, 140, 456), self.lily(p, 334, 456)
            p.hurt(322, 270, 40, (236, 268)), p.hurt(52, 200, 30, None, False)
        if stage == 5:
            box(p, 236, 436, 404, 92, 22, 'bark', texture='boards')
            mop(p, 240, 350, 408, 28, 'moss', .94, teeth=16)
            for x in (66, 406):
                self.mushroom(p, x, 440, 72, 150, 106, 'cap-blue', ((0, 112), (0, 68)))
                flag(p, x, 236, 46, 'energy', 1 if x > 200 else -1, size=.8)
            self.pitcher(p, 146, 440, 276, 1.08, 'energy'), self.pitcher(p, 328, 440, 276, 1.08, 'energy')
            self.mushroom(p, 237, 444, 116, 118, 206, 'gold', ())
            p.body('crown', poly([(212, 228), (206, 198), (224, 210), (237, 188), (250, 210), (268, 198), (262, 228)], 3), 'energy', size=6)
            door(p, 237, 446, 66, 98, 'cap', frame='gold')
            self.lily(p, 106, 456), self.lily(p, 368, 456)
            p.hurt(364, 152, 36, (238, 284)), p.hurt(44, 272, 30, None, False)
