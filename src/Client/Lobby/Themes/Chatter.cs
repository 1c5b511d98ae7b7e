namespace Vellmarch.Client.Lobby.Themes;

/// <summary>Lets the units of a scene speak, one at a time. A unit that the player clicks on answers at once.</summary>
public sealed class Chatter : Component
{
    /// <summary>The silence after an interruption, in seconds.</summary>
    private const float Silence = 2;

    private readonly List<PopupSpeaker> speakers = [];

    /// <summary>The parent of the speech bubbles.</summary>
    public required Panel PopupLayer { get; init; }

    /// <summary>Whether the player sees the scene. Otherwise nobody starts to speak.</summary>
    public required Func<bool> IsSeen { get; init; }

    /// <summary>Returns the areas that the words must not cover.</summary>
    public required Func<IEnumerable<Box>> Taken { get; init; }

    /// <summary>Replaces the speakers.</summary>
    public void Invite(IEnumerable<PopupSpeaker> units)
    {
        speakers.Clear();
        foreach (PopupSpeaker speaker in units)
        {
            speaker.Asked = Begin;
            speakers.Add(speaker);
        }
        Begin(null);
    }

    /// <summary>Ends what is being said. Call it when the view moves, because the words might then cover something.</summary>
    public void Interrupt()
    {
        if (Object.ActiveInScene)
            StartRoutine("talk", GoOnLater());
    }

    protected override void OnEnabled() => Begin(null);

    /// <summary>Interrupts the unit that is speaking, and lets another one speak.</summary>
    private void Begin(PopupSpeaker? asked)
    {
        if (Object.ActiveInScene)
            StartRoutine("talk", Talk(asked));
    }

    private IEnumerator GoOnLater()
    {
        yield return Wait.Seconds(Silence);
        yield return Talk(null);
    }

    private IEnumerator Talk(PopupSpeaker? asked)
    {
        yield return null;
        if (asked)
            yield return asked.Speak(PopupLayer, Taken(), wasAsked: true);
        while (true)
        {
            yield return Wait.UntilPlayer(() => speakers.Count > 0 && IsSeen());
            yield return null;
            yield return speakers.ElementAtOrDefault(Random.Shared.Next(speakers.Count))?.Speak(PopupLayer, Taken());
        }
    }
}
