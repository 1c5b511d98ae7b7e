using Vellmarch.Engine.World;

namespace Vellmarch.Ui.Models.Avatars;

/// <summary>A part of a model that is painted by itself. Its materials belong to this model alone.</summary>
public abstract class AvatarSlot : Component
{
    protected ModelRenderer? Shown => Object.Get<ModelRenderer>();

    /// <summary>Sets how vivid the part is; 1 is normal.</summary>
    public void SetGA(float f) => Paint(material => material.Vividness = f);

    protected void Paint(Action<ModelMaterial> change)
    {
        foreach (ModelMaterial material in Shown?.Materials ?? [])
            change(material);
    }
}
