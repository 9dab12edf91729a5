"""The two castles of a duel, each whole, damaged and ruined. They look to the left; the game mirrors the one that stands there."""
from sheet import *
from solids import *

WHOLE, DAMAGED, RUINED = '', '-damaged', '-ruined'
PLOT = (236, 504), 1.14
KEEP, RUIN = (148, 124), 138   # the keep's width and depth, and what is left of its height
POLE = -10, 30                 # where a ruin has its flag


class Blue(People):
    """Lilac walls, slate on pointed towers, and a wisp who keeps watch."""
    name, colours = 'blue', {'pale': ('#F6F2FF', '#D6CDF2', '#A99DD2'), 'slate': ('#7FC4FF', '#2F7BE8', '#1F4CB4')}
    wall, roof, side, hollow, rubble, raw, weeds, trim = 'pale', 'slate', '#43237F', '#5B4590', 'pale', '#FFFFFF', None, '#FFD036'
    textures = {'bricks': '#9A8CC8', 'tiles': '#1C4BB0'}
    shade = '#2E1B4A', .5


class Red(People):
    """Sandstone with teeth, and a crown."""
    name, colours = 'red', {'pale': ('#FFEBD0', '#F7C79A', '#D6936E'), 'slate': ('#FF8A66', '#F2463C', '#C21F3A')}
    wall, roof, side, hollow, rubble, raw, weeds, trim = 'pale', 'slate', '#7A2150', '#8A4A56', 'pale', '#FFF6E6', None, '#FFD036'
    textures = {'bricks': '#CC8B64', 'tiles': '#A81C34'}
    shade = '#2E1B4A', .5


def look(p, eyes, brow, hurts=False):
    """The face of a keep: two windows that watch the other castle."""
    for side in (-1, 1):
        x = side * 30
        pupil = fill(oval(x - 6, eyes + 6, 11, 14), INK) + fill(oval(x - 10, eyes, 4.5), '#FFF')
        pressed = line(f'M{x + side * 11} {eyes - 7}L{x - side * 10} {eyes + 5}L{x + side * 11} {eyes + 17}', INK, 8)
        p.add(f'<path d="{arch(x, eyes + 26, 38, 52)}" fill="#FFFBE0" stroke="{INK}" stroke-width="5"/>'
              + f'<path d="{arch(x, eyes + 26, 38, 52)}" fill="{p.colour("lit")}" opacity=".75"/>' + (pressed if hurts else pupil))
    for side in (-1, 1):
        p.add(line(f'M{side * 8} {num(eyes - 24 + brow)}L{side * 54} {num(eyes - 34 - brow * .4)}', INK, 12))


def wisp(p, s=1):
    """The wisp who keeps watch in the lantern."""
    p.add(f'<g transform="scale({s})"><path d="M0 -52Q22 -26 20 -10A20 20 0 0 1 -20 -10Q-22 -26 0 -52Z" fill="{p.colour("energy")}" stroke="{INK}" stroke-width="5"/>'
          + fill(oval(-7, -14, 3.2, 4.4) + oval(7, -14, 3.2, 4.4), INK) + line('M-4 -6q4 4 8 0', INK, 3) + fill(oval(-9, -27, 3.4, 6), '#FFF', .8) + '</g>')


def crown(p):
    d = 'M-50 0L-60 -56L-30 -34L0 -70L30 -34L60 -56L50 0Q0 14 -50 0Z'
    p.body('crown', d, 'gold', fill('M-54 -14Q0 2 54 -14V-2Q0 14 -54 -2Z', '#9C3F06', .3), size=9)
    for x, y, c in ((-60, -60, 'red'), (0, -75, 'blue'), (60, -60, 'red')):
        p.piece(oval(x, y, 9), c, 5)
    p.piece(oval(0, -14, 7), 'red', 4), p.piece(oval(-27, -16, 5) + oval(27, -16, 5), 'blue', 4)


def tower(s, red, x, y, h, r=40, banner_at=None):
    """A tower at a corner, round and pointed or square with teeth."""
    p = s.p
    if red:
        wall = s.block(x, y, 2 * r - 8, 2 * r - 8, h, taper=3, name='tower')
        with s.face(wall):
            window(p, 0, 54 - h, 26, 38)
            if banner_at:
                banner(p, 0, banner_at - h, 32, 76, 'red', keyhole(0, banner_at - h + 32, 24))
        if not p.damaged:
            top = s.block(0, 0, 2 * r + 2, 2 * r + 2, 16, -3, on=wall, taper=-4, name='rim', texture='')
            s.battlements(top, 2, 18)
            s.flag(0, 0, 0, 54, 'red', on=top, kind='tip')
        return wall
    wall = s.round(x, y, [(r, 0), (r - 4, h)], texture='bricks')
    with s.curved(wall, -16):
        window(p, 0, 46 - h, 26, 40)
        if banner_at:
            banner(p, 0, banner_at - h, 32, 76, 'blue', keyhole(0, banner_at - h + 32, 24))
    if not p.damaged:
        s.flag(0, 0, 0, 46, 'blue', on=s.cone(wall, 96, 13))
    return wall


def castle(people, state, kind=Picture):
    red, ruined = people.name == 'red', state == RUINED
    p = kind(f'duel/castle-{people.name}{state}', people, state != WHOLE, height=600)
    p.plot = PLOT
    s = Site(p)
    high = RUIN if ruined else 262
    tower(s, red, -128, -28, 66 if ruined else 172, banner_at=84)
    tower(s, red, 116, 66, 60 if ruined else 190)
    keep = s.block(0, 20, *KEEP, high, taper=4, name='keep')
    with s.face(keep):
        look(p, 58 - high, {WHOLE: 8, DAMAGED: 3, RUINED: -9}[state])
    if not ruined:
        with s.face(keep, 'right'):
            window(p, 0, -206, 28, 42), window(p, 0, -120, 28, 42)
    gate = s.block(10, -66, 132, 54, 46 if ruined else 100, taper=2, name='gate')
    with s.face(gate):
        door(p, 0, 0, 62, 38 if ruined else 76, frame='gold')
    if state == WHOLE:
        for wall, over, high in ((gate, 10, 14), (keep, 14, 20)):
            top = s.block(0, 0, wall.w + over - 4, wall.d + over - 4, high, -3, on=wall, taper=-4, texture='', name='rim')
            s.shade(wall, 20), s.battlements(top, 2 if wall is gate else 3, 19)
        if red:
            s.stand(0, 0, 6, lambda: crown(p), 90, 90, 70, on=top)
        else:
            room = s.round(0, 0, [(30, 0), (30, 56)], colour='#BDFFF0', on=top, name='lantern')
            s.stand(0, -31, 4, lambda: wisp(p, .82), 30, 2, 40, on=top)
            s.tip(s.dome(room, 34, 34), 1)
    if state == DAMAGED:
        s.hurt(74, -30, high + 6, 46, (34, -42, 150)), s.hurt(136, 50, 190, 40, None, False), s.hurt(-160, -60, 170, 34)
    if ruined:
        s.hurt(74, -30, high + 4, 32, (-52, -42, 40), False), s.hurt(-160, -60, 66, 24), s.hurt(140, 50, 60, 26, None, False)
        cloth = 'M0 -90Q24 -102 48 -90T92 -92L82 -70L94 -58L78 -42Q60 -34 44 -42T0 -40Z'
        s.stand(*POLE, -4, lambda: pole(p, cloth, 'red' if red else 'blue', fill('M40 -78l14 4l-6 10l-12 -4Z', INK)), 8, 8, 90, on=keep)
        s.stand(110, -96, 0, lambda: umbrella(p), 30, 10, 60)
    return p


def pole(p, cloth, colour, more=''):
    p.add(line('M0 6V-92', INK, 13) + line('M0 6V-92', '#C98546', 5) + f'<path d="{cloth}" fill="{p.colour(colour)}" stroke="{INK}" stroke-width="5"/>' + more)


def umbrella(p):
    """The wisp has left the ruined tower and floats under an umbrella."""
    wisp(p, .95)
    p.add(line('M22 -6V-66', INK, 8) + line('M22 -6V-66', '#FFD036', 3)
          + f'<path d="M-24 -62Q-20 -100 22 -100Q64 -100 68 -62Q53 -73 38 -62Q22 -73 7 -62Q-9 -73 -24 -62Z" fill="{p.colour("red")}" stroke="{INK}" stroke-width="5"/>')


def over_keep(name, below):
    """A picture that the game lays over another one, and where that has its keep."""
    p = Picture(f'duel/{name}', below.people, height=600)
    p.nudge, p.lift = below.nudge, below.lift
    keep = next(solid for solid in below.site.solids if (solid.w, solid.d) == KEEP)
    p.plot = PLOT
    s = Site(p)
    p.site = None   # only what is laid over it, without a building's shadow
    over = Solid(keep.x, keep.y, keep.z, keep.w, keep.d, keep.h)
    over.taper = keep.taper
    return p, s, keep, over


def finish(p, over):
    p.layers['front'] = over.art
    p.solid = []
    return p


def hurt(castle):
    """What the game lays over a castle at the moment of a blow: eyes pressed together."""
    p, s, keep, over = over_keep('hurt', castle)
    eyes = 58 - keep.h
    with s.face(over):
        look(p, eyes, 8, hurts=True)
    return finish(p, over)


def surrender(ruin):
    """What the game lays over a ruin that has lost: a white flag, and eyes that are shut."""
    p, s, keep, over = over_keep('surrender', ruin)
    with s.face(over):
        for x in (-30, 30):
            d = arch(x, 84 - RUIN, 40, 54)
            p.add(f'<path d="{d}" fill="{p.colour("pale")}" stroke="{INK}" stroke-width="5"/>' + line(f'M{x - 13} {66 - RUIN}Q{x} {78 - RUIN} {x + 13} {66 - RUIN}', INK, 6))
    with s.frame_of(over, f'translate({at(s.at(keep.x + POLE[0], keep.y + POLE[1], keep.top - 4))}) scale({s.unit})'):
        pole(p, 'M0 -94Q26 -108 50 -94T98 -96L96 -38Q74 -28 50 -38T0 -34Z', 'linen')
    return finish(p, over)


def barrier():
    """The gate that falls down before a castle: planks between two posts, with the shield of its side."""
    people = Blue()
    p = Picture('duel/gate', people, height=400)
    p.plot = (246, 300), 1.14
    s = Site(p)
    for x in (-150, 150):
        post = s.block(x, 0, 58, 58, 150, name='post')
        s.battlements(s.block(0, 0, 62, 62, 14, -3, on=post, taper=-4, texture='', name='rim'), 2, 16)
    leaf = s.extrude([(-122, 0), (122, 0), (122, 112), (84, 140), (40, 153), (0, 157), (-40, 153), (-84, 140), (-122, 112)], 0, 0, 24, colour='wood', texture='boards', name='leaf')
    with s.face(leaf):
        for y in (-34, -104):
            p.add(line(f'M-120 {y}H120', INK, 22) + line(f'M-120 {y}H120', '#9DB4E8', 13) + fill(''.join(oval(x, y, 5) for x in (-104, 104)), '#FFF'))
        shield = 'M0 -142Q26 -126 56 -128Q62 -62 0 -26Q-62 -62 -56 -128Q-26 -126 0 -142Z'
        p.body('shield', shield, 'gold', size=9)
        p.add(f'<path d="{shield}" transform="translate(0 -84) scale(.74) translate(0 84)" fill="{p.colour("blue")}" stroke="{INK}" stroke-width="5"/>')
        p.piece(keyhole(0, -84, 50), 'gold', 5)
    return p


def draw_all():
    for people in (Blue(), Red()):
        for state in (WHOLE, DAMAGED, RUINED):
            picture = castle(people, state)
            (ART / f'castle-{people.name}{state}.svg').write_text(picture.svg())
    (ART / 'hurt.svg').write_text(hurt(castle(Red(), WHOLE)).svg())
    (ART / 'surrender.svg').write_text(surrender(picture).svg())
    (ART / 'gate.svg').write_text(barrier().svg())
