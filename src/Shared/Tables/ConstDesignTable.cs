namespace Vellmarch.Shared.Tables;

/// <summary>A row of StaticData/Constant_C.json.</summary>
public sealed class ConstDesignData
{
    public int id { get; set; }
    public int value { get; set; }
}

/// <summary>The numbers on which the game is balanced.</summary>
public sealed class ConstDesignTable : DesignTable<ConstDesignTable, ConstDesignData>
{
    public enum ConstID
    {
        // The weapon levels that the reforms and enchantments require.
        ReformNeedLv1 = 1,
        ReformNeedLv2 = 2,
        ReformNeedLv3 = 3,
        ReformNeedLv4 = 4,
        ReformNeedLv5 = 5,
        EnchantNeedLv1 = 6,
        EnchantNeedLv2 = 7,
        EnchantNeedLv3 = 8,

        /// <summary>The slots of the weapon store without purchased ones.</summary>
        WeaponLimit = 9,
        WeaponExpandSlots = 10,

        /// <summary>The price of more slots in gems.</summary>
        WeaponExpandSlotsAmount = 11,
        UnitDefaultSlot = 12,

        /// <summary>A row of the weapon costs.</summary>
        ResetReformCostID = 13,

        GuildMaxActivityPointID = 21,
        PersonMaxActivityPointID = 22,
        GVELimitLv = 23,
        PVEDailyLimit = 36,

        /// <summary>-1: no limit is shown.</summary>
        ExpeditionMax = 40,
        AlchemyInputMax = 41,
        MopUpItemID = 42,
        MopUpItemAmount = 43,

        // The activity shops of the page before a battle.
        NormalShop = 44,
        ExSkillShop = 45,
        KarmaShop = 46,

        DailyCountResetTime = 50,
        Gold_Limit = 52,
        Gem_Limit = 53,
        Karma_Limit = 54,
        Temperament_ExtraCost = 55,
        Temperament_TotalMax = 58,
        Devotion_PointMax = 59,

        CorpsMAX_HP = 61,
        CorpsMAX_ATK = 62,
        CorpsMAX_DEF = 63,

        // The bonus of a commander to its troops, by its rarity and by each ten levels.
        CorpsBuffByRare1 = 64,
        CorpsBuffByRare2 = 65,
        CorpsBuffByRare3 = 66,
        CorpsBuffByRare4 = 67,
        CorpsBuffByRare5 = 68,

        LegionPointLimit = 69,
        CorpHireDailyLimit = 70,
        CorpsCostItemID = 71,
        DrillDailyRewardAmount = 72,

        CorpsBuffByLevel00 = 73,
        CorpsBuffByLevel10 = 74,
        CorpsBuffByLevel20 = 75,
        CorpsBuffByLevel30 = 76,
        CorpsBuffByLevel40 = 77,
        CorpsBuffByLevel50 = 78,
        CorpsBuffByLevel60 = 79,
        CorpsBuffByLevel70 = 80,
        CorpsBuffByLevel80 = 81,
        CorpsBuffByLevel90 = 82,
        CorpsBuffByLevelMax = 83,

        /// <summary>-1: legions fight without morale.</summary>
        LegionEnableMorale = 90,

        /// <summary>Not used. In milliseconds.</summary>
        LegionAttackAnimationDelayTime = 91,

        /// <summary>Not used. -1: the client calculates a skipped battle.</summary>
        LegionSkipWithOutClient = 92,

        // How far the computer player looks ahead.
        MaxPredictRange = 100,
        MaxPredictMoveRange = 101,
    }

    public ConstDesignData? GetConstDesignData(int id) => Find(id);

    public ConstDesignData? GetConstDesignData(ConstID id) => Find((int)id);

    /// <summary>A constant; -1 when the table does not have it.</summary>
    public int GetConstValue(int id) => Find(id)?.value ?? -1;

    public int GetConstValue(ConstID id) => GetConstValue((int)id);

    protected override int KeyOf(ConstDesignData row) => row.id;
}
