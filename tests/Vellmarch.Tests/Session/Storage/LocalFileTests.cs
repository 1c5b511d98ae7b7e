using Vellmarch.Session.Net;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Wire;
using Vellmarch.Tests.Client;

namespace Vellmarch.Tests.Session.Storage;

public class LocalFileTests : ClientTest
{
    private const string Save = "ZQ_TacticsSave", Digest = "ZQ_TacticsSaveKey";

    private static LocalFileHandler Files => LocalFileHandler.instance;

    private static string PathOf(string name) => Path.Combine(Folders.Data, name);

    [Fact]
    public void An_enciphered_save_is_read_only_with_its_digest()
    {
        Files.SaveEnciphered("""{"turn":3}""", Save);
        Assert.Equal("""{"turn":3}""", Files.Load(Save));
        Assert.DoesNotContain("turn", File.ReadAllText(PathOf(Save)));
        File.WriteAllText(PathOf(Digest), File.ReadAllText(PathOf(Digest)).ToUpperInvariant());
        Assert.Equal("""{"turn":3}""", Files.Load(Save));

        File.WriteAllText(PathOf(Digest), "something else");
        Assert.Equal("", Files.Load(Save));
        Complaints.Take($"{Digest} Verify Failed!");
        Files.SaveEnciphered("", Save);
        Assert.Equal("", Files.Load(Save));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_crash_between_save_and_digest_loses_nothing()
    {
        Files.SaveEnciphered("old", Save);
        Assert.Equal("old", Files.Load(Save));
        string oldDigest = File.ReadAllText(PathOf(Digest));
        Files.SaveEnciphered("new", Save);
        Assert.Equal("new", Files.Load(Save));
        File.Move(PathOf(Digest), PathOf(Digest) + ".new");
        File.WriteAllText(PathOf(Digest), oldDigest);
        Assert.Equal("new", Files.Load(Save));
        Assert.Equal("new", Files.Load(Save));
    }

    [Fact]
    public void Flags_are_kept_by_any_key_and_stay_in_their_folder()
    {
        Assert.Equal((0, ""), (ClientFlag.Get("seen"), ClientFlag.GetStr("seen")));
        ClientFlag.Set("seen", 5);
        Assert.Equal(5, ClientFlag.Get("seen"));
        ClientFlag.Set("seen", -7);
        Assert.Equal((-7, "-7"), (ClientFlag.Get("seen"), ClientFlag.GetStr("seen")));
        ClientFlag.SetStr("../../escaped/ü", "here");
        Assert.Equal("here", ClientFlag.GetStr("../../escaped/ü"));
        Assert.Equal(2, Directory.GetFiles(PathOf("ClientFlags")).Length);
        File.Delete(Path.Combine(PathOf("ClientFlags"), "seen"));
        Assert.Equal(0, ClientFlag.Get("seen"));
    }

    [Fact]
    public void A_flag_that_could_not_be_written_is_written_when_it_is_set_again()
    {
        string file = Path.Combine(PathOf("ClientFlags"), "seen");
        Directory.CreateDirectory(file);
        ClientFlag.Set("seen", 5);
        Assert.Equal(5, ClientFlag.Get("seen"));
        Directory.Delete(file);
        ClientFlag.Set("seen", 5);
        Assert.Equal("5", File.ReadAllText(file));
    }

    [Fact]
    public void The_credential_is_kept_apart_from_the_account_file()
    {
        Assert.Null(LocalDataCacheObject.Load());
        new LocalDataCacheObject { seqID = "u1", deviceID = "secret", publicID = "9" }.Save();
        Assert.DoesNotContain("secret", File.ReadAllText(PathOf("userDataCache")));
        LocalDataCacheObject cache = LocalDataCacheObject.Load()!;
        Assert.Equal(("u1", "secret", "9"), (cache.seqID, cache.deviceID, cache.publicID));
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(PathOf("credential")));

        // Recorded replies have an account of their own.
        SystemConfig.instance.global["isOfflineState"] = "true";
        Assert.Null(LocalDataCacheObject.Load());
        (string key, string vector) = (WireKeys.Current.SaveKey, WireKeys.Current.SaveVector);
        LocalDatabase.AddTable(
            "StaticData/ConfigData/userDataCache.txt", DeEncode.EncryptString("""{"seqID":"recorded"}""", key, vector)!);
        Assert.Equal("recorded", LocalDataCacheObject.Load()!.seqID);
    }

    [Theory]
    [InlineData("Unit/Image/s1234", "image/34_batch")]
    [InlineData("Unit/CV/2107/hello", "cv/7_batch")]
    [InlineData("Unit/1007.glb", "unit/7_batch")]
    [InlineData("Unit/_builtin/body", "unit/builtin")]
    [InlineData("Unit/abc", null)]
    [InlineData("BGM/op", null)]
    [InlineData("BGM/title", "bgm")]
    [InlineData("BGM/Event/x", "bgm")]
    [InlineData("Tiles/Desert/t01", "tilesdesert")]
    [InlineData("UI/BG/castle", "eventbg")]
    [InlineData("UI/BAT_BG/x", "ui")]
    [InlineData("UI/Icons/x", null)]
    [InlineData("Icons/x", "icons")]
    [InlineData("BuiltIn/x", "builtin")]
    [InlineData("BuiltIn/a/x", "builtin")]
    public void Paths_lead_to_their_packages(string path, string? package)
    {
        (string folder, string name) = PackageNames.Split(path);
        Assert.Equal(package, PackageNames.Of(name, folder));
    }
}
