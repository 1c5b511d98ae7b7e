using Vellmarch.Session.Net;

namespace Vellmarch.Client.App;

/// <summary>
/// Gives players a way out from under a cover of the lobby that waits for a silent server. Requests that the player has made ask by
/// themselves; others, such as those that send the teams first, may also keep the player waiting.
/// </summary>
public sealed class CoverWatch : Component
{
    private double since;
    private bool hasAsked;

    protected override void OnEnabled() => since = Clock.RealTime;

    protected override void OnUpdate()
    {
        if (hasAsked && !Waiting.IsCovered)
            PatienceQuestion.TakeBack();
        hasAsked &= Waiting.IsCovered;
        if (!Waiting.IsCovered || !ServerUtil.IsBusy || PatienceQuestion.IsAsked)
            since = Clock.RealTime;
        if (Clock.RealTime - since <= Server.LongWait)
            return;
        hasAsked = true;
        PatienceQuestion.Ask();
    }
}
