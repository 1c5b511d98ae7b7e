namespace Vellmarch.Shared.Tables.Battle;

/// <summary>A row of StaticData/ZoneBuff.txt: buffs for units on an area of the ground.</summary>
public sealed class PlaceZoneBuff
{
    /// <summary>Its place in the file, by which skills and stages name it.</summary>
    public int id { get; set; } = -1;

    public int[]? buffs { get; set; }

    public string? name { get; set; }

    /// <summary>Turns that the zone stays. The one in which it is laid is the first.</summary>
    public int during { get; set; }

    /// <summary>The shape that a skill gives it.</summary>
    public Skill.AttackPattern pattern { get; set; }

    /// <summary>How far from its user a skill lays it; for a zone of the stage, its size.</summary>
    public int range { get; set; }

    /// <summary>Not used.</summary>
    public int dir { get; set; }

    /// <summary>Number of the object that marks the zone on the map.</summary>
    public int objId { get; set; }
}
