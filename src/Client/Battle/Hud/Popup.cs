using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Engine.World;

namespace Vellmarch.Client.Battle.Hud;

/// <summary>A speech bubble beside a unit's head.</summary>
public sealed class Popup : SpeechBubble
{
    private const float Aside = 46, Rises = 30, Edge = 12, Margins = 44, LeastWidth = 110, MostWidth = 226;

    /// <summary>How far below the top of the head the mouth is.</summary>
    private const float Chin = 16;

    /// <summary>The height of the bars at the top of a battle, which would hide the speaker's name.</summary>
    private const float TopBars = 80;

    /// <summary>How long one looks for the bubble, and then reads a character.</summary>
    private const float Noticing = 0.5f, Reading = 0.05f;

    private float age;

    private WorldAnchor? anchor;

    public Popup()
    {
        (Width, Pivot, Style, Solidity) = (MostWidth, Pivot.BottomLeft, Lettering.Body.At(16) with { LineHeight = 1.3f }, 0.72f);
    }

    /// <summary>Whether it has hung long enough for its words to be read.</summary>
    public bool IsRead => age > TimeToRead(Text);

    /// <summary>The real seconds in which words that appear in a battle can be read.</summary>
    public static float TimeToRead(string words) => Noticing + Reading * words.Length;

    /// <summary>The panels that can open above the bubble.</summary>
    public Func<IEnumerable<Widget?>> Above { get; set; } = static () => [];

    /// <summary>
    /// Called when the pointer moves over the bubble, since the player may want to see what it hides, and when it is covered itself.
    /// </summary>
    public Action? InTheWay { get; set; }

    /// <summary>Called in each frame, so that it can be hung elsewhere when something comes over it.</summary>
    public Action? Watched { get; set; }

    protected override void OnUpdate()
    {
        age += Clock.RealDelta;
        if ((Pointer.Movement != Vector2.Zero && WorldBox.Contains(Pointer.Position))
            || Above().Any(panel => panel.IsShown() && panel!.WorldBox.Overlaps(Taken)))
            InTheWay?.Invoke();
        Watched?.Invoke();
        // Places the name, counted from the corner next to the speaker, which may just have become the other one.
        base.OnUpdate();
    }

    /// <summary>The room that the bubble would take beside a head.</summary>
    /// <param name="head">Where the head appears in the interface.</param>
    /// <param name="lift">How much higher than usual it hangs.</param>
    public Box RoomBeside(Vector2 head, bool isLeft, float lift)
    {
        // At the edge of the window it moves in, and may come over something there.
        Vector2 corner = WorldAnchor.KeepInWindow(head + AsideOf(isLeft, lift), RoomOf(isLeft));
        return new(corner.X - (isLeft ? Width : 0), corner.Y, Width, FullHeight);
    }

    private Vector2 AsideOf(bool isLeft, float lift) => new(isLeft ? -Aside : Aside, lift + Rises - Height / 2);

    private Box RoomOf(bool isLeft) => new(isLeft ? -Width - Edge : 0, 0, Width + Edge, FullHeight + TopBars);

    /// <summary>Makes it as narrow as its words allow, since it hides a part of the field.</summary>
    public void FitToWords() =>
        Width = Math.Clamp(MathF.Ceiling(Pen.Measure(Text, Style).X) + Margins, LeastWidth, MostWidth);

    /// <param name="head">The height of the unit's head above its feet.</param>
    /// <param name="lift">How much higher than usual it hangs, to leave another one free.</param>
    public void Stand(SceneObject owner, float head, bool isLeft, float lift = 0)
    {
        (SpeakerIsRight, Pivot) = (isLeft, isLeft ? Pivot.BottomRight : Pivot.BottomLeft);
        Mouth = new Vector2(Aside, lift + Rises - Height / 2 + Chin);
        anchor?.Remove();
        Parts.Add(anchor = new WorldAnchor
        {
            Target = owner, Place = new Vector3(0, head, 0), Aside = AsideOf(isLeft, lift), Room = RoomOf(isLeft),
        });
    }
}
