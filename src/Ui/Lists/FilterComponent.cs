namespace Vellmarch.Ui.Lists;

/// <summary>A value of one kind by which units are filtered.</summary>
public readonly record struct FilterComponent(FilterUtility.TypeUnit type, int value);
