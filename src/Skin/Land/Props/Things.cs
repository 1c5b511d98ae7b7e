using System.Numerics;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Skin.Land.Props;

/// <summary>What people leave standing about.</summary>
internal static class Things
{
    private static readonly Color Board = Color.Hex("c98f57");
    private static readonly Color DarkBoard = Color.Hex("8f5c40");

    public static Solid Crate(int seed)
    {
        const float Size = 0.44f;
        var crate = new Solid().Add(Form.Box(Size, Size, Size, 0.02f).Paint(Board).Grained(Grain.Wood, 1.4f));
        foreach ((float x, float z) in (ReadOnlySpan<(float, float)>)[(1, 1), (1, -1), (-1, 1), (-1, -1)])
            crate.Add(Form.Box(0.075f, Size + 0.03f, 0.075f, 0.012f).Move(x * Size * 0.47f, 0, z * Size * 0.47f).Paint(DarkBoard));
        foreach (int side in (ReadOnlySpan<int>)[1, -1])
        {
            crate.Add(Form.Box(Size, 0.06f, Size + 0.035f, 0.012f).Move(0, side * Size * 0.45f, 0).Paint(DarkBoard));
            crate.Add(Form.Box(Size + 0.035f, 0.058f, Size, 0.012f).Move(0, side * Size * 0.45f, 0).Paint(DarkBoard));
        }
        return crate.Move(0, Size / 2 + 0.01f, 0).Turn(0, -14 + 28 * Noise.Chance(seed, 1), 0).Grounded(0.6f, 0.2f);
    }

    public static Solid Barrel(int seed)
    {
        var barrel = new Solid().Add(Form.Tower(10, Cut.At(0, 0.165f, 0.165f), Cut.At(0.13f, 0.205f, 0.205f), Cut.At(0.34f, 0.205f, 0.205f),
            Cut.At(0.47f, 0.165f, 0.165f), Cut.At(0.45f, 0.14f, 0.14f)).Paint(Board).Grained(Grain.Wood, 1.4f));
        foreach (float y in (ReadOnlySpan<float>)[0.09f, 0.36f])
        {
            barrel.Add(Form.Tower(10, Cut.At(y, 0.185f, 0.185f), Cut.At(y + 0.006f, 0.210f, 0.210f), Cut.At(y + 0.036f, 0.210f, 0.210f),
                Cut.At(y + 0.042f, 0.185f, 0.185f)).Paint(Hue.DarkSteel));
        }
        return barrel.Turn(0, 90 * Noise.Chance(seed, 1), 0).Grounded(0.6f, 0.2f);
    }

    public static Solid Chest()
    {
        var chest = new Solid()
            .Add(Form.Box(0.52f, 0.24f, 0.36f, 0.018f).Move(0, 0.12f, 0).Paint(Hue.Crimson.Darker(0.15f)).Grained(Grain.Wood, 1.4f))
            .Add(Form.Loft(10, Vector3.UnitY, new Cut(new(-0.26f, 0.24f, 0), 0.165f, 0.18f), new Cut(new(0.26f, 0.24f, 0), 0.165f, 0.18f))
                .Paint(Hue.Crimson).Grained(Grain.Wood, 1.4f))
            .Add(Form.Box(0.55f, 0.045f, 0.39f, 0.010f).Move(0, 0.235f, 0).Paint(Hue.Gold))
            .Add(Form.Box(0.10f, 0.12f, 0.04f, 0.012f).Move(0, 0.22f, 0.19f).Paint(Hue.Gold.Lighter(0.3f)));
        foreach (float x in (ReadOnlySpan<float>)[-0.235f, 0.235f])
        {
            chest.Add(Form.Loft(10, Vector3.UnitY, new Cut(new(x - 0.03f, 0.24f, 0), 0.180f, 0.195f),
                new Cut(new(x + 0.03f, 0.24f, 0), 0.180f, 0.195f)).Paint(Hue.Gold));
            chest.Add(Form.Box(0.06f, 0.25f, 0.385f, 0.010f).Move(x, 0.125f, 0).Paint(Hue.Gold));
        }
        return chest.Grounded(0.6f, 0.15f);
    }

    /// <summary>A burning bowl on a post. The flame glows by itself; sparks are added by the effects.</summary>
    public static Solid Torch() => new Solid()
        .Add(Form.Box(0.20f, 0.06f, 0.20f, 0.015f).Move(0, 0.03f, 0).Paint(Hue.DarkSteel))
        .Add(Form.Tower(6, Cut.At(0.05f, 0.034f, 0.034f), Cut.At(0.70f, 0.026f, 0.026f)).Paint(DarkBoard))
        .Add(Form.Tower(8, Cut.At(0.66f, 0.04f, 0.04f), Cut.At(0.70f, 0.085f, 0.085f), Cut.At(0.80f, 0.125f, 0.125f), Cut.At(0.80f, 0.09f, 0.09f))
            .Paint(Hue.DarkSteel))
        .Add(Form.Tower(7, Cut.At(0.77f, 0.085f, 0.085f), Cut.At(0.85f, 0.105f, 0.105f), Cut.At(0.96f, 0.06f, 0.06f), Cut.At(1.07f, 0, 0))
            .Paint(new Paint(Color.Hex("ff8a2b"), Glow: 1)).Outline(0).Swaying(0.8f, 1.05f, 1))
        .Add(Form.Tower(7, Cut.At(0.80f, 0.05f, 0.05f), Cut.At(0.87f, 0.062f, 0.062f, 0.05f), Cut.At(0.98f, 0, 0, 0.05f))
            .Paint(new Paint(Color.Hex("ffe07a"), Glow: 1)).Outline(0).Swaying(0.8f, 1.05f, 1))
        .Grounded(0.6f, 0.2f);

    /// <summary>One cell's length of fence along x.</summary>
    public static Solid Fence(int seed)
    {
        var fence = new Solid();
        for (int i = 0; i < 3; i++)
        {
            float lean = (Noise.Chance(seed, i) - 0.5f) * 9;
            fence.Add(Form.Box(0.085f, 0.50f, 0.070f, 0.015f).Move(0, 0.23f, 0).Turn(lean * 0.5f, 0, lean).Move(-0.36f + i * 0.36f, 0, 0)
                .Paint(DarkBoard.Lighter(0.1f)).Grained(Grain.Wood, 1.5f));
        }
        foreach (float y in (ReadOnlySpan<float>)[0.19f, 0.36f])
        {
            fence.Add(Form.Box(1.02f, 0.060f, 0.040f, 0.012f).Turn(0, 0, (Noise.Chance(seed, (int)(y * 100)) - 0.5f) * 5).Move(0, y, 0.046f)
                .Paint(Board).Grained(Grain.Wood, 1.5f));
        }
        return fence.Grounded(0.6f, 0.2f);
    }

    public static Solid Signpost(int seed)
    {
        var post = new Solid().Add(Form.Box(0.07f, 0.86f, 0.07f, 0.015f).Move(0, 0.42f, 0).Paint(DarkBoard));
        for (int i = 0; i < 2; i++)
        {
            float way = i == 0 ? 1 : -1;
            post.Add(Form.Slab(new Vector2(0, 0), 0.05f, 0.045f, new(-0.20f, -0.065f), new(0.16f, -0.065f), new(0.25f, 0), new(0.16f, 0.065f),
                new(-0.20f, 0.065f))
                .Scale(way, 1, way).Turn(0, 14 * way, 4 * way).Move(0.06f * way, 0.72f - i * 0.18f, 0.045f).Paint(Board).Grained(Grain.Wood, 1.4f));
        }
        return post.Turn(0, 60 * Noise.Chance(seed, 1), 0).Grounded(0.6f, 0.2f);
    }

    /// <summary>Boards across one cell along x, with posts and ropes at the sides.</summary>
    public static Solid Bridge()
    {
        var bridge = new Solid();
        const int Boards = 5;
        for (int i = 0; i < Boards; i++)
        {
            float x = (i + 0.5f) / Boards - 0.5f;
            bridge.Add(Form.Box(0.178f, 0.075f, 0.98f, 0.016f).Turn(0, (Noise.Chance(i, 3) - 0.5f) * 4, 0).Move(x, -0.035f, 0)
                .Paint(Board.Darker(0.20f * Noise.Chance(i, 4))).Grained(Grain.Wood, 1.3f));
        }
        foreach (int side in (ReadOnlySpan<int>)[1, -1])
        {
            bridge.Add(Form.Box(1.0f, 0.07f, 0.07f, 0.014f).Move(0, -0.09f, side * 0.40f).Paint(DarkBoard));
            bridge.Add(Form.Box(0.085f, 0.62f, 0.085f, 0.016f).Move(0, 0.10f, side * 0.465f).Paint(DarkBoard));
            bridge.Add(Form.Ball(0.055f, 4, 6).Move(0, 0.43f, side * 0.465f).Paint(Hue.Gold));
            bridge.Add(Form.Loft(5, Vector3.UnitZ, Cut.Round(-0.5f, 0.24f, side * 0.465f, 0.017f),
                Cut.Round(-0.25f, 0.27f, side * 0.465f, 0.017f), Cut.Round(0, 0.36f, side * 0.465f, 0.017f),
                Cut.Round(0.25f, 0.27f, side * 0.465f, 0.017f), Cut.Round(0.5f, 0.24f, side * 0.465f, 0.017f)).Paint(Hue.Cream.Darker(0.2f)));
        }
        return bridge;
    }
}
