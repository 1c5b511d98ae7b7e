using System.Numerics;
using Vellmarch.Battle.Rules;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Session.Storage;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Shows the zones on the ground: their cells, and in the middle what lies there.</summary>
public sealed class ZoneSigns : Component
{
    private const byte Good = 1, Bad = 2;

    private readonly GroundZones zones;
    private readonly Battlefield field;
    private readonly Func<int, Buff?> buffOf;
    private readonly Dictionary<GroundZones.GridBuff, SceneObject?> signs = [];
    private readonly CellOverlay area = new() { Styles = [new(Color.Hex("7BE08A").WithAlpha(0.55f)), new(Color.Hex("A457E8").WithAlpha(0.75f))] };

    /// <param name="zones">The zones of the battle.</param>
    /// <param name="field">Where they lie.</param>
    /// <param name="buffOf">Finds a buff by its id.</param>
    public ZoneSigns(GroundZones zones, Battlefield field, Func<int, Buff?> buffOf)
    {
        (this.zones, this.field, this.buffOf) = (zones, field, buffOf);
        Children.Add(area);
        area.Resize(field.Plan.Width, field.Plan.Depth);
        foreach (Point cell in field.Cells)
            area.Heights[cell.X * area.Depth + cell.Y] = field.PlaceOf(cell).Y;
    }

    protected override void OnUpdate()
    {
        if (signs.Count == zones.All.Count && zones.All.All(signs.ContainsKey))
            return;
        foreach (GroundZones.GridBuff gone in signs.Keys.Except(zones.All).ToArray())
        {
            if (signs.Remove(gone, out SceneObject? sign) && sign)
                sign.Destroy();
        }
        foreach (GroundZones.GridBuff zone in zones.All)
        {
            if (!signs.ContainsKey(zone))
                signs[zone] = Place(zone);
        }
        area.Clear();
        foreach (GroundZones.GridBuff zone in zones.All)
        {
            bool harms = zone.Row.buffs?.Any(id => buffOf(id)?.effectType == Buff.EffectType.debuff) == true;
            foreach (Point cell in zone.Cells)
                area[cell.X, cell.Y] = harms ? Bad : Good;
        }
    }

    private SceneObject? Place(GroundZones.GridBuff zone)
    {
        if (FileManager.LoadAsset<Model>($"BuffObj/Object/o{zone.Row.objId}") is not { } model)
            return null;
        SceneObject sign = model.Build();
        sign.Parent = Object;
        sign.LocalPosition = field.PlaceOf(zone.Middle) + new Vector3(0, 0.01f, 0);
        return sign;
    }
}
