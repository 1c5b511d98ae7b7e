using Vellmarch.Shared.Tables;

namespace Vellmarch.Battle.Rules;

/// <summary>What a quest and the accounts behind it change in a battle.</summary>
public sealed partial class BattleLogic
{
    /// <summary>Takes over how the quest scales damage, and puts guilds and legions behind the sides.</summary>
    /// <param name="quest">Null for a battle outside the quests: then the player's buildings count in full.</param>
    public void SetQuest(QuestObject? quest)
    {
        // The prologue has the number 0 and is not scaled.
        StageDamageRatio = quest is { id: >= 1 } ? quest.stageDamageRatio / 100 : 1;
        foreach (var side in (GameState.Turn[])[GameState.Turn.Player, GameState.Turn.Guest, GameState.Turn.Enemy])
            SetSide(side, Data.GetSideBonuses(side, quest));
    }
}
