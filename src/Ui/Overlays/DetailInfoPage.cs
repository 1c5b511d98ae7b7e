namespace Vellmarch.Ui.Overlays;

/// <summary>
/// A slip of paper beside something that was pressed, with its name, how much of it the player has, and what it does. Any press, also
/// one on the slip, Escape, or a focus that moves on closes it.
/// </summary>
public sealed class DetailInfoPage : UIFramePage
{
    private const float PopTime = 0.15f, TextWidth = 300, Border = 22, Apart = 14;

    /// <summary>Its depth over pages, and over the result of a battle.</summary>
    private const int OwnDepth = -5, OverResults = 55;

    private PaperPanel window = null!;
    private Label nameLabel = null!, ownLabel = null!, infoLabel = null!;
    private SignRow signs = null!;
    private Widget? beside;
    private bool leavesWithPointer;

    public override string URL => "/detailinfo/";

    protected internal override float FadeOut => PopTime;

    [FixedName]
    public static bool IsOpening => UIFrameManager.GetPage<DetailInfoPage>().IsShown();

    /// <summary>Shows details of goods beside a widget, or closes them when they are already shown there.</summary>
    public static void Toggle(Widget beside, string type, int id)
    {
        if (UIFrameManager.GetPage<DetailInfoPage>() is { } page && page.IsShown() && page.beside == beside && !page.leavesWithPointer)
            page.Close();
        else
            Open(beside, GoodsDetails.InFull(type, id), whilePointedAt: false);
    }

    /// <summary>Shows any details beside a widget.</summary>
    /// <param name="whilePointedAt">Whether the slip closes as soon as the pointer leaves the widget.</param>
    public static void Open(Widget beside, GoodsDetails details, bool whilePointedAt)
    {
        if (UIFrameManager.GetOrAddPage<DetailInfoPage>() is not { } page)
            return;
        // The lobby is hidden during a battle, with everything below the router.
        bool isInLobby = UIFrameManager.ins!.IsRunning;
        (page.Parent, page.Depth) = isInLobby ? (UIFrameManager.ins.Object, OwnDepth) : (null, OverResults);
        page.leavesWithPointer = whilePointedAt;
        page.Show(beside, details);
    }

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        if (leavesWithPointer)
        {
            EscKeyDownHandler.UnregisterDoEscKeyDownGo(Object);
        }
        else
        {
            EscKeyDownHandler.RegisterDoEscKeyDownGo(Object);
            ButtonSFX.Open();
        }
        window.PopIn(PopTime);
    }

    protected override void OnDisabled()
    {
        EscKeyDownHandler.UnregisterDoEscKeyDownGo(Object);
        base.OnDisabled();
    }

    protected override void OnUpdate()
    {
        // A slip that comes by itself keeps nobody from what lies below it, nor do arrows pass over what is covered.
        window.Touchable = !leavesWithPointer && !KeyFocus.IsUsed;
        // What is carried away after a long press has to reach what lies below the slip.
        if ((leavesWithPointer && !KeyFocus.IsAt(beside!.Object)) || Pointer.Carried)
        {
            Close();
            return;
        }
        bool isElsewhere = Pointer.WentDown() ? Pointer.Over != beside
            : KeyFocus.Current is { } focus && !focus.Object.IsWithin(beside?.Object);
        if (isElsewhere || !beside.IsShown() || EscKeyDownHandler.CheckEscKeyDownAndOnlyGoDo(Object))
            Close();
    }

    protected override void Arrange()
    {
        if (beside.IsShown())
            LayOut();
    }

    protected override void Build()
    {
        OnTop = true;
        Children.Add(window = new PaperPanel
        {
            Name = "details", Width = TextWidth + 2 * Border,
            Children =
            {
                (nameLabel = new Label
                {
                    Name = "name", Style = Lettering.Heading.At(22), Width = TextWidth, Pivot = Pivot.TopLeft, Wraps = true,
                    Fit = TextFit.Grow,
                }),
                (ownLabel = new Label { Name = "own", Style = Lettering.Label, Width = TextWidth, Pivot = Pivot.TopLeft }),
                (signs = new SignRow { Name = "signs", Pivot = Pivot.TopLeft }),
                (infoLabel = new Label
                {
                    Name = "info", Style = Lettering.Body.At(16), Width = TextWidth, Pivot = Pivot.TopLeft, Wraps = true,
                    Fit = TextFit.Grow,
                }),
            },
        });
    }

    private void Show(Widget owner, GoodsDetails details)
    {
        beside = owner;
        (nameLabel.Text, ownLabel.Text, infoLabel.Text) = (details.Name, details.Own, details.Info);
        ownLabel.SetShown(details.Own != "");
        infoLabel.SetShown(details.Info != "");
        signs.Show(details.Signs);
        LayOut();
        UIFrameManager.GoURL(URL);
    }

    /// <summary>
    /// Makes the slip as high as its words need, and places it where the window has room: above a picture if it can, since the keys in its
    /// row and below it are often pressed next, and otherwise beside it.
    /// </summary>
    private void LayOut()
    {
        Widget[] lines = [.. new Widget[] { nameLabel, ownLabel, signs, infoLabel }.Where(static line => line.Object.Active)];
        window.Height = 2 * Border + lines.Sum(static line => line.Height) + (lines.Length - 1) * Measures.Gap;
        float y = window.Height / 2 - Border;
        foreach (Widget line in lines)
        {
            line.Position = new Vector2(-TextWidth / 2, y);
            y -= line.Height + Measures.Gap;
        }
        Box seen = Screen.Visible.Inset(Measures.Gap), at = beside!.WorldBox;
        float aside = at.Width / 2 + Apart + window.Width / 2, above = at.Height / 2 + Apart + window.Height / 2;
        Vector2 way = at.Width < TextWidth && at.Top + window.Height < Screen.Visible.Top ? new(0, above)
            : new(at.Center.X + aside + window.Width / 2 < seen.Right ? aside : -aside, 0);
        Vector2 spare = Vector2.Max(default, (seen.Size - window.Size) / 2);
        window.Position = Vector2.Clamp(at.Center + way, seen.Center - spare, seen.Center + spare);
    }
}
