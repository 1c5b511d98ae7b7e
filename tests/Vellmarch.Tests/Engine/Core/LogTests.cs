namespace Vellmarch.Tests.Engine.Core;

public sealed class LogTests : EngineTest
{
    [Fact]
    public void Whoever_closes_the_terminal_does_not_end_what_writes_to_it()
    {
        TextWriter terminal = Console.Error;
        Console.SetError(new ClosedTerminal());
        try
        {
            Log.Warning("The line is poor.");
        }
        finally
        {
            Console.SetError(terminal);
        }
        Complaints.Take("The line is poor.");
    }

    private sealed class ClosedTerminal : StringWriter
    {
        public override void WriteLine(string? value) => throw new IOException("Input/output error");
    }
}
