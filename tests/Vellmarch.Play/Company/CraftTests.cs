using Vellmarch.Server.Spells;

namespace Vellmarch.Tests.Play;

/// <summary>The furnace and the book of songs, used as players would.</summary>
public class CraftTests : PlayTest
{
    private const int Sword = 213, Beeswax = 38, ColdBath = 33, Song = 1;
    private static readonly int[] Pages = [55, 56, 57];

    [Fact]
    public void What_nobody_needs_is_melted_into_something_else()
    {
        EnterLobby();
        ChangeAccount(static account =>
        {
            account.items = [new() { id = Beeswax, num = 10 }];
            account.weapons = [new WeaponObject { id = Sword, lv = 1, uuid = "old", jewelry = [] }];
        });
        Return("FurnaceButton");
        Player.Press("Bag_items");
        Player.Press($"item {Beeswax}");
        Player.Press("PlusThick");
        Player.Press("yes");
        Player.Press("Bag_weapons");
        Player.Press($"weapon {Sword}");
        Player.Press("light");
        Player.Press("yes");
        Player.Find("triumph");
        Assert.Equal((8, 0), (ClientData.instance.GetItemNum(Beeswax), ClientData.instance.userData!.weapons!.Count));
        Player.WaitUntilGone("triumph");
        // The furnace offers the same amount of wax again, but no second sword.
        Assert.Equal("8", Player.TextOf("heat"));
    }

    [Fact]
    public void The_furnace_takes_no_more_than_makes_a_difference()
    {
        EnterLobby();
        ChangeAccount(static account =>
        {
            account.items = [new() { id = Beeswax, num = 2000 }];
            account.weapons = [new WeaponObject { id = Sword, lv = 1, uuid = "old", jewelry = [] }];
        });
        Return("FurnaceButton");
        Player.Press("Bag_items");
        Player.Press($"item {Beeswax}");
        Player.Press("most");
        Player.Press("yes");
        Assert.Equal("1,500", Player.TextOf("heat"));
        Player.Press("Bag_weapons");
        Player.Press($"weapon {Sword}");
        Player.Press("light");
        Player.WaitUntil("the question", () => Player.TextOf("text").Contains(Caption.Get("Furnace_askLess", "1,500")));
        Player.Press("no");
        Player.WaitUntilGone("no");
        // Somebody works on the sword that lies in the furnace.
        Give(static account => account.weapons![0].reform = [0]);
        Player.Press("light");
        Player.WaitUntil("the sword's name", () => Player.TextOf("text").Contains(Caption.Get($"Weapon_{Sword}")));
        Player.Press("no");
        Player.WaitUntilGone("no");
        Player.Press($"weapon {Sword}");
        Player.Press("light");
        Player.Find("yes");
        Assert.DoesNotContain(Caption.Get("Furnace_askLess", "1,500"), Player.TextOf("text"));
    }

    [Fact]
    public void The_furnace_names_whose_skill_would_be_left_without_pages()
    {
        const int Latch = 2000, TieYourLaces = 27;
        EnterLobby(static account =>
        {
            account.units!.Find(static unit => unit.id == Latch)!.skill3 = TieYourLaces;
            account.skills = [new() { id = TieYourLaces, num = 40 }];
        });
        Return("FurnaceButton");
        Player.Press($"skill {TieYourLaces}");
        Player.Press("most");
        Player.Press("yes");
        Player.Press("light");
        Player.Find("yes");
        string missed = Caption.Get("Loss_pages", Caption.Get($"Skill_{TieYourLaces}"), Caption.GetUnitName(Latch));
        Assert.EndsWith(Caption.Get("Loss_missed", missed), Player.TextOf("text"), StringComparison.Ordinal);
    }

    [Fact]
    public void A_song_is_put_together_hurried_and_harvested()
    {
        EnterLobby();
        ChangeAccount(static account =>
        {
            (account.gem, account.skills) = (20, []);
            account.items = [.. Pages.Select(static id => new ObjectContainer { id = id, num = 1 })];
        });
        Return("SpellButton");
        for (int left = Pages.Length - 1; left >= 0; left--)
        {
            Player.Press("put in");
            Player.WaitUntil("the page in the book", () => Pages.Sum(ClientData.instance.GetItemNum) == left);
        }
        Player.Find("triumph");
        Player.WaitUntilGone("triumph");

        Player.Press("now");
        Player.Press("yes");
        Player.WaitUntil("the first harvest", static () => ClientData.instance.GetSkillNum(ColdBath) == 3);
        Assert.Equal(18, ClientData.instance.userData!.gem);
        Player.Press("ok");

        Server.Parts.Database.Do(work =>
        {
            Spellbook book = work.Get<Spellbook>(ClientData.instance.LocalDataCache!.seqID);
            book.pages.Find(static page => page.id == Song)!.lastUsedTime = "2020-01-01T00:00:00";
            return book;
        });
        Return("SpellButton");
        Player.Press("harvest all");
        Player.WaitUntil("the second harvest", static () => ClientData.instance.GetSkillNum(ColdBath) == 6);
    }

    /// <summary>Restarts the game with the changed account, and opens a place that is listed under "elsewhere".</summary>
    private void Return(string place)
    {
        StartGameAgain();
        Player.Press("begin");
        Player.Press("elsewhere");
        Player.Wait(0.3f);
        Player.Press(place);
    }
}
