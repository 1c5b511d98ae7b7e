namespace Vellmarch.Art.Sound.Signal;

/// <summary>Names of notes: a letter, a sharp or flat, and a number for the octave (C4 is the C in the middle).</summary>
public static class Pitch
{
    private const string Letters = "CDEFGAB";
    private static readonly int[] Places = [0, 2, 4, 5, 7, 9, 11];
    private static readonly string[] Names = ["C", "C#", "D", "Eb", "E", "F", "F#", "G", "Ab", "A", "Bb", "B"];

    public static bool IsLetter(char letter) => Letters.Contains(letter);

    /// <summary>The place of a name in the octave, from 0 for C to 11 for B.</summary>
    public static int Class(string name) => (Places[Letters.IndexOf(name[0])] + Shift(name) + 12) % 12;

    public static string Name(double pitch) => Names[((int)Math.Round(pitch) % 12 + 12) % 12];

    /// <summary>The pitch of a name that has its octave, such as F#4.</summary>
    public static int Of(string name)
    {
        int letter = -1;
        return Read(name, ref letter);
    }

    /// <summary>
    /// Reads a note. Without a number it is the nearest of its name to the note before, so a tune needs numbers only where it
    /// leaps further than a fourth.
    /// </summary>
    /// <param name="letter">The letter steps from C0 to the note before; becomes those to this note.</param>
    public static int Read(string name, ref int letter, bool upwards = false)
    {
        int place = name == "" ? -1 : Letters.IndexOf(name[0]);
        if (place < 0)
            throw new FormatException($"no such note: {name}");
        if (char.IsDigit(name[^1]))
            letter = place + 7 * (name[^1] - '0');
        else if (letter < 0)
            throw new FormatException($"the first note needs the number of its octave: {name}");
        else
            letter += Nearest(place - letter, upwards);
        if (letter < 0)
            throw new FormatException($"the line has sunk out of hearing at {name}");
        return Places[letter % 7] + 12 * (letter / 7 + 1) + Shift(name);
    }

    private static int Nearest(int steps, bool upwards)
    {
        steps = (steps % 7 + 7) % 7;
        return !upwards && steps > 3 ? steps - 7 : steps;
    }

    private static int Shift(string name) => name.Count(sign => sign == '#') - name.Skip(1).Count(sign => sign == 'b');
}
