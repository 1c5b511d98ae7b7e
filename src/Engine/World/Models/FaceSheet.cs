using System.Numerics;

namespace Vellmarch.Engine.World;

/// <summary>
/// All faces on one picture: for each kind of face one cell after the other for each mood. Red holds the amount of ink, green
/// of eye colour, blue of white; cover without any of them is the red of lips and cheeks. So one sheet serves all eyes.
/// </summary>
/// <param name="Columns">Cells side by side.</param>
/// <param name="Rows">Cells above each other.</param>
public sealed record FaceSheet(Texture Texture, int Columns, int Rows, IReadOnlyList<string> Kinds, IReadOnlyList<string> Moods)
{
    private static Lazy<FaceSheet> current = new(static () => Empty);

    /// <summary>The sheet that all models use. It is read when the first of them is drawn.</summary>
    public static FaceSheet Current => current.Value;

    /// <summary>Reads the sheet; null for none, so that models have no faces.</summary>
    public static Func<FaceSheet?> Source { set => current = new(() => value() ?? Empty); }

    private static FaceSheet Empty => new(new Texture("(no faces)", 1, 1, new byte[4]), 1, 1, [""], [""]);

    /// <summary>Where a face lies on the sheet, counted in cells from the upper left. Unknown words give the first kind and mood.</summary>
    public Vector2 Cell(string mood, string kind)
    {
        int index = Math.Max(IndexOf(Moods, mood), 0) + Moods.Count * Math.Max(IndexOf(Kinds, kind), 0);
        return new Vector2(index % Columns, index / Columns);
    }

    private static int IndexOf(IReadOnlyList<string> words, string word)
    {
        for (int i = 0; i < words.Count; i++)
        {
            if (words[i].Equals(word, StringComparison.OrdinalIgnoreCase))
                return i;
        }
        return -1;
    }
}
