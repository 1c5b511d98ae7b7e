namespace Vellmarch.Art.Sound.Music;

/// <summary>
/// Music for the Hush, where the lamps have gone out. It is the song with missing notes and late answers.
/// </summary>
internal static class HushMusic
{
    public static readonly Piece Piece = new("hush", "The Hush", """
        tempo 63
        rubato 8
        metre 3/4
        key G minor

        [grey]
        chords | Gm       | Gm      | Cm/G      | Cm/G  | F/G      | F/G    | Gm       | Cm/G      |
        tune   | D6 G5 .  | . . A   | C - .     | .     | A - G    | . . Eb | .        | .         |
        late   | .        | . D5 G4 | . . .     | . A C | .        | . A G  | . . .    | Eb - -    |
        drone  | G3+D - - | - - -   | G3+Eb - - | - - - | G3+F - - | - - -  | G3+D - - | G3+Eb - . |
        low    | .        | .       | .         | .     | .        | .      | . . o    | .         |

        [door]
        chords | Gm        | Ab        | Gm        | Ab        | Cm       | F/A      | Ab        | Gm        |
        tune   | . Bb5 .   | . C .     | . Bb .    | Ab - .    | . . Eb5  | G - F    | Eb - .    | D - -     |
        late   | .         | . . Bb4   | . . C     | . . Bb    | . Ab -   | .        | . G F     | . F D     |
        drone  | G3+Bb - - | Ab3+C - - | G3+Bb - - | Ab3+C - - | G3+C - - | A3+C - - | Ab3+C - - | G3+Bb - . |
        low    | o - -     | .         | .         | .         | o - -    | .        | .         | .         |

        [lantern]
        chords | G           | F/G      | C/G      | C/G         |
        tune   | D5 G4 A     | C - B    | A - G    | E - .       |
        harp   | 1 3 4 5 6 - | %        | %        | 1 3 4 5 - - |
        drone  | G3+D - -    | G3+C - - | G3+C - - | - - -       |

        chords | G           | F/G      | G           | Cm/G        |
        tune   | D5 - E      | F - E    | D - B       | C - .       |
        harp   | 1 3 4 5 6 - | %        | 1 3 4 5 - - | 1 3 - - - - |
        drone  | G3+D - -    | G3+C - - | G3+D - -    | G3+Eb - .   |

        -> grey    p  : tune=musicbox late=musicbox-9 drone=choir low=lowdrum
        -> door    pp : tune=musicbox late=kettle^-6 drone=strings drone=choir-2 low=lowdrum
        -> lantern p  : tune=flute harp drone=strings
        -> grey    pp : tune=harp late=flute^-8 drone=choir low=lowdrum
        """) { Loudness = -25, Room = Studio.Room.Valley };
}
