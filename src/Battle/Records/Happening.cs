using System.Text.Json.Serialization;
using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using BattleResult = Vellmarch.Battle.Rules.BattleInfo.BattleResult;
using Relation = Vellmarch.Battle.Rules.BattleInfo.Relation;

namespace Vellmarch.Battle;

/// <summary>
/// One event of a battle, in order. Units are named by their battle id, and numbers are those of that moment, since the battle itself is
/// already further on when the stage shows it.
/// </summary>
[JsonPolymorphic(TypeDiscriminatorPropertyName = "is")]
[JsonDerivedType(typeof(TurnBegan), "turn")]
[JsonDerivedType(typeof(Entered), "entered")]
[JsonDerivedType(typeof(Moved), "moved")]
[JsonDerivedType(typeof(Acted), "acted")]
[JsonDerivedType(typeof(Strikes), "strikes")]
[JsonDerivedType(typeof(Struck), "struck")]
[JsonDerivedType(typeof(Volley), "volley")]
[JsonDerivedType(typeof(Pushed), "pushed")]
[JsonDerivedType(typeof(HealthChanged), "health")]
[JsonDerivedType(typeof(GotBuff), "buff")]
[JsonDerivedType(typeof(PassiveWorked), "passive")]
[JsonDerivedType(typeof(SongBegan), "song")]
[JsonDerivedType(typeof(SongEnded), "silence")]
[JsonDerivedType(typeof(ZoneLaid), "zone")]
[JsonDerivedType(typeof(ZoneEnded), "zoneEnd")]
[JsonDerivedType(typeof(Changed), "changed")]
[JsonDerivedType(typeof(Fell), "fell")]
[JsonDerivedType(typeof(Finished), "finished")]
[JsonDerivedType(typeof(SupportOffered), "offer")]
[JsonDerivedType(typeof(SupportTaken), "support")]
[JsonDerivedType(typeof(ChestFound), "chest")]
[JsonDerivedType(typeof(MoraleChanged), "morale")]
[JsonDerivedType(typeof(StoryDue), "story")]
[JsonDerivedType(typeof(CutIn), "cutIn")]
[JsonDerivedType(typeof(Cheered), "cheer")]
[JsonDerivedType(typeof(AsksServer), "asks")]
[JsonDerivedType(typeof(Seen), "seen")]
[JsonDerivedType(typeof(Ended), "ended")]
public abstract record Happening
{
    public sealed record TurnBegan(GameState.Turn Side, int Turn) : Happening;

    /// <summary>A unit has come onto the field. Its fixed properties can be read from the unit itself.</summary>
    /// <param name="Kind">The unit's id in its table.</param>
    /// <param name="Facing">In degrees, as models are turned.</param>
    /// <param name="Partner">The unit behind it; 0 for none. It has no cell, but it attacks.</param>
    public sealed record Entered(
        int Unit, int Kind, int Team, int Level, Point Cell, float Facing, int HP, int MaxHP, int Partner, Arrival How) : Happening;

    /// <param name="Way">The cells of the way, from the first step to the last.</param>
    public sealed record Moved(int Unit, Point[] Way) : Happening;

    /// <summary>A unit uses a skill; the effects follow, up to the next event of this kind.</summary>
    /// <param name="Skill">The skill that takes effect.</param>
    /// <param name="Chosen">The skill that was chosen; cut-ins depend on it.</param>
    /// <param name="Level">The level of the chosen skill; below 0 without one.</param>
    /// <param name="Cell">The cell it is aimed at.</param>
    /// <param name="Cells">All cells that it covers, in the order in which it affects them.</param>
    public sealed record Acted(int Unit, int Skill, int Chosen, int Level, Point Cell, Point[] Cells, Role As) : Happening
    {
        /// <summary>Whether the unit adds to another's attack.</summary>
        [JsonIgnore]
        public bool IsFollowing => As is Role.Combo or Role.Chase or Role.Partner;
    }

    /// <summary>Quicker enemies have countered already; now the unit's own attacks land.</summary>
    public sealed record Strikes(int Unit) : Happening;

    /// <summary>An attack, a heal or any other effect of a skill on a unit, or its failure.</summary>
    /// <param name="Skill">The skill whose effects are shown; a stack may have replaced the one that acts.</param>
    /// <param name="HP">The health left.</param>
    public sealed record Struck(int By, int Unit, int Skill, BattleResult Result, int Damage, int HP) : Happening
    {
        /// <summary>For a skill that hits several times: the number of the hit, from 0.</summary>
        public int Hit { get; init; }

        public bool IsCritical { get; init; }

        /// <summary>The points left until the target can be chased.</summary>
        public int ChasePoint { get; init; }

        // The relations between attacker and target.
        public Relation Element { get; init; }
        public Relation Class { get; init; }
        public Relation Terrain { get; init; }

        // The passive skills that took part; 0 for none.
        public int PassiveOfActor { get; init; }
        public int PassiveOfTarget { get; init; }

        /// <summary>The target's buff that returns damage; below 0 for none.</summary>
        public int CounterBuff { get; init; } = -1;

        /// <summary>An effect to show besides those of the skill.</summary>
        public string ExtraFX { get; init; } = "";
    }

    /// <summary>In wars: this many of the following events happen at the same moment.</summary>
    public sealed record Volley(int Things) : Happening;

    /// <summary>A unit is pushed back, or charges.</summary>
    public sealed record Pushed(int Unit, Point Cell, bool IsCharge) : Happening;

    /// <param name="Source">The buff, passive skill or skill that caused it.</param>
    public sealed record HealthChanged(int Unit, int Amount, int HP, int Source, Cause Why) : Happening;

    /// <param name="From">The giver; 0 for none.</param>
    /// <param name="IsNew">Whether the buff is new; most are only renewed.</param>
    public sealed record GotBuff(int From, int Unit, int Buff, bool IsNew) : Happening;

    public sealed record PassiveWorked(int Unit, int Passive) : Happening;

    public sealed record SongBegan(int Unit, int Skill, int Level) : Happening;

    public sealed record SongEnded(int Unit) : Happening;

    /// <param name="Id">The id of this zone until it ends.</param>
    /// <param name="Zone">The id of its row.</param>
    public sealed record ZoneLaid(int Id, int Zone, Point Middle, Point[] Cells, int Turns) : Happening;

    public sealed record ZoneEnded(int Id) : Happening;

    /// <summary>A unit has turned into another kind. Its battle id stays.</summary>
    public sealed record Changed(int Unit, int Kind, int HP, int MaxHP, bool IsBack) : Happening;

    public sealed record Fell(int Unit) : Happening;

    /// <summary>A unit is done for this turn, or may act once more.</summary>
    public sealed record Finished(int Unit, bool IsActived) : Happening;

    /// <summary>The partner's buff can be taken now.</summary>
    public sealed record SupportOffered(int Unit) : Happening;

    public sealed record SupportTaken(int Unit, int Buff) : Happening;

    /// <summary>A chest was opened; if an enemy opened it, it is lost.</summary>
    public sealed record ChestFound(int Unit, Point Cell, bool IsLost) : Happening;

    public sealed record MoraleChanged(GameState.Turn Side, int Morale) : Happening;

    /// <summary>A story of the quest is to be played before the next order.</summary>
    public sealed record StoryDue(string Story) : Happening;

    /// <summary>An announcement with a face.</summary>
    /// <param name="Kind">The kind of unit whose face is shown; below 0 for none.</param>
    /// <param name="Title">A caption key or plain text, like the line.</param>
    /// <param name="FX">An effect that is shown after it; empty for none.</param>
    public sealed record CutIn(int Kind, AvatarObject? Avatar, string Title, string Line, string FX) : Happening;

    /// <summary>In wars: somebody cheers a legion on as it attacks. Who it is makes no difference to the battle.</summary>
    /// <param name="Morale">What the side gains by it; 0 where legions have no morale, or can't have more.</param>
    public sealed record Cheered(GameState.Turn Side, int Morale) : Happening;

    /// <summary>The server should be asked for its effects; the battle does not wait for them.</summary>
    public sealed record AsksServer : Happening;

    /// <summary>The state of a unit after an order. Reported only when it has changed.</summary>
    public sealed record Seen(int Unit, Point Cell, int HP, int MaxHP, bool IsActived, int ChasePoint, Buffed[] Buffs) : Happening;

    /// <param name="Remark">What the units say about the result, besides who won.</param>
    public sealed record Ended(bool HasWon, SpeakEvent Remark) : Happening;

    /// <summary>A buff as a list shows it.</summary>
    /// <param name="Number">The number of instances, or of remaining uses.</param>
    /// <param name="Turns">Turns left; 0 for one that does not end by itself.</param>
    public readonly record struct Buffed(int Buff, int Number, int Turns);

    public enum Arrival
    {
        AtStart = 0,
        Reinforcement = 1,

        /// <summary>Summoned by a skill.</summary>
        Called = 2,

        /// <summary>Placed again for another try after a defeat.</summary>
        Again = 3,
    }

    /// <summary>The role of a hit within its action.</summary>
    public enum Role
    {
        Own = 0,
        SpecialCounter = 1,
        Combo = 2,
        Chase = 3,
        SkillCounter = 4,
        Counter = 5,

        /// <summary>The partner attacks once more after the action.</summary>
        Partner = 6,
    }

    public enum Cause
    {
        Buff = 1,
        PassiveSkill = 2,

        /// <summary>The health that a skill costs its user.</summary>
        Price = 3,

        /// <summary>Health drained by an attack.</summary>
        Drain = 4,
    }
}
