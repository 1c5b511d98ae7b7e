using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>Equips weapons: the player chooses a weapon for a unit, or a unit for a weapon.</summary>
public sealed partial class EquipWeaponPage : CloseUpPage
{
    private Thing? chosen;
    private UnitObject? who;
    private int slot;

    public override string URL => "/equipweaponpage/";

    protected override string Lesson => "weapon_equip";

    /// <summary>The number of weapons that a unit can carry.</summary>
    private static int Slots => Math.Clamp(ClientData.GetConstValue(ConstDesignTable.ConstID.UnitDefaultSlot), 1, MostSlots);

    private List<WeaponObject> Carried => (who is null ? null : ClientData.instance.userData?.GetEquipments(who.id)) ?? [];

    public EquipWeaponPage() => Parts.Add(new Follows(Topic.Account, Renew));

    /// <summary>Opens the page with the weapons that a unit could carry.</summary>
    public static void Open(UnitObject unit, int place = 0)
    {
        if (UIFrameManager.GetOrAddPage<EquipWeaponPage>() is not { } page)
            return;
        UIFrameManager.GoURL(page.URL);
        page.ShowFor(unit, place);
    }

    /// <summary>Opens the page with the units that could carry a stored weapon.</summary>
    public static void Open(Thing weapon)
    {
        if (UIFrameManager.GetOrAddPage<EquipWeaponPage>() is not { } page)
            return;
        UIFrameManager.GoURL(page.URL);
        page.ShowFor(weapon);
    }

    protected override Action Bookmark()
    {
        (Thing? weapon, int unit, int place, bool isForWeapon) = (chosen, who?.id ?? -1, slot, bearers.Object.Active);
        return () =>
        {
            if (isForWeapon && Armory.Find(weapon?.Weapon?.uuid) is { } thing)
                Open(thing);
            else if (!isForWeapon && ClientData.instance.GetUnit(unit) is { } bearer)
                Open(bearer, place);
        };
    }

    public static IEnumerable<UnitObject> BearersOf(Thing weapon) =>
        (ClientData.instance.userData?.units ?? []).Where(unit => CanCarry(unit.Kind, weapon));

    internal static bool CanCarry(UnitDataObject? kind, Thing? weapon) =>
        kind is not null && weapon?.Design?.CanBeCarriedBy(kind, kind.GetCluster()) == true;

    /// <param name="chosen">The entry of the list to choose at first; -1 for none.</param>
    internal void ShowFor(UnitObject unit, int place, int chosen = -1)
    {
        (who, slot) = (unit, place);
        weapons.Head.Search.Value = "";
        Switch(weapons, bearers);
        hands.Choose(0);
        weapons.Choose(weapons.Records.Skip(chosen).Take(chosen < 0 ? 0 : 1));
    }

    internal void ShowFor(Thing weapon, int chosen = -1)
    {
        (this.chosen, who, slot) = (weapon, null, 0);
        bearers.Head.Search.Value = "";
        Switch(bearers, weapons);
        bearers.Reload();
        bearers.Choose(bearers.Records.Skip(chosen).Take(chosen < 0 ? 0 : 1));
    }

    /// <summary>Shows one list in place of the other. Each is sorted by a key of its own on this page.</summary>
    private void Switch(Widget list, Widget former)
    {
        if (former.Object.Active)
            sortingKey = "";
        (list.Object.Active, former.Object.Active) = (true, false);
    }

    /// <summary>Refreshes the page after a change of the account: weapons may have been handed over, melted or sold.</summary>
    private void Renew()
    {
        if (bearers.Object.Active)
        {
            bearers.List.InPlace(bearers.Reload);
        }
        else if (who is not null)
        {
            who = ClientData.instance.GetUnit(who.id);
            weapons.List.InPlace(ListWeapons);
        }
    }

    /// <summary>Asks whether the unit shall have the chosen weapon, which it then holds.</summary>
    private void Carry()
    {
        if (who is not { } unit || chosen is not { Weapon.uuid: { } weapon } thing)
            return;
        EquipWeapon order = new() { weaponUID = weapon, unitID = unit.id, slotIdx = slot };
        Message.Ask(Caption.Get("EquipWeaponAsk_Title"), QuestionOf(thing), () => Armory.Order(order, _ =>
        {
            // The page was opened to find a unit for the weapon, so it closes.
            if (this.IsShown() && bearers.Object.Active)
                Close();
        }));
    }

    /// <summary>The question before a weapon changes hands. Whoever carries it now gets the replaced one, if they can carry it.</summary>
    private string QuestionOf(Thing thing)
    {
        Thing? former = Carried.ElementAtOrDefault(slot) is { } old ? Thing.Of(old) : null;
        string question = former is null ? Caption.Get("EquipWeaponAsk_NoWeapon", thing.FullTitle)
            : Caption.Get("EquipWeaponAsk", thing.FullTitle, former.FullTitle);
        if (ClientData.instance.GetUnit(thing.Bearer) is not { } other)
            return question;
        return former is not null && CanCarry(other.Kind, former)
            ? Caption.Get("EquipWeaponAsk_exchange", thing.FullTitle, other.GetLocalName(), former.FullTitle)
            : $"{question} {Caption.Get("EquipWeaponAsk_without", other.GetLocalName(), thing.Title)}";
    }

    private void Drop(Thing weapon, SceneObject? target)
    {
        int place = Array.FindIndex(infoWeaponsCards, card => target?.IsWithin(card.Object) == true);
        if (place < 0)
            return;
        weapons.Choose(weapon);
        ChooseSlot(place);
        Carry();
    }

    /// <summary>Lets the unit hold another of the weapons that it carries.</summary>
    private void Hold()
    {
        if (who is { } unit && Carried.ElementAtOrDefault(slot)?.uuid is { } weapon)
            Armory.Order(new SelectWeapon { weaponUID = weapon, unitID = unit.id });
    }

    private void ListWeapons()
    {
        int hand = hands.CurrentChoice.Value;
        rules.Hand = Math.Max(0, hand);
        weapons.Records = rules.Apply(Carriable(hand));
        weapons.List.Empty.Caption = Carriable(Kinds.All).Any() ? "Sell_noneFits" : "Equip_none";
        Compare();
    }

    /// <summary>The weapons that the unit can carry and that are held in a certain way, in the store or with others.</summary>
    private IEnumerable<Thing> Carriable(int hand) => Armory.Weapons.Where(
        thing => thing.Bearer != who?.id && CanCarry(who?.Kind, thing) && (hand == Kinds.All || (int?)thing.Design?.label == hand));

    private void ChooseBearer()
    {
        who = bearers.Current?.Unit;
        Compare();
    }

    /// <summary>Asks whether the chosen weapon shall go to a place. Without one, the unit holds what it carries there.</summary>
    private void PressSlot(int place)
    {
        ChooseSlot(place);
        if (carry.Enabled)
            Carry();
        else if (hold.Enabled)
            Hold();
    }

    private void ChooseSlot(int place)
    {
        slot = place;
        weapons.List.Refresh();
        Compare();
    }

    private void Compare()
    {
        chosen = weapons.Object.Active ? weapons.Current : chosen;
        List<WeaponObject> carried = Carried;
        bearer.Show(who);
        for (int i = 0; i < MostSlots; i++)
        {
            infoWeaponsCards[i].SetShown(i < Slots);
            infoWeaponsCards[i].Show(carried.ElementAtOrDefault(i) is { } weapon ? Thing.Of(weapon) : null);
            infoWeaponsCards[i].IsChosen = i == slot;
            infoWeaponsCards[i].Mark = carried.ElementAtOrDefault(i)?.uuid is { } uuid && uuid == who?.weapon ? "HandBackRight" : "";
        }
        Thing? former = carried.ElementAtOrDefault(slot) is { } old ? Thing.Of(old) : null;
        // The unit takes a new weapon in hand at once, whichever place it gets.
        Thing? replaced = chosen is null ? former : Held;
        changes.Compare(replaced, chosen);
        (carry.Caption, carry.Icon) = former is null ? ("Equip_carry", "HandExtended") : ("Equip_swap", "SwapHorizontal");
        carry.Enabled = chosen is not null && who is not null;
        hold.Enabled = former is not null && former.Weapon?.uuid != who?.weapon;
    }

    /// <summary>The weapon in the unit's hand, which alone adds to its values.</summary>
    private Thing? Held => Carried.Find(weapon => weapon.uuid == who?.weapon) is { } held ? Thing.Of(held) : null;

    private bool IsStronger(Thing thing)
    {
        int main = thing.Design?.base_type_1 ?? 0;
        return Held is { } held
            && WeaponChanges.ValuesOf(thing).GetValueOrDefault(main) > WeaponChanges.ValuesOf(held).GetValueOrDefault(main);
    }
}
