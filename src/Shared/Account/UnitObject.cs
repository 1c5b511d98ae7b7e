using System.Runtime.InteropServices;

namespace Vellmarch.Shared.Account;

/// <summary>A unit in a player's account, with its progress. Everything else is in the row of its kind.</summary>
public sealed class UnitObject
{
    /// <summary>The highest number of limit breaks.</summary>
    public const int MostLimitBreaks = 6;

    /// <summary>The highest level, whatever the experience.</summary>
    public const int HighestLevel = 90;

    /// <summary>The kind of unit, which also identifies it in lists, since no player owns two of a kind.</summary>
    public int id { get; set; }

    /// <summary>The level, which follows from the experience.</summary>
    public int lv { get; set; }

    public string? name { get; set; }

    // The equipped skills; below 0 for an empty slot.
    public int skill1 { get; set; }
    public int skill2 { get; set; }
    public int skill3 { get; set; }

    /// <summary>The account that owns it; set whenever an account is loaded.</summary>
    public string? userID { get; set; }

    /// <summary>Limit breaks.</summary>
    public int limit { get; set; }

    public int exp { get; set; }

    /// <summary>Whether it is protected from being dismissed.</summary>
    public bool locked { get; set; }

    /// <summary>The id of the equipped weapon; empty for none.</summary>
    public string? weapon { get; set; }

    public bool expedition { get; set; }

    // The unit that this one stands behind, and the one that stands behind it; -1 for none.
    public int vanguard { get; set; } = -1;
    public int defender { get; set; } = -1;

    public bool isBonusUnit { get; set; }

    /// <summary>The notes that the unit is tuned to.</summary>
    public List<musicNote>? musicNote { get; set; } = [];

    // The same links for the teams that hold areas.
    public int suppressVanguard { get; set; } = -1;
    public int suppressDefender { get; set; } = -1;

    /// <summary>A copy for pages that preview changes.</summary>
    public UnitObject Copy() => (UnitObject)MemberwiseClone();

    /// <summary>Points spent on tuning.</summary>
    public int GetTemperamentTotal() => musicNote?.Sum(note => note.amount) ?? 0;

    /// <summary>The bonus of tuning to a value.</summary>
    public int GetTemperament(TemperamentType kind) => GetTemperament(CollectionsMarshal.AsSpan(musicNote), kind);

    public static int GetTemperament(ReadOnlySpan<musicNote> notes, TemperamentType kind)
    {
        foreach (musicNote note in notes)
        {
            if (note.id == kind)
                return note.amount * WorthOf(kind);
        }
        return 0;
    }

    /// <summary>What a single note adds to its value.</summary>
    public static int WorthOf(TemperamentType note) => note == TemperamentType.HP ? 5 : 1;
}

/// <summary>Points that tune a unit to one value.</summary>
public struct musicNote
{
    public TemperamentType id { get; set; }
    public int amount { get; set; }
}

/// <summary>The values that tuning can raise.</summary>
public enum TemperamentType
{
    HP = 251,
    Atk = 252,
    Def = 253,
    Mag = 254,
    Dod = 255,
    Hit = 256,
    Crit = 257,
}

/// <summary>The level of an owned skill.</summary>
public sealed class SkillObject
{
    public int id { get; set; }

    /// <summary>The level, which follows from the experience.</summary>
    public int lv { get; set; }

    public int exp { get; set; }
}

/// <summary>The amount of an item or a skill.</summary>
public sealed class ObjectContainer
{
    /// <summary>Copies of a skill that never run out.</summary>
    public const int Unlimited = -2;

    public int id { get; set; }
    public int num { get; set; }
}
