namespace Vellmarch.Art.Sound.Music;

/// <summary>
/// Music for the inn by day. Its cheerful tune is the greeting of the lamplighters, which is the lost sixth line of the
/// song. Once a round the fifth line comes right before it, as a hidden hint.
/// </summary>
internal static class LobbyMusic
{
    public static readonly Piece Piece = new("base", "The Level Teapot", """
        tempo 104
        metre 4/4
        key D major
        swing 58

        [teapot]
        chords | D Em                  | A D - -             | G                 | D/F#              |
        tune   | A4' . F#' . G' . E' . | D C# D - - - . .    | B4 - A G ~B - - - | A - - ~F# - - . . |
        second | F#4' . D' . E' . B' . | E - F# - - - . .    | G - - - D - - -   | F# - - D - - . .  |
        bass   | D2 A1 E2 B1           | A D - A             | G - B D           | F#2 - D A         |
        lute   | 1 3 4+5 3 1 3 4+5 3   | 1 3 4+5 3 2 4 3+5 4 |
        spoons | . x . x               |
        shaker | s . b s s . b s       |
        cup    | .                     | . . . . . . D6 .    | .                 | . . . . . . F#6 . |

        chords | D Em                 | A Bm - -         | G A               | D                |
        tune   | A' . F#' . G' . E' . | D C# D - - - . . | . E F# G A - C# - | D - - - - - . .  |
        second | F#' . D' . E' . B' . | E - F# - - - . . | . B3 C# D E - G - | F# - - - - - . . |
        bass   | D A E2 B             | A B - F#         | G - A E2          | D A D -          |

        [window]
        chords | G                   | D/F#                | Em              | Bm               |
        tune   | B4 - - - D - - -    | A - - - - - F# A    | G - - - B - - - | F# - - - - - . . |
        second | D4 - - - G - - -    | F# - - - - - D -    | E - - - G - - - | D - - - - - . .  |
        bass   | G2 - D -            | F# - D -            | E - B -         | B - F#2 -        |
        lute   | 1 3 4+5 3 1 3 4+5 3 | 1 3 4+5 3 2 4 3+5 4 |
        pad    | 2+3+4               |
        shaker | s . b s s . b s     |
        kettle | .                   | .                   | .               | .                |

        chords | G               | D/F#             | E7/G#             | A                 |
        tune   | G - - A B - D - | A - - F# D - - - | E - F# G# B - - - | A - - - - - . .   |
        second | D - - - G - - - | F# - - D A - - - | B - - - E - - -   | C# - - - E - . .  |
        bass   | G - D B         | F#2 - A D        | G#2 - E -         | A - E A           |
        kettle | .               | .                | .                 | . . . . E5 - A5 - |

        [song]
        chords | D               | C        | G/B     | G        | D       | C       | D/F#      | G               |
        tune   | A5 D5 - E       | G - - F# | E - - D | B - - F# | A - - B | C - - B | A - - F#  | G - - -         |
        bass   | . D2 - -        | C - - G  | B - - D | G2 - - - | D - - - | C - - - | F#2 - - - | G - - -         |
        harp   | 1 2 3 4 5 4 3 2 | %        | %       | %        | %       | %       | %         | 1 2 3 4 5 - - - |
        pad    | 2+3+4           |

        -> teapot mp : tune=flute^ lute bass cup=teacup
        -> teapot mf : tune=concertina second=fiddle lute bass spoons shaker cup=teacup
        -> window mf : tune=flute^ second=fiddle lute bass pad=strings-2 shaker
        -> teapot mf : tune=flute^ second=concertina lute bass spoons shaker cup=teacup
        -> song   p  : tune=musicbox harp bass pad=strings-3
        -> teapot mp : tune=lute^ bass spoons cup=teacup
        """) { Room = Studio.Room.Parlour, Loudness = -20 };
}
