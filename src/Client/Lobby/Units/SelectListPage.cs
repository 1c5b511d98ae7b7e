using System.Globalization;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Engine;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Units;

/// <summary>The company, to choose from for a purpose. The pane beside it tells what the choice would change before it is made.</summary>
public sealed partial class SelectListPage : CloseUpPage
{
    private const int Rare = 4;

    private Purpose purpose = Purpose.Place;

    /// <summary>Who stands now where somebody is looked for.</summary>
    private UnitObject? current;

    public override string URL => "/changeteammatepage/";

    public void Setup(Purpose purpose, string place, UnitObject? current)
    {
        (this.purpose, this.current) = (purpose, current);
        (Head.Caption, Head.Note) = (purpose.Title, place);
        one.SetShown(!purpose.TakesMany);
        many.SetShown(purpose.TakesMany);
        (act.Caption, act.Icon, act.Enamel) = (purpose.Action, purpose.Icon, purpose.Worth ? Enamel.Coral : Enamel.Gold);
        leaveEmpty.SetShown(current is not null && !purpose.TakesMany);
        units.TakesMany = purpose.TakesMany;
        units.Choose();
        units.Head.Order.Text = Caption.Get("Level");
        units.Records = [.. (ClientData.instance.userData?.units ?? []).Where(IsListed).OrderByDescending(static unit => unit.GetLv())];
        ShowChoice();
    }

    public void Choose(params IEnumerable<UnitObject> all) => units.Choose(all);

    /// <summary>Who cannot be meant is not in the list at all.</summary>
    private bool IsListed(UnitObject unit) => unit != current && (!purpose.Worth || unit.Kind?.dismiss == true && !unit.locked);

    private void Fill(UnitsCard card, UnitObject unit, bool isChosen)
    {
        card.Shows = purpose.Worth ? UnitSigns.Worth : purpose == Purpose.Key ? UnitSigns.Limit : purpose == Purpose.Locks ? UnitSigns.Lock : UnitSigns.None;
        card.Show(unit, new(DutyOf(unit), isChosen && !purpose.TakesMany, isChosen && purpose.TakesMany));
    }

    private static string DutyOf(UnitObject unit) => unit.vanguard >= 0 ? Caption.Get("Duty_backs")
        : ClientData.instance.userData?.GetTeamList(UserDataObject.Selected, true)?.Contains(unit.id) == true ? Caption.Get("Unit_inTeam") : "";

    private void ShowChoice()
    {
        IReadOnlyList<UnitObject> chosen = units.Chosen;
        UnitObject? candidate = units.Current;
        bool hasRare = chosen.Any(static unit => unit.Kind?.rare >= Rare);
        rareToo.SetShown(purpose.TakesMany && hasRare);
        act.Enabled = chosen.Count > 0 && (!purpose.Worth || !hasRare || rareToo.IsOn);
        if (purpose.TakesMany)
        {
            leaving.Records = [.. chosen];
            count.Text = Caption.Get("Choose_count", Text(chosen.Count));
            sum.Text = Text(chosen.Sum(static unit => unit.GetKP()));
            return;
        }
        now.Fill(current);
        then.Fill(candidate);
        changes.Compare(current, candidate ?? current ?? new());
        hint.Caption = candidate is null ? "Choose_hint" : "Choose_change";
    }

    private static string Text(int number) => number.ToString("N0", CultureInfo.InvariantCulture);
}
