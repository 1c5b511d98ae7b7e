using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using BattleResult = Vellmarch.Battle.Rules.BattleInfo.BattleResult;
using LogAction = Vellmarch.Battle.SimpleBLogEntry.Action;
using Subject = Vellmarch.Battle.SimpleBLogEntry.Subject;

namespace Vellmarch.Battle;

/// <summary>
/// Writes the short log of a battle. Nothing is noted while it runs: settings and orders are the whole battle, so it is simply played
/// once more.
/// </summary>
public sealed class BattleLog
{
    private readonly StageBattle battle;

    /// <summary>The player who writes the log; null for none in particular.</summary>
    private readonly string? uid;

    private readonly List<SimpleBLogEntry> entries = [];
    private readonly Dictionary<int, int> kinds = [];

    /// <summary>The attacks being written now come from a partner.</summary>
    private bool isFromBehind;

    private BattleLog(IBattleData data, QuestObject quest, StageSettingData settings, IEnumerable<StageCommand> orders, string? uid)
    {
        this.uid = uid;
        battle = StageBattle.Begin(data, quest, settings, out IReadOnlyList<Happening> news);
        foreach (Happening one in news)
            Note(one);
        foreach (Happening one in orders.SelectMany(battle.Do))
            Note(one);
    }

    /// <summary>What a borrowed unit's owner has learned, then everything that happened.</summary>
    public static string GetLogStr(
        IBattleData data, QuestObject quest, StageSettingData settings, IEnumerable<StageCommand> orders, string? uid)
    {
        string? lender = settings.units.Find(static unit => unit.isBorrowed)?.ownerUID;
        List<SkillObject>? skills = settings.playerData.Find(player => player.UID == lender)?.skillLvList;
        BattleLog log = new(data, quest, settings, orders, uid);
        return $"{(skills is null ? "" : Json.Write(skills))};{SimpleBLogEntry.SerializeAll(log.entries)}";
    }

    private void Note(Happening happening)
    {
        switch (happening)
        {
            case Happening.Entered entered:
                kinds[entered.Unit] = entered.Kind;
                break;
            case Happening.TurnBegan turn:
                SimpleBLogEntry phase = new();
                phase.SetTurn(battle.IsLegion ? turn.Turn : (int)turn.Side);
                entries.Add(phase);
                break;
            case Happening.Acted acted:
                isFromBehind = acted.As is Happening.Role.Chase or Happening.Role.Partner;
                if (acted.As == Happening.Role.Own)
                    Add(Subject.Unit, acted.Unit, LogAction.Skill, acted.Chosen, Subject.Unit, 0);
                break;
            case Happening.Struck { Result: BattleResult.Heal } heal:
                Add(Subject.Unit, heal.By, LogAction.Heal, heal.Damage, Subject.Unit, heal.Unit);
                break;
            case Happening.Struck hit when BattleInfo.IsHarm(hit.Result):
                Add(Subject.Unit, hit.By, LogAction.Damage, hit.Damage, Subject.Unit, hit.Unit);
                break;
            case Happening.GotBuff buff:
                Add(buff.From > 0 ? Subject.Unit : Subject.Other, buff.From, LogAction.Buff, buff.Buff, Subject.Unit, buff.Unit);
                break;
            case Happening.HealthChanged { Why: Happening.Cause.Price } price:
                Add(Subject.Unit, price.Unit, LogAction.Damage, -price.Amount, Subject.Unit, price.Unit);
                break;
            case Happening.HealthChanged { Why: Happening.Cause.Buff or Happening.Cause.PassiveSkill } change:
                LogAction effect = change.Amount >= 0 ? LogAction.Heal : LogAction.Damage;
                Add((Subject)change.Why, change.Source, effect, Math.Abs(change.Amount), Subject.Unit, change.Unit);
                break;
            case Happening.Changed changed:
                if (!changed.IsBack)
                    Add(Subject.Unit, changed.Unit, LogAction.Change, -1, Subject.None, -1);
                kinds[changed.Unit] = changed.Kind;
                break;
        }
    }

    private void Add(Subject caster, int casterID, LogAction action, int value, Subject subject, int subjectID)
    {
        SimpleBLogEntry entry = new()
        {
            inierIsFriend = IsForeign(caster, casterID), subjIsFriend = IsForeign(subject, subjectID),
            inierIsDefender = isFromBehind && caster == Subject.Unit && action is LogAction.Damage or LogAction.Heal,
        };
        entry.Set(caster, KindOf(caster, casterID), action, value, subject, KindOf(subject, subjectID));
        entries.Add(entry);
    }

    private bool IsForeign(Subject subject, int id) => uid is not null && (subject != Subject.Unit || FindUnit(id)?.ownerUID != uid);

    private int KindOf(Subject subject, int id) => subject == Subject.Unit ? kinds.GetValueOrDefault(id, FindUnit(id)?.UnitID ?? id) : id;

    private Unit? FindUnit(int id) => battle.GetUnitFromUniqueBattleFeildID(id, includeDead: true, includeSupporter: true);
}
