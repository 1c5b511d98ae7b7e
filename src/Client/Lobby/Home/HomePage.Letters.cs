using System.Collections;
using Vellmarch.Client.Stories;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Data;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.Home;

/// <summary>Letters from devoted companions: each brings a story.</summary>
public sealed partial class HomePage
{
    private const int MostTries = 3, ManyLetters = 10;
    private const float RetryAfter = 0.5f, FadeTime = 0.25f;

    private bool isClickDevotionPanel;

    /// <summary>What the server answers when a letter is opened.</summary>
    private sealed class ReceiveDevotionRes
    {
        public string? errorMsg { get; set; }

        /// <summary>The next letter.</summary>
        public DevotionMsg? result { get; set; }

        public int devotionCount { get; set; }
    }

    private void OpenDevotionPanel(UserDataObject account)
    {
        bool isNew = account.devotionMsg != null && !devotionButton.Object.Active;
        devotionButton.SetShown(account.devotionMsg != null);
        devotionCount.Count = account.devotionCount;
        devotionCount.Text = account.devotionCount >= ManyLetters && Caption.Get("ReceviedDecotionCount") is { Length: > 0 } many ? many : null;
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

    private IEnumerator openDevotionEvent(DevotionMsg message)
    {
        BaseLobbyMode.OpenConnectingPage();
        Reply<ReceiveDevotionMsg.Received> reply = new();
        for (int tries = 1; ; tries++)
        {
            yield return Server.AskQuietly(new ReceiveDevotionMsg { unitID = message.unitID }, reply);
            if (!reply.IsDisconnect || tries == MostTries)
                break;
            Log.Warning($"ReceiveDevotionMsg Failed! (Error Code: {reply.Result})");
            yield return Wait.Seconds(RetryAfter);
            reply.Init();
        }
        BaseLobbyMode.CloseConnectingPage();
        isClickDevotionPanel = false;
        ReceiveDevotionRes? received = ClientData.Read<ReceiveDevotionRes>(reply);
        if (received is null || !string.IsNullOrEmpty(received.errorMsg))
        {
            string reason = Caption.Get(received?.errorMsg ?? reply.Result);
            BaseLobbyMode.OpenMsg(Caption.Get("Error"), reason == "" ? Caption.Get("UnkownError") : reason, null);
            yield break;
        }
        if (ClientData.instance.userData is { } account)
        {
            (account.devotionMsg, account.devotionCount) = (received.result, received.devotionCount);
            OpenDevotionPanel(account);
        }
        yield return EventMode.Play(message.eventName ?? "");
        BaseLobbyMode.instance?.TriggerEventEnd();
    }
}
