"""Village 8: pirates who retired early. Every house was a ship once, and there are flowers in the cannons."""
import yards
from crew import *
from folk import *
from land import *
from parts import *
from people import People

RED, CREAM, TEAL = '#D63B45', '#FFF3D9', '#1E8E9C'


class ParrotCove(People):
    folder, title = 'village-8', 'PARROT COVE'
    weeds = '#9CC25E', '#4A5A3A'
    colours = {'timber': ('#D08C5E', '#9C5A40', '#693436'), 'timber-dark': ('#9A6450', '#6E4140', '#452A38'), 'sail': ('#FFFDF0', '#FBE9C6', '#DDB68E'), 'sail-red': ('#FF8A70', '#DB4149', '#A0264A'),
               'beach': ('#FFE9B5', '#F2C684', '#CF9468'), 'iron': ('#9AA3C8', '#59618F', '#363A66'), 'teal': ('#8FE6DA', '#2BA3A8', '#1A6A82'), 'coco': ('#B07A50', '#7A4B38', '#4E2F32'),
               'fur-ape': ('#C98A5A', '#95593C', '#643832'), 'face-ape': ('#FFE3BD', '#F5C795', '#DBA070'),
               'sunset': ('#6A4FB5', '#E8739A', '#FFB56B', '#FFE3A0'), 'sea': ('#F2A27E', '#A36BB0', '#4C4FA6'), 'shore': ('#FFE2A6', '#FFC283', '#EFA088')}
    textures = {'planks': '#63302F', 'boards': '#63302F', 'thatch': '#8C5A34', 'bricks': '#C28A5F', 'blocks': '#5E668F', 'dots': '#FFFBEA', 'tiles': '#8C2440'}
    wall, roof, slab, rubble, raw, side, top, masonry = 'timber', 'sail-red', 'beach', 'timber', '#FFD9A0', '#3A1D5A', '#F2C08A', 'planks'

    def hull(self, p, x, base, w, h, colour='timber', ports=0, bow=34, stripe='#FFC63A'):
        """A ship's hull on land; returns the height of its deck."""
        l, r, deck = x - w / 2, x + w / 2, base - h
        p.body('hull', f'M{at((l, deck - bow * .5))}Q{at((l + w * .16, deck + 6), (x - w * .12, deck + 4))}H{num(x + w * .14)}Q{at((r - w * .1, deck), (r + 8, deck - bow))}Q{at((r + 2, base - h * .3), (r - w * .14, base))}H{num(l + w * .1)}Q{at((l - 4, base - h * .4), (l, deck - bow * .5))}Z', colour,
               line(f'M{at((l - 9, deck + 2))}Q{at((l + w * .16, deck + 24), (x, deck + 22))}Q{at((r - w * .1, deck + 18), (r + 9, deck - 14))}', stripe, 9), 'planks')
        for i in range(ports):
            window(p, l + w * (i + 1) / (ports + 1), deck + h * .52, 26, 26, 'round', 'gold', cross=False)
        return deck

    def sail(self, p, x, y, w, h, colour='sail', stripe=RED, torn=True):
        """A full sail hanging from its yard; (x, y) is the middle of the yard."""
        l, r = x - w / 2, x + w / 2
        stripes = fill(rect(l - 20, y + h * .3, w + 40, h * .2, 0) + rect(l - 20, y + h * .7, w + 40, h * .2, 0), stripe) if stripe else ''
        p.body('sail', f'M{at((l + 6, y))}H{num(r - 6)}Q{at((r + 16, y + h * .55), (r, y + h))}Q{at((x, y + h * .82), (l, y + h))}Q{at((l - 16, y + h * .55), (l + 6, y))}Z', colour, stripes)
        p.piece(rect(l - 8, y - 7, w + 16, 12, 5), 'timber-dark')

    def mast(self, p, x, base, h, w=14, nest=0):
        p.piece(rect(x - w / 2, base - h, w, h, 4), 'timber-dark')
        if nest:
            p.body('nest', poly([(x - 27, nest - 30), (x + 27, nest - 30), (x + 20, nest), (x - 20, nest)], 4), 'timber', '', 'boards', size=8)

    def cannon(self, p, x, y, s=1, way=1):
        """It only fires flowers."""
        if not p.damaged:
            for dx, dy, c in ((66, -50, '#F5569F'), (74, -38, '#FFD036'), (62, -34, '#FF8A66')):
                p.add(f'<path d="{oval(x + way * dx * s, y + dy * s, 9 * s)}" fill="{c}" stroke="{INK}" stroke-width="3.5"/>')
        p.body('cannon', poly([(x - way * 34 * s, y - 42 * s), (x + way * 50 * s, y - 54 * s), (x + way * 56 * s, y - 28 * s), (x - way * 34 * s, y - 16 * s)], 7 * s), 'iron', line(f'M{at((x + way * 6 * s, y - 60 * s))}l{num(way * 5 * s)} {num(44 * s)}', '#FFC63A', 6 * s), size=8)
        p.body('wheel', oval(x, y - 14 * s, 17 * s), 'timber', size=6, ink=5)
        p.piece(oval(x, y - 14 * s, 5 * s), 'gold', 3)

    def parrot(self, p, x, y, s=1, colour='red', wing='blue', name='parrot'):
        """It repeats everything; (x, y) is at its feet."""
        P = lambda *pts: [(x + a * s, y + b * s) for a, b in pts]
        p.open(name, (x, y))
        p.body('tail', curve(P((-4, -12), (18, -8), (30, 34), (18, 44), (6, 30))), wing, size=7)
        p.body('bird', curve(P((-30, -26), (-32, -74), (-20, -104), (10, -110), (32, -88), (34, -44), (18, -4), (-10, 0))), colour, fill(oval(x - 16 * s, y - 34 * s, 22 * s, 28 * s), '#FFD95A'))
        p.body('wing', curve(P((6, -70), (34, -66), (42, -28), (26, 2), (10, -24))), wing, line(path(P((16, -36), (34, -34))) + path(P((18, -20), (32, -18))), '#FFD036', 5 * s), size=8)
        p.body('mask', oval(x - 12 * s, y - 82 * s, 17 * s, 18 * s), 'linen', size=5, light=0, ink=4)
        p.piece(f'M{at(*P((-22, -92)))}Q{at(*P((-58, -92), (-46, -56)))}Q{at(*P((-36, -66), (-22, -68)))}Z', 'gold', 5)
        p.add(fill(oval(x - 10 * s, y - 84 * s, 6 * s), INK) + fill(oval(x - 12 * s, y - 87 * s, 2.4 * s), '#FFF') if not p.damaged else line(f'M{at(*P((-18, -84)))}q{num(8 * s)} {num(7 * s)} {num(15 * s)} 0', INK, 4))
        p.piece(curve(P((-8, -106), (-18, -128), (0, -120), (6, -136), (14, -112))), wing, 4)
        p.close()

    def material(self, p, x, y):
        for dy, dx in ((0, 0), (15, 6), (30, -4)):
            p.piece(rect(x - 56 + dx, y - 14 - dy, 104, 15, 4), 'timber')
        p.piece(oval(x - 6, y - 64, 22), 'sail-red'), p.piece(oval(x - 6, y - 64, 10), 'sail')

    def gardener(self, g):
        """He has not fired a shot since the tulips came up."""
        g.add(line('M34 -14C84 -4 90 -46 70 -52C56 -54 54 -38 64 -34', INK, 15) + line('M34 -14C84 -4 90 -46 70 -52C56 -54 54 -38 64 -34', '#95593C', 7))
        torso(g, 'fur-ape', 'face-ape', feet='fur-ape')
        ears(g, -102, 'fur-ape', '#F5C795', 50, 15)
        head(g, -104, 'fur-ape', fill(oval(-13, -1, 20, 21) + oval(25, -1, 19, 21) + oval(6, 21, 36, 21), '#FFDFB5'), w=49)
        face(g, 6, -103, iris='#8A4B2A', gap=18, nose='#A8623F', brow='#7A4330')
        g.add(cut('M46 -116L74 -128L66 -110L76 -98L48 -108Z', '#E0484F', 4) + cut('M-50 -112Q-50 -150 0 -152Q50 -150 52 -112Q0 -134 -50 -112Z', '#E0484F', 4) + fill(oval(-26, -133, 4.4) + oval(-4, -141, 4.4) + oval(20, -138, 4.4) + oval(38, -126, 4.4), '#FFF3D9')
              + '<g transform="translate(2 -66) rotate(14 70 -64)">' + cut('M98 -62L120 -84L128 -76L106 -48Z', '#2BA3A8', 4) + cut('M114 -92L136 -72L129 -66L108 -86Z', '#8FE6DA', 3.6) + cut('M64 -80H100L104 -44H60Z', '#2BA3A8', 4) + fill('M68 -74H76L74 -50H66Z', '#8FE6DA') + line('M66 -72Q46 -68 62 -50', INK, 10) + line('M66 -72Q46 -68 62 -50', '#2BA3A8', 4) + '</g>'
              + line('M148 -120q8 8 9 18M156 -130q14 8 17 22M140 -114q2 8 1 14', '#E3FCFF', 4.6) + arm([(30, -62), (64, -60), (58, -112)], '#95593C', '#FFDFB5') + arm([(-30, -60), (-62, -50), (-44, -30)], '#95593C', '#FFDFB5'))

    def land(self, g):
        g.earth, g.paving, g.light = ('#E8705A', .1), ('#FFE6C6', .5), ('#FFE0A0', .5)
        g.haze = '#F59A9A', .35
        g.sky('sunset')
        g.sun(420, 496, 118, '#FFF3B8', 'glow-gold')
        g.clouds('#FFC4A8', .6, (150, 290, 1.1), (900, 240, .9), (1010, 420, .8), (330, 420, .6))
        g.fill('M0 500H1080V680H0Z', 'sea')
        g.line('M470 520h140M440 544h200M486 568h110M400 590h260M120 530h80M860 536h90M240 566h70M760 572h80', '#FFE9B0', 7, .7)
        with g.part('islands'):
            g.fill('M40 566Q70 470 150 462Q190 420 240 470Q310 480 330 566Z', '#8A5A9C'), g.fill('M240 470Q310 480 330 566H220Q260 520 240 470Z', '#70488C')
            g.fill('M760 566Q800 500 860 500Q930 440 1000 500Q1070 500 1100 566Z', '#8A5A9C'), g.fill('M1000 500Q1070 500 1100 566H960Q1010 530 1000 500Z', '#70488C')
            g.fill('M146 466Q150 430 140 400L150 398Q160 430 156 466Z', '#6A3F80'), g.fill('M144 402Q110 386 98 410Q120 400 144 406ZM146 400Q150 372 180 380Q160 388 150 404ZM146 402Q176 396 190 418Q168 406 148 406Z', '#5A8A7C')
        with g.part('far-ship', (790, 520), edge='#5A2F58'):
            g.fill('M730 520H860Q850 548 824 548H762Q738 542 730 520Z', '#5E3560'), g.fill('M786 516V410H792V516ZM826 516V440H831V516Z', '#5E3560'), g.fill('M756 424H822Q834 466 820 500H758Q770 462 756 424ZM810 450H848Q856 476 846 500H812Q820 474 810 450Z', '#FFE9CF'), g.fill('M788 410L816 400L788 392Z', '#D63B45')
        g.hills((630, 608, 622, 646, 628, 610, 624), '#FFF3D0', .8)
        g.hills((640, 618, 632, 656, 638, 620, 634), 'shore', bottom=1920)
        g.folds('#FFF0C9', '#A8626A', (711, 706, 678, 705, 698, 703), (909, 911, 939, 929, 908, 950), (1190, 1205, 1206, 1173, 1170, 1175), (1468, 1470, 1469, 1453, 1447, 1467))
        g.scatter('ripple', '#D98F74', 46)
        g.way('#D99A72', '#FFE3B0', 48, '#FFF3D6', prints='#C9786A')
        g.yards(yards.deck)
        g.put('palm', palm('#A8685A', '#86C060', '#3F8A6C', '#6B3B4A'), (12, 706, 1.1), (404, 652, .7), (1068, 700, -1.15), (-6, 1264, .88), (1088, 1262, -.88), (-8, 1614, .9), (1090, 1604, -.9))
        g.put('stone', stone('#D99A8A', '#9C6478'), (34, 956, .75), (1046, 950, -.75), (676, 664, .5))
        cross = cut('M-30 -8L-20 -18L0 -4L20 -18L30 -8L12 4L30 16L20 26L0 12L-20 26L-30 16L-12 4Z', '#E0484F')
        g.put('cross', cross, (644, 1320, .8), shadow=0)
        mortar = (line('M-12 -70Q-22 -84 -24 -96M2 -70V-108M14 -70Q24 -84 28 -94', '#4FA85A', 5) + cut('M-8 -70Q-34 -78 -40 -92Q-16 -92 -4 -74ZM8 -70Q32 -74 42 -86Q18 -92 4 -74Z', '#7CC258', 3.5) + ''.join(cut(f'M{x - 12} {y - 10}L{x - 5} {y - 3}L{x} {y - 13}L{x + 5} {y - 3}L{x + 12} {y - 10}Q{x + 14} {y + 10} {x} {y + 11}Q{x - 14} {y + 10} {x - 12} {y - 10}Z', c, 3.6) for x, y, c in ((-26, -102, '#FFD036'), (30, -100, '#F5569F'), (2, -116, '#FF6A4A')))
                  + cut('M-26 -4Q-34 -36 -27 -60H27Q34 -36 26 -4Z', '#6A73A6') + cut(rect(-34, -72, 68, 16, 6), '#8A93C4') + fill('M-25 -34Q0 -26 25 -34V-26Q0 -18 -25 -26Z', '#FFC63A') + cut(oval(-27, -10, 15) + oval(27, -10, 15), '#B56C48') + fill(oval(-27, -10, 5) + oval(27, -10, 5), '#FFC63A'))
        g.put('mortar', mortar, (352, 1634, .95), shadow=44)
        g.put('barrel', lambda g: (barrel(g, 0, 0, 1.2), barrel(g, 44, 8, 1)), (918, 1632, 1), shadow=50)
        g.groves('palm', 'stone')
        g.water((1704, 1686, 1680, 1680, 1681, 1686, 1704), 'sea', '#FFE9C4')
        g.being('guard', 196, 1640, self.gardener, 48)
        g.being('guard', 920, 1580, lambda g: self.parrot(g, 0, 0, .5), 0)
        with g.part('hermit-crab', (960, 1010), (270, -390), shadow=34):
            g.add(cut('M664 1400Q660 1362 690 1356Q724 1360 728 1400Z', '#F2F0F8') + line('M676 1394Q674 1374 692 1372Q710 1374 708 1390', '#B9A8D0', 5) + cut('M658 1404Q644 1400 646 1386L640 1376Q652 1372 658 1384L668 1396Z', '#F2704A') + fill(oval(654, 1386, 3), '#2B1438'))
        with g.part('rowing-boat', (690, 1730), (-130, 0)):
            oars = line('M776 1660L700 1766M864 1660L940 1766', '#8A5148', 9) + cut('M706 1746L720 1754L700 1786L684 1776ZM934 1746L920 1754L940 1786L956 1776Z', '#C97A48')
            g.add(sailor(820, 1706, '#2BA3A8', '#FFD95A', '#9A5C3E', '#FFE3BD', gaze=-4, hands=((-46, -40), (46, -40)), hat=kerchief('#E0484F'), mouth='song'))
            g.add(cut('M700 1704Q820 1730 940 1704Q930 1754 886 1760H756Q712 1754 700 1704Z', '#B56C48') + fill('M706 1718Q820 1744 934 1718L930 1730Q820 1756 710 1730Z', '#FFC63A') + oars)
        with g.part('fin', (400, 1740), (110, 0)):
            g.add(cut('M256 1746Q270 1692 310 1686Q296 1716 312 1746Z', '#6A6CC0') + line('M336 1746V1694q0 -14 16 -14', '#FF8A66', 9))
            g.line('M226 1752q24 -12 48 0t48 0t48 0', '#FFF3D0', 6)

    def town_hall(self, p, stage):
        ground(p, (260, 300, 410, 400, 446)[stage - 1])
        if stage == 1:  # a crate, a sail, a start
            box(p, 226, 434, 160, 100, 34, 'timber', 'crate', texture='planks')
            p.body('sail-roof', 'M104 350Q160 262 236 256Q330 262 364 344Q340 336 318 352Q290 334 262 354Q234 336 206 354Q176 336 152 356Q130 340 104 350Z', 'sail', fill('M190 240H226V370H190ZM268 240H304V370H268Z', RED))
            self.mast(p, 236, 262, 44, 9)
            door(p, 226, 434, 44, 66, 'teal', frame='sail')
            barrel(p, 114, 446, 1), crate(p, 364, 446, .8)
            p.hurt(326, 306, 42, (186, 314))
        if stage == 2:  # the captain's cabin came off in one piece
            p.body('stern', poly([(110, 300), (132, 238), (322, 238), (346, 300), (318, 434), (138, 434)], 8), 'timber', fill(rect(90, 306, 280, 12, 0) + rect(90, 244, 280, 10, 0), '#FFC63A'), 'planks')
            for x in (158, 210, 262, 308):
                window(p, x - 4, 282, 32, 32, 'arch', 'gold')
            door(p, 228, 436, 52, 80, 'teal', frame='gold')
            window(p, 166, 372, 30, 30, 'round', 'gold'), window(p, 290, 372, 30, 30, 'round', 'gold')
            slab(p, Box(228, 0, 196, -242, 26), 14, 6, 'timber-dark')
            lantern(p, 134, 236, 1, 'gold'), flag(p, 268, 226, 62, 'red')
            barrel(p, 96, 448, 1), barrel(p, 372, 448, 1, 'teal')
            p.hurt(338, 262, 42, (228, 330))
        if stage == 3:
            self.mast(p, 226, 340, 270, 16, 116)
            self.sail(p, 226, 142, 210, 132)
            deck = self.hull(p, 226, 438, 372, 128, 'timber', bow=60)
            box(p, 108, deck + 6, 84, 56, 22, 'timber-dark', 'cabin')
            window(p, 92, deck - 24, 26, 26, 'square', 'gold'), window(p, 126, deck - 24, 26, 26, 'square', 'gold')
            for x in (118, 320):
                window(p, x, 376, 30, 30, 'round', 'gold')
            door(p, 222, 440, 54, 84, 'teal', frame='gold')
            flag(p, 226, 84, 46, 'red', size=.9)
            barrel(p, 56, 450, .9), crate(p, 426, 450, .9)
            p.hurt(318, 196, 46, (160, 408)), p.hurt(410, 280, 34, None)
        if stage == 4:  # a ship on top of a ship
            deck = self.hull(p, 226, 440, 350, 112, 'timber', bow=40)
            box(p, 226, deck + 8, 240, 84, 30, 'timber-dark', 'cabin')
            for x in (136, 182, 270, 316):
                window(p, x, deck - 34, 30, 36, 'arch', 'gold')
            deck2 = self.hull(p, 232, 262, 240, 64, 'teal', bow=38, stripe='#FFF3D9')
            self.mast(p, 232, deck2 + 6, 150, 14, 84)
            self.sail(p, 232, 98, 150, 88, 'sail-red', '#FFF3D9')
            disc(p, 232, 42, 28, sign=star(232, 42, 16))
            door(p, 226, 442, 54, 82, 'teal', frame='gold')
            window(p, 118, 386, 30, 30, 'round', 'gold'), window(p, 330, 386, 30, 30, 'round', 'gold')
            lantern(p, 228, 262, .9, 'gold')
            barrel(p, 50, 450, 1), barrel(p, 416, 450, 1, 'teal')
            p.hurt(346, 214, 44, (182, 348)), p.hurt(60, 318, 34, None)
        if stage == 5:  # she sails again, in gold
            for x, h, w in ((120, 250, 126), (338, 250, 126), (228, 310, 150)):
                self.mast(p, x, 340, h, 14)
                self.sail(p, x, 340 - h + 52, w * .74, 62, 'gold', '#FFF3D9')
                self.sail(p, x, 340 - h + 124, w, 80, 'gold', '#FFF3D9')
                flag(p, x, 340 - h + 6, 26 if x == 228 else 46, 'energy', size=.8)
            deck = self.hull(p, 228, 442, 404, 136, 'sail-red', bow=66)
            box(p, 92, deck + 2, 96, 70, 24, 'timber', 'cabin')
            for x in (68, 98):
                window(p, x, deck - 32, 24, 32, 'arch', 'gold')
            p.body('gallery', rect(36, deck - 4, 130, 20, 6), 'gold', size=8)
            for x in (110, 166, 292, 346):
                window(p, x, 374, 30, 30, 'round', 'gold')
            door(p, 228, 444, 58, 90, 'teal', frame='gold')
            self.parrot(p, 424, 266, .62, 'gold', 'teal')
            barrel(p, 44, 454, .9), barrel(p, 420, 454, .9, 'teal')
            p.hurt(384, 190, 44, (190, 400)), p.hurt(82, 146, 36, None, False)

    def home(self, p, stage):
        ground(p, (230, 280, 250, 320, 410)[stage - 1])
        if stage == 1:
            p.body('barrel', 'M166 432Q128 352 166 270Q240 250 314 270Q352 352 314 432Q240 448 166 432Z', 'timber', line('M130 308Q240 336 350 308M130 400Q240 428 350 400', '#7F88B8', 15), 'boards')
            p.piece(oval(240, 268, 74, 15), 'timber-dark')
            chimney(p, 284, 270, 34, 'iron')
            door(p, 240, 438, 46, 74, 'teal', frame='sail')
            window(p, 186, 356, 26, 26, 'round', 'gold'), window(p, 294, 356, 26, 26, 'round', 'gold')
            crate(p, 128, 446, .8), pot(p, 356, 446, .9, 'coco', RED, 'leaf')
            p.hurt(310, 294, 38, (212, 312))
        if stage == 2:  # keel up, kettle on
            box(p, 228, 434, 200, 78, 28, 'timber-dark', 'cabin')
            p.body('boat', 'M84 360Q110 262 236 254Q362 262 388 350Q400 370 378 374H98Q76 376 84 360Z', 'teal', line('M80 346Q236 322 392 340M236 250V330', '#FFF3D9', 8), 'planks')
            door(p, 228, 436, 46, 64, 'sail-red', frame='sail')
            window(p, 160, 402, 26, 26, 'round', 'gold'), window(p, 298, 402, 26, 26, 'round', 'gold')
            chimney(p, 306, 280, 44, 'iron')
            barrel(p, 88, 448, .9), palm_tree(p, 392, 448, 120, 1.1, 10)
            p.hurt(344, 304, 42, (180, 304))
        if stage == 3:  # barrel on barrel on barrel
            for i, (y, w, c) in enumerate(((438, 176, 'timber'), (322, 148, 'teal'), (222, 116, 'sail-red'))):
                h = (116, 102, 86)[i]
                p.body('barrel', f'M{240 - w * .42:.0f} {y}Q{240 - w * .6:.0f} {y - h * .5:.0f} {240 - w * .42:.0f} {y - h}Q240 {y - h - 12} {240 + w * .42:.0f} {y - h}Q{240 + w * .6:.0f} {y - h * .5:.0f} {240 + w * .42:.0f} {y}Q240 {y + 12} {240 - w * .42:.0f} {y}Z', c,
                       line(f'M{240 - w} {y - h * .76:.0f}Q240 {y - h * .6:.0f} {240 + w} {y - h * .76:.0f}M{240 - w} {y - h * .2:.0f}Q240 {y - h * .04:.0f} {240 + w} {y - h * .2:.0f}', '#7F88B8', 11), 'boards')
            mop(p, 240, 150, 150, 56, 'straw', .2, teeth=5)
            door(p, 240, 442, 46, 70, 'teal', frame='sail')
            window(p, 210, 274, 28, 28, 'round', 'gold'), window(p, 270, 274, 28, 28, 'round', 'gold'), window(p, 240, 180, 28, 28, 'round', 'gold')
            crate(p, 128, 448, .9), pot(p, 354, 448, 1, 'coco', RED, 'leaf')
            p.hurt(316, 246, 42, (196, 390))
        if stage == 4:  # high and dry
            for x in (126, 198, 276, 346):
                p.piece(rect(x - 8, 330, 16, 110, 3), 'timber-dark')
            p.add(line('M126 426L198 340M276 340L346 426', INK, 13) + line('M126 426L198 340M276 340L346 426', '#D08C5E', 5))
            box(p, 236, 342, 276, 18, 30, 'timber', 'floor')
            box(p, 210, 324, 160, 92, 28, 'timber', 'house')
            mop(p, 222, 242, 244, 74, 'straw', .3)
            box(p, 330, 324, 68, 60, 20, 'teal', 'store')
            self.mast(p, 336, 266, 150, 12, 172)
            flag(p, 336, 132, 40, 'red', size=.9)
            door(p, 204, 324, 44, 66, 'sail-red', frame='sail'), window(p, 256, 284, 28, 28, 'round', 'gold'), window(p, 330, 294, 26, 26, 'round', 'gold')
            p.body('hammock', 'M200 368Q238 378 276 368Q264 404 238 404Q210 404 200 368Z', 'sail-red', line('M206 380Q238 392 270 380', '#FFF3D9', 5), size=8)
            d = 'M140 440L158 326M164 440L182 326'
            p.add(line(d, INK, 11) + line(d, '#E9A25C', 4.5) + line('M146 416h22M150 390h22M154 364h22M158 340h22', INK, 9) + line('M146 416h22M150 390h22M154 364h22M158 340h22', '#E9A25C', 4))
            barrel(p, 84, 450, 1), palm_tree(p, 396, 450, 150, 1.1, 8)
            p.hurt(306, 206, 42, (216, 310)), p.hurt(110, 336, 30, None)
        if stage == 5:  # the treasure is to live in it
            p.body('lid', 'M70 262Q64 120 150 96H330Q410 120 408 262Z', 'timber', fill('M120 80H152V270H120ZM326 80H358V270H326Z', '#FFC63A'), 'planks', size=16)
            p.body('inside', rect(92, 196, 296, 70, 8), 'timber-dark', light=0)
            p.body('hoard', curve([(96, 270), (130, 222), (178, 208), (236, 178), (300, 206), (350, 220), (386, 270)]), 'gold', ''.join(line(f'M{x} {y}a11 6 0 1 0 .1 0Z', '#C9791A', 4, .7) for x, y in ((150, 232), (196, 220), (240, 196), (286, 216), (330, 232), (226, 232), (268, 244), (182, 250))))
            box(p, 236, 442, 326, 184, 26, 'timber', 'chest', texture='planks', inside=fill('M104 240H136V450H104ZM336 240H368V450H336Z', '#FFC63A'), top=False)
            p.piece(rect(62, 252, 358, 24, 6), 'gold')
            for x, y in ((170, 322), (302, 322), (170, 388), (302, 388)):
                window(p, x, y, 36, 36, 'round', 'gold')
            door(p, 236, 444, 66, 108, 'teal', frame='gold')
            flag(p, 96, 142, 76, 'energy', -1), flag(p, 384, 142, 76, 'energy')
            self.parrot(p, 302, 216, .56, 'red', 'blue')
            barrel(p, 42, 454, .9), pot(p, 432, 454, 1, 'coco', RED, 'leaf')
            p.hurt(388, 140, 48, (208, 320)), p.hurt(72, 300, 36, None)

    def nuts(self, p, x, y):
        heap(p, x, y, 'coco', 12, (2, 1))

    def bottles(self, p, x, y):
        for dx, c in ((-16, 'teal'), (16, 'purple'), (0, 'green')):
            p.piece(f'M{x + dx - 8} {y}V{y - 22}Q{x + dx - 8} {y - 30} {x + dx - 3.5} {y - 32}V{y - 42}H{x + dx + 3.5}V{y - 32}Q{x + dx + 8} {y - 30} {x + dx + 8} {y - 22}V{y}Z', c, 3.5)

    def maps(self, p, x, y):
        p.piece(rect(x - 21, y - 36, 42, 34, 3), 'linen', 4)
        p.add(line(f'M{x - 14} {y - 10}q8 -14 14 -8t10 -10', RED, 3.5) + line(f'M{x + 6} {y - 31}l8 8M{x + 14} {y - 31}l-8 8', RED, 4))

    def bananas(self, p, x, y):
        for dx in (-14, 2, 16):
            p.piece(f'M{x + dx - 8} {y - 34}Q{x + dx - 12} {y - 4} {x + dx + 10} {y}Q{x + dx + 4} {y - 12} {x + dx - 2} {y - 34}Z', 'gold', 3.5)

    def market(self, p, stage):
        ground(p, (260, 280, 370, 400, 440)[stage - 1])
        if stage == 1:  # found today, sold today
            if not p.damaged:
                self.nuts(p, 178, 372), self.bananas(p, 236, 372), self.bottles(p, 294, 372)
            box(p, 232, 434, 170, 62, 26, 'timber', 'crate')
            if not p.damaged:
                p.keyed = True
                p.piece(keyhole(232, 404, 28), 'gold', 4)
            self.parrot(p, 350, 408, .8)
            barrel(p, 112, 446, .9)
            p.hurt(308, 384, 32, (186, 404))
        if stage == 2:
            stall(p, 236, 436, 196, 132, (RED, CREAM), (self.nuts, self.bananas, self.bottles), 'timber')
            barrel(p, 116, 448, 1), self.parrot(p, 240, 296, .66)
            p.hurt(312, 312, 40, (180, 416))
        if stage == 3:
            self.mast(p, 236, 436, 290, 16)
            self.sail(p, 236, 180, 170, 120, 'sail-red', '#FFF3D9')
            self.parrot(p, 240, 152, .8, 'gold', 'teal')
            stall(p, 130, 440, 156, 120, (RED, CREAM), (self.nuts, self.maps), 'timber'), stall(p, 346, 440, 156, 120, (TEAL, CREAM), (self.bottles, self.bananas), 'timber')
            barrel(p, 238, 452, .8)
            p.hurt(300, 246, 42, (118, 410)), p.hurt(410, 330, 32, None)
        if stage == 4:  # the tavern, juice only
            b = box(p, 228, 438, 310, 130, 32, 'timber', 'tavern')
            hip(p, b, 84, 18, .2, 'sail-red')
            box(p, 236, 236, 130, 70, 26, 'timber-dark', 'loft')
            mop(p, 246, 178, 206, 76, 'straw', .2)
            window(p, 208, 206, 28, 28, 'round', 'gold'), window(p, 264, 206, 28, 28, 'round', 'gold')
            p.body('mug', rect(70, 232, 48, 54, 7), 'timber', line('M60 248H130M60 272H130', '#7F88B8', 6), 'boards', size=8)
            p.piece('M66 234Q68 216 84 222Q92 208 104 220Q122 216 122 234Z', 'linen')
            stall(p, 118, 446, 132, 96, (RED, CREAM), (self.nuts, self.maps), 'timber'), stall(p, 340, 446, 132, 96, (TEAL, CREAM), (self.bottles, self.bananas), 'timber')
            door(p, 228, 442, 52, 82, 'teal', frame='gold')
            barrel(p, 36, 454, .9), barrel(p, 430, 454, .9, 'teal')
            p.hurt(392, 284, 42, (230, 272)), p.hurt(150, 150, 34, None, False)
        if stage == 5:  # ask the parrot for the price
            for x in (78, 398):
                tower(p, x, 440, 86, 150, 'timber', texture='boards')
                mop(p, x, 300, 134, 76, 'gold', .14, teeth=5)
                flag(p, x, 226, 48, 'energy', 1 if x > 200 else -1), window(p, x, 344, 28, 28, 'round', 'gold')
            b = box(p, 230, 438, 230, 148, 28, 'timber', 'tavern')
            slab(p, b, 18, 10, 'gold', (RED,))
            self.parrot(p, 244, 268, 1.7, 'red', 'blue')
            stall(p, 134, 446, 132, 92, (RED, CREAM), (self.nuts, self.maps), 'timber'), stall(p, 332, 446, 132, 92, (TEAL, CREAM), (self.bottles, self.bananas), 'timber')
            door(p, 232, 442, 52, 84, 'teal', frame='gold')
            barrel(p, 40, 454, .9), barrel(p, 440, 454, .9, 'teal')
            p.hurt(306, 140, 44, (200, 320)), p.hurt(46, 260, 34, None, False)

    def monkey(self, p, x, y, s, colour='fur-ape', hat=None, coat=None, banana='gold'):
        """The captain. He has seen a map once; (x, y) is under him."""
        P = lambda *pts: [(x + a * s, y + b * s) for a, b in pts]
        tail = f'M{at(*P((44, -14)))}C{at(*P((120, 6), (118, -70), (84, -74)))}Q{at(*P((66, -70), (74, -54)))}'
        p.add(line(tail, INK, 21 * s) + line(tail, {'fur-ape': '#95593C', 'gold': '#FFC63A', 'timber': '#9C5A40'}[colour], 21 * s - 11))
        p.body('trunk', curve(P((-50, -16), (-46, -76), (-26, -108), (26, -108), (46, -76), (50, -16), (0, 2))), coat or colour, fill(oval(x, y - 40 * s, 27 * s, 36 * s), p.colour('face-ape')) if not coat else line(f'M{at((x, y - 110 * s))}V{num(y)}M{at((x - 12 * s, y - 70 * s))}h.1M{at((x - 12 * s, y - 46 * s))}h.1', '#FFD036', 7))
        for k in (-1, 1):
            p.body('foot', oval(x + k * 36 * s, y - 12 * s, 25 * s, 15 * s), colour, size=7)
            p.body('ear', oval(x + k * 62 * s, y - 146 * s, 22 * s), colour, fill(oval(x + k * 62 * s, y - 146 * s, 12 * s), '#F5C795'), size=7)
        p.body('head', oval(x, y - 150 * s, 58 * s, 54 * s), colour)
        p.body('face', curve(P((-44, -148), (-36, -176), (-14, -180), (0, -170), (14, -180), (36, -176), (44, -148), (36, -112), (0, -102), (-36, -112))), 'face-ape', size=8)
        eyes(p, x, y - 152 * s, 18 * s, 7 * s, asleep=p.damaged)
        p.add(line(f'M{at((x - 5 * s, y - 134 * s))}h.1M{at((x + 5 * s, y - 134 * s))}h.1', '#A8623F', 5))
        smile(p, x, y - 122 * s, 28 * s)
        if hat and not p.damaged:
            p.body('hat', curve(P((-78, -178), (-56, -222), (0, -244), (56, -222), (78, -178), (0, -194))), hat, fill(star(x, y - 212 * s, 14 * s), '#FFD95A') + line(f'M{at(*P((-76, -182)))}Q{at(*P((0, -202), (76, -182)))}', '#FFD036', 6))
        p.body('arm', curve(P((-44, -92), (-72, -94), (-90, -118), (-74, -128), (-56, -110), (-34, -104))), coat or colour, size=8)
        if not p.damaged:
            p.piece(f'M{at(*P((-92, -108)))}Q{at(*P((-116, -150), (-86, -186)))}L{at(*P((-78, -180)))}Q{at(*P((-92, -146), (-70, -116)))}Z', banana, 5)
        p.body('arm', curve(P((44, -92), (64, -70), (56, -44), (36, -44), (38, -66), (28, -84))), coat or colour, size=8)

    def statue(self, p, stage):
        ground(p, (230, 240, 290, 320, 390)[stage - 1])
        if stage == 1:  # there is somebody in this crate
            tail = 'M300 330C372 330 366 262 332 262Q314 266 324 282'
            p.add(line(tail, INK, 21) + line(tail, '#95593C', 10))
            box(p, 232, 434, 150, 116, 32, 'timber', 'crate')
            p.body('slot', rect(174, 336, 116, 36, 9), 'timber-dark', light=0, size=6)
            p.add(fill(oval(212, 354, 12) + oval(252, 354, 12), '#FFF') if not p.damaged else '')
            eyes(p, 232, 354, 20, 6, '#2B1438' if not p.damaged else '#FFF', asleep=p.damaged)
            if not p.damaged:
                p.keyed = True
                p.piece(keyhole(232, 406, 26), 'gold', 4)
            barrel(p, 120, 446, .8)
            p.hurt(308, 316, 32, (180, 402))
        if stage == 2:
            plinth(p, 230, 434, 170, 48, 'timber', 'sail-red', texture='planks')
            self.monkey(p, 238, 372, .78, 'timber', banana='timber')
            pot(p, 116, 446, .9, 'coco', RED, 'leaf'), barrel(p, 352, 446, .8)
            p.hurt(288, 240, 32, (236, 346))
        if stage == 3:
            plinth(p, 230, 436, 220, 62, 'timber', 'gold', (RED,), texture='planks')
            self.monkey(p, 240, 358, 1, hat='sail-red')
            barrel(p, 92, 450, 1), crate(p, 384, 450, .9)
            p.hurt(306, 176, 42, (240, 316))
        if stage == 4:  # ready to fire bananas
            plinth(p, 230, 438, 290, 44, 'timber', 'gold', (RED,), texture='planks')
            for x in (144, 236, 328):
                p.body('keg', oval(x, 346, 46, 42), 'timber', fill(oval(x, 346, 30, 27), '#693436', .4) + line(f'M{x - 30} 332H{x + 30}M{x - 30} 358H{x + 30}', '#63302F', 4), size=9)
            p.body('board', rect(104, 296, 270, 15, 4), 'timber', size=7)
            self.monkey(p, 240, 296, .98, hat='teal', coat='sail-red')
            for x in (62, 410):
                self.mast(p, x, 446, 190, 10)
                flag(p, x, 262, 32, 'red', 1 if x > 200 else -1, size=.9)
            p.hurt(306, 106, 42, (236, 346)), p.hurt(100, 400, 28, None)
        if stage == 5:  # and this time the map was right
            plinth(p, 230, 442, 330, 40, 'timber', 'gold', (RED,), texture='planks')
            p.body('hoard', curve([(92, 388), (112, 342), (164, 330), (196, 296), (284, 296), (318, 328), (368, 342), (392, 388)]), 'gold', ''.join(line(f'M{x} {y}a12 6 0 1 0 .1 0Z', '#C9791A', 4, .7) for x, y in ((140, 352), (190, 330), (300, 332), (346, 354), (170, 370), (240, 352), (310, 366))))
            for x, c in ((128, 'purple'), (352, 'red')):
                p.piece(poly([(x - 14, 346), (x, 330), (x + 14, 346), (x, 366)], 2), c)
            self.monkey(p, 242, 312, 1.1, 'gold', 'teal', 'sail-red', 'energy')
            for x in (50, 424):
                self.mast(p, x, 448, 270, 12)
                self.sail(p, x + (24 if x < 200 else -24), 204, 70, 76, 'teal', '#FFF3D9')
                flag(p, x, 184, 34, 'energy', -1 if x > 200 else 1, size=.9)
            p.hurt(320, 96, 42, (242, 254)), p.hurt(96, 348, 30, None)

    def city_wall(self, p, stage):
        ground(p, (350, 380, 420, 440, 446)[stage - 1])
        if stage == 1:
            for i, h in enumerate((70, 96, 60, 88, 74, 0, 0, 84, 62, 94, 68, 82)):
                x = 88 + i * 27
                if h:
                    p.piece(poly([(x - 11, 434), (x - 10 + i % 3 * 2, 434 - h), (x + 9, 428 - h), (x + 11, 434)], 4), ('timber', 'timber-dark', 'sail-red', 'timber', 'teal')[i % 5])
            d = 'M80 400Q140 412 208 400M274 400Q340 412 396 398'
            p.add(line(d, INK, 11) + line(d, '#FFE7B0', 5))
            p.body('gate', rect(208, 346, 66, 88, 5), 'timber', '', 'boards')
            p.body('ring', f'{oval(241, 392, 25)}', 'sail', fill('M212 384h14v16h-14ZM256 384h14v16h-14Z', RED), size=6)
            if not p.damaged:
                p.keyed = True
                p.piece(keyhole(241, 392, 22), 'gold', 3.5)
            barrel(p, 84, 448, .8)
            p.hurt(380, 358, 36, (142, 398))
        if stage == 2:
            b = box(p, 232, 434, 330, 76, 24, 'timber')
            slab(p, b, 12, 4, 'timber-dark')
            for x in (108, 356):
                barrel(p, x, 350, 1)
            g = box(p, 230, 438, 112, 116, 28, 'timber-dark', 'gate')
            slab(p, g, 15, 7, 'sail-red')
            door(p, 230, 438, 52, 74, 'teal', frame='sail')
            flag(p, 214, 306, 54, 'red')
            self.cannon(p, 346, 450, .9)
            p.hurt(388, 356, 32, (132, 398))
        if stage == 3:
            stakes = [(56, 434)]
            for i in range(13):
                x = 56 + i * 28
                stakes += [(x, 336), (x + 14, 312), (x + 28, 336)]
            p.body('palisade', poly(stakes + [(420, 434)], 3), 'timber', line('M50 366H430M50 408H430', '#FFE7B0', 6), 'boards')
            for x in (88, 384):
                box(p, x, 440, 84, 170, 22, 'timber-dark', 'lookout', texture='boards')
                mop(p, x + 8, 278, 134, 66, 'straw', .16, teeth=5)
                window(p, x, 312, 28, 28, 'round', 'gold')
                flag(p, x + 8, 216, 40, 'red', size=.9)
            door(p, 236, 438, 66, 88, 'teal', frame='sail')
            self.cannon(p, 172, 450, .9, -1), self.cannon(p, 302, 450, .9)
            p.hurt(426, 248, 42, (172, 352)), p.hurt(50, 256, 30, None, False)
        if stage == 4:  # the whole broadside
            self.mast(p, 236, 330, 210, 14, 166)
            flag(p, 236, 122, 44, 'red')
            self.hull(p, 232, 440, 410, 128, 'timber', bow=52)
            for x in (92, 158, 308, 374):
                p.body('port', rect(x - 21, 356, 42, 36, 4), 'timber-dark', light=0, size=6)
                p.piece(rect(x - 23, 344, 46, 13, 3), 'sail-red')
                p.piece(rect(x - 12, 366, 24, 20, 6), 'iron')
                if not p.damaged:
                    p.add(f'<path d="{oval(x, 374, 8)}" fill="#F5569F" stroke="{INK}" stroke-width="3.5"/>' + fill(oval(x, 374, 3), '#FFE27A'))
            g = box(p, 232, 442, 108, 174, 26, 'timber-dark', 'gate')
            slab(p, g, 18, 8, 'gold', (RED,))
            disc(p, 232, 298, 21, sign=star(232, 298, 12))
            door(p, 232, 444, 66, 104, 'teal', frame='gold')
            barrel(p, 52, 454, .9), barrel(p, 420, 454, .9, 'teal')
            p.hurt(424, 288, 44, (160, 412)), p.hurt(268, 186, 26, None, False)
        if stage == 5:
            b = box(p, 236, 438, 400, 112, 22, 'beach', texture='bricks')
            battlements(p, b, 18, 9, colour='beach')
            for x in (74, 400):
                t = tower(p, x, 442, 112, 176, 'beach', texture='bricks')
                battlements(p, t, 18, 4, colour='gold')
                self.mast(p, x, t.top, 122, 12)
                self.sail(p, x, t.top - 104, 92, 72, 'sail-red', '#FFF3D9')
                flag(p, x, t.top - 112, 32, 'energy', 1 if x > 200 else -1, size=.9), window(p, x, 330, 32, 32, 'round', 'gold')
            g = box(p, 234, 444, 150, 186, 28, 'timber', 'gate')
            slab(p, g, 20, 10, 'gold', (RED,))
            self.parrot(p, 248, 222, .94, 'gold', 'teal')
            door(p, 234, 446, 78, 116, 'teal', frame='gold')
            self.cannon(p, 140, 454, .94, -1), self.cannon(p, 328, 454, .94)
            p.hurt(446, 226, 42, (180, 298)), p.hurt(42, 214, 34, None, False)
