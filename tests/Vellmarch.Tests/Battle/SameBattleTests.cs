using Vellmarch.Battle;

namespace Vellmarch.Tests.Battle;

/// <summary>Settings and orders determine the whole battle: every replay is the same, whatever happens in between.</summary>
public class SameBattleTests
{
    private const int Battles = 100, Orders = 40;

    [Fact]
    public void A_hundred_battles_go_on_from_a_save_after_each_order_as_if_nothing_had_been() => ForEachBattle(static random =>
    {
        StageBattle battle = StageBattle.Begin(World.Data, random.Quest, random.Settings, out _);
        StageBattle other = battle;
        for (int i = 0; i < Orders && !battle.HasWon; i++)
        {
            other = StageBattle.Resume(World.Data, random.Quest, Json.Read<StageSaveData>(Json.Write(other.Save()))!);
            StageCommand order = random.Choose(battle);
            (string expected, string actual) = (Tell(battle.Do(order)), Tell(other.Do(order)));
            if (expected != actual)
                return $"{order}\n{Difference(expected, actual)}";
        }
        return Difference(Json.Write(battle.Save()), Json.Write(other.Save()));
    });

    [Fact]
    public void A_hundred_battles_are_the_same_when_a_curious_player_gives_the_same_orders() => ForEachBattle(static random =>
    {
        StageBattle battle = StageBattle.Begin(World.Data, random.Quest, random.Settings, out IReadOnlyList<Happening> opening);
        string told = Tell(opening);
        for (int i = 0; i < Orders && !battle.HasWon; i++)
            told += Tell(battle.Do(random.Choose(battle)));

        StageBattle again = StageBattle.Begin(World.Data, random.Quest, random.Settings, out opening);
        string toldAgain = Tell(opening);
        foreach (StageCommand order in battle.stageCommands)
        {
            random.LookAround(again);
            toldAgain += Tell(again.Do(order));
        }
        return Difference(told, toldAgain);
    });

    /// <param name="play">Plays a battle and returns a description of the fault, or an empty text.</param>
    private static void ForEachBattle(Func<RandomBattle, string> play)
    {
        string[] problems = new string[Battles];
        Parallel.For(0, Battles, number => problems[number] = play(new RandomBattle(number)));
        for (int number = 0; number < Battles; number++)
            Assert.True(problems[number] == "", $"Battle {number}: {problems[number]}");
    }

    private static string Tell(IReadOnlyList<Happening> happenings) => Json.Write(happenings);

    private static string Difference(string one, string other)
    {
        if (one == other)
            return "";
        int start = Math.Max(0, one.Zip(other).TakeWhile(static pair => pair.First == pair.Second).Count() - 200);
        return $"{one[start..Math.Min(one.Length, start + 300)]}\n{other[start..Math.Min(other.Length, start + 300)]}";
    }
}
