using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Tests.Shared.Rules;

/// <summary>What pages offer is what the server accepts, since both ask the same rules.</summary>
public class PromiseTests
{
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
        StageAccess access = new(account, [next], area => area == 1 ? stages : []);
        Assert.Equal([true, false, true, false], stages.Select(stage => access.IsOpen(1, stage)));
        Assert.Equal(1, access.WhatIsBefore(next));

        (account.questComplete, account.questProgress) = (new() { ["1"] = [1, 1] }, new() { ["1"] = 6 });
        Assert.True(access.IsOpen(1, stages[1]));
        Assert.True(access.IsOpen(next));
    }
}
