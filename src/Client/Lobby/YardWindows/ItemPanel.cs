using Vellmarch.Client.Lobby.Equipment;
using Vellmarch.Client.Lobby.Market;
using Vellmarch.Client.Lobby.Units;
using Vellmarch.Client.Stories.Lessons;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Lobby.YardWindows;

/// <summary>The player's items and skills, and both shops, in one window. For the yard.</summary>
public sealed class ItemPanel : ItemListPanel
{
    private const int Items = 0, Skills = 1, Shop = 2, KPShop = 3, None = -1;

    /// <summary>The height for everything, and for the few goods that restore action points.</summary>
    private const float FullHeight = 602, LowHeight = 366;

    private ChoiceRow<Chip> tabs = null!;
    private ListKeeper CharacterTexture = null!;
    private int CurrentChar;
    private bool isForActionPoints;

    /// <summary>The ink that is to be used on a skill, while the player chooses one.</summary>
    private int selectItemId = None;

    public override string URL => "/itempanel/";

    protected override string Lesson => "OpenItemPage";

    /// <param name="closed">Called when the panel closes.</param>
    /// <param name="isForActionPoints">Lists only goods that restore action points, for a player who has too few for a stage.</param>
    public static void Open(Action? closed = null, bool isForActionPoints = false)
    {
        if (UIFrameManager.GetOrAddPage<ItemPanel>() is not { } page)
            return;
        (page.Back, page.isForActionPoints, page.CurrentChar) = (closed, isForActionPoints, None);
        page.tabs.SetState(Skills, isOpen: true, isShown: !isForActionPoints);
        page.tabs.SetState(KPShop, isOpen: true, isShown: !isForActionPoints);
        page.Window.Height = isForActionPoints ? LowHeight : FullHeight;
        page.ShowTab(Items);
        UIFrameManager.GoURL(page.URL);
    }

    protected override IEnumerable<ItemEntry>? Entries => tabs.Current switch
    {
        Items => (ClientData.instance.userData?.items ?? [])
            .Where(item => item.num > 0 && BackpackPage.IsSeen(item.id) && IsWanted(item.id)).OrderBy(static item => item.id)
            .Select(static item => new ItemEntry(new Thing(Goods.Item(item.id, item.num)))),
        Skills when selectItemId != None => (ClientData.instance.userData?.skillObjs ?? [])
            .Where(static skill => Skill.GetSkill(skill.id) is not null)
            .Select(static skill => new ItemEntry(new Thing(Goods.Skill(skill.id)), IsForInk: true)),
        Skills => UISelectorSkill.Own,
        Shop => ClientData.Shops.shopContent?
            .Where(entry => !isForActionPoints || entry.type == ShopItemType.Item && IsWanted(entry.id))
            .Select(static entry => ItemEntry.Of(ShopOffers.Of(entry, forKarma: false))),
        _ => ClientData.Shops.kpShopContent?.Select(static entry => ItemEntry.Of(ShopOffers.Of(entry, forKarma: true))),
    };

    protected override Panel BuildWindow()
    {
        Panel window = base.BuildWindow();
        Head.Children.Add(tabs = new ChoiceRow<Chip>(112, 40, "Bag_items", "Bag_skills", "Place_market", "Karma")
        {
            Name = "tabs", Pivot = Pivot.Right, Position = new Vector2(Inside / 2 - 60, 0), Chosen = place =>
            {
                ButtonSFX.Ok();
                ShowTab(place);
                if (place is Shop or KPShop)
                    Teacher.Explain(place == Shop ? "OpenShop" : "OpenKP", this);
            },
        });
        return window;
    }

    protected override Widget MakeGround() => MakeGround(out CharacterTexture);

    protected override void Choose(ItemEntry entry)
    {
        if (entry.Offer is { } offer)
            Buy(offer);
        else if (entry.Thing.Kind == GoodsKind.Item)
            Use(entry.Thing.Id);
        else if (selectItemId != None)
            Confirm(selectItemId, new ItemTarget(Skill: entry.Thing.Id));
    }

    private bool IsWanted(int item) => !isForActionPoints || ClientData.GetItemData(item)?.Effect == ItemEffect.BringsActionPoints;

    private void ShowTab(int tab, int ink = None)
    {
        (tabs.Current, selectItemId) = (tab, ink);
        Title.Text = ink != None ? Caption.Get("ItemForSkill", Goods.Item(ink).Name)
            : Caption.Get(isForActionPoints ? tab == Items ? "OnlyUseAP" : "OnlyBuyAP" : tab switch { Items => "ItemPossessed",
                Skills => "SkillPossessed", Shop => "PurchaseItem", _ => "PurchaseForKarma" });
        List();
        ChangeCharacter(tab switch { Shop => ListKeeper.Pell, KPShop => ListKeeper.Napkin, _ => ListKeeper.Latch });
        if (tab is Shop or KPShop && this.IsShown())
            StartRoutine("shop", Ask(tab));
    }

    /// <summary>Lets another keeper slide in.</summary>
    private void ChangeCharacter(int keeper)
    {
        if (keeper == CurrentChar)
            return;
        CurrentChar = keeper;
        CharacterTexture.SlideIn(keeper);
    }

    /// <summary>Fetches the goods of a shop. Those that are known already are shown meanwhile.</summary>
    private IEnumerator Ask(int shop)
    {
        yield return shop == KPShop
            ? ShopGoods.ForKarma(ClientData.Shops.kpShopContent is null)
            : ShopGoods.OfShop(ClientData.Shops.shopContent is null);
        List();
    }

    private static void Buy(Offer offer)
    {
        if (BuyItemPanel.RoomFor(offer) > 0)
            BuyItemPanel.Open(offer);
        else
            Message.Tell(offer.Title, Caption.Get("Shop_noRoom"));
    }

    /// <summary>Ink opens the choice of a skill, some items open the choice of a unit, and all others are used at once.</summary>
    private void Use(int item)
    {
        ItemDataObject? row = ClientData.GetItemData(item);
        if (row?.Effect is null or ItemEffect.None or ItemEffect.EncouragesLegion)
        {
            Message.Tell(Goods.Item(item).Name, Caption.Get("error_cannot_use_this_item"));
        }
        else if (row.Effect == ItemEffect.ImprovesSkill)
        {
            ButtonSFX.Ok();
            ShowTab(Skills, ink: item);
            // A skill lies where the ink was.
            Pointer.RestHere();
        }
        else if (BackpackContent.PurposeOf(row) is { } purpose)
        {
            SelectListPage.Open(purpose, from: this);
        }
        else
        {
            Confirm(item, ItemTarget.None);
        }
    }

    private void Confirm(int item, ItemTarget target)
    {
        ButtonSFX.Ok();
        ItemUse.Ask(item, 1, target, _ => Return());
    }

    /// <summary>Returns to the items when the chosen ink is used up.</summary>
    private void Return()
    {
        if (selectItemId != None && ClientData.instance.GetItemNum(selectItemId) < 1)
            ShowTab(Items);
    }
}
