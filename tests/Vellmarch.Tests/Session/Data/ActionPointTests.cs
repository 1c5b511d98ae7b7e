using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;

namespace Vellmarch.Tests.Session.Data;

public class ActionPointTests : DataTest
{
    [Fact]
    public void Points_come_back_one_by_one_until_all_are_there()
    {
        LoadLevels();
        UserDataObject account = Account("""{"AP":"20"}""");
        Assert.Equal(21, account.GetAPMax());
        int told = 0;
        void Count() => told++;
        ActionPoints.Changed += Count;
        try
        {
            Assert.False(ActionPoints.Pass(299));
            Assert.Equal((20, 1), (account.GetAP(), ActionPoints.Remaining));
            Assert.True(ActionPoints.Pass(2));
            Assert.False(ActionPoints.Pass(1000));
            Assert.Equal((21, ActionPoints.PointTime, 1), (account.GetAP(), ActionPoints.Remaining, told));

            ActionPoints.Add(-5);
            Assert.False(ActionPoints.Pass(10));
            Assert.Equal((16, 290, 2), (account.GetAP(), ActionPoints.Remaining, told));
        }
        finally
        {
            ActionPoints.Changed -= Count;
        }
    }

    [Fact]
    public void Whoever_shows_the_account_is_told_of_every_change()
    {
        int told = 0;
        void Count() => told++;
        ClientData.AccountChanged += Count;
        try
        {
            Account("""{"gold":5}""");
            Data.AvatarData = new AvatarObject { name = "Wren" };
            Data.SetAnyNum("gold", 0, 7);
            Assert.Equal(3, told);
        }
        finally
        {
            ClientData.AccountChanged -= Count;
        }
    }
}
