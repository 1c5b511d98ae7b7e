using System.Globalization;
using Vellmarch.Server.Items;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using ConstID = Vellmarch.Shared.Tables.ConstDesignTable.ConstID;

namespace Vellmarch.Server.Players;

public sealed partial class Player
{
    /// <summary>
    /// Updates what depends on the player's units: the sympathy that they give to the Wayleader, and the public records of the two units
    /// that the player shows and lends.
    /// </summary>
    public void DescribeCompany()
    {
        DescribeWayleader();
        foreach (UnitObject unit in Units)
            Devotion.Follow(Account, tables, unit);
        Account.sympathy = tables.OwnRows<SympathyRule>()
            .ConvertAll(rule => rule.Of(Units, tables.Unit, Account.talentList ?? []));
        (Account.supportUnitskills, Account.supportUnitskillsObjs, Account.supportUnitEquipments) = Describe(Account.supportFriendUnit);
        (Account.displayUnitskills, Account.displayUnitskillsObjs, Account.displayUnitEquipments) = Describe(Account.displayUnit);
    }

    /// <summary>Sets the Wayleader's devotion to the progress in the story, since players cannot be devoted to their own figure.</summary>
    private void DescribeWayleader()
    {
        if (Units.FirstOrDefault(static unit => UnitDataObject.IsMyMainUnit(unit.id)) is not { } leader
            || tables.Unit(leader.id) is not { } kind)
            return;
        (int Area, int Stage)[] story = [.. tables.Areas.Where(static area => area.GetCategory() == QuestCategory.main)
            .SelectMany(area => tables.Stages(area.groupId).Select(stage => (area.groupId, stage.id)))];
        int seen = story.Count(stage => Account.IsQuestPass(stage.Area, stage.Stage));
        long most = tables.Constant(ConstID.Devotion_PointMax);
        DevotionTo(kind).devotionPoint = story.Length == 0 ? 0 : (int)(most * seen / story.Length);
    }

    /// <summary>The player's devotion to a kind of unit, which begins at nothing.</summary>
    public Talent DevotionTo(UnitDataObject kind)
    {
        if (Account.DevotionTo(kind) is not { } own)
            (Account.talentList ??= []).Add(own = new Talent { unitName = kind.name!, talent = [] });
        return own;
    }

    /// <summary>The part of the account that tells all about some of the player's units: what they bring into a battle.</summary>
    public UserDataObject ShowUnits(IReadOnlyCollection<int> ids)
    {
        List<UnitObject> shown = [.. Units.Where(unit => ids.Contains(unit.id))];
        HashSet<string> keys = [.. shown.Select(static unit => unit.id.ToString(CultureInfo.InvariantCulture))];
        HashSet<string?> names = [.. shown.Select(unit => tables.Unit(unit.id)?.name)];
        return new UserDataObject
        {
            UID = UID, units = shown, skillObjs = Account.skillObjs, sympathy = Account.sympathy,
            equipments = (Account.equipments ?? []).Where(carried => keys.Contains(carried.Key)).ToDictionary(),
            talentList = Account.talentList?.FindAll(talent => names.Contains(talent.unitName)),
        };
    }

    private (List<ObjectContainer>, List<SkillObject>, Dictionary<string, List<WeaponObject>>) Describe(int id)
    {
        if (Unit(id) is not { } unit)
            return ([], [], []);
        int[] skills = unit.SkillIds;
        string key = id.ToString(CultureInfo.InvariantCulture);
        List<WeaponObject>? carried = Account.equipments?.GetValueOrDefault(key);
        // Puts the weapon in use first, since other players see the first one.
        List<WeaponObject> hands = [.. (carried ?? []).OrderByDescending(weapon => weapon.uuid == unit.weapon)];
        return (
            [.. (Account.skills ?? []).Where(skill => skills.Contains(skill.id))],
            [.. (Account.skillObjs ?? []).Where(skill => skills.Contains(skill.id))],
            hands.Count == 0 ? [] : new() { [key] = hands });
    }
}
