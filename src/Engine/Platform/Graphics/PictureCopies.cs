using System.Runtime.CompilerServices;

namespace Vellmarch.Engine.Platform.Graphics;

/// <summary>Pictures in graphics memory, no finer than they are shown: many are far larger than their place.</summary>
internal static class PictureCopies
{
    /// <summary>How often a picture is halved at most. Smaller copies would save little and have to be read again when they grow.</summary>
    private const int MostHalvings = 2;

    private static readonly ConditionalWeakTable<Texture, GpuTexture> Copies = [];

    /// <param name="scale">How large it is shown. From half its size on, only its smaller copies would be looked at.</param>
    /// <param name="mayWait">Shows what is there until another thread has read a finer one.</param>
    public static GpuTexture Of(Texture texture, float scale, bool mayWait = false)
    {
        if (texture.IsDrawn)
            return GpuTexture.Of(texture);
        int halvings = scale > 0 ? Math.Clamp((int)MathF.Floor(-MathF.Log2(scale)), 0, MostHalvings) : 0;
        int width = Math.Max(texture.Width >> halvings, 1);
        GpuTexture? copy = texture.Loaded is GpuTexture { IsUsable: true } loaded ? loaded : null;
        if (copy is null || copy.Width < width)
        {
            if (copy != null && mayWait && !texture.IsReadAhead())
                return copy;
            copy?.Dispose();
            texture.Loaded = copy = Load(texture, halvings);
            Copies.AddOrUpdate(texture, copy);
        }
        if (copy.Width == width)
            copy.NeededAt = Clock.ExactRealTime;
        return copy;
    }

    /// <summary>Releases copies that have not been shown for a while, or not at their full size. The pictures themselves stay.</summary>
    public static void ForgetUnused()
    {
        const double Patience = 5;
        foreach ((Texture texture, GpuTexture copy) in Copies.Where(
            static entry => Clock.ExactRealTime - entry.Value.NeededAt > Patience).ToArray())
        {
            Copies.Remove(texture);
            texture.Loaded = null;
            copy.Dispose();
        }
    }

    private static GpuTexture Load(Texture texture, int halvings)
    {
        (byte[] pixels, int width, int height) = texture.Halved(halvings);
        texture.LetGo();
        return new GpuTexture(pixels, width, height, copies: SmallCopies.Mixed);
    }
}
