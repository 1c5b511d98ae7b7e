using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Hud;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Battle.Legions;

/// <summary>The panels of a legion battle: both legions, the keys for the commanders' skills, and the key that skips the rest.</summary>
public sealed class LegionBattleHud : Panel
{
    /// <summary>The heights that the panels cover: at the upper edge, and below the battle's other keys.</summary>
    public const float Head = 136, KeysFoot = 88;

    private const float Edge = 16, Top = 14, CallGap = 10, SkipWidth = 282, SkipHeight = 62, NumberRoom = 24;

    private readonly SceneController stage;
    private readonly LegionBattleController controller;
    private readonly List<LegionCallKey> calls = [];

    public LegionBattleHud(SceneController stage, LegionBattleController controller)
    {
        (this.stage, this.controller) = (stage, controller);
        (Name, Width, Height) = ("legion battle", Screen.LayoutWidth, Screen.LayoutHeight);
        Children.Add(Forces = new ForcesPanel { Name = "forces", Parts = { BattleHud.Corner(top: Top) } });
        Widget keys = new() { Name = "calls", Size = Vector2.Zero, Parts = { BattleHud.Corner(left: Edge, bottom: Edge) } };
        Children.Add(keys);
        foreach ((int place, UnitSaveData commander) in controller.Battle.GetCasters(Faction.Player).Index())
        {
            if (commander.ID >= 0)
                keys.Children.Add(MakeKey(place));
        }
        Children.Add(Skip = new TealButton
        {
            Name = "skip", Caption = "LegionBattle_skip", Icon = "SkipForward", Width = SkipWidth, Height = SkipHeight,
            Parts = { BattleHud.Corner(right: Edge, bottom: Edge) },
            Clicked = () =>
            {
                ButtonSFX.Ok();
                stage.UseLegionSkip();
            },
        });
        Setup(Forces.Ours, Faction.Player, Caption.Get($"Legion_TeamName_{OwnSide.number}"));
        Setup(Forces.Theirs, Faction.Enemy, Caption.Get(controller.Battle.quest.name ?? ""));
    }

    /// <summary>The areas that the panels cover, with room for the numbers over the units.</summary>
    public IEnumerable<Box> Bars =>
        [Forces.WorldBox.Inset(0, -NumberRoom), .. calls.Select(static key => key.WorldBox), Skip.WorldBox];

    public ForcesPanel Forces { get; }

    public TealButton Skip { get; }

    private LegionSide OwnSide => controller.Battle.LegionOf(Faction.Player);

    /// <summary>Updates the legions' health, which is that of the units as shown.</summary>
    public void ShowHealth()
    {
        int ours = HealthOf(isFoe: false), theirs = HealthOf(isFoe: true);
        Forces.Ours.ShowHealth(ours);
        Forces.Theirs.ShowHealth(theirs);
        Forces.ShowLead(Forces.Ours.Share - Forces.Theirs.Share);

        int HealthOf(bool isFoe) =>
            stage.Figures.Where(figure => figure.Unit.IsFoe == isFoe).Sum(static figure => Math.Max(0, figure.Unit.HP));
    }

    /// <summary>Updates the legions' Spirit, and what their commanders can do with it.</summary>
    public void ShowSpirit()
    {
        Forces.Ours.Spirit = stage.MoraleOf(GameState.Turn.Player);
        Forces.Theirs.Spirit = stage.MoraleOf(GameState.Turn.Enemy);
        foreach (LegionCallKey key in calls)
        {
            key.Show(
                controller.Battle.GetLegionSkillCDTime(key.Commander, Faction.Player), controller.Battle.CostOf(key.Commander),
                controller.SpiritFor(key.Place), controller.IsCalled(key.Place));
        }
    }

    /// <summary>Calls a commander's skill, or cancels the call.</summary>
    /// <param name="place">0 for the leader, 1 for the adviser.</param>
    public void Call(int place)
    {
        if (controller.Call(place))
            ButtonSFX.Switch();
        else
            ButtonSFX.Cancel();
        ShowSpirit();
    }

    private LegionCallKey MakeKey(int place)
    {
        float left = calls.Count * (LegionCallKey.KeyWidth + CallGap);
        LegionCallKey key = new(place, controller.Battle.GetCasters(Faction.Player).ElementAt(place).ID)
        {
            Name = place == 0 ? "leader" : "adviser", Clicked = () => Call(place),
            Position = new Vector2(left + LegionCallKey.KeyWidth / 2, LegionCallKey.KeyHeight / 2),
        };
        calls.Add(key);
        return key;
    }

    private void Setup(ForceSide side, Faction faction, string name)
    {
        LegionSide legion = controller.Battle.LegionOf(faction);
        // Without a leader, the first of the troops shows its face.
        int first = controller.Battle.Units.Find(unit => unit.GetFaction() == faction)?.UnitID ?? -1;
        side.Setup(
            faction == Faction.Enemy && legion.avatar?.name is { Length: > 0 } player ? player : name,
            legion.commanders is [{ ID: >= 0 and var leader }, ..] ? leader : first, legion.avatar,
            controller.Battle.HealthAtStart(faction));
    }
}
