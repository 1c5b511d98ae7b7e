using System.Reflection;
using System.Security.Cryptography;
using System.Text;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Battle;

/// <summary>
/// Names the code by which battles are played, so that two programs can tell whether a battle goes alike for both. All builds of the same
/// code have the same name.
/// </summary>
public static class BattleRules
{
    public static string Code { get; } = Name([typeof(StageBattle).Assembly, typeof(QuestObject).Assembly]);

    private static string Name(Assembly[] parts)
    {
        IEnumerable<string> files = parts.SelectMany(static part => part.GetCustomAttributes<AssemblyMetadataAttribute>())
            .Where(static one => one.Key == "Rules").SelectMany(static one => (one.Value ?? "").Split(' ')).Order(StringComparer.Ordinal);
        return Convert.ToHexStringLower(SHA256.HashData(Encoding.ASCII.GetBytes(string.Concat(files))));
    }
}
