namespace Vellmarch.Art.Sound.Music;

/// <summary>
/// Heroic music. The tune is the Lying-Down Song upside down: where that falls a fifth, this one rises. In the last part
/// both sound at once.
/// </summary>
internal static class HeroicMusic
{
    public static readonly Piece Piece = new("revolutionary", "Somebody Has To", """
        tempo 116
        metre 4/4
        key D mixolydian

        [boots]
        chords | D                       | C/D                   | G/D     | D                |
        tune   | .                       | .                     | .       | . . . . . . . D4 |
        bass   | D3 - A2 D               | D - G2 D              | D - B D | D - A2 -         |
        lute   | 1 3+4 5 3+4 1 3+4 5 3+4 | 1 3+4 5 4 2 3+4 5 4+5 |
        drum   | o . . x o . x .         | o . . x o o x x       |

        [rise]
        chords | D                       | C                     | G               | Am              |
        tune   | A4 - - - - - G -        | E - - - - F# G -      | G - - - - A B - | C - - - - - - D |
        second | D4 - - - F# - E -       | C - - - E - - -       | D - - - - - G - | E - - - A - G - |
        bass   | D3 - - A2               | C - G C               | B2 - G B        | A - E -         |
        lute   | 1 3+4 5 3+4 1 3+4 5 3+4 | 1 3+4 5 4 2 3+4 5 4+5 |
        pad    | 2+3+4                   |
        drum   | o . . x o . x .         | o . . x o o x x       |

        chords | Bm                | G               | Em              | Asus             |
        tune   | D - - C# B - F# - | G - - A B - D - | B - A G E - G - | A - - - - - . D4 |
        second | F# - - - D - - -  | D - - - G - - - | G - - - E - - - | D - - - E - . .  |
        bass   | B2 - F# B         | G - D B2        | E2 - G E        | A2 - E A         |

        [home]
        chords | D                       | C                     | G/B             | Am              |
        tune   | A4 - - - - - G -        | E - - - - F# G -      | G - - - - A B - | C - - - - - - E |
        second | D4 - - - F# - E -       | C - - - E - - -       | D - - - - - G - | E - - - A - G - |
        bass   | D3 - - A2               | C - G C               | B2 - D B        | A - E -         |
        lute   | 1 3+4 5 3+4 1 3+4 5 3+4 | 1 3+4 5 4 2 3+4 5 4+5 |
        pad    | 2+3+4                   |
        drum   | o . . x o . x .         | o . . x o o x x       |

        chords | G               | D/F#             | C               | D                |
        tune   | D - - B G - B - | A - F# A D - - - | E - - D C - G - | A - - - - - . .  |
        second | G - - - D - - - | D - - - F# - - - | G - - - E - - - | F# - - - D - . . |
        bass   | G2 - B G        | F# - D F#        | C3 - G E        | D - A2 D         |

        [mirror]
        chords | D               | Em              | C       | G/B      | D        | Em       | Am      | Dsus    |
        tune   | A4 - - G        | E - - F#        | G - - A | B - - D4 | A4 - - G | E - - G  | C - - B | A - - - |
        second | A4 D4 - E       | G - - F#        | E - - D | B - - A4 | D4 - - E | G - - B  | A - - G | G - - - |
        bass   | D3 - - -        | E - B2 -        | C - G - | B - - -  | D3 - - - | E - B2 - | A - E - | D - A D |
        harp   | 1 3 4 5 6 5 4 3 |
        pad    | 2+3+4           |
        drum   | o . . . . . . . | o . . . . . x x |

        -> boots  mp   : lute bass drum=lowdrum tune=concertina
        -> rise   mf   : tune=concertina second=cello lute bass drum=lowdrum
        -> home   mf   : tune=fiddle tune=concertina-4 second=cello lute bass drum=lowdrum pad=strings
        -> mirror p<mf : tune=flute^ second=choir harp bass pad=strings-3 drum=lowdrum-3
        -> rise   f    : tune=fiddle tune=flute^-6 second=cello lute bass drum=lowdrum drum=handdrum pad=strings
        -> home   f    : tune=fiddle tune=concertina-3 second=cello lute bass drum=lowdrum drum=handdrum pad=choir
        """) { Loudness = -18.5 };
}
