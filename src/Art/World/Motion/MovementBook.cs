using System.Collections.Concurrent;

namespace Vellmarch.Art.World.Motion;

/// <summary>All clips of a bearing by name. "Atk_0" is the plain attack with the weapon at hand, "Atk_1" the one beside it.</summary>
public static class MovementBook
{
    private static readonly ConcurrentDictionary<Bearing, IReadOnlyDictionary<string, Movement>> Books = [];

    /// <summary>Thread-safe, since many clips are baked at a time.</summary>
    public static IReadOnlyDictionary<string, Movement> For(Bearing bearing) => Books.GetOrAdd(bearing, Write);

    private static Dictionary<string, Movement> Write(Bearing bearing)
    {
        Stance guard = Guards.Of(bearing);
        StanceMovement[] clips =
        [
            PeopleClips.Idle(guard), PeopleClips.Walk(guard), PeopleClips.Run(guard), PeopleClips.Sit(guard), PeopleClips.Jump(guard),
            PeopleClips.Wound(guard), PeopleClips.Block(guard), PeopleClips.Dodge(guard), PeopleClips.Dead(guard),
            PeopleClips.Victory(guard),
            Attack(bearing, guard), Second(bearing, guard), AttackClips.Cast(guard), AttackClips.Song(guard),
        ];
        return clips.ToDictionary(clip => clip.Name, Movement (clip) => bearing == Bearing.Rider ? clip.Seated(guard) : clip);
    }

    private static StanceMovement Attack(Bearing bearing, Stance guard) => bearing switch
    {
        Bearing.GreatSword or Bearing.Axe => AttackClips.Smash(guard),
        Bearing.Pole => AttackClips.Thrust(guard, pole: true),
        Bearing.Rider or Bearing.Ward => AttackClips.Thrust(guard, pole: false),
        Bearing.Bow => AttackClips.Shoot(guard),
        Bearing.Crossbow => AttackClips.Fire(guard),
        Bearing.Daggers => AttackClips.Stab(guard),
        Bearing.Staff or Bearing.Tome or Bearing.Fans => AttackClips.Cast(guard, AttackClips.Attack),
        Bearing.Throw => CloseClips.Throw(guard, AttackClips.Attack),
        Bearing.Harp => AttackClips.Song(guard, AttackClips.Attack),
        Bearing.Bare => CloseClips.Punch(guard, AttackClips.Attack),
        _ => AttackClips.Slash(guard),
    };

    private static StanceMovement Second(Bearing bearing, Stance guard) => bearing switch
    {
        Bearing.Bare => CloseClips.Punch(guard, CloseClips.Second),
        Bearing.Throw => CloseClips.Throw(guard, CloseClips.Second),
        _ => CloseClips.Trick(guard, CloseClips.Second),
    };
}
