using System.Numerics;
using SkiaSharp;
using Vellmarch.Art.Darkroom;
using Vellmarch.Art.World.Creatures;
using Vellmarch.Art.World.Creatures.Habits;
using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.Painting;
using Vellmarch.Art.World.People;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Studio;

/// <summary>
/// The pictures by which the game shows all units: large ones with moods for stories, small ones for cards. They are made from the
/// models themselves, so that card and battlefield show the same person.
/// </summary>
public static class Portraits
{
    /// <summary>Moods that stories can ask for, in the order of their numbers.</summary>
    public static readonly Mood[] Moods = [Mood.Calm, Mood.Joy, Mood.Sad, Mood.Grim, Mood.Wonder];

    // Pictures higher than 600 pixels would be shown twice as wide as they are.
    private const int LargeSize = 600, Widest = 1000, SmallHigh = 264, SmallWide = 216;

    /// <summary>Poles longer than this, in cells, are held further up in large pictures.</summary>
    private const float Pole = 0.7f;

    /// <summary>From the knees of a grown-up to a little over the hair, in cells.</summary>
    private const float Knees = 0.23f, Crown = 1.21f;

    /// <summary>Mounts show their side, and their riders look round at the viewer.</summary>
    private const float MountedTurn = 32;

    /// <summary>
    /// People from the knees up, whole from side to side: those with capes, wings or long ears have wider pictures. Children stay a little
    /// smaller than grown-ups.
    /// </summary>
    public static SKBitmap[] Large(Look look, params Mood[] moods)
    {
        Statue statue = Sit(look, isLarge: true);
        float size = 1 + 0.6f * (look.Height - 1), seat = look.Mount is null
            ? 0 : statue[Bone.Hips].Y - statue.Figure.Anatomy[Bone.Hips].Y * look.Height;
        float low = Knees * size + seat - (look.Mount is null ? 0 : 0.14f), high = MathF.Max(Crown * size + seat, TopOf(statue) + 0.03f);
        LowerPoles(statue, high - 0.03f);
        Frame frame = new((low + high) / 2, high - low, LargeSize, LargeSize) { Fade = 16, Aside = -0.02f };
        return PortraitStudio.Take(
            statue, Widen(statue, look.Mount is null ? frame : frame with { Heading = 180 - MountedTurn, Tilt = 8 }), 3, moods);
    }

    /// <summary>Spears, staffs and oars slide through the hand until their tips are in the picture.</summary>
    private static void LowerPoles(Statue statue, float top)
    {
        for (int i = 0; i < statue.Figure.Parts.Length; i++)
        {
            if (statue.Figure.Parts[i].Name is not (Figure.WeaponR or Figure.WeaponL) || statue.Solids[i].Vertices.Count == 0)
                continue;
            Vector3 tip = statue.Solids[i].Vertices.MaxBy(static vertex => vertex.Position.Y).Position;
            Vector3 way = tip - statue.Solids[i].Vertices.MinBy(static vertex => vertex.Position.Y).Position;
            if (tip.Y > top && way.Y > Pole)
                statue.Solids[i].Move(way * ((top - tip.Y) / way.Y));
        }
    }

    /// <summary>Makes a picture as wide as what is seen in it.</summary>
    private static Frame Widen(Statue statue, Frame frame)
    {
        Sight sight = frame.Sight;
        float reach = statue.Solids.SelectMany(static solid => solid.Vertices).Select(vertex => sight.Seen(vertex.Position))
            .Where(seen => MathF.Abs(seen.Y) < frame.High / 2).Max(static seen => MathF.Abs(seen.X));
        int width = (int)MathF.Ceiling(2 * reach / frame.High * frame.Height) + 2 * frame.Fade;
        return frame with { Width = Math.Clamp(width, frame.Width, Widest) };
    }

    /// <summary>Where hair and hats end; poles may go on.</summary>
    private static float TopOf(Statue statue) => statue.Figure.Parts.Select((part, i) => part.Name is Figure.WeaponR or Figure.WeaponL ? 0
        : statue.Solids[i].Vertices.Select(static vertex => vertex.Position.Y).DefaultIfEmpty().Max()).Max();

    public static SKBitmap[] Large(Creature creature, params Mood[] moods)
    {
        Statue statue = Sit(creature);
        return PortraitStudio.Take(statue, Fit(statue, 156, 12, 0.8f, creature.Raised), 3, moods);
    }

    /// <summary>Head and shoulders. All faces are about equally large.</summary>
    public static SKBitmap Small(Look look)
    {
        Statue statue = Sit(look, isLarge: false);
        float size = look.Make().Anatomy.Size(Bone.Root) * look.Make().Anatomy.Size(Bone.Head), high = 0.80f * size;
        return PortraitStudio.Take(statue, new Frame(statue[Bone.Head].Y + 0.145f * size, high, SmallWide,
            SmallHigh) { Aside = -0.01f * high }, 3, Mood.Calm)[0];
    }

    public static SKBitmap Small(Creature creature)
    {
        Statue statue = Sit(creature);
        Frame frame = Fit(statue, 156, 12, 0.3f) with { Width = SmallWide, Height = SmallHigh, Fade = 0 };
        return PortraitStudio.Take(statue, frame with { High = frame.High * 0.92f }, 3, Mood.Calm)[0];
    }

    /// <summary>The player's figure, which others only match when 580 of its 800 units are shown: long hair needs the room.</summary>
    public static IEnumerable<(string Name, SKBitmap Picture)> LargeAvatar(bool isWoman) =>
        new AvatarLayers(isWoman, new Frame((Knees + Crown) / 2, (Crown - Knees) * 800 / 580, 1176, 1200) { Fade = 40 }, 2).Take();

    public static IEnumerable<(string Name, SKBitmap Picture)> SmallAvatar(bool isWoman) =>
        new AvatarLayers(isWoman, new Frame(0.67f + 0.145f, 0.80f, SmallWide, SmallHigh), 3).Take();

    /// <summary>A thing that fills its picture.</summary>
    public static SKBitmap Thing(Solid thing, int size)
    {
        Figure figure = new(thing.Tie(Bone.Root), new Anatomy());
        Vector3 low = new(float.MaxValue), high = new(float.MinValue);
        foreach (MeshVertex vertex in thing.Vertices)
            (low, high) = (Vector3.Min(low, vertex.Position), Vector3.Max(high, vertex.Position));
        float shown = MathF.Max(high.X - low.X, high.Y - low.Y) * 1.12f;
        Frame frame = new((low.Y + high.Y) / 2, shown, size, size) { Aside = -(low.X + high.X) / 2, Tilt = 0 };
        return PortraitStudio.Take(new Statue(figure, new Pose(figure.Anatomy.Skeleton.Count)), frame, 3, Mood.Calm)[0];
    }

    private static Statue Sit(Look look, bool isLarge)
    {
        Figure figure = look.Make();
        Pose pose = new(figure.Anatomy.Skeleton.Count);
        bool rides = isLarge && look.Mount is not null;
        Stance stance = Guards.Portrait(look.Bearing), seat = Guards.Of(Bearing.Rider);
        if (rides)
        {
            stance = stance with
            {
                Hips = seat.Hips, HipsTurn = seat.HipsTurn, FootR = seat.FootR, FootL = seat.FootL, ToeR = seat.ToeR, ToeL = seat.ToeL,
                ChestTurn = new(0, -MountedTurn * 0.4f, 0), HeadTurn = new(2, -MountedTurn * 0.8f, 4),
            };
        }
        StanceSolver.Solve(stance, figure.Anatomy, pose);
        Statue statue = new(figure, pose);
        return rides ? statue.On(Hold(look.Mount!.Value)) : statue;
    }

    private static Statue Sit(Creature creature)
    {
        Figure figure = creature.Make();
        return new Statue(figure, Stand(figure, creature.Habit));
    }

    /// <summary>Mounts bow for the picture, so that their riders are seen.</summary>
    private static Statue Hold(Mount mount)
    {
        Figure figure = Stable.Make(mount);
        Pose pose = Stand(figure, Stable.HabitOf(mount));
        pose.At(Bone.Neck).Turn = Angles.FromDegrees(mount == Mount.Bustard ? 30 : 46, 20, 0);
        pose.At(Bone.Head).Turn = Angles.FromDegrees(-24, 10, 0);
        return new Statue(figure, pose);
    }

    private static Pose Stand(Figure figure, Habit habit)
    {
        // A moment at which wings are spread and feet are on the ground.
        const float Moment = 0.16f;
        Pose pose = new(figure.Anatomy.Skeleton.Count);
        HabitBook.For(habit)["Idle"].Apply(Moment, figure.Anatomy, pose);
        return pose;
    }

    /// <summary>Shows the whole being, standing at the lower edge.</summary>
    /// <param name="least">How much it shows from top to bottom at least, in cells.</param>
    /// <param name="raised">How high above that edge it stands instead, in cells.</param>
    private static Frame Fit(Statue statue, float heading, float tilt, float least, float raised = 0)
    {
        Sight sight = new(Vector3.Zero, heading, tilt, 1);
        Vector3 low = new(float.MaxValue), high = new(float.MinValue);
        foreach (MeshVertex vertex in statue.Solids.SelectMany(static solid => solid.Vertices))
        {
            if (vertex.Position.Y < -0.02f)
                continue;
            Vector3 at = sight.Seen(vertex.Position);
            (low, high) = (Vector3.Min(low, at), Vector3.Max(high, at));
        }
        float shown = MathF.Max(least, MathF.Max(high.Y - low.Y, high.X - low.X) * 1.06f);
        return new Frame((low.Y - raised + shown * 0.48f) / MathF.Cos(Angles.Radians(tilt)), shown, LargeSize, LargeSize)
        {
            Heading = heading, Tilt = tilt, Aside = (low.X + high.X) / 2, Fade = 16,
        };
    }
}
