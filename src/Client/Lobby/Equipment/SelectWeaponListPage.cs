using System.Globalization;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Engine;
using Vellmarch.Session.Data;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>Sells, locks and unlocks many weapons at once.</summary>
public sealed partial class SelectWeaponListPage : SectionPage
{
    private const int Rare = 4;

    public override string URL => "/dismissweapontpage/";

    protected override string Lesson => "weapon_dismant";

    protected override string TitleCaption => "Bag_sort";

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        weapons.Head.Order.Caption = "sort_weapon_2";
        weapons.Records = [.. (ClientData.instance.userData?.weapons ?? []).Select(static weapon => Thing.Of(weapon)).OrderBy(static thing => thing.Stars)];
        Recount();
    }

    internal void PickFirst(int count) => weapons.Choose(weapons.Records.Where(static thing => thing.Weapon?.locked == false).Take(count));

    /// <summary>Locked ones have to be picked one by one.</summary>
    private void PickAll() => PickFirst(weapons.Records.Count);

    private void PickNone() => weapons.Choose();

    private void Recount()
    {
        IReadOnlyList<Thing> picked = weapons.Chosen;
        counter.Records = [.. picked];
        countLabel.Text = Caption.Get("Sell_picked", Number(picked.Count));
        proceeds.Text = Number(picked.Sum(static thing => thing.Design?.price ?? 0));
        int rare = picked.Count(static thing => thing.Stars >= Rare);
        rareToo.SetShown(rare > 0);
        rareToo.Text = Caption.Get("Sell_rare", Number(rare));
        sell.Enabled = picked.Count > 0 && (rare == 0 || rareToo.IsOn) && picked.All(static thing => thing.Weapon?.locked == false);
        (@lock.Enabled, unlock.Enabled, none.Enabled) = (picked.Count > 0, picked.Any(static thing => thing.Weapon?.locked == true), picked.Count > 0);
    }

    private static string Number(int number) => number.ToString("N0", CultureInfo.InvariantCulture);
}
