using Vellmarch.Art.Sound.Signal;

namespace Vellmarch.Art.Sound.Notation;

/// <summary>A chord by its name, such as Em7 or D/F#. All notes are places in the octave.</summary>
public sealed record Chord(string Name, int Root, int Bass, int[] Notes)
{
    private static readonly Dictionary<string, int[]> Kinds = new()
    {
        [""] = [0, 4, 7], ["m"] = [0, 3, 7], ["5"] = [0, 7], ["dim"] = [0, 3, 6], ["aug"] = [0, 4, 8],
        ["6"] = [0, 4, 7, 9], ["m6"] = [0, 3, 7, 9], ["7"] = [0, 4, 7, 10], ["m7"] = [0, 3, 7, 10], ["maj7"] = [0, 4, 7, 11],
        ["sus"] = [0, 5, 7], ["sus2"] = [0, 2, 7], ["7sus"] = [0, 5, 7, 10], ["add9"] = [0, 2, 4, 7], ["madd9"] = [0, 2, 3, 7],
        ["9"] = [0, 2, 4, 10], ["dim7"] = [0, 3, 6, 9], ["m7b5"] = [0, 3, 6, 10], ["maj9"] = [0, 2, 4, 11], ["m9"] = [0, 2, 3, 10],
    };

    public static Chord Read(string name)
    {
        string[] halves = name.Split('/');
        int letters = halves[0].Length > 1 && halves[0][1] is '#' or 'b' ? 2 : 1;
        if (!Kinds.TryGetValue(halves[0][letters..], out int[]? kind))
            throw new FormatException($"unknown chord {name}");
        int root = Pitch.Class(halves[0][..letters]);
        int bass = halves.Length > 1 ? Pitch.Class(halves[1]) : root;
        return new Chord(name, root, bass, [.. kind.Select(step => (root + step) % 12)]);
    }

    public Chord Move(int semitones) => semitones == 0 ? this : this with
    {
        Root = (Root + semitones + 120) % 12,
        Bass = (Bass + semitones + 120) % 12,
        Notes = [.. Notes.Select(note => (note + semitones + 120) % 12)],
    };

    public bool Has(double pitch) => Notes.Contains((int)pitch % 12) || Bass == (int)pitch % 12;
}
