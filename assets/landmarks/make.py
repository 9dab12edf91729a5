"""Draws castles and houses with volume for reels, banners, icons and offers, and puts the slot machine into the offer that sells it: make.py. No packages needed."""
import re
from house import *
from sheets import ART, part

REELS = (90, 394, 698), 236   # the machine's three windows on its frame
MIDDLE = 516                  # and the height of its pay line
STEP = 236                    # from one symbol to the next
GLEAM = 'M216 31Q217.3 42.7 229 44Q217.3 45.3 216 57Q214.7 45.3 203 44Q214.7 42.7 216 31Z'


def art(name):
    return (ART / f'{name}.svg').read_text()


def group(text, name):
    """Where the inside of a group begins and ends."""
    start = re.search(f'<g id="{name}"[^>]*>', text).end()
    depth, end = 1, start
    for tag in re.finditer(r'<(/?)(?:\w+:)?g\b[^>]*?(/?)>', text[start:]):
        depth += -1 if tag[1] else not tag[2]
        if not depth:
            end = start + tag.start()
            break
    return start, end


def inset(name, inside, into='motif'):
    """Renews one group of a picture that is drawn by hand otherwise."""
    text = art(name)
    start, end = group(text, into)
    (ART / f'{name}.svg').write_text(text[:start] + inside + text[end:])


def machine():
    """The player's own machine at the moment that everybody waits for."""
    symbols = 'symbol/coins', 'symbol/energy', 'symbol/chest'
    (columns, top), size = REELS, 1.02
    out = f'<defs><clipPath id="reel-window"><path d="{rect(0, 0, 292, 560, 0)}"/></clipPath>' + ''.join(f'<g id="reel-{i}">{part(art(name), i)}</g>' for i, name in enumerate(symbols)) + '</defs>'
    for column, x in enumerate(columns):
        out += f'<g transform="translate({x} {top})" clip-path="url(#reel-window)">{part(art("slot/reel"), f"r{column}")}'
        for row in (-1, 0, 1):
            symbol = 0 if not row else 1 + (column + (row > 0)) % 2
            out += f'<use href="#reel-{symbol}" transform="translate({num(146 - 128 * size)} {num(MIDDLE - top + row * STEP - 130 * size)}) scale({size})"/>'
        out += part(art('slot/reel-shade'), f's{column}') + '</g>'
    lights = ''.join(oval(290 + 62.5 * i, 174, 13) for i in range(9))
    return out + f'<g transform="translate(10 0)">{part(art("slot/frame"), "f")}</g>' + fill(lights, '#FFE27A') + fill(rect(124, 866, 640, 50, 25), '#4FEBCB') + fill(rect(140, 873, 600, 12, 6), '#D9FFF0')


def sign(width, middle, unit):
    p = Sign('siege', Violet(), False, width, width)
    p.plot = middle, unit
    return castle(p).svg()


def towers():
    """Beside the gate that a siege breaks open. They stand in the dust that it throws up."""
    for side, x, way in (('left', 0, -1), ('right', 808, 1)):
        p = Sign(side, Violet(), False, 1080, 800)
        p.plot, p.thin, p.edge, p.fallen = ((136, 668), 1), 1.6, 20, False
        inset('banner/siege', f'<g transform="translate({x} 0)">{part(tower(p, way).svg(), side)}</g>', f'tower-{side}')
    left = (60, 712, 44), (54, 652, 38), (104, 622, 46), (168, 606, 44), (226, 596, 34), (116, 690, 50), (190, 660, 50), (240, 640, 40)
    puffs = [*left, *((1080 - x, y, r) for x, y, r in left)]
    cloud = ''.join(oval(*puff) for puff in puffs)
    light = ''.join(f'M{at((x - r * .62, y - r * .1))}A{num(r * .64)} {num(r * .64)} 0 0 1 {at((x - r * .05, y - r * .64))}' for x, y, r in puffs)
    inset('banner/siege', '<defs><linearGradient id="dust-tone" gradientUnits="userSpaceOnUse" x1="0" y1="570" x2="0" y2="750"><stop offset="0" stop-color="#FFF6E6"/><stop offset=".5" stop-color="#E6D3EE"/><stop offset="1" stop-color="#A58AD0"/></linearGradient></defs>'
          + f'<path d="{cloud}" fill="{INK}" stroke="{INK}" stroke-width="20"/>{fill(cloud, "url(#dust-tone)")}<path d="{light}" fill="none" stroke="#FFFFFF" stroke-width="8" stroke-linecap="round" opacity=".8"/>', 'dust')


def houses():
    """What an attack strikes; the finest of the village; and the way home."""
    for state in ('whole', 'hit'):
        p = Sign(state, Neighbour(), state == 'hit', 480, 480)
        p.plot, p.thin, p.edge, p.fallen = ((236, 384), 1.42), 1.4, 18, False
        inset('banner/attack', f'<g transform="translate(216 152)">{part(house(p).svg(), state)}</g>', f'house-{state}')
    p = Sign('great', Neighbour(), False, 256, 256)
    p.plot, p.thin, p.edge, p.fallen = ((120, 168), .44), .8, 10, False
    inset('event/great-village-icon', part(village(p).svg(), 'v'))
    p = Sign('globe', Settler(), False, 480, 480)
    p.plot, p.thin, p.edge, p.fallen = ((238, 300), .66), .8, 10, False
    inset('account/safe', f'<g transform="translate(-16 2)">{part(village(p).svg(), "v")}</g>')
    p = Sign('palace', Sultan(), False, 256, 256)
    p.plot, p.thin, p.edge, p.fallen = ((132, 172), .55), .8, 10, False
    inset('offer/sultans-treasures-icon', part(palace(p).svg(), 'p'))
    p = Sign('village', Settler(), False, 128, 128)
    p.plot, p.thin, p.edge, p.fallen = ((61, 97), .405), .8, 8, False
    (ART / 'icon/village.svg').write_text(village(p).svg())


def neighbours():
    """Two houses in the moon's nightcap. They breathe in turn."""
    moon = art('overlay/asleep')
    start, end = group(moon, 'cap')
    cap = f'<svg>{re.search("<defs>.*?</defs>", moon, re.S)[0]}{moon[start:end]}</svg>'
    red = cap.replace('#7FD4FF', '#FF8A66').replace('#2F8FF2', '#F2463C').replace('#1C56C9', '#C21F3A')
    houses = (Neighbour(), red, 444, 266, .72), (Settler(), cap, 176, 272, .94)
    shadows = ''.join(oval(x + 14 * unit, y + 26 * unit, 150 * unit, 28 * unit) for *_, x, y, unit in houses)
    out = f'<g id="shadow" data-pivot="300 300">{fill(shadows, "#1C0B33", .3)}</g>'
    for i, (people, cloth, x, y, unit) in enumerate(houses):
        p = Sign(f'house-{i}', people, False, 480, 480)
        p.plot, p.thin, p.edge, p.fallen = ((240, 240), unit), 1.3, 10, False
        peak = at((x - 38 * unit, y - 184 * unit))
        out += (f'<g id="house-{i}" data-pivot="{at((x, y + 44 * unit))}"><g transform="translate({x - 240} {y - 240})">{part(asleep(p).svg(), i)}</g></g>'
                f'<g id="cap-{i}" data-pivot="{peak}" data-parent="house-{i}"><g transform="translate({peak}) rotate(-8) scale({num(unit * .62)}) translate(-158 -140)">{part(cloth, f"c{i}")}</g></g>')
    for i, (x, y, size) in enumerate(((286, 92, 10), (316, 58, 14), (350, 24, 10))):
        z = f'M{x - size} {y - size}h{2 * size}l{-2 * size} {2 * size}h{2 * size}'
        out += f'<g id="z-{i}" data-pivot="{x} {y}">{line(z, INK, 17)}{line(z, "#BFE3FF", 7)}</g>'
    (ART / 'waiting/neighbours.svg').write_text('<svg xmlns="http://www.w3.org/2000/svg" width="600" height="340" viewBox="0 0 600 340" stroke-linejoin="round" stroke-linecap="round">\n' + out.replace('<g id="', '\n<g id="') + '\n</svg>\n')


def make():
    towers(), houses(), neighbours()
    (ART / 'symbol/siege.svg').write_text(sign(256, (130, 205), .66).replace('</svg>', fill(GLEAM, '#FFF') + '</svg>'))
    city = Picture('siege', Violet())
    city.plot = (236, 392), 1.2
    inset('offer/conquerors-pack', f'<g transform="translate(246 22) scale(.9)">{part(castle(city).svg(), "c")}</g>')
    inset('offer/conquerors-pack-icon', part(sign(256, (130, 178), .46), 'c'))
    inset('offer/gamer-sale-pack2', f'<g transform="translate(280 76) scale(.375)">{machine()}</g>')


if __name__ == '__main__':
    make()
