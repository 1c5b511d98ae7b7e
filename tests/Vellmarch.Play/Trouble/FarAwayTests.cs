using System.Net;
using Vellmarch.Client.Lobby;
using Vellmarch.Client.Lobby.Account;
using Vellmarch.Engine.Net;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Tests.Play;

/// <summary>A server on the other side of the world: what waits for it must not wait twice.</summary>
public sealed class FarAwayTests : PlayTest
{
    private const int MostBytes = 10_000;

    /// <summary>A little more than a frame, so that the game's time does not run ahead of the server.</summary>
    private static readonly TimeSpan PatienceOfAFrame = TimeSpan.FromMilliseconds(50);

    /// <summary>Requests for which nobody waits.</summary>
    private static readonly string[] Quiet =
    [
        "GetNotice", "ClearNotify", "CommitEvent", "GetTransferID", "GetSpellbook", "GetPushData", "Listen", "GetServerTime",
        "GetActivityNow", "ListInviteJoinGuild",
    ];

    private readonly LongLine line = new();

    protected override bool AreSeasoned => true;

    /// <summary>Holds back each answer for a while, and knows which requests have waited for others.</summary>
    private sealed class LongLine() : DelegatingHandler(new SocketsHttpHandler())
    {
        private const float RoundTrip = 0.4f;

        private readonly Lock turn = new();
        private readonly List<Trip> trips = [];

        private sealed record Trip(string Command, int Number)
        {
            public bool IsOver { get; set; }

            public long Bytes { get; set; }
        }

        /// <summary>A command whose answer takes much longer, so that others overtake it.</summary>
        public string Slow { get; set; } = "";

        public bool IsAsked
        {
            get
            {
                lock (turn)
                    return trips.Count > 0;
            }
        }

        public bool IsIdle
        {
            get
            {
                lock (turn)
                    return trips.TrueForAll(static trip => trip.IsOver);
            }
        }

        /// <summary>The longest row of answers that had to be waited for, the bytes of all answers, and who asked in which row.</summary>
        public (int InRow, long Bytes, string Commands) Take()
        {
            lock (turn)
            {
                List<Trip> all = [.. trips];
                trips.Clear();
                return (all.Select(static trip => trip.Number).DefaultIfEmpty().Max(), all.Sum(static trip => trip.Bytes),
                    string.Join(", ", all.Select(static trip => $"{trip.Number} {trip.Command} {trip.Bytes}")));
            }
        }

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken stop)
        {
            string command = request.RequestUri!.Segments[^1];
            Trip? trip = null;
            if (!Quiet.Contains(command))
            {
                lock (turn)
                {
                    int before = trips.Where(static one => one.IsOver).Select(static one => one.Number).DefaultIfEmpty().Max();
                    trips.Add(trip = new(command, before + 1));
                }
            }
            double due = Clock.RealTime + (command == Slow ? 10 * RoundTrip : RoundTrip);
            try
            {
                using HttpResponseMessage reply = await base.SendAsync(request, stop);
                byte[] bytes = await reply.Content.ReadAsByteArrayAsync(stop);
                trip?.Bytes = bytes.Length;
                while (Clock.RealTime < due)
                    await Task.Delay(1, stop);
                return new HttpResponseMessage(HttpStatusCode.OK) { Content = new ByteArrayContent(bytes) };
            }
            finally
            {
                lock (turn)
                    trip?.IsOver = true;
            }
        }
    }

    [Fact]
    public void Nothing_waits_for_many_answers_in_a_row()
    {
        EnterLobby();
        Player.Patience = PatienceOfAFrame;
        Transfer.Route(line);
        List<string> all = [];
        bool isSlow = false;
        string[] pages = ["/gachapage/", "/raidpage/rooms", "/knightspage/find", "/friendpage/find"];
        foreach (string page in pages)
        {
            BaseLobbyMode.GoHomePage();
            AwaitAnswers();
            line.Take();
            UIFrameManager.GoURL(page);
            Measure(page, 2);
        }
        BaseLobbyMode.GoHomePage();
        AwaitAnswers();
        line.Take();
        Orders.Send(new BuyStuff { itemType = ShopItemType.Item, itemID = 14, itemCount = 1, currency = "" });
        Measure("a purchase", 2, MostBytes);
        Orders.Send(new BuyUnitCap());
        Measure("another order", 2, MostBytes);

        StartGameAgain();
        Player.Find("begin");
        Measure("the start", 4);
        Player.Press("begin");
        Player.Find("way on");
        Measure("the way into the lobby", 4);
        Assert.False(isSlow, string.Join("\n", all));

        void Measure(string what, int most, long mostBytes = long.MaxValue)
        {
            // A busy machine sends the first request late.
            Player.WaitUntil($"the first request for {what}", () => line.IsAsked);
            AwaitAnswers();
            (int inRow, long bytes, string commands) = line.Take();
            all.Add($"{what}: {inRow} in a row, {bytes} bytes: {commands}");
            isSlow |= inRow > most || bytes > mostBytes;
        }
    }

    [Fact]
    public void A_company_stays_as_it_was_arranged_while_an_older_account_was_on_its_way()
    {
        EnterLobby();
        Player.Patience = PatienceOfAFrame;
        line.Slow = nameof(GetUserData);
        Transfer.Route(line);
        CoroutineHub.GetInstance().StartRoutine(AccountRefresh.Run(force: true, withGuild: false, withNotices: false));
        Player.Wait(0.5f);
        List<int> former = [.. ClientData.instance.userData!.team!["t0"]!];
        TeamCommits.Set(TeamKind.Quests, 0, TeamKind.Quests[ClientData.instance.userData, 0].TakeOut(former.Count - 1).Team);
        List<int> arranged = [.. ClientData.instance.userData.team["t0"]!];
        Assert.NotEqual(former, arranged);
        Player.WaitUntil("the server to know the company", static () => !TeamCommits.IsWaiting);
        AwaitAnswers();
        Assert.Equal(arranged, ClientData.instance.userData.team["t0"]!);
    }

    private void AwaitAnswers()
    {
        int idle = 0;
        Player.WaitUntil("all answers", () => (idle = line.IsIdle ? idle + 1 : 0) > 15);
    }
}
