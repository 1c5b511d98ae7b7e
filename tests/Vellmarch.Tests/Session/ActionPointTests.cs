namespace Vellmarch.Tests.Session;

public class ActionPointTests : DataTest
{
    private readonly List<Topic> told = [];

    public ActionPointTests() => Topics.Changed += told.Add;

    [Fact]
    public void Points_come_back_one_by_one_until_all_are_there()
    {
        LoadLevels();
        UserDataObject account = Account("""{"AP":"20"}""");
        Assert.Equal(21, account.GetAPMax());
        Assert.False(ActionPoints.Pass(299));
        Assert.Equal((20, 1), (account.GetAP(), ActionPoints.Remaining));
        Assert.True(ActionPoints.Pass(2));
        Assert.False(ActionPoints.Pass(1000));
        Assert.Equal((21, ActionPoints.PointTime), (account.GetAP(), ActionPoints.Remaining));

        ActionPoints.Add(-5);
        told.Clear();
        Assert.False(ActionPoints.Pass(10));
        Assert.False(ActionPoints.Pass(0.5f));
        Assert.False(ActionPoints.Pass(0.25f));
        Assert.Equal((16, 289.25f), (account.GetAP(), ActionPoints.Remaining));
        Assert.Equal([Topic.ActionPoints, Topic.ActionPoints], told);
    }

    [Fact]
    public void Whoever_shows_the_account_is_told_of_every_change()
    {
        Account("""{"gold":5}""");
        Assert.True(told[^1].HasFlag(Topic.Goods | Topic.Account));
        Data.AvatarData = new AvatarObject { name = "Wren" };
        Assert.Equal(Topic.Figure, told[^1]);
        OwnedGoods.SetAnyNum("gold", 0, 7);
        Assert.Equal(Topic.Goods, told[^1]);
    }
}
