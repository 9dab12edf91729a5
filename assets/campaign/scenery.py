"""What grows and stands on the map. Everything is drawn round its foot, about 40 high (1.6 units), light from the upper left."""
import re
from sheet import *

SHADE = '#3B1E5E'


def solid(draw, tone, width=2.6):
    """A thin line in the colour of the air round the whole thing."""
    forms = ''.join(re.findall(r'<path d="([^"]+)" fill="#', draw))
    lines = ''.join(f'<path d="{d}" stroke-width="{num(float(w) + width)}"/>' for d, w in re.findall(r'<path d="([^"]+)" fill="none" stroke="#[^"]+" stroke-width="([^"]+)"', draw))
    return f'<g fill="{tone}" stroke="{tone}" stroke-width="{width}" stroke-linejoin="round" stroke-linecap="round"><path d="{forms}"/>' + (f'<g fill="none">{lines}</g>' if lines else '') + f'</g>{draw}'


def lit(x, y, r, deep, body, light, ry=None):
    """A round crown in three tones."""
    ry = ry or r
    return fill(oval(x, y, r, ry), deep) + fill(oval(x - r * .14, y - ry * .14, r * .84, ry * .82), body) + fill(oval(x - r * .3, y - ry * .36, r * .46, ry * .38), light)


def tree(deep='#3D9A4B', body='#63BE4E', light='#A4E05F', trunk='#8E5A42'):
    return fill('M-3 1L-2 -14H2L3 1Z', trunk) + lit(0, -24, 15, deep, body, light, 14)


def round_pair(deep='#3D9A4B', body='#63BE4E', light='#A4E05F', trunk='#8E5A42'):
    return fill('M-9 1L-8 -12H-5L-4 1ZM7 1L8 -8H10L11 1Z', trunk) + lit(9, -14, 10, deep, body, light) + lit(-6, -23, 13, deep, body, light)


def palm(deep='#2F8F45', body='#5CBB44', light='#A6E05A'):
    leaf = lambda tips: ''.join(f'M1 -33Q{at((1 + x * .55, -42 + y * .7), (1 + x, -30 + y))}Q{at((1 + x * .5, -33 + y * .5), (1, -27))}Z' for x, y in tips)
    return (fill('M-4 1Q-5 -16 -1 -31L4 -31Q1 -16 3 1Z', '#B06F4A') + fill('M0 1Q-1 -16 2 -31L4 -31Q1 -16 3 1Z', '#8A4F3C') + fill(leaf(((-22, 6), (21, 7), (-12, 14), (13, 14))), deep) + fill(leaf(((-24, -3), (24, -2), (-14, -9), (15, -9))), body)
            + fill(leaf(((-20, -8), (9, -12))), light) + fill(oval(-2, -28, 3) + oval(4, -27, 3), '#9A5A3C'))


def pine(deep='#2F7A66', body='#46A07A', light='#86CFA0', snow=None):
    tiers = [(0, 13, 16), (-11, 11, 15), (-21, 8, 14)]
    out = fill('M-2.5 1V-6H2.5V1Z', '#7E4E3A')
    for y, w, h in tiers:
        out += fill(f'M{-w} {y - 4}L0 {y - 4 - h}L{w} {y - 4}Q0 {y} {-w} {y - 4}Z', deep) + fill(f'M{-w} {y - 4}L0 {y - 4 - h}L{w * .28:.0f} {y - 3}Q{-w * .4:.0f} {y - 2} {-w} {y - 4}Z', body)
        out += fill(f'M{-w * .6:.0f} {y - 4 - h * .42:.0f}L0 {y - 4 - h}L{w * .36:.0f} {y - 4 - h * .62:.0f}Q{-w * .1:.0f} {y - 4 - h * .42:.0f} {-w * .6:.0f} {y - 4 - h * .42:.0f}Z', snow or light)
    return out


def cypress(deep='#3C7D50', body='#5FA05A', light='#97C96B'):
    return fill('M-2 2V-4H2V2Z', '#7E4E3A') + fill('M0 0Q-9 -5 -8 -22Q-5 -38 0 -44Q5 -38 8 -22Q9 -5 0 0Z', deep) + fill('M-1 -1Q-8 -6 -7 -22Q-5 -36 0 -43Q3 -36 3 -22Q3 -8 -1 -1Z', body) + fill('M-4 -14Q-6 -26 -1 -36Q0 -26 -1 -16Z', light)


def birch():
    return fill('M-2.5 1L-2 -26H2L2.5 1Z', '#FFFFFF') + fill('M-2.3 -7h3v2h-3ZM0 -15h2v2H0ZM-2 -20h2.4v1.6H-2Z', '#5E4E74') + lit(0, -31, 11, '#83AE45', '#ABD055', '#DCF08C', 14)


def bare_tree():
    return line('M0 1Q2 -12 0 -20M0 -14Q-10 -19 -12 -30M0 -18Q9 -22 12 -33M0 -20Q0 -29 -2 -37M7 -23L15 -23M-8 -21L-15 -21', '#5C4A86', 3.6) + line('M-1 0Q0 -12 -1 -20', '#9A88C4', 1.2)


def pumpkin():
    return fill(oval(-5, -6, 7, 7) + oval(5, -6, 7, 7), '#E06F2C') + fill(oval(0, -6, 6, 8), '#FF9A45') + fill(oval(-2, -9, 2.4, 3.4), '#FFC98A') + fill('M-1 -13Q-1 -18 4 -18L4 -15Q2 -15 2 -13Z', '#5F8A4A')


def oak(deep='#256B55', body='#3E9668', light='#7CCB83'):
    return fill('M-6 2Q-2 -8 -4 -18H5Q3 -8 8 2Z', '#6E4738') + lit(-11, -23, 12, deep, body, light, 11) + lit(12, -22, 12, deep, body, light, 11) + lit(0, -33, 15, deep, body, light, 12)


def blossom(deep='#D96E9A', body='#F79BBD', light='#FFD3E2'):
    return fill('M-3 2Q-2 -8 -6 -14L-3 -15L0 -9L5 -16L8 -14Q3 -8 4 2Z', '#7E4E4A') + lit(-9, -21, 11, deep, body, light) + lit(10, -20, 10, deep, body, light) + lit(0, -29, 12, deep, body, light)


def mushroom(cap='#E0584E', deep='#A93A48'):
    return fill('M-5 1Q-3 -8 -4 -14H4Q3 -8 5 1Q0 3 -5 1Z', '#FFF0D2') + fill('M1 2Q2 -7 1 -14H4Q3 -8 5 1Z', '#DDBB9A') + fill('M-16 -12Q-15 -29 0 -30Q15 -29 16 -12Q0 -7 -16 -12Z', cap) + fill('M16 -12Q15 -29 0 -30Q9 -24 8 -10Q13 -11 16 -12Z', deep) + fill(oval(-7, -19, 3.4, 2.8) + oval(2, -25, 3, 2.2) + oval(4, -15, 2.8, 2.2), '#FFF6E0')


def lolly(a='#FF6FA6', b='#FFFFFF'):
    return fill('M-1.6 1V-24H1.6V1Z', '#FFFFFF') + fill(oval(0, -32, 12), a) + line('M1 -32Q5 -36 1 -39Q-7 -40 -7 -31Q-5 -24 4 -25', b, 3) + fill(oval(-5, -37, 2.6, 2), '#FFF')


def cane():
    hook = 'M0 1V-26Q0 -36 9 -36Q16 -36 16 -27'
    return line(hook, '#FFFFFF', 6.4) + f'<path d="{hook}" fill="none" stroke="#F2506E" stroke-width="6.4" stroke-dasharray="5 6" stroke-linecap="butt"/>'


def gumdrop(a='#8FD4F5', b='#5CA9DD'):
    return fill('M-10 0Q-11 -16 0 -17Q11 -16 10 0Q0 4 -10 0Z', b) + fill('M-10 0Q-11 -16 0 -17Q6 -13 4 2Q-5 2 -10 0Z', a) + fill(oval(-4, -11, 2.4, 3), '#FFFFFF')


def boulder(light='#E6DCEC', body='#C2B3D2', deep='#9384AE'):
    return fill('M-14 1Q-16 -10 -5 -15Q7 -18 13 -8Q18 0 12 2Q0 6 -14 1Z', body) + fill('M12 2Q18 0 13 -8Q11 -13 7 -15Q3 -6 4 4Q9 4 12 2Z', deep) + fill('M-12 -5Q-10 -12 -4 -14Q3 -15 5 -13Q-3 -10 -12 -5Z', light)


def block_stone():
    return fill('M-13 0L-11 -10L6 -13L13 -8L12 3L-4 6Z', '#E9E6F4') + fill('M12 3L13 -8L-3 -5L-4 6Z', '#BFB9D6') + fill('M-11 -10L6 -13L13 -8L-3 -5Z', '#FFFFFF')


def sheep():
    return fill('M-7 1V-6H-5V1ZM4 1V-6H6V1Z', '#5E4A6E') + fill(oval(-6, -9, 6) + oval(1, -11, 7) + oval(7, -8, 5.5) + oval(0, -6, 8, 4.5), '#FFFFFF') + fill(oval(4, -5, 7, 2.6), '#DDD4EC') + fill(oval(-12, -9, 4, 4.6), '#5E4A6E')


def hay():
    return fill('M-12 1Q-14 -12 0 -16Q14 -12 12 1Q0 5 -12 1Z', '#D9962F') + fill('M-12 1Q-14 -12 0 -16Q5 -9 3 3Q-6 3 -12 1Z', '#F6C552') + line('M-8 -4Q0 -1 8 -4', '#B8742A', 2)


def quilt(*strips):
    """Fields side by side, each a light tone and the tone of its rows."""
    out, width = fill('M-52 16L-28 -24H54L36 16Q-8 22 -52 16Z', strips[0][1]), 82 / len(strips)
    for i, (light, row) in enumerate(strips):
        a, b = -50 + i * width * 1.06, -27 + i * width
        out += fill(f'M{a:.0f} 15L{b:.0f} -22H{b + width - 2.4:.0f}L{a + width * 1.06 - 2.4:.0f} 15Z', light)
        out += line(''.join(f'M{a + (k + 1) * width / 4:.0f} 12L{b + (k + 1) * width / 4.2:.0f} -19' for k in range(3)), row, 3)
    return out


def terrace(a='#CDE86E', b='#7DAF42', c='#9FE6DF'):
    """Rice on steps, with water between."""
    step = lambda k, y: f'M{-46 * k:.0f} {y}Q{-48 * k:.0f} {y - 22 * k:.0f} 0 {y - 24 * k:.0f}Q{46 * k:.0f} {y - 22 * k:.0f} {48 * k:.0f} {y - 2}Q{40 * k:.0f} {y + 15 * k:.0f} 0 {y + 16 * k:.0f}Q{-36 * k:.0f} {y + 15 * k:.0f} {-46 * k:.0f} {y}Z'
    return fill(step(1, 0), b) + fill(step(.88, -3), c) + fill(step(.7, -6), b) + fill(step(.6, -9), c) + fill(step(.42, -12), b) + fill(step(.34, -15), a) + line('M-33 4Q0 14 34 3M-22 -4Q0 3 23 -5', '#FFFFFF', 1.6)


def dune(light='#FFEDBE', deep='#DFA965'):
    return fill('M-30 5Q-14 -14 2 -16Q9 -5 27 4Q0 11 -30 5Z', light) + fill('M2 -16Q9 -5 27 4Q14 8 2 8Q-4 -7 2 -16Z', deep) + line('M-20 3Q-10 -4 -5 -5M-12 5Q-6 1 -3 1', '#EBC07C', 1.6)


def coral(a='#FF7F9F', b='#FFB8C9'):
    return line('M0 1V-14M0 -6Q-10 -8 -10 -20M0 -9Q9 -10 10 -24M0 -14Q-3 -20 -2 -27M10 -16Q15 -16 16 -21', a, 5) + line('M-1 -2V-13M-9 -13V-18M9 -16V-21', b, 1.6)


def shell():
    return fill('M-11 0Q-14 -14 0 -16Q14 -14 11 0Q0 5 -11 0Z', '#FFD9C4') + line('M0 0V-14M-5 0L-8 -11M5 0L8 -11', '#E89F98', 2)


def reed(a='#5FA548', b='#93CF5C'):
    return fill('M-2 1Q-10 -6 -11 -18Q-4 -12 -1 -4Q-3 -16 2 -25Q6 -15 3 -4Q7 -12 13 -15Q12 -4 4 1Z', a) + fill('M-1 -4Q-3 -16 2 -25Q2 -14 1 0Z', b)


def flowers(a='#F5669F', b='#FFE27A'):
    dot = lambda x, y, c: fill(oval(x, y, 3.4, 2.9), c) + fill(oval(x, y, 1.2), '#FFFFFF')
    return fill(oval(0, 1, 15, 5), '#5FA548') + dot(-8, -2, a) + dot(1, -4, b) + dot(9, -1, a) + dot(-2, 2, a)


def spice():
    return fill(oval(-9, -7, 8, 7) + oval(9, -7, 8, 7), '#3F9650') + fill(oval(0, -11, 10, 9), '#62B84F') + fill(oval(-5, -13, 2.4) + oval(3, -9, 2.4) + oval(10, -7, 2.2) + oval(-10, -6, 2.2) + oval(2, -17, 2), '#FF7A3C')


def lava():
    return fill('M-34 2Q-22 -13 0 -10Q22 -16 34 1Q22 13 2 10Q-20 16 -34 2Z', '#6E3A50') + fill('M-27 2Q-18 -8 0 -6Q18 -10 27 1Q18 8 2 6Q-16 11 -27 2Z', '#FF7F35') + fill('M-18 2Q-8 -4 2 -3Q14 -5 19 1Q8 4 0 3Q-10 6 -18 2Z', '#FFD65E') + fill(oval(-2, 1, 4, 1.8), '#FFF6C0')


def crystal():
    return fill('M-9 2L-13 -13L-8 -19L-2 -11L-3 3ZM10 2L14 -9L9 -14L4 -6L4 3Z', '#E8603C') + fill('M-4 3L-6 -22L1 -30L7 -21L6 3Z', '#FF9A45') + fill('M1 -30L7 -21L6 3L2 3Z', '#D9503C') + fill('M-4 -18L0 -25L0 -8Z', '#FFE08A')


def iceberg():
    return fill('M-17 3L-13 -8L-4 -17L5 -13L14 -5L18 4Q0 10 -17 3Z', '#FFFFFF') + fill('M18 4L14 -5L5 -13L3 7Q12 7 18 4Z', '#A9D3EC')


def islet():
    return fill('M-22 -3Q-12 18 0 26Q12 16 22 -3Z', '#9F86CF') + fill('M2 24Q12 16 22 -3H8Q6 12 2 24Z', '#7E66B4') + fill(oval(0, -3, 22, 8), '#A8DB7C') + fill(oval(-3, -5, 14, 4.4), '#D3F2A2')


def puff(colour='#FFFFFF', shade='#D6C8F2'):
    lobes = 'M-30 6Q-36 -9 -19 -11Q-15 -26 2 -23Q17 -26 21 -11Q36 -11 32 6Q0 13 -30 6Z'
    return fill(lobes, shade) + fill('M-28 2Q-33 -9 -18 -10Q-14 -24 2 -22Q15 -24 19 -10Q31 -10 28 0Q0 4 -28 2Z', colour)


def rune():
    return fill('M-9 1Q-11 -24 0 -27Q11 -22 9 1Q0 4 -9 1Z', '#8FA89C') + fill('M9 1Q11 -22 0 -27Q5 -14 3 3Q7 2 9 1Z', '#6B867E') + line('M-1 -20V-7M-1 -14L4 -18M-1 -11L-5 -15', '#6FFFE2', 2.4)


def lily():
    return fill('M0 0L12 -5A14 8 0 1 0 12 5Z', '#6FB35A') + fill(oval(-3, -2, 5, 3.4), '#FFB8D2') + fill(oval(-3, -3, 2.4, 1.8), '#FFFFFF')


def prayer():
    """Little flags on a line."""
    return line('M-20 2V-26M20 2V-22', '#8A5A5E', 2.6) + line('M-20 -24Q0 -12 20 -20', '#8A5A5E', 1.4) + ''.join(fill(f'M{x} {y}h6l-1 8h-5Z', c) for x, y, c in ((-16, -22, '#4FA8F2'), (-8, -18, '#FFFFFF'), (0, -17, '#F2607A'), (8, -18, '#5CC96A')))


def boat(sail='#FF7F6A', light='#FFB49E'):
    return fill('M-26 6Q0 13 28 3Q23 19 13 20H-13Q-23 18 -26 6Z', '#8E5240') + fill('M-26 6Q0 13 28 3L27 8Q0 17 -24 11Z', '#C98A5A') + fill('M2 4Q-3 -28 25 -42Q22 -16 5 4Z', sail) + fill('M2 4Q-1 -22 18 -36Q13 -14 5 4Z', light) + fill('M-3 4Q-9 -18 -23 -25Q-20 -6 -5 4Z', '#FFFDF2') + line('M-38 22q9 -6 18 0M20 22q9 -6 18 0', '#FFFFFF', 3)


def whale():
    return (fill('M-36 9Q-33 -15 -3 -16Q24 -15 30 3Q39 -3 42 -15Q48 -6 54 -9Q51 9 36 12Q21 18 -36 9Z', '#4F7FCB') + fill('M-32 0Q-26 -14 -3 -15Q14 -15 22 -6Q0 -10 -32 0Z', '#86B0EA') + fill('M-36 9Q-21 15 3 13Q-12 3 -33 1Z', '#EAF4FF') + fill(oval(-21, -3, 2.6), '#2A2A6A')
            + line('M-12 -20q-2 -12 -11 -14M-12 -20q2 -12 11 -14', '#FFFFFF', 3.4) + line('M-48 14q12 -6 24 0t24 0t24 0', '#FFFFFF', 3.4))


def bollard():
    """Where a bridge begins."""
    return fill('M-4 3V-12H4V3Z', '#8E5240') + fill('M-4 3V-12H0V3Z', '#C98A5A') + fill(oval(0, -12, 5.4, 3), '#FFD26A')


def variant(name, draw, *args, **more):
    """The same thing in other colours."""
    def made():
        return draw(*args, **more)
    made.__name__ = name
    return made


boulder_sand = variant('boulder-sand', boulder, '#FFE7B8', '#E8B87A', '#B9814E')
boulder_dark = variant('boulder-dark', boulder, '#C9A0A6', '#96697A', '#684258')
olive = variant('olive', round_pair, '#6E8F4A', '#98B55F', '#CFDD92')
jungle = variant('jungle', tree, '#1F7A48', '#3BA655', '#86DC62')
willow = variant('willow', tree, '#5A7A3C', '#83A24C', '#BCCB72')
blossom_lilac = variant('blossom-lilac', blossom, '#B878CE', '#DDA2EA', '#F8DAFC')
pine_snow = variant('pine-snow', pine, '#5E82A0', '#8FB0C6', '#FFFFFF', snow='#FFFFFF')
pine_ice = variant('pine-ice', pine, '#3F8296', '#66AEB6', '#FFFFFF', snow='#FFFFFF')
pine_dusk = variant('pine-dusk', pine, '#4A4A86', '#6A6CB0', '#9C9EDA')
mushroom_blue = variant('mushroom-blue', mushroom, '#9A6FD6', '#6A45A8')
lolly_blue = variant('lolly-blue', lolly, '#5FC0F0')
gumdrop_mint = variant('gumdrop-mint', gumdrop, '#A6EBC0', '#63BF92')
flowers_white = variant('flowers-white', flowers, '#FFFFFF', '#FFD95A')
flowers_blue = variant('flowers-blue', flowers, '#6F9CF5', '#FFFFFF')
flowers_lilac = variant('flowers-lilac', flowers, '#B07AE6', '#FFFFFF')
flowers_fire = variant('flowers-fire', flowers, '#FF7A3C', '#FFE27A')
boat_gold = variant('boat-gold', boat, '#F5B52E', '#FFDF7A')
boat_blue = variant('boat-blue', boat, '#4FA8F2', '#A6DAFF')
quilt_wheat = variant('quilt-wheat', quilt, ('#FFE07A', '#E0A73C'), ('#A8DA5C', '#74B03F'), ('#F6C552', '#CF8F35'))
quilt_green = variant('quilt-green', quilt, ('#A8D65C', '#74A83F'), ('#D9E070', '#A8B045'), ('#86C455', '#5C9A3C'))
quilt_lavender = variant('quilt-lavender', quilt, ('#C79AE8', '#9466C4'), ('#E8C766', '#BF9440'), ('#B584E0', '#8254B6'))
