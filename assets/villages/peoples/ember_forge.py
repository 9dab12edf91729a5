"""Village 15: inside the mountain, where the gold is still warm. They are small, so they build everything big."""
import distance
import yards
from folk import *
from land import *
from parts import *
from people import People
from solids import *

FIRE, GOLD, STEEL = '#FF7A2E', '#FFC63A', '#B9C7E8'


class EmberForge(People):
    folder, title = 'village-15', 'EMBER FORGE'
    weeds = '#FF9A4A', '#6A1E4E'
    rim = '#FFDDA8'
    colours = {'ashlar': ('#FBF2FA', '#D9C8E2', '#A08CBC'), 'brick': ('#E88A74', '#B9525E', '#7C2F56'), 'basalt': ('#BCB0D4', '#897CAE', '#574B80'), 'slate': ('#C9C3DC', '#9288B4', '#5F5688'), 'iron': ('#C6D0EC', '#8793BE', '#515C8E'), 'bronze': ('#FFD49A', '#DC8E4A', '#9A5236'),
               'lava': ('#FFF3A0', '#FFAE3A', '#F2542E'), 'ruby': ('#FF9FB0', '#E5405E', '#9C1F52'), 'beard': ('#FF9F5E', '#E0662E', '#A8402A'), 'mole': ('#9C86A8', '#6E5A80', '#46385C'), 'nose': ('#FFC9C2', '#F58F94', '#D0607A'),
               'cavern': ('#2A1B4E', '#4E2F6E', '#8A4468', '#D9704A'), 'rock-floor': ('#8E7196', '#6E5584', '#4A3A6E'), 'melt': ('#FFE58A', '#FF9A36', '#E8472E')}
    textures = {'blocks': '#4E4476', 'tiles': '#5E6A9C', 'planks': '#6B3530', 'boards': '#6B3530'}
    wall, roof, rubble, raw, side, masonry = 'ashlar', 'iron', 'ashlar', '#EBDCF2', '#200E48', 'blocks'

    def anvil(self, p, x, y, s, colour='iron'):
        """(x, y) is the middle of its foot."""
        P = lambda *pts: [(x + a * s, y + b * s) for a, b in pts]
        p.body('anvil', poly(P((-64, 0), (-56, -26), (-26, -40), (-24, -62), (-58, -72), (-118, -84), (-122, -108), (78, -108), (80, -74), (28, -62), (30, -40), (58, -26), (66, 0)), 8 * s), colour, fill(rect(x - 140 * s, y - 108 * s, 240 * s, 11 * s, 0), '#FFF', .45), light=.7)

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

    def glow(self, s, wall, spots, side='front'):
        """Windows like coals."""
        with s.face(wall, side):
            for x, z in spots:
                self.window(s.p, x, -z, 1.1)

    def cut(self, s, x, y, z, profile, colour, sides=8, on=None, turn=.2, name='gem'):
        """A gem: a turned solid with facets instead of a round side."""
        x, y, z = s.place(on, x, y, z)
        ring = lambda r, h: [(x + r * math.cos(math.tau * i / sides + turn), y + r * math.sin(math.tau * i / sides + turn), z + h) for i in range(sides)]
        rings = [ring(r or .1, h) for r, h in profile]
        faces = [[low[i - 1], low[i], high[i], high[i - 1]] for low, high in zip(rings, rings[1:]) for i in range(sides)] + [rings[-1]]
        wide, high = max(r for r, _ in profile), profile[-1][1]
        return s.put(Solid(x, y, z, 2 * wide, 2 * wide, high), name, hull([s.at(*c) for one in rings for c in one]),
                     [(face, None) for face in faces if dot(normal(face), EYE) > 0], colour, '', on=on, sheen=True)

    def cluster(self, s, x, y, size, colours=('ruby', 'blue', 'green'), on=None):
        """Crystals; here they count as weeds."""
        for (dx, dy, r, h), colour in zip(((-.5, .1, .3, 1.1), (.1, .2, .36, 1.8), (.5, -.2, .26, .8)), colours):
            r, h = r * size, h * size
            self.cut(s, x + dx * size, y + dy * size, 0, [(r * .8, 0), (r, h * .7), (0, h)], colour, 6, on, name='crystal')

    def great_anvil(self, s, x, y, size, d, on):
        """Its foot is at (x, y), and it is always too large."""
        x, y, z = s.place(on, x, y, 0)
        side = [(84, 0), (84, 20), (50, 32), (42, 58), (58, 78), (118, 90), (118, 126), (-78, 126), (-146, 120), (-118, 94), (-58, 78), (-42, 58), (-50, 32), (-84, 20), (-84, 0)]
        made = s.extrude([(a * size, b * size) for a, b in side], x, y, d, z, 'iron', '', name='great-anvil')
        with s.face(made):
            s.p.add(fill(rect(-150 * size, -125 * size, 300 * size, 11 * size, 0), '#FFF', .7))
        return made

    def blade(self, s, anvil, size):
        """Still soft; don't lean on it."""
        s.block(14 * size, 0, 150 * size, 20 * size, 9 * size, 0, 'slate' if s.p.damaged else 'lava', '', on=anvil, name='blade')
        s.block(-46 * size, 0, 16 * size, 48 * size, 14 * size, 0, 'gold', '', on=anvil, name='hilt')

    def helmet(self, s, on, r, colour='ruby', h=None, z=-4):
        """A miner's helmet with its lamp; a family fits under it."""
        p, h = s.p, h or r * .9
        brim = s.round(0, 0, [(r * 1.14, 0), (r * 1.2, 8)], z, colour, on=on, name='brim', cap=colour)
        dome = s.round(0, 0, [(r, 0), (r * .97, h * .36), (r * .8, h * .7), (r * .42, h * .94), (0, h)], 0, colour, on=brim, name='helmet', soft=True)
        with s.around(dome):
            ridge = f'M{num(r * -.16)} {num(r * .42)}Q{num(r * -.3)} {num(-h * .7)} 0 {num(-h * TALL)}'
            p.add(line(ridge, p.ink, r * .17 + 6) + line(ridge, '#FFE27A' if colour != 'gold' else '#FFF6C9', r * .17))
            p.piece(oval(-r * .22, -h * .32, r * .29), 'steel', 6), p.piece(oval(-r * .22, -h * .32, r * .2), '#3A1D4D' if p.damaged else 'lit', 5)
        return dome

    def brazier(self, s, x, y, size=1, z=0):
        """A bowl of fire, for light and for sausages."""
        bowl = s.round(x, y, [(9 * size, 0), (10 * size, 10 * size), (24 * size, 26 * size)], z, 'iron', name='bowl', cap='lava')
        s.stand(0, 0, -3, lambda: self.fire(s.p, 0, 0, .9 * size), 20, 4, 50, on=bowl)

    def cog(self, s, x, y, z, r, d, colour, teeth, hub=True):
        """A gear that stands on its teeth."""
        points = [(r * k * math.cos(a + da), r + r * k * math.sin(a + da)) for a in (math.tau * i / teeth for i in range(teeth)) for da, k in ((-.15, 1), (.15, 1), (.2, .84), (math.tau / teeth - .2, .84))]
        made = s.extrude(points, x, y, d, z, colour, '', name='cog')
        with s.face(made):
            s.p.piece(oval(0, -r, r * .62), 'iron', 5)
            if hub:
                s.p.piece(oval(0, -r, r * .26), 'gold', 5)
        return made

    def stock(self, s, x, y):
        s.block(x - 12, y + 8, 80, 40, 22, 7, texture='')
        self.cluster(s, x + 2, y + 4, 46, on=Solid(0, 0, 0, 1, 1, 28))

    def land(self, g):
        g.earth, g.paving, g.light = ('#8A2E4E', .36), ('#F08A4A', .46), ('#FFA85A', .22)
        g.haze = '#8A4A6E', .4
        g.sky('cavern', 660)
        g.sunny = 540
        g.used['glow-gold'] = None
        g.fill(oval(540, 560, 420, 240), 'url(#glow-gold)', .5)
        distance.stalactites(g, 220, 150, '#6E4478', '#3E2660', 2), distance.stalactites(g, 160, 120, '#4A3070', '#2E1C50', 5)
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
        g.scatter('dot', '#3F2A66', 60)
        g.river('melt', (1140, 1040), (890, 1056), (740, 1130), (660, 1256), (530, 1340), (400, 1400), (280, 1480), (120, 1502), (-60, 1490), wide=28, foam='#FFF3A0', bank='#4A2C5E', shore='#2E1C46', stones=('#6A4A86', '#2E1C46'), flow='melt')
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
        g.groves('spike', 'glow-cap', about=('gems', 'glow-cap'))
        g.water((1706, 1687, 1681, 1682, 1682, 1687, 1705), 'melt', '#FFF3A0', 10, 'melt')
        g.being('mine-cart', 890, 1612, lambda g: self.cart(g, 0, 0, 1.25), 48)
        with g.part('embers', (540, 1660), flat=True):
            g.fill(''.join(oval(x, y, r) for x, y, r in ((120, 1680, 6), (300, 1660, 5), (460, 1640, 4), (860, 1660, 6), (760, 1630, 4), (960, 1680, 5), (560, 1660, 4), (700, 1650, 5))), '#FFE58A')
        g.being('guard', 206, 1642, self.smith, 50)
        with g.part('salamander', (600, 1740), (310, -6)):
            g.add(line('M350 1752l12 18M270 1750l-10 18', '#6A4A90', 9) + cut('M180 1760Q156 1720 200 1710Q230 1704 250 1724Q300 1698 350 1714Q394 1712 392 1738Q386 1758 350 1756Q300 1768 250 1752Q220 1742 208 1758Z', '#6A4A90') + fill(oval(374, 1728, 4.5) + oval(280, 1724, 8) + oval(312, 1722, 7) + oval(250, 1734, 6) + oval(340, 1730, 5), '#FFE58A'))

    def town_hall(self, p, stage):
        s = Site(p)
        if stage == 1:   # a hut below a great anvil
            hut = s.block(0, 0, 170, 130, 78)
            with s.face(hut):
                self.gate(p, 10, 0, 46, 62)
            self.glow(s, hut, ((-52, 40),)), self.glow(s, hut, ((0, 40),), 'right')
            top = s.cornice(hut, 14, 7, 'bronze')
            self.blade(s, self.great_anvil(s, 8, 0, .82, 44, top), .82)
            self.brazier(s, -104, -72)
            s.hurt(70, 0, 170, 38, (46, -66, 30))
        if stage == 2:   # a furnace beside the anvil, for the soup
            oven = s.round(44, 10, [(84, 0), (82, 50), (62, 110), (40, 150), (38, 200)], colour='brick', texture='blocks', soft=True, cap='lava')
            with s.curved(oven, -16):
                self.gate(p, 0, -10, 54, 70, 'gold')
            s.drip(oven, 'lava')
            s.stand(0, 0, -4, lambda: self.fire(p, 0, 0, 1.3), 40, 4, 80, on=oven)
            shop = s.block(-72, -6, 104, 120, 80)
            self.glow(s, shop, ((-22, 42), (22, 42)))
            self.great_anvil(s, 6, 0, .5, 28, s.cornice(shop, 14, 7, 'bronze'))
            s.hurt(84, 0, 170, 40, (-100, -70, 30))
        if stage == 3:   # three furnaces: for breakfast, lunch and supper
            for x, r, h in ((-90, 48, 150), (0, 56, 220), (90, 48, 176)):
                oven = s.round(x, 24, [(r * 1.1, 0), (r * 1.08, h * .3), (r * .8, h * .6), (r * .5, h * .8), (r * .52, h)], colour='brick', texture='blocks', soft=True, cap='lava', name='oven')
                s.drip(oven, 'lava')
                s.stand(0, 0, -4, lambda: self.fire(p, 0, 0, r / 46), 40, 4, 80, on=oven)
            hall = s.block(0, -52, 266, 84, 84)
            with s.face(hall):
                self.gate(p, 0, 0, 62, 74, 'gold', 'ruby')
            self.glow(s, hall, ((-98, 44), (-60, 44), (60, 44), (98, 44))), self.glow(s, hall, ((0, 44),), 'right')
            s.roof(hall, 32, 12, 'beard', 'planks', ridge=.7, trim='gold')
            s.hurt(100, 0, 200, 42, (-78, -96, 40)), s.hurt(-110, 0, 150, 30, None, False)
        if stage == 4:   # a hammer for a tower; it strikes at noon, so cover your ears
            low = s.block(0, 0, 220, 176, 74, taper=6)
            with s.face(low):
                self.gate(p, 0, 0, 56, 64, 'gold', 'ruby')
            self.glow(s, low, ((-72, 40), (72, 40))), self.glow(s, low, ((-44, 40), (44, 40)), 'right')
            s.roof(low, 44, 16, 'beard', 'planks', ridge=.2, trim='gold')
            shaft = s.block(0, 0, 64, 60, 104, 98, 'wood', 'boards', name='shaft')
            for z in (30, 48, 66):
                s.band(shaft, z, 9, '#8E2450')
            head = s.block(0, 0, 186, 96, 84, colour='iron', texture='', on=shaft, name='hammer')
            with s.face(head):
                p.add(fill(rect(-72, -84, 13, 84, 0) + rect(59, -84, 13, 84, 0), GOLD))
            self.glow(s, head, ((-30, 42), (0, 42), (30, 42))), self.glow(s, head, ((0, 42),), 'right')
            s.flag(0, 0, 0, 44, 'red', on=head)
            for x, y in ((-120, -84), (128, -56)):
                self.brazier(s, x, y, 1.1)
            s.hurt(96, -40, 280, 42, (-70, -90, 40)), s.hurt(-110, 0, 96, 30, None, False)
        if stage == 5:   # the king's head, cut from the mountain
            step = s.round(0, 0, [(142, 0), (138, 14)], colour='gold', name='step', cap='ruby')
            head = s.round(0, 4, [(108, 0), (114, 60), (110, 130), (98, 200)], texture='blocks', soft=True, name='king', on=step)
            helmet = self.helmet(s, head, 100, 'gold', h=84)
            s.flag(0, 0, -6, 44, 'energy', on=helmet)
            front = Solid(0, -112, 14, 230, 4, 170)
            s.solids.append(front)
            with s.around(front, head):
                self.king(p)
            for x, y in ((-116, -76), (128, 10)):
                self.brazier(s, x, y, 1.2, z=14)
            s.hurt(90, 0, 260, 46, (-66, -100, 50))

    def king(self, p):
        """His beard is combed once a year, by forty people with rakes."""
        self.gate(p, -20, 48, 58, 78, 'gold', 'ruby')
        beard = lambda k: [(-20 + k * x, y) for x, y in ((0, -54), (30, -62), (84, -66), (106, -46), (108, 0), (94, 34), (80, 22), (70, 48), (54, 36), (42, 58), (36, 30), (40, -10), (26, -30), (0, -34))]
        for k in (-1, 1):
            p.body('beard', poly(beard(k), 9), 'beard', line(f'M{-20 + k * 86} -50Q{-20 + k * 94} -10 {-20 + k * 84} 12M{-20 + k * 62} -48Q{-20 + k * 70} 0 {-20 + k * 62} 28', '#A8402A', 5))
        for k in (-1, 1):
            p.piece(oval(-20 + k * 42, -90, 27), 'gold', 6), p.piece(oval(-20 + k * 42, -90, 19), '#3A1D4D' if p.damaged else 'lava', 5)
        p.body('nose', oval(-20, -64, 27, 20), 'nose', fill(oval(-28, -72, 8, 5), '#FFF', .8), size=7)

    def home(self, p, stage):
        s = Site(p)
        if stage == 1:   # a miner's helmet: found, lifted, moved in
            dome = self.helmet(s, None, 92, h=92, z=0)
            with s.curved(dome, -14):
                self.gate(p, 4, 12, 42, 56)
            s.hurt(60, 0, 90, 36, (-60, -70, 30))
        if stage == 2:   # a mug of root beer; the foam is the roof, and the best part
            mug = s.round(0, 0, [(84, 0), (78, 124)], colour='wood', texture='boards', name='mug', cap='linen')
            s.belt(mug, 8, 14, STEEL), s.belt(mug, 92, 14, GOLD)
            with s.curved(mug, -16):
                self.gate(p, 0, -8, 48, 64)
            with s.curved(mug, 34):
                self.window(p, 0, -58, 1.2)
            s.stand(82, 6, 66, lambda: tube(p, 'M-16 -34Q50 -48 48 0Q44 44 -10 36', 21, 'wood'), 10, 10, 60, turn=0)
            for x, y, r in ((-34, 30, 44), (36, 26, 46), (-46, -18, 42), (44, -22, 40), (0, -44, 42), (0, 4, 56)):
                s.round(x, y, [(r * .8, 0), (r, r * .36), (r * .8, r * .76), (0, r)], 116, 'linen', soft=True, name='foam')
            s.hurt(60, 0, 150, 38, (-50, -70, 60))
        if stage == 3:   # a boot; the other one is at the cobbler's
            shoe = [(104, 0), (112, 22), (104, 52), (74, 68), (34, 76), (16, 96), (14, 150), (-92, 150), (-88, 60), (-96, 0)]
            boot = s.extrude(shoe, 0, 0, 116, 0, 'wood', '', name='boot')
            with s.face(boot):
                p.add(fill('M-120 2H130V-16H-120Z', '#5A2E4F') + line('M-92 -22H108M-92 -132H14', '#FFE0A0', 4) + line('M-16 -132L24 -116M-16 -112L24 -94M-10 -92L36 -76', '#FFC63A', 6))
                self.gate(p, -46, -16, 48, 66, 'gold', 'ruby'), self.window(p, 58, -42, 1.1), self.window(p, -46, -112, 1.1)
            self.helmet(s, Solid(-39, 0, 0, 1, 1, 150), 62, z=0)
            s.hurt(-6, -20, 200, 40, (70, -60, 40)), s.hurt(110, 0, 60, 26, None, False)
        if stage == 4:   # a lamp to live in, where it is never dark
            base = s.round(0, 0, [(92, 0), (86, 66)], colour='brick', texture='blocks')
            with s.curved(base, -14):
                self.gate(p, 0, -8, 48, 56, 'gold', 'bronze')
            rim = s.round(0, 0, [(90, 0), (94, 14)], -2, 'ruby', on=base, name='rim')
            glass = s.round(0, 0, [(60, 0), (74, 56), (60, 112)], 0, 'lava', on=rim, name='glass', soft=True)
            with s.around(glass):
                p.piece('M-40 -6Q-50 -50 -14 -84Q-16 -54 2 -58Q0 -74 10 -88Q30 -50 26 -6Z', 'basalt' if p.damaged else 'lit', 4)
                p.add(line('M-40 -96Q-58 -44 -40 24M40 -96Q58 -44 40 24M0 -96V30', p.ink, 13) + line('M-40 -96Q-58 -44 -40 24M40 -96Q58 -44 40 24M0 -96V30', '#8793BE', 7))
            cap = s.round(0, 0, [(78, 0), (80, 12), (44, 46), (20, 58), (20, 72)], -4, 'ruby', on=glass, name='cap')
            s.stand(0, 0, -4, lambda: p.add(line(oval(0, -22, 22), INK, 17) + line(oval(0, -22, 22), '#FFC63A', 9)), 40, 4, 44, on=cap, turn=0)
            s.hurt(60, 0, 230, 42, (-50, -80, 60))
        if stage == 5:   # a crucible of gold with a keep in it
            pot = s.round(0, 0, [(96, 0), (114, 40), (121, 90), (118, 118)], 0, 'ruby', soft=True, name='crucible')
            s.round(0, 0, [(124, 0), (126, 18)], -2, 'gold', on=pot, name='rim', cap='lava')
            with s.curved(pot, -14):
                self.gate(p, 0, -16, 56, 74, 'gold', 'bronze')
            with s.curved(pot, 34):
                self.window(p, 0, -52, 1.3)
            with s.curved(pot, -54):
                self.window(p, 0, -52, 1.3)
            keep = s.block(0, 4, 104, 88, 70, 130, 'gold', 'blocks', name='keep')
            self.glow(s, keep, ((-22, 32), (22, 32))), self.glow(s, keep, ((0, 32),), 'right')
            s.battlements(keep, 3, 16, 'gold')
            s.flag(0, 0, 0, 50, 'energy', on=keep)
            s.hurt(110, 0, 130, 44, (-60, -110, 60))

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
        s = Site(p)
        goods, fire, night = (self.ingots, self.tools, self.gems), (FIRE, '#FFF3D0'), ('#3F5FC9', '#FFF3D0')
        if stage == 1:   # a mine cart with today's crystals
            cart = s.block(0, 0, 150, 96, 62, 18, 'iron', '', taper=-12, name='cart')
            s.band(cart, 46, 10, GOLD)
            with s.face(cart):
                seal(p, 0, -26, 17)
            for x in (-44, 44):
                s.stand(x, -50, 0, lambda: p.body('wheel', oval(0, -18, 20), 'bronze', fill(oval(0, -18, 6), '#FFF3C4'), size=6, ink=5), 20, 4, 20)
            self.cluster(s, 0, 6, 84, on=cart)
            s.hurt(60, -20, 70, 32, (-40, -50, 40))
        if stage == 2:
            s.stall(0, 0, 196, 110, 104, night, goods, 'iron', '')
            with s.face(next(solid for solid in s.solids if solid.h == 34)):   # the counter
                seal(p, 0, -17, 14)
            s.block(0, 0, 118, 58, 40, 124, 'gold', '', taper=12, name='ingot')   # the change for it is in the back
            s.hurt(80, -50, 120, 40, (-50, -60, 26))
        if stage == 3:   # a stall beside a huge coin, which is small change here
            s.stall(-76, 0, 136, 96, 96, night, goods[1:], 'iron', '')
            self.coin(s, 66, 10, 86)
            s.hurt(-90, 10, 120, 40, (50, -20, 40))
        if stage == 4:   # a hollow stone full of crystals
            stone = self.cut(s, 24, 22, 0, [(96, 0), (112, 44), (106, 96), (92, 120)], 'basalt', 9, name='geode')
            with s.face(stone, 'top'):
                ring = lambda r: path([(r * math.cos(a), r * math.sin(a)) for a in (math.tau * i / 9 + .2 for i in range(9))], True)
                p.piece(ring(80), 'ivory', 4), p.piece(ring(66), 'energy', 4), p.add(fill(ring(48), '#B7FFF0'))
            self.cluster(s, 6, 8, 100, ('blue', 'ruby', 'energy'), stone)
            with s.curved(stone, 10):
                self.gate(p, 0, -18, 52, 72, 'gold', 'ruby')
            with s.curved(stone, 58):
                self.window(p, 0, -62, 1.3)
            s.stall(-82, -50, 124, 76, 86, night, goods[:2], 'iron', '')
            s.hurt(100, 0, 130, 44, (60, -80, 90))
        if stage == 5:   # a hall with a giant ruby on its roof
            hall = s.block(0, 30, 250, 128, 92)
            with s.face(hall):
                self.gate(p, 82, 0, 50, 70, 'gold', 'ruby')
            self.glow(s, hall, ((0, 50),), 'right')
            s.roof(hall, 32, 16, 'blue', ridge=.6, trim='gold')
            s.round(0, 30, [(56, 0), (34, 14), (42, 34)], 106, 'gold', name='claw')
            self.cut(s, 0, 30, 114, [(8, 0), (112, 108), (76, 154)], 'ruby')
            s.stall(-60, -70, 164, 72, 82, fire, goods, 'iron', '')
            s.hurt(90, 0, 200, 46, (40, -34, 60))

    def coin(self, s, x, y, r):
        """It rolled here by itself."""
        made = s.extrude([(r * math.cos(a), r + r * math.sin(a)) for a in (math.tau * i / 36 for i in range(36))], x, y, 24, 0, 'gold', '', name='coin')
        with s.face(made):
            s.p.add(line(oval(0, -r, r * .78), '#C9791A', 6) + fill(keyhole(0, -r, r * .9), '#9C3F06'))
        return made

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
    def plinth(self, s, w, h, colour='ashlar', edge='bronze', on=None, sign=True):
        """What the foreman stands on, with the keyhole on its front."""
        base = s.block(0, 0, w, w * .8, h, colour=colour, taper=4, on=on, name='plinth')
        if sign:
            with s.face(base):
                seal(s.p, 0, -h * .45, min(h * .34, 20))
        return s.cornice(base, 13, 8, edge, (FIRE, GOLD) if edge == 'gold' else ())

    def statue(self, p, stage):
        s = Site(p)
        if stage == 1:   # the mole comes out of his hill
            hill = s.round(0, 0, [(96, 0), (82, 34), (56, 62), (50, 64)], colour='soil', soft=True, name='hill')
            with s.curved(hill, -14):
                seal(p, 0, -20, 16)
            head = s.round(0, 0, [(42, 0), (42, 50)], -4, 'mole', on=hill, name='head')
            with s.around(head):
                p.piece(oval(-22, -18, 13) + oval(10, -18, 13), 'ivory', 4)
                eyes(p, -6, -18, 16, 4, asleep=p.damaged), p.piece(oval(-6, 0, 12, 9), 'nose', 4)
            self.helmet(s, head, 44, 'gold')
            for x, y in ((-44, -44), (52, -30)):
                s.stand(x, y, 46, lambda: p.body('hand', curve([(-22, 2), (-18, -18), (0, -24), (18, -18), (22, 2), (0, 8)]), 'nose', line('M-8 4V-6M8 4V-6', INK, 4), size=7), 30, 4, 30)
            s.hurt(60, 0, 130, 28, (-50, -70, 30))
        if stage == 2:   # the mole in his mould, still hot; no hugs before Tuesday
            mould = s.block(0, 0, 158, 126, 46, colour='iron', texture='', taper=-8, name='mould', cap='lava')
            s.band(mould, 34, 12, GOLD)
            with s.face(mould):
                seal(p, 0, -18, 15)
            s.stand(0, -12, -2, lambda: self.mole(p, 0, 0, .9, 'lava', None, False), 100, 60, 180, on=mould)
            s.hurt(66, -20, 180, 32, (-50, -66, 20))
        if stage == 3:
            top = self.plinth(s, 176, 56, 'ruby', 'gold')
            for x in (-112, 116):
                self.brazier(s, x, -70 if x < 0 else -40, 1)
            s.stand(0, -12, 0, lambda: self.mole(p, 0, 0, 1), 110, 70, 210, on=top, shadow=100)
            s.hurt(104, -20, 236, 36, (-50, -72, 28))
        if stage == 4:
            low = self.plinth(s, 190, 36, 'ruby', 'gold')
            self.great_anvil(s, 6, 0, .8, 50, low)
            s.stand(0, -10, 99, lambda: self.mole(p, 0, 0, .86, 'mole', 'ruby', beard='beard'), 100, 60, 190, on=low, shadow=80)
            s.hurt(96, -10, 310, 32, (-60, -80, 20))
        if stage == 5:
            low = self.plinth(s, 226, 28, edge='gold')
            top = self.plinth(s, 150, 24, 'ruby', 'gold', low, False)
            self.cog(s, -22, 34, 62, 132, 22, 'bronze', 14, False)
            s.stand(0, -12, 0, lambda: self.mole(p, 0, 0, 1.04, 'gold', 'energy', beard='linen'), 110, 60, 230, on=top, shadow=100)
            s.hurt(136, -20, 236, 40, (-60, -92, 16))

    def city_wall(self, p, stage):
        s = Site(p)
        if stage == 1:   # boulders; the mountain dropped some of them this morning
            for x, r, h, colour in ((-132, 36, 60, 'lava'), (-80, 38, 86, 'ashlar'), (86, 40, 78, 'ashlar'), (140, 34, 52, 'lava')):
                self.cut(s, x, 0, 0, [(r, 0), (r * 1.04, h * .5), (r * .5, h)], colour, 7, turn=x, name='boulder')
            for x in (-38, 38):
                s.block(x, 0, 22, 26, 94, colour='wood', texture='', name='post')
            s.block(0, 0, 118, 30, 22, 94, 'wood', 'planks', name='beam')
            door = s.block(0, 4, 54, 10, 92, colour='ruby', texture='', name='door')
            with s.face(door):
                seal(p, 0, -48, 17)
            s.hurt(130, 0, 60, 30, (-80, -30, 40))
        if stage == 2:   # walls with lava on top, heated for the snails
            for x in (-104, 104):
                wall = s.block(x, 0, 106, 48, 78, cap='lava')
                with s.face(wall):
                    p.piece('M-53 -80V-66' + ''.join(f'q{w / 2} {h} {w} 0' for w, h in ((14, 34), (10, 8), (16, 62), (14, 10), (12, 40), (16, 12), (10, 26), (14, 8))) + 'V-80Z', 'lava', 4)
                with s.face(wall, 'right'):
                    p.piece('M-24 -80V-66q8 40 16 0q8 10 16 0q8 56 16 0V-80Z', '#F2642E', 4)
            gate = s.block(0, 0, 108, 78, 108, taper=4, colour='basalt')
            with s.face(gate):
                self.gate(p, 0, 0, 58, 76, 'gold')
            self.cog(s, 0, 0, 116, 46, 22, 'gold', 10)
            s.cornice(gate, 15, 7, 'bronze')
            s.hurt(120, 0, 80, 36, (-90, -24, 30))
        if stage == 3:   # a padlock for a gate; nobody has looked for the key
            for x in (-118, 118):
                s.battlements(s.block(x, 0, 96, 48, 88), 2, 18)
            self.padlock(s, 140, 84, 116)
            s.hurt(140, 0, 100, 36, (-110, -26, 40))
        if stage == 4:   # the door is in a great cog, which turns once a day
            for x in (-134, 134):
                tower = s.block(x, 0, 70, 70, 140, taper=3.5, name='tower')
                self.glow(s, tower, ((0, 88),)), self.glow(s, tower, ((0, 88),), 'right')
                s.roof(s.cornice(tower, 16, 7, 'bronze'), 60, 5, 'bronze', 'planks')
            wheel = self.cog(s, 0, 0, 0, 108, 40, 'gold', 14, False)
            with s.face(wheel):
                self.gate(p, 0, -44, 72, 106, 'gold', 'ruby')
            s.hurt(140, 0, 180, 38, (-60, -26, 120))
        if stage == 5:   # two guards who have never blinked
            s.battlements(s.block(0, 0, 300, 50, 96), 2, 18, 'gold')
            for x in (-116, 116):
                self.guard(s, x, -4)
            self.padlock(s, 128, 90, 124, 'gold')
            s.hurt(140, 0, 200, 38, (-60, -46, 40))

    def padlock(self, s, w, d, h, colour='bronze'):
        """A gate nobody overlooks."""
        arc = lambda r: [(r * math.cos(a), 34 + r * math.sin(a)) for a in (math.pi * i / 14 for i in range(15))]
        s.extrude([(w * .4, 0), *arc(w * .4), (-w * .4, 0), (-w * .24, 0), *arc(w * .24)[::-1], (w * .24, 0)], 0, 6, 26, h - 4, 'steel', '', name='shackle')
        body = s.block(0, 0, w, d, h, colour=colour, texture='', name='padlock')
        s.band(body, 8, 7, '#8A3F2E'), s.band(body, h - 15, 7, '#8A3F2E')
        with s.face(body):
            s.p.keyed = True
            s.p.piece(oval(0, -h * .5, h * .34), 'gold', 5)
            s.p.piece(keyhole(0, -h * .5, h * .5), '#3A1D4D', 4)
        return body

    def guard(self, s, x, y):
        """He has never blinked."""
        p = s.p
        body = s.round(x, y, [(42, 0), (46, 70), (42, 160)], colour='mole', soft=True, name='guard')
        self.helmet(s, body, 44, 'gold')
        with s.around(body):
            p.body('beard', poly([(-46, -92), (30, -92), (26, -30), (-8, 10), (-42, -30)], 9), 'beard', line('M-24 -80Q-22 -40 -16 -16M8 -80Q6 -40 0 -16', '#A8402A', 4))
            p.piece(oval(-24, -110, 13) + oval(8, -110, 13), 'ivory', 4)
            eyes(p, -8, -110, 16, 5, asleep=p.damaged), p.piece(oval(-8, -92, 14, 11), 'nose', 4)
