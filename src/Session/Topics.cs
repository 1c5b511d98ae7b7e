using Vellmarch.Engine;
using Vellmarch.Shared;

namespace Vellmarch.Session;

/// <summary>The parts of the session whose changes are announced.</summary>
[Flags]
public enum Topic
{
    None = 0,

    /// <summary>A new account document has arrived.</summary>
    Account = 1,

    /// <summary>The player's figure or name.</summary>
    Figure = 2,

    /// <summary>The amounts of the player's goods.</summary>
    Goods = 4,

    /// <summary>The members of teams, and which team is selected.</summary>
    Teams = 8,

    /// <summary>The action points, and each second until the next one.</summary>
    ActionPoints = 16,

    /// <summary>The player's marks and choices on this device.</summary>
    Flags = 32,

    /// <summary>The current activities and their effects on prices.</summary>
    Activities = 64,

    /// <summary>The status of the legions, and the state of their war.</summary>
    Legions = 128,

    /// <summary>The player's guild and its buildings.</summary>
    Guild = 256,

    /// <summary>The player's standing in the arena, and the opponents.</summary>
    Arena = 512,
}

/// <summary>Announces changes of the session to the pages that show it. Pages listen with <c>Follows</c>.</summary>
public static class Topics
{
    static Topics() => Loop.AddReset(static () => Changed = null);

    public static event Action<Topic>? Changed;

    internal static void Tell(Topic what) => Changed?.Invoke(what);

    /// <summary>Takes over what the server has sent. If it says the same as before, the former object stays and nobody is told.</summary>
    internal static void Renew<T>(ref T known, T sent, Topic what)
    {
        if (Json.Write(known) == Json.Write(sent))
            return;
        known = sent;
        Tell(what);
    }
}
