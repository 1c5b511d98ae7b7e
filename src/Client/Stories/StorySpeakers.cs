namespace Vellmarch.Client.Stories;

/// <summary>
/// The two speakers beside the words of a story, who stand where it is placed. Everybody keeps their side, and whoever has only asked in
/// between makes room.
/// </summary>
public sealed class StorySpeakers : Widget
{
    private const float FaceWidth = 500, FaceHeight = 440, ComingTime = 0.3f, TurningTime = 0.15f, Aside = 125, SteppingTime = 0.3f;
    private const float LeavingTime = 0.18f, LeavingWay = 60, ComingWay = 40, MoodTime = 0.12f, Hop = 6;
    private const int Nobody = -1;

    private static readonly Color Listening = new(0.86f, 0.88f, 0.94f);

    private readonly float apart;
    private readonly Side FaceLeft, FaceRight;
    private Side? current;

    /// <summary>Whether each person stands at the right.</summary>
    private Dictionary<int, bool> places = [];

    /// <param name="apart">The distance of each speaker from the middle.</param>
    public StorySpeakers(float apart)
    {
        this.apart = apart;
        Children.Add(
        [
            FaceLeft = new Side { Name = "left", Position = new Vector2(-apart, 0), IsMirrored = true },
            FaceRight = new Side { Name = "right", Position = new Vector2(apart, 0) },
        ]);
    }

    /// <summary>Whether the speaker stands at the right.</summary>
    public bool SpeaksRight => current == FaceRight;

    public bool AreTwo => FaceLeft.Person != Nobody && FaceRight.Person != Nobody;

    /// <summary>Moves both away from the middle, to make room for answers between them, or back to their places.</summary>
    public void StepAside(bool isAside)
    {
        float place = apart + (isAside ? Aside : 0);
        FaceLeft.MoveTo(-place, 0, SteppingTime).AtOwnPace();
        FaceRight.MoveTo(place, 0, SteppingTime).AtOwnPace();
    }

    /// <param name="faceID">The speaker: below 2000 the player, else a unit; its higher digits tell the mood.</param>
    public void Speak(int faceID)
    {
        int person = StoryCast.PersonOf(faceID);
        Side side = places.GetValueOrDefault(person) ? FaceRight : FaceLeft;
        bool isNew = side.Person != person;
        Texture? photo = UnitPhoto.Of(person == 0 ? 0 : faceID);
        Listen();
        current = side;
        if (isNew)
            side.Leave();
        else if (side.Face.Texture != photo)
            side.ChangeMood();
        side.Person = person;
        side.Face.Texture = photo;
        side.Object.Order = 1;
        side.Face.Turn(Color.White, isNew ? 0 : TurningTime);
        if (isNew)
            side.Come();
    }

    /// <summary>Gives each person of a story a side, if possible the one that they had in the story before it.</summary>
    public void Cast(IEnumerable<EventNode> story, IEnumerable<EventNode> before) => places = StoryCast.Place(story, before);

    /// <summary>Shows both as listeners.</summary>
    public void Listen()
    {
        foreach (Side side in (Side[])[FaceLeft, FaceRight])
            side.Face.Turn(Listening, TurningTime);
    }

    /// <summary>Removes both speakers.</summary>
    public void Clear()
    {
        foreach (Side side in (Side[])[FaceLeft, FaceRight])
        {
            side.Person = Nobody;
            side.Face.Texture = null;
        }
        current = null;
    }

    /// <summary>Moves the speaker out of their place, but never up, where their picture would end in the air.</summary>
    public void Shake(Vector2 way) => current?.Face.Position = way with { Y = -MathF.Abs(way.Y) };

    private sealed class Side : Widget
    {
        public Side()
        {
            (Width, Height) = (FaceWidth, FaceHeight);
            Children.Add(Face);
        }

        public Picture Face { get; } = MakeFace();

        public int Person { get; set; } = Nobody;

        /// <summary>Lets the speaker slide in from outside.</summary>
        public void Come()
        {
            Face.Appear(ComingTime);
            Face.Position = new Vector2(ComingWay, 0);
            Face.MoveTo(0, 0, ComingTime).With(Ease.OutCubic).AtOwnPace();
        }

        /// <summary>Lets the speaker slide out, while another one takes the place.</summary>
        public void Leave()
        {
            if (Face.Texture is null)
                return;
            Picture former = Copy();
            former.Turn(Listening, 0);
            former.MoveTo(LeavingWay, 0, LeavingTime).AtOwnPace();
            former.FadeTo(0, LeavingTime).Then(former.Destroy).AtOwnPace();
        }

        /// <summary>Blends the former face into the next one, with a small hop.</summary>
        public void ChangeMood()
        {
            Picture former = Copy();
            former.FadeTo(0, MoodTime).Then(former.Destroy).AtOwnPace();
            Face.Position = Vector2.Zero;
            Face.MoveTo(0, Hop, MoodTime).With(Ease.OutSine).AtOwnPace().Returns = true;
        }

        private Picture Copy()
        {
            Picture copy = MakeFace();
            (copy.Name, copy.Texture) = ("former", Face.Texture);
            Children.Add(copy);
            return copy;
        }

        private static Picture MakeFace() =>
            new() { Width = FaceWidth, Height = FaceHeight, Fit = PictureFit.Inside, Pivot = Pivot.Bottom };

        public bool IsMirrored { set => Object.LocalScale = new Vector3(value ? -1 : 1, 1, 1); }
    }
}
