"""Village 12: logs, lace and onion domes among the birches. The samovar is on; the bear is a cousin."""
import yards
from folk import *
from land import *
from parts import *
from people import People

RED, BLUE, LACE = '#D93A3A', '#3A74D6', '#FFFDF2'


class BirchWater(People):
    folder, title = 'village-12', 'BIRCH WATER'
    weeds = '#E8B840', '#7A5A24'
    colours = {'log': ('#F0B26E', '#C88148', '#8F5238'), 'lace': ('#FFFFFF', '#FFF8E6', '#E0CCB8'), 'tent': ('#FF8A70', '#D9403F', '#9C2644'), 'sky-dome': ('#8FD0FF', '#3D86E0', '#2A50A8'), 'leaf-dome': ('#B5E86A', '#56B84C', '#2A8454'),
               'white-wall': ('#FFFFFF', '#FBF4EC', '#D9C6CC'), 'honey': ('#FFE07A', '#FFB52E', '#DE7A1E'), 'bear': ('#B97A50', '#87503A', '#59332E'), 'grass': ('#D6DE6A', '#A9C04E', '#6F9444'), 'brass': ('#FFF4A8', '#F9CB45', '#D98A24'),
               'autumn': ('#5FAFE8', '#BDE3F0', '#FFF0C6'), 'meadow': ('#E9DC7E', '#CFCB68', '#A9B45E'), 'water': ('#A5DCF0', '#4E9FD6', '#2F6CB0')}
    textures = {'planks': '#8A4C34', 'boards': '#8A4C34', 'shingles': '#7E3A34', 'tiles': '#8A2440', 'bricks': '#DCCDCB', 'blocks': '#CFBEC2', 'dots': '#FFE27A', 'thatch': '#B07830'}
    wall, roof, slab, rubble, raw, side, top, masonry = 'log', 'tent', 'grass', 'log', '#FFE7B0', '#4A2060', '#FFF3D9', 'planks'

    def log(self, p, x, base, w, h, d=32, colour='log', lights=(), name='log-house'):
        """Walls of logs whose ends stick out at the corners, windows in wooden lace."""
        b = box(p, x, base, w, h, d, colour, name)
        ends = ''.join(oval(x + k * w / 2, base - 10 - i * 17, 8.5) for i in range(int((h - 6) / 17)) for k in (-1, 1))
        p.add(f'<path d="{ends}" fill="#FFD9A0" stroke="{INK}" stroke-width="4"/>')
        for wx, wy in lights:
            self.light(p, x + wx, base - wy)
        return b

    def light(self, p, x, y, colour='lace'):
        """A window with shutters and a carved crest."""
        def draw():
            p.piece(rect(-27, -17, 15, 36, 2) + rect(12, -17, 15, 36, 2), 'sky-dome', 4)
            p.piece(poly([(-17, -18), (-9, -29), (0, -24), (9, -29), (17, -18), (17, 24), (0, 30), (-17, 24)], 3), colour, 4)
            p.piece(rect(-10, -14, 20, 31, 2), '#3A1D4D' if p.damaged else 'lit', 3.5)
            p.add(line('M0 -14V17M-10 0H10', '#8A4C34', 3) if not p.damaged else '')
        p.stamp(f'light-{colour}', x, y, draw)

    def onion(self, p, x, y, w, h, colour='gold', neck=18, drum='lace', tip='ball'):
        """Neck, dome and tip; (x, y) is where the neck stands."""
        if neck:
            p.piece(rect(x - w * .33, y - neck, w * .66, neck + 4, 3), drum, 5)
        b = Box(x, 0, w * .72, -(y - neck), 0)
        pattern = '' if colour == 'gold' else line(f'M{at((x - w, y - neck - h * .18))}l{num(w)} {num(-h * .34)}M{at((x - w * .8, y - neck))}l{num(w * 1.2)} {num(-h * .44)}M{at((x - w * .3, y - neck + 4))}l{num(w)} {num(-h * .36)}', '#FFF3C4', 6, .85)
        dome(p, b, h, 4, colour, onion=.3, inside=pattern)
        if not p.damaged:
            finial(p, x, y - neck - h + 6, .7, kind=tip)

    def horses(self, p, b, h):
        """Two carved heads on the ridge look out for visitors."""
        y = b.top - h
        p.piece(curve([(b.x - 12, y + 12), (b.x - 9, y - 12), (b.x + 2, y - 27), (b.x - 14, y - 24), (b.x - 20, y - 36), (b.x + 2, y - 42), (b.x + 14, y - 22), (b.x + 12, y + 12)]), 'honey')

    def material(self, p, x, y):
        d = ''.join(f'M{x - 52 + r * 11} {y - 8 - r * 17}H{x + 54 - r * 11}' for r in range(3))
        p.add(line(d, INK, 21) + line(d, '#FFFDF2', 12) + f'<path d="{d}" stroke="#3A2A55" stroke-width="12" stroke-dasharray="3 19" stroke-linecap="butt"/>')
        p.piece(''.join(oval(x - 52 + r * 11, y - 8 - r * 17, 8) for r in range(3)), 'log', 4)

    def cat(self, p, x, y, s=1, colour='stone'):
        """It belongs to the wall."""
        if p.damaged:
            return
        P = lambda *pts: [(x + a * s, y + b * s) for a, b in pts]
        p.open('cat', (x, y))
        t = f'M{at(*P((16, -6)))}q{num(26 * s)} 0 {num(20 * s)} {num(28 * s)}'
        p.add(line(t, INK, 14 * s) + line(t, '#C3BAD6' if colour == 'stone' else '#F59A3C', 14 * s - 8))
        p.piece(curve(P((-20, 0), (-18, -26), (0, -36), (18, -24), (20, 0))), colour)
        p.piece(poly(P((-28, -40), (-26, -66), (-12, -58), (2, -58), (14, -66), (18, -40), (6, -26), (-16, -26)), 4), colour)
        eyes(p, x - 5 * s, y - 44 * s, 9 * s, 4 * s)
        p.add(fill(oval(x - 5 * s, y - 35 * s, 3 * s), '#F5569F'))
        p.close()

    def musician(self, g):
        """Until the tea has drawn there is time for all the verses."""
        torso(g, 'bear', 'straw', w=42, feet='bear')
        ears(g, -140, 'bear', '#F2B888', 38)
        head(g, -104, 'bear', fill(oval(7, 20, 26, 19), '#FFE3B0'), w=52)
        face(g, 6, -106, 'song', 'happy', nose='#4A2C3E', brow='#59332E', low=1)
        g.add(cut('M-40 -66Q4 -50 46 -66L44 -52Q4 -36 -38 -52Z', '#E0484F', 4) + line('M10 -42L76 -79', INK, 14) + line('M10 -42L76 -79', '#A8623A', 6) + cut('M68 -86L88 -96L96 -80L78 -68Z', '#FFC63A', 3.8)
              + cut('M26 -58L-16 12Q-50 6 -56 -28Z', '#F5A03E', 4.4) + fill('M14 -48L-44 -26Q-46 -14 -38 -8Z', '#FFD98A') + fill(oval(-12, -25, 7), '#7A3F30') + line('M-30 -16L66 -70', '#FFF6D9', 2.4)
              + arm([(34, -62), (72, -40), (52, -62)], '#87503A', '#B97A50') + arm([(-36, -60), (-66, -38), (-32, -22)], '#87503A', '#B97A50')
              + line('M82 -134V-158L104 -164V-140', INK, 4.6) + fill(oval(76, -132, 7.5, 5.6) + oval(98, -138, 7.5, 5.6), INK))

    def land(self, g):
        g.earth, g.paving = ('#8CC63F', .42), ('#9A4A2A', .16)
        g.haze = '#F9E9BE', .35
        g.sky('autumn')
        g.sun(180, 384, 60)
        g.clouds('#FFFFFF', .9, (200, 250, 1), (560, 370, .8), (1010, 430, .7))
        with g.part('cranes', (360, 410)):
            g.put('crane', bird('#5E6A94'), *((300 + i * 44, 440 - (i if i < 3 else 6 - i) * 22, .6) for i in range(7)))
        g.hills((540, 500, 530, 490, 540, 500, 520), '#A9C9B5')
        with g.part('far-domes', edge='#B5A27A'):
            g.fill('M566 570V500H596V570ZM610 570V480H646V570ZM660 570V506H688V570Z', '#FFFDF2')
            for x, y, w, c in ((581, 502, 17, '#8FB5E0'), (628, 482, 21, '#F2C14A'), (674, 508, 16, '#9CC58A')):
                g.fill(f'M{x - w * .7} {y}Q{x - w * 1.4} {y - w * 1.3} {x} {y - w * 2.8}Q{x + w * 1.4} {y - w * 1.3} {x + w * .7} {y}Z', c)
        g.hills((590, 560, 584, 604, 580, 566, 580), '#C9B85E')
        g.hills((632, 610, 624, 648, 630, 612, 626), 'meadow', bottom=1920)
        g.folds('#F0F0A0', '#6E8F3C', (704, 676, 675, 692, 679, 687), (928, 922, 936, 915, 941, 936), (1201, 1215, 1176, 1172, 1191, 1182), (1457, 1492, 1447, 1463, 1454, 1461))
        g.scatter('grass', '#A89A44', 70)
        g.way('#8F7440', '#F5DFB5', 50, '#FFF3D6', prints='#C99A5E')
        g.yards(yards.logs)
        birch = (cut('M-11 2L-8 -150H8L13 2Q0 6 -11 2Z', '#FFFDF2') + fill('M-9 -30h9v6h-9ZM1 -62h9v6h-9ZM-7 -96h9v6h-9Z', '#4A3568') + cut(puffy(2, -142, 62, 26, 8, .3), '#DE8F2E') + cut(puffy(0, -184, 56, 42, 9, .2), '#F6B23F') + fill(puffy(-16, -204, 28, 16, 7), '#FFDF7A') + line('M-36 -168q7 8 14 0M4 -160q7 8 14 0M24 -184q7 8 14 0M-12 -178q7 8 14 0', '#D98A2A', 4))
        g.put('birch', birch, (14, 704, 1.05), (70, 692, .75), (404, 650, .62), (1064, 704, -1.1), (1010, 690, .72), (-4, 1250, 1.05), (1086, 1248, -1.1), (8, 1608, .95), (1070, 1600, -1))
        mushroom = cut('M-9 2Q-11 -24 -7 -32H7Q11 -24 9 2Q0 6 -9 2Z', '#FFF6E0') + cut('M-30 -26Q-28 -64 0 -66Q28 -64 30 -26Q0 -16 -30 -26Z', '#E8503F') + fill(oval(-13, -42, 5.5) + oval(5, -51, 5.5) + oval(16, -35, 4.5), '#FFFDF2')
        g.put('mushroom', mushroom, (120, 978, .9), (150, 990, .6), (958, 984, .9), (452, 1250, .7), (980, 1608, .9), (676, 666, .45), shadow=22)
        g.put('hay', cut('M-56 0Q-54 -70 0 -84Q54 -70 56 0Q0 10 -56 0Z', '#F2C24E') + line('M-34 -14Q-30 -46 -16 -62M-6 -10Q-6 -44 0 -70M24 -12Q24 -44 14 -64M-46 -4l8 -12M42 -6l-6 -14', '#C98F35', 4.5), (50, 984, .68), (1036, 984, .68))
        samovar = cut('M-20 2V-8H20V2Z', '#D9901E') + cut('M-26 -8Q-34 -40 -24 -60H24Q34 -40 26 -8Z', '#FFD036') + cut('M-18 -60L-12 -74H12L18 -60Z', '#F5A623') + cut('M-13 -74Q-16 -92 0 -92Q16 -92 13 -74Z', '#FFFDF2', 3.5) + cut('M26 -30H42V-22H36V-14H30V-22H26Z', '#F5A623', 3.5) + line('M-28 -46q-14 2 -12 14M28 -46q10 0 10 8', '#9C5A1E', 5) + line('M-14 -50q-4 16 0 34', '#FFF6C9', 6)
        table = cut('M-66 2V-30H-54V2ZM54 2V-30H66V2Z', '#A8683F') + cut('M-78 -30L-62 -46H62L78 -30Z', '#FFFDF2') + cut('M-78 -30H78V-20L66 -12L54 -20L42 -12L30 -20L18 -12L6 -20L-6 -12L-18 -20L-30 -12L-42 -20L-54 -12L-66 -20L-78 -12Z', '#F2566A', 3.5)
        g.put('table', table, (362, 1632, .84)), g.put('samovar', samovar, (364, 1597, .9), shadow=0)
        g.put('dolls', lambda g: (self.doll(g, 0, 0, .8), self.doll(g, 54, 4, .6, 'sky-dome'), self.doll(g, 94, 8, .42, 'leaf-dome')), (884, 1626, .86), shadow=40)
        g.groves('birch')
        g.water((1706, 1687, 1681, 1682, 1682, 1687, 1705), 'water')
        g.being('guard', 196, 1642, self.musician, 54)
        with g.part('fox', (936, 1074), (256, 382), shadow=30):
            g.add(cut('M652 690Q620 694 616 662Q640 672 660 668Z', '#F0904A') + cut('M650 692Q650 662 690 664Q698 640 712 646L718 630L730 644L746 634L746 656Q754 666 736 670L726 692H712L712 680H692L688 692H674L672 682Q660 692 650 692Z', '#E8743A') + fill('M616 662Q618 682 630 688Q636 676 634 670Z', '#FFFDF2') + fill(oval(728, 656, 3), '#2B1438'))
        with g.part('swans', (440, 1740)):
            swan = cut('M-50 -20Q-30 -44 10 -34Q24 -36 22 -66Q20 -92 42 -92Q62 -88 54 -68Q44 -76 40 -66Q48 -10 10 -2Q-36 2 -50 -20Z', '#FFFFFF') + cut('M52 -84L74 -72L53 -68Z', '#F2683F', 3.5) + fill('M-40 -22Q-14 -34 10 -20Q-10 -6 -40 -22Z', '#CFD9F0') + fill(oval(46, -80, 3), '#2B1438')
            g.put('swan', swan, (420, 1738, .95), (680, 1740, -.8))
        with g.part('leaves', (600, 1740), flat=True):
            g.fill(''.join(f'M{x} {y}q14 -16 30 0q-14 16 -30 0Z' for x, y in ((540, 1716), (760, 1736), (300, 1720), (820, 1706), (240, 1690))), '#FFC84A')

    def town_hall(self, p, stage):
        ground(p, (260, 310, 410, 360, 446)[stage - 1])
        if stage == 1:
            b = self.log(p, 222, 434, 160, 92, 34)
            gable(p, b, 78, 20, 'straw', 'log', 'thatch')
            self.horses(p, b, 78)
            door(p, 250, 434, 42, 60, 'tent', 'square', 'lace'), self.light(p, 180, 388)
            pot(p, 114, 446, 1, 'honey', RED), bush(p, 358, 446, .8, dots=RED)
            p.hurt(324, 314, 40, (222, 330))
        if stage == 2:
            b = self.log(p, 210, 436, 196, 168, 40, lights=((-56, 122), (0, 122), (56, 122), (-56, 48)))
            gable(p, b, 94, 20, 'tent', 'log', 'shingles')
            self.horses(p, b, 94)
            self.light(p, 210, 242)
            box(p, 276, 440, 78, 18, 20, 'log', 'porch')
            door(p, 276, 424, 44, 62, 'tent', 'square', 'lace')
            gable(p, Box(278, 0, 78, -352, 22), 40, 10, 'leaf-dome', 'lace', 'shingles', 10)
            pot(p, 92, 448, 1, 'honey', RED), bush(p, 374, 448, .9, dots=RED)
            p.hurt(322, 234, 42, (154, 354))
        if stage == 3:  # a house that wanted to be a village
            p.nudge = -7
            for x, c in ((92, 'tent'), (372, 'tent')):
                b = self.log(p, x, 438, 116, 198, 28, lights=((0, 150), (0, 84)))
                hip(p, b, 112, 14, .5, c, 'shingles')
                finial(p, x + 14, b.top - 112, .9) if not p.damaged else None
            b = self.log(p, 232, 440, 176, 138, 34, lights=((-58, 96), (58, 96)))
            self.onion(p, 240, b.top - 30, 74, 84, 'sky-dome', 20)
            gable(p, b, 62, 14, 'leaf-dome', 'lace', 'shingles')
            door(p, 232, 440, 56, 86, 'tent', frame='lace')
            pot(p, 154, 450, 1, 'honey', RED), pot(p, 312, 450, 1, 'honey', RED)
            p.hurt(404, 206, 44, (232, 280)), p.hurt(70, 206, 32, None, False)
        if stage == 4:  # one more dome never hurt
            b = box(p, 232, 440, 240, 104, 32, 'white-wall', 'hall', texture='bricks')
            slab(p, b, 16, 6, 'tent')
            for x, y, w, h, c in ((136, 322, 62, 66, 'leaf-dome'), (342, 322, 62, 66, 'leaf-dome')):
                tower(p, x, y + 2, 44, 34, 'white-wall', texture='')
                self.onion(p, x, y - 28, w, h, c, 8)
            t = tower(p, 240, 322, 116, 106, 'white-wall', texture='bricks')
            for x in (206, 274):
                window(p, x, 270, 22, 42, frame='tent')
            p.body('kokoshnik', 'M176 224a22 26 0 0 1 43 0a22 26 0 0 1 43 0a22 26 0 0 1 43 0V238H176Z', 'tent', size=7)
            self.onion(p, 240, 222, 108, 128, 'gold', 24, tip='star')
            door(p, 232, 442, 54, 80, 'tent', frame='gold')
            self.light(p, 156, 394), self.light(p, 308, 394)
            bush(p, 74, 450, .9, dots=RED), bush(p, 398, 450, .9, dots=RED)
            p.hurt(304, 148, 42, (232, 352)), p.hurt(108, 288, 32, None, False)
        if stage == 5:
            for x, h, c, dc in ((66, 150, 'log', 'sky-dome'), (406, 150, 'log', 'leaf-dome')):
                b = self.log(p, x, 440, 94, h, 22, lights=((0, 104), (0, 46)))
                self.onion(p, x + 10, b.top + 4, 92, 92, dc, 14)
            for x, c in ((142, 'tent'), (334, 'tent')):
                t = tower(p, x, 440, 78, 226, 'white-wall', texture='bricks')
                self.onion(p, x, t.top + 6, 84, 92, c, 14)
                window(p, x, t.top + 42, 24, 36, frame='gold')
            t = tower(p, 238, 442, 136, 264, 'white-wall', texture='bricks')
            slab(p, t, 14, 8, 'gold', (RED,))
            self.onion(p, 238, t.top - 10, 124, 126, 'gold', 18, tip='star')
            for x in (206, 270):
                window(p, x, 226, 24, 42, frame='gold')
            b = self.log(p, 232, 444, 132, 112, 22)
            gable(p, b, 56, 14, 'tent', 'lace', 'shingles')
            door(p, 232, 444, 56, 82, 'tent', frame='gold')
            flag(p, 108, 346, 60, 'energy', -1), flag(p, 374, 346, 60, 'energy')
            pot(p, 150, 454, .9, 'honey', RED), pot(p, 318, 454, .9, 'honey', RED)
            p.hurt(300, 128, 42, (238, 290)), p.hurt(74, 240, 36, None, False)

    def home(self, p, stage):
        ground(p, (250, 270, 310, 340, 410)[stage - 1])
        if stage == 1:  # first the stove, the rest will follow
            p.body('sledge', 'M124 436Q104 434 106 416Q112 404 124 414L142 422H350Q360 424 356 436Z', 'log', size=8)
            b = box(p, 226, 422, 180, 100, 34, 'white-wall', 'stove', texture='bricks')
            p.body('oven', arch(198, 408, 72, 60), 'bear', light=0, size=7)
            if not p.damaged:
                p.open('fire', (198, 406))
                p.piece('M176 408Q172 384 190 368Q194 384 202 376Q206 386 216 384Q226 396 220 408Z', 'honey', 4)
                p.close()
            chimney(p, 288, 318, 70, 'white-wall', w=30)
            if not p.damaged:
                p.body('quilt', poly([(140, 318), (160, 300), (262, 300), (246, 330), (140, 332)], 5), 'tent', fill(''.join(rect(x, 290, 14, 50, 0) for x in (160, 190, 220)), '#FFD95A'), size=7)
                p.keyed = True
                p.piece(keyhole(280, 380, 28), 'gold', 4)
            pot(p, 372, 446, .8, 'honey', RED)
            p.hurt(312, 330, 34, (270, 384))
        if stage == 2:
            b = self.log(p, 222, 436, 180, 104, 36, lights=((-48, 56), (50, 56)))
            gable(p, b, 90, 20, 'straw', 'log', 'thatch')
            self.horses(p, b, 90)
            self.light(p, 222, 300)
            door(p, 222, 436, 40, 62, 'leaf-dome', 'square', 'lace')
            self.cat(p, 334, 440, .9, 'honey'), pot(p, 106, 448, .9, 'honey', RED)
            p.hurt(326, 304, 42, (180, 344))
        if stage == 3:
            p.lift = 6
            b = self.log(p, 218, 438, 200, 176, 40, lights=((-62, 128), (0, 128), (62, 128), (-62, 52), (62, 52)))
            gable(p, b, 96, 20, 'leaf-dome', 'log', 'shingles')
            self.horses(p, b, 96)
            p.piece(rect(112, 342, 212, 13, 3) + ''.join(f'M{118 + i * 18} 354h12l-6 12Z' for i in range(11)), 'lace', 4)
            self.light(p, 218, 236)
            door(p, 218, 438, 46, 66, 'tent', 'square', 'lace')
            chimney(p, 306, 214, 44, 'white-wall')
            bush(p, 88, 450, 1, dots=RED), self.cat(p, 362, 446, .9)
            p.hurt(326, 222, 44, (218, 316))
        if stage == 4:  # with a room for the view
            b = self.log(p, 270, 438, 190, 118, 34, lights=((30, 64),))
            hip(p, b, 66, 16, .2, 'tent', 'shingles')
            b = self.log(p, 140, 440, 134, 222, 32, lights=((-34, 172), (34, 172), (-34, 104), (34, 104)))
            p.piece(rect(62, 268, 170, 13, 3) + ''.join(f'M{68 + i * 18} 280h12l-6 12Z' for i in range(9)), 'lace', 4)
            self.onion(p, 154, b.top + 2, 150, 130, 'sky-dome', 0)
            door(p, 140, 440, 46, 66, 'tent', 'square', 'lace')
            p.body('porch', rect(226, 376, 74, 14, 4), 'lace', size=6), p.piece(rect(232, 388, 9, 50, 2) + rect(286, 388, 9, 50, 2), 'lace', 4)
            door(p, 263, 440, 36, 50, 'leaf-dome', 'square', key=False)
            chimney(p, 340, 290, 44, 'white-wall')
            self.cat(p, 300, 270, .8, 'honey'), bush(p, 402, 450, 1, dots=RED), pot(p, 56, 450, 1, 'honey', RED)
            p.hurt(198, 178, 44, (140, 302)), p.hurt(386, 326, 30, None)
        if stage == 5:  # tea for everybody who finds the door
            p.lift = 12
            for k, x in ((-1, 92), (1, 388)):
                d = f'M{x + k * -24} 196Q{x + k * 36} 190 {x + k * 26} 250Q{x + k * 14} 292 {x - k * 22} 288'
                p.add(line(d, INK, 29) + line(d, '#F9CB45', 17))
            p.body('foot', poly([(160, 442), (176, 396), (304, 396), (320, 442)], 7), 'brass')
            p.body('samovar', curve([(176, 402), (120, 330), (96, 230), (120, 166), (240, 152), (360, 166), (384, 230), (360, 330), (304, 402), (240, 408)]), 'brass', fill('M80 196Q240 224 400 196V210Q240 238 80 210Z', RED) + fill('M100 300Q240 330 380 300V310Q240 340 100 310Z', RED), size=18, light=.9)
            p.body('rim', 'M136 164A104 20 0 0 0 344 164V148A104 20 0 0 0 136 148Z', 'brass', size=9)
            p.body('pot', curve([(192, 148), (184, 112), (206, 88), (274, 88), (296, 112), (288, 148)]), 'white-wall', fill(oval(240, 120, 13), BLUE) + fill(oval(212, 120, 7) + oval(268, 120, 7), RED), size=10)
            p.piece('M292 112L326 86L316 120L292 136Z' + oval(240, 78, 11), 'white-wall')
            for x, y in ((166, 256), (314, 256), (180, 346), (300, 346)):
                window(p, x, y, 36, 36, 'round', 'tent')
            p.body('tap', rect(222, 268, 36, 24, 6), 'gold', size=7), p.piece(rect(230, 248, 20, 22, 5), 'tent', 4)
            door(p, 240, 444, 54, 96, 'tent', frame='lace')
            if not p.damaged:
                p.open('steam', (330, 84))
                p.add(line('M334 76q-12 -14 2 -28t0 -28', '#FFF', 8, .9))
                p.close()
            flag(p, 140, 148, 70, 'energy', -1), flag(p, 352, 150, 62, 'energy')
            self.cat(p, 404, 446, .9, 'honey'), bush(p, 70, 452, 1, dots=RED)
            p.hurt(354, 184, 46, (292, 400)), p.hurt(104, 300, 36, None)

    def honey(self, p, x, y):
        for dx in (-14, 14):
            p.piece(rect(x + dx - 12, y - 28, 24, 28, 6), 'honey', 4), p.piece(rect(x + dx - 10, y - 36, 20, 9, 3), 'lace', 3.5)

    def rings(self, p, x, y):
        p.add(''.join(f'<path d="{oval(x + dx, y - dy, 9)}" fill="none" stroke="{INK}" stroke-width="13"/><path d="{oval(x + dx, y - dy, 9)}" fill="none" stroke="#F0B24C" stroke-width="6"/>' for dx, dy in ((-15, 12), (15, 12), (0, 30))))

    def dolls(self, p, x, y):
        for dx, s, c in ((-16, 1, 'tent'), (5, .8, 'sky-dome'), (22, .6, 'leaf-dome')):
            self.doll(p, x + dx, y, .26 * s, c, small=True)

    def doll(self, p, x, y, s, colour='tent', small=False, apron='honey'):
        """There is another one inside; (x, y) is her foot."""
        P = lambda *pts: [(x + a * s, y + b * s) for a, b in pts]
        form = curve(P((-52, 0), (-68, -58), (-48, -112), (-46, -150), (0, -186), (46, -150), (48, -112), (68, -58), (52, 0), (0, 6)))
        if small:
            p.piece(form, colour, 4)
            p.add(fill(oval(x, y - 132 * s, 32 * s), '#FFE3C9') + fill(oval(x, y - 50 * s, 30 * s), '#FFD95A'))
            return
        p.body('doll', form, colour, fill(oval(x, y - 36 * s, 50 * s, 56 * s), p.colour(apron)) + fill(star(x, y - 44 * s, 22 * s, 8, .5), RED) + fill(oval(x - 26 * s, y - 20 * s, 7 * s) + oval(x + 26 * s, y - 20 * s, 7 * s), BLUE), light=.7)
        p.body('face', oval(x, y - 134 * s, 36 * s, 33 * s), 'lace', fill(f'M{at(*P((-50, -134)))}Q{at(*P((-30, -160), (0, -162)))}Q{at(*P((30, -160), (50, -134)))}V{num(y - 190 * s)}H{num(x - 50 * s)}Z', '#E0923C'), size=7, ink=5)
        eyes(p, x, y - 134 * s, 15 * s, 5.5 * s, asleep=p.damaged)
        smile(p, x, y - 119 * s, 16 * s)
        p.add(fill(oval(x - 22 * s, y - 122 * s, 8 * s, 6 * s) + oval(x + 22 * s, y - 122 * s, 8 * s, 6 * s), '#FF8FA0', .7))

    def market(self, p, stage):
        ground(p, (250, 280, 370, 410, 446)[stage - 1])
        if stage == 1:
            if not p.damaged:
                for x, y, s in ((186, 380, 1), (232, 370, 1.2), (282, 380, 1)):
                    p.piece(f'M{x - 8 * s} {y}V{y - 26 * s}H{x + 8 * s}V{y}Z', 'lace', 4), p.piece(f'M{x - 26 * s} {y - 22 * s}Q{x} {y - 74 * s} {x + 26 * s} {y - 22 * s}Q{x} {y - 14 * s} {x - 26 * s} {y - 22 * s}Z', 'tent')
            p.body('basket', 'M138 372H334Q330 426 300 436H172Q142 426 138 372Z', 'straw', line('M130 392H340M134 412H336', '#B07830', 5), 'thatch')
            d = 'M146 374Q236 250 326 374'
            p.add(line(d, INK, 14) + line(d, '#E9B45A', 6))
            if not p.damaged:
                p.keyed = True
                p.piece(keyhole(236, 404, 28), 'gold', 4)
            self.cat(p, 362, 444, .8)
            p.hurt(312, 372, 32, (184, 408))
        if stage == 2:
            stall(p, 236, 436, 196, 132, (RED, LACE), (self.honey, self.rings, self.dolls), 'log')
            pot(p, 112, 448, 1, 'honey', RED), self.cat(p, 300, 298, .7, 'honey')
            p.hurt(312, 312, 40, (180, 416))
        if stage == 3:
            p.body('hive', curve([(186, 430), (180, 340), (200, 280), (238, 262), (276, 280), (296, 340), (290, 430)]), 'honey', line('M170 318H310M170 352H310M170 386H310', '#B9641A', 5, .7), 'thatch')
            p.piece(oval(238, 316, 13), 'bear')
            if not p.damaged:
                p.open('bees', (238, 240))
                for x, y in ((190, 252), (286, 236), (242, 214)):
                    p.piece(oval(x, y - 8, 8, 6), 'lace', 3), p.piece(oval(x, y, 11, 8), 'gold', 3.5), p.add(line(f'M{x - 2} {y - 7}v14M{x + 4} {y - 6}v12', INK, 3))
                p.close()
            stall(p, 122, 440, 150, 120, (RED, LACE), (self.honey, self.rings), 'log'), stall(p, 354, 440, 150, 120, (BLUE, LACE), (self.dolls, self.honey), 'log')
            pot(p, 238, 452, 1, 'honey', RED)
            p.hurt(278, 292, 32, (218, 372)), p.hurt(418, 330, 32, None)
        if stage == 4:
            b = box(p, 230, 440, 340, 130, 32, 'white-wall', 'hall', texture='bricks')
            hip(p, b, 62, 16, .14, 'tent', 'shingles')
            for x, w, h, c in ((126, 66, 70, 'leaf-dome'), (346, 66, 70, 'leaf-dome'), (238, 92, 104, 'sky-dome')):
                self.onion(p, x, 262 if w < 80 else 252, w, h, c, 22)
            stall(p, 118, 446, 136, 96, (RED, LACE), (self.honey, self.rings), 'log'), stall(p, 344, 446, 136, 96, (BLUE, LACE), (self.dolls, self.honey), 'log')
            door(p, 230, 442, 56, 88, 'tent', frame='lace')
            self.cat(p, 292, 258, .7, 'honey'), pot(p, 36, 452, 1, 'honey', RED)
            p.hurt(400, 286, 40, (230, 336)), p.hurt(120, 212, 30, None, False)
        if stage == 5:  # and in the smallest one is the till
            self.doll(p, 94, 438, 1.24, 'sky-dome'), self.doll(p, 386, 438, 1.24, 'leaf-dome')
            self.doll(p, 238, 440, 2.08, 'tent', apron='gold')
            p.body('crown', poly([(182, 78), (176, 34), (206, 54), (238, 22), (270, 54), (300, 34), (294, 78), (238, 92)], 4), 'gold', fill(oval(206, 66, 5) + oval(238, 62, 6) + oval(270, 66, 5), RED), size=8)
            stall(p, 122, 446, 124, 90, (RED, LACE), (self.honey, self.rings), 'log'), stall(p, 352, 446, 124, 90, (BLUE, LACE), (self.dolls, self.honey), 'log')
            door(p, 238, 444, 56, 88, 'sky-dome', frame='gold')
            flag(p, 94, 210, 60, 'energy', -1, size=.9), flag(p, 386, 210, 60, 'energy', size=.9)
            p.hurt(306, 138, 42, (238, 296)), p.hurt(54, 260, 34, None, False)

    def bear(self, p, x, y, s, colour='bear', muzzle='straw', pot_=True, scarf=None):
        """The cousin, with lunch; (x, y) is under him."""
        P = lambda *pts: [(x + a * s, y + b * s) for a, b in pts]
        for k in (-1, 1):
            p.body('ear', oval(x + k * 48 * s, y - 200 * s, 21 * s), colour, fill(oval(x + k * 48 * s, y - 199 * s, 10 * s), p.colour(muzzle)), size=7)
        p.body('trunk', curve(P((-66, -14), (-66, -86), (-40, -124), (40, -124), (66, -86), (66, -14), (0, 2))), colour, fill(oval(x, y - 46 * s, 38 * s, 46 * s), p.colour(muzzle)))
        for k in (-1, 1):
            p.body('foot', oval(x + k * 50 * s, y - 16 * s, 25 * s, 22 * s), colour, fill(oval(x + k * 50 * s, y - 13 * s, 13 * s, 10 * s), p.colour(muzzle)), size=7)
        p.body('head', curve(P((-66, -150), (-54, -196), (0, -212), (54, -196), (66, -150), (42, -112), (0, -104), (-42, -112))), colour)
        p.body('muzzle', oval(x, y - 134 * s, 32 * s, 25 * s), muzzle, size=7)
        p.piece(curve(P((-13, -148), (0, -153), (13, -148), (0, -136))), 'wood-dark', 3)
        smile(p, x, y - 126 * s, 22 * s)
        eyes(p, x, y - 166 * s, 27 * s, 7 * s, asleep=p.damaged)
        if scarf:
            p.body('scarf', curve(P((-50, -114), (0, -98), (50, -114), (54, -96), (40, -88), (46, -44), (22, -42), (20, -84), (-46, -92))), scarf, line(f'M{at(*P((18, -54)))}h{num(36 * s)}', '#FFFDF2', 5), size=8)
        if pot_ and not p.damaged:
            p.body('pot', curve(P((-26, -70), (26, -70), (32, -44), (22, -18), (-22, -18), (-32, -44))), 'sky-dome' if colour != 'gold' else 'tent', size=8)
            p.piece(f'M{at(*P((-30, -74)))}H{num(x + 30 * s)}V{num(y - 62 * s)}Q{at(*P((20, -40), (12, -60)))}Q{at(*P((0, -52), (-8, -62)))}H{num(x - 30 * s)}Z', 'honey', 4)
        for k in (-1, 1):
            p.body('arm', curve(P((k * 60, -100), (k * 66, -64), (k * 44, -40), (k * 24, -42), (k * 24, -58), (k * 38, -74))), colour, size=8)

    def statue(self, p, stage):
        ground(p, (230, 250, 290, 320, 390)[stage - 1])
        if stage == 1:  # he will come out when the honey is gone
            p.body('stump', poly([(140, 436), (162, 406), (160, 300), (320, 300), (318, 406), (342, 436)], 8), 'log', '', 'boards')
            p.piece(oval(240, 300, 80, 17), 'straw'), p.add(line('M200 300a40 8 0 0 0 80 0', '#B07830', 4))
            p.piece(oval(240, 364, 46, 42), 'wood-dark')
            p.add(fill(oval(224, 354, 9) + oval(258, 354, 9), '#FFF') if not p.damaged else '')
            eyes(p, 241, 355, 17, 4.5, '#2B1438' if not p.damaged else '#FFF', asleep=p.damaged)
            p.piece(curve([(224, 372), (241, 366), (258, 372), (241, 386)]), 'bear', 4)
            if not p.damaged:
                p.keyed = True
                p.piece(keyhole(240, 424, 20), 'gold', 3.5)
                p.piece('M290 292Q286 250 310 246Q336 250 330 292Z', 'honey')
            bush(p, 120, 448, .8, dots=RED)
            p.hurt(304, 312, 32, (184, 392))
        if stage == 2:
            plinth(p, 230, 434, 180, 48, 'log', 'lace', texture='planks')
            self.bear(p, 238, 372, .74, 'log', 'straw', False)
            bush(p, 116, 448, .8, dots=RED), pot(p, 360, 446, .9, 'honey', RED)
            p.hurt(288, 236, 32, (238, 330))
        if stage == 3:
            plinth(p, 230, 436, 226, 62, 'log', 'tent', ('#FFFDF2',), texture='planks')
            self.bear(p, 240, 358, .98)
            bush(p, 94, 450, .9, dots=RED), pot(p, 388, 450, 1, 'honey', RED)
            p.hurt(306, 180, 42, (166, 404))
        if stage == 4:
            plinth(p, 230, 438, 280, 44, 'white-wall', 'tent', texture='bricks')
            for x in (156, 238, 320):
                p.body('log-end', oval(x, 346, 41), 'log', line(f'M{x - 24} 346a24 24 0 1 1 24 24M{x - 12} 346a12 12 0 1 1 12 12', '#8A4C34', 4), size=8)
            p.body('board', rect(108, 294, 262, 15, 4), 'lace', size=7)
            self.bear(p, 240, 294, .96, scarf='tent')
            for x in (58, 416):
                p.piece(rect(x - 6, 250, 12, 198, 3), 'log')
                self.onion(p, x, 252, 54, 56, 'sky-dome' if x < 200 else 'leaf-dome', 0)
            p.hurt(302, 116, 40, (238, 352)), p.hurt(100, 404, 28, None)
        if stage == 5:  # the firebird lent him her tail
            plinth(p, 230, 442, 330, 46, 'white-wall', 'gold', (RED,), texture='bricks')
            plinth(p, 234, 380, 226, 30, 'log', 'gold', sign=False)
            for i, c in enumerate(('tent', 'honey', 'sky-dome', 'energy', 'sky-dome', 'honey', 'tent')):
                a = math.radians(-165 + i * 25)
                mid, tip = (240 + 112 * math.cos(a), 216 + 112 * math.sin(a)), (240 + 184 * math.cos(a), 216 + 184 * math.sin(a))
                side = (-math.sin(a) * 34, math.cos(a) * 34)
                p.body('feather', curve([(240, 216), (mid[0] + side[0], mid[1] + side[1]), tip, (mid[0] - side[0], mid[1] - side[1])]), c, fill(oval(240 + 146 * math.cos(a), 216 + 146 * math.sin(a), 15), '#FFF3C4') + fill(oval(240 + 146 * math.cos(a), 216 + 146 * math.sin(a), 7), BLUE), size=9)
            self.bear(p, 240, 336, 1.1, 'gold', 'lace', scarf='tent')
            if not p.damaged:
                self.doll(p, 48, 448, .6, 'tent'), self.doll(p, 428, 448, .6, 'sky-dome')
            p.hurt(316, 132, 42, (166, 414)), p.hurt(96, 200, 30, None, False)

    def city_wall(self, p, stage):
        ground(p, (350, 380, 410, 440, 446)[stage - 1])
        if stage == 1:  # the pots dry on the fence, the cat on the pots
            d = ''.join(f'M{90 + i * 28} 434V{336 + i % 2 * 10}' for i in range(12) if i not in (5, 6))
            p.add(line(d, INK, 17) + line(d, '#C88148', 9))
            w = ''.join(f'M78 {y}q14 -10 28 0t28 0t28 0t28 0t16 -3M272 {y}q14 -10 28 0t28 0t28 0t28 0t16 -3' for y in (366, 386, 406, 426))
            p.add(line(w, INK, 13) + line(w, '#E9B45A', 6))
            p.body('gate', rect(208, 348, 64, 86, 4), 'log', '', 'boards', size=8)
            if not p.damaged:
                p.keyed = True
                p.piece(keyhole(240, 392, 26), 'gold', 4)
                pot(p, 118, 354, .9, 'honey', RED), pot(p, 342, 354, .9, 'sky-dome', '#FFFDF2')
            self.cat(p, 240, 346, .74)
            p.hurt(384, 360, 36, (150, 396))
        if stage == 2:
            points = [(68, 434)]
            for i in range(12):
                x = 68 + i * 28
                points += [(x, 364), (x + 14, 342), (x + 28, 364)]
            p.body('palisade', poly(points + [(404, 434)], 3), 'log', line('M60 392H410', '#FFFDF2', 7), 'boards')
            g = self.log(p, 230, 438, 112, 108, 28)
            gable(p, g, 54, 16, 'tent', 'lace', 'shingles')
            door(p, 230, 438, 54, 76, 'leaf-dome', 'square', 'lace')
            self.cat(p, 330, 352, .84, 'honey'), bush(p, 94, 450, .8, dots=RED)
            p.hurt(384, 366, 36, (148, 408))
        if stage == 3:
            p.nudge = -12
            b = self.log(p, 236, 434, 320, 92, 26)
            slab(p, b, 12, 6, 'lace')
            for x in (86, 386):
                b = self.log(p, x, 440, 94, 150, 26, lights=((0, 96),))
                hip(p, b, 92, 16, .5, 'tent', 'shingles')
                finial(p, x + 13, b.top - 92, .9) if not p.damaged else None
            door(p, 234, 436, 64, 80, 'leaf-dome', frame='lace')
            self.cat(p, 296, 330, .8)
            p.hurt(430, 262, 40, (166, 396)), p.hurt(48, 268, 30, None, False)
        if stage == 4:
            b = box(p, 236, 434, 400, 100, 24, 'white-wall', texture='bricks')
            battlements(p, b, 20, 10, 'swallow', 'white-wall')
            for x, c in ((70, 'leaf-dome'), (402, 'leaf-dome')):
                t = tower(p, x, 440, 92, 158, 'white-wall', texture='bricks')
                cone(p, t, 104, 14, c, 'shingles')
                finial(p, x, t.top - 102, .9, kind='star') if not p.damaged else None
                window(p, x, 338, 26, 36, frame='tent')
            g = box(p, 232, 442, 130, 172, 28, 'tent', 'gate', texture='bricks')
            slab(p, g, 16, 8, 'lace')
            c = box(p, 240, 258, 78, 46, 20, 'white-wall', 'belfry', texture='')
            window(p, 240, 236, 30, 32, frame='gold', cross=False)
            hip(p, c, 96, 14, .5, 'leaf-dome', 'shingles')
            finial(p, 250, 118, 1, kind='star') if not p.damaged else None
            disc(p, 232, 314, 20, sign=star(232, 314, 12))
            door(p, 232, 442, 66, 92, 'log', frame='lace')
            self.cat(p, 336, 320, .8, 'honey')
            p.hurt(438, 266, 40, (152, 396)), p.hurt(46, 256, 30, None, False)
        if stage == 5:
            b = box(p, 236, 436, 404, 108, 22, 'tent', texture='bricks')
            battlements(p, b, 20, 10, 'swallow', 'white-wall')
            for x, h, c in ((58, 172, 'sky-dome'), (414, 172, 'sky-dome'), (148, 232, 'gold'), (326, 232, 'gold')):
                t = tower(p, x, 442, 82, h, 'white-wall' if c == 'gold' else 'tent', texture='bricks')
                self.onion(p, x, t.top + 6, 92, 98, c, 10)
                window(p, x, t.top + 46, 24, 36, frame='gold')
            g = box(p, 234, 444, 108, 156, 18, 'tent', 'gate', texture='bricks')
            slab(p, g, 16, 8, 'gold', ('#FFFDF2',))
            p.body('kokoshnik', 'M176 270a29 32 0 0 1 58 0a29 32 0 0 1 58 0V282H176Z', 'gold', fill(star(205, 262, 11) + star(263, 262, 11), RED), size=8)
            door(p, 234, 446, 66, 106, 'leaf-dome', frame='gold')
            flag(p, 104, 318, 62, 'energy', -1), flag(p, 372, 318, 62, 'energy')
            self.cat(p, 234, 240, .9, 'honey')
            p.hurt(370, 186, 42, (176, 398)), p.hurt(44, 252, 32, None, False)
