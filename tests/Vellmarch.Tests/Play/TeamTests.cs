using Vellmarch.Client.Lobby.Units;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.Net;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;

namespace Vellmarch.Tests.Play;

/// <summary>Teams are put together with the pointer, on lines good and bad.</summary>
public class TeamTests : PlayTest
{
    private const int Latch = 2000, Shingle = 2016, Napkin = 2036;

    /// <summary>Answers commits late, and loses some of the answers.</summary>
    private sealed class PoorLine : DelegatingHandler
    {
        private int commits;

        public PoorLine() : base(new SocketsHttpHandler())
        {
        }

        public bool IsCut { get; set; }

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken stop)
        {
            if (!request.RequestUri!.AbsolutePath.Contains("CommitTeamData", StringComparison.Ordinal))
                return await base.SendAsync(request, stop);
            if (IsCut)
                throw new HttpRequestException("cut");
            await Task.Delay(30, stop);
            HttpResponseMessage reply = await base.SendAsync(request, stop);
            return ++commits % 2 == 1 ? throw new HttpRequestException("the answer got lost") : reply;
        }
    }

    private static UserDataObject Account => ClientData.instance.userData!;

    private static int Figure => Account.units![0].id;

    private static string Written => string.Join(',', Account.team!["t0"]!) + " " + string.Join(',', Account.subTeam!["s0"]!.Take(Account.team["t0"]!.Count));

    private UserDataObject Stored => Server.Parts.Database.Do(static work => work.Get<UserDataObject>(ClientData.instance.LocalDataCache!.seqID));

    private static Widget Place(int place, string part) => SceneObject.Find($"place {place}")!.FindBelow(part)!.Get<Widget>()!;

    private void Carry(Widget card, Widget to)
    {
        Pointer.MoveTo(card);
        Player.Step();
        Pointer.Press();
        Player.Step();
        Pointer.MoveTo(to);
        Player.Step(2);
        Pointer.Release();
        Player.Step(2);
    }

    private void OpenTeams()
    {
        Player.Press("units");
        Player.Press("teams");
        Player.Find("place 0");
    }

    [Fact]
    public void A_company_with_supporters_survives_a_poor_line_a_lost_answer_and_a_restart()
    {
        EnterLobby();
        PoorLine line = new();
        Transfer.Route(line);
        OpenTeams();
        Player.Press(Place(3, "front"));
        Player.Press("take out");
        Player.Press(Place(0, "behind"));
        Player.Press($"unit {Napkin}");
        Assert.Equal($"{Figure},{Latch},{Shingle} {Napkin},-1,-1", Written);
        Player.WaitUntil("the server to know the company", static () => !TeamCommits.IsWaiting);
        Assert.Equal((Napkin, Figure), (Stored.subTeam!["s0"]![0], Stored.units!.Find(static unit => unit.id == Napkin)!.vanguard));

        line.IsCut = true;
        Carry(Place(0, "front"), Place(2, "front"));
        Assert.Equal($"{Shingle},{Latch},{Figure} -1,-1,{Napkin}", Written);
        Player.Find("notice");
        Transfer.Route(null);
        StartGameAgain();
        Player.Press("begin");
        Player.Find("way on");
        Player.WaitUntil("the server to know the company", static () => !TeamCommits.IsWaiting);
        Assert.Equal($"{Shingle},{Latch},{Figure} -1,-1,{Napkin}", Written);
        Assert.Equal([Shingle, Latch, Figure], Stored.team!["t0"]!);
    }

    [Fact]
    public void Somebody_is_carried_from_the_list_and_the_last_one_stays()
    {
        EnterLobby();
        OpenTeams();
        foreach (int _ in Enumerable.Range(0, 3))
        {
            Player.Press(Place(1, "front"));
            Player.Press("take out");
        }
        Player.Press(Place(0, "front"));
        Player.Press("take out");
        Player.Press("ok");
        Assert.Equal($"{Figure} -1", Written);
        Widget card = UIFrameManager.GetPage<EditTeamPage>()!.Object.FindBelow($"unit {Latch}")!.Get<Widget>()!;
        Carry(card, Place(0, "behind"));
        Assert.Equal($"{Figure} {Latch}", Written);
        Player.Press("Tab_1");
        Assert.Equal([Figure], Account.team!["t1"]!);
        Player.Tap(Keys.Back);
        Assert.Equal((false, true), (UIFrameManager.GetPage<EditTeamPage>().IsShown(), UIFrameManager.GetPage<TeamUnitListPage>().IsShown()));
    }
}
