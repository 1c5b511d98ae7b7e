using Vellmarch.Client.Battle.Raids;

namespace Vellmarch.Client.Battle.Hud;

public sealed partial class OrderHud
{
    private const float BelowState = 84, BelowBoss = 140, KeysFoot = 16, LowGift = KeysFoot + 85, HighGift = KeysFoot + 112;

    /// <summary>The middle of the room between the unit's card and the key that ends the turn.</summary>
    private const float KeysMiddle = 128;

    private Widget orders = null!;

    /// <summary>The place of the unit's card, even while the card is hidden.</summary>
    private Widget unitPlace = null!;

    public OrderPanel Order { get; private set; } = null!;

    public MoralePanel State { get; private set; } = null!;

    public BossBar Boss { get; private set; } = null!;

    public ChestRow Chests { get; private set; } = null!;

    public BattlePanel Unit { get; private set; } = null!;

    /// <summary>Lists the effects on the unit of the card, when the player presses on them there.</summary>
    public BuffViewPanel UnitEffects { get; private set; } = null!;

    public ActionRow Actions { get; private set; } = null!;

    public GiftKey Gift { get; private set; } = null!;

    public GiftKey Form { get; private set; } = null!;

    public ForecastPanel Forecast { get; private set; } = null!;

    public EnamelButton EndTurn { get; private set; } = null!;

    /// <summary>The actions that the player has left, in stages that limit them.</summary>
    public Label ActionsLeft { get; private set; } = null!;

    protected override void AddPanels()
    {
        Children.Add(Order = new OrderPanel { Name = "order", Parts = { Corner(left: Edge, top: Top) } });
        Children.Add(State = new MoralePanel { Name = "state", Parts = { Corner(top: Top) } });
        Children.Add(Boss = new BossBar { Name = "boss", Parts = { Corner(top: BelowState) } });
        Children.Add(Chests = new ChestRow { Name = "chests", Parts = { Corner(right: Edge, top: Top + 58) } });
        Unit = new BattlePanel { Name = "unit" };
        Children.Add(unitPlace = new Widget
        {
            Name = "card", Size = Unit.Size, Pivot = Unit.Pivot, Parts = { Corner(left: Edge, bottom: Edge) }, Children = { Unit },
        });
        Children.Add(UnitEffects = new BuffViewPanel { Name = "unit's effects", Parts = { AboveCard } });
        Children.Add(orders = new Widget
        {
            Name = "orders", Size = Vector2.Zero, Parts = { Corner(bottom: 0) },
            Children =
            {
                (Gift = new GiftKey { Name = "gift", Icon = "HandHeart", Position = new Vector2(-222, LowGift) }),
                (Form = new GiftKey { Name = "form", Icon = "AccountSwitch", Position = new Vector2(-222, KeysFoot + 35) }),
                (Actions = new ActionRow { Name = "skills", Width = 590, Position = new Vector2(KeysMiddle, KeysFoot) }),
            },
        });
        Children.Add(EndTurn = new EnamelButton
        {
            Name = "end turn", Enamel = Enamel.Gold, Caption = "Battle_endTurn", Width = 170, Height = 62,
            Parts =
            {
                Corner(right: Edge, bottom: Edge),
                new Tooltip { Title = Caption.Get("Battle_endTurn"), Text = Caption.Get("Battle_endTurnNote") },
            },
        });
        Children.Add(ActionsLeft = new Label
        {
            Name = "actions left", Style = Lettering.Strong.In(Palette.Gleam).Outlined(), Pivot = Pivot.BottomRight,
            // It has two lines, since one would reach over the keys in a small window.
            Width = 240, Wraps = true, Fit = TextFit.Grow, Align = new Vector2(1, 0),
            Parts = { Corner(right: Edge, bottom: Edge + EndTurn.Height + 8) },
        });
        AddSkip();
        if (stage.Shared is { } shared)
        {
            Children.Add(new RaidHud(this, stage, shared));
            Keys.LeaveOutSpeeds();
        }
        Children.Add(Forecast = new ForecastPanel { Name = "forecast" });
    }
}
