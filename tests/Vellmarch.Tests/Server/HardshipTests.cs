/*
 * Runs a real server over a data folder, spoils one thing around it (the clock, the accounts
 * database, the keys, a copy or the complaint output) and checks what players keep. Clock tests
 * move Time.Moment, act through clients and move it back. File tests stop the server with
 * Server.DisposeAsync, change files in DataFolder while nothing holds them open, call Start again
 * and look through a client that follows the new address. An update is staged by SetRelease, which
 * lowers the version number stored in the accounts file before the next start. Copies are named by
 * the date handed to Copies.Copy, so tests can make copies for days far from the clock's.
 */
using System.Net;
using Microsoft.Data.Sqlite;
using Vellmarch.Server;
using Vellmarch.Server.Expeditions;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Wire;
using GuildDungeon = Vellmarch.Server.Guilds.GuildDungeon;
using LegionState = Vellmarch.Server.Legion.LegionState;
using War = Vellmarch.Server.Legion.War;

namespace Vellmarch.Tests.Server;

/// <summary>A clock that was wrong, guessed gift codes and records that cannot be read harm nobody else.</summary>
public sealed class HardshipTests : RealWorld
{
    /// <summary>A guild of neighbours, who let in those who ask.</summary>
    private const string LampsGuild = "N2";

    /// <summary>
    /// The SQLite file behind Server.Parts.Database. Stop the server before writing to it,
    /// replacing it or deleting it by hand.
    /// </summary>
    private string Accounts => Path.Combine(DataFolder, "accounts.db");

    [Fact]
    public async Task A_clock_that_was_a_year_ahead_keeps_nobody_waiting_for_a_year()
    {
        using TestClient player = await Player(Grow), friend = await Player(), idle = await Player();
        // The wish below names a unit of this friend as well as one of the player's own.
        Change(player, account => account.friends = [friend.UID]);
        DateTimeOffset right = Time.Moment;
        // The clock jumps before anything below is stamped, so the journey, the comment, the use
        // of the ally and the noted uptime all lie a year ahead once the clock is right again.
        Time.Moment = right.AddYears(1);
        // Read while the clock is ahead, so it includes whatever that visit gave. Back on the
        // right day it must be unchanged, and a day later exactly one higher.
        int presents = (await Account(player)).loginRewardCounter;
        Server.Parts.Database.Do(work =>
        {
            // Seen from the right clock, this journey would end in a year and three hours. Its id
            // of 1 is the ID that GetExpeditionResult asks for below.
            DateTime later = new Vellmarch.Server.ServerTime(Time.Moment).Date;
            work.Get<Journeys>(player.UID).away.Add(new Journeys.Journey
            {
                id = 1, units = [0], startedAt = later, completeTime = later.AddHours(3),
            });
            return true;
        });
        Assert.Null((await player.Call("PostComment", new { msg = "Soup?", room = (await Account(player)).room })).Error);
        CreateStage wish = new()
        {
            region = 1, questID = 1, difficulty = 0, userUnits = new() { [player.UID] = [0], [friend.UID] = [0] },
        };
        await player.Ask(wish);
        await player.Ask(new ConfirmCreateStage());
        // The refusal proves that the ally's rest has begun. Without it, the empty
        // allyCoolDownSecs and the accepted wish further down would prove nothing.
        Assert.Equal("error_AllyNotReady", await player.Refused(wish));
        Assert.Equal("ok", await player.Ask(new RequestJoinGuild { guildID = LampsGuild }));
        using TestClient late = await Player();
        // The noted time is now a year too late. A server that kept only the greatest time it had
        // seen would fail the comparison after the clock goes back.
        Assert.Equal(Time.Moment.ToUnixTimeSeconds(), Server.Parts.NoteUptime().Seconds);

        // The span is negative, minus one year, so this turns the clock back to the right moment.
        await Pass(right - Time.Moment, player, idle);
        // Each raid that began before the server's start counts as cut off.
        Assert.True(Server.Parts.NoteUptime().Seconds <= right.ToUnixTimeSeconds());
        UserDataObject account = await Account(player);
        Assert.Equal((presents, LampsGuild), (account.loginRewardCounter, account.guildID));
        Assert.Empty(account.allyCoolDownSecs!);
        await player.Ask(wish);
        // This player did nothing while the clock was ahead, and must still get an answer.
        Assert.Equal(idle.UID, (await Account(idle)).UID);
        Assert.Null((await player.Call("PostComment", new { msg = "Soup!", room = (await Account(player)).room })).Error);
        // An empty error means that the journey can be collected now, although it was written with
        // an end more than a year away.
        Assert.Equal("", (await player.Call("GetExpeditionResult", new { ID = 1 }))["error"].GetString());
        Time.Moment = right.AddDays(1);
        // Rewards go on from the right day: one day later adds one, with no wait for the wrong
        // year to catch up.
        Assert.Equal(presents + 1, (await Account(player)).loginRewardCounter);
    }

    /// <summary>
    /// The clock goes wrong by the given days and then back by the same amount: 400 runs ahead
    /// first, -60 runs behind first. What Look reports must be the same before and after.
    /// </summary>
    [Theory, InlineData(400), InlineData(-60)]
    public async Task A_clock_that_is_wrong_for_a_moment_takes_nothing_from_anybody(int days)
    {
        const string Hills = "5101";
        using TestClient player = await Player(static account =>
        {
            Grow(account);
            // Three different numbers, so that a reset or a swap of any of them shows in the text
            // that Look returns.
            account.suppressComplete = new() { [Hills] = [3, 0, -1] };
        }), friend = await Player();
        await player.Ask(new CreateGuild { name = "Second Soup", iconID = 2000 });
        await player.Ask(new BuyRaidBuff { buffID = 1, buffNum = 1 });
        // This code is issued by the right clock and the friend's by the wrong one. Both must
        // still work at the end.
        string code = await player.Ask(new GetTransferID { deviceID = player.Secret });
        // Puts all that time may change into one text, so that two moments can be compared with a
        // single assertion. It asks the server anew at each call.
        async Task<string> Look()
        {
            UserDataObject account = await Account(player);
            StartWarResult war = (await player.Call("StartWar", new { selectLegion = (object?)null })).Read<StartWarResult>();
            GetGuildDungeonData.Answer cellar = await player.Ask(new GetGuildDungeonData());
            return $"""
                held {string.Join(" ", account.suppressComplete!.GetValueOrDefault(Hills) ?? [])}, war {war.questStatusList![0].breakCount}
                points {war.warPoint}, boss {cellar.data[0].hp}, back since {account.regressionStateEndDate}
                helpers until {string.Join(" ", (await player.Ask(new GetRaidBuff())).Select(static helper => helper.endTime))}
                """;
        }
        // The result is dropped, but the requests are needed: the block below expects exactly one
        // War, since Single throws otherwise, and a dungeon with zones.
        await Look();
        Server.Parts.Database.Do(work =>
        {
            work.All<War>("1 = 1").Single().strongholds[0].breakCount = 1;
            work.Get<LegionState>(player.UID).warPoint = 10;
            // ConvertAll is used for its side effect: the lambda sets hp on each zone, and the
            // list of numbers it yields merely serves as the return value.
            return work.Get<GuildDungeon>(work.Get<UserDataObject>(player.UID).guildID!).zones.ConvertAll(static zone => zone.hp = 777);
        });
        string before = await Look();
        await Pass(TimeSpan.FromDays(days), player, friend);
        // Shows that the wrong clock really did change something. Otherwise the equality after the
        // way back could hold without the server having restored anything.
        Assert.NotEqual(before, await Look());
        string other = await friend.Ask(new GetTransferID { deviceID = friend.Secret });
        // Bought by the wrong clock. With -60 the purchase lies 60 days in the past once the clock
        // is right, yet the helper must still be listed.
        await friend.Ask(new BuyRaidBuff { buffID = 1, buffNum = 1 });
        await Pass(TimeSpan.FromDays(-days), player, friend);
        Assert.Equal(before, await Look());
        Assert.NotEmpty(await friend.Ask(new GetRaidBuff()));
        foreach (string id in (string[])[code, other])
        {
            using TestClient next = Client();
            Assert.Equal(0, (await next.Ask(new SetTransferAccount { deviceID = next.Secret, transferID = id })).code);
        }
    }

    /// <summary>
    /// Each case names further records to spoil, besides the harmed player's account and the chat
    /// rooms, which are spoiled every time. The text goes into the WHERE clause below and may use
    /// $other and $guild or leave them out.
    /// </summary>
    [Theory]
    [InlineData("kind = 'Village'")]
    [InlineData("kind = 'UserDataObject' AND owner <> $other")]
    [InlineData("kind = 'KnightsGuildObject' AND owner <> $guild")]
    public async Task Records_that_cannot_be_read_harm_their_owners_alone_who_are_told(string spoiled)
    {
        using TestClient harmed = await Player(Grow), other = await Player(Grow);
        string guildID = (await other.Call("CreateGuild", new { name = "Kettles", iconID = 2032 }))
            .Read<CreateGuildResult>().guild!.guildID!;
        // The request and the invitation tie the two players together from both sides, so that the
        // healthy guild owner's lists lead to an account that can't be read.
        Assert.Equal("ok", (await harmed.Call("RequestJoinGuild", new { guildID })).Text);
        Assert.Equal("0", (await harmed.Call("Invite", new { target = other.UID, message = "" })).Text);
        await other.Ask(new PostComment { msg = "Hello", room = (await Account(other)).room });
        await Server.DisposeAsync();
        // Without pooling, disposing of the connection closes the file, so the next start finds it
        // free.
        using (SqliteConnection file = new($"Data Source={Accounts};Pooling=false"))
        {
            file.Open();
            using SqliteCommand spoil = file.CreateCommand();
            // Three kinds of damage: a text where a number belongs, JSON cut off after 20
            // characters, and an array in place of an object. The last statement runs after the
            // first, so in the second case the harmed account ends up as '[5]'. The doubled dollar
            // sign lets single braces stand in the text and makes {{spoiled}} the placeholder.
            spoil.CommandText = $$"""
                UPDATE records SET json = '{"gold": "many"}' WHERE kind = 'UserDataObject' AND owner = $harmed;
                UPDATE records SET json = substr(json, 1, 20) WHERE kind = 'ChatRoom';
                UPDATE records SET json = '[5]' WHERE {{spoiled}};
                """;
            spoil.Parameters.AddWithValue("$harmed", harmed.UID);
            spoil.Parameters.AddWithValue("$other", other.UID);
            spoil.Parameters.AddWithValue("$guild", guildID);
            spoil.ExecuteNonQuery();
        }
        Time.Moment += TimeSpan.FromHours(1);
        await Start();
        using TestClient again = new(Server.Address, Server.Keys) { UID = other.UID, Secret = other.Secret };
        using TestClient told = new(Server.Address, Server.Keys) { UID = harmed.UID, Secret = harmed.Secret };
        await again.Login();
        Assert.Null((await again.Call("GetUserData")).Error);
        Assert.Null((await again.Call("Fetch", new { room = 1 })).Error);
        object letIn = new { targetUIDArr = new[] { harmed.UID }, reply = true };
        // The request can't be granted because the account behind it can't be read. The guild's
        // owner gets a plain answer instead of a failure.
        Assert.Equal("error_GuildRequestGone", (await again.Call("ReplyRequestJoinGuild", letIn)).Text);
        Assert.DoesNotContain(harmed.UID, (await again.Call("ListGuildRequests", new { limit = 15 })).Text);
        Assert.DoesNotContain(harmed.UID, (await again.Call("CheckInvitation")).Text);
        await told.Login();
        // The answer to this first call is left unchecked; the error is expected from the second.
        await told.Call("GetUserData");
        Assert.Equal("error_DamagedAccount", (await told.Call("GetUserData")).Error);
    }

    [Fact]
    public async Task An_older_game_leaves_the_accounts_of_a_newer_one_alone()
    {
        // Lower than the server's own number, so that the next start counts as an update and makes
        // the copy. The 99,000 further down is higher, so there the server must refuse to start.
        const int Older = 1_000;
        string copy = Path.Combine(DataFolder, "copies", "before-update.db");
        using TestClient player = await Player(static account => account.gold = 4321);
        await Server.DisposeAsync();
        Assert.False(File.Exists(copy));
        SetRelease(Older);
        await Start();
        Change(await player.Follow(Server.Address), static account => account.gold = 5);
        // Another start without an update must leave the copy alone. If it were written again, it
        // would hold 5 gold instead of 4321.
        await Restart();
        await Server.DisposeAsync();
        SetRelease(99_000);
        // It can go on with the accounts as they were before the update.
        Assert.Contains(copy, (await Assert.ThrowsAsync<IOException>(() => Start())).Message);
        File.Copy(copy, Accounts, overwrite: true);
        // The copy still carries the old number, so it was taken before the file was marked as
        // updated. Setting the same number again changes nothing.
        Assert.Equal(Older, SetRelease(Older));
        await Start();
        Assert.Equal(4321, (await Account(await player.Follow(Server.Address))).gold);
    }

    /// <summary>The day's copy was made in the morning, the one from before the update in the evening.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public async Task What_was_played_on_the_day_of_an_update_outlasts_the_loss_of_the_accounts(bool isOldCopyPutBack)
    {
        const int Older = 1_000;
        // Uses the machine's own date, as the Copy call below does, and not Time.Moment.
        string copies = Path.Combine(DataFolder, "copies"), today = Path.Combine(copies, $"accounts-{DateTime.Now:yyyy-MM-dd}.db");
        using TestClient player = await Player(static account => account.gold = 1000);
        Server.Parts.Copies.Copy(DateOnly.FromDateTime(DateTime.Now));
        Time.Moment += TimeSpan.FromHours(8);
        await player.Follow(Server.Address);
        await player.Ask(new ChangeAvatarName { avatarName = "Robin" });
        // Earned after the day's copy: that one holds 1000 gold, and only the copy made by the
        // update below holds 9000.
        Change(player, static account => account.gold = 9000);
        await Server.DisposeAsync();
        SetRelease(Older);
        await Start();
        await Server.DisposeAsync();
        // Whoever moves the copies to another machine may change their dates.
        File.SetLastWriteTimeUtc(today, DateTime.UtcNow.AddHours(1));
        // Putting the morning's copy back and updating it is a second update, from accounts with
        // 1000 gold. It must not cost the copy that holds 9000.
        if (isOldCopyPutBack)
        {
            File.Copy(today, Accounts, overwrite: true);
            SetRelease(Older);
            await Start();
            Assert.Equal(1000, (await Account(await player.Follow(Server.Address))).gold);
            await Server.DisposeAsync();
        }
        File.Delete(Accounts);
        await Start();
        // The choice can't rest on file dates, as the day's copy now bears the later one. By that
        // measure the result would be 1000.
        Assert.Equal(9000, (await Account(await player.Follow(Server.Address))).gold);
    }

    [Fact]
    public async Task A_copy_from_before_an_earlier_update_says_so()
    {
        string copies = Path.Combine(DataFolder, "copies"), copy = Path.Combine(copies, "before-update.db");
        using TestClient player = await Player();
        await Server.DisposeAsync();
        // The first round leaves before-update.db and then blocks the name of its part file with a
        // folder. The second round is another update that can't write its copy. Creating the
        // folder again does nothing.
        for (int release = 1_000; release < 1_002; release++)
        {
            SetRelease(release);
            await Start();
            await Server.DisposeAsync();
            // Nothing can be written in its place, as on a full disk.
            Directory.CreateDirectory(copy + ".part");
        }
        // The copy from the first update must give up the plain name, or it would pass for the
        // accounts as they were before the second. It is kept under a longer name instead.
        Assert.False(File.Exists(copy));
        Assert.Single(Directory.GetFiles(copies, "before-update-*.db"));
        Directory.Delete(copy + ".part");
        await Start();
    }

    /// <returns>The former one.</returns>
    private long SetRelease(int number)
    {
        using SqliteConnection file = new($"Data Source={Accounts};Pooling=false");
        file.Open();
        using SqliteCommand set = file.CreateCommand();
        set.CommandText = $"PRAGMA user_version; PRAGMA user_version = {number}";
        return (long)set.ExecuteScalar()!;
    }

    [Fact]
    public async Task Requests_are_answered_when_nobody_can_hear_complaints_about_them()
    {
        // A second server beside the usual one, with a data folder of its own, because its
        // Complain throws.
        await using GameServer server = await GameServer.StartAsync(new ServerOptions
        {
            DataFolder = Path.Combine(DataFolder, "other"), ContentFolder = ContentFolder, AssetsFolder = AssetsFolder,
            Complain = static _ => throw new IOException("The terminal is closed."),
        });
        using TestClient player = new(server.Address, server.Keys);
        // No such name can be read, which is complained of.
        player.Headers.TryAddWithoutValidation("Host", "xn--");
        using HttpResponseMessage answer = await player.PostRaw("GetServerTime", new StringContent("{}"));
        // Two things fail here, the request and the complaint about it, and the client must still
        // get an answer.
        Assert.Equal(HttpStatusCode.InternalServerError, answer.StatusCode);
    }

    [Fact]
    public async Task Gift_codes_cannot_be_guessed()
    {
        using TestClient player = await Player();
        // Five wrong codes use up the tries. The sixth is refused although "soup" is a real code,
        // as its success eleven minutes later shows.
        for (int i = 0; i < 5; i++)
            Assert.Equal("error_GiftCodeInvalid", (await player.Call("GetSpecialGift", new { code = $"soup {i}" })).Text);
        Assert.Equal("error_TooManyCodes", (await player.Call("GetSpecialGift", new { code = "soup" })).Text);
        Time.Moment += TimeSpan.FromMinutes(11);
        Assert.Equal("ok", (await player.Call("GetSpecialGift", new { code = "soup" })).Text);
    }

    [Fact]
    public void Copies_of_days_that_have_not_come_make_room_first()
    {
        DateOnly day = new(2026, 5, 1);
        // Seven copies dated a year ahead fill the folder. If the earliest dates were cleared
        // first, the three copies made next would be the ones to go.
        for (int i = 0; i < 7; i++)
            Server.Parts.Copies.Copy(day.AddYears(1).AddDays(i));
        for (int i = 0; i < 3; i++)
            Server.Parts.Copies.Copy(day.AddDays(i));
        string[] kept = Directory.GetFiles(Path.Combine(DataFolder, "copies"), "accounts-2026-*.db");
        Assert.Equal(3, kept.Length);
    }

    [Fact]
    public void A_copy_that_breaks_off_takes_no_room_from_the_accounts()
    {
        // Disposing first makes the copy below break off with a cancellation. The listing then
        // shows that no partly written file stays behind.
        Server.Parts.Copies.Dispose();
        Assert.Throws<OperationCanceledException>(() => Server.Parts.Copies.Copy(new DateOnly(2026, 5, 1)));
        Assert.Equal(["keys.json"], Directory.GetFiles(Path.Combine(DataFolder, "copies")).Select(Path.GetFileName));
    }

    [Theory, InlineData(false), InlineData(true)]
    public async Task The_latest_copy_takes_the_place_of_accounts_that_are_gone(bool areEmpty)
    {
        using TestClient player = await Player();
        // Only the middle date holds 4321 gold. Taking the highest date would pick the year 9999,
        // and taking the lowest 2024, both with 5 gold.
        foreach ((int gold, int year) in (ReadOnlySpan<(int, int)>)[(5, 9999), (5, 2024), (4321, 2025)])
        {
            Change(player, account => account.gold = gold);
            // One of the copies was made while the clock was wrong.
            Server.Parts.Copies.Copy(new DateOnly(year, 5, 1));
        }
        // The live accounts get 5 as well, so that 4321 can come from nowhere but the copy of
        // 2025.
        Change(player, static account => account.gold = 5);
        await Server.DisposeAsync();
        File.Delete(Accounts);
        // A file of no length must be treated like a missing one, not opened as a new, empty
        // database.
        if (areEmpty)
            File.Create(Accounts).Dispose();
        await Start();
        Assert.Contains("accounts-2025-05-01.db", Server.Parts.Loss);
        Assert.Equal(4321, (await Account(await player.Follow(Server.Address))).gold);
    }

    [Theory, InlineData(""), InlineData("\0\0\0")]
    public async Task Only_keys_that_a_bad_disk_has_emptied_come_back_from_their_copy(string left)
    {
        string id = Server.Keys.ApplicationId, keys = Path.Combine(DataFolder, "keys.json");
        Server.Parts.Copies.Copy(new DateOnly(2026, 5, 1));
        await Server.DisposeAsync();
        File.WriteAllText(keys, left);
        await Start();
        // The same id shows that the keys came back from the copy and were not made anew.
        Assert.Equal(id, Server.Keys.ApplicationId);

        // Whoever has lost a quote while ending an invitation would let everybody in again, and with some letters nobody.
        await Server.DisposeAsync();
        string good = File.ReadAllText(keys);
        // Taking away the quote breaks the JSON, but the file isn't empty, so the server must
        // refuse to start rather than bring back the copy.
        File.WriteAllText(keys, good.Replace("RestKey\"", "RestKey"));
        Assert.Contains("holds no keys", (await Assert.ThrowsAsync<IOException>(() => Start())).Message);
        // Starts from the good text again, so the JSON is whole and only the value is wrong, with
        // a letter outside A to Z.
        File.WriteAllText(keys, good.Replace("RestKey\":\"", "RestKey\":\"ö"));
        Assert.Contains("from A to Z", (await Assert.ThrowsAsync<IOException>(() => Start())).Message);
    }

    [Fact]
    public void Keys_that_have_come_with_copies_of_another_server_are_kept()
    {
        string copies = Path.Combine(DataFolder, "copies"), copy = Path.Combine(copies, "keys.json"), came = Json.Write(WireKeys.Make());
        Directory.CreateDirectory(copies);
        File.WriteAllText(copy, came);
        // The first copy moves the other server's keys aside. The second finds this server's own
        // keys there and must not put them over keys-before.json.
        for (int i = 0; i < 2; i++)
            Server.Parts.Copies.Copy(new DateOnly(2026, 5, 1));
        Assert.Equal(came, File.ReadAllText(Path.Combine(copies, "keys-before.json")));
        Assert.Equal(File.ReadAllText(Path.Combine(DataFolder, "keys.json")), File.ReadAllText(copy));

        // The owner puts them in their place.
        File.WriteAllText(Path.Combine(DataFolder, "keys.json"), came);
        Server.Parts.Copies.Copy(new DateOnly(2026, 5, 1));
        Assert.Equal(came, File.ReadAllText(copy));
        // The copy has changed hands a second time, yet the keys set aside earlier stay as they
        // were.
        Assert.Equal(came, File.ReadAllText(Path.Combine(copies, "keys-before.json")));

        // A bad disk leaves nothing of them.
        File.WriteAllText(Path.Combine(DataFolder, "keys.json"), "\0\0");
        // Emptied keys must not replace the good copy, which is the only place to restore them
        // from.
        Server.Parts.Copies.Copy(new DateOnly(2026, 5, 1));
        Assert.Equal(came, File.ReadAllText(copy));
    }

    [Fact]
    public async Task Whoever_has_damaged_accounts_hears_where_copies_are()
    {
        await Server.DisposeAsync();
        // OpenWrite doesn't shorten the file, but overwrites it from the start, which destroys the
        // SQLite header. The file isn't empty, so the start fails and names the folder instead of
        // choosing a copy by itself.
        using (FileStream file = File.OpenWrite(Accounts))
            file.Write(Enumerable.Repeat((byte)7, 60_000).ToArray());
        Assert.Contains(Path.Combine(DataFolder, "copies"), (await Assert.ThrowsAsync<IOException>(() => Start())).Message);
    }

    /// <summary>
    /// The accounts are put back as they lay on disk while the server ran, then perhaps replaced by
    /// an older file. Left in place, they must show the last gold, 4321. An older file must show
    /// its own 1234, untouched by what lies beside it.
    /// </summary>
    [Theory]
    [InlineData("accounts.db", 4321)]
    [InlineData("yesterday.db", 1234)]
    [InlineData("copies/accounts-2026-05-01.db", 1234)]
    public async Task What_was_written_before_the_machine_went_off_is_added_to_no_older_copy(string putBack, int gold)
    {
        string yesterday = Path.Combine(DataFolder, "yesterday.db");
        string aside = Directory.CreateDirectory(Path.Combine(DataFolder, "aside")).FullName;
        using TestClient player = await Player(static account => account.gold = 1234);
        await Server.DisposeAsync();
        File.Copy(Accounts, yesterday);
        await Start();
        Server.Parts.Copies.Copy(new DateOnly(2026, 5, 1));
        Change(player, static account => account.gold = 4321);
        // Copied while the server runs, so the files are in the state that a sudden loss of power
        // would leave, before the orderly end below can tidy them.
        CopyAccounts(DataFolder, aside);
        await Server.DisposeAsync();
        CopyAccounts(aside, DataFolder);
        // For "accounts.db" the path equals Accounts and nothing is replaced. Otherwise only the
        // main file is overwritten, and the files beside it stay from the newer accounts.
        if (Path.Combine(DataFolder, putBack) is var copy && copy != Accounts)
            File.Copy(copy, Accounts, overwrite: true);
        await Start();
        using TestClient again = new(Server.Address, Server.Keys) { UID = player.UID, Secret = player.Secret };
        await again.Login();
        Assert.Equal(gold, (await Account(again)).gold);

        static void CopyAccounts(string from, string to)
        {
            // The trailing star also takes in the files that SQLite keeps beside the database
            // under the same name with an ending added. Recent writes may be in those alone.
            foreach (string file in Directory.GetFiles(from, "accounts.db*"))
                File.Copy(file, Path.Combine(to, Path.GetFileName(file)), overwrite: true);
        }
    }
}
