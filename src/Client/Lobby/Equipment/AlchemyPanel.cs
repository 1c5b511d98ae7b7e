using Vellmarch.Client.Lobby.Account;
using Vellmarch.Client.Lobby.Bells;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables.Battle;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>Melts skills, items and weapons in a furnace, and turns their heat into other goods.</summary>
public sealed partial class AlchemyPanel : SectionPage
{
    /// <summary>The heat at which the furnace burns brightest.</summary>
    private const float BrightestHeat = 2000;

    private const int Skills = 0, Items = 1, Weapons = 2;

    private readonly List<Thing> materials = [];

    private readonly ThingOrder order = new(
        "alchemypanel",
        new SortComponent(
            "skill", 0, SortComponent.Descending,
            [0, .. SortUtility.GetBasicSortList("skill"), (int)SortUtility.TypeSkill.Amount, (int)SortUtility.TypeSkill.Level,
                (int)SortUtility.TypeSkill.AlchemyPoint]),
        new SortComponent(
            "item", 0, SortComponent.Descending,
            [0, .. SortUtility.GetBasicSortList("item"), (int)SortUtility.TypeItem.Amount, (int)SortUtility.TypeItem.AlchemyPoint]),
        new SortComponent(
            "weapon", 0, SortComponent.Descending,
            [0, .. SortUtility.GetBasicSortList("weapon"), (int)SortUtility.TypeWeapon.Level, (int)SortUtility.TypeWeapon.AlchemyPoint]));

    public AlchemyPanel() => Parts.Add(new Follows(Topic.Account, Renew));

    public override string URL => "/alchemypanel/";

    protected override string Outlook => "furnace";

    protected override string Lesson => "OpenFurnace";

    protected override string TitleCaption => "Furnace_title";

    private AlchemyRow[] Products => field ??= ClientData.Tables.ReadAlchemyRows();

    private static UserDataObject? Account => ClientData.instance.userData;

    private static int Most => ClientData.GetConstValue(ConstDesignTable.ConstID.AlchemyInputMax);

    private long Heat => materials.Sum(static thing => (long)HeatOf(thing) * thing.Amount);

    internal static int HeatOf(Thing thing) => thing.Kind switch
    {
        GoodsKind.Skill => Skill.GetSkill(thing.Id)?.alchemyPoint ?? 0,
        GoodsKind.Weapon => thing.Design?.alchemyPoint ?? 0,
        _ => ClientData.GetItemData(thing.Id)?.alchemyPoint ?? 0,
    };

    internal void Open(int tab) => tabs.Choose(tab);

    /// <summary>Puts a thing into the furnace in its amount; 0 takes it out again.</summary>
    internal void Put(Thing thing)
    {
        int place = PlaceOf(thing);
        if (place < 0 && thing.Amount > 0)
            materials.Add(thing);
        else if (place >= 0 && thing.Amount > 0)
            materials[place] = thing;
        else if (place >= 0)
            materials.RemoveAt(place);
        Recount();
    }

    private static IEnumerable<Thing> Owned(int tab) => (tab switch
    {
        Skills => (Account?.skills ?? []).Select(static skill => new Thing(Goods.Skill(skill.id, skill.num))),
        Weapons => (Account?.weapons ?? []).Where(static weapon => !weapon.locked).Select(static weapon => Thing.Of(weapon)),
        _ => (Account?.items ?? []).Select(static item => new Thing(Goods.Item(item.id, Spare(Goods.Item(item.id))))),
    }).Where(static thing => thing.Amount > 0 && HeatOf(thing) > 0);

    private static int Spare(Goods goods) => Account?.CanSpare(goods, ClientData.Tables.World) ?? 0;

    private int PlaceOf(Thing thing) => materials.FindIndex(thing.IsSame);

    /// <summary>
    /// Removes things no longer owned in that number: a player who melted seven of ten wants to keep three. The others are shown as they
    /// are now.
    /// </summary>
    private void Renew()
    {
        List<Thing> owned = [.. Owned(Skills), .. Owned(Items), .. Owned(Weapons)];
        List<Thing> former = [.. materials];
        materials.Clear();
        materials.AddRange(former.Select(thing =>
            owned.Find(other => other.IsSame(thing) && other.Amount >= thing.Amount)?.Times(thing.Amount)).OfType<Thing>());
        candidates.List.InPlace(List);
        Recount();
    }

    private void List()
    {
        int tab = Math.Max(0, tabs.Current);
        candidates.List.Empty.Caption = "Bag_empty";
        candidates.Records = order.Apply(tab, Owned(tab), candidates.Head);
    }

    private void ChooseOrder() => order.Choose(tabs.Current, List);

    /// <summary>A press puts a single thing in or out. For several the player chooses the number.</summary>
    private void Press(Thing thing)
    {
        int place = PlaceOf(thing);
        if (place < 0 && materials.Count >= Most)
        {
            ButtonSFX.Cancel();
            Notice.Show(Caption.Get("Furnace_full"));
            return;
        }
        int now = place < 0 ? 0 : materials[place].Amount;
        int all = thing.Weapon is null ? Spare(thing.Goods with { Amount = 1 }) : 1;
        if (all == 1)
            Put(thing.Times(1 - now));
        else
            MaterialPage.Open(
                thing.Times(all), now, Heat - (long)HeatOf(thing) * now, AlchemyRow.Most(Products), amount => Put(thing.Times(amount)));
    }

    private void Clear()
    {
        materials.Clear();
        Recount();
    }

    private void Recount()
    {
        long heat = Heat;
        AlchemyRow? row = AlchemyRow.For(heat, Products), next = AlchemyRow.After(heat, Products);
        summaryAlchemyPointLabel.Text = Written(heat);
        places.Text = Caption.Get("Furnace_places", Written(materials.Count), Written(Most));
        hint.Text = next is null ? Caption.Get("Furnace_best", Written(AlchemyRow.Most(Products)))
            : Caption.Get(row is null ? "Furnace_least" : "Furnace_next", Written(next.points));
        furnace.Heat = heat == 0 ? 0 : Math.Clamp(0.25f + heat / BrightestHeat, 0, 1);
        selected.Records = [.. materials];
        candidates.List.Refresh();
        (light.Enabled, clear.Enabled) = (row is not null, materials.Count > 0);
    }

    /// <summary>
    /// Lists the possible products at the current heat, or at the next level of heat that yields some, each with its chance.
    /// </summary>
    private GoodsDetails WhatComes()
    {
        AlchemyRow? row = AlchemyRow.For(Heat, Products) ?? AlchemyRow.After(Heat, Products);
        float shares = Math.Max(1, row?.products.Sum(static product => product.share) ?? 0);
        IEnumerable<string> lines = (row?.products ?? []).OrderByDescending(static product => product.share).Select(product =>
            $"{ChanceRow.Written(1000 * product.share / shares)}  "
                + (product.amount > 1 ? $"{Written(product.amount)} x {product.Goods.Name}" : product.Goods.Name));
        return new GoodsDetails(Caption.Get("Furnace_brings", Written(row?.points ?? 0)), "", string.Join('\n', lines));
    }

    private void AskToLight()
    {
        string text = Caption.Get("Furnace_ask", Written(materials.Sum(static thing => thing.Amount)), Written(Heat));
        // Something could be left out, and the find would be the same.
        if (AlchemyRow.For(Heat, Products) is { } row && Heat - materials.Min(HeatOf) >= row.points)
            text += "\n" + Caption.Get("Furnace_askLess", Written(row.points));
        Losses.Ask(
            Caption.Get("Furnace_light"), text, materials,
            () => CoroutineHub.GetInstance().StartOnce(nameof(AlchemyFurnace), Light()));
    }

    private IEnumerator Light()
    {
        SystemSFX.Play("SFX/match");
        Reply<AlchemyFurnace.Answer> reply = new();
        yield return Orders.Run(
            new AlchemyFurnace
            {
                materials = [.. materials.Select(static thing => new AlchemyFurnace.Material(
                    thing.Goods.Word, thing.Id, thing.Amount, thing.Weapon?.uuid))],
            }, reply);
        if (reply.Value is not { } answer)
            yield break;
        if (answer.alchemyResult is not { } product)
        {
            Message.Tell(Caption.Get("Furnace_title"), answer.result);
            yield break;
        }
        SystemSFX.Play("SFX/Reward");
        Thing thing = new(Goods.Of(product.type, product.id, product.amount));
        string name = product.amount > 1 ? $"{Written(product.amount)} x {thing.Title}" : thing.Title;
        Triumph.Celebrate(new TriumphLook(Caption.Get("Done_furnace"), name, "Fire", Palette.Coral, thing));
    }
}
