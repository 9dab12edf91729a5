"""Makes the campaign map: make.py [map ground cities catapults pieces figures]. Without names all of it. No packages needed."""
import sys
import catapult
import cities
import figures
import pieces
import plan
from ground import Ground

PARTS = {'map': plan.write, 'ground': lambda: Ground().draw().save(), 'cities': cities.draw_all, 'catapults': catapult.draw_all, 'pieces': pieces.draw_all, 'figures': figures.draw_all}

if __name__ == '__main__':
    for part in sys.argv[1:] or PARTS:
        PARTS[part]()
