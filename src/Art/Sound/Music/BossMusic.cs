namespace Vellmarch.Art.Sound.Music;

/// <summary>Music for the fight against a walking hill: its steps are in the drum, and it hums the song very slowly.</summary>
internal static class BossMusic
{
    public static readonly Piece Piece = new("Boss", "A Whole Hill", """
        tempo 126
        metre 4/4
        key D minor

        [step]
        chords | Dm               | Dm              | C/D             | Dm              |
        riff   | D3 . . D . . C . | D . . F . . E . | C . . E . . G . | F . . E . . C . |
        bass   | D2 - - C         | D - - -         | D - - C         | D - - A         |
        drum   | o . . . o . . .  | o . . . o . o x |

        [hum]
        chords | Dm                       | Am/C                     |
        tune   | A3 D3 - -                | E - - -                  |
        riff   | D4' A' F' A' D' A' F' A' | C4' A' E' A' C' A' E' A' |
        bass   | D2 - - D                 | C - - C                  |
        drum   | o . . . o . . .          | o . . . o . o x          |
        pad    | 2+3+4                    |

        chords | Gm/Bb                      | Dm/A                     |
        tune   | G - - -                    | F - - -                  |
        riff   | Bb3' G' D' G' Bb' G' D' G' | A3' F' D' F' A' F' D' F' |
        bass   | Bb1 - - Bb                 | A - - A                  |

        chords | C                        | Dm                       |
        tune   | E - - -                  | D - - -                  |
        riff   | C4' G' E' G' C' G' E' G' | D4' A' F' A' D' A' F' A' |
        bass   | C2 - - C                 | D - - D                  |

        chords | Gm                           | Asus                     |
        tune   | Bb2 - - -                    | A - - D                  |
        riff   | D4' Bb' G' Bb' D' Bb' G' Bb' | D4' A' E' A' D' A' E' A' |
        bass   | G - - G                      | A - - A                  |

        [stand]
        chords | Dm                      | Bb               | F               | C               |
        tune   | D5 - - A D - E -        | F - - D Bb - D - | C - - A F - A - | G - - E C - - - |
        second | F4 - - - A - - -        | D4 - - - F - - - | A - - - F - - - | E - - - G - - - |
        bass   | D2 D - D                | Bb2 Bb - F       | F F - C3        | C C - G2        |
        riff   | 3' 4' 5' 4' 3' 4' 5' 4' |
        pad    | 2+3+4                   |
        drum   | o . x . o . x x         | o . x . o o x .  |

        chords | Gm                 | Dm/F            | Bb                | A                 |
        tune   | Bb4 - - G Bb - D - | A - - F D - F - | D5 - C Bb D - F - | E - - C# A - - -  |
        second | D - - - G - - -    | F - - - A - - - | F - - - Bb - - -  | E4 - - - C# - - - |
        bass   | G G - D            | F F - A         | Bb Bb - F         | A A - E           |

        [lamp]
        chords | F               | C7/E            | Bb/D    | F/C     | Gm       | Dm      | Esus    | A        |
        tune   | C5 F4 - G       | Bb - - A        | G - - F | D - - C | D - - F  | G - - A | A - - B | C# - - - |
        bass   | F2 - - -        | E - - -         | D - - - | C - - - | G2 - - - | D - - - | E - - - | A - - -  |
        harp   | 1 2 3 4 5 4 3 2 |
        pad    | 2+3+4           |
        drum   | .               | . . . . o . . . |

        -> step  mp   : riff=lute^ bass drum=lowdrum
        -> hum   mf   : tune=cello tune=choir-2 riff=fiddle^-8 bass drum=lowdrum
        -> stand f    : tune=fiddle tune=concertina-4 second=cello bass riff=lute drum=lowdrum drum=handdrum pad=strings
        -> lamp  p<mp : tune=musicbox^ harp bass pad=choir drum=lowdrum-4
        -> hum   f    : tune=choir tune=cello-1 riff=fiddle^-6 pad=strings-3 bass drum=lowdrum drum=handdrum
        -> stand ff   : tune=fiddle tune=flute^-6 second=cello bass riff=lute drum=lowdrum drum=handdrum pad=choir
        """) { Loudness = -18 };
}
