using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Server.Files;

/// <summary>The tables that many commands use.</summary>
public sealed partial class Tables
{
    public WeaponDesignTable Weapons => World.One<WeaponDesignTable>() ?? WeaponDesignTable.ParseDesignData("[]");

    public WeaponCostDesignTable WeaponCosts => World.One<WeaponCostDesignTable>() ?? WeaponCostDesignTable.ParseDesignData("[]");

    public WeaponLvUpDesignTable WeaponLevels => World.One<WeaponLvUpDesignTable>() ?? WeaponLvUpDesignTable.ParseDesignData("[]");

    public GuildDungeonDesignTable GuildDungeons => World.One<GuildDungeonDesignTable>() ?? GuildDungeonDesignTable.ParseDesignData("[]");

    public ConstDesignTable Constants => World.One<ConstDesignTable>() ?? ConstDesignTable.ParseDesignData("[]");

    /// <summary>A balancing constant; 0 where there is none.</summary>
    public int Constant(ConstDesignTable.ConstID id) => Math.Max(0, Constants.GetConstValue(id));

    /// <summary>The hour, at the place where the server runs, at which a day begins.</summary>
    public int DayBeginsHere => Math.Min(Constant(ConstDesignTable.ConstID.DailyCountResetTime), 23);

    /// <summary>
    /// The hour, in the time zone of clients, at which a day begins. The table names an hour of the place where the server runs, so that
    /// the day does not change in the middle of an evening there.
    /// </summary>
    public int DayBegins
    {
        get
        {
            double here = clock.LocalTimeZone.GetUtcOffset(clock.GetUtcNow()).TotalHours;
            return Math.Clamp((int)(DayBeginsHere + ServerTime.Zone.TotalHours - here), 0, 23);
        }
    }

    public List<LevelInfoObject> Levels => Rows<LevelInfoObject>();

    public ExperienceTable UnitExperience => World.UnitExperience;

    public ExperienceTable SkillExperience => World.SkillExperience;

    public List<QuestGroupObject> Areas => Rows<QuestGroupObject>();

    public UnitDataObject? Unit(int id) => Find<UnitDataObject>(id);

    /// <summary>The cluster of a unit's class; null where the tables lack the unit or its class.</summary>
    public int? ClusterOf(UnitDataObject? unit) => unit is null ? null : Find<ClassObject>(unit._class)?.cluster;

    public ItemDataObject? Item(int id) => Find<ItemDataObject>(id);

    /// <summary>The contents of a pack; null for an unknown number.</summary>
    public GiftBoxItem[]? Pack(int id) => Find<GiftBoxContent>(id)?.value;

    /// <summary>The contents of an item, from its row or from the pack with the item's number.</summary>
    public GiftBoxItem[] ContentOf(ItemDataObject item) => item.extraGiftBox?.myGriftBox ?? Pack(item.id) ?? [];

    public SkillDataObject? SkillRow(int id) => Find<SkillDataObject>(id);

    public List<QuestObject> Stages(int area) => Rows<QuestObject>(QuestObject.FileOf(area));

    /// <summary>The path of an area's table.</summary>
    public static string StagesOf(int area) => "StaticData/" + QuestObject.FileOf(area);

    /// <summary>A stage by area and number; null when there is none.</summary>
    public QuestObject? Stage(int area, int id) => Content.Has(StagesOf(area)) ? Stages(area).Find(stage => stage.id == id) : null;

    /// <summary>The contents of a numbered reward; empty for an unknown number.</summary>
    public DropItem[] Reward(int id) => Find<RewardInfo>(id)?.content ?? [];

    /// <summary>The text that players read for a word; the word itself where there is none.</summary>
    public string Caption(string key) => Get<Dictionary<string, string>>("TC.txt").GetValueOrDefault(key, key);

    /// <summary>The texts of all captions whose keys share a prefix, such as variants of a message.</summary>
    public List<string> CaptionsOf(string prefix) => [.. Get<Dictionary<string, string>>("TC.txt")
        .Where(caption => caption.Key.StartsWith(prefix, StringComparison.Ordinal))
            .OrderBy(static caption => caption.Key, StringComparer.Ordinal)
        .Select(static caption => caption.Value)];
}
