using Vellmarch.Client.Ui.Pages;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>A weapon in full: what it does, who carries it, and how it can be made better.</summary>
public sealed partial class WeaponDetailPage : SectionPage
{
    private const int NoChoice = -1;

    private readonly WeaponSystem rules = new();
    private Thing? thing;
    private int reformChoice = NoChoice, enchantId, embedId = 1, kept = NoChoice;
    private IReadOnlyList<EnchantData> cast = [];

    public override string URL => "/weapondetailpage/";

    protected override string TitleCaption => "Place_armory";

    internal void Setup(Thing weapon, int tab)
    {
        thing = weapon;
        Head.Caption = null;
        (Head.Title, Head.Note) = (weapon.Title, Caption.Get(weapon.Design?.type_name));
        stage.Show(weapon, ClientData.instance.weaponLvUpDesignTable?.GetNeedExp(weapon.Weapon!.lv, weapon.Design?.growup_type) ?? 0);
        tabs.Choose(tab);
    }

    internal void ChooseReform(int choice)
    {
        reformChoice = choice;
        ShowView(tabs.Current);
    }

    /// <param name="choices">What there was before, and whatever has been cast.</param>
    internal void ChooseEnchantment(IReadOnlyList<EnchantData> choices, int choice)
    {
        (cast, kept) = (choices, choice);
        ShowView(tabs.Current);
    }

    private void ShowView(int view)
    {
        (status.Object.Active, reform.Object.Active, enchant.Object.Active, embed.Object.Active) = (view == 0, view == 1, view == 2, view == 3);
        if (thing is not { Weapon: { } weapon, Design: { } design })
            return;
        status.Show(thing, rules.GetComboLvByWeaponLv(weapon));
        (int gems, Cost[] costs) = PriceOf(design.GetForgeCost(weapon.reform?.Count ?? 0));
        reform.Show(thing, Levels(ConstDesignTable.ConstID.ReformNeedLv1, 5), reformChoice, ChooseReform, gems, costs);
        (gems, costs) = PriceOf(design.replace_cost);
        enchant.Show(thing, Levels(ConstDesignTable.ConstID.EnchantNeedLv1, 3), enchantId, cast, kept, gems, costs);
        int color = design.jewelryColors?.ElementAtOrDefault(embedId) ?? 0;
        Thing[] fitting =
        [
            .. (ClientData.instance.userData?.items ?? []).Select(static item => new Thing(Thing.Item, item.id, item.num))
                .Where(glass => glass.Jewel is { } jewel && (color < 0 || jewel.color == color)),
        ];
        embed.Show(thing, embedId, fitting, fitting.FirstOrDefault());
    }

    private static int[] Levels(ConstDesignTable.ConstID first, int count) => [.. Enumerable.Range(0, count).Select(step => ClientData.GetConstValue(first + step))];

    /// <summary>The goods of a price, and the gems that stand in for what is missing of them.</summary>
    private static (int Gems, Cost[] Costs) PriceOf(int row)
    {
        WeaponCostDesignTable? table = ClientData.instance.weaponCostDesignTable;
        List<WeaponCostDesignTable.CostData> goods = table?.GetMainCostData(row) ?? [];
        int gems = WeaponCostDesignTable.GetHandledSubCostData(goods, table?.GetSubCostData(row) ?? [], static cost => ClientData.instance.GetAnyNum(cost.type, cost.itemID))
            .Sum(static cost => cost.amount);
        return (gems, [.. goods.Select(static cost => new Cost(cost.type, cost.itemID, cost.amount))]);
    }
}
