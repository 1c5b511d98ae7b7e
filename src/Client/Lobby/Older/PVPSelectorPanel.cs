using Vellmarch.Client.Lobby.Arena;
using Vellmarch.Client.Lobby.People;
using Vellmarch.Client.Lobby.Yard;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.Older;

/// <summary>Today's opponents in the arena, for the older lobby. A press on one leads into a round.</summary>
public sealed class PVPSelectorPanel : PlayerWindow
{
    public override string URL => "/pvpselectorpanel/";

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        StartRoutine("opponents", OpenPVPList());
    }

    protected override string LineOf(PlayerInfo player) => player.Message;

    private IEnumerator OpenPVPList()
    {
        (Players.Records, Players.Head.Title, Players.List.Empty.Caption) = ([], Caption.Get("Place_arena"), null);
        Reply<ArenaDataAndListRes> reply = new();
        yield return Server.Ask(new GetArenaDataAndList(), reply);
        if (!ClientData.Arena.Take(reply.Value))
        {
            Players.List.Empty.Caption = "WARNING_ARENA_NOT_OPEN";
            yield break;
        }
        yield return ClientData.Arena.GetPvPList();
        yield return ClientData.Arena.GetPvPScore();
        if (ClientData.Arena.pvpScore is { } points)
            Players.Head.Title = Caption.Get("Older_arenaPoints", $"{points.score}", $"{points.oldScore}");
        Players.List.Empty.Caption = "WARNING_ARENA_LIST_IS_EMPTY";
        Players.Records = [.. (ClientData.Arena.PvPRankingDataList ?? []).Select(Describe).OfType<PlayerInfo>()];
    }

    private static PlayerInfo? Describe(RankingObject one)
    {
        AvatarObject? figure = KnownPlayers.GetAvatarFromListWithUID(ClientData.Arena.PvPAvatarData, one.UID);
        UnitObject? leader = one.units?.Find(unit => unit.id == one.team?.FirstOrDefault());
        return figure is null || leader is null ? null : new PlayerInfo(figure, leader, OtherPlayers.RelationTo(one.UID), Seen: null)
        {
            Message = Caption.Get("Older_arenaOpponent", $"{one.totalLevel}", $"{one.score}"),
        };
    }

    protected override void Choose(PlayerInfo player)
    {
        if (ClientData.Arena.arenaList.FirstOrDefault(offer => offer.UID == player.UID) is { } offer)
            ArenaRoad.EnterArena(offer, usesAutoPlay: false, LobbyMode.Address, Reload);
    }

    private void Reload()
    {
        if (Object.ActiveInScene)
            StartRoutine("opponents", OpenPVPList());
    }
}
