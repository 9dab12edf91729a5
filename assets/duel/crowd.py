"""The spectators of a duel: friends who came together wear the same hat and cheer together. Drawn round the chin (0, 0), without outlines, since they sit at the back."""
import math
import random
from sheet import *

SKINS = '#FFD6B0', '#EBB083', '#B87A54', '#8A5A42', '#FBE3CF'
HAIR = '#5A3A34', '#C9793A', '#3A2A48', '#E8B85A', '#8A4A3A'
GROUPS = (('cap', '#F2463C', '#FFD95A'), ('cone', '#2F8FF2', '#FFFFFF'), ('straw', '#FFB52A', '#D9483C'), ('horns', '#A853F0', '#E9E4F2'), ('band', '#1FB8A8', '#FFF09A'), ('crown', '#F5569F', '#FFD036'))
EYES = '#43284F'


def hat(kind, cloth, trim, hair):
    """What is on a head of 20 whose middle is at (0, -20)."""
    locks = fill('M-21 -18Q-24 -44 0 -43Q24 -44 21 -18Q14 -34 0 -33Q-14 -34 -21 -18Z', hair)
    shade = mix(cloth, '#3B1E63', .28)
    if kind == 'cap':
        return fill('M-21 -27Q-20 -50 0 -50Q20 -50 21 -27Z', cloth) + fill('M4 -50Q20 -48 21 -27H10Q12 -42 4 -50Z', shade) + fill('M-24 -26Q0 -38 24 -26Q28 -21 22 -21Q0 -30 -22 -21Q-28 -21 -24 -26Z', trim)
    if kind == 'cone':
        return locks + fill('M-17 -33L0 -70L17 -33Q0 -40 -17 -33Z', cloth) + fill('M4 -37L0 -70L17 -33Q10 -37 4 -37Z', shade) + fill(oval(0, -70, 6), trim)
    if kind == 'straw':
        return fill(oval(0, -31, 34, 8), cloth) + fill('M-17 -33Q-16 -53 0 -53Q16 -53 17 -33Q0 -27 -17 -33Z', mix(cloth, '#FFFFFF', .25)) + fill('M-17 -38Q0 -32 17 -38V-33Q0 -27 -17 -33Z', trim)
    if kind == 'horns':
        return fill('M-18 -34Q-36 -36 -34 -56Q-28 -44 -14 -44ZM18 -34Q36 -36 34 -56Q28 -44 14 -44Z', '#FFF6E0') + fill('M-21 -27Q-20 -50 0 -50Q20 -50 21 -27Z', trim) + fill('M-22 -31Q0 -37 22 -31V-24Q0 -30 -22 -24Z', cloth)
    if kind == 'band':
        return locks + fill('M-22 -33Q0 -42 22 -33V-26Q0 -35 -22 -26Z', cloth) + fill('M20 -32L36 -38L32 -29L38 -22L21 -27Z', shade)
    return locks + fill('M-17 -34L-20 -54L-9 -45L0 -58L9 -45L20 -54L17 -34Q0 -40 -17 -34Z', trim)


def fan(group, skin, hair, pose):
    """One of a group: `rest` smiles, `cheer` has both arms up, `wave` swings a small flag."""
    kind, cloth, trim = group
    shade, tone = mix(cloth, '#3B1E63', .3), mix(skin, '#8A3A4A', .28)
    arm = lambda x, y: line(f'M{at((x * .62, 14))}Q{at((x * 1.1, 4), (x, y))}', cloth if x < 0 else shade, 10) + fill(oval(x, y - 3, 7), skin)
    arms = ''
    if pose == 'cheer':
        arms = arm(-33, -36) + arm(34, -42)
    elif pose == 'wave':
        arms = line('M32 -30L38 -74', '#FFF0D0', 3.5) + fill('M38 -76L66 -66L36 -54Z', trim if trim != '#FFFFFF' else cloth) + arm(33, -34)
    body = fill('M-27 46Q-29 10 -8 6H8Q29 10 27 46Z', cloth) + fill('M8 6Q29 10 27 46H10Q16 22 4 6Z', shade) + fill('M-9 5Q0 16 9 5V1H-9Z', tone)
    head = fill(oval(0, -20, 20, 21), skin) + fill('M8 -39Q20 -34 20 -18Q18 0 0 1Q14 -10 8 -39Z', tone, .5) + fill(oval(-11, -11, 4.5, 3) + oval(12, -11, 4, 3), '#FF7F93', .55)
    if pose == 'rest':
        face = fill(oval(-7, -19, 2.7, 3.8) + oval(8, -19, 2.7, 3.8), EYES) + line('M-6 -9Q1 -3 8 -9', EYES, 2.6)
    else:
        face = line('M-11 -18q4 -6 8 0M4 -18q4 -6 8 0', EYES, 2.8) + fill('M-7 -12Q1 -9 9 -12Q9 1 1 1Q-7 1 -7 -12Z', '#8C1F3F') + fill('M-5 -11.4Q1 -9 7 -11.4V-9Q1 -6.6 -5 -9Z', '#FFF')
    return arms + body + head + face + hat(kind, cloth, trim, hair)


def crowd(p, rows, light, air):
    """Rows from back to front: y of the chins, size, and how much air lies before them. `light` is the hour's own, and how strong it is. Friends sit together, over the rows."""
    chance = random.Random(11)
    for y, size, part in rows:
        x, text = -10 + size * 14, ''
        while x < 1100:
            near, between_castles = round(x / 150 + y / 90), abs(x - 540) < 90
            pose = 'cheer' if between_castles else ('cheer', 'rest', 'wave', 'cheer', 'rest')[(near + chance.randint(0, 2)) % 5]
            who = chance.randint(0, 1)
            draw = fan(GROUPS[(near * 5 + near // 4) % len(GROUPS)], SKINS[(near + who * 2) % 5], HAIR[(near * 2 + who) % 5], pose)
            name = p.symbol(re.sub('#[0-9A-F]{6}', lambda tone: mix(mix(tone[0], *light), air, part), draw))
            lift = (6 if pose == 'cheer' else 0) + 6 * math.cos((x - 540) / 540 * 1.4)
            text += f'<use href="#{name}" transform="translate({round(x)} {round(y - lift)}) scale({num2(size)})"/>'
            x += round(size * 54)
        p.add(text)
