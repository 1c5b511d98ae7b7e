namespace Vellmarch.Engine;

/// <summary>Calls callbacks. Their errors are written to the log and do not reach the caller.</summary>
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

    /// <summary>Calls all listeners of an event, also after one of them has failed.</summary>
    /// <param name="listeners">The event; null without listeners.</param>
    public static void Tell<T>(string what, T? listeners, Action<T> call) where T : Delegate
    {
        foreach (T listener in Delegate.EnumerateInvocationList(listeners))
            Call(what, () => call(listener));
    }
}
