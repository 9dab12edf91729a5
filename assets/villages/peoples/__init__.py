"""The peoples of all villages, in the order in which the player meets them."""
from .bell_valley import BellValley
from .birch_water import BirchWater
from .cloud_steps import CloudSteps
from .clover_hill import CloverHill
from .coral_deep import CoralDeep
from .ember_forge import EmberForge
from .firebird_wood import FirebirdWood
from .golden_river import GoldenRiver
from .jade_jungle import JadeJungle
from .lantern_peaks import LanternPeaks
from .marble_bay import MarbleBay
from .moss_hollow import MossHollow
from .north_wind import NorthWind
from .painted_hills import PaintedHills
from .parrot_cove import ParrotCove
from .raven_spires import RavenSpires
from .spice_island import SpiceIsland
from .sugar_town import SugarTown
from .twin_rivers import TwinRivers
from .windhome import Windhome

PEOPLES = [GoldenRiver, CloverHill, MarbleBay, JadeJungle, LanternPeaks, CoralDeep, CloudSteps, ParrotCove, TwinRivers, SpiceIsland, BellValley,
           BirchWater, PaintedHills, RavenSpires, EmberForge, NorthWind, SugarTown, MossHollow, FirebirdWood, Windhome]
