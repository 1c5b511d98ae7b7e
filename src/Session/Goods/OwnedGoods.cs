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

    [FixedName]
    public static bool HasPotion() => Array.Exists(Potions, id => ClientData.instance.GetItemNum(id) > 0);

    [FixedName]
    public static bool HasLegionItem() => HasItemOf(ItemType.Legion);

    [FixedName]
    public static bool HasLegionPointItem() => HasItemOf(ItemType.LegionPoints);

    [FixedName]
    public static bool HasArenaPVPCountRecoverItem() => HasItemOf(ItemType.ArenaPlays);

    [FixedName]
    public static int GetTalentItemID(DevotionTalentType type) => FindTalentItem(type)?.id ?? -1;

    [FixedName]
    public static int GetTalentItemNum(DevotionTalentType type) => FindTalentItem(type)?.num ?? 0;

    [FixedName]
    public static int GetTalentResetItemID() => FindItemOf(ItemType.TalentReset)?.id ?? -1;

    [FixedName]
    public static int GetTalentResetNum() => FindItemOf(ItemType.TalentReset)?.num ?? 0;

    [FixedName]
    public static int GetTalentClearItemID() => FindItemOf(ItemType.TalentClear)?.id ?? -1;

    [FixedName]
    public static int GetTalentClearNum() => FindItemOf(ItemType.TalentClear)?.num ?? 0;

    /// <summary>The level of a skill; the first level for skills that the player never learned, and for those that everybody has.</summary>
    public static SkillObject GetSkill(int id)
    {
        bool everybodyHasIt = id == Skill.ComboSkillIndex || id == Skill.CounterSkillIndex;
        return everybodyHasIt ? LvOneSkill(id) : userData?.skillObjs?.Find(skill => skill.id == id) ?? LvOneSkill(id);
    }

    public static SkillObject LvOneSkill(int id) => new() { id = id, lv = 1 };

    /// <summary>The number of goods that the player owns; -1 for an unknown type.</summary>
    [FixedName]
    public static int GetAnyNum(string type, int id) => Find(type, id)?.Held ?? -1;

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

    [FixedName]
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
    public static string GetAnyName(string type, int id) => Find(type, id)?.Name ?? "";

    public static int GetAnyRare(string type, int id) => Goods.KindOf(type) is { } kind ? new Goods(kind, id).Stars : 1;

    private static Goods? Find(string type, int id)
    {
        if (Goods.KindOf(type) is { } kind)
            return new Goods(kind, id);
        Log.Error($"Error type: {type}.\nNeed type is item, skill, unit, weapon or a currency");
        return null;
    }

    private static bool HasItemOf(ItemType type) => userData?.items?.Exists(item => item.num > 0 && IsOf(item, type)) == true;

    private static ObjectContainer? FindItemOf(ItemType type) => userData?.items?.Find(item => IsOf(item, type));

    private static ObjectContainer? FindTalentItem(DevotionTalentType branch) =>
        userData?.items?.Find(item => IsOf(item, ItemType.Talent) && ClientData.GetItemData(item.id)?.basicValue == (int)branch);

    private static bool IsOf(ObjectContainer item, ItemType type) => ClientData.GetItemData(item.id)?.type == (int)type;
}
