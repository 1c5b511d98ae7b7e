namespace Vellmarch.Engine.Interface.Drawing;

/// <summary>What is still free on a page. Each picture is laid as high up as it fits below those already there.</summary>
public sealed class PageRoom(int width, int height)
{
    /// <summary>How far down the page is filled, from left to right.</summary>
    private readonly List<Stretch> filled = [new(0, width, 0)];

    /// <summary>Finds room for a picture, or nothing when the page is full.</summary>
    public (int X, int Y)? Take(int pictureWidth, int pictureHeight)
    {
        int place = -1, top = height - pictureHeight + 1;
        for (int i = 0; i < filled.Count && filled[i].Start + pictureWidth <= width; i++)
        {
            int under = LowestUnder(i, filled[i].Start + pictureWidth);
            if (under < top)
                (place, top) = (i, under);
        }
        if (place < 0)
            return null;
        int start = filled[place].Start;
        Fill(place, start + pictureWidth, top + pictureHeight);
        return (start, top);
    }

    private int LowestUnder(int first, int end)
    {
        int lowest = 0;
        for (int i = first; i < filled.Count && filled[i].Start < end; i++)
            lowest = Math.Max(lowest, filled[i].Bottom);
        return lowest;
    }

    private void Fill(int first, int end, int bottom)
    {
        int start = filled[first].Start, last = filled.FindLastIndex(stretch => stretch.Start < end);
        Stretch rest = filled[last] with { Start = end };
        filled.RemoveRange(first, last - first + 1);
        if (rest.Start < rest.End)
            filled.Insert(first, rest);
        filled.Insert(first, new Stretch(start, end, bottom));
    }

    private readonly record struct Stretch(int Start, int End, int Bottom);
}
