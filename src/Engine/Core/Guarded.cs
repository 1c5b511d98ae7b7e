namespace Vellmarch.Engine;

/// <summary>Calls what others have handed in. Their errors are named in the log and reach nobody else.</summary>
public static class Guarded
{
    public static void Call(string what, Action action)
    {
        try
        {
            action();
        }
        catch (Exception error)
        {
            Log.Error(what, error);
        }
    }

    /// <summary>Tells all who listen to an event, also after one of them has failed.</summary>
    /// <param name="listeners">The event; null while nobody listens.</param>
    public static void Tell<T>(string what, T? listeners, Action<T> call) where T : Delegate
    {
        foreach (T listener in Delegate.EnumerateInvocationList(listeners))
            Call(what, () => call(listener));
    }
}
