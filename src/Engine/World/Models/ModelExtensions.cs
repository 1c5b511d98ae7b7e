namespace Vellmarch.Engine.World;

public static class ModelExtensions
{
    /// <summary>
    /// Makes an object that looks like a model: itself with its joints and clips, if it has any, and one child for each part.
    /// </summary>
    public static SceneObject Build(this Model model)
    {
        SceneObject root = new(model.Name[(model.Name.LastIndexOf('/') + 1)..]);
        if (model.Skeleton != null)
        {
            root.Add<Rig>().Skeleton = model.Skeleton;
            root.Add<Animator>();
        }
        foreach (ModelPart part in model.Parts)
        {
            ModelRenderer renderer = new() { Name = part.Name, Surfaces = part.Surfaces, Face = model.Face };
            renderer.Object.Parent = root;
        }
        return root;
    }

    /// <summary>Sets how everything below an object is painted.</summary>
    public static void Paint(this SceneObject thing, Action<ModelMaterial> change)
    {
        foreach (ModelRenderer renderer in thing.GetAllBelow<ModelRenderer>(hiddenToo: true))
        {
            foreach (ModelMaterial material in renderer.Materials)
                change(material);
        }
    }
}
