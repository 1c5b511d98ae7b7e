using System.Globalization;
using System.Numerics;
using Vellmarch.Client.Lobby.Equipment;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Engine;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Gifts;

/// <summary>Parcels that wait for the player. A kind narrows the list, and then only that kind is taken at once.</summary>
public sealed partial class GiftContentPage : SectionPage
{
    private const int Everything = 0;

    private IReadOnlyList<GiftsListsObject> gifts = [];

    public override string URL => "/giftcontentpage/";

    protected override string Lesson => "OpenGiftPage";

    protected override string TitleCaption => "GiftBox";

    public void Show(IReadOnlyList<GiftsListsObject> box)
    {
        gifts = box;
        GiftCapLabel.Text = string.Create(CultureInfo.InvariantCulture, $"{box.Count} / {Caption.Get("GiftCap_Max")}");
        List();
    }

    /// <summary>Lets the chosen parcel open; the gift itself follows when the server has answered.</summary>
    public void Open() => parcel.Open();

    internal ParcelView Parcel => parcel;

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
