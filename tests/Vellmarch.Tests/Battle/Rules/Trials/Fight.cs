using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Tests.Battle.Rules.Trials;

/// <summary>One unit that acts and one that it acts on, both strong enough that every effect shows in the numbers.</summary>
internal sealed class Fight
{
    private const int Strength = 400;

    /// <param name="roll">What every roll gives.</param>
    /// <param name="isFriend">The other unit stands on the same side.</param>
    /// <param name="distance">How far it stands away; 0 for the unit itself.</param>
    /// <param name="passive">What the acting unit's passive skill does.</param>
    /// <param name="theirs">The same of the other unit.</param>
    public Fight(int roll = 500, bool isFriend = false, int distance = 1, PassiveSkill.Effect? passive = null, PassiveSkill.Effect? theirs = null)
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
        var unit = Battle.Add(team, cell.X, cell.Y, 1, passive is null ? [] : [passive]);
        (unit.HP, unit.MaxHP) = (50000, 100000);
        unit.attack = unit.magicPower = unit.hitRate = unit.defence = Strength;
        return unit;
    }

    /// <summary>One hit of a skill.</summary>
    public BattleInfo Hit(Skill skill, HitFlags flags = HitFlags.None) => Rules.GetResult(User, Target, 1, skill, flags);

    /// <summary>A turn passes.</summary>
    public void PassTurn()
    {
        Battle.gameState.TurnCount++;
        foreach (var unit in Battle.Units)
            unit.BypassSetIsActived(false);
        foreach (var _ in Rules.HandleBuffAndPassive())
        {
        }
    }
}
