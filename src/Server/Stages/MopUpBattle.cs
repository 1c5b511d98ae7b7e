using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using ConstID = Vellmarch.Shared.Tables.ConstDesignTable.ConstID;

namespace Vellmarch.Server.Stages;

/// <summary>Has somebody else walk a stage that the player has cleared before, as often as there are errand slips.</summary>
public sealed class MopUpBattle : Command
{
    public required int area;
    public required int quest;
    public required int difficulty;
    public required List<int> units;
    public required int count;

    public sealed record Answer(string error, List<LotteryResponseData> rewardList);

    public override object Refused(string word, string text) => new Answer(text, []);

    public override object Run(Call call)
    {
        Player player = call.Player;
        QuestObject stage = StageRules.Enter(call, area, quest, difficulty);
        Refusal.Unless(count > 0 && stage.canMopUp && StageRules.HasCleared(player.Account, area, quest, difficulty), "error_CannotMopUp");
        int limit = stage.mopUpLimit, done = player.CountPlays(Key(area, quest));
        int plays = stage.RestDailyTimes(player.CountPlays(stage.playLogKey));
        Refusal.Unless((limit <= 0 || done + count <= limit) && (plays < 0 || count <= plays), "error_PlayLimit");
        ConstDesignTable constants = call.Tables.Constants;
        player.Take(Player.Item, call.Tables.Constant(ConstID.MopUpItemID), call.Tables.Constant(ConstID.MopUpItemAmount) * count);
        player.SpendActionPoints(StageRules.Cost(call, stage, area) * count);
        player.NotePlay(Key(area, quest), EndTimeType.NextDay, count);
        player.NotePlay(stage.playLogKey, stage.playLogType, count);

        List<UnitObject> party = [.. units.Distinct().Select(player.OwnUnit)];
        List<LotteryResponseData> found = [];
        for (int i = 0; i < count; i++)
        {
            StageCache run = BattleMode.Make(call, stage, area, difficulty, []);
            found.AddRange(player.Give(Player.Gold, 0, run.gold));
            found.AddRange(player.Give([.. run.reward!, .. run.chest!]));
            party.ForEach(unit => player.AddExperience(unit, run.exp / party.Count));
        }
        return new Answer("", Together(found));
    }

    /// <summary>The same goods of several runs in one line.</summary>
    private static List<LotteryResponseData> Together(List<LotteryResponseData> found)
    {
        List<LotteryResponseData> lines = [];
        foreach (LotteryResponseData goods in found)
        {
            if (lines.Find(line => line.type == goods.type && line.id == goods.id && line.otherResult == goods.otherResult) is { } same)
                same.amount += goods.amount;
            else
                lines.Add(goods);
        }
        return lines;
    }

    internal static string Key(int area, int quest) => $"mopup_{area}_{quest}";
}

/// <summary>How often a stage was walked by others today.</summary>
public sealed class MopUpLimit : Query
{
    public required int area;
    public required int quest;

    public sealed record Answer(int mopupLimit);

    public override object Run(Call call) => new Answer(call.Player.CountPlays(MopUpBattle.Key(area, quest)));
}
