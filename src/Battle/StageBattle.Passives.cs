using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle;

/// <summary>What acts by itself: at the start of a battle, and whatever the server sends into it.</summary>
public partial class StageBattle
{
    /// <summary>Caption of the template that announces what the server does.</summary>
    private const string ServerCutIn = "ServerEffectFX";

    /// <summary>Acts again each turn until the server has sent another list.</summary>
    private List<CommitMidBattleEffect> serverEffectWhenStartOfTurn = [];

    /// <summary>Devotion, jewels and passive skills at the start of a battle; in a later wave only those of the others.</summary>
    private void PSkillActive()
    {
        if ((Settings.leavesOut & StageParts.StartPassives) != 0)
            return;
        if (!Settings.isNotFirstWave)
            Rules.GiveStartBuffs();
        HandleQuestInhibitEffect();
        foreach (var unit in Rules.GetStartingUnits(quest, Settings))
        {
            ShowPassiveSkill(unit);
            Rules.TriggerPSkill(unit);
        }

        foreach (var unit in Units)
        {
            if (!Settings.isNotFirstWave)
                Rules.TriggerDefenderPSkill(unit);
        }
    }

    /// <summary>What weighs on the player, in stages that ask for it.</summary>
    protected void HandleQuestInhibitEffect()
    {
        foreach (var id in quest.inhibitList ?? [])
        {
            if (!Settings.questInhibitList.Contains(id))
                continue;
            foreach (var effect in Rules.Data.GetInhibitEffectData(id)?.effectList ?? [])
                Rules.GiveFromOutside(effect, PassiveSkill.TriggerTime.QuestInhibit);
        }
    }

    /// <summary>Lets the server's effects act, and asks for the next ones.</summary>
    protected void HandleServerEffectWhenStartOfTurn()
    {
        if (!quest.useServerEffect || (Settings.leavesOut & StageParts.ServerEffects) != 0)
            return;
        foreach (var sent in serverEffectWhenStartOfTurn)
        {
            Tell(new Happening.CutIn(
                ServerCutIn, sent.unitID, sent.avatarObject, sent.title ?? "", sent.info ?? "", sent.effect?.paramString ?? ""));
            if (sent.effect is { } effect)
                Rules.GiveFromOutside(effect, PassiveSkill.TriggerTime.TriggerByServerOfTurn);
        }

        Tell(new Happening.AsksServer());
    }
}
