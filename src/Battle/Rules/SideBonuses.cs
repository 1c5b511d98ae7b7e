using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Rules;

/// <summary>
/// The bonuses of a side's units from buildings and commanders: plain numbers, so that they can be sent with the settings of a battle.
/// </summary>
public sealed class SideBonuses
{
    private const float WholeRatio = 100;

    /// <summary>The bonuses of a side without buildings or commanders.</summary>
    public static SideBonuses None { get; } = new();

    /// <summary>In percent, by <see cref="Skill.Type"/>.</summary>
    public Dictionary<int, int> skillPower { get; set; } = [];

    /// <summary>Per mille, by <see cref="Element"/>.</summary>
    public Dictionary<int, int> elementPower { get; set; } = [];

    public List<ClusterBonus> clusterBonuses { get; set; } = [];

    /// <summary>The bonus of the side's commanders to all troops.</summary>
    public int commanders { get; set; }

    /// <summary>Their additional bonus to the troops of some clusters.</summary>
    public Dictionary<int, int> corpsBuffs { get; set; } = [];

    /// <summary>The share of the legion's building bonuses that the stage allows.</summary>
    public float legionRatio { get; set; } = 1;

    /// <summary>The bonuses of a side of a battle.</summary>
    /// <param name="quest">The stage: it names the enemy's buildings and commanders, and can lessen the bonuses of buildings.</param>
    /// <param name="player">The player's buildings and commanders.</param>
    public static SideBonuses Of(IBattleData data, GameState.Turn side, QuestObject? quest, Backing player)
    {
        Backing? behind = side switch
        {
            GameState.Turn.Player => player,
            // Guests fight beside the player's troops but do not belong to the player's commanders.
            GameState.Turn.Guest => player with { Commanders = [] },
            GameState.Turn.Enemy when quest is not null => new Backing
            {
                Guild = quest.enemyGuildBuildings, Legion = quest.enemyLegionBuildings,
                Commanders = [.. quest.enemyLegionTeam.Select(static id => (id, (int?)null))],
            },
            _ => null,
        };
        if (behind is null)
            return None;
        SideBonuses bonuses = new();
        bonuses.AddGuild(behind.Guild, data.GuildBuildings, quest?.knightGuildBuildingRatio ?? WholeRatio);
        bonuses.AddLegion(behind.Legion, data.LegionBuildings, quest?.legionBuildingRatio ?? WholeRatio);
        foreach ((int id, int? level) in behind.Commanders)
            bonuses.AddCommander(data, id, level);
        return bonuses;
    }

    /// <param name="buildings">The buildings of the side's guild. For each skill type and element the first matching one counts.</param>
    /// <param name="rows">The table of guild buildings.</param>
    /// <param name="percent">The share of their bonuses that the stage allows.</param>
    public void AddGuild(IEnumerable<KnightsGuildBuilding> buildings, IReadOnlyCollection<GuildBuilding> rows, float percent)
    {
        foreach (KnightsGuildBuilding building in buildings)
        {
            foreach (GuildBuilding row in rows.Where(row => row.id == building.id && row.lv == building.lv))
            {
                int bonus = (int)(percent / 100 * row.parameter1);
                if (row.type == BuildingType.Skills)
                    skillPower.TryAdd(row.target1, bonus);
                else if (row.type == BuildingType.Element)
                    elementPower.TryAdd(row.target1, bonus);
            }
        }
    }

    /// <summary>Adds the bonuses of the legion's buildings; unlike those of a guild, all of them count.</summary>
    public void AddLegion(IEnumerable<LegionBuildingStatus> buildings, IReadOnlyCollection<LegionBuildingDataObject> rows, float percent)
    {
        legionRatio = percent / 100;
        foreach (LegionBuildingStatus building in buildings)
        {
            LegionBuildingDataObject? row = rows.FirstOrDefault(row => row.building_id == building.building_id && row.lv == building.lv);
            if (row is { type: BuildingType.Troops })
                clusterBonuses.Add(new ClusterBonus(row.target1, row.parameter1, row.parameter2));
        }
    }

    private void AddCommander(IBattleData data, int id, int? level)
    {
        if (data.GetUnitData(id) is not { } kind || data.GetClassData(kind._class) is not { } ownClass)
            return;
        commanders += LegionTroops.StrengthFrom(kind, level, data.GetConstValue);
        foreach ((int cluster, int strength) in LegionTroops.StrengthByCluster(ownClass))
            corpsBuffs[cluster] = corpsBuffs.GetValueOrDefault(cluster) + strength;
    }

    /// <summary>Added to the power of the side's skills, in percent.</summary>
    public int GetKnightGuildSkillPowerBonus(Skill skill) => skillPower.GetValueOrDefault((int)skill.skillType);

    /// <summary>Added to an element's advantage, per mille.</summary>
    public int GetKnightGuildElementPowerBonus(Element element) => elementPower.GetValueOrDefault((int)element);

    /// <summary>The share by which a property of the side's troops grows.</summary>
    public float GetLegionBuildingClusterBonus(int cluster, Property property)
    {
        int total = 0;
        foreach (ClusterBonus bonus in clusterBonuses)
        {
            if (bonus.cluster == cluster && bonus.property == (int)property)
                total += bonus.perMille;
        }
        return legionRatio * total / 1000;
    }

    public int GetCorpsBuff(int cluster) => commanders + corpsBuffs.GetValueOrDefault(cluster);

    public readonly record struct ClusterBonus(int cluster, int property, int perMille);
}

/// <summary>The buildings and commanders that support a side in a battle.</summary>
public sealed record Backing
{
    public IEnumerable<KnightsGuildBuilding> Guild { get; init; } = [];

    public IEnumerable<LegionBuildingStatus> Legion { get; init; } = [];

    /// <summary>The commanders of the troops in a war of the legions: a kind of unit, and its level if a player has raised it.</summary>
    public IReadOnlyList<(int ID, int? Level)> Commanders { get; init; } = [];
}
