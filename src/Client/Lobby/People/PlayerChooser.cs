namespace Vellmarch.Client.Lobby.People;

/// <summary>A list of other players, two side by side.</summary>
public sealed class PlayerChooser : Chooser<PlayerInfo, PlayerCard>
{
    private const float Gap = 8;

    /// <param name="lineOf">The text below a player's name.</param>
    /// <param name="canSearch">Whether players can be searched by name.</param>
    public PlayerChooser(SheetFrame frame, Func<PlayerInfo, string> lineOf, bool canSearch = true) : base(
        frame, new(PlayerCard.CardWidth + Gap, PlayerCard.CardHeight + Gap, PerLine: 2), static press => new PlayerCard { Clicked = press },
        (card, player, isChosen) => card.Show(player, lineOf(player), isChosen))
    {
        (Name, NameOf, Position) = ("players", canSearch ? static player => player.Name : null, new Vector2(ListAndSheet.ListX, 0));
        IsSame = static (one, other) => one.UID == other.UID;
    }
}
