namespace Vellmarch.Shared.Tables.Battle;

/// <summary>A row of StaticData/ZoneBuff.txt: buffs for units on an area of the ground.</summary>
public sealed class PlaceZoneBuff
{
    public int id { get; set; } = -1;

    public int[]? buffs { get; set; }

    public string? name { get; set; }

    /// <summary>Turns that the zone stays.</summary>
    public int during { get; set; }

    public Skill.AttackPattern pattern { get; set; }

    public int range { get; set; }

    public int dir { get; set; }

    /// <summary>Number of the object that marks the zone on the map.</summary>
    public int objId { get; set; }
}
