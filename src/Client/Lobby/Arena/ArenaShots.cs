using Vellmarch.Client.App;
using Vellmarch.Client.Lobby.Guilds;
using Vellmarch.Client.Lobby.People;

namespace Vellmarch.Client.Lobby.Arena;

/// <summary>Pictures of the arena. The page cannot be reached yet, so sample data fills it.</summary>
public static class ArenaShots
{
    private static readonly (int Level, int Score, int Wins, int[] Guards)[] Strengths =
    [
        (24, 980, 12, [2001, 2012, 2036]), (31, 1310, 25, [2016, 2002, 2044, 2036, 2020]), (28, 1180, 19, [2020, 2003, 2032, 2024]),
        (36, 1590, 41, [2012, 2042, 2028, 2003]), (41, 1720, 38, [2032, 2044, 2001, 2016, 2008]),
        (30, 1245, 22, [2042, 2036, 2002, 2004, 2024]),
    ];

    private static IEnumerable<PlayerInfo> People => GuildSample.Requests.Concat(GuildSample.Members);

    [AddsShots]
    public static void Register()
    {
        Shots.Add("arena", () => Show(3, static page => page.ShowTeam(0)));
        Shots.Add("arena-home", () => Show(0, static page => page.ShowTeam(1)));
        Shots.Add("arena-closed", () => Show(0, null));
        Shots.Add("arena-socks", () => Show(0, static _ => UIFrameManager.Open<ArenaPVPCountRecoverPage>()));
        for (int i = 0; i < 3; i++)
        {
            int view = i;
            Shots.Add(((string[])["arena-best", "arena-rules", "arena-brings"])[view], () => Show(3, _ => ShowBoard(view)));
        }
    }

    /// <param name="then">Null to show the arena between seasons.</param>
    private static IEnumerator Show(int rounds, Action<Arena>? then)
    {
        Arena page = GuildShots.OpenLobby().Add(new Arena());
        UserDataObject account = ClientData.instance.userData!;
        ClientData.instance.GetUnit(2000)!.exp = 31000;
        (account.arenaPVPTeam, account.arenaPVPSubTeam) = (new() { ["t0"] = [2000, 2002, 2016, 2044] }, new()
        {
            ["s0"] = [2036, -1, 2012, -1, -1],
        });
        (account.arenaPVPDefendTeam, account.arenaPVPDefendSubTeam) = (new() { ["t0"] = [2044, 2004, 2042, 2036, 2001] }, new()
        {
            ["s0"] = [-1, -1, -1, -1, -1],
        });
        UIFrameManager.GoURL(page.URL);
        yield return null;
        ArenaUserData own = new()
        {
            myRank = 37, myScore = 1265, myWinCount = 21, totalWinCount = 84, myDefendWinCount = 9, totalDefendWinCount = 33,
            dailyPKPoint = rounds,
        };
        ClientData.Rivals.myArenaData = own;
        page.Setup(
            then is null ? null : ClientData.GetArenaData(1), then is null ? new ArenaUserData() : own, "12 days left",
            [.. People.Where(static who => who.Relation != Relation.Self)
                .Zip(Strengths, static (who, one) => new Opponent(who, one.Guards, one.Level, one.Score, one.Wins))]);
        then?.Invoke(page);
    }

    private static void ShowBoard(int view)
    {
        ArenaBoard board = UIFrameManager.GetOrAddPage<ArenaBoard>()!;
        UIFrameManager.GoURL(board.URL);
        board.Setup(
            RankedPlayer.Order(People.Select(static (who, i) => (who, 2140L - 73 * i))),
            [
                ("Arena_forVictory", new("respectPoint", 0, 12)), ("Arena_forDefeat", new("respectPoint", 0, 4)),
                ("Arena_forHolding", new("respectPoint", 0, 6)),
            ]);
        board.OpenView(view);
    }
}
