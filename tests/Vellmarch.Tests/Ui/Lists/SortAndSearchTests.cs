using Vellmarch.Tests.Session;

namespace Vellmarch.Tests.Ui.Lists;

public class SortAndSearchTests : DataTest
{
    public SortAndSearchTests()
    {
        LoadLevels();
        LoadUnits("""[{"id":2000,"order":1,"rare":4,"element":2,"_class":12,"maxHP":90},{"id":2001,"order":2,"rare":2,"element":1,"_class":12}]""");
        LoadClasses("""[{"id":12,"cluster":3,"type":1}]""");
        Load("Item.txt", """[{"id":1,"rare":3,"type":0},{"id":2,"rare":1,"type":1,"effectType":[2000]},{"id":3,"rare":3,"type":23,"basicValue":2000,"effectType":[]}]""");
        Load("Jewelry.txt", """[{"itemID":8,"baseType1":1,"baseValue1":10,"baseType2":1,"baseValue2":5,"baseType3":3,"baseValue3":7}]""");
        LoadCaptions("""{"unit_2000":"Napkin","unit_2001":"Latch","Item_1":"Lamp Oil","Item_2":"Ladle","Item_3":"Letter","sort_unit_11":"Health"}""");
        Account("""{"units":[{"id":2000,"exp":500},{"id":2001}]}""");
    }

    private static int ValueOf(string type, int key, int id) =>
        SortUtility.GetDataByComponent(new(type, key, 1, [key]), new(type, id, 4))[0];

    [Theory]
    [InlineData("unit", (int)SortUtility.TypeUnit.Class, 2000, 12 + 3 * 100000)]
    [InlineData("unit", (int)SortUtility.TypeUnit.Gain, 2000, SortUtility.defaultData)]
    [InlineData("item", (int)SortUtility.TypeItem.Amount, 1, 4)]
    [InlineData("skill", (int)SortUtility.TypeSkill.ID, 77, 0)]
    [InlineData("jewelry", (int)SortUtility.TypeJewelry.MaxHP, 8, 15)]
    [InlineData("jewelry", (int)SortUtility.TypeJewelry.Attack, 8, 7)]
    [InlineData("jewelry", (int)SortUtility.TypeJewelry.MagicPower, 8, 0)]
    public void Every_key_has_its_value(string type, int key, int id, int value) => Assert.Equal(value, ValueOf(type, key, id));

    [Theory]
    [InlineData(SortComponent.Ascending, "2 1 3")]
    [InlineData(SortComponent.Descending, "1 3 2")]
    public void The_direction_turns_the_values_but_not_the_ids(int order, string sorted)
    {
        SortComponent stars = new("item", (int)SortUtility.TypeItem.Rare, order, SortUtility.GetBasicSortList("item"));
        List<CommonlyObject> goods = [new("item", 3, 1), new("item", 1, 1), new("item", 2, 1)];
        foreach (CommonlyObject entry in goods)
            entry.UpdateDataCache(SortUtility.GetDataByComponent(stars, entry), 1);
        Assert.Equal(sorted, string.Join(' ', SortUtility.Sort(stars, goods).Select(static entry => entry.id)));
        Assert.Equal("Health", new SortComponent("unit", 11, 1, SortUtility.GetAllSortList("unit")).GetSortName());
    }

    [Theory]
    [InlineData("la", "1 2")]
    [InlineData("napkin", "2 3")]
    [InlineData("latch", "")]
    public void The_name_of_a_unit_finds_what_is_made_for_it(string words, string found)
    {
        List<CommonlyObject> goods = [new("item", 1, 1), new("item", 99, 1), new("item", 2, 1), new("item", 3, 1)];
        Assert.Equal(found,
            string.Join(' ', SearchUtility.SearchBackpackItems(goods, static entry => entry.id, words).Select(static entry => entry.id)));
        List<ActivityStoreContent> shop = [.. goods.Select(static entry => new ActivityStoreContent
        {
            id = entry.id, shopType = ShopItemType.Item,
        })];
        Assert.Equal(found, string.Join(' ', SearchUtility.SortShopItem(shop, words).Select(static entry => entry.id)));
    }
}
