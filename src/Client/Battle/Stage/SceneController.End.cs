using System.Collections;
using Vellmarch.Battle;
using Vellmarch.Client.App;
using Vellmarch.Client.App.Launch;
using Vellmarch.Client.Audio;
using Vellmarch.Client.Battle.Field;
using Vellmarch.Engine;
using Vellmarch.Session.Data;
using Vellmarch.Session.Net;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>The end of a battle: the server is told, the player sees what was won, and the way leads back to the lobby or to another try.</summary>
public sealed partial class SceneController
{
    private const int MostTries = 3;

    /// <summary>The player gives the battle up.</summary>
    public void Retreat()
    {
        StopRoutine("battle");
        StartRoutine("battle", GoHome());
    }

    private IEnumerator End(bool won)
    {
        Clock.Scale = 1;
        MusicManager.play(won ? "victory" : "gameover", 0.5f, 0.5f);
        foreach (UnitFigure figure in figures.Values.Where(figure => won && !figure.Unit.IsFoe))
            StartRoutine(figure.Act("Victory"));
        yield return Wait.Seconds(0.8f);
        if (!won)
        {
            ShowResult(won: false, "");
            yield break;
        }
        if (GlobalStates.tutorial)
        {
            yield return ClearEvent();
            yield return LeaveField();
            yield break;
        }
        string problem = "";
        StageCache? next = null;
        yield return Report(won: true, retry: false, word => problem = word, wave => next = wave);
        if (next != null)
        {
            yield return GoToNextWave(next);
            yield break;
        }
        if (problem == "")
            yield return ClearEvent();
        ShowResult(won: true, problem);
    }

    private void ShowResult(bool won, string problem)
    {
        ResultSheet sheet = null!;
        sheet = new ResultSheet(won, problem, bonus: Battle.numNonEnemyDeath == 0 ? 2 : 1, () => Leave(won ? LeaveField() : GoHome()), won ? null : () => Leave(TryAgain()));
        Hud.Children.Add(sheet);

        void Leave(IEnumerator way)
        {
            sheet.Destroy();
            StartRoutine("battle", way);
        }
    }

    private static IEnumerator LeaveField()
    {
        if (GlobalStates.tutorial)
            Prologue.Leave();
        else
            MySceneManager.SwitchScene(MySceneManager.Type.LOBBY);
        yield break;
    }

    private IEnumerator GoHome()
    {
        yield return Report(won: false, retry: false, static problem => Log.Warning($"The server was not told of the defeat: {problem}"));
        yield return LeaveField();
    }

    /// <summary>The same battle from its first turn: the player's side stands up again, and its foes are as they were left.</summary>
    private IEnumerator TryAgain()
    {
        string problem = "";
        yield return Report(won: false, retry: true, word => problem = word);
        if (problem != "")
        {
            ShowResult(won: false, problem);
            yield break;
        }
        var news = Battle.Do(new StageCommand { type = StageCommand.CommandType.Retry });
        Hud.ApplySpeed();
        PlayMusic(OwnMusic);
        yield return Play(news);
        MarkGoals();
        yield return GoOn();
    }

    /// <summary>Tells the server how the battle went; lost lines are tried again.</summary>
    private IEnumerator Report(bool won, bool retry, Action<string> failed, Action<StageCache>? goesOn = null)
    {
        if (GlobalStates.tutorial)
            yield break;
        BattleResult report = won && IsWave ? new CommitCQBattleResult() : new CommitBattleResult();
        (report.areaID, report.areaProgress) = (QuestPassData.areaID, QuestPassData.stageID);
        (report.result, report.retry) = (won ? "true" : "false", retry ? "true" : "false");
        var told = Battle.GetReport();
        (report.turnCount, report.numNonEnemyDeath, report.openedCount) = (told.turnCount, told.numNonEnemyDeath, told.openedCount);
        report.skillLog = Json.Write(told.skillLog);
        if (won)
            report.orders = Packed.Write(told.stageCommands);
        Reply<string> reply = new();
        for (int tries = 0; tries < MostTries; tries++)
        {
            yield return Server.AskQuietly(report, reply);
            if (!reply.IsDisconnect)
                break;
        }
        if (!reply.IsGood)
            failed(Caption.GetOr(reply.Result, Caption.Get("errorConnectFail")));
        else if (won && IsWave && Json.TryRead(reply.Result, out StageCache? wave) && wave.ContinuousWaves is { Count: > 0 })
            goesOn?.Invoke(wave);
        else if (retry && Json.TryRead(reply.Result, out UserDataObject? account))
            ClientData.instance.UserData = account;
    }
}
