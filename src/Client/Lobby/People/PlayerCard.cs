using Vellmarch.Engine.Interface.Text;

namespace Vellmarch.Client.Lobby.People;

/// <summary>
/// A player in a list: face, name, and a text that depends on the list. A lamp is lit while they are online. Those who must still rest are
/// pale and show for how long.
/// </summary>
public sealed class PlayerCard : Slip
{
    public const float CardWidth = 334, CardHeight = 92;
    private const float TextLeft = 92 - CardWidth / 2, TextWidth = CardWidth - 106, Gap = 8;

    private readonly PortraitCard face;
    private readonly Label name, about, worth;
    private readonly IconLabel note, rest;

    public PlayerCard()
    {
        (Width, Height, DisabledColor) = (CardWidth, CardHeight, new Color(0.88f, 0.85f, 0.79f));
        Children.Add(face = new PortraitCard
        {
            Name = "face", Width = 72, Height = 76, Touchable = false, Position = new Vector2(46 - CardWidth / 2, 1),
        });
        Children.Add(name = Line("name", Lettering.Subheading.In(Palette.Ink), 24));
        Children.Add(about = Line("about", Lettering.Label, -1));
        Children.Add(note = new IconLabel
        {
            Name = "note", Style = Lettering.Small, ReadsMarks = false, Width = TextWidth, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f),
            Position = new Vector2(TextLeft, -26),
        });
        Children.Add(rest = new IconLabel
        {
            Name = "rest", Icon = "TimerSand", Style = Lettering.Small.In(Palette.Brick), Pivot = Pivot.Right,
            Position = new Vector2(CardWidth / 2 - 16, -26),
        });
        Children.Add(worth = new Label
        {
            Name = "worth", Style = Lettering.Small.In(Palette.Umber), Pivot = Pivot.Right, Position = new Vector2(CardWidth / 2 - 16, -26),
        });
    }

    /// <param name="line">The text below the name, such as a title, a unit or a rank.</param>
    public void Show(PlayerInfo player, string line, bool isChosen)
    {
        face.ShowLeader(player);
        (Name, IsChosen) = ($"player {player.UID}", isChosen);
        (name.Text, about.Text, rest.Text, worth.Text) = (player.Name, line, player.Rest, player.Rest == "" ? player.Worth : "");
        bool isReady = player.Rest == "";
        (note.Icon, note.Text) = player switch
        {
            { Relation: Relation.Asks, Worth: "" } => ("MessageText", player.Message),
            { HasWritten: true } => ("MessageText", Caption.Get("Social_hasWritten")),
            { Seen: "" } => ("CoachLamp", Caption.Get("ui_knight_memList_now")),
            _ => ("", player.Seen ?? ""),
        };
        // Both stand in one line.
        note.Width = TextWidth - (worth.Text == "" ? 0 : worth.TextSize.X + Gap);
        note.IconColor = note.Icon == "CoachLamp" ? Palette.Marigold.Darker(0.1f) : Palette.Bronze;
        // There is room for one of them.
        note.SetShown(isReady);
        rest.SetShown(!isReady);
        face.Enabled = isReady;
        Color = isReady ? Color.White : DisabledColor;
    }

    private static Label Line(string name, TextStyle style, float y) => new()
    {
        Name = name, Style = style, ReadsMarks = false, Width = TextWidth, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f),
        Position = new Vector2(TextLeft, y),
    };
}
