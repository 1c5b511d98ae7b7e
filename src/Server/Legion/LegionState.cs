using Vellmarch.Shared.Account;
using ConstID = Vellmarch.Shared.Tables.ConstDesignTable.ConstID;

namespace Vellmarch.Server.Legion;

/// <summary>What a player does in the war of the legions beside owning troops.</summary>
public sealed class LegionState
{
    /// <summary>Anybody can lead it.</summary>
    private const int FirstFormation = 1;

    /// <summary>Points for marches. They are full again every day.</summary>
    public int points;

    public int warPoint;
    public bool isWar;
    public int drillWins;

    /// <summary>The legions that came home today. They go out again tomorrow, so that the way home is no way to heal.</summary>
    public List<int> resting = [];

    /// <summary>The day to which the daily numbers belong.</summary>
    public string day = "";

    /// <summary>The week to which the war belongs.</summary>
    public int week;

    public static LegionState Of(Call call)
    {
        LegionState state = call.Own<LegionState>();
        List<CorpsOfLegionData> legions = call.Player.Account.corpsOfLegion ??= [];
        foreach (int number in Enumerable.Range(0, UserDataObject.Legions).Except(legions.Select(static legion => legion.legion)).ToArray())
            legions.Add(new CorpsOfLegionData { legion = number, formation = FirstFormation, corps = [], corpsHP = [] });
        string today = call.Player.TodayText;
        if (state.day != today)
        {
            (state.day, state.drillWins, state.resting) = (today, 0, []);
            state.points = Math.Max(state.points, MostPoints(call));
            call.Player.Account.corpsData?.ForEach(static corps => corps.hireTimes = 0);
        }
        if (state.week != call.Player.Week)
        {
            (state.week, state.warPoint) = (call.Player.Week, 0);
            state.GoHome(call);
        }
        return state;
    }

    /// <summary>Calls all legions back from the war.</summary>
    public void GoHome(Call call)
    {
        isWar = false;
        call.Player.Account.corpsOfLegion?.ForEach(static legion => legion.isWar = false);
    }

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
