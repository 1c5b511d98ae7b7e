using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Session;

/// <summary>Strength and cost of a legion's troops.</summary>
public static partial class AccountRules
{
    extension(UserDataObject)
    {
        /// <summary>The health of a legion's troops.</summary>
        /// <param name="isMaxHP">Whether to count full health instead of the current one.</param>
        /// <param name="corpsDataList">The troops with their levels.</param>
        public static int GetHPOfCorpsOfLegion(CorpsOfLegionData? data, bool isMaxHP, List<CorpsData>? corpsDataList)
        {
            if (data?.corps is not { } placed)
                return 0;
            return isMaxHP
                ? placed.Sum(id => corpsDataList?.Find(troops => troops.id == id)?.GetMaxHP() ?? 0)
                : data.corpsHP?.Sum() ?? 0;
        }
    }

    extension(UserDataObject account)
    {
        public int GetHPOfCorpsOfLegion(int legionIndex, bool isMaxHP) =>
            UserDataObject.GetHPOfCorpsOfLegion(account.GetCorpsOfLegion(legionIndex), isMaxHP, account.corpsData);

        /// <summary>The total cost of a legion's troops.</summary>
        /// <param name="ignoreHP">Also counts fallen troops.</param>
        public int GetCostOfCorpsOfLegion(CorpsOfLegionData? data, bool ignoreHP)
        {
            int cost = 0;
            for (int i = 0; i < (data?.corps?.Count ?? 0); i++)
            {
                if (!ignoreHP && (data!.corpsHP?.ElementAtOrDefault(i) ?? 0) < 1)
                    continue;
                cost += account.GetCorpsData(data!.corps![i])?.Row?.cost ?? 0;
            }
            return cost;
        }

        [FixedName]
        public int GetCostOfCorpsOfLegion(int legionIndex, bool ignoreHP) =>
            account.GetCostOfCorpsOfLegion(account.GetCorpsOfLegion(legionIndex), ignoreHP);

        /// <summary>The bonus that a legion's commanders give to troops of a cluster.</summary>
        public int GetCorpsBuff(int teamIndex, int cluster) => Troops.GetCorpsBuff(account.GetLegionTeamList(teamIndex), cluster);
    }

    extension(CorpsData troops)
    {
        public CorpsDataObject? Row => LegionOrders.RowOf(ClientData.Tables.World, troops.id, troops.level);

        /// <summary>The full health of one soldier of these troops; 0 where the tables lack them.</summary>
        public int GetMaxHP() => troops.Row is { } row && ClientData.GetUnitData(row.unitID) is { } soldier
            ? soldier.ValueAt(row.level, Property.MaxHP)
            : 0;
    }

    extension(CorpsOfLegionData legion)
    {
        /// <summary>Brings all troops to full strength.</summary>
        [FixedName]
        public void CorpsToMaxHP() =>
            legion.corpsHP = [.. (legion.corps ?? []).Select(id => ClientData.instance.userData?.GetCorpsData(id)?.GetMaxHP() ?? 0)];
    }
}
