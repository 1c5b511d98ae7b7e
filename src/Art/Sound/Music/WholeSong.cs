namespace Vellmarch.Art.Sound.Music;

/// <summary>
/// All six lines of the song, for the scene in which they are put together. It is the only piece in which the
/// song has its leading note and comes home.
/// </summary>
internal static class WholeSong
{
    public static readonly Piece Piece = new("lying_down", "The Lying-Down Song", """
        tempo 88
        rubato 5
        metre 3/4
        key G major

        [one]
        chords | G           | F     | C/E   | C     | Am    | F     | C/E   | G      |
        tune   | G4 - A      | C - B | A - G | E - D | E - G | A - B | G - E | D - D5 |
        second | B3 - -      | A - - | G - - | G - - | C - - | C - D | E - C | B - -  |
        bass   | G2 - -      | F - C | E - G | C - - | A - E | F - - | E - C | G - -  |
        harp   | 1 3 4 5 4 3 |
        pad    | 2+3+4       |

        [two]
        chords | G           | F     | Am    | G/B   | C     | Em    | G/B   | Dsus  |
        tune   | G4 - A      | C - B | A - C | D - D | E - D | B - A | G - B | A - B |
        second | B3 - -      | A - F | E - - | D - G | G - - | G - E | D - - | D - G |
        bass   | G2 - -      | F - - | A - E | B - G | C - - | E - B | B - - | D - A |
        harp   | 1 3 4 5 4 3 |
        pad    | 2+3+4       |

        [three]
        chords | G           | F     | G/B   | Am          | G/B         | Am/C  | Dsus - D    | G           |
        tune   | D5 - E      | F - E | D - B | C - -       | D - B       | C - A | G - F#      | G - -       |
        second | D4 - -      | C - - | D - - | E - -       | G - -       | E - - | D - C       | B - -       |
        bass   | G2 - -      | F - C | B - G | A - -       | B - -       | C - - | D - D       | G - -       |
        harp   | 1 3 4 5 4 3 | %     | %     | 1 3 4 5 - - | 1 3 4 5 4 3 | %     | 1 3 4 5 4 - | 1 2 3 4 5 6 |
        pad    | 2+3+4       |

        [after]
        chords | C/G         | G      | C/G   | G           |
        tune   | .           | . D5 B | .     | . D5 D      |
        bass   | G2 - -      | G - -  | G - - | G - -       |
        harp   | 1 3 4 5 4 3 | %      | %     | 1 3 4 5 - - |
        pad    | 2+3+4       |

        -> one   p           : tune=flute harp
        -> two   p<mp        : tune=flute second=cello-3 harp bass
        -> three mp>p        : tune=flute second=cello-3 harp bass pad=strings-2
        -> after p           : tune=musicbox^ harp bass
        -> one   mp          : tune=choir tune=flute-4 second=cello harp bass pad=strings
        -> two   mp<mf       : tune=choir tune=fiddle-2 second=cello harp bass pad=strings
        -> three mf>p slower : tune=choir tune=flute-2 second=cello harp bass pad=strings
        -> after p           : tune=musicbox^ harp bass pad=strings-3
        """) { Loudness = -20 };
}
