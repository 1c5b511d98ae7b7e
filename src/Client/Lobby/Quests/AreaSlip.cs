namespace Vellmarch.Client.Lobby.Quests;

/// <summary>
/// An entry of the quest lists for an area: its picture or hero, its progress or the area before it, the time left, and whether its stages
/// cost fewer action points. Areas to hold show their chest, and a lock until the chest before them was opened.
/// </summary>
public class AreaSlip : Slip
{
    private const float Margin = 18, Gap = 12, PictureWidth = 84, PictureHeight = 52, HeroSize = 52, ChestSize = 46, SignSize = 24,
        CountWidth = 82;

    private readonly Label title = new() { Name = "name", Align = new Vector2(0, 0.5f), Pivot = Pivot.Left };
    private readonly Sprite padlock = new() { Name = "lock", SpriteName = "icon.Lock", Width = 20, Height = 20 };
    private readonly PlaceView picture = new() { Name = "picture", IsSmall = true, Width = PictureWidth, Height = PictureHeight };
    private readonly GoodsFrame hero = new() { Name = "hero", Width = HeroSize, Height = HeroSize, Touchable = false };
    private readonly GoodsFrame chest = new() { Name = "chest", Width = ChestSize, Height = ChestSize, Touchable = false };
    private readonly Sprite isReady = new()
    {
        Name = "chest is ready", SpriteName = "badge.count", Width = 18, Height = 18, Position = new Vector2(19, 19),
    };
    private readonly Sprite sale = new()
    {
        Name = "sale", SpriteName = "coin.action", Width = SignSize, Height = SignSize,
        Children =
            { new Sprite { SpriteName = "icon.ArrowDownBold", Width = 15, Height = 15, Color = Palette.Pine,
                Position = new Vector2(15, -3) } },
    };
    private readonly Label rest = new() { Name = "time left", Style = Lettering.Small.In(Palette.Brick), Pivot = Pivot.Left };
    private readonly Label count = new() { Name = "progress", Style = Lettering.Small, Pivot = Pivot.Right };
    private readonly Label obstacle = new() { Name = "closed", Style = Lettering.Small, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f) };
    private readonly GlassBar bar = new() { Liquid = Liquid.Gold, Height = 10, Pivot = Pivot.Left };

    public AreaSlip(float width)
    {
        (Width, Height, DisabledColor) = (width, 66, new Color(0.93f, 0.9f, 0.85f));
        chest.Children.Add(isReady);
        Children.Add([picture, hero, title, sale, padlock, rest, count, obstacle, bar, chest]);
    }

    public void Show(QuestGroupObject area, UserDataObject account, bool isChosen, string name)
    {
        QuestGroupObject? before = QuestAccess.WhatIsBefore(area, account);
        (int done, int all) = QuestAccess.ProgressOf(area, account);
        bool isOpen = before is null;
        (Enabled, IsChosen) = (isOpen, isChosen);
        (title.Text, title.Style) = (name, Lettering.Subheading.In(isOpen ? Palette.Ink : Palette.Umber));
        padlock.SetShown(!isOpen);
        rest.Text = isOpen ? QuestAccess.TimeLeftIn(area) : "";
        count.Text = isOpen ? $"{done} / {all}" : "";
        obstacle.Text = before is null ? "" : Caption.Get("Quests_after", Caption.Get(before.name));
        // The time left takes the place of the bar, since it matters more.
        bar.SetShown(isOpen && rest.Text == "");
        bar.Value = all == 0 ? 0 : done / (float)all;
        sale.SetShown(ClientData.Shops.HasActivity(ShopLists.StageCostActivity, area.groupId));
        ShowPicture(area);
        picture.Brightness = isOpen ? 1 : 0.6f;
        hero.Brightness = isOpen ? 1 : 0.75f;
        ShowChest(area, account, isReady: done == all);
        Spread();
    }

    /// <summary>Shows the area's picture; for side stories, their hero.</summary>
    private void ShowPicture(QuestGroupObject area)
    {
        bool isStoryOfSomebody = area.GetCategory() == QuestCategory.branch;
        hero.SetShown(isStoryOfSomebody);
        if (isStoryOfSomebody)
            hero.ShowGoods(Goods.Unit(area.groupId));
        picture.SetShown(!isStoryOfSomebody && area.imgUrl != "");
        picture.Address = area.imgUrl;
    }

    private void ShowChest(QuestGroupObject area, UserDataObject account, bool isReady)
    {
        chest.SetShown(area.isSuppress);
        if (!area.isSuppress)
            return;
        bool isTaken = account.suppressRewards?.Contains(area.groupId) == true;
        chest.ShowGoods(Goods.Item(area.suppressChestID));
        chest.Brightness = isTaken || !Enabled ? 0.55f : 1;
        this.isReady.SetShown(isReady && !isTaken);
    }

    /// <summary>Lays out the entry: texts get the room beside the pictures.</summary>
    private void Spread()
    {
        float edge = Width / 2 - Margin, left = -edge, right = edge;
        float shown = picture.Object.Active ? PictureWidth : hero.Object.Active ? HeroSize : 0;
        padlock.Color = shown > 0 ? Palette.Paper : Palette.Umber;
        // The lock must not cover faces.
        padlock.Position = picture.Object.Active ? new Vector2(shown / 2 - edge, 1) : shown > 0
            ? new Vector2(shown - edge - 12, -14) : new Vector2(left + 8, -15);
        if (shown > 0)
            left += shown + Gap;
        if (chest.Object.Active)
            right -= ChestSize + Gap - 4;
        picture.Position = new Vector2(PictureWidth / 2 - edge, 1);
        hero.Position = new Vector2(HeroSize / 2 - edge, 1);
        chest.Position = new Vector2(edge - ChestSize / 2 + 4, 1);
        sale.Position = new Vector2(right - SignSize / 2 - 8, 13);
        (title.Position, title.Width) = (new Vector2(left, 12), right - left - (sale.Object.Active ? SignSize + 12 : 0));
        (rest.Position, count.Position) = (new Vector2(left, -15), new Vector2(right, -15));
        (bar.Position, bar.Width) = (new Vector2(left, -15), right - left - CountWidth);
        float indent = shown > 0 ? 0 : 24;
        (obstacle.Position, obstacle.Width) = (new Vector2(left + indent, -15), right - left - indent);
    }
}
