using Vellmarch.Client.App;
using Vellmarch.Client.Tools.Models;
using Vellmarch.Client.Tools.Stages;
using Vellmarch.Client.Tools.Stories;
using Vellmarch.Client.Lobby;

namespace Vellmarch.Client.Tools;

/// <summary>Screenshots of the tools with which the world is made.</summary>
public static class ToolShots
{
    private static readonly string[] Stories = [.. Enumerable.Range(1, 6).SelectMany(static i => (string[])[$"s1_{i}a", $"s1_{i}b"])];

    private static readonly (string Text, GmConsole.Tone Tone)[] Answers =
    [
        ("18:40:02  The lobby is ready in 0.8 s.", GmConsole.Tone.Log), ("> equipments 2001", GmConsole.Tone.Question),
        ("0. Good Morning, level 34, locked\n1. Second Best, level 12", GmConsole.Tone.Answer),
        ("> weapnos", GmConsole.Tone.Question), ("Unrecognized command: weapnos", GmConsole.Tone.Problem),
    ];

    [AddsShots]
    public static void Register()
    {
        Shots.Add("stage-editor", () => EditStage(0));
        Shots.Add("stage-editor-things", () => EditStage(1));
        Shots.Add("stage-editor-setting", () => EditStage(2));
        Shots.Add("model-viewer", () => SeeModel(2001, kind: 0));
        Shots.Add("model-viewer-rider", new Shot(() => SeeModel(2014, kind: 1, 1)) { Settle = 0.1f });
        Shots.Add("model-viewer-mix", () => SeeModel(2001, kind: 3, 0, 1, 1));
        Shots.Add("story-editor", () => WriteStory(4));
        Shots.Add("story-editor-answers", () => WriteStory(2));
        Shots.Add("console", TypeCommand);
    }

    private static IEnumerator EditStage(int mode)
    {
        StagePreviewMode editor = Open<StagePreviewMode>("/stagepreview/1/3");
        editor.Choose(4, 4);
        editor.Object.GetBelow<ChoiceRow<Tab>>()!.Choose(mode);
        yield return Wait.Seconds(0.5f);
    }

    /// <param name="kind">The list at the right.</param>
    /// <param name="pressed">The rows of it that are pressed one after the other.</param>
    private static IEnumerator SeeModel(int unit, int kind, params int[] pressed)
    {
        ModelPreview viewer = Open<ModelPreview>($"/modelpreview/{unit}");
        viewer.Object.GetBelow<ChoiceRow<SignChip>>()!.Choose(kind);
        yield return Wait.Seconds(0.5f);
        if (pressed.Length == 0)
            viewer.PlayAnimation("Atk_0");
        foreach (int row in pressed)
        {
            viewer.Object.FindBelow("goods")!.GetAllBelow<ToolRow>().ElementAt(row).Clicked!();
            yield return Wait.Seconds(0.55f);
        }
    }

    private static IEnumerator WriteStory(int line)
    {
        EventEditor editor = Open<EventEditor>("/eventeditor/s1_0");
        editor.ShowFiles("s1", Stories);
        yield return null;
        editor.Choose(editor.Lines[line]);
        yield return Wait.Seconds(0.5f);
    }

    private static IEnumerator TypeCommand()
    {
        yield return SectionShots.Show("/teampage/");
        GmConsole console = Scenes.Active.Add(new GmConsole());
        console.Known = new GM(console.Print).Commands;
        yield return null;
        foreach ((string text, GmConsole.Tone tone) in Answers)
            console.Print(text, tone);
        console.Type("weap");
    }

    private static T Open<T>(string address) where T : ToolPage, new()
    {
        T tool = ListShots.MakeWorld().Add(new T());
        UIFrameManager.GoURL(address);
        return tool;
    }
}
