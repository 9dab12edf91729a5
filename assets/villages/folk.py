"""The inhabitants of a village, drawn like the company on the title: a big head turned to what the hands do, light in the eyes, a mouth that laughs. (0, 0) is between the feet."""
from crew import limb
from land import cut, eye
from picture import *


def torso(g, colour, belly=None, w=37, h=72, feet=None):
    """A soft body that sits or stands, with feet in front."""
    inside = fill(oval(2, -h * .42, w * .62, h * .44), g.colour(belly)) if belly else ''
    g.body('trunk', curve([(-w, -12), (-w * .94, -h * .55), (-w * .6, -h), (w * .6, -h), (w * .94, -h * .55), (w, -12), (w * .55, 0), (-w * .55, 0)]), colour, inside, size=11)
    for side in (-1, 1) if feet else ():
        g.body('foot', oval(side * w * .58, -7, w * .46, 11), feet, size=6)


def head(g, y, colour, marks='', w=51, h=43, jaw=.66):
    """A round head, its middle at (0, y); `marks` are drawn round (0, 0)."""
    form = curve([(x, y + v) for x, v in ((-w, h * .16), (-w * .84, -h * .66), (0, -h), (w * .84, -h * .66), (w, h * .16), (w * jaw, h * .82), (0, h), (-w * jaw, h * .82))])
    g.body('head', form, colour, f'<g transform="translate(0 {num(y)})">{marks}</g>' if marks else '', size=12)


def ears(g, y, colour, inner, x=39, r=16):
    for side in (-1, 1):
        g.body('ear', oval(side * x, y, r), colour, fill(oval(side * x + 1, y + 2, r * .56), inner), size=6)


def face(g, x, y, mouth='laugh', eyes='open', iris='#A8623A', gap=20, ring=None, brow=None, nose='#4A2C5E', low=0, cheeks=True):
    """(x, y) lies between the eyes, aside of the middle of a head that looks there; the far eye is a little narrower. `low` moves nose and mouth down."""
    far = .9 if x > 0 else 1
    out = fill(oval(x - gap - 9, y + 17, 8, 5.5) + oval(x + gap + 8, y + 17, 7, 5.5), '#FF7F93', .5) if cheeks else ''
    if eyes == 'happy':
        out += line(f'M{at((x - gap - 8, y + 4))}q8 -14 16 0M{at((x + gap - 8, y + 4))}q8 -14 16 0', INK, 4.6)
    else:
        out += eye(x - gap, y, 8, 10.4, iris, ring) + eye(x + gap, y, 8 * far, 10.4, iris, ring)
    if brow:
        out += line(f'M{at((x - gap - 8, y - 16))}q7 -6 14 -2M{at((x + gap - 6, y - 18))}q7 -4 14 2', brow, 4)
    x, y = x + 1, y + low
    if mouth == 'laugh':
        out += cut(f'M{at((x - 11, y + 20))}Q{at((x, y + 24), (x + 11, y + 20))}Q{at((x + 12, y + 38), (x, y + 38))}Q{at((x - 12, y + 38), (x - 11, y + 20))}Z', '#8C1F3F', 3.4) + fill(oval(x, y + 33.5, 6.4, 3.4), '#FF7F93')
    elif mouth == 'song':
        out += cut(oval(x + 1, y + 27, 6.5, 7.5), '#8C1F3F', 3.4) + fill(oval(x + 1, y + 31, 3.6, 2.4), '#FF7F93')
    elif mouth:
        out += line(f'M{at((x - 12, y + 19))}q6 8 12 1q6 7 12 -1', INK, 3.8)
    if nose:
        out += cut(f'M{at((x - 8, y + 9))}Q{at((x, y + 6), (x + 8, y + 9))}Q{at((x + 7, y + 15), (x, y + 18))}Q{at((x - 7, y + 15), (x - 8, y + 9))}Z', nose, 2.6) + fill(oval(x - 2, y + 10.4, 3, 1.4), '#FFF', .6)
    g.add(out)


def arm(points, colour, hand, r=10, width=15):
    """From the shoulder over the elbow to the hand."""
    return limb(points, colour, width) + cut(oval(*points[-1], r), hand, 3.8)
