using Vellmarch.Client.Lobby.Units;

namespace Vellmarch.Client.Lobby.YardWindows;

/// <summary>A unit chosen in <see cref="TeamPanel"/>, in the yard.</summary>
public sealed class UnitDetailInfo : YardUnitPanel
{
    private JoinKey join = null!;
    private EnamelButton dismissButton = null!;

    public override string URL => "/unitdetailinfo/";

    public static void Open(ShownUnit who, IReadOnlyList<int> neighbours) => Open<UnitDetailInfo>(who, neighbours);

    protected override Widget[] MakeKeys() => [join = new JoinKey(), dismissButton = MakeDismissKey()];

    protected override void ShowKeys(ShownUnit who)
    {
        join.Show(who);
        dismissButton.Enabled = Purposes.Dismissal.IsListed(who);
    }
}
