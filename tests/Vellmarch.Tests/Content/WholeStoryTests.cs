/*
 * Plays each main stage once through the server's own calls, in the order of the tables, and then
 * looks at the account. The tables are also read straight from disk, so what the server answers is
 * compared with the files and not with itself. Each stage builds on the account left by those
 * before it, so the loop cannot be reordered or split.
 */
using Vellmarch.Server;
using Vellmarch.Tests.Server;

namespace Vellmarch.Tests.Content;

/// <summary>The story that comes with the game, from the first stage to the last, on a real server.</summary>
public sealed class WholeStoryTests : ServerTest
{
    /// <summary>The units Pell, Wick, Again, Durrit, Satchel, Caliper, Bellows, Tether, Oldmoss and Somebody.</summary>
    private static readonly HashSet<int> Joining = [2008, 2032, 2028, 2004, 2012, 2020, 2040, 2024, 2044, 2030];

    /// <summary>
    /// Makes the server under test run on the shipped content.
    /// </summary>
    protected override string ContentFolder => ShippedFolders.Content;

    /// <summary>What the story opens beside its own way, and tells when it does.</summary>
    private static readonly string[] OnTheWay = ["Latch Is Fine", "A Night Off", "First Watch", "Used to Be a Bridge"];

    [Fact]
    public async Task It_can_be_played_to_its_end_and_everybody_joins()
    {
        using TestClient player = await Client().Join();
        Assert.Equal("ok", (await player.Call("CreateAvatar", SmallWorld.Figure())).Text);
        // The same four units are sent to each stage, under the player's own id.
        Dictionary<string, int[]> userUnits = new() { [player.UID] = [0, 2000, 2016, 2036] };
        foreach (QuestGroupObject area in Read<QuestGroupObject>("QuestInfo"))
        {
            if (area.groupCategory != QuestCategory.main)
                continue;
            foreach (QuestObject stage in Read<QuestObject>($"{area.groupId}"))
            {
                // Time moves on before each stage, so the stages are not all played at one moment.
                Time.Moment += TimeSpan.FromHours(8);
                StageCache open = (await player.Call("CreateStage",
                    new { region = area.groupId, questID = stage.id, difficulty = 0, userUnits })).Read<StageCache>();
                // Difficulty 0 was asked for, so the first entry of exps is the one to expect.
                Assert.Equal((stage.cost, stage.exps![0]), (open.cost, open.exp));
                // The battle itself is not fought, only its result is reported. Any answer but an
                // empty object fails here, at the stage that caused it.
                Assert.Equal("{}", (await player.Call("CommitBattleResult", new
                {
                    areaID = area.groupId, areaProgress = stage.id, result = "true", retry = "false", openedCount = 1, turnCount = 8,
                    skillLog = "[]", allyUID = "", endTurn = 0, numNonEnemyDeath = 0, isDegradationLevel = false, btlog = "=",
                    hpList = Array.Empty<int>(), isSuppressArea = false, suppressTeamIdx = 99,
                })).Text);
            }
        }
        UserDataObject account = (await player.Call("GetUserData")).Read<UserDataObject>();
        // The larger set comes first: the account may hold more units than these, but must not
        // lack one.
        Assert.Subset(account.units!.Select(static unit => unit.id).ToHashSet(), Joining);
        // Joined into one text, so a name is found even where one piece of news holds more than
        // the name.
        string told = string.Join(
            ", ", account.eventQueue!.FindAll(static news => news.type == "newRoads").Select(static news => news.param));
        Assert.All(OnTheWay, name => Assert.Contains(name, told));
        Assert.Contains(account.eventQueue, static news => news.type == "storyTold");
    }

    private T[] Read<T>(string table) =>
        Json.Read<T[]>(File.ReadAllText(Path.Combine(ContentFolder, "StaticData", "QuestData", table + ".txt")))!;
}
