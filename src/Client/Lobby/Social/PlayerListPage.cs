using System.Numerics;
using Vellmarch.Client.Lobby.People;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Data;

namespace Vellmarch.Client.Lobby.Social;

/// <summary>A tab that lists players and tells about the chosen one beside the list.</summary>
public abstract class PlayerListPage : UIFramePage
{
    /// <summary>The middle of the keys above the sheet, counted from the upper edge of the window.</summary>
    private const float KeyLine = 110;

    private PlayerSheet sheet = null!;

    public override string positionURL => SnsPage.Address;

    protected PlayerChooser Players { get; private set; } = null!;

    /// <summary>Whether names are looked for in the list itself.</summary>
    protected virtual bool CanSearch => true;

    public void Show(IReadOnlyList<PlayerInfo> players)
    {
        Players.Records = players;
        Players.Choose(players.Take(1));
    }

    protected override void Build()
    {
        Depth = 12;
        Children.Add(Players = new PlayerChooser(SectionPage.Frame, LineOf, CanSearch) { Changed = () => sheet.Show(Players.Current) });
        Children.Add(sheet = new PlayerSheet(SectionPage.Frame));
        Children.Add(new Widget { Name = "keys", Size = Vector2.Zero, Parts = { Anchor.Upright(top: KeyLine) }, Children = { MakeKeys() } });
    }

    /// <summary>What can be done with the whole list, for the room above the sheet.</summary>
    protected abstract IEnumerable<Widget> MakeKeys();

    private static string LineOf(PlayerInfo player) =>
        player.Title is { Length: > 0 } title ? title : player.Profile.guildName is { Length: > 0 } guild ? guild : Caption.Get("Social_with", player.Leader.GetLocalName());
}
