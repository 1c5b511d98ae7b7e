using Vellmarch.Skin;
using Vellmarch.Tests.Session;

namespace Vellmarch.Tests.Client.Lobby;

/// <summary>What the player sees of new units and goods.</summary>
public class RevealTests : DataTest
{
    public RevealTests()
    {
        GameSkin.Register();
        Scenes.Active.Add(new UIFrameManager());
        LoadUnits("""[{"id":1,"rare":2},{"id":2,"rare":3}]""");
    }

    [Fact]
    public void A_copy_of_a_unit_that_was_promoted_meanwhile_breaks_the_limit_of_its_new_kind()
    {
        Load("UnitPromotion.txt", """[{"id":1,"promote":2}]""");
        Account("""{"units":[{"id":2,"limit":3}],"unitsLibrary":[{"id":1},{"id":2}]}""");
        RewardEntry entry = Assert.Single(RewardEntry.Of([Goods.Unit(1)], Belongings.Now()));
        Assert.Equal((2, 4, false), (entry.Goods.Id, entry.Limit, entry.IsNew));
    }
}
