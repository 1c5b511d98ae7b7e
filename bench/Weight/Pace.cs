using System.Diagnostics;
using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.App;
using Vellmarch.Client.Battle.Actions;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Lobby.Bells;
using Vellmarch.Engine.Platform;
using Vellmarch.Shared;
using Vellmarch.Ui.Overlays;
using Vellmarch.Engine;
using Vellmarch.Engine.Testing;
using Vellmarch.Engine.World;
using Vellmarch.Session;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Bench;

/// <summary>Measures the frames a second of the heaviest scenes on the processor: battles, and a ringing bell.</summary>
internal static class Pace
{
    private const int Area = 5, Stage = 4, Crowd = 20, Newcomer = 2008, War = 6201;
    private const int Frames = 90;
    private const float Step = 1 / 30f;

    public static void Measure(Driver driver, NativeWindow window)
    {
        // Frames on the way to the scene need not be drawn.
        Action? draw = Loop.Draw;
        Loop.Draw = null;
        Routine way = CoroutineHub.GetInstance().StartRoutine(AppShots.EnterLobby());
        driver.WaitUntil("the lobby", () => way.IsDone);
        QuestObject quest = QuestObject.GetQuestObject(Stage, Area)!;
        Board board = new(quest);
        List<UnitSlot> foes = quest.enemys!.ToList();
        foreach (Point cell in board.Cells.OrderByDescending(static cell => cell.X + cell.Y))
        {
            if (foes.Count + 4 < Crowd && foes.TrueForAll(foe => foe.x != cell.X || foe.y != cell.Y))
                foes.Add(new UnitSlot { id = foes[0].id, x = cell.X, y = cell.Y, turn = 0 });
        }
        foes.ForEach(static foe => foe.turn = 0);
        quest.enemys = [.. foes];
        StageRoad.Enter(new StageVisit(new TestPlay(), Area, Stage));
        driver.WaitUntil("the battle", () =>
        {
            if (driver.Sees("skip"))
                driver.Press("skip");
            return SceneController.ins?.Input.IsListening == true;
        });
        SceneController stage = SceneController.ins!;
        foreach (Unit unit in stage.Battle.Units)
            unit.HP = unit.MaxHP *= 100;
        Quality.Chosen = Quality.Light;
        Tell("nobody looks");
        Loop.Draw = draw;
        window.Step(Step);
        Tell("stand");
        stage.IsAuto = true;
        driver.WaitUntil("an attack", () => stage.Actions.IsRunning);
        Tell("fight");
        StageMode.GoBaseScene();
        driver.Find("march on");
        StageRoad.Enter(new StageVisit(new ActionShots.EvenLegions(), War, 1));
        driver.WaitUntil("the legions", static () => SceneController.ins?.Battle is { IsLegion: true, gameState.TurnCount: > 1 });
        Tell("legions fight");
        StageMode.GoBaseScene();
        driver.Find("march on");
        Reveal.Play(RewardEntry.Of([Goods.Unit(Newcomer)], Belongings.Now()));
        driver.Find("hill");
        Tell("a bell rings");
        Tell("somebody comes");

        void Tell(string what)
        {
            List<double> frames = [];
            Process me = Process.GetCurrentProcess();
            TimeSpan work = me.TotalProcessorTime;
            for (int i = 0; i < Frames; i++)
            {
                long began = Stopwatch.GetTimestamp();
                window.Step(Step);
                frames.Add(Stopwatch.GetElapsedTime(began).TotalMilliseconds);
            }
            me.Refresh();
            frames.Sort();
            Console.WriteLine($"{what,-22}{1000 / frames.Average():0} pictures a second, half within {frames[frames.Count / 2]:0} ms, "
                + $"a tenth within {frames[frames.Count / 10]:0} ms; {(me.TotalProcessorTime - work).TotalMilliseconds / frames.Count:0} ms of all cores for each");
        }
    }
}
