using System.Collections;
using Vellmarch.Client.App;
using Vellmarch.Session.Data;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Units.Older;

/// <summary>Pictures of the panels for the older lobby, which no page of the present one opens.</summary>
public static class OlderShots
{
    private const int Vernier = 2002;

    [AddsShots]
    public static void Register()
    {
        Add("older-company", TeamMode.Open);
        Add("older-selector", UISelectorChar.Open);
        Add("older-status", static () => UIStatusView.Open(ShownUnit.Own(Vernier)!, [2001, Vernier, 2003]));
        Add("older-teams", UISelectTeam.Open);
        Add("older-place", static () => UISelectTeam.Open(ShownUnit.Own(2003)));
        Add("older-team", TeamPanel.Open);
        Add("older-team-all", static () =>
        {
            TeamPanel.Open();
            Ui.Pages.UIFrameManager.GetPage<TeamPanel>()!.Object.GetBelow<ChoiceRow<Chip>>()!.Choose(1);
        });
        Add("older-unit", static () => UnitDetailInfo.Open(ShownUnit.Own(Vernier)!, [2001, Vernier, 2003]));
    }

    private static void Add(string name, Action open) => Shots.Add(name, () => Show(open));

    private static IEnumerator Show(Action open)
    {
        UnitShots.Open();
        open();
        yield return null;
    }
}
