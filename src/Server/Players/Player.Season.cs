using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Server.Players;

public sealed partial class Player
{
    private const int MetOfFive = 4, ManyOfEach = 7, SeasonedGold = 48_000, SeasonedGems = 940, SeasonedKarma = 1310,
        SeasonedStanding = 240, SeasonedLevel = 32;

    /// <summary>Gives the goods and progress of some weeks of play: most companions, some of everything, and half of the story.</summary>
    private void Season()
    {
        Account.unitCap = Account.friendCap = 90;
        (Account.gold, Account.gem, Account.karma, Account.respectPoint) = (SeasonedGold, SeasonedGems, SeasonedKarma, SeasonedStanding);
        int place = 0;
        foreach (UnitDataObject kind in tables.Rows<UnitDataObject>()
            .Where(static kind => kind.order > 0 && !UnitDataObject.IsMyMainUnit(kind.id)))
        {
            if (++place % (MetOfFive + 1) == 0 || tables.Rows<UnitPromotionObject>()
                .Exists(way => way.promote == kind.id))
                continue;
            if (Unit(kind.id) is null)
                AddUnit(kind.id);
            Unit(kind.id)!.limit = place % MostLimitBreaks;
        }
        for (int i = 0; i < Units.Count; i++)
            AddExperience(Units[i], 2500 + i * 731 % 40_000);
        Raise(Units.First(static unit => UnitDataObject.IsMyMainUnit(unit.id)), SeasonedLevel);
        foreach (ItemDataObject item in tables.Rows<ItemDataObject>().Where(static item => item.id % 3 != 2))
            Give(Goods.Item(item.id, 1 + item.id * ManyOfEach % 23));
        foreach (SkillDataObject skill in tables.Rows<SkillDataObject>().Where(static skill => skill.id % 4 == 1))
            Give(Goods.Skill(skill.id, 1 + skill.id % ManyOfEach));
        foreach (int weapon in tables.Weapons.Rows.Select(static row => row.id).Where(static (_, i) => i % ManyOfEach == 0).Take(24))
            Give(Goods.Weapon(weapon));
        for (int area = 1; area <= 3; area++)
        {
            int cleared = tables.Stages(area).Count;
            (Account.questProgress ??= [])[$"{area}"] = cleared;
            (Account.questComplete ??= [])[$"{area}"] = [2 * cleared, .. Enumerable.Repeat(3, cleared)];
        }
        GatherLegions();
        Goods[] parcels =
        [
            Goods.Gold(12_000), Goods.Gem(30), Goods.Unit(Units[1].id), Goods.Weapon(tables.Weapons.Rows.Last().id), Goods.Skill(1, 3),
            Goods.Item(tables.Constant(ConstDesignTable.ConstID.CorpsCostItemID), 10), Goods.Karma(250),
        ];
        foreach (Goods goods in parcels)
            SendGift(goods, "Gift_From_Door", "Gift_Completion");
        Account.eventQueue?.Clear();
    }

    /// <summary>Forms two legions with troops of three kinds, and leaves some Drum Skins for their marches.</summary>
    private void GatherLegions()
    {
        Give(Goods.Item(tables.Constant(ConstDesignTable.ConstID.CorpsCostItemID), 120));
        Account.corpsData =
        [
            new CorpsData { id = 1, level = 8, amount = 8, hireTimes = 3 }, new CorpsData { id = 2, level = 6, amount = 4 },
            new CorpsData { id = 4, level = 5, amount = 4 },
        ];
        Account.corpsOfLegion =
        [
            new CorpsOfLegionData { legion = 0, formation = 1, corps = [1, 1, 1, 2, 2, 4, 4], corpsHP = [] },
            new CorpsOfLegionData { legion = 1, formation = 1, corps = [1, 1, 1, 4], corpsHP = [] },
        ];
        int[] others = [.. Units.Skip(Places).Select(static unit => unit.id)];
        Account.legionTeam!["t0"] = [Units[1].id, Units[2].id, .. others.Take(4)];
        Account.legionTeam["t1"] = [Units[3].id, .. others.Skip(4).Take(2)];
    }
}
