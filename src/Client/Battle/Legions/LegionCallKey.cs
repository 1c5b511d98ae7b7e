using Vellmarch.Client.Battle.Hud;

namespace Vellmarch.Client.Battle.Legions;

/// <summary>The key for a commander's skill. A press calls it for the next exchange; a second press cancels that.</summary>
public sealed class LegionCallKey : Slip
{
    public const float KeyWidth = 316, KeyHeight = 100;

    private const float Words = 96 - KeyWidth / 2, TextWidth = 204;

    private readonly GoodsFrame face;
    private readonly Label title, about;
    private readonly IconLabel state;
    private readonly Ribbon called;
    private readonly Tooltip note;

    /// <param name="place">The commander's place in the legion: 0 for the leader, 1 for the adviser.</param>
    /// <param name="commander">The commander's kind.</param>
    public LegionCallKey(int place, int commander)
    {
        (Place, Commander) = (place, commander);
        (Width, Height) = (KeyWidth, KeyHeight);
        Children.Add(face = new GoodsFrame
        {
            Name = "commander", Width = 78, Height = 78, Touchable = false, Position = new Vector2(50 - KeyWidth / 2, 0),
        });
        Children.Add(title = Line("skill", Lettering.Heading.At(21), 32));
        Children.Add(about = Line("about", Lettering.Small.At(14), 3));
        (about.Wraps, about.Height) = (true, 36);
        Children.Add(state = new IconLabel
        {
            Name = "state", Style = Lettering.Strong.At(15), Pivot = Pivot.Left, Position = new Vector2(Words, -32),
        });
        Children.Add(called = new Ribbon
        {
            Name = "called", Caption = "LegionBattle_called", IsGold = true, Height = 28,
            Position = new Vector2(KeyWidth / 2 - 70, KeyHeight / 2 + 8),
        });
        Children.Add(new Sprite
        {
            Name = "key", SpriteName = "panel.slip", Width = 26, Height = 26, Touchable = false,
            Position = new Vector2(20 - KeyWidth / 2, KeyHeight / 2 - 18),
            Children = { new Label { Name = "number", Text = $"{place + 1}", Style = Lettering.Strong.At(16) } },
        });
        GoodsDetails order = SkillDetails.OfOrder(ClientData.GetUnitData(commander));
        Parts.Add(note = new Tooltip
        {
            Title = order.Name, Text = order.Info,
            Facts = [("Account", Caption.GetUnitName(commander)), ("Keyboard", Caption.Get("LegionBattle_callNote", $"{place + 1}"))],
        });
        face.ShowGoods(Goods.Unit(commander));
        (title.Text, about.Text) = (order.Name, Caption.GetLegionSkillInfoByUnitID(commander));
    }

    public int Place { get; }

    public int Commander { get; }

    /// <param name="rest">The exchanges until the skill can be called again.</param>
    /// <param name="cost">The Spirit that the skill costs.</param>
    /// <param name="spirit">The Spirit that the legion has.</param>
    public void Show(int rest, int cost, int spirit, bool isCalled)
    {
        (state.Icon, state.Text) = rest > 0 ? ("TimerSand", Caption.Get("LegionBattle_rests", $"{rest}"))
            : cost > spirit ? ("AlertCircle", Caption.Get("LegionBattle_short", $"{cost}", $"{spirit}"))
            : ("Fire", cost > 0 ? Caption.Get("LegionBattle_cost", $"{cost}") : Caption.Get("LegionBattle_free"));
        bool isReady = rest == 0 && cost <= spirit;
        note.WhyNot = isReady ? "" : state.Text;
        state.Color = isReady ? Palette.Umber : Palette.Brick;
        // The text stays readable, since the player waits for the skill.
        face.Enabled = isReady;
        Alpha = isReady ? 1 : 0.9f;
        IsChosen = isCalled;
        called.SetShown(isCalled);
    }

    private static Label Line(string name, Engine.Interface.Text.TextStyle style, float y) => new()
    {
        Name = name, Style = style, Width = TextWidth, Align = new Vector2(0, 0.5f), Pivot = Pivot.Left, Position = new Vector2(Words, y),
    };
}
