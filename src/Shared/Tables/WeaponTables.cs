namespace Vellmarch.Shared.Tables;

/// <summary>The weapon designs by id.</summary>
public sealed class WeaponDesignTable : DesignTable<WeaponDesignTable, WeaponDesignData>
{
    public WeaponDesignData? GetWeaponDesignData(int id) => Find(id);

    public List<WeaponDesignData> getWenponsByType(int type) => [.. Rows.Where(row => (int)row.type == type)];

    [FixedName]
    public string GetMainModelName(int id) => Find(id)?.model_main ?? "";

    [FixedName]
    public string GetSubModelName(int id) => Find(id)?.model_sub ?? "";

    public string GetModelViewName(int id) => Find(id)?.model_view ?? "";

    [FixedName]
    public string GetModelIcon(int id) => Find(id)?.icon_atlas ?? "";

    [FixedName]
    public List<int> GetIdxToBasicAttrList(int id) => Find(id)?.GetBaseTypes() ?? [];

    public int GetForgeCost(int id, int idx) => Find(id)?.GetForgeCost(idx) ?? -1;

    public int GetDesignDataOneSkill(int id) => Find(id)?.skill_1 ?? -1;

    protected override int KeyOf(WeaponDesignData row) => row.id;
}

/// <summary>A row of StaticData/WeaponGrowth_C.json: one weapon level.</summary>
public sealed class WeaponLvUpDesignData
{
    public int lv { get; set; }

    /// <summary>The level of its bearer's joint attacks.</summary>
    public int combo_atk { get; set; }

    // Experience to the next level, by growth type; 0 at the highest level.
    public int exp_1 { get; set; }
    public int exp_2 { get; set; }
    public int exp_3 { get; set; }
    public int exp_4 { get; set; }
    public int exp_5 { get; set; }
}

/// <summary>The weapon levels.</summary>
public sealed class WeaponLvUpDesignTable : DesignTable<WeaponLvUpDesignTable, WeaponLvUpDesignData>
{
    [FixedName]
    public WeaponLvUpDesignData? GetWeaponLvUpDesignData(int lv) => Find(lv);

    /// <summary>The level of joint attacks at a weapon level.</summary>
    public int GetComboLevel(int lv) => Find(lv)?.combo_atk ?? 1;

    public int GetNeedExp(int lv, string? growType) => (Find(lv), growType) switch
    {
        ({ } row, "exp_1") => row.exp_1,
        ({ } row, "exp_2") => row.exp_2,
        ({ } row, "exp_3") => row.exp_3,
        ({ } row, "exp_4") => row.exp_4,
        ({ } row, "exp_5") => row.exp_5,
        _ => 0,
    };

    protected override int KeyOf(WeaponLvUpDesignData row) => row.lv;
}

/// <summary>A row of StaticData/WeaponConsume_C.json: up to three goods, each with the gems that can replace it.</summary>
public sealed class WeaponCostDesignData
{
    /// <summary>The value of an unused place when a price has fewer than three goods.</summary>
    public const string Unused = "0";

    public int id { get; set; }
    public int gem_1 { get; set; }
    public int gem_2 { get; set; }
    public int gem_3 { get; set; }
    public string? type_1 { get; set; }
    public int item_1 { get; set; }
    public int num_1 { get; set; }
    public string? type_2 { get; set; }
    public int item_2 { get; set; }
    public int num_2 { get; set; }
    public string? type_3 { get; set; }
    public int item_3 { get; set; }
    public int num_3 { get; set; }
}

/// <summary>The prices of working on weapons.</summary>
public sealed class WeaponCostDesignTable : DesignTable<WeaponCostDesignTable, WeaponCostDesignData>
{
    /// <summary>One line of a price.</summary>
    public sealed class CostData
    {
        public string type { get; set; } = "";
        public int itemID { get; set; }
        public int amount { get; set; }
    }

    [FixedName]
    public WeaponCostDesignData? GetWeaponCostDesignData(int id) => Find(id);

    /// <summary>The goods of a price.</summary>
    public List<CostData> GetMainCostData(int id)
    {
        if (Find(id) is not { } row)
            return [];
        CostData[] all =
        [
            new() { type = row.type_1 ?? "", itemID = row.item_1, amount = row.num_1 },
            new() { type = row.type_2 ?? "", itemID = row.item_2, amount = row.num_2 },
            new() { type = row.type_3 ?? "", itemID = row.item_3, amount = row.num_3 },
        ];
        return [.. all.Where(cost => cost.type is not (WeaponCostDesignData.Unused or ""))];
    }

    /// <summary>The gems that can replace the first, second and third goods.</summary>
    public List<CostData> GetSubCostData(int id) => Find(id) is { } row
        ? [.. new[] { row.gem_1, row.gem_2, row.gem_3 }.Select(gems => new CostData { type = "gem", amount = gems })]
        : [];

    /// <summary>The gems that replace the missing part of each of the goods.</summary>
    /// <param name="held">Returns how much of some goods the player has.</param>
    public static List<CostData> GetHandledSubCostData(List<CostData> main, List<CostData> sub, Func<CostData, int> held) =>
    [
        .. main.Zip(sub, (goods, gems) =>
        {
            int missing = goods.amount - held(goods);
            float share = missing >= 1 ? missing / (float)goods.amount : 0;
            return new CostData { type = gems.type, itemID = gems.itemID, amount = (int)MathF.Ceiling(share * gems.amount) };
        }),
    ];

    protected override int KeyOf(WeaponCostDesignData row) => row.id;
}
