using Vellmarch.Shared.Requests;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Legions;

/// <summary>Chooses the troops of a legion and their formation. It works on a copy until the player confirms.</summary>
public sealed partial class EditCorpsTeamPanel : Widget
{
    private CorpsOfLegionData editingCorpsOfLegionData = new();
    private UnitObject? leader, adviser;

    public EditCorpsTeamPanel() => Build();

    /// <summary>Called when the changes are stored or discarded.</summary>
    public Action? Left { get; init; }

    private List<int> Corps => editingCorpsOfLegionData.corps ??= [];

    public void Setup(int editingTeamIndex)
    {
        UserDataObject? account = ClientData.instance.userData;
        editingCorpsOfLegionData = account?.GetCorpsOfLegion(editingTeamIndex)?.Clone() ?? new() { legion = editingTeamIndex };
        List<int> team = account?.GetLegionTeamList(editingTeamIndex) ?? [];
        (leader, adviser) = (At(0), At(1));
        title.Text = Caption.Get($"Legion_TeamName_{editingTeamIndex}");
        buffs.Setup(editingTeamIndex);
        formations.Records =
        [
            .. (ClientData.Tables.staticLegionFormationData ?? Enumerable.Empty<LegionFormationDataObject>())
                .OrderByDescending(CanUse).ThenBy(static row => row.id),
        ];
        // Other commanders may not know the former formation.
        if (formations.Records.FirstOrDefault() is { } best && CanUse(best)
            && !formations.Records.Any(row => row.id == editingCorpsOfLegionData.formation && CanUse(row)))
            editingCorpsOfLegionData.formation = best.id;
        ListTroops();
        Refresh();

        UnitObject? At(int place) => place < team.Count ? ClientData.instance.GetUnit(team[place]) : null;
    }

    private bool CanUse(LegionFormationDataObject row) =>
        row.CanUseFormation(leader?.id ?? -1, leader?.GetLv() ?? 0, adviser?.id ?? -1, adviser?.GetLv() ?? 0);

    private void ListTroops() => troops.Records = (ClientData.instance.userData?.corpsData ?? []).FindAll(owned =>
        kinds.Current == 0 || ClientData.GetUnitData(owned.Row?.unitID ?? -1)?.GetCluster() == WarSigns.Clusters[kinds.Current - 1]);

    private void Take(int kind, int count)
    {
        Corps.RemoveAll(id => id == kind);
        Corps.AddRange(Enumerable.Repeat(kind, count));
        Corps.Sort();
        Refresh();
    }

    private void Choose(LegionFormationDataObject row)
    {
        if (!CanUse(row))
            return;
        editingCorpsOfLegionData.formation = row.id;
        Refresh();
    }

    /// <summary>Sends the troops and their formation. If that fails, the page stays open with them.</summary>
    private void Confirm() => LegionWar.Order(new CommitCorpsOfLegion { corpsOfLegion = editingCorpsOfLegionData }, () =>
    {
        ButtonSFX.Ok();
        // The player may have gone on to another sheet meanwhile.
        if (this.IsShown())
            Left?.Invoke();
    });

    private void Refresh()
    {
        troops.Refresh();
        formations.Refresh();
        corpsCountLabel.Value = Caption.Get("Legion_ofMost", $"{Corps.Count}", $"{TroopFaces.Most}");
        corpsCostLabel.Value = Written(Marches.PriceOf(editingCorpsOfLegionData));
        power.Value = Written(Marches.HealthOf(editingCorpsOfLegionData));
        field.Show(editingCorpsOfLegionData);
        reserves.Show(editingCorpsOfLegionData);
        formationPreviewTitle.Text = Caption.GetLegionFormationName(editingCorpsOfLegionData.formation);
        formationPreviewInfo.Text = Caption.GetLegionFormationInfo(editingCorpsOfLegionData.formation);
    }
}
