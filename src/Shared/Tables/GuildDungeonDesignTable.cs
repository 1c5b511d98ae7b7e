using Vellmarch.Shared.Account;

namespace Vellmarch.Shared.Tables;

/// <summary>A row of StaticData/Guild_Dungeon_C.json: a zone in which a whole guild fights one boss.</summary>
public sealed class GuildDungeonDesignData
{
    public int id { get; set; }

    /// <summary>Caption of its name.</summary>
    public string? PVE_quest_name { get; set; }

    /// <summary>Not used.</summary>
    public string? PVE_quest_desc { get; set; }

    /// <summary>The picture on the page of the zone; empty for the land of its stage.</summary>
    public string? quest_pic { get; set; }

    // When it is open; an empty end for no limit.
    public string? dateBegin { get; set; }
    public string? dateEnd { get; set; }

    public int PVE_quest_id { get; set; }
    public int PVE_stage_id { get; set; }
    public int Boss_id { get; set; }
    public int Boss_hp { get; set; }

    // Not used.
    public int player_max { get; set; }
    public int play_cost { get; set; }

    /// <summary>The price of opening it again.</summary>
    public int replace_cost { get; set; }

    // Rewards: for defeating the boss, for speed, for the last attack, for taking part.
    public string? type_break { get; set; }
    public int item_break { get; set; }
    public int amount_break { get; set; }
    public string? type_speed { get; set; }
    public int item_speed { get; set; }
    public int amount_speed { get; set; }
    public string? type_last_kill { get; set; }
    public int item_last { get; set; }
    public int amount_last { get; set; }
    public string? type_join { get; set; }
    public int item_join { get; set; }
    public int amount_join { get; set; }

    // The booties for which members queue; item 0 is an empty slot.
    public string? type_reward_1 { get; set; }
    public int item_reward_1 { get; set; }
    public int amount_reward_1 { get; set; }
    public string? type_reward_2 { get; set; }
    public int item_reward_2 { get; set; }
    public int amount_reward_2 { get; set; }
    public string? type_reward_3 { get; set; }
    public int item_reward_3 { get; set; }
    public int amount_reward_3 { get; set; }
    public string? type_reward_4 { get; set; }
    public int item_reward_4 { get; set; }
    public int amount_reward_4 { get; set; }
    public string? type_reward_5 { get; set; }
    public int item_reward_5 { get; set; }
    public int amount_reward_5 { get; set; }
}

/// <summary>The zones of the guild dungeon.</summary>
public sealed class GuildDungeonDesignTable : DesignTable<GuildDungeonDesignTable, GuildDungeonDesignData>
{
    public GuildDungeonDesignData? GetGuildDungeonDesignData(int id) => Find(id);

    public int[] GetAllIDs() => [.. Keys];

    /// <summary>The five booties of a zone, including empty slots; none for an unknown zone.</summary>
    public BootyData[] GetBootyDataList(int id) => Find(id) is { } row
        ?
        [
            new() { type = row.type_reward_1 ?? "", item = row.item_reward_1, amount = row.amount_reward_1 },
            new() { type = row.type_reward_2 ?? "", item = row.item_reward_2, amount = row.amount_reward_2 },
            new() { type = row.type_reward_3 ?? "", item = row.item_reward_3, amount = row.amount_reward_3 },
            new() { type = row.type_reward_4 ?? "", item = row.item_reward_4, amount = row.amount_reward_4 },
            new() { type = row.type_reward_5 ?? "", item = row.item_reward_5, amount = row.amount_reward_5 },
        ]
        : [];

    public BootyData? GetBootyDataByIdx(int id, int idx) => GetBootyDataList(id).ElementAtOrDefault(idx);

    protected override int KeyOf(GuildDungeonDesignData row) => row.id;
}
