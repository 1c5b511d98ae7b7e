using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Field;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Battle.Actions;

/// <summary>How a skill is shown.</summary>
internal enum Manner
{
    /// <summary>Weapons: the targets are hit one after the other.</summary>
    Blow,

    /// <summary>Magic falls on each cell, and takes effect on arrival.</summary>
    Magic,

    Heal,

    /// <summary>Only lets other units act again.</summary>
    Lead,

    Song,

    /// <summary>Changes the ground, or summons a unit.</summary>
    Ground,
}

/// <summary>A skill in use, and how much of it has been shown.</summary>
internal sealed class ShownAction(Happening.Acted acted, Skill skill, UnitFigure? figure)
{
    public Happening.Acted Acted => acted;

    public Skill Skill => skill;

    /// <summary>The skill whose name is shown. Classes can have another one for their part in the attacks of others.</summary>
    public required int Named { get; init; }

    /// <summary>The acting unit. Partners have a figure only while they strike.</summary>
    public UnitFigure? Figure { get; set; } = figure;

    public Manner Manner { get; } = skill switch
    {
        { IsSong: true } => Manner.Song,
        _ when BattleLogic.isHealing(skill) => Manner.Heal,
        { IsLead: true } => Manner.Lead,
        { IsMagic: true } => Manner.Magic,
        { skillType: Skill.Type.Summon } or { IsBuffZone: true } => Manner.Ground,
        { skillType: Skill.Type.Tactical } => Manner.Magic,
        _ => Manner.Blow,
    };

    /// <summary>The cell to which the unit turns. A partner joins in beside the first unit that was hit.</summary>
    public Shared.Point Goal { get; init; } = acted.Cell;

    /// <summary>The action that waits meanwhile, since the unit at which it is aimed was quicker.</summary>
    public ShownAction? Interrupted { get; init; }

    /// <summary>Whether its hits are counted: it has several, or allies join in.</summary>
    public bool IsBurst { get; init; }

    /// <summary>The cell to which the unit charges during the attack.</summary>
    public Shared.Point? Charge { get; set; }

    public bool HasLanded { get; set; }

    public double LandedAt { get; set; }

    /// <summary>The last hit that was preceded by a pause.</summary>
    public int PacedHit { get; set; }

    /// <summary>The units that have begun to dodge or to block before the blow.</summary>
    public HashSet<int> Evading { get; } = [];

    /// <summary>When the effect of healing reaches each unit, by battle id.</summary>
    public Dictionary<int, double> Healing { get; } = [];

    /// <summary>Whether the unit has begun to strike together with the one before.</summary>
    public bool HasJoined { get; init; }

    /// <summary>Whether magic is still to fall on some of its cells.</summary>
    public bool IsRaining { get; set; }

    /// <summary>The effects on their way to units, by battle id.</summary>
    public Dictionary<int, FXCallback> OnTheWay { get; } = [];
}
