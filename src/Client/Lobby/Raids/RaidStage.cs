using Vellmarch.Client.Battle.Raids;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Session.Net;
using Vellmarch.Shared;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.Raids;

/// <summary>The battle of a raid. Nothing may hold it up on one machine, such as a story, since the others would wait.</summary>
/// <param name="roomUID">The room whose members fight together.</param>
public sealed class RaidStage(string roomUID) : StageKind
{
    public string RoomUID => roomUID;

    /// <summary>False, since the others do not wait for a player who has closed the game.</summary>
    public override bool Saves => false;

    public override bool TellsStories => false;

    public override bool TellsGoals => false;

    public override string RetreatWords => "Raid_retreat";

    public override CreateStage Open(StageVisit visit) => new() { region = visit.Area, questID = visit.Stage, roomUID = roomUID };

    public override void ShowResult(SceneController stage, BattleGains gains)
    {
        // After a break the stage is closed already, and nobody knows its points any more.
        Goal[] points = stage.Opened is { } cache ? [new(GoalKind.Bonus, Caption.Get("Raid_brings"), $"+{cache.raidPoint}", Met.Yes)] : [];
        base.ShowResult(stage, gains with { Bonuses = [.. points, .. gains.Bonuses] });
    }

    public override IEnumerator TellCutOff(SceneController stage)
    {
        Reply<RaidEnd> reply = new();
        yield return stage.Ask(new EndRaid(), reply);
        // Without an answer, the lobby asks again.
        yield return StageEnding.Tell(reply.Value is { } end ? WordsFor(end) : Caption.Get("errorConnectFail"), "Raid_title");
    }

    /// <summary>Ends a raid that the player has not come home from, since the game was closed, and tells how it went.</summary>
    public static IEnumerator EndUnfinished()
    {
        if (ClientData.instance.stageCache is not { raidPoint: > 0 })
            yield break;
        Reply<RaidEnd> reply = new();
        yield return Server.AskQuietly(new EndRaid(), reply);
        if (reply.Value is not { } end)
            yield break;
        ClientData.instance.stageCache = null;
        ActionPoints.Add(end.oil);
        if (end.outcome != "")
            Message.Tell(Caption.Get("Raid_title"), end.outcome == RaidEnd.GoesOn ? Caption.Get("Raid_closed") : WordsFor(end));
    }

    /// <summary>Tells a player at home how the others have fought on, and on which hill.</summary>
    public static void TellNews(string news)
    {
        RaidEnd end = Json.TryRead(news, out RaidEnd? told) ? told : new RaidEnd { outcome = news };
        string? hill = QuestObject.GetQuestObject(end.questID, end.areaID)?.name;
        Message.Tell(Caption.GetOr(hill, Caption.Get("Raid_title")), WordsFor(end));
    }

    /// <summary>What the player reads about the end of a raid that they were not there for.</summary>
    public static string WordsFor(RaidEnd end) => Caption.Get($"RaidEnd_{end.outcome}", $"{end.oil}");

    public override void AfterDefeat(SceneController stage)
    {
        stage.Clear(isClear: true);
        stage.Ending.FollowHost();
        stage.Object.Scene!.Add(new RaidVote(stage, stage.Shared!, roomUID));
    }
}
