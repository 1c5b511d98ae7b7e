using Vellmarch.Client.Storage;
using Vellmarch.Engine;
using Vellmarch.Engine.World;

namespace Vellmarch.Client.Models;

/// <summary>The look of a player's figure, and what applies it to the model.</summary>
public sealed class AvatarConfig : Component
{
    private const string Head = "Head", Hair = "Hair";

    public Color SkinColor { get; set; } = Color.White;

    public Color HairColor { get; set; } = new(0.8f, 0.7f, 0.4f);

    public Color EyeColor { get; set; } = new(0.5f, 0.5f, 0.96f);

    public Color[] ClothColors { get; set; } = new Color[6];

    /// <summary>"g" for women; part of the names of heads and hair.</summary>
    public string Gender { get; set; } = "g";

    public int ClothesID { get; set; }

    public int HeadID { get; set; } = 1;

    public int HairID { get; set; } = 1;

    public void Refresh()
    {
        foreach (ModelRenderer part in Object.GetAllBelow<ModelRenderer>(hiddenToo: true))
        {
            if (part.Name == Hair)
                RefreshHair(part);
            else if (part.Name == Head)
                RefreshHead(part);
            foreach (ModelMaterial material in part.Materials)
                RefreshCloth(material);
        }
    }

    /// <summary>How vivid the figure is; 1 is normal.</summary>
    public void SetGlobalLighting(float f) => Object.Paint(material => material.Vividness = f);

    private void RefreshCloth(ModelMaterial material)
    {
        if (material.Name == $"lead_{Gender}_1")
            (material.Dye1, material.Dye2, material.Dye3) = (ClothColors[0], ClothColors[1], ClothColors[2]);
        else if (material.Name == $"lead_{Gender}_2")
            (material.Dye1, material.Dye2, material.Dye3) = (ClothColors[3], ClothColors[4], SkinColor);
    }

    private void RefreshHair(ModelRenderer part)
    {
        if (FileManager.LoadAsset<Model>($"Unit/_builtin/Models/Hair/{Gender}{HairID}") is { Parts: [var hair, ..] })
            part.Surfaces = hair.Surfaces;
        foreach (ModelMaterial material in part.Materials)
            material.Dye1 = HairColor;
    }

    private void RefreshHead(ModelRenderer part)
    {
        part.Face = $"Head{HeadID}_{Gender}";
        foreach (ModelMaterial material in part.Materials)
            (material.Dye1, material.Dye3) = (EyeColor, SkinColor);
    }
}
