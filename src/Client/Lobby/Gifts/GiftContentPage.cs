using System.Collections;
using System.Globalization;
using System.Numerics;
using Vellmarch.Client.Audio;
using Vellmarch.Client.Lobby.Bells;
using Vellmarch.Client.Lobby.Equipment;
using Vellmarch.Client.Lobby.News;
using Vellmarch.Client.Ui.Overlays;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Engine;
using Vellmarch.Session.Data;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Requests;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Gifts;

/// <summary>Parcels that wait for the player. A kind narrows the list, and then only that kind is taken at once.</summary>
public sealed partial class GiftContentPage : SectionPage
{
    private const string Ok = "ok", NewGift = "newGift";
    private const int Everything = 0, Companions = 1, Rare = 4;

    /// <summary>In what order the parcels can lie there. The server sends the newest first.</summary>
    private static readonly (string Caption, Func<IEnumerable<GiftsListsObject>, IEnumerable<GiftsListsObject>> Sort)[] Orders =
    [
        ("Gift_newest", static gifts => gifts), ("Gift_oldest", static gifts => gifts.Reverse()), ("Gift_rarest", static gifts => gifts.OrderByDescending(static gift => gift.What.Stars)),
    ];

    private bool isTaking;
    private int order;

    public override string URL => "/giftcontentpage/";

    protected override string Lesson => "OpenGiftPage";

    protected override string TitleCaption => "GiftBox";

    private static List<GiftsListsObject> Waiting => ClientData.instance.giftslistsObj ?? [];

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        CoroutineHub.GetInstance().StartRoutine(updateGiftList());
    }

    private IEnumerator updateGiftList()
    {
        Reply<List<GiftsListsObject>> reply = new();
        yield return Server.Do(new ListGifts(), reply);
        if (reply.Value is not { } box)
            yield break;
        ClientData.instance.giftslistsObj = box;
        GiftCapLabel.Text = Caption.Get("Gift_waiting", box.Count.ToString("N0", CultureInfo.InvariantCulture));
        openList();
        yield return ServerEvents.Commit(NewGift);
    }

    private void openList()
    {
        SignChip kind = kinds.CurrentChoice;
        list.Head.Order.Caption = Orders[order].Caption;
        list.Records = [.. Orders[order].Sort(Waiting.Where(gift => kind.Value == Everything || Words[kind.Value - 1].Contains(gift.gift?.type)))];
        takeAll.Text = Caption.Get(kind.Value == Everything ? "Gift_takeAll" : "Gift_takeKind", Caption.Get(kind.Caption).ToLowerInvariant());
        allButUnit.SetShown(kind.Value != Companions);
        letAllGo.SetShown(kind.Value == Companions);
        takeAll.Enabled = allButUnit.Enabled = list.Records.Count > 0;
        letAllGo.Enabled = list.Records.Any(IsCommon);
        list.Choose(list.Records.Take(1));
    }

    private void ChangeOrder(int next)
    {
        ButtonSFX.Switch();
        order = next % Orders.Length;
        openList();
    }

    // ---- Taking them in

    private void ReceiveGift()
    {
        if (list.Current is { giftID: { } id } gift)
            Begin(gift, new GetGift { giftID = id });
    }

    private void ReceiveAllGift()
    {
        int kind = kinds.CurrentChoice.Value;
        if (kind == Everything)
            Begin(null, new GetAllGifts());
        else
            Begin(null, [.. Words[kind - 1].Select(static word => new GetAllGiftByCategory { category = word })]);
    }

    private void Begin(GiftsListsObject? single, params Request<giftResult>[] requests)
    {
        if (isTaking)
            return;
        ButtonSFX.Ok();
        isTaking = true;
        CoroutineHub.GetInstance().StartRoutine(Receive(single, requests));
    }

    /// <summary>What has left the box was taken, whatever the answers said. Gifts without room stay there, and the player is told so.</summary>
    /// <param name="single">The one parcel that the player opens.</param>
    private IEnumerator Receive(GiftsListsObject? single, Request<giftResult>[] requests)
    {
        try
        {
            (Belongings before, List<GiftsListsObject> waited) = (Belongings.Now(), Waiting);
            List<string> weapons = [];
            int left = 0;
            foreach (Request<giftResult> request in requests)
            {
                Reply<giftResult> reply = new();
                yield return Server.Do(request, reply);
                left += reply.Value?.unitAddFail?.Count ?? 0;
                weapons.AddRange(reply.Value is { result: Ok, otherRes: { } made } ? made : []);
                if (single is null || left > 0 || reply.Value?.result != Ok)
                    continue;
                parcel.Open();
                yield return Wait.Seconds(ParcelView.End);
            }
            yield return Refresh();
            HashSet<string?> still = [.. Waiting.Select(static gift => gift.giftID)];
            GiftContent[] came = [.. waited.Where(gift => !still.Contains(gift.giftID)).Select(static gift => gift.gift).OfType<GiftContent>()];
            if (left > 0)
                TellWhatStays(single?.gift, before);
            // The parcel has shown anything else already.
            if (single is null || single.gift?.type is "unit" or "weapon")
                Reveal.Play(RewardEntry.Of(Together(came), before, weapons));
        }
        finally
        {
            isTaking = false;
        }
    }

    private IEnumerator Refresh()
    {
        yield return BaseLobbyMode.instance?.UpdateUserData(force: true, teamUseClient: true, updateGuildBuild: true, getNotice: true);
        yield return updateGiftList();
    }

    /// <summary>Hundreds of purses are one heap of gold.</summary>
    private static IEnumerable<GiftContent> Together(GiftContent[] came) =>
    [
        .. came.Where(static gift => gift.type is "unit" or "weapon"),
        .. came.Where(static gift => gift.type is not ("unit" or "weapon")).GroupBy(static gift => (gift.type, gift.value))
            .Select(static heap => new GiftContent { type = heap.Key.type, value = heap.Key.value, amount = heap.Sum(static gift => gift.amount) }),
    ];

    private static void TellWhatStays(GiftContent? gift, Belongings before)
    {
        if (gift is null)
        {
            Notice.Show(Caption.Get("Gift_noRoomYet"));
            return;
        }
        bool isCompanyFull = gift.type == "unit" && !before.Limits.ContainsKey(gift.value) && before.Limits.Count >= ClientData.instance.userData?.unitCap;
        string reason = gift.type == "weapon" ? "error_weaponBuyTooMuch" : isCompanyFull ? "error_unitBuyTooMuch" : gift.type == "unit" ? "ClaimGiftFailedUnit" : "";
        BaseLobbyMode.OpenMsg(Caption.Get("GiftBox"), $"{Caption.Get("ClaimGiftFailed")}\n{Caption.Get(reason)}".TrimEnd(), null);
    }

    // ---- Letting companions go

    private static int WorthOf(GiftsListsObject gift) => gift.gift?.type == "unit" ? ClientData.GetUnitData(gift.gift.value)?.GetKP(1, 0) ?? 0 : 0;

    private static bool IsCommon(GiftsListsObject gift) => gift.What is { Type: "unit", Stars: < Rare };

    private void Dismiss()
    {
        if (list.Current is { giftID: { } id } gift)
            AskToLetGo(Caption.Get("Gift_letGoAsk", gift.What.Title, dismiss.Text), new DismissGiftUnit { giftID = id });
    }

    private void DismissButSRUnit()
    {
        GiftsListsObject[] leaving = [.. Waiting.Where(IsCommon)];
        AskToLetGo(Caption.Get("DismissButRare", $"{leaving.Length}", $"{leaving.Sum(WorthOf):N0}"), new DismissButSRUnit());
    }

    private void AskToLetGo(string question, Request<giftResult> request)
    {
        ButtonSFX.Ok();
        BaseLobbyMode.OpenMsg(Caption.Get("Gift_letGo"), question, _ => CoroutineHub.GetInstance().StartRoutine(LetGo()), _ => { });

        IEnumerator LetGo()
        {
            int before = ClientData.instance.userData?.karma ?? 0;
            Reply<giftResult> reply = new();
            yield return Server.Do(request, reply);
            yield return Refresh();
            if (reply.Value?.result == Ok)
                Notice.Show(Caption.Get("TeamDismissReward", $"{ClientData.instance.userData?.karma - before:N0}"));
        }
    }

    private void ShowChosen()
    {
        pane.SetShown(list.Current is not null);
        if (list.Current is not { } gift)
            return;
        Thing what = gift.What;
        parcel.Show(what);
        (title.Text, message.Text, sender.Text) = (what.Amount > 1 ? $"{what.Title}  x{what.Amount:N0}" : what.Title, gift.message ?? "", gift.from ?? "");
        int karma = WorthOf(gift);
        dismiss.SetShown(karma > 0);
        (take.Width, take.Position) = karma > 0 ? (288, new Vector2(64, Frame.FootLine)) : (ListAndSheet.TextWidth, new Vector2(0, Frame.FootLine));
        dismiss.Text = $"{karma}";
    }
}
