"""Looks at drawn villages: check.py [village-2 ...]. Without names at all of them. Needs rsvg-convert (Debian: librsvg2-bin).
Names pictures that touch the edge of their canvas; pits, pets and catapults that stand in a house; who lives in front and is hidden by them or by a
price; and pits that the screen cuts off. What hangs in the air after a blow is written into crumbs.txt, to be swept by the next run of make.py."""
import pathlib
import re
import struct
import subprocess
import sys
import xml.etree.ElementTree as xml
import zlib
from concurrent.futures import ProcessPoolExecutor
from make import ART
from places import NAMES, VILLAGES, places, rectangles

SCALE = 4   # it looks at pictures of a quarter of their size
FILES = dict(zip(NAMES, ('home', 'statue', 'town-hall', 'market', 'wall')))
PIT = 228, 190    # how large the game shows it
PRICE = 190, 56, 126   # how wide the button below a building is, and how far below its foot it begins and ends
TOUCH = .08       # the share of a thing that may lie over others: the tip of a leaf or a flag
HIDDEN = .05      # the share of somebody that may be hidden: the tip of an ear
FRONT = 1500      # below this, the village's story is drawn
EDGE = 16         # the least that lies between a pit and the edge of the screen
SVG = '{http://www.w3.org/2000/svg}'


def solid(picture, width=None):
    """Rows that say which pixels of a picture (a file, or its text) are opaque, at a quarter of its own size or of the given width."""
    size = ['-w', str(round(width / SCALE))] if width else ['-z', str(1 / SCALE)]
    text = picture if isinstance(picture, str) else picture.read_text()
    data, at, packed = subprocess.run(['rsvg-convert', *size], input=text.encode(), capture_output=True, check=True).stdout, 8, b''
    while at < len(data):
        size, kind = struct.unpack('>I4s', data[at:at + 8])
        if kind == b'IHDR':
            width, height = struct.unpack('>II', data[at + 8:at + 16])
        if kind == b'IDAT':
            packed += data[at + 8:at + 8 + size]
        at += 12 + size
    raw, stride, before, rows = zlib.decompress(packed), width * 4, bytearray(width * 4), []
    for y in range(height):
        start = y * (stride + 1)
        method, row = raw[start], bytearray(raw[start + 1:start + 1 + stride])
        for i in range(stride if method else 0):
            a, b, c = (row[i - 4] if i > 3 else 0), before[i], (before[i - 4] if i > 3 else 0)
            near = min((abs(b - c), 0, a), (abs(a - c), 1, b), (abs(a + b - 2 * c), 2, c))[2]
            row[i] = (row[i] + (0, a, b, (a + b) >> 1, near)[method]) & 255
        rows.append([value > 150 for value in row[3::4]])
        before = row
    return rows


def islands(rows):
    """The separate pieces of a picture, largest first, as lists of pixels."""
    left, out = {(x, y) for y, row in enumerate(rows) for x, on in enumerate(row) if on}, []
    while left:
        stack = [left.pop()]
        piece = []
        while stack:
            x, y = stack.pop()
            piece.append((x, y))
            near = {(x + i, y + j) for i in (-1, 0, 1) for j in (-1, 0, 1)} & left
            left -= near
            stack += near
        out.append(piece)
    return sorted(out, key=len, reverse=True)


def moved(picture):
    """How far a building was moved to the right and down, to stay on its canvas."""
    right, down = re.search(r'<g id="building"(?: transform="translate\((\S+) (\S+)\))?', picture.read_text()).groups(0)
    return float(right), float(down)


def look(file):
    """The sides that a picture touches, and what hangs in its air."""
    rows, (right, down), air = solid(file), moved(file), []
    standing = re.split('<g id="front"|</svg>', file.read_text())[0] + '</svg>'   # rubble lies where it should
    sides = {'top': rows[0], 'bottom': rows[-1], 'left': [row[0] for row in rows], 'right': [row[-1] for row in rows]}
    for piece in islands(solid(standing))[1:] if file.stem.endswith('-damaged') else ():
        xs, ys = zip(*((x * SCALE - right, y * SCALE - down) for x, y in piece))
        air.append(f'{min(xs) - 7:.0f} {min(ys) - 7:.0f} {max(xs) - min(xs) + 19:.0f} {max(ys) - min(ys) + 19:.0f}')
    return [side for side, line in sides.items() if sum(line) > 1], air


def spots(picture, left, top, width):
    """The opaque pixels of a picture that is shown there."""
    return {(x + round(left / SCALE), y + round(top / SCALE)) for y, row in enumerate(solid(picture, width)) for x, on in enumerate(row) if on}


def story(village):
    """The inhabitants and things at the front of a village, each with its pixels; weeds are left out."""
    ground = xml.fromstring((ART / village / 'ground.svg').read_text())
    groups = [group for group in ground if group.get('id') in ('near', 'living')]
    for group, thing in [(group, thing) for group in groups for thing in group] + [(ground, thing) for thing in ground if thing.get('data-pivot')]:
        if name := thing.get('id') or thing.get('href', '').removeprefix('#').removesuffix('-thing'):
            alone = xml.Element(ground.tag, ground.attrib)
            alone.extend(ground.findall(SVG + 'defs'))
            xml.SubElement(alone, SVG + 'g', {} if group is ground else group.attrib).append(thing)
            seen = spots(xml.tostring(alone, encoding='unicode'), 0, 0, 1080)
            if max((y for _, y in seen), default=0) * SCALE > FRONT:
                yield name, seen


def price(x, y):
    """The pixels that the price button covers below a building whose foot is at (x, y)."""
    wide, top, bottom = PRICE
    return {(i, j) for i in range(round((x - wide / 2) / SCALE), round((x + wide / 2) / SCALE)) for j in range(round((y + top) / SCALE), round((y + bottom) / SCALE))}


def collisions(village):
    """Finds pits, pet and catapult that stand on a house of any stage or on things on the ground, and inhabitants that these or a price hide."""
    feet, pits, *_ = places(village)
    plots = rectangles(village)
    ground = (ART / village / 'ground.svg').read_text()
    near = ground.index('<g id="near"')
    there = {'the ground': spots(ground[:ground.index('</defs>') + 7] + ground[near:], 0, 0, 1080)}
    for name, file in FILES.items():
        left, top, width, _ = plots[name]
        there[file] = set().union(*(spots(ART / village / f'{file}-{stage}.svg', left, top, width) for stage in range(1, 6)))
    pit, (wide, tall) = ART / 'raid/pit-closed.svg', PIT
    comes = {f'pit {i + 1}': spots(pit, x - wide / 2, y - 24 - tall / 2, wide) for i, (x, y) in enumerate(pits)}
    comes |= {name: spots(ART / picture, *plots[name][:3]) for name, picture in (('pet', 'pet/corgi.svg'), ('catapult', 'battle/catapult.svg'))}
    pairs = [(name, file) for name in comes for file in there] + [('catapult', 'pet')]
    shares = {pair: len(comes[pair[0]] & (there | comes)[pair[1]]) / len(comes[pair[0]]) for pair in pairs}
    found = [f'{village} {name} stands on {file} ({share:.0%})' for (name, file), share in shares.items() if share > TOUCH]
    found += [f'{village} pit {i + 1} is cut off by the screen' for i, (x, _) in enumerate(pits) if not wide / 2 + EDGE <= x <= 1080 - wide / 2 - EDGE]
    covers = comes | {f'price of the {FILES[name]}': price(*foot) for name, foot in feet.items()}
    hidden = [(name, thing, len(covers[name] & seen) / len(seen)) for thing, seen in story(village) for name in covers]
    return found + [f'{village} {name} hides {thing} ({share:.0%})' for name, thing, share in hidden if share > HIDDEN]


def main(*wanted):
    memory = pathlib.Path(__file__).parent / 'crumbs.txt'
    crumbs = set(memory.read_text().splitlines())
    files = [file for village in wanted or VILLAGES for file in sorted((ART / village).glob('*-?*.svg'))]
    with ProcessPoolExecutor() as workers:
        for file, (edges, air) in zip(files, workers.map(look, files, chunksize=8)):
            if edges:
                print(file.parent.name, file.stem, 'touches', *edges)
            crumbs.update(f'{file.parent.name}/{file.stem.removesuffix("-damaged")} {piece}' for piece in air)
        for found in workers.map(collisions, wanted or VILLAGES):
            print(*found, sep='\n', end='\n' if found else '')
    memory.write_text('\n'.join(sorted(crumbs)) + '\n')


if __name__ == '__main__':
    main(*sys.argv[1:])
