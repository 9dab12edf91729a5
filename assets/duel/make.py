"""Draws the duel's castles and grounds, the picture over its windows, and the banner that calls to it: make.py. No packages needed."""
import arena
import banner
import castles
import header

if __name__ == '__main__':
    arena.draw_all()
    castles.draw_all()
    header.draw().save()
    banner.draw()
