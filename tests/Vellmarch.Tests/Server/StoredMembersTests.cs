using System.Text.Json.Serialization.Metadata;
using Vellmarch.Server.Storage;

namespace Vellmarch.Tests.Server;

/// <summary>
/// Players' belongings are stored by the names of their members, with enumerations as numbers. What gets another name, type or number is
/// lost to all who have it.
/// </summary>
public sealed class StoredMembersTests
{
    [Fact]
    public void Stored_members_keep_their_names_types_and_numbers()
    {
        string[] known = File.ReadAllLines(Path.Combine(AppContext.BaseDirectory, "Server", "Stored.txt"));
        SortedSet<string> actual = new(StringComparer.Ordinal);
        foreach ((string kind, Type type) in StoredKinds.All)
            Describe(kind, type, actual, []);
        string list = Path.Combine(AppContext.BaseDirectory, "Stored.actual.txt");
        File.WriteAllLines(list, actual);
        string gone = string.Join('\n', known.Except(actual)), added = string.Join('\n', actual.Except(known));
        Assert.True(gone == "", $"Players would lose this. See \"Changing what is stored\" in src/Server/README.md.\n{gone}");
        Assert.True(added == "", $"This is new. Copy {list} to Stored.txt, so that it is kept from now on.\n{added}");
    }

    /// <summary>Adds a line for each value that is stored at this place. The names of types are not stored, so they don't count.</summary>
    private static void Describe(string place, Type type, SortedSet<string> lines, Type[] above)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        JsonTypeInfo info = Json.Options.GetTypeInfo(type);
        if (info.ElementType is { } element)
        {
            Describe(place + (info.KeyType is { } key ? $"{{{key.Name}}}" : "[]"), element, lines, above);
            return;
        }
        if (type.IsEnum)
        {
            IEnumerable<string> values =
                Enum.GetValuesAsUnderlyingType(type).Cast<object>().Select(value => $"{value} {Enum.GetName(type, value)}");
            lines.Add($"{place}: {string.Join(", ", values)}");
            return;
        }
        if (info.Kind != JsonTypeInfoKind.Object)
            lines.Add($"{place}: {type.Name}");
        else if (above.Contains(type))
            lines.Add($"{place}: the same again");
        foreach (JsonPropertyInfo member in above.Contains(type) ? [] : info.Properties.Where(static member => member.Get != null))
            Describe($"{place}.{member.Name}", member.PropertyType, lines, [.. above, type]);
    }
}
