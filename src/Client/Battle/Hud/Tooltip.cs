namespace Vellmarch.Client.Battle.Hud;

/// <summary>The note that the battle shows about a widget under the pointer.</summary>
public sealed class Tooltip : Component
{
    public required string Title { get; set; }

    public string Text { get; set; } = "";

    /// <summary>An icon and a few words for each of range, uses and cost.</summary>
    public IReadOnlyList<(string Icon, string Text)> Facts { get; init; } = [];

    /// <summary>Why it cannot be used now; "" if it can.</summary>
    public string WhyNot { get; set; } = "";
}
