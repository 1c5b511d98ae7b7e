using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>The requests that improve the weapon. The page updates with the account.</summary>
public sealed partial class WeaponDetailPage
{
    private static WorkPrice ResetPrice => Armory.PriceOf(ClientData.GetConstValue(ConstDesignTable.ConstID.ResetReformCostID));

    private static bool CanPay(WorkPrice price) => Goods.Gem(price.Gems).IsHeld;

    private void ToggleLock()
    {
        if (thing?.Weapon is not { uuid: { } uuid } weapon)
            return;
        Armory.Order(new LockWeapon { weaponUID = uuid, @lock = !weapon.locked });
    }

    // ---- Reforms

    private void Reform()
    {
        if (thing is not { Weapon: { uuid: { } uuid } weapon, Design: { } design } || reformChoice < 0)
            return;
        int property = design.GetBaseTypes()[reformChoice];
        int before = ValueOf(thing, property);
        ReformWeapon order = new() { weaponUID = uuid, attrIdx = reformChoice, unitID = thing.Bearer };
        WorkPrice price = Armory.PriceOf(design.GetForgeCost(weapon.reform?.Count ?? 0));
        AskToPay(price, "Reform_do", () => Armory.Order(order, _ =>
        {
            ChooseReform(NoChoice);
            if (Armory.Find(uuid) is { } better)
                Celebrate("Done_reform", GainOf(property, ValueOf(better, property) - before), "Anvil", better);
        }));
    }

    private void AskToReset()
    {
        if (thing?.Weapon?.uuid is not { } uuid)
            return;
        ButtonSFX.Ok();
        WorkPrice price = ResetPrice;
        string text = Caption.Get("Reform_resetAsk", Armory.PriceInWords(Armory.GoodsOf(price)));
        if (price.Gems > 0)
            text += " " + Caption.Get("Work_gems", Written(price.Gems));
        ResetReform order = new() { weaponUID = uuid, unitID = thing.Bearer };
        Message.AskLoss(Caption.Get("Reform_reset"), text, () => Armory.Order(order, _ =>
        {
            ChooseReform(NoChoice);
            if (Armory.Find(uuid) is { } bare)
                Celebrate("Done_reset", "", "Anvil", bare);
        }));
    }

    // ---- Enchantments

    private void ChooseSlot(int slot)
    {
        if (thing?.Weapon?.pending is not null)
            return;
        // Charms are cast in order: an empty place further on means the first one.
        enchantId = Math.Min(slot, thing?.Weapon?.enchant?.Count ?? 0);
        ShowView(tabs.Current);
    }

    private void ChooseCast(int choice)
    {
        // The former enchantment cannot be chosen when there was none.
        if (Choices[choice].type != 0)
            ChooseEnchantment(choice);
    }

    private void CastOrKeep()
    {
        if (thing?.Weapon?.pending is null)
            Cast(1);
        else
            Keep();
    }

    private void Cast(int times)
    {
        if (thing is not { Weapon: { uuid: { } uuid } weapon, Design: { } design })
            return;
        EnchantData former = weapon.enchant?.ElementAtOrDefault(enchantId) ?? new EnchantData();
        EnchantWeapon order = new() { weaponUID = uuid, enchantIdx = enchantId, unitID = thing.Bearer, times = times };
        AskToPay(Armory.PriceOf(design.replace_cost, times), times > 1 ? "Enchant_ten" : "Enchant_once", () => Armory.Order(order, answer =>
        {
            if (Armory.Find(uuid) is not { Weapon: { } charmed } enchanted || answer is null)
                return;
            // Servers of earlier versions keep the choice to themselves.
            charmed.pending ??= new PendingEnchantment { slot = answer.idx, former = former, rolls = answer.enchant };
            // The player may have gone on to another weapon before the answer came: lead back, since the choice is still to be made.
            if (thing?.Weapon?.uuid != uuid && this.IsShown())
                Setup(enchanted, Enchantments);
            else
                ChooseEnchantment(NoChoice);
        }));
    }

    private void Keep()
    {
        if (thing?.Weapon?.uuid is not { } uuid || Choices.ElementAtOrDefault(kept) is not { } chosen)
            return;
        bool isNew = kept > 0;
        Choose(kept, _ =>
        {
            ChooseEnchantment(NoChoice);
            if (isNew && Armory.Find(uuid) is { } better)
                Celebrate("Done_enchant", GainOf(chosen.type, chosen.value), "Creation", better);
        });
    }

    /// <summary>Keeps what is in the weapon: the former enchantment, or the best of the new ones where there was none.</summary>
    private void GiveUpCast()
    {
        if (thing?.Weapon is { pending: { } open, enchant: { } slots })
            Choose(open.Choices.FindIndex(one => (one.type, one.value) == (slots[open.slot].type, slots[open.slot].value)));
    }

    private void Choose(int choice, Action<RevertEnchant.Answer?>? done = null) => Armory.Order(
        new RevertEnchant { weaponUID = thing!.Weapon!.uuid!, revertIdx = choice, unitID = thing.Bearer, seen = Choices[choice] }, done);

    // ---- Jewels

    private void ChooseSocket(int socket)
    {
        embedId = socket;
        ShowView(tabs.Current);
    }

    private void ChooseGlass(Thing jewel)
    {
        glass = jewel.Id;
        ShowView(tabs.Current);
    }

    private void SetIn()
    {
        if (thing is not { Weapon: { uuid: { } uuid } weapon, Design: { } design } || embed.Chosen is not { Jewel: not null } jewel)
            return;
        Goods[] price = [.. (design.addJewelryPay ?? []).Skip(embedId).Take(1).Select(static pay => pay.Goods)];
        AddJewelry order = new() { weaponUUID = uuid, jewelryID = jewel.Id, slotIdx = embedId };
        Message.AskPrice(
            jewel.Title, Caption.Get("Work_ask", Armory.PriceInWords(price)) + AboutSkill(weapon, jewel.Id),
            () => Armory.Order(order, _ => Celebrate("Done_jewel", JewelView.GainOf(jewel.Id), "DiamondStone", jewel)));
    }

    /// <summary>Names the skill that a jewel would replace by its own; "" if there is none.</summary>
    private string AboutSkill(WeaponObject weapon, int jewel)
    {
        List<int> filled = [.. Enumerable.Range(0, Math.Max(embedId + 1, weapon.jewelry?.Count ?? 0))
            .Select(socket => socket == embedId ? jewel : weapon.jewelry?.ElementAtOrDefault(socket) ?? 0)];
        int now = weapon.skill, then = new WeaponObject { OwnSkill = weapon.OwnSkill, jewelry = filled }.skill;
        return now < 0 || now == then ? "" : "\n" + Caption.Get("Jewel_replaces", Goods.Skill(then).Name, Goods.Skill(now).Name);
    }

    private void AskToTakeOut()
    {
        if (thing is not { Weapon: { uuid: { } uuid } weapon, Design: { } design } )
            return;
        int jewel = weapon.jewelry?.ElementAtOrDefault(embedId) ?? 0;
        ButtonSFX.Ok();
        Goods[] price = [.. (design.removeJewelryPay ?? []).Skip(embedId).Take(1)
            .Select(static pay => pay.Goods)];
        RemoveJewelry order = new() { weaponUUID = uuid, slotIdx = embedId };
        Message.AskPrice(
            Caption.Get("Jewel_remove"),
            Caption.Get("Jewel_removeAsk", Goods.Item(jewel).Name, Armory.PriceInWords(price)),
            () => Armory.Order(order, _ => Celebrate("Done_takeOut", "", "DiamondStone", new Thing(Goods.Item(jewel)))));
    }

    // ---- Payment

    /// <summary>Asks before the player pays for work, and tells how many gems replace missing goods.</summary>
    private static void AskToPay(WorkPrice price, string title, Action yes)
    {
        ButtonSFX.Ok();
        string text = Caption.Get("Work_ask", Armory.PriceInWords(Armory.GoodsOf(price)));
        if (price.Gems > 0)
            text += " " + Caption.Get("Work_gems", Written(price.Gems));
        Message.AskPrice(Caption.Get(title), text, yes);
    }

    private static int ValueOf(Thing weapon, int property) =>
        WeaponAttributes.GetTotal(weapon.Weapon!, weapon.Design, ClientData.GetJewelryData).GetValueOrDefault(property);

    internal static string GainOf(int property, int value) => $"{Caption.GetUnitProp(property)} +{Written(value)}";

    private static void Celebrate(string words, string gain, string sign, Thing what) =>
        Triumph.Celebrate(new TriumphLook(Caption.Get(words), gain, sign, Palette.Marigold, what));
}
