namespace Vellmarch.Ui.Lists;

/// <summary>The state of a list's filter, as far as it tells whether anything is left out.</summary>
public record struct FilterValue(
    int rareCount, int typeCount, bool notShowLv, bool notShowDontHave, string titleConditionType = "", int titleStatusCount = 0);

/// <summary>Makes the button of a filter show whether the filter is active.</summary>
[FixedName]
public sealed class FilterBtnState : Component
{
    private static readonly Color filteringTextColor = new(191 / 255f, 99 / 255f, 55 / 255f);

    private Color? usual;

    /// <summary>The state of the list without a filter.</summary>
    public FilterValue fInit { get; set; } = new(0, 0, false, false);

    public void CheckFiltering(FilterValue fValue) => SetupLabel(fValue != fInit);

    public void SetupLabel(bool isFiltering)
    {
        if (Object.GetAllBelow<Label>(hiddenToo: true).FirstOrDefault() is not { } label)
            return;
        usual ??= label.Color;
        label.Color = isFiltering ? filteringTextColor : usual.Value;
        label.Caption = isFiltering ? "Filtering" : "Filter";
    }
}
