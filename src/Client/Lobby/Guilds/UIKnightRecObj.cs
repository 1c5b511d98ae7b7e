namespace Vellmarch.Client.Lobby.Guilds;

/// <summary>A received reward, with its receiver and the time.</summary>
public sealed class UIKnightRecObj : Widget
{
    public const float High = 50;
    private const float Full = 398;

    private readonly Label name, item, time;

    public UIKnightRecObj()
    {
        (Width, Height) = (Full, High);
        Children.Add(name = new Label
        {
            Name = "name", Style = Lettering.Strong.At(16), ReadsMarks = false, Width = 230, Pivot = Pivot.Left,
            Align = new Vector2(0, 0.5f),
            Position = new Vector2(-Full / 2, 11),
        });
        Children.Add(item = new Label
        {
            Name = "item", Style = Lettering.Label, Width = Full, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f),
            Position = new Vector2(-Full / 2, -12),
        });
        Children.Add(time = new Label
        {
            Name = "time", Style = Lettering.Small, Pivot = Pivot.Right, Position = new Vector2(Full / 2, 11),
        });
    }

    public void Setup(string name_str, string item_str, string time_str) =>
        (name.Text, item.Text, time.Text) = (name_str, item_str, time_str);
}
