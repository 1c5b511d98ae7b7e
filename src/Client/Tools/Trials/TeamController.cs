namespace Vellmarch.Client.Tools.Trials;

/// <summary>The marker of a team. The pointer moves it sideways, unless the computer leads the team.</summary>
public sealed class TeamController : GoodsFrame, IDragged
{
    private float offset;

    static TeamController() => Loop.AddReset(TeamControllerList.Clear);

    /// <param name="force">The side on which the team fights, seen by the colour of its frame.</param>
    /// <param name="units">Its units; the first one is shown.</param>
    public TeamController(int force, params int[] units)
    {
        (Force, Units, Rarity, Picture) = (force, units, force, UnitPhoto.Of(units[0]));
        TeamControllerList.Add(this);
    }

    /// <summary>All that were made so far.</summary>
    public static List<TeamController> TeamControllerList { get; } = [];

    [FixedName]
    public int[] Units { get; }

    [FixedName]
    public int Force { get; }

    public bool IsAI { get; set; } = true;

    bool IDragged.TakesDrag(Vector2 direction) => !IsAI;

    void IDragged.OnDragStart() => offset = Object.Position.X - Pointer.Position.X;

    void IDragged.OnDrag(Vector2 movement) => Object.Position = new Vector3(Pointer.Position.X + offset, Object.Position.Y, 0);
}
