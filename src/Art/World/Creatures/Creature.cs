using Vellmarch.Art.World.People;

namespace Vellmarch.Art.World.Creatures;

/// <summary>A being that is not built like a person.</summary>
/// <param name="Model">The number under which the game finds the model.</param>
/// <param name="Cells">How many cells it covers in each direction.</param>
/// <param name="Raised">How high its portrait shows it, in cells, so that the words of a story do not cover something small.</param>
public sealed record Creature(string Name, int Model, Habit Habit, Func<Figure> Make, int Cells = 1, float Raised = 0);
