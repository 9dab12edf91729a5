"""Village 14: pointed roofs under a full moon. It looks spooky, but only because everybody stays up late to read."""
import distance
import yards
from crew import *
from folk import *
from land import *
from parts import *
from people import People
from solids import *

ROSE, GLOW = '#E0567F', '#FFB84A'


class RavenSpires(People):
    folder, title = 'village-14', 'RAVEN SPIRES'
    weeds = '#6FC2A4', '#1F4A5A'
    rim = '#DDE4FF'
    colours = {'moonstone': ('#F1ECFF', '#C6BDEC', '#8C80C6'), 'dusk-stone': ('#A99FDD', '#7B6FBC', '#4F4590'), 'spire': ('#7C6BD6', '#4A3A9C', '#2C2168'), 'copper': ('#8FE0CC', '#3E9E98', '#266472'),
               'pumpkin': ('#FFC06A', '#F5862E', '#C9551F'), 'gargoyle': ('#C9C3E6', '#9890C4', '#655C98'), 'wing': ('#B58AE0', '#7F55B8', '#4E3484'), 'lit': ('#FFF6B0', '#FFC34A', '#FF8A3A'), 'book-red': ('#FF8F8A', '#D1465A', '#8E2450'),
               'kettle': ('#6A5CA8', '#43367C', '#2A2056'), 'ink': ('#4A3A78', '#2F2458'),
               'night-sky': ('#1D1650', '#43308F', '#8A5CB8', '#E394B0'), 'moor': ('#62A39A', '#3F7884', '#2B4F72'), 'mere': ('#7C74C9', '#46408F', '#2A2560')}
    textures = {'bricks': '#7F75B4', 'blocks': '#5E5498', 'tiles': '#2A1E66', 'boards': '#4A2A52', 'planks': '#4A2A52'}
    wall, roof, rubble, raw, side, masonry, trim = 'moonstone', 'spire', 'moonstone', '#F3EDFF', '#1D1248', 'bricks', GLOW

    def lancet(self, p, x, y, w=22, h=42, frame='dusk-stone'):
        """A pointed window, lit until late."""
        window(p, x, y, w, h, 'arch', frame, point=w * .25)

    def rose(self, p, x, y, r):
        """The rose window: everybody gave one piece of glass."""
        p.body('rose', oval(x, y, r), 'gold', size=7)
        p.piece(oval(x, y, r * .84), 'lit' if not p.damaged else 'ink', 4)
        if not p.damaged:
            petals = [''.join(oval(x + r * .54 * math.cos(a), y + r * .54 * math.sin(a), r * .19) for a in [math.pi / 4 * i + o for i in range(0, 8, 2)]) for o in (0, math.pi / 4)]
            p.add(fill(petals[0], ROSE) + fill(petals[1], '#4F8FE8') + fill(oval(x, y, r * .22), '#7F55B8'))
        p.add(line(''.join(path([(x, y), (x + r * .84 * math.cos(math.pi / 8 + math.pi / 4 * i), y + r * .84 * math.sin(math.pi / 8 + math.pi / 4 * i))]) for i in range(8)), '#4F4590', 3))

    def spire(self, s, x, y, w, h, tip, lights):
        """A square tower and its very pointed hat."""
        tower = s.block(x, y, w, w, h, name='tower')
        for side in ('front', 'right'):
            with s.face(tower, side):
                for z in lights:
                    self.lancet(s.p, 0, -z)
        s.tip(s.roof(tower, tip, 9), 1.1, kind='star')

    def hat(self, s, on, r, h, colour='spire', band='gold'):
        """A witch left it here, and nobody was cold since."""
        brim = s.round(0, 0, [(r * 1.5, 0), (r * 1.56, 8)], -4, colour, on=on, name='brim', cap=colour)
        s.round(0, 0, [(r, 0), (r * .93, 15)], 8, band, on=brim, name='band')
        folds = (.94, .56, .42, 0, 0), (.68, .34, .28, .39, .06), (.5, 0, .36, .65, .2)
        made = [s.round(r * aside, 0, [(r * low, 0), (r * high, h * part)], 22 + h * up, colour, on=brim, name='hat') for low, high, part, up, aside in folds]
        made[-1].peak = made[-1].x, made[-1].y, made[-1].top
        return made

    def pumpkin(self, p, x, y, s=1):
        """It grins because it is not soup yet."""
        if p.damaged:
            return
        def draw():
            p.piece(rect(-4 * s, -42 * s, 8 * s, 12 * s, 2), 'leaf', 4)
            p.body('pumpkin', oval(0, -16 * s, 24 * s, 19 * s), 'pumpkin', line(f'M{at((-8 * s, -38 * s))}Q{at((-18 * s, -16 * s), (-8 * s, 6 * s))}M{at((8 * s, -38 * s))}Q{at((18 * s, -16 * s), (8 * s, 6 * s))}', '#C9551F', 3.5, .6), size=7, ink=5)
            p.add(fill(path([(-13 * s, -18 * s), (-8 * s, -27 * s), (-3 * s, -18 * s)], True) + path([(13 * s, -18 * s), (8 * s, -27 * s), (3 * s, -18 * s)], True) + f'M{at((-13 * s, -12 * s))}Q{at((0, -2 * s), (13 * s, -12 * s))}Q{at((0, 9 * s), (-13 * s, -12 * s))}Z', '#FFF3A0'))
        p.stamp(f'pumpkin-{s * 10:.0f}', x, y, draw)

    def gourd(self, s, x, y, r, h, on=None, stalk='leaf', laughs=False):
        """A pumpkin that won the prize, and then a door."""
        body = s.round(x, y, [(r * .62, 0), (r * .94, h * .22), (r, h * .5), (r * .82, h * .82), (r * .3, h)], 0, 'pumpkin', on=on, name='gourd', ribs=5, rib='#B8431A', soft=True)
        s.round(0, 0, [(r * .2, 0), (r * .12, r * .1), (r * .15, r * .32)], -5, stalk, on=body, name='stalk')
        cut = lambda *spots: path([(a * r - r * .14, r * FLAT * .3 - b * h * TALL) for a, b in spots], True)
        face = cut((-.62, .52), (-.36, .84), (-.14, .52)) + cut((.62, .52), (.36, .84), (.14, .52))
        if laughs:
            face += cut((-.66, .36), (-.4, .3), (-.3, .38), (-.16, .28), (0, .26), (.16, .28), (.3, .38), (.4, .3), (.66, .36), (.4, .12), (0, .05), (-.4, .12))
        with s.around(body):
            s.p.piece(face, 'ink' if s.p.damaged else '#FFF3A0', 6)
            if laughs:
                seal(s.p, -r * .14, r * FLAT * .3 - h * .5 * TALL, r * .15)
        return body

    def book(self, s, x, y, w, d, h, colour, on=None, z=0):
        """A book lies here, its back to us: large enough to live in."""
        made = s.block(x, y, w, d, h, z, colour, '', on=on, name='book')
        with s.face(made):
            s.p.add(fill(''.join(rect(k, -h, 9, h, 0) for k in (12 - w / 2, w / 2 - 21)), '#FFC63A'))
        with s.face(made, 'right'):
            s.p.piece(rect(14 - d / 2, 9 - h, d, h - 18, 0), '#E9DCEB', 4)
            s.p.add(line(''.join(f'M{num(16 - d / 2)} {num(-k)}H{num(d / 2)}' for k in range(17, int(h) - 12, 8)), '#A893BE', 2.6))
        return made

    def volume(self, s, x, y, w, d, h, colour):
        """A book stands here, among its neighbours."""
        made = s.block(x, y, w, d, h, 0, colour, '', name='volume')
        s.band(made, 14, 9, '#FFC63A'), s.band(made, h - 30, 9, '#FFC63A')
        with s.face(made, 'top'):
            s.p.piece(rect(9 - w / 2, 12 - d / 2, w - 18, d, 0), 'ivory', 4)
            s.p.add(line(''.join(f'M{num(k)} {num(14 - d / 2)}V{num(d / 2)}' for k in range(int(17 - w / 2), int(w / 2 - 12), 8)), '#C9B08A', 2.6))
        return made

    def stock(self, s, x, y):
        for i, (w, colour) in enumerate(((80, 'book-red'), (70, 'copper'), (74, 'wing'))):
            self.book(s, x - 4 + 3 * (i % 2), y + 4, w, 40, 19, colour, z=7 + 19 * i)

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
            for x, w, h in ((112, 44, 60), (78, 30, 104), (152, 34, 138), (956, 50, 70), (920, 34, 118), (1002, 38, 150)):
                distance.tower(g, x, 606, w, h, '#7462B8', '#6A58AC', '#54489C', 'spire', '#FFC34A')
        g.hills((600, 580, 596, 620, 600, 584, 596), '#4C5A8C')
        g.hills((634, 612, 626, 650, 632, 614, 628), 'moor', bottom=1920)
        g.folds('#B5E3D6', '#1D3C62', (702, 693, 714, 700, 683, 719), (929, 913, 948, 911, 955, 932), (1195, 1213, 1193, 1172, 1191, 1167), (1479, 1469, 1494, 1485, 1487, 1491))
        g.scatter('grass', '#2A5A6C', 70)
        g.river('mere', (-60, 1090), (220, 1060), (460, 1090), (700, 1060), (900, 1110), (1140, 1080), foam='#C9B8F5', shore='#8C86C4')
        g.way('#34306C', '#A79CD6', 50, '#C3BAEA', stones='#D3CBF2')
        g.yards(yards.cobbles)
        g.dusk, g.shadow = ('#4B3A9C', .1), '#150C3A'
        bare = '<g stroke-linecap="round">' + line('M0 0Q-6 -60 4 -96M0 -60Q-30 -80 -44 -126M2 -90Q30 -110 40 -160M4 -96Q-6 -130 6 -176M-26 -88Q-50 -90 -62 -104M24 -116Q50 -120 62 -140', '#5E4A9C', 15) + '</g>'
        g.put('old-tree', bare + cut(puffy(-50, -130, 30, 20, 7, .2), '#B0568C') + cut(puffy(46, -160, 32, 20, 7, .4), '#C4649A') + cut(puffy(4, -184, 32, 20, 7), '#D97AAA') + fill(puffy(-6, -192, 15, 7, 6), '#F2A3C4'), (14, 706, 1.1), (404, 652, .66), (1066, 704, -1.15), (-2, 1250, 1.1), (1084, 1250, -1.1), (14, 1606, 1.05), (1066, 1598, -1.1))
        g.put('street-lamp', lamp('#3A2C78'), (50, 1002, .85), (1030, 1002, .85), (440, 1370, .85), (652, 1370, .85), (880, 1662, 1), shadow=12)
        g.put('grin', lambda g: self.pumpkin(g, 0, 0, 1), (108, 1016, 1), (968, 1016, .9), (128, 1640, 1.3), (970, 1622, 1.25), (676, 668, .5), shadow=22)
        pile = cut(rect(-44, -18, 88, 20, 4), '#E0565A') + fill(rect(-36, -13, 76, 9, 2), '#FFF3DC') + cut(rect(-36, -36, 78, 19, 4), '#4F8FE0') + fill(rect(-30, -31, 68, 8, 2), '#FFF3DC') + cut(rect(-42, -54, 76, 19, 4), '#FFC63A') + fill(rect(-38, -49, 66, 8, 2), '#FFF3DC') + cut('M-34 -54L-8 -66L0 -60L8 -66L34 -54L28 -54L0 -50L-28 -54Z', '#FFFBEA', 3.5)
        g.put('books', pile, (340, 1634, 1.1), (916, 1628, .9), shadow=44)
        with g.part('bats', (240, 300)):
            wing = fill('M0 0Q-16 -18 -40 -12Q-32 0 -34 12Q-24 4 -16 14Q-8 6 0 14Q8 6 16 14Q24 4 34 12Q32 0 40 -12Q16 -18 0 0Z', '#2A1E5A')
            g.put('bat', wing, (230, 340, .9), (310, 380, .6), (780, 340, .7), (420, 330, .5), flat=True)
        g.groves('old-tree', about=('grin', 'books'))
        g.water((1706, 1687, 1681, 1682, 1682, 1687, 1705), 'mere', '#C9B8F5')
        g.being('guard', 226, 1672, self.reader, 50)
        with g.part('boat', (620, 1740), (-90, 0)):
            g.used['glow-gold'] = None
            g.add(fill(oval(876, 1650, 56), 'url(#glow-gold)', .8))
            g.add(sailor(778, 1712, '#8F64CC', '#FFC34A', '#FFDCC0', gaze=4, ears='', hands=((-18, -22), (20, -22)), hat=witch_hat('#5E4AA6', '#FFC34A'))
                  + cut('M752 1684L778 1692L804 1684V1706L778 1714L752 1706Z', '#F6F0FF', 3.5) + line('M778 1693V1712', '#8F64CC', 3))
            g.add(cut('M684 1706Q800 1736 916 1700Q900 1752 866 1754H740Q700 1748 684 1706Z', '#5A428C') + line('M696 1718Q800 1744 906 1714', '#A78AD9', 5) + line('M876 1704V1666', '#3A2A66', 7) + cut('M864 1668L860 1644L876 1632L892 1644L888 1668Z', '#FFC34A'))

    def town_hall(self, p, stage):
        s = Site(p)
        if stage == 1:   # a hut under a witch's hat
            hut = s.round(0, 0, [(76, 0), (70, 104)], texture='bricks')
            with s.curved(hut, -12):
                door(p, 0, -8, 46, 66, 'book-red', frame='dusk-stone', point=9)
            with s.curved(hut, 40):
                self.lancet(p, 0, -46, 22, 38)
            self.hat(s, hut, 68, 150)
            s.stand(-86, -76, 0, lambda: self.pumpkin(p, 0, 0, 1))
            s.hurt(50, 0, 110, 38, (-30, -70, 70))
        if stage == 2:
            nave = s.block(-34, 0, 150, 150, 100)
            with s.face(nave):
                door(p, 0, 0, 52, 76, 'book-red', frame='dusk-stone', point=10)
            s.gable(nave, 100, 14, inside=lambda: self.rose(p, 0, -32, 24))
            tower = s.round(88, 6, [(46, 0), (42, 150)], texture='bricks')
            for turn in (-24, 36):
                with s.curved(tower, turn):
                    self.lancet(p, 0, -106)
            self.hat(s, tower, 44, 120)
            s.stand(-118, -92, 0, lambda: self.pumpkin(p, 0, 0, 1))
            s.hurt(84, -20, 210, 42, (-50, -76, 84))
        if stage == 3:   # a church with two towers
            self.spire(s, -98, 6, 70, 178, 116, (132, 60))
            nave = s.block(0, -10, 126, 160, 112)
            with s.face(nave):
                door(p, 0, 0, 54, 78, 'book-red', frame='gold', point=11)
            s.gable(nave, 92, 8, colour='copper', inside=lambda: self.rose(p, 0, -34, 27))
            self.spire(s, 98, 6, 70, 178, 116, (132, 60))
            s.hurt(98, -10, 230, 46, (-98, -30, 96)), s.hurt(-130, 0, 190, 32, None, False)
        if stage == 4:   # a clock tower, where it is always five to bedtime
            low = s.block(0, 0, 226, 176, 70, colour='dusk-stone')
            with s.face(low):
                door(p, 0, 0, 56, 66, 'book-red', frame='gold', point=10)
                self.lancet(p, -74, -34, 24, 40, 'moonstone'), self.lancet(p, 74, -34, 24, 40, 'moonstone')
            with s.face(low, 'right'):
                self.lancet(p, -46, -34, 24, 40, 'moonstone'), self.lancet(p, 46, -34, 24, 40, 'moonstone')
            s.roof(low, 70, 14, 'copper')
            tower = s.block(0, 0, 104, 100, 130, 76, name='tower')
            with s.face(tower):
                p.body('clock', oval(0, -74, 43), 'gold', size=7), p.piece(oval(0, -74, 33), 'lit' if not p.damaged else 'ivory', 4)
                p.add(line(''.join(path([(k * math.cos(a), k * math.sin(a) - 74) for k in (25, 31)]) for a in (math.pi / 6 * i for i in range(12))), '#9C3F06', 4) + line('M0 -74L-11 -93M0 -74L-7 -58', INK, 7))
            with s.face(tower, 'right'):
                self.lancet(p, -20, -74, 26, 62), self.lancet(p, 20, -74, 26, 62)
            self.hat(s, tower, 60, 136)
            s.hurt(50, -30, 240, 44, (-64, -88, 40)), s.hurt(-110, 0, 90, 30, None, False)
        if stage == 5:
            step = s.round(0, 0, [(134, 0), (130, 16)], texture='', name='step')
            hall = s.round(0, 0, [(96, 0), (92, 112)], texture='bricks', on=step)
            with s.curved(hall, -12):
                door(p, 0, -10, 62, 84, 'book-red', frame='gold', point=12)
            for turn in (-56, 32, 66):
                with s.curved(hall, turn):
                    self.lancet(p, 0, -58, 28, 58, 'gold')
            hat = self.hat(s, hall, 88, 160, 'gold', 'energy')
            with s.around(hat[0]):
                self.rose(p, -14, 0, 28)
            s.tip(hat[-1], 1.2, kind='star')
            for x, y in ((-116, -74), (134, -22)):   # apprentices' hats
                self.hat(s, s.round(x, y, [(27, 0), (25, 46)], texture='bricks'), 25, 58, 'copper')
            s.hurt(90, 0, 230, 46, (-66, -80, 60))

    def home(self, p, stage):
        s = Site(p)
        if stage == 1:   # a book, face down, for a tent
            self.cover(s, Solid(0, 0, 0, 156, 150, 0), 118, lambda: p.add(line('M-62 -6L0 -98L62 -6M-50 -6L0 -80L50 -6', '#C9B08A', 3)) or door(p, 0, 0, 44, 60, 'wing', frame='gold', point=8), over=0)
            s.stand(-96, -84, 0, lambda: self.pumpkin(p, 0, 0, 1))
            s.hurt(50, -40, 90, 38, (-60, -80, 30))
        if stage == 2:   # a house with a book for a roof
            house = s.block(0, 0, 150, 130, 92, colour='dusk-stone')
            with s.face(house):
                door(p, -30, 0, 46, 66, 'wing', frame='gold', point=8), self.lancet(p, 36, -44, 24, 40, 'moonstone')
            with s.face(house, 'right'):
                self.lancet(p, -28, -44, 24, 40, 'moonstone'), self.lancet(p, 28, -44, 24, 40, 'moonstone')
            self.cover(s, house, 84, colour='copper')
            s.stand(-94, -84, 0, lambda: self.pumpkin(p, 0, 0, 1.1))
            s.hurt(60, -30, 140, 42, (4, -66, 70))
        if stage == 3:   # a pop-up book: pull here, then move in
            s.block(0, 0, 248, 176, 10, colour='book-red', texture='', name='cover', r=5)
            pages = s.extrude([(-116, 0), (116, 0), (116, 8), (70, 20), (14, 18), (0, 8), (-14, 18), (-70, 20), (-116, 8)], 0, 0, 162, 10, 'linen', '', name='pages')
            for side in (-1, 1):
                with s.frame_of(pages, s.frame((side * 92, 0, 24), (1, 0, -side * .26), (0, -1, 0))):
                    p.add(line(''.join(f'M-16 {y}H{14 - y % 3 * 6}' for y in range(-68, 72, 14)), '#A893BE', 4))
            for x, y, size in ((-84, 44, 1.1), (-92, -18, .8), (92, 24, 1)):   # trees of cardboard
                tree = [(-7, 0), (7, 0), (7, 16), (32, 16), (16, 46), (24, 46), (0, 88), (-24, 46), (-16, 46), (-32, 16), (-7, 16)]
                s.extrude([(a * size, b * size) for a, b in tree], x, y, 6, 28, 'copper', '', name='tree', ink=4)
            house = s.block(0, 0, 112, 86, 96, 24, 'dusk-stone', name='house')
            with s.face(house):
                door(p, 0, 0, 50, 70, 'book-red', frame='gold', point=9)
            with s.face(house, 'right'):
                self.lancet(p, 0, -50, 28, 50, 'moonstone')
            roof = s.gable(house, 92, 14, 'book-red', '', trim='ivory', wall='dusk-stone', inside=lambda: window(p, 0, -32, 30, 30, 'round', 'gold'))
            s.stand(26, 10, roof.peak[2] - 40, lambda: chimney(p, 0, 0, 44, 'moonstone'))
            s.hurt(60, -20, 200, 40, (-80, -70, 24))
        if stage == 4:   # three books side by side, which hold each other up
            for x, w, h, colour in ((-84, 66, 190, 'copper'), (-8, 84, 270, 'book-red'), (72, 72, 226, 'wing')):
                book = self.volume(s, x, 0, w, 140, h, colour)
                with s.face(book):
                    if w == 84:
                        door(p, 0, -26, 48, 70, 'wing', frame='gold', point=9)
                    for z in range(h - 64, 130 if w == 84 else 40, -62):
                        self.lancet(p, 0, -z, 26, 42, 'moonstone')
            with s.face(book, 'right'):
                p.add(line(rect(-54, -212, 108, 198, 8), '#E0A02E', 5) + fill(star(0, -112, 30), '#E0A02E'))
            self.candle(s, -88, -38, 15, 46, 190)
            s.hurt(80, -30, 226, 44, (-84, -70, 90))
        if stage == 5:   # a house of lying books, for readers who did not want to leave the story
            on = None
            for w, d, h, colour, x in ((232, 176, 82, 'book-red', 0), (208, 156, 62, 'copper', -8), (190, 140, 58, 'gold', 6)):
                on = self.book(s, x - (on.x if on else 0), 0, w, d, h, colour, on)
                with s.face(on):
                    if colour == 'book-red':
                        door(p, 0, 0, 52, 68, 'wing', frame='gold', point=9)
                    for k in (-66, 66) if colour == 'book-red' else (-54, 0, 54):
                        window(p, k, -h / 2, 30, 30, 'round', 'gold')
            loft = s.block(0, 0, 124, 104, 34, colour='dusk-stone', on=on, name='loft')
            self.cover(s, loft, 66, lambda: window(p, 0, -18, 30, 30, 'round', 'gold'), 'gold')
            s.hurt(90, -50, 200, 46, (-50, -70, 120))

    def cover(self, s, house, h, inside=None, colour='book-red', over=16):
        """A roof to look something up in: a book, face down."""
        inside = inside or (lambda: window(s.p, 0, -h * .34, 28, 28, 'round', 'moonstone'))
        roof = s.gable(house, h, over, colour, '', 17, trim='ivory', wall='dusk-stone' if over else 'linen', inside=inside)
        down, long = (house.w / 2, 0, -h), math.hypot(house.w / 2, h)
        with s.frame_of(roof, s.frame(roof.peak, (0, 1, 0), [c / long for c in down])):
            tone, deep, low = ('#D9801E' if colour == 'gold' else '#FFC63A'), roof.d / 2 - 14, long * (1 + 2 * over / house.w)
            s.p.add(line(rect(-deep, 14, 2 * deep, low - 28, 6), tone, 5) + fill(star(0, low / 2, low * .2), tone))
        return roof

    def candles(self, p, x, y):
        for dx, h, c in ((-16, 26, 'ivory'), (0, 36, 'wing'), (16, 22, 'ivory')):
            p.piece(rect(x + dx - 6, y - h, 12, h, 2), c, 4)
            p.piece(f'M{x + dx - 5} {y - h - 2}Q{x + dx - 4} {y - h - 10} {x + dx} {y - h - 17}Q{x + dx + 5} {y - h - 10} {x + dx + 5} {y - h - 2}Z', 'lit', 3)

    def tomes(self, p, x, y):
        for i, (w, c) in enumerate(((42, 'book-red'), (36, 'copper'), (40, 'wing'))):
            p.piece(rect(x - w / 2 + i * 2, y - 12 - i * 13, w, 12, 2), c, 4)

    def pies(self, p, x, y):
        self.pumpkin(p, x - 12, y, .56), self.pumpkin(p, x + 13, y, .5)

    def cauldron(self, s, x, y, r):
        """Soup of the day: what did not win the prize."""
        p = s.p
        pot = s.round(x, y, [(r * .5, 0), (r * .9, r * .3), (r, r * .66), (r * .84, r * 1.06), (r * .94, r * 1.2)], 0, 'kettle', name='cauldron', soft=True, cap='pumpkin')
        with s.around(pot):
            p.add(fill(''.join(oval(k * r, -r * 1.07 + j * r, r * q) for k, j, q in ((-.4, .04, .13), (.1, -.12, .1), (.34, .1, .16), (-.1, .16, .08))), '#FFE27A'))
        if not p.damaged:
            ladle = path([(r * .1, -r * 1.02), (r * .86, -r * 2)])
            s.stand(0, -r * .2, 0, lambda: p.add(line(ladle, INK, 15) + line(ladle, '#E9A25C', 8)), 20, 4, r, on=Solid(pot.x, pot.y, 0, 1, 1, pot.top - r * 1.1))

    def candle(self, s, x, y, r, h, z, colour='linen'):
        """One more chapter."""
        p = s.p
        s.round(x, y, [(r, 0), (r, h)], z, colour, name='candle')
        if not p.damaged:
            s.stand(x, y, z + h, lambda: p.open('flame', (0, 0)) or p.piece(f'M{num(-r * .5)} 0Q{num(-r * .7)} {num(-r * .8)} {num(r * .1)} {num(-r * 2)}Q{num(r * .8)} {num(-r * .8)} {num(r * .5)} 0Q0 {num(r * .3)} {num(-r * .5)} 0Z', 'lit') or p.close(), 10, 4, 20)

    def market(self, p, stage):
        s = Site(p)
        goods, orange, violet = (self.candles, self.tomes, self.pies), ('#F5862E', '#FFF6E0'), ('#8A5CC8', '#FFF6E0')
        if stage == 1:
            cart = s.block(0, 0, 180, 96, 34, 22, 'wood', 'planks', name='cart')
            for x in (-54, 54):
                s.stand(x, -52, 0, lambda: p.body('wheel', oval(0, -22, 23), 'wood-dark', line('M-18 -22H18M0 -40V-4', '#E9A25C', 5), size=6, ink=5), 20, 4, 20)
            with s.face(cart):
                seal(p, 0, -17, 14)
            self.gourd(s, 0, 0, 62, 78, cart)
            s.hurt(50, -20, 110, 34, (-50, -50, 50))
        if stage == 2:
            s.stall(0, 0, 196, 110, 104, orange, goods)
            with s.face(next(solid for solid in s.solids if solid.h == 34)):   # the counter
                seal(p, 0, -17, 14)
            self.gourd(s, 148, -28, 38, 52)
            s.hurt(70, -50, 120, 40, (-50, -60, 26))
        if stage == 3:
            s.stall(-70, 16, 140, 92, 96, orange, goods[:2])
            self.cauldron(s, 66, -20, 74)
            s.hurt(-90, 10, 120, 40, (50, -90, 40))
        if stage == 4:
            hall = s.block(0, 34, 236, 120, 92)
            with s.face(hall):
                door(p, 78, 0, 50, 72, 'wing', frame='gold', point=9)
            with s.face(hall, 'right'):
                self.lancet(p, 0, -48, 26, 46)
            s.roof(hall, 30, 16, 'pumpkin', ridge=.6)
            for x, y, r, h, colour in ((-54, 40, 25, 90, 'linen'), (6, 44, 31, 134, 'wing'), (58, 28, 22, 64, 'copper')):
                self.candle(s, x, y, r, h, 104, colour)
            s.stall(-56, -66, 160, 72, 84, violet, goods, 'wood')
            s.hurt(66, 0, 200, 46, (40, -28, 60))
        if stage == 5:   # the pumpkin that won the first prize
            s.flag(0, 0, 0, 40, 'energy', on=self.gourd(s, 0, 10, 116, 216, stalk='gold', laughs=True))
            for x, y, colours, wares in ((-112, -64, violet, goods[:2]), (128, 44, orange, goods[1:])):
                s.stall(x, y, 76, 62, 72, colours, wares, 'wood')
            s.hurt(80, 0, 200, 46, (-40, -100, 70))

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
        flat = {'gargoyle': '#9890C4', 'gold': '#FFC63A', 'moonstone': '#C6BDEC'}[colour]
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

    def plinth(self, s, w, h, colour='moonstone', edge='spire', on=None, sign=True):
        """What the watch sits on, with the keyhole on its front."""
        base = s.block(0, 0, w, w * .8, h, colour=colour, texture='blocks', taper=4, on=on, name='plinth')
        if sign:
            with s.face(base):
                seal(s.p, 0, -h * .45, min(h * .34, 20))
        return s.cornice(base, 13, 8, edge, ('#FFC63A', ROSE) if edge == 'gold' else ())

    def statue(self, p, stage):
        s = Site(p)
        if stage == 1:   # the pup half hatched, already barking
            egg = s.round(0, 0, [(34, 0), (62, 34), (70, 70)], colour='ivory', soft=True, name='egg', cap='dusk-stone')
            s.stand(-2, 0, 0, lambda: self.pup(p, 0, -4, .86), 90, 4, 150)
            front = Solid(0, -72, 0, 140, 4, 60)
            s.solids.append(front)
            with s.around(front, egg):
                rim = [(-80, -72), (-60, -46), (-44, -62), (-22, -30), (0, -50), (22, -28), (44, -56), (60, -42), (80, -70)]
                p.body('shell', poly([*rim, (70, -24), (36, 14), (0, 19), (-36, 14), (-70, -24)], 4), 'ivory', fill(oval(-40, -14, 9) + oval(34, -12, 11) + oval(6, -22, 6), '#B58AE0') + fill('M30 -80H90V30H20Q46 -10 30 -80Z', self.side, .2))
                seal(p, -8, -4, 14)
            s.hurt(66, -20, 170, 26, (-30, -60, 34))
        if stage == 2:   # the pup on a pumpkin, which he guards until there is soup
            gourd = s.round(0, 0, [(62, 0), (90, 18), (96, 44), (80, 70), (58, 78)], colour='pumpkin', name='gourd', ribs=5, rib='#B8431A', soft=True)
            with s.curved(gourd, -10):
                seal(p, 0, -38, 18)
            s.stand(0, -14, 0, lambda: self.pup(p, 0, 0, .86, 'moonstone', 'copper'), 90, 60, 170, on=gourd, shadow=80)
            s.hurt(66, -20, 240, 28, (40, -80, 30))
        if stage == 3:   # the pup on three books; he has read them all, except the ending
            top = None
            for w, colour, x in ((190, 'book-red', 0), (168, 'copper', -8), (156, 'pumpkin', 6)):
                top = self.book(s, x - (top.x if top else 0), 0, w, w * .8, 28, colour, top)
                with s.face(top):
                    seal(p, 0, -14, 12)
            s.stand(0, -16, 0, lambda: self.pup(p, 0, 0, .98, wings='book-red', spread=.85), 110, 70, 220, on=top, shadow=100)
            s.hurt(104, -20, 250, 38, (-50, -76, 20))
        if stage == 4:   # the pup on a pillar, with a view of everybody's windows
            low = self.plinth(s, 190, 34, 'copper', 'pumpkin')
            pier = s.block(0, 0, 104, 92, 92, colour='moonstone', on=low, name='pier')
            for side in ('front', 'right'):
                with s.face(pier, side):
                    self.lancet(p, 0, -44, 30, 58)
            top = s.cornice(pier, 14, 12, 'pumpkin')
            s.stand(0, -14, 0, lambda: self.pup(p, 0, 0, .86, wings='copper', spread=1, light=True), 100, 60, 190, on=top, shadow=90)
            s.hurt(104, -10, 300, 36, (-60, -80, 20))
        if stage == 5:
            low = self.plinth(s, 226, 28, edge='gold')
            top = self.plinth(s, 150, 24, 'spire', 'gold', low, False)
            moon = s.extrude([(132 * math.cos(a), 132 + 132 * math.sin(a)) for a in (math.tau * i / 40 for i in range(40))], -26, 34, 20, 74, 'gold', '', front='ivory', name='moon')
            with s.face(moon):
                p.add(fill(oval(-70, -190, 15) + oval(76, -84, 13) + oval(-84, -100, 11) + oval(66, -200, 10), '#EBD6A8'))
            s.stand(0, -16, 0, lambda: self.pup(p, 0, 0, 1, 'gold', 'energy', 1), 110, 60, 220, on=top, shadow=100)
            s.hurt(116, -20, 240, 42, (-60, -92, 16))

    def fence(self, s, x, w, h, z=0):
        """Wrought iron with points that are polished on Sundays."""
        s.block(x, 0, w, 8, 8, z + h * .62, 'gold', '', name='rail', ink=4)
        n = max(2, round(w / 24))
        for i in range(n):
            bar = s.block(x + w * ((i + .5) / n - .5), 0, 9, 9, h, z, 'spire', '', name='bar', ink=4)
            s.roof(bar, 15, 3, 'gold', '', thick=1, drop=0, name='point')

    def wing(self, s, side, w, h, colour='wing'):
        """A wall like a bat's wing, on one side of the gate."""
        wrist, tips = (w * .52, h * 1.22), (0, w * .36, w * .7, w)
        arches = [(a + (b - a) * t, h * .2 * math.sin(math.pi * t)) for a, b in zip(tips, tips[1:]) for t in (0, .25, .5, .75)]
        edge = [*arches, (w, 0), (w * .92, h * .62), (w * .6, h * 1.02), wrist, (w * .42, h * .98), (0, h * .72)]
        made = s.extrude([(side * a, b) for a, b in (edge if side > 0 else edge[::-1])], side * 50, 0, 26, colour=colour, texture='', name='wing')
        with s.frame_of(made, s.frame((side * 50, -13, 0), (1, 0, 0), (0, 0, -1))):
            s.p.add(line(''.join(path([(side * wrist[0], 14 - wrist[1]), (side * tip, -4)]) for tip in tips[1:3]), s.deep(colour), 7) + line(path([(0, -h * .66), (side * w * .44, -h * .94), (side * w * .58, -h * .96), (side * w * .88, -h * .6)]), '#FFF', 5, .3))
        return made

    def beast(self, s, w, d, h, colour='wing', ears='spire'):
        """The gate shows its teeth, since it smiles."""
        p = s.p
        head = s.block(0, 0, w, d, h, colour=colour, texture='', name='head')
        with s.face(head):
            door(p, 0, 0, w * .5, h * .56, 'book-red', frame='ink')
            fangs = ''.join(path([(k * w * .16 - 8, -h * .53), (k * w * .16 + 8, -h * .53), (k * w * .16, -h * .36)], True) for k in (-1, 1))
            p.piece(fangs, 'ivory', 4)
            for k in (-1, 1):   # spectacles
                p.piece(oval(k * w * .25, -h * .78, w * .19), 'gold', 5), p.piece(oval(k * w * .25, -h * .78, w * .14), 'ivory', 4)
            p.piece(rect(-w * .08, -h * .8, w * .16, 8, 3), 'gold', 4)
            eyes(p, 0, -h * .77, w * .25, w * .06, asleep=p.damaged)
        for k in (-1, 1) if ears else ():
            ear = Solid(k * w * .3, 0, h - 6, w * .34, d * .6, 6)
            s.roof(ear, h * .36, 2, ears, '', thick=2, drop=0, name='ear')
        return head

    def city_wall(self, p, stage):
        s = Site(p)
        if stage == 1:
            self.fence(s, -92, 100, 76), self.fence(s, 92, 100, 76)
            for x in (-34, 34):
                post = s.block(x, 0, 24, 24, 98, texture='', name='post')
                s.stand(0, -2, 0, lambda: self.pumpkin(p, 0, 0, .9), on=post)
            gate = s.block(0, 0, 44, 12, 78, colour='book-red', texture='boards', name='gate')
            with s.face(gate):
                seal(p, 0, -44, 15)
            s.hurt(120, 0, 80, 34, (-34, -12, 50))
        if stage == 2:
            for x in (-104, 104):
                s.block(x, 0, 104, 44, 48, texture='blocks')
                self.fence(s, x, 96, 40, 46)
            self.beast(s, 96, 76, 116, 'copper', 'pumpkin')
            s.hurt(120, 0, 80, 36, (-90, -24, 24))
        if stage == 3:
            for side in (-1, 1):
                self.wing(s, side, 106, 96)
            self.beast(s, 120, 84, 144, 'pumpkin', 'book-red')
            s.hurt(130, 0, 100, 38, (-90, -20, 40))
        if stage == 4:
            for side in (-1, 1):
                self.wing(s, side, 100, 110)
            self.hat(s, self.beast(s, 126, 92, 184, ears=None), 52, 130)
            s.hurt(130, 0, 110, 38, (-90, -20, 40))
        if stage == 5:
            for side in (-1, 1):
                self.wing(s, side, 114, 150, 'energy')
            self.beast(s, 136, 92, 170, 'gold', 'energy')
            s.hurt(60, -30, 170, 44, (-90, -20, 40))
