namespace Vellmarch.Client.Lobby.Older;

/// <summary>The base of the windows for bells, for the older lobby.</summary>
public abstract class GachaPanel : OlderWindow
{
    protected const float Inside = 724;

    protected override Panel BuildWindow() => MakeWindow("window", "Bells_title", Inside, 540);
}
