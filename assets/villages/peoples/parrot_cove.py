"""Village 8: pirates who retired early. Every house was a ship once, and there are flowers in the cannons."""
import distance
import yards
from crew import *
from folk import *
from land import *
from parts import *
from people import People
from solids import *

RED, CREAM = '#D63B45', '#FFF3D9'


class ParrotCove(People):
    folder, title = 'village-8', 'PARROT COVE'
    weeds = '#9CC25E', '#4A5A3A'
    colours = {'timber': ('#EBA465', '#BF6B45', '#84403C'), 'deck': ('#FFE3AE', '#F4BE7C', '#D08E5C'), 'sail': ('#FFFDF0', '#FBE9C6', '#DDB68E'), 'sail-red': ('#FF8A70', '#DB4149', '#A0264A'),
               'beach': ('#FFE9B5', '#F2C684', '#CF9468'), 'iron': ('#9AA3C8', '#59618F', '#363A66'), 'teal': ('#8FE6DA', '#2BA3A8', '#1A6A82'), 'coco': ('#B07A50', '#7A4B38', '#4E2F32'),
               'fur-ape': ('#C98A5A', '#95593C', '#643832'), 'face-ape': ('#FFE3BD', '#F5C795', '#DBA070'),
               'sunset': ('#6A4FB5', '#E8739A', '#FFB56B', '#FFE3A0'), 'sea': ('#F2A27E', '#A36BB0', '#4C4FA6'), 'shore': ('#FFE2A6', '#FFC283', '#EFA088')}
    textures = {'planks': '#63302F', 'boards': '#63302F', 'thatch': '#8C5A34', 'bricks': '#C28A5F', 'blocks': '#5E668F', 'dots': '#FFFBEA', 'tiles': '#8C2440'}
    wall, roof, rubble, raw, side, masonry = 'deck', 'sail-red', 'timber', '#FFD9A0', '#3A1D5A', 'planks'

    def skin(self, s, solid, shape, inside, ink=5):
        """A bent thing: `inside` is drawn within its shape, both in canvas pixels."""
        form = s.p.call('skin') + '-form'
        s.p.defs.append(f'<path id="{form}" d="{shape}"/><clipPath id="{form}-clip"><use href="#{form}"/></clipPath>')
        solid.art.append(f'<g clip-path="url(#{form}-clip)">{inside}</g><use href="#{form}" fill="none" stroke="{s.p.ink}" stroke-width="{num(ink * s.p.thin)}"/>')
        solid.forms.append(('#' + form, 0, 0, ''))
        s.solids.append(solid)
        return solid

    def hull(self, s, x, y, w, d, h, colour='timber', bow=46, stripe='#FFC63A', on=None):
        """A ship on land with its bow to the right. What stands on it stands on its deck."""
        x, y, z = s.place(on, x, y, 0)
        steps = [i / 14 for i in range(15)]
        wide = lambda t: d / 2 * (.84 + .16 * min(t / .3, 1)) * (1 - max(0, (t - .4) / .6) ** 1.9)
        rail = lambda t, side, low=0: (x + w * (t - .5), y + side * wide(t), z + h - low + bow * (max(0, t - .4) / .6) ** 2 + bow * .5 * (max(0, .3 - t) / .3) ** 2)
        keel = lambda t: (x + w * (.74 * t - .43), y - .6 * wide(t), z)
        plank = lambda part, start=0: [s.at(*(a + (b - a) * part for a, b in zip(keel(t), rail(t, -1)))) for t in steps if t >= start]
        side = lambda start=0: path(plank(1, start) + plank(0, start)[::-1], True)
        deck = lambda low: [s.at(*rail(t, -1, low)) for t in steps] + [s.at(*rail(t, 1, low)) for t in reversed(steps)]
        ship = Solid(x, y, z, w, d, h - 12)
        ship.lies = deck(12)
        p, dark = s.p, self.side
        art = (fill(path(deck(0), True), mix(s.deep(colour), dark, .35)) + fill(path(ship.lies, True), s.tone('deck', (0, 0, 1))) + line(path(ship.lies, True), p.ink, 2.4, .6) + fill(side(), s.tone(colour, (0, -1, 0)))
               + ''.join(line(path(plank(k)), self.textures['planks'], 3.5, .5) for k in (.22, .44, .66)) + fill(side(.57), dark, .16) + fill(side(.78), dark, .2)
               + line(path(plank(.85)), stripe, 9) + line(path(deck(0), True), p.ink, 3) + line(path(plank(.98)), HIGHLIGHT, 4, .5))
        s.fall([keel(0), keel(1), rail(0, -1), rail(.5, -1), rail(1, 1), rail(.5, 1), rail(0, 1)])
        return self.skin(s, ship, side() + path(deck(0), True), art)

    def broadside(self, s, ship, d):
        """Draw on the side of a ship; for `with`."""
        return s.frame_of(ship, s.frame((ship.x, ship.y - .3 * d, ship.z), (1, 0, 0), (0, .2 * d / (ship.h + 12), -1)))

    def keel_up(self, s, on, h, over=16, colour='teal', stripe='#FFF3D9'):
        """A boat that has become a roof."""
        x, y, z, w, d = on.x, on.y, on.top - 6, on.w / 2 + over * 2.2, on.d / 2 + over * 1.4

        def spot(t, turn):
            k = (1 - abs(t) ** 3) ** (.62 if t > 0 else .5)
            return s.at(x + t * w, y - math.cos(math.radians(turn)) * d * k, z + 10 + math.sin(math.radians(turn)) * h * (.3 + .7 * k))
        steps = [i / 10 for i in range(-10, 11)]
        rib = lambda turn, start=-1: [spot(t, turn) for t in steps if t >= start]
        area = lambda a, b, start=-1: path(rib(a, start) + rib(b, start)[::-1], True)
        s.shade(on, 16)
        boat = Solid(x, y, z, 2 * w, 2 * d, h + 10)
        boat.peak = x, y, z + 8 + h
        edge = [(a, b + 11) for a, b in rib(0)]
        shape = path(hull([spot(t, turn) for t in steps for turn in range(0, 181, 20)] + edge), True)
        art = (fill(shape, s.tone(colour, (0, -.5, .8))) + fill(area(0, 38), self.side, .2) + fill(area(56, 78, -.85), HIGHLIGHT, .4) + fill(area(0, 180, .5), self.side, .2)
               + ''.join(line(path(rib(turn)), self.side, 3.5, .35) for turn in (20, 38, 56, 78)) + line(path(rib(98, -.85)), stripe, 9)
               + fill(path(rib(0, -.8) + edge[:1:-1], True), stripe) + line(path(rib(0, -.8)), s.p.ink, 3))
        s.fall([(x + i * w * .7, y + j * d * .7, z + k) for i in (-1, 1) for j in (-1, 1) for k in (0, h * .8)])
        return self.skin(s, boat, shape, art)

    def sail(self, s, x, y, z, w, h, colours=(CREAM, RED), sign=None, on=None):
        """A full sail below its yard; z is its lower edge."""
        x, y, z = s.place(on, x, y, z)
        spot = lambda u, t: (x + u * w / 2 * (1.08 - .12 * t), y - h * .26 * math.sin(math.pi * (.12 + .88 * t)) , z + h * t - 7 * (1 - t) * u * u)
        rows, art = 5, ''
        for i in range(rows):
            a, b = i / rows, (i + 1) / rows
            ends = [spot(-1, a), spot(1, a), spot(1, b), spot(-1, b)]
            u, v, up = normal(ends)
            art += fill(path([s.at(*c) for c in ends], True), s.tone(colours[i % 2], (u, v, up + .45)))   # cloth lets the light through
        steps = [i / 10 for i in range(11)]
        shape = path([s.at(*spot(-1, t)) for t in steps] + [s.at(*spot(1, t)) for t in reversed(steps)] + [s.at(*spot(u, 0)) for u in (.5, 0, -.5)], True)
        art += fill(path([s.at(*spot(u, t)) for u, t in ((.62, 0), (.55, .3), (.5, .6), (.55, 1), (1.1, 1), (1.1, .5), (1.1, 0))], True), self.side, .15)
        cloth = self.skin(s, Solid(x, y - 14, z, w, 18, h), shape, fill(shape, colours[0]) + art)
        if sign and not s.p.damaged:
            with s.frame_of(cloth, s.frame((x, y - h * .26, z + h * .5), (1, 0, 0), (0, 0, -1))):
                sign()
        s.fall([spot(u, t) for u in (-1, 1) for t in (0, .5, 1)])
        s.block(x, y - 8, w + 22, 9, 9, z + h - 3, 'coco', '', name='yard', ink=4)

    def mast(self, s, x, y, h, on=None, nest=False, flagged='red', z=0):
        """A mast, with a crow's nest if somebody looks out."""
        pole = s.round(x, y, [(7, 0), (5, h)], z, 'coco', name='mast', on=on, ink=4)
        if nest:
            s.round(0, 0, [(17, -40), (24, -12)], h, 'timber', 'boards', name='nest', on=Solid(pole.x, pole.y, pole.z, 1, 1, 0))
        if flagged:
            s.flag(0, 0, -4, 40, flagged, on=pole, size=.9)

    def keg(self, s, x, y, r, h, colour='timber', on=None, hoop='#8A93C4'):
        """A barrel to live in."""
        made = s.round(x, y, [(r * .86, 0), (r, h * .5), (r * .86, h)], colour=colour, texture='boards', name='keg', on=on, soft=True, cap='timber')
        with s.around(made):
            for k in (.16, .8):
                wide, up = r * (.86 + .14 * math.sin(math.pi * k)), h * k * TALL
                arc = f'M{num(-wide)} {num(-up)}A{num(wide)} {num(wide * FLAT)} 0 0 0 {num(wide)} {num(-up)}'
                s.p.add(line(arc, s.p.ink, 14) + line(arc, hoop, 9))
        return made

    def porthole(self, p, x, y, size=28):
        window(p, x, y, size, size, 'round', 'gold')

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

    def stock(self, s, x, y):
        for i, z in enumerate((7, 22, 37)):
            s.block(x - 4 + 5 * (i % 2), y + 4, 84, 34, 15, z, 'timber', name='boards')
        s.round(x, y + 4, [(17, 0), (19, 12), (17, 24)], 52, 'sail-red', name='keg', soft=True)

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
            for x, top, w in ((206, 430, 74), (112, 476, 78), (266, 494, 64), (948, 452, 80), (1042, 490, 74), (866, 508, 74)):
                distance.crag(g, x, top, w, 574, '#B5749C', '#70488C', '#D9789A', '#7A5A94')
            g.fill(oval(182, 574, 170, 6) + oval(954, 574, 176, 6), '#FFE9B0', .5)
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
        g.groves('palm', 'stone', about=('barrel', 'stone'))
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

    def hoard(self, p, w, h):
        """Coins in a heap, and what else was in the chest."""
        P = lambda a, b: (a * w / 2, -b * h)
        p.body('hoard', curve([P(-1, 0), P(-.78, .34), (P(-.4, .6)), P(-.1, 1), P(.16, .98), P(.44, .58), P(.8, .36), P(1, 0)]), 'gold',
               ''.join(line(oval(*P(a, b), 11, 6), '#C9791A', 4, .7) for a, b in ((-.6, .2), (-.3, .46), (0, .78), (.3, .42), (.62, .2), (.02, .3), (-.2, .12), (.34, .1))))
        for a, b, colour in ((-.52, .46, 'purple'), (.5, .48, 'energy'), (-.02, .5, 'red')):
            x, y = P(a, b)
            p.piece(poly([(x - 13, y), (x - 6, y - 11), (x + 6, y - 11), (x + 13, y), (x, y + 15)], 2), colour, 4)

    def wheel(self, p, r):
        """The wheel of a ship, standing on (0, 0)."""
        ring, spokes = oval(0, -r * 1.25, r), ''.join(path([(r * k * math.cos(a), r * (k * math.sin(a) - 1.25)) for k in (.2, 1.3)]) for a in (math.radians(22.5 + 45 * i) for i in range(8)))
        p.add(line(spokes, INK, 14) + line(ring, INK, r * .36 + 9) + line(spokes, '#FFB65C', 6) + line(ring, '#E0803C', r * .36) + line(ring, '#FFC97A', r * .1))
        p.piece(oval(0, -r * 1.25, r * .3), 'gold')

    def plinth(self, s, w, h, colour='timber', edge='gold', on=None, sign=True):
        """What the captain stands on, with the keyhole on its front."""
        base = s.block(0, 0, w, w * .8, h, colour=colour, taper=4, on=on, name='plinth')
        if sign:
            with s.face(base):
                seal(s.p, 0, -h * .45, min(h * .34, 20))
        return s.cornice(base, 13, 8, edge, (RED, '#FFC63A') if edge == 'gold' else ())

    def town_hall(self, p, stage):
        s = Site(p)
        if stage == 1:   # a hut of crates under a sail
            hut = s.block(0, 0, 160, 130, 84, colour='timber')
            with s.face(hut):
                door(p, 10, 0, 48, 64, 'teal', frame='sail'), self.porthole(p, -50, -44, 26)
            with s.face(hut, 'right'):
                self.porthole(p, 0, -44, 26)
            roof = s.canopy(0, 0, 214, 184, 80, 72, (RED, CREAM), .12)
            s.flag(0, 0, 0, 44, 'blue', on=roof)
            s.stand(-84, -80, 0, lambda: barrel(p, 0, 0, 1))
            s.hurt(70, 0, 110, 40, (46, -66, 30))
        if stage == 2:   # the captain's cabin came off in one piece
            cabin = s.block(0, 0, 180, 140, 128, colour='timber', taper=-14)
            s.band(cabin, 8, 10, '#FFC63A'), s.band(cabin, 78, 48, '#C23B48')
            with s.face(cabin):
                door(p, 0, 0, 52, 72, 'teal', frame='gold')
                self.porthole(p, -58, -44), self.porthole(p, 58, -44)
                for x in (-66, -22, 22, 66):
                    window(p, x, -102, 30, 32, frame='gold')
            with s.face(cabin, 'right'):
                for x in (-42, 0, 42):
                    window(p, x, -102, 28, 32, frame='gold')
            roof = s.cornice(cabin, 16, 8, 'sail-red')
            s.stand(0, 6, 0, lambda: self.wheel(p, 44), 60, 12, 110, on=roof, shadow=60)
            s.hurt(80, -40, 140, 42, (0, -80, 92))
        if stage == 3:
            ship = self.hull(s, 0, 0, 310, 120, 96, bow=56)
            with self.broadside(s, ship, 120):
                door(p, -10, -8, 52, 68, 'teal', frame='gold'), self.porthole(p, -82, -46), self.porthole(p, 56, -46)
            cabin = s.block(-104, 2, 76, 74, 54, colour='teal', on=ship)
            with s.face(cabin):
                window(p, 0, -28, 28, 30)
            s.roof(cabin, 28, 9, 'sail-red')
            self.mast(s, 12, 8, 236, ship, True)
            self.sail(s, 12, 0, 66, 190, 116, on=ship)
            s.hurt(80, 0, 230, 46, (-60, -60, 60)), s.hurt(150, 0, 130, 30, None, False)
        if stage == 4:   # a ship on top of a ship
            low = self.hull(s, 0, 0, 320, 140, 84, 'sail-red', 54)
            with self.broadside(s, low, 140):
                door(p, -6, -8, 54, 66, 'teal', frame='gold'), self.porthole(p, -82, -46), self.porthole(p, 62, -46)
            cabin = s.block(-18, 4, 170, 84, 54, colour='sail', texture='boards', on=low)
            with s.face(cabin):
                for x in (-60, -20, 20, 60):
                    window(p, x, -30, 28, 32, frame='gold')
            with s.face(cabin, 'right'):
                window(p, 0, -36, 28, 34, frame='gold')
            high = self.hull(s, -2, 0, 244, 108, 50, 'teal', 46, '#FFF3D9', on=cabin)
            self.mast(s, -8, 6, 128, high)
            self.sail(s, -8, 0, 28, 150, 80, (RED, CREAM), on=high)
            s.hurt(60, 0, 280, 44, (-60, -70, 50)), s.hurt(-130, 0, 100, 30, None, False)
        if stage == 5:   # a golden ship that sails again
            s.pool(0, 0, 380, 224)
            ship = self.hull(s, 0, 0, 320, 130, 100, 'sail-red', 76)
            with self.broadside(s, ship, 130):
                door(p, -16, -8, 56, 76, 'teal', frame='gold')
                for x in (-114, -68, 42, 84):
                    self.porthole(p, x, -54, 30)
            castle = s.block(-112, 2, 88, 92, 60, colour='sail', texture='boards', on=ship)
            with s.face(castle):
                window(p, -20, -32, 26, 34, frame='gold'), window(p, 20, -32, 26, 34, frame='gold')
            s.roof(castle, 40, 10, 'gold')
            self.mast(s, -14, 10, 236, ship, flagged='energy')
            self.sail(s, -14, 0, 160, 116, 60, ('#FFB91E', '#FFF3C9'), on=ship)
            self.sail(s, -14, 0, 50, 158, 104, ('#FFB91E', '#FFF3C9'), lambda: p.piece(oval(0, 0, 35), 'gold', 4) or p.add(fill(keyhole(0, 0, 44), '#9C3F06')), on=ship)
            self.mast(s, 94, 8, 150, ship, flagged='energy', z=28)
            self.sail(s, 96, 0, 78, 76, 84, ('#FFB91E', '#FFF3C9'), on=ship)

            def figurehead():
                p.add('<g transform="scale(-1 1)">'), self.parrot(p, 0, 0, .6, 'gold', 'energy'), p.add('</g>')
            s.stand(156, -4, 170, figurehead, 20, 10, 60)
            s.hurt(108, 0, 260, 46, (-40, -70, 84)), s.hurt(-122, 0, 190, 36, None, False)

    def home(self, p, stage):
        s = Site(p)
        if stage == 1:
            keg = self.keg(s, 0, 0, 80, 130, 'teal', hoop='#FFC63A')
            with s.curved(keg, -8):
                door(p, 0, -11, 46, 68, 'sail-red', frame='sail')
            with s.curved(keg, 42):
                self.porthole(p, 0, -72, 28)
            s.stand(22, 10, 0, lambda: chimney(p, 0, 0, 34, 'iron'), on=keg)
            s.stand(-76, -64, 0, lambda: pot(p, 0, 0, 1.1, 'coco', RED, 'leaf'))
            s.hurt(60, 0, 120, 38, (-40, -70, 60))
        if stage == 2:   # a boat, keel up, for a roof
            cabin = s.block(0, 0, 176, 120, 78, colour='sail', texture='boards')
            with s.face(cabin):
                door(p, -10, 0, 46, 62, 'sail-red', frame='gold'), self.porthole(p, 50, -42)
            with s.face(cabin, 'right'):
                self.porthole(p, 0, -42)
            self.keel_up(s, cabin, 76)
            s.stand(-50, 30, 130, lambda: chimney(p, 0, 0, 30, 'iron'))
            s.stand(-96, -74, 0, lambda: barrel(p, 0, 0, 1))
            s.hurt(80, 0, 120, 42, (46, -60, 40))
        if stage == 3:   # three barrels, one on top of the other
            low = self.keg(s, 0, 0, 86, 104)
            with s.curved(low, -10):
                door(p, 0, -12, 46, 62, 'teal', frame='sail')
            mid = self.keg(s, 0, 0, 70, 86, 'teal', low, '#FFF3D9')
            top = self.keg(s, 0, 0, 54, 70, 'sail-red', mid, '#FFC63A')
            for keg, h in ((mid, 46), (top, 36)):
                with s.curved(keg, -24):
                    self.porthole(p, 0, -h)
                with s.curved(keg, 34):
                    self.porthole(p, 0, -h)
            s.flag(0, 0, 0, 40, on=s.cone(top, 56, 24, 'straw', 'thatch'))
            s.hurt(50, 0, 180, 42, (-20, -80, 70))
        if stage == 4:   # a house on posts under an upturned boat, high and dry
            for x, y in ((-92, 58), (92, 58), (-92, -58), (0, -58), (92, -58)):
                s.block(x, y, 15, 15, 84, colour='coco', texture='', name='post')
            s.stand(50, -50, 66, lambda: p.body('hammock', 'M-48 -12Q0 14 48 -12Q36 32 0 32Q-36 32 -48 -12Z', 'sail-red', line('M-42 4Q0 26 42 4', '#FFF3D9', 6), size=8), 80, 10, 40)
            floor = s.block(0, 0, 224, 150, 14, 84, 'wood', name='floor')
            house = s.block(0, 10, 160, 104, 74, colour='sail', texture='boards', on=floor)
            with s.face(house):
                door(p, -10, 0, 44, 60, 'sail-red', frame='gold'), self.porthole(p, 46, -42)
            with s.face(house, 'right'):
                self.porthole(p, 0, -42)
            boat = self.keel_up(s, house, 72, 18)
            self.mast(s, 0, 0, 84, Solid(*boat.peak, 1, 1, -8), True)
            s.stand(-46, -80, 0, lambda: p.add(line('M-14 0V-92M14 0V-92M-14 -18H14M-14 -42H14M-14 -66H14', INK, 12) + line('M-14 0V-92M14 0V-92M-14 -18H14M-14 -42H14M-14 -66H14', '#FFB65C', 5)), 20, 6, 90)
            s.hurt(80, 0, 220, 46, (50, -52, 130)), s.hurt(-100, -60, 100, 28, None, False)
        if stage == 5:   # a treasure chest to live in
            arc = [(math.cos(a) * 144, 190 + math.sin(a) * 76) for a in (math.radians(10 * i) for i in range(19))]
            lid = s.extrude([(-144, 0), (144, 0), *arc], 0, 80, 44, colour='teal', texture='', name='lid')
            with s.face(lid):
                p.piece(path([(a * .86, -b * .95) for a, b in [(-144, 60), (144, 60), *arc]], True), 'purple')
                p.add(fill(star(0, -196, 34), '#FFC63A'))
            chest = s.block(0, -14, 290, 160, 142, colour='teal', name='chest')
            with s.face(chest):
                for x in (-110, 82):
                    p.piece(rect(x, -142, 28, 142, 0), 'gold', 4)
                door(p, 0, 0, 62, 90, 'sail-red', frame='gold')
                for x in (-56, 56):
                    self.porthole(p, x, -52, 34)
            with s.face(chest, 'right'):
                for x in (-80, 52):
                    p.piece(rect(x, -142, 28, 142, 0), '#C98A2E', 4)
                self.porthole(p, 0, -70, 36)
            rim = s.cornice(chest, 18, 7, 'gold')
            s.block(0, 0, 268, 138, 8, colour='gold', texture='', on=rim, name='coins')
            s.stand(0, 6, 2, lambda: self.hoard(p, 250, 96), 240, 60, 80, on=rim)
            s.stand(64, -30, 30, lambda: self.parrot(p, 0, 0, .7), 30, 10, 90, on=rim)
            s.hurt(120, 70, 250, 48, (110, -94, 60)), s.hurt(-140, -90, 140, 34, None, False)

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

    def keeper(self, s, on):
        """A parrot as large as a house, which it is: the shop lies behind its belly."""
        p = s.p
        body = s.round(0, 0, [(66, 0), (90, 48), (92, 108), (78, 168), (74, 214), (54, 252), (0, 270)], colour='red', soft=True, name='bird', on=on)
        with s.around(body):
            p.add(fill(oval(-22, -66, 58, 78), '#FFD95A') + line(''.join(f'M{a} {b}q9 9 18 0' for a, b in ((-66, -104), (-38, -112), (-10, -104), (10, -84), (-74, -74), (12, -52), (-74, -44))), '#F2A52E', 5))
            p.piece(oval(-50, -176, 25, 28) + oval(14, -178, 28, 30), 'linen')
            eyes(p, -18, -176, 30, 9, asleep=p.damaged)
        with s.curved(body, -15):
            door(p, 0, -20, 54, 74, 'teal', frame='gold')
        front = Solid(on.x, on.y - 94, on.floor, 190, 4, 250)
        s.solids.append(front)
        with s.around(front, body):
            for k in (-1, 1):
                p.body('wing', curve([(k * 58, -134), (k * 96, -120), (k * 112, -60), (k * 92, 2), (k * 74, -34), (k * 66, -78)]), 'blue', line(f'M{k * 74} -58L{k * 108} -66M{k * 78} -34L{k * 108} -38', '#FFD036', 8) + (fill(rect(60, -140, 70, 150, 0), self.side, .2) if k > 0 else ''))
            p.body('beak', 'M-46 -168Q-40 -190 -20 -190Q4 -190 8 -166Q8 -140 -22 -118Q-26 -142 -46 -168Z', 'gold', size=8)
            if not p.damaged:
                p.body('hat', 'M-112 -210Q-96 -262 -18 -284Q60 -262 84 -206Q40 -232 -14 -232Q-70 -232 -112 -210Z', 'gold', fill(star(-16, -254, 17), '#C2453C'))

    def market(self, p, stage):
        s = Site(p)
        goods, green, orange = (self.nuts, self.bananas, self.bottles, self.maps), ('#3F9E4C', CREAM), ('#F2931E', CREAM)
        if stage == 1:   # a crate with what was found today
            box = s.block(-16, 0, 190, 90, 58, colour='timber')
            with s.face(box):
                seal(p, 0, -27, 15)
                for x, ware in zip((-62, -14, 36), goods):
                    s.stand(x, -18, 0, lambda: ware(p, 0, 0), 30, 20, 30, on=box)
            self.keg(s, 116, -6, 26, 46, 'teal')
            s.stand(118, -12, 44, lambda: self.parrot(p, 0, 0, .9), 40, 20, 100)
            s.hurt(70, -20, 60, 32, (-50, -46, 30))
        if stage == 2:
            s.stall(0, 0, 196, 110, 100, green, goods[:3], 'timber')
            with s.face(next(solid for solid in s.solids if solid.h == 34)):   # the counter
                seal(p, 0, -17, 14)
            s.stand(0, -14, 128, lambda: self.parrot(p, 0, 0, .9), 40, 20, 100)
            s.stand(-122, -62, 0, lambda: barrel(p, 0, 0, 1))
            s.hurt(70, -50, 120, 40, (-50, -60, 26))
        if stage == 3:
            hut = s.block(72, 20, 120, 110, 116, colour='timber', texture='boards')
            with s.face(hut):
                door(p, 0, 0, 48, 66, 'teal', frame='gold')
            with s.face(hut, 'right'):
                self.porthole(p, 0, -60, 32)
            s.roof(hut, 54, 22, 'leaf', 'thatch', trim='green-deep')
            s.stand(72, 10, hut.top + 42, lambda: self.parrot(p, 0, 0, 1, 'gold', 'teal'), 40, 20, 110)
            s.stall(-74, -20, 150, 96, 94, green, goods[:3], 'timber')
            s.hurt(120, 20, 150, 42, (-80, -68, 20))
        if stage == 4:   # the tavern, juice only
            hall = s.block(0, 36, 260, 130, 98, colour='timber')
            with s.face(hall):
                door(p, 88, 0, 50, 70, 'teal', frame='gold')
            with s.face(hall, 'right'):
                self.porthole(p, 0, -44, 34)
            s.roof(hall, 44, 18, 'leaf', 'thatch', ridge=.6, trim='green-deep')
            self.keg(s, 0, 36, 62, 102, 'timber', Solid(0, 0, 122, 1, 1, 0), '#FFC63A')
            s.stand(54, 10, 134, lambda: p.add(line('M0 -66H24Q44 -66 44 -46V-32Q44 -10 20 -10H0', INK, 24) + line('M0 -66H24Q44 -66 44 -46V-32Q44 -10 20 -10H0', '#E08A4E', 14)), 20, 10, 90)
            s.stand(-4, 44, 222, lambda: p.add(line('M0 0L-22 -66L-50 -74', INK, 17) + line('M0 0L-22 -66L-50 -74', CREAM, 9) + line('M-6 -18l-3 -9M-14 -42l-3 -9M-34 -69l-8 -3', RED, 9)), 10, 4, 70)
            s.round(0, 0, [(56, -8), (70, 8), (62, 26), (34, 40), (0, 44)], 102, 'linen', name='foam', soft=True, on=Solid(0, 36, 122, 1, 1, 0))
            s.stall(-56, -66, 168, 74, 82, green, goods[:3], 'timber')
            s.awning(hall, 0, 84, 92, 32, 16, orange, 'right')
            s.hurt(90, 0, 170, 46, (-40, -26, 120), False)
        if stage == 5:   # a shop in a giant parrot; ask it for the price
            s.stall(-136, 34, 116, 84, 96, green, goods[:2], 'timber')
            self.keeper(s, s.block(0, 0, 152, 150, 12, texture='', name='step'))
            s.stall(136, 4, 116, 84, 96, orange, goods[2:], 'timber')
            s.hurt(60, 0, 250, 46, (-40, -90, 110)), s.hurt(150, 0, 120, 32, None, False)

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

    def plate(self, s, keg, z):
        """The keyhole on a barrel."""
        with s.curved(keg, -12):
            seal(s.p, 0, -z, 20)

    def statue(self, p, stage):
        s = Site(p)
        if stage == 1:   # a crate with the monkey in it
            box = s.block(0, 0, 140, 112, 108, colour='timber', name='crate')
            with s.face(box):
                p.piece(rect(-56, -92, 112, 36, 9), 'coco')
                p.add(fill(oval(-20, -74, 13) + oval(20, -74, 13), '#FFF') if not p.damaged else '')
                eyes(p, 0, -74, 20, 6, INK if not p.damaged else '#FFF', asleep=p.damaged)
                seal(p, 0, -28, 15)
            tail = 'M0 0C-4 -60 58 -70 54 -36Q48 -18 34 -30'
            s.stand(20, 20, 106, lambda: p.add(line(tail, INK, 21) + line(tail, '#C07A4E', 10)), 20, 20, 60)
            s.hurt(60, -20, 104, 34, (46, -56, 34))
        if stage == 2:
            top = self.plinth(s, 140, 46, edge='sail-red')
            s.stand(0, -14, 0, lambda: self.monkey(p, 0, 0, .86, 'timber', banana='timber'), 90, 60, 170, on=top, shadow=80)
            s.stand(-92, -64, 0, lambda: pot(p, 0, 0, 1.1, 'coco', RED, 'leaf'))
            s.hurt(50, -20, 190, 34, (30, -60, 34))
        if stage == 3:
            keg = self.keg(s, 0, 0, 92, 82, 'teal', hoop='#FFC63A')
            self.plate(s, keg, 42)
            s.stand(0, -12, 0, lambda: self.monkey(p, 0, 0, 1, hat='sail-red'), 90, 60, 220, on=keg, shadow=90)
            s.hurt(50, -20, 270, 42, (30, -84, 50))
        if stage == 4:   # the monkey on two barrels between masts, ready to fire bananas
            low = self.keg(s, 0, 0, 102, 78, 'sail-red', hoop='#FFC63A')
            self.plate(s, low, 38)
            keg = self.keg(s, 0, 0, 76, 62, 'sail', low, '#FFC63A')
            s.stand(0, -10, 0, lambda: self.monkey(p, 0, 0, .88, hat='teal', coat='sail-red'), 90, 60, 220, on=keg, shadow=90)
            for x in (-116, 116):
                self.mast(s, x, 20, 150)
            s.hurt(50, -20, 320, 42, (-20, -74, 110))
        if stage == 5:   # the monkey on the hoard; this time the map was right
            low = self.plinth(s, 230, 34, 'sail-red')
            heap = s.round(0, 0, [(100, 0), (92, 26), (66, 52), (52, 66), (0, 70)], colour='gold', name='hoard', soft=True, on=low)
            with s.around(heap):
                p.add(line(''.join(oval(a, b, 12, 6) for a, b in ((-60, 6), (-20, 24), (30, 26), (70, 6), (-40, -18), (4, 0), (46, -16), (-74, -14))), '#C9791A', 4, .7))
                for a, b, colour in ((-36, 10, 'purple'), (50, 8, 'energy')):
                    p.piece(poly([(a - 14, b), (a - 6, b - 12), (a + 6, b - 12), (a + 14, b), (a, b + 16)], 2), colour, 4)
            s.stand(0, -10, 54, lambda: self.monkey(p, 0, 0, .96, 'gold', 'sail-red', banana='energy'), 90, 60, 220, on=low, shadow=90)
            for x in (-134, 134):
                self.mast(s, x, 62, 196, flagged='energy')
                self.sail(s, x, 52, 84, 76, 88, ('#FFFBEA', 'energy'))
            s.hurt(50, -20, 330, 44, (0, -100, 24)), s.hurt(-134, 60, 180, 30, None, False)

    def planted(self, s, x, blooms):
        """A cannon on its end, with what grows best in it."""
        p = s.p
        barrel = s.round(x, 0, [(54, 0), (54, 22), (46, 28), (38, 140), (48, 148), (48, 172), (38, 172)], colour='iron', name='cannon', cap='coco')
        for z, h in ((4, 12), (66, 10), (154, 10)):
            s.belt(barrel, z, h, '#FFC63A')

        def bouquet():
            p.add(line(''.join(f'M0 8Q{num(a * .3)} {num(b * .5)} {a} {b}' for a, b, _, _ in blooms), p.ink, 13) + line(''.join(f'M0 8Q{num(a * .3)} {num(b * .5)} {a} {b}' for a, b, _, _ in blooms), '#5CB548', 7))
            for a, b, r, colour in blooms[::-1]:
                p.piece(star(a, b, r, 6, .62), colour), p.piece(oval(a, b, r * .34), 'gold', 3)
        if not p.damaged:
            s.stand(0, 0, 0, bouquet, 30, 20, 100, on=barrel)

    def city_wall(self, p, stage):
        s = Site(p)
        if stage == 1:   # a fence of driftwood and a lifebelt
            for i, h in enumerate((70, 96, 62, 90, 0, 0, 0, 84, 60, 98, 70)):
                if h:
                    s.block(-140 + 28 * i, 0, 25, 18, h, colour=('timber', 'sail', 'sail-red', 'timber', 'teal')[i % 5], texture='', name='post')
            gate = s.block(0, 0, 78, 22, 96, colour='timber', texture='boards', name='gate')
            with s.face(gate):
                p.piece(oval(0, -50, 32), 'sail', 5)
                p.add(fill('M-32 -60h20v20h-20ZM12 -60h20v20h-20ZM-10 -82h20v20h-20ZM-10 -38h20v20h-20Z', RED))
                p.piece(oval(0, -50, 15), 'coco', 4)
                seal(p, 0, -50, 15)
            s.hurt(130, 0, 90, 36, (-90, -10, 40))
        if stage == 2:
            for x in (-104, 104):
                wall = s.block(x, 0, 104, 50, 76, colour='timber')
                s.cornice(wall, 10, 4, 'straw')
            gate = s.block(0, 0, 110, 80, 104, colour='sail', texture='boards', taper=3)
            with s.face(gate):
                door(p, 0, 0, 54, 74, 'teal', frame='gold')
            top = s.cornice(gate, 14, 7, 'straw')
            s.stand(-8, -4, 0, lambda: self.cannon(p, 0, 0, 1.5), 60, 20, 80, on=top)
            s.hurt(120, 0, 80, 38, (-100, -26, 40))
        if stage == 3:
            spikes = [(92 - 184 * i / 12, 96 + (20 if i % 2 else 0)) for i in range(13)]
            fence = s.extrude([(-92, 0), (92, 0), *spikes], 0, 0, 20, colour='timber', texture='boards', name='palisade')
            with s.face(fence):
                p.add(line('M-92 -30H92M-92 -82H92', '#FFE7B0', 7))
                door(p, 0, 0, 62, 80, 'teal', frame='sail')
            for x in (-124, 124):
                post = s.block(x, 0, 80, 80, 138, colour='sail', texture='boards', taper=5)
                with s.face(post):
                    self.porthole(p, 0, -100, 30)
                s.flag(0, 0, 0, 40, on=s.roof(post, 54, 20, 'straw', 'thatch', trim='#FFE7B0'))
            s.stand(-50, -60, 0, lambda: self.cannon(p, 0, 0, .9, -1), 60, 20, 40), s.stand(58, -60, 0, lambda: self.cannon(p, 0, 0, .9), 60, 20, 40)
            s.hurt(124, -20, 180, 44, (-124, -40, 50)), s.hurt(-130, 0, 200, 30, None, False)
        if stage == 4:   # two cannons as flower pots beside the gate
            gate = s.block(0, -8, 112, 70, 124, colour='sail-red', taper=3)
            with s.face(gate):
                door(p, 0, 0, 64, 88, 'teal', frame='gold')
            s.cornice(gate, 16, 8, stripes=(RED, '#FFC63A'))
            for x, blooms in ((-118, ((0, -84, 36, '#F5569F'), (-40, -46, 30, '#FFD036'), (40, -44, 30, '#A853F0'))), (118, ((0, -82, 36, '#FF8A66'), (-40, -44, 30, '#FFFBEA'), (40, -46, 30, '#F5569F')))):
                self.planted(s, x, blooms)
            s.hurt(150, 0, 170, 40, (-118, -50, 80))
        if stage == 5:
            for x in (-100, 100):
                s.battlements(s.block(x, 0, 90, 50, 104, colour='beach', texture='bricks'), 2, 18, 'gold')
            for x in (-146, 146):
                t = s.round(x, 0, [(46, 0), (42, 170)], colour='beach', texture='bricks')
                with s.curved(t, -14):
                    self.porthole(p, 0, -130, 30)
                s.cone(t, 66, 14, 'gold', 'thatch')
            gate = s.block(0, -6, 130, 110, 150, colour='sail-red', taper=4)
            with s.face(gate):
                door(p, 0, 0, 72, 108, 'teal', frame='gold')
            top = s.cornice(gate, 18, 9, stripes=(RED, '#FFC63A'))

            def salute():
                for x, y, r, colour in () if p.damaged else ((128, -136, 30, '#F5569F'), (158, -104, 28, '#A853F0'), (122, -80, 26, '#FF8A66'), (146, -74, 20, '#FFFBEA')):
                    p.piece(star(x, y, r, 6, .62), colour), p.piece(oval(x, y, r * .32), 'gold', 3)
                self.cannon(p, 0, 0, 2)
            s.stand(-14, -4, 0, salute, 120, 30, 110, on=top, shadow=100)
            s.hurt(146, -20, 200, 42, (-50, -66, 110)), s.hurt(-146, 0, 200, 34, None, False)
