using System.Globalization;
using ConstID = Vellmarch.Shared.Tables.ConstDesignTable.ConstID;

namespace Vellmarch.Server.Legion;

/// <summary>What a player does in the war of the legions beside owning troops.</summary>
public sealed class LegionState
{
    /// <summary>Points for marches. They are full again every day.</summary>
    public int points;

    public int warPoint;
    public bool isWar;
    public int drillWins;
    public int hires;

    /// <summary>The day to which the daily numbers belong.</summary>
    public string day = "";

    public static LegionState Of(Call call)
    {
        LegionState state = call.Own<LegionState>();
        string today = call.Player.Today.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);
        if (state.day != today)
        {
            (state.day, state.drillWins, state.hires) = (today, 0, 0);
            state.points = Math.Max(state.points, MostPoints(call));
            call.Player.Account.corpsData?.ForEach(static corps => corps.hireTimes = 0);
        }
        return state;
    }

    public void AddPoints(Call call, int more)
    {
        Refusal.Unless(points < MostPoints(call), "error_LegionPointFull");
        points = Math.Min(points + more, MostPoints(call));
    }

    private static int MostPoints(Call call) => call.Tables.Constant(ConstID.LegionPointLimit);
}
