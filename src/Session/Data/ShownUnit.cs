using System.Globalization;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Session.Data;

/// <summary>
/// Whom a card or a sheet shows: somebody of the player's company, somebody of another player's, or somebody whom nobody has. Cards
/// and sheets never ask the account themselves, so any of them can show anybody.
/// </summary>
/// <param name="Unit">How far its owner has brought it; null for a kind of which nothing more is known.</param>
/// <param name="Owner">The account id of another player; "" for the player's own and for those whom nobody has.</param>
/// <param name="Figure">How the owner looks and is called, which their main unit shares.</param>
public sealed record ShownUnit(UnitDataObject Kind, UnitObject? Unit, string Owner = "", AvatarObject? Figure = null)
{
    private string? name;

    private static ClientData Data => ClientData.instance;

    public int Id => Kind.id;

    /// <summary>The teams in which it may back somebody.</summary>
    public TeamKind Teams { get; init; } = TeamKind.Quests;

    /// <summary>Shows what a unit of the kind would be like; no account has it.</summary>
    public bool IsMadeUp { get; private init; }

    /// <summary>Somebody of the player's company.</summary>
    public bool IsOwn => !IsMadeUp && (Owner == "" || Owner == Data.userData?.UID);

    /// <summary>The name of the widget that shows it. Lists that scroll ask for it all the time, so it is made once.</summary>
    public string Tag { get; } = string.Create(CultureInfo.InvariantCulture, $"unit {Kind.id}");

    /// <summary>The owner's own figure, which looks as they do.</summary>
    public bool IsFigure => UnitDataObject.IsMyMainUnit(Id);

    public string Name => name ??= IsFigure && Figure?.name is { } own ? own : Caption.GetUnitName(Id);

    /// <summary>0 for somebody of whom nothing is known.</summary>
    public int Level => Unit?.GetLv() ?? 0;

    /// <summary>What it takes into a fight: what all of its kind know, and what it was taught in the places that are left.</summary>
    public IEnumerable<int> Skills
    {
        get
        {
            int[] taught = Unit is null ? [] : [Unit.skill1, Unit.skill2, Unit.skill3], known = Kind.fixedSkill ?? [];
            return known.Concat(taught.Skip(known.Length)).Where(static skill => skill > 0);
        }
    }

    /// <summary>Who stands behind it in <see cref="Teams"/>; null for nobody, and for units of other players.</summary>
    public UnitObject? Supporter => Data.GetUnit(Pairs.Behind);

    /// <summary>The unit that it stands behind there.</summary>
    public UnitObject? Front => Data.GetUnit(Pairs.Front);

    /// <summary>What it holds; null for what belongs to all of its kind.</summary>
    public WeaponObject? Weapon => Unit is not { weapon: { Length: > 0 } weapon } ? null
        : Owner == "" ? Data.weaponSystem.GetEquipment(weapon, Id)
        : Data.weaponSystem.GetUserCacheLeaderEquipment(Owner, Id, weapon);

    private (int Front, int Behind) Pairs => IsOwn && Unit is not null && Data.userData is { } account
        ? Teams.PairsOf(account, Unit)
        : (TeamArrangement.Nobody, TeamArrangement.Nobody);

    /// <summary>Somebody of the player's company; null for whoever is not in it.</summary>
    public static ShownUnit? Own(int id) => Data.GetUnit(id) is { } unit ? Of(unit) : null;

    /// <summary>The player's unit, or one that was made up.</summary>
    public static ShownUnit? Of(UnitObject unit) => unit.Kind is { } kind ? new ShownUnit(kind, unit, Figure: Data.AvatarData) : null;

    /// <summary>Somebody of another player's company, as far as that was fetched.</summary>
    public static ShownUnit? Of(string? owner, int id)
    {
        if (string.IsNullOrEmpty(owner) || owner == Data.userData?.UID)
            return Own(id);
        return ClientData.GetUnitData(id) is { } kind
            ? new ShownUnit(kind, OwnedUnits.FindOf(owner, id), owner, ClientData.Players.GetAvatarWithUID(owner))
            : null;
    }

    /// <summary>Somebody whom the player does not have, as they begin.</summary>
    public static ShownUnit? AtFirst(int id, int limit = 0) => MadeUp(id, kind => kind.MakeUp(1, limit, ClientData.Tables.UnitExperience));

    /// <summary>The same with everything that so many limit breaks allow.</summary>
    public static ShownUnit? AtBest(int id, int limit = 0) =>
        MadeUp(id, kind => kind.MakeUpAtBest(limit, ClientData.Tables.UnitExperience));

    /// <summary>As the book of the company knows them: whom the player has had is as strong as they could ever be.</summary>
    public static ShownUnit? InLibrary(int id) =>
        Data.userData?.unitsLibrary?.Find(entry => entry.id == id) is { } met ? AtBest(id, met.maxLimit) : AtFirst(id);

    /// <summary>Finds another unit in the same company, or in the book of everybody.</summary>
    public ShownUnit? Find(int id) => (IsMadeUp ? InLibrary(id) : Of(Owner, id)) is { } found ? found with { Teams = Teams } : null;

    /// <summary>The same unit as it would be with so much experience. The player's unit stays as it is.</summary>
    public ShownUnit With(int experience)
    {
        UnitObject? later = Unit?.Copy();
        later?.exp = experience;
        later?.GetLv();
        return this with { Unit = later };
    }

    /// <summary>-1 for values that it does not have.</summary>
    public int GetProperty(Property value) => Unit?.GetProperty(value) ?? -1;

    private static ShownUnit? MadeUp(int id, Func<UnitDataObject, UnitObject?> make) =>
        ClientData.GetUnitData(id) is { } kind && make(kind) is { } unit
            ? new ShownUnit(kind, unit, Figure: Data.AvatarData) { IsMadeUp = true }
            : null;
}
