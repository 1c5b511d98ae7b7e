namespace Vellmarch.Server.Titles;

/// <summary>The titles whose rewards a player has taken, and which the player may therefore wear.</summary>
public sealed class TitleBook
{
    public List<int> received = [];

    /// <summary>The titles whose conditions were met once. Their rewards wait, even if the player has spent what was counted.</summary>
    public HashSet<int> done = [];
}
