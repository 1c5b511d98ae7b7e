namespace Vellmarch.Client.Lobby.Home;

/// <summary>Opens a page of the web. Hidden while the world's tables have no address for it.</summary>
public sealed class WebButton : RoundButton
{
    /// <param name="key">The key of the address in the table WebDomain.</param>
    public WebButton(string key)
    {
        Clicked = () => HomePage.OpenAddress(HomePage.AddressOf(key));
        this.SetShown(HomePage.AddressOf(key) != "");
    }
}
