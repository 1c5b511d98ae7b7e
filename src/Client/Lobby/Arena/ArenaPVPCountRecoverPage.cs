using Vellmarch.Client.Lobby.Account;
using Vellmarch.Client.Lobby.Deploy;
using Vellmarch.Client.Lobby.Equipment;
using Vellmarch.Client.Lobby.Market;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.Arena;

/// <summary>Refills today's arena rounds.</summary>
public sealed class ArenaPVPCountRecoverPage : RefillPage
{
    private int most;

    public override string URL => "/arenapvpcountrecoverpage/";

    public override void OnOpen(string[] param)
    {
        MakeRoom();
        base.OnOpen(param);
    }

    public override void CatchUp()
    {
        MakeRoom();
        base.CatchUp();
    }

    /// <summary>The rounds of an item are added to those that are left, even beyond the usual number.</summary>
    private void MakeRoom() =>
        most = Math.Max(Arena.MostRounds, Has + Offers.Select(static offer => offer.Points).DefaultIfEmpty(0).Max());

    protected override IEnumerable<RefillOffer> Offers => OwnItems(static item => item.Effect == ItemEffect.BringsArenaRounds);

    protected override RefillNeed Need =>
        new("ArenaPVPCountRecoverPageTitle", "coin.round", "ArenaPVPCountRecover_none", Has, most);

    private static int Has => ClientData.Arena.myArenaData?.dailyPKPoint ?? 0;

    protected override string Question(RefillOffer refill) => ItemUse.QuestionFor(refill.Goods.Id, 1, ItemTarget.None);

    protected override string Shop => MarketPage.Socks;

    protected override IEnumerator Use(RefillOffer refill, int count, Action<bool> ended)
    {
        Reply<ArenaDataAndListRes> reply = new();
        yield return Orders.Run(new RecoverPKPoint { isGem = false, itemID = refill.Goods.Id }, reply);
        if (reply.IsGood)
            ClientData.Arena.Take(reply.Value);
        ended(reply.IsGood);
    }
}
