namespace Vellmarch.Art.Sound.Music;

/// <summary>
/// Music for the mountain stairs: a jig in nine that climbs step by step and looks down after each landing. On top it is quiet
/// enough for the song.
/// </summary>
internal static class SnowMusic
{
    public static readonly Piece Piece = new("snow", "Four Hundred and Twelve", """
        tempo 130
        metre 9/8
        key E dorian

        [breath]
        chords | Em | Bm                |
        lute   | 1 3+4 5 . 3+4 5 . 3+4 5 |
        drum   | .  | . . . . . . t t t |

        [steps]
        chords | Em                   | D                  | D/F#                | Em/G              |
        tune   | E4 F# G F# G A G A B | A - F# D - - . . . | F# G A G A B A B C# | B - G E - - . . . |
        second | B3 - -               | A - .              | D - -               | E - .             |
        bass   | E2 - B               | D3 - A             | F# - D3             | G2 - E            |
        lute   | . 3+4 5 . 3+4 5 . 3+4 5 |
        drum   | o . x o . x o x x |

        chords | G                  | D/F#                | Em                | Bm                 |
        tune   | G4 A B A B D B D E | F# - E D - B A - F# | G A B A B D E - D | B - A F# - - . . . |
        second | D4 - -             | A - F#              | G - B             | D - .              |
        bass   | G2 - D3            | F#2 - A             | E - G             | B - F#             |

        [bridge]
        chords | C                  | D                    | Em                 | D/F#                |
        tune   | E5 - G E - C G - - | F#5 - A F# - D A - - | G5 - B G - E B - - | A5 - - F# - D . . . |
        second | G4 - -             | A - -                | B - -              | A - .               |
        bass   | C3 - G             | D3 - A               | E3 - B             | F# - A              |
        lute   | 1 3+4 5 1 3+4 5 1 3+4 5 |
        drum   | o . . x . . o . x |
        shaker | s b b s b b s b b |

        chords | C                  | Bm                 | A                    | Bsus              |
        tune   | E5 - G E - C G - A | B - D F# - D B - - | C#5 - E A - E C# - - | B - - - - - . . . |
        second | G4 - E             | F# - D             | E - -                | E - F#            |
        bass   | C3 - E             | B - F#             | A - E                | B2 - -            |

        [summit]
        chords | G       | F/A    | C/E   | C      | Am    | F     | C/E   | G     |
        tune   | D6 G5 A | C - B  | A - G | E - D  | E - G | A - B | G - E | D - - |
        harp   | 1 3 4 5 4 3 4 5 4 |
        pad    | 2+3+4 |
        bass   | G2 - -  | A2 - - | E - - | C3 - - | A - - | F - - | E - - | G - - |

        [view]
        chords | G       | F/A    | Am/C   | G/B   | C/G   | Em    | G/B   | Dsus   |
        tune   | D6 G5 A | C - B  | A - C  | D - - | E - D | B - A | G - B | A - -  |
        harp   | 1 3 4 5 4 3 4 5 4 |
        pad    | 2+3+4 |
        bass   | G2 - -  | A2 - - | C3 - - | B - - | G - - | E - - | B - - | D3 - - |

        [down]
        chords | Em                   | D                  | D/F#                  | Em/G              |
        tune   | B5 A G A G F# G F# E | F# - A D - - . . . | A5 G F# G F# E F# E D | E - G B - - . . . |
        second | G4 - -               | F# - .             | A - -                 | G - .             |
        bass   | E2 - B               | D3 - A             | F# - D3               | G2 - E            |
        lute   | . 3+4 5 . 3+4 5 . 3+4 5 |
        drum   | o . x o . x o x x |

        chords | C                    | G/B               | Am                 | Bsus              |
        tune   | G5 F# E F# E D E D C | D - E D - B G - - | C5 B A B A G A B C | B - - - - - . . . |
        second | E4 - -               | G - -             | E - -              | F# - .            |
        bass   | C3 - G               | B - G             | A - E              | B - F#            |

        -> breath mp  : lute drum=handdrum
        -> steps  mf   : tune=flute^ lute drum=handdrum-4
        -> steps  mf   : tune=fiddle second=cello lute bass drum=handdrum
        -> bridge mf   : tune=flute second=concertina lute bass drum=handdrum shaker
        -> down   mf   : tune=concertina tune=musicbox^-6 second=cello lute bass drum=handdrum
        -> summit p    : tune=flute harp pad=strings-2
        -> view   mp   : tune=flute tune=musicbox-3 harp bass pad=choir-1
        -> bridge mf<f : tune=fiddle tune=concertina-4 second=cello lute bass drum=handdrum shaker
        """);
}
