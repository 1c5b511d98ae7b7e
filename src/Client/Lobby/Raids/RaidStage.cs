using Vellmarch.Client.Battle.Raids;
using Vellmarch.Client.Battle.Stage;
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

    public override CreateStage Open(StageVisit visit) => new() { region = visit.Area, questID = visit.Stage, roomUID = roomUID };

    public override void ShowResult(SceneController stage, BattleGains gains)
    {
        Goal points = new(GoalKind.Bonus, Caption.Get("Raid_brings"), $"+{stage.Opened?.raidPoint ?? 0}", Met.Yes);
        base.ShowResult(stage, gains with { Bonuses = [points, .. gains.Bonuses] });
    }

    public override void AfterDefeat(SceneController stage)
    {
        stage.Clear(isClear: true);
        stage.Ending.FollowHost();
        stage.Object.Scene!.Add(new RaidVote(stage, stage.Shared!, roomUID));
    }
}
