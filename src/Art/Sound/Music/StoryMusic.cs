namespace Vellmarch.Art.Sound.Music;

/// <summary>Quiet music for dialogues.</summary>
internal static class StoryMusic
{
    /// <summary>For warm scenes, such as a talk in the kitchen after supper.</summary>
    public static readonly Piece Warm = new("story_warm", "Elbows on the Table", """
        tempo 84
        rubato 6
        metre 4/4
        key F major

        [table]
        chords | F                | Am/E            | Bb/D              | F/C             |
        tune   | A4 - - G A - C - | C - - - A - - - | Bb - - A Bb - D - | C - - - - - . . |
        second | F4 - - - F - A - | A - - - E - - - | F - - - - - Bb -  | A - - - F - . . |
        bass   | F2 - C F         | E - C -         | D - F -           | C - A -         |
        harp   | 1 3 4 5 4 3 4 5  |
        lute   | 1 3 4 5 4 3 4 5  |
        pad    | 2+3+4            |

        chords | Gm               | C7/E             | Dm              | C                |
        tune   | D - - C Bb - A - | G - - A Bb - - - | A - G F A - D - | G4 - - - - - . . |
        second | G - - - G - F -  | E - - F G - - -  | F - - - - - F - | E - - - C - . .  |
        bass   | G2 - D -         | E - C -          | D - F A         | C - G2 -         |

        [answer]
        chords | F                | F/A Am          | Bb/D             | F/C             |
        tune   | A4 - - G A - C - | F - - - E - C - | D - - C Bb - D - | C - - - A - . . |
        second | F4 - - - F - A - | A - - - C - A - | Bb - - - F - - - | F - - - C - . . |
        bass   | F2 - C F         | A - - -         | D3 - F2 -        | C - F -         |
        harp   | 1 3 4 5 4 3 4 5  |
        lute   | 1 3 4 5 4 3 4 5  |
        pad    | 2+3+4            |

        chords | Gm                | C7/E             | Bb/D C           | F               |
        tune   | Bb - - A G - Bb - | D - C Bb G - - - | D4 - F - G - E - | F - - - - - . . |
        second | D - - - D - G -   | G - - - E - - -  | Bb - D - C - C - | A - - - - - . . |
        bass   | G2 - D -          | E - C -          | D - C -          | F - C F         |

        [song]
        chords | F               | Eb       | Bb/D    | Bb        | Gm       | Eb       | Bb/D      | Csus    |
        tune   | C5 F4 - G       | Bb - - A | G - - F | D - - C   | D - - F  | G - - A  | F - - D   | C - - - |
        bass   | . F2 - -        | Eb - - - | D - - - | Bb2 - - - | G2 - D - | Eb - - - | D - Bb2 - | C - - - |
        harp   | 1 2 3 4 5 4 3 2 |
        pad    | 2+3+4           |

        -> table -3  p<mp : tune=flute lute bass
        -> answer -3 mp   : tune=fiddle second=cello-2 lute bass pad=harmonium-1
        -> song -3   p    : tune=musicbox^ harp bass pad=strings-2
        -> table -3  mp   : tune=fiddle second=cello harp bass pad=strings-2
        -> answer -3 mp>p : tune=cello_ harp bass pad=strings-1
        """) { Loudness = -22, Room = Studio.Room.Parlour };

    /// <summary>For sad scenes: the fifth line of the song again and again, without the sixth.</summary>
    public static readonly Piece Sad = new("story_sad", "Gone", """
        tempo 69
        rubato 6
        metre 3/4
        key E minor

        [chair]
        chords | Em          | C/E    | Am    | Em/G        | F#dim  | Am    | Em/B  | Bsus   |
        tune   | B3 - E      | G - F# | E - C | B - -       | A - C  | E - C | B - G | F# - E |
        harp   | 1 3 4 5 4 - | %      | %     | 1 3 4 5 - - |
        bass   | E2 - -      | E - -  | A - - | G - -       | F# - - | A - - | B - - | B - -  |
        pad    | 2+3+4       |

        [wake]
        chords | Em          | D      | G      | Am    | Em    | D/F#    | G     | Am    |
        tune   | B4 - C      | D - C  | B - G  | A - B | B - E | F# - E  | D - B | C - - |
        second | E4 - -      | F# - - | D - -  | E - C | G - - | A - -   | G - D | E - - |
        harp   | 1 3 4 5 4 3 |
        bass   | E2 - G      | D - A  | G2 - - | A - E | E - B | F#2 - - | G - - | A - - |
        pad    | 2+3+4       |

        [still]
        chords | Em/G        | F     | C/E   | Am/E        | Em/G        | F     | Bsus   | B           |
        tune   | B4 E4 F#    | A - G | G - E | C - -       | . . E       | A - G | F# - E | D# - -      |
        harp   | 1 3 4 5 4 3 | %     | %     | 1 3 4 5 - - | 1 3 4 5 4 3 | %     | %      | 1 3 4 5 - - |
        bass   | G2 - -      | F - - | E - - | E - -       | G - -       | F - - | B - -  | B - -       |
        pad    | 2+3+4       |

        -> chair p    : tune=cello harp
        -> wake  mp   : tune=flute second=cello harp bass pad=strings-2
        -> chair mp   : tune=cello harp bass pad=strings
        -> wake  mf>p : tune=fiddle second=cello harp bass pad=strings
        -> still p>pp : tune=musicbox^ harp-2 bass pad=strings-3
        """) { Loudness = -22 };
}
