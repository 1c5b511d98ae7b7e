namespace Vellmarch.Ui.Pages;

/// <summary>
/// A place of the lobby that fills the window: its title with the way home above it, and the way to the other places below.
/// </summary>
public abstract class SectionPage : UIFramePage
{
    private const string HomeURL = "/homepage/", PlacesURL = "/bottomicon/";

    /// <summary>Where the sheets of a section begin and end, counted from the edges of the window.</summary>
    public const float SheetTop = 161, SheetFoot = 109;

    public static readonly SheetFrame Frame = new(SheetTop, SheetFoot);

    /// <summary>The height of a sheet in a window of the usual shape. Higher windows stretch it.</summary>
    public const float SheetHeight = Screen.LayoutHeight - SheetTop - SheetFoot;

    public sealed override string positionURL => URL;

    protected internal override float FadeOut => 0.2f;

    /// <summary>The button that leaves the section.</summary>
    public ButtonController BackButton { get; private set; } = null!;

    /// <summary>The refusal which tells that the page no longer fits the player. It then opens anew.</summary>
    protected internal virtual string? OutdatedBy => null;

    protected abstract string TitleCaption { get; }

    protected PageHead Head { get; private set; } = null!;

    public override void OnOpen(string[] param)
    {
        UIFrameManager.CloseURL(HomeURL);
        UIFrameManager.GoURL(PlacesURL);
        base.OnOpen(param);
    }

    public override void CatchUp() => UIFrameManager.GoURL(PlacesURL);

    public override void OnClose()
    {
        // Pages also close others that are not open. Only the open section may close the way to the other places.
        if (isOK)
            UIFrameManager.CloseURL(PlacesURL);
        base.OnClose();
    }

    /// <summary>Groups widgets at the upper end of a sheet. Positions count from the middle of a sheet of the usual height.</summary>
    public static Widget AtTop(params ReadOnlySpan<Widget> parts) => Frame.AtTop(parts);

    /// <summary>Groups widgets at the lower end of a sheet. Positions count from the middle of a sheet of the usual height.</summary>
    public static Widget AtFoot(params ReadOnlySpan<Widget> parts) => Frame.AtFoot(parts);

    protected override void Build()
    {
        Depth = 10;
        Children.Add(new PlaceGround(this));
        BackButton = new ButtonController { goURL = HomeURL, location = this, useBackKey = true };
        Children.Add(Head = new PageHead
        {
            Name = "head", Caption = TitleCaption, Back = BackButton.OnIconClick, Position = new Vector2(-616, 256),
            Parts = { BackButton, Anchor.Upright(top: 70) },
        });
    }
}
