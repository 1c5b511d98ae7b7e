using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Field;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Shared.Tables.Battle;
using Input = Vellmarch.Engine.Interface.Keys;

namespace Vellmarch.Client.Battle.Hud;

/// <summary>The interface of a battle in which the player gives orders to single units.</summary>
public sealed partial class OrderHud : BattleHud
{
    private const float BossRunsOut = 0.6f;

    /// <summary>How much is seen of a panel before which somebody acts, and how fast it clears.</summary>
    private const float Glass = 0.3f, Clearing = 0.25f;

    /// <summary>The unit on the card.</summary>
    private SeenUnit? shown;

    private Unit? boss;
    private int bossHealth;

    public OrderHud(SceneController stage) : base(stage)
    {
        foreach (Widget quiet in (Widget[])[Unit, UnitEffects, Gift, Form, Forecast])
            quiet.Hide();
        Unit.EffectsPressed = ToggleEffects;
        Gift.Clicked = stage.Input.SelectNaturalSkill;
        Form.Clicked = stage.Input.ChangeForm;
        EndTurn.Clicked = stage.Input.EndTurn;
        Order.Chosen = ChooseFromOrder;
        Order.BlessingChosen = TakeBlessing;
        State.Goal = StageGoals.InShort(stage.Battle.quest);
        if (!stage.AllowsAutoPlay)
            Keys.LockAuto(Caption.Get("Deploy_autoNever"));
        // In front of the hint, but behind the notes about keys.
        Forecast.Object.Order = About.Object.Order;
        // In front of all that comes by itself, but behind what the player opens over the whole battle.
        UnitEffects.Object.Order = CutIn.Object.Order;
        ShowChests();
        ShowBoss();
        ShowTurn(stage.Battle.gameState.TurnCount);
    }

    public override IEnumerable<Box> Bars =>
    [
        Order.WorldBox, State.WorldBox, .. Boss.IsShown() ? (Box[])[Boss.WorldBox] : [], Keys.WorldBox, EndTurn.WorldBox,
        unitPlace.WorldBox, Actions.WorldBox, .. Hints.Rows, .. Lesson.IsShown() ? (Box[])[Lesson!.WorldBox] : [],
    ];

    public override float Head => Boss.IsShown() ? BelowBoss : BelowState;

    protected override string SpeedFlag => "BattleSpeedIdx";

    /// <summary>Announces the start of a side's turn.</summary>
    public IEnumerator Announce(GameState.Turn side, int number)
    {
        ShowTurn(number);
        SystemSFX.Play("SFX/Trun");
        yield return Announce(side, Caption.Get(GameState.TurnCaptions[(int)side]), State.TurnText);
    }

    public override void ShowTurn(int number)
    {
        int last = StageGoals.TurnsOf(stage.Battle.quest);
        State.TurnText = Caption.Get("Battle_turnNumber", $"{Math.Min(number, last)}", $"{last}");
    }

    /// <summary>Whether the unit's card and its keys are there. Something else may need their place for a moment.</summary>
    public bool HasOrders
    {
        get => orders.IsShown();
        set
        {
            unitPlace.SetShown(value);
            orders.SetShown(value);
            words.SetShown(value);
        }
    }

    /// <summary>Shows a unit on the card.</summary>
    public void ShowUnit(SeenUnit? unit)
    {
        if (unit is { IsProp: true })
            unit = null;
        shown = unit;
        Unit.SetShown(unit is not null);
        if (unit is null)
        {
            UnitEffects.Hide();
            return;
        }
        List<Effect> effects = NotesOn(unit);
        Unit.Show(unit.UnitID, NameOf(unit.ID), LenderOf(unit), unit.Lv, unit.HP, unit.MaxHP, unit.Side, effects, unit.Look);
        if (UnitEffects.IsShown())
            UnitEffects.Show(effects);
    }

    /// <summary>Removes the card of a unit that has fallen.</summary>
    public void Forget(SeenUnit unit)
    {
        if (unit == shown)
            ShowUnit(null);
    }

    public override void Refresh(SeenUnit unit)
    {
        hasNews = true;
        if (unit.ID == boss?.UniqueBattleFieldID)
            ShowBoss(unit);
        if (unit == shown)
            ShowUnit(unit);
    }

    /// <summary>Shows the chests that were found and those still on the field, but none that a foe has taken.</summary>
    public void ShowChests()
    {
        (Chests.All, Chests.Found) = (stage.Battle.OpenedChest + stage.Battle.Chests.Count,
            [.. Enumerable.Range(0, stage.Battle.OpenedChest).Select(i => stage.Opened?.chest?.ElementAtOrDefault(i)?.Goods.Stars ?? 1)]);
        Chests.SetShown(Chests.All > 0);
    }

    /// <summary>Shows the health of the boss at the upper edge: an enemy that must be defeated, or else a large one.</summary>
    private void ShowBoss()
    {
        List<int> wanted = stage.Battle.questConditions.Conditions.Where(static one => one.Type == QuestConditionType.Assassinate)
            .SelectMany(static one => one.Values).ToList();
        boss = stage.Battle.Units.Find(unit => unit.GetFaction() == Faction.Enemy && wanted.Contains(unit.UnitID))
            ?? stage.Battle.Units.Find(static unit => unit.GetFaction() == Faction.Enemy && unit.size > 1);
        Boss.SetShown(boss is not null);
        if (boss is null)
            return;
        Boss.Setup(boss.UnitID, stage.Battle.NameOf(boss), stage.Visit.Kind.CountsDefeats ? HealthAtStart(boss) : null);
        Boss.Show(bossHealth = boss.HP, boss.HP, boss.MaxHP);
    }

    /// <summary>With which health a unit has begun this battle, which may be what others have left of it.</summary>
    private int HealthAtStart(Unit unit) =>
        stage.Battle.Settings.units.Find(one => one.ID == unit.UnitID && one.team == unit.Team)?.HP is > 0 and var health
            ? health : unit.MaxHP;

    /// <summary>Lets the boss's lost health run out slowly.</summary>
    private void ShowBoss(SeenUnit unit)
    {
        if (unit.HP <= 0)
            Boss.Hide();
        (int before, bossHealth) = (bossHealth, unit.HP);
        if (before != unit.HP)
            Tween.Value(Boss, "health", before, unit.HP, BossRunsOut, now => Boss.Show(unit.HP, (int)now, unit.MaxHP));
    }

    protected override void OnUpdate()
    {
        ShowOrders();
        // For good: nobody has asked for it when the same companion is chosen again.
        if (pressed.Choice != Choice)
            pressed = ("", default);
        base.OnUpdate();
    }

    protected override void ListenToKeys()
    {
        if (Input.WentDown(Key.Space) && SpaceSkips)
            skip.Click();
        else
            base.ListenToKeys();
    }

    protected override void ToggleAuto()
    {
        ButtonSFX.Switch();
        stage.ToggleAutoPlay();
    }

    /// <summary>While others act, their sign stands above the key that ends the turn.</summary>
    protected override bool IsTold(Tooltip note) => EndTurn.Enabled || note.Object != EndTurn.Object;

    private void ShowOrders()
    {
        EndTurn.Enabled = stage.Input.CanOrder || stage.Input.KeepsPresses;
        // What opens over them lets light through.
        if (!IsCleared)
            (Chests.Alpha, UnitEffects.Alpha) = (IsMenuOpen ? 0 : 1, Effects.IsShown() ? 0 : 1);
        ShowActionsLeft();
        OfferSkip();
        (State.Ours, State.Theirs) = (stage.MoraleOf(GameState.Turn.Player), stage.MoraleOf(GameState.Turn.Enemy));
        Keys.IsAuto = stage.IsAuto;
        SeeThrough(State);
        SeeThrough(Boss);
        if (hasNews)
            RefreshOrder();
    }

    /// <summary>Lets those be seen who stand behind a panel while an action is shown from close by.</summary>
    private void SeeThrough(Widget panel)
    {
        if (IsCleared)
            return;
        bool hides = stage.Actions.IsRunning
            && stage.Figures.Any(figure => figure.BoxIn(stage.View.Camera).Overlaps(panel.WorldBox));
        panel.Alpha = Easing.Approach(panel.Alpha, hides ? Glass : 1, Clock.RealDelta / Clearing);
    }

    /// <summary>Shows how many actions the player has left, in stages that limit them.</summary>
    private void ShowActionsLeft()
    {
        GameState state = stage.Battle.gameState;
        ActionsLeft.SetShown(state.playerActionRemain >= 0 && stage.ShownTurn == GameState.Turn.Player);
        if (!ActionsLeft.IsShown())
            return;
        string restored = state.playerActionRestorePerTurn > 0
            ? Caption.Get("Battle_actionsRestored", $"{state.playerActionRestorePerTurn}")
            : "";
        ActionsLeft.Text = Caption.Get("Battle_PlayerAction") + $"{state.playerActionRemain}{restored}";
    }

    private void ToggleEffects()
    {
        ButtonSFX.Click();
        if (UnitEffects.IsShown() || shown is null || NotesOn(shown) is not { Count: > 0 } effects)
        {
            UnitEffects.Hide();
            return;
        }
        UnitEffects.Show(effects);
        UnitEffects.Show();
    }
}
