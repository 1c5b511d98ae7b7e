/*
 * Builds three sheets of the gallery: Lists with scrolling and disabled widgets, Texts with the
 * ways to fit and style a label, and Cards with portraits, goods, skills and places. Each collects
 * its parts and passes them to Ground; Rows, Values and Disabled fill the panels of Lists. States
 * are spread over the loops by index, so one pass shows chosen, disabled and plain widgets side by
 * side. Two things are tied to the gallery tests: the name ToOpen and the sprite that doesn't
 * exist.
 */
using Vellmarch.Engine.Interface.Text;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Tests.Skin.Gallery;

internal static partial class Sheets
{
    /// <summary>
    /// Lists take names modulo the length, but Cards reads the first eight directly, so the array
    /// must not get shorter than that.
    /// </summary>
    private static readonly string[] People =
        ["Sera Vane", "Maribel", "Corvina", "Orsk", "Lysa Fenn", "Cador", "Drago", "Quill", "Osric", "Ivo Marsh", "Rook", "Nerys"];

    /// <summary>The name of the widget that must be clicked to show the whole sheet.</summary>
    public const string ToOpen = "open me";

    private static Widget Lists()
    {
        // Sits on the empty paper panel at the same position, which is 40 wider and 44 higher and
        // so leaves a margin around the log.
        TextList log = new() { Width = 360, Height = 196, Style = Lettering.Body.At(15), Position = new(430, -200) };
        for (int i = 1; i <= 14; i++)
            log.Add($"[3F818A]{People[i % People.Length]}[-] Line {i} of the chat, long enough to be broken once.");
        // The log comes after the panel that it lies on. The list to drop down carries the name
        // ToOpen, by which the tests find and click it; without that name it would be pictured
        // closed.
        return Ground(
            new PageHead { Title = "Lists", Note = "48 of 120", Back = () => { }, Position = new(-616, 300) },
            new LacquerPanel { Width = 500, Height = 560, Position = new(-366, -40), Children = { Rows() } },
            new PaperPanel { Width = 300, Height = 560, Position = new(50, -40), Children = { Values() } },
            new PaperPanel { Width = 400, Height = 130, Position = new(430, 0), Children = { Disabled() } },
            new PaperPanel { Width = 400, Height = 240, Position = new(430, -200) },
            log,
            new DropDown
            {
                Name = ToOpen, Items = { "By level", "By element", "By name", "By rarity" }, Value = "By name", Position = new(500, 250),
            });
    }

    private static Component[] Disabled()
    {
        CheckBox touched = new() { Position = new(164, 26) };
        // No pointer rests on the box during the tests, so its state is set by hand. It is the
        // only widget of this group that stays enabled, for comparison.
        touched.Pose(1, 0);
        return
        [
            new InputField { Value = "Disabled", Enabled = false, Width = 130, Position = new(-115, 26) },
            new DropDown { Value = "Disabled", Enabled = false, Width = 130, Position = new(25, 26) },
            new CheckBox { IsOn = true, Enabled = false, Position = new(124, 26) },
            touched,
            new BrassSlider { Value = 0.4f, Enabled = false, Width = 120, Position = new(-115, -28) },
            new Switch { IsOn = true, Enabled = false, Position = new(0, -28) },
            new Chip { Text = "Disabled", Enabled = false, Position = new(110, -28) },
        ];
    }

    private static ScrollList Rows()
    {
        // Cells of 74 around slips of 66 leave gaps of 8. Twenty of them make 1480, far more than
        // the 530 of the list, so there is something to scroll.
        Grid grid = new() { PerLine = 1, CellHeight = 74, CellWidth = 440, Position = new(228, -42) };
        for (int i = 0; i < 20; i++)
        {
            grid.Children.Add(new Slip
            {
                Width = 440, Height = 66, IsChosen = i == 2,
                Children =
                {
                    new GoodsFrame
                    {
                        // Rarity runs from 1 to 6 and then starts again, so the frames of all six
                        // appear in the first six rows.
                        Width = 50, Height = 50, Icon = i % 2 == 0 ? "Sword" : "Shield", Rarity = i % 6 + 1, Position = new(-186, 0),
                    },
                    new Label
                    {
                        Text = People[i % People.Length], Style = Lettering.Heading.At(21), Pivot = Pivot.Left, Position = new(-150, 12),
                    },
                    new Label
                    {
                        Text = "Heals everybody within three steps", Style = Lettering.Small.At(14), Pivot = Pivot.Left,
                        Position = new(-150, -14),
                    },
                },
            });
        }
        ScrollList list = new() { Width = 476, Height = 530, Items = { grid } };
        // The cells must have their places before the view is reset and moved, since 0.3 is a
        // share of the way through the content. Stopping part of the way down shows slips cut off
        // at the top as well as at the bottom.
        grid.Reposition();
        list.View.ResetPosition();
        list.View.SetDragAmount(0, 0.3f, true);
        return list;
    }

    private static Component[] Values()
    {
        (string Name, string Icon, string Value, string More)[] stats =
        [
            ("Health", "Heart", "1,468", "+120"), ("Attack", "Sword", "212", ""), ("Defence", "Shield", "187", "+14"),
            ("Magic", "MagicStaff", "402", "-36"),
            ("Aim", "Target", "118", ""), ("Evasion", "Feather", "96", ""), ("Critical", "Creation", "42", "+5"),
            ("Steps", "ShoePrint", "5", ""),
        ];
        // The rows step down by 40 from 180 to -100, which leaves room for the button at -206. An
        // empty More shows a row without a change next to those with one.
        return
        [
            new Label { Text = "Abilities", Style = Lettering.Heading, Position = new(0, 240) },
            new Rule { Width = 240, Position = new(0, 216) },
            .. stats.Select((stat, i) => new ValueRow
            {
                Text = stat.Name, Icon = stat.Icon, Value = stat.Value, More = stat.More, IsStriped = i % 2 == 0, Width = 250,
                Position = new(0, 180 - i * 40),
            }),
            new GoldButton { Text = "March on", Invites = true, Position = new(0, -206) },
        ];
    }

    private static Widget Texts()
    {
        // The colours are nested: the first [-] only ends the green of "lamps" and goes back to
        // the outer colour for "later", which the second one ends.
        const string story =
            "She took the [s]short[/s] long way round, [i]as always[/i], and [B5482F]three [2F8A6B]lamps[-] later[-] the mill came into sight.";
        TextStyle plain = Lettering.Body;
        // The story is doubled where Height is 100, so that it can't fit and has to shrink or be
        // cut. The sample of other scripts may bring complaints about fonts, and the last sprite
        // brings one about its name; the gallery test allows for both, so renaming that sprite
        // means changing the test too.
        return Ground(
            new PaperPanel { Width = 1160, Height = 660 },
            Sample("Wraps", new Label { Text = story, Style = plain, Wraps = true }, -420, 290),
            Sample("Shrinks", new Label { Text = story + " " + story, Style = plain, Wraps = true, Height = 100 }, -40, 290),
            Sample("Cut", new Label { Text = story + " " + story, Style = plain, Wraps = true, Height = 100, Fit = TextFit.Cut }, 340, 290),
            Sample(
                "One line shrinks", new Label { Text = "The Keeper of the Ninth Lamp of the North", Style = Lettering.Heading }, -420, 130),
            Sample("One line cut",
                new Label { Text = "The Keeper of the Ninth Lamp of the North", Style = Lettering.Heading, Fit = TextFit.Cut }, -40, 130),
            Sample("Marks off", new Label { Text = "[FF0000]not red[-] [s]", Style = plain, ReadsMarks = false }, 340, 130),
            Sample("Other scripts", new Label { Text = "確定 取消 ★★★ Привет Ελλάδα", Style = plain }, -420, 50),
            Sample("Gradient", new Label { Text = "Lamplight", Style = Lettering.PageTitle }, -40, 50),
            Sample("Outlined", new Label { Text = "Lamplight", Style = Lettering.PageTitle.In(Palette.Paper).Outlined() }, 340, 50),
            Sample("Turned", new Label { Text = "Turned by 12 degrees", Style = plain, Turn = 12 }, -420, -40),
            Sample("Scaled", new Label { Text = "At half its size", Style = Lettering.PageTitle.In(Palette.Ink), Scale = 0.5f }, -40, -40),
            Sample("Right", new Label { Text = "Ends here", Style = plain, Align = new(1, 0.5f) }, 340, -40),
            new SpeechBubble { Text = "The road past the mill is open again. Shall we?", Position = new(-380, -180) },
            new SpeechBubble { Text = "After breakfast.", SpeakerIsRight = true, Width = 180, Position = new(-130, -180) },
            new InputField
            {
                HasLines = true, Value = "Several lines of text\nthat the player wrote and that are broken where they are too long.",
                Width = 330, Height = 110, Position = new(180, -180),
            },
            new InputField { Hint = "Search", Icon = "Magnify", Width = 180, Position = new(460, -210) },
            new Sprite { SpriteName = "nobody.has.this", Width = 90, Height = 50, Position = new(0, -280) });

        static Widget Sample(string name, Label label, float x, float y)
        {
            // Overrides whatever width the label had, so all samples share a column of 330.
            label.Width = 330;
            // Turned or scaled labels are held by their centre, as they would swing or shrink away
            // towards a corner otherwise. The 165 below is half the width and puts that centre in
            // the middle of the column.
            label.Pivot = label.Turn == 0 && label.Scale == 1 ? Pivot.TopLeft : Pivot.Center;
            label.Position = label.Pivot == Pivot.TopLeft ? new(0, -14) : new(165, -40);
            return new Widget
            {
                Position = new(x - 120, y), Children = { new Label { Text = name, Style = Lettering.Small, Pivot = Pivot.Left }, label },
            };
        }
    }

    private static Widget Cards()
    {
        List<Component> parts = [new LacquerPanel { Width = 1200, Height = 660 }];
        // The states fall on different indexes, such as chosen on 2, posed on 3 and disabled on 5
        // for the portraits, so that none hides another.
        for (int i = 0; i < 8; i++)
        {
            // Element runs from 0 to 6 and returns to 0 on the eighth card, while Stars go from 1
            // to 6 and then begin again at 1.
            PortraitCard card = new()
            {
                UnitName = People[i], Element = i % 7, Family = i + 1, Stars = i % 6 + 1, Level = 50 - i, IsChosen = i == 2,
                Enabled = i != 5,
                Position = new(-502 + i * 143, 200),
            };
            card.Pose(i == 3 ? 1 : 0, 0);
            parts.Add(card);
            parts.Add(new GoodsFrame
            {
                Rarity = i % 7, Icon = "CupWater", Count = "14", IsChosen = i == 4, Enabled = i != 5, Position = new(-502 + i * 90, 50),
            });
            // Only the third key has a Rest, and the last has the longer-lasting text "Wait" in
            // place of "Psalm".
            parts.Add(new SkillKey
            {
                Text = i == 7 ? "Wait" : "Psalm", Icon = "Waves", Uses = "4", Element = i % 7, Rest = i == 2 ? 3 : 0, IsChosen = i == 1,
                Enabled = i != 4,
                Position = new(-502 + i * 118, -80),
            });
        }
        parts.Add(new PortraitCard { IsEmpty = true, EmptyText = "Ally", Position = new(490, 20) });
        // Has no name and a size of 70, to show what a small portrait looks like.
        parts.Add(new PortraitCard { Element = 4, Stars = 4, Level = 12, Width = 70, Height = 70, Position = new(300, 50) });
        string[] grounds = ["meadow", "wheat", "clay", "lavender", "water", "stone", "night", "rose"];
        // The same spacing as in the bottom bar of Home: eight places from -525 to 525, with the
        // first marked as the current one.
        for (int i = 0; i < grounds.Length; i++)
            parts.Add(new PlaceButton
            {
                Text = grounds[i], Icon = "Home", Ground = grounds[i], IsHere = i == 0, Position = new(-525 + i * 150, -240),
            });
        return Ground([.. parts]);
    }
}
