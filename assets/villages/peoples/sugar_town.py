"""Village 17: all of it can be eaten, and after every raid some of it has been."""
import yards
from crew import *
from folk import *
from land import *
from parts import *
from people import People

PINK, MINT, CREAM = '#F77FB4', '#7FE0C0', '#FFF8EA'
SWEETS = ('pink', 'mint', 'gold', 'purple', 'blue', 'red')


class SugarTown(People):
    folder, title = 'village-17', 'SUGAR TOWN'
    weeds = '#FF9CC8', '#A84A7E'
    colours = {'icing': ('#FFE3F2', '#FFA9D0', '#E8689F'), 'vanilla': ('#FFFDF4', '#FFF0CF', '#EBC79C'), 'mint': ('#DFFFF0', '#92E8CB', '#46B89C'), 'ginger': ('#F2B878', '#CF8348', '#965036'), 'choc': ('#B87A5C', '#7F4838', '#522C2E'),
               'waffle': ('#FFDB94', '#EDAE55', '#BC7433'), 'sponge': ('#FFF0B8', '#FBD682', '#DFA458'), 'lilac': ('#F2DFFF', '#D0A6F2', '#9A69CC'), 'glass': ('#FFFFFF', '#DDF6FF', '#A9D9F2'),
               'candy-sky': ('#8FA9F5', '#F5B8E0', '#FFE9D2'), 'mint-lawn': ('#C9F5D3', '#9FE6BF', '#74CBAE'), 'chocolate-river': ('#B87A5C', '#8A503E', '#5E3434')}
    textures = {'planks': '#5E3434', 'boards': '#5E3434', 'bricks': '#E0AE6E', 'blocks': '#522C2E', 'dots': '#FFFFFF', 'tiles': '#E8689F', 'shingles': '#BC7433', 'flutes': '#E0B48A'}
    wall, roof, slab, rubble, raw, side, masonry, top = 'vanilla', 'icing', 'mint', 'sponge', '#FFE9A8', '#7A2C78', '', '#FFFFFF'

    def drip(self, p, x, y, w, h=20, colour='icing', top=10, name='icing'):
        """Icing that was poured with a generous hand; (x, y) is the middle of its upper edge."""
        n = max(3, round(w / 30))
        edge = ''
        step = w / n
        for i in range(n):
            deep = h * (1, .5, .8, .4)[i % 4]
            edge += f'v{num(deep)}a{num(step * .25)} {num(step * .25)} 0 0 1 {num(-step * .5)} 0v{num(-deep)}a{num(step * .25)} {num(step * .2)} 0 0 0 {num(-step * .5)} 0'
        p.body(name, f'M{at((x - w / 2, y - top + 4))}Q{at((x - w / 2, y - top), (x - w / 2 + 6, y - top))}H{num(x + w / 2 - 6)}Q{at((x + w / 2, y - top), (x + w / 2, y - top + 4))}V{num(y + 4)}{edge}Z', colour, light=.7, size=7)

    def cake(self, p, x, base, w, h, colour='vanilla', icing='icing', name='cake', cream=True):
        """A round layer with icing."""
        t = tower(p, x, base, w, h, colour, name, texture='')
        bow = w * .11
        p.piece(oval(x, base - h, w / 2, bow), icing)
        self.drip(p, x, base - h + bow * .9, w + 4, min(h * .34, 24), icing, bow * .8)
        return t

    def lolly(self, p, x, y, h, r, colour='pink', name='lolly'):
        """A lollipop, planted."""
        if p.damaged:
            return
        p.add(line(f'M{x} {y}V{y - h}', INK, 12) + line(f'M{x} {y}V{y - h}', '#FFFDF4', 5))
        p.body(name, oval(x, y - h, r), colour, line(f'M{at((x + r * .1, y - h))}a{num(r * .25)} {num(r * .25)} 0 1 1 {num(-r * .4)} {num(r * .1)}a{num(r * .45)} {num(r * .45)} 0 1 0 {num(r * .9)} {num(-r * .3)}a{num(r * .7)} {num(r * .7)} 0 1 0 {num(-r * .4)} {num(r * .95)}', '#FFFDF4', max(4, r * .16)), size=7)

    def cane(self, p, x, y, h, way=1, s=1):
        """A candy cane."""
        d = f'M{at((x, y))}V{num(y - h + 20 * s)}a{num(20 * s)} {num(20 * s)} 0 0 {1 if way > 0 else 0} {num(way * 40 * s)} 0v{num(9 * s)}'
        p.add(line(d, INK, 20 * s) + line(d, '#FFFDF4', 20 * s - 9) + f'<path d="{d}" fill="none" stroke="#F2466A" stroke-width="{num(20 * s - 9)}" stroke-dasharray="{num(9 * s)} {num(11 * s)}" stroke-linecap="butt"/>')

    def cone_hat(self, p, b, h, over=8, scoop=None):
        """An ice-cream cone, put down the wrong way round, on purpose."""
        l, r, y = b.left - over, b.right + over, b.top + 5
        grid = ''.join(f'M{num(l + i * 16 - h)} {num(y + 9)}l{num(h)} {num(-h)}M{num(l + i * 16)} {num(y - h)}l{num(h)} {num(h)}' for i in range(int((r - l + h) / 16) + 1))
        if scoop:
            p.body('scoop', f'M{at((l - 5, y + 2))}a{num((r - l) * .5 + 5)} {num((r - l) * .32)} 0 0 1 {num(r - l + 10)} 0' + f'q{num(-(r - l) / 8)} 12 {num(-(r - l) / 4 - 2.5)} 0' * 4 + 'Z', scoop, light=.7, size=8)
            y -= (r - l) * .2
            l, r = l + 9, r - 9
        p.body('cone', f'M{at((l, y))}L{at((b.x - 5, y - h))}Q{at((b.x, y - h - 7), (b.x + 5, y - h))}L{at((r, y))}Q{at((b.x, y + (r - l) * .14), (l, y))}Z', 'waffle', line(grid, '#BC7433', 3.5, .7), light=.5)
        return y - h

    def cherry(self, p, x, y, r=13, colour='red'):
        if p.damaged:
            return
        p.add(line(f'M{at((x, y - r * 1.6))}q2 -16 14 -22', INK, 5))
        p.body('cherry', oval(x, y - r, r), colour, fill(oval(x - r * .35, y - r * 1.4, r * .25), '#FFF', .9), size=6, light=0, ink=5)

    def sprinkles(self, spots):
        tones = ('#F2466A', '#4FC7F0', '#FFC63A', '#8A5FD6', '#4FB86A')
        return ''.join(line(f'M{x} {y}l{(9, 4, -6)[i % 3]} {(3, 9, 7)[i % 3]}', tones[i % 5], 5.5) for i, (x, y) in enumerate(spots))

    def material(self, p, x, y):
        for i, (dx, dy, c) in enumerate(((-30, 0, 'choc'), (14, 0, 'choc'), (-8, 22, 'choc'))):
            p.piece(rect(x + dx - 21, y - 20 - dy, 42, 21, 3), c), p.add(line(f'M{x + dx} {y - 20 - dy}v21', '#522C2E', 4))
        p.piece(rect(x + 46, y - 34, 28, 38, 5), 'glass'), p.piece(oval(x + 54, y - 14, 6) + oval(x + 66, y - 8, 6) + oval(x + 62, y - 22, 6), 'pink', 3.5)

    def land(self, g):
        g.earth, g.paving = ('#5FE0B8', .2), ('#A84A6E', .2)
        g.haze = '#FFDDF0', .4
        g.sky('candy-sky')
        g.sun(330, 384, 56, '#FFFBE0')
        g.clouds('#FFD6EE', .95, (190, 260, 1.2), (560, 360, .9), (1010, 430, .8)), g.clouds('#FFFFFF', .9, (90, 430, .8), (760, 220, .7))
        scoops = lambda x, w, top, c, d: g.fill(f'M{x - w} 620Q{x - w} {top} {x} {top}Q{x + w} {top} {x + w} 620Z', c) or g.fill(f'M{x + w * .2:.0f} {top + 4}Q{x + w} {top + 20} {x + w} 620H{x + w * .5:.0f}Q{x + w * .7:.0f} {top + 90} {x + w * .2:.0f} {top + 4}Z', d, .5)
        with g.part('ice-mountains'):
            for x, w, top, c, d in ((180, 150, 420, '#FFB8DA', '#F08FC0'), (930, 160, 410, '#FFF3D6', '#EBD0A8'), (430, 130, 470, '#C9B0F5', '#A98AE0'), (700, 130, 460, '#A9EBD3', '#7FCFB5')):
                scoops(x, w, top, c, d)
            g.fill('M126 440Q180 404 234 440Q250 470 232 492Q214 470 198 488Q182 510 164 486Q146 470 130 490Q112 470 126 440Z', '#8A503E'), g.fill(oval(180, 414, 15), '#F2466A')
            g.fill('M880 430Q930 398 980 430Q994 456 980 476Q962 456 946 472Q930 494 912 470Q896 456 882 474Q868 456 880 430Z', '#F77FB4')
        g.hills((606, 586, 604, 636, 606, 588, 600), '#F9B8D6')
        g.hills((636, 614, 628, 652, 634, 614, 630), 'mint-lawn', bottom=1920)
        g.folds('#FFFFFF', '#58B89C', (707, 680, 675, 725, 701, 713), (935, 956, 938, 941, 926, 956), (1199, 1198, 1213, 1177, 1194, 1199), (1460, 1469, 1475, 1456, 1453, 1452))
        g.scatter('dot', '#FFFFFF', 60)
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
        g.groves('lollipop-0', 'lollipop-1', 'gum-drop-0')
        g.water((1706, 1687, 1681, 1682, 1682, 1687, 1705), 'chocolate-river', '#F2CDB0')
        for x, y, s in ((124, 1074, .9), (968, 1070, -.9)):
            with g.part('duckling', (x, y), shadow=30):
                g.put('duckling-form', cut('M-40 0Q-50 -26 -26 -30Q-6 -26 -4 -42Q-10 -66 14 -68Q38 -64 32 -40Q36 4 0 8Q-30 8 -40 0Z', '#FFE27A') + cut('M32 -52L50 -47L33 -41Z', '#FF8A4A', 3.5) + fill(oval(20, -52, 4), '#2B1438') + line('M-20 -12Q-6 -20 8 -10', '#F2B83A', 4) if s > 0 else '', (x, y, s))
        g.being('guard', 226, 1642, self.guest, 42)
        with g.part('marshmallows', (440, 1740)):
            for x, y, c in ((370, 1730, '#FFFFFF'), (446, 1742, '#FFC0DC')):
                g.add(cut(rect(x - 30, y - 26, 60, 44, 16), c) + line(f'M{x - 16} {y - 14}q12 -6 24 0', '#FFFFFF', 4))
        with g.part('cookie-boat', (690, 1730), (-140, 0)):
            g.add(cut('M826 1704V1560H835V1704Z', '#FFFDF4', 3) + cut('M838 1572Q920 1620 914 1686H838Z', '#F77FB4') + fill('M840 1612Q890 1626 906 1650H840Z', '#FFFFFF', .99) + cut('M730 1700A100 84 0 0 0 930 1700Z', '#E9B36C') + fill(oval(780, 1720, 9) + oval(830, 1750, 10) + oval(880, 1722, 8) + oval(826, 1720, 7), '#7A4434'))

    def town_hall(self, p, stage):
        ground(p, (260, 300, 410, 330, 446)[stage - 1])
        if stage == 1:
            b = box(p, 222, 434, 150, 82, 36, 'ginger', 'hut')
            gable(p, b, 94, 18, 'icing', 'ginger', '', 17)
            p.add(self.sprinkles(((286, 290), (312, 318), (336, 342), (262, 270), (300, 306))) if not p.damaged else '')
            door(p, 222, 434, 42, 66, 'choc', frame='vanilla'), window(p, 222, 318, 24, 24, 'round', 'mint')
            self.lolly(p, 118, 446, 66, 22), self.lolly(p, 364, 446, 56, 19, 'mint')
            p.hurt(316, 304, 42, (222, 290))
        if stage == 2:
            self.cake(p, 236, 438, 230, 104, 'sponge', 'icing'), self.cake(p, 236, 340, 158, 78, 'vanilla', 'mint')
            self.cherry(p, 236, 264, 22)
            door(p, 236, 440, 48, 72, 'choc', frame='vanilla')
            window(p, 160, 394, 28, 28, 'round', 'choc'), window(p, 312, 394, 28, 28, 'round', 'choc'), window(p, 236, 304, 26, 26, 'round', 'choc')
            self.cane(p, 96, 448, 92, 1), self.lolly(p, 378, 448, 74, 23, 'purple')
            p.hurt(322, 336, 40, (170, 346))
        if stage == 3:  # three cones walked into a cake
            self.cake(p, 236, 440, 250, 124, 'vanilla', 'icing')
            t = tower(p, 236, 330, 116, 96, 'lilac', texture='')
            self.cone_hat(p, t, 104, 8, 'mint')
            for x, c, s in ((88, 'mint', 'icing'), (384, 'mint', 'icing')):
                t = tower(p, x, 442, 104, 176, c, texture='')
                self.cone_hat(p, t, 108, 9, s)
                window(p, x, 330, 28, 28, 'round', 'vanilla')
            window(p, 236, 276, 28, 28, 'round', 'vanilla')
            door(p, 236, 442, 56, 84, 'choc', frame='vanilla')
            for x in (170, 302):
                window(p, x, 394, 26, 26, 'round', 'choc')
            self.lolly(p, 32, 450, 60, 18, 'purple'), self.lolly(p, 444, 450, 60, 18, 'gold')
            p.hurt(420, 234, 44, (164, 356)), p.hurt(60, 222, 32, None, False)
        if stage == 4:  # the wedding was called off, the cake was not
            y = 440
            for i, (w, h, c, ic) in enumerate(((280, 84, 'sponge', 'icing'), (222, 74, 'vanilla', 'mint'), (166, 66, 'lilac', 'vanilla'), (112, 56, 'icing', 'choc'))):
                self.cake(p, 236, y, w, h, c, ic)
                if i:
                    for k in (-1, 1):
                        window(p, 236 + k * w * .22, y - h * .42, 22, 22, 'round', 'choc')
                y -= h - 2
            self.lolly(p, 236, y + 4, 62, 38, 'gold')
            door(p, 236, 442, 50, 64, 'choc', frame='vanilla')
            self.cane(p, 70, 450, 130, 1), self.cane(p, 404, 450, 130, -1)
            p.hurt(330, 288, 42, (178, 344)), p.hurt(128, 368, 30, None)
        if stage == 5:
            for x, c in ((64, 'lilac'), (410, 'lilac')):
                t = tower(p, x, 440, 84, 160, c, texture='')
                self.cone_hat(p, t, 100, 7, 'icing')
                window(p, x, 346, 26, 26, 'round', 'gold')
            self.cake(p, 238, 442, 266, 134, 'vanilla', 'gold')
            for x in (146, 330):
                t = tower(p, x, 330, 70, 96, 'mint', texture='')
                top = self.cone_hat(p, t, 96, 6, 'vanilla')
                flag(p, x, top + 8, 44, 'energy', 1 if x > 200 else -1, size=.9)
                window(p, x, 276, 24, 24, 'round', 'gold')
            self.cake(p, 238, 322, 126, 106, 'icing', 'gold')
            p.body('swirl', curve([(186, 212), (180, 182), (206, 166), (208, 136), (230, 124), (238, 86), (252, 122), (270, 134), (270, 166), (296, 182), (290, 212), (238, 224)]), 'gold', line('M188 190Q240 208 290 184M206 156Q240 170 272 150M220 128Q240 138 258 126', '#B9641A', 5, .6), light=.8)
            self.cherry(p, 240, 90, 17)
            window(p, 238, 276, 34, 34, 'round', 'gold')
            door(p, 238, 444, 56, 84, 'choc', frame='gold')
            for x in (164, 312):
                window(p, x, 392, 28, 28, 'round', 'gold')
            self.lolly(p, 116, 454, 50, 17, 'purple'), self.lolly(p, 362, 454, 50, 17, 'purple')
            p.hurt(318, 196, 44, (184, 360)), p.hurt(52, 250, 32, None, False)

    def home(self, p, stage):
        ground(p, (230, 260, 300, 350, 350)[stage - 1])
        if stage == 1:  # soft, and quiet inside
            p.body('marshmallow', rect(144, 306, 190, 132, 38), 'vanilla', fill('M130 360H350V384H130Z', PINK), light=.9)
            door(p, 238, 438, 44, 66, 'choc', frame='icing')
            self.cherry(p, 238, 308, 15)
            self.lolly(p, 120, 446, 56, 18, 'mint')
            p.hurt(312, 326, 38, (178, 398))
        if stage == 2:
            p.body('cup', poly([(150, 340), (326, 340), (306, 438), (170, 438)], 7), 'choc', line(''.join(f'M{x} 334L{num(238 + (x - 238) * .8)} 444' for x in range(158, 330, 18)), '#522C2E', 5))
            p.body('muffin', curve([(138, 346), (126, 306), (156, 264), (200, 240), (280, 240), (322, 264), (350, 306), (338, 346), (238, 358)]), 'icing', self.sprinkles(((176, 290), (216, 262), (262, 268), (306, 296), (236, 300), (196, 318), (286, 322))), light=.8)
            self.cherry(p, 238, 246, 17)
            door(p, 238, 440, 46, 68, 'mint', frame='vanilla')
            self.cane(p, 106, 448, 84, 1, .9), self.lolly(p, 368, 448, 64, 20, 'purple')
            p.hurt(326, 272, 42, (168, 306))
        if stage == 3:
            b = box(p, 220, 438, 180, 124, 38, 'ginger', 'house')
            gable(p, b, 112, 20, 'choc', 'ginger', 'blocks', 19)
            self.drip(p, 220, 320, 176, 16, 'vanilla', 8)
            for x in (160, 280):
                window(p, x, 384, 30, 34, 'square', 'vanilla')
            window(p, 220, 262, 28, 28, 'round', 'icing')
            door(p, 220, 438, 44, 68, 'mint', frame='vanilla')
            p.add(fill(oval(182, 282, 6) + oval(258, 282, 6) + oval(220, 226, 6), '#F2466A'))
            self.cane(p, 90, 450, 110, 1), self.lolly(p, 376, 450, 70, 22, 'purple')
            p.hurt(320, 250, 42, (254, 336))
        if stage == 4:  # dropped from a great height, and a great success
            for x, y, w, h, s, c in ((136, 438, 134, 104, 'icing', 'vanilla'), (338, 440, 144, 130, 'mint', 'vanilla')):
                t = tower(p, x, y, w, h, c, texture='')
                self.cone_hat(p, t, 152 if x < 200 else 178, 12, s)
                window(p, x - 32, y - h * .62, 26, 26, 'round', 'choc'), window(p, x + 32, y - h * .62, 26, 26, 'round', 'choc')
            door(p, 338, 442, 44, 64, 'choc', frame='icing'), door(p, 136, 440, 38, 54, 'mint', frame='icing', key=False)
            p.add(line('M204 396H266', INK, 18) + line('M204 396H266', '#FFFDF4', 9) + '<path d="M204 396H266" stroke="#F2466A" stroke-width="9" stroke-dasharray="9 10" stroke-linecap="butt"/>')
            self.lolly(p, 46, 450, 70, 21, 'purple'), self.cherry(p, 238, 450, 13)
            p.hurt(396, 286, 42, (136, 336)), p.hurt(84, 318, 32, None)
        if stage == 5:  # one coin, one flat
            p.body('globe', oval(238, 216, 150), 'glass', ''.join(f'<path d="{oval(x, y, 25)}" fill="{p.colour(SWEETS[i % 6])}" stroke="{INK}" stroke-width="4"/>' for i, (x, y) in enumerate([(128, 290), (176, 312), (226, 322), (276, 318), (326, 300), (362, 266), (152, 246), (200, 268), (250, 274), (300, 258), (340, 222), (116, 236), (178, 208), (228, 226), (276, 212)])) + fill('M124 190Q140 110 214 90L220 106Q160 128 142 196Z', '#FFF', .8), light=0, size=14)
            p.body('cap', poly([(168, 92), (184, 62), (292, 62), (308, 92)], 7), 'gold', size=8)
            self.cherry(p, 238, 64, 16)
            p.body('machine', poly([(122, 342), (354, 342), (376, 442), (100, 442)], 9), 'red', fill(rect(90, 352, 300, 11, 0), '#FFC63A'), light=.7)
            p.body('belt', rect(112, 322, 252, 27, 8), 'gold', size=8)
            door(p, 238, 444, 56, 80, 'vanilla', frame='gold')
            for x in (156, 320):
                window(p, x, 402, 32, 32, 'round', 'gold')
            flag(p, 140, 112, 62, 'energy', -1), flag(p, 336, 112, 62, 'energy')
            self.lolly(p, 72, 452, 64, 20, 'purple'), self.lolly(p, 406, 452, 64, 20, 'mint')
            p.hurt(352, 138, 48, (284, 384)), p.hurt(102, 262, 34, None, False)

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

    def market(self, p, stage):
        ground(p, (260, 280, 370, 400, 440)[stage - 1])
        if stage == 1:
            p.body('donut', oval(238, 350, 96, 80), 'sponge', size=12)
            p.body('icing', curve([(146, 352), (150, 300), (194, 270), (282, 270), (326, 300), (330, 352), (306, 372), (284, 362), (262, 388), (236, 374), (210, 392), (190, 366), (168, 374)]), 'icing', self.sprinkles(((176, 316), (212, 292), (262, 288), (300, 316), (306, 346), (182, 346), (236, 282))), light=.8)
            p.piece(oval(238, 346, 30, 25), 'choc')
            if not p.damaged:
                p.keyed = True
                p.piece(oval(238, 416, 16), 'gold', 4), p.piece(keyhole(238, 416, 18), 'choc', 2)
            self.lolly(p, 116, 446, 70, 21, 'purple'), self.lolly(p, 362, 446, 60, 19, 'mint')
            p.hurt(318, 296, 36, (186, 408))
        if stage == 2:
            stall(p, 236, 436, 196, 132, (PINK, CREAM), (self.pops, self.rings, self.jars), 'waffle', texture='')
            self.cane(p, 104, 448, 100, 1, .9), self.lolly(p, 372, 448, 70, 21, 'mint')
            p.hurt(312, 312, 40, (180, 416))
        if stage == 3:
            self.cane(p, 200, 438, 210, 1, 1.6), self.cane(p, 278, 438, 210, -1, 1.6)
            p.body('heart', f'M239 250c-22 -26 -50 -8 -36 16l36 36l36 -36c14 -24 -14 -42 -36 -16Z', 'red', light=.8, size=8)
            stall(p, 116, 440, 148, 120, (PINK, CREAM), (self.pops, self.rings), 'waffle', texture=''), stall(p, 360, 440, 148, 120, (MINT, CREAM), (self.jars, self.pops), 'waffle', texture='')
            self.cherry(p, 238, 448, 14)
            p.hurt(318, 250, 30, (116, 416)), p.hurt(420, 330, 32, None)
        if stage == 4:  # the fourth slice is on the house, it is the house
            d = 30
            box(p, 228, 440, 330, 130, d, 'sponge', 'slice', inside=fill(rect(40, 344, 420, 15, 0) + rect(40, 388, 420, 13, 0), '#FFF8EA'))
            self.drip(p, 228, 322, 336, 26, 'icing', 12)
            for x in (110, 170, 286, 346):
                self.cream(p, x, 312, .8)
            self.cake(p, 236, 312, 110, 56, 'choc', 'vanilla')
            self.cherry(p, 236, 252, 20)
            stall(p, 114, 446, 136, 92, (PINK, CREAM), (self.pops, self.rings), 'waffle', texture=''), stall(p, 342, 446, 136, 92, (MINT, CREAM), (self.jars, self.pops), 'waffle', texture='')
            door(p, 228, 442, 52, 80, 'choc', frame='vanilla')
            self.lolly(p, 34, 452, 60, 18, 'purple'), self.lolly(p, 434, 452, 60, 18, 'gold')
            p.hurt(392, 322, 42, (228, 346)), p.hurt(74, 316, 30, None)
        if stage == 5:  # quick, before the sun comes round
            for x in (68, 404):
                t = tower(p, x, 440, 84, 140, 'lilac', texture='')
                self.cone_hat(p, t, 92, 7, 'vanilla')
                flag(p, x, 196, 46, 'energy', 1 if x > 200 else -1, size=.9), window(p, x, 364, 26, 26, 'round', 'gold')
            self.cake(p, 234, 442, 250, 128, 'vanilla', 'gold')
            p.add('<g id="big-cone" transform="rotate(16 240 250)">')
            grid = ''.join(f'M{140 + i * 22} 330l110 -140M{130 + i * 22} 190l110 140' for i in range(-4, 10))
            p.body('cone', poly([(178, 190), (302, 190), (248, 336), (232, 336)], 6), 'waffle', line(grid, '#BC7433', 4, .7))
            for x, y, c in ((200, 160, 'mint'), (282, 160, 'icing'), (240, 100, 'vanilla')):
                p.body('scoop', f'M{x - 50} {y + 26}A50 50 0 1 1 {x + 50} {y + 26}q-12 16 -25 0q-12 18 -25 0q-12 18 -25 0q-13 16 -25 0Z', c, self.sprinkles(((x - 20, y - 14), (x + 12, y - 22), (x + 22, y + 2), (x - 6, y + 4))) if c == 'vanilla' else '', light=.8)
            self.cherry(p, 240, 84, 17)
            p.close()
            stall(p, 136, 446, 130, 92, (PINK, CREAM), (self.pops, self.rings), 'waffle', texture=''), stall(p, 334, 446, 130, 92, (MINT, CREAM), (self.jars, self.pops), 'waffle', texture='')
            door(p, 236, 444, 50, 82, 'choc', frame='gold')
            p.hurt(334, 150, 40, (204, 284)), p.hurt(44, 312, 32, None)

    def cream(self, p, x, y, s=1, colour='vanilla'):
        """A dab of whipped cream."""
        p.piece(curve([(x - 22 * s, y), (x - 22 * s, y - 13 * s), (x - 12 * s, y - 20 * s), (x - 8 * s, y - 32 * s), (x + 3 * s, y - 46 * s), (x + 9 * s, y - 30 * s), (x + 14 * s, y - 20 * s), (x + 22 * s, y - 12 * s), (x + 22 * s, y), (x, y + 4 * s)]), colour, 4.5)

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

    def statue(self, p, stage):
        ground(p, (230, 250, 290, 320, 390)[stage - 1])
        if stage == 1:  # wrapped, with ears
            for k in (-1, 1):
                p.body('ear', curve([(240 + k * 12, 340), (240 + k * 8, 280), (240 + k * 24, 244), (240 + k * 44, 262), (240 + k * 46, 310), (240 + k * 34, 346)]), 'choc', size=8)
            for k in (-1, 1):
                p.body('twist', poly([(240 + k * 76, 376), (240 + k * 128, 332), (240 + k * 122, 360), (240 + k * 138, 376), (240 + k * 122, 396), (240 + k * 128, 424)], 5), 'gold', size=8)
            p.body('sweet', oval(240, 378, 92, 62), 'gold', ''.join(line(f'M{x} 300q26 76 0 160', '#F2466A', 13) for x in (180, 226, 272)), light=.8)
            if not p.damaged:
                p.keyed = True
                p.piece(oval(240, 382, 22), 'vanilla', 4), p.piece(keyhole(240, 382, 26), 'choc', 2)
            p.hurt(284, 292, 30, (196, 362))
        if stage == 2:  # somebody could not wait
            plinth(p, 230, 434, 180, 48, 'waffle', 'choc', texture='')
            self.bunny(p, 238, 372, .74, 'choc', 'gold', nibbled=True, belly='choc')
            self.lolly(p, 116, 448, 62, 19, 'mint'), self.lolly(p, 362, 448, 62, 19, 'purple')
            p.hurt(216, 186, 28, (238, 340))
        if stage == 3:
            plinth(p, 230, 436, 226, 62, 'vanilla', 'icing', ('#F2466A',), texture='')
            self.bunny(p, 238, 358, .98)
            self.lolly(p, 88, 450, 76, 23, 'purple'), self.lolly(p, 394, 450, 76, 23, 'gold')
            p.hurt(292, 130, 36, (238, 318))
        if stage == 4:  # a balanced diet: one of each
            plinth(p, 230, 438, 250, 40, 'waffle', 'icing', texture='')
            for y, c in ((386, 'mint'), (346, 'lilac'), (306, 'icing')):
                p.piece(rect(156, y - 13, 160, 13, 5), 'vanilla')
                p.body('macaron', rect(148, y - 36, 176, 27, 13), c, light=.7, size=8), p.body('macaron', rect(148, y - 6, 176, 24, 12), c, light=0, size=8)
            self.bunny(p, 238, 270, .84, 'vanilla', 'red', belly='icing')
            self.cane(p, 76, 450, 190, 1, 1.1), self.cane(p, 398, 450, 190, -1, 1.1)
            p.hurt(290, 74, 34, (238, 350)), p.hurt(140, 330, 28, None)
        if stage == 5:
            plinth(p, 230, 442, 330, 44, 'vanilla', 'gold', ('#F2466A',), texture='')
            plinth(p, 234, 382, 220, 30, 'choc', 'gold', texture='blocks', sign=False)
            if not p.damaged:
                p.body('halo', oval(238, 190, 160), 'icing', ''.join(line(f'M238 190Q{num(238 + 110 * math.cos(a - .5))} {num(190 + 110 * math.sin(a - .5))} {num(238 + 170 * math.cos(a))} {num(190 + 170 * math.sin(a))}', '#FFF8EA', 25) for a in [i * math.pi / 4 for i in range(8)]), light=.6)
            self.bunny(p, 238, 338, 1.06, 'gold', 'energy')
            self.lolly(p, 48, 450, 110, 28, 'purple'), self.lolly(p, 424, 450, 110, 28, 'purple')
            p.hurt(300, 96, 38, (238, 290)), p.hurt(94, 410, 28, None)

    def city_wall(self, p, stage):
        ground(p, (350, 380, 410, 440, 446)[stage - 1])
        if stage == 1:
            for i in range(5):
                self.cane(p, 88 + i * 26, 434, 82, 1, .62), self.cane(p, 392 - i * 26, 434, 82, -1, .62)
            p.body('gate', rect(206, 346, 68, 88, 8), 'waffle', line('M200 350l80 80M200 390l50 50M226 340l60 60M280 350l-80 80M280 390l-50 50M254 340l-60 60', '#BC7433', 4, .7))
            if not p.damaged:
                p.keyed = True
                p.piece(keyhole(240, 390, 28), 'gold', 4)
            p.hurt(376, 372, 34, (118, 404))
        if stage == 2:
            b = box(p, 232, 434, 330, 76, 26, 'choc', texture='blocks')
            self.drip(p, 232, 364, 336, 16, 'vanilla', 9)
            box(p, 230, 438, 112, 120, 28, 'waffle', 'gate')
            self.drip(p, 230, 326, 120, 20, 'icing', 11)
            door(p, 230, 438, 54, 78, 'choc', frame='vanilla')
            for x in (110, 356):
                self.cherry(p, x, 356, 13)
            p.hurt(390, 362, 36, (140, 404))
        if stage == 3:
            b = box(p, 236, 434, 320, 92, 26, 'choc', texture='blocks')
            battlements(p, b, 18, 7, colour='vanilla')
            for x in (88, 384):
                t = tower(p, x, 440, 100, 150, 'vanilla', texture='')
                self.cone_hat(p, t, 108, 9, 'icing')
                window(p, x, 352, 28, 28, 'round', 'choc')
            door(p, 236, 436, 64, 80, 'waffle', frame='vanilla')
            self.lolly(p, 166, 450, 60, 19, 'mint'), self.lolly(p, 308, 450, 60, 19, 'purple')
            p.hurt(422, 270, 40, (236, 334)), p.hurt(54, 268, 30, None, False)
        if stage == 4:  # biscuits, double baked
            b = box(p, 236, 434, 390, 96, 24, 'choc', texture='blocks')
            battlements(p, b, 18, 9, colour='vanilla')
            for x, c in ((66, 'mint'), (402, 'mint')):
                t = tower(p, x, 440, 90, 170, 'lilac', texture='')
                self.cone_hat(p, t, 104, 8, c)
                window(p, x, 336, 26, 26, 'round', 'choc')
            p.body('biscuit', oval(236, 308, 110, 104), 'sponge', ''.join(fill(oval(x, y, 9, 7), '#7A4434') for x, y in ((170, 270), (210, 240), (262, 236), (304, 268), (316, 316), (160, 320))), size=14)
            box(p, 234, 442, 130, 112, 24, 'ginger', 'gate')
            self.drip(p, 234, 338, 136, 18, 'vanilla', 10)
            door(p, 234, 442, 64, 84, 'choc', frame='icing')
            self.cane(p, 138, 450, 90, 1, .8), self.cane(p, 336, 450, 90, -1, .8)
            p.hurt(316, 246, 42, (236, 286)), p.hurt(46, 250, 30, None, False)
        if stage == 5:
            p.nudge = 1
            b = box(p, 236, 436, 404, 104, 22, 'choc', texture='blocks')
            battlements(p, b, 18, 10, colour='gold')
            for x, h, s in ((56, 160, 'mint'), (414, 160, 'mint'), (142, 220, 'gold'), (330, 220, 'gold')):
                t = tower(p, x, 442, 82, h, 'vanilla' if s == 'gold' else 'lilac', texture='')
                top = self.cone_hat(p, t, 100, 7, 'icing' if s == 'gold' else s)
                window(p, x, t.top + 54, 26, 26, 'round', 'gold')
                if s == 'gold':
                    flag(p, x, top + 9, 42, 'energy', 1 if x > 200 else -1, size=.85)
            d = 'M176 442V330A60 60 0 0 1 296 330V442'
            p.add(line(d, INK, 46) + line(d, '#FFFDF4', 34) + f'<path d="{d}" fill="none" stroke="#F2466A" stroke-width="34" stroke-dasharray="26 26" stroke-linecap="butt"/>')
            door(p, 236, 446, 76, 122, 'waffle', frame='gold')
            self.cherry(p, 236, 256, 20)
            self.lolly(p, 100, 454, 54, 18, 'purple'), self.lolly(p, 374, 454, 54, 18, 'purple')
            p.hurt(372, 214, 38, (142, 346)), p.hurt(46, 262, 30, None, False)
