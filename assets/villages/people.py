"""What every people decides for itself. A village is a subclass; see README.md."""


class People:
    folder, title = 'village-0', ''
    colours, textures = {}, {}
    wall, roof, soil, rubble = 'stone', 'red', 'soil', 'stone'
    masonry = 'bricks'   # texture of a wall, or None
    side = '#3B0E63'     # shade on the right side of a block
    trim = '#FFD036'     # edge of swept roofs
    raw = '#FFE9C4'      # freshly broken edge
    weeds = '#7CC653', '#2F6B45'   # what grows at the foot of the buildings
    hollow = '#8A4A3C'   # what is seen of a wall's thickness in doors and windows
    rim = None           # at night: what the moon or a fire does to the edge that faces it
    shade = '#5B2A4A', .45  # their shadow on the ground

    # Each draws one stage from 1 to 5 into the picture p and says where it breaks.
    def town_hall(self, p, stage): ...
    def home(self, p, stage): ...
    def market(self, p, stage): ...
    def statue(self, p, stage): ...
    def city_wall(self, p, stage): ...
    def stock(self, s, x, y): ...      # what lies ready on a staked plot
    def land(self, g): ...             # the ground of the village
