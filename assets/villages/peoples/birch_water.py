"""Village 12: logs, lace and onion domes among the birches. The samovar is on; the bear is a cousin."""
import distance
import yards
from folk import *
from land import *
from parts import *
from people import People
from solids import *

RED, BLUE, LACE = '#D93A3A', '#3A74D6', '#FFFDF2'


class BirchWater(People):
    folder, title = 'village-12', 'BIRCH WATER'
    weeds = '#E8B840', '#7A5A24'
    colours = {'log': ('#FFCB8C', '#E8A05C', '#B8683C'), 'lace': ('#FFFFFF', '#FFF8E6', '#E0CCB8'), 'tent': ('#FF8A70', '#D9403F', '#9C2644'), 'sky-dome': ('#8FD0FF', '#3D86E0', '#2A50A8'), 'leaf-dome': ('#B5E86A', '#56B84C', '#2A8454'),
               'white-wall': ('#FFFFFF', '#FBF4EC', '#D9C6CC'), 'honey': ('#FFE07A', '#FFB52E', '#DE7A1E'), 'bear': ('#B97A50', '#87503A', '#59332E'), 'grass': ('#D6DE6A', '#A9C04E', '#6F9444'), 'brass': ('#FFF4A8', '#F9CB45', '#D98A24'),
               'crust': ('#FFCF7A', '#EE9C40', '#C26A2C'), 'autumn': ('#5FAFE8', '#BDE3F0', '#FFF0C6'), 'meadow': ('#E9DC7E', '#CFCB68', '#A9B45E'), 'water': ('#A5DCF0', '#4E9FD6', '#2F6CB0')}
    textures = {'planks': '#A85C38', 'boards': '#A85C38', 'shingles': '#7E3A34', 'tiles': '#8A2440', 'bricks': '#DCCDCB', 'thatch': '#B07830', 'gold-tiles': '#F2AC28'}
    wall, roof, rubble, raw, side, masonry = 'log', 'tent', 'log', '#FFE7B0', '#7A2A50', 'planks'

    def cat(self, p, x, y, s=1, colour='stone'):
        """It belongs to the wall, or the other way round."""
        if p.damaged:
            return
        P = lambda *pts: [(x + a * s, y + b * s) for a, b in pts]
        stripe = '#9389AE' if colour == 'stone' else '#DE7A1E'
        p.open('cat', (x, y))
        tail = f'M{at(*P((14, -6)))}q{num(30 * s)} {num(-2 * s)} {num(22 * s)} {num(30 * s)}'
        p.add(line(tail, INK, 11 * s + 5) + line(tail, '#C3BAD6' if colour == 'stone' else '#F9A52E', 11 * s - 3))
        p.body('trunk', curve(P((-22, 0), (-20, -26), (0, -38), (20, -24), (22, 0))), colour, fill(oval(x - 3 * s, y - 10 * s, 10 * s, 15 * s), '#FFFDF2') + line(path(P((12, -18), (24, -20))) + path(P((13, -9), (25, -10))), stripe, 3.4 * s), size=7, ink=5)
        p.body('head', poly(P((-30, -40), (-28, -70), (-12, -60), (4, -60), (18, -70), (21, -40), (7, -26), (-16, -26)), 5 * s), colour,
               fill(path(P((-25, -64), (-16, -58), (-25, -52)), True) + path(P((15, -64), (7, -58), (16, -52)), True), '#FF9FA8') + line(path(P((-8, -62), (-7, -53))) + path(P((-1, -62), (-2, -53))), stripe, 3.4 * s) + fill(oval(x - 5 * s, y - 33 * s, 10 * s, 6.5 * s), '#FFFDF2'), size=7, ink=5)
        eyes(p, x - 5 * s, y - 44 * s, 10 * s, 4 * s)
        p.add(fill(oval(x - 5 * s, y - 37 * s, 3 * s, 2.2 * s), '#F5569F') + line(path(P((-17, -36), (-31, -38))) + path(P((-17, -33), (-30, -31))) + path(P((7, -36), (20, -38))) + path(P((7, -33), (19, -31))), INK, 2.4))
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
        g.bank(490)
        g.clouds('#FFFFFF', .9, (200, 250, 1), (560, 370, .8), (1010, 430, .7))
        with g.part('cranes', (360, 410)):
            g.put('crane', bird('#5E6A94'), *((300 + i * 44, 440 - (i if i < 3 else 6 - i) * 22, .6) for i in range(7)))
        g.hills((540, 500, 530, 490, 540, 500, 520), '#A9C9B5', woods='#E0B45A')
        with g.part('far-domes'):
            for x, w, h, roof in ((556, 40, 34, '#E58A6A'), (704, 44, 30, '#E58A6A'), (581, 30, 70, '#7FA9DC'), (674, 30, 64, '#8CC07A'), (628, 36, 92, '#F2B93A')):
                distance.tower(g, x, 576, w, h, '#FFFDF2', g.haze[0], roof, 'gable' if h < 40 else 'onion', '#B58A6A')
        g.hills((590, 560, 584, 604, 580, 566, 580), '#C9B85E', woods='#E09A3C')
        g.hills((632, 610, 624, 648, 630, 612, 626), 'meadow', bottom=1920)
        g.folds('#F0F0A0', '#6E8F3C', (704, 676, 675, 692, 679, 687), (928, 922, 936, 915, 941, 936), (1201, 1215, 1176, 1172, 1191, 1182), (1457, 1492, 1447, 1463, 1454, 1461))
        g.scatter('grass', '#A89A44', 70)
        g.river('water', (-60, 1090), (130, 1052), (320, 1084), (480, 1100), (720, 1060), (940, 1076), (1140, 1030))
        g.way('#8F7440', '#F5DFB5', 50, '#FFF3D6', prints='#C99A5E')
        g.yards(yards.logs)
        birch = (cut('M-11 2L-8 -150H8L13 2Q0 6 -11 2Z', '#FFFDF2') + fill('M-9 -30h9v6h-9ZM1 -62h9v6h-9ZM-7 -96h9v6h-9Z', '#4A3568') + cut(puffy(2, -142, 62, 26, 8, .3), '#DE8F2E') + cut(puffy(0, -184, 56, 42, 9, .2), '#F6B23F') + fill(puffy(-16, -204, 28, 16, 7), '#FFDF7A') + line('M-36 -168q7 8 14 0M4 -160q7 8 14 0M24 -184q7 8 14 0M-12 -178q7 8 14 0', '#D98A2A', 4))
        g.put('birch', birch, (14, 704, 1.05), (70, 692, .75), (404, 650, .62), (1064, 704, -1.1), (1010, 690, .72), (-4, 1250, 1.05), (1086, 1248, -1.1), (8, 1608, .95), (1070, 1600, -1))
        mushroom = cut('M-9 2Q-11 -24 -7 -32H7Q11 -24 9 2Q0 6 -9 2Z', '#FFF6E0') + cut('M-30 -26Q-28 -64 0 -66Q28 -64 30 -26Q0 -16 -30 -26Z', '#E8503F') + fill(oval(-13, -42, 5.5) + oval(5, -51, 5.5) + oval(16, -35, 4.5), '#FFFDF2')
        g.put('mushroom', mushroom, (120, 978, .9), (150, 990, .6), (958, 984, .9), (452, 1250, .7), (980, 1608, .9), (676, 666, .45), shadow=22)
        g.put('hay', cut('M-56 0Q-54 -70 0 -84Q54 -70 56 0Q0 10 -56 0Z', '#F2C24E') + line('M-34 -14Q-30 -46 -16 -62M-6 -10Q-6 -44 0 -70M24 -12Q24 -44 14 -64M-46 -4l8 -12M42 -6l-6 -14', '#C98F35', 4.5), (50, 984, .68), (1036, 984, .68))
        samovar = cut('M-20 2V-8H20V2Z', '#D9901E') + cut('M-26 -8Q-34 -40 -24 -60H24Q34 -40 26 -8Z', '#FFD036') + cut('M-18 -60L-12 -74H12L18 -60Z', '#F5A623') + cut('M-13 -74Q-16 -92 0 -92Q16 -92 13 -74Z', '#FFFDF2', 3.5) + cut('M26 -30H42V-22H36V-14H30V-22H26Z', '#F5A623', 3.5) + line('M-28 -46q-14 2 -12 14M28 -46q10 0 10 8', '#9C5A1E', 5) + line('M-14 -50q-4 16 0 34', '#FFF6C9', 6)
        table = cut('M-66 2V-30H-54V2ZM54 2V-30H66V2Z', '#A8683F') + cut('M-78 -30L-62 -46H62L78 -30Z', '#FFFDF2') + cut('M-78 -30H78V-20L66 -12L54 -20L42 -12L30 -20L18 -12L6 -20L-6 -12L-18 -20L-30 -12L-42 -20L-54 -12L-66 -20L-78 -12Z', '#F2566A', 3.5)
        g.put('table', table, (354, 1658, .84)), g.put('samovar', samovar, (356, 1623, .9), shadow=0)
        g.put('dolls', lambda g: (self.doll(g, 0, 0, .8), self.doll(g, 54, 4, .6, 'sky-dome'), self.doll(g, 94, 8, .42, 'leaf-dome')), (884, 1626, .86), shadow=40)
        g.groves('birch', about=('mushroom', 'hay'))
        g.water((1706, 1687, 1681, 1682, 1682, 1687, 1705), 'water')
        g.being('guard', 196, 1654, self.musician, 54, .96)
        with g.part('fox', (936, 1074), (256, 382), shadow=30):
            g.add(cut('M652 690Q620 694 616 662Q640 672 660 668Z', '#F0904A') + cut('M650 692Q650 662 690 664Q698 640 712 646L718 630L730 644L746 634L746 656Q754 666 736 670L726 692H712L712 680H692L688 692H674L672 682Q660 692 650 692Z', '#E8743A') + fill('M616 662Q618 682 630 688Q636 676 634 670Z', '#FFFDF2') + fill(oval(728, 656, 3), '#2B1438'))
        with g.part('swans', (440, 1740)):
            swan = cut('M-50 -20Q-30 -44 10 -34Q24 -36 22 -66Q20 -92 42 -92Q62 -88 54 -68Q44 -76 40 -66Q48 -10 10 -2Q-36 2 -50 -20Z', '#FFFFFF') + cut('M52 -84L74 -72L53 -68Z', '#F2683F', 3.5) + fill('M-40 -22Q-14 -34 10 -20Q-10 -6 -40 -22Z', '#CFD9F0') + fill(oval(46, -80, 3), '#2B1438')
            g.put('swan', swan, (420, 1738, .95), (680, 1740, -.8))
        with g.part('leaves', (600, 1740), flat=True):
            g.fill(''.join(f'M{x} {y}q14 -16 30 0q-14 16 -30 0Z' for x, y in ((540, 1716), (760, 1736), (300, 1720), (820, 1706), (240, 1690))), '#FFC84A')

    def birch(self, s, x, y, r, d, on=None, z=0):
        """A trunk that lies with its end towards us."""
        x, y, z = s.place(on, x, y, z)
        ring = [(r * math.cos(a), r * math.sin(a)) for a in (math.tau * i / 16 for i in range(16))]
        near, far = ([(x + a, y + side * d / 2, z + r + b) for a, b in ring] for side in (-1, 1))
        bark = [(x + i * 4 * r, y + j * (d / 2 + 3 * r), z + r) for i, j in ((-1, -1), (1, -1), (1, 1), (-1, 1))]
        log = s.put(Solid(x, y, z, 2 * r, d, 2 * r), 'trunk', hull([s.at(*c) for c in near + far]), [(bark, None), (near, 'straw')], 'lace', edges=False, shadow=False)
        s.fall(near[::4] + far[::4], on)
        with s.frame_of(log, s.frame((x, y, z + 2 * r), (.8, 0, -.6), (0, -1, 0))):
            s.p.add(fill(rect(r * 1.1, -d, 3 * r, 2 * d, 0), self.side, .22) + line(''.join(f'M{num(r * a)} {num(d * b)}h{num(r * .5)}' for a, b in ((.1, -.3), (.9, -.12), (.2, .06), (1.1, .22), (.3, .36), (1, -.4))), '#4A3568', 4.5))
        with s.frame_of(log, s.frame((x, y - d / 2, z + r), (1, 0, 0), (0, 0, -1))):
            s.p.add(line(oval(0, 0, r * .62) + oval(0, 0, r * .28), '#C98A4A', 3.5))
        return log

    def stock(self, s, x, y):
        for dx, z in ((-20, 7), (20, 7), (0, 40)):
            self.birch(s, x + dx, y, 19, 64, z=z)

    def log(self, s, x, y, w, d, h, on=None, lights=(), side=(), z=44):
        """Walls of logs that cross at the corners, windows in wooden lace."""
        wall = s.block(x, y, w, d, h, on=on, name='log-house')
        ends = ''.join(oval(0, -9 - i * 17, 9) for i in range(int((h - 4) / 17)))
        for dx, dy, way in ((-w / 2, -d / 2 - 1, 'front'), (w / 2, -d / 2 - 1, 'front'), (w / 2 + 1, d / 2, 'right')):
            s.sheet(wall.x + dx, wall.y + dy, wall.z, 4, lambda: s.p.add(f'<path d="{ends}" fill="{"#FFD9A0" if way == "front" else "#D99A78"}" stroke="{s.p.ink}" stroke-width="3.500"/>'), way, h)
        for face, spots in (('front', lights), ('right', side)):
            with s.face(wall, face):
                for at_x in spots:
                    self.light(s.p, at_x, -z)
        return wall

    def light(self, p, x, y):
        """A window with shutters and a carved crest."""
        def draw():
            p.piece(rect(-27, -17, 15, 36, 2) + rect(12, -17, 15, 36, 2), 'sky-dome', 4)
            p.piece(poly([(-17, -18), (-9, -29), (0, -24), (9, -29), (17, -18), (17, 24), (0, 30), (-17, 24)], 3), 'lace', 4)
            p.piece(rect(-10, -14, 20, 31, 2), '#3A1D4D' if p.damaged else 'lit', 3.5)
            p.add(line('M0 -14V17M-10 0H10', '#8A4C34', 3) if not p.damaged else '')
        p.stamp('light', x, y, draw)

    def onion(self, s, on, r, colour='gold', pattern='', x=0, y=0, tip='ball', size=1):
        """A dome that swells; no two are painted alike."""
        dome = s.dome(on, r, r * 1.75, colour, x, y, .22, 'lace', 0 if pattern else 4)
        band = {'swirl': ''.join(f'M{num(-r * 1.5)} {num(r * (.5 - i * .5))}Q0 {num(r * (.75 - i * .5))} {num(r * 1.5)} {num(-r * (.75 + i * .5))}' for i in range(5)),
                'zigzag': ''.join('M' + at(*((r * (k * .42 - 1.5), -r * (.25 + i * .42) + (0 if k % 2 else r * .24)) for k in range(8))) for i in range(4)),
                'studs': ''.join(f'M{num(r * (k * .5 - 1.25 + i % 2 * .25))} {num(-r * (.1 + i * .3))}h.1' for i in range(5) for k in range(6)), '': ''}[pattern]
        if band:
            with s.around(dome):
                s.p.add(line(band, LACE if colour != 'honey' else '#3E9A50', r * .19))
        s.tip(dome, size, kind=tip)
        return dome

    def town_hall(self, p, stage):
        s = Site(p)
        if stage == 1:   # a hut with an onion for a dome, and it is a real one
            hut = self.log(s, 0, 0, 164, 130, 88, lights=(-48,), side=(0,))
            with s.face(hut):
                door(p, 34, 0, 46, 66, 'tent', 'square', 'lace')
            eaves = s.roof(hut, 30, 18, 'straw', 'thatch', trim='lace')
            onion = s.round(0, 0, [(22, 0), (62, 30), (60, 56), (24, 84), (10, 100), (0, 104)], eaves.top - 24, 'honey', name='onion', soft=True, ribs=5, rib='#B9641A')
            if not p.damaged:
                s.stand(0, 0, onion.top - 12, lambda: p.piece('M-6 6Q-10 -26 -30 -40Q-6 -40 2 -14Q4 -44 22 -56Q20 -22 8 6Z', 'leaf'), 12, 8, 50)
            s.hurt(50, -10, 150, 40, (-20, -66, 60))
        if stage == 2:
            low = self.log(s, 0, 0, 196, 150, 78, lights=(-62, 62), side=(-36, 36), z=38)
            with s.face(low):
                door(p, 0, 0, 48, 62, 'tent', 'square', 'lace')
            eaves = s.roof(low, 44, 20, 'tent', 'shingles', trim='lace')
            top = self.log(s, -20, 10, 104, 92, 68, Solid(0, 0, low.top, 1, 1, 14), (0,), (0,), 40)
            self.onion(s, top, 56, 'sky-dome', 'swirl')
            s.hurt(60, 0, 200, 44, (30, -76, 70))
        if stage == 3:   # a house that wanted to be a village
            for x, y, colour in ((-92, 20, 'sky-dome'), (92, 20, 'leaf-dome')):
                tower = self.log(s, x, y, 92, 92, 164, lights=(0,), side=(0,), z=118)
                s.tip(s.roof(tower, 92, 15, colour, 'shingles', trim='lace'), 1)
            hall = self.log(s, 0, -10, 130, 130, 96)
            with s.face(hall):
                door(p, 0, 0, 60, 80, 'tent', frame='lace')
            self.onion(s, s.cornice(hall, 14, 8, 'lace'), 62, 'tent', 'zigzag')
            s.hurt(92, 0, 230, 44, (-92, -28, 60)), s.hurt(-130, 20, 170, 30, None, False)
        if stage == 4:   # a hall under one great dome
            hall = s.block(0, 0, 206, 164, 76, colour='tent', texture='bricks')
            with s.face(hall):
                door(p, 0, 0, 54, 68, 'sky-dome', frame='gold')
                for x in (-68, 68):
                    window(p, x, -38, 26, 40, frame='lace')
            with s.face(hall, 'right'):
                for x in (-46, 0, 46):
                    window(p, x, -38, 26, 40, frame='lace')
            roof = s.cornice(hall, 16, 8, 'lace')
            drum = s.round(0, 0, [(66, 0), (64, 70)], colour='lace', on=roof)
            for turn in (-52, -18, 16, 50):
                with s.curved(drum, turn):
                    window(p, 0, -34, 22, 44, frame='tent')
            self.onion(s, drum, 82, tip='star', size=1.1)
            s.hurt(80, 0, 230, 46, (40, -82, 40)), s.hurt(-100, -60, 90, 30, None, False)
        if stage == 5:   # five towers, each with a different dome
            base = s.block(0, 0, 292, 214, 26, colour='lace', texture='bricks', name='step')
            towers = (-96, 58, 150, 'leaf-dome', 'zigzag', 'lace'), (96, 58, 150, 'tent', 'swirl', 'lace'), (-96, -58, 104, 'sky-dome', 'swirl', 'tent'), (96, -58, 104, 'honey', 'studs', 'tent')
            for x, y, h, colour, pattern, wall in towers[:2]:
                self.chapel(s, x, y, h, colour, pattern, wall, base)
            mid = s.round(0, 0, [(64, 0), (60, 168)], colour='tent', texture='bricks', on=base)
            s.belt(mid, 92, 10, LACE), s.belt(mid, 150, 12, '#FFC63A')
            for turn in (-46, -12, 22, 56):
                with s.curved(mid, turn):
                    window(p, 0, -124, 22, 38, frame='gold')
            self.onion(s, mid, 62, tip='star', size=1.2)
            for x, y, h, colour, pattern, wall in towers[2:]:
                self.chapel(s, x, y, h, colour, pattern, wall, base)
            porch = s.block(0, -84, 78, 46, 70, colour='lace', texture='', on=base, name='porch')
            with s.face(porch):
                door(p, 0, 0, 54, 66, 'tent', frame='gold')
            s.gable(porch, 34, 10, 'gold', trim='tent')
            s.hurt(50, 0, 290, 46, (-96, -96, 80)), s.hurt(96, -58, 180, 34, None, False)

    def chapel(self, s, x, y, h, colour, pattern, wall, on):
        tower = s.round(x, y, [(42, 0), (39, h)], colour=wall, texture='bricks', on=on)
        s.belt(tower, h - 16, 10, '#FFC63A'), s.belt(tower, 22, 12, RED if wall == 'lace' else LACE)
        for turn in (-40, 8):
            with s.curved(tower, turn):
                window(s.p, 0, -h + 48, 20, 36, frame='gold')
        self.onion(s, tower, 42, colour, pattern)

    def home(self, p, stage):
        s = Site(p)
        if stage == 1:   # a bed on a stove, on a sledge; the rest of the house will follow
            s.block(0, 0, 200, 116, 14, colour='log', name='sledge')
            stove = s.block(0, 4, 164, 92, 84, 14, 'white-wall', 'bricks', name='stove')
            with s.face(stove):
                p.piece(arch(-30, -10, 64, 54), 'bear')
                if not p.damaged:
                    p.open('fire', (-30, -10))
                    p.piece('M-52 -12Q-56 -36 -38 -52Q-34 -36 -26 -44Q-22 -34 -12 -36Q-2 -24 -8 -12Z', 'honey', 4)
                    p.close()
                seal(p, 46, -40, 16)
            quilt = s.block(-18, 0, 106, 96, 12, colour='tent', texture='', on=stove, name='quilt', r=6)
            with s.face(quilt, 'top'):
                p.add(fill(''.join(rect(x, y, 24, 24, 0) for x, y in ((-53, -48), (-5, -48), (-29, -24), (19, -24), (-53, 0), (-5, 0), (-29, 24), (19, 24))), '#FFD95A'))
            s.stand(58, 10, 98, lambda: chimney(p, 0, 0, 60, 'white-wall', w=32))
            s.hurt(-76, 10, 100, 34, (60, -44, 40))
        if stage == 2:   # a roof of pancakes; it only leaks when it rains honey
            house = self.log(s, 0, 0, 156, 126, 82, side=(0,))
            with s.face(house):
                door(p, 0, 0, 44, 62, 'leaf-dome', 'square', 'lace')
                self.light(p, -50, -42), self.light(p, 50, -42)
            s.shade(house, 22)
            for i, (x, y, r) in enumerate(((0, 0, 112), (5, 3, 107), (-4, -2, 108), (3, 2, 102), (-2, 0, 99))):
                pancake = s.round(x, y, [(r - 5, 0), (r, 4), (r, 11), (r - 5, 15)], 78 + 14 * i, 'crust', cap='straw', name='pancake')
            s.drip(pancake, 'honey')
            with s.face(pancake, 'top'):
                p.piece(curve([(-76, 10), (-52, -48), (4, -66), (60, -46), (78, 6), (46, 54), (-14, 62), (-60, 48)]), 'honey', 4)
            s.block(-8, 4, 54, 46, 24, pancake.top - 2, '#FFF3A8', '', name='butter', r=5)
            s.hurt(90, 0, 150, 42, (-30, -66, 60))
        if stage == 3:   # a loaf of bread with a salt cellar: be welcome
            cloth = s.block(0, 0, 212, 168, 10, colour='lace', texture='', name='cloth', r=8)
            for side, long in (('front', 212), ('right', 168)):
                with s.face(cloth, side):
                    p.add(line(f'M{-long / 2} -5h{long}', RED, 5))
            with s.face(cloth, 'top'):
                p.add(line(rect(-94, -72, 188, 144, 4), RED, 7))
            loaf = s.round(0, 0, [(84, 0), (98, 24), (96, 60), (74, 92), (38, 108), (0, 112)], colour='crust', soft=True, name='loaf', on=cloth)
            with s.around(loaf):
                p.add(''.join(line(f'M{x} {y}q14 -20 34 -12', c, w) for c, w in (('#A8552A', 17), ('#FFDD94', 10)) for x, y in ((-92, -48), (-66, -38), (-38, -32), (-8, -30), (22, -32), (50, -40))))
            with s.curved(loaf, -18):
                door(p, 0, -4, 46, 60, 'leaf-dome', frame='lace')
            with s.curved(loaf, 34):
                window(p, 0, -34, 28, 32, frame='lace')
            salt = s.round(0, 0, [(26, 0), (32, 26)], 104, 'sky-dome', name='salt-cellar', cap='lace', on=cloth)
            s.belt(salt, 10, 7, LACE)
            s.round(0, 0, [(26, 0), (14, 12), (0, 15)], 24, 'lace', name='salt', soft=True, on=salt)
            s.hurt(60, 0, 120, 40, (-30, -90, 70))
        if stage == 4:   # three teacups, one on top of the other
            low = self.cup(s, 0, 0, 96, 84)
            with s.curved(low, -16):
                door(p, 0, -6, 46, 62, 'tent', frame='gold')
            mid = self.cup(s, 0, 0, 78, 72, low, 'tent')
            top = self.cup(s, 0, 0, 62, 62, mid)
            for cup, turns in ((mid, (-40, -4)), (top, (-24,))):
                for turn in turns:
                    with s.curved(cup, turn):
                        window(p, 0, -cup.h * .5, 26, 32, frame='gold')
            if not p.damaged:
                s.stand(0, 0, top.top, lambda: (p.open('steam', (0, 0)), p.add(line('M-14 -8q-14 -14 0 -28t0 -28M12 -14q-14 -14 0 -28t0 -28', '#FFF', 9, .9)), p.close()), 20, 8, 60)
            s.hurt(60, 0, 200, 42, (-40, -80, 80))
        if stage == 5:   # the samovar is on
            foot = s.round(0, 0, [(108, 0), (108, 12), (84, 18), (80, 62)], colour='tent', name='foot', cap='brass')
            with s.curved(foot, -14):
                door(p, 0, -10, 50, 62, 'leaf-dome', frame='gold')
            body = s.round(0, 0, [(46, 0), (72, 22), (100, 70), (112, 112), (108, 142), (84, 158), (80, 168)], colour='brass', soft=True, name='samovar', on=foot)
            s.belt(body, 112, 13, RED)
            for turn in (-15, 15):
                with s.curved(body, turn):
                    window(p, 0, -72, 34, 42, frame='tent')
            for k in (-1, 1):
                s.stand(k * 108, 0 if k < 0 else -30, 172, lambda: tube(p, f'M{-k * 10} -26Q{k * 44} -34 {k * 36} 6Q{k * 22} 44 {-k * 16} 36', 18, 'honey'), 10, 10, 40, turn=0)

            def tap():
                p.piece(oval(0, 0, 17), 'honey'), p.add(line('M0 0V34', INK, 26) + line('M0 0V34', '#FFC63A', 16))
                p.piece(rect(-5, -34, 10, 30, 3), 'honey', 4), p.piece(oval(-12, -40, 12, 9) + oval(12, -40, 12, 9), 'tent', 4)
            s.stand(-14, -122, 132, tap, 30, 6, 60, turn=0)
            crown = s.round(0, 0, [(62, 0), (70, 18)], colour='honey', cap='brass', name='crown', on=body)
            for k, d in ((-1, 'M12 12Q-18 12 -22 -18L-34 -30'), (1, 'M-12 -16Q26 -22 22 4Q16 22 -10 18')):
                s.stand(k * 48, 0 if k < 0 else -10, crown.top + 22, lambda: tube(p, d, 13, 'lace'), 10, 10, 30, turn=0)
            pot = s.round(0, 0, [(34, 0), (50, 18), (46, 38), (24, 50), (0, 53)], colour='lace', soft=True, name='teapot', on=crown)
            s.belt(pot, 12, 10, 'sky-dome')
            s.round(0, 0, [(10, 0), (13, 8), (0, 16)], 50, 'sky-dome', name='knob', soft=True, on=crown)
            s.hurt(80, 0, 210, 46, (-60, -90, 100)), s.hurt(-100, 0, 60, 28, None, False)

    def cup(self, s, x, y, r, h, on=None, colour='sky-dome'):
        """Porcelain, and a saucer under it."""
        s.round(x, y, [(r * .6, 0), (r * 1.16, 9), (r * 1.18, 13)], colour='lace', on=on, name='saucer')
        s.stand(x + r * .9, y, h * .35 + 9, lambda: tube(s.p, f'M0 {num(-h * .36)}Q{num(r * .5)} {num(-h * .4)} {num(r * .42)} 0Q{num(r * .3)} {num(h * .3)} {num(-r * .2)} {num(h * .2)}', r * .15, 'lace'), 10, 10, 30, on=on)
        cup = s.round(x, y, [(r * .62, 0), (r * .8, h * .16), (r * .95, h * .55), (r, h)], 10, 'lace', cap='bear', name='cup', on=on)
        s.belt(cup, h * .84, h * .1, colour), s.belt(cup, h * .05, h * .09, colour)
        return cup

    def nested(self, s, x, y, k, colour, on=None, part=(0, 1), z=0, apron='#FFC63A'):
        """There is another one inside: a doll with volume, or only her lower or upper half."""
        p, whole = s.p, [(50, 0), (66, 26), (68, 62), (54, 100), (45, 118), (49, 144), (44, 168), (26, 186), (0, 192)]
        low, high = part[0] * 192, part[1] * 192
        profile = [(r * k, (h - low) * k) for r, h in bent(whole, 3) if low <= h <= high]
        doll = s.round(x, y, profile, z, colour, on=on, name='doll', cap='wood')
        foot = Solid(doll.x, doll.y, doll.z - low * k, doll.w, doll.d, doll.h)
        P = lambda *pts: [(a * k, b * k) for a, b in pts]
        with s.around(doll, foot):
            if part[0] < .3:
                p.add(fill(oval(-9 * k, -44 * k, 50 * k, 50 * k), apron) + fill(star(-9 * k, -50 * k, 24 * k, 8, .5), RED if apron != RED else '#FFC63A') + fill(oval(-38 * k, -32 * k, 8 * k) + oval(18 * k, -30 * k, 8 * k), BLUE))
            if part[1] > .7:
                p.piece(oval(-8 * k, -126 * k, 35 * k, 33 * k), 'lace')
                p.add(fill(f'M{at(*P((-42, -128)))}Q{at(*P((-34, -158), (-8, -159)))}Q{at(*P((20, -158), (26, -128)))}Q{at(*P((18, -146), (-6, -147)))}Q{at(*P((-34, -146), (-42, -128)))}Z', '#E0923C') + fill(oval(-30 * k, -115 * k, 8 * k, 6 * k) + oval(14 * k, -115 * k, 8 * k, 6 * k), '#FF8FA0', .7))
                eyes(p, -8 * k, -126 * k, 14 * k, 5.5 * k, asleep=p.damaged)
                smile(p, -8 * k, -112 * k, 16 * k)
        return doll

    def mushroom(self, s, x, y, k, on):
        stem = s.round(x, y, [(15 * k, 0), (11 * k, 34 * k)], colour='lace', name='stem', on=on)
        cap = s.round(0, 0, [(30 * k, -4 * k), (35 * k, 2 * k), (28 * k, 22 * k), (14 * k, 32 * k), (0, 35 * k)], colour='tent', soft=True, name='cap', on=stem)
        with s.around(cap):
            s.p.add(fill(''.join(oval(a * k, b * k, 6 * k, 5 * k) for a, b in ((-20, -4), (2, 4), (21, -6), (-6, -20), (12, -24))), LACE))

    def market(self, p, stage):
        s = Site(p)
        goods, red, yellow = (self.honey, self.rings, self.dolls), (RED, LACE), ('#F5A623', LACE)
        if stage == 1:   # a basket of mushrooms, straight from the wood
            basket = s.round(0, 0, [(70, 0), (84, 30), (88, 58)], colour='straw', texture='thatch', name='basket', cap='crust')
            s.belt(basket, 44, 13, RED)
            with s.curved(basket, -12):
                seal(p, 0, -28, 16)
            for x, y, k in (() if p.damaged else ((-38, 22, 1), (36, 26, 1.1), (0, -28, 1.25))):
                self.mushroom(s, x, y, k, basket)
            s.hurt(50, 0, 60, 32, (-40, -76, 30))
        if stage == 2:
            s.stall(-14, 0, 180, 106, 104, red, goods, 'log')
            with s.face(next(solid for solid in s.solids if solid.h == 34)):   # the counter
                seal(p, 0, -17, 14)
            self.nested(s, 112, -38, .66, 'sky-dome')
            s.hurt(50, -50, 120, 40, (-50, -60, 26))
        if stage == 3:   # a beehive; the staff are out in the meadow
            hive = s.round(46, 22, [(r, h) for i, (a, b) in enumerate(((84, 80), (90, 84), (88, 78), (78, 66), (64, 50), (44, 26))) for r, h in ((a - 6, i * 26), (a, i * 26 + 8), (b + 2, i * 26 + 20))] + [(0, 160)], colour='honey', name='hive')
            with s.around(hive):
                p.add(line(''.join(f'M{num(-r)} {num(-h * TALL)}Q0 {num(-h * TALL + r * .86)} {num(r)} {num(-h * TALL)}' for r, h in ((84, 26), (88, 52), (84, 78), (72, 104), (56, 130))), '#C9761E', 5))
            with s.curved(hive, -12):
                door(p, 0, -8, 50, 66, 'bear', frame='lace', texture='')
            if not p.damaged:
                s.stand(46, 0, 170, lambda: self.bees(p), 20, 8, 40, turn=0)
            s.stall(-78, -40, 120, 80, 88, red, goods[:2], 'log')
            s.hurt(90, 0, 110, 42, (20, -66, 90))
        if stage == 4:   # a jar of honey; winter is long
            jar = s.round(34, 16, [(78, 0), (86, 12), (86, 150), (70, 174), (66, 186)], colour='honey', name='jar')
            s.belt(jar, 50, 62, LACE)
            with s.curved(jar, -8):
                door(p, 0, -6, 52, 70, 'leaf-dome', frame='tent')
            with s.curved(jar, 40):
                p.piece(oval(-4, -92, 12, 9) + oval(10, -92, 12, 9), 'lace', 3.5), p.piece(oval(2, -78, 20, 13), 'gold', 4), p.add(line('M-4 -89v22M6 -90v24', INK, 5))
            lid = s.round(0, 0, [(84, -16), (78, 4), (74, 20), (56, 28), (0, 32)], colour='tent', name='lid', on=jar)
            with s.around(lid):
                p.add(fill(''.join(oval(x, y, 9, 7) for x, y in ((-52, -2), (-20, 10), (18, 10), (52, -2), (-32, -20), (6, -16), (38, -22))), LACE))
            s.belt(jar, 176, 9, '#FFC63A')
            s.stand(34, 10, 216, lambda: p.add(line('M0 0L34 -62', INK, 15) + line('M0 0L34 -62', '#E8A05C', 8)) or p.piece(oval(38, -70, 17, 15), 'log'), 20, 8, 70, turn=0)
            s.stall(-84, -40, 120, 80, 88, yellow, goods[1:], 'log')
            s.hurt(90, 0, 170, 44, (30, -74, 120))
        if stage == 5:   # nested dolls; the till is in the smallest one
            low = self.nested(s, -6, 24, 1.56, 'tent', part=(0, .43))
            with s.curved(low, -14):
                door(p, 0, -22, 54, 76, 'sky-dome', frame='gold')
            mid = self.nested(s, 0, 0, 1.2, 'leaf-dome', low, (.2, .5), -12)
            top = self.nested(s, 0, 0, .96, 'gold', mid, (.14, 1), -10, RED)
            if not p.damaged:
                s.stand(0, -6, top.top - 16, lambda: p.body('crown', poly([(-28, 6), (-36, -24), (-16, -12), (0, -34), (16, -12), (36, -24), (28, 6)], 3), 'energy', fill(oval(0, -4, 6), RED), size=7), 40, 8, 40)
            s.hurt(60, 0, 200, 46, (-40, -80, 110))

    def bees(self, p):
        p.open('bees', (0, 0))
        for x, y in ((-44, 10), (40, -6), (-4, -20)):
            p.piece(oval(x, y - 9, 9, 7), 'lace', 3), p.piece(oval(x, y, 13, 9), 'gold', 3.5), p.add(line(f'M{x - 3} {y - 8}v16M{x + 4} {y - 7}v14', INK, 3.5))
        p.close()

    def honey(self, p, x, y):
        for dx in (-14, 14):
            p.piece(rect(x + dx - 12, y - 28, 24, 28, 6), 'honey', 4), p.piece(rect(x + dx - 10, y - 36, 20, 9, 3), 'lace', 3.5)

    def rings(self, p, x, y):
        p.add(''.join(f'<path d="{oval(x + dx, y - dy, 9)}" fill="none" stroke="{INK}" stroke-width="13"/><path d="{oval(x + dx, y - dy, 9)}" fill="none" stroke="#F0B24C" stroke-width="6"/>' for dx, dy in ((-15, 12), (15, 12), (0, 30))))

    def dolls(self, p, x, y):
        for dx, s, c in ((-16, 1, 'tent'), (5, .8, 'sky-dome'), (22, .6, 'leaf-dome')):
            self.doll(p, x + dx, y, .26 * s, c, small=True)

    def doll(self, p, x, y, s, colour='tent', small=False):
        """There is another one inside; (x, y) is her foot."""
        P = lambda *pts: [(x + a * s, y + b * s) for a, b in pts]
        form = curve(P((-52, 0), (-68, -58), (-48, -112), (-46, -150), (0, -186), (46, -150), (48, -112), (68, -58), (52, 0), (0, 6)))
        if small:
            p.piece(form, colour, 4)
            p.add(fill(oval(x, y - 132 * s, 32 * s), '#FFE3C9') + fill(oval(x, y - 50 * s, 30 * s), '#FFD95A'))
            return
        p.body('doll', form, colour, fill(oval(x, y - 36 * s, 50 * s, 56 * s), p.colour('honey')) + fill(star(x, y - 44 * s, 22 * s, 8, .5), RED) + fill(oval(x - 26 * s, y - 20 * s, 7 * s) + oval(x + 26 * s, y - 20 * s, 7 * s), BLUE), light=.7)
        p.body('face', oval(x, y - 134 * s, 36 * s, 33 * s), 'lace', fill(f'M{at(*P((-50, -134)))}Q{at(*P((-30, -160), (0, -162)))}Q{at(*P((30, -160), (50, -134)))}V{num(y - 190 * s)}H{num(x - 50 * s)}Z', '#E0923C'), size=7, ink=5)
        eyes(p, x, y - 134 * s, 15 * s, 5.5 * s, asleep=p.damaged)
        smile(p, x, y - 119 * s, 16 * s)
        p.add(fill(oval(x - 22 * s, y - 122 * s, 8 * s, 6 * s) + oval(x + 22 * s, y - 122 * s, 8 * s, 6 * s), '#FF8FA0', .7))

    def bear(self, p, x, y, s, colour='bear', muzzle='straw', pot_=True, scarf=None):
        """The bear, with his lunch; (x, y) is under him."""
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

    def pedestal(self, s, w, h, colour='log', edge='lace', on=None, sign=True):
        """What the bear sits on, with the keyhole on its front."""
        base = s.block(0, 0, w, w * .8, h, colour=colour, texture='planks' if colour == 'log' else 'bricks', taper=4, on=on, name='pedestal')
        if sign:
            with s.face(base):
                seal(s.p, 0, -h * .45, min(h * .34, 20))
        return s.cornice(base, 13, 8, edge)

    def statue(self, p, stage):
        s = Site(p)
        if stage == 1:   # a stump with the bear in it; he will come out when the honey is gone
            stump = s.round(0, 0, [(92, 0), (78, 14), (72, 40), (70, 122)], colour='lace', cap='straw', name='stump')
            with s.around(stump):
                p.add(line('M-58 -12h16M-62 -70h12M34 4h18M40 -44h20M28 -84h14M52 -14h10M-40 12h12', '#4A3568', 6))
            with s.curved(stump, -16):
                p.piece(oval(0, -72, 44, 42), 'wood-dark')
                for k in (-1, 1):
                    p.piece(oval(k * 23, -94, 11), 'bear', 4)
                p.body('head', oval(0, -70, 34, 31), 'bear', size=7)
                p.piece(oval(0, -59, 18, 14), 'straw', 4), p.add(fill(oval(0, -65, 6, 4.5), INK))
                eyes(p, 0, -78, 14, 5, asleep=p.damaged), seal(p, 0, -14, 13)
            with s.face(stump, 'top'):
                p.add(line(oval(0, 0, 46) + oval(0, 0, 24), '#C98A4A', 4))
            s.hurt(50, -10, 112, 34, (-40, -60, 40))
        if stage == 2:   # a bear of this year's straw; last year's went home with a cow
            bale = s.round(0, 0, [(78, 0), (86, 10), (86, 52), (78, 62)], colour='straw', texture='thatch', name='bale')
            s.belt(bale, 10, 9, RED), s.belt(bale, 43, 9, RED)
            with s.curved(bale, -10):
                seal(p, 0, -32, 17)
            s.stand(0, -14, 0, lambda: self.bear(p, 0, 0, .84, 'straw', 'lace', False, 'sky-dome'), 90, 60, 180, on=bale, shadow=80)
            s.hurt(44, -20, 220, 34, (-40, -70, 30))
        if stage == 3:   # the bear on a honey pot that was full this morning
            jar = s.round(0, 0, [(76, 0), (92, 26), (88, 62), (72, 78), (80, 88)], colour='sky-dome', soft=True, name='pot', cap='honey')
            s.belt(jar, 46, 9, LACE)
            with s.curved(jar, -10):
                seal(p, 0, -28, 17)
            s.stand(0, -10, 0, lambda: self.bear(p, 0, 0, .98, pot_=False, scarf='tent'), 100, 60, 220, on=jar, shadow=90)
            s.hurt(50, -20, 270, 42, (40, -84, 40))
        if stage == 4:
            for x in (-72, 0, 72):
                self.birch(s, x, 0, 36, 120)
            for x in (-36, 36):
                top = self.birch(s, x, 0, 36, 120, z=62)
            with s.frame_of(s.solids[1], s.frame((0, -61, 36), (1, 0, 0), (0, 0, -1))):
                seal(p, 0, 0, 20)
            s.stand(0, -14, top.top - 4, lambda: self.bear(p, 0, 0, .86, scarf='tent'), 100, 60, 220, shadow=90)
            s.hurt(50, -20, 290, 42, (-36, -62, 96))
        if stage == 5:   # the golden bear; the firebird lent him her tail
            low = self.pedestal(s, 226, 34, 'tent', 'gold')
            top = self.pedestal(s, 160, 24, 'lace', 'gold', low, False)

            def tail():
                for i in (0, 6, 1, 5, 2, 4, 3):
                    a, c = math.radians(-168 + i * 26), ('tent', 'honey', 'sky-dome', 'energy', 'sky-dome', 'honey', 'tent')[i]
                    P = lambda u, v: (u * math.cos(a) - v * math.sin(a), u * math.sin(a) + v * math.cos(a))
                    p.body('feather', curve([P(10, 0), P(92, 30), P(140, 26), P(162, 0), P(140, -26), P(92, -30)]), c, fill(oval(*P(126, 0), 17), '#FFF3C4') + fill(oval(*P(126, 0), 8), BLUE), size=9)
            s.stand(-20, 14, 112, tail, 100, 8, 170, on=top)
            s.stand(0, -18, 0, lambda: self.bear(p, 0, 0, .92, 'gold', 'lace', scarf='tent'), 100, 50, 220, on=top, shadow=90)
            s.hurt(60, -20, 270, 44, (-10, -100, 20)), s.hurt(-120, 14, 250, 30, None, False)

    def balalaika(self, s, x, y, k, on=None, colour='honey'):
        """Large enough for a gate: its body has three corners, and a town goes in by the hole."""
        p = s.p
        neck = s.block(x, y + 4, 20 * k, 18 * k, 142 * k, 96 * k, 'bear', '', name='neck', on=on)
        head = s.block(x, y + 4, 40 * k, 22 * k, 34 * k, 232 * k, 'tent', '', taper=-5 * k, name='head', on=on)
        with s.face(head):
            p.add(fill(''.join(oval(a * k, b * k, 5 * k) for a in (-11, 11) for b in (-10, -24)), '#FFF3C4'))
        body = s.extrude([(a * k, b * k) for a, b in ((-98, 0), (98, 0), (100, 12), (16, 132), (0, 138), (-16, 132), (-100, 12))], x, y, 52 * k, 0, colour, '', name='balalaika')
        with s.face(body):
            p.add(line(path([(a * k, -b * k) for a, b in ((-84, 10), (84, 10), (6, 122), (-6, 122))], True), RED, 6 * k) + fill(oval(0, -100 * k, 10 * k), '#59332E')
                  + line(''.join(f'M{num(a * k)} {num(-138 * k)}V{num(-84 * k)}' for a in (-5, 0, 5)), '#FFFDF2', 2.4) + line(f'M{num(-12 * k)} {num(-84 * k)}H{num(12 * k)}', '#59332E', 6))
        with s.face(neck):
            p.add(line(''.join(f'M{num(-10 * k)} {num(-b * k)}h{num(20 * k)}' for b in (54, 72, 90, 108, 126)), '#FFC63A', 4) + line(''.join(f'M{num(a * k)} {num(-142 * k)}V0' for a in (-5, 0, 5)), '#FFFDF2', 2.4))
        return body

    def city_wall(self, p, stage):
        s = Site(p)
        if stage == 1:   # the pots dry on the fence, the cat on the gate
            for x in (-92, 92):
                for i in range(5):
                    s.block(x - 44 + i * 22, 0, 13, 13, 74 + i % 2 * 8, colour='log', texture='', name='post')
                fence = s.block(x, -4, 106, 20, 54, colour='straw', texture='thatch', name='wattle')
                with s.face(fence):
                    p.add(line(''.join(f'M-56 {y}q13 -9 26 0t26 0t26 0t26 0t26 0' for y in (-14, -32, -48)), '#B9803A', 5))
            gate = s.block(0, 0, 76, 18, 82, colour='tent', texture='boards', name='gate')
            with s.face(gate):
                seal(p, 0, -42, 17)
            s.stand(92, 0, 74, lambda: pot(p, 0, 0, 1.1, 'sky-dome', LACE)), s.stand(-114, 0, 74, lambda: pot(p, 0, 0, 1.1, 'honey', RED))
            s.stand(0, 0, 80, lambda: self.cat(p, 0, 0, 1.1), 40, 10, 60)
            s.hurt(130, 0, 70, 36, (-90, -16, 30))
        if stage == 2:
            for x in (-106, 106):
                spikes = [(54 - 12 * i, 82 + (16 if i % 2 else 0)) for i in range(10)]
                fence = s.extrude([(-54, 0), (54, 0), *spikes], x, 0, 20, colour='log', texture='boards', name='palisade')
                with s.face(fence):
                    p.add(line('M-54 -24H54M-54 -66H54', LACE, 7))
            gate = self.log(s, 0, 0, 110, 84, 96)
            with s.face(gate):
                door(p, 0, 0, 58, 76, 'tent', 'square', 'lace')
            roof = s.roof(gate, 46, 18, 'leaf-dome', 'shingles', trim='lace')
            s.stand(0, 0, roof.peak[2] - 6, lambda: self.cat(p, 0, 0, 1.3, 'honey'), 40, 10, 60)
            s.hurt(130, 0, 80, 38, (-100, -14, 40))
        if stage == 3:
            wall = s.block(0, 0, 170, 50, 92, colour='lace', texture='bricks')
            with s.face(wall):
                door(p, 0, 0, 62, 78, 'tent', frame='log')
            top = s.cornice(wall, 13, 6, 'tent')
            for x in (-122, 122):
                tower = self.log(s, x, 0, 84, 78, 128, lights=(0,), side=(0,), z=84)
                s.tip(s.roof(tower, 84, 18, 'leaf-dome', 'shingles', trim='lace'), 1)
            s.stand(0, 0, 0, lambda: self.cat(p, 0, 0, 1.5), 40, 10, 80, on=top)
            s.hurt(122, -20, 190, 42, (-60, -28, 70)), s.hurt(-160, 0, 130, 28, None, False)
        if stage == 4:   # you may come in if you know the tune
            for x in (-116, 116):
                wall = s.block(x, 10, 96, 46, 92, colour='tent', texture='bricks')
                s.battlements(wall, 2, 18, 'lace')
            body = self.balalaika(s, 0, -6, 1.12)
            with s.face(body):
                door(p, 0, 0, 62, 86, 'leaf-dome', frame='tent')
            s.stand(122, 10, 92, lambda: self.cat(p, 0, 0, 1.4, 'honey'), 40, 10, 80)
            s.hurt(80, -20, 70, 36, (-70, -40, 40)), s.hurt(-150, 0, 90, 30, None, False)
        if stage == 5:   # the wall belongs to her
            for x in (-100, 100):
                wall = s.block(x, 10, 70, 46, 104, colour='tent', texture='bricks')
                s.battlements(wall, 2, 18, 'lace')
            for x in (-142, 142):
                tower = s.round(x, 6, [(42, 0), (39, 140)], colour='tent', texture='bricks')
                s.belt(tower, 122, 10, LACE)
                with s.curved(tower, -14):
                    window(p, 0, -90, 24, 38, frame='gold')
                self.onion(s, tower, 42, 'sky-dome' if x < 0 else 'leaf-dome', 'swirl')
            gate = s.block(0, -6, 140, 84, 116, colour='lace', texture='bricks', name='gate')
            with s.face(gate):
                door(p, 0, 0, 66, 92, 'tent', frame='gold')
            top = s.cornice(gate, 16, 8, 'gold', (RED, '#FFD036'))
            s.stand(0, -4, 0, lambda: self.cat(p, 0, 0, 2.2, 'honey'), 60, 20, 130, on=top)
            s.hurt(60, -40, 140, 42, (-40, -50, 100)), s.hurt(-142, 0, 170, 32, None, False)
