/*
 * Checks the attribute totals of a weapon, kept in a dictionary from attribute type to value.
 * GetBasic combines the design's base values with level and rarity; GetTotal adds the work done on
 * the weapon, looking up jewels through a function that the caller passes in.
 */
namespace Vellmarch.Tests.Shared;

public class WeaponAttributesTests
{
    /// <summary>
    /// The three lv_plus values differ, so a growth credited to the wrong attribute would show.
    /// </summary>
    private static WeaponDesignData Design(int rare) => new()
    {
        rare = rare,
        base_type_1 = 3, base_1 = 100, lv_plus_1 = 4,
        base_type_2 = 5, base_2 = 10, lv_plus_2 = 2,
        base_type_3 = 7, base_3 = 5, lv_plus_3 = 1,
        forge_p1 = 50, forge_p2 = 100,
    };

    [Theory]
    [InlineData(1, 5, 108, 12, 6)]
    [InlineData(4, 5, 112, 16, 7)]
    [InlineData(5, 5, 120, 20, 10)]
    [InlineData(5, 1, 100, 10, 5)]
    [InlineData(6, 5, 100, 10, 5)]
    public void Weapons_grow_by_their_rarity(int rare, int level, int attack, int hit, int critical)
    {
        // At level 5 the gains are multiples of lv_plus: 2, 1 and 1 times for rarity 1; 3, 3 and 2
        // times for rarity 4; 5 times each for rarity 5. Level 1 and rarity 6 add nothing.
        Dictionary<int, int> values = WeaponAttributes.GetBasic(new WeaponObject { lv = level }, Design(rare));
        Assert.Equal((attack, hit, critical), (values[3], values[5], values[7]));
    }

    [Fact]
    public void Work_on_a_weapon_adds_to_it()
    {
        WeaponObject weapon = new()
        {
            lv = 5,
            reform = [0, 0],
            enchant = [new() { type = 3, value = 1 }, new() { type = 1, value = 30 }],
            jewelry = [-1, 8, 9],
        };
        Dictionary<int, int> values = WeaponAttributes.GetTotal(
            weapon,
            Design(3),
            id => id == 8 ? new JewelryDataObject { baseType1 = 1, baseValue1 = 5, baseType2 = 0, baseValue2 = 99 } : null);
        // 112 is the grown base, 16 comes from the reforms (50 and 100 thousandths of 112, cut to
        // 5 and 11) and 1 from the enchantment. Type 1 sums 30 and the jewel's 5.
        Assert.Equal((112 + 16 + 1, 16, 7, 35), (values[3], values[5], values[7], values[1]));
        // A jewel attribute of type 0 must not create an entry, so its 99 is nowhere.
        Assert.Equal(4, values.Count);
        // Without a design, only the enchantments are left.
        Assert.Equal([1, 3], WeaponAttributes.GetTotal(weapon, null, _ => null).Keys.Order());
    }
}
