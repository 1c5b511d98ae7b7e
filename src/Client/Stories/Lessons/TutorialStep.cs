using System.Globalization;
using Vellmarch.Client.App;
using Vellmarch.Session.Storage;
using Vellmarch.Shared;

namespace Vellmarch.Client.Stories.Lessons;

/// <summary>
/// A step of a lesson during which the player acts. It says a line at the left, and where its script waits for something, the
/// player has the whole screen to do it. Its children, such as a <see cref="TutorialAnchor"/>, come and go with its commands.
/// </summary>
public sealed partial class TutorialStep : Panel
{
    private const float OpeningTime = 0.45f;

    private IReadOnlyList<EventNode> EventList = [];
    private EventNode? currentNode;
    private int CurrentFace = -1;
    private bool locking, closing;

    /// <summary>A line or a command. Each is followed by the next one.</summary>
    public sealed class EventNode
    {
        public string? name { get; set; }
        public string? message { get; set; }
        public int faceID { get; set; } = -1;

        /// <summary>Empty for a spoken line.</summary>
        public string? command { get; set; }

        public string param { get; set; } = "";
        public string? music { get; set; }

        /// <summary>The voice of the speaker.</summary>
        public string? cv { get; set; }

        public string? sound { get; set; }
    }

    /// <summary>The name of the script, such as "Tut/Battle".</summary>
    public string EventName { get; init; } = "";

    /// <summary>The flag that leaves the step out once it is set.</summary>
    public string SkipFlag { get; init; } = "";

    /// <summary>The event that the step waits for; empty when it waits for nothing.</summary>
    public string waitingEvent { get; private set; } = "";

    public Action? Skipped { get; set; }

    [FixedName]
    public bool IsEventEnd => currentNode is null;

    /// <returns>Whether there is such a script.</returns>
    public bool Load(string name)
    {
        if (FileManager.LoadTextAsset(name)?.Text is not { } text || !Json.TryRead(text, out List<EventNode>? nodes, out _))
            return false;
        EventList = nodes;
        currentNode = nodes.FirstOrDefault();
        StartRoutine("play", Open());
        return true;
    }

    /// <summary>Shows the whole line, or goes on to the next one if it is complete.</summary>
    public void Next()
    {
        if (currentNode is null || locking || waitingEvent != "")
            return;
        if (!strip.IsWritten)
        {
            strip.Finish();
            return;
        }
        currentNode = NextOf(currentNode);
        ReadNode();
    }

    public void SendWaitEvent(string name)
    {
        if (name == "" || name != waitingEvent)
            return;
        waitingEvent = "";
        ReadNode();
    }

    protected override void OnStarted()
    {
        // Without a script the step must not keep the others waiting.
        if ((SkipFlag != "" && ClientFlag.Get(SkipFlag) != 0) || !Load(EventName))
            this.Hide();
    }

    private IEnumerator Open()
    {
        locking = true;
        this.Appear(OpeningTime);
        yield return Wait.RealSeconds(OpeningTime);
        locking = false;
        ReadNode();
    }

    private void Close()
    {
        if (closing)
            return;
        closing = true;
        Uncover();
        this.Vanish(OpeningTime);
    }

    private EventNode? NextOf(EventNode node) => EventList.SkipWhile(one => one != node).ElementAtOrDefault(1);

    /// <summary>Carries out commands up to a line that has to be read, or to something that the player has to do.</summary>
    private void ReadNode()
    {
        while (waitingEvent == "")
        {
            if (currentNode is not { } node)
            {
                Close();
                return;
            }
            bool isLine = string.IsNullOrEmpty(node.command);
            if (isLine)
                Say(node);
            // The line needs no press when the player answers it by an action.
            if (isLine && NextOf(node)?.command != "wait")
            {
                cover.Show();
                strip.ShowsMore = true;
                StageHold.Take(cover);
                return;
            }
            Uncover();
            currentNode = NextOf(node);
            if (!isLine && Obey(node) is { } seconds)
            {
                StartRoutine("wait", GoOnAfter(seconds));
                return;
            }
        }
    }

    /// <summary>Lets a battle receive input again.</summary>
    private void Uncover()
    {
        cover.Hide();
        strip.ShowsMore = false;
        StageHold.Release(cover);
    }

    private IEnumerator GoOnAfter(float seconds)
    {
        yield return Wait.RealSeconds(seconds);
        ReadNode();
    }

    /// <returns>The seconds to wait before the next command; null for none.</returns>
    private float? Obey(EventNode node)
    {
        switch (node.command)
        {
            case "changeScene" when int.TryParse(node.message, out int scene) && MySceneManager.IsOpenToStories(scene):
                MySceneManager.SwitchScene(scene);
                break;
            case "changeScene":
                Log.Error("Invalid change scene command!!");
                break;
            case "impact":
                SystemSFX.Play("fx_fistHit");
                break;
            case "clear":
                CurrentFace = -1;
                strip.Clear();
                break;
            case "sprite_x":
                strip.Face.MoveTo(Number(node.param), strip.Face.Position.Y, 0.15f).AtOwnPace();
                break;
            case "on" or "off":
                foreach (SceneObject part in Object.Children.Where(part => part.Name == node.param))
                    part.Active = node.command == "on";
                break;
            case "setFlag":
                ClientFlag.Set(node.param, 1);
                break;
            case "wait":
                waitingEvent = node.param;
                break;
            case "waitSec":
                return Number(node.param);
            case "mute":
                MusicManager.stop(1);
                break;
        }
        return null;
    }

    private void Say(EventNode node)
    {
        strip.Say(
            StoryTexts.Fill(node.name, "eventmode_femaleTitle", "eventmode_maleTitle"),
            StoryTexts.Fill(node.message, "eventmode_femaleTitle", "eventmode_maleTitle"));
        if (node.music is { Length: > 0 } music)
            MusicManager.play(music, 1, 1);
        if (node.sound is { Length: > 0 } sound)
            SystemSFX.Play(sound);
        if (node.cv is { Length: > 0 } cv && FileManager.LoadBGM(cv) is { } voice)
            CVManager.getMusicPlayer().playNoFade(voice);
        if (node.faceID < 0 || node.faceID == CurrentFace)
            return;
        CurrentFace = node.faceID;
        strip.Face.Texture = UnitPhoto.Of(node.faceID);
        strip.Face.Appear(OpeningTime);
    }

    private static float Number(string text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float number) ? number : 0;
}
