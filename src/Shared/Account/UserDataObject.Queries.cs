using System.Globalization;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Shared.Account;

/// <summary>Values that can be read from an account alone.</summary>
public sealed partial class UserDataObject
{
    private const int MostDifficulties = 5;

    /// <summary>The parts of an account that a request may ask the server to leave out.</summary>
    private static readonly string[] Collections =
        ["Guild", "PVP", "Stage", "Item", "Team", "Units", "Skills", "Gold", "Gem", "Friends", "UserData", "LotteryProbability"];

    /// <summary>All parts of an account except the needed ones.</summary>
    [FixedName]
    public static string[] GetIgnoreCollectionNames(params string[] neededNames) => [.. Collections.Except(neededNames)];

    public UnitObject? GetUnitObjByID(int unitID) => units?.Find(unit => unit.id == unitID);

    public int GetItemCount(int id) => items?.Find(item => item.id == id)?.num ?? 0;

    public int GetSkillCount(int id) => skills?.Find(skill => skill.id == id)?.num ?? 0;

    /// <summary>The amount of some goods that the player owns and could give away.</summary>
    public int Count(GoodsKind kind, int id = 0) => kind switch
    {
        GoodsKind.Gold => gold,
        GoodsKind.Gem => gem,
        GoodsKind.PaidGem => agem,
        GoodsKind.Karma => karma,
        GoodsKind.Standing => Math.Max(0, respectPoint),
        GoodsKind.Item => GetItemCount(id),
        GoodsKind.Skill => GetSkillCount(id),
        GoodsKind.Unit => GetUnitObjByID(id) is null ? 0 : 1,
        GoodsKind.Weapon => weapons?.Count(weapon => weapon.id == id) ?? 0,
        _ => 0,
    };

    /// <summary>The number of weapons of one design, in the store and carried by units.</summary>
    public int GetWeaponCount(int id)
    {
        int count = weapons?.Count(weapon => weapon.id == id) ?? 0;
        foreach (UnitObject unit in units ?? [])
            count += GetEquipments(unit.id)?.Count(weapon => weapon.id == id) ?? 0;
        return count;
    }

    /// <summary>The weapons that a unit carries; null when it never had one.</summary>
    public List<WeaponObject>? GetEquipments(int unitID) => equipments?.GetValueOrDefault(Key(unitID));

    /// <summary>The weapon in a unit's hands; null for the standard one of its kind.</summary>
    public WeaponObject? WeaponOf(UnitObject unit) => string.IsNullOrEmpty(unit.weapon) ? null : FindWeapon(unit.id, unit.weapon);

    /// <summary>
    /// A weapon that a unit carries. Other players may know only those of the units that are lent or shown, which have lists of their own.
    /// </summary>
    /// <param name="uuid">Null for the first.</param>
    public WeaponObject? FindWeapon(int unit, string? uuid)
    {
        if (GetEquipments(unit)?.Find(weapon => uuid is null || weapon.uuid == uuid) is { } carried)
            return carried;
        List<WeaponObject>? told = (unit == supportFriendUnit ? supportUnitEquipments : null)?.GetValueOrDefault(Key(unit))
            ?? (unit == displayUnit ? displayUnitEquipments : null)?.GetValueOrDefault(Key(unit));
        return told?.Find(weapon => weapon.uuid == uuid) ?? told?.FirstOrDefault();
    }

    /// <summary>The player's record of a skill. Other players may know only the skills of the units that are lent or shown.</summary>
    public SkillObject? FindSkill(int id) =>
        skillObjs?.Find(skill => skill.id == id) ?? supportUnitskillsObjs?.Find(skill => skill.id == id)
        ?? displayUnitskillsObjs?.Find(skill => skill.id == id);

    /// <summary>The player's devotion to a kind of unit, with the talents learned from it; null without any.</summary>
    public Talent? DevotionTo(UnitDataObject? kind) => kind is null ? null : talentList?.Find(talent => talent.unitName == kind.name);

    public UnitLibraryObj? GetUnitLibraryObjByID(int unitID) => unitsLibrary?.Find(entry => entry.id == unitID);

    public MyThemes? GetThemes(int id) => themesState?.Find(theme => theme.id == id);

    /// <summary>How often an action was done since its count began.</summary>
    /// <param name="today">The day by the server's count. Counts of former days, weeks or months are over.</param>
    public int GetPlayLogCount(string? key, DateTime today) =>
        playLogs?.Find(log => log.key == key && log.IsOf(today))?.counter ?? 0;

    [FixedName]
    public bool HasQuestInhibit(int id) => questInhibitList?.Contains(id) == true;

    /// <summary>The number of full action points.</summary>
    public int GetAP() => (int)ReadAP();

    /// <summary>The missing fraction of the next action point, from above 0 to 1.</summary>
    public float GetMissingAP() => (float)(1 - ReadAP() % 1);

    public void AddAP(int n) => AP = (ReadAP() + n).ToString(CultureInfo.InvariantCulture);

    /// <summary>Whether a stage was cleared.</summary>
    /// <param name="diff">-1 for any difficulty.</param>
    public bool QuestPassed(int areaID, int stageID, int diff)
    {
        if (diff is < -1 or >= MostDifficulties || areaID < 0)
            return false;
        int cleared = Cleared(areaID, stageID);
        return diff == -1 ? cleared != 0 : (cleared >> diff & 1) != 0;
    }

    public bool IsQuestPass(int areaID, int questID) => Cleared(areaID, questID) > 0;

    /// <summary>The number of stages cleared in side stories.</summary>
    public int GetSubQuestClearCount()
    {
        int count = 0;
        foreach ((string area, int cleared) in questProgress ?? [])
        {
            if (int.TryParse(area, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int id)
                && QuestGroupObject.GetCategory(id) == QuestCategory.branch)
                count += cleared;
        }
        return count;
    }

    public CorpsData? GetCorpsData(int corpsID) => corpsData?.Find(corps => corps.id == corpsID);

    public CorpsOfLegionData? GetCorpsOfLegion(int legionIndex) => corpsOfLegion?.Find(legion => legion.legion == legionIndex);

    /// <summary>The troops of one kind that belong to legions, except for one legion.</summary>
    public int GetUsedCorpsAmount(int corpsID, int ignoreTeam) =>
        corpsOfLegion?.Where(legion => legion.legion != ignoreTeam).Sum(legion => legion.corps?.Count(id => id == corpsID) ?? 0) ?? 0;

    internal static string Key(int number) => number.ToString(CultureInfo.InvariantCulture);

    private double ReadAP() => double.TryParse(AP, NumberStyles.Float, CultureInfo.InvariantCulture, out double points) ? points : 0;

    private int Cleared(int area, int stage) =>
        questComplete?.GetValueOrDefault(Key(area)) is { } stages && stage >= 0 && stage < stages.Length ? stages[stage] : 0;
}
