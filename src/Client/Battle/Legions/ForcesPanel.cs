using Vellmarch.Battle.Rules;

namespace Vellmarch.Client.Battle.Legions;

/// <summary>Both legions at the upper edge, the player's at the left, with the number of exchanges between them.</summary>
public sealed class ForcesPanel : Widget
{
    private const float Middle = 64, Medal = 78;

    /// <summary>The lead in percent below which both legions count as equal.</summary>
    private const int Even = 3;

    private readonly Label TurnLabel;
    private readonly Widget medal;
    private readonly Label lead;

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
        Children.Add(new Sprite
        {
            SpriteName = "band", Color = Palette.Night.Fade(0.85f), Width = 260, Height = 26, Position = new Vector2(0, -Medal - 30),
        });
        Children.Add(lead = new Label
        {
            Name = "lead", Caption = "LegionBattle_even", Style = Lettering.Strong.In(Palette.Paper).Outlined(2),
            Position = new Vector2(0, -Medal - 30),
        });
    }

    /// <summary>Tells which legion has more of its health left.</summary>
    /// <param name="lead">By how much the player's legion is stronger, from -1 to 1.</param>
    public void ShowLead(float lead)
    {
        int percent = (int)MathF.Round(MathF.Abs(lead) * 100);
        (this.lead.Text, this.lead.Color) = percent < Even ? (Caption.Get("LegionBattle_even"), Palette.Paper)
            : lead > 0 ? (Caption.Get("LegionBattle_ahead", $"{percent}"), Palette.Jade.Lighter(0.45f))
            : (Caption.Get("LegionBattle_behind", $"{percent}"), Palette.Coral.Lighter(0.35f));
    }

    public ForceSide Ours { get; }

    public ForceSide Theirs { get; }

    /// <summary>The number of exchanges started so far.</summary>
    public int TurnCount
    {
        set
        {
            TurnLabel.Text = $"{value}";
            medal.Scale = 1.2f;
            medal.ScaleTo(1, Motion.Value).With(Ease.OutBack);
        }
    }
}
