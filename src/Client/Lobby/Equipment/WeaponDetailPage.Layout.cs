namespace Vellmarch.Client.Lobby.Equipment;

public sealed partial class WeaponDetailPage
{
    private const float StageWidth = 392, StageX = -424, BookWidth = 820, BookX = 209;

    private WeaponStage stage = null!;
    private ChoiceRow<Tab> tabs = null!;
    private WeaponValuesView status = null!;
    private ReformView reform = null!;
    private EnchantView enchant = null!;
    private JewelView embed = null!;
    private RoundButton PrevBtn = null!, NextBtn = null!;

    protected override void Build()
    {
        base.Build();
        Children.Add(stage = new WeaponStage(StageWidth) { Name = "weapon", Position = new Vector2(StageX, 0), Parts = { Frame.Fill() } });
        Children.Add(new PaperPanel
        {
            Name = "book", Width = BookWidth, Position = new Vector2(BookX, 0), Parts = { Frame.Fill() },
            Children =
            {
                (status = new WeaponValuesView { Name = "values" }), (reform = new ReformView { Name = "reforms" }),
                (enchant = new EnchantView { Name = "enchantments", SlotChosen = ChooseSlot, CastChosen = ChooseCast }),
                (embed = new JewelView { Name = "jewels", SocketChosen = ChooseSocket, GlassChosen = ChooseGlass }),
            },
        });
        (stage.Lock.TakesBack, stage.Lock.Clicked) = (true, ToggleLock);
        stage.Hand.Clicked = () => EquipWeaponPage.Open(thing!);
        (reform.Reform.Clicked, reform.Reset.Clicked) = (Reform, AskToReset);
        (enchant.Once.Clicked, enchant.Ten.Clicked) = (CastOrKeep, () => Cast(Together));
        (embed.Embed.Clicked, embed.TakeOut.Clicked) = (SetIn, AskToTakeOut);
        Children.Add(Frame.Above(
            tabs = new ChoiceRow<Tab>(128, 44, "Weapon_values", "Weapon_reforms", "Weapon_enchants", "Bag_jewels")
            {
                Name = "tabs", Position = new Vector2(BookX - BookWidth / 2 + 26, 21), Chosen = ShowView,
            },
            PrevBtn = new RoundButton
            {
                Name = "previous", Icon = "ChevronLeft", Position = new Vector2(532, 48), Clicked = () => GoBy(-1),
            },
            NextBtn = new RoundButton { Name = "next", Icon = "ChevronRight", Position = new Vector2(590, 48), Clicked = () => GoBy(1) }));
        // The other views are made when they are opened, since each has a tutorial of its own.
        ShowView(0);
    }
}
