using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Rules;

/// <summary>What the buildings and commanders behind a side add to its units. Worked out once, when the battle is set up.</summary>
public sealed class SideBonuses
{
    // What a building improves, in the tables of guild and legion buildings.
    private const int SkillPowerBuilding = 2;
    private const int ElementPowerBuilding = 3;
    private const int ClusterBuilding = 5;

    private readonly Dictionary<Skill.Type, int> skillPower = [];
    private readonly Dictionary<Element, int> elementPower = [];
    private readonly Dictionary<(int Cluster, Property Property), int> clusterPerMille = [];
    private readonly Dictionary<int, int> corpsBuffs = [];
    private float legionRatio = 1;

    /// <summary>A side without anything behind it.</summary>
    public static SideBonuses None { get; } = new();

    /// <summary>What the side's legion commanders add to troops of a cluster.</summary>
    public Func<int, int>? CorpsBuff { get; init; }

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
                    skillPower.TryAdd((Skill.Type)row.target1, bonus);
                else if (row.type == ElementPowerBuilding)
                    elementPower.TryAdd((Element)row.target1, bonus);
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
            if (row is not { type: ClusterBuilding })
                continue;

            var key = (row.target1, (Property)row.parameter1);
            clusterPerMille[key] = clusterPerMille.GetValueOrDefault(key) + row.parameter2;
        }
    }

    /// <summary>Added to the power of the side's skills, in percent.</summary>
    public int GetKnightGuildSkillPowerBonus(Skill skill) => skillPower.GetValueOrDefault(skill.skillType);

    /// <summary>Added to an element's advantage, per mille.</summary>
    public int GetKnightGuildElementPowerBonus(Element element) => elementPower.GetValueOrDefault(element);

    /// <summary>The share by which a property of the side's troops grows.</summary>
    public float GetLegionBuildingClusterBonus(int cluster, Property property) =>
        legionRatio * clusterPerMille.GetValueOrDefault((cluster, property)) / 1000;

    public int GetCorpsBuff(int cluster)
    {
        if (!corpsBuffs.TryGetValue(cluster, out var buff))
            corpsBuffs[cluster] = buff = CorpsBuff?.Invoke(cluster) ?? 0;
        return buff;
    }
}
