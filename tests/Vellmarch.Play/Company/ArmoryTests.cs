using Vellmarch.Engine.Net;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Tests.Play;

public class ArmoryTests : PlayTest
{
    private const int Sword = 213, Hammer = 223, Spear = 233, Axe = 243, Ore = 35, Glass = 40;

    /// <summary>More than any charm is worth that is cast.</summary>
    private const int Charm = 999;

    [Fact]
    public void One_weapon_is_worked_on_another_locked_and_a_third_sold()
    {
        EnterLobby(static account =>
        {
            (account.gold, account.weapons) = (5000, [Forge(Sword), Forge(Hammer), Forge(Spear)]);
            account.items = [new() { id = Ore, num = 4 }, new() { id = Glass, num = 1 }];
        });
        OpenWeapons();
        Player.Press($"weapon {Sword}");
        Player.Press("main");

        Player.Press("Weapon_reforms");
        Player.Press("value 1");
        Player.Press("reform");
        Player.Press("yes");
        Player.WaitUntil("the reform", static () => Owned(Sword)?.reform is [0]);
        Assert.Equal((4000, 0), (ClientData.instance.userData!.gold, ClientData.instance.GetItemNum(Ore)));
        Player.WaitUntilGone("triumph");
        Player.Press("Bag_jewels");
        Player.Press("set in");
        Player.Press("yes");
        Player.WaitUntil("the jewel in its socket", static () => Owned(Sword)?.jewelry is [Glass]);
        Player.WaitUntilGone("triumph");
        Player.Tap(Key.Escape);

        Player.Press("sort out");
        Player.Press($"weapon {Hammer}");
        // What is picked stays picked when the filter leaves it out.
        Filter();
        Player.WaitUntilGone($"weapon {Spear}");
        Player.Press("lock");
        Player.WaitUntil("the lock", static () => Owned(Hammer)?.locked == true);
        Filter();
        int before = ClientData.instance.userData.gold;
        Player.Press($"weapon {Spear}");
        ChangeAccount(static account => account.weapons!.Find(static weapon => weapon.id == Spear)!.locked = true);
        Player.Press("sell");
        Player.Press("yes");
        Player.Find(Caption.Get("WeaponIsLock"));
        Player.Press("ok");
        Player.Press("unlock");
        Player.WaitUntil("the open lock", static () => Owned(Spear)?.locked == false);
        Player.Press($"weapon {Spear}");
        Player.Press("sell");
        Player.Press("yes");
        Player.WaitUntil("the sale", static () => Owned(Spear) is null);
        Assert.True(ClientData.instance.userData.gold > before);

        void Filter()
        {
            Player.Press("filter");
            Player.Press("Rare_3");
            Player.Press("done");
            Player.WaitUntilGone("done");
        }
    }

    [Fact]
    public void Weapons_that_have_grown_are_only_sold_on_purpose_and_by_their_name()
    {
        EnterLobby(static account =>
        {
            account.weapons = [Forge(Sword), Forge(Hammer)];
            account.weapons[0].lv = 40;
        });
        OpenWeapons();
        Player.Press("sort out");
        Player.Press("all");
        Player.Press("sell");
        Player.Find("yes");
        Player.Press("yes");
        Player.WaitUntil("the sale", static () => Owned(Hammer) is null);
        Assert.NotNull(Owned(Sword));

        Assert.False(SceneObject.Find("sell")!.Get<Button>()!.Enabled);
        Player.Press("rare too");
        Player.Press("sell");
        Player.Find("yes");
        Assert.EndsWith($"You would miss: {Caption.Get($"Weapon_{Sword}")} (level 40).", Player.TextOf("text"), StringComparison.Ordinal);
        Player.Press("yes");
        Player.WaitUntil("the other sale", static () => Owned(Sword) is null);
    }

    [Fact]
    public void A_charm_stays_as_it_was_until_another_one_is_chosen()
    {
        EnterArmoryWithCharm();
        CastOnce();
        Player.Tap(Key.Escape);
        Player.Press("yes");
        Player.WaitUntil("the former charm", static () => IsCharmed(Owned(Sword)));

        // The choice waits for players who leave the page before the reply.
        int gems = ClientData.instance.userData!.gem;
        AskToCast();
        Player.Find("yes").Object.GetAbove<Button>()!.Click();
        UIFrameManager.CloseURL("/weapondetailpage/");
        UIFrameManager.GoURL("/backpackpage/");
        Player.WaitUntil("the price", () => ClientData.instance.userData.gem < gems);
        Assert.True(IsCharmed(Owned(Sword)));
        ChooseNewCharm();
    }

    [Theory]
    [InlineData(nameof(EnchantWeapon), Trouble.Unheard)]
    [InlineData(nameof(RevertEnchant), Trouble.NotSent)]
    public void Charms_that_were_paid_for_can_be_chosen_after_the_line_was_lost_and_the_game_closed(string order, Trouble trouble)
    {
        EnterArmoryWithCharm();
        bool isCut = false;
        Transfer.Route(new SpoiltLine(trouble) { IsLasting = true, Spoils = path => isCut |= path == "/" + order });
        AskToCast();
        Player.Press("yes");
        if (order == nameof(RevertEnchant))
        {
            Player.Press("cast 1");
            Player.Press("once");
        }
        Player.WaitUntil("the cut", () => isCut);
        Player.Wait(1);
        Transfer.Route(new SocketsHttpHandler());
        StartGameAgain();
        Player.Press("begin");
        OpenWeapons();
        Assert.True(IsCharmed(Owned(Sword)));
        ChooseNewCharm();
    }

    [Fact]
    public void A_weapon_can_be_handed_out_while_its_new_charms_wait_for_a_choice()
    {
        EnterArmoryWithCharm();
        CastOnce();
        Player.Press("hand out");
        Player.Press($"unit {ClientData.instance.userData!.units![0].id}");
        Player.Press("carry");
        Player.Press("yes");
        Player.WaitUntil("the new bearer", static () => !ClientData.instance.userData!.weapons!.Exists(IsCharmed));
        Player.Find("cast 1");
        Player.Tap(Key.Escape);
        Player.Press("yes");
        Player.WaitUntilGone("cast 1");
        Player.Wait(0.5f);
        Assert.False(Player.Sees("ok"));
        Assert.Contains(Stored.GetEquipments(Stored.units![0].id)!, IsCharmed);
    }

    [Fact]
    public void Work_is_undone_and_shelves_are_added()
    {
        EnterLobby(static account =>
        {
            WeaponObject sword = Forge(Sword);
            (sword.reform, sword.jewelry) = ([0, 1], [Glass]);
            (account.gold, account.gem, account.weapons, account.items) = (100_000, 2000, [sword, Forge(Axe)], []);
        });
        OpenWeapons();
        Player.Press("more room");
        Player.Press("yes");
        Player.WaitUntil("more room", static () => ClientData.instance.userData!.weaponSlotsLimit > 0);
        Player.Press("ok");

        Player.Press($"weapon {Sword}");
        Player.Press("main");
        Player.Press("lock");
        Player.WaitUntil("the lock", static () => Owned(Sword)!.locked);
        Player.Press("Weapon_reforms");
        Player.Press("reset");
        Player.Press("yes");
        Player.WaitUntil("no reforms", static () => Owned(Sword)!.reform is []);
        Player.Press("Bag_jewels");
        Player.Press("take out");
        Player.Press("yes");
        Player.WaitUntil("the empty socket", static () => Owned(Sword)!.jewelry is [< 0]);
        Assert.Equal(1, ClientData.instance.GetItemNum(Glass));
        Player.Press("next");
        Player.WaitUntilGone(ClientData.instance.GetAnyName("weapon", Sword));
    }

    private void OpenWeapons()
    {
        Player.Press("armory");
        Player.Press("tab Bag_weapons");
    }

    /// <summary>Opens the question whether to pay with gems, since the wax is missing.</summary>
    private void AskToCast()
    {
        Player.Press($"weapon {Sword}");
        Player.Press("main");
        Player.Press("Weapon_enchants");
        Player.Press("once");
    }

    /// <summary>Opens the armoury, where a sword lies whose charm is known by its value.</summary>
    private void EnterArmoryWithCharm()
    {
        EnterLobby(static account =>
        {
            WeaponObject sword = Forge(Sword);
            sword.enchant = [new EnchantData { type = 3, value = Charm }];
            (account.gold, account.gem, account.weapons) = (100_000, 2000, [sword]);
        });
        OpenWeapons();
    }

    private static bool IsCharmed(WeaponObject? weapon) => weapon?.enchant is [{ value: Charm }];

    /// <summary>Chooses the new charm of a sword for which one has been cast before.</summary>
    private void ChooseNewCharm()
    {
        Player.Press($"weapon {Sword}");
        Player.Press("main");
        Player.Press("cast 1");
        Player.Press("once");
        Player.WaitUntilGone("cast 1");
        Assert.InRange(Owned(Sword)!.enchant![0].value, 1, Charm - 1);
    }

    private void CastOnce()
    {
        AskToCast();
        Player.Press("yes");
        Player.Find("cast 1");
    }

    private static WeaponObject Forge(int id) => new() { id = id, lv = 10, uuid = $"forged {id}", jewelry = [] };

    private static WeaponObject? Owned(int id) => ClientData.instance.userData!.weapons!.Find(weapon => weapon.id == id);
}
