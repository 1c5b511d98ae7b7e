using Vellmarch.Client.Data;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Client.Battle.Rules;

/// <summary>What a quest and the accounts behind it change in a battle.</summary>
public sealed partial class BattleLogic
{
    /// <summary>Takes over how the quest scales damage, and puts guilds and legions behind the sides.</summary>
    /// <param name="client">The player's account and the tables of buildings.</param>
    /// <param name="quest">Null for a battle outside the quests: then the player's buildings count in full.</param>
    /// <param name="legion">The legion that the player leads.</param>
    public void SetQuest(ClientData client, QuestObject? quest, int legion)
    {
        // The prologue has the number 0 and is not scaled.
        StageDamageRatio = quest is { id: >= 1 } ? quest.stageDamageRatio / 100 : 1;
        if (client.userData is not { } account)
            return;

        var guildRows = (IReadOnlyCollection<GuildBuilding>?)client.StaticGuildBuildings ?? [];
        var legionRows = (IReadOnlyCollection<LegionBuildingDataObject>?)client.staticLegionBuildingData ?? [];
        var guildPercent = quest?.knightGuildBuildingRatio ?? 100;
        var legionPercent = quest?.legionBuildingRatio ?? 100;

        foreach (var side in new[] { GameState.Turn.Player, GameState.Turn.Guest })
        {
            // Guests fight beside the player's troops but are not under the player's commanders.
            var ours = new SideBonuses
            {
                CorpsBuff = side == GameState.Turn.Player ? cluster => account.GetCorpsBuff(legion, cluster) : null,
            };
            ours.AddGuild(account.GuildBuildings, guildRows, guildPercent);
            ours.AddLegion(client.warStatus?.buildingStatusList ?? [], legionRows, legionPercent);
            SetSide(side, ours);
        }

        if (quest is null)
            return;

        var theirs = new SideBonuses { CorpsBuff = cluster => ClientData.GetCorpsBuff([.. quest.enemyLegionTeam], cluster) };
        theirs.AddGuild(quest.enemyGuildBuildings, guildRows, guildPercent);
        theirs.AddLegion(quest.enemyLegionBuildings, legionRows, legionPercent);
        SetSide(GameState.Turn.Enemy, theirs);
    }
}
