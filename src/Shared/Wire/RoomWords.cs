namespace Vellmarch.Shared.Wire;

/// <summary>The names of what is sent in a room of players.</summary>
public static class RoomWords
{
    /// <summary>A new connection proves with its token who it is.</summary>
    public const string Enter = "SendRoomToken";

    /// <summary>
    /// The number of messages since the start of the battle that a player has heard who does not even know whether it has begun. It is
    /// smaller by one for each line of the chat that they have heard before.
    /// </summary>
    public const int StillWaiting = -1;

    /// <summary>The room tells who has come or gone.</summary>
    public const string HasCome = "connectRoom", HasGone = "disconnectRoom";

    /// <summary>The connection itself has ended.</summary>
    public const string Lost = "disconnect";

    /// <summary>All that members say goes by this name. The field <see cref="Kind"/> tells which of the following it is.</summary>
    public const string Talk = "talk";

    public const string Kind = "__DefinedType";

    /// <summary>Before the battle: a line of the chat, another unit or helper for oneself.</summary>
    public const string Chat = "talk", ChooseUnit = "selectUnit", HireHelper = "sendBuyCard";

    /// <summary>Before the battle, by the host: to read the room's description again, to leave, to begin.</summary>
    public const string ReadAgain = "broadcastSelectUnits", SendAway = "kickUser", Begin = "startStage";

    /// <summary>Before the battle, by the host: that a member keeps the others waiting, and why.</summary>
    public const string CannotGo = "cannotGo";

    /// <summary>In the battle: orders, a sign of life, having shown all orders.</summary>
    public const string Orders = "_cmd", Beat = "_beat", CaughtUp = "_wAIt";

    /// <summary>In the battle, by the host: that a silent member is out, and whether there is another try.</summary>
    public const string TakeOut = "_kicked", Retry = "_REtrY";
}
