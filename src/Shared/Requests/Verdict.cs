namespace Vellmarch.Shared.Requests;

/// <summary>A reply that tells nothing but whether it went well.</summary>
/// <param name="error">Empty, or what the player reads.</param>
public sealed record Verdict(string error);
