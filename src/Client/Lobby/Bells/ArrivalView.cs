using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Client.Lobby.Bells;

/// <summary>A wide picture of a unit or a weapon. The ground of a unit shows its element, the frame its rarity.</summary>
public sealed class ArrivalView : Widget
{
    /// <summary>The upper edge of the face in a portrait.</summary>
    private const float FaceTop = 0.02f;

    private readonly ModelFrame weapon = new() { Name = "weapon" };
    private Texture? photo;
    private string ground = "";
    private int rarity = 1;

    public ArrivalView() => Children.Add(weapon);

    public void Show(Goods came)
    {
        bool isUnit = came.Kind == GoodsKind.Unit;
        Change(ref rarity, Math.Clamp(came.Stars, 1, 6));
        Change(ref ground, isUnit ? $"card.ground.{(int)(ClientData.GetUnitData(came.Id)?.element ?? 0)}" : $"item.{rarity}");
        weapon.SetShown(!isUnit);
        if (isUnit)
        {
            GoodsPictures.ShowPhoto(this, came.Id, owner: null, found => Change(ref photo, found));
            return;
        }
        LateAsset.Forget(this);
        Change(ref photo, null);
        weapon.ShowWeapon(came.Id);
    }

    protected override void Arrange() => weapon?.Size = Size - new Vector2(24);

    protected override void Paint(Pen pen)
    {
        pen.Sprite(ground, Box.Inset(2));
        if (photo is not null)
        {
            Box inside = Box.Inset(6);
            float high = inside.Height / inside.Width;
            pen.Texture(photo, inside, new PixelRect(0, FaceTop, 1, FaceTop + high), Tint.None);
        }
        pen.Sprite($"card.frame.{rarity}", Box);
    }
}
