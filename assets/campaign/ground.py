"""The land under the campaign map: one picture, 25 pixels a unit, that runs on below the map's lower edge. Roads, borders and cities lie on top."""
import math
import scenery as s
from sheet import *
from scenery import SHADE, solid
import plan

SCALE = 25
SIZE = round(plan.EDGE * 2 * SCALE)
HEIGHT = SIZE + round(plan.FOREGROUND * SCALE)
X = lambda x: (x + plan.EDGE) * SCALE
Y = lambda y: (plan.EDGE - y) * SCALE
P = lambda p: (X(p[0]), Y(p[1]))


# -- mountains

def snow_peak(rock='#A3AFDB', shade='#717DB6', snow='#FFFFFF', foot='#8FCB7A'):
    """A mountain of radius 1; it is drawn at the size that roads keep clear."""
    return (fill('M-31 8L-19 -15L-13 -11L-2 -48L5 -35L10 -39L19 -13L24 -16L32 8Q0 14 -31 8Z', rock) + fill('M-19 -15L-13 -11L-9 -24L-5 -10L-15 9Q-24 9 -31 8Z', mix(rock, '#FFFFFF', .35))
            + fill('M-2 -48L5 -35L10 -39L19 -13L24 -16L32 8Q18 12 5 11L10 -7L3 -19L6 -29Z', shade) + fill('M19 -13L24 -16L32 8Q25 10 19 11L15 -2Z', mix(shade, SHADE, .2))
            + fill('M-2 -48L5 -35L10 -39L15 -24L10 -27L7 -17L3 -26L-2 -15L-5 -25L-10 -20Z', snow) + fill('M-2 -48L5 -35L10 -39L15 -24L10 -27L7 -17L4 -28Z', '#CBD6F3')
            + fill('M-32 9Q-27 1 -18 5Q-10 -1 -1 5Q9 0 17 5Q27 0 33 9Q0 17 -32 9Z', foot) + fill('M-32 9Q-27 1 -18 5Q-10 -1 -1 5Q-14 5 -32 9Z', mix(foot, '#FFFFFF', .35)))


def pyramid():
    rows = ''.join(f'M{num(-30 * k + 1.5)} {num(46 * k - 40)}H{num(7.5 * k)}L{num(30 * k - 1)} {num(45 * k - 40)}' for k in (.36, .52, .68, .84))
    joints = ''.join(f'M{num(x)} {num(46 * k - 40)}v7.4' for k, xs in ((.36, (-5,)), (.52, (-9, 0)), (.68, (-15, -4)), (.84, (-20, -10, 1))) for x in xs)
    return (fill('M0 -40L30 5L7.5 7L-30 6Z', '#FFE2A0') + fill('M0 -40L30 5L7.5 7Z', '#CF8F56') + fill('M0 -40L-30 6H-20L0 -34Z', '#FFF4CF') + line(rows + joints, '#B9774A', 1, .6)
            + fill('M0 -40L8 -28L2 -25.5L-8 -28Z', '#FFD036') + fill('M0 -40L8 -28L2 -25.5Z', '#E98A14') + fill('M-9 6.4V0q3 -4 6 0v6.5Z', '#7A4436'))


def columns():
    """What the first builders left behind."""
    column = lambda x, h: fill(f'M{x - 4} 2V{-h}H{x + 4}V2Z', '#FFFFFF') + fill(f'M{x + 1} 2V{-h}H{x + 4}V2Z', '#D5D2E6') + fill(f'M{x - 6} {-h}v-4h12v4Z', '#F1EFF8')
    return (fill(oval(0, 5, 31, 9), '#C9CB95') + fill('M-27 6V0H27V6Z', '#F1EFF8') + fill('M-27 6V3H27V6Z', '#CFCBE2') + column(-20, 26) + column(-7, 26) + column(7, 17) + column(21, 24)
            + fill('M-28 -30H1V-36H-28Z', '#FFFFFF') + fill('M-28 -30H1V-32H-28Z', '#CFCBE2') + fill('M4 12L18 8L20 13L6 17Z', '#F1EFF8') + fill(oval(-24, 9, 7, 4) + oval(28, 10, 6, 4), '#A8BF72'))


def ruin():
    return (fill('M-24 8L-20 -4H20L24 8Z', '#8FB59A') + fill('M-17 -4L-13 -15H13L17 -4Z', '#A9CBAE') + fill('M-10 -15L-7 -25H7L10 -15Z', '#C0DBBF') + fill('M-4 8L-2 -25H2L4 8Z', '#7FA68E')
            + fill('M24 8L20 -4H8L10 8ZM17 -4L13 -15H6L7 -4Z', '#6F9683', .5) + fill(oval(-22, 8, 8, 4) + oval(18, 9, 9, 4), '#4FA35E'))


def karst():
    """Pillars of stone with gardens on their heads, standing in the mist."""
    pillar = lambda x, w, h: (fill(f'M{x - w} 7Q{x - w - 2} {-h * .6:.0f} {x - w * .6:.0f} {-h}H{x + w * .6:.0f}Q{x + w + 2} {-h * .6:.0f} {x + w} 7Z', '#B4C6C0') + fill(f'M{x + w * .2:.0f} 7Q{x + w * .5:.0f} {-h * .5:.0f} {x + w * .1:.0f} {-h}H{x + w * .6:.0f}Q{x + w + 2} {-h * .6:.0f} {x + w} 7Z', '#7F9C9C')
                              + line(f'M{x - w * .4:.0f} {-h * .62:.0f}v{h * .3:.0f}M{x - w * .1:.0f} {-h * .4:.0f}v{h * .2:.0f}', '#91ABA8', 1.6)
                              + fill(oval(x - w * .4, -h, w * .62, w * .5) + oval(x + w * .5, -h + 1, w * .56, w * .46), '#3F9A5C') + fill(oval(x, -h - 3, w * .66, w * .5), '#5FB565') + fill(oval(x - w * .3, -h - 5, w * .34, w * .22), '#A4DB7C'))
    return pillar(15, 8, 26) + pillar(-3, 11, 40) + pillar(-19, 6, 18) + '<path fill="#FFFFFF" opacity=".85" d="M-32 6Q-26 -4 -14 0Q-4 -6 8 0Q20 -6 33 5Q16 13 0 11Q-18 13 -32 6Z"/>'


def volcano():
    """Somebody is cooking."""
    return ('<path fill="#F3DCD8" opacity=".8" d="' + oval(-2, -42, 7) + oval(6, -52, 9) + oval(17, -63, 7) + '"/>' + '<path fill="#FFFFFF" opacity=".7" d="' + oval(-3, -44, 4) + oval(4, -55, 5) + oval(15, -65, 4) + '"/>'
            + fill('M-32 8Q-20 -2 -16 -14L-9 -35Q0 -31 9 -35L16 -14Q21 -2 32 8Q0 14 -32 8Z', '#B07A84') + fill('M-32 8Q-20 -2 -16 -14L-9 -35L-6 -34L-10 -10L-17 9Q-26 9 -32 8Z', '#D9A3A2')
            + fill('M5 -34Q7 -34 9 -35L16 -14Q21 -2 32 8Q18 12 6 11Q14 -10 5 -34Z', '#71465E') + fill('M-9 -35Q0 -30 9 -35Q9 -22 6 -20Q5 -2 1 -2Q-2 -2 -2 -14Q-4 -20 -6 -14Q-9 -16 -9 -35Z', '#FF6F35')
            + fill('M-6 -34Q0 -31 6 -34Q6 -24 4 -22Q3 -10 1 -10Q-1 -14 -1 -20Q-4 -24 -6 -34Z', '#FFC04A') + fill(oval(0, -35, 9, 2.8), '#FFF0A8') + line('M-20 2L-14 -8M20 3L15 -7M-8 6L-7 -4', '#8F5A6C', 1.8))


def crag():
    return (fill('M-26 8L-21 -12L-14 -17L-7 -34L2 -27L8 -42L18 -16L26 8Q0 14 -26 8Z', '#A79DD2') + fill('M-26 8L-21 -12L-14 -17L-12 9Q-20 9 -26 8Z', '#D0C8EE') + fill('M-7 -34L2 -27L-1 -8L2 11H-6L-3 -12Z', '#7D72B0')
            + fill('M8 -42L18 -16L26 8Q18 11 10 11L13 -10Z', '#6A5F9E'))


def ice_cream():
    return (fill('M-26 8Q-26 -8 -14 -10Q-18 -28 -2 -34Q-4 -42 4 -46Q14 -40 10 -32Q22 -26 16 -10Q28 -8 26 8Q0 14 -26 8Z', '#FFF3F8') + fill('M-14 -10Q-18 -28 -2 -34Q-4 -42 4 -46Q14 -40 10 -32Q14 -28 12 -24Q2 -20 -6 -25Q-12 -20 -14 -10Z', '#FF9CC0')
            + fill('M16 -10Q28 -8 26 8Q14 12 4 11Q14 0 16 -10Z', '#F3C8E0') + fill(oval(4, -48, 4), '#E8506A') + fill(oval(-8, -4, 1.8) + oval(6, -8, 1.8) + oval(-2, 3, 1.8), '#FFD036') + fill(oval(12, 2, 1.8) + oval(-17, 3, 1.8), '#7FD4FF'))


def giant_oak():
    return (fill('M-9 8Q-4 -4 -6 -18H7Q4 -4 12 8Q2 5 0 9Q-3 5 -9 8Z', '#7A5240') + fill(oval(-16, -22, 14, 12) + oval(17, -22, 14, 12) + oval(0, -18, 16, 9), '#32795A') + fill(oval(-6, -34, 16, 13) + oval(10, -32, 13, 11), '#4D9C69')
            + fill(oval(-10, -39, 9, 6) + oval(12, -36, 6, 4), '#74BF80') + fill(oval(-2, -6, 1.5) + oval(3, -6, 1.5), '#FFE08A'))


PEAKS = {'pyramid': pyramid, 'columns': columns, 'old temple': ruin, 'karst': karst, 'snow peak': lambda: snow_peak('#C9C6EC', '#9A95CC', foot='#EDEBF8'), 'alp': snow_peak, 'volcano': volcano, 'rock': crag,
         'ice peak': lambda: snow_peak('#AFD6EC', '#7FAED2', foot='#EAF4F6'), 'ice cream': ice_cream, 'giant oak': giant_oak}

# Light round the city, the land, its edge and cliff; then groups: things that stand together, the largest first.
LANDS = {
    -1: ('#FFE7A8', '#F7CB7C', '#C98A4C', [[s.palm, s.palm, s.reed], [s.dune, s.boulder_sand], [s.palm, s.palm, s.palm], [s.dune]]),
    0: ('#D6F28A', '#A5D95C', '#5E9A3C', [[s.quilt_wheat], [s.tree, s.tree, s.tree], [s.sheep, s.sheep, s.sheep], [s.hay, s.hay, s.flowers], [s.tree, s.round_pair]]),
    1: ('#F7F1C0', '#DDDB94', '#9C9A5A', [[s.cypress, s.cypress, s.cypress], [s.olive, s.olive, s.block_stone], [s.cypress, s.block_stone], [s.olive, s.flowers_lilac]]),
    2: ('#9BE287', '#56B866', '#2F7F4C', [[s.jungle, s.jungle, s.palm, s.jungle], [s.palm, s.palm, s.reed], [s.jungle, s.palm, s.flowers_fire], [s.jungle, s.jungle, s.jungle]]),
    3: ('#F6EDB0', '#D5DB86', '#8FA052', [[s.blossom, s.blossom, s.blossom], [s.terrace], [s.blossom, s.pine, s.pine], [s.terrace], [s.blossom, s.flowers]]),
    4: ('#FFF3CF', '#FBDDA2', '#D19E68', [[s.palm, s.palm, s.shell], [s.coral, s.shell, s.coral], [s.palm, s.shell]]),
    5: ('#FFFFFF', '#DEDCF6', '#9C95CC', [[s.pine_snow, s.pine_snow, s.pine_snow], [s.prayer, s.boulder], [s.pine_snow, s.boulder], [s.pine_snow, s.pine_snow]]),
    6: ('#E4F49A', '#B2DB68', '#6F9A45', [[s.palm, s.palm, s.palm], [s.palm, s.flowers], [s.palm, s.boulder_sand]]),
    7: ('#FBE6A0', '#E2BD68', '#A67C3C', [[s.quilt_green], [s.palm, s.palm, s.reed], [s.reed, s.reed], [s.palm, s.palm, s.palm], [s.quilt_green]]),
    8: ('#D4F58E', '#92D05E', '#558F3C', [[s.spice, s.spice, s.spice], [s.palm, s.palm], [s.terrace], [s.palm, s.spice]]),
    9: ('#C4F2A0', '#7CCB82', '#45895C', [[s.pine, s.pine, s.pine, s.pine], [s.flowers_white, s.boulder], [s.pine, s.pine, s.boulder], [s.sheep, s.sheep]]),
    10: ('#EDF7A8', '#C6DE74', '#84A046', [[s.birch, s.birch, s.birch], [s.birch, s.mushroom, s.mushroom], [s.birch, s.birch, s.flowers_blue], [s.birch, s.birch]]),
    11: ('#FFDF98', '#F0B45E', '#B57536', [[s.cypress, s.cypress, s.cypress], [s.quilt_lavender], [s.olive, s.cypress], [s.quilt_lavender], [s.cypress, s.cypress]]),
    12: ('#CBC2F2', '#9C90D2', '#61539C', [[s.bare_tree, s.bare_tree, s.pumpkin], [s.pine_dusk, s.pine_dusk, s.pine_dusk], [s.pumpkin, s.pumpkin, s.pumpkin], [s.bare_tree, s.pine_dusk], [s.boulder, s.bare_tree]]),
    13: ('#E3A694', '#B5736E', '#743F50', [[s.lava], [s.crystal, s.boulder_dark, s.crystal], [s.lava], [s.boulder_dark, s.boulder_dark], [s.crystal, s.boulder_dark]]),
    14: ('#FFFFFF', '#C9E6F4', '#7FAECB', [[s.pine_ice, s.pine_ice, s.pine_ice], [s.iceberg, s.boulder], [s.pine_ice, s.pine_ice], [s.pine_ice, s.iceberg]]),
    15: ('#FFEAF1', '#FFBBD3', '#D97BA6', [[s.lolly, s.lolly_blue, s.gumdrop], [s.cane, s.cane, s.gumdrop_mint], [s.lolly, s.gumdrop], [s.lolly_blue, s.lolly, s.cane]]),
    16: ('#D8DC8A', '#9DAE58', '#62753A', [[s.mushroom, s.mushroom, s.mushroom_blue], [s.willow, s.willow], [s.mushroom_blue, s.mushroom], [s.willow, s.reed, s.mushroom]]),
    17: ('#A8DFA6', '#5DAE84', '#2F7560', [[s.oak, s.oak, s.oak], [s.rune, s.flowers_fire], [s.oak, s.oak], [s.rune, s.oak]]),
    18: ('#EAFBB8', '#B4E08A', '#78AC68', [[s.blossom_lilac, s.blossom_lilac], [s.flowers_white, s.blossom_lilac]]),
}
# Deep water, shallow water, foam
WATERS = {'sea of clouds': ('#CDBDF2', '#E6DBFC', '#FFFFFF'), 'fjord': ('#4FA3D9', '#8FD2EE', '#E6F7FC'), 'birch lake': ('#55B4E0', '#98DDEF', '#E6F9FA'), 'frog pond': ('#5FA98C', '#8FC79A', '#CFE6B0'), 'mud pond': ('#5FA98C', '#8FC79A', '#CFE6B0'),
          'eastern sea': ('#2FB4CC', '#7FE6DC', '#E3FFF6')}
SEA = ('#3FA6DE', '#86DDEC', '#E8FBF8')
SHIPS = {s.boat: [((-28.6, -11.2), 1), ((0.8, -27.8), 1.2)], s.boat_gold: [((-2.7, -10.4), .8)], s.whale: [((29.0, -1.6), .8), ((20.6, -11.4), .6)], s.boat_blue: [((28.4, 12.9), .9)]}
AFLOAT = {'eastern sea': [(s.coral, 3)], 'frog pond': [(s.lily, 2)], 'mud pond': [(s.lily, 1)], 'fjord': [(s.iceberg, 3)], 'sea of clouds': [(s.puff, 7), (s.islet, 3)]}
FLAT = {s.quilt_wheat: '#5E8A34', s.quilt_green: '#8A6A34', s.quilt_lavender: '#A5682E', s.terrace: '#5E8A40', s.dune: '#C98A50', s.lava: '#5A2E44'}       # what lies on the ground, and its edge


class Ground(Sheet):
    def __init__(self):
        super().__init__('ground', SIZE, HEIGHT)
        self.map = plan.build()
        self.roads = [plan.path(r['position'], r['keypoints'])[::4] for r in self.map['waypoints']]
        self.seats = [plan.HOME] + [c['position'] for c in self.map['cities']]
        self.mountains = [spot for group in plan.PEAKS.values() for spot in group]
        self.things = []        # (y, text): what stands further up is drawn first
        self.copses = []
        self.countries = plan.countries()
        self.rims = [p for land in self.countries.values() for line_ in land['borders'].values() for p in line_]

    # -- where there is room

    def room(self, p, water=False):
        """How far it is from here to anything that must stay free."""
        if max(map(abs, p)) > plan.EDGE - .4 or plan.wet(p, self.map['water']) != water:
            return 0
        far = min(math.hypot(max(abs(p[0] - x) - 3.5, 0), max(y - 4.6 - p[1], p[1] - y - 4, 0)) for x, y in self.seats)      # the city, its name and its hearts
        far = min([far] + [plan.distance(p, q['freeSpots'][0]) - 1.1 for q in self.map['quads']] + [plan.distance(p, q) - .7 for road in self.roads for q in road] + [math.hypot(p[0] - x, (p[1] - y - r * .4) * .9) - r for x, y, r in self.mountains] + [plan.distance(p, q) - .35 for q in self.rims])
        for k in (.6, 1.2, 1.8):
            if far > k and any(plan.wet((p[0] + k * math.cos(a), p[1] + k * .8 * math.sin(a)), self.map['water']) != water for a in range(6)):
                return k - .4
        return far

    def plant(self, area, groups):
        """Puts groups where there is most room, one after the other, with air between them."""
        xs, ys = [p[0] for p in area], [p[1] for p in area]
        spots = [(min(xs) + i * .45, min(ys) + j * .45) for i in range(int((max(xs) - min(xs)) / .45) + 1) for j in range(int((max(ys) - min(ys)) / .45) + 1)]
        spots = [(p, self.room(p)) for p in spots if plan.inside(p, area)]
        for group in groups:
            need = 1.5 if group[0] in FLAT else .95
            free = [(min(room, 2) + min(min([plan.distance(p, q) for q in self.copses] or [9]), 6) * .5 + self.chance.uniform(0, .5), p, room) for p, room in spots if room > need and all(plan.distance(p, q) > 3 for q in self.copses)]
            if free:
                _, p, room = max(free)
                self.copses.append(p)
                self.clump(group, p, min(room, 1.7))

    def clump(self, group, p, room):
        """The largest stands behind, the others lean on it to the left and right."""
        steps = [(0, .28), (-.92, -.12), (.86, -.3), (-.1, -.62), (1.3, .25)]
        turn = self.chance.choice((-1, 1))
        if group[0] in FLAT:                # and keeps off the bank
            for way in (-1, 1, -1, 1):
                p = (p[0] - way * .5, p[1]) if plan.wet((p[0] + way * 1.9, p[1]), self.map['water']) else p
        for i, draw in enumerate(group):
            dx, dy = steps[i]
            size = (1.12, .92, .8, .74, .7)[i] * self.chance.uniform(.96, 1.06) * (.86 if room < 1.15 else 1)
            wide = .8 if draw in (s.sheep, s.mushroom, s.pumpkin, s.cypress, s.birch, s.flowers) else 1
            self.stand(draw, (p[0] + turn * dx * wide * min(room, 1.3) / 1.15 if len(group) > 1 else p[0], p[1] + dy), size)

    def thing(self, draw, tone, width=2.6):
        return self.symbol(solid(draw(), tone, width), draw.__name__.strip('<>').replace('_', '-'))

    def stand(self, draw, p, size, tone='#4A3A72'):
        tone = FLAT.get(draw, tone)
        name, (x, y) = self.thing(draw, tone), P(p)
        if draw not in (s.puff, s.islet, s.whale, s.lily, s.coral, s.lava) and draw not in FLAT:
            self.things.append((p[1] + .01, f'<use href="#cast" transform="translate({at((x, y))}) scale({num2(size)})"/>'))
        self.things.append((p[1], f'<use href="#{name}" transform="translate({at((x, y))}) scale({num2(size)})"/>'))

    # -- land

    def soil(self):
        """Each country lies a step higher than the one below it, and is lightest round its city."""
        for key, land in sorted(self.countries.items(), key=lambda item: self.seats[item[0] + 1][1]):
            light, ground, edge, _ = LANDS[key]
            k, (x, y) = key + 1, P(self.seats[key + 1])
            self.open(f'land-{k}')
            self.defs.append(f'<path id="country-{k}" d="{curve([P(p) for p in land["outline"]])}"/><clipPath id="in-{k}"><use href="#country-{k}"/></clipPath>'
                             f'<radialGradient id="sun-{k}" gradientUnits="userSpaceOnUse" cx="{x:.0f}" cy="{y:.0f}" r="215"><stop offset=".1" stop-color="{light}"/><stop offset=".62" stop-color="{ground}"/><stop offset="1" stop-color="{mix(ground, edge, .3)}"/></radialGradient>')
            use = lambda more: f'<use href="#country-{k}" {more}/>'
            self.add(use(f'y="19" fill="{SHADE}" opacity=".16"') + use(f'y="12" fill="{mix(edge, SHADE, .35)}"') + use(f'y="8" fill="{edge}"') + use(f'fill="url(#sun-{k})"'))
            self.add(f'<g clip-path="url(#in-{k})">')
            self.hills(land['outline'], mix(ground, light, .55), mix(ground, edge, .3))
            self.add(f'<g fill="none">{use(f"""stroke="{edge}" stroke-width="6.5" opacity=".75" """)}{use(f"""y="5" stroke="{light}" stroke-width="4" opacity=".6" """)}</g></g>')
            self.close()

    def hills(self, outline, light, deep):
        """Broad swells, lit from the upper left."""
        xs, ys = [p[0] for p in outline], [p[1] for p in outline]
        done = []
        for _ in range(40):
            p = (self.chance.uniform(min(xs), max(xs)), self.chance.uniform(min(ys), max(ys)))
            if len(done) < 4 and plan.inside(p, outline) and all(plan.distance(p, q) > 4.6 for q in done):
                done.append(p)
                w, (x, y) = self.chance.uniform(66, 104), P(p)
                self.fill(f'M{at((x - w, y + 12))}Q{at((x - w * .6, y - 26), (x - w * .1, y - 28))}Q{at((x + w * .5, y - 28), (x + w, y + 12))}Q{at((x, y + 26), (x - w, y + 12))}Z', deep, .45)
                self.fill(f'M{at((x - w, y + 12))}Q{at((x - w * .6, y - 26), (x - w * .1, y - 28))}Q{at((x + w * .2, y - 28), (x + w * .44, y - 16))}Q{at((x - w * .1, y - 8), (x - w, y + 12))}Z', light, .8)

    # -- water

    def water(self):
        self.open('water')
        tone = lambda w: WATERS.get(w['name'], SEA)
        shapes = [(w, f'shore-{i}') for i, w in enumerate(self.map['water'])]
        for w, name in shapes:
            self.defs.append(f'<path id="{name}" d="{curve([P(p) for p in w["outline"][::2]])}"/><clipPath id="{name}-in"><use href="#{name}"/></clipPath>')
        river = lambda w: 'twin' in w['name'] or 'river' in w['name']
        for w, name in shapes:                                              # banks first, so that rivers flow into each other
            bank = '#FFFFFF' if w['name'] == 'sea of clouds' else '#FFEDBE'
            self.add(f'<use href="#{name}" y="3" fill="none" stroke="#8E6A4C" opacity=".4" stroke-width="{16 if river(w) else 22}"/>' if w['name'] != 'sea of clouds' else '')
            self.add(f'<use href="#{name}" fill="none" stroke="{bank}" stroke-width="{12 if river(w) else 17}"/>')
        for w, name in shapes:
            if river(w):
                self.add(f'<use href="#{name}" fill="{tone(w)[1]}" stroke="{tone(w)[2]}" stroke-width="3"/>')
        for w, name in shapes:
            if river(w):
                self.add(f'<g clip-path="url(#{name}-in)"><use href="#{name}" y="2" fill="{mix(tone(w)[0], tone(w)[1], .3)}" stroke="{tone(w)[1]}" stroke-width="9"/></g>')
        for w, name in shapes:
            if not river(w):
                deep, shallow, foam = tone(w)
                islands = ''.join(curve([P(p) for p in i[::2]]) for i in w['islands'])
                if islands:
                    self.defs.append(f'<path id="{name}-land" d="{islands}"/>')
                rings = ''.join(f'<g fill="none" stroke="{colour}"' + (f' opacity="{num2(o)}"' if o < 1 else '') + f'><use href="#{name}" stroke-width="{width}"/>' + (f'<use href="#{name}-land" stroke-width="{width}"/>' if islands and w['name'] != 'sea of clouds' else '') + '</g>'
                                for width, colour, o in ((110, shallow, .3), (66, shallow, .45), (34, shallow, 1), (9, foam, 1)))
                self.add(f'<g clip-path="url(#{name}-in)"><use href="#{name}" fill="{deep}"/>{rings}</g>')
        for w, _ in shapes:
            for island in w['islands']:
                self.island(w, island)
            self.waves(w, tone(w))
            self.drift(w)
        self.close()

    def drift(self, w):
        xs, ys = [p[0] for p in w['outline']], [p[1] for p in w['outline']]
        for draw, count in AFLOAT.get(w['name'], ()):
            done = []
            for _ in range(900):
                p = (self.chance.uniform(max(min(xs), -30), min(max(xs), 30)), self.chance.uniform(max(min(ys), -30), min(max(ys), 30)))
                if len(done) < count and all(math.hypot(p[0] - x, p[1] - y - r) > r + 1.6 for x, y, r in self.mountains) and plan.inside(p, w['outline']) and self.room(p, True) > (.45 if draw is s.lily else .9) and all(plan.distance(p, q) > 3.4 for q in done + self.copses):
                    done.append(p), self.copses.append(p), self.stand(draw, p, self.chance.uniform(.8, 1.1), '#8E7CC4' if draw in (s.puff, s.islet) else '#2F5E9A')

    def island(self, w, shore):
        middle = (sum(p[0] for p in shore) / len(shore), sum(p[1] for p in shore) / len(shore))
        d = curve([P(p) for p in shore[::2]])
        if max(p[0] for p in shore) - min(p[0] for p in shore) < 4:
            self.add(f'<path d="{d}" transform="translate(0 5)" fill="#C98A5A"/><path d="{d}" fill="#FFEDBE"/>')
            return self.stand(s.palm, middle, 1)
        i = min(range(1, 20), key=lambda k: plan.distance(self.seats[k], middle))
        light, ground, edge, groups = LANDS[i - 1]
        x, y = P(self.seats[i])
        self.defs.append(f'<path id="island-{i}" d="{d}"/><clipPath id="on-{i}"><use href="#island-{i}"/></clipPath><radialGradient id="noon-{i}" gradientUnits="userSpaceOnUse" cx="{x:.0f}" cy="{y:.0f}" r="150"><stop offset=".1" stop-color="{light}"/><stop offset=".8" stop-color="{ground}"/></radialGradient>')
        use = lambda more: f'<use href="#island-{i}" {more}/>'
        if w['name'] == 'sea of clouds':      # the underside of a flying island
            xs, ys = [X(p[0]) for p in shore], [Y(p[1]) for p in shore]
            l, r, low = min(xs), max(xs), max(ys)
            mid = (min(ys) + low) / 2
            self.fill(oval((l + r) / 2 + 20, low + 74, (r - l) * .4, 16), SHADE, .14)
            self.fill(f'M{at((l, mid))}Q{at((l + 24, low + 4), (l + 54, low + 18))}Q{at((l + 70, low + 56), (l + 96, low + 36))}Q{at((l + 120, low + 72), (r - 66, low + 30))}Q{at((r - 24, low + 16), (r, mid))}Z', '#A88FD8')
            self.fill(f'M{at(((l + r) / 2, low - 10))}Q{at((l + 130, low + 62), (r - 66, low + 30))}Q{at((r - 24, low + 16), (r, mid))}Z', '#7C64B4')
            self.add(use(f'y="9" fill="{edge}"'))
        else:
            self.add(use(f'y="13" fill="#2A6FA8" opacity=".45"') + use('y="8" fill="#C98A5A"') + use('stroke="#FFEDBE" stroke-width="6" fill="#FFEDBE"'))
        self.add(use(f'fill="url(#noon-{i})"') if w['name'] == 'sea of clouds' else f'<g clip-path="url(#on-{i})">{use(f"""fill="url(#noon-{i})" """)}{use("""fill="none" stroke="#FFEDBE" stroke-width="17" """)}</g>')
        self.plant(shore, groups)

    def waves(self, w, tone):
        if w['name'] == 'sea of clouds':
            return
        xs, ys = [p[0] for p in w['outline']], [p[1] for p in w['outline']]
        d, done = '', []
        for _ in range(round((max(xs) - min(xs)) * (max(ys) - min(ys)) / 2)):
            p = (self.chance.uniform(max(min(xs), -31), min(max(xs), 31)), self.chance.uniform(max(min(ys), -31), min(max(ys), 31)))
            if self.room(p, True) > 1 and all(plan.distance(p, q) > 3.2 for q in done):
                done.append(p)
                d += f'M{at(P(p))}q7 -6 14 0t14 0' + ('m-20 8q5 -4 10 0t10 0' if len(done) % 2 else '')
        if d:
            self.line(d, tone[2], 3, .75)

    def bridgeheads(self):
        """Posts at both ends of every crossing."""
        for raft in self.map['rafts']:
            for here, there in ((raft['from'], raft['to']), (raft['to'], raft['from'])):
                far = plan.distance(here, there)
                x, y = (there[0] - here[0]) / far, (there[1] - here[1]) / far
                for side in (-.68, .68):
                    self.stand(s.bollard, (here[0] - x * .1 - y * side, here[1] - y * .1 + x * side), .68)

    def draw(self):
        self.copses += [p for spots in SHIPS.values() for p, _ in spots]
        self.defs.append(f'<path id="cast" d="{oval(8, 1, 17, 5.6)}" fill="{SHADE}" opacity=".26"/>')
        self.fill(rect(0, 0, SIZE, HEIGHT, 0), '#A8CF84')
        self.soil()
        self.water()
        for kind, spots in plan.PEAKS.items():
            name = self.symbol(solid(PEAKS[kind](), '#4A3A72', 3), kind.replace(' ', '-'))
            for x, y, r in spots:
                self.things.append((y - r * .3 + .01, f'<use href="#cast" transform="translate({at(P((x + r * .1, y - r * .42)))}) scale({num2(r * 1.75)} {num2(r * 1.5)})"/>'))
                self.things.append((y - r * .3, f'<use href="#{name}" transform="translate({at(P((x, y - r * .3)))}) scale({num2(r * 1.08)})"/>'))
        for draw, spots in SHIPS.items():
            for p, size in spots:
                self.stand(draw, p, size, '#2F5E9A')
        for key, land in self.countries.items():
            if not any(plan.inside(self.seats[key + 1], i) for w in self.map['water'] for i in w['islands']):
                self.plant(land['outline'], LANDS[key][3])
        self.bridgeheads()
        self.open('scenery')
        for _, text in sorted(self.things, key=lambda t: -t[0]):
            self.add(text)
        self.close()
        return self
