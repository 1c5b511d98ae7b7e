using System.Numerics;
using Vellmarch.Client.Ui.Lists;
using Vellmarch.Client.Ui.Pages;

namespace Vellmarch.Client.Lobby.People;

/// <summary>A list of other players, two side by side.</summary>
public sealed class PlayerChooser : Chooser<PlayerInfo, PlayerCard>
{
    private const float Gap = 8;

    /// <param name="lineOf">What the list says about a player below the name.</param>
    /// <param name="canSearch">By their names, while the player writes.</param>
    public PlayerChooser(SheetFrame frame, Func<PlayerInfo, string> lineOf, bool canSearch = true) : base(
        frame, new(PlayerCard.CardWidth + Gap, PlayerCard.CardHeight + Gap, PerLine: 2), static press => new PlayerCard { Clicked = press },
        (card, player, isChosen) => card.Show(player, lineOf(player), isChosen))
    {
        (Name, NameOf, Position) = ("players", canSearch ? static player => player.Name : null, new Vector2(ListAndSheet.ListX, 0));
    }
}
