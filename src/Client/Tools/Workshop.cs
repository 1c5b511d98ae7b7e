using System.Text;
using Vellmarch.Client.Tools.Models;
using Vellmarch.Client.Tools.Stages;
using Vellmarch.Client.Tools.Stories;
using Vellmarch.Shared;

namespace Vellmarch.Client.Tools;

/// <summary>The scene of the tools with which the world is made. The program opens it in place of the game.</summary>
/// <param name="content">The folder of the world's tables, into which the tools write.</param>
/// <param name="check">Looks through the tables, and returns what is wrong.</param>
/// <param name="address">The tool that opens first, such as "/stagepreview/1/3".</param>
public sealed class Workshop(string content, Func<IReadOnlyList<string>> check, string address)
{
    public const string SceneName = "Workshop";

    public string Content => content;

    /// <summary>The address that opens with the scene; a tool sets its own before it leaves for a test.</summary>
    public string Address { get; set; } = address;

    /// <summary>The stage that is being edited, also while it is played.</summary>
    public StageDraft? Draft { get; set; }

    /// <summary>The address of a tool by its word on the command line; null for an unknown one.</summary>
    /// <param name="what">What to open: a stage as "1-3", the number of a unit, or the name of a story.</param>
    public static string? AddressOf(string tool, string what) => tool switch
    {
        "stage" => $"/stagepreview/{what.Replace('-', '/')}",
        "model" => $"/modelpreview/{what}",
        "story" => $"/eventeditor/{what}",
        _ => null,
    };

    public void Register() => Scenes.Register(SceneName, Build);

    /// <summary>Looks through the tables in the background.</summary>
    /// <param name="about">Only findings with these words are of interest.</param>
    public IEnumerator Check(string about, Action<IReadOnlyList<string>> found)
    {
        IReadOnlyList<string>? faults = null;
        BackgroundWork.Run(() => Task.Run(() => faults = check()));
        yield return Wait.Until("the check of the tables", () => faults is not null, limit: 60);
        if (faults is not null)
            found([.. faults.Where(fault => fault.Contains(about, StringComparison.OrdinalIgnoreCase))]);
    }

    /// <summary>Replaces a file of the world as a whole, so that a crash leaves the old text or the new one.</summary>
    /// <exception cref="IOException">The file cannot be written, or lies outside the folder.</exception>
    public void Save(string path, string text)
    {
        string file = Folders.Below(content, path) ?? throw new IOException($"'{path}' lies outside of the world's folder.");
        WholeFile.Write(file, Encoding.UTF8.GetBytes(text));
    }

    /// <summary>The text of a file of the world; "" when there is none.</summary>
    public string Read(string path) =>
        Folders.Below(content, path) is { } file && File.Exists(file) ? File.ReadAllText(file) : "";

    private void Build(Scene scene)
    {
        GlobalStates.currentMode = GlobalStates.Mode.LobbyMode;
        ClientData.Tables.SetupMasterData();
        MessageBox.AddTo(scene);
        UIFrameManager router = new();
        scene.Add(router);
        router.Add(new MessagePage(Message.URL));
        router.Add(new MessagePage(Message.InputURL, MessageParts.Input));
        router.Add(new MessagePage(Message.AmountURL, MessageParts.Amount));
        router.Add(new WindowPage());
        router.Add(new StagePreviewMode(this));
        router.Add(new ModelPreview());
        router.Add(new EventEditor(this));
        CoroutineHub.GetInstance().StartRoutine(Enter());
    }

    private IEnumerator Enter()
    {
        yield return null;
        UIFrameManager.GoURL(Address);
    }
}
