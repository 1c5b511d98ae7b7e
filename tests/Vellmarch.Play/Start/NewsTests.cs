using Vellmarch.Client.Lobby;
using Vellmarch.Server.Lobby;

namespace Vellmarch.Tests.Play;

/// <summary>News from the server for a player who enters the lobby.</summary>
public class NewsTests : PlayTest
{
    private static string Account => ClientData.instance.LocalDataCache!.seqID;

    [Fact]
    public void The_queue_is_shown_once_and_what_nobody_knows_is_skipped()
    {
        EnterLobby();
        Player.WaitUntil("the first queue to end", static () => !BaseLobbyMode.isInEnterNow);
        int levels = QuestObject.GetQuestObjects(1)!.Sum(static quest => quest.levels?.Length ?? 0);
        Server.Parts.Database.Do(work =>
        {
            UserDataObject account = work.Get<UserDataObject>(Account);
            account.questComplete = new() { ["1"] = [levels] };
            account.eventQueue =
                [Event("questCompletion", "999"), Event("comet", ""), Event("questCompletion", "1"), Event("cutscene", "s1_1a")];
            return account;
        });
        StartGameAgain();
        Player.Press("begin");
        Player.Find("ok");
        Assert.Contains("100%", Player.TextOf("text"));
        Player.Press("ok");
        Player.Press("skip");
        Player.Find("way on");
        Player.Wait(2);
        Assert.Empty(Server.Parts.Database.Do(work => work.Get<UserDataObject>(Account).eventQueue!));
    }

    [Fact]
    public void Notices_come_one_after_the_other_and_never_again()
    {
        EnterLobby();
        Server.Parts.Database.Do(work => work.Get<Notices>(Account).waiting =
        [
            new NoticeMsgResult { type = "Boss", title = "The Ferryman", msg = "He is up/awake" },
            new NoticeMsgResult { title = "Soup", msg = "There is some left" },
        ]);
        StartGameAgain();
        Player.Press("begin");
        Player.Find("He is up/awake");
        Player.Press("ok");
        Player.Find("There is some left");
        Player.Press("ok");
        Player.Wait(2);
        Assert.Empty(Server.Parts.Database.Do(work => work.Get<Notices>(Account).waiting));
    }

    [Fact]
    public void Each_of_several_lines_can_be_read()
    {
        EnterLobby();
        Server.Parts.Database.Do(work =>
            work.Get<UserDataObject>(Account).eventQueue = [Event("newFriend", "Wren"), Event("newFriend", "Tally")]);
        BaseLobbyMode.instance!.RefreshUserData();
        Player.Find(Caption.Get("Social_isFriend", "Wren"));
        Player.Find(Caption.Get("Social_isFriend", "Tally"));
    }

    [Fact]
    public void A_crowd_of_new_friends_has_one_line()
    {
        EnterLobby();
        Server.Parts.Database.Do(work =>
            work.Get<UserDataObject>(Account).eventQueue = [.. Enumerable.Range(1, 60).Select(static i => Event("newFriend", $"Wren{i}"))]);
        BaseLobbyMode.instance!.RefreshUserData();
        Player.Find(Caption.Get("Social_areFriends", "Wren1", "59"));
        Player.WaitUntil("the line to go", static () => !Notice.IsRead);
        Player.Wait(1);
        Assert.False(Notice.IsRead);
        Assert.Empty(Server.Parts.Database.Do(work => work.Get<UserDataObject>(Account).eventQueue!));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_story_is_told_once_though_the_account_comes_anew_meanwhile(bool isNotice)
    {
        EnterLobby();
        Server.Parts.Database.Do(work =>
        {
            if (isNotice)
                work.Get<Notices>(Account).waiting = [new NoticeMsgResult { command = "event", msg = "s1_1a" }];
            else
                work.Get<UserDataObject>(Account).eventQueue = [Event("cutscene", "s1_1a")];
            return true;
        });
        StartGameAgain();
        Player.Press("begin");
        Player.Find("skip");
        for (int i = 0; i < 2; i++)
        {
            BaseLobbyMode.instance!.RefreshUserData();
            Player.Wait(1);
        }
        Player.Press("skip");
        Player.WaitUntilGone("skip");
        Player.Wait(2);
        Assert.False(Player.Sees("skip"));
    }

    [Fact]
    public void How_a_raid_ended_without_the_player_is_told_at_home()
    {
        EnterLobby();
        Player.WaitUntil("the first queue to end", static () => !BaseLobbyMode.isInEnterNow);
        ((int area, int stage), QuestObject hill) = QuestGroupObject.GetCurrentRaidQuest().First();
        string news = Json.Write(new RaidEnd { outcome = RaidEnd.Won, areaID = area, questID = stage });
        Server.Parts.Database.Do(work => work.Get<UserDataObject>(Account).eventQueue = [Event(RaidEnd.News, news)]);
        Player.Wait(150);
        Player.Press("arena");
        Player.Press("home");
        Player.Find(Caption.Get("RaidEnd_won"));
        Player.Find(Caption.Get(hill.name));
        Player.Press("ok");
        Player.Wait(2);
        Assert.Empty(Server.Parts.Database.Do(work => work.Get<UserDataObject>(Account).eventQueue!));
    }

    private static EventQueueObject Event(string type, string param) => new() { type = type, param = param };
}
