using System.Numerics;
using Vellmarch.Client.Lobby;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Ui.Pages;

/// <summary>A place of the lobby that fills the window: its title with the way home above it, and the way to the other places below.</summary>
public abstract class SectionPage : UIFramePage
{
    private const string HomeURL = "/homepage/", PlacesURL = "/bottomicon/";

    public sealed override string positionURL => URL;

    /// <summary>The way out of the section.</summary>
    public ButtonController BackButton { get; private set; } = null!;

    protected abstract string TitleCaption { get; }

    public override void OnOpen(string[] param)
    {
        BaseLobbyMode.CloseHomePage();
        UIFrameManager.GoURL(PlacesURL);
        base.OnOpen(param);
    }

    public override void OnClose()
    {
        UIFrameManager.CloseURL(PlacesURL);
        base.OnClose();
    }

    protected override void Build()
    {
        Depth = 10;
        Children.Add(new Backdrop());
        BackButton = new ButtonController { goURL = HomeURL, location = this, useBackKey = true };
        Children.Add(new PageHead { Name = "head", Caption = TitleCaption, Back = BackButton.OnIconClick, Position = new Vector2(-616, 256), Parts = { BackButton } });
    }
}
