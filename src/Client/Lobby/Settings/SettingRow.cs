namespace Vellmarch.Client.Lobby.Settings;

/// <summary>A setting: its name at the left, its control at the right. A switch reacts to a press anywhere on its row.</summary>
internal sealed class SettingRow : Widget
{
    public const float RowHeight = 50;

    public SettingRow(string caption, Widget value, float width)
    {
        (Name, Width, Height) = (caption, width, RowHeight);
        value.Position = new Vector2(width / 2 - (value.Pivot == Pivot.Left ? value.Width : value.Width / 2), 0);
        Children.Add(new Label
        {
            Caption = caption, Style = Lettering.Strong.In(Palette.Mist), Pivot = Pivot.Left, Position = new Vector2(-width / 2, 0),
        });
        Children.Add(value);
        if (value is Switch toggle)
            toggle.Row = this;
    }
}
