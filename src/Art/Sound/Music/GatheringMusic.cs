namespace Vellmarch.Art.Sound.Music;

/// <summary>Music for the guild's house on market day, and for the bell that calls new companions.</summary>
internal static class GatheringMusic
{
    /// <summary>A village dance for the guild's house. Its third tune is the song, played fast.</summary>
    public static readonly Piece Festival = new("adventurer_club", "The Green Has Moved", """
        tempo 122
        metre 4/4
        key G major

        [first]
        chords | G                 | G/B              | C                | D                |
        tune   | D5 - ~B - G A B D | D - E D B - G -  | E5 - C - G A C E | D - - E F# - D - |
        second | D4 - - - B - - -  | G4 - - - D - - - | G - - - E - - -  | F# - - - D - - - |
        bass   | G2 B D B          | B G D3 G2        | C3 E G2 E        | D3 A2 F# A       |
        strum  | . 3+4+5 . 3+4+5   |
        drum   | o . x . o . x x   | %                | %                | o . x x o x x x  |
        spoons | . x . x           |

        chords | G                 | Em               | Am D              | G                |
        tune   | D5 - ~B - G A B D | E - G E B - D -  | C - B A F# A D -  | G4 - - - - - . . |
        second | D - - - B - - -   | G4 - - - B - - - | E4 - - - F# - - - | D - - - - - . .  |
        bass   | G B D B           | E2 B G B         | A C D A           | G1 D2 G -        |

        [second]
        chords | C                | G/B             | Am              | G               |
        tune   | E5 - G E C - E - | D - G D B - D - | C - E C A - C - | B - A G B - D - |
        second | G4 - - - E - - - | G - - - D - - - | E - - - C - - - | D - - - G - - - |
        bass   | C3 G2 E G        | B2 D G2 D       | A2 E C E        | G B D G         |
        strum  | . 3+4+5 . 3+4+5  |
        drum   | o . x . o . x x  | %               | %               | o . x x o x x x |
        shaker | s b s b s b s b  |

        chords | C                | G/B             | A7                | D                |
        tune   | E - G E C - E -  | D - G D B - D - | C# - E C# A - G - | F# - - - - - . . |
        second | G4 - - - E - - - | G - - - D - - - | E - - - E - - -   | D - - - A - . .  |
        bass   | C3 G2 E G        | B2 D G2 D       | A2 E C# E         | D3 A2 F# D       |

        [third]
        chords | G F                | C/E C             | Am F              | C/E G              |
        tune   | G4 - ~G A C - ~C B | A - G ~G E - ~E D | E - ~E G A - ~A B | G - ~G E D - ~D D5 |
        second | B3 - B C A - A G   | G - G C G - G B   | C - C E C - C D   | C - C C B - B B    |
        bass   | G2 D F C           | E G C G           | A E F C           | E G B G            |
        strum  | . 3+4+5 . 3+4+5    |
        drum   | o o x . o o x x    |
        spoons | x . x x x . x x    |

        chords | G F              | Am G/B          | C Em            | G/B D             |
        tune   | G4 - G A C - C B | A - A C D - D D | E - E D B - B A | G - G B A - D5 -  |
        second | B - B C A - A G  | E - E A G - G G | G - G G G - G E | D - D G F# - F# - |
        bass   | G2 D F A         | A E B2 D        | C3 G2 E B2      | B G D A2          |

        -> first  mp : tune=concertina bass strum=lute
        -> first  mf : tune=fiddle second=concertina bass strum=lute drum=handdrum spoons
        -> second mf : tune=flute second=concertina bass strum=lute drum=handdrum shaker
        -> third  mf : tune=fiddle second=cello bass strum=lute drum=handdrum spoons
        -> second mp : tune=musicbox second=cello-3 bass strum=lute shaker
        -> third  f  : tune=fiddle tune=flute^-5 second=concertina bass strum=lute drum=handdrum spoons
        """) { Room = Studio.Room.Parlour };

    /// <summary>Plays until a new companion is revealed: it keeps climbing and never quite arrives.</summary>
    public static readonly Piece Reveal = new("border", "Who Is It?", """
        tempo 92
        metre 4/4
        key D lydian

        [knock]
        chords | D                 | E/D              | G/D             | D                |
        tune   | A4 - - - F# - A - | B - - - G# - B - | D - - - B - G - | A - - - - - . .  |
        second | F#4 - - - D - - - | E - - - - - - -  | G - - - D - - - | F# - - - D - . . |
        harp   | 1 2 3 4 5 6 7 6   |
        bass   | D2 - - -          | D - - -          | D - - -         | D - - A          |
        pad    | 2+3+4             |

        chords | D                | E/D              | Bm                | A                |
        tune   | A - - - D - F# - | E - - - B - E -  | D - - C# B - F# - | E - - - - - . .  |
        second | F# - - - A - - - | G# - - - E - - - | F# - - - D - - -  | C# - - - A - . . |
        bass   | D - - -          | D - - -          | B2 - - F#         | A - E -          |

        [stair]
        chords | G                | A/G              | F#m              | Bm               |
        tune   | B4 - - - D - - - | C# - - - E - - - | C# - - - A - - - | D - - - F# - - - |
        second | D4 - - - G - - - | E - - - A - - -  | A - - - F# - - - | F# - - - D - - - |
        harp   | 1 2 3 4 5 6 7 6  |
        bass   | G2 - - D         | G - - -          | F# - - C#        | B2 - - F#        |
        pad    | 2+3+4            |
        drum   | o . . . . . . t  |

        chords | Em               | F#m              | G               | Asus             |
        tune   | G - - - E - G -  | A - - - F# - A - | B - - - G - D - | E - - - - - A4 - |
        second | G4 - - - B - - - | A - - - C# - - - | B - - - G - - - | A - - - D - - -  |
        bass   | E - - B          | F#2 - - -        | G - - D         | A2 - E A         |

        -> knock p<mp : tune=handbell harp bass
        -> stair mp   : tune=flute second=cello harp bass pad=strings drum=handdrum
        -> knock mp   : tune=musicbox^ second=choir harp bass pad=strings-2
        -> stair mf   : tune=fiddle tune=handbell^-8 second=cello harp bass pad=choir drum=handdrum
        """) { Loudness = -20 };
}
