using Vellmarch.Session.Net;
using Vellmarch.Session.Storage;

namespace Vellmarch.Tests.Play;

/// <summary>The disk is already full when the game starts.</summary>
public class FullDiskTests : PlayTest
{
    private readonly string block;

    public FullDiskTests() => block = Directory.CreateDirectory(Path.Combine(Folders.Data, "localcache", "local.zip.new")).FullName;

    [Fact]
    public void The_launch_says_that_the_world_finds_no_room_and_tries_again()
    {
        Player.Find("yes");
        Assert.Contains("disk", Player.TextOf("text"));
        Directory.Delete(block);
        Player.Press("yes");
        Player.Find("begin");
    }
}

/// <summary>How the game deals with its machine: the disk, and other programs.</summary>
public class MachineTests : PlayTest
{
    /// <summary>Puts a folder in the place of a file, so that the file cannot be written.</summary>
    private static string Block(string file) => Directory.CreateDirectory(Path.Combine(Folders.Data, file + ".new")).FullName;

    [Fact]
    public void Somebody_who_looks_elsewhere_is_told_when_the_action_points_are_back()
    {
        EnterLobby();
        Player.WaitUntil("the server to know the player's wish", static () => ClientData.instance.pushDataObject is { isEnablePush: true });
        List<string> titles = [];
        Host.Notify = titles.Add;

        NotificationsManager.apMaxTime = Clock.Now.AddSeconds(5);
        Host.HasFocus = false;
        Host.HasFocus = true;
        Player.Wait(6);
        Assert.Empty(titles);

        NotificationsManager.apMaxTime = Clock.Now.AddSeconds(5);
        Host.HasFocus = false;
        Player.Wait(6);
        Assert.Equal([$"{Caption.Get("APFullNotifyTitle")}: {Caption.Get("APFullNotifyLabel")}"], titles);
    }

    [Theory, InlineData(null), InlineData("\0\0\0")]
    public void A_player_whose_account_file_is_lost_comes_back_with_their_secret(string? left)
    {
        EnterLobby();
        string account = ClientData.instance.LocalDataCache!.seqID, file = Path.Combine(Folders.Data, "userDataCache");
        File.Delete(file);
        if (left != null)
            File.WriteAllText(file, left);
        StartGameAgain();
        Player.Press("begin");
        Player.Press("enter");
        Player.Find("way on");
        Assert.Equal(account, LocalDataCacheObject.Load()!.seqID);
    }

    [Fact]
    public void No_account_is_made_that_a_full_disk_would_lose()
    {
        string block = Block("credential");
        Player.Press("begin");
        Player.Press("no");
        Player.Press("enter");
        Assert.Contains("disk", Player.TextOf("text"));
        Assert.Equal("none", ClientData.instance.LocalDataCache!.seqID);
        Directory.Delete(block);
        Player.Press("ok");
        EnterLobby();
        Assert.NotEqual("none", LocalDataCacheObject.Load()!.seqID);
    }

    [Fact]
    public void A_full_disk_is_told_once_in_the_lobby_and_flags_count_all_the_same()
    {
        EnterLobby();
        Directory.CreateDirectory(Path.Combine(Folders.Data, "ClientFlags"));
        Block("ClientFlags/seen");
        ClientFlag.Set("seen", 3);
        Player.Press("ok");
        ClientFlag.Set("seen", 4);
        Assert.Equal(4, ClientFlag.Get("seen"));
        Player.Wait(1);
        Assert.False(Player.Sees("ok"));
    }
}
