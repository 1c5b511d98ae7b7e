using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Rules;

/// <summary>The song on the field; there is at most one.</summary>
public sealed class LiveTactics
{
    /// <summary>A song works in the turn in which it began and the two after it.</summary>
    private const int Lasts = 3;

    /// <summary>Called with the singer when a song ends.</summary>
    public event Action<Unit>? Stopped;

    public Skill? SongSKill { get; private set; }

    /// <summary>The singer.</summary>
    public Unit? UseUnit { get; private set; }

    /// <summary>Where the singer stood when the song began.</summary>
    public Point UseUnitPoint { get; private set; } = new(-1, -1);

    /// <summary>The turn in which the song began, by <see cref="GameState.Now"/>.</summary>
    public int ActiveTurn { get; private set; } = -1;

    public bool isSinging => SongSKill is not null && UseUnit is not null && ActiveTurn >= 0;

    public bool IsSungBy(Unit unit) => isSinging && UseUnit == unit;

    /// <summary>Whether a unit that uses a skill ends the song by it, before the skill works.</summary>
    public bool EndsWith(Unit unit, Skill skill) => isSinging && (skill.IsSong || UseUnit == unit);

    public bool IsOver(int now) => now - ActiveTurn >= Lasts;

    public void StartSinging(Skill song, Unit singer, Point cell, int turn)
    {
        SongSKill = song;
        UseUnit = singer;
        UseUnitPoint = cell;
        ActiveTurn = turn;
    }

    public void StopSinging()
    {
        Unit? singer = UseUnit;
        SongSKill = null;
        UseUnit = null;
        UseUnitPoint = new Point(-1, -1);
        ActiveTurn = -1;
        if (singer is not null)
            Stopped?.Invoke(singer);
    }

    /// <summary>Whether a song is on that affects the unit's side.</summary>
    public bool Reaches(Unit unit)
    {
        if (!isSinging || unit.HearsNoSong)
            return false;
        bool forFoes = SongSKill!.Has(Skill.Usage.Enemy);
        bool forFriends = SongSKill.Has(Skill.Usage.Teammate);
        return forFoes == forFriends ? forFoes : forFriends == unit.IsFriendly(UseUnit);
    }
}
