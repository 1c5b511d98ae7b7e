using Vellmarch.Art.World.Motion;

namespace Vellmarch.Art.World.Creatures.Habits;

/// <summary>All clips of every kind of creature. They have the names that people's clips have.</summary>
public static class HabitBook
{
    private static readonly Dictionary<Habit, IReadOnlyDictionary<string, Movement>> Books = Enum.GetValues<Habit>()
        .ToDictionary(habit => habit, habit => Of(habit).Write());

    public static IReadOnlyDictionary<string, Movement> For(Habit habit) => Books[habit];

    private static Repertoire Of(Habit habit) => habit switch
    {
        Habit.Horse => new HorseMoves(),
        Habit.Bird => new BirdMoves(),
        Habit.Hopper => new HopperMoves(),
        Habit.Flapper => new FlapperMoves(),
        Habit.Drifter => new DrifterMoves(),
        Habit.Tripod => new TripodMoves(),
        Habit.Cart => new CartMoves(),
        Habit.Well => new WellMoves(),
        Habit.Hill => new HillMoves(),
        Habit.Evening => new EveningMoves(),
        _ => new BeastMoves(),
    };
}
