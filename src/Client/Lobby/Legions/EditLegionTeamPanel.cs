using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Legions;

/// <summary>A legion: its leader and adviser, its other units, its troops and their formation.</summary>
public sealed partial class EditLegionTeamPanel : Widget
{
    public const int Legions = 4;

    private const int Leader = 0, Adviser = 1, FirstMember = 2, Members = 6;

    public EditLegionTeamPanel() => Build();

    /// <summary>Called when the player wants to change the troops of a legion.</summary>
    public Action<int>? Placing { get; init; }

    public void Setup(int index)
    {
        if (ClientData.instance.userData is not { } account)
            return;
        List<int> team = account.GetLegionTeamList(index) ?? [];
        CorpsOfLegionData? legion = account.GetCorpsOfLegion(index);
        legions.Current = index;
        leader.Show(At(Leader));
        adviser.Show(At(Adviser));
        for (int i = 0; i < Members; i++)
            memberUnitsCards[i].Show(At(FirstMember + i));
        corpsBuffStatusPanel.Setup(index);
        powerLabel.Text = Written(account.GetHPOfCorpsOfLegion(index, isMaxHP: true));
        corpsCountLabel.Value = Caption.Get("Legion_ofMost", $"{legion?.corps?.Count ?? 0}", $"{TroopFaces.Most}");
        corpsCostLabel.Value = Written(account.GetCostOfCorpsOfLegion(index, ignoreHP: true));
        field.Show(legion?.corps ?? [], legion?.formation ?? -1);
        formationName.Text = Caption.GetLegionFormationName(legion?.formation ?? -1);

        ShownUnit? At(int place) => place < team.Count && team[place] >= 0 ? ShownUnit.Own(team[place]) : null;
    }
}
