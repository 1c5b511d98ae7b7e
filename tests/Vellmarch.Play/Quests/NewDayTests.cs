using Vellmarch.Server.Arena;

namespace Vellmarch.Tests.Play;

/// <summary>Days that begin while the game is open: over night, or in the evening on a server of another time zone.</summary>
public class NewDayTests : QuestRoad
{
    [Fact]
    public void The_arena_that_stays_open_offers_the_rounds_of_the_new_day()
    {
        EnterLate();
        string player = ClientData.instance.userData!.UID!;
        Player.Press("arena");
        Player.Find("5 rounds left");
        Server.Parts.Database.Do(work => work.Get<PvPStanding>(player).plays = 0);
        Player.Press("home");
        Player.Press("arena");
        Player.Find("No rounds left");
        BeginDay();
        Player.Find("5 rounds left");
    }

    [Fact]
    public void A_game_that_was_open_for_weeks_learns_of_the_season_after_the_next()
    {
        EnterLate();
        ServerClock.More += TimeSpan.FromDays(29);
        Player.Press("arena");
        Player.Press("ok");
        Player.Press("begin");
        TakePresents();
        Player.Press("arena");
        Player.Find("5 rounds left");
    }

    [Fact]
    public void A_game_that_was_open_for_weeks_learns_of_the_festival_after_the_next()
    {
        const int Terraces = 5001;
        EnterLate();
        // From January to the ninth of March.
        ServerClock.More += TimeSpan.FromDays(65);
        BeginDay();
        Player.Find(Caption.Get(Vellmarch.Shared.Requests.Request.NewTables));
        Player.Press("ok");
        Player.Press("begin");
        Player.Find("march on");
        Assert.True(QuestGroupObject.GetQuestObjByID(Terraces)!.IsQuestTimeOK());
    }

    [Fact]
    public void A_question_from_yesterday_is_answered_with_no()
    {
        EnterLate();
        UIFrameManager.GoURL("/gachapage/1");
        Player.Press("ring once");
        DateTime today = ClientData.Today;
        BeginDay();
        Player.WaitUntil("the new day", () => ClientData.Today > today);
        Player.WaitUntilGone("yes");
        Assert.Equal(30, Stored.gem);
        // The page shows the guests of the new day a moment later.
        Player.Wait(10);
        Player.Press("ring once");
        Player.Press("yes");
        Player.WaitUntil("the price to be paid", () => Stored.gem == 0);
    }

    [Fact]
    public void Home_that_stays_open_shows_the_present_of_the_new_day()
    {
        EnterLate();
        BeginDay();
        TakePresents();
        Player.Find("way on");
    }

    [Fact]
    public void Home_that_stays_open_for_days_shows_the_present_of_the_last()
    {
        EnterLate();
        BeginDay();
        Player.Find("calendar");
        ServerClock.More += TimeSpan.FromHours(18);
        BeginDay();
        Player.WaitUntil("the third present", static () => ClientData.instance.userData!.loginRewardCounter == 3);
        Player.Wait(1);
        Assert.False(Player.Sees("campaign"));
        TakePresents();
        Player.Find("way on");
    }

    [Fact]
    public void Whoever_reads_yesterdays_calendar_on_the_way_in_sees_that_of_the_new_day()
    {
        EnterLate();
        ServerClock.More += TimeSpan.FromHours(6);
        StartGameAgain();
        Player.Press("begin");
        Player.Find("calendar");
        ServerClock.More += TimeSpan.FromHours(18);
        BeginDay();
        Player.Wait(10);
        TakePresents();
        Player.WaitUntil("the third present", static () => ClientData.instance.userData!.loginRewardCounter == 3);
        TakePresents();
        Player.Find("way on");
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Nobody_pays_for_oil_that_has_come_by_itself_since_the_question(bool sleeps)
    {
        EnterLobby(static account => (account.AP, account.gem, account.items) = ("0", 30, []));
        UIFrameManager.OpenApRecoverPage("/questpage", 5);
        Player.Press("use");
        Player.Find("yes");
        if (sleeps)
        {
            Loop.Step(4 * 3600);
            Player.WaitUntilGone("yes");
        }
        else
        {
            ServerClock.More += TimeSpan.FromHours(4);
            Player.Press("yes");
            Player.Press("ok");
        }
        Assert.Equal(30, Stored.gem);
    }

    /// <summary>Enters the lobby on the last evening of a week, with which a season of the arena ends, too.</summary>
    private void EnterLate()
    {
        DateTimeOffset lastEvening = new(new DateTime(2027, 1, 3, 23, 50, 0), TimeZoneInfo.Local.BaseUtcOffset);
        ServerClock.More = lastEvening - ServerClock.GetUtcNow();
        EnterLobby();
    }

    private void BeginDay()
    {
        ServerClock.More += TimeSpan.FromHours(6);
        ClientData.GetApproxServerTime(forceSync: true);
    }
}
