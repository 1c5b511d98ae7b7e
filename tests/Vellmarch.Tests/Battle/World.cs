using Vellmarch.Battle;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Tests.Battle;

/// <summary>All stages of the world and its tables, as a server reads them.</summary>
internal static class World
{
    public static TableData Data { get; } = new(Path.Combine(Rules.Content.Root, "content", "StaticData"));

    public static IReadOnlyList<(int Area, QuestObject Quest)> Stages { get; } =
    [
        .. Directory.GetFiles(Path.Combine(Rules.Content.Root, "content", "StaticData", "QuestData"))
            .Select(static file => int.TryParse(Path.GetFileNameWithoutExtension(file), out var area) ? area : -1).Where(static area => area >= 0).Order()
            .SelectMany(static area => Data.ReadQuests(area).Select(quest => (area, quest))),
    ];

    public static QuestObject Quest(int area, int stage) => Stages.First(one => one.Area == area && one.Quest.id == stage).Quest;
}
