/*
 * Builds the sheet that shows rows of values, conditions and options on both grounds of the skin.
 * Changes makes a paper panel and a lacquer panel, fills each through its Children with fixed
 * positions, and hands both to Ground, which returns the finished sheet. Nothing here reacts to
 * input; the rows differ only in the properties that set their state.
 */
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Tests.Skin.Gallery;

/// <summary>Rows that inform, compare and offer choices.</summary>
internal static partial class Sheets
{
    /// <summary>
    /// When a row type gains a state, add an example here, since the gallery tests only draw what
    /// the sheets contain.
    /// </summary>
    private static Widget Changes()
    {
        // Two panels of 600 with their centres at -310 and 310 leave a gap of 20 between them. The
        // condition rows cover Met.Yes, Met.No and the case where Met isn't set at all.
        PaperPanel paper = new()
        {
            Width = 600, Height = 640, Position = new(-310, 0),
            Children =
            {
                new ChangeRow
                {
                    // The change rows run through the cases: a rise by 119, a fall by 10, no Then
                    // at all, a hidden difference, and a Then below zero (20 - 60 = -40) that
                    // comes with a text for what is missing.
                    Icon = "Sword", Text = "Attack", Now = 500, Then = 619, IsStriped = true, Width = 400, Position = new(0, 270),
                },
                new ChangeRow { Icon = "Shield", Text = "Defence", Now = 299, Then = 289, Width = 400, Position = new(0, 236) },
                new ChangeRow { Icon = "ShoePrint", Text = "Steps", Now = 4, IsStriped = true, Width = 400, Position = new(0, 202) },
                new ChangeRow
                {
                    SpriteName = "coin.gold", Text = "Gold", Now = 12400, Then = 11680, HidesDifference = true, Width = 400,
                    Position = new(0, 168),
                },
                new ChangeRow
                {
                    SpriteName = "coin.gem", Text = "Gems", Now = 20, Then = -40, Missing = "40 missing", HidesDifference = true,
                    Width = 400, Position = new(0, 134),
                },
                new ValueRow
                {
                    Icon = "Heart", Text = "Health", Value = "1,785", More = "+90", IsStriped = true, Width = 400, Position = new(0, 84),
                },
                new ValueRow { Icon = "Ghost", Text = "Foes of level", Value = "32", IsShort = true, Width = 400, Position = new(0, 44) },
                new ConditionRow { Text = "Level 15 or more", Met = Met.Yes, Gain = "+10%", Width = 400, Position = new(0, 0) },
                new ConditionRow { Text = "Three companions", Met = Met.No, Gain = "1 missing", Width = 400, Position = new(0, -34) },
                new ConditionRow { Text = "Somebody of Water", Gain = "+5%", Width = 400, Position = new(0, -68) },
                new TickRow { Text = "Yes, also those with four stars or more", IsOn = true, Width = 400, Position = new(0, -116) },
                new GlassBar
                {
                    Value = 0.4f, After = 0.7f, Liquid = Liquid.Gold, ChangeLiquid = Liquid.Jade, Width = 400, Height = 18,
                    Position = new(0, -160),
                },
                new AmountPicker { Value = 12, Width = 240, Position = new(-80, -206) },
            },
        };
        // Value and condition rows need IsOnLacquer on this ground, while the option and choice
        // rows are used without it. The choice rows have no Width and start at -200, half the
        // width of the rows above, to line up with their left edge. One option has IsOpen off to
        // show how a barred choice looks.
        LacquerPanel lacquer = new()
        {
            Width = 600, Height = 640, Position = new(310, 0),
            Children =
            {
                new ValueRow { Icon = "TimerSand", Text = "Turns", Value = "14", IsOnLacquer = true, Width = 400, Position = new(0, 270) },
                new ValueRow
                {
                    Icon = "Ghost", Text = "Foes of level", Value = "32", IsOnLacquer = true, IsShort = true, Width = 400,
                    Position = new(0, 236),
                },
                new ConditionRow
                {
                    Text = "Done by turn 10", Met = Met.Yes, Gain = "Plain Ink x3", IsOnLacquer = true, Width = 400, Position = new(0, 190),
                },
                new OptionRow { Text = "Fight at level 22", Note = "A victory brings one more chest", Width = 400, Position = new(0, 130) },
                new OptionRow
                {
                    Text = "Leave them to it", Note = "Takes a Packed Lunch, there is none", IsOpen = false, Width = 400,
                    Position = new(0, 70),
                },
                new ChoiceRow<Chip>(
                    new Chip { Text = "Level" }, new Chip { Text = "Tuning" }, new Chip { Text = "Devotion" }) { Position = new(-200, 16) },
                new ChoiceRow<SignChip>(
                    new SignChip { Text = "Light", Sign = "element.1" }, new SignChip { Text = "Dark", Sign = "element.2" },
                        new SignChip { Text = "One hand", Sign = "icon.Sword" }) { Position = new(-200, -32) },
            },
        };
        // Both panels have to be passed on here, or they would never become part of the sheet.
        return Ground(paper, lacquer);
    }
}
