namespace Vellmarch.Shared.Account;

/// <summary>The rules for all teams of a kind.</summary>
/// <param name="Places">The number of places in the front row.</param>
/// <param name="HasSupporters">Whether each of them can have a supporter behind it.</param>
/// <param name="Posts">
/// The number of places with a special duty, from the first on. Such teams keep empty places, and members gather right behind the posts; in
/// all others the members behind a gap move up.
/// </param>
public sealed record TeamRules(int Places = 5, bool HasSupporters = true, int Posts = 0)
{
    /// <summary>A leader, an adviser, and six members.</summary>
    public static TeamRules Legion { get; } = new(8, HasSupporters: false, Posts: 2);

    /// <summary>The teams that meet other players.</summary>
    public static TeamRules Contest { get; } = new() { ReplacesNamesakes = true };

    /// <summary>
    /// Whether a new unit that is put at the free end joins in place of a member with its name; otherwise that member only moves there.
    /// </summary>
    public bool ReplacesNamesakes { get; init; }
}

/// <summary>The result of a move.</summary>
/// <param name="Team">The new arrangement, or the former one.</param>
/// <param name="Refusal">The caption that explains a refusal; "" for a move that was made.</param>
public readonly record struct TeamMove(TeamArrangement Team, string Refusal = "");

/// <summary>
/// The members of a team and their places: the front row, led by its first unit, and the supporters behind it. It never changes; every move
/// returns a new one.
/// </summary>
/// <remarks>Places count from 0; the place behind one has its number plus <see cref="Behind"/>.</remarks>
public sealed class TeamArrangement
{
    public const int Nobody = -1, Nowhere = -1, Behind = 10;

    private const string NobodyLeft = "TeamSizeCanNotBeZero";

    private readonly TeamRules rules;
    private readonly List<int> front, supporters;

    public TeamArrangement(IEnumerable<int>? front, IEnumerable<int>? supporters, TeamRules rules)
    {
        this.rules = rules;
        this.front = [.. (front ?? []).Take(rules.Places)];
        this.supporters = [.. (supporters ?? []).Concat(Enumerable.Repeat(Nobody, rules.Places)).Take(rules.Places)];
        if (rules.Posts > 0)
            this.front.AddRange(Enumerable.Repeat(Nobody, rules.Places - this.front.Count));
    }

    /// <summary>The front row as accounts store it: without the empty places at the end, unless the team has posts.</summary>
    public IReadOnlyList<int> Front => front;

    /// <summary>One entry for each place.</summary>
    public IReadOnlyList<int> Supporters => supporters;

    /// <summary>All units in the team, in either row.</summary>
    public IEnumerable<int> Members => front.Concat(supporters).Where(static unit => unit >= 0);

    /// <summary>The first empty place in front; <see cref="Nowhere"/> when all are taken.</summary>
    public int FreePlace => front.IndexOf(Nobody) is >= 0 and int gap ? gap : front.Count < rules.Places ? front.Count : Nowhere;

    /// <summary>The unit at a place; below 0 for none.</summary>
    public int this[int place] => place >= Behind ? At(supporters, place - Behind) : At(front, place);

    public int PlaceOf(int unit) => Find(member => member == unit);

    /// <summary>Whom a unit supports with this team; still the former one, if the team concerns neither of them.</summary>
    public int ServedBy(int unit, int former) => PlaceOf(unit) switch
    {
        Nowhere => PlaceOf(former) == Nowhere ? former : Nobody,
        >= Behind and int place => this[place - Behind],
        _ => Nobody,
    };

    /// <summary>
    /// Puts a unit at a place. A member swaps places with the unit there; a new unit replaces another one with the same name, or else the
    /// one at the place.
    /// </summary>
    /// <param name="nameOf">The name that no two members may share; null or "" for none.</param>
    /// <param name="supporter">
    /// Who comes along behind a new unit in front, in place of the former one's supporter; null if supporters belong to the places.
    /// </param>
    public TeamMove Put(int unit, int place, Func<int, string?>? nameOf = null, int? supporter = null)
    {
        if (unit < 0)
            return TakeOut(place);
        if (!IsPlace(place))
            return new(this);
        int at = PlaceOf(unit);
        if (at < 0 && nameOf?.Invoke(unit) is { Length: > 0 } name)
            at = Find(member => nameOf(member) == name);
        if (at >= 0)
        {
            bool isFreeEnd = this[place] < 0 && place < Behind && rules.Posts == 0;
            TeamArrangement team = isFreeEnd && !rules.ReplacesNamesakes ? this : Change(next => next.Join(at, unit, supporter));
            if (at == place)
                return new(team);
            TeamMove move = team.Swap(at, place);
            // If the move is refused, the new unit does not join the team either.
            return move.Team == team ? new(this, move.Refusal) : move;
        }
        if (place >= Behind)
            return new(this[place - Behind] < 0 ? this : Change(next => next.Set(place, unit)));
        return new(Change(next => next.Join(place < front.Count ? Gather(place) : front.Count, unit, supporter)));
    }

    /// <summary>Swaps two places. A unit in front keeps its supporter; one that moves behind another unit loses it.</summary>
    public TeamMove Swap(int from, int to)
    {
        if (this[from] < 0 || !IsPlace(to) || from == to)
            return new(this);
        if (rules.Posts > 0)
            return new(Change(next =>
            {
                (next.front[from], next.front[to]) = (front[to], front[from]);
                next.GatherMembers();
            }));
        return (from >= Behind, to >= Behind) switch
        {
            (true, true) when this[to - Behind] < 0 => new(this),
            (true, true) => new(Change(next => (next.supporters[from - Behind], next.supporters[to - Behind]) = (this[to], this[from]))),
            (false, false) => new(Change(next => next.SwapFronts(from, to))),
            (false, true) => GoBehind(from, to),
            (true, false) => new(Change(next => next.ComeForward(from, to))),
        };
    }

    /// <summary>Empties a place. A unit in front takes its supporter along, and the others move up.</summary>
    public TeamMove TakeOut(int place)
    {
        if (this[place] < 0)
            return new(this);
        if (place >= Behind || rules.Posts > 0)
            return new(Change(next => next.Set(place, Nobody)));
        return IsAlone ? new(this, NobodyLeft) : new(Change(next => next.Close(place)));
    }

    /// <summary>Whether only one unit is left in front, which must stay.</summary>
    private bool IsAlone => front.Count(static member => member >= 0) == 1;

    private TeamMove GoBehind(int from, int to)
    {
        if (this[to - Behind] < 0)
            return new(this);
        if (this[to] < 0 && IsAlone)
            return new(this, NobodyLeft);
        // A unit cannot stand behind itself.
        if (this[to] < 0 && to == from + Behind)
            return new(this);
        return new(Change(next =>
        {
            next.Set(to, this[from]);
            if (this[to] >= 0)
                next.Set(from, this[to]);
            else
                next.Close(from);
        }));
    }

    private void SwapFronts(int from, int to)
    {
        if (to < front.Count)
        {
            (front[from], front[to]) = (front[to], front[from]);
            (supporters[from], supporters[to]) = (supporters[to], supporters[from]);
            return;
        }
        (int unit, int supporter) = (front[from], supporters[from]);
        Close(from);
        front.Add(unit);
        supporters[front.Count - 1] = supporter;
    }

    private void ComeForward(int from, int to)
    {
        int unit = this[from];
        Set(from, this[to]);
        if (to < front.Count)
            front[to] = unit;
        else
            front.Add(unit);
    }

    private void Join(int place, int unit, int? supporter)
    {
        if (place == front.Count)
            front.Add(unit);
        else
            Set(place, unit);
        if (place < Behind)
            supporters[place] = supporter ?? supporters[place];
    }

    /// <summary>Removes a place in front, so that the others move up.</summary>
    private void Close(int place)
    {
        front.RemoveAt(place);
        supporters.RemoveAt(place);
        supporters.Add(Nobody);
    }

    private void Set(int place, int unit)
    {
        if (place >= Behind)
            supporters[place - Behind] = unit;
        else
            front[place] = unit;
    }

    /// <summary>The place that a new member gets: those without a post stand side by side.</summary>
    private int Gather(int place) => rules.Posts > 0 && place >= rules.Posts
        && front[place] < 0 ? front.IndexOf(Nobody, rules.Posts) : place;

    /// <summary>Closes the gaps between members without a post.</summary>
    private void GatherMembers()
    {
        int[] members = [.. front.Skip(rules.Posts).OrderBy(static member => member < 0)];
        front.RemoveRange(rules.Posts, front.Count - rules.Posts);
        front.AddRange(members);
    }

    private int Find(Predicate<int> isMeant)
    {
        int place = front.FindIndex(member => member >= 0 && isMeant(member));
        if (place >= 0)
            return place;
        place = supporters.FindIndex(member => member >= 0 && isMeant(member));
        return place < 0 ? Nowhere : place + Behind;
    }

    private bool IsPlace(int place) =>
        place >= 0 && (place < rules.Places || rules.HasSupporters && place >= Behind && place < Behind + rules.Places);

    private static int At(List<int> places, int place) => place >= 0 && place < places.Count ? places[place] : Nobody;

    private TeamArrangement Change(Action<TeamArrangement> change)
    {
        TeamArrangement next = new(front, supporters, rules);
        change(next);
        return next;
    }
}
