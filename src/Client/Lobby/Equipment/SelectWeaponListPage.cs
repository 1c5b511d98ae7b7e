using Vellmarch.Shared.Requests;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>The stored weapons: sells, locks and unlocks many at once, and leads to the details of a single one.</summary>
public sealed partial class SelectWeaponListPage : SectionPage
{
    public const string Address = "/dismissweapontpage/";

    /// <summary>How many of the chosen weapons are precious.</summary>
    private int rare;

    public override string URL => Address;

    protected override string Outlook => "armoury";

    protected override string Lesson => "weapon_dismant";

    protected override string TitleCaption => "Bag_sort";

    public SelectWeaponListPage() => Parts.Add(new Follows(Topic.Account, () => weapons?.List.InPlace(List)));

    public override void OnClose()
    {
        weapons.Choose();
        rareToo.IsOn = false;
        base.OnClose();
    }

    internal void PickFirst(int count) =>
        weapons.Choose(weapons.Chosen.Union(weapons.List.Records.Where(IsForSale).Take(count)));

    private static bool IsForSale(Thing thing) => thing is { Weapon.locked: false };

    /// <summary>The chosen weapons that would be sold: precious ones only if the player has said so.</summary>
    private List<Thing> Sold => [.. weapons.Chosen.Where(thing => rareToo.IsOn || !thing.IsPrecious)];

    /// <summary>Refreshes the list of stored weapons, and keeps the selection, even of weapons that the filter leaves out.</summary>
    private void List()
    {
        HashSet<string?> picked = [.. weapons.Chosen.Select(static thing => thing.Weapon?.uuid)];
        Thing[] stored = [.. Armory.Weapons.Where(static thing => thing.Bearer < 0)];
        weapons.Records = rules.Apply(stored);
        weapons.Choose(stored.Where(thing => picked.Contains(thing.Weapon?.uuid)));
    }

    /// <summary>Selects all listed weapons but the locked ones. Those that the search leaves out stay.</summary>
    private void PickAll() => PickFirst(weapons.List.Records.Count);

    private void PickNone() => weapons.Choose();

    private void Recount()
    {
        IReadOnlyList<Thing> picked = weapons.Chosen;
        int before = rare;
        rare = picked.Count(static thing => thing.IsPrecious);
        // What was said of the former ones is not true of others.
        if (rare > before)
            rareToo.IsOn = false;
        List<Thing> sold = Sold;
        counter.Records = [.. picked];
        countLabel.Text = Caption.Get("Sell_picked", Written(picked.Count));
        proceeds.Text = Written(Worth(sold));
        rareToo.Text = Caption.Get("Sell_rare", Written(rare));
        int kept = picked.Count(static thing => !IsForSale(thing));
        locked.SetShown(kept > 0);
        locked.Text = Caption.Get("Sell_locked", Written(kept));
        rareToo.SetShown(rare > 0 && kept == 0);
        sell.Enabled = sold.Count > 0 && kept == 0;
        @lock.Enabled = picked.Any(static thing => thing.Weapon?.locked == false);
        unlock.Enabled = picked.Any(static thing => thing.Weapon?.locked == true);
        (none.Enabled, details.Enabled) = (picked.Count > 0, picked.Count == 1);
    }

    private static int Worth(IEnumerable<Thing> picked) => picked.Sum(static thing => thing.Design?.price ?? 0);

    private static List<string> NamesOf(IEnumerable<Thing> picked) =>
        [.. picked.Select(static thing => thing.Weapon?.uuid).OfType<string>()];

    private void ShowDetails()
    {
        if (weapons.Current is { } weapon)
            WeaponDetailPage.Open(weapon, weapons.Records);
    }

    private void SetLock(bool isLocked)
    {
        ButtonSFX.Ok();
        List<string> changed = NamesOf(weapons.Chosen.Where(thing => thing.Weapon?.locked != isLocked));
        Armory.Order(new LockWeapons { weaponUIDs = changed, @lock = isLocked }, _ => PickNone());
    }

    private void AskToSell()
    {
        ButtonSFX.Ok();
        List<Thing> sold = Sold;
        string what = sold is [{ } single] ? single.Title : Caption.Get("Sell_many", Written(sold.Count));
        Losses.Ask(
            Caption.Get("Sell_do"), Caption.Get("Sell_ask", what, Written(Worth(sold))), sold,
            () => Armory.Order(new SellWeapon { uuidList = NamesOf(sold) }, sale =>
            {
                rareToo.IsOn = false;
                Notice.Show(Caption.Get("Sell_sold", Written(sale?.price ?? 0)));
            }));
    }
}
