using System.Runtime.InteropServices;
using Vellmarch.Battle.Rules;

namespace Vellmarch.Battle;

/// <summary>Reports how units look after an order.</summary>
public partial class StageBattle
{
    private readonly Dictionary<int, Happening.Seen> looks = [];
    private readonly List<Happening.Buffed> buffed = [];

    private void TellLooks()
    {
        foreach (Unit unit in Units)
        {
            Rules.GetShownBuffs(unit, buffed);
            if (looks.TryGetValue(unit.UniqueBattleFieldID, out Happening.Seen? last) && IsAsSeen(unit, last))
                continue;
            Happening.Seen look = new(
                unit.UniqueBattleFieldID, unit.gridPos, unit.HP, unit.MaxHP, unit.IsActived, unit.chasePoint, [.. buffed]);
            looks[look.Unit] = look;
            Tell(look);
        }
    }

    private bool IsAsSeen(Unit unit, Happening.Seen last) =>
        last.Cell == unit.gridPos && last.HP == unit.HP && last.MaxHP == unit.MaxHP && last.IsActived == unit.IsActived
        && last.ChasePoint == unit.chasePoint && CollectionsMarshal.AsSpan(buffed).SequenceEqual(last.Buffs);
}
