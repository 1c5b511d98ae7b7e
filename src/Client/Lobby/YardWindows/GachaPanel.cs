namespace Vellmarch.Client.Lobby.YardWindows;

/// <summary>The base of the windows for bells, in the yard.</summary>
public abstract class GachaPanel : YardWindow
{
    protected const float Inside = 724;

    protected override string Lesson => "OpenGacha";

    protected override Panel BuildWindow() => MakeWindow("window", "Bells_title", Inside, 540);
}
