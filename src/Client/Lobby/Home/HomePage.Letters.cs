using Vellmarch.Client.Stories;
using Vellmarch.Session.Net;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.Home;

/// <summary>Letters from devoted units, each with a story.</summary>
public sealed partial class HomePage
{
    private const int ManyLetters = 10;
    private const float FadeTime = 0.25f;

    private bool isClickDevotionPanel;

    private void ShowLetters()
    {
        if (ClientData.instance.userData is not { } account)
            return;
        bool hasLetter = account.devotionMsg != null
            && ClientData.GetMasterData()?.GetButtonSwitcher(devotionButton.Name)?.visiable != false;
        bool isNew = hasLetter && !devotionButton.Object.Active;
        devotionButton.SetShown(hasLetter);
        devotionCount.Count = account.devotionCount;
        devotionCount.Text = account.devotionCount >= ManyLetters && Caption.Get("ReceviedDecotionCount") is { Length: > 0 } many ? many
            : null;
        if (!isNew)
            return;
        devotionButton.Alpha = 0;
        devotionButton.FadeTo(1, FadeTime).With(Ease.OutCubic);
    }

    private void ClickDevotionPanel()
    {
        if (isClickDevotionPanel || ClientData.instance.userData?.devotionMsg is not { } message)
            return;
        isClickDevotionPanel = true;
        CoroutineHub.GetInstance().StartRoutine(openDevotionEvent(message));
    }

    /// <summary>Tells a letter. Only then does it leave the box, so that a game that closes meanwhile loses nothing.</summary>
    private IEnumerator openDevotionEvent(DevotionMsg message)
    {
        Reply<ReceiveDevotionMsg.Received> reply = new();
        try
        {
            yield return StoryTeller.Tell(message.eventName ?? "");
            ClientFlag.SetNew(message.eventName ?? "", false);
            yield return Server.Do(new ReceiveDevotionMsg { unitID = message.unitID, eventName = message.eventName }, reply);
        }
        finally
        {
            isClickDevotionPanel = false;
        }
        if (reply.Value is not { } received)
            yield break;
        if (ClientData.instance.userData is { } account)
        {
            (account.devotionMsg, account.devotionCount) = (received.result, received.devotionCount);
            ShowLetters();
        }
    }
}
