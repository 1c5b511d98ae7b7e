using System.IO.Compression;
using System.Text;
using System.Text.Json;
using Vellmarch.Server;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Tests.Server;

public class FileTests : ServerTest
{
    public override Task InitializeAsync()
    {
        Table("Item.txt", """[{"id":1}]""");
        Table("QuestData/1.txt", "[]");
        Table("captions/items.json", """{"Item_1":"Can of Oil"}""");
        Table("captions/server.json", """{"error_Server":"Sorry."}""");
        Asset("unit/12", "hero.glb", "Unit/12.glb", "a hero");
        Asset("ui", "flag.png", "UI/Banner/flag.png", "a flag");
        return Start();
    }

    [Fact]
    public async Task The_archive_of_tables_fits_its_digest_and_stays_the_same()
    {
        using TestClient player = Client();
        string digest = (await player.Call("GetClientDataMD5", new { UID = "none" })).Text;
        byte[] bytes = await player.Get("files/table/clientData.zip?r=17");
        Assert.Equal(DeEncode.GetMd5Hash(bytes), digest);
        Dictionary<string, string> tables = Unzip(bytes);
        Assert.Equal(
            [
                "StaticData/Item.txt", "StaticData/QuestData/1.txt", PlayedRules.TablesFile, "StaticData/TC.txt",
                "StaticData/" + WorldTexts.FileName,
            ],
            tables.Keys.Order());
        string? captions = DeEncode.Decrypt(tables["StaticData/TC.txt"], Server.Keys.SaveKey, Server.Keys.SaveVector);
        Assert.Equal("""{"Item_1":"Can of Oil","error_Server":"Sorry."}""", captions);

        await Restart();
        using TestClient later = Client();
        Assert.Equal(digest, (await later.Call("GetClientDataMD5", new { UID = "none" })).Text);
    }

    [Fact]
    public async Task A_world_that_is_changed_while_friends_play_is_new_from_the_next_start_on()
    {
        Table("Item.txt", """[{"id":2}]""");
        File.Delete(Path.Combine(ContentFolder, "StaticData", "QuestData", "1.txt"));
        async Task<string?> Items()
        {
            using TestClient player = Client();
            Dictionary<string, string> tables = Unzip(await player.Get("files/table/clientData.zip"));
            return DeEncode.Decrypt(tables["StaticData/Item.txt"], Server.Keys.SaveKey, Server.Keys.SaveVector);
        }
        Assert.Equal("""[{"id":1}]""", await Items());
        await Restart();
        Assert.Equal("""[{"id":2}]""", await Items());
    }

    [Theory, InlineData("StaticData/Item.txt", false), InlineData("Server/Shop.json", true)]
    public async Task A_battle_goes_on_though_prices_have_changed_and_players_see_the_new_ones(string table, bool goesOn)
    {
        PlayedRules before = Server.Parts.Referee.Rules;
        string file = Path.Combine(ContentFolder, table);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.AppendAllText(file, File.Exists(file) ? "\n" : "{}");
        await Restart();
        PlayedRules after = Server.Parts.Referee.Rules;
        Assert.Equal((true, goesOn), (before.tables != after.tables, before.OfBattles == after.OfBattles));
    }

    [Fact]
    public async Task Packages_come_as_one_file_and_are_listed()
    {
        using TestClient player = Client();
        JsonElement[] list = Json.Read<JsonElement[]>(Encoding.UTF8.GetString(await player.Get("files/update/linux/filelist?R=5")))!;
        Assert.Equal(["ui", "unit/12"], list.Select(entry => entry.GetProperty("filename").GetString()));
        Assert.Equal(6, list[0].GetProperty("size").GetInt64());
        Assert.Equal("a hero", Unzip(await player.Get("files/update/linux/unit/12?R=5"))["hero.glb"]);

        string all = Unzip(await player.Get("files/update/linux/linux"))["AssetPackageManifest.json"];
        Assert.Equal(["h-ui", "h-unit/12"], Json.Read<JsonElement[]>(all)!.Select(entry => entry.GetProperty("Hash").GetString()));
        Assert.Equal("a flag", Encoding.UTF8.GetString(await player.Get("files/pictures/UI/Banner/flag.png")));
    }

    [Theory]
    [InlineData("files/update/linux/none")]
    [InlineData("files/pictures/../accounts.db")]
    [InlineData("files/pictures/%2e%2e/data/accounts.db")]
    [InlineData("config/other")]
    public async Task Nothing_else_is_given_out(string address)
    {
        using TestClient player = Client();
        await Assert.ThrowsAsync<HttpRequestException>(() => player.Get(address));
    }

    /// <summary>An older game has to reach the server before it can learn that it is too old.</summary>
    [Theory, InlineData(Release.Version), InlineData("3.9.12")]
    public async Task The_configuration_leads_clients_to_this_server(string version)
    {
        using TestClient player = Client();
        string scrambled = Encoding.UTF8.GetString(await player.Get("config/" + Release.ConfigFileName(Server.Keys, version)));
        string text = DeEncode.DecryptFast(scrambled, Server.Keys.ConfigKey, false);
        Dictionary<string, string> values = Json.Read<Dictionary<string, string>>(text)!;
        Assert.Equal(Server.Address.Host, values["game_server_address"]);
        Assert.Equal(Server.Address.Port, int.Parse(values["game_server_port"]));
    }

    [Fact]
    public async Task Clients_are_led_through_whatever_stands_in_front_of_the_server()
    {
        using TestClient player = Client();
        player.Headers.Add("X-Forwarded-Proto", "https");
        player.Headers.Add("X-Forwarded-Host", "hills.example");
        string scrambled = Encoding.UTF8.GetString(await player.Get("config/" + Release.ConfigFileName(Server.Keys)));
        Dictionary<string, string> values = Json.Read<Dictionary<string, string>>(
            DeEncode.DecryptFast(scrambled, Server.Keys.ConfigKey, false))!;
        Assert.Equal(
            ("https", "hills.example", "443"), (values["game_server_protocol"], values["game_server_address"], values["game_server_port"]));
        Assert.StartsWith("https://hills.example/", (await player.Call("GetClientInfo"))["fileurl"].GetString());
    }

    /// <summary>A proxy as installed passes on its own name for the server.</summary>
    [Fact]
    public async Task Clients_are_led_to_the_public_address_where_a_proxy_keeps_it_to_itself()
    {
        await using GameServer server = await GameServer.StartAsync(new ServerOptions
        {
            DataFolder = Path.Combine(DataFolder, "other"), ContentFolder = ContentFolder, AssetsFolder = AssetsFolder,
            PublicAddress = new Uri("https://hills.example"),
        });
        using TestClient player = new(server.Address, server.Keys);
        Assert.StartsWith("https://hills.example/", (await player.Call("GetClientInfo"))["fileurl"].GetString());
    }

    [Fact]
    public async Task A_file_that_is_held_at_the_first_request_keeps_the_others_away_for_that_moment_only()
    {
        using TestClient player = Client();
        Task<byte[]> Flag() => player.Get("files/pictures/UI/Banner/flag.png");
        using (File.Open(Path.Combine(AssetsFolder, "unit", "12", "manifest.json"), FileMode.Open, FileAccess.ReadWrite, FileShare.None))
            await Assert.ThrowsAsync<HttpRequestException>(Flag);
        Assert.Equal("a flag", Encoding.UTF8.GetString(await Flag()));
    }

    [Fact]
    public async Task Files_that_makers_add_are_the_last_package_and_replace_others()
    {
        string own = Directory.CreateDirectory(Path.Combine(ContentFolder, "Own", "UI", "Banner")).FullName;
        File.WriteAllText(Path.Combine(own, "flag.webp"), "our flag");
        await Restart();
        using TestClient player = Client();
        JsonElement[] list = Json.Read<JsonElement[]>(Encoding.UTF8.GetString(await player.Get("files/update/linux/filelist?R=5")))!;
        string last = list[^1].GetProperty("filename").GetString()!;
        Assert.Equal("our flag", Encoding.UTF8.GetString(await player.Get("files/pictures/UI/Banner/flag.png")));
        // Their makers may be at work on the next ones.
        File.Delete(Path.Combine(own, "flag.webp"));
        Assert.Equal("our flag", Unzip(await player.Get("files/update/linux/" + last))["UI/Banner/flag.webp"]);
    }

    [Fact]
    public async Task Files_that_find_no_room_keep_no_server_from_starting()
    {
        File.WriteAllText(Path.Combine(Directory.CreateDirectory(Path.Combine(ContentFolder, "Own")).FullName, "flag.png"), "our flag");
        await Server.DisposeAsync();
        string packages = Path.Combine(DataFolder, "packages");
        if (Directory.Exists(packages))
            Directory.Delete(packages, recursive: true);
        File.WriteAllText(packages, "");
        await Start();
        using TestClient player = await Client().Join();
    }

    private void Asset(string package, string file, string path, string content)
    {
        string folder = Directory.CreateDirectory(Path.Combine(AssetsFolder, package)).FullName;
        File.WriteAllText(Path.Combine(folder, file), content);
        var assets = new[] { new { path, file, size = content.Length } };
        File.WriteAllText(Path.Combine(folder, "manifest.json"), Json.Write(new { name = package, hash = "h-" + package, assets }));
    }

    private static Dictionary<string, string> Unzip(byte[] bytes)
    {
        using ZipArchive zip = new(new MemoryStream(bytes));
        return zip.Entries.ToDictionary(entry => entry.FullName, entry =>
        {
            using StreamReader reader = new(entry.Open());
            return reader.ReadToEnd();
        });
    }
}
