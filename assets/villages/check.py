"""Looks at drawn villages: check.py [village-2 ...]. Without names at all of them. Needs rsvg-convert (Debian: librsvg2-bin).
Names pictures that touch the edge of their canvas, and pits, pets and catapults that hide something or stand in a house. What hangs in the air
after a blow is written into crumbs.txt, to be swept by the next run of make.py."""
import pathlib
import re
import struct
import subprocess
import sys
import zlib
from concurrent.futures import ProcessPoolExecutor
from make import ART
from places import NAMES, VILLAGES, rectangles

SCALE = 4   # it looks at pictures of a quarter of their size
FILES = dict(zip(NAMES, ('home', 'statue', 'town-hall', 'market', 'wall')))
PIT = 228, 190    # how large the game shows it
TOUCH = .08       # the share of a thing that may lie over others: the tip of a leaf or a flag


def solid(picture, width=None):
    """Which pixels of a picture, a file or its text, are opaque; a quarter of them, or as many as a place of this width has."""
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


def collisions(village):
    """What comes and goes in a village, and what it would stand on: houses of any stage, and all that lives and grows on the ground."""
    places = rectangles(village)
    ground = (ART / village / 'ground.svg').read_text()
    near = ground.index('<g id="near"')
    there = {'the ground': spots(ground[:ground.index('</defs>') + 7] + ground[near:], 0, 0, 1080)}
    for name, file in FILES.items():
        left, top, width, _ = places[name]
        there[file] = set().union(*(spots(ART / village / f'{file}-{stage}.svg', left, top, width) for stage in range(1, 6)))
    pit, (wide, tall) = ART / 'raid/pit-closed.svg', PIT
    comes = {f'pit {i + 1}': spots(pit, x - wide / 2, y - 24 - tall / 2, wide) for i, (x, y) in enumerate(places['pits'])}
    comes |= {name: spots(ART / picture, *places[name][:3]) for name, picture in (('pet', 'pet/corgi.svg'), ('catapult', 'battle/catapult.svg'))}
    pairs = [(name, file) for name in comes for file in there] + [('catapult', 'pet')]
    shares = {pair: len(comes[pair[0]] & (there | comes)[pair[1]]) / len(comes[pair[0]]) for pair in pairs}
    return [f'{village} {name} stands on {file} ({share:.0%})' for (name, file), share in shares.items() if share > TOUCH]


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
