"""Village 9: blue tiles at blue hour. Gardens hang, carpets fly, and everybody has a magnificent beard."""
import yards
from folk import *
from land import *
from parts import *
from people import People

LAPIS, GOLD, RED = '#2E5BD0', '#FFC63A', '#D4553F'


class TwinRivers(People):
    folder, title = 'village-9', 'TWIN RIVERS'
    weeds = '#9CCB6A', '#2F5A4E'
    rim = '#FFF0D6'
    colours = {'mud': ('#FFDDA8', '#E8B078', '#B97A5C'), 'lapis': ('#7FA6FF', '#3560D6', '#25358F'), 'reed': ('#FFE9A6', '#DDB860', '#A57E42'), 'lime': ('#FFFBEA', '#F7E3BC', '#D3AE86'),
               'garden': ('#B5E86A', '#62BC4C', '#2C8A4E'), 'beard': ('#8A5FA8', '#5A3A86', '#3A2460'), 'carpet': ('#F58A6A', '#CF4650', '#922C54'), 'water': ('#D9FFFA', '#7FE3EE', '#3BA9D6'),
               'dusk': ('#2A2C86', '#6C56BE', '#E88FA0', '#FFD09A'), 'valley': ('#B9C27A', '#93B070', '#6E9A78'), 'river': ('#8C8FE6', '#4E62C8', '#343A96')}
    textures = {'bricks': '#C98E62', 'blocks': '#C08860', 'tiles': '#25358F', 'planks': '#8A4B3A', 'boards': '#8A6A34', 'flutes': '#A57E42', 'dots': '#FFD95A', 'shingles': '#25358F'}
    wall, roof, slab, rubble, raw, side, top, trim = 'mud', 'lapis', 'mud', 'mud', '#FFF0C8', '#5A2C5E', '#FFF0C8', GOLD

    def tiled(self, p, x, base, w, h, d=26, name='wall', taper=0, colour='mud', foot=False):
        """A wall with a frieze of blue tiles and stepped teeth."""
        frieze = fill(rect(x - w, base - h + 6, 2 * w, 22, 0), LAPIS) + line(''.join(f'M{num(x - w / 2 + 14 + i * 26)} {num(base - h + 17)}h.1' for i in range(int(w / 26) + 1)), '#FFD95A', 10)
        if foot:
            frieze += fill(rect(x - w, base - 16, 2 * w, 16, 0), LAPIS)
        b = box(p, x, base, w, h, d, colour, name, taper, inside=frieze)
        battlements(p, b, 18, max(3, round(w / 42)), 'step', colour, d=False)
        return b

    def hive(self, p, x, base, w, h, colour='mud', name='hive'):
        """A house like a bee hive."""
        d = f'M{at((x - w / 2, base))}C{at((x - w * .5, base - h * .5), (x - w * .2, base - h * .92), (x, base - h))}C{at((x + w * .2, base - h * .92), (x + w * .5, base - h * .5), (x + w / 2, base))}Q{at((x, base + w * .1), (x - w / 2, base))}Z'
        rows = ''.join(f'M{at((x - w, base - h * k))}q{num(w)} {num(w * .16)} {num(2 * w)} 0' for k in (.22, .42, .6, .76))
        p.body(name, d, colour, f'<path d="{rows}" fill="none" stroke="#B97A5C" stroke-width="4" stroke-dasharray="20 14" opacity=".8"/>' + fill(f'M{at((x + w * .1, base - h))}Q{at((x + w * .32, base - h * .5), (x + w * .26, base + 12))}H{num(x + w)}V{num(base - h)}Z', self.side, .26))

    def carpet(self, p, x, y, w, colour='carpet', lift=14, name='carpet'):
        """It flies as long as it is dusted once a week; (x, y) is its middle."""
        p.open(name, (x, y))
        l, r = x - w / 2, x + w / 2
        tassels = ''.join(f'M{at((e, y + k))}h{s * 13}' for e, s in ((l, -1), (r, 1)) for k in (-6, 2, 10))
        p.add(line(tassels, INK, 9) + line(tassels, GOLD, 4))
        p.body('cloth', f'M{at((l, y - 10))}Q{at((l + w * .25, y - 10 - lift), (x, y - 10))}T{at((r, y - 10))}V{num(y + 14)}Q{at((r - w * .25, y + 14 + lift), (x, y + 14))}T{at((l, y + 14))}Z', colour,
               line(f'M{at((l, y + 2))}Q{at((l + w * .25, y + 2 - lift), (x, y + 2))}T{at((r, y + 2))}', GOLD, 7) + line(''.join(f'M{at((l + w * k, y + 2))}h.1' for k in (.12, .5, .88)), '#FFFBEA', 11), size=8)
        p.close()

    def plants(self, p, x, y, w):
        """A hedge that hangs over the edge of a terrace."""
        if p.damaged:
            return
        drops, n = [], max(3, round(w / 24))
        for i in range(n * 2 + 1):
            drops.append((x + w / 2 - w * i / (n * 2), y + (16 if i % 2 else 2)))
        p.body('hedge', curve([(x - w / 2 - 5, y - 8), (x - w * .32, y - 22), (x - w * .1, y - 15), (x + w * .12, y - 24), (x + w * .36, y - 16), (x + w / 2 + 5, y - 8), *drops]), 'garden', fill(''.join(oval(x + w * k, y - 8, 5) for k in (-.3, 0, .28)), '#FF8FB0'), size=8, ink=5)

    def fall(self, p, x, y, h, w=20):
        if not p.damaged:
            p.open('waterfall', (x, y))
            p.piece(f'M{at((x - w / 2, y))}H{num(x + w / 2)}V{num(y + h)}Q{at((x, y + h + 8), (x - w / 2, y + h))}Z', 'water', 4)
            p.add(line(f'M{at((x - w * .16, y + 6))}V{num(y + h - 4)}', '#FFF', 4, .8))
            p.close()

    def material(self, p, x, y):
        for row, n in ((0, 3), (1, 2)):
            for i in range(n):
                p.piece(rect(x - 52 + i * 34 + row * 17, y - 20 - row * 21, 32, 20, 3), 'lapis' if (i + row) % 2 else 'mud')
        p.piece(rect(x + 2, y - 76, 30, 34, 5), 'mud'), p.add(line(f'M{x + 9} {y - 67}h8M{x + 9} {y - 59}h15M{x + 9} {y - 51}h11', '#8A4B3A', 3.5))

    def dandy(self, g):
        """A hundred strokes every evening."""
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
        with g.part('old-city', edge='#6A4A9C'):
            g.fill('M400 590V556H430V526H462V498H492V472H588V498H618V526H650V556H680V590Z', '#8C6AB4'), g.fill('M540 472H588V498H618V526H650V556H680V590H560Z', '#7A5AA6'), g.fill('M520 590L532 472H548L560 590Z', '#B594CC'), g.fill(''.join(oval(x, y, 5) for x, y in ((480, 514), (446, 574), (600, 514), (634, 574), (566, 486))), '#FFE27A')
            g.fill('M90 590V540Q120 496 150 540V590ZM160 590V556Q186 520 212 556V590ZM900 590V548Q930 504 960 548V590Z', '#9C78BE')
        g.hills((586, 566, 590, 606, 588, 566, 584), '#8FA67E')
        g.hills((628, 608, 622, 646, 628, 610, 624), 'valley', bottom=1920)
        g.folds('#E9DE9C', '#33645E', (724, 722, 693, 692, 711, 699), (913, 951, 936, 954, 938, 913), (1185, 1191, 1182, 1210, 1167, 1164), (1469, 1482, 1466, 1468, 1496, 1496))
        with g.part('canals'):
            g.line('M-20 1090Q120 1050 250 1090T470 1080M1100 1090Q960 1050 830 1090T610 1080', '#4E62C8', 26), g.line('M-20 1086Q120 1046 250 1086T470 1076M1100 1086Q960 1046 830 1086T610 1076', '#9FA8F2', 8, .7)
        g.scatter('grass', '#5E8A66', 60)
        g.way('#8A5A5E', '#F5D6A2', 50, '#FFE9C4', stones='#7F9CF0')
        g.yards(yards.island)
        g.dusk = '#5A3A9C', .14
        g.put('date-palm', palm('#A8705A', '#9CCB66', '#4B8A6A', '#F0883F'), (12, 706, 1.1), (404, 652, .68), (1068, 702, -1.15), (-6, 1264, .88), (1088, 1262, -.88))
        g.put('lamp', lamp('#4B3A8C'), (50, 1006, .85), (1030, 1006, .85), (440, 1370, .85), (652, 1370, .85), shadow=12)
        garden = cut(rect(-66, -40, 132, 42, 4), '#E3A878') + cut(rect(-44, -80, 88, 42, 4), '#EDB98A') + line('M-66 -20H66M-30 -40V-20M30 -40V-20M-6 -20V0M-44 -60H44M0 -80V-60', '#C07F56', 3.5) + cut(puffy(-40, -44, 30, 10, 7), '#7FC25E') + cut(puffy(42, -44, 28, 10, 7), '#7FC25E') + cut(puffy(0, -86, 46, 14, 8), '#9AD870') + cut('M-52 -38Q-56 -20 -50 -10Q-44 -20 -46 -38ZM40 -38Q38 -16 46 -6Q52 -18 50 -38Z', '#5FA84E', 3.5) + fill(oval(-20, -90, 6) + oval(8, -94, 6) + oval(28, -86, 6) + oval(-50, -48, 5) + oval(50, -48, 5), '#FF8FB0')
        g.put('hanging-garden', garden, (904, 1630, 1.15))
        g.groves('date-palm')
        g.water((1706, 1687, 1681, 1682, 1682, 1687, 1705), 'river', '#F5D6F0')
        g.put('wonder-lamp', lambda g: self.lamp(g, 0, 0, .62), (362, 1634, .95), shadow=40)
        reed = cut('M-4 0Q-8 -90 0 -150H6Q2 -90 5 0Z', '#4F8A5E') + cut(rect(-7, -178, 19, 46, 9), '#B5704E') + cut('M0 0Q-34 -50 -40 -110Q-10 -60 6 0ZM2 0Q38 -40 46 -92Q22 -60 8 0Z', '#8FC26A')
        g.put('reed', reed, (30, 1668, 1), (86, 1682, -.8), (1040, 1664, 1), (984, 1680, .75), shadow=0)
        g.being('guard', 206, 1644, self.dandy, 50)
        with g.part('flying-carpet', (420, 400), edge='#4B2A6E'):
            g.fill('M338 402Q380 372 424 398T510 392L506 410Q464 436 420 414T334 420Z', '#E0565A'), g.line('M338 411Q380 384 422 406T508 401', '#FFD95A', 5)
            g.fill('M400 398Q396 362 424 360Q450 362 446 398Q424 406 400 398Z', '#3560D6'), g.fill(oval(424, 342, 19), '#F5C795'), g.fill('M406 344Q408 382 424 384Q440 382 442 344Q424 358 406 344Z', '#5A3A86'), g.fill('M402 336Q404 312 424 310Q444 312 446 336Q424 328 402 336Z', '#FFF3DC'), g.fill(oval(418, 340, 2.6) + oval(430, 340, 2.6), '#2B1438')
        with g.part('stork', (960, 1690), (230, 1010)):
            g.add(line('M694 680V640M706 680V640', '#E8735A', 5) + cut('M664 632Q690 604 722 616L726 584Q730 572 742 578L764 588L740 592Q744 620 722 640Q690 652 664 632Z', '#FFFDF2') + fill('M664 632Q684 616 704 626Q690 644 664 632Z', '#3A2A55') + cut('M744 580L774 588L742 592Z', '#F59A3C', 3.5) + fill(oval(736, 585, 2.6), '#2B1438'))
        with g.part('round-boat', (680, 1740), (370, 0)):
            g.add(cut(oval(270, 1694, 20) + oval(306, 1690, 22) + oval(336, 1698, 16), '#F2A541') + cut(oval(288, 1678, 18), '#E0604A') + cut('M226 1706Q300 1730 374 1706Q372 1764 336 1770H264Q228 1764 226 1706Z', '#D99A5E') + line('M232 1724Q300 1746 368 1724M240 1746Q300 1764 360 1746', '#8A5A3A', 5))

    def ziggurat(self, p, x, base, sizes, d=30, hedge=True):
        """Terraces of (width, height); returns the last."""
        for i, (w, h) in enumerate(sizes):
            b = box(p, x + i * 3, base, w, h, d, ('mud', 'lapis', 'lime', 'mud')[i % 4], 'terrace', 4, texture='bricks' if i % 4 != 1 else 'dots')
            if hedge:
                self.plants(p, x + i * 3 - w * .36, base - h + 2, w * .2), self.plants(p, x + i * 3 + w * .36, base - h + 2, w * .2)
            base -= h
        return b

    def town_hall(self, p, stage):
        ground(p, (260, 320, 410, 330, 446)[stage - 1])
        if stage == 1:  # bundled reeds, bent and bound
            p.body('reed-hall', 'M126 434V354Q126 270 232 270H262Q352 276 356 354V422L330 434Z', 'reed', fill('M314 440V356Q310 282 252 270H370V440Z', self.side, .26) + line('M318 434V356Q312 282 250 270', INK, 4) + line(''.join(f'M{x} 434V300' for x in (150, 182, 282, 304)), '#A57E42', 9), 'flutes')
            door(p, 228, 436, 56, 82, 'carpet', frame='reed')
            pot(p, 108, 446, 1, 'lapis', GOLD), palm_tree(p, 372, 446, 110, 1, 8)
            p.hurt(324, 304, 42, (176, 336))
        if stage == 2:
            b = self.tiled(p, 226, 434, 230, 108, 32)
            self.tiled(p, 186, 318, 110, 72, 26)
            palm_tree(p, 294, 320, 66, .9, 5), self.plants(p, 290, 324, 70)
            door(p, 226, 434, 50, 70, 'carpet', frame='lapis'), window(p, 154, 384, 24, 30), window(p, 300, 384, 24, 30), window(p, 186, 284, 24, 28)
            pot(p, 94, 448, 1, 'lapis', GOLD), pot(p, 374, 448, 1, 'mud', LAPIS, '#FF8FB0')
            p.hurt(344, 318, 40, (138, 316))
        if stage == 3:  # three flights to the top
            b = self.ziggurat(p, 222, 438, ((390, 84), (270, 70)), 36)
            h = self.tiled(p, 230, b.top, 144, 84, 28, 'temple', colour='lapis')
            p.body('stairs', poly([(198, 286), (256, 286), (280, 440), (168, 440)], 2), 'lime', '', 'planks', size=8)
            p.body('flight', poly([(40, 440), (70, 440), (170, 360), (170, 338)], 3), 'lime', size=8), p.body('flight', poly([(408, 440), (378, 440), (278, 360), (278, 338)], 3), 'lime', size=8)
            door(p, 230, 284, 46, 56, 'carpet', frame='lime')
            flag(p, 180, 180, 54, 'red'), flag(p, 286, 180, 54, 'red')
            pot(p, 40, 450, 1.1, 'lapis', GOLD), pot(p, 430, 450, 1.1, 'lapis', GOLD)
            p.hurt(318, 214, 44, (130, 322)), p.hurt(66, 352, 34, None)
        if stage == 4:  # dizzy yet?
            y = 440
            for i, (w, h) in enumerate(((284, 84), (236, 76), (186, 68), (138, 60), (94, 52))):
                tower(p, 236, y, w, h, ('mud', 'lime')[i % 2], 'turn', w * .06, 'bricks')
                p.body('ramp', f'M{at((236 - w * .5, y - 4))}L{at((236 + w * .46, y - h + 12))}L{at((236 + w * .44, y - h + 26))}L{at((236 - w * .48, y + 12))}Z', 'lapis', size=7, ink=5)
                if i < 4:
                    window(p, 236 + (w * .26 if i % 2 else -w * .26), y - h * .66, 22, 28)
                y -= h - 6
            dome(p, Box(236, 0, 66, -y - 2, 0), 44, 2, 'gold', ribs=1)
            finial(p, 236, y - 42, 1.2, kind='moon') if not p.damaged else None
            door(p, 236, 444, 52, 70, 'carpet', frame='lapis')
            palm_tree(p, 70, 448, 130, 1.1, -6), palm_tree(p, 404, 448, 130, 1.1, 6)
            p.hurt(318, 232, 44, (190, 330)), p.hurt(112, 360, 34, None)
        if stage == 5:  # the gardens that hang
            b = self.ziggurat(p, 226, 440, ((408, 76), (316, 70), (226, 64)), 34)
            for x, y, h in ((90, 364, 70), (364, 364, 70), (134, 294, 64), (322, 294, 64)):
                self.fall(p, x, y, h, 22)
            palm_tree(p, 66, 366, 96, .9, 0), palm_tree(p, 404, 362, 96, 1, 4), palm_tree(p, 104, 294, 84, .9, -4), palm_tree(p, 358, 290, 84, .9, 4)
            h = self.tiled(p, 234, b.top, 124, 82, 26, 'temple', colour='lapis')
            h.top -= 20
            dome(p, Box(244, 0, 108, -h.top, 0), 60, 0, 'gold', ribs=2)
            finial(p, 244, h.top - 58, 1, kind='moon') if not p.damaged else None
            p.body('stairs', poly([(206, b.top), (258, b.top), (284, 444), (174, 444)], 2), 'lime', '', 'planks', size=8)
            door(p, 234, b.top, 44, 56, 'carpet', frame='gold')
            flag(p, 160, 222, 64, 'energy', -1), flag(p, 322, 218, 64, 'energy')
            pot(p, 34, 452, 1, 'lapis', GOLD), pot(p, 440, 452, 1, 'lapis', GOLD)
            p.hurt(306, 162, 44, (228, 312)), p.hurt(62, 378, 34, None)

    def home(self, p, stage):
        ground(p, (250, 240, 310, 340, 390)[stage - 1])
        if stage == 1:  # a house that floats, for when the river visits
            p.piece('M112 420Q240 470 368 420Q372 440 330 448Q240 462 150 448Q108 440 112 420Z', 'water')
            p.body('raft', 'M124 402Q240 424 356 402Q362 436 316 440H164Q118 436 124 402Z', 'reed', line('M120 420Q240 442 360 420', '#A57E42', 6), 'flutes')
            p.body('reed-hut', 'M162 404V352Q166 296 236 296H252Q314 300 318 352V398L300 408Z', 'reed', fill('M290 410V352Q286 304 246 296H330V410Z', self.side, .26) + line('M292 408V352Q288 304 244 296', INK, 4), 'flutes')
            door(p, 228, 408, 44, 62, 'carpet')
            pot(p, 334, 410, .8, 'lapis', GOLD)
            p.hurt(296, 322, 36, (186, 356))
        if stage == 2:
            self.hive(p, 240, 436, 190, 190)
            door(p, 240, 440, 48, 70, 'carpet', frame='lapis'), window(p, 240, 318, 26, 26, 'round', 'lapis')
            pot(p, 128, 448, 1, 'lapis', GOLD), pot(p, 354, 448, 1, 'mud', LAPIS, '#FF8FB0')
            p.hurt(304, 312, 42, (190, 356))
        if stage == 3:
            self.hive(p, 122, 432, 128, 150, 'lime'), self.hive(p, 362, 432, 128, 150, 'lime')
            self.hive(p, 242, 440, 178, 214)
            door(p, 242, 444, 48, 72, 'carpet', frame='lapis')
            window(p, 242, 312, 26, 26, 'round', 'lapis'), window(p, 110, 374, 24, 24, 'round', 'lapis'), window(p, 374, 374, 24, 24, 'round', 'lapis')
            pot(p, 62, 450, 1, 'lapis', GOLD), pot(p, 422, 450, 1, 'mud', LAPIS, '#FF8FB0')
            p.hurt(304, 284, 42, (196, 356)), p.hurt(84, 330, 28, None)
        if stage == 4:  # the garden is upstairs
            b = self.tiled(p, 228, 438, 276, 128, 34)
            self.plants(p, 148, 316, 96), self.plants(p, 310, 316, 96)
            c = box(p, 236, 314, 130, 88, 26, 'lime', 'upper', texture='bricks')
            dome(p, Box(247, 0, 128, -c.top, 0), 64, 2, 'lapis', ribs=2)
            finial(p, 247, c.top - 62, .9, kind='moon') if not p.damaged else None
            window(p, 206, 270, 26, 34, frame='lapis'), window(p, 266, 270, 26, 34, frame='lapis')
            palm_tree(p, 120, 314, 84, 1, -6), palm_tree(p, 360, 308, 84, 1, 6)
            door(p, 228, 438, 50, 74, 'carpet', frame='lapis'), window(p, 140, 384, 26, 32), window(p, 316, 384, 26, 32)
            pot(p, 66, 450, 1.1, 'lapis', GOLD), pot(p, 402, 450, 1, 'mud', LAPIS, '#FF8FB0')
            p.hurt(312, 206, 42, (180, 350)), p.hurt(92, 330, 32, None)
        if stage == 5:  # moving house has never been easier
            if not p.damaged:
                p.open('clouds', (240, 420))
                for x, s in ((120, 1), (352, 1.1)):
                    p.add(fill(f'M{at((x - 66 * s, 432))}a{num(26 * s)} {num(26 * s)} 0 0 1 {num(28 * s)} {num(-24 * s)}a{num(34 * s)} {num(34 * s)} 0 0 1 {num(64 * s)} {num(-2 * s)}a{num(26 * s)} {num(26 * s)} 0 0 1 {num(34 * s)} {num(26 * s)}Z', '#FFF', .92))
                p.close()
            d = 'M86 372L66 436M392 372L414 436'
            p.add(line(d, INK, 9) + line(d, '#FFE7B0', 3.5))
            self.carpet(p, 240, 362, 400, 'carpet', 26)
            for x in (116, 358):
                t = tower(p, x, 352, 74, 130, 'mud', texture='bricks')
                dome(p, t, 56, 3, 'lapis', onion=.12)
                flag(p, x, t.top - 46, 44, 'energy', 1 if x > 200 else -1, size=.9), window(p, x, 280, 24, 32, frame='gold')
            b = self.tiled(p, 232, 356, 164, 136, 28)
            b.top -= 22
            dome(p, Box(244, 0, 150, -b.top, 0), 104, 4, 'gold', onion=.16, ribs=1)
            finial(p, 244, b.top - 100, 1.1, kind='moon') if not p.damaged else None
            door(p, 232, 358, 50, 74, 'carpet', frame='gold'), window(p, 176, 306, 24, 32, frame='gold'), window(p, 288, 306, 24, 32, frame='gold')
            self.plants(p, 66, 350, 50), self.plants(p, 414, 350, 50)
            p.hurt(306, 164, 46, (196, 276)), p.hurt(92, 200, 32, None, False)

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

    def market(self, p, stage):
        ground(p, (260, 280, 370, 410, 440)[stage - 1])
        if stage == 1:  # this carpet is being demonstrated
            if not p.damaged:
                self.tablets(p, 180, 356), self.dates(p, 240, 356), self.rolls(p, 300, 356)
            self.carpet(p, 240, 368, 226, 'carpet', 16)
            box(p, 232, 436, 76, 42, 18, 'mud', 'till', texture='blocks')
            if not p.damaged:
                p.keyed = True
                p.piece(keyhole(232, 416, 24), 'gold', 4)
            pot(p, 126, 448, 1, 'lapis', GOLD), pot(p, 350, 448, .9, 'mud', LAPIS)
            p.hurt(326, 362, 32, (190, 372))
        if stage == 2:
            stall(p, 236, 436, 196, 132, (LAPIS, '#FFE7B0'), (self.rolls, self.dates, self.tablets))
            pot(p, 118, 448, 1.1, 'lapis', GOLD), pot(p, 364, 448, 1, 'mud', LAPIS, '#FF8FB0')
            p.hurt(312, 312, 40, (180, 416))
        if stage == 3:
            self.hive(p, 238, 428, 130, 222)
            window(p, 238, 270, 26, 26, 'round', 'lapis')
            stall(p, 126, 440, 152, 120, (LAPIS, '#FFE7B0'), (self.rolls, self.dates)), stall(p, 350, 440, 152, 120, (RED, '#FFE7B0'), (self.tablets, self.rolls))
            self.carpet(p, 240, 168, 170, 'lapis', 14) if not p.damaged else None
            pot(p, 238, 452, 1, 'lapis', GOLD)
            p.hurt(278, 250, 32, (222, 330)), p.hurt(412, 330, 32, None)
        if stage == 4:  # one dome for each uncle
            b = self.tiled(p, 228, 438, 350, 128, 32, foot=True)
            for x, w, h, c in ((112, 104, 84, 'lime'), (356, 104, 84, 'lime'), (236, 138, 128, 'lapis')):
                self.hive(p, x, b.top - 10, w, h, c)
            window(p, 236, 246, 28, 28, 'round', 'gold')
            flag(p, 236, 176, 50, 'red')
            stall(p, 114, 446, 136, 98, (LAPIS, '#FFE7B0'), (self.rolls, self.dates)), stall(p, 344, 446, 136, 98, (RED, '#FFE7B0'), (self.tablets, self.rolls))
            door(p, 228, 442, 54, 86, 'carpet', frame='lapis')
            pot(p, 36, 454, 1, 'lapis', GOLD), pot(p, 432, 454, 1, 'lapis', GOLD)
            p.hurt(394, 262, 42, (240, 214)), p.hurt(70, 280, 30, None)
        if stage == 5:
            p.lift = 3
            for x in (66, 406):
                t = self.tiled(p, x, 440, 84, 168, 20, colour='lapis')
                flag(p, x, t.top - 12, 54, 'energy', 1 if x > 200 else -1), window(p, x, 346, 24, 34, frame='gold')
            b = self.tiled(p, 232, 438, 240, 140, 28)
            dome(p, Box(242, 0, 190, -b.top + 8, 0), 46, 4, 'lapis', ribs=2)
            self.lamp(p, 258, b.top - 32, 1.12)
            stall(p, 138, 446, 132, 94, (RED, '#FFE7B0'), (self.rolls, self.dates)), stall(p, 330, 446, 132, 94, (RED, '#FFE7B0'), (self.tablets, self.rolls))
            door(p, 234, 442, 52, 84, 'carpet', frame='gold')
            pot(p, 32, 454, 1, 'lapis', GOLD), pot(p, 444, 454, 1, 'lapis', GOLD)
            p.hurt(330, 186, 40, (190, 312)), p.hurt(44, 272, 32, None, False)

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

    def statue(self, p, stage):
        ground(p, (220, 240, 290, 320, 390)[stage - 1])
        if stage == 1:  # the beard came first
            box(p, 232, 434, 134, 138, 34, 'mud', texture='blocks')
            eyes(p, 232, 330, 24, 8, asleep=p.damaged)
            p.body('beard', curve([(176, 350), (178, 390), (206, 420), (232, 428), (258, 420), (286, 390), (288, 350), (260, 360), (232, 366), (204, 360)]), 'beard', line(''.join(f'M{x} {y}a8 8 0 1 1 14 0' for x, y in ((184, 382), (208, 384), (232, 384), (256, 382), (198, 404), (222, 406), (246, 404))), '#C9A8F0', 3.5, .7), size=9)
            if not p.damaged:
                p.keyed = True
                p.piece(keyhole(232, 352, 20), 'gold', 3.5)
            pot(p, 128, 446, .9, 'lapis', GOLD)
            p.hurt(300, 306, 34, (184, 330))
        if stage == 2:
            plinth(p, 230, 434, 170, 48, 'mud', 'lapis', texture='bricks')
            self.calf(p, 238, 372, .74, 'mud', 'mud')
            pot(p, 118, 446, .9, 'lapis', GOLD), pot(p, 358, 446, .9, 'lapis', GOLD)
            p.hurt(284, 226, 32, (238, 302))
        if stage == 3:
            plinth(p, 230, 436, 220, 64, 'mud', 'lapis', (GOLD,), texture='bricks')
            self.calf(p, 240, 356, .98, 'lime', 'beard', 'lapis')
            pot(p, 92, 450, 1.1, 'mud', LAPIS, '#FF8FB0'), pot(p, 384, 450, 1.1, 'mud', LAPIS, '#FF8FB0')
            p.hurt(300, 156, 40, (240, 330))
        if stage == 4:
            b = self.ziggurat(p, 228, 438, ((286, 54), (210, 46)), 28, hedge=False)
            self.calf(p, 242, b.top + 2, .94, 'lime', 'beard', 'carpet', 'lapis')
            if not p.damaged:
                p.keyed = True
                disc(p, 228, 412, 17, sign=keyhole(228, 412, 18))
            self.plants(p, 106, 386, 44), self.plants(p, 350, 386, 44)
            pot(p, 66, 450, 1, 'lapis', GOLD), pot(p, 406, 450, 1, 'lapis', GOLD)
            p.hurt(350, 164, 42, (242, 264)), p.hurt(112, 402, 26, None)
        if stage == 5:
            plinth(p, 230, 442, 330, 48, 'lapis', 'gold', texture='dots')
            plinth(p, 234, 378, 232, 34, 'mud', 'gold', (LAPIS,), texture='bricks', sign=False)
            self.calf(p, 244, 332, 1.12, 'gold', 'lapis', 'lapis', 'energy')
            for x in (50, 424):
                t = tower(p, x, 448, 52, 90, 'mud', texture='bricks')
                self.lamp(p, x + 8, t.top + 2, .32)
            p.hurt(376, 130, 44, (244, 282)), p.hurt(92, 410, 28, None)

    def beast(self, p, x, y, s, colour=GOLD):
        """A striding cat in golden tiles."""
        def draw():
            P = lambda *pts: [(a * s, b * s) for a, b in pts]
            p.add(fill(curve(P((-30, -8), (-30, -26), (10, -28), (20, -40), (38, -40), (42, -24), (32, -14), (26, 8), (18, 8), (16, -6), (-8, -6), (-12, 8), (-20, 8), (-20, -2), (-30, 8), (-36, 6)), tension=.12), colour)
                  + line(f'M{at(*P((-30, -22)))}q{num(-16 * s)} {num(-4 * s)} {num(-12 * s)} {num(-20 * s)}', colour, 5 * s) + fill(oval(32 * s, -29 * s, 2.6 * s), '#25358F'))
        p.stamp(f'beast-{s * 100:.0f}-{colour[1:]}', x, y, draw)

    def city_wall(self, p, stage):
        ground(p, (340, 380, 410, 440, 446)[stage - 1])
        if stage == 1:  # still drying
            for x0, rows in ((76, (4, 3, 2)), (286, (4, 3))):
                for r, n in enumerate(rows):
                    for i in range(n):
                        p.piece(rect(x0 + i * 30 + r * 15, 408 - r * 25, 29, 24, 4), 'lapis' if (i * 2 + r) % 5 == 0 else 'mud')
            p.body('gate', rect(204, 344, 72, 90, 6), 'reed', '', 'flutes')
            if not p.damaged:
                p.keyed = True
                p.piece(keyhole(240, 390, 28), 'gold', 4)
            pot(p, 420, 446, .9, 'lapis', GOLD)
            p.hurt(384, 376, 34, (136, 410))
        if stage == 2:
            self.tiled(p, 232, 434, 330, 84, 26)
            self.tiled(p, 230, 438, 118, 136, 30, 'gate')
            door(p, 230, 438, 56, 80, 'carpet', frame='lapis')
            pot(p, 100, 448, 1, 'mud', LAPIS, '#FF8FB0'), pot(p, 366, 448, 1, 'mud', LAPIS, '#FF8FB0')
            p.hurt(386, 360, 36, (140, 396))
        if stage == 3:
            self.tiled(p, 236, 434, 330, 104, 26)
            for x in (84, 384):
                t = self.tiled(p, x, 440, 98, 184, 26, 'tower', 5, foot=True)
                self.beast(p, x - 2, 346, .9)
                flag(p, x - 10, t.top - 12, 54, 'red')
            door(p, 234, 436, 66, 80, 'carpet', frame='lapis')
            p.hurt(426, 264, 42, (172, 392)), p.hurt(46, 270, 28, None, False)
        if stage == 4:
            self.tiled(p, 236, 434, 400, 104, 24, foot=True)
            for x in (96, 374):
                self.beast(p, x, 404, .9)
            for x in (168, 302):
                self.tiled(p, x, 442, 96, 222, 24, 'tower', 4, 'lapis')
                self.beast(p, x - 2, 306, .86), self.beast(p, x - 2, 364, .86)
            box(p, 234, 444, 66, 158, 12, 'mud', 'gate')
            door(p, 234, 444, 58, 100, 'carpet', frame='gold')
            disc(p, 234, 312, 20, sign=star(234, 312, 13, 8, .5))
            pot(p, 42, 452, 1.1, 'lapis', GOLD), pot(p, 428, 452, 1.1, 'lapis', GOLD)
            p.hurt(350, 222, 42, (110, 346)), p.hurt(130, 230, 28, None, False)
        if stage == 5:  # the blue gate
            p.nudge = -7
            self.tiled(p, 236, 436, 404, 112, 22, colour='lapis', foot=True)
            for x in (60, 414):
                t = self.tiled(p, x, 440, 84, 186, 20, 'tower', 3)
                palm_tree(p, x + 6, t.top - 6, 66, .9, 3), self.plants(p, x + 8, t.top - 2, 74)
                self.beast(p, x - 2, 350, .8, LAPIS)
            self.tiled(p, 232, 442, 226, 250, 30, 'gate', 5, 'lapis')
            for x in (158, 306):
                for y in (262, 318, 374):
                    self.beast(p, x, y, .8)
            p.body('arch', arch(232, 444, 122, 186), 'gold', size=9)
            p.piece(arch(232, 444, 96, 168), 'beard')
            door(p, 232, 446, 84, 118, 'carpet', frame='gold')
            disc(p, 232, 300, 17, rays=8) if not p.damaged else None
            flag(p, 142, 172, 62, 'energy', -1), flag(p, 326, 172, 62, 'energy')
            pot(p, 134, 454, 1, 'mud', LAPIS, '#FF8FB0'), pot(p, 330, 454, 1, 'mud', LAPIS, '#FF8FB0')
            p.hurt(332, 212, 44, (176, 340)), p.hurt(40, 262, 32, None, False)
