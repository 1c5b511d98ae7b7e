using Vellmarch.Engine.World;
using Vellmarch.Session.Storage;

namespace Vellmarch.Ui.Models.Units;

/// <summary>A hand that holds a weapon: the one of its model, or another in its place.</summary>
public sealed class WeaponSlot : Component
{
    /// <summary>The path that stands for an empty hand.</summary>
    public const string Nothing = "0";

    private ModelRenderer[] currentWeapons = [];

    public bool isMainHand { get; init; } = true;

    /// <summary>The weapon that belongs to the model; other weapons hide it, but never destroy it.</summary>
    public ModelRenderer? defWeapon { get; init; }

    /// <param name="path">The path of a model; "0" empties the hand, "SP" and "" leave it as it is.</param>
    public void EquipWeapon(string? path)
    {
        if (string.IsNullOrEmpty(path) || path == WeapenModelName.SPName)
            return;
        if (path == Nothing)
            Empty();
        else if (FileManager.LoadAsset<Model>(path) is { } model)
            EquipWeapon(model.Build());
    }

    /// <summary>Takes the part of a weapon that is made for this hand.</summary>
    public void EquipWeapon(string? main, string? sub) => EquipWeapon(isMainHand ? main : sub);

    public void EquipWeapon(SceneObject weapon)
    {
        Empty();
        currentWeapons = [.. weapon.GetAllBelow<ModelRenderer>(hiddenToo: true)];
        weapon.SetLayer(Object.Layer);
        weapon.Parent = Object;
        weapon.ResetPlace();
    }

    /// <summary>Shows the weapon that belongs to the model again.</summary>
    public void EquipOwn()
    {
        Empty();
        defWeapon?.Enabled = true;
    }

    /// <summary>Sets how vivid the weapons are; 1 is normal.</summary>
    public void SetGA(float f)
    {
        foreach (ModelRenderer weapon in defWeapon is null ? currentWeapons : [.. currentWeapons, defWeapon])
            weapon.Material.Vividness = f;
    }

    private void Empty()
    {
        defWeapon?.Enabled = false;
        Object.DestroyChildren();
        currentWeapons = [];
    }
}
