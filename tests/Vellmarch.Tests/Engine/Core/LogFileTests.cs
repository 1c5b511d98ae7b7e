namespace Vellmarch.Tests.Engine.Core;

public sealed class LogFileTests : EngineTest
{
    private readonly string folder = Directory.CreateTempSubdirectory("vellmarch").FullName;

    public override void Dispose()
    {
        Directory.Delete(folder, recursive: true);
        base.Dispose();
    }

    [Fact]
    public void The_last_five_runs_are_kept_each_with_what_ran_and_when()
    {
        for (int run = 1; run <= 7; run++)
        {
            using LogFile log = new(folder, $"Game {run}");
            Log.Info($"Run {run}");
        }
        Log.Info("Nobody listens.");
        string[] names = ["log.txt", "log-1.txt", "log-2.txt", "log-3.txt", "log-4.txt"];
        Assert.Equal(names.Order(), Directory.GetFiles(folder).Select(Path.GetFileName).Order());
        for (int age = 0; age < names.Length; age++)
        {
            string[] lines = File.ReadAllLines(Path.Combine(folder, names[age]));
            Assert.StartsWith($"Game {7 - age}, {DateTime.Now.Year}-", lines[0]);
            Assert.EndsWith($"Info: Run {7 - age}", Assert.Single(lines.Skip(1)));
        }
    }

    [Fact]
    public void A_former_log_that_cannot_be_moved_does_not_keep_the_new_one_from_being_written()
    {
        Directory.CreateDirectory(Path.Combine(folder, "log-1.txt"));
        for (int run = 1; run <= 2; run++)
        {
            using LogFile log = new(folder, $"Game {run}");
            Log.Info($"Run {run}");
        }
        Assert.EndsWith("Info: Run 2", File.ReadLines(Path.Combine(folder, "log.txt")).Last());
    }

    [Fact]
    public void Only_its_owner_can_read_the_players_folder()
    {
        if (OperatingSystem.IsWindows())
            return;
        string former = Folders.Data;
        Folders.Data = Path.Combine(folder, "own");
        UnixFileMode rights = File.GetUnixFileMode(Folders.Data);
        Folders.Data = former;
        Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute, rights);
    }
}
