using System.Numerics;

namespace Vellmarch.Engine;

/// <summary>
/// A thing in a scene: a name, a place, components and children. A new one is loose and asleep; it comes to life when it
/// is put under a parent or into a scene (<see cref="Spawn()"/>) and nothing above it is hidden.
/// </summary>
public sealed partial class SceneObject : EngineObject
{
    private readonly List<SceneObject> children = [];
    private SceneObject? parent;
    private Scene? scene;
    private bool active = true;

    public SceneObject(string name = "Object") => Name = name;

    public string Name { get; set; }

    /// <summary>Which cameras see it; children take over the layer of the parent that they are copied under.</summary>
    public int Layer { get; set; }

    /// <summary>Puts it and everything below it on a layer.</summary>
    public void SetLayer(int layer) => ForEachBelow(part => part.Layer = layer);

    /// <summary>Makes an empty object in the active scene.</summary>
    public static SceneObject Spawn(string name) => new SceneObject(name).Spawn();

    /// <summary>Puts a loose object into the active scene.</summary>
    public SceneObject Spawn()
    {
        Scenes.Active.Add(this);
        return this;
    }

    // ---- Shown and hidden

    /// <summary>Whether the object itself is shown. Setting it runs "created", "enabled" or "disabled" at once, inside the call.</summary>
    public bool Active
    {
        get => active;
        set
        {
            if (active == value || !IsAlive)
                return;
            active = value;
            Refresh();
        }
    }

    /// <summary>Whether it and everything above it is shown.</summary>
    public bool ActiveInScene { get; private set; }

    public void Show() => Active = true;

    public void Hide() => Active = false;

    /// <summary>Runs "created" on everything below, although it is hidden, so that it can be set up before it is shown.</summary>
    public void Wake()
    {
        ForEachBelow(part => part.Create());
    }

    // ---- The tree

    public IReadOnlyList<SceneObject> Children => children;

    public SceneObject? Parent
    {
        get => parent;
        set => SetParent(value, keepWorldPlace: false);
    }

    /// <summary>The scene whose object this is, or the objects kept across scenes; null while it is loose.</summary>
    public Scene? Scene => parent is null ? scene : parent.Scene;

    public void SetParent(SceneObject? next, bool keepWorldPlace)
    {
        if (next == parent || !IsAlive)
            return;
        if (next?.IsWithin(this) == true)
            throw new InvalidOperationException($"'{Name}' cannot be put below itself.");
        (Vector3 place, Quaternion turn) = keepWorldPlace ? (Position, Rotation) : default;
        Detach();
        parent = next;
        if (next != null)
            next.children.Add(this);
        else
            Scenes.Active.Add(this);
        TreeVersion++;
        MovedInTree();
        if (keepWorldPlace)
            (Position, Rotation) = (place, turn);
        Refresh();
    }

    /// <summary>Its index among the children of its parent; later ones are drawn above.</summary>
    public int Order
    {
        get => parent?.children.IndexOf(this) ?? 0;
        set
        {
            if (parent is null || Order == value)
                return;
            parent.children.Remove(this);
            parent.children.Insert(Math.Clamp(value, 0, parent.children.Count), this);
            TreeVersion++;
        }
    }

    /// <summary>Changes whenever any tree changes its shape, so that cached lists of shown objects can be renewed.</summary>
    public static int TreeVersion { get; internal set; }

    /// <summary>Destroys everything below it.</summary>
    public void DestroyChildren()
    {
        foreach (SceneObject child in children.ToArray())
            child.DestroyNow();
    }

    /// <summary>The direct child of that name, hidden or not.</summary>
    public SceneObject? Child(string name) => children.Find(child => child.Name == name);

    /// <summary>The first object of that name below this one, depth first, hidden or not.</summary>
    public SceneObject? FindBelow(string name)
    {
        foreach (SceneObject child in children)
        {
            if ((child.Name == name ? child : child.FindBelow(name)) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>The first shown object of that name in all loaded scenes.</summary>
    public static SceneObject? Find(string name) =>
        Scenes.AllRoots().Select(root => root.FindShown(name)).FirstOrDefault(found => found != null);

    /// <summary>Keeps a root object alive when other scenes are loaded.</summary>
    public void KeepAcrossScenes() => Scenes.Kept.Add(this);

    /// <summary>Whether it is another object or lies anywhere below it.</summary>
    public bool IsWithin(SceneObject? other)
    {
        for (SceneObject? part = other is null ? null : this; part != null; part = part.parent)
        {
            if (part == other)
                return true;
        }
        return false;
    }

    // ---- The end

    /// <summary>Destroys it. It counts as gone from now on; callbacks run at the end of the frame.</summary>
    public void Destroy()
    {
        if (!IsAlive)
            return;
        MarkDead();
        Loop.DestroyLater(this);
    }

    /// <summary>Destroys it after some seconds of game time.</summary>
    public void Destroy(float after) => Tween.After(this, "destroy", after, Destroy);

    /// <summary>Destroys it inside the call, so that its parent no longer lists it.</summary>
    public void DestroyNow()
    {
        MarkDead();
        Tear();
    }

    internal void EnterScene(Scene next)
    {
        Detach();
        parent = null;
        scene = next;
        TreeVersion++;
        Refresh();
    }

    internal void Tear()
    {
        if (torn)
            return;
        torn = true;
        Detach();
        TreeVersion++;
        TearBelow();
    }

    private bool torn;

    private void TearBelow()
    {
        torn = true;
        Sleep();
        foreach (SceneObject child in children.ToArray())
            child.TearBelow();
        foreach (Component component in components.ToArray())
            component.Tear();
        components.Clear();
        children.Clear();
        parent = null;
        scene = null;
    }

    private void MarkDead()
    {
        IsAlive = false;
        foreach (Component component in components)
            component.IsAlive = false;
        foreach (SceneObject child in children)
            child.MarkDead();
        if (parent != null)
            TreeVersion++;
    }

    private void Detach()
    {
        parent?.children.Remove(this);
        scene?.Remove(this);
        scene = null;
    }

    /// <summary>The first shown object of that name: this one, or one below it.</summary>
    public SceneObject? FindShown(string name)
    {
        if (!ActiveInScene)
            return null;
        return Name == name ? this : children.Select(child => child.FindShown(name)).FirstOrDefault(found => found != null);
    }

    /// <summary>Brings the life of everything below in line with what is shown now.</summary>
    private void Refresh()
    {
        bool shown = IsAlive && active && (parent is null ? scene != null : parent.ActiveInScene);
        if (shown == ActiveInScene)
            return;
        TreeVersion++;
        if (!shown)
        {
            Sleep();
            return;
        }
        // All are created before the first is enabled, so that they find each other.
        List<SceneObject> woken = [];
        Rise(woken);
        foreach (SceneObject part in woken)
            part.Create();
        foreach (SceneObject part in woken)
            part.EnableComponents();
    }

    private void Rise(List<SceneObject> woken)
    {
        ActiveInScene = true;
        woken.Add(this);
        foreach (SceneObject child in children)
        {
            if (child.active && child.IsAlive && !child.ActiveInScene)
                child.Rise(woken);
        }
    }

    private void Sleep()
    {
        if (!ActiveInScene)
            return;
        ActiveInScene = false;
        foreach (Component component in components.ToArray())
            component.Sleep();
        foreach (SceneObject child in children.ToArray())
            child.Sleep();
    }

    private void ForEachBelow(Action<SceneObject> action)
    {
        action(this);
        foreach (SceneObject child in children.ToArray())
            child.ForEachBelow(action);
    }
}
