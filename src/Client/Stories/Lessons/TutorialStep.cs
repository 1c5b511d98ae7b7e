using System.Globalization;
using Vellmarch.Session.Storage;
using Vellmarch.Shared;
using Vellmarch.Shared.Stories;

namespace Vellmarch.Client.Stories.Lessons;

/// <summary>
/// A step of a lesson during which the player acts. It says a line at the left, and where its script waits for something, the
/// player has the whole screen to do it. Its children, such as a <see cref="TutorialAnchor"/>, come and go with its commands.
/// </summary>
public sealed partial class TutorialStep : Panel
{
    private const float OpeningTime = 0.45f;
    private const string Waiting = "wait";

    private static readonly StoryCommands Commands = new("");

    private StoryWalk walk = new([], null);
    private int CurrentFace = -1;
    private bool locking, closing;

    /// <summary>A line or a command, which can be heard as well.</summary>
    public sealed class EventNode : Shared.Tables.EventNode
    {
        /// <summary>The voice of the speaker.</summary>
        public string? cv { get; set; }
    }

    /// <summary>The name of the script, such as "Tut/Battle".</summary>
    public string EventName { get; init; } = "";

    /// <summary>The flag that leaves the step out once it is set.</summary>
    public string SkipFlag { get; init; } = "";

    /// <summary>The event that the step waits for; empty when it waits for nothing.</summary>
    public string waitingEvent { get; private set; } = "";

    public Action? Skipped { get; set; }

    [FixedName]
    public bool IsEventEnd => walk.Current is null;

    /// <returns>Whether there is such a script.</returns>
    public bool Load(string name)
    {
        if (FileManager.LoadTextAsset(name)?.Text is not { } text || !Json.TryRead(text, out List<EventNode>? nodes, out _))
            return false;
        walk = new StoryWalk(nodes, ClientData.instance.AvatarData?.gender, Log.Error);
        StartRoutine("play", Open());
        return true;
    }

    /// <summary>Shows the whole line, or goes on to the next one if it is complete.</summary>
    public void Next()
    {
        if (IsEventEnd || locking || waitingEvent != "")
            return;
        if (!strip.IsWritten)
        {
            strip.Finish();
            return;
        }
        walk.GoOn();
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

    /// <summary>Carries out commands up to a line that has to be read, or to something that the player has to do.</summary>
    private void ReadNode()
    {
        foreach (Shared.Tables.EventNode node in walk.Read())
        {
            if (node.Waits)
                Say(node);
            // The line needs no press when the player answers it by an action.
            if (node.Waits && node.next?.command != Waiting)
            {
                cover.Show();
                strip.ShowsMore = true;
                StageHold.Take(cover);
                return;
            }
            Uncover();
            if (!node.Waits && !Obey(node))
                continue;
            walk.GoOn();
            if (node.Waits)
                ReadNode();
            return;
        }
        if (IsEventEnd)
            Close();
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

    /// <returns>Whether the script rests until something has happened.</returns>
    private bool Obey(Shared.Tables.EventNode node)
    {
        Commands.Obey(node);
        switch (node.command)
        {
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
            case Waiting:
                waitingEvent = node.param;
                return waitingEvent != "";
            case "waitSec":
                StartRoutine("wait", GoOnAfter(Number(node.param)));
                return true;
        }
        return false;
    }

    private void Say(Shared.Tables.EventNode node)
    {
        strip.Say(StoryTexts.Fill(node.name), StoryTexts.Fill(node.message));
        Commands.Accompany(node);
        if (node is EventNode { cv: { Length: > 0 } cv } && FileManager.LoadBGM(cv) is { } voice)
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
