using Vellmarch.Client.Lobby.People;

namespace Vellmarch.Client.Lobby.Arena;

/// <summary>A player whom the arena offers as an opponent.</summary>
/// <param name="Guards">The units of the defending team, the leader first.</param>
/// <param name="Level">The average level of the guards.</param>
public sealed record Opponent(PlayerInfo Player, IReadOnlyList<int> Guards, int Level, int Score, int Wins);
