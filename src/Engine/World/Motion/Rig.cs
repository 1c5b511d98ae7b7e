using System.Numerics;

namespace Vellmarch.Engine.World;

/// <summary>
/// The joints of a model in a scene. An <see cref="Animator"/> on the same object moves them; objects can hang on them, and
/// surfaces below the object bend with them.
/// </summary>
public sealed class Rig : Component
{
    private readonly List<(int Joint, SceneObject Thing)> anchors = [];
    private readonly Sway sway = new();
    private Matrix4x4[] places = [];
    private Matrix4x4 carried = Matrix4x4.Identity;
    private Skeleton? skeleton;
    private Pose? earlier;
    private SceneObject? seat;
    private int seatJoint = -1, solved = -1;

    /// <summary>Set it when the object is built; clips that play are tied to the new joints.</summary>
    public Skeleton? Skeleton
    {
        get => skeleton;
        set
        {
            skeleton = value;
            places = new Matrix4x4[value?.Count ?? 0];
            Pose = new Pose(places.Length);
            earlier = null;
            Object.Get<Animator>()?.Rigged();
            Refresh();
        }
    }

    /// <summary>What the joints do right now. Without an animator it can be set by hand; call <see cref="Refresh"/> then.</summary>
    public Pose Pose { get; private set; } = new(0);

    /// <summary>Where each joint is, in the object's own space.</summary>
    public ReadOnlySpan<Matrix4x4> Places
    {
        get
        {
            Solve();
            return places;
        }
    }

    /// <summary>Where the body's own space lies in that of the object: at its origin, unless something carries it.</summary>
    internal Matrix4x4 Carried
    {
        get
        {
            if (seatJoint < 0)
                return Matrix4x4.Identity;
            Solve();
            return carried;
        }
    }

    /// <summary>An object below this one that stays at a joint; null when there is no such joint.</summary>
    public SceneObject? Anchor(string joint)
    {
        int place = skeleton?.Find(joint) ?? -1;
        if (place < 0)
            return null;
        foreach ((int known, SceneObject thing) in anchors)
        {
            if (known == place && thing)
                return thing;
        }
        SceneObject anchor = new(joint) { Layer = Object.Layer, Parent = Object };
        anchors.Add((place, anchor));
        Solve();
        Put(anchor, places[place]);
        return anchor;
    }

    /// <summary>
    /// Lets another object carry the body: what rests at the joint comes to rest on the seat, as a rider's hips on a saddle.
    /// The object itself stays where it is. Null lets go.
    /// </summary>
    public void SitOn(SceneObject? place, string joint)
    {
        seat = place;
        seatJoint = place is null ? -1 : skeleton?.Find(joint) ?? -1;
        Refresh();
    }

    /// <summary>
    /// Where an anchor was in the world some seconds ago, as far as the running clip tells; null if none runs or it had not
    /// begun.
    /// </summary>
    internal Matrix4x4? PlaceAgo(SceneObject anchor, float seconds)
    {
        int index = anchors.FindIndex(known => known.Thing == anchor);
        if (index < 0 || skeleton is null || Object.Get<Animator>() is not { IsPlaying: true } animator)
            return null;
        earlier ??= new Pose(skeleton.Count);
        if (!animator.ApplyAgo(seconds, skeleton, earlier))
            return null;
        Span<Matrix4x4> then = stackalloc Matrix4x4[skeleton.Count];
        skeleton.Solve(earlier, then);
        return then[anchors[index].Joint] * Carried * Object.World;
    }

    /// <summary>Works the joints out anew although this frame's were known.</summary>
    public void Refresh() => solved = -1;

    /// <summary>Brings what hangs on the joints up to date.</summary>
    internal void Follow()
    {
        anchors.RemoveAll(static anchor => !anchor.Thing);
        if (anchors.Count == 0)
            return;
        Solve();
        foreach ((int joint, SceneObject thing) in anchors)
            Put(thing, places[joint]);
    }

    private void Solve()
    {
        if (solved == Clock.Frame || skeleton is null)
            return;
        bool again = solved >= 0 && Clock.Frame - solved == 1;
        solved = Clock.Frame;
        Object.Get<Animator>()?.Apply(skeleton, Pose);
        skeleton.Solve(Pose, places);
        carried = FindSeat();
        if (sway.Apply(skeleton, Pose, carried * Object.World, places, again ? Clock.Delta : 0))
            skeleton.Solve(Pose, places);
        if (seatJoint < 0)
            return;
        for (int i = 0; i < places.Length; i++)
            places[i] *= carried;
    }

    private Matrix4x4 FindSeat()
    {
        if (seatJoint < 0 || !seat)
            return Matrix4x4.Identity;
        // What carries it must have moved first, or the rider would always be one frame late.
        if (seat.GetAbove<Rig>() is { } other && other != this)
        {
            other.Object.Get<Animator>()?.Advance();
            other.Follow();
        }
        return Matrix4x4.Invert(Object.World, out Matrix4x4 back)
            ? Matrix4x4.CreateTranslation(-skeleton!.PlaceOf(seatJoint)) * seat.World * back
            : Matrix4x4.Identity;
    }

    private static void Put(SceneObject thing, in Matrix4x4 place)
    {
        Vector3 x = new(place.M11, place.M12, place.M13), y = new(place.M21, place.M22, place.M23),
            z = new(place.M31, place.M32, place.M33);
        Vector3 scale = new(x.Length(), y.Length(), z.Length());
        Quaternion turn = thing.LocalRotation;
        if (scale is { X: > 1e-6f, Y: > 1e-6f, Z: > 1e-6f })
        {
            (x, y, z) = (x / scale.X, y / scale.Y, z / scale.Z);
            turn = Quaternion.CreateFromRotationMatrix(new Matrix4x4(x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, 0, 0, 0, 1));
        }
        thing.SetLocalPlace(place.Translation, turn, scale);
    }
}
