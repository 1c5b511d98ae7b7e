using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Server.Players;

/// <summary>The player's units. A player has only one of each kind: a second one gives the first a limit break.</summary>
public sealed partial class Player
{
    public const int MostLimitBreaks = UnitObject.MostLimitBreaks;

    public IReadOnlyList<UnitObject> Units => Account.units ??= [];

    public UnitObject? Unit(int id) => Account.units?.Find(unit => unit.id == id);

    /// <summary>An owned unit; a command about any other is refused.</summary>
    public UnitObject OwnUnit(int id) => Unit(id) ?? throw new Refusal("error_UnitNotOwned");

    public int LevelOf(UnitObject unit) =>
        tables.UnitExperience.GetLevel(tables.Unit(unit.id)?.curveExp ?? 0, unit.exp, UnitObject.HighestLevel);

    /// <summary>Adds experience from a battle or a book, as far as the unit's limits allow.</summary>
    public void AddExperience(UnitObject unit, int exp)
    {
        if (tables.Unit(unit.id) is not { } kind)
            return;
        int before = LevelOf(unit);
        int most = tables.UnitExperience.GetLevelExp(kind.curveExp, Math.Min(kind.GetMaxLv(unit.limit), UnitObject.HighestLevel));
        unit.exp = Math.Max(unit.exp, (int)Math.Min((long)unit.exp + exp, most));
        unit.lv = LevelOf(unit);
        if (unit.lv > before && UnitDataObject.IsMyMainUnit(unit.id))
            ActionPoints += Refill.ForLevel * (unit.lv - before);
    }

    /// <summary>Raises a unit and its weapons to a level, with the necessary limit breaks.</summary>
    public void Raise(UnitObject unit, int level)
    {
        UnitDataObject kind = tables.Unit(unit.id)!;
        while (unit.limit < MostLimitBreaks && kind.GetMaxLv(unit.limit) < level)
            unit.limit++;
        AddExperience(unit, tables.UnitExperience.GetLevelExp(kind.curveExp, level));
        foreach (WeaponObject weapon in Account.GetEquipments(unit.id) ?? [])
            weapon.lv = Math.Max(1, level * 2 / 3);
    }

    /// <returns>Whether there was room for it.</returns>
    private bool AddUnit(int id)
    {
        UnitDataObject kind = tables.Unit(id) ?? throw new InvalidDataException($"There is no unit {id}.");
        if (Account.RoomFor(Goods.Unit(id), tables.World) == 0)
            return false;
        if (Unit(id) is { } owned)
            owned.limit++;
        else
        {
            List<UnitObject> units = Account.units ??= [];
            UnitObject unit = new()
            {
                id = id, lv = 1, userID = UID, skill1 = kind.FixedSkill(0), skill2 = kind.FixedSkill(1), skill3 = kind.FixedSkill(2),
            };
            // The player's own figure comes first, since clients expect it there.
            units.Insert(UnitDataObject.IsMyMainUnit(id) ? 0 : units.Count, unit);
            foreach (int skill in kind.fixedSkill ?? [])
                LearnSkill(Account, skill);
        }
        NoteInLibrary(Unit(id)!);
        return true;
    }

    /// <summary>The karma for dismissing a unit.</summary>
    public int KarmaFor(UnitObject unit)
    {
        int rarity = tables.Unit(unit.id)?.rare ?? 1;
        List<LevelInfoObject> levels = tables.Levels;
        return levels.Count == 0 ? 0 : levels[Math.Clamp(LevelOf(unit), 1, levels.Count) - 1].GetKarma(rarity, unit.limit, levels[0]);
    }

    public void NoteInLibrary(UnitObject unit)
    {
        List<UnitLibraryObj> library = Account.unitsLibrary ??= [];
        UnitLibraryObj? entry = library.Find(known => known.id == unit.id);
        if (entry is null)
        {
            library.Add(entry = new UnitLibraryObj { id = unit.id });
            Announce("newLib");
        }
        entry.maxLimit = Math.Max(entry.maxLimit, unit.limit);
    }

    public bool CanLearn(UnitDataObject kind, int skill) =>
        tables.Find<ClassObject>(kind._class) is { } ownClass && tables.SkillRow(skill) is { } row
        && new Skill(row).CanBeLearnedBy(kind, ownClass, tables.Find<PassiveSkill>(kind.passiveSkill));

    /// <summary>Starts the record of a skill's level.</summary>
    internal static void LearnSkill(UserDataObject account, int id)
    {
        List<SkillObject> known = account.skillObjs ??= [];
        if (!known.Exists(skill => skill.id == id))
            known.Add(new SkillObject { id = id, lv = 1 });
    }
}
