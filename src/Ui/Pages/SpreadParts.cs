namespace Vellmarch.Ui.Pages;

/// <summary>
/// The widgets on a sheet above its foot. Higher windows set them further apart and make their rows higher, so that no hole opens in the
/// middle.
/// </summary>
internal sealed class SpreadParts : Widget
{
    private const float Rim = 20, HighestRow = 1.4f;

    private readonly List<(Widget Part, float Place, float Height)> parts = [];
    private readonly float usual, foot;

    /// <param name="usual">The height of the sheet for which the parts were placed.</param>
    /// <param name="foot">The height of the foot, which is kept free.</param>
    public SpreadParts(float usual, float foot, ReadOnlySpan<Widget> parts)
    {
        (Name, this.usual, this.foot) = ("parts", usual, foot);
        foreach (Widget part in parts)
        {
            this.parts.Add((part, part.Position.Y, part.Height));
            Children.Add(part);
        }
    }

    protected override void Arrange()
    {
        // The first call comes before the parts are set.
        if (parts is null)
            return;
        float more = Math.Max(1, (Height - Rim - foot) / (usual - Rim - foot));
        foreach ((Widget part, float place, float height) in parts)
        {
            part.Position = part.Position with { Y = Height / 2 - Rim - (usual / 2 - Rim - place) * more };
            if (part is ValueRow or ChangeRow)
                part.Height = height * more;
            else if (part is Sprite { SpriteName: "panel.slip" })
                part.Height = height * Math.Min(more, HighestRow);
        }
    }
}
