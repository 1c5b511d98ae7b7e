using Vellmarch.Shared.Account;

namespace Vellmarch.Shared.Tables;

/// <summary>A unit on the map of a stage.</summary>
public sealed class UnitSlot
{
    /// <summary>The place of the next unit of the player's team.</summary>
    public const int TeamMember = -1;

    /// <summary>The place of a friend's unit.</summary>
    public const int Friend = -2;

    /// <summary>The place of a legion's troops.</summary>
    public const int Troops = -3;

    /// <summary>The kind of unit; among the allies also <see cref="TeamMember"/>, <see cref="Friend"/> or <see cref="Troops"/>.</summary>
    public int id { get; set; }

    public int x { get; set; }
    public int y { get; set; }
    public int dir { get; set; }
    public int team { get; set; } = -1;
    public int aiType { get; set; }
    public bool aiRandom { get; set; }

    /// <summary>By difficulty; where it ends, the stage's own levels count.</summary>
    public int[]? levels { get; set; }

    public bool customUnit { get; set; }

    // Skills in place of the unit's own: for each difficulty an id, the uses and the level.
    public int[]? skill1 { get; set; }
    public int[]? skill2 { get; set; }
    public int[]? skill3 { get; set; }

    /// <summary>Health at the start, by difficulty.</summary>
    public int[]? hp { get; set; }

    public string? name { get; set; }
    public AvatarObject? ad { get; set; }

    /// <summary>Values in place of the unit's own, by difficulty.</summary>
    public UnitOverride[]? ud { get; set; }

    public WeaponObject? wo { get; set; }

    /// <summary>Who stands behind it.</summary>
    public UnitSlot? defender { get; set; }

    public Talent? to { get; set; }

    /// <summary>The turn in which it comes; below 1, it is there from the start.</summary>
    public int turn { get; set; } = -1;

    /// <summary>It comes again each time so many turns have passed.</summary>
    public int rec { get; set; } = -1;

    public bool isLeader { get; set; }

    /// <summary>The level at a difficulty of a stage.</summary>
    public int GetLevel(int difficulty, int[]? stageLevels)
    {
        if (levels is not null && difficulty >= 0 && difficulty < levels.Length)
            return levels[difficulty];
        return difficulty >= 0 && difficulty < stageLevels?.Length ? stageLevels[difficulty] : stageLevels.At(0);
    }
}

/// <summary>Values that replace a unit's own; -1 leaves them.</summary>
public sealed class UnitOverride
{
    public int maxHP { get; set; } = -1;
    public int magPow { get; set; } = -1;
    public int atk { get; set; } = -1;
    public int def { get; set; } = -1;
    public int hitR { get; set; } = -1;
    public int dodge { get; set; } = -1;
    public int crit { get; set; } = -1;
    public int block { get; set; } = -1;
    public int counter { get; set; } = -1;
    public int mov { get; set; } = -1;
    public int pSkill { get; set; } = -1;
}

/// <summary>A thing on the map.</summary>
public sealed class PropSlot
{
    /// <summary>In place of a height: the thing stands on the ground.</summary>
    public const float OnTheGround = float.MinValue;

    public int id { get; set; }
    public int x { get; set; }
    public int y { get; set; }
    public int dir { get; set; }

    /// <summary>Not 0: nobody can enter its cell.</summary>
    public int block { get; set; }

    public float height { get; set; } = OnTheGround;
}

/// <summary>A zone on the map.</summary>
public sealed class BuffSlot
{
    public int id { get; set; }

    // Its middle.
    public int x { get; set; }
    public int y { get; set; }

    /// <summary>The last turn in which it works.</summary>
    public int dir { get; set; }
}

/// <summary>A story that plays when a side begins a turn.</summary>
public sealed class Event
{
    /// <summary>Not a story: with it a borrowed unit comes.</summary>
    public const string AllyArrives = "reinforcementHasArrived";

    public string eventID { get; set; } = "";
    public int onTurn { get; set; } = -1;
    public int team { get; set; }
}
