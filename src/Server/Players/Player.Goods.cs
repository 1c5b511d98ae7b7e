using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;
using CostData = Vellmarch.Shared.Tables.WeaponCostDesignTable.CostData;

namespace Vellmarch.Server.Players;

/// <summary>All goods that can be owned, paid and given.</summary>
public sealed partial class Player
{
    /// <summary>The gold for a companion or weapon that the world no longer has.</summary>
    private const int WorthOfLostGoods = 1000;

    /// <summary>The amount that the player owns.</summary>
    public int Count(GoodsKind kind, int id = 0) => Account.Count(kind, id);

    /// <summary>Takes payment. Nothing is taken when there is not enough.</summary>
    public void Take(Goods price)
    {
        Refusal.Unless(price.Amount >= 0);
        Refusal.Unless(Count(price.Kind, price.Id) >= price.Amount, "error_NotEnough_" + price.Word);
        switch (price.Kind)
        {
            case GoodsKind.Item:
                Add(Account.items, price.Id, -price.Amount);
                break;
            case GoodsKind.Skill:
                Add(Account.skills, price.Id, -price.Amount);
                break;
            default:
                AddMoney(price.Kind, -price.Amount);
                break;
        }
    }

    /// <summary>Refuses unless the player can pay the whole price.</summary>
    public void Need(List<DropItem> price)
    {
        foreach (IGrouping<(GoodsKind Kind, int Id), Goods> part in price.Select(static part => part.Goods)
            .GroupBy(static goods => (goods.Kind, goods.Id)))
        {
            int all = part.Sum(static goods => goods.Amount);
            Refusal.Unless(Count(part.Key.Kind, part.Key.Id) >= all, "error_NotEnough_" + part.First().Word);
        }
    }

    /// <summary>Takes a price from the table of weapon costs. Gems replace whatever is missing.</summary>
    /// <param name="notEnough">The error word for too few gems.</param>
    /// <returns>The goods of the price.</returns>
    public List<CostData> PayCost(int row, int times, string notEnough)
    {
        WorkPrice price = WorkPrice.Of(tables.WeaponCosts, row, times, part => Count(part.Goods.Kind, part.itemID));
        if (price.Goods.Count == 0)
            throw new InvalidDataException($"There is no weapon cost {row}.");
        foreach (Goods part in price.Goods.Select(static part => part.Goods))
            Take(part with { Amount = Math.Min(part.Amount, Count(part.Kind, part.Id)) });
        Refusal.Unless(Account.gem >= price.Gems, notEnough);
        Take(Goods.Gem(price.Gems));
        return price.Gems == 0 ? price.Goods : [.. price.Goods, new CostData { type = Goods.Gem(0).Word }];
    }

    /// <summary>
    /// Gives goods to the player. Those without room go into the gift box; for companions and weapons that the world no longer has, there
    /// is gold.
    /// </summary>
    public List<Given> Give(Goods goods)
    {
        // A slip in a table takes nothing away, and holds nobody up: what is no stack is given one by one.
        int most = goods.Kind is GoodsKind.Unit or GoodsKind.Weapon or GoodsKind.Pack ? RoomForGoods.MostOfAKind : int.MaxValue;
        goods = goods with { Amount = Math.Clamp(goods.Amount, 0, most) };
        if (IsGone(goods))
            goods = Goods.Gold(goods.Amount * WorthOfLostGoods);
        (GoodsKind kind, int id, int amount) = goods;
        switch (kind)
        {
            case GoodsKind.Item:
                KeepForLater(goods with { Amount = amount - Add(Account.items ??= [], id, amount) });
                break;
            case GoodsKind.Skill:
                KeepForLater(goods with { Amount = amount - Add(Account.skills ??= [], id, amount) });
                LearnSkill(Account, id);
                break;
            case GoodsKind.Unit:
                int known = Account.NowKnownAs(id, tables.World);
                for (int i = 0; i < amount; i++)
                {
                    // A parcel holds who has come: the promoted kind brings far more karma when it is sent home.
                    if (!AddUnit(known))
                        KeepForLater(goods with { Amount = 1 });
                }
                goods = goods with { Id = known };
                break;
            case GoodsKind.Weapon:
                return [.. Enumerable.Range(0, amount).Select(_ => new Given(Goods.Weapon(id), GiveWeapon(id)))];
            case GoodsKind.Pack:
                GiftBoxItem[] content = tables.Pack(id) ?? throw new Refusal("error_ItemNotFound");
                return [.. content.SelectMany(part => Give(part.Goods with { Amount = part.amount * amount }))];
            default:
                AddMoney(kind, amount);
                break;
        }
        return [new Given(goods)];
    }

    /// <summary>Whether the goods are a companion or weapon that the world no longer has.</summary>
    public bool IsGone(Goods goods) => goods.Kind switch
    {
        GoodsKind.Unit => tables.Unit(goods.Id) is null,
        GoodsKind.Weapon => tables.Weapons.GetWeaponDesignData(goods.Id) is null,
        _ => false,
    };

    public List<Given> Give(IEnumerable<DropItem> drops) =>
        [.. drops.Where(static drop => drop is { type: not null, amount: > 0 }).SelectMany(drop => Give(drop.Goods))];

    private void AddMoney(GoodsKind kind, int amount)
    {
        switch (kind)
        {
            case GoodsKind.Gold:
                Account.gold = Sum(Account.gold, amount);
                break;
            case GoodsKind.Gem:
                Account.gem = Sum(Account.gem, amount);
                break;
            case GoodsKind.PaidGem:
                Account.agem = Sum(Account.agem, amount);
                break;
            case GoodsKind.Karma:
                Account.karma = Sum(Account.karma, amount);
                break;
            case GoodsKind.Standing:
                Account.respectPoint = Sum(Math.Max(0, Account.respectPoint), amount);
                break;
            default:
                throw new InvalidDataException($"{kind} is no currency.");
        }

        static int Sum(int had, int more) => (int)Math.Min((long)had + more, int.MaxValue);
    }

    private static ObjectContainer? Find(List<ObjectContainer>? all, int id) => all?.Find(entry => entry.id == id);

    /// <summary>How many more of these goods the player can take.</summary>
    private static int RoomFor(ObjectContainer? entry) =>
        entry?.num == ObjectContainer.Unlimited ? int.MaxValue : Math.Max(0, RoomForGoods.MostOfAKind - (entry?.num ?? 0));

    /// <returns>The number that found room.</returns>
    private static int Add(List<ObjectContainer>? all, int id, int amount)
    {
        ObjectContainer? entry = Find(all, id);
        if (entry is null or { num: 0 })
        {
            // Lists tell by this order what was found last, so a stack that was used up goes to the end as well.
            all!.RemoveAll(one => one.id == id);
            all.Add(entry ??= new ObjectContainer { id = id });
        }
        int taken = Math.Min(amount, RoomFor(entry));
        if (entry.num != ObjectContainer.Unlimited)
            entry.num += taken;
        return taken;
    }
}
