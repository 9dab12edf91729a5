"""Village 19: an old wood on midsummer night. The trees have beards, the houses have legs, and nobody finds that odd."""
import yards
from crew import *
from folk import *
from land import *
from parts import *
from people import People

FIRE, GOLD = '#FF7A4A', '#FFC63A'


class FirebirdWood(People):
    folder, title = 'village-19', 'FIREBIRD WOOD'
    weeds = '#6FB88A', '#1F4A4A'
    rim = '#FFE9BC'
    colours = {'oak': ('#C99A78', '#94654F', '#5C3B42'), 'log': ('#DDAF82', '#A97854', '#6E4740'), 'leaves': ('#8FE0A0', '#3FA57A', '#1F6A66'), 'gold-leaves': ('#FFF3A0', '#FFC63A', '#EE8A2E'), 'moss': ('#B5E07A', '#6FB054', '#3B7A50'),
               'ember': ('#FFE27A', '#FF9A3E', '#E0483F'), 'wolf': ('#B9C3DE', '#7F8BB5', '#4C5488'), 'hedgehog': ('#B98A68', '#7F5648', '#4C3338'), 'face': ('#FFE9CB', '#F2CDA0', '#CB9A74'), 'antler': ('#FFF6DC', '#EBD3A5', '#B9936E'),
               'berry': ('#FF9AB0', '#E0406A', '#9C2050'), 'night-wood': ('#10244E', '#1F5570', '#3F9488', '#A5D6A0'), 'glade': ('#5FA58C', '#3F7F7C', '#2A5568'), 'dark-water': ('#4F9CB0', '#2A5F8C', '#1A3460')}
    textures = {'boards': '#5C3B42', 'planks': '#6E4740', 'shingles': '#4C3338', 'thatch': '#2E6A50', 'bricks': '#7F8BB5', 'dots': '#FFE27A', 'tiles': '#8A3040', 'blocks': '#5C3B42'}
    wall, roof, slab, rubble, raw, side, top, masonry = 'log', 'moss', 'moss', 'log', '#FFE9C0', '#141C50', '#FFF3D9', 'planks'

    def glow(self, p, x, y, r=20, colour='#FFC87A'):
        if not p.damaged:
            p.add(fill(oval(x, y, r), colour, .35))

    def fern(self, p, x, y, s=1):
        """It blooms one night a year, and the whole wood pretends to be busy."""
        if p.damaged:
            return
        def draw():
            p.piece(''.join(f'M0 0Q{at((a * .45 * s, (b - 14) * s), (a * s, b * s))}Q{at((a * .5 * s, b * .4 * s), (0, 0))}Z' for a, b in ((-34, -12), (-26, -32), (26, -32), (34, -12))), 'leaves', 4)
            p.add(fill(oval(0, -40 * s, 24 * s), '#FFB86A', .35))
            p.piece(''.join(oval(9 * s * math.cos(a), -40 * s + 9 * s * math.sin(a), 7 * s) for a in (0, 1.26, 2.51, 3.77, 5.03)), 'ember', 3.5)
            p.piece(oval(0, -40 * s, 5 * s), 'gold', 3)
        p.stamp(f'fern-{s * 10:.0f}', x, y, draw)

    def antlers(self, p, x, y, s, colour='antler', name='antlers'):
        """(x, y) is between their roots."""
        flat = {'antler': '#EBD3A5', 'gold': '#FFC63A', 'energy': '#4FEBCB'}[colour]
        P = lambda *pts: [(x + a * s, y + b * s) for a, b in pts]
        d = ''.join(f'M{at(*P((k * 14, 0)))}Q{at(*P((k * 24, -34), (k * 60, -48)))}Q{at(*P((k * 84, -60), (k * 82, -96)))}M{at(*P((k * 40, -38)))}Q{at(*P((k * 42, -60), (k * 36, -78)))}M{at(*P((k * 66, -52)))}Q{at(*P((k * 94, -50), (k * 104, -70)))}' for k in (-1, 1))
        p.add(f'<g id="{p.call(name)}">' + line(d, INK, 15 * s + 6) + line(d, flat, 15 * s - 3) + '</g>')

    def old_face(self, p, x, y, s, beard='moss', mood=0):
        """A face in the bark; (x, y) is the nose."""
        for k in (-1, 1):
            p.piece(oval(x + k * 28 * s, y - 22 * s, 14 * s, 15 * s), 'lit' if not p.damaged else 'oak', 5)
            if not p.damaged:
                p.add(fill(oval(x + k * 28 * s + 2 * s, y - 21 * s, 6 * s, 8 * s), INK))
            p.add(line(f'M{at((x + k * 46 * s, y - 44 * s))}Q{at((x + k * 30 * s, y - 54 * s), (x + k * 12 * s, y - 40 * s))}', INK, 8 * s))
        p.body('nose', oval(x, y, 16 * s, 19 * s), 'log', size=7, ink=5)
        if beard:
            P = lambda *pts: [(x + a * s, y + b * s) for a, b in pts]
            p.body('moustache', curve(P((0, 14), (24, 8), (52, 16), (66, 6), (60, 30), (34, 38), (0, 24), (-34, 38), (-60, 30), (-66, 6), (-52, 16), (-24, 8))), beard, size=8)

    def oak_tree(self, p, x, base, w, h, crown, colour='leaves', crown_h=None, name='trunk'):
        """A trunk one can live in and a crown one can get lost in."""
        top, ch = base - h, crown_h or crown * .62
        p.body(name, curve([(x - w * .8, base), (x - w * .5, base - h * .22), (x - w * .42, base - h * .7), (x - w * .62, top), (x + w * .62, top), (x + w * .42, base - h * .7), (x + w * .5, base - h * .22), (x + w * .8, base), (x + w * .3, base + 4), (x - w * .3, base + 4)]), 'oak', fill(f'M{at((x + w * .12, top - 9))}Q{at((x + w * .1, base - h * .5), (x + w * .3, base + 14))}H{num(x + w)}V{num(top - 9)}Z', self.side, .24), 'boards')
        rim, count = [], 11
        for i in range(count):  # a cloud of leaves
            a = 2 * math.pi * (i + .5) / count + math.pi / 2
            rim.append((x + crown * .47 * math.cos(a), top - ch * .2 + ch * .42 * math.sin(a)))
        cloud = 'M' + at(rim[0]) + ''.join(f'A{num(math.dist(p1, p2) * .56)} {num(math.dist(p1, p2) * .56)} 0 0 1 {at(p2)}' for p1, p2 in zip(rim, rim[1:] + rim[:1])) + 'Z'
        tufts = ''.join(f'M{at((x + a * crown, top + b * ch))}q{num(crown * .05)} {num(-crown * .06)} {num(crown * .1)} 0q{num(crown * .05)} {num(-crown * .06)} {num(crown * .1)} 0' for a, b in ((-.36, -.2), (-.14, -.44), (.14, -.3), (-.2, -.02), (.22, -.02)))
        p.body('crown', cloud, colour, line(tufts, '#FFF3A0' if colour == 'gold-leaves' else '#8FE0A0', 6, .8), light=.6, size=16)
        return top - ch * .6

    def material(self, p, x, y):
        p.piece(curve([(x - 46, y + 4), (x - 52, y - 18), (x - 20, y - 28), (x + 30, y - 26), (x + 44, y - 10), (x + 40, y + 4)]), 'log'), p.piece(oval(x + 40, y - 11, 11, 15), 'face')
        p.piece(curve([(x - 16, y - 30), (x - 18, y - 58), (x + 8, y - 66), (x + 20, y - 48), (x + 16, y - 30)]), 'moss'), eyes(p, x + 2, y - 46, 8, 3.6)

    def land(self, g):
        g.earth, g.paving, g.light = ('#1F6068', .2), ('#2F7A62', .4), ('#FFC87A', .3)
        g.lamps = .6
        g.haze = '#2F7A80', .45
        g.sky('night-wood')
        g.sunny = 560
        g.fill(''.join(star(x, y, r, 4, .3) for x, y, r in ((90, 210, 10), (260, 260, 8), (420, 380, 8), (700, 220, 9), (1000, 240, 10), (880, 420, 8))), '#FFF9D0')
        trunk = lambda x, w, c: g.fill(f'M{x - w} 660Q{x - w * .5:.0f} 500 {x - w * .6:.0f} 100H{x + w * .6:.0f}Q{x + w * .5:.0f} 500 {x + w} 660Z', c)
        with g.part('deep-wood'):
            for x, w in ((150, 26), (330, 20), (640, 22), (900, 26), (1030, 20)):
                trunk(x, w, '#2F7A80')
            for x, w in ((30, 44), (240, 34), (800, 36), (1060, 46)):
                trunk(x, w, '#1F566C')
            g.fill('M-20 0H1100V190Q1040 260 960 210Q880 280 790 220Q700 270 620 210Q540 260 460 210Q370 280 280 214Q190 270 110 212Q40 260 -20 200Z', '#174560')
        with g.part('watchers', (540, 470)):
            g.fill(''.join(oval(x, y, 8, 10) + oval(x + 26, y, 8, 10) for x, y in ((396, 520), (940, 500), (110, 470))), '#FFE27A'), g.fill(''.join(oval(x + 1, y + 1, 3.6, 6) + oval(x + 27, y + 1, 3.6, 6) for x, y in ((396, 520), (940, 500), (110, 470))), '#174560')
        g.used['glow-gold'] = None
        with g.part('firebird', (560, 400), edge='#B8452E'):
            g.fill(oval(560, 400, 200), 'url(#glow-gold)', .7)
            def plume(x, y, turn, far, wide):
                a, c = math.radians(turn), (math.cos(math.radians(turn + 90)) * wide, math.sin(math.radians(turn + 90)) * wide)
                tip, mid = (x + far * math.cos(a), y + far * math.sin(a)), (x + far * .62 * math.cos(a), y + far * .62 * math.sin(a))
                return f'M{at((x, y))}Q{at((mid[0] + c[0], mid[1] + c[1]), tip)}Q{at((mid[0] - c[0], mid[1] - c[1]), (x, y))}Z'
            tail = (52, 126), (74, 146), (96, 152), (118, 140), (140, 118)
            ends = [(560 + r * .9 * math.cos(math.radians(a)), 420 + r * .9 * math.sin(math.radians(a))) for a, r in tail]
            g.fill(''.join(plume(560, 420, a, r, 22) for a, r in tail), '#F2603E'), g.fill(''.join(plume(560, 420, a, r * .7, 12) for a, r in tail), '#FF9A3E')
            g.fill(''.join(oval(x, y, 11) for x, y in ends), '#FFD95A'), g.fill(''.join(oval(x, y, 5) for x, y in ends), '#E0483F')
            for turns, far, wide, colour in (((-166, -152, -138, -124, -110), 176, 24, '#F2603E'), ((-160, -146, -132, -118), 132, 20, '#FF9A3E'), ((-152, -136, -120), 88, 17, '#FFD04A')):
                g.fill(''.join(plume(548, 396, a, far - abs(a + 140) * 1.1, wide) + plume(574, 396, -180 - a, far - abs(a + 140) * 1.1, wide) for a in turns), colour)
            g.fill(plume(578, 350, -118, 62, 11) + plume(580, 350, -92, 68, 11) + plume(582, 352, -66, 56, 11), '#F2603E')
            g.fill('M532 424Q520 376 552 350Q556 320 584 318Q616 322 612 354Q616 414 570 440Q544 446 532 424Z', '#FFC63A'), g.fill('M544 424Q540 390 562 374Q592 392 584 426Q566 440 544 424Z', '#FFE79A')
            g.fill('M610 336L634 348L609 356Z', '#E0483F'), g.fill(oval(592, 342, 6.4, 8), INK), g.fill(oval(590, 339, 2.6), '#FFFFFF'), g.fill(oval(580, 357, 6, 4), '#FF8A5A')
        g.hills((606, 590, 604, 630, 606, 590, 600), '#2F7A78')
        g.hills((636, 614, 628, 652, 634, 614, 630), 'glade', bottom=1920)
        g.folds('#9ADAAC', '#173F54', (677, 700, 677, 711, 702, 697), (939, 932, 921, 905, 910, 922), (1191, 1170, 1170, 1164, 1179, 1184), (1455, 1483, 1446, 1481, 1481, 1488))
        g.scatter('grass', '#2A6A6A', 80)
        g.way('#1F4450', '#B9A684', 46, '#D6C39C', stones='#7FAE86')
        g.yards(yards.stump)
        g.dusk, g.shadow = ('#12405E', .1), '#0A1C38'
        g.put('old-fir', pine('#4A9A86', '#27606A', '#5C3B42'), (12, 710, 1.25), (76, 696, .85), (404, 650, .62), (1066, 706, 1.25), (1004, 692, .82), (-4, 1252, 1.2), (1086, 1252, 1.2), (12, 1602, 1.15), (1068, 1592, 1.2))
        g.put('fern-flower', lambda g: self.fern(g, 0, 0, 1.3), (110, 1000, .9), (676, 664, .5), (1004, 1620, .95), shadow=26)
        g.put('spirit', lambda g: self.idol(g, 0, 0, 52, 104), (916, 1622, 1.1), shadow=32)
        g.put('stone-light', lambda g: self.stone_lamp(g, 0, 0), (1036, 1004, .78), (852, 1628, 1.05), shadow=20)
        with g.part('fireflies', (540, 900), flat=True):
            spots = ((110, 920), (980, 930), (90, 1110), (990, 1110), (440, 1470), (720, 1490), (250, 1490), (820, 1480))
            g.fill(''.join(oval(x, y, 14) for x, y in spots), '#FFE27A', .3), g.fill(''.join(oval(x, y, 4.5) for x, y in spots), '#FFF3A0')
        fire = cut('M-48 4L34 -12L38 2L-42 18ZM48 4L-34 -12L-38 2L42 18Z', '#9A6450') + cut('M-24 0Q-36 -34 -8 -66Q-8 -44 6 -52Q8 -34 18 -40Q32 -18 22 0Q0 8 -24 0Z', '#FF8A3A') + cut('M-11 0Q-18 -18 -2 -36Q0 -22 8 -26Q16 -12 10 0Q0 4 -11 0Z', '#FFE27A', 3)
        g.groves('old-fir')
        g.water((1706, 1687, 1681, 1682, 1682, 1687, 1705), 'dark-water', '#BFF0E0')
        g.being('light', 312, 1636, lambda g: (g.used.update({'glow-gold': None}), g.add(fill(oval(0, -26, 110), 'url(#glow-gold)', .6) + g.toy(fire))), 0)
        g.being('guard', 186, 1642, self.camper, 48)
        g.being('guard', 384, 1648, lambda g: self.hedgehog(g, 0, 0, .36), 40)
        with g.part('wreaths', (560, 1740), flat=True):
            for x, y in ((400, 1736), (620, 1740), (760, 1716)):
                g.fill(oval(x, y - 20, 46), '#FFC87A', .3)
                g.add(g.toy(line(f'M{x - 34} {y}a34 13 0 1 0 68 0a34 13 0 1 0 -68 0Z', '#5FC08A', 12) + fill(''.join(oval(x + 34 * math.cos(a), y + 13 * math.sin(a), 7) for a in (0, 1.05, 2.1, 3.15, 4.2, 5.25)), '#FF8FB0') + fill(f'M{x - 5} {y}V{y - 22}H{x + 5}V{y}Z', '#FFF6DC') + fill(f'M{x - 6} {y - 22}Q{x - 5} {y - 34} {x} {y - 44}Q{x + 6} {y - 34} {x + 6} {y - 22}Z', '#FFB84A'), 3))

    def town_hall(self, p, stage):
        ground(p, (270, 300, 390, 400, 440)[stage - 1])
        if stage == 1:  # it will be a fine oak
            p.body('stump', curve([(124, 434), (160, 398), (164, 340), (156, 306), (322, 306), (314, 340), (318, 398), (354, 434), (240, 440)], tension=.14), 'oak', '', 'boards')
            p.piece(oval(239, 306, 82, 16), 'face')
            p.add(line('M238 304Q232 270 242 240', INK, 16) + line('M238 304Q232 270 242 240', '#94654F', 7))
            p.piece(curve([(240, 262), (196, 262), (180, 234), (222, 230)]) + curve([(242, 250), (286, 250), (304, 218), (258, 218)]) + curve([(242, 244), (226, 214), (242, 186), (258, 214)]), 'leaves') if not p.damaged else None
            door(p, 239, 436, 44, 68, 'ember', frame='face'), window(p, 186, 372, 22, 22, 'round', 'face'), window(p, 292, 372, 22, 22, 'round', 'face')
            self.fern(p, 112, 448), self.fern(p, 368, 448, .8)
            p.hurt(312, 322, 36, (186, 404))
        if stage == 2:
            self.oak_tree(p, 238, 438, 128, 170, 240, crown_h=130)
            self.old_face(p, 238, 330, .8, None)
            door(p, 238, 440, 46, 68, 'ember', frame='face')
            self.fern(p, 110, 450), self.fern(p, 366, 450)
            p.hurt(328, 222, 42, (180, 300))
        if stage == 3:  # room on every branch
            self.oak_tree(p, 236, 440, 160, 200, 380, crown_h=170)
            for x, y, k in ((92, 330, 1), (384, 330, -1)):
                d = f'M{x + k * 96} {y + 30}L{x} {y + 14}'
                p.add(line(d, INK, 25) + line(d, '#94654F', 13))
                b = box(p, x, y + 6, 84, 62, 18, 'log', 'tree-house')
                gable(p, b, 50, 14, 'ember', 'log', 'shingles', 12)
                window(p, x, y - 26, 24, 26, 'square', 'face')
            self.old_face(p, 236, 316, 1, 'moss')
            door(p, 236, 442, 52, 76, 'ember', frame='face')
            self.fern(p, 116, 452), self.fern(p, 352, 452)
            p.hurt(374, 190, 46, (300, 402)), p.hurt(96, 176, 32, None, False)
        if stage == 4:  # antlers, to catch the moon
            self.antlers(p, 238, 196, 1.72)
            disc(p, 238, 76, 40, sign=f'M250 48A30 30 0 1 0 262 96A25 25 0 1 1 250 48Z')
            self.oak_tree(p, 238, 442, 176, 232, 270, crown_h=96)
            self.old_face(p, 238, 296, 1.1, 'leaves')
            p.body('beard', poly([(196, 318), (280, 318), (276, 350), (238, 372), (200, 350)], 9), 'leaves', size=9)
            door(p, 238, 444, 50, 68, 'ember', frame='gold')
            for x in (66, 400):
                self.stone_lamp(p, x, 450)
            self.fern(p, 126, 454), self.fern(p, 346, 454)
            p.hurt(336, 186, 40, (190, 396)), p.hurt(112, 110, 30, None, False)
        if stage == 5:  # every leaf is paid for
            self.antlers(p, 238, 104, .9, 'energy')
            self.oak_tree(p, 238, 444, 214, 250, 420, 'gold-leaves', 196)
            for x, y in ((84, 252), (396, 252)):
                b = box(p, x, y + 52, 76, 60, 16, 'log', 'tree-house')
                gable(p, b, 48, 13, 'ember', 'log', 'shingles', 12)
                window(p, x, y + 20, 24, 26, 'square', 'gold')
                flag(p, x + (10 if x > 200 else -4), y - 44, 46, 'energy', 1 if x > 200 else -1, size=.9)
            self.old_face(p, 238, 288, 1.3, 'moss')
            p.body('beard', poly([(184, 316), (292, 316), (300, 360), (276, 386), (276, 444), (200, 444), (200, 386), (176, 360)], 11), 'moss', line('M204 330Q202 360 196 380M272 330Q274 360 280 380', '#3B7A50', 5), size=10)
            door(p, 238, 446, 58, 86, 'ember', frame='gold')
            self.fern(p, 70, 454, 1.1), self.fern(p, 406, 454, 1.1), self.fern(p, 144, 456, .8), self.fern(p, 334, 456, .8)
            p.hurt(390, 140, 46, (140, 402)), p.hurt(92, 150, 34, None, False)

    def stone_lamp(self, p, x, y):
        column(p, x, y, 24, 58, 'log', 'moss')
        if not p.damaged:
            p.open('flame', (x, y - 64))
            self.glow(p, x, y - 84, 32)
            p.piece(f'M{x - 15} {y - 64}Q{x - 14} {y - 88} {x + 2} {y - 108}Q{x + 2} {y - 90} {x + 15} {y - 78}Q{x + 17} {y - 68} {x + 12} {y - 64}Z', 'ember')
            p.close()

    def legs(self, p, x, base, h, gap, s=1):
        """Hen's legs. They know the way home, since home is on top."""
        d = ''.join(f'M{x + k * gap} {base - h}L{x + k * gap - 10 * s:.0f} {base - h * .45:.0f}L{x + k * gap} {base - 8}M{x + k * gap - 26 * s:.0f} {base}L{x + k * gap} {base - 10}L{x + k * gap + 30 * s:.0f} {base}M{x + k * gap} {base - 10}L{x + k * gap + 4} {base + 3}' for k in (-1, 1))
        p.add(line(d, INK, 17 * s + 4) + line(d, '#FFB63A', 17 * s - 6))

    def hut(self, p, x, base, w, h, roof, colour='moss', comb=True, tail=None, sleepy=False):
        """A log hut with a comb on the ridge and two windows that look at you."""
        if tail:
            for dx, dy, c in ((132, -100, 'ember'), (156, -44, tail), (138, 14, 'ember')):
                p.body('tail-feather', curve([(x + w * .3, base - h * .5), (x + w * .3 + dx * .6, base - h * .5 + dy - 16), (x + w * .3 + dx, base - h * .5 + dy), (x + w * .3 + dx * .9, base - h * .5 + dy + 24), (x + w * .3 + dx * .4, base - h * .5 + dy * .4 + 26)]), c, size=9)
        b = box(p, x, base, w, h, 30, 'log', 'hut')
        ends = ''.join(oval(x + k * w / 2, base - 10 - i * 17, 8) for i in range(int((h - 6) / 17)) for k in (-1, 1))
        p.add(f'<path d="{ends}" fill="#FFE9CB" stroke="{INK}" stroke-width="4"/>')
        gable(p, b, roof, 20, colour, 'log', 'thatch' if colour == 'moss' else '', 17)
        if comb:
            t = b.top - roof
            p.piece(curve([(x - 8, t + 14), (x - 14, t - 10), (x + 2, t - 4), (x + 12, t - 22), (x + 22, t - 6), (x + 38, t - 16), (x + 34, t + 4), (x + 14, t + 14)]), 'red')
        return b

    def home(self, p, stage):
        ground(p, (230, 250, 280, 310, 380)[stage - 1])
        if stage == 1:  # not quite hatched
            p.body('egg', curve([(166, 364), (178, 290), (238, 236), (298, 290), (310, 364), (282, 418), (194, 418)]), 'face', fill(oval(206, 300, 10) + oval(270, 284, 8) + oval(290, 340, 9), '#CB9A74', .7), light=.9)
            p.body('nest', poly([(130, 388), (346, 388), (322, 436), (154, 436)], 15), 'straw', line('M140 412Q238 430 338 412', '#B07830', 5), 'boards')
            door(p, 238, 404, 42, 66, 'ember', frame='moss'), window(p, 238, 302, 24, 24, 'round', 'moss')
            self.fern(p, 108, 448, .9)
            p.hurt(292, 280, 34, (194, 344))
        if stage == 2:
            self.legs(p, 232, 442, 34, 42, .8)
            self.hut(p, 226, 414, 140, 82, 82)
            door(p, 226, 414, 40, 56, 'ember', frame='face'), window(p, 226, 302, 24, 24, 'round', 'face')
            self.fern(p, 110, 450), self.fern(p, 368, 450, .8)
            p.hurt(302, 296, 38, (176, 390))
        if stage == 3:  # growing girl
            self.legs(p, 232, 444, 104, 46, 1.1)
            self.hut(p, 226, 348, 166, 96, 96)
            door(p, 226, 348, 42, 60, 'ember', frame='face')
            for x in (172, 280):
                window(p, x, 304, 26, 28, 'square', 'face')
            window(p, 226, 218, 26, 26, 'round', 'face')
            chimney(p, 296, 230, 44, 'log')
            self.fern(p, 104, 452), self.fern(p, 376, 452)
            p.hurt(318, 222, 42, (226, 268))
        if stage == 4:  # two floors, one scarf, size 600 socks
            self.legs(p, 232, 444, 108, 52, 1.2)
            d = 'M178 420v-44M282 420v-44'
            p.add(line(d, INK, 34) + line(d, '#E0483F', 22) + '<path d="M178 420v-44M282 420v-44" stroke="#FFF6DC" stroke-width="22" stroke-dasharray="8 10" stroke-linecap="butt"/>')
            box(p, 226, 348, 182, 84, 32, 'log', 'hut')
            self.hut(p, 230, 266, 134, 70, 92, 'ember')
            p.piece(rect(126, 254, 216, 14, 4), 'face')
            door(p, 226, 348, 44, 62, 'moss', frame='face')
            for x in (166, 286):
                window(p, x, 308, 26, 28, 'square', 'face')
            for x in (198, 262):
                window(p, x, 232, 26, 28, 'square', 'face')
            chimney(p, 296, 170, 44, 'log')
            self.fern(p, 84, 452), self.fern(p, 392, 452)
            p.hurt(318, 176, 42, (166, 272)), p.hurt(138, 280, 26, None, False)
        if stage == 5:  # she lays golden doorknobs
            self.legs(p, 216, 446, 96, 62, 1.35)
            self.hut(p, 212, 362, 232, 116, 128, 'gold', tail='energy')
            p.body('crown', poly([(176, 128), (168, 84), (194, 102), (214, 68), (236, 102), (262, 84), (254, 128), (214, 140)], 4), 'energy', fill(oval(194, 116, 5) + oval(214, 114, 6) + oval(236, 116, 5), FIRE), size=8)
            door(p, 212, 362, 52, 76, 'ember', frame='gold')
            for x in (136, 288):
                window(p, x, 306, 32, 36, 'square', 'gold')
            for x in (186, 240):
                window(p, x, 206, 28, 28, 'round', 'gold')
            p.piece(rect(106, 352, 212, 13, 3), 'face')
            flag(p, 100, 240, 58, 'energy', -1)
            self.fern(p, 66, 454, 1.1), self.fern(p, 404, 454, 1.1)
            p.hurt(320, 214, 44, (164, 264)), p.hurt(96, 268, 32, None)

    def berries(self, p, x, y):
        heap(p, x, y, 'berry', 8, (4, 3, 2))

    def acorns(self, p, x, y):
        for dx in (-15, 0, 15):
            p.piece(f'M{x + dx - 9} {y - 18}Q{x + dx - 8} {y - 2} {x + dx} {y}Q{x + dx + 8} {y - 2} {x + dx + 9} {y - 18}Z', 'log', 4), p.piece(f'M{x + dx - 11} {y - 17}Q{x + dx - 10} {y - 28} {x + dx} {y - 30}Q{x + dx + 10} {y - 28} {x + dx + 11} {y - 17}Z', 'oak', 4)

    def potions(self, p, x, y):
        for dx, c in ((-14, 'ember'), (14, 'leaves')):
            p.piece(oval(x + dx, y - 13, 13), c, 4), p.piece(rect(x + dx - 5, y - 36, 10, 13, 2), 'face', 3.5)
            p.add(fill(oval(x + dx - 4, y - 17, 3), '#FFF', .9))

    def hedgehog(self, p, x, y, s, load=True, colour='hedgehog', face='face'):
        """Self-service: take an apple, leave a coin. (x, y) is the middle of its belly."""
        P = lambda *pts: [(x + a * s, y + b * s) for a, b in pts]
        spikes, n = [], 15
        for i in range(n * 2 + 1):
            a = math.pi * (1.02 - 1.04 * i / (n * 2))
            k = 1.12 if i % 2 else .95
            spikes.append((x + (-12 + 118 * k * math.cos(a)) * s, y - (16 + 116 * k * math.sin(a)) * s))
        p.body('spikes', poly([(x - 126 * s, y), *spikes, (x + 104 * s, y)], 3), colour, line(''.join(path([(x + a * s, y + b * s), (x + (a - 7) * s, y + (b - 17) * s)]) for a, b in ((-80, -40), (-50, -70), (-20, -94), (20, -94), (50, -70), (-60, -24), (-26, -50), (10, -60), (44, -36))), '#F2CDA0', 5, .7))
        if load and not p.damaged:
            for a, b, c in ((-62, -116, 'red'), (-12, -146, 'gold'), (40, -122, 'red')):
                p.body('apple', oval(x + a * s, y + b * s, 22 * s), c, fill(oval(x + (a - 7) * s, y + (b - 8) * s, 5 * s), '#FFF', .8), size=7, ink=5)
                p.add(line(path(P((a, b - 20), (a + 5, b - 32))), INK, 5))
        p.body('face', curve(P((64, 0), (58, -46), (80, -74), (112, -66), (140, -38), (152, -22), (136, -4), (100, 4))), face, size=9)
        p.piece(oval(x + 150 * s, y - 24 * s, 10 * s), 'oak', 4)
        p.add((fill(oval(x + 106 * s, y - 44 * s, 6.5 * s, 8 * s), INK) + fill(oval(x + 104 * s, y - 47 * s, 2.6 * s), '#FFF')) if not p.damaged else line(f'M{at(*P((98, -42)))}q{num(8 * s)} {num(7 * s)} {num(16 * s)} 0', INK, 4))
        p.add(line(f'M{at(*P((116, -14)))}Q{at(*P((128, -10), (136, -18)))}', INK, 4) + fill(oval(x + 94 * s, y - 26 * s, 9 * s, 6 * s), '#FF8FA0', .6))

    def market(self, p, stage):
        ground(p, (270, 280, 380, 410, 446)[stage - 1])
        if stage == 1:
            self.hedgehog(p, 226, 436, .9)
            if not p.damaged:
                p.keyed = True
                p.piece(oval(198, 408, 17), 'gold', 4), p.piece(keyhole(198, 408, 19), 'oak', 2)
            self.fern(p, 92, 450, .8)
            p.hurt(146, 352, 30, (244, 404))
        if stage == 2:
            stall(p, 236, 436, 196, 130, ('#3FA57A', '#FFF3D9'), (self.berries, self.acorns, self.potions), 'log')
            self.fern(p, 106, 450), self.fern(p, 372, 450, .9)
            p.hurt(312, 314, 40, (180, 416))
        if stage == 3:  # the hollow log was long enough
            p.body('log', curve([(64, 346), (70, 268), (130, 250), (330, 250), (396, 268), (408, 346), (380, 372), (90, 372)], tension=.12), 'log', '', 'planks')
            p.piece(oval(404, 312, 28, 54), 'face'), p.add(line('M404 276a16 36 0 1 1 -1 0M404 292a8 20 0 1 1 -1 0', '#A97854', 4))
            p.piece(curve([(120, 256), (150, 232), (210, 236), (240, 226), (290, 240), (300, 256), (210, 266)]), 'moss')
            window(p, 236, 310, 34, 34, 'round', 'face')
            stall(p, 134, 440, 158, 112, ('#3FA57A', '#FFF3D9'), (self.berries, self.potions), 'log'), stall(p, 334, 440, 158, 112, ('#E0483F', '#FFF3D9'), (self.acorns, self.berries), 'log')
            self.fern(p, 236, 454)
            p.hurt(358, 268, 36, (236, 352)), p.hurt(70, 340, 30, None)
        if stage == 4:
            b = box(p, 230, 440, 326, 128, 32, 'log', 'hall')
            hip(p, b, 106, 18, .18, 'moss', 'thatch')
            self.antlers(p, 242, 216, .78)
            self.old_face(p, 240, 262, .74, None)
            stall(p, 116, 446, 138, 94, ('#3FA57A', '#FFF3D9'), (self.berries, self.potions), 'log'), stall(p, 344, 446, 138, 94, ('#E0483F', '#FFF3D9'), (self.acorns, self.berries), 'log')
            door(p, 230, 442, 54, 84, 'ember', frame='face')
            self.fern(p, 36, 454), self.fern(p, 436, 454)
            p.hurt(392, 280, 42, (150, 290)), p.hurt(166, 158, 28, None, False)
        if stage == 5:  # the largest shop that ever curled up
            p.nudge = 2
            self.hedgehog(p, 212, 440, 1.42, colour='gold')
            for x, y in ((96, 232), (316, 232)):
                flag(p, x, y + 34, 62, 'energy', 1 if x > 200 else -1)
            stall(p, 92, 448, 128, 92, ('#3FA57A', '#FFF3D9'), (self.berries, self.potions), 'log'), stall(p, 270, 448, 128, 92, ('#E0483F', '#FFF3D9'), (self.acorns, self.berries), 'log')
            door(p, 182, 446, 48, 82, 'ember', frame='gold')
            self.fern(p, 386, 456), self.fern(p, 440, 452, .8)
            p.hurt(292, 262, 42, (182, 300)), p.hurt(74, 310, 32, None)

    def camper(self, g):
        """A fire is there for more than warmth."""
        self.antlers(g, 2, -136, .62, 'antler')
        g.body('tail', curve([(-26, -14), (-58, -16), (-80, -44), (-74, -64), (-56, -54), (-46, -36), (-22, -34)]), 'wolf', fill(oval(-74, -56, 13), '#F6EFE6'), size=8)
        torso(g, 'wolf', 'ivory', feet='wolf')
        for k in (-1, 1):
            g.body('ear', poly([(k * 20, -132), (k * 46, -168), (k * 52, -114)], 6), 'wolf', fill(path([(k * 31, -134), (k * 43, -152), (k * 46, -122)], True), '#F29AA8'), size=6)
        head(g, -102, 'wolf', fill('M-60 4Q-26 -4 6 10Q36 -4 62 4V50H-60Z', '#F6EFE6'), w=53, jaw=.56)
        face(g, 6, -106, iris='#F0A03E', gap=20, nose='#3E2A48', brow='#4E5C86')
        g.add(line('M48 -44L116 -88', INK, 11) + line('M48 -44L116 -88', '#B97A4E', 4.6) + cut('M100 -96L118 -108Q130 -106 132 -92L114 -79Q102 -82 100 -96Z', '#FFF9EE', 4.4) + fill('M112 -80L130 -92L131 -86L117 -77Z', '#E0A25A') + arm([(30, -56), (46, -28), (62, -54)], '#6F7FA8', '#E9EDF8') + arm([(-30, -58), (-58, -42), (-38, -26)], '#6F7FA8', '#E9EDF8'))

    def wolf(self, p, x, y, s, colour='wolf', horns='antler', cloak=None, fur='ivory', busy=False):
        """The shepherd of the wood, still small; (x, y) is between its paws."""
        P = lambda *pts: [(x + a * s, y + b * s) for a, b in pts]
        self.antlers(p, x, y - 196 * s, .84 * s, horns) if horns else None
        p.body('tail', curve(P((42, -18), (96, -24), (124, -64), (116, -92), (92, -82), (84, -56), (46, -46))), colour, fill(oval(x + 112 * s, y - 82 * s, 19 * s), p.colour(fur)), size=8)
        p.body('trunk', curve(P((-56, -4), (-54, -64), (-36, -116), (36, -116), (54, -64), (56, -4))), colour)
        for k in (-1, 1):
            if k < 0 or not busy:
                p.body('paw', poly(P((k * 8, 0), (k * 10, -62), (k * 34, -62), (k * 42, 0)), 10 * s), colour, line(path(P((k * 19, 0), (k * 19, -10))) + path(P((k * 31, 0), (k * 31, -10))), INK, 3.5, .6), size=8)
            p.body('ear', poly(P((k * 26, -186), (k * 52, -238), (k * 68, -172)), 6 * s), colour, fill(path(P((k * 38, -190), (k * 52, -220), (k * 60, -180)), True), '#F29AA8'), size=7)
        p.body('chest', poly(P((-38, -112), (38, -112), (30, -74), (14, -82), (0, -54), (-14, -82), (-30, -74)), 5 * s), cloak or fur, size=8)
        p.body('face', poly(P((0, -212), (44, -196), (64, -160), (84, -128), (54, -126), (30, -100), (0, -92), (-30, -100), (-54, -126), (-84, -128), (-64, -160), (-44, -196)), 11 * s), colour, fill(curve(P((0, -150), (40, -140), (70, -128), (40, -98), (0, -88), (-40, -98), (-70, -128), (-40, -140))), p.colour(fur)))
        eyes(p, x, y - 162 * s, 26 * s, 8 * s, asleep=p.damaged)
        p.piece(curve(P((-13, -134), (0, -139), (13, -134), (0, -121))), 'oak', 3)
        smile(p, x, y - 114 * s, 24 * s)

    def statue(self, p, stage):
        ground(p, (230, 250, 290, 320, 390)[stage - 1])
        if stage == 1:  # the bush has antlers
            self.antlers(p, 238, 330, .9)
            p.body('bush', curve([(126, 434), (124, 388), (156, 356), (176, 322), (216, 316), (240, 300), (266, 316), (304, 324), (322, 358), (354, 390), (350, 434), (240, 442)], tension=.2), 'leaves', fill(oval(166, 392, 7) + oval(310, 388, 7) + oval(290, 346, 7) + oval(186, 350, 7), '#FF7A4A'))
            p.piece(oval(238, 366, 46, 24), 'oak')
            p.add(fill(oval(220, 366, 10, 11) + oval(256, 366, 10, 11), '#FFF3A0') + fill(oval(221, 367, 4, 7) + oval(257, 367, 4, 7), INK) if not p.damaged else line('M210 368q9 7 18 0M248 368q9 7 18 0', '#FFF3A0', 4))
            if not p.damaged:
                p.keyed = True
                p.piece(oval(238, 414, 16), 'gold', 4), p.piece(keyhole(238, 414, 18), 'oak', 2)
            self.fern(p, 106, 450, .8)
            p.hurt(314, 336, 30, (176, 408))
        if stage == 2:
            plinth(p, 230, 434, 180, 48, 'log', 'moss', texture='planks')
            self.wolf(p, 236, 372, .74, 'log', None, fur='face')
            self.fern(p, 112, 450), self.fern(p, 366, 450, .9)
            p.hurt(286, 222, 32, (236, 328))
        if stage == 3:
            plinth(p, 230, 436, 226, 62, 'log', 'ember', ('#FFF3D9',), texture='planks')
            self.wolf(p, 238, 358, .96)
            self.fern(p, 86, 452, 1.1), self.fern(p, 392, 452, 1.1)
            p.hurt(302, 172, 38, (166, 404))
        if stage == 4:
            plinth(p, 230, 438, 270, 42, 'log', 'moss', texture='planks')
            for x, h, m in ((150, 70, 0), (234, 94, 1), (318, 70, 0)):
                p.body('idol', rect(x - 38, 382 - h, 76, h + 2, 12), 'oak', '', 'boards')
                eyes(p, x, 382 - h * .62, 14, 5, '#FFF3A0', asleep=p.damaged)
                smile(p, x, 382 - h * .36, 20, '#FFF3A0')
            self.wolf(p, 238, 288, .84, cloak='moss')
            self.stone_lamp(p, 62, 450), self.stone_lamp(p, 410, 450)
            p.hurt(298, 128, 34, (236, 350)), p.hurt(110, 326, 28, None)
        if stage == 5:
            plinth(p, 230, 442, 330, 44, 'log', 'gold', ('#E0483F',), texture='planks')
            plinth(p, 234, 382, 220, 30, 'ember', 'gold', texture='', sign=False)
            for i in range(9):
                a = math.radians(-180 + i * 22.5)
                c, s_ = math.cos(a), math.sin(a)
                mid, tip, side = (238 + 120 * c, 230 + 120 * s_), (238 + 192 * c, 230 + 192 * s_), (-s_ * 30, c * 30)
                p.body('flame-feather', curve([(238, 230), (mid[0] + side[0], mid[1] + side[1]), tip, (mid[0] - side[0], mid[1] - side[1])]), ('ember', 'gold-leaves')[i % 2], size=8)
            self.wolf(p, 238, 338, 1.06, 'gold', 'energy', 'ember')
            self.stone_lamp(p, 50, 450), self.stone_lamp(p, 424, 450)
            p.hurt(316, 130, 38, (238, 280)), p.hurt(94, 410, 26, None)

    def idol(self, p, x, base, w, h, mood=0, horns=False, colour='oak'):
        """A post that was asked to keep an eye on things, and does."""
        if horns:
            self.antlers(p, x, base - h + 10, w / 150, horns)
        p.body('idol', poly([(x - w / 2, base), (x - w * .46, base - h + 14), (x - w * .2, base - h), (x + w * .2, base - h), (x + w * .46, base - h + 14), (x + w / 2, base)], 7), colour, '', 'boards')
        s = w / 92
        y = base - h + 62 * s
        for k in (-1, 1):
            p.piece(oval(x + k * 20 * s, y - 10 * s, 12 * s), 'lit' if not p.damaged else 'oak', 4)
            p.add(fill(oval(x + k * 20 * s + (2, -3, 0)[mood], y - 10 * s, 5 * s, 6 * s), INK) if not p.damaged else '')
        p.piece(poly([(x - 7 * s, y - 6 * s), (x + 7 * s, y - 6 * s), (x + 11 * s, y + 16 * s), (x - 11 * s, y + 16 * s)], 3), 'log', 4)
        if mood == 1:
            p.piece(oval(x, y + 34 * s, 13 * s, 10 * s), 'ember', 4)
        else:
            p.add(line(f'M{at((x - 20 * s, y + 28 * s))}Q{at((x, y + (44 if mood == 0 else 22) * s), (x + 20 * s, y + 28 * s))}', INK, 5))

    def city_wall(self, p, stage):
        ground(p, (350, 380, 410, 440, 446)[stage - 1])
        if stage == 1:
            d = ''.join(f'M{x0} 430q20 -70 46 -40t44 -30t30 50M{x0 + 8} 424q40 -20 60 -60t50 30' for x0 in (78, 282))
            p.add(line(d, INK, 20) + line(d, '#3FA57A', 10))
            p.piece(''.join(oval(x, y, 9) for x, y in ((100, 394), (138, 372), (176, 396), (196, 368), (304, 396), (342, 372), (380, 392), (398, 368))), 'berry', 4) if not p.damaged else None
            self.idol(p, 206, 434, 32, 92), self.idol(p, 274, 434, 32, 92, 1)
            p.body('gate', rect(222, 356, 36, 78, 3), 'log', '', 'boards', size=7)
            if not p.damaged:
                p.keyed = True
                p.piece(keyhole(240, 396, 24), 'gold', 4)
            p.hurt(380, 386, 34, (146, 404))
        if stage == 2:
            for i, x in enumerate((86, 130, 174, 298, 342, 386)):
                self.idol(p, x, 434, 44, 86 + i % 3 * 12, i % 3)
            b = box(p, 232, 438, 92, 92, 26, 'log', 'gate')
            gable(p, b, 56, 16, 'moss', 'log', 'thatch', 14)
            door(p, 232, 438, 48, 68, 'ember', frame='face')
            self.fern(p, 60, 452, .8), self.fern(p, 414, 452, .8)
            p.hurt(390, 358, 32, (232, 346))
        if stage == 3:
            b = box(p, 236, 434, 320, 88, 26, 'log')
            slab(p, b, 13, 6, 'moss')
            self.idol(p, 92, 440, 96, 196, 0, 'antler'), self.idol(p, 380, 440, 96, 196, 1, 'antler')
            door(p, 236, 436, 64, 80, 'ember', frame='face')
            self.fern(p, 166, 452), self.fern(p, 308, 452)
            p.hurt(424, 262, 38, (166, 396)), p.hurt(46, 270, 28, None, False)
        if stage == 4:  # please do not feed the hedge
            p.nudge = 5
            p.body('thorns', curve([(38, 436), (42, 360), (74, 326), (130, 336), (180, 318), (236, 334), (290, 318), (342, 336), (396, 326), (430, 360), (436, 436)], tension=.2), 'leaves', ''.join(fill(path([(x, y), (x + 7, y - 18), (x + 14, y)], True), '#FFF3D9', .9) for x, y in ((60, 400), (96, 366), (146, 392), (180, 360), (286, 362), (330, 394), (366, 364), (404, 398))), size=16)
            for x, m in ((74, 2), (400, 0)):
                self.idol(p, x, 442, 88, 222, m, 'antler')
            self.oak_tree(p, 236, 444, 126, 150, 220, crown_h=100)
            self.old_face(p, 236, 342, .76, None)
            door(p, 236, 446, 52, 70, 'ember', frame='gold')
            self.fern(p, 150, 454), self.fern(p, 322, 454)
            p.hurt(436, 240, 36, (300, 402)), p.hurt(150, 240, 30, None, False)
        if stage == 5:
            p.nudge = 2
            p.body('thorns', curve([(58, 438), (46, 362), (84, 322), (160, 330), (236, 312), (310, 330), (386, 322), (426, 362), (414, 438)], tension=.2), 'leaves', ''.join(fill(oval(x, y, 8), '#FF7A4A') for x, y in ((60, 380), (120, 352), (200, 344), (276, 346), (350, 352), (410, 384))), size=16)
            self.idol(p, 74, 442, 68, 176, 2, 'energy'), self.idol(p, 398, 442, 68, 176, 2, 'energy')
            self.idol(p, 146, 444, 100, 264, 0, 'gold', 'log'), self.idol(p, 328, 444, 100, 264, 1, 'gold', 'log')
            b = box(p, 236, 446, 90, 122, 14, 'log', 'gate')
            gable(p, b, 60, 14, 'gold-leaves', 'log', '', 15)
            door(p, 236, 446, 62, 96, 'ember', frame='gold')
            flag(p, 243, 268, 62, 'energy')
            self.fern(p, 106, 456), self.fern(p, 370, 456)
            p.hurt(374, 214, 36, (146, 330)), p.hurt(48, 280, 30, None, False)
