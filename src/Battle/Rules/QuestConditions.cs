using Vellmarch.Shared.Tables;

namespace Vellmarch.Battle.Rules;

/// <summary>The rules of victory, asked of the quest itself.</summary>
public static class QuestConditions
{
    extension(QuestObject quest)
    {
        /// <summary>How the quest is won: by its own conditions, or else by beating everybody in time.</summary>
        public QuestCondition GenerateConditions() => QuestCondition.Of(quest);
    }
}
