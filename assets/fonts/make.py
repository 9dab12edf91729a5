"""Writes HoardQuest-Black.ttf and HoardQuest-Bold.ttf from the drawings in letters.py. Needs numpy, shapely and fonttools; see README.md."""
import unicodedata
from pathlib import Path
import numpy as np
from fontTools.fontBuilder import FontBuilder
from fontTools.pens.ttGlyphPen import TTGlyphPen
from fontTools.ttLib import newTable
from fontTools.ttLib.tables._k_e_r_n import KernTable_format_0
from letters import BRUSHES, CAPITAL, DIGIT, LETTERS, MARKS, SMALL, both
from pen import contours, evenly, moved, soften

SCALE = 2                      # font units in one unit of the drawings
ASCENT, DESCENT = 1069, -293   # the lines of the typeface that the screens were laid out with
GAP = {'Black': 40, 'Bold': 47}  # beside an upright
LEAST_KERN = 9
LOWEST, BAND, BANDS = -200, 20, 49  # letters are compared in bands of this height
SPACES = {' ': 250, '\u00a0': 250, '\u2009': 130, '\u202f': 130}
DATE = 3880847015              # seconds since 1904; always the same, so that equal letters make equal files
ACCENTED = [*range(0xC0, 0x180), 0x401, 0x407, 0x419, 0x40E, 0x439, 0x451, 0x457, 0x45E]


class Glyph:
    def __init__(self, shape, brush, kind):
        left, _, right, _ = shape.bounds
        self.shape, self.kind, self.chars = moved(shape, -left), kind, []
        self.breadth, self.height = right - left, brush.h
        self.left, self.right = _sides(self.shape, self.breadth)
        self.before = self.after = 0

    @property
    def advance(self):
        return self.before + self.breadth + self.after


def _sides(shape, breadth):
    """How far the ink stays back from the letter's left and right edge, band by band."""
    low, high = np.full(BANDS, np.inf), np.full(BANDS, -np.inf)
    for polygon in getattr(shape, 'geoms', [shape]):
        x, y = evenly(polygon.exterior, 4).T
        band = ((y - LOWEST) // BAND).astype(int)
        seen = (band >= 0) & (band < BANDS)
        np.minimum.at(low, band[seen], x[seen])
        np.maximum.at(high, band[seen], x[seen])
    return low, breadth - high


def draw(weight):
    """All glyphs of a weight by the name of their first character; letters that look alike share one."""
    glyphs, known = {}, {}
    for char, (form, kind) in LETTERS.items():
        if (form, kind) not in known:
            brush = BRUSHES[weight][kind]
            known[form, kind] = glyphs[char] = Glyph(soften(form(brush), *corners(brush)), brush, kind)
        known[form, kind].chars.append(char)
    for code in ACCENTED:
        base, *marks = unicodedata.normalize('NFD', chr(code))
        if len(marks) == 1 and marks[0] in MARKS and base in LETTERS:
            form, kind = LETTERS[{'i': 'ı', 'і': 'ı'}.get(base, base)]
            glyphs[chr(code)] = _accented(known[form, kind], marks[0], BRUSHES[weight][kind])
    for char, glyph in glyphs.items():
        glyph.chars = glyph.chars or [char]
        _space(glyph, GAP[weight])
    return glyphs


def corners(brush):
    return brush.t * .43, brush.t * .29, 14


def _accented(base, mark, brush):
    foot = 0 if mark == '\u0327' else base.shape.bounds[3] + 46
    accent = moved(soften(MARKS[mark](brush), brush.t * .25, brush.t * .2, 10), base.breadth / 2, foot)
    glyph = Glyph(both(base.shape, accent), brush, base.kind)
    glyph.base, glyph.shift = base, -min(0, accent.bounds[0])
    return glyph


def _space(glyph, gap):
    """An open side, as that of T, needs less room than an upright."""
    if glyph.kind == 'digit':
        glyph.before = (DIGIT - glyph.breadth) / 2
        glyph.after = DIGIT - glyph.breadth - glyph.before
        return
    if base := getattr(glyph, 'base', None):
        glyph.before, glyph.after = base.before - glyph.shift, base.after - (glyph.breadth - base.breadth - glyph.shift)
        return
    bands = slice(int(-LOWEST / BAND), int((min(glyph.height, glyph.shape.bounds[3]) - LOWEST) / BAND))
    open_left, open_right = (np.minimum(side[bands], 130).mean() if bands.stop > bands.start else 30 for side in (glyph.left, glyph.right))
    glyph.before, glyph.after = (max(gap - .42 * openness, 8) for openness in (open_left, open_right))


def kerning(glyphs, gap):
    """Moves two letters together until the white between them is as much as between any others."""
    chosen = [(name, glyph) for name, glyph in glyphs.items() if _kerns(glyph)]
    deepest = 2 * gap + 120
    pairs = {}
    for one, a in chosen:
        for two, b in chosen:
            if not _scripts(a) & _scripts(b) or not (one.isalpha() or two.isalpha()):
                continue
            white = a.after + a.right + b.before + b.left
            top = min(max(a.shape.bounds[3], b.shape.bounds[3]), 720)
            zone = white[int(-LOWEST / BAND):int((top - LOWEST) / BAND)]
            much = np.minimum(zone, deepest).mean()
            near = np.minimum(_nearest(a.right), 400) + a.after + np.minimum(_nearest(b.left), 400) + b.before
            move = (2 * gap + 22 - much) * .72
            move = max(min(move, 12), gap * 1.45 - near.min(), -150)
            if abs(move) >= LEAST_KERN and move < 13:
                pairs[one, two] = round(move)
    return pairs


def _nearest(side):
    """The ink of a band and of its neighbours: letters touch at corners, too."""
    wide = np.concatenate([[np.inf, np.inf], side, [np.inf, np.inf]])
    return np.min([wide[i:i + len(side)] for i in range(5)], axis=0)


def _kerns(glyph):
    char = glyph.chars[0]
    return glyph.kind != 'digit' and (char.isalpha() and (char.isascii() or '\u0400' <= char < '\u0460') or char in '.,:;!?-—’‘“”«»()…')


def _scripts(glyph):
    return {'Cyrillic' if '\u0400' <= c < '\u0500' else 'Latin' for c in glyph.chars} if glyph.chars[0].isalpha() else {'Cyrillic', 'Latin'}


def write(weight, folder):
    glyphs = draw(weight)
    name = {char: f'uni{ord(char):04X}' for char in glyphs}
    outlines, widths, characters = {}, {}, {}
    for char, glyph in glyphs.items():
        pen = TTGlyphPen(None)
        for contour in contours(moved(glyph.shape, round(glyph.before)), SCALE):
            _outline(pen, contour)
        outlines[name[char]] = pen.glyph()
        widths[name[char]] = round(glyph.advance) * SCALE
        characters.update({ord(c): name[char] for c in glyph.chars})
    for char, width in SPACES.items():
        key = f'uni{ord(char):04X}'
        outlines[key], widths[key], characters[ord(char)] = TTGlyphPen(None).glyph(), width * SCALE, key
    outlines['.notdef'], widths['.notdef'] = outlines[name['?']], widths[name['?']]

    font = FontBuilder(1000 * SCALE, isTTF=True)
    font.updateHead(created=DATE, modified=DATE)
    font.setupGlyphOrder(['.notdef', *(key for key in outlines if key != '.notdef')])
    font.setupCharacterMap(characters)
    font.setupGlyf(outlines)
    sides = font.font['glyf']
    font.setupHorizontalMetrics({key: (width, getattr(sides[key], 'xMin', 0)) for key, width in widths.items()})
    font.setupHorizontalHeader(ascent=ASCENT * SCALE, descent=DESCENT * SCALE)
    font.setupNameTable({'familyName': f'Hoard Quest {weight}', 'styleName': 'Regular', 'uniqueFontIdentifier': f'HoardQuest-{weight}',
                         'fullName': f'Hoard Quest {weight}', 'psName': f'HoardQuest-{weight}', 'version': 'Version 1.000'})
    font.setupOS2(sTypoAscender=ASCENT * SCALE, sTypoDescender=DESCENT * SCALE, usWinAscent=ASCENT * SCALE, usWinDescent=-DESCENT * SCALE,
                  sCapHeight=CAPITAL * SCALE, sxHeight=SMALL * SCALE, usWeightClass=900 if weight == 'Black' else 700, fsSelection=0x40)
    font.setupPost(keepGlyphNames=False)
    pairs = kerning(glyphs, GAP[weight])
    font.font['kern'] = _kern_table({(name[a], name[b]): move * SCALE for (a, b), move in pairs.items()})
    path = folder / f'HoardQuest-{weight}.ttf'
    font.save(path)
    print(f'{path.name}: {len(characters)} characters, {len(pairs)} pairs, {path.stat().st_size // 1024} KB')


def _outline(pen, contour):
    points = [tuple(int(round(v)) for v in point) for point, _ in contour]
    pen.moveTo(points[0])
    for (_, control), end in zip(contour, points[1:] + points[:1]):
        if control is None:
            pen.lineTo(end)
        else:
            pen.qCurveTo(tuple(int(round(v)) for v in control), end)
    pen.closePath()


def _kern_table(pairs):
    table, part = newTable('kern'), KernTable_format_0()
    part.coverage, part.format, part.tupleIndex, part.kernTable, part.apple = 1, 0, None, pairs, False
    table.version, table.kernTables = 0, [part]
    return table


if __name__ == '__main__':
    for each in BRUSHES:
        write(each, Path(__file__).parent)
