using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Tests.Session;

public sealed class OwnedGoodsTests : DataTest
{
    private const int Book = 30, Banner = 31;

    public OwnedGoodsTests()
    {
        Load("Item.txt", $$"""
            [{"id":{{Book}},"type":{{(int)ItemType.Talent}},"basicValue":{{(int)DevotionTalentType.tpMage}}},
             {"id":{{Banner}},"type":{{(int)ItemType.Legion}}}]
            """);
        Account($$"""{"gold":5,"items":[{"id":{{Book}},"num":3},{"id":{{Banner}},"num":0}]}""");
    }

    [Theory]
    [InlineData("gold", 0, 5)]
    [InlineData("Gold", 0, 5)]
    [InlineData("item", Book, 3)]
    [InlineData("item", 77, 0)]
    public void Goods_are_counted_by_word(string word, int id, int count) => Assert.Equal(count, OwnedGoods.GetAnyNum(word, id));

    [Fact]
    public void A_new_count_is_kept()
    {
        OwnedGoods.SetAnyNum("gold", 0, 9);
        OwnedGoods.SetAnyNum("item", 77, 4);
        Assert.Equal(9, OwnedGoods.GetAnyNum("gold", 0));
        Assert.Equal(4, Data.GetItemNum(77));
    }

    [Fact]
    public void Unknown_words_change_nothing_and_are_complained_of()
    {
        Assert.Equal(-1, OwnedGoods.GetAnyNum("joy", 0));
        Complaints.Take("Error type: joy");
        // Counts are stored only by the server's own words.
        OwnedGoods.SetAnyNum("Gold", 0, 9);
        Complaints.Take("Error type: Gold");
        Assert.Equal(5, Data.userData!.gold);
    }

    [Fact]
    public void Whoever_uses_more_than_there_is_has_debts()
    {
        Assert.True(OwnedGoods.ConsumeItem(Book, 1));
        Assert.False(OwnedGoods.ConsumeItem(Book, 4));
        Assert.Equal(-2, Data.GetItemNum(Book));
        Assert.Equal(-2, OwnedGoods.GetTalentItemNum(DevotionTalentType.tpMage));
    }

    [Fact]
    public void Only_items_that_are_left_count()
    {
        Assert.False(OwnedGoods.HasLegionItem());
        OwnedGoods.SetAnyNum("item", Banner, 1);
        Assert.True(OwnedGoods.HasLegionItem());
    }

    [Theory]
    [InlineData("[{\"id\":1,\"num\":1}]", 0)]
    [InlineData("[{\"id\":1,\"num\":-2}]", ObjectContainer.Unlimited)]
    [InlineData("[]", -1)]
    public void A_skill_is_used_up_unless_there_is_no_end_of_it(string skills, int left)
    {
        Account($$"""{"skills":{{skills}}}""");
        Assert.Equal(left, OwnedGoods.ConsumeSkill(1));
    }

    [Fact]
    public void Skills_have_the_level_to_which_they_were_learned_except_the_one_that_everybody_has()
    {
        const int Learned = 1, New = 5;
        Account($$"""{"skillObjs":[{"id":{{Skill.ComboSkillIndex}},"lv":9},{"id":{{Learned}},"lv":4}]}""");
        Assert.Equal(4, Data.GetSkill(Learned).lv);
        Assert.Equal(1, Data.GetSkill(New).lv);
        Assert.Equal(1, Data.GetSkill(Skill.ComboSkillIndex).lv);
    }
}
