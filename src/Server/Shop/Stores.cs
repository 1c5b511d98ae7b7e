using Vellmarch.Server.Lobby;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Shop;

/// <summary>Purchases in shops that are open for a limited time and have limited goods.</summary>
public static class Stores
{
    private const int Unlimited = -1;

    /// <summary>The shops that are open now, with the dates of their festivals.</summary>
    public static List<ShopTable.Store> Open(Call call)
    {
        List<ShopTable.Store> stores = Json.Copy(ShopTable.Of(call).stores);
        foreach (ActivityStoreZone zone in stores.Select(static store => store.zone))
        {
            if (Festival.Of(call.Tables, festival => festival.store == zone.id, call.Now.Date) is { } window)
                (zone.beginTime, zone.endTime) = (window.BeginText, window.EndText);
        }
        return stores.FindAll(store => IsOpen(store.zone, call.Now.Date));
    }

    public static ShopTable.Store Find(Call call, int id) => Find(Open(call), id);

    public static ShopTable.Store Find(List<ShopTable.Store> open, int id) =>
        open.Find(store => store.zone.id == id) ?? throw new Refusal("error_ItemNotFound");

    /// <summary>How often the player can still buy the goods; -1 for no limit.</summary>
    public static int Left(Call call, int store, ShopTable.Slot slot) => slot.content.limit < 0
        ? Unlimited
        : Math.Max(0, slot.content.limit - call.Own<Purchases>().counts.GetValueOrDefault(Key(call, store, slot)));

    /// <param name="agreed">The price that the player has agreed to; below 0 when it is not known.</param>
    public static void Buy(Call call, ShopTable.Store store, int slotID, int amount, int agreed = -1)
    {
        ShopTable.Slot? slot = store.slots.Find(slot => slot.content.shopID == slotID);
        Refusal.Unless(slot != null, "error_ItemNotFound");
        Refusal.Unless(amount > 0);
        int left = Left(call, store.zone.id, slot);
        Refusal.Unless(left == Unlimited || amount <= left, "error_SoldOut");
        ActivityStoreContent goods = slot.content;
        Price.Agree(goods.Price, amount, agreed);
        call.Player.NeedUseFor(Price.Times(goods.Goods, amount));
        call.Player.Take(Price.Times(goods.Price, amount));
        if (left != Unlimited)
        {
            Dictionary<string, int> counts = call.Own<Purchases>().counts;
            counts[Key(call, store.zone.id, slot)] = goods.limit - left + amount;
            ForgetPast(call, counts);
        }
        call.Player.Give(Price.Times(goods.Goods, amount));
    }

    private static string Key(Call call, int store, ShopTable.Slot slot) =>
        $"{store} {slot.content.shopID} {(slot.period == "day" ? call.Player.TodayText : slot.period == "month" ? call.Player.Month : "")}";

    /// <summary>Drops the purchases of other days and months.</summary>
    private static void ForgetPast(Call call, Dictionary<string, int> counts)
    {
        string[] present = ["", call.Player.TodayText, call.Player.Month];
        foreach (string key in counts.Keys.ToArray())
        {
            if (!present.Contains(key[(key.LastIndexOf(' ') + 1)..]))
                counts.Remove(key);
        }
    }

    /// <summary>Whether a shop is open; missing dates are no limit.</summary>
    private static bool IsOpen(ActivityStoreZone zone, DateTime now)
    {
        bool hasBegun = !DateTimeTextConverter.TryParse(zone.beginTime, out DateTime begin) || begin <= now;
        return hasBegun && (!DateTimeTextConverter.TryParse(zone.endTime, out DateTime end) || now <= end);
    }
}

public static class Price
{
    /// <summary>The price of several pieces. Refused when it is too large for a number.</summary>
    public static int Times(int one, int count)
    {
        long all = (long)one * count;
        Refusal.Unless(all <= int.MaxValue, "error_BuyingTooMuch");
        return (int)all;
    }

    /// <summary>Refuses an order when the player has agreed to another price than the present one.</summary>
    /// <param name="agreed">The price for all pieces; below 0 when it is not known.</param>
    public static void Agree(Goods one, int count, int agreed) =>
        Refusal.Unless(agreed < 0 || agreed == (long)one.Amount * count, "error_PriceChanged");

    /// <summary>Refuses an order that would bring less than the player has agreed to.</summary>
    public static void AgreeOnGain(double gain, int atLeast) => Refusal.Unless(gain >= atLeast, "error_GainChanged");

    public static Goods Times(Goods one, int count) => one with { Amount = Times(one.Amount, count) };
}
