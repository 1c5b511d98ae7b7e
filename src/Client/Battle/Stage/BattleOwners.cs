using Vellmarch.Battle;
using Vellmarch.Battle.Rules;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Several players can take part in a battle, and their own figures have their looks and names.</summary>
internal static class BattleOwners
{
    /// <summary>
    /// The look of the player whose figure a unit is; null for all other units. A figure that belongs to nobody else is this player's.
    /// </summary>
    public static AvatarObject? LookOf(this StageBattle battle, Unit unit) => UnitDataObject.IsMyMainUnit(unit.UnitID)
        ? unit.aoOverride ?? battle.Settings.playerData.Find(player => player.UID == unit.ownerUID)?.avatarData
            ?? ClientData.instance.AvatarData
        : null;

    /// <summary>The name of a unit or a partner. A stage may rename units.</summary>
    public static string NameOf(this StageBattle battle, Unit unit) => unit.nameOverride is { Length: > 0 } given
        ? given : Caption.GetUnitName(unit.UnitID, battle.LookOf(unit));
}
