namespace Vellmarch.Client.Tools.Trials;

/// <summary>
/// Small tests of the engine and of what pages are made of. The game needs none of them: each acts only where somebody has put it, as the
/// console does with "test" and its name.
/// </summary>
public static class TestScripts
{
    private static readonly Dictionary<string, Func<Component>> All = new(StringComparer.OrdinalIgnoreCase)
    {
        [nameof(ButtonTest)] = static () => new ButtonTest(),
        [nameof(DebugUI)] = DebugUI.LoadScene,
        [nameof(DisableHostLog)] = static () => new DisableHostLog(),
        [nameof(ExampleScript)] = static () => new ExampleScript(),
        [nameof(TeamController)] = static () => new Widget
        {
            Position = new Vector2(0, -140),
            Children =
            {
                new TeamController(1, 2001, 2016) { IsAI = false }, new TeamController(4, 3000) { Position = new Vector2(0, -80) },
            },
        },
        [nameof(TempLibrary)] = static () => new TempLibrary(),
        [nameof(TestGoURLButton)] = static () => new TestGoURLButton(),
        [nameof(UnitTestClientFlag)] = static () => new UnitTestClientFlag(),
    };

    /// <summary>Everything that has been put there.</summary>
    private static Panel? bench;

    /// <summary>Puts one over all pages; without a name, takes all away.</summary>
    /// <returns>The answer for whoever asked.</returns>
    public static string Place(string[] words)
    {
        if (words.Length == 0 && bench)
        {
            bench.Destroy();
            return "They are gone.";
        }
        if (words is not [var name] || !All.TryGetValue(name, out Func<Component>? make))
            return $"There are {string.Join(", ", All.Keys)}.";
        if (!bench)
        {
            // Right below the console.
            bench = new Panel { Name = "test scripts", OnTop = true, Depth = 79 };
            bench.Object.KeepAcrossScenes();
        }
        bench.Children.Add(make());
        return "";
    }
}
