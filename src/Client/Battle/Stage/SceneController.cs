using System.Collections;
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
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Tables;
using Vellmarch.Skin.Land;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>
/// Shows a battle: it asks whoever leads the next unit for orders, hands them to the battle, and plays what happened. The battle
/// decides everything at once; the picture takes its time.
/// </summary>
public sealed partial class SceneController : Component
{
    private const string OwnMusic = "ally", TheirMusic = "enemy";

    private readonly Panel signs = new() { Name = "signs", Width = Screen.LayoutWidth, Height = Screen.LayoutHeight };
    private readonly List<StageCommand> orders = [];
    private readonly ZoneSigns zones;
    private readonly ComputerLeader computer;

    /// <summary>What has happened before the first order.</summary>
    private readonly IReadOnlyList<Happening> opening;

    private Transition curtain = null!;

    static SceneController() => Loop.AddReset(static () => ins = null);

    /// <param name="battle">The battle to show.</param>
    /// <param name="opening">What has happened in it so far; empty for one that is shown from its middle on.</param>
    private SceneController(StageBattle battle, IReadOnlyList<Happening> opening)
    {
        (Battle, this.opening) = (battle, opening);
        Field = new Battlefield(battle.quest);
        View = new BattleView(Field);
        zones = new ZoneSigns(Field, battle.Rules.Tables);
        Input = new StageInputHandler(this);
        computer = new ComputerLeader(battle);
        Page = new StagePage(this);
    }

    /// <summary>The battle that is shown now, for those outside of it.</summary>
    public static SceneController? ins { get; private set; }

    public StageBattle Battle { get; }

    public Battlefield Field { get; }

    public BattleView View { get; }

    /// <summary>The player's clicks and keys.</summary>
    public StageInputHandler Input { get; }

    /// <summary>What lies over the field.</summary>
    public StagePage Page { get; }

    /// <summary>The computer leads the player's units too.</summary>
    public bool IsAuto { get; set; }

    /// <summary>A unit that the computer plays is on the move.</summary>
    public bool MoveAIHandling { get; private set; }

    public static void Build(Scene scene)
    {
        GlobalStates.currentMode = GlobalStates.Mode.StageMode;
        if (Enter() is not { } stage)
            return;
        // What the battle loads stays until it is over, in the place of what only the lobby needed.
        FileManager.PurgeLobbyBundles();
        FileManager.StartCacheAssetInBattle();
        AddGround(scene, stage.Field, stage.Battle.quest);
        scene.Add(stage.View);
        scene.Add(stage.zones);
        scene.Add(stage.signs);
        MessageBox.AddTo(scene);
        stage.curtain = scene.Add(new Transition());
        scene.Add(stage.Page);
        scene.Add(stage);
        FirstBattle.AddTo(scene, stage);
        scene.Add(new ScreenLight());
    }

    protected override void OnStarted()
    {
        ins = this;
        FXCallback.Stage = View;
        PlaceThoseWhoStand();
        PlayMusic(OwnMusic);
        curtain.FadeIn();
        StartRoutine("battle", Run());
    }

    protected override void OnDestroyed()
    {
        FileManager.StopCacheAssetInBattle();
        FileManager.ClearCacheAssetInBattle();
        if (FXCallback.Stage == View)
            FXCallback.Stage = null;
    }

    private static void AddGround(Scene scene, Battlefield field, QuestObject quest)
    {
        var land = Landscape.Make(field.Plan);
        LandRenderer ground = new()
        {
            Ground = land.Firm.ToMesh(), Liquids = land.Liquid.ToMesh(), Shadowed = new Extent(Vector3.Zero, new Vector3(quest.width, 3, quest.height)),
        };
        ground.Object.Position = Landscape.Corner;
        ground.Object.Add(new PlaceSound { Theme = field.Plan.Region.Theme });
        scene.Add(ground);
    }

    private IEnumerator Run()
    {
        yield return Wait.Seconds(0.6f);
        yield return Play(opening);
        yield return GoOn();
    }

    /// <summary>Orders and what comes of them, until the battle is over.</summary>
    private IEnumerator GoOn()
    {
        Save();
        while (!Battle.IsOver)
        {
            orders.Clear();
            var leader = LeaderOf(Battle.Ready.First());
            MoveAIHandling = leader == computer;
            yield return leader.Decide(orders);
            foreach (var order in orders.ToArray())
            {
                // An answer to the first order may have felled the one who was to carry out the second.
                if (Battle.WhyNot(order) is not null)
                    break;
                var news = Battle.Do(order);
                Save();
                yield return Play(news);
            }

            MoveAIHandling = false;
            yield return null;
        }

        yield return End(Battle.HasWon);
    }

    private IStageLeader LeaderOf(Unit unit) => unit.Team == (int)GameState.Turn.Player && !IsAuto ? Input : computer;

    /// <summary>A stage with music of its own keeps it; on the others each side has its own.</summary>
    private void PlayMusic(string sideMusic)
    {
        var music = Battle.quest.BGM is { Length: > 0 } own ? own : sideMusic;
        if (music != MusicManager.current)
            MusicManager.play(music, 1, 1);
    }
}
