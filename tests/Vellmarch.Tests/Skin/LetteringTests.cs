using Vellmarch.Engine.Interface.Text;
using Vellmarch.Skin;

namespace Vellmarch.Tests.Skin;

public class LetteringTests
{
    /// <summary>Players write their names in any language, and the game's own letters are small capitals.</summary>
    [Fact]
    public void Small_letters_of_other_languages_are_as_high_as_the_games_own()
    {
        foreach (char letter in "жиν")
            Assert.InRange(HeightOf(letter) / HeightOf('h'), 0.96f, 1.04f);
        Assert.True(HeightOf('é') > HeightOf('ж'));

        static float HeightOf(char letter) => Fonts.Find(Lettering.Carved, letter).Outline.Bounds.Height;
    }

    [Fact]
    public void Letters_whose_capitals_few_machines_have_stay_as_they_are_written() =>
        Assert.Equal(Fonts.Find(Fonts.Bold, 'ა').Advance, Fonts.Find(Lettering.Carved, 'ა').Advance);
}
