using Vellmarch.Shared.Rules;

namespace Vellmarch.Server.Rooms;

/// <summary>The latest messages in a room, for members who come back after they have lost their connection.</summary>
internal sealed class Transcript
{
    /// <summary>How long messages are kept.</summary>
    public static readonly TimeSpan TimeToReturn = TimeSpan.FromSeconds(RaidTimes.Return);

    /// <summary>
    /// How many letters of messages are kept, at most. Enciphered, they must fit into the line of a member who comes back.
    /// </summary>
    private const int MostLetters = 1 << 20;

    private readonly Queue<(DateTimeOffset Time, string Action, string Message)> said = [];

    /// <summary>The number of the first message that is kept, and of the first of all. Those that begin the battle are below 0.</summary>
    private int forgotten, beginning;

    /// <summary>The letters in the messages that are kept.</summary>
    private int letters;

    /// <summary>The number that the next message gets.</summary>
    public int Next => forgotten + said.Count;

    /// <summary>Members count from here. What came before is kept for those who don't know that the battle has begun.</summary>
    public void Begin() => forgotten = beginning = -said.Count;

    public void Add(DateTimeOffset now, string action, string message)
    {
        said.Enqueue((now, action, message));
        for (letters += message.Length; now - said.Peek().Time > TimeToReturn || letters > MostLetters; forgotten++)
            letters -= said.Dequeue().Message.Length;
    }

    /// <summary>Whether all messages are kept that a member has missed.</summary>
    /// <param name="heard">The number of messages that have reached the member; below 0 if not even the beginning has.</param>
    public bool Reaches(int heard) => (heard < 0 ? beginning : heard) >= forgotten;

    /// <summary>The messages that a member has missed.</summary>
    public IEnumerable<(string Action, string Message)> After(int heard) =>
        said.Skip(heard < 0 ? 0 : Math.Min(heard, Next) - forgotten).Select(static one => (one.Action, one.Message));

    /// <summary>Drops everything, but goes on counting: nobody can come back after that.</summary>
    public void Forget()
    {
        (forgotten, letters) = (forgotten + said.Count, 0);
        said.Clear();
    }
}
