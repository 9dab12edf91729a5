"""Pictures of any size that share the villages' colours and recipe, for the map, the duel and the windows."""
import pathlib
import re
from people import People
from picture import *

ART = pathlib.Path(__file__).resolve().parent.parent / 'art'


def part(text, mark):
    """The inside of a picture, with ids that meet no others."""
    return re.sub(r'(\bid="|url\(#|href="#)', rf'\g<1>in{mark}-', text[text.index('>') + 1:text.rindex('</svg>')])


class Sheet(Picture):
    """A picture with a size of its own, saved in the folder of its kind."""
    folder = ''

    def __init__(self, name, width, height=None, people=None):
        super().__init__(name, people or People(), False, width, height or width)
        self.symbols, self.embedded = {}, 0

    def fill(self, d, colour, opacity=1):
        self.add(fill(d, self.colour(colour), opacity))

    def line(self, d, colour=INK, width=4, opacity=1):
        self.add(line(d, colour, width, opacity))

    def symbol(self, draw, name=None):
        """Keeps a drawing for use in many places."""
        if draw not in self.symbols:
            self.symbols[draw] = name or f'thing-{len(self.symbols) + 1}'
            self.defs.append(f'<g id="{self.symbols[draw]}">{draw}</g>')
        return self.symbols[draw]

    def embed(self, name, matrix):
        """Another picture of ours within this one."""
        self.embedded += 1
        self.add(f'<g transform="{matrix}">{part((ART / f"{name}.svg").read_text(), self.embedded)}</g>')

    def framed(self, x, y, w, h):
        """A window in a golden frame; what is drawn meanwhile is seen through it. For `with`."""
        return Framed(self, rect(x, y, w, h, 40))

    def save(self):
        (ART / self.folder / f'{self.name}.svg').write_text(self.svg())


class Framed:
    def __init__(self, sheet, frame):
        self.sheet, self.frame = sheet, frame

    def __enter__(self):
        self.sheet.defs.append(f'<clipPath id="window"><path d="{self.frame}"/></clipPath>')
        self.sheet.add('<g clip-path="url(#window)">')

    def __exit__(self, *_):
        p = self.sheet
        p.add('</g>')
        p.line(self.frame, INK, 26), p.line(self.frame, p.colour('gold'), 16), p.line(self.frame, '#FFF6C0', 4, .7)
