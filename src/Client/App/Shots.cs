using System.Reflection;

namespace Vellmarch.Client.App;

/// <summary>A screenshot: how its page or scene is set up.</summary>
/// <param name="Pose">Runs until everything is in its place.</param>
public sealed record Shot(Func<IEnumerator> Pose)
{
    /// <summary>Seconds of game time within which the setup has to be done.</summary>
    public float Limit { get; init; } = 120;

    /// <summary>Seconds until all movement has come to rest.</summary>
    public float Settle { get; init; } = 1.5f;

    /// <summary>Whether the account has some weeks of play behind it.</summary>
    public bool IsSeasoned { get; init; }

    public Routine Begin() => CoroutineHub.GetInstance().StartRoutine(Pose());
}

/// <summary>Marks a method without parameters that adds pictures with <see cref="Shots"/>. It needs no other caller.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class AddsShotsAttribute : Attribute;

/// <summary>Pages and scenes of which a screenshot can be saved, by name.</summary>
public static class Shots
{
    private static readonly Dictionary<string, Shot> Known = new(StringComparer.OrdinalIgnoreCase);

    private static bool isComplete;

    public static IReadOnlyDictionary<string, Shot> All
    {
        get
        {
            if (!isComplete)
            {
                isComplete = true;
                foreach (MethodInfo add in typeof(Shots).Assembly.GetTypes().SelectMany(static type => type.GetMethods())
                    .Where(static method => method.IsDefined(typeof(AddsShotsAttribute))))
                    add.Invoke(null, null);
            }
            return Known;
        }
    }

    public static void Add(string name, Func<IEnumerator> pose) => Add(name, new Shot(pose));

    public static void Add(string name, Shot shot) => Known[name] = shot;

    /// <summary>A page of the lobby as it looks after some weeks of play, with the real server behind it.</summary>
    /// <param name="buttons">The names of the buttons to press there, in this order.</param>
    public static void AddPage(string name, string url, params string[] buttons) => AddPage(name, () => UIFrameManager.GoURL(url), buttons);

    /// <summary>Adds a page that needs more than its address to open.</summary>
    public static void AddPage(string name, Action open, params string[] buttons) =>
        Add(name, new Shot(() => AppShots.OpenPage(open, buttons)) { IsSeasoned = true });
}
