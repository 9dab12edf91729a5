"""The crews of the villages' boats, sitting or standing: drawn like the other inhabitants, with hands on the oar and eyes on the shore."""
from land import cut
from picture import INK, fill, line
from shapes import at, oval


def limb(points, colour, width=13):
    """An arm or a leg, outlined where it lies on the body."""
    d = f'M{at(points[0])}Q{at(*points[1:])}'
    return line(d, INK, width + 8) + line(d, colour, width)


def sailor(x, y, coat, trim, skin, face=None, ears='round', gaze=-2, hands=((-44, -26), (44, -26)), between='', hat='', mouth='smile'):
    """(x, y) is the middle of his seat; `between` lies behind his hands and before his coat, `hat(x, y)` on his head, (x, y) its middle."""
    hx, hy = x, y - 86
    text = cut(f'M{at((x - 30, y + 4))}C{at((x - 36, y - 30), (x - 28, y - 56), (x, y - 58))}C{at((x + 28, y - 56), (x + 36, y - 30), (x + 30, y + 4))}Z', coat)
    text += fill(f'M{at((x - 9, y - 56))}L{at((x, y - 40), (x + 9, y - 56))}Z', trim) + line(f'M{at((x, y - 34))}h.1M{at((x, y - 20))}h.1', trim, 6)
    text += between
    for side, (dx, dy) in zip((-1, 1), hands):
        text += limb([(x + side * 24, y - 42), (x + (dx + side * 38) * .62, y + dy * .4 - 6), (x + dx, y + dy)], coat) + cut(oval(x + dx, y + dy, 9.5), skin, 4)
    if ears == 'round':
        for side in (-1, 1):
            text += cut(oval(hx + side * 37, hy + 2, 13), skin) + fill(oval(hx + side * 37, hy + 2, 6.5), face or '#E89A78')
    if ears == 'cat':
        for side in (-1, 1):
            text += cut(f'M{at((hx + side * 33, hy - 6))}L{at((hx + side * 33, hy - 46), (hx + side * 6, hy - 28))}Z', skin) + fill(f'M{at((hx + side * 28, hy - 14))}L{at((hx + side * 28, hy - 35), (hx + side * 14, hy - 25))}Z', '#FFB3A8')
    text += cut(oval(hx, hy, 37, 34), skin)
    if face:
        text += fill(oval(hx - 11, hy, 12.5, 14) + oval(hx + 11, hy, 12.5, 14) + oval(hx, hy + 15, 20, 14), face)
    text += fill(oval(hx - 25, hy + 13, 6, 5) + oval(hx + 25, hy + 13, 6, 5), '#FF8F8A')
    ex, ey = hx + gaze, hy + 1
    text += fill(oval(ex - 13, ey, 6.4, 8.4) + oval(ex + 13, ey, 6.4, 8.4), INK) + fill(oval(ex - 15, ey - 3.5, 2.6) + oval(ex + 11, ey - 3.5, 2.6), '#FFF')
    if mouth == 'song':
        text += cut(f'M{at((ex - 8, hy + 15))}L{at((ex + 8, hy + 15))}Q{at((ex + 7, hy + 27), (ex, hy + 27))}Q{at((ex - 7, hy + 27), (ex - 8, hy + 15))}Z', '#A8304A', 3)
    else:
        text += line(f'M{at((ex - 9, hy + 15))}Q{at((ex, hy + 24), (ex + 9, hy + 15))}', INK, 4)
    return text + (hat(hx, hy) if hat else '')


def kerchief(colour, dots='#FFF3D9'):
    return lambda x, y: (cut(f'M{at((x + 30, y - 20))}L{at((x + 56, y - 26), (x + 46, y - 12), (x + 56, y))}L{at((x + 30, y - 12))}Z', colour)
                         + cut(f'M{at((x - 39, y - 8))}C{at((x - 38, y - 44), (x + 38, y - 44), (x + 39, y - 8))}Q{at((x, y - 26), (x - 39, y - 8))}Z', colour)
                         + fill(oval(x - 16, y - 26, 3.6) + oval(x + 2, y - 30, 3.6) + oval(x + 20, y - 25, 3.6), dots))


def straw_hat(colour='#F2D27A', band='#D93A34', cone=False):
    if cone:
        return lambda x, y: cut(f'M{at((x - 58, y - 8))}Q{at((x - 20, y - 50), (x, y - 56))}Q{at((x + 20, y - 50), (x + 58, y - 8))}Q{at((x, y - 24), (x - 58, y - 8))}Z', colour) + line(f'M{at((x - 38, y - 20))}Q{at((x, y - 34), (x + 38, y - 20))}', '#C79A45', 4)
    return lambda x, y: (cut(f'M{at((x - 26, y - 20))}C{at((x - 24, y - 50), (x + 24, y - 50), (x + 26, y - 20))}Z', colour) + fill(f'M{at((x - 26, y - 20))}L{at((x - 25, y - 30))}Q{at((x, y - 36), (x + 25, y - 30))}L{at((x + 26, y - 20))}Z', band)
                         + cut(f'M{at((x - 50, y - 16))}Q{at((x, y - 32), (x + 50, y - 16))}Q{at((x, y - 10), (x - 50, y - 16))}Z', colour))


def witch_hat(colour, band):
    return lambda x, y: (cut(f'M{at((x - 30, y - 20))}Q{at((x - 14, y - 60), (x + 4, y - 74))}Q{at((x + 26, y - 78), (x + 34, y - 62))}Q{at((x + 18, y - 60), (x + 30, y - 20))}Z', colour) + fill(f'M{at((x - 30, y - 20))}L{at((x - 26, y - 31))}Q{at((x, y - 38), (x + 27, y - 31))}L{at((x + 30, y - 20))}Z', band)
                         + cut(f'M{at((x - 54, y - 12))}Q{at((x, y - 34), (x + 54, y - 12))}Q{at((x, y - 8), (x - 54, y - 12))}Z', colour))
