namespace Vellmarch.Tests.Shared;

public sealed class SecretFileTests
{
    [Fact]
    public async Task A_file_that_another_program_holds_for_a_moment_is_written_all_the_same()
    {
        string path = Path.GetTempFileName();
        FileStream held = new(path, FileMode.Open, FileAccess.Read, FileShare.None);
        Task released = Task.Run(async () =>
        {
            await Task.Delay(200);
            await held.DisposeAsync();
        });
        SecretFile.Write(path, "new");
        await released;
        Assert.Equal("new", File.ReadAllText(path));
        File.Delete(path);
    }
}
