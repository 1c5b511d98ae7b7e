namespace Vellmarch.Engine.Interface;

/// <summary>
/// Puts its children in their places, hidden and dying ones left out. It does so by itself before the next picture when
/// children came, went or changed their size, and at once when it is asked to.
/// </summary>
public abstract class Container : Widget, ILaidOut
{
    private readonly List<SceneObject> laidOut = [];
    private bool pending = true;

    /// <summary>The order of the children; null for that in which they were added.</summary>
    public Comparison<SceneObject>? Comparison { get; set; }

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
            if (child.IsAlive && child.Active)
                list.Add(child);
        }
        return Comparison is null ? list : [.. list.Order(Comparer<SceneObject>.Create(Comparison))];
    }

    /// <summary>Lays out now.</summary>
    public void Reposition()
    {
        pending = false;
        List<SceneObject> children = GetChildList();
        laidOut.Clear();
        laidOut.AddRange(children);
        Place(children);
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
        if (pending || changed && (HasOtherChildren() || HasOtherSizes()))
            Reposition();
    }

    private bool HasOtherChildren()
    {
        int known = 0;
        foreach (SceneObject child in Object.Children)
        {
            if (!child.IsAlive || !child.Active)
                continue;
            // Sorted ones are only counted and looked up, since their order is not that of the tree.
            if (known >= laidOut.Count || (Comparison is null ? laidOut[known] != child : !laidOut.Contains(child)))
                return true;
            known++;
        }
        return known != laidOut.Count;
    }
}
