using Vellmarch.Server.Players;
using Vellmarch.Server.Units;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Gifts;

public sealed class ListGifts : Command
{
    public override object Run(Call call) => call.Own<GiftBox>().gifts.AsEnumerable().Reverse();
}

/// <summary>Takes gifts out of the gift box. Those without room stay there.</summary>
public abstract class TakeGifts : Command
{
    public sealed override object Run(Call call)
    {
        List<GiftsListsObject> box = call.Own<GiftBox>().gifts;
        List<string> noRoom = [], weapons = [];
        foreach (GiftsListsObject gift in Choose(box.AsEnumerable().Reverse()).ToArray())
        {
            GiftContent content = gift.gift!;
            Goods goods = content.Goods, fits = goods;
            // Of several companions or weapons, as many come as find room.
            if (goods.Kind is GoodsKind.Unit or GoodsKind.Weapon)
                fits = goods with { Amount = Math.Min(goods.Amount, call.Player.RoomFor(goods)) };
            if (fits.Amount < Math.Min(1, goods.Amount) || !call.Player.HasRoomFor(fits))
            {
                noRoom.Add(gift.giftID!);
                continue;
            }
            content.amount -= fits.Amount;
            if (content.amount == 0)
                box.Remove(gift);
            else
                noRoom.Add(gift.giftID!);
            weapons.AddRange(call.Player.Give(fits).Select(static given => given.Weapon).OfType<string>());
        }
        return new giftResult { result = "ok", unitAddFail = noRoom, otherRes = weapons };
    }

    /// <summary>Selects the gifts to take.</summary>
    protected abstract IEnumerable<GiftsListsObject> Choose(IEnumerable<GiftsListsObject> gifts);
}

public sealed class GetGift(Requests.GetGift asked) : TakeGifts
{
    protected override IEnumerable<GiftsListsObject> Choose(IEnumerable<GiftsListsObject> gifts)
    {
        GiftsListsObject[] wanted = [.. gifts.Where(gift => gift.giftID == asked.giftID)];
        Refusal.Unless(wanted.Length > 0, "error_GiftGone");
        return wanted;
    }
}

public sealed class GetAllGifts(Requests.GetAllGifts asked) : TakeGifts
{
    protected override IEnumerable<GiftsListsObject> Choose(IEnumerable<GiftsListsObject> gifts) =>
        gifts.Where(gift => asked.giftIDs?.Contains(gift.giftID!) != false);
}

public sealed class GetGiftButUnitWeapon : TakeGifts
{
    protected override IEnumerable<GiftsListsObject> Choose(IEnumerable<GiftsListsObject> gifts) =>
        gifts.Where(static gift => gift.gift!.Goods.Kind is not (GoodsKind.Unit or GoodsKind.Weapon));
}

public sealed class GetAllGiftByCategory(Requests.GetAllGiftByCategory asked) : TakeGifts
{
    protected override IEnumerable<GiftsListsObject> Choose(IEnumerable<GiftsListsObject> gifts) =>
        gifts.Where(gift => gift.gift!.type == asked.category);
}

/// <summary>Dismisses units that are still in the gift box, for karma.</summary>
public abstract class DismissGifts : Command
{
    public sealed override object Run(Call call)
    {
        List<GiftsListsObject> box = call.Own<GiftBox>().gifts;
        List<GiftsListsObject> leaving = box.FindAll(gift => gift.gift!.Goods.Kind == GoodsKind.Unit && IsUnwanted(call, gift)
            && call.Player.Account.CanLetGo(gift.gift!.value, call.Tables.World));
        foreach (GiftsListsObject gift in leaving)
        {
            box.Remove(gift);
            call.Player.Give(Goods.Karma(Farewell.WorthOf(call, new UnitObject { id = gift.gift!.value }) * gift.gift.amount));
        }
        return new giftResult { result = leaving.Count == 0 ? "none" : "ok", unitAddFail = [], otherRes = [] };
    }

    protected abstract bool IsUnwanted(Call call, GiftsListsObject gift);
}

public sealed class DismissGiftUnit(Requests.DismissGiftUnit asked) : DismissGifts
{
    protected override bool IsUnwanted(Call call, GiftsListsObject gift) => gift.giftID == asked.giftID;
}

public sealed class DismissButSRUnit(Requests.DismissButSRUnit asked) : DismissGifts
{
    protected override bool IsUnwanted(Call call, GiftsListsObject gift) => asked.giftIDs?.Contains(gift.giftID!) != false
        && call.Player.Account.IsUnneeded(gift.gift!.value, call.Tables.World);
}
