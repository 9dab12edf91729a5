"""What the duel's pictures share. Shapes, colours and solids come from the villages."""
import pathlib
import sys

ASSETS = pathlib.Path(__file__).resolve().parent.parent
ART = ASSETS / 'art' / 'duel'
sys.path.append(str(ASSETS / 'villages'))

import distance
import sheets
from people import People
from picture import *
from shapes import *


class Sheet(sheets.Sheet):
    folder = 'duel'
