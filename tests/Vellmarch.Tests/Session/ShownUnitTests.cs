namespace Vellmarch.Tests.Session;

public class ShownUnitTests : DataTest
{
    public ShownUnitTests()
    {
        LoadLevels();
        LoadClasses("""[{"id":1,"cluster":2}]""");
        LoadUnits("""
            [{"id":0,"_class":1,"rare":2},{"id":2001,"_class":1,"rare":1},{"id":2003,"_class":1,"rare":3,"fixedSkill":[7,8]},
             {"id":2004,"_class":1,"rare":4},{"id":2006,"_class":1,"rare":6}]
            """);
    }

    [Fact]
    public void Somebody_nobody_has_is_made_up_as_they_begin_or_with_all_that_their_limit_allows()
    {
        Assert.Equal([30, 50, 60, 60],
            new[] { (2001, 0), (2003, 2), (2004, 2), (2006, 0) }.Select(static one => ShownUnit.AtBest(one.Item1, one.Item2)!.Level));
        UnitObject first = ShownUnit.AtFirst(2003)!.Unit!;
        Assert.Equal((0, 7, 8, -1, "", -1), (first.exp, first.skill1, first.skill2, first.skill3, first.userID, first.vanguard));
        Assert.Null(ShownUnit.AtFirst(2003, limit: -1));
        Assert.Null(ShownUnit.AtFirst(9999));

        Account("""{"UID":"u1","units":[],"unitsLibrary":[{"id":2003,"maxLimit":1}]}""");
        Assert.Equal([45, 1], new[] { 2003, 2004 }.Select(static id => ShownUnit.InLibrary(id)!.Level));
    }

    [Fact]
    public void A_unit_is_shown_with_more_experience_without_getting_it()
    {
        Account("""{"UID":"u1","units":[{"id":2003,"exp":100}]}""");
        ShownUnit now = ShownUnit.Own(2003)!;
        Assert.Equal((5, 2, 100), (now.With(450).Level, now.Level, now.Unit!.exp));
    }

    [Fact]
    public void Other_players_units_come_from_their_accounts_and_their_figure_has_their_name()
    {
        Account("""{"UID":"u1","units":[{"id":0,"exp":100},{"id":2003,"defender":2004},{"id":2004,"vanguard":2003}]}""");
        Data.AvatarData = new AvatarObject { name = "Pell" };
        ClientData.Players.friendUserDataCache = [new UserDataObject
        {
            UID = "u2", units = [new UnitObject { id = 0, exp = 700 }, new UnitObject { id = 2003, defender = 2004 }],
        }];
        ClientData.Players.friendAvatarCache = [new AvatarObject { UID = "u2", name = "Quill" }];
        ShownUnit own = ShownUnit.Own(0)!, theirs = ShownUnit.Of("u2", 0)!;
        Assert.Equal(("Pell", 2, "Quill", 8), (own.Name, own.Level, theirs.Name, theirs.Level));
        Assert.Equal(2004, ShownUnit.Of("u1", 2003)!.Supporter!.id);
        Assert.Null(ShownUnit.Of("u2", 2003)!.Supporter);
    }
}
