using System.Text;
using Vellmarch.Server.Players;
using Vellmarch.Server.Storage;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Tests.Server;

/// <summary>A byte of a stored record that has changed on the disk costs its owner alone, whatever the record holds.</summary>
public sealed class DamagedRecordTests : RealWorld
{
    /// <summary>What is written into a record to find it in the file, before its kind.</summary>
    private const string Mark = "\"harmed\":";

    private static readonly DateOnly Day = new(2026, 5, 1);

    private readonly Dictionary<string, TestClient> owners = [];

    private string Accounts => Path.Combine(DataFolder, "accounts.db");

    [Fact]
    public async Task It_is_found_at_the_start_and_in_a_daily_copy()
    {
        using TestClient other = await Settle();
        await Server.DisposeAsync();
        Harm(Accounts);
        await Start();
        await CheckOwners(other);

        // A copy from before has everything. One from after the damage is as good as the accounts themselves.
        await Server.DisposeAsync();
        File.Copy(Path.Combine(DataFolder, "copies", $"accounts-{Day:yyyy-MM-dd}.db"), Accounts, overwrite: true);
        await Start();
        foreach (TestClient owner in owners.Values)
            Assert.Null((await (await owner.Follow(Server.Address)).Call("GetUserData")).Error);
    }

    [Fact]
    public async Task It_is_found_while_the_server_runs()
    {
        using TestClient other = await Settle();
        await Restart();
        await other.Follow(Server.Address);
        // Until then, SQLite has the pages in memory.
        Do(static work => work.Run("PRAGMA shrink_memory"));
        Harm(Accounts);
        await CheckOthers(other);
        Server.Parts.Copies.Copy(Day.AddDays(1));
        await CheckOwners(other);
    }

    [Fact]
    public async Task A_value_that_has_changed_into_another_one_keeps_nobody_from_playing()
    {
        using TestClient player = await Player();
        await Restart();
        Do(static work => work.Run("PRAGMA shrink_memory"));
        string start = $"AvatarObject{player.UID}{{\"name\":\"";
        Replace(Accounts, start + "Wren", start + "Wrem");
        await player.Follow(Server.Address);
        Assert.Equal("Robin", (await player.Ask(new ChangeAvatarName { avatarName = "Robin" })).name);
        Assert.Equal([player.UID], await player.Ask(new FetchUserUID { f0 = "Robin" }));
    }

    [Fact]
    public async Task A_record_comes_back_when_the_code_fits_it_again()
    {
        using TestClient player = await Player(static account => account.gold = 4321);
        Do(work => work.Run(
            "UPDATE records SET json = json_set(json, '$.gold', json('[4321]')) WHERE kind = 'UserDataObject' AND owner = @0", player.UID));
        await Restart();
        await player.Follow(Server.Address);
        Assert.Equal("error_DamagedAccount", (await player.Call("GetUserData")).Error);
        // Whoever cannot come has not left the game.
        Do(work => work.Get<Vellmarch.Server.Accounts.Newcomer>(player.UID).seen = -100);
        using TestClient next = await Player();
        // As if the code had been put right. Whatever stands in its place by now is not what the player had.
        Do(static work => work.Run("INSERT INTO records SELECT kind, owner, '{\"gold\":1}' FROM damaged"));
        Assert.Equal(1, Do(static work => work.Run("UPDATE damaged SET json = json_set(json, '$.gold', 4321)")));
        await Restart();
        await player.Follow(Server.Address);
        Assert.Equal(4321, (await Account(player)).gold);
    }

    [Theory, InlineData("KnightsGuildObject"), InlineData("GuildHall"), InlineData("GuildDungeon"), InlineData("War")]
    public async Task What_players_have_built_together_comes_back_when_it_can_be_read_again(string kind)
    {
        using TestClient founder = await Player(Grow), member = await Player(Grow), other = await Player(Grow);
        string guildID = (await founder.Ask(new CreateGuild { name = "Kettles", iconID = 2032 })).guild!.guildID!;
        await member.Ask(new RequestJoinGuild { guildID = guildID });
        await founder.Ask(new ReplyRequestJoinGuild { targetUIDArr = [member.UID], reply = true });
        Request[] closed = kind == "War" ? [] :
        [
            new GetGuildDungeonData(), new GetGuildList { guildID = guildID }, new ListGuildMembers { limit = 9 }, new CanCreateGuild(),
        ];
        await member.Ask(new GetGuildDungeonData());
        await member.Ask(new StartWar());
        Do(work =>
        {
            work.Get<Vellmarch.Server.Guilds.GuildHall>(guildID).buildings.ForEach(static building => building.lv = 5);
            work.All<Vellmarch.Server.Legion.War>("1 = 1").Single().buildings.ForEach(static building => building.resourceAmount = 7);
            return true;
        });
        string before = await Look();
        Assert.Contains("\"lv\":5", before);
        const string Ours = "kind = @0 AND (owner = @1 OR kind = 'War')";
        string good = (string)Do(work => work.Ask($"SELECT json FROM records WHERE {Ours}", kind, guildID)).Single()[0]!;
        Do(work => work.Run($"UPDATE records SET json = '[5]' WHERE {Ours}", kind, guildID));
        for (int i = 0; i < 2; i++)
        {
            await Restart();
            foreach (TestClient player in (TestClient[])[other, founder, member])
            {
                // Everything else goes on.
                await CheckOthers(await player.Follow(Server.Address));
            }
            Assert.Equal(guildID, (await Account(member)).guildID);
            foreach (Request order in closed)
                Assert.Equal(LeaveGuild.ClosedGuild, await member.Refused(order));
            // Another war is fought meanwhile.
            bool isNew = (await member.Ask(new GetWar())).buildingStatusList!.TrueForAll(static building => building.resourceAmount != 7);
            Assert.Equal(kind == "War", isNew);
        }

        Do(work => work.Run("UPDATE damaged SET json = @0 WHERE kind = @1", good, kind));
        await Restart();
        await member.Follow(Server.Address);
        Assert.Equal(before, await Look());

        async Task<string> Look() => Json.Write(await member.Ask(new ListGuildBuild { guildID = guildID }))
            + string.Join(' ', await member.Ask(new ListGuildMembers { limit = 9 }))
            + Json.Write((await member.Ask(new GetWar())).buildingStatusList);
    }

    /// <summary>Closes a guild by damage, and lets its founder leave.</summary>
    /// <returns>The record as it was.</returns>
    private async Task<string> LeaveClosed(TestClient founder, string guildID)
    {
        const string Hall = "kind = 'GuildHall' AND owner = @0";
        string good = (string)Do(work => work.Ask($"SELECT json FROM records WHERE {Hall}", guildID)).Single()[0]!;
        Do(work => work.Run($"UPDATE records SET json = '[5]' WHERE {Hall}", guildID));
        await Restart();
        await founder.Follow(Server.Address);
        Assert.Equal(LeaveGuild.ClosedGuild, await founder.Refused(new ListGuildMembers { limit = 9 }));
        await founder.Ask(new LeaveGuild());
        return good;
    }

    [Fact]
    public async Task Whoever_leaves_a_closed_guild_stays_where_they_went_when_it_comes_back()
    {
        using TestClient founder = await Player(Grow), member = await Player(Grow);
        string guildID = (await founder.Ask(new CreateGuild { name = "Kettles", iconID = 2032 })).guild!.guildID!;
        await member.Ask(new RequestJoinGuild { guildID = guildID });
        await founder.Ask(new ReplyRequestJoinGuild { targetUIDArr = [member.UID], reply = true });
        string good = await LeaveClosed(founder, guildID);
        string second = (await founder.Ask(new CreateGuild { name = "Spoons", iconID = 2032 })).guild!.guildID!;

        Do(work => work.Run("UPDATE damaged SET json = @0 WHERE kind = 'GuildHall'", good));
        await Restart();
        await member.Follow(Server.Address);
        Assert.Equal((guildID, GuildOffices.President), ((await Account(member)).guildID, (await Account(member)).guildJob));
        Assert.DoesNotContain(founder.UID, await member.Ask(new ListGuildMembers { limit = 9 }));
        await member.Ask(new DestroyGuild());
        await founder.Follow(Server.Address);
        Assert.Equal(second, (await Account(founder)).guildID);
    }

    [Fact]
    public async Task Whoever_leads_a_guild_and_left_it_while_it_was_closed_can_come_back_to_lead_it()
    {
        using TestClient founder = await Player(Grow);
        string guildID = (await founder.Ask(new CreateGuild { name = "Kettles", iconID = 2032 })).guild!.guildID!;
        Do(work => work.Find<KnightsGuildObject>(guildID)!.joinMethod = GuildDoor.Closed);
        string good = await LeaveClosed(founder, guildID);
        Do(work => work.Run("UPDATE damaged SET json = @0 WHERE kind = 'GuildHall'", good));
        await Restart();
        await founder.Follow(Server.Address);
        await founder.Ask(new RequestJoinGuild { guildID = guildID });
        Assert.Equal((guildID, GuildOffices.President), ((await Account(founder)).guildID, (await Account(founder)).guildJob));
        Assert.Equal([founder.UID], await founder.Ask(new ListGuildMembers { limit = 9 }));
    }

    [Fact]
    public async Task What_was_built_in_the_war_that_replaced_a_damaged_one_stays_when_that_is_cleared_away()
    {
        using TestClient player = await Player(Grow);
        await player.Ask(new StartWar());
        Do(static work => work.Run("UPDATE records SET json = '[5]' WHERE kind = 'War'"));
        await Restart();
        await player.Follow(Server.Address);
        await player.Ask(new GetWar());
        Do(static work =>
        {
            work.All<Vellmarch.Server.Legion.War>("1 = 1").Single().buildings.ForEach(static building => building.resourceAmount = 7);
            return true;
        });
        Do(static work => work.Run("DELETE FROM damaged"));
        await Restart();
        await player.Follow(Server.Address);
        Assert.All((await player.Ask(new GetWar())).buildingStatusList!, static building => Assert.Equal(7, building.resourceAmount));
    }

    [Fact]
    public async Task Gifts_that_come_back_stand_beside_those_that_were_sent_since()
    {
        using TestClient player = await Player();
        Send("before");
        Do(_ => Server.Parts.Database.Damage.SetAside(nameof(GiftBox), player.UID));
        Send("since");
        await Restart();
        await player.Follow(Server.Address);
        Assert.Equal(["since", "before"], (await player.Ask(new ListGifts())).Select(static gift => gift.giftID).TakeLast(2));

        void Send(string giftID) => Do(work =>
        {
            work.Get<GiftBox>(player.UID).gifts.Add(new() { giftID = giftID, gift = new() { type = "gold", amount = 1 } });
            return 0;
        });
    }

    /// <summary>Makes a player for each kind of records, who has one of that kind, and a day's copy.</summary>
    /// <returns>Somebody else.</returns>
    private async Task<TestClient> Settle()
    {
        foreach ((string kind, Type type) in StoredKinds.All)
        {
            owners[kind] = await Player();
            string empty = Json.Write(Activator.CreateInstance(type));
            Do(work => work.Run("INSERT OR IGNORE INTO records VALUES (@0, @1, @2)", kind, owners[kind].UID, empty));
        }
        Server.Parts.Copies.Copy(Day);
        Do(work =>
        {
            foreach ((string kind, TestClient owner) in owners)
                work.Run(
                    $"UPDATE records SET json = json_set(json, '$.harmed', @0) WHERE kind = @0 AND owner = @1", kind, owner.UID);
            return 0;
        });
        return await Player(Grow);
    }

    private T Do<T>(Func<Work, T> work) => Server.Parts.Database.Do(work);

    private void Harm(string file)
    {
        foreach (string kind in owners.Keys)
            Replace(file, $"{Mark}\"{kind}\"", $"{Mark[..^1]};\"{kind}\"");
    }

    private static void Replace(string path, string former, string now)
    {
        using FileStream file = new(path, FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite);
        byte[] all = new byte[file.Length];
        file.ReadExactly(all);
        // Where a record has moved, its former text is still there.
        string text = Encoding.Latin1.GetString(all);
        Assert.Contains(former, text);
        file.Position = 0;
        file.Write(Encoding.Latin1.GetBytes(text.Replace(former, now)));
    }

    /// <summary>Lists that search the records of all players, and the lobby, are there for everybody else.</summary>
    private async Task CheckOthers(TestClient other)
    {
        await other.Ask(new GetUserData());
        await other.Ask(new GetArenaDataAndList());
        Assert.NotEmpty(await other.Get("web/arena/ranking"));
        await other.Ask(new GetRaidRank());
        await other.Ask(new SuggestFriends());
        await other.Ask(new FetchUserUID { f0 = "Wren" });
        await other.Ask(new GetRecommendedGuilds { limit = 5 });
        await other.Ask(new GetLegionStatus());
        object all = owners.Values.Index().ToDictionary(static one => $"f{one.Index}", static one => one.Item.UID);
        Assert.Null((await other.Call("FetchAvatarData", all)).Error);
        Assert.Null((await other.Call("FetchUserData", all)).Error);
        using TestClient late = await Player();
        await late.Ask(new GetUserData());
    }

    private async Task CheckOwners(TestClient other)
    {
        await other.Follow(Server.Address);
        await CheckOthers(other);
        foreach ((string kind, TestClient owner) in owners)
        {
            Assert.True(Server.Parts.Database.Damage.Harms(owner.UID), kind);
            await owner.Follow(Server.Address);
            Assert.Equal("error_DamagedAccount", (await owner.Call("GetUserData")).Error);
        }
    }
}
