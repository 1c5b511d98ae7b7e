using Vellmarch.Client.Lobby.Equipment;
using Vellmarch.Client.Lobby.Titles;
using Vellmarch.Client.Lobby.Units;
using Vellmarch.Session.Storage;

namespace Vellmarch.Client.Lobby.Home;

/// <summary>The buttons to rarely used pages, and their marks.</summary>
public sealed partial class HomePage
{
    private const string UnitDetails = "/unitdetailpage/";
    private const float SlideTime = 0.2f, LeastBusy = 0.25f, Rise = 60, TailDepth = 8, TailRoom = 36, PastTheKey = 16;

    private static bool flexibleUIStatus, isOpeningSympathy;

    static HomePage() => Loop.AddReset(static () => (flexibleUIStatus, isOpeningSympathy) = (false, false));

    // ---- The panel that slides out

    private void SwitchFlexibleBtn()
    {
        flexibleUIStatus = !flexibleUIStatus;
        SwitchFlexibleUI();
    }

    private void CloseFlexibleBtn()
    {
        flexibleUIStatus = false;
        SwitchFlexibleUI();
    }

    private void SwitchFlexibleUI()
    {
        FlexibleUI.SetShown(flexibleUIStatus);
        // The sheet may need the room of the banners, and cover what somebody says.
        BaseLobbyMode.SwitchPopup(!flexibleUIStatus);
        bannerFrame.FadeTo(flexibleUIStatus ? 0 : 1, SlideTime);
        bannerDots.FadeTo(flexibleUIStatus ? 0 : 1, SlideTime);
        if (!flexibleUIStatus)
            return;
        // Spells may have ripened while the player was on other pages.
        RipeSpells.Mark();
        RoundButton[] buttons = [.. FlexibleMoveObj.Object.GetAllBelow<RoundButton>()];
        foreach (RoundButton button in buttons)
            button.Alpha = LaterPlaces.IsQuiet(button.Name) ? QuietOnPaper : 1;
        int places = buttons.Length;
        // A higher sheet would reach under the bar with the gold.
        int inRow = places > PlacesInRow * RowsOfPlaces ? PlacesInRow + 1 : PlacesInRow;
        morePlaces.PerLine = inRow;
        morePlaces.Reposition();
        FlexibleMoveObj.Width = inRow * PlaceWidth + 2 * SheetRim;
        FlexibleMoveObj.Height = (places + inRow - 1) / inRow * PlaceHeight + 2 * SheetRim;
        float key = elsewhereButton.WorldBox.Center.X - FlexibleUI.WorldBox.Center.X;
        // It ends close to the key, so that it cuts nobody's face in half who sits at the table.
        Vector2 place = new(Math.Max(0, key + PastTheKey - FlexibleMoveObj.Width), 0);
        tail.Position = new Vector2(Math.Min(key - place.X, FlexibleMoveObj.Width - TailRoom), -TailDepth);
        MiscUtilities.SlideIn(FlexibleMoveObj, place - new Vector2(0, Rise), place, SlideTime, "SFX/System/add");
        MiscUtilities.FadeIn(FlexibleMoveObj, 0, SlideTime, "");
    }

    // ---- The arena

    /// <summary>Shows the icon of the current season.</summary>
    private void ShowSeason()
    {
        if (ClientData.GetArenaDataByLastValidTime() is not { } season)
            return;
        if (!ExtIconsMap.GetPathAndName(IconType.ArenaButton, season.iconID, out string? path, out string? sprite))
            (path, sprite) = (season.atlasPath, season.spriteName);
        if (FileManager.LoadIcon(path ?? "") is not { } atlas || !atlas.Has(sprite ?? ""))
            return;
        (arenaButtonIcon.Atlas, arenaButtonIcon.SpriteName) = (atlas, sprite!);
        if (season is { iconWidth: >= 1, iconHeight: >= 1 })
            arenaButtonIcon.Size = new Vector2(season.iconWidth, season.iconHeight);
        else
            arenaButtonIcon.TakeSpriteSize();
        arenaButton.Icon = "";
    }

    /// <summary>Opens the titles over the home page, which shows again afterwards.</summary>
    private static void OpenTitles() => UIFrameManager.GoURL(AchievementTitlePage.Address);

    // ---- Sympathy

    private void OpenSympathySortcut()
    {
        if (isOpeningSympathy)
            return;
        if (!BaseLobbyMode.IsPlaceOpen(UnitDetails))
            return;
        isOpeningSympathy = true;
        CoroutineHub.GetInstance().StartRoutine(_OpenSympathySortcut());
    }

    private IEnumerator _OpenSympathySortcut()
    {
        try
        {
            using IDisposable wait = Waiting.Cover();
            yield return Wait.Seconds(LeastBusy);
            UnitDetailPage.OpenSympathy();
            yield return null;
        }
        finally
        {
            isOpeningSympathy = false;
        }
    }
}
