using Vellmarch.Art.Sound.Effects;

namespace Vellmarch.Art.Sound.Voices;

/// <summary>
/// The calls of all units in a battle. They keep to notes that fit whatever music is playing: what goes well rises, what hurts
/// falls, and a question stays open.
/// </summary>
public static class VoiceBook
{
    private static readonly Speaker[] Speakers =
    [
        new(2001, "flute", 5, 0.1),
        new(2002, "fiddle", 4, 0.11),
        new(2003, "concertina", 5, 0.085) { SaysItTwice = true },
        new(2004, "concertina", 3, 0.1) { SaysItTwice = true },
        new(2005, "kettle", 5, 0.09),
        new(2006, "cello", 2, 0.24),
        new(2007, "teacup", 5, 0.12),
        new(2008, "choir", 4, 0.17),
        new(2009, "musicbox", 5, 0.15),
    ];

    /// <summary>The calls for each event of a battle. An event may have several.</summary>
    private static readonly (string Event, string[] Calls)[] Words =
    [
        ("stage", ["G A D -"]),
        ("CVAttack", ["A D -", "D E A -", "G B D -"]),
        ("beforeAttack", ["D E -", "E G A", "G A -"]),
        ("afterAttack", ["A G -"]),
        ("beenAttacked", ["B G", "A E"]),
        ("knockEnemy", ["G B D B"]),
        ("allyKnockEnemy", ["B D -"]),
        ("retreat", ["A G E -"]),
        ("buff", ["E A -"]),
        ("receiveBuff", ["G B D"]),
        ("receiveDebuff", ["E D -"]),
        ("victory", ["G A C B -"]),
        ("defeat", ["B A G E -"]),
        ("mainCharacterRetreat", ["E G E -"]),
        ("overLimitTurn", ["A . A . A"]),
        ("reachGoalPoint", ["G A B D"]),
    ];

    public static IReadOnlyList<Effect> Calls { get; } =
    [
        .. from speaker in Speakers
           from word in Words
           from call in word.Calls.Select((notes, number) => (notes, number))
           select new Effect($"{speaker.Set}_{word.Event}_{call.number}", Family.Voice, 1, table => Say(table, speaker, call.notes)),
    ];

    private static void Say(Foley table, Speaker speaker, string notes)
    {
        string placed = notes.Insert(1, speaker.Octave.ToString());
        table.Play(0.01, speaker.Instrument, placed, speaker.Pace, 0.65, 0.4);
        if (speaker.SaysItTwice)
            table.Play(0.06 + speaker.Pace * notes.Split(' ').Length, speaker.Instrument, placed, speaker.Pace, 0.85, 0.6);
    }
}
