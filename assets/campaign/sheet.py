"""What all pictures of the map share. Shapes, colours and the recipe for bodies come from the villages."""
import pathlib
import sys

ASSETS = pathlib.Path(__file__).resolve().parent.parent
ART = ASSETS / 'art' / 'campaign'
sys.path.append(str(ASSETS / 'villages'))

import sheets
from people import People
from picture import *
from shapes import *


class Sheet(sheets.Sheet):
    folder = 'campaign'
