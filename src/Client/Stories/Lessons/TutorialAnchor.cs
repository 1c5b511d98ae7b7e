namespace Vellmarch.Client.Stories.Lessons;

/// <summary>Points at a button wherever it is, and follows it when it moves. Without a button it is invisible.</summary>
public sealed class TutorialAnchor : Widget
{
    private const float Room = 7, ArrowSize = 54, Swing = 7, SwingTime = 0.9f, LookAgainAfter = 0.25f;

    private readonly Sprite ring = new() { Name = "ring", SpriteName = "focus" };
    private readonly Sprite arrow = new() { Name = "arrow", Width = ArrowSize, Height = ArrowSize, Color = Palette.Marigold };
    private float looked;

    public TutorialAnchor()
    {
        Size = Vector2.Zero;
        Children.Add([ring, arrow]);
        Follow();
    }

    /// <summary>The name of the button; empty for none.</summary>
    public string FollowButtonID
    {
        get;
        set
        {
            field = value;
            Follow();
        }
    } = "";

    /// <summary>Whether an arrow points at the button, beside the ring around it.</summary>
    public bool HasArrow { get; init; } = true;

    /// <summary>The widget that it points at.</summary>
    public Widget? go { get; private set; }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Follow();
    }

    protected override void OnUpdate()
    {
        looked += Clock.RealDelta;
        if (go is { IsRunning: true } || looked > LookAgainAfter)
            Follow();
    }

    /// <summary>Finds a button by its name. Pages stay shown below others, so the one that was opened last comes first.</summary>
    private static SceneObject? Find(string name) =>
        UIFrameManager.OpenPages.Reverse().Select(page => page.Object.FindShown(name)).FirstOrDefault(static found => found is not null)
        ?? SceneObject.Find(name);

    private void Follow()
    {
        if (go is not { IsRunning: true } || go.Name != FollowButtonID)
            go = FollowButtonID == "" ? null : Find(FollowButtonID)?.Get<Widget>();
        looked = 0;
        ring.SetShown(go is not null);
        arrow.SetShown(go is not null && HasArrow);
        if (go is null)
            return;
        Box area = go.WorldBox.Inset(-Room);
        Object.Position = new Vector3(area.Center, Object.Position.Z);
        ring.Size = area.Size;
        // The arrow stands above the button, or below one at the upper edge.
        bool isBelow = area.Top + ArrowSize + 2 * Swing > Screen.Visible.Top;
        float away = (area.Height + ArrowSize) / 2 + Swing * (1 + (float)Math.Sin(Clock.RealTime / SwingTime * Math.Tau));
        arrow.SpriteName = isBelow ? "icon.ArrowUpBold" : "icon.ArrowDownBold";
        arrow.Position = new Vector2(0, isBelow ? -away : away);
    }
}
