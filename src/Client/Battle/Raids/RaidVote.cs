using Vellmarch.Battle;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Battle.Raids;

/// <summary>Asks the host after a defeat whether all try again, and shows the others how long they have to wait for the decision.</summary>
/// <param name="roomUID">The room of the raid.</param>
public sealed class RaidVote(SceneController stage, MultiplayController shared, string roomUID) : Component
{
    private RaidRetryWindow? window;
    private string? asked;
    private bool isAnswered, isAsking;

    private static UserDataObject Own => ClientData.instance.userData!;

    /// <summary>The players who get up again.</summary>
    private List<MultiPlayUserData> Players => shared.Battle.Settings.playerData.FindAll(player => !shared.Battle.HasLeft(player.UID));

    protected override void OnUpdate()
    {
        if (!stage || !shared.Battle.IsOver || shared.IsGivenUp || shared.IsCutOff)
        {
            CloseWindow();
            Destroy();
            return;
        }
        // When the host leaves, the next one has to decide, at a price that may be lower.
        if (asked != shared.tokenHolderUID)
            LetDecide(asked = shared.tokenHolderUID);
        window?.TellWhoDecides(shared.IsHolderAway);
        window?.Tick(shared.TimeLeft, shared.Vote);
    }

    private void LetDecide(string? host)
    {
        CloseWindow();
        Object.Scene!.Add(window = new RaidRetryWindow());
        Pointer.RestForSurprise();
        (isAnswered, bool isMine) = (false, host == Own.UID);
        List<MultiPlayUserData> players = Players;
        int place = players.FindIndex(player => player.UID == host);
        window.Show(
            [.. players.Select(player => (UnitOf(player), player.avatarData))], place,
            isMine ? "" : players.ElementAtOrDefault(place)?.avatarData?.name ?? "");
        Goods price = Goods.Gem(RaidRules.PriceOfRetry(players.Count));
        bool isShort = isMine && !price.IsHeld;
        (window.Retry.IsShort, window.Retry.Enabled) = (isShort, isMine && !isShort);
        window.Retry.Clicked = () => AskToPay(price);
        window.Leave.Clicked = isMine ? AskToGiveUp : AskToLeave;
    }

    private int UnitOf(MultiPlayUserData player) =>
        shared.Battle.Settings.units.Find(unit => unit.ownerUID == player.UID)?.ID ?? -1;

    private IEnumerator TryAgain()
    {
        // The time may have run out while the question was open.
        if (isAnswered || !shared.IsMyTurn)
            yield break;
        isAnswered = shared.IsPaying = true;
        ButtonSFX.Ok();
        int tries = shared.Battle.Retries;
        Reply<ContinueRaidResult> reply = new();
        yield return Server.Do(new ContinueRaid { roomUID = roomUID, continueNum = tries + 1 }, reply);
        shared.IsPaying = false;
        if (reply.Value is { } paid)
        {
            OwnedGoods.SetAnyNum("gem", 0, paid.gem);
            shared.Retry(1);
            yield break;
        }
        shared.Retry(-1);
    }

    /// <summary>Whoever clicked on the field until the window came may click on for a while.</summary>
    private void AskToPay(Goods price) => Ask(
        (yes, no) => MessageBox.instance?.ShowPrice(Caption.Get("Battle_tryAgain"), StageEnding.PriceInWords(price), yes, no),
        () => StartOnce("answer", TryAgain()));

    /// <summary>Asks the host first if others wait, since the raid ends for all of them.</summary>
    private void AskToGiveUp()
    {
        if (shared.TimeLeft is null)
            GiveUp();
        else
            AskToGo("Raid_homeAsk", GiveUp);
    }

    /// <summary>Asks the others too, since they could also wait for the host.</summary>
    private void AskToLeave() => AskToGo("Raid_retreat", LeaveOthers);

    private void AskToGo(string question, Action leave)
    {
        if (MessageBox.instance is { } box)
            Ask((yes, no) => box.ShowLoss(Caption.Get("Battle_goHome"), Caption.Get(question), yes, no), leave);
        else
            leave();
    }

    /// <param name="show">Shows the question, with what Yes and No do.</param>
    private void Ask(Action<Action, Action> show, Action agree)
    {
        isAsking = true;
        show(() =>
        {
            isAsking = false;
            agree();
        }, () => isAsking = false);
    }

    private void GiveUp()
    {
        if (isAnswered)
            return;
        isAnswered = true;
        shared.Retry(-1);
    }

    private void LeaveOthers()
    {
        CloseWindow();
        Destroy();
        stage.Ending.Retreat();
    }

    /// <summary>Closes the window, and the question if it is still open.</summary>
    private void CloseWindow()
    {
        if (isAsking)
            MessageBox.instance?.Close();
        isAsking = false;
        window?.Destroy();
    }
}
