using System.Numerics;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Skin.Land.Props;

/// <summary>Furniture, carts, fences and other things made by people.</summary>
internal static partial class Furniture
{
    private static readonly Color Board = Color.Hex("C98F57"), DarkBoard = Color.Hex("8F5C40"), Brass = Color.Hex("E5A94A");

    /// <summary>A post with its lamp, which holds a mile of land in its place. Nothing on the map is brighter.</summary>
    public static Solid Milelamp(bool isLit) => new Solid()
        .Add(Form.Tower(8, Cut.At(-0.02f, 0.19f, 0.19f), Cut.At(0.07f, 0.17f, 0.17f), Cut.At(0.10f, 0.10f, 0.10f))
            .Paint(Color.Hex("AAA1B5")).Grained(Grain.Stone))
        .Add(Form.Tower(7, Cut.At(0.08f, 0.060f, 0.060f), Cut.At(0.92f, 0.044f, 0.044f)).Paint(Hue.Teal.Darker(0.35f)))
        .Add(Form.Tower(8, Cut.At(0.30f, 0.066f, 0.066f), Cut.At(0.32f, 0.078f, 0.078f), Cut.At(0.35f, 0.066f, 0.066f))
            .Paint(new Paint(Brass, Gloss: 0.8f)))
        .Add(Form.Box(0.20f, 0.10f, 0.025f, 0.008f).Move(0, 0.60f, 0.056f).Paint(Hue.Cream).Outline(0.6f))
        .Add(Form.Box(0.13f, 0.014f, 0.030f, 0.003f).Move(0, 0.605f, 0.058f).Paint(Hue.Slate).Outline(0))
        .Add(LampHead(isLit).Move(0, 0.92f, 0))
        .Grounded(0.6f, 0.2f);

    /// <summary>Brass, glass, and a flame while it is lit.</summary>
    public static Solid LampHead(bool isLit = true) => new Solid()
        .Add(Form.Tower(6, Cut.At(0, 0.05f, 0.05f), Cut.At(0.03f, 0.105f, 0.105f), Cut.At(0.055f, 0.095f, 0.095f))
            .Paint(new Paint(Brass, Gloss: 0.9f)))
        .Add(Form.Tower(6, Cut.At(0.05f, 0.080f, 0.080f), Cut.At(0.24f, 0.100f, 0.100f))
            .Paint(isLit ? new Paint(Color.Hex("FFE09A"), Glow: 1) : new Paint(Color.Hex("5C6A86"), Gloss: 0.9f))
            .Outline(0))
        .Add(isLit ? Flame() : new Solid())
        .Add(Form.Tower(6, Cut.At(0.23f, 0.09f, 0.09f), Cut.At(0.245f, 0.135f, 0.135f), Cut.At(0.31f, 0.070f, 0.070f),
            Cut.At(0.34f, 0.030f, 0.030f), Cut.At(0.37f, 0.034f, 0.034f), Cut.At(0.39f, 0, 0))
            .Paint(new Paint(Brass, Gloss: 0.9f)));

    private static Solid Flame() => new Solid()
        .Add(Form.Tower(5, Cut.At(0.07f, 0.024f, 0.024f), Cut.At(0.12f, 0.040f, 0.040f), Cut.At(0.21f, 0, 0)).Move(0, 0, 0.075f)
            .Paint(new Paint(Color.Hex("FF9A3C"), Glow: 1)).Outline(0));

    public static Solid Barrel(int seed)
    {
        Solid barrel = new Solid()
            .Add(Form.Tower(10, Cut.At(0, 0.165f, 0.165f), Cut.At(0.13f, 0.205f, 0.205f), Cut.At(0.34f, 0.205f, 0.205f),
                Cut.At(0.47f, 0.165f, 0.165f), Cut.At(0.45f, 0.14f, 0.14f)).Paint(Board).Grained(Grain.Wood, 1.4f));
        foreach (float y in (ReadOnlySpan<float>)[0.09f, 0.36f])
        {
            barrel.Add(Form.Tower(10, Cut.At(y, 0.185f, 0.185f), Cut.At(y + 0.006f, 0.210f, 0.210f), Cut.At(y + 0.036f, 0.210f, 0.210f),
                Cut.At(y + 0.042f, 0.185f, 0.185f)).Paint(Hue.DarkSteel));
        }
        return barrel.Turn(0, 90 * Noise.Chance(seed, 1), 0).Grounded(0.6f, 0.2f);
    }

    public static Solid Crates(int seed) => new Solid()
        .Add(Crate(0.42f, seed).Move(-0.12f, 0, -0.06f))
        .Add(Crate(0.30f, seed + 1).Move(0.26f, 0, 0.18f))
        .Add(Crate(0.28f, seed + 2).Move(-0.10f, 0.43f, -0.04f))
        .Turn(0, 90 * (seed % 4), 0);

    private static Solid Crate(float size, int seed)
    {
        Solid crate = new Solid().Add(Form.Box(size, size, size, 0.02f).Paint(Board).Grained(Grain.Wood, 1.4f));
        foreach ((float x, float z) in (ReadOnlySpan<(float, float)>)[(1, 1), (1, -1), (-1, 1), (-1, -1)])
            crate.Add(Form.Box(size * 0.17f, size + 0.03f, size * 0.17f, 0.012f).Move(x * size * 0.47f, 0, z * size * 0.47f)
                .Paint(DarkBoard));
        foreach (int side in (ReadOnlySpan<int>)[1, -1])
        {
            crate.Add(Form.Box(size, 0.05f, size + 0.03f, 0.012f).Move(0, side * size * 0.45f, 0).Paint(DarkBoard));
            crate.Add(Form.Box(size + 0.03f, 0.048f, size, 0.012f).Move(0, side * size * 0.45f, 0).Paint(DarkBoard));
        }
        return crate.Move(0, size / 2 + 0.01f, 0).Turn(0, -14 + 28 * Noise.Chance(seed, 1), 0).Grounded(0.6f, 0.2f);
    }

    /// <summary>An overloaded handcart.</summary>
    public static Solid Cart(int seed)
    {
        Solid cart = new Solid()
            .Add(Form.Box(0.62f, 0.05f, 0.44f, 0.012f).Move(0, 0.24f, 0).Paint(Board).Grained(Grain.Wood, 1.4f))
            .Add(Form.Box(0.62f, 0.14f, 0.04f, 0.010f).Move(0, 0.32f, 0.21f).Paint(DarkBoard))
            .Add(Form.Box(0.62f, 0.14f, 0.04f, 0.010f).Move(0, 0.32f, -0.21f).Paint(DarkBoard))
            .Add(Form.Box(0.34f, 0.035f, 0.03f, 0.008f).Turn(0, 0, -16).Move(0.45f, 0.20f, 0.14f).Paint(DarkBoard))
            .Add(Form.Box(0.34f, 0.035f, 0.03f, 0.008f).Turn(0, 0, -16).Move(0.45f, 0.20f, -0.14f).Paint(DarkBoard))
            .Add(Form.Ball(0.16f, 0.12f, 0.15f, 5, 8).Move(-0.12f, 0.38f, 0.02f).Paint(Hue.Cream.Darker(0.12f)))
            .Add(Form.Ball(0.12f, 0.10f, 0.12f, 5, 8).Move(0.12f, 0.36f, -0.06f).Paint(Hue.Amber.Darker(0.15f)))
            .Add(Crate(0.18f, seed).Move(0.16f, 0.27f, 0.10f));
        foreach (int side in (ReadOnlySpan<int>)[1, -1])
            cart.Add(Wheel(0.17f).Move(-0.05f, 0.17f, side * 0.26f));
        return cart.Turn(0, 90 * (seed % 4) + 20, 0).Grounded(0.6f, 0.2f);
    }

    private static Solid Wheel(float radius)
    {
        Solid wheel = new Solid()
            .Add(Form.Loft(12, Vector3.UnitX, new Cut(new(0, 0, -0.025f), radius, radius), new Cut(new(0, 0, 0.025f), radius, radius))
                .Paint(DarkBoard))
            .Add(Form.Loft(12, Vector3.UnitX, new Cut(new(0, 0, -0.030f), radius * 0.74f, radius * 0.74f),
                new Cut(new(0, 0, 0.030f), radius * 0.74f, radius * 0.74f)).Paint(Board.Darker(0.3f)).Outline(0));
        for (int i = 0; i < 3; i++)
            wheel.Add(Form.Box(radius * 1.5f, 0.030f, 0.068f, 0.006f).Turn(0, 0, i * 60).Paint(Board).Outline(0));
        return wheel.Add(Form.Ball(0.035f, 4, 6).Move(0, 0, 0.03f).Paint(Brass));
    }

    /// <summary>A fence that goes on towards the sides where there is more of it.</summary>
    public static Solid Fence(int seed, ReadOnlySpan<bool> goesOn)
    {
        Solid fence = new Solid().Add(Post(0).Scale(1.15f));
        for (int side = 0; side < goesOn.Length; side++)
        {
            if (!goesOn[side])
                continue;
            Solid half = new Solid().Add(Post(side + 1).Move(0.33f, 0, 0));
            foreach (float y in (ReadOnlySpan<float>)[0.19f, 0.36f])
                half.Add(Form.Box(0.52f, 0.060f, 0.100f, 0.012f).Move(0.25f, y, 0).Paint(Board).Grained(Grain.Wood, 1.5f));
            fence.Add(half.Turn(0, -90 * side, 0));
        }
        return fence.Grounded(0.6f, 0.2f);

        Solid Post(int salt)
        {
            float lean = (Noise.Chance(seed, salt) - 0.5f) * 9;
            return Form.Box(0.085f, 0.50f, 0.080f, 0.015f).Move(0, 0.23f, 0).Turn(lean * 0.5f, 0, lean).Paint(DarkBoard.Lighter(0.1f))
                .Grained(Grain.Wood, 1.5f);
        }
    }

    public static Solid Signpost(int seed)
    {
        Solid post = new Solid().Add(Form.Box(0.07f, 0.86f, 0.07f, 0.015f).Move(0, 0.42f, 0).Paint(DarkBoard));
        for (int i = 0; i < 2; i++)
        {
            float way = i == 0 ? 1 : -1;
            post.Add(Form.Slab(new Vector2(0, 0), 0.05f, 0.045f, new(-0.20f, -0.065f), new(0.16f, -0.065f), new(0.25f, 0),
                new(0.16f, 0.065f), new(-0.20f, 0.065f))
                .Scale(way, 1, way).Turn(0, 14 * way, 4 * way).Move(0.06f * way, 0.72f - i * 0.18f, 0.045f).Paint(Board)
                .Grained(Grain.Wood, 1.4f));
        }
        return post.Move(-0.3f, 0, -0.3f).Turn(0, 60 * Noise.Chance(seed, 1), 0).Grounded(0.6f, 0.2f);
    }

    public static Solid Bench(int seed) => new Solid()
        .Add(Form.Box(0.70f, 0.05f, 0.20f, 0.012f).Move(0, 0.22f, 0.30f).Paint(Board).Grained(Grain.Wood, 1.4f))
        .Add(Form.Box(0.70f, 0.09f, 0.035f, 0.010f).Turn(-10, 0, 0).Move(0, 0.40f, 0.40f).Paint(Board).Grained(Grain.Wood, 1.4f))
        .Add(Form.Box(0.05f, 0.42f, 0.22f, 0.010f).Move(0.28f, 0.20f, 0.32f).Paint(DarkBoard))
        .Add(Form.Box(0.05f, 0.42f, 0.22f, 0.010f).Move(-0.28f, 0.20f, 0.32f).Paint(DarkBoard))
        .Turn(0, 90 * (seed % 4), 0).Grounded(0.6f, 0.2f);

    /// <summary>Low enough to step on.</summary>
    public static Solid Stump(int seed) => new Solid()
        .Add(Form.Tower(9, Cut.At(-0.02f, 0.24f, 0.23f), Cut.At(0.04f, 0.19f, 0.18f), Cut.At(0.13f, 0.175f, 0.17f)).Paint(DarkBoard)
            .Grained(Grain.Wood, 1.6f))
        .Add(Form.Tower(9, Cut.At(0.12f, 0.15f, 0.145f), Cut.At(0.145f, 0.145f, 0.14f)).Paint(Board.Lighter(0.35f)).Outline(0))
        .Add(Form.Tower(9, Cut.At(0.14f, 0.08f, 0.08f), Cut.At(0.152f, 0.075f, 0.075f)).Paint(Board).Outline(0))
        .Turn(0, 360 * Noise.Chance(seed, 1), 0).Grounded(0.6f, 0.15f);

    /// <summary>Boards over the whole cell, with posts and ropes at the sides where one could fall.</summary>
    /// <param name="alongZ">Whether the way leads along z.</param>
    public static Solid Planks(int seed, bool alongZ, ReadOnlySpan<bool> open)
    {
        Solid deck = new();
        const int Boards = 5;
        for (int i = 0; i < Boards; i++)
        {
            float x = (i + 0.5f) / Boards - 0.5f;
            deck.Add(Form.Box(0.178f, 0.075f, 0.94f, 0.016f).Turn(0, (Noise.Chance(seed, i, 3) - 0.5f) * 4, 0).Move(x, -0.035f, 0)
                .Paint(Board.Darker(0.20f * Noise.Chance(seed, i, 4))).Grained(Grain.Wood, 1.3f));
        }
        foreach (int side in (ReadOnlySpan<int>)[1, -1])
            deck.Add(Form.Box(1.0f, 0.07f, 0.07f, 0.014f).Move(0, -0.09f, side * 0.38f).Paint(DarkBoard));
        if (alongZ)
            deck.Turn(0, 90, 0);
        for (int side = 0; side < open.Length; side++)
        {
            if (open[side])
                deck.Add(Rail().Turn(0, -90 * side, 0));
        }
        return deck;

        // Along the side towards +x.
        Solid Rail() => new Solid()
            .Add(Form.Box(0.075f, 0.92f, 0.075f, 0.016f).Move(0.455f, -0.12f, 0).Paint(DarkBoard))
            .Add(Form.Ball(0.048f, 4, 6).Move(0.455f, 0.35f, 0).Paint(Brass))
            .Add(Form.Loft(5, Vector3.UnitX, Cut.Round(0.455f, 0.17f, -0.5f, 0.016f), Cut.Round(0.455f, 0.20f, -0.25f, 0.016f),
                Cut.Round(0.455f, 0.29f, 0, 0.016f),
                Cut.Round(0.455f, 0.20f, 0.25f, 0.016f), Cut.Round(0.455f, 0.17f, 0.5f, 0.016f)).Paint(Hue.Cream.Darker(0.2f)));
    }
}
