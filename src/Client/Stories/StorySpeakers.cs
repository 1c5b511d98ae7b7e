namespace Vellmarch.Client.Stories;

/// <summary>
/// The two speakers beside the words of a story. The first one stands at the right; a speaker who returns keeps their side.
/// </summary>
public sealed class StorySpeakers : Widget
{
    private const float FaceWidth = 440, FaceHeight = 550, ComingTime = 0.45f, TurningTime = 0.15f, Aside = 125, SteppingTime = 0.3f;
    private const int Nobody = -1;

    private static readonly Color Listening = new(0.86f, 0.88f, 0.94f);

    private readonly float apart;
    private readonly Side FaceLeft, FaceRight;
    private Side? current;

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
        int person = UnitDataObject.IsMyMainUnit(faceID) ? 0 : faceID % EventNode.Moods;
        Side side = FaceRight.Person == person ? FaceRight : FaceLeft.Person == person ? FaceLeft : SpeaksRight ? FaceLeft : FaceRight;
        bool isNew = side.Person != person;
        Listen();
        current = side;
        side.Person = person;
        side.Face.Texture = UnitPhoto.Of(person == 0 ? 0 : faceID);
        side.Object.Order = 1;
        side.Face.Turn(Color.White, isNew ? 0 : TurningTime);
        if (isNew)
            side.Appear(ComingTime);
    }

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

    /// <summary>Moves the speaker out of their place.</summary>
    public void Shake(Vector2 way) => current?.Face.Position = way;

    private sealed class Side : Widget
    {
        public Side()
        {
            (Width, Height) = (FaceWidth, FaceHeight);
            Children.Add(Face);
        }

        public Picture Face { get; } = new() { Width = FaceWidth, Height = FaceHeight, Fit = PictureFit.Inside };

        public int Person { get; set; } = Nobody;

        public bool IsMirrored { set => Object.LocalScale = new Vector3(value ? -1 : 1, 1, 1); }
    }
}
