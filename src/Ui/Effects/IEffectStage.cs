using Vellmarch.Battle.Rules;
using Vellmarch.Shared;

namespace Vellmarch.Ui.Effects;

/// <summary>
/// Tells effects the places of units and cells. The stage of a running battle sets itself at <see cref="FXCallback.Stage"/>.
/// </summary>
public interface IEffectStage
{
    /// <summary>Where a unit stands, and where it looks.</summary>
    (Vector3 Place, Quaternion Facing) Find(Unit unit);

    /// <summary>The middle of a cell, at the height of its ground.</summary>
    Vector3 Find(Point cell);

    /// <summary>Shakes the camera.</summary>
    void Quake();
}
