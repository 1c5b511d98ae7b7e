using System.Globalization;
using Vellmarch.Client.Lobby.Account;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Wire;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>The player's weapons, stored or carried, and requests about them.</summary>
public static class Armory
{
    /// <summary>All weapons: the stored ones, and those that units carry.</summary>
    public static IEnumerable<Thing> Weapons =>
        (ClientData.instance.userData?.weapons ?? []).Select(static weapon => Thing.Of(weapon)).Concat(
            (ClientData.instance.userData?.equipments ?? []).SelectMany(static bearer =>
                bearer.Value.Select(weapon => Thing.Of(weapon, int.Parse(bearer.Key, CultureInfo.InvariantCulture)))));

    public static void AddTo(UIFrameManager router)
    {
        router.Add(new ArmoryPage());
        foreach (string list in (string[])[BackpackPage.Skills, BackpackPage.Weapons, BackpackPage.Items, BackpackPage.Jewels])
            router.Add(new BackpackPage(list));
        router.Add(new SelectWeaponListPage());
        router.Add(new WeaponDetailPage());
    }

    public static Thing? Find(string? uuid) => Weapons.FirstOrDefault(thing => thing.Weapon?.uuid == uuid);

    /// <summary>Sends an order about weapons, which servers may refuse with a number.</summary>
    public static void Order<T>(Request<T> order, Action<T?>? done = null) where T : class => Orders.Send(order, done, why: InWords);

    /// <summary>Turns the error number of a weapon request into words.</summary>
    internal static string InWords(Refusal refusal)
    {
        WeaponResponseObject answer = new();
        answer.Done(refusal.Number ?? WeaponErrorCode.Success);
        return answer.ToMessage == "" ? refusal.Caption : answer.ToMessage;
    }

    /// <summary>Offers to buy room for more weapons.</summary>
    public static void OfferRoom()
    {
        ButtonSFX.Ok();
        string title = Caption.Get("Armory_room");
        int price = ClientData.GetConstValue(ConstDesignTable.ConstID.WeaponExpandSlotsAmount);
        if (!Goods.Gem(price).IsHeld)
        {
            Message.Tell(title, Caption.Get("error_NotEnough_gem"));
            return;
        }
        int room = ClientData.GetConstValue(ConstDesignTable.ConstID.WeaponExpandSlots);
        Message.AskPrice(
            title, Caption.Get("Armory_roomAsk", Written(room), Written(price)),
            () => Order(new ExpandSlots(), _ =>
            {
                SystemSFX.Play("SFX/System/bell");
                Message.Tell(title, Caption.Get("Armory_roomMade", Written(room)));
            }));
    }

    /// <summary>The current price of work on a weapon.</summary>
    /// <param name="row">The row of the table of weapon costs.</param>
    public static WorkPrice PriceOf(int row, int times = 1) =>
        ClientData.Tables.weaponCostDesignTable is { } table
            ? WorkPrice.Of(table, row, times, static part => part.Goods.Held)
            : new WorkPrice([], 0);

    /// <summary>A price in words, such as "1,000 Gold, Iron x4".</summary>
    public static string PriceInWords(IEnumerable<Goods> price) =>
        string.Join(", ", price.Select(static part => part.AsPrice));

    public static Goods[] GoodsOf(WorkPrice price) => [.. price.Goods.Select(static part => part.Goods)];
}
