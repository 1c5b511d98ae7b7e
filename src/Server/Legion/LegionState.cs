using Vellmarch.Shared.Account;
using ConstID = Vellmarch.Shared.Tables.ConstDesignTable.ConstID;

namespace Vellmarch.Server.Legion;

/// <summary>A player's state in the war of the legions, except for the troops.</summary>
public sealed class LegionState
{
    /// <summary>The first formation, which any leader can use.</summary>
    public const int FirstFormation = 1;

    /// <summary>March points, refilled every day.</summary>
    public int points;

    public int warPoint;
    public int drillWins;

    /// <summary>The players against whose legions this one can drill today, and whether they were beaten.</summary>
    public Dictionary<string, bool> opponents = [];

    /// <summary>Players who were asked for a drill today and have no legion.</summary>
    public List<string> idle = [];

    /// <summary>The day of the daily numbers.</summary>
    public string day = "";

    /// <summary>The week of the war.</summary>
    public int week;

    /// <summary>Another week, and the points won in it. They come back if it has not ended: the server's clock may be wrong.</summary>
    public int formerWeek, formerPoint;

    /// <summary>The player's state, in which a new day or week has begun where there is one.</summary>
    public static LegionState Today(Call call)
    {
        LegionState state = call.Own<LegionState>();
        List<CorpsOfLegionData> legions = call.Player.Account.corpsOfLegion ??= [];
        foreach (int number in Enumerable.Range(0, UserDataObject.Legions).Except(legions.Select(static legion => legion.legion)).ToArray())
            legions.Add(new CorpsOfLegionData { legion = number, formation = FirstFormation, corps = [], corpsHP = [] });
        string today = call.Player.TodayText;
        if (state.day != today)
        {
            (state.day, state.drillWins, state.opponents, state.idle) = (today, 0, [], []);
            state.points = Math.Max(state.points, MostPoints(call));
            call.Player.Account.corpsData?.ForEach(static corps => corps.hireTimes = 0);
        }
        if (state.week != call.Player.Week)
        {
            int points = state.formerWeek == call.Player.Week ? state.formerPoint : 0;
            (state.formerWeek, state.formerPoint, state.week, state.warPoint) = (state.week, state.warPoint, call.Player.Week, points);
            GoHome(call);
        }
        return state;
    }

    /// <summary>Calls all legions back from the war.</summary>
    public static void GoHome(Call call) => call.Player.Account.corpsOfLegion?.ForEach(static legion => legion.isWar = false);

    public void AddPoints(Call call, int more)
    {
        Refusal.Unless(points < MostPoints(call), "error_LegionPointFull");
        points = Math.Min(points + more, MostPoints(call));
    }

    public void CheckPoints(int count) => Refusal.Unless(points >= count, "error_LegionPointShort");

    public void SpendPoints(int count)
    {
        CheckPoints(count);
        points -= count;
    }

    private static int MostPoints(Call call) => call.Tables.Constant(ConstID.LegionPointLimit);
}
