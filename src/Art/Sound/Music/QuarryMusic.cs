namespace Vellmarch.Art.Sound.Music;

/// <summary>
/// Music for the Office's works: a march as even as a ruler, two hammers to the second. The song gets away from it once, and is
/// then pinned down, note by note.
/// </summary>
internal static class QuarryMusic
{
    public static readonly Piece Piece = new("quarry", "Exactly on the Beat", """
        tempo 120
        metre 4/4
        key C minor

        [noon]
        chords | Cm      | Cm        |
        bass   | .       | . . . G2' |
        drum   | o . o . | o . o x   |
        anvil  | G6' G' G' G' |

        [rule]
        chords | Cm                   | Cm                      | Ab                      | G                  |
        tune   | C5' C' C - G' . C' . | Eb' Eb' Eb - C' . Eb' . | Eb' Eb' Eb - C' . Ab' . | D5' D' D - B - G - |
        second | Eb4 - - - - - D -    | C - - - - - G -         | Ab - - - - - Eb -       | G - - - D - - -    |
        bass   | C3' G' C' G'         | C' G' C' G'             | Ab' Eb' Ab' Eb'         | G' D' G' B'        |
        lute   | . 3+4+5' . 3+4+5' . 3+4+5' . 3+4+5' |
        drum   | o . o .              | o . o x |
        anvil  | G6' . G' .           | G' . G' .               | Eb' . Eb' .             | D' . D' .          |

        chords | Cm/Eb                 | Fm                     | Ab G                      | Cm              |
        tune   | G5' G' G - Eb' . G' . | Ab' Ab' Ab - F' . C' . | Eb' D' C' Eb' D' C' B' D' | C - - - . . . . |
        second | C4 - - - - - Eb -     | F - - - - - Ab -       | C - - - B - - -           | G - - - . . . . |
        bass   | Eb3' C' G' C'         | F' C' F' Ab'           | Ab' Eb' G' D'             | C3' G' C' .     |
        anvil  | G6' . G' .            | C' . C' .              | Eb' . D' .                | G' G' G' .      |

        [gauge]
        chords | Cm                        | Cm                         | Ab                          | G                        |
        tune   | C5' D' Eb' D' C' G' C' D' | Eb' F' G' F' Eb' C' Eb' F' | Eb' F' Eb' C' Ab' C' Eb' F' | D' Eb' D' B' G' B' D' F' |
        second | Eb4 - - - - - D -         | C - - - - - G -            | Ab - - - - - Eb -           | G - - - D - - -          |
        bass   | C3' G' C' G'              | C' G' C' G'                | Ab' Eb' Ab' Eb'             | G' D' G' B'              |
        lute   | . 3+4+5' . 3+4+5' . 3+4+5' . 3+4+5' |
        drum   | o . o .                   | o . o x |

        chords | Cm/Eb                        | Fm                        | Ab G                      | Cm              |
        tune   | G5' Ab' G' Eb' C' Eb' G' Bb' | Ab' G' F' G' Ab' F' C' F' | Eb' D' C' Eb' D' C' B' D' | C - - - . . . . |
        second | C4 - - - - - Eb -            | F - - - - - Ab -          | C - - - B - - -           | G - - - . . . . |
        bass   | Eb3' C' G' C'                | F' C' F' Ab'              | Ab' Eb' G' D'             | C3' G' C' .     |

        [rail]
        chords | Fm                | Bb                | Eb                 | Ab                 |
        tune   | C5 - - - Ab - F - | D5 - - - Bb - F - | Eb5 - - - Bb - G - | Eb5 - - - C - Ab - |
        second | Ab3 - - - C - - - | Bb - - - D - - -  | Bb - - - Eb - - -  | C - - - Eb - - -   |
        riff   | 3' 4' 5' 4' 3' 4' 5' 4' |
        bass   | F2 - C3 F         | Bb2 - F Bb        | Eb3 - G Bb         | Ab2 - Eb3 Ab       |
        drum   | o . x . o . x x |
        shaker | s b s b s b s b |

        chords | Fm/Ab             | G/B              | Cm Fm              | Gsus G            |
        tune   | F5 - - - C - Ab - | G5 - - - D - B D | Eb5 - D - C - Ab - | G - - - . . B' D' |
        second | C4 - - - F - - -  | D - - - G - - -  | G - - - F - - -    | C - - - B - . .   |
        bass   | Ab2 - C F         | B2 - D G         | C3 - F -           | G2 - G -          |

        [singing]
        chords | Eb          | Db/F     | Ab/C     | Ab        |
        tune   | Bb5 Eb5 - F | Ab - - G | F - - Eb | C - - Bb  |
        second | G4 - - -    | F - - -  | Eb - - - | Eb - - -  |
        harp   | 1 2 3 4 5 4 3 2 |
        pad    | 2+3+4 |
        bass   | Eb3 - - -   | F - - -  | C3 - - - | Ab2 - - - |
        anvil  | .           | .        | .        | .         |

        chords | Cm        | Db        | Eb/G      | Bbsus       |
        tune   | C5 - - Eb | F - - G   | Eb - - C  | Bb - - -    |
        second | Eb4 - - G | Ab - - Bb | G - - Eb  | F - - -     |
        bass   | C3 - - -  | Db - - -  | G2 - - -  | Bb - - -    |
        anvil  | .         | .         | . . . G6' | F' F' F' F' |

        [pinned]
        chords | Cm Bb         | Eb Ab         | Eb Ab        | Eb Ab         |
        tune   | G5' C5' D' F' | Eb' D' C' Ab' | G' Ab' C' D' | Eb' C' Ab' G' |
        second | Eb4 - F -     | G - Eb -      | Bb - Eb -    | G - Eb -      |
        riff   | 3' 4' 5' 4' 3' 4' 5' 4' |
        bass   | C3 G Bb F     | Eb3 Bb Ab Eb  | Eb3 Bb Ab Eb | Eb3 Bb Ab Eb  |
        drum   | o o o o       | o o o x |
        anvil  | G6' G' F' F'  | G' G' Eb' Eb' | G' G' C' C'  | G' G' Eb' Eb' |

        chords | Cm Bb         | Eb Bb        | Eb Cm         | G            |
        tune   | G5' C5' D' F' | Eb' D' F' G' | G' Ab' G' Eb' | D' C' Eb' D' |
        second | Eb4 - F -     | G - D -      | Bb - G -      | G - B -      |
        bass   | C3 G Bb F     | Eb3 Bb D Bb  | Eb3 Bb C G    | G2 D3 G B    |
        anvil  | G6' G' F' F'  | G' G' F' F'  | G' G' G' G'   | D' D' D' D'  |

        -> noon    mp   : bass drum=lowdrum anvil=teacup+5
        -> rule    mf   : tune=concertina lute bass drum=lowdrum anvil=teacup+3
        -> gauge   mf   : tune=fiddle second=cello lute bass drum=lowdrum
        -> rail    mf   : tune=cello_ second=concertina^-2 riff=lute bass drum=handdrum shaker
        -> singing p<mp : tune=flute second=cello harp bass pad=strings-2 anvil=teacup+3
        -> pinned  mp<f : tune=fiddle tune=concertina-4 second=cello riff=lute bass drum=lowdrum-4 anvil=teacup+4
        """) { Loudness = -18.5 };
}
