using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Field;
using Vellmarch.Client.Battle.Hud;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Shared.Tables.Battle;
using Input = Vellmarch.Engine.Interface.Keys;

namespace Vellmarch.Client.Battle.Legions;

/// <summary>
/// The interface of a legion battle: both legions, the keys for the commanders' skills, and the key that skips the rest.
/// </summary>
public sealed class LegionBattleHud : BattleHud
{
    private const float CallGap = 10, SkipWidth = 282, SkipHeight = 62, NumberRoom = 24;

    /// <summary>The height below the battle's other keys, which stand at the lower edge here.</summary>
    private const float KeysFoot = 88;

    private readonly LegionBattleController controller;
    private readonly List<LegionCallKey> calls = [];
    private Widget callsPlace = null!;

    public LegionBattleHud(SceneController stage, LegionBattleController controller) : base(stage)
    {
        this.controller = controller;
        foreach ((int place, UnitSaveData commander) in controller.Battle.GetCasters(Faction.Player).Index())
        {
            if (commander.ID >= 0)
                callsPlace.Children.Add(MakeKey(place, commander.ID));
        }
        Setup(Forces.Ours, Faction.Player, Caption.Get($"Legion_TeamName_{controller.Battle.LegionOf(Faction.Player).number}"));
        Setup(Forces.Theirs, Faction.Enemy, Caption.Get(controller.Battle.quest.name ?? ""));
        (keysPlace.Top, keysPlace.Bottom) = (null, new Edge(0, KeysFoot));
        menuPlace.Top = new Edge(1, -Head);
        Keys.ShowForLegions();
        Menu.LeaveOutAutomaticPlay();
        // The battle can also be paused while a cut-in is shown.
        Keys.Object.Order = CutIn.Object.Order;
        ShowSpirit();
        ShowTurn(stage.Battle.gameState.TurnCount);
    }

    public ForcesPanel Forces { get; private set; } = null!;

    public TealButton Skip { get; private set; } = null!;

    /// <summary>The areas that the panels cover, with room for the numbers over the units.</summary>
    public override IEnumerable<Box> Bars =>
        [Forces.WorldBox.Inset(0, -NumberRoom), .. calls.Select(static key => key.WorldBox), Skip.WorldBox, Keys.WorldBox];

    public override float Head => 136;

    /// <summary>Legions have a speed of their own, since calls must be given in time.</summary>
    protected override string SpeedFlag => "LegionSpeedIdx";

    public override void ShowTurn(int number) => Forces.TurnCount = number;

    public override void Refresh(SeenUnit unit) => ShowHealth();

    /// <summary>Updates the legions' health, which is that of the units as shown.</summary>
    public void ShowHealth()
    {
        int ours = HealthOf(isFoe: false), theirs = HealthOf(isFoe: true);
        Forces.Ours.ShowHealth(ours);
        Forces.Theirs.ShowHealth(theirs);
        Forces.ShowLead(Forces.Ours.Strength - Forces.Theirs.Strength);

        int HealthOf(bool isFoe) =>
            stage.Figures.Where(figure => figure.Unit.IsFoe == isFoe).Sum(static figure => Math.Max(0, figure.Unit.HP));
    }

    /// <summary>Updates the legions' Spirit, and what their commanders can do with it.</summary>
    public override void ShowSpirit()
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

    protected override void AddPanels()
    {
        Children.Add(Forces = new ForcesPanel { Name = "forces", Parts = { Corner(top: Top) } });
        Children.Add(callsPlace = new Widget { Name = "calls", Size = Vector2.Zero, Parts = { Corner(left: Edge, bottom: Edge) } });
        Children.Add(Skip = new TealButton
        {
            Name = "skip", Caption = "LegionBattle_skip", Icon = "SkipForward", Width = SkipWidth, Height = SkipHeight,
            Parts = { Corner(right: Edge, bottom: Edge) }, Clicked = stage.UseLegionSkip,
        });
    }

    protected override void OnUpdate()
    {
        (Keys.IsAuto, Keys.Auto.Icon) = (controller.isPause, controller.isPause ? "Play" : "Pause");
        // The last exchange is still shown when the battle is over.
        Skip.Enabled = !controller.Battle.IsOver;
        base.OnUpdate();
    }

    protected override void ListenToKeys()
    {
        if (Input.WentDown(Key.Space))
            ToggleAuto();
        else if (Input.WentDown(Key.Enter))
            Skip.Click();
        foreach (LegionCallKey key in calls.Where(static key => Input.WentDown(Key.Digit1 + key.Place)))
            Call(key.Place);
        base.ListenToKeys();
    }

    /// <summary>The battle always runs by itself, so the player pauses it, or lets it go on.</summary>
    protected override void ToggleAuto()
    {
        ButtonSFX.Switch();
        if (controller.isPause)
            controller.Resume();
        else
            controller.Pause();
    }

    /// <summary>Calls a commander's skill, or cancels the call.</summary>
    /// <param name="place">0 for the leader, 1 for the adviser.</param>
    private void Call(int place)
    {
        if (controller.Call(place))
            ButtonSFX.Switch();
        else
            ButtonSFX.Cancel();
        ShowSpirit();
    }

    private LegionCallKey MakeKey(int place, int commander)
    {
        float left = calls.Count * (LegionCallKey.KeyWidth + CallGap);
        LegionCallKey key = new(place, commander)
        {
            Name = place == 0 ? "leader" : "adviser", TakesBack = true, Clicked = () => Call(place),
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
            controller.Battle.HealthAtStart(faction),
            Math.Max(controller.Battle.HealthAtStart(Faction.Player), controller.Battle.HealthAtStart(Faction.Enemy)));
    }
}
