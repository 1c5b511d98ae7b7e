namespace Vellmarch.Battle.Rules;

/// <summary>The moment at which a battle was saved. A resumed battle continues from there.</summary>
public enum SaveState
{
    None = 0,
    StartOfTurn = 1,
    UseSkill = 2,
    AI = 3,
    EndOfAction = 4,
    EndOfTurn = 5,
}
