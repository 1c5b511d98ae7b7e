/*
 * Builds sheets that show the skin's widgets side by side in fixed states. A caller picks a
 * builder by name from All and calls it to get a widget tree. Controls lays its panels on Ground,
 * filling them with the parts that ButtonStates, Signs and Settings return, and sets the row from
 * Tabs between them. No input is simulated: hover and press are set with Pose, the other states
 * with properties. Positions are typed numbers with y growing upwards, so a part that changes size
 * may need its neighbours moved by hand.
 */
using System.Numerics;
using Vellmarch.Engine.Interface.Text;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Tests.Skin.Gallery;

/// <summary>Every widget of the skin in every state, on sheets that fill a page.</summary>
internal static partial class Sheets
{
    /// <summary>
    /// Holds functions rather than widgets: nothing is built until an entry is called, and a second
    /// call gives a new tree.
    /// </summary>
    public static readonly IReadOnlyDictionary<string, Func<Widget>> All = new Dictionary<string, Func<Widget>>
    {
        ["home"] = Home,
        ["controls"] = Controls,
        ["lists"] = Lists,
        ["texts"] = Texts,
        ["cards"] = Cards,
        ["changes"] = Changes,
    };

    private static Widget Ground(params Component[] parts) =>
        new Panel { Children = { new Backdrop(), parts } };

    private static Widget Controls() => Ground(
        new LacquerPanel { Width = 800, Height = 250, Position = new(-216, 217), Children = { ButtonStates() } },
        Tabs(new Vector2(-548, 70), "Chosen", "Tab", "Hover", "Off"),
        new PaperPanel { Width = 800, Height = 364, Position = new(-216, -130), Children = { Signs() } },
        new PaperPanel { Width = 416, Height = 672, Position = new(408, 0), Children = { Settings() } });

    private static Component[] ButtonStates()
    {
        // The first four names share their index with the state loop below, so both must keep the
        // same order; the fifth heads the round buttons. At 154 a step the columns stand at -302,
        // -148, 6, 160 and 314, the last being midway between the round buttons at 280 and 348.
        string[] names = ["Normal", "Hover", "Pressed", "Disabled", "Round"];
        List<Component> parts = [.. names.Select((name, i) => new Label
        {
            Text = name, Style = Lettering.Small.In(Palette.Mist), Position = new(-302 + i * 154, 103),
        })];
        foreach (Enamel enamel in Enum.GetValues<Enamel>())
        {
            // The number of the enum member picks the row: 0 gives 67, 1 gives 16, 2 gives -35. A
            // new member therefore gets a row without any change here, as long as the panel is
            // high enough.
            float y = 67 - (int)enamel * 51;
            for (int state = 0; state < 4; state++)
            {
                EnamelButton button = new()
                {
                    Text = "Advance", Enamel = enamel, Enabled = state < 3, Width = 142, Height = 44, Position = new(-302 + state * 154, y),
                };
                // The pressed button is posed as hovered too, (1, 1). Normal and disabled both get
                // (0, 0) and differ only in Enabled.
                button.Pose(state is 1 or 2 ? 1 : 0, state == 2 ? 1 : 0);
                parts.Add(button);
            }
            RoundButton hovered = new() { Icon = "Cog", Enamel = enamel, Diameter = 42, Position = new(348, y) };
            hovered.Pose(1, 0);
            parts.Add(new RoundButton { Icon = "ArrowLeftBold", Enamel = enamel, Diameter = 42, Position = new(280, y) });
            parts.Add(hovered);
        }
        return [.. parts];
    }

    private static Widget Tabs(Vector2 place, params string[] names)
    {
        Widget row = new() { Position = place };
        for (int i = 0; i < names.Length; i++)
        {
            // The caption decides the state: "Off" disables the tab and "Hover" poses it below,
            // while the first one is on whatever it is called. Rewording a caption can thus change
            // what the sheet shows.
            Tab tab = new() { Text = names[i], IsOn = i == 0, Enabled = names[i] != "Off", Position = new(i * 142, 0) };
            tab.Pose(names[i] == "Hover" ? 1 : 0, 0);
            row.Children.Add(tab);
        }
        return row;
    }

    private static Component[] Signs()
    {
        // The wrapped text hangs from its top left corner at -373, which is -218 - 310 / 2, so
        // that it starts flush with the rule of the same width above it.
        List<Component> parts =
        [
            new Label { Text = "Lantern Oath", Style = Lettering.Heading, Position = new(-218, 144) },
            new Rule { Width = 310, Position = new(-218, 122) },
            new Label
            {
                Text =
                    "Whoever carries a lantern past the last milestone answers to the [B5482F]Border Watch[-] and to nobody else, until the flame goes out or [2F8A6B]morning[-] comes.",
                Style = Lettering.Body, Width = 310, Wraps = true, Pivot = Pivot.TopLeft, Position = new(-373, 104),
            },
            new Slip
            {
                Width = 310, Height = 54, Position = new(-218, -36), Children =
                {
                    new Label { Text = "A slip in a list", Style = Lettering.Strong },
                },
            },
            new Slip
            {
                Width = 310, Height = 54, Position = new(-218, -104), IsChosen = true, Children =
                {
                    new Label { Text = "The chosen one", Style = Lettering.Strong },
                },
            },
            new Well { Width = 410, Height = 196, Position = new(168, 62) },
            new Stars { Lit = 4, Limit = 6, Pivot = Pivot.Left, Position = new(-20, -14) },
            new Ribbon { Text = "New", Width = 90, Position = new(190, -14) },
            new Ribbon { Text = "Event", Width = 90, IsGold = true, Position = new(300, -14) },
            new CountBadge { Count = 7, Position = new(218, 28) },
            new CountBadge { Count = 128, Position = new(270, 28) },
            new AmountPicker { Value = 3, Position = new(70, -96) },
            new PageDots { Count = 4, Current = 1, Position = new(290, -96) },
        ];
        for (int i = 0; i < 7; i++)
            parts.Add(new Sprite { SpriteName = $"element.{i}", Width = 42, Height = 42, Position = new(0 + i * 54, 126) });
        // Class pictures are numbered from 1, unlike the elements, which start at 0; hence i - 1
        // in the position, running from -4 to 339.
        for (int i = 1; i <= 8; i++)
            parts.Add(new Sprite { SpriteName = $"class.{i}", Width = 42, Height = 42, Position = new(-4 + (i - 1) * 49, 77) });
        string[] coins = ["gold", "gem", "karma", "action"];
        // The coins stand at 0, 54, 108 and 162 on the same height as the two count badges above,
        // which begin at 218; a fifth coin would run into them.
        for (int i = 0; i < coins.Length; i++)
            parts.Add(new Sprite { SpriteName = "coin." + coins[i], Width = 36, Height = 36, Position = new(0 + i * 54, 28) });
        return [.. parts];
    }

    private static Component[] Settings()
    {
        BrassSlider music = new() { Value = 0.65f, Width = 226, Position = new(56, 62) };
        // Kept in a variable because Pose is a method call and cannot be part of an object
        // initializer.
        Chip hovered = new() { Text = "Mages", Position = new(124, -34) };
        hovered.Pose(1, 0);
        (string Name, TextStyle Style)[] letterings =
        [
            ("Page title 34", Lettering.PageTitle.Outlined()), ("Heading 25", Lettering.Heading), ("Subheading 19", Lettering.Subheading),
            ("Strong and body 17", Lettering.Strong), ("Label 15", Lettering.Label), ("Small 13", Lettering.Small),
        ];
        Table list = new() { Position = new(-180, -154) };
        // The labels get no position of their own, as the table arranges them. The sizes in their
        // names are plain text, not read from the styles, so they must be edited along with
        // Lettering.
        foreach ((string name, TextStyle style) in letterings)
            list.Children.Add(new Label { Text = name, Style = style, Pivot = Pivot.TopLeft });
        // The rows share the edges -180 and 180: the two narrow bars, 174 wide at -93 and 93, fill
        // the same width as the 360 bar above them with a gap of 12. Fill and caption of a bar are
        // set separately, and 0.82 is 1204 / 1468 rounded.
        return
        [
            new Label { Text = "Settings", Style = Lettering.Heading, Position = new(0, 300) },
            new Rule { Width = 360, Position = new(0, 278) },
            new InputField { Hint = "Name of your company", Width = 360, Position = new(0, 242) },
            new InputField { Value = "Maribel", Width = 360, HasFocus = true, Position = new(0, 186) },
            Name("Battle speech", 132),
            new Switch { Position = new(76, 132) }, new Switch { IsOn = true, Position = new(148, 132) },
            Name("Hide what is done", 96),
            new CheckBox { Position = new(116, 96) }, new CheckBox { IsOn = true, Position = new(160, 96) },
            Name("Music", 62), music,
            new DropDown { Items = { "By level", "By element", "By name" }, Value = "By level", Width = 360, Position = new(0, 14) },
            new Chip { Text = "All", IsOn = true, Position = new(-124, -34) },
            new Chip { Text = "Knights", Position = new(0, -34) }, hovered,
            new GlassBar { Value = 0.82f, Text = "1,204 / 1,468", Width = 360, Height = 18, Position = new(0, -68) },
            new GlassBar { Value = 0.35f, Liquid = Liquid.Gold, Width = 174, Position = new(-93, -92) },
            new GlassBar { Value = 0.6f, Liquid = Liquid.Coral, Width = 174, Position = new(93, -92) },
            new CoinCounter { Coin = "gem", Amount = 3260, More = () => { }, Width = 156, Position = new(-98, -126) },
            new CoinCounter { Amount = 128450, Width = 156, Position = new(100, -126) },
            list,
        ];

        static Label Name(string text, float y) => new()
        {
            Text = text, Style = Lettering.Strong, Pivot = Pivot.Left, Position = new(-180, y),
        };
    }
}
