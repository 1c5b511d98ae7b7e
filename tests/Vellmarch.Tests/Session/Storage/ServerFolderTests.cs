using Vellmarch.Session.Storage;
using Vellmarch.Shared.Wire;
using Vellmarch.Tests.Client;

namespace Vellmarch.Tests.Session.Storage;

public sealed class ServerFolderTests : ClientTest
{
    [Theory, InlineData(true), InlineData(false)]
    public void The_account_at_home_stays_when_another_server_is_joined(bool hasPlayedAtHome)
    {
        string home = Folders.Data;
        Invitation invitation = new() { Address = "hills.example", Keys = WireKeys.Make() };
        if (hasPlayedAtHome)
        {
            Directory.CreateDirectory(Path.Combine(home, "server"));
            File.WriteAllText(Path.Combine(home, "server", "accounts.db"), "");
        }
        File.WriteAllText(Path.Combine(home, "userDataCache"), "the first");
        File.WriteAllText(Path.Combine(home, "SystemSetting"), "loud");

        ServerFolder.Enter(invitation);
        string joined = Path.Combine(Folders.Data, "userDataCache");
        Assert.Equal(!hasPlayedAtHome, File.Exists(joined));
        Assert.Equal("loud", LocalFileHandler.instance.Load("SystemSetting"));
        LocalFileHandler.instance.Save("quiet", "SystemSetting");
        File.WriteAllText(joined, "the second");

        Folders.Data = home;
        Assert.Equal("quiet", LocalFileHandler.instance.Load("SystemSetting"));
        Assert.Equal(hasPlayedAtHome, File.Exists(Path.Combine(home, "userDataCache")));
        ServerFolder.Enter(invitation);
        Assert.Equal("the second", File.ReadAllText(joined));
    }

    [Fact]
    public void Another_address_takes_the_place_of_the_former_one_only_when_the_player_trusts_it()
    {
        string home = Folders.Data;
        Invitation known = new() { Address = "hills.example", Keys = WireKeys.Make() }, other = known with { Address = "dales.example" };
        ServerFolder.Enter(known);
        ServerFolder.Keep(known);
        Folders.Data = home;
        ServerFolder.Enter(other);
        Assert.Equal([known, known], Kept());
        ServerFolder.Keep(other);
        Assert.Equal([other, other], Kept());

        Invitation[] Kept() =>
            [.. new[] { home, Folders.Data }.Select(static folder => Invitation.Load(Path.Combine(folder, Invitation.FileName)))];
    }
}
