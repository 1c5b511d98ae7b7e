using Vellmarch.Server.Accounts;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Shop;

/// <summary>The terms of the club; the table Server/Club.json.</summary>
public sealed class ClubTable
{
    public int days = 30;
    public List<GoodsAmount> prices = [];
    public List<GoodsAmount> daily = [];

    public static ClubTable Of(Call call) => call.Tables.Own<ClubTable>();
}

public sealed class GetClubTerms : Command
{
    public override object Run(Call call)
    {
        ClubTable table = ClubTable.Of(call);
        return new Requests.GetClubTerms.Answer(table.days, table.prices, table.daily);
    }
}

public sealed class JoinClub(Requests.JoinClub asked) : Command
{
    public override object Run(Call call)
    {
        ClubTable table = ClubTable.Of(call);
        Refusal.Unless(asked.price >= 0 && asked.price < table.prices.Count);
        Refusal.Unless(table.days > 0, "error_ItemNotFound");
        call.Player.Take(table.prices[asked.price].Goods);
        UserDataObject account = call.Player.Account;
        // The server's clock may be far behind for a moment, in which nobody must pay for days that are over.
        DateTime known = DateOnly.FromDayNumber(DaysOfPlay.MiddleDay(call)).ToDateTime(TimeOnly.MinValue);
        DateTime end = DateTimeTextConverter.TryParse(account.clubEndDate, out DateTime last) ? last : DateTime.MinValue;
        DateTime from = ((DateTime[])[call.Now.Date, known, end]).Max();
        account.clubEndDate = DateTimeTextConverter.ToText(from.AddDays(table.days));
        return "ok";
    }
}

public sealed class ReceiveClubGifts : Command
{
    public override object Run(Call call)
    {
        UserDataObject account = call.Player.Account;
        DateTime now = call.Now.Date;
        Refusal.Unless(account.IsInClub(now, call.Tables.DayBegins), "error_NoMember");
        Refusal.Unless(account.HasBasket(now, call.Tables.DayBegins), "error_ClubToday");
        account.clubLastGetTime = DateTimeTextConverter.ToText(now);
        foreach (GoodsAmount gift in ClubTable.Of(call).daily)
            call.Player.SendGift(gift.Goods, "Gift_Club_from", "Gift_Club");
        return "ok";
    }
}
