namespace Vellmarch.Shared.Wire;

/// <summary>What a room tells when somebody has come or gone.</summary>
/// <param name="UID">Who it is.</param>
/// <param name="UIDList">All who are there now, in the order in which they came.</param>
public sealed record Presence(string UID, List<string>? UIDList);
