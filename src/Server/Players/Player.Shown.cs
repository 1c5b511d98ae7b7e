using System.Globalization;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using ConstID = Vellmarch.Shared.Tables.ConstDesignTable.ConstID;

namespace Vellmarch.Server.Players;

public sealed partial class Player
{
    /// <summary>
    /// Brings up to date what follows from the company: the sympathy that it lends the Wayleader, and what others see of the two companions
    /// that the player shows and lends.
    /// </summary>
    public void DescribeCompany()
    {
        DescribeWayleader();
        Account.sympathy = tables.OwnRows<SympathyRule>("Sympathy.json").ConvertAll(rule => rule.Of(Units, tables.Unit, Account.talentList ?? []));
        (Account.supportUnitskills, Account.supportUnitskillsObjs, Account.supportUnitEquipments) = Describe(Account.supportFriendUnit);
        (Account.displayUnitskills, Account.displayUnitskillsObjs, Account.displayUnitEquipments) = Describe(Account.displayUnit);
    }

    /// <summary>
    /// Nobody can be devoted to themselves. The Wayleader's devotion is what the company has seen: the story, as far as it has come.
    /// </summary>
    private void DescribeWayleader()
    {
        if (Units.FirstOrDefault(static unit => UnitDataObject.IsMyMainUnit(unit.id)) is not { } leader
            || tables.Unit(leader.id)?.name is not { } name)
            return;
        (int Area, int Stage)[] story = [.. tables.Areas.Where(static area => area.GetCategory() == QuestCategory.main)
            .SelectMany(area => tables.Stages(area.groupId).Select(stage => (area.groupId, stage.id)))];
        int seen = story.Count(stage => Account.IsQuestPass(stage.Area, stage.Stage));
        List<Talent> talents = Account.talentList ??= [];
        if (talents.Find(talent => talent.unitName == name) is not { } own)
            talents.Add(own = new Talent { unitName = name, talent = [] });
        own.devotionPoint = story.Length == 0 ? 0 : tables.Constant(ConstID.Devotion_PointMax) * seen / story.Length;
    }

    private (List<ObjectContainer>, List<SkillObject>, Dictionary<string, List<WeaponObject>>) Describe(int id)
    {
        if (Unit(id) is not { } unit)
            return ([], [], []);
        int[] skills = [unit.skill1, unit.skill2, unit.skill3];
        string key = id.ToString(CultureInfo.InvariantCulture);
        List<WeaponObject>? carried = Account.equipments?.GetValueOrDefault(key);
        // Others look at the first one.
        List<WeaponObject> hands = [.. (carried ?? []).OrderByDescending(weapon => weapon.uuid == unit.weapon)];
        return (
            [.. (Account.skills ?? []).Where(skill => skills.Contains(skill.id))],
            [.. (Account.skillObjs ?? []).Where(skill => skills.Contains(skill.id))],
            hands.Count == 0 ? [] : new() { [key] = hands });
    }

    /// <summary>As whom somebody would come now: who has become somebody else does not come again as they were.</summary>
    private int NowKnownAs(int id) => Unit(id) is not null ? id
        : tables.Rows<UnitPromotionObject>("UnitPromotion.txt").Find(way => way.id == id && Unit(way.promote) is not null)?.promote ?? id;
}
