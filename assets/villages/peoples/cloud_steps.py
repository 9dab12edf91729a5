"""Village 7: whitewashed steps above the clouds. It is cold up here, so whatever can be knitted a hat gets one."""
import yards
from folk import *
from land import *
from parts import *
from people import People

MAROON, OCHRE, BLUE = '#A5343C', '#F0A93A', '#2F6FC8'
PRAYER = ('#2F8FF2', '#FFFDF2', '#F2463C', '#5CC93A', '#FFD036')


class CloudSteps(People):
    folder, title = 'village-7', 'CLOUD STEPS'
    weeds = '#FFFFFF', '#8A8FC0'
    colours = {'lime': ('#FFFFFF', '#F8F1E8', '#D6CBD6'), 'maroon': ('#E0705E', '#AE3A40', '#782639'), 'ochre': ('#FFD98A', '#EBA640', '#BB7430'), 'rock': ('#D8D3E6', '#A9A2C6', '#7B7299'),
               'fur-brown': ('#A8735A', '#764638', '#4E2C30'), 'wool': ('#FF9FB0', '#E84D6B', '#AE2A5A'), 'wool-blue': ('#8FD0FF', '#3F8FE0', '#2A5CB4'), 'felt': ('#F3E9DA', '#D2C0AE', '#9E8A88'),
               'height': ('#2F7FE0', '#7FC4F5', '#E3F4FA'), 'alp': ('#CBE2A0', '#A9CF8C', '#92BFA0'), 'cloud-sea': ('#FFFFFF', '#E3EEFB', '#B9CDEE')}
    textures = {'bricks': '#DCD2DC', 'blocks': '#8F88AE', 'planks': '#6B2A34', 'boards': '#6B2A34', 'flutes': '#C9791A', 'tiles': '#8A3540', 'thatch': '#6B3A3A', 'dots': '#FFFFFF'}
    wall, roof, slab, rubble, raw, side, top, trim = 'lime', 'maroon', 'rock', 'lime', '#FFE9C6', '#4B3A86', '#FFF3D6', '#FFD036'

    def block(self, p, x, base, w, h, d=28, colour='lime', lights=(), rows=1, name='house', band='maroon'):
        """A leaning white wall with dark-framed windows and a band of brushwood under the roof."""
        b = box(p, x, base, w, h, d, colour, name, taper=w * .045, texture='bricks' if colour == 'lime' else '')
        for row in range(rows):
            for wx in lights:
                self.window(p, x + wx, base - h + 34 + row * 44)
        return slab(p, b, 20, 4, band, ('#FFE27A',) if band == 'maroon' else (), 'parapet', 0)

    def window(self, p, x, y, s=1):
        def draw():
            p.piece(poly([(-14 * s, -18 * s), (14 * s, -18 * s), (18 * s, 19 * s), (-18 * s, 19 * s)], 3), 'fur-brown', 4)
            p.piece(rect(-9 * s, -12 * s, 18 * s, 26 * s, 2), '#3A1D4D' if p.damaged else 'lit', 3)
            p.piece(rect(-19 * s, -23 * s, 38 * s, 8 * s, 2), 'maroon', 3.5)
        p.stamp(f'light-{s * 10:.0f}', x, y, draw)

    def prayer(self, p, a, b, sag=16, count=8):
        pennants(p, a, b, sag, PRAYER, count, 15)

    def hat(self, p, x, y, w, h, colour='wool', bobble='linen'):
        """Hand-knitted; (x, y) is the middle of its rim."""
        p.body('hat', f'M{at((x - w / 2, y))}Q{at((x - w * .48, y - h * .9), (x, y - h))}Q{at((x + w * .48, y - h * .9), (x + w / 2, y))}Z', colour,
               line(f'M{at((x - w, y - h * .42))}' + f'l{num(w * .08)} {num(-h * .12)}l{num(w * .08)} {num(h * .12)}' * 14, '#FFFBEA', max(4, h * .06)))
        p.body('rim', rect(x - w * .56, y - h * .14, w * 1.12, h * .26, h * .12), 'linen', line(''.join(f'M{at((x - w * .5 + i * w / 9, y - h * .1))}v{num(h * .17)}' for i in range(1, 9)), '#D9B88C', 3.5), size=7)
        p.piece(oval(x, y - h - h * .1, max(h * .19, 9)), bobble)

    def wheel(self, p, x, y, w=24, h=40, colour='gold'):
        """A prayer wheel; it turns when somebody passes."""
        def draw():
            p.piece(rect(-2, -h / 2 - 8, 4, h + 16, 1), 'wood', 4)
            p.body('wheel', rect(-w / 2, -h / 2, w, h, 5), colour, fill(rect(-w, -h * .2, 2 * w, h * .12, 0) + rect(-w, h * .12, 2 * w, h * .12, 0), MAROON), size=6, ink=5)
        p.stamp(f'wheel-{w}-{h}-{colour}', x, y, draw)

    def stupa(self, p, x, base, s=1, tip='gold', eyes_=False):
        """A white bell with a golden spire."""
        box(p, x, base, 92 * s, 30 * s, 16 * s, 'lime', 'foot', texture='')
        p.body('bell', f'M{at((x - 34 * s, base - 28 * s))}C{at((x - 52 * s, base - 78 * s), (x - 30 * s, base - 96 * s), (x + 6 * s, base - 96 * s))}C{at((x + 44 * s, base - 96 * s), (x + 62 * s, base - 78 * s), (x + 46 * s, base - 28 * s))}Z', 'lime', fill(rect(x - 70 * s, base - 46 * s, 150 * s, 8 * s, 0), OCHRE))
        p.piece(rect(x - 16 * s, base - 122 * s, 44 * s, 32 * s, 4), 'ochre')
        if eyes_:
            eyes(p, x + 6 * s, base - 106 * s, 10 * s, 4 * s, asleep=p.damaged)
        p.body('spire', poly([(x - 13 * s, base - 120 * s), (x + 6 * s, base - 186 * s), (x + 25 * s, base - 120 * s)], 3), tip, line(''.join(f'M{at((x - 20 * s, base - (136 + i * 14) * s))}h{num(52 * s)}' for i in range(3)), '#B9641A', 4, .6), size=7)

    def material(self, p, x, y):
        for dx, dy, w in ((-28, 0, 26), (14, 0, 30), (-8, -20, 24), (22, -19, 18), (2, -38, 16), (4, -52, 10)):
            p.piece(oval(x + dx, y - 8 + dy, w, 11), 'rock' if (dx + dy) % 4 else 'lime')
        self.prayer(p, (x + 4, y - 72), (x + 134, y - 78), 6, 5)

    def knitter(self, g, small=False):
        """Whoever has no hat yet need not wait long. The calf holds the wool."""
        torso(g, 'fur-brown', w=42, feet='fur-brown')
        g.add(''.join(cut(f'M{k * 40} -124Q{k * 66} -124 {k * 66} -156Q{k * 52} -144 {k * 36} -142Z', '#FFF1D9', 4) for k in (-1, 1)) + cut(oval(-52, -104, 15, 9) + oval(52, -104, 15, 9), '#8A5242', 4))
        head(g, -100, 'fur-brown', fill(oval(5, 26, 33, 23), '#F7DDC0') + fill('M-24 -50L-14 -22L-4 -34L6 -18L16 -34L28 -22L34 -50Z', '#5E3432'), w=48, h=46)
        face(g, 5, -100, 'laugh', iris='#C9703A', low=3, nose='#B5607A')
        wool, pale = ('#3F8FE0', '#A8DAFF') if small else ('#E84D6B', '#FFD0D8')
        g.add(cut('M-42 -128Q-42 -164 2 -166Q46 -164 46 -128Q2 -144 -42 -128Z', wool, 4) + line('M-30 -146l8 8l8 -8l8 8l8 -8l8 8l8 -8l8 8l8 -8', '#FFFDF6', 4) + cut(puffy(2, -170, 12, 12, 7), '#FFFDF6', 3.6) + cut('M-46 -122Q2 -142 50 -122V-134Q2 -154 -46 -134Z', pale, 3.8))
        if small:
            g.add(cut(oval(0, -36, 23), wool, 4) + line('M-18 -42Q0 -56 16 -46M-20 -32Q0 -46 21 -36M-14 -22Q4 -36 20 -26', pale, 4) + arm([(-34, -58), (-46, -34), (-24, -30)], '#764638', '#5A3430') + arm([(34, -58), (46, -34), (24, -30)], '#764638', '#5A3430'))
            return
        rows = ''.join(f'M-20 {y}h40' for y in (-34, -18, -2))
        g.add(cut('M-20 -52H20L22 8Q0 14 -22 8Z', '#E84D6B', 4) + line(rows, '#FFF1D9', 6) + line('M-48 -66L26 -46M48 -66L-26 -46', INK, 8) + line('M-48 -66L26 -46M48 -66L-26 -46', '#FFD36A', 3.6)
              + arm([(-34, -64), (-58, -40), (-34, -48)], '#8A5242', '#5A3430') + arm([(34, -64), (58, -40), (34, -48)], '#8A5242', '#5A3430'))

    def land(self, g):
        g.earth, g.paving = ('#7CCB8A', .22), ('#5A52A0', .34)
        g.haze = '#DCE6FA', .35
        g.sky('height')
        g.sun(230, 280, 56)
        g.peaks(((880, 260, 260), (300, 330, 250), (600, 380, 200)), '#C9D8F3', '#9DB1DE', '#FFFFFF')
        g.peaks(((80, 400, 190), (1030, 390, 200), (470, 470, 150), (740, 480, 140)), '#AFC3EA', '#8A9FD2', '#FFFFFF')
        g.clouds('#FFFFFF', .95, (620, 330, .8), (1000, 250, .6), (60, 350, .7))
        with g.part('far-steps'):
            g.fill('M560 610V560H580V530H600V504H660V530H682V560H704V610Z', '#FFFFFF'), g.fill('M600 504V480H660V504ZM580 530V520H600V530ZM660 530V520H682V530Z', '#C9605A'), g.fill('M596 480L630 462L664 480Z', '#FFD36A')
        g.hills((600, 566, 590, 618, 592, 570, 596), '#B5CFA2')
        g.hills((630, 610, 624, 646, 630, 612, 626), 'alp', bottom=1920)
        g.folds('#FFFFFF', '#5F8F8A', (710, 714, 707, 695, 698, 717), (952, 941, 937, 924, 931, 919), (1190, 1179, 1177, 1214, 1181, 1190), (1496, 1458, 1489, 1460, 1473, 1452))
        g.scatter('grass', '#7FAF94', 50)
        g.way('#8A86B0', '#EDE8F4', 52, '#FFFFFF', planks='#F4EFF8')
        g.yards(yards.steps)
        g.put('fir', pine('#5FA58E', '#3F7F7E', snow='#FFFFFF'), (14, 712, 1.15), (72, 696, .8), (404, 648, .62), (1064, 706, 1.2), (-2, 1254, 1.1), (1084, 1254, 1.1), (28, 1606, 1.15), (1054, 1596, 1.2), (986, 1618, .85))
        cairn = cut(oval(0, -9, 38, 14), '#E3DDF0') + cut(oval(-2, -31, 29, 12), '#BDB3D6') + cut(oval(3, -49, 21, 10), '#EDE8F6')
        g.put('cairn', cairn, (106, 996, .85))
        g.put('cairn-hat', lambda g: self.hat(g, 3, -48, 40, 34), (106, 997, .85), shadow=0)
        with g.part('prayer-flags', (540, 600)):
            g.line('M404 590Q540 640 676 590', '#8A7FB0', 4)
            for i in range(1, 8):
                x, y = 404 + i * 34, 590 + 25 * (1 - ((i - 4) / 4) ** 2)
                g.fill(f'M{x - 11} {num(y)}h22v22h-22Z', PRAYER[i % 5])
        g.put('stupa', lambda g: self.stupa(g, 0, 0, .86), (890, 1628, 1), shadow=44)
        with g.part('kite', (860, 380), edge='#8A3F58'):
            g.fill('M830 330L872 372L836 430L806 376Z', '#F2583F'), g.fill('M830 330L872 372L822 380Z', '#FFD036'), g.line('M836 430q-10 30 10 50t0 46', '#FFFFFF', 4)
        g.groves('fir')
        with g.part('cloud-sea', (540, 1700), flat=True):
            for y, colour, shift in ((1690, '#FFFFFF', 0), (1750, 'cloud-sea', 70), (1820, '#CFDDF6', 20)):
                d = f'M{-120 + shift} 1960V{y}' + ''.join(f'a{r} {r * .8:.0f} 0 0 1 {2 * r - 18} {dy}' for r, dy in ((86, -8), (70, 12), (96, -14), (80, 16), (90, -6), (74, 8), (98, -12), (84, 10), (90, 4))) + 'V1960Z'
                g.add(f'<path d="{d}" fill="{g.colour(colour)}" stroke="#A9BCE6" stroke-width="4"/>')
        g.being('yak', 206, 1642, self.knitter, 46)
        g.being('yak', 324, 1646, lambda g: self.knitter(g, True), 44, .72)

    def town_hall(self, p, stage):
        ground(p, (260, 320, 410, 430, 446)[stage - 1])
        if stage == 1:  # a tent of felt
            p.body('tent', poly([(110, 432), (146, 360), (204, 288), (276, 288), (330, 360), (368, 424), (350, 434)], 9), 'felt', line('M146 366H336', BLUE, 11) + fill(star(160, 400, 13, 4, .4) + star(322, 400, 13, 4, .4), BLUE))
            p.piece(rect(196, 266, 8, 34, 2) + rect(276, 266, 8, 34, 2), 'wood', 4)
            door(p, 240, 434, 54, 82, 'maroon', frame='lime')
            self.prayer(p, (200, 270), (84, 400), 12, 6), self.prayer(p, (280, 270), (398, 400), 12, 6)
            p.hurt(318, 322, 40, (170, 342))
        if stage == 2:
            self.block(p, 226, 434, 210, 116, 32, lights=(-70, 70))
            up = self.block(p, 200, 300, 110, 66, 26, 'maroon', (0,), band='gold')
            door(p, 226, 434, 48, 70, 'maroon', 'square', 'ochre')
            finial(p, 210, up.top - 20, 1.1) if not p.damaged else None
            self.prayer(p, (210, 212), (384, 402), 22, 8)
            self.wheel(p, 92, 414), pot(p, 372, 448, 1, 'ochre', MAROON)
            p.hurt(340, 330, 42, (180, 376))
        if stage == 3:
            self.block(p, 96, 438, 148, 176, 28, lights=(-38, 38), rows=3)
            self.block(p, 366, 438, 148, 176, 28, lights=(-38, 38), rows=3)
            c = self.block(p, 232, 440, 156, 250, 32, 'maroon', (-44, 0, 44), 3, band='gold')
            for x in (184, 286):
                finial(p, x, c.top - 20, 1.2, kind='drop') if not p.damaged else None
            door(p, 232, 442, 60, 84, 'ochre', 'square', 'lime')
            self.prayer(p, (184, 160), (30, 262), 14, 6), self.prayer(p, (300, 160), (442, 262), 14, 6)
            p.hurt(424, 252, 46, (96, 400)), p.hurt(300, 184, 32, None, False)
        if stage == 4:  # up the rock
            p.body('rock', poly([(24, 438), (52, 362), (110, 330), (356, 322), (412, 366), (452, 438)], 10), 'rock', '', 'blocks', size=16)
            self.block(p, 110, 382, 130, 108, 24, lights=(-34, 34), rows=2)
            self.block(p, 356, 376, 130, 118, 24, lights=(-34, 34), rows=2)
            self.block(p, 232, 360, 190, 152, 28, lights=(-62, -20, 20, 62), rows=3)
            self.block(p, 238, 190, 112, 76, 24, 'maroon', (-28, 28), band='gold')
            disc(p, 248, 68, 34, sign=star(248, 68, 22, 8, .34))
            d = 'M232 440L150 412L312 388L232 362'
            p.add(line(d, INK, 30) + line(d, '#FFFFFF', 19) + f'<path d="{d}" fill="none" stroke="#CFC4DA" stroke-width="19" stroke-dasharray="3 9" stroke-linecap="butt"/>')
            door(p, 232, 362, 42, 54, 'maroon', 'square', 'ochre')
            self.prayer(p, (220, 84), (56, 256), 22, 9), self.prayer(p, (276, 84), (436, 246), 22, 9)
            p.hurt(420, 258, 42, (170, 320)), p.hurt(300, 106, 32, None, False)
        if stage == 5:  # higher than the clouds
            p.body('rock', poly([(24, 440), (60, 372), (120, 346), (356, 340), (412, 372), (452, 440)], 10), 'rock', '', 'blocks', size=16)
            for x, base, w, h in ((92, 400, 124, 124), (378, 394, 124, 132)):
                b = self.block(p, x, base, w, h, 22, lights=(-32, 32), rows=2)
                swept(p, Box(x, 0, w * .7, -b.top + 18, 18), 42, 20, 13, .5, 'gold')
                flag(p, x + 8, b.top - 54, 50, 'energy', 1 if x > 200 else -1)
            self.block(p, 232, 390, 176, 172, 28, lights=(-56, 0, 56), rows=3)
            b = self.block(p, 236, 202, 128, 66, 24, 'maroon', (-34, 34), band='gold')
            top = swept(p, Box(236, 0, 116, -b.top + 18, 22), 66, 34, 20, .36, 'gold')
            finial(p, 247, top.top + 8, 1, kind='drop') if not p.damaged else None
            door(p, 232, 392, 50, 66, 'maroon', 'square', 'gold')
            p.body('stairs', poly([(208, 392), (256, 392), (286, 444), (178, 444)], 2), 'lime', '', 'planks', size=7)
            if not p.damaged:
                p.open('clouds', (240, 440))
                for x, s in ((66, 1), (398, 1.1)):
                    p.piece(f'M{at((x - 56 * s, 450))}a{num(24 * s)} {num(24 * s)} 0 0 1 {num(24 * s)} {num(-26 * s)}a{num(32 * s)} {num(32 * s)} 0 0 1 {num(58 * s)} {num(-2 * s)}a{num(24 * s)} {num(24 * s)} 0 0 1 {num(30 * s)} {num(28 * s)}Z', 'snow')
                p.close()
            p.hurt(326, 190, 46, (176, 346)), p.hurt(50, 302, 34, None, False)

    def yak(self, p, x, y, s, colour='fur-brown', hat=None, cloth=None, horn='linen'):
        """Everybody's friend, seen from the front; (x, y) is between its feet."""
        P = lambda *pts: [(x + a * s, y + b * s) for a, b in pts]
        for k in (-1, 1):
            p.body('hoof', rect(x + k * 46 * s - 17 * s, y - 34 * s, 34 * s, 34 * s, 7 * s), colour, size=7)
        fringe = [(72 - i * 12, -12 if i % 2 else -30) for i in range(13)]
        p.body('coat', poly(P((-70, -70), (-66, -130), (-36, -160), (36, -160), (66, -130), (70, -70), *fringe), 9 * s), cloth or colour, fill(f'M{at(*P((-90, -66)))}H{num(x + 90 * s)}V{num(y - 52 * s)}H{num(x - 90 * s)}Z', '#FFD036') if cloth else '', 'thatch' if not cloth else None)
        horns = ''.join(f'M{at(*P((k * 34, -186)))}Q{at(*P((k * 88, -186), (k * 78, -236)))}' for k in (-1, 1))
        p.add(line(horns, INK, 25 * s) + line(horns, {'linen': '#FBEBCB', 'gold': '#FFC63A', 'energy': '#4FEBCB'}[horn], 25 * s - 11))
        for k in (-1, 1):
            p.body('ear', curve(P((k * 44, -170), (k * 78, -176), (k * 82, -158), (k * 48, -148))), colour, size=7)
        p.body('face', curve(P((-54, -164), (-46, -204), (0, -216), (46, -204), (54, -164), (38, -104), (0, -92), (-38, -104))), colour)
        p.body('muzzle', oval(x, y - 116 * s, 35 * s, 25 * s), 'linen', fill(oval(x - 12 * s, y - 122 * s, 5 * s, 4 * s) + oval(x + 12 * s, y - 122 * s, 5 * s, 4 * s), '#8A5A52'), size=7)
        smile(p, x, y - 110 * s, 20 * s)
        eyes(p, x, y - 158 * s, 22 * s, 7 * s, '#FFFFFF' if colour == 'fur-brown' else INK, asleep=p.damaged)
        if colour == 'fur-brown' and not p.damaged:
            p.add(fill(oval(x - 21 * s, y - 157 * s, 4 * s) + oval(x + 23 * s, y - 157 * s, 4 * s), INK))
        if hat:
            self.hat(p, x, y - 194 * s, 96 * s, 62 * s, hat)
        else:
            p.piece(poly(P((-36, -196), (-26, -218), (0, -224), (26, -218), (36, -196), (20, -180), (8, -190), (-6, -176), (-18, -190)), 5 * s), colour, 4)

    def home(self, p, stage):
        ground(p, (250, 270, 290, 360, 400)[stage - 1])
        if stage == 1:  # home is where the yak stops
            self.yak(p, 240, 436, .92, 'fur-brown', None, 'maroon')
            if not p.damaged:
                p.keyed = True
                p.piece(oval(240, 398, 16), 'gold', 4), p.piece(keyhole(240, 398, 18), 'maroon', 2)
            for x in (168, 312):
                p.body('bag', rect(x - 24, 338, 48, 62, 12), 'ochre', line(f'M{x - 26} 356h52', MAROON, 6), size=8)
            self.wheel(p, 92, 418)
            p.hurt(340, 340, 32, (182, 356))
        if stage == 2:
            b = self.block(p, 226, 434, 200, 104, 32, lights=(-62, 64))
            if not p.damaged:
                p.piece(''.join(oval(x, y, 10) for x, y in [(158 + i * 21, 300) for i in range(7)] + [(168 + i * 21, 284) for i in range(6)]), 'wood', 4)
            door(p, 226, 434, 46, 66, 'maroon', 'square', 'ochre')
            chimney(p, 318, 312, 34, 'lime')
            self.wheel(p, 100, 416), pot(p, 366, 448, 1, 'ochre', MAROON)
            p.hurt(144, 326, 40, (278, 372))
        if stage == 3:
            b = self.block(p, 220, 434, 190, 196, 34, lights=(-56, 0, 56), rows=2)
            self.hat(p, 238, b.top - 20, 190, 88, 'wool')
            door(p, 220, 434, 48, 68, 'maroon', 'square', 'ochre')
            if not p.damaged:
                for x, c in ((140, 'red'), (300, 'blue')):
                    p.piece(rect(x - 17, 350, 34, 50, 3), c, 4), p.add(line(f'M{x - 12} 364h24M{x - 12} 386h24', '#FFD036', 4))
            self.wheel(p, 88, 418), pot(p, 372, 450, 1, 'ochre', MAROON)
            p.hurt(322, 248, 44, (170, 342))
        if stage == 4:  # three neighbours and one bridge
            p.body('rock', poly([(50, 438), (74, 372), (150, 350), (204, 380), (280, 376), (330, 336), (404, 360), (432, 438)], 9), 'rock', '', 'blocks', size=15)
            a = self.block(p, 122, 374, 124, 128, 26, lights=(-32, 32), rows=2)
            if not p.damaged:
                self.hat(p, 134, a.top - 20, 124, 62, 'wool-blue')
            b = self.block(p, 350, 360, 112, 96, 24, lights=(-28, 28))
            self.hat(p, 362, b.top - 20, 112, 58, 'wool')
            c = self.block(p, 236, 440, 130, 96, 26, lights=(-42, 42))
            door(p, 236, 440, 44, 64, 'maroon', 'square', 'ochre')
            if not p.damaged:
                d = 'M186 306Q240 330 298 296'
                p.add(line(d, INK, 13) + line(d, '#E9A25C', 5))
            self.prayer(p, (180, 214), (318, 230), 12, 6)
            self.wheel(p, 66, 420), self.wheel(p, 410, 420)
            p.hurt(172, 230, 36, (262, 380)), p.hurt(400, 250, 34, None)
        if stage == 5:  # it turns with the sun
            self.block(p, 232, 440, 300, 74, 32, lights=(-112, -64, 64, 112), band='gold')
            b = tower(p, 244, 356, 224, 168, 'maroon', 'wheel-house', texture='')
            for y in (216, 326):
                p.piece(f'M128 {y - 12}A116 20 0 0 0 360 {y - 12}V{y + 8}A116 20 0 0 1 128 {y + 8}Z', 'gold')
            for x in (164, 204, 284, 324):
                self.window(p, x, 284)
            p.piece(star(244, 284, 25, 8, .5), 'gold')
            self.hat(p, 244, 198, 236, 108, 'wool-blue', 'gold')
            door(p, 232, 442, 56, 66, 'maroon', 'square', 'gold')
            flag(p, 96, 346, 64, 'energy', -1), flag(p, 396, 346, 64, 'energy')
            self.wheel(p, 52, 420), self.wheel(p, 426, 420)
            self.prayer(p, (140, 190), (60, 300), 10, 4), self.prayer(p, (348, 190), (430, 300), 10, 4)
            p.hurt(332, 156, 46, (204, 386)), p.hurt(140, 262, 34, None, False)

    def carpets(self, p, x, y):
        for dx, c in ((-17, 'red'), (0, 'blue'), (17, 'gold')):
            p.piece(rect(x + dx - 8, y - 42, 16, 42, 5), c, 4)
            p.add(fill(oval(x + dx, y - 36, 4), '#FFF3C4') + line(f'M{x + dx - 6} {y - 12}h12', '#FFF3C4', 4))

    def hats(self, p, x, y):
        for dx, c in ((-16, 'wool'), (16, 'wool-blue')):
            p.piece(f'M{x + dx - 15} {y}Q{x + dx - 13} {y - 30} {x + dx} {y - 32}Q{x + dx + 13} {y - 30} {x + dx + 15} {y}Z', c, 4)
            p.piece(oval(x + dx, y - 36, 6) + rect(x + dx - 16, y - 8, 32, 8, 3), 'linen', 3)

    def tea(self, p, x, y):
        p.piece(curve([(x - 20, y), (x - 22, y - 18), (x - 8, y - 30), (x + 8, y - 30), (x + 22, y - 18), (x + 20, y)]) + oval(x, y - 35, 5), 'gold', 4)
        p.add(line(f'M{x - 18} {y - 12}h36', MAROON, 5))

    def market(self, p, stage):
        ground(p, (260, 280, 370, 410, 440)[stage - 1])
        if stage == 1:
            p.body('carpet', poly([(122, 438), (154, 394), (332, 394), (356, 438)], 4), 'maroon', fill(path([(146, 429), (166, 403), (322, 403), (334, 429)], True), BLUE) + fill(star(240, 416, 14, 4, .5), '#FFD036'), light=.3)
            if not p.damaged:
                self.hats(p, 168, 414), self.hats(p, 312, 414)
            p.body('kettle', curve([(200, 404), (196, 364), (216, 334), (264, 334), (284, 364), (280, 404)]), 'gold', fill(rect(180, 374, 130, 9, 0), MAROON))
            p.piece('M280 364L312 344L306 366L282 384Z' + oval(240, 326, 8), 'gold')
            if not p.damaged:
                p.keyed = True
                p.piece(keyhole(240, 358, 20), 'maroon', 2)
                p.open('steam', (312, 340))
                p.add(line('M314 332q-8 -12 0 -24t0 -24', '#FFF', 6, .9))
                p.close()
            self.wheel(p, 106, 420)
            p.hurt(276, 346, 28, (182, 420))
        if stage == 2:
            stall(p, 236, 436, 196, 134, ('#AE3A40', '#FFD98A'), (self.carpets, self.hats, self.tea))
            self.prayer(p, (130, 300), (346, 300), 10, 8)
            self.wheel(p, 112, 418), pot(p, 370, 448, 1, 'ochre', MAROON)
            p.hurt(312, 312, 40, (180, 416))
        if stage == 3:
            self.yak(p, 238, 436, 1.04, 'fur-brown', 'wool')
            stall(p, 122, 442, 142, 118, ('#AE3A40', '#FFD98A'), (self.carpets, self.hats)), stall(p, 354, 442, 142, 118, ('#2F6FC8', '#FFFBEA'), (self.tea, self.hats))
            p.hurt(404, 330, 38, (238, 366)), p.hurt(74, 330, 30, None)
        if stage == 4:
            b = self.block(p, 232, 434, 336, 168, 32, lights=(-130, -78, 78, 130))
            c = self.block(p, 236, 250, 136, 64, 26, 'ochre', (-36, 36), band='gold')
            swept(p, Box(236, 0, 130, -c.top + 18, 24), 56, 32, 19, .42, 'maroon')
            if not p.damaged:
                for x, c in ((188, 'red'), (276, 'blue')):
                    p.piece(rect(x - 18, 290, 36, 74, 3), c, 5), p.add(line(f'M{x - 12} 304h24M{x - 12} 350h24', '#FFD036', 5) + fill(star(x, 327, 11, 4, .5), '#FFF3C4'))
            stall(p, 116, 444, 136, 96, ('#AE3A40', '#FFD98A'), (self.carpets, self.hats)), stall(p, 348, 444, 136, 96, ('#2F6FC8', '#FFFBEA'), (self.tea, self.carpets))
            door(p, 232, 440, 54, 74, 'maroon', 'square', 'ochre')
            self.prayer(p, (180, 150), (48, 248), 14, 6), self.prayer(p, (310, 150), (440, 248), 14, 6)
            p.hurt(412, 270, 42, (188, 276))
        if stage == 5:  # the biggest hat in the mountains
            for x in (66, 404):
                b = self.block(p, x, 438, 88, 160, 20, lights=(0,), rows=2, band='gold')
                self.hat(p, x + 9, b.top - 20, 92, 48, 'wool-blue')
            b = tower(p, 236, 438, 240, 170, 'lime', texture='bricks')
            for x in (154, 194, 278, 318):
                self.window(p, x, 316)
            self.hat(p, 236, 276, 256, 176, 'wool', 'gold')
            flag(p, 66, 222, 66, 'energy', -1), flag(p, 418, 222, 66, 'energy')
            stall(p, 136, 446, 132, 92, ('#AE3A40', '#FFD98A'), (self.carpets, self.hats)), stall(p, 336, 446, 132, 92, ('#2F6FC8', '#FFFBEA'), (self.tea, self.hats))
            door(p, 236, 442, 52, 80, 'maroon', frame='gold')
            p.hurt(330, 170, 46, (190, 200)), p.hurt(50, 264, 32, None, False)

    def statue(self, p, stage):
        ground(p, (230, 250, 290, 320, 390)[stage - 1])
        if stage == 1:  # who left the horns in the snow?
            horns = 'M192 356Q150 350 156 300' + ('' if p.damaged else 'M288 356Q330 350 324 300')
            p.add(line(horns, INK, 27) + line(horns, '#FBEBCB', 15))
            p.body('snow', curve([(118, 434), (140, 386), (190, 352), (240, 340), (292, 352), (340, 386), (362, 434), (240, 440)]), 'snow', light=.9)
            eyes(p, 240, 376, 24, 8, asleep=p.damaged)
            if not p.damaged:
                p.keyed = True
                p.piece(oval(240, 408, 17), 'gold', 4), p.piece(keyhole(240, 408, 19), 'maroon', 2)
            self.wheel(p, 100, 420)
            p.hurt(318, 352, 32, (178, 402))
        if stage == 2:
            plinth(p, 230, 434, 180, 46, 'rock', 'maroon', texture='blocks')
            self.yak(p, 238, 374, .78, 'rock')
            self.wheel(p, 112, 418), self.wheel(p, 362, 418)
            p.hurt(292, 220, 34, (206, 322))
        if stage == 3:
            plinth(p, 230, 436, 230, 62, 'lime', 'maroon', ('#FFE27A',), texture='bricks')
            self.yak(p, 240, 358, .98, 'fur-brown', 'wool')
            self.wheel(p, 88, 418), self.wheel(p, 386, 418)
            p.hurt(316, 166, 42, (240, 290))
        if stage == 4:
            plinth(p, 230, 438, 290, 46, 'rock', 'maroon', texture='blocks')
            plinth(p, 234, 378, 210, 42, 'lime', 'maroon', ('#FFE27A',), texture='bricks', sign=False)
            self.yak(p, 242, 320, .98, 'fur-brown', 'wool-blue', 'maroon')
            for x in (56, 418):
                p.add(line(f'M{x} 446V150', INK, 13) + line(f'M{x} 446V150', '#E9A25C', 5))
                finial(p, x, 152, .9) if not p.damaged else None
            self.prayer(p, (56, 156), (196, 110), 10, 5), self.prayer(p, (290, 110), (418, 156), 10, 5)
            p.hurt(322, 160, 40, (242, 256)), p.hurt(106, 400, 28, None)
        if stage == 5:
            plinth(p, 230, 440, 320, 50, 'lime', 'gold', (MAROON,), texture='bricks')
            plinth(p, 234, 374, 236, 34, 'maroon', 'gold', texture='', sign=False)
            if not p.damaged:
                p.body('wheel', oval(242, 168, 152), 'maroon', fill(oval(242, 168, 118), '#FFD98A') + line(''.join(f'M242 168L{num(242 + 150 * math.cos(i * math.pi / 6))} {num(168 + 150 * math.sin(i * math.pi / 6))}' for i in range(12)), '#EBA640', 9))
            self.yak(p, 242, 328, 1.12, 'gold', 'wool-blue', 'maroon', 'energy')
            self.stupa(p, 48, 448, .62), self.stupa(p, 418, 448, .62)
            p.hurt(326, 152, 44, (242, 264)), p.hurt(92, 410, 28, None)

    def city_wall(self, p, stage):
        ground(p, (350, 380, 410, 440, 446)[stage - 1])
        if stage == 1:  # a stone for every wish
            for x in (118, 356):
                for i, (w, dy) in enumerate(((56, 0), (46, 22), (36, 43), (25, 62), (14, 79))):
                    p.piece(oval(x + (i % 2) * 4, 424 - dy, w, 13), ('rock', 'lime')[i % 2])
            p.body('gate', rect(196, 346, 82, 88, 5), 'maroon', '', 'boards')
            p.piece(rect(184, 334, 106, 15, 4), 'ochre')
            if not p.damaged:
                p.keyed = True
                p.piece(keyhole(237, 394, 28), 'gold', 4)
            self.prayer(p, (118, 330), (192, 340), 10, 4), self.prayer(p, (282, 340), (356, 330), 10, 4)
            p.hurt(392, 372, 34, (118, 404))
        if stage == 2:
            b = box(p, 232, 434, 330, 84, 26, 'lime', texture='bricks')
            slab(p, b, 15, 6, 'maroon')
            for x in (96, 130, 164, 306, 340, 374):
                self.wheel(p, x, 392, 22, 36)
            g = box(p, 232, 438, 112, 122, 28, 'lime', 'gate', 5, texture='bricks')
            slab(p, g, 17, 7, 'maroon', ('#FFE27A',))
            door(p, 232, 438, 52, 74, 'maroon', 'square', 'ochre')
            p.hurt(386, 346, 36, (190, 346))
        if stage == 3:
            b = box(p, 236, 434, 340, 100, 26, 'lime', texture='bricks')
            slab(p, b, 16, 6, 'maroon', ('#FFE27A',))
            self.stupa(p, 84, 440, 1.12), self.stupa(p, 380, 440, 1.12)
            for x in (162, 306):
                self.wheel(p, x, 388, 24, 40)
            door(p, 234, 436, 62, 78, 'maroon', 'square', 'ochre')
            self.prayer(p, (92, 234), (388, 234), 30, 12)
            p.hurt(414, 346, 38, (306, 356)), p.hurt(92, 242, 26, None, False)
        if stage == 4:
            b = box(p, 236, 434, 400, 102, 24, 'lime', texture='bricks')
            slab(p, b, 16, 6, 'maroon', ('#FFE27A',))
            for x in (72, 402):
                t = self.block(p, x, 440, 94, 170, 22, lights=(0,), rows=2)
                self.hat(p, x + 10, t.top - 20, 96, 56, 'wool' if x < 200 else 'wool-blue')
            g = self.block(p, 232, 442, 150, 156, 28, 'ochre', band='gold')
            self.stupa(p, 240, g.top - 12, .88, eyes_=True)
            door(p, 232, 442, 68, 96, 'maroon', 'square', 'lime')
            p.hurt(440, 254, 40, (176, 350)), p.hurt(46, 262, 30, None, False)
        if stage == 5:
            b = box(p, 236, 436, 404, 110, 22, 'lime', texture='bricks')
            slab(p, b, 16, 6, 'gold', (MAROON,))
            for x in (60, 414):
                self.stupa(p, x - 4, 442, .92, 'energy')
            for x in (142, 324):
                t = self.block(p, x, 442, 92, 226, 24, 'lime', (0,), 3, band='gold')
                self.hat(p, x + 11, t.top - 20, 104, 66, 'wool', 'gold')
            g = self.block(p, 232, 444, 96, 148, 18, 'maroon', band='gold')
            swept(p, Box(232, 0, 96, -g.top + 18, 14), 44, 22, 14, .4, 'gold')
            door(p, 232, 444, 62, 98, 'ochre', 'square', 'gold')
            self.prayer(p, (56, 268), (128, 130), 6, 5), self.prayer(p, (364, 130), (424, 268), 6, 5)
            p.hurt(372, 164, 42, (152, 330)), p.hurt(58, 300, 30, None, False)
