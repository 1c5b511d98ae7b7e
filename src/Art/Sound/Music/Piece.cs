using Vellmarch.Art.Sound.Notation;
using Vellmarch.Art.Sound.Studio;

namespace Vellmarch.Art.Sound.Music;

/// <summary>A piece of music under the name by which the game asks for it.</summary>
public sealed record Piece(string Name, string Title, string Text)
{
    public bool Loops { get; init; } = true;
    public double Loudness { get; init; } = -19;
    public Room Room { get; init; } = Room.Hall;

    public Score Score => field ??= ScoreReader.Read(Name, Text);
}
