using Vellmarch.Engine;
using Vellmarch.Session.Storage;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Session;

/// <summary>
/// The talents of devotion to units: a table of nodes for each kind, in three branches. Each table is read on first use; a missing one is
/// not looked for again.
/// </summary>
public sealed class TalentTables
{
    private readonly Dictionary<string, List<TalentNode>?> tables = [];

    /// <summary>The first nodes of a branch; null where there are none.</summary>
    public List<TalentNode>? GetTalentTree(string? talentTableName, DevotionTalentType type)
    {
        List<TalentNode>? roots = GetTalentNodes(talentTableName)?.FindAll(node => node.IsRoot && node.devotionTalentType == type);
        return roots is { Count: > 0 } ? roots : null;
    }

    [FixedName]
    public TalentNode? GetTalentNode(string? talentTableName, Property abilityType, int id) =>
        GetTalentNodes(talentTableName)?.Find(node => node.abilityType == abilityType && node.id == id);

    /// <summary>The bonus of the learned nodes to a value.</summary>
    /// <param name="talentTableName">Optional: by default, the one in the unit's row.</param>
    public int GetTalentPropertyValue(Talent? unitTalent, Property type, string? talentTableName) =>
        GetTree(unitTalent, talentTableName).AddedTo(type);

    /// <summary>The buffs that the learned nodes give.</summary>
    public List<int> GetTalentBuff(Talent? unitTalent, string? talentTableName) =>
        [.. GetTree(unitTalent, talentTableName).Learned.SelectMany(static node => node.BuffAdd ?? [])];

    /// <summary>Clears the tables, so that each is read again on next use.</summary>
    public void Clear() => tables.Clear();

    /// <summary>The learned nodes. The table is only read if there are any.</summary>
    /// <param name="talentTableName">Optional: by default, the one in the unit's row.</param>
    internal DevotionTree GetTree(Talent? unitTalent, string? talentTableName)
    {
        if (unitTalent?.talent is not { Count: > 0 })
            return new DevotionTree([], null);
        string? table = string.IsNullOrEmpty(talentTableName) ? ClientData.GetUnitData(unitTalent.unitName)?.talent : talentTableName;
        return new DevotionTree(GetTalentNodes(table) ?? [], unitTalent);
    }

    private List<TalentNode>? GetTalentNodes(string? name)
    {
        if (!tables.TryGetValue(name ?? "", out List<TalentNode>? nodes))
            tables[name ?? ""] = nodes = ReadTalentNodes(name);
        if (nodes is null)
            Log.Error($"Unit.talent:{name} cannot find!!");
        return nodes;
    }

    private static List<TalentNode>? ReadTalentNodes(string? name)
    {
        string text = string.IsNullOrEmpty(name) ? "" : FileManager.LoadText($"StaticData/Talent/{name}.txt");
        if (text == "")
            return null;
        if (!Json.TryRead(text, out List<TalentNode>? nodes, out string problem))
        {
            Log.Error($"The devotion table {name} cannot be read: {problem}");
            return null;
        }
        foreach (TalentNode node in nodes)
        {
            node.tableName = name;
            node.child.AddRange(nodes.Where(node.IsBefore));
            foreach (TalentNode child in node.child)
                child.parent = node;
        }
        return nodes;
    }
}
