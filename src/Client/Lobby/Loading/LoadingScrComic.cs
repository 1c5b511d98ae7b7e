namespace Vellmarch.Client.Lobby.Loading;

/// <summary>Shows one of the downloaded loading pictures; none while there are none.</summary>
public sealed class LoadingScrComic : Picture
{
    /// <summary>The picture that came with the game.</summary>
    public const string defaultComicName = "UI/defaultComic.jpg";

    public LoadingScrComic() => Fit = PictureFit.Cover;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        ClientData.Tables.loadScrCache.GetCachedImg(this);
    }
}
