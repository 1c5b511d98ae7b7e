namespace Vellmarch.Shared.Wire;

/// <summary>A table that travels inside a reply: its path, and its enciphered text in Base64.</summary>
public sealed class WebMasterData
{
    public string? path;
    public string? data;
}
