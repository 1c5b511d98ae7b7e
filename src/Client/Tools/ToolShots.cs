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

    private static readonly GmConsoleCommand[] Commands =
    [
        new("weapons", "", "Lists all weapons with their numbers."), new("weaponlock", "number 0|1", "Locks a weapon, or sets it free."),
        new("equip", "unit number place", "Hands a weapon to somebody."), new("equipments", "[unit]", "Lists what companions carry."),
        new("sellweapon", "number ...", "Sells weapons."), new("reform", "unit number place value", "Reforms a weapon."),
        new("enchant", "unit number place", "Casts a charm on a weapon."), new("go", "address", "Opens a page."),
        new("story", "name", "Tells a story."), new("music", "name", "Plays music."),
    ];

    private static readonly string[] Answers =
    [
        "[A9C9C6]18:40:02  The lobby is ready in 0.8 s.[-]", "> [F0C96A]equipments 2001[-]", "0. Good Morning, level 34, locked",
        "1. Second Best, level 12",
        "> [F0C96A]weapnos[-]", "[FF9D8F]There is no command 'weapnos'.[-]",
    ];

    [AddsShots]
    public static void Register()
    {
        Shots.Add("stage-editor", () => EditStage(0));
        Shots.Add("stage-editor-things", () => EditStage(1));
        Shots.Add("stage-editor-setting", () => EditStage(2));
        Shots.Add("model-viewer", () => SeeModel(0));
        Shots.Add("model-viewer-mix", () => SeeModel(3));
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

    private static IEnumerator SeeModel(int kind)
    {
        ModelPreview viewer = Open<ModelPreview>("/modelpreview/2001");
        viewer.Object.GetBelow<ChoiceRow<SignChip>>()!.Choose(kind);
        yield return Wait.Seconds(0.5f);
        viewer.PlayAnimation("Atk_0");
    }

    private static IEnumerator WriteStory(int line)
    {
        EventEditor editor = Open<EventEditor>("/eventeditor/s1_1a");
        editor.ShowFiles("s1", Stories);
        yield return null;
        editor.Choose(editor.Lines[line]);
        yield return Wait.Seconds(0.5f);
    }

    private static IEnumerator TypeCommand()
    {
        yield return SectionShots.Show("/teampage/");
        GmConsole console = Scenes.Active.Add(new GmConsole { Known = Commands });
        yield return null;
        foreach (string answer in Answers)
            console.ConsoleOutput(answer);
        console.Type("weap");
    }

    private static T Open<T>(string address) where T : ToolPage, new()
    {
        T tool = ListShots.MakeWorld().Add(new T());
        UIFrameManager.GoURL(address);
        return tool;
    }
}
