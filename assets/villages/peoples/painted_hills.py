"""Village 13: a town of painters at golden hour. The model, the critic and the mayor are cats; the tower leans to see better."""
import distance
import yards
from crew import *
from folk import *
from land import *
from parts import *
from people import People
from solids import *

RED, CREAM = '#D4553A', '#FFF6DE'


class PaintedHills(People):
    folder, title = 'village-13', 'PAINTED HILLS'
    colours = {'ochre': ('#FFE3A0', '#F0B562', '#C9803F'), 'rose': ('#FFC9C4', '#F58E94', '#C9586E'), 'marble': ('#FFFFFF', '#FBF3E8', '#D9C8C6'), 'terracotta': ('#FF9E6E', '#DE6640', '#A33E36'),
               'olive': ('#C6D47A', '#92A94E', '#5E7F44'), 'cat': ('#FFCB85', '#FA9F50', '#D0703A'), 'green-marble': ('#8FC9A0', '#4E9470', '#2F6656'), 'sky-deep': ('#8FCBF2', '#5A9FE0'), 'canvas': ('#FFFDF2', '#F7E9CC', '#D9BE98'),
               'lemon': ('#FFF38A', '#FFD93A', '#F0A622'), 'golden-hour': ('#5FA3E0', '#F2C9A8', '#FFE39A'), 'vineyard': ('#E3D67A', '#C3C060', '#94A354'), 'arno': ('#FFD9A0', '#8FB8C9', '#4A86B5')}
    textures = {'tiles': '#A33E36', 'bricks': '#C98A5C', 'blocks': '#C98A50', 'planks': '#8A4C34', 'boards': '#7A3B30', 'thatch': '#C08A3A', 'flutes': '#C9A67A', 'gold-tiles': '#F2AC28'}
    wall, roof, rubble, raw, side, masonry = 'ochre', 'terracotta', 'ochre', '#FFF0CC', '#7E2A4C', 'bricks'

    def easel(self, p, x, y, s=1):
        """A picture on three legs; it is always a picture of a cat."""
        d = f'M{at((x - 34 * s, y))}L{at((x - 6 * s, y - 130 * s))}M{at((x + 34 * s, y))}L{at((x + 6 * s, y - 130 * s))}M{at((x, y - 6 * s))}V{num(y - 118 * s)}'
        p.add(line(d, INK, 12 * s) + line(d, '#C98A50', 12 * s - 6))
        p.body('canvas', rect(x - 38 * s, y - 112 * s, 76 * s, 66 * s, 4), 'canvas', fill(rect(x - 60 * s, y - 68 * s, 120 * s, 40 * s, 0), '#A5C96A') + fill(oval(x + 22 * s, y - 98 * s, 8 * s), '#FFC63A'), size=7, ink=5)
        p.add(fill(poly([(x - 17 * s, y - 62 * s), (x - 17 * s, y - 94 * s), (x - 8 * s, y - 84 * s), (x + 6 * s, y - 84 * s), (x + 15 * s, y - 94 * s), (x + 15 * s, y - 62 * s)], 4 * s), '#F0904A') + fill(oval(x - 8 * s, y - 74 * s, 2.6 * s) + oval(x + 6 * s, y - 74 * s, 2.6 * s), INK))

    def paints(self, p, x, y):
        for dx, c in zip((-17, 0, 17), ('red', 'blue', 'gold')):
            p.piece(rect(x + dx - 8, y - 24, 16, 24, 3), 'canvas', 4)
            p.piece(f'M{x + dx - 9} {y - 26}h18v9q-4 6 -7 0q-4 9 -11 0Z', c, 3.5)
            p.add(line(f'M{x + dx + 2} {y - 26}l7 -18', INK, 6) + line(f'M{x + dx + 2} {y - 26}l7 -18', '#E9B45A', 2.5))

    def land(self, g):
        g.earth, g.paving = ('#9CCB4A', .3), ('#9C3F3A', .24)
        g.haze = '#F6D9B4', .35
        g.sky('golden-hour')
        g.sun(250, 420, 74, '#FFF6CE', 'glow-gold')
        g.bank(480, '#FFE9D0')
        g.clouds('#FFE3C9', .85, (780, 240, 1.1), (90, 270, .8), (1010, 360, .7))
        g.hills((520, 480, 530, 500, 470, 520, 480), '#C9B0C4')
        with g.part('old-town'):
            for x, w, h, roof, kind in ((806, 40, 46, '#C9705A', 'gable'), (708, 38, 58, '#C9705A', 'gable'), (754, 24, 158, '#B5605C', 'gable'), (846, 34, 74, '#C9705A', 'gable'), (786, 44, 76, '#D9805E', 'dome'), (728, 34, 84, '#C9705A', 'gable'), (870, 36, 44, '#C9705A', 'gable'), (686, 34, 36, '#C9705A', 'gable')):
                distance.tower(g, x, 566, w, h, '#F0BE9C', g.haze[0], roof, kind, '#A8625C')
        g.hills((570, 530, 566, 590, 560, 540, 570), '#B5B56A')
        g.hills((600, 590, 560, 600, 590, 560, 590), '#A5AE5E')
        with g.part('rows'):
            g.line(''.join(f'M{700 + i * 50} {600 - i * 3}Q{770 + i * 46} {570 - i * 4} {860 + i * 44} {566 - i * 2}' for i in range(5)) + ''.join(f'M{-20 + i * 44} 600Q{50 + i * 40} 572 {130 + i * 36} 572' for i in range(4)), '#7F9450', 9, .7)
        g.put('cypress', cypress('#6F9450', '#4A7448'), (480, 606, .34), (510, 600, .4), (540, 602, .36), (572, 606, .4), (604, 612, .34), (940, 570, .4), (968, 566, .34), (200, 590, .4))
        g.hills((632, 610, 624, 648, 630, 612, 626), 'vineyard', bottom=1920)
        g.folds('#F3F5A8', '#6E9444', (703, 703, 691, 704, 719, 696), (924, 935, 952, 955, 916, 909), (1165, 1180, 1182, 1200, 1206, 1195), (1490, 1477, 1450, 1450, 1496, 1477))
        g.scatter('grass', '#94984A', 70)
        g.river('arno', (-60, 1000), (160, 980), (420, 960), (660, 1030), (860, 1020), (1140, 1060))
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
        g.put('easel', lambda g: self.easel(g, 0, 0, 1.35), (324, 1640, .84), shadow=40)
        g.put('paints', lambda g: self.paints(g, 0, 0), (394, 1648, 1), shadow=26)
        g.put('vineyard-cart', lambda g: (barrel(g, 0, 0, 1.25), barrel(g, 46, 6, 1.05), crate(g, -50, 6, .9), heap(g, -50, -28, '#A86AD9', 7)), (914, 1626, 1), shadow=66)
        g.groves('cypress-near', 'lemon-tree', about=('paints',))
        g.water((1706, 1687, 1681, 1682, 1682, 1687, 1705), 'arno')
        g.being('guard', 210, 1648, self.painter, 50)
        with g.part('boat', (650, 1740), (-130, 0)):
            oar = line('M838 1628L880 1776', '#C98A50', 8)
            g.add(sailor(790, 1712, '#FFFDF2', '#E0604A', '#F0904A', '#FFF1DC', 'cat', -3, ((56, -50), (64, -16)), oar, straw_hat(), 'song'))
            g.add(cut('M662 1700Q790 1742 912 1690Q900 1746 870 1750H726Q676 1744 662 1700Z', '#9C4A62') + line('M676 1712Q790 1748 902 1704', '#FFC63A', 5))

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

    def cat(self, p, x, y, s, colour='marble', beret=None, brush=True):
        """The artist, posing as a model; (x, y) is under its paws."""
        P = lambda *pts: [(x + a * s, y + b * s) for a, b in pts]
        flat = {'marble': '#FBF3E8', 'cat': '#F0904A', 'gold': '#FFC63A'}[colour]
        t = f'M{at(*P((44, -14)))}C{at(*P((112, 0), (116, -72), (78, -96)))}'
        p.add(line(t, INK, 25 * s) + line(t, flat, 25 * s - 11))
        p.body('trunk', curve(P((-56, -4), (-54, -64), (-34, -116), (34, -116), (54, -64), (56, -4))), colour, fill(oval(x, y - 46 * s, 27 * s, 50 * s), p.colour('canvas')))
        for k in (-1, 1):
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

    def stock(self, s, x, y):
        s.block(x + 12, y + 8, 46, 40, 36, 7, 'marble', '')
        self.tin(s, x - 32, y - 4, 17, 28, 'red', z=7)

    def stripes(self, s, wall, first=14, step=30):
        """White and green marble in turns."""
        for z in range(first, int(wall.h) - 6, step):
            s.band(wall, z, 10, '#4E9470')

    def tin(self, s, x, y, r, h, colour, on=None, z=0):
        """A tin of paint, rather full."""
        tin = s.round(x, y, [(r, 0), (r, h * .94), (r * 1.05, h * .94), (r * 1.05, h)], z, 'steel', name='tin', on=on, cap=colour)
        s.drip(tin, colour)
        return tin

    def pencil(self, s, x, y, r, h, colour, on=None, z=0):
        """Sharpened by the watch every morning."""
        pencil = s.round(x, y, [(r, 0), (r, h)], z, colour, name='pencil', on=on, ribs=3, rib=s.deep(colour))
        s.belt(pencil, r * .2, r * .3, '#FFD036')
        wood = s.round(0, 0, [(r, -1), (r * .36, r * 1.5)], colour='canvas', name='wood', on=pencil)
        edge = [(r * math.cos(a), r * math.sin(a) * FLAT) for a in (math.pi * i / 5 for i in range(6))]
        with s.around(wood):
            s.p.add(fill(f'M{at(edge[0])}' + ''.join(f'Q{at(((a + c) / 2, (b + d) / 2 - r * .55), (c, d))}' for (a, b), (c, d) in zip(edge, edge[1:])) + f'V{num(r)}H{num(r)}Z', s.p.colour(colour)))
        return s.round(0, 0, [(r * .36, -1), (0, r * .6)], colour=colour, name='lead', on=wood)

    def brush(self, p, lean, h, colour, thick=1):
        """A brush that stands in something, its head up."""
        d = path([(0, 0), (lean, -h)])
        p.add(f'<g transform="rotate({num(math.degrees(math.atan2(lean, h)))})">' + line(f'M0 0V{-h}', INK, 15 * thick + 5) + line(f'M0 0V{-h}', '#E9B45A', 15 * thick - 3) + line(f'M{num(-3 * thick)} 0V{-h}', '#FFE3A0', 3.5 * thick))
        p.piece(rect(-12 * thick, -h - 16 * thick, 24 * thick, 24 * thick, 3), 'steel', 4)
        p.piece(f'M{num(-12 * thick)} {num(-h - 16 * thick)}Q{num(-24 * thick)} {num(-h - 42 * thick)} {num(4 * thick)} {num(-h - 72 * thick)}Q{num(22 * thick)} {num(-h - 40 * thick)} {num(12 * thick)} {num(-h - 16 * thick)}Z', colour)
        p.add('</g>')

    def lean(self, s, solids, angle):
        """Everything built up to now leans, to see better."""
        turn = f'rotate({angle} {at(s.at(solids[0].x, solids[0].y))})'
        for solid in solids:
            solid.art.insert(0, f'<g transform="{turn}">'), solid.over.insert(0, '</g>')
            solid.forms = [(form, x, y, f'{turn} {old}'.strip()) for form, x, y, old in solid.forms]

    def town_hall(self, p, stage):
        s = Site(p)
        if stage == 1:   # a hut with an egg in an egg cup on its roof, the model for the dome
            hut = s.block(0, 0, 164, 134, 74)
            with s.face(hut):
                door(p, 0, 0, 46, 62, 'green-marble', frame='marble'), window(p, -50, -40, 26, 30, frame='marble'), window(p, 50, -40, 26, 30, frame='marble')
            with s.face(hut, 'right'):
                window(p, 0, -40, 26, 30, frame='marble')
            s.shade(hut, 22)
            roof = s.block(0, 0, 204, 174, 34, -5, 'terracotta', 'tiles', 52, 'roof', hut)
            cup = s.round(0, 0, [(26, 0), (22, 10), (44, 34), (46, 42)], colour='blue', name='egg-cup', on=roof)
            s.belt(cup, 30, 6, CREAM)
            s.round(0, 0, [(36, -4), (47, 26), (44, 58), (28, 86), (0, 96)], colour='marble', soft=True, name='egg', on=cup)
            s.hurt(60, 0, 110, 40, (-30, -68, 40))
        if stage == 2:   # a first try at the dome
            hall = s.block(0, 0, 200, 156, 96)
            with s.face(hall):
                for x in (-66, 66):
                    p.piece(arch(x, 0, 48, 74), 'marble', 4), p.piece(arch(x, 0, 34, 64), '#7A3B58', 4)
                door(p, 0, 0, 52, 74, 'green-marble', frame='marble')
            with s.face(hall, 'right'):
                window(p, -38, -52, 28, 40, frame='marble'), window(p, 38, -52, 28, 40, frame='marble')
            roof = s.roof(hall, 36, 20, ridge=0)
            drum = s.round(0, 0, [(62, 0), (60, 34)], hall.top + 16, 'marble', name='drum')
            shell = s.round(0, 0, [(66, 0), (72, 24), (62, 60), (36, 84), (0, 92)], colour='canvas', soft=True, name='shell', on=drum)
            with s.around(shell):
                p.add(fill('M-90 60V2L-60 18L-44 2L-28 24L-6 8L12 28L30 8L46 22L60 2L90 10V60Z', p.colour('terracotta')) + line('M-72 4L-60 18L-44 2L-28 24L-6 8L12 28L30 8L46 22L60 2L72 8', INK, 5) + fill(oval(-30, -40, 5) + oval(6, -22, 4) + oval(18, -56, 5) + oval(-8, -62, 4) + oval(36, -26, 4), '#D9A06A'))
            s.hurt(70, 0, 170, 42, (30, -80, 84))
        if stage == 3:   # a leaning tower that is not in the middle; nobody dares to say so
            hall = s.block(0, 0, 236, 164, 118, colour='lemon')
            with s.face(hall):
                door(p, 0, 0, 58, 80, 'green-marble', frame='marble')
                for x in (-84, 84):
                    window(p, x, -86, 26, 36, frame='marble')
                banner(p, -50, -104, 30, 84, 'red'), banner(p, 50, -104, 30, 84, 'blue')
            with s.face(hall, 'right'):
                for x in (-46, 0, 46):
                    window(p, x, -74, 28, 44, frame='marble')
            roof = s.cornice(hall, 16, 10, 'marble', (RED, CREAM))
            s.battlements(roof, 4, 20, 'terracotta')
            before = len(s.solids)
            tower = s.block(-44, 0, 76, 76, 112, colour='rose', on=roof)
            with s.face(tower):
                self.dial(p, 0, -72, 27)
            with s.face(tower, 'right'):
                window(p, 0, -70, 26, 40, frame='marble')
            s.battlements(s.cornice(tower, 14, 10, 'marble', (RED, CREAM)), 2, 16, 'terracotta')
            self.lean(s, s.solids[before:], -5)
            s.hurt(-16, 0, 256, 42, (0, -84, 100)), s.hurt(118, 70, 130, 30, None, False)
        if stage == 4:   # the great dome: a hundred and forty years and one egg
            hall = s.block(0, 0, 214, 172, 96, colour='marble', texture='')
            self.stripes(s, hall)
            with s.face(hall):
                door(p, 0, 0, 56, 78, 'green-marble', frame='gold')
                for x in (-70, 70):
                    window(p, x, -48, 32, 50, frame='terracotta')
            with s.face(hall, 'right'):
                for x in (-44, 44):
                    window(p, x, -48, 32, 50, frame='terracotta')
            roof = s.cornice(hall, 16, 8, 'terracotta')
            drum = s.round(0, 0, [(84, 0), (82, 44)], colour='marble', name='drum', on=roof)
            for turn in (-58, -28, 2, 32, 60):
                with s.curved(drum, turn):
                    window(p, 0, -22, 26, 26, 'round', 'green-marble')
            self.cupola(s, drum, 86, 'terracotta')
            s.hurt(80, 0, 220, 46, (36, -86, 60)), s.hurt(-100, -60, 100, 30, None, False)
        if stage == 5:   # the dome has a cat's ears and eyes: the mayor's
            step = s.block(0, 0, 290, 212, 14, colour='marble', texture='', taper=3, name='step')
            tower = s.block(112, 46, 56, 56, 170, colour='marble', texture='', on=step)
            self.stripes(s, tower, 24)
            with s.face(tower):
                window(p, 0, -132, 22, 40, frame='gold')
            s.flag(0, 0, 0, 44, 'energy', on=s.roof(tower, 46, 10, 'gold'))
            hall = s.block(-22, 4, 208, 168, 112, colour='marble', texture='', on=step)
            self.stripes(s, hall)
            with s.face(hall):
                for x in (-70, 70):
                    window(p, x, -50, 30, 52, frame='gold')
            with s.face(hall, 'right'):
                for x in (-48, 0, 48):
                    window(p, x, -50, 30, 52, frame='gold')
            roof = s.cornice(hall, 16, 8, 'gold', (RED, '#FFD036'))
            drum = s.round(0, 0, [(82, 0), (80, 20)], colour='marble', name='drum', on=roof)
            r = 86
            head = s.round(0, 0, [(r * .95, 0), (r * 1.04, r * .3), (r * .96, r * .66), (r * .62, r * .98), (0, r * 1.1)], colour='gold', soft=True, name='mayor', on=drum)
            back = Solid(head.x, head.y + 100, head.z, 20, 4, 130)
            s.solids.append(back)
            with s.around(back, head):
                for k in (-1, 1):
                    p.body('ear', poly([(k * 14 - 10, -78), (k * 66 - 12, -156), (k * 88 - 4, -44)], 8), 'gold', fill(poly([(k * 36 - 10, -78), (k * 63 - 12, -136), (k * 78 - 6, -50)], 4), '#FF9FA8'))
            with s.around(head):
                p.add(fill(oval(-22, -24, 30, 20), '#FFFDF2') + line('M-30 -82L-28 -66M-14 -84V-66M2 -82L0 -66', '#DE7A1E', 6))
                eyes(p, -22, -50, 30, 9, asleep=p.damaged)
                p.piece(path([(-30, -36), (-14, -36), (-22, -26)], True), 'pink', 3)
                p.add(line('M-36 -20Q-28 -10 -22 -20Q-16 -10 -8 -20M-62 -32L-84 -38M-62 -24L-82 -22M18 -32L42 -38M18 -24L40 -22', INK, 4))
            porch = s.block(-22, -90, 84, 34, 74, colour='terracotta', texture='', on=step, name='porch')
            with s.face(porch):
                door(p, 0, 0, 58, 70, 'green-marble', frame='gold')
            s.gable(porch, 34, 10, 'gold', wall='terracotta', trim='marble')
            s.hurt(50, 0, 250, 46, (-80, -82, 70)), s.hurt(112, 46, 180, 30, None, False)

    def dial(self, p, x, y, r):
        """The sun, painted by somebody who likes it."""
        p.piece(oval(x, y, r), 'sky-deep', 4), p.add(fill(star(x, y, r * .72, 10, .6), '#FFD036'))

    def cupola(self, s, on, r, colour):
        """Eight white ribs, a lantern, a golden ball."""
        dome = s.round(0, 0, [(r, 0), (r * .99, r * .3), (r * .84, r * .74), (r * .52, r * 1.08), (r * .2, r * 1.22), (r * .18, r * 1.22)], colour=colour, soft=True, name='dome', on=on, ribs=5, rib='#FFFDF4')
        light = s.round(0, 0, [(r * .2, -2), (r * .2, r * .24)], colour='marble', name='lantern', on=dome)
        s.tip(s.cone(light, r * .24, 5, 'gold', ''), 1.1)
        return dome

    def home(self, p, stage):
        s = Site(p)
        if stage == 1:   # a house in a tin of paint; the second coat is still wet
            tin = self.tin(s, 0, 0, 82, 104, 'blue')
            with s.curved(tin, -14):
                door(p, 0, -4, 46, 62, 'red', frame='marble')
            with s.curved(tin, 36):
                window(p, 0, -42, 28, 32, frame='marble')
            s.stand(20, 20, 96, lambda: self.brush(p, 44, 50, 'blue', .9), 20, 8, 90)
            s.hurt(-70, 30, 104, 32, (40, -74, 60))
        if stage == 2:   # a lemon tree whose pot is the house
            pot = s.round(0, 0, [(66, 0), (84, 92), (94, 92), (96, 116)], colour='terracotta', name='pot', cap='olive')
            with s.curved(pot, -12):
                door(p, 0, -16, 46, 62, 'green-marble', frame='marble')
            with s.curved(pot, 34):
                window(p, 0, -54, 28, 30, frame='marble')
            s.round(0, 0, [(13, 0), (11, 40)], colour='wood', name='trunk', on=pot)
            crown = s.round(0, 0, [(24, 34), (66, 48), (76, 82), (60, 118), (30, 134), (0, 138)], colour='leaf', soft=True, name='crown', on=pot)
            with s.around(crown):
                p.add(f'<g fill="{p.colour("lemon")}" stroke="{p.ink}" stroke-width="3">' + ''.join(f'<path d="{oval(x, y, 12, 10)}"/>' for x, y in ((-44, -62), (-10, -50), (34, -66), (-26, -92), (12, -88), (46, -96), (-4, -116))) + '</g>')
            s.hurt(60, 0, 200, 42, (-30, -80, 70))
        if stage == 3:   # a house on a bridge; the river goes through the cellar
            s.pool(0, -6, 300, 226, '#5FB4E0', CREAM)
            arc = [(70 * math.cos(a), 62 * math.sin(a)) for a in (math.pi * (1 - i / 12) for i in range(13))]
            bridge = s.extrude([(-128, 0), *arc, (128, 0), (128, 80), (-128, 80)], 0, 0, 108, colour='canvas', texture='', name='bridge')
            with s.face(bridge):
                p.add(line(path([(a * 1.1, -b * 1.1) for a, b in arc]), '#D98A5A', 8))
            for x, h, colour in ((-86, 84, 'rose'), (86, 84, 'blue'), (0, 142, 'lemon')):
                house = s.block(x, 0, 85, 98, h, bridge.top, colour, '')
                with s.face(house):
                    if x:
                        window(p, 0, -44, 34, 44, frame='marble')
                    else:
                        door(p, 0, 0, 46, 64, 'green-marble', frame='marble'), window(p, 0, -106, 32, 38, frame='marble')
                with s.face(house, 'right'):
                    for y in (-24, 24):
                        window(p, y, -h + 36, 26, 38, frame='marble')
                s.roof(house, 46, 11)
            s.hurt(90, 0, 190, 42, (-80, -56, 110))
        if stage == 4:   # a tower that leans over to see the sunset
            for i, (r, h) in enumerate(((64, 66), (60, 58), (56, 58), (42, 42))):
                low = s.round(0, 0, [(r, 0), (r - 1, h)], colour='marble', name='floor', on=low if i else None)
                for turn in (-56, -18, 20, 56) if i else (36,):
                    with s.curved(low, turn):
                        window(p, 0, -h * .46, 22, 36 if i < 3 else 26, frame='green-marble')
                if not i:
                    with s.curved(low, -16):
                        door(p, 0, -2, 44, 56, 'green-marble', frame='terracotta')
                low = s.round(0, 0, [(r + 6, 0), (r + 8, 9)], colour='terracotta', name='ledge', on=low)
            s.flag(0, 0, 0, 44, on=s.cone(low, 40, 2))
            self.lean(s, s.solids, 8)
            s.stand(96, -6, 0, lambda: p.add(line('M10 0L-22 -112', INK, 19) + line('M10 0L-22 -112', '#E9B45A', 11)), 20, 8, 110)
            s.hurt(60, 0, 190, 34, (4, -64, 84))
        if stage == 5:   # a house in a bottle of oil; a thousand salads lived here before
            basket = s.round(0, 0, [(84, 0), (110, 26), (118, 64), (112, 92)], colour='straw', texture='thatch', soft=True, name='basket')
            s.belt(basket, 76, 12, RED)
            with s.curved(basket, -14):
                door(p, 0, -24, 52, 70, 'terracotta', frame='gold')
            with s.curved(basket, 34):
                window(p, 0, -48, 32, 32, 'round', 'gold')
            flask = s.round(0, 0, [(108, -4), (98, 30), (64, 66), (34, 92), (27, 130), (27, 156), (32, 158), (32, 168)], colour='olive', soft=True, name='flask', on=basket)
            for turn in (-46, -8, 30):
                with s.curved(flask, turn):
                    window(p, 0, -26, 30, 30, 'round', 'gold')
            with s.around(flask):
                p.piece(poly([(-30, -128), (20, -122), (20, -86), (-30, -92)], 4), 'canvas', 4), p.add(fill(star(-5, -107, 15, 8, .5), RED))
            s.round(0, 0, [(24, -4), (27, 34)], colour='gold', name='cork', on=flask)
            s.hurt(80, 0, 160, 46, (-40, -100, 60))

    def portraits(self, p, x, y):
        for dx, c in ((-13, 'blue'), (13, 'red')):
            p.piece(rect(x + dx - 13, y - 40, 26, 38, 2), 'gold', 4)
            p.piece(rect(x + dx - 8, y - 35, 16, 28, 1), c, 2.5)
            p.add(fill(poly([(x + dx - 6, y - 10), (x + dx - 6, y - 25), (x + dx - 2, y - 21), (x + dx + 2, y - 21), (x + dx + 6, y - 25), (x + dx + 6, y - 10)], 2), '#F0904A'))

    def pasta(self, p, x, y):
        heap(p, x, y, 'straw', 8, (5, 4, 2))

    def picture(self, s, x, y, w, h, on=None, z=0):
        """The sitter kept still for the price of one sardine."""
        p = s.p
        frame = s.block(x, y, w, 22, h, z, 'gold', '', on=on, name='frame')
        a, b = w - 36, h - 36
        with s.face(frame):
            name = p.call('picture')
            p.defs.append(f'<clipPath id="{name}"><path d="{rect(-a / 2, -h + 18, a, b, 0)}"/></clipPath>')
            p.add(f'<g clip-path="url(#{name})">')
            p.piece(rect(-a / 2, -h + 18, a, b, 0), 'sky-deep', 4)
            p.add(fill(f'M{num(-a / 2)} {num(-h * .34)}Q{num(-a * .2)} {num(-h * .5)} 0 {num(-h * .36)}T{num(a / 2)} {num(-h * .4)}V0H{num(-a / 2)}Z', '#A5C96A') + fill(oval(a * .3, -h * .76, h * .07), '#FFF3C4'))
            self.cat(p, 0, -16, h / 286, 'cat', None, False)
            p.add('</g>' + line(rect(-a / 2, -h + 18, a, b, 0), p.ink, 4))
        return frame

    def market(self, p, stage):
        s = Site(p)
        goods, red, green = (self.portraits, self.paints, self.pasta), (RED, CREAM), ('#3F8A62', CREAM)
        if stage == 1:   # a table with paint, and an easel with a genuine picture
            table = s.block(-46, 0, 110, 70, 40, colour='wood', texture='planks')
            with s.face(table):
                seal(p, 0, -20, 14)
            for x, colour in ((-32, 'red'), (0, 'lemon'), (32, 'blue')):
                self.tin(s, x, -4, 14, 24, colour, table)
            s.stand(66, -10, 0, lambda: self.easel(p, 0, 0, 1.3), 80, 10, 160, shadow=60)
            s.hurt(-80, -10, 50, 30, (-30, -36, 20))
        if stage == 2:
            s.stall(-14, 0, 184, 106, 104, green, goods)
            with s.face(next(solid for solid in s.solids if solid.h == 34)):   # the counter
                seal(p, 0, -17, 14)
            tin = self.tin(s, 116, -40, 32, 50, 'red')
            for x, lean, colour in ((-6, -16, 'red'), (8, 20, 'lemon')):
                s.stand(x, 0, -6, lambda: self.brush(p, lean, 44, colour, .8), 16, 8, 80, on=tin)
            s.hurt(50, -50, 120, 40, (-50, -60, 26))
        if stage == 3:
            self.picture(s, 44, 20, 176, 214)
            s.stall(-66, -44, 128, 80, 88, green, goods)
            s.hurt(110, 20, 190, 42, (20, 8, 50))
        if stage == 4:   # a jar of brushes, several storeys high
            jar = s.round(34, 16, [(76, 0), (84, 20), (80, 130), (86, 146)], colour='marble', name='jar', cap='#7A3B58')
            for z, colour in ((100, '#5A8FE0'), (118, '#5A8FE0')):
                s.belt(jar, z, 9, colour)
            with s.curved(jar, -10):
                door(p, 0, -6, 52, 72, 'red', frame='gold')
            with s.curved(jar, 38):
                window(p, 0, -56, 30, 40, frame='gold')
            for x, y, lean, h, colour in ((-30, 20, -38, 76, 'blue'), (24, 24, 22, 96, 'red'), (-2, -4, -6, 70, 'lemon'), (36, -8, 40, 62, 'leaf')):
                s.stand(x, y, -4, lambda: self.brush(p, lean, h, colour, 1.5), 20, 8, 150, on=jar)
            s.stall(-84, -40, 120, 80, 88, green, goods[:2])
            s.hurt(100, 0, 110, 44, (30, -74, 110))
        if stage == 5:   # a palette for a roof; everybody gets a colour
            hall = s.block(0, 0, 236, 160, 92, colour='marble', texture='')
            with s.face(hall):
                door(p, 0, 0, 54, 76, 'red', frame='gold')
            for x in (-78, 78):
                s.shop(hall, x, 72, goods[:2] if x < 0 else goods[1:], green)
            s.awning(hall, 0, 82, 116, 30, 16, green, 'right')
            roof = s.cornice(hall, 16, 8, 'gold', (RED, '#FFD036'))
            r = lambda a: 1 - .34 * math.exp(-((a - 5.3) / .24) ** 2)
            palette = s.extrude([(112 * r(a) * math.cos(a), 78 + 78 * r(a) * math.sin(a)) for a in (math.tau * i / 40 for i in range(40))], 0, 0, 24, roof.floor, 'gold', '', name='palette')
            with s.face(palette):
                for x, y, colour in ((-76, -84, 'red'), (-44, -124, 'blue'), (6, -134, 'leaf'), (56, -112, 'purple'), (-56, -44, 'pink'), (80, -74, 'energy')):
                    p.piece(puffy(x, y, 20, 15, 7), colour, 4)
                p.piece(oval(10, -58, 17, 13), '#7A3B58', 4)
            s.hurt(90, 0, 210, 44, (-30, -84, 84))

    def pedestal(self, s, w, h, colour='marble', edge='terracotta', on=None, sign=True):
        """What the artist sits on, with the keyhole on its front."""
        base = s.block(0, 0, w, w * .8, h, colour=colour, texture='', taper=4, on=on, name='pedestal')
        if sign:
            with s.face(base):
                seal(s.p, 0, -h * .45, min(h * .34, 20))
        return s.cornice(base, 13, 8, edge)

    def statue(self, p, stage):
        s = Site(p)
        if stage == 1:   # an uncarved block; the cat is in there already
            stone = s.block(0, 0, 130, 108, 104, colour='marble', texture='')
            with s.face(stone):
                eyes(p, 0, -70, 26, 9, asleep=p.damaged)
                p.piece(path([(-8, -54), (8, -54), (0, -44)], True), 'pink', 3)
                p.add(line('M-14 -38Q-6 -28 0 -38Q6 -28 14 -38M-34 -54L-56 -60M-34 -44L-54 -42M34 -54L56 -60M34 -44L54 -42', INK, 4)), seal(p, 0, -14, 12)
            for k in (-1, 1):
                s.extrude([(-24, 0), (24, 0), (k * 12, 44)], k * 38, -20, 26, 102, 'marble', '', name='ear')
            s.stand(86, -50, 0, lambda: p.piece(poly([(0, 0), (-16, -56), (-4, -60), (12, -2)], 3), 'wood') or p.piece(poly([(-28, -54), (4, -68), (10, -54), (-22, -40)], 4), 'steel'))
            s.hurt(60, 30, 104, 34, (46, -56, 40))
        if stage == 2:   # the cat half painted; the paint ran out at the collar
            top = self.pedestal(s, 150, 44, 'green-marble')

            def half_painted():
                p.defs.append('<clipPath id="dry"><path d="M-200 10V-66Q-56 -96 -40 -82Q-34 -54 -24 -80Q-8 -98 6 -84Q12 -40 24 -82Q40 -98 58 -78Q100 -100 200 -84V10Z"/></clipPath>')
                self.cat(p, 0, 0, .86, 'marble', brush=False)
                p.add('<g clip-path="url(#dry)">'), self.cat(p, 0, 0, .86, 'cat', brush=False), p.add('</g>')
            s.stand(0, -16, 0, half_painted, 90, 60, 180, on=top, shadow=80)
            tin = self.tin(s, 96, -66, 24, 38, 'cat')
            s.stand(0, 0, -6, lambda: self.brush(p, 16, 36, 'cat', .8), 16, 8, 80, on=tin)
            s.hurt(44, -20, 210, 34, (-40, -60, 24))
        if stage == 3:   # the cat on a tin of paint
            tin = self.tin(s, 0, 0, 86, 84, 'blue')
            with s.curved(tin, 20):
                seal(p, 0, -26, 17)
            s.stand(0, -12, 0, lambda: self.cat(p, 0, 0, .98, 'cat', 'red'), 100, 60, 220, on=tin, shadow=90)
            s.hurt(50, -20, 270, 42, (-30, -84, 40))
        if stage == 4:   # the cat on a column, with a view of the whole square
            low = self.pedestal(s, 200, 34)
            column = s.block(0, 0, 118, 96, 88, colour='marble', texture='', on=low, name='column')
            self.stripes(s, column)
            top = s.cornice(column, 13, 9, 'terracotta')
            s.stand(0, -12, 0, lambda: self.cat(p, 0, 0, .86, 'cat', 'blue'), 100, 60, 220, on=top, shadow=90)
            s.hurt(50, -20, 310, 42, (-20, -54, 90))
        if stage == 5:   # the golden cat has stepped out of its picture
            low = self.pedestal(s, 230, 30, 'green-marble', 'gold')
            frame = s.block(-34, 34, 204, 26, 250, low.floor, 'red', '', name='frame')
            with s.face(frame):
                p.piece(rect(-80, -226, 160, 226, 2), 'sky-deep', 4)
                p.add(fill('M-80 -70Q-30 -110 10 -80T80 -90V0H-80Z', '#A5C96A') + fill(oval(-48, -186, 20), '#FFF3C4') + fill(''.join(rect(x, y, 20, 20, 3) for x in (-101, 81) for y in (-249, -24)), '#FFD036'))
            s.stand(-6, -30, 0, lambda: self.cat(p, 0, 0, .96, 'gold', 'red'), 100, 50, 220, on=low, shadow=90)
            s.hurt(90, 34, 250, 44, (-10, -100, 18)), s.hurt(-96, 34, 160, 30, None, False)

    def city_wall(self, p, stage):
        s = Site(p)
        rainbow = 'red', 'lemon', 'leaf', 'blue', 'purple', 'pink'
        if stage == 1:   # a wall painted on canvas; from afar it works
            for x, colour in ((-100, 'rose'), (100, 'lemon')):
                canvas = s.block(x, 0, 116, 22, 108, 0, 'gold', '', name='canvas')
                with s.face(canvas):   # one tower, large: it has to frighten somebody
                    p.piece(rect(-46, -96, 92, 84, 0), 'sky-deep', 4)
                    p.piece('M-46 -12V-44H-28V-82H-16V-72H-6V-82H6V-72H16V-82H28V-44H46V-12Z', colour, 4)
                    p.piece(arch(0, -12, 24, 34), '#7A3B58', 3), p.piece(path([(0, -80), (0, -94), (22, -87)], True), 'red', 3)
            gate = s.block(0, 0, 82, 30, 92, colour='green-marble', texture='boards', name='gate')
            with s.face(gate):
                seal(p, 0, -48, 21)
            s.hurt(140, 0, 108, 36, (-90, -14, 40))
        if stage == 2:
            for k in (-1, 1):
                for i in range(5):
                    self.pencil(s, k * (66 + 22 * i), 0, 11, 66 + i % 2 * 12, rainbow[(i + (k > 0) * 2) % 6])
            gate = s.block(0, 0, 104, 80, 92)
            with s.face(gate):
                door(p, 0, 0, 56, 74, 'green-marble', frame='marble')
            s.roof(gate, 44, 16)
            s.hurt(130, 0, 80, 36, (-30, -42, 60))
        if stage == 3:
            wall = s.block(0, 0, 180, 50, 96, colour='marble', texture='')
            self.stripes(s, wall, 18)
            with s.face(wall):
                door(p, 0, 0, 62, 80, 'green-marble', frame='terracotta')
            s.battlements(s.cornice(wall, 13, 6, 'terracotta'), 2, 16, 'marble')
            for x, colour in ((-122, 'red'), (122, 'blue')):
                self.pencil(s, x, 0, 42, 130, colour)
                with s.curved(next(solid for solid in s.solids if solid.x == x), -12):
                    window(p, 0, -84, 24, 34, frame='marble')
            s.hurt(122, -20, 170, 42, (-50, -26, 60)), s.hurt(-160, 0, 110, 28, None, False)
        if stage == 4:   # a pencil, and its sharpener for a gate
            for x in (-112, 112):
                wall = s.block(x, 10, 104, 46, 84, colour='marble', texture='')
                self.stripes(s, wall, 18)
                s.battlements(s.cornice(wall, 12, 5, 'terracotta'), 2, 16, 'marble')
            self.pencil(s, 0, 8, 46, 196, 'lemon')
            gate = s.extrude([(-66, 0), (66, 0), (54, 112), (-54, 112)], 0, -10, 104, colour='steel', texture='', name='sharpener')
            with s.face(gate):
                door(p, 0, 0, 62, 84, 'red', frame='gold')
                p.add(line('M-54 -14L-48 -98M-44 -14L-40 -98M54 -14L48 -98M44 -14L40 -98', '#7F93C4', 5))
            with s.face(gate, 'right'):
                p.piece(rect(-36, -88, 72, 44, 4), 'canvas', 4), p.piece(oval(0, -66, 14), 'gold', 4), p.add(line('M-8 -71L8 -61', INK, 4))
            s.hurt(50, -40, 120, 44, (-46, -62, 70)), s.hurt(150, 0, 90, 30, None, False)
        if stage == 5:   # the whole box of pencils
            for x, h, colour in ((-150, 104, 'red'), (150, 104, 'purple'), (-104, 140, 'lemon'), (104, 140, 'blue')):
                self.pencil(s, x, 10, 31, h, colour)
            gate = s.block(0, 0, 140, 84, 116, colour='marble', texture='')
            self.stripes(s, gate, 18)
            with s.face(gate):
                door(p, 0, 0, 68, 94, 'green-marble', frame='gold')
            self.cupola(s, s.cornice(gate, 16, 8, 'gold', (RED, '#FFD036')), 52, 'gold')
            s.hurt(50, -20, 180, 44, (-50, -44, 100)), s.hurt(-150, 0, 130, 30, None, False)
