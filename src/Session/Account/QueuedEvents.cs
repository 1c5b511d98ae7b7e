using Vellmarch.Shared.Account;

namespace Vellmarch.Session;

/// <summary>The events that the server has queued in the account, each until one of the player's devices has shown it.</summary>
public static class QueuedEvents
{
    public static List<EventQueueObject> All => ClientData.instance.userData?.eventQueue ?? [];

    /// <summary>Forgets events of a type that the server knows as shown.</summary>
    /// <param name="seen">Their parameters.</param>
    public static void Forget(string type, ICollection<string> seen)
    {
        if (All.RemoveAll(entry => entry.type == type && seen.Contains(entry.param ?? "")) > 0)
            Topics.Tell(Topic.Flags);
    }
}
