using Relation = Vellmarch.Battle.Rules.BattleInfo.Relation;

namespace Vellmarch.Client.Battle.Hud;

/// <summary>Why a hit is stronger or weaker than others, in words: before it in the forecast, and over whoever was struck.</summary>
public static class HitReasons
{
    public static IEnumerable<(string Words, bool IsStrong)> Of(Relation element, Relation terrain, Relation match) =>
        new (string What, Relation How)[] { ("element", element), ("terrain", terrain), ("class", match) }
            .Where(static reason => reason.How != Relation.Balance)
            .Select(static reason => (Caption.Get($"unit_panel_{reason.What}_{(int)reason.How}"), reason.How == Relation.Overcome));
}
