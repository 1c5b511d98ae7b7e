using System.Collections;
using System.Globalization;
using System.Numerics;
using Vellmarch.Client.Lobby.Account;
using Vellmarch.Client.Lobby.Equipment;
using Vellmarch.Client.Ui.Overlays;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Data;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Deploy;

/// <summary>Gives back action points. The bar shows at once what a choice would bring, and whether it is enough for what comes next.</summary>
public sealed partial class APRecoverPage : LobbyPanel
{
    private const int Gems = 3, WholeTank = 2;

    private int chosen = -1, wanted, needAP;
    private string before = "";

    public override string URL => "/aprecoverpage";

    private static UserDataObject Account => ClientData.instance.userData ?? new UserDataObject();

    /// <param name="param">May name the page that lies below, and the points that are wanted. Otherwise a full lamp is.</param>
    public override void OnOpen(string[] param)
    {
        before = param.ElementAtOrDefault(2) ?? "";
        wanted = int.TryParse(param.ElementAtOrDefault(3), NumberStyles.None, CultureInfo.InvariantCulture, out int need) ? need : 0;
        needAP = wanted > 0 ? wanted : Account.GetAPMax();
        chosen = -1;
        base.OnOpen(param);
        Refresh();
    }

    /// <summary>How much there is of something that can be used; nothing for too few gems.</summary>
    private static int Owned(int choice) => choice < Gems ? ClientData.instance.GetItemNum(choice)
        : Account.gem >= Refill.Gems ? Account.gem : 0;

    /// <summary>What one of it holds: the tables tell of the items, and gems fill the tank.</summary>
    private static int PointsIn(int choice) => choice >= WholeTank ? Account.GetAPMax() : ClientData.GetItemData(choice)?.basicValue ?? 0;

    /// <summary>What so many would bring now.</summary>
    private static int Gain(int choice, int count) => (int)Refill.Gain(Account.GetAP(), PointsIn(choice) * count, Account.GetAPMax());

    private void Refresh()
    {
        bool hasAny = false;
        for (int i = 0; i < itemUnits.Length; i++)
        {
            int choice = i, owned = Owned(i);
            hasAny |= owned > 0;
            itemUnits[i].SetShown(owned > 0);
            itemUnits[i].Setup(i == Gems ? "gem" : "item", i == Gems ? 0 : i, $"+{Gain(i, 1)}", owned);
            itemUnits[i].Clicked = () => Choose(choice);
            itemUnits[i].IsChosen = i == chosen;
        }
        if (hasAny && (chosen < 0 || Owned(chosen) == 0))
        {
            Choose(Enumerable.Range(0, itemUnits.Length).First(static choice => Owned(choice) > 0));
            return;
        }
        int[] shown = [.. Enumerable.Range(0, itemUnits.Length).Where(static choice => Owned(choice) > 0)];
        for (int i = 0; i < shown.Length; i++)
            itemUnits[shown[i]].Position = new Vector2((i - (shown.Length - 1) / 2f) * CardStep, -8);
        noItemTip.SetShown(!hasAny);
        goShopButton.SetShown(!hasAny);
        confirmButton.SetShown(hasAny);
        amount.SetShown(hasAny && chosen < WholeTank);
        amount.Most = hasAny ? Math.Min(Owned(chosen), Refill.MostUseful(Account.GetAP(), PointsIn(chosen), Account.GetAPMax())) : 1;
        Count();
    }

    private void Choose(int choice)
    {
        chosen = choice;
        Refresh();
        amount.Value = wanted > 0 ? Refill.MostUseful(Account.GetAP(), PointsIn(choice), wanted) : 1;
    }

    private void Count()
    {
        int count = chosen >= WholeTank ? 1 : amount.Value;
        ShowPoints(Account.GetAP(), chosen < 0 ? 0 : Gain(chosen, count), Account.GetAPMax(), wanted);
        confirmButton.Text = chosen == Gems ? Caption.Get("APRecover_useGems", $"{Refill.Gems}") : Caption.Get("APRecover_use", $"{count}");
        confirmButton.Enabled = chosen >= 0 && Gain(chosen, count) > 0;
    }

    /// <summary>What fills the whole lamp is dear, so it is asked about.</summary>
    private void UseItem()
    {
        if (chosen < WholeTank)
            StartOnce("use", Commit());
        else
            BaseLobbyMode.OpenMsg(
                Caption.Get("ConfirmItemUseTitle"),
                chosen == Gems ? Caption.Get("APRecoverMessageGems", $"{Refill.Gems}")
                    : Caption.Get("APRecoverMessageContent", ClientData.instance.GetAnyName("item", chosen)),
                _ => StartOnce("use", Commit()), null);
    }

    private IEnumerator Commit()
    {
        bool isUsed = false;
        if (chosen == Gems)
        {
            Reply<string> reply = new();
            yield return Server.Do(new UseGemToRecoveryAP(), reply);
            isUsed = reply.IsGood;
            yield return AccountRefresh.AfterOrder();
        }
        else
        {
            yield return ItemUse.Run(chosen, chosen >= WholeTank ? 1 : amount.Value, ItemTarget.None, used => isUsed = used);
        }
        if (isUsed && Account.GetAP() >= needAP)
            Close();
        else
            Refresh();
    }

    private void GoShop()
    {
        Close();
        // The last page before a battle lies over all sections, and would hide the market.
        UIFrameManager.GetPage<DeployPage>()?.Close();
        if (before != "")
            UIFrameManager.CloseURL($"/{before}/");
        UIFrameManager.CloseURL(UIFrameManager.activePage?.positionURL);
        UIFrameManager.GoURL("/shoppage/item");
    }

    /// <param name="has">The points that there are.</param>
    /// <param name="gain">What the choice would bring.</param>
    /// <param name="wanted">What the next stage takes; 0 for nothing.</param>
    private void ShowPoints(int has, int gain, int most, int wanted)
    {
        (points.Value, points.After) = (has / (float)most, (has + gain) / (float)most);
        now.Text = Caption.Get("APRecover_now", $"{has}", $"{most}");
        after.Text = gain > 0 ? Caption.Get("APRecover_then", $"{has + gain}") : has >= most ? Caption.Get("error_APFull") : "";
        enough.SetShown(wanted > 0);
        need.SetShown(wanted > 0);
        float place = points.Position.X + points.Width * (Math.Min(1, wanted / (float)most) - 0.5f);
        need.Text = Caption.Get("APRecover_need", $"{wanted}");
        (enough.Position, need.Position) = (new Vector2(place, 163), new Vector2(Math.Min(place, (Inside - need.Width) / 2), 182));
    }
}

/// <summary>One way to get action points, and how many of it there are.</summary>
public sealed class APRecoverCard : Slip
{
    private readonly GoodsFrame itemObj;
    private readonly Label nameLabel, gain, owned;

    public APRecoverCard()
    {
        (Width, Height) = (160, 186);
        Children.Add(itemObj = new GoodsFrame { Name = "icon", Width = 78, Height = 78, Position = new Vector2(0, 40) });
        Children.Add(nameLabel = new Label
        {
            Name = "name", Style = Lettering.Subheading.At(18).In(Palette.Ink), Width = 146, Align = new Vector2(0.5f, 0.5f),
            Position = new Vector2(0, -16),
        });
        Children.Add(gain = new Label
        {
            Name = "gain", Style = Lettering.Strong.In(Palette.Pine), Position = new Vector2(0, -42),
        });
        Children.Add(owned = new Label { Name = "owned", Style = Lettering.Small, Position = new Vector2(0, -68) });
    }

    /// <param name="type">"item", or "gem".</param>
    public void Setup(string type, int id, string brings, int count)
    {
        itemObj.ShowGoods(type, id);
        (nameLabel.Text, gain.Text) = (ClientData.instance.GetAnyName(type, id), brings);
        owned.Text = Caption.Get("APRecover_owned", count.ToString("N0", CultureInfo.InvariantCulture));
    }
}
