using Vellmarch.Session.Storage;
using Vellmarch.Shared;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>The requests that improve the weapon. The page updates with the account.</summary>
public sealed partial class WeaponDetailPage
{
    private const string CastFlag = "CastCharms";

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
                Celebrate("Done_reform", property, ValueOf(better, property) - before, "Anvil", better);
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
        Message.AskLoss(
            Caption.Get("Reform_reset"), text, () => Armory.Order(order, _ => ChooseReform(NoChoice)));
    }

    // ---- Enchantments

    private void ChooseSlot(int slot)
    {
        if (cast.Count > 0)
            return;
        // Charms are cast in order: an empty place further on means the first one.
        enchantId = Math.Min(slot, thing?.Weapon?.enchant?.Count ?? 0);
        ShowView(tabs.Current);
    }

    private void ChooseCast(int choice)
    {
        // The former enchantment cannot be chosen when there was none.
        if (cast[choice].type == 0)
            return;
        ChooseEnchantment(cast, choice);
    }

    private void CastOrKeep()
    {
        if (cast.Count == 0)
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
        (Thing enchanted, int tab) = (thing, tabs.Current);
        AskToPay(Armory.PriceOf(design.replace_cost, times), times > 1 ? "Enchant_ten" : "Enchant_once", () => Armory.Order(order, answer =>
        {
            // The player may have gone on to another weapon before the answer came: lead back, since the choice is still to be made.
            if (thing?.Weapon?.uuid != uuid && this.IsShown())
                Setup(Armory.Find(uuid) ?? enchanted, tab);
            castOn = enchanted;
            ChooseEnchantment([former, .. answer?.enchant ?? []], NoChoice);
            ClientFlag.SetStr(CastFlag, Json.Write(new OpenChoice(uuid, enchantId, cast)));
            if (!this.IsShown())
                LeaveCast();
        }));
    }

    private void Keep()
    {
        if (thing?.Weapon?.uuid is not { } uuid || kept < 0)
            return;
        (EnchantData chosen, bool isNew) = (cast[kept], kept > 0);
        ClientFlag.SetStr(CastFlag, "");
        RevertEnchant order = new() { weaponUID = uuid, revertIdx = kept, unitID = thing.Bearer, seen = chosen };
        Armory.Order(order, _ =>
        {
            ChooseEnchantment([], NoChoice);
            if (isNew && Armory.Find(uuid) is { } better)
                Celebrate("Done_enchant", chosen.type, chosen.value, "Creation", better);
        });
    }

    /// <summary>Keeps the former enchantment when the player leaves without choosing.</summary>
    private void LeaveCast()
    {
        if (cast.Count > 0 && cast[0].type > 0 && castOn is { Weapon.uuid: { } uuid } enchanted)
        {
            // It may have been handed out since then.
            Armory.Order(new RevertEnchant
            {
                weaponUID = uuid, revertIdx = 0, unitID = (Armory.Find(uuid) ?? enchanted).Bearer, seen = cast[0],
            });
        }
        if (cast.Count > 0)
            ClientFlag.SetStr(CastFlag, "");
        (cast, kept, castOn) = ([], NoChoice, null);
    }

    /// <summary>Offers the enchantments again among which the player could not choose, as the game has ended before.</summary>
    /// <returns>Whether there are some for the weapon.</returns>
    private bool FindCast(Thing weapon)
    {
        if (!Json.TryRead(ClientFlag.GetStr(CastFlag), out OpenChoice? open) || open.Weapon != weapon.Weapon?.uuid)
            return false;
        (enchantId, cast, castOn) = (open.Slot, open.Cast, weapon);
        return true;
    }

    /// <summary>Enchantments that have been paid for, until the player has chosen one.</summary>
    private sealed record OpenChoice(string Weapon, int Slot, IReadOnlyList<EnchantData> Cast);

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
        if (thing is not { Weapon: { uuid: { } uuid } weapon, Design: { } design } || embed.Chosen is not { Jewel: { } row } jewel)
            return;
        Goods[] price = [.. (design.addJewelryPay ?? []).Skip(embedId).Take(1).Select(static pay => pay.Goods)];
        AddJewelry order = new() { weaponUUID = uuid, jewelryID = jewel.Id, slotIdx = embedId };
        Message.Ask(
            jewel.Title, Caption.Get("Work_ask", Armory.PriceInWords(price)) + AboutSkill(weapon, jewel.Id),
            () => Armory.Order(order, _ => Celebrate("Done_jewel", row.baseType1, row.baseValue1, "DiamondStone", jewel)));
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
        Message.Ask(
            Caption.Get("Jewel_remove"),
            Caption.Get("Jewel_removeAsk", Goods.Item(jewel).Name, Armory.PriceInWords(price)),
            () => Armory.Order(order));
    }

    // ---- Payment

    /// <summary>Asks before the player pays for work, and tells how many gems replace missing goods.</summary>
    private static void AskToPay(WorkPrice price, string title, Action yes)
    {
        ButtonSFX.Ok();
        string text = Caption.Get("Work_ask", Armory.PriceInWords(Armory.GoodsOf(price)));
        if (price.Gems > 0)
            text += " " + Caption.Get("Work_gems", Written(price.Gems));
        Message.Ask(Caption.Get(title), text, yes);
    }

    private static int ValueOf(Thing weapon, int property) =>
        WeaponAttributes.GetTotal(weapon.Weapon!, weapon.Design, ClientData.GetJewelryData).GetValueOrDefault(property);

    private static void Celebrate(string words, int property, int gain, string sign, Thing what) => Triumph.Celebrate(new TriumphLook(
        Caption.Get(words), $"{Caption.GetUnitProp(property)} +{Written(gain)}", sign, Palette.Marigold, what));
}
