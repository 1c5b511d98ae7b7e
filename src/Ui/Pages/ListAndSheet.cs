namespace Vellmarch.Ui.Pages;

/// <summary>The measures of pages that have a list at the left and a sheet about the chosen entry at the right.</summary>
public static class ListAndSheet
{
    public const float ListX = -252, ListWidth = 736, SheetWidth = 470, SheetX = 384, TextWidth = 416;

    /// <summary>The width of a single sheet that takes the place of both.</summary>
    public const float WholeWidth = 1240;
}
