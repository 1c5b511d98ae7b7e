using System.Text.Json.Serialization;
using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using BattleResult = Vellmarch.Battle.Rules.BattleInfo.BattleResult;
using Relation = Vellmarch.Battle.Rules.BattleInfo.Relation;

namespace Vellmarch.Battle;

/// <summary>
/// One thing that happened, in the order in which it did. Units are named by their battle id, and numbers are those that held at that
/// moment, since the battle itself is already further on when the stage shows it.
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
[JsonDerivedType(typeof(AsksServer), "asks")]
[JsonDerivedType(typeof(Seen), "seen")]
[JsonDerivedType(typeof(Ended), "ended")]
public abstract record Happening
{
    public sealed record TurnBegan(GameState.Turn Side, int Turn) : Happening;

    /// <summary>A unit has come onto the field. What never changes about it can be asked of the unit itself.</summary>
    /// <param name="Kind">The unit's id in its table.</param>
    /// <param name="Facing">In degrees, as models are turned.</param>
    /// <param name="Partner">The unit behind it; 0 for none. It has no cell, but it strikes.</param>
    public sealed record Entered(
        int Unit, int Kind, int Team, int Level, Point Cell, float Facing, int HP, int MaxHP, int Partner, Arrival How) : Happening;

    /// <param name="Way">From the first step to the last.</param>
    public sealed record Moved(int Unit, Point[] Way) : Happening;

    /// <summary>A unit uses a skill; what it does follows, up to the next one.</summary>
    /// <param name="Skill">The skill that acts.</param>
    /// <param name="Chosen">The one that was chosen; cut-ins go by it.</param>
    /// <param name="Level">That of the chosen skill; below 0 where there is none.</param>
    /// <param name="Cell">What it is aimed at.</param>
    /// <param name="Cells">All that it covers, in the order in which it works there.</param>
    public sealed record Acted(int Unit, int Skill, int Chosen, int Level, Point Cell, Point[] Cells, Role As) : Happening;

    /// <summary>Those who were quicker have struck back already; now the unit's own blows land.</summary>
    public sealed record Strikes(int Unit) : Happening;

    /// <summary>A blow, a heal or anything else that a skill did to a unit, or failed to do.</summary>
    /// <param name="Skill">Whose effects are shown; a stack may have put it in the place of the one that acts.</param>
    /// <param name="HP">What is left.</param>
    public sealed record Struck(int By, int Unit, int Skill, BattleResult Result, int Damage, int HP) : Happening
    {
        /// <summary>Of a skill that strikes several times: which blow it is, from 0.</summary>
        public int Hit { get; init; }

        public bool IsCritical { get; init; }

        /// <summary>What is left until the target can be chased.</summary>
        public int ChasePoint { get; init; }

        // How the two stand to each other.
        public Relation Element { get; init; }
        public Relation Class { get; init; }
        public Relation Terrain { get; init; }

        // The passive skills that took part; 0 for none.
        public int PassiveOfActor { get; init; }
        public int PassiveOfTarget { get; init; }

        /// <summary>The target's buff that throws something back; below 0 for none.</summary>
        public int CounterBuff { get; init; } = -1;

        /// <summary>An effect to show besides those of the skill.</summary>
        public string ExtraFX { get; init; } = "";
    }

    /// <summary>In wars: so many of the things that follow happen at the same moment.</summary>
    public sealed record Volley(int Things) : Happening;

    /// <summary>A unit is thrown back, or charges.</summary>
    public sealed record Pushed(int Unit, Point Cell, bool IsCharge) : Happening;

    /// <param name="Source">The buff, passive skill or skill behind it.</param>
    public sealed record HealthChanged(int Unit, int Amount, int HP, int Source, Cause Why) : Happening;

    /// <param name="From">The giver; 0 for none.</param>
    /// <param name="IsNew">It was not there yet; most buffs are only renewed.</param>
    public sealed record GotBuff(int From, int Unit, int Buff, bool IsNew) : Happening;

    public sealed record PassiveWorked(int Unit, int Passive) : Happening;

    public sealed record SongBegan(int Unit, int Skill, int Level) : Happening;

    public sealed record SongEnded(int Unit) : Happening;

    /// <param name="Id">Names this zone until it ends.</param>
    /// <param name="Zone">Its row.</param>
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

    /// <summary>A chest was opened; by a foe, it is lost.</summary>
    public sealed record ChestFound(int Unit, Point Cell, bool IsLost) : Happening;

    public sealed record MoraleChanged(GameState.Turn Side, int Morale) : Happening;

    /// <summary>A story of the quest is to be played before the next order.</summary>
    public sealed record StoryDue(string Story) : Happening;

    /// <summary>An announcement with a face.</summary>
    /// <param name="Template">Caption of the template's name.</param>
    /// <param name="Kind">Whose face; below 0 for none.</param>
    /// <param name="Title">A caption or plain words, as is the line.</param>
    /// <param name="FX">An effect that is shown after it; empty for none.</param>
    public sealed record CutIn(string Template, int Kind, AvatarObject? Avatar, string Title, string Line, string FX) : Happening;

    /// <summary>The server should be asked for its effects; the battle does not wait for them.</summary>
    public sealed record AsksServer : Happening;

    /// <summary>How a unit looks once an order has been carried out. Told only when something has changed.</summary>
    public sealed record Seen(int Unit, Point Cell, int HP, int MaxHP, bool IsActived, int ChasePoint, Buffed[] Buffs) : Happening;

    /// <param name="Remark">What the units have to say about it, besides who won.</param>
    public sealed record Ended(bool HasWon, SpeakEvent Remark) : Happening;

    /// <summary>A buff as a list shows it.</summary>
    /// <param name="Number">How many there are, or how often it still works.</param>
    /// <param name="Turns">Turns left; 0 for one that does not end by itself.</param>
    public readonly record struct Buffed(int Buff, int Number, int Turns);

    public enum Arrival
    {
        AtStart = 0,
        Reinforcement = 1,

        /// <summary>By a skill.</summary>
        Called = 2,

        /// <summary>For another try after a defeat.</summary>
        Again = 3,
    }

    /// <summary>What a blow is within its action.</summary>
    public enum Role
    {
        Own = 0,
        SpecialCounter = 1,
        Combo = 2,
        Chase = 3,
        SkillCounter = 4,
        Counter = 5,

        /// <summary>The partner strikes once more when the action is over.</summary>
        Partner = 6,
    }

    public enum Cause
    {
        Buff = 1,
        PassiveSkill = 2,

        /// <summary>What a skill costs its user.</summary>
        Price = 3,

        /// <summary>Health that a blow took over.</summary>
        Drain = 4,
    }
}
