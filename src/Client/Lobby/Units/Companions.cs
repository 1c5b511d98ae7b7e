using Vellmarch.Client.Lobby.Account;
using Vellmarch.Client.Lobby.Equipment;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Units;

/// <summary>
/// Actions on units that several pages offer, with their questions to the player. Each reports its success; after a refusal the player was
/// told.
/// </summary>
public static class Companions
{
    private static UserDataObject? Account => ClientData.instance.userData;

    /// <summary>Puts a unit on a place of the selected team. Where pairs are the same in all teams, its supporter comes along.</summary>
    public static void Put(TeamKind kind, ShownUnit who, int place, Action? then = null) =>
        Change(kind, team => Put(team, kind, who, place), then);

    /// <summary>The supporter that a unit has as soon as it is put on a place in front; null for none.</summary>
    public static UnitObject? SupporterAt(TeamKind kind, ShownUnit who, int place)
    {
        TeamArrangement team = Put(kind[Account, UserDataObject.Selected], kind, who, place).Team;
        return ClientData.instance.GetUnit(team[team.PlaceOf(who.Id) + TeamArrangement.Behind]);
    }

    private static TeamMove Put(TeamArrangement team, TeamKind kind, ShownUnit who, int place)
    {
        int? supporter = kind.Links is null || who.Unit is null || Account is null ? null : kind.PairsOf(Account, who.Unit).Behind;
        return team.Put(who.Id, place, NameOf, supporter);
    }

    public static void TakeOut(TeamKind kind, int place, Action? then = null) => Change(kind, team => team.TakeOut(place), then);

    /// <summary>Swaps the units on two places of the selected team.</summary>
    public static void Swap(TeamKind kind, int from, int to) => Change(kind, team => team.Swap(from, to));

    /// <summary>Changes the selected team. Asks first if that takes somebody from other teams, or from whom they support there.</summary>
    private static void Change(TeamKind kind, Func<TeamArrangement, TeamMove> change, Action? then = null)
    {
        if (Account is not { } account)
            return;
        TeamArrangement before = kind[account, UserDataObject.Selected];
        (TeamArrangement team, string refusal) = change(before);
        if (refusal != "")
        {
            Message.Tell(Caption.Get("Warning"), Caption.Get(refusal));
            return;
        }
        if (AreBound("Warning", team.Front.Except(before.Front), Duty.Away))
            return;
        List<(string Title, string Text)> questions = [];
        foreach (UnitObject unit in before.Members.Union(team.Members).Select(account.GetUnitObjByID).OfType<UnitObject>())
        {
            int served = kind.PairsOf(account, unit).Front, serves = team.ServedBy(unit.id, served);
            if (serves == served)
                continue;
            int[] others = serves < 0 || kind.Links is null ? []
                : [.. kind.TeamsWith(account, unit.id).Where(other => other != kind.Read(account).Current)];
            if (WhyNotSupport(kind, unit.id, serves, others) is { Length: > 0 } why)
            {
                Message.Tell(Caption.Get("UnitDefender"), why);
                return;
            }
            string name = unit.GetLocalName();
            if (others.Length > 0)
                questions.Add(("UnitDefender", QuestionOf(kind, name, [kind])));
            else if (served >= 0 && before.PlaceOf(served) < 0)
                questions.Add(("Team_JoinTitle",
                    Caption.Get(serves < 0 ? "Team_SetDefender" : "Team_MoveDefender", name, Caption.GetUnitName(served))));
        }
        if (questions.Count > 0)
            Ask(questions[0].Title, string.Join('\n', questions.Select(static question => question.Text)), Do);
        // Behind somebody else they would still only be a supporter.
        else if (kind.EndsPairs && team.Front.Except(before.Front).Select(ShownUnit.Own)
            .FirstOrDefault(static who => who?.Front is not null) is { Front: { } front } joins)
            Ask(
                "Team_JoinTitle", Caption.Get("Team_EndPair", joins.Name, front.GetLocalName()),
                () => SetDefender(ShownUnit.Of(front)!, null, Do));
        else
            Do();

        void Do()
        {
            TeamCommits.Set(kind, UserDataObject.Selected, team);
            then?.Invoke();
        }
    }

    /// <summary>Why a unit cannot change whom it supports, in words; "" if it can.</summary>
    /// <param name="front">The unit that it would support; below 0 for nobody.</param>
    /// <param name="others">The other teams in which it is in front, and which it would leave.</param>
    private static string WhyNotSupport(TeamKind kind, int unit, int front, int[] others)
    {
        if (front >= 0 && Account?.WhyNotFree(unit, Duty.Away) is { } away)
            return away.Words;
        if (kind == TeamKind.Suppression && (Account?.WhyNotFree(unit, Duty.Holds) ?? Account?.WhyNotFree(front, Duty.Holds)) is { } watch)
            return watch.Words;
        return Array.Exists(others, team => kind[Account, team].Front.Count == 1) ? WordsOfNeed([kind]) : "";
    }

    /// <summary>
    /// Gives a unit a supporter in all teams of its kind; null takes the supporter away. Asks first about all that the supporter would
    /// leave.
    /// </summary>
    public static void SetDefender(ShownUnit front, ShownUnit? behind, Action? then = null)
    {
        const string Title = "UnitDefender";
        TeamKind kind = front.Teams;
        TeamStore[] left = [];
        List<string> questions = [];
        if (behind?.Unit is { } unit && Account is { } account)
        {
            left = [.. kind.LeftBySupporters.Where(other => other.TeamsWith(account, unit.id).Count > 0)];
            if (AreNeeded(Title, [unit.id], left))
                return;
            if (Array.FindAll(left, other => other.IsSeen(account)) is [_, ..] named)
                questions.Add(QuestionOf(kind, behind.Name, named));
            if (kind.PairsOf(account, unit).Front is >= 0 and int served)
                questions.Add(Caption.Get("Team_MoveDefender", behind.Name, Caption.GetUnitName(served)));
        }
        // Companies that the player doesn't see are left without a question.
        if (questions.Count == 0)
            Send(isAgreed: left.Length > 0);
        else
            Ask(Title, string.Join('\n', questions), () => Send(isAgreed: true));

        void Send(bool isAgreed)
        {
            int supporter = behind?.Id ?? TeamArrangement.Nobody;
            if (kind == TeamKind.Suppression)
                Orders.Send(
                    new SetSuppressDefender { suppressVanguard = front.Id, suppressDefender = supporter, forceChange = isAgreed }, Done);
            else
                Orders.Send(new SetDefender { vanguard = front.Id, defender = supporter, forceChange = isAgreed }, Done);
        }

        void Done(SetDefenderResult? answer)
        {
            // Another device may have given the supporter a place that the player was not asked about.
            if (answer is { canRetry: true })
                Ask(Title, Refusal.Of(answer.error).Caption, () => Send(isAgreed: true));
            else
                then?.Invoke();
        }
    }

    /// <summary>
    /// Asks whether a unit shall leave its teams, its legion and whomever it supports, one after the other. That is for the order to do for
    /// which it leaves them.
    /// </summary>
    /// <param name="others">Those who leave with it. No company may lose all of its members to them.</param>
    /// <param name="agreed">Called when the player has agreed to all of it.</param>
    public static void AskToFree(UnitObject unit, IEnumerable<int> others, Action agreed)
    {
        const string Title = "Expedition_JoinTitle";
        if (Account is not { } account || AreNeeded(Title, [unit.id, .. others], [.. TeamKind.AtHome, TeamKind.Legion]))
            return;
        string name = unit.GetLocalName();
        ShownUnit? front = ShownUnit.Own(unit.vanguard);
        Queue<string> questions = [];
        if (CompaniesOf(account, [unit.id]) is { Length: > 0 } companies)
            questions.Enqueue(Caption.Get("Expedition_SetTeammate", name, companies));
        if (account.IsInLegionTeam(unit.id))
            questions.Enqueue(Caption.Get("Expedition_SetLegionTeammate", name));
        if (front is not null)
            questions.Enqueue(Caption.Get("Expedition_SetDefender", name, front.Name));
        Next();

        void Next()
        {
            if (questions.TryDequeue(out string? question))
                Ask(Title, question, Next);
            else
                agreed();
        }
    }

    /// <summary>Asks whether a supporter shall leave the unit in front of it for something else, which then takes it away.</summary>
    /// <param name="question">The caption of the question; that of its title ends with "_Title".</param>
    /// <param name="agreed">Called at once for a unit that supports nobody.</param>
    public static void AskToRelease(ShownUnit? who, string question, Action agreed)
    {
        if (who?.Front is { } front)
            Ask($"{question}_Title", Caption.Get(question, who.Name, front.GetLocalName()), agreed);
        else
            agreed();
    }

    /// <summary>Dismisses units for good. Asks twice, and shows what the player receives for them.</summary>
    public static void Dismiss(IReadOnlyList<ShownUnit> who, Action? then = null)
    {
        const string Title = "TeamDismissTitle";
        if (AreBound(Title, who.Select(static one => one.Id), Duty.Away | Duty.AtWar | Duty.Holds))
            return;
        if (AreNeeded(Title, [.. who.Select(static one => one.Id)], TeamKind.AtHome))
            return;
        string names = Losses.Names(
        [
            .. who.OrderByDescending(static one => one.Kind.rare).ThenByDescending(static one => one.Unit?.GetLv())
                .Select(static one => Losses.Grown(one.Name, one.Unit?.GetLv() ?? 1)),
        ]);
        int karma = who.Sum(static one => one.Unit?.GetKP() ?? 0);
        string worth = Written(karma), reward = "\n" + Caption.Get("TeamDismissReward", worth);
        if (Account is { } account && CompaniesOf(account, [.. who.Select(static one => one.Id)]) is { Length: > 0 } companies)
            reward += "\n" + Caption.Get("TeamDismissCompanies", companies);
        if (who.Any(static one => Account?.IsInLegionTeam(one.Id) == true))
            reward += "\n" + Caption.Get("TeamDismissLegion");
        if (who.FirstOrDefault(static one => one.Front is not null) is { Front: { } front } behind)
            reward += "\n" + Caption.Get("TeamDismissBehind", behind.Name, front.GetLocalName());
        AskLoss("TeamDismissCaption", () => AskLoss("TeamDismissDoubleCaption", () => CoroutineHub.GetInstance().StartRoutine(Run())));

        void AskLoss(string question, Action yes) => Message.AskLoss(Caption.Get(Title), Caption.Get(question, names) + reward, yes);

        IEnumerator Run()
        {
            Reply<string> reply = new();
            yield return Orders.Run(new DismissUnits { unitIDArr = [.. who.Select(static one => one.Id)], atLeast = karma }, reply);
            if (!reply.IsAnswered)
                yield break;
            if (reply.IsGood)
                Notice.Show(Caption.Get("TeamDismissDone", worth));
            then?.Invoke();
        }
    }

    /// <summary>Protects units from dismissal, or removes that protection.</summary>
    public static void Lock(IReadOnlyList<ShownUnit> who, bool isLocked, Action? then = null)
    {
        if (who.Count > 0)
            CoroutineHub.GetInstance().StartRoutine(Run());

        IEnumerator Run()
        {
            Reply<UserDataObject> reply = new();
            yield return Server.Do(new CommitLockUnits { unitIDArr = [.. who.Select(static one => one.Id)], setLock = isLocked }, reply);
            if (!reply.IsGood)
                yield break;
            yield return AccountRefresh.Run(force: true, withGuild: false, withNotices: false, brought: reply);
            then?.Invoke();
        }
    }

    /// <summary>Recalls a team from the stage that it holds.</summary>
    public static void CallBack(HeldStage stage, Action then)
    {
        Ask("suppress", Caption.Get("suppress_RemoveTeam_msgContent"), () => CoroutineHub.GetInstance().StartRoutine(Run()));

        IEnumerator Run()
        {
            Reply<UserDataObject> reply = new();
            yield return Server.Do(new RemoveSuppressTeam { areaID = stage.Area, questID = stage.Stage }, reply);
            if (reply.Value is not { } answer)
                yield break;
            Account?.TakeHolders(answer.suppressComplete);
            then();
        }
    }

    /// <summary>
    /// The kinds of companies that would lose somebody with some units, in words. Pairs that stay together in all teams have questions of
    /// their own.
    /// </summary>
    private static string CompaniesOf(UserDataObject account, int[] units) => string.Join(", ", TeamStore.AtHome.Where(kind =>
        kind.IsSeen(account) && Array.Exists(units, unit => kind.TeamsWith(account, unit).Count > 0
            || (kind.Links is null && kind.TeamsBehind(account, unit).Count > 0))).Select(WordsFor));

    private static string QuestionOf(TeamKind kind, string name, IEnumerable<TeamStore> left) => Caption.Get(
        kind == TeamKind.Suppression ? "Defender_SetSuppressTeammate" : "Defender_SetTeammate", name,
        Caption.GetList([.. left.Select(WordsFor)]));

    /// <summary>Whether one of some units has a duty. The player is told then.</summary>
    private static bool AreBound(string title, IEnumerable<int> units, Duty by)
    {
        Hindrance? reason = units.Select(unit => Account?.WhyNotFree(unit, by)).FirstOrDefault(static one => one is not null);
        if (reason is not null)
            Message.Tell(Caption.Get(title), reason.Words);
        return reason is not null;
    }

    /// <summary>Whether a team would be empty without some units. The player is told then.</summary>
    private static bool AreNeeded(string title, int[] units, IReadOnlyList<TeamStore> kinds)
    {
        TeamStore[] alone = [.. kinds.Where(kind => Account is { } account && kind.Needs(account, units))];
        if (alone.Length > 0)
            Message.Tell(Caption.Get(title), WordsOfNeed(alone));
        return alone.Length > 0;
    }

    private static string WordsOfNeed(IEnumerable<TeamStore> kinds) =>
        Caption.Get("CannotRemoveFromTeam", Caption.GetList([.. kinds.Select(WordsFor)]));

    private static string WordsFor(TeamStore kind) => Caption.Get($"TeamType_{kind.Type}");

    private static void Ask(string title, string text, Action yes) => Message.Ask(Caption.Get(title), text, yes);

    private static string? NameOf(int unit) => ClientData.GetUnitData(unit)?.name;
}
