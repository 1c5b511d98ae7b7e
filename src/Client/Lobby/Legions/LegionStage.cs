using Vellmarch.Battle;
using Vellmarch.Client.Battle.Hud;
using Vellmarch.Client.Battle.Legions;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Lobby.Legions;

/// <summary>A battle of a legion: a drill, a mission, or an attack in the war.</summary>
/// <param name="type">The kind of battle.</param>
/// <param name="legion">The number of the player's legion.</param>
/// <param name="mission">The mission's row.</param>
/// <param name="opponent">In a drill: the player whose troops are the enemy.</param>
/// <param name="trap">In the war: the trap for the enemy; -1 for none.</param>
public sealed class LegionStage(LegionMissionType type, int legion, int mission, string? opponent = null, int trap = -1) : StageKind
{
    public LegionMissionType Type => type;

    public int Legion => legion;

    public int Mission => mission;

    public string? Opponent => opponent;

    public int Trap => trap;

    /// <summary>Goals are not shown, since they are always the same.</summary>
    public override bool TellsGoals => false;

    /// <summary>True in the war, since the server takes all troops for fallen until it hears of the end.</summary>
    public override bool CountsDefeats => type == LegionMissionType.War;

    public override string RetreatWords => type == LegionMissionType.War ? "LegionWar_retreat" : "LegionBattle_retreat";

    /// <summary>A drill is fought on a stage of its own, with the opponent's troops.</summary>
    public override IEnumerator Prepare(StageVisit visit, Action<StageVisit> ready)
    {
        if (type == LegionMissionType.Drill)
        {
            Reply<DrillLegionResult> reply = new();
            yield return Server.Do(new DrillLegion { targetUID = opponent ?? "" }, reply);
            if (!reply.IsGood)
                yield break;
            if (!AccountDocument.TakeStages(reply.Value?.masterData))
            {
                Message.Tell(Caption.Get("Error"), Caption.Get("ERROR_ARENA_RETURN_QUEST_DATA_NULL"));
                yield break;
            }
        }
        ready(visit);
    }

    public override CreateStage Open(StageVisit visit) => new()
    {
        region = visit.Area, questID = visit.Stage, legionType = type, currentLegion = legion, legionID = mission, trapID = trap,
        targetUID = opponent,
    };

    public override void ShowResult(SceneController stage, BattleGains gains)
    {
        WarStory story = WarStory.Of((LegionBattle)stage.Battle);
        int standing = stage.Battle.GetUnitsIncluFac(Faction.Player).Count;
        int fallen = stage.Battle.DeadUnits.Count(static unit => unit.GetFaction() == Faction.Player);
        List<Goal> news = [new(GoalKind.Bonus, Caption.Get("LegionBattle_standing"), $"{standing} / {standing + fallen}", Met.Yes)];
        if (stage.Opened?.warPoint is > 0 and var points && !IsTooLate(stage))
            news.Insert(0, new Goal(GoalKind.Bonus, Caption.Get("LegionBattle_points"), $"+{points}", Met.Yes));
        stage.Ending.Show(new UIBattleResult(gains with { Bonuses = news, Area = LeftOf(stage) })
        {
            Home = () => stage.Ending.GoOnTo(stage.Visit.WayBack), HomeCaption = "LegionStory_home",
            Story = new WarStoryView(story, UIBattleResult.StoryWidth, UIBattleResult.StoryHeight, isDark: true) { Name = "story" },
        });
    }

    public override void AfterDefeat(SceneController stage)
    {
        WarStory story = WarStory.Of((LegionBattle)stage.Battle);
        bool isBeaten = stage.Battle.GetUnitsIncluFac(Faction.Player).Count == 0;
        string why = Caption.Get(isBeaten ? "LegionStory_beaten" : "LegionStory_tooSlow", $"{story.Exchanges}");
        LegionDefeat window = new(
            story, type == LegionMissionType.War ? $"{why} {Caption.Get("LegionStory_price")}" : why,
            HintFor(story, stage.Legions?.HasCalls == true));
        window.Leave.Clicked = () =>
        {
            window.Destroy();
            stage.Ending.Retreat();
        };
        stage.Ending.Show(window);
    }

    /// <summary>Also fetches the state of the war after an attack, since others may have won at the same place meanwhile.</summary>
    public override IEnumerator Report(BattleResult told, Reply<string> reply)
    {
        yield return base.Report(told, reply);
        if (type != LegionMissionType.War || !reply.IsGood)
            yield break;
        ClientData.Legion.warStatus = null;
        yield return LegionWar.FetchWar(isAwaited: true);
    }

    /// <summary>
    /// Whether the week of the war has ended during the battle, so that the victory counts for no war. Any other one has left its points.
    /// </summary>
    private bool IsTooLate(SceneController stage) =>
        type == LegionMissionType.War && ClientData.Legion.warStatus?.warPoint < stage.Opened?.warPoint;

    /// <summary>What is left of the attacked stronghold; null outside the war, and when it is not known.</summary>
    private BattleGains.Share? LeftOf(SceneController stage)
    {
        if (IsTooLate(stage))
            return new BattleGains.Share(0, 0, Caption.Get("LegionBattle_tooLate"));
        if (type != LegionMissionType.War || ClientData.Legion.warStatus?.GetQuestStatus(stage.Visit.Stage) is not { } place)
            return null;
        int most = Math.Max(1, stage.Battle.quest.maxBreakCount);
        // One that is whole after a victory has fallen, and the enemy has come back since.
        int left = place.breakCount < most ? Math.Max(0, place.breakCount) : 0;
        return new BattleGains.Share(
            1 - Math.Min(most, left + 1) / (float)most, 1 - left / (float)most,
            left > 0 ? Caption.Get("LegionBattle_broken", $"{left}") : Caption.Get("LegionBattle_taken"));
    }

    /// <summary>Advises troops that are strong against the enemy's best, or else the commanders' skills.</summary>
    /// <param name="hasCalls">Whether commanders were called for an exchange that never came.</param>
    private static string HintFor(WarStory story, bool hasCalls)
    {
        string calls = story.Calls.Count == 0 && story.CouldCall && !hasCalls ? Caption.Get("LegionStory_hintCalls") : "";
        ClassObject? theirs = ClientData.instance.GetClassData(ClientData.GetUnitData(story.Worst?.Kind ?? -1)?._class ?? -1);
        if (theirs?.predatorIDs is not [var id, ..] || ClientData.instance.GetClassData(id) is not { } stronger)
            return calls;
        string troops = Caption.Get(
            "LegionStory_hintTroops", Caption.GetCorpsClusterName(stronger.cluster), Caption.GetCorpsClusterName(theirs.cluster));
        return $"{troops} {calls}";
    }
}
