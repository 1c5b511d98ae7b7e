using System.Globalization;
using Vellmarch.Engine;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Session;

/// <summary>The player's goods, identified by a type word and an id.</summary>
public static class OwnedGoods
{
    /// <summary>The items that restore action points.</summary>
    private static readonly int[] Potions = [0, 1, 2];

    private static UserDataObject? userData => ClientData.instance.userData;

    /// <summary>Removes items; returns false when there were not enough, and the count is then below 0.</summary>
    public static bool ConsumeItem(int id, int value)
    {
        if (userData?.items?.Find(item => item.id == id) is not { } owned)
            return false;
        owned.num -= value;
        return owned.num >= 0;
    }

    /// <summary>Removes one copy of a skill and returns how many are left; -1 for a skill that is not owned.</summary>
    public static int ConsumeSkill(int id)
    {
        if (userData is null)
            return ObjectContainer.Unlimited;
        if (userData.skills?.Find(skill => skill.id == id) is not { } owned)
            return -1;
        return owned.num == ObjectContainer.Unlimited ? owned.num : --owned.num;
    }

    public static bool HasPotion() => Array.Exists(Potions, id => ClientData.instance.GetItemNum(id) > 0);

    public static bool HasLegionItem() => HasItemOf(ItemType.Legion);

    public static bool HasLegionPointItem() => HasItemOf(ItemType.LegionPoints);

    public static bool HasArenaPVPCountRecoverItem() => HasItemOf(ItemType.ArenaPlays);

    public static int GetTalentItemID(DevotionTalentType type) => FindTalentItem(type)?.id ?? -1;

    public static int GetTalentItemNum(DevotionTalentType type) => FindTalentItem(type)?.num ?? 0;

    public static int GetTalentResetItemID() => FindItemOf(ItemType.TalentReset)?.id ?? -1;

    public static int GetTalentResetNum() => FindItemOf(ItemType.TalentReset)?.num ?? 0;

    public static int GetTalentClearItemID() => FindItemOf(ItemType.TalentClear)?.id ?? -1;

    public static int GetTalentClearNum() => FindItemOf(ItemType.TalentClear)?.num ?? 0;

    /// <summary>The level of a skill; the first level for skills that the player never learned, and for those that everybody has.</summary>
    public static SkillObject GetSkill(int id)
    {
        bool everybodyHasIt = id == Skill.ComboSkillIndex || id == Skill.CounterSkillIndex;
        return everybodyHasIt ? LvOneSkill(id) : userData?.skillObjs?.Find(skill => skill.id == id) ?? LvOneSkill(id);
    }

    public static SkillObject LvOneSkill(int id) => new() { id = id, lv = 1 };

    /// <summary>The number of goods that the player owns.</summary>
    public static int GetAnyNum(string type, int id)
    {
        switch (type.ToLowerInvariant())
        {
            case "item":
                return ClientData.instance.GetItemNum(id);
            case "skill":
                return ClientData.instance.GetSkillNum(id);
            case "gold":
                return userData?.gold ?? 0;
            case "gem":
                return userData?.gem ?? 0;
            case "karma":
                return userData?.karma ?? 0;
            case Purse.Standing:
                return Math.Max(0, userData?.respectPoint ?? 0);
            default:
                Log.Error($"Error type: {type}.\nNeed type is item, skill, currency(gold, gem, karam)");
                return -1;
        }
    }

    /// <summary>Stores a new count, after the server has confirmed it.</summary>
    public static void SetAnyNum(string type, int id, int value)
    {
        switch (type)
        {
            case "item" when userData is not null:
                Count(userData.items ??= []);
                break;
            case "skill" when userData is not null:
                Count(userData.skills ??= []);
                break;
            case "gold" when userData is not null:
                userData.gold = value;
                break;
            case "gem" when userData is not null:
                userData.gem = value;
                break;
            case "karma" when userData is not null:
                userData.karma = value;
                break;
            case "item" or "skill" or "gold" or "gem" or "karma":
                break;
            default:
                Log.Error($"Error type: {type}.\nNeed type is item, skill, Currency(gold, gem, karam)");
                break;
        }
        Topics.Tell(Topic.Goods);

        void Count(List<ObjectContainer> owned)
        {
            if (owned.Find(entry => entry.id == id) is { } entry)
                entry.num = value;
            else
                owned.Add(new ObjectContainer { id = id, num = value });
        }
    }

    public static string? GetCaptionKeyByType(string type) => type switch
    {
        "item" => "Item",
        "skill" => "Skill",
        "gold" => "Gold",
        "gem" => "Gem",
        "karma" => "Karma",
        _ => null,
    };

    /// <summary>The name that players see.</summary>
    public static string GetAnyName(string type, int id)
    {
        string number = id.ToString(CultureInfo.InvariantCulture);
        switch (type.ToLowerInvariant())
        {
            case "item":
                return Caption.Get("Item_" + number);
            case "skill":
                return Caption.Get("Skill_" + number);
            case "weapon":
                return Caption.Get("Weapon_" + number);
            case "unit":
                return Caption.Get("unit_" + number);
            case "gold":
                return Caption.Get("Gold");
            case "gem":
                return Caption.Get("Gem");
            case "pgem":
                return Caption.Get("pgem");
            case "karma":
                return Caption.Get("Karma");
            case Purse.Standing:
                return Caption.Get("RespectPoint");
            default:
                Log.Error($"Error type: {type}.\nNeed type is item, skill, Currency(gold, gem, karam), weapon");
                return "";
        }
    }

    public static int GetAnyRare(string type, int id) => type.ToLowerInvariant() switch
    {
        "item" => ClientData.GetItemData(id)?.rare ?? 1,
        "skill" => Skill.GetSkill(id)?.Rare ?? 1,
        "weapon" => ClientData.Tables.weaponDesignTable?.GetWeaponDesignData(id)?.rare ?? 1,
        "unit" => ClientData.GetUnitData(id)?.rare ?? 1,
        _ => 1,
    };

    private static bool HasItemOf(ItemType type) => userData?.items?.Exists(item => item.num > 0 && IsOf(item, type)) == true;

    private static ObjectContainer? FindItemOf(ItemType type) => userData?.items?.Find(item => IsOf(item, type));

    private static ObjectContainer? FindTalentItem(DevotionTalentType branch) =>
        userData?.items?.Find(item => IsOf(item, ItemType.Talent) && ClientData.GetItemData(item.id)?.basicValue == (int)branch);

    private static bool IsOf(ObjectContainer item, ItemType type) => ClientData.GetItemData(item.id)?.type == (int)type;
}
