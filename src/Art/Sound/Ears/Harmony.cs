using Vellmarch.Art.Sound.Notation;
using Vellmarch.Art.Sound.Signal;

namespace Vellmarch.Art.Sound.Ears;

/// <summary>
/// Checks a score by the rules of harmony and lists what a listener would notice: strange notes on strong beats
/// that do not resolve, outer voices that move in octaves or fifths, leading notes that are left hanging, lines that rub.
/// </summary>
public static class Harmony
{
    private const double Tiny = 1e-6;

    public static IEnumerable<string> Faults(Score score)
    {
        foreach ((string name, Section section) in score.Sections)
        {
            Dictionary<string, List<Event>> lines = section.Lines
                .Where(line => line.Value.Count > 0 && line.Value.All(note => note.Pitches.Length > 0))
                .ToDictionary(line => line.Key, line => line.Value);
            IEnumerable<string> faults = lines.SelectMany(line => StrangeNotes(score, section, line.Key, line.Value));
            if (lines.TryGetValue("tune", out List<Event>? tune))
            {
                faults = faults.Concat(LooseLeadingNotes(score, section, tune));
                if (lines.TryGetValue("bass", out List<Event>? bass))
                    faults = faults.Concat(Parallels(tune, bass));
                foreach ((string other, List<Event> line) in lines.Where(line => line.Key != "tune"))
                    faults = faults.Concat(Rubs(score, tune, line, other));
            }
            foreach (string fault in faults)
                yield return $"{score.Name}, {name}, {fault}";
        }
    }

    /// <summary>On a strong beat a note belongs to the chord, or leans on a neighbour that follows it.</summary>
    private static IEnumerable<string> StrangeNotes(Score score, Section section, string line, List<Event> notes)
    {
        for (int i = 0; i < notes.Count; i++)
        {
            Event note = notes[i];
            Chord chord = section.ChordAt(note.Start);
            if (!IsStrong(score, note.Start) || note.Pitches.All(pitch => chord.Has(pitch)))
                continue;
            double soon = note.Start + Math.Max(note.Length, 1.0 / score.Taps) + Tiny;
            bool leans = i + 1 < notes.Count && notes[i + 1] is var next && next.Start < soon
                && Math.Abs(next.Pitches[^1] - note.Pitches[^1]) is 1 or 2 && section.ChordAt(next.Start).Has(next.Pitches[^1]);
            if (!leans)
                yield return $"{Place(note)}: {line} has {Names(note)} over {chord.Name}";
        }
    }

    private static IEnumerable<string> LooseLeadingNotes(Score score, Section section, List<Event> tune)
    {
        int home = score.Key.Tonic, leading = (home + 11) % 12;
        for (int i = 0; i + 1 < tune.Count; i++)
        {
            Chord now = section.ChordAt(tune[i].Start), then = section.ChordAt(tune[i + 1].Start);
            bool comesHome = now.Root == (home + 7) % 12 && then.Root == home;
            if (comesHome && tune[i].Pitches[^1] % 12 == leading && Math.Abs(tune[i + 1].Pitches[^1] - tune[i].Pitches[^1]) > 2)
                yield return $"{Place(tune[i])}: the leading note leaps away";
        }
    }

    /// <summary>Compares the moments at which both outer voices begin a note.</summary>
    private static IEnumerable<string> Parallels(List<Event> tune, List<Event> bass)
    {
        (int High, int Low)? before = null;
        foreach (Event low in bass)
        {
            if (tune.Find(note => Math.Abs(note.Start - low.Start) < Tiny) is not { } high)
                continue;
            (int High, int Low) now = (high.Pitches[^1], low.Pitches[0]);
            int interval = (now.High - now.Low) % 12;
            if (before is var (oldHigh, oldLow) && interval is 0 or 7 && (oldHigh - oldLow) % 12 == interval
                && now.High != oldHigh && Math.Sign(now.High - oldHigh) == Math.Sign(now.Low - oldLow))
                yield return $"{Place(low)}: tune and bass move in parallel {(interval == 0 ? "octaves" : "fifths")}";
            before = now;
        }
    }

    /// <summary>Two lines a semitone (or a ninth of that kind) apart on a beat, unless one of them moves on at once.</summary>
    private static IEnumerable<string> Rubs(Score score, List<Event> tune, List<Event> line, string name)
    {
        double beat = 1.0 / score.Taps;
        foreach (Event note in tune.Concat(line).Where(note => IsOnBeat(score, note.Start)).OrderBy(note => note.Start))
        {
            if (Sounding(tune, note.Start) is not { } first || Sounding(line, note.Start) is not { } second)
                continue;
            double together = Math.Min(first.Start + first.Length, second.Start + second.Length) - note.Start;
            foreach (int pitch in second.Pitches)
                if (Math.Abs(first.Pitches[^1] - pitch) % 12 == 1 && together > beat * 0.75)
                    yield return $"{Place(note)}: tune and {name} rub ({Names(first)} against {Names(second)})";
        }
    }

    private static Event? Sounding(List<Event> line, double place) =>
        line.LastOrDefault(note => note.Start <= place + Tiny && note.Start + note.Length > place + Tiny);

    private static bool IsStrong(Score score, double place)
    {
        double beat = place % 1 * score.Taps;
        return beat < Tiny || beat > score.Taps - Tiny || score.Taps == 4 && Math.Abs(beat - 2) < Tiny;
    }

    private static bool IsOnBeat(Score score, double place) =>
        Math.Abs(place * score.Taps - Math.Round(place * score.Taps)) < Tiny;

    private static string Names(Event note) => string.Join('+', note.Pitches.Select(pitch => Pitch.Name(pitch)));

    private static string Place(Event note) => $"bar {(int)(note.Start + Tiny) + 1}";
}
