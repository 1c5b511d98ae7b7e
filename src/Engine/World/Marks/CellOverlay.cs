namespace Vellmarch.Engine.World;

/// <summary>How a zone of cells looks.</summary>
/// <param name="Running">Lets stripes run over the cells, for what is about to be hit.</param>
/// <param name="Sign">Tells zones apart for those who do not see their colours.</param>
public readonly record struct ZoneStyle(Color Color, bool Running = false, CellSign Sign = CellSign.None);

/// <summary>What is drawn on each cell of a zone. It leaves the middle free for the unit there.</summary>
public enum CellSign : byte
{
    None = 0,

    /// <summary>Four strokes from the corners.</summary>
    Cross = 1,

    /// <summary>Four strokes from the sides.</summary>
    Plus = 2,

    /// <summary>Slanting lines all over.</summary>
    Hatch = 3,
}

/// <summary>
/// Lights up cells of a grid. What is lit is a plain array that may change thousands of times within a frame; the picture
/// follows once, when the frame is drawn. Cells lie one unit apart on x and z, the first one around the object's origin.
/// </summary>
public sealed class CellOverlay : Component
{
    /// <summary>Number of the style of each cell, 0 for none; x times <see cref="Depth"/> plus z.</summary>
    public byte[] Cells { get; private set; } = [];

    /// <summary>How high the ground of each cell lies.</summary>
    public float[] Heights { get; private set; } = [];

    public int Width { get; private set; }

    public int Depth { get; private set; }

    /// <summary>The styles of the cells; the first one has the number 1.</summary>
    public IReadOnlyList<ZoneStyle> Styles { get; set; } = [];

    /// <summary>Makes a new dark grid.</summary>
    public void Resize(int width, int depth)
    {
        (Width, Depth) = (width, depth);
        Cells = new byte[width * depth];
        Heights = new float[width * depth];
    }

    public ref byte this[int x, int z] => ref Cells[x * Depth + z];

    public void Clear() => Array.Clear(Cells);

    /// <summary>The sides on which the zone of a cell ends, one bit each: -x, +x, -z, +z. A step in the ground ends it too.</summary>
    public int Rim(int x, int z)
    {
        int cell = x * Depth + z;
        return Ends(x - 1, z, 1) | Ends(x + 1, z, 2) | Ends(x, z - 1, 4) | Ends(x, z + 1, 8);

        int Ends(int nextX, int nextZ, int bit)
        {
            if (nextX < 0 || nextZ < 0 || nextX >= Width || nextZ >= Depth)
                return bit;
            int next = nextX * Depth + nextZ;
            return Cells[next] == Cells[cell] && MathF.Abs(Heights[next] - Heights[cell]) < 0.01f ? 0 : bit;
        }
    }

    protected override void OnEnabled() => Shown<CellOverlay>.Set(this, true);

    protected override void OnDisabled() => Shown<CellOverlay>.Set(this, false);
}
