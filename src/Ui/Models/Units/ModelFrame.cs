using Vellmarch.Engine.World;

namespace Vellmarch.Ui.Models.Units;

/// <summary>
/// A part of a page that shows a unit or a weapon, which the pointer can turn. The model appears once it has been read, and no page
/// waits for it.
/// </summary>
public sealed class ModelFrame : Widget
{
    private ModelViewer? viewer;
    private ShownUnit? unit;
    private string? held;
    private int weapon = -1;

    /// <summary>
    /// Shows a unit with the weapon that it carries now. Calling this again after other changes keeps the model as it stands.
    /// </summary>
    public void ShowUnit(ShownUnit shown)
    {
        bool isSame = unit?.Id == shown.Id && unit.Owner == shown.Owner && held == shown.Unit?.weapon;
        (unit, held, weapon) = (shown, shown.Unit?.weapon, -1);
        if (!isSame)
            ShowModel();
    }

    /// <param name="id">The weapon's design.</param>
    public void ShowWeapon(int id)
    {
        if (weapon == id)
            return;
        (unit, weapon) = (null, id);
        ShowModel();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (!viewer)
            viewer = new ModelViewer { Parent = Object };
        viewer.SetupCamera(this);
        viewer.SetVisibility(true);
        ShowModel();
    }

    protected override void OnDisabled()
    {
        viewer?.SetVisibility(false);
        base.OnDisabled();
    }

    private void ShowModel()
    {
        bool isUnit = unit is not null;
        int id = unit?.Id ?? weapon;
        string? path = isUnit ? unit?.Kind.GetModelPath(-1) : ClientData.Tables.weaponDesignTable?.GetModelViewName(weapon);
        if (!viewer || id < 0 || string.IsNullOrEmpty(path))
            return;
        LateAsset.Show<Model>(this, path, model =>
        {
            if (model is not null)
                viewer.Setup(id, isUnit, showWeapon: true, cleanOld: true, unit);
        });
    }
}
