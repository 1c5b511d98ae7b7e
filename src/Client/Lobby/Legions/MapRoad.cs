using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Engine.World;

namespace Vellmarch.Client.Lobby.Legions;

/// <summary>A road between two strongholds, as a row of tiles that shine once one of its ends is won.</summary>
public sealed class MapRoad : Widget
{
    private const float Tile = 15;

    private readonly Camera camera;
    private readonly Vector3[] way;
    private Vector3 seenFrom;

    public MapRoad(Camera camera, Vector3[] way)
    {
        (this.camera, this.way) = (camera, way);
        (Width, Height) = (Screen.LayoutWidth, Screen.LayoutHeight);
    }

    /// <summary>The strongholds at its ends.</summary>
    public int A { get; init; }

    public int B { get; init; }

    public bool CanPass { get; set => Change(ref field, value); }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        Change(ref seenFrom, camera.Object.Position);
    }

    protected override void Paint(Pen pen)
    {
        foreach (Vector3 cell in way[1..^1])
            pen.Sprite(
                CanPass ? "tile.on" : "tile.off", Box.At(WorldAnchor.ToInterface(camera, cell), Tile + 3, Tile - 3),
                Tint.Alpha(CanPass ? 1 : 0.7f));
    }
}
