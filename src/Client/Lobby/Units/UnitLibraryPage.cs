using Vellmarch.Client.Lobby.News;
using Vellmarch.Session.Storage;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Units;

/// <summary>The library of all units that the player can meet.</summary>
public sealed partial class UnitLibraryPage : CloseUpPage
{
    private const string Newcomers = "newLib";

    public override string URL => "/unitlibrarylistpage/";

    protected override string Outlook => "stories";

    protected override string Lesson => "OpenLibrary";

    public override void OnOpen(string[] param)
    {
        people.Head.Search.Value = "";
        Reload();
        base.OnOpen(param);
        // The keys to this page stay marked until the new units have been seen.
        if (ClientFlag.IsNew(Newcomers))
            CoroutineHub.GetInstance().StartOnce(Newcomers, ServerEvents.Commit(Newcomers));
    }

    /// <summary>Lists all units in the chosen order. Some are hidden until the player has met them.</summary>
    private void Reload()
    {
        order.Show();
        people.Records =
        [
            .. order.Turn(UnitSorting.SortUnitLibrary(order.Key)).Select(ClientData.GetUnitData).OfType<UnitDataObject>()
                .Where(static row => row.order > 0 || IsMet(row)),
        ];
        people.Head.Title = Caption.Get("Library_met", Written(people.Records.Count(IsMet)), Written(people.Records.Count));
    }

    /// <summary>Opens the page of a unit, at the story of those whom the player has met. The arrows lead through all of them.</summary>
    private void Open(UnitDataObject row)
    {
        if (ShownUnit.InLibrary(row.id) is { } who)
        {
            int[] met = [.. people.Records.Where(IsMet).Select(static one => one.id)];
            UnitDetailPage.Open(who, met, IsMet(row) ? UnitDetailPage.Stories : 0);
        }
    }

    internal void Find(string name) => people.Head.Search.Value = name;

    private static bool IsMet(UnitDataObject row) => ClientData.instance.userData?.GetUnitLibraryObjByID(row.id) is not null;
}
