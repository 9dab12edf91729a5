"""The landmark of each city, 320 x 320, standing on (160, 236). One drawing per city, dressed as closed, enemy, riot or own."""
import re
from sheet import *
import parts
from parts import *
from peoples import PEOPLES
from peoples.golden_river import BAND, paint

parts.RISE = .42   # on the map less is seen of a roof than in the village


# Each draws its building and returns the feet of its flags.

def golden_river(p, c):
    """Home, where the road begins."""
    p.body('pyramid', poly([(34, 244), (160, 28), (292, 236), (282, 244)], 5), 'sand', fill(path([(160, 28), (300, 246), (212, 246)], True), c.side, .36) + line(path([(160, 28), (212, 246)]), INK, 3), 'blocks')
    p.body('crown', poly([(114, 106), (160, 26), (211, 104), (177, 117)], 4), 'gold', fill(path([(160, 26), (218, 110), (179, 119)], True), '#9C3F06', .35) + line(path([(160, 26), (177, 117)]), INK, 3))
    for x in (68, 246):
        b = box(p, x, 246, 52, 62, 12, None, 'pylon', taper=4, inside=paint(52, 246))
        slab(p, b, 14, 7, 'gold', BAND)
        window(p, x, 200, 18, 22, frame='lime')
    b = box(p, 156, 250, 80, 68, 16, 'lime', 'gate')
    slab(p, b, 15, 8, 'gold', BAND)
    door(p, 156, 250, 42, 54, 'energy', frame='gold')
    return (54, 166), (262, 166)


def clover_hill(p, c):
    c.barn(p, 90, 238, 100, 62, 50, 24)
    t = tower(p, 198, 246, 112, 152, 'plaster', taper=20, texture='')
    dome(p, t, 44, 9, 'barn')
    window(p, 198, 158, 28, 34, frame='wood'), door(p, 198, 246, 46, 64, 'barn', frame='wood')
    sails(p, 198, 96, 84, turn=42)
    return ((72, 138),)


def marble_bay(p, c):
    c.owl(p, 168, 96, .42, 'gold')
    c.temple(p, 156, 246, 196, 74, 4, 46, wide=22, d=20)
    return (60, 126), (264, 124)


def jade_jungle(p, c):
    c.tiers(p, 154, 246, 226, 40, 3, 18, 26, 62)
    b = box(p, 160, 126, 74, 44, 14, 'paint', 'temple', texture='')
    door(p, 160, 126, 30, 36, 'jade', 'square', 'gold')
    c.feathers(p, 166, 80, 50, ('jade', 'gold', 'jade', 'gold', 'jade'), 130, .3)
    slab(p, b, 13, 11, 'gold')
    return (62, 170), (262, 166)


def lantern_peaks(p, c):
    c.pavilion(p, 154, 246, 168, 56, 46, 18, over=30, lights=(-56, 56))
    door(p, 154, 246, 40, 46, 'gold', 'square')
    c.pavilion(p, 160, 150, 92, 38, 50, 12, over=26, lights=(-22, 22), name='upper')
    for x in (52, 270):
        lantern(p, x, 188, .9)
    return ((166, 66, 44),)


def coral_deep(p, c):
    c.scallop(p, 160, 200, 210, 172)
    p.body('pearl', oval(160, 138, 33), 'pearl', fill(oval(150, 126, 10, 8), '#FFF'), light=.9)
    for x in (74, 246):
        c.castle(p, x, 242, 68, 92)
        window(p, x, 196, 22, 28, frame='shell')
    tower(p, 160, 248, 118, 74, 'beach', texture='dots')
    door(p, 160, 250, 44, 54, 'teal', frame='shell')
    c.coral(p, 32, 250, .55, 'lilac'), c.coral(p, 290, 250, .55)
    return (74, 140), (246, 140)


def cloud_steps(p, c):
    for x in (70, 238):
        c.block(p, x, 242, 84, 76, 16, lights=(-18, 18))
    b = c.block(p, 154, 248, 120, 136, 20, lights=(-34, 34), name='keep')
    c.block(p, 158, 112, 74, 32, 14, 'maroon', band='gold')
    swept(p, Box(158, 112, 78, 50, 14), 38, 18, 12, .4, 'gold')
    door(p, 154, 248, 44, 58, 'maroon', 'square', 'gold')
    c.prayer(p, (112, 112), (40, 160), 10, 5), c.prayer(p, (226, 112), (290, 160), 10, 5)
    return (52, 150), (262, 150)


def parrot_cove(p, c):
    c.mast(p, 150, 180, 124, 13)
    c.sail(p, 150, 72, 138, 84)
    c.mast(p, 236, 180, 96, 11)
    c.sail(p, 238, 100, 62, 56, stripe=None)
    deck = c.hull(p, 156, 250, 236, 84, ports=0, bow=30)
    for x in (84, 232):
        window(p, x, deck + 50, 26, 26, 'round', 'gold', cross=False)
    door(p, 156, 250, 44, 56, 'teal', frame='gold')
    c.parrot(p, 62, 160, .62)
    return ((150, 62, 40),)


def twin_rivers(p, c):
    for x in (76, 236):
        c.tiled(p, x, 246, 84, 150, 18, 'tower', colour='lapis')
        p.piece(star(x, 176, 20, 8, .6), 'gold', 4)
    c.tiled(p, 156, 248, 94, 104, 14, 'gate', colour='lapis')
    door(p, 156, 248, 56, 76, 'gold', frame='mud')
    c.plants(p, 76, 236, 64), c.plants(p, 240, 236, 64)
    return (84, 74), (246, 74)


def spice_island(p, c):
    c.stilts(p, 156, 250, 170, 40)
    b = box(p, 156, 220, 178, 56, 14, 'teak', texture='boards')
    window(p, 100, 194, 26, 30, 'square', 'gold'), window(p, 212, 194, 26, 30, 'square', 'gold')
    door(p, 156, 220, 42, 48, 'silk', frame='gold'), steps(p, 156, 250, 62, 3, 'teak')
    c.horned(p, 162, 168, 226, 46, 42)
    box(p, 162, 124, 70, 22, 8, 'brick', texture='')
    c.horned(p, 164, 106, 126, 30, 36)
    return ((164, 82, 58),)


def bell_valley(p, c):
    t = tower(p, 226, 244, 78, 142, 'plaster', 'clock-tower', texture='')
    cone(p, t, 62, 13, 'red')
    c.clock(p, 226, 136, 30)
    c.chalet(p, 96, 246, 118, 84, 20, 58, stone=40)
    window(p, 76, 184, 24, 26, 'square', 'plaster'), window(p, 118, 184, 24, 26, 'square', 'plaster')
    c.flowers(p, 96, 206, 112)
    door(p, 96, 246, 42, 38, 'red', 'square', 'pine')
    c.bell(p, 226, 248, .84)
    return ((226, 46, 36),)


def birch_water(p, c):
    for x, colour in ((70, 'sky-dome'), (250, 'leaf-dome')):
        box(p, x, 244, 72, 84, 12, 'white-wall', texture='')
        c.onion(p, x + 6, 160, 72, 62, colour, 12, 'white-wall')
        window(p, x, 200, 24, 32, frame='tent')
    box(p, 156, 248, 104, 112, 16, 'white-wall', texture='')
    c.onion(p, 164, 134, 96, 86, 'gold', 16, 'white-wall', 'star')
    window(p, 156, 162, 26, 32, frame='tent'), door(p, 156, 248, 44, 58, 'tent', frame='gold')
    return (76, 90, 46), (256, 90, 46)


def painted_hills(p, c):
    t = c.striped(p, 258, 242, 46, 168, 12, 5)
    hip(p, t, 34, 8, .5)
    window(p, 258, 104, 20, 30, frame='terracotta')
    b = box(p, 132, 246, 188, 88, 20, 'ochre')
    tower(p, 138, 166, 136, 30, 'marble', 'drum', texture='')
    for x in (100, 138, 176):
        window(p, x, 152, 18, 15, 'round', cross=False)
    c.dome(p, 138, 138, 142, 66)
    door(p, 132, 246, 46, 62, 'green-marble', frame='marble')
    window(p, 68, 200, 28, 38, frame='marble'), window(p, 196, 200, 28, 38, frame='marble')
    return ((56, 156),)


def raven_spires(p, c):
    c.spire(p, 66, 244, 56, 106, 72, lights=(44,))
    c.spire(p, 246, 244, 56, 106, 72, lights=(44,))
    c.spire(p, 156, 248, 92, 130, 78)
    c.rose(p, 156, 150, 27)
    door(p, 156, 248, 46, 66, 'book-red', frame='dusk-stone', point=10)
    c.bat(p, 112, 70, .8)
    return (74, 70, 44), (254, 70, 44)


def ember_forge(p, c):
    p.piece(rect(224, 86, 38, 90, 4), 'slate'), c.fire(p, 243, 90, .9)
    c.hall(p, 152, 246, 216, 108, 20)
    slab(p, Box(152, 246, 196, 110, 20), 16, 7, 'bronze')
    c.anvil(p, 166, 124, .78)
    c.gate(p, 152, 246, 62, 76)
    for x in (76, 228):
        p.piece(arch(x, 220, 36, 40), 'lava', 5)
    return ((66, 122),)


def north_wind(p, c):
    b = c.long_house(p, 150, 246, 170, 76, 108, 40)
    window(p, 150, 124, 26, 30, 'round', 'oak')
    door(p, 150, 246, 48, 62, 'rune', frame='gold')
    c.shields(p, ((94, 204), (206, 204)), 23)
    return ((262, 128),)


def sugar_town(p, c):
    c.cane(p, 46, 246, 120, 1, 1.1), c.cane(p, 276, 246, 120, -1, 1.1)
    c.cake(p, 160, 246, 196, 78, 'vanilla', 'icing')
    c.cake(p, 160, 160, 134, 52, 'mint', 'vanilla')
    c.cake(p, 160, 104, 76, 38, 'lilac', 'icing')
    c.cherry(p, 160, 68, 18)
    door(p, 160, 252, 44, 54, 'choc', frame='waffle')
    window(p, 100, 218, 26, 28, 'round', 'waffle'), window(p, 220, 218, 26, 28, 'round', 'waffle')
    return (84, 172, 48), (238, 172, 48)


def moss_hollow(p, c):
    c.mushroom(p, 244, 246, 58, 70, 112, 'cap-blue')
    c.mushroom(p, 138, 248, 116, 100, 206, 'cap')
    door(p, 138, 250, 46, 62, 'bark', frame='moss')
    window(p, 102, 172, 22, 22, 'round', 'bark'), window(p, 174, 172, 22, 22, 'round', 'bark'), window(p, 244, 214, 20, 22, 'round', 'bark')
    return ((138, 52, 40),)


def firebird_wood(p, c):
    c.oak_tree(p, 160, 248, 112, 142, 250, crown_h=112)
    c.old_face(p, 160, 152, .78, None)
    door(p, 160, 250, 44, 62, 'ember', frame='face')
    for x in (66, 250):
        lantern(p, x, 126, .85, 'ember')
    return (92, 56, 40), (232, 56, 40)


def windhome(p, c):
    p.body('rock', 'M44 214Q62 266 112 266Q138 296 168 276Q206 290 222 260Q262 260 276 214Z', 'rock')
    p.body('lawn', oval(160, 212, 122, 24), 'isle')
    c.balloon(p, 162, 78, 62, ropes=((116, 166), (212, 166)))
    c.cabin(p, 84, 222, 52, 48, 26, 10, tile='azure', lights=((0, 24),)), c.cabin(p, 228, 222, 52, 48, 26, 10, tile='azure', lights=((0, 24),))
    c.cabin(p, 156, 226, 96, 60, 30, 14)
    door(p, 156, 226, 38, 48, 'azure', frame='brass')
    return (84, 150, 44), (238, 150, 44)


CITIES = [clover_hill, marble_bay, jade_jungle, lantern_peaks, coral_deep, cloud_steps, parrot_cove, twin_rivers, spice_island,
          bell_valley, birch_water, painted_hills, raven_spires, ember_forge, north_wind, sugar_town, moss_hollow, firebird_wood, windhome]
STATES = {'enemy': ('#FFE0A0', '#FF8A4D', '#E0443C'), 'riot': ('#FFF0A0', '#FFB04A', '#F2703C'), 'own': ('#FFF9C4', '#FFD95A', '#FFA83A'), 'closed': ('#FFF9C4', '#FFD95A', '#FFA83A')}


def yard(p, state):
    """The ring a city stands on tells from afar whose it is."""
    if state == 'closed':
        return
    p.layer = 'ground'
    p.used['soft-shadow'] = None
    p.add(fill(oval(166, 252, 153, 47), 'url(#soft-shadow)') + fill('M176 214Q250 206 306 236Q320 262 276 280Q232 292 180 286Z', '#3B1E5E', .24))
    rim, floor = {'enemy': ('#A92A3C', '#C98F6E'), 'riot': ('#E07A2A', '#B9A06A'), 'own': ('#FFC72E', '#9ADB5C')}[state]
    p.add(fill(oval(160, 244, 146, 42), INK) + fill(oval(160, 243, 141, 38), rim) + fill(oval(160, 241, 129, 32), floor))
    p.layer = 'building'


def palisade(p):
    """Sharp stakes and red shields: here nobody is at home to us."""
    for x1, x2 in ((18, 100), (220, 302)):
        logs = ''
        for i in range(5):
            x, y = x1 + (x2 - x1) * (i + .5) / 5, 264 - abs(x1 + (x2 - x1) * (i + .5) / 5 - 160) * .07
            logs += poly([(x - 8, y + 14), (x - 8, y - 26), (x, y - 40), (x + 8, y - 26), (x + 8, y + 14)], 2)
        p.piece(logs, 'wood')
        mid = (x1 + x2) / 2
        p.piece(rect(x1, 250, x2 - x1, 9, 3), 'wood-dark', 4)
        p.body('shield', f'M{at((mid - 19, 232))}Q{at((mid, 238), (mid + 19, 232))}Q{at((mid + 20, 262), (mid, 276))}Q{at((mid - 20, 262), (mid - 19, 232))}Z', 'red', fill(f'M{num(mid)} 220h30v70h-30Z', '#3B0E63', .25), size=7, ink=5)


def barricade(p):
    """Everything that was in the cellar, and a pan lid."""
    p.add(line('M40 262L26 196M286 262L298 198', INK, 12) + line('M40 262L26 196M286 262L298 198', '#E9A25C', 5))
    p.add(line('M17 198L14 176M25 197L22 172M33 195L32 174M15 198L35 195', INK, 9) + line('M17 198L14 176M25 197L22 172M33 195L32 174M15 198L35 195', '#D5DEF5', 4))
    p.body('torch', 'M286 200Q278 182 292 164Q294 176 300 174Q302 164 310 158Q318 186 308 202Q296 208 286 200Z', 'blaze')
    crate(p, 62, 276, .9), barrel(p, 104, 278, .9), crate(p, 262, 274, 1), barrel(p, 222, 280, .8)
    p.body('table', poly([(28, 250), (92, 236), (98, 248), (34, 264)], 3), 'wood', size=7, ink=5)
    p.body('lid', oval(284, 262, 21), 'steel', size=7, ink=5)
    p.piece(oval(284, 262, 5), 'gold', 4)


def garden(p):
    """Lanterns of the company, and something that grows."""
    for x in (34, 286):
        p.used['glow-energy'] = None
        p.add(fill(oval(x, 240, 34), 'url(#glow-energy)'))
        p.piece(rect(x - 11, 230, 22, 26, 5), 'energy', 5), p.piece(poly([(x - 15, 232), (x, 218), (x + 15, 232)], 3) + rect(x - 14, 254, 28, 8, 3), 'gold', 4)
        p.add(fill(oval(x - 4, 243, 2) + oval(x + 4, 243, 2), INK))
    bush(p, 78, 274, .62), bush(p, 244, 274, .62, dots='#FF8FB0')


MIST = ('#FFF8EC', '#EFE6FF', '#C9BCF0', '#F6EFFF', '#D9CDF7', '#B4A7E6')


def mist(p):
    """Nobody knows the way yet."""
    for name, (top, body, foot) in {'mist-back': MIST[:3], 'mist-front': MIST[3:]}.items():
        p.defs.append(f'<linearGradient id="{name}" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="{top}"/><stop offset=".45" stop-color="{body}"/><stop offset=".78" stop-color="{foot}" stop-opacity=".85"/><stop offset="1" stop-color="{foot}" stop-opacity="0"/></linearGradient>')
    for name, banks in (('mist-back', ((36, 254, 24), (72, 240, 30), (112, 256, 26), (206, 256, 26), (246, 238, 32), (284, 254, 24))), ('mist-front', ((26, 272, 20), (60, 266, 28), (104, 270, 30), (152, 264, 34), (200, 270, 30), (250, 264, 32), (292, 274, 20)))):
        p.add(fill(''.join(oval(x, y, r) for x, y, r in banks), f'url(#{name})'))


def banner_of(p, spot, state, way=1):
    x, y, h = (*spot, 50)[:3]
    colour, kind = {'own': ('energy', 'wave'), 'enemy': ('red', 'tail'), 'riot': ('linen', 'tail')}[state]
    flag(p, x, y + 4, h, colour, way, kind, .82)
    if state == 'riot':
        p.add(line(f'M{at((x + way * 18, y + 11 - h))}v9M{at((x + way * 18, y + 26 - h))}v.1', '#D1353F', 6))


def smoke(p, spots):
    for x, y, s in spots:
        p.open('smoke', (x, y))
        p.add(fill(oval(x, y, 11 * s) + oval(x + 9 * s, y - 19 * s, 16 * s) + oval(x - 3 * s, y - 44 * s, 20 * s), '#4F3470', .8) + fill(oval(x + 6 * s, y - 22 * s, 9 * s) + oval(x - 7 * s, y - 49 * s, 12 * s), '#7D5F9E', .8))
        p.close()


def dusk(svg):
    """A city that is not open yet lies in the colours of the evening."""
    def tone(match):
        r, g, b = (int(match[0][i:i + 2], 16) / 255 for i in (1, 3, 5))
        if match[0] in ('#FFFFFF', INK, *STATES['closed'], *MIST):
            return match[0]
        grey = .3 * r + .55 * g + .15 * b
        low, high = (70, 48, 138), (206, 192, 244)
        return '#' + ''.join(f'{round(low[i] + (high[i] - low[i]) * grey):02X}' for i in range(3))
    return re.sub('#[0-9A-F]{6}', tone, svg)


class City(Sheet):
    def __init__(self, name, draw, people, state):
        people.colours = {**people.colours, 'lit': STATES[state], 'blaze': ('#FFF3A0', '#FFAE3A', '#F2542E')}
        super().__init__(name, 320, people=people)
        self.state = state
        yard(self, state)
        if state == 'riot':
            self.add(fill(oval(160, 150, 158, 140), 'url(#blaze-light)'))
            self.defs.append('<radialGradient id="blaze-light"><stop offset=".3" stop-color="#FF7A2E" stop-opacity=".75"/><stop offset="1" stop-color="#FF7A2E" stop-opacity="0"/></radialGradient>')
        spots = draw(self, people)
        if state != 'closed':
            for spot in spots:
                banner_of(self, spot, state, -1 if spot[0] > 200 else 1)
        if state == 'riot':
            smoke(self, ((100, 96, 1), (222, 104, .85)))
        self.layer = 'front'
        {'enemy': palisade, 'riot': barricade, 'own': garden, 'closed': mist}[state](self)

    def svg(self):
        text = super().svg()
        if self.state != 'closed':
            return text
        head, mist = text.split('<g id="front"')
        return dusk(head) + '<g id="front"' + mist


def draw_all():
    City('home', golden_river, PEOPLES[0](), 'own').save()
    for number, draw in enumerate(CITIES):
        for state in STATES:
            City(f'city-{number}-{state}', draw, PEOPLES[number + 1](), state).save()
