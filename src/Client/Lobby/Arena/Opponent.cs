using Vellmarch.Client.Lobby.People;

namespace Vellmarch.Client.Lobby.Arena;

/// <summary>Somebody on offer for a round.</summary>
/// <param name="Guards">Who stands for them, the leader first.</param>
/// <param name="Level">The average level of the guards.</param>
public sealed record Opponent(PlayerInfo Player, IReadOnlyList<int> Guards, int Level, int Score, int Wins);
