using Vellmarch.Server;

namespace Vellmarch.Tests.Shared;

public sealed class ContentFolderTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("content").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void Captions_that_cannot_be_read_are_named_and_all_others_count()
    {
        string captions = Directory.CreateDirectory(Path.Combine(folder, "StaticData", "captions")).FullName;
        File.WriteAllText(Path.Combine(captions, "good.json"), """{ "Yes": "Aye" }""");
        File.WriteAllText(Path.Combine(captions, "torn.json"), """{ "No": "Na""");
        File.WriteAllText(Path.Combine(captions, ".DS_Store"), "left by a file manager");
        File.WriteAllText(Path.Combine(captions, "good.json~"), """{ "Yes": "Yea, kept by an editor" }""");
        List<string> complaints = [];
        ContentFolder content = new(folder) { Complain = complaints.Add };
        Assert.Contains("Aye", content.Read(ContentFolder.LanguageFile));
        Assert.Contains("torn.json", Assert.Single(complaints));
        Assert.Throws<InvalidDataException>(() => new ContentFolder(folder).Read(ContentFolder.LanguageFile));
    }

    [Fact]
    public void No_caption_of_the_game_stands_in_two_files()
    {
        IEnumerable<string> keys = Directory.EnumerateFiles(Path.Combine(ShippedFolders.Content, "StaticData", "captions"))
            .SelectMany(static file => Json.Read<Dictionary<string, string>>(File.ReadAllText(file))!.Keys);
        Assert.Empty(keys.GroupBy(static key => key).Where(static same => same.Count() > 1).Select(static same => same.Key));
    }
}
