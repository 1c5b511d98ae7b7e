/*
 * Checks avatar styles against a small table that the constructor loads in place of the real one.
 * The tests cover the layers of a portrait, the styles that can be tried on or are owned, the
 * search for a colour's index, and the size at which pictures are shown. CharactorGen carries the
 * chosen IDs, while AvatarStyles and AvatarPortrait look up the matching rows.
 */
using Vellmarch.Client.App.Avatars;
using Vellmarch.Tests.Session;

namespace Vellmarch.Tests.Ui.Models;

public class StyleTests : DataTest
{
    /// <summary>
    /// Rows are told apart by part, gender and index. An itemID of -1 marks a style that is free,
    /// and any other value one that has to be unlocked.
    /// </summary>
    public StyleTests() => Load("AvatarStyle.txt", """
        [{"avatarPart":1,"gender":1,"index":2,"file1":"iris2","file2":"ink2","itemID":-1},
         {"avatarPart":2,"gender":0,"index":12,"file1":"braid","styleName":"Braid","itemID":-1},
         {"avatarPart":2,"gender":1,"index":12,"file1":"curls","styleName":"Curls","itemID":-1},
         {"avatarPart":2,"gender":1,"index":13,"file1":"crest","styleName":"Crest","itemID":70},
         {"avatarPart":2,"gender":1,"index":14,"file1":"bun","styleName":"Bun","itemID":71},
         {"avatarPart":3,"gender":0,"index":3,"hexCode1":"0000FF","itemID":-1},{"avatarPart":3,"gender":1,"index":3,"hexCode1":"0000FF","itemID":-1},
         {"avatarPart":4,"gender":0,"index":4,"hexCode1":"00FF00","itemID":-1},
         {"avatarPart":5,"gender":1,"index":0,"file1":"coat","file2":"trim","hexCode1":"FF0000","hexCode2":"FFFF00","itemID":-1},
         {"avatarPart":6,"gender":0,"index":1,"hexCode1":"FFFFFF","itemID":-1},{"avatarPart":6,"gender":0,"index":5,"hexCode1":"808080","itemID":-1}]
        """);

    [Fact]
    public void A_portrait_lies_in_layers_of_the_colours_that_were_chosen()
    {
        // Only gender and hair are chosen here. The blue of the curls and the green of the iris
        // come from the only colours that the table has for these parts. The file "ink2" stays
        // white, and the highlight takes its name from hair 12.
        CharactorGen look = new() { Gender = 1, HairID = 12 };
        Assert.Equal(
            [
                new("skin", Color.White), new("coat", new Color(1, 0, 0)), new("trim", new Color(1, 1, 0)), new("ink2", Color.White),
                new("iris2", new Color(0, 1, 0)), new("curls", new Color(0, 0, 1)), new("hair_hl_12", Color.White.WithAlpha(0.37f)),
            ],
            AvatarPortrait.LayersOf(look));
    }

    [Fact]
    public void Everything_can_be_tried_on_but_only_free_and_unlocked_styles_are_the_player_s()
    {
        // Hair 12 is both free and among the extras but must be listed once. Hair 13 is neither,
        // so it can be tried on but is not owned, and its name stays empty.
        AvatarStyles styles = new(1, new AvatarExtraStyle { hairIDs = [14, 12] });
        Assert.Equal([12, 13, 14], styles.All(AvatarPart.hair).Select(static style => style.index));
        Assert.Equal([12, 14], styles.Own(AvatarPart.hair).Select(static style => style.index));
        Assert.Equal(("Bun", ""), (styles.NameOf(AvatarPart.hair, 14), styles.NameOf(AvatarPart.hair, 13)));
        // There are skin colours 1 and 5. From 1 the next is 5, from 5 it goes round to 1, and the
        // unknown 99 starts again at 1.
        Assert.Equal([5, 1, 1], new[] { 1, 5, 99 }.Select(color =>
        {
            CharactorGen look = new() { SkinColorID = color };
            styles.TakeNext(AvatarPart.skinColor, look);
            return look.SkinColorID;
        }));
        // The table has this colour once for each gender, but only one may be offered.
        Assert.Single(styles.All(AvatarPart.hairColor));
    }

    [Fact]
    public void A_colour_is_found_again_unless_it_differs_too_much()
    {
        CharactorGen look = new() { Gender = 1 };
        // A different alpha does not matter, so the first colour is found at index 3. A green of
        // 0.001 is already too much, and the answer is then 0.
        Assert.Equal((3, 0), (look.AvatarPartColorToIndex(AvatarPart.hairColor, new Color(0, 0, 1, 0.2f)),
            look.AvatarPartColorToIndex(AvatarPart.hairColor, new Color(0, 0.001f, 1))));
    }

    /// <summary>
    /// A height of 600 is brought to 680, which makes the width 400 * 680 / 600 = 453. In
    /// proportion the second picture would be only 340 wide, but it is shown at 680.
    /// </summary>
    [Theory]
    [InlineData(400, 600, 453, 680)]
    [InlineData(512, 1024, 680, 680)]
    public void High_pictures_are_shown_wider(int width, int height, int shownWidth, int shownHeight) =>
        Assert.Equal(new(shownWidth, shownHeight), MyUnitSprite.SizeOf(width, height));
}
