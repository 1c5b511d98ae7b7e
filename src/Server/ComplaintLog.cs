namespace Vellmarch.Server;

/// <summary>
/// Forwards warnings and errors as plain lines, but not without end: a client that causes many would fill the disk on which they are kept.
/// </summary>
internal sealed class ComplaintLog(Action<string> complain) : ILoggerProvider, ILogger
{
    private readonly Lock turn = new();
    private readonly Allowance allowance = new(most: 1 << 20, perSecond: 1 << 5);
    private bool isFull;

    public ILogger CreateLogger(string categoryName) => this;

    public bool IsEnabled(LogLevel logLevel) => logLevel >= LogLevel.Warning;

    public void Log<TState>(
        LogLevel logLevel, EventId eventId, TState state, Exception? exception, Func<TState, Exception?, string> formatter)
    {
        if (!IsEnabled(logLevel))
            return;
        string line = $"Server: {formatter(state, exception)}{(exception is null ? "" : Environment.NewLine + exception)}";
        lock (turn)
        {
            bool wasFull = isFull;
            isFull = !allowance.Take(line.Length);
            if (isFull && wasFull)
                return;
            if (isFull)
                line = "Server: So much goes wrong that only some of it is told from now on.";
        }
        try
        {
            complain(line);
        }
        catch (IOException)
        {
            // The terminal in which the server was started may be closed by now. What wanted to complain must go on all the same.
        }
    }

    public IDisposable? BeginScope<TState>(TState state) where TState : notnull => null;

    public void Dispose()
    {
    }
}
