namespace Vellmarch.Server;

/// <summary>Forwards warnings and errors as plain lines.</summary>
internal sealed class ComplaintLog(Action<string> complain) : ILoggerProvider, ILogger
{
    public ILogger CreateLogger(string categoryName) => this;

    public bool IsEnabled(LogLevel logLevel) => logLevel >= LogLevel.Warning;

    public void Log<TState>(
        LogLevel logLevel, EventId eventId, TState state, Exception? exception, Func<TState, Exception?, string> formatter)
    {
        if (IsEnabled(logLevel))
            complain($"Server: {formatter(state, exception)}{(exception is null ? "" : Environment.NewLine + exception)}");
    }

    public IDisposable? BeginScope<TState>(TState state) where TState : notnull => null;

    public void Dispose()
    {
    }
}
