using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle;

/// <summary>Automatic effects: at the start of a battle, and those that the server sends.</summary>
public partial class StageBattle
{
    /// <summary>The server's effects, which act each turn until it sends another list.</summary>
    private List<CommitMidBattleEffect> serverEffectWhenStartOfTurn = [];

    /// <summary>
    /// Applies devotion, jewels and passive skills at the start of a battle; in a later wave only those of the other sides.
    /// </summary>
    private void PSkillActive()
    {
        if ((Settings.leavesOut & StageParts.StartPassives) != 0)
            return;
        if (!Settings.isNotFirstWave)
            Rules.GiveStartBuffs();
        HandleQuestInhibitEffect();
        foreach (Unit unit in Rules.GetStartingUnits(quest, Settings))
        {
            ShowPassiveSkill(unit);
            Rules.TriggerPSkill(unit);
        }
        foreach (Unit unit in Units)
        {
            if (!Settings.isNotFirstWave && Rules.TriggerDefenderPSkill(unit))
                ShowPassiveSkill(unit.supporterUnit!);
        }
    }

    /// <summary>Applies the player's handicaps, in stages that have them.</summary>
    protected void HandleQuestInhibitEffect()
    {
        foreach (int id in quest.inhibitList ?? [])
        {
            if (!Settings.questInhibitList.Contains(id))
                continue;
            foreach (PassiveSkill.Effect effect in Rules.Data.GetInhibitEffectData(id)?.effectList ?? [])
                Rules.GiveFromOutside(effect, PassiveSkill.TriggerTime.QuestInhibit);
        }
    }

    /// <summary>Applies the server's effects, and asks for the next ones.</summary>
    protected void HandleServerEffectWhenStartOfTurn()
    {
        if (!quest.useServerEffect || (Settings.leavesOut & StageParts.ServerEffects) != 0)
            return;
        foreach (CommitMidBattleEffect sent in serverEffectWhenStartOfTurn)
        {
            Tell(new Happening.CutIn(
                sent.unitID, sent.avatarObject, sent.title ?? "", sent.info ?? "", sent.effect?.paramString ?? ""));
            if (sent.effect is { } effect)
                Rules.GiveFromOutside(effect, PassiveSkill.TriggerTime.TriggerByServerOfTurn);
        }
        Tell(new Happening.AsksServer());
    }
}
