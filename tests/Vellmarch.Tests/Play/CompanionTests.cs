using Vellmarch.Shared.Account;
using Vellmarch.Session.Data;

namespace Vellmarch.Tests.Play;

public class CompanionTests : PlayTest
{
    private const int SmallBook = 14, Books = 5, Sword = 213;

    private int leader;

    [Fact]
    public void A_companion_studies_and_takes_up_another_weapon()
    {
        EnterLobby();
        ChangeAccount(account =>
        {
            account.items = [new() { id = SmallBook, num = Books }];
            leader = account.units![0].id;
            account.equipments = new() { [$"{leader}"] = [Forge("former")] };
            account.weapons = [Forge("another")];
        });
        StartGameAgain();
        Player.Press("begin");
        Player.Press("units");
        int before = Owned.exp, worth = ClientData.GetItemData(SmallBook)!.basicValue;
        Player.Press($"unit {leader}");
        Player.Press("details");

        Player.Press("UnitTab_growth");
        Player.Press("most");
        Player.Press("commit");
        Player.WaitUntil("the books to be read", () => Owned.exp > before);
        Assert.Equal(before + (Books - ClientData.instance.GetItemNum(SmallBook)) * worth, Owned.exp);

        Player.Press("UnitTab_arms");
        Player.Press("change weapon");
        Player.Press($"weapon {Sword}");
        Player.Press("carry");
        Player.WaitUntil("the other weapon", () => Owned.weapon == "another");
        Assert.Contains(ClientData.instance.userData!.weapons!, static weapon => weapon.uuid == "former");
    }

    private static WeaponObject Forge(string name) => new() { id = Sword, lv = 1, uuid = name, jewelry = [] };

    private UnitObject Owned => ClientData.instance.GetUnit(leader)!;
}
