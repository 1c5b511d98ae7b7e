using Vellmarch.Engine.World;

namespace Vellmarch.Ui.Models.Avatars;

/// <summary>The hair of a model.</summary>
public sealed class HairSlot : AvatarSlot
{
    public void SetColor(Color color) => Paint(material => material.Dye1 = color);

    public void SetMesh(ModelPart m) => Shown?.Surfaces = m.Surfaces;
}
