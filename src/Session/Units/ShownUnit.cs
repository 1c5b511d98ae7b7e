using System.Globalization;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Session;

/// <summary>
/// The unit that a card or sheet shows: one of the player, one of another player, or one that nobody owns. Cards and sheets never read the
/// account themselves, so they can show any unit.
/// </summary>
/// <param name="Unit">The owner's record of the unit; null when only its kind is known.</param>
/// <param name="Owner">The account id of another player; "" for the player's own units and those that nobody owns.</param>
/// <param name="Figure">The owner's look and name, which their main unit shares.</param>
public sealed record ShownUnit(UnitDataObject Kind, UnitObject? Unit, string Owner = "", AvatarObject? Figure = null)
{
    private string? name;

    private static ClientData Data => ClientData.instance;

    public int Id => Kind.id;

    /// <summary>The kind of teams in which the unit may support another.</summary>
    public TeamKind Teams { get; init; } = TeamKind.Quests;

    /// <summary>Whether this is an example of the kind that no account owns.</summary>
    public bool IsMadeUp { get; private init; }

    /// <summary>Whether the unit belongs to the player.</summary>
    public bool IsOwn => !IsMadeUp && (Owner == "" || Owner == Data.userData?.UID);

    /// <summary>The name of the unit's widget. Made only once, since scrolling lists read it all the time.</summary>
    public string Tag { get; } = string.Create(CultureInfo.InvariantCulture, $"unit {Kind.id}");

    /// <summary>Whether this is the owner's own figure, which has the owner's look.</summary>
    public bool IsFigure => UnitDataObject.IsMyMainUnit(Id);

    public string Name => name ??= Caption.GetUnitName(Id, Figure);

    /// <summary>The level; 0 when it is unknown.</summary>
    public int Level => Unit?.GetLv() ?? 0;

    /// <summary>The unit's skills in battle: the fixed ones of its kind, and learned ones in the free slots.</summary>
    public IEnumerable<int> Skills
    {
        get
        {
            int[] taught = Unit is null ? [] : Unit.SkillIds, known = Kind.fixedSkill ?? [];
            return known.Concat(taught.Skip(known.Length)).Where(static skill => skill > 0);
        }
    }

    /// <summary>The unit's supporter in <see cref="Teams"/>; null for none, and for units of other players.</summary>
    public UnitObject? Supporter => Data.GetUnit(Pairs.Behind);

    /// <summary>What the supporter adds; null without one.</summary>
    public Support? Support => Unit is not null && Supporter is { } behind ? new Support(Unit, behind) : null;

    /// <summary>The unit that this one supports in <see cref="Teams"/>.</summary>
    public UnitObject? Front => Data.GetUnit(Pairs.Front);

    /// <summary>The unit's weapon; null for the standard weapon of its kind.</summary>
    public WeaponObject? Weapon => Unit is null ? null : Account?.WeaponOf(Unit);

    /// <summary>What is known of the owner's account.</summary>
    private UserDataObject? Account => Owner == "" ? Data.userData : ClientData.Players.FindOtherPlayer(Owner, Id);

    private (int Front, int Behind) Pairs => IsOwn && Unit is not null && Data.userData is { } account
        ? Teams.PairsOf(account, Unit)
        : (TeamArrangement.Nobody, TeamArrangement.Nobody);

    /// <summary>The player's unit with this id; null when it is not owned.</summary>
    public static ShownUnit? Own(int id) => Data.GetUnit(id) is { } unit ? Of(unit) : null;

    /// <summary>Wraps a unit of the player, or an example.</summary>
    public static ShownUnit? Of(UnitObject unit) => unit.Kind is { } kind ? new ShownUnit(kind, unit, Figure: Data.AvatarData) : null;

    /// <summary>A unit of another player; null if their account was not fetched.</summary>
    public static ShownUnit? Of(string? owner, int id)
    {
        if (string.IsNullOrEmpty(owner) || owner == Data.userData?.UID)
            return Own(id);
        return ClientData.GetUnitData(id) is { } kind
            ? new ShownUnit(
                kind, ClientData.Players.FindOtherPlayer(owner, id)?.GetUnitObjByID(id), owner, ClientData.Players.GetAvatarWithUID(owner))
            : null;
    }

    /// <summary>An example of a kind at its first level.</summary>
    public static ShownUnit? AtFirst(int id, int limit = 0) => MadeUp(id, kind => kind.MakeUp(1, limit, ClientData.Tables.UnitExperience));

    /// <summary>An example of a kind at the best values that a number of limit breaks allows.</summary>
    public static ShownUnit? AtBest(int id, int limit = 0) =>
        MadeUp(id, kind => kind.MakeUpAtBest(limit, ClientData.Tables.UnitExperience));

    /// <summary>A unit as the library shows it: at its best values if the player has ever owned it.</summary>
    public static ShownUnit? InLibrary(int id) =>
        Data.userData?.unitsLibrary?.Find(entry => entry.id == id) is { } met ? AtBest(id, met.maxLimit) : AtFirst(id);

    /// <summary>Finds another unit of the same owner, or in the library.</summary>
    public ShownUnit? Find(int id) => (IsMadeUp ? InLibrary(id) : Of(Owner, id)) is { } found ? found with { Teams = Teams } : null;

    /// <summary>A copy of the unit with the given experience. The player's unit stays unchanged.</summary>
    public ShownUnit With(int experience)
    {
        UnitObject? later = Unit?.Copy();
        later?.exp = experience;
        return this with { Unit = later };
    }

    /// <summary>The value of a property; -1 for values that the unit does not have.</summary>
    public int GetProperty(Property value) => Unit?.GetProperty(value) ?? -1;

    /// <summary>
    /// A value with which the unit begins battles: with its gift, and with what its supporter in <see cref="Teams"/> lends.
    /// </summary>
    public int InBattle(Property value) => InBattle(value, Supporter);

    /// <summary>The same with a certain supporter, or with none.</summary>
    public int InBattle(Property value, UnitObject? behind) => Unit is null ? -1 : UnitValues.InBattle(Unit, behind, value);

    /// <summary>The level at which the unit's owner knows a skill.</summary>
    public int LevelOf(int skill) => (IsOwn || IsMadeUp ? Data.GetSkill(skill) : Account?.FindSkill(skill))?.GetLv() ?? 1;

    /// <summary>Whether the player has no copy left of a learned skill, and so battles can't use it.</summary>
    public bool HasUsedUp(int skill) => IsOwn && Kind.fixedSkill?.Contains(skill) != true && Data.GetSkillNum(skill) == 0;

    private static ShownUnit? MadeUp(int id, Func<UnitDataObject, UnitObject?> make) =>
        ClientData.GetUnitData(id) is { } kind && make(kind) is { } unit
            ? new ShownUnit(kind, unit, Figure: Data.AvatarData) { IsMadeUp = true }
            : null;
}
