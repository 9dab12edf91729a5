"""Village 1: sand, turquoise and red on a golden river. Everything here dreams of being a pyramid."""
import yards
from crew import *
from land import *
from parts import *
from people import People

BAND = ('#10B5B0', '#D9432E')


def paint(w, y):
    """The painted bands at the foot of a wall."""
    return fill(rect(240 - 240, y - 30, 480, 12, 0), BAND[0]) + fill(rect(0, y - 13, 480, 6, 0), BAND[1])


class GoldenRiver(People):
    folder, title = 'village-1', 'GOLDEN RIVER'
    colours = {'sand': ('#FFF6D9', '#FFDF9E', '#E9B272'), 'clay': ('#E8B27A', '#C98856', '#A4623F'), 'day': ('#45BDEE', '#A8E6F2', '#FFF3D0'), 'desert': ('#FCE3A8', '#F5CB84', '#E6AC68'), 'river': ('#55D9E0', '#1E9FCB', '#1C67B0'),
               'lime': ('#FFFBEA', '#F5DFB0', '#D6AC78')}
    textures = {'bricks': '#D49A5E', 'thatch': '#2C8A45', 'planks': '#7A3B28', 'boards': '#7A3B28'}
    wall, slab, rubble, raw, side = 'sand', 'clay', 'sand', '#FFEBB8', '#9C3F2E'

    def material(self, p, x, y):
        box(p, x, y, 72, 26, 14, 'sand', 'bricks', texture='blocks', r=3)
        box(p, x - 4, y - 28, 40, 20, 12, 'sand', 'bricks', texture='blocks', r=3)

    def land(self, g):
        g.earth = '#E08A3C', .14
        g.haze = '#FFE9C0', .3
        g.shadow = '#6B2350'
        g.sky('day')
        g.sun(236, 380, 62)
        g.clouds('#FFFFFF', .85, (60, 420, .7), (420, 238, .7), (1000, 420, .9))
        with g.part('pyramids'):
            for x, top, w in ((540, 446, 150), (262, 330, 236), (946, 392, 190)):
                g.fill(path([(x, top), (x + w, 610), (x - w, 610)], True), '#FFDDA0')
                g.fill(path([(x, top), (x + w, 610), (x + w * .22, 610)], True), '#E3A46F')
                g.fill(path([(x, top), (x + w * .17, top + 48), (x - w * .17, top + 48)], True), '#FFF6C9')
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
        g.way('#C98A55', '#FFE9BC', 54, '#FFF6DC', stones='#F3CE90')
        g.yards(yards.court)
        g.put('palm', palm(), (12, 704, 1.1), (1068, 694, -1.15), (404, 650, .7), (-6, 1264, .88), (1088, 1262, -.88), (-8, 1614, .9), (1090, 1604, -.9))
        g.put('tuft', tuft('#6DBB46'), (120, 990, .8), (962, 990, .8), (452, 668, .6), (986, 1596, .9), (414, 1560, .7))
        g.put('stone', stone(), (52, 968, .8), (1030, 966, -.75), (650, 668, .6))
        pyramid = cut('M-62 0L0 -84L62 0Z', '#FFDE9C') + fill('M0 -84L62 0H18Z', '#DDA063') + line('M-45 -22H12M-30 -43H8M-15 -64H4', '#D9A468', 4) + cut('M-3 -84V-122H3V-84ZM3 -122L36 -111L3 -100Z', '#F2463C', 3.5)
        g.put('sand-pyramid', pyramid, (330, 1618, .9))
        g.put('jars', lambda g: (pot(g, 0, 0, 1.15, 'clay', '#2FA7A0'), pot(g, 36, 8, .85, 'red', '#FFD036')), (900, 1540, 1))
        g.groves('palm', 'tuft')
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
        self.cub(g, 0, 0, .62, 'gold', look=5)
        g.add(line('M60 -92L66 -30', INK, 14) + line('M60 -92L66 -30', '#B5683F', 6) + line('M52 -92L68 -93', INK, 14) + line('M52 -92L68 -93', '#B5683F', 6)
              + cut('M52 -36L80 -39L83 -14Q72 2 57 -11Z', '#F2463C', 5) + limb([(24, -56), (48, -46), (60, -62)], '#FFC233', 15) + cut(oval(62, -64, 10), '#FFD95A', 5))

    def pylon(self, p, x, base, w, h, d=26, colour=None, band=True):
        """A tower that leans inwards, with a painted foot and a striped cornice."""
        b = box(p, x, base, w, h, d, colour, 'pylon', taper=w * .1, inside=paint(w, base) if band else '')
        return slab(p, b, 21, 9, 'gold', BAND)

    def obelisk(self, p, x, base, h, gold=True):
        box(p, x, base, 26, h, 9, 'lime', 'obelisk', taper=4, texture='blocks', top=False, inside=line(f'M{at((x, base - 22))}V{num(base - h + 18)}', '#10B5B0', 6))
        p.body('tip', poly([(x - 11, base - h + 3), (x + 2, base - h - 25), (x + 19, base - h - 1), (x + 10, base - h + 3)], 2), 'gold' if gold else 'lime', size=6, ink=5)

    def town_hall(self, p, stage):
        ground(p, (250, 320, 400, 410, 440)[stage - 1])
        if stage == 1:
            b = box(p, 226, 430, 150, 96, 30, 'clay', taper=5)
            window(p, 190, 382, 20, 26)
            door(p, 240, 430, 42, 62)
            mop(p, 240, b.top + 6, 214, 52, 'leaf', .55)
            pot(p, 126, 442, 1)
            p.hurt(312, 330, 40, (276, 396))
        if stage == 2:
            self.pylon(p, 178, 326, 104, 96, 26, band=False)
            window(p, 178, 282, 24, 32)
            b = box(p, 236, 430, 232, 108, 30, taper=6, inside=paint(0, 430))
            slab(p, b, 20, 9, 'gold', BAND)
            for x in (254, 344):
                p.piece(rect(x - 4, 246, 8, 60, 2), 'wood')
            awning(p, 300, 262, 122, 34, ('#D9432E', '#FFFBEA'))
            door(p, 236, 430, 46, 70, frame='lime')
            window(p, 164, 380), window(p, 308, 380)
            pot(p, 108, 444, 1.1), pot(p, 368, 444, 1, 'energy', '#FFF3C4', '#F5569F')
            p.hurt(126, 226, 46, (212, 356))
        if stage == 3:
            box(p, 240, 430, 130, 172, 30, 'clay', 'gate')
            slab(p, Box(240, 430, 130, 172, 30), 20, 4, 'gold', BAND)
            for x in (114, 354):
                self.pylon(p, x, 432, 122, 262, 30)
                flag(p, x - 26, 148, 60)
                banner(p, x, 214, 32, 104, 'red', keyhole(x, 254, 26))
            door(p, 234, 432, 58, 92, frame='lime')
            bush(p, 180, 442, .7), bush(p, 292, 442, .7)
            p.hurt(400, 176, 56, (330, 300)), p.hurt(66, 160, 34, None, False)
        if stage == 4:
            box(p, 240, 430, 380, 112, 34, taper=8, inside=paint(0, 430))
            slab(p, Box(240, 430, 380, 112, 34, 8), 19, 6, 'gold', BAND)
            mid = box(p, 240, 304, 250, 92, 30, 'lime', taper=8)
            slab(p, mid, 18, 6, 'gold', BAND)
            self.pylon(p, 240, 198, 128, 84, 26, band=False)
            if not p.damaged:
                p.body('horns', curve([(196, 96), (178, 62), (190, 24), (204, 62), (240, 84), (284, 62), (298, 24), (310, 62), (292, 96), (244, 104)]), 'lime', size=9)
            disc(p, 244, 56, 36, sign=keyhole(244, 56, 30))
            p.keyed = True
            for x in (156, 324):
                window(p, x, 262, 26, 36)
                column(p, x - 34, 430, 22, 88, 'lime', 'green', ((.25, BAND[0]), (.85, BAND[1])))
                column(p, x + 34, 430, 22, 88, 'lime', 'green', ((.25, BAND[0]), (.85, BAND[1])))
            window(p, 240, 154, 24, 30), window(p, 240, 262, 26, 36)
            door(p, 240, 432, 60, 88, 'red', frame='gold')
            pot(p, 44, 446, 1.1), pot(p, 446, 446, 1.1)
            p.hurt(372, 218, 48, (300, 338)), p.hurt(212, 60, 42, None, False), p.hurt(62, 318, 34, None, False)
        if stage == 5:
            p.body('pyramid', poly([(30, 430), (238, 58), (452, 396), (436, 430)], 6), 'sand', fill(path([(238, 58), (470, 430), (316, 430)], True), self.side, .34) + line(path([(238, 58), (318, 430)]), INK, 4), 'blocks')
            p.body('crown', poly([(168, 184), (238, 56), (317, 180), (264, 196)], 5), 'gold', fill(path([(238, 56), (330, 190), (264, 200)], True), '#9C3F06', .35) + line(path([(238, 56), (264, 196)]), INK, 4))
            if not p.damaged:
                finial(p, 238, 58, 1.1, kind='star')
            p.body('stairs', poly([(216, 214), (262, 214), (282, 430), (188, 430)], 3), 'lime', '', 'planks')
            for x in (140, 332):
                self.pylon(p, x, 434, 76, 108, 20)
                flag(p, x - 12, 310, 56, 'energy')
                window(p, x, 366, 22, 30)
            b = box(p, 236, 434, 104, 106, 22, 'lime', 'gate')
            slab(p, b, 20, 10, 'gold', BAND)
            door(p, 236, 434, 58, 80, 'gold', frame='red')
            self.obelisk(p, 40, 440, 166), self.obelisk(p, 432, 440, 166)
            bush(p, 182, 448, .7), bush(p, 292, 448, .7)
            p.hurt(236, 84, 50, None, False), p.hurt(386, 306, 44, (284, 270)), p.hurt(46, 282, 32, None, False)

    def home(self, p, stage):
        ground(p, (230, 260, 300, 330, 370)[stage - 1])
        if stage == 1:
            p.body('tent', poly([(128, 430), (226, 278), (262, 278), (352, 414), (338, 430)], 7), 'linen', ''.join(fill(path([(240, 270), (a, 436), (a + 30, 436)], True), '#D9432E') for a in (126, 188, 250, 312)), shade=.25)
            p.piece(path([(212, 430), (240, 322), (268, 430)], True), '#5A2E4F')
            p.add(line('M226 284L250 254M262 284L232 254', INK, 11) + line('M226 284L250 254M262 284L232 254', '#C98546', 4))
            if not p.damaged:
                p.keyed = True
                p.piece(keyhole(240, 398, 26), 'gold', 4)
            pot(p, 366, 440, .9), bush(p, 122, 440, .6)
            p.hurt(306, 330, 38, (186, 390))
        if stage == 2:
            b = box(p, 226, 430, 170, 104, 34, 'clay', taper=5)
            slab(p, b, 14, 7, 'wood')
            for x in (258, 284):
                p.add(line(f'M{x} 432L{x + 26} 282', INK, 11) + line(f'M{x} 432L{x + 26} 282', '#E9A25C', 4))
            p.add(line('M264 404h30M269 376h30M274 348h30M278 320h30M283 296h28', INK, 9) + line('M264 404h30M269 376h30M274 348h30M278 320h30M283 296h28', '#E9A25C', 3.5))
            p.piece(rect(150, 260, 7, 56, 2) + rect(226, 260, 7, 56, 2), 'wood', 4)
            awning(p, 192, 276, 104, 32, ('#10B5B0', '#FFFBEA'))
            door(p, 200, 430, 42, 64)
            pot(p, 122, 442, .9), pot(p, 350, 442, .9, 'blue')
            p.hurt(150, 330, 42, (230, 360))
        if stage == 3:
            t = tower(p, 170, 428, 116, 190, 'clay')
            slab(p, t, 17, 6, 'gold', BAND)
            t.top -= 17
            dome(p, t, 76, 2, 'energy')
            window(p, 170, 292, 24, 32)
            b = box(p, 266, 432, 158, 122, 30, taper=5, inside=paint(0, 432))
            slab(p, b, 18, 7, 'gold', BAND)
            door(p, 254, 432, 44, 68, frame='lime')
            window(p, 316, 370)
            pot(p, 104, 444, 1, 'blue'), pot(p, 376, 444, .9, plant='leaf')
            p.hurt(212, 208, 44, (170, 340))
        if stage == 4:
            b = box(p, 236, 432, 240, 104, 34, taper=6, inside=paint(0, 432))
            slab(p, b, 17, 7, 'gold', BAND)
            c = box(p, 218, 314, 176, 84, 30, 'lime', taper=5)
            slab(p, c, 16, 7, 'gold', BAND)
            palm_tree(p, 172, 212, 74, 1, 4)
            awning(p, 258, 204, 84, 28, ('#D9432E', '#FFFBEA'))
            door(p, 236, 432, 46, 70, frame='lime')
            for x in (168, 304):
                window(p, x, 376, 24, 32)
            for x in (170, 218, 266):
                window(p, x, 274, 22, 30)
            pot(p, 98, 446, 1.1, 'blue'), pot(p, 384, 446, 1, plant='#F5569F')
            p.hurt(120, 226, 50, (200, 346))
        if stage == 5:
            for x in (114, 360):
                t = tower(p, x, 430, 88, 196, 'lime')
                slab(p, t, 16, 6, 'gold', BAND)
                t.top -= 16
                dome(p, t, 54, 0, 'energy', ribs=2)
                finial(p, x, t.top - 50, .8) if not p.damaged else None
                window(p, x, 280, 24, 34), window(p, x, 356, 24, 34)
            b = box(p, 236, 434, 178, 168, 26, taper=5, inside=paint(0, 434))
            slab(p, b, 20, 8, 'gold', BAND)
            b.top -= 20
            dome(p, b, 118, -8, 'gold', ribs=3)
            if not p.damaged:
                finial(p, 236, b.top - 114, 1.2, kind='moon')
            window(p, 186, 318, 24, 34), window(p, 236, 318, 24, 34), window(p, 286, 318, 24, 34)
            door(p, 236, 434, 52, 76, 'red', frame='gold')
            pot(p, 62, 448, 1.1, 'blue', plant='#F5569F'), pot(p, 418, 448, 1.1, 'blue', plant='#F5569F')
            bush(p, 184, 448, .7), bush(p, 290, 448, .7)
            p.hurt(306, 172, 54, (266, 280)), p.hurt(76, 220, 34, None, False)

    # Spices are sold in pyramids here, of course.
    def spice(self, colour):
        def draw(p, x, y):
            p.piece(poly([(x - 21, y), (x, y - 38), (x + 21, y)], 3), colour, 4)
            p.add(fill(path([(x, y - 36), (x + 20, y - 1), (x + 6, y - 1)], True), '#3B0E63', .25))
        return draw

    def market(self, p, stage):
        ground(p, (240, 260, 340, 380, 420)[stage - 1])
        spices = [self.spice(c) for c in ('#F2463C', '#FFD036', '#5CC93A', '#F59A14', '#A853F0')]
        if stage == 1:
            p.layer = 'building'
            p.body('carpet', poly([(128, 436), (158, 398), (334, 398), (352, 436)], 4), 'red', fill(path([(150, 428), (168, 406), (322, 406), (332, 428)], True), '#FFD036', .6), light=.3)
            p.piece(rect(236, 270, 8, 140, 2), 'wood')
            d = 'M150 312Q168 252 240 250Q312 252 330 312' + 'q-18 -10 -30 0' * 6 + 'Z'
            p.body('parasol', d, 'linen', fill('M180 330Q184 262 240 250Q206 270 210 330Z M240 250Q230 280 240 330H270Q272 274 240 250ZM240 250Q300 264 300 330H340V250Z', '#D9432E'))
            if not p.damaged:
                for x, s in zip((178, 216, 264, 304), spices):
                    s(p, x, 424)
                p.keyed = True
            pot(p, 128, 444, .9, 'blue')
            p.hurt(300, 284, 36, (196, 290))
        if stage == 2:
            stall(p, 236, 434, 180, 130, ('#D9432E', '#FFFBEA'), spices[:4])
            pot(p, 126, 446, 1), crate(p, 362, 446, .9)
            p.hurt(310, 310, 40, (180, 412))
        if stage == 3:
            t = self.pylon(p, 236, 400, 96, 210, 24, band=False)
            window(p, 236, 238, 24, 32)
            flag(p, 236, 170, 56, 'purple')
            stall(p, 156, 434, 142, 120, ('#D9432E', '#FFFBEA'), spices[:3])
            stall(p, 316, 434, 142, 120, ('#2F8FF2', '#FFFBEA'), spices[2:])
            pot(p, 236, 448, 1), pot(p, 74, 448, .9, 'blue'), crate(p, 404, 448, .9)
            p.hurt(282, 190, 44, (224, 290))
        if stage == 4:
            b = box(p, 236, 420, 300, 180, 32, taper=6)
            slab(p, b, 18, 7, 'gold', BAND)
            for x, c in ((148, 'energy'), (236, 'gold'), (324, 'energy')):
                big = 1.5 if c == 'gold' else 1
                dome(p, Box(x, 0, 60 * big, -(b.top - 17), 0), 56 * big, 0, c, ribs=1)
            for x in (140, 332):
                window(p, x, 290, 40, 46)
            door(p, 236, 420, 64, 110, frame='lime')
            stall(p, 118, 438, 134, 108, ('#D9432E', '#FFFBEA'), spices[:3])
            stall(p, 354, 438, 134, 108, ('#2F8FF2', '#FFFBEA'), spices[2:])
            pot(p, 204, 450, .9), pot(p, 268, 450, .9, 'blue')
            p.hurt(346, 214, 48, (280, 288)), p.hurt(100, 226, 34, None, False)
        if stage == 5:
            b = box(p, 236, 420, 330, 150, 30, taper=6)
            slab(p, b, 18, 7, 'gold', BAND)
            for x in (92, 380):
                t = tower(p, x, 426, 64, 240, 'lime')
                slab(p, t, 15, 6, 'gold', BAND)
                t.top -= 15
                dome(p, t, 46, 2, 'energy')
                flag(p, x, t.top - 40, 44, 'energy', size=.8)
                window(p, x, 246, 20, 28)
            c = box(p, 236, 262, 180, 84, 26, 'lime', taper=5)
            slab(p, c, 18, 7, 'gold', BAND)
            p.body('golden-roof', poly([(146, 162), (236, 60), (352, 152), (330, 164)], 5), 'gold', fill(path([(236, 60), (360, 150), (322, 170)], True), '#9C3F06', .35) + line(path([(236, 60), (322, 166)]), INK, 4))
            for x in (186, 236, 286):
                window(p, x, 220, 26, 38)
            door(p, 236, 424, 62, 104, 'red', frame='gold')
            stall(p, 130, 440, 150, 110, ('#D9432E', '#FFFBEA'), spices[:4])
            stall(p, 344, 440, 150, 110, ('#2F8FF2', '#FFFBEA'), spices[1:])
            pot(p, 44, 450, 1), pot(p, 436, 450, 1, 'blue')
            p.hurt(310, 130, 46, (206, 318)), p.hurt(70, 182, 32, None, False)

    def cub(self, p, x, y, s, colour, cloth=('gold', '#1C8FB8'), crown=None, look=0):
        """The lion cub who guards the river, sitting; (x, y) is between its paws. `look` turns its face aside, to what its other paw does."""
        X, Y = (lambda v: x + v * s), (lambda v: y + v * s)
        P = lambda *pts: [(X(a), Y(b)) for a, b in pts]
        p.body('tail', curve(P((50, -4), (92, -12), (100, -58), (84, -74), (74, -56), (82, -36), (48, -26))), colour, size=8)
        p.body('trunk', curve(P((-64, 0), (-58, -66), (-36, -116), (36, -116), (58, -66), (64, 0))), colour)
        if cloth:
            p.body('cloth', poly(P((-74, -104), (-80, -200), (0, -240), (80, -200), (74, -104), (50, -96), (-50, -96)), 16 * s), cloth[0], ''.join(fill(rect(X(v), Y(-250), 13 * s, 160 * s, 0), cloth[1]) for v in range(-92, 90, 28)))
        for side in (-1, 1):
            if not look or side < 0:
                p.body('paw', poly(P((side * 8, -2), (side * 10, -70), (side * 36, -70), (side * 46, -2)), 10 * s), colour, line(path(P((side * 20, 0), (side * 20, -11))) + path(P((side * 34, 0), (side * 34, -11))), '#A8702F', 4), size=8)
            p.body('ear', oval(X(side * 47), Y(-204), 19 * s), colour, fill(oval(X(side * 47), Y(-203), 9 * s), '#E79A7A'), size=8)
        p.body('face', curve(P((-60, -156), (-48, -194), (0, -206), (48, -194), (60, -156), (38, -120), (0, -112), (-38, -120))), colour, fill(oval(X(0) + look, Y(-136), 27 * s, 18 * s), '#FFF', .45))
        eyes(p, X(0) + look, Y(-162), 26 * s, 7 * s, asleep=p.damaged)
        p.add(fill(poly([(a + look, b) for a, b in P((-11, -149), (11, -149), (0, -138))], 3), '#A8502F'))
        smile(p, X(0) + look, Y(-133), 20 * s, '#A8502F')
        if crown and not p.damaged:
            disc(p, X(0), Y(-262), 30 * s, rays=12)

    def statue(self, p, stage):
        ground(p, (200, 240, 280, 320, 380)[stage - 1])
        if stage == 1:  # nobody is carved yet, but somebody looks out already
            box(p, 232, 430, 120, 112, 34, texture='blocks')
            p.body('ear', oval(196, 312, 18), 'lime', size=7), p.body('ear', oval(262, 312, 18), 'lime', size=7)
            p.body('brow', curve([(170, 352), (184, 314), (229, 302), (276, 314), (290, 352), (230, 372)]), 'lime', light=.7)
            eyes(p, 229, 340, 24, 7, asleep=p.damaged)
            p.piece(poly([(318, 430), (300, 372), (312, 368), (328, 428)], 3), 'wood'), p.piece(poly([(288, 374), (320, 360), (326, 374), (294, 388)], 4), 'steel')
            bush(p, 164, 442, .6)
            p.hurt(288, 322, 34, (206, 400))
        if stage == 2:
            plinth(p, 236, 430, 150, 42, stripes=BAND)
            self.cub(p, 240, 376, .74, 'clay', None)
            p.add(line('M318 430L350 226M346 430L372 226', INK, 11) + line('M318 430L350 226M346 430L372 226', '#E9A25C', 4.5) + line('M322 404h28M327 372h28M332 340h28M337 308h28M342 276h28M346 246h26', INK, 9) + line('M322 404h28M327 372h28M332 340h28M337 308h28M342 276h28M346 246h26', '#E9A25C', 4))
            bush(p, 146, 444, .7)
            p.hurt(196, 224, 32, (262, 330))
        if stage == 3:
            plinth(p, 236, 430, 200, 70, stripes=BAND)
            self.cub(p, 242, 350, 1, 'lime')
            bush(p, 126, 444, .8), bush(p, 356, 444, .8)
            p.hurt(306, 150, 44, (226, 292))
        if stage == 4:
            b = plinth(p, 236, 432, 250, 62, stripes=BAND)
            plinth(p, 238, b.top, 180, 62, 'lime', stripes=BAND, sign=False)
            self.cub(p, 244, 278, .98, 'lime')
            self.obelisk(p, 84, 440, 150), self.obelisk(p, 392, 440, 150)
            bush(p, 130, 446, .7), bush(p, 344, 446, .7)
            p.hurt(312, 84, 44, (222, 222)), p.hurt(396, 290, 24, None, False)
        if stage == 5:
            b = plinth(p, 236, 434, 320, 46, stripes=BAND)
            plinth(p, 238, b.top, 216, 30, 'lime', stripes=BAND, sign=False)
            for side in (-1, 1):  # wings
                x = lambda v: 244 + side * v
                p.body('wing', curve([(x(34), 190), (x(92), 92), (x(168), 72), (x(160), 116), (x(148), 150), (x(130), 184), (x(100), 214), (x(50), 226)]), 'energy', line(f'M{at((x(156), 112))}Q{at((x(100), 130), (x(52), 196))}M{at((x(142), 150))}Q{at((x(100), 160), (x(60), 208))}', '#0D7F8C', 5))
            self.cub(p, 244, 322, .98, 'gold', ('lime', '#D9432E'), crown=True)
            for x in (64, 414):
                column(p, x, 440, 24, 84, 'lime', 'green', ((.3, BAND[0]), (.8, BAND[1])))
                if not p.damaged:
                    p.open('flame', (x, 348))
                    p.piece(f'M{x - 18} 346Q{x - 16} 318 {x + 2} 296Q{x + 2} 316 {x + 18} 328Q{x + 20} 340 {x + 14} 346Z', 'gold')
                    p.close()
            bush(p, 112, 448, .7), bush(p, 366, 448, .7)
            p.hurt(370, 110, 48, (226, 250)), p.hurt(170, 76, 40, None, False)

    def city_wall(self, p, stage):
        ground(p, (330, 370, 400, 430, 446)[stage - 1])
        if stage == 1:  # reeds
            for x, w in ((144, 110), (336, 110)):
                p.body('reeds', poly([(x - w / 2, 430)] + [(x - w / 2 + w * i / 8, 340 - (12 if i % 2 else 0)) for i in range(9)] + [(x + w / 2, 430)], 4), 'straw', line(f'M{x - w / 2 - 9} 366h{w + 18}M{x - w / 2 - 9} 404h{w + 18}', '#D9432E', 7), 'boards')
            for x in (200, 280):
                p.body('post', rect(x - 9, 314, 18, 116, 5), 'wood', size=7)
            p.piece(rect(188, 312, 104, 14, 4), 'wood')
            if not p.damaged:
                p.keyed = True
                p.body('sign', rect(214, 326, 52, 42, 6), 'wood', size=7), p.piece(keyhole(240, 347, 24), 'gold', 4)
            pot(p, 82, 444, .9), bush(p, 392, 444, .7)
            p.hurt(366, 344, 40, (132, 384))
        if stage == 2:
            b = box(p, 232, 430, 300, 78, 26, 'clay')
            slab(p, b, 13, 4, 'sand')
            g = box(p, 232, 432, 104, 116, 30, taper=4, inside=paint(0, 432))
            slab(p, g, 17, 7, 'gold', BAND)
            door(p, 232, 432, 50, 74)
            flag(p, 208, 300, 52, 'blue')
            pot(p, 104, 444, .9), bush(p, 350, 444, .8)
            p.hurt(354, 352, 40, (148, 388))
        if stage == 3:
            b = box(p, 236, 428, 320, 108, 28, 'clay')
            battlements(p, b, 16, 8, 'step', 'sand')
            for x in (94, 372):
                self.pylon(p, x, 434, 92, 170, 28)
                window(p, x, 312, 22, 30)
                flag(p, x - 12, 246, 54, 'blue')
            door(p, 232, 430, 64, 82, frame='lime')
            p.hurt(410, 258, 46, (302, 372)), p.hurt(62, 262, 28, None, False)
        if stage == 4:
            b = box(p, 236, 424, 380, 112, 26, 'clay')
            battlements(p, b, 17, 10, 'step', 'sand')
            for x in (66, 400):
                self.pylon(p, x, 434, 78, 160, 24)
                window(p, x, 322, 20, 28)
            g = self.pylon(p, 232, 434, 168, 224, 32)
            battlements(p, g, 20, 5, 'step', 'sand', d=False)
            disc(p, 232, 270, 30, sign=star(232, 270, 17))
            door(p, 232, 434, 70, 96, frame='lime')
            banner(p, 178, 246, 26, 92, 'blue'), banner(p, 286, 246, 26, 92, 'blue')
            p.hurt(306, 200, 50, (300, 346)), p.hurt(40, 274, 32, None, False)
        if stage == 5:
            b = box(p, 236, 422, 400, 118, 22, 'lime')
            battlements(p, b, 17, 10, 'step', 'gold')
            for x in (58, 408):
                t = self.pylon(p, x, 436, 76, 206, 22)
                p.body('tip', poly([(x - 38, t.top + 4), (x + 6, t.top - 50), (x + 60, t.top - 2), (x + 40, t.top + 4)], 4), 'gold', size=8)
                window(p, x, 280, 20, 30)
            for x in (156, 308):
                self.pylon(p, x, 438, 90, 288, 26)
                banner(p, x, 186, 32, 116, 'energy', star(x, 232, 11))
                flag(p, x - 12, 128, 60, 'energy')
            box(p, 232, 436, 66, 148, 10, 'lime', 'gate', texture='blocks')
            slab(p, Box(232, 436, 66, 148, 10), 22, 2, 'gold', BAND)
            door(p, 232, 438, 58, 96, 'red', frame='gold')
            p.hurt(346, 146, 48, (234, 312)), p.hurt(50, 196, 36, None, False)
