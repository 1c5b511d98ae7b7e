namespace Vellmarch.Engine.Interface;

/// <summary>In which order a container lays out its children.</summary>
public enum Sorting
{
    AsAdded,

    /// <summary>By the text of their names, character by character.</summary>
    ByName,

    /// <summary>By where they lie now, from left to right.</summary>
    Across,

    /// <summary>By where they lie now, from top to bottom.</summary>
    Down,

    /// <summary>As its comparison says.</summary>
    Custom,
}

/// <summary>
/// Puts its children in their places, hidden and dying ones left out. It does so by itself before the next picture when
/// children came, went or changed their size, and at once when it is asked to.
/// </summary>
public abstract class Container : Widget, ILaidOut
{
    private readonly List<SceneObject> laidOut = [];
    private bool pending = true;

    public Sorting Sorting { get; set; }

    /// <summary>The order of the children when the sorting is a custom one; giving it makes it so.</summary>
    public Comparison<SceneObject>? Comparison
    {
        get;
        set
        {
            field = value;
            Sorting = value is null ? Sorting : Sorting.Custom;
        }
    }

    /// <summary>Also keeps places for hidden children.</summary>
    public bool CountsHidden { get; set; }

    /// <summary>Whether it lays out by itself when something has changed.</summary>
    public bool IsAutomatic { get; set; } = true;

    /// <summary>Called after each layout.</summary>
    public Action? Repositioned { get; set; }

    public override Box Box => Content;

    public override float Width
    {
        get => Content.Width;
        set => base.Width = value;
    }

    public override float Height
    {
        get => Content.Height;
        set => base.Height = value;
    }

    /// <summary>The room that the children took at the last layout.</summary>
    protected Box Content { get; set; }

    public void AddChild(SceneObject child)
    {
        child.Parent = Object;
        RepositionSoon();
    }

    /// <summary>The children that have a place, in their order.</summary>
    public List<SceneObject> GetChildList()
    {
        List<SceneObject> list = [];
        foreach (SceneObject child in Object.Children)
        {
            if (child.IsAlive && (CountsHidden || child.Active))
                list.Add(child);
        }
        Comparison<SceneObject>? order = Sorting switch
        {
            Sorting.ByName => static (a, b) => string.CompareOrdinal(a.Name, b.Name),
            Sorting.Across => static (a, b) => a.LocalPosition.X.CompareTo(b.LocalPosition.X),
            Sorting.Down => static (a, b) => b.LocalPosition.Y.CompareTo(a.LocalPosition.Y),
            Sorting.Custom => Comparison,
            _ => null,
        };
        return order is null ? list : [.. list.Order(Comparer<SceneObject>.Create(order))];
    }

    /// <summary>Lays out now.</summary>
    public void Reposition()
    {
        pending = false;
        List<SceneObject> children = GetChildList();
        laidOut.Clear();
        laidOut.AddRange(children);
        Place(children);
        Repositioned?.Invoke();
    }

    /// <summary>Lays out before the next picture, however often it is called.</summary>
    public void RepositionSoon() => pending = true;

    protected abstract void Place(List<SceneObject> children);

    /// <summary>Whether the children take another room than at the last layout.</summary>
    protected virtual bool HasOtherSizes() => false;

    protected override void OnEnabled() => Layouts.Add(this);

    protected override void OnDisabled() => Layouts.Remove(this);

    (int Kind, int Level) ILaidOut.Turn => (0, -Layouts.LevelOf(Object));

    void ILaidOut.Settle(bool changed)
    {
        if (pending || changed && IsAutomatic && (HasOtherChildren() || HasOtherSizes()))
            Reposition();
    }

    private bool HasOtherChildren()
    {
        int known = 0;
        foreach (SceneObject child in Object.Children)
        {
            if (!child.IsAlive || !CountsHidden && !child.Active)
                continue;
            // Sorted ones are only counted and looked up, since their order is not that of the tree.
            if (known >= laidOut.Count || (Sorting == Sorting.AsAdded ? laidOut[known] != child : !laidOut.Contains(child)))
                return true;
            known++;
        }
        return known != laidOut.Count;
    }
}
