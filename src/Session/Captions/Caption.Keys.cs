using System.Globalization;
using Vellmarch.Engine;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Session;

/// <summary>The part of a goods' description that a caption holds.</summary>
public enum CaptionType
{
    Name = 0,
    Info = 1,
    SkillType = 2,
}

/// <summary>Captions whose keys are made of a word and an id.</summary>
public static partial class Caption
{
    public static string GetUnitProp(int property) => ById("UnitProp_", property);

    public static string GetClusterName(int clusterID) => ById("cluster_", clusterID);

    public static string GetRace(int raceID) => ById("race_", raceID);

    /// <summary>The key of a race's caption in lists of facts.</summary>
    public static string GetRaceKey(int raceID) => GetRace(raceID) is { Length: > 0 } race ? Get("RaceKey", race) : Get("RaceKeyEmpty");

    /// <summary>The name of a kind, or of one of the player's units. The player's own figure has the player's.</summary>
    public static string GetUnitName(int unitID) => GetUnitName(unitID, ClientData.instance.AvatarData);

    /// <summary>The name of a unit that may belong to somebody else.</summary>
    /// <param name="owner">The unit's player, whose name their own figure has; null when nobody knows them.</param>
    public static string GetUnitName(int unitID, AvatarObject? owner) =>
        UnitDataObject.IsMyMainUnit(unitID) && owner?.name is { Length: > 0 } player ? player : ById("unit_", unitID);

    /// <summary>The name of a unit in a stage, which may give it another.</summary>
    public static string GetUnitName(UnitSlot slot) => slot.name is { Length: > 0 } given ? given : GetUnitName(slot.id);

    public static string GetUnitTitle(int unitID) => UnitDataObject.IsMyMainUnit(unitID) ? Get("title_my_unit") : ById("title_", unitID);

    public static string GetAchievementTitleName(int titleID) => ById("title_name_", titleID);

    public static string GetAchievementTitleDesc(int titleID) => ById("title_description_", titleID);

    /// <summary>The caption of one of a title's conditions.</summary>
    public static string GetAchievementTitleHelp(int titleID, int conditionIndex) => ById($"title_condition_{titleID}_", conditionIndex);

    public static string GetDevotionTalentTypeName(DevotionTalentType type) => Get($"DevotionTalentType_{type}");

    public static string GetSkillType(Skill.Type type) => ById("Skill_Type_", (int)type);

    public static string GetPassiveSkillName(int passiveSkillID) => ById("P_Skill_", passiveSkillID);

    public static string GetPassiveSkillInfo(int passiveSkillID) => ById("P_Skill_Info_", passiveSkillID);

    public static string GetBuffName(int buffID) => ById("Buff_Name_", buffID);

    public static string GetBuffInfo(int buffID) => ById("Buff_Info_", buffID);

    /// <summary>The lines about a buff; null without any.</summary>
    public static List<string>? GetBuffInfoDescList(int buffID) =>
        ById("Buff_Info_Desc_", buffID) is { Length: > 0 } lines ? [.. lines.Split(';')] : null;

    [FixedName]
    public static string GetRespectPointTC(bool hasPoint) => Get(hasPoint ? "respectpoint_" : "respectpoint");

    // ---- Goods

    /// <summary>A caption of goods, by their type word and id.</summary>
    public static string GetCaption(string type, int id, CaptionType capType)
    {
        switch (type)
        {
            case "item":
                return GetItemCaption(ShopItemType.Item, id, capType);
            case "skill":
                return GetItemCaption(ShopItemType.Skill, id, capType);
            case "weapon":
                return GetItemCaption(ShopItemType.Weapon, id, capType);
            case "gold":
                return Get("Gold");
            case "gem":
                return Get("Gem");
            case "unit":
                return ById("unit_", id);
            default:
                Log.Error("this gift type can't find");
                return "";
        }
    }

    public static string GetItemCaption(ShopItemType type, int id, CaptionType capType)
    {
        string prefix = type switch
        {
            ShopItemType.Item => "Item_",
            ShopItemType.Skill => "Skill_",
            ShopItemType.Weapon => "Weapon_",
            _ => "",
        };
        prefix += capType switch
        {
            CaptionType.Info => "Info_",
            CaptionType.SkillType => "Type_",
            _ => "",
        };
        return ById(type == ShopItemType.Weapon && capType == CaptionType.Info ? prefix.ToLowerInvariant() : prefix, id);
    }

    /// <summary>A price with its currency.</summary>
    [FixedName]
    public static string GetPriceCaption(int price, GameCurrency cur) => Number(price) + Get(cur.ToString());

    // ---- Quests

    /// <summary>The caption of the effect that clearing a stage has.</summary>
    public static string GetQuestInhibit(int questID, int areaID) => ById($"QuestInhibit_{areaID}_", questID);

    public static string GetQuestName(int questID, int areaID) => Get(QuestObject.GetQuestObject(questID, areaID)?.name);

    public static string GetAreaName(int areaID) => Get(QuestGroupObject.GetQuestObjByID(areaID)?.name);

    /// <summary>The tab that lists an area. Side areas between the tabs have none.</summary>
    public static string GetQuestCategoryName(int areaID)
    {
        if (QuestGroupObject.GetQuestObjByID(areaID) is not { } area)
            return "";
        if (area is { groupCategory: QuestCategory.none, groupId: >= QuestGroupObject.FirstOutsideTabs and < QuestGroupObject.FirstEvent })
            return "";
        return ById("questtabpage_", (int)area.GetCategory());
    }

    // ---- Journeys

    public static string GetUnitCanGoExpeditionHint(UnitCanGoExpeditionResult res) => Get($"UnitCanGoExpeditionHint_{res}");

    /// <summary>All reasons why a unit cannot go on a journey, one per line; some reasons replace others.</summary>
    public static string GetUnitCanGoExpeditionHint(int res)
    {
        UnitCanGoExpeditionResult reasons = (UnitCanGoExpeditionResult)res;
        if (reasons.HasFlag(UnitCanGoExpeditionResult.UnitInExpedition))
            return GetUnitCanGoExpeditionHint(UnitCanGoExpeditionResult.UnitInExpedition);
        if (reasons.HasFlag(UnitCanGoExpeditionResult.UnitObjectIsNotExist))
            return GetUnitCanGoExpeditionHint(UnitCanGoExpeditionResult.UnitObjectIsNotExist);
        if (reasons.HasFlag(UnitCanGoExpeditionResult.UnitInAnyTeam))
            reasons &= ~UnitCanGoExpeditionResult.UnitInLegionTeam;
        UnitCanGoExpeditionResult[] inOrder =
        [
            UnitCanGoExpeditionResult.LevelIsNotEnough,
            UnitCanGoExpeditionResult.UnitInAnyTeam,
            UnitCanGoExpeditionResult.UnitInLegionTeam,
            UnitCanGoExpeditionResult.UnitInLegionWar,
            UnitCanGoExpeditionResult.UnitIsDefender,
            UnitCanGoExpeditionResult.UnitConditionFailed,
        ];
        return string.Join('\n', inOrder.Where(reason => reasons.HasFlag(reason)).Select(GetUnitCanGoExpeditionHint));
    }

    private static string ById(string prefix, int id) => Get(prefix + Number(id));

    private static string Number(int number) => number.ToString(CultureInfo.InvariantCulture);
}

/// <summary>Why a unit can or cannot go on a journey, as bits.</summary>
[Flags]
public enum UnitCanGoExpeditionResult
{
    Undefined = 0,
    CanGo = 1,
    UnitObjectIsNotExist = 2,
    LevelIsNotEnough = 4,
    UnitInExpedition = 8,
    UnitInAnyTeam = 16,
    UnitInLegionTeam = 32,
    UnitInLegionWar = 64,
    UnitIsDefender = 128,
    UnitConditionFailed = 256,
}
