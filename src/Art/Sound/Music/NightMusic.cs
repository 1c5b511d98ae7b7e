namespace Vellmarch.Art.Sound.Music;

/// <summary>
/// Music for villages at night and for cellars: a hurried waltz in which somebody knocks three times. In the middle stands a lamp,
/// and the song with it.
/// </summary>
internal static class NightMusic
{
    public static readonly Piece Piece = new("night", "Knock First", """
        tempo 170
        metre 3/4
        key B minor

        [door]
        chords | Bm     | Bm       | Bm    | Bm       |
        lute   | 1 3+4+5' 3+4+5' |
        bass   | B2 - - | F# - -   | B - - | F# - -   |
        drum   | .      | x' x' x' | .     | x' x' x' |

        [knock]
        chords | Bm           | Bm     | Em        | Em    | C         | G/B   | F#sus  | F#       |
        tune   | F#5' F#' F#' | D - B  | G5' G' G' | E - B | E5' E' E' | D - B | C# - D | C# - -   |
        second | D4 - -       | F# - - | E - -     | G - - | G - -     | G - - | F# - - | - - E    |
        bass   | B2 - -       | F# - - | E - -     | B - - | C3 - -    | B - - | F# - - | F# - -   |
        lute   | 1 3+4+5' 3+4+5' |
        drum   | o . .        | o . t  | o . .     | o . t | o . .     | o . t | o . .  | x' x' x' |

        chords | Bm/D         | Bm     | Em       | C      | Em/G   | F#7     | Bm     | Bm       |
        tune   | F#5' F#' F#' | B - F# | G' G' G' | E - C  | E F# G | F# E C# | B - -  | .        |
        second | D4 - -       | F# - - | G - -    | G - -  | B - -  | A# - -  | B - F# | D - .    |
        bass   | D3 - -       | B2 - - | E2 - -   | C3 - - | G2 - - | F# - -  | B - -  | B - .    |
        drum   | o . .        | o . t  | o . .    | o . t  | o . .  | o . t   | o . .  | x' x' x' |

        [stair]
        chords | Bm             | A      | G/B           | F#m      | Em            | D      | C/E          | F#sus   |
        tune   | B4 C# D E F# D | E - C# | G4 A B C# D B | C# - A   | E4 F# G A B G | A - F# | G4 C D E D C | C# - -  |
        second | D4 - -         | C# - - | B3 - -        | A - -    | B - -         | D - -  | E - -        | F# - -  |
        bass   | B2 - F#        | A - E  | B2 - D        | F#2 - C# | E - B         | D3 - A | E2 - C3      | F#2 - - |
        lute   | 1 3+4+5' 3+4+5' |
        drum   | o x x          | o x t |

        chords | Bm             | A/C#   | D              | Em    | C            | Bm/D   | F#sus   | F#7     |
        tune   | B4 C# D E F# D | E - A  | F# G A F# D F# | G - E | G5 E C E G E | F# - D | C# - B  | A# - C# |
        second | D4 - -         | E - -  | A - -          | B - - | G - -        | F# - - | F# - -  | E - -   |
        bass   | B2 - F#        | C# - A | D3 - A         | E - B | C3 - G       | D3 - B | F# - C# | F# - -  |

        [lamp]
        chords | D       | C/E    | G/B   | Em/G  | D/F#   | A/C#    | G     | Asus  |
        tune   | A5 D5 E | G - F# | E - D | B - - | A B D  | E - F#  | D - B | A - - |
        harp   | 1 3 4 5 4 3 |
        bass   | D3 - -  | E - -  | B - - | G - - | F# - - | C#3 - - | G - - | A - - |
        pad    | 2+3+4 |

        chords | D       | C/E    | Em/G  | D/F#   | D     | Bm/D   | G/B    | Asus  |
        tune   | A5 D5 E | G - F# | E - G | A - -  | A B A | F# - E | D - F# | E - - |
        bass   | D3 - -  | E - -  | G - - | F# - - | D - - | D - -  | B - -  | A - - |

        -> door  mp   : lute bass drum=handdrum
        -> knock mp   : tune=lute second=cello-2 bass drum=handdrum
        -> stair mf   : tune=fiddle second=cello lute bass drum=handdrum
        -> lamp  p<mp : tune=musicbox harp bass pad=strings-2
        -> knock mf   : tune=concertina tune=musicbox^-6 second=cello lute bass drum=handdrum
        -> stair f    : tune=fiddle tune=flute^-5 second=cello lute bass drum=handdrum
        """);
}
