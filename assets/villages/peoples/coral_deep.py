"""Village 6: at the bottom of the sea. They build sand castles and mean it; the shopkeeper has eight hands."""
import yards
from folk import *
from land import *
from parts import *
from people import People

CORAL, TEAL, PEARL = '#F2667E', '#1E9E9A', '#FFF3F0'


class CoralDeep(People):
    folder, title = 'village-6', 'CORAL DEEP'
    weeds = '#F2708A', '#8A2F5E'
    rim = '#F2FFFB'
    colours = {'beach': ('#FFF3CF', '#F5D491', '#D9A767'), 'coral': ('#FFB3A8', '#F4707F', '#C23F6E'), 'shell': ('#FFF6F2', '#FFD3CC', '#EE9DB0'), 'lilac': ('#E9CDFF', '#B98BEA', '#7D56BE'),
               'teal': ('#8CF0D8', '#2DB5A6', '#14757F'), 'weed': ('#B5E86A', '#52B868', '#1F8A6A'), 'pearl': ('#FFFFFF', '#FBEFF6', '#D3C3E6'), 'copper': ('#FFD08A', '#DE8B45', '#9C4F36'), 'hull': ('#C99168', '#95593F', '#633832'),
               'deep': ('#7CEFE2', '#2FB4CF', '#2A7FBE'), 'floor': ('#F7E3B0', '#E5C794', '#B9A3A0'), 'reef': ('#5A4FA8', '#3B3480')}
    textures = {'bricks': '#E2B878', 'dots': '#D99A58', 'flutes': '#E58FA0', 'planks': '#633832', 'boards': '#8A3558', 'tiles': '#C23F6E', 'blocks': '#E0B57A'}
    wall, roof, slab, rubble, raw, side, top = 'beach', 'coral', 'beach', 'beach', '#FFF0DC', '#5A3A8C', '#FFFBEA'

    # -- what grows and lies here
    def scallop(self, p, x, base, w, h, colour='shell', ribs=6, name='shell'):
        """A fan of a shell, its hinge at (x, base)."""
        count, edge = ribs, []
        for i in range(count + 1):
            a = math.pi * (1.08 - 1.16 * i / count)
            edge.append((x + w / 2 * math.cos(a), base - h * .42 - h * .58 * math.sin(a)))
        d = f'M{at((x - w * .13, base))}L{at(edge[0])}' + ''.join(f'Q{at(((a[0] + b[0]) / 2 + (a[0] + b[0] - 2 * x) * .1, (a[1] + b[1]) / 2 - h * .09), b)}' for a, b in zip(edge, edge[1:])) + f'L{at((x + w * .13, base))}Z'
        p.body(name, d, colour, line(''.join(path([(x + (e[0] - x) * .12, base - 8), e]) for e in edge[1:-1]), '#B8406E' if colour != 'gold' else '#C9791A', 4.5, .55))

    def spiral(self, p, x, base, w, h, colour='shell', turns=5, name='spire'):
        """A tall turban of a shell."""
        left, right, y = [], [], base
        marks = ''
        for i in range(turns):
            half, up = w / 2 * (1 - i / turns * .92), h / turns * (1.25 - i * .5 / turns)
            left.append((x - half, y - up * .45)), right.append((x + half, y - up * .45))
            left.append((x - half * .8, y - up * .95)), right.append((x + half * .8, y - up * .95))
            marks += f'M{at((x - half * .86, y - up))}Q{at((x, y - up * .55), (x + half * .86, y - up * 1.1))}'
            y -= up
        d = curve([(x + w * .36, base), (x - w * .36, base), *left, (x, y - 8), *reversed(right)], tension=.16)
        p.body(name, d, colour, line(marks, '#8C2F63' if colour != 'gold' else '#B9641A', 5, .6))
        return Box(x, y - 8, 1, 0, 0)

    def coral(self, p, x, y, s=1, colour='coral'):
        if p.damaged:
            return
        d = f'M{at((x, y))}V{num(y - 34 * s)}M{at((x, y - 16 * s))}Q{at((x - 22 * s, y - 22 * s), (x - 20 * s, y - 48 * s))}M{at((x, y - 24 * s))}Q{at((x + 24 * s, y - 30 * s), (x + 22 * s, y - 58 * s))}M{at((x, y - 34 * s))}Q{at((x - 6 * s, y - 50 * s), (x + 1 * s, y - 66 * s))}'
        flat = {'coral': '#F4707F', 'lilac': '#B98BEA', 'gold': '#FFC63A', 'teal': '#2DB5A6'}[colour]
        p.add(line(d, INK, 12 * s + 8) + line(d, flat, 12 * s))

    def weed(self, p, x, y, h=80, count=3):
        if p.damaged:
            return
        p.open('weed', (x, y))
        d = ''.join(f'M{at((x + i * 14, y))}q-12 {num(-h * k * .25)} 0 {num(-h * k * .5)}t0 {num(-h * k * .5)}' for i, k in ((-1, .7), (0, 1), (1, .8))[:count])
        p.add(line(d, INK, 15) + line(d, '#52B868', 7))
        p.close()

    def bubbles(self, p, *spots):
        if not p.damaged:
            p.add(f'<g id="bubbles" fill="#E9FFFB" fill-opacity=".35" stroke="#FFF" stroke-width="3.5">' + ''.join(f'<path d="{oval(x, y, r)}"/>' for x, y, r in spots) + '</g>')

    def castle(self, p, x, base, w, h, name='sand-tower', roof=None, face=None):
        """A tower straight out of the bucket."""
        t = tower(p, x, base, w, h, 'beach', name, taper=w * .09, texture='dots')
        battlements(p, t, 15, 3 if w < 110 else 4, 'square', 'beach', 5)
        return t

    def material(self, p, x, y):
        p.body('bucket', poly([(x - 42, y - 50), (x + 10, y - 50), (x + 2, y + 4), (x - 34, y + 4)], 5), 'coral', fill(rect(x - 50, y - 34, 70, 9, 0), PEARL), size=8)
        p.add(line(f'M{x - 38} {y - 50}Q{x - 16} {y - 84} {x + 8} {y - 50}', INK, 9) + line(f'M{x - 38} {y - 50}Q{x - 16} {y - 84} {x + 8} {y - 50}', '#FFD036', 3))
        p.body('sand', curve([(x + 6, y + 4), (x + 18, y - 20), (x + 38, y - 30), (x + 58, y - 16), (x + 68, y + 4)]), 'beach', '', 'dots', size=7)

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
        g.hills((470, 540, 500, 560, 480, 520, 430), '#2A9CC2', .7)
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
        g.groves('kelp', 'coral')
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

    def town_hall(self, p, stage):
        ground(p, (260, 320, 410, 350, 446)[stage - 1])
        if stage == 1:
            self.scallop(p, 240, 436, 236, 186, 'shell', 6)
            door(p, 240, 434, 46, 70, 'teal', frame='beach')
            self.coral(p, 116, 446, .9), self.weed(p, 362, 446, 90)
            self.bubbles(p, (330, 250, 10), (352, 222, 7))
            p.hurt(330, 300, 42, (176, 340))
        if stage == 2:  # the bucket has been useful
            b = box(p, 232, 434, 236, 84, 30, 'beach', texture='dots')
            battlements(p, b, 16, 6)
            self.castle(p, 240, 372, 118, 122)
            door(p, 232, 434, 46, 66, 'teal', frame='shell'), window(p, 240, 300, 28, 34, frame='shell')
            flag(p, 240, 236, 56, 'coral')
            for x in (154, 312):
                window(p, x, 398, 24, 24, 'round', 'shell')
            self.coral(p, 92, 448, .9, 'lilac'), self.weed(p, 386, 448, 90)
            p.hurt(344, 352, 40, (196, 330))
        if stage == 3:
            b = box(p, 232, 436, 230, 140, 30, 'beach', texture='dots')
            self.scallop(p, 244, 310, 208, 120, 'coral', 6)
            for x in (92, 382):
                t = self.castle(p, x, 440, 108, 196)
                self.spiral(p, x, t.top + 2, 74, 92, 'shell', 4)
                window(p, x, 306, 28, 38, frame='shell')
            door(p, 236, 438, 60, 94, 'teal', frame='shell')
            self.coral(p, 166, 450, .8), self.coral(p, 308, 450, .8, 'lilac')
            p.hurt(418, 216, 46, (176, 346)), p.hurt(52, 240, 32, None, False)
        if stage == 4:  # one shell, nine floors
            self.castle(p, 104, 440, 84, 108), self.castle(p, 374, 440, 84, 108)
            tower(p, 238, 440, 186, 110, 'beach', texture='dots')
            self.spiral(p, 238, 352, 196, 262, 'shell', 6)
            p.body('pearl', oval(238, 62, 34), 'pearl', fill(oval(228, 50, 9), '#FFF'), light=.9)
            for x, y, s in ((206, 312, 1), (264, 300, 1), (226, 248, .9), (254, 196, .8)):
                window(p, x, y, 28 * s, 28 * s, 'round', 'coral')
            door(p, 238, 442, 54, 80, 'teal', frame='coral')
            window(p, 104, 396, 24, 30, frame='shell'), window(p, 374, 396, 24, 30, frame='shell')
            self.coral(p, 166, 452, .8, 'lilac'), self.coral(p, 312, 452, .8), self.weed(p, 430, 450, 90)
            p.hurt(308, 216, 44, (178, 396)), p.hurt(84, 330, 34, None)
        if stage == 5:  # the oyster that opened
            self.scallop(p, 238, 266, 300, 222, 'coral', 8, 'upper-shell')
            for x in (70, 408):
                t = self.castle(p, x, 440, 96, 178)
                self.spiral(p, x, t.top + 2, 66, 88, 'gold', 4)
                flag(p, x, t.top - 76, 48, 'energy', 1 if x > 200 else -1), window(p, x, 330, 26, 36, frame='gold')
            b = tower(p, 238, 442, 240, 150, 'beach', texture='dots')
            p.body('lower-shell', 'M96 268Q118 336 190 346H286Q360 336 380 268Q360 286 340 270Q318 290 296 272Q270 292 238 274Q206 292 180 272Q158 290 136 270Q118 286 96 268Z', 'shell', line('M150 282L196 340M196 284L216 344M282 284L262 344M328 282L282 340', '#B8406E', 5, .5))
            p.body('pearl', oval(238, 206, 66), 'gold', fill(oval(214, 180, 14), '#FFF', .9) + (fill(keyhole(238, 208, 56), '#9C3F06', .3)), light=.8)
            door(p, 238, 444, 60, 76, 'teal', frame='gold')
            window(p, 164, 396, 28, 36, frame='gold'), window(p, 312, 396, 28, 36, frame='gold')
            self.coral(p, 132, 454, .8, 'lilac'), self.coral(p, 346, 454, .8, 'lilac')
            self.bubbles(p, (316, 60, 12), (338, 34, 8), (160, 50, 10))
            p.hurt(360, 142, 48, (286, 376)), p.hurt(62, 250, 34, None, False)

    def home(self, p, stage):
        ground(p, (250, 270, 290, 350, 410)[stage - 1])
        if stage == 1:  # the jar has been lying here anyway
            p.body('jar', curve([(126, 404), (132, 334), (190, 306), (272, 312), (312, 342), (346, 330), (358, 338), (360, 412), (346, 420), (312, 404), (262, 434), (180, 434)]), 'coral', fill('M200 290H220V450H200ZM232 290H242V450H232Z', PEARL, .9))
            p.piece(oval(352, 375, 14, 42), 'lilac')
            door(p, 276, 432, 46, 66, 'teal'), window(p, 168, 374, 32, 32, 'round', 'beach')
            self.weed(p, 118, 446, 70)
            p.hurt(178, 318, 34, (304, 356))
        if stage == 2:  # its first owner moved out slowly
            p.body('snail-shell', curve([(126, 430), (112, 360), (146, 282), (222, 252), (300, 282), (336, 350), (352, 420), (330, 434)]), 'shell', line('M136 420Q110 300 220 284Q310 284 304 362Q296 420 232 410Q180 396 190 350Q204 318 238 334Q256 350 240 364', '#C9577E', 10))
            door(p, 306, 434, 44, 64, 'teal', frame='coral')
            window(p, 166, 380, 30, 30, 'round', 'coral')
            self.coral(p, 108, 448, .8, 'lilac'), self.weed(p, 376, 448, 80), self.bubbles(p, (300, 240, 9), (318, 216, 6))
            p.hurt(166, 282, 40, (258, 300))
        if stage == 3:  # a diver left his hat
            p.body('collar', 'M118 434Q112 388 160 378H320Q368 388 362 434Z', 'copper', fill(''.join(oval(x, 412, 6) for x in (142, 178, 302, 338)), '#FFE7B0'))
            p.body('helmet', curve([(150, 386), (136, 310), (164, 238), (240, 208), (316, 238), (344, 310), (330, 386), (240, 396)]), 'copper', light=.8)
            for x, r in ((150, 26), (330, 26)):
                p.piece(oval(x, 312, r * .55, r), 'gold'), p.piece(oval(x, 312, r * .3, r * .6), 'lit' if not p.damaged else 'hull', 4)
            p.body('window-ring', oval(240, 292, 56), 'gold', light=.7)
            p.piece(oval(240, 292, 39), 'lit' if not p.damaged else 'hull')
            p.add(line('M240 253V331M201 292H279', '#9C4F36', 6) + (fill('M218 272Q228 262 240 262L222 290Z', '#FFF', .8) if not p.damaged else ''))
            p.piece(rect(222, 188, 36, 24, 6), 'gold')
            door(p, 240, 436, 46, 66, 'teal', frame='gold')
            self.bubbles(p, (256, 166, 9), (270, 142, 12), (262, 112, 7))
            self.coral(p, 98, 448, .9), self.weed(p, 386, 448, 100)
            p.hurt(310, 238, 42, (176, 366))
        if stage == 4:
            for x, w, h, c in ((128, 104, 152, 'shell'), (346, 112, 110, 'lilac')):
                t = tower(p, x, 438, w, h, 'beach', texture='dots')
                self.spiral(p, x, t.top + 8, w + 22, 116, c, 4)
                window(p, x, 438 - h * .56, 28, 34, frame='coral')
            tower(p, 240, 442, 130, 176, 'beach', texture='dots')
            self.scallop(p, 240, 290, 190, 132, 'coral', 6)
            door(p, 240, 444, 50, 76, 'teal', frame='shell'), window(p, 240, 318, 34, 34, 'round', 'shell')
            self.coral(p, 68, 452, .9, 'lilac'), self.weed(p, 416, 450, 90), self.coral(p, 186, 454, .6, 'gold')
            p.hurt(322, 208, 42, (188, 372)), p.hurt(84, 258, 32, None, False)
        if stage == 5:  # round and round the stairs go
            p.body('nautilus', curve([(70, 430), (52, 330), (84, 212), (180, 132), (286, 128), (376, 190), (412, 296), (424, 430)]), 'gold', ''.join(line(f'M238 300Q{a} {b} {c} {d}', '#B9641A', 7, .6) for a, b, c, d in ((120, 330, 50, 430), (120, 270, 50, 300), (150, 210, 100, 190), (200, 170, 200, 120), (290, 190, 310, 120), (340, 240, 390, 200), (360, 300, 430, 310)))
                   + line('M96 430Q70 230 238 196Q350 200 350 300Q340 386 250 376Q184 360 200 306Q220 276 250 292', '#FFFBEA', 13, .9), light=.7)
            for x, y in ((122, 252), (182, 194), (262, 172), (336, 206), (384, 282)):
                window(p, x, y, 34, 34, 'round', 'coral')
            p.body('eye', oval(240, 318, 36), 'pearl', fill(oval(230, 306, 9), '#FFF'))
            p.piece(star(240, 318, 18), 'coral', 4)
            door(p, 338, 440, 64, 92, 'teal', frame='coral')
            window(p, 150, 386, 34, 34, 'round', 'coral')
            flag(p, 182, 136, 66, 'energy', -1), flag(p, 292, 130, 66, 'energy')
            self.coral(p, 62, 454, 1, 'lilac'), self.coral(p, 424, 454, 1, 'lilac'), self.weed(p, 248, 452, 50), self.bubbles(p, (414, 180, 12), (436, 150, 8))
            p.hurt(362, 200, 50, (248, 420)), p.hurt(74, 270, 38, None)

    def pearls(self, p, x, y):
        heap(p, x, y, 'pearl', 9, (3, 2, 1))

    def stars(self, p, x, y):
        for dx, c in ((-14, 'gold'), (14, 'coral')):
            p.piece(star(x + dx, y - 18, 19), c, 4)

    def horns(self, p, x, y):
        for dx, c in ((-15, 'lilac'), (15, 'shell'), (0, 'teal')):
            p.piece(f'M{x + dx - 11} {y}Q{x + dx - 13} {y - 20} {x + dx} {y - 42}Q{x + dx + 13} {y - 20} {x + dx + 11} {y}Z', c, 4)
            p.add(line(f'M{x + dx - 9} {y - 14}l16 -6M{x + dx - 6} {y - 26}l11 -4', '#8C2F63', 3, .5))

    def octopus(self, p, x, y, s, colour='lilac', hat=True, arms=True):
        """The shopkeeper; (x, y) is where the arms begin."""
        P = lambda *pts: [(x + a * s, y + b * s) for a, b in pts]
        flat = {'lilac': '#B98BEA', 'gold': '#FFC63A'}[colour]
        if arms:
            d = ''.join(f'M{at(*P((k * 30, -20)))}C{at(*P((k * (60 + i * 14), 6 + i * 4), (k * (84 + i * 30), 10 - i * 30), (k * (92 + i * 26), -34 - i * 22)))}' for k in (-1, 1) for i in (0, 1))
            p.add(line(d, INK, 26 * s) + line(d, flat, 26 * s - 11))
        p.body('octopus', curve(P((-46, 6), (-54, -36), (-66, -92), (-40, -146), (0, -160), (40, -146), (66, -92), (54, -36), (46, 6), (0, 14))), colour, fill(oval(x - 36 * s, y - 122 * s, 8 * s) + oval(x - 20 * s, y - 138 * s, 5 * s), '#FFF', .6))
        eyes(p, x, y - 62 * s, 24 * s, 10 * s, asleep=p.damaged)
        smile(p, x, y - 36 * s, 24 * s)
        p.add(fill(oval(x - 42 * s, y - 42 * s, 10 * s, 7 * s) + oval(x + 42 * s, y - 42 * s, 10 * s, 7 * s), '#FF8FA0', .7))
        if hat and not p.damaged:
            p.body('hat', f'M{at(*P((-44, -140)))}Q{at(*P((0, -122), (44, -140)))}L{at(*P((38, -158)))}Q{at(*P((62, -196), (22, -198)))}Q{at(*P((0, -220), (-22, -198)))}Q{at(*P((-62, -196), (-38, -158)))}Z', 'linen', size=8)

    def market(self, p, stage):
        ground(p, (260, 280, 370, 410, 440)[stage - 1])
        if stage == 1:
            self.scallop(p, 240, 400, 224, 140, 'coral', 6)
            if not p.damaged:
                heap(p, 240, 398, 'pearl', 13, (5, 4, 2))
            p.body('lower-shell', 'M128 382Q150 430 206 436H274Q330 430 352 382Q332 398 316 384Q298 400 278 386Q260 402 240 388Q220 402 202 386Q182 400 164 384Q148 398 128 382Z', 'shell', line('M178 396L214 432M302 396L266 432', '#B8406E', 4, .5))
            if not p.damaged:
                p.keyed = True
                p.piece(keyhole(240, 414, 24), 'gold', 4)
            self.coral(p, 112, 446, .7, 'lilac'), self.weed(p, 370, 446, 70)
            p.hurt(322, 306, 38, (190, 330))
        if stage == 2:
            stall(p, 236, 436, 196, 130, ('#1E9E9A', PEARL), (self.pearls, self.stars, self.horns), 'hull')
            self.coral(p, 116, 448, .9), self.weed(p, 370, 448, 90), self.bubbles(p, (330, 278, 9), (348, 256, 6))
            p.hurt(312, 314, 40, (180, 416))
        if stage == 3:  # eight hands, no waiting
            self.octopus(p, 238, 320, 1.04)
            stall(p, 136, 440, 156, 118, ('#F2667E', PEARL), (self.pearls, self.stars), 'hull'), stall(p, 344, 440, 156, 118, ('#1E9E9A', PEARL), (self.horns, self.pearls), 'hull')
            p.body('till', rect(214, 386, 50, 54, 5), 'copper', size=8)
            if not p.damaged:
                p.keyed = True
                p.piece(keyhole(239, 412, 26), 'gold', 4)
            self.coral(p, 50, 452, .8, 'lilac')
            p.hurt(300, 194, 36, (236, 300)), p.hurt(406, 330, 34, None)
        if stage == 4:  # a ship went down, a hall went up
            p.body('hull', 'M34 300Q84 322 130 312H344Q398 306 446 250Q456 340 414 438H84Q36 396 34 300Z', 'hull', fill('M20 330H460V344H20Z', '#FFC63A'), 'planks')
            p.piece(rect(212, 96, 16, 220, 4), 'hull')
            p.body('sail', 'M108 124Q218 104 332 124Q350 186 330 246Q220 226 110 246Q128 186 108 124Z', 'linen', fill('M90 158H350V184H90ZM90 208H350V232H90Z', CORAL, .85))
            p.piece(oval(220, 92, 26, 14), 'wood')
            for x in (182, 286):
                window(p, x, 366, 30, 30, 'round', 'copper')
            stall(p, 112, 446, 130, 92, ('#F2667E', PEARL), (self.pearls, self.horns), 'copper'), stall(p, 354, 446, 130, 92, ('#1E9E9A', PEARL), (self.stars, self.pearls), 'copper')
            door(p, 234, 440, 50, 80, 'teal', frame='copper')
            self.weed(p, 34, 452, 80), self.bubbles(p, (390, 200, 11), (408, 170, 8))
            p.hurt(314, 148, 44, (234, 336)), p.hurt(424, 292, 38, None)
        if stage == 5:
            p.lift = 5
            for x in (70, 408):
                t = self.castle(p, x, 440, 88, 150)
                self.spiral(p, x, t.top + 2, 62, 84, 'teal', 4)
                flag(p, x, t.top - 74, 46, 'energy', 1 if x > 200 else -1, size=.9)
            tower(p, 238, 438, 260, 130, 'beach', texture='dots')
            self.octopus(p, 238, 318, 1.42, 'gold')
            p.body('balcony', 'M104 306A134 20 0 0 0 372 306V334A134 20 0 0 1 104 334Z', 'coral', '', 'flutes')
            stall(p, 142, 446, 130, 92, ('#F2667E', PEARL), (self.pearls, self.horns), 'copper'), stall(p, 336, 446, 130, 92, ('#1E9E9A', PEARL), (self.stars, self.pearls), 'copper')
            door(p, 238, 444, 50, 82, 'teal', frame='gold')
            self.coral(p, 36, 454, .8, 'lilac'), self.coral(p, 442, 454, .8, 'lilac')
            p.hurt(322, 148, 44, (238, 316)), p.hurt(52, 270, 34, None)

    def whale(self, p, x, y, s, colour='blue', belly='pearl', spout=0, crown=False):
        """The whale who is small and wants to be a statue; (x, y) is under its belly."""
        P = lambda *pts: [(x + a * s, y + b * s) for a, b in pts]
        if spout and not p.damaged:
            p.open('spout', (x - 20 * s, y - 130 * s))
            d = f'M{at(*P((-20, -126)))}V{num(y - (126 + spout) * s)}M{at(*P((-20, -126 - spout * .5)))}Q{at(*P((-24, -140 - spout), (-64, -126 - spout)))}M{at(*P((-20, -126 - spout * .5)))}Q{at(*P((-16, -140 - spout), (24, -126 - spout)))}'
            p.add(line(d, INK, 22 * s) + line(d, '#8FF0E6', 22 * s - 10))
            p.close()
        p.body('tail', curve(P((58, -40), (92, -66), (96, -100), (70, -128), (84, -134), (108, -120), (130, -138), (144, -132), (126, -98), (118, -52), (84, -14))), colour, size=9)
        p.body('trunk', curve(P((-98, -52), (-90, -104), (-40, -130), (24, -122), (76, -88), (94, -44), (66, -10), (0, 2), (-66, -6))), colour, fill(f'M{at(*P((-120, -44)))}Q{at(*P((-30, -20), (100, -34)))}V{num(y + 20)}H{num(x - 120 * s)}Z', p.colour(belly)) + line(f'M{at(*P((-70, -20)))}H{num(x + 50 * s)}M{at(*P((-50, -8)))}H{num(x + 30 * s)}', '#9C8CC9', 4, .6), light=.8)
        p.body('fin', curve(P((4, -44), (40, -36), (50, -4), (24, -2), (2, -22))), colour, size=8)
        p.add(fill(oval(x - 62 * s, y - 62 * s, 8 * s, 10 * s), INK) + fill(oval(x - 65 * s, y - 66 * s, 3 * s), '#FFF') if not p.damaged else line(f'M{at(*P((-72, -62)))}q{num(9 * s)} {num(8 * s)} {num(18 * s)} 0', INK, 4))
        p.add(line(f'M{at(*P((-94, -44)))}Q{at(*P((-70, -30), (-50, -44)))}', INK, 4) + fill(oval(x - 42 * s, y - 54 * s, 10 * s, 7 * s), '#FF8FA0', .7))
        if crown and not p.damaged:
            p.piece(poly(P((-52, -122), (-60, -160), (-38, -146), (-20, -170), (-4, -146), (18, -160), (12, -124)), 2), 'coral', 5)

    def statue(self, p, stage):
        ground(p, (240, 250, 290, 320, 390)[stage - 1])
        if stage == 1:  # bubbles, a tail, and that is all so far
            p.body('tail', curve([(222, 380), (226, 330), (206, 300), (170, 290), (166, 270), (204, 262), (238, 284), (272, 262), (312, 270), (308, 290), (272, 300), (254, 330), (260, 380)]), 'blue', size=10)
            p.body('basin', 'M132 366A108 22 0 0 1 348 366L330 424A92 18 0 0 1 150 424Z', 'shell', line('M170 374L186 432M216 380L222 438M264 380L258 438M310 374L294 432', '#B8406E', 4, .5))
            p.piece('M150 366q14 -14 30 0t30 0t30 0t30 0t30 0t30 0Q300 384 240 384T150 366Z', 'energy', 4)
            if not p.damaged:
                p.keyed = True
                p.piece(keyhole(240, 412, 26), 'gold', 4)
            self.bubbles(p, (150, 330, 8), (330, 320, 10)), self.coral(p, 116, 446, .7)
            p.hurt(300, 280, 32, (196, 404))
        if stage == 2:
            plinth(p, 230, 434, 180, 50, 'beach', 'coral', texture='dots')
            self.whale(p, 230, 372, .78, 'beach', 'beach')
            self.coral(p, 118, 448, .8, 'lilac'), self.weed(p, 358, 448, 80)
            p.hurt(284, 296, 34, (200, 412))
        if stage == 3:
            plinth(p, 230, 436, 220, 66, 'beach', 'coral', (PEARL,), texture='dots')
            self.whale(p, 226, 356, 1.06, 'blue', spout=64)
            self.coral(p, 96, 450, .9), self.coral(p, 386, 450, .9, 'lilac')
            p.hurt(318, 226, 42, (216, 338))
        if stage == 4:  # held up by nothing but water
            plinth(p, 230, 438, 250, 44, 'beach', 'coral', (PEARL,), texture='dots')
            p.body('basin', 'M136 356A102 18 0 0 1 340 356L322 388A84 14 0 0 1 154 388Z', 'shell', '', 'flutes')
            if not p.damaged:
                p.body('jet', 'M216 360Q222 300 196 250H276Q252 300 262 360Z', 'energy', line('M230 356Q234 300 224 256M248 356Q244 300 250 256', '#FFF', 5, .7), size=8)
            else:
                p.body('pole', rect(226, 240, 24, 120, 4), 'beach', size=8)
            self.whale(p, 226, 258, 1.02, 'blue', spout=54)
            self.coral(p, 70, 452, 1.1), self.coral(p, 404, 452, 1.1, 'lilac'), self.bubbles(p, (322, 300, 9), (342, 274, 7), (150, 300, 8))
            p.hurt(316, 132, 42, (204, 236)), p.hurt(110, 404, 28, None)
        if stage == 5:
            plinth(p, 230, 440, 320, 46, 'beach', 'gold', (CORAL, PEARL), texture='dots')
            self.scallop(p, 238, 376, 316, 250, 'coral', 8)
            p.body('pearl', oval(330, 352, 26), 'pearl', size=8), p.body('pearl', oval(146, 356, 20), 'pearl', size=7)
            self.whale(p, 222, 366, 1.22, 'gold', spout=70, crown=False)
            for x in (42, 434):
                self.spiral(p, x, 450, 46, 128, 'teal', 5)
            p.hurt(354, 190, 46, (206, 340)), p.hurt(42, 340, 34, None, False)

    def puffer(self, p, x, y, s=1, angry=False):
        """The guard. Do not make it cross."""
        if p.damaged:
            return
        p.open('guard', (x, y))
        p.piece(star(x, y, 34 * s, 14, .78), 'gold', 5)
        p.add(fill(f'M{at((x - 24 * s, y + 6 * s))}Q{at((x, y + 14 * s), (x + 24 * s, y + 6 * s))}Q{at((x + 16 * s, y + 25 * s), (x, y + 26 * s))}Q{at((x - 16 * s, y + 25 * s), (x - 24 * s, y + 6 * s))}Z', '#FFF6DC'))
        eyes(p, x, y - 6 * s, 11 * s, 5 * s)
        p.piece(oval(x, y + 8 * s, 4 * s), 'coral', 3)
        p.close()

    def city_wall(self, p, stage):
        ground(p, (350, 380, 410, 440, 446)[stage - 1])
        if stage == 1:
            for x, c in ((104, 'shell'), (160, 'lilac'), (320, 'shell'), (376, 'coral')):
                self.scallop(p, x, 436, 66, 78, c, 4)
            for x in (200, 280):
                self.spiral(p, x, 436, 34, 118, 'shell', 4)
            p.piece(rect(196, 372, 88, 13, 5), 'hull')
            if not p.damaged:
                p.body('sign', rect(214, 384, 52, 40, 6), 'hull', size=7)
                p.keyed = True
                p.piece(keyhole(240, 404, 24), 'gold', 4)
            self.weed(p, 78, 448, 60, 2)
            p.hurt(390, 374, 34, (160, 410))
        if stage == 2:
            b = box(p, 232, 434, 320, 70, 26, 'beach', texture='dots')
            battlements(p, b, 14, 8)
            self.castle(p, 234, 438, 128, 118)
            door(p, 234, 440, 52, 76, 'teal', frame='shell')
            self.puffer(p, 112, 316, .9), self.coral(p, 354, 448, .9)
            p.hurt(380, 360, 38, (132, 404))
        if stage == 3:
            b = box(p, 236, 434, 320, 96, 26, 'beach', texture='dots')
            battlements(p, b, 16, 7)
            for x in (86, 388):
                t = self.castle(p, x, 440, 100, 160)
                self.coral(p, x, t.top + 2, 1.2, 'coral')
                window(p, x, 336, 28, 28, 'round', 'shell')
            door(p, 236, 436, 62, 84, 'teal', frame='shell')
            self.puffer(p, 168, 290, .9), self.puffer(p, 304, 290, .9)
            p.hurt(426, 274, 42, (300, 396)), p.hurt(50, 282, 28, None)
        if stage == 4:
            b = box(p, 236, 436, 380, 100, 24, 'beach', texture='dots')
            battlements(p, b, 16, 9)
            for x in (68, 406):
                t = self.castle(p, x, 442, 88, 170)
                self.spiral(p, x, t.top + 2, 66, 92, 'lilac', 4), window(p, x, 330, 26, 34, frame='shell')
            b = self.castle(p, 236, 442, 170, 184)
            p.add(line('M236 276V352M206 290H266M190 322Q196 364 236 368Q276 364 282 322', INK, 22) + line('M236 276V352M206 290H266M190 322Q196 364 236 368Q276 364 282 322', '#B9C7E8', 11))
            p.piece(oval(236, 268, 12), 'steel', 5)
            door(p, 236, 444, 66, 72, 'teal', 'square', 'coral')
            self.puffer(p, 140, 294, .8), self.puffer(p, 336, 294, .8)
            p.hurt(304, 256, 44, (130, 400)), p.hurt(44, 246, 34, None, False)
        if stage == 5:  # please enter, says the gate
            for x in (58, 416):
                t = self.castle(p, x, 440, 92, 196)
                self.spiral(p, x, t.top + 2, 66, 92, 'gold', 4), window(p, x, 316, 26, 36, frame='gold')
                flag(p, x, t.top - 78, 44, 'energy', 1 if x > 200 else -1, size=.9)
            d = 'M236 146Q230 70 286 56Q326 52 336 84'
            p.add(line(d, INK, 17) + line(d, '#7D56BE', 7))
            p.body('lamp', oval(338, 104, 25), 'energy', light=.9, size=7)
            p.body('fish', curve([(98, 438), (84, 340), (108, 224), (170, 162), (238, 144), (306, 162), (368, 224), (390, 340), (376, 438), (238, 446)]), 'lilac', fill(oval(140, 236, 10) + oval(336, 236, 10) + oval(164, 204, 7) + oval(312, 204, 7), '#E9CDFF'), size=18)
            p.body('mouth', 'M120 344Q130 300 238 298Q346 300 356 344L350 442H126Z', 'reef', light=0)
            p.piece(''.join(f'M{x - 12} {y}L{x + 12} {y}L{x} {y + 26}Z' for x, y in ((150, 316), (186, 305), (290, 305), (326, 316))), 'ivory', 4)
            for x in (178, 298):
                p.body('eye', oval(x, 234, 35), 'pearl', light=0, size=8)
            eyes(p, 238, 236, 58, 15, asleep=p.damaged)
            p.body('fin', curve([(74, 372), (30, 340), (22, 388), (40, 420), (82, 410)]), 'coral', size=9), p.body('fin', curve([(402, 372), (446, 340), (454, 388), (436, 420), (394, 410)]), 'coral', size=9)
            door(p, 238, 444, 66, 98, 'teal', frame='gold')
            p.hurt(346, 196, 44, (186, 398)), p.hurt(40, 236, 36, None)
