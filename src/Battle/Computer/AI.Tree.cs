using Vellmarch.Battle.Rules;
using static Vellmarch.Shared.Tables.Battle.Skill.SkillBehaviour;

namespace Vellmarch.Battle.Computer;

public sealed partial class AI
{
    /// <summary>
    /// The decision table of the computer: a question, the rows for yes and no, and an action that runs before the question. The plan grows
    /// on the way; a later row can replace what an earlier one has planned.
    /// </summary>
    private DecisionTree SetupAIs() => new(
        // Branches by the manner of the unit.
        new("start",           ConditionEndIfNoSkill,                         "end",             "by health?"),
        new("by health?",      Is(AIType.SkillByHPRate),                      "by health",       "by skills?"),
        new("by skills?",      Is(AIType.SkillBySkillType),                   "by skills",       "waits?"),
        new("waits?",          Is(AIType.Passive),                            "waits",           "heals?"),
        new("heals?",          Is(AIType.HealerAttack, AIType.HealerDefense), "heal",            "attacks?"),
        new("heal",            ConditionShouldHeal,                           "end",             "heals at home?"),
        new("heals at home?",  Is(AIType.HealerDefense),                      "waits",           "attacks"),
        new("attacks?",        Is(AIType.Aggresive),                          "attacks",         "has a goal?"),
        new("has a goal?",     Is(AIType.Driven),                             "has a goal",      "is wary?"),
        new("is wary?",        Is(AIType.EscapeCombo),                        "is wary",         "plays itself?"),
        new("plays itself?",   Is(AIType.ForAutoPlay),                        "plays itself",    "end"),
        new("end",             null),

        // Waits until an enemy comes near.
        new("waits",           ConditionShouldSummon,                         "call",            "strike if near"),
        new("strike if near",  EnemyInSightByDamage,                          "end",             "sing"),
        new("call",            null,                                          null,              null,             SummonMinion),
        new("sing",            null,                                          null,              null,             StartSinging),

        // Goes where it does most damage.
        new("attacks",         ConditionShouldSummon,                         "call",            "strike",         MoveTowardEnemyByDamage),
        new("strike",          null,                                          null,              null,             AttackEnemyByDamage),

        // Uses more of its skills the weaker it gets.
        new("by health",       ConditionShouldSummon,                         "call",            "end",            MoveTowardEnemyByHPRate),

        // Walks to the goals of its side.
        new("has a goal",      null,                                          null,              null,             MoveTowardGoalVer222),

        // Avoids cells that many enemies reach.
        new("is wary",         ConditionShouldSummon,                         "step aside",      "strike warily"),
        new("step aside",      ReturnTrue,                                    "call",            null,             MoveToEscapeCombo),
        new("strike warily",   null,                                          null,              null,             AttackToEscapeCombo),

        // The manner for automatic play.
        new("plays itself",    EnemyInSightByDamage,                          "end",             "calls itself"),
        new("calls itself",    ConditionShouldSummon,                         "call",            "heals itself"),
        new("heals itself",    ConditionShouldHeal,                           "end",             "come nearer"),
        new("come nearer",     null,                                          null,              null,             MoveTowardEnemyByDamage),

        // Uses its skills as they are meant. Units that both attack and support try them one by one, others go by their role.
        new("by skills",       Is(BehaviourType.Special),                     "next skill",      "supporter?",     ListSkills),
        new("supporter?",      Is(BehaviourType.Supporter),                   "has healing?",    "foe near?"),
        new("has healing?",    Has(Heal),                                     "heal friends",    "has summons?"),
        new("heal friends",    ConditionShouldHeal,                           "end",             "has summons?"),
        new("has summons?",    Has(Summon),                                   "advance to call", "attacker?"),
        new("advance to call", ConditionShouldSummon,                         "call",            "attacker?",      MoveTowardEnemyByDamage),
        new("foe near?",       EnemyInsightByUnitType,                        "choose foe",      "attacker?"),
        new("choose foe",      ChooseEnemy,                                   "end",             "take position"),
        new("take position",   null,                                          null,              null,             TakePosition),
        new("attacker?",       Is(BehaviourType.DamageDealer),                "advance",         "help many"),
        new("help many",       MoveByValidTargetAmount,                       "end",             "join friends"),
        new("join friends",    null,                                          null,              null,             MoveToTeammate),
        new("advance",         ChooseBuffTarget,                              "end",             "has song?",      TakePosition),
        new("has song?",       Has(Song),                                     "sing",            "end"),

        // Tries one skill after the other until one of them can be used.
        new("next skill",      ConditionByEachSkillIsEmpty,                   "take position",   "to attack?"),
        new("to attack?",      IsNextFor(Offense),                            "next: near?",     "to support?"),
        new("next: near?",     EnemyInsightByUnitType,                        "next: strike",    "next: attacker?"),
        new("next: strike",    ChooseEnemy,                                   "end",             "next skill"),
        new("to support?",     IsNextFor(Support),                            "next: attacker?", "to heal?"),
        new("next: attacker?", Is(BehaviourType.DamageDealer),                "next: advance",   "next: help many"),
        new("next: help many", MoveByValidTargetAmount,                       "end",             "next skill"),
        new("next: advance",   ChooseBuffTarget,                              "end",             "next skill",     TakePosition),
        new("to heal?",        IsNextFor(Heal),                               "next: heal",      "to call?"),
        new("next: heal",      ConditionShouldHeal,                           "end",             "next skill"),
        new("to call?",        IsNextFor(Summon),                             "next: call",      "to sing?"),
        new("next: call",      ConditionShouldSummon,                         "call",            "next skill",     MoveTowardEnemyByDamage),
        new("to sing?",        IsNextFor(Song),                               "sing",            "next skill"));
}
