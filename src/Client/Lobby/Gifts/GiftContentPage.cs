using System.Collections;
using System.Globalization;
using System.Numerics;
using Vellmarch.Client.Audio;
using Vellmarch.Client.Lobby.Equipment;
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
    private const int Everything = 0;

    private IReadOnlyList<GiftsListsObject> gifts = [];
    private bool isTaking;

    public override string URL => "/giftcontentpage/";

    protected override string Lesson => "OpenGiftPage";

    protected override string TitleCaption => "GiftBox";

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        CoroutineHub.GetInstance().StartRoutine(Load());
    }

    private IEnumerator Load()
    {
        Reply<List<GiftsListsObject>> reply = new();
        yield return Server.Do(new ListGifts(), reply);
        if (reply.IsGood)
            Show(reply.Value!);
    }

    private void Show(IReadOnlyList<GiftsListsObject> box)
    {
        gifts = box;
        GiftCapLabel.Text = string.Create(CultureInfo.InvariantCulture, $"{box.Count} / {Caption.Get("GiftCap_Max")}");
        List();
    }

    private void TakeOne()
    {
        if (list.Current is { giftID: { } id })
            Begin(opensParcel: true, new GetGift { giftID = id });
    }

    private void TakeAll()
    {
        int kind = kinds.CurrentChoice.Value;
        if (kind == Everything)
            Begin(opensParcel: false, new GetAllGifts());
        else
            Begin(opensParcel: false, [.. Words[kind - 1].Select(static word => new GetAllGiftByCategory { category = word })]);
    }

    private void Dismiss()
    {
        if (list.Current is not { giftID: { } id } gift)
            return;
        BaseLobbyMode.OpenMsg(
            Caption.Get("Gift_letGo"), Caption.Get("Gift_letGoAsk", gift.What.Title, dismiss.Text),
            _ => Begin(opensParcel: false, new DismissGiftUnit { giftID = id }), _ => { });
    }

    private void Begin(bool opensParcel, params Request<giftResult>[] requests)
    {
        if (isTaking)
            return;
        ButtonSFX.Ok();
        isTaking = true;
        CoroutineHub.GetInstance().StartRoutine(Take(opensParcel, requests));
    }

    /// <summary>Gifts without room stay in the box, and the player is told so.</summary>
    private IEnumerator Take(bool opensParcel, Request<giftResult>[] requests)
    {
        int left = 0;
        bool isGood = true;
        foreach (Request<giftResult> request in requests)
        {
            Reply<giftResult> reply = new();
            yield return Server.Do(request, reply);
            isGood &= reply.IsGood;
            left += reply.Value?.unitAddFail?.Count ?? 0;
        }
        if (left > 0)
            Notice.Show(Caption.Get("Gift_noRoomYet"));
        else if (isGood && opensParcel)
        {
            parcel.Open();
            yield return Wait.Seconds(ParcelView.End);
        }
        yield return BaseLobbyMode.instance?.UpdateUserData(force: true, teamUseClient: true, updateGuildBuild: false, getNotice: false);
        yield return Load();
        isTaking = false;
    }

    private void List()
    {
        SignChip kind = kinds.CurrentChoice;
        list.Records = [.. gifts.Where(gift => kind.Value == Everything || Words[kind.Value - 1].Contains(gift.gift?.type))];
        takeAll.Text = Caption.Get(kind.Value == Everything ? "Gift_takeAll" : "Gift_takeKind", Caption.Get(kind.Caption).ToLowerInvariant());
        takeAll.Enabled = allButUnit.Enabled = list.Records.Count > 0;
        list.Choose(list.Records.Take(1));
    }

    private void ShowChosen()
    {
        pane.SetShown(list.Current is not null);
        if (list.Current is not { } gift)
            return;
        Thing what = gift.What;
        parcel.Show(what);
        (title.Text, message.Text, sender.Text) = (what.Amount > 1 ? $"{what.Title}  x{what.Amount:N0}" : what.Title, gift.message ?? "", gift.from ?? "");
        int karma = what.Type == "unit" ? ClientData.GetUnitData(what.Id)?.GetKP(1, 0) ?? 0 : 0;
        dismiss.SetShown(karma > 0);
        (take.Width, take.Position) = karma > 0 ? (288, new Vector2(64, Frame.FootLine)) : (ListAndSheet.TextWidth, new Vector2(0, Frame.FootLine));
        dismiss.Text = $"{karma}";
    }
}
