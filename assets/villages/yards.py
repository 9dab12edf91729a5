"""What the buildings stand on: one plot for each people, made of what lies about there. Drawn round (0, 0), about 200 x 86 to each side.
The front middle (80 to each side, 20 to 70 below) stays plain: there lie the stars."""
from land import *


def boards(gap, colour, chance, width=4):
    """The lines between boards that run like the fronts of the houses, with a nail and some grain here and there."""
    rows = ''.join(f'M-240 {y}H240' for y in range(-130, 140, gap))
    grain = ''.join(f'M{chance.randint(-190, 150)} {y + gap * .45:.0f}h{chance.randint(18, 46)}' for y in range(-130, 140, gap) for _ in range(3))
    joints = ''.join(f'M{chance.randint(-150, 150)} {y}v{gap}' for y in range(-130, 140, gap) for _ in range(2))
    return f'<g transform="matrix(1 {SLOPE} 0 1 0 0)">' + line(rows + joints, colour, width) + line(grain, colour, 3, .6) + '</g>'


def stand(g, x, y, draw):
    """Something that stands on the plot, drawn round its foot (0, 0)."""
    g.add(f'<g transform="translate({at((x, y))})">')
    draw()
    g.add('</g>')


def floor(g, d, top, side, edge, deep=13, inside='', width=3.5):
    """A flat thing with a visible front side; `inside` is clipped to its top."""
    name = g.call('floor')
    g.defs.append(f'<path id="{name}-top" d="{d}"/><clipPath id="{name}-clip"><use href="#{name}-top"/></clipPath>')
    use = f'<use href="#{name}-top"'
    sides = ''.join(f'{use} x="{num(x)}" y="{num(y)}"/>' for x, y in ((0, deep - k) for k in range(0, deep, 6)))
    g.add(f'<g fill="{side}"><g stroke="{edge}" stroke-width="{2 * width - 1}">{sides}</g>{sides}</g>{use} fill="{g.colour(top)}"/>'
          + (f'<g clip-path="url(#{name}-clip)">{inside}</g>' if inside else '') + f'<g clip-path="url(#{name}-clip)">{use} y="3" fill="none" stroke="#FFF" stroke-width="4" opacity=".5"/></g>{use} fill="none" stroke="{edge}" stroke-width="{width}"/>')


def piece(g, d, colour, edge, width=3.5):
    """A small part with an edge in its own colour: plots lie further back than the houses on them."""
    g.add(f'<path d="{d}" fill="{g.colour(colour)}" stroke="{edge}" stroke-width="{width}"/>')


def blob(rx, ry, wild, seed):
    """A piece of ground that nobody has drawn with a ruler."""
    return curve(lot(0, 0, rx, ry, wild, seed))


def hedge(rx, ry, bumps, y=0):
    """The same with a round edge: what grows round a house."""
    points = lot(0, y, rx, ry, count=bumps)
    return 'M' + at(points[0]) + ''.join(f'A{num(r)} {num(r)} 0 0 1 {at(b)}' for a, b in zip(points, points[1:] + points[:1]) for r in (math.hypot(a[0] - b[0], a[1] - b[1]) * .56,)) + 'Z'


def court(g):
    """A watered garden round pale sandstone: green is what a palace is made of here."""
    g.add(fill(blob(208, 87, .04, 3), '#6FAF4A') + fill(blob(202, 81, .04, 3), '#93CC5A'))
    floor(g, blob(178, 70, .02, 4), '#FFE9BC', '#D09660', '#B9804F', 8, line(oval(0, 0, 128, 46) + oval(0, 0, 84, 28) + 'M-170 0H-128M128 0H170M0 -66V-46M0 46V66M-120 -46L-92 -32M120 -46L92 -32M-120 46L-92 32M120 46L92 32', '#E6B87C', 4))


def meadow(g):
    """Trodden earth in high clover, with a fence behind."""
    piece(g, hedge(200, 82, 30, 7), '#4FA33F', '#37803A')
    g.add(fill(hedge(196, 80, 30), '#84CB4E'))
    piece(g, blob(172, 68, .035, 4), '#E3BF84', '#A9854E')
    g.add(fill(blob(150, 52, .05, 9), '#EFD09A') + fill(''.join(puffy(x, y, 6, 5, 4) for x, y in ((-186, -6), (-174, 38), (180, -24), (188, 20), (160, 52), (-150, -52))), '#FFFFFF'))


def marble(g):
    """Two steps of marble; the sea runs round them in mosaic."""
    floor(g, blob(204, 84, 0, 0), '#F6F3FB', '#C6C3DE', '#8E90BC', 12)
    g.add(f'<path d="{oval(0, 3, 191, 76)}" fill="none" stroke="#3F82D8" stroke-width="10" stroke-linecap="butt" stroke-dasharray="15 9"/>')
    floor(g, blob(174, 66, 0, 0), '#FFFDF6', '#C6C3DE', '#9A9BC4', 8, line('M0 -90L-260 30M0 -90L260 30M0 -90L-130 90M0 -90L130 90', '#E3DFEE', 4) + line(oval(0, 0, 110, 40), '#E3DFEE', 4))


def ruin(g):
    """Slabs of an older town; moss has moved in between."""
    piece(g, blob(206, 88, .03, 3), '#3E8A4A', '#2A6A40')
    slabs = (((-120, -20), (-90, -46), (60, -50), (124, -22), (130, 44), (70, 72), (-80, 70), (-132, 40)), ((-190, -12), (-134, -28), (-142, 22), (-186, 24)), ((-176, 34), (-142, 32), (-96, 70), (-128, 66)), ((-168, -30), (-104, -62), (-98, -50), (-136, -36)), ((-86, -66), (-6, -78), (-4, -58), (-82, -56)), ((10, -78), (92, -68), (84, -54), (12, -58)),
             ((108, -64), (170, -34), (136, -28), (98, -52)), ((140, -18), (188, -18), (192, 20), (142, 16)), ((142, 28), (184, 30), (132, 66), (104, 66)))
    for d in (poly(s, 9) for s in slabs):
        g.add(f'<path d="{d}" transform="translate(0 7)" fill="#8C9468" stroke="#5E7A4C" stroke-width="4"/><path d="{d}" fill="#DDD8B0" stroke="#6E8A56" stroke-width="3.500"/>')
    g.add(line('M-60 -30l22 12l-6 16M150 -6l14 8M-168 2l12 8', '#A8AB80', 4) + fill(puffy(-116, 44, 20, 9, 6) + puffy(104, -34, 22, 9, 6) + puffy(-150, -26, 12, 6, 5), '#6DB84E'))


def raked(g):
    """Raked sand within moss, and three stones that mean something."""
    piece(g, hedge(200, 82, 24, 7), '#5C9A6A', '#46795A')
    g.add(fill(hedge(195, 79, 24), '#8CC77F'))
    floor(g, blob(174, 68, .02, 4), '#F7EDDF', '#B79AA0', '#9A7C8E', 7, line(''.join(oval(0, 0, 60 + i * 22, 20 + i * 9.5) for i in range(6)), '#DCCBC0', 4))
    for x, y, r in ((-172, -22, 17), (-152, -36, 12), (172, 24, 13)):
        stand(g, x, y, lambda: piece(g, f'M{-r} 4Q{-r} {-r} 0 {-r}T{r} 4Q0 12 {-r} 4Z', '~#A79BC0', '#5E4A78'))


def shell(g):
    """A shell large enough for a house."""
    d = hedge(196, 80, 22)
    ribs = ''.join(f'M0 -86L{220 * math.cos(a):.0f} {92 * math.sin(a):.0f}' for a in (math.pi * i / 11 - .02 for i in range(12)))
    floor(g, d, '#FFD9D2', '#D9798F', '#B85A7E', 13, line(ribs, '#F5ACB4', 7) + fill(oval(0, 2, 150, 52), '#FFF0DE', .8) + fill(oval(0, -70, 60, 20), '#F590A4', .6))


def steps(g):
    """A ledge of the mountain, under fresh snow."""
    floor(g, blob(204, 84, .025, 6), '#DAD2E8', '#8F86B4', '#7A72A4', 15)
    floor(g, blob(182, 70, .02, 9), '#F6F1F8', '#B3AACF', '#9D94C0', 7, line(oval(0, 0, 120, 42) + 'M-190 0H-120M120 0H190M-70 -66L-52 -38M70 -66L52 -38M-70 66L-52 38M70 66L52 38', '#DCD3E8', 4))
    for x, y, w in ((-184, 20, 34), (-146, -50, 40), (152, -50, 36), (186, 26, 26)):
        stand(g, x, y, lambda: piece(g, f'M{-w} 6Q{-w} -9 {-w * .4:.0f} -9Q0 -22 {w * .4:.0f} -9Q{w} -9 {w} 6Q0 15 {-w} 6Z', '#FFFFFF', '#A9B2DC', 3))


def deck(g):
    """Planks of a ship that came no further, washed round by the tide."""
    g.add(fill(blob(212, 92, .03, 5), '#FFE6B4', .75))
    floor(g, blob(190, 76, .028, 8), '#E3A66C', '#8E5148', '#8A4F44', 10, boards(22, '#B87850', random.Random(8)))


def island(g):
    """An island of glazed bricks; the river is led all the way round."""
    floor(g, blob(206, 86, 0, 0), '#F0B87C', '#B9744F', '#8A5548', 9)
    g.add(f'<path d="{oval(0, 2, 197, 80)}" fill="none" stroke="#2F62C9" stroke-width="7" stroke-linecap="butt" stroke-dasharray="12 12"/>')
    piece(g, oval(0, 3, 186, 73), '#4F7FF0', '#2C4FA8', 4)
    g.add(line('M-178 8q12 -8 24 0M-160 36q12 -7 24 0M140 40q12 -7 24 0M152 -20q12 -7 22 0M-140 -44q12 -7 24 0', '#CFE0FF', 4))
    floor(g, blob(160, 59, 0, 0), '#FFDDAE', '#C98252', '#9A5F48', 9, line('M-160 -24H160M-160 12H160M-60 -60V-24M60 -60V-24M-110 -24V12M110 -24V12', '#EFC490', 4))


def paddy(g):
    """Terraces of rice, and a mat on the driest."""
    for i, (rx, ry, y) in enumerate(((206, 86, 4), (188, 74, -3), (168, 62, -8))):
        floor(g, blob(rx, ry, .02, 11 + i), ('#9ADCC0', '#A8E27A', '#8FD98A')[i], '#3F8F4A', '#3A8550', 8, line(''.join(f'M{x} {y0}v-9m6 9v-7' for x in range(-200, 200, 27) for y0 in (-52 + i * 3, 8, 46, 66)), '#4FA84E', 3.5) if i < 2 else '')
    floor(g, blob(142, 48, 0, 0), '#FFE0A4', '#D99A55', '#B9804A', 4, line(oval(0, -6, 112, 36) + oval(0, -6, 80, 24) + oval(0, -6, 46, 12), '#F2C47C', 5) + line(oval(0, -6, 130, 42), '#E8604A', 6))


def pasture(g):
    """Cut grass within a dry wall; geraniums on top."""
    floor(g, blob(204, 84, .02, 2), '#8FD656', '#5C9E48', '#3F8444', 10, fill(blob(150, 56, .03, 6), '#F1E2C2') + line(''.join(f'M{x} {y}h.1' for x, y in ((-130, -8), (-112, 26), (122, -16), (108, 30), (-90, -34), (84, -40))), '#DCC6A0', 13))
    for side in (-1, 1):
        for i in range(5):
            a = math.radians(196 + i * 13) if side < 0 else math.radians(344 - i * 13)
            x, y = 194 * math.cos(a), 74 * math.sin(a)
            piece(g, rect(x - 19, y - 22, 38, 25, 10), ('#F1EDF8', '#D9D3EA')[i % 2], '#7C7A9C', 4)
            if i % 2 == 0:
                g.add(fill(puffy(x, y - 24, 13, 6, 6), '#4FA33F') + fill(oval(x - 7, y - 27, 5) + oval(x + 6, y - 26, 5) + oval(x, y - 32, 5), '#F2463C'))


def logs(g):
    """Birch logs, side by side."""
    back, tops, ends = '', '', ''
    for i in range(-8, 9):
        x, w = i * 23.5, 12.5
        top, low = -66 + abs(i) ** 2 * .55, 66 - abs(i) ** 2 * .5
        tops += f'<path d="M{x * .88 - w * .9:.0f} {top:.0f}Q{x * .88:.0f} {top - 9:.0f} {x * .88 + w * .9:.0f} {top:.0f}L{x + w:.0f} {low:.0f}H{x - w:.0f}Z" fill="{("#FBEFD6", "#F3E2C2")[i % 2]}" stroke="#C9AC86" stroke-width="3.500"/>'
        if abs(i) > 3:
            tops += line(f'M{x * .95 - 5:.0f} {top + 30 + i % 3 * 12:.0f}h8M{x * .97:.0f} {top + 62 + i % 2 * 9:.0f}h7', '#5E4A6A', 4)
        ends += f'<path d="{oval(x, low + 4, w, 13)}" fill="#F7D08C" stroke="#9A6A44" stroke-width="4"/>' + line(oval(x, low + 4, 4.5, 5), '#D9A05E', 3)
    g.add(fill(oval(0, 24, 214, 76), '#7E7A3C', .35) + tops + ends)


def piazza(g):
    """Bricks laid in rings, within a kerb of pale stone."""
    rings = ''.join(line(oval(0, 0, 30 + i * 24, 11 + i * 9.4), '#DB8E62', 4) for i in range(7))
    spokes = line(''.join(f'M{at((60 * math.cos(a), 23 * math.sin(a)))}L{at((200 * math.cos(a), 80 * math.sin(a)))}' for a in (math.tau * i / 20 for i in range(20))), '#DB8E62', 3)
    floor(g, blob(204, 84, 0, 0), '#FFF0D2', '#B9806A', '#A0685A', 12)
    floor(g, blob(184, 73, 0, 0), '#F2AE80', '#D99A74', '#C98A68', 3, rings + spokes)


def cobbles(g):
    """Cobbles that shine by moonlight, and a railing nobody leans on."""
    floor(g, blob(204, 84, 0, 0), '#8B7FC4', '#463A82', '#2F2560', 12, line(''.join(f'M{x + (r % 2) * 17} {-78 + r * 18}h13' for r in range(10) for x in range(-210, 210, 34)), '#A79CDA', 11) + fill(oval(0, 14, 128, 46), '#A398D6'))
    for side in (-1, 1):
        spots = [(190 * math.cos(math.radians(a)) * side, 76 * math.sin(math.radians(a))) for a in (-6, -20, -34, -48, -62)]
        rail = path([(x, y - 30) for x, y in spots]) + path([(x, y - 12) for x, y in spots])
        g.add(line(rail, '#2A2058', 7) + line(''.join(f'M{at((x, y))}v-40' for x, y in spots), '#2A2058', 7) + fill(''.join(path([(x - 7, y - 38), (x, y - 54), (x + 7, y - 38)], True) for x, y in spots), '#FFC34A'))


def plate(g):
    """An iron lid over the fire."""
    g.add(fill(oval(0, 12, 226, 98), '#FF8A36', .4) + fill(oval(0, 11, 211, 89), '#FFC24A'))
    rivets = [(180 * math.cos(a), 68 * math.sin(a)) for a in (math.tau * i / 14 for i in range(14))]
    floor(g, blob(200, 80, 0, 0), '#A59CC6', '#4A3A6E', '#3F2F60', 9, line(oval(0, 0, 156, 56) + 'M-156 0H-60M60 0H156M0 -56V-20M0 20V56', '#857AAC', 5) + fill(''.join(oval(x, y + 3, 9, 7) for x, y in rivets), '#5E5088') + fill(''.join(oval(x, y, 8, 6) for x, y in rivets), '#DAD3EC'))


def snowyard(g):
    """Boards, swept clean; the snow lies where it was thrown."""
    piece(g, hedge(200, 80, 17, 7), '#8FA9D6', '#7F9ACB'), piece(g, hedge(197, 78, 17, -3), '#FFFFFF', '#BFD0EE', 3)
    floor(g, blob(160, 60, .03, 8), '#DDAE80', '#9A6A5A', '#A07060', 6, boards(23, '#C08E68', random.Random(4)))
    g.add(fill(puffy(-146, 34, 32, 13, 7) + puffy(144, -30, 36, 13, 7) + puffy(-122, -44, 30, 11, 7), '#FFFFFF') + line('M-176 10q14 8 26 4M160 20q12 6 20 0', '#C3D6F2', 5))


def biscuit(g):
    """A biscuit with icing. The stars are not for eating."""
    floor(g, hedge(194, 78, 26, 2), '#F0BC74', '#C07F45', '#A05F3C', 15, line(''.join(f'M{x} {y}h.1' for x, y in ((-186, 8), (-160, 48), (184, -6), (166, 44), (-150, -48), (150, -50))), '#C98A4C', 11))
    drips = curve([((166 + (10 if i % 2 else -7)) * math.cos(a), (62 + (8 if i % 2 else -5)) * math.sin(a)) for i in range(18) for a in (2 * math.pi * i / 18,)])
    floor(g, drips, '#FFC2DD', '#E87FB0', '#C9588F', 6)
    for i, (x, y) in enumerate(((-140, -10), (-118, 20), (-126, -32), (138, -14), (120, 22), (108, -38), (-96, -46), (144, 8), (-146, 14))):
        g.add(line(f'M{x} {y}l{(9, -8, 10)[i % 3]} {(5, 6, -5)[i % 3]}', ('#FFFFFF', '#7FD0F0', '#FFD95A', '#A86AE0')[i % 4], 6))


def stilts(g):
    """Boards on posts, a hand's breadth above the bog."""
    piece(g, blob(212, 90, .03, 7), '#4A8A72', '#3F7A66'), g.add(fill(blob(202, 81, .03, 7), '#86C9A4') + line('M-190 20q16 -8 32 0M150 56q14 -7 28 0M160 -34q12 -6 24 0', '#E3F5CF', 4))
    for x, y in ((-150, 40), (-70, 64), (40, 68), (130, 50)):
        piece(g, rect(x - 7, y, 14, 26, 4), '#6B443F', '#55343A')
    floor(g, blob(176, 66, .025, 12), '#D3A274', '#7A5048', '#7A5048', 9, boards(21, '#AE7E5C', random.Random(6)))
    g.add(fill(puffy(-138, -38, 22, 9, 6) + puffy(150, 36, 24, 10, 6) + puffy(-156, 34, 16, 7, 5), '#8CC75A'))
    for x, y in ((-172, -16), (174, -18)):
        stand(g, x, y, lambda: (piece(g, rect(-8, -34, 16, 42, 4), '#8A5A4C', '#55343A'), piece(g, oval(0, -34, 8, 4), '#D3A274', '#55343A', 3)))


def stump(g):
    """What is left of a very old tree."""
    d = blob(192, 76, .025, 15)
    for x, y, w in ((-188, 30, 30), (186, 34, 32), (-120, 74, 30), (126, 74, 30)):
        piece(g, f'M{x - w} {y + 26}Q{x} {y + 16} {x - 12 if x > 0 else x + 12} {y - 24}L{x + 30} {y}Q{x + w * .5:.0f} {y + 20} {x + w} {y + 28}Q{x} {y + 36} {x - w} {y + 26}Z', '#6B4648', '#4E3040', 4)
    floor(g, d, '#EFC995', '#7A5148', '#4E3040', 24, line(''.join(blob(172 - i * 30, 66 - i * 12, .02, 20 + i) for i in range(5)), '#D6A670', 4.5) + line('M120 20L196 44M-110 -30L-170 -52', '#B98A58', 5))
    g.add(line(''.join(f'M{x} {82 - abs(x) ** 2 / 700:.0f}v13' for x in range(-150, 160, 25)), '#4E3040', 4, .7))
