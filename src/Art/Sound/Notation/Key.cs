using Vellmarch.Art.Sound.Signal;

namespace Vellmarch.Art.Sound.Notation;

/// <summary>A musical key: its home note and the steps around it.</summary>
public sealed record Key(string Name, int Tonic, bool[] Steps)
{
    private static readonly Dictionary<string, int[]> Modes = new()
    {
        ["major"] = [0, 2, 4, 5, 7, 9, 11],
        ["minor"] = [0, 2, 3, 5, 7, 8, 10],
        ["dorian"] = [0, 2, 3, 5, 7, 9, 10],
        ["mixolydian"] = [0, 2, 4, 5, 7, 9, 10],
        ["lydian"] = [0, 2, 4, 6, 7, 9, 11],
        ["phrygian"] = [0, 1, 3, 5, 7, 8, 10],
    };

    /// <summary>Reads a key such as "G major" or "E dorian".</summary>
    public static Key Read(string text)
    {
        string[] words = text.Split(' ');
        int tonic = Pitch.Class(words[0]);
        bool[] steps = new bool[12];
        foreach (int step in Modes[words[1]])
            steps[(tonic + step) % 12] = true;
        return new Key(text, tonic, steps);
    }

    /// <summary>The next note of the key above a pitch.</summary>
    public double Above(double pitch)
    {
        int next = (int)pitch + 1;
        while (!Steps[next % 12])
            next++;
        return next;
    }
}
