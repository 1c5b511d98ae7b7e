using System.Runtime.CompilerServices;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Engine.Platform.Graphics;

/// <summary>The interface's pictures in graphics memory, no finer than they are shown: many are far larger than their place.</summary>
internal static class PictureCopies
{
    /// <summary>Smaller ones are not worth reading again when they grow.</summary>
    private const int MostHalvings = 3;

    private static readonly ConditionalWeakTable<Texture, GpuTexture> Copies = [];

    /// <param name="corners">The quads that show it.</param>
    public static GpuTexture Of(Texture texture, ReadOnlySpan<QuadCorner> corners)
    {
        if (texture.IsDrawn)
            return GpuTexture.Of(texture);
        int halvings = Halvings(texture, corners);
        if (texture.Loaded is not GpuTexture { IsUsable: true } copy || copy.Width < texture.Width >> halvings)
        {
            (texture.Loaded as GpuTexture)?.Dispose();
            (byte[] pixels, int width, int height) = texture.Halved(halvings);
            texture.Loaded = copy = new GpuTexture(pixels, width, height, copies: SmallCopies.Mixed);
            texture.LetGo();
            Copies.AddOrUpdate(texture, copy);
        }
        copy.ShownAt = Clock.ExactRealTime;
        return copy;
    }

    /// <summary>Gives back what has not been shown for a while; hidden pages still hold the pictures themselves.</summary>
    public static void ForgetUnused()
    {
        const double Patience = 5;
        foreach ((Texture texture, GpuTexture copy) in Copies.Where(static entry => Clock.ExactRealTime - entry.Value.ShownAt > Patience).ToArray())
        {
            Copies.Remove(texture);
            texture.Loaded = null;
            copy.Dispose();
        }
    }

    /// <summary>How often a picture can be halved before that shows. Where it is shown at half its size, only its smaller copies are looked at.</summary>
    private static int Halvings(Texture texture, ReadOnlySpan<QuadCorner> corners)
    {
        float scale = 0;
        for (int i = 0; i < corners.Length; i += 4)
            scale = MathF.Max(scale, MathF.Max(Scale(corners[i], corners[i + 1]), Scale(corners[i + 1], corners[i + 2])));
        return scale > 0 ? Math.Clamp((int)MathF.Floor(-MathF.Log2(scale)), 0, MostHalvings) : 0;

        float Scale(in QuadCorner from, in QuadCorner to) => Length(to.X - from.X, to.Y - from.Y)
            / Length((to.U - from.U) * texture.Width, (to.V - from.V) * texture.Height);

        static float Length(float x, float y) => MathF.Sqrt(x * x + y * y);
    }
}
