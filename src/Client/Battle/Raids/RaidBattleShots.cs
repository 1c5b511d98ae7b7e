using Vellmarch.Battle.Rules;
using Vellmarch.Client.App;
using Vellmarch.Client.Battle.Actions;
using Vellmarch.Client.Battle.Hud;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Lobby.Raids;

namespace Vellmarch.Client.Battle.Raids;

/// <summary>Pictures of a raid of four players.</summary>
public static class RaidBattleShots
{
    private const int Area = 7001, Stage = 2, Forever = 1000;

    [AddsShots]
    public static void Register()
    {
        Shots.Add("raid-battle", new Shot(Talk) { IsSeasoned = true });
        Shots.Add("raid-vote", new Shot(() => Vote("", 21)) { IsSeasoned = true });
        Shots.Add("raid-vote-guest", new Shot(() => Vote(RaidShots.Players[1].Name, 12)) { IsSeasoned = true });
    }

    private static IEnumerator Talk()
    {
        yield return ActionShots.GoTo(Area, Stage);
        SceneController stage = SceneController.ins!;
        OrderHud hud = (OrderHud)stage.Hud;
        hud.CloseMenu();
        RaidPlayerRow players = new() { Name = "players", Pivot = Pivot.TopRight, Parts = { BattleHud.Corner(right: 16, top: 106) } };
        string[] signs = ["SeatOutline", "", "Sleep", ""];
        players.Show(1, [.. RaidShots.Players.Select((player, i) => (player.Name, signs[i % signs.Length]))]);
        RaidCommPanel bar = new() { Name = "say", Rested = 0.7f };
        hud.Children.Add([
            players, new CoopCommFlag(
                0, stage.Field.PlaceOf(stage.Battle.Units.First(static unit => unit.Side != GameState.Turn.Player).gridPos), Forever),
            new Widget { Name = "bar", Size = Vector2.Zero, Parts = { BattleHud.Corner(bottom: 16) }, Children = { bar } }]);
        bar.SlideIn();
        foreach (Widget part in (Widget[])[hud.Unit, hud.Actions, hud.Hint])
            part.Hide();
        Popup words = new() { Speaker = RaidShots.Players[0].Name, Text = Caption.Get("TComm_4") };
        hud.Children.Add(words);
        words.Stand(stage.Figures.First().Object, 1.6f, isLeft: true);
    }

    /// <param name="decides">The name of the host; "" for the player.</param>
    private static IEnumerator Vote(string decides, float left)
    {
        yield return ActionShots.GoTo(Area, Stage);
        SceneController.ins!.Clear(isClear: true);
        RaidRetryWindow window = Scenes.Active.Add(new RaidRetryWindow());
        window.Show([.. RaidShots.Players.Select(static player => (player.Leader.id, (AvatarObject?)null))], 1, decides);
        window.Tick(left, 30);
    }
}
