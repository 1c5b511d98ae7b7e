namespace Vellmarch.Art.Sound.Music;

/// <summary>Tense music for the enemy's turn. The song creeps along underneath, with its second step too low.</summary>
internal static class TenseMusic
{
    public static readonly Piece Piece = new("enemy", "Behind the Hedge", """
        tempo 108
        metre 4/4
        key E phrygian

        [hedge]
        chords | Em                  | Em                | F/E                | Em                |
        riff   | E3' . E' F . E . D' | E' . E' G . F E . | F' . F' A . F . C' | E' . E' F E . . . |
        tune   | .                   | . . . . . . B4 -  | C - - - B - A -    | B - - - - - . .   |
        bass   | E2 - - -            | E - - B           | E - - -            | E - - B           |
        drum   | o . t . x . t t     | o . t o x . t .   |
        shaker | . b s b . b s b     |

        chords | Em                 | Dm/E             | F/E              | Em                |
        riff   | E' . E' F . E . D' | D' . F A . F D . | F' . A C . A F . | E' . E' F E . . . |
        tune   | .                  | . . . . . . A4 - | C - A - C - A -  | B - - - - - . .   |
        bass   | E - - -            | E - - B          | E - - -          | E - - -           |

        [creep]
        chords | Em                  | F               | Dm      | C       | Am       | F/A     | C/E     | Esus    |
        tune   | B3 E3 - F           | A - - G         | F - - E | C - - B | C - - E  | F - - G | E - - C | B - - - |
        riff   | 3' . 4' . 5' . 4' . |
        bass   | E2 - - D            | F - C F         | D - A D | C - - - | A2 - E A | A - - - | E - - - | E - B E |
        pad    | 2+3+4               |
        drum   | o . . t x . . .     | o . . t x . t t |

        [snap]
        chords | Em                      | F                 | G                 | F               |
        tune   | E5' . E' . B - C B      | C' . C' . A - B A | D' . D' . B - C D | C - - - A - . . |
        second | G4 - - - E - - -        | F - - - A - - -   | B - - - G - - -   | F - - - C - . . |
        bass   | E2 E - B                | F F - A           | G G - B           | F F - C2        |
        riff   | 3' 4' 5' 4' 3' 4' 5' 4' |
        drum   | o . x t o o x .         | o . x t o o x x   |
        shaker | s b s b s b s b         |

        chords | Em                 | F                 | Dm                | B7               |
        tune   | E5' . E' . B - C B | C' . C' . A - C - | F' . F' . D - A - | D# - - - - - . . |
        second | G4 - - - E - - -   | F - - - A - - -   | A - - - F - - -   | F# - - - B - . . |
        bass   | E2 E - B           | F F - A           | D3 D - A2         | B B - F#         |

        -> hedge mp    : riff=lute tune=fiddle bass drum=handdrum shaker
        -> creep mp<mf : tune=cello riff=lute-2 bass drum=handdrum pad=strings
        -> snap  mf    : tune=fiddle second=concertina bass riff=lute drum=handdrum shaker
        -> hedge p     : riff=lute tune=flute bass shaker
        -> creep mp    : tune=cello tune=choir-4 riff=musicbox^-9 bass drum=handdrum
        """);
}
