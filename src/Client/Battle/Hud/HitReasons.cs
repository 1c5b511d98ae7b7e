using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables.Battle;
using Relation = Vellmarch.Battle.Rules.BattleInfo.Relation;

namespace Vellmarch.Client.Battle.Hud;

/// <summary>
/// Why a hit is stronger or weaker than others, and by how much: before it in the forecast, and over whoever was struck.
/// </summary>
public static class HitReasons
{
    public static IEnumerable<(string Words, bool IsStrong)> Of(BattleLogic rules, Relation element, Relation terrain, Relation match)
    {
        BattleRates rates = rules.Data.Rates;
        return new (string What, Relation How, float Bonus, float Penalty)[]
        {
            ("element", element, rates.ElementBonusRatio, rates.ElementPenaltyRatio),
            ("terrain", terrain, rates.TerrainBonusRatio, rates.TerrainPenaltyRatio),
            ("class", match, rules.ClassRatios.Bonus, rules.ClassRatios.Penalty),
        }.Where(static reason => reason.How != Relation.Balance).Select(static reason =>
        {
            bool isStrong = reason.How == Relation.Overcome;
            float percent = MathF.Round(100 * MathF.Abs((isStrong ? reason.Bonus : reason.Penalty) - 1));
            return (Caption.Get($"unit_panel_{reason.What}_{(int)reason.How}", $"{percent}"), isStrong);
        });
    }
}
