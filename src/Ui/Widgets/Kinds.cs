namespace Vellmarch.Ui.Widgets;

/// <summary>The kinds by which lists of goods can be narrowed.</summary>
public static class Kinds
{
    /// <summary>The value of the choice for all kinds, with which each row begins.</summary>
    public const int All = -1;

    private const int MostElements = 7;

    public static ChoiceRow<SignChip> Elements() => Row([MakeAll(), .. Enumerable.Range(0, MostElements)
        .Select(static element => Make(element, $"element.{element}", $"Element_{element}"))]);

    /// <summary>The ways in which weapons are held.</summary>
    public static ChoiceRow<SignChip> Hands() => Row(
    [
        MakeAll(), Make(1, "icon.ShieldSword", "Hand_shield"), Make(2, "icon.Sword", "Hand_one"), Make(3, "icon.SwordCross", "Hand_two"),
        Make(4, "icon.BowArrow", "Hand_shoot"),
        Make(9, "icon.Music", "Hand_special"),
    ]);

    /// <summary>The colours of glass.</summary>
    public static ChoiceRow<SignChip> Colours() =>
        Row([MakeAll(), .. ((int[])[0, 1, 2, 3, 5]).Select(static colour => Make(colour, $"jewel.{colour}", $"Jewel_{colour}"))]);

    /// <summary>
    /// Chooses a kind, or the first one that is not empty if there is nothing of that kind, since an empty list says nothing.
    /// </summary>
    public static void ChooseFilled(this ChoiceRow<SignChip> row, int kind, Func<int, bool> isFilled)
    {
        List<SignChip> chips = [.. row.Choices];
        int wanted = chips.FindIndex(chip => chip.Value == kind && isFilled(kind));
        int first = wanted >= 0 ? wanted : chips.FindIndex(chip => isFilled(chip.Value));
        row.Choose(first >= 0 ? first : row.Current);
    }

    public static ChoiceRow<SignChip> Row(IEnumerable<SignChip> chips) => new([.. chips]) { Name = "kinds", Gap = 2 };

    private static SignChip MakeAll() => Make(All, "icon.Asterisk", "All");

    /// <param name="sign">A sprite, such as "icon.Sword".</param>
    public static SignChip Make(int value, string sign, string caption) => new()
    {
        Name = "kind " + caption, Value = value, Sign = sign, Caption = caption,
    };
}
