using System.Collections;
using System.Globalization;
using Vellmarch.Engine;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Requests;
using Code = Vellmarch.Shared.Requests.KnightGuildDungeonErrorCode;
using ConstID = Vellmarch.Shared.Tables.ConstDesignTable.ConstID;

namespace Vellmarch.Session;

/// <summary>The dungeon of the player's guild, as the server has described it. Lists are good for half a minute.</summary>
public sealed class KnightGuildDungeon
{
    private readonly Held<GetGuildDungeonData.Answer> zones = new();
    private readonly Held<GetGuildDungeonDamageRank.Answer> ranks = new();
    private readonly Held<GetGuildDungeonBootyRegisterData.Answer> queues = new();
    private readonly Held<Dictionary<string, Dictionary<string, int>>> numbers = new();
    private readonly Held<List<BootyLog>> given = new();

    /// <summary>A list with the time of its arrival.</summary>
    private sealed class Held<T> where T : class
    {
        private const float Fresh = 30;

        public T? Value;
        private double since, asked;

        /// <summary>The seconds since the list has arrived, independent of the device's clock.</summary>
        public double Age => Clock.RealTime - since;

        public IEnumerator Fetch(Request<T> request, Action<Refusal> refused)
        {
            // After a failure the next try waits as long as after a success.
            if (Value is not null && Clock.RealTime - asked < Fresh)
                yield break;
            asked = Clock.RealTime;
            Reply<T> reply = new();
            // The player does not wait for an update of a list that is already shown.
            yield return Value is null ? Server.Ask(request, reply) : Server.AskQuietly(request, reply);
            if (reply.Value is { } list)
                Take(list);
            else if (reply is { IsAnswered: true, Refusal: { } refusal })
                refused(Explain(refusal));
        }

        private void Take(T list)
        {
            since = Clock.RealTime;
            Topics.Renew(ref Value, list, Topic.Guild);
        }
    }

    public IReadOnlyList<DungeonDamageRankData> DamageRank => ranks.Value?.data ?? [];

    /// <summary>The booties that members have received, the latest first.</summary>
    public IReadOnlyList<BootyLog> BootyLogs => given.Value ?? [];

    public GuildDungeonData? GetGuildDungeonData(int id) => zones.Value?.data.Find(zone => zone.dungeonID == id);

    /// <summary>The players who wait for a booty, in their order.</summary>
    public IReadOnlyList<RegisterBootyData> GetRegisterBootyData(string type, int item) => Find(queues.Value?.data, type, item) ?? [];

    /// <summary>How many of a booty are still to be given out.</summary>
    public int GetBootyNum(string type, int item) => Find(numbers.Value, type, item);

    /// <summary>The seconds until the next player leaves a zone; 0 while nobody is inside.</summary>
    public float GetShortPlayerLeftTime(int id)
    {
        if (zones.Value is not { } known || GetGuildDungeonData(id) is not { } zone)
            return 0;
        long[] left = [.. zone.curPlayersEndTime.Select(end => end - known.time).Where(static span => span > 0)];
        return left.Length == 0 ? 0 : Math.Max(0, left.Min() - (float)zones.Age);
    }

    /// <summary>Fetches all lists that are no longer fresh.</summary>
    /// <param name="refused">Called when the server refuses, such as after the player has left the guild.</param>
    public IEnumerator Fetch(Action<Refusal> refused)
    {
        bool isOpen = true;
        yield return zones.Fetch(new GetGuildDungeonData(), refusal =>
        {
            isOpen = false;
            refused(refusal);
        });
        if (!isOpen)
            yield break;
        yield return CoroutineHub.AtOnce(
            ranks.Fetch(new GetGuildDungeonDamageRank(), refused), numbers.Fetch(new GetGuildDungeonBootyNum(), refused),
            queues.Fetch(new GetGuildDungeonBootyRegisterData(), refused), given.Fetch(new GetGuildDungeonBootyLog(), refused));
    }

    /// <summary>Lets the player wait for a booty, or step out of the row.</summary>
    /// <param name="idx">The place of the booty in the zone's table.</param>
    public IEnumerator RegisterBottyReward(int id, int idx, bool cancel)
    {
        Reply<RegisterBootyReward.Answer> reply = new();
        yield return Do(new RegisterBootyReward { id = id, idx = idx, cancel = cancel }, reply);
        if (reply.Value is not { } answer)
            yield break;
        if (ClientData.instance.userData is { } account)
            (account.guildBootyType, account.guildBootyItem) = (answer.register.type, answer.register.item);
        foreach ((string type, Dictionary<string, RegisterBootyData[]> kind) in answer.data)
        {
            foreach ((string item, RegisterBootyData[] queue) in kind)
            {
                if (queues.Value is { } known)
                    (known.data.TryGetValue(type, out Dictionary<string, RegisterBootyData[]>? rows) ? rows : known.data[type] = [])[item] =
                        queue;
            }
        }
    }

    /// <summary>Opens a closed zone again.</summary>
    /// <param name="opened">Called after a success.</param>
    public IEnumerator ReopenGuildDungeon(int id, Action opened)
    {
        Reply<ReopenGuildDungeon.Answer> reply = new();
        yield return Do(new ReopenGuildDungeon { id = id }, reply);
        if (!reply.IsGood)
            yield break;
        Clear();
        opened();
    }

    /// <summary>Has all lists fetched anew with the next look.</summary>
    public void Clear() => (zones.Value, ranks.Value, queues.Value, numbers.Value, given.Value) = (null, null, null, null, null);

    /// <summary>Sends a request about the dungeon, and tells the player why it was refused.</summary>
    public static IEnumerator Do<T>(Request<T> request, Reply<T> reply) where T : class
    {
        yield return Server.Ask(request, reply);
        if (reply is { IsAnswered: true, Refusal: { } refusal })
            Server.Refusing?.Invoke(Explain(refusal));
    }

    /// <summary>Finds the words for the number with which the server refuses commands about the dungeon.</summary>
    public static Refusal Explain(Refusal refusal) => refusal.Number is not { } number ? refusal : (Code)number switch
    {
        Code.AlreadyRegister => Refusal.Of("AlreadyRegisterBooty"),
        Code.ApNotEnough => Refusal.Of("NotEnoughAP"),
        Code.NotFindData => Refusal.Of(nameof(Code.DesignError)),
        Code.JoinGuildNotEnoughTime => Refusal.Of("GVEJoinGuildTime"),
        Code.SaveDataError => Refusal.Of("SaveUserdataError"),
        Code.LvNotEnough => new Refusal(refusal.Word, Caption.Get("GVELimitLv", $"{ClientData.GetConstValue(ConstID.GVELimitLv)}")),
        Code.OtherPlayerSave or Code.Success => Refusal.Of($"GuildDungeonError_{number}"),
        Code code when Enum.IsDefined(code) => Refusal.Of($"{code}"),
        _ => Refusal.Of($"GuildDungeonError_{number}"),
    };

    private static T? Find<T>(Dictionary<string, Dictionary<string, T>>? all, string type, int item) =>
        all?.GetValueOrDefault(type) is { } kind ? kind.GetValueOrDefault(item.ToString(CultureInfo.InvariantCulture)) : default;
}
