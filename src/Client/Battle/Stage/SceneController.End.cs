using System.Collections;
using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.App;
using Vellmarch.Client.App.Launch;
using Vellmarch.Client.Audio;
using Vellmarch.Client.Battle.Hud;
using Vellmarch.Client.Lobby;
using Vellmarch.Client.Lobby.Home;
using Vellmarch.Client.Lobby.People;
using Vellmarch.Client.Ui.Messages;
using Vellmarch.Engine;
using Vellmarch.Session.Data;
using Vellmarch.Session.Net;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>The end of a battle: the server is told, the player sees what was won, and the way leads on, back or to another try.</summary>
public sealed partial class SceneController
{
    private const int MostTries = 3, PriceOfRetry = 1, NoTeam = 99;
    private const float Cheering = 1.4f;

    /// <summary>The player gives the battle up.</summary>
    public void Retreat()
    {
        StopRoutine("battle");
        Speech.Remark(SpeakEvent.defeat);
        StartRoutine("battle", GoHome());
    }

    private IEnumerator End(bool won)
    {
        Clock.Scale = 1;
        MusicManager.play(won ? "victory" : "gameover", 0.5f, 0.5f);
        MusicManager.setLoop(false);
        View.ShowAll(imm: false);
        StartRoutine("outcome", Hud.Announce(won));
        foreach (var figure in figures.Values.Where(figure => won && !figure.Unit.IsFoe))
            StartRoutine(figure.Act("Victory"));
        yield return Wait.Seconds(Cheering);
        if (won)
            yield return Win();
        else
            AskForAnotherTry();
    }

    private IEnumerator Win()
    {
        if (GlobalStates.tutorial)
        {
            yield return ClearEvent();
            LeaveField();
            yield break;
        }

        if (ClientData.instance is not { stageCache: { } cache, userData: { } account })
        {
            Log.Error("Missing stage cache!!");
            ShowGains(new BattleGains());
            yield break;
        }

        // Read before the server changes the account, and told after it has: nobody loses a victory by closing the window.
        var gains = BattleGains.Of(Battle, cache, account, QuestPassData.wantDegradateLevel).After(QuestPassData.waveGains);
        StageCache? next = null;
        var isTold = false;
        yield return Settle(wave => next = wave, () => isTold = true);
        if (next is not null)
            yield return GoToNextWave(next, gains);
        else if (isTold)
            ShowGains(gains);
    }

    /// <summary>Tells the server of a victory, as often as the player wants to try.</summary>
    private IEnumerator Settle(Action<StageCache> goesOn, Action settled)
    {
        while (true)
        {
            var problem = "";
            var isRefused = false;
            yield return Report(won: true, retry: false, (word, refused) => (problem, isRefused) = (word, refused), goesOn);
            if (problem == "")
            {
                // There is nothing left to go on with.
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
            // A battle that could not be reported waits at the title.
            if (isRefused)
                StageMode.GoBaseScene();
            else
                MySceneManager.SwitchScene(MySceneManager.Type.TITLE);
            yield break;
        }
    }

    internal void ShowGains(BattleGains gains)
    {
        Clear(isClear: true);
        var here = (Area: QuestPassData.AreaID, Stage: QuestPassData.StageID);
        var isStory = QuestGroupObject.GetQuestArea(here.Area)?.GetCategory() == QuestCategory.main;
        var next = isStory ? NewNextStage.FindNext(ClientData.instance.userData, here) : null;
        UIBattleResult sheet = null!;
        sheet = new UIBattleResult(gains)
        {
            Home = () => Leave(null),
            Again = IsWave ? null : () => Leave($"/deploypage/{here.Area}/{here.Stage}#{QuestPassData.difficulty}"),
            Next = next is { } on ? ("MarchOn", () => Leave($"/deploypage/{on.Area.groupId}/{on.Stage.id}#0")) : null,
        };
        // A stranger who has helped may become a friend.
        if (!QuestPassData.allyIsFriend && QuestPassData.ally is { } ally && Battle.Units.Any(unit => unit.ownerUID == ally.account.UID)
            && OtherPlayers.Describe(ally.account, ally.avatar, isLender: true) is { } helper)
            sheet.Helper = (helper.Name, asked => AddFriendPanel.Open(helper, asked));
        Object.Scene!.Add(sheet);

        void Leave(string? page)
        {
            sheet.Destroy();
            StartRoutine("battle", GoOnTo(page));
        }
    }

    /// <summary>The story ends where it began, on the field; then the way leads to a page of the lobby.</summary>
    private IEnumerator GoOnTo(string? page)
    {
        yield return ClearEvent();
        if (page is not null)
            BaseLobbyMode.backQuestURL = page;
        LeaveField();
    }

    /// <summary>Takes the battle's panels away, or brings them back.</summary>
    private void Clear(bool isClear)
    {
        Hud.SetShown(!isClear);
        signs.SetShown(!isClear);
    }

    internal void AskForAnotherTry()
    {
        if ((Battle.quest.miscFlag & QuestObject.MiscFlag.NoRetry) != 0)
        {
            StartRoutine("battle", GoHome());
            return;
        }

        Clear(isClear: true);
        StageFailWindow window = new();
        window.Retry.Text = Caption.Get("StageFailedRetryCost3", Caption.Get("Gem"), $"{PriceOfRetry}");
        window.Retry.Price = PriceOfRetry;
        var isShort = ClientData.instance.userData is { } account && account.gem < PriceOfRetry;
        (window.Retry.IsShort, window.Retry.Enabled) = (isShort, !isShort);
        window.Retry.Clicked = () => Leave(TryAgain());
        window.Leave.Text = Caption.Get("Battle_goHomeNote");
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
            if (!Battle.Units.Exists(static unit => unit.Team == (int)GameState.Turn.Player))
                return Caption.Get("Battle_lostAll");
            foreach (var (type, values) in Battle.questConditions.Conditions)
            {
                if (StageGoals.IsDefence(type) && QuestCondition.CheckCondition(type, values, Battle) == QuestCondition.Outcome.Lost)
                    return StageGoals.DescribeLoss(type, values) + ".";
            }

            return Caption.Get("Battle_lostTurns", $"{Battle.gameState.TurnLimit}");
        }
    }

    private static void LeaveField()
    {
        SavedBattle.Forget();
        if (GlobalStates.tutorial)
            Prologue.Leave();
        else
            MySceneManager.SwitchScene(MySceneManager.Type.LOBBY);
    }

    private IEnumerator GoHome()
    {
        // Who gives up while others act may have left out what they do.
        yield return ShowAgain();
        var problem = "";
        yield return Report(won: false, retry: false, (word, _) => problem = word);
        if (problem != "")
            yield return Tell(problem);
        else if (IsWave && ClientData.instance.stageCache is { gainedInvisibleReward: { Count: > 0 } hidden } cache)
        {
            // What lay hidden in the waves that were won is told at the inn.
            var finds = hidden.GroupBy(static goods => goods.value, static goods => goods.amount)
                .Select(static amounts => $"\n{ClientData.instance.GetAnyName("item", amounts.Key)} x {amounts.Sum()}");
            ClientData.instance.cqInvisibleRewardText =
                Caption.Get("ContinuousQuestInvisibleRewardText", $"{cache.ContinuousNowNumber - 1}") + string.Concat(finds);
        }

        LeaveField();
    }

    /// <summary>Shows what went wrong, until the player has read it.</summary>
    private static IEnumerator Tell(string problem)
    {
        var isRead = false;
        MessageBox.instance?.Show(Caption.Get("Error"), problem, () => isRead = true, isCancel: false);
        yield return Wait.UntilPlayer(() => isRead);
    }

    /// <summary>The same battle from its first turn: the player's side stands up again, and its foes are as they were left.</summary>
    private IEnumerator TryAgain()
    {
        var problem = "";
        yield return Report(won: false, retry: true, (word, _) => problem = word);
        if (problem != "")
        {
            yield return Tell(problem);
            AskForAnotherTry();
            yield break;
        }

        Clear(isClear: false);
        var news = Battle.Do(new StageCommand { type = StageCommand.CommandType.Retry });
        Hud.ApplySpeed();
        PlayMusic(OwnMusic);
        yield return Play(news);
        MarkGoals();
        yield return GoOn();
    }

    /// <summary>Tells the server how the battle went; lost lines are tried again.</summary>
    /// <param name="failed">Gets the words for it, and whether the server has refused.</param>
    private IEnumerator Report(bool won, bool retry, Action<string, bool> failed, Action<StageCache>? goesOn = null)
    {
        if (GlobalStates.tutorial)
            yield break;
        var report = MakeReport(won, retry);
        Reply<string> reply = new();
        for (var tries = 0; tries < MostTries; tries++)
        {
            yield return Server.AskQuietly(report, reply);
            if (reply.Ending != Ending.Lost)
                break;
        }

        if (!reply.IsGood)
            failed(Caption.GetOr(reply.Result, Caption.Get("errorConnectFail")), reply.Ending != Ending.Lost);
        else if (won && IsWave && Json.TryRead(reply.Result, out StageCache? wave) && wave.ContinuousWaves is { Count: > 0 })
            goesOn?.Invoke(wave);
        else if (retry && Json.TryRead(reply.Result, out UserDataObject? account))
            ClientData.instance.UserData = account;
    }

    private BattleResult MakeReport(bool won, bool retry)
    {
        BattleResult report = won && IsWave ? new CommitCQBattleResult
        {
            isFinalResult = QuestPassData.wave?.isFinalWave(),
        } : new CommitBattleResult();
        (report.areaID, report.areaProgress, report.difficulty) = (QuestPassData.AreaID, QuestPassData.StageID, QuestPassData.difficulty);
        (report.result, report.retry) = (won ? "true" : "false", retry ? "true" : "false");
        var told = Battle.GetReport();
        (report.turnCount, report.numNonEnemyDeath, report.openedCount, report.hpList) =
            (told.turnCount, told.numNonEnemyDeath, told.openedCount, told.hpList);
        report.skillLog = Json.Write(told.skillLog);
        (report.isDegradationLevel, report.allyUID) = (QuestPassData.wantDegradateLevel, QuestPassData.allyUID);
        report.endTurn = (int)Battle.gameState.CurrentTurn;
        report.isSuppressArea = QuestGroupObject.GetQuestArea(QuestPassData.AreaID)?.isSuppress == true;
        report.suppressTeamIdx = Battle.quest.PlacesForTeam > 0 ? ClientData.instance.userData?.suppressTeamCurrent : NoTeam;
        if (won)
            report.orders = Packed.Write(told.stageCommands);
        return report;
    }
}
