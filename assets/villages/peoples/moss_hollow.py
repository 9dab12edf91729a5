"""Village 18: the bog keeps every boot it gets, so the people moved into the boots. Baths are free; mind the crocodile."""
import distance
import yards
from folk import *
from land import *
from parts import *
from people import People
from solids import *

RED, GLOW, MOSS = '#E0524A', '#FFD95A', '#7CB84E'


class MossHollow(People):
    folder, title = 'village-18', 'MOSS HOLLOW'
    weeds = '#A4D65E', '#2F5A3E'
    rim = '#FFF6CF'
    colours = {'lilac': ('#E6C3F5', '#B582D9', '#7C4FA6'), 'glass': ('#FFFBE0', '#F2F3B8', '#C9D08A'), 'bark': ('#C99A72', '#946549', '#5E3F3E'), 'cap': ('#FF9A7E', '#E0524A', '#A12C48'), 'cap-blue': ('#A5C4FF', '#6A8AE0', '#4354A8'), 'stalk': ('#FFF9E6', '#F0E0BC', '#C4A88A'), 'moss': ('#C6E87A', '#86BF50', '#4A8648'),
               'rubber': ('#FFE07A', '#F5B82E', '#C97F1E'), 'leather': ('#D99A68', '#A9684A', '#703F3A'), 'croc': ('#B5E884', '#6CBF62', '#35855A'), 'belly': ('#FFF6CE', '#F2DFA0', '#CDB072'), 'bog': ('#A8D98A', '#5FA878', '#33705F'),
               'dusk-bog': ('#2E4A78', '#5E8F98', '#B9D08A', '#F2E29A'), 'meadow': ('#8FBF7A', '#6A9F6E', '#4A7A68'), 'pool': ('#8FC98A', '#4E9478', '#2A5E62')}
    textures = {'boards': '#5E3F3E', 'planks': '#5E3F3E', 'bricks': '#B99A7C', 'dots': '#FFF6E0', 'thatch': '#4A8648', 'tiles': '#A12C48', 'flutes': '#D3BC9C', 'blocks': '#703F3A'}
    wall, roof, rubble, raw, side, masonry = 'stalk', 'cap', 'bark', '#FFF0C9', '#1E2A5A', ''

    def boot(self, p, s):
        """Lost on the ground; (0, 0) is below its shaft."""
        P = lambda *pts: [(a * s, b * s) for a, b in pts]
        p.body('sole', poly(P((-52, -16), (118, -16), (122, 0), (-52, 0)), 7 * s), 'bark', size=6)
        p.body('boot', poly(P((-48, -12), (-50, -182), (46, -182), (46, -86), (70, -66), (108, -56), (120, -34), (118, -12)), 13 * s), 'rubber', fill(path(P((-70, -186), (90, -186), (90, -160), (-70, -160)), True), p.colour('cap')), light=.7)

    def lily(self, p):
        p.piece('M0 0L28 -6A30 11 0 1 1 24 -9Z', 'leaf', 4), p.piece('M-12 -6Q-18 -20 -6 -26Q0 -34 6 -26Q18 -20 12 -6Z', 'pink', 4)

    def glow(self, p, x, y, r):
        if not p.damaged:
            p.used['glow-gold'] = None
            p.add(fill(oval(x, y, r), 'url(#glow-gold)'))

    def hat(self, s, on, r, h, colour='cap'):
        """The hat of a mushroom, with dots that lie on it."""
        p, rise = s.p, [math.radians(a) for a in range(0, 91, 10)]
        hat = s.round(0, 0, [(r * .9, 0)] + [(r * math.cos(a), 9 + h * math.sin(a)) for a in rise], -8, colour, on=on, name='hat')
        hat.peak = hat.x, hat.y, hat.top
        for turn, up, size in ((-58, 24, .13), (-30, 54, .15), (-14, 16, .12), (16, 40, .16), (44, 14, .11), (62, 48, .12), (10, 74, .12), (86, 20, .1), (-84, 44, .1)):
            a, b = math.radians(turn), math.radians(up)
            (nx, ny), (ex, ey) = facing(math.sin(a), math.cos(a)), facing(math.cos(a), -math.sin(a))
            steep = math.hypot(r * math.sin(b), h * math.cos(b))
            down = r * math.sin(b) / steep, h * math.cos(b) / steep
            with s.frame_of(hat, s.frame((hat.x + nx * r * math.cos(b), hat.y + ny * r * math.cos(b), hat.z + 9 + h * math.sin(b)), (ex, ey, 0), (nx * down[0], ny * down[0], -down[1]))):
                p.add(fill(oval(0, 0, r * size), '#FFF8E6'))
        return hat

    def mushroom(self, s, x, y, r, h, hat, colour='cap', panes=(), on=None, rise=.6):
        """A house that came up overnight; windows are (turn, height)."""
        stalk = s.round(x, y, [(r * 1.14, 0), (r * .98, h * .3), (r * .92, h)], colour='stalk', on=on, name='stalk', soft=True)
        with s.around(stalk):   # it stands in the shade of its hat
            s.p.add(fill(f'M{num(-r * 1.2)} {num(-h * TALL - 30)}V{num(16 - h * TALL)}Q0 {num(28 + r * FLAT - h * TALL)} {num(r * 1.2)} {num(16 - h * TALL)}V{num(-h * TALL - 30)}Z', self.side, .3))
        for turn, up in panes:
            with s.curved(stalk, turn):
                self.glow(s.p, 0, 3 - up, 32), window(s.p, 0, -up, 24, 24, 'round', 'bark')
        top = self.hat(s, stalk, hat, hat * rise, colour)
        top.stalk = stalk
        return top

    def entry(self, s, wall, turn=-4, w=46, h=68, colour='bark', frame='belly'):
        s.doorway(wall, turn, w, h, colour, frame)

    def wellington(self, s, x, y, r, h, colour='rubber', foot='cap', way=(1, 0), long=1.8, rim='stalk', inside='bark'):
        """Size 900. The toe points to `way`; returns foot and shaft."""
        p, ankle, toe, tx, ty = s.p, r * 1.45, r * .84, x + way[0] * r * long, y + way[1] * r * long
        turn = [math.tau * i / 20 for i in range(20)]
        ring = lambda a, b, c, q: [s.at(a + q * math.cos(t), b + q * math.sin(t), c) for t in turn]
        ball = lambda a, b, c, q: [(u + q * s.unit * math.cos(t), v + q * s.unit * math.sin(t)) for u, v in (s.at(a, b, c),) for t in turn]
        low = Solid(x, y, 0, 2 * r, 2 * r, ankle)
        low.profile = [(r, 0)]
        sole = path(hull(ring(x, y, 0, r + 4) + ring(x, y, 9, r + 4) + ring(tx, ty, 0, toe + 4) + ring(tx, ty, 9, toe + 4)), True)
        upper = path(hull(ring(x, y, 10, r) + ring(x, y, ankle, r * .96) + ring(tx, ty, 10, toe) + ball(tx, ty, toe * .72 + 9, toe * .8)), True)
        tu, tv = s.at(tx, ty)
        name = p.call('foot')
        p.defs.append(f'<path id="{name}-form" d="{upper}"/><path id="{name}-sole" d="{sole}"/><clipPath id="{name}-clip"><use href="#{name}-form"/></clipPath>')
        low.art.append(f'<use href="#{name}-sole" fill="{p.colour("bark")}" stroke="{p.ink}" stroke-width="3.700"/><g clip-path="url(#{name}-clip)"><use href="#{name}-form" fill="{p.colour(foot)}"/>'
                       + fill(oval(tu - toe * .3, tv - toe * 1.25, toe * .36, toe * .2), '#FFF', .6) + f'<use href="#{name}-form" x="-4" y="-15" fill="none" stroke="{self.side}" stroke-width="22" opacity=".24"/>')
        low.over.append(f'</g><use href="#{name}-form" fill="none" stroke="{p.ink}" stroke-width="3.700"/>')
        low.forms += [(f'#{name}-form', 0, 0, ''), (f'#{name}-sole', 0, 0, '')]
        s.solids.append(low)
        s.fall([(a + i * q, b + j * q, c) for a, b, q, c in ((x, y, r, ankle), (tx, ty, toe, toe)) for i in (-1, 1) for j in (-1, 1) for c in (0, c)])
        shaft = s.round(x, y, [(r * .93, 0), (r * .9, h * .3), (r * .98, h)], ankle - 4, colour, name='shaft')
        top = s.round(0, 0, [(r + 4, 0), (r + 6, 7), (r + 4, 15)], -4, rim, on=shaft, name='rim', cap=inside)
        return low, shaft, top

    def pane(self, s, wall, turn, up, size=26, frame='belly'):
        with s.curved(wall, turn):
            self.glow(s.p, 0, 3 - up, size * 1.3), window(s.p, 0, -up, size, size, 'round', frame)

    def crown(self, s, on, r, h):
        """For a hat that has earned it."""
        def half(way):
            low = [(r * math.cos(a), way * r * FLAT * math.sin(a)) for a in (math.pi * i / 8 for i in range(9))]
            return poly([*low[::-1], *((x * (1.2 if i % 2 else 1.08), y - h * (1 if i % 2 else .55)) for i, (x, y) in enumerate(low))], 3)

        def draw():
            p.piece(half(-.4), s.deep('energy')), p.piece(oval(0, 0, r, r * FLAT), 'cap')
            p.body('crown', half(1), 'energy', fill(''.join(oval(x, y - h * .28, h * .1) for x, y in ((-r * .7, r * .32), (0, r * FLAT), (r * .7, r * .32))), RED), size=8)
        p = s.p
        if not p.damaged:
            s.stand(*on.peak[:2], on.peak[2] - r * .3, draw, 2 * r, 2 * r, h, turn=0)

    def stock(self, s, x, y):
        self.hat(s, s.round(x - 24, y + 4, [(11, 0), (9, 20)], 7, 'stalk'), 24, 15), self.hat(s, s.round(x + 18, y, [(14, 0), (12, 28)], 7, 'stalk'), 32, 20, 'cap-blue')

    def bather(self, g):
        """The crocodile in his bath. Mind him, he splashes."""
        g.add(arm([(30, -58), (66, -66), (68, -100)], '#4FA85A', '#8FD07A') + line('M58 -92L90 -126', INK, 13) + line('M58 -92L90 -126', '#E9B45A', 6) + cut('M74 -132L88 -118L100 -128L86 -144Z', '#FFFDF4', 4) + cut(oval(68, -102, 9.5), '#8FD07A', 3.8))
        head(g, -102, 'croc', w=46, h=40)
        g.add(cut(curve([(-32, -84), (-24, -98), (8, -102), (40, -98), (48, -84), (40, -66), (8, -60), (-24, -66)]), '#9AD87C', 4) + fill(oval(0, -95, 3, 2.2) + oval(17, -95, 3, 2.2), INK) + line('M-24 -82Q8 -66 40 -82', INK, 4) + cut('M-14 -77L-9 -67L-4 -74ZM20 -74L25 -67L30 -77Z', '#FFFDF4', 2.6))
        face(g, 6, -114, None, iris='#E0A02E', gap=19, nose=None, cheeks=False)
        g.add(cut('M-46 -122Q-50 -160 2 -162Q54 -160 52 -122Q4 -140 -46 -122Z', '#EB6A60', 4) + fill(oval(-24, -142, 6) + oval(4, -150, 6) + oval(32, -140, 6), '#FFF8E6') + cut('M-50 -118Q2 -142 56 -118L54 -130Q2 -154 -48 -130Z', '#FFF8E6', 3.8))

    def land(self, g):
        g.earth, g.light = ('#2F7A5A', .24), ('#FFF0A8', .46)
        g.lamps = .8
        g.haze = '#8FB59A', .4
        g.sky('dusk-bog')
        g.used['glow-gold'] = None
        g.fill(oval(300, 430, 190), 'url(#glow-gold)', .7), g.fill(oval(300, 430, 66), '#FFF6C9')
        with g.part('old-trees'):
            for x, w, colour in ((600, 22, '#86A894'), (380, 20, '#86A894'), (760, 34, '#6A9490'), (96, 50, '#527C82'), (984, 56, '#527C82')):
                distance.trunk(g, x, w, 140, 640, colour, g.haze[0])
            distance.canopy(g, 236, '#5E8C8A', '#8FB59A'), distance.canopy(g, 184, '#3F6C78', '#6FA090')
            g.line(''.join(f'M{x} {y}q-6 {h} 2 {2 * h}' for x, y, h in ((60, 220, 38), (110, 240, 26), (300, 220, 24), (470, 236, 30), (520, 230, 18), (700, 226, 26), (770, 240, 36), (910, 236, 24), (950, 230, 40), (1020, 220, 30))), '#7FA57A', 8, .8)
        g.clouds('#E3EDC0', .42, (690, 480, 1.1), (150, 440, .9), (990, 540, .9))
        with g.part('mist', (540, 580)):
            g.fill('M-60 560Q80 520 220 556Q380 520 540 556Q700 520 860 556Q1000 524 1140 560V640H-60Z', distance.fading(g, '#DDEBC4', .75, .5, 0))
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
        g.put('old-boot', lambda g: self.boot(g, .6), (896, 1622, 1), shadow=44)
        g.groves('toadstool', 'blue-cap', about=('reed',))
        g.water((1706, 1687, 1681, 1682, 1682, 1687, 1705), 'pool', '#E3F5CF')
        tub = cut('M-60 -46Q-62 4 -34 6H34Q62 4 60 -46Z', '#FFFBF0') + cut('M-40 6L-46 18H-32L-28 6ZM40 6L46 18H32L28 6Z', '#FFC63A', 3.5) + cut('M-68 -50Q0 -38 68 -50V-40Q0 -26 -68 -40Z', '#F0E3D0', 3.5) + line('M-46 -24Q-44 -10 -34 -4', '#CFC3DA', 5)
        foam = cut(puffy(0, -54, 54, 13, 9, .2), '#FFFFFF', 3.5) + fill(oval(-30, -62, 5) + oval(16, -64, 6), '#BFE9F2')
        g.being('guard', 216, 1640, lambda g: (self.bather(g), g.add(g.toy(foam) + g.toy(tub))), 62)
        g.being('guard', 376, 1640, lambda g: (self.snail(g, .42), g.add('<g transform="translate(-9 -40)">'), g.body('shell', oval(0, 0, 37, 34), 'cap', light=.7), self.shell(g, .42), g.add('</g>')), 40)
        with g.part('bath-duck', (640, 1740), (-80, 0)):
            g.add(cut('M666 1736Q658 1706 684 1702Q708 1706 710 1688Q702 1660 732 1658Q758 1662 754 1690Q760 1744 718 1750Q678 1750 666 1736Z', '#FFD04A') + cut('M754 1676L776 1684L754 1693Z', '#F2683F', 3.5) + fill(oval(738, 1676, 4), '#2B1438') + line('M684 1722Q702 1712 720 1724', '#E89A2A', 4))
        g.put('lily', self.lily, (430, 1730, 1), (780, 1716, .8), shadow=0)

    def town_hall(self, p, stage):
        s = Site(p)
        if stage == 1:   # a house in a stump
            stump = s.round(0, 0, [(104, 0), (84, 14), (74, 50), (76, 96)], colour='bark', texture='boards', cap='belly', name='stump', soft=True)
            with s.around(stump):
                p.add(line(''.join(oval(0, -96 * TALL, r, r * FLAT) for r in (54, 34, 14)), '#946549', 4))
            self.entry(s, stump, -6, 48, 66, 'cap')
            self.pane(s, stump, -46, 62), self.pane(s, stump, 38, 62)
            self.mushroom(s, *facing(34, -10), 13, 30, 36, on=stump), self.mushroom(s, *facing(-34, 4), 9, 18, 24, 'cap-blue', on=stump)
            s.hurt(60, 30, 96, 38, (-40, -60, 60))
        if stage == 2:
            top = self.mushroom(s, 0, 0, 70, 104, 128, 'cap', ((-46, 46), (42, 46)), rise=.66)
            self.entry(s, top.stalk)
            s.hurt(80, 30, 150, 44, (-50, -60, 60))
        if stage == 3:   # three mushrooms, side by side
            for side in (-98, 98):
                self.mushroom(s, *facing(side, -10), 40, 104, 70, 'cap-blue', ((-10, 62),))
            top = self.mushroom(s, *facing(0, 6), 66, 146, 116, 'cap', ((-44, 54), (40, 54), (-24, 96), (20, 96)), rise=.66)
            self.entry(s, top.stalk, h=72)
            s.hurt(60, 40, 216, 46, (-30, -60, 60)), s.hurt(-100, -50, 150, 30, None, False)
        if stage == 4:   # three mushrooms, one on top of the other
            top = self.mushroom(s, 0, 0, 68, 80, 118, 'cap', ((-46, 40), (42, 40)), rise=.42)
            self.entry(s, top.stalk, w=42, h=56)
            for r, h, hat, colour, panes in ((46, 54, 82, 'cap-blue', ((-26, 28), (26, 28))), (30, 44, 54, 'cap', ((0, 24),))):
                top.floor = top.top - 10
                top = self.mushroom(s, 0, 0, r, h, hat, colour, panes, top, .42 if r > 40 else .6)
            s.stand(*top.peak[:2], top.peak[2] - 4, lambda: self.jar(p))
            s.hurt(66, 42, 150, 42, (-50, -70, 50)), s.hurt(-90, -50, 96, 30, None, False)
        if stage == 5:
            for side in (-112, 112):
                self.mushroom(s, *facing(side, -24), 32, 118, 54, 'cap', ((-4, 84), (-4, 48)))
            top = self.mushroom(s, *facing(0, -6), 76, 162, 126, 'gold', ((-50, 62), (46, 62), (-40, 104), (0, 110), (36, 104)), rise=.7)
            self.entry(s, top.stalk, -2, 56, 78, 'cap', 'gold')
            self.crown(s, top, 46, 70)
            for side in (-90, 90):
                self.mushroom(s, *facing(side, 50), 24, 44, 42, 'cap-blue')
            s.hurt(76, 40, 240, 46, (-30, -60, 110)), s.hurt(-120, -50, 134, 34, None, False)

    def jar(self, p):
        """The town's largest jar of fireflies."""
        if p.damaged:
            return
        self.glow(p, 0, -34, 62)
        p.body('jar', rect(-25, -62, 50, 64, 14), 'glass', fill(''.join(oval(a, b, 5) for a, b in ((-10, -18), (8, -28), (-4, -42), (12, -12))), '#F5A81E'), size=7)
        p.piece(rect(-20, -74, 40, 13, 4), 'gold')

    def home(self, p, stage):
        s = Site(p)
        if stage == 1:   # somebody's first shoe, with the sock still in it
            low, shaft, rim = self.wellington(s, *facing(-40, 0), 54, 8, 'cap-blue', 'cap-blue')
            self.entry(s, low, -14, 42, 56)
            sock = s.round(0, 0, [(42, -10), (46, 16), (42, 42), (24, 54), (0, 56)], colour='stalk', on=rim, name='sock', soft=True)
            for up in (2, 18, 34):
                s.belt(sock, up, 8, 'cap')
            s.stand(low.x + 62, low.y - 10, 46, lambda: (p.piece(poly([(0, 0), (-32, -20), (-32, 20)], 6) + poly([(0, 0), (32, -20), (32, 20)], 6), 'cap'), p.piece(oval(0, 0, 9), 'gold', 4)))
            s.hurt(70, 0, 60, 32, (-40, -40, 40))
        if stage == 2:   # a boot for spring, the left one
            low, shaft, rim = self.wellington(s, *facing(-38, 0), 52, 74)
            self.entry(s, low, -14, 44, 62), self.pane(s, shaft, -12, 42)
            s.cone(rim, 62, 22, 'moss', 'thatch')
            s.hurt(0, 0, 170, 40, (60, -40, 40))
        if stage == 3:   # winter boot, heated
            low, shaft, rim = self.wellington(s, *facing(-36, 0), 56, 92, 'leather', 'leather')
            self.entry(s, low, -14, 46, 66), self.pane(s, shaft, -34, 50)
            with s.curved(shaft, 26):
                p.add(line(''.join(path([(-13, -12 - i * 20), (13, -24 - i * 20)]) + path([(13, -12 - i * 20), (-13, -24 - i * 20)]) for i in range(4)), '#FFF6DC', 5))
            top = self.hat(s, rim, 88, 56)
            s.stand(*(a + b for a, b in zip(top.peak, (26, 10, -26))), lambda: chimney(p, 0, 6, 40, 'bark'))
            s.hurt(20, 20, 210, 42, (60, -40, 40))
        if stage == 4:   # two boots, though not quite a pair
            low, shaft, rim = self.wellington(s, *facing(-50, -34), 48, 128, 'cap', 'stalk', (-.2, -.98), 1.6)
            self.pane(s, shaft, -10, 44), self.pane(s, shaft, -10, 94)
            self.hat(s, rim, 76, 50, 'cap-blue')
            low, shaft, rim = self.wellington(s, *facing(36, 16), 46, 66, 'rubber', 'bark')
            self.entry(s, low, -14, 40, 54), self.pane(s, shaft, -10, 36)
            self.hat(s, rim, 70, 44)
            s.hurt(60, 20, 160, 38, (-70, -50, 60)), s.hurt(-70, 0, 250, 32, None, False)
        if stage == 5:   # a seven-league boot with nine rooms
            low, shaft, rim = self.wellington(s, *facing(-42, -6), 70, 122, 'gold', 'gold', rim='cap', long=1.7, inside='moss')
            self.entry(s, low, -16, 54, 84, 'cap'), self.pane(s, shaft, -40, 38, 30, 'cap'), self.pane(s, shaft, -6, 38, 30, 'cap'), self.pane(s, shaft, -40, 88, 30, 'cap'), self.pane(s, shaft, -6, 88, 30, 'cap')
            with s.curved(shaft, 44):
                p.add(line(''.join(path([(-13, -12 - i * 22), (13, -26 - i * 22)]) + path([(13, -12 - i * 22), (-13, -26 - i * 22)]) for i in range(5)), '#FFF6DC', 5))
            for side, near, h, colour in ((22, -22, 52, 'cap-blue'), (-28, 20, 30, 'cap')):
                top = self.mushroom(s, *facing(side, near), 25, h, 48, colour, ((0, h - 16),), rim)
                s.flag(0, 0, 0, 40, 'energy', on=top) if near < 0 else None
            s.hurt(40, 30, 190, 42, (60, -50, 50)), s.hurt(-100, -40, 190, 30, None, False)

    def soup(self, p, x, y):
        p.piece(f'M{x - 24} {y - 26}H{x + 24}Q{x + 22} {y} {x + 12} {y}H{x - 12}Q{x - 22} {y} {x - 24} {y - 26}Z', 'cap-blue', 4), p.piece(oval(x, y - 26, 24, 6), 'bog', 4)
        p.add(line(f'M{x + 8} {y - 28}l12 -18', INK, 7) + line(f'M{x + 8} {y - 28}l12 -18', '#E9B45A', 3))

    def shrooms(self, p, x, y):
        for dx, c in ((-15, 'cap'), (15, 'cap'), (0, 'cap-blue')):
            p.piece(rect(x + dx - 5, y - 18, 10, 18, 3), 'stalk', 3.5), p.piece(f'M{x + dx - 14} {y - 15}Q{x + dx} {y - 42} {x + dx + 14} {y - 15}Z', c, 4)

    def soaps(self, p, x, y):
        for dx, dy, c in ((-13, 0, 'pink'), (13, 0, 'energy'), (0, 14, 'gold')):
            p.piece(rect(x + dx - 12, y - 14 - dy, 24, 14, 5), c, 4)

    def wares(self, s, table, w, wares):
        for i, ware in enumerate(() if s.p.damaged else wares):
            s.stand((w - 20) * ((i + .5) / len(wares) - .5), 0, 0, lambda: ware(s.p, 0, 0), on=table)

    def snail(self, p, s, colour='belly'):
        """Delivery by Thursday. (0, 0) is the middle of its foot; the shell comes extra."""
        P = lambda *pts: [(a * s, b * s) for a, b in pts]
        horns = path(P((118, -86), (112, -126))) + path(P((136, -84), (146, -122)))
        p.add(line(horns, INK, 13) + line(horns, '#F2DFA0', 5))
        for a, b in ((112, -128), (147, -124)):
            p.piece(oval(a * s, b * s, 10 * s), 'ivory', 4)
            p.add(fill(oval((a + 2) * s, b * s, 4.5 * s), INK) if not p.damaged else '')
        p.body('snail', curve(P((-142, 0), (-126, -18), (-60, -34), (60, -36), (92, -60), (104, -92), (140, -94), (154, -64), (140, -22), (112, 0), (0, 5))), colour, line(f'M{at(*P((118, -58)))}Q{at(*P((134, -46), (146, -60)))}', INK, 4.5))

    def shell(self, p, s):
        """Its swirl, from the outside in; (0, 0) is the middle."""
        P = lambda *pts: [(a * s, b * s) for a, b in pts]
        p.add(line(f'M{at(*P((74, 30)))}Q{at(*P((6, 88), (-50, 32)))}Q{at(*P((-70, -34), (-8, -52)))}Q{at(*P((52, -50), (44, 4)))}Q{at(*P((26, 38), (-12, 16)))}Q{at(*P((-22, -8), (2, -12)))}', '#FFF6DC', 10 * s))

    def market(self, p, stage):
        s = Site(p)
        green, blue = (MOSS, '#FFF6DC'), ('#6A8AE0', '#FFF6DC')
        if stage == 1:   # a rubber duck full of wares; it comes with the high water
            s.pool(0, 0, 270, 200, '#5FC8A0', '#C6E87A')
            s.stand(*facing(-70, -10), 26, lambda: p.body('tail', poly([(24, 10), (-46, -62), (-40, -14), (-20, 14)], 9), 'rubber', size=8), turn=0)
            duck = s.round(0, 0, [(70, 0), (96, 24), (96, 42), (80, 58)], 2, 'rubber', name='duck', cap='belly', soft=True)
            with s.curved(duck, -14):
                seal(p, 0, -38, 14)

            def head():
                p.body('head', oval(0, -40, 40, 37), 'rubber', fill(oval(-16, -58, 9, 6), '#FFF', .8), size=10)
                eyes(p, 6, -46, 15, 6.5, asleep=p.damaged), p.piece(curve([(-12, -32), (8, -37), (28, -32), (24, -20), (8, -15), (-8, -20)]), 'cap', 4)
            s.stand(*facing(58, 24), 46, head, 40, 20, 80, turn=0)
            for across, ware in () if p.damaged else ((-50, self.shrooms), (-4, self.soup)):
                s.stand(*facing(across, 6), 0, lambda: ware(p, 0, 0), on=duck)
            s.hurt(-70, -50, 56, 32, (20, -60, 30))
        if stage == 2:
            stalk = s.round(0, 34, [(20, 0), (15, 118)], colour='stalk', name='stalk')
            table = s.block(0, -26, 156, 42, 42, colour='rubber', texture='boards', name='counter')
            with s.face(table):
                seal(p, 0, -20, 14)
            self.wares(s, table, 156, (self.shrooms, self.soup, self.soaps))
            self.hat(s, stalk, 108, 56, 'cap-blue')
            s.hurt(70, 60, 150, 42)
        if stage == 3:   # a kettle with the soup of the day, since spring
            pot = s.round(*facing(-24, -20), [(52, 0), (80, 24), (92, 56), (82, 92), (90, 106)], 10, 'cap-blue', name='kettle', cap='bog', soft=True)
            with s.curved(pot, -36):
                seal(p, 0, -50, 24)
            pot.floor = pot.top
            for x, y, r in ((-30, 20, 13), (16, -24, 17), (34, 26, 10)):
                s.round(x, y, [(r, 0), (r * .8, r * .6), (0, r)], -2, 'moss', on=pot, name='bubble', soft=True, ink=4)
            s.stand(20, 20, -4, lambda: p.add(line('M0 0L38 -92', INK, 17) + line('M0 0L38 -92', '#E9B45A', 9)), on=pot)
            s.stall(*facing(80, 44), 112, 66, 82, green, (self.soup, self.shrooms, self.soaps), 'bark', 'boards')
            s.hurt(60, 60, 100, 40, (-90, -60, 70))
        if stage == 4:   # a shop on stilts, for the wet half of the year
            for x, y in ((-92, -50), (92, -50), (92, 60), (0, -50), (-92, 60)):
                s.round(x, y, [(9, 0), (9, 46)], colour='bark', name='stilt', ink=4)
            deck = s.block(0, 4, 226, 148, 12, 42, 'bark', 'boards', name='deck')
            top = self.mushroom(s, -36, 16, 58, 96, 108, 'lilac', ((42, 52),), deck, .62)
            self.entry(s, top.stalk, -20, 44, 64)
            s.stall(72, -42, 80, 48, 74, green, (self.soup, self.shrooms), 'bark', 'boards', 26, on=deck)
            s.stairs(-62, -70, 46, 40, 50, 'belly')
            s.hurt(60, 50, 190, 44, (-40, -30, 120)), s.hurt(-90, 0, 190, 30, None, False)
        if stage == 5:   # a shop on a snail: the market comes to you, slowly
            s.stand(0, 34, 0, lambda: self.snail(p, 1.16, 'lilac'), 250, 8, 130, shadow=200, turn=.24)
            shell = s.extrude([(102 * math.cos(a), 102 + 102 * math.sin(a)) for a in (math.tau * i / 32 for i in range(32))], -22, -6, 62, 4, 'gold', name='shell')
            with s.face(shell):
                p.add(fill(oval(0, -102, 88), '#C4701A', .16) + '<g transform="translate(0 -122)">'), self.shell(p, .92), seal(p, 0, -10, 17), p.add('</g>')
            s.shop(shell, 0, 116, (self.shrooms, self.soup, self.soaps), green, 'bark')
            s.flag(-22, 0, 204, 44, 'energy')
            s.hurt(50, 0, 180, 42, (-60, -40, 120)), s.hurt(-120, 0, 80, 32, None, False)

    def croc(self, p, x, y, s, colour='croc', cap=None, brush=True, belly='belly', bathing=False):
        """The lifeguard; (x, y) is under it."""
        P = lambda *pts: [(x + a * s, y + b * s) for a, b in pts]
        if not bathing:
            p.body('tail', curve(P((40, -30), (90, -24), (124, -52), (132, -78), (140, -44), (120, -8), (70, 0), (36, -4))), colour, size=9)
        p.body('trunk', curve(P((-50, -10), (-54, -76), (-36, -122), (36, -122), (54, -76), (50, -10), (0, 2))), colour, fill(curve(P((-28, 2), (-32, -70), (0, -112), (32, -70), (28, 2))), p.colour(belly)) + line(''.join(f'M{at((x - 24 * s, y - k * s))}h{num(48 * s)}' for k in (18, 38, 58, 78)), '#B99A5A', 4, .6))
        for k in () if bathing else (-1, 1):
            p.body('foot', oval(x + k * 36 * s, y - 10 * s, 27 * s, 14 * s), colour, size=7)
        for k in (-1, 1):
            p.body('eye', oval(x + k * 32 * s, y - 196 * s, 22 * s), colour, fill(oval(x + k * 32 * s, y - 195 * s, 13 * s), '#FFFDF2') if not p.damaged else '', size=6)
        eyes(p, x, y - 194 * s, 32 * s, 6.5 * s, asleep=p.damaged)
        p.body('face', curve(P((-54, -178), (0, -190), (54, -178), (76, -142), (70, -112), (0, -100), (-70, -112), (-76, -142))), colour, fill(oval(x - 16 * s, y - 164 * s, 5 * s, 4 * s) + oval(x + 16 * s, y - 164 * s, 5 * s, 4 * s), INK, .7))
        p.add(line(f'M{at(*P((-68, -136)))}Q{at(*P((0, -112), (68, -136)))}', INK, 5))
        p.piece(''.join(path(P((a - 7, -129 + abs(a) * -.09 + 5), (a + 7, -129 + abs(a) * -.09 + 5), (a, -113 + abs(a) * -.09 + 5)), True) for a in (-44, -20, 20, 44)), 'ivory', 3.5)
        if cap and not p.damaged:  # a shower cap
            p.body('shower-cap', f'M{at(*P((-62, -208)))}C{at(*P((-64, -270), (64, -270), (62, -208)))}Q{at(*P((0, -236), (-62, -208)))}Z', cap, fill(''.join(oval(x + a * s, y + b * s, 6 * s) for a, b in ((-34, -232), (0, -244), (34, -232))), '#FFF'), light=.7)
        for k in (-1, 1):
            p.body('arm', curve(P((k * 46, -100), (k * 68, -84), (k * 74, -58), (k * 58, -50), (k * 40, -72))), colour, size=8)
        if brush and not p.damaged:
            d = path(P((-66, -44), (-84, -132)))
            p.add(line(d, INK, 14 * s) + line(d, '#F77FB4', 14 * s - 6))
            p.piece(poly(P((-100, -136), (-92, -106), (-76, -110), (-84, -140)), 2), 'ivory', 4)

    def tub(self, s, r, h, colour='ivory', on=None, sign=True):
        """Filled to the brim; who sits in it stands on its foam."""
        feet = [s.round(*facing(a * r * .7, b * r * .5), [(9, 0), (12, 12)], colour='gold', on=on, name='claw', ink=4) for a, b in ((-1, .4), (0, 1), (1, .4))]
        tub = s.round(0, 0, [(r * .66, 0), (r * .86, h * .3), (r * .96, h * .86), (r * 1.04, h)], 10, colour, on=on, name='tub', soft=True)
        if sign:
            with s.curved(tub, -4):
                seal(s.p, 0, -h * .5, 16)
        foam = Solid(tub.x, tub.y, tub.top - 4, 2 * r, 2 * r, 6)
        with s.frame_of(foam, f'translate({at(s.at(tub.x, tub.y, tub.top))}) scale({s.unit})'):
            s.p.piece(puffy(0, -3, r * .94, r * FLAT, 13), 'ivory', 4.5), s.p.add(fill(oval(-r * .1, -6, r * .8, r * .3), '#BFF3EC', .6))
        s.solids.append(foam)
        return foam

    def plinth(self, s, r, h, colour='bark', sign=True):
        """A stump under moss, with the keyhole on its front."""
        stump = s.round(0, 0, [(r * 1.06, 0), (r * .98, h * .4), (r, h)], colour=colour, texture='boards' if colour == 'bark' else None, name='stump', cap='moss')
        s.belt(stump, h - 11, 11, 'moss')
        if sign:
            with s.curved(stump, -4):
                seal(s.p, 0, -h * .45, 16)
        return stump

    def statue(self, p, stage):
        s = Site(p)
        if stage == 1:   # a tub with two eyes above the foam: occupied
            foam = self.tub(s, 80, 62)

            def peeping():
                for k in (-1, 1):
                    p.body('eye', oval(k * 30, -26, 25), 'croc', fill(oval(k * 30, -25, 15), '#FFFDF2') if not p.damaged else '', size=6)
                eyes(p, 0, -24, 30, 7, asleep=p.damaged)
                p.piece(puffy(0, 2, 66, 10, 9), 'ivory', 4.5)
            s.stand(0, 0, 0, peeping, 20, 20, 50, on=foam)
            s.hurt(50, 30, 70, 34, (-50, -40, 40))
        if stage == 2:
            top = self.plinth(s, 74, 46)
            s.stand(0, -12, 0, lambda: self.croc(p, 0, 0, .8, 'bark', brush=False, belly='stalk'), 90, 60, 170, on=top, shadow=80)
            s.hurt(50, -12, 200, 36, (-20, -60, 90))
        if stage == 3:
            top = self.plinth(s, 92, 58, 'stalk')
            s.stand(0, -14, 0, lambda: self.croc(p, 0, 0, 1), 110, 70, 210, on=top, shadow=100)
            s.hurt(60, -14, 240, 40, (-20, -70, 110))
        if stage == 4:   # under the shower
            foam = self.tub(s, 82, 62, 'cap-blue', self.plinth(s, 100, 26, sign=False))
            s.stand(0, 0, -6, lambda: self.croc(p, 0, 24, .84, cap='pink', bathing=True), 100, 40, 190, on=foam, turn=.1)
            s.stand(0, -2, -6, lambda: p.piece(puffy(0, 16, 74, 15, 10), 'ivory', 4.5), 100, 40, 20, on=foam)
            pipe = 'M0 0V-284Q0 -306 -26 -306H-56'

            def shower():
                p.add(line(pipe, INK, 19) + line(pipe, '#FFC63A', 9)), p.piece(poly([(-78, -310), (-42, -310), (-26, -286), (-94, -286)], 4), 'gold')
                if not p.damaged:
                    p.open('drops', (-60, -280))
                    p.add(line('M-82 -274v12M-60 -276v12M-38 -274v12', '#8FF0E6', 6)), p.close()
            s.stand(*facing(100, -30), 0, shower, 14, 14, 300)
            s.hurt(50, 0, 250, 34, (-30, -80, 80)), s.hurt(-90, -40, 40, 28, None, False)
        if stage == 5:
            base = s.round(0, 0, [(122, 0), (116, 26)], colour='stalk', name='step', cap='moss')
            s.belt(base, 16, 10, 'gold')
            with s.curved(base, -4):
                seal(p, 0, -12, 13)
            foam = self.tub(s, 104, 78, 'cap', base, False)
            s.belt(s.solids[-2], 48, 10, 'gold')
            s.stand(0, 6, -6, lambda: self.croc(p, 0, 60, 1.12, 'gold', 'energy', belly='stalk', bathing=True), 110, 40, 210, on=foam, turn=.1)
            s.stand(0, 0, -6, lambda: p.piece(puffy(0, 22, 94, 22, 12), 'ivory', 4.5), 110, 40, 20, on=foam)
            s.hurt(60, 0, 260, 40, (-60, -90, 80)), s.hurt(-100, -60, 90, 30, None, False)

    def pitcher(self, s, x, y, r, h, colour='lilac'):
        """A plant that collects rain, secrets, and now and then a hat."""
        p = s.p
        jug = s.round(x, y, [(r * .5, 0), (r * .96, h * .2), (r, h * .36), (r * .7, h * .68), (r * .78, h * .86), (r * .98, h)], colour=colour, name='pitcher', cap='bark', soft=True)
        s.belt(jug, h - 11, 11, 'cap')
        with s.around(jug):
            eyes(p, -2, -h * .46, r * .36, r * .17, asleep=p.damaged), smile(p, -2, -h * .32, r * .42)
        s.stand(*(a + b for a, b in zip((x, y), facing(0, -r))), h - 8, lambda: p.body('lid', curve([(-r * .6, 8), (-r, -r * .6), (0, -r * 1.2), (r, -r * .6), (r * .6, 8)]), 'leaf', line(f'M0 0V{num(-r)}', '#2A8746', 4), size=8))
        return jug

    def city_wall(self, p, stage):
        s = Site(p)
        if stage == 1:
            for side in (-1, 1):
                for i in range(5):
                    x, h = side * (52 + i * 24), 84 + i % 3 * 13
                    s.round(x, 0, [(4, 0), (4, h)], colour='moss', name='reed', ink=4), s.round(x, 0, [(8, 0), (9, 8), (9, 30), (0, 38)], h - 8, 'leather', name='bulrush', soft=True, ink=4)
                s.block(side * 98, -8, 116, 8, 11, 38, 'bark', '', name='rail')
            gate = s.block(0, 0, 68, 20, 88, colour='bark', texture='boards', name='gate')
            with s.face(gate):
                seal(p, 0, -48, 17)
            s.hurt(130, 0, 80, 34)
        if stage == 2:   # two giant boots, both left ones
            s.block(0, 8, 180, 16, 46, colour='bark', texture='boards', name='fence')
            for x, colour, foot in ((-112, 'rubber', 'cap'), (112, 'cap-blue', 'stalk')):
                self.wellington(s, x, 12, 31, 72, colour, foot, (0, -1), 1.5)
            top = self.mushroom(s, 0, 0, 42, 80, 72)
            self.entry(s, top.stalk, -8, 44, 64)
            s.hurt(126, 0, 110, 34, (-10, -40, 140))
        if stage == 3:
            wall = s.block(0, 0, 190, 44, 88, colour='bark', texture='boards')
            with s.face(wall):
                door(p, 0, 0, 62, 74, 'cap-blue', frame='belly')
            s.roof(wall, 20, 10, 'moss', 'thatch', ridge=.9, trim='leaf')
            for x in (-122, 122):
                self.mushroom(s, x, 0, 36, 128, 66, 'cap', ((-12, 92), (-12, 48)))
            s.hurt(122, 0, 170, 42, (-60, -24, 50)), s.hurt(-140, 0, 170, 30, None, False)
        if stage == 4:   # pitcher plants beside the gate; they mostly drink rain
            for x in (-84, 84):
                s.roof(s.block(x, 0, 80, 40, 84, colour='bark', texture='boards'), 20, 8, 'moss', 'thatch', ridge=.8, trim='leaf')
            for x in (-138, 138):
                self.pitcher(s, x, 0, 36, 156)
            top = self.mushroom(s, 0, -4, 54, 112, 92, 'cap-blue', ((-36, 78), (34, 78)))
            self.entry(s, top.stalk, -8, 50, 76, 'cap')
            s.hurt(70, 40, 130, 40, (-80, -20, 50)), s.hurt(138, 0, 166, 36, None, False)
        if stage == 5:
            s.block(0, 4, 190, 36, 70, colour='bark', texture='boards')
            for x in (-130, 130):
                self.pitcher(s, x, 0, 42, 200, 'energy')
            top = self.mushroom(s, 0, -10, 52, 118, 78, 'gold', ((-42, 88), (38, 88)), rise=.76)
            self.entry(s, top.stalk, -6, 54, 80, 'cap', 'gold')
            self.crown(s, top, 28, 46)
            s.hurt(94, 0, 226, 50, (-90, -40, 50)), s.hurt(-150, 0, 130, 30, None, False)
