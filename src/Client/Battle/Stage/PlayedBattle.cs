using System.Collections;
using System.Globalization;
using System.Numerics;
using Vellmarch.Battle;
using Vellmarch.Battle.Computer;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Ui.Effects;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.World;
using Vellmarch.Session.Data;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;
using Vellmarch.Skin;
using Vellmarch.Skin.Land;
using BattleResult = Vellmarch.Battle.Rules.BattleInfo.BattleResult;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Shows a battle that runs by itself: it reads only what happened, never the battle.</summary>
public sealed class PlayedBattle : Component
{
    private readonly Battlefield field;
    private readonly BattleView view;
    private readonly Panel signs = new() { Name = "signs", Width = Screen.LayoutWidth, Height = Screen.LayoutHeight };
    private readonly Dictionary<int, UnitFigure> figures = [];
    private readonly StageBattle battle;
    private readonly BattleTables tables;
    private IReadOnlyList<Happening> news;

    private PlayedBattle(QuestObject quest)
    {
        ClientBattleData data = new(ClientData.instance);
        tables = data.Tables;
        field = new Battlefield(quest);
        view = new BattleView(field);
        UserDataObject? account = ClientData.instance.userData;
        StageParty party = new() { randTableSeed = 7, account = account, team = account?.GetTeamList(UserDataObject.Selected, true) ?? [] };
        battle = StageBattle.Begin(data, quest, StageSetUp.Make(data, quest, party), out news);
    }

    public static bool IsWanted { get; set; }

    public static string Log { get; private set; } = "";

    public static void Build(Scene scene, QuestObject quest)
    {
        PlayedBattle played = new(quest);
        Landscape land = Landscape.Make(played.field.Plan);
        LandRenderer ground = new() { Ground = land.Firm.ToMesh(), Liquids = land.Liquid.ToMesh(), Shadowed = new Extent(Vector3.Zero, new Vector3(quest.width, 3, quest.height)) };
        ground.Object.Position = Landscape.Corner;
        scene.Add(ground);
        scene.Add(played.view);
        scene.Add(played.signs);
        scene.Add(played);
        scene.Add(new ScreenLight());
    }

    protected override void OnStarted()
    {
        FXCallback.Stage = view;
        StartRoutine("battle", Run());
    }

    private IEnumerator Run()
    {
        yield return Play(news);
        while (!battle.IsOver)
        {
            foreach (StageCommand order in new AI(battle).Decide(battle.Ready.First()))
            {
                if (!battle.IsOver)
                    yield return Play(battle.Do(order));
            }
        }
        Log += $"over: {battle.HasWon}, turn {battle.gameState.TurnCount}\n";
        foreach (Unit unit in battle.Units)
        {
            if (!figures.TryGetValue(unit.UniqueBattleFieldID, out UnitFigure? figure) || figure.Unit.HP != unit.HP || figure.Unit.gridPos != unit.gridPos)
                Log += $"unit {unit.UniqueBattleFieldID} is shown wrongly\n";
        }
    }

    private IEnumerator Play(IReadOnlyList<Happening> list)
    {
        foreach (Happening one in list)
            yield return Show(one);
    }

    private IEnumerator Show(Happening one)
    {
        switch (one)
        {
            case Happening.Entered entered:
                Unit unit = new(battle.Rules) { UniqueBattleFieldID = entered.Unit, UnitID = entered.Kind, Team = entered.Team, Lv = entered.Level, gridPos = entered.Cell, HP = entered.HP, MaxHP = entered.MaxHP };
                unit.size = Math.Max(1, unit.Row?.size ?? 1);
                if (UnitFigure.Make(unit, field, signs) is not { } made)
                    break;
                figures[entered.Unit] = made;
                made.Object.EulerAngles = new Vector3(0, unit.GetFaction() == Faction.Enemy ? 180 : 0, 0);
                made.Object.Spawn();
                made.Refresh();
                if (entered.How != Happening.Arrival.AtStart)
                {
                    made.Arrive();
                    view.LookAt(made.Object.Position);
                    yield return Wait.Seconds(0.5f);
                }
                break;
            case Happening.Moved moved:
                figures[moved.Unit].Unit.gridPos = moved.Way[^1];
                view.LookAt(field.PlaceOf(moved.Way[^1]));
                yield return figures[moved.Unit].Walk(moved.Way);
                break;
            case Happening.Acted acted when figures.TryGetValue(acted.Unit, out UnitFigure? actor):
                view.LookAt(field.PlaceOf(acted.Cell));
                actor.Face(field.PlaceOf(acted.Cell));
                Skill skill = tables.GetSkill(acted.Skill)!;
                StartRoutine(actor.Act(skill.animName));
                yield return Wait.Seconds(0.42f);
                Spark(skill.GetTargetFX(1), field.PlaceOf(acted.Cell));
                break;
            case Happening.Struck struck:
                UnitFigure figure = figures[struck.Unit];
                figure.Unit.HP = struck.HP;
                (string text, Color color) = struck.Result switch
                {
                    BattleResult.Heal => ("+" + Text(struck.Damage), Palette.Jade),
                    BattleResult.Flee or BattleResult.Block or BattleResult.NoDamage or BattleResult.Immune => (Caption.Get("BattleResult_" + struck.Result), Palette.Mist),
                    _ => (Text(struck.Damage) + (struck.IsCritical ? "!" : ""), struck.IsCritical ? Palette.Marigold : Palette.Paper),
                };
                figure.Say(text, color);
                StartRoutine(figure.Act(struck.Result switch { BattleResult.Flee => "Dodge", BattleResult.Block => "Block", _ => "Wound" }));
                Spark(tables.GetSkill(struck.Skill)?.GetHitFX(1) ?? "", figure.Object.Position + new Vector3(0, figure.Height / 2, 0));
                figure.Refresh();
                yield return Wait.Seconds(0.22f);
                break;
            case Happening.Pushed pushed:
                figures[pushed.Unit].Unit.gridPos = pushed.Cell;
                yield return figures[pushed.Unit].Slide();
                break;
            case Happening.HealthChanged change:
                figures[change.Unit].Unit.HP = change.HP;
                figures[change.Unit].Say(change.Amount.ToString("+0;-0", CultureInfo.InvariantCulture), change.Amount > 0 ? Palette.Jade : Palette.Paper);
                figures[change.Unit].Refresh();
                break;
            case Happening.GotBuff { IsNew: true, From: > 0 } buff when figures.TryGetValue(buff.Unit, out UnitFigure? receiver):
                receiver.Say(Caption.Get($"Buff_Name_{buff.Buff}"), Palette.Gleam);
                break;
            case Happening.Fell fell when figures.Remove(fell.Unit, out UnitFigure? body):
                StartRoutine(body.Fall());
                break;
            case Happening.Seen seen when figures.TryGetValue(seen.Unit, out UnitFigure? shown):
                (shown.Unit.HP, shown.Unit.MaxHP) = (seen.HP, seen.MaxHP);
                shown.Unit.BypassSetIsActived(seen.IsActived);
                shown.Refresh();
                break;
            case Happening.TurnBegan turn:
                Log += $"{turn.Side} {turn.Turn}\n";
                yield return Wait.Seconds(0.3f);
                break;
        }
    }

    private static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);

    private static void Spark(string effect, Vector3 place)
    {
        if (effect != "" && FileManager.LoadFX(effect)?.Copy().Spawn() is { } made)
            made.Position = place;
    }
}
