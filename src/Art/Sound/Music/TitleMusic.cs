namespace Vellmarch.Art.Sound.Music;

/// <summary>Warm music for the title screen. The song is played twice, with music of the road in between.</summary>
internal static class TitleMusic
{
    public static readonly Piece Piece = new("title", "A Lamp in a Window", """
        tempo 106
        rubato 3
        metre 3/4
        key G major

        [gate]
        chords | G           | F/G         | C/G         | G           |
        tune   | .           | .           | .           | . . D5      |
        harp   | 1 2 3 4 5 4 | 1 2 3 4 5 4 | 1 2 3 4 5 4 | 1 2 3 4 - - |
        far    | G4 - -      | .           | .           | .           |

        [one]
        chords | G           | F           | C/E   | C     | Am    | F     | C/E   | G      |
        tune   | G4 - A      | C - B       | A - G | E - D | E - G | A - B | G - E | D - D5 |
        second | B3 - -      | A - -       | G - - | G - - | C - - | C - D | E - C | B - -  |
        bass   | G2 - -      | F - C       | E - G | C - - | A - E | F - - | E - C | G - -  |
        lute   | 1 3 4 5 4 3 | 1 4 3 5 4 3 |
        harp   | 1 2 3 4 5 4 | 1 3 4 5 4 2 |
        pad    | 2+3+4       |

        [two]
        chords | G           | F           | Am    | G/B   | C     | Em    | G/B   | Dsus  |
        tune   | G4 - A      | C - B       | A - C | D - D | E - D | B - A | G - B | A - B |
        second | B3 - -      | A - F       | E - - | D - G | G - - | G - E | D - - | D - G |
        bass   | G2 - -      | F - -       | A - E | B - G | C - - | E - B | B - - | D - A |
        lute   | 1 3 4 5 4 3 | 1 4 3 5 4 3 |
        harp   | 1 2 3 4 5 4 | 1 3 4 5 4 2 |
        pad    | 2+3+4       |

        [three]
        chords | G           | F     | G/B   | Am    | G/D   | Am/C  | Dsus        | Dsus        |
        tune   | D5 - E      | F - E | D - B | C - - | .     | .     | .           | .           |
        second | D4 - -      | C - - | D - - | E - - | D - - | C - - | A - -       | G - -       |
        bass   | G2 - -      | F - C | B - G | A - - | D - - | C - - | D - -       | D - -       |
        lute   | 1 3 4 5 4 3 | %     | %     | %     | %     | %     | 1 3 4 5 - - | 1 - - - - - |
        harp   | 1 2 3 4 5 4 | %     | %     | %     | %     | %     | 1 2 3 4 5 6 | 7 - - - - - |
        pad    | 2+3+4       |

        [road]
        chords | Em            | C             | G/B   | D      | Em     | C       | Am    | Dsus  |
        tune   | B4 - E        | D - C         | B - G | A - -  | G - B  | E - C   | A - C | B - A |
        second | G4 - -        | G - E         | D - - | F# - D | E - -  | G - -   | E - - | G - - |
        bass   | E2 - B        | C - G         | B - D | D - A  | E2 - B | C3 - G2 | A - E | D - - |
        lute   | 1 3+4 5 4 3 4 | 1 4+5 3 4 5 4 |
        drum   | o t t         | o t x         |

        [rise]
        chords | C             | G/B           | Am    | Dsus  |
        tune   | G4 - E5       | D - B         | C - A | D - D |
        second | E4 - G        | G - -         | E - - | G - A |
        bass   | C3 - G2       | B - D         | A - C | D - - |
        lute   | 1 3+4 5 4 3 4 | 1 4+5 3 4 5 4 |
        pad    | 2+3+4         |
        drum   | o t t         | o t x         | o t t | o x x |

        -> gate  p     : tune=flute harp far=bell
        -> one   p<mp  : tune=flute harp
        -> two   mp    : tune=flute harp lute bass pad=strings-2
        -> three mp>p  : tune=flute second=cello harp lute bass
        -> road  mp<mf : tune=concertina second=fiddle-2 lute bass drum=handdrum
        -> rise  mf    : tune=concertina second=fiddle-2 lute bass drum=handdrum pad=strings
        -> one   mf    : tune=fiddle tune=flute^-5 second=cello lute harp bass pad=strings
        -> two   mf<f  : tune=fiddle tune=flute^-5 second=cello lute harp bass pad=choir
        -> three f>p   : tune=flute second=cello harp bass pad=choir
        """);
}
