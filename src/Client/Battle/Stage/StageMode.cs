using Vellmarch.Client.Stories;
using Vellmarch.Session.Net;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>The scene of a battle, with the ways into it and out of it. A curtain covers it while it loads.</summary>
public sealed class StageMode : Component
{
    private const float CurtainTime = 0.5f, ShowsWaitingAfter = 0.3f;

    private readonly Transition transition = new();
    private readonly LoadingFreeze loadingFreeze = new();

    public SceneController? Stage { get; private set; }

    public static void Build(Scene scene)
    {
        GlobalStates.currentMode = GlobalStates.Mode.StageMode;
        // Frees what only the lobby needed. What the battle loads is kept until it is over.
        FileManager.PurgeLobbyBundles();
        FileManager.StartCacheAssetInBattle();
        MessageBox.AddTo(scene);
        StageMode mode = new();
        scene.Add(mode.transition);
        scene.Add(mode.loadingFreeze);
        scene.Add(mode);
        scene.Add(new ScreenLight());
    }

    /// <summary>Asks the server, while input is blocked, for what the battle can do without. Whoever gives it up fights on.</summary>
    public IEnumerator Ask<T>(Request<T> request, Reply<T> reply) where T : class
    {
        yield return Freeze(Server.Insist(request, reply, isNeeded: false));
        // The player has been told why they leave for the title, and this scene ends.
        while (reply.Ending == Ending.Unknown)
            yield return null;
    }

    /// <summary>Blocks input while something runs, and shows that the game waits for it.</summary>
    public IEnumerator Freeze(IEnumerator steps)
    {
        loadingFreeze.Show(ShowsWaitingAfter);
        try
        {
            yield return steps;
        }
        finally
        {
            loadingFreeze.Close();
        }
    }

    /// <summary>Closes or opens the curtain.</summary>
    public Tween Curtain(bool isDrawn) => isDrawn ? transition.FadeOut(hideLabel: true) : transition.FadeIn(hideLabel: true);

    /// <summary>Asks whether the player gives the battle up.</summary>
    public void Exit()
    {
        if (Stage is not { Ending.MayRetreat: true })
            return;
        string question = Caption.Get(Stage.Visit.RetreatWords);
        // Where defeats count, a season or a war goes on meanwhile.
        if (Stage.IsKept && !Stage.Visit.Kind.CountsDefeats)
            question += "\n" + Caption.Get("RetreatMsg_break");
        MessageBox.instance?.ShowLoss(Caption.Get("RetreatTitle"), question, BackToBase);
    }

    /// <summary>Leaves the battle for good.</summary>
    public static void GoBaseScene() => SceneController.ins?.Ending.LeaveField();

    protected override void OnStarted()
    {
        transition.Text = QuestPassData.Visit is { } visit ? Caption.GetQuestName(visit.Stage, visit.Area) : "";
        transition.Cover();
        StartRoutine(Enter());
    }

    protected override void OnDestroyed()
    {
        FileManager.StopCacheAssetInBattle();
        FileManager.ClearCacheAssetInBattle();
    }

    private IEnumerator Enter()
    {
        // The curtain must be visible before the loading that it hides.
        yield return null;
        if ((Stage = SceneController.Enter(this)) is not { } stage)
            yield break;
        Object.Scene!.Add(stage);
        // No tutorial in multiplayer battles, since the others would wait.
        if (stage.Shared is null)
            FirstBattle.AddTo(Object.Scene, stage);
        yield return null;
        // A story that opens the battle is told before anybody sees who waits on the field.
        while (stage.IsAboutToTell && !EventMode.eventRunning)
            yield return null;
        if (EventMode.eventRunning)
            yield return Wait.RealSeconds(EventMode.OpeningTime);
        transition.FadeIn(hideLabel: true, CurtainTime);
    }

    private void BackToBase()
    {
        Stage?.Hud.CloseMenu();
        Stage?.Ending.Retreat();
    }
}
