using Vellmarch.Client.App;
using Vellmarch.Client.Castles;
using Vellmarch.Client.Lobby.Market;
using Vellmarch.Client.Lobby.Units;
using Vellmarch.Client.Web;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Lobby.Guilds;

/// <summary>The entrance to the castle war between guilds, with the player's teams.</summary>
public sealed partial class KnightsGVGPage : UIFramePage
{
    /// <summary>After the address, it also opens the page where the player changes the companies.</summary>
    public const string ChangeTeams = "companies";

    /// <summary>After the address, it also leads on to the stall with Fresh Socks, and from there back to the entrance.</summary>
    public const string BuySocks = "socks";

    public override string URL => "/knightsgvg/";

    public override string positionURL => KnightsTabPage.Address;

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        land.Show(CastleField.Plan);
        ActivityInfo? news = ClientData.GetGVGPageSettings()?.banner;
        banner.SetShown(news is { bannerURL: not "" } && news.IsInTime(ClientData.ServerNow));
        if (banner.IsShown())
            banner.Setup(news!, 0);
        if (param.ElementAtOrDefault(2) == ChangeTeams)
            EditTeamPage.Open(TeamKind.GuildWar, back: ReturnToWar);
        else if (param.ElementAtOrDefault(2) == BuySocks)
            StartRoutine("socks", GoForSocks());
    }

    public override void CatchUp() => ShowRests();

    private void ShowRests() => StartRoutine("rests", FollowRests());

    /// <summary>Shows how long the companies rest after a battle of the war. Those who rest take their rest into another one.</summary>
    private IEnumerator FollowRests()
    {
        ShowTeams();
        while (TeamCommits.IsWaiting)
            yield return null;
        yield return ClientData.Guild.Arena.AskTeamCoolDown();
        while (true)
        {
            ShowTeams();
            yield return Wait.RealSeconds(1);
        }
    }

    private void ShowTeams()
    {
        bool isAnybodyThere = false;
        for (int i = 0; i < teams.Length; i++)
        {
            int[] units = [.. TeamKind.GuildWar[ClientData.instance.userData, i].Front.Where(static unit => unit >= 0)];
            teams[i].Show(units, ClientData.Guild.Arena.GetCoolDownLeftTime(i), CastlePay.Rest);
            isAnybodyThere |= units.Length > 0;
        }
        ActivityInfo? time = ClientData.GetGVGPageSettings()?.banner;
        start.Enabled = isAnybodyThere && time?.IsInTime(ClientData.ServerNow) != false;
    }

    private void EditTeam(int team)
    {
        if (team >= 0)
            TeamCommits.Select(TeamKind.GuildWar, team);
        EditTeamPage.Open(TeamKind.GuildWar);
    }

    private static IEnumerator GoForSocks()
    {
        // Only a page that is open can wait for the player.
        yield return null;
        UIFrameManager.GoAside(MarketPage.Socks);
    }

    /// <summary>Leads back to the war that the player has left to fill a company.</summary>
    private void ReturnToWar()
    {
        if (start.Enabled)
            CoroutineHub.GetInstance().StartOnce("castles", GoToCastles());
    }

    private void StartGVG() => StartOnce("castles", GoToCastles());

    private static IEnumerator GoToCastles()
    {
        using Waiting wait = Waiting.Cover();
        yield return wait.ForTeams();
        if (!wait.IsOver)
            InitPrefab.GoGVGScene();
    }

    private void OpenResults()
    {
        if (ClientData.GetGVGPageSettings()?.resultWebURL is { Length: > 0 } page)
            WebViewPage.OpenActivityDetail(page);
        else
            StartOnce("results", ShowResults());
    }

    /// <summary>Tells how the last war of the guild stands, or how it has ended.</summary>
    private static IEnumerator ShowResults()
    {
        Reply<KnightGuildArenaData> reply = new();
        yield return Server.Do(new AskKightsGuildArena(), reply);
        if (reply.Value is { ourArenaData: { } own, enemyArenaData: { } other } war)
            Message.Tell(
                Caption.Get("War_results"),
                Caption.Get(war.leftTime > 0 ? "War_stands" : "War_ended", own.name, $"{own.score}", other.name, $"{other.score}"));
    }
}
