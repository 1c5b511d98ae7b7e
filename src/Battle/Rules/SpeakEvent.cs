namespace Vellmarch.Battle.Rules;

/// <summary>Moments at which units say something.</summary>
public enum SpeakEvent
{
    stage = 0,
    CVAttack = 1,
    beforeAttack = 2,
    afterAttack = 3,
    beenAttacked = 4,
    knockEnemy = 5,
    allyKnockEnemy = 6,
    retreat = 7,
    buff = 8,
    receiveBuff = 9,
    receiveDebuff = 10,
    victory = 11,
    defeat = 12,
    mainCharacterRetreat = 13,
    overLimitTurn = 14,
    reachGoalPoint = 15,
    none = 16,
}
