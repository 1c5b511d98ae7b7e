using System.Text.RegularExpressions;

namespace Vellmarch.Tests.Shared;

/// <summary>What nobody calls is deleted, unless its name is fixed.</summary>
public partial class FixedNameTests
{
    /// <summary>The attributes of functions that nobody in the code calls by their names.</summary>
    private static readonly string[] Marks = ["[FixedName]", "[AddsShots]"];

    /// <summary>What a framework calls by its interface.</summary>
    private static readonly string[] CalledByOthers = ["CreateLogger", "BeginScope", "WaitForStartAsync"];

    /// <summary>What the game offers to its tests.</summary>
    private static readonly string[] ForTests = ["WaitUntilGone", "IsOutOfReach", "Route", "SetNow"];

    [GeneratedRegex("//.*")]
    private static partial Regex Comments();

    [GeneratedRegex(@"\w+")]
    private static partial Regex Words();

    [GeneratedRegex(@"^\S.*\b(class|record|struct|interface) \w+")]
    private static partial Regex Types();

    [GeneratedRegex(@"^\s+(\[[^\]]*\]\s*)?(public|internal|protected|private) (?!.*\boverride\b)[^=;(""]*?(?<name>\w+)(<[^>()]*>)?\(")]
    private static partial Regex Functions();

    [Fact]
    public void Functions_without_a_caller_say_that_their_names_are_fixed()
    {
        string[] own = Read("src");
        Dictionary<string, int> uses = own.Concat(Read("bench")).SelectMany(static text => Words().Matches(text))
            .CountBy(static word => word.Value).ToDictionary();
        string idle = string.Join(", ", own.SelectMany(Unmarked).Where(name => uses[name] == 1).Except(CalledByOthers).Except(ForTests));
        Assert.True(idle == "", $"The game calls none of these. Delete them, or mark those with [FixedName] whose names must stay: {idle}");
    }

    /// <summary>The code below a folder of the repository, without its comments.</summary>
    private static string[] Read(string folder) =>
    [
        .. Directory.GetFiles(Path.Combine(Battle.Rules.Content.Root, folder), "*.cs", SearchOption.AllDirectories)
            .Where(static file => !file.Split(Path.DirectorySeparatorChar).Contains("obj"))
            .Select(static file => Comments().Replace(File.ReadAllText(file), "")),
    ];

    private static IEnumerable<string> Unmarked(string text)
    {
        (bool isFixed, string above) = (false, "");
        foreach (string line in text.Split('\n').Where(static line => line.Trim() != ""))
        {
            bool isMarked = Array.Exists(Marks, mark => above.Contains(mark) || line.Contains(mark));
            if (Types().IsMatch(line))
                isFixed = isMarked;
            if (!isFixed && !isMarked && Functions().Match(line) is { Success: true } found)
                yield return found.Groups["name"].Value;
            above = line;
        }
    }
}
