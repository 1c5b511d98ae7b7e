namespace Vellmarch.Client.Lobby.Raids;

/// <summary>A hill to fight in a raid, and the points for it.</summary>
public sealed record RaidHill(QuestObject Quest, int Area, int Points)
{
    public string Name => Caption.GetQuestName(Quest.id, Area);

    public int Level => Quest.levels?.FirstOrDefault() ?? 0;

    /// <summary>The unit that represents the hill in battle.</summary>
    public int Unit => Quest.enemys?.FirstOrDefault()?.id ?? -1;
}
