using Vellmarch.Client.Battle.Raids;

namespace Vellmarch.Client.Battle.Hud;

public sealed partial class BattleHud
{
    private const float Edge = 16, Top = 14, BelowState = 84, BelowBoss = 140, BelowOrder = 144, KeysFoot = 16, NoteFoot = 140,
        LowGift = KeysFoot + 85, HighGift = KeysFoot + 112;

    /// <summary>The middle of the room between the unit's card and the key that ends the turn.</summary>
    private const float KeysMiddle = 108;

    private readonly Anchor bannerPlace = Corner(top: BelowState), hintsPlace = Corner(left: Edge, top: BelowOrder);

    private readonly Anchor keysPlace = Corner(right: Edge, top: Top), menuPlace = Corner(right: Edge, top: Top + 62);

    private Blocker beside = null!;
    private Widget orders = null!;

    /// <summary>The place of the unit's card, even while the card is hidden.</summary>
    private Widget unitPlace = null!;

    public OrderPanel Order { get; private set; } = null!;

    public MoralePanel State { get; private set; } = null!;

    public BossBar Boss { get; private set; } = null!;

    public BattleKeys Keys { get; private set; } = null!;

    public ChestRow Chests { get; private set; } = null!;

    public UIThinkingTime Time { get; private set; } = null!;

    public UIPSkillPanel Hints { get; private set; } = null!;

    public QuestMenu Menu { get; private set; } = null!;

    public RelationPanel Help { get; private set; } = null!;

    public TotalComboPanel Combo { get; private set; } = null!;

    public SkillBoard Deed { get; private set; } = null!;

    public BattlePanel Unit { get; private set; } = null!;

    public BuffViewPanel Effects { get; private set; } = null!;

    public ActionRow Actions { get; private set; } = null!;

    public GiftKey Gift { get; private set; } = null!;

    public GiftKey Form { get; private set; } = null!;

    public ActionNote About { get; private set; } = null!;

    public ForecastPanel Forecast { get; private set; } = null!;

    public Label Hint { get; private set; } = null!;

    public EnamelButton EndTurn { get; private set; } = null!;

    /// <summary>The actions that the player has left, in stages that limit them.</summary>
    public Label ActionsLeft { get; private set; } = null!;

    public TurnBanner Banner { get; private set; } = null!;

    public VictoryTitle Victory { get; private set; } = null!;

    public UnitCutScene CutIn { get; private set; } = null!;

    private void Build()
    {
        (Width, Height) = (Screen.LayoutWidth, Screen.LayoutHeight);
        Children.Add(Order = new OrderPanel { Name = "order", Parts = { Corner(left: Edge, top: Top) } });
        Children.Add(State = new MoralePanel { Name = "state", Parts = { Corner(top: Top) } });
        Children.Add(Boss = new BossBar { Name = "boss", Parts = { Corner(top: BelowState) } });
        Children.Add(Keys = new BattleKeys { Name = "battle keys", Parts = { keysPlace } });
        Children.Add(Chests = new ChestRow { Name = "chests", Parts = { Corner(right: Edge, top: Top + 58) } });
        Children.Add(Time = new UIThinkingTime { Name = "time", Parts = { Corner(left: Edge, top: BelowOrder) } });
        Children.Add(Hints = new UIPSkillPanel { Name = "passive skills", Parts = { hintsPlace } });
        Children.Add(Combo = new TotalComboPanel
        {
            Name = "combo", Parts = { new Anchor { Right = new Edge(1, -Edge), Top = new Edge(0.62f) } },
        });
        Children.Add(new Widget
        {
            Name = "deeds", Size = Vector2.Zero, Parts = { Corner(bottom: Edge) }, Children = { (Deed = new SkillBoard { Name = "deed" }) },
        });
        Unit = new BattlePanel { Name = "unit" };
        Children.Add(unitPlace = new Widget
        {
            Name = "card", Size = Unit.Size, Pivot = Unit.Pivot, Parts = { Corner(left: Edge, bottom: Edge) }, Children = { Unit },
        });
        Children.Add(orders = new Widget
        {
            Name = "orders", Size = Vector2.Zero, Parts = { Corner(bottom: 0) },
            Children =
            {
                (Gift = new GiftKey { Name = "gift", Icon = "HandHeart", Position = new Vector2(-222, LowGift) }),
                (Form = new GiftKey { Name = "form", Icon = "AccountSwitch", Position = new Vector2(-222, KeysFoot + 35) }),
                (Actions = new ActionRow { Name = "skills", Width = 590, Position = new Vector2(KeysMiddle + 20, KeysFoot) }),
                (Hint = new Label
                {
                    Name = "hint", Style = Lettering.Strong.In(Palette.Paper).Outlined(), Width = 520,
                    Position = new Vector2(KeysMiddle + 20, NoteFoot + 12),
                }),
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
            Parts = { Corner(right: Edge, bottom: Edge + EndTurn.Height + 8) },
        });
        AddSkip();
        if (stage.Shared is { } shared)
        {
            Children.Add(new RaidHud(stage, shared));
            Keys.LeaveOutSpeeds();
        }
        Children.Add(Banner = new TurnBanner { Name = "banner", Parts = { bannerPlace } });
        Children.Add(Victory = new VictoryTitle { Name = "victory", Parts = { new Anchor { Top = new Edge(0.74f) } } });
        Children.Add(Forecast = new ForecastPanel { Name = "forecast" });
        Children.Add(About = new ActionNote { Name = "about" });
        Children.Add(CutIn = new UnitCutScene { Name = "cut-in" });
        // What the player opens covers all keys of the battle.
        Children.Add(beside = new Blocker { Name = "beside", GivesPause = false, Clicked = CloseMenu });
        Children.Add(Effects = new BuffViewPanel { Name = "effects", Parts = { Corner(left: Edge, bottom: Edge + 132) } });
        Children.Add(Menu = new QuestMenu { Name = "quest menu", Parts = { menuPlace } });
        Children.Add(Help = new RelationPanel(stage.Battle.IsLegion)
        {
            Name = "relations", Closed = CloseMenu, EffectsWanted = ShowEveryEffect,
        });
    }

    /// <summary>An anchor that keeps the given distances from the edges of the window.</summary>
    internal static Anchor Corner(float? left = null, float? right = null, float? top = null, float? bottom = null) => new()
    {
        Left = left is { } a ? new Edge(0, a) : null, Right = right is { } b ? new Edge(1, -b) : null,
        Top = top is { } c ? new Edge(1, -c) : null, Bottom = bottom is { } d ? new Edge(0, d) : null,
    };
}
