using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Bells;

/// <summary>The letter in which a new unit introduces itself, or that comes with goods.</summary>
public sealed class CompanionLetter : PaperPanel
{
    private const float Margin = 26, ViewHeight = 236;

    private readonly ArrivalView view;
    private readonly GoodsFrame parcel;
    private readonly Label title, name, level, limit;
    private readonly Stars stars;
    private readonly Ribbon news;
    private RewardEntry? shown;

    public CompanionLetter()
    {
        (Width, Height) = (400, 480);
        float inside = Width - 2 * Margin, top = Height / 2 - Margin - ViewHeight / 2;
        Children.Add(view = new ArrivalView { Name = "portrait", Width = inside, Height = ViewHeight, Position = new Vector2(0, top) });
        Children.Add(parcel = new GoodsFrame { Name = "parcel", Width = 168, Height = 168, Position = new Vector2(0, top) });
        Children.Add(news = new Ribbon { Name = "news", IsGold = true, Height = 34, Position = new Vector2(0, top + ViewHeight / 2) });
        Children.Add(title = new Label
        {
            Name = "title", Style = Lettering.Label, Width = inside, Align = new Vector2(0.5f, 0.5f), Position = new Vector2(0, -46),
        });
        Children.Add(name = new Label
        {
            Name = "name", Style = Lettering.Heading.At(42), Width = inside, Align = new Vector2(0.5f, 0.5f),
            Position = new Vector2(0, -80),
        });
        Children.Add(stars = new Stars { Name = "stars", StarSize = 38, Position = new Vector2(0, -126) });
        Children.Add(new Rule { Width = inside, Position = new Vector2(0, -158) });
        Children.Add(level = new Label
        {
            Name = "level", Style = Lettering.Strong, Width = inside, Align = new Vector2(0.5f, 0.5f), Position = new Vector2(0, -180),
        });
        Children.Add(limit = new Label
        {
            Name = "limit", Style = Lettering.Label, Width = inside, Align = new Vector2(0.5f, 0.5f), Position = new Vector2(0, -204),
        });
    }

    public void Show(RewardEntry entry)
    {
        shown = entry;
        Goods came = entry.Goods;
        bool isUnit = came.Kind == GoodsKind.Unit, isWeapon = came.Kind == GoodsKind.Weapon, isSeen = isUnit || isWeapon;
        view.SetShown(isSeen);
        parcel.SetShown(!isSeen);
        if (isSeen)
            view.Show(came);
        else
            parcel.ShowGoods(came, "x" + Written(came.Amount));
        title.Text = isUnit ? Caption.GetUnitTitle(came.Id)
            : Caption.Get(isWeapon ? ClientData.Tables.weaponDesignTable?.GetWeaponDesignData(came.Id)?.type_name : "Reveal_parcel");
        (name.Text, stars.Limit) = (isWeapon ? came.InWords : came.Name, came.Stars);
        news.SetShown(entry is { IsFirst: true, IsFull: false });
        news.Text = Caption.Get("Reveal_new");
        Feel(0, isBroken: false);
    }

    /// <param name="lit">The number of stars shown so far.</param>
    /// <param name="isBroken">Whether the limit break has already been shown.</param>
    public void Feel(int lit, bool isBroken)
    {
        if (shown is null)
            return;
        stars.Lit = Math.Min(lit, stars.Limit);
        bool isUnit = shown.Goods.Kind == GoodsKind.Unit, breaks = shown.Limit > 0 && !shown.IsFull;
        int now = shown.Kept + (breaks && !isBroken ? shown.Limit - 1 : shown.Limit);
        level.Text = !isUnit ? shown.Lends
            : Caption.Get("Reveal_level", Written(new UnitObject { id = shown.Goods.Id, limit = now }.GetMaxLv()));
        level.Color = breaks && isBroken ? Palette.Pine : Palette.Ink;
        limit.Text = Caption.Get(
            shown.IsFull ? shown.Limit == UnitObject.MostLimitBreaks ? "Reveal_full" : "Reveal_noRoom"
            : !isUnit ? "Reveal_packed"
            : !breaks ? shown.Greeting
            : isBroken ? "Reveal_broken" : "Reveal_again",
            Written(shown.Limit));
    }
}
