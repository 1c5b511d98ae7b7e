using Vellmarch.Client.Lobby.Units;
using Vellmarch.Shared.Rules;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Legions;

/// <summary>
/// A legion: its leader and adviser, its other units, its troops and their formation. A press on a place opens the list of units, and units
/// can be dragged between places. Every change counts at once.
/// </summary>
public sealed partial class EditLegionTeamPanel : Widget
{
    private const int Leader = 0, Adviser = 1, FirstMember = 2, Members = 6;

    public EditLegionTeamPanel() => Build();

    /// <summary>Called when the player wants to change the troops of a legion.</summary>
    public Action<int>? Placing { get; init; }

    /// <summary>Whether the legion can be changed: not while it is at war.</summary>
    private bool IsHome => ClientData.instance.userData?.GetCorpsOfLegion(legions.Current)?.isWar != true;

    private void Setup()
    {
        if (ClientData.instance.userData is not { } account)
            return;
        int index = legions.Current = account.legionTeamCurrent;
        TeamArrangement team = TeamKind.Legion[account, index];
        CorpsOfLegionData? legion = account.GetCorpsOfLegion(index);
        leader.Show(ShownUnit.Own(team[Leader]));
        adviser.Show(ShownUnit.Own(team[Adviser]));
        for (int i = 0; i < Members; i++)
        {
            memberUnitsCards[i].Show(ShownUnit.Own(team[FirstMember + i]));
            // Nobody can join a legion at war.
            memberUnitsCards[i].SetShown(IsHome || team[FirstMember + i] >= 0);
        }
        corpsBuffStatusPanel.Setup(index);
        powerLabel.Text = Written(legion is null ? 0 : Marches.HealthOf(legion));
        corpsCountLabel.Value = Caption.Get("Legion_ofMost", $"{legion?.corps?.Count ?? 0}", $"{TroopFaces.Most}");
        corpsCostLabel.Value = Written(legion is null ? 0 : Marches.PriceOf(legion));
        field.Show(legion ?? new CorpsOfLegionData());
        formationName.Text = legion?.corps is { Count: > 0 }
            ? Caption.GetLegionFormationName(legion.formation) : Caption.Get("Legion_noTroops");
        reserves.Show(legion);
        place.Enabled = IsHome;
        away.SetShown(!IsHome);
    }

    /// <summary>Opens the list of units for a place of the legion.</summary>
    private void ChooseFor(int place)
    {
        if (!IsHome)
        {
            ButtonSFX.Cancel();
            Notice.Show(Caption.Get("error_LegionAtWar"));
            return;
        }
        SelectListPage.Open(PurposeOf(place));
    }

    private static Purpose PurposeOf(int place) => Purposes.Place(TeamKind.Legion, place) with
    {
        Note = Caption.Get(place switch
        {
            Leader => "Legion_leader",
            Adviser => "Legion_adviser",
            _ => "Legion_members",
        }),
        Refusal = static who => Purposes.WhyNot(who, Duty.Away | Duty.AtWar),
        Again = () => PurposeOf(place),
    };

    private static void Drop(int from, int to)
    {
        if (to < 0 || to == from)
            return;
        ButtonSFX.Switch();
        Companions.Swap(TeamKind.Legion, from, to);
    }
}
