namespace Vellmarch.Client.Battle.Hud;

public abstract partial class BattleHud
{
    private protected const float Edge = 16, Top = 14;
    private const float BelowOrder = 152, Gap = 6;

    private protected readonly Anchor keysPlace = Corner(right: Edge, top: Top), menuPlace = Corner(right: Edge, top: Top + 62);
    private readonly Anchor bannerPlace = Corner(top: Top), hintsPlace = Corner(left: Edge, top: BelowOrder);

    private Blocker beside = null!;

    /// <summary>The place of the hint.</summary>
    private protected Widget words = null!;

    public BattleKeys Keys { get; private set; } = null!;

    public UIThinkingTime Time { get; private set; } = null!;

    public UIPSkillPanel Hints { get; private set; } = null!;

    public QuestMenu Menu { get; private set; } = null!;

    public RelationPanel Help { get; private set; } = null!;

    public TotalComboPanel Combo { get; private set; } = null!;

    public SkillBoard Deed { get; private set; } = null!;

    /// <summary>The list of effects that the player has opened over the field.</summary>
    public BuffViewPanel Effects { get; private set; } = null!;

    public ActionNote About { get; private set; } = null!;

    public Label Hint { get; private set; } = null!;

    public TurnBanner Banner { get; private set; } = null!;

    public VictoryTitle Victory { get; private set; } = null!;

    public UnitCutScene CutIn { get; private set; } = null!;

    /// <summary>Adds the panels that only this kind of battle has. It runs before the constructor.</summary>
    protected abstract void AddPanels();

    private void Build()
    {
        (Width, Height) = (Screen.LayoutWidth, Screen.LayoutHeight);
        Children.Add(Keys = new BattleKeys { Name = "battle keys", Parts = { keysPlace } });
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
        AddPanels();
        Children.Add(words = new Widget
        {
            Name = "words", Size = Vector2.Zero, Parts = { Corner(bottom: 0) },
            Children =
            {
                (Hint = new Label
                {
                    Name = "hint", Style = Lettering.Strong.In(Palette.Paper).Outlined(), Width = 640, Position = new Vector2(128, 160),
                }),
            },
        });
        Children.Add(Banner = new TurnBanner { Name = "banner", Parts = { bannerPlace } });
        Children.Add(Victory = new VictoryTitle { Name = "victory", Parts = { new Anchor { Top = new Edge(0.74f) } } });
        Children.Add(About = new ActionNote { Name = "about" });
        Children.Add(CutIn = new UnitCutScene { Name = "cut-in" });
        // What the player opens covers all keys of the battle.
        Children.Add(beside = new Blocker { Name = "beside", GivesPause = false, Clicked = CloseMenu });
        Children.Add(Effects = new BuffViewPanel { Name = "effects", Parts = { AboveCard } });
        Children.Add(Menu = new QuestMenu { Name = "quest menu", Parts = { menuPlace } });
        Children.Add(Help = new RelationPanel(stage.Battle.IsLegion)
        {
            Name = "relations", Closed = CloseMenu, EffectsWanted = ShowEveryEffect,
        });
    }

    /// <summary>The place above the unit's card.</summary>
    private protected static Anchor AboveCard => Corner(left: Edge, bottom: Edge + 132);

    /// <summary>An anchor that keeps the given distances from the edges of the window.</summary>
    internal static Anchor Corner(float? left = null, float? right = null, float? top = null, float? bottom = null) => new()
    {
        Left = left is { } a ? new Edge(0, a) : null, Right = right is { } b ? new Edge(1, -b) : null,
        Top = top is { } c ? new Edge(1, -c) : null, Bottom = bottom is { } d ? new Edge(0, d) : null,
    };
}
