using Vellmarch.Engine;

namespace Vellmarch.Client.Battle.Hud;

/// <summary>What the battle tells about a widget while the pointer is over it.</summary>
public sealed class Note : Component
{
    public required string Title { get; set; }

    public string Text { get; set; } = "";

    /// <summary>An icon and a few words for each: how far, how often, what it takes.</summary>
    public IReadOnlyList<(string Icon, string Text)> Facts { get; init; } = [];

    /// <summary>Why it cannot be used now; "" for what can.</summary>
    public string WhyNot { get; set; } = "";
}
