namespace Vellmarch.Client.Web;

/// <summary>Opens a page of the web. Hidden while there is no address for it.</summary>
public sealed class OpenWebButton : RoundButton
{
    public OpenWebButton() => Clicked = () => WebViewPage.OpenActivityDetail(ForPlayer(url));

    /// <summary>The key of the address in the table WebDomain.</summary>
    public string Key
    {
        init => url = AddressOf(value);
    }

    public string url
    {
        get;
        set
        {
            field = value;
            this.SetShown(value != "");
        }
    } = "";

    /// <summary>The address of a page by its key in the table WebDomain; "" when the world has none.</summary>
    public static string AddressOf(string key) => ClientData.Tables.webAnnoURLs?.GetValueOrDefault(key) ?? "";

    /// <summary>Adds the player's id to an address that asks for it with "?uid=".</summary>
    public static string ForPlayer(string url) =>
        url.Contains("?uid=", StringComparison.Ordinal) ? url + ClientData.instance.userData?.UID : url;
}
