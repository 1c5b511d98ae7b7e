using System.Globalization;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Lobby.Account;
using Vellmarch.Client.Lobby.Market;
using Vellmarch.Session.Net;
using Vellmarch.Session.Storage.Pictures;
using Vellmarch.Shared;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Arena;

/// <summary>The arena page: today's opponents, the player's standing, and both teams for the arena.</summary>
public sealed partial class Arena : SectionPage
{
    private bool isClosed;

    public Arena() => Parts.Add(new Follows(Topic.Arena | Topic.Goods | Topic.Teams, UpdateUIInfo));

    public override string URL => "/arenalobby/";

    protected override string Outlook => "arena";

    protected override string TitleCaption => "Place_arena";

    protected override string Lesson => "OpenArena";

    /// <summary>Adds the pages of the arena that are opened by their address.</summary>
    public static void AddTo(UIFrameManager router)
    {
        router.Add(new Arena());
        router.Add(new ArenaPVPCountRecoverPage());
    }

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        autoPlay.IsOn = AutoPlayChoice.Plays && ClientData.instance.GetItemNum(ItemDataObject.AutoPlay) > 0;
        Reload();
    }

    public override void CatchUp()
    {
        base.CatchUp();
        Reload();
    }

    /// <summary>Why the attacking team cannot set out; null if it can.</summary>
    private static Hindrance? WhyNot => ClientData.instance.userData is { } account
        ? account.WhyNotSetOut(TeamKind.Arena[account, UserDataObject.Selected].Front) : null;

    /// <summary>Shows that the arena is closed between two seasons.</summary>
    public void ShowClosed()
    {
        isClosed = true;
        UpdateUIInfo();
    }

    /// <summary>Fetches the player's standing and the opponents.</summary>
    private IEnumerator OpenArenaPage()
    {
        Reply<ArenaDataAndListRes> reply = new();
        yield return Server.Ask(new GetArenaDataAndList(), reply);
        if (reply.Ending == Ending.Refused)
        {
            ShowClosed();
            yield break;
        }
        if (reply.Value is not { myArenaData: { } own } arena)
            yield break;
        // The tables only tell of the season in which the game was started and the next one. The launch fetches the new ones.
        if (ClientData.GetArenaData(own.id) is null)
        {
            Server.LineLost?.Invoke(Caption.Get(Request.NewTables));
            yield break;
        }
        // Attacks in the night may have changed the account as well, and the first visit forms both companies.
        if (own.totalDefendWinCount != ClientData.instance.userData?.totalDefendWinCount
            || TeamKind.ArenaDefence[ClientData.instance.userData, UserDataObject.Selected].Front.Count == 0)
            yield return AccountRefresh.Now();
        isClosed = false;
        ClientData.Arena.Take(arena);
        DownloadImgManager.ShowImg(ClientData.Arena.Season?.bannerURL, banner);
    }

    private void UpdateUIInfo()
    {
        ArenaData? season = isClosed ? null : ClientData.Arena.Season;
        UserDataObject? account = ClientData.instance.userData;
        ArenaUserData own = (season is null ? null : ClientData.Arena.myArenaData) ?? new ArenaUserData
        {
            totalWinCount = account?.totalWinCount ?? 0, totalDefendWinCount = account?.totalDefendWinCount ?? 0,
        };
        Head.Note = season is null || !DateTimeTextConverter.TryParse(season.activityEndTime, out DateTime end) ? ""
            : $"{Caption.Get(season.name)}, {TimeLeft.Written(end - ClientData.ServerNow)}, "
                + Caption.Get("Arena_until", Caption.Dates.Write(ServerClock.OnOwnClock(end), "ArenaEndTimeFormat"));
        bool isRanked = own.myRank >= 1 && own.myRank <= season?.ARENA_DISPLAY_RANK_PERSONAL;
        currentPlaceLabel.Rank = isRanked ? own.myRank : 0;
        currentScoreLabel.Value = Written(own.myScore);
        currentWinCountLabel.Value = Written(own.myWinCount);
        currentWinCountLabel.Text = Caption.Get("Arena_wins", Written(own.totalWinCount));
        currentDefendWinCountLabel.Value = Written(own.myDefendWinCount);
        currentDefendWinCountLabel.Text = Caption.Get("Arena_defended", Written(own.totalDefendWinCount));
        ShowRounds(season, own.dailyPKPoint);
        // Until the first answer there is nothing to say about the opponents.
        opponents.List.Empty.Caption = season is not null ? "WARNING_ARENA_LIST_IS_EMPTY"
            : isClosed || ClientData.Arena.myArenaData is not null ? "WARNING_ARENA_NOT_OPEN" : null;
        spared.SetShown(season is not null && account?.friends is [_, ..]);
        opponents.Renew(season is null ? [] : [.. Opponent.Offered]);
        rankBtn.url = season is null ? Caption.Get("Default_Arena_URL_Rank") : season.arenaRankURL ?? "";
        detailBtn.url = season is null ? Caption.Get("Default_Arena_URL_Info") : season.arenaDetailURL ?? "";
        rewardBtn.url = season?.arenaRewardURL ?? "";
        ShowTeam(teamType.Current);
    }

    private void ShowRounds(ArenaData? season, int left)
    {
        for (int i = 0; i < MostRounds; i++)
            rounds[i].SpriteName = i < left ? "tile.on" : "tile.off";
        remainPlayCountLabel.Text = season is null ? ""
            : Caption.Get(left == 0 ? "Arena_noRounds" : left == 1 ? "Arena_oneRound" : "RemainPlayCount", $"{left}");
        remainPlayHintLabel.Text = season is null ? "" : Caption.Get("RemainPlayHint", TimeOfNewOpponents(season));
        more.SetShown(season is not null && left < MostRounds);
        int lunches = ClientData.instance.GetItemNum(ItemDataObject.AutoPlay);
        (autoPlay.Text, autoPlay.Enabled) = (Caption.Get(lunches > 0 ? "Arena_auto" : "Deploy_autoNone", $"{lunches}"), lunches > 0);
        if (lunches == 0)
            autoPlay.IsOn = false;
        Hindrance? reason = WhyNot;
        (missing.Text, fight.Enabled) = (reason?.Words ?? "", reason is null && opponents.Current is not null);
        autoPlay.SetShown(reason is null);
    }

    /// <summary>The table has the server's time, the player another clock.</summary>
    private static string TimeOfNewOpponents(ArenaData season) =>
        TimeSpan.TryParse(season.ARENA_LIST_UPDATE_TIME, CultureInfo.InvariantCulture, out TimeSpan time)
            ? ServerClock.OnOwnClock(ClientData.ServerNow.Date + time).ToString("HH:mm", CultureInfo.InvariantCulture)
            : season.ARENA_LIST_UPDATE_TIME ?? "";

    /// <param name="type">0 for the attacking team, 1 for the defending one.</param>
    private void ShowTeam(int type)
    {
        teamType.Current = type;
        Teammates.Kind = type == 0 ? TeamKind.Arena : TeamKind.ArenaDefence;
    }

    private void EnterArena()
    {
        if (opponents.Current is { } one)
            ArenaRoad.EnterArena(one.Field, autoPlay.IsOn, URL, Reload);
    }

    private void Reload()
    {
        if (Object.ActiveInScene)
            StartRoutine("standing", OpenArenaPage());
    }
}
