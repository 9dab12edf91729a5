"""The ground on which duels are fought, at noon, at dusk and in frost: 1080 x 1920. One camera sees the field, the table and the dice on it, from a third up."""
import math
import random
from crowd import crowd
from sheet import *

LOW = .56               # how flat a circle on the ground is here
TABLE = 540, 1330, 470  # middle and half the width of the table for the dice
SUN = 540, 560          # between the castles, which are lit by it

NOON = dict(
    sky=('#1B62D8', '#42A8F5', '#BDF0FF'), light=('#FFFBE0', '#FFE98A', '#FFC94A'), rays='#FFFDE8', cloud='#FFFFFF', far=('#79B5EE', '#4F8FDC'), snow='#E8F6FF',
    hill=('#5FB653', '#3F9A4E'), field=('#A6E25A', '#5FC04A', '#2E9148'), stripe='#C9F27A', dark='#0E4A3C', stand=('#A86A44', '#7A4534'), wall=('#C97A42', '#8C4A30'), rail='#FFD08A',
    top=('#F4BC80', '#CF7F4A', '#9C5132'), rim=('#FFE9A0', '#F0A83C', '#A85A24'), side=('#9A5430', '#6A3426'), inlay='#FFDCA8', paving=('#FFF3D6', '#DDBB8C'), shade='#14402E')
DUSK = dict(
    sky=('#2B1250', '#8A2B86', '#FF8A5A'), light=('#FFF6C8', '#FFD96A', '#FF9E4A'), rays='#FFD9A0', cloud='#E88AA8', far=('#A8509A', '#7A3488'), snow='#FFC9A8',
    hill=('#8A3A6E', '#6E2C62'), field=('#F2A45E', '#C9644C', '#7A2E50'), stripe='#FFC68A', dark='#3A1238', stand=('#7A3A5E', '#54264E'), wall=('#B04A5A', '#742C4E'), rail='#FFC07A',
    top=('#E8486A', '#B81E52', '#7A103E'), rim=('#FFF09A', '#FFB52A', '#B8600F'), side=('#8A3A2E', '#5A1E36'), inlay='#FF8AA0', paving=('#FFE0B8', '#D98A6E'), shade='#3A0E34')
FROST = dict(
    sky=('#0C0F3E', '#2B3A9A', '#7FA8F2'), light=('#FFFFFF', '#E6ECFF', '#B0BFF5'), rays='#C8D8FF', cloud='#8A9EE8', far=('#5A74CC', '#3F56AE'), snow='#F2F8FF',
    hill=('#7F9CE8', '#5C7AD2'), field=('#EAF4FF', '#A9C6F7', '#4A68C4'), stripe='#FFFFFF', dark='#141C5C', stand=('#5A5AA8', '#3A3A82'), wall=('#6E7FD0', '#4652A4'), rail='#D6E4FF',
    top=('#8FD6FF', '#3F8CF0', '#2451BE'), rim=('#FFFFFF', '#B9CCF2', '#6E84C8'), side=('#5A70BE', '#343F8E'), inlay='#C8F0FF', paving=('#FFFFFF', '#B4C6EE'), shade='#18225E')
TENTS = '#F2463C', '#2F8FF2', '#FFB52A', '#A853F0', '#1FB8A8'


def ring(x, y, r, ratio=LOW):
    return oval(x, y, r, r * ratio)


def soft(p, name, colour, opacity):
    p.defs.append(f'<radialGradient id="{name}"><stop offset="0" stop-color="{colour}" stop-opacity="{opacity}"/><stop offset=".5" stop-color="{colour}" stop-opacity="{opacity * .45:.2f}"/><stop offset="1" stop-color="{colour}" stop-opacity="0"/></radialGradient>')


def sky(p, c, moon):
    x, y = SUN
    p.fill('M0 0H1080V1000H0Z', 'sky')
    soft(p, 'halo', c['rays'], .95)
    rays = ''
    for i in range(18):
        a, half = math.tau * (i + .5) / 18, (.05, .085)[i % 2]
        far = 1150
        rays += path([(x, y), (x + far * math.cos(a - half), y + far * math.sin(a - half)), (x + far * math.cos(a + half), y + far * math.sin(a + half))], True)
    p.fill(rays, c['rays'], .2)
    p.fill(oval(x, y, 470), 'url(#halo)')
    p.fill(oval(x, y, 158), c['rays'], .35), p.fill(oval(x, y, 132), 'light')
    if moon:   # the vault itself watches
        p.fill(oval(x - 62, y - 52, 20) + oval(x + 74, y - 30, 14) + oval(x - 58, y + 50, 13) + oval(x + 48, y + 72, 18), c['far'][0], .28)
        p.fill(keyhole(x, y - 4, 120), c['far'][1], .55)
    chance = random.Random(5)
    if moon:
        p.fill(''.join(oval(chance.uniform(20, 1060), chance.uniform(20, 620), chance.choice((2.5, 3.5, 5))) for _ in range(46)), '#FFFFFF', .8)
    air = mix(c['sky'][2], c['cloud'], .3)
    distance.cloud_bank(p, 760, c['cloud'], air)
    for cx, cy, s in ((150, 478, 1.2), (946, 404, 1.4), (330, 338, .8), (800, 596, .7)):
        distance.cloud(p, cx, cy, s, c['cloud'], mix(c['cloud'], c['sky'][1], .55), .94)


def mountains(p, c):
    """Far peaks, and before them wooded hills."""
    air = mix(c['sky'][2], c['far'][0], .2)
    for x, top, w in ((250, 556, 190), (800, 548, 200), (60, 604, 170), (1010, 596, 180), (410, 668, 120), (664, 660, 130)):
        distance.mountain(p, x, top, w, 830, c['far'][0], c['far'][1], air, c['snow'])
    distance.slopes(p, (742, 700, 744, 770, 752, 706, 736), mix(c['hill'][0], air, .35), air, woods=mix(c['hill'][1], air, .2))


def tents(p, c):
    """The camps of both companies. Each tent is round, so one side lies in the shade."""
    for i, (x, y, s) in enumerate(((40, 800, 1), (190, 812, .78), (360, 806, .9), (726, 806, .9), (890, 812, .78), (1044, 800, 1))):
        w, h, colour = 62 * s, 74 * s, TENTS[i % len(TENTS)]
        body = f'M{at((x - w, y - h))}L{at((x - w * 1.06, y))}Q{at((x, y + w * .4), (x + w * 1.06, y))}L{at((x + w, y - h))}Z'
        roof = f'M{at((x, y - h * 2.1))}Q{at((x + w * .5, y - h * 1.4), (x + w * 1.2, y - h))}Q{at((x, y - h + w * .44), (x - w * 1.2, y - h))}Q{at((x - w * .5, y - h * 1.4), (x, y - h * 2.1))}Z'
        p.fill(body, '#FFF6E0')
        for k in (-.78, -.2, .42):
            p.fill(f'M{at((x + w * k, y - h))}L{at((x + w * k * 1.06, y + w * .14), (x + w * (k + .3) * 1.06, y + w * .14), (x + w * (k + .3), y - h))}Z', colour)
        p.fill(roof, colour)
        p.fill(f'M{at((x, y - h * 2.1))}Q{at((x - w * .2, y - h * 1.4), (x - w * .52, y - h * .84))}L{at((x + w * .06, y - h * .78))}Z', '#FFF6E0', .85)
        p.fill(f'M{at((x, y - h * 2.1))}Q{at((x + w * .5, y - h * 1.4), (x + w * 1.2, y - h))}L{at((x + w * 1.06, y), (x + w * .5, y + w * .2), (x + w * .42, y - h * .8))}Z', c['shade'], .28)
        p.line(f'M{at((x, y - h * 2.1))}v{num(-34 * s)}', '#FFF6E0', 4)
        p.fill(f'M{at((x, y - h * 2.1 - 34 * s))}l{num(30 * s)} {num(9 * s)}l{num(-30 * s)} {num(10 * s)}Z', colour)


def stand(p, c, moon):
    p.fill('M-20 800Q270 774 540 784T1100 800V960H-20Z', 'stand')
    crowd(p, ((830, .82, .3), (887, 1.04, 0)), (c['shade'], .26 if moon else 0), mix(c['sky'][2], c['stand'][0], .2))
    p.fill('M-20 914Q540 892 1100 914V1020H-20Z', 'wall')
    p.fill('M-20 904Q540 882 1100 904V924Q540 902 -20 924Z', c['rail'])
    for i in range(21):
        x = -14 + i * 54
        y = 924 - 22 * math.cos((x - 513) / 540 * 1.5)
        p.fill(path([(x, y), (x + 44, y), (x + 22, y + 40)], True), TENTS[i % 5])


def field(p, c):
    """Mown in rings round the table: so the eye knows how the ground lies."""
    x, y, r = TABLE
    p.fill('M-20 968Q540 944 1100 968V1940H-20Z', 'field')
    p.defs.append('<clipPath id="field-clip"><path d="M-20 968Q540 944 1100 968V1940H-20Z"/></clipPath>')
    rings = ''.join(ring(x, y, r + 70 + i * 118) + ring(x, y, r + 11 + i * 118) for i in range(1, 7))
    p.add(f'<g clip-path="url(#field-clip)">'
          f'<path d="{rings}" fill="{c["stripe"]}" opacity=".2" fill-rule="evenodd"/></g>')
    for side in (-1, 1):   # what the castles stand on
        cx, cy = 540 + side * 270, 1000
        p.fill(ring(cx + side * 10, cy + 20, 262, .36), c['shade'], .3)
        p.fill(ring(cx, cy + 13, 250, .36), c['paving'][1]), p.fill(ring(cx, cy, 250, .36), c['paving'][0])
        p.line(ring(cx, cy, 206, .36), c['paving'][1], 4)
        p.line(''.join(f'M{at((cx + 206 * math.cos(a), cy + 74 * math.sin(a)))}L{at((cx + 250 * math.cos(a), cy + 90 * math.sin(a)))}' for a in (math.tau * i / 22 for i in range(22))), c['paving'][1], 4)


def table(p, c):
    """A drum of wood with a golden rim, where the dice fall."""
    x, y, r = TABLE
    deep = 52
    soft(p, 'under', c['shade'], .8)
    p.fill(ring(x + 6, y + 64, r * 1.16), 'url(#under)')
    side = f'M{at((x - r, y))}V{y + deep}A{r} {num(r * LOW)} 0 0 0 {x + r} {y + deep}V{y}Z'
    p.add(f'<path d="{side}" fill="{p.colour("side")}" stroke="{INK}" stroke-width="8" stroke-linejoin="round"/>')
    staves = ''.join(f'M{at((x + r * math.cos(a), y + r * LOW * math.sin(a)))}v{deep}' for a in (math.pi * i / 24 for i in range(1, 24)))
    p.line(staves, c['shade'], 4, .45)
    p.add(f'<path d="M{at((x - r, y + deep * .62))}A{r} {num(r * LOW)} 0 0 0 {at((x + r, y + deep * .62))}" fill="none" stroke="{c["rim"][1]}" stroke-width="9" opacity=".9"/>')
    p.add(f'<path d="{ring(x, y, r)}" fill="{p.colour("rim")}" stroke="{INK}" stroke-width="8"/>')
    p.line(ring(x, y - 3, r - 9), '#FFF', 5, .55)
    for i in range(20):
        a = math.tau * (i + .5) / 20
        sx, sy = x + (r - 25) * math.cos(a), y + (r - 25) * LOW * math.sin(a)
        p.fill(oval(sx, sy + 3, 11, 8), c['rim'][2]), p.fill(oval(sx, sy, 10, 7), c['rim'][0])
    inner = r - 52
    p.defs.append(f'<clipPath id="top-clip"><path d="{ring(x, y, inner)}"/></clipPath>')
    p.add(f'<path d="{ring(x, y, inner)}" fill="{p.colour("top")}" stroke="{INK}" stroke-width="6"/><g clip-path="url(#top-clip)">')
    p.line(ring(x + 10, y + 16, inner + 2), c['shade'], 26, .3)     # the rim's own shadow
    p.line(ring(x, y, inner - 38) + ring(x, y, inner - 52), c['inlay'], 4, .6)
    soft(p, 'gleam', '#FFFFFF', .26)
    p.fill(ring(x - 120, y - 70, 330), 'url(#gleam)')
    p.add('</g>')


def near(p, c):
    """Bushes and tents in the dark, so that the buttons stand clear."""
    p.defs.append(f'<linearGradient id="dark" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="{c["dark"]}" stop-opacity="0"/><stop offset="1" stop-color="{c["dark"]}"/></linearGradient>')
    p.fill('M0 1500H1080V1920H0Z', 'url(#dark)')
    chance, d = random.Random(3), ''
    for i in range(13):
        x, r = i * 92 - 10, chance.uniform(56, 92)
        d += oval(x, 1912 - 36 * abs(x - 540) / 540, r, r * .8)
    p.fill(d, c['dark'])


def arena(name, c, moon):
    p = Sheet(name, 1080, 1920)
    for part in ('sky', 'light', 'stand', 'wall', 'field', 'rim', 'side', 'top'):
        p.people.colours = {**p.people.colours, part: c[part]}
    for draw in (lambda: sky(p, c, moon), lambda: mountains(p, c), lambda: tents(p, c), lambda: stand(p, c, moon), lambda: field(p, c), lambda: table(p, c), lambda: near(p, c)):
        draw()
    return p


def draw_all():
    for name, colours, moon in (('arena-noon', NOON, False), ('arena-dusk', DUSK, True), ('arena-frost', FROST, True)):
        arena(name, colours, moon).save()
