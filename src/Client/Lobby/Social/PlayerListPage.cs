using Vellmarch.Client.Lobby.People;

namespace Vellmarch.Client.Lobby.Social;

/// <summary>A tab with a list of players, and details of the chosen one beside it.</summary>
public abstract class PlayerListPage : UIFramePage
{
    /// <summary>The vertical middle of the keys above the sheet, counted from the upper edge of the window.</summary>
    private const float KeyLine = 110;

    private PlayerSheet sheet = null!;

    public override string positionURL => SnsPage.Address;

    protected PlayerChooser Players { get; private set; } = null!;

    /// <summary>Whether the list can be searched by name.</summary>
    protected virtual bool CanSearch => true;

    protected override void Build()
    {
        Depth = 12;
        Children.Add(Players = new PlayerChooser(SectionPage.Frame, LineOf, CanSearch) { Changed = () => sheet.Show(Players.Current) });
        Children.Add(sheet = new PlayerSheet(SectionPage.Frame) { Changed = Meet });
        Children.Add(new Widget
        {
            Name = "keys", Size = Vector2.Zero,
            Parts = { Anchor.Upright(top: KeyLine) },
            Children = { MakeKeys() },
        });
        sheet.Show(null);
    }

    /// <summary>The keys for the whole list, above the sheet.</summary>
    protected abstract IEnumerable<Widget> MakeKeys();

    /// <summary>Called when the friendship with the chosen player may have begun or ended.</summary>
    protected abstract void Meet();

    /// <summary>Shows another list, or another order, from its start.</summary>
    protected void FromStart(Action list)
    {
        Players.List.ScrollTo(0);
        list();
    }

    /// <summary>Lists players, and keeps the chosen one and the place.</summary>
    protected void Show(IReadOnlyList<PlayerInfo> players) => Players.Renew(players);

    private static string LineOf(PlayerInfo player) => player.Title is { Length: > 0 } title ? title
        : player.Profile.guildName is { Length: > 0 } guild ? guild : Caption.GetClusterName(player.Leader.Kind?.GetCluster() ?? 0);
}
