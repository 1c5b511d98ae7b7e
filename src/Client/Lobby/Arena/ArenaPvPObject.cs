using Vellmarch.Client.Lobby.People;
using Vellmarch.Client.Lobby.Units;
using Vellmarch.Engine.Interface.Text;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Arena;

/// <summary>An opponent: the player, the defending team, and its level compared with the player's own team.</summary>
public sealed class ArenaPvPObject : Slip
{
    public const float RowWidth = 684, RowHeight = 88;
    private const float Left = -RowWidth / 2, TextLeft = Left + 92, GuardsX = Left + 296;

    private readonly PortraitCard leaderUnit;
    private readonly TeamFaces guards = new(50) { Position = new Vector2(GuardsX, 0) };
    private readonly Label nameLabel, playerTitleLabel;
    private readonly IconLabel scoreLabel, winCountLabel, strength;

    public ArenaPvPObject()
    {
        (Width, Height) = (RowWidth, RowHeight);
        Children.Add(leaderUnit = new PortraitCard
        {
            Name = "face", Width = 70, Height = 74, Touchable = false, Position = new Vector2(Left + 46, 1),
        });
        Children.Add(nameLabel = Line("name", Lettering.Subheading.In(Palette.Ink), 24));
        Children.Add(playerTitleLabel = Line("title", Lettering.Label, 0));
        Children.Add(scoreLabel = Fact("score", "Podium", TextLeft));
        Children.Add(winCountLabel = Fact("wins", "SwordCross", TextLeft + 88));
        Children.Add(guards);
        Children.Add(strength = new IconLabel
        {
            Name = "strength", Style = Lettering.Strong.At(16), Pivot = Pivot.Right, Position = new Vector2(-Left - 18, 0),
        });
    }

    /// <param name="ownLevel">The level that stands for the player's attacking team.</param>
    public void Setup(Opponent one, bool isChosen, int ownLevel)
    {
        (Name, IsChosen) = ("opponent " + one.Player.Name, isChosen);
        leaderUnit.ShowLeader(one.Player);
        (nameLabel.Text, playerTitleLabel.Text) = (one.Player.Name, one.Player.Title);
        (scoreLabel.Text, winCountLabel.Text) = (Written(one.Score), Written(one.Wins));
        guards.Show(one.Player, one.Guards);
        strength.Text = Caption.Get("Level_short", $"{one.Level}");
        (strength.Icon, strength.Color) = Math.Sign(one.Level - ownLevel) switch
        {
            > 0 => ("ChevronDoubleUp", Palette.Brick),
            < 0 => ("ChevronDoubleDown", Palette.Pine),
            _ => ("Equal", Palette.Umber),
        };
    }

    private static Label Line(string name, TextStyle style, float y) => new()
    {
        Name = name, Style = style, ReadsMarks = false, Width = GuardsX - TextLeft - 10, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f),
        Position = new Vector2(TextLeft, y),
    };

    private static IconLabel Fact(string name, string icon, float x) => new()
    {
        Name = name, Icon = icon, Style = Lettering.Label, IconColor = Palette.Bronze, Pivot = Pivot.Left, Position = new Vector2(x, -24),
    };
}
