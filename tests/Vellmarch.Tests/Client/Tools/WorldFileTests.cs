using System.Text.Json;
using System.Text.Json.Nodes;
using Vellmarch.Client.Tools;
using Vellmarch.Client.Tools.Stages;
using Vellmarch.Client.Tools.Stories;
using Vellmarch.Server;
using Vellmarch.Skin.Land;

namespace Vellmarch.Tests.Client.Tools;

/// <summary>The tools write into files that people also edit by hand.</summary>
public sealed class WorldFileTests
{
    private static string World(params string[] path) => Path.Combine([ShippedFolders.Content, .. path]);

    private static string StagesOf(int area) => File.ReadAllText(World("StaticData", "QuestData", $"{area}.txt"));

    [Fact]
    public void Saving_without_a_change_changes_no_byte()
    {
        foreach (string file in Directory.GetFiles(World("StaticData", "QuestData"))
            .Where(static file => char.IsAsciiDigit(Path.GetFileName(file)[0])))
        {
            string text = File.ReadAllText(file);
            foreach (JsonObject stage in WorldText.Read(text))
                Assert.Equal(text, StageFile.Write(text, new StageDraft(stage.DeepClone().AsObject()).Stage));
        }
        foreach (string file in new[] { "Event", "Tut", "Gacha" }.SelectMany(static folder => Directory.GetFiles(World(folder))))
        {
            string text = File.ReadAllText(file);
            Assert.Equal(text, new StoryDraft(text).Write());
        }
    }

    [Fact]
    public void A_changed_stage_keeps_all_that_the_editor_does_not_know()
    {
        string text = StagesOf(1);
        StageDraft draft = new(StageFile.Find(text, 1)!);
        draft.Raise(3, 3, 1);
        draft.ChangeUnit(1, 7, 3005);
        string[] before = text.Split('\n'), after = StageFile.Write(text, draft.Stage).Split('\n');
        Assert.Equal(before.Length, after.Length);
        (string Before, string After)[] changed = [.. before.Zip(after).Where(static line => line.First != line.Second)];
        Assert.Equal(
            [("      1, 1, 2, 3, 3, 2, 1, 1,", "      1, 1, 2, 4, 3, 2, 1, 1,"),
                ("""      {"id": 3003, "x": 1, "y": 7, "dir": 4, "aiType": 1},""", """      {"id": 3005, "x": 1, "y": 7, "dir": 4, "aiType": 1},""")],
            changed);
    }

    [Fact]
    public void A_new_stage_comes_to_the_end_of_its_area()
    {
        string text = StagesOf(1);
        JsonObject stage = StageDraft.New(77, "Quest_1_77", "Village", 3, 2, 4, 5);
        string written = StageFile.Write(text, stage);
        Assert.StartsWith(text.TrimEnd().TrimEnd(']').TrimEnd(), written);
        Assert.True(JsonNode.DeepEquals(stage, StageFile.Find(written, 77)));
        Assert.True(JsonNode.DeepEquals(stage, StageFile.Find(StageFile.Write("", stage), 77)));
    }

    /// <summary>What an undone change or a reset has taken out of a stage also leaves its file.</summary>
    [Fact]
    public void A_stage_loses_in_its_file_what_it_has_lost_in_the_editor()
    {
        StageDraft draft = new(StageDraft.New(77, "Quest_1_77", "Village", 3, 2, 4, 5));
        string before = StageFile.Write(StagesOf(1), draft.Stage).Replace("\"prevQuests\": [76],", "\"prevQuests\": [76], // the mill");
        draft.AddTile(1, 1, (int)Thing.Planks);
        string after = StageFile.Write(before, draft.Stage);
        Assert.Contains("replace_tiles", StageFile.Find(after, 77)!);
        draft.Undo();
        Assert.Equal(before, StageFile.Write(after, draft.Stage));
    }

    [Fact]
    public void A_changed_story_keeps_its_answers_and_links()
    {
        string text = File.ReadAllText(World("Event", "s1_0.json"));
        StoryDraft draft = new(text);
        draft.Set(1, "message", "Still there?");
        draft.SetAnswer(2, 3, "message", "Is that a goat?");
        draft.SetAnswer(2, 3, "to", "a1_3");
        string written = draft.Write();
        Assert.Equal(text.Split('\n').Length + 1, written.Split('\n').Length);
        Assert.Contains("""    {"message": "Is that soup?", "to": "a1_3"},""", written);
        Assert.Contains("""    {"message": "Is that a goat?", "to": "a1_3"}""", written);
        Assert.Equal(text.Replace("Still here?", "Still there?").Split('\n')[..5], written.Split('\n')[..5]);
        draft.NoteSaved();
        Assert.Equal(written, draft.Write());
        while (draft.Undo() >= 0)
        {
        }
        Assert.Equal(text, draft.Write());
    }

    /// <summary>The editor tells these mistakes with their file; any other exception would leave it with half of a story.</summary>
    [Theory]
    [InlineData("""[{"message": "Hm" "faceID": 3}]""")]
    [InlineData("""[{"message": "Hm", "message": "Hm?"}]""")]
    [InlineData("""[{"message": "Hm", "faceID": "nobody"}]""")]
    [InlineData("""{"message": "Hm"}""")]
    public void A_broken_story_is_refused_as_a_whole(string text) =>
        Assert.ThrowsAny<JsonException>(() => new StoryDraft(text));

    [Theory]
    [InlineData("")]
    [InlineData("{}\n")]
    [InlineData("{\n  \"Quest_1_1\": \"The Gate\"\n}\n")]
    public void A_new_caption_leaves_a_file_that_can_be_read(string before)
    {
        string world = Directory.CreateTempSubdirectory("world").FullName;
        string file = Path.Combine(Directory.CreateDirectory(Path.Combine(world, "StaticData", "captions")).FullName, "quests.json");
        File.WriteAllText(file, before);
        Workshop workshop = new(world, static () => [], "");
        foreach (string words in (string[])["The \"Old\" Gate", "The Ford"])
        {
            CaptionFile.Write(workshop, "Quest_9_1", words, "quests.json");
            Dictionary<string, string> captions = Json.Read<Dictionary<string, string>>(File.ReadAllText(file))!;
            Assert.Equal(words, captions["Quest_9_1"]);
            Assert.Equal(before.Contains("Gate", StringComparison.Ordinal), captions.ContainsKey("Quest_1_1"));
        }
        Directory.Delete(world, recursive: true);
    }

    /// <summary>Whoever writes an answer anew empties its field first.</summary>
    [Fact]
    public void An_answer_that_is_written_anew_keeps_its_place_and_its_way_on()
    {
        StoryDraft draft = new("""[{"message":"?","command":"switch","option":[{"message":"Yes","to":"y"},{"message":"No","to":"n"}]}]""");
        foreach (string words in (string[])["Ye", "", "A", "Aye"])
            draft.SetAnswer(0, 0, "message", words);
        draft.SetAnswer(0, 2, "to", "m");
        draft.SetAnswer(0, 2, "message", "Maybe");
        draft.SetAnswer(0, 3, "message", "");
        Assert.True(draft.Tidy(0));
        Assert.Equal(
            [("Aye", "y"), ("No", "n"), ("Maybe", "m")],
            StoryDraft.Read(draft.Lines[0]).option!.Select(static one => (one.message, one.to)));
        // All letters of a field are one step.
        for (int steps = 0; steps < 4; steps++)
            draft.Undo();
        Assert.Equal("Yes", StoryDraft.Read(draft.Lines[0]).option![0].message);
    }
}
