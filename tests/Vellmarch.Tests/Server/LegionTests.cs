using System.Text;
using System.Text.Json;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Tests.Server;

public class LegionTests : SmallWorld
{
    private static string Error(TestClient.Reply reply) => reply.Error ?? "";

    [Fact]
    public async Task Troops_are_unlocked_hired_trained_and_sent_to_war()
    {
        using TestClient player = await Player();
        Assert.Equal("error_CorpsNotReady", Error(await player.Call("UnlockCorps", new { corpsID = 2 })));
        Assert.Equal("", Error(await player.Call("UnlockCorps", new { corpsID = 1 })));
        Assert.Equal("", Error(await player.Call("RecruitCorps", new { corpsID = 1 })));
        Assert.Equal("", Error(await player.Call("UpgradeCorps", new { corpsID = 1, count = 1 })));
        Assert.Equal("error_CorpsLevelMax", Error(await player.Call("UpgradeCorps", new { corpsID = 1, count = 1 })));
        Assert.Equal("", Error(await player.Call("UnlockCorps", new { corpsID = 2 })));

        Task<TestClient.Reply> Place(params int[] corps) =>
            player.Call("CommitCorpsOfLegion", new { corpsOfLegion = new { legion = 0, corps, formation = 0, isWar = true } });
        Assert.Equal("error_CorpsNotEnough", Error(await Place(1, 1)));
        Assert.Equal("", Error(await Place(1)));

        StartWarResult before = (await player.Call("StartWar", new { selectLegion = (object?)null })).Read<StartWarResult>();
        Assert.Equal((1, 3), (Assert.Single(before.questStatusList!).questID, before.questStatusList![0].breakCount));
        Assert.False((await player.Call("GetLegionStatus")).Read<GetLegionStatusResult>().isWar);
        Assert.Equal("", Error(await player.Call("StartWar", new { selectLegion = new[] { new { legion = 0 } } })));
        Assert.True((await player.Call("GetLegionStatus")).Read<GetLegionStatusResult>().isWar);
        Assert.Equal("error_LegionAtWar", Error(await Place()));
        TestClient.Reply built = await player.Call("UpgradeLegionBuilding", new { buildID = 1, amount = 5 });
        Assert.Equal(1, built["buildingStatus"].GetProperty("lv").GetInt32());
        Assert.Equal("", Error(await player.Call("RetreatWar")));
        Assert.Equal("", Error(await Place()));

        // A war lasts until the week ends.
        Assert.Equal("", Error(await Place(1)));
        Assert.Equal("", Error(await player.Call("StartWar", new { selectLegion = new[] { new { legion = 0 } } })));
        Assert.Equal((true, false), (await IsAtWar(DayOfWeek.Sunday), await IsAtWar(DayOfWeek.Monday)));

        async Task<bool> IsAtWar(DayOfWeek day)
        {
            while (Time.Moment.DayOfWeek != day)
                Time.Moment += TimeSpan.FromDays(1);
            return (await player.Call("GetLegionStatus")).Read<GetLegionStatusResult>().isWar;
        }
    }

    [Fact]
    public async Task A_drill_puts_the_opponents_troops_on_the_field()
    {
        using TestClient player = await Player();
        Assert.Single((await player.Call("GetLegionList", new { legionType = 0 }))["legionList"].EnumerateArray());
        TestClient.Reply drill = await player.Call("DrillLegion", new { targetUID = "U1" });
        WebMasterData field = drill["masterData"].Deserialize<WebMasterData>(Json.Options)!;
        Assert.Equal("StaticData/QuestData/6201.txt", field.path);
        string cipher = Encoding.UTF8.GetString(Convert.FromBase64String(field.data!));
        string text = DeEncode.Decrypt(cipher, Server.Keys.SaveKey, Server.Keys.SaveVector)!;
        Assert.Equal([(1, 2003), (2, 2003)], Json.Read<List<QuestObject>>(text)![0].enemys!.Select(slot => (slot.x, slot.id)));
        Assert.Equal("error_NoOpponent", Error(await player.Call("DrillLegion", new { targetUID = "nobody" })));
    }
}
