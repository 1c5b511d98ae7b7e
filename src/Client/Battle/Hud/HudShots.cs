using System.Collections;
using System.Numerics;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.App;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Ui;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Tables;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Battle.Hud;

/// <summary>Pictures of the moments of a battle.</summary>
public static class HudShots
{
    private const GameState.Turn Ours = GameState.Turn.Player, Theirs = GameState.Turn.Enemy;

    private static readonly Effect[] Works =
    [
        new(1, Caption.Get("P_Skill_1"), Caption.Get("P_Skill_Info_1"), Kind: "skill"),
        Of(1, turns: 2, from: 2036), Of(8, turns: 3, from: 2036), Of(5, count: 2), Of(14, turns: 1, good: false, from: 3007),
    ];

    public static void Register()
    {
        Shots.Add("hud-orders", Order);
        Shots.Add("hud-forecast", Aim);
        Shots.Add("hud-blow", Strike);
        Shots.Add("hud-turn", BeginTurn);
        Shots.Add("hud-cut-in", CutIn);
        Shots.Add("hud-result", Win);
        Shots.Add("hud-defeat", Lose);
    }

    private static Effect Of(int id, int turns = 0, int count = 1, bool good = true, int from = -1) =>
        new(id, Caption.Get($"Buff_Name_{id}"), Caption.Get($"Buff_Info_{id}"), good, count, turns, from < 0 ? "" : Caption.GetUnitName(from));

    private static (SampleField Field, BattleHud Hud) Begin(GameState.Turn acting = Ours)
    {
        ListShots.MakeWorld();
        GlobalStates.currentMode = GlobalStates.Mode.StageMode;
        SampleField field = new(2, 3, 11.4f);
        field.Place(2001, 5, 4, 0, Ours, 0.82f);
        field.Place(2002, 6, 2, 0, Ours, 1);
        field.Place(2036, 4, 1, 0, Ours, 0.64f);
        field.Place(2044, 7, 3, 0, Ours, 0.35f);
        field.Place(2028, 6, 0, 0, Ours, 1);
        field.Place(3000, 4, 6, 180, Theirs, 0.7f);
        field.Place(3001, 7, 6, 180, Theirs, 1);
        field.Place(3007, 2, 8, 180, Theirs, 1);
        field.Place(3013, 5, 9, 180, Theirs, 1);
        field.Place(3011, 8, 8, 180, Theirs, 0.9f);
        BattleHud hud = Scenes.Active.Add(new BattleHud());
        Actor[] company =
        [
            new(2001, Ours, 0.82f, Mark: "Crown", HasBlessing: true), new(2002, Ours, 1, HasActed: true), new(2036, Ours, 0.64f), new(2044, Ours, 0.35f), new(2028, Ours, 1, Mark: "AccountHeart"),
        ];
        Actor[] foes = [new(3000, Theirs, 0.7f), new(3001, Theirs), new(3007, Theirs), new(3013, Theirs), new(3011, Theirs, 0.9f)];
        if (acting == Ours)
            hud.Order.Show(company, next: 2, chosen: 0, foes);
        else
            hud.Order.Show(foes, next: 1, chosen: 0, company);
        (hud.State.TurnText, hud.State.Goal, hud.State.Ours, hud.State.Theirs) = ("Turn 3 of 14", Caption.Get("Battle_goal_0", "14"), 24, 38);
        hud.Keys.Speed = 1;
        (hud.Chests.Found, hud.Chests.All) = (1, 2);
        return (field, hud);
    }

    private static SkillKey Key(int skill, string uses = "", int rest = 0, bool chosen = false, bool enabled = true)
    {
        SkillKey key = new() { Name = $"skill {skill}", Text = Caption.Get($"Skill_{skill}"), Uses = uses, Rest = rest, IsChosen = chosen, Enabled = enabled };
        key.ShowGoods("skill", skill);
        return key;
    }

    private static void ShowOrders(BattleHud hud, bool aims)
    {
        hud.Unit.Show(2001, 27, 1204, 1468, Ours, Works);
        hud.Unit.Show();
        hud.Actions.Show([Key(1, chosen: aims), Key(4, "4"), Key(63, rest: 2), Key(45, "3", enabled: false), new SkillKey
        {
            Name = "stay", Icon = "ShieldOutline", Text = Caption.Get("Battle_stay"),
        }]);
        hud.Gift.ShowGoods("item", 18);
        hud.Gift.Price = "1 of 3";
        hud.Form.ShowGoods("item", 19);
        (hud.Form.Price, hud.Form.Enabled) = ("0 of 1", false);
        hud.Gift.Show();
        hud.Form.Show();
    }

    /// <summary>Somebody is chosen, and the pointer rests on a key that cannot be used.</summary>
    private static IEnumerator Order()
    {
        (SampleField field, BattleHud hud) = Begin();
        field.Reach(5, 4, 3);
        ShowOrders(hud, aims: false);
        hud.Effects.Show(Works);
        hud.Effects.Show();
        hud.Hint.Hide();
        hud.About.Show(Caption.Get("Skill_45"), Caption.Get("Skill_Info_45"), [("Target", "Reaches 3"), ("TimerSand", "Rests 3 turns"), ("Refresh", "3 left")], Caption.Get("Battle_skillMorale", "30", "24"));
        hud.About.Position = new Vector2(246, 136);
        hud.About.Show();
        yield break;
    }

    /// <summary>A blow is aimed: what it would do, who would join in, and who would be chased.</summary>
    private static IEnumerator Aim()
    {
        (SampleField field, BattleHud hud) = Begin();
        field.Mark(CellMark.Reach, (4, 4), (6, 4), (5, 5), (5, 3), (4, 5), (6, 5));
        field.Mark(CellMark.Hit, (4, 6));
        ShowOrders(hud, aims: true);
        hud.Hint.Text = Caption.Get("BattleTargetUnitDesc");
        ForecastPanel forecast = new() { Name = "forecast" };
        hud.Children.Add(forecast);
        forecast.Show(286, "damage", 0.7f, 0.28f, "Hits 92 %   Critical 14 %", [("Strong element", true), ("From above", true), ("Bad match", false)]);
        forecast.Stand(field[3000], field.HeadOf(3000), field.Camera, field.Seen);
        (field.SignOf(3000).MostChasePoints, field.SignOf(3000).ChasePoints, field.SignOf(3000).WouldBeChased) = (3, 1, true);
        field.SignOf(2002).JoinsIn = true;
        yield break;
    }

    /// <summary>Blows fall one after the other: their number, their names, and who has something to say about it.</summary>
    private static IEnumerator Strike()
    {
        (SampleField field, BattleHud hud) = Begin();
        hud.Boss.Setup(3013);
        hud.Boss.Show(3120, 3980, 5200);
        hud.Boss.Show();
        hud.Combo.Show();
        hud.Combo.Show(7, 1204);
        hud.EndTurn.Enabled = false;
        hud.Deed.Show(4);
        Say(hud, field, 3000, "286", 40, Palette.Gleam, 0.15f);
        Say(hud, field, 3000, "Strong element", 20, Palette.Jade.Lighter(0.5f), 0.75f);
        Say(hud, field, 3013, "574", 52, Palette.Coral.Lighter(0.2f), 0.1f);
        hud.Hints.Show(2001, 1, isEnemy: false);
        hud.Hints.Show(3000, 2, isEnemy: true);
        Popup words = new() { Speaker = Caption.GetUnitName(2036), Text = "Mind the soup. The soup has done nothing." };
        hud.Children.Add(words);
        words.Stand(field[2036], field.HeadOf(2036), isLeft: true);
        yield break;
    }

    private static void Say(BattleHud hud, SampleField field, int id, string text, float size, SkiaSharp.SKColor color, float above)
    {
        AirText words = new()
        {
            Text = text, Over = field[id], Place = new Vector3(0, field.HeadOf(id) + above, 0), Seconds = 1000, Rise = 1,
        };
        words.Style = words.Style with { Size = size, Fill = color, OutlineWidth = size > 30 ? 4 : 2 };
        hud.Children.Add(words);
    }

    private static IEnumerator BeginTurn()
    {
        (_, BattleHud hud) = Begin();
        hud.Banner.Set(Ours, Caption.Get("BattlePlayerTurn"), "Turn 3 of 14");
        hud.Banner.Show();
        hud.Time.Show("", 754);
        hud.Time.Show();
        hud.Menu.Show(Caption.Get("Quest_2_3"), [new("Send all foes home within 14 turns")], [new("Everybody sits down"), new("Turn 14 passes")],
            [new("Fight at level 22", Met.Yes, "Chest"), new("Be done by turn 10", Gain: "Plain Ink x3")], (1, 3));
        hud.Menu.ShowScrolls(14, isUnlocked: false);
        hud.Menu.Show();
        yield break;
    }

    private static IEnumerator CutIn()
    {
        (_, BattleHud hud) = Begin();
        hud.CutIn.Setup(2001, 6, Caption.Get("Skill_63"), $"{Caption.GetUnitName(2001)}, {Caption.GetUnitTitle(2001)}");
        hud.CutIn.Show();
        yield break;
    }

    private static IEnumerator Win()
    {
        Begin().Hud.Hide();
        UIBattleResult result = new() { IncommingGold = 2320, Note = $"{Caption.Get("Quest_2_3")}   ·   {Caption.Get("Difficulty_1")}   ·   9 turns" };
        Scenes.Active.Add(result);
        result.AddDrop(new DropItem { type = "gem", amount = 5 }, isNew: true);
        result.AddDrop(new DropItem { type = "item", value = 14, amount = 2 }, isNew: true);
        result.AddDrop(new DropItem { type = "item", value = 17, amount = 1 }, isNew: false);
        result.AddDrop(new DropItem { type = "skill", value = 39, amount = 3 }, isNew: false);
        result.AddDrop(new DropItem { type = "item", value = 25, amount = 12 }, isNew: false);
        result.AddBonus("First victory at dusk", "5 gems, Red Thread", Met.Yes);
        result.AddBonus("Fought at level 22", "Red Thread", Met.Yes);
        result.AddBonus("Done by turn 10", "Plain Ink x3", Met.Yes);
        result.AddBonus("Chest behind the reeds", "Not found", Met.No);
        result.ShowProgress("The Sodden Mile: 10 gems at 50 %", 5 / 18f, 6 / 18f);
        result.AddUnit(2001).SetExp(660, 27, 28, 0.82f, 0.34f);
        result.AddUnit(2002).SetExp(660, 29, 29, 0.31f, 0.68f);
        result.AddUnit(2036).SetExp(660, 31, 31, 0.1f, 0.41f);
        result.AddUnit(2044).SetExp(660, 33, 34, 0.9f, 0.12f);
        result.ShowCompany([2001, 2002, 2036, 2044]);
        result.ExpNote = Caption.Get("Battle_expUnhurt", "660");
        yield break;
    }

    private static IEnumerator Lose()
    {
        Begin(Theirs).Hud.Hide();
        StageFailWindow window = new();
        Scenes.Active.Add(window);
        (window.Retry.Price, window.Retry.Text) = (1, "Everybody gets up again, healthy and with all skills. Foes keep their wounds.");
        window.Leave.Text = "The action points are spent, and nothing is won. The stage stays open.";
        window.Wait = "You have 326 gems";
        window.Show([2001, 2002, 2036, 2044, 2028]);
        yield break;
    }
}
