namespace Vellmarch.Art.Sound.Music;

/// <summary>Short music for victory and defeat. Neither uses the cadence of the song, which is kept for the end of the story.</summary>
internal static class EndingMusic
{
    /// <summary>Victory: the song's lines about the road, fast and cheerful.</summary>
    public static readonly Piece Victory = new("victory", "Supper for Everybody", """
        tempo 172
        metre 3/4
        key G mixolydian

        [cheer]
        chords | G             | F     |
        tune   | D5 G4 A       | C - B |
        second | B3 - D        | F - A |
        bass   | G2 - G        | F - C |
        lute   | 1 3+4+5 3+4+5 | %     |
        drum   | o x x         | o x x |
        bells  | .             | .     |

        chords | Am     | G/B    |
        tune   | A - C  | D - -  |
        second | E - -  | G - -  |
        bass   | A2 - E | B2 - G |
        lute   | %      | %      |
        drum   | o x x  | o x x  |
        bells  | .      | .      |

        chords | C      | Em      |
        tune   | E - D  | B - D   |
        second | G - -  | G - -   |
        bass   | C3 - E | E2 - B2 |
        lute   | %      | %       |
        drum   | o x x  | o x x   |
        bells  | .      | .       |

        chords | F     | G      |
        tune   | C A C | B - D  |
        second | A F A | G - -  |
        bass   | F - C | G2 - B |
        lute   | %     | %      |
        drum   | o o x | o x x  |
        bells  | .     | G5 - - |

        chords | G             | G               |
        tune   | G - B         | D - -           |
        second | D - G         | B - -           |
        bass   | G - D         | G - -           |
        lute   | 1 3+4+5 3+4+5 | 1+2+3+4+5+6 - - |
        drum   | o x o         | o! - -          |
        bells  | D - -         | G+B - -         |

        -> cheer mf<f slower : tune=fiddle tune=flute-2 second=concertina lute bass drum=handdrum bells=handbell
        """) { Loops = false, Loudness = -17, Room = Studio.Room.Parlour };

    /// <summary>Defeat: begins sadly and ends warmly.</summary>
    public static readonly Piece Defeat = new("gameover", "Sat Down", """
        tempo 84
        metre 3/4
        key G minor

        [sit]
        chords | Gm          | F           | Eb          | Cm          |
        tune   | D5 G4 A     | C - Bb      | A - G       | Eb - -      |
        second | Bb3 - -     | A - F       | G - Bb      | C - -       |
        lute   | 1 3 4 5 4 3 | 1 3 4 5 4 3 | 1 3 4 5 4 3 | 1 3 4 5 - - |
        kettle | .           | .           | .           | .           |

        chords | Gm/D        | C           | G           | G               |
        tune   | D - G       | E - G       | D - -       | - - .           |
        second | Bb - -      | C - -       | B - -       | - - .           |
        lute   | 1 3 4 5 4 3 | 1 3 4 5 4 3 | 1 2 3 4 5 6 | 1+4+6 - - - - - |
        kettle | .           | .           | . . D5      | G4 - -          |

        -> sit p slower : tune=flute second=cello lute kettle-6
        """) { Loops = false, Loudness = -19, Room = Studio.Room.Parlour };
}
