using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Shared.Tables;

/// <summary>A row of StaticData/Class.txt.</summary>
public sealed class ClassObject
{
    public int id { get; set; }
    public string? name { get; set; }
    public int rare { get; set; }

    /// <summary>How its units move.</summary>
    public int type { get; set; }

    /// <summary>The <see cref="Skill.Type"/> numbers that its units can learn.</summary>
    public int[]? skill { get; set; }

    /// <summary>The classes that are strong against it.</summary>
    public int[]? predatorIDs { get; set; }

    // The troops that a commander of this class strengthens, and by how much.
    public int[]? supportCorpsClusters { get; set; }
    public int[]? supportCorpsValues { get; set; }

    public int cluster { get; set; }

    /// <summary>The skill that is named when a supporter of this class strikes after an attack; below 1 for the one that it uses.</summary>
    public int supportSkillID { get; set; }

    /// <summary>Not used.</summary>
    public int[]? supportPropertyPriority { get; set; }

    /// <summary>The share of its values that a supporter adds to the unit in front.</summary>
    public float supportPropertyRate { get; set; } = 0.05f;
}

/// <summary>A row of StaticData/ClassConfig.txt or MountConfig.txt: the clips and sounds of a class.</summary>
public sealed class ClassConfig
{
    public int id { get; set; }
    public string? name { get; set; }

    /// <summary>Clip by state.</summary>
    public Dictionary<string, string>? animation { get; set; }

    public Sfx? sfx { get; set; }

    /// <summary>Combines two rows: fields missing in this one come from the other.</summary>
    public ClassConfig Over(ClassConfig basis)
    {
        Dictionary<string, string> clips = new(basis.animation ?? []);
        foreach ((string state, string clip) in animation ?? [])
            clips[state] = clip;
        return new ClassConfig { id = id, name = name, animation = clips, sfx = (sfx ?? new Sfx()).Over(basis.sfx ?? new Sfx()) };
    }
}

/// <summary>The sounds of a class, by event.</summary>
public sealed class Sfx
{
    public string? fall { get; set; }
    public string? step { get; set; }
    public string? Jump { get; set; }
    public string? hit { get; set; }
    public string? whoop { get; set; }
    public string? critical { get; set; }
    public string? block { get; set; }

    internal Sfx Over(Sfx basis) => new()
    {
        fall = First(fall, basis.fall),
        step = First(step, basis.step),
        Jump = First(Jump, basis.Jump),
        hit = First(hit, basis.hit),
        whoop = First(whoop, basis.whoop),
        critical = First(critical, basis.critical),
        block = First(block, basis.block),
    };

    private static string? First(string? own, string? otherwise) =>
        !string.IsNullOrEmpty(own) ? own : string.IsNullOrEmpty(otherwise) ? null : otherwise;
}
