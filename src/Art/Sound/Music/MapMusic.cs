namespace Vellmarch.Art.Sound.Music;

/// <summary>Music for the map: steady steps, with the song's lines about the road in the middle.</summary>
internal static class MapMusic
{
    public static readonly Piece Piece = new("base2", "The Round", """
        tempo 98
        metre 4/4
        key A dorian

        [map]
        chords | Am               | D/A              | Am              | G               |
        tune   | E4 - - A C - B - | A - - F# D - - - | E - - A C - E - | D - - - B - - - |
        second | C4 - - - E - - - | D - - - A - - -  | C - - - E - - - | B - - - D - - - |
        bass   | A2 - E A         | A - F# D         | A2 - E -        | G - D G         |
        lute   | 1 3 4 5 4 3 4 5  | 1 3 4 5 3 4 5 4  |
        harp   | 1 2 3 4 5 6 5 4  |
        pad    | 2+3+4            |
        steps  | o . . o o . . .  | o . . o o . t .  |
        shaker | . b s b . b s b  |

        chords | F               | C/E              | D                | Em              |
        tune   | C - - A F - A - | G - - E C5 - - - | D - C A F# - A - | B - - - - - . . |
        second | A - - - C - - - | C - - - E - - -  | F# - - - D - - - | E - - - G - . . |
        bass   | F - C F         | E - G C3         | D - A2 F#        | E2 - B E        |

        [road]
        chords | C               | Bb              | Dm        | C/E      |
        tune   | G5 C5 - D       | F - - E         | D - - F   | G - - G  |
        bass   | C3 - G2 C       | Bb2 - F Bb      | D3 - A2 D | E - C G2 |
        lute   | 1 3 4 5 4 3 4 5 | 1 3 4 5 3 4 5 4 |
        pad    | 2+3+4           |
        steps  | o . . o o . . . | o . . o o . t . |

        chords | F        | Am       | C/E       | Gsus     |
        tune   | A - - G  | E - - D  | C - - E   | D - - -  |
        bass   | F - C3 F | A - E A2 | E2 - G C3 | G2 - D G |

        [corner]
        chords | Am                    | G/B             | F/A             | Em/G            |
        tune   | A4 C E C A - - -      | G B D B G - - - | F A C A F - G A | B - - - - - . . |
        second | C4 - - - E - - -      | B - - - D - - - | A - - - C - - - | E - - - G - . . |
        bass   | A1 - A E              | B1 - B D        | A - A C         | G - B E         |
        lute   | 1' . 3+4 5 1' . 3+4 5 |
        pad    | 2+3+4                 |
        steps  | o . x . o o x .       | %               | %               | o . x o o x x x |
        shaker | s b s b s b s b       |

        chords | Am               | G/B             | F               | E                |
        tune   | C - B A E5 - - - | D - C B D - - - | C - B A C - D - | E - - - - - . .  |
        second | A - - - C - - -  | B - - - G - - - | A - - - F - A - | G# - - - B - . . |
        bass   | A1 - A E         | B1 - B G        | F - F A         | E - E2 -         |

        -> map    p<mp : tune=flute lute
        -> map    mp   : tune=flute second=cello lute bass steps=handdrum harp-2
        -> road   mp   : tune=cello_ tune=musicbox-4 lute bass pad=strings steps=handdrum
        -> corner mf   : tune=fiddle second=cello lute bass steps=handdrum shaker pad=strings-2
        -> map    mf   : tune=flute tune=fiddle-3 second=cello lute bass steps=handdrum shaker pad=strings
        """);
}
