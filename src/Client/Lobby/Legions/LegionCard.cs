using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Legions;

/// <summary>A legion to choose: its leader, its health, the price of a march, and its troops.</summary>
public sealed class LegionCard : Slip
{
    private readonly GoodsFrame leaderUnitsCard;
    private readonly Label titleLabel, reason;
    private readonly IconLabel powerLabel, costLabel;
    private readonly TroopFaces corpsSprites;
    private readonly Sprite tick;

    public LegionCard()
    {
        (Width, Height, DisabledColor) = (620, 98, new Color(0.88f, 0.85f, 0.79f));
        float words = 104 - Width / 2;
        Children.Add(leaderUnitsCard = new GoodsFrame
        {
            Name = "leader", Width = 78, Height = 78, Touchable = false, Position = new Vector2(52 - Width / 2, 0),
        });
        Children.Add(titleLabel = new Label
        {
            Name = "legion", Style = Lettering.Heading.At(24), Pivot = Pivot.Left, Position = new Vector2(words, 25),
        });
        Children.Add(powerLabel = Number("health", "Heart", Palette.Coral, 144));
        Children.Add(costLabel = Number("cost", "Bugle", Palette.Bronze, 224));
        Children.Add(corpsSprites = new TroopFaces(36) { Name = "troops", Position = new Vector2(words, -20) });
        Children.Add(reason = new Label
        {
            Name = "why not", Style = Lettering.Label.In(Palette.Brick) with { LineHeight = 1.2f }, Width = 110, Height = 44, Wraps = true,
            Align = new Vector2(1, 0.5f), Pivot = Pivot.Right, Position = new Vector2(Width / 2 - 18, -18),
        });
        Children.Add(tick = new Sprite
        {
            Name = "tick", SpriteName = "icon.CheckCircle", Width = 42, Height = 42, Color = Palette.Jade.Darker(0.1f),
            Position = new Vector2(Width / 2 - 40, 0),
        });
    }

    public CorpsOfLegionData? corpsOfLegionData { get; private set; }

    public bool isSelected
    {
        get => IsChosen;
        set
        {
            IsChosen = value;
            tick.SetShown(value);
        }
    }

    /// <param name="isMaxHP">Shows all troops with full health.</param>
    /// <param name="whyNot">The reason why the legion cannot be chosen; "" if it can.</param>
    /// <param name="health">The health of those who will fight.</param>
    /// <param name="cost">The price of its march; null for none.</param>
    public void Setup(CorpsOfLegionData legion, bool isMaxHP, string whyNot, int health, int? cost)
    {
        (corpsOfLegionData, Name) = (legion, $"legion {legion.legion}");
        titleLabel.Text = Caption.Get($"Legion_TeamName_{legion.legion}");
        TroopFaces.ShowLeader(leaderUnitsCard, legion.legion);
        powerLabel.Text = Written(health);
        costLabel.SetShown(cost is not null);
        costLabel.Text = Written(cost ?? 0);
        // An empty legion has neither.
        foreach (Label number in (Label[])[powerLabel, costLabel])
            number.SetShown(number.Text != Written(0));
        reason.Text = whyNot;
        Enabled = whyNot == "";
        corpsSprites.Show(legion, isMaxHP);
        isSelected = false;
    }

    private static IconLabel Number(string name, string icon, SkiaSharp.SKColor color, float end) => new()
    {
        Name = name, Icon = icon, IconColor = color, Style = Lettering.Number, Pivot = Pivot.Right, Position = new Vector2(end, 25),
    };
}
