using SkiaSharp;
using Vellmarch.Skin.Painting;

namespace Vellmarch.Skin.Scenery;

/// <summary>The walled town on its hill, with roofs stepping up to the keep.</summary>
public sealed class Town(SKCanvas canvas, Terrain terrain, Hour hour, float haze, float x)
{
    public const int Z = 15;
    private const float HalfWidth = 2.6f;

    private static readonly SKColor Stone = new(0xFFE3D3B4);

    private readonly SKPoint foot = terrain.Project(x, Z);
    private readonly float unit = terrain.ScaleAt(Z);

    /// <summary>Whether a field lies under the town or just before it, where trees would hide the walls.</summary>
    public static bool Covers(float townX, int x, int z) => z is >= Z - 3 and <= Z + 1 && Math.Abs(x + 0.5f - townX) < HalfWidth + 0.4f;

    public void Paint()
    {
        canvas.Glow(foot.X, foot.Y - unit, unit * 4, Palette.Marigold.Fade(hour.HasLamps ? 0.4f : 0));
        Tower(-0.45f, 0.62f, 3.1f);
        Tower(0.42f, 0.5f, 2.5f);
        for (int i = 0; i < 6; i++)
            Roof(-1.9f + i * 0.72f, 0.95f + 0.55f * (1 - Math.Abs(i - 2.5f) / 2.5f));
        for (int i = 0; i < 5; i++)
            Roof(-1.55f + i * 0.74f, 0.62f + 0.1f * (i % 2));
        Wall();
        Tower(-HalfWidth, 0.5f, 1.25f);
        Tower(-0.75f, 0.44f, 1.1f);
        Tower(0.75f, 0.44f, 1.1f);
        Tower(HalfWidth, 0.5f, 1.25f);
    }

    private SKColor Lit(SKColor color, float strength) => hour.Light(color, strength, haze);

    private SKPoint At(float x, float y) => new(foot.X + x * unit, foot.Y - y * unit);

    private void Wall()
    {
        using SKPath wall = Shapes.Polygon(At(-HalfWidth, -0.35f), At(-HalfWidth, 0.6f), At(HalfWidth, 0.6f), At(HalfWidth, -0.35f));
        canvas.Fill(wall, Lit(Stone, 0.6f), Lit(Stone, 0.1f));
        for (float x = -HalfWidth; x < HalfWidth; x += 0.24f)
            Block(x, 0.58f, 0.13f, 0.14f, Lit(Stone, 0.62f));
        using SKPath gate = Shapes.Build(path =>
        {
            path.MoveTo(At(-0.26f, -0.35f));
            path.LineTo(At(-0.26f, 0.12f));
            path.QuadTo(At(0, 0.5f), At(0.26f, 0.12f));
            path.LineTo(At(0.26f, -0.35f));
            path.Close();
        });
        canvas.Fill(gate, hour.HasLamps ? Palette.Marigold : Lit(Palette.Umber, 0.2f), Lit(Palette.Umber, 0.1f));
    }

    private void Tower(float x, float width, float height)
    {
        using SKPath body = Shapes.Polygon(
            At(x - width / 2, -0.4f), At(x - width / 2, height), At(x + width / 2, height), At(x + width / 2, -0.4f));
        using SKPath shade = Shapes.Polygon(
            At(x - width / 2, -0.4f), At(x - width / 2, height), At(x - width * 0.1f, height), At(x - width * 0.1f, -0.4f));
        using SKPath hat = Shapes.Polygon(At(x - width * 0.68f, height), At(x, height + width * 1.5f), At(x + width * 0.68f, height));
        using SKPath hatLight = Shapes.Polygon(At(x + width * 0.1f, height), At(x, height + width * 1.5f), At(x + width * 0.68f, height));
        canvas.Fill(body, Lit(Stone, 0.75f), Lit(Stone, 0.3f));
        canvas.Fill(shade, Lit(Stone, 0.15f).Fade(0.75f));
        canvas.Fill(hat, Lit(Palette.Tide, 0.25f), Lit(Palette.Tide, 0.1f));
        canvas.Fill(hatLight, Lit(Palette.Tide, 0.8f), Lit(Palette.Tide, 0.5f));
        Block(x + width * 0.12f, height * 0.72f, 0.11f, 0.2f, hour.HasLamps ? Palette.Gleam : Lit(Palette.Petrol, 0.4f));
        Flag(x, height + width * 1.5f);
    }

    private void Roof(float x, float height)
    {
        Block(x - 0.3f, 0, 0.6f, height, Lit(Stone, 0.45f));
        using SKPath roof = Shapes.Polygon(
            At(x - 0.38f, height), At(x - 0.12f, height + 0.36f), At(x + 0.12f, height + 0.36f), At(x + 0.38f, height));
        canvas.Fill(roof, Lit(Palette.Coral, 0.7f), Lit(Palette.Coral, 0.25f));
        Block(x - 0.1f, height - 0.28f, 0.12f, 0.15f, hour.HasLamps ? Palette.Gleam : Lit(Palette.Petrol, 0.4f));
    }

    private void Flag(float x, float y)
    {
        Block(x - 0.02f, y - 0.05f, 0.04f, 0.4f, Lit(Palette.Rust, 0.3f));
        using SKPath cloth = Shapes.Polygon(At(x, y + 0.35f), At(x + 0.4f, y + 0.25f), At(x, y + 0.12f));
        canvas.Fill(cloth, Lit(Palette.Marigold, 0.8f));
    }

    private void Block(float x, float y, float width, float height, SKColor color)
    {
        using SKPath block = Shapes.Polygon(At(x, y), At(x, y + height), At(x + width, y + height), At(x + width, y));
        canvas.Fill(block, color);
    }
}
