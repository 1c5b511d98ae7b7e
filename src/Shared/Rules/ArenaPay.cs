namespace Vellmarch.Shared.Rules;

/// <summary>The points and the standing that a round in the arena brings.</summary>
public static class ArenaPay
{
    public const int Victory = 12, Defeat = 4;

    /// <summary>For the player whose team has defended itself.</summary>
    public const int Defence = 6;
}
