namespace Vellmarch.Client.Lobby.Social;

/// <summary>The pause after a post, which the button of a chat counts down.</summary>
public sealed class TalkPause(TalkPane talk) : Component
{
    private const double Seconds = 30;

    private DateTimeOffset lastPost = DateTimeOffset.MinValue;
    private int shown = -1;

    /// <summary>The seconds until the player may write again.</summary>
    public int Left => (int)Math.Ceiling(Math.Max(0, Seconds - (Clock.Now - lastPost).TotalSeconds));

    public void Begin() => lastPost = Clock.Now;

    protected override void OnUpdate()
    {
        int left = Left;
        if (left == shown)
            return;
        talk.ShowPause(shown = left);
    }
}
