using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.App;
using Vellmarch.Client.Battle.Hud;
using Vellmarch.Client.Battle.Raids;
using Vellmarch.Client.Stories;
using Vellmarch.Session.Net;
using Vellmarch.Shared;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>The end of a battle: the report to the server, the result page, and the way on, back or to another try.</summary>
public sealed partial class SceneController
{
    private const int MostTries = 3, NoTeam = 99;
    private const float Cheering = 1.4f;

    private Panel? result;
    private bool hasEnded;

    /// <summary>When the current try began, in real time.</summary>
    private float startTime = Clock.RealTime;

    /// <summary>Gives the battle up.</summary>
    public void Retreat()
    {
        hasEnded = true;
        StopRoutine("battle");
        Speech.Remark(SpeakEvent.defeat);
        if (Visit.Kind.CountsDefeats)
            Visit.Kind.AfterDefeat(this);
        else
            StartRoutine("battle", GoHome());
    }

    /// <summary>Reports a battle that was not won but has a result, and shows it afterwards.</summary>
    public void SettleDefeat(Action shown) => StartRoutine("battle", Settle(won: false, static _ => { }, shown));

    /// <summary>The seconds that are left for the battle: those of its kind, or else those of the stage; null without a limit.</summary>
    private float? TimeLeft => Visit.Kind.TimeLeft
        ?? (Battle.quest.timeLimitSec < 0 || Shared is not null ? null : Battle.quest.timeLimitSec + startTime - Clock.RealTime);

    /// <summary>Shows the time that is left for the battle, and ends it when there is none.</summary>
    private void WatchTime()
    {
        if (hasEnded || TimeLeft is not { } left)
            return;
        Hud.Time.Show();
        Hud.Time.Show("", Math.Max(0, left));
        bool isOfKind = Visit.Kind.TimeLeft is not null;
        // The last attack may still count, unless the kind of battle ends it as it stands.
        if (left > 0 || (!isOfKind && Actions.IsRunning))
            return;
        StopRoutine("battle");
        if (!isOfKind && !Battle.IsOver)
            Battle.Do(new StageCommand { type = StageCommand.CommandType.TimeUp });
        StartRoutine("battle", End(won: Battle.HasWon));
    }

    private IEnumerator End(bool won)
    {
        hasEnded = true;
        Input.Stop();
        // The player may just have been asked for an order, or whether to give up.
        MessageBox.instance?.Close();
        Hud.CloseMenu();
        // Time may run out while the enemy's turn is skipped behind the curtain.
        yield return ShowAgain();
        Clock.Scale = 1;
        MusicManager.play(won ? "victory" : "gameover", 0.5f, 0.5f);
        MusicManager.setLoop(false);
        View.ShowAll(imm: false);
        StartRoutine("outcome", Hud.Announce(won));
        foreach (Field.UnitFigure figure in figures.Values.Where(figure => won && !figure.Unit.IsFoe))
            StartRoutine(figure.Act("Victory"));
        yield return Wait.Seconds(Cheering);
        if (won)
            yield return Win();
        else
            Visit.Kind.AfterDefeat(this);
    }

    private IEnumerator Win()
    {
        if (Opened is not { } cache)
        {
            Visit.Kind.ShowResult(this, new BattleGains
            {
                Stage = Battle.quest.Title, Turns = Battle.gameState.TurnCount, IsUnhurt = Battle.numNonEnemyDeath == 0,
            });
            yield break;
        }
        // Read before the server changes the account, but shown only afterwards, so that closing the window loses no victory.
        BattleGains gains = BattleGains.Of(Battle, cache, ClientData.instance.userData!, Visit.LowersLevels).After(Visit.WaveGains);
        StageCache? next = null;
        bool isTold = false;
        yield return Settle(won: true, wave => next = wave, () => isTold = true);
        if (next is not null)
            yield return GoToNextWave(next, gains);
        else if (isTold)
        {
            ClosingStories.Keep(StoriesAtEnd);
            Visit.Kind.ShowResult(this, gains);
        }
    }

    /// <summary>Reports the end of the battle to the server, and repeats that as often as the player wants.</summary>
    private IEnumerator Settle(bool won, Action<StageCache> goesOn, Action settled)
    {
        while (true)
        {
            string problem = "";
            bool isRefused = false;
            yield return Report(won, retry: false, (word, refused) => (problem, isRefused) = (word, refused), goesOn);
            if (problem == "")
            {
                // The battle is finished, so its save is not needed any more.
                SavedBattle.Forget();
                settled();
                yield break;
            }
            bool? again = null;
            if (isRefused)
                MessageBox.instance?.Show(Caption.Get("Error"), problem, () => again = false, isCancel: false);
            else
                MessageBox.instance?.Show(Caption.Get("Error"), Caption.Get("Result_notTold"), () => again = true, () => again = false);
            yield return Wait.UntilPlayer(() => again is not null);
            if (again == true)
                continue;
            // An unreported battle stays saved, and can be resumed from the title page.
            if (isRefused)
                LeaveField();
            else
                MySceneManager.SwitchScene(MySceneManager.Type.TITLE);
            yield break;
        }
    }

    /// <summary>Shows a result over the field, and hides the battle's panels.</summary>
    public void Show(Panel sheet)
    {
        Clear(isClear: true);
        Object.Scene!.Add(result = sheet);
    }

    /// <summary>Plays the closing stories on the field, then opens a page of the lobby.</summary>
    public void GoOnTo(string page)
    {
        result?.Destroy();
        Visit = Visit with { WayBack = page };
        StartRoutine("battle", GoOut());
    }

    private IEnumerator GoOut()
    {
        yield return ClearEvent();
        LeaveField();
    }

    /// <summary>Hides the battle's panels, or shows them again.</summary>
    internal void Clear(bool isClear)
    {
        Hud.SetShown(!isClear);
        signs.SetShown(!isClear);
    }

    /// <summary>Offers another try for a price, if the stage allows it.</summary>
    public void AskForAnotherTry()
    {
        if ((Battle.quest.miscFlag & QuestObject.MiscFlag.NoRetry) != 0)
        {
            StartRoutine("battle", GoHome());
            return;
        }
        Clear(isClear: true);
        StageFailWindow window = new();
        int price = Visit.Kind.PriceOfRetry;
        window.Retry.Text = price > 0 ? Caption.Get("StageFailedRetryCost3", Caption.Get("Gem"), $"{price}")
            : Caption.Get("Battle_tryAgainNote");
        window.Retry.Price = price;
        bool isShort = ClientData.instance.userData is { } account && account.gem < price;
        (window.Retry.IsShort, window.Retry.Enabled) = (isShort, !isShort);
        window.Retry.Clicked = () => Leave(TryAgain());
        window.Leave.Caption = Visit.Kind.LeaveWords;
        window.Leave.Text = Visit.Kind.Counts ? Caption.Get("Battle_goHomeNote") : "";
        window.Leave.Clicked = () => Leave(GoHome());
        window.Why = WhyLost;
        window.Hint = Battle.quest.failedHint;
        Object.Scene!.Add(window);
        window.Show([.. Battle.Settings.units.Where(static unit => unit.team == (int)GameState.Turn.Player).Select(static unit => unit.ID)
            .Distinct()]);

        void Leave(IEnumerator way)
        {
            ButtonSFX.Ok();
            window.Destroy();
            StartRoutine("battle", way);
        }
    }

    private string WhyLost
    {
        get
        {
            if (!Battle.Units.Exists(static unit => unit.Side == GameState.Turn.Player))
                return Caption.Get("Battle_lostAll");
            if (Battle.stageCommands is [.., { type: StageCommand.CommandType.TimeUp }])
                return Caption.Get("Battle_lostTime");
            foreach ((QuestConditionType type, int[] values) in Battle.questConditions.Conditions)
            {
                if (StageGoals.IsDefence(type) && QuestCondition.CheckCondition(type, values, Battle) == QuestCondition.Outcome.Lost)
                    return StageGoals.DescribeLoss(type, values) + ".";
            }
            return Caption.Get("Battle_lostTurns", $"{Battle.gameState.TurnLimit}");
        }
    }

    /// <summary>Leaves the battle for good, and deletes its save.</summary>
    public void LeaveField()
    {
        if (Visit.Kind.Saves)
            SavedBattle.Forget();
        together?.End();
        Visit.Kind.Leave(Visit);
    }

    private IEnumerator GoHome()
    {
        // The enemy's turn may be skipped behind the curtain: open it first.
        yield return ShowAgain();
        string problem = "";
        yield return Report(won: false, retry: false, (word, _) => problem = word);
        if (problem != "")
            yield return Tell(problem);
        else if (IsWave && Opened is { gainedInvisibleReward: { Count: > 0 } hidden } cache)
        {
            // The hidden rewards of the waves won so far are shown in the lobby.
            IEnumerable<string> finds = hidden.GroupBy(static goods => goods.value, static goods => goods.amount)
                .Select(static amounts => $"\n{ClientData.instance.GetAnyName("item", amounts.Key)} x {amounts.Sum()}");
            ClientData.instance.cqInvisibleRewardText =
                Caption.Get("ContinuousQuestInvisibleRewardText", $"{cache.ContinuousNowNumber - 1}") + string.Concat(finds);
        }
        LeaveField();
    }

    /// <summary>Shows an error until the player has confirmed it.</summary>
    private static IEnumerator Tell(string problem)
    {
        bool isRead = false;
        MessageBox.instance?.Show(Caption.Get("Error"), problem, () => isRead = true, isCancel: false);
        yield return Wait.UntilPlayer(() => isRead);
    }

    /// <summary>Tries the battle again from its first turn: the player's units are revived, the enemies stay as they are.</summary>
    private IEnumerator TryAgain()
    {
        string problem = "";
        yield return Report(won: false, retry: true, (word, _) => problem = word);
        if (problem != "")
        {
            yield return Tell(problem);
            AskForAnotherTry();
            yield break;
        }
        IReadOnlyList<Happening> news = Battle.Do(new StageCommand { type = StageCommand.CommandType.Retry });
        // Saved at once, since the player has paid and must not lose the new try by closing the game.
        Save();
        yield return BeginAgain(news);
    }

    /// <summary>Waits for the host's decision after a defeat in a multiplayer battle.</summary>
    public void FollowHost() => StartRoutine("battle", AwaitHost(together!));

    private IEnumerator AwaitHost(SharedLeader leader)
    {
        List<Happening> news = [];
        while (Battle.IsOver && leader is { HasEnded: false, IsGivenUp: false })
        {
            orders.Clear();
            yield return leader.Decide(orders);
            foreach (StageCommand order in orders)
                news.AddRange(Battle.Do(order));
        }
        yield return leader.HasEnded ? LeaveShared() : Battle.IsOver ? GoHome() : BeginAgain(news);
    }

    /// <summary>Opens the scene again if the battle was rebuilt, or leaves it if the connection is closed.</summary>
    private IEnumerator LeaveShared()
    {
        yield return ShowAgain();
        if (Shared is { IsCutOff: false })
        {
            StageRoad.Enter(Visit);
            yield break;
        }
        yield return Tell(Caption.Get("Raid_leftBehind"));
        LeaveField();
    }

    private IEnumerator BeginAgain(IReadOnlyList<Happening> news)
    {
        (hasEnded, startTime) = (false, Clock.RealTime);
        Clear(isClear: false);
        Hud.ApplySpeed();
        PlayMusic(OwnMusic);
        yield return Play(news);
        MarkGoals();
        yield return GoOn();
    }

    /// <summary>Reports the outcome to the server, and tries again after connection errors.</summary>
    /// <param name="failed">Called after a failure with the error text, and whether the server has refused.</param>
    private IEnumerator Report(bool won, bool retry, Action<string, bool> failed, Action<StageCache>? goesOn = null)
    {
        if (Opened is null)
            yield break;
        BattleResult report = MakeReport(won, retry);
        Reply<string> reply = new();
        for (int tries = 0; tries < MostTries; tries++)
        {
            yield return Visit.Kind.Report(report, reply);
            if (reply.Ending != Ending.Lost)
                break;
        }
        if (!reply.IsGood)
            failed(
                reply is { Ending: Ending.Refused, Refusal: { } refusal } ? refusal.Caption : Caption.Get("errorConnectFail"),
                reply.Ending != Ending.Lost);
        else if (won && IsWave && Json.TryRead(reply.Result, out StageCache? wave) && wave.ContinuousWaves is { Count: > 0 })
            goesOn?.Invoke(wave);
        else if (retry && Json.TryRead(reply.Result, out UserDataObject? account))
            ClientData.instance.UserData = account;
    }

    private BattleResult MakeReport(bool won, bool retry)
    {
        BattleResult report = won && IsWave ? new CommitCQBattleResult
        {
            isFinalResult = Visit.Waves?.isFinalWave(),
        } : new CommitBattleResult();
        (report.areaID, report.areaProgress, report.difficulty) = (Visit.Area, Visit.Stage, Visit.Difficulty);
        (report.result, report.retry) = (won ? "true" : "false", retry ? "true" : "false");
        BattleReport told = Battle.GetReport(ClientData.instance.userData?.UID);
        (report.turnCount, report.numNonEnemyDeath, report.openedCount, report.hpList) =
            (told.turnCount, told.numNonEnemyDeath, told.openedCount, told.hpList);
        report.skillLog = Json.Write(told.skillLog);
        (report.isDegradationLevel, report.allyUID) = (Visit.LowersLevels, Visit.Ally?.account.UID ?? "");
        report.endTurn = (int)Battle.gameState.CurrentTurn;
        report.isSuppressArea = QuestGroupObject.GetQuestObjByID(Visit.Area)?.isSuppress == true;
        report.suppressTeamIdx = Battle.quest.PlacesForTeam > 0 ? ClientData.instance.userData?.suppressTeamCurrent : NoTeam;
        // Sent after a defeat too, since wars have consequences for the losers.
        if (!retry)
            report.orders = Packed.Write(told.stageCommands);
        return report;
    }
}
