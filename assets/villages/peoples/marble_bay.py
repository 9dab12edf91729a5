"""Village 3: white marble over a blue bay. An owl thinks for everybody, and the goats go where they like."""
import distance
import yards
from crew import *
from land import *
from parts import *
from people import People
from solids import *

SEA, WHITE, GOLD = '#2F7FD6', '#FFFDF6', '#FFC72E'


class MarbleBay(People):
    folder, title = 'village-3', 'MARBLE BAY'
    colours = {'marble': ('#FFFFFF', '#F3F1F6', '#C9CBE2'), 'sea-blue': ('#7CC4FF', '#2F7FD6', '#1F4FA8'), 'terracotta': ('#FFB07C', '#F0743F', '#BE4A36'), 'rock': ('#F3E3C6', '#D8BD95', '#A98A72'),
               'olive': ('#C3D675', '#93AE50', '#5F7F3E'), 'noon': ('#2FA4EA', '#86D2F5', '#E9F8F4'), 'coast': ('#F4E7B4', '#E3D38E', '#C9C077'), 'bay': ('#58D6E6', '#2494D8', '#1B56AE'), 'bronze': ('#FFE2A0', '#F2A443', '#BC6430'), 'shade-room': ('#8F97DC', '#6D6FC0', '#8C7FC4')}
    textures = {'gold-tiles': '#F0A028', 'bricks': '#D5D3E6', 'blocks': '#CFCDE2', 'flutes': '#C3C6E0', 'tiles': '#9A4436', 'boards': '#1C4C9A', 'planks': '#8A4429', 'thatch': '#8E6B34'}
    wall, roof, rubble, raw, side = 'marble', 'terracotta', 'marble', '#FFE9C9', '#4A4A9C'

    def stock(self, s, x, y):
        drum = s.round(x - 24, y, [(22, 0), (22, 26)], 7, texture='flutes')
        s.round(0, 0, [(20, 0), (20, 24)], texture='flutes', on=drum)
        s.round(x + 26, y - 4, [(18, 0), (18, 22)], 7, texture='flutes')

    def owl(self, p, x, y, s, colour):
        """The thinker, sitting on something small."""
        P = lambda *pts: [(a * s, b * s) for a, b in pts]
        p.add(f'<g transform="translate({at((x, y))})">')
        for k in (-1, 1):
            p.body('wing', curve(P((k * 40, -128), (k * 66, -108), (k * 74, -66), (k * 56, -18), (k * 38, -40))), colour, size=8)
        for k in (-1, 1):
            p.body('ear', curve(P((k * 16, -172), (k * 40, -186), (k * 68, -212), (k * 64, -168), (k * 52, -140))), colour, size=7)
        p.body('trunk', curve(P((-54, -60), (-62, -118), (-56, -160), (-30, -182), (0, -186), (30, -182), (56, -160), (62, -118), (54, -60), (36, -8), (0, 0), (-36, -8))), colour)
        p.body('belly', oval(-4 * s, -48 * s, 36 * s, 42 * s), 'rock', self.down(s), size=8)
        p.add(f'<g transform="translate({num(-4 * s)} 0)">'), self.gaze(p, -134 * s, 29 * s), p.add('</g>')
        p.piece(''.join(oval(a * s, -2 * s, 9 * s, 7 * s) for a in (-28, -12, 12, 28)), 'gold', 4)
        p.add('</g>')

    def down(self, s):
        """Soft feathers on an owl's belly."""
        return line(''.join(f'M{at((a * s, b * s))}q{num(7 * s)} {num(8 * s)} {num(14 * s)} 0' for a, b in ((-27, -56), (1, -56), (-13, -40), (-27, -24), (1, -24))), '#A98A72', 4)

    def climber(self, g):
        """The goat that ate the winner's wreath."""
        legs = 'M-22 -24V-3M-9 -22V-3M12 -22V-3M24 -24V-3'
        g.add(line(legs, INK, 15) + line(legs, '#E9D3B0', 7) + line('M-22 -5v2M-9 -5v2M12 -5v2M24 -5v2', '#6B4A52', 7) + cut('M-32 -48Q-48 -62 -50 -50Q-46 -38 -32 -38Z', '#FFF9EC', 5))
        g.body('fleece', curve([(-36, -40), (-26, -58), (6, -60), (32, -56), (36, -36), (28, -18), (-4, -13), (-30, -18)]), 'linen', size=8)
        g.add(cut('M24 -92Q20 -118 2 -120Q12 -108 14 -88Z', '#D8BD95', 4.5) + cut('M40 -94Q42 -120 24 -128Q30 -112 29 -92Z', '#D8BD95', 4.5) + cut('M14 -82Q-6 -88 -10 -74Q2 -66 18 -72Z', '#F3DFC0', 4.5))
        g.add(cut('M42 -54L52 -34L58 -55Z', '#E9D3B0', 4.5))
        g.body('head', curve([(10, -76), (20, -96), (42, -96), (56, -80), (66, -66), (60, -52), (42, -50), (20, -54)]), 'linen', size=8)
        g.add(fill(oval(30, -66, 6.5, 4.5), '#FF9F98') + fill(oval(38, -78, 5, 6.8), INK) + fill(oval(36.5, -81, 2), '#FFF') + fill(oval(61, -68, 2.6, 2), '#6B4A52') + line('M46 -60Q54 -56 62 -60', INK, 4))
        g.add(line('M58 -60Q76 -62 84 -74', INK, 8) + line('M58 -60Q76 -62 84 -74', '#6F8F3E', 3.5) + cut('M68 -62Q66 -48 78 -46Q80 -58 68 -62ZM76 -68Q86 -56 96 -62Q90 -74 76 -68ZM82 -74Q80 -90 92 -92Q96 -78 82 -74Z', '#93AE50', 4))

    def goat(self, p, s):
        """The goat on a building, standing where nobody can have climbed."""
        if not p.damaged:
            p.open('goat', (0, 0)), p.add(f'<g transform="scale({s})">')
            self.climber(p)
            p.close(), p.close()

    def land(self, g):
        g.earth, g.paving = ('#7CCB45', .62), ('#3F62B8', .3)
        g.haze = '#D6ECF6', .3
        g.sky('noon')
        g.sun(420, 376, 58)
        g.bank(474)
        g.clouds('#FFFFFF', .9, (180, 262, .9), (640, 372, .7))
        g.fill('M0 470H1080V680H0Z', 'bay')
        g.line('M60 500h90M420 492h70M600 530h110M930 500h80M300 548h60', '#FFFFFF', 5, .6)
        with g.part('islands'):
            for x, top, w in ((150, 416, 150), (20, 470, 110), (268, 500, 106), (984, 410, 150), (1090, 460, 100), (846, 484, 130)):
                distance.crag(g, x, top, w, 574, '#E9D8A8', '#B09A86', '#9CD4EE', '#8FB56A')
            g.fill(oval(130, 574, 252, 7) + oval(950, 574, 240, 7), '#FFFFFF', .6)
            for x, y, w, h in ((113, 470, 34, 28), (154, 456, 40, 34), (197, 470, 34, 26), (79, 510, 38, 28), (238, 502, 36, 28), (938, 470, 36, 30), (984, 452, 44, 36), (1030, 470, 36, 28), (889, 510, 38, 28), (1040, 520, 40, 30)):
                distance.tower(g, x, y, w, h, '#FFFFFF', g.haze[0], SEA if x in (154, 79, 984, 1040) else None, 'dome', '#6F9CC9')
        with g.part('far-ship', (520, 540), edge='#7E4A3E'):
            g.fill('M470 532H570Q560 556 540 556H496Q476 552 470 532Z', '#A8523F'), g.fill('M516 528V456H522V528Z', '#7E4630'), g.fill('M484 466H554Q564 494 554 520H484Q496 494 484 466Z', '#FFFDF6'), g.fill('M488 480H558V494H490Z', '#F2583F')
        g.hills((590, 570, 600, 618, 606, 580, 596), '#B9C873', woods='#8FA858')
        g.hills((624, 606, 622, 646, 628, 610, 626), 'coast', bottom=1920)
        g.folds('#E9F5A8', '#6F9A48', (1060, 1050, 1084, 1076, 1060, 1070), steps=210)   # an upper town and a lower one
        g.scatter('grass', '#B3A85A', 50)
        g.way('#B3A266', '#FFFDF4', 48, '#FFFFFF', stones='#DCDAEC')
        g.yards(yards.marble)
        g.put('cypress', cypress('#6FA85A', '#467F50'), (18, 712, 1.15), (62, 700, .85), (404, 650, .7), (1062, 704, 1.15), (4, 1250, 1.05), (1076, 1254, 1.1))
        g.put('olive', tree('#9A7A5E', '#C3D07C', '#94AE50', '#6E8A44'), (684, 652, .6), (1050, 1608, -1.05), (26, 1612, 1.1))
        g.put('lavender', flowers('#A98BE6', '#7FA34E', '#D9C6FF'), (452, 664, .5), (950, 1600, .9), (130, 1610, .9))
        drum = cut('M-46 -44A15 22 0 0 0 -46 0H30A15 22 0 0 0 30 -44Z', '#FBF8FF') + line('M-50 -31H28M-52 -16H28', '#CBC8E2', 4) + cut(oval(30, -22, 15, 22), '#E6E2F2') + fill(oval(30, -22, 5, 8), '#B9B4D2')
        g.put('drum', drum, (190, 1664, 1.15))
        g.put('column', lambda g: column(g, 0, 0, 36, 66, 'marble', 'marble', texture='flutes'), (312, 1644, 1), shadow=26)
        g.put('jars', lambda g: (pot(g, 0, 0, 1.1, 'terracotta', '#3F82D8'), pot(g, -36, 6, .8, 'terracotta', '#FFFDF6')), (884, 1604, 1))
        g.groves('cypress', 'olive', about=('lavender', 'jars'))
        g.water((1704, 1686, 1680, 1681, 1681, 1686, 1703), 'bay')
        g.being('goat', 184, 1613, self.climber, 0)
        g.being('guard', 312, 1578, lambda g: self.owl(g, 0, 0, .36, 'marble'), 0)
        with g.part('dolphin', (420, 1740), (164, 6)):
            g.add(cut('M192 1750Q206 1668 282 1660Q336 1660 356 1706L376 1712L352 1720Q316 1700 286 1712Q240 1722 232 1752Z', '#5E8FD0') + fill('M232 1752Q240 1722 286 1712Q316 1700 352 1720Q310 1716 290 1728Q256 1738 250 1754Z', '#E3F1FF') + cut('M262 1664Q256 1634 232 1626Q236 1654 240 1672Z', '#4673B4') + fill(oval(330, 1692, 5), '#24315E'))
        with g.part('ship', (720, 1740)):
            g.fill('M716 1700V1524H726V1700Z', '#8A5240')
            g.add(cut('M644 1540H798Q818 1606 798 1672H644Q666 1606 644 1540Z', '#FFFDF6') + fill('M653 1572H805V1598H659ZM658 1624H806V1650H653Z', SEA))
            g.add(cut('M604 1694Q590 1660 606 1650Q620 1676 640 1692Q720 1712 808 1692Q838 1670 850 1636Q866 1670 846 1712Q820 1746 780 1748H672Q626 1744 604 1694Z', '#C05F42') + fill('M622 1708Q720 1730 832 1704L824 1716Q720 1742 632 1720Z', '#FFD9A0') + fill(oval(642, 1714, 7), '#FFFFFF') + fill(oval(642, 1714, 3.5), '#24315E'))

    def gaze(self, p, y, r, beak='gold'):
        """The eyes that see everything, and the beak."""
        p.piece(oval(-r, y, r) + oval(r, y, r), 'marble', 6)
        if p.damaged:
            p.add(line(''.join(f'M{num(k * r - r * .6)} {num(y)}q{num(r * .6)} {num(r * .6)} {num(r * 1.2)} 0' for k in (-1, 1)), INK, r * .2))
        else:
            p.add(fill(oval(-r * .9, y, r * .7) + oval(r * .9, y, r * .7), '#FFB62E') + fill(oval(-r * .86, y, r * .46) + oval(r * .86, y, r * .46), INK)
                  + fill(oval(-r * 1.04, y - r * .22, r * .17) + oval(r * .68, y - r * .22, r * .17), '#FFF'))
        p.piece(poly([(-r * .36, y + r * .4), (r * .36, y + r * .4), (0, y + r * 1.2)], 3), beak, 5)

    def head(self, s, on, r, colour, beak='gold'):
        """A dome that is an owl."""
        skin = tiling(colour, 'tiles')
        s.round(0, 0, [(r + 4, 0), (r + 6, 9)], colour='marble', on=on, name='ring', ink=4)
        for k in (-1, 1):
            s.round(k * r * .6, k * r * .2, [(r * .42, 0), (r * .34, r * .4), (0, r * .96)], r * .56, colour, on=on, name='ear', soft=True)
        s.round(0, 0, [(r, 0), (r * .98, r * .4), (r * .8, r * .76), (r * .44, r), (0, r * 1.08)], 9, colour, skin, 'head', on, soft=True)
        s.stand(r * .3, -r * .95, r * .36, lambda: self.gaze(s.p, 0, r * .38, beak), 10, 10, 40, on=on)

    def pillar(self, s, x, y, h, r=9, on=None, cap=SEA):
        """A column, drawn once for all that are equal; `cap` is the colour of the ring at its neck."""
        def draw():
            foot, low, neck, head, top = (-up * TALL for up in (5, 8, h - 14, h - 6, h))
            wide, thin = r + 4, r * .88
            arc = lambda r, way: f'A{num(r)} {num(r * FLAT)} 0 0 {way} '
            d = f'M{at((-wide, 0))}{arc(wide, 0)}{at((wide, 0))}L{at((wide, foot), (r, low), (thin, neck), (wide, head), (wide, top))}{arc(wide, 0)}{at((-wide, top), )}L{at((-wide, head), (-thin, neck), (-r, low), (-wide, foot))}Z'
            s.p.body('column', d, 'marble', fill(rect(r * .3, top, wide, h + wide, 0), s.p.people.side, .26) + fill(f'M{at((-thin - 2, neck))}{arc(thin + 2, 0)}{at((thin + 2, neck))}v-7H{num(-thin - 2)}Z', cap)
                     + line(f'M{at((-wide, head))}{arc(wide, 0)}{at((wide, head))}M{at((-wide, foot))}{arc(wide, 0)}{at((wide, foot))}', s.p.people.side, 2, .5), shade=0, ink=4)
        s.stand(x, y, 0, lambda: s.p.stamp(f'column-{h}-{r}-{cap[1:]}', 0, 0, draw), 2 * r, 2 * r, h, on=on)

    def ring(self, s, on, r, h, thick, angles, cap=SEA):
        """Columns in a circle, as many as can be seen."""
        for a in (math.radians(a) for a in sorted(angles, key=lambda a: -math.sin(math.radians(a)))):
            self.pillar(s, r * math.cos(a), r * math.sin(a), h, thick, on, cap)

    def temple(self, s, x, y, w, d, h, on=None, cap=SEA, count=4, deep=3, roof=0, has_door=True):
        """A step, a room, columns round it, a painted beam and the gable, from which somebody looks down."""
        p = s.p
        step = s.block(x, y, w + 22, d + 22, 11, texture='', on=on, name='step')
        room = s.block(0, 6, w - 46, d - 46, h, colour='shade-room', texture='', on=step, name='room')
        if has_door:
            with s.face(room):
                door(p, -12, 0, 46, h * .8, 'sea-blue', 'square', 'marble')
        left, front = 11 - w / 2, 11 - d / 2
        for i in range(deep - 1, 0, -1):
            self.pillar(s, -left, front - 2 * front * i / (deep - 1), h, on=step, cap=cap)
        for i in range(count):
            across = 2 * i / (count - 1) - 1   # further apart in the middle, where the door is
            self.pillar(s, math.copysign(abs(across) ** .7, across) * -left, front, h, on=step, cap=cap)
        beam = s.block(0, 0, w, d, 17, h, texture='', on=step, name='beam')
        for side, long in (('front', w), ('right', d)):
            with s.face(beam, side):
                p.add(fill(''.join(rect(k * 18 - 5, -13, 9, 9, 0) for k in range(-int(long / 36), int(long / 36) + 1)), cap))
        if roof:
            made = s.gable(beam, roof, 12, wall='sea-blue', trim='marble', inside=lambda: self.gaze(p, -roof * .38, roof * .29))
            made.peak = beam.x, made.near + 8, made.peak[2]
            return made
        return beam

    def town_hall(self, p, stage):
        s = Site(p)
        if stage == 1:   # a hut with an owl's eyes in its gable, and a vine
            hut = s.block(-44, 0, 128, 124, 74)
            with s.face(hut):
                door(p, 0, 0, 46, 62, 'sea-blue')
            with s.face(hut, 'right'):
                window(p, 0, -42, 28, 32, frame='sea-blue')
            s.gable(hut, 62, 14, wall='marble', trim='marble', inside=lambda: self.gaze(p, -22, 17))
            for x, y in ((116, 44), (50, -44), (116, -44)):
                s.block(x, y, 9, 9, 74, colour='wood', texture='', name='post', ink=4)
            s.block(82, 0, 98, 108, 8, 74, 'wood', 'planks', name='roof')
            for x, y, size in ((62, 26, 1), (104, 10, 1.1), (76, -30, 1.15)):
                s.stand(x, y, 78, lambda: bush(p, 0, 0, size, 'olive', '#8E63E0'))
            s.hurt(-44, 62, 130, 36, (-80, -62, 50))
        if stage == 2:
            self.temple(s, 0, 0, 200, 160, 82, roof=74)
            s.hurt(112, 92, 100, 42, (-40, -92, 100))
        if stage == 3:
            base = s.block(0, 0, 306, 226, 12, texture='', name='step')
            s.tip(self.temple(s, 0, 0, 262, 184, 104, base, count=6, deep=4, roof=100), 1.7, kind='star')
            s.hurt(140, 104, 136, 50, (-30, -106, 120)), s.hurt(-134, -96, 132, 28, None, False)
        if stage == 4:
            hall = self.temple(s, 0, 0, 250, 200, 92, count=6, deep=4)
            step = s.round(0, 6, [(86, 0), (86, 10)], on=hall, name='step')
            s.round(0, 0, [(56, 0), (56, 74)], colour='shade-room', on=step, name='room')
            self.ring(s, step, 72, 72, 8, range(-160, 70, 32))
            for x, y in ((-94, -70), (90, -70), (96, 64)):
                s.stand(x, y, 0, lambda: bush(p, 0, 0, .8, 'leaf', '#F5569F'), on=hall)
            ring = s.round(0, 0, [(84, 0), (84, 14)], 72, on=step, name='beam')
            self.head(s, ring, 76, 'terracotta')
            s.hurt(40, 40, 270, 40, (-70, -106, 100)), s.hurt(128, 102, 110, 36, None, False)
        if stage == 5:
            base = s.block(0, 0, 306, 236, 16, texture='', name='step')
            step = s.round(0, 12, [(122, 0), (122, 14)], on=base, name='step')
            s.round(0, 0, [(84, 0), (84, 96)], colour='sea-blue', on=step, name='room')
            gate = s.block(14, -84, 66, 24, 84, texture='', on=step, name='gate')
            with s.face(gate):
                door(p, 0, 0, 46, 68, 'red', frame='gold')
            self.ring(s, step, 106, 96, 11, (*range(-166, -100, 24), *range(-52, 70, 24)), GOLD)
            beam = s.round(0, 0, [(118, 0), (124, 24)], 96, 'gold', on=step, name='beam')
            s.belt(beam, 7, 8, SEA)
            self.head(s, beam, 106, 'gold', 'terracotta')
            for x in (-122, 122):
                t = s.round(x, -88, [(24, 0), (22, 62)], texture='flutes', on=base)
                s.flag(0, 0, 0, 44, 'energy', on=s.dome(t, 23, colour='energy'))
            s.hurt(60, 60, 250, 50, (-40, -120, 120)), s.hurt(-122, -88, 100, 28, None, False)

    def cube(self, s, x, y, w, d, h, on=None, dome=None, lights=1, side=1):
        """A white house; the roof is a dome or a terrace, with room for a goat."""
        house = s.block(x, y, w, d, h, on=on, name='house', r=7)
        for name, count, long in (('front', lights, w), ('right', side, d)):
            with s.face(house, name):
                for i in range(count):
                    window(s.p, long * ((i + .5) / count - .5), -h * .56, 24, 30, frame='sea-blue')
        s.sink(house)
        if dome:
            s.dome(house, min(w, d) / 2 - 12, colour=dome, ring='marble', ribs=1)
        return house

    def wheel(self, p, r):
        """The sails of an island's mill: small cloths on a wheel of rope. Some are lost when it is damaged."""
        p.open('sails', (0, 0))
        spot = lambda a, r: (r * math.cos(math.radians(a)), r * math.sin(math.radians(a)))
        spokes = ''.join(path([(0, 0), spot(a, r)]) for a in range(10, 370, 45))
        p.add(line(spokes + oval(0, 0, r * .9), INK, 10) + line(spokes + oval(0, 0, r * .9), '#E9A25C', 4))
        for k, colour in enumerate(('marble', 'energy')):
            p.piece(''.join(path([spot(a, r * .2), spot(a, r * .98), spot(a + 30, r * .88)], True) for a in range(10 + 45 * k, 370, 90) if not p.damaged or a < 200), colour)
        p.piece(oval(0, 0, 11), 'gold')
        p.close()

    def home(self, p, stage):
        s = Site(p)
        if stage == 1:
            column = s.extrude([(64 * math.sin(a), 56 - 64 * math.cos(a)) for a in (math.pi * (.16 + i / 12) for i in range(21))], 0, 0, 150, name='column')
            with s.face(column):
                p.add(line(oval(0, -56, 52), '#C3C6E0', 6)), door(p, 0, -2, 48, 70, 'sea-blue')
            s.stand(-84, -84, 0, lambda: pot(p, 0, 0, 1.1, plant='#F5569F'))
            s.hurt(50, 76, 90, 40, (-30, -76, 92))
        if stage == 2:
            house = self.cube(s, -20, 0, 150, 130, 96, lights=0, side=0)
            with s.face(house):
                door(p, -28, 0, 46, 68, 'sea-blue'), window(p, 36, -52, 26, 32, frame='sea-blue')
            for i in range(5):
                s.block(74, 50 - i * 26, 36, 26, 90 - i * 18, name='stair', texture='')
            s.stand(-20, 0, 0, lambda: self.goat(p, .95), on=house)
            s.hurt(-96, -66, 96, 38, (44, -65, 24))
        if stage == 3:
            self.cube(s, -56, 30, 120, 120, 150, dome='sea-blue', lights=2, side=1)
            low = self.cube(s, 42, -30, 140, 120, 90, lights=0, side=2)
            with s.face(low):
                door(p, -20, 0, 46, 68, 'sea-blue'), window(p, 40, -52, 24, 30, frame='sea-blue')
            s.stand(20, 0, 0, lambda: self.goat(p, .85), on=low)
            s.hurt(-116, -30, 150, 40, (84, -90, 30))
        if stage == 4:
            low = self.cube(s, 0, 0, 240, 190, 82, lights=0, side=3)
            with s.face(low):
                door(p, 0, 0, 48, 64, 'sea-blue'), window(p, -76, -46, 26, 32, frame='sea-blue'), window(p, 76, -46, 26, 32, frame='sea-blue')
            mid = self.cube(s, -36, 26, 150, 126, 76, on=low, lights=3, side=2)
            self.cube(s, -18, 14, 100, 94, 62, on=mid, dome='sea-blue', lights=2, side=1)
            s.stand(84, -30, 0, lambda: self.goat(p, .85), on=low)
            s.stand(-92, -66, 0, lambda: bush(p, 0, 0, 1.1, 'leaf', '#F5569F'), on=low), s.stand(62, -30, 0, lambda: bush(p, 0, 0, .8, 'leaf', '#F5569F'), on=mid)
            s.hurt(118, 94, 82, 42, (-44, -95, 30)), s.hurt(-108, -36, 150, 30, None, False)
        if stage == 5:   # up and up, with a mill on top
            mill = s.round(0, 46, [(74, 0), (52, 252)], texture='bricks', name='mill')
            s.belt(mill, 120, 14, SEA)
            s.cone(mill, 74, 18, 'gold', 'thatch')
            self.cube(s, -112, 16, 96, 110, 92, dome='sea-blue', lights=2, side=1)
            self.cube(s, 112, 16, 96, 110, 92, dome='sea-blue', lights=2, side=2)
            low = self.cube(s, 0, -74, 150, 84, 74, lights=0, side=1)
            with s.face(low):
                door(p, -10, 0, 50, 62, 'sea-blue', frame='gold')
            s.stand(30, -10, 206, lambda: self.wheel(p, 84), 10, 10, 60)
            s.stand(30, 0, 0, lambda: self.goat(p, .7), on=low)
            s.hurt(160, 70, 92, 44, (46, -116, 34)), s.hurt(-156, -40, 92, 32, None, False)

    def fish(self, p, x, y):
        """Three fish on ice."""
        for dx, c in ((-14, 'sea-blue'), (0, 'pink'), (14, 'energy')):
            p.piece(f'M{x + dx} {y - 40}Q{x + dx + 12} {y - 24} {x + dx + 2} {y - 8}L{x + dx + 8} {y + 2}H{x + dx - 8}L{x + dx - 2} {y - 8}Q{x + dx - 12} {y - 24} {x + dx} {y - 40}Z', c, 3.5)
            p.add(fill(oval(x + dx, y - 30, 2.4), INK))

    def olives(self, p, x, y):
        heap(p, x, y, 'olive', 8, (3, 2))

    def jars(self, p, x, y):
        pot(p, x - 12, y, .8, 'terracotta', SEA), pot(p, x + 12, y, .9, 'terracotta', SEA)

    def tent(self, s, w, d, h, colours, cap=SEA):
        """Columns that hold up a striped cloth, with room on top; wares lie between them."""
        step = s.block(0, 0, w + 26, d + 26, 12, texture='', name='step')
        room = s.block(0, 24, w - 50, d - 60, h, colour='shade-room', texture='', on=step, name='room')
        with s.face(room):
            door(s.p, 0, 0, 50, h * .8, 'sea-blue', frame='marble')
        wares, count = (self.fish, self.olives, self.jars), round(w / 70)
        for i in range(count):
            x = (w - 16) * ((i + .5) / count - .5)
            table = s.block(x, -d / 2 + 12, 52, 30, 30, colour='wood', texture='planks', on=step, name='counter')
            s.stand(0, 0, 0, lambda: s.p.damaged or wares[i % 3](s.p, 0, 0), 10, 10, 30, on=table)
        for i in range(2, 0, -1):
            self.pillar(s, w / 2, d * (i / 2 - .5), h, on=step, cap=cap)
        for i in range(count + 1):
            self.pillar(s, w * (i / count - .5), -d / 2, h, on=step, cap=cap)
        corners = lambda w, d, z: [(i * w / 2, j * d / 2, z) for i, j in ((-1, -1), (1, -1), (1, 1))]
        (a, b, c), (e, f, g) = corners(w + 50, d + 50, h + 6), corners(w * .46, d * .5, h + 58)
        s.cloth(Solid(0, 0, h + 6, w + 50, d + 50, 52), [((a, b), (e, f)), ((b, c), (f, g))], colours)
        return s.block(0, 0, w * .46, d * .5, 8, h + 56, texture='', name='top')

    def amphora(self, s, x, y, r, h, on=None, colour='terracotta', paint=(SEA, WHITE)):
        """A jar, far too big."""
        def handles():
            for k in (-1, 1):
                tube(s.p, f'M{num(k * r * .3)} {num(-h * .84)}C{num(k * r)} {num(-h * .9)} {num(k * r * 1.1)} {num(-h * .7)} {num(k * r * .72)} {num(-h * .6)}', r * .2, colour)
        s.stand(x, y, 0, handles, 10, 10, h, on=on)
        jar = s.round(x, y, [(r * .42, 0), (r * .5, h * .04), (r * .86, h * .26), (r, h * .5), (r * .78, h * .7), (r * .36, h * .8), (r * .34, h * .92), (r * .52, h * .97), (r * .52, h)], 0, colour, on=on, name='amphora', soft=True, cap='wood-dark')
        s.belt(jar, h * .36, h * .05, paint[1]), s.belt(jar, h * .44, h * .12, paint[0]), s.belt(jar, h * .59, h * .05, paint[1])
        with s.curved(jar, -14):
            seal(s.p, 0, -h * .5, r * .3)
        return jar

    def market(self, p, stage):
        s, lemon = Site(p), ('#FFC93C', WHITE)
        if stage == 1:   # the boat is the shop
            boat = s.hull(0, 0, 128, 52, 48, 'sea-blue')
            with s.face(boat):
                seal(p, 4, -26, 15)
            s.block(-6, 6, 8, 8, 186, colour='wood', texture='', name='mast', on=boat)
            s.stand(-4, 2, 40, lambda: p.body('sail', 'M0 -132Q106 -114 106 -8Q50 -20 0 0Z', 'marble', fill('M-9 -92Q90 -82 120 -48V-10Q76 -56 -9 -58Z', '#FFC93C')), 10, 10, 130, on=boat)
            for x, ware in ((-62, self.fish), (-30, self.fish), (44, self.olives)):
                s.stand(x, -6, 0, lambda: p.damaged or ware(p, 0, 0), 20, 10, 30, on=boat)
            s.hurt(118, 0, 66, 32, (-20, -46, 20))
        if stage == 2:
            s.stall(-30, 0, 170, 110, 100, lemon, (self.fish, self.olives, self.fish))
            self.amphora(s, 98, -10, 44, 136)
            s.hurt(-122, -60, 100, 36, (-10, -60, 18))
        if stage == 3:   # three jars: for oil, for olives, for the cat
            step = s.block(0, 0, 240, 130, 16, texture='', name='step')
            for x, y in ((108, 52), (-108, 52)):
                self.pillar(s, x, y, 162, on=step)
            for x, h, colour, paint in ((-66, 108, 'sea-blue', (GOLD, WHITE)), (0, 118, 'terracotta', (SEA, WHITE)), (66, 98, 'marble', ('#F0743F', SEA))):
                self.amphora(s, x, -16, 38, h, step, colour, paint)
            for x, y in ((108, -52), (-108, -52)):
                self.pillar(s, x, y, 162, on=step)
            s.canopy(0, 0, 250, 144, 176, 44, lemon)
            s.hurt(120, 72, 170, 40, (-60, -65, 16))
        if stage == 4:   # an olive tree, which gives shade, olives and goats
            for x, y, ware in ((-84, -54, self.fish), (84, -54, self.olives), (96, 36, self.jars)):
                table = s.block(x, y, 74, 44, 32, colour='wood', texture='planks', name='counter')
                for dx in (-17, 17):
                    s.stand(dx, 0, 0, lambda: p.damaged or ware(p, 0, 0), 10, 10, 30, on=table)
            trunk = s.round(0, 10, [(54, 0), (34, 22), (30, 70), (40, 130)], colour='rock', texture='boards', name='trunk', soft=True)
            with s.around(trunk):
                p.add(line('M-22 -8Q-8 -50 -26 -100M10 -4Q20 -50 4 -104', '#A98A72', 6))
            with s.curved(trunk, -8):
                seal(p, 0, -62, 16)
            for x, y, z, r in ((84, 46, 112, 58), (-80, 52, 120, 58), (0, 60, 158, 66), (-66, -14, 108, 58), (66, -20, 104, 60), (0, -4, 146, 70)):
                crown = s.round(x, y, [(r * .5, 0), (r * .96, r * .36), (r * .9, r * .9), (r * .5, r * 1.24), (0, r * 1.32)], z, 'olive', name='crown', soft=True)
                with s.around(crown):
                    p.add(fill(''.join(oval(a * r, -b * r, 6, 8) for a, b in ((-.5, .5), (0, .8), (.4, .4), (-.2, 1.1), (.6, .9))), '#5B3F8C'))
            for x, y, z, k in ((-66, -14, 178, .8), (0, -4, 234, .95), (70, -20, 178, .75)):
                s.stand(x, y - 8, z, lambda: self.goat(p, k), 20, 10, 60)
            s.hurt(110, 46, 180, 40, (-84, -76, 10))
        if stage == 5:
            self.amphora(s, 0, 0, 82, 178, on=self.tent(s, 258, 176, 96, (SEA, WHITE), GOLD), colour='gold')
            s.hurt(60, 0, 300, 46, (-40, -80, 130)), s.hurt(-154, -112, 104, 34, None, False)

    def bird(self, s, k, colour, toga=None, laurel=None, on=None):
        """The thinker, sitting, with a wreath when it has thought enough."""
        p, P = s.p, lambda *pts: [(a * k, b * k) for a, b in pts]
        for side in (-1, 1):
            s.round(side * 40 * k, side * 14 * k, [(24 * k, 0), (18 * k, 34 * k), (0, 84 * k)], 156 * k, colour, name='ear', on=on, soft=True)
        body = s.round(0, 0, [(40 * k, 0), (58 * k, 24 * k), (62 * k, 76 * k), (55 * k, 116 * k), (62 * k, 152 * k), (54 * k, 188 * k), (28 * k, 206 * k), (0, 210 * k)], 0, colour, name='owl', on=on, soft=True)
        with s.around(body):
            if toga:
                p.piece(curve(P((-72, -84), (-20, -62), (34, -84), (74, -122), (80, 30), (-80, 30))), toga, 5)
                p.add(line(''.join(f'M{at(*P((-66, -58 + d)))}Q{at(*P((10, -30 + d), (66, -92 + d)))}' for d in (0, 24, 48)), mix(s.deep(toga), '#FFFFFF', .2), 5 * k, .8))
                p.piece(oval(46 * k, -92 * k, 11 * k), 'gold', 4)
            else:
                p.piece(oval(-6 * k, -42 * k, 36 * k, 40 * k), 'linen', 4)
                p.add(self.down(k))
            for side in (-1, 1):
                p.piece(curve(P((side * 46, -104), (side * 80, -110), (side * 78, -20), (side * 50, -26), (side * 40, -64))), colour, 5)
            p.add(f'<g transform="translate({num(-7 * k)} 0)">'), self.gaze(p, -140 * k, 27 * k, 'terracotta' if colour == 'gold' else 'gold'), p.add('</g>')
        s.stand(-4 * k, -44 * k, 0, lambda: p.piece(''.join(oval(a * k, -1 * k, 9 * k, 7 * k) for a in (-28, -12, 12, 28)), 'gold', 4), 8, 4, 8, on=on)
        if laurel and not p.damaged:
            leaf = ''.join(f'M{at((side * a * k, b * k))}q{num(side * 4 * k)} {num(-22 * k)} {num(side * 22 * k)} {num(-22 * k)}q{num(side * 2 * k)} {num(18 * k)} {num(-side * 22 * k)} {num(22 * k)}Z' for side in (-1, 1) for a, b in ((4, 0), (20, 4), (36, 14)))
            s.stand(-6 * k, -50 * k, 212 * k, lambda: p.piece(leaf, laurel, 4), 8, 4, 30, on=on)
        return body

    def plinth(self, s, w, h, on=None, cap='sea-blue'):
        """What the owl sits on, with the keyhole on its front."""
        stone = s.block(0, 0, w, w * .8, h, texture='blocks', taper=4, on=on, name='plinth')
        s.band(stone, 0, 9, SEA if cap == 'sea-blue' else GOLD)
        with s.face(stone):
            seal(s.p, 0, -h * .45, min(h * .34, 20))
        return s.cornice(stone, 13, 8, cap)

    def statue(self, p, stage):
        s = Site(p)
        if stage == 1:   # an uncarved block with an owl's eyes; it thinks already
            stone = s.block(0, 0, 126, 116, 122, texture='blocks')
            with s.face(stone):
                self.gaze(p, -80, 27), seal(p, 0, -24, 14)
            s.hurt(62, 56, 118, 36, (40, -58, 26))
        if stage == 2:
            drum = s.round(0, 0, [(64, 0), (64, 60)], texture='flutes', name='drum')
            with s.curved(drum, -14):
                seal(p, 0, -30, 16)
            self.bird(s, .8, 'rock', on=drum)
            s.hurt(44, 50, 52, 32, (-20, -64, 30))
        if stage == 3:
            top = self.plinth(s, 176, 60)
            self.bird(s, 1.1, 'marble', 'sea-blue', on=top)
            s.hurt(92, 74, 60, 42, (-40, -76, 36)), s.hurt(-50, -16, 262, 32, None, False)
        if stage == 4:
            low = self.plinth(s, 196, 40)
            column = s.round(0, 0, [(46, 0), (46, 8), (38, 14), (34, 86), (44, 98), (50, 104)], texture='flutes', on=low, name='column')
            s.belt(column, 88, 9, SEA)
            self.bird(s, .92, 'marble', 'sea-blue', 'olive', column)
            s.hurt(104, 82, 44, 42, (10, -44, 90)), s.hurt(46, 10, 312, 34, None, False)
        if stage == 5:
            low = self.plinth(s, 240, 30, cap='gold')
            top = self.temple(s, 0, 0, 150, 120, 60, low, GOLD, 3, 3, has_door=False)

            def wings():
                for k in (-1, 1):
                    p.body('wing', curve([(k * 30, -70), (k * 80, -150), (k * 152, -168), (k * 160, -126), (k * 146, -92), (k * 118, -62), (k * 56, -40)]), 'gold',
                           line(''.join(f'M{at((k * a, b))}Q{at((k * (a + 60) / 2, b + 10), (k * 56, c))}' for a, b, c in ((150, -132, -90), (136, -94, -72), (108, -66, -56))), '#C9791A', 5))
            s.stand(0, 8, 0, wings, 110, 10, 200, on=top)
            self.bird(s, 1.04, 'gold', 'marble', 'energy', top)
            s.hurt(136, 70, 290, 50, (-10, -100, 16)), s.hurt(-120, -96, 30, 34, None, False)

    def helmet(self, s, x, y, r, on=None, colour='bronze', crest='red', gate=False):
        """It was made for a larger army; somebody lives in it."""
        p, (x, y, z) = s.p, s.place(on, x, y, 0)
        comb = s.extrude([(r * 1.36 * math.cos(a), r * .66 + r * 1.62 * math.sin(a)) for a in (math.pi * i / 12 for i in range(13))], x, y + r * .3, r * .3, z, crest, name='crest')
        with s.face(comb):
            p.add(line(''.join(path([(0, -r * .66), (r * 1.36 * math.cos(a), -r * .66 - r * 1.62 * math.sin(a))]) for a in (math.pi * i / 12 for i in range(1, 12))), p.people.side, 4, .4))
        helm = s.round(x, y, [(r * 1.12, 0), (r * .98, r * .3), (r, r * .95), (r * .84, r * 1.42), (r * .46, r * 1.7), (0, r * 1.78)], z, colour, name='helmet', soft=True)
        s.belt(helm, r * .04, r * .1, 'gold')
        with s.curved(helm, -12):
            wide, up = (.36, -.1 * r) if gate else (.16, 0)
            p.piece(curve([(-r * .78, up - r * .98), (-r * .5, up - r * 1.24), (0, up - r * 1.16), (r * .5, up - r * 1.24), (r * .78, up - r * .98), (r * .5, up - r * .7), (-r * .5, up - r * .7)]) + rect(-r * wide, up - r * .8, 2 * r * wide, r, 0), '#33204F', 6)
            if gate:
                door(p, 0, 0, r * .66, r * .66, 'sea-blue', 'square')
            p.add(fill(rect(2 - r * wide, up - r * .84, 2 * r * wide - 4, r * .2, 0), '#33204F'))
            if not p.damaged:   # somebody is at home
                p.add(fill(''.join(rect(x - r * .15, up - r * 1.06, r * .3, r * .2, 2) for x in (-r * .42, r * .42)), '#FFD95A') + line(''.join(f'M{num(x)} {num(up - r * 1.06)}v{num(r * .2)}' for x in (-r * .42, r * .42)), '#8A4429', 3))
            p.piece(path([(-r * .1, up - r * 1.24), (r * .1, up - r * 1.24), (r * .17, up - r * .66), (0, up - r * .54), (-r * .17, up - r * .66)], True), colour, 5)

    def city_wall(self, p, stage):
        s = Site(p)
        if stage == 1:   # a gate between low walls, which will grow
            for x in (-86, 86):
                s.block(x, 0, 116, 48, 62, colour='rock', texture='blocks')
            gate = s.block(0, 0, 58, 20, 82, colour='sea-blue', texture='boards', name='gate')
            with s.face(gate):
                if not p.damaged:
                    p.keyed = True
                    p.piece(keyhole(0, -42, 28), 'gold', 4)
            s.stand(92, 0, 62, lambda: self.goat(p, .85))
            s.hurt(140, 10, 62, 36, (-90, -24, 36))
        if stage == 2:
            for x in (-104, 104):
                s.block(x, 0, 100, 50, 76, colour='rock', texture='blocks')
            gate = s.block(0, 0, 112, 84, 96, texture='blocks')
            with s.face(gate):
                door(p, 0, 0, 54, 74, 'sea-blue')
            self.helmet(s, 0, 0, 40, gate)
            s.stand(110, 0, 76, lambda: self.goat(p, .8))
            s.hurt(150, 14, 76, 38, (-100, -25, 40))
        if stage == 3:
            wall = s.block(0, 0, 220, 52, 92, colour='rock', texture='blocks')
            with s.face(wall):
                door(p, 0, 0, 60, 76, 'sea-blue', frame='marble')
            s.battlements(wall, 2, 18)
            for x in (-122, 122):
                t = s.block(x, 0, 96, 96, 116, texture='blocks')
                with s.face(t):
                    p.body('shield', oval(0, -62, 26), 'sea-blue', fill(star(0, -62, 16, 8, .5), WHITE), size=7)
                self.helmet(s, 0, 0, 47, t)
            s.hurt(168, 46, 118, 42, (-130, -50, 60)), s.hurt(-150, 0, 190, 28, None, False)
        if stage == 4:   # the lighthouse
            for x in (-100, 100):
                s.battlements(s.block(x, 0, 110, 56, 92, colour='rock', texture='blocks'), 2, 18)
            base = s.block(0, 0, 136, 124, 88, texture='blocks')
            with s.face(base):
                door(p, 0, 0, 60, 72, 'sea-blue', frame='marble')
            t = s.round(0, 0, [(54, 0), (46, 86), (60, 96), (60, 106)], on=base, texture='bricks')
            s.belt(t, 22, 20, SEA), s.belt(t, 62, 16, SEA)
            self.helmet(s, 0, 0, 58, t)
            s.hurt(154, 20, 100, 44, (-40, -64, 96)), s.hurt(-50, 0, 290, 30, None, False)
        if stage == 5:   # the gate of the harbour
            for x in (-158, 158):
                t = s.round(x, 10, [(36, 0), (33, 138)], texture='bricks')
                s.belt(t, 98, 14, SEA)
                s.flag(0, 0, 0, 40, 'sea-blue', on=s.dome(t, 34, colour='energy'))
                s.battlements(s.block(x * .6, 20, 90, 40, 84, colour='rock', texture='blocks'), 2, 16)
            step = s.round(0, 0, [(122, 0), (122, 10)], name='step')
            self.helmet(s, 0, 0, 98, step, 'gold', 'red', True)
            s.hurt(70, 20, 200, 48, (-86, -70, 60)), s.hurt(-170, 10, 150, 34, None, False)
