using Vellmarch.Client.Lobby.Account;
using Vellmarch.Client.Lobby.Deploy;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.Arena;

/// <summary>Refills today's arena rounds.</summary>
public sealed class ArenaPVPCountRecoverPage : RefillPage
{
    public override string URL => "/arenapvpcountrecoverpage/";

    protected override IEnumerable<RefillOffer> Offers => OwnItems(static item => item.type == (int)ItemType.ArenaPlays);

    protected override RefillNeed Need => new(
        "ArenaPVPCountRecoverPageTitle", "coin.round", "ArenaPVPCountRecover_none", ClientData.Arena.myArenaData?.dailyPKPoint ?? 0,
        Arena.MostRounds);

    protected override string Shop => "/shoppage/stalls";

    protected override IEnumerator Use(RefillOffer refill, int count, Action<bool> ended)
    {
        Reply<ArenaDataAndListRes> reply = new();
        yield return Server.Do(new RecoverPKPoint { isGem = false, itemID = refill.Id }, reply);
        if (reply.IsGood)
        {
            yield return AccountRefresh.AfterOrder();
            ClientData.Arena.Take(reply.Value);
        }
        ended(reply.IsGood);
    }
}
