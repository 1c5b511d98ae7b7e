using Raylib_cs;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Engine.Platform.Graphics;

/// <summary>
/// The window's last picture, of which only the changed part is drawn again. This pays on machines without a graphics card, where every
/// pixel takes time, as long as a page covers the world.
/// </summary>
internal sealed class KeptPicture
{
    private RenderTarget? picture;
    private int window;
    private bool isWhole;
    private double changedAt, wholeAt;

    /// <summary>What has changed since the window last stood still.</summary>
    private PixelRect changed;

    /// <summary>Says that the window has been drawn without it.</summary>
    public void Forget() => isWhole = false;

    /// <param name="news">The part of the interface that differs from the last picture.</param>
    /// <param name="alive">Textures that cameras draw anew for each picture.</param>
    /// <param name="paint">Paints the whole interface. What lies outside of the changed parts is left out.</param>
    public void Renew(PixelRect news, IReadOnlyCollection<Texture?> alive, Action paint)
    {
        double now = Clock.RealTime;
        (int width, int height) = RenderTarget.Current;
        if (picture?.Width != width || picture.Height != height || window != Gpu.Window)
        {
            picture?.Dispose();
            (picture, window, isWhole) = (new RenderTarget(width, height, withDepth: false), Gpu.Window, false);
        }
        changed = now - changedAt > PicturePace.Settles ? news : changed.With(news);
        if (!news.IsEmpty)
            changedAt = now;
        if (!isWhole || now - wholeAt > PicturePace.Renews)
        {
            Draw(new PixelRect(0, 0, width, height), paint);
            (isWhole, wholeAt) = (true, now);
        }
        else
        {
            Draw(changed.With(Composition.PlaceOf(alive)), paint);
        }
        picture.CopyToWindow();
    }

    private void Draw(PixelRect part, Action paint)
    {
        if (part.IsEmpty)
            return;
        int left = (int)MathF.Floor(part.Left), top = (int)MathF.Floor(part.Top);
        int right = (int)MathF.Ceiling(part.Right), bottom = (int)MathF.Ceiling(part.Bottom);
        picture!.Begin();
        Rlgl.EnableScissorTest();
        Rlgl.Scissor(left, picture.Height - bottom, right - left, bottom - top);
        paint();
        Rlgl.DisableScissorTest();
        // After an error, drawing has left the picture already.
        RenderTarget.LeaveAll();
    }
}
