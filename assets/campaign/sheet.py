"""What all pictures of the map share. Shapes, colours and the recipe for bodies come from the villages."""
import pathlib
import sys

ASSETS = pathlib.Path(__file__).resolve().parent.parent
ART = ASSETS / 'art' / 'campaign'
sys.path.append(str(ASSETS / 'villages'))

from people import People
from picture import *
from shapes import *


class Sheet(Picture):
    """A picture with a size of its own."""

    def __init__(self, name, width, height=None, people=None):
        super().__init__(name, people or People(), False, width, height or width)
        self.symbols = {}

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

    def save(self):
        (ART / f'{self.name}.svg').write_text(self.svg())
