namespace Vellmarch.Art.Sound.Music;

/// <summary>
/// Music for the fen: five beats, since the planks are never where the foot expects them. Frogs answer the fiddle, and the song
/// falls drop by drop.
/// </summary>
internal static class FenMusic
{
    public static readonly Piece Piece = new("fen", "More Water Than Mile", """
        tempo 156
        swing 57
        metre 5/4
        key G dorian

        [reeds]
        chords | Gm         | Gm        |
        bass   | G2 - - D - | G - - D - |
        lute   | . 3+4+5 3+4+5 . 3+4+5 |
        spoons | . . x . x |

        [boards]
        chords | Gm                     | F                     | Bb                    | C                     |
        tune   | D5 - - C D - G4 - Bb - | C - - Bb C - F4 - A - | Bb - - A Bb - D - F - | E - - - - - . . D' E' |
        second | Bb3 - - D -            | A - - C -             | D - - F -             | G - - E .             |
        bass   | G2 - - D -             | F2 - - C -            | Bb - - F -            | C3 - - G -            |
        lute   | . 3+4+5 3+4+5 . 3+4+5 |
        drum   | o . x . x . o . x t |
        spoons | . . x . x |

        chords | F                    | C/E                  | Dm                   | Gm                      |
        tune   | F5 - - E F - C - A - | G5 - - F E - C - . . | F5 - - E D - C - A - | G - - - . . D5' . G4' . |
        second | A3 - - C -           | C - - G -            | F - - A -            | D - . . .               |
        bass   | F2 - - A -           | E - - G -            | D3 - - A -           | G - . D' G'             |

        [frogs]
        chords | Gm                        | Gm                        | C                        | C                       |
        tune   | G4' G' Bb' . D' . . . . . | .                         | G4' G' C' . E' . . . . . | .                       |
        second | .                         | . . . . . . Bb3' Bb' G' . | .                        | . . . . . . C4' C' G' . |
        riff   | . . . . . . 1' . 3+4' .   | 1' . 3+4' . . . . . . . |
        bass   | G2' . . . .               | . . . D' .                | C3' . . . .              | . . . G' .              |
        drum   | t . t . o . . . . .       | . . . . . . t . o . |
        kettle | .                         | .                         | .                        | . . . . C6              |

        chords | Gm/Bb                      | F/A                     | Dm/F                     | Dsus                    |
        tune   | Bb4' Bb' D' . F' . . . . . | .                       | D5' D' F' . A' . . . . . | . . . . A' . G' . E' D' |
        second | .                          | . . . . . . C4' C' A' . | .                        | .                       |
        bass   | Bb2' . . . .               | . . . A' .              | F2' . . . .              | . . . A' .              |
        kettle | G5 . . . .                 | .                       | .                        | .                       |

        [ferry]
        chords | Bb           | F/A       | Gm/Bb       | Dm/F       |
        tune   | F5 - - D Bb  | C - - A F | G - A Bb D  | F - - - D  |
        second | D4 - - F -   | F - - C - | D - - G -   | A - - F -  |
        bass   | Bb2 - F Bb - | A - F A - | Bb2 - D G - | F2 - D F - |
        lute   | 1 3+4 5 3+4 5 2 3+4 5 3+4 5 |
        drum   | o . . x . . o . x . |
        shaker | s b s b s b s b s b |

        chords | Eb            | Bb/D       | Cm/Eb       | Dsus - - D - |
        tune   | G5 - - F Eb   | F - - D Bb | C - D Eb G  | D - - - .    |
        second | Bb4 - - G -   | Bb - - F - | G - - Eb -  | G - - F# -   |
        bass   | Eb3 - Bb Eb - | D - Bb D - | Eb3 - C G - | D3 - A F# -  |

        [drops]
        chords | Bb           | Ab         | Bb/D       | Eb         |
        tune   | F5 - - Bb4 - | C - - Eb - | D - - C -  | Bb - - G - |
        harp   | 1 3 4 5 4 |
        far    | F4 - - - -   | .          | .          | .          |
        pad    | 2+3+4 |
        bass   | Bb2 - - - -  | Ab - - - - | D3 - - - - | Eb - - - - |

        chords | Bb/F        | Gm         | Bb/D       | C7sus     |
        tune   | F4 - - G -  | Bb - - C - | D - - Bb - | G - - F - |
        far    | Bb4 - - - - | .          | .          | .         |
        bass   | F2 - - - -  | G - - - -  | D3 - - - - | C - - - - |

        -> reeds  mp   : lute bass spoons
        -> boards mf   : tune=concertina second=cello lute bass drum=handdrum spoons
        -> frogs  mp   : tune=fiddle second=concertina+5 riff=lute bass drum=handdrum kettle+3
        -> ferry  mf   : tune=fiddle second=cello lute bass drum=handdrum shaker
        -> drops  p    : tune=musicbox^ harp bass pad=strings-2 far=bell
        -> boards f    : tune=flute^ tune=fiddle-2 second=cello lute bass drum=handdrum spoons
        """);
}
