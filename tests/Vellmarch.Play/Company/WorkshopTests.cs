using System.Numerics;
using System.Text.Json.Nodes;
using Vellmarch.Skin.Land;
using Vellmarch.Skin.Widgets;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Tools;
using Vellmarch.Client.Tools.Stages;
using Vellmarch.Client.Tools.Stories;
using Vellmarch.Engine.World;
using Vellmarch.Session.Storage;
using Vellmarch.Tests.Server;

namespace Vellmarch.Tests.Play;

/// <summary>Makers change the world, try it at once, and find their work again.</summary>
public sealed class WorkshopTests : PlayTest
{
    private string world = "";

    private string Read(string file) => File.ReadAllText(Path.Combine(world, file));

    /// <summary>Replaces words in a file as somebody with a text editor does. Those at the end belong to the newest stage.</summary>
    private void WriteByHand(string file, string former, string next)
    {
        string text = Read(file);
        int place = text.LastIndexOf(former, StringComparison.Ordinal);
        File.WriteAllText(Path.Combine(world, file), text[..place] + next + text[(place + former.Length)..]);
        Player.Step();
    }

    private void Tap(params ReadOnlySpan<Key> keys)
    {
        foreach (Key key in keys)
        {
            Player.Tap(key);
            Player.Wait(0.1f);
        }
    }

    private void TapWithControl(Key key)
    {
        Keys.Press(Key.LeftControl);
        Tap(key);
        Keys.Release(Key.LeftControl);
    }

    private void Enter(string address)
    {
        world = WorldCopy.Make(Path.Combine(Folders.Data, "world"));
        new Workshop(world, static () => ["StaticData/QuestData/1.txt: something is wrong", "Other.txt"], address).Register();
        Scenes.Load(Workshop.SceneName);
    }

    [Fact]
    public void A_stage_is_drawn_tried_and_saved_without_touching_the_interrupted_battle()
    {
        LocalFileHandler.instance.SaveEnciphered("7\nan old battle", "ZQ_TacticsSave");
        Enter("/stagepreview/1/1");
        Player.Find("try it");
        Tap(Key.Right, Key.U, Key.E);
        Player.Press("Tools_things");
        TextInput search = Player.Find("things").Object.GetBelow<TextInput>()!;
        foreach (string words in (string[])["no such thing", ""])
        {
            search.Value = words;
            Player.Step(2);
        }
        Player.Press("try it");
        Player.WaitUntil("the battle", static () => SceneController.ins is { Battle: not null });
        Assert.Equal(2, SceneController.ins!.Battle.quest.map![0]);
        Assert.NotEmpty(SceneController.ins.Battle.Units);
        Loop.Closing();
        Player.Press("no");
        Assert.False(Loop.QuitAsked);
        SceneController.ins.Ending.Retreat();
        Player.Find("Tools_save");
        Player.Press("Tools_save");
        Player.WaitUntil("the check", static () => UIFrameManager.GetPage<StagePreviewMode>()!.Object
            .GetAllBelow<IconLabel>().Any(static row => row.Text.EndsWith("something is wrong", StringComparison.Ordinal)));
        Assert.Equal(2, StageFile.Find(Read("StaticData/QuestData/1.txt"), 1)!["map"]![0]!.GetValue<int>());
        Assert.Equal("7\nan old battle", SavedBattle.Read());
    }

    [Fact]
    public void A_click_finds_the_ground_where_it_is_now()
    {
        Enter("/stagepreview/1/1");
        Player.Find("try it");
        Tap(Key.Right, Key.Right, Key.Up, Key.U, Key.U, Key.Up);
        Player.Find("Cell 1, 2");
        // Its top, now that it has been raised twice.
        Camera eye = Camera.All.First(static camera => camera.Target is null);
        Pointer.MoveTo(WorldAnchor.ToInterface(eye, new Vector3(1, 4 * MapPlan.Step, 1)));
        Player.Step();
        Pointer.Press();
        Player.Step();
        Pointer.Release();
        Player.Find("Cell 1, 1");
    }

    [Fact]
    public void Things_are_taken_from_a_cell_one_after_the_other()
    {
        Enter("/stagepreview/1");
        Player.Press("Tools_things");
        Player.Find("things").Object.GetBelow<TextInput>()!.Value = "Haystack";
        Player.Step(2);
        // Puts two beside the tree on the first cell, chooses the last and takes all away.
        Tap(Key.Right, Key.PadPlus, Key.PadPlus, Key.S, Key.S, Key.Q, Key.Q, Key.Q);
        Player.Press("Tools_save");
        Player.WaitUntil("the check", static () => UIFrameManager.GetPage<StagePreviewMode>()!.Object
            .GetAllBelow<IconLabel>().Any(static row => row.Text.EndsWith("something is wrong", StringComparison.Ordinal)));
        Assert.True(StageFile.Find(Read("StaticData/QuestData/1.txt"), 1)!["map_decors"] is not JsonArray { Count: > 0 });
    }

    [Fact]
    public void A_stage_that_was_written_by_hand_is_only_replaced_after_a_yes()
    {
        const string Stages = "StaticData/QuestData/1.txt", Names = "StaticData/captions/quests.json";
        Enter("/stagepreview/1/7");
        Player.Press("yes");
        Player.WaitUntilGone("message");
        Tap(Key.Right, Key.M, Key.Up, Key.E);
        Player.Press("Tools_setting");
        Player.Write("name", "My Corssing");
        TapWithControl(Key.Z);
        Player.Write("name", "My Crossing");
        TapWithControl(Key.S);
        Assert.Equal((1, 1), (Stage()["allies"]!.AsArray().Count, Stage()["enemys"]!.AsArray().Count));

        // As nothing has changed in the editor, it goes on with what the files say, also of somebody who stands outside of the map.
        WriteByHand(Stages, "\"x\": ", "\"x\": 6");
        WriteByHand(Names, "My Crossing", "The Crossing");
        TapWithControl(Key.S);
        Assert.Equal("The Crossing", Player.TextOf("name"));
        TapWithControl(Key.Z);
        Assert.Equal("My Crossing", Player.TextOf("name"));
        TapWithControl(Key.S);
        Player.Press("no");
        Player.WaitUntilGone("message");
        TapWithControl(Key.Y);
        TapWithControl(Key.S);
        Assert.Contains("The Crossing", Read(Names), StringComparison.Ordinal);

        Player.Press(Player.Find("turns").Object.FindBelow("PlusThick")!.Get<Widget>()!);
        WriteByHand(Stages, "\"x\": 6", "\"x\": ");
        string written = Read(Stages);
        foreach (string answer in (string[])["no", "yes"])
        {
            Assert.Equal(written, Read(Stages));
            TapWithControl(Key.S);
            Player.Press(answer);
            Player.WaitUntilGone("message");
        }
        Assert.Equal(13, (int?)Stage()["MaxTurn"]);
        TapWithControl(Key.Z);
        TapWithControl(Key.S);
        Assert.Equal(12, (int?)Stage()["MaxTurn"]);

        JsonObject Stage() => StageFile.Find(Read(Stages), 7)!;
    }

    /// <summary>The prologue names everybody who fights, and legions send troops.</summary>
    [Theory]
    [InlineData("0/0", false)]
    [InlineData("6201/1", true)]
    public void Stages_without_places_for_the_company_can_be_tried_too(string stage, bool isLegion)
    {
        Enter($"/stagepreview/{stage}");
        Player.Press("try it");
        Player.WaitUntil("the battle", static () => SceneController.ins is { Battle: not null });
        Assert.Equal(isLegion, SceneController.ins!.Battle.IsLegion);
        Assert.Contains(SceneController.ins.Battle.Units, static unit => unit.Side == GameState.Turn.Player);
        SceneController.ins.Ending.Retreat();
        Player.Find("Tools_save");
    }

    [Fact]
    public void A_new_area_gets_its_stages_and_its_maps_their_size()
    {
        Enter("/stagepreview/9/2");
        Player.Press("yes");
        Player.WaitUntilGone("message");
        Assert.Equal(2, WorldText.Read(Read("StaticData/QuestData/9.txt")).Count());
        Player.Press("Tools_setting");
        Player.Write("wide", "12");
        Player.Tap(Key.Enter);
        Player.Press("Tools_save");
        Player.WaitUntil("the change", () => Read("StaticData/QuestData/9.txt").Contains("\"width\": 12", StringComparison.Ordinal));
    }

    [Fact]
    public void A_stage_is_saved_in_its_own_area_after_another_one_was_not_made()
    {
        Enter("/stagepreview/1/1");
        string own = Read("StaticData/QuestData/1.txt"), others = Read("StaticData/QuestData/2.txt");
        Player.Press("Tools_open");
        Player.Find("text input");
        Keys.Type("2-99");
        Player.Press("yes");
        Player.WaitUntil("the question", () => Player.TextOf("text").Contains("2-99", StringComparison.Ordinal));
        Assert.Contains("Begin 2-7", Player.TextOf("text"));
        Player.Press("no");
        Player.WaitUntilGone("no");
        // The answer chose no cell of the map behind it.
        Player.Find("Choose a cell first.");
        Tap(Key.Right, Key.U);
        Player.Press("Tools_save");
        Player.WaitUntil("the change", () => Read("StaticData/QuestData/1.txt") != own);
        Assert.Equal(others, Read("StaticData/QuestData/2.txt"));
    }

    [Fact]
    public void A_line_of_a_story_is_changed_and_saved()
    {
        Enter("/eventeditor/s1_0");
        Player.Find("Still here?");
        Player.Tap(Key.Down);
        Player.Write("words", "Still there?");
        TapWithControl(Key.S);
        Player.WaitUntil("the file", () => Read("Event/s1_0.json").Contains("Still there?", StringComparison.Ordinal));
        Assert.Contains("\"to\": \"a1_3\"", Read("Event/s1_0.json"), StringComparison.Ordinal);
        Assert.EndsWith("Still there?", StoryDraft.Read(WorldText.Read(Read("Event/s1_0.json")).ElementAt(1)).message);
    }

    [Fact]
    public void A_line_that_was_written_by_hand_is_only_replaced_after_a_yes()
    {
        const string Story = "Event/s1_0.json";
        Enter("/eventeditor/s1_0");
        Player.Find("Still here?");
        WriteByHand(Story, "Still here?", "Still there?");
        TapWithControl(Key.S);
        Player.Find("Still there?");
        Tap(Key.Delete);
        WriteByHand(Story, "Still there?", "Still anywhere?");
        foreach (string answer in (string[])["no", "yes"])
        {
            Assert.Contains("Still anywhere?", Read(Story), StringComparison.Ordinal);
            TapWithControl(Key.S);
            Player.Press(answer);
            Player.WaitUntilGone("message");
        }
        Assert.DoesNotContain("Still anywhere?", Read(Story), StringComparison.Ordinal);
    }

    [Fact]
    public void A_story_that_has_lost_its_last_line_begins_with_a_new_one()
    {
        Enter("/eventeditor/s1_0");
        Player.Find("Still here?");
        for (int lines = WorldText.Read(Read("Event/s1_0.json")).Count(); lines > 0; lines--)
            Player.Tap(Key.Delete);
        Assert.Equal("...", Player.TextOf("words"));
    }

    [Fact]
    public void A_broken_story_is_told_and_the_open_one_stays()
    {
        Enter("/eventeditor/s1_0");
        Player.Find("Still here?");
        File.WriteAllText(Path.Combine(world, "Event", "s1_1a.json"), """[{"message": "Hm" "faceID": 3}]""");
        UIFrameManager.GoURL("/eventeditor/s1_1a");
        Player.WaitUntil("the mistake", () => Player.TextOf("text").Contains("s1_1a.json", StringComparison.Ordinal));
        Player.Press("ok");
        Player.WaitUntilGone("message");
        Player.Find("Still here?");
    }

    [Fact]
    public void What_is_written_after_an_answer_was_taken_out_replaces_no_other_one()
    {
        Enter("/eventeditor/s1_0");
        Player.Find("Still here?");
        Player.Tap(Key.Insert);
        ((DropDown)Player.Find("command")).Value = "switch";
        foreach ((int place, string words) in (ReadOnlySpan<(int, string)>)[(0, "Tea"), (1, "Soup"), (2, "Cake"), (1, "")])
            Answer(place).Value = words;
        Tap(Key.Down, Key.Up);
        Assert.Equal("Cake", Answer(1).Value);

        static TextInput Answer(int place) => UIFrameManager.GetPage<EventEditor>()!.Object.GetAllBelow<TextInput>()
            .Where(static input => input.Name == "answer").ElementAt(place);
    }

    [Fact]
    public void A_new_question_gets_its_answers_and_closing_the_window_asks_about_them()
    {
        Enter("/eventeditor/s1_0");
        Player.Find("Still here?");
        Player.Tap(Key.Insert);
        ((DropDown)Player.Find("command")).Value = "switch";
        Player.Write("answer", "Soup?");
        Loop.Closing();
        Player.Press("no");
        Assert.False(Loop.QuitAsked);
        Player.Press("save");
        Player.WaitUntil("the file", () => Read("Event/s1_0.json").Contains("Soup?", StringComparison.Ordinal));
        Loop.Closing();
        Assert.True(Loop.QuitAsked);
    }
}
