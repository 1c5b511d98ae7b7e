using Vellmarch.Battle;
using Role = Vellmarch.Battle.Happening.Role;

namespace Vellmarch.Client.Battle.Actions;

/// <summary>The events that are being shown, so that an action can be prepared for what follows.</summary>
internal sealed class NewsAhead(IReadOnlyList<Happening> news)
{
    /// <summary>The next action that doesn't come before this one.</summary>
    public Happening.Acted? Next(Happening.Acted acted) =>
        After(acted).OfType<Happening.Acted>().FirstOrDefault(static one => one.As != Role.SpecialCounter);

    /// <summary>The friends who strike together with the acting unit.</summary>
    public IEnumerable<Happening.Acted> JoiningIn(Happening.Acted acted) =>
        After(acted).OfType<Happening.Acted>().TakeWhile(static one => one.As == Role.Combo);

    /// <summary>The hits that follow until somebody else acts.</summary>
    public IEnumerable<Happening.Struck> Blows(Happening after) =>
        After(after).TakeWhile(static one => one is not Happening.Acted).OfType<Happening.Struck>();

    /// <summary>Whether a unit falls from this hit, and not from a later one.</summary>
    public bool IsDeadly(Happening.Struck struck) => struck.HP <= 0
        && After(struck).FirstOrDefault(one => one is Happening.Fell fell && fell.Unit == struck.Unit
            || one is Happening.Struck later && later.Unit == struck.Unit) is Happening.Fell;

    private IEnumerable<Happening> After(Happening one) => news.SkipWhile(other => !ReferenceEquals(other, one)).Skip(1);
}
