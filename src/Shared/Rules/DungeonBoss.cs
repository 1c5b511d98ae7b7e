using Vellmarch.Shared.Tables;

namespace Vellmarch.Shared.Rules;

/// <summary>The boss of a guild's dungeon, which keeps its wounds from one battle to the next.</summary>
public static class DungeonBoss
{
    /// <summary>Gives the boss in a zone's stage its full health, and what the guild has left of it.</summary>
    /// <param name="stages">The stages of the zone's area; the zone's own one is changed.</param>
    public static QuestObject Wound(List<QuestObject> stages, GuildDungeonDesignData zone, int hp)
    {
        QuestObject stage = stages.First(row => row.id == zone.PVE_stage_id);
        foreach (UnitSlot slot in stage.enemys?.Where(slot => slot.id == zone.Boss_id) ?? [])
            (slot.hp, slot.ud) = ([hp], [new UnitOverride { maxHP = zone.Boss_hp }]);
        return stage;
    }
}
