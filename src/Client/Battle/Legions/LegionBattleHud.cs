using Vellmarch.Client.Battle.Hud;

namespace Vellmarch.Client.Battle.Legions;

/// <summary>
/// The interface of a legion battle. The legions fight by themselves; the player only calls the commanders' skills and sets the speed.
/// </summary>
public sealed class LegionBattleHud : Panel
{
    private const float Edge = 16, Top = 14, CallGap = 10, SkipHeight = 62, NumberRoom = 24;

    public LegionBattleHud()
    {
        (Name, Width, Height) = ("legion battle", Screen.LayoutWidth, Screen.LayoutHeight);
        Vector2 first = new(LegionCallKey.KeyWidth / 2, LegionCallKey.KeyHeight / 2);
        Children.Add(Forces = new ForcesPanel { Name = "forces", Parts = { BattleHud.Corner(top: Top) } });
        Children.Add(Hints = new UIPSkillPanel { Name = "passive skills", Parts = { BattleHud.Corner(left: Edge, top: Top + 116) } });
        Children.Add(new Widget
        {
            Name = "calls", Size = Vector2.Zero, Parts = { BattleHud.Corner(left: Edge, bottom: Edge) },
            Children =
            {
                (Leader = new LegionCallKey { Name = "leader", Position = first }),
                (Adviser = new LegionCallKey { Name = "adviser", Position = first + new Vector2(LegionCallKey.KeyWidth + CallGap, 0) }),
            },
        });
        Children.Add(Keys = new BattleKeys
        {
            Name = "battle keys", Parts = { BattleHud.Corner(right: Edge, bottom: Edge + SkipHeight + 10) },
        });
        Keys.Auto.Icon = "Pause";
        Children.Add(Skip = new TealButton
        {
            Name = "skip", Caption = "LegionBattle_skip", Icon = "SkipForward", Width = Keys.Width - 10, Height = SkipHeight,
            Parts = { BattleHud.Corner(right: Edge, bottom: Edge) },
        });
        Children.Add(CutIn = new UnitCutScene { Name = "cut-in" });
        CutIn.Hide();
    }

    /// <summary>The areas that the interface covers, with room for the numbers over the units.</summary>
    public IEnumerable<Box> Bars => [Forces.WorldBox.Inset(0, -NumberRoom), Leader.WorldBox, Adviser.WorldBox, Keys.WorldBox, Skip.WorldBox];

    public ForcesPanel Forces { get; }

    public UIPSkillPanel Hints { get; }

    public LegionCallKey Leader { get; }

    public LegionCallKey Adviser { get; }

    /// <summary>The battle keys. The first one pauses the battle here, instead of starting automatic play.</summary>
    public BattleKeys Keys { get; }

    public TealButton Skip { get; }

    /// <summary>Announces a commander's skill.</summary>
    public UnitCutScene CutIn { get; }
}
