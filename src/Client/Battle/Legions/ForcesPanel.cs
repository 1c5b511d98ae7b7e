using System.Globalization;
using Vellmarch.Battle.Rules;

namespace Vellmarch.Client.Battle.Legions;

/// <summary>Both legions at the upper edge, the player's at the left, with the number of exchanges between them.</summary>
public sealed class ForcesPanel : Widget
{
    private const float Middle = 64, Medal = 78;

    private readonly Label TurnLabel;
    private readonly Widget medal;

    public ForcesPanel()
    {
        (Width, Height, Pivot) = (2 * ForceSide.Length + Middle, 104, Pivot.Top);
        Vector2 place = new((ForceSide.Length + Middle) / 2, -ForceSide.High / 2);
        Children.Add(Ours = new ForceSide(GameState.Turn.Player) { Name = "ours", Position = place with { X = -place.X } });
        Children.Add(Theirs = new ForceSide(GameState.Turn.Enemy) { Name = "theirs", Position = place });
        Children.Add(medal = new Sprite
        {
            Name = "exchange", SpriteName = "token.gold.cap", Width = Medal, Height = Medal, Position = new Vector2(0, -Medal / 2),
            Children = { (TurnLabel = new Label { Name = "number", Style = Lettering.PageTitle.At(42).In(Palette.Rust) }) },
        });
        Children.Add(new Ribbon { Name = "word", Caption = "LegionBattle_exchange", Height = 24, Position = new Vector2(0, -Medal - 4) });
    }

    public ForceSide Ours { get; }

    public ForceSide Theirs { get; }

    /// <summary>The number of exchanges started so far.</summary>
    public int TurnCount
    {
        set
        {
            TurnLabel.Text = value.ToString(CultureInfo.InvariantCulture);
            medal.Scale = 1.2f;
            medal.ScaleTo(1, Motion.Value).With(Ease.OutBack);
        }
    }
}
