using SkiaSharp;
using Vellmarch.Skin.Painting;

namespace Vellmarch.Skin.Scenery;

/// <summary>Paints the border country: sky, hills, a patchwork of fields and a lantern-lit road.</summary>
public sealed class Countryside(SKCanvas canvas, SKSize size, Hour hour, float horizon = 0.46f, int seed = 3, float townX = -6.2f)
{
    private const int Farthest = 46;
    private const float Nearest = 2.4f;

    private static readonly SKColor[] Crops =
        [new(0xFF7FA757), new(0xFF5F9A63), new(0xFFD9B04C), new(0xFFE7C766), new(0xFF9C7BA6), new(0xFF4C8A72), new(0xFFB98B4E)];
    private static readonly SKColor Road = new(0xFFE8CF9F);
    private static readonly SKColor Leaves = new(0xFF4C9159);

    private readonly Terrain terrain = new(size, horizon, seed);

    public void Paint()
    {
        PaintSky();
        for (int ridge = 0; ridge < 3; ridge++)
            PaintMountains(ridge);
        for (int z = Farthest; z >= Nearest; z--)
            PaintRow(z);
    }

    private void PaintSky()
    {
        using SKPath sky = Shapes.Round(new SKRect(0, 0, size.Width, terrain.Horizon + 60), 0);
        canvas.Fill(sky, hour.Sky);
        float sunX = size.Width * hour.SunX, sunY = terrain.Horizon - size.Height * hour.SunHeight, radius = size.Height * 0.075f;
        canvas.Glow(sunX, sunY, radius * 9, hour.Sun.Fade(0.5f));
        canvas.Glow(sunX, sunY, radius * 3, hour.Sun.Fade(0.8f));
        using SKPath sun = Shapes.Circle(sunX, sunY, radius);
        canvas.Fill(sun, hour.Sun.Lighter(0.6f), hour.Sun);

        Random random = new(seed);
        for (int i = 0; i < 16; i++)
        {
            float height = random.NextSingle();
            PaintCloud(
                random, random.NextSingle() * size.Width, terrain.Horizon * (0.12f + 0.76f * height),
                size.Width * (0.09f + 0.14f * random.NextSingle()), height);
        }
    }

    /// <summary>A long flat cloud: puffs on a level base, lit from the side of the sun.</summary>
    private void PaintCloud(Random random, float x, float y, float width, float low)
    {
        float thickness = width * (0.10f - 0.05f * low);
        using SKPath cloud = Shapes.Build(path =>
        {
            path.MoveTo(x - width / 2, y);
            const int puffs = 6;
            for (int i = 0; i < puffs; i++)
            {
                float from = x - width / 2 + width * i / puffs, to = from + width / puffs;
                float rise = thickness * MathF.Sin((i + 0.5f) / puffs * MathF.PI) * (0.6f + random.NextSingle());
                path.CubicTo(from, y - rise * 1.4f, to, y - rise * 1.4f, to, y - (i == puffs - 1 ? 0 : rise * 0.5f));
            }
            path.CubicTo(x + width * 0.3f, y + thickness * 0.3f, x - width * 0.3f, y + thickness * 0.3f, x - width / 2, y);
            path.Close();
        });
        SKColor shade = Palette.Mix(hour.Sky[1], hour.Haze, 0.35f + 0.6f * low);
        canvas.Fill(cloud, hour.Sun.Fade(0.75f), shade.Fade(0.25f));
    }

    private void PaintMountains(int ridge)
    {
        float baseline = terrain.Horizon + size.Height * 0.12f, height = size.Height * (0.17f - ridge * 0.045f);
        using SKPath range = Shapes.Build(path =>
        {
            path.MoveTo(0, baseline);
            for (float x = 0; x <= size.Width + 8; x += 8)
            {
                float t = x / size.Width * 9 + ridge * 3.7f + seed;
                float peaks = 0.55f
            + 0.25f * MathF.Sin(t) + 0.2f * MathF.Abs(MathF.Sin(t * 2.3f)) + 0.06f * MathF.Sin(t * 9) + 0.03f * MathF.Sin(t * 23);
                path.LineTo(x, terrain.Horizon + 12 - height * peaks);
            }
            path.LineTo(size.Width, baseline);
            path.Close();
        });
        SKColor color = Palette.Mix(Palette.Mix(hour.Shade, hour.Sky[2], 0.45f), hour.Haze, 0.62f - ridge * 0.16f);
        canvas.Fill(range, color, Palette.Mix(color, hour.Haze, 0.75f));
    }

    private void PaintRow(int z)
    {
        float haze = 1 - MathF.Exp(-z / 38f);
        int half = (int)(size.Width / 2 / terrain.ScaleAt(z + 1)) + 2;
        for (int x = -half; x <= half; x++)
            PaintField(x, z, haze);
        for (int x = -half; x <= half; x++)
            PaintGrowth(x, z, haze);
        if (z == Town.Z)
            new Town(canvas, terrain, hour, haze, townX).Paint();
        if (z % 2 == 0 && hour.HasLamps)
            PaintLamp(z);
    }

    private void PaintField(int x, int z, float haze)
    {
        // Two by three squares belong to one farmer and bear one crop.
        float crop = terrain.Dice((int)MathF.Floor(x / 2f), (int)MathF.Floor(z / 3f));
        SKColor color = Crops[(int)(crop * (Crops.Length - 0.01f))];
        color = Palette.Mix(color, SKColors.White, 0.08f * terrain.Dice(x, z, 1));
        if (Math.Abs(x + 0.5f - terrain.RoadAt(z + 0.5f)) < 0.8f)
            color = Road;

        using SKPath field = Shapes.Polygon(
            terrain.Project(x, z), terrain.Project(x, z + 1), terrain.Project(x + 1, z + 1), terrain.Project(x + 1, z));
        SKColor lit = hour.Light(color, terrain.SunOn(x + 0.5f, z + 0.5f, hour.SunX), haze);
        canvas.Fill(field, lit.Lighter(0.04f), lit.Darker(0.05f));
        if (z < 16 && color != Road && crop is > 0.28f and < 0.72f)
            PaintFurrows(x, z, lit);
        canvas.Stroke(field, hour.Light(Leaves, 0.35f, haze).Fade(0.55f), Math.Max(0.6f, terrain.ScaleAt(z) * 0.03f));
    }

    private void PaintFurrows(int x, int z, SKColor ground)
    {
        for (float t = 0.17f; t < 1; t += 0.165f)
        {
            using SKPath furrow =
                Shapes.Build(path => { path.MoveTo(terrain.Project(x + t, z + 0.04f)); path.LineTo(terrain.Project(x + t, z + 0.96f)); });
            canvas.Stroke(furrow, ground.Darker(0.16f).Fade(0.5f), terrain.ScaleAt(z) * 0.028f);
        }
    }

    private void PaintGrowth(int x, int z, float haze)
    {
        float road = Math.Abs(x + 0.5f - terrain.RoadAt(z + 0.5f)), dice = terrain.Dice(x, z, 2);
        if (road < 1.4f || Town.Covers(townX, x, z))
            return;
        if (dice < 0.15f)
        {
            for (int i = 0; i < 4; i++)
                PaintTree(
                    x + 0.1f + 0.8f * terrain.Dice(x, z, 20 + i), z + 0.9f - 0.25f * i, 0.32f + 0.34f * terrain.Dice(x, z, 10 + i), haze);
        }
        else if (dice > 0.945f && road < 7 && z > 5)
        {
            PaintHouse(x + 0.5f, z + 0.5f, haze);
        }
    }

    private void PaintTree(float x, float z, float height, float haze)
    {
        SKPoint foot = terrain.Project(x, z);
        float scale = terrain.ScaleAt(z) * height, sun = hour.SunX > 0.5f ? 1 : -1;
        using SKPath shade = Shapes.Build(path => path.AddOval(new SKRect(
            foot.X - scale * 0.4f, foot.Y - scale * 0.1f, foot.X + scale * 0.4f, foot.Y + scale * 0.1f)));
        using SKPath crown = Crown(foot.X, foot.Y, scale);
        canvas.Fill(shade, hour.Light(Leaves, 0, haze).Darker(0.2f).Fade(0.4f));
        canvas.Fill(crown, hour.Light(Leaves, 0.55f, haze), hour.Light(Leaves, 0, haze).Darker(0.2f));
        canvas.Save();
        canvas.ClipPath(crown, antialias: true);
        canvas.Glow(foot.X + sun * scale * 0.16f, foot.Y - scale * 0.72f, scale * 0.5f, hour.Light(Leaves.Lighter(0.25f), 1, haze));
        canvas.Restore();
    }

    /// <summary>A round crown that comes to a soft point.</summary>
    private static SKPath Crown(float x, float y, float height)
    {
        float width = height * 0.35f;
        return Shapes.Blob(new(x, y - height), new(x + width * 0.8f, y - height * 0.62f), new(x + width, y - height * 0.26f),
            new(x, y - height * 0.04f), new(x - width, y - height * 0.26f), new(x - width * 0.8f, y - height * 0.62f));
    }

    private void PaintHouse(float x, float z, float haze)
    {
        SKPoint foot = terrain.Project(x, z);
        float s = terrain.ScaleAt(z) * 0.62f;
        SKRect gable = new(foot.X - s * 0.5f, foot.Y - s * 0.42f, foot.X - s * 0.05f, foot.Y),
            side = new(gable.Right, gable.Top, foot.X + s * 0.55f, foot.Y);
        SKPoint peak = new(gable.MidX, foot.Y - s * 0.85f), far = new(side.Right - s * 0.2f, peak.Y);
        using SKPath front = Shapes.Polygon(
            new(gable.Left, gable.Bottom), new(gable.Left, gable.Top), peak, new(gable.Right, gable.Top), new(gable.Right, gable.Bottom));
        using SKPath wall = Shapes.Round(side, 0);
        using SKPath roof = Shapes.Polygon(
            peak, far, new(side.Right + s * 0.06f, side.Top + s * 0.04f), new(gable.Right + s * 0.02f, gable.Top + s * 0.04f));
        using SKPath chimney = Shapes.Round(new SKRect(far.X - s * 0.22f, far.Y - s * 0.16f, far.X - s * 0.1f, far.Y + s * 0.1f), 0);
        using SKPath window = Shapes.Round(
            new SKRect(gable.MidX - s * 0.08f, gable.Top + s * 0.02f, gable.MidX + s * 0.08f, gable.Top + s * 0.2f), 0);
        using SKPath door = Shapes.Round(new SKRect(side.MidX - s * 0.08f, side.Top + s * 0.14f, side.MidX + s * 0.1f, side.Bottom), 0);

        canvas.Fill(chimney, hour.Light(Palette.Umber, 0.3f, haze));
        canvas.Fill(wall, hour.Light(Palette.Cream, 0.35f, haze), hour.Light(Palette.Cream, 0.15f, haze));
        canvas.Fill(front, hour.Light(Palette.Cream, 0.65f, haze), hour.Light(Palette.Cream, 0.35f, haze));
        canvas.Fill(roof, hour.Light(Palette.Coral, 0.75f, haze), hour.Light(Palette.Coral, 0.3f, haze));
        SKColor pane = hour.HasLamps ? Palette.Gleam : hour.Light(Palette.Teal, 0.4f, haze);
        canvas.Fill(window, pane);
        canvas.Fill(door, hour.HasLamps ? Palette.Marigold : hour.Light(Palette.Umber, 0.4f, haze));
        if (hour.HasLamps)
            canvas.Glow(foot.X, foot.Y - s * 0.24f, s * 1.1f, Palette.Marigold.Fade(0.5f));
    }

    /// <summary>A lantern on a post, on alternating sides of the road.</summary>
    private void PaintLamp(int z)
    {
        float side = z % 4 == 0 ? 1.05f : -1.05f;
        SKPoint foot = terrain.Project(terrain.RoadAt(z) + side, z), head = terrain.Project(terrain.RoadAt(z) + side, z, 0.62f);
        float s = terrain.ScaleAt(z);
        using SKPath post = Shapes.Build(path => { path.MoveTo(foot); path.LineTo(head); });
        using SKPath flame = Shapes.Diamond(head.X, head.Y, s * 0.13f, s * 0.19f);
        canvas.Stroke(post, hour.Shade, Math.Max(1, s * 0.035f));
        canvas.Glow(head.X, head.Y, s * 0.85f, Palette.Marigold.Fade(0.8f));
        canvas.Fill(flame, SKColors.White, Palette.Gleam);
    }
}
