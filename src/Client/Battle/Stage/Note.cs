using Vellmarch.Engine;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>What the battle page tells about a widget while the pointer is over it.</summary>
public sealed class Note : Component
{
    public required string Title { get; init; }

    public required string Text { get; init; }
}
