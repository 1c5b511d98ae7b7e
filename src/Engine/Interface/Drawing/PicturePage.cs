namespace Vellmarch.Engine.Interface.Drawing;

/// <summary>Pixels that still have to reach the graphics memory, four bytes each, row by row from the top.</summary>
internal readonly record struct PixelPatch(int X, int Y, int Width, int Height, byte[] Pixels);

/// <summary>One texture that many pictures share. Pictures are laid on shelves, each as high as its first picture.</summary>
internal sealed class PicturePage(int width, int height)
{
    private readonly List<Shelf> shelves = [];

    /// <summary>When anything on it was last part of a picture.</summary>
    public double ShownAt { get; set; } = Clock.ExactRealTime;

    public Texture Texture { get; } = new("interface page", width, height);

    /// <summary>What has been painted since the page was last drawn from.</summary>
    public Queue<PixelPatch> Pending { get; } = new();

    /// <summary>Finds room for a picture, or nothing when the page is full.</summary>
    public (int X, int Y)? FindPlace(int pictureWidth, int pictureHeight)
    {
        // A shelf fits when it wastes little height; small glyphs and large panels so end up apart.
        Shelf? shelf = shelves.Find(s => s.Height >= pictureHeight && s.Height <= pictureHeight * 5 / 4 + 2 && s.Used + pictureWidth <= width);
        if (shelf == null)
        {
            int top = shelves.Count == 0 ? 0 : shelves[^1].Top + shelves[^1].Height;
            if (top + pictureHeight > height || pictureWidth > width)
                return null;
            shelf = new Shelf(top, pictureHeight);
            shelves.Add(shelf);
        }
        int x = shelf.Used;
        shelf.Used += pictureWidth;
        return (x, shelf.Top);
    }

    private sealed class Shelf(int top, int height)
    {
        public int Top { get; } = top;
        public int Height { get; } = height;
        public int Used { get; set; }
    }
}
