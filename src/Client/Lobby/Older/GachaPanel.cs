namespace Vellmarch.Client.Lobby.Older;

/// <summary>The base of the windows for bells, with only a key to close it. For the older lobby.</summary>
public abstract class GachaPanel : LobbyPanel
{
    /// <summary>The layer of the window: the new unit is shown in front of it.</summary>
    private const int BehindReveals = -30;

    protected const float Inside = 724, WindowHeight = 600;

    protected override Panel BuildWindow()
    {
        Depth = BehindReveals;
        return new PaperPanel
        {
            Name = "window", Width = Inside + 70, Height = WindowHeight,
            Children =
            {
                new Label
                {
                    Name = "title", Caption = "Bells_title", Style = Lettering.Heading.At(30), Pivot = Pivot.Left,
                    Position = new Vector2(-Inside / 2, WindowHeight / 2 - 46),
                },
                new RoundButton
                {
                    Name = "close", Icon = "CloseThick", Enamel = Enamel.Paper,
                    Position = new Vector2(Inside / 2 - 16, WindowHeight / 2 - 46), Clicked = Cancel,
                },
            },
        };
    }
}
