using Vellmarch.Engine.Audio;

namespace Vellmarch.Tests.Session;

public class ShowingTests : DataTest
{
    [Fact]
    public void A_veil_changes_its_colour_and_is_gone_afterwards()
    {
        Clock.Scale = 0;
        bool finished = false;
        CoroutineHub.GetInstance().StartRoutine(MiscUtilities.Fade(1, new Color(0, 0, 0, 0), Color.Black, () => finished = true));
        Frames(5);
        Sprite veil = SceneObject.Find("Fade")!.GetBelow<Sprite>()!;
        Assert.InRange(veil.Color.A, 0.3f, 0.7f);
        Assert.True(veil.Width >= Screen.LayoutWidth);
        Frames(8);
        Assert.True(finished);
        Assert.Null(SceneObject.Find("Fade"));

        float usual = Listener.Volume;
        CoroutineHub.GetInstance().StartRoutine(MiscUtilities.FadeGlobalSound(1, 0, usual));
        Frames(5);
        Assert.InRange(Listener.Volume, 0.3f * usual, 0.7f * usual);
        Frames(8);
        Assert.Equal(usual, Listener.Volume);
    }

    [Fact]
    public void Icons_come_from_their_table_and_those_of_weapons_from_the_designs()
    {
        Load("ExtIcons.txt", """{"skillIcons":[{"id":4,"atlasPath":"a","sprite":"s"}]}""");
        Load("Weapon_C.json", """[{"id":2,"icon_atlas":"w","icon":"x"}]""");
        Assert.True(ExtIconsMap.GetPathAndName(IconType.Skill, 4, out string? path, out string? sprite));
        Assert.Equal(("a", "s"), (path, sprite));
        Assert.False(ExtIconsMap.GetPathAndName(IconType.Buff, 4, out path, out _));
        Assert.Null(path);
        // Whose atlas is missing is not shown at all.
        Assert.Null(ExtIconsMap.GetSprite(IconType.Skill, 4));
        Assert.Equal(["x", ""], new[] { 2, 3 }.Select(id => ExtIconsMap.GetEntry(IconType.Weapon, id)!.sprite));
    }

    [Fact]
    public void Colours_are_read_from_tables()
    {
        Assert.Equal(new Color(0, 128 / 255f, 1, 1), new JsonColor { r = 0, g = 128 }.GetColor());
        Color[] layers = new AvatarStyleObject { hexCode1 = "ff0000", hexCode3 = "zz" }.GetColors();
        Assert.Equal([new Color(1, 0, 0), new Color(0, 0, 0, 0), new Color(0, 0, 0, 0), Color.White],
            new[] { 0, 1, 2, 5 }.Select(place => layers[place]));
    }

    [Fact]
    public void Goods_in_lists_know_their_rarity()
    {
        CommonlyObject goods = new("item", 3, 1);
        Assert.Equal(1, goods.GetRare());
        goods.UpdateDataCache([9, 4], 1);
        Assert.Equal(4, goods.GetRare());
    }
}
