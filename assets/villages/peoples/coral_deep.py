"""Village 6: at the bottom of the sea. They build sand castles and mean it; the shopkeeper has eight hands."""
import distance
import yards
from folk import *
from land import *
from parts import *
from people import People
from solids import *

CORAL, PEARL = '#F2667E', '#FFF3F0'


class CoralDeep(People):
    folder, title = 'village-6', 'CORAL DEEP'
    weeds = '#F2708A', '#8A2F5E'
    rim = '#F2FFFB'
    colours = {'beach': ('#FFF9E2', '#FCE3AE', '#E9BE82'), 'coral': ('#FFB3A8', '#F4707F', '#C23F6E'), 'shell': ('#FFF6F2', '#FFD3CC', '#EE9DB0'), 'lilac': ('#E9CDFF', '#B98BEA', '#7D56BE'),
               'teal': ('#8CF0D8', '#2DB5A6', '#14757F'), 'pearl': ('#FFFFFF', '#FBEFF6', '#D3C3E6'), 'copper': ('#FFD08A', '#DE8B45', '#9C4F36'), 'hull': ('#C99168', '#95593F', '#633832'),
               'deep': ('#7CEFE2', '#2FB4CF', '#2A7FBE'), 'floor': ('#F7E3B0', '#E5C794', '#B9A3A0'), 'reef': ('#5A4FA8', '#3B3480')}
    textures = {'bricks': '#E2B878', 'dots': '#E0AC6C', 'gold-tiles': '#F0A028', 'flutes': '#E58FA0', 'planks': '#633832', 'boards': '#8A3558', 'tiles': '#C23F6E', 'blocks': '#E0B57A'}
    wall, roof, rubble, raw, side = 'beach', 'coral', 'beach', '#FFF0DC', '#5A3A8C'

    # -- what grows and lies here
    def coral(self, p, x, y, s=1, colour='coral'):
        if p.damaged:
            return
        d = f'M{at((x, y))}V{num(y - 34 * s)}M{at((x, y - 16 * s))}Q{at((x - 22 * s, y - 22 * s), (x - 20 * s, y - 48 * s))}M{at((x, y - 24 * s))}Q{at((x + 24 * s, y - 30 * s), (x + 22 * s, y - 58 * s))}M{at((x, y - 34 * s))}Q{at((x - 6 * s, y - 50 * s), (x + 1 * s, y - 66 * s))}'
        flat = {'coral': '#F4707F', 'lilac': '#B98BEA', 'gold': '#FFC63A', 'teal': '#2DB5A6'}[colour]
        p.add(line(d, INK, 12 * s + 8) + line(d, flat, 12 * s))

    def castle(self, p, x, base, w, h, name='sand-tower'):
        """A tower straight out of the bucket."""
        t = tower(p, x, base, w, h, 'beach', name, taper=w * .09, texture='dots')
        battlements(p, t, 15, 3 if w < 110 else 4, 'square', 'beach', 5)
        return t

    def stock(self, s, x, y):
        s.round(x - 26, y, [(14, 0), (24, 40)], 7, 'coral', name='bucket', cap='beach')
        s.round(x + 26, y - 6, [(26, 0), (16, 20), (0, 30)], 7, texture='dots', soft=True, name='heap')

    def builder(self, g):
        """One hand for every tool, and a helmet, for the castle is meant to last."""
        g.add(limb([(-30, -30), (-70, -44), (-74, -14)], '#A274DA', 14) + limb([(26, -30), (64, -70), (74, -104)], '#A274DA', 14)
              + line('M78 -70V-150', INK, 9) + line('M78 -70V-150', '#C98A50', 4) + cut('M80 -150Q98 -158 114 -146L108 -134L114 -122Q96 -132 80 -124Z', '#F2566A', 4) + cut(oval(76, -104, 9), '#C9A2F0', 3.8))
        head(g, -78, 'lilac', fill(oval(-26, -26, 5) + oval(-36, -14, 3.4) + oval(34, -22, 4), '#F3E0FF', .8), w=53, h=52, jaw=.8)
        face(g, 6, -76, iris='#C04F9C', gap=21, nose=None, low=-6)
        g.add(cut('M-48 -104Q-46 -146 0 -148Q48 -146 50 -104Q0 -116 -48 -104Z', '#FFCB36', 4) + fill('M-38 -112Q-34 -134 -14 -140Q-26 -126 -26 -114Z', '#FFF3B0') + cut('M-9 -113V-150Q2 -156 12 -150V-113Q2 -115 -9 -113Z', '#F59A24', 3.6) + cut('M-58 -102Q0 -124 60 -102Q0 -108 -58 -102Z', '#FFCB36', 4))
        g.add(''.join(limb([(a, -32), (b, 2), (c, -8)], tone, 15) for a, b, c, tone in ((-26, -34, -56, '#B98BEA'), (24, 36, 60, '#B98BEA'), (-10, -10, -26, '#C79CF2'), (10, 14, 32, '#C79CF2')))
              + cut('M-96 -20H-54L-60 10H-90Z', '#3FB5D0', 4) + line('M-94 -20Q-75 -46 -56 -20', INK, 4) + cut('M-92 -20Q-76 -34 -58 -20Z', '#FFE3A0', 3.6))

    def land(self, g):
        g.earth, g.paving, g.light = ('#F2B98A', .3), ('#B5406E', .22), ('#E3FFF6', .45)
        g.haze, g.mist = ('#5FC9D6', .4), '#E9C9E6'
        g.sky('deep', 1000)
        g.used['glow-white'] = None
        with g.part('light', (540, 0)):
            g.fill('M120 0L260 0L180 760L-60 760ZM420 0L520 0L560 700L360 700ZM700 0L860 0L1100 760L820 760Z', '#FFFFFF', .14)
        for x, top, w in ((1010, 400, 100), (40, 440, 96), (904, 476, 80), (420, 500, 84)):
            distance.crag(g, x, top, w, 620, '#62CADB', '#2F92BE', '#5FC9D6', '#8F8FD0')
        g.hills((530, 560, 540, 570, 540, 560, 520), '#2A9CC2', .7)
        with g.part('wreck', edge='#1F6F98'):
            g.fill('M640 566Q640 516 676 498L694 430L706 432L698 494L780 486L790 404L802 406L796 484L862 470Q872 530 840 572Z', '#2A83AE'), g.fill('M706 440Q750 446 752 484L700 488Z', '#4FB5CC')
        with g.part('whale', (260, 400), edge='#1F5F9C'):
            g.fill('M110 396Q120 320 220 312Q320 312 360 364Q392 380 420 356Q446 340 452 356Q450 396 400 412Q360 420 330 424Q240 452 160 436Q116 426 110 396Z', '#3C8FCB'), g.fill('M120 416Q200 436 330 424Q240 452 160 436Q130 430 120 416Z', '#BFEFF2'), g.fill(oval(166, 378, 9, 11), '#1F3E7C'), g.fill(oval(163, 374, 3.6), '#FFFFFF'), g.fill(oval(190, 396, 11, 7), '#F29AC0', .6), g.line('M112 398Q136 412 160 402', '#1F3E7C', 5), g.line('M186 302q-14 -22 -30 -18M186 302q4 -28 24 -28', '#E9FFFB', 7, .8)
        g.hills((560, 590, 566, 606, 580, 596, 560), '#2A8FB0', .8)
        g.hills((626, 606, 622, 644, 628, 612, 624), 'floor', bottom=1920)
        g.line('M40 900q60 -20 130 0t130 0M690 900q60 -20 130 0t130 0M400 690q60 -16 120 0M60 1130q60 -20 130 0t130 0M720 1130q60 -20 130 0t130 0M300 1480q60 -20 130 0t130 0t130 0M80 1520q40 -14 90 0M860 1510q50 -16 110 0', '#C9A883', 9, .5)
        g.folds('#FFF6DA', '#B98A88', (681, 678, 690, 683, 681, 697), (935, 907, 933, 950, 933, 952), (1173, 1166, 1166, 1202, 1182, 1181), (1449, 1496, 1479, 1448, 1470, 1484))
        g.scatter('ripple', '#CFA78C', 50)
        g.way('#B98E98', '#FFF6DD', 46, '#FFFFFF', stones='#F7BDB4')
        g.yards(yards.shell)
        kelp = cut('M-30 2Q-52 -50 -26 -100T-28 -200Q-8 -150 -14 -100T-14 2Z', '#2FA587') + cut('M18 2Q34 -40 16 -84T22 -168Q42 -120 34 -84T36 2Z', '#2FA587') + cut('M-8 2Q-30 -60 -4 -122T-4 -240Q18 -180 10 -122T12 2Z', '#5FCB8A') + line('M0 -10Q-16 -60 4 -122T0 -210', '#B5F2A4', 4)
        g.put('kelp', kelp, (14, 720, 1.05), (402, 652, .6), (684, 648, -.55), (1068, 720, -1.1), (-4, 1258, 1.05), (1086, 1258, -1.05))
        g.put('coral', lambda g: self.coral(g, 0, 0, 1.5), (34, 1612, 1.1), (1036, 1604, 1.15), (104, 984, .55), shadow=36)
        fan = cut('M-9 0Q-86 -40 -74 -104Q-40 -136 0 -138Q40 -136 74 -104Q86 -40 9 0Z', '#9C7BE0') + line('M0 -6L-50 -98M0 -6L-18 -122M0 -6L18 -122M0 -6L50 -98', '#D0BAFF', 6)
        g.put('fan', fan, (956, 1622, .85), (50, 982, .55), (1034, 982, .55))
        starfish = cut(star(0, -18, 30, 5, .5), '#FF9A4A') + fill(oval(0, -20, 5) + oval(0, -33, 3) + oval(12, -22, 3) + oval(-12, -22, 3), '#FFE0B0')
        g.put('starfish', starfish, (780, 1620, .9), shadow=14)
        with g.part('jellyfish', (500, 350)):
            jelly = fill('M-44 10Q-46 -46 0 -48Q46 -46 44 10Q30 0 22 10Q10 0 0 10Q-10 0 -22 10Q-30 0 -44 10Z', '#FFC0E4', .9) + line('M-26 12q-10 24 0 44t0 34M0 12q-10 28 0 50t0 40M26 12q-10 24 0 44t0 30', '#FFD9F0', 7, .8)
            g.put('jelly', jelly, (560, 390, .9), (960, 340, .7), flat=True)
        g.put('sand-castle', lambda g: (self.castle(g, -34, 0, 52, 70), self.castle(g, 34, 0, 52, 70), self.castle(g, 0, 6, 60, 44)), (342, 1626, .96), shadow=66)
        g.groves('kelp', 'coral', about=('starfish', 'coral'))
        g.hills((1710, 1672, 1700, 1740, 1700, 1674, 1706), '#6B5AB0', .9, 1920)
        g.fill(''.join(f'M{x} {y}q{-w * .3:.0f} {-w} {-w} {-w * 1.1:.0f}q{w * .7:.0f} {-w * .2:.0f} {w * .9:.0f} {w * .3:.0f}q{w * .1:.0f} {-w} {w * .5:.0f} {-w * 1.3:.0f}q{w * .1:.0f} {w * .7:.0f} 0 {w * 1.2:.0f}q{w * .5:.0f} {-w * .7:.0f} {w} {-w * .6:.0f}q{-w * .8:.0f} {w * .4:.0f} {-w * .9:.0f} {w * 1.5:.0f}Z' for x, y, w in ((270, 1752, 40), (410, 1782, 30), (720, 1780, 34), (846, 1748, 42))), '#5A4FA8')
        g.hills((1760, 1706, 1740, 1790, 1746, 1710, 1750), 'reef', 1, 1920)
        g.line(curve([(x * 190 - 30, y + 3) for x, y in enumerate((1760, 1706, 1740, 1790, 1746, 1710, 1750))], close=False), '#8F82DC', 6, .7)
        g.line('M60 1800q60 -22 130 0t130 0M420 1856q60 -20 130 0t130 0t130 0M760 1806q60 -20 130 0t130 0M120 1880q50 -18 110 0', '#6F62C4', 8, .5)
        g.being('guard', 208, 1644, self.builder, 60)
        g.being('puffer', 890, 1556, lambda g: self.puffer(g, 0, 0, 1), 0)
        with g.part('school', (620, 560), edge='#1F6F98'):
            fish = cut('M-26 0Q-4 -22 18 -3L34 -15V15L18 3Q-4 22 -26 0Z', '#FFD04A') + fill('M-4 -12Q4 0 -4 12L4 9Q10 0 4 -9Z', '#FF8A4A') + fill(oval(-14, -3, 3.4), '#3A2A55')
            g.put('fish', fish, (590, 560, .8), (644, 586, .7), (598, 612, .6), flat=True)
        with g.part('crab', (600, 1740), (60, 0)):
            g.add(line('M486 1736L466 1752M492 1744L478 1762M594 1736L614 1752M588 1744L602 1762', '#D9463C', 8) + cut(curve([(488, 1730), (500, 1702), (540, 1694), (580, 1702), (592, 1730), (540, 1752)]), '#F2604A') + cut(oval(470, 1700, 17) + oval(610, 1700, 17), '#F2604A') + fill('M470 1700L462 1680H480ZM610 1700L600 1680H618Z', '#6B5AB0') + cut(oval(524, 1690, 10) + oval(556, 1690, 10), '#FFFFFF', 3.5) + fill(oval(526, 1691, 5) + oval(558, 1691, 5), '#2B1438') + line('M526 1724q14 9 28 0', '#2B1438', 4))

    def puffer(self, p, x, y, s=1):
        """The guard. Do not make it cross."""
        if p.damaged:
            return
        p.open('guard', (x, y))
        p.piece(star(x, y, 34 * s, 14, .78), 'gold', 5)
        p.add(fill(f'M{at((x - 24 * s, y + 6 * s))}Q{at((x, y + 14 * s), (x + 24 * s, y + 6 * s))}Q{at((x + 16 * s, y + 25 * s), (x, y + 26 * s))}Q{at((x - 16 * s, y + 25 * s), (x - 24 * s, y + 6 * s))}Z', '#FFF6DC'))
        eyes(p, x, y - 6 * s, 11 * s, 5 * s)
        p.piece(oval(x, y + 8 * s, 4 * s), 'coral', 3)
        p.close()

    # -- what they build with
    def tower(self, s, x, y, r, h, on=None, lights=0, colour='beach'):
        """Straight out of the bucket, with teeth all round."""
        p = s.p
        made = s.round(x, y, [(r, 0), (r * .88, h)], colour=colour, texture='dots', on=on)
        with s.curved(made, -14):
            for i in range(lights):
                window(p, 0, 40 - h + i * 60, 26, 34, frame='shell')

        def teeth():
            """Half the ring behind, half of it in front."""
            count, wide = 5, r * .88 + 4
            for start, shade in ((math.pi, .3), (0, 0)):
                turn = lambda i: start + .12 + 2.9 * i / (2 * count - 1)
                spot = lambda i, up: (wide * math.cos(turn(i)), wide * FLAT * math.sin(turn(i)) - up)
                edge = [spot(i + k, 15 if i % 2 == 0 else 4) for i in range(2 * count - 1) for k in (0, 1)]
                d = path(edge + [spot(i, -6) for i in range(2 * count - 1, -1, -1)], True)
                p.piece(d, colour, 5), p.add(fill(d, p.people.side, shade) if shade else '')
        s.stand(0, 0, 0, teeth, r, r, 10, on=made)
        return made

    def turban(self, s, on, r, h, colour='shell', turns=4):
        """A tall shell for a roof, or for a house."""
        shape, up = [], 0
        for i in range(turns):
            half, step = r * (1 - i / turns * .86), h / turns * (1.2 - i * .4 / (turns - 1))
            shape += [(half * .86, up), (half, up + step * .4), (half * .82, up + step * .94)]
            up += step
        shell = s.round(0, 0, [*shape, (0, up)], 0, colour, on=on, name='turban', soft=True)
        for _, z in shape[2::3]:
            s.belt(shell, z - 1, 5, '#C2506F' if colour != 'gold' else '#C9791A')
        shell.peak = shell.x, shell.y, shell.top
        return shell

    def door(self, s, wall, w, h, frame='shell', colour='teal'):
        """A door in something round."""
        with s.curved(wall, -14):
            door(s.p, 0, -4, w, h, colour, frame=frame)

    def fan(self, s, x, y, w, h, colour='coral', ribs=7, on=None):
        """Half a scallop, upright; its rim has a thickness."""
        edge = [(w / 2 * math.cos(a), -h * .42 - h * .58 * math.sin(a)) for a in (math.pi * (1.08 - 1.16 * i / ribs) for i in range(ribs + 1))]
        d = f'M{at((-w * .14, 0))}L{at(edge[0])}' + ''.join(f'Q{at(((a[0] + b[0]) * .55, (a[1] + b[1]) / 2 - h * .09), b)}' for a, b in zip(edge, edge[1:])) + f'L{at((w * .14, 0))}Z'

        def draw():
            p, deep = s.p, s.deep(colour)
            p.add(f'<g transform="translate({num(w * .05)} {num(-w * .025)})">'), p.body('rim', d, mix(deep, p.people.side, .25), shade=0, light=0), p.add('</g>')
            p.body('fan', d, colour, line(''.join(path([(x * .12, -8), (x, y)]) for x, y in edge[1:-1]), deep, 5))
        s.stand(x, y, 0, draw, w * .6, 20, h, on=on, shadow=w * .5)

    def ball(self, s, x, y, r, z=0, colour='pearl', on=None):
        pearl = s.round(x, y, [(r * math.cos(a), r + r * math.sin(a)) for a in (math.pi * (i / 14 - .5) for i in range(15))], z, colour, on=on, name='pearl')
        pearl.peak = pearl.x, pearl.y, pearl.top
        return pearl

    def bucket(self, s, on, r, colour='coral'):
        """Left where it was turned over."""
        p = s.p
        made = s.round(0, 0, [(r * 1.16, 0), (r * 1.16, r * .2), (r, r * .22), (r * .72, r * 1.3)], 0, colour, on=on, name='bucket')
        s.belt(made, r * .5, r * .3, PEARL)
        with s.curved(made, -14):
            p.piece(star(0, -r * .68, r * .34), 'gold', 4)
        handle = f'M{num(-r * 1.1)} 0Q0 {num(r * 1.9)} {num(r * 1.1)} 0'
        s.stand(0, 0, r * .12, lambda: p.add(line(handle, p.ink, 13) + line(handle, '#FFD036', 7)), 10, 10, 10, on=on)
        made.peak = made.x, made.y, made.top
        return made

    def bubbles(self, s, x, y, z):
        if not s.p.damaged:
            s.stand(x, y, z, lambda: s.p.add('<g id="bubbles" fill="#E9FFFB" fill-opacity=".45" stroke="#FFF" stroke-width="4">' + ''.join(f'<path d="{oval(*spot)}"/>' for spot in ((0, 0, 10), (16, -28, 13), (4, -58, 8))) + '</g>'), 5, 5, 70)

    def town_hall(self, p, stage):
        s = Site(p)
        if stage == 1:
            s.round(-14, 34, [(84, 0), (88, 20), (70, 72), (34, 100), (0, 106)], colour='shell', soft=True, name='shell')
            self.fan(s, 0, -40, 196, 146)
            s.stand(0, -44, 0, lambda: door(p, 0, 0, 48, 68, 'teal', frame='beach'), 20, 10, 70)
            s.stand(106, -50, 0, lambda: self.coral(p, 0, 0, .9, 'lilac')), self.bubbles(s, 20, 0, 130)
            s.hurt(76, 0, 110, 34, (-60, -56, 40))
        if stage == 2:
            hall = self.tower(s, 0, 0, 112, 76)
            self.door(s, hall, 50, 62)
            with s.curved(hall, -14):
                for x in (-66, 66):
                    window(p, x, -42, 26, 26, 'round', 'shell')
            top = self.tower(s, 0, 0, 60, 70, hall, 1)
            self.fan(s, -6, 10, 156, 110, on=top)
            s.hurt(96, 40, 80, 40, (4, -110, 46))
        if stage == 3:
            hall = s.block(0, 0, 170, 120, 116, texture='dots')
            with s.face(hall):
                door(p, 0, 0, 60, 84, 'teal', frame='shell')
            self.fan(s, 0, -20, 190, 130, on=hall)
            for x in (-106, 106):
                s.flag(0, 0, 0, 40, 'teal', on=self.turban(s, self.tower(s, x, -10, 50, 150, lights=2), 36, 84, 'shell'))
            s.hurt(140, 10, 150, 42, (-40, -62, 90)), s.hurt(-146, -10, 150, 28, None, False)
        if stage == 4:
            hall = self.tower(s, 0, 0, 112, 92)
            self.door(s, hall, 56, 74, 'coral')
            shell = self.turban(s, hall, 92, 216, 'coral', 6)
            with s.curved(shell, -14):
                for x, y in ((-28, -40), (32, -48), (0, -92), (-10, -140)):
                    window(p, x, y, 28, 28, 'round', 'shell')
            self.ball(s, 0, 0, 30, 204, 'pearl', hall)
            s.hurt(56, 40, 190, 40, (0, -110, 46)), s.hurt(-110, -20, 78, 28, None, False)
        if stage == 5:   # the oyster that opened
            base = s.round(0, 0, [(160, 0), (156, 16)], texture='dots', name='moat', cap='energy')
            hall = self.tower(s, 0, 10, 110, 82, base)
            self.door(s, hall, 58, 70, 'gold')
            with s.curved(hall, -14):
                for x in (-70, 70):
                    window(p, x, -48, 28, 36, frame='gold')
            self.fan(s, -40, 60, 258, 182, on=hall, ribs=9)
            dish = s.round(0, 0, [(66, 0), (114, 32), (126, 42)], 0, 'shell', on=hall, name='dish', ribs=9, rib='#E0708C', cap='shell')
            pearl = self.ball(s, 0, -10, 62, -12, 'gold', dish)
            with s.curved(pearl, -14):
                p.add(fill(keyhole(0, -60, 60), '#9C3F06', .8))
            for x in (-116, 116):
                s.flag(0, 0, 0, 44, 'energy', on=self.turban(s, self.tower(s, x, -66, 32, 96, base), 27, 66, 'gold'))
            s.hurt(40, 120, 250, 48, (64, -108, 74)), s.hurt(-160, -40, 120, 28, None, False)

    def helmet(self, s, on, r, colour='copper'):
        """A diver left his hat."""
        p = s.p
        s.round(0, 0, [(r * 1.12, 0), (r * .8, r * .34)], 0, 'gold', on=on, name='collar')
        helm = s.round(0, 0, [(r * .7, 0), (r * .96, r * .4), (r, r * .8), (r * .84, r * 1.3), (r * .44, r * 1.6), (0, r * 1.68)], r * .26, colour, on=on, name='helmet', soft=True)
        s.round(0, 0, [(r * .2, 0), (r * .2, r * .2)], r * 1.9, 'gold', on=on, name='valve')

        def pane(w, h):
            glass = 'hull' if p.damaged else 'lit'
            p.piece(oval(0, 0, w, h), 'gold', 6), p.piece(oval(0, 0, w * .7, h * .7), glass, 5)
            p.add(line(f'M0 {num(-h * .7)}V{num(h * .7)}M{num(-w * .7)} 0H{num(w * .7)}', '#9C4F36', r * .08))
        s.stand(r * .38, -r * .94, r * .98, lambda: pane(r * .56, r * .56), 10, 10, 20, on=on)
        for k in (-1, 1):
            s.stand(r * .38 + k * r * .74, -r * .7 + k * r * .44, r * 1.02, lambda: pane(r * .17, r * .34), 10, 10, 20, on=on)
        return helm

    def home(self, p, stage):
        s = Site(p)
        if stage == 1:   # a bottle; it came down with a letter in it
            bottle = s.round(0, 0, [(58, 0), (62, 8), (62, 88), (50, 108), (24, 122), (22, 150), (28, 152), (28, 162)], colour='teal', name='bottle')
            s.round(0, 0, [(19, 0), (22, 26)], 160, 'wood', name='cork')
            s.belt(bottle, 72, 16, PEARL)
            self.door(s, bottle, 42, 62, 'beach', 'coral')
            s.hurt(44, 30, 104, 30, (0, -60, 96))
        if stage == 2:   # a snail's shell; its first owner moved out slowly
            shell = self.ball(s, 0, 0, 84, -10, 'lilac')
            whorl = curve([((70 - i * 3.1) * math.cos(i * .62 + 2.4), -64 + (70 - i * 3.1) * math.sin(i * .62 + 2.4)) for i in range(20)], False)
            s.stand(0, 0, 0, lambda: p.add(line(whorl, '#7D56BE', 15) + line(whorl, '#E9CDFF', 5)), 10, 10, 100)
            porch = s.round(34, -74, [(38, 0), (40, 50), (28, 74), (0, 84)], colour='shell', name='porch', soft=True)
            self.door(s, porch, 42, 60, 'coral')
            s.hurt(66, 40, 120, 38, (-10, -80, 50))
        if stage == 3:
            base = s.round(0, 0, [(92, 0), (86, 62)], texture='dots')
            self.door(s, base, 44, 56)
            self.helmet(s, base, 70)
            s.hurt(60, 40, 156, 36, (0, -88, 34))
        if stage == 4:   # the rest of the diver, below his helmet
            for x in (-40, 40):
                s.round(x, 0, [(38, 0), (40, 20), (30, 44)], colour='copper', name='boot')
            for k in (-1, 1):
                arm = f'M{k * 52} -96Q{k * 104} -84 {k * 92} -30'
                s.stand(k * 10, 6, 44, lambda: (tube(p, arm, 34, 'coral'), p.body('glove', oval(k * 92, -22, 21), 'copper', size=8)), 10, 10, 100)
            suit = s.round(0, 0, [(68, 0), (80, 40), (76, 94), (56, 128)], 36, 'coral', name='suit', soft=True)
            s.belt(suit, 74, 18, '#FFD036')
            self.door(s, suit, 44, 62, 'gold')
            self.helmet(s, suit, 66)
            s.hurt(50, 30, 240, 36, (0, -78, 104))
        if stage == 5:
            base = self.tower(s, 0, 0, 130, 70)
            self.door(s, base, 54, 66, 'gold')
            self.helmet(s, base, 104, 'gold')
            for x, y in ((-128, -60), (120, -90)):
                s.stand(x, y, 0, lambda: self.coral(p, 0, 0, 1.3, 'lilac'))
            self.bubbles(s, 70, 40, 250)
            s.hurt(90, 60, 200, 48, (0, -126, 34)), s.hurt(-124, -20, 66, 28, None, False)

    def pearls(self, p, x, y):
        heap(p, x, y, 'pearl', 9, (3, 2, 1))

    def stars(self, p, x, y):
        for dx, c in ((-14, 'gold'), (14, 'coral')):
            p.piece(star(x + dx, y - 18, 19), c, 4)

    def horns(self, p, x, y):
        for dx, c in ((-15, 'lilac'), (15, 'shell'), (0, 'teal')):
            p.piece(f'M{x + dx - 11} {y}Q{x + dx - 13} {y - 20} {x + dx} {y - 42}Q{x + dx + 13} {y - 20} {x + dx + 11} {y}Z', c, 4)
            p.add(line(f'M{x + dx - 9} {y - 14}l16 -6M{x + dx - 6} {y - 26}l11 -4', '#8C2F63', 3, .5))

    def keeper(self, s, x, y, r, colour='lilac', on=None):
        """The shopkeeper in person."""
        p = s.p
        for k in (-1, 1):
            arm = f'M{num(k * r * .5)} {num(-r * .2)}C{num(k * r * 1.3)} {num(r * .1)} {num(k * r * 1.9)} {num(-r * .1)} {num(k * r * 1.7)} {num(-r * .8)}' 
            s.stand(x, y, 0, lambda: tube(p, arm, r * .36, colour), 10, 10, 20, on=on)
        head = s.round(x, y, [(r * .84, 0), (r * .84, r * .4), (r, r * 1.1), (r * .92, r * 1.7), (r * .54, r * 2.1), (0, r * 2.2)], 0, colour, on=on, name='octopus', soft=True)

        def smile():
            p.add(f'<g transform="scale({num2(r / 46)})">')
            face(p, 0, 0, *(('calm', 'happy') if p.damaged else ('laugh', 'open')), '#C04F9C', nose=None, low=-4), p.add('</g>')
        s.stand(x + r * .36, y - r * .9, r * 1.12, smile, 10, 10, 20, on=on)
        if not p.damaged:
            hat = s.round(0, 0, [(r * .56, 0), (r * .56, r * .3), (r * .8, r * .5), (r * .72, r * .8), (0, r * .92)], -r * .24, 'pearl', on=head, name='hat', soft=True)
            with s.curved(hat, -14):
                seal(p, 0, -r * .48, r * .2)
        return head

    def parasol(self, p, x, y, colours):
        """It never rains down here, but one never knows."""
        if p.damaged:
            return
        p.add(line(f'M{x} {y + 30}V{y - 60}', p.ink, 13) + line(f'M{x} {y + 30}V{y - 60}', '#FFD036', 6))
        p.body('parasol', f'M{x - 54} {y - 40}Q{x - 48} {y - 94} {x} {y - 98}Q{x + 48} {y - 94} {x + 54} {y - 40}' + ''.join(f'q-13.500 -14 -27 0' for _ in range(4)) + 'Z', colours[0],
               fill(f'M{x} {y - 98}Q{x - 34} {y - 80} {x - 27} {y - 30}H{x}ZM{x} {y - 98}Q{x + 50} {y - 86} {x + 54} {y - 30}H{x + 27}Q{x + 30} {y - 80} {x} {y - 98}Z', colours[1]))

    def market(self, p, stage):
        s, pink, sea = Site(p), ('#F2667E', PEARL), ('#1E9E9A', PEARL)
        if stage == 1:
            self.fan(s, 0, 20, 200, 130)
            dish = s.round(0, 0, [(50, 0), (92, 34), (98, 44)], colour='shell', name='dish', ribs=7, rib='#E0708C', cap='coral')
            with s.curved(dish, -14):
                seal(p, 0, -36, 12)
            s.stand(0, -10, -4, lambda: p.damaged or heap(p, 0, 14, 'pearl', 15, (5, 4, 2)), 20, 20, 20, on=dish)
            s.hurt(66, 60, 110, 34, (0, -94, 26))
        if stage == 2:
            s.stall(0, 0, 190, 116, 104, sea, (self.pearls, self.stars, self.horns), 'hull')
            self.keeper(s, 0, 0, 36, on=Solid(0, 0, 0, 0, 0, 124))
            s.hurt(104, 66, 106, 36, (-40, -60, 18))
        if stage == 3:   # the octopus behind a round bar: eight hands, no waiting
            bar = s.round(0, 0, [(96, 0), (100, 48), (74, 48)], colour='hull', texture='boards', name='bar', cap='reef')
            s.belt(bar, 36, 12, 'gold')
            self.keeper(s, 0, 14, 60, on=Solid(0, 0, 0, 0, 0, 66))
            for spot, ware in ((facing(-79, 39), self.pearls), (facing(-49, 73), self.stars), (facing(15, 87), self.horns), (facing(57, 67), self.pearls)):
                s.stand(*spot, 48, lambda: p.damaged or ware(p, 0, 0), 10, 4, 30)
            s.hurt(50, 14, 180, 36, (-50, -80, 20))
        if stage == 4:   # a ship went down, a hall went up
            ship = s.hull(0, 0, 176, 78, 92, 'hull', 'planks', .5)
            s.block(-70, 10, 12, 12, 210, colour='hull', texture='', name='mast', on=ship)
            s.stand(-70, 0, 90, lambda: p.body('sail', curve([(-66, -110), (0, -100), (66, -114), (78, -50), (62, 10), (0, 0), (-62, 8), (-76, -50)]), 'linen', fill(rect(-90, -84, 180, 24, 0) + rect(-90, -36, 180, 24, 0), CORAL, .9)), 60, 10, 120, on=ship)
            self.keeper(s, 50, 0, 54, on=ship)
            s.hurt(170, 0, 120, 40, (-70, -60, 50))
        if stage == 5:   # the octopus on a tower, with a hand free for each parasol
            base = self.tower(s, 0, 0, 118, 84)
            self.door(s, base, 54, 66, 'gold')
            for turn in (-62, 30, 64):
                with s.curved(base, turn):
                    window(p, 0, -44, 28, 34, frame='shell')
            self.keeper(s, 0, 0, 74, 'gold', base)
            for k, colours in ((-1, pink), (1, sea)):
                s.stand(0, -20, 0, lambda: self.parasol(p, k * 127 + 11, -66, colours), 10, 4, 30, on=base)
            s.hurt(100, 60, 78, 30, (30, -40, 250))

    def whale(self, p, s, colour='blue', belly='pearl', spout=0):
        """The whale who is small and wants to be a statue, round the middle below its belly."""
        P = lambda *pts: [(a * s, b * s) for a, b in pts]
        if spout and not p.damaged:
            p.open('spout', (-20 * s, -130 * s))
            d = f'M{at(*P((-20, -126)))}V{num(-(126 + spout) * s)}M{at(*P((-20, -126 - spout * .5)))}Q{at(*P((-24, -140 - spout), (-64, -126 - spout)))}M{at(*P((-20, -126 - spout * .5)))}Q{at(*P((-16, -140 - spout), (24, -126 - spout)))}'
            p.add(line(d, INK, 22 * s) + line(d, '#8FF0E6', 22 * s - 10))
            p.close()
        shade = fill(path(P((30, -130), (60, -60), (20, 10), (110, 10), (110, -130)), True), p.people.side, .24)
        p.body('tail', curve(P((58, -40), (92, -66), (96, -100), (70, -128), (84, -134), (108, -120), (130, -138), (144, -132), (126, -98), (118, -52), (84, -14))), colour, fill(rect(50 * s, -150 * s, 120 * s, 160 * s, 0), p.people.side, .2), size=9)
        p.body('trunk', curve(P((-98, -52), (-90, -104), (-40, -130), (24, -122), (76, -88), (94, -44), (66, -10), (0, 2), (-66, -6))), colour,
               fill(f'M{at(*P((-120, -44)))}Q{at(*P((-30, -20), (100, -34), (100, 20), (-120, 20)))}Z', p.colour(belly)) + line(f'M{at(*P((-70, -20)))}H{num(50 * s)}M{at(*P((-50, -8)))}H{num(30 * s)}', '#9C8CC9', 4, .6) + shade, light=.8)
        p.body('fin', curve(P((4, -44), (40, -36), (50, -4), (24, -2), (2, -22))), colour, size=8)
        p.add(fill(oval(-62 * s, -64 * s, 10 * s, 13 * s), INK) + fill(oval(-66 * s, -70 * s, 4 * s), '#FFF') if not p.damaged else line(f'M{at(*P((-72, -62)))}q{num(9 * s)} {num(8 * s)} {num(18 * s)} 0', INK, 4))
        p.add(line(f'M{at(*P((-94, -44)))}Q{at(*P((-70, -28), (-48, -44)))}', INK, 4) + fill(oval(-40 * s, -52 * s, 11 * s, 7 * s), '#FF8FA0', .8))

    def basin(self, s, r, h, on=None):
        """A shell full of water."""
        dish = s.round(0, 0, [(r * .7, 0), (r, h * .8), (r * 1.04, h)], colour='shell', on=on, name='basin', ribs=7, rib='#E0708C', cap='energy')
        with s.curved(dish, -14):
            seal(s.p, 0, -h * .74, 13)
        return dish

    def foot(self, s, r, h):
        """What the whale lies on, with the keyhole on its front."""
        stone = s.round(0, 0, [(r, 0), (r * .94, h)], texture='dots', name='plinth')
        s.belt(stone, 0, 10, CORAL)
        with s.curved(stone, -14):
            seal(s.p, 0, -h * .5)
        return stone

    def statue(self, p, stage):
        s = Site(p)
        if stage == 1:   # a tail, and that is all so far
            dish = self.basin(s, 96, 56)
            tail = curve([(-20, 10), (-14, -50), (-34, -80), (-70, -90), (-74, -110), (-36, -118), (0, -96), (34, -118), (72, -110), (68, -90), (32, -80), (14, -50), (20, 10)])
            s.stand(0, -10, 0, lambda: p.body('tail', tail, 'blue', fill(rect(6, -130, 90, 150, 0), p.people.side, .22), size=10), 40, 20, 100, on=dish)
            s.hurt(90, 50, 50, 32, (0, -90, 34))
        if stage == 2:
            s.stand(0, -10, 0, lambda: self.whale(p, .8, 'beach', 'beach'), 100, 40, 100, on=self.foot(s, 88, 50), shadow=100, turn=0)
            s.hurt(80, 50, 46, 34, (0, -84, 26))
        if stage == 3:
            s.stand(0, -10, 0, lambda: self.whale(p, 1.05, spout=60), 100, 40, 100, on=self.foot(s, 108, 62), shadow=100, turn=0)
            s.hurt(100, 60, 58, 38, (30, -30, 130))
        if stage == 4:   # the whale on a fountain, held up by nothing but water
            dish = self.basin(s, 92, 40, self.foot(s, 116, 40))
            jet = s.round(0, 0, [(34, -4), (24, 40), (28, 80), (46, 96)], colour='energy', on=dish, name='jet', soft=True)
            s.stand(0, -10, -6, lambda: self.whale(p, 1, spout=46), 100, 40, 100, on=jet, shadow=100, turn=0)
            s.hurt(108, 60, 36, 36, (30, -30, 226))
        if stage == 5:
            foot = self.foot(s, 140, 44)
            self.fan(s, -50, 70, 300, 222, 'coral', 9, on=foot)
            s.stand(0, -20, 0, lambda: self.whale(p, 1.16, 'gold', spout=56), 100, 40, 100, on=foot, shadow=100, turn=0)
            s.hurt(30, 130, 230, 46, (40, -30, 120))

    def city_wall(self, p, stage):
        s = Site(p)
        if stage == 1:   # sand castles straight out of the bucket; the last one is still in it
            for x in (-104, 104):
                s.round(x, 0, [(48, 0), (36, 62)], texture='dots')
            gate = s.round(0, 0, [(52, 0), (42, 78)], texture='dots')
            self.door(s, gate, 44, 60)
            self.bucket(s, next(solid for solid in s.solids if solid.x == 104), 34)
            s.hurt(-130, 0, 62, 30, (40, -40, 60))
        if stage == 2:
            for x in (-104, 104):
                s.battlements(s.block(x, 0, 100, 50, 66, texture='dots'), 2, 16)
            s.stand(104, 0, 82, lambda: self.puffer(p, 0, -20, 1))
            t = self.tower(s, 0, 0, 62, 104)
            self.door(s, t, 52, 72)
            s.hurt(150, 14, 66, 36, (-104, -25, 36))
        if stage == 3:
            wall = s.block(0, 0, 200, 52, 92, texture='dots')
            with s.face(wall):
                door(p, 0, 0, 60, 76, 'teal', frame='shell')
            s.battlements(wall, 2, 18)
            for x, colour in ((-126, 'coral'), (126, 'blue')):
                self.bucket(s, s.round(x, 0, [(54, 0), (48, 112)], texture='dots'), 48, colour)
            s.hurt(170, 20, 150, 38, (-60, -26, 60))
        if stage == 4:
            for x in (-110, 110):
                s.battlements(s.block(x, 0, 90, 52, 92, texture='dots'), 2, 18)
            t = s.round(0, 0, [(76, 0), (64, 170)], texture='dots')
            self.door(s, t, 60, 80)
            self.bucket(s, t, 66, 'coral')
            s.hurt(70, 30, 200, 42, (0, -74, 110)), s.hurt(-150, -20, 92, 30, None, False)
        if stage == 5:   # an anglerfish whose mouth is the gate
            for x in (-154, 154):
                self.bucket(s, s.round(x, 14, [(38, 0), (34, 120)], texture='dots'), 36, 'gold')
            fish = s.round(0, 0, [(108, 0), (116, 50), (110, 112), (74, 164), (0, 186)], colour='lilac', name='fish', soft=True)
            with s.curved(fish, -14):
                p.piece(curve([(-92, 4), (-96, -60), (-60, -98), (0, -104), (60, -98), (96, -60), (92, 4)]), 'reef', 6)
                p.piece(''.join(f'M{x - 12} {y}L{x + 12} {y}L{x} {y + 28}Z' for x, y in ((-66, -92), (-36, -101), (36, -101), (66, -92))), 'ivory', 4)
                door(p, 0, -12, 56, 74, 'teal', frame='gold')
            lure = 'M0 0Q-10 -66 -50 -64Q-84 -60 -88 -28'
            s.stand(0, 0, 176, lambda: tube(p, lure, 10, 'lilac') or p.body('lamp', oval(-88, -10, 24), 'energy'), 10, 10, 60)
            for k in (-1, 1):
                s.stand(34 + k * 46, -62 + k * 24, 140, lambda: (p.body('eye', oval(0, 0, 36), 'pearl', size=8), eyes(p, -6, 2, 0, 16, asleep=p.damaged)), 10, 10, 40)
            s.hurt(76, 50, 150, 44, (0, -112, 116)), s.hurt(-180, 14, 130, 28, None, False)
