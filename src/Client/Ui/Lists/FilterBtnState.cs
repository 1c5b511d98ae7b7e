using Vellmarch.Engine;
using Vellmarch.Engine.Interface;

namespace Vellmarch.Client.Ui.Lists;

/// <summary>What a list leaves out, so far as it shows whether anything is left out at all.</summary>
public record struct FilterValue(
    int rareCount, int typeCount, bool notShowLv, bool notShowDontHave, string titleConditionType = "", int titleStatusCount = 0);

/// <summary>Lets the button that opens a filter tell whether one is at work.</summary>
public sealed class FilterBtnState : Component
{
    private static readonly Color filteringTextColor = new(191 / 255f, 99 / 255f, 55 / 255f);

    private Color? usual;

    /// <summary>The list as it is when nothing is left out.</summary>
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
