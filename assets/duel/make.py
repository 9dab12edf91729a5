"""Draws the duel's castles and grounds, and the picture over its windows: make.py. No packages needed."""
import arena
import castles
import header

if __name__ == '__main__':
    arena.draw_all()
    castles.draw_all()
    header.draw().save()
