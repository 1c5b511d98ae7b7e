using Vellmarch.Client.Lobby.Profile;
using Vellmarch.Client.Lobby.Titles;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Home;

/// <summary>The player's name, level and money, at the upper edge of all pages of the lobby.</summary>
public sealed partial class TopStatePage : UIFramePage
{
    public override string URL => "/topstate/";

    protected override bool IsFrame => true;

    public void SetUserDataLabel()
    {
        NameLabel.Text = ClientData.instance.AvatarData?.name ?? "";
        if (ClientData.instance.userData is not { } account)
            return;
        UnitObject? leader = account.units?.FindAll(static unit => UnitDataObject.IsMyMainUnit(unit.id)).MaxBy(static unit => unit.GetLv());
        ShowLevel(leader);
        GoldLabel.Amount = account.gold;
        GemLabel.Amount = account.gem;
        KarmaLabel.Amount = account.karma;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        UIFrameManager.ins?.proxyList.AddRange(Object.GetAllBelow<ButtonController>(hiddenToo: true));
    }

    private void ShowLevel(UnitObject? leader)
    {
        if (leader is null || leader.GetExp() < 0)
            return;
        int gap = leader.GetLv() >= leader.GetMaxLv() ? 0 : leader.GetExpGapToNextLv(leader.GetLv());
        LvLabel.Text = Caption.Get("Level_short", $"{leader.GetLv()}");
        ExpLabel.Text = gap <= 0 ? "" : $"{Written(leader.GetExp())} / {Written(gap)}";
        // At the highest level the bar is full.
        ExpBar.Value = gap <= 0 ? 1 : (float)leader.GetExp() / gap;
    }

    private void ShowActionPoints()
    {
        if (ClientData.instance.userData is not { } account)
            return;
        int seconds = (int)ActionPoints.Remaining, now = account.GetAP(), limit = account.GetAPMax();
        APCounterLabel.Text = Counted(seconds);
        APCounterLabel.SetShown(now < limit);
        APLabel.Text = $"{now} / {limit}";
        APBar.Value = limit <= 0 ? 1 : (float)now / limit;
    }

    // ---- Buttons

    private static void OpenProfile() => UIFrameManager.GoURL(UserProfilePage.Address);

    private void APPotionAction() => UIFrameManager.GoURL("/aprecoverpage");

    /// <summary>Opens the titles, since they bring gems, and no shop sells them.</summary>
    private void GoGemShop() => UIFrameManager.GoURL(AchievementTitlePage.Address);

    private void GoKarmaShop()
    {
        if (Caption.Get("karma_shop_shortcut") is { Length: > 0 } address)
            UIFrameManager.GoAside(address);
    }
}
