using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;
using CostData = Vellmarch.Shared.Tables.WeaponCostDesignTable.CostData;

namespace Vellmarch.Server.Players;

/// <summary>All goods that can be owned, paid and given, identified by the type words of tables and clients.</summary>
public sealed partial class Player
{
    public const string Gold = "gold", Gem = "gem", PaidGem = "agem", Karma = "karma", RespectPoint = "respectpoint";
    public const string Item = "item", Skill = "skill", UnitWord = "unit", Weapon = "weapon";

    /// <summary>The amount that the player owns.</summary>
    public int Count(string word, int id = 0) => word.ToLowerInvariant() switch
    {
        Gold => Account.gold,
        Gem => Account.gem,
        PaidGem => Account.agem,
        Karma => Account.karma,
        RespectPoint => Math.Max(0, Account.respectPoint),
        Item => Find(Account.items, id)?.num ?? 0,
        Skill => Find(Account.skills, id)?.num ?? 0,
        UnitWord => Unit(id) is null ? 0 : 1,
        Weapon => Account.weapons?.Count(weapon => weapon.id == id) ?? 0,
        _ => 0,
    };

    /// <summary>Takes payment. Nothing is taken when there is not enough.</summary>
    public void Take(string word, int id, int amount)
    {
        Refusal.Unless(amount >= 0);
        word = word.ToLowerInvariant();
        Refusal.Unless(Count(word, id) >= amount, "error_NotEnough_" + word);
        switch (word)
        {
            case Gold or Gem or PaidGem or Karma or RespectPoint:
                AddMoney(word, -amount);
                break;
            case Item:
                Add(Account.items, id, -amount);
                break;
            case Skill:
                Add(Account.skills, id, -amount);
                break;
            default:
                throw new InvalidDataException($"A price cannot be paid in '{word}'.");
        }
    }

    public void Take(string word, int amount) => Take(word, 0, amount);

    /// <summary>Refuses unless the player can pay the whole price.</summary>
    public void Need(List<DropItem> price)
    {
        foreach (DropItem part in price)
        {
            int all = price.Where(other => other.type == part.type && other.value == part.value).Sum(static other => other.amount);
            Refusal.Unless(Count(part.type!, part.value) >= all, "error_NotEnough_" + part.type);
        }
    }

    /// <summary>Takes a price from the table of weapon costs. Gems replace whatever is missing.</summary>
    /// <param name="notEnough">The error word for too few gems.</param>
    /// <returns>The goods of the price.</returns>
    public List<CostData> PayCost(int row, int times, string notEnough)
    {
        WorkPrice price = WorkPrice.Of(tables.WeaponCosts, row, times, part => Count(part.type, part.itemID));
        if (price.Goods.Count == 0)
            throw new InvalidDataException($"There is no weapon cost {row}.");
        foreach (CostData part in price.Goods)
            Take(part.type, part.itemID, Math.Min(part.amount, Count(part.type, part.itemID)));
        Refusal.Unless(Account.gem >= price.Gems, notEnough);
        Take(Gem, price.Gems);
        return price.Gems == 0 ? price.Goods : [.. price.Goods, new CostData { type = Gem }];
    }

    /// <summary>Gives goods to the player. Those without room go into the gift box.</summary>
    /// <returns>The goods given, as clients show them.</returns>
    public List<LotteryResponseData> Give(string word, int id, int amount)
    {
        word = word.ToLowerInvariant();
        switch (word)
        {
            case Gold or Gem or Karma or RespectPoint:
                AddMoney(word, amount);
                break;
            case Item:
                KeepForLater(word, id, amount - Add(Account.items ??= [], id, amount));
                break;
            case Skill:
                KeepForLater(word, id, amount - Add(Account.skills ??= [], id, amount));
                LearnSkill(id);
                break;
            case UnitWord:
                id = NowKnownAs(id);
                for (int i = 0; i < amount; i++)
                {
                    if (!AddUnit(id))
                        KeepForLater(word, id, 1);
                }
                break;
            case Weapon:
                return [.. Enumerable.Range(0, amount).Select(_ => Given(ObjectType.Weapon, id, 1, GiveWeapon(id)))];
            default:
                throw new InvalidDataException($"Nobody can be given '{word}'.");
        }
        return [Given(new DropItem { type = word }.GetObjType(), id, amount)];
    }

    private static LotteryResponseData Given(ObjectType type, int id, int amount, string? weapon = null) =>
        new() { id = id, type = type, amount = amount, otherResult = weapon };

    public List<LotteryResponseData> Give(IEnumerable<DropItem> drops) =>
        [.. drops.Where(drop => drop is { type: not null, amount: > 0 }).SelectMany(drop => Give(drop.type!, drop.value, drop.amount))];

    private void AddMoney(string word, int amount)
    {
        switch (word)
        {
            case Gold:
                Account.gold = Sum(Account.gold, amount);
                break;
            case Gem:
                Account.gem = Sum(Account.gem, amount);
                break;
            case PaidGem:
                Account.agem = Sum(Account.agem, amount);
                break;
            case Karma:
                Account.karma = Sum(Account.karma, amount);
                break;
            case RespectPoint:
                Account.respectPoint = Sum(Math.Max(0, Account.respectPoint), amount);
                break;
        }

        static int Sum(int had, int more) => (int)Math.Min((long)had + more, int.MaxValue);
    }

    private static ObjectContainer? Find(List<ObjectContainer>? all, int id) => all?.Find(entry => entry.id == id);

    /// <summary>How many more of these goods the player can take.</summary>
    private static int RoomFor(ObjectContainer? entry) =>
        entry?.num == ObjectContainer.Unlimited ? int.MaxValue : Math.Max(0, Room.MostOfAKind - (entry?.num ?? 0));

    /// <returns>The number that found room.</returns>
    private static int Add(List<ObjectContainer>? all, int id, int amount)
    {
        ObjectContainer? entry = Find(all, id);
        if (entry is null)
            all!.Add(entry = new ObjectContainer { id = id });
        int taken = Math.Min(amount, RoomFor(entry));
        if (entry.num != ObjectContainer.Unlimited)
            entry.num += taken;
        return taken;
    }
}
