using Vellmarch.Shared.Rules;

namespace Vellmarch.Tests.Shared.Rules;

/// <summary>Pages offer exactly what the server accepts, since both use the same rules.</summary>
public class PromiseTests
{
    [Fact]
    public void So_many_draws_are_offered_together_as_a_lottery_allows()
    {
        foreach (int combo in (int[])[1, 10, -10])
        {
            foreach (bool shrinks in (bool[])[false, true])
            {
                LotteryListObject lottery = new() { comboAmount = combo, canChangeCombo = shrinks };
                Assert.All(Enumerable.Range(0, 13), possible => Assert.True(lottery.Allows(lottery.Together(possible))));
            }
        }
    }

    [Fact]
    public void Stages_follow_each_other_by_their_place_and_waves_are_entered_at_the_first()
    {
        QuestObject[] stages =
        [
            new() { id = 1 }, new() { id = 4, prevQuests = [0] },
            new() { id = 5, continuous = 1 }, new() { id = 6, continuous = 1 },
        ];
        QuestGroupObject next = new() { groupId = 2, prevQuests = [1] };
        UserDataObject account = new();
        StageAccess access = new(account, [next], area => area == 1 ? stages : [], static _ => null);
        Assert.Equal([true, false, true, false], stages.Select(stage => access.IsOpen(1, stage)));
        Assert.Equal(1, access.WhatIsBefore(next));

        (account.questComplete, account.questProgress) = (new() { ["1"] = [1, 1] }, new() { ["1"] = 6 });
        Assert.True(access.IsOpen(1, stages[1]));
        Assert.True(access.IsOpen(next));

        // An update adds a stage to the first area. Whoever was in the next one already stays there.
        stages = [.. stages, new() { id = 7 }];
        account.questProgress["1"] = 4;
        Assert.False(access.IsReached(next));
        account.openAreas = [2];
        Assert.True(access.IsOpen(next) && access.IsReached(next));
    }

    [Fact]
    public void A_full_company_has_no_room_for_somebody_new_but_for_those_who_are_there()
    {
        UserDataObject account = new() { unitCap = 1, units = [new() { id = 2001, limit = 4 }] };
        WorldTables world = new(static _ => null);
        Assert.Equal((2, 0), (account.RoomFor(Goods.Unit(2001), world), account.RoomFor(Goods.Unit(2002), world)));
    }

    /// <summary>A player has one figure of two, a promoted companion keeps their bed, and some are only forms of others.</summary>
    [Fact]
    public void Beds_are_offered_until_everybody_has_one_who_can_come()
    {
        WorldTables world = new(static path => !path.EndsWith("Unit.txt", StringComparison.Ordinal) ? null : """
            [{"id": 0, "order": 0, "origID": 0}, {"id": 1000, "order": 0, "origID": 1000}, {"id": 2048, "order": 0, "origID": 2048},
             {"id": 2001, "order": 1, "origID": 2001}, {"id": 2050, "order": 2, "origID": 2001}, {"id": 3001, "order": -1, "origID": 3001}]
            """);
        Assert.Equal([1, 0, 0], Enumerable.Range(1, 3).Select(beds => new UserDataObject { unitCap = beds }.UseOfBeds(world)));
    }
}
