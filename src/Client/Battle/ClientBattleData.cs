using Vellmarch.Battle;
using Vellmarch.Battle.Rules;

namespace Vellmarch.Client.Battle;

/// <summary>The client's tables for battles, with the player's guild.</summary>
public sealed class ClientBattleData(ClientData data) : TableData(ClientData.Tables.World)
{
    /// <summary>The guild's bonuses for a side, in battles that the client sets up itself.</summary>
    public SideBonuses GetSideBonuses(GameState.Turn side, QuestObject? quest) =>
        SideBonuses.Of(this, side, quest, new Backing { Guild = data.userData?.GuildBuildings ?? [] });
}
