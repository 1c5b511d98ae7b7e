using Vellmarch.Engine.World;
using Vellmarch.Session.Storage;

namespace Vellmarch.Ui.Models.Avatars;

/// <summary>The clothed body of a model, or one of its hands.</summary>
public sealed class AvatarBody : AvatarSlot
{
    public const int LeftHand = 1, RightHand = 2;

    /// <summary>Forms of hands, by the numbers of their models.</summary>
    public const int OpenRight = 2, OpenLeft = 4;

    public int ObjectID { get; init; }

    /// <summary>Dyes the two cloths of a gender: three colours for the first, two and the skin for the second.</summary>
    /// <param name="colors">At least five.</param>
    public void SetClothColor(Color[] colors, Color skinColor, string gender)
    {
        if (Find($"lead_{gender}_1") is { } first)
            (first.Dye1, first.Dye2, first.Dye3) = (colors[0], colors[1], colors[2]);
        if (Find($"lead_{gender}_2") is { } second)
            (second.Dye1, second.Dye2, second.Dye3) = (colors[3], colors[4], skinColor);
    }

    public void SetColor(Color skin, Color bg, Color fg)
    {
        if (Shown?.Material is { } material)
            (material.Dye1, material.Dye2, material.Dye3) = (fg, bg, skin);
    }

    /// <summary>Gives a hand another form: closed, open.</summary>
    public void ChangeHandMesh(int i)
    {
        if (FileManager.LoadBuiltInAsset<Model>($"Unit/Mesh/{i}") is { Parts: [var hand, ..] })
            Shown?.Surfaces = hand.Surfaces;
    }

    private ModelMaterial? Find(string name) =>
        Shown?.Materials.FirstOrDefault(material => material.Name.Contains(name, StringComparison.Ordinal));
}
