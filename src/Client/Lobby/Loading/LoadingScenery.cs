namespace Vellmarch.Client.Lobby.Loading;

/// <summary>The picture that fills the window while the game loads. Its lower edge is dark, so that text on it can be read.</summary>
public sealed class LoadingScenery : Widget
{
    public LoadingScenery()
    {
        Parts.Add(Anchor.Fill());
        Children.Add(
        [
            new Backdrop { SpriteName = "scene.morning" },
            new LoadingScrComic { Parts = { Anchor.Fill() } },
            new Sprite
            {
                SpriteName = "fade.up", Color = Palette.Night, Alpha = 0.85f, Height = 210,
                Parts = { new Anchor { Left = new Edge(0), Right = new Edge(1), Bottom = new Edge(0) } },
            },
        ]);
    }
}
