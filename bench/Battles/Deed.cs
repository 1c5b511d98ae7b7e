using Vellmarch.Battle.Rules;
using Vellmarch.Shared;

/// <summary>Something that a unit can do in its turn.</summary>
/// <param name="Stand">Where it stands then.</param>
/// <param name="Skill">What it uses; null for a mere walk.</param>
/// <param name="Target">The cell at which it aims.</param>
/// <param name="Hits">What that should do to others.</param>
/// <param name="Danger">How many foes can strike it there next.</param>
/// <param name="Beside">How many foes stand beside it.</param>
internal sealed record Deed(Point Stand, EquipSkill? Skill, Point Target, IReadOnlyList<Deed.Hit> Hits, int Danger, int Beside)
{
    /// <summary>The health that foes should lose.</summary>
    public float Harm => Hits.Where(static hit => hit.IsFoe).Sum(static hit => hit.Change * hit.Odds / 100f);

    /// <summary>The health that friends get back.</summary>
    public int Help => Hits.Where(static hit => !hit.IsFoe).Sum(static hit => hit.Change);

    /// <summary>The foes who should fall.</summary>
    public IEnumerable<Hit> Felled => Hits.Where(static hit => hit.IsFoe && hit.Change >= hit.Unit.HP);

    /// <summary>Whether the skill can be used again in the next turn, as often as the unit likes.</summary>
    public bool IsPlain => Skill is { skill.CDTime: < 2, Num: EquipSkill.Unlimited };

    /// <summary>Whether another deed is the same skill for the same unit, and does no less.</summary>
    public bool IsLike(Deed other) =>
        Skill == other.Skill && Hits.FirstOrDefault().Unit == other.Hits.FirstOrDefault().Unit && Harm >= other.Harm && Help >= other.Help;

    public override string ToString() => $"{Skill?.skill.Name ?? "nothing"} from {Stand}{string.Concat(Hits.Select(
        static hit => $", {hit.Unit.Row?.name} {(hit.IsFoe ? '-' : '+')}{hit.Change} of {hit.Unit.HP} ({hit.Odds} %)"))}";

    /// <param name="Change">The health that the unit loses or gets back.</param>
    /// <param name="Odds">Per cent.</param>
    public readonly record struct Hit(Unit Unit, bool IsFoe, int Change, int Odds);
}
