namespace Vellmarch.Art.Sound.Music;

/// <summary>The first music of the game: five lines of the song, played alone. The sixth line is missing.</summary>
internal static class OpeningMusic
{
    public static readonly Piece Piece = new("op", "Five Lines", """
        tempo 92
        rubato 6
        metre 3/4
        key G major

        [wind]
        chords | G           | F/G    |
        comb   | 1 3 4 5 4 3 |
        tune   | .           | . . D5 |

        [one]
        chords | G           | F     | C/E   | C     | Am    | F     | C/E   | G      |
        tune   | G4 - A      | C - B | A - G | E - D | E - G | A - B | G - E | D - D5 |
        comb   | 1 3 4 5 4 3 |

        [two]
        chords | G           | F     | Am    | G/B   | C     | Em    | G/B   | Dsus  |
        tune   | G4 - A      | C - B | A - C | D - D | E - D | B - A | G - B | A - B |
        comb   | 1 3 4 5 4 3 |
        harp   | 1 - 4       |

        [three]
        chords | G           | F     | G/B   | Am    | G/D   | Am/C  | Dsus        | Dsus        |
        tune   | D5 - E      | F - E | D - B | C - - | .     | .     | .           | .           |
        comb   | 1 3 4 5 4 3 | %     | %     | %     | %     | %     | 1 - 3 - 4 - | 5 - - - - - |
        harp   | 1 - 3       | %     | %     | %     | 1 - - | 1 - - | 1 - -       | .           |

        -> wind  p    : comb=musicbox-6 tune=musicbox^
        -> one   p    : comb=musicbox-6 tune=musicbox^
        -> two   mp   : comb=musicbox-6 tune=musicbox^ harp
        -> three mp>p : comb=musicbox-6 tune=musicbox^ harp
        """) { Room = Studio.Room.Parlour, Loudness = -21 };
}
