using System.Diagnostics;
using System.Globalization;
using Vellmarch.Battle;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables;

/// <summary>How long battles take, and how much memory they ask for.</summary>
internal static class Speed
{
    private const int Rounds = 5;

    public static void Measure(World world, int[] company)
    {
        (int Area, QuestObject Quest)[] stages = world.GetStages();
        List<double> whole = [], replayed = [];
        List<(double Time, long Bytes, int Happenings)> orders = [];
        List<(double Write, double Read, int Length)> saves = [];
        for (int round = 0; round < Rounds; round++)
        {
            foreach ((int Area, QuestObject Quest) stage in stages)
            {
                // The first round only warms up the code.
                if (round == 1 && stage == stages[0])
                {
                    whole.Clear();
                    replayed.Clear();
                    orders.Clear();
                    saves.Clear();
                }
                StageBattle? battle = null;
                Leader noting = begun => World.Computer(battle = begun);
                whole.Add(Time(() => world.Play(stage, round, company, noting, World.Computer)));
                replayed.Add(Replay(world, battle!, orders));
                saves.Add(Save(world, battle!));
            }
        }
        Tell("a whole battle, thought and fought", "ms", whole);
        Tell("the same orders without the thinking", "ms", replayed);
        Tell("an order", "µs", orders.ConvertAll(static one => 1000 * one.Time));
        Tell("memory for an order", "bytes", orders.ConvertAll(static one => (double)one.Bytes));
        Tell("happenings of an order", "", orders.ConvertAll(static one => (double)one.Happenings));
        Tell("a save is written", "ms", saves.ConvertAll(static one => one.Write));
        Tell("a save is read", "ms", saves.ConvertAll(static one => one.Read));
        Tell("length of a save", "KB", saves.ConvertAll(static one => one.Length / 1024d));
    }

    private static double Replay(World world, StageBattle battle, List<(double Time, long Bytes, int Happenings)> orders) => Time(() =>
    {
        StageBattle again = StageBattle.Begin(world.Data, battle.quest, battle.Settings, out _);
        foreach (StageCommand order in battle.stageCommands)
        {
            long bytes = GC.GetAllocatedBytesForCurrentThread();
            int happenings = 0;
            double time = Time(() => happenings = again.Do(order).Count);
            orders.Add((time, GC.GetAllocatedBytesForCurrentThread() - bytes, happenings));
        }
    });

    private static (double Write, double Read, int Length) Save(World world, StageBattle battle)
    {
        string text = "";
        double write = Time(() => text = Json.Write(battle.Save()));
        double read = Time(() => StageBattle.Resume(world.Data, battle.quest, Json.Read<StageSaveData>(text)!));
        return (write, read, text.Length);
    }

    private static double Time(Action what)
    {
        long start = Stopwatch.GetTimestamp();
        what();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    private static void Tell(string what, string unit, List<double> values)
    {
        values.Sort();
        (double half, double most) = (values[values.Count / 2], values[values.Count * 9 / 10]);
        Console.WriteLine(string.Create(
            CultureInfo.InvariantCulture, $"{what,-38} median {half,8:0.0}   9 of 10 {most,8:0.0}   longest {values[^1],8:0.0} {unit}"));
    }
}
