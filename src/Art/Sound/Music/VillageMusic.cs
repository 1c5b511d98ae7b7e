namespace Vellmarch.Art.Sound.Music;

/// <summary>
/// Music for the villages by day: a hornpipe for people whose fields have moved and whose lunch has not. Hens have a say, and the
/// song's first two lines turn out to have been in the tune all along.
/// </summary>
internal static class VillageMusic
{
    public static readonly Piece Piece = new("village", "Lunch Hasn't Moved", """
        tempo 130
        swing 57
        metre 4/4
        key A mixolydian

        [lane]
        chords | A         | G       |
        bass   | A2 E A C# | G D G B |
        lute   | . 3+4+5 . 3+4+5 |
        spoons | . x . x   | . x x x |

        [gate]
        chords | A                  | D/F#                | A                 | G               |
        tune   | E5 - A4 B D - C# B | A - F# A - . F#' A' | E - F# A C# - B A | B - G B - . D E |
        second | C#4 - - - E - - -  | D - - - A - . .     | C# - - - E - - -  | D - - - B - . . |
        bass   | A2 E A C#          | F# D F# A           | A E A E           | G D G B         |
        lute   | . 3+4+5 . 3+4+5 |
        drum   | o . x . o . x x    | o . x . o o x . |
        spoons | . x . x |

        chords | A                  | D                | G               | A                  |
        tune   | E5 - A4 B D - C# B | A D F# - E - D A | B - D G - E D B | A - E' A' - . . .  |
        second | C#4 - - - E - - -  | D - - - F# - - - | D - - - G - - - | E - C#' E' - . . . |
        bass   | C#3 A E A          | D A F# D         | G B D B         | A C# A .           |

        [fence]
        chords | D                 | A/C#              | Bm                 | F#m               |
        tune   | F#5 - - E D - A - | E5 - - C# A - E - | D5 - - C# B - F# - | A4 - - B C# - . . |
        second | A4 - - - F# - - - | A - - - C# - - -  | F# - - - D - - -   | C# - - - F# - . . |
        bass   | D3 - A2 D         | C# - E A2         | B - F# B           | F# - C# F#        |
        lute   | 1 3+4 5 3+4 1 3+4 5 3+4 |
        drum   | o . . x o . x .   | o . . x o . x x |
        shaker | s b s b s b s b |

        chords | D                  | Em               | G               | Esus              |
        tune   | F#5 - - E D - F# - | G - - F# E - B - | D - E D B - G - | A - B - - . D' E' |
        second | A4 - - - F# - - -  | B - - - G - - -  | B - - - D - - - | E - - - - . . .   |
        bass   | D3 - A2 D          | E - B G          | G2 - D G        | E - B E           |

        [hens]
        chords | F#m                      | F#m                     | Bm                    | Bm                     |
        tune   | C#5' C#' C#' . F#' . . . | .                       | D5' D' D' . B5' . . . | .                      |
        second | .                        | . . C#5' C#' A' . F#' . | .                     | . . F#5' F#' D' . B' . |
        bass   | F#2' . . .               | C#' . . .               | B2' . . .             | F#' . . .              |
        spoons | . . . . . x . x          | x . . . . . . x |
        kettle | .                        | .                       | .                     | .                      |

        chords | D                       | D                     | Esus                  | Em                    |
        tune   | F#5' F#' F#' . A' . . . | .                     | E5' E' E' . B5' . . . | . . B4' C#' D' . E' . |
        second | .                       | . . A5' A' F#' . D' . | .                     | .                     |
        bass   | D3' . . .               | A' . . .              | E' . . .              | E' . B' .             |
        kettle | .                       | .                     | . . . E5              | B - . .               |

        [green]
        chords | A G       | A D       | A D       | A Bm      |
        tune   | E5 A4 B D | C# B A F# | E F# A B  | C# A F# E |
        second | C#4 - D - | E - D -   | C# - F# - | E - D -   |
        bass   | A2 - G -  | A - D -   | C# - D -  | A - B -   |
        riff   | 3' 4' 5' 4' 3' 4' 5' 4' |
        drum   | o o x . o o x x |
        spoons | x . x x x . x x |

        chords | A G       | A D      | A/C#      | G Esus   |
        tune   | E5 A4 B D | C# B D E | E F# E C# | B A C# B |
        second | C#4 - D - | E - F# - | A - E -   | D - E -  |
        bass   | A2 - G -  | A - F# - | C#3 - A - | G - E -  |

        -> lane  mp   : lute bass spoons
        -> gate  mf   : tune=concertina second=cello lute bass drum=handdrum spoons
        -> fence mf   : tune=fiddle second=concertina lute bass drum=handdrum shaker
        -> gate  mf   : tune=flute^ second=concertina-1 lute bass drum=handdrum spoons
        -> hens  p<mp : tune=lute second=fiddle+5 bass spoons kettle+2
        -> green mf   : tune=flute tune=musicbox^-6 second=cello riff=lute bass drum=handdrum
        -> fence f    : tune=fiddle tune=flute^-6 second=cello lute bass drum=handdrum shaker
        """) { Loudness = -18.5 };
}
