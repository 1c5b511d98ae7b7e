using Vellmarch.Client.Lobby.Equipment;
using Vellmarch.Client.Stories.Lessons;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Units;

/// <summary>The list of the company, to choose units for a purpose. The pane beside it shows the effect of the choice in advance.</summary>
public sealed partial class SelectListPage : CloseUpPage
{
    private Purpose purpose = new("/changeteammatepage/", "");

    public SelectListPage() => Parts.Add(new Follows(Topic.Account | Topic.Teams, Renew));

    /// <summary>The address depends on the purpose, so that other pages can find the list by it.</summary>
    public override string URL => purpose.URL;

    protected override bool ClosesWithTab => purpose.IsPlace;

    /// <summary>Opens the list. All purposes share one page.</summary>
    /// <param name="from">The window that opens it. The list lies below all windows, so this one waits meanwhile.</param>
    public static void Open(Purpose purpose, UIFramePage? from = null)
    {
        if (UIFrameManager.GetOrAddPage<SelectListPage>() is not { } page)
            return;
        UIFrameManager.Free(page);
        if (page.IsShown())
            page.Close();
        if (from is not null)
            UIFrameManager.Leave(page, from);
        page.purpose = purpose;
        page.units.Head.Search.Value = "";
        UIFrameManager.GoURL(purpose.URL);
    }

    protected override Action Bookmark()
    {
        (Purpose present, int[] chosen) = (purpose, [.. units.Chosen.Select(static who => who.Id)]);
        (string search, Action scroll) = (units.Head.Search.Value, units.List.KeepPlace());
        return () =>
        {
            Open(present.Again?.Invoke() ?? present);
            units.Head.Search.Value = search;
            Choose(chosen);
            scroll();
        };
    }

    public override void OnOpen(string[] param)
    {
        (Head.Caption, Head.Note) = (purpose.Title, purpose.Note);
        keys.SetShown(purpose.Again is not null);
        // Without the keys the note has their room too.
        Head.Width = keys.IsShown() ? HeadWidth : WideHead;
        one.SetShown(!purpose.TakesMany && !purpose.IsLook);
        figure.SetShown(purpose.IsLook);
        many.SetShown(purpose.TakesMany);
        now.SetShown(purpose.IsPlace);
        arrow.SetShown(purpose.IsPlace);
        then.Position = then.Position with { X = purpose.IsPlace ? BesideArrow : 0 };
        ShowItems();
        ShowKey(act, purpose.Act);
        ShowKey(other, purpose.Other);
        (act.Width, act.Position) = other.IsShown() ? (232, new Vector2(70, Frame.FootLine)) : (Inside, new Vector2(0, Frame.FootLine));
        leaving.Empty.Caption = purpose.Shows.HasFlag(UnitSigns.Worth) ? "Choose_noneYet" : "Choose_nobodyYet";
        (units.TakesMany, units.IsListed, units.Teams) = (purpose.TakesMany, purpose.IsListed, purpose.Teams);
        units.Choose();
        units.Reload();
        units.List.ScrollTo(0);
        base.OnOpen(param);
        Teacher.Explain(purpose.Lesson, this);
    }

    public override void CatchUp() => Renew();

    /// <summary>Lists all units anew after a change.</summary>
    public void Reload()
    {
        units.Choose();
        units.Reload();
    }

    /// <summary>Follows the account: units may have changed or left on a page over this one.</summary>
    private void Renew()
    {
        if (!isOK)
            return;
        if (purpose.Again is { } again)
            purpose = again();
        (units.IsListed, units.Teams) = (purpose.IsListed, purpose.Teams);
        units.List.InPlace(units.Reload);
        ShowItems();
        ShowChoice();
    }

    private void ShowItems() => itemCards.Fill(purpose.Items, static (card, item) =>
    {
        int held = ClientData.instance.GetItemNum(item);
        card.Setup(Goods.Item(item, held));
        card.Enabled = held > 0;
    });

    public void Choose(params IEnumerable<int> all) => units.Choose(units.Records.Where(who => all.Contains(who.Id)));

    /// <summary>Acts like a press on a unit as it is now: while the player was asked, the list may have got newer records.</summary>
    private void Press(int unit)
    {
        if (units.Records.FirstOrDefault(who => who.Id == unit) is { } found)
            units.Press(found);
    }

    private void Fill(UnitsCard card, ShownUnit who, bool isChosen)
    {
        card.Shows = purpose.Shows;
        card.Show(
            who,
            new(
                purpose.Duty?.Invoke(who) ?? units.Duty(who), isChosen && !purpose.TakesMany, isChosen && purpose.TakesMany,
                purpose.Refusal(who)));
    }

    private void ShowChoice()
    {
        IReadOnlyList<ShownUnit> chosen = units.Chosen;
        act.Enabled = chosen.Count > 0 || purpose.Act?.NeedsChoice == false;
        other.Enabled = chosen.Count > 0 || purpose.Other?.NeedsChoice == false;
        if (purpose.TakesMany)
        {
            leaving.Records = [.. chosen];
            count.Text = Caption.Get("Choose_count", Written(chosen.Count));
            worth.SetShown(purpose.Shows.HasFlag(UnitSigns.Worth));
            sum.Text = Written(chosen.Sum(static who => who.Unit?.GetKP() ?? 0));
            return;
        }
        ShownUnit? candidate = units.Current;
        if (purpose.IsLook)
        {
            ShowFigure(candidate ?? purpose.Current);
            return;
        }
        now.Fill(purpose.Current);
        then.Fill(candidate);
        arms.SetShown(purpose.Weapon is not null && candidate is not null);
        if (purpose.Weapon is { } weapon)
            arms.Compare(candidate?.Weapon is { } held ? Thing.Of(held) : null, weapon);
        else if (purpose.Backs is { } front)
            changes.Compare(front, purpose.Current?.Unit, candidate?.Unit ?? purpose.Current?.Unit);
        else if (purpose.IsPlace && (candidate ?? purpose.Current) is { } next)
        {
            UnitObject? formerly = purpose.Current is null ? null : purpose.Supporter(purpose.Current), later = purpose.Supporter(next);
            changes.Compare(value => purpose.Current?.InBattle(value, formerly), value => next.InBattle(value, later));
        }
        else
            changes.Compare(purpose.Current?.Unit, candidate?.Unit ?? purpose.Current?.Unit ?? new UnitObject());
        foreach (Skin.Widgets.ChangeRow row in changes)
            row.SetShown(purpose.Weapon is null && (candidate is not null || purpose.Current is not null || purpose.Backs is not null));
        hint.SetShown(candidate is null || purpose.IsPlace);
        hint.Text = candidate is null ? Caption.Get(purpose.IsPlace || purpose.Weapon is not null ? "Choose_hint" : "Choose_nobodyYet")
            : purpose.Backs is { } backed ? Caption.Get("Choose_gains", backed.Name)
            : Caption.Get("Choose_change");
    }

    private void ShowFigure(ShownUnit? who)
    {
        figure.Setup(who?.Id ?? -1, isImgID: false, ClientData.instance.AvatarData);
        figure.Scale = FigureHeight / Math.Max(figure.Height, 1);
    }

    /// <summary>Uses the list for another purpose. The way back then leads to the present one.</summary>
    private void Interrupt(Purpose other)
    {
        UIFrameManager.Leave(this, this);
        Open(other);
    }

    private void Press(PurposeKey? key) => key?.Press([.. units.Chosen], Close);
}
