using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Field;
using Vellmarch.Client.Ui.Effects;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Battle.Actions;

/// <summary>How a skill is shown.</summary>
internal enum Manner
{
    /// <summary>Weapons: everybody feels it one after the other.</summary>
    Blow,

    /// <summary>Something comes down on each cell, and works when it is there.</summary>
    Magic,

    Heal,

    /// <summary>It only lets others act once more.</summary>
    Lead,

    Song,

    /// <summary>It changes the ground, or summons a unit onto it.</summary>
    Ground,
}

/// <summary>A skill that is being used, as far as it has been shown.</summary>
internal sealed class Deed(Happening.Acted acted, Skill skill, UnitFigure? figure)
{
    private const int MostHits = 50;

    public Happening.Acted Acted => acted;

    public Skill Skill => skill;

    /// <summary>Who acts; null for a partner who stands behind another unit.</summary>
    public UnitFigure? Figure => figure;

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

    public int Hits { get; } = Math.Clamp(skill.multiHit, 1, MostHits);

    /// <summary>The deed that this one breaks into, since its unit was quicker.</summary>
    public Deed? Interrupted { get; init; }

    /// <summary>Its hits are counted: they are several, or friends join in.</summary>
    public bool IsBurst { get; init; }

    /// <summary>Where the unit charges to while it strikes.</summary>
    public Shared.Point? Charge { get; set; }

    public bool HasLanded { get; set; }

    public float LandedAt { get; set; }

    /// <summary>The last hit before which there was a pause.</summary>
    public int PacedHit { get; set; }

    /// <summary>More is still to come down on its cells.</summary>
    public bool IsRaining { get; set; }

    /// <summary>What is on its way to units, by their battle id.</summary>
    public Dictionary<int, FXCallback> OnTheWay { get; } = [];
}
