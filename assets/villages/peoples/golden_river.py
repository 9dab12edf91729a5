"""Village 1: sand, turquoise and red on a golden river. Everything here dreams of being a pyramid."""
import distance
import yards
from crew import *
from folk import *
from land import *
from parts import *
from people import People
from solids import *

BAND = ('#10B5B0', '#D9432E')


class GoldenRiver(People):
    folder, title = 'village-1', 'GOLDEN RIVER'
    colours = {'sand': ('#FFF6D9', '#FFDF9E', '#E9B272'), 'clay': ('#E8B27A', '#C98856', '#A4623F'), 'day': ('#45BDEE', '#A8E6F2', '#FFF3D0'), 'desert': ('#FCE3A8', '#F5CB84', '#E6AC68'), 'river': ('#55D9E0', '#1E9FCB', '#1C67B0'),
               'nile': ('#B4EEDF', '#62CFC4', '#2C97A0'), 'blush': ('#FFC9A6', '#F5936C', '#C85D4C'), 'lime': ('#FFFBEA', '#F5DFB0', '#D6AC78')}
    textures = {'bricks': '#D49A5E', 'thatch': '#2C8A45', 'planks': '#7A3B28', 'boards': '#7A3B28'}
    wall, rubble, raw, side = 'sand', 'sand', '#FFEBB8', '#93304F'

    def stock(self, s, x, y):
        s.block(x - 20, y, 36, 34, 24, 7, 'sand', ''), s.block(x + 20, y, 36, 34, 24, 7, 'sand', ''), s.block(x - 2, y + 2, 36, 30, 22, 31, 'sand', '')

    def land(self, g):
        g.earth = '#E08A3C', .14
        g.haze = '#FFE9C0', .3
        g.shadow = '#6B2350'
        g.sky('day')
        g.sun(236, 380, 62)
        g.bank(500)
        g.clouds('#FFFFFF', .85, (60, 420, .7), (420, 238, .7), (1000, 420, .9))
        with g.part('pyramids'):
            for x, top, w in ((540, 446, 150), (262, 330, 236), (946, 392, 190)):
                distance.pyramid(g, x, top, w, 610, '#FFDDA0', '#DE9768', g.haze[0], '#FFF3B0')
        g.hills((560, 528, 566, 582, 556, 572, 544), '#F4C888')
        g.hills((592, 566, 584, 604, 590, 604, 576), '#9ACB60')
        with g.part('caravan', (640, 596), edge='#8A4F36'):
            for x in (600, 652, 704):
                g.fill(f'M{x} 598v-17q2 -12 10 -5q6 -12 12 0q8 -2 9 -12q1 -8 11 -6v6q-5 0 -5 6q0 12 -9 13v15h-4v-13h-17v13Z', '#A8623F')
        g.hills((612, 588, 604, 622, 610, 622, 598), 'desert', bottom=1920)
        g.folds('#FFF3CF', '#C98A55', (721, 697, 723, 695, 702, 675), (930, 925, 942, 930, 927, 929), (1183, 1171, 1175, 1190, 1195, 1195), (1449, 1445, 1480, 1492, 1467, 1454))
        for heights, colour in (((1560, 1600, 1586, 1640, 1650, 1600, 1530, 1560), '#7FA93C'), ((1572, 1612, 1598, 1652, 1662, 1612, 1542, 1572), '#A5CC52'), ((1612, 1640, 1630, 1676, 1680, 1640, 1590, 1610), '#8FBF48')):
            g.hills(heights, colour, 1, 1760)   # the river keeps its banks green
        g.scatter('ripple', '#C98A55', 46, bottom=1520)
        g.scatter('grass', '#5F8F34', 24, 1620, 1690)
        g.river('river', (1140, 1040), (890, 1056), (740, 1130), (660, 1256), (530, 1340), (400, 1400), (280, 1480), (120, 1502), (-60, 1490), bank='#7FA93C')
        g.way('#C98A55', '#FFE9BC', 54, '#FFF6DC', stones='#F3CE90')
        g.yards(yards.court)
        g.put('palm', palm(), (12, 704, 1.1), (1068, 694, -1.15), (404, 650, .7), (-6, 1264, .88), (1088, 1262, -.88), (-8, 1614, .9), (1090, 1604, -.9))
        g.put('tuft', tuft('#6DBB46'), (120, 990, .8), (962, 990, .8), (452, 668, .6), (414, 1560, .7))
        g.put('stone', stone(), (52, 968, .8), (1030, 966, -.75), (650, 668, .6))
        pyramid = cut('M-62 0L0 -84L62 0Z', '#FFDE9C') + fill('M0 -84L62 0H18Z', '#DDA063') + line('M-45 -22H12M-30 -43H8M-15 -64H4', '#D9A468', 4) + cut('M-3 -84V-122H3V-84ZM3 -122L36 -111L3 -100Z', '#F2463C', 3.5)
        g.put('sand-pyramid', pyramid, (330, 1618, .9))
        g.put('jars', lambda g: (pot(g, 0, 0, 1.15, 'clay', '#2FA7A0'), pot(g, 36, 8, .85, 'red', '#FFD036')), (934, 1600, 1))
        g.groves('palm', 'tuft', about=('jars', 'stone'))
        g.water((1700, 1682, 1676, 1675, 1678, 1682, 1698), 'river')
        g.put('pier', pier(), (566, 1664, .95), shadow=0)
        with g.part('boat', (850, 1736), (-40, 20)):
            g.fill('M890 1700V1486H900V1700Z', '#8A5240')
            g.add(cut('M882 1680Q786 1640 878 1492Z', '#FFF3DC') + cut('M908 1684Q1012 1660 908 1522Z', '#F2583F') + fill('M846 1600L872 1600L878 1630L836 1630Z', '#2FA7A0'))
            g.add(cut('M770 1690Q900 1716 1026 1684Q1004 1734 964 1738H844Q794 1732 770 1690Z', '#F2A541') + fill('M778 1702Q900 1726 1020 1696L1012 1710Q900 1738 788 1716Z', '#FFD98A'))
        with g.part('hippo', (420, 1730), (-110, 4)):
            g.fill(oval(396, 1700, 15) + oval(474, 1700, 15), '#8E7FB8')
            g.add(cut(curve([(366, 1744), (376, 1706), (435, 1694), (494, 1706), (506, 1744)]), '#A99AD0'))
            g.add(cut('M412 1698L436 1662L460 1698Z', '#FFD036') + fill('M436 1662L460 1698H444Z', '#E08A2E'))
            g.fill(oval(408, 1714, 6, 8) + oval(462, 1714, 6, 8), '#2B1438'), g.fill(oval(420, 1736, 5, 3) + oval(450, 1736, 5, 3), '#6F5E9C')
        g.being('guard', 226, 1644, self.builder, 46)

    def builder(self, g):
        """The cub, who has a pyramid to finish."""
        g.add(line('M30 -12C70 -6 84 -30 78 -50', INK, 14) + line('M30 -12C70 -6 84 -30 78 -50', '#FFC233', 7) + cut(oval(78, -54, 10, 12), '#B5683F', 3.8))
        torso(g, '~#FFC63A', 'sand', feet='~#FFC63A')
        g.body('cloth', curve([(-56, -84), (-62, -120), (-40, -150), (4, -158), (46, -150), (64, -120), (58, -84), (0, -70)]), '~#FFD036', ''.join(fill(rect(x, -170, 11, 110, 0), '#1C8FB8') for x in range(-62, 66, 22)), size=9)
        ears(g, -134, '~#FFC63A', '#E79A7A', 38, 13)
        head(g, -104, '~#FFC63A', fill(oval(7, 20, 25, 17), '#FFF3D0'), w=47, h=39)
        face(g, 6, -106, iris='#B5602E', gap=19, nose='#A8502F', brow='#C9791A')
        g.add(cut('M-40 -126Q4 -150 48 -126L46 -138Q4 -160 -38 -138Z', '#1C8FB8', 3.8) + cut(oval(6, -148, 7), '#F2463C', 3.4) + line('M70 -104L74 -34', INK, 13) + line('M70 -104L74 -34', '#B5683F', 6) + line('M60 -104H80', INK, 13) + line('M60 -104H80', '#B5683F', 6)
              + cut('M60 -42L90 -44L93 -16Q80 2 64 -12Z', '#F2463C', 4.4) + arm([(30, -56), (50, -36), (71, -62)], '#FFC233', '#FFD95A') + arm([(-30, -58), (-60, -44), (-42, -26)], '#FFC233', '#FFD95A'))

    def painted(self, s, wall):
        """The painted bands at the foot of a wall."""
        s.band(wall, 18, 12, BAND[0]), s.band(wall, 7, 6, BAND[1])

    def pillar(self, s, x, y, h, on=None, z=0):
        """A painted pillar with a green leaf for its head."""
        s.block(x, y, 26, 26, 8, z, 'green', '', on=on, name='foot', ink=4)
        s.round(x, y, [(10, 8), (9, h - 16)], z, 'lime', on=on, name='pillar', ink=4)
        s.block(x, y, 20, 20, 14, z + h - 16, 'green', '', taper=-5, on=on, name='head', ink=4)

    def pylon(self, s, x, y, w, h, d=None, colour=None, windows=1):
        """A tower that leans inwards, with a painted foot and a striped cornice."""
        wall = s.block(x, y, w, d or w, h, colour=colour, taper=w * .08, name='pylon')
        self.painted(s, wall)
        with s.face(wall):
            for i in range(windows):
                window(s.p, 0, -h + 34 + i * 58, 24, 34)
        return s.cornice(wall, 16, 7, stripes=BAND)

    def obelisk(self, s, x, y, h):
        """Its tip is of gold."""
        needle = s.block(x, y, 28, 28, h, colour='lime', texture='', taper=5, name='obelisk')
        with s.face(needle):
            s.p.add(line(f'M0 -20V{num(18 - h)}', '#10B5B0', 7))
        s.roof(needle, 20, 2, 'gold', '', thick=1, drop=0)

    def town_hall(self, p, stage):
        s = Site(p)
        if stage == 1:   # the first pyramid is of leaves
            hut = s.block(0, 0, 160, 130, 66, colour='clay', taper=4)
            with s.face(hut):
                door(p, 0, 0, 48, 54), window(p, -52, -32, 24, 26), window(p, 52, -32, 24, 26)
            s.tip(s.roof(hut, 136, 24, 'leaf', 'thatch', trim='green-deep'), 1.3)
            s.stand(-90, -84, 0, lambda: pot(p, 0, 0, 1.1))
            s.hurt(50, 0, 130, 40, (-50, -65, 40))
        if stage == 2:
            hall = s.block(0, 0, 236, 170, 92, taper=6)
            self.painted(s, hall)
            with s.face(hall):
                door(p, 10, 0, 54, 70, frame='lime'), window(p, -70, -48, 28, 36), window(p, 80, -48, 28, 36)
            with s.face(hall, 'right'):
                window(p, -36, -48, 28, 36), window(p, 36, -48, 28, 36)
            roof = s.cornice(hall, 17, 8, stripes=BAND)
            upper = s.block(-46, 18, 104, 100, 70, colour='blush', taper=5, on=roof)
            with s.face(upper):
                window(p, 0, -36, 28, 36)
            s.cornice(upper, 14, 7, stripes=BAND)
            s.canopy(58, -14, 92, 86, 44, 26, ('#D9432E', '#FFFBEA'), on=roof)
            for x, y in ((20, -50), (96, -50), (96, 22)):
                s.block(x, y, 8, 8, 46, colour='wood', texture='', on=roof, name='post', ink=4)
            s.stand(-96, -108, 0, lambda: pot(p, 0, 0, 1.1))
            s.hurt(-46, -30, 170, 44, (60, -85, 46))
        if stage == 3:   # a pyramid on its tip; somebody held the plan upside down
            tip = s.block(0, 0, 104, 74, 66, colour='gold', texture='', taper=-22, name='tip')
            with s.face(tip):
                door(p, 0, 0, 50, 54, 'red', frame='lime')
            body = s.block(0, 0, 148, 118, 124, colour='lime', texture='blocks', taper=-44, on=tip)
            s.band(body, 0, 10, BAND[1])
            with s.face(body):
                p.add('<g transform="rotate(180)">')
                for x, y in ((-32, 36), (32, 36), (-64, 86), (0, 86), (64, 86)):
                    window(p, x, y, 28, 38)
                p.add('</g>')
            roof = s.cornice(body, 18, 7, stripes=BAND)
            for x in (-98, 98):
                s.block(x, -86, 13, 13, 142, colour='wood', texture='', name='prop')
            s.stand(0, 0, 0, lambda: palm_tree(p, 0, 0, 58, .95), on=s.block(-60, 30, 34, 34, 14, colour='clay', texture='', on=roof, name='tub'))
            s.canopy(56, 0, 92, 92, 44, 26, ('#D9432E', '#FFFBEA'), on=roof)
            s.hurt(126, 100, 200, 46, (-50, -80, 120))
        if stage == 4:
            low = s.block(0, 0, 290, 212, 98, taper=8)
            self.painted(s, low)
            with s.face(low):
                door(p, 0, 0, 64, 80, 'red', frame='gold')
            with s.face(low, 'right'):
                window(p, -56, -50, 30, 42), window(p, 0, -50, 30, 42), window(p, 56, -50, 30, 42)
            for x in (-112, -62, 62, 112):
                self.pillar(s, x, -114, 84)
            terrace = s.cornice(low, 18, 14, stripes=BAND)
            mid = s.block(0, 10, 196, 142, 88, colour='lime', taper=7, on=terrace)
            with s.face(mid):
                for x in (-56, 0, 56):
                    window(p, x, -46, 30, 40)
            with s.face(mid, 'right'):
                window(p, -30, -46, 30, 40), window(p, 30, -46, 30, 40)
            terrace = s.cornice(mid, 17, 7, stripes=BAND)
            high = s.block(0, 0, 106, 88, 60, taper=5, on=terrace)
            with s.face(high):
                window(p, 0, -32, 28, 34)
            roof = s.cornice(high, 15, 7, stripes=BAND)
            s.stand(0, 0, 0, lambda: disc(p, 0, -38, 38, sign=keyhole(0, -38, 32)), on=roof)
            s.hurt(90, -40, 190, 48, (60, -106, 50)), s.hurt(-20, 0, 350, 40, None, False)
        if stage == 5:
            base = s.block(0, 0, 284, 214, 24, colour='lime', texture='blocks', name='step')
            s.band(base, 4, 8, BAND[0])
            s.roof(base, 268, -12, 'sand', 'blocks', thick=2, name='pyramid', drop=0)
            share = .34   # its tip is of gold
            tip = Solid(0, 0, 26 + 268 * (1 - share), 260 * share, 190 * share, 0)
            s.tip(s.roof(tip, 268 * share + 4, 6, 'gold', '', thick=10, drop=0, name='crown'), 1.1, kind='star')
            for i in range(6):
                s.block(0, -112 + i * 11, 58, 12, 24 + i * 11, colour='lime', texture='', name='stair', ink=4)
            gate = s.block(0, -30, 86, 60, 74, 78, 'lime', taper=4, name='gate')
            with s.face(gate):
                door(p, 0, 0, 48, 60, 'gold', frame='red')
            s.cornice(gate, 15, 6, stripes=BAND)
            for x in (-106, 106):
                self.pylon(s, x, -84, 50, 84, 44)
            self.obelisk(s, -58, -112, 92), self.obelisk(s, 58, -112, 92)
            s.hurt(0, 0, 300, 54, None, False), s.hurt(124, -100, 100, 34, (-106, -108, 60))

    def home(self, p, stage):
        s = Site(p)
        if stage == 1:
            s.canopy(0, 0, 170, 150, 12, 128, ('#D9432E', '#FFF6DC'), 0, name='tent')
            s.stand(8, -76, 0, lambda: p.add(f'<path d="M-30 7L-4 -74L32 16Z" fill="#5A2E4F" stroke="{p.ink}" stroke-width="4"/><path d="M-4 -74L32 16L52 20Z" fill="#FFF6DC" stroke="{p.ink}" stroke-width="4"/>'), 10, 4, 80)
            s.flag(0, 0, 136, 40, 'blue')
            s.stand(-78, -84, 0, lambda: pot(p, 0, 0, 1))
            s.hurt(50, -20, 70, 36, (-40, -60, 40))
        if stage == 2:
            house = s.block(0, 0, 164, 134, 92, colour='nile', taper=5)
            with s.face(house):
                door(p, -26, 0, 46, 66), window(p, 40, -48, 28, 34)
            with s.face(house, 'right'):
                p.add(''.join(line(f'M{x} 4L{x} -112', INK, 11) + line(f'M{x} 4L{x} -112', '#E9A25C', 5) for x in (-12, 20)) + line('M-12 -20H20M-12 -46H20M-12 -72H20M-12 -96H20', INK, 9) + line('M-12 -20H20M-12 -46H20M-12 -72H20M-12 -96H20', '#E9A25C', 4))
            roof = s.cornice(house, 14, 7, 'wood')
            for x, y in ((-56, -36), (20, -36), (20, 36)):
                s.block(x, y, 8, 8, 46, colour='wood', texture='', on=roof, name='post', ink=4)
            s.canopy(-18, 0, 96, 92, 44, 26, ('#D9432E', '#FFFBEA'), on=roof)
            s.stand(-84, -78, 0, lambda: pot(p, 0, 0, 1, 'blue'))
            s.hurt(-50, -67, 80, 40, (40, -67, 24))
        if stage == 3:
            tower = s.round(-66, 14, [(60, 0), (56, 140)], colour='clay', texture='bricks')
            with s.curved(tower, -12):
                window(p, 0, -98, 28, 38)
            s.dome(tower, 54, colour='energy')
            house = s.block(46, -10, 156, 136, 94, colour='blush', taper=5)
            self.painted(s, house)
            with s.face(house):
                door(p, -30, 0, 48, 64, frame='lime'), window(p, 36, -46, 28, 36)
            with s.face(house, 'right'):
                window(p, -28, -46, 28, 36), window(p, 28, -46, 28, 36)
            roof = s.cornice(house, 16, 8, stripes=BAND)
            s.stand(0, 0, 0, lambda: palm_tree(p, 0, 0, 52, .8), on=s.block(6, 10, 30, 30, 12, colour='clay', texture='', on=roof, name='tub'))
            s.hurt(-66, -30, 150, 40, (60, -78, 50))
        if stage == 4:
            low = s.block(0, 0, 234, 180, 92, taper=6)
            self.painted(s, low)
            with s.face(low):
                door(p, -4, 0, 50, 66, frame='lime'), window(p, -70, -46, 28, 36), window(p, 66, -46, 28, 36)
            with s.face(low, 'right'):
                window(p, -42, -46, 28, 36), window(p, 42, -46, 28, 36)
            s.awning(low, -4, 90, 72, 32, 16, ('#D9432E', '#FFFBEA'))
            terrace = s.cornice(low, 16, 8, stripes=BAND)
            high = s.block(-30, 18, 128, 112, 76, colour='nile', taper=5, on=terrace)
            with s.face(high):
                window(p, -28, -40, 26, 34), window(p, 28, -40, 26, 34)
            with s.face(high, 'right'):
                window(p, 0, -40, 26, 34)
            roof = s.cornice(high, 15, 7, stripes=BAND)
            s.stand(0, 0, 0, lambda: palm_tree(p, 0, 0, 58, .95), on=s.block(0, 6, 34, 34, 14, colour='clay', texture='', on=roof, name='tub'))
            s.stand(72, -34, 0, lambda: bush(p, 0, 0, .7, dots='#F5569F'), on=terrace), s.stand(84, 40, 0, lambda: bush(p, 0, 0, .6), on=terrace)
            s.hurt(-30, -30, 190, 46, (50, -90, 40))
        if stage == 5:
            for x, y in ((-112, 84), (112, 84)):
                t = s.round(x, y, [(40, 0), (37, 178)], colour='lime', texture='bricks')
                s.dome(t, 36, colour='energy')
            hall = s.block(0, 10, 206, 176, 138, taper=5)
            self.painted(s, hall)
            with s.face(hall):
                door(p, 0, 0, 58, 80, 'red', frame='gold')
                for x in (-66, 66):
                    window(p, x, -50, 28, 38)
                for x in (-66, 0, 66):
                    window(p, x, -108, 28, 36)
            with s.face(hall, 'right'):
                for x in (-44, 8, 60):
                    window(p, x, -50, 28, 38), window(p, x, -108, 28, 36)
            roof = s.cornice(hall, 18, 8, stripes=BAND)
            dome = s.dome(roof, 78)
            s.tip(dome, 1.4, kind='moon')
            for x, y in ((-112, -84), (112, -84)):
                t = s.round(x, y, [(40, 0), (37, 178)], colour='lime', texture='bricks')
                with s.curved(t, -14):
                    window(p, 0, -56, 24, 36), window(p, 0, -128, 24, 36)
                s.dome(t, 36, colour='energy')
            s.hurt(50, -20, 250, 50, (-30, -78, 120)), s.hurt(-112, -84, 200, 34, None, False)

    # Spices are sold in pyramids here, of course.
    def spice(self, colour):
        def draw(p, x, y):
            p.piece(poly([(x - 21, y), (x, y - 38), (x + 21, y)], 3), colour, 4)
            p.add(fill(path([(x, y - 36), (x + 20, y - 1), (x + 6, y - 1)], True), '#3B0E63', .25))
        return draw

    def bowl(self, s, x, y, r, h, colour, spice, z=0):
        """Spice in a bowl, heaped up as it is done here; of several kinds there are layers."""
        bowl = s.round(x, y, [(r * .56, 0), (r * .62, h * .1), (r * .9, h * .5), (r, h), (r * .9, h)], z, colour, name='bowl', cap=spice[0])
        s.belt(bowl, h * .62, h * .16, 'gold')
        with s.curved(bowl, -8):
            seal(s.p, 0, -h * .5, 14)
        side, step, rise, top = r * 1.2, r * 1.2 / len(spice), r * 1.24 / len(spice), bowl.top - 4
        for colour in spice[:-1]:
            top = s.block(x, y, side, side, rise, top, colour, '', taper=step / 2, name='layer').top
            side -= step
        return s.roof(Solid(x, y, top, side, side, 0), rise, 0, spice[-1], '', thick=1, trim=spice[-1], drop=0, name='heap')

    def market(self, p, stage):
        s = Site(p)
        spices = [self.spice(c) for c in ('#F2463C', '#FFD036', '#5CC93A', '#F59A14', '#A853F0')]
        red, blue = ('#E0402E', '#FFFBEA'), ('#2F8FF2', '#FFFBEA')
        if stage == 1:
            rug = s.block(0, -10, 190, 120, 5, colour='red', texture='', name='rug')
            with s.face(rug, 'top'):
                p.add(line(rect(-84, -50, 168, 100, 4), '#FFD036', 6))
            for x, ware in zip((-62, -20, 22, 64), spices):
                s.stand(x, -28, 0, lambda: None if p.damaged else ware(p, 0, 0), 30, 20, 30, on=rug)
            s.round(0, 20, [(5, 0), (5, 120)], colour='wood', name='pole', ink=4)
            s.canopy(0, 16, 190, 130, 112, 52, red, 0)
            s.hurt(60, -30, 130, 34)
        if stage == 2:
            s.stall(0, 0, 190, 110, 106, red, spices[:4])
            s.stand(118, -60, 0, lambda: crate(p, 0, 0, .9)), s.stand(-118, -62, 0, lambda: pot(p, 0, 0, 1))
            s.hurt(60, -60, 120, 40)
        if stage == 3:
            s.stall(-62, 26, 130, 100, 116, blue, spices[2:])
            self.bowl(s, 62, -16, 76, 58, 'energy', ('#F2463C', '#F59A14'))
            s.hurt(110, -16, 70, 34, (-60, -24, 20))
        if stage == 4:
            hall = s.block(0, 10, 240, 150, 124, taper=5)
            with s.face(hall):
                door(p, 0, 0, 54, 84, 'red', frame='lime')
            with s.face(hall, 'right'):
                window(p, -34, -74, 32, 44), window(p, 34, -74, 32, 44)
            roof = s.cornice(hall, 17, 8, stripes=BAND)
            s.dome(roof, 34, colour='energy', x=-80), s.dome(roof, 56), s.dome(roof, 34, colour='energy', x=80)
            s.shop(hall, -78, 66, spices[:2], red), s.shop(hall, 78, 66, spices[2:4], blue)
            s.hurt(90, -50, 160, 46, (0, -66, 110))
        if stage == 5:   # a pinch for everybody
            house = s.round(0, 10, [(78, 0), (78, 70)], texture='bricks', name='house')
            s.belt(house, 6, 12, BAND[0])
            with s.curved(house, -14):
                door(p, 0, 0, 52, 60, 'red', frame='gold')
            for turn in (-62, 32, 68):
                with s.curved(house, turn):
                    window(p, 0, -36, 24, 30)
            s.flag(0, 0, 0, 36, on=self.bowl(s, 0, 10, 118, 92, 'energy', ('#F2463C', '#F59A14', 'gold'), 56))
            self.bowl(s, -90, -80, 40, 32, 'red', ('#5CC93A',)), self.bowl(s, 104, -70, 40, 32, 'red', ('#A853F0',))
            s.hurt(80, 10, 150, 48, (-40, -70, 40))

    def cub(self, s, on, k, colour, cloth=None, stripe='#1C8FB8', crown=False):
        """The lion cub who guards the river, lying as one does here; the cloth is for the sun."""
        p, grown = s.p, lambda *profile: [(r * k, h * k) for r, h in profile]
        tail = f'M0 0Q{num(50 * k)} {num(-6 * k)} {num(50 * k)} {num(-58 * k)}'
        s.stand(48 * k, 30 * k, 10 * k, lambda: [tube(p, tail, 13 * k, colour), p.piece(oval(50 * k, -64 * k, 13 * k, 16 * k), 'clay')], 10, 6, 60, on=on)
        s.round(0, 26 * k, grown((52, 0), (60, 24), (54, 60), (30, 84), (0, 90)), 0, colour, name='back', on=on, soft=True)
        s.round(0, -8 * k, grown((44, 0), (50, 30), (44, 70), (28, 104)), 0, colour, name='chest', on=on, soft=True)
        for x in (-28, 28):
            s.block(x * k, -46 * k, 30 * k, 44 * k, 20 * k, 0, colour, '', name='leg', on=on, r=8)
            s.round(x * k, -70 * k, grown((17, 0), (21, 10), (14, 24), (0, 28)), 0, colour, name='paw', on=on, soft=True)
        if cloth:
            head = s.round(0, -10 * k, grown((70, 0), (62, 40), (66, 84), (52, 114), (0, 126)), 74 * k, cloth, name='cloth', on=on, soft=True)
            for z in (6, 28, 50, 72, 94):
                s.belt(head, z * k, 10 * k, stripe)
        else:
            head = s.round(0, -10 * k, grown((34, 0), (56, 26), (58, 60), (44, 92), (0, 106)), 84 * k, colour, name='head', on=on, soft=True)

        def look():
            p.add(f'<g transform="scale({num2(k)})">')
            for x in (-47, 43):
                p.body('ear', oval(x, -44, 18), colour, fill(oval(x, -43, 9), '#E79A7A'), size=7)
            p.body('face', curve([(-56, 0), (-46, -36), (-2, -48), (42, -36), (52, 0), (34, 34), (-2, 42), (-38, 34)]), colour, fill(oval(-4, 20, 26, 17), '#FFF', .5), light=.8)
            eyes(p, -4, -6, 25, 8, asleep=p.damaged), smile(p, -4, 22, 20, '#A8502F')
            p.piece(poly([(-15, 7), (7, 7), (-4, 18)], 3), '#A8502F', 2), p.add('</g>')
        s.stand(16 * k, -66 * k, 138 * k, look, 8, 4, 40, on=on)
        if crown and not p.damaged:
            s.stand(0, 0, -6 * k, lambda: disc(p, 0, -26 * k, 28 * k, rays=12), 8, 4, 60, on=head)

    def pedestal(self, s, w, h, on=None, colour=None, sign=True):
        """What the cub sits on, with the keyhole on its front."""
        stone = s.block(0, 0, w, w * .8, h, colour=colour, texture='blocks', taper=4, on=on, name='pedestal')
        if sign and not s.p.damaged:
            s.p.keyed = True
            with s.face(stone):
                s.p.piece(oval(0, -h * .45, min(h * .34, 20)), 'gold', 4), s.p.add(fill(keyhole(0, -h * .45, min(h * .42, 25)), '#9C3F06'))
        return s.cornice(stone, 13, 8, stripes=BAND)

    def statue(self, p, stage):
        s = Site(p)
        if stage == 1:   # an uncarved block; the cub looks out already
            stone = s.block(0, 0, 130, 110, 96, texture='blocks')
            with s.face(stone):   # where the paws will be
                p.add(line('M-46 -4V-40Q-44 -56 -28 -56Q-12 -56 -10 -40V-4M46 -4V-40Q44 -56 28 -56Q12 -56 10 -40V-4M-36 -6V-18M-22 -6V-18M20 -6V-18M34 -6V-18', BAND[1], 5)), seal(p, 0, -34, 9)

            def peeping():
                p.body('ear', oval(-34, -36, 19), 'lime', size=7), p.body('ear', oval(34, -36, 19), 'lime', size=7)
                p.body('brow', curve([(-60, 10), (-46, -32), (0, -46), (46, -32), (60, 10), (0, 26)]), 'lime', light=.7)
                eyes(p, 0, -6, 24, 8, asleep=p.damaged)
            s.stand(0, -20, -6, peeping, 60, 40, 40, on=stone)
            s.stand(88, -46, 0, lambda: p.piece(poly([(0, 0), (-16, -56), (-4, -60), (12, -2)], 3), 'wood') or p.piece(poly([(-28, -54), (4, -68), (10, -54), (-22, -40)], 4), 'steel'))
            s.hurt(50, -30, 90, 34, (-30, -56, 30))
        if stage == 2:
            top = self.pedestal(s, 150, 34)
            self.cub(s, top, .8, 'clay')
            ladder = 'M0 0L26 -200M30 0L50 -200'
            rungs = 'M4 -28h28M8 -62h28M12 -96h27M16 -130h26M21 -166h25'
            s.stand(72, -50, 0, lambda: p.add(line(ladder, INK, 11) + line(ladder, '#E9A25C', 4.5) + line(rungs, INK, 9) + line(rungs, '#E9A25C', 4)), 20, 10, 200)
            s.hurt(-30, -20, 180, 32, (20, -60, 90))
        if stage == 3:
            top = self.pedestal(s, 180, 56)
            self.cub(s, top, 1, 'lime', 'gold')
            s.hurt(44, -20, 250, 42, (-20, -70, 110))
        if stage == 4:
            low = self.pedestal(s, 226, 44)
            top = self.pedestal(s, 160, 46, low, 'lime', False)
            self.cub(s, top, .92, 'lime', 'gold')
            self.obelisk(s, -122, -104, 128), self.obelisk(s, 124, -104, 128)
            s.hurt(44, -20, 330, 42, (-20, -70, 180)), s.hurt(128, -104, 150, 30, None, False)
        if stage == 5:
            low = self.pedestal(s, 236, 26)
            top = self.pedestal(s, 150, 22, low, 'lime', False)

            def wings():
                for k in (-1, 1):
                    p.body('wing', curve([(k * a, b) for a, b in ((24, -52), (92, -140), (158, -158), (150, -118), (138, -88), (120, -58), (92, -32), (46, -20))]), 'energy', line(f'M{k * 146} -120Q{k * 100} -104 {k * 52} -46M{k * 132} -86Q{k * 100} -76 {k * 58} -34', '#0D7F8C', 5))
            s.stand(0, 44, 30, wings, 110, 8, 100, on=top, turn=0)
            self.cub(s, top, 1, 'gold', 'lime', '#D9432E', True)
            for x in (-116, 116):
                self.pillar(s, x, -104, 70)
                if not p.damaged:
                    s.stand(x, -104, 68, lambda: (p.open('flame', (0, 0)), p.piece('M-18 0Q-16 -28 2 -50Q2 -30 18 -18Q20 -6 14 0Z', 'gold'), p.close()))
            s.hurt(100, -20, 250, 48, (-10, -70, 110)), s.hurt(-70, 0, 300, 40, None, False)

    def city_wall(self, p, stage):
        s = Site(p)
        if stage == 1:   # reeds, but pointed ones
            for x, w, h in ((-126, 76, 76), (-66, 76, 92), (66, 76, 92), (126, 76, 76)):
                fence = s.extrude([(-w / 2, 0), (w / 2, 0), (0, h)], x, 0, 16, colour='straw', texture='boards', name='reeds')
                with s.face(fence):
                    for part, colour in ((.16, BAND[1]), (.42, BAND[0])):
                        p.add(line(f'M{num(-w / 2 * (1 - part))} {num(-h * part)}H{num(w / 2 * (1 - part))}', colour, 9))
            gate = s.extrude([(-54, 0), (54, 0), (0, 134)], 0, -8, 22, colour='wood', texture='planks', name='gate')
            with s.face(gate):
                door(p, 0, 0, 42, 58, 'red', frame='lime')
            s.hurt(126, 0, 70, 32, (-66, 0, 40))
        if stage == 2:
            for x in (-108, 108):
                wall = s.block(x, 0, 104, 50, 64, colour='clay')
                s.band(wall, 54, 10, BAND[0])
                for dx in (-26, 26):
                    s.roof(Solid(x + dx, 0, 62, 48, 46, 0), 40, 0, 'sand', '', thick=2, drop=0, name='tooth')
            gate = s.block(0, -4, 124, 100, 98, taper=28)
            self.painted(s, gate)
            with s.face(gate):
                door(p, 0, 0, 50, 62, 'red', frame='lime')
            s.tip(s.roof(gate, 42, 5, 'gold', '', thick=8, drop=0), 1)
            s.hurt(134, 0, 80, 34, (-100, -25, 34))
        if stage == 3:
            wall = s.block(0, 0, 200, 52, 104, colour='clay')
            with s.face(wall):
                door(p, 0, 0, 64, 78, frame='lime')
            s.battlements(wall, 2, 18, 'sand')
            for x in (-128, 128):
                s.flag(0, 0, 0, 54, 'blue', on=self.pylon(s, x, 0, 84, 150))
            s.hurt(128, -20, 150, 44, (-50, -26, 60))
        if stage == 4:
            for x in (-100, 100):
                s.battlements(s.block(x, 0, 90, 48, 100, colour='clay'), 2, 18, 'sand')
            for x in (-152, 152):
                self.pylon(s, x, 0, 70, 146)
            gate = s.block(0, 0, 132, 92, 178, taper=6)
            self.painted(s, gate)
            with s.face(gate):
                door(p, 0, 0, 66, 92, frame='lime'), disc(p, 0, -134, 28, sign=star(0, -134, 16))
            with s.face(gate, 'right'):
                banner(p, 0, -150, 32, 96, 'blue')
            s.battlements(s.cornice(gate, 16, 7, stripes=BAND), 3, 18)
            s.hurt(50, -40, 180, 48, (-40, -46, 110)), s.hurt(-152, 0, 150, 30, None, False)
        if stage == 5:
            for x in (-106, 106):
                s.battlements(s.block(x, 0, 80, 48, 110, colour='lime'), 2, 18, 'gold')
            for x in (-158, 158):
                s.roof(self.pylon(s, x, 0, 66, 160), 44, 4, 'gold')
            for x in (-58, 58):
                top = self.pylon(s, x, -4, 82, 232, windows=0)
                s.flag(0, 0, 0, 56, 'energy', on=top)
            for tower in [solid for solid in s.solids if solid.h == 232]:
                with s.face(tower):
                    banner(p, 0, -206, 36, 108, 'energy', star(0, -160, 12))
            gate = s.block(0, -10, 60, 78, 130, colour='lime', texture='blocks', name='gate')
            with s.face(gate):
                door(p, 0, 0, 50, 88, 'red', frame='gold')
            s.cornice(gate, 15, 2, stripes=BAND)
            s.hurt(58, -40, 230, 46, (-50, -46, 80)), s.hurt(-158, 0, 180, 32, None, False)
