namespace Vellmarch.Client.Lobby.Social;

/// <summary>
/// The pause after a post, which the button of a chat counts down. The guild's board has one of its own, and all other chats share theirs.
/// </summary>
/// <param name="show">Called with the seconds that are left, whenever they change.</param>
/// <param name="onBoard">Whether it is the pause of the guild's board.</param>
public sealed class TalkPause(Action<int> show, bool onBoard = false) : Component
{
    private const double Seconds = 30;

    private int shown = -1;

    private sealed class LastPosts
    {
        public DateTimeOffset OnBoard { get; set; }

        public DateTimeOffset Elsewhere { get; set; }
    }

    /// <summary>The seconds until the player may write again.</summary>
    public static int Left(bool onBoard = false)
    {
        LastPosts last = ClientData.OfAccount<LastPosts>();
        return (int)Math.Ceiling(Math.Max(0, Seconds - (Clock.Now - (onBoard ? last.OnBoard : last.Elsewhere)).TotalSeconds));
    }

    public static void Begin(bool onBoard)
    {
        LastPosts last = ClientData.OfAccount<LastPosts>();
        if (onBoard)
            last.OnBoard = Clock.Now;
        else
            last.Elsewhere = Clock.Now;
    }

    protected override void OnUpdate()
    {
        int left = Left(onBoard);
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
