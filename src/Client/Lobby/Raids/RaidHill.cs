using Vellmarch.Session.Data;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Client.Lobby.Raids;

/// <summary>A hill that can be calmed, and the points that it brings.</summary>
public sealed record RaidHill(QuestObject Quest, int Area, int Points)
{
    public string Name => Caption.GetQuestName(Quest.id, Area);

    public int Level => Quest.levels?.FirstOrDefault() ?? 0;

    /// <summary>The unit that the hill is on the field.</summary>
    public int Unit => Quest.enemys?.FirstOrDefault()?.id ?? -1;
}
