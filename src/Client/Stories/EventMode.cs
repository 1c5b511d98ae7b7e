using System.Collections;
using System.Numerics;
using Vellmarch.Client.Audio;
using Vellmarch.Client.Models;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Storage;
using Vellmarch.Session.Storage.Pictures;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Client.Stories;

/// <summary>Plays a story over whatever is shown: speakers, their words, answers to choose from. It goes away when the story ends.</summary>
public sealed partial class EventMode : Panel
{
    private const float OpeningTime = 0.45f, ClosingTime = 0.45f, ShakingTime = 0.75f;
    private const int FirstUnit = 2000, LongestMark = 30;

    private static readonly Color Listening = new(0.5f, 0.5f, 0.5f);
    private static int eventRefCount;

    private IReadOnlyList<EventNode> EventList = [];
    private EventNode? currentNode;
    private string message = "";
    private int strlen, CurrentFace = -1;
    private bool isBB, locking, speaksRight, isCounted;
    private float ShakeTime;

    static EventMode() => Loop.AddReset(static () => eventRefCount = 0);

    /// <summary>A story is being played.</summary>
    public static bool eventRunning => eventRefCount > 0;

    public bool IsClose { get; private set; }

    /// <summary>Plays a story to its end; a name that has none ends at once.</summary>
    public static IEnumerator Play(string name)
    {
        if (Read(name) is not { Count: > 0 } nodes)
        {
            Log.Warning($"There is no story '{name}'.");
            yield break;
        }
        EventMode player = Scenes.Active.Add(new EventMode());
        player.ShowCustomEvent(nodes);
        while (player)
            yield return null;
    }

    public void ShowCustomEvent(IReadOnlyList<EventNode> nodes)
    {
        EventNode.Link(nodes);
        EventList = nodes;
        currentNode = nodes.Count > 0 ? nodes[0] : null;
        StartRoutine(Open());
    }

    /// <summary>The player has read the line, or wants to see all of it at once.</summary>
    public void Next()
    {
        if (currentNode is null || locking || ShakeTime > 0 || currentNode.option is { Count: > 0 })
            return;
        if (strlen < message.Length - 1)
        {
            strlen = message.Length;
            Text.Text = message;
            return;
        }
        SystemSFX.Play("SFX/System/click");
        GoOn(currentNode.next);
    }

    public void NextTo(int index)
    {
        if (currentNode?.option?.ElementAtOrDefault(index) is not { } choice)
            return;
        SystemSFX.Play("SFX/System/click");
        log.Add(EventNode.Fill(string.IsNullOrEmpty(choice.name) ? "<name>" : choice.name), EventNode.Fill(choice.message));
        GoOn(choice.next);
    }

    public void Skip()
    {
        if (IsClose)
            return;
        SystemSFX.Play("SFX/System/cancel");
        StartRoutine("close", Close());
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        EscKeyDownHandler.RegisterDoEscKeyDownGo(Object);
    }

    protected override void OnDisabled()
    {
        EscKeyDownHandler.UnregisterDoEscKeyDownGo(Object);
        base.OnDisabled();
    }

    /// <summary>However the story ends: pages answer the back key again.</summary>
    protected override void OnDestroyed()
    {
        if (isCounted)
            eventRefCount--;
        base.OnDestroyed();
    }

    protected override void OnUpdate()
    {
        if (IsClose)
            return;
        if (EscKeyDownHandler.CheckEscKeyDownAndOnlyGoDo(Object))
            Skip();
        if (Keys.WentDown(Key.Space) || Keys.WentDown(Key.Enter))
            Next();
        Shake();
        Type();
    }

    private static List<EventNode>? Read(string name)
    {
        string? text = FileManager.LoadTextAsset(name)?.Text;
        if (text is null)
            return null;
        if (!Json.TryRead(text, out List<EventNode>? nodes, out string problem))
            Log.Error($"The story '{name}' cannot be read: {problem}");
        return nodes;
    }

    private IEnumerator Open()
    {
        eventRefCount++;
        isCounted = true;
        locking = true;
        Alpha = 0;
        this.FadeTo(1, OpeningTime);
        yield return Wait.Seconds(OpeningTime);
        locking = false;
        ReadNode();
    }

    private IEnumerator Close()
    {
        IsClose = true;
        this.FadeTo(0, ClosingTime);
        yield return Wait.Seconds(ClosingTime);
        Destroy();
    }

    private void GoOn(EventNode? node)
    {
        currentNode = node;
        ReadNode();
    }

    /// <summary>Carries out commands up to the next line or choice.</summary>
    private void ReadNode()
    {
        options.Hide();
        int commands = 0;
        for (; currentNode is { command.Length: > 0 } node && node.command != EventNode.Switch; currentNode = node.next)
        {
            if (Obey(node))
                return;
            if (++commands <= EventList.Count)
                continue;
            Log.Error("The story's commands lead in a circle.");
            currentNode = null;
            break;
        }
        if (currentNode is null)
            StartRoutine("close", Close());
        else if (currentNode.command == "switch")
            ShowOptions(currentNode.option ?? []);
        else
            Speak(currentNode);
    }

    private void Speak(EventNode node)
    {
        string speaker = EventNode.Fill(node.name);
        nameFrame.SetShown(speaker != "");
        NameLabel.Text = speaker;
        message = EventNode.Fill(node.message);
        (strlen, isBB, Text.Text) = (0, false, "");
        log.Add(speaker, message);
        if (node.music is { Length: > 0 } music)
            MusicManager.play(music, 1, 1);
        if (node.sound is { Length: > 0 } sound)
            SystemSFX.Play("SFX/" + sound);
        if (node.background is { Length: > 0 } place)
            ShowPlace(place);
        if (node.faceID >= 0 && node.faceID != CurrentFace)
            ShowSpeaker(node.faceID);
    }

    /// <returns>Whether the story ends there.</returns>
    private bool Obey(EventNode node)
    {
        switch (node.command)
        {
            case "changeScene" when int.TryParse(node.message, out int scene) && scene >= 0 && scene < Scenes.Count:
                App.MySceneManager.SwitchScene(scene);
                return true;
            case "changeScene":
                Log.Error("Invalid change scene command!!");
                break;
            case "clearBG":
                place.Hide();
                break;
            case "image on":
                TexFrame.Texture = FileManager.LoadBuiltInAsset<Texture>(node.param);
                Appear(TexFrame, 1.05f);
                break;
            case "image off":
                TexFrame.FadeTo(0, 1.05f).Then(TexFrame.Hide);
                break;
            case "impact":
                ShakeTime = ShakingTime;
                SystemSFX.Play("SFX/fx_fistHit");
                break;
            case "cg":
                if (node.cg == "clear")
                    CGFrame.Hide();
                else if (node.cg is { Length: > 0 } picture)
                    DownloadImgManager.DownloadImg(picture, CGFrame);
                break;
            case "clear":
                Clear();
                break;
            case "mute":
                MusicManager.stop(1);
                break;
        }
        return false;
    }

    private void Clear()
    {
        CurrentFace = -1;
        (message, Text.Text) = ("", "");
        foreach (Widget part in (Widget[])[FaceLeft, FaceRight, TexFrame, CGFrame, nameFrame])
            part.Hide();
    }

    /// <summary>Speakers take turns: the first one stands at the right.</summary>
    private void ShowSpeaker(int faceID)
    {
        CurrentFace = faceID;
        speaksRight = !speaksRight;
        (Picture speaker, Picture listener) = speaksRight ? (FaceRight, FaceLeft) : (FaceLeft, FaceRight);
        listener.Color = Listening;
        nameFrame.Position = nameFrame.Position with { X = speaksRight ? NamePlace : -NamePlace };
        if (!UnitPhoto.Exists(faceID))
        {
            speaker.Hide();
            return;
        }
        speaker.Texture = UnitPhoto.Of(faceID < FirstUnit ? 0 : faceID);
        speaker.Color = Color.White;
        speaker.Object.Order = listener.Object.Order + 1;
        Appear(speaker, 0.45f);
    }

    private static void Appear(Widget widget, float seconds)
    {
        widget.Show();
        widget.Alpha = 0;
        widget.FadeTo(1, seconds);
    }

    /// <summary>One more character, or a whole mark of the text, a frame.</summary>
    private void Type()
    {
        if (strlen >= message.Length)
            return;
        if (message[strlen] == '[' && message.IndexOf(']', strlen, Math.Min(LongestMark, message.Length - strlen)) is >= 0 and int end)
        {
            isBB = !isBB;
            strlen = end;
        }
        strlen++;
        Text.Text = message[..strlen] + (isBB ? "[-]" : "");
    }

    private void Shake()
    {
        if (ShakeTime <= 0)
            return;
        ShakeTime -= Clock.Delta;
        Vector2 shift = ShakeTime > 0 ? new Vector2(Random.Shared.Next(-50, 50), Random.Shared.Next(-50, 50)) * ShakeTime : Vector2.Zero;
        people.Position = shift;
        scenery.Position = shift * 0.5f;
    }
}
