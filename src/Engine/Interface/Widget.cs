using System.Numerics;
using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Engine.Interface.Text;

namespace Vellmarch.Engine.Interface;

/// <summary>
/// Something with a size that lies in the interface. By itself it shows nothing, but it can be touched, and lists count it
/// as content. A widget that is switched off is not drawn.
/// </summary>
/// <remarks>
/// Widgets in the same panel are drawn by their <see cref="Depth"/>, then in the order of the layout, parents below their
/// children. Nothing of this needs a window.
/// </remarks>
public class Widget : Component
{
    // ---- Place and size

    /// <summary>Where its pivot lies, counted from the object above it.</summary>
    public Vector2 Position
    {
        get => new(Object.LocalPosition.X, Object.LocalPosition.Y);
        set => Object.LocalPosition = new Vector3(value, Object.LocalPosition.Z);
    }

    /// <summary>The size of it and all below it, both ways alike; see <see cref="SceneObject.LocalScale"/> for others.</summary>
    public float Scale
    {
        get => Object.LocalScale.X;
        set => Object.LocalScale = new Vector3(value, value, 1);
    }

    /// <summary>Degrees counter-clockwise.</summary>
    public float Turn
    {
        get => Object.LocalEulerAngles.Z;
        set => Object.LocalEulerAngles = new Vector3(0, 0, value);
    }

    public virtual float Width { get; set => Resize(ref field, value); } = 100;

    public virtual float Height { get; set => Resize(ref field, value); } = 100;

    public Vector2 Size
    {
        get => new(Width, Height);
        set => (Width, Height) = (value.X, value.Y);
    }

    public Pivot Pivot { get; set => Resize(ref field, value); } = Pivot.Center;

    /// <summary>Its area, counted from its own position.</summary>
    public virtual Box Box => Pivot.BoxOf(Width, Height);

    /// <summary>Where a point of its area lies in the interface.</summary>
    public Vector2 PlaceOf(Pivot point)
    {
        Box box = Box;
        Vector2 share = point.Share();
        return ToInterface(new Vector2(box.Left + share.X * box.Width, box.Bottom + share.Y * box.Height));
    }

    /// <summary>The smallest upright box around its area in the interface.</summary>
    public Box WorldBox
    {
        get
        {
            Vector2 a = PlaceOf(Pivot.BottomLeft), b = PlaceOf(Pivot.TopLeft), c = PlaceOf(Pivot.TopRight), d = PlaceOf(Pivot.BottomRight);
            return Box.Between(Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d)), Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d)));
        }
    }

    /// <summary>A point counted from the widget's position, as one of the interface.</summary>
    public Vector2 ToInterface(Vector2 point)
    {
        Vector3 place = Object.ToWorld(new Vector3(point, 0));
        return new Vector2(place.X, place.Y);
    }

    /// <summary>A point of the interface, counted from the widget's position; nowhere while it is pressed flat by its scale.</summary>
    public Vector2 ToLocal(Vector2 point)
    {
        Matrix4x4 world = Object.World;
        float area = world.M11 * world.M22 - world.M12 * world.M21;
        if (MathF.Abs(area) < 1e-9f)
            return new Vector2(float.NaN);
        Vector2 way = point - new Vector2(world.M41, world.M42);
        return new Vector2(way.X * world.M22 - way.Y * world.M21, way.Y * world.M11 - way.X * world.M12) / area;
    }

    // ---- Look

    /// <summary>The colour that it is drawn with; it does not reach what lies below.</summary>
    public virtual Color Color { get; set => Change(ref field, value); } = Color.White;

    /// <summary>How solid it and everything below it is, from 0 to 1.</summary>
    public float Alpha { get; set => field = Math.Clamp(value, 0, 1); } = 1;

    /// <summary>How bright it and everything below it is, from 0 to 1: for what cannot be used at the moment.</summary>
    public float Brightness { get; set => field = Math.Clamp(value, 0, 1); } = 1;

    /// <summary>Moves it in front of (or behind) the others in its panel, whatever the order of the layout.</summary>
    public int Depth
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            SceneObject.TreeVersion++;
        }
    }

    /// <summary>The nearest panel above it; null outside of any.</summary>
    public Panel? Panel => Parent?.GetAbove<Panel>();

    // ---- Touch

    /// <summary>Whether the pointer can hit it. What can be hit keeps touches from whatever lies behind.</summary>
    public bool Touchable { get; set; }

    /// <summary>Where it can be hit, counted from its own position; its whole area unless another is given.</summary>
    public Box? HitArea { get; set; }

    /// <summary>Where it is touched, as a point of the interface.</summary>
    public Vector2 TouchPoint => ToInterface((HitArea ?? Box).Center);

    /// <summary>Whether a point of the interface lies in the area that can be hit.</summary>
    public virtual bool IsHitAt(Vector2 point) => (HitArea ?? OwnHitArea).Contains(ToLocal(point));

    private protected virtual Box OwnHitArea => Box;

    private protected override void OnSwitched()
    {
        Arrange();
        Repaint();
    }

    /// <summary>The letters for which its parts were put in their places; they change their size with the window.</summary>
    private int arrangedFor = Reading.Version;

    /// <summary>Widgets that were hidden while the window changed follow when they are shown.</summary>
    private protected override void BeforeEnabled()
    {
        if (arrangedFor != Reading.Version)
            FollowLetters();
    }

    private void FollowLetters()
    {
        arrangedFor = Reading.Version;
        Guarded.Call("A widget could not follow the size of the window", Arrange);
    }

    // ---- Drawing

    /// <summary>Whether there is anything to see; most widgets vanish when they are switched off.</summary>
    protected internal virtual bool IsDrawn => IsRunning;

    /// <summary>Whether nothing shines through its area.</summary>
    protected internal virtual bool IsSolid => false;

    /// <summary>Draws it around the origin, which is its position. Called again after <see cref="Repaint"/>.</summary>
    protected internal virtual void Paint(Pen pen)
    {
    }

    /// <summary>Has it painted anew before the next picture.</summary>
    public void Repaint() => PaintedIn = 0;

    /// <summary>What it drew when it was last painted.</summary>
    internal List<Quad>? Quads { get; set; }

    /// <summary>Which generation of pictures its quads show; 0 when it has changed since.</summary>
    internal int PaintedIn { get; set; }

    /// <summary>Pixels per unit in which it was painted, and in which it is shown now.</summary>
    internal float Density { get; set; }

    internal float ShownDensity { get; set; }

    internal double RestsSince { get; set; }

    /// <summary>Changes whenever any widget changes its size, so that layouts can be renewed.</summary>
    internal static int SizeVersion { get; private set; }

    /// <summary>Has all that depends on the size of letters worked out and painted again.</summary>
    internal static void ForgetSizes()
    {
        SizeVersion++;
        Pictures.Clear();
        // The inner ones first: the outer ones go by their sizes.
        foreach (Widget widget in Scenes.AllRoots().SelectMany(static root => root.GetAllBelow<Widget>()).Reverse().ToArray())
            widget.FollowLetters();
    }

    /// <summary>Sets a value on which the widget's size depends.</summary>
    protected bool Resize<T>(ref T field, T value)
    {
        if (!Change(ref field, value))
            return false;
        SizeVersion++;
        ForgetSize();
        Arrange();
        return true;
    }

    /// <summary>Forgets everything that was worked out from the size.</summary>
    private protected virtual void ForgetSize()
    {
    }

    /// <summary>
    /// Puts the widget's own parts in their places; called when its size or its state has changed, and when letters change with the window.
    /// </summary>
    protected virtual void Arrange()
    {
    }

    /// <summary>Sets a value that can be seen; one that stays the same costs nothing.</summary>
    protected bool Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return false;
        field = value;
        Repaint();
        return true;
    }
}
