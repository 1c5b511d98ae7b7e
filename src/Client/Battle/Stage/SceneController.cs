using System.Collections;
using System.Globalization;
using System.Numerics;
using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.App;
using Vellmarch.Client.Audio;
using Vellmarch.Client.Ui.Effects;
using Vellmarch.Client.Ui.Messages;
using Vellmarch.Client.Ui.Overlays;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.World;
using Vellmarch.Session.Data;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;
using Vellmarch.Skin;
using Vellmarch.Skin.Land;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Runs a battle: it owns the field and the units, lets the sides take turns, and shows what the rules decide.</summary>
public sealed partial class SceneController : Component
{
    private const string OwnMusic = "ally", TheirMusic = "enemy";

    private readonly QuestObject quest;
    private readonly QuestCondition conditions;
    private readonly BattleLogic rules;
    private readonly Dictionary<Unit, UnitFigure> figures = [];
    private readonly Panel signs = new() { Name = "signs", Width = Screen.LayoutWidth, Height = Screen.LayoutHeight };
    private BattleView view = null!;
    private StagePage page = null!;
    private Transition curtain = null!;
    private int lastID = 100;

    /// <summary>Everybody gets something at once; single words over each head would only cover each other.</summary>
    private bool isOpening;

    private SceneController(QuestObject quest)
    {
        this.quest = quest;
        Field = new Battlefield(quest);
        conditions = QuestCondition.Of(quest);
        gameState.TurnLimit = quest.MaxTurn;
        AliveTactics = new LiveTactics();
        AliveTactics.Stopped += _ => songEffect?.StopGiving();
        ClientBattleData data = new(ClientData.instance);
        rules = new BattleLogic(data, this, new Dice(ClientData.instance.stageCache?.id ?? 0));
        rules.SetQuest(quest);
        foreach (GameState.Turn side in (GameState.Turn[])[GameState.Turn.Player, GameState.Turn.Guest, GameState.Turn.Enemy])
            rules.SetSide(side, data.GetSideBonuses(side, quest));
    }

    public static SceneController? ins { get; private set; }

    public Battlefield Field { get; }

    /// <summary>What has to be done to win, in words.</summary>
    public string Goal => string.Join(". ", conditions.Conditions.Select(static one => Caption.Get($"Battle_goal_{(int)one.Type}", one.Type switch
    {
        QuestConditionType.Assassinate or QuestConditionType.DefendVIP => string.Join(", ", one.Values.Select(static id => Caption.GetUnitName(id))),
        _ => one.Values.FirstOrDefault().ToString(CultureInfo.InvariantCulture),
    })));

    /// <summary>A unit that the computer plays is on the move.</summary>
    public bool MoveAIHandling { get; private set; }

    public static void Build(Scene scene)
    {
        GlobalStates.currentMode = GlobalStates.Mode.StageMode;
        if (QuestPassData.Quest is not { } quest)
        {
            MySceneManager.SwitchScene(MySceneManager.Type.LOBBY);
            return;
        }
        // What the battle loads stays until it is over, in the place of what only the lobby needed.
        FileManager.PurgeLobbyBundles();
        FileManager.StartCacheAssetInBattle();
        if (PlayedBattle.IsWanted)
        {
            PlayedBattle.Build(scene, quest);
            return;
        }
        SceneController stage = new(quest);
        Landscape land = Landscape.Make(stage.Field.Plan);
        LandRenderer ground = new() { Ground = land.Firm.ToMesh(), Liquids = land.Liquid.ToMesh(), Shadowed = new Extent(Vector3.Zero, new Vector3(quest.width, 3, quest.height)) };
        ground.Object.Position = Landscape.Corner;
        ground.Object.Add(new PlaceSound { Theme = stage.Field.Plan.Region.Theme });
        scene.Add(ground);
        stage.view = scene.Add(new BattleView(stage.Field));
        scene.Add(new ZoneSigns(stage.Zones, stage.Field, stage.rules.Tables.GetBuff));
        scene.Add(stage.signs);
        MessageBox.AddTo(scene);
        stage.curtain = scene.Add(new Transition());
        stage.page = scene.Add(new StagePage(stage));
        scene.Add(stage);
        scene.Add(new ScreenLight());
    }

    protected override void OnStarted()
    {
        ins = this;
        SetUp();
        FXCallback.Stage = view;
        PlayMusic(OwnMusic);
        curtain.FadeIn();
        StartRoutine("battle", Run());
    }

    protected override void OnDestroyed()
    {
        FileManager.StopCacheAssetInBattle();
        FileManager.ClearCacheAssetInBattle();
        if (FXCallback.Stage == view)
            FXCallback.Stage = null;
    }

    private IEnumerator Run()
    {
        yield return Wait.Seconds(0.6f);
        yield return BringSkillsIn();
        while (true)
        {
            yield return page.Announce(GameState.Turn.Player);
            yield return LetPlayerAct();
            if (IsOver)
                break;
            foreach (GameState.Turn side in (GameState.Turn[])[GameState.Turn.Guest, GameState.Turn.Neutral, GameState.Turn.Enemy])
            {
                if (IsOver || !Units.Exists(unit => unit.Team == (int)side))
                    continue;
                gameState.ChangeTurn(side);
                if (side != GameState.Turn.Guest)
                    PlayMusic(TheirMusic);
                yield return page.Announce(side);
                foreach (Unit unit in Units.Where(unit => unit.Team == (int)side).ToArray())
                {
                    while (!IsOver && unit is { HP: > 0, IsActived: false })
                        yield return ActAlone(unit);
                }
            }
            if (IsOver)
                break;
            yield return BeginNextTurn();
            if (IsOver)
                break;
        }
        yield return End(conditions.CheckConditions(this, out _) == QuestCondition.Outcome.Won);
    }

    /// <summary>Before the first turn: what devotion, jewels and passive skills bring along.</summary>
    private IEnumerator BringSkillsIn()
    {
        isOpening = true;
        rules.GiveStartBuffs();
        foreach (Unit unit in rules.GetStartingUnits(quest, new StageSettingData()))
        {
            view.LookAt(Field.PlaceOf(unit.gridPos));
            page.Tell(Caption.Get("Battle_deed", Caption.GetUnitName(unit.UnitID), unit.passiveSkills.name));
            yield return Wait.Seconds(0.4f);
            rules.TriggerPSkill(unit);
            yield return Wait.Seconds(0.5f);
        }
        page.Tell("");
        foreach (Unit unit in Units)
            rules.TriggerDefenderPSkill(unit);
        isOpening = false;
    }

    private bool IsOver => conditions.CheckConditions(this, out _) != QuestCondition.Outcome.GoingOn;

    /// <summary>A stage with music of its own keeps it; on the others each side has its own.</summary>
    private void PlayMusic(string sideMusic)
    {
        string music = quest.BGM is { Length: > 0 } own ? own : sideMusic;
        if (music != MusicManager.current)
            MusicManager.play(music, 1, 1);
    }

    private IEnumerator BeginNextTurn()
    {
        gameState.TurnCount++;
        CurrentTurnDeadUnits.Clear();
        foreach (Unit unit in Units)
        {
            if (unit.chasePoint < 1)
                unit.ResetChasePoint();
            unit.ClearCastRestrictionsTimeAll();
            unit.ExcuteCD();
            unit.IsActived = false;
        }
        foreach (BattleLogic.HealthChange change in rules.HandleBuffAndPassive())
        {
            if (change.Amount == 0 || figures.GetValueOrDefault(change.Unit) is not { } figure)
                continue;
            figure.Say(change.Amount.ToString("+0;-0", CultureInfo.InvariantCulture), change.Amount > 0 ? Palette.Jade : Palette.Paper);
            figure.Refresh();
            yield return Wait.Seconds(BetweenHits);
        }
        foreach (Unit fallen in Units.Where(static unit => unit.HP < 1).ToArray())
            fallen.Death();
        foreach (UnitFigure figure in figures.Values)
            figure.Refresh();
        yield return LetJoin();
        gameState.ChangeTurn(GameState.Turn.Player);
        PlayMusic(OwnMusic);
        yield return Wait.Seconds(0.2f);
    }
}
