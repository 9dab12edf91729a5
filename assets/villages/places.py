"""Where the buildings of each village stand: foot points on 1080 x 1920. make.py writes them to plots.json for the game.
Each net of places keeps houses, stars, prices, pits, pet and catapult apart; see README.md before you move one."""

import json
import pathlib

HALL, HOUSE = 530, 410   # how large the pictures are shown
NEAR_HALL = 486          # and a hall that stands in front of the others

# home, statue, town hall, market, wall; four pits, the lowest last; the pet's and the catapult's foot.
NETS = {
    'left-high': (((212, 722), (870, 836), (540, 1034), (200, 1248), (868, 1332)), ((176, 872), (900, 972), (540, 1210), (540, 1450)), (513, 1626), (690, 1578)),
    'right-high': (((208, 832), (868, 722), (540, 1034), (208, 1320), (876, 1248)), ((176, 962), (900, 880), (540, 1210), (540, 1450)), (510, 1626), (690, 1584)),
    'hall-high': (((192, 850), (888, 866), (540, 746), (286, 1320), (800, 1334)), ((540, 940), (132, 960), (964, 1030), (540, 1470)), (540, 1640), (690, 1584)),
    'hall-low': (((212, 728), (862, 706), (540, 1312), (180, 1182), (900, 1150)), ((540, 844), (106, 798), (948, 812), (540, 1462)), (510, 1664), (690, 1600)),
    'hall-left': (((900, 1290), (846, 722), (324, 826), (178, 1306), (540, 1226)), ((640, 868), (920, 866), (112, 908), (540, 1450)), (513, 1640), (690, 1590)),
    'hall-right': (((180, 1290), (236, 722), (752, 826), (902, 1306), (540, 1226)), ((456, 850), (160, 866), (974, 918), (540, 1450)), (500, 1640), (690, 1578)),
}

VILLAGES = dict(zip((f'village-{i}' for i in range(1, 21)), (
    'left-high', 'hall-right', 'hall-high', 'right-high', 'hall-low',
    'hall-left', 'hall-high', 'left-high', 'right-high', 'hall-left',
    'right-high', 'hall-low', 'hall-right', 'hall-high', 'left-high',
    'hall-right', 'right-high', 'left-high', 'hall-low', 'hall-left')))

NAMES = 'home', 'statue', 'townHall', 'marketplace', 'wall'


def places(folder):
    """Feet by the names of the buildings, the pits, the pet and the catapult."""
    feet, pits, pet, catapult = NETS[VILLAGES[folder]]
    return dict(zip(NAMES, feet)), pits, pet, catapult


def distance(y):
    """How large a thing looks that stands there: what is further away is smaller."""
    return min(1, .86 + .14 * (y - 700) / 550)


def plots(folder):
    """What the ground draws: x, y, size of each plot."""
    return tuple((x, y, (1.25 if name == 'townHall' else 1) * distance(y)) for name, (x, y) in places(folder)[0].items())


def rectangles(folder):
    """The same for the game: left, top, width, height of every picture, and the middle of each pit."""
    feet, pits, (px, py), (cx, cy) = places(folder)
    rooms = {name: standing(x, y, distance(y) * (HOUSE if name != 'townHall' else NEAR_HALL if VILLAGES[folder] == 'hall-low' else HALL)) for name, (x, y) in feet.items()}
    return {**rooms, 'pits': pits, 'pet': (px - 115, py - 206, 230, 230), 'catapult': (cx - 150, cy - 284, 300, 300)}


def standing(x, y, size):
    """A square picture whose foot, at (240, 430) of 480, is on (x, y)."""
    size = 2 * round(size / 2)
    return x - size // 2, y - round(size * 430 / 480), size, size


def write(file):
    """All villages, one a line."""
    lines = ',\n'.join(f'  "{folder}": {json.dumps(rectangles(folder))}' for folder in VILLAGES)
    pathlib.Path(file).write_text('{\n' + lines + '\n}\n')
