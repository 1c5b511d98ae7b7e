using System.Collections;
using Vellmarch.Client.Lobby.Account;
using Vellmarch.Client.Ui.Overlays;
using Vellmarch.Session.Data;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Requests;
using static Vellmarch.Skin.Numbers;
using TeamType = Vellmarch.Shared.Account.UserDataObject.TeamType;

namespace Vellmarch.Client.Lobby.Units;

/// <summary>
/// What can be done with companions from several pages, with the questions that come before it. Each tells when it is done; what was
/// refused has been told to the player.
/// </summary>
public static class Companions
{
    private static UserDataObject? Account => ClientData.instance.userData;

    /// <summary>Puts a unit at a place of the selected team. The player is asked first if it supports another one.</summary>
    public static void Put(TeamKind kind, ShownUnit who, int place, Action? then = null)
    {
        TeamArrangement team = kind[Account, UserDataObject.Selected];
        int served = kind.Links is null || who.Unit is null ? TeamArrangement.Nobody : who.Unit.FrontID;
        if (served >= 0 && team.PlaceOf(served) < 0)
            Ask("Team_JoinTitle", Caption.Get("Team_SetDefender", who.Name, Caption.GetUnitName(served)), Do);
        else
            Do();

        void Do()
        {
            if (Tell(team.Put(who.Id, place, NameOf), kind))
                then?.Invoke();
        }
    }

    public static void TakeOut(TeamKind kind, int place, Action? then = null)
    {
        if (Tell(kind[Account, UserDataObject.Selected].TakeOut(place), kind))
            then?.Invoke();
    }

    /// <summary>Has two places of the selected team change whom they hold.</summary>
    public static void Swap(TeamKind kind, int from, int to) => Tell(kind[Account, UserDataObject.Selected].Swap(from, to), kind);

    /// <summary>Gives a unit a supporter in all its teams; null takes the supporter away.</summary>
    public static void SetDefender(ShownUnit front, ShownUnit? behind, Action? then = null)
    {
        if (behind is null || Account?.IsInAnyTeam(behind.Id) is null or 0)
        {
            Send(isInsisting: false);
            return;
        }
        if (Account.IsLastOneTeammate(behind.Id) is > 0 and int teams)
        {
            BaseLobbyMode.OpenMsg(Caption.Get("UnitDefender"), Caption.Get("CannotRemoveFromTeam", NamesOf(teams)), null);
            return;
        }
        string question = AccountTeams.IsSuppress ? "Defender_SetSuppressTeammate" : "Defender_SetTeammate";
        Ask("UnitDefender", Caption.Get(question, behind.Name), () =>
        {
            TeamCommits.TakeOutOfTeams(behind.Id);
            Send(isInsisting: false);
        });

        void Send(bool isInsisting) => CoroutineHub.GetInstance().StartRoutine(SetDefender(
            front.Id, behind?.Id ?? TeamArrangement.Nobody, isInsisting, then, () => Send(isInsisting: true)));
    }

    /// <summary>Takes a unit out of its teams, or from the one it supports, so that it can be sent away. Asks first.</summary>
    public static void Free(UnitObject unit, Action then)
    {
        if (Account?.IsLastOneTeammate(unit.id) is > 0 and int teams)
            BaseLobbyMode.OpenMsg(Caption.Get("Expedition_JoinTitle"), Caption.Get("CannotRemoveFromTeam", NamesOf(teams)), null);
        else if (Account?.IsInAnyTeam(unit.id) is > 0)
            Ask("Expedition_JoinTitle", Caption.Get("Expedition_SetTeammate", unit.GetLocalName()), () =>
            {
                TeamCommits.TakeOutOfTeams(unit.id);
                then();
            });
        else if (Account?.IsInLegionTeam(unit.id) == true)
        {
            Ask("Expedition_JoinTitle", Caption.Get("Expedition_SetLegionTeammate", unit.GetLocalName()),
                () => CoroutineHub.GetInstance().StartRoutine(TakeOutOfLegions(unit.id, then)));
        }
        else if (ShownUnit.Own(unit.vanguard) is { } front)
            Ask(
                "Expedition_JoinTitle", Caption.Get("Expedition_SetDefender", unit.GetLocalName(), front.Name),
                () => SetDefender(front, null, then));
    }

    /// <summary>Lets companions go.</summary>
    public static void Dismiss(IReadOnlyList<ShownUnit> who, Action? then = null)
    {
        int worth = who.Sum(static one => one.Unit?.GetKP() ?? 0);
        CoroutineHub.GetInstance().StartRoutine(Run());

        IEnumerator Run()
        {
            yield return TeamCommits.Settle();
            Reply<string> reply = new();
            yield return Server.Do(new DismissUnits { unitIDArr = [.. who.Select(static one => one.Id)] }, reply);
            if (reply.Ending is Ending.Lost or Ending.Ignored)
                yield break;
            yield return AccountRefresh.AfterOrder();
            if (reply.IsGood)
                Notice.Show(Caption.Get("TeamDismissReward", Written(worth)));
            then?.Invoke();
        }
    }

    /// <summary>Keeps companions from being sent home, or lets them go again.</summary>
    public static void Lock(IReadOnlyList<ShownUnit> who, bool isLocked, Action? then = null)
    {
        if (who.Count > 0)
            CoroutineHub.GetInstance().StartRoutine(Run());

        IEnumerator Run()
        {
            Reply<UserDataObject> reply = new();
            yield return Server.Do(new CommitLockUnits { unitIDArr = [.. who.Select(static one => one.Id)], setLock = isLocked }, reply);
            if (!reply.IsGood || !BaseLobbyMode.CheckAndUpdateUserData(reply.Result, teamUseClient: true))
                yield break;
            then?.Invoke();
        }
    }

    /// <summary>Calls a team back from the stage that it holds.</summary>
    public static void CallBack(HeldStage stage, Action then)
    {
        Ask("suppress", Caption.Get("suppress_RemoveTeam_msgContent"), () => CoroutineHub.GetInstance().StartRoutine(Run()));

        IEnumerator Run()
        {
            Reply<UserDataObject> reply = new();
            yield return Server.Do(new RemoveSuppressTeam { areaID = stage.Area, questID = stage.Stage }, reply);
            if (reply.Value is not { } answer)
                yield break;
            Account?.suppressComplete = answer.suppressComplete;
            then();
        }
    }

    /// <summary>Leaves the place of a commander empty.</summary>
    private static IEnumerator TakeOutOfLegions(int unit, Action then)
    {
        Dictionary<string, List<int>?>? left = Account?.legionTeam?.ToDictionary(
            static legion => legion.Key, legion => legion.Value?.ConvertAll(id => id == unit ? TeamArrangement.Nobody : id));
        Reply<CommitLegionTeamData.Stored> reply = new();
        yield return Server.Do(new CommitLegionTeamData { legionTeam = Shared.Json.Write(left) }, reply);
        if (reply.Value is not { } stored)
            yield break;
        Account?.legionTeam = stored.legionTeam;
        then();
    }

    private static IEnumerator SetDefender(int front, int behind, bool isInsisting, Action? then, Action insist)
    {
        yield return TeamCommits.Settle();
        Reply<SupportAnswer> reply = new();
        yield return AccountTeams.IsSuppress
            ? Server.Ask(new SetSuppressDefender { suppressVanguard = front, suppressDefender = behind, forceChange = isInsisting }, reply)
            : Server.Ask(new SetDefender { vanguard = front, defender = behind, forceChange = isInsisting }, reply);
        if (reply.IsGood)
        {
            TeamCommits.Pair(TeamKind.Main, front, behind);
            then?.Invoke();
        }
        else if (reply is { Ending: Ending.Refused, Refusal: { } refusal })
        {
            if (Shared.Json.TryRead(reply.Result, out SupportAnswer? answer) && answer.canRetry)
                Ask("SetDefenderWarning", refusal.Caption, insist);
            else
                BaseLobbyMode.OpenMsg(Caption.Get("SetDefenderWarning"), refusal.Caption, null);
        }
    }

    private static bool Tell(TeamMove move, TeamKind kind)
    {
        if (move.Refusal != "")
            BaseLobbyMode.OpenMsg(Caption.Get("Warning"), Caption.Get(move.Refusal), null);
        else
            TeamCommits.Set(kind, UserDataObject.Selected, move.Team);
        return move.Refusal == "";
    }

    private static void Ask(string title, string text, Action yes) => BaseLobbyMode.OpenMsg(Caption.Get(title), text, _ => yes(), null);

    private static string? NameOf(int unit) => ClientData.GetUnitData(unit)?.name;

    /// <summary>The kinds of teams that a number of bits stands for.</summary>
    private static string NamesOf(int teams) => string.Join(
        ", ",
        new[]
        {
            TeamType.Team, TeamType.KnightGVE, TeamType.AreanaPVP, TeamType.AreanaPVPDefend, TeamType.suppress,
        }
        .Where(kind => kind == TeamType.suppress ? teams == (int)kind : teams != (int)TeamType.suppress && (teams & (int)kind) != 0)
        .Select(static kind => Caption.Get($"TeamType_{kind}")));
}
