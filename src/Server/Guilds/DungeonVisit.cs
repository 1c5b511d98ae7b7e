namespace Vellmarch.Server.Guilds;

/// <summary>A player's current battle in a guild's dungeon.</summary>
public sealed class DungeonVisit
{
    public const int None = -1;

    public int zone = None;
    public int area;
    public int stage;
    public long endTime;

    /// <summary>The week in which the player has entered: the battle is against the boss of that week.</summary>
    public int week;

    /// <summary>The key of the team that fights.</summary>
    public string team = "";

    /// <summary>When a zone was last kept for the player without a battle there; 0 for never.</summary>
    public long kept;

    /// <summary>Whether the battle time has started.</summary>
    public bool hasBegun;

    /// <summary>Whether the battle was paid for: each visit allows one.</summary>
    public bool hasFought;

    /// <summary>The stage of the last visit that has ended, and what the player was told about it.</summary>
    public int lastStage;
    public Requests.BattleEnd.Answer? told;

    /// <summary>The guild in whose dungeon the player fought or got a booty last, and the week.</summary>
    public string lastGuild = "";
    public int lastWeek;

    /// <summary>Whether the player has had a part in a dungeon this week, and it was another guild's.</summary>
    public bool WasElsewhere(Call call) => lastWeek == call.Player.Week && lastGuild != call.Player.Account.guildID;

    /// <summary>Whether the player has just entered the dungeon with this stage.</summary>
    public static bool IsOpen(Call call, int area, int stage) =>
        call.Own<DungeonVisit>() is { zone: not None, hasFought: false } visit && visit.area == area && visit.stage == stage
            && call.Now.IsBefore(visit.endTime, DungeonCommand.LengthOfBattle);

    /// <summary>Ends the visit without a result.</summary>
    public void Leave() => (zone, told) = (None, null);
}
