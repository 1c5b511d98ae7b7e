using System.Text;
using System.Text.Json;
using Vellmarch.Shared.Wire;
using Moved = Vellmarch.Shared.Requests.SetTransferAccount.Moved;

namespace Vellmarch.Tests.Server;

public class AccountTests : ServerTest
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_new_account_is_opened_by_its_secret_alone(bool packed)
    {
        using TestClient player = await Client(packed).Join();
        Assert.Equal("-2", (await player.Call("Login", new { player.UID, password = new string('x', 64) })).Error);
        Assert.Equal("-2", (await player.Call("Login", new { UID = "nobody", password = player.Secret })).Error);
        Assert.Equal("error_BadRequest", (await player.Call("GetFreeAcountID", new { deviceID = "short" })).Error);
    }

    [Fact]
    public async Task A_session_without_a_login_needs_the_transfer_id()
    {
        using TestClient player = await Client().Join(), thief = Client();
        Time.Moment += TimeSpan.FromMinutes(61);
        Assert.Equal("401", (await player.Send("GetPushData", """{"token":1}""")).Error);
        Assert.Null((await player.Call("GetPushData")).Error);

        thief.UID = player.UID;
        Assert.Equal("error_LoginFirst", (await thief.Call("GetPushData")).Error);
        thief.TransferID = "GUESSED";
        Assert.Equal("error_LoginFirst", (await thief.Call("GetPushData")).Error);
        await thief.Join();
        Assert.Equal("error_OtherAccount", (await thief.Call("GetPushData", new { player.UID })).Error);
        Assert.Equal("error_BadRequest", (await thief.Call("GetTransferID", new { deviceID = player.Secret })).Error);
    }

    [Fact]
    public async Task A_device_gets_one_account_however_often_it_asks()
    {
        using TestClient stranger = Client();
        string made = (await stranger.Call("GetFreeAcountID", new { deviceID = stranger.Secret })).Text;
        await Restart();
        using TestClient later = Client();
        Assert.Equal(made, (await later.Call("GetFreeAcountID", new { deviceID = stranger.Secret })).Text);
        Assert.NotEqual(made, (await later.Call("GetFreeAcountID", new { deviceID = later.Secret })).Text);
    }

    [Fact]
    public async Task An_account_moves_once_to_whoever_knows_its_transfer_id()
    {
        using TestClient former = await Client().Join(), next = Client(), late = Client();
        string id = (await former.Call("GetTransferID", new { deviceID = former.Secret })).Text;
        Task<TestClient.Reply> Send(TestClient client, string transferID) =>
            client.Call("SetTransferAccount", new { deviceID = client.Secret, transferID, platform = 11 });
        async Task<Moved> Move(TestClient client, string transferID) => (await Send(client, transferID)).Read<Moved>();

        Assert.Equal(1, (await Move(next, "WRONG")).code);
        Assert.Equal(new Moved(former.UID, 0), await Move(next, $" {id.ToLowerInvariant()} "));
        // The reply may have been lost, and the session with it.
        await next.OpenSession();
        Assert.Equal(0, (await Move(next, id)).code);
        next.UID = former.UID;
        await next.Login();

        Assert.Equal("error_LoginFirst", (await former.Call("GetPushData")).Error);
        // Only the former device hears where its account went.
        Assert.Equal("error_AccountMoved", (await former.Call("Login", new { former.UID, password = former.Secret })).Error);
        Assert.Equal("-2", (await former.Call("Login", new { former.UID, password = late.Secret })).Error);

        Assert.Equal(1, (await Move(late, id)).code);
        // The ID that is sent with every command only proves who sends it; it cannot move the account.
        Assert.Null((await next.Call("GetPushData")).Error);
        Assert.Equal(1, (await Move(late, next.TransferID)).code);
        string old = (await next.Call("GetTransferID", new { deviceID = next.Secret })).Text;
        Time.Moment += TimeSpan.FromDays(31);
        await late.OpenSession();
        Assert.Equal(1, (await Move(late, old)).code);
        for (int i = 0; i < 4; i++)
            await Move(late, "GUESS" + i);
        Assert.Equal("error_TooManyTries", (await Send(late, "GUESS")).Error);
        // Whoever asks again about a move that succeeded is no guesser.
        Assert.Equal(0, (await late.Call("SetTransferAccount", new { deviceID = next.Secret, transferID = id })).Read<Moved>().code);
    }

    [Fact]
    public async Task An_account_that_came_without_an_answer_is_not_replaced_by_a_new_one()
    {
        using TestClient former = await Client().Join(), next = Client(), other = await Client().Join();
        string transferID = (await former.Call("GetTransferID", new { deviceID = former.Secret })).Text;
        Task<TestClient.Reply> Move() => next.Call("SetTransferAccount", new { deviceID = next.Secret, transferID });
        await Move();
        Assert.Equal(former.UID, (await next.Call("GetFreeAcountID", new { deviceID = next.Secret }))["newID"].GetString());
        // Whoever has closed the game then may come back after a long journey.
        for (int month = 0; month < 4; month++)
            await Pass(TimeSpan.FromDays(31), other);
        Assert.Equal(new Moved(former.UID, 0), (await Move()).Read<Moved>());
    }

    [Fact]
    public async Task An_id_that_was_made_for_a_misspelled_account_moves_nobody()
    {
        using TestClient player = await Client().Join(), next = Client();
        string transferID = (await player.Call("GetTransferID", new { deviceID = player.Secret })).Text;
        Server.Parts.Database.Do(static work => work.Run("UPDATE transferIds SET account = 'U...'"));
        Assert.Equal(new Moved("", 1), (await next.Call("SetTransferAccount", new { deviceID = next.Secret, transferID })).Read<Moved>());
    }

    [Fact]
    public async Task Nobody_fills_the_server_with_ids_or_moves()
    {
        using TestClient player = await Client().Join(), next = Client();
        async Task<string> NewId() => (await player.Call("GetTransferID", new { deviceID = player.Secret })).Text;
        Task<TestClient.Reply> Move(string transferID) => next.Call("SetTransferAccount", new { deviceID = next.Secret, transferID });
        string first = await NewId(), written = await NewId();
        // The game asks for an id whenever it starts, and sends it from then on.
        for (int i = 0; i < 200; i++)
        {
            await player.Login();
            Assert.Null((await player.Call("GetPushData")).Error);
        }
        for (int i = 0; i < 199; i++)
            await NewId();
        Assert.Equal(1, (await Move(first)).Read<Moved>().code);
        // A move leaves as much behind as a new account.
        Server.Parts.Limits.NewAccounts.AttemptAcquire("127.0.0.1", 99).Dispose();
        Assert.Equal("error_TooManyMoves", (await Move(written)).Error);
        Assert.Null((await player.Call("GetPushData")).Error);
    }

    [Fact]
    public async Task Nonsense_is_refused_with_a_word()
    {
        using TestClient player = await Client().Join();
        string wish = Json.Write(new PushData { isEnablePush = true });
        Assert.Null((await player.Call("SetPushData", new { pushData = wish, platform = 11 })).Error);
        foreach (object? pushData in (object?[])[null, 3, new[] { 1 }, "", "[]"])
            Assert.Equal("error_BadRequest", (await player.Call("SetPushData", new { pushData })).Error);
        Assert.Equal("error_BadRequest", (await player.Call("SetPushData")).Error);
        foreach (string text in (string[])["", "{", "[]", "7", "{}", """{"token":"x"}""", """{"token":1,"UID":{}}"""])
            Assert.Equal("error_BadRequest", (await player.Send("GetPushData", text)).Error);
        Assert.Equal("error_UnknownCommand", (await player.Call("DropTables")).Error);

        using HttpResponseMessage huge = await player.PostRaw("GetPushData", new ByteArrayContent(new byte[5 << 20]));
        Assert.Equal(413, (int)huge.StatusCode);
        using HttpResponseMessage foreign = await player.PostRaw("CreateSession", new StringContent("{}"), withKeys: false);
        Assert.Equal(403, (int)foreign.StatusCode);
        Assert.Contains("error_OldInvitation", await foreign.Content.ReadAsStringAsync());
        using HttpResponseMessage scribble = await player.PostRaw("GetPushData", new StringContent("hello"));
        Assert.Contains("error_BadRequest", await scribble.Content.ReadAsStringAsync());

        Assert.True((await player.Call("GetPushData")).Read<PushData>().isEnablePush);
    }

    [Fact]
    public async Task Secrets_are_not_stored_in_the_clear()
    {
        using TestClient player = await Client().Join();
        await Server.DisposeAsync();
        string stored = Encoding.Latin1.GetString(File.ReadAllBytes(Path.Combine(DataFolder, "accounts.db")));
        Assert.Contains(player.UID, stored);
        Assert.DoesNotContain(player.Secret, stored);
        Assert.DoesNotContain(player.TransferID, stored);
        await Start();
    }

    [Fact]
    public async Task The_time_is_given_in_seconds()
    {
        using TestClient player = Client();
        Assert.Equal(Time.Moment.ToUnixTimeSeconds().ToString(), (await player.Call("GetServerTime", new { UID = "" })).Text);
        JsonElement info = (await player.Call("GetClientInfo", new { UID = "none" })).Read<JsonElement>();
        Assert.Equal($"{Server.Address}files/", info.GetProperty("fileurl").GetString());
        Assert.Equal(Release.Version, info.GetProperty("game_server_version").GetString());
    }
}
