"""Village 9: blue tiles at blue hour. Gardens hang, carpets fly, and everybody has a magnificent beard."""
import distance
import yards
from folk import *
from land import *
from parts import *
from people import People
from solids import *

LAPIS, GOLD, RED = '#2E5BD0', '#FFC63A', '#D4553F'


class TwinRivers(People):
    folder, title = 'village-9', 'TWIN RIVERS'
    weeds = '#9CCB6A', '#2F5A4E'
    rim = '#FFF0D6'
    colours = {'mud': ('#FFDDA8', '#E8B078', '#B97A5C'), 'lapis': ('#7FA6FF', '#3560D6', '#25358F'), 'reed': ('#FFE9A6', '#DDB860', '#A57E42'), 'lime': ('#FFFBEA', '#F7E3BC', '#D3AE86'),
               'garden': ('#B5E86A', '#62BC4C', '#2C8A4E'), 'beard': ('#8A5FA8', '#5A3A86', '#3A2460'), 'carpet': ('#F58A6A', '#CF4650', '#922C54'),
               'dusk': ('#2A2C86', '#6C56BE', '#E88FA0', '#FFD09A'), 'valley': ('#B9C27A', '#93B070', '#6E9A78'), 'river': ('#8C8FE6', '#4E62C8', '#343A96')}
    textures = {'bricks': '#C98E62', 'blocks': '#C08860', 'tiles': '#25358F', 'planks': '#8A4B3A', 'boards': '#8A6A34', 'flutes': '#A57E42', 'dots': '#FFD95A', 'shingles': '#25358F'}
    wall, roof, rubble, raw, side, trim = 'mud', 'lapis', 'mud', '#FFF0C8', '#5A2C5E', GOLD

    def tiled(self, s, x, y, w, d, h, colour=None, teeth=2, on=None, **look):
        """A wall with a frieze of glazed tiles and pointed teeth."""
        wall = s.block(x, y, w, d, h, colour=colour, on=on, **look)
        self.frieze(s, wall, GOLD if colour == 'lapis' else LAPIS)
        if teeth:
            s.battlements(wall, teeth, 17, 'gold' if colour == 'lapis' else 'lapis', 'point', 11)
        return wall

    def frieze(self, s, wall, colour=LAPIS):
        s.band(wall, wall.h - 26, 15, colour)
        for side, long in (('front', wall.w), ('right', wall.d)):
            with s.face(wall, side):
                s.p.add(line(''.join(f'M{num(i * 22 - (long // 22 - 1) * 11)} {num(18.5 - wall.h)}h.1' for i in range(int(long // 22))), '#FFF3C4', 8, 1 if side == 'front' else .6))

    def hive(self, s, x, y, r, h, colour, cap):
        """A house like a bee hive, with a painted top."""
        made = s.round(x, y, [(r, 0), (r * .98, h * .2), (r * .78, h * .55), (r * .44, h * .84), (r * .12, h * .98), (0, h)], colour=colour, name='hive', soft=True)
        made.peak = made.x, made.y, made.top
        with s.around(made):
            ring = lambda k, wide: f'M{num(-wide)} {num(-h * k * TALL)}A{num(wide)} {num(wide * FLAT)} 0 0 0 {num(wide)} {num(-h * k * TALL)}'
            s.p.add(fill(ring(.56, r * .8) + f'V{num(-h * 1.1)}H{num(-r)}Z', s.p.colour(cap), .82) + line(ring(.56, r * .8), GOLD, 8)
                    + line(ring(.2, r) + ring(.38, r * .92), '#B97A5C', 4, .6))
        return made

    def carpet(self, s, x, y, z, w, d, lift=26):
        """It flies as long as it is dusted once a week."""
        rows = 13
        edge = [(x + w * (i / rows - .5), z + lift * abs(2 * i / rows - 1) ** 4) for i in range(rows + 1)]
        top = [([(a, y - d / 2, b), (c, y - d / 2, e), (c, y + d / 2, e), (a, y + d / 2, b)], ('gold', 'carpet', 'carpet', 'lapis', 'carpet')[min(i, rows - 1 - i) % 5]) for i, ((a, b), (c, e)) in enumerate(zip(edge, edge[1:]))]
        lip = [([(a, y - d / 2, b - 8), (c, y - d / 2, e - 8), (c, y - d / 2, e), (a, y - d / 2, b)], GOLD) for (a, b), (c, e) in zip(edge, edge[1:])]
        outline = [s.at(a, y - d / 2, b - 8) for a, b in edge] + [s.at(a, y + d / 2, b) for a, b in reversed(edge)]
        tassels = ''.join(path([s.at(a, v, b - 3), s.at(a + k * 14, v, b - 8)]) for k, (a, b) in ((-1, edge[0]), (1, edge[-1])) for v in (y + d * t for t in (-.42, -.14, .14, .42)))
        cloth = Solid(x, y, z - 8, w, d, 8)
        cloth.art.append(line(tassels, INK, 9) + line(tassels, GOLD, 4))
        return s.put(cloth, 'carpet', path(outline, True), top + lip, 'carpet', edges=False)

    def garden(self, s, wall, gap=0, falls=()):
        """What grows over the edge of a terrace, with a gap for the stairs, and the water that falls from it."""
        p = s.p
        for side, long in (('front', wall.w), ('right', wall.d)):
            with s.face(wall, side):
                for x in falls if side == 'front' else ():
                    p.add(f'<path d="{rect(x - 11, -wall.h - 4, 22, wall.h + 4, 0)}" fill="#4FC4EE" stroke="{p.ink}" stroke-width="3"/>' + line(f'M{x - 4} {-wall.h}V-4', '#FFF', 5))
                ends = [(-long / 2 - 4, -gap / 2), (gap / 2, long / 2 + 4)] if gap and side == 'front' else [(-long / 2 - 4, long / 2 + 4)]
                for a, b in () if p.damaged else ends:
                    n = max(round((b - a) / 17), 2)
                    drops = [(b - (b - a) * i / (2 * n), -wall.h + (17 if i % 2 else 4)) for i in range(2 * n + 1)]
                    bumps = [(a + (b - a) * (i + .5) / n, -wall.h - 15 + i % 2 * 6) for i in range(n)]
                    p.piece(curve(bumps + drops), 'garden')
                    p.add(fill(''.join(oval(u, v + 14, 4.5) for u, v in bumps[::2]), '#FF9AC0') + (fill(curve(bumps + drops), self.side, .3) if side == 'right' else ''))

    def stock(self, s, x, y):
        for i, (dx, z) in enumerate(((-20, 7), (20, 7), (0, 30))):
            s.block(x + dx, y, 37, 32, 23, z, ('mud', 'lapis', 'mud')[i], '')

    def dandy(self, g):
        """The dandy with his beard, which gets a hundred strokes of the comb every evening."""
        torso(g, '~#4A78EA', w=38, feet='~#4A78EA')
        g.add(''.join(cut(f'M{k * 38} -126Q{k * 66} -126 {k * 62} -160Q{k * 50} -146 {k * 32} -144Z', '#FFE3B0', 4) for k in (-1, 1)) + cut(oval(-54, -108, 16, 9) + oval(54, -108, 16, 9), '#3560D6', 4))
        head(g, -106, '~#4A78EA', w=47, h=42)
        beard = 'M-46 -102Q-54 -50 -26 -34Q-14 -6 2 -2Q20 -6 32 -34Q58 -50 52 -102Q36 -78 4 -82Q-26 -78 -46 -102Z'
        g.body('beard', beard, 'beard', line('M-30 -74q8 8 16 0t16 0t16 0t16 0M-24 -58q8 8 16 0t16 0t16 0M-18 -42q8 8 16 0t16 0t10 0M-8 -26q6 7 12 0t10 0', '#B58AD6', 4), size=9)
        g.add(cut(oval(5, -84, 27, 17), '#FFD9C0', 4))
        face(g, 5, -110, 'smile', iris='#5FA8F2', gap=20, nose='#C0607A', low=8)
        g.add(cut('M-28 -138L-32 -172H38L34 -138Q2 -150 -28 -138Z', '#FFC92E', 4) + fill(oval(-16, -158, 5) + oval(3, -161, 5) + oval(22, -158, 5), '#E0484F') + line('M-30 -146Q2 -156 35 -146', '#FFF3B0', 4)
              + line('M22 -52l-12 7M27 -45l-12 7M32 -38l-12 7M37 -31l-12 7', INK, 8) + cut('M14 -60L26 -68L50 -32L40 -24Z', '#FFC92E', 4) + line('M22 -52l-11 6.4M27 -45l-11 6.4M32 -38l-11 6.4M37 -31l-11 6.4', '#FFE27A', 3.6) + arm([(32, -62), (68, -62), (50, -38)], '#3560D6', '#7FA6FF')
              + line('M-58 -44V-66', INK, 11) + line('M-58 -44V-66', '#FFC92E', 5) + cut(oval(-60, -86, 18, 21), '#FFC92E', 4) + fill(oval(-60, -86, 12, 15), '#D9F4FF') + line('M-66 -82L-57 -94M-62 -76L-53 -88', '#FFFFFF', 4) + arm([(-32, -62), (-54, -28), (-58, -48)], '#3560D6', '#7FA6FF'))

    def land(self, g):
        g.earth, g.paving, g.light = ('#6FA86A', .2), ('#5A2F8C', .2), ('#FFE9C4', .34)
        g.lamps = .6
        g.haze = '#B07FC4', .4
        g.sky('dusk')
        g.fill(''.join(star(x, y, r, 4, .3) for x, y, r in ((90, 210, 13), (250, 330, 9), (420, 250, 8), (660, 340, 10), (760, 200, 13), (980, 380, 10), (1030, 210, 8), (140, 420, 8))), '#FFF6D0', .95)
        g.used['glow-white'] = None
        g.fill(oval(250, 400, 150), 'url(#glow-white)', .7)
        g.fill('M260 332A70 70 0 1 0 316 440A58 58 0 1 1 260 332Z', '#FFF8DC')
        g.hills((500, 470, 510, 480, 520, 460, 490), '#B27FC0', .8)
        with g.part('old-city'):
            distance.terraces(g, 540, 592, 290, 124, 5, '#A988CC', g.haze[0], '#6F9C84')
            for x, w, h in ((120, 60, 44), (186, 50, 30), (84, 22, 84), (930, 60, 40), (984, 24, 78), (880, 44, 26)):
                distance.tower(g, x, 592, w, h, '#B594CC', g.haze[0], '#8FA0DC', 'dome', '#FFE27A')
        g.hills((586, 566, 590, 606, 588, 566, 584), '#8FA67E')
        g.hills((628, 608, 622, 646, 628, 610, 624), 'valley', bottom=1920)
        g.folds('#E9DE9C', '#33645E', (724, 722, 693, 692, 711, 699), (913, 951, 936, 954, 938, 913), (1185, 1191, 1182, 1210, 1167, 1164), (1469, 1482, 1466, 1468, 1496, 1496))
        g.scatter('grass', '#5E8A66', 60)
        g.river('river', (-60, 1100), (120, 1060), (330, 1100), (560, 1070), (760, 1100), (940, 1050), (1140, 1100), foam='#F5D6F0')
        g.way('#8A5A5E', '#F5D6A2', 50, '#FFE9C4', stones='#7F9CF0')
        g.yards(yards.island)
        g.dusk = '#5A3A9C', .14
        g.put('date-palm', palm('#A8705A', '#9CCB66', '#4B8A6A', '#F0883F'), (12, 706, 1.1), (404, 652, .68), (1068, 702, -1.15), (-6, 1264, .88), (1088, 1262, -.88))
        g.put('lamp', lamp('#4B3A8C'), (50, 1006, .85), (1030, 1006, .85), (440, 1370, .85), (652, 1370, .85), shadow=12)
        garden = cut(rect(-66, -40, 132, 42, 4), '#E3A878') + cut(rect(-44, -80, 88, 42, 4), '#EDB98A') + line('M-66 -20H66M-30 -40V-20M30 -40V-20M-6 -20V0M-44 -60H44M0 -80V-60', '#C07F56', 3.5) + cut(puffy(-40, -44, 30, 10, 7), '#7FC25E') + cut(puffy(42, -44, 28, 10, 7), '#7FC25E') + cut(puffy(0, -86, 46, 14, 8), '#9AD870') + cut('M-52 -38Q-56 -20 -50 -10Q-44 -20 -46 -38ZM40 -38Q38 -16 46 -6Q52 -18 50 -38Z', '#5FA84E', 3.5) + fill(oval(-20, -90, 6) + oval(8, -94, 6) + oval(28, -86, 6) + oval(-50, -48, 5) + oval(50, -48, 5), '#FF8FB0')
        g.put('hanging-garden', garden, (904, 1630, 1.15))
        g.groves('date-palm', about=('hanging-garden',))
        g.water((1706, 1687, 1681, 1682, 1682, 1687, 1705), 'river', '#F5D6F0')
        g.put('wonder-lamp', lambda g: self.lamp(g, 0, 0, .62), (362, 1634, .95), shadow=40)
        reed = cut('M-4 0Q-8 -90 0 -150H6Q2 -90 5 0Z', '#4F8A5E') + cut(rect(-7, -178, 19, 46, 9), '#B5704E') + cut('M0 0Q-34 -50 -40 -110Q-10 -60 6 0ZM2 0Q38 -40 46 -92Q22 -60 8 0Z', '#8FC26A')
        g.put('reed', reed, (30, 1668, 1), (86, 1682, -.8), (1040, 1664, 1), (984, 1680, .75), shadow=0)
        g.being('guard', 206, 1656, self.dandy, 50, .94)
        with g.part('flying-carpet', (420, 400), edge='#4B2A6E'):
            g.fill('M338 402Q380 372 424 398T510 392L506 410Q464 436 420 414T334 420Z', '#E0565A'), g.line('M338 411Q380 384 422 406T508 401', '#FFD95A', 5)
            g.fill('M400 398Q396 362 424 360Q450 362 446 398Q424 406 400 398Z', '#3560D6'), g.fill(oval(424, 342, 19), '#F5C795'), g.fill('M406 344Q408 382 424 384Q440 382 442 344Q424 358 406 344Z', '#5A3A86'), g.fill('M402 336Q404 312 424 310Q444 312 446 336Q424 328 402 336Z', '#FFF3DC'), g.fill(oval(418, 340, 2.6) + oval(430, 340, 2.6), '#2B1438')
        with g.part('stork', (960, 1690), (230, 1010)):
            g.add(line('M694 680V640M706 680V640', '#E8735A', 5) + cut('M664 632Q690 604 722 616L726 584Q730 572 742 578L764 588L740 592Q744 620 722 640Q690 652 664 632Z', '#FFFDF2') + fill('M664 632Q684 616 704 626Q690 644 664 632Z', '#3A2A55') + cut('M744 580L774 588L742 592Z', '#F59A3C', 3.5) + fill(oval(736, 585, 2.6), '#2B1438'))
        with g.part('round-boat', (680, 1740), (370, 0)):
            g.add(cut(oval(270, 1694, 20) + oval(306, 1690, 22) + oval(336, 1698, 16), '#F2A541') + cut(oval(288, 1678, 18), '#E0604A') + cut('M226 1706Q300 1730 374 1706Q372 1764 336 1770H264Q228 1764 226 1706Z', '#D99A5E') + line('M232 1724Q300 1746 368 1724M240 1746Q300 1764 360 1746', '#8A5A3A', 5))

    def town_hall(self, p, stage):
        s = Site(p)
        if stage == 1:   # bundled reeds, bent and bound
            vault = [(math.cos(a) * 82, 44 + math.sin(a) * 78) for a in (math.radians(18 * i) for i in range(11))]
            hall = s.extrude([(-82, 0), (82, 0), *vault], 0, 0, 170, colour='reed', texture='flutes', name='reeds')
            with s.face(hall):
                p.add(line(path([(a * .94, -b * .96) for a, b in vault]) + 'M-76 0V-44M76 0V-44', GOLD, 9))
                door(p, 0, 0, 56, 78, 'carpet', frame='lapis')
            s.stand(-104, -76, 0, lambda: pot(p, 0, 0, 1.1, 'lapis', GOLD)), s.stand(122, 30, 0, lambda: palm_tree(p, 0, 0, 112, 1.1, 6))
            s.hurt(60, -40, 110, 42, (-60, -85, 50))
        if stage == 2:
            low = s.block(0, 0, 236, 170, 88, taper=4)
            self.frieze(s, low)
            with s.face(low):
                door(p, 0, 0, 54, 58, 'carpet', frame='gold'), window(p, -70, -38, 26, 34), window(p, 70, -38, 26, 34)
            with s.face(low, 'right'):
                window(p, -36, -38, 26, 34), window(p, 36, -38, 26, 34)
            self.garden(s, low)
            high = self.tiled(s, -36, 16, 116, 100, 74, 'lapis', on=low)
            with s.face(high):
                window(p, 0, -26, 28, 34, frame='gold')
            s.stand(70, -10, 0, lambda: palm_tree(p, 0, 0, 84, 1.2, 6), on=low)
            s.hurt(-20, -30, 160, 42, (70, -85, 40))
        if stage == 3:   # a temple in steps, three flights to the top
            low = s.block(0, 10, 290, 210, 74, taper=4)
            self.garden(s, low, 90)
            s.band(low, 0, 14, LAPIS)
            with s.face(low):
                window(p, -100, -34, 28, 34), window(p, 100, -34, 28, 34)
            with s.face(low, 'right'):
                for x in (-62, 0, 62):
                    window(p, x, -34, 28, 34)
            s.stairs(0, -92, 78, 44, 74, 'lime')
            mid = s.block(0, 16, 200, 134, 62, colour='lime', taper=4, on=low)
            self.garden(s, mid, 80)
            s.stairs(0, -50, 64, 34, 62, 'lime', low)
            top = self.tiled(s, 0, 6, 120, 84, 74, 'lapis', on=mid)
            with s.face(top):
                door(p, 0, 0, 46, 46, 'carpet', frame='gold')
            s.hurt(60, -10, 200, 46, (90, -96, 40)), s.hurt(-145, -92, 70, 34, None, False)
        if stage == 4:   # a tower with a way that winds up round it
            on = None
            for i, (r, h) in enumerate(((124, 74), (104, 66), (84, 60), (64, 52))):
                turn = s.round(0, 0, [(r, 0), (r - 8, h)], colour=('mud', 'lime')[i % 2], texture='bricks', on=on, name='turn')
                with s.around(turn):
                    spot = lambda a, up: ((r - 4) * math.sin(a), (r - 4) * math.cos(a) * FLAT - (h * up + h * .5 * (a / math.pi)) * TALL)
                    way = [math.radians(a) for a in range(-90, 91, 15)]
                    p.add(fill(path([spot(a, .42) for a in way] + [spot(a, .66) for a in reversed(way)], True), LAPIS) + line(path([spot(a, .66) for a in way]), GOLD, 6))
                for a in (-40, 26):
                    with s.curved(turn, a - 14 * (i % 2)):
                        window(p, 0, -h * .5 - (h * .28 if a < 0 else -h * .1), 18, 22) if i else None
                on = turn
            dome = s.dome(on, 50, 62, onion=.1, ring='lapis')
            s.tip(dome, 1.3, kind='moon')
            with s.curved(s.solids[0], -14):
                door(p, 0, -6, 54, 62, 'carpet', frame='gold')
            s.hurt(60, 0, 200, 46, (-50, -110, 80)), s.hurt(-118, 0, 70, 32, None, False)
        if stage == 5:   # the hanging gardens
            low = s.block(0, 10, 300, 204, 66, colour='lime', taper=4)
            self.garden(s, low, 92, (-106, 106))
            s.stairs(0, -88, 80, 44, 66, 'lime')
            mid = s.block(0, 16, 224, 142, 56, colour='lapis', texture='', taper=4, on=low)
            self.garden(s, mid, 84, (-80, 80))
            s.stairs(0, -54, 66, 34, 56, 'lime', low)
            top = s.block(0, 10, 142, 92, 58, colour='lime', taper=3, on=mid)
            with s.face(top):
                door(p, 0, 0, 46, 50, 'carpet', frame='gold'), window(p, -46, -28, 22, 30, frame='gold'), window(p, 46, -28, 22, 30, frame='gold')
            with s.face(top, 'right'):
                window(p, 0, -28, 22, 30, frame='gold')
            s.tip(s.dome(s.cornice(top, 14, 7, 'gold'), 62, 100, onion=.16), 1.5, kind='moon')
            for x, y, size, on in ((-124, 72, 1.1, low), (82, 84, 1.1, low), (-130, -72, .8, low)):
                s.stand(x, y, 0, lambda: palm_tree(p, 0, 0, 76 * size, size, 4), 20, 20, 80, on=on)
            s.hurt(50, -20, 260, 48, (-90, -98, 36)), s.hurt(-150, -90, 70, 34, None, False)

    def home(self, p, stage):
        s = Site(p)
        round_window = lambda x, y: window(p, x, y, 28, 28, 'round', 'lapis')
        if stage == 1:   # a house that floats, for when the river visits
            s.pool(0, 0, 272, 212)
            s.block(0, 0, 190, 150, 16, 2, 'reed', 'flutes', name='raft')
            vault = [(math.cos(a) * 66, 40 + math.sin(a) * 62) for a in (math.radians(20 * i) for i in range(10))]
            for i, colour in enumerate(('carpet', 'gold', 'lapis', 'gold', 'carpet')):
                hut = s.extrude([(-66, 0), (66, 0), *vault], 0, 52 - 22 * i, 22, 18, colour, '', 'mud', 'hut')
            with s.face(hut):
                door(p, 0, 0, 50, 66, 'carpet', frame='lapis')
            s.hurt(40, -30, 110, 36, (-40, -40, 50))
        if stage == 2:   # a house in a pomegranate: six hundred rooms, all of them red
            fruit = s.round(0, 0, [(80, 0), (102, 26), (106, 72), (90, 124), (50, 154), (22, 162)], colour='carpet', soft=True, name='pomegranate')
            with s.around(fruit):
                p.piece(curve([(4, -122), (44, -118), (78, -84), (84, -44), (60, -22), (30, -44), (12, -82)]), 'lime', 5)
                seeds = [(28, -102), (50, -96), (36, -78), (62, -76), (48, -58), (72, -54), (60, -38)]
                p.piece(''.join(oval(x, y, 11, 10) for x, y in seeds), 'red', 4)
                p.add('' if p.damaged else ''.join(f'<path d="{oval(x, y, 7, 6)}" fill="#FFE27A"/>' for x, y in seeds[::2]))
            s.stand(0, 0, 150, lambda: p.body('crown', poly([(-26, 4), (-44, -46), (-22, -32), (-8, -58), (6, -34), (26, -56), (28, -28), (48, -40), (26, 6), (0, 12)], 4), 'carpet', size=8), 50, 10, 50, turn=0)
            s.doorway(fruit, -14, 50, 68, 'lapis', 'gold')
            s.hurt(-60, 0, 150, 40, (20, -100, 40))
        if stage == 3:   # houses in rolled-up carpets
            for x, y, r, h, colour in ((-92, 36, 52, 196, 'lapis'), (10, -14, 66, 150, 'carpet'), (96, 34, 42, 112, 'reed')):
                roll = s.round(x, y, [(r, 0), (r, h)], colour=colour, name='roll', cap='lime')
                for z in (8, h - 26):
                    s.belt(roll, z, 14, GOLD if colour != 'reed' else RED)
                with s.face(roll, 'top'):
                    turns = [(r * (1 - i / 40) * .92 * math.cos(i / 2.4), r * (1 - i / 40) * .92 * math.sin(i / 2.4)) for i in range(38)]
                    p.add(line(curve(turns, close=False), '#922C54', 5))
                if colour == 'carpet':
                    s.doorway(roll, -14, 50, 68, 'lapis', 'gold')
                    with s.curved(roll, 34):
                        round_window(0, -66)
                else:
                    for z in (h - 56, h - 112)[:1 + (h > 150)]:
                        with s.curved(roll, -32 if x < 0 else 20):
                            round_window(0, -z)
            s.hurt(50, -20, 160, 40, (-10, -80, 100)), s.hurt(-110, 40, 196, 30, None, False)
        if stage == 4:   # a house with a garden on its roof
            low = s.block(0, 0, 230, 170, 92, colour='lime', taper=4)
            with s.face(low):
                door(p, 0, 0, 50, 64, 'lapis', frame='gold'), window(p, -68, -42, 28, 36), window(p, 68, -42, 28, 36)
            with s.face(low, 'right'):
                window(p, -38, -42, 28, 36), window(p, 38, -42, 28, 36)
            self.garden(s, low)
            drum = s.round(-20, 12, [(58, 0), (56, 66)], colour='mud', texture='bricks', on=low)
            with s.curved(drum, -24):
                window(p, 0, -32, 26, 34)
            with s.curved(drum, 36):
                window(p, 0, -32, 26, 34)
            s.tip(s.dome(drum, 58, 76, 'carpet', onion=.06), 1.2, kind='moon')
            s.stand(80, -10, 0, lambda: palm_tree(p, 0, 0, 84, 1.1, 6), on=low)
            s.hurt(20, 0, 200, 46, (66, -85, 40)), s.hurt(-115, -80, 90, 32, None, False)
        if stage == 5:   # a palace on a flying carpet
            def cloud():
                p.add('' if p.damaged else fill('M-60 0a24 24 0 0 1 2 -46a38 38 0 0 1 70 -8a28 28 0 0 1 48 26a20 20 0 0 1 -8 30q-14 10 -30 0q-18 14 -40 2q-22 12 -42 -4Z', '#FFF') + fill('M-66 -6q10 -10 28 -4q22 8 44 -2q26 -8 50 0q0 12 -14 16q-14 8 -28 -2q-18 14 -40 2q-22 12 -40 -10Z', '#C9C4F2'))
            for x, y in ((-130, 20), (-50, -66), (80, -70)):
                s.stand(x, y, 0, cloud, 100, 10, 30)
            self.carpet(s, 0, 0, 56, 330, 196)
            ground = Solid(0, 0, 56, 1, 1, 0)
            for x, y in ((-100, 56), (100, 56), (-100, -52)):
                self.spire(s, x, y, ground)
            hall = s.block(0, 6, 156, 124, 96, colour='lime', taper=3, on=ground)
            self.frieze(s, hall)
            with s.face(hall):
                door(p, 0, 0, 50, 62, 'lapis', frame='gold'), window(p, -52, -36, 24, 32), window(p, 52, -36, 24, 32)
            with s.face(hall, 'right'):
                window(p, -30, -36, 24, 32), window(p, 30, -36, 24, 32)
            s.tip(s.dome(hall, 66, 108, onion=.14), 1.4, kind='moon')
            self.spire(s, 100, -52, ground)
            s.hurt(50, 0, 230, 48, (-52, -60, 90)), s.hurt(-104, -52, 170, 30, None, False)

    def spire(self, s, x, y, on):
        tower = s.round(x, y, [(27, 0), (25, 112)], colour='mud', texture='bricks', on=on)
        with s.curved(tower, -14):
            window(s.p, 0, -78, 20, 30)
        s.dome(tower, 26, 42, 'carpet', onion=.1)

    def rolls(self, p, x, y):
        for dx, c in ((-17, 'carpet'), (0, 'lapis'), (17, 'reed')):
            p.piece(rect(x + dx - 8, y - 44, 16, 44, 6), c, 4)
            p.add(line(f'M{x + dx} {y - 38}h.1', '#FFFBEA', 8) + line(f'M{x + dx - 5} {y - 14}h10', GOLD, 4))

    def dates(self, p, x, y):
        heap(p, x, y, 'carpet', 9, (4, 3, 1), 'loaf')

    def tablets(self, p, x, y):
        for dx, dy in ((-13, 0), (13, 2), (0, -14)):
            p.piece(rect(x + dx - 12, y - 30 + dy, 24, 28, 5), 'mud', 4)
            p.add(line(f'M{x + dx - 6} {y - 23 + dy}h8M{x + dx - 6} {y - 16 + dy}h12M{x + dx - 6} {y - 9 + dy}h7', '#8A4B3A', 3))

    def lamp(self, p, x, y, s, colour='gold', flame=True):
        """Rub it and somebody will complain; (x, y) is its foot."""
        P = lambda *pts: [(x + a * s, y + b * s) for a, b in pts]
        handle = f'M{at(*P((64, -64)))}Q{at(*P((118, -84), (108, -44)))}Q{at(*P((98, -26), (56, -34)))}'
        p.add(line(handle, INK, 20 * s) + line(handle, '#FFC72E', 20 * s - 11))
        p.body('lamp', curve(P((-138, -84), (-108, -84), (-62, -64), (0, -76), (62, -70), (78, -52), (56, -24), (24, -14), (-24, -14), (-76, -32), (-112, -58))), colour, fill(oval(x - 4 * s, y - 44 * s, 13 * s), LAPIS), light=.8)
        p.piece(poly(P((-34, -14), (34, -14), (44, 0), (-44, 0)), 4) + poly(P((-30, -72), (30, -72), (16, -96), (-16, -96)), 4) + oval(x, y - 104 * s, 10 * s), colour)
        if flame and not p.damaged:
            p.open('flame', (x - 132 * s, y - 84 * s))
            p.piece(f'M{at(*P((-150, -88)))}Q{at(*P((-150, -122), (-128, -146)))}Q{at(*P((-128, -122), (-112, -108)))}Q{at(*P((-108, -92), (-116, -86)))}Z', 'energy')
            p.close()

    def great_lamp(self, s, on):
        """Nobody has found out yet who lives in it."""
        p = s.p
        lamp = s.round(0, 0, [(46, 0), (30, 10), (70, 26), (92, 52), (84, 74), (44, 88)], colour='gold', name='lamp', soft=True, on=on)
        back = Solid(lamp.x, lamp.y + 60, lamp.z, 10, 4, 80)
        s.solids.append(back)
        with s.around(back, lamp):
            handle = 'M64 -54Q140 -96 134 -44Q124 -14 64 -26'
            p.add(line(handle, INK, 28) + line(handle, '#FFC72E', 18))
            p.body('spout', 'M-50 -26Q-98 -34 -124 -92L-158 -100Q-150 -108 -104 -104Q-86 -70 -50 -70Z', 'gold')
            if not p.damaged:
                p.open('flame', (-142, -104))
                p.piece('M-160 -106Q-166 -138 -140 -168Q-138 -146 -122 -134Q-114 -114 -126 -104Z', 'energy')
                p.close()
        s.round(0, 0, [(50, 0), (44, 12), (18, 26), (8, 34), (14, 46), (0, 56)], 84, 'lapis', name='lid', soft=True, on=on)

    def market(self, p, stage):
        s = Site(p)
        goods, purple, orange = (self.rolls, self.dates, self.tablets), ('#5B3A96', '#FFE7B0'), ('#F2931E', '#FFE7B0')
        if stage == 1:   # this carpet is being demonstrated
            till = s.block(0, 0, 84, 70, 40, texture='blocks', name='till')
            with s.face(till):
                seal(p, 0, -20, 15)
            self.carpet(s, 0, 0, 62, 210, 110, 20)
            for x, ware in zip((-54, 0, 54), goods):
                s.stand(x, 0, 62, lambda: None if p.damaged else ware(p, 0, 0), 30, 20, 30)
            s.stand(-92, -60, 0, lambda: pot(p, 0, 0, 1.1, 'lapis', GOLD))
            s.hurt(80, -30, 70, 32, (-30, -40, 30))
        if stage == 2:
            s.stall(0, 0, 196, 112, 104, purple, goods)
            with s.face(next(solid for solid in s.solids if solid.h == 34)):   # the counter
                seal(p, 0, -17, 14)
            for x, y, c in ((-126, -34, 'carpet'), (-120, -64, 'lapis')):
                s.round(x, y, [(16, 0), (16, 96)], colour=c, name='roll', cap='lime')
            teeth = [(-72 + 17 * i + a, b) for i in range(9) for a, b in ((0, 0), (10, 0), (10, 42), (17, 42))][:-2]
            comb = s.extrude([*teeth, (74, 66), (40, 84), (-40, 84), (-72, 66)], 0, 0, 16, 122, 'gold', '', name='comb')   # for beards
            with s.face(comb):
                p.add(fill(oval(0, -62, 9) + oval(-32, -58, 7) + oval(32, -58, 7), LAPIS))
            s.hurt(70, -50, 120, 40, (-50, -60, 26))
        if stage == 3:
            hive = self.hive(s, 76, 20, 74, 180, 'lime', 'beard')
            with s.curved(hive, -14):
                door(p, 0, -8, 46, 62, 'carpet', frame='gold')
            table = s.block(-70, -30, 150, 40, 36, colour='wood', texture='planks', name='counter')
            for x, ware in zip((-48, 0, 48), goods):
                s.stand(x, 0, 0, lambda: None if p.damaged else ware(p, 0, 0), 10, 10, 30, on=table)
            self.carpet(s, -70, -20, 112, 190, 116, 24)   # it keeps the sun off, if asked politely
            s.hurt(100, 20, 150, 40, (-90, -50, 20))
        if stage == 4:   # one dome for each uncle
            hall = s.block(0, 40, 280, 130, 100)
            self.frieze(s, hall)
            with s.face(hall):
                door(p, 92, 0, 50, 68, 'carpet', frame='gold')
            with s.face(hall, 'right'):
                window(p, 0, -38, 30, 40)
            for x, r, h in ((-92, 42, 62), (0, 60, 110), (92, 42, 62)):
                s.tip(s.dome(hall, r, h, 'beard', x, onion=.12), 1)
            s.stall(-58, -66, 170, 72, 84, purple, goods)
            s.awning(hall, 0, 82, 92, 32, 16, orange, 'right')
            s.hurt(90, 0, 170, 46, (-40, -26, 90))
        if stage == 5:
            hall = self.tiled(s, 0, 40, 270, 130, 88, 'lapis', 0)
            with s.face(hall):
                door(p, 92, 0, 50, 68, 'carpet', frame='gold')
            with s.face(hall, 'right'):
                window(p, 0, -38, 30, 40)
            self.great_lamp(s, s.cornice(hall, 14, 8, 'gold'))
            s.stall(-56, -66, 170, 72, 84, purple, goods)
            s.awning(hall, 0, 76, 92, 32, 16, orange, 'right')
            s.hurt(70, 0, 190, 46, (-40, -26, 90))

    def calf(self, p, x, y, s, colour, beard='beard', hat=None, wings=None):
        """Half calf, half scholar; (x, y) is between its hooves."""
        P = lambda *pts: [(x + a * s, y + b * s) for a, b in pts]
        if wings:
            for k in (-1, 1):
                p.body('wing', curve(P((k * 36, -100), (k * 78, -190), (k * 140, -206), (k * 150, -170), (k * 138, -130), (k * 112, -94), (k * 60, -62))), wings, line(path(P((k * 142, -168), (k * 74, -112))) + path(P((k * 126, -122), (k * 70, -88))), '#25358F' if wings != 'gold' else '#B9641A', 5, .6))
        for k in (-1, 1):
            p.body('leg', rect(x + k * 34 * s - 17 * s, y - 50 * s, 34 * s, 50 * s, 8 * s), colour, fill(rect(x + k * 34 * s - 20 * s, y - 13 * s, 40 * s, 20 * s, 0), '#3B0E63', .45), size=7)
        p.body('trunk', curve(P((-62, -44), (-60, -100), (-34, -128), (34, -128), (60, -100), (62, -44), (0, -30))), colour)
        for k in (-1, 1):
            p.body('ear', curve(P((k * 50, -178), (k * 92, -172), (k * 98, -150), (k * 56, -150))), colour, fill(oval(x + k * 76 * s, y - 160 * s, 13 * s, 7 * s), '#F29AA8'), size=7)
            p.piece(curve(P((k * 26, -212), (k * 52, -214), (k * 74, -238), (k * 80, -212), (k * 58, -190), (k * 30, -192))), 'reed' if colour != 'gold' else 'energy')
        p.body('face', curve(P((-62, -166), (-52, -206), (0, -220), (52, -206), (62, -166), (40, -126), (-40, -126))), colour)
        curls = [(-46, -140), (-50, -108), (-36, -72), (-18, -50), (0, -44), (18, -50), (36, -72), (50, -108), (46, -140), (0, -128)]
        p.body('beard', curve(P(*curls)), beard, line(''.join(f'M{at((x + a * s, y + b * s))}a{num(8 * s)} {num(8 * s)} 0 1 1 {num(14 * s)} 0' for a, b in ((-32, -104), (-8, -104), (16, -104), (-22, -82), (4, -82), (-8, -62))), '#C9A8F0' if beard == 'beard' else '#FFFBEA', 3.5, .7), size=9)
        p.body('muzzle', oval(x, y - 142 * s, 40 * s, 24 * s), 'linen', fill(oval(x - 13 * s, y - 149 * s, 5 * s, 4 * s) + oval(x + 13 * s, y - 149 * s, 5 * s, 4 * s), '#A8625A'), size=7)
        smile(p, x, y - 136 * s, 26 * s)
        eyes(p, x, y - 180 * s, 25 * s, 8 * s, asleep=p.damaged)
        if hat:
            p.body('hat', poly(P((-34, -206), (-30, -250), (30, -250), (34, -206)), 6 * s), hat, fill(rect(x - 60 * s, y - 222 * s, 120 * s, 8 * s, 0), GOLD if hat != 'gold' else LAPIS), size=8)
            p.piece(''.join(oval(x + a * s, y - 252 * s, 9 * s) for a in (-20, 0, 20)), 'gold' if hat != 'gold' else 'lapis', 4)

    def plinth(self, s, w, h, colour='mud', edge='lapis', on=None, sign=True):
        """What the calf stands on, with the keyhole on its front."""
        stone = s.block(0, 0, w, w * .8, h, colour=colour, taper=4, on=on, name='plinth')
        if sign:
            with s.face(stone):
                seal(s.p, 0, -h * .45, min(h * .34, 20))
        return s.cornice(stone, 13, 8, edge)

    def statue(self, p, stage):
        s = Site(p)
        if stage == 1:   # an uncarved block; the beard came first
            stone = s.block(0, 0, 126, 104, 130, texture='blocks')
            with s.face(stone):
                eyes(p, 0, -100, 24, 8, asleep=p.damaged)
                p.body('beard', curve([(-56, -78), (-54, -40), (-28, -12), (0, -4), (28, -12), (54, -40), (56, -78), (28, -68), (0, -62), (-28, -68)]), 'beard',
                       line(''.join(f'M{x} {y}a8 8 0 1 1 14 0' for x, y in ((-48, -48), (-24, -44), (0, -44), (24, -48), (-34, -26), (-8, -22), (16, -26))), '#C9A8F0', 3.5, .7), size=9)
                seal(p, 0, -76, 12)
            s.hurt(50, -30, 126, 34, (-40, -56, 110))
        if stage == 2:   # the calf in clay, with only its beard painted
            top = self.plinth(s, 146, 44, 'lapis', 'lime')
            s.stand(0, -14, 0, lambda: self.calf(p, 0, 0, .8, 'mud', 'lapis'), 90, 60, 170, on=top, shadow=80)
            s.stand(-98, -64, 0, lambda: pot(p, 0, 0, 1, 'lapis', GOLD))
            s.hurt(40, -20, 200, 32, (30, -60, 40))
        if stage == 3:
            top = self.plinth(s, 182, 60, 'lapis', 'gold')
            s.stand(0, -16, 0, lambda: self.calf(p, 0, 0, .98, 'lime', 'beard', 'carpet'), 110, 60, 220, on=top, shadow=100)
            s.hurt(44, -20, 270, 42, (-50, -74, 36))
        if stage == 4:
            low = self.plinth(s, 220, 40, 'lime')
            top = self.plinth(s, 150, 40, 'lapis', 'gold', low, False)
            s.stand(0, -14, 0, lambda: self.calf(p, 0, 0, .92, 'lime', 'beard', 'carpet', 'lapis'), 110, 60, 220, on=top, shadow=110)
            s.hurt(90, -20, 280, 42, (-60, -90, 26)), s.hurt(-110, -84, 44, 26, None, False)
        if stage == 5:
            low = self.plinth(s, 230, 32, 'lapis', 'gold')
            top = self.plinth(s, 160, 28, 'carpet', 'gold', low, False)
            s.stand(0, -14, 0, lambda: self.calf(p, 0, 0, 1, 'gold', 'lapis', 'lapis', 'energy'), 110, 60, 220, on=top, shadow=110)
            for x in (-124, 124):
                post = s.round(x, -92, [(20, 0), (16, 52)], colour='lime')
                s.stand(4, 0, 0, lambda: self.lamp(p, 0, 0, .34), on=post)
            s.hurt(100, -20, 240, 44, (-60, -94, 18))

    def beast(self, p, x, y, s, colour=GOLD):
        """A striding cat in golden tiles."""
        def draw():
            P = lambda *pts: [(a * s, b * s) for a, b in pts]
            p.add(fill(curve(P((-30, -8), (-30, -26), (10, -28), (20, -40), (38, -40), (42, -24), (32, -14), (26, 8), (18, 8), (16, -6), (-8, -6), (-12, 8), (-20, 8), (-20, -2), (-30, 8), (-36, 6)), tension=.12), colour)
                  + line(f'M{at(*P((-30, -22)))}q{num(-16 * s)} {num(-4 * s)} {num(-12 * s)} {num(-20 * s)}', colour, 5 * s) + fill(oval(32 * s, -29 * s, 2.6 * s), '#25358F'))
        p.stamp(f'beast-{s * 100:.0f}-{colour[1:]}', x, y, draw)

    def rug(self, s, wall, x, w, long, colour):
        """A carpet that hangs over a wall until it is dry."""
        p, l, r, top, low = s.p, x - w / 2, x + w / 2, -wall.h, long - wall.h
        with s.face(wall, 'top'):
            p.piece(rect(l, -wall.d / 2 - 4, w, wall.d + 8, 0), colour), p.add(line(f'M{l + 8} -40V40M{r - 8} -40V40', GOLD, 4))
        with s.face(wall):
            p.add(line(''.join(f'M{num(l + w * i / 8)} {num(low)}v9' for i in range(1, 8)), '#FFF3DC', 4))
            p.piece(f'M{l} {top - 2}H{r}L{r + 2} {low}Q{x + w / 4} {low + 9} {x} {low + 1}T{l - 2} {low}Z', colour)
            p.add(line(f'M{l + 8} {top}V{low - 8}H{r - 8}V{top}', GOLD, 4) + fill(poly([(x, top + long * .16), (x + 11, top + long * .45), (x, top + long * .74), (x - 11, top + long * .45)], 0), '#FFF3DC'))

    def jar(self, s, x, y):
        """For oil, says the label; it just blinked."""
        p = s.p
        jar = s.round(x, y, [(26, 0), (46, 34), (48, 62), (34, 96), (28, 104), (34, 112)], colour='beard', soft=True, name='jar', cap='#1C0B33')
        s.belt(jar, 50, 13, GOLD)
        thief = s.round(0, 0, [(25, 0), (25, 34)], -4, '#43285E', name='thief', on=jar)
        with s.around(thief):
            eyes(p, -6, -6, 11, 6, '#FFF6D0', p.damaged)
        s.round(0, 0, [(38, 0), (36, 8), (14, 20), (0, 23)], -3, 'gold', soft=True, name='lid', on=thief)

    def city_wall(self, p, stage):
        s = Site(p)
        if stage == 1:   # carpets over the walls, dusted once a week
            for x, rugs in ((-100, (('carpet', 66), ('lapis', 50))), (100, (('lapis', 62), ('carpet', 48)))):
                wall = s.block(x, 0, 114, 40, 84, texture='blocks')
                for dx, (colour, long) in zip((-27, 27), rugs):
                    self.rug(s, wall, dx, 46, long, colour)
            gate = s.block(0, 0, 78, 40, 104, colour='reed', texture='flutes', name='gate')
            with s.face(gate):
                p.add(line('M-39 -18H39M-39 -88H39', RED, 10)), seal(p, 0, -53, 20)
            s.hurt(130, 0, 80, 34, (-74, -26, 40))
        if stage == 2:   # two of the forty jars; the others stayed at home
            for x in (-84, 84):
                self.tiled(s, x, 6, 70, 44, 84, teeth=0)
            gate = self.tiled(s, 0, 0, 112, 80, 126, 'lapis')
            with s.face(gate):
                door(p, 0, 0, 60, 80, 'carpet', frame='gold')
            for x in (-138, 138):
                self.jar(s, x, -4)
            s.hurt(50, -30, 130, 36, (-80, -20, 30))
        if stage == 3:
            wall = self.tiled(s, 0, 0, 180, 50, 96, 'lapis', 0)
            with s.face(wall):
                door(p, 0, 0, 60, 62, 'carpet', frame='gold')
            for x in (-126, 126):
                tower = self.tiled(s, x, 0, 90, 86, 160, taper=4)
                with s.face(tower):
                    p.piece(rect(-33, -116, 66, 52, 3), 'lapis', 4), self.beast(p, -2, -84, .74)
            s.hurt(126, -20, 160, 44, (-126, -44, 36)), s.hurt(-140, 0, 170, 28, None, False)
        if stage == 4:
            for x in (-128, 128):
                self.tiled(s, x, 0, 80, 50, 96, teeth=0)
            for x in (-62, 62):
                tower = self.tiled(s, x, 0, 84, 84, 214, 'lapis', taper=4)
                with s.face(tower):
                    for y in (-70, -118, -166):
                        self.beast(p, -2, y + 14, .74)
            gate = s.block(0, -14, 46, 74, 128, name='gate')
            with s.face(gate):
                door(p, 0, 0, 40, 84, 'carpet', frame='gold')
            s.hurt(62, -30, 210, 44, (-62, -44, 40)), s.hurt(-150, 0, 96, 28, None, False)
        if stage == 5:   # the blue gate
            for x in (-140, 140):
                tower = self.tiled(s, x, 0, 70, 70, 140, taper=3)
                with s.face(tower):
                    self.beast(p, -2, -60, .74, LAPIS)
            gate = self.tiled(s, 0, 0, 196, 100, 212, 'lapis', 3, taper=4)
            with s.face(gate):
                for x in (-74, 76):
                    for y in (-40, -92, -144):
                        self.beast(p, x, y + 12, .66)
                p.piece(arch(0, 0, 100, 168), 'gold')
                p.piece(arch(0, 0, 78, 152), 'beard')
                door(p, 0, 0, 70, 96, 'carpet', frame='gold')
            for x in (-70, 70):
                s.flag(x, 0, 0, 56, 'energy', on=gate)
            s.hurt(80, -40, 210, 48, (-60, -52, 110)), s.hurt(-150, 0, 140, 30, None, False)
