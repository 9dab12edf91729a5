"""Buildings with volume. Everything is put up in a room of its own and seen through the one camera of all villages.

x runs along the front to the right, y away from us, z up; a canvas pixel is a unit. The camera stands to the right of everything and above:
we see fronts, right sides and tops. Solids may be added in any order, what is nearer hides what is behind. Each one gives itself light from the
left, a dark right side, textures that lie on its faces, its part of the silhouette and of the shadow on the ground."""
from parts import *

YAW, PITCH = math.radians(33), math.radians(27)
SIDE, FRONT = math.sin(YAW), math.cos(YAW)
FLAT, TALL = math.sin(PITCH), math.cos(PITCH)   # how much is seen of a step into the depth, and of one upwards
EYE = SIDE * TALL, -FRONT * TALL, FLAT
SUN = -.5, -.45, .74
FALL = .42, -.1   # how far a shadow falls for each unit of height
NEAR = 5          # parts may reach into each other by that much and still have an order
HIGHLIGHT = '#FFFBE6'


def seen(x, y, z=0):
    """Where we see a point, from the middle of the plot."""
    return x * FRONT + y * SIDE, (x * SIDE - y * FRONT) * FLAT - z * TALL


def facing(across, near):
    """x and y in the room for a place as we see it: `across` to the right of the middle, `near` towards us. For round things, which have no front."""
    return across * FRONT + near * SIDE, across * SIDE - near * FRONT


def hull(points):
    """The convex outline round some points, clockwise on the canvas."""
    points = sorted(set((round(x, 2), round(y, 2)) for x, y in points))
    chains = []
    for row in (points, points[::-1]):
        chain = []
        for p in row:
            while len(chain) > 1 and (chain[-1][0] - chain[-2][0]) * (p[1] - chain[-2][1]) <= (chain[-1][1] - chain[-2][1]) * (p[0] - chain[-2][0]):
                chain.pop()
            chain.append(p)
        chains += chain[:-1]
    return chains


def normal(face):
    """The way a face looks; its corners run anticlockwise as seen from outside."""
    x = y = z = 0
    for (ax, ay, az), (bx, by, bz) in zip(face, face[1:] + face[:1]):
        x, y, z = x + (ay - by) * (az + bz), y + (az - bz) * (ax + bx), z + (ax - bx) * (ay + by)
    length = math.sqrt(x * x + y * y + z * z) or 1
    return x / length, y / length, z / length


def dot(a, b):
    return sum(i * j for i, j in zip(a, b))


class Solid:
    """One thing that stands in the room. `front`, `right` and `top` say where its faces are, for what is put on them."""

    def __init__(self, x, y, z, w, d, h):
        self.x, self.y, self.z, self.w, self.d, self.h = x, y, z, w, d, h
        self.top = self.floor = z + h   # what stands on it stands on its floor
        self.art, self.over, self.forms, self.lies = [], [], [], None


class Site:
    """Puts up one building on a picture, which says where the middle of its plot is and how large a unit."""

    def __init__(self, p):
        p.site, self.p = self, p
        self.middle, self.unit = p.plot
        self.solids, self.shadows = [], []

    # -- places
    def at(self, x, y, z=0):
        """A point of the room on the canvas."""
        u, v = seen(x, y, z)
        return self.middle[0] + u * self.unit, self.middle[1] + v * self.unit

    def frame(self, origin, along, down):
        """The transform that lays a flat drawing on a face: from its origin to the right along one step of the room, downwards along another."""
        steps, (x, y) = (*seen(*along), *seen(*down)), self.at(*origin)
        return f'matrix({" ".join(f"{step * self.unit:.3f}" for step in steps)} {num(x)} {num(y)})'

    def place(self, on, x, y, z):
        """Where something stands: in the room, or on another solid."""
        return (on.x + x, on.y + y, on.floor + z) if on else (x, y, z)

    # -- light
    def dark(self, colour):
        """What a colour turns to on the side away from the sun. Gold stays warm."""
        return '#A8400F' if colour.startswith('gold') else self.p.people.side

    def tone(self, colour, way):
        """A colour on a face that looks that way: warmer towards the sun, in the people's shade on the other side."""
        light, people = dot(way, SUN), self.p.people
        stops = people.colours.get(colour) or COLOURS.get(colour) or (colour,)
        if light < .42:
            part, towards = min((.42 - light) * .5 + .06, .54), self.dark(colour)
        else:
            part, towards = (light - .45) * (.62 if colour in people.colours or colour in COLOURS else .2), HIGHLIGHT
        if part < .03:
            return self.p.colour(colour)
        name = f'{colour.strip("#")}-{"light" if towards == HIGHLIGHT else "shade"}-{part * 100:.0f}'
        stops = tuple(mix(stop, towards, part) for stop in stops)
        if len(stops) == 1:
            return stops[0]
        self.p.used[name] = stops
        return f'url(#{name})'

    # -- solids
    def put(self, solid, name, outline, faces, colour, texture=None, ink=5, r=3, shadow=True, edges=True, sheen=False, on=None):
        """Draws a solid from its seen faces. Each face is its corners in the room, and a colour if it has one of its own."""
        p, name = self.p, self.p.call(name)
        form = f'{name}-form'
        d = outline if isinstance(outline, str) else poly(outline, r)
        p.defs.append(f'<path id="{form}" d="{d}"/><clipPath id="{name}-clip"><use href="#{form}"/></clipPath>')
        inside, lines = '', ''
        for face, own in faces:
            way, flat = normal(face), [self.at(*corner) for corner in face]
            inside += fill(path(flat, True), self.tone(own or colour, way))
            if texture and not own and abs(way[2]) < .97:
                inside += self.cover(face, way, texture)
            lines += path(flat, True)
        if sheen or colour in SHINY:
            p.used['sheen'] = None
            inside += f'<use href="#{form}" fill="url(#sheen)" opacity=".7"/>'
        self.enclose(solid, name, inside + (line(lines, HIGHLIGHT, 9, .42) if edges else '') + line(lines, p.ink, 2.8), ink)
        if shadow:
            self.fall([corner for face, _ in faces for corner in face] + [(solid.x + i * solid.w / 2, solid.y + j * solid.d / 2, solid.z) for i in (-1, 1) for j in (-1, 1)], on)
        return solid

    def enclose(self, solid, name, inside, ink):
        """Adds a solid with what is seen of it. Whatever is put on it later lies within the same outline."""
        solid.art.append(f'<g id="{name}"><g clip-path="url(#{name}-clip)">{inside}')
        solid.over.append(f'</g><use href="#{name}-form" fill="none" stroke="{self.p.ink}" stroke-width="{num(ink * self.p.thin)}"/></g>')
        solid.forms.append((f'#{name}-form', 0, 0, ''))
        self.solids.append(solid)

    def fall(self, corners, on=None):
        """The shadow of a solid, on the ground and on what it stands on."""
        self.shadows.append(corners)
        if on and on.lies:
            name, z = self.p.call('lit'), min(c[2] for c in corners)
            cast = hull([self.at(x + (h - z) * FALL[0], y + (h - z) * FALL[1], on.floor) for x, y, h in corners])
            self.p.defs.append(f'<clipPath id="{name}"><path d="{path(on.lies, True)}"/></clipPath>')
            on.art.append(f'<path clip-path="url(#{name})" d="{path(cast, True)}" fill="{self.p.people.side}" stroke="{self.p.people.side}" stroke-width="5" opacity=".32"/>')

    def cover(self, face, way, texture, shape=None):
        """A texture as it lies on a face: its rows run level. A bent face has a shape of its own on the canvas."""
        level = (-way[1], way[0], 0) if abs(way[2]) < .99 else (1, 0, 0)
        size = math.hypot(*level) or 1
        u = tuple(c / size for c in level)
        v = way[1] * u[2] - way[2] * u[1], way[2] * u[0] - way[0] * u[2], way[0] * u[1] - way[1] * u[0]
        if v[2] > 0:
            v = tuple(-c for c in v)
        origin = min(face, key=lambda c: c[2])
        if shape:
            name = self.p.call('bent')
            self.p.defs.append(f'<clipPath id="{name}"><path d="{shape}"/></clipPath>')
            return f'<g clip-path="url(#{name})"><path transform="{self.frame(origin, u, v)}" d="M-600 -600H600V600H-600Z" fill="{self.p.texture(texture)}"/></g>'
        flat = [tuple(dot([a - b for a, b in zip(corner, origin)], axis) for axis in (u, v)) for corner in face]
        return f'<path transform="{self.frame(origin, u, v)}" d="{path(flat, True)}" fill="{self.p.texture(texture)}"/>'

    def block(self, x, y, w, d, h, z=0, colour=None, texture=None, taper=0, name='wall', on=None, **look):
        """Masonry, a beam, a step: four walls and a top. `taper` makes it narrower above, below zero wider. `on` puts it on another solid."""
        x, y, z = self.place(on, x, y, z)
        solid = Solid(x, y, z, w, d, h)
        solid.taper = taper
        low = [(x + i * w / 2, y + j * d / 2, z) for i, j in ((-1, -1), (1, -1), (1, 1), (-1, 1))]
        high = [(x + i * (w / 2 - taper), y + j * (d / 2 - taper), z + h) for i, j in ((-1, -1), (1, -1), (1, 1), (-1, 1))]
        faces = [([low[0], low[1], high[1], high[0]], None), ([low[1], low[2], high[2], high[1]], None), (high, look.pop('cap', None))]
        solid.lies = [self.at(*c) for c in high]
        return self.put(solid, name, hull([self.at(*c) for c in low + high]), faces, colour or self.p.people.wall,
                        self.p.people.masonry if texture is None else texture, on=on, **look)

    def cornice(self, on, h=16, over=9, colour='gold', stripes=(), flare=4, name='cornice'):
        """A band on top of a wall that reaches over it, with a painted front."""
        w, d = on.w - 2 * on.taper + 2 * over, on.d - 2 * on.taper + 2 * over
        band = self.block(0, 0, w - 2 * flare, d - 2 * flare, h, z=-3, colour=colour, texture='', taper=-flare, on=on, name=name, cap=self.p.people.wall)
        if stripes:
            for side, long in (('front', w), ('right', d)):
                with self.face(band, side):
                    steps = max(int(long / 15), 3)
                    for k, stripe in enumerate(stripes):
                        self.p.add(fill(''.join(rect(-long / 2 + long * i / steps, -h, long / steps, h, 0) for i in range(2 * k, steps + 1, 2 * len(stripes))), stripe if side == 'front' else mix(stripe, self.p.people.side, .35)))
        self.sink(band)
        self.shade(on, h=10 + over)
        return band

    def sink(self, on, rim=9, deep=7):
        """A flat roof lies lower than its edge."""
        w, d = on.w / 2 - on.taper - rim, on.d / 2 - on.taper - rim
        if min(w, d) < 12:
            return
        inner = [(on.x + i * w, on.y + j * d) for i, j in ((-1, -1), (1, -1), (1, 1), (-1, 1))]
        top, low = [self.at(*c, on.top) for c in inner], [self.at(*c, on.top - deep) for c in inner]
        on.floor, on.lies = on.top - deep, low
        p = self.p
        name = p.call('floor')
        p.defs.append(f'<clipPath id="{name}"><path d="{path(top, True)}"/></clipPath>')
        floor = self.tone(p.people.wall, (0, 0, 1))
        on.art.append(f'<g clip-path="url(#{name})">{fill(path(top, True), mix(self.deep(p.people.wall), p.people.side, .3))}{fill(path(low, True), floor)}{line(path(low, True), p.ink, 2.4, .5)}</g>'
                      + line(path(top, True), p.ink, 2.6))

    def deep(self, colour):
        return (self.p.people.colours.get(colour) or COLOURS.get(colour) or (colour,))[-1]

    def band(self, wall, z, h, colour, part=1):
        """A stripe all round a wall, `z` above its foot. It follows the wall as that gets narrower."""
        if not hasattr(wall, 'taper'):
            return
        for side, long in (('front', wall.w), ('right', wall.d)):
            low, high = (long / 2 - wall.taper * up / wall.h for up in (z, z + h))
            with self.face(wall, side):
                self.p.add(fill(path([(-low, -z), (low, -z), (high, -z - h), (-high, -z - h)], True), colour if side == 'front' or part < 1 else mix(colour, self.p.people.side, .34), part))

    def shade(self, wall, h=16, part=.3):
        """The shadow of a roof or a cornice on the wall below."""
        if hasattr(wall, 'taper'):
            self.band(wall, wall.h - h, h, self.p.people.side, part)

    def roof(self, on, h, over=13, colour=None, texture='tiles', ridge=0, along=True, thick=9, trim=None, name='roof', z=0, drop=5):
        """A roof that slopes to all sides, or with `ridge` towards 1 to two. `along` lays the ridge along the front. It may stand on a Solid with or without taper."""
        colour, taper = colour or self.p.people.roof, getattr(on, 'taper', 0)
        x, y, z = on.x, on.y, on.top - drop + z
        w, d = on.w / 2 - taper + over, on.d / 2 - taper + over
        solid = Solid(x, y, z, 2 * w, 2 * d, h + thick)
        corners = [(x + i * w, y + j * d) for i, j in ((-1, -1), (1, -1), (1, 1), (-1, 1))]
        low, eave = [(*c, z) for c in corners], [(*c, z + thick) for c in corners]
        half, top = ((w if along else d) * ridge), z + thick + h
        a, b = ((x - half, y, top), (x + half, y, top)) if along else ((x, y - half, top), (x, y + half, top))
        front = [eave[0], eave[1], b, a] if along else [eave[0], eave[1], a]
        right = [eave[1], eave[2], b] if along else [eave[1], eave[2], b, a]
        left = [eave[3], eave[0], a] if along else [eave[3], eave[0], a, b]
        back = [eave[2], eave[3], a, b] if along else [eave[2], eave[3], b]
        if not half:
            front, right, left, back = [[*edge, a] for edge in ((eave[0], eave[1]), (eave[1], eave[2]), (eave[3], eave[0]), (eave[2], eave[3]))]
        trim = trim or self.p.people.trim
        faces = [(face, None) for face in (back, left, front, right) if dot(normal(face), EYE) > .02]
        faces += [([low[0], low[1], eave[1], eave[0]], trim), ([low[1], low[2], eave[2], eave[1]], trim)]
        self.shade(on, 12 + over * .8)
        made = self.put(solid, name, hull([self.at(*c) for c in low + eave + [a, b]]), faces, colour, tiling(colour, texture) if texture else None)
        made.peak = (a[0] + b[0]) / 2, (a[1] + b[1]) / 2, top
        return made

    def extrude(self, profile, x, y, d, z=0, colour=None, texture=None, front=None, name='shape', **look):
        """A flat outline of (across, up) points, anticlockwise as we see it, drawn out into the depth: gables, arches, vaults, stepped fronts.
        `front` is the colour of what faces us."""
        solid = Solid(x, y, z, max(a for a, _ in profile) - min(a for a, _ in profile), d, max(b for _, b in profile))
        near = [(x + a, y - d / 2, z + b) for a, b in profile]
        far = [(a, b + d, c) for a, b, c in near]
        faces = [([near[i], far[i], far[i - 1], near[i - 1]][::-1], None) for i in range(len(near))]
        faces = [(face, own) for face, own in faces if dot(normal(face), EYE) > .01]
        faces.sort(key=lambda face: sum(dot(corner, EYE) for corner in face[0]) / 4)
        shapes = [[self.at(*c) for c in face] for face, _ in faces] + [[self.at(*c) for c in near]]
        return self.put(solid, name, ''.join(path(shape, True) for shape in shapes), [*faces, (near, front)], colour or self.p.people.wall, texture, edges=False, **look)

    def gable(self, on, h, over=12, colour=None, texture='tiles', thick=12, along=False, trim=None, wall=None, name='roof', inside=None):
        """A pitched roof. Its gable faces us, or with `along` the right side. `inside` draws on the gable's wall, round the middle of its foot."""
        p, taper = self.p, getattr(on, 'taper', 0)
        w, d = (on.d if along else on.w) / 2 - taper, (on.w if along else on.d) / 2 - taper
        colour, trim = colour or p.people.roof, trim or p.people.trim
        slope = h / w
        eave, top = w + over, on.top + h
        self.shade(on, 12 + over * .6)
        place = (lambda a, b, c: (on.x + b, on.y + a, c)) if along else (lambda a, b, c: (on.x + a, on.y + b, c))
        wall_solid = Solid(on.x, on.y, on.top - 4, 2 * d if along else 2 * w, 2 * w if along else 2 * d, h)
        wall_solid.taper = 0
        if along:
            gable = [place(-w, d, on.top - 2), place(w, d, on.top - 2), place(0, d, top)]
        else:
            gable = [place(-w, -d, on.top - 2), place(w, -d, on.top - 2), place(0, -d, top)]
        self.put(wall_solid, 'gable', [self.at(*c) for c in gable], [(gable, None)], wall or p.people.wall, p.people.masonry, r=2)
        if inside and not along:
            with self.frame_of(wall_solid, self.frame(place(0, -d, on.top), (1, 0, 0), (0, 0, -1))):
                inside()
        if inside and along:
            with self.frame_of(wall_solid, self.frame(place(0, d, on.top), (0, 1, 0), (0, 0, -1))):
                inside()
        low = on.top - over * slope
        cap = thick * math.hypot(1, slope)
        out = d + over * .7
        solid = Solid(on.x, on.y, on.top - 3, 2 * out if along else 2 * eave, 2 * eave if along else 2 * out, h + cap)
        tip, under = (0, top + cap), (0, top)
        if along:   # the near slope, and on the right the board along its edge
            near = [place(-eave, -out, low + cap), place(-eave, out, low + cap), place(0, out, tip[1]), place(0, -out, tip[1])]
            lip = [place(-eave, -out, low), place(-eave, out, low), place(-eave, out, low + cap), place(-eave, -out, low + cap)]
            board = [place(-eave, out, low), place(0, out, under[1]), place(eave, out, low), place(eave, out, low + cap), place(0, out, tip[1]), place(-eave, out, low + cap)]
            faces = [(near, None), (lip, trim), (board, trim)]
        else:       # the right slope, and in front the board along both edges
            far = [place(eave, -out, low + cap), place(eave, out, low + cap), place(0, out, tip[1]), place(0, -out, tip[1])]
            lip = [place(eave, -out, low), place(eave, out, low), place(eave, out, low + cap), place(eave, -out, low + cap)]
            board = [place(-eave, -out, low), place(0, -out, under[1]), place(eave, -out, low), place(eave, -out, low + cap), place(0, -out, tip[1]), place(-eave, -out, low + cap)]
            faces = [(far, None), (lip, trim), (board, trim)]
        made = self.put(solid, name, ''.join(path([self.at(*c) for c in face], True) for face, _ in faces), faces, colour, tiling(colour, texture) if texture else None, edges=False)
        made.peak = on.x, on.y, top + cap
        made.near = solid.y - solid.d / 2
        return made

    def round(self, x, y, profile, z=0, colour=None, texture=None, name='tower', on=None, ribs=0, rib='#3B0E63', cap=None, soft=False, **look):
        """Something turned: towers, domes, cones, jars, mushrooms. The profile has (radius, height) from below to above; `soft` rounds it."""
        x, y, z = self.place(on, x, y, z)
        wide, high = max(r for r, _ in profile), max(h for _, h in profile)
        solid = Solid(x, y, z, 2 * wide, 2 * wide, high)
        solid.profile, profile = profile, [(r * self.unit, h * self.unit) for r, h in (bent(profile) if soft else profile)]
        cx, base = self.at(x, y, z)
        rings = []
        for (r0, h0), (r1, h1) in zip(profile, profile[1:]):
            steps = max(int(math.hypot(r1 - r0, h1 - h0) / 2), 1)
            rings += [(r0 + (r1 - r0) * i / steps, base - (h0 + (h1 - h0) * i / steps) * TALL) for i in range(steps)]
        rings.append((profile[-1][0], base - profile[-1][1] * TALL))
        top, low = min(v - r * FLAT for r, v in rings), max(v + r * FLAT for r, v in rings)
        rows, half = [], []
        count = max(int(low - top), 4)
        for i in range(count + 1):
            v = top + (low - top) * i / count
            half.append(max([r * math.sqrt(1 - ((v - c) / (r * FLAT)) ** 2) for r, c in rings if r > .1 and abs(v - c) <= r * FLAT] or [0]))
            rows.append(v)
        keep = thin_out(list(zip(half, rows)))
        outline = [(cx - u, v) for u, v in keep] + [(cx + u, v) for u, v in reversed(keep)]
        band = lambda a, b: path([(cx + u * a, v) for u, v in keep] + [(cx + u * b, v) for u, v in reversed(keep)], True)
        colour, p = colour or self.p.people.wall, self.p
        name = p.call(name)
        form = f'{name}-form'
        p.defs.append(f'<path id="{form}" d="{path(outline, True)}"/><clipPath id="{name}-clip"><use href="#{form}"/></clipPath>')
        inside = f'<use href="#{form}" fill="{p.colour(colour)}"/>'
        if texture:
            inside += f'<use href="#{form}" fill="{p.texture(texture)}"/>'
        if ribs:   # from below to the tip, closer together at the sides
            for i in range(1, ribs + 1):
                k = math.sin((i / (ribs + 1) * 2 - 1) * math.pi / 2)
                inside += line(path([(cx + u * k, v) for u, v in keep]), rib, 3.6, .45)
        inside += fill(band(-.86, -.5), HIGHLIGHT, .5) + fill(band(.3, 1.1), self.dark(colour), .24) + fill(band(.68, 1.1), self.dark(colour), .24)
        if profile[-1][0] > 2:   # an open top
            r, v = profile[-1][0], rings[-1][1]
            inside += f'<path d="{oval(cx, v, r, r * FLAT)}" fill="{self.tone(cap or colour, (0, 0, 1))}" stroke="{p.ink}" stroke-width="3.400"/>'
        if colour in SHINY:
            p.used['sheen'] = None
            inside += f'<use href="#{form}" fill="url(#sheen)" opacity=".6"/>'
        self.enclose(solid, name, inside, look.get('ink', 5))
        if look.get('shadow', True):
            self.fall([(x + r * math.cos(a), y + r * math.sin(a), z + h) for r, h in solid.profile[::max(len(profile) // 6, 1)] + solid.profile[-1:] for a in (math.tau * i / 12 for i in range(12))], on)
        return solid

    def hull(self, x, y, l, w, h, colour='wood', texture=None, rise=.8):
        """A boat, l to both ends and w to both sides. Its ends rise by that part of its height; what stands in it stands on its floor."""
        steps = [i / 6 for i in range(-6, 7)]
        edge = lambda side, up, k=1: [(x + l * t * k, y + side * w * k * (1 - t * t) ** .6, up + (h * rise * t ** 4 if up else 0)) for t in steps]
        near, keel = edge(-1, h), edge(-1, 0, .7)
        inner, floor, side = near + edge(1, h)[::-1], edge(-1, h * .6, .84) + edge(1, h * .6, .84)[::-1], keel + near[::-1]
        solid = Solid(x, y, 0, 2 * l, 2 * w, h)
        self.put(solid, 'hull', ''.join(path([self.at(*c) for c in face], True) for face in (inner, side)), [(inner, 'wood-dark'), (floor, 'wood'), (side, None)], colour, texture, shadow=False, edges=False)
        self.fall(keel + edge(1, 0, .7) + near[::3])
        solid.floor = h * .6
        return solid

    def belt(self, solid, z, h, colour):
        """A painted stripe round something turned, `z` above its foot."""
        x, y = self.at(solid.x, solid.y, solid.z)

        def ring(up):
            """The middle of the round at that height on the canvas, and its radius."""
            near = next(((a, b) for a, b in zip(solid.profile, solid.profile[1:]) if b[1] >= up), solid.profile[-2:])
            (r0, h0), (r1, h1) = near
            return y - up * self.unit * TALL, (r0 + (r1 - r0) * (up - h0) / (h1 - h0 or 1)) * self.unit * 1.03

        def part(a, b):
            (low, r), (high, q) = ring(z), ring(z + h)
            spot = lambda v, r, k: (x + r * k, v + r * FLAT * math.sqrt(1 - k * k))
            return f'M{at(spot(low, r, a))}A{num(r)} {num(r * FLAT)} 0 0 0 {at(spot(low, r, b))}L{at(spot(high, q, b))}A{num(q)} {num(q * FLAT)} 0 0 1 {at(spot(high, q, a))}Z'
        solid.art.append(fill(part(-1, 1), self.p.colour(colour)) + fill(part(-.86, -.5), HIGHLIGHT, .4) + fill(part(.3, 1), self.p.people.side, .24) + fill(part(.68, 1), self.p.people.side, .24))

    def dome(self, on, r, h=None, colour='gold', x=0, y=0, onion=0, ring='gold', ribs=3, rib=None):
        """A dome on a ring; `onion` lets it swell and end in a point."""
        h = h or r * (1.05 if not onion else 1.7)
        base = 0
        if ring:
            base = 9
            self.round(x, y, [(r + 4, 0), (r + 6, base)], colour=ring, on=on, name='ring', ink=4)
        shape = ([(r * .78, 0), (r * (1 + onion), h * .24), (r * (.8 + onion * .5), h * .5), (r * .3, h * .74), (r * .07, h * .92), (0, h)] if onion
                 else [(r, 0), (r * .97, h * .36), (r * .8, h * .68), (r * .44, h * .92), (0, h)])
        made = self.round(x, y, shape, base, colour, on=on, name='dome', ribs=ribs, rib=rib or mix(self.deep(colour), self.p.people.side, .5), soft=True)
        made.peak = made.x, made.y, made.top
        return made

    def cone(self, on, h, over=10, colour=None, texture='tiles', hollow=0, name='roof'):
        """A pointed roof on a round tower."""
        r = on.profile[-1][0] + over
        made = self.round(0, 0, [(r - 3, -6), (r, 0), (r * (.5 - hollow), h * .5), (0, h)] if not hollow else [(r - 3, -6), (r, 0), (r * .62, h * .26), (r * .3, h * .6), (0, h)],
                          0, colour or self.p.people.roof, texture, name, on)
        made.peak = made.x, made.y, made.top
        return made

    def tip(self, on, s=1, colour='gold', kind='ball'):
        """The thing on the tip of a roof."""
        if not self.p.damaged:
            self.stand(*on.peak[:2], on.peak[2] - 3, lambda: finial(self.p, 0, 0, s, colour, kind), 8, 8, 30)

    # -- what is put on them
    def face(self, solid, side='front'):
        """Draw on a wall as on paper: (0, 0) is the middle of its foot, y upwards is negative. For `with`."""
        lean = getattr(solid, 'taper', 0) / (solid.h or 1)
        if side == 'front':
            return OnFace(self, solid, self.frame((solid.x, solid.y - solid.d / 2, solid.z), (1, 0, 0), (0, -lean, -1)), (4.5, -4))
        if side == 'right':
            return OnFace(self, solid, self.frame((solid.x + solid.w / 2, solid.y, solid.z), (0, 1, 0), (lean, 0, -1)), (-6, -4))
        return self.frame_of(solid, self.frame((solid.x, solid.y, solid.top), (1, 0, 0), (0, -1, 0)))

    def curved(self, solid, turn=0):
        """Draw on something round as on paper; `turn` goes from -90 at the left to 90 at the right. For `with`."""
        a = math.radians(turn)
        r = solid.w / 2 * self.unit
        cx, cy = self.at(solid.x, solid.y, solid.z)
        x, y = cx + r * math.sin(a), cy + r * math.cos(a) * FLAT
        return self.frame_of(solid, f'matrix({math.cos(a) * self.unit:.3f} {-math.sin(a) * FLAT * self.unit:.3f} 0 {TALL * self.unit:.3f} {num(x)} {num(y)})')

    def doorway(self, wall, turn=-4, w=46, h=66, colour='wood', frame=None, up=0):
        """A door in something round, whose foot may be narrower than its belly."""
        forms = wall.forms[:]
        with self.curved(wall, turn):
            door(self.p, 0, (wall.profile[0][0] - wall.w / 2) * FLAT / TALL - 1 - up, w, h, colour, frame=frame)
        wall.forms = forms   # it doesn't reach out of the wall

    def around(self, solid, like=None):
        """Draw on something turned as we see it, round the middle of its foot; `like` takes the place of another solid, to draw what stands behind or before that."""
        like = like or solid
        return self.frame_of(solid, f'translate({at(self.at(like.x, like.y, like.z))}) scale({self.unit})')

    def sheet(self, x, y, z, w, draw, side='front', h=40):
        """Draws upright in the room, along the front or the right side, round (0, 0); unlike on a face it may reach over every edge."""
        sheet = Solid(x, y, z, *((w, 4) if side == 'front' else (4, w)), h)
        self.solids.append(sheet)
        with self.frame_of(sheet, self.frame((x, y, z), (1, 0, 0) if side == 'front' else (0, 1, 0), (0, 0, -1))):
            draw()

    def frame_of(self, solid, matrix):
        return OnFace(self, solid, matrix)

    def stand(self, x, y, z, draw, w=30, d=30, h=60, on=None, shadow=0, turn=None):
        """A flat figure or thing that looks at us, drawn round its foot (0, 0): statues, plants, jars. w, d and h say how much room it takes."""
        x, y, z = self.place(on, x, y, z)
        solid = Solid(x, y, z, w, d, h)
        self.solids.append(solid)
        turn = (TURN if w > 50 else 0) if turn is None else turn
        with self.frame_of(solid, f'translate({at(self.at(x, y, z))}) matrix({num2(self.unit * (1 - turn * .3))} {num2(self.unit * turn)} 0 {num2(self.unit)} 0 0)'):
            before, frame = len(self.p.solid), ' '.join(filter(None, self.p.groups))
            draw()
            if turn and self.p.solid[before:]:   # the side away from the sun
                name = self.p.call('far-side')
                self.p.defs.append(f'<clipPath id="{name}"><path d="M{num(w * .1)} 60Q{num(w * .34)} {num(-h * .5)} {num(w * .1)} {num(-h - 90)}H400V60Z"/></clipPath>')
                forms = ''.join(f'<use href="{form}"' + (f' x="{num(a)}" y="{num(b)}"' if a or b else '') + (f' transform="{inner[len(frame) + 1:]}"' if inner != frame else '') + '/>' for form, a, b, inner in self.p.solid[before:])
                self.p.add(f'<g clip-path="url(#{name})" fill="{self.p.people.side}" opacity=".2">{forms}</g>')
        if shadow:
            self.fall([(x + i * shadow / 2, y + j * shadow / 4, z + k) for i in (-1, 1) for j in (-1, 1) for k in (0, h)])
        return solid

    def cloth(self, solid, slopes, colours, name='awning', thick=9):
        """Striped cloth. A slope is (left and right end of its lower edge, the same of its upper one); scallops hang from the lower edge."""
        p = self.p
        form, art, shape = p.call(name) + '-form', '', ''
        for low, high in slopes:
            mid = lambda ends, t: tuple(a + (b - a) * t for a, b in zip(*ends))
            count = max(3, round(math.dist(*low) / 21)) | 1
            way = normal([low[0], low[1], high[1], high[0]] if high[0] != high[1] else [low[0], low[1], high[0]])
            if dot(way, EYE) < .02:
                continue
            dark = way[0] > .3
            outline = [self.at(*c) for c in (low[0], low[1], high[1], high[0])]
            shape += path(outline, True)
            hang = ''
            for i in range(count):
                a, b, c, d = (self.at(*mid(ends, t)) for ends, t in ((low, i / count), (low, (i + 1) / count), (high, (i + 1) / count), (high, i / count)))
                art += fill(path([a, b, c, d], True), self.tone(colours[i % 2], way))
                lobe = f'M{at(a, b, (b[0], b[1] + thick * .6))}Q{at(((a[0] + b[0]) / 2, (a[1] + b[1]) / 2 + thick * 2), (a[0], a[1] + thick * .6))}Z'
                art += fill(lobe, mix(self.deep(colours[i % 2]), p.people.side, .42 if dark else .16))
                shape += lobe
            hang += path(outline[:2])
            art += line(path(outline[:2]), p.people.side, 3, .45) + line(path([outline[0], outline[3], outline[2], outline[1]]), HIGHLIGHT, 5, .3)
            self.fall([*low, *high])
        p.defs.append(f'<path id="{form}" d="{shape}"/>')
        solid.art.append(art + f'<use href="#{form}" fill="none" stroke="{p.ink}" stroke-width="3.400"/>')
        solid.forms.append(('#' + form, 0, 0, ''))
        self.solids.append(solid)
        return solid

    def awning(self, wall, x, z, w, out=34, drop=16, colours=('#F2463C', '#FFFBEA'), side='front', name='awning'):
        """A striped cloth over a door or a counter, reaching out of a wall; x from the middle of the wall, z from its foot."""
        if side == 'front':
            spot = lambda a, b, c: (wall.x + x + a, wall.y - wall.d / 2 - b, wall.z + z + c)
            solid = Solid(wall.x + x, wall.y - wall.d / 2 - out / 2, wall.z + z - drop, w, out, drop)
        else:
            spot = lambda a, b, c: (wall.x + wall.w / 2 + b, wall.y + x + a, wall.z + z + c)
            solid = Solid(wall.x + wall.w / 2 + out / 2, wall.y + x, wall.z + z - drop, out, w, drop)
        with self.face(wall, side):
            self.p.add(fill(rect(x - w / 2 + 4, -z, w - 4, 28, 0), self.p.people.side, .34))
        half = w / 2
        slopes = [((spot(-half, out, -drop), spot(half, out, -drop)), (spot(-half, 0, 0), spot(half, 0, 0)))]
        if side == 'front':   # its open end
            solid.art.append(fill(path([self.at(*c) for c in (spot(half, 0, 0), spot(half, out, -drop), spot(half, out, -drop - 8), spot(half, 0, -8))], True), mix(self.deep(colours[0]), self.p.people.side, .6)))
        return self.cloth(solid, slopes, colours, name)

    def shop(self, wall, x, w, wares, colours, colour='wood'):
        """A counter in a wall, its wares in the shade of an awning."""
        with self.face(wall):
            self.p.piece(rect(x - w / 2, -72, w, 48, 2), self.p.people.hollow, 4)
            if not self.p.damaged:
                for i, ware in enumerate(wares):
                    ware(self.p, x + w * ((i + .5) / len(wares) - .5), -25)
        self.block(wall.x + x, wall.y - wall.d / 2 - 7, w + 8, 14, 27, wall.z, colour, 'planks', name='counter')
        self.awning(wall, x, 86, w + 10, 28, 14, colours)

    def canopy(self, x, y, w, d, z, h, colours=('#F2463C', '#FFFBEA'), ridge=.5, name='awning', on=None):
        """A tent's roof of striped cloth, on posts of their own; z is its lower edge."""
        x, y, z = self.place(on, x, y, z)
        a, b, c, e = ((x + i * w / 2, y + j * d / 2, z) for i, j in ((-1, -1), (1, -1), (1, 1), (-1, 1)))
        left, right = (x - w / 2 * ridge, y, z + h), (x + w / 2 * ridge, y, z + h)
        made = self.cloth(Solid(x, y, z, w, d, h), [((a, b), (left, right)), ((b, c), (right, right))], colours, name)
        made.peak = x, y, z + h
        return made

    def stall(self, x, y, w, d=70, h=96, colours=('#F2463C', '#FFFBEA'), wares=(), colour='wood', texture='planks', counter=34, on=None, ridge=.5):
        """A stall: counter with wares, four posts, a roof of cloth. Each ware is a function of (picture, x, y)."""
        x, y, z = self.place(on, x, y, 0)
        for i in (-1, 1):
            self.block(x + i * (w / 2 - 7), y + d / 2 - 7, 9, 9, h, z, colour, '', name='post', ink=4)
        table = self.block(x, y - d / 2 + 17, w - 6, 34, counter, z, colour, texture, name='counter')
        for i, ware in enumerate(wares):
            if not self.p.damaged:
                self.stand((w - 26) * ((i + .5) / len(wares) - .5), -2, 0, lambda: self.p.stamp(f'ware-{self.p.wares.setdefault(ware, len(self.p.wares) + 1)}', 0, 0, lambda: ware(self.p, 0, 0)), 10, 10, 30, on=table)
        for i in (-1, 1):
            self.block(x + i * (w / 2 - 7), y - d / 2 + 5, 9, 9, h, z, colour, '', name='post', ink=4)
        return self.canopy(x, y, w + 18, d + 22, z + h - 4, 34, colours, ridge)

    def battlements(self, on, count=3, h=15, colour=None, kind='square', thick=13):
        """Teeth along the edges of a wall's top, `count` on its shorter side. `kind` 'point' gives them tips."""
        w, d = on.w / 2 - on.taper + 1, on.d / 2 - on.taper + 1
        step = 2 * min(w, d) / (count + (count - 1) * .6)   # a gap is a bit narrower than a tooth
        teeth = {}
        for long, deep, along in ((w, d, True), (d, w, False)):
            n = max(round((2 * long / step + .6) / 1.6), 2)
            for i in range(n):
                u = -long + step / 2 + (2 * long - step) * i / (n - 1)
                for v in (thick / 2 - deep, deep - thick / 2):
                    if along or 0 < i < n - 1:
                        teeth[(u, v) if along else (v, u)] = (step, thick) if along else (thick, step)
        for (x, y), (a, b) in teeth.items():
            self.block(x, y, a, b, h, on.top - on.floor - 2, colour, '', taper=0 if kind == 'square' else min(a, b) * .4, on=on, name='tooth', ink=4, r=2, shadow=False)

    def swept(self, on, h, over=22, curl=14, colour=None, texture='tiles', ridge=.3, trim=None, thick=8, name='roof'):
        """A roof with hollow slopes and corners that curl up; its ridge lies along the front."""
        colour, taper = colour or self.p.people.roof, getattr(on, 'taper', 0)
        w, d, z = on.w / 2 - taper + over, on.d / 2 - taper + over, on.top - 4
        ridge *= w - over

        def spot(u, t, front, low=0):
            """On the front or the right slope: u from -1 to 1 along it, t from 0 at the eaves to 1 at the ridge."""
            k = (1 - t) ** 1.7
            up = z + h * t + thick * (1 - low) + curl * abs(u) ** 3 * (1 - t) ** 3
            return (on.x + u * (ridge + (w - ridge) * k), on.y - d * k, up) if front else (on.x + ridge + (w - ridge) * k, on.y + u * d * k, up)

        steps = [i / 6 for i in range(7)]
        self.shade(on, 14 + over * .7)
        p, shape, art = self.p, '', ''
        for front in (False, True):
            edge = [spot(2 * t - 1, 0, front) for t in steps]
            side = [spot(1, t, front) for t in steps[1:]]
            other = [spot(-1, t, front) for t in reversed(steps[1:])]
            face = path([self.at(*c) for c in edge + side + other], True)
            eave = path([self.at(*c) for c in edge + [spot(1 - 2 * t, 0, front, 1) for t in steps]], True)
            way = (0, -.6, .8) if front else (.6, 0, .8)
            art += fill(face, self.tone(colour, way))
            if texture:
                art += self.cover([edge[0], edge[-1], side[-1], other[0]], way, tiling(colour, texture), face)
            art += fill(eave, self.tone(trim or p.people.trim, (0, -1, 0) if front else (1, 0, 0))) + line(eave, p.ink, 2.8)
            art += line(path([self.at(*c) for c in [edge[-1], *side]]), HIGHLIGHT, 8, .45) + line(path([self.at(*c) for c in [edge[-1], *side]]), p.ink, 2.8)
            shape += face + eave
            self.fall([edge[0], edge[3], edge[-1], side[-1], other[0]])
        solid = Solid(on.x, on.y, z, 2 * w, 2 * d, h + thick)
        form = p.call(name) + '-form'
        p.defs.append(f'<path id="{form}" d="{shape}"/>')
        solid.art.append(art + f'<use href="#{form}" fill="none" stroke="{p.ink}" stroke-width="4"/>')
        solid.forms.append(('#' + form, 0, 0, ''))
        solid.peak, solid.ridge = (on.x, on.y, z + h + thick), ridge
        self.solids.append(solid)
        return solid

    def drip(self, solid, colour):
        """Lets the contents of something turned run over its edge."""
        r, h = solid.profile[-1]
        edge = [(r * math.cos(a), r * math.sin(a) * FLAT - h * TALL) for a in (math.pi * i / 12 for i in range(13))]
        runs = ''.join(f'Q{at((a, b + long * r), ((a + c) / 2, (b + d) / 2 + long * r))}Q{at((c, d + long * r), (c, d + r * .05))}'
                       for (a, b), (c, d), long in zip(edge, edge[1:], (.16, .4, .14, .26, .56, .2, .12, .34, .16, .46, .2, .14)))
        with self.around(solid):
            self.p.piece(f'M{at(edge[0])}{runs}' + ''.join(f'L{at(spot)}' for spot in reversed(edge)) + 'Z', colour)

    def stairs(self, x, y, w, run, h, colour=None, on=None):
        """A flight of steps up to something whose front is at y; `run` is how far it reaches out."""
        x, y, z = self.place(on, x, y, 0)
        foot, top = [(x - w / 2, y - run, z), (x + w / 2, y - run, z)], [(x + w / 2, y, z + h), (x - w / 2, y, z + h)]
        low = x + w / 2, y, z
        return self.put(Solid(x, y - run / 2, z, w, run, h), 'stairs', hull([self.at(*c) for c in [*foot, *top, low]]), [(foot + top, None), ([foot[1], low, top[0]], None)], colour, 'planks', on=on)

    def pool(self, x, y, w, d, colour='#35C4D8', foam='#FFF8E0'):
        """Water on the ground, for what floats or falls into it."""
        ring = lambda k: curve([self.at(x + w / 2 * k * math.cos(a), y + d / 2 * k * math.sin(a)) for a in (math.tau * i / 12 for i in range(12))])
        water = Solid(x, y, 0, 0, 0, 0)
        with self.frame_of(water, 'translate(0)'):
            self.p.add(f'<path d="{ring(1)}" fill="{foam}" stroke="{self.p.ink}" stroke-width="3"/>' + fill(ring(.95), colour) + fill(ring(.86), foam, .8) + fill(ring(.82), mix(colour, '#1C56C9', .3)))
        self.solids.append(water)

    def flag(self, x, y, z, h=52, colour='red', on=None, **look):
        """A flag on a pole; it stands on a solid or a peak."""
        if on is not None and hasattr(on, 'peak'):
            x, y, z = on.peak[0] + x, on.peak[1] + y, on.peak[2] + z - 4
        elif on is not None:
            x, y, z = on.x + x, on.y + y, on.top + z
        if not self.p.damaged:
            self.stand(x, y, z, lambda: flag(self.p, 0, 0, h, colour, **look), 6, 6, h)

    def hurt(self, x, y, z, r=44, plaster=None, boulders=True):
        """Where a damaged building breaks, and where its sticking plaster is: points of the room."""
        front = min(solid.y - solid.d / 2 for solid in self.solids if solid.z < 3)
        self.p.hurt(*self.at(x, y, z), r, self.at(*plaster) if plaster else None, boulders and self.at(x, front - 12))

    # -- output
    def order(self):
        """The solids from back to front. Of two, the one that can't hide the other comes first, or else the one that was added first."""
        def behind(a, b):   # a can't hide b
            return (a.y - a.d / 2 >= b.y + b.d / 2 - NEAR or a.x + a.w / 2 <= b.x - b.w / 2 + NEAR or a.top <= b.z + NEAR)
        left, out = list(self.solids), []
        before = {id(s): set() for s in left}
        for i, a in enumerate(left):
            for b in left[i + 1:]:
                ab, ba = behind(a, b), behind(b, a)
                if ab and not ba or not ab and not ba:
                    before[id(b)].add(id(a))
                elif ba and not ab:
                    before[id(a)].add(id(b))
        while left:
            free = next((s for s in left if not before[id(s)] & {id(o) for o in left if o is not s}), left[0])
            left.remove(free)
            out.append(free)
        return out

    def finish(self):
        """Lays everything into the picture, called by it at the end."""
        p = self.p
        self.weeds()
        self.fit()
        for solid in self.order():
            p.layers['building'] += solid.art + solid.over[::-1]
            p.solid += solid.forms
        return self.cast()

    def weeds(self):
        """What grows at the foot of the largest wall."""
        p = self.p
        wall = max((solid for solid in self.solids if solid.z < 3 and hasattr(solid, 'taper')), key=lambda solid: solid.w * solid.d, default=None)
        if wall is None or p.people.weeds is None:
            return
        chance, (tone, dark) = random.Random(p.name), p.people.weeds
        for x, y in ((-.42, -.5), (.28, -.5), (.5, .1)):
            size = chance.uniform(.7, .95)
            x, y = wall.x + wall.w * (x + chance.uniform(-.06, .06)) + (7 if x == .5 else 0), wall.y + wall.d * y - (4 if x < .5 else 0)
            if not any(solid.z < 3 and abs(x - solid.x) < solid.w / 2 and abs(y - solid.y) < solid.d / 2 for solid in self.solids):
                self.stand(x, y, 0, lambda: p.add(weed(0, 4, size, tone, dark)), 6, 6, 12)

    def fit(self):
        """Moves a building that would leave its canvas."""
        spots = [self.at(*corner) for corners in self.shadows for corner in corners]
        spots += [self.at(solid.x, solid.y, z) for solid in self.solids for z in (solid.z, solid.top)]
        xs, ys = [x for x, _ in spots], [y for _, y in spots]
        self.p.lift += max(max(ys) - self.p.size[1] + 12, 0)
        self.p.nudge += max(10 - min(xs), 0) - max(max(xs) - 468, 0)

    def cast(self):
        """The shadow on the ground: every solid's own, in one tone, and a darker edge where the building touches the ground."""
        tone, part = self.p.people.shade
        edge = self.p.size[0] - 6 - self.p.nudge
        reach, foot = (max((self.at(x + z * far * FALL[0], y)[0] for corners in self.shadows for x, y, z in corners), default=0) for far in (1, 0))
        share = min(1, max((edge - foot) / max(reach - foot, 1), 0))   # the shadow ends within the picture
        spots = [[(*self.at(x + z * FALL[0] * share, y + z * FALL[1] * share), z) for x, y, z in corners] for corners in self.shadows]
        rise = max([(v + 6 - self.p.size[1] - self.p.lift) / z for corners in spots for _, v, z in corners if z > 0] + [0])   # also at the lower edge
        fallen = ''.join(path(hull([(u, v - rise * z) for u, v, z in corners]), True) for corners in spots)
        low = ''.join(path(hull([self.at(x, y) for x, y, z in corners if z < 12]), True) for corners in self.shadows if sum(z < 12 for _, _, z in corners) > 2)
        return [f'<g id="cast" opacity="{num2(part)}"><path d="{fallen}" fill="{tone}" stroke="{tone}" stroke-width="5"/></g>'
                + f'<path id="contact" d="{low}" fill="{tone}" stroke="{tone}" stroke-width="16" opacity="{num2(part * .6)}"/>']


def plot(p, kind):
    """The staked plot: turned soil, a rope round it, a sign that says what will stand here, and the people's own material."""
    s, (w, d), chance = Site(p), (230, 170) if kind == 'town-hall' else (204, 150), random.Random(kind)
    bed = s.block(0, 0, w, d, 7, colour=p.people.soil, texture='', name='bed', r=16, edges=False)
    with s.face(bed, 'top'):
        p.add(line(''.join(f'M{num(12 - w / 2)} {num(y * d / 6)}H{num(w / 2 - 12)}' for y in range(-2, 3)), p.people.side, 10, .22)
              + line(''.join(f'M{chance.randint(-w // 2 + 14, w // 2 - 24)} {chance.randint(-d // 2 + 12, d // 2 - 12)}q5 -4 10 0' for _ in range(22)), '#FFF3C4', 4, .3))
    corners = [(i * (w / 2 - 2), j * (d / 2 - 2)) for i, j in ((-1, 1), (1, 1), (1, -1), (-1, -1))]

    def rope(a, b, flags=0):
        (ax, ay), (bx, by) = s.at(*a, 34), s.at(*b, 34)
        mx, my = (ax + bx) / 2, (ay + by) / 2 + 16
        d = f'M{at((ax, ay))}Q{at((mx, my), (bx, by))}'
        solid = Solid((a[0] + b[0]) / 2, (a[1] + b[1]) / 2, 20, abs(a[0] - b[0]) or 2, abs(a[1] - b[1]) or 2, 20)
        for i in range(1, flags):
            t = i / flags
            x, y = ((1 - t) ** 2 * k + 2 * t * (1 - t) * l + t * t * m for k, l, m in ((ax, mx, bx), (ay, my, by)))
            solid.art.append(f'<path d="{path([(x - 10, y), (x + 10, y), (x, y + 24)], True)}" fill="{p.colour(("red", "gold", "blue")[i % 3])}" stroke="{p.ink}" stroke-width="3.500"/>')
        solid.art.append(line(d, INK, 8) + line(d, '#FFE7B0', 3.5))
        s.solids.append(solid)

    for i, (x, y) in enumerate(corners):
        s.block(x, y, 13, 13, 42, colour='wood', texture='', name='stake')
    rope(corners[0], corners[1], 8), rope(corners[3], corners[0], 6), rope(corners[1], corners[2])
    s.block(-16, 18, 14, 14, 74, colour='wood-dark', texture='', name='post')
    board = s.block(-16, 12, 124, 14, 88, 58, 'wood', '', name='board', r=6)
    with s.face(board):
        p.add(f'<path d="{rect(-52, -79, 104, 70, 6)}" fill="{BOARDS[kind]}" stroke="{INK}" stroke-width="4"/>' + line('M-42 -71h84', '#FFF', 5, .5))
        p.add(f'<path d="{SIGNS[kind](0, 0)}" transform="translate(0 -43) scale(1.7)" fill="{p.colour("gold")}" stroke="{INK}" stroke-width="3" stroke-linejoin="round" fill-rule="evenodd"/>')
    p.people.stock(s, w / 2 - 52, -d / 2 + 40)


class OnFace:
    """Whatever is drawn meanwhile lies on the face of a solid and goes where it goes."""

    def __init__(self, site, solid, matrix, recess=None):
        self.site, self.solid, self.matrix, self.recess = site, solid, matrix, recess

    def __enter__(self):
        p = self.site.p
        self.kept, p.layers['building'] = p.layers['building'], []
        self.forms, p.solid = p.solid, []
        self.layer, p.layer = p.layer, 'building'
        self.before, p.recess = p.recess, self.recess
        p.add(f'<g transform="{self.matrix}">')

    def __exit__(self, *_):
        p = self.site.p
        p.add('</g>')
        self.solid.art += p.layers['building']
        self.solid.forms += p.solid
        p.layers['building'], p.solid, p.layer, p.recess = self.kept, self.forms, self.layer, self.before


def bent(points, steps=6):
    """More points on a soft line through the given ones."""
    out = []
    for i, (b, c) in enumerate(zip(points, points[1:])):
        a, d = points[max(i - 1, 0)], points[min(i + 2, len(points) - 1)]
        for t in (k / steps for k in range(steps)):
            out.append(tuple(.5 * (2 * q + (r - p) * t + (2 * p - 5 * q + 4 * r - s) * t * t + (3 * q - p - 3 * r + s) * t ** 3) for p, q, r, s in zip(a, b, c, d)))
    return [(max(r, 0), h) for r, h in out] + [points[-1]]


def thin_out(points, far=.2):
    """Leaves out the points of a line that lie no further than `far` from a straight line between the others."""
    if len(points) < 3:
        return points
    (ax, ay), (bx, by) = points[0], points[-1]
    length = math.hypot(bx - ax, by - ay) or 1
    gap, i = max((abs((bx - ax) * (ay - y) - (ax - x) * (by - ay)) / length, i) for i, (x, y) in enumerate(points[1:-1], 1))
    return thin_out(points[:i + 1], far)[:-1] + thin_out(points[i:], far) if gap > far else [points[0], points[-1]]
