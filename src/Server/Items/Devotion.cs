using Vellmarch.Server.Files;
using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;
using ConstID = Vellmarch.Shared.Tables.ConstDesignTable.ConstID;

namespace Vellmarch.Server.Items;

/// <summary>A unit's devotion points in its three branches.</summary>
public static class Devotion
{
    private const int Branches = 3;

    public static int PointsOf(Player player, Tables tables, UnitObject unit) => Of(player, tables, unit).devotionPoint;

    /// <summary>Adds the points of some threads; tangled threads count for any branch.</summary>
    public static void AddPoints(Player player, Tables tables, UnitObject unit, DevotionTalentType branch, int count)
    {
        Talent talent = Of(player, tables, unit);
        int most = tables.Constant(ConstID.Devotion_PointMax);
        Refusal.Unless(count <= DevotionTree.RoomForThreads(branch, talent, most), "error_DevotionMax");
        for (int i = 0; i < count; i++)
        {
            bool tangled = branch == DevotionTalentType.tpRandom;
            int points = Math.Min(
                tangled ? Random.Shared.Next(1, DevotionTree.MostOfTangledThread + 1) : DevotionTree.PointsOfThread,
                most - talent.devotionPoint);
            talent.AddPoints(tangled ? (DevotionTalentType)Random.Shared.Next(1, Branches + 1) : branch, points);
            talent.devotionPoint += points;
        }
    }

    /// <summary>Learns nodes of the unit's tree. Nodes that are already known cost nothing.</summary>
    public static void Learn(Player player, Tables tables, UnitObject unit, List<TalentInfo> wanted)
    {
        Talent talent = Of(player, tables, unit);
        List<TalentNode> nodes = tables.Rows<TalentNode>($"Talent/{tables.Unit(unit.id)!.talent}.txt");
        DevotionTree tree = new(nodes, talent);
        List<TalentNode> chosen = [.. wanted.Select(Find).Where(node => !tree.IsLearned(node)).Distinct()];
        string problem = tree.WhyNot(chosen);
        Refusal.Unless(problem == "", problem);
        chosen.ForEach(node => talent.AddPoints(node.devotionTalentType, -node.talentCost));
        (talent.talent ??= []).AddRange(chosen.Select(static node => new TalentInfo { id = node.id, abilityType = node.abilityType }));

        TalentNode Find(TalentInfo info) =>
            nodes.Find(node => node.id == info.id && node.abilityType == info.abilityType) ?? throw new Refusal(Refusal.BadRequest);
    }

    /// <summary>Resets the learned nodes and refunds their points.</summary>
    public static void Unlearn(Player player, Tables tables, UnitObject unit)
    {
        Talent talent = Of(player, tables, unit);
        Refusal.Unless(talent.talent is { Count: > 0 }, "error_NothingToReset");
        GiveBack(talent, tables, tables.Unit(unit.id)!);
    }

    /// <summary>
    /// Brings a promoted companion the devotion to their former kind. Talents that are not on the new kind's tree are given back as points.
    /// </summary>
    public static void Follow(UserDataObject account, Tables tables, UnitObject unit)
    {
        if (tables.Unit(unit.id) is not { } kind || kind.id == kind.origID || account.talentList is not { } all)
            return;
        foreach (UnitDataObject former in tables.Rows<UnitDataObject>().Where(row => row.origID == kind.origID && row.name != kind.name))
        {
            if (account.GetUnitObjByID(former.id) is not null || account.DevotionTo(former) is not { } talent)
                continue;
            if (account.DevotionTo(kind) is { } own)
            {
                Talent lesser = own.devotionPoint > talent.devotionPoint ? talent : own;
                all.Remove(lesser);
                if (lesser == talent)
                    continue;
            }
            talent.unitName = kind.name!;
            if (former.talent != kind.talent)
                GiveBack(talent, tables, former);
        }
    }

    private static void GiveBack(Talent talent, Tables tables, UnitDataObject kind)
    {
        List<TalentNode> nodes = tables.Rows<TalentNode>($"Talent/{kind.talent}.txt");
        foreach (TalentInfo learned in talent.talent ?? [])
        {
            if (nodes.Find(node => node.id == learned.id && node.abilityType == learned.abilityType) is { } node)
                talent.AddPoints(node.devotionTalentType, node.talentCost);
        }
        talent.talent = [];
    }

    /// <summary>Removes all devotion of a unit.</summary>
    public static void Clear(Player player, Tables tables, UnitObject unit) => player.Account.talentList?.Remove(Of(player, tables, unit));

    private static Talent Of(Player player, Tables tables, UnitObject unit)
    {
        UnitDataObject? kind = tables.Unit(unit.id);
        Refusal.Unless(!string.IsNullOrEmpty(kind?.name) && !UnitDataObject.IsMyMainUnit(unit.id), "error_ItemNotUsable");
        return player.DevotionTo(kind);
    }
}
