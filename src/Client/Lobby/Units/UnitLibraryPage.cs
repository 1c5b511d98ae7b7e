using Vellmarch.Client.Audio;
using Vellmarch.Client.Ui.Lists;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Session.Data;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Units;

/// <summary>Everybody whom one can meet on the road.</summary>
public sealed partial class UnitLibraryPage : CloseUpPage
{
    private const string Newcomers = "newLib";

    public override string URL => "/unitlibrarylistpage/";

    protected override string Lesson => "OpenLibrary";

    public override void OnOpen(string[] param)
    {
        people.Records = [.. SearchUtility.UnitDatas];
        people.Head.Title = Caption.Get(
            "Library_met", Written(people.Records.Count(static row => MetAs(row) is not null)), Written(people.Records.Count));
        people.Head.Order.Text = Caption.Get("Library_order");
        base.OnOpen(param);
        // The way here is marked until the newcomers have been seen.
        if (ClientFlag.Get(Newcomers) == 0)
            CoroutineHub.GetInstance().StartOnce(Newcomers, BaseLobbyMode.CommitEvent(Newcomers));
    }

    private static void Open(UnitDataObject row)
    {
        if (UIFrameManager.GetPage<UnitDetailPage>() is not { } page)
            return;
        ButtonSFX.Open();
        page.Neighbours = [row.id];
        page.SetupFromLibrary(row, MetAs(row));
        UIFrameManager.GoURL(page.URL);
        page.OpenTab(0);
    }

    internal void Find(string name) => people.Head.Search.Value = name;

    private static UnitLibraryObj? MetAs(UnitDataObject row) => ClientData.instance.userData?.GetUnitLibraryObjByID(row.id);
}
