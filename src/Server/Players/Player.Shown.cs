using System.Globalization;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Players;

public sealed partial class Player
{
    /// <summary>
    /// Brings up to date what follows from the company: the sympathy that it lends the Wayleader, and what others see of the two companions
    /// that the player shows and lends.
    /// </summary>
    public void DescribeCompany()
    {
        Account.sympathy = tables.OwnRows<SympathyRule>("Sympathy.json").ConvertAll(rule => rule.Of(Units, tables.Unit, Account.talentList ?? []));
        (Account.supportUnitskills, Account.supportUnitskillsObjs, Account.supportUnitEquipments) = Describe(Account.supportFriendUnit);
        (Account.displayUnitskills, Account.displayUnitskillsObjs, Account.displayUnitEquipments) = Describe(Account.displayUnit);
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
