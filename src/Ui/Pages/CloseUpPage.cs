namespace Vellmarch.Ui.Pages;

/// <summary>A page about one thing or one task. It covers the way to the other places and has their room as well.</summary>
public abstract class CloseUpPage : UIFramePage
{
    /// <summary>The frames of sheets right below the title, and of those with tabs above them.</summary>
    public static readonly SheetFrame Frame = new(132, 16), Tabbed = new(174, 16);

    /// <summary>The depth of all close-ups and of their tabs, so that the one opened last lies on top.</summary>
    public const int OwnDepth = 24;

    protected internal override bool CoversSections => true;

    protected internal override float FadeOut => 0.2f;

    protected PageHead Head { get; private set; } = null!;

    /// <summary>Puts the page that was opened last on top of the others.</summary>
    public override void OnOpen(string[] param)
    {
        Object.Order = int.MaxValue;
        base.OnOpen(param);
    }

    protected override void Build()
    {
        Depth = OwnDepth;
        Children.Add(MakeGround());
        Children.Add(Head = new PageHead
        {
            Name = "head", Back = GoBack, Position = new Vector2(-616, 256), Parts = { Anchor.Upright(top: 70) },
        });
        Parts.Add(new BackKey(GoBack) { OnlyUncovered = true });
    }

    /// <summary>Makes the ground behind the sheets.</summary>
    protected virtual Widget MakeGround() => new PlaceGround(this);
}
