namespace Vellmarch.Engine.Audio;

/// <summary>The player's ears, and all that is heard at the moment.</summary>
public static class Listener
{
    private static readonly List<AudioSource> Sources = [];

    static Listener() => Loop.AddReset(Reset);

    /// <summary>The volume of all sources that do not ignore it, from 0 to 1.</summary>
    public static float Volume { get; set; } = 1;

    public static IAudioDevice Device { get; set; } = new SilentDevice();

    internal static void Add(AudioSource source) => Sources.Add(source);

    internal static void Remove(AudioSource source) => Sources.Remove(source);

    internal static void Advance()
    {
        foreach (AudioSource source in Sources)
            source.Advance();
    }

    private static void Reset() => Volume = 1;
}
