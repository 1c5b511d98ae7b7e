using System.Numerics;
using SkiaSharp;
using Vellmarch.Art.Darkroom;
using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.Painting;
using Vellmarch.Art.World.People;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Studio;

/// <summary>
/// The player's portrait in layers that the game lays over each other, each in a colour that the player chose: skin, clothes, what is
/// drawn on the face, irises, hair. What has a colour of its own, such as buttons, travels with the drawn face.
/// </summary>
public sealed class AvatarLayers
{
    /// <summary>From the lowest to the highest. The last two are not dyed with a colour of the clothes.</summary>
    private static readonly string[] Names = ["skin", "coat", "trim", "scarf", "trousers", "boots", "ink", "iris"];

    private const int Ink = 6, Iris = 7, HairLayer = 8;

    /// <summary>How many pixels of each layer lie hidden below the next ones.</summary>
    private const int Seam = 3;

    private readonly bool isWoman;
    private readonly Frame frame;
    private readonly int fineness;

    public AvatarLayers(bool isWoman, Frame frame, int fineness)
    {
        (this.isWoman, this.frame, this.fineness) = (isWoman, frame, fineness);
    }

    public IEnumerable<(string Name, SKBitmap Picture)> Take()
    {
        Figure figure = Wayleader.Make(isWoman);
        Pose pose = new(figure.Anatomy.Skeleton.Count);
        StanceSolver.Solve(Guards.Portrait(Bearing.Bare) with { HandR = new(0.28f, -0.62f, 0.30f), HandL = new(0.34f, -0.42f, 0.36f) },
            figure.Anatomy, pose);
        (Solid Solid, int Layer)[] body = [.. Split(figure, pose)];

        Film bare = PortraitStudio.Expose(body, frame, fineness, out UnitLook look);
        for (int face = 1; face <= Wayleader.FaceCount; face++)
        {
            Print[] prints = Develop(bare, look, Wayleader.FaceOf(isWoman, face), Iris);
            for (int i = 0; i < Seam * Iris; i++)
                prints[i % Iris].GrowUnder(prints.AsSpan((i % Iris + 1)..(Iris + 1)));
            foreach (int layer in Enumerable.Range(0, Names.Length).Where(layer => face == 1 || layer >= Ink))
                yield return (layer >= Ink ? $"{Names[layer]}{face}" : Names[layer], prints[layer].ToBitmap());
        }
        // One after the other: each takes a film of 90 MB.
        for (int hair = 0; hair < Wayleader.HairCount; hair++)
        {
            Solid worn = new Statue(Wayleader.Hair(isWoman, hair), pose).Solids[0];
            Film dressed = PortraitStudio.Expose([.. body, (worn, HairLayer)], frame, fineness, out UnitLook own);
            Print[] prints = Develop(dressed, own, FaceKind.Head1_g, HairLayer);
            yield return ($"hair{hair}", prints[HairLayer].ToBitmap());
            yield return ($"hair_hl_{hair}", prints[HairLayer + 1].ToBitmap());
        }
    }

    private static IEnumerable<(Solid, int)> Split(Figure figure, Pose pose)
    {
        Statue statue = new(figure, pose);
        for (int i = 0; i < figure.Parts.Length; i++)
        {
            FigurePart part = figure.Parts[i];
            if (part.Name is Figure.Hair or Figure.WeaponR)
                continue;
            for (byte dye = 0; dye <= 3; dye++)
            {
                byte wanted = dye;
                int layer = dye == 0 ? Ink : part.Name == Figure.Head ? 0 : part.Material.EndsWith('1') ? dye : dye == 3 ? 0 : dye + 3;
                Solid piece = statue.Solids[i].Take(vertex => vertex.Skin.W == wanted);
                if (piece.Triangles.Count > 0)
                    yield return (piece, layer);
            }
        }
    }

    /// <summary>Every layer reaches a little below those above it, so that no seams show between them.</summary>
    private Print[] Develop(Film film, UnitLook look, FaceKind kind, int highest)
    {
        Face face = Face.Of(kind, Mood.Calm);
        Print[] prints = [.. Enumerable.Range(0, HairLayer + 2).Select(_ => new Print(frame.Width, frame.Height))];
        Vector4[] sums = new Vector4[HairLayer + 2];
        for (int y = 0; y < frame.Height; y++)
        {
            for (int x = 0; x < frame.Width; x++)
            {
                Array.Clear(sums);
                for (int part = 0; part < fineness * fineness; part++)
                {
                    int pixel = film.PartOf(x, y, part, fineness);
                    if (film[pixel] != 0)
                        Add(film.Look(pixel, out Spot spot), spot);
                }
                float above = 0, cover = frame.CoverAt(x, y) / (fineness * fineness);
                for (int layer = highest; layer >= 0; layer--)
                {
                    above += sums[layer].W;
                    if (sums[layer].W > 0)
                        Put(prints[layer][x, y], sums[layer], (layer == HairLayer ? sums[layer].W : above) * cover);
                }
                if (sums[^1].W > 0)
                    Put(prints[^1][x, y], sums[^1], sums[^1].W * cover);
            }
        }
        return prints;

        void Add(int seen, in Spot spot)
        {
            bool isLine = seen >= PortraitStudio.Lines;
            int layer = isLine ? seen - PortraitStudio.Lines : seen;
            Vector3 color = isLine ? UnitLook.Line(spot) : look.Show(spot, null, default);
            if (layer == HairLayer && !isLine)
            {
                float sheen = look.Sheen(spot);
                sums[^1] += new Vector4(sheen);
                // The sheen is a layer of its own, whose brightness the game sets.
                color = Vector3.Min(color, look.Show(spot with { Finish = spot.Finish with { Z = 0 } }, null, default));
            }
            if (layer != 0 || isLine || spot.Finish.W <= 0.5f)
            {
                sums[layer] += new Vector4(Vector3.Clamp(color, Vector3.Zero, Vector3.One), 1);
                return;
            }
            // Every face is laid over the same skin, so that has no holes.
            Vector4 drawn = face.At(spot.Uv);
            sums[0] += new Vector4(Vector3.Clamp(color, Vector3.Zero, Vector3.One), 1);
            sums[Ink] += UnitLook.Drawn(drawn);
            sums[Iris] += new Vector4(drawn.Y);
        }
    }

    private static void Put(Span<byte> pixel, Vector4 sum, float cover)
    {
        Vector4 color = Vector4.Clamp(sum / sum.W, Vector4.Zero, Vector4.One) * 255 + new Vector4(0.5f);
        (pixel[0], pixel[1], pixel[2], pixel[3]) = ((byte)color.X, (byte)color.Y, (byte)color.Z,
            (byte)(Math.Clamp(cover, 0, 1) * 255 + 0.5f));
    }
}
