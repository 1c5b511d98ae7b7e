namespace Vellmarch.Art.Sound.Music;

/// <summary>Music for the player's turn: playful and confident. The song appears as a jig.</summary>
internal static class PlayfulMusic
{
    public static readonly Piece Piece = new("ally", "Mind the Turnips", """
        tempo 112
        metre 6/8
        key D mixolydian

        [tiptoe]
        chords | D                 | D              | C               | C             |
        tune   | D5' . A' F#' . A' | B' . A' F# - . | G' . E' G' . E' | G' A G E - .  |
        second | F#4' . . D' . .   | F#' . . D - .  | E' . . G' . .   | E' . . C - .  |
        bass   | D2' . . A' . .    | D' . . A' . .  | C' . . G' . .   | C' . . G' . . |
        lute   | . 3+4 5 . 3+4 5   |
        drum   | o . x . o x       | o . t x . .    |
        spoons | x . x x . x       |

        chords | D                 | G             | C             | D              |
        tune   | D5' . A' F#' . A' | B' . D' G - . | E D C G A B   | A - F# D - .   |
        second | F#' . . D' . .    | D' . . B - .  | C - - E - -   | F# - - D - .   |
        bass   | D2' . . A' . .    | G' . . B' . . | C' . . G' . . | D2' . . D' . . |

        [chase]
        chords | G               | D/F#            | Em            | C           |
        tune   | B4 A B D - B    | A F# A D - -    | G4 F# G B - G | E - G C - - |
        second | D4 - - G - -    | F# - - A - -    | B3 - - E - -  | E - C E - - |
        bass   | G2 - D B - D    | F# - D A - D    | E - B E - B   | C - E G - C |
        lute   | 1 3+4 5 1 3+4 5 | 1 3+4 5 2 3+4 4 |
        drum   | o . x . o x     | %               | %             | o . x o x x |
        shaker | s b b s b b     |

        chords | G           | D/F#         | C             | D            |
        tune   | B A B D - B | A - D F# - E | E D C G - A   | A G F# D - . |
        second | D - - G - - | F# - - A - - | G - E C - E   | F# - - D - . |
        bass   | G - D B - D | F# - A D - A | C3 - G2 E - C | D - A D - .  |

        [sneak]
        chords | Bm                | Bm            | G              | D/F#           |
        tune   | F#4' . F#' F# - . | E' . D' B - . | G4' . G' G - . | F#' . E' D - . |
        bass   | B2' . . . . .     | F#' . . . . . | G' . . . . .   | D' . . . . .   |
        spoons | . . . x . .       | . . . x . x   |
        kettle | .                 | .             | .              | .              |

        chords | Em             | Em            | A               | A             |
        tune   | B4' . B' B - . | A' . G' E - . | A' B' C#' E - - | .             |
        bass   | E' . . . . .   | B' . . . . .  | A' . . E' . .   | A' . . . . .  |
        kettle | .              | .             | .               | A5 - - E6 - - |

        [jig]
        chords | D C             | G/B G           | Em C          | G/B D        |
        tune   | D5 - E ~G - F#  | E - D ~B - A    | B - D ~E - F# | D - B A - A5 |
        second | F#4 - - E - -   | G - - D - -     | G - - G - -   | G - - F# - - |
        bass   | D3 - - C - -    | B - - G - -     | E - - C - -   | B - - D - -  |
        lute   | 1 3+4 5 1 3+4 5 | 1 3+4 5 2 3+4 4 |
        drum   | o . x o x x     | %               | %             | o x x o x x  |
        shaker | s b b s b b     |
        spoons | . . x . . x     |

        chords | D C            | Em D/F#      | G Bm         | D/F# A        |
        tune   | D5 - E ~G - F# | E - G ~A - A | B - A F# - E | D - F# E - A4 |
        second | F# - - E - -   | G - B D - -  | D - - D - -  | A - - C# - -  |
        bass   | D - - C - -    | E - - F# - - | G - - B - -  | F# - - A2 - - |

        -> tiptoe mp   : tune=lute bass spoons
        -> tiptoe mf   : tune=flute second=lute lute-2 bass drum=handdrum spoons
        -> chase  mf   : tune=concertina second=fiddle-2 lute bass drum=handdrum shaker
        -> tiptoe mf   : tune=concertina second=lute lute-2 bass drum=handdrum spoons
        -> sneak  p<mf : tune=lute bass spoons kettle+4
        -> jig    mf   : tune=flute second=cello lute bass drum=handdrum shaker
        -> jig    f    : tune=fiddle tune=flute-3 second=concertina lute bass drum=handdrum shaker spoons
        -> chase  mf   : tune=flute second=concertina-2 lute bass drum=handdrum shaker
        -> sneak  p<mf : tune=cello_ bass spoons kettle+4
        -> tiptoe mf   : tune=fiddle tune=musicbox^-6 second=lute lute-2 bass drum=handdrum spoons
        """);
}
