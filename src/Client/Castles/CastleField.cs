using Vellmarch.Engine.World;
using Vellmarch.Skin.Land;

namespace Vellmarch.Client.Castles;

/// <summary>The land between two guilds: a castle on each side, a river, and a single bridge.</summary>
public sealed class CastleField : Component
{
    private const int Front = 4;
    private const float Pitch = 33, Angle = 21, Shape = 16f / 9;

    private readonly Camera camera = new() { Name = "view", Angle = Angle, Light = Light.Dusk };
    private readonly MapPlan plan = Plan;

    /// <summary>The map of the land, for pages that describe it.</summary>
    public static MapPlan Plan => ClientData.Tables.World.Map(DrawnMap.Castles).ToPlan();

    /// <summary>Puts a figure onto the field. Its place counts from the left and from the front.</summary>
    /// <returns>Null for an unknown unit.</returns>
    public SceneObject? Put(LandFigure one, string clip = "Idle")
    {
        if (UnitModels.BuildFigure(one.UnitID, clip) is not { } figure)
            return null;
        figure.Parent = Object;
        figure.LocalPosition = new Vector3(one.X, plan.Height((int)MathF.Round(one.X), (int)MathF.Round(one.Z)), one.Z);
        figure.LocalEulerAngles = new Vector3(0, one.Turn, 0);
        figure.Get<Animator>()?.Play(clip);
        return figure;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        LandRenderer ground = Landscape.Make(plan).Lay();
        ground.Grid = 0;
        Children.Add(ground);
        Children.Add(camera);
        camera.Object.LocalEulerAngles = new Vector3(Pitch, 0, 0);
        camera.Object.LocalPosition = new Vector3((plan.Width - 1) / 2f, 1.2f, Front) - camera.Object.Forward * 36;
    }

    /// <summary>Widens the view in narrow windows, so that both castles stay visible.</summary>
    protected override void OnUpdate()
    {
        base.OnUpdate();
        camera.Angle = Angle * MathF.Max(1, Shape * Screen.Visible.Height / Screen.Visible.Width);
    }
}
