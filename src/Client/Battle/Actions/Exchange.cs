using Vellmarch.Battle;

namespace Vellmarch.Client.Battle.Actions;

/// <summary>What one order leads to: an action, and all that answers or follows it. The scene is dark meanwhile.</summary>
internal sealed class Exchange(ShownAction first)
{
    /// <summary>Changes that are shown only after the unit has been hit: buffs, and that it has acted.</summary>
    private readonly List<(int? Unit, Happening What)> later = [];

    /// <summary>The action that is shown now.</summary>
    public ShownAction Action { get; set; } = first;

    /// <summary>Those who have begun to strike together with the acting unit, before their own action is shown.</summary>
    public HashSet<Happening.Acted> Joined { get; } = new(ReferenceEqualityComparer.Instance);

    /// <summary>When the last victim will lie on the ground.</summary>
    public double LastFall { get; set; }

    public void Keep(Happening what, int? unit) => later.Add((unit, what));

    /// <returns>What was kept for a unit, or for all.</returns>
    public Happening[] TakeKept(int? unit = null)
    {
        Happening[] taken = [.. later.Where(one => unit is null || one.Unit == unit).Select(static one => one.What)];
        later.RemoveAll(one => unit is null || one.Unit == unit);
        return taken;
    }
}
