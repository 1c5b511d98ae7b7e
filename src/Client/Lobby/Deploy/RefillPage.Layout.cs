namespace Vellmarch.Client.Lobby.Deploy;

public abstract partial class RefillPage
{
    private const int MostOffers = 4;
    private const float WindowWidth = 760, WindowHeight = 520, Inside = 680, CardStep = 172;

    private readonly APRecoverCard[] itemUnits = new APRecoverCard[MostOffers];

    private Label titleLabel = null!, noItemTip = null!, now = null!, after = null!, need = null!;
    private Sprite sign = null!;
    private GlassBar points = null!;
    private AmountPicker amount = null!;
    private PriceButton confirmButton = null!;
    private GoldButton goShopButton = null!;
    private Widget enough = null!;

    protected override Panel BuildWindow()
    {
        for (int i = 0; i < MostOffers; i++)
            itemUnits[i] = new APRecoverCard { Name = $"choice {i}" };
        return new PaperPanel
        {
            Name = "window", Width = WindowWidth, Height = WindowHeight,
            Children =
            {
                (titleLabel = new Label { Name = "title", Style = Lettering.Heading.At(30), Position = new Vector2(0, 216) }),
                WayOut(WindowWidth, WindowHeight),
                (sign = new Sprite { Name = "sign", Width = 44, Height = 44, Position = new Vector2(22 - Inside / 2, 152) }),
                (points = new GlassBar
                {
                    Name = "points", Width = Inside - 60, Height = 22, ChangeLiquid = Liquid.Gold, Position = new Vector2(30, 146),
                }),
                (enough = new Sprite { Name = "needed", SpriteName = "icon.MenuDown", Width = 34, Height = 34, Color = Palette.Coral }),
                (need = new Label { Name = "need", Style = Lettering.Small.In(Palette.Brick) }),
                (now = new Label
                {
                    Name = "now", Style = Lettering.Strong, Pivot = Pivot.Left, Position = new Vector2(60 - Inside / 2, 120),
                }),
                (after = new Label
                {
                    Name = "after", Style = Lettering.Strong.In(Palette.Pine), Pivot = Pivot.Right,
                    Position = new Vector2(Inside / 2, 120),
                }),
                itemUnits,
                (noItemTip = new Label
                {
                    Name = "nothing", Style = Lettering.Body, Width = Inside, Align = new Vector2(0.5f, 0.5f),
                }),
                (amount = new AmountPicker
                {
                    Name = "amount", MostCaption = "Amount_most", Least = 1, Width = 310, Height = 56, Position = new Vector2(-185, -186),
                    Changed = _ => Count(),
                }),
                // Enter pressed on and on uses nothing up.
                (confirmButton = new PriceButton
                {
                    Name = "use", IsWayOn = true, Price = null, Clicked = UseItem, Width = 320, Height = 68,
                    Position = new Vector2(180, -186),
                }),
                (goShopButton = new GoldButton
                {
                    Name = "to the shop", Clicked = GoShop, Caption = "APRecover_shop", Width = 300, Height = 68,
                    Position = new Vector2(0, -186),
                }),
            },
        };
    }
}
