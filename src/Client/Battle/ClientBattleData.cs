using Vellmarch.Battle.Rules;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Battle;

/// <summary>The client's master tables, as battles read them.</summary>
public sealed class ClientBattleData(ClientData data) : IBattleData
{
    public BattleTables Tables => ClientData.Tables.battleTables;

    public RuleConstants Constants => ClientData.Tables.ruleConstants;

    public BattleRates Rates => ClientData.Tables.battleRates;

    public int GetConstValue(ConstDesignTable.ConstID id) => ClientData.GetConstValue(id);

    public UnitDataObject? GetUnitData(int id) => ClientData.GetUnitData(id);

    public UnitDataObject? GetPropData(int id) => ClientData.GetPropData(id);

    public ClassObject? GetClassData(int id) => data.GetClassData(id);

    public bool HasRace(int id) => ClientData.GetRace(id) is not null;

    public InhibitEffectDataObject? GetInhibitEffectData(int id) => ClientData.GetInhibitEffectData(id);

    public BattleWeapon GetBattleWeapon(WeaponObject weapon) => BattleWeapon.Of(
        weapon, ClientData.Tables.weaponDesignTable?.GetWeaponDesignData(weapon.id), ClientData.Tables.weaponLvUpDesignTable,
        ClientData.GetJewelryData);

    public int GetTalentPropertyValue(Talent? talent, Property property, string? table) =>
        ClientData.Tables.Talents.GetTalentPropertyValue(talent, property, table);

    public IReadOnlyList<int> GetTalentBuff(Talent? talent, string? table) => ClientData.Tables.Talents.GetTalentBuff(talent, table);

    public int GetLevel(UnitObject unit) => unit.GetLv();

    public int GetLevel(SkillObject skill) => skill.GetLv();

    /// <summary>What guild and legion add to a side, for the settings of a battle; a quest may lessen it.</summary>
    public SideBonuses GetSideBonuses(GameState.Turn side, QuestObject? quest)
    {
        if (data.userData is not { } account || (quest is null && side == GameState.Turn.Enemy))
            return SideBonuses.None;

        var isEnemy = side == GameState.Turn.Enemy;
        // Guests fight beside the player's troops but are not under the player's commanders.
        var bonuses = new SideBonuses();
        IEnumerable<ClassObject> classes = ClientData.Tables.StaticClassData ?? Enumerable.Empty<ClassObject>();
        foreach (var cluster in classes.Select(static row => row.cluster).Distinct())
        {
            bonuses.corpsBuffs[cluster] = side switch
            {
                GameState.Turn.Enemy => Troops.GetCorpsBuff([.. quest!.enemyLegionTeam], cluster),
                GameState.Turn.Player => account.GetCorpsBuff(-1, cluster),
                _ => 0,
            };
        }

        bonuses.AddGuild(
            isEnemy ? quest!.enemyGuildBuildings : account.GuildBuildings,
            (IReadOnlyCollection<GuildBuilding>?)ClientData.Tables.StaticGuildBuildings ?? [],
            quest?.knightGuildBuildingRatio ?? 100);
        bonuses.AddLegion(
            isEnemy ? quest!.enemyLegionBuildings : ClientData.Rivals.warStatus?.buildingStatusList ?? [],
            (IReadOnlyCollection<LegionBuildingDataObject>?)ClientData.Tables.staticLegionBuildingData ?? [],
            quest?.legionBuildingRatio ?? 100);
        return bonuses;
    }
}
