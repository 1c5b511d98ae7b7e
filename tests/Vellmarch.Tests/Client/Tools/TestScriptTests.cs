using Vellmarch.Client.Tools.Trials;

namespace Vellmarch.Tests.Client.Tools;

public class TestScriptTests : ClientTest
{
    [Fact]
    public void The_log_is_silent_only_while_a_script_silences_it()
    {
        TestScripts.Place([nameof(DisableHostLog)]);
        Log.Warning("Nobody hears this.");
        TestScripts.Place([]);
        Frames();
        Log.Warning("The log is back.");
        Complaints.Take("The log is back.");
        Assert.Empty(Complaints);
    }
}
