using Vellmarch.Shared.Account;

namespace Vellmarch.Shared.Tables;

/// <summary>A unit on the map of a stage.</summary>
public sealed class UnitSlot
{
    /// <summary>Stands for the next unit of the player's team.</summary>
    public const int TeamMember = -1;

    /// <summary>Stands for a friend's unit.</summary>
    public const int Friend = -2;

    /// <summary>Stands for a legion's troops.</summary>
    public const int Troops = -3;

    /// <summary>The kind of unit; among the allies also <see cref="TeamMember"/>, <see cref="Friend"/> or <see cref="Troops"/>.</summary>
    public int id { get; set; }

    public int x { get; set; }
    public int y { get; set; }
    public int dir { get; set; }
    public int team { get; set; } = -1;
    public int aiType { get; set; }
    public bool aiRandom { get; set; }

    /// <summary>The levels by difficulty; missing ones are taken from the stage.</summary>
    public int[]? levels { get; set; }

    /// <summary>Not used.</summary>
    public bool customUnit { get; set; }

    // Skills in place of the unit's own: for each difficulty an id, the uses and the level.
    public int[]? skill1 { get; set; }
    public int[]? skill2 { get; set; }
    public int[]? skill3 { get; set; }

    /// <summary>Health at the start, by difficulty.</summary>
    public int[]? hp { get; set; }

    public string? name { get; set; }
    public AvatarObject? ad { get; set; }

    /// <summary>Values that replace the unit's own, by difficulty.</summary>
    public UnitOverride[]? ud { get; set; }

    public WeaponObject? wo { get; set; }

    /// <summary>The partner behind it.</summary>
    public UnitSlot? defender { get; set; }

    public Talent? to { get; set; }

    /// <summary>The turn in which it arrives; below 1 it is there from the start.</summary>
    public int turn { get; set; } = -1;

    /// <summary>The number of turns after which it arrives again.</summary>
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

/// <summary>A prop on the map.</summary>
public sealed class PropSlot
{
    /// <summary>The height that puts the prop on the ground.</summary>
    public const float OnTheGround = float.MinValue;

    public int id { get; set; }
    public int x { get; set; }
    public int y { get; set; }
    public int dir { get; set; }

    /// <summary>If not 0, its cell cannot be entered.</summary>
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

    /// <summary>The last turn in which it is active.</summary>
    public int dir { get; set; }
}

/// <summary>A story that plays when a side begins a turn.</summary>
public sealed class Event
{
    /// <summary>Not a story: marks the arrival of a borrowed unit.</summary>
    public const string AllyArrives = "reinforcementHasArrived";

    public string eventID { get; set; } = "";
    public int onTurn { get; set; } = -1;
    public int team { get; set; }
}
