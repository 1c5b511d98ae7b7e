namespace Vellmarch.Art.Sound.Music;

/// <summary>
/// Music for the cliffs above the sea: broad and rolling, with slow steps in the drum. The cello sings the song below the tune from
/// the start, and the hills hum it.
/// </summary>
internal static class RimMusic
{
    public static readonly Piece Piece = new("rim", "A Queue of Hills", """
        tempo 110
        metre 12/8
        key D minor

        [surf]
        chords | Dm       | Dm      |
        harp   | 1 2 3 4 5 6 7 6 5 4 3 2 |
        bass   | D3 - - - | A - - - |
        drum   | o . . .  | . . o . |

        [tide]
        chords | Dm                       | C                        | Bb                         | Am                      |
        tune   | A4 - - D - E F - - E - D | G4 - - C - D E - - D - C | F4 - - Bb - C D - - C - Bb | A - - E - - . . . . . . |
        second | A4 - D4 -                | E - G -                  | F - E D                    | C - A .                 |
        bass   | D3 - A D                 | C3 - G C                 | Bb2 - F Bb                 | A - E A                 |
        lute   | 1 3+4 5 4 3+4 5 1 3+4 5 4 3+4 5 |
        drum   | o . . . . x o . . . . x  | o . . . . x o . x . . x |

        chords | Gm/Bb                     | F/A                     | Bb - C -                | Dm                      |
        tune   | G4 - - Bb - D G - - F - D | F - - A - F C - - A - C | D - - F - D E - - G - E | D - - - - - . . . . . . |
        second | Bb3 - D -                 | C - F -                 | D - C -                 | A - - .                 |
        bass   | Bb2 - G D                 | A2 - F A                | Bb2 - C3 -              | D - A D                 |

        [light]
        chords | F                        | C/E                     | Dm                      | Bb                       |
        tune   | C5 - - - - - F - - G - A | G - - - - - E - - C - - | D - - - - - F - - E - F | D - - - - - Bb - - . . . |
        second | A4 - F -                 | G - E -                 | F - A -                 | F - D .                  |
        harp   | 1 3 4 5 4 3 1 3 4 5 4 3 |
        lute   | 1 3+4 5 4 3+4 5 1 3+4 5 4 3+4 5 |
        bass   | F2 - C3 F                | E - G C                 | D3 - A D                | Bb2 - F Bb               |
        drum   | o . . . . . o . . x . . |
        pad    | 2+3+4 |

        chords | Gm                        | F/A                     | Bb                        | C7sus                   |
        tune   | Bb4 - - - - - D - - G - F | F - - - - - C - - A - - | Bb - - D - F Bb - - A - F | G - - - - - . . . . . . |
        second | G4 - Bb -                 | A - F -                 | F - D -                   | F - - .                 |
        bass   | G2 - Bb D                 | A2 - C3 F               | Bb2 - D F                 | C3 - Bb G               |

        [queue]
        chords | F         | Eb        | Bb/D    | Bb       | Gm      | Eb        | Bb/D    | Csus    |
        tune   | C5 F4 - G | Bb - - A  | G - - F | D - - C  | D - - F | G - - A   | F - - D | C - - - |
        harp   | 1 2 3 4 5 6 5 4 3 2 3 2 |
        bass   | F2 - - -  | Eb3 - - - | D - - - | Bb - - - | G - - - | Eb3 - - - | D - - - | C - - - |
        drum   | o . . .   | . . o . |
        pad    | 2+3+4 |

        -> surf  p<mp : harp bass drum=lowdrum
        -> tide  mp   : tune=concertina lute bass drum=lowdrum
        -> light mf   : tune=fiddle second=cello lute bass drum=lowdrum
        -> tide  mf   : tune=flute second=cello lute bass drum=lowdrum drum=handdrum
        -> queue p<mf : tune=choir tune=cello-2 harp bass drum=lowdrum
        -> light f    : tune=fiddle tune=concertina-4 second=cello harp bass pad=strings drum=lowdrum
        """) { Loudness = -18.5, Room = Studio.Room.Valley };
}
