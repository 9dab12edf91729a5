"""Village 13: a town of painters at golden hour. The model, the critic and the mayor are cats; the tower leans to see better."""
import yards
from crew import *
from folk import *
from land import *
from parts import *
from people import People

RED, CREAM = '#D4553A', '#FFF6DE'
PAINTS = ('red', 'blue', 'gold', 'leaf', 'purple')


class PaintedHills(People):
    folder, title = 'village-13', 'PAINTED HILLS'
    colours = {'ochre': ('#FFE3A0', '#F0B562', '#C9803F'), 'rose': ('#FFCDB0', '#EE9A78', '#B96258'), 'marble': ('#FFFFFF', '#FBF3E8', '#D9C8C6'), 'terracotta': ('#FF9E6E', '#DE6640', '#A33E36'),
               'olive': ('#C6D47A', '#92A94E', '#5E7F44'), 'cat': ('#FFC07A', '#F0904A', '#C0602F'), 'green-marble': ('#8FC9A0', '#4E9470', '#2F6656'), 'sky-deep': ('#8FCBF2', '#5A9FE0'), 'canvas': ('#FFFDF2', '#F7E9CC', '#D9BE98'),
               'golden-hour': ('#5FA3E0', '#F2C9A8', '#FFE39A'), 'vineyard': ('#E3D67A', '#C3C060', '#94A354'), 'arno': ('#FFD9A0', '#8FB8C9', '#4A86B5')}
    textures = {'tiles': '#A33E36', 'bricks': '#C98A5C', 'blocks': '#C98A50', 'planks': '#8A4C34', 'boards': '#7A3B30', 'thatch': '#C08A3A', 'flutes': '#C9A67A', 'shingles': '#A33E36'}
    wall, roof, slab, rubble, raw, side, top, masonry = 'ochre', 'terracotta', 'olive', 'ochre', '#FFF0CC', '#5A2458', '#FFF3D6', 'bricks'

    def palace(self, p, x, base, w, h, d=30, colour='ochre', rows=2, columns=3, start=34, name='palace', crown='roof', skip=()):
        """A block with rows of arched windows under a cornice, a tiled roof or swallow-tailed teeth."""
        b = box(p, x, base, w, h, d, colour, name)
        for r in range(rows):
            for c in range(columns):
                if (r, c) not in skip:
                    window(p, x + (c - (columns - 1) / 2) * (w / columns), base - h + start + r * 52, 24, 34, frame='marble')
        if crown == 'roof':
            s = slab(p, b, 11, 8, 'marble')
            hip(p, Box(x, 0, w + 4, -s.top + 11, d), 34, 10, .16)
        elif crown == 'teeth':
            s = slab(p, b, 15, 10, 'marble', (RED,))
            battlements(p, Box(x, 0, w + 14, -s.top + 13, d), 20, max(3, round(w / 34)), 'swallow', colour)
        return b

    def dome(self, p, x, y, w, h, colour='terracotta', rib='#FFFDF4'):
        """The dome that took a hundred and forty years and one egg; ribs, lantern, golden ball."""
        b = Box(x, 0, w, -y, 0)
        ribs = ''.join(line(f'M{at((x, y - h))}Q{at((x + w * .75 * k, y - h * .62), (x + w * .5 * k, y + 9))}', rib, 7) for k in (-.62, 0, .62))
        dome(p, b, h, 3, colour, inside=ribs)
        p.body('lantern', rect(x - w * .09, y - h - w * .17, w * .18, w * .2, 3), 'marble', size=6, ink=5)
        p.piece(poly([(x - w * .12, y - h - w * .16), (x, y - h - w * .34), (x + w * .12, y - h - w * .16)], 2), colour, 4)
        p.piece(oval(x, y - h - w * .36, max(w * .05, 6)), 'gold', 4)

    def striped(self, p, x, base, w, h, d=22, bands=5, name='bell-tower', colour='marble'):
        """White and green marble in turns."""
        lines = fill(''.join(rect(x - w, base - h + h * i / bands + 12, 2 * w + 40, 7, 0) for i in range(bands)), '#4E9470')
        return box(p, x, base, w, h, d, colour, name, inside=lines, texture='')

    def easel(self, p, x, y, s=1, picture=None):
        """A picture on three legs; it is always a picture of a cat."""
        d = f'M{at((x - 34 * s, y))}L{at((x - 6 * s, y - 130 * s))}M{at((x + 34 * s, y))}L{at((x + 6 * s, y - 130 * s))}M{at((x, y - 6 * s))}V{num(y - 118 * s)}'
        p.add(line(d, INK, 12 * s) + line(d, '#C98A50', 12 * s - 6))
        p.body('canvas', rect(x - 38 * s, y - 112 * s, 76 * s, 66 * s, 4), 'canvas', fill(rect(x - 60 * s, y - 68 * s, 120 * s, 40 * s, 0), '#A5C96A') + fill(oval(x + 22 * s, y - 98 * s, 8 * s), '#FFC63A'), size=7, ink=5)
        p.add(fill(poly([(x - 17 * s, y - 62 * s), (x - 17 * s, y - 94 * s), (x - 8 * s, y - 84 * s), (x + 6 * s, y - 84 * s), (x + 15 * s, y - 94 * s), (x + 15 * s, y - 62 * s)], 4 * s), '#F0904A') + fill(oval(x - 8 * s, y - 74 * s, 2.6 * s) + oval(x + 6 * s, y - 74 * s, 2.6 * s), INK))

    def paints(self, p, x, y, colours=PAINTS[:3]):
        for dx, c in zip((-17, 0, 17), colours):
            p.piece(rect(x + dx - 8, y - 24, 16, 24, 3), 'canvas', 4)
            p.piece(f'M{x + dx - 9} {y - 26}h18v9q-4 6 -7 0q-4 9 -11 0Z', c, 3.5)
            p.add(line(f'M{x + dx + 2} {y - 26}l7 -18', INK, 6) + line(f'M{x + dx + 2} {y - 26}l7 -18', '#E9B45A', 2.5))

    def material(self, p, x, y):
        box(p, x - 8, y, 58, 34, 16, 'marble', 'block', texture='', r=4)
        p.piece(poly([(x - 30, y - 40), (x + 24, y - 40), (x + 16, y - 74), (x + 6, y - 62), (x - 10, y - 62), (x - 20, y - 74)], 4), 'marble')
        p.piece(rect(x + 46, y - 30, 26, 34, 4), 'canvas', 4), p.piece(f'M{x + 44} {y - 30}h30v11q-8 8 -12 0q-6 11 -18 0Z', 'red', 4)

    def land(self, g):
        g.earth, g.paving = ('#9CCB4A', .3), ('#9C3F3A', .24)
        g.haze = '#F6D9B4', .35
        g.sky('golden-hour')
        g.sun(250, 420, 74, '#FFF6CE', 'glow-gold')
        g.clouds('#FFE3C9', .85, (780, 240, 1.1), (90, 270, .8), (1010, 360, .7))
        g.hills((520, 480, 530, 500, 470, 520, 480), '#C9B0C4')
        with g.part('old-town', edge='#9C5A58'):
            g.fill('M690 560V500H720V470H744V400H764V470H790V514H830V486H862V560Z', '#D99A8A'), g.fill('M738 402L754 376L770 402Z', '#B56A66'), g.fill('M790 516Q810 468 840 516Z', '#C96A56'), g.fill('M744 400H752V560H744ZM830 486H840V560H830Z', '#C08078')
        g.hills((570, 530, 566, 590, 560, 540, 570), '#B5B56A')
        g.hills((600, 590, 560, 600, 590, 560, 590), '#A5AE5E')
        with g.part('rows'):
            g.line(''.join(f'M{700 + i * 50} {600 - i * 3}Q{770 + i * 46} {570 - i * 4} {860 + i * 44} {566 - i * 2}' for i in range(5)) + ''.join(f'M{-20 + i * 44} 600Q{50 + i * 40} 572 {130 + i * 36} 572' for i in range(4)), '#7F9450', 9, .7)
        g.put('cypress', cypress('#6F9450', '#4A7448'), (480, 606, .34), (510, 600, .4), (540, 602, .36), (572, 606, .4), (604, 612, .34), (940, 570, .4), (968, 566, .34), (200, 590, .4))
        g.hills((632, 610, 624, 648, 630, 612, 626), 'vineyard', bottom=1920)
        g.folds('#F3F5A8', '#6E9444', (703, 703, 691, 704, 719, 696), (924, 935, 952, 955, 916, 909), (1165, 1180, 1182, 1200, 1206, 1195), (1490, 1477, 1450, 1450, 1496, 1477))
        g.scatter('grass', '#94984A', 70)
        g.way('#A87A56', '#F9E3BC', 48, '#FFF3D9', stones='#EBB48C')
        g.yards(yards.piazza)
        g.put('cypress-near', cypress('#7FA85A', '#4A7448'), (14, 712, 1.15), (58, 698, .85), (1066, 706, 1.15), (1024, 694, .8), (4, 1252, 1.05), (1078, 1252, 1.1), (1052, 1600, 1.05))
        lemon = cut('M-6 -20L-5 -62H6L7 -20Z', '#9A6A4A') + cut('M-24 2L-29 -26H29L24 2Z', '#E07F56') + cut(rect(-33, -32, 66, 11, 4), '#F09A6E', 3.5) + cut(puffy(0, -96, 46, 36, 9, .2), '#6FAE56') + fill(puffy(-14, -110, 22, 14, 7), '#A5D670') + cut(oval(-24, -86, 10, 8) + oval(16, -112, 10, 8) + oval(24, -80, 10, 8) + oval(-6, -72, 9, 7), '#FFD93A', 3.5)
        g.put('lemon-tree', lemon, (110, 1000, .8), (974, 1004, -.8), (24, 1612, 1.05), shadow=30)
        drop = lambda c: fill('M-26 0Q-34 -12 -16 -14Q-8 -24 8 -18Q30 -20 28 -6Q34 4 14 5Q-4 11 -26 0Z', c) + fill('M-12 -8q8 -6 16 -4', '#FFFFFF', .6)
        for i, (x, y, c, s) in enumerate(((452, 1256, '#E4635A', .7), (640, 1330, '#5A8FE0', .7), (300, 1640, '#FFC63A', .8), (444, 1610, '#A86AD9', .7), (200, 1650, '#5FC08A', .6))):
            g.put(f'paint-{i}', drop(c), (x, y, s), flat=True)
        with g.part('flying-machine', (660, 390), (230, 120), edge='#8A4F3A'):
            g.fill('M330 262Q380 210 430 262Q400 250 380 266Q356 252 330 262ZM430 262Q480 206 540 250Q506 248 488 264Q460 250 430 262Z', '#FFF6DE'), g.line('M332 262Q380 214 430 264Q482 210 538 250M430 264V300', '#A8623F', 5)
            g.fill('M400 296H470L456 316H412Z', '#C98A50'), g.fill(oval(436, 284, 13), '#F0904A'), g.fill('M426 276L424 264L434 272ZM438 272L448 264L448 278Z', '#F0904A'), g.fill('M400 306L376 296L380 320Z', '#D4553A')
        g.put('easel', lambda g: self.easel(g, 0, 0, 1.35), (346, 1632, .92), shadow=40)
        g.put('paints', lambda g: self.paints(g, 0, 0), (420, 1636, 1), shadow=26)
        g.put('vineyard-cart', lambda g: (barrel(g, 0, 0, 1.25), barrel(g, 46, 6, 1.05), crate(g, -50, 6, .9), heap(g, -50, -28, '#A86AD9', 7)), (914, 1626, 1), shadow=66)
        g.groves('cypress-near', 'lemon-tree')
        g.water((1706, 1687, 1681, 1682, 1682, 1687, 1705), 'arno')
        g.being('guard', 222, 1644, self.painter, 50)
        with g.part('boat', (650, 1740), (-130, 0)):
            oar = line('M838 1628L880 1776', '#C98A50', 8)
            g.add(sailor(790, 1712, '#FFFDF2', '#E0604A', '#F0904A', '#FFF1DC', 'cat', -3, ((56, -50), (64, -16)), oar, straw_hat(), 'song'))
            g.add(cut('M662 1700Q790 1742 912 1690Q900 1746 870 1750H726Q676 1744 662 1700Z', '#9C4A62') + line('M676 1712Q790 1748 902 1704', '#FFC63A', 5))

    def town_hall(self, p, stage):
        ground(p, (270, 300, 390, 430, 446)[stage - 1])
        if stage == 1:
            b = box(p, 204, 434, 140, 92, 34, 'ochre', 'studio')
            hip(p, b, 50, 14, .12)
            door(p, 184, 434, 42, 62, 'green-marble', frame='marble'), window(p, 244, 396, 28, 30, 'square', 'marble')
            self.easel(p, 342, 440, .94)
            pot(p, 102, 446, 1, 'terracotta', CREAM, '#FFD93A')
            p.hurt(260, 312, 38, (220, 352))
        if stage == 2:
            self.palace(p, 224, 436, 220, 176, 34, rows=1, columns=4)
            for x in (150, 298):
                p.piece(arch(x, 436, 46, 68), 'rose'), p.add(fill(arch(x, 436, 30, 54), '#7A3B58'))
            door(p, 224, 436, 50, 78, 'green-marble', frame='marble')
            self.easel(p, 372, 444, .6), pot(p, 86, 448, 1.1, 'terracotta', CREAM, '#FFD93A')
            p.hurt(336, 252, 42, (224, 330))
        if stage == 3:  # the tower is not in the middle; nobody dares to say so
            b = self.palace(p, 226, 438, 312, 218, 36, rows=2, columns=5, start=40, crown='teeth', skip=((1, 2),))
            t = box(p, 164, 204, 64, 112, 24, 'ochre', 'tower')
            s = slab(p, t, 13, 9, 'marble', (RED,))
            battlements(p, Box(164, 0, 76, -s.top + 11, 22), 18, 3, 'swallow', 'ochre')
            window(p, 164, 146, 24, 36, frame='marble')
            for x, c in ((106, 'red'), (346, 'blue')):
                banner(p, x, 334, 30, 74, c)
            disc(p, 226, 314, 24, sign=star(226, 314, 14))
            door(p, 226, 438, 58, 86, 'green-marble', frame='marble')
            pot(p, 48, 450, 1.1, 'terracotta', CREAM, '#FFD93A'), pot(p, 420, 450, 1.1, 'terracotta', CREAM, '#FFD93A')
            p.hurt(398, 226, 46, (300, 400)), p.hurt(200, 88, 30, None, False)
        if stage == 4:
            t = self.striped(p, 396, 438, 64, 268, 20, 6)
            hip(p, t, 40, 8, .48)
            window(p, 396, 214, 24, 44, frame='gold'), window(p, 396, 296, 24, 36, frame='gold')
            b = tower(p, 206, 300, 216, 66, 'marble', 'drum', texture='')
            for x in (132, 180, 232, 280):
                window(p, x, 266, 26, 26, 'round', 'green-marble')
            self.dome(p, 206, 238, 222, 128)
            f = self.striped(p, 196, 440, 290, 138, 30, 4, 'front')
            slab(p, f, 13, 7, 'terracotta')
            disc(p, 196, 340, 22, sign=star(196, 340, 14, 8, .5))
            for x in (98, 294):
                p.piece(arch(x, 440, 56, 88), 'rose'), window(p, x, 392, 26, 40, frame='gold')
            door(p, 196, 442, 62, 84, 'green-marble', frame='gold')
            pot(p, 36, 452, 1.1, 'terracotta', CREAM, '#FFD93A')
            p.hurt(284, 166, 46, (150, 372)), p.hurt(430, 196, 34, None)
        if stage == 5:  # he parks it on the roof
            for x in (66, 406):
                t = self.striped(p, x, 440, 70, 210, 18, 5)
                hip(p, t, 44, 8, .48, 'gold')
                window(p, x, 284, 24, 40, frame='gold'), window(p, x, 356, 24, 34, frame='gold')
                flag(p, x + 9, 190, 44, 'energy', 1 if x > 200 else -1, size=.9)
            tower(p, 236, 306, 226, 62, 'marble', 'drum', texture='')
            for x in (160, 210, 262, 312):
                window(p, x, 274, 28, 28, 'round', 'gold')
            self.dome(p, 236, 248, 232, 132, 'gold', '#D4553A')
            f = self.striped(p, 232, 442, 254, 144, 24, 4, 'front')
            gable(p, Box(232, 0, 262, -300, 24), 54, 8, 'gold', 'marble', thick=11)
            window(p, 232, 328, 50, 50, 'round', 'gold')
            for x in (146, 318):
                p.piece(arch(x, 442, 52, 84), 'rose'), window(p, x, 396, 26, 40, frame='gold')
            door(p, 232, 444, 58, 78, 'green-marble', frame='gold')
            if not p.damaged:
                p.open('flying-machine', (330, 80))
                p.body('wing', curve([(288, 84), (310, 48), (350, 46), (372, 78), (350, 66), (332, 80), (310, 68)]), 'canvas', size=7)
                p.piece(path([(314, 84), (354, 84), (344, 102), (322, 102)], True), 'wood', 4)
                p.close()
            pot(p, 146, 454, .8, 'terracotta', CREAM, '#FFD93A'), pot(p, 322, 454, .8, 'terracotta', CREAM, '#FFD93A')
            p.hurt(316, 174, 46, (190, 384)), p.hurt(48, 244, 34, None)

    def home(self, p, stage):
        ground(p, (250, 280, 290, 390, 400)[stage - 1])
        if stage == 1:
            b = box(p, 216, 434, 160, 82, 34, 'rose', 'hut')
            hip(p, b, 54, 16, .14)
            door(p, 196, 434, 42, 60, 'olive', frame='marble'), window(p, 262, 398, 26, 28, 'square', 'marble')
            pot(p, 112, 446, 1, 'terracotta', CREAM, '#FFD93A'), bush(p, 354, 446, .9, 'olive')
            p.hurt(304, 326, 38, (230, 342))
        if stage == 2:
            self.palace(p, 196, 436, 150, 150, 30, 'ochre', 1, 2)
            b = box(p, 312, 438, 96, 84, 26, 'rose', 'annex')
            hip(p, b, 38, 10, .12)
            door(p, 196, 436, 44, 66, 'olive', frame='marble'), window(p, 314, 398, 28, 30, 'square', 'marble')
            pot(p, 98, 448, 1.1, 'terracotta', CREAM, '#FFD93A'), bush(p, 390, 450, .9, 'olive')
            p.hurt(140, 270, 40, (250, 360))
        if stage == 3:  # it leans to see the sunset
            p.add('<g id="leaning" transform="rotate(7 240 436)">')
            y = 440
            for i, (w, h) in enumerate(((150, 82), (138, 72), (126, 68), (96, 46))):
                tower(p, 232, y, w, h, ('marble', 'canvas')[i % 2], 'floor', texture='')
                p.piece(f'M{232 - w / 2 - 6} {y - h - 4}A{w / 2 + 6} 12 0 0 0 {232 + w / 2 + 6} {y - h - 4}V{y - h + 6}A{w / 2 + 6} 12 0 0 1 {232 - w / 2 - 6} {y - h + 6}Z', 'terracotta')
                if i:
                    for k in (-1, 0, 1):
                        window(p, 232 + k * w * .28, y - h * .46, 22, 32)
                y -= h - 2
            cone(p, Box(232, 0, 96, -y, 0), 46, 8)
            door(p, 232, 440, 46, 62, 'olive', frame='terracotta')
            p.close()
            if not p.damaged:
                d = 'M372 436L318 298'
                p.add(line(d, INK, 19) + line(d, '#C98A50', 9))
            pot(p, 120, 448, 1.1, 'terracotta', CREAM, '#FFD93A')
            p.hurt(326, 226, 40, (196, 376))
        if stage == 4:  # the river goes through the cellar
            p.body('bridge', 'M34 440V346H446V440H404A52 58 0 0 0 300 440H182A52 58 0 0 0 78 440Z', 'rose', texture='blocks')
            p.add(fill('M92 440A46 50 0 0 1 168 440ZM314 440A46 50 0 0 1 390 440Z', '#5A9AC9') if not p.damaged else '')
            for x, w, h, c in ((82, 80, 96, 'ochre'), (156, 76, 66, 'rose'), (324, 76, 66, 'marble'), (398, 78, 96, 'ochre')):
                b = box(p, x - 4, 350, w, h, 14, c, 'house')
                hip(p, b, 34, 8, .1)
                window(p, x - 4, 350 - h + 36, 26, 32, frame='marble')
            b = box(p, 236, 352, 96, 136, 20, 'ochre', 'house')
            hip(p, b, 50, 12, .12)
            window(p, 212, 250, 24, 32, frame='marble'), window(p, 260, 250, 24, 32, frame='marble')
            door(p, 240, 440, 52, 92, 'olive', frame='marble')
            p.hurt(422, 250, 38, (300, 386)), p.hurt(196, 220, 30, None, False)
        if stage == 5:  # a thousand salads lived here before
            b = self.palace(p, 92, 438, 84, 116, 18, 'rose', 1, 2, 34), self.palace(p, 378, 438, 84, 116, 18, 'rose', 1, 2, 34)
            p.body('neck', poly([(208, 178), (214, 60), (266, 60), (272, 178)], 6), 'olive')
            p.body('flask', curve([(240, 440), (150, 430), (112, 350), (138, 262), (204, 196), (214, 150), (266, 150), (276, 196), (342, 262), (368, 350), (330, 430)]), 'olive', light=.9, size=16)
            p.body('straw', curve([(240, 444), (150, 434), (110, 352), (122, 306), (240, 328), (358, 306), (370, 352), (330, 434)]), 'straw', line('M100 356Q240 384 380 356M104 400Q240 428 376 400', '#C08A3A', 7), 'thatch', size=14)
            p.body('cork', rect(214, 34, 52, 40, 7), 'gold', size=8)
            p.body('label', rect(204, 88, 72, 54, 5), 'canvas', fill(star(240, 115, 17, 8, .5), RED), size=7)
            for x, y in ((186, 280), (294, 280), (240, 262), (168, 374), (312, 374)):
                window(p, x, y, 34, 34, 'round', 'gold')
            door(p, 240, 444, 54, 82, 'terracotta', frame='gold')
            flag(p, 72, 286, 60, 'energy', -1), flag(p, 404, 286, 60, 'energy')
            pot(p, 158, 454, .9, 'terracotta', CREAM, '#FFD93A'), pot(p, 322, 454, .9, 'terracotta', CREAM, '#FFD93A')
            p.hurt(338, 244, 46, (240, 208)), p.hurt(52, 330, 34, None)

    def portraits(self, p, x, y):
        for dx, c in ((-13, 'blue'), (13, 'red')):
            p.piece(rect(x + dx - 13, y - 40, 26, 38, 2), 'gold', 4)
            p.piece(rect(x + dx - 8, y - 35, 16, 28, 1), c, 2.5)
            p.add(fill(poly([(x + dx - 6, y - 10), (x + dx - 6, y - 25), (x + dx - 2, y - 21), (x + dx + 2, y - 21), (x + dx + 6, y - 25), (x + dx + 6, y - 10)], 2), '#F0904A'))

    def pasta(self, p, x, y):
        heap(p, x, y, 'straw', 8, (5, 4, 2))

    def palette(self, p, x, y, w, colour='wood'):
        """The palette of somebody very large."""
        h = w * .66
        p.body('palette', curve([(x - w / 2, y - h * .1), (x - w * .36, y - h * .44), (x, y - h * .52), (x + w * .38, y - h * .4), (x + w / 2, y), (x + w * .36, y + h * .3), (x + w * .14, y + h * .24), (x + w * .02, y + h * .44), (x - w * .3, y + h * .38)]), colour, light=.8)
        p.piece(oval(x + w * .2, y + h * .06, w * .06, w * .045), 'wood-dark', 4)
        for (dx, dy), c in zip(((-.32, -.02), (-.2, -.28), (.02, -.32), (.24, -.22), (-.18, .18)), PAINTS):
            p.piece(oval(x + w * dx, y + h * dy, w * .075, w * .06), c, 4)

    def market(self, p, stage):
        ground(p, (270, 280, 370, 410, 440)[stage - 1])
        if stage == 1:  # genuine, all of them
            self.easel(p, 168, 440, 1.1), self.easel(p, 310, 440, 1.1)
            p.piece(rect(212, 400, 54, 38, 4), 'wood')
            if not p.damaged:
                self.paints(p, 239, 402)
                p.keyed = True
                p.piece(keyhole(239, 420, 22), 'gold', 3.5)
            p.hurt(350, 326, 30, (168, 368))
        if stage == 2:
            stall(p, 236, 436, 196, 132, (RED, CREAM), (self.portraits, self.paints, self.pasta))
            pot(p, 114, 448, 1.1, 'terracotta', CREAM, '#FFD93A'), self.easel(p, 374, 446, .6)
            p.hurt(312, 312, 40, (180, 416))
        if stage == 3:
            p.body('frame', rect(160, 186, 156, 176, 6), 'gold', light=.8)
            p.body('picture', rect(182, 208, 112, 132, 3), 'blue', fill('M170 300Q238 270 306 300V350H170Z', '#A5C96A'), size=8)
            p.body('portrait', poly([(202, 342), (198, 264), (192, 232), (216, 248), (260, 248), (284, 232), (278, 264), (274, 342)], 10), 'cat', size=9)
            eyes(p, 238, 280, 18, 6, asleep=p.damaged), smile(p, 238, 298, 16)
            p.piece(rect(230, 360, 16, 76, 3), 'wood')
            stall(p, 118, 440, 148, 118, (RED, CREAM), (self.portraits, self.pasta)), stall(p, 358, 440, 148, 118, ('#3F8A62', CREAM), (self.paints, self.portraits))
            pot(p, 238, 452, 1, 'terracotta', CREAM, '#FFD93A')
            p.hurt(304, 206, 36, (238, 322)), p.hurt(420, 330, 32, None)
        if stage == 4:
            b = box(p, 228, 440, 350, 146, 32, 'ochre', 'loggia')
            for x in (92, 160, 296, 364):
                p.piece(arch(x, 436, 56, 118), 'marble'), p.add(fill(arch(x, 436, 40, 104), '#8A4860'))
            s = slab(p, b, 15, 8, 'marble', (RED,))
            hip(p, Box(228, 0, 356, -s.top + 15, 32), 48, 10, .1)
            b = box(p, 236, 234, 110, 54, 24, 'rose', 'studio')
            hip(p, b, 40, 10, .14)
            window(p, 210, 204, 26, 30, frame='marble'), window(p, 262, 204, 26, 30, frame='marble')
            stall(p, 118, 446, 136, 94, (RED, CREAM), (self.portraits, self.pasta)), stall(p, 340, 446, 136, 94, ('#3F8A62', CREAM), (self.paints, self.portraits))
            door(p, 228, 442, 56, 88, 'olive', frame='marble')
            pot(p, 36, 452, 1.1, 'terracotta', CREAM, '#FFD93A'), pot(p, 430, 452, 1.1, 'terracotta', CREAM, '#FFD93A')
            p.hurt(402, 262, 42, (228, 310)), p.hurt(184, 176, 28, None, False)
        if stage == 5:
            p.nudge = -6
            for x, lean, c in ((150, -14, 'red'), (326, 14, 'blue')):  # two brushes
                d = f'M{x} 250L{x + lean * 3} 110'
                p.add(line(d, INK, 19) + line(d, '#E9B45A', 8))
                tip = (x + lean * 3, 110)
                p.piece(curve([(tip[0] - 13, tip[1] + 6), (tip[0] - 16, tip[1] - 20), (tip[0] + lean * .6, tip[1] - 54), (tip[0] + 16, tip[1] - 20), (tip[0] + 13, tip[1] + 6)]), c)
            for x in (66, 406):
                self.palace(p, x, 440, 78, 140, 18, 'rose', 1, 2, 36)
                flag(p, x + 9, 258, 56, 'energy', 1 if x > 200 else -1, size=.9)
            b = box(p, 232, 440, 240, 140, 28, 'ochre', 'loggia')
            slab(p, b, 16, 8, 'marble', (RED,))
            self.palette(p, 240, 212, 236, 'gold')
            stall(p, 138, 446, 132, 94, (RED, CREAM), (self.portraits, self.pasta)), stall(p, 332, 446, 132, 94, ('#3F8A62', CREAM), (self.paints, self.portraits))
            door(p, 234, 442, 54, 84, 'olive', frame='gold')
            p.hurt(338, 186, 42, (200, 290)), p.hurt(44, 310, 32, None)

    def painter(self, g):
        """The critic has left, so there is time to work."""
        g.add(line('M30 -12C74 0 78 -44 60 -56', INK, 15) + line('M30 -12C74 0 78 -44 60 -56', '#FBF3E8', 7.6))
        torso(g, 'marble', feet='marble')
        for k in (-1, 1):
            g.body('ear', poly([(k * 14, -132), (k * 44, -168), (k * 50, -118)], 7), 'marble', fill(path([(k * 26, -134), (k * 41, -154), (k * 45, -124)], True), '#FF9FA8'), size=6)
        head(g, -104, 'marble', fill('M14 -50H60V4Q26 -6 14 -50Z', '#F5A65A'), w=50)
        face(g, 6, -105, iris='#5CA84A', gap=20, nose='#F2768A')
        g.add(line('M-36 -86l-22 -4M-36 -79l-20 5M46 -86l20 -5M46 -79l19 4', INK, 3) + cut('M-42 -128Q-58 -150 -28 -162Q10 -174 44 -158Q62 -146 48 -128Q4 -146 -42 -128Z', '#E0484F', 4) + fill('M-38 -142Q-30 -156 -12 -159Q-24 -148 -28 -138Z', '#FF9F8A') + cut(rect(0, -178, 9, 13, 3), '#E0484F', 3.6)
              + line('M52 -72L88 -112', INK, 12) + line('M52 -72L88 -112', '#E9B45A', 5) + cut('M82 -114L92 -104Q106 -114 108 -132Q90 -128 82 -114Z', '#F0904A', 4) + arm([(30, -58), (62, -46), (62, -82)], '#F3E6D6', '#FFFDF8')
              + cut('M-72 -44Q-66 -66 -38 -62Q-14 -56 -16 -38Q-22 -20 -48 -22Q-74 -26 -72 -44Z', '#D9935E', 4) + fill(oval(-58, -46, 5), '#F2463C') + fill(oval(-46, -54, 5), '#FFD036') + fill(oval(-32, -52, 5), '#3F9CEB') + fill(oval(-56, -34, 4.6), '#5CC93A') + arm([(-30, -60), (-50, -54), (-34, -34)], '#F3E6D6', '#FFFDF8', 9))

    def cat(self, p, x, y, s, colour='marble', beret=None, brush=True, belly='canvas', busy=False):
        """The artist, posing as a model; (x, y) is under its paws."""
        P = lambda *pts: [(x + a * s, y + b * s) for a, b in pts]
        flat = {'marble': '#FBF3E8', 'cat': '#F0904A', 'gold': '#FFC63A', 'ochre': '#F0B562'}[colour]
        t = f'M{at(*P((44, -14)))}C{at(*P((112, 0), (116, -72), (78, -96)))}'
        p.add(line(t, INK, 25 * s) + line(t, flat, 25 * s - 11))
        p.body('trunk', curve(P((-56, -4), (-54, -64), (-34, -116), (34, -116), (54, -64), (56, -4))), colour, fill(oval(x, y - 46 * s, 27 * s, 50 * s), p.colour(belly)))
        for k in (-1, 1)[:2 - busy]:
            p.body('paw', poly(P((k * 8, 0), (k * 10, -58), (k * 32, -58), (k * 40, 0)), 11 * s), colour, size=8)
        p.body('face', poly(P((-62, -112), (-64, -170), (-58, -226), (-24, -196), (24, -196), (58, -226), (64, -170), (62, -112), (28, -96), (-28, -96)), 15 * s), colour, fill(path(P((-56, -212), (-34, -192), (-54, -182)), True) + path(P((56, -212), (34, -192), (54, -182)), True), '#FF9FA8'))
        eyes(p, x, y - 154 * s, 29 * s, 9 * s, asleep=p.damaged)
        p.piece(path(P((-7, -138), (7, -138), (0, -129)), True), 'pink', 3)
        whiskers = ''.join(f'M{at(*P((k * 42, -134 + d)))}l{num(k * 32 * s)} {num(d * .6 * s)}' for k in (-1, 1) for d in (-5, 6))
        p.add(line(whiskers, INK, 3.5) + line(f'M{at(*P((-14, -124)))}Q{at(*P((-6, -114), (0, -125)))}Q{at(*P((6, -114), (14, -124)))}', INK, 4))
        if beret and not p.damaged:
            p.body('beret', curve(P((-58, -192), (-66, -214), (-30, -240), (34, -238), (62, -212), (44, -192))), beret, size=9)
            p.piece(rect(x - 4 * s, y - 250 * s, 9 * s, 16 * s, 3), beret, 4)
        if brush and not p.damaged:
            d = path(P((-66, -8), (-84, -96)))
            p.add(line(d, INK, 11) + line(d, '#E9B45A', 4.5))
            p.piece(curve(P((-92, -94), (-98, -112), (-90, -134), (-78, -112), (-76, -96))), 'red' if colour != 'gold' else 'energy', 4)

    def statue(self, p, stage):
        ground(p, (230, 250, 290, 320, 390)[stage - 1])
        if stage == 1:  # the cat is in there, one only has to free it
            box(p, 232, 434, 130, 120, 34, 'marble', 'block', texture='')
            p.body('ears', poly([(184, 330), (188, 274), (214, 300), (250, 300), (276, 274), (280, 330)], 6), 'marble')
            eyes(p, 232, 344, 24, 8, asleep=p.damaged)
            p.piece(path([(225, 358), (239, 358), (232, 367)], True), 'pink', 3)
            p.piece(poly([(330, 434), (312, 366), (324, 362), (342, 430)], 3), 'wood'), p.piece(poly([(300, 370), (332, 354), (338, 368), (306, 384)], 4), 'steel')
            if not p.damaged:
                p.keyed = True
                p.piece(keyhole(232, 404, 24), 'gold', 4)
            pot(p, 124, 446, 1, 'terracotta', CREAM, '#FFD93A')
            p.hurt(288, 306, 32, (190, 400))
        if stage == 2:
            plinth(p, 230, 434, 180, 48, 'rose', 'marble')
            self.cat(p, 236, 372, .76, 'ochre', brush=False, belly='ochre')
            pot(p, 112, 448, 1, 'terracotta', CREAM, '#FFD93A'), pot(p, 364, 448, 1, 'terracotta', CREAM, '#FFD93A')
            p.hurt(292, 222, 32, (236, 340))
        if stage == 3:
            plinth(p, 230, 436, 226, 62, 'marble', 'terracotta', ('#FFF6DE',), texture='')
            self.cat(p, 240, 358, .98, 'cat', 'blue')
            pot(p, 92, 450, 1.1, 'terracotta', CREAM, '#FFD93A'), pot(p, 388, 450, 1.1, 'terracotta', CREAM, '#FFD93A')
            p.hurt(310, 172, 42, (240, 312))
        if stage == 4:  # looking over the whole square
            plinth(p, 230, 438, 250, 44, 'rose', 'marble')
            t = self.striped(p, 234, 380, 130, 92, 24, 3, 'column')
            slab(p, t, 13, 8, 'terracotta')
            self.cat(p, 246, 274, .96, 'cat', 'red')
            self.easel(p, 92, 448, .8), self.easel(p, 392, 448, .8)
            p.hurt(312, 90, 40, (240, 336)), p.hurt(126, 404, 26, None)
        if stage == 5:  # framed
            plinth(p, 230, 442, 330, 48, 'marble', 'gold', (RED,), texture='')
            p.body('frame', rect(94, 54, 292, 332, 10), 'terracotta', fill(''.join(rect(a, b, 22, 22, 3) for a in (98, 360) for b in (58, 360)), '#FFC63A'), light=.7)
            p.body('picture', rect(122, 82, 236, 276, 4), 'sky-deep', fill('M100 300Q240 240 380 300V380H100Z', '#A5C96A') + fill(oval(304, 132, 24), '#FFF3C4') + fill(path([(160, 300), (170, 220), (180, 300)], True), '#4A7448'), size=12)
            self.cat(p, 240, 384, 1.16, 'gold', 'red')
            self.easel(p, 44, 452, .7), pot(p, 432, 452, 1.3, 'terracotta', CREAM, '#FFD93A')
            p.hurt(382, 92, 46, (240, 326)), p.hurt(100, 300, 32, None)

    def city_wall(self, p, stage):
        ground(p, (350, 380, 410, 440, 446)[stage - 1])
        if stage == 1:  # painted; from afar it works
            for x in (130, 346):
                p.add(line(f'M{x - 30} 436L{x} 350M{x + 30} 436L{x} 350', INK, 11) + line(f'M{x - 30} 436L{x} 350M{x + 30} 436L{x} 350', '#C98A50', 5))
                p.body('canvas', rect(x - 62, 330, 124, 92, 4), 'canvas', '', 'blocks', size=8)
                p.add(line(''.join(f'M{x - 52 + i * 26} 348h12v-9h12v9' for i in range(4)), '#C98A50', 5))
            p.body('gate', rect(202, 350, 74, 84, 4), 'olive', '', 'boards')
            if not p.damaged:
                p.keyed = True
                p.piece(keyhole(239, 394, 28), 'gold', 4)
                self.paints(p, 74, 444, ('red', 'gold', 'blue'))
            p.hurt(394, 346, 34, (130, 380))
        if stage == 2:
            b = box(p, 232, 434, 330, 78, 26, 'rose', texture='blocks')
            slab(p, b, 12, 5, 'terracotta')
            g = box(p, 230, 438, 112, 122, 28, 'ochre', 'gate')
            hip(p, g, 40, 12, .12)
            door(p, 230, 438, 54, 78, 'olive', frame='marble')
            pot(p, 126, 346, .9, 'terracotta', CREAM, '#FFD93A'), pot(p, 344, 346, .9, 'terracotta', CREAM, '#FFD93A')
            p.hurt(388, 360, 36, (140, 398))
        if stage == 3:
            b = box(p, 236, 434, 330, 98, 26, 'rose', texture='blocks')
            battlements(p, b, 20, 8, 'swallow', 'rose')
            for x in (88, 384):
                self.palace(p, x, 440, 92, 168, 26, 'ochre', 1, 1, 40, 'tower', 'teeth')
                banner(p, x, 330, 30, 74, 'red' if x < 200 else 'blue')
            door(p, 234, 436, 64, 82, 'olive', frame='marble')
            p.nudge = -8
            p.hurt(430, 264, 40, (166, 392)), p.hurt(46, 270, 30, None, False)
        if stage == 4:  # both towers lean, so it is straight again
            b = box(p, 236, 434, 380, 98, 24, 'rose', texture='blocks')
            battlements(p, b, 20, 9, 'swallow', 'rose')
            for x, turn in ((88, -4), (378, 4)):
                p.add(f'<g id="{p.call("leaning")}" transform="rotate({turn} {x} 440)">')
                self.palace(p, x, 440, 78, 222, 20, 'ochre', 2, 1, 40, 'tower', 'teeth')
                p.close()
            g = self.striped(p, 232, 442, 130, 158, 26, 4, 'gate')
            gable(p, g, 44, 10, 'terracotta', 'marble', thick=10)
            disc(p, 232, 316, 21, sign=star(232, 316, 12))
            door(p, 232, 442, 66, 92, 'olive', frame='gold')
            p.hurt(424, 222, 38, (160, 392)), p.hurt(48, 230, 30, None, False)
        if stage == 5:
            p.nudge = -6
            b = box(p, 236, 436, 404, 108, 22, 'ochre', texture='blocks')
            battlements(p, b, 20, 10, 'swallow', 'marble')
            for x in (62, 408):
                t = self.striped(p, x, 440, 76, 190, 18, 5, 'tower')
                hip(p, t, 54, 10, .48, 'gold')
                window(p, x, 292, 24, 38, frame='gold'), flag(p, x + 9, 196, 46, 'energy', 1 if x > 200 else -1, size=.9)
            g = self.palace(p, 232, 442, 216, 194, 28, 'rose', 1, 4, 38, 'gate', '')
            s = slab(p, g, 15, 8, 'gold', (RED,))
            self.dome(p, 244, s.top - 22, 150, 88, 'gold', '#D4553A')
            for x, c in ((152, 'red'), (312, 'blue')):
                banner(p, x, 330, 32, 88, c, star(x, 366, 11))
            door(p, 232, 444, 76, 112, 'olive', frame='gold')
            pot(p, 174, 454, .8, 'terracotta', CREAM, '#FFD93A'), pot(p, 292, 454, .8, 'terracotta', CREAM, '#FFD93A')
            p.hurt(318, 204, 42, (196, 360)), p.hurt(42, 264, 32, None, False)
