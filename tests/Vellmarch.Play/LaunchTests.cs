using Vellmarch.Client.App;

namespace Vellmarch.Tests.Play;

public class LaunchTests : PlayTest
{
    [Fact]
    public void The_game_brings_itself_up_to_date_and_waits_for_the_player()
    {
        Player.Find("begin");
        Assert.Equal("", string.Join('\n', Complaints));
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
