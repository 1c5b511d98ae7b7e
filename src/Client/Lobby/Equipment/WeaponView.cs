using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>A tab of the weapon's details. Its buttons and prices are as wide as the page and stand at its upper or lower end.</summary>
public abstract class WeaponView : Widget
{
    protected const float Half = 384, Column = 374, FootHeight = 90;

    protected WeaponView() => Size = Vector2.Zero;

    protected static Label Head(string caption, float x, float y = 186) => new()
    {
        Caption = caption, Style = Lettering.Subheading, Pivot = Pivot.Left, Position = new Vector2(x, y),
    };

    /// <summary>Labels a button with its action, or with the gems to pay while goods are missing.</summary>
    protected static void Offer(EnamelButton button, CostRow price, string caption, string icon, int gems)
    {
        (button.Caption, button.Icon) = price.IsHeld ? (caption, icon) : (null, "");
        if (!price.IsHeld)
            button.Text = Caption.Get("Pay_gemsFor", Caption.Get(caption), Written(gems));
        button.Enabled = price.IsHeld || Goods.Gem(gems).IsHeld;
    }
}
