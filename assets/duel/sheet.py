"""What the duel's pictures share. Shapes, colours and solids come from the villages."""
import pathlib
import re
import sys

ASSETS = pathlib.Path(__file__).resolve().parent.parent
ART = ASSETS / 'art' / 'duel'
sys.path.append(str(ASSETS / 'villages'))

from people import People
from picture import *
from shapes import *


class Sheet(Picture):
    """A picture with a size of its own."""

    def __init__(self, name, width, height, people=None):
        super().__init__(name, people or People(), False, width, height)

    def fill(self, d, colour, opacity=1):
        self.add(fill(d, self.colour(colour), opacity))

    def line(self, d, colour=INK, width=4, opacity=1):
        self.add(line(d, colour, width, opacity))

    def save(self):
        (ART / f'{self.name}.svg').write_text(self.svg())

    def embed(self, name, matrix):
        """Another picture of ours within this one."""
        text = (ASSETS / 'art' / f'{name}.svg').read_text() if isinstance(name, str) else name.svg()
        self.count = getattr(self, 'count', 0) + 1
        text = re.sub(r'(\bid="|url\(#|href="#)', rf'\g<1>in{self.count}-', text[text.index('>') + 1:text.rindex('</svg>')])
        self.add(f'<g transform="{matrix}">{text}</g>')
