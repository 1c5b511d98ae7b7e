namespace Vellmarch.Engine.Interface;

/// <summary>Setting widgets that a layout may have left out.</summary>
public static class WidgetExtensions
{
    public static void SetText(this Label? label, string text) => label?.Text = text;

    public static void SetAlpha(this Widget? widget, float alpha) => widget?.Alpha = alpha;

    public static void SetColor(this Widget? widget, Color color) => widget?.Color = color;

    public static void SetEnabled(this Component? component, bool enabled) => component?.Enabled = enabled;
}
