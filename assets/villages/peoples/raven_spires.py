"""Village 14: pointed roofs under a full moon. It looks spooky, but only because everybody stays up late to read."""
import yards
from crew import *
from folk import *
from land import *
from parts import *
from people import People

ROSE, GLOW = '#E0567F', '#FFB84A'


class RavenSpires(People):
    folder, title = 'village-14', 'RAVEN SPIRES'
    weeds = '#6FC2A4', '#1F4A5A'
    rim = '#DDE4FF'
    colours = {'moonstone': ('#D9D3F5', '#A79FD6', '#6E64A8'), 'dusk-stone': ('#A99FDD', '#7B6FBC', '#4F4590'), 'spire': ('#7C6BD6', '#4A3A9C', '#2C2168'), 'copper': ('#8FE0CC', '#3E9E98', '#266472'),
               'pumpkin': ('#FFC06A', '#F5862E', '#C9551F'), 'gargoyle': ('#C9C3E6', '#9890C4', '#655C98'), 'wing': ('#B58AE0', '#7F55B8', '#4E3484'), 'lit': ('#FFF6B0', '#FFC34A', '#FF8A3A'), 'book-red': ('#FF8F8A', '#D1465A', '#8E2450'),
               'lawn': ('#7FA07F', '#557F74', '#3A5A66'), 'ink': ('#4A3A78', '#2F2458'),
               'night-sky': ('#1D1650', '#43308F', '#8A5CB8', '#E394B0'), 'moor': ('#62A39A', '#3F7884', '#2B4F72'), 'mere': ('#7C74C9', '#46408F', '#2A2560')}
    textures = {'bricks': '#7F75B4', 'blocks': '#5E5498', 'tiles': '#2A1E66', 'shingles': '#2A1E66', 'boards': '#4A2A52', 'planks': '#4A2A52', 'flutes': '#FFF3D0', 'dots': '#8F86C6'}
    wall, roof, slab, rubble, raw, side, masonry, top, trim = 'moonstone', 'spire', 'lawn', 'moonstone', '#F3EDFF', '#1D1248', 'bricks', '#E9E4FF', GLOW

    def lancet(self, p, x, y, w=20, h=44, frame='dusk-stone'):
        """A pointed window, lit until late."""
        window(p, x, y, w, h, 'arch', frame, point=w * .25)

    def rose(self, p, x, y, r):
        """The rose window: everybody gave one piece of glass."""
        p.body('rose', oval(x, y, r), 'dusk-stone', size=7)
        p.piece(oval(x, y, r * .8), 'lit' if not p.damaged else 'ink', 4)
        if not p.damaged:
            petals = [''.join(oval(x + r * .5 * math.cos(a), y + r * .5 * math.sin(a), r * .17) for a in [math.pi / 4 * i + o for i in range(0, 8, 2)]) for o in (0, math.pi / 4)]
            p.add(fill(petals[0], ROSE) + fill(petals[1], '#4F8FE8') + fill(oval(x, y, r * .2), '#7F55B8'))
        p.add(line(''.join(path([(x, y), (x + r * .8 * math.cos(math.pi / 8 + math.pi / 4 * i), y + r * .8 * math.sin(math.pi / 8 + math.pi / 4 * i))]) for i in range(8)), '#4F4590', 3))

    def spire(self, p, x, base, w, h, tip, colour='moonstone', roof='spire', lights=(), crockets=True, d=16, name='tower'):
        """A square tower and its very pointed hat; twins are drawn once."""
        def draw():
            b = box(p, 0, 0, w, h, d, colour, name)
            for wy in lights:
                self.lancet(p, 0, b.top + wy)
            slab(p, b, 10, 6, 'dusk-stone')
            b.top -= 8
            hip(p, b, tip, 8, .5, roof)
            if crockets and not p.damaged:
                p.piece(star(d / 2, b.top - tip - b.rise / 2 - 6, 11, 4, .45), 'gold', 4)
        p.stamp(f'{name}-{w}-{h}-{tip}-{roof}', x, base, draw)

    def bat(self, p, x, y, s=1):
        """The night watch."""
        if p.damaged:
            return
        p.open('bat', (x, y))
        wing = lambda k: f'M{at((x, y - 4 * s))}Q{at((x + k * 16 * s, y - 22 * s), (x + k * 38 * s, y - 16 * s))}Q{at((x + k * 30 * s, y - 2 * s), (x + k * 32 * s, y + 8 * s))}Q{at((x + k * 22 * s, y), (x + k * 16 * s, y + 10 * s))}Q{at((x + k * 10 * s, y + 4 * s), (x, y + 10 * s))}Z'
        p.piece(wing(1) + wing(-1), 'wing', 4)
        p.piece(poly([(x - 10 * s, y + 9 * s), (x - 11 * s, y - 16 * s), (x - 4 * s, y - 9 * s), (x + 4 * s, y - 9 * s), (x + 11 * s, y - 16 * s), (x + 10 * s, y + 9 * s)], 4 * s), 'wing', 4)
        eyes(p, x, y - 1 * s, 4.5 * s, 2.6 * s, '#FFF3C4')
        p.close()

    def pumpkin(self, p, x, y, s=1):
        """It grins because it is not soup yet."""
        if p.damaged:
            return
        def draw():
            p.piece(rect(-4 * s, -42 * s, 8 * s, 12 * s, 2), 'leaf', 4)
            p.body('pumpkin', oval(0, -16 * s, 24 * s, 19 * s), 'pumpkin', line(f'M{at((-8 * s, -38 * s))}Q{at((-18 * s, -16 * s), (-8 * s, 6 * s))}M{at((8 * s, -38 * s))}Q{at((18 * s, -16 * s), (8 * s, 6 * s))}', '#C9551F', 3.5, .6), size=7, ink=5)
            p.add(fill(path([(-13 * s, -18 * s), (-8 * s, -27 * s), (-3 * s, -18 * s)], True) + path([(13 * s, -18 * s), (8 * s, -27 * s), (3 * s, -18 * s)], True) + f'M{at((-13 * s, -12 * s))}Q{at((0, -2 * s), (13 * s, -12 * s))}Q{at((0, 9 * s), (-13 * s, -12 * s))}Z', '#FFF3A0'))
        p.stamp(f'pumpkin-{s * 10:.0f}', x, y, draw)

    def books(self, p, x, base, sizes, d=20):
        """A pile of books, large enough to live in: (width, height, colour, shift)."""
        y = base
        for w, h, c, dx in sizes:
            p.body('book', rect(x + dx - w / 2, y - h, w, h, 8), c, fill(rect(x + dx - w / 2 + 24, y - h + 15, w, h - 30, 0), '#FFF6DC') + line(''.join(f'M{at((x + dx - w / 2 + 28, y - h + 22 + i * 8))}H{num(x + dx + w)}' for i in range(int((h - 30) / 8))), '#D9C3A0', 3) + fill(rect(x + dx - w / 2 + 8, y - h, 8, h, 0), '#FFC63A'), size=9)
            y -= h - 2
        return y

    def material(self, p, x, y):
        box(p, x - 20, y, 50, 32, 14, 'moonstone', 'stone', texture='', r=4), box(p, x + 34, y, 40, 26, 12, 'dusk-stone', 'stone', texture='', r=4)
        p.piece(arch(x - 16, y - 38, 34, 40, 8), 'moonstone'), p.piece(arch(x - 16, y - 38, 18, 28, 5), 'lit', 4)

    def land(self, g):
        g.earth, g.paving, g.light, g.lamps = ('#163C62', .16), ('#F0B27A', .3), ('#C9F0FF', .34), .8
        g.haze = '#6A58AC', .4
        g.sky('night-sky')
        g.fill(''.join(star(x, y, r, 4, .3) for x, y, r in ((80, 220, 12), (180, 330, 8), (300, 240, 9), (930, 200, 10), (1010, 330, 12), (860, 400, 8), (60, 430, 9), (760, 230, 7), (990, 450, 7))), '#FFF3D0')
        g.used['glow-white'], g.sunny = None, 540
        g.fill(oval(540, 400, 230), 'url(#glow-white)', .55), g.fill(oval(540, 400, 126), '#FFF1C9')
        g.fill(oval(470, 350, 16) + oval(616, 366, 20) + oval(486, 450, 13) + oval(600, 460, 11), '#EBD6A8')
        g.fill(keyhole(540, 404, 96), '#8A6AB5')
        g.clouds('#B58AC9', .6, (250, 400, 1.1), (860, 320, .9), (420, 500, .9))
        g.hills((540, 510, 560, 590, 570, 520, 540), '#5E4C9E')
        with g.part('far-spires'):
            g.fill('M60 600V500L78 420L96 500V530H130V480L150 390L170 480V600ZM900 600V490L920 400L940 490V520H980V470L1002 380L1024 470V600Z', '#4B3C8C'), g.fill(''.join(rect(x, y, 9, 16, 4) for x, y in ((74, 520), (146, 500), (146, 540), (916, 520), (998, 500), (998, 540))), '#FFC34A')
        g.hills((600, 580, 596, 620, 600, 584, 596), '#4C5A8C')
        g.hills((634, 612, 626, 650, 632, 614, 628), 'moor', bottom=1920)
        g.folds('#B5E3D6', '#1D3C62', (702, 693, 714, 700, 683, 719), (929, 913, 948, 911, 955, 932), (1195, 1213, 1193, 1172, 1191, 1167), (1479, 1469, 1494, 1485, 1487, 1491))
        g.scatter('grass', '#2A5A6C', 70)
        g.way('#34306C', '#A79CD6', 50, '#C3BAEA', stones='#D3CBF2')
        g.yards(yards.cobbles)
        g.dusk, g.shadow = ('#4B3A9C', .1), '#150C3A'
        bare = '<g stroke-linecap="round">' + line('M0 0Q-6 -60 4 -96M0 -60Q-30 -80 -44 -126M2 -90Q30 -110 40 -160M4 -96Q-6 -130 6 -176M-26 -88Q-50 -90 -62 -104M24 -116Q50 -120 62 -140', '#5E4A9C', 15) + '</g>'
        g.put('old-tree', bare + cut(puffy(-50, -130, 30, 20, 7, .2), '#B0568C') + cut(puffy(46, -160, 32, 20, 7, .4), '#C4649A') + cut(puffy(4, -184, 32, 20, 7), '#D97AAA') + fill(puffy(-6, -192, 15, 7, 6), '#F2A3C4'), (14, 706, 1.1), (404, 652, .66), (1066, 704, -1.15), (-2, 1250, 1.1), (1084, 1250, -1.1), (14, 1606, 1.05), (1066, 1598, -1.1))
        g.put('street-lamp', lamp('#3A2C78'), (50, 1002, .85), (1030, 1002, .85), (440, 1370, .85), (652, 1370, .85), (852, 1616, 1), shadow=12)
        g.put('grin', lambda g: self.pumpkin(g, 0, 0, 1), (108, 1016, 1), (968, 1016, .9), (128, 1640, 1.3), (970, 1622, 1.25), (676, 668, .5), shadow=22)
        pile = cut(rect(-44, -18, 88, 20, 4), '#E0565A') + fill(rect(-36, -13, 76, 9, 2), '#FFF3DC') + cut(rect(-36, -36, 78, 19, 4), '#4F8FE0') + fill(rect(-30, -31, 68, 8, 2), '#FFF3DC') + cut(rect(-42, -54, 76, 19, 4), '#FFC63A') + fill(rect(-38, -49, 66, 8, 2), '#FFF3DC') + cut('M-34 -54L-8 -66L0 -60L8 -66L34 -54L28 -54L0 -50L-28 -54Z', '#FFFBEA', 3.5)
        g.put('books', pile, (340, 1634, 1.1), (916, 1628, .9), shadow=44)
        with g.part('bats', (240, 300)):
            wing = fill('M0 0Q-16 -18 -40 -12Q-32 0 -34 12Q-24 4 -16 14Q-8 6 0 14Q8 6 16 14Q24 4 34 12Q32 0 40 -12Q16 -18 0 0Z', '#2A1E5A')
            g.put('bat', wing, (230, 340, .9), (310, 380, .6), (780, 340, .7), (420, 330, .5), flat=True)
        g.groves('old-tree')
        g.water((1706, 1687, 1681, 1682, 1682, 1687, 1705), 'mere', '#C9B8F5')
        g.being('guard', 226, 1644, self.reader, 50)
        with g.part('boat', (620, 1740), (-90, 0)):
            g.used['glow-gold'] = None
            g.add(fill(oval(876, 1650, 56), 'url(#glow-gold)', .8))
            g.add(sailor(778, 1712, '#8F64CC', '#FFC34A', '#FFDCC0', gaze=4, ears='', hands=((-18, -22), (20, -22)), hat=witch_hat('#5E4AA6', '#FFC34A'))
                  + cut('M752 1684L778 1692L804 1684V1706L778 1714L752 1706Z', '#F6F0FF', 3.5) + line('M778 1693V1712', '#8F64CC', 3))
            g.add(cut('M684 1706Q800 1736 916 1700Q900 1752 866 1754H740Q700 1748 684 1706Z', '#5A428C') + line('M696 1718Q800 1744 906 1714', '#A78AD9', 5) + line('M876 1704V1666', '#3A2A66', 7) + cut('M864 1668L860 1644L876 1632L892 1644L888 1668Z', '#FFC34A'))

    def town_hall(self, p, stage):
        ground(p, (250, 300, 400, 380, 440)[stage - 1])
        if stage == 1:
            b = box(p, 222, 434, 130, 90, 38, 'moonstone', 'chapel')
            gable(p, b, 104, 14, texture='shingles')
            self.lancet(p, 222, 312, 20, 34)
            door(p, 222, 434, 44, 70, 'book-red', frame='dusk-stone', point=9)
            self.pumpkin(p, 126, 446, .9), self.pumpkin(p, 350, 446, .7)
            p.hurt(312, 300, 40, (254, 372))
        if stage == 2:
            b = box(p, 246, 436, 150, 112, 44, 'moonstone', 'nave')
            gable(p, b, 110, 14, texture='shingles')
            self.spire(p, 148, 440, 72, 170, 118, lights=(44,))
            self.rose(p, 250, 284, 22)
            door(p, 250, 436, 46, 78, 'book-red', frame='dusk-stone', point=9)
            self.pumpkin(p, 84, 448, 1), self.pumpkin(p, 372, 448, .8)
            p.hurt(334, 254, 42, (206, 388))
        if stage == 3:  # two towers, one choir
            b = box(p, 232, 440, 190, 160, 36, 'moonstone', 'nave')
            gable(p, b, 92, 10, texture='shingles')
            self.rose(p, 232, 300, 40)
            for x in (96, 362):
                self.spire(p, x, 442, 88, 208, 132, lights=(46, 112), d=22)
            door(p, 230, 442, 56, 84, 'book-red', frame='dusk-stone', point=12)
            for x in (172, 288):
                self.lancet(p, x, 388, 20, 48)
            self.pumpkin(p, 160, 452, .9), self.pumpkin(p, 302, 452, .9)
            p.hurt(400, 196, 44, (230, 356)), p.hurt(78, 190, 30, None, False)
        if stage == 4:  # the needle
            for x in (96, 370):
                b = box(p, x, 440, 92, 116, 22, 'dusk-stone', 'aisle')
                hip(p, b, 50, 10, .3)
                self.lancet(p, x, 382, 22, 50)
            for x in (158, 308):
                self.spire(p, x, 440, 52, 176, 84, lights=(40,), d=14, name='turret')
            b = self.spire(p, 232, 442, 116, 222, 170, lights=(), d=28, name='needle')
            p.body('clock', oval(232, 262, 34), 'gold', size=7), p.piece(oval(232, 262, 25), 'ivory', 4)
            p.add(line('M232 246V262L244 268', INK, 4.5))
            self.lancet(p, 210, 330, 20, 44), self.lancet(p, 254, 330, 20, 44)
            door(p, 232, 444, 56, 84, 'book-red', frame='gold', point=12)
            self.bat(p, 344, 110, .9), self.pumpkin(p, 40, 450, 1), self.pumpkin(p, 420, 450, 1)
            p.hurt(292, 216, 40, (232, 386)), p.hurt(72, 314, 32, None)
        if stage == 5:
            for x in (58, 410):
                self.spire(p, x, 440, 62, 156, 96, lights=(40, 100), d=14, roof='copper', name='turret')
            b = box(p, 236, 440, 240, 176, 30, 'moonstone', 'nave')
            gable(p, b, 110, 10, 'gold', texture='shingles')
            self.rose(p, 236, 286, 52)
            for x in (128, 336):
                self.spire(p, x, 442, 78, 232, 146, lights=(46, 116), roof='gold', d=20)
            for x in (188, 284):
                self.lancet(p, x, 390, 22, 52, 'gold')
            door(p, 236, 444, 60, 90, 'book-red', frame='gold', point=13)
            flag(p, 84, 252, 58, 'energy', -1), flag(p, 392, 252, 58, 'energy')
            self.bat(p, 240, 110, 1), self.pumpkin(p, 172, 454, .9), self.pumpkin(p, 302, 454, .9)
            p.hurt(364, 188, 42, (236, 352)), p.hurt(60, 274, 32, None, False)

    def home(self, p, stage):
        ground(p, (230, 270, 290, 350, 390)[stage - 1])
        if stage == 1:  # a lamp, a chair, a book: complete
            p.body('tent', poly([(132, 434), (212, 270), (236, 236), (262, 270), (346, 420), (330, 434)], 9), 'wing', fill(path([(237, 240), (190, 440), (284, 440)], True), '#4A3A78'), light=.5)
            door(p, 238, 436, 48, 76, 'book-red', frame='gold', point=9)
            if not p.damaged:
                p.piece(star(237, 232, 14), 'gold', 4)
            self.books(p, 358, 446, ((52, 16, 'book-red', 0), (44, 14, 'copper', 4)))
            self.pumpkin(p, 120, 446, .9)
            p.hurt(304, 326, 38, (178, 402))
        if stage == 2:  # grown a little crooked
            p.add('<g id="crooked" transform="rotate(-3 230 436)">')
            b = box(p, 222, 436, 138, 108, 34, 'dusk-stone', 'house')
            gable(p, b, 118, 16, texture='shingles')
            window(p, 222, 300, 24, 24, 'round', 'moonstone')
            door(p, 204, 436, 42, 66, 'book-red', frame='moonstone', point=8), self.lancet(p, 262, 390, 20, 36, 'moonstone')
            chimney(p, 284, 272, 50, 'moonstone')
            p.close()
            self.pumpkin(p, 116, 448, 1), self.bat(p, 132, 270, .8)
            p.hurt(316, 304, 40, (230, 268))
        if stage == 3:
            p.add('<g id="crooked" transform="rotate(3 230 440)">')
            b = box(p, 222, 440, 130, 100, 34, 'moonstone', 'house')
            c = box(p, 226, 344, 168, 90, 40, 'dusk-stone', 'upper')
            gable(p, c, 130, 18, texture='shingles')
            for x in (178, 226, 274):
                self.lancet(p, x, 300, 20, 40, 'moonstone')
            window(p, 226, 216, 26, 26, 'round', 'moonstone')
            door(p, 222, 440, 46, 70, 'book-red', frame='dusk-stone', point=9)
            chimney(p, 306, 226, 56, 'moonstone')
            p.close()
            self.pumpkin(p, 112, 450, 1.1), self.pumpkin(p, 364, 450, .8)
            p.hurt(340, 234, 42, (214, 360))
        if stage == 4:  # neighbours who hold each other up
            for x, turn, w, h, c, tip in ((104, 4, 96, 150, 'moonstone', 120), (356, -4, 96, 130, 'dusk-stone', 130), (230, -1, 124, 196, 'wing', 140)):
                p.add(f'<g id="{p.call("crooked")}" transform="rotate({turn} {x} 440)">')
                b = box(p, x, 440, w, h, 26, c, 'house')
                gable(p, b, tip, 14, 'copper' if c == 'wing' else 'spire', texture='shingles')
                self.lancet(p, x - 20, b.top + 44, 20, 40, 'moonstone'), self.lancet(p, x + 20, b.top + 44, 20, 40, 'moonstone')
                window(p, x, b.top - tip * .3, 22, 22, 'round', 'moonstone')
                if c == 'wing':
                    door(p, x, 440, 48, 74, 'book-red', frame='gold', point=9)
                p.close()
            chimney(p, 392, 230, 52, 'moonstone')
            self.bat(p, 160, 120, .9), self.pumpkin(p, 42, 450, 1), self.pumpkin(p, 296, 452, .8)
            p.hurt(392, 250, 40, (230, 312)), p.hurt(76, 214, 30, None, False)
        if stage == 5:  # they did not want to leave the story
            self.books(p, 240, 442, ((348, 82, 'book-red', 0), (296, 68, 'copper', -14), (330, 70, 'wing', 10), (252, 58, 'gold', -6)))
            p.body('open-book', curve([(110, 142), (150, 106), (210, 112), (238, 130), (268, 112), (328, 106), (370, 142), (300, 146), (238, 168), (178, 146)], tension=.14), 'ivory', line('M238 132V164M142 126Q190 116 226 134M338 126Q290 116 252 134', '#C9B08A', 4), light=.6)
            for x, y in ((148, 400), (330, 400), (146, 330), (320, 328), (160, 258), (318, 258), (240, 258)):
                window(p, x, y, 30, 30, 'round', 'gold')
            door(p, 240, 444, 54, 84, 'wing', frame='gold', point=11)
            if not p.damaged:
                p.body('bookmark', poly([(372, 300), (398, 300), (398, 392), (385, 378), (372, 392)], 3), 'energy', size=7)
            flag(p, 150, 110, 60, 'energy', -1), flag(p, 326, 110, 60, 'energy')
            self.bat(p, 420, 180, 1), self.pumpkin(p, 46, 452, 1), self.pumpkin(p, 430, 452, 1)
            p.hurt(376, 250, 44, (240, 326)), p.hurt(74, 330, 34, None)

    def candles(self, p, x, y):
        for dx, h, c in ((-16, 26, 'ivory'), (0, 36, 'wing'), (16, 22, 'ivory')):
            p.piece(rect(x + dx - 6, y - h, 12, h, 2), c, 4)
            p.piece(f'M{x + dx - 5} {y - h - 2}Q{x + dx - 4} {y - h - 10} {x + dx} {y - h - 17}Q{x + dx + 5} {y - h - 10} {x + dx + 5} {y - h - 2}Z', 'lit', 3)

    def tomes(self, p, x, y):
        for i, (w, c) in enumerate(((42, 'book-red'), (36, 'copper'), (40, 'wing'))):
            p.piece(rect(x - w / 2 + i * 2, y - 12 - i * 13, w, 12, 2), c, 4)

    def pies(self, p, x, y):
        self.pumpkin(p, x - 12, y, .56), self.pumpkin(p, x + 13, y, .5)

    def market(self, p, stage):
        ground(p, (260, 280, 370, 410, 440)[stage - 1])
        if stage == 1:
            if not p.damaged:
                self.candles(p, 180, 386), self.tomes(p, 240, 386), self.candles(p, 300, 386)
            box(p, 232, 416, 196, 32, 24, 'dusk-stone', 'cart', texture='')
            for x in (160, 304):
                p.body('wheel', oval(x, 416, 24), 'wood-dark', line(f'M{x - 20} 416h40M{x} 396v40', '#C98546', 5), size=6, ink=5)
            if not p.damaged:
                p.keyed = True
                p.piece(keyhole(232, 402, 22), 'gold', 3.5)
            self.pumpkin(p, 104, 446, 1), self.pumpkin(p, 370, 446, .8)
            p.hurt(330, 390, 30, (196, 404))
        if stage == 2:
            stall(p, 236, 436, 196, 132, ('#7F55B8', '#F3EDFF'), (self.candles, self.tomes, self.pies), 'wood-dark')
            self.pumpkin(p, 114, 448, 1.1), lantern(p, 334, 322, .9, 'pumpkin'), self.bat(p, 236, 280, .9)
            p.hurt(312, 312, 40, (180, 416))
        if stage == 3:
            self.spire(p, 230, 430, 80, 190, 104, lights=(50,), d=20)
            stall(p, 120, 440, 150, 120, ('#7F55B8', '#F3EDFF'), (self.candles, self.tomes), 'wood-dark'), stall(p, 352, 440, 150, 120, ('#D1465A', '#F3EDFF'), (self.pies, self.candles), 'wood-dark')
            self.pumpkin(p, 236, 454, 1.2)
            p.hurt(278, 250, 34, (228, 350)), p.hurt(416, 330, 32, None)
        if stage == 4:
            b = box(p, 228, 440, 330, 136, 34, 'moonstone', 'hall')
            hip(p, b, 92, 14, .14)
            for x in (130, 232, 334):
                gable(p, Box(x, 0, 62, -270, 14), 64, 8, 'copper', 'dusk-stone', 'shingles', 10)
                window(p, x, 248, 20, 24, frame='moonstone')
            stall(p, 116, 446, 138, 94, ('#7F55B8', '#F3EDFF'), (self.candles, self.tomes), 'wood-dark'), stall(p, 342, 446, 138, 94, ('#D1465A', '#F3EDFF'), (self.pies, self.candles), 'wood-dark')
            door(p, 228, 442, 54, 88, 'book-red', frame='gold', point=10)
            self.bat(p, 180, 160, .9), self.pumpkin(p, 36, 452, 1), self.pumpkin(p, 432, 452, 1)
            p.hurt(400, 268, 42, (232, 320)), p.hurt(104, 222, 28, None, False)
        if stage == 5:  # market day is announced in four voices
            pipes = ((152, 120), (180, 152), (208, 184), (238, 210), (268, 184), (296, 152), (324, 120))
            p.body('pipes', ''.join(rect(x - 13, 300 - h, 26, h, 5) for x, h in pipes), 'gold', fill(''.join(rect(x - 20, 300 - h * .24, 40, 7, 0) for x, h in pipes), '#B9641A', .7), size=7, ink=5)
            for x in (64, 406):
                self.spire(p, x, 440, 74, 150, 100, lights=(44,), d=16, roof='copper')
            b = box(p, 232, 440, 244, 148, 28, 'moonstone', 'hall')
            slab(p, b, 16, 8, 'gold', (ROSE,))
            self.rose(p, 232, 326, 22)
            stall(p, 138, 446, 132, 94, ('#7F55B8', '#F3EDFF'), (self.candles, self.tomes), 'wood-dark'), stall(p, 330, 446, 132, 94, ('#D1465A', '#F3EDFF'), (self.pies, self.candles), 'wood-dark')
            door(p, 234, 442, 52, 86, 'book-red', frame='gold', point=10)
            flag(p, 98, 286, 62, 'energy', -1), flag(p, 384, 286, 62, 'energy')
            self.pumpkin(p, 30, 452, .9), self.pumpkin(p, 442, 452, .9)
            p.hurt(312, 196, 38, (200, 300)), p.hurt(50, 286, 32, None)

    def reader(self, g):
        """On watch, but only until the end of the chapter."""
        for k in (-1, 1):
            g.body('wing', poly([(k * 24, -70), (k * 60, -104), (k * 88, -92), (k * 78, -72), (k * 84, -48), (k * 62, -50), (k * 34, -36)], 7), 'wing', size=8)
        torso(g, 'gargoyle', feet='gargoyle')
        for k in (-1, 1):
            g.body('ear', poly([(k * 20, -134), (k * 54, -172), (k * 50, -116)], 6), 'gargoyle', fill(path([(k * 32, -136), (k * 48, -156), (k * 46, -124)], True), '#F29AB8'), size=6)
        g.add(cut('M-16 -142L-10 -164L0 -144ZM4 -144L14 -164L20 -142Z', '#FFF3DC', 3.8))
        head(g, -104, 'gargoyle', fill(oval(4, 22, 30, 17), '#B9B2E0'), w=50)
        face(g, 2, -102, 'smile', iris='#F2A03E', gap=20, nose='#4A3A7C', brow='#5E569C')
        g.add(cut('M-14 -82L-9 -72L-5 -81ZM11 -81L15 -72L20 -82Z', '#FFFDF4', 2.6) + line('M-30 -102a12 13 0 1 0 24 0a12 13 0 1 0 -24 0ZM10 -102a12 13 0 1 0 24 0a12 13 0 1 0 -24 0ZM-6 -104Q2 -108 10 -104', '#FFC34A', 3.4))
        g.add(cut('M-48 -56L0 -46L48 -56V-12L0 -2L-48 -12Z', '#E0567F', 4.4) + cut('M-41 -61Q-18 -63 0 -50Q18 -63 41 -61V-19Q18 -21 0 -8Q-18 -21 -41 -19Z', '#FFF9EA', 4) + line('M0 -49V-10M-31 -50L-11 -45M-31 -39L-11 -34M-31 -28L-14 -24M31 -50L11 -45M31 -39L11 -34M31 -28L14 -24', '#B9A6D6', 3.2)
              + cut(oval(-46, -34, 10), '#A9A0D6', 4) + cut(oval(46, -34, 10), '#A9A0D6', 4))

    def pup(self, p, x, y, s, colour='gargoyle', wings='wing', spread=0, light=False):
        """The watch-gargoyle. Bark, no bite; (x, y) is between its paws."""
        P = lambda *pts: [(x + a * s, y + b * s) for a, b in pts]
        if spread:
            for k in (-1, 1):
                e = spread
                p.body('wing', poly(P((k * 30, -96), (k * 70 * e, -186), (k * 118 * e, -206), (k * 112 * e, -164), (k * 132 * e, -136), (k * 106 * e, -122), (k * 104 * e, -90), (k * 78 * e, -96), (k * 50, -62)), 7 * s), wings, line(path(P((k * 40, -92), (k * 112 * e, -196))) + path(P((k * 44, -84), (k * 122 * e, -138))), '#3B0E63', 5, .35))
        t = f'M{at(*P((44, -12)))}Q{at(*P((98, -8), (96, -56)))}'
        flat = {'gargoyle': '#9890C4', 'gold': '#FFC63A', 'dusk-stone': '#7B6FBC'}[colour]
        p.add(line(t, INK, 19 * s) + line(t, flat, 19 * s - 10))
        p.piece(poly(P((84, -50), (96, -82), (110, -52)), 3), wings, 4)
        p.body('trunk', curve(P((-56, -4), (-54, -64), (-38, -114), (38, -114), (54, -64), (56, -4))), colour, fill(oval(x, y - 44 * s, 28 * s, 48 * s), '#FFF', .25))
        for k in (-1, 1):
            p.body('paw', poly(P((k * 8, 0), (k * 10, -62), (k * 34, -62), (k * 42, 0)), 10 * s), colour, line(path(P((k * 19, 0), (k * 19, -10))) + path(P((k * 31, 0), (k * 31, -10))), INK, 3.5, .6), size=8)
            p.body('ear', poly(P((k * 34, -186), (k * 66, -232), (k * 70, -170)), 7 * s), colour, fill(path(P((k * 46, -186), (k * 62, -216), (k * 64, -178)), True), '#F29AB8'), size=7)
            p.piece(poly(P((k * 12, -206), (k * 22, -236), (k * 34, -200)), 3), 'ivory', 4)
        p.body('face', curve(P((-64, -152), (-52, -198), (0, -212), (52, -198), (64, -152), (44, -112), (0, -102), (-44, -112))), colour)
        eyes(p, x, y - 164 * s, 27 * s, 9 * s, asleep=p.damaged)
        p.piece(curve(P((-12, -146), (0, -151), (12, -146), (0, -134))), 'ink', 3)
        p.add(line(f'M{at(*P((-32, -132)))}Q{at(*P((0, -108), (32, -132)))}', INK, 4.5))
        p.piece(path(P((-20, -126), (-12, -122), (-17, -112)), True) + path(P((20, -126), (12, -122), (17, -112)), True), 'ivory', 3)
        if light and not p.damaged:
            p.add(line(path(P((-46, -70), (-84, -70))), INK, 9))
            lantern(p, x - 84 * s, y - 72 * s, 1.1 * s, 'pumpkin')

    def statue(self, p, stage):
        ground(p, (230, 250, 290, 320, 390)[stage - 1])
        if stage == 1:  # on the hedge of the roof, half hatched
            self.pup(p, 236, 432, .8)
            tower(p, 236, 436, 140, 76, 'moonstone')
            p.body('nest', 'M150 372A86 18 0 0 0 322 372V404A86 18 0 0 1 150 404Z', 'dusk-stone', '', 'blocks')
            if not p.damaged:
                p.keyed = True
                p.piece(keyhole(236, 426, 20), 'gold', 3.5)
            self.pumpkin(p, 126, 446, .9)
            p.hurt(292, 306, 30, (196, 398))
        if stage == 2:
            plinth(p, 230, 434, 170, 50, 'moonstone', 'spire')
            self.pup(p, 238, 370, .78, 'dusk-stone')
            self.pumpkin(p, 116, 448, 1), self.pumpkin(p, 358, 448, .8)
            p.hurt(290, 224, 32, (238, 330))
        if stage == 3:
            plinth(p, 230, 436, 226, 62, 'moonstone', 'spire', (ROSE,))
            self.pup(p, 240, 358, .98, spread=.8)
            self.pumpkin(p, 90, 450, 1.1), self.pumpkin(p, 388, 450, 1.1)
            p.hurt(312, 170, 40, (240, 312))
        if stage == 4:  # with a view of everybody's windows
            plinth(p, 230, 438, 250, 44, 'dusk-stone', 'spire')
            b = box(p, 234, 382, 124, 104, 24, 'moonstone', 'pier')
            self.lancet(p, 234, 330, 26, 60, 'dusk-stone')
            slab(p, b, 15, 12, 'spire')
            self.pup(p, 246, 264, .92, spread=1, light=True)
            self.spire(p, 76, 446, 40, 84, 56, d=10, name='pinnacle'), self.spire(p, 396, 446, 40, 84, 56, d=10, name='pinnacle')
            p.hurt(318, 116, 38, (206, 408)), p.hurt(74, 330, 28, None, False)
        if stage == 5:
            plinth(p, 230, 442, 330, 46, 'moonstone', 'gold', (ROSE,))
            plinth(p, 234, 380, 220, 30, 'spire', 'gold', texture='', sign=False)
            if not p.damaged:
                p.body('moon', oval(240, 176, 144), 'ivory', fill(oval(160, 120, 14) + oval(330, 230, 12) + oval(150, 220, 10) + oval(318, 104, 9), '#EBD6A8'), light=.5)
            self.pup(p, 240, 334, 1.12, 'gold', 'energy', 1.06)
            self.spire(p, 44, 448, 40, 96, 64, d=10, roof='gold', name='pinnacle'), self.spire(p, 422, 448, 40, 96, 64, d=10, roof='gold', name='pinnacle')
            p.hurt(342, 156, 42, (240, 286)), p.hurt(46, 320, 28, None, False)

    def fence(self, p, x1, x2, base, h):
        """Wrought iron with points that are polished on Sundays."""
        n = max(3, round((x2 - x1) / 20))
        xs = [x1 + (x2 - x1) * i / n for i in range(n + 1)]
        bars = ''.join(f'M{num(x)} {base}V{base - h}' for x in xs) + f'M{x1 - 4} {base - h + 22}H{x2 + 4}M{x1 - 4} {base - 14}H{x2 + 4}'
        p.add(line(bars, INK, 11) + line(bars, '#7B6FBC', 4))
        p.piece(''.join(path([(x - 6, base - h + 4), (x, base - h - 12), (x + 6, base - h + 4)], True) for x in xs), 'gold', 3.5)

    def city_wall(self, p, stage):
        ground(p, (350, 380, 410, 440, 446)[stage - 1])
        if stage == 1:
            self.fence(p, 84, 196, 434, 78), self.fence(p, 284, 396, 434, 78)
            for x in (206, 274):
                box(p, x - 3, 436, 26, 100, 8, 'moonstone', 'post', texture='')
                self.pumpkin(p, x, 334, .8)
            p.body('gate', rect(220, 356, 40, 78, 4), 'book-red', '', 'boards', size=7)
            if not p.damaged:
                p.keyed = True
                p.piece(keyhole(240, 396, 24), 'gold', 4)
            p.hurt(382, 368, 32, (238, 420))
        if stage == 2:
            box(p, 232, 434, 330, 52, 24, 'dusk-stone', texture='blocks')
            self.fence(p, 80, 172, 382, 40), self.fence(p, 306, 398, 382, 40)
            g = box(p, 230, 438, 110, 112, 28, 'moonstone', 'gate')
            gable(p, g, 74, 12, texture='shingles')
            door(p, 230, 438, 54, 82, 'book-red', frame='dusk-stone', point=10)
            self.bat(p, 340, 300, .9), self.pumpkin(p, 100, 450, 1)
            p.hurt(388, 376, 34, (230, 300))
        if stage == 3:
            b = box(p, 236, 434, 320, 96, 26, 'dusk-stone', texture='blocks')
            battlements(p, b, 20, 8, 'point', 'dusk-stone')
            for x in (88, 380):
                self.spire(p, x, 440, 86, 150, 112, lights=(48,), d=22)
            door(p, 234, 436, 64, 82, 'book-red', frame='moonstone', point=12)
            self.bat(p, 234, 290, 1), self.pumpkin(p, 160, 452, .9), self.pumpkin(p, 306, 452, .9)
            p.hurt(416, 254, 38, (300, 398)), p.hurt(60, 262, 28, None, False)
        if stage == 4:
            b = box(p, 236, 434, 380, 96, 24, 'dusk-stone', texture='blocks')
            battlements(p, b, 20, 10, 'point', 'dusk-stone')
            for x in (64, 396):
                self.spire(p, x, 440, 76, 160, 104, lights=(44, 100), d=18, roof='copper')
            g = box(p, 232, 442, 150, 164, 28, 'moonstone', 'gate')
            gable(p, g, 92, 12, texture='shingles')
            self.rose(p, 232, 268, 30)
            for x in (152, 302):
                self.spire(p, x, 444, 36, 196, 66, d=12, name='pinnacle')
            door(p, 232, 444, 70, 100, 'book-red', frame='gold', point=13)
            self.pumpkin(p, 112, 452, 1), self.pumpkin(p, 348, 452, 1)
            p.hurt(428, 246, 36, (110, 388)), p.hurt(42, 256, 28, None, False)
        if stage == 5:
            b = box(p, 236, 436, 400, 108, 22, 'dusk-stone', texture='blocks')
            battlements(p, b, 22, 10, 'point', 'gold')
            for x, h, r in ((50, 172, 'copper'), (412, 172, 'copper'), (134, 236, 'gold'), (326, 236, 'gold')):
                self.spire(p, x, 442, 70, h, 118, lights=(46, 108), d=16, roof=r)
            g = box(p, 232, 444, 116, 158, 20, 'moonstone', 'gate')
            gable(p, g, 74, 10, 'gold', texture='shingles')
            self.rose(p, 232, 284, 25)
            door(p, 232, 446, 66, 104, 'book-red', frame='gold', point=13)
            flag(p, 92, 322, 58, 'energy', -1), flag(p, 374, 322, 58, 'energy')
            self.bat(p, 236, 150, 1), self.pumpkin(p, 176, 454, .9), self.pumpkin(p, 290, 454, .9)
            p.hurt(364, 206, 38, (174, 388)), p.hurt(48, 270, 30, None, False)
