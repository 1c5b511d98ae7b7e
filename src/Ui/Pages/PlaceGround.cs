namespace Vellmarch.Ui.Pages;

/// <summary>The place behind a page, in the page's own light. Close-ups are seen in the light of the section that they belong to.</summary>
public sealed class PlaceGround(UIFramePage page) : Backdrop
{
    protected override void OnEnabled()
    {
        base.OnEnabled();
        string place = page.Outlook != "" ? page.Outlook : UIFrameManager.Section?.Outlook ?? "";
        SpriteName = "place." + (place != "" ? place : "home");
    }
}
