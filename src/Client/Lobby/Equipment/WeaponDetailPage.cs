using Vellmarch.Shared.Rules;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>The details of a weapon: its values, its bearer, and the ways to improve it.</summary>
public sealed partial class WeaponDetailPage : SectionPage
{
    public const int Enchantments = 2, Jewels = 3;

    private const int NoChoice = -1, Together = 10;

    private readonly WeaponSystem rules = new();
    private Thing? thing;
    private int reformChoice = NoChoice, enchantId, embedId, glass = NoChoice, kept = NoChoice;

    /// <summary>The weapons that the arrows lead to.</summary>
    private List<string?> neighbours = [];

    public override string URL => "/weapondetailpage/";

    protected override string Outlook => "armoury";

    protected override string TitleCaption => "Place_armory";

    /// <summary>The enchantments from which the player has to choose, the former one first; empty for none.</summary>
    private List<EnchantData> Choices => thing?.Weapon?.pending?.Choices ?? [];

    public WeaponDetailPage() => Parts.Add(new Follows(Topic.Account, Renew));

    /// <summary>Opens the page for a look: its way back leads to what is open now.</summary>
    /// <param name="neighbours">The weapons that the arrows lead to.</param>
    /// <param name="socket">The socket to show first; below 0 for the one that suits the jewel.</param>
    /// <param name="jewel">The jewel to set in; below 0 for none yet.</param>
    public static void Open(Thing weapon, IEnumerable<Thing> neighbours, int tab = 0, int socket = -1, int jewel = NoChoice)
    {
        if (UIFrameManager.GetPage<WeaponDetailPage>() is not { } page)
            return;
        page.neighbours = [.. neighbours.Select(static other => other.Weapon?.uuid)];
        UIFrameManager.GoAside(page.URL, () =>
        {
            page.glass = jewel;
            page.Setup(weapon, tab, socket);
        });
    }

    /// <summary>New enchantments have been paid for, so the player has to choose one of them, or give them up.</summary>
    protected override void LeaveFor(Action go)
    {
        if (Choices is not [var former, ..])
        {
            go();
            return;
        }
        Message.AskLoss(Caption.Get("Enchant_leave"), Caption.Get(former.type > 0 ? "Enchant_leaveAsk" : "Enchant_leaveBest"), () =>
        {
            GiveUpCast();
            go();
        });
    }

    internal void Setup(Thing weapon, int tab, int socket = -1)
    {
        (reformChoice, enchantId, kept) = (NoChoice, 0, NoChoice);
        embedId = Math.Max(0, socket < 0 && ClientData.GetJewelryData(glass) is { } jewel ? weapon.FreeSocketFor(jewel) : socket);
        bool hasOthers = neighbours.Count > 1;
        PrevBtn.SetShown(hasOthers);
        NextBtn.SetShown(hasOthers);
        Show(weapon);
        tabs.Choose(weapon.Weapon?.pending is null ? tab : Enchantments);
    }

    internal void ChooseReform(int choice)
    {
        reformChoice = choice;
        ShowView(tabs.Current);
    }

    /// <param name="choice">The former enchantment, 0, or one of the new ones.</param>
    internal void ChooseEnchantment(int choice)
    {
        kept = choice;
        ShowView(tabs.Current);
    }

    private void Show(Thing weapon)
    {
        thing = weapon;
        Head.Caption = null;
        // Many weapons are called what they are, in each language at another place.
        string kind = Caption.Get(weapon.Design?.type_name);
        (Head.Title, Head.Note) = (weapon.Title, weapon.Title.Contains(kind, StringComparison.OrdinalIgnoreCase) ? "" : kind);
        stage.Show(weapon, ClientData.Tables.weaponLvUpDesignTable?.GetNeedExp(weapon.Weapon!.lv, weapon.Design?.growup_type) ?? 0);
    }

    private void Renew()
    {
        if (Armory.Find(thing?.Weapon?.uuid) is not { } now)
            return;
        Show(now);
        ShowView(tabs.Current);
    }

    private void GoBy(int step) => LeaveFor(() =>
    {
        int place = neighbours.IndexOf(thing?.Weapon?.uuid) + step;
        if (Armory.Find(neighbours[MiscUtilities.WrapInt(place, neighbours.Count)]) is not { } next)
            return;
        Setup(next, tabs.Current);
    });

    private void ShowView(int view)
    {
        (status.Object.Active, reform.Object.Active, enchant.Object.Active, embed.Object.Active) =
            (view == 0, view == 1, view == Enchantments, view == Jewels);
        if (thing is not { Weapon: { } weapon, Design: { } design } || ClientData.Tables.constDesignTable is not { } constants)
            return;
        status.Show(thing, rules.GetComboLvByWeaponLv(weapon));

        WorkPrice price = Armory.PriceOf(design.GetForgeCost(weapon.reform?.Count ?? 0));
        reform.Show(
            thing, Levels(ConstDesignTable.ConstID.ReformNeedLv1, 5), reformChoice, ChooseReform, price.Gems, Armory.GoodsOf(price));
        OfferIfPaid(reform.Reset, "Reform_reset", ResetPrice, weapon.reform is { Count: > 0 });

        price = Armory.PriceOf(design.replace_cost);
        enchant.Show(
            thing, Levels(ConstDesignTable.ConstID.EnchantNeedLv1, 3), weapon.pending?.slot ?? enchantId, Choices, kept, price.Gems,
            Armory.GoodsOf(price));
        bool canCast = price.Goods.Count > 0 && weapon.CanBeEnchanted(constants, enchantId);
        enchant.Once.Enabled &= weapon.pending is not null || canCast;
        OfferIfPaid(enchant.Ten, "Enchant_ten", Armory.PriceOf(design.replace_cost, Together), canCast);

        Thing[] fitting = ClientData.Tables.weaponCraft is not { } craft ? [] :
        [
            .. (ClientData.instance.userData?.items ?? []).Where(static item => item.num > 0)
            .Select(static item => new Thing(Goods.Item(item.id, item.num)))
                .Where(other => other.Jewel?.Fits(design, embedId, craft) == true),
        ];
        embed.Show(thing, embedId, fitting, Array.Find(fitting, other => other.Id == glass) ?? fitting.FirstOrDefault());
    }

    /// <summary>Enables a button if the player can pay, and shows the gems for missing goods on it.</summary>
    private static void OfferIfPaid(EnamelButton key, string caption, WorkPrice price, bool isPossible)
    {
        key.Caption = caption;
        key.Enabled = isPossible && CanPay(price);
        if (isPossible && !key.Enabled)
            (key.Caption, key.Text) = (null, Caption.Get("Work_tooDear", Written(price.Gems)));
    }

    private static int[] Levels(ConstDesignTable.ConstID first, int count) =>
        [.. Enumerable.Range(0, count).Select(step => ClientData.GetConstValue(first + step))];
}
