namespace Vellmarch.Shared.Requests;

/// <summary>A reply that only reports success or an error.</summary>
/// <param name="error">Empty, or the message for the player.</param>
public sealed record Verdict(string error);
