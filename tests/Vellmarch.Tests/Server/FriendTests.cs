using Vellmarch.Shared.Requests;
using ChatRoom = Vellmarch.Server.Chat.ChatRoom;
using Household = Vellmarch.Server.Accounts.Household;
using Invitations = Vellmarch.Server.Friends.Invitations;
using Newcomer = Vellmarch.Server.Accounts.Newcomer;

namespace Vellmarch.Tests.Server;

public class FriendTests : RealWorld
{
    [Fact]
    public async Task Only_players_who_still_come_and_were_not_asked_yet_are_suggested()
    {
        const int Passers = 10;
        using TestClient gone = await Player();
        await Account(gone);
        // While the server was off, nobody could come.
        Time.Moment += TimeSpan.FromDays(15);
        for (int day = 0; day < 2; day++, Time.Moment += TimeSpan.FromDays(1))
        {
            using TestClient first = await Player();
            Assert.Contains(gone.UID, (await first.Call("SuggestFriends", new { level = 1 })).Read<List<string>>());
        }
        using TestClient player = await Player(), asked = await Player(),
            here = await Player(static account => account.loginRewardCounter = 2);
        // Who has come on a single day will hardly ever answer.
        for (int i = 0; i < Passers; i++)
            (await Player()).Dispose();
        await player.Call("Invite", new { target = asked.UID, message = "Soup?" });
        List<string> found = (await player.Call("SuggestFriends", new { level = 1 })).Read<List<string>>();
        Assert.Equal((10, here.UID), (found.Count, found[0]));
        Assert.Empty(found.Intersect([player.UID, gone.UID, asked.UID]));
    }

    [Fact]
    public async Task Nobody_meets_a_neighbour_of_their_own_name()
    {
        const string Dot = "U9";
        using TestClient player = await Player();
        Assert.Contains(Dot, await Suggested());
        await player.Call("ChangeAvatarName", new { avatarName = "dot" });
        Assert.DoesNotContain(Dot, await Suggested());

        async Task<List<string>> Suggested() => (await player.Call("SuggestFriends", new { level = 1 })).Read<List<string>>();
    }

    [Theory]
    [InlineData("Özlem")]
    [InlineData("иван")]
    [InlineData("ЖАНЯ")]
    [InlineData("Иван Жук")]
    public async Task Players_and_guilds_are_found_in_small_and_in_capital_letters(string name)
    {
        using TestClient player = await Player(), other = await Player();
        string guild = (await player.Call("GetGuildList", new { limit = 1 })).Read<List<KnightsGuildObject>>()[0].guildID!;
        Server.Parts.Database.Do(work =>
            (work.Get<AvatarObject>(other.UID).name, work.Get<KnightsGuildObject>(guild).name) = (name, name));
        foreach (string sought in new[] { name, name.ToLowerInvariant(), name.ToUpperInvariant() })
        {
            Assert.Equal([other.UID], (await player.Call("FetchUserUID", new { f0 = sought })).Read<List<string>>());
            TestClient.Reply guilds = await player.Call("GetGuildList", new { limit = 9, guildName = sought[..2] });
            Assert.Equal(guild, Assert.Single(guilds.Read<List<KnightsGuildObject>>()).guildID);
        }
    }

    [Fact]
    public async Task Friends_are_friends_on_both_sides()
    {
        using TestClient player = await Player(), other = await Player(static account => account.friendCap = 1), third = await Player();
        string publicID = (await Account(other)).publicID!;
        Assert.Equal([other.UID], (await player.Call("FetchUserUID", new { f0 = $" {publicID} " })).Read<List<string>>());
        Assert.Empty((await player.Call("FetchUserUID", new { f0 = other.UID })).Read<List<string>>());
        Assert.Equal(["U1"], (await player.Call("FetchUserUID", new { f0 = "marnie" })).Read<List<string>>());
        Assert.NotEmpty((await player.Call("SuggestFriends", new { level = 1 })).Read<List<string>>());

        Task<TestClient.Reply> Ask(TestClient who, string target) => who.Call("Invite", new
        {
            owner = "somebody", target, message = "Soup?",
        });
        Assert.Equal("2", (await Ask(player, player.UID)).Text);
        Assert.Equal("0", (await Ask(player, other.UID)).Text);
        Assert.Equal("1", (await Ask(player, other.UID)).Text);
        await Ask(third, other.UID);
        List<InvitationObject> asked = (await other.Call("CheckInvitation")).Read<List<InvitationObject>>();
        Assert.Equal([player.UID, third.UID], asked.Select(static invitation => invitation.owner!));
        Assert.Contains((await Account(other)).eventQueue!, static entry => entry.type == "newRequest");

        Task<TestClient.Reply> Answer(string target, string reply) => other.Call("ReplyNewFriend", new { target, reply });
        Assert.Null((await Answer(player.UID, "accept")).Error);
        Assert.Equal("-3", (await Answer(third.UID, "accept")).Error);
        // In the full list, the new friend has replaced one that the server plays.
        Assert.Equal([player.UID], (await Account(other)).friends!);
        Assert.Contains(other.UID, (await Account(player)).friends!);
        await player.Ask(new DeleteFriend { target = other.UID });
        Assert.Empty((await Account(other)).friends!);

        // If both players have asked each other, they are friends without an answer.
        Assert.Equal("0", (await Ask(third, player.UID)).Text);
        Assert.Equal("3", (await Ask(player, third.UID)).Text);
        Assert.DoesNotContain(
            (await player.Call("CheckInvitation")).Read<List<InvitationObject>>(), invitation => invitation.owner == third.UID);
        await player.Call("RejectAllFriend");
        Assert.DoesNotContain((await Account(player)).eventQueue!, static entry => entry.type == "newRequest");

        // Players that the server plays accept at once, and lend a unit.
        Assert.Equal("3", (await Ask(player, "U1")).Text);
        Task<TestClient.Reply> GoWith(string helper, int unit) => player.Call("CreateStage", new
        {
            region = 1, questID = 1, difficulty = 0, userUnits = new Dictionary<string, int[]> { [player.UID] = [0], [helper] = [unit] },
        });
        Assert.Equal(1, (await GoWith("U1", 2023)).Read<StageCache>().questID);
        Assert.Equal("error_AllyNotReady", (await GoWith("U1", 2003)).Error);
        // New players lend their own figure, whoever leads their team.
        Change(third, static account => (account.supportFriendUnit, account.team) = (1000, new() { ["t0"] = [2000] }));
        Assert.Equal(1, (await GoWith(third.UID, 0)).Read<StageCache>().questID);
        // What a lent companion does for an item is paid by whoever it helps.
        const int Thread = 18, Perhaps = 2026;
        Change(third, static account =>
        {
            account.units!.Add(new() { id = Perhaps });
            account.team = new() { ["t0"] = [Perhaps] };
        });
        Change(player, static account => account.items = [new() { id = Thread, num = 1 }]);
        await GoWith(third.UID, Perhaps);
        Assert.Equal("", (await player.Call("UseItemInBattle", new { useType = "UnitChange", unitID = Perhaps })).Text);
        Assert.Equal(0, (await Account(player)).GetItemCount(Thread));
        // Strangers help only those of about their level.
        Assert.Equal("error_AllyNotReady", (await GoWith("U40", 0)).Error);
        Assert.Equal("Marnie", (await player.Call("GetUserProfileData", new { otherPlayerUID = "U1" })).Read<AvatarObject>().name);
    }

    [Fact]
    public async Task Those_who_go_say_goodbye_to_a_few_friends_at_a_time()
    {
        using TestClient passer = await Player();
        Change(passer, static account => account.friends = [.. Enumerable.Range(0, 120).Select(static i => $"nobody {i}")]);
        Server.Parts.Database.Do(work => work.Get<Newcomer>(passer.UID).seen = -100);
        foreach (int? left in (int?[])[70, 20, null])
        {
            using TestClient next = await Client().Join();
            Assert.Equal(left, Server.Parts.Database.Do(work => work.Find<UserDataObject>(passer.UID)?.friends!.Count));
        }
    }

    [Fact]
    public async Task Those_who_have_won_nothing_go_when_they_do_not_come_back()
    {
        using TestClient host = await Player(), friend = await Player(), passer = await Player(), faithful = await Player();
        foreach (TestClient one in (TestClient[])[host, friend])
        {
            await one.Ask(new CreateStage { region = 1, questID = 1, difficulty = 0 });
            await Finish(one, 1, 1, won: true);
        }
        Invite wish = new() { target = host.UID };
        Assert.Equal("0", await passer.Ask(wish));
        await host.Ask(new ReplyNewFriend { reply = "accept", target = passer.UID });
        // Nobody will ever read this letter to a former friend.
        await passer.Ask(new Invite { target = faithful.UID });
        await faithful.Ask(new Invite { target = passer.UID });
        await passer.Ask(new PostComment { msg = "Farewell.", room = -1, target = faithful.UID });
        await passer.Ask(new DeleteFriend { target = faithful.UID });
        Assert.Equal(1, Letters());

        for (int day = 0; day < 32; day++)
        {
            await Pass(TimeSpan.FromDays(1), faithful);
            await faithful.Call(day is 0 or 20 ? "GetUserData" : "GetServerTime");
            await Pass(TimeSpan.Zero, host);
            await host.Call("GetUserData");
        }
        await Pass(TimeSpan.Zero, friend);
        Assert.Contains(passer.UID, (await Account(host)).friends!);
        using TestClient next = await Player();
        Assert.DoesNotContain(passer.UID, (await Account(host)).friends!);
        Assert.Equal(0, Letters());
        await passer.OpenSession();
        Assert.Equal("-2", (await passer.Call("Login", new { passer.UID, password = passer.Secret })).Error);
        foreach (TestClient one in (TestClient[])[host, friend, faithful])
            Assert.Equal(one.UID, (await Account(one)).UID);
        Assert.NotEqual(passer.UID, (await passer.Call("GetFreeAcountID", new { deviceID = passer.Secret }))["newID"].GetString());

        int Letters() => Server.Parts.Database.Do(static work => work.Count<ChatRoom>("1 = 1"));
    }

    [Fact]
    public async Task A_crowd_from_one_household_keeps_no_friend_away_and_a_party_is_none()
    {
        const int Unknown = 0, Crowd = -1, Elsewhere = -2;
        using TestClient host = await Player(), newcomer = await Player(), winner = await Player();
        await winner.Ask(new CreateStage { region = 1, questID = 1, difficulty = 0 });
        await Finish(winner, 1, 1, won: true);
        // A single victory makes nobody a different person.
        int own = Server.Parts.Database.Do(work => work.Find<Household>(winner.UID)!.number);
        Assert.Equal(own, Server.Parts.Database.Do(work => work.Find<Newcomer>(newcomer.UID)!.household));

        foreach ((int crowd, int household, int newcomers, string? leavesForWinner, string? leavesForNewcomer) in
            ((int, int, int, string?, string?)[])
            [
                (100, Crowd, 0, "asker 0", "asker 0"), (31, Crowd, 9, "asker 0", "asker 0"), (30, Crowd, 0, null, null),
                (30, Crowd, 9, "asker 91", null), (100, own, 0, "asker 0", "asker 0"), (100, Unknown, 0, null, null),
                (100, Unknown, 100, "asker 0", null),
            ])
        {
            Assert.Equal(leavesForWinner, await Ask(winner));
            Assert.Equal(leavesForNewcomer, await Ask(newcomer));

            async Task<string?> Ask(TestClient player)
            {
                Server.Parts.Database.Do(work =>
                {
                    List<InvitationObject> waiting = work.Get<Invitations>(host.UID).waiting;
                    waiting.Clear();
                    for (int i = 0; i < 100; i++)
                    {
                        string uid = $"asker {i}";
                        waiting.Add(new InvitationObject { owner = uid });
                        int home = i < crowd ? household : Elsewhere - i;
                        work.Remove<Household>(uid);
                        work.Remove<Newcomer>(uid);
                        if (i >= 100 - newcomers)
                            work.Put(uid, new Newcomer { household = home });
                        else if (home != Unknown)
                            work.Put(uid, new Household { number = home });
                    }
                    return true;
                });
                string answer = (await player.Call("Invite", new { target = host.UID })).Refusal ?? "0";
                HashSet<string?> left = Server.Parts.Database.Do(work =>
                    work.Get<Invitations>(host.UID).waiting.Select(static invitation => invitation.owner).ToHashSet());
                Assert.Equal(answer == "0", left.Contains(player.UID));
                return Enumerable.Range(0, 100).Select(static i => $"asker {i}").SingleOrDefault(uid => !left.Contains(uid));
            }
        }
    }

    [Fact]
    public async Task News_for_somebody_who_never_comes_have_an_end()
    {
        using TestClient player = await Player();
        for (int i = 0; i < 210; i++)
        {
            await player.Call("ChangeAvatarName", new { avatarName = $"W{i}" });
            await player.Call("DeleteFriend", new { target = "U1" });
            Assert.Equal("3", (await player.Call("Invite", new { target = "U1", message = "" })).Text);
        }
        List<EventQueueObject> news = Server.Parts.Database.Do(static work => work.Get<UserDataObject>("U1").eventQueue!);
        Assert.Equal((200, "W209"), (news.Count, news[^1].param));
    }

    [Fact]
    public async Task A_title_is_worn_after_its_reward_was_taken()
    {
        const int NearestTheDoor = 1;
        using TestClient player = await Player();
        async Task<string> Wear() => (await player.Call("SetTitle", new { titleID = NearestTheDoor })).Text;
        async Task<string> Take() => (await player.Call("GetTitleReward", new { titleID = NearestTheDoor })).Text;
        Assert.Equal("error_RewardNotReady", await Take());
        await player.Ask(new CreateStage { region = 1, questID = 1, difficulty = 0 });
        await Finish(player, 1, 1, won: true);
        Assert.Equal("error_TitleNotOwned", await Wear());
        Assert.Equal("success", await Take());
        Assert.Equal("error_RewardNotReady", await Take());
        Assert.Equal("success", await Wear());
        Assert.Equal(NearestTheDoor, (await player.Call("GetAvatarData")).Read<AvatarObject>().titleID);
    }

    [Fact]
    public async Task Titles_count_victories_with_certain_companions()
    {
        const int FriendOfTheKitchen = 17, Napkin = 2036, Latch = 2000, PromotedLatch = 2056;
        using TestClient player = await Player(static account => account.units!.Add(new UnitObject { id = PromotedLatch }));
        foreach ((int[] team, int counted) in ((int[], int)[])
            [([0, Latch], 0), ([0, Latch, Napkin], 1), ([Napkin, Latch], 2), ([Napkin, PromotedLatch], 3)])
        {
            await player.Call("CreateStage", new
            {
                region = 1, questID = 1, difficulty = 0, userUnits = new Dictionary<string, int[]> { [player.UID] = team },
            });
            await player.Ask(new ConfirmCreateStage());
            Assert.Null((await Finish(player, 1, 1, won: true)).Error);
            AchievementTitleStatus title = (await player.Call("getTitleList")).Read<List<AchievementTitleStatus>>()
                .Find(static title => title.titleID == FriendOfTheKitchen)!;
            Assert.Equal([counted], title.amount);
        }
    }

    [Fact]
    public async Task Titles_ask_for_all_that_they_name_and_give_what_they_promise()
    {
        const int TheOldLot = 10, NotMyColour = 12, HasSandwiches = 13, Lunch = 9;
        using TestClient player = await Player(static account =>
        {
            account.items!.Add(new ObjectContainer { id = Lunch, num = 20 });
            account.weapons = [.. Enumerable.Range(0, 10).Select(static i => new WeaponObject { uuid = $"w{i}", id = 213, lv = 1 })];
        });
        Assert.Equal([HasSandwiches, 14], await Done());
        await player.Ask(new GetTitleReward { titleID = HasSandwiches });
        Assert.Equal(25, (await Account(player)).GetItemCount(Lunch));
        await player.Call("SellWeapon", new { uuidList = Enumerable.Range(0, 10).Select(static i => $"w{i}") });
        // Wick has changed into another unit, and still counts as one of the old lot.
        Change(player, static account => account.units!.AddRange([new UnitObject { id = 2057 }, new UnitObject { id = 2008 }]));
        Assert.Equal([TheOldLot, NotMyColour, 14], await Done());
        // A reward that was promised once waits for the player.
        Change(player, static account => account.units!.RemoveAll(static unit => unit.id is 2057 or 2008));
        Assert.Equal([TheOldLot, NotMyColour, 14], await Done());

        async Task<IEnumerable<int>> Done() => (await player.Call("getTitleList")).Read<List<AchievementTitleStatus>>()
            .Where(static title => title.status == AchievementTitleStatusType.DoneButNotReceived)
                .Select(static title => title.titleID).Order();
    }
}
