using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Rules;

public sealed partial class Unit
{
    /// <summary>The relation of a unit to another one.</summary>
    [Flags]
    public enum Attitude
    {
        Ignore = 0,
        Self = 1,
        Friendly = 2,
        Hostile = 4,
        Neutral = 8,
        All = 15,
    }

    /// <summary>How the units of a class move.</summary>
    public enum Type
    {
        None = 0,
        Infanter = 1,
        Lancer = 2,
        Knight = 3,
        Mage = 4,
        Archer = 5,
    }

    /// <summary>How much faster units move than their clips were made for.</summary>
    public const float moveTimeScale = 1.75f;

    /// <summary>The factor for the times of a move.</summary>
    [FixedName]
    public const float waitingTimeFactor = 1 / moveTimeScale;

    /// <summary>The number of <see cref="Side"/>, as stages write it.</summary>
    public int Team { get; set; }

    /// <summary>The side that commands the unit.</summary>
    public GameState.Turn Side => (GameState.Turn)Team;

    /// <summary>The unit's preferred roles, as a set of bits.</summary>
    public int unitType { get; set; }

    /// <summary>What a prop adds to the height of its cell; nothing once it is broken.</summary>
    public float Height
    {
        get
        {
            if (!isProp)
                Log.Warning("Getting height of non-prop unit!!");
            return HP < 1 ? 0 : rawHeight;
        }
        set => rawHeight = value;
    }

    /// <summary>The height of a prop, broken or not.</summary>
    public float rawHeight { get; private set; } = 1;

    /// <summary>Whether the model is never turned.</summary>
    public bool dontTurn => Row?.noTurn ?? false;

    public static Faction ConvertToFaction(int team) => team switch
    {
        < 2 => Faction.Player,
        2 => Faction.Neutral,
        _ => Faction.Enemy,
    };

    [FixedName]
    public static Attitude GetAttitudeFlags(Unit a, Unit b)
    {
        Attitude attitude = a == b ? Attitude.Self : Attitude.Ignore;
        if (a.GetFaction() == Faction.Neutral || b.GetFaction() == Faction.Neutral)
            return attitude | Attitude.Neutral;
        return attitude | (a.IsFriendly(b) ? Attitude.Friendly : Attitude.Hostile);
    }

    public Faction GetFaction() => ConvertToFaction(Team);

    /// <summary>Whether two units are on the same side. Props are on no side, not even their own.</summary>
    public bool IsFriendly(Unit? other) => other is not null && !isProp && !other.isProp && GetFaction() == other.GetFaction();

    /// <summary>Turns the unit towards a cell, if it can be turned.</summary>
    public void LookAt(Point from, Point to)
    {
        if (from != to && !dontTurn)
            facing = float.RadiansToDegrees(MathF.Atan2(to.X - from.X, to.Y - from.Y));
    }

    public bool HasMoveType(BehaviourType type) => ((BehaviourType)unitType & type) == type;

    public GridSelectionFlag GetMoveOptionFlag() => (Type)(ClassRow?.type ?? 0) switch
    {
        Type.Lancer => GridSelectionFlag.IgnoreGeoLimit | GridSelectionFlag.IgnoreEnemy,
        Type.Knight => GridSelectionFlag.IgnoreEnemy | GridSelectionFlag.IsPropBlockable,
        _ => GridSelectionFlag.IsPropBlockable,
    };
}
