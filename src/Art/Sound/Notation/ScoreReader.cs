using System.Globalization;

namespace Vellmarch.Art.Sound.Notation;

/// <summary>
/// Reads a score. It has a head (tempo, metre, key and so on), sections with one line for each part, and at the end the order in
/// which the sections are played, each line of it beginning with an arrow. The README explains the signs.
/// </summary>
public sealed class ScoreReader
{
    private static readonly Dictionary<string, double> Dynamics = new()
    {
        ["pp"] = 0.3, ["p"] = 0.42, ["mp"] = 0.54, ["mf"] = 0.66, ["f"] = 0.8, ["ff"] = 0.93,
    };

    private readonly Score score;
    private readonly Dictionary<string, List<string>> bars = [];
    private string place = "head";

    private ScoreReader(Score score) => this.score = score;

    public static Score Read(string name, string text)
    {
        Score score = new() { Name = name };
        ScoreReader reader = new(score);
        foreach (string line in text.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            try
            {
                reader.ReadLine(line);
            }
            catch (Exception error) when (error is FormatException or KeyNotFoundException)
            {
                throw new FormatException($"{name}, {reader.place}: {error.Message}\n    {line}", error);
            }
        }
        return score;
    }

    private void ReadLine(string line)
    {
        if (line.StartsWith('['))
        {
            FinishSection();
            place = line.Trim('[', ']');
        }
        else if (line.StartsWith("->"))
        {
            FinishSection();
            score.Passes.Add(ReadPass(line[2..]));
        }
        else if (line.Contains('|'))
        {
            string[] halves = line.Split('|', 2, StringSplitOptions.TrimEntries);
            if (!bars.TryGetValue(halves[0], out List<string>? part))
                bars[halves[0]] = part = [];
            part.AddRange(halves[1].TrimEnd('|').Split('|', StringSplitOptions.TrimEntries));
        }
        else
        {
            ReadHead(line);
        }
    }

    private void ReadHead(string line)
    {
        string value = line[line.IndexOf(' ')..].Trim();
        switch (line.Split(' ')[0])
        {
            case "tempo": score.Tempo = Number(value); break;
            case "swing": score.Swing = Number(value) / 100; break;
            case "rubato": score.Rubato = Number(value) / 100; break;
            case "key": score.Key = Key.Read(value); break;
            case "metre":
                string[] halves = value.Split('/');
                (score.Beats, score.Unit) = (int.Parse(halves[0]), int.Parse(halves[1]));
                break;
            default: throw new FormatException("unknown word");
        }
    }

    /// <summary>A section may run over several systems, as on paper; its lines are read when all of them are there.</summary>
    private void FinishSection()
    {
        if (!bars.Remove("chords", out List<string>? chords))
            return;
        Section section = score.Sections[place] = new Section { Bars = chords.Count };
        section.Chords.AddRange(new BarReader(score).ReadChords(chords));
        foreach ((string name, List<string> part) in bars)
        {
            if (section.Bars % part.Count != 0)
                throw new FormatException($"the {part.Count} bars of {name} do not fill {section.Bars}");

            // A line that is shorter than its section goes round again.
            List<Event> events = new BarReader(score).ReadEvents(part);
            section.Lines[name] = [.. Enumerable.Range(0, section.Bars / part.Count)
                .SelectMany(round => events.Select(note => note with { Start = note.Start + round * part.Count }))];
        }
        bars.Clear();
    }

    /// <summary>Reads, for example, "verse mp&lt;mf +2 slower: tune=flute^ lute-3 bass".</summary>
    private Pass ReadPass(string line)
    {
        string[] halves = line.Split(':');
        string[] words = halves[0].Split(' ', StringSplitOptions.RemoveEmptyEntries);
        Section section = score.Sections[words[0]];
        double from = Dynamics["mf"], to = from;
        int shift = 0;
        foreach (string word in words.Skip(1))
        {
            if (word[0] is '+' or '-')
                shift = int.Parse(word, CultureInfo.InvariantCulture);
            else if (word != "slower")
                (from, to) = (Dynamics[word.Split('<', '>')[0]], Dynamics[word.Split('<', '>')[^1]]);
        }
        Cast[] players = [.. halves[1].Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(ReadCast)];
        foreach (Cast player in players)
            if (!section.Lines.ContainsKey(player.Line))
                throw new FormatException($"no line {player.Line} in {words[0]}");
        return new Pass(section, words[0], from, to, shift, words.Contains("slower"), players);
    }

    private static Cast ReadCast(string text)
    {
        int level = text.IndexOfAny(['+', '-']);
        string names = level < 0 ? text : text[..level];
        string[] halves = names.TrimEnd('^', '_').Split('=');
        int octaves = names.Count(sign => sign == '^') - names.Count(sign => sign == '_');
        return new Cast(halves[0], halves[^1], octaves, level < 0 ? 0 : Number(text[level..]));
    }

    private static double Number(string text) => double.Parse(text, CultureInfo.InvariantCulture);
}
