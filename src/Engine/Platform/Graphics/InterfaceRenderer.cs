using System.Numerics;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Engine.Platform.Graphics;

/// <summary>Draws the interface over whatever the current target shows already.</summary>
public sealed class InterfaceRenderer : IDisposable
{
    // Indices of two bytes reach this many quads; a larger picture takes several batches.
    private const int BatchSize = 16_000;

    private static readonly VertexPart[] Layout =
    [
        VertexPart.Of<QuadCorner>(0, nameof(QuadCorner.X), 2),
        VertexPart.Of<QuadCorner>(1, nameof(QuadCorner.U), 2),
        VertexPart.Of<QuadCorner>(2, nameof(QuadCorner.Color), 4, VertexNumber.Byte),
    ];

    private readonly GpuProgram program = new("quads.vert", "quads.frag");
    private readonly List<GpuVertices<QuadCorner>> batches = [];

    /// <summary>Forgets the pictures of an earlier window, which are lost with it.</summary>
    /// <exception cref="InvalidOperationException">The driver refuses what draws all pages, so nothing could be seen.</exception>
    public InterfaceRenderer()
    {
        Pictures.Clear();
        program.Use();
    }

    /// <summary>Shows this moment's interface, as large as the window was last said to be.</summary>
    public void Draw()
    {
        foreach (PicturePage page in Pictures.Pages)
        {
            Upload(page);
            foreach (QuadRun run in Composition.Runs)
            {
                if (run.Texture == page.Texture)
                    page.ShownAt = Clock.RealTime;
            }
        }
        ReadOnlySpan<QuadCorner> corners = Composition.Corners;
        for (int i = 0; i * BatchSize * 4 < corners.Length; i++)
        {
            if (i == batches.Count)
                batches.Add(MakeBatch());
            batches[i].Update(corners.Slice(i * BatchSize * 4, Math.Min(BatchSize * 4, corners.Length - i * BatchSize * 4)));
        }
        Gpu.SetDepth(test: false, write: false);
        Gpu.SetCull(Cull.None);
        Gpu.SetBlend(Blend.Premultiplied);
        program.Use().Set("size", new Vector2(Screen.PixelWidth, Screen.PixelHeight));
        foreach (QuadRun run in Composition.Runs)
        {
            float scale = ScaleOf(run.Texture, corners.Slice(run.Start * 4, run.Count * 4));
            if (PictureCopies.Find(run.Texture, scale) is not { } texture)
                continue;
            // Pages hold pictures as they are shown; without mixing pixels they are drawn a good deal faster.
            texture.IsMixed = !run.IsExact;
            program.Bind("picture", texture, 0);
            for (int start = run.Start, end = run.Start + run.Count; start < end;)
            {
                int inBatch = start % BatchSize, count = Math.Min(end - start, BatchSize - inBatch);
                batches[start / BatchSize].Draw(inBatch * 6, count * 6);
                start += count;
            }
        }
    }

    public void Dispose()
    {
        batches.ForEach(batch => batch.Dispose());
        program.Dispose();
    }

    private static void Upload(PicturePage page)
    {
        if (page.Pending.Count == 0)
            return;
        GpuTexture texture = GpuTexture.Of(page.Texture);
        while (page.Pending.TryDequeue(out PixelPatch patch))
            texture.Update(patch.Pixels, patch.X, patch.Y, patch.Width, patch.Height);
    }

    /// <summary>How many pixels of the window the largest pixel of a picture covers in one direction.</summary>
    private static float ScaleOf(Texture texture, ReadOnlySpan<QuadCorner> corners)
    {
        float largest = 0;
        for (int i = 0; i < corners.Length; i += 4)
            largest = MathF.Max(largest, MathF.Max(Scale(corners[i], corners[i + 1]), Scale(corners[i + 1], corners[i + 2])));
        return largest;

        float Scale(in QuadCorner from, in QuadCorner to) => new Vector2(to.X - from.X, to.Y - from.Y).Length()
            / new Vector2((to.U - from.U) * texture.Width, (to.V - from.V) * texture.Height).Length();
    }

    private static GpuVertices<QuadCorner> MakeBatch()
    {
        ushort[] indices = new ushort[BatchSize * 6];
        for (int quad = 0; quad < BatchSize; quad++)
        {
            int first = quad * 4;
            ReadOnlySpan<ushort> order =
                [(ushort)first, (ushort)(first + 1), (ushort)(first + 2), (ushort)first, (ushort)(first + 2), (ushort)(first + 3)];
            order.CopyTo(indices.AsSpan(quad * 6));
        }
        return new GpuVertices<QuadCorner>(new QuadCorner[BatchSize * 4], indices, Layout, changes: true);
    }
}
