/*
 * Puts the widgets of the skin together as a full lobby page with invented contents. Home is the
 * root and lays out the middle of the page itself; Banner, Shortcuts, Places and State each build
 * one region and are called from its Children. Positions inside a region count from the centre of
 * its parent, so a region can be moved as a whole. The two bars are anchored to the edges of the
 * window, while the rest has fixed places.
 */
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Tests.Skin.Gallery;

/// <summary>The widgets together, as on the first page of the lobby.</summary>
internal static partial class Sheets
{
    /// <summary>
    /// Children takes single widgets as well as whole arrays, which is why Shortcuts can stand in
    /// the list like the others.
    /// </summary>
    private static Widget Home() => new Panel
    {
        Children =
        {
            new Backdrop { SpriteName = "scene.morning" },
            new GlassPanel
            {
                Width = 560, Height = 34, Position = new(-336, 263),
                Children =
                {
                    new IconLabel
                    {
                        // The panel is 560 wide, so its left edge lies at -280 and the text starts
                        // 12 inside it.
                        Text = "Harvest Fair: double karma from every branch quest until Sunday.", Icon = "BullhornVariant",
                        IconColor = Palette.Brass,
                        Style = Lettering.Label.In(Palette.Paper), Pivot = Pivot.Left, Position = new(-268, 0),
                    },
                },
            },
            Banner(),
            Shortcuts(),
            new SpeechBubble { Text = "The road past the mill is open again. Shall we?", Position = new(470, -88) },
            new Label
            {
                Text = "Next: 3-7  The Drowned Mill", Style = Lettering.Strong.In(Palette.Paper).Outlined(), Position = new(451, -162),
            },
            new GoldButton
            {
                Text = "March on", Icon = "FlagVariant", Invites = true, Width = 330, Height = Measures.GreatButton,
                Position = new(451, -218),
            },
            Places(),
            State(),
        },
    };

    /// <summary>
    /// The frame is larger than the picture by 8 each way and so stands out by 4 on every side. The
    /// dots at -120 lie below the picture, whose lower edge is at -99.
    /// </summary>
    private static Widget Banner() => new Sprite
    {
        SpriteName = "card.ground.Fire", Width = 432, Height = 198, Position = new(-396, 127),
        Children =
        {
            new Sprite { SpriteName = "frame", Width = 440, Height = 206 },
            new Ribbon { Text = "4 days left", IsGold = true, Pivot = Pivot.Left, Position = new(-194, 65) },
            new Label
            {
                Text = "Embers on\nthe Ridge", Style = Lettering.PageTitle.At(38).In(Palette.Paper).Outlined(), Pivot = Pivot.TopLeft,
                Position = new(-194, 40),
            },
            new PageDots { Count = 4, Position = new(0, -120) },
        },
    };

    private static Component[] Shortcuts()
    {
        (string Name, string Icon, Enamel Enamel)[] shortcuts =
            [("Raid", "SkullCrossbones", Enamel.Coral), ("Arena", "TrophyVariant", Enamel.Teal), ("Guild", "FlagVariant", Enamel.Teal),
                ("Letters", "Heart", Enamel.Paper)];
        // The buttons stand 112.5 apart, from -565 to -227.5. Only the last gets a badge; the
        // others put null into Children, which has to be accepted there.
        return [.. shortcuts.Select((entry, i) => new RoundButton
        {
            Text = entry.Name, Icon = entry.Icon, Enamel = entry.Enamel, Diameter = 70, Position = new(-565 + i * 112.5f, -190),
            Children = { i == 3 ? new CountBadge { Count = 2, Position = new(28, 30) } : null },
        })];
    }

    private static Widget Places()
    {
        (string Name, string Icon, string Ground)[] places =
        [
            ("Home", "Home", "meadow"), ("Quests", "MapLegend", "wheat"), ("Units", "AccountGroup", "water"),
            ("Armory", "ShieldSword", "stone"),
            ("Guild", "Castle", "lavender"), ("Arena", "SwordCross", "clay"), ("Summon", "Creation", "night"),
            ("Market", "Store", "rose"),
        ];
        // Anchoring left to 0 and right to 1 stretches the bar over the window, so only its height
        // is given. The eight buttons run from -525 to 525 (-525 + 7 x 150) and are thus centred;
        // a ninth would need a new start and step.
        return new Sprite
        {
            SpriteName = "bar.bottom", Height = Measures.BottomBarHeight,
            Parts = { new Anchor { Left = new(0), Right = new(1), Bottom = new(0) } },
            Children =
            {
                places.Select((place, i) => new PlaceButton
                {
                    Text = place.Name, Icon = place.Icon, Ground = place.Ground, IsHere = i == 0, Position = new(-525 + i * 150, 0),
                }),
            },
        };
    }

    /// <summary>
    /// The name starts and the level ends where the bar below them does: its centre of -453 and
    /// width of 190 give -548 and -358. Change these numbers together. One counter sets neither
    /// Coin nor More and shows the defaults; the empty actions of the others do nothing when
    /// clicked.
    /// </summary>
    private static Widget State() => new Sprite
    {
        SpriteName = "bar.top", Height = Measures.TopBarHeight, Parts = { new Anchor { Left = new(0), Right = new(1), Top = new(1) } },
        Children =
        {
            new Sprite { SpriteName = "disc.frame.5", Width = 72, Height = 72, Position = new(-592, -3) },
            new Label { Text = "Maribel", Style = Lettering.Button.At(20).In(Palette.Paper), Pivot = Pivot.Left, Position = new(-548, 11) },
            new Label { Text = "Lv 48", Style = Lettering.Strong.At(15).In(Palette.Brass), Pivot = Pivot.Right, Position = new(-358, 11) },
            new GlassBar { Value = 0.6f, Liquid = Liquid.Gold, Width = 190, Height = 11, Position = new(-453, -11) },
            new CoinCounter { Coin = "action", Text = "86 / 120", More = () => { }, Width = 190, Position = new(-230, 0) },
            new CoinCounter { Amount = 128450, Width = 150, Position = new(0, 0) },
            new CoinCounter { Coin = "gem", Amount = 3260, More = () => { }, Position = new(170, 0) },
            new CoinCounter { Coin = "karma", Amount = 745, More = () => { }, Position = new(340, 0) },
            new RoundButton
            {
                Icon = "Email", Diameter = 42, Position = new(498, 0), Children = { new CountBadge { Count = 3, Position = new(18, 18) } },
            },
            new RoundButton { Icon = "Forum", Diameter = 42, Position = new(552, 0) },
            new RoundButton { Icon = "Cog", Diameter = 42, Position = new(606, 0) },
        },
    };
}
