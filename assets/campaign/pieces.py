"""Everything else on the map: ways and borders, weather, marks on cities, raft, and the map's own buttons."""
import math
from sheet import *


class Piece(Sheet):
    """One small picture. `sticker` puts the thick contour of icons behind everything drawn so far."""
    thin, inner = 1, 0   # small things need all of their ink

    def __init__(self, name, width, height=None):
        super().__init__(name, width, height)
        self.people.colours = {'night': ('#4A2C8F', '#2A1D66'), 'fire': ('#FFF3A0', '#FFB23A', '#F2542E'), 'cloth': ('#FFFDF2', '#F7E6C4', '#D9B88C')}

    def sticker(self, width=8):
        self.layers['building'].insert(0, f'<g id="contour" fill="{INK}" stroke="{INK}" stroke-width="{num(width * 2 + 5)}">{self.forms()}</g>')
        return self


def cloud(p, lobes, shade='#C9BAEC', body='#F7F3FF', light='#FFFFFF', deep=9):
    """Round puffs in three tones; a lobe is x, y, radius."""
    union = lambda dx, dy, grow: ''.join(oval(x + dx, y + dy, max(r + grow, 2)) for x, y, r in lobes)
    p.add(fill(union(0, deep, 1), shade) + fill(union(0, 0, 0), body) + fill(union(-deep * .4, -deep, -deep * .9), light))


# -- ways and borders

def road():
    """One length of road; it repeats without a seam. The red dashes march when the line scrolls."""
    p = Piece('road', 128, 72)
    band = lambda y, k, colour, opacity=1: fill(f'M0 {y}Q32 {y - k} 64 {y}T128 {y}V{72 - y}Q96 {72 - y + k} 64 {72 - y}T0 {72 - y}Z', colour, opacity)
    p.add(band(5, 3, '#3B1E5E', .2) + band(9, 3, '#A8704C') + band(12.5, 3, '#EBC48A') + band(18, 2, '#FFF0C8'))
    p.add(fill(rect(26, 28, 76, 16, 8), '#E0503F'))
    return p, bridge()


def bridge():
    """The same length over water: boards on barrels, with a rope on both sides."""
    q = Piece('road-water', 128, 72)
    q.add(fill('M0 12H128V72H0Z', '#1F5C96', .3))
    for x in (16, 80):                                    # barrels look out on both sides
        q.add(fill(rect(x, 1, 32, 70, 9), '#4A2A4E') + fill(rect(x + 3.5, 4, 25, 64, 7), '#B9714A') + fill(rect(x + 3.5, 4, 9, 64, 5), '#E09A62'))
    q.add(fill('M0 9H128V64H0Z', '#4A2A4E') + fill('M0 12.5H128V60H0Z', '#E9A968'))
    q.add(fill(''.join(f'M{x + 1} 12.5H{x + 5}V60H{x + 1}Z' for x in range(0, 128, 16)), '#FFD59A') + fill(''.join(f'M{x + 13} 12.5H{x + 16}V60H{x + 13}Z' for x in range(0, 128, 16)), '#8A4E3C'))
    q.add(fill('M0 12.5H128V18H0ZM0 54.5H128V60H0Z', '#FFF0C8') + fill('M0 18H128V20.5H0ZM0 52H128V54.5H0Z', '#4A2A4E'))
    return q


def borders():
    """Round stones, as far apart within a piece as from one piece to the next."""
    p = Piece('border', 156, 40)
    for x in (26, 78, 130):
        p.add(fill(oval(x, 23, 11, 10), '#3B1E5E', .45) + fill(oval(x, 19, 9.5, 9), '#FFF6DC') + fill(f'M{x - 9.5} 19a9.5 9 0 0 0 19 0q-9.5 7 -19 0Z', '#D8BFA0'))
    q = Piece('border-buoy', 96, 64)
    q.add(fill(oval(48, 51, 25, 7), '#FFFFFF', .6) + fill('M33 47Q48 55 63 47L59 30H37Z', '#4A3A72') + fill('M36 46Q48 52 60 46L57 33H39Z', '#FFFFFF') + fill('M37 41Q48 46 59 41L57 34Q48 38 39 34Z', '#E0503F') + fill('M44 33V20H52V33Z', '#4A3A72') + fill(oval(48, 18, 6), '#4A3A72') + fill(oval(48, 18, 3.6), '#FFD95A'))
    return p, q


# -- weather

def fog():
    """Weather over land that nobody knows: 1024 square, it repeats without a seam. Great banks with evening light on their heads, small puffs before them, and deep blue between."""
    p = Piece('fog', 1024)
    tones = {'deep': ('#8A80D2', '#7B72C8', '#7068C0'), 'far': ('#B0A6EA', '#998FDC', '#8279CE'), 'near': ('#E6D3F8', '#C3B1EE', '#A094DC'), 'crest': ('#FFF4E4', '#FBDDE6', '#C8B3EA')}
    for name, (top, body, foot) in tones.items():
        p.defs.append(f'<linearGradient id="{name}" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="{top}"/><stop offset=".34" stop-color="{body}"/><stop offset=".66" stop-color="{foot}" stop-opacity=".75"/><stop offset=".96" stop-color="#6E66BE" stop-opacity="0"/></linearGradient>')
    p.add(fill('M0 0H1024V1024H0Z', '#6E66BE'))
    chance = random.Random(5)
    fronts = [(200, 60, 520, 'deep'), (760, 330, 560, 'deep'), (130, 520, 500, 'deep'), (620, 800, 560, 'deep'),
              (470, 130, 440, 'far'), (930, 40, 420, 'far'), (60, 300, 400, 'far'), (560, 560, 460, 'far'), (960, 700, 420, 'far'), (270, 850, 440, 'far'),
              (720, 150, 620, 'near'), (250, 420, 560, 'near'), (800, 560, 300, 'near'), (470, 740, 250, 'near'), (60, 700, 280, 'near'), (820, 900, 600, 'near'),
              (690, 190, 500, 'crest'), (240, 470, 440, 'crest'), (850, 945, 470, 'crest'), (440, 320, 150, 'crest'), (960, 400, 170, 'crest'), (590, 640, 190, 'crest'), (330, 700, 130, 'crest'), (180, 960, 180, 'crest'), (90, 130, 150, 'crest')]
    heights = 'deep', 'far', 'near', 'crest'
    banks = [(heights.index(tone) * 60 + y + dy, x + dx, y + dy, w, tiers) for x, y, w, tone in fronts for tiers in [billows(chance, w, tone)]
             for dx in (-1024, 0, 1024) for dy in (-1024, 0, 1024)]
    for _, x, y, w, tiers in sorted(banks):
        if -w * .75 < x < 1024 + w * .75 and -w * .5 < y < 1024 + w * .5:
            p.add(f'<g transform="translate({num(x)} {num(y)})">{tiers}</g>')
    return p


def glimmer():
    """Light of lanterns in the fog, in any colour."""
    p = Piece('glimmer', 128, 104)
    p.defs.append('<radialGradient id="light"><stop offset="0" stop-color="#FFFFFF"/><stop offset=".45" stop-color="#FFFFFF" stop-opacity=".5"/><stop offset="1" stop-color="#FFFFFF" stop-opacity="0"/></radialGradient>')
    p.add(fill(oval(64, 52, 64, 52), 'url(#light)'))
    return p


def billows(chance, w, tone):
    """A bank of cloud: heads of all sizes, highest off the middle, and lower ones before them."""
    out, lean = '', chance.uniform(-.22, .22)
    for tier, (wide, drop, big) in enumerate(((1, 0, 1), (.8, .13, .72), (.95, .24, .55))):
        x, heads = -w * wide / 2, ''
        while x < w * wide / 2:
            t = abs(x / w / wide * 2 - lean * 2) / (1 + abs(lean) * 2)
            r = w * big * (.062 + .1 * max(0, 1 - t ** 1.5)) * chance.uniform(.8, 1.25)
            heads += oval(x + r * .6, w * drop - max(0, 1 - t ** 2) * w * .1 * big, r) 
            x += r * 1.25
        heads += oval(lean * w * .4, w * (drop + .1), w * wide * .47, w * .13)
        out += fill(heads, f'url(#{tone if tier < 2 else ("near" if tone == "crest" else "far")})')
    return out


def tinted(p, tones):
    for name, (top, body, foot) in tones.items():
        p.defs.append(f'<linearGradient id="{name}" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="{top}"/><stop offset=".42" stop-color="{body}"/><stop offset=".74" stop-color="{foot}" stop-opacity=".8"/><stop offset="1" stop-color="{foot}" stop-opacity="0"/></linearGradient>')


def heap(p, lobes, colour):
    p.add(fill(''.join(oval(x, y, r) for x, y, r in lobes), f'url(#{colour})'))


def clouds():
    """Clouds that drift over everything, and those that lie along the rim of the fog."""
    shapes = [('cloud-1', 520, 250, [(112, 148, 50), (176, 112, 64), (262, 84, 74), (350, 110, 66), (420, 150, 46)], [(70, 178, 38), (134, 168, 46), (214, 146, 56), (306, 158, 56), (388, 174, 46), (452, 186, 34)]),
              ('cloud-2', 420, 210, [(96, 122, 44), (160, 86, 58), (240, 80, 62), (314, 116, 48)], [(58, 148, 34), (118, 142, 42), (196, 124, 48), (276, 138, 46), (350, 152, 34)]),
              ('cloud-3', 640, 260, [(96, 162, 46), (166, 126, 60), (252, 92, 72), (346, 104, 68), (430, 104, 58), (510, 148, 52)], [(58, 196, 34), (128, 184, 48), (216, 164, 58), (312, 160, 60), (412, 166, 58), (500, 186, 46), (576, 200, 32)])]
    for name, w, h, back, front in shapes:
        p = Piece(name, w, h)
        tinted(p, {'crest': ('#FFFDF6', '#F0E6FF', '#D5C8F6'), 'near': ('#FFFFFF', '#E6DBFC', '#CBBDF2')})
        heap(p, back, 'crest'), heap(p, front, 'near')
        yield p
    rims = [('fog-rim-1', 320, 224, [(86, 110, 44), (148, 74, 56), (220, 96, 50), (262, 130, 30)], [(56, 144, 34), (118, 136, 44), (190, 140, 46), (254, 154, 34)]),
            ('fog-rim-2', 320, 224, [(70, 124, 36), (126, 98, 48), (194, 76, 54), (250, 114, 42)], [(48, 152, 28), (104, 148, 42), (172, 132, 48), (240, 148, 42), (280, 162, 24)])]
    for name, w, h, back, front in rims:
        p = Piece(name, w, h)
        tinted(p, {'crest': ('#FFF6E8', '#FBE0E8', '#C8B4EB'), 'near': ('#F8E6F6', '#D0BDF0', '#AC9FE2')})
        heap(p, back, 'crest'), heap(p, front, 'near')
        yield p


# -- marks on cities

def pips():
    """Three of these say how many blows a city still takes."""
    d = 'M32 54C18 44 8 35 8 23C8 14 15 9 22 9C27 9 30 12 32 15C34 12 37 9 42 9C49 9 56 14 56 23C56 35 46 44 32 54Z'
    for name, colour, light in (('pip', 'red', .8), ('pip-lost', 'night', .25)):
        p = Piece(name, 64)
        p.body('heart', d, colour, light=light, size=9, ink=5)
        if name == 'pip':
            p.add(fill(oval(21, 20, 5, 4), '#FFF', .9))
        yield p.sticker(3)


def pin(name, colour, rim='gold'):
    """A mark that points at a city, with room for a sign of 76 x 76 round (64, 58)."""
    p = Piece(name, 128, 152)
    p.body('rim', 'M64 142L44 112A52 52 0 1 1 84 112Z', rim, size=8, ink=5)
    p.body('field', oval(64, 62, 40), colour, size=10, ink=5)
    return p


def torch(p, x, y, s):
    """The sign of a riot; (x, y) is its middle."""
    P = lambda *pts: at(*((x + a * s, y + b * s) for a, b in pts))
    handle = f'M{P((0, 44))}L{P((0, 4))}'
    p.add(line(handle, INK, 24 * s) + line(handle, '#E9A25C', 11 * s))
    p.piece(f'M{P((-24, -6))}Q{P((-29, -26), (-11, -42))}Q{P((-9, -30), (-2, -30))}Q{P((-2, -43), (12, -52))}Q{P((12, -37), (23, -26))}Q{P((32, -10), (21, 3))}Q{P((0, 14), (-20, 3))}Z', 'fire', 5)
    p.piece(poly([(x - 20 * s, y - 2 * s), (x + 20 * s, y - 2 * s), (x + 14 * s, y + 15 * s), (x - 14 * s, y + 15 * s)], 4 * s), 'gold', 5)


def marks():
    q = pin('riot', 'night', 'fire')
    torch(q, 64, 58, .84)
    yield q.sticker(4)
    t = Piece('torch', 128)
    torch(t, 64, 68, 1.02)
    yield t
    o = Piece('owner', 128, 152)          # a portrait of 96 lies round (64, 62)
    o.body('rim', 'M64 146L40 110A54 54 0 1 1 88 110Z', 'energy', size=8, ink=5)
    o.body('seat', oval(64, 62, 47.5), 'night', size=1, light=0, shade=0, ink=4)
    yield o.sticker(4)
    e = Piece('owner-rival', 128, 152)          # the same for roaming rivals
    e.body('rim', 'M64 146L40 110A54 54 0 1 1 88 110Z', 'red', size=8, ink=5)
    e.body('seat', oval(64, 62, 47.5), 'night', size=1, light=0, shade=0, ink=4)
    yield e.sticker(4)


def name():
    """Nine-slice, margins 26 0 26 0; the name is 26 high, its baseline 35 below the top."""
    p = Piece('name', 160, 52)
    p.body('rim', rect(5, 5, 150, 42, 19), 'gold', size=7, ink=5)
    p.add(fill(rect(13, 12, 134, 28, 14), '#2A1D66'))
    return p


def stakes():
    """Our works before a city that is about to fall; lies over the landmark."""
    p = Piece('stakes', 320)
    for x, lean in ((104, 14), (216, -14)):
        rail = f'M{x - 9} 274L{x - 9 + lean} 150M{x + 13} 274L{x + 13 + lean} 150'
        rungs = ''.join(f'M{x - 9 + lean * i / 6:.0f} {268 - i * 21}h22' for i in range(1, 6))
        p.add(line(rail + rungs, INK, 13) + line(rungs, '#C27A42', 5) + line(rail, '#F2B56E', 5))
    crossed(p, 'energy')
    return p


def barricade():
    """The rioters' own works before their gate; lies over the landmark."""
    p = Piece('barricade', 320)
    crossed(p, 'red')
    return p


def crossed(p, knot):
    """Three pairs of sharp stakes before the gate, each bound together where they cross."""
    for x in (128, 160, 192):
        p.piece(poly([(x - 22, 288), (x + 12, 246), (x + 22, 236), (x + 20, 250), (x - 12, 296)], 2), 'wood', 5)
        p.piece(poly([(x + 22, 288), (x - 12, 246), (x - 22, 236), (x - 20, 250), (x + 12, 296)], 2), 'wood', 5)
        p.piece(oval(x, 267, 8), knot, 4)


# -- raft, shadow, shots

def raft():
    """Lies under a catapult that crosses water; looks the same from all sides."""
    p = Piece('raft', 192)
    p.add(fill(oval(96, 134, 92, 50), '#FFFFFF', .55) + fill(oval(96, 134, 82, 42), '#3F9CC8', .35))
    p.body('float', 'M16 118A80 40 0 0 1 176 118V132A80 40 0 0 1 16 132Z', 'wood-dark', line(''.join(f'M{x} 100v90' for x in range(30, 180, 18)), '#4A2730', 4), size=8, ink=5)
    p.body('deck', oval(96, 118, 80, 39), 'wood', line('M10 102H182M10 118H182M10 134H182', '#8A4429', 4.5), size=7, ink=5)
    p.add(f'<path d="{oval(96, 118, 73, 33)}" fill="none" stroke="#FFE9B0" stroke-width="6" stroke-dasharray="13 7"/>')
    return p


def shadow():
    p = Piece('shadow', 192, 128)
    p.used['soft-shadow'] = None
    p.add(fill(oval(96, 64, 94, 56), 'url(#soft-shadow)'))
    return p


def explosions():
    """Four pictures, 80 ms each, then 160 ms for the last."""
    ball = lambda k, spots: ''.join(oval(128 + x * k, 136 + y * k, r * k) for x, y, r in spots)
    spots = [(-46, 4, 40), (-20, -38, 42), (30, -34, 40), (50, 8, 38), (16, 34, 42), (-26, 34, 36), (0, 0, 46)]
    bits = lambda far: ''.join(poly([(128 + far * math.cos(a) + 7 * math.cos(a + t), 136 + far * .9 * math.sin(a) + 7 * math.sin(a + t)) for t in (0, 1.7, 3.3, 4.9)], 2) for a in (.3, 1.2, 2.1, 3.2, 4.1, 4.9, 5.7))
    for i in range(4):
        p = Piece(f'explosion-{i + 1}', 256)
        p.used['glow-gold'] = None
        if i < 3:
            p.add(fill(oval(128, 136, 120), 'url(#glow-gold)', (1, .9, .5)[i]))
        if i == 0:
            p.add(fill(star(128, 136, 92, 9, .58, -80), '#FF8A3A') + fill(star(128, 136, 74, 9, .58, -80), '#FFD95A') + fill(star(128, 136, 50, 9, .6, -80), '#FFFFFF'))
        if i == 1:
            p.add(fill(ball(1.04, spots), INK) + fill(ball(.97, spots), '#F2542E') + fill(ball(.78, spots), '#FFAE3A') + fill(ball(.5, spots), '#FFF3A0'))
            p.piece(bits(98), 'stone', 4)
        if i == 2:
            p.add(fill(ball(1.14, spots), '#6A4A92') + fill(ball(1.02, [(x - 5, y - 7, r) for x, y, r in spots]), '#A58CC9') + fill(ball(.62, spots), '#FF8A3A') + fill(ball(.4, spots), '#FFE27A'))
            p.piece(bits(112), 'stone', 4)
        if i == 3:
            apart = [(x * 1.25, y * 1.2 - 12, r * (.5 if r < 46 else .2)) for x, y, r in spots]
            p.add(fill(ball(1.1, apart), '#6A4A92', .7) + fill(ball(.98, [(x - 4, y - 6, r) for x, y, r in apart]), '#C3B2DE', .8))
        yield p


def bubble():
    """What a rival says when tapped. Nine-slice, margins 76 40 36 56; the tail points at the cart."""
    p = Piece('bubble', 160, 120)
    p.body('bubble', 'M34 8H126Q152 8 152 34V60Q152 86 126 86H66L46 112L44 86H34Q8 86 8 60V34Q8 8 34 8Z', 'cloth', size=9, ink=5)
    return p


def statics():
    yield from (*road(), *borders(), fog(), glimmer(), *clouds(), *pips(), *marks(), name(), stakes(), barricade(), raft(), shadow(), *explosions(), bubble())


def draw_all():
    for p in statics():
        p.save()
