using Vellmarch.Client.Models;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.World;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;

namespace Vellmarch.Client.Lobby.Units;

/// <summary>
/// A unit as it stands in battles; the pointer turns it. The figure comes when its model has been read, and no page waits for it.
/// </summary>
public sealed class UnitFigure : Widget
{
    private ModelViewer? viewer;
    private UnitObject? shown;

    public void Show(UnitObject unit)
    {
        if (shown == unit)
            return;
        shown = unit;
        ShowModel();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (!viewer)
        {
            viewer = new ModelViewer { Parent = Object };
            viewer.SetupCamera(this);
        }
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
        if (!viewer || shown is not { Kind: { } row } unit || row.GetModelPath(-1) is not { } path)
            return;
        LateAsset.Show<Model>(this, path, model =>
        {
            if (model is not null)
                viewer.Setup(unit.id, bUnit: true, showWeapon: true, cleanOld: true);
        });
    }
}
