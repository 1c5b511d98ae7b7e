using System.Collections;
using System.Globalization;
using Vellmarch.Client.App;
using Vellmarch.Client.Audio;
using Vellmarch.Client.Data;
using Vellmarch.Client.Net;
using Vellmarch.Client.Stories;
using Vellmarch.Engine;
using Vellmarch.Shared;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>The end of a battle: the server is told, the player sees what was won, and the way leads back to the lobby.</summary>
public sealed partial class SceneController
{
    private const int MostTries = 3;

    /// <summary>The player gives the battle up.</summary>
    public void Retreat()
    {
        StopRoutine("battle");
        StartRoutine("battle", End(won: false));
    }

    private IEnumerator End(bool won)
    {
        IsListening = false;
        Choose(null);
        MusicManager.play(won ? "victory" : "gameover", 0.5f, 0.5f);
        bool isFirst = ClientData.instance.userData?.IsQuestPass(QuestPassData.areaID, QuestPassData.stageID) != true;
        yield return Wait.Seconds(0.8f);
        string gains = won ? Gains() : "";
        string problem = "";
        yield return Report(won, word => problem = word);
        if (won && problem == "" && isFirst && QuestPassData.StoryOf(quest, after: true) is { } story)
            yield return EventMode.Play(story);
        page.ShowEnd(won, problem == "" ? gains : problem, () =>
        {
            MySceneManager.SwitchScene(MySceneManager.Type.LOBBY);
        });
    }

    private static string Gains()
    {
        if (ClientData.instance.stageCache is not { } stage)
            return "";
        IEnumerable<string> goods = (stage.reward ?? []).Select(static drop => $"{ClientData.instance.GetAnyName(drop.type ?? "", drop.value)} x{drop.amount}");
        return string.Join("\n", goods.Prepend(Caption.Get("StageGold", stage.gold.ToString("N0", CultureInfo.InvariantCulture))));
    }

    /// <summary>Tells the server how the battle went; lost lines are tried again.</summary>
    private IEnumerator Report(bool won, Action<string> failed)
    {
        ServerResponseObject reply = new();
        for (int tries = 0; tries < MostTries; tries++)
        {
            reply.Init();
            yield return ServerUtil.RESTCall("CommitBattleResult", new()
            {
                ["areaID"] = QuestPassData.areaID,
                ["areaProgress"] = QuestPassData.stageID,
                ["result"] = won ? "true" : "false",
                ["retry"] = "false",
                ["turnCount"] = gameState.TurnCount,
                ["numNonEnemyDeath"] = numNonEnemyDeath,
                ["openedCount"] = 0,
                ["skillLog"] = Json.Write(ClientData.instance.userData?.skills ?? []),
            }, reply);
            if (!reply.IsDisconnect)
                break;
        }
        if (reply.IsFailed || reply.Result.StartsWith("err", StringComparison.Ordinal))
            failed(Caption.Get(reply.Result) is { Length: > 0 } words ? words : Caption.Get("errorConnectFail"));
    }
}
