using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.App;
using Vellmarch.Client.Battle.Field;
using Vellmarch.Client.Battle.Hud;
using Vellmarch.Client.Stories;
using Vellmarch.Session.Net;
using Vellmarch.Session.Storage;
using Vellmarch.Shared;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>
/// The end of a battle: the report to the server, the result page, and the way on, back or to another try. It takes one step after the
/// other: a battle that has been won, or that the server is being told of, cannot be given up any more.
/// </summary>
public sealed class StageEnding(SceneController stage, StageMode mode)
{
    private const float Mourning = 1.4f, MusicFade = 2;

    /// <summary>The seconds for which a company that fights by itself shows what a wave has brought.</summary>
    private const float WaveStays = 2;

    private Panel? result;
    private Phase phase;

    private enum Phase
    {
        Fighting,

        /// <summary>Lost, but perhaps there is another try.</summary>
        Lost,

        /// <summary>The outcome is certain. The server is told of it, and then the player.</summary>
        Telling,
        Left,
    }

    public bool IsFighting => phase == Phase.Fighting;

    /// <summary>Whether the player may still give the battle up.</summary>
    public bool MayRetreat => phase == Phase.Lost || (IsFighting && !stage.Battle.HasWon);

    private StageKind Kind => stage.Visit.Kind;

    /// <summary>Ends the battle as it stands.</summary>
    public void Begin()
    {
        bool won = stage.Battle.HasWon;
        Enter(won ? Phase.Telling : Phase.Lost, End(won));
    }

    /// <summary>Gives the battle up, if it is not decided yet.</summary>
    public void Retreat()
    {
        if (!MayRetreat)
            return;
        if (IsFighting)
            stage.Speech.Remark(SpeakEvent.defeat);
        Enter(Phase.Telling, GiveUp());
    }

    /// <summary>Plays the closing stories on the field, then opens a page of the lobby.</summary>
    public void GoOnTo(string page)
    {
        Uncover();
        Enter(Phase.Telling, GoOut(page));
    }

    /// <summary>Leaves the battle for good, and deletes its save.</summary>
    public void LeaveField()
    {
        if (phase == Phase.Left)
            return;
        phase = Phase.Left;
        if (Kind.Saves)
            SavedBattle.Forget();
        stage.LeaveRoom();
        Kind.Leave(stage.Visit);
    }

    /// <summary>Shows a result over the field, without the battle's panels and figures: it shows the company itself.</summary>
    public void Show(Panel sheet)
    {
        stage.Clear(isClear: true);
        ShowFigures(false);
        stage.View.ZoomBack();
        stage.Object.Scene!.Add(result = sheet);
    }

    /// <summary>Shows what a wave has brought, until the player goes on to the next one.</summary>
    internal IEnumerator ShowWave(BattleGains gains)
    {
        bool goesOn = false;
        Show(new UIBattleResult(gains)
        {
            Home = () => goesOn = true, HomeCaption = "Result_nextWave", Stays = stage.IsAuto ? WaveStays : null,
        });
        yield return Wait.UntilPlayer(() => goesOn);
        Uncover();
    }

    /// <summary>Closes the result.</summary>
    private void Uncover()
    {
        result?.Destroy();
        ShowFigures(true);
    }

    private void ShowFigures(bool areThere)
    {
        foreach (UnitFigure figure in stage.Figures)
            figure.IsVisible = areThere;
    }

    /// <summary>Tells why the battle is lost, and offers another try for a price if the stage allows it.</summary>
    public void AskForAnotherTry()
    {
        phase = Phase.Lost;
        bool isOnlyTry = (stage.Battle.quest.miscFlag & QuestObject.MiscFlag.NoRetry) != 0;
        stage.Clear(isClear: true);
        StageFailWindow window = new();
        // A try that was paid for and never began is still there.
        int price = stage.Opened?.paid.tries > stage.Battle.Retries ? 0 : Kind.PriceOfRetry;
        window.Retry.Text = price > 0 ? Caption.Get("StageFailedRetryCost3", Caption.Get("Gem"), $"{price}")
            : Caption.Get("Battle_tryAgainNote");
        window.Retry.Price = price;
        bool isShort = ClientData.instance.userData is { } account && account.gem < price;
        (window.Retry.IsShort, window.Retry.Enabled) = (isShort, !isShort);
        window.Retry.Clicked = () =>
        {
            // Whoever clicked on the field until the window came may click on for a while.
            if (price > 0)
                MessageBox.instance?.ShowPrice(Caption.Get("Battle_tryAgain"), PriceInWords(Goods.Gem(price)), Retry);
            else
                Retry();
        };
        window.Leave.Caption = Kind.LeaveWords;
        window.Leave.Text = Kind.Counts ? Caption.Get("Battle_goHomeNote") : "";
        window.Leave.Clicked = () => Leave(() => Enter(Phase.Telling, GiveUp()));
        if (isOnlyTry)
            window.LeaveOutRetry(Kind.Counts ? Caption.Get("Battle_onlyTryNote") : "");
        window.Why = DefeatWords.Why(stage.Battle);
        // A friend may have lent their own figure, which is of the same kind as the player's. Other forms are the same companions.
        (int Unit, AvatarObject? Player)[] party = [.. stage.Battle.Settings.units
            .Where(static unit => unit is
            {
                team: (int)GameState.Turn.Player,
                where: UnitSaveData.Whereabouts.Field or UnitSaveData.Whereabouts.Fallen or UnitSaveData.Whereabouts.Coming,
            })
            .Select(static unit => (unit.ID, unit.ao)).Distinct()];
        int[] company = [.. party.Select(static one => one.Unit)];
        window.Hint = DefeatWords.Hint(stage, company);
        stage.Object.Scene!.Add(window);
        window.Show(company, [.. party.Select(static one => one.Player)]);
        // Many click on during the foes' turn.
        Pointer.RestForSurprise();

        void Retry() => Leave(() => Enter(Phase.Telling, TryAgain()));

        void Leave(Action way)
        {
            ButtonSFX.Ok();
            window.Destroy();
            way();
        }
    }

    /// <summary>The question whether to pay for another try.</summary>
    internal static string PriceInWords(Goods price) =>
        Caption.Get("Battle_tryAgainAsk", Numbers.Written(price.Amount), Numbers.Written(price.Held));

    /// <summary>Waits for the host's decision after a defeat in a multiplayer battle.</summary>
    public void FollowHost() => Enter(Phase.Lost, AwaitHost());

    /// <summary>Takes the next step, in place of whatever the battle is doing.</summary>
    private void Enter(Phase next, IEnumerator way)
    {
        phase = next;
        stage.StartRoutine(SceneController.Course, way);
    }

    private IEnumerator End(bool won)
    {
        if (stage.Legions is null)
            stage.Input.Stop();
        // The player may just have been asked for an order, or whether to give up.
        MessageBox.instance?.Close();
        stage.Hud.CloseMenu();
        stage.Hud.Tell("");
        // Time may run out while the enemy's turn is skipped behind the curtain.
        yield return stage.ShowAgain();
        Clock.Scale = 1;
        MusicManager.play(won ? "victory" : "gameover", 0.5f, 0);
        MusicManager.setLoop(false);
        stage.StartRoutine("music", FollowMusic(won ? "story_warm" : "story_sad"));
        if (won)
        {
            yield return VictoryScene.Play(stage);
            yield return Win();
            yield break;
        }
        stage.View.ShowAll(imm: false);
        stage.Speech.Conclude();
        stage.StartRoutine("outcome", stage.Hud.AnnounceDefeat());
        yield return Wait.Seconds(Mourning);
        Kind.AfterDefeat(stage);
    }

    /// <summary>Plays quiet music when the closing piece is over, for players who still read the result.</summary>
    private static IEnumerator FollowMusic(string next)
    {
        string closing = MusicManager.current;
        // The piece begins when the one before has faded.
        yield return Wait.RealSeconds(MusicFade);
        while (MusicManager.getMusicPlayer().IsPlaying)
            yield return null;
        if (MusicManager.current == closing)
            MusicManager.play(next, 0, MusicFade);
    }

    private IEnumerator Win()
    {
        if (stage.Opened is not { } cache)
        {
            Kind.ShowResult(stage, BattleGains.Of(stage.Battle));
            yield break;
        }
        // Read before the server changes the account, but shown only afterwards, so that closing the window loses no victory.
        BattleGains gains = BattleGains.Of(stage.Battle, cache, ClientData.instance.userData!, stage.Visit.LowersLevels);
        BattleGains all = gains.After(stage.Visit.WaveGains);
        // Kept with the battle, in case the answer gets lost.
        stage.Save(all);
        Verdict verdict = new();
        yield return TellUntilHeard(won: true, verdict);
        if (verdict.Problem != "")
            yield break;
        if (verdict.NextWave is { } next)
        {
            yield return stage.GoToNextWave(next, gains, all.ToLoot());
            yield break;
        }
        ShowResult(all);
    }

    /// <summary>Shows the result of a victory that the server knows of.</summary>
    internal void ShowResult(BattleGains gains)
    {
        phase = Phase.Telling;
        // From now on only the closing stories are left to tell.
        SavedBattle.Forget();
        ClosingStories.Keep(stage.StoriesAtEnd);
        Kind.ShowResult(stage, gains);
    }

    /// <summary>Tells the server of the defeat, and goes where the kind of battle leads.</summary>
    private IEnumerator GiveUp()
    {
        // The enemy's turn may be skipped behind the curtain: open it first.
        yield return stage.ShowAgain();
        Verdict verdict = new();
        if (Kind.CountsDefeats || SceneController.HasWonWaves)
        {
            stage.Save(isGivenUp: true);
            yield return TellUntilHeard(won: false, verdict);
            if (verdict.Problem != "")
                yield break;
            SceneController.NoteLoot(stage.Visit.WaveGains);
        }
        else
        {
            yield return Report(won: false, retry: false, verdict);
            if (verdict.Problem != "")
                yield return Tell(verdict.Problem);
        }
        Kind.AfterReport(stage);
    }

    /// <summary>Tries the battle again from its first turn: the player's units are revived, the enemies stay as they are.</summary>
    private IEnumerator TryAgain()
    {
        Verdict verdict = new();
        yield return Report(won: false, retry: true, verdict);
        if (verdict.Problem != "")
        {
            yield return Tell(verdict.Problem);
            AskForAnotherTry();
            yield break;
        }
        phase = Phase.Fighting;
        yield return stage.BeginAgain(stage.Battle.Do(new StageCommand { type = StageCommand.CommandType.Retry }));
    }

    private IEnumerator AwaitHost()
    {
        List<Happening> news = [];
        yield return stage.HearHost(news);
        if (stage.HasLostRoom)
        {
            yield return stage.LeaveShared();
        }
        else if (stage.Battle.IsOver)
        {
            Enter(Phase.Telling, GiveUp());
        }
        else
        {
            phase = Phase.Fighting;
            yield return stage.BeginAgain(news);
        }
    }

    private IEnumerator GoOut(string page)
    {
        stage.LeadTo(page);
        yield return stage.ClearEvent();
        LeaveField();
    }

    /// <summary>Reports the end of the battle, and repeats that as often as the player wants. Otherwise the battle is left.</summary>
    private IEnumerator TellUntilHeard(bool won, Verdict verdict)
    {
        while (true)
        {
            yield return Report(won, retry: false, verdict);
            if (verdict.Problem == "")
                yield break;
            if (verdict.IsRefused)
            {
                yield return Tell(verdict.Problem);
                LeaveField();
                yield break;
            }
            bool? again = null;
            string question = Caption.Get(LocalFileHandler.instance.CanWrite ? "Result_notTold" : "Result_noRoom");
            MessageBox.instance?.Show(Caption.Get("Error"), question, () => again = true, () => again = false);
            yield return Wait.UntilPlayer(() => again is not null);
            if (again == true)
                continue;
            // An unreported battle stays saved, and is told from the title page.
            phase = Phase.Left;
            MySceneManager.SwitchScene(MySceneManager.Type.TITLE);
            yield break;
        }
    }

    /// <summary>Shows a message until the player has confirmed it.</summary>
    /// <param name="title">The key of its title.</param>
    internal static IEnumerator Tell(string problem, string title = "Error")
    {
        bool isRead = false;
        MessageBox.instance?.Show(Caption.Get(title), problem, () => isRead = true, isCancel: false);
        yield return Wait.UntilPlayer(() => isRead);
    }

    /// <summary>Reports the outcome to the server while the player waits.</summary>
    private IEnumerator Report(bool won, bool retry, Verdict verdict)
    {
        (verdict.Problem, verdict.IsRefused, verdict.NextWave) = ("", false, null);
        if (stage.Opened is null)
            yield break;
        BattleResult report = StageReport.Of(stage.Battle, stage.Visit, stage.Opened, won, retry);
        Reply<string> reply = new();
        yield return mode.Freeze(Await(Kind.Report(report, reply), reply));
        if (!reply.IsGood)
        {
            verdict.Problem = reply.Refusal?.Caption ?? Caption.Get("errorConnectFail");
            verdict.IsRefused = reply.Ending == Ending.Refused;
        }
        else if (report is CommitCQBattleResult && Json.TryRead(reply.Result, out StageCache? wave)
            && wave.ContinuousWaves is { Count: > 0 })
        {
            verdict.NextWave = wave;
        }
        else if (retry && Json.TryRead(reply.Result, out UserDataObject? account))
        {
            ClientData.instance.UserData = account;
        }
    }

    /// <summary>
    /// Waits for an answer. Without one the player leaves for the title, where the battle is gone on with or told, and this scene ends.
    /// </summary>
    private static IEnumerator Await(IEnumerator steps, Reply<string> reply)
    {
        yield return steps;
        while (reply.Ending is Ending.Lost or Ending.Unknown)
            yield return null;
    }

    /// <summary>The server's answer to a report.</summary>
    private sealed class Verdict
    {
        /// <summary>Why the server does not know of the outcome; "" if it does.</summary>
        public string Problem { get; set; } = "";

        /// <summary>Whether the server has refused the outcome, so that telling it again is of no use.</summary>
        public bool IsRefused { get; set; }

        /// <summary>The wave that follows a victory; null after the last one.</summary>
        public StageCache? NextWave { get; set; }
    }
}
