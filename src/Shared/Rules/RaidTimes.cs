namespace Vellmarch.Shared.Rules;

/// <summary>The times of a raid, in seconds. The members' machines, the room and the rules rely on each other's.</summary>
public static class RaidTimes
{
    /// <summary>Between two heartbeats of a machine.</summary>
    public const float Beat = 8;

    /// <summary>
    /// How long the others wait for a heartbeat that does not come: a line may be gone for a minute, and the way back takes a moment.
    /// </summary>
    public const float Silence = 70;

    /// <summary>The longest silence of a member from one sign of life on.</summary>
    public const float LongestSilence = Beat + Silence;

    /// <summary>
    /// The silence after which the room lets the host send a member away. The host's machine waits a little longer, by its own clock.
    /// </summary>
    public const float LeastSilence = 68;

    /// <summary>The room drops heartbeats that come closer. Machines count them, to agree on how much time has passed.</summary>
    public const float LeastPause = 6;

    /// <summary>For a decision of a player, and for loading the stage.</summary>
    public const float Turn = 45, Start = 45;

    /// <summary>The heartbeats of the host before which it ends nobody's turn, however fast its heart beats.</summary>
    public const int BeatsOfATurn = (int)(Turn / LeastPause);

    /// <summary>
    /// The heartbeats of any other player before which they end the host's turn. An honest host has ended it by then, even if its machine
    /// is slow to show what happened before.
    /// </summary>
    public const int BeatsOfOthers = 16;

    /// <summary>For how long a member who has lost the line keeps the place before the battle.</summary>
    public const float Place = 70;

    /// <summary>For how long a machine looks for a room that it cannot reach.</summary>
    public const float Search = 75;

    /// <summary>For how long the room keeps what was said, for members who come back.</summary>
    public const float Return = 180;
}
