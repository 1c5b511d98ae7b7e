using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Tests.Battle.Rules;

public class DuelTests
{
    private const string Map = """
        a0b000w
        0c01220
        0d12330
        0e01220
        00000xy
        000000z
        """;

    private static readonly string Folder = Path.Combine(Content.Root, "tests", "Vellmarch.Tests", "Battle", "Rules");

    /// <summary>All data of the duel, stored with the test, so that changes to the world do not change it.</summary>
    private sealed record Cast(
        UnitDataObject[] Units, ClassObject[] Classes, SkillDataObject[] Skills, PassiveSkill[] Passives, Buff[] Buffs);

    /// <summary>
    /// The log was written on one machine and must be the same on every other: resumed and shared battles rely on it. When the
    /// rules change on purpose, Duel.actual.txt in the test's folder is the new log to check.
    /// </summary>
    [Fact]
    public void A_duel_goes_the_same_way_everywhere()
    {
        string expected = File.ReadAllText(Path.Combine(Folder, "Duel.log")).Trim();
        string actual = Fight(seed: 2026).Log;
        if (actual != expected)
            File.WriteAllText(Path.Combine(AppContext.BaseDirectory, "Duel.actual.txt"), actual);
        Assert.Equal(expected.Split('\n'), actual.Split('\n'));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void The_same_dice_give_the_same_duel_and_somebody_wins(int seed)
    {
        (string log, int? winner) = Fight(seed);
        Assert.Equal(log, Fight(seed).Log);
        Assert.NotEqual(log, Fight(seed + 100).Log);
        Assert.NotNull(winner);
    }

    /// <summary>Random teams of the world's current units, so that every unit meets many others.</summary>
    [Fact]
    public void Everybody_in_the_world_can_fight_everybody()
    {
        UnitDataObject[] units = Content.Read<UnitDataObject>("Unit");
        ClassObject[] classes = Content.Read<ClassObject>("Class");
        for (int seed = 0; seed < 100; seed++)
        {
            Duel duel = new(Map, Content.Tables, units, classes, seed);
            Random draw = new(seed);
            int level = draw.Next(1, 60);
            // Two large units cannot always reach each other, so at most one of them is drawn.
            bool hasHill = false;
            foreach (char place in "abcdewxyz")
            {
                UnitDataObject kind = units[draw.Next(units.Length)];
                while (hasHill && kind.size > 1)
                    kind = units[draw.Next(units.Length)];
                hasHill |= kind.size > 1;
                duel.Add(place, kind.id, team: place < 'w' ? 0 : 3, level);
            }
            duel.Run(turns: 60);
            Assert.NotNull(duel.Winner);
        }
    }

    private static (string Log, int? Winner) Fight(int seed)
    {
        Cast cast = Json.Read<Cast>(File.ReadAllText(Path.Combine(Folder, "Duel.json")))!;
        Duel duel = new(Map, new BattleTables(cast.Skills, cast.Passives, cast.Buffs, []), cast.Units, cast.Classes, seed);
        foreach ((char place, int kind) in "abcdewxyz".Zip([2000, 2008, 2016, 2032, 2036, 3000, 3009, 3013, 3015]))
            duel.Add(place, kind, team: kind < 3000 ? 0 : 3, level: kind < 3000 ? 20 : 34);
        return (duel.Run(turns: 30), duel.Winner);
    }
}
