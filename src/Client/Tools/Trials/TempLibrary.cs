using Vellmarch.Client.Stories;

namespace Vellmarch.Client.Tools.Trials;

/// <summary>Tells a story over the lobby by its name, such as "s1_1a".</summary>
public sealed class TempLibrary : Widget
{
    public TempLibrary()
    {
        Position = new Vector2(0, 60);
        Children.Add(
        [
            InputBox = new InputField { Name = "story", Value = "s1_1a" },
            new TealButton { Name = "ConfirmButton", Text = "Confirm", Clicked = Confirm, Position = new Vector2(0, -50) },
        ]);
    }

    public InputField InputBox { get; }

    public void Confirm()
    {
        string eventID = InputBox.Value;
        Log.Info($"confirm {eventID}");
        CoroutineHub.GetInstance().StartRoutine(StoryTeller.Tell(eventID));
    }
}
