"""The siege catapult from eight sides, built from blocks and seen from above at 45 degrees. 192 x 192, its middle on (96, 132)."""
import math
from sheet import *
from solids import hull

UNIT, MIDDLE = 75, (96, 132)
POSES = {'': -24, '-swing': 56, '-thrown': 112}          # how far the arm has come up
WOOD, DARK, GOLD, STEEL = ('#F2B56E', '#C27A42', '#93502F'), ('#C98F6A', '#8F5540', '#653A36'), ('#FFE98A', '#FFC32E', '#D9820F'), ('#EEF3FF', '#B3C1E3', '#7F8FC0')
SIDES = {'catapult': (WOOD, ('#A9FFF0', '#3FD9C4', '#128F96')), 'rival': (DARK, ('#FF9A7C', '#EE4A44', '#B02040'))}


class Machine(Sheet):
    """Model: x forward, y to the left, z up. Blocks are sorted from far to near and drawn with an ink line each."""

    def __init__(self, side, yaw, pose=''):
        super().__init__(f'{side}-{yaw}{pose}', 192)
        self.turn = math.radians(90 - yaw)       # 0 degrees looks up the map, 90 to the right
        self.blocks = []
        self.build(*SIDES[side], math.radians(POSES[pose]))

    def world(self, p):
        x, y, z = p
        return x * math.cos(self.turn) - y * math.sin(self.turn), x * math.sin(self.turn) + y * math.cos(self.turn), z

    def spot(self, p):
        x, y, z = self.world(p)
        return round(MIDDLE[0] + x * UNIT, 1), round(MIDDLE[1] - (y + z) * UNIT * .7071, 1)

    def depth(self, p):
        _, y, z = self.world(p)
        return y - z

    def hew(self, faces, tones, near=0, width=4):
        """Faces are rings of corners, seen from outside against the clock."""
        corners = [c for face in faces for c in face]
        middle = [sum(c[i] for c in corners) / len(corners) for i in range(3)]
        drawn = ['', '', '']
        for face in faces:
            flat = [self.spot(c) for c in face]
            area = sum(a[0] * b[1] - a[1] * b[0] for a, b in zip(flat, flat[1:] + flat[:1]))
            if area >= -2:
                continue
            a, b, c = (self.world(p) for p in face[:3])
            u, v = [b[i] - a[i] for i in range(3)], [c[i] - b[i] for i in range(3)]
            n = (u[1] * v[2] - u[2] * v[1], u[2] * v[0] - u[0] * v[2], u[0] * v[1] - u[1] * v[0])
            size = math.sqrt(sum(k * k for k in n)) or 1
            light = (-.42 * n[0] - .25 * n[1] + .87 * n[2]) / size
            drawn[0 if light > .6 else 1 if light > .02 else 2] += path(flat, True)
        outline = path(hull([self.spot(c) for c in corners]), True)
        drawn = ''.join(f'<path d="{d}" fill="{tone}" stroke="{tone}" stroke-width="1"/>' for d, tone in zip(drawn, tones) if d)
        self.blocks.append((self.depth(middle) - near, outline, drawn, width))

    def block(self, at_, size, tones, near=0, tilt=None):
        """A box round a middle; `tilt` turns it round the axle."""
        (x, y, z), (l, w, h) = at_, (s / 2 for s in size)
        corner = lambda i, j, k: self.tilted((x + i * l, y + j * w, z + k * h), tilt)
        ring = lambda *signs: [corner(*s) for s in signs]
        self.hew([ring((-1, -1, 1), (1, -1, 1), (1, 1, 1), (-1, 1, 1)), ring((1, -1, -1), (1, 1, -1), (1, 1, 1), (1, -1, 1)), ring((-1, 1, -1), (-1, -1, -1), (-1, -1, 1), (-1, 1, 1)),
                    ring((1, 1, -1), (-1, 1, -1), (-1, 1, 1), (1, 1, 1)), ring((-1, -1, -1), (1, -1, -1), (1, -1, 1), (-1, -1, 1)), ring((-1, 1, -1), (1, 1, -1), (1, -1, -1), (-1, -1, -1))], tones, near)

    def tilted(self, p, tilt):
        if tilt is None:
            return p
        x, y, z = p
        return x * math.cos(tilt) + z * math.sin(tilt), y, AXLE + z * math.cos(tilt) - x * math.sin(tilt)

    def wheel(self, x, y, tones):
        r, w, n = .27, .07, 18
        ring = lambda side: [(x + r * math.cos(2 * math.pi * i / n), y + side * w, r + r * math.sin(2 * math.pi * i / n)) for i in range(n)]
        left, right = ring(1), ring(-1)
        self.hew([right, left[::-1]] + [[right[i], left[i], left[(i + 1) % n], right[(i + 1) % n]] for i in range(n)], tones, .12 if self.world((0, y, 0))[1] < 0 else 0)
        small = lambda side: [(x + r * .38 * math.cos(2 * math.pi * i / 10), y + side * (w + .02), r + r * .38 * math.sin(2 * math.pi * i / 10)) for i in range(10)]
        for side in (-1, 1):
            face = small(side) if side < 0 else small(side)[::-1]
            flat = [self.spot(c) for c in face]
            if side * y > 0 and sum(a[0] * b[1] - a[1] * b[0] for a, b in zip(flat, flat[1:] + flat[:1])) < -8:
                self.hew([face], GOLD, .3, 3)

    def build(self, wood, trim, arm):
        for x in (-.52, .52):
            for y in (-.45, .45):
                self.wheel(x, y, wood)
        for y in (-.27, .27):
            self.block((0, y, .33), (1.56, .16, .16), wood)
            self.block((-.02, y, .66), (.2, .13, .56), trim, .02)
            self.block((.3, y, .5), (.13, .1, .34), wood)
        for x in (-.7, .7):
            self.block((x, 0, .35), (.14, .74, .17), wood)
        self.block((.04, 0, .93), (.19, .78, .15), GOLD, .1)
        self.block((-.2, 0, 0), (1.24, .13, .12), wood, .12, arm)
        self.block((.44, 0, -.02), (.28, .3, .28), STEEL, .12, arm)
        self.block((-.84, 0, .05), (.36, .4, .13), trim, .16, arm)
        self.stone = self.spot(self.tilted((-.84, 0, .26), arm))

    def draw(self):
        self.blocks.sort(key=lambda b: -b[0])
        self.add(f'<path id="contour" d="{"".join(b[1] for b in self.blocks)}" fill="{INK}" stroke="{INK}" stroke-width="9"/>')
        for _, outline, drawn, width in self.blocks:
            self.add(f'{drawn}<path d="{outline}" fill="none" stroke="{INK}" stroke-width="{width}"/>')
        self.add(f'<g id="stone" data-pivot="{at(self.stone)}"/>')
        return self


AXLE = .9


def draw_all():
    for side in SIDES:
        for yaw in range(0, 360, 45):
            for pose in POSES:
                Machine(side, yaw, pose).draw().save()
