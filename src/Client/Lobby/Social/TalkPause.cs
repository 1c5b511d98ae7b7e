namespace Vellmarch.Client.Lobby.Social;

/// <summary>The pause after a post, which the button of a chat counts down. All chats share it.</summary>
/// <param name="show">Called with the seconds that are left, whenever they change.</param>
public sealed class TalkPause(Action<int> show) : Component
{
    private const double Seconds = 30;

    private int shown = -1;

    private sealed class LastPost
    {
        public DateTimeOffset Time { get; set; } = DateTimeOffset.MinValue;
    }

    /// <summary>The seconds until the player may write again.</summary>
    public static int Left => (int)Math.Ceiling(Math.Max(0, Seconds - (Clock.Now - ClientData.OfAccount<LastPost>().Time).TotalSeconds));

    public static void Begin() => ClientData.OfAccount<LastPost>().Time = Clock.Now;

    protected override void OnUpdate()
    {
        int left = Left;
        if (left == shown)
            return;
        show(shown = left);
    }

    /// <param name="seconds">The time until the player may write again; 0 for now.</param>
    /// <param name="words">The caption of the button when they may.</param>
    public static void ShowOn(EnamelButton button, int seconds, string words)
    {
        button.Enabled = seconds <= 0;
        (button.Text, button.Icon) = seconds > 0 ? ($"{seconds} s", "TimerSand") : (Caption.Get(words), "Send");
    }
}
