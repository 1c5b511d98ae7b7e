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
    private readonly Opening opening;
    private int face = -1;

    /// <param name="shade">What darkens the page.</param>
    /// <param name="press">Called with the button that the player has pressed through the lesson; null where there is none.</param>
    public LessonWords(Shade shade, Action skip, Action<Button?> press)
    {
        this.shade = shade;
        Size = Vector2.Zero;
        Children.Add(
        [
            opening = new Opening { Name = "opening" },
            pointer = new TutorialAnchor { Name = "pointer", HasArrow = false },
            tail = new Sprite { Name = "tail", Width = TailSize, Height = TailSize, Color = Palette.Marigold },
            strip = new LessonStrip { Name = "words", Skipped = skip },
        ]);
        opening.Clicked = () => press(opening.Target);
        Clear();
    }

    public override bool IsWritten => strip.IsWritten;

    public override bool ShowsMore { set => strip.ShowsMore = value && IsWritten; }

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
        opening.Hide();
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
        opening.Over = pointer.go;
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

    /// <summary>Lies over what the words are about and takes the presses that are meant for it. Enter presses it, too.</summary>
    private sealed class Opening : Button
    {
        /// <summary>What lies below it; null for nothing.</summary>
        public Widget? Over
        {
            private get;
            set
            {
                field = value;
                this.SetShown(value is not null);
                if (value is not null)
                    (Size, Position) = (value.WorldBox.Size, value.WorldBox.Center);
            }
        }

        /// <summary>The button that a press means: the whole thing, or the part of a row or a list that lies under the pointer.</summary>
        public Button? Target => Over is Button whole ? CanPress(whole) ? whole : null
            : Over?.Object.GetAllBelow<Button>().LastOrDefault(static part => CanPress(part) && part.IsHitAt(Pointer.Position));

        protected override bool LeadsOn => Over is Button whole && CanPress(whole);

        private static bool CanPress(Button button) => button is { Enabled: true, IsRunning: true };
    }
}
