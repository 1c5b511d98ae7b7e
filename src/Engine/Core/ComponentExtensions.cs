namespace Vellmarch.Engine;

/// <summary>Showing and hiding through one of the components; a layout may leave any of them out, so null is fine.</summary>
public static class ComponentExtensions
{
    public static void Show(this Component? component) => component?.Object.Show();

    public static void Hide(this Component? component) => component?.Object.Hide();

    public static void SetShown(this Component? component, bool shown) => component?.Object.Active = shown;

    /// <summary>Whether its object and everything above it is shown.</summary>
    public static bool IsShown(this Component? component) => component is { Object.ActiveInScene: true };

    public static void SetShown(this SceneObject? thing, bool shown) => thing?.Active = shown;
}
