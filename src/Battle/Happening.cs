using System.Text.Json.Serialization;
using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using BattleResult = Vellmarch.Battle.Rules.BattleInfo.BattleResult;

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
[JsonDerivedType(typeof(Struck), "struck")]
[JsonDerivedType(typeof(Pushed), "pushed")]
[JsonDerivedType(typeof(HealthChanged), "health")]
[JsonDerivedType(typeof(GotBuff), "buff")]
[JsonDerivedType(typeof(PassiveWorked), "passive")]
[JsonDerivedType(typeof(SongBegan), "song")]
[JsonDerivedType(typeof(SongEnded), "silence")]
[JsonDerivedType(typeof(ZoneLaid), "zone")]
[JsonDerivedType(typeof(Fell), "fell")]
[JsonDerivedType(typeof(Finished), "finished")]
[JsonDerivedType(typeof(StoryDue), "story")]
[JsonDerivedType(typeof(Seen), "seen")]
[JsonDerivedType(typeof(Changed), "changed")]
[JsonDerivedType(typeof(ServerActed), "server")]
[JsonDerivedType(typeof(AsksServer), "asks")]
[JsonDerivedType(typeof(Ended), "ended")]
public abstract record Happening
{
    public sealed record TurnBegan(GameState.Turn Side, int Turn) : Happening;

    /// <param name="How">From the start, as reinforcement, or called by a skill.</param>
    public sealed record Entered(int Unit, int Kind, int Team, int Level, Point Cell, int HP, int MaxHP, Arrival How) : Happening;

    public sealed record Moved(int Unit, Point[] Way) : Happening;

    /// <summary>Somebody uses a skill; its hits follow.</summary>
    public sealed record Acted(int Unit, int Skill, int Level, Point Cell, Role As) : Happening;

    /// <param name="Skill">Whose effects are shown; a stack may have put it in the place of the chosen one.</param>
    /// <param name="HP">What is left.</param>
    public sealed record Struck(int By, int Unit, int Skill, BattleResult Result, int Damage, int HP, bool IsCritical, int Hit, string ExtraFX) : Happening;

    public sealed record Pushed(int Unit, Point Cell, bool IsCharge) : Happening;

    /// <param name="Source">A buff or a passive skill.</param>
    public sealed record HealthChanged(int Unit, int Amount, int HP, int Source, bool IsBuff) : Happening;

    public sealed record GotBuff(int From, int Unit, int Buff, bool IsNew) : Happening;

    public sealed record PassiveWorked(int Unit, int Passive) : Happening;

    public sealed record SongBegan(int Unit, int Skill, int Level) : Happening;

    public sealed record SongEnded : Happening;

    public sealed record ZoneLaid(int Zone, Point Middle) : Happening;

    public sealed record Fell(int Unit) : Happening;

    /// <summary>Somebody is done for this turn, or may act again.</summary>
    public sealed record Finished(int Unit, bool IsActived) : Happening;

    public sealed record StoryDue(string Story) : Happening;

    /// <summary>How a unit looks once an order has been carried out. Told only when something has changed.</summary>
    public sealed record Seen(int Unit, Point Cell, int HP, int MaxHP, bool IsActived, int ChasePoint, string Buffs) : Happening;

    /// <summary>A unit has turned into another kind.</summary>
    public sealed record Changed(int Unit, int Kind, int HP, int MaxHP, bool IsBack) : Happening;

    /// <param name="Place">Which of the effects that the server sent.</param>
    public sealed record ServerActed(int Place) : Happening;

    /// <summary>The server should be asked for its effects; the battle does not wait for them.</summary>
    public sealed record AsksServer : Happening;

    public sealed record Ended(bool HasWon) : Happening;

    public enum Arrival
    {
        AtStart = 0,
        Reinforcement = 1,
        Called = 2,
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
        Partner = 6,
    }
}
