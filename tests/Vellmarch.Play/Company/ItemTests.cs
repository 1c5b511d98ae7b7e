using Vellmarch.Client.Lobby.Equipment;

namespace Vellmarch.Tests.Play;

public class ItemTests : PlayTest
{
    private const int Letter = 1002;

    private bool? wasUsed;

    private void Use(int item, int count = 1, ItemTarget? target = null)
    {
        wasUsed = null;
        CoroutineHub.GetInstance().StartRoutine(ItemUse.Run(item, count, target ?? ItemTarget.None, used => wasUsed = used));
    }

    [Fact]
    public void Somebody_is_chosen_from_a_box_comes_up_the_hill_and_is_greeted()
    {
        EnterLobby();
        ChangeAccount(static account => account.items!.Add(new ObjectContainer { id = Letter, num = 1 }));
        int units = ClientData.instance.userData!.units!.Count;
        Use(Letter);
        Player.Press("later");
        Player.WaitUntil("the box to stay closed", () => wasUsed == false);

        Use(Letter);
        Player.Press("take");
        Player.Press("yes");
        Player.Find("hurry");
        Player.Tap(Keys.Back);
        Player.Press("welcome");
        Assert.Equal((true, units + 1), (wasUsed, ClientData.instance.userData!.units!.Count));
        Player.Press("settings");
    }

    [Fact]
    public void Before_something_is_taken_one_can_see_who_could_use_it()
    {
        EnterLobby();
        int taken = -1;
        SelectableRewardPage page = UIFrameManager.GetOrAddPage<SelectableRewardPage>()!;
        UIFrameManager.GoURL(page.URL);
        page.Setup(Letter, [new Thing(Goods.Weapon(214))], isPreview: false, place => taken = place);
        Player.Press("who");
        Player.Find("purpose");
        Player.Tap(Keys.Back);
        Player.Press("take");
        Assert.Equal(-1, taken);
        Player.Press("yes");
        Assert.Equal(0, taken);
    }

    [Fact]
    public void What_cannot_be_used_is_told()
    {
        EnterLobby();
        int unusable = ClientData.Tables.staticItemData!
            .First(static item => item.Effect == ItemEffect.None && ClientData.instance.GetItemNum(item.id) > 0).id;
        Use(unusable);
        Player.Press("ok");
        Assert.False(wasUsed);
    }

    [Fact]
    public void Enter_pressed_on_and_on_uses_nothing_up()
    {
        const int socks = 11;
        EnterLobby(static account => account.items = [new ObjectContainer { id = socks, num = 5 }]);
        UIFrameManager.GoURL(ArmoryPage.Address + "item");
        Player.Find("main");
        PressEnterOnAndOn();
        Assert.Equal(5, Stored.GetItemCount(socks));
        // An arrow leads to the answer.
        Player.Tap(Key.Right);
        Player.Tap(Key.Enter);
        Player.WaitUntil("one pair less", () => ClientData.instance.GetItemNum(socks) == 4);
    }

    [Fact]
    public void Enter_pressed_on_and_on_refills_no_oil()
    {
        const int drops = 0;
        EnterLobby(static account => (account.AP, account.items) = ("0", [new ObjectContainer { id = drops, num = 5 }]));
        PrepareNext();
        Player.Find("to battle");
        Player.Wait(1);
        PressEnterOnAndOn();
        Assert.Equal(5, Stored.GetItemCount(drops));
        Player.Tap(Key.Down);
        Player.Tap(Key.Enter);
        Player.WaitUntil("a drop less", () => ClientData.instance.GetItemNum(drops) == 4);
    }
}
