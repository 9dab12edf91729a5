"""Where the buildings of each village stand: foot points on 1080 x 1920. make.py writes them to plots.json for the game.
Each net of places keeps houses, stars, prices, pits, pet and catapult apart; see README.md before you move one."""

import json
import pathlib

HALL, HOUSE = 630, 500   # how large the pictures are shown
NEAR_HALL = 590          # and a hall in the front row

# home, statue, town hall, market, wall; four pits, the lowest last; the pet's and the catapult's foot.
NETS = {
    'left-high': (((212, 780), (868, 890), (540, 1080), (206, 1306), (858, 1380)), ((144, 868), (938, 966), (540, 1240), (540, 1456)), (500, 1640), (690, 1600)),
    'right-high': (((208, 890), (868, 780), (540, 1080), (216, 1364), (866, 1306)), ((430, 1474), (932, 874), (548, 1268), (722, 1490)), (500, 1624), (690, 1600)),
    'hall-high': (((192, 900), (888, 892), (540, 806), (262, 1360), (808, 1384)), ((550, 958), (470, 1474), (950, 972), (750, 1490)), (500, 1640), (690, 1600)),
    'hall-back': (((192, 904), (888, 910), (540, 838), (258, 1344), (826, 1384)), ((550, 990), (456, 1474), (936, 1008), (750, 1490)), (500, 1640), (690, 1600)),
    'hall-left': (((886, 1350), (846, 780), (330, 884), (196, 1352), (540, 1280)), ((692, 904), (944, 868), (450, 1478), (728, 1490)), (500, 1640), (690, 1600)),
    'hall-right': (((194, 1350), (236, 780), (752, 884), (884, 1366), (540, 1280)), ((140, 904), (400, 834), (752, 1470), (484, 1490)), (500, 1640), (690, 1600)),
    'front-left': (((886, 800), (190, 764), (350, 1376), (872, 1366), (548, 822)), ((712, 934), (946, 946), (704, 1474), (470, 1504)), (532, 1652), (722, 1604)),
    'front-right': (((194, 800), (890, 764), (754, 1384), (216, 1366), (532, 822)), ((142, 908), (410, 936), (470, 1474), (712, 1506)), (500, 1640), (690, 1600)),
}

VILLAGES = {f'village-{i}': net for i, net in enumerate((
    'left-high', 'hall-right', 'hall-high', 'right-high', 'front-left',
    'hall-left', 'hall-high', 'left-high', 'front-right', 'hall-left',
    'right-high', 'front-right', 'hall-right', 'hall-high', 'left-high',
    'hall-right', 'right-high', 'hall-back', 'front-right', 'hall-left'), 1)}

NAMES = 'home', 'statue', 'townHall', 'marketplace', 'wall'


def places(folder):
    """Feet by the names of the buildings, the pits, the pet and the catapult."""
    feet, pits, pet, catapult = NETS[VILLAGES[folder]]
    return dict(zip(NAMES, feet)), pits, pet, catapult


def distance(y):
    """How large a thing looks that stands there: what is further away is smaller."""
    return min(1, .86 + .14 * (y - 770) / 550)


def plots(folder):
    """What the ground draws: x, y, size of each plot."""
    return tuple((x, y, (1.4 if name == 'townHall' else 1.14) * distance(y)) for name, (x, y) in places(folder)[0].items())


def rectangles(folder):
    """The same for the game: left, top, width, height of every picture, and the middle of each pit."""
    feet, pits, (px, py), (cx, cy) = places(folder)
    rooms = {name: standing(x, y, distance(y) * (HOUSE if name != 'townHall' else NEAR_HALL if y > 1300 else HALL)) for name, (x, y) in feet.items()}
    return {**rooms, 'pits': pits, 'pet': (px - 115, py - 206, 230, 230), 'catapult': (cx - 150, cy - 284, 300, 300)}


def standing(x, y, size):
    """A square picture whose foot, at (240, 430) of 480, is on (x, y)."""
    size = 2 * round(size / 2)
    return x - size // 2, y - round(size * 430 / 480), size, size


def write(file):
    """All villages, one a line."""
    lines = ',\n'.join(f'  "{folder}": {json.dumps(rectangles(folder))}' for folder in VILLAGES)
    pathlib.Path(file).write_text('{\n' + lines + '\n}\n')
