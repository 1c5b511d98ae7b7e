using Vellmarch.Session.Storage;
using Vellmarch.Shared;
using Vellmarch.Shared.Stories;

namespace Vellmarch.Client.Stories;

/// <summary>
/// Plays a story over whatever is shown, a running battle included: speakers, their words, answers to choose from. It is destroyed
/// when the story ends.
/// </summary>
public sealed partial class EventMode : Panel
{
    /// <summary>The seconds in which a story comes into view.</summary>
    public const float OpeningTime = 0.45f;

    private const float ClosingTime = 0.45f, HasteTime = 0.5f;
    private const string Lessons = "Tut/";

    private static int eventRefCount;

    private StoryWalk walk = new([], null);
    private readonly bool isLesson;
    private IReadOnlyList<EventNode> before = [];
    private bool locking, isCounted, isGone, isKnown;

    static EventMode() => Loop.AddReset(static () => eventRefCount = 0);

    /// <summary>Whether a story is being played. Pages leave the back key to it.</summary>
    public static bool eventRunning => eventRefCount > 0;

    public bool IsClose { get; private set; }

    /// <summary>Plays a story to its end, for callers that wait for it; returns at once when there is no story of that name.</summary>
    /// <param name="isKnown">Whether the player has seen it before. The back key then skips it at once.</param>
    /// <param name="opening">The first story of the same stage. Its people keep their sides.</param>
    public static IEnumerator Play(string name, bool isKnown = false, string? opening = null)
    {
        if (Read(name) is null)
            yield break;
        EventMode player = Scenes.Active.Add(new EventMode(name.StartsWith(Lessons, StringComparison.Ordinal)) { isKnown = isKnown });
        if (opening is not null && opening != name)
            player.before = Read(opening) ?? [];
        player.Load(name);
        while (player && !player.isGone)
            yield return null;
    }

    /// <summary>Plays the story of that name. If there is none, it closes at once.</summary>
    public void Load(string name) => ShowCustomEvent(Read(name) ?? []);

    public void ShowCustomEvent(IReadOnlyList<EventNode> nodes)
    {
        walk = new StoryWalk(nodes, ClientData.instance.AvatarData?.gender, Log.Error);
        LogPanel.Clear();
        Clear();
        words.Cast(nodes, before);
        ReadAhead(nodes);
        StartRoutine("play", Open(nodes.FirstOrDefault(static node => node.Waits)));
    }

    /// <summary>Shows the whole line, or goes on to the next one if it is complete.</summary>
    public void Next()
    {
        if (IsClose || locking || shakeTime > 0 || walk.Current is not { } node || node.option is { Count: > 0 })
            return;
        if (!words.IsWritten)
        {
            words.Finish();
            return;
        }
        SystemSFX.Play("SFX/System/click");
        walk.GoOn();
        ReadNode();
    }

    public void NextTo(int index)
    {
        if (IsClose || walk.Current?.option?.ElementAtOrDefault(index) is not { } choice)
            return;
        SystemSFX.Play("SFX/System/click");
        LogPanel.Add(StoryTexts.Fill(string.IsNullOrEmpty(choice.name) ? "<name>" : choice.name), StoryTexts.Fill(choice.message));
        walk.Answer(index);
        ReadNode();
    }

    public void Skip()
    {
        if (IsClose)
            return;
        SystemSFX.Play("SFX/System/cancel");
        StartRoutine("play", Close(0));
    }

    /// <summary>
    /// Reads on. A press on what the last words of a lesson point at ends the lesson instead, and does its work. Before that only tabs do
    /// theirs: whatever leads away from the page would do so in the middle of the lesson.
    /// </summary>
    private void Press()
    {
        bool isLast = walk.Current?.next is null;
        Button? meant = IsClose ? null : words.Meant;
        if (isLast && meant is not null)
            StartRoutine("play", Close(0));
        else
            Next();
        if (meant is not null && (isLast || meant is Tab))
            Pointer.Click(meant.Object);
    }

    public void ShowLogPanel() => LogPanel.Open();

    /// <summary>Lets pages answer the back key again, however the story ends.</summary>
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
        if (answers.Object.Active && !LogPanel.Object.Active && !question.showing)
            AnswerByNumber();
        Shake();
        words.ShowsMore = !answers.Object.Active;
    }

    private static List<EventNode>? Read(string name)
    {
        if (FileManager.LoadTextAsset(name)?.Text is not { } text)
            Log.Warning($"There is no story '{name}'.");
        else if (Json.TryRead(text, out List<EventNode>? nodes, out string problem))
            return nodes;
        else
            Log.Error($"The story '{name}' cannot be read: {problem}");
        return null;
    }

    private void AnswerByNumber()
    {
        for (int i = 0; i < 9; i++)
        {
            if (!Keys.WentDown(Key.Digit1 + i))
                continue;
            Keys.Answer(Key.Digit1 + i);
            NextTo(i);
        }
    }

    /// <summary>Closes what lies over the story, else asks whether to skip it. Lessons and known stories are skipped at once.</summary>
    private void StepBack()
    {
        if (IsClose)
            return;
        if (question.showing)
            question.OnNoCallback();
        else if (LogPanel.Object.Active)
            LogPanel.Close();
        else if (isLesson || isKnown)
            Skip();
        else
            question.Show(Caption.Get("Story_skipTitle"), Caption.Get("Story_skipAsk"), Skip, null);
    }

    private IEnumerator Open(EventNode? first)
    {
        if (!isCounted)
            eventRefCount++;
        (isCounted, IsClose, isGone, locking) = (true, false, false, true);
        StageHold.Take(this);
        this.Appear(OpeningTime);
        // The words begin when there is something behind them.
        if (first?.background is { Length: > 0 } place)
            ShowPlace(place);
        yield return Wait.RealSeconds(OpeningTime);
        Pointer.GoOn();
        locking = false;
        ReadNode();
    }

    /// <param name="quiet">The seconds after the end in which nothing behind the story can be pressed.</param>
    private IEnumerator Close(float quiet)
    {
        IsClose = true;
        this.FadeTo(0, ClosingTime).AtOwnPace();
        yield return Wait.RealSeconds(ClosingTime);
        isGone = true;
        yield return Wait.RealSeconds(quiet);
        Destroy();
    }

    /// <summary>Carries out commands up to the next line or choice.</summary>
    private void ReadNode()
    {
        answers.Hide();
        words.StepAside(false);
        foreach (EventNode node in walk.Read())
        {
            if (node.Waits)
                Speak(node);
            else if (Obey(node))
                return;
        }
        // Readers often press once more after the last line. Nothing behind the story must react to that. A lesson hides little of its
        // page, so that whoever has heard it knows what they press there next.
        if (walk.Current is null)
            StartRoutine("play", Close(isLesson ? 0 : HasteTime));
    }
}
