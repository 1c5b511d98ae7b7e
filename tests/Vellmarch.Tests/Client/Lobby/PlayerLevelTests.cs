using Vellmarch.Client.Lobby.People;
using Vellmarch.Tests.Session;

namespace Vellmarch.Tests.Client.Lobby;

/// <summary>Players have a level of their own, besides that of the companion whom they show.</summary>
public sealed class PlayerLevelTests : DataTest
{
    private const int Figure = 0, Latch = 2000;

    private readonly AvatarObject look = new() { UID = "b", name = "Bram", displayUnit = Latch };

    public PlayerLevelTests()
    {
        LoadLevels();
        LoadUnits($$"""[{"id":{{Figure}}},{"id":{{Latch}}}]""");
        Account("""{"UID":"me"}""");
    }

    [Fact]
    public void A_player_is_not_as_old_a_hand_as_their_companion()
    {
        UserDataObject account = new()
        {
            UID = "b", units = [new UnitObject { id = Figure, exp = 200 }, new UnitObject { id = Latch, exp = 4100 }],
        };
        PlayerInfo player = OtherPlayers.Describe(account, look)!;
        Assert.Equal((3, 42), (player.Level, player.Leader.GetLv()));
    }

    [Theory]
    [InlineData(Latch, false, 0)]
    [InlineData(Latch, true, 42)]
    [InlineData(Figure, false, 7)]
    public void A_post_tells_the_level_of_its_author_alone(int shown, bool isKnown, int levelOfShown)
    {
        look.displayUnit = shown;
        if (isKnown)
            ClientData.Players.friendUserDataCache = [new() { UID = "b", units = [new UnitObject { id = Latch, exp = 4100 }] }];
        PlayerInfo author = OtherPlayers.AuthorOf(new ChatPostObject { userID = "b", name = "Bram", lv = 7, avatarInfo = look });
        Assert.Equal((7, levelOfShown), (author.Level, author.Leader.GetLv()));
    }
}
