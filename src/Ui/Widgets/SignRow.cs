namespace Vellmarch.Ui.Widgets;

/// <summary>Some signs with their numbers side by side, such as the strength and the reach of a skill, as wide as they need.</summary>
public sealed class SignRow : Widget
{
    private const int Most = 5;
    private const float Gap = 18;

    private readonly IconLabel[] signs =
    [
        .. Enumerable.Range(1, Most).Select(static i => new IconLabel
        {
            Name = $"sign {i}", Style = Lettering.Strong.At(16).In(Palette.Umber), IconColor = Palette.Bronze, Pivot = Pivot.Left,
        }),
    ];

    public SignRow()
    {
        Height = 24;
        Children.Add(signs);
    }

    public void Show(params IReadOnlyList<(string Icon, string Value)> values)
    {
        signs.Fill(values, static (sign, value) => (sign.Icon, sign.Text) = value);
        this.SetShown(values.Count > 0);
        Arrange();
    }

    protected override void Arrange()
    {
        if (signs is null)
            return;
        IconLabel[] shown = Array.FindAll(signs, static sign => sign.Object.Active);
        Width = Math.Max(1, shown.Sum(static sign => sign.Width + Gap) - Gap);
        float x = Box.Left;
        foreach (IconLabel sign in shown)
        {
            sign.Position = new Vector2(x, Box.Center.Y);
            x += sign.Width + Gap;
        }
    }
}
