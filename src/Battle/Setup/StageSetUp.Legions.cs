using Turn = Vellmarch.Battle.Rules.GameState.Turn;

namespace Vellmarch.Battle;

/// <summary>Wars of the legions: the commanders of the troops.</summary>
public sealed partial class StageSetUp
{
    private void CallCommanders(LegionSide own)
    {
        int level = quest.levels is { Length: > 0 } levels ? levels[Math.Min(party.difficulty, levels.Length - 1)] : 1;
        LegionSide theirs = new()
        {
            commanders = [.. quest.enemyLegionTeam.Select(Commander)],
            formation = quest.enemyLegionFormation, avatar = quest.enemyAvatarObject,
        };
        settings.legions = [own, theirs];
        settings.Morales.Add(new StageSettingData.Morale { force = (int)Turn.Player, morale = party.morale });

        UnitSaveData Commander(int id)
        {
            UnitSaveData commander = new() { ID = id, Lv = level, team = (int)Turn.Enemy };
            if (quest.enemyAccount is { } owner && id >= 0)
                commander.BakeFromUserData(data, owner, id);
            return commander;
        }
    }
}
