using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>What an order takes away for good, in the words of the question before it.</summary>
public static class Losses
{
    /// <summary>The most names that a question lists. One more takes no more room than its number.</summary>
    private const int MostNames = 3;

    /// <summary>Asks before things are lost for good, and names those that the player would miss.</summary>
    public static void Ask(string title, string question, IEnumerable<Thing> lost, Action yes)
    {
        string[] missed = [.. lost.Where(static thing => thing.IsPrecious).OrderByDescending(static thing => thing.Stars).Select(Describe)];
        string names = missed.Length == 0 ? "" : "\n" + Caption.Get("Loss_missed", Names(missed));
        Message.AskLoss(title, question + names, yes);
    }

    /// <summary>The first names, and the number of the others.</summary>
    public static string Names(IReadOnlyList<string> names) => names.Count <= MostNames + 1 ? string.Join(", ", names)
        : Caption.Get("Loss_more", string.Join(", ", names.Take(MostNames)), Written(names.Count - MostNames));

    /// <summary>A name with the level that somebody or something has reached.</summary>
    public static string Grown(string name, int level) => level > 1 ? Caption.Get("Loss_level", name, Written(level)) : name;

    /// <summary>A thing by its name, with what makes it more than its name.</summary>
    public static string Describe(Thing thing) => thing.LastPagesOf is { } learner
        ? Caption.Get("Loss_pages", thing.Title, learner.GetLocalName())
        : Grown(thing.Title, thing.Weapon?.lv ?? 1);
}
