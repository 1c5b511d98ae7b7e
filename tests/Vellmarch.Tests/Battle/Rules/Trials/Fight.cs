using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Tests.Battle.Rules.Trials;

/// <summary>An acting unit and its target, both strong enough that every effect shows in the numbers.</summary>
internal sealed class Fight
{
    private const int Strength = 400;

    /// <param name="roll">The result of every roll.</param>
    /// <param name="isFriend">Whether the target is an ally.</param>
    /// <param name="distance">The distance to the target; 0 for the acting unit itself.</param>
    /// <param name="passive">The passive skill effect of the acting unit.</param>
    /// <param name="theirs">The passive skill effect of the target.</param>
    public Fight(
        int roll = 500, bool isFriend = false, int distance = 1, PassiveSkill.Effect? passive = null, PassiveSkill.Effect? theirs = null)
    {
        Battle = new TestBattle(roll);
        User = Add(0, new Point(7, 7), passive);
        Target = distance == 0 ? User : Add(isFriend ? 0 : 3, new Point(7, 7 + distance), theirs);
        Battle.gameState.CurrentUnit = User;
    }

    public TestBattle Battle { get; }

    public BattleLogic Rules => Battle.Rules;

    public Unit User { get; }

    public Unit Target { get; }

    public Unit Add(int team, Point cell, PassiveSkill.Effect? passive = null)
    {
        Unit unit = Battle.Add(team, cell.X, cell.Y, 1, passive is null ? [] : [passive]);
        (unit.HP, unit.MaxHP) = (50000, 100000);
        unit.attack = unit.magicPower = unit.hitRate = unit.defence = Strength;
        return unit;
    }

    /// <summary>Hits the target once with a skill.</summary>
    public BattleInfo Hit(Skill skill, HitFlags flags = HitFlags.None) => Rules.GetResult(User, Target, 1, skill, flags);

    /// <summary>Lets a turn pass.</summary>
    public void PassTurn()
    {
        Battle.gameState.TurnCount++;
        foreach (Unit unit in Battle.Units)
            unit.BypassSetIsActived(false);
        foreach (BattleLogic.HealthChange _ in Rules.HandleBuffAndPassive())
        {
        }
    }
}
