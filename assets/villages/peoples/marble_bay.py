"""Village 3: white marble over a blue bay. An owl thinks for everybody, and the goats go where they like."""
import yards
from crew import *
from land import *
from parts import *
from people import People

SEA, WHITE = '#2F7FD6', '#FFFDF6'


class MarbleBay(People):
    folder, title = 'village-3', 'MARBLE BAY'
    colours = {'marble': ('#FFFFFF', '#F3F1F6', '#C9CBE2'), 'sea-blue': ('#7CC4FF', '#2F7FD6', '#1F4FA8'), 'terracotta': ('#F9A36E', '#DD7043', '#A9483A'), 'rock': ('#F3E3C6', '#D8BD95', '#A98A72'),
               'olive': ('#C3D675', '#93AE50', '#5F7F3E'), 'noon': ('#2FA4EA', '#86D2F5', '#E9F8F4'), 'coast': ('#F4E7B4', '#E3D38E', '#C9C077'), 'bay': ('#58D6E6', '#2494D8', '#1B56AE'), 'shade-room': ('#8F97DC', '#6D6FC0', '#8C7FC4')}
    textures = {'bricks': '#D5D3E6', 'blocks': '#CFCDE2', 'flutes': '#C3C6E0', 'tiles': '#9A4436', 'boards': '#1C4C9A', 'planks': '#8A4429', 'thatch': '#8E6B34'}
    wall, roof, slab, rubble, raw, side, top = 'marble', 'terracotta', 'marble', 'marble', '#FFE9C9', '#4A4A9C', '#FFFFFF'

    def material(self, p, x, y):
        p.body('drum', f'M{x - 44} {y - 30}A14 20 0 0 0 {x - 44} {y + 8}H{x + 24}A14 20 0 0 0 {x + 24} {y - 30}Z', 'marble', line(f'M{x - 60} {y - 18}H{x + 40}M{x - 60} {y - 6}H{x + 40}', '#C3C6E0', 3), size=8)
        p.piece(oval(x + 24, y - 11, 13, 19), 'marble')
        column(p, x + 56, y + 6, 26, 70, 'marble', 'marble', texture='flutes')

    def temple(self, p, x, base, w, h, count, roof=54, colour='terracotta', d=26, cap='sea-blue', step=True, wide=18, has_door=True):
        """Steps, a row of columns, a painted beam and a flat gable."""
        if step:
            box(p, x, base, w + 34, 12, d, 'marble', 'step', texture=''), box(p, x + 4, base - 12, w + 14, 10, d, 'marble', 'step', texture='')
            base -= 22
        box(p, x, base, w - 10, h, d, 'shade-room', 'room', texture='', top=False)
        if has_door:
            door(p, x, base, min(w * .3, 54), h * .8, 'sea-blue', 'square', 'marble')
        for i in range(count):
            cx = x - w / 2 + wide * .7 + (w - wide * 1.4) * i / (count - 1)
            if abs(cx - x) > 14:
                column(p, cx, base, wide, h, 'marble', cap, texture='flutes')
        b = Box(x, base, w, h, d)
        top = slab(p, b, 20, 8, 'marble', (SEA, '#F2C14A'), 'beam', 0)
        gable(p, Box(x, 0, w + 10, -top.top + 20 - 8, d), roof, 8, colour, 'marble', thick=12)
        return top.top - 20

    def owl(self, p, x, y, s, colour, belly='rock', wise=0, wings=False):
        """The thinker; wise 1 wears a toga, 2 adds the laurel."""
        P = lambda *pts: [(x + a * s, y + b * s) for a, b in pts]
        if wings:
            for k in (-1, 1):
                p.body('wing', curve(P((k * 40, -100), (k * 86, -178), (k * 150, -196), (k * 156, -150), (k * 142, -112), (k * 116, -76), (k * 60, -50))), colour, line(path(P((k * 146, -150), (k * 70, -96))) + path(P((k * 128, -106), (k * 70, -74))), '#9C3F06', 5, .6))
        p.body('trunk', curve(P((-58, -60), (-62, -130), (-60, -190), (-34, -178), (0, -176), (34, -178), (60, -190), (62, -130), (58, -60), (40, -8), (0, 0), (-40, -8))), colour)
        if wise:
            p.body('toga', curve(P((-60, -92), (-20, -84), (30, -110), (62, -128), (60, -60), (42, -10), (0, -2), (-42, -10))), 'marble' if colour != 'marble' else 'sea-blue', line(f'M{at(*P((-58, -60)))}Q{at(*P((10, -50), (60, -100)))}M{at(*P((-48, -30)))}Q{at(*P((20, -20), (58, -64)))}', '#8C90C4', 4))
        else:
            p.body('belly', oval(x, y - 48 * s, 36 * s, 42 * s), belly, line(''.join(f'M{at((x + a * s, y + b * s))}q{num(7 * s)} {num(8 * s)} {num(14 * s)} 0' for a, b in ((-22, -64), (6, -64), (-8, -46), (-22, -30), (6, -30))), '#A98A72', 4), size=8)
        for k in (-1, 1):
            p.body('eye-ring', oval(x + k * 25 * s, y - 132 * s, 27 * s), 'marble', size=7, light=0)
        eyes(p, x, y - 130 * s, 24 * s, 10 * s, asleep=p.damaged)
        p.piece(poly(P((-10, -118), (10, -118), (0, -98)), 3), 'gold', 5)
        p.piece(''.join(oval(x + a * s, y - 2 * s, 9 * s, 7 * s) for a in (-28, -12, 12, 28)), 'gold', 4)
        if wise > 1 and not p.damaged:
            leaf = ''.join(f'M{at((x + k * a * s, y + b * s))}q{num(k * 4 * s)} {num(-22 * s)} {num(k * 22 * s)} {num(-22 * s)}q{num(k * 2 * s)} {num(18 * s)} {num(-k * 22 * s)} {num(22 * s)}Z' for k in (-1, 1) for a, b in ((8, -174), (26, -172), (44, -166)))
            p.piece(leaf, 'olive' if colour == 'marble' else 'energy', 4)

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

    def goat(self, p, x, y, s=1, name='goat'):
        """It stands where nobody can have climbed."""
        if p.damaged:
            return
        P = lambda *pts: [(x + a * s, y + b * s) for a, b in pts]
        p.open(name, (x, y))
        p.add(line(''.join(path(P((a, -20), (a, 0))) for a in (-18, -8, 12, 22)), INK, 11) + line(''.join(path(P((a, -20), (a, -3))) for a in (-18, -8, 12, 22)), '#F3E3C6', 4))
        p.piece(curve(P((-30, -40), (0, -42), (18, -44), (24, -62), (44, -62), (50, -50), (36, -40), (32, -20), (0, -15), (-28, -18))), 'linen')
        p.piece(curve(P((28, -60), (22, -78), (10, -82), (20, -70))) + curve(P((36, -62), (34, -82), (22, -90), (30, -74))) + path(P((42, -46), (44, -32), (36, -42)), True), 'rock', 4)
        p.add(fill(oval(x + 38 * s, y - 54 * s, 3.4 * s), INK))
        p.close()

    def land(self, g):
        g.earth, g.paving = ('#7CCB45', .62), ('#3F62B8', .3)
        g.haze = '#D6ECF6', .3
        g.sky('noon')
        g.sun(420, 376, 58)
        g.clouds('#FFFFFF', .9, (180, 262, .9), (640, 372, .7))
        g.fill('M0 470H1080V680H0Z', 'bay')
        g.line('M60 500h90M420 492h70M600 530h110M930 500h80M300 548h60', '#FFFFFF', 5, .6)
        with g.part('islands'):
            g.fill('M-30 560Q40 440 150 424Q230 420 300 520Q330 550 380 566H-30Z', '#D9C79A'), g.fill('M150 424Q230 420 300 520Q330 550 380 566H230Q200 480 150 424Z', '#B9A183')
            g.fill('M690 560Q760 476 850 470Q960 400 1110 470V566Z', '#D9C79A'), g.fill('M850 470Q960 400 1110 470V566H930Q900 500 850 470Z', '#B9A183')
            g.fill(''.join(f'M{x} {y}v{-h}h{w}v{h}Z' for x, y, w, h in ((96, 470, 34, 28), (134, 456, 40, 34), (180, 470, 34, 26), (60, 510, 38, 28), (220, 502, 36, 28), (920, 470, 36, 30), (962, 452, 44, 36), (1012, 470, 36, 28), (870, 510, 38, 28), (1020, 520, 40, 30))), '#FFFFFF')
            g.fill(''.join(f'M{x - 15} {y}a15 15 0 0 1 30 0Z' for x, y in ((154, 422), (78, 482), (984, 416), (1040, 490))), SEA)
        with g.part('far-ship', (520, 540), edge='#7E4A3E'):
            g.fill('M470 532H570Q560 556 540 556H496Q476 552 470 532Z', '#A8523F'), g.fill('M516 528V456H522V528Z', '#7E4630'), g.fill('M484 466H554Q564 494 554 520H484Q496 494 484 466Z', '#FFFDF6'), g.fill('M488 480H558V494H490Z', '#F2583F')
        g.hills((590, 570, 600, 618, 606, 580, 596), '#B9C873')
        g.hills((624, 606, 622, 646, 628, 610, 626), 'coast', bottom=1920)
        g.folds('#E9F5A8', '#6F9A48', (681, 678, 690, 683, 681, 697), (935, 907, 933, 950, 933, 952), (1173, 1166, 1166, 1202, 1182, 1181), (1449, 1496, 1479, 1448, 1470, 1484))
        g.scatter('grass', '#B3A85A', 50)
        g.way('#B3A266', '#FFFDF4', 48, '#FFFFFF', stones='#DCDAEC')
        g.yards(yards.marble)
        g.put('cypress', cypress('#6FA85A', '#467F50'), (18, 712, 1.15), (62, 700, .85), (404, 650, .7), (1062, 704, 1.15), (4, 1250, 1.05), (1076, 1254, 1.1))
        g.put('olive', tree('#9A7A5E', '#C3D07C', '#94AE50', '#6E8A44'), (684, 652, .6), (1050, 1608, -1.05), (26, 1612, 1.1))
        g.put('lavender', flowers('#A98BE6', '#7FA34E', '#D9C6FF'), (452, 664, .5), (950, 1600, .9), (130, 1610, .9))
        drum = cut('M-46 -44A15 22 0 0 0 -46 0H30A15 22 0 0 0 30 -44Z', '#FBF8FF') + line('M-50 -31H28M-52 -16H28', '#CBC8E2', 4) + cut(oval(30, -22, 15, 22), '#E6E2F2') + fill(oval(30, -22, 5, 8), '#B9B4D2')
        g.put('drum', drum, (310, 1622, 1.15))
        g.put('column', lambda g: column(g, 0, 0, 36, 66, 'marble', 'marble', texture='flutes'), (196, 1622, 1), shadow=26)
        g.put('jars', lambda g: (pot(g, 0, 0, 1.1, 'terracotta', '#3F82D8'), pot(g, -36, 6, .8, 'terracotta', '#FFFDF6')), (860, 1584, 1))
        g.groves('cypress', 'olive')
        g.water((1704, 1686, 1680, 1681, 1681, 1686, 1703), 'bay')
        g.being('goat', 304, 1571, self.climber, 0)
        g.being('guard', 196, 1556, lambda g: self.owl(g, 0, 0, .36, 'marble'), 0)
        with g.part('dolphin', (420, 1740), (164, 6)):
            g.add(cut('M192 1750Q206 1668 282 1660Q336 1660 356 1706L376 1712L352 1720Q316 1700 286 1712Q240 1722 232 1752Z', '#5E8FD0') + fill('M232 1752Q240 1722 286 1712Q316 1700 352 1720Q310 1716 290 1728Q256 1738 250 1754Z', '#E3F1FF') + cut('M262 1664Q256 1634 232 1626Q236 1654 240 1672Z', '#4673B4') + fill(oval(330, 1692, 5), '#24315E'))
        with g.part('ship', (720, 1740)):
            g.fill('M716 1700V1524H726V1700Z', '#8A5240')
            g.add(cut('M644 1540H798Q818 1606 798 1672H644Q666 1606 644 1540Z', '#FFFDF6') + fill('M653 1572H805V1598H659ZM658 1624H806V1650H653Z', SEA))
            g.add(cut('M604 1694Q590 1660 606 1650Q620 1676 640 1692Q720 1712 808 1692Q838 1670 850 1636Q866 1670 846 1712Q820 1746 780 1748H672Q626 1744 604 1694Z', '#C05F42') + fill('M622 1708Q720 1730 832 1704L824 1716Q720 1742 632 1720Z', '#FFD9A0') + fill(oval(642, 1714, 7), '#FFFFFF') + fill(oval(642, 1714, 3.5), '#24315E'))

    def town_hall(self, p, stage):
        ground(p, (270, 320, 410, 420, 446)[stage - 1], 'rock' if stage in (1, 5) else None)
        if stage == 1:  # a hut and a vine
            b = box(p, 200, 430, 140, 104, 30, texture='blocks')
            slab(p, b, 12, 5, 'terracotta')
            door(p, 200, 430, 44, 66, 'sea-blue')
            p.piece(rect(300, 322, 11, 114, 3) + rect(364, 322, 11, 114, 3), 'wood')
            p.piece(rect(276, 314, 112, 11, 3), 'wood')
            if not p.damaged:
                p.body('vine', curve([(262, 322), (272, 292), (310, 282), (350, 286), (392, 296), (398, 326), (360, 330), (320, 334)]), 'olive', size=9)
                p.piece(''.join(oval(x + dx, 342 + dy, 7) for x in (326, 352) for dx, dy in ((-6, 0), (6, 0), (0, 10))), 'purple', 3.5)
            pot(p, 112, 444, 1.1, 'terracotta', SEA)
            p.hurt(142, 332, 40, (224, 352))
        if stage == 2:
            self.temple(p, 228, 432, 210, 108, 4, 62)
            pot(p, 92, 446, 1.1, 'terracotta', SEA), pot(p, 388, 446, 1, plant='#B783F0')
            p.hurt(328, 256, 42, (210, 280))
        if stage == 3:
            self.temple(p, 226, 436, 336, 138, 6, 92, d=34, wide=24)
            disc(p, 226, 214, 19, sign=star(226, 214, 11))
            pot(p, 38, 450, 1.2, 'terracotta', SEA), pot(p, 436, 450, 1.1, plant='#B783F0')
            p.hurt(372, 200, 50, (286, 256)), p.hurt(64, 252, 34, None, False)
        if stage == 4:  # a round temple on top of the long one
            b = box(p, 228, 300, 190, 40, 20, 'marble', 'terrace', texture='blocks')
            tower(p, 236, 270, 130, 92, 'shade-room', texture='')
            window(p, 236, 226, 30, 46)
            for x, w in ((180, 16), (208, 18), (264, 18), (292, 16)):
                column(p, x, 268, w, 90, 'marble', 'sea-blue', texture='flutes')
            p.body('ring', 'M158 166A82 14 0 0 0 314 166V184A82 14 0 0 1 158 184Z', 'marble', fill('M150 180H330V190H150Z', SEA), size=8)
            dome(p, Box(236, 0, 150, -170, 0), 74, 2, 'terracotta', ribs=3)
            disc(p, 236, 74, 28, sign=star(236, 74, 16))
            self.temple(p, 226, 438, 340, 112, 6, 46, d=32, wide=22)
            pot(p, 38, 452, 1.1, 'terracotta', SEA), pot(p, 438, 452, 1.1, plant='#B783F0')
            p.hurt(304, 116, 48, (236, 232)), p.hurt(60, 300, 34, None, False)
        if stage == 5:  # the whole rock is a temple now
            p.body('rock', poly([(26, 434), (44, 340), (82, 322), (104, 262), (150, 246), (330, 246), (376, 266), (392, 320), (434, 344), (452, 434)], 9), 'rock', line('M92 346l22 34M398 350l-18 30M128 276l12 26M350 284l-14 22', '#A98A72', 6), size=18)
            self.temple(p, 226, 268, 216, 100, 4, 66, 'gold', 26, 'gold', wide=20, has_door=False)
            if not p.damaged:
                p.piece(star(231, 64, 22, 8, .55), 'gold')
                window(p, 226, 212, 40, 62, 'square')
                flag(p, 62, 318, 66, 'energy'), flag(p, 412, 318, 66, 'energy', -1)
            p.body('stairs', poly([(204, 262), (262, 262), (300, 440), (166, 440)], 3), 'marble', '', 'planks')
            for x in (96, 372):
                self.temple(p, x, 440, 94, 76, 3, 34, 'gold', 16, 'gold', wide=16, has_door=False, step=False)
            g = box(p, 232, 442, 92, 88, 14, 'marble', 'gate', texture='blocks')
            slab(p, g, 16, 7, 'gold', (SEA,))
            door(p, 232, 442, 56, 72, 'sea-blue', frame='gold')
            bush(p, 172, 452, .6, 'olive'), bush(p, 302, 452, .6, 'olive')
            p.hurt(326, 124, 50, (150, 292)), p.hurt(66, 346, 36, None)

    def cube(self, p, x, base, w, h, d=26, roof=None, lights=(), name='house'):
        """A white house; the roof is a blue dome or a terrace."""
        b = box(p, x, base, w, h, d, 'marble', name, texture='bricks', r=9)
        if roof:
            dome(p, Box(x + d / 2, 0, min(w * .72, 104), -b.top + 4, 0), min(w * .5, 66), 0, roof, ribs=1)
            if not p.damaged:
                finial(p, x + d / 2, b.top - min(w * .5, 66) - 2, .7)
        for wx, wy in lights:
            window(p, x + wx, base - wy, 22, 28, frame='sea-blue')
        return b

    def home(self, p, stage):
        ground(p, (230, 270, 320, 370, 410)[stage - 1], 'rock')
        if stage == 1:
            p.body('vault', 'M134 430V366Q134 300 214 300H256Q342 300 342 372V418L322 430Z', 'marble', fill('M300 440V370Q300 306 240 300H350V440Z', self.side, .28) + line('M304 430V372Q304 312 240 304', INK, 4), 'bricks')
            door(p, 216, 430, 46, 70, 'sea-blue'), window(p, 270, 384, 22, 28, frame='sea-blue')
            pot(p, 118, 444, 1, plant='#F5569F')
            p.hurt(314, 328, 38, (166, 372))
        if stage == 2:
            self.cube(p, 206, 430, 168, 116, 34, None, ((-46, 66), (46, 66)))
            p.body('stairs', path([(300, 436), (300, 330), (318, 330), (318, 352), (338, 352), (338, 374), (358, 374), (358, 396), (378, 396), (378, 436)], True), 'marble', size=9)
            door(p, 206, 430, 44, 68, 'sea-blue')
            self.goat(p, 200, 312, .9)
            pot(p, 106, 446, 1, plant='#F5569F')
            p.hurt(140, 316, 42, (214, 336))
        if stage == 3:
            self.cube(p, 158, 430, 128, 170, 30, 'sea-blue', ((-28, 126), (28, 126), (-28, 62)))
            self.cube(p, 282, 434, 146, 100, 28, None, ((40, 58),))
            door(p, 262, 434, 44, 66, 'sea-blue')
            self.goat(p, 308, 330, .8)
            pot(p, 74, 448, 1.1, plant='#F5569F'), pot(p, 386, 448, 1, 'terracotta', SEA)
            p.hurt(214, 230, 44, (158, 330))
        if stage == 4:
            self.cube(p, 250, 350, 120, 142, 26, 'sea-blue', ((-28, 102), (28, 102)))
            self.cube(p, 140, 356, 130, 92, 26, None, ((-30, 54), (28, 54)))
            self.cube(p, 336, 366, 110, 84, 26, 'terracotta', ((-14, 46),))
            self.cube(p, 226, 436, 250, 96, 30, None, ((-92, 56), (-46, 56), (52, 56), (96, 56)))
            door(p, 226, 436, 46, 68, 'sea-blue')
            if not p.damaged:
                bush(p, 110, 270, .9, 'olive', '#F5569F'), bush(p, 176, 348, .7, 'olive', '#F5569F')
            pot(p, 74, 450, 1.1, plant='#F5569F'), pot(p, 392, 450, 1.1, 'terracotta', SEA)
            p.hurt(388, 286, 42, (296, 386)), p.hurt(96, 266, 34, None, False)
        if stage == 5:  # up and up, with a mill on top
            t = tower(p, 240, 260, 116, 150, 'marble', taper=8)
            cone(p, t, 66, 12, 'gold', 'thatch')
            window(p, 240, 186, 24, 32, frame='sea-blue')
            self.cube(p, 126, 300, 118, 96, 26, 'gold', ((-26, 54), (26, 54)))
            self.cube(p, 338, 306, 118, 90, 26, 'sea-blue', ((-26, 50), (26, 50)))
            self.cube(p, 232, 352, 150, 100, 28, None, ((-44, 62), (0, 62), (44, 62)))
            self.cube(p, 92, 440, 128, 118, 26, None, ((-32, 80), (24, 80), (-32, 34)))
            self.cube(p, 366, 440, 128, 118, 26, None, ((-26, 80), (28, 80), (30, 34)))
            self.cube(p, 230, 444, 150, 90, 18, None)
            door(p, 230, 444, 52, 72, 'sea-blue', frame='gold')
            sails(p, 240, 118, 92, 'energy', turn=32, arms=6)
            if not p.damaged:
                bush(p, 60, 322, .8, 'olive', '#F5569F'), bush(p, 410, 322, .8, 'olive', '#F5569F'), bush(p, 168, 354, .6, 'olive', '#F5569F')
            pot(p, 172, 454, .9, plant='#F5569F'), pot(p, 290, 454, .9, plant='#F5569F')
            p.hurt(394, 222, 46, (300, 400)), p.hurt(66, 210, 38, None, False)

    def fish(self, p, x, y):
        """Three fish on ice."""
        for dx, c in ((-14, 'sea-blue'), (0, 'pink'), (14, 'energy')):
            p.piece(f'M{x + dx} {y - 40}Q{x + dx + 12} {y - 24} {x + dx + 2} {y - 8}L{x + dx + 8} {y + 2}H{x + dx - 8}L{x + dx - 2} {y - 8}Q{x + dx - 12} {y - 24} {x + dx} {y - 40}Z', c, 3.5)
            p.add(fill(oval(x + dx, y - 30, 2.4), INK))

    def jars(self, p, x, y):
        for dx, s in ((-15, .85), (15, .85), (0, 1)):
            pot(p, x + dx, y, s, 'terracotta', SEA)

    def market(self, p, stage):
        ground(p, (280, 270, 360, 410, 446)[stage - 1], 'rock')
        olives = lambda q, x, y: heap(q, x, y, 'olive', 8, (4, 3, 2))
        if stage == 1:  # the boat is the shop
            p.piece(rect(226, 270, 9, 120, 2), 'wood')
            p.body('sail', 'M238 276Q322 300 330 372L238 378Z', 'linen', fill('M230 306Q300 316 330 340V360Q290 336 230 330Z', SEA), size=9)
            if not p.damaged:
                self.fish(p, 160, 386), self.fish(p, 202, 386)
                heap(p, 292, 388, 'olive', 9, (4, 3))
            p.body('hull', 'M104 368Q240 396 372 362Q388 368 372 394Q352 434 310 436H168Q124 430 104 368Z', 'sea-blue', fill('M90 376Q240 406 390 372V386Q240 418 100 392Z', WHITE), 'planks')
            if not p.damaged:
                p.keyed = True
                p.piece(keyhole(240, 418, 22), 'gold', 4)
            p.hurt(366, 372, 34, (166, 410))
        if stage == 2:
            stall(p, 236, 436, 190, 132, (SEA, WHITE), (self.fish, self.fish, olives))
            pot(p, 120, 448, 1.3, 'terracotta', SEA), self.goat(p, 250, 296, .8)
            p.hurt(310, 312, 40, (180, 414))
        if stage == 3:
            p.body('trunk', poly([(226, 430), (232, 300), (252, 300), (258, 430)], 4), 'wood-dark', size=8)
            if not p.damaged:
                p.body('fig-tree', curve([(146, 286), (156, 232), (200, 196), (252, 184), (302, 206), (334, 250), (330, 292), (240, 310)]), 'olive', fill(''.join(oval(x, y, 8) for x, y in ((190, 256), (232, 224), (280, 250), (250, 280))), '#8C5FC4'))
            stall(p, 144, 438, 156, 122, (SEA, WHITE), (self.fish, olives)), stall(p, 330, 438, 156, 122, ('#DD7043', WHITE), (self.jars, self.jars))
            pot(p, 238, 452, 1.1, 'terracotta', SEA)
            p.hurt(88, 320, 42, (330, 418))
        if stage == 4:  # the hall of columns
            box(p, 226, 424, 330, 150, 30, 'shade-room', 'room', texture='')
            door(p, 226, 424, 58, 104, 'sea-blue', 'square', 'marble')
            for x in (68, 120, 172, 280, 332, 384):
                column(p, x, 424, 20, 148, 'marble', 'sea-blue', texture='flutes')
            b = Box(226, 424, 336, 150, 30)
            top = slab(p, b, 20, 8, 'marble', (SEA, '#F2C14A'), 'beam', 0)
            top.top -= 14
            hip(p, top, 74, 8, .1)
            stall(p, 122, 442, 144, 100, (SEA, WHITE), (self.fish, olives)), stall(p, 334, 442, 144, 100, ('#DD7043', WHITE), (self.jars, self.fish))
            self.goat(p, 250, 186, .9)
            pot(p, 36, 454, 1.1, 'terracotta', SEA), pot(p, 226, 454, 1, 'terracotta', SEA)
            p.hurt(394, 236, 48, (300, 250)), p.hurt(62, 234, 34, None, False)
        if stage == 5:
            p.lift = 3
            for x in (74, 396):
                t = tower(p, x, 430, 76, 230, 'marble')
                slab(p, t, 14, 6, 'gold', (SEA,))
                t.top -= 14
                dome(p, t, 50, 0, 'sea-blue', ribs=1)
                flag(p, x, t.top - 44, 46, 'energy', size=.85), window(p, x, 250, 24, 32, frame='gold')
            box(p, 232, 424, 250, 150, 24, 'shade-room', 'room', texture='')
            for x in (118, 160, 304, 346):
                column(p, x, 424, 20, 148, 'marble', 'gold', texture='flutes')
            top = slab(p, Box(232, 424, 256, 150, 24), 20, 8, 'marble', (SEA, '#F2C14A'), 'beam', 0)
            gable(p, Box(232, 0, 264, -246, 24), 62, 10, 'gold', 'marble', thick=12)
            door(p, 232, 426, 62, 116, 'sea-blue', frame='gold')
            p.body('amphora', curve([(214, 96), (262, 96), (254, 114), (286, 146), (262, 190), (248, 202), (228, 202), (214, 190), (190, 146), (222, 114)]), 'gold', fill('M170 136H300V148H170ZM170 156H300V162H170Z', SEA))
            p.add(line('M214 104Q186 104 194 134M262 104Q290 104 282 134', INK, 13) + line('M214 104Q186 104 194 134M262 104Q290 104 282 134', '#FFC72E', 5))
            stall(p, 130, 444, 146, 104, (SEA, WHITE), (self.fish, olives)), stall(p, 338, 444, 146, 104, ('#DD7043', WHITE), (self.jars, self.fish))
            pot(p, 36, 454, 1.1, 'terracotta', SEA), pot(p, 444, 454, 1.1, 'terracotta', SEA)
            p.hurt(286, 122, 42, (290, 234)), p.hurt(56, 190, 36, None, False)

    def statue(self, p, stage):
        ground(p, (220, 240, 290, 320, 380)[stage - 1], 'rock')
        if stage == 1:  # the block thinks already
            box(p, 228, 430, 132, 132, 34, texture='blocks')
            for x in (198, 258):
                p.body('eye-ring', oval(x, 344, 27), 'marble', size=7, light=0)
            eyes(p, 228, 346, 28, 9, asleep=p.damaged)
            p.piece(poly([(219, 360), (237, 360), (228, 378)], 3), 'gold', 4)
            p.piece(poly([(330, 434), (308, 366), (320, 362), (342, 430)], 3), 'wood'), p.piece(poly([(296, 370), (328, 354), (334, 368), (302, 384)], 4), 'steel')
            bush(p, 142, 444, .7, 'olive')
            p.hurt(286, 310, 34, (206, 402))
        if stage == 2:
            p.body('drum', 'M170 424V356A66 12 0 0 1 302 356V424A66 12 0 0 1 170 424Z', 'marble', '', 'flutes')
            p.piece(oval(236, 356, 66, 12), 'marble')
            self.owl(p, 236, 358, .72, 'rock', 'linen')
            if not p.damaged:
                p.keyed = True
                p.piece(keyhole(236, 404, 28), 'gold', 4)
            bush(p, 132, 444, .8, 'olive'), pot(p, 344, 446, 1, 'terracotta', SEA)
            p.hurt(284, 240, 34, (236, 392))
        if stage == 3:
            plinth(p, 228, 432, 200, 80, 'marble', 'sea-blue', texture='blocks')
            self.owl(p, 236, 336, 1.02, 'marble', wise=1)
            bush(p, 118, 446, .9, 'olive'), bush(p, 356, 446, .9, 'olive')
            p.hurt(300, 176, 42, (150, 398))
        if stage == 4:  # wisdom needs height
            plinth(p, 228, 434, 210, 52, 'marble', 'sea-blue', texture='blocks')
            column(p, 236, 368, 72, 128, 'marble', 'marble', texture='flutes')
            p.body('capital', 'M180 240Q170 212 196 212H276Q302 212 292 240Q276 252 264 238H208Q196 252 180 240Z', 'marble', line('M190 232a7 7 0 1 1 9 5M282 232a7 7 0 1 0 -9 5', SEA, 4), size=8)
            self.owl(p, 236, 212, .98, 'marble', wise=2)
            for x in (92, 380):
                pot(p, x, 448, 1.3, 'terracotta', SEA)
            p.hurt(300, 66, 42, (238, 314)), p.hurt(140, 392, 28, None)
        if stage == 5:
            plinth(p, 228, 436, 290, 50, 'marble', 'gold', texture='blocks')
            for x in (136, 336):
                column(p, x, 372, 40, 84, 'marble', 'gold', texture='flutes')
            box(p, 230, 374, 116, 86, 20, 'sea-blue', 'chest', texture='boards', top=False)
            slab(p, Box(232, 0, 250, -290, 24), 20, 6, 'marble', (SEA, '#F2C14A'), 'beam', 0)
            self.owl(p, 240, 268, 1.12, 'gold', wise=2, wings=True)
            for x in (54, 420):
                column(p, x, 444, 26, 76, 'marble', 'gold', texture='flutes')
                if not p.damaged:
                    p.open('flame', (x, 358))
                    p.piece(f'M{x - 18} 362Q{x - 16} 330 {x + 2} 308Q{x + 2} 330 {x + 18} 342Q{x + 20} 354 {x + 14} 362Z', 'energy')
                    p.close()
            p.hurt(386, 84, 48, (240, 336)), p.hurt(96, 392, 32, None)

    def city_wall(self, p, stage):
        ground(p, (350, 380, 410, 430, 446)[stage - 1], 'rock')
        if stage == 1:
            box(p, 130, 430, 120, 56, 24, 'rock', texture='blocks'), box(p, 330, 430, 120, 56, 24, 'rock', texture='blocks')
            p.body('gate', rect(196, 356, 72, 76, 4), 'sea-blue', '', 'boards', size=8)
            if not p.damaged:
                p.keyed = True
                p.piece(keyhole(232, 394, 24), 'gold', 4)
            self.goat(p, 340, 370, 1.1), bush(p, 84, 446, .7, 'olive')
            p.hurt(378, 372, 36, (130, 402))
        if stage == 2:
            b = box(p, 232, 430, 320, 72, 26, texture='blocks')
            slab(p, b, 12, 4, 'terracotta')
            g = box(p, 228, 434, 116, 128, 30, texture='blocks')
            slab(p, g, 18, 7, 'marble', (SEA, '#F2C14A'))
            door(p, 228, 434, 58, 88, 'sea-blue')
            self.goat(p, 130, 346, .9)
            pot(p, 350, 448, 1.1, 'terracotta', SEA)
            p.hurt(372, 358, 40, (128, 398))
        if stage == 3:
            b = box(p, 236, 428, 330, 112, 26, texture='blocks')
            battlements(p, b, 16, 8)
            for x in (90, 376):
                t = box(p, x, 436, 92, 166, 26, texture='blocks')
                hip(p, t, 58, 10, .42)
                window(p, x, 330, 24, 34, frame='sea-blue')
            for x in (168, 296):  # shields on the wall
                p.body('shield', oval(x, 366, 24), 'sea-blue' if x < 200 else 'terracotta', fill(star(x, 366, 13, 8, .5), WHITE), size=7)
            door(p, 232, 430, 60, 84, 'sea-blue', frame='marble')
            self.goat(p, 232, 306, .7)
            p.hurt(414, 250, 44, (128, 400)), p.hurt(60, 248, 30, None, False)
        if stage == 4:  # the lighthouse
            p.nudge = -8
            b = box(p, 290, 430, 300, 112, 26, texture='blocks')
            battlements(p, b, 16, 7)
            t = box(p, 118, 438, 148, 122, 30, texture='blocks')
            slab(p, t, 16, 6, 'marble', (SEA, '#F2C14A'))
            t = tower(p, 126, 306, 104, 132, 'marble', taper=8)
            slab(p, t, 14, 6, 'terracotta')
            p.body('lamp', rect(94, 108, 64, 56, 5), 'lit', line('M115 100V170M137 100V170', '#8A4429', 5), light=.8)
            cone(p, Box(126, 0, 74, -112, 0), 56, 8, 'terracotta')
            window(p, 126, 230, 24, 36, frame='sea-blue')
            t = box(p, 398, 438, 80, 150, 22, texture='blocks')
            hip(p, t, 52, 10, .42)
            disc(p, 118, 372, 26, sign=star(118, 372, 15))
            door(p, 274, 436, 66, 88, 'sea-blue', frame='marble')
            self.goat(p, 326, 306, .8)
            p.hurt(164, 140, 44, (210, 360)), p.hurt(434, 266, 34, None)
        if stage == 5:  # the gate of the harbour
            p.nudge = -4
            b = box(p, 236, 430, 400, 106, 20, texture='blocks')
            battlements(p, b, 16, 9, colour='marble')
            for x in (84, 382):
                t = box(p, x, 440, 120, 118, 24, texture='blocks')
                slab(p, t, 16, 6, 'gold', (SEA,))
                t = tower(p, x + 8, 312, 88, 130, 'marble', taper=6)
                slab(p, t, 13, 6, 'gold', (SEA,))
                if not p.damaged:
                    p.open('flame', (x + 8, 168))
                    p.piece(f'M{x - 22} 172Q{x - 22} 130 {x + 8} 100Q{x + 10} 128 {x + 32} 144Q{x + 40} 160 {x + 34} 172Z', 'energy')
                    p.close()
                banner(p, x + 8, 206, 30, 86, 'sea-blue', star(x + 8, 240, 10)), window(p, x, 386, 26, 36, frame='gold')
            p.body('bow', 'M136 250A98 98 0 0 1 332 250V292H300A66 66 0 0 0 168 292H136Z', 'marble', '', 'blocks')
            disc(p, 234, 186, 27, rays=10)
            door(p, 234, 442, 84, 128, 'sea-blue', frame='gold')
            p.hurt(420, 196, 44, (150, 400)), p.hurt(172, 196, 36, None, False)
