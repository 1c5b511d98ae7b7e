using Vellmarch.Client.App;
using Vellmarch.Session.Storage;

namespace Vellmarch.Tests.Play;

public class LaunchTests : PlayTest
{
    [Fact]
    public void The_game_brings_itself_up_to_date_and_waits_for_the_player()
    {
        Player.Find("begin");
        Assert.Equal("", string.Join('\n', Complaints));
    }

    [Theory, InlineData(Key.None), InlineData(Key.Space)]
    public void Whoever_presses_need_not_wait_for_the_lamp_and_the_steps(Key key)
    {
        while (!Player.Sees("begin"))
        {
            Assert.True(Clock.RealTime < 3, "Presses don't end the waits.");
            if (key == Key.None)
                Pointer.Press();
            else
                Keys.Tap(key);
            Player.Step();
            Pointer.Release();
            Player.Step(3);
        }
    }

    [Fact]
    public void The_account_goes_to_a_new_address_of_the_friends_server_only_if_the_player_agrees()
    {
        const string Former = "http://10.0.0.4:12321/";
        string known = Path.Combine(Folders.Data, "ServerAddress");
        bool isAlone = false, isKept = false;
        Game.PlayAlone = () => isAlone = true;
        Game.KeepInvitation = () => isKept = true;
        try
        {
            StartGameAgain();
            Player.Find("begin");
            Assert.Equal(Server.Address.ToString(), File.ReadAllText(known));

            // The first invitation may have had a wrong address, at which nobody could begin.
            File.WriteAllText(known, Former);
            StartGameAgain();
            Player.Find("begin");
            Assert.Equal(Server.Address.ToString(), File.ReadAllText(known));

            Assert.True(new LocalDataCacheObject { seqID = "U1", deviceID = Credential.Make() }.Save());
            File.WriteAllText(known, Former);
            isKept = false;
            StartGameAgain();
            Player.Find("Play on your own");
            Player.Tap(Key.Escape);
            Assert.Equal((true, false, Former), (isAlone, isKept, File.ReadAllText(known)));
            isAlone = false;
            StartGameAgain();
            while (Clock.RealTime < 6)
            {
                Keys.Tap(Key.Enter);
                Player.Wait(0.4f);
            }
            Assert.Equal((false, false, Former), (isAlone, isKept, File.ReadAllText(known)));
            Player.Press("Go on");
            Player.Find("begin");
            Assert.Equal((true, Server.Address.ToString()), (isKept, File.ReadAllText(known)));
        }
        finally
        {
            (Game.PlayAlone, Game.KeepInvitation) = (null, null);
        }
    }
}

/// <summary>The server of friends has gone.</summary>
public class LaunchWithoutServerTests : PlayTest
{
    protected override Uri WayToServer => new("http://127.0.0.1:9/");

    [Fact]
    public void Who_cannot_find_the_server_of_friends_may_play_alone()
    {
        bool isAlone = false;
        Game.PlayAlone = () => isAlone = true;
        try
        {
            Player.Press("alone");
            Assert.True(isAlone);
        }
        finally
        {
            Game.PlayAlone = null;
        }
    }
}

public class LaunchWithoutWorldTests : PlayTest
{
    protected override string ContentFolder => Path.Combine(Folders.Data, "empty");

    [Fact]
    public void A_missing_table_is_named_and_the_player_may_try_again_or_leave()
    {
        Player.Press("yes");
        Player.WaitUntilGone("yes");
        Assert.False(Loop.QuitAsked);
        Player.Press("no");
        Assert.True(Loop.QuitAsked);
        Complaints.Take("StaticData/Unit.txt");
    }
}
