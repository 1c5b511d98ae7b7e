using Vellmarch.Server;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Tests.Server;

namespace Vellmarch.Tests.Content;

/// <summary>The story as it comes with the game, from the first stage to the last, on a real server.</summary>
public sealed class WholeStoryTests : ServerTest
{
    /// <summary>Pell, Wick, Again, Durrit, Satchel, Caliper, Bellows, Tether, Oldmoss and Somebody.</summary>
    private static readonly HashSet<int> Joining = [2008, 2032, 2028, 2004, 2012, 2020, 2040, 2024, 2044, 2030];

    protected override string ContentFolder => ShippedFolders.Content;

    [Fact]
    public async Task It_can_be_played_to_its_end_and_everybody_joins()
    {
        using TestClient player = await Client().Join();
        Assert.Equal("ok", (await player.Call("CreateAvatar", new { name = "Warden", classID = 0, gender = 0, faceID = 1, hairID = 2, hairColorID = 0, skinColorID = 1, eyesColorID = 2 })).Text);
        ContentFolder content = new(ContentFolder);
        foreach (QuestGroupObject area in Json.Read<QuestGroupObject[]>(content.Read("StaticData/QuestData/QuestInfo.txt")!)!.Where(static area => area.groupCategory == QuestCategory.main))
        {
            foreach (QuestObject stage in Json.Read<QuestObject[]>(content.Read($"StaticData/QuestData/{area.groupId}.txt")!)!)
            {
                Time.Moment += TimeSpan.FromHours(8);
                StageCache open = (await player.Call("CreateStage", new
                {
                    region = area.groupId, questID = stage.id, difficulty = 0, userUnits = new Dictionary<string, int[]> { [player.UID] = [0, 2000, 2016, 2036] },
                })).Read<StageCache>();
                Assert.Equal((stage.cost, stage.exps![0]), (open.cost, open.exp));
                Assert.Equal("{}", (await player.Call("CommitBattleResult", new
                {
                    openedCount = 1, skillLog = "[]", areaID = area.groupId, areaProgress = stage.id, result = "true", retry = "false", allyUID = "", turnCount = 8, endTurn = 0,
                    numNonEnemyDeath = 0, isDegradationLevel = false, hpList = Array.Empty<int>(), btlog = "=", isSuppressArea = false, suppressTeamIdx = 99,
                })).Text);
            }
        }
        UserDataObject account = (await player.Call("GetUserData")).Read<UserDataObject>();
        Assert.Subset(account.units!.Select(static unit => unit.id).ToHashSet(), Joining);
    }
}
