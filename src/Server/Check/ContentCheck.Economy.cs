using Vellmarch.Server.Lobby;
using Vellmarch.Server.Lotteries;
using Vellmarch.Server.Players;
using Vellmarch.Server.Shop;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;
using Good = Vellmarch.Server.Check.Ledger.Good;

namespace Vellmarch.Server.Check;

// Checks the economy: no circle of buying, selling, melting, brewing, lotteries and dismissals may make a profit, even at the lowest sale
// prices.
public sealed partial class ContentCheck
{
    private const int Unchanged = ActivityDataObject.Unchanged;

    /// <summary>Points of the furnace and experience from books: intermediate goods that players never own.</summary>
    private static readonly Good Heat = new("heat"), Study = new("experience");

    private void CheckEconomy()
    {
        Ledger ledger = new();
        List<ActivityDataObject> sales =
        [
            .. Read<ActivityDataObject[]>("Server/Activities.json") ?? [],
            .. (Read<Festival[]>("Server/Festivals.json") ?? []).SelectMany(static festival => festival.activities ?? [])
                .Select(static one => one.what),
        ];
        packs = (Read<GiftBoxContent[]>("StaticData/GiftBox_C.json") ?? [])
            .ToDictionary(static pack => pack.id, static pack => pack.value ?? []);
        AddShops(ledger, sales);
        AddFurnace(ledger);
        AddSongs(ledger, sales);
        AddFarewells(ledger, sales);
        AddBells(ledger, sales);
        AddBoxes(ledger);

        HashSet<Good> coins = [new(GoodsKind.Gold), new(GoodsKind.Gem), new(GoodsKind.Karma), new(GoodsKind.Standing), .. shopCoins];
        foreach (Good coin in coins)
        {
            if (ledger.FindGain(coin) is { } gain)
                faults.Add($"Somebody can go in a circle with {coin} and gain: {gain}");
        }
        CheckSources(ledger);
    }

    /// <summary>Names the items that no shop, reward, drop or present ever brings.</summary>
    private void CheckSources(Ledger ledger)
    {
        given.UnionWith(ledger.Given);
        foreach (ExpeditionInfoObject errand in Rows<ExpeditionInfoObject>("Expedition.txt", static row => row.ID).Rows)
        {
            string who = $"Expedition.txt {errand.ID}";
            NeedsCaption(who, errand.name ?? "");
            Give(who, (errand.rewardType ?? []).Zip(errand.rewardID ?? [], static (word, id) => ((string?)word, id)));
        }
        foreach (GuildDungeonDesignData dungeon in Read<GuildDungeonDesignData[]>("StaticData/Guild_Dungeon_C.json") ?? [])
            Give($"Guild_Dungeon_C.json {dungeon.id}",
            [
                (dungeon.type_reward_1, dungeon.item_reward_1), (dungeon.type_reward_2, dungeon.item_reward_2),
                (dungeon.type_reward_3, dungeon.item_reward_3), (dungeon.type_reward_4, dungeon.item_reward_4),
                (dungeon.type_reward_5, dungeon.item_reward_5),
            ]);
        given.UnionWith((Read<Starter>("Server/Starter.json")?.items ?? []).Select(static item => new Good(GoodsKind.Item, item.id)));
        given.UnionWith((Read<QuestGroupObject[]>("StaticData/QuestData/QuestInfo.txt") ?? [])
            .Select(static area => new Good(GoodsKind.Item, area.suppressChestID)));
        foreach (ItemDataObject item in items.Rows.Where(item => !given.Contains(new Good(GoodsKind.Item, item.id))))
            faults.Add($"{items.Name(item)} '{item.name}': nobody can get this");

        void Give(string who, IEnumerable<(string? Word, int Id)> rewards)
        {
            foreach (Goods goods in rewards.Where(static one => Goods.KindOf(one.Word) is not null)
                .Select(static one => Goods.Of(one.Word, one.Id, 1)))
            {
                NeedsGoods(who, goods);
                given.Add(new Good(goods));
            }
        }
    }

    /// <summary>Goods that some reward, drop or present brings.</summary>
    private readonly HashSet<Good> given = [];

    /// <summary>Goods that some shop or lottery accepts as payment.</summary>
    private readonly HashSet<Good> shopCoins = [];

    private Dictionary<int, GiftBoxItem[]> packs = [];

    private void AddShops(Ledger ledger, List<ActivityDataObject> sales)
    {
        ShopTable shop = Read<ShopTable>("Server/Shop.json") ?? new ShopTable();
        foreach ((ShopItem goods, string sale) in shop.goods.Select(static goods => (goods, ShopPrices.SaleOf(false)))
            .Concat(shop.karmaGoods.Select(static goods => (goods, ShopPrices.SaleOf(true)))))
        {
            Good coin = new(goods.Price);
            ledger.Add($"bought for {coin}", coin, Math.Max(1, goods.price * Lowest(sales, sale)), Contents(goods.type, goods.id, 1));
        }
        foreach (ShopTable.Store store in shop.stores)
        {
            foreach (ActivityStoreContent goods in store.slots.Select(static slot => slot.content))
            {
                Good coin = new(goods.Price);
                shopCoins.Add(coin);
                ledger.Add(
                    $"bought for {coin} in store {store.zone.id}", coin, goods.price,
                    Contents(goods.shopType, goods.id, Math.Max(1, goods.num)));
            }
        }
        ClubTable club = Read<ClubTable>("Server/Club.json") ?? new ClubTable();
        foreach (Requests.GoodsAmount price in club.prices)
        {
            ledger.Add("a month in the club", new Good(price.Goods), price.amount,
                club.daily.Select(gift => (new Good(gift.Goods), (double)gift.amount * club.days)));
        }
    }

    private void AddFurnace(Ledger ledger)
    {
        foreach (ItemDataObject item in items.Rows.Where(static item => item.alchemyPoint > 0))
            ledger.Add("melted", new Good(GoodsKind.Item, item.id), 1, (Heat, item.alchemyPoint));
        foreach (SkillDataObject skill in skills.Rows.Where(static skill => skill.alchemyPoint > 0))
            ledger.Add("melted", new Good(GoodsKind.Skill, skill.id), 1, (Heat, skill.alchemyPoint));
        foreach (WeaponDesignData weapon in weapons.Rows)
        {
            ledger.Add("melted", new Good(GoodsKind.Weapon, weapon.id), 1, (Heat, weapon.alchemyPoint));
            ledger.Add("sold", new Good(GoodsKind.Weapon, weapon.id), 1, (new Good(weapon.Price), weapon.price));
        }
        foreach (AlchemyRow row in Read<AlchemyRow[]>("StaticData/Alchemy.txt") ?? [])
        {
            double all = row.products.Sum(static product => product.share);
            ledger.Add(
                "out of the furnace", Heat, row.points,
                row.products.Select(product => (new Good(product.Goods), product.amount * product.share / all)));
        }
        JewelryDataObject[] jewels = Read<JewelryDataObject[]>("StaticData/Jewelry.txt") ?? [];
        foreach (JewelryDataObject jewel in jewels)
        {
            if (Array.Find(jewels, other => other.itemID == jewel.nextLvItemID) is not { } next)
                continue;
            ledger.Add(
                "cleared glass", next.PriceFrom(jewel).Select(static price => (new Good(price.Goods), (double)price.amount)),
                (new Good(GoodsKind.Item, next.itemID), 1));
        }
    }

    /// <summary>Adds the harvest of spells. They grow for free but slowly; gems speed them up without limit.</summary>
    private void AddSongs(Ledger ledger, List<ActivityDataObject> sales)
    {
        ActivityDataObject? bonus = sales.Where(static sale => sale.type == SpellGrowth.BonusActivity).MaxBy(static sale => sale.value);
        foreach (SpellObject song in Read<SpellObject[]>("StaticData/Spellbook.txt") ?? [])
            ledger.Add(
                "a hurried harvest", new Good(GoodsKind.Gem), song.GemsFor(song.period),
                (new Good(GoodsKind.Skill, song.harvestId), song.YieldWith(bonus)));
    }

    /// <summary>Adds dismissals. A unit is worth more after limit breaks with keys, and with experience from books.</summary>
    private void AddFarewells(Ledger ledger, List<ActivityDataObject> sales)
    {
        LevelInfoObject[] levels = Read<LevelInfoObject[]>("StaticData/LevelInfo.txt") ?? [];
        if (levels.Length == 0)
            return;
        int best = sales.Where(static sale => sale.type == LevelInfoObject.KarmaActivity).Select(static sale => sale.value)
            .DefaultIfEmpty().Max();
        double bonus = Math.Max(Unchanged, best) / (double)Unchanged;
        ExperienceTable experience = ExperienceTable.OfUnits(levels);
        foreach (ItemDataObject book in items.Rows.Where(static item => item.Effect == ItemEffect.TeachesUnit))
            ledger.Add("read", new Good(GoodsKind.Item, book.id), 1, (Study, book.GetUnitExp(1)));
        foreach (UnitDataObject unit in units.Rows.Where(static unit => unit.dismiss))
        {
            Good somebody = new(GoodsKind.Unit, unit.id);
            int worth = levels[0].GetKarma(unit.rare, 0, levels[0]);
            ledger.Add("sent home", somebody, 1, (new Good(GoodsKind.Karma), worth * bonus));
            for (int level = 2; level <= unit.GetMaxLv(0) && level <= levels.Length; level++)
            {
                ledger.Add($"sent home at level {level}", [(somebody, 1), (Study, experience.GetLevelExp(unit.curveExp, level))],
                    (new Good(GoodsKind.Karma), levels[level - 1].GetKarma(unit.rare, 0, levels[0]) * bonus));
            }
            foreach (ItemDataObject key in items.Rows.Where(item => item.Effect == ItemEffect.BreaksLimit && item.FitsLimitOf(unit)))
                ledger.Add(
                    "used on somebody who goes home", new Good(GoodsKind.Item, key.id), 1, (new Good(GoodsKind.Karma), worth * bonus));
        }
    }

    private void AddBells(Ledger ledger, List<ActivityDataObject> sales)
    {
        foreach (LotteryRow row in Read<LotteryRow[]>("Server/Lotteries.json") ?? [])
        {
            Good coin = new(row.lottery.Price);
            shopCoins.Add(coin);
            double price = Math.Max(1, row.lottery.coinNum * Lowest(sales, LotteryDraws.Sale, row.lottery.lotteryID));
            double all = row.pools.Sum(static pool => pool.share);
            ledger.Add($"bell {row.lottery.lotteryID}", coin, price, row.pools.SelectMany(pool =>
                pool.ids.Select(id => (new Good(pool.type, id), pool.amount * pool.share / all / pool.ids.Count))));
        }
    }

    private void AddBoxes(Ledger ledger)
    {
        foreach (ItemDataObject box in items.Rows.Where(static item => item.Effect == ItemEffect.Opens))
        {
            GiftBoxItem[] content = box.extraGiftBox?.myGriftBox ?? packs.GetValueOrDefault(box.id) ?? [];
            if (content.Length == 0)
                faults.Add($"{items.Name(box)}: nothing is in it, here or in GiftBox_C.json");
            IEnumerable<(Good, double)> goods = content.Select(static part => (new Good(part.Goods), (double)part.amount));
            if (!box.selectable)
                ledger.Add("opened", new Good(GoodsKind.Item, box.id), 1, goods);
            else
                Array.ForEach(
                    content, part => ledger.Add("opened", new Good(GoodsKind.Item, box.id), 1, (new Good(part.Goods), part.amount)));
        }
    }

    private IEnumerable<(Good, double)> Contents(ShopItemType type, int id, int amount) => type == ShopItemType.Pack
        ? packs.GetValueOrDefault(id, []).Select(part => (new Good(part.Goods), (double)part.amount * amount))
        : [(new Good((GoodsKind)type, id), amount)];

    /// <summary>The lowest price in any sale, as a share of the usual one.</summary>
    private static double Lowest(List<ActivityDataObject> sales, string type, int lottery = -1) => sales
        .Where(sale => sale.type == type && (lottery < 0 || sale.lottery is not { Count: > 0 } ids || ids.Contains(lottery)))
        .Select(static sale => sale.value).Append(Unchanged).Min() / (double)Unchanged;
}
