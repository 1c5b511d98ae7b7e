using Vellmarch.Battle;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>A battle without the server, to try a stage, to measure it, or to take its picture.</summary>
public class TestPlay : StageKind
{
    private static readonly int[] Commanders = [2002, 2036];

    public override bool Counts => false;

    public override bool TellsStories => false;

    /// <summary>A legion with the same troops as the enemy's, for stages that have places for troops.</summary>
    /// <param name="lead">By how many levels it is stronger.</param>
    protected static StageParty MusterLegion(QuestObject quest, UserDataObject? account, int lead = 0) => new()
    {
        mode = GameMode.Legion, morale = 40, account = account,
        legion = new LegionSide { commanders = [.. Commanders.Select(static id => new UnitSaveData { ID = id, Lv = 10 })] },
        corps = quest.enemys!.Select(static (slot, place) => (slot, place)).ToDictionary(
            static one => one.place, one => new UnitSaveData { ID = one.slot.id, Lv = lead + one.slot.GetLevel(0, quest.levels) }),
    };
}
