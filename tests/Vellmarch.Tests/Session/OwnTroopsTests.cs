/*
 * Checks what is worked out from an account's legions: health, cost, troops in use, the
 * commander's bonus and the places in a formation. The constructor loads small tables first and
 * then reads an account from JSON. Its legion 1 holds spears with 10 health, fallen spears with 0
 * and bows with 5; legion 2 holds spears and has no corpsHP.
 */
using ConstID = Vellmarch.Shared.Tables.ConstDesignTable.ConstID;

namespace Vellmarch.Tests.Session;

/// <summary>The troops of the player's legions. Spears cost 3 and have 600 health each; bows cost 4 and have none.</summary>
public sealed class OwnTroopsTests : DataTest
{
    private const int Spears = 7, Bows = 8, Spearman = 50, Bowman = 51, SpearCluster = 1, BowCluster = 2;

    private readonly UserDataObject account;

    public OwnTroopsTests()
    {
        LoadUnits($$"""[{"id":{{Spearman}},"_class":1,"maxHP":1000,"rare":2},{"id":{{Bowman}},"_class":2}]""");
        LoadClasses($$"""
            [{"id":1,"cluster":{{SpearCluster}},"supportCorpsClusters":[{{SpearCluster}},{{BowCluster}}],"supportCorpsValues":[5,7]},
             {"id":2,"cluster":{{BowCluster}}}]
            """);
        LoadConstants($$"""
            [{"id":{{(int)ConstID.CorpsBuffByRare2}},"value":100},{"id":{{(int)ConstID.CorpsBuffByLevel00}},"value":1000},
             {"id":{{(int)ConstID.CorpsBuffByLevel90}},"value":2000}]
            """);
        LoadLevels();
        Load("Corps.txt", $$"""
            [{"id":{{Spears}},"unitID":{{Spearman}},"level":60,"cost":3},{"id":{{Bows}},"unitID":{{Bowman}},"level":1,"cost":4}]
            """);
        account = Account($$"""
            {"corpsData":[{"id":{{Spears}},"level":60},{"id":{{Bows}},"level":1}],"legionTeam":{"t0":[{{Spearman}}]},
             "corpsOfLegion":[{"legion":1,"corps":[{{Spears}},{{Spears}},{{Bows}}],"corpsHP":[10,0,5]},{"legion":2,"corps":[{{Spears}}]}]}
            """);
    }

    /// <summary>
    /// With isMost false the stored health counts, 10 + 0 + 5. With true the full health counts,
    /// also for the fallen: 600 for both spears and nothing for the bows, whose unit has no maxHP.
    /// </summary>
    [Theory]
    [InlineData(false, 10 + 5)]
    [InlineData(true, 600 + 600)]
    public void A_legion_is_as_strong_as_the_health_of_its_troops(bool isMost, int health) =>
        Assert.Equal(health, account.GetHPOfCorpsOfLegion(1, isMost));

    /// <summary>
    /// Fallen troops are those with 0 in corpsHP, here the second spears, so their 3 is left out of
    /// the first sum.
    /// </summary>
    [Theory]
    [InlineData(false, 3 + 4)]
    [InlineData(true, 3 + 3 + 4)]
    public void Fallen_troops_cost_nothing_unless_they_are_asked_for(bool withFallen, int cost) =>
        Assert.Equal(cost, account.GetCostOfCorpsOfLegion(1, withFallen));

    /// <summary>
    /// Spears stand twice in legion 1, the fallen included, and once in legion 2. Leaving out
    /// legion 2 gives 2; there is no legion 9, so nothing is left out and the count is 3.
    /// </summary>
    [Theory]
    [InlineData(2, 2)]
    [InlineData(9, 3)]
    public void Troops_are_counted_in_all_other_legions(int exceptLegion, int count) =>
        Assert.Equal(count, account.GetUsedCorpsAmount(Spears, exceptLegion));

    [Fact]
    public void Rested_troops_have_their_full_health()
    {
        // The bows go from 5 down to 0, so the health is set to the full value and not just
        // raised.
        account.corpsOfLegion![0].CorpsToMaxHP();
        Assert.Equal([600, 600, 0], account.corpsOfLegion[0].corpsHP!);
    }

    [Fact]
    public void A_commander_lends_strength_by_rarity_class_and_level()
    {
        // The 100 belongs to rarity 2. The 7 stands in supportCorpsValues at the same place as
        // BowCluster in supportCorpsClusters; cluster 3 is not listed there and adds nothing.
        const int OfRarity = 100, OfClass = 7, OfLevel = 2000, OtherCluster = 3;
        Assert.Equal(OfRarity + OfClass, account.GetCorpsBuff(0, BowCluster));
        Assert.Equal(OfRarity, account.GetCorpsBuff(0, OtherCluster));
        // Without this unit the level adds nothing. With so much exp it brings the 2000 of
        // CorpsBuffByLevel90, which replaces the 1000 of CorpsBuffByLevel00 and is not added to
        // it.
        account.units = [new UnitObject { id = Spearman, exp = 1_000_000 }];
        Assert.Equal(OfRarity + OfClass + OfLevel, account.GetCorpsBuff(0, BowCluster));
    }

    [Fact]
    public void Each_place_of_a_formation_takes_the_troops_that_it_likes_best()
    {
        LegionFormationDataObjectDetail[] places =
        [
            new() { positionIndex = 4, clusterSort = [BowCluster] },
            new() { positionIndex = 6, clusterSort = [BowCluster, SpearCluster] },
            new() { positionIndex = 9 },
        ];
        Dictionary<int, int> troopsByPlace = Troops.GetCorpsPositionByFormation([Spears, Bows], places);
        // Keys are positions and values are indexes into the list of troops. Place 4 takes the
        // bows at index 1; place 6 would like them too but gets the spears at index 0. Place 9
        // names no cluster and stays empty.
        Assert.Equal(new Dictionary<int, int> { [4] = 1, [6] = 0 }, troopsByPlace);
        // For a number to which the test has loaded no formation, the result is empty rather than
        // an exception.
        Assert.Empty(Troops.GetCorpsPositionByFormation([Spears], 99));
    }
}
