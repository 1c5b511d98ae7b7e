using Vellmarch.Client.Lobby.People;

namespace Vellmarch.Client.Lobby.YardWindows;

/// <summary>A window of the yard with a list of other players.</summary>
public abstract class PlayerWindow : LobbyPanel
{
    private const float KeyRoom = 60, KeyLine = 38;

    private static readonly SheetFrame Frame = new(110, 90);

    protected PlayerChooser Players { get; private set; } = null!;

    /// <summary>The text below a player's name.</summary>
    protected abstract string LineOf(PlayerInfo player);

    protected abstract void Choose(PlayerInfo player);

    protected override Panel BuildWindow()
    {
        Players = new PlayerChooser(Frame, LineOf) { Position = Vector2.Zero, Pressed = Choose };
        Players.Head.Offer(order: false, filter: false);
        Players.Head.Width -= KeyRoom;
        Players.Head.Position -= new Vector2(KeyRoom / 2, 0);
        Players.Children.Add(new RoundButton
        {
            Name = "close", Icon = "CloseThick", Position = new Vector2(Players.Width / 2 - KeyLine, 0), Clicked = Cancel,
            Parts = { Anchor.Upright(top: Frame.Top + 12) },
        });
        return Players;
    }
}
