using Vellmarch.Client.Lobby.People;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Lobby.Arena;

/// <summary>A player whom the arena offers as an opponent.</summary>
/// <param name="Field">The stage of the round.</param>
/// <param name="Guards">The units of the defending team, the leader first.</param>
/// <param name="Level">The level that stands for the guards.</param>
public sealed record Opponent(ArenaPvPData Field, PlayerInfo Player, IReadOnlyList<UnitObject> Guards, int Level, int Score, int Wins)
{
    /// <summary>Today's opponents. Those whose data the server has not sent are left out.</summary>
    public static IEnumerable<Opponent> Offered => ClientData.Arena.arenaList.Select(Describe).OfType<Opponent>();

    /// <summary>The level that stands for the player's selected team of a kind.</summary>
    public static int LevelOf(TeamKind kind) => TeamStrength.LevelOf(kind[ClientData.instance.userData, UserDataObject.Selected].Front
        .Select(static id => ClientData.instance.GetUnit(id)?.GetLv() ?? 1));

    private static Opponent? Describe(ArenaPvPData offer)
    {
        UserDataObject? account = KnownPlayers.GetUserDataFromListWithUID(ClientData.Players.arenaUserDataCache, offer.UID);
        AvatarObject? figure = KnownPlayers.GetAvatarFromListWithUID(ClientData.Players.arenaAvatarCache, offer.UID);
        UnitObject[] guards = [.. (account?.GetArenaDefendTeamList(UserDataObject.Selected) ?? []).Select(id => account!.GetUnitObjByID(id))
            .OfType<UnitObject>()];
        if (figure is null || guards.Length == 0)
            return null;
        return new Opponent(
            offer, new PlayerInfo(figure, guards[0], OtherPlayers.RelationTo(offer.UID)), guards,
            TeamStrength.LevelOf(guards.Select(static guard => guard.GetLv())), account?.myArenaData?.myScore ?? 0,
            account?.myArenaData?.myWinCount ?? 0);
    }
}
