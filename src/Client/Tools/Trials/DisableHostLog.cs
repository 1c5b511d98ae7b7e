namespace Vellmarch.Client.Tools.Trials;

/// <summary>Silences the log of the whole program for as long as it exists.</summary>
public sealed class DisableHostLog : Component
{
    protected override void OnCreated() => Log.Handler = new OverwriteDebugHandler();

    protected override void OnDestroyed() => Log.Handler = new LogHandler();
}

/// <summary>Drops every line.</summary>
public sealed class OverwriteDebugHandler : LogHandler
{
    public override void Write(LogLevel level, string text)
    {
    }

    public override void Write(string what, Exception error)
    {
    }
}
