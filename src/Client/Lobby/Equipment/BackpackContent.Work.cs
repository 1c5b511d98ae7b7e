using Vellmarch.Client.Lobby.Account;
using Vellmarch.Client.Lobby.Legions;
using Vellmarch.Client.Lobby.Units;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>The actions for each kind of thing.</summary>
public sealed partial class BackpackContent
{
    private static UserDataObject Account => ClientData.instance.userData ?? new UserDataObject();

    /// <summary>Offers the item's action: using it here, going to the page where it is used, or none.</summary>
    private void ShowItem(Thing thing, ItemDataObject item, int counted)
    {
        switch (item.Effect)
        {
            case ItemEffect.None or ItemEffect.EncouragesLegion:
                note.Text = Caption.Get("error_cannot_use_this_item");
                return;
            case ItemEffect.ImprovesSkill:
                Offer(main, "Backpack_toSkills", "BookOpenPageVariant", static () => UIFrameManager.GoAside(ArmoryPage.Address + "skill"));
                return;
        }
        if (PurposeOf(item) is { } purpose)
        {
            OfferBearer(purpose);
            return;
        }
        if (item.Effect == ItemEffect.BringsLegionPoints && ClientData.Legion.legionStatus is null)
            CoroutineHub.GetInstance().StartOnce("march points", LegionWar.FetchStatus());
        Offer(main, "Backpack_use", "HandOkay", () => UseItem(thing), WhyNot(item));
        count.Most = Math.Min(thing.Amount, Math.Min(item.MostAtOnce, MostOfUse(item)));
        count.Value = counted;
        count.SetShown(main.Enabled && count.Most > 1);
    }

    /// <summary>The choice of a unit for the item; null for items that are not used on units.</summary>
    internal static Purpose? PurposeOf(ItemDataObject item) => item.Effect switch
    {
        ItemEffect.TeachesUnit => Purposes.Growth("/unitupgradepage/"),
        ItemEffect.TunesUnit => Purposes.Growth("/unittemperamentpage/"),
        ItemEffect.BringsTalentPoints or ItemEffect.GivesTalentsBack or ItemEffect.ClearsTalents => Purposes.Growth("/devotionpage/"),
        ItemEffect.BreaksLimit => Purposes.LimitKey(item.id),
        _ => null,
    };

    private void OfferBearer(Purpose purpose) => Offer(
        main, "Backpack_who", "AccountSearch", () => SelectListPage.Open(purpose),
        purpose.HasAnybody ? "" : Caption.Get("BreakLimitKeyNoTarget"));

    /// <summary>The reason why the server would refuse the item; "" for none.</summary>
    private static string WhyNot(ItemDataObject item) => item.Effect switch
    {
        ItemEffect.BringsActionPoints when Account.GetAP() >= Account.GetAPMax() => Caption.Get("error_APFull"),
        ItemEffect.BringsLegionPoints when ClientData.Legion.legionStatus?.legionPoint
            >= ClientData.GetConstValue(ConstDesignTable.ConstID.LegionPointLimit) => Caption.Get("error_LegionPointFull"),
        ItemEffect.BringsTheme when Account.themesState?
            .Exists(theme => theme.id == item.basicValue) == true => Caption.Get("error_ThemeOwned"),
        _ => "",
    };

    /// <summary>The most of an item that is useful at once, since action points above the limit would be lost.</summary>
    private static int MostOfUse(ItemDataObject item) =>
        item.Effect == ItemEffect.BringsActionPoints
            ? Refill.MostUseful(Account.GetAP(), item.basicValue, Account.GetAPMax())
            : int.MaxValue;

    private void UseItem(Thing thing) => ItemUse.Ask(thing.Id, count.IsShown() ? count.Value : 1, ItemTarget.None);

    // ---- Jewels

    /// <summary>Opens the best weapon with a free socket for the jewel. The arrows lead to the others.</summary>
    private void ChooseWeapon(JewelryDataObject jewel)
    {
        Thing[] fitting = [.. Armory.Weapons.Where(weapon => weapon.FreeSocketFor(jewel) >= 0)
            .OrderByDescending(static weapon => weapon.Stars).ThenByDescending(static weapon => weapon.Level)];
        if (fitting.Length > 0)
            WeaponDetailPage.Open(fitting[0], fitting, WeaponDetailPage.Jewels, jewel: jewel.itemID);
    }

    private void GoJewelryEmbedPage()
    {
        if (Armory.Find(shown.SetIn?.uuid) is { } weapon)
            WeaponDetailPage.Open(weapon, [weapon], WeaponDetailPage.Jewels, socket: shown.Socket);
    }

    private void UpgradeItem(JewelryDataObject next, Goods[] costs)
    {
        Thing better = new(Goods.Item(next.itemID));
        LvUpJewelry order = new() { jewelryID = shown.Id };
        Message.AskPrice(
            Caption.Get("ConfirmUpgradeJewelryTitle"), Caption.Get("ConfirmUpgradeJewelryMsg", Armory.PriceInWords(costs), better.Title),
            () => Orders.Send(
                order, _ => Triumph.Celebrate(new(Caption.Get("Done_melt"), better.Title, "Fire", Palette.Marigold, better))),
            null);
    }

    // ---- Skills

    private void UpgradeSkill() => SkillUpgradePage.Open(shown.Id, [.. neighbours.Select(static skill => skill.Id)]);

    private void EquipSkill() => SelectListPage.Open(Purposes.Learner(shown.Id));
}
