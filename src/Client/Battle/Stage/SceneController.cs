using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Actions;
using Vellmarch.Client.Battle.Field;
using Vellmarch.Client.Battle.Hud;
using Vellmarch.Client.Battle.Legions;
using Vellmarch.Client.Battle.Raids;
using Vellmarch.Engine.World;
using Vellmarch.Session.Net;
using Vellmarch.Shared;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Tables.Battle;
using Vellmarch.Skin.Land;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>
/// Runs and shows a battle: asks the leader of the next unit for orders, gives them to the battle, and shows the resulting events.
/// </summary>
public sealed partial class SceneController : Component, IEffectStage
{
    /// <summary>The routine that the battle runs in, up to its end.</summary>
    public const string Course = "battle";

    private const string OwnMusic = "ally", TheirMusic = "enemy";
    private const float GoalsStay = 4;

    private readonly StageMode mode;
    private readonly Panel signs = new() { Name = "signs", Width = Screen.LayoutWidth, Height = Screen.LayoutHeight };
    private readonly List<StageCommand> orders = [];
    private readonly LandRenderer ground;
    private readonly ComputerLeader computer;
    private readonly SharedLeader? together;

    /// <summary>The events to show before the first order.</summary>
    private readonly IReadOnlyList<Happening> opening;

    /// <summary>Whether the battle was already running when the scene opened.</summary>
    private readonly bool isResumed;

    /// <summary>Gives the orders of a battle that is played back; null in other battles.</summary>
    private RecordedBattle? record;

    /// <summary>A victory that the server has counted, but whose result the player has not seen; null in other battles.</summary>
    private SavedStage? counted;

    static SceneController() => Loop.AddReset(static () => ins = null);

    /// <param name="mode">The scene of the battle.</param>
    /// <param name="visit">The stage and the way to it.</param>
    /// <param name="battle">The battle to run and show.</param>
    /// <param name="opening">The events of the start; in a resumed battle, only the stories to play again.</param>
    private SceneController(
        StageMode mode, StageVisit visit, StageBattle battle, IReadOnlyList<Happening> opening, bool isResumed = false)
    {
        (this.mode, Visit, Battle, this.isResumed) = (mode, visit, battle, isResumed);
        // Stories come first: they tell what those on the field are there for.
        this.opening = [.. opening.OrderByDescending(static one => one is Happening.StoryDue)];
        stories = StoriesIn(opening);
        wasWon = ClientData.instance.userData?.IsQuestPass(visit.Area, visit.Stage) == true;
        (ClientData.Players.allyUserCache, ClientData.Players.allyAvatarCache) = (visit.Ally?.account, visit.Ally?.avatar);
        ClientData.Players.enemySympathy = battle.quest.enemySympathy;
        Field = new Battlefield(battle.quest);
        View = new AutoCamara(Field);
        Marks = new FieldMarks(Field);
        Zones = new ZoneSigns(Field, battle.Rules.Tables);
        Landscape land = Landscape.Make(Field.Plan);
        ground = new LandRenderer
        {
            Ground = land.Firm.ToMesh(), Liquids = land.Liquid.ToMesh(),
            Shadowed = new Extent(Vector3.Zero, new Vector3(battle.quest.width, 3, battle.quest.height)),
        };
        ground.Object.Position = Landscape.Corner;
        ground.Object.Add(new PlaceSound { Theme = Field.Plan.Region.Theme });
        Point[] spots = [.. battle.questConditions.Conditions
            .Where(static one => one.Type is QuestConditionType.OccupySpot or QuestConditionType.DefendSpot)
            .SelectMany(static one => QuestCondition.Cells(one.Values))];
        Lookout = new Lookout(Field, View, ground, land.Tops, () => Figures, Matters, () => spots.Concat(chests.Keys));
        ShownTurn = battle.gameState.CurrentTurn;
        Speech = new UnitSpeech(this, signs);
        Input = new StageInputHandler(this);
        computer = new ComputerLeader(battle, () => Input.FocusedUnit)
        {
            UsesSkills = battle.quest.isAutoPlay ? battle.quest.isAutoUseSkill : AutoPlayChoice.UsesSkills,
        };
        together = Shared is { } shared ? new SharedLeader(this, shared) : null;
        Legions = battle is LegionBattle war ? new LegionBattleController(this, war) : null;
        Ending = new StageEnding(this, mode);
        Hud = Legions is null ? new OrderHud(this) : new LegionBattleHud(this, Legions);
        Actions = new ActionCutscene(this);
        // The line above the keys would hide what lies there, such as a chest.
        View.Covered = () => Hud.Bars;
        View.Written = () => Legions is null ? [Hud.Hint.WorldBox] : [];
    }

    /// <summary>The current battle scene; null if there is none.</summary>
    public static SceneController? ins { get; private set; }

    /// <summary>The stage, and where the player goes afterwards.</summary>
    public StageVisit Visit { get; private set; }

    /// <summary>The stage as opened by the server; null for battles without the server.</summary>
    public StageCache? Opened => Visit.Kind.Counts ? ClientData.instance.stageCache : null;

    public StageBattle Battle { get; }

    /// <summary>Keeps a multiplayer battle the same on all machines; null for a single player.</summary>
    public MultiplayController? Shared => Visit.Shared;

    public Battlefield Field { get; }

    public AutoCamara View { get; }

    public FieldMarks Marks { get; }

    public Lookout Lookout { get; }

    public ZoneSigns Zones { get; }

    /// <summary>Shows the actions of units.</summary>
    public ActionCutscene Actions { get; }

    /// <summary>The player's clicks and keys.</summary>
    public StageInputHandler Input { get; }

    /// <summary>The speech bubbles and voices of the units.</summary>
    public UnitSpeech Speech { get; }

    /// <summary>The interface over the field.</summary>
    public BattleHud Hud { get; }

    /// <summary>The ways out of the battle.</summary>
    public StageEnding Ending { get; }

    /// <summary>The side whose turn is shown.</summary>
    public GameState.Turn ShownTurn { get; private set; }

    /// <summary>Whether the computer is moving a unit.</summary>
    public bool MoveAIHandling { get; private set; }

    /// <summary>Chooses the page of the lobby that opens after the battle.</summary>
    internal void LeadTo(string page) => Visit = Visit with { WayBack = page };

    /// <summary>Asks whether the player gives the battle up.</summary>
    public void AskRetreat() => mode.Exit();

    /// <summary>Asks the server while input is blocked.</summary>
    public IEnumerator Ask<T>(Request<T> request, Reply<T> reply) where T : class => mode.Ask(request, reply);

    (Vector3 Place, Quaternion Facing) IEffectStage.Find(Unit unit) => FigureOf(unit.UniqueBattleFieldID) is { } figure
        ? (figure.Object.Position, figure.Object.Rotation)
        : (Field.PlaceOf(unit.gridPos), Quaternion.Identity);

    Vector3 IEffectStage.Find(Point cell) => Field.PlaceOf(cell);

    void IEffectStage.Quake() => View.Shake();

    protected override void OnStarted()
    {
        ins = this;
        FXCallback.Stage = this;
        foreach (Component part in (Component[])[ground, View, Marks, Zones, Lookout, signs, Hud])
            Object.Scene!.Add(part);
        if (Legions is null)
            signs.Parts.Add(new PanelOrder(() => Figures, View.Camera, Matters, () => chests.Keys.Select(Field.PlaceOf)));
        PlaceThoseWhoStand();
        if (!Actions.Song.IsPlaying)
            PlayMusic(OwnMusic);
        StartRoutine(Course, Run());
    }

    protected override void OnUpdate()
    {
        Shared?.Update();
        Input.ListenAhead();
        WatchTime();
        if (Legions is not null)
            ListenToPresses();
    }

    protected override void OnDestroyed()
    {
        if (ins == this)
            ins = null;
        if (FXCallback.Stage == this)
            FXCallback.Stage = null;
    }

    private IEnumerator Run()
    {
        if (!isResumed)
            Legions?.LineUp();
        // The interface needs a frame to arrange itself.
        yield return null;
        View.ShowAll(imm: true);
        if (counted is { Gains: { } gains })
        {
            yield return Wait.Seconds(0.6f);
            Ending.ShowResult(gains);
            yield break;
        }
        // Saved now, so that a player who closes the window during the opening finds the battle again.
        Save();
        if (!IsAboutToTell)
            yield return Wait.Seconds(0.6f);
        AskForWeather(opening);
        StartRoutine("begin", Visit.Kind.OnEntered());
        StartRoutine("read ahead", StageAssets.ReadAhead(Battle));
        if (!isResumed)
            yield return Legions?.RunIn() ?? BeginAutoPlay();
        yield return Play(opening);
        if (!isResumed)
            yield return TellGoals();
        yield return GoOn();
    }

    /// <summary>Shows the goals of the stage until it has been won on that difficulty, since the bonuses differ.</summary>
    private IEnumerator TellGoals()
    {
        Speech.Remark(SpeakEvent.stage);
        // The menu tells the goals as well, and would close under a player who has opened it meanwhile.
        bool isKnown = ClientData.instance.userData?.QuestPassed(Visit.Area, Visit.Stage, Visit.Difficulty) == true;
        if (isKnown || !Visit.Kind.TellsGoals || IsAuto || Hud.IsMenuOpen)
            yield break;
        Hud.OpenMenu();
        for (float passed = 0f; passed < GoalsStay && Hud.IsMenuOpen; passed += Clock.RealDelta)
            yield return null;
        // The player may have gone on to the help.
        if (Hud.IsMenuOpen)
            Hud.CloseMenu();
    }

    /// <summary>Shows another try, from its first turn on.</summary>
    internal IEnumerator BeginAgain(IReadOnlyList<Happening> news)
    {
        ForgetWeather();
        // Saved at once, since the player has paid and must not lose the new try by closing the game.
        Save();
        startTime = null;
        Clear(isClear: false);
        Hud.ApplySpeed();
        // Where it was the players' turn already, none begins.
        Hud.ShowTurn(Battle.gameState.TurnCount);
        PlayMusic(OwnMusic);
        yield return Play(news);
        MarkGoals();
        yield return GoOn();
    }

    /// <summary>Hides the battle's panels, or shows them again.</summary>
    internal void Clear(bool isClear)
    {
        Hud.SetShown(!isClear);
        signs.SetShown(!isClear);
    }

    /// <summary>Whether the player leads a unit, points at it or aims at it.</summary>
    private bool Matters(UnitFigure figure) => figure.Unit.ID == Input.FocusedUnit?.UniqueBattleFieldID
        || (Lookout.PointedAt is { } cell && figure.Unit.Covers(cell)) || (Input.TargetedCell is { } target && figure.Unit.Covers(target));

    /// <summary>Carries out orders and shows their results until the battle is over.</summary>
    private IEnumerator GoOn()
    {
        startTime ??= Clock.RealTime;
        Save();
        while (!Battle.IsOver)
        {
            // The others don't wait for a menu on this machine.
            if (together is null && StageHold.IsHeld)
                yield return Wait.UntilPlayer(static () => !StageHold.IsHeld);
            if (Legions is { isSkip: true })
            {
                yield return FightUnseen(Legions);
                break;
            }
            TakeWeather();
            orders.Clear();
            IStageLeader leader = record is { IsOver: false } ? record
                : Legions is not null ? Legions : LeaderOf(Battle.Ready.First());
            MoveAIHandling = leader == computer;
            yield return leader.Decide(orders);
            if (HasLostRoom)
            {
                yield return LeaveShared();
                yield break;
            }
            foreach (StageCommand order in orders.ToArray())
            {
                // A counterattack to the first order may have defeated the unit of the second, or the first has ended the battle.
                if (Battle.WhyNot(order) is { } reason)
                {
                    if (!Battle.IsOver)
                        Log.Warning($"An order was dropped: {reason}");
                    break;
                }
                yield return CarryOut(order);
            }
            MoveAIHandling = false;
            yield return null;
        }
        RecordedBattle.Keep(Battle.stageCommands);
        Ending.Begin();
    }

    /// <summary>Carries out an order that can be given now, and shows what comes of it.</summary>
    internal IEnumerator CarryOut(StageCommand order)
    {
        Host.Stir();
        IReadOnlyList<Happening> news = Battle.Do(order);
        stories = StoriesIn(news);
        Save();
        AskForWeather(news);
        yield return Play(news);
    }

    private IStageLeader LeaderOf(Unit unit) =>
        together is not null ? together : unit.Side == GameState.Turn.Player && !IsAuto ? Input : computer;

    /// <summary>Whether the player may lead a ready unit.</summary>
    internal bool IsPlayers(Unit unit) => Shared?.IsMine(unit) ?? true;

    /// <summary>Whether the player still has to decide, and neither the computer nor another machine has done so.</summary>
    internal bool IsUpToPlayer => together?.IsUpToPlayer ?? !IsAuto;

    /// <summary>Plays the stage's own music, or else the music of a side.</summary>
    private void PlayMusic(string sideMusic)
    {
        string music = Battle.quest.BGM is { Length: > 0 } own ? own : sideMusic;
        if (music != MusicManager.current)
            MusicManager.play(music, 1, 1);
    }
}
