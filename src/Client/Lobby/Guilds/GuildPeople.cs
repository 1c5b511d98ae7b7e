using Vellmarch.Client.Lobby.People;

namespace Vellmarch.Client.Lobby.Guilds;

/// <summary>Fetches members of the player's guild, and players who ask to join it.</summary>
internal static class GuildPeople
{
    /// <param name="found">Called with the members in the order of their ids.</param>
    public static IEnumerator FetchMembers(IReadOnlyList<string> ids, bool isQuiet, Action<List<PlayerInfo>> found) => OtherPlayers.Fetch(
        ids, players => found(players.ConvertAll(static player => player with { Member = Describe(player.UID) })), isQuiet);

    public static IEnumerator FetchRequests(
        IReadOnlyList<ListGuildRequestsResult> requests, bool isQuiet, Action<List<PlayerInfo>> found) => OtherPlayers.Fetch(
        [.. requests.Select(static request => request.UID)], players => found(players.ConvertAll(player => player with
        {
            Member = new Membership("", requests.First(request => request.UID == player.UID).msg),
        })), isQuiet);

    /// <summary>The membership of a player who has just been fetched; null for players who have left meanwhile.</summary>
    private static Membership? Describe(string uid) =>
        ClientData.Players.FetchUserDataCache?.FirstOrDefault(account => account.UID == uid) is { guildJob: { Length: > 0 } job } account
            ? new Membership(
                job, account.selfIntro ?? "", Math.Max(0, (int)(ClientData.ServerNow - account.joinDate).TotalDays), account.guildPoint)
            : null;
}
