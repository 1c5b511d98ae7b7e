using System.Collections;
using Vellmarch.Client.App;
using Vellmarch.Client.Lobby.Home;
using Vellmarch.Client.Ui;
using Vellmarch.Client.Ui.Overlays;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Deploy;

/// <summary>Pictures of the way into a stage.</summary>
public static class DeployShots
{
    public static void Register()
    {
        Shots.Add("deploy", () => Show(new DeployPage(), static page => page.ShowSample(isReady: true)));
        Shots.Add("deploy-short", () => Show(new DeployPage(), static page => page.ShowSample(isReady: false)));
        Shots.Add("quest-info", () => Show(new QuestInfoPage(), static page => page.ShowSample()));
        Shots.Add("ally", () => Show(new SelectAllyPage(), static page => page.ShowSample()));
        Shots.Add("supplies", () => Show(new SupplyPage(), static page => page.ShowSample()));
        Shots.Add("action-points", () => Show(new APRecoverPage(), static page => page.ShowSample()));
    }

    internal static IEnumerator Show<T>(T page, Action<T> fill) where T : UIFramePage
    {
        UIFrameManager router = ListShots.MakeWorld();
        UserDataObject account = ClientData.instance.UserData!;
        (account.gold, account.gem, account.karma) = (128450, 326, 745);
        account.units!.Add(new UnitObject { id = 1000, exp = 41000 });
        ClientData.instance.AvatarData = new AvatarObject { name = "Maribel", gender = 1, hairID = 5, clothesID = 2, hairColorID = 3 };
        foreach ((int unit, int exp) in ((int, int)[])[(2001, 18000), (2002, 24500)])
            ClientData.instance.GetUnit(unit)!.exp = exp;
        FillPoints(router.Add(new TopStatePage()), page is APRecoverPage ? 4 : 86);
        router.Add(new BottomIconPage());
        if (page is LobbyPanel)
        {
            DeployPage below = router.Add(new DeployPage());
            UIFrameManager.GoURL(below.URL);
            below.ShowSample(isReady: page is not APRecoverPage);
            // The page below has to take its pictures first.
            yield return Wait.Seconds(0.5f);
        }
        router.Add(page);
        UIFrameManager.GoURL("/topstate/");
        UIFrameManager.GoURL(page.URL);
        fill(page);
    }

    /// <summary>Without a server nobody counts the action points.</summary>
    internal static void FillPoints(TopStatePage page, int points)
    {
        SceneObject[] state = [.. page.Object.FindBelow("state")!.Children];
        int button = Array.FindIndex(state, static part => part.Name == "action points");
        state[button + 1].Get<Label>()!.Text = $"{points} / 120";
        state[button + 2].Get<Label>()!.Text = "4:05";
        state[button + 3].Get<GlassBar>()!.Value = points / 120f;
    }
}
