using System.Numerics;

namespace Vellmarch.Engine.World;

/// <summary>
/// The little pictures that effects are made of, by name, all on one sheet. Red holds how much of the wished colour shows, green
/// how much white; the rest of the cover is ink, which gives signs their dark rim.
/// </summary>
public static class SparkSheet
{
    public const int CellsPerSide = 6;

    private const int CellSize = 128;

    private static readonly Vector4 Tint = new(1, 0, 0, 1), White = new(0, 1, 0, 1), Ink = new(0, 0, 0, 1);

    private static readonly (string Name, Action<Canvas> Paint)[] Pictures =
    [
        ("glow", canvas => canvas.Fill(
            Area.Ellipse(0, 0, 0.47f, 0.47f), p => Tint with { W = MathF.Pow(Math.Clamp(1 - p.Length() / 0.47f, 0, 1), 2.2f) })),
        ("star", canvas => Star(canvas, 4, 0.46f, 0.055f)),
        ("burst", canvas => Star(canvas, 9, 0.47f, 0.20f)),
        ("ring", canvas =>
            canvas.Fill(Area.Ellipse(0, 0, 0.47f, 0.47f), p => Tint with { W = Curve.Smooth(1 - MathF.Abs(p.Length() - 0.40f) / 0.06f) })),
        ("puff", Puff),
        ("mote", canvas => canvas.Fill(Diamond(0.20f, 0.30f), Tint).Fill(Diamond(0.11f, 0.18f), White)),
        ("streak", canvas => canvas.Fill(Area.Stroke((-0.46f, 0, 0.004f), (0.20f, 0, 0.060f), (0.44f, 0, 0.004f)), Tint)
            .Fill(Area.Stroke((-0.20f, 0, 0.002f), (0.22f, 0, 0.026f), (0.38f, 0, 0.002f)), White)),
        ("flame", Flame),
        ("shard", canvas => canvas.Fill(Area.Polygon(new(-0.08f, 0.38f), new(0.14f, 0.10f), new(0.06f, -0.42f), new(-0.16f, -0.02f)), Tint)
            .Fill(Area.Polygon(new(-0.06f, 0.30f), new(0.02f, 0.04f), new(0.05f, -0.36f), new(-0.13f, -0.01f)), White with { W = 0.6f })),
        ("cross", Cross),
        ("slash", canvas => canvas.Fill(Area.Stroke((-0.44f, 0.20f, 0.004f), (-0.05f, -0.10f, 0.075f), (0.44f, -0.22f, 0.004f)), Tint)
            .Fill(Area.Stroke((-0.30f, 0.09f, 0.002f), (-0.02f, -0.12f, 0.034f), (0.34f, -0.20f, 0.002f)), White)),
        ("drop", canvas => canvas.Fill(Area.Stroke((0, 0.16f, 0.17f), (0, -0.08f, 0.09f), (0, -0.38f, 0.004f)), Tint)
            .Fill(Area.Ellipse(-0.06f, 0.12f, 0.045f, 0.075f, 20), White)),
        ("leaf", canvas => canvas.Fill(Area.Ellipse(-0.12f, 0, 0.30f, 0.42f).And(Area.Ellipse(0.12f, 0, 0.30f, 0.42f)), Tint)
            .Fill(Area.Stroke((0, 0.34f, 0.012f), (0.02f, 0, 0.020f), (0, -0.28f, 0.006f)), White with { W = 0.7f })),
        ("bolt", canvas => canvas.Fill(Bolt(0), Tint).Fill(Bolt(-0.035f), White)),
        ("note", Note),
        ("rock", Rock),
        ("rise", canvas => Arrow(canvas, 1)),
        ("sink", canvas => Arrow(canvas, -1)),
        ("heart", canvas => canvas.Fill(Heart(0.045f), Ink).Fill(Heart(0), Tint)
            .Fill(Area.Ellipse(-0.14f, -0.12f, 0.06f, 0.045f, -30), White)),
        ("shield", Shield),
        ("gust", Gust),
        ("breeze", Breeze),
        ("chest", Chest),
        ("skull", Skull),
        ("flake", Flake),
        ("rung", Rung),
    ];

    /// <summary>The cell of a picture; an unknown name gives that of the first and a line in the log.</summary>
    public static int Find(string name)
    {
        int cell = Array.FindIndex(Pictures, picture => picture.Name.Equals(name, StringComparison.OrdinalIgnoreCase));
        if (cell < 0)
            Log.Error($"There is no spark '{name}'.");
        return Math.Max(cell, 0);
    }

    internal static Canvas Paint()
    {
        Canvas canvas = new(CellSize * CellsPerSide, CellSize * CellsPerSide);
        for (int i = 0; i < Pictures.Length; i++)
        {
            const float Half = CellSize / 2f;
            canvas.Window((i % CellsPerSide + 0.5f) * CellSize, (i / CellsPerSide + 0.5f) * CellSize, CellSize, Half - 2, Half - 2);
            Pictures[i].Paint(canvas);
        }
        return canvas;
    }

    private static void Puff(Canvas canvas)
    {
        foreach ((float x, float y, float size) in (ReadOnlySpan<(float, float, float)>)[(-0.12f, 0.06f, 0.25f), (0.14f, 0.08f, 0.23f),
            (0.02f, -0.10f, 0.27f)])
            canvas.Fill(
                Area.Ellipse(x, y, size, size), p => new Vector4(Math.Clamp(0.65f + p.Y, 0, 1), Math.Clamp(0.35f - p.Y, 0, 1), 0, 1));
    }

    /// <summary>A tongue that leans and is hottest at its root.</summary>
    private static void Flame(Canvas canvas)
    {
        Area tongue = Area.Stroke((-0.02f, 0.24f, 0.19f), (0.05f, 0.04f, 0.14f), (-0.05f, -0.18f, 0.075f), (0.06f, -0.44f, 0.004f));
        Area heart = Area.Stroke((-0.02f, 0.28f, 0.11f), (0.03f, 0.12f, 0.075f), (-0.02f, -0.06f, 0.004f));
        canvas.Fill(tongue, p => new Vector4(Math.Clamp(0.82f - p.Y * 0.4f, 0, 1), Math.Clamp(0.18f + p.Y * 0.4f, 0, 1), 0, 1))
            .Fill(heart, _ => new Vector4(0.35f, 0.65f, 0, 1), blur: 0.03f);
    }

    private static void Rock(Canvas canvas)
    {
        Area stone = Area.Polygon(
            new(-0.30f, 0.18f), new(-0.24f, -0.16f), new(0.04f, -0.32f), new(0.30f, -0.10f), new(0.26f, 0.22f), new(-0.04f, 0.31f));
        Area top = Area.Polygon(new(-0.24f, -0.16f), new(0.04f, -0.32f), new(0.30f, -0.10f), new(0.02f, -0.02f));
        Area side = Area.Polygon(new(0.02f, -0.02f), new(0.30f, -0.10f), new(0.26f, 0.22f), new(-0.04f, 0.31f));
        canvas.Fill(stone.Grown(0.045f), Ink).Fill(stone, Tint).Fill(top, new Vector4(0.55f, 0.45f, 0, 1))
            .Fill(side, new Vector4(0.72f, 0, 0, 1));
    }

    /// <summary>Two arcs of moving air, without ink.</summary>
    private static void Breeze(Canvas canvas)
    {
        canvas.Fill(Area.Stroke((-0.45f, 0.06f, 0.002f), (-0.20f, 0.17f, 0.030f), (0.14f, 0.16f, 0.042f), (0.45f, -0.04f, 0.003f)),
            new Vector4(0.25f, 0.75f, 0, 1))
            .Fill(Area.Stroke((-0.30f, -0.12f, 0.002f), (-0.06f, -0.03f, 0.018f), (0.18f, -0.06f, 0.022f), (0.34f, -0.16f, 0.002f)),
                new Vector4(0.4f, 0.6f, 0, 0.85f));
    }

    private static void Cross(Canvas canvas)
    {
        Area upright = Area.Stroke((0, -0.28f, 0.10f), (0, 0.28f, 0.10f)), level = Area.Stroke((-0.28f, 0, 0.10f), (0.28f, 0, 0.10f));
        canvas.Fill(upright, Tint).Fill(level, Tint).Fill(upright.Grown(-0.045f), White).Fill(level.Grown(-0.045f), White);
    }

    private static void Note(Canvas canvas)
    {
        Area[] parts =
        [
            Area.Ellipse(-0.10f, 0.24f, 0.14f, 0.10f, -20), Area.Stroke((0.02f, 0.22f, 0.028f), (0.02f, -0.32f, 0.028f)),
            Area.Stroke((0.02f, -0.32f, 0.05f), (0.14f, -0.20f, 0.045f), (0.20f, -0.02f, 0.008f)),
        ];
        foreach (Area part in parts)
            canvas.Fill(part.Grown(0.045f), Ink);
        foreach (Area part in parts)
            canvas.Fill(part, p => new Vector4(Math.Clamp(0.75f + p.Y, 0, 1), Math.Clamp(0.25f - p.Y, 0, 1), 0, 1));
    }

    private static void Arrow(Canvas canvas, int up)
    {
        foreach (float y in (ReadOnlySpan<float>)[-0.17f, 0.13f])
        {
            Area wing = Area.Polygon(
                new(0, (y - 0.20f) * up), new(0.30f, (y + 0.10f) * up), new(0.30f, (y + 0.24f) * up), new(0, (y - 0.04f) * up),
                new(-0.30f, (y + 0.24f) * up), new(-0.30f, (y + 0.10f) * up));
            canvas.Fill(wing.Grown(0.045f), Ink).Fill(
                wing, p => new Vector4(Math.Clamp(0.8f + p.Y, 0, 1), Math.Clamp(0.2f - p.Y, 0, 1), 0, 1));
        }
    }

    private static void Shield(Canvas canvas)
    {
        Area shield = Area.Polygon(new(0, 0.34f), new(0.20f, 0.16f), new(0.26f, -0.08f), new(0.24f, -0.26f), new(0, -0.33f),
            new(-0.24f, -0.26f), new(-0.26f, -0.08f), new(-0.20f, 0.16f));
        canvas.Fill(shield.Grown(0.06f), Ink).Fill(shield.Grown(0.005f), White).Fill(shield.Grown(-0.05f), Tint);
    }

    private static void Gust(Canvas canvas)
    {
        foreach ((float y, float length) in (ReadOnlySpan<(float, float)>)[(-0.20f, 0.28f), (0, 0.40f), (0.20f, 0.24f)])
        {
            Area gust = Area.Stroke(
                (-length, y + 0.05f, 0.006f), (0, y, 0.040f), (length * 0.8f, y - 0.03f, 0.034f), (length, y - 0.12f, 0.016f));
            canvas.Fill(gust.Grown(0.045f), Ink).Fill(gust, new Vector4(0.4f, 0.6f, 0, 1));
        }
    }

    private static void Chest(Canvas canvas)
    {
        Area box = Area.Polygon(new(-0.32f, -0.10f), new(0.32f, -0.10f), new(0.28f, 0.26f), new(-0.28f, 0.26f));
        Area lid = Area.Polygon(new(-0.34f, -0.12f), new(-0.28f, -0.30f), new(0.28f, -0.30f), new(0.34f, -0.12f));
        canvas.Fill(box.Grown(0.05f), Ink).Fill(lid.Grown(0.05f), Ink).Fill(box, Tint).Fill(lid, new Vector4(0.8f, 0.2f, 0, 1))
            .Fill(Area.Ellipse(0, -0.04f, 0.07f, 0.08f), White);
    }

    private static void Skull(Canvas canvas)
    {
        Area head = Area.Ellipse(0, -0.06f, 0.28f, 0.26f),
            jaw = Area.Polygon(new(-0.15f, 0.10f), new(0.15f, 0.10f), new(0.13f, 0.30f), new(-0.13f, 0.30f));
        canvas.Fill(head.Grown(0.05f), Ink).Fill(jaw.Grown(0.05f), Ink).Fill(head, new Vector4(0.3f, 0.7f, 0, 1))
            .Fill(jaw, new Vector4(0.45f, 0.55f, 0, 1));
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            canvas.Fill(Area.Ellipse(side * 0.115f, -0.03f, 0.07f, 0.08f), Ink);
        canvas.Fill(Area.Polygon(new(0, 0.06f), new(0.03f, 0.12f), new(-0.03f, 0.12f)), Ink);
    }

    private static void Flake(Canvas canvas)
    {
        for (int arm = 0; arm < 3; arm++)
        {
            (float sin, float cos) = MathF.SinCos(MathF.PI * arm / 3);
            Vector2 along = new(sin * 0.40f, cos * 0.40f), across = new(cos * 0.10f, -sin * 0.10f);
            canvas.Fill(Area.Stroke((-along.X, -along.Y, 0.03f), (along.X, along.Y, 0.03f)), Tint);
            foreach (int end in (ReadOnlySpan<int>)[-1, 1])
            {
                Vector2 tip = along * end, knee = along * end * 0.55f;
                canvas.Fill(Area.Stroke((tip.X * 0.85f + across.X, tip.Y * 0.85f + across.Y, 0.018f), (knee.X, knee.Y, 0.022f),
                    (tip.X * 0.85f - across.X, tip.Y * 0.85f - across.Y, 0.018f)), White);
            }
        }
    }

    /// <summary>A piece of a ladder, which goes on above and below.</summary>
    private static void Rung(Canvas canvas)
    {
        Area[] parts =
        [
            Area.Stroke((-0.24f, 0, 0.04f), (0.24f, 0, 0.04f)), Area.Stroke((-0.27f, -0.6f, 0.05f), (-0.27f, 0.6f, 0.05f)),
            Area.Stroke((0.27f, -0.6f, 0.05f), (0.27f, 0.6f, 0.05f)),
        ];
        foreach (Area part in parts)
            canvas.Fill(part.Grown(0.045f), Ink);
        foreach (Area part in parts)
            canvas.Fill(part, Tint).Fill(part.Grown(-0.025f), new Vector4(0.75f, 0.25f, 0, 1));
    }

    private static Area Diamond(float wide, float high) => Area.Polygon(new(0, -high), new(wide, 0), new(0, high), new(-wide, 0));

    private static Area Bolt(float grown) =>
        Area.Polygon(new(0.08f, -0.44f), new(-0.20f, 0.04f), new(-0.02f, 0.04f), new(-0.10f, 0.44f), new(0.20f, -0.08f), new(0.02f, -0.08f))
            .Grown(grown);

    private static Area Heart(float grown)
    {
        Area left = Area.Stroke((-0.14f, -0.10f, 0.16f), (-0.06f, 0.10f, 0.10f), (0, 0.30f, 0.01f));
        Area right = Area.Stroke((0.14f, -0.10f, 0.16f), (0.06f, 0.10f, 0.10f), (0, 0.30f, 0.01f));
        return new Area(Vector2.Min(left.Min, right.Min), Vector2.Max(left.Max, right.Max),
            p => MathF.Min(left.Distance(p), right.Distance(p))).Grown(grown);
    }

    private static void Star(Canvas canvas, int points, float far, float near) =>
        canvas.Fill(StarArea(points, far, near), Tint).Fill(StarArea(points, far * 0.66f, near * 0.62f), White);

    private static Area StarArea(int points, float far, float near)
    {
        Vector2[] corners = new Vector2[points * 2];
        for (int i = 0; i < corners.Length; i++)
        {
            (float sin, float cos) = MathF.SinCos(MathF.PI * i / points);
            // Long and short rays in turn look less like a cog wheel.
            float reach = i % 2 == 1 ? near : i % 4 == 0 || points < 6 ? far : far * 0.74f;
            corners[i] = new Vector2(sin, -cos) * reach;
        }
        return Area.Polygon(corners);
    }
}
