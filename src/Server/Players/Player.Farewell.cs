using System.Globalization;
using Vellmarch.Server.Items;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Players;

public sealed partial class Player
{
    /// <summary>Removes a unit from the account and from everything that refers to it. Its weapons return to the store.</summary>
    /// <param name="successor">The unit that the profile shows and lends instead; null for the player's own figure.</param>
    public void Part(UnitObject unit, int? successor = null)
    {
        Account.units!.Remove(unit);
        foreach (TeamStore teams in TeamStore.Stores)
            teams.TakeOut(Account, unit.id, standIn: Units[0].id);
        ForgetFormations();
        if (Account.equipments?.Remove(unit.id.ToString(CultureInfo.InvariantCulture), out List<WeaponObject>? carried) == true)
            (Account.weapons ??= []).AddRange(carried);
        ShowInstead(unit.id, successor ?? Units[0].id);
    }

    /// <summary>Changes a unit into another kind, and updates everything that refers to it.</summary>
    public void Become(UnitObject unit, UnitDataObject kind)
    {
        int former = unit.id;
        UnitDataObject before = tables.Unit(former)!;
        if (Account.equipments?.Remove(former.ToString(CultureInfo.InvariantCulture), out List<WeaponObject>? carried) == true)
            Account.equipments[kind.id.ToString(CultureInfo.InvariantCulture)] = carried;

        unit.id = kind.id;
        foreach (TeamStore teams in TeamStore.Stores)
            teams.Replace(Account, former, kind.id);
        ShowInstead(former, kind.id);
        unit.SkillIds = Promotion.SkillsAfter(unit, before, kind, id => CanLearn(kind, id));
        foreach (int skill in kind.fixedSkill ?? [])
            LearnSkill(Account, skill);
        Devotion.Follow(Account, tables, unit);
        Rearm(unit, kind);
        unit.lv = LevelOf(unit);
        ForgetFormations();
        NoteInLibrary(unit);
    }

    /// <summary>Returns the weapons that a unit's new kind cannot carry to the store. One who had none left gets the kind's own.</summary>
    private void Rearm(UnitObject unit, UnitDataObject kind)
    {
        List<WeaponObject> carried = Account.GetEquipments(unit.id) ?? [];
        int cluster = tables.ClusterOf(kind) ?? -1;
        List<WeaponObject> useless = carried.FindAll(
            weapon => tables.Weapons.GetWeaponDesignData(weapon.id)?.CanBeCarriedBy(kind, cluster) != true);
        carried.RemoveAll(useless.Contains);
        (Account.weapons ??= []).AddRange(useless);
        if (carried.Count > 0)
            unit.weapon = carried.Find(weapon => weapon.uuid == unit.weapon)?.uuid ?? carried[0].uuid;
        else if (useless.Count > 0)
            ArmUnit(unit, kind.weapon);
    }

    /// <summary>Replaces a unit in the player's profile, both as the one that is shown and as the one that is lent to friends.</summary>
    private void ShowInstead(int former, int successor)
    {
        (Account.displayUnit, Account.supportFriendUnit) = (Now(Account.displayUnit), Now(Account.supportFriendUnit));
        (Avatar.displayUnit, Avatar.supportFriendUnit) = (Now(Avatar.displayUnit), Now(Avatar.supportFriendUnit));

        int Now(int id) => id == former ? successor : id;
    }
}
