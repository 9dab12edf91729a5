"""Somebody's house: the target of an attack, the finest of a village, and the sign of the player's own."""
from castle import *


class Settler(People):
    name, colours = 'settler', {'pale': ('#FFF6DC', '#F7DDA8', '#DDAA70'), 'slate': ('#FF8A66', '#F2463C', '#C21F3A')}
    wall, roof, side, hollow, rubble, raw, weeds, trim = 'pale', 'slate', '#7A3450', '#8A4A3C', 'pale', '#FFFBEA', None, '#FFD036'
    textures = {'bricks': '#CF9A62', 'tiles': '#A81C34'}


class Neighbour(Settler):
    colours = {**Settler.colours, 'slate': ('#7FC4FF', '#2F7BE8', '#1F4CB4')}
    textures = {'bricks': '#CF9A62', 'tiles': '#1C4BB0'}


class Sultan(Settler):
    colours = {'pale': ('#FFFFFF', '#FFF3DC', '#E3C49B'), 'slate': ('#C48BFF', '#8B3FE0', '#5A22A8')}


def house(p):
    """The neighbour's, whole or just hit."""
    s = Site(p)
    home = s.block(0, 0, 176, 120, 96, texture='bricks', name='home')
    with s.face(home):
        door(p, 0, 0, 52, 74, frame='gold')
        window(p, -58, -54, 32, 38), window(p, 58, -54, 32, 38)
    with s.face(home, 'right'):
        window(p, 0, -54, 34, 38)
    s.gable(home, 104, over=20, thick=16)
    if p.damaged:
        s.hurt(20, -40, 186, 56, (-52, -62, 88), False)
    return p


def asleep(p):
    """A house with the face of the sleeping moon."""
    s = Site(p)
    home = s.block(0, 0, 176, 120, 116, texture='', name='home')
    with s.face(home):
        for x in (-40, 40):
            p.add(line(f'M{at((x - 19, -66))}q19 21 38 0', INK, 9) + fill(oval(x * 1.45, -44, 12, 8), '#FF8FA0', .6))
        p.piece(keyhole(0, -28, 42), INK, 2)
    s.gable(home, 96, over=20, thick=16)
    return p


def village(p):
    """A house and its tower, to be known at the size of a finger's tip."""
    s = Site(p)
    tower = s.round(62, 66, [(42, 0), (39, 138)], texture='', name='tower')
    s.cone(tower, 84, 17, colour='energy', texture='')
    home = s.block(-20, -14, 140, 96, 96, texture='', name='home')
    with s.face(home):
        p.piece(keyhole(0, -48, 82), INK, 2)
    s.gable(home, 76, over=19, thick=15, texture='', trim='#FFE9A0')
    return p


def palace(p):
    """Where treasures come from: one golden dome, and two smaller ones beside it."""
    s = Site(p)
    for x, y in ((-122, 0), (92, 62)):
        s.tip(s.dome(s.round(x, y, [(38, 0), (36, 84)], texture='', name='tower'), 38, colour='slate', onion=.12, ring=None, ribs=0), 1.3)
    hall = s.block(0, 0, 140, 116, 108, texture='', name='hall')
    with s.face(hall):
        door(p, 4, 0, 64, 84, colour='purple', frame='gold', key=False, texture=None)
        p.piece(keyhole(8, -38, 44), 'gold', 4)
    s.tip(s.dome(hall, 62, 104, onion=.16, ribs=0), 1.5)
    return p
