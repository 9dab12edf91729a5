"""What the buildings stand on: one plot for each people, made of what lies about there. Drawn round (0, 0), about 200 x 86 to each side.
The front middle (80 to each side, 20 to 70 below) stays plain: there lie the stars."""
from land import *


def turned(draw):
    """A plot with straight edges: it is laid on the ground in the same direction as the houses."""
    draw.turned = True
    return draw


def drop(g, deep):
    """Straight down on the screen, also from a plot that is still to be turned."""
    a, b, c, d = LAID
    return (-c * deep / (a * d - b * c), a * deep / (a * d - b * c)) if g.turned else (0, deep)


def upright(g, x, y, draw):
    """Something that stands on a turned plot: drawn round its foot (0, 0), it stays upright."""
    a, b, c, d = (v / (LAID[0] * LAID[3] - LAID[1] * LAID[2]) for v in LAID)
    g.add(f'<g transform="translate({at((x, y))}) matrix({num3(d)} {num3(-b)} {num3(-c)} {num3(a)} 0 0)">')
    draw()
    g.add('</g>')


def floor(g, d, top, side, edge, deep=13, inside='', width=4.5):
    """A flat thing with a visible front side; `inside` is clipped to its top."""
    name = g.call('floor')
    g.defs.append(f'<path id="{name}-top" d="{d}"/><clipPath id="{name}-clip"><use href="#{name}-top"/></clipPath>')
    use = f'<use href="#{name}-top"'
    sides = ''.join(f'{use} x="{num(x)}" y="{num(y)}"/>' for x, y in (drop(g, deep - k) for k in range(0, deep, 2 if g.turned else 6)))
    g.add(f'<g fill="{side}"><g stroke="{edge}" stroke-width="{2 * width - 1}">{sides}</g>{sides}</g>{use} fill="{g.colour(top)}"/>'
          + (f'<g clip-path="url(#{name}-clip)">{inside}</g>' if inside else '') + f'<g clip-path="url(#{name}-clip)">{use} y="3" fill="none" stroke="#FFF" stroke-width="4" opacity=".5"/></g>{use} fill="none" stroke="{edge}" stroke-width="{width}"/>')


def piece(g, d, colour, edge, width=4.5):
    """A small part with an edge in its own colour: plots lie further back than the houses on them."""
    g.add(f'<path d="{d}" fill="{g.colour(colour)}" stroke="{edge}" stroke-width="{width}"/>')


def blob(rx, ry, wild, seed, count=14):
    """An oval that nobody has drawn with compasses."""
    chance = random.Random(seed)
    return curve([(rx * k * math.cos(a), ry * k * math.sin(a)) for i in range(count) for a, k in ((2 * math.pi * i / count, 1 + chance.uniform(-wild, wild)),)])


@turned
def court(g):
    """A watered garden within sandstone: green is what a palace is made of here."""
    floor(g, poly([(-196, -80), (196, -80), (196, 80), (-196, 80)], 12), '#FFE2A6', '#C4804F', '#8E5540', 16, line('M-200 -40H200M-200 0H200M-200 40H200M-130 -90V90M-65 -90V90M0 -90V90M65 -90V90M130 -90V90', '#E0B070', 4), 6)
    piece(g, rect(-172, -56, 344, 112, 8), '#6FB548', '#4C8A3E', 5)
    g.add(fill(rect(-166, -50, 332, 40, 6), '#8CCB55', .8) + fill(rect(-44, -20, 88, 100, 0), '#FFE2A6') + line('M-44 -20V56M44 -20V56', '#C89058', 4) + line('M-44 8H44M-44 36H44', '#E0B070', 4))


def meadow(g):
    """Trodden earth in high clover, with a fence behind."""
    piece(g, puffy(0, 7, 200, 82, 30), '#4FA33F', '#37803A')
    g.add(fill(puffy(0, 0, 196, 80, 30, .1), '#84CB4E'))
    piece(g, blob(172, 68, .035, 4), '#E3BF84', '#A9854E')
    g.add(fill(blob(150, 52, .05, 9), '#EFD09A') + fill(''.join(puffy(x, y, 6, 5, 4) for x, y in ((-186, -6), (-174, 38), (180, -24), (188, 20), (160, 52), (-150, -52))), '#FFFFFF'))


def marble(g):
    """Two steps of marble; the sea runs round them in mosaic."""
    floor(g, oval(0, 4, 204, 84), '#F6F3FB', '#C6C3DE', '#8E90BC', 12)
    g.add(f'<path d="{oval(0, 3, 191, 76)}" fill="none" stroke="#3F82D8" stroke-width="10" stroke-linecap="butt" stroke-dasharray="15 9"/>')
    floor(g, oval(0, -3, 174, 66), '#FFFDF6', '#C6C3DE', '#9A9BC4', 8, line('M0 -90L-260 30M0 -90L260 30M0 -90L-130 90M0 -90L130 90', '#E3DFEE', 4) + line(oval(0, 0, 110, 40), '#E3DFEE', 4))


def ruin(g):
    """Slabs of an older town; moss has moved in between."""
    piece(g, blob(206, 88, .03, 3, 18), '#3E8A4A', '#2A6A40')
    slabs = (((-120, -20), (-90, -46), (60, -50), (124, -22), (130, 44), (70, 72), (-80, 70), (-132, 40)), ((-190, -12), (-134, -28), (-142, 22), (-186, 24)), ((-176, 34), (-142, 32), (-96, 70), (-128, 66)), ((-168, -30), (-104, -62), (-98, -50), (-136, -36)), ((-86, -66), (-6, -78), (-4, -58), (-82, -56)), ((10, -78), (92, -68), (84, -54), (12, -58)),
             ((108, -64), (170, -34), (136, -28), (98, -52)), ((140, -18), (188, -18), (192, 20), (142, 16)), ((142, 28), (184, 30), (132, 66), (104, 66)))
    for d in (poly(s, 9) for s in slabs):
        g.add(f'<path d="{d}" transform="translate(0 7)" fill="#8C9468" stroke="#5E7A4C" stroke-width="4"/><path d="{d}" fill="#DDD8B0" stroke="#6E8A56" stroke-width="3.500"/>')
    g.add(line('M-60 -30l22 12l-6 16M150 -6l14 8M-168 2l12 8', '#A8AB80', 4) + fill(puffy(-116, 44, 20, 9, 6) + puffy(104, -34, 22, 9, 6) + puffy(-150, -26, 12, 6, 5), '#6DB84E'))


@turned
def raked(g):
    """Raked sand in a wooden frame, and three stones that mean something."""
    d = poly([(-196, -80), (196, -80), (196, 80), (-196, 80)], 18)
    rings = ''.join(oval(0, 4, 120 + i * 17, 44 + i * 10) for i in range(5))
    floor(g, d, '#F7EDDF', '#7E5568', '#6B4460', 12, line(rings, '#DCCBC0', 4.5) + line(d, '#B0708A', 15))
    for x, y, r in ((-168, -26, 17), (-150, -42, 12), (170, 24, 13)):
        upright(g, x, y, lambda: piece(g, f'M{-r} 4Q{-r} {-r} 0 {-r}T{r} 4Q0 12 {-r} 4Z', '~#A79BC0', '#5E4A78', 4))


def shell(g):
    """A shell large enough for a house."""
    d = puffy(0, 0, 196, 80, 22, .07)
    ribs = ''.join(f'M0 -86L{220 * math.cos(a):.0f} {92 * math.sin(a):.0f}' for a in (math.pi * i / 11 - .02 for i in range(12)))
    floor(g, d, '#FFD9D2', '#D9798F', '#B85A7E', 13, line(ribs, '#F5ACB4', 7) + fill(oval(0, 2, 150, 52), '#FFF0DE', .8) + fill(oval(0, -70, 60, 20), '#F590A4', .6))


@turned
def steps(g):
    """A terrace cut into the mountain, under fresh snow."""
    floor(g, poly([(-204, -84), (204, -84), (204, 84), (-204, 84)], 14), '#DAD2E8', '#8F86B4', '#6F6898', 16)
    floor(g, poly([(-180, -74), (180, -74), (180, 60), (-180, 60)], 12), '#F1EAF3', '#A79DC6', '#8A80B0', 9, line('M-200 -22H200M-200 20H200M-70 -70L-84 -22M60 -70L72 -22M-130 -22L-140 20M120 -22L134 20', '#D5CBE2', 4))
    for x, y, w in ((-184, 26, 34), (-150, -58, 40), (158, -54, 36), (190, 34, 26), (60, -68, 30)):
        upright(g, x, y, lambda: piece(g, f'M{-w} 6Q{-w} -9 {-w * .4:.0f} -9Q0 -22 {w * .4:.0f} -9Q{w} -9 {w} 6Q0 15 {-w} 6Z', '#FFFFFF', '#8A8FC0', 3.5))


@turned
def deck(g):
    """Planks of a ship that came no further."""
    g.add(fill(blob(208, 90, .03, 5), '#FFE6B4', .7))
    chance, rows = random.Random(8), ''
    for i in range(7):
        y, h = -70 + i * 21, 21
        a, b = -182 - chance.uniform(0, 22), 182 + chance.uniform(0, 22)
        g.add(f'<path d="{rect(a, y, b - a, h, 4)}" transform="translate({at(drop(g, 10))})" fill="#8E5148" stroke="#74393F" stroke-width="6"/>')
        rows += f'<path d="{rect(a, y, b - a, h, 4)}" fill="{("#E3A66C", "#DD9E65")[i % 2]}" stroke="#B0704E" stroke-width="3.500"/>'
        rows += line(f'M{a + 12:.0f} {y + 10}h.1M{b - 12:.0f} {y + 10}h.1', '#74393F', 7) + line(f'M{a + 30:.0f} {y + 13}h{chance.randint(20, 40)}M{b - 66:.0f} {y + 8}h{chance.randint(16, 34)}', '#C27F50', 3)
    g.add(rows)


def island(g):
    """An island of glazed bricks; the river is led all the way round."""
    floor(g, oval(0, 0, 206, 86), '#F0B87C', '#B9744F', '#8A5548', 9)
    g.add(f'<path d="{oval(0, 2, 197, 80)}" fill="none" stroke="#2F62C9" stroke-width="7" stroke-linecap="butt" stroke-dasharray="12 12"/>')
    piece(g, oval(0, 3, 186, 73), '#4F7FF0', '#2C4FA8', 4)
    g.add(line('M-178 8q12 -8 24 0M-160 36q12 -7 24 0M140 40q12 -7 24 0M152 -20q12 -7 22 0M-140 -44q12 -7 24 0', '#CFE0FF', 4))
    floor(g, oval(0, -3, 160, 59), '#FFDDAE', '#C98252', '#9A5F48', 9, line('M-160 -24H160M-160 12H160M-60 -60V-24M60 -60V-24M-110 -24V12M110 -24V12', '#EFC490', 4))


@turned
def paddy(g):
    """Terraces of rice, and a mat on the driest."""
    for i, (rx, ry, y) in enumerate(((206, 86, 4), (188, 74, -3), (168, 62, -8))):
        floor(g, blob(rx, ry, .02, 11 + i), ('#9ADCC0', '#A8E27A', '#8FD98A')[i], '#3F8F4A', '#2F7A48', 8, line(''.join(f'M{x} {y0}v-9m6 9v-7' for x in range(-200, 200, 27) for y0 in (-52 + i * 3, 8, 46, 66)), '#4FA84E', 3.5) if i < 2 else '')
    d = poly([(-112, -46), (112, -46), (142, 54), (-142, 54)], 8)
    floor(g, d, '#FFE0A4', '#D99A55', '#B0703E', 4, line(''.join(f'M-160 {y}H160' for y in range(-36, 60, 18)), '#F2C47C', 5) + line('M-104 -46L-132 54M104 -46L132 54', '#E8604A', 8))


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


@turned
def piazza(g):
    """Bricks laid like fishbones, within a frame of pale stone."""
    d = poly([(-196, -80), (196, -80), (196, 80), (-196, 80)], 18)
    bones = ''.join(f'M{x} {y}l14 -9l14 9' for x in range(-210, 210, 28) for y in range(-66, 90, 15))
    floor(g, d, '#F0A878', '#B0705A', '#8F5348', 12, line(bones, '#DB8E62', 4) + line(d, '#FFF0D2', 24) + fill(oval(0, 10, 120, 40), '#F6BC90', .75))


def cobbles(g):
    """Cobbles that shine by moonlight, and a railing nobody leans on."""
    floor(g, oval(0, 2, 204, 84), '#8B7FC4', '#463A82', '#2F2560', 12, line(''.join(f'M{x + (r % 2) * 17} {-78 + r * 18}h13' for r in range(10) for x in range(-210, 210, 34)), '#A79CDA', 11) + fill(oval(0, 14, 128, 46), '#A398D6'))
    for side in (-1, 1):
        spots = [(190 * math.cos(math.radians(a)) * side, 76 * math.sin(math.radians(a))) for a in (-6, -20, -34, -48, -62)]
        rail = path([(x, y - 30) for x, y in spots]) + path([(x, y - 12) for x, y in spots])
        g.add(line(rail, '#2A2058', 7) + line(''.join(f'M{at((x, y))}v-40' for x, y in spots), '#2A2058', 7) + fill(''.join(path([(x - 7, y - 38), (x, y - 54), (x + 7, y - 38)], True) for x, y in spots), '#FFC34A'))


@turned
def plate(g):
    """An iron plate over the fire."""
    d = poly([(-196, -80), (196, -80), (196, 80), (-196, 80)], 18)
    g.add(f'<path d="{d}" fill="#FF8A36" stroke="#FF8A36" stroke-width="26" opacity=".45" transform="translate(0 8)"/><path d="{d}" fill="#FFC24A" stroke="#FFC24A" stroke-width="13" transform="translate(0 9)"/>')
    rivets = ((-176, -60), (-100, -62), (100, -62), (176, -60), (176, 0), (-176, 0), (-176, 60), (176, 60), (-60, 62), (60, 62))
    floor(g, d, '#A59CC6', '#4A3A6E', '#352655', 10, line('M-62 -80L-80 90M62 -80L80 90M-210 0H-72M72 0H210', '#857AAC', 5) + fill(''.join(oval(x, y + 3, 9, 7) for x, y in rivets), '#5E5088') + fill(''.join(oval(x, y, 8, 6) for x, y in rivets), '#DAD3EC'))


@turned
def snowyard(g):
    """Boards, swept clean; the snow lies where it was thrown."""
    piece(g, puffy(0, 7, 196, 78, 17, .1), '#8FA9D6', '#6482BC'), piece(g, puffy(0, -3, 194, 76, 17, .1), '#FFFFFF', '#A9C0E6', 3)
    floor(g, poly([(-158, -56), (158, -56), (158, 60), (-158, 60)], 9), '#DDAE80', '#8F5F50', '#7A4C4C', 6, line(''.join(f'M-170 {y}H170' for y in (-34, -12, 12, 38)), '#BE8A62', 4))
    g.add(fill(puffy(-146, 38, 32, 15, 7) + puffy(144, -38, 36, 15, 7) + puffy(-128, -48, 30, 12, 7), '#FFFFFF') + line('M-176 10q14 8 26 4M160 20q12 6 20 0M-60 -64q16 6 30 0', '#C3D6F2', 5))


def biscuit(g):
    """A biscuit with icing. The stars are not for eating."""
    floor(g, puffy(0, 2, 194, 78, 26), '#F0BC74', '#C07F45', '#A05F3C', 15, line(''.join(f'M{x} {y}h.1' for x, y in ((-186, 8), (-160, 48), (184, -6), (166, 44), (-150, -48), (150, -50))), '#C98A4C', 11))
    drips = curve([((166 + (10 if i % 2 else -7)) * math.cos(a), (62 + (8 if i % 2 else -5)) * math.sin(a)) for i in range(18) for a in (2 * math.pi * i / 18,)])
    floor(g, drips, '#FFC2DD', '#E87FB0', '#C9588F', 6)
    for i, (x, y) in enumerate(((-140, -10), (-118, 20), (-126, -32), (138, -14), (120, 22), (108, -38), (-96, -46), (144, 8), (-146, 14))):
        g.add(line(f'M{x} {y}l{(9, -8, 10)[i % 3]} {(5, 6, -5)[i % 3]}', ('#FFFFFF', '#7FD0F0', '#FFD95A', '#A86AE0')[i % 4], 6))


@turned
def stilts(g):
    """Boards on posts, a hand's breadth above the bog."""
    piece(g, blob(210, 88, .03, 7), '#3F7A66', '#2F6056', 4), g.add(fill(blob(200, 80, .03, 7), '#86C9A4') + line('M-190 20q16 -8 32 0M150 46q14 -7 28 0M160 -34q12 -6 24 0', '#E3F5CF', 4))
    for i in range(9):
        x, w = -152 + i * 38, 36
        top, low = (-60, -52, -64, -56, -62, -54, -60, -52, -58)[i], (58, 66, 60, 68, 66, 60, 66, 58, 62)[i]
        a, b = x * .88 - w * .44, x * .88 + w * .44
        d = poly([(a, top), (b, top), (x + w / 2, low), (x - w / 2, low)], 4)
        g.add(f'<path d="{d}" transform="translate({at(drop(g, 10))})" fill="#6B443F" stroke="#55343A" stroke-width="5"/><path d="{d}" fill="{("#D3A274", "#CB996B")[i % 2]}" stroke="#9A6C52" stroke-width="3.500"/>')
    g.add(fill(puffy(-138, -38, 22, 9, 6) + puffy(134, 40, 24, 10, 6) + puffy(-146, 44, 16, 7, 5), '#8CC75A'))
    for x, y in ((-176, -20), (178, -24), (-186, 40)):
        upright(g, x, y, lambda: (piece(g, rect(-8, -34, 16, 42, 4), '#8A5A4C', '#55343A', 4), piece(g, oval(0, -34, 8, 4), '#D3A274', '#55343A', 3.5)))


def stump(g):
    """What is left of a very old tree."""
    d = blob(192, 76, .025, 15, 12)
    for x, y, w in ((-188, 30, 30), (186, 34, 32), (-120, 74, 30), (126, 74, 30)):
        piece(g, f'M{x - w} {y + 26}Q{x} {y + 16} {x - 12 if x > 0 else x + 12} {y - 24}L{x + 30} {y}Q{x + w * .5:.0f} {y + 20} {x + w} {y + 28}Q{x} {y + 36} {x - w} {y + 26}Z', '#6B4648', '#4E3040', 4)
    floor(g, d, '#EFC995', '#7A5148', '#4E3040', 24, line(''.join(blob(172 - i * 30, 66 - i * 12, .02, 20 + i) for i in range(5)), '#D6A670', 4.5) + line('M120 20L196 44M-110 -30L-170 -52', '#B98A58', 5))
    g.add(line(''.join(f'M{x} {82 - abs(x) ** 2 / 700:.0f}v13' for x in range(-150, 160, 25)), '#4E3040', 4, .7))
