namespace Vellmarch.Client.Stories.Lessons;

/// <summary>
/// The words of a lesson about a page. They stand beside the widget that they are about, which alone stays bright; others stand at the
/// foot, where they hide none of the page.
/// </summary>
public sealed class LessonWords : StoryWords
{
    private const float Room = 4, Away = 30, Edge = 8, TailSize = 110, TailDepth = 8;

    private readonly Shade shade;
    private readonly LessonStrip strip;
    private readonly TutorialAnchor pointer;
    private readonly Sprite tail;
    private int face = -1;

    /// <param name="shade">What darkens the page.</param>
    public LessonWords(Shade shade, Action skip)
    {
        this.shade = shade;
        Size = Vector2.Zero;
        Children.Add(
        [
            pointer = new TutorialAnchor { Name = "pointer", HasArrow = false },
            tail = new Sprite { Name = "tail", Width = TailSize, Height = TailSize, Color = Palette.Marigold },
            strip = new LessonStrip { Name = "words", Skipped = skip },
        ]);
        Clear();
    }

    public override bool IsWritten => strip.IsWritten;

    public override bool ShowsMore { set => strip.ShowsMore = value && IsWritten; }

    /// <summary>
    /// What the words are about, or the part of it under the pointer: a tab of a row, a card of a list. Keys always read on, so that nobody
    /// presses anything by reading.
    /// </summary>
    public override Button? Meant => Pointer.WentUp() && Touched is { Enabled: true, IsRunning: true } meant ? meant : null;

    /// <summary>Nothing where the words themselves lie, and no card of a list that has been moved out of sight.</summary>
    private Button? Touched => strip.WorldBox.Contains(Pointer.Position) || shade.Spared?.Contains(Pointer.Position) != true ? null
        : pointer.go?.Object.GetAllBelow<Button>().LastOrDefault(static part => part.IsHitAt(Pointer.Position));

    public override void Say(string speaker, string message, int faceID, string about)
    {
        strip.Show();
        strip.Say(speaker, message);
        if (faceID >= 0 && faceID != face)
            strip.Face.Texture = UnitPhoto.Of(face = faceID);
        pointer.FollowButtonID = about;
        Dock();
    }

    public override void Finish() => strip.Finish();

    public override void ClearText() => strip.Clear();

    public override void Clear()
    {
        face = -1;
        pointer.FollowButtonID = "";
        strip.Clear();
        strip.Hide();
        tail.Hide();
        shade.Spared = null;
    }

    protected override void OnUpdate() => Dock();

    /// <summary>
    /// Moves the words to the side of the widget where there is room: above it if possible. What a key at the foot is about stands above
    /// it, so there the words go to its left.
    /// </summary>
    private void Dock()
    {
        Box seen = Screen.Visible.Inset(Edge);
        Vector2 half = strip.Size / 2;
        tail.SetShown(pointer.go is not null);
        shade.Spared = pointer.go?.WorldBox.Inset(-Room);
        if (pointer.go?.WorldBox is not { } thing)
        {
            strip.Position = new Vector2(0, seen.Bottom + half.Y);
            return;
        }
        (Vector2 Way, string Sign, float Free) left = (new(-1, 0), "icon.MenuRight", thing.Left - seen.Left - strip.Width);
        (Vector2 Way, string Sign, float Free)[] sides =
        [
            (new(0, 1), "icon.MenuDown", seen.Top - thing.Top - strip.Height),
            (new(0, -1), "icon.MenuUp", thing.Bottom - seen.Bottom - strip.Height),
            left,
            (new(1, 0), "icon.MenuLeft", seen.Right - thing.Right - strip.Width),
        ];
        if (thing.Center.Y < seen.Bottom + seen.Height / 3)
            sides = [left, .. sides];
        int best = Array.FindIndex(sides, static side => side.Free >= Away);
        (Vector2 way, string sign, _) = sides[best >= 0 ? best : 0];
        Vector2 place = thing.Center + way * (thing.Size / 2 + half + new Vector2(Away));
        strip.Position = Vector2.Clamp(place, new Vector2(seen.Left, seen.Bottom) + half, new Vector2(seen.Right, seen.Top) - half);
        tail.SpriteName = sign;
        // The tail grows out of the strip, as near to the widget's middle as the strip reaches.
        Vector2 reach = half - new Vector2(TailSize / 2);
        Vector2 near = Vector2.Clamp(thing.Center, strip.Position - reach, strip.Position + reach);
        Vector2 edge = strip.Position - way * (half + new Vector2(TailDepth));
        tail.Position = way.X == 0 ? edge with { X = near.X } : edge with { Y = near.Y };
    }
}
