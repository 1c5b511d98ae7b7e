using System.Globalization;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>Turns what nobody needs any more into something else.</summary>
public sealed partial class AlchemyPanel : SectionPage
{
    /// <summary>From here on the furnace does not burn brighter.</summary>
    private const float BrightestHeat = 2000;

    private readonly List<Thing> materials = [];

    public override string URL => "/alchemypanel/";

    protected override string Lesson => "OpenFurnace";

    protected override string TitleCaption => "Furnace_title";

    private static UserDataObject? Account => ClientData.instance.userData;

    private static int Most => ClientData.GetConstValue(ConstDesignTable.ConstID.AlchemyInputMax);

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        tabs.Choose(1);
        Recount();
    }

    internal void Open(int tab) => tabs.Choose(tab);

    internal void Add(Thing thing)
    {
        if (materials.Count < Most && !IsIn(thing))
            materials.Add(thing);
        Recount();
    }

    internal void Clear()
    {
        materials.Clear();
        Recount();
    }

    private static int HeatOf(Thing thing) => thing.Type switch
    {
        Thing.Skill => Skill.GetSkill(thing.Id)?.alchemyPoint ?? 0,
        Thing.WeaponWord => thing.Design?.alchemyPoint ?? 0,
        _ => ClientData.GetItemData(thing.Id)?.alchemyPoint ?? 0,
    };

    private bool IsIn(Thing thing) => materials.Exists(material => (material.Type, material.Id, material.Weapon) == (thing.Type, thing.Id, thing.Weapon));

    private void ShowTab(int tab)
    {
        candidates.Head.Order.Caption = "sort_item_0";
        candidates.List.Empty.Caption = "Bag_empty";
        candidates.Records = [.. (tab switch
        {
            0 => (Account?.skills ?? []).Select(static skill => new Thing(Thing.Skill, skill.id, skill.num)),
            2 => (Account?.weapons ?? []).Where(static weapon => !weapon.locked).Select(static weapon => Thing.Of(weapon)),
            _ => (Account?.items ?? []).Select(static item => new Thing(Thing.Item, item.id, item.num)),
        }).Where(static thing => HeatOf(thing) > 0)];
    }

    private void TakeOut(Thing thing)
    {
        materials.Remove(thing);
        Recount();
    }

    private void Recount()
    {
        int heat = materials.Sum(static thing => HeatOf(thing) * thing.Amount);
        summaryAlchemyPointLabel.Text = heat.ToString("N0", CultureInfo.InvariantCulture);
        places.Text = Caption.Get("Furnace_places", materials.Count.ToString(CultureInfo.InvariantCulture), Most.ToString(CultureInfo.InvariantCulture));
        furnace.Heat = heat == 0 ? 0 : Math.Clamp(0.25f + heat / BrightestHeat, 0, 1);
        selected.Records = [.. materials];
        candidates.List.Refresh();
        (light.Enabled, clear.Enabled) = (materials.Count > 0, materials.Count > 0);
    }
}
