namespace Vellmarch.Client.Lobby.Equipment;

public sealed partial class SpellPage
{
    private const float LeafWidth = 618, LeafX = 311, TextWidth = 524, SlotHeight = 74;
    private RecordList<SpellObject, UISpellSlot> spellSlots = null!;
    private readonly UILyricSlot[] LyricSlots = new UILyricSlot[SpellObject.MostLines];
    private Label countLabel = null!, songName = null!, yields = null!, about = null!, progresive = null!;
    private Widget lyrics = null!;
    private GoodsIcon skill = null!;
    private GlassBar progresiveBar = null!;
    private EnamelButton harvestAll = null!, harvest = null!, hurry = null!;

    protected override void Build()
    {
        base.Build();
        for (int i = 0; i < LyricSlots.Length; i++)
        {
            int line = i;
            LyricSlots[i] = new UILyricSlot(TextWidth) { Name = $"line {i + 1}", PutIn = () => PutIn(line) };
        }
        Children.Add(new PaperPanel
        {
            Name = "songs", Width = LeafWidth, Position = new Vector2(-LeafX, 0), Parts = { Frame.Fill() },
            Children =
            {
                AtTop(new Label
                {
                    Name = "head", Caption = "Spell_songs", Style = Lettering.Heading, Position = new Vector2(0, 190),
                }, new Rule { Width = 420, Position = new Vector2(0, 166) }),
                (spellSlots = new(new(TextWidth, SlotHeight, 1), MakeSlot, (slot, song) => slot.Show(song, song == current))
                {
                    Name = "list", Width = TextWidth + 18, Ground = Palette.Cream, Position = new Vector2(6, 0),
                    Parts = { Anchor.Upright(SheetTop + 70, SheetFoot + 84) },
                }),
                AtFoot(
                    countLabel = new Label
                    {
                        Name = "ripe", Style = Lettering.Strong.In(Palette.Umber), Pivot = Pivot.Left,
                        Position = new Vector2(-TextWidth / 2, -180),
                    },
                    harvestAll = new TealButton
                    {
                        Name = "harvest all", Caption = "Spell_all", Icon = "BasketFill", Width = 220, Height = 56,
                        Position = new Vector2(TextWidth / 2 - 110, -180), Clicked = HarvestAll,
                    }),
            },
        });
        Children.Add(new PaperPanel
        {
            Name = "song", Width = LeafWidth, Position = new Vector2(LeafX, 0), Parts = { Frame.Fill() },
            Children =
            {
                AtTop(
                [
                    songName = new Label
                    {
                        Name = "name", Style = Lettering.Heading.At(28), Width = TextWidth, Position = new Vector2(0, 190),
                    }, new Rule { Width = 420, Position = new Vector2(0, 166) },
                    skill = new GoodsIcon { Name = "skill", Width = 48, Height = 48, Position = new Vector2(24 - TextWidth / 2, 132) },
                    yields = new Label
                    {
                        Name = "yields", Style = Lettering.Strong.In(Palette.Umber), Width = TextWidth - 62, Pivot = Pivot.Left,
                        Align = new Vector2(0, 0.5f), Position = new Vector2(60 - TextWidth / 2, 143),
                    },
                    about = new Label
                    {
                        Name = "about", Style = Lettering.Label, Width = TextWidth - 62, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f),
                        Position = new Vector2(60 - TextWidth / 2, 120),
                    },
                ]),
                // The lyrics stay in the middle of the remaining page, however high it is.
                (lyrics = new Widget { Name = "lyrics", Size = Vector2.Zero, Parts = { Anchor.Upright(SheetTop + 116, SheetFoot + 130) } }),
                AtFoot(
                    progresiveBar = new GlassBar { Name = "growth", Width = TextWidth, Height = 20, Position = new Vector2(0, -122) },
                    progresive = new Label
                    {
                        Name = "progress", Style = Lettering.Label, Width = TextWidth, Align = new Vector2(0.5f, 0.5f),
                        Position = new Vector2(0, -98),
                    },
                    hurry = new TealButton
                    {
                        Name = "now", Icon = "TimerSand", Width = 250, Height = 56, Position = new Vector2(125 - TextWidth / 2, -180),
                        Clicked = AskToHurry,
                    },
                    harvest = new GoldButton
                    {
                        Name = "harvest", Caption = "Spell_harvest", Icon = "Basket", Width = 250, Height = 56,
                        Position = new Vector2(TextWidth / 2 - 125, -180), Clicked = Harvest,
                    }),
            },
        });
        lyrics.Children.Add(LyricSlots);
        // The spine between the two leaves.
        Children.Add(new Sprite
        {
            Name = "spine", SpriteName = "well.night", Width = 10, Alpha = 0.55f, Parts = { Anchor.Upright(SheetTop + 4, SheetFoot + 4) },
        });
    }

    private UISpellSlot MakeSlot()
    {
        UISpellSlot slot = new(TextWidth - 6, SlotHeight - 8);
        slot.Clicked = () => Open(spellSlots.RecordOf(slot));
        return slot;
    }
}
