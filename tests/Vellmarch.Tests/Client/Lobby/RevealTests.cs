using Vellmarch.Client.Lobby.Bells;
using Vellmarch.Engine.Testing;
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
        LoadUnits("""[{"id":2003,"rare":2},{"id":2050,"rare":3}]""");
    }

    [Fact]
    public void A_copy_of_a_unit_that_was_promoted_meanwhile_breaks_the_limit_of_its_new_kind()
    {
        Load("UnitPromotion.txt", """[{"id":2003,"promote":2050}]""");
        Account("""{"units":[{"id":2050,"limit":3}],"unitsLibrary":[{"id":2003},{"id":2050}]}""");
        RewardEntry entry = Assert.Single(RewardEntry.Of([Goods.Unit(2003)], Belongings.Now()));
        Assert.Equal((2050, 4, false), (entry.Goods.Id, entry.Limit, entry.IsNew));
    }

    [Fact]
    public void A_bell_marks_those_who_are_here_under_their_new_name()
    {
        Load("UnitPromotion.txt", """[{"id":2003,"promote":2050}]""");
        Account("""{"units":[{"id":2050}]}""");
        UIFrameManager.GetOrAddPage<OddsPanel>()!.Show(new Bell("", Goods.Gem(1), [new Chance(2, 1000, [Goods.Unit(2003)])]));
        new Driver().Find("is here");
        LoadCaptions("""{"DetailInfo_Own_Limit":"Here","DetailInfo_Own_No":"Not here"}""");
        Assert.Equal("Here", GoodsDetails.Of(Goods.Unit(2003)).Own);
    }

    [Fact]
    public void The_letter_names_the_skill_of_the_very_weapon_that_came()
    {
        const string Old = """{"uuid":"old","id":1,"skill":9}""";
        LoadCaptions("""{"Arms_lends":"Lends {0}","Skill_7":"Form Up","Skill_8":"Low Blow"}""");
        Account($$"""{"weapons":[{{Old}}]}""");
        Belongings before = Belongings.Now();
        Account(
            $$"""{"weapons":[{{Old}},{"uuid":"a","id":1,"skill":7},{"uuid":"b","id":2,"skill":-1},{"uuid":"c","id":1,"skill":8}]}""");
        CompanionLetter letter = Scenes.Active.Add(new CompanionLetter());
        // The last one has found no room, and waits among the gifts.
        Assert.Equal(["Lends Form Up", "", "Lends Low Blow", ""],
            RewardEntry.Of([Goods.Weapon(1), Goods.Weapon(2), Goods.Weapon(1), Goods.Weapon(1)], before).Select(entry =>
            {
                letter.Show(entry);
                return letter.Object.FindBelow("level")!.Get<Label>()!.Text;
            }));
    }

    [Fact]
    public void Whatever_was_still_to_be_shown_when_the_player_left_does_not_hold_up_what_comes_later()
    {
        List<string> seen = [];
        Reveal.Play([new RewardEntry(Goods.Weapon(1))], () => seen.Add("first"));
        Reveal.Play([new RewardEntry(Goods.Weapon(2))], () => seen.Add("second"));
        UIFrameManager.CloseWhatLiesOver();
        Assert.Equal(["first", "second"], seen);
        Assert.Empty(UIFrameManager.OpenPages);
    }

    [Fact]
    public void Whoever_has_hurried_through_one_draw_sees_the_next_one_at_its_own_pace()
    {
        Driver player = new() { Frame = 0.1f };
        Reveal.Play([new RewardEntry(Goods.Weapon(1))], fromBell: true);
        Keys.Press(Key.Space);
        // Who has come was there for a blink only, so the results tell it.
        player.WaitUntil("the results", static () => UIFrameManager.OpenPages.FirstOrDefault() is GachaResultPage);
        UIFrameManager.CloseWhatLiesOver();
        Keys.Release(Key.Space);
        player.Step();
        Reveal.Play([new RewardEntry(Goods.Weapon(2))], fromBell: true);
        player.Wait(20);
        Assert.IsType<RevealPage>(Assert.Single(UIFrameManager.OpenPages));
    }

    [Theory, InlineData(true), InlineData(false)]
    public void Space_or_a_click_opens_the_letter_also_for_those_who_have_rung_with_the_keys(bool isByKeys)
    {
        Driver player = new();
        player.Tap(Key.Enter);
        Reveal.Play([new RewardEntry(Goods.Weapon(1))], fromBell: true);
        // The letter flies across the middle of the window.
        for (int frame = 0; frame < 600; frame++)
        {
            player.Step();
            Assert.Null(KeyFocus.Current);
        }
        if (isByKeys)
            player.Tap(Key.Space);
        else
            Click(SceneObject.Find("seal")!.Get<Widget>()!);
        player.Wait(1);
        Assert.Equal(1, SceneObject.Find("sheet")!.Get<CompanionLetter>()!.Alpha);

        void Click(Widget what)
        {
            Pointer.MoveTo(what);
            player.Step();
            Pointer.Press();
            player.Step();
            Pointer.Release();
        }
    }
}
