using System.Globalization;
using Vellmarch.Battle;

namespace Vellmarch.Tests.Battle;

/// <summary>All stages of the world and its tables, as a server reads them.</summary>
internal static class World
{
    public static TableData Data { get; } = new(Path.Combine(Rules.Content.Root, "content", "StaticData"));

    public static IReadOnlyList<(int Area, QuestObject Quest)> Stages { get; } =
    [
        .. from file in Directory.GetFiles(Path.Combine(Rules.Content.Root, "content", "StaticData", "QuestData"))
           let name = Path.GetFileNameWithoutExtension(file)
           where name.All(char.IsAsciiDigit)
           let area = int.Parse(name, CultureInfo.InvariantCulture)
           orderby area
           from quest in Data.ReadQuests(area)
           select (area, quest),
    ];

    public static QuestObject Quest(int area, int stage) => Stages.First(one => one.Area == area && one.Quest.id == stage).Quest;
}
