"""Village 19: an old wood on midsummer night. The trees have beards, the houses have legs, and nobody finds that odd."""
import distance
import yards
from crew import *
from folk import *
from land import *
from parts import *
from people import People
from solids import *

FIRE, GOLD = '#FF7A4A', '#FFC63A'


class FirebirdWood(People):
    folder, title = 'village-19', 'FIREBIRD WOOD'
    weeds = '#6FB88A', '#1F4A4A'
    rim = '#FFE9BC'
    colours = {'oak': ('#EDB68A', '#B8744E', '#74463F'), 'log': ('#FFD49C', '#DC9C62', '#9C6044'), 'leaves': ('#8FE0A0', '#3FA57A', '#1F6A66'), 'gold-leaves': ('#FFE779', '#FFBE32', '#EA7F2A'), 'moss': ('#B5E07A', '#6FB054', '#3B7A50'),
               'ember': ('#FFE27A', '#FF9A3E', '#E0483F'), 'wolf': ('#B9C3DE', '#7F8BB5', '#4C5488'), 'hedgehog': ('#D9A070', '#A06A4C', '#6A4038'), 'face': ('#FFE9CB', '#F2CDA0', '#CB9A74'), 'antler': ('#FFF6DC', '#EBD3A5', '#B9936E'),
               'berry': ('#FF9AB0', '#E0406A', '#9C2050'), 'night-wood': ('#10244E', '#1F5570', '#3F9488', '#A5D6A0'), 'glade': ('#5FA58C', '#3F7F7C', '#2A5568'), 'dark-water': ('#4F9CB0', '#2A5F8C', '#1A3460')}
    textures = {'boards': '#5C3B42', 'planks': '#8C5643', 'shingles': '#4C3338', 'thatch': '#2E6A50', 'bricks': '#7F8BB5', 'dots': '#FFE27A', 'tiles': '#8A3040', 'blocks': '#5C3B42'}
    wall, roof, rubble, raw, side, masonry = 'log', 'moss', 'log', '#FFE9C0', '#141C50', 'planks'

    def glow(self, p, x, y, r=20):
        if not p.damaged:
            p.used['glow-gold'] = None
            p.add(fill(oval(x, y, r), 'url(#glow-gold)'))

    def lamp(self, s, x, y, z):
        """A lantern that hangs there."""
        s.stand(x, y, z, lambda: (self.glow(s.p, 0, 25, 44), lantern(s.p, 0, 0, 1, 'ember')), 10, 6, 10, turn=0)

    def fern(self, p, x, y, s=1):
        """It blooms one night a year, and the whole wood pretends to be busy."""
        if p.damaged:
            return
        def draw():
            p.piece(''.join(f'M0 0Q{at((a * .45 * s, (b - 14) * s), (a * s, b * s))}Q{at((a * .5 * s, b * .4 * s), (0, 0))}Z' for a, b in ((-34, -12), (-26, -32), (26, -32), (34, -12))), 'leaves', 4)
            self.glow(p, 0, -40 * s, 34 * s)
            p.piece(''.join(oval(9 * s * math.cos(a), -40 * s + 9 * s * math.sin(a), 7 * s) for a in (0, 1.26, 2.51, 3.77, 5.03)), 'ember', 3.5)
            p.piece(oval(0, -40 * s, 5 * s), 'gold', 3)
        p.stamp(f'fern-{s * 10:.0f}', x, y, draw)

    def antlers(self, p, x, y, s, colour='antler', name='antlers'):
        """(x, y) is between their roots."""
        flat = {'antler': '#EBD3A5', 'gold': '#FFC63A', 'energy': '#4FEBCB'}[colour]
        P = lambda *pts: [(x + a * s, y + b * s) for a, b in pts]
        d = ''.join(f'M{at(*P((k * 14, 0)))}Q{at(*P((k * 24, -34), (k * 60, -48)))}Q{at(*P((k * 84, -60), (k * 82, -96)))}M{at(*P((k * 40, -38)))}Q{at(*P((k * 42, -60), (k * 36, -78)))}M{at(*P((k * 66, -52)))}Q{at(*P((k * 94, -50), (k * 104, -70)))}' for k in (-1, 1))
        p.add(f'<g id="{p.call(name)}">' + line(d, INK, 15 * s + 6) + line(d, flat, 15 * s - 3) + '</g>')

    def old_face(self, p, x, y, s, beard='moss'):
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

    def leaves(self, s, x, y, z, r, colour='leaves', balls=None, high=.8, on=None, dots=None):
        """A crown one can get lost in: round tufts, the nearer ones in front."""
        p, bright = s.p, {'gold-leaves': '#FFF6B0', 'leaves': '#A6EDB4'}.get(colour, '#D3F29A')

        def draw():
            for a, b, k in balls or ((-.56, -.1, .46), (.58, -.06, .46), (-.28, -.5, .48), (.34, -.46, .46), (0, -.2, .56), (-.42, .2, .4), (.44, .24, .4), (.02, .3, .42)):
                u, v, q = a * r, b * r * high, k * r
                tufts = ''.join(f'M{at((u + i * q, v + j * q))}q{num(q * .13)} {num(-q * .16)} {num(q * .26)} 0q{num(q * .13)} {num(-q * .16)} {num(q * .26)} 0' for i, j in ((-.62, -.34), (-.06, -.06), (-.5, .32)))
                p.body('tuft', puffy(u, v, q, q * .92, 9, b * 7), colour, fill(oval(u + q * .5, v + q * .5, q * .9, q * .8), self.side, .16) + fill(oval(u - q * .24, v - q * .34, q * .6, q * .42), bright, .36) + line(tufts, bright, max(q * .08, 3), .8)
                       + (''.join(fill(oval(u + q * i, v + q * j, 6), dots) for i, j in ((-.5, 0), (.1, -.5), (.4, .2))) if dots else ''), size=9, light=.4)
        return s.stand(x, y, z, draw, r, 10, r * high, on=on, shadow=r * 1.6, turn=0)

    def trunk(self, s, x, y, r, h):
        """A trunk to live in; everything on it is drawn as we see it."""
        return s.round(x, y, [(r * 1.4, 0), (r * 1.12, h * .1), (r, h * .3), (r * .94, h * .7), (r * 1.06, h)], colour='oak', texture='boards', name='trunk', cap='face', soft=True)

    def entry(self, s, wall, turn=-4, w=46, h=66, frame='face', up=0):
        s.doorway(wall, turn, w, h, 'ember', frame, up)

    def elder(self, s, trunk, up, size, beard='moss'):
        """The tree's face, `up` from its foot; moustache and beard may be wider than the trunk."""
        def draw():
            if beard == 'leaves':
                s.p.body('beard', poly([(a * size, b * size) for a, b in ((-46, 18), (46, 18), (38, 48), (0, 70), (-38, 48))], 9), beard, size=9)
            self.old_face(s.p, 0, 0, size, beard)
        s.stand(*(a + b for a, b in zip((trunk.x, trunk.y), facing(0, trunk.w * .4))), up, draw, turn=0)

    def rings(self, s, stump):
        r = stump.profile[-1][0]
        with s.around(stump):
            s.p.add(line(''.join(oval(0, -stump.h * TALL, r * k, r * k * FLAT) for k in (.74, .46, .2)), '#A97854', 3.6))

    def perch(self, s, x, y, z):
        """A house in the branches."""
        hut = s.block(x, y, 58, 50, 46, z, name='tree-house')
        with s.face(hut):
            window(s.p, 0, -24, 24, 26, 'square', 'face')
        with s.face(hut, 'right'):
            window(s.p, 0, -24, 24, 26, 'square', 'face')
        s.gable(hut, 38, 11, 'ember', 'shingles', 9, trim='face')

    def stock(self, s, x, y):
        self.totem(s, x + 14, y + 4, 16, 50, 7), s.round(x - 24, y, [(18, 0), (18, 20)], 7, 'log', name='stump', cap='face')

    def land(self, g):
        g.earth, g.paving, g.light = ('#1F6068', .2), ('#2F7A62', .14), ('#FFC87A', .4)
        g.lamps = .95
        g.haze = '#2F7A80', .45
        g.sky('night-wood')
        g.sunny = 560
        g.fill(''.join(star(x, y, r, 4, .3) for x, y, r in ((90, 210, 10), (260, 260, 8), (420, 380, 8), (700, 220, 9), (1000, 240, 10), (880, 420, 8))), '#FFF9D0')
        with g.part('deep-wood'):
            for x, w in ((150, 30), (330, 24), (450, 20), (700, 26), (900, 30), (1000, 22)):
                distance.trunk(g, x, w, 110, 660, '#3F8C8C', '#4FA596')
            for x, w in ((30, 56), (240, 42), (800, 44), (1060, 58)):
                distance.trunk(g, x, w, 110, 660, '#286A7C', g.haze[0])
            distance.canopy(g, 246, '#236078', '#3F8C8C'), distance.canopy(g, 186, '#174560', '#2A6C7C')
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
        g.put('spirit', lambda g: self.idol(g, 52, 104), (916, 1622, 1.1), shadow=32)
        g.put('stone-light', lambda g: self.stone_lamp(g, 0, 0), (1036, 1004, .78), (852, 1628, 1.05), shadow=20)
        with g.part('fireflies', (540, 900), flat=True):
            spots = ((110, 920), (980, 930), (90, 1110), (990, 1110), (440, 1470), (720, 1490), (250, 1490), (820, 1480))
            g.fill(''.join(oval(x, y, 14) for x, y in spots), '#FFE27A', .3), g.fill(''.join(oval(x, y, 4.5) for x, y in spots), '#FFF3A0')
        fire = cut('M-48 4L34 -12L38 2L-42 18ZM48 4L-34 -12L-38 2L42 18Z', '#9A6450') + cut('M-24 0Q-36 -34 -8 -66Q-8 -44 6 -52Q8 -34 18 -40Q32 -18 22 0Q0 8 -24 0Z', '#FF8A3A') + cut('M-11 0Q-18 -18 -2 -36Q0 -22 8 -26Q16 -12 10 0Q0 4 -11 0Z', '#FFE27A', 3)
        g.groves('old-fir', about=('fern-flower', 'stone-light'))
        g.water((1706, 1687, 1681, 1682, 1682, 1687, 1705), 'dark-water', '#BFF0E0')
        g.being('light', 312, 1636, lambda g: (g.used.update({'glow-gold': None}), g.add(fill(oval(0, -26, 110), 'url(#glow-gold)', .6) + g.toy(fire))), 0)
        g.being('guard', 186, 1658, self.camper, 48, .83)
        g.being('guard', 384, 1648, lambda g: self.hedgehog(g, .36), 40)
        with g.part('wreaths', (560, 1740), flat=True):
            for x, y in ((400, 1736), (620, 1740), (760, 1716)):
                g.fill(oval(x, y - 24, 66), 'url(#glow-gold)', .8)
                g.add(g.toy(line(f'M{x - 34} {y}a34 13 0 1 0 68 0a34 13 0 1 0 -68 0Z', '#5FC08A', 12) + fill(''.join(oval(x + 34 * math.cos(a), y + 13 * math.sin(a), 7) for a in (0, 1.05, 2.1, 3.15, 4.2, 5.25)), '#FF8FB0') + fill(f'M{x - 5} {y}V{y - 22}H{x + 5}V{y}Z', '#FFF6DC') + fill(f'M{x - 6} {y - 22}Q{x - 5} {y - 34} {x} {y - 44}Q{x + 6} {y - 34} {x + 6} {y - 22}Z', '#FFB84A'), 3))

    def stone_lamp(self, p, x, y):
        column(p, x, y, 24, 58, 'log', 'moss')
        if not p.damaged:
            p.open('flame', (x, y - 64))
            self.glow(p, x, y - 84, 32)
            p.piece(f'M{x - 15} {y - 64}Q{x - 14} {y - 88} {x + 2} {y - 108}Q{x + 2} {y - 90} {x + 15} {y - 78}Q{x + 17} {y - 68} {x + 12} {y - 64}Z', 'ember')
            p.close()

    def town_hall(self, p, stage):
        s = Site(p)
        if stage == 1:   # it will be a fine oak
            stump = self.trunk(s, 0, 0, 70, 92)
            self.rings(s, stump), self.entry(s, stump)
            with s.around(stump):
                window(p, -50, -52, 24, 24, 'round', 'face'), window(p, 46, -52, 24, 24, 'round', 'face')

            def sprout():
                p.add(line('M0 0Q-6 -30 2 -56', INK, 17) + line('M0 0Q-6 -30 2 -56', '#6FB054', 8))
                p.piece(curve([(0, -40), (-44, -38), (-62, -68), (-18, -72)]) + curve([(2, -52), (46, -54), (62, -86), (18, -88)]), 'leaves')
            s.stand(0, 0, 0, lambda: None if p.damaged else sprout(), on=stump)
            s.hurt(66, 30, 90, 40, (-40, -60, 50))
        if stage == 2:
            trunk = self.trunk(s, 0, 0, 54, 134)
            self.entry(s, trunk, w=42, h=54), self.elder(s, trunk, 118, .8, None)
            self.leaves(s, 0, 0, 196, 94)
            s.hurt(66, 40, 190, 44, (-30, -50, 50))
        if stage == 3:   # room on every branch
            trunk = self.trunk(s, 0, 0, 60, 146)
            self.entry(s, trunk, w=44, h=56), self.elder(s, trunk, 126, .9)
            self.leaves(s, 0, 6, 222, 120, high=.66)
            for side in (-112, 108):
                self.perch(s, *facing(side, 6), 108), self.lamp(s, *facing(side, 40), 106)
                branch = s.at(*facing(side, 6), 104), s.at(*facing(side * .3, 0), 84)
                limb = Solid(*facing(side * .5, 0), 84, 20, 20, 16)
                limb.art.append(line(path(branch), INK, 26) + line(path(branch), '#B8744E', 18))
                s.solids.insert(0, limb)
            s.hurt(80, 56, 240, 46, (-30, -60, 40)), s.hurt(-110, -60, 230, 34, None, False)
        if stage == 4:   # antlers, to catch the moon
            trunk = self.trunk(s, 0, 0, 66, 172)
            self.entry(s, trunk, h=62, frame='gold')
            s.stand(*facing(0, -20), 212, lambda: (self.glow(p, 0, -78, 74), self.antlers(p, 0, 0, 1.12), disc(p, 0, -78, 32, sign='M10 -102A25 25 0 1 1 10 -54A21 21 0 1 0 10 -102Z')), 120, 10, 120, turn=0)
            self.leaves(s, 0, 0, 214, 84, high=.5), self.elder(s, trunk, 144, 1, 'leaves')
            s.hurt(66, 30, 200, 36, (-40, -60, 40)), s.hurt(-80, 0, 270, 30, None, False)
        if stage == 5:   # the bird came home, and nobody needs a lamp to read any more
            trunk = self.trunk(s, 0, 0, 80, 118)
            self.entry(s, trunk, -2, 54, 64, frame='gold'), self.elder(s, trunk, 108, 1.1, 'gold-leaves')
            s.stand(*facing(0, -90), 204, lambda: self.glow(p, 0, 0, 138), 10, 10, 10, turn=0)
            self.leaves(s, 0, 4, 168, 146, balls=((-.74, -.3, .36), (.74, -.3, .36), (-.42, -.6, .42), (.42, -.6, .42), (0, -.5, .5), (-.8, .2, .3), (.8, .2, .3), (-.5, .3, .36), (.5, .3, .36), (0, .1, .42)), high=.56, dots='#FFE27A')
            s.stand(*facing(0, 30), 214, lambda: None if p.damaged else self.firebird(p), 120, 10, 100, turn=0)
            for across in (-124, -88, 88, 124):
                self.lamp(s, *facing(across, 40), 120 if abs(across) > 100 else 108)
            s.hurt(90, 60, 220, 48, (-50, -70, 30)), s.hurt(-120, -60, 200, 34, None, False)

    def firebird(self, p):
        """It left its tail hanging over the edge; (0, 0) is under it."""
        def plumes(x, y, turns, far, wide):
            out = ''
            for turn in turns:
                a = math.radians(turn)
                spot = lambda part, side=0: (x + far * part * math.cos(a) - side * wide * math.sin(a), y + far * part * math.sin(a) + side * wide * math.cos(a))
                out += f'M{at((x, y))}Q{at(spot(.62, 1), spot(1))}Q{at(spot(.62, -1), (x, y))}Z'
            return out
        p.body('tail', plumes(0, -18, (38, 142, 64, 116, 90), 84, 27), 'ember', size=6)
        for turn in (38, 64, 90, 116, 142):
            x, y = 72 * math.cos(math.radians(turn)), -18 + 72 * math.sin(math.radians(turn))
            p.piece(oval(x, y, 10), 'gold', 4), p.add(fill(oval(x, y, 5), '#10B5B0'))
        for side in (-1, 1):
            for turns, far, wide, colour in (((-188, -166, -144, -122), 126, 38, 'red'), ((-176, -152, -128), 86, 32, 'gold')):
                p.body('wing', plumes(side * 14, -40, [turn if side < 0 else -180 - turn for turn in turns], far, wide), colour, size=6)
        p.piece(plumes(2, -100, (-126, -90, -54), 38, 16), 'energy', 4)
        p.body('bird', curve([(-36, -22), (-30, -58), (-32, -88), (2, -116), (36, -88), (34, -58), (40, -22), (2, 12)]), 'gold', fill(oval(2, -20, 24, 26), '#FFF6C9'), size=8)
        eyes(p, 3, -82, 15, 7, asleep=p.damaged), p.piece(poly([(-8, -72), (15, -72), (4, -52)], 2), 'red', 4)

    def leg(self, s, x, y, h, k=1, sock=False):
        """A hen's leg. It knows the way home, since home is on top."""
        d = f'M0 {num(-h * TALL - 8)}L{num(-8 * k)} {num(-h * .5)}L0 -12M{num(-24 * k)} {num(4 * k)}L0 -12L{num(28 * k)} {num(6 * k)}M0 -12L{num(-2 * k)} {num(12 * k)}'

        def draw():
            s.p.add(line(d, INK, 17 * k + 5) + line(d, '#FFB63A', 17 * k - 4) + line(d, '#FFE27A', 4 * k, .7))
            if sock:
                up = f'M{num(-6 * k)} {num(-h * .42)}L0 -20'
                s.p.add(line(up, INK, 34) + line(up, '#E0483F', 25) + f'<path d="{up}" stroke="#FFF6DC" stroke-width="25" stroke-dasharray="8 10" stroke-linecap="butt"/>')
        s.stand(x, y, 0, draw, 12, 12, h - 10)

    def hut(self, s, w, d, h, z=0, on=None):
        """Logs, with their ends at the corners."""
        hut = s.block(0, 0, w, d, h, z, on=on, name='hut')
        for side, long in (('front', w), ('right', d)):
            with s.face(hut, side):
                s.p.add(f'<path d="{"".join(oval(k * (long / 2 - 8), -10 - i * 17, 7.5) for i in range(int((h - 4) / 17)) for k in (-1, 1))}" fill="{"#FFE9CB" if side == "front" else "#B98F86"}" stroke="{s.p.ink}" stroke-width="3"/>')
                if side == 'right':
                    window(s.p, 0, -h * .5, 28, 30, 'square', 'face')
        return hut

    def hen_roof(self, s, hut, h, colour='moss', comb='red', size=1):
        """A gable that looks at you, and a comb on the ridge."""
        p = s.p

        def gaze():
            for k in (-1, 1):
                window(p, k * 21 * size, -h * .34, 25 * size, 25 * size, 'round', 'face', cross=p.damaged)
                p.add('' if p.damaged else fill(oval(k * 18 * size, -h * .34 + 3, 6 * size, 8 * size), INK))
            p.piece(poly([(-9 * size, -h * .24), (9 * size, -h * .24), (0, -h * .02)], 2), 'gold', 4)
        roof = s.gable(hut, h, 16, colour, {'moss': 'thatch', 'gold': 'tiles'}.get(colour, 'shingles'), 13, trim='face', inside=gaze)
        x, y, z = roof.peak
        crest = Solid(x, y - hut.d * .2, z - 8, 10, hut.d * .6, 30)
        with s.frame_of(crest, s.frame((x, y - hut.d * .2, z - 6), (0, 1, 0), (0, 0, -1))):
            p.body('comb', curve([(a * size, b * size) for a, b in ((-40, 4), (-46, -18), (-32, -30), (-20, -16), (-8, -42), (10, -40), (14, -18), (28, -30), (42, -18), (36, 4))]), comb, size=7)
        s.solids.append(crest)
        return roof

    def home(self, p, stage):
        s = Site(p)
        if stage == 1:   # a house in an egg, not quite hatched
            nest = s.round(0, 0, [(70, 0), (104, 22), (102, 44), (82, 50)], colour='straw', texture='thatch', name='nest', cap='oak', soft=True)
            egg = s.round(0, 0, [(56, 0), (70, 34), (66, 72), (46, 112), (20, 132), (0, 136)], -20, 'face', name='egg', on=nest, soft=True)
            with s.around(egg):
                p.add(fill(oval(-36, -76, 9) + oval(36, -92, 8) + oval(46, -44, 9) + oval(-8, -116, 7), '#CB9A74', .7))
            self.entry(s, egg, -4, 40, 56, frame='moss', up=22), self.peep(s, egg)
            s.hurt(50, 30, 110, 36, (-40, -50, 70))
        if stage == 2:
            for x in (-32, 36):
                self.leg(s, x, -42, 26, .8)
            hut = self.hut(s, 126, 112, 76, 24)
            with s.face(hut):
                door(p, 0, 0, 42, 56, 'ember', frame='face')
            self.hen_roof(s, hut, 74)
            s.hurt(50, 20, 150, 42, (-40, -56, 60))
        if stage == 3:   # a hut on hen's legs, still growing
            for x, y in ((-40, -10), (44, -10)):
                self.leg(s, x, y, 90, 1.1)
            hut = self.hut(s, 140, 120, 82, 88)
            with s.face(hut):
                door(p, -30, 0, 40, 58, 'ember', frame='face'), window(p, 34, -42, 28, 30, 'square', 'face')
            roof = self.hen_roof(s, hut, 80, 'moss')
            s.hurt(56, 20, 220, 42, (-40, -60, 120))
        if stage == 4:   # two floors on hen's legs, with socks in size 600
            for x, y in ((-38, -10), (42, -10)):
                self.leg(s, x, y, 84, 1.15, True)
            low = self.hut(s, 146, 120, 72, 82)
            with s.face(low):
                door(p, -34, 0, 40, 56, 'moss', frame='face'), window(p, 34, -38, 28, 30, 'square', 'face')
            floor = s.block(0, 0, 164, 138, 9, colour='face', texture='', on=low, name='floor')
            high = self.hut(s, 112, 96, 52, on=floor)
            with s.face(high):
                window(p, -22, -27, 24, 28, 'square', 'face'), window(p, 22, -27, 24, 28, 'square', 'face')
            self.hen_roof(s, high, 66, 'ember', size=.84)
            s.hurt(50, 10, 260, 40, (-40, -60, 110)), s.hurt(-70, -50, 160, 28, None, False)
        if stage == 5:   # the hut is a grown hen, and lays golden doorknobs
            for x, y in ((-52, -20), (50, -20)):
                self.leg(s, x, y, 72, 1.35)

            def tail():
                for turn, colour in ((-118, 'ember'), (-20, 'ember'), (-96, 'energy'), (-44, 'energy'), (-70, 'berry')):
                    a = math.radians(turn)
                    spot = lambda far, wide=0: (far * math.cos(a) - wide * math.sin(a), far * math.sin(a) + wide * math.cos(a))
                    p.body('feather', curve([spot(0), spot(74, 21), spot(116, 18), spot(136), spot(116, -18), spot(74, -21)]), colour, line(path([spot(20), spot(112)]), '#FFF3D9', 4, .6), size=8)
            s.stand(10, 78, 150, tail, 60, 10, 120, turn=0)
            hut = self.hut(s, 184, 136, 96, 70)
            with s.face(hut):
                door(p, 0, 0, 52, 74, 'ember', frame='gold')
                for x in (-58, 58):
                    window(p, x, -48, 30, 34, 'square', 'gold')
            self.hen_roof(s, hut, 94, 'gold', 'berry', 1.15)
            s.hurt(112, -50, 160, 38, (-60, -68, 90)), s.hurt(-30, -70, 250, 30, None, False)

    def peep(self, s, egg):
        """Somebody looks out already."""
        with s.around(egg):
            s.p.piece(path([(-46, -84), (-34, -104), (-18, -96), (-2, -110), (14, -97), (32, -105), (44, -86), (30, -66), (14, -72), (0, -60), (-16, -72), (-32, -64)], True), 'oak', 4)
            s.p.add('' if s.p.damaged else fill(oval(-15, -85, 10, 11) + oval(13, -85, 10, 11), '#FFF3A0')), eyes(s.p, -1, -84, 14, 5, asleep=s.p.damaged)

    def berries(self, p, x, y):
        heap(p, x, y, 'berry', 8, (4, 3, 2))

    def acorns(self, p, x, y):
        for dx in (-15, 0, 15):
            p.piece(f'M{x + dx - 9} {y - 18}Q{x + dx - 8} {y - 2} {x + dx} {y}Q{x + dx + 8} {y - 2} {x + dx + 9} {y - 18}Z', 'log', 4), p.piece(f'M{x + dx - 11} {y - 17}Q{x + dx - 10} {y - 28} {x + dx} {y - 30}Q{x + dx + 10} {y - 28} {x + dx + 11} {y - 17}Z', 'oak', 4)

    def potions(self, p, x, y):
        for dx, c in ((-14, 'ember'), (14, 'leaves')):
            p.piece(oval(x + dx, y - 13, 13), c, 4), p.piece(rect(x + dx - 5, y - 36, 10, 13, 2), 'face', 3.5)
            p.add(fill(oval(x + dx - 4, y - 17, 3), '#FFF', .9))

    def curled(self, s, x, y, r, h, colour='hedgehog'):
        """A curled-up hedgehog with apples on its spines, for sale. Every spine stands where it grows."""
        p, spines = s.p, []
        for up in range(4, 90, 15):
            count = max(round(17 * math.cos(math.radians(up))), 3)
            for i in range(count):
                a, b = math.tau * (i + up % 2 * .5) / count, math.radians(up)
                spot = lambda turn, far: (lambda n: (x + n[0] * r * far * math.cos(b), y + n[1] * r * far * math.cos(b), 6 + h * far * math.sin(b)))(facing(math.sin(turn), math.cos(turn)))
                if math.cos(a) > -.3 or up > 50:
                    wide = .19 / max(math.cos(b), .34)
                    spines.append((math.cos(a) * math.cos(b) - math.sin(b) * .2, path([s.at(*spot(a - wide, .93)), s.at(*spot(a, 1.26)), s.at(*spot(a + wide, .93))], True), math.sin(a)))
        body = s.round(x, y, [(r * .9, 0), (r, 8)] + [(r * math.cos(math.radians(t)), 8 + h * math.sin(math.radians(t))) for t in range(10, 91, 10)], colour=colour, name='hedgehog')
        coat = Solid(x, y, 2, 2 * r, 2 * r, h + 8)
        name = p.call('spines')
        p.defs.append(f'<path id="{name}-form" d="{"".join(d for _, d, _ in spines)}"/>')
        tones = [p.colour(colour), s.tone(colour, (-.5, -.45, .74)), s.tone(colour, (.8, -.3, .2))]
        coat.art.append(f'<g stroke="{p.ink}" stroke-width="3">' + ''.join(f'<path d="{d}" fill="{tones[1 if side < -.25 else 2 if side > .5 else 0]}"/>' for _, d, side in sorted(spines)) + '</g>')
        coat.forms.append((f'#{name}-form', 0, 0, ''))
        s.solids.append(coat)
        for across, near, up, tone in ((-.5, .1, .92, 'red'), (.42, -.1, .98, 'gold'), (0, .42, 1.02, 'red')):
            (u, v), q = facing(across * r, near * r), r * .24
            s.stand(x + u, y + v, h * up, lambda: None if p.damaged else (p.add(line(f'M0 {num(-q * 1.7)}q2 -10 10 -14', INK, 5)), p.body('apple', oval(0, -q, q), tone, fill(oval(-q * .3, -q * 1.4, q * .24), '#FFF', .85), size=7, ink=5)))
        return coat

    def muzzle(self, p, k):
        """The hedgehog's face, the size of a door and friendlier than most."""
        p.body('face', curve([(a * k, b * k) for a, b in ((-44, -30), (-38, -62), (-14, -66), (0, -56), (14, -66), (38, -62), (44, -30), (26, -4), (0, 2), (-26, -4))]), 'face', fill(oval(-30 * k, -22 * k, 9 * k, 6 * k) + oval(30 * k, -22 * k, 9 * k, 6 * k), '#FF8FA0', .7), size=8)
        eyes(p, 0, -38 * k, 19 * k, 7 * k, asleep=p.damaged), p.piece(oval(0, -22 * k, 10 * k, 8 * k), 'oak', 4), smile(p, 0, -11 * k, 18 * k)

    def hedgehog(self, p, s):
        """The hedgehog on the ground, with apples; (0, 0) is the middle of its belly."""
        P = lambda *pts: [(a * s, b * s) for a, b in pts]
        spikes = [(-12 + 118 * k * math.cos(a), -16 - 116 * k * math.sin(a)) for i in range(31) for a, k in ((math.pi * (1.02 - 1.04 * i / 30), 1.12 if i % 2 else .95),)]
        p.body('spikes', poly(P((-126, 0), *spikes, (104, 0)), 3), 'hedgehog', line(''.join(path(P((a, b), (a - 7, b - 17))) for a, b in ((-80, -40), (-50, -70), (-20, -94), (20, -94), (50, -70), (-60, -24), (-26, -50), (10, -60), (44, -36))), '#F2CDA0', 5, .7))
        for a, b, c in ((-62, -116, 'red'), (-12, -146, 'gold'), (40, -122, 'red')):
            p.body('apple', oval(a * s, b * s, 22 * s), c, fill(oval((a - 7) * s, (b - 8) * s, 5 * s), '#FFF', .8), size=7, ink=5)
            p.add(line(path(P((a, b - 20), (a + 5, b - 32))), INK, 5))
        p.body('face', curve(P((64, 0), (58, -46), (80, -74), (112, -66), (140, -38), (152, -22), (136, -4), (100, 4))), 'face', size=9)
        p.piece(oval(150 * s, -24 * s, 10 * s), 'oak', 4)
        p.add(fill(oval(106 * s, -44 * s, 6.5 * s, 8 * s), INK) + fill(oval(104 * s, -47 * s, 2.6 * s), '#FFF') + line(f'M{at(*P((116, -14)))}Q{at(*P((128, -10), (136, -18)))}', INK, 4) + fill(oval(94 * s, -26 * s, 9 * s, 6 * s), '#FF8FA0', .6))

    def market(self, p, stage):
        s = Site(p)
        green, red = ('#3FA57A', '#FFF3D9'), ('#E0483F', '#FFF3D9')
        if stage == 1:
            self.curled(s, 0, 0, 70, 76)
            s.stand(*facing(4, 74), 4, lambda: self.muzzle(p, .8), turn=0)
            s.hurt(50, 40, 80, 32, (-60, -40, 40))
        if stage == 2:
            s.stall(0, 0, 176, 104, 104, green, (self.berries, self.acorns, self.potions), 'log')

            def raspberry():
                for j, row in enumerate(((-12, 12), (-24, 0, 24), (-34, -12, 12, 34), (-24, 0, 24))):
                    p.piece(''.join(oval(x, -14 - j * 17, 14) for x in row), 'berry', 4), p.add(fill(''.join(oval(x - 4, -19 - j * 17, 3.4) for x in row), '#FFF', .7))
                p.piece(curve([(0, -74), (-38, -70), (-26, -88), (-8, -90), (0, -108), (10, -90), (28, -88), (38, -70)]), 'leaves', 4)
            s.stand(0, 0, 126, lambda: None if p.damaged else raspberry())
            s.hurt(60, -60, 120, 40)
        if stage == 3:   # a shop in a hollow log
            ring = [(72 * math.cos(a), 70 + 72 * math.sin(a)) for a in (math.tau * i / 22 for i in range(22))]
            log = s.extrude(ring, -40, 20, 150, colour='oak', front='face', name='log')
            with s.face(log):
                p.add(line(oval(0, -70, 58) + oval(0, -70, 40), '#CB9A74', 5)), door(p, 0, -8, 50, 74, 'ember', frame='moss')
            s.stand(-46, 40, 136, lambda: self.fern(p, 0, 0, 1.3))
            s.stall(82, -26, 116, 84, 88, red, (self.acorns, self.berries, self.potions), 'log')
            s.hurt(-10, -30, 136, 40, (-90, -56, 60))
        if stage == 4:   # a shop in an acorn; squirrels have been asking about it
            nut = s.round(*facing(0, -26), [(46, 0), (78, 34), (90, 84), (86, 126)], colour='straw', name='acorn', soft=True)
            self.entry(s, nut, -16, 46, 62, frame='moss')
            with s.around(nut):
                window(p, -50, -84, 28, 28, 'round', 'moss'), window(p, 30, -88, 28, 28, 'round', 'moss')
            cap = s.round(0, 0, [(88, -14), (102, 0), (98, 26), (66, 56), (20, 68), (0, 70)], colour='log', texture='tiles', on=nut, name='cap', soft=True)
            s.round(0, 0, [(12, 0), (9, 34)], -4, 'oak', on=cap, name='stem')
            s.stand(6, 0, 20, lambda: None if p.damaged else p.body('leaf', curve([(0, 0), (20, -26), (52, -30), (84, -14), (56, 4), (24, 10)]), 'moss', line('M6 -2Q40 -16 72 -13', '#3B7A50', 4), size=8), on=cap)
            s.stall(*facing(82, 50), 104, 60, 74, red, (self.acorns, self.berries, self.potions), 'log')
            s.hurt(76, 66, 170, 42, (-60, -60, 60)), s.hurt(-96, -50, 170, 28, None, False)
        if stage == 5:   # a shop in a curled-up hedgehog
            self.curled(s, *facing(0, -24), 104, 130, 'gold-leaves')
            s.stand(*facing(0, 96), 16, lambda: (self.muzzle(p, 1.36), seal(p, 0, 6, 15)), turn=0)
            s.stall(*facing(-112, 18), 84, 56, 66, green, (self.berries, self.potions), 'log'), s.stall(*facing(110, 34), 84, 56, 66, red, (self.acorns, self.berries), 'log')
            s.hurt(90, 60, 120, 42, (-20, 10, 120)), s.hurt(-90, -20, 120, 30, None, False)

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

    def wolf(self, p, x, y, s, colour='wolf', horns='antler', cloak=None, fur='ivory'):
        """The shepherd of the wood, still small; (x, y) is between its paws."""
        P = lambda *pts: [(x + a * s, y + b * s) for a, b in pts]
        self.antlers(p, x, y - 196 * s, .84 * s, horns) if horns else None
        p.body('tail', curve(P((42, -18), (96, -24), (124, -64), (116, -92), (92, -82), (84, -56), (46, -46))), colour, fill(oval(x + 112 * s, y - 82 * s, 19 * s), p.colour(fur)), size=8)
        p.body('trunk', curve(P((-56, -4), (-54, -64), (-36, -116), (36, -116), (54, -64), (56, -4))), colour)
        for k in (-1, 1):
            p.body('paw', poly(P((k * 8, 0), (k * 10, -62), (k * 34, -62), (k * 42, 0)), 10 * s), colour, line(path(P((k * 19, 0), (k * 19, -10))) + path(P((k * 31, 0), (k * 31, -10))), INK, 3.5, .6), size=8)
            p.body('ear', poly(P((k * 26, -186), (k * 52, -238), (k * 68, -172)), 6 * s), colour, fill(path(P((k * 38, -190), (k * 52, -220), (k * 60, -180)), True), '#F29AA8'), size=7)
        p.body('chest', poly(P((-38, -112), (38, -112), (30, -74), (14, -82), (0, -54), (-14, -82), (-30, -74)), 5 * s), cloak or fur, size=8)
        p.body('face', poly(P((0, -212), (44, -196), (64, -160), (84, -128), (54, -126), (30, -100), (0, -92), (-30, -100), (-54, -126), (-84, -128), (-64, -160), (-44, -196)), 11 * s), colour, fill(curve(P((0, -150), (40, -140), (70, -128), (40, -98), (0, -88), (-40, -98), (-70, -128), (-40, -140))), p.colour(fur)))
        eyes(p, x, y - 162 * s, 26 * s, 8 * s, asleep=p.damaged)
        p.piece(curve(P((-13, -134), (0, -139), (13, -134), (0, -121))), 'oak', 3)
        smile(p, x, y - 114 * s, 24 * s)

    def plinth(self, s, r, h):
        """A stump, with the keyhole on its front."""
        stump = s.round(0, 0, [(r * 1.12, 0), (r, h * .4), (r, h)], colour='oak', texture='boards', name='stump', cap='face')
        self.rings(s, stump)
        with s.curved(stump, -4):
            seal(s.p, 0, -h * .4, min(16, h * .36))
        return stump

    def statue(self, p, stage):
        s = Site(p)
        if stage == 1:   # the wolf in a bush, up to his antlers
            stump = self.plinth(s, 70, 26)
            s.stand(*facing(0, -20), 92, lambda: self.antlers(p, 0, 0, .9), on=stump, turn=0)
            self.leaves(s, 0, 0, 46, 84, 'moss', high=.72, on=stump, dots='#FF7A4A')

            def watching():
                p.piece(oval(0, -40, 44, 23), 'oak')
                p.add(fill(oval(-18, -40, 10, 11) + oval(18, -40, 10, 11), '#FFF3A0') + fill(oval(-17, -39, 4, 7) + oval(19, -39, 4, 7), INK) if not p.damaged else line('M-28 -38q9 7 18 0M10 -38q9 7 18 0', '#FFF3A0', 4))
            s.stand(*facing(0, 30), 0, watching, on=stump)
            s.hurt(50, 30, 90, 30, (-50, -50, 40))
        if stage == 2:
            top = self.plinth(s, 76, 46)
            s.stand(0, -14, 0, lambda: self.wolf(p, 0, 0, .8, 'log', None, fur='face'), 90, 60, 190, on=top, shadow=80)
            s.hurt(50, -14, 210, 34, (-10, -60, 90))
        if stage == 3:
            top = self.plinth(s, 92, 56)
            s.stand(0, -16, 0, lambda: self.wolf(p, 0, 0, .92), 110, 70, 220, on=top, shadow=100)
            s.hurt(60, -16, 240, 38, (-20, -60, 110))
        if stage == 4:   # the wolf on three totems, one of whom minds
            low = self.plinth(s, 108, 30)
            for across, mood in ((-56, 0), (56, 2), (0, 1)):
                self.totem(s, *facing(across, 4 if mood == 1 else -6), 30, 96 if mood == 1 else 88, 30, mood, colour=('leaves', 'ember', 'berry')[mood])
            board = s.round(0, 0, [(84, 0), (84, 10)], 92, 'face', on=low, name='board')
            s.stand(0, -10, 0, lambda: self.wolf(p, 0, 0, .66, cloak='moss'), 80, 50, 170, on=board, shadow=80)
            s.hurt(46, -10, 280, 32, (-40, -60, 80)), s.hurt(-90, -30, 30, 26, None, False)
        if stage == 5:
            low = self.plinth(s, 116, 28)
            top = s.round(0, 0, [(84, 0), (80, 20)], colour='gold', on=low, name='step')

            def wreath():   # for the shortest night
                self.glow(p, 0, -128, 122)
                spots = [(112 * math.cos(a), -128 + 112 * math.sin(a)) for a in (math.tau * i / 16 for i in range(16))]
                for i, (x, y) in enumerate(spots):
                    p.body('tuft', puffy(x, y, 25, 23, 7, i), 'leaves', fill(oval(x - 7, y - 8, 11, 8), '#A6EDB4', .7), size=7)
                for i, (x, y) in enumerate(spots[::2]):
                    p.piece(''.join(oval(x + 10 * math.cos(a), y + 10 * math.sin(a), 8) for a in (0, 1.26, 2.51, 3.77, 5.03)), ('ember', 'berry')[i % 2], 3.5), p.piece(oval(x, y, 6), 'gold', 3)
            s.stand(*facing(0, -34), 0, lambda: None if p.damaged else wreath(), 120, 10, 230, on=top, turn=.1)
            s.stand(0, -14, 0, lambda: self.wolf(p, 0, 0, .9, 'gold', 'energy', 'ember'), 110, 50, 220, on=top, shadow=100)
            s.hurt(60, -14, 236, 36, (-20, -60, 100)), s.hurt(-100, -40, 30, 28, None, False)

    def idol(self, p, w, h):
        """A flat totem for the ground; (0, 0) is its foot."""
        p.body('idol', poly([(-w / 2, 0), (-w * .46, 14 - h), (-w * .2, -h), (w * .2, -h), (w * .46, 14 - h), (w / 2, 0)], 7), 'oak', '', 'boards')
        self.stare(p, 0, 62 * w / 92 - h, w / 92, 0)

    def stare(self, p, x, y, s, mood):
        for k in (-1, 1):
            p.piece(oval(x + k * 20 * s, y - 10 * s, 12 * s), 'lit' if not p.damaged else 'oak', 4)
            p.add(fill(oval(x + k * 20 * s + (2, -3, 0)[mood], y - 10 * s, 5 * s, 6 * s), INK) if not p.damaged else '')
        p.piece(poly([(x - 7 * s, y - 6 * s), (x + 7 * s, y - 6 * s), (x + 11 * s, y + 16 * s), (x - 11 * s, y + 16 * s)], 3), 'log', 4)
        if mood == 1:
            p.piece(oval(x, y + 34 * s, 13 * s, 10 * s), 'ember', 4)
        else:
            p.add(line(f'M{at((x - 20 * s, y + 28 * s))}Q{at((x, y + (44 if mood == 0 else 22) * s), (x + 20 * s, y + 28 * s))}', INK, 5))

    def totem(self, s, x, y, r, h, z=0, mood=0, horns=None, colour='oak'):
        """A post that was asked to keep an eye on things, and does."""
        if horns:
            s.stand(*(a + b for a, b in zip((x, y), facing(0, -r))), z + h - 10, lambda: self.antlers(s.p, 0, 0, r / 62, horns), 20, 10, 60, turn=0)
        post = s.round(x, y, [(r, 0), (r * .96, h * .9), (r * .7, h * .98), (0, h)], z, colour, 'boards', name='idol')
        with s.around(post):
            self.stare(s.p, -r * .08, r * FLAT * .9 - h * TALL + r * 1.1, r / 46, mood)
        return post

    def owl(self, s, x, y, on, colour):
        """It turns its lights on at dusk."""
        p = s.p
        body = s.round(x, y, [(17, 0), (25, 16), (24, 40), (17, 58), (0, 64)], colour=colour, on=on, name='owl', soft=True)
        with s.around(body):
            p.add(fill(oval(0, -8, 15, 14), p.colour('face')))
            for k in (-1, 1):
                p.piece(oval(k * 10.5, -34, 11), 'lit' if not p.damaged else 'oak', 4), p.add('' if p.damaged else fill(oval(k * 9, -33, 4.6, 6), INK))
            p.piece(poly([(-5, -29), (5, -29), (0, -18)], 2), 'ember', 3.5)

    def city_wall(self, p, stage):
        s = Site(p)
        if stage == 1:   # a hedge, and a totem on each side of the gate
            for side in (-1, 1):
                for i in range(3):
                    self.leaves(s, side * (68 + i * 38), 0, 34, 36, 'moss' if i % 2 else 'leaves', ((0, 0, 1),), 1, dots='#FF5F8A')
            gate = s.block(0, 0, 54, 20, 74, colour='log', texture='boards', name='gate')
            with s.face(gate):
                seal(p, 0, -42, 16)
            self.totem(s, -40, 0, 13, 92), self.totem(s, 40, 0, 13, 92, mood=1)
            s.hurt(130, 0, 40, 34)
        if stage == 2:   # owls on logs, wide awake by night
            for side in (-1, 1):
                log = s.block(side * 104, 4, 116, 44, 40, colour='oak', texture='boards', name='log')
                self.owl(s, side * -10, 0, log, 'wolf'), self.owl(s, side * 36, 0, log, 'berry' if side > 0 else 'ember')
            gate = s.block(0, 0, 92, 64, 88, name='gate')
            with s.face(gate):
                door(p, 0, 0, 48, 68, 'ember', frame='face')
            s.gable(gate, 54, 13, 'moss', 'thatch', 11, trim='face')
            s.hurt(146, 0, 90, 34, (-20, -34, 80))
        if stage == 3:
            wall = s.block(0, 0, 190, 44, 88, texture='planks')
            with s.face(wall):
                door(p, 0, 0, 62, 76, 'ember', frame='face')
            s.block(0, 0, 196, 54, 12, colour='moss', texture='', on=wall, name='moss')
            self.totem(s, -122, 0, 38, 158, 0, 0, 'antler'), self.totem(s, 122, 0, 38, 158, 0, 1, 'antler')
            s.hurt(122, 0, 160, 44, (-60, -24, 50)), s.hurt(-130, 0, 170, 30, None, False)
        if stage == 4:   # two old trees on guard, who have not agreed on a visitor yet
            wall = s.block(0, 6, 170, 40, 96)
            s.block(0, 0, 176, 50, 12, colour='moss', texture='', on=wall, name='moss')
            with s.face(wall):
                door(p, 0, 0, 62, 80, 'ember', frame='gold')
            for side, crown, beard in ((-1, 'leaves', 'moss'), (1, 'moss', 'gold-leaves')):
                trunk = self.trunk(s, side * 118, 0, 36, 138)
                self.elder(s, trunk, 104, .76, beard)
                self.leaves(s, side * 118, 0, 186, 74, crown, high=.7, dots='#FFE27A')
            s.hurt(150, 30, 190, 38, (-50, -20, 50)), s.hurt(-160, 0, 220, 30, None, False)
        if stage == 5:
            s.block(0, 4, 210, 40, 80, name='wall')
            for side in (-1, 1):
                self.totem(s, side * 116, 0, 42, 186, 0, 1 if side > 0 else 0, 'energy', 'gold-leaves')
            gate = s.block(0, -8, 104, 74, 98, name='gate')
            with s.face(gate):
                door(p, 0, 0, 58, 80, 'ember', frame='gold')
            with s.face(gate, 'right'):
                window(p, 0, -52, 26, 28, 'square', 'face')
            s.gable(gate, 58, 12, 'moss', 'thatch', 12, trim='gold')
            s.hurt(78, 0, 200, 44, (-78, -40, 70)), s.hurt(-146, 0, 130, 28, None, False)
