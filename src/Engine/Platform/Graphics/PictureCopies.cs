using System.Runtime.CompilerServices;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Engine.Platform.Graphics;

/// <summary>Pictures in graphics memory, no finer than they are shown: many are far larger than their place.</summary>
internal static class PictureCopies
{
    /// <summary>How often a picture is halved at most. Smaller copies would save little and have to be read again when they grow.</summary>
    private const int MostHalvings = 2;

    private static readonly ConditionalWeakTable<Texture, GpuTexture> Copies = [];

    /// <summary>What all copies take in graphics memory, with their smaller ones.</summary>
    public static long Bytes => Copies.Sum(static one => one.Value.Width * one.Value.Height * 16L / 3);

    /// <summary>A copy for the world, which is there at once: until another thread has read a finer one, whatever there is.</summary>
    public static GpuTexture Of(Texture texture, float scale) => Find(texture, scale) ?? Load(texture, HalvingsAt(scale));

    /// <summary>
    /// A copy for the interface. While another thread reads one, it is the coarser one that there is, or null; the interface is drawn
    /// again then.
    /// </summary>
    /// <param name="scale">How large it is shown. From half its size on, only its smaller copies would be looked at.</param>
    public static GpuTexture? Find(Texture texture, float scale)
    {
        if (texture.IsDrawn)
            return GpuTexture.Of(texture);
        int halvings = HalvingsAt(scale);
        int width = Math.Max(texture.Width >> halvings, 1);
        GpuTexture? copy = texture.Loaded is GpuTexture { IsUsable: true } loaded ? loaded : null;
        if (copy is null || copy.Width < width)
        {
            if (!texture.IsReadAhead(Composition.Redraw))
                return copy;
            copy = Load(texture, halvings);
        }
        if (copy.Width == width)
            copy.NeededAt = Clock.RealTime;
        return copy;
    }

    /// <summary>Releases copies that have not been shown for a while, or not at their full size. The pictures themselves stay.</summary>
    public static void ForgetUnused()
    {
        const double Patience = 5;
        foreach ((Texture texture, GpuTexture copy) in Copies.ToArray())
        {
            // A picture that stands still is not drawn again, so what it shows counts as well.
            if (Clock.RealTime - copy.NeededAt > Patience && !Composition.Shows(texture))
                Forget(texture);
        }
    }

    /// <summary>Releases the copy of a picture, as somebody else loads one of full size.</summary>
    internal static void Forget(Texture texture)
    {
        if (!Copies.Remove(texture, out GpuTexture? copy))
            return;
        copy.Dispose();
        texture.Loaded = null;
    }

    private static int HalvingsAt(float scale) => scale > 0 ? Math.Clamp((int)MathF.Floor(-MathF.Log2(scale)), 0, MostHalvings) : 0;

    private static GpuTexture Load(Texture texture, int halvings)
    {
        Forget(texture);
        (byte[] pixels, int width, int height) = texture.Halved(halvings);
        texture.LetGo();
        GpuTexture copy = new(pixels, width, height, copies: SmallCopies.Mixed) { NeededAt = Clock.RealTime };
        texture.Loaded = copy;
        Copies.Add(texture, copy);
        return copy;
    }
}
