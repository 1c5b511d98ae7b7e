namespace Vellmarch.Server.Stages;

/// <summary>What the server remembers of the stage that a player is in, beside what the client is told.</summary>
public sealed class OpenStage
{
    /// <summary>Every stage that is opened gets the next number, so that an old battle is never taken for a new one.</summary>
    public int lastID;

    /// <summary>The action points were taken.</summary>
    public bool isPaid;

    public string allyUID = "";
}
