using System.Collections;
using Vellmarch.Engine;
using Vellmarch.Session.Net;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Session;

/// <summary>Fetches other players in batches. Players already fetched are not requested again, except the player.</summary>
public sealed partial class KnownPlayers
{
    /// <summary>Fetched accounts, by owner and omitted parts.</summary>
    public Dictionary<string, UserDataObject> UserDataObjectCached { get; } = [];

    public Dictionary<string, AvatarObject> AvatarObjectCached { get; } = [];

    /// <summary>Raised when a batch of accounts has arrived or failed.</summary>
    public static event Action? UserDataFetched;

    /// <summary>Fetches accounts into <see cref="FetchUserDataCache"/>, which is null when that fails.</summary>
    /// <param name="ignoreArr">Parts of the accounts that are not needed.</param>
    [FixedName]
    public IEnumerator FetchUserData(List<string> queryIDList, string[]? ignoreArr, bool needFetchGuildName)
    {
        FetchUserDataCache = null;
        Fetch<UserDataObject> fetch = Accounts(queryIDList, ignoreArr, false);
        FetchUserData query = new() { ignoreArr = [.. ignoreArr ?? []], needFetchGuildName = needFetchGuildName ? true : null };
        yield return fetch.Run(query, "skip FetchUserData API [1]");
        if (fetch.Found is not null)
            FetchUserDataCache = [.. fetch.Found];
        UserDataFetched?.Invoke();
        yield return null;
    }

    /// <summary>Fetches accounts and passes them to the callback.</summary>
    /// <param name="filterSkill">Leaves out the skills.</param>
    [FixedName]
    public IEnumerator FetchUserData(
        List<string> list,
        Action<List<UserDataObject>>? successCallback,
        Action? failedCallback,
        string[]? ignoreArr = null,
        bool filterSkill = false)
    {
        Fetch<UserDataObject> fetch = Accounts(list, ignoreArr, filterSkill);
        FetchUserData query = new() { ignoreArr = [.. ignoreArr ?? []], filterSkill = filterSkill ? 1 : null };
        yield return fetch.Run(query, "skip FetchUserData API [2]");
        fetch.Deliver(successCallback, failedCallback);
    }

    /// <summary>Fetches figures into <see cref="FetchAvatarCache"/>, which is null when that fails.</summary>
    /// <param name="SRO">Receives the outcome of the call.</param>
    public IEnumerator FetchAvatar(List<string> queryIDList, ServerResponseObject SRO)
    {
        FetchAvatarCache = null;
        Fetch<AvatarObject> fetch = Avatars(queryIDList, SRO);
        yield return fetch.Run(new FetchAvatarData(), "skip FetchAvatarData API [1]");
        if (fetch.Found is not null)
            FetchAvatarCache = [.. fetch.Found];
        yield return null;
    }

    /// <summary>Fetches figures and passes them to the callback.</summary>
    public IEnumerator FetchAvatar(List<string> list, Action<List<AvatarObject>>? successCallback, Action? failedCallback)
    {
        Fetch<AvatarObject> fetch = Avatars(list, new ServerResponseObject());
        yield return fetch.Run(new FetchAvatarData(), "skip FetchAvatarData API [2]");
        fetch.Deliver(successCallback, failedCallback);
        yield return null;
    }

    /// <summary>Removes a player from the cache, so that the next fetch requests them again.</summary>
    [FixedName]
    public void RemoveFetchedUserData(string UID, string[]? ignoreArr, bool filterSkill = false)
    {
        UserDataObjectCached.Remove(UID + GetIgnoreHash(ignoreArr, filterSkill));
        AvatarObjectCached.Remove(UID);
    }

    private static string GetIgnoreHash(string[]? ignoreArr, bool ignoreSkill) => string.Concat(ignoreArr ?? []) + (ignoreSkill ? "I" : "");

    private Fetch<UserDataObject> Accounts(List<string> ids, string[]? ignoreArr, bool filterSkill)
    {
        string hash = GetIgnoreHash(ignoreArr, filterSkill);
        return new(ids, UserDataObjectCached, static document => document.UID, new ServerResponseObject()) { Hash = hash };
    }

    private Fetch<AvatarObject> Avatars(List<string> ids, ServerResponseObject reply) =>
        new(ids, AvatarObjectCached, static avatar => avatar.UID, reply);

    /// <summary>One batch: requests the unknown players from the server and adds the known ones.</summary>
    private sealed class Fetch<T>(
        List<string> ids,
        Dictionary<string, T> cache,
        Func<T, string?> ownerOf,
        ServerResponseObject reply)
        where T : class
    {
        /// <summary>Distinguishes records of one player that omit different parts.</summary>
        public string Hash { get; init; } = "";

        /// <summary>The records from the server, followed by the cached ones; null when the call failed.</summary>
        public List<T>? Found { get; private set; }

        public IEnumerator Run(PlayersQuery<List<T>> query, string skipped)
        {
            string? self = ClientData.instance.userData?.UID;
            List<string> asked = ids.FindAll(id => id == self || !cache.ContainsKey(id + Hash));
            if (asked.Count == 0)
            {
                Log.Warning(skipped);
                reply.IsFailed = false;
                reply.Result = "[]";
            }
            List<T> sent = [];
            foreach (string[] some in asked.Chunk(IPlayersQuery.Most))
            {
                yield return ServerUtil.RESTCall(query.About(some), reply);
                if (reply.IsFailed)
                    yield break;
                if (!Json.TryRead(reply.Result, out List<T>? records, out string problem))
                {
                    Log.Error($"The reply to {query.GetType().Name} cannot be read: {problem}");
                    yield break;
                }
                sent.AddRange(records);
            }
            foreach (T record in sent)
                cache.TryAdd(ownerOf(record) + Hash, record);
            HashSet<string?> fresh = [.. sent.Select(ownerOf)];
            sent.AddRange(ids.Where(id => !fresh.Contains(id)).Select(id => cache.GetValueOrDefault(id + Hash)).OfType<T>());
            Found = sent;
        }

        public void Deliver(Action<List<T>>? success, Action? failed)
        {
            if (Found is not null)
                success?.Invoke(Found);
            else
                failed?.Invoke();
        }
    }
}
