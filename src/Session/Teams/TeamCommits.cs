using System.Collections;
using Vellmarch.Engine;
using Vellmarch.Session.Net;
using Vellmarch.Session.Storage;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;

namespace Vellmarch.Session;

/// <summary>
/// Changes the player's teams. A change applies at once and is sent to the server in the background, always in the newest state, until the
/// server has it. Unsent changes also outlast the end of the program.
/// </summary>
public static class TeamCommits
{
    private const string File = "TeamEdits_";

    /// <summary>Seconds between attempts while the server cannot be reached and the player waits for it.</summary>
    private const float ShortPause = 1;

    /// <summary>Seconds between attempts while they do something else.</summary>
    private static readonly float[] Pauses = [2, 5, 10, 30];

    /// <summary>Changes that the server has not accepted yet.</summary>
    private static readonly Dictionary<TeamKind, TeamBook> waiting = [];
    private static readonly HashSet<TeamKind> underWay = [];

    /// <summary>The pairs of units and supporters that the server last confirmed.</summary>
    private static readonly Dictionary<TeamKind, IReadOnlyList<(int Front, int Behind)>?> agreed = [];

    private static string owner = "";
    private static int refusals, faults;

    /// <summary>Why the server could not store teams the last time that it was reached in vain.</summary>
    private static Action? fault;

    /// <summary>How many requests wait until the server knows the teams.</summary>
    private static int awaiting;

    static TeamCommits() => Loop.AddReset(static () =>
    {
        Leave();
        underWay.Clear();
        (refusals, faults, fault, awaiting) = (0, 0, null, 0);
        (Refused, Delayed) = (null, null);
    });

    /// <summary>Raised with the reason when the server refuses a change; the server's teams then apply again.</summary>
    public static event Action<TeamKind, string>? Refused;

    /// <summary>Raised once when the server cannot be reached. The changes are kept and sent as soon as possible.</summary>
    public static event Action? Delayed;

    /// <summary>Whether some changes have not reached the server yet.</summary>
    public static bool IsWaiting => waiting.Count > 0;

    /// <summary>Replaces the members of a team.</summary>
    /// <param name="team">Its number, or <see cref="UserDataObject.Selected"/>.</param>
    public static void Set(TeamKind kind, int team, TeamArrangement arrangement)
    {
        if (ClientData.instance.userData is not { } account)
            return;
        TeamBook book = kind.Read(account);
        int number = team == UserDataObject.Selected ? book.Current : team;
        Dictionary<string, List<int>?> teams = book.Teams ?? [], supporters = book.Supporters ?? [];
        teams[kind.KeyOf(number)] = [.. arrangement.Front];
        supporters[TeamKind.SupportKeyOf(number)] = [.. arrangement.Supporters];
        int[] left = kind.SharesUnits ? []
            : [.. arrangement.Members.SelectMany(unit => kind.TeamsWith(account, unit)).Where(other => other != number)];
        foreach (string other in left.Select(kind.KeyOf))
            teams[other] = teams[other]?.ConvertAll(unit => arrangement.Front.Contains(unit) ? TeamArrangement.Nobody : unit);
        kind.Write(account, book with { Teams = teams, Supporters = supporters });
        SupportLinks? links = kind.Links?.Invoke(account);
        agreed.TryAdd(kind, links?.Pairs);
        links?.Follow(
            new() { [kind.KeyOf(number)] = teams[kind.KeyOf(number)] },
            new() { [TeamKind.SupportKeyOf(number)] = supporters[TeamKind.SupportKeyOf(number)] });
        Tell(kind, account, [number, .. left]);
    }

    /// <summary>Makes another team the selected one.</summary>
    public static void Select(TeamKind kind, int team)
    {
        if (ClientData.instance.userData is not { } account || kind.Read(account) is not { } book || book.Current == team)
            return;
        kind.Write(account, book with { Current = team });
        Tell(kind, account, []);
    }

    /// <summary>Applies unsent changes to an account that has just arrived from the server.</summary>
    public static void Keep(UserDataObject account)
    {
        if (account.UID is { Length: > 0 } uid && uid != owner)
        {
            Leave();
            owner = uid;
            foreach ((string word, TeamBook book) in Json.TryRead(
                ClientFlag.GetStr(File + uid), out Dictionary<string, TeamBook>? kept) ? kept : [])
            {
                if (TeamKind.All.Find(kind => kind.Word == word) is { } kind)
                    waiting[kind] = book;
            }
        }
        foreach ((TeamKind kind, TeamBook book) in waiting)
        {
            SupportLinks? links = kind.Links?.Invoke(account);
            agreed[kind] = links?.Pairs;
            TeamBook merged = kind.Merge(kind.Read(account), book);
            kind.Write(account, merged);
            links?.Follow(merged.Teams ?? [], merged.Supporters);
            Send(kind);
        }
    }

    /// <summary>
    /// Sends nothing more until an account arrives, since the next login may be that of another player. What the server has not heard is
    /// kept for the former one.
    /// </summary>
    public static void Leave()
    {
        owner = "";
        waiting.Clear();
        agreed.Clear();
    }

    /// <summary>Drops what the server has not heard about an account that comes from another device: its teams are newer there.</summary>
    public static void Forget(string account)
    {
        Leave();
        owner = account;
        Save();
    }

    /// <summary>
    /// Waits until the server knows all teams, before a request that depends on them. The player may give that up, and is told why if the
    /// server can't store them.
    /// </summary>
    /// <param name="known">Called if the server has the teams as the player sees them; not if it has refused some.</param>
    public static IEnumerator AwaitServer(Action known)
    {
        // A server that fails once may be able to do it a moment later.
        int before = refusals, last = faults + 2;
        awaiting++;
        try
        {
            yield return Server.Await(() => !IsWaiting || faults >= last);
        }
        finally
        {
            awaiting--;
        }
        if (IsWaiting && faults >= last)
            fault!();
        else if (!IsWaiting && refusals == before)
            known();
    }

    /// <param name="changed">The numbers of the teams that are new.</param>
    private static void Tell(TeamKind kind, UserDataObject account, IEnumerable<int> changed)
    {
        owner = account.UID ?? "";
        // What an earlier version has kept doesn't tell which it has changed.
        int[]? former = waiting.TryGetValue(kind, out TeamBook? unheard) ? unheard.Changed : [];
        waiting[kind] = kind.Read(account) with { Changed = former is null ? null : [.. former.Union(changed)] };
        Save();
        Topics.Tell(Topic.Teams);
        Send(kind);
    }

    private static void Send(TeamKind kind)
    {
        if (underWay.Add(kind))
            CoroutineHub.GetInstance().StartRoutine(Sending(kind));
    }

    private static IEnumerator Sending(TeamKind kind)
    {
        string sender = owner;
        try
        {
            for (int tries = 0; owner == sender && waiting.TryGetValue(kind, out TeamBook? sent);)
            {
                TeamAnswer? answer = null;
                IReadOnlyList<(int Front, int Behind)>? pairs = ClientData.instance.userData is { } account
                    ? kind.Links?.Invoke(account).Pairs
                    : null;
                yield return kind.Send(sent, heard => answer = heard);
                if (answer is null or { Fault: not null })
                {
                    if (answer is not null)
                        (fault, faults) = (answer.Fault, faults + 1);
                    yield return WaitAfterFailure(tries++);
                    continue;
                }
                if (owner != sender)
                    continue;
                if (answer.Problem == "")
                    agreed[kind] = pairs;
                // If the teams were changed since then, the newer state is sent next, and this answer is outdated.
                if (ReferenceEquals(waiting.GetValueOrDefault(kind), sent))
                    Take(kind, sent, answer);
            }
        }
        finally
        {
            underWay.Remove(kind);
        }
        // Another player has logged in since, and has changed teams as well.
        if (waiting.ContainsKey(kind))
            Send(kind);
    }

    /// <param name="former">How many tries have failed before this one.</param>
    private static IEnumerator WaitAfterFailure(int former)
    {
        if (former == 0)
            Delayed?.Invoke();
        double failed = Clock.RealTime;
        while (Clock.RealTime < failed + (awaiting > 0 ? ShortPause : Pauses[Math.Min(former, Pauses.Length - 1)]))
            yield return null;
    }

    /// <summary>Applies the server's answer, which overrides the client's teams.</summary>
    private static void Take(TeamKind kind, TeamBook sent, TeamAnswer answer)
    {
        string before = Json.Write(sent);
        waiting.Remove(kind);
        Save();
        if (ClientData.instance.userData is not { } account)
            return;
        TeamBook stored = sent with { Teams = answer.Teams ?? sent.Teams, Supporters = answer.Supporters ?? sent.Supporters };
        kind.Write(account, stored);
        if (agreed.Remove(kind, out IReadOnlyList<(int Front, int Behind)>? pairs) && answer.Problem != "" && pairs is not null)
            kind.Links!(account).Pairs = pairs;
        bool haveMoved = answer.Troops is not null && Json.Write(answer.Troops) != Json.Write(account.corpsOfLegion);
        if (haveMoved)
            account.corpsOfLegion = answer.Troops;
        if (haveMoved || Json.Write(stored) != before)
            Topics.Tell(Topic.Teams);
        if (answer.Problem == "")
            return;
        refusals++;
        Refused?.Invoke(kind, answer.Problem);
    }

    private static void Save()
    {
        ClientFlag.SetStr(File + owner, waiting.Count == 0
            ? "" : Json.Write(waiting.ToDictionary(static entry => entry.Key.Word, static entry => entry.Value)));
    }
}
