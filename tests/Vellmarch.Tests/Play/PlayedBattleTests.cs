using System.Globalization;
using Vellmarch.Client.App;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Engine;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Tests.Play;

public class PlayedBattleTests : PlayTest
{
    [Fact]
    public void Figures_that_only_read_what_happened_end_where_the_battle_ended()
    {
        EnterLobby();
        List<string> problems = [];
        Log.Written += (level, text) => { if (level == LogLevel.Error) problems.Add(text); };
        PlayedBattle.IsWanted = true;
        var stages =
            from file in Directory.GetFiles(Path.Combine(ContentFolder, "StaticData", "QuestData")).Order()
            where int.TryParse(Path.GetFileNameWithoutExtension(file), CultureInfo.InvariantCulture, out _)
            from quest in Json.Read<QuestObject[]>(File.ReadAllText(file))!
            where quest.allies?.Any(static slot => slot.id == UnitSlot.TeamMember) == true
            select (int.Parse(Path.GetFileNameWithoutExtension(file), CultureInfo.InvariantCulture), quest.id);
        int count = 0;
        foreach ((int area, int stage) in stages)
        {
            (QuestPassData.areaID, QuestPassData.stageID) = (area, stage);
            InitPrefab.GoStageScene();
            int before = PlayedBattle.Log.Split("over").Length;
            for (int i = 0; i < 3000 && PlayedBattle.Log.Split("over").Length == before; i++)
                Player.Wait(1);
            if (PlayedBattle.Log.Split("over").Length == before)
                problems.Add($"{area}.{stage} does not end");
            count++;
        }
        PlayedBattle.IsWanted = false;
        Assert.Equal(78, count);
        Assert.DoesNotContain("wrongly", PlayedBattle.Log);
        Assert.Empty(problems.Take(10));
    }
}
