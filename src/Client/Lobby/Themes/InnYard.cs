using Vellmarch.Skin.Land;
using Vellmarch.Skin.Land.Props;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Client.Lobby.Themes;

/// <summary>What stands only behind the Level Teapot, made like the things of the maps: on the origin, its front towards -z.</summary>
internal static class InnYard
{
    private const float Floor = 0.70f;

    /// <summary>The middle of the teapot over the inn's door.</summary>
    private static readonly Vector3 Sign = new(-0.30f, 0.98f, -0.60f);

    private static readonly Color Stone = Color.Hex("B4AABF");
    private static readonly Paint Copper = new(Color.Hex("E58F4F"), Gloss: 0.9f), Lit = new(Color.Hex("FFD27A"), Glow: 0.9f);

    /// <summary>Makes a thing that a theme names; null if there is none of that name.</summary>
    public static Solid? Make(string name, Region region) => name switch
    {
        "Inn" => Inn(region),
        "Well" => Well(region.Houses),
        "Long table" => Table(region),
        _ => null,
    };

    /// <summary>Where a thing has its sign, over which no words should hang; null for none.</summary>
    public static Vector3? SignOf(string name) => name == "Inn" ? Sign : null;

    /// <summary>A house on a floor of its own, with a porch, on which the teapot stands as a sign.</summary>
    private static Solid Inn(Region region)
    {
        const float Wide = 2.66f, Front = -0.40f;
        HouseStyle style = region.Houses;
        Solid inn = new Solid()
            .Add(Form.Box(Wide + 0.10f, 0.16f, 0.90f, 0.03f).Move(0, 0.02f, 0).Paint(Stone))
            .Add(Form.Box(Wide, Floor, 0.78f, 0.02f).Move(0, Floor / 2, 0).Paint(style.Wall.Darker(0.06f)))
            .Add(Form.Box(Wide + 0.02f, 0.20f, 0.80f, 0.02f).Move(0, 0.14f, 0).Paint(Stone.Lighter(0.1f)))
            .Add(Form.Box(Wide + 0.26f, 0.12f, 0.96f, 0.025f).Move(0, Floor + 0.03f, 0).Paint(style.Beam));
        foreach (float x in (ReadOnlySpan<float>)[-1.32f, -0.62f, 0.02f, 0.68f, 1.32f])
            inn.Add(Form.Box(0.08f, Floor, 0.05f, 0.012f).Move(x, Floor / 2, Front).Paint(style.Beam));
        foreach (float x in (ReadOnlySpan<float>)[-0.97f, 0.35f, 1.0f])
            inn.Add(Window(style).Move(x, 0.42f, Front));
        if (ThingMaker.Make(Thing.House, new Site(region, 7) { Cells = 3 }) is { } above)
            inn.Add(above.Move(0, Floor, 0));
        return inn.Add(Porch(style).Move(-0.30f, 0, Front));
    }

    private static Solid Window(HouseStyle style) => new Solid()
        .Add(Form.Box(0.44f, 0.36f, 0.06f, 0.012f).Paint(style.Beam))
        .Add(Form.Box(0.36f, 0.28f, 0.08f, 0.010f).Paint(Lit).Outline(0))
        .Add(Form.Box(0.025f, 0.30f, 0.09f, 0.005f).Paint(style.Beam).Outline(0))
        .Add(Form.Box(0.38f, 0.025f, 0.09f, 0.005f).Paint(style.Beam).Outline(0))
        .Add(Form.Box(0.48f, 0.06f, 0.12f, 0.012f).Move(0, -0.20f, -0.04f).Paint(Hue.Wood));

    private static Solid Porch(HouseStyle style)
    {
        Solid porch = new Solid()
            .Add(Form.Box(0.44f, 0.60f, 0.06f, 0.015f).Move(0, 0.32f, 0).Paint(style.Beam.Darker(0.1f)))
            .Add(Form.Box(0.35f, 0.54f, 0.09f, 0.015f).Move(0, 0.29f, 0).Paint(Hue.Teal.Darker(0.1f)))
            .Add(Form.Box(0.17f, 0.15f, 0.11f, 0.010f).Move(0, 0.42f, 0).Paint(Lit).Outline(0))
            .Add(Form.Ball(0.024f, 4, 6).Move(0.12f, 0.27f, -0.06f).Paint(Hue.Gold))
            .Add(Form.Box(0.66f, 0.08f, 0.36f, 0.02f).Move(0, 0.02f, -0.16f).Paint(Stone))
            .Add(Form.Box(0.78f, 0.07f, 0.44f, 0.018f).Move(0, 0.72f, -0.18f).Paint(Hue.Wood))
            .Add(Teapot().Scale(1.35f).Move(0, 0.755f, -0.20f));
        foreach (float x in (ReadOnlySpan<float>)[-0.33f, 0.33f])
            porch.Add(Form.Box(0.06f, 0.70f, 0.06f, 0.012f).Move(x, 0.36f, -0.34f).Paint(style.Beam));
        return porch;
    }

    /// <summary>Two tables in a row, with the second best teapot on them.</summary>
    private static Solid Table(Region region)
    {
        Solid table = new Solid().Add(Teapot().Scale(0.85f).Move(0, 0.44f, 0));
        foreach (int side in (ReadOnlySpan<int>)[1, -1])
        {
            if (ThingMaker.Make(Thing.Table, new Site(region, side)) is { } half)
                table.Add(half.Move(side * 0.49f, 0, 0));
        }
        return table;
    }

    /// <summary>It stands level, whatever the ground does.</summary>
    private static Solid Teapot() => new Solid()
        .Add(Form.Ball(0.170f, 0.140f, 0.170f).Move(0, 0.150f, 0).Paint(Copper))
        .Add(Form.Tower(12, Cut.At(0, 0.095f, 0.095f), Cut.At(0.030f, 0.105f, 0.105f)).Paint(Copper.Darker(0.2f)))
        .Add(Form.Tower(12, Cut.At(0.262f, 0.095f, 0.095f), Cut.At(0.290f, 0.075f, 0.075f), Cut.At(0.315f, 0, 0))
            .Paint(Copper.Lighter(0.2f)))
        .Add(Form.Ball(0.030f, 5, 8).Move(0, 0.335f, 0).Paint(Hue.Gold))
        .Add(Form.Loft(8, Vector3.UnitZ, Cut.Round(0.110f, 0.100f, 0, 0.060f), Cut.Round(0.200f, 0.140f, 0, 0.044f),
            Cut.Round(0.240f, 0.225f, 0, 0.030f), Cut.Round(0.290f, 0.280f, 0, 0.034f)).Paint(Copper))
        .Add(Form.Loft(7, Vector3.UnitZ, Cut.Round(-0.130f, 0.235f, 0, 0.020f), Cut.Round(-0.230f, 0.250f, 0, 0.020f),
            Cut.Round(-0.275f, 0.170f, 0, 0.020f), Cut.Round(-0.235f, 0.085f, 0, 0.020f), Cut.Round(-0.140f, 0.080f, 0, 0.020f))
            .Paint(Hue.Wood));

    private static Solid Well(HouseStyle style)
    {
        Solid well = new Solid()
            .Add(Form.Tower(14, Cut.At(-0.02f, 0.34f, 0.34f), Cut.At(0.36f, 0.32f, 0.32f), Cut.At(0.36f, 0.24f, 0.24f),
                Cut.At(0.24f, 0.23f, 0.23f)).Paint(Stone))
            .Add(Form.Tower(14, Cut.At(0.33f, 0.37f, 0.37f), Cut.At(0.41f, 0.37f, 0.37f), Cut.At(0.41f, 0.25f, 0.25f),
                Cut.At(0.30f, 0.24f, 0.24f)).Paint(Stone.Lighter(0.25f)))
            .Add(Form.Tower(12, Cut.At(0.28f, 0.24f, 0.24f), Cut.At(0.30f, 0.23f, 0.23f))
                .Paint(new Paint(Color.Hex("4A86A8"), Gloss: 1)).Outline(0))
            .Add(Form.Box(0.66f, 0.05f, 0.05f, 0.012f).Move(0, 0.84f, 0).Paint(style.Beam))
            .Add(Form.Tower(9, Cut.At(0.50f, 0.070f, 0.070f), Cut.At(0.64f, 0.090f, 0.090f)).Move(0.04f, 0, -0.05f).Paint(Hue.Wood))
            .Add(Form.Box(0.016f, 0.20f, 0.016f, 0.004f).Move(0.04f, 0.73f, -0.05f).Paint(Hue.Cream.Darker(0.2f)).Outline(0));
        foreach (int side in (ReadOnlySpan<int>)[1, -1])
        {
            well.Add(Form.Box(0.06f, 0.70f, 0.06f, 0.012f).Move(side * 0.30f, 0.66f, 0).Paint(style.Beam))
                .Add(Form.Box(0.86f, 0.045f, 0.36f, 0.012f).Turn(side * 38, 0, 0).Move(0, 1.08f, side * 0.13f).Paint(style.Roofs[0]));
        }
        return well;
    }
}
