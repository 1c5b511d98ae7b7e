using Vellmarch.Art.Sound.Instruments;
using Vellmarch.Art.Sound.Signal;

namespace Vellmarch.Art.Sound.Notation;

/// <summary>All that one instrument plays in one role.</summary>
/// <param name="Level">How loud it should be, in decibels against a tune that is played neither softly nor loudly.</param>
public sealed record Part(string Role, string Instrument, double Level, List<Note> Notes);

/// <summary>Plays from the sheet as people do: nearly in time, with accents, and louder where the tune climbs.</summary>
public sealed class Performer
{
    private const double FlickSeconds = 0.055;
    private readonly Score score;
    private readonly Chance chance;
    private readonly Dictionary<(string Role, string Instrument), Part> parts = [];
    private readonly Dictionary<Cast, Hand> hands = [];
    private double seconds;

    private Performer(Score score)
    {
        this.score = score;
        chance = Chance.For(score.Name);
        foreach (Pass pass in score.Passes)
        {
            Pulse pulse = new(score, pass);
            foreach (Cast player in pass.Players)
                Play(pass, pulse, player);
            seconds += pulse.At(pass.Section.Bars);
        }
    }

    public static (List<Part> Parts, double Seconds) Play(Score score)
    {
        Performer performer = new(score);
        return ([.. performer.parts.Values], performer.seconds);
    }

    private void Play(Pass pass, Pulse pulse, Cast player)
    {
        Chair chair = Orchestra.Get(player.Instrument);
        bool holds = chair.Instrument is Sustained;
        List<Note> notes = PartOf(player, chair).Notes;
        List<Event> line = pass.Section.Lines[player.Line];
        double middle = line.SelectMany(note => note.Pitches).DefaultIfEmpty(0).Average();
        foreach (Event note in holds ? line.SelectMany(note => Follow(pass.Section, note)) : line)
        {
            double start = seconds + pulse.At(note.Start) + chance.Slip(0.006);
            double length = (pulse.At(note.Start + note.Length) - pulse.At(note.Start)) * (note.Short ? 0.45 : 1);
            double height = note.Pitches.Length == 0 ? 0 : note.Pitches[^1] - middle;
            double force = Audio.Lerp(pass.From, pass.To, note.Start / pass.Section.Bars) + pulse.Weight(note.Start)
                + Math.Clamp(height * 0.008, -0.06, 0.06) + (note.Accent ? 0.14 : 0);
            Note played = new(start, length, 0, Math.Clamp(force * chance.About(0.06), 0.12, 1), 0, note.Stroke);
            if (note.Stroke != ' ')
                notes.Add(played);

            int[] pitches = note.Strings.Length == 0
                ? [.. note.Pitches.Select(pitch => pitch + pass.Shift)]
                : Grip(pass, player, chair, note, holds || pulse.IsBeat(note.Start));
            for (int voice = 0; voice < pitches.Length; voice++)
            {
                double late = voice * chair.Instrument.Strum;
                Note one = played with { Start = start + late, Length = Math.Max(0.04, length - late), Voice = voice };
                one = one with { Pitch = pitches[voice] + 12 * player.Octaves };
                if (note.Flick)
                    Flick(notes, one);
                else if (!(holds && note.Strings.Length > 0 && Tie(notes, one)))
                    notes.Add(one);
            }
        }
    }

    /// <summary>Splits a held note of a hand wherever the chord changes.</summary>
    private static IEnumerable<Event> Follow(Section section, Event note)
    {
        double end = note.Start + note.Length;
        double[] turns = note.Strings.Length == 0 ? [] : [.. section.Chords
            .Select(change => change.Start).Where(start => start > note.Start + 0.01 && start < end - 0.01)];
        double[] starts = [note.Start, .. turns];
        return starts.Select((start, i) => note with { Start = start, Length = (i < turns.Length ? turns[i] : end) - start });
    }

    /// <summary>The notes under the strings that are asked for.</summary>
    private int[] Grip(Pass pass, Cast player, Chair chair, Event note, bool exactly)
    {
        if (!hands.TryGetValue(player, out Hand? hand))
            hands[player] = hand = new Hand(Pitch.Of(chair.Hand.Bass), Pitch.Of(chair.Hand.Middle));
        int[] strings = hand.Take(pass.Section.ChordAt(note.Start).Move(pass.Shift));
        return [.. (exactly ? note.Strings : Vary(note.Strings)).Select(number => strings[number - 1])];
    }

    /// <summary>Varies a repeated figure: now and then it takes a neighbouring string, or none.</summary>
    private int[] Vary(int[] strings) => strings is not [> 2 and < 6] ? strings : chance.Between(0, 1) switch
    {
        < 0.06 => [],
        < 0.12 => [strings[0] - 1],
        < 0.18 => [strings[0] + 1],
        _ => strings,
    };

    /// <summary>Notes that belong to the old and the new chord are held on instead of struck again.</summary>
    private static bool Tie(List<Note> notes, Note next)
    {
        int last = notes.FindLastIndex(note => note.Voice == next.Voice);
        if (last < 0 || notes[last].Pitch != next.Pitch || Math.Abs(notes[last].End - next.Start) > 0.03)
            return false;
        notes[last] = notes[last] with { Length = next.End - notes[last].Start };
        return true;
    }

    private void Flick(List<Note> notes, Note note)
    {
        notes.Add(note with { Length = FlickSeconds, Pitch = score.Key.Above(note.Pitch), Force = note.Force * 0.8 });
        notes.Add(note with { Start = note.Start + FlickSeconds, Length = Math.Max(0.04, note.Length - FlickSeconds) });
    }

    private Part PartOf(Cast player, Chair chair)
    {
        // The tune has the same level on every instrument; all other lines use the level of their instrument.
        double level = player.Line switch { "tune" => 0, "second" => -5, _ => chair.Level } + player.Decibels;
        string role = player.Line is "tune" or "second" ? player.Line : "rest";
        (string, string) name = (role + level, player.Instrument);
        if (!parts.TryGetValue(name, out Part? part))
            parts[name] = part = new Part(role, player.Instrument, level, []);
        return part;
    }
}
