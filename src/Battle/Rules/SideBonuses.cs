using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Rules;

/// <summary>
/// What the buildings and commanders behind a side add to its units: plain numbers, so that they travel with the settings of a battle.
/// </summary>
public sealed class SideBonuses
{
    // What a building improves, in the tables of guild and legion buildings.
    private const int SkillPowerBuilding = 2;
    private const int ElementPowerBuilding = 3;
    private const int ClusterBuilding = 5;

    /// <summary>A side without anything behind it.</summary>
    public static SideBonuses None { get; } = new();

    /// <summary>In percent, by <see cref="Skill.Type"/>.</summary>
    public Dictionary<int, int> skillPower { get; set; } = [];

    /// <summary>Per mille, by <see cref="Element"/>.</summary>
    public Dictionary<int, int> elementPower { get; set; } = [];

    public List<ClusterBonus> clusterBonuses { get; set; } = [];

    /// <summary>What the side's commanders add to troops, by cluster.</summary>
    public Dictionary<int, int> corpsBuffs { get; set; } = [];

    /// <summary>The share of the legion's buildings that the stage lets through.</summary>
    public float legionRatio { get; set; } = 1;

    /// <param name="buildings">The buildings of the side's guild. For each skill type and element the first that helps counts.</param>
    /// <param name="rows">The table of guild buildings.</param>
    /// <param name="percent">How much of them the stage lets through.</param>
    public void AddGuild(IEnumerable<KnightsGuildBuilding> buildings, IReadOnlyCollection<GuildBuilding> rows, float percent)
    {
        foreach (var building in buildings)
        {
            foreach (var row in rows.Where(row => row.id == building.id && row.lv == building.lv))
            {
                var bonus = (int)(percent / 100 * row.parameter1);
                if (row.type == SkillPowerBuilding)
                    skillPower.TryAdd(row.target1, bonus);
                else if (row.type == ElementPowerBuilding)
                    elementPower.TryAdd(row.target1, bonus);
            }
        }
    }

    /// <summary>The same for the legion; here every building counts.</summary>
    public void AddLegion(IEnumerable<LegionBuildingStatus> buildings, IReadOnlyCollection<LegionBuildingDataObject> rows, float percent)
    {
        legionRatio = percent / 100;
        foreach (var building in buildings)
        {
            var row = rows.FirstOrDefault(row => row.building_id == building.building_id && row.lv == building.lv);
            if (row is { type: ClusterBuilding })
                clusterBonuses.Add(new ClusterBonus(row.target1, row.parameter1, row.parameter2));
        }
    }

    /// <summary>Added to the power of the side's skills, in percent.</summary>
    public int GetKnightGuildSkillPowerBonus(Skill skill) => skillPower.GetValueOrDefault((int)skill.skillType);

    /// <summary>Added to an element's advantage, per mille.</summary>
    public int GetKnightGuildElementPowerBonus(Element element) => elementPower.GetValueOrDefault((int)element);

    /// <summary>The share by which a property of the side's troops grows.</summary>
    public float GetLegionBuildingClusterBonus(int cluster, Property property)
    {
        var total = 0;
        foreach (var bonus in clusterBonuses)
        {
            if (bonus.cluster == cluster && bonus.property == (int)property)
                total += bonus.perMille;
        }

        return legionRatio * total / 1000;
    }

    public int GetCorpsBuff(int cluster) => corpsBuffs.GetValueOrDefault(cluster);

    public readonly record struct ClusterBonus(int cluster, int property, int perMille);
}
