namespace Vellmarch.Client.Lobby.Social;

/// <summary>The pause after a post, which the button of a chat counts down.</summary>
/// <param name="over">Called at its end, since there may be replies by then.</param>
public sealed class TalkPause(TalkPane talk, Action over) : Component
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
        if (left == 0 && shown > 0)
            over();
        talk.ShowPause(shown = left);
    }
}
