namespace Vellmarch.Client.Lobby.Social;

/// <summary>The pause after a post, which the button of a chat counts down. All chats share it.</summary>
public sealed class TalkPause(TalkPane talk) : Component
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
        talk.ShowPause(shown = left);
    }
}
