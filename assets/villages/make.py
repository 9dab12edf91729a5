"""Draws the villages: make.py [village-2 ...]. Without names all of them. No packages needed."""
import pathlib
import sys
from builders import crane
from header import header
from land import Land
import places
from solids import plot
from peoples import PEOPLES
from picture import Picture

HERE = pathlib.Path(__file__).resolve().parent
ART = HERE.parent / 'art'
BUILDINGS = {'town-hall': 'town_hall', 'home': 'home', 'market': 'market', 'statue': 'statue', 'wall': 'city_wall'}


def draw(people, building, stage, damaged):
    p = Picture(f'{people.folder}/{building}-{stage}', people, damaged)
    if stage == 0:
        plot(p, building)
    else:
        getattr(people, BUILDINGS[building])(p, stage)
    return p.svg()


def main(*wanted):
    places.write(HERE / 'plots.json')
    (ART / 'battle/crane.svg').write_text(crane())
    for people in (make() for make in PEOPLES):
        if wanted and people.folder not in wanted:
            continue
        folder = ART / people.folder
        folder.mkdir(parents=True, exist_ok=True)
        ground = Land(people)
        people.land(ground)
        (folder / 'ground.svg').write_text(ground.svg())
        for building in BUILDINGS:
            for stage in range(6):
                for damaged in (False, True) if stage else (False,):
                    name = f'{building}-{stage}' + ('-damaged' if damaged else '')
                    (folder / f'{name}.svg').write_text(draw(people, building, stage, damaged))
    header().save()


if __name__ == '__main__':
    main(*sys.argv[1:])
