using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle;
using Vellmarch.Client.Battle.Hud;
using Vellmarch.Client.Battle.Stage;

namespace Vellmarch.Client.Tools.Stages;

/// <summary>
/// Plays a stage as it stands in the editor, and leads back there. Neither the account nor a saved battle is touched.
/// </summary>
public sealed class StageTrial : TestPlay
{
    /// <summary>The company that tries a stage: fighters for the front, the back, and somebody who heals.</summary>
    private static readonly int[] Company = [2000, 2016, 2036, 2032, 2044];

    /// <summary>The unit at a friend's place.</summary>
    private const int Friend = 2012;

    private const string Maker = "maker", Guest = "guest";

    public override bool TellsGoals => false;

    public override StageParty Muster(StageVisit visit, QuestObject quest, ClientBattleData data)
    {
        StageParty party = Muster(visit, quest);
        Backing own = new() { Commanders = [.. (party.legion?.commanders ?? []).Select(static one => (one.ID, (int?)one.Lv))] };
        return party with { sides = [.. Enum.GetValues<GameState.Turn>().Select(side => SideBonuses.Of(data, side, quest, own))] };
    }

    /// <summary>Musters a company at the level of the stage, or a legion like the enemy's.</summary>
    private static StageParty Muster(StageVisit visit, QuestObject quest)
    {
        int[] places = [.. (quest.allies ?? []).Select(static place => place.id)];
        if (places.Contains(UnitSlot.Troops))
            return MusterLegion(quest, Account(Maker, Company, 1));
        // The prologue names everybody who fights.
        if (!places.Contains(UnitSlot.TeamMember))
            return new StageParty { areaID = visit.Area, difficulty = visit.Difficulty };
        int level = Math.Max(1, quest.levels?.ElementAtOrDefault(visit.Difficulty) ?? 1);
        return new StageParty
        {
            areaID = visit.Area, difficulty = visit.Difficulty, account = Account(Maker, Company, level), team = Company,
            subTeam = [.. Company.Select(static _ => -1)], ally = new StageParty.Other(Account(Guest, [Friend], level), null, [Friend], []),
            allyIsFriend = true,
        };
    }

    public override void ShowResult(SceneController stage, BattleGains gains) => stage.Ending.Show(new UIBattleResult(gains)
    {
        Home = () => stage.Ending.GoOnTo(""), HomeCaption = "Tools_back", Again = () => StageRoad.Enter(stage.Visit),
    });

    /// <summary>Leads back to the editor after a legion's defeat, since its battles know no other try.</summary>
    public override void AfterDefeat(SceneController stage)
    {
        if (stage.Legions is null)
            base.AfterDefeat(stage);
        else
            stage.Ending.Retreat();
    }

    public override void Leave(StageVisit visit) => Scenes.Load(Workshop.SceneName);

    private static UserDataObject Account(string uid, int[] kinds, int level) => new()
    {
        UID = uid,
        units = [.. kinds.Select(kind => ClientData.GetUnitData(kind)?.MakeUp(level, 6, ClientData.Tables.UnitExperience))
            .OfType<UnitObject>()],
    };
}
