using Vellmarch.Client.Castles;

namespace Vellmarch.Client.Lobby.Guilds;

/// <summary>The entrance to the castle war between guilds: its time and the player's teams.</summary>
public sealed partial class KnightsGVGPage : UIFramePage
{
    public override string URL => "/knightsgvg/";

    public override string positionURL => KnightsTabPage.Address;

    /// <param name="time">The time until it begins or ends, as text.</param>
    /// <param name="isOpen">Whether the war is running.</param>
    public void Setup(IReadOnlyList<IReadOnlyList<int>> ownTeams, string time, bool isOpen)
    {
        banner.Show(CastleField.Plan);
        for (int i = 0; i < teams.Length; i++)
            teams[i].Show(ownTeams[i], left: 0, whole: 1);
        (when.Caption, when.Value) = (isOpen ? "War_closes" : "War_opens", time);
        start.Enabled = isOpen;
    }
}
