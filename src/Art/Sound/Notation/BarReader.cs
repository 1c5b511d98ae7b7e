using System.Numerics;
using Vellmarch.Art.Sound.Signal;

namespace Vellmarch.Art.Sound.Notation;

/// <summary>
/// Reads the bars of one line. The marks in a bar share its time evenly: "G - A" in 3/4 is a half and a quarter. A dash
/// holds on, a dot rests, brackets put several marks in the place of one, % repeats the bar before.
/// </summary>
internal sealed class BarReader(Score score)
{
    private readonly List<Event> events = [];
    private int letter = -1;

    public List<Event> ReadEvents(List<string> bars)
    {
        for (int bar = 0; bar < bars.Count; bar++)
        {
            Event[] before = [.. events.Where(note => note.Start > bar - 1.001)];
            if (bars[bar] == "%")
                events.AddRange(before.Select(note => note with { Start = note.Start + 1 }));
            else
                Share(Marks(bars[bar]), bar, 1, inBrackets: false, ReadMark);
        }
        return events;
    }

    public IEnumerable<Change> ReadChords(List<string> bars)
    {
        List<Change> changes = [];
        for (int bar = 0; bar < bars.Count; bar++)
        {
            string marks = bars[bar] == "%" ? "-" : bars[bar];
            Share(Marks(marks), bar, 1, inBrackets: false, (mark, start, _) =>
            {
                if (mark != "-")
                    changes.Add(new Change(start, Chord.Read(mark)));
            });
        }
        return changes;
    }

    private static string[] Marks(string text) =>
        text.Replace("(", " ( ").Replace(")", " ) ").Split(' ', StringSplitOptions.RemoveEmptyEntries);

    private void Share(string[] marks, double start, double length, bool inBrackets, Action<string, double, double> read)
    {
        List<string[]> places = [];
        for (int i = 0; i < marks.Length; i++)
        {
            int first = i;
            if (marks[i] == "(")
                for (int depth = 1; depth > 0;)
                    depth += marks[++i] switch { "(" => 1, ")" => -1, _ => 0 };
            places.Add(marks[first..(i + 1)]);
        }
        if (!inBrackets && !Fits(places.Count))
            throw new FormatException($"{places.Count} marks do not fit into bar {(int)start + 1}: {string.Join(' ', marks)}");

        double each = length / places.Count;
        for (int i = 0; i < places.Count; i++)
        {
            if (places[i].Length > 1)
                Share(places[i][1..^1], start + i * each, each, inBrackets: true, read);
            else
                read(places[i][0], start + i * each, each);
        }
    }

    /// <summary>Whether a bar can be divided this way. Odd divisions are refused, since they come from miscounted bars.</summary>
    private bool Fits(int marks) => marks == 1 || marks == score.Taps || marks == 2 && score.Beats == 4
        || marks % score.Beats == 0 && BitOperations.IsPow2(marks / score.Beats);

    private void ReadMark(string mark, double start, double length)
    {
        if (mark == ".")
            return;
        if (mark == "-")
        {
            if (events.Count > 0 && Math.Abs(events[^1].Start + events[^1].Length - start) < 1e-6)
                events[^1] = events[^1] with { Length = start + length - events[^1].Start };
            return;
        }

        string name = mark.TrimStart('~').TrimEnd('!', '\'');
        Event note = new(start, length)
        {
            Accent = mark.Contains('!'),
            Short = mark.EndsWith('\''),
            Flick = mark[0] == '~',
        };
        string[] parts = name.Split('+');
        if (char.IsDigit(name[0]))
            events.Add(note with { Strings = [.. parts.Select(int.Parse)] });
        else if (Pitch.IsLetter(name[0]))
            events.Add(note with { Pitches = [.. parts.Select((part, i) => Pitch.Read(part, ref letter, upwards: i > 0))] });
        else
            events.Add(note with { Stroke = name[0] });
    }
}
