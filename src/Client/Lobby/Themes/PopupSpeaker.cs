using Vellmarch.Engine.World;
using Vellmarch.Session.Storage;
using Vellmarch.Shared;

namespace Vellmarch.Client.Lobby.Themes;

/// <summary>
/// Makes a unit in the lobby speak now and then, and whenever the player clicks on it. The first click brings its greeting.
/// </summary>
public class PopupSpeaker : Component, IClicked
{
    private const float FadeTime = 1, AnswerTime = 0.2f, BubbleWidth = 250, MostAside = 90, Gap = 8;

    /// <summary>The width of a figure, seen from the front, as a part of its height.</summary>
    private const float Breadth = 0.5f;

    /// <summary>How much more words disturb that are cut off or cover a key or a banner, compared with words on a figure.</summary>
    private const float WeightOfPanels = 8;

    /// <summary>The same for words on a face, which takes the upper half of a figure.</summary>
    private const float WeightOfFaces = 4;

    /// <summary>How much wider than high a bubble's tail may be. It ends beside the face then, and does not cross it.</summary>
    private const float FlattestTail = 3;

    private static readonly Vector3 Mouth = new(0, 1, 0);
    private static readonly Vector3 Crown = new(0, 1.25f, 0), SignTop = new(0, 0.3f, 0);

    /// <summary>
    /// The possible positions of a speech bubble, the best first. All are near the mouth: words that hang high above somebody seem to come
    /// from the house behind.
    /// </summary>
    private static readonly Vector2[] Places =
    [
        new(38, 34), new(-38, 34), new(38, 58), new(-38, 58), new(56, -40), new(-56, -40), new(56, -88), new(-56, -88),
    ];

    private BaseDialogObject? DialogData;
    private int lastGossip = -1;
    private bool hasGreeted;

    /// <summary>The lines of a unit.</summary>
    private sealed class BaseDialogObject
    {
        public List<string>? gossip { get; set; }
    }

    public int UnitID { get; init; } = -1;

    /// <summary>The name over its words; "" for somebody whose name can be seen anyway.</summary>
    protected virtual string Speaker => Caption.GetUnitName(UnitID);

    /// <summary>Called when the player clicks on the unit.</summary>
    public Action<PopupSpeaker>? Asked { get; set; }

    /// <summary>The file with its lines; "" for none.</summary>
    protected virtual string Dialog => ClientData.GetUnitData(UnitID) is { CV_Dialog: > 0 and int number } ? $"BaseDialog/{number}" : "";

    /// <summary>The seconds for which words can be read, and those of silence afterwards.</summary>
    protected virtual (float Shown, float Silent) Times => (10, 15);

    void IClicked.OnClick() => Asked?.Invoke(this);

    /// <summary>Shows one of the unit's lines, and ends when another unit may speak.</summary>
    /// <param name="layer">The parent of the speech bubbles.</param>
    /// <param name="taken">The areas that the words must not cover.</param>
    /// <param name="wasAsked">Whether the player has clicked on the unit; the bubble then appears faster.</param>
    public IEnumerator Speak(Panel layer, IEnumerable<Box> taken, bool wasAsked = false)
    {
        string words = wasAsked && !hasGreeted ? GreetingSpeaker.GetGreetingMsg(UnitID) : "";
        hasGreeted |= wasAsked;
        if (words == "")
            words = NextGossip();
        if (words == "")
            yield break;
        yield return Show(words, layer, taken, wasAsked ? AnswerTime : FadeTime);
        yield return Wait.Seconds(Times.Silent);
    }

    protected override void OnStarted()
    {
        if (Dialog != "")
            DialogData = Json.TryRead(FileManager.LoadText(Dialog), out BaseDialogObject? read) ? read : null;
    }

    /// <summary>One of the lines, never the same twice in a row; "" when there are none.</summary>
    private string NextGossip()
    {
        if (DialogData?.gossip is not { Count: > 0 } lines)
            return "";
        int line = Random.Shared.Next(lines.Count);
        if (line == lastGossip)
            line = (line + 1) % lines.Count;
        lastGossip = line;
        return lines[line].Replace("<name>", ClientData.instance.AvatarData?.name ?? "<name>", StringComparison.Ordinal);
    }

    private IEnumerator Show(string text, Panel layer, IEnumerable<Box> taken, float fadeIn)
    {
        SpeechBubble bubble = new() { Name = "gossip", Speaker = Speaker, Text = text, Width = BubbleWidth, Alpha = 0 };
        layer.Children.Add(bubble);
        Screen.Resized += HangAgain;
        try
        {
            Hang(bubble, taken);
            bubble.FadeTo(1, fadeIn).With(Ease.OutCubic);
            yield return Wait.Seconds(Times.Shown);
            if (bubble)
                yield return bubble.FadeTo(0, FadeTime).With(Ease.OutCubic);
        }
        finally
        {
            // Also runs when a click on another unit has interrupted this one.
            Screen.Resized -= HangAgain;
            bubble.Destroy();
        }
        // The areas to leave free have their new places with the next picture.
        void HangAgain() => Tween.After(bubble, "place", 0.1f, () => Hang(bubble, taken));
    }

    /// <summary>Places a bubble where it covers neither other bubbles nor units, nor other areas.</summary>
    private void Hang(SpeechBubble bubble, IEnumerable<Box> others)
    {
        if (Camera.All.FirstOrDefault(static camera => camera.Target is null) is not { } camera)
            return;
        Box seen = Screen.Visible.TakeBottom(Screen.Visible.Height - Measures.TopBarHeight).Inset(Gap);
        LobbySceneRoot? theme = Object.GetAbove<LobbySceneRoot>();
        Box[] people =
        [
            .. (bubble.Parent?.GetAllBelow<SpeechBubble>() ?? []).Where(other => other != bubble).Select(static other => other.Taken),
            .. (theme?.unitSpots ?? []).SelectMany(static spot => spot.Children).Select(FigureBox),
        ];
        Box[] signs = [.. (theme?.Signs ?? []).Select(SignBox)];
        Vector2 mouth = WorldAnchor.ToInterface(camera, Object.Position + Mouth);
        Vector2 place = Places.MinBy(place => Hidden(WordsAt(place)));
        // What still reaches under the panels at the left, or out of the window there, moves in.
        Box best = WordsAt(place);
        place = others.Where(other => Overlap(best, other) > 0).Select(other => other.Right - best.Left).Append(seen.Left - best.Left)
            .Where(static hidden => hidden is > 0 and < MostAside).Select(hidden => place + new Vector2(hidden + Gap, 0))
            .Prepend(place).MinBy(place => Hidden(WordsAt(place)));
        bubble.SpeakerIsRight = place.X < 0;
        bubble.Mouth = new Vector2(MathF.Min(MathF.Abs(place.X), FlattestTail * place.Y), place.Y);
        bubble.Pivot = place.X < 0 ? Pivot.BottomRight : Pivot.BottomLeft;
        WorldAnchor anchor = bubble.Object.Get<WorldAnchor>() ?? bubble.Object.Add<WorldAnchor>();
        (anchor.Target, anchor.Place, anchor.Aside) = (Object, Mouth, place);

        Box WordsAt(Vector2 place) => new(
            mouth.X + place.X - (place.X < 0 ? bubble.Width : 0), mouth.Y + place.Y, bubble.Width, bubble.FullHeight);

        float Hidden(Box words) => people.Sum(other =>
                Overlap(words, other) + WeightOfFaces * Overlap(words, other.TakeTop(other.Height / 2)))
            + WeightOfFaces * signs.Sum(sign => Overlap(words, sign))
            + WeightOfPanels * (words.Width * words.Height - Overlap(words, seen) + others.Sum(other => Overlap(words, other)));

        Box FigureBox(SceneObject figure)
        {
            Vector2 foot = WorldAnchor.ToInterface(camera, figure.Position), top = WorldAnchor.ToInterface(camera, figure.Position + Crown);
            float height = top.Y - foot.Y;
            return new Box(foot.X - Breadth * height / 2, foot.Y, Breadth * height, height);
        }

        Box SignBox(Vector3 sign)
        {
            Vector2 middle = WorldAnchor.ToInterface(camera, sign);
            float half = WorldAnchor.ToInterface(camera, sign + SignTop).Y - middle.Y;
            return Box.At(middle, 3 * half, 2 * half);
        }

        static float Overlap(Box a, Box b) =>
            Math.Max(0, Math.Min(a.Right, b.Right) - Math.Max(a.Left, b.Left)) * Math.Max(
                0, Math.Min(a.Top, b.Top) - Math.Max(a.Bottom, b.Bottom));
    }
}
