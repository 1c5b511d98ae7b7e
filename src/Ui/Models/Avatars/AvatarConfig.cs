using Vellmarch.Engine.World;
using Vellmarch.Session.Storage;

namespace Vellmarch.Ui.Models.Avatars;

/// <summary>The look of a player's figure, and what applies it to the model.</summary>
public sealed class AvatarConfig : Component
{
    /// <summary>The letters of the genders in the names of heads, hair and cloth.</summary>
    public const string Female = "g", Male = "b";

    public Color SkinColor { get; set; } = Color.White;

    public Color HairColor { get; set; } = new(0.8f, 0.7f, 0.4f);

    public Color EyeColor { get; set; } = new(0.5f, 0.5f, 0.96f);

    public Color BackgroundColor { get; set; } = Color.White;

    public Color ForegroundColor { get; set; } = Color.White;

    public Color[] ClothColors { get; set; } = new Color[6];

    public HeadSlot? HeadSlot { get; set; }

    public HairSlot? HairSlot { get; set; }

    /// <summary>The body, which takes the colours of the clothes; it comes with the model.</summary>
    public AvatarBody? AvatarBody { get; set; }

    public string Gender { get; set; } = Female;

    public int ClothesID { get; set; }

    public int HeadID { get; set; } = 1;

    public int HairID { get; set; } = 1;

    public bool DoNotChangeBodyColor { get; set; } = true;

    public void Refresh()
    {
        HairSlot = HairSlot ? HairSlot : Object.GetBelow<HairSlot>();
        HeadSlot = HeadSlot ? HeadSlot : Object.GetBelow<HeadSlot>();
        // A style that has no model leaves the hair as it was.
        if (HairSlot && FileManager.LoadAsset<Model>($"Unit/_builtin/Models/Hair/{Gender}{HairID}") is { Parts: [var hair, ..] })
            HairSlot.SetMesh(hair);
        HairSlot?.SetColor(HairColor);
        HeadSlot?.SetColor(SkinColor, EyeColor, Color.White);
        HeadSlot?.SetFace($"Head{HeadID}_{Gender}");
        if (AvatarBody && !DoNotChangeBodyColor)
            AvatarBody.SetClothColor(ClothColors, SkinColor, Gender);
        foreach (AvatarBody hand in Hands(AvatarBody.LeftHand).Concat(Hands(AvatarBody.RightHand)))
            hand.SetColor(SkinColor, BackgroundColor, ForegroundColor);
    }

    /// <summary>Sets how vivid the figure is; 1 is normal.</summary>
    public void SetGlobalLighting(float f)
    {
        HairSlot?.SetGA(f);
        HeadSlot?.SetGA(f);
        AvatarBody?.SetGA(f);
    }

    public void ChangeRightHand(int id) => ChangeMesh(AvatarBody.RightHand, id);

    public void ChangeLeftHand(int id) => ChangeMesh(AvatarBody.LeftHand, id);

    private void ChangeMesh(int object_id, int mesh_id)
    {
        foreach (AvatarBody hand in Hands(object_id))
            hand.ChangeHandMesh(mesh_id);
    }

    private IEnumerable<AvatarBody> Hands(int object_id) => Object.GetAllBelow<AvatarBody>().Where(part => part.ObjectID == object_id);
}
