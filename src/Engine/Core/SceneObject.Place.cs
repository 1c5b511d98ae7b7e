using System.Numerics;

namespace Vellmarch.Engine;

/// <summary>
/// Where an object is. The world is left-handed: x to the right, y up, z away from the viewer; the front of a model is
/// +z. World values are worked out when they are read.
/// </summary>
public sealed partial class SceneObject
{
    private Vector3 localPosition;
    private Quaternion localRotation = Quaternion.Identity;
    private Vector3 localScale = Vector3.One;
    private Matrix4x4 world = Matrix4x4.Identity;
    private Quaternion worldRotation = Quaternion.Identity;
    private bool placeKnown;

    /// <summary>Changes whenever the object is moved, directly or by something above it.</summary>
    public int PlaceVersion { get; private set; }

    public Vector3 LocalPosition
    {
        get => localPosition;
        set
        {
            if (localPosition == value)
                return;
            localPosition = value;
            MovedInTree();
        }
    }

    public Quaternion LocalRotation
    {
        get => localRotation;
        set
        {
            if (localRotation == value)
                return;
            localRotation = value;
            MovedInTree();
        }
    }

    public Vector3 LocalScale
    {
        get => localScale;
        set
        {
            if (localScale == value)
                return;
            localScale = value;
            MovedInTree();
        }
    }

    /// <summary>Sets all three at once, for what moves every frame.</summary>
    public void SetLocalPlace(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        if (localPosition == position && localRotation == rotation && localScale == scale)
            return;
        (localPosition, localRotation, localScale) = (position, rotation, scale);
        MovedInTree();
    }

    public Vector3 Position
    {
        get => World.Translation;
        set => LocalPosition = parent is null ? value : parent.ToLocal(value);
    }

    public Quaternion Rotation
    {
        get
        {
            Know();
            return worldRotation;
        }
        set => LocalRotation = parent is null ? value : Quaternion.Inverse(parent.Rotation) * value;
    }

    /// <summary>Turns in degrees, each from 0 to 360: about z first, then x, then y.</summary>
    public Vector3 EulerAngles
    {
        get => Angles.ToDegrees(Rotation);
        set => Rotation = Angles.FromDegrees(value);
    }

    public Vector3 LocalEulerAngles
    {
        get => Angles.ToDegrees(localRotation);
        set => LocalRotation = Angles.FromDegrees(value);
    }

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);

    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    /// <summary>From the object's own space to the world's; rows are multiplied from the left.</summary>
    public Matrix4x4 World
    {
        get
        {
            Know();
            return world;
        }
    }

    public Vector3 ToWorld(Vector3 point) => Vector3.Transform(point, World);

    public Vector3 ToLocal(Vector3 point) =>
        Matrix4x4.Invert(World, out Matrix4x4 inverse) ? Vector3.Transform(point, inverse) : Vector3.Zero;

    /// <summary>Turns its front towards a point.</summary>
    public void LookAt(Vector3 point) => Rotation = Angles.Facing(point - Position);

    /// <summary>Moves it back to the parent's origin, unturned and at full size.</summary>
    public void ResetPlace()
    {
        LocalPosition = Vector3.Zero;
        LocalRotation = Quaternion.Identity;
        LocalScale = Vector3.One;
    }

    private void Know()
    {
        if (placeKnown)
            return;
        placeKnown = true;
        Matrix4x4 local = Matrix4x4.CreateScale(localScale)
            * Matrix4x4.CreateFromQuaternion(localRotation)
            * Matrix4x4.CreateTranslation(localPosition);
        world = parent is null ? local : local * parent.World;
        worldRotation = parent is null ? localRotation : parent.Rotation * localRotation;
    }

    private void MovedInTree()
    {
        PlaceVersion++;
        // Children of an object with an outdated place are outdated already, but their version still has to change.
        placeKnown = false;
        foreach (SceneObject child in children)
            child.MovedInTree();
    }
}
